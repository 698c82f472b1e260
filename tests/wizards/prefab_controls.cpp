// Ready-made controls: their descriptions, the catalogue, and what comes into a window.

#include "base/files/file_system_operations.h"
#include "base/host/host_services.h"
#include "base/host/run_context.h"
#include "base/values/variant_value.h"
#include "elements/window/window_element.h"
#include "platform/host/automation/macro_recorder.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "wizards/prefab/business_control_drop.h"
#include "wizards/prefab/business_controls.h"

namespace {
// Drives a host program through macro scripts to check how ready-made controls are read from JSON
// descriptions, filtered, and dropped into a window with the files they need. The fixture shares
// one gesture that picks a control in the popup and puts it in a new window, after which the tests
// count controls and look for project files. Tests that ask the catalogue itself build a manager
// and wait for its loading before the first query. The parameterised suite at the end tries a
// control out and searches the bytes handed to the program that shows it.
class ChampsPrets : public CProgrammeEssai
{
protected:
    ChampsPrets() : CProgrammeEssai(false) {}

    // The casts are unchecked, so a script must have created a window first. With two windows
    // open, this follows whichever view is active.
    CObjetFenetre& clObjet()
    {
        return *static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive())->pGetDocFenetre()->pGetObjetFenetre();
    }
    int nNbChamps() { return clObjet().pGetFenetre()->nGetNbEnfants(); }

    // From the popup into the window, unless the last lines say otherwise.
    std::string sPrend(const std::string& sFin = "Souris(\"appuie\",200,150)\nSouris(\"relache\",200,150)\n")
    {
        // The search text has to be typed before row 1 is chosen, because it decides which control
        // that row shows. The click starts the placing and the move carries it over the window, so
        // sFin decides whether it ends in a drop or is given up. An empty result means the script
        // ran without error.
        const std::string s =
            sLance("CreeFenetre(\"FEN_A\")\nChangeTailleFenetre(Size(500,400), 0)\nRuban(\"KXFEN_Btn_Prefa00\")\n"
                   "EcritChamp(\"SAI_Recherche\",\"mot passe\")\nEcritChamp(\"ZR_Champs\",1)\n"
                   "CliqueChamp(\"ZR_Champs\")\nSouris(\"bouge\",200,150)\n" +
                   sFin);
        bureau::Travaille();
        return s;
    }
};
} // namespace

