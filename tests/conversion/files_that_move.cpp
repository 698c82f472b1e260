// Windows that go to another folder or project, and the files that they name.

#include "autres/commun_editeur/documents/document_base.h"
#include "autres/commun_editeur/documents/document_template.h"
#include "base/files/file_system_operations.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor.h"
#include "objects/project/dependency_lists.h"
#include "objects/window/window_object.h"
#include "platform/host/analysis/project_data.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/host/project/element_move.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/style_operations.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_layers.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"

namespace {
// Moves and copies windows between folders and projects, and checks which files go along, which
// stay and how the paths in the window are rewritten. Cree sets up the windows that most tests
// begin with: one picture that FEN_A alone uses, and one that it shares with FEN_B. Ecrit changes
// and saves a window, sDeplace runs the operation and gives the error message, and sImage reads
// the result back from the file on disk. First come the suffixes that mark one picture in several
// resolutions, as moves depend on finding them.
TEST(DependencyLists, AnImageBringsItsOtherResolutions)
{
    struct
    {
        const char16_t *pszNom, *pszRadical;
        int nNiveau, nFamille;
    } constexpr CAS[] = {{u"img\\logo@DPI2X.png", u"img\\logo", 3, 2},
                         {u"logo@dpi160.png", u"logo", 1, 1},
                         {u"logo@dpi1_5x", u"logo", 2, 2},
                         {u"img\\logo@dpi2x_old.png", u"img\\logo@dpi2x_old", 0, 0},
                         {u"img@dpi2x.old\\logo.png", u"img@dpi2x.old\\logo", 0, 0},
                         {u"moi@ici.png", u"moi@ici", 0, 0}};
    for (const auto& st : CAS) {
        CXYString sRadical;
        // Not set beforehand: the function has to fill it in also when it finds no suffix.
        int nFamille;
        EXPECT_EQ(nAnalyseSuffixeDpi(st.pszNom, &sRadical, nullptr, &nFamille), st.nNiveau);
        EXPECT_EQ(nFamille, st.nFamille);
        EXPECT_EQ(sRadical, st.pszRadical);
    }
    // b and B are one picture, whatever the case. a has no suffix and brings nothing, so the last
    // call gives 1 + 5 = 6 names.
    std::vector<CXYString> tab{u"a.png", u"b@dpi1x.png", u"B@DPI2X.PNG"};
    AjouteVariantesDpiTableau(0, tab);
    EXPECT_EQ(tab.size(), 3u);
    AjouteVariantesDpiTableau(DPI_VARIANTES | DPI_EXISTANTES, tab);
    EXPECT_EQ(tab.size(), 3u) << "none of them is there";
    AjouteVariantesDpiTableau(DPI_VARIANTES, tab);
    EXPECT_EQ(tab.size(), 6u) << "b in five resolutions, each once";
}

class Deplacements : public CProgrammeEssai
{
protected:
    // Two resolutions of one picture. Cree writes the first into FEN_A and the second into no
    // window, so a move has to find the second through the first.
    static constexpr const char *IMAGE = "projet/img/logo@dpi1x.png", *DOUBLE = "projet/img/logo@dpi2x.png";

