// The list of layouts beside a window, by the mouse.

#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/frame/layout_thumbnails_pane.h"

namespace {
class VignettesAgencements : public CProgrammeEssai
{
protected:
    VignettesAgencements() : CProgrammeEssai(false)
    {
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tBureau\twindows\t\n");
    }
};

TEST_F(VignettesAgencements, OfferTheirMenuAndOpen)
{
    constexpr UINT ID_ACTIVE = 35504, ID_SUPPRIME = 35511;
    CPilotageHote& clPilotage = m_pclProgramme->clGetPilotage(); // fills dialogs, too
    clPilotage.AjouteLignes("essai",
                            "CreeFenetre('FEN_A')\nMenu(35501)\nCliqueChamp('BTNAjouter')\nCliqueChamp('BTN_OK')");
    clPilotage.Demarre();
    while (m_pclProgramme->PumpMessage()) {
    }
    ASSERT_EQ(clPilotage.sGetEchec(), "");
    m_pclProgramme->clGetModules().LiberePilote();
    bureau::Travaille(1000);
    auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    const CAgencementEdManager& clAgencements = clDoc.pGetElementRacine()->clGetAgencements();
    const std::uint64_t qwAvant = clAgencements.qwGetCourant();

    HWND hVignettes = nullptr;
    ::EnumChildWindows(
        m_pclProgramme->m_pMainWnd->m_hWnd,
        [](HWND hWnd, LPARAM lVers) -> BOOL {
            if (dynamic_cast<CWndSupportVignetteAgencementEd*>(CWnd::FromHandlePermanent(hWnd)))
                *reinterpret_cast<HWND*>(lVers) = hWnd;
            return TRUE;
        },
        reinterpret_cast<LPARAM>(&hVignettes));
    ASSERT_NE(hVignettes, nullptr);
    ASSERT_EQ(clDialogueOuvert(u"SupportVignetteMultivue").nLignes(u"ZRVignette"), 2);
    const auto Choisit = [&](UINT nCommande) {
        constexpr int X = 80, SECONDE_VIGNETTE = 310;
        bureau::RepondMenu(nCommande);
        bureau::CliqueEcran(hVignettes, X, SECONDE_VIGNETTE, MK_RBUTTON);
        bureau::Travaille(1000);
    };
    Choisit(ID_ACTIVE);
    EXPECT_NE(clAgencements.qwGetCourant(), qwAvant);
    Choisit(ID_SUPPRIME);
    EXPECT_LT(clAgencements.nGetNb(), 2);
}
} // namespace
