// Windows with several layouts: the list beside them, by the mouse, and copies of their controls.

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
    // Runs a script to its end and gives the document that is then active. The cast isn't checked,
    // so the script has to leave a window in front. A failure of the script is noted, but the
    // caller goes on.
    CDocFenetre& clJoue(const char* pszLignes)
    {
        CPilotageHote& clPilotage = m_pclProgramme->clGetPilotage(); // fills dialogs, too
        clPilotage.AjouteLignes("essai", pszLignes);
        clPilotage.Demarre();
        // Goes on until PumpMessage() has nothing more to do; the failure is read after that, when
        // the script has run.
        while (m_pclProgramme->PumpMessage()) {
        }
        EXPECT_EQ(clPilotage.sGetEchec(), "");
        m_pclProgramme->clGetModules().LiberePilote();
        return static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    }
};

// Each row builds FEN_A with BTN_A in two layouts, does sFait while layout 0 is active, then looks
// at the result in layout 1. The rows thus tell where a copied, pasted or moved control lands in
// the layout that nobody was looking at.
TEST_F(VignettesAgencements, WhatIsMadeOfAControlHasItsPlaceInTheOthers)
{
    const struct
    {
        // Corners as left, top, right, bottom: the first in layout 0, the second in layout 1. They
        // are pasted into the script as text.
        std::string sIci, sAilleurs; // where the control stands
        std::string sFait;
        // The element to look for afterwards: the copy has a number behind its name, and a pasted
        // column is named through its table.
        const char16_t* pszNom;
        // Its place in layout 1. Fourth row: the original goes from 300,200 to a copy at 5,5 in
        // layout 0, which is -295,-195; the same shift takes 20,10 to -275,-185. Fifth row: 20,20
        // to 300,300 is +280,+280, and 200,100 becomes 480,380. Where ZR_T, 580 wide, is copied
        // into a layout 400 wide, it shrinks to 340 and keeps its height of 100.
        RECT rcAilleurs;
    } tab[] = {
        {"20,20,120,60",
         "200,100,250,120",
         "CopieDansPressePapier()\nCollePressePapier()\nChangeTailleChamp(Size(70,40))",
         u"BTN_A1",
         {200, 100, 250, 120}},
        {"20,20,120,60",
         "200,100,250,120",
         "Menu(57635)\nCollePressePapier()\nChangeTailleChamp(Size(70,40))",
         u"BTN_A",
         {200, 100, 250, 120}},
        {"20,20,120,60",
         "200,100,250,120",
         "Menu(57635)\nCollePressePapier(2,Point(60,300))",
         u"BTN_A",
         {200, 100, 250, 120}},
        {"300,200,400,240",
         "20,10,120,50",
         "CopieDansPressePapier()\nCollePressePapier(2,Point(5,5))",
         u"BTN_A1",
         {-275, -185, -175, -145}}, // as far from its original as here
        {"20,20,120,60",
         "200,100,250,120",
         "ActiveAgencement(1)\nCopieDansPressePapier()\nActiveAgencement(0)\n"
         "CollePressePapier(2,Point(300,300))",
         u"BTN_A1",
         {480, 380, 530, 400}}, // as if copied where it is pasted
        {"20,20,120,60",
         "200,100,250,120",
         "AjouteChamp(4,Rect(20,200,120,240),'BTN_B')\nMenu(57635)\nCollePressePapier(2,Point(60,300))",
         u"BTN_B",
         {20, 200, 120, 240}}, // it only moves here
        {"300,200,400,240",
         "500,400,600,440",
         "CopieDansPressePapier()\nCollePressePapier(2,Point(500,420))",
         u"BTN_A1",
         {700, 620, 800, 660}},
        {"20,20,120,60",
         "200,20,250,40",
         "AjouteChamp(9,Rect(20,100,420,220),'TABLE_T')\nChangeTailleFenetre(Size(320,480),2)\n"
         "ActiveAgencement(1)\nSelection('TABLE_T')\nCopieDansPressePapier()\nActiveAgencement(0)\n"
         "CollePressePapier(2,Point(20,240))",
         u"TABLE_T1.COL_Colonne1",
         {21, 257, 419, 359}},
        {"20,20,120,60",
         "200,20,250,40",
         "AjouteChamp(30,Rect(20,100,600,200),'ZR_T')\nActiveAgencement(1)\nChangeTailleFenetre(Size(400,480),2)\n"
         "ActiveAgencement(0)\nSelection('ZR_T')\nCopieDansPressePapier()\nActiveAgencement(1)\n"
         "CollePressePapier(2,Point(30,300))",
         u"ZR_T1",
         {30, 300, 370, 400}},
        {"20,20,120,60",
         "200,20,250,40",
         "AjouteChamp(30,Rect(20,100,600,200),'ZR_T')\nActiveAgencement(1)\nChangeTailleFenetre(Size(400,480),2)\n"
         "Selection('ZR_T')\nCopieDansPressePapier()\nActiveAgencement(0)\nCollePressePapier(2,Point(30,300))",
         u"ZR_T1",
         {30, 300, 370, 400}},
        {"300,200,400,240",
         "20,10,120,50",
         "Repond('fichier','C:/projet/MDLC_A.kxt')\nMenu(34791)",
         u"CMOD_1.BTN_A",
         {20, 10, 120, 50}},
        {"300,200,400,240",
         "20,10,120,50",
         "Repond('fichier','C:/projet/FI_A.kxw')\nMenu(34642)",
         u"CFI_1",
         {20, 10, 120, 50}},
    };
    // Every row creates its window anew, so none depends on what the one before it did.
    for (const auto& st : tab) {
        SCOPED_TRACE(st.sFait);
        // ChangeTailleChamp() runs with layout 1 active, which gives BTN_A its second place
        // without touching the first. The last line activates layout 1 again, because the
        // rectangle read below is that of the active layout. The joined text lives until clJoue()
        // returns, which is long enough for its pointer.
        const CDocFenetre& clDoc = clJoue(("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(" + st.sIci +
                                           "), 'BTN_A')\n"
                                           "Menu(35501)\nCliqueChamp('BTNAjouter')\nCliqueChamp('BTN_OK')\n"
                                           "ActiveAgencement(1)\nSelection('BTN_A')\nMenu(35506)\nMenu(35507)\n"
                                           "ChangeTailleChamp(Rect(" +
                                           st.sAilleurs + "), 'BTN_A')\nActiveAgencement(0)\nSelection('BTN_A')\n" +
                                           st.sFait + "\nActiveAgencement(1)")
                                              .c_str());
        const CEBase* pcl = clDoc.pGetObjetFenetre()->pChercheElementParNom(st.pszNom);
        // A missing element ends the whole test here, later rows included, as pcl is used on the
        // next line.
        ASSERT_NE(pcl, nullptr);
        EXPECT_EQ(pcl->GetRect(), st.rcAilleurs);
    }
}