    // FEN_A shows a picture, and FEN_B another one that both have.
    void Cree()
    {
        for (const char* psz : {IMAGE, DOUBLE, "projet/img/commun.png"}) Pose(psz, psz);
        ASSERT_EQ(
            sLance("CreeFenetre(\"FEN_A\")\n"
                   "AjouteChamp(8, Rect(20,20,120,50), \"IMG_A\")\nAjouteChamp(8, Rect(20,60,120,90), \"IMG_B\")\n"
                   "AjouteChamp(4, Rect(20,100,120,130), \"BTN_A\")\nSauveFenetre()\nFermeFenetre()\n"
                   "CreeFenetre(\"FEN_B\")\nAjouteChamp(8, Rect(20,20,120,50), "
                   "\"IMG_C\")\nSauveFenetre()\nFermeFenetre()\n"),
            "");
        m_pclProgramme->clGetModules().LiberePilote();
        // FEN_A alone names the logo, which may therefore leave with it. commun.png is in both
        // windows and has to stay for FEN_B.
        Ecrit(u"FEN_A", u"IMG_A", u"C:\\projet\\img\\logo@dpi1x.png");
        Ecrit(u"FEN_A", u"IMG_B", u"C:\\projet\\img\\commun.png");
        Ecrit(u"FEN_B", u"IMG_C", u"C:\\projet\\img\\commun.png");
    }
    // The window is opened, changed in all layouts and saved, so that the change is on disk when a
    // move reads it. The window and the control have to exist.
    static void Ecrit(const char16_t* pszFenetre, const char16_t* pszChamp, const char16_t* pszImage)
    {
        IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
        const auto clObjet = clEditeur.pOuvreObjet(pszFenetre, {});
        clEditeur.pChercheElementParNom(*clObjet, pszChamp)
            ->bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(pszImage));
        ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
    }
    // Reads the file and not a window that may be open. A file or control that is missing gives ?,
    // which equals no path and fails the comparison.
    static std::u16string sImage(const char16_t* pszFichier, const char16_t* pszChamp)
    {
        const auto clObjet = pGetEditeurFenetres()->pChargeObjetDepuisFichier(pszFichier);
        const CEBase* pcl = clObjet ? pGetEditeurFenetres()->pChercheElementParNom(*clObjet, pszChamp) : nullptr;
        return pcl ? pcl->sLitProp(PROP_VALEURINITIALE).sGetChaine() : u"?";
    }
    // Empty means that it worked. Tests of a refusal therefore also need the error to have a
    // message.
    std::u16string sDeplace(const stDEPLACEMENT& st)
    {
        CXError clErreur;
        return bDeplaceElement(*m_pclProgramme, st, clErreur) ? u"" : clErreur.sGetMessage();
    }
};

// Whoever asks for the files of a window, or copies them, gets an image in all its resolutions.
TEST_F(Deplacements, FilesOfAWindowAreListedAndCopiedInAllResolutions)
{
    Cree();
    std::vector<CXYString> tabFichiers;
    // The window names the resolution dpi1x alone; dpi2x gets into the list through it, and once.
    ASSERT_TRUE(pGetEditeurFenetres()->bListeDependancesFichier(u"C:\\projet\\FEN_A.kxw", tabFichiers));
    EXPECT_EQ(std::ranges::count(tabFichiers, CXYString(u"C:\\projet\\img\\logo@dpi2x.png")), 1);
    const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_A", {});
    std::filesystem::create_directory(m_clDossier / "copies");
    EXPECT_TRUE(clObjet->CopieFichiersDependancesTous(u"C:\\copies"));
    EXPECT_TRUE(bExiste("copies/logo@dpi1x.png") && bExiste("copies/logo@dpi2x.png"));
}

TEST_F(Deplacements, AFileThatOtherCodeNamesStays)
{
    Cree();
    const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_B", {});
    // The code names the picture by a path from the project, and no control of FEN_B shows it.
    // That has to be enough to keep it, and FEN_A then goes on naming the old place.
    clObjet->pGetObjetCode()->FixeCode(u"FEN_B", 18, u"IMG_C = \"img\\logo@dpi1x.png\"");
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*clObjet));
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"ventes"}), u"");
    EXPECT_TRUE(bExiste(IMAGE));
    EXPECT_EQ(sImage(u"C:\\projet\\ventes\\FEN_A.kxw", u"IMG_A"), u"C:\\projet\\img\\logo@dpi1x.png");
}

TEST_F(Deplacements, AWindowTakesItsOwnFilesToAnotherFolder)
{
    Cree();
    Ecrit(u"FEN_B", u"IMG_C", u"img/commun.png"); // as people type it
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"ventes"}), u"");
    EXPECT_FALSE(bExiste("projet/FEN_A.kxw"));
    EXPECT_EQ(sImage(u"C:\\projet\\ventes\\FEN_A.kxw", u"IMG_A"), u"C:\\projet\\ventes\\img\\logo@dpi1x.png");
    // FEN_B names this one as img/commun.png, with no drive and the other slash. It has to be seen
    // as the same file, or it would be taken away from FEN_B.
    EXPECT_EQ(sImage(u"C:\\projet\\ventes\\FEN_A.kxw", u"IMG_B"), u"C:\\projet\\img\\commun.png");
    EXPECT_FALSE(bExiste(IMAGE) || bExiste(DOUBLE)) << "the other resolution goes with it";
    EXPECT_TRUE(bExiste("projet/ventes/img/logo@dpi2x.png") && bExiste("projet/img/commun.png"));
    EXPECT_EQ(clProjet().sGetCheminElement(u"FEN_A"), u"C:\\projet\\ventes\\FEN_A.kxw");

    Pose("projet/img/seul.png", "seul");
    Ecrit(u"FEN_A", u"IMG_A", u"C:\\projet\\img\\seul.png");
    // FEN_A starts from ventes this time, and the picture already lies in img, where the window
    // goes. No other window names it, yet it mustn't move.
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"img"}), u"");
    EXPECT_EQ(sImage(u"C:\\projet\\img\\FEN_A.kxw", u"IMG_A"), u"C:\\projet\\img\\seul.png");
    EXPECT_TRUE(bExiste("projet/img/seul.png")) << "the window came to where it lies";
}

