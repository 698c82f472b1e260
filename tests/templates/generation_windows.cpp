// What comes with a generated template: windows, reports and lists.

#include "base/text/multilingual_string_lists.h"
#include "elements/base/control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/window/window_element.h"
#include "features/templates/style_replacement.h"
#include "features/templates/template_update_feature.h"
#include "module/entry/module_object.h"
#include "platform/host/tools/reports.h"
#include "platform/live/interface/property_ids.h"
#include "templates/generation/generated_print_reports.h"
#include "templates/generation/generation_run.h"
#include "templates/generation/parameter_file.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/full_disk.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

namespace fs = std::filesystem;

namespace {
// Runs the generator on copies of the source and master folders that ship, so that a test may
// change them. m_clDossier is what the program sees as drive C, which is why a file is named
// C:\sortie\Essai to the program and sortie/Essai to the helpers. A test puts its files in place,
// calls Genere, and then looks at the destination folder or reads the result back through the
// program. The parameters in m_st are set anew for each test.
class FenetresGenerees : public CProgrammeEssai
{
protected:
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        const fs::path clModele = sFichierProjet("/data/Patterns/Gabarits/KX");
        fs::copy(clModele / "Source", m_clDossier / "source", fs::copy_options::recursive);
        fs::copy(clModele / "Maitre", m_clDossier / "maitre", fs::copy_options::recursive);
        // The settings come from the copy, and the lines after this replace what would lead
        // elsewhere. If they can't be read, the fatal failure in SetUp keeps the test body from
        // running.
        ASSERT_TRUE(bLitParametres(u"C:\\source\\My Project.kmg", m_st, nullptr, {}));
        // The prefix stands before the names of generated files: _1.kxw of the master becomes
        // Essai_1.kxw, and Liste.kxe becomes EssaiListe.kxe.
        m_st.sNom = m_st.sPrefixe = u"Essai";
        // Hexadecimal digits as text. Windows carry it as a number, so tests compare with
        // 0x1F00000000000042.
        m_st.sIdentifiant = u"1F00000000000042";
        m_st.sMaitre = u"C:\\maitre\\Projet_Maitre.sty";
        m_st.sDestination = u"C:\\sortie\\Essai";
    }
    // The assertion leaves only this method. A test goes on after a failed run, and its later
    // expectations then fail too.
    void Genere() { ASSERT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::GENEREE); }
    // Both paths are relative to m_clDossier. Overwriting is needed because some targets are files
    // that the master already has, and copy_file would throw on them.
    void Copie(const char* pszDe, const char* pszVers)
    {
        fs::create_directories((m_clDossier / pszVers).parent_path());
        fs::copy_file(m_clDossier / pszDe, m_clDossier / pszVers, fs::copy_options::overwrite_existing);
    }
    bool bExiste(const char* psz) const { return fs::exists(m_clDossier / "sortie/Essai" / psz); }
    // Writes the UTF-16 units as they lie in memory, two bytes each. No byte order mark is added:
    // a caller that wants one puts it in the text.
    void PoseTexte(const char* pszFichier, const std::u16string& s)
    {
        Pose(pszFichier, {reinterpret_cast<const char*>(s.data()), 2 * s.size()});
    }
    // Binary mode keeps the line ends as they were written, which some tests check. A file that
    // can't be opened gives an empty string.
    std::string sContenu(const char* pszFichier) const
    {
        std::ifstream clFlux(m_clDossier / pszFichier, std::ios::binary);
        return {std::istreambuf_iterator<char>(clFlux), {}};
    }
    // The reverse of PoseTexte. A byte order mark would stay as the first character, so a
    // comparison with the whole text also shows that there is none.
    std::u16string sTexte(const char* pszFichier) const
    {
        const std::string s = sContenu(pszFichier);
        return {reinterpret_cast<const char16_t*>(s.data()), s.size() / 2};
    }

    stPARAMETRESGENERATION m_st;
};
} // namespace

