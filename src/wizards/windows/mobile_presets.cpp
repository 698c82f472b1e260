/*
 * Adapts the wizard for new mobile windows to three kinds of device. pCreeAssFenetreMobile picks
 * the class from the platform's rules, and the wizard then calls its hooks while it opens, when
 * the window buttons change and when the new window is made. MajImageMaximisee reads the check
 * boxes of the dialog, shows or hides the parts of the pictured window and has PlaceClient fit its
 * client area. FixeAssistant must come before the hooks that go through m_pclAssistant.
 */
#include "wizards/windows/mobile_presets.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "modifications/controls/control_creation_helper.h"
#include "modifications/controls/default_event_code.h"
#include "module/services/resource_strings.h"
#include "wizards/windows/mobile_top_bar.h"
#include "wizards/windows/mobile_windows_wizard.h"

namespace {
// The parts of the pictured window.
constexpr const char16_t *BOUTONS = u"Element_Fen_PocketPC_1", *MENU = u"Element_Fen_PocketPC_3",
                         *BARRE = u"Element_Fen_PocketPC_4", *CLIENT = u"Element_Fen_PocketPC_5",
                         *ONGLETS = u"Element_Fen_PocketPC_6";
constexpr int HAUTEUR_BARRE = 22;
constexpr int BOUTON_FERMER = 1, BOUTON_OK = 2;

bool bCochee(const char16_t* pszCase) { return nLitValeurChamp(pszCase) != 0; }

// Starts from the initial position and height each time, so repeated calls don't add up. With an
// initial height of 200, a shift of 22 and a cut of 44 give a top 22 lower, a height of 156 and
// the picture AssClient156.png. A new combination of bars thus needs a picture of its height.
void PlaceClient(int nDecalage, int nRetrait)
{
    const int nHauteur = nLitPropEntierChamp(CLIENT, PROP_HAUTEURINITIALE) - nRetrait;
    EcritPropChamp(CLIENT, PROP_YVIVANT, nLitPropEntierChamp(CLIENT, PROP_YINITIAL) + nDecalage);
    EcritPropChamp(CLIENT, PROP_HAUTEURVIVANTE, nHauteur);
    EcritValeurChamp(CLIENT, sChaineFormatee(u"AssClient%d.png", nHauteur)); // each height has a picture
}

class CAssFenetreMobile_WMCE final : public CAssFenetreMobile_Base
{
public:
    using CAssFenetreMobile_Base::CAssFenetreMobile_Base;
    const char16_t* sGetNomFenetreAssistant() const override { return u"AssFenVierge_CE"; }
    // The wizard calls this after writing back its own button bits and before drawing the picture,
    // so this value wins.
    void ApresInit() override { m_pclAssistant->FixeBoutonsFenetre(BOUTON_FERMER); }
    bool bOptionBarreSuperieure() const override { return false; }

    void MajImageMaximisee() override
    {
        // Indexed by the button bits: 1 is close, 2 is OK, 3 is both. Entry 0 has no picture,
        // which hides the part.
        constexpr const char16_t* IMAGES[] = {nullptr, u"Element_Fen_CE_1_FERMER.png", u"Element_Fen_CE_1_OK.png",
                                              u"Element_Fen_CE_1.png"};
        const int nBits = m_pclAssistant->nGetBoutonsFenetre();
        const char16_t* pszImage = nBits >= 0 && nBits <= (BOUTON_FERMER | BOUTON_OK) ? IMAGES[nBits] : nullptr;
        AfficheMasqueChamp(MENU, bCochee(u"INT_MENU"));
        AfficheMasqueChamp(CLIENT, bCochee(u"ATTASCENSEURAUTO_"));
        if (pszImage) EcritValeurChamp(BOUTONS, pszImage);
        AfficheMasqueChamp(BOUTONS, pszImage != nullptr);
        PlaceClient(0, 0);
    }
};

class CAssFenetreMobile_WMPocket final : public CAssFenetreMobile_Base
{
public:
    using CAssFenetreMobile_Base::CAssFenetreMobile_Base;
    const char16_t* sGetNomFenetreAssistant() const override { return u"AssFenVierge_Pocket"; }
    bool bOptionOnglet() const override { return true; }