TEST_F(Deplacements, APathThatWasTypedWithoutADriveFollowsToo)
{
    Cree();
    char16_t szAvant[MAX_PATH + 1];
    // A path that begins with a slash is completed with the current drive, so the test needs C: as
    // the current one.
    GetFullPathNameW(u".", std::size(szAvant), szAvant, nullptr);
    ASSERT_TRUE(SetCurrentDirectoryW(u"C:\\"));
    Ecrit(u"FEN_A", u"IMG_A", u"/projet/img/logo@dpi1x.png");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"ventes"}), u"");
    EXPECT_EQ(sImage(u"C:\\projet\\ventes\\FEN_A.kxw", u"IMG_A"), u"C:\\projet\\ventes\\img\\logo@dpi1x.png");
    EXPECT_TRUE(bExiste("projet/ventes/img/logo@dpi1x.png"));
    // The current folder belongs to the whole process; the tests that follow would otherwise start
    // from C:\.
    SetCurrentDirectoryW(szAvant);
}

TEST_F(Deplacements, FilesThatStayAreToldFromTheNewPlace)
{
    Cree();
    Ecrit(u"FEN_A", u"IMG_B", u".\\img\\commun.png");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"copies", .sNom = u"FEN_A2", .bCopie = true}), u"");
    // From copies, one folder deeper, the same file is one step up: .\img becomes ..\img. The path
    // stays relative, as it was typed.
    EXPECT_EQ(sImage(u"C:\\projet\\copies\\FEN_A2.kxw", u"IMG_B"), u"..\\img\\commun.png");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"ventes"}), u"");
    EXPECT_EQ(sImage(u"C:\\projet\\ventes\\FEN_A.kxw", u"IMG_B"), u"..\\img\\commun.png");

    Ecrit(u"FEN_B", u"IMG_C", u".\\img\\commun.png");
    // Saving into another folder has to adapt the path as a move does, without touching the file
    // of the window that was opened.
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_B\", 1)\nSauveFenetre('C:\\projet\\ventes\\FEN_Z.kxw')\nFermeFenetre()"), "");
    EXPECT_EQ(sImage(u"C:\\projet\\ventes\\FEN_Z.kxw", u"IMG_C"), u"..\\img\\commun.png") << "saved elsewhere";
    EXPECT_EQ(sImage(u"C:\\projet\\FEN_B.kxw", u"IMG_C"), u".\\img\\commun.png");
}

TEST_F(Deplacements, ControlsInsideOthersKeepTheFilesThatStay)
{
    Cree();
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_D\")\nAjouteChamp(16, Rect(10,10,310,210), \"ONG_D\")\n"
                     "AjouteChamp(8, Rect(40,80,140,110), \"IMG_D\")\nSauveFenetre()\nFermeFenetre()\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    Ecrit(u"FEN_D", u"IMG_D", u"C:\\projet\\img\\commun.png");
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    const auto clObjet = clEditeur.pOuvreObjet(u"FEN_D", {});
    CEBase& clImage = *clEditeur.pChercheElementParNom(*clObjet, u"IMG_D");
    // The image is put into a pane after its path was written, and the full name proves it. A
    // search through the direct children of the window alone would miss it. FEN_A and FEN_B name
    // the file too, so it has to stay.
    ASSERT_TRUE(
        clEditeur.bDeplaceElementDansVolet(*clObjet, *clEditeur.pChercheElementParNom(*clObjet, u"ONG_D"), 1, clImage));
    ASSERT_EQ(clImage.NomComplet(), u"FEN_D.ONG_D.IMG_D");
    ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
    ASSERT_EQ(sDeplace({.sElement = u"FEN_D", .sDossier = u"ventes"}), u"");
    EXPECT_EQ(sImage(u"C:\\projet\\ventes\\FEN_D.kxw", u"IMG_D"), u"C:\\projet\\img\\commun.png");
}

