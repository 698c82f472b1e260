#pragma once
// A combo of a dialog in which the user chooses the internal window that a property names.

#include "dialogs/controls/internal_window_browser.h"
#include "platform/windows/types.h"

class CDocFenetre;
class CObjetFenetre;
class CEBase;
class CProprieteModifieur;

class CCbxAttFenetreInterne
{
public:
    // Without a name the combo is the control of the property.
    explicit CCbxAttFenetreInterne(int nPropriete, const CXYString& sNomCombo = {});

    void FixeTexteAucune(UINT nId) { m_nIdAucune = nId; } // 0: none of its own
    // The window that the product ships for this use, with its folder before it.
    void FixeFenetrePredefinie(const CXYString& sChemin);
    void AjouteDessinSimplifie(const CXYString& sImage);
    CXYString sCheminFenetrePredefinie() const; // empty without

    // The value is selected; without one, that of the element. One that the project doesn't know gets a row, too.
    void RemplitCombo(const CProprieteModifieur& clModifieur, CDocFenetre* pclDoc, const CEBase& clElement,
                      const CXYString* psValeur = nullptr);
    // After the user chose a row. True when it was that of the shipped window, which the project has now.
    bool bGereChangement();
    void ValideValeurVide() const;
    bool bSelectionneValeur(const CXYString& sValeur) const;
    CXYString sGetValeur() const;
    const CBrowseFenetreInterne& clGetFenetres() const { return m_clBrowse; }

private:
    struct stElemPerso
    {
        UINT nIdNom, nIdLibelle;
        CXYString sValeur, sImage;
    };
    void ListeEntrees();
    void Choisit(const CXYString& sValeur, bool bMarqueInconnue) const;
    bool bAjoutePredefinie() const;

    const int m_nPropriete;
    CXYString m_sNomCombo;
    UINT m_nIdAucune = 19636;
    CXYString m_sNomPredefini, m_sSousRepPredefini;
    CObjetFenetre* m_pclObjet = nullptr;
    const CEBase* m_pclElement = nullptr;
    std::vector<stElemPerso> m_tabElemPerso;
    CBrowseFenetreInterne m_clBrowse;
};

CXYString sCreeFenetreInterne(); // the new window stays open; empty when the user gave up