    void MajImageMaximisee() override
    {
        const bool bBarre = bCochee(u"INT_BARRESUP"), bOnglets = bCochee(u"INT_ONGLET");
        AfficheMasqueChamp(MENU, bCochee(u"INT_MENU"));
        AfficheMasqueChamp(BARRE, bBarre);
        AfficheMasqueChamp(CLIENT, bCochee(u"ATTASCENSEURAUTO_"));
        AfficheMasqueChamp(BOUTONS, m_pclAssistant->nGetBoutonsFenetre() == BOUTON_OK);
        AfficheMasqueChamp(ONGLETS, bOnglets);
        // The tabs take height without moving the top, because they lie at the bottom: with both
        // bars the area starts 22 lower and loses 44.
        PlaceClient(bBarre ? HAUTEUR_BARRE : 0, (bBarre + bOnglets) * HAUTEUR_BARRE);
    }
};

class CAssFenetreMobile_WMSmart final : public CAssFenetreMobile_Base
{
public:
    using CAssFenetreMobile_Base::CAssFenetreMobile_Base;
    const char16_t* sGetNomFenetreAssistant() const override { return u"AssFenVierge_Smart"; }
    // Comes before the base dialog is initialised, so the menu is already checked when the first
    // picture is made.
    void AvantInit() override { EcritValeurChampEntier(u"INT_MENU", 1); }
    int nGetLargeurDefaut() const override { return 100; }
    int nGetHauteurDefaut() const override { return 100; }
    bool bOptionBoutonsFenetre() const override { return false; }

    void MajImageMaximisee() override
    {
        const bool bMenu = bCochee(u"INT_MENU");
        AfficheMasqueChamp(MENU, bMenu);
        AfficheMasqueChamp(BARRE, bCochee(u"INT_BARRESUP"));
        AfficheMasqueChamp(CLIENT, bCochee(u"ATTASCENSEURAUTO_"));
        PlaceClient(0, bMenu ? HAUTEUR_BARRE : 0);
    }

    // These devices have no button that closes a window.
    void CreeMenuComplementaire(CObjetFenetre& clObjet) override
    {
        // The wizard calls this only when a menu was chosen, after its own first option. The code
        // is attached to the option just added, so without an option there is nothing to do.
        constexpr UINT TEXTE_TERMINE = 17061, CODE_FERME = 11133;
        constexpr int EVENEMENT_OPTION = 32;
        const CEBase* pclOption = m_pclAssistant->pAjouteOption(m_pclAssistant->sTexteLangue(TEXTE_TERMINE), 0);
        if (!pclOption) return;
        CHelperChampCreation clAide;
        clAide.Initialise(clObjet, nullptr, 0);
        clAide.DefinitCodeEvenement(sTexteRessource(CODE_FERME), *pclOption, EVENEMENT_OPTION);
    }
};
} // namespace

void CAssFenetreMobile_Base::CreeBarreSuperieure(bool bVoulue, CObjetFenetre& clObjet, RECT& rcLibre)
{
    // When no bar is wanted the rectangle stays as it was, and what follows can use the full
    // height.
    if (bVoulue) AjouteBarreSuperieure(clObjet, m_clRegles, rcLibre);
}

std::unique_ptr<CAssFenetreMobile_Base> pCreeAssFenetreMobile(const CFenPlateformeMobile& clRegles)
{
    // The first rule that holds decides. The preset keeps a reference to the rules, not a copy, so
    // they must outlive it.
    if (clRegles.bRegleWinCE()) return std::make_unique<CAssFenetreMobile_WMCE>(clRegles);
    if (clRegles.bReglePocketPC()) return std::make_unique<CAssFenetreMobile_WMPocket>(clRegles);
    if (clRegles.bRegleSmartphone()) return std::make_unique<CAssFenetreMobile_WMSmart>(clRegles);
    return nullptr;
}