TEST_F(Deplacements, AnotherProjectGetsTheWindowWithAllItsFiles)
{
    Cree();
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    clProjet().bFixePremiereFenetre(u"FEN_A");
    // The copy comes first, as it leaves the source whole for the move.
    for (const bool bCopie : {true, false}) {
        SCOPED_TRACE(bCopie);
        const std::u16string sDossier = bCopie ? u"" : u"sous";
        // After the copy the other project lists FEN_A and would refuse the name a second time.
        // The old table is put back, and the move goes to the folder sous, where no file is in the
        // way.
        if (!bCopie) Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
        ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sProjet = u"C:\\autre", .sDossier = sDossier, .bCopie = bCopie}),
                  u"");
        const std::u16string sCible = u"C:\\autre\\" + sDossier + (bCopie ? u"" : u"\\");
        EXPECT_EQ(sImage((sCible + u"FEN_A.kxw").c_str(), u"IMG_A"), sCible + u"img\\logo@dpi1x.png");
        // FEN_B at home still needs this picture, so the other project gets a copy of it even when
        // the window moves.
        EXPECT_EQ(sImage((sCible + u"FEN_A.kxw").c_str(), u"IMG_B"), sCible + u"img\\commun.png");
        EXPECT_NE(sOctets("autre/projet.tsv").find("FEN_A"), std::string::npos);
        EXPECT_EQ(bExiste("projet/FEN_A.kxw"), bCopie);
        EXPECT_EQ(bExiste(IMAGE), bCopie);
        EXPECT_TRUE(bExiste("projet/img/commun.png"));
        if (!bCopie) continue;
        // commun.png came with FEN_A and is used as it is, not refused as a file that is in the
        // way.
        ASSERT_EQ(sDeplace({.sElement = u"FEN_B", .sProjet = u"C:\\autre", .bCopie = true}), u"");
        EXPECT_EQ(sImage(u"C:\\autre\\FEN_B.kxw", u"IMG_C"), sCible + u"img\\commun.png") << "it is there already";
    }
    EXPECT_EQ(clProjet().nGetTypeElement(u"FEN_A"), 0);
    EXPECT_EQ(clProjet().sGetPremiereFenetre(), u"");
}

// However their paths are written.
TEST_F(Deplacements, OnlyFilesOfTheProjectGoAlong)
{
    Cree();
    Pose("dehors/photo.png", "dehors");
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    // Starts like a path in the project and leads out of it, so that comparing beginnings would be
    // wrong: it has to be resolved to C:\dehors\photo.png first.
    Ecrit(u"FEN_A", u"IMG_A", u"C:\\projet\\..\\dehors\\photo.png");
    Ecrit(u"FEN_A", u"IMG_B", u".\\img\\commun.png");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sProjet = u"C:\\autre"}), u"");
    EXPECT_TRUE(bExiste("dehors/photo.png"));
    EXPECT_FALSE(bExiste("autre/photo.png") || bExiste("autre/dehors/photo.png"));
    EXPECT_TRUE(bExiste("autre/img/commun.png"));
}