TEST_F(ChampsPrets, DamagedDescriptionsAreLeftOutAndNoneLeadsElsewhere)
{
    // The accepted control is awkward on purpose: a UTF-8 byte order mark, a lower-case "title"
    // with one text per language, a thumbnail path that climbs out of the folder, and no ID.
    Pose("data/Metier/KX/Bon/description.json",
         "\xEF\xBB\xBF{\"title\":{\"US\":\"Clock\",\"FR\":\"Pendule\"},\"Category\":[\"beta\",\"Alpha\"],"
         "\"Main\":\"a.kxw\",\"Thumbnail\":\"../../secret.png\",\"Keywords\":\"heure\",\"IDTypeControl\":2,"
         "\"IsRunable\":false,\"fRepExe\":[\"cm/x.dll\",\"CM/../y.dll\",\"Autre/z.dll\"]}");
    Pose("data/Metier/KX/Bon/a.kxw", "x");
    // Has neither Category nor Main and lies one folder deeper, yet it is accepted. Since the
    // other accepted control names Alpha and beta, the third category expected below, Autre, is
    // where this one lands.
    Pose("data/Metier/KX/Groupe/Nu/description.json", "{\"Title\":\"Nu\",\"ID\":\"N1\",\"Version\":{}}");
    // Three reasons for refusal follow: a main file that isn't there, a main file reached through
    // the parent folder, and JSON that stops inside a string.
    Pose("data/Metier/KX/Absent/description.json", "{\"Category\":\"Vide\",\"Main\":\"b.kxw\"}");
    Pose("data/Metier/KX/Ailleurs/description.json", "{\"Main\":\"..\\\\Bon\\\\a.kxw\"}");
    Pose("data/Metier/KX/Coupe/description.json", "{\"Title\":\"Coup");
    // The manager reads from this directory, so it must be set before the manager loads.
    m_pclProgramme->clGetReglages().FixeRepertoire(u"Data", u"C:\\data");

    CChampPrefaManagerFEN clManager(false);
    clManager.ChargeEtAttend();
    std::vector<std::string> tabRefus;
    for (const CXYString& s : clManager.tabGetRefus()) tabRefus.push_back(s8Bits(s.sGetChaine()));
    // Sorted so that the comparison doesn't depend on the order in which folders are found.
    std::ranges::sort(tabRefus);
    EXPECT_EQ(tabRefus, (std::vector<std::string>{"Absent", "Ailleurs", "Coupe"}));
    std::vector<std::string> tabCategories;
    for (const auto& pcl : clManager.tabGetCategories()) tabCategories.push_back(s8Bits(pcl->m_sNom.sGetChaine()));
    EXPECT_EQ(tabCategories, (std::vector<std::string>{"Alpha", "Autre", "beta"})) << "none without a control";

    // Without an ID, the name of the main file identifies the control, and case doesn't matter:
    // A.KXW finds a.kxw.
    const CChampPrefaBase* pclBon = clManager.pChercheParID(u"A.KXW");
    ASSERT_TRUE(pclBon);
    EXPECT_EQ(pclBon->m_sTitre, u"Pendule");
    // The control survives a thumbnail outside its folder; just the path is dropped.
    EXPECT_TRUE(pclBon->clGetSource().sGetCheminVignette().bEstVide());
    EXPECT_FALSE(pclBon->clGetSource().bEstExecutable());
    EXPECT_TRUE(clManager.bExisteTypeChamp(2));
    EXPECT_FALSE(clManager.bExisteTypeChamp(3));
    EXPECT_TRUE(clManager.pChercheParID(u"n1"));

    // One result is reused for the searches, so the categories looked at after a call are those of
    // the latest filter.
    stResultatFiltrePrefa st;
    const auto nTrouves = [&](const char16_t* pszRecherche, int nType = 0) {
        clManager.Filtre(pszRecherche, st, nType);
        return st.tabPrefas.size();
    };
    EXPECT_EQ(nTrouves(u""), 2u);
    EXPECT_EQ(st.tabCategories.size(), 3u);
    EXPECT_EQ(nTrouves(u"PENDULE*alpha"), 1u);
    // Three again, but not the same three: only the clock is left, which gives Alpha and beta, and
    // the entry for everything is put in front.
    ASSERT_EQ(st.tabCategories.size(), 3u);
    EXPECT_EQ(st.tabCategories[0]->m_sNom, u"<Tous>") << "once something is hidden";
    // One control is called Pendule and the other Nu, so no single control answers to both words.
    EXPECT_EQ(nTrouves(u"pendule nu"), 0u);
    EXPECT_EQ(nTrouves(u"", 2), 1u);
}

TEST_F(ChampsPrets, OneComesWithItsFilesAndGoesInOneStep)
{
    ASSERT_EQ(sPrend(), "");
    // A single drop brings four controls, so the undo below has to remove four at once.
    EXPECT_EQ(nNbChamps(), 4);
    EXPECT_EQ(clObjet().pGetFenetre()->pGetEnfantBase(0)->clGetLienExterne().nGetTypeLien(), 1);
    EXPECT_NE(clProjet().nGetTypeElement(u"FEN_MotDePasseOublie"), 0);
    EXPECT_TRUE(bExiste("projet/FEN_MotDePasseOublie.kxw"));
    // The window that the control opens is imported into the project, but the catalogue's own
    // description stays where it was.
    EXPECT_FALSE(bExiste("projet/description.json"));
    EXPECT_EQ(sLance("Touche(\"Ctrl+Z\")"), "");
    EXPECT_EQ(nNbChamps(), 0);
}

TEST_F(ChampsPrets, OneHasItsTextsInEachLanguageOfTheProject)
{
    // The order of the languages matters: French is index 0 and English index 1, which is how RUE
    // is indexed below. The file must exist before the project is opened.
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nColleChampMetier(\"Adresse\",Point(20,20))"), "");
    const CEBase& clRue = *clObjet().pGetFenetre()->pGetEnfantBase(0);
    const char16_t* const RUE[] = {u"Rue", u"Street"};
    for (const int i : {0, 1}) {
        CAny clTexte;
        // Texts are stored by layout number, so the index of the language is converted first.
        EXPECT_TRUE(clRue.LitPropAgencement(PROP_LIBELLE, clRue.nGetNumeroAgencement(i), clTexte));
        EXPECT_EQ(clTexte.sVersTexte(), RUE[i]);
    }
}