TEST_F(VignettesAgencements, AnInternalWindowIsAsLargeAsEachHasIt)
{
    const CDocFenetre& clDoc = clJoue("CreeFenetre('FI_A', 1)\nChangeTailleFenetre(Size(300,200), 0)\n"
                                      "Menu(35501)\nCliqueChamp('BTNAjouter')\nCliqueChamp('BTN_OK')\n"
                                      "ActiveAgencement(1)\nChangeTailleFenetre(Size(600,60), 0)\nActiveAgencement(0)");
    // Layout 0 must come back as 300 x 200: neither the 600 x 60 set last nor the 600 x 200 that
    // would hold both.
    EXPECT_EQ(clDoc.pGetElementRacine()->GetTailleFenetre(), (SIZE{300, 200}));
}

// Uses the pane as a user does, with right clicks on a thumbnail, and checks the effect on the
// layouts of the document rather than on the pane.
TEST_F(VignettesAgencements, OfferTheirMenuAndOpen)
{
    constexpr UINT ID_ACTIVE = 35504, ID_SUPPRIME = 35511;
    const CDocFenetre& clDoc =
        clJoue("CreeFenetre('FEN_A')\nMenu(35501)\nCliqueChamp('BTNAjouter')\nCliqueChamp('BTN_OK')");
    bureau::Travaille(1000);
    const CAgencementEdManager& clAgencements = clDoc.pGetElementRacine()->clGetAgencements();
    const std::uint64_t qwAvant = clAgencements.qwGetCourant();

    HWND hVignettes = nullptr;
    ::EnumChildWindows(
        m_pclProgramme->m_pMainWnd->m_hWnd,
        [](HWND hWnd, LPARAM lVers) -> BOOL {
            // FromHandlePermanent() gives null for a window without a lasting MFC object, and
            // dynamic_cast lets null through, so foreign windows are passed over.
            if (dynamic_cast<CWndSupportVignetteAgencementEd*>(CWnd::FromHandlePermanent(hWnd)))
                *reinterpret_cast<HWND*>(lVers) = hWnd;
            // The search goes on after a match, so if there were several the last would be kept.
            return TRUE;
        },
        reinterpret_cast<LPARAM>(&hVignettes));
    ASSERT_NE(hVignettes, nullptr);
    // One row for the original layout and one for the layout just added. Fewer would leave nothing
    // under the click further down.
    ASSERT_EQ(clDialogueOuvert(u"SupportVignetteMultivue").nLignes(u"ZRVignette"), 2);
    // The answer to the menu is prepared before the click, as the menu opens while the click is
    // being handled.
    const auto Choisit = [&](UINT nCommande) {
        constexpr int X = 80, SECONDE_VIGNETTE = 310;
        bureau::RepondMenu(nCommande);
        bureau::CliqueEcran(hVignettes, X, SECONDE_VIGNETTE, MK_RBUTTON);
        bureau::Travaille(1000);
    };
    Choisit(ID_ACTIVE);
    // The second thumbnail was not the current one, so choosing it has to change the identifier.
    EXPECT_NE(clAgencements.qwGetCourant(), qwAvant);
    Choisit(ID_SUPPRIME);
    EXPECT_LT(clAgencements.nGetNb(), 2);
}
} // namespace