// A window and a query that the moved one uses go along, unless the other project has its own.
TEST_F(Deplacements, AnotherProjectGetsTheElementsThatTheWindowUses)
{
    Cree();
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_C\")\nAjouteChamp(14, Rect(20,20,220,44), \"COMBO_A\")\n"
                     "SauveFenetre()\nFermeFenetre()\n"),
              "");
    m_pclProgramme->clGetModules().LiberePilote();
    Pose("projet/REQ_A.sql", "SELECT 1");
    const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_C", {});
    CEBase& clCombo = *pGetEditeurFenetres()->pChercheElementParNom(*clObjet, u"COMBO_A");
    clCombo.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clCombo.bEcritProp(PROP_FICHIERPARCOURU, u"REQ_A");
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*clObjet));
    ASSERT_TRUE(clProjet().bAjouteElement(u"REQ_A", u"C:\\projet\\REQ_A.sql", 5));
    Pose("autre/REQ_A.sql", "SELECT 2");
    Pose("autre/projet.tsv", "nom\tautre\nelement\t5\tREQ_A\tREQ_A.sql\n");
    CXError clErreur;
    // The plan alone: FEN_C is still at home for the real move below. The window comes first, then
    // the query, with the file that is there already as its target.
    const auto tabPrevus =
        tabPrevoitDeplacement(*m_pclProgramme, {.sElement = u"FEN_C", .sProjet = u"C:\\autre"}, clErreur);
    ASSERT_EQ(tabPrevus.size(), 2u);
    EXPECT_EQ(tabPrevus[1].sCible, u"C:\\autre\\REQ_A.sql") << "which it will read there";
    // Without its file and, below, without its entry, the query is no longer the other project's
    // own and has to be brought.
    std::filesystem::remove(m_clDossier / "autre/REQ_A.sql");

    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nconfiguration\tMobile\tandroid\t2029\tFEN_X\n"
                             "configuration\tPC\twindows\t6\tFEN_X\ncourante\tMobile\n");
    const std::string sFenetre = sOctets("projet/FEN_C.kxw");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_C", .sProjet = u"C:\\autre"}), u"");
    EXPECT_EQ(sOctets("autre/FEN_C.kxw"), sFenetre) << "else who follows it as a model would ask to be updated";
    EXPECT_EQ(sOctets("autre/REQ_A.sql"), "SELECT 1");
    EXPECT_NE(sOctets("autre/projet.tsv").find("REQ_A"), std::string::npos);
    // The current configuration is Mobile, but the window goes into the list of PC.
    EXPECT_NE(sOctets("autre/projet.tsv").find("PC\twindows\t6\tFEN_X,FEN_C"), std::string::npos) << "for the desktop";
    EXPECT_TRUE(bExiste("projet/REQ_A.sql")) << "others may read it";
}

TEST_F(Deplacements, AnInternalWindowTakesNoOtherOnesPlaceInAnotherProject)
{
    Cree();
    // Run in both projects, so that the other one has an FI_A of its own that has nothing to do
    // with this one.
    const std::string sInterne =
        "CreeFenetre(\"FI_A\", 1)\nAjouteChamp(4, Rect(10,10,90,34), \"BTN_I\")\nSauveFenetre()\n"
        "FermeFenetre()\n";
    const std::string sFenetre = sInterne +
                                 "CreeFenetre(\"FEN_C\")\nAjouteChamp(31, Rect(20,20,320,200), \"CFI_A\")\n"
                                 "Propriete(\"ATTFENETREINTERNE\", \"FI_A\")\nSauveFenetre()\nFermeFenetre()\n";
    ASSERT_EQ(sLance(sFenetre), "");
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\autre"));
    ASSERT_EQ(sLance(sInterne), "");
    // A move starts from the project that is open, so it has to be projet again.
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    m_pclProgramme->clGetModules().LiberePilote();
    for (const char16_t* psz : {u"FEN_C", u"FEN_D"}) // the second one finds it there
        ASSERT_EQ(sDeplace({.sElement = u"FEN_C", .sProjet = u"C:\\autre", .sNom = psz, .bCopie = true}), u"");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\autre"));
    // The FI_A that was there and one FI_A_2. Had the second copy not found what the first
    // brought, there would be three.
    EXPECT_EQ(clProjet().tabGetElements(8).size(), 2u);
    for (const char16_t* psz : {u"FEN_C", u"FEN_D"}) {
        const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(psz, {});
        const CXYString sMontre =
            pGetEditeurFenetres()->pChercheElementParNom(*clObjet, u"CFI_A")->sLitProp(PROP_ATTFENETREINTERNE);
        EXPECT_EQ(sMontre, u"FI_A_2");
        const auto clInterne = m_pclProgramme->clGetModules().pGetEditeurFenetre(8)->pOuvreObjet(sMontre, {});
        ASSERT_TRUE(clInterne);
        EXPECT_EQ(clInterne->sGetNom(), sMontre);
    }
    // Back home it shows what it came from.
    ASSERT_EQ(sDeplace({.sElement = u"FEN_D", .sProjet = u"C:\\projet"}), u"");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    // FEN_D goes back to FI_A, which never left; coming home under the name FI_A_2 would make a
    // second one.
    EXPECT_EQ(clProjet().tabGetElements(8).size(), 1u);
    const auto clRevenue = pGetEditeurFenetres()->pOuvreObjet(u"FEN_D", {});
    EXPECT_EQ(pGetEditeurFenetres()->pChercheElementParNom(*clRevenue, u"CFI_A")->sLitProp(PROP_ATTFENETREINTERNE),
              u"FI_A");
}

