#pragma once
// Data pasted or dropped on a control become the value of one of its properties.

#include "modifications/clipboard/paste_formats.h"
#include "modifications/common/selected_elements.h"

class CDocEdite;
class IRubriqueGenerique;

// A picture, a text, or something of the project's data.
class CFoncColleDataObjetModif final : public CGroupeFoncUtil, public CColleDataObjet
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    CFoncColleDataObjetModif(CEBase& clElement, int nPropriete) : m_pclElement(&clElement), m_nPropriete(nPropriete) {}
    CFoncColleDataObjetModif(CEBase& clElement, int nPropriete, COleDataObject& clDonnees, POINT pt, UINT nFormat)
        : CColleDataObjet(clDonnees, pt, nullptr, nFormat), m_pclElement(&clElement), m_nPropriete(nPropriete)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override { DecritColle(sTexte); }
    const char16_t* pszGetNomCommande() override { return u"CollePressePapierModif"; }
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    bool bCreeChamps() const override { return false; }
    bool bGetValeur(CXYString& sValeur, CDocEdite& clDoc);
    bool bGetLiaison(CXYString& sValeur, CDocEdite& clDoc);

    CEBase* const m_pclElement;
    const int m_nPropriete;
};

// The property of a control of that type that takes pasted data, -1 without.
int nGetProprieteColle(int nTypeElement);
// Whether such a control takes one of the formats. A picture alone is nothing to play.
bool bAccepteContenuColle(int nTypeElement, std::span<const UINT> tabFormats);