// A window of the master follows a window template, of which the source folder has a newer version with wider margins.
TEST_F(FenetresGenerees, PredefinedWindowsWearTheTemplate)
{
    // Left 10 and top 20, in the order of RECT. They are what moves BTN_Ok from (100,100) to
    // (110,120) further down.
    constexpr RECT MARGES{10, 20, 0, 0};
    auto& clFabrique = *dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELE));
    CDocFenetre* pclModele = clFabrique.pOuvreDocument(OUVERTURE_NOMMEE, u"MDLF_M");
    ASSERT_TRUE(pclModele);
    ASSERT_EQ(sLance("AjouteChamp(4, Rect(10,10,90,34), \"BTN_M\")"), "");
    ASSERT_TRUE(pclModele->DoSave(u"C:\\projet\\MDLF_M.kxt"));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(100,100,180,124), \"BTN_Ok\")\n"
                     "AjouteChamp(4, Rect(200,100,280,124), \"RADTITRE\")"),
              "");
    auto& clDoc = *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    // The window takes the template as it is now, before its margins and label change. FEN_A is
    // thus saved with the old state, and only the generator can bring the new one in.
    ASSERT_EQ(
        clDoc.bExecuteFoncUtil(std::make_unique<CFoncTemplateMaj>(u"MDLF_M", nullptr, MAJMODELE_PRINCIPAL), nullptr),
        eEXECUTION::FAIT);
    const CTReference<CGabaritFile> clMaitre = pGetGabaritManager()->pGetFeuilleLue(m_st.sMaitre);
    const CGabaritChamp* pclStyle = clMaitre->pGetGabaritParNom(u"BTN_Ok");
    CEBase& clOk = *clDoc.pGetObjetFenetre()->pChercheElementParNom(u"BTN_Ok");
    // Ties the button to a style of the master's sheet. The generated window must name the new
    // template instead, which is checked on its qwStyle.
    clOk.clGetSurchargesStyle().FixeGabarit(clMaitre->qwGetIdentifiant(), pclStyle->dwIdentifiant, pclStyle->sNom);
    ASSERT_TRUE(clDoc.DoSave(u"C:\\projet\\FEN_A.kxw"));
    CEBase& clDuModele = *pclModele->pGetObjetFenetre()->pChercheElementParNom(u"BTN_M");
    clDuModele.bEcritProp(PROP_LIBELLE, u"Nouveau");
    pclModele->pGetElementRacine()->bEcritProp(PROP_ATTMARGEZONECLIENTECHP, clEcritEnregistrement(MARGES));
    ASSERT_TRUE(pclModele->DoSave(u"C:\\projet\\MDLF_M.kxt"));
    // The newer template goes only to the source folder. FEN_A.kxw isn't saved again after this
    // change.
    Copie("projet/MDLF_M.kxt", "source/Modele/MDLF_M.kxt");
    // One window under two names, since they end in different places: _1 becomes Essai_1.kxw,
    // while KX_About keeps its name and goes to the folder About.
    for (const char* psz : {"maitre/Fenetre/_1.kxw", "maitre/Fenetre/KX_About.kxw"}) Copie("projet/FEN_A.kxw", psz);

    // Noted before the run, because generating opens and writes windows and must leave the
    // project's elements as they were.
    const auto tabElements = clProjet().tabGetElements(0);
    Genere();
    EXPECT_EQ(clProjet().tabGetElements(0), tabElements); // they are the template's, not the project's
    EXPECT_FALSE(clDoc.IsModified());                     // nor the open window of the same name
    EXPECT_TRUE(bExiste("About/KX_About.kxw"));
    EXPECT_FALSE(bExiste("FenPourExec.kxw"));
    CDocFenetre* pclFaite = pOuvreFichierCache(u"C:\\sortie\\Essai\\Essai_1.kxw", FENETRE_NORMALE, false);
    ASSERT_TRUE(pclFaite);
    const CObjetFenetre& clObjet = *pclFaite->pGetObjetFenetre();
    EXPECT_EQ(clObjet.pGetFenetre()->qwGetIdentifiantGabarit(), 0x1F00000000000042u);
    EXPECT_EQ(clObjet.pGetFenetre()->nLitProp(PROP_COULEURFOND), static_cast<int>(m_st.tabCouleurs[0]));
    // The window no longer depends on the window template. Its controls stay, as BTN_M shows, with
    // the label of the newer version.
    EXPECT_EQ(clObjet.nGetNbTemplates(), 0);
    const CEBase* pclNouveau = clObjet.pChercheElementParNom(u"BTN_M");
    ASSERT_TRUE(pclNouveau);
    EXPECT_EQ(pclNouveau->sLitProp(PROP_LIBELLE), u"Nouveau");
    const CEBase& clFait = *clObjet.pChercheElementParNom(u"BTN_Ok");
    EXPECT_EQ(clFait.clGetSurchargesStyle().GetGabarit().qwStyle, 0x1F00000000000042u);
    const RECT rc = clFait.GetRect(), rcTitre = clObjet.pChercheElementParNom(u"RADTITRE")->GetRect();
    // 100 + 10 across and 100 + 20 down. RADTITRE keeps its left edge at 200, not 210: the margins
    // don't move it.
    EXPECT_EQ(rc.left, 110);
    EXPECT_EQ(rc.top, 120);
    EXPECT_EQ(rcTitre.left, 200);
    pclFaite->OnCloseDocument();
}

