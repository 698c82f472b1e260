/*
 * Collects the entries and their look for one button, then offers them through a popup object. The
 * owner fills in entries, size, columns and callback first, and asks Affiche for the popup after
 * that. The window reads these settings directly when it opens, so later changes don't alter a
 * layout already made.
 */
#pragma once
// The list that a button of the ribbon drops down: entries in groups, each with its picture.

#include "base/ui/drop_down_window.h"
#include "platform/host/interface/application/ribbon.h"

#include <string>

class CListeRuban : public CImplInterfaceAddRefRelease<IPopupListeRuban>
{
public:
    struct stENTREE
    {
        std::u16string sImage, sLibelle, sGroupe;
        UINT nCommande = 0; // 0: it tells a value
        int nValeur = 0;
    };

    void InitialiseListe(const CXYString& sFenetre) override { m_sFenetre = sFenetre; }
    void AjouteCommande(const CXYString& sImage, const CXYString& sLibelle, UINT nCommande,
                        const CXYString& sGroupe) override;
    IPopupKSBarreBouton* Affiche() override;
    void GetCommandes(std::vector<UINT>& tabCommandes) override;
    void FixeTailleElement(int nLargeur, int nHauteur) override { m_taille = {nLargeur, nHauteur}; }
    // Names leave the pictures and appear one at a time in a strip at the bottom.
    void PrepareValeurs() override { m_bNomsEnBulle = true; }
    void FixeNbColonnes(int nNombre) override { m_nColonnes = nNombre; }
    void AjouteValeur(const CXYString& sImage, const CXYString& sLibelle, int nValeur,
                      const CXYString& sGroupe) override;
    // Called with the list and the value of the chosen entry; what it returns is the result of
    // bChoisit.
    void FixeRappelChoix(PFNCHOIX pfn) override { m_pfnChoix = std::move(pfn); }

    // The window keeps indexes into this, so entries mustn't be removed or reordered while it is
    // open.
    const std::vector<stENTREE>& tabGetEntrees() const { return m_tabEntrees; }
    bool bPossible(const stENTREE& st) const; // a command that can't run now is grey
    bool bChoisit(const stENTREE& st);

    // The width is a minimum, as long command names widen it.
    SIZE m_taille{232, 30};
    int m_nColonnes = 1;
    bool m_bNomsEnBulle = false;

private:
    CXYString m_sFenetre;
    std::vector<stENTREE> m_tabEntrees;
    PFNCHOIX m_pfnChoix;
};

// What Affiche gives.
class CPopupListeRuban : public CImplInterfaceAddRefRelease<IPopupKSBarreBouton>
{
public:
    explicit CPopupListeRuban(CListeRuban& clListe) : m_clListe(&clListe) {}
    bool bCreePopup(HWND hParent) override;
    int nAffiche(const RECT& rcBouton) override;
    COLORREF nGetCouleurFond() override { return ::GetSysColor(COLOR_WINDOW); }
    CListeRuban& clGetListe() { return *m_clListe; }

private:
    const CTReference<CListeRuban> m_clListe;
    HWND m_hParent = nullptr;
};