// The other project has a model of that name.
TEST_F(Deplacements, AnotherProjectGetsTheModelThatAPastedBlockFollows)
{
    const std::string sBloc = "CreeFenetre(\"FEN_C\")\nAjouteChamp(4, Rect(20,20,110,44), \"BTN_M\")\nMenu(34791)\n"
                              "Menu(57634)\nSauveFenetre()\nFermeFenetre()\n",
                      sColle = "Menu(57637)\nSouris(\"appuie\",60,60)\nSouris(\"relache\",60,60)\n";
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    // The same model is made in both, so the names clash. projet comes last, as the block to be
    // pasted has to be its own.
    for (const char16_t* psz : {u"C:\\autre", u"C:\\projet"}) {
        ASSERT_TRUE(m_pclProgramme->bOuvreProjet(psz));
        ASSERT_EQ(sLance(sBloc), "");
    }
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\autre"));
    // Pasted twice: the second block has to find the model that came with the first, so that the
    // count below stays at two, the project's own and this one.
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_D\")\n" + sColle + sColle + "SauveFenetre()\n"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    EXPECT_EQ(clProjet().tabGetElements(20).size(), 2u);
    const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_D", {});
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(clObjet->pGetTemplate(i));
        EXPECT_EQ(clObjet->pGetTemplate(i)->sGetCheminTemplate(), u"C:\\autre\\MDLC_ModeleChamps1_2.kxt");
    }
}

// They name it; those of a copy name the copy.
TEST_F(Deplacements, TheTestsOfAWindowGoWithIt)
{
    Cree();
    // Three cases: the name itself, the name in small letters with a control after it, and FEN_AB,
    // which merely begins like it and must stay.
    const std::string sTests = "OuvreFenetre(\"FEN_A\", 1)\nLitChamp('fen_a.BTN_A', s)\nAffiche(\"FEN_AB\")\n";
    Pose("projet/FEN_A.script", sTests);
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"copies", .sNom = u"FEN_A2", .bCopie = true}), u"");
    EXPECT_EQ(sOctets("projet/copies/FEN_A2.script"),
              "OuvreFenetre(\"FEN_A2\", 1)\nLitChamp('FEN_A2.BTN_A', s)\nAffiche(\"FEN_AB\")\n");
    // A script in the way is enough to refuse the move, even where no window of that name lies.
    Pose("projet/pris/FEN_A.script", "others");
    EXPECT_NE(sDeplace({.sElement = u"FEN_A", .sDossier = u"pris"}), u"");
    // The cache has to go away with the window, or it would be left behind for one that is no
    // longer there.
    Pose("projet/FEN_A.kxw.cache", "of its text form");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"ventes"}), u"");
    EXPECT_EQ(sOctets("projet/ventes/FEN_A.script"), sTests);
    EXPECT_FALSE(bExiste("projet/FEN_A.script") || bExiste("projet/FEN_A.kxw.cache"));
}

TEST_F(Deplacements, TestsFollowTheNameOfTheirWindow)
{
    Cree();
    Pose("projet/FEN_A.script", "OuvreFenetre(\"FEN_A\", 1)\n");
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)\n"), "");
    auto* pclDoc = pGetDocTemplateParType(FENETRE_NORMALE)->pChercheDocumentParNomLogique(u"FEN_A");
    ASSERT_TRUE(pclDoc);
    // Renaming and saving are two steps, and the script has to have followed once both are done:
    // new file name, new name in its text, old file gone.
    pclDoc->RenommeElement(u"FEN_N");
    ASSERT_TRUE(pclDoc->DoFileSave());
    EXPECT_EQ(sOctets("projet/FEN_N.script"), "OuvreFenetre(\"FEN_N\", 1)\n");
    EXPECT_FALSE(bExiste("projet/FEN_A.script"));
}

TEST_F(Deplacements, AFileStaysThatAnUnsavedWindowNeeds)
{
    Cree();
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_B\", 1)\n"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    // Held until the move is done. The change isn't saved, so the file of FEN_B still names
    // commun.png, and it is the open window that shows the need for the logo.
    const auto clOuvert = pGetEditeurFenetres()->pOuvreObjet(u"FEN_B", {});
    pGetEditeurFenetres()
        ->pChercheElementParNom(*clOuvert, u"IMG_C")
        ->bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(u"C:\\projet\\img\\logo@dpi1x.png"));
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"ventes"}), u"");
    EXPECT_TRUE(bExiste(IMAGE));
}

