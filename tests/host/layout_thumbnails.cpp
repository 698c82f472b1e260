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
    CDocFenetre& clJoue(const char* pszLignes)
    {
        CPilotageHote& clPilotage = m_pclProgramme->clGetPilotage(); // fills dialogs, too
        clPilotage.AjouteLignes("essai", pszLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        EXPECT_EQ(clPilotage.sGetEchec(), "");
        m_pclProgramme->clGetModules().LiberePilote();
        return static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    }
};

TEST_F(VignettesAgencements, CopiesHaveTheirOriginalsPlaceAndSizeInEachLayout)
{
    const struct
    {
        std::string sPrend; // into the clipboard
        const char16_t* pszColle;
    } tab[] = {{"CopieDansPressePapier()", u"BTN_A1"}, {"Menu(57635)", u"BTN_A"}};
    for (const auto& st : tab) {
        SCOPED_TRACE(st.sPrend);
        const CDocFenetre& clDoc =
            clJoue(("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(20,20,120,60), 'BTN_A')\n"
                    "Menu(35501)\nCliqueChamp('BTNAjouter')\nCliqueChamp('BTN_OK')\n"
                    "ActiveAgencement(1)\nSelection('BTN_A')\nMenu(35506)\nMenu(35507)\n"
                    "ChangeTailleChamp(Rect(200,100,250,120), 'BTN_A')\nActiveAgencement(0)\nSelection('BTN_A')\n" +
                    st.sPrend + "\nCollePressePapier()\nChangeTailleChamp(Size(70,40))\nActiveAgencement(1)")
                       .c_str());
        const CEBase* pclCopie = clDoc.pGetObjetFenetre()->pChercheElementParNom(st.pszColle);
        ASSERT_NE(pclCopie, nullptr);
        EXPECT_EQ(pclCopie->GetRect(), (RECT{200, 100, 250, 120}));
    }
}

TEST_F(VignettesAgencements, CopiesStayInsideInTheLayoutsThatNobodySees)
{
    const struct
    {
        std::string sAutrePlace, sColle;
    } tab[] = {{"Rect(20,10,120,50)", "Point(5,5)"}, {"Rect(500,400,600,440)", "Point(500,420)"}};
    for (const auto& st : tab) {
        SCOPED_TRACE(st.sColle);
        const CDocFenetre& clDoc =
            clJoue(("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(300,200,400,240), 'BTN_A')\n"
                    "Menu(35501)\nCliqueChamp('BTNAjouter')\nCliqueChamp('BTN_OK')\n"
                    "ActiveAgencement(1)\nSelection('BTN_A')\nMenu(35506)\nMenu(35507)\n"
                    "ChangeTailleChamp(" +
                    st.sAutrePlace +
                    ", 'BTN_A')\nActiveAgencement(0)\nSelection('BTN_A')\nCopieDansPressePapier()\n"
                    "CollePressePapier(2," +
                    st.sColle + ")\nActiveAgencement(1)")
                       .c_str());
        const RECT rc = clDoc.pGetObjetFenetre()->pChercheElementParNom(u"BTN_A1")->GetRect();
        const RECT rcFenetre = clDoc.pGetElementRacine()->GetRectLocal();
        RECT rcDedans;
        IntersectRect(&rcDedans, &rc, &rcFenetre);
        EXPECT_EQ(rcDedans, rc);
    }
}

TEST_F(VignettesAgencements, ControlsThatBecomeATemplateOrAWindowStandWhereEachHasThem)
{
    const struct
    {
        std::string sCommande;
        const char16_t* pszNom;
    } tab[] = {{"Repond('fichier','C:/projet/MDLC_A.kxt')\nMenu(34791)", u"CMOD_1.BTN_A"},
               {"Repond('fichier','C:/projet/FI_A.kxw')\nMenu(34642)", u"CFI_1"}};
    for (const auto& st : tab) {
        SCOPED_TRACE(st.sCommande);
        const CDocFenetre& clDoc =
            clJoue(("CreeFenetre('FEN_A')\nAjouteChamp(4, Rect(300,200,400,240), 'BTN_A')\n"
                    "Menu(35501)\nCliqueChamp('BTNAjouter')\nCliqueChamp('BTN_OK')\nActiveAgencement(1)\n"
                    "Selection('BTN_A')\nMenu(35506)\nChangeTailleChamp(Rect(20,10,120,50), 'BTN_A')\n"
                    "ActiveAgencement(0)\nSelection('BTN_A')\n" +
                    st.sCommande + "\nActiveAgencement(1)")
                       .c_str());
        const CEBase* pcl = clDoc.pGetObjetFenetre()->pChercheElementParNom(st.pszNom);
        ASSERT_NE(pcl, nullptr);
        EXPECT_EQ(pcl->GetRect(), (RECT{20, 10, 120, 50}));
    }
}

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