TEST_F(ChampsPrets, MacrosPlaceThemAgainWithoutTheClipboard)
{
    auto& clMacro = static_cast<CEnregistreurHote&>(*m_pclProgramme->pGetEnregistreurMacro());
    clMacro.Commence();
    // The pointer moves on before the button goes down, so the drop happens at (640,380) and not
    // at the first point hovered. The macro has to reproduce that final place.
    ASSERT_EQ(sPrend("Souris(\"bouge\",640,380)\nSouris(\"appuie\",640,380)\nSouris(\"relache\",640,380)\n"), "");
    clMacro.Termine();
    std::string sMacro;
    for (const std::u16string& s : clMacro.tabGetLignes()) sMacro += s8Bits(s) + "\n";
    // A line that pastes would make the replay depend on whatever the clipboard holds at that
    // moment.
    EXPECT_EQ(sMacro.find("CollePressePapier"), std::string::npos) << sMacro;
    ASSERT_EQ(nNbChamps(), 4);
    const RECT rc = clObjet().pGetFenetre()->pGetEnfantBase(0)->GetRect();
    EXPECT_GT(rc.left, 0);
    // FEN_B becomes the active window, so the count and the rectangle read afterwards belong to
    // the replay and not to the recording.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\n" + sMacro), "");
    ASSERT_EQ(nNbChamps(), 4) << sMacro;
    EXPECT_EQ(clObjet().pGetFenetre()->pGetEnfantBase(0)->GetRect(), rc) << sMacro;
}

TEST_F(ChampsPrets, GivingUpLeavesNothingBehind)
{
    // Escape replaces the press and release, so the gesture has begun but nothing is dropped.
    ASSERT_EQ(sPrend("Touche(\"Escape\")\n"), "");
    EXPECT_EQ(nNbChamps(), 0);
    EXPECT_EQ(clProjet().nGetTypeElement(u"FEN_MotDePasseOublie"), 0);
    EXPECT_FALSE(bExiste("projet/FEN_MotDePasseOublie.kxw"));
}

TEST_F(ChampsPrets, AnAnimatedPictureBringsItsFile)
{
    auto& clMacro = static_cast<CEnregistreurHote&>(*m_pclProgramme->pGetEnregistreurMacro());
    clMacro.Commence();
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nRuban(\"KXFEN_Btn_ImageAnimee00\")\nEcritChamp(\"ZRSelecteur\",2)\n"
                     "CliqueChamp(\"ZRSelecteur\")\nSouris(\"bouge\",90,90)\nSouris(\"appuie\",90,90)\n"
                     "Souris(\"relache\",90,90)"),
              "");
    bureau::Travaille();
    ASSERT_EQ(nNbChamps(), 1);
    EXPECT_TRUE(bExiste("projet/coeur.png"));
    // The recorder ran from before the window was created, so its lines cover the whole gesture.
    for (const std::u16string& s : clMacro.tabGetLignes())
        EXPECT_FALSE(s.starts_with(u"CollePressePapier")) << "it never lay on the clipboard";
}

TEST_F(ChampsPrets, ThePaneStaysOpenWhileOneIsPutDown)
{
    constexpr UINT VOLET = 57914;
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nChangeTailleFenetre(Size(500,400), 0)"), "");
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, VOLET, 0);
    bureau::Travaille();
    CFenetrePilotee f = clDialogueOuvert(u"VoletPrefa");
    ASSERT_EQ(f.nLignes(u"ZR_Categorie"), 2);
    f.Choisit(u"ZR_Categorie", 2);
    ASSERT_EQ(f.nLignes(u"ZR_Champs"), 1);
    f.Choisit(u"ZR_Champs", 1);
    POINT pt{200, 150};
    // The point is given in the client area of the view and converted to screen coordinates for
    // the simulated drop.
    ClientToScreen(m_pclProgramme->pGetVueActive()->m_hWnd, &pt);
    // The answer to the drag is prepared before the click, because the click is what starts the
    // drag.
    bureau::RepondGlisser(DROPEFFECT_COPY, pt);
    f.Clique(u"ZR_Champs");
    EXPECT_EQ(nNbChamps(), 4);
    EXPECT_EQ(f.nLignes(u"ZR_Champs"), 1);
}