// Nothing leads out of the project, over another file or to a name that is taken; the source stays whole.
TEST_F(Deplacements, AMoveThatFailsChangesNothing)
{
    Cree();
    Pose("projet/pris/FEN_A.kxw", "x");
    // The name is taken here though the file isn't: FEN_A stands for FEN_X.kxw in that table.
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\nelement\t2\tFEN_A\tFEN_X.kxw\n");
    const std::string sAvant = sOctets("projet/FEN_A.kxw"), sTable = sOctets("projet/projet.tsv");
    // In this order: out of the project, an absolute path, from the root, no change at all, a file
    // in the way, a name that is taken, one that the other project has, a project that isn't
    // there, a window that isn't there.
    const stDEPLACEMENT REFUSES[] = {
        {.sElement = u"FEN_A", .sDossier = u"..\\dehors"}, {.sElement = u"FEN_A", .sDossier = u"C:\\dehors"},
        {.sElement = u"FEN_A", .sDossier = u"\\dehors"},   {.sElement = u"FEN_A"},
        {.sElement = u"FEN_A", .sDossier = u"pris"},       {.sElement = u"FEN_A", .sNom = u"FEN_B", .bCopie = true},
        {.sElement = u"FEN_A", .sProjet = u"C:\\autre"},   {.sElement = u"FEN_A", .sProjet = u"C:\\absent"},
        {.sElement = u"FEN_Z", .sDossier = u"ventes"}};
    for (const stDEPLACEMENT& st : REFUSES) EXPECT_NE(sDeplace(st), u"") << &st - REFUSES;
    EXPECT_FALSE(bExiste("dehors") || bExiste("projet/ventes"));

    // A folder in which nothing can be written
    Pose("projet/ferme", "a file, not a folder");
    EXPECT_NE(sDeplace({.sElement = u"FEN_A", .sDossier = u"ferme"}), u"");

    // A project that would go on naming what is gone
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    // The table of projet can now be read but not written, so it can't drop the window. What was
    // written to autre has to be taken back, and the source must still have its bytes.
    std::filesystem::permissions(m_clDossier / "projet/projet.tsv", std::filesystem::perms::owner_read);
    EXPECT_NE(sDeplace({.sElement = u"FEN_A", .sProjet = u"C:\\autre"}), u"");
    EXPECT_FALSE(bExiste("autre/FEN_A.kxw"));
    EXPECT_EQ(sOctets("projet/FEN_A.kxw"), sAvant);
    EXPECT_EQ(sOctets("projet/projet.tsv"), sTable);
    EXPECT_TRUE(bExiste(IMAGE));
}

TEST_F(Deplacements, ACopyInTheSameProjectHasANameOfItsOwn)
{
    Cree();
    const auto clSource = pGetEditeurFenetres()->pOuvreObjet(u"FEN_A", {}); // as it mostly is when it is copied
    const auto clGet = [](CObjetFenetre& cl) -> CEBase& {
        return *pGetEditeurFenetres()->pChercheElementParNom(cl, u"BTN_A");
    };
    clGet(*clSource).clGetSurchargesStyle().FixeGabarit(7, 3, u"BTN_Principal");
    ASSERT_TRUE(pGetEditeurFenetres()->bSauveObjet(*clSource));
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sDossier = u"copies", .sNom = u"FEN_A1", .bCopie = true}), u"");
    EXPECT_EQ(sImage(u"C:\\projet\\copies\\FEN_A1.kxw", u"IMG_A"), u"C:\\projet\\img\\logo@dpi1x.png");
    const auto clObjet = pGetEditeurFenetres()->pOuvreObjet(u"FEN_A1", {});
    ASSERT_TRUE(clObjet);
    EXPECT_EQ(clObjet->pGetFenetre()->NomComplet(), u"FEN_A1");
    EXPECT_FALSE(clObjet->m_bRenommeSeul) << "its file has the name, too";
    // Both windows are open at once, so two controls with one identifier couldn't be told apart.
    EXPECT_NE(clGet(*clObjet).qwGetIdentifiantUnique(), clGet(*clSource).qwGetIdentifiantUnique());
    EXPECT_EQ(clGet(*clObjet).clGetSurchargesStyle().GetGabarit().dwA, 3u) << "it follows its style";
}

