#pragma once
// A new window of a Windows Mobile device: one that fills the screen gets bars, another one a size, a frame and
// buttons, which a preview shows at once.

#include "platform/live/interface/property_ids.h"
#include "wizards/windows/mobile_presets.h"
#include "wizards/windows/mobile_preview_arrows.h"
#include "wizards/windows/mobile_wizard_base.h"

#include <array>

class CFAssFenetrePocket final : public CFAssFenetrePocketBase
{
public:
    CFAssFenetrePocket(CDocKXTemplate& clModele, CObjetFenetre& clObjet, CEFenetre& clFenetre, HWND hParent);
    ~CFAssFenetrePocket() override;

    void Valide() override;
    void nFinDialogue() override;

    // ---- For the presets
    int nGetBoutonsFenetre() { return nGetPropriete(PROP_ATTTYPEBOUTONFEN); } // bits: 1 closes, 2 accepts
    void FixeBoutonsFenetre(int nBits);                                       // in all the controls that show them
    CEBase* pAjouteOption(const CXYString& sLibelle, int nIndice) { return pAjouteOptionMenu(sLibelle, nIndice); }
    CXYString sTexteLangue(UINT nIdTexte) const { return sTexteLangueFenetre(nIdTexte); }

    // ---- Buttons in equal cells at the bottom of a rectangle
    struct stPLACEBOUTON
    {
        RECT rc{};
        int nTauxAncrage = 0;
    };
    static stPLACEBOUTON nPlaceBoutonGrille(int nNb, int nIndice, const RECT& rc, SIZE tailleBouton);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    int MajNavigationPage(int nPage, bool bAvant) override;
    void InitPageLiaison(int nPage, bool bAvant) override;
    void ApresChangementPage(int nPage, bool bAvant) override;
    bool bLitChoixComplementaires() override;
    bool bCreationComplementaire() override;

private:
    static constexpr int NB_BOUTONS = 7;
    enum eBARRE
    {
        BARRE_SUPERIEURE = 1,
        BARRE_ONGLETS = 2,
        BARRE_MENU = 4,
        BARRE_ACTION = 0x10,
    };

    void OnTaille();
    void OnCadre();
    void OnListeBoutons();
    void OnApercu() { MajApercu(PAGE_CADRE); }
    void OnMaxi() { m_pclPreset->MajImageMaximisee(); }
    void OnBoutonsFenetre();
    void OnPostInit();

    void RemplitListeBoutons();
    void CreeApercu();
    void LibereApercu();
    void PlaceSupport(const char16_t* pszPlace);
    void MajApercu(int nPage);
    void MajFleches(SIZE taille, POINT pt);
    void MajBoutonsApercu();
    void MajEtatCadre();
    int nGetNbChoisis() const;
    CEBase* pCreeBouton(CObjetFenetre& clObjet, int nGenre, int nNb, int nIndice) const;

    void CreeFenetreMaximisee();
    void CreeFenetreBoutons();

    static constexpr int PAGE_TYPE = 1, PAGE_BARRES = 2, PAGE_CADRE = 3, PAGE_BOUTONS = 4;

    std::unique_ptr<CAssFenetreMobile_Base> m_pclPreset;
    std::array<bool, NB_BOUTONS> m_tabChoisis{};
    CWndSupportSimpleApercuFleche m_clApercu;
    CTReference<CObjetFenetre> m_clObjetApercu; // the window that it shows, of no project
    std::vector<CEBase*> m_tabBoutonsApercu;
    // As read at the end.
    bool m_bMaximisee = false;
    int m_nBarres = 0; // eBARRE
};