TEST_F(FenetresGenerees, WindowsThatAreCutOutComeFromTheirOwnFolder)
{
    auto& clFabrique = *dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELE));
    CDocFenetre* pclModele = clFabrique.pOuvreDocument(OUVERTURE_NOMMEE, u"MDLF_M");
    ASSERT_TRUE(pclModele);
    // Only this property of the window template changes, and it is what makes the generator look
    // into the folder Window cropped.
    pclModele->pGetElementRacine()->bEcritProp(PROP_ATTDETOURE, 1);
    ASSERT_TRUE(pclModele->DoSave(u"C:\\projet\\MDLF_M.kxt"));
    Copie("projet/MDLF_M.kxt", "source/Modele/MDLF_M.kxt");
    Genere();
    EXPECT_TRUE(bExiste("Essai_0.kxw")); // there is no other
    Copie("maitre/Fenetre/_0.kxw", "maitre/Window cropped/_13.kxw");
    // The second run takes _13 from the new folder. It must also clear away Essai_0.kxw, which the
    // first run had left in the destination.
    Genere();
    EXPECT_TRUE(bExiste("Essai_13.kxw"));
    EXPECT_FALSE(bExiste("Essai_0.kxw"));
}

TEST_F(FenetresGenerees, ReportsTakeTheColoursAndPicturesOfTheTemplate)
{
    // The two colours are found again as entries 22 and 25 of the chosen ones, and the picture
    // gets the prefix: Essai_Pict_Aide.png.
    Pose("maitre/Etat/Liste.kxe",
         "fenetre\tFEN\nchamp\tTABLE_A\ncolonne\tNom\t90\t\ncouleurs\t#FAFAFA\t#7F9DB9\nimage\tPict_Aide.png\n");
    // A report whose name begins with a dollar sign stays in the master and isn't generated.
    Pose("maitre/Etat/$Brouillon.kxe", "fenetre\tFEN\nchamp\tTABLE_A\ncouleurs\t#000000\t#FFFFFF\n");
    Pose("source/Modele/Bloc.kte", "x");
    Pose("source/Etat/Logo.png", "x");
    // None of these names may be left by a run, and a file that already bears one must come
    // through a run unchanged.
    const char* const SIENS[] = {"Liste.kxe", "Bloc.kte", "FEN_ExempleGabarit.kxw", "FenPourExec.kxw"}; // of the user
    Genere();
    for (const char* psz : SIENS) EXPECT_FALSE(bExiste(psz)) << psz;
    fs::remove_all(m_clDossier / "source/Fenetre"); // the master's blank window serves then
    // Written between the two runs, so that the second one meets files that the first didn't make.
    for (const char* psz : SIENS) Pose(("sortie/Essai/" + std::string(psz)).c_str(), "mine");
    Genere();
    for (const char* psz : SIENS) EXPECT_EQ(sContenu(("sortie/Essai/" + std::string(psz)).c_str()), "mine") << psz;
    stCHAMPIMPRIME st;
    ASSERT_TRUE(bLitEtat(u"C:\\sortie\\Essai\\EssaiListe.kxe", st));
    EXPECT_EQ(st.clTexte, m_st.tabCouleurs[22]);
    EXPECT_EQ(st.clFond, m_st.tabCouleurs[25]);
    EXPECT_EQ(st.sImage, u"Essai_Pict_Aide.png");
    for (const char* psz : {"EssaiListe.gif", "Essai_Logo.png", "FEN_ExempleGabarit.png"})
        EXPECT_TRUE(bExiste(psz)) << psz;
    EXPECT_FALSE(bExiste("Essai$Brouillon.kxe"));
    // A blank window that gets its properties from the generated sheet alone, so the background
    // colour can only come from there.
    CEFenetre clVierge(nullptr);
    pGetGabaritManager()->pGetFeuilleLue(u"C:\\sortie\\Essai\\Essai.sty")->EcritProprietesElement(clVierge);
    EXPECT_EQ(clVierge.nLitProp(PROP_COULEURFOND), static_cast<int>(m_st.tabCouleurs[0]));

    stETATGENERATION stEtat(m_st);
    // Each part begins with three digits for the language: 5 has a picture and 4 has an empty
    // text. Afterwards both give the full path of the renamed picture.
    CTStringPL clImages(u"005Logo.png|004");
    EXPECT_TRUE(bRenommeImagesTexte(stEtat, clImages));
    for (const int nLangue : {5, 4})
        EXPECT_EQ(CXYString(clImages.sGetTexteLangue(nLangue)), u"C:\\sortie\\Essai\\Essai_Logo.png") << nLangue;
    // With no picture in either language there is nothing to rename, and the answer is false.
    EXPECT_FALSE(bRenommeImagesTexte(stEtat, clImages = CTStringPL(u"005|004")));
}