// Its controls go on following the styles, and new ones get them.
TEST_F(Deplacements, AnotherProjectGetsTheTemplateThatTheWindowFollows)
{
    Cree();
    for (const char16_t* pszNom : {u"FEN_A", u"FEN_B"}) {
        ASSERT_EQ(sLance("OuvreFenetre(\"" + s8Bits(pszNom) + "\", 1)\n"), "");
        auto& clDoc =
            static_cast<CDocFenetre&>(*pGetDocTemplateParType(FENETRE_NORMALE)->pChercheDocumentParNomLogique(pszNom));
        // The fifth character tells the windows apart. FEN_A makes the template; for FEN_B the
        // condition is met before EcraseGabarit is reached, so that it is made once.
        ASSERT_TRUE(pszNom[4] == u'B' || clDoc.EcraseGabarit(u"Maison"));
        clDoc.AppliqueGabaritParNom(u"Maison#KX");
        ASSERT_TRUE(clDoc.DoFileSave());
    }
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sProjet = u"C:\\autre", .sDossier = u"ventes"}), u"");
    const char* FEUILLE = "autre/Gabarits/KX/Maison/Maison.sty";
    ASSERT_TRUE(bExiste(FEUILLE) && bExiste("projet/Gabarits/KX/Maison/Maison.sty"));
    // Another text under the same name shows whether FEN_B, which follows Maison too, overwrites
    // the sheet that is there.
    Pose(FEUILLE, "its own");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_B", .sProjet = u"C:\\autre"}), u"");
    EXPECT_EQ(sOctets(FEUILLE), "its own");
}

// Which it doesn't have.
TEST_F(Deplacements, InAnotherProjectControlsNoLongerFollowTheStylesOfTheirOwn)
{
    Cree();
    IEditeurFenetre& clEditeur = *pGetEditeurFenetres();
    // 0 means that the button follows no style.
    const auto nStyle = [&](const CTReference<CObjetFenetre>& clObjet) {
        return clEditeur.pChercheElementParNom(*clObjet, u"BTN_A")->clGetSurchargesStyle().GetGabarit().dwA;
    };
    const auto clObjet = clEditeur.pOuvreObjet(u"FEN_A", {});
    CEBase& clBouton = *clEditeur.pChercheElementParNom(*clObjet, u"BTN_A");
    const auto clFeuille = pGetFeuilleStyleProjet();
    const DWORD dwStyle = pAjouteStyle(*clFeuille, *clBouton.pCastCEChamp(), u"Accent")->dwIdentifiant;
    clBouton.clGetSurchargesStyle().FixeGabarit(clFeuille->qwGetIdentifiant(), dwStyle, u"Accent");
    ASSERT_TRUE(clEditeur.bSauveObjet(*clObjet));
    Pose("autre/projet.tsv", "nom\tautre\nidentifiant\t5\nlangue\tfr-FR\n");
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sProjet = u"C:\\autre", .bCopie = true}), u"");
    // Both are read from their files: the copy has lost the tie to the style, while the original,
    // whose window is still open here, has kept it.
    EXPECT_EQ(nStyle(clEditeur.pChargeObjetDepuisFichier(u"C:\\autre\\FEN_A.kxw")), 0U);
    EXPECT_EQ(nStyle(clEditeur.pChargeObjetDepuisFichier(u"C:\\projet\\FEN_A.kxw")), dwStyle);
}

// Whichever is the current one.
TEST_F(Deplacements, ACopyBelongsToTheConfigurationsOfItsOriginal)
{
    Cree();
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tPC\twindows\t6\tFEN_B\n"
                              "configuration\tTout\tlinux\nconfiguration\tMobile\tandroid\t2029\tFEN_A\n"
                              "element\t2\tFEN_A\tFEN_A.kxw\nelement\t2\tFEN_B\tFEN_B.kxw\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    ASSERT_EQ(sDeplace({.sElement = u"FEN_A", .sNom = u"FEN_A1", .bCopie = true}), u"");
    const std::string sTable = sOctets("projet/projet.tsv");
    // The line break right after FEN_B shows that the copy didn't join PC; in Mobile it stands
    // after its original.
    EXPECT_NE(sTable.find("PC\twindows\t6\tFEN_B\n"), std::string::npos) << sTable;
    EXPECT_NE(sTable.find("Mobile\tandroid\t2029\tFEN_A,FEN_A1\n"), std::string::npos) << sTable;
}
} // namespace