TEST_F(ChampsPrets, TheirCodeComesAlong)
{
    constexpr int CLIC = 18;
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_Modele\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_Un\")\n"
                     "AjouteChamp(4, Rect(20,60,120,90), \"BTN_Deux\")\n"),
              "");
    // Holds the cases that renaming must tell apart: an identifier in other capitals, the same
    // name inside a string, one inside a comment, and BTN_Un2, which merely begins like BTN_Un.
    clObjet().pGetObjetCode()->FixeCode(u"FEN_Modele.BTN_Un", CLIC,
                                        u"BTN_DEUX = \"BTN_Deux\" // BTN_Un\nInfo(BTN_Un, BTN_Un2)");
    // The window must be saved before its file can be copied into the catalogue as the main file
    // of a control.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\n"), "");
    std::filesystem::create_directories(m_clDossier / "data/Metier/KX/Code");
    std::filesystem::copy_file(m_clDossier / "projet/FEN_Modele.kxw", m_clDossier / "data/Metier/KX/Code/a.kxw");
    Pose("data/Metier/KX/Code/description.json",
         "{\"Title\":\"Code\",\"Category\":\"Essai\",\"ID\":\"C1\",\"Main\":\"a.kxw\"}");
    m_pclProgramme->clGetReglages().FixeRepertoire(u"Data", u"C:\\data");
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")"), "");
    CChampPrefaManagerFEN clManager(false);
    clManager.ChargeEtAttend();
    const CChampPrefaBase* pclPrefa = clManager.pChercheParID(u"C1");
    ASSERT_TRUE(pclPrefa);
    ASSERT_TRUE(pclPrefa->clGetSource().pCreeAction(clObjet())->bDeposeDansVue(
        static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()), {20, 20}));
    // Gives null when nothing was dropped, so the test stops at the next assertion instead of
    // asking for a child that isn't there.
    const CEBase* pcl = nNbChamps() ? clObjet().pGetFenetre()->pGetEnfantBase(0) : nullptr;
    ASSERT_TRUE(pcl);
    CXYString sCode;
    EXPECT_TRUE(clObjet().pGetObjetCode()->bGetCode(pcl->NomComplet(), CLIC, sCode));
    const CXYString sUn = pcl->sGetNom(), sDeux = clObjet().pGetFenetre()->pGetEnfantBase(1)->sGetNom();
    EXPECT_NE(sUn, u"BTN_Un");
    // The new names are read from the controls rather than predicted. Both identifiers follow
    // them, while the string, the comment and BTN_Un2 stay as they were.
    EXPECT_EQ(sCode, sChaineFormatee(u"%s = \"BTN_Deux\" // BTN_Un\nInfo(%s, BTN_Un2)", sDeux, sUn))
        << "by their new names";
}

// Editions differ in whether a tried-out control stands in a window with all that the template brings.
class EssaiChampPret : public CProgrammeEssai, public testing::WithParamInterface<int>
{
protected:
    // The edition is a global variable, so it is put back even when a test stops at a failed
    // assertion.
    ~EssaiChampPret() override { CodeProduitHote = EDITIONHOTE_BUREAU; }
};

TEST_P(EssaiChampPret, ShowsWhatTheTemplateBringsInTwoEditions)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAppliqueGabarit(31, \"250 Azur\")"), "");
    CObjetFenetre& clObjet = *static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive())->pGetObjetFenetre();
    CChampPrefaManagerFEN clManager(false);
    clManager.ChargeEtAttend();
    const CChampPrefaBase* pclPret = clManager.pChercheParID(u"Identification");
    ASSERT_TRUE(pclPret);
    CodeProduitHote = static_cast<BYTE>(GetParam()); // the other editions don't open windows in this host
    pclPret->clGetSource().Teste(nullptr, &clObjet);

    // What the program is given that shows it.
    STContexteGoMetier st;
    // The mask clears the top bit of the tick count, which keeps the number from being negative
    // under %d.
    ASSERT_TRUE(st.bRecoit(sChaineFormatee(u"GoMetier_%d", static_cast<int>(::GetTickCount() & INT_MAX))));
    ASSERT_FALSE(st.tabElements.empty());
    const std::vector<BYTE>& tab = st.tabElements[0].tabOctets;
    constexpr std::string_view BANDE = "LIB_Bande";
    // The cast makes both sides unsigned bytes. When the name isn't found the range is empty, and
    // its size of 0 becomes false.
    const bool bBande =
        std::ranges::search(tab, BANDE, [](BYTE n, char c) { return n == static_cast<BYTE>(c); }).size();
    EXPECT_EQ(bBande, GetParam() == 2 || GetParam() == 18);
}
INSTANTIATE_TEST_SUITE_P(Editions, EssaiChampPret, testing::Values(EDITIONHOTE_BUREAU, 2, 18));