// A disk that takes all files but the largest one.
TEST_F(FenetresGenerees, WithoutRoomForAllFilesTheFormerTemplateStays)
{
    constexpr int MEGAOCTET = 1 << 20;
    // This run comes before the disk is limited, so that there is a complete template to lose.
    Genere();
    const std::string sAvant = sContenu("sortie/Essai/Essai.sty");
    // The column title alone takes 2 MiB, twice what the disk accepts for a file.
    Pose("maitre/Etat/Long.kxe",
         "fenetre\tFEN\nchamp\tTABLE_A\ncolonne\t" + std::string(2 * MEGAOCTET, 'x') + "\t90\t\n");
    const CDisquePlein clPlein(MEGAOCTET);
    bureau::RepondMessage(IDOK, u"Impossible d'écrire dans le fichier");
    // Not through Genere, which expects success. The old sheet must be the same byte for byte, and
    // the new report mustn't appear, even though other files would have fitted.
    EXPECT_EQ(bGenereGabarit(m_st, nullptr), eRESULTATGENERATION::ABANDONNEE);
    EXPECT_EQ(sContenu("sortie/Essai/Essai.sty"), sAvant);
    EXPECT_FALSE(bExiste("EssaiLong.kxe"));
}

TEST_F(FenetresGenerees, ListsTellWhatWasMadeAndNeverUsed)
{
    // One name a line, with the awkward cases together: btn_fixe differs from the style in case, a
    // line is empty, and the last one has no line end. The line of 300 letters ending in BTN_Mince
    // must count as one long name. Were it cut into pieces, its tail could exclude BTN_Mince,
    // which has to stay.
    PoseTexte("source/Exclusion.txt", u"\uFEFFbtn_fixe\r\n\r\n" + std::u16string(300, u'x') + u"BTN_Mince\r\nBTN_Haut");
    Pose("source/Inutile.png", "x");
    Pose("sortie/Essai/Notes.txt", "those of the user");
    Genere();
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleLue(u"C:\\sortie\\Essai\\Essai.sty");
    for (const char16_t* psz : {u"BTN_Fixe", u"BTN_Haut"})
        EXPECT_FALSE(clFeuille->pGetGabaritParNom(psz)) << s8Bits(psz);
    EXPECT_TRUE(clFeuille->pGetGabaritParNom(u"BTN_Mince"));
    // The lists beside the sources end their lines with \r\n and give full paths. The list in the
    // destination, read below, has \n alone.
    EXPECT_EQ(sTexte("source/ImagesInutilisees.txt"), u"C:\\source\\Inutile.png\r\n");
    EXPECT_EQ(sTexte("source/DependancesManquantes.txt"), u"");
    EXPECT_NE(sTexte("source/DependancesListees.txt").find(u" - BTN_Image : Btn_Image.png\r\n"), std::u16string::npos);
    const std::u16string sListe = sTexte("sortie/Essai/Essai.KXU");
    EXPECT_NE(sListe.find(u"Essai_0.kxw\n"), std::u16string::npos);
    // The list names what the generator made. A file of the user in the same folder isn't in it,
    // and is still there after the second run.
    EXPECT_EQ(sListe.find(u"Notes.txt"), std::u16string::npos);
    EXPECT_EQ(sListe.find(u'\r'), std::u16string::npos);
    Genere(); // over the former one
    EXPECT_TRUE(bExiste("Notes.txt"));
}

// Days and appointments have the size of the control's usual text, unless they have their own.
TEST_F(FenetresGenerees, TextsInAllPartsOfControlsKeepASize)
{
    constexpr int LISIBLE = 6;
    Genere();
    const auto clFeuille = pGetGabaritManager()->pGetFeuilleLue(u"C:\\sortie\\Essai\\Essai.sty");
    for (const CGabaritChamp& clStyle : clFeuille->tabGetChamps()) {
        // Holds the control until the end of the round, while pcl only points to it. A style may
        // give no control, and is then passed over.
        const auto pclChamp = clStyle.pCreeChamp();
        CEBase* const pcl = pclChamp.get();
        if (!pcl) continue;
        // The height of a LOGFONT is negative when it means the characters and positive when it
        // means the cell, so its absolute value is compared. The call takes a list of controls,
        // here a list of one.
        for (const LOGFONTW& st : tabGetPolicesUtilisees({&pcl, 1}))
            EXPECT_GE(std::abs(st.lfHeight), LISIBLE) << s8Bits(clStyle.sNom.sGetChaine());
    }
}
