// What a template was generated from: its file, and the list of such templates.

#include "templates/generation/parameter_file.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "templates/generation/template_folders.h"
#include "tests/module/editeur/programme_essai.h"

#include <fstream>
#include <set>

namespace {

// Pose writes below m_clDossier, which the code under test sees as C:\, so one file has two paths
// here: "lu.kmg" for the test is C:\lu.kmg for the reader.
class FichierParametres : public CProgrammeEssai
{
protected:
    FichierParametres() : CProgrammeEssai(false) {}

    // Binary mode keeps the line ends as they are, which the comparison byte for byte needs. A
    // file that cannot be opened gives an empty string, not a failure.
    std::string sContenu(const char* pszFichier)
    {
        std::ifstream cl(m_clDossier / pszFichier, std::ios::binary);
        return {std::istreambuf_iterator<char>(cl), {}};
    }
    bool bLit(stPARAMETRESGENERATION& st, const std::string& sXml)
    {
        Pose("lu.kmg", sXml);
        // The last argument turns a font number into a name. Version 1.1 files need it: their 3
        // becomes "Police 3".
        return bLitParametres(u"C:\\lu.kmg", st, nullptr, [](int n) { return sChaineFormatee(u"Police %d", n); });
    }
    // The version decides how the children are read: 1.1 has fonts by number, 1.3 has them by
    // name, and 2.0 is refused.
    static std::string sGabarit(const std::string& sEnfants, const char* pszVersion = "1.3")
    {
        return "<Gabarit Nom=\"Bleu\" ID=\"1F\" Version=\"" + std::string(pszVersion) + "\">" + sEnfants + "</Gabarit>";
    }
};

stPARAMETRESGENERATION stComplets()
{
    stPARAMETRESGENERATION st;
    st.sNom = u"Été & fils";
    st.sIdentifiant = u"6A0B00112233";
    st.sSource = u"C:\\images";
    st.sDestinationSaisie = u"C:\\sortie";
    st.sCible = u"Produit";
    st.sVersionProduit = u"250";
    st.sPrefixe = u"E'";
    st.nMode = GENERATION_WINDOWSRT;
    // Neighbours get different values, so a colour that lands in the wrong place shows. Odd places
    // get 0xFF000000, even ones a multiple of 1000, such as 8000 at place 8.
    for (int i = 0; i < NB_MARQUEURSCOULEUR; ++i) st.tabCouleurs[i] = i % 2 ? 0xFF000000 : i * 1000;
    st.sPalette = u"Océan";
    st.tabCouleursSerie = {0x40D4FF, 0xFF000000, 7};
    st.bAppliqueTSL = st.bPatchMenu = true;
    st.bJaugeInverseVideo = false;
    st.nTeinte = -120;
    st.nLuminance = 30;
    st.clActionBarIOS7.AffecteEntierNonSigne(0xFF8040);
    st.stGenerale = {u"DejaVu Sans", 0};
    return st;
}

// A colour of the master stands for one thing only.
TEST(MarqueursCouleur, AreAllDifferent)
{
    std::set<COLORREF> tabCouleurs;
    std::set<std::string> tabCles;
    for (const stMarqueurCouleur& st : TabMarqueursCouleur) {
        // insert gives false in second for a duplicate, and the message then names the key
        // concerned.
        EXPECT_TRUE(tabCouleurs.insert(st.clMarqueur).second) << st.pszCle;
        EXPECT_TRUE(tabCles.insert(st.pszCle).second) << st.pszCle;
    }
}

TEST_F(FichierParametres, ComesBackByteForByte)
{
    // The settings are saved in their sSource folder under sNom, so C:\images has to exist before
    // the first write.
    std::filesystem::create_directory(m_clDossier / "images");
    stPARAMETRESGENERATION st = stComplets(), stRelus;
    const std::string sEffets = "<Effets><Btn><EtatGrise><Ombre Couleur=\"255\" Opacite=\"0.500000\"/>"
                                "<Contour Couleur=\"8\" Epaisseur=\"2\"/></EtatGrise></Btn></Effets>";
    // The effects come from a small file that is read first, which spares the test building the
    // effect objects by hand.
    stPARAMETRESGENERATION stEffets;
    ASSERT_TRUE(bLit(stEffets, sGabarit(sEffets)));
    st.tabEffets = stEffets.tabEffets;

    _CXErrorModule355 clErreur;
    ASSERT_TRUE(bEcritParametres(st, false, clErreur));
    const std::string sPremier = sContenu("images/Été & fils.kmg");
    EXPECT_NE(sPremier.find("<TxtNormal>8000</TxtNormal>"), sPremier.npos) << sPremier;
    // Colours are written as signed 32-bit numbers: 0xFF000000 is 4278190080 unsigned, less
    // 4294967296 gives -16777216.
    EXPECT_NE(sPremier.find("<FondSansImage>-16777216</FondSansImage>"), sPremier.npos);
    EXPECT_EQ(sPremier.find("Maitre"), sPremier.npos);

    ASSERT_TRUE(bLitParametres(u"C:\\images\\Été & fils.kmg", stRelus, nullptr, {}));
    EXPECT_EQ(stRelus.clActionBarIOS7.nVersEntierNonSigne(), 0xFF8040u);
    EXPECT_EQ(stRelus.tabCouleurs, st.tabCouleurs);
    EXPECT_EQ(stRelus.tabEffets[CATEGORIE_BOUTON]->GetEffets(ETATIMAGE_GRISE).size(), 2u);
    // This overwrites the file just read, so sPremier had to be taken before. Equal bytes
    // afterwards also cover the written fields that have no check of their own here.
    ASSERT_TRUE(bEcritParametres(stRelus, false, clErreur));
    EXPECT_EQ(sContenu("images/Été & fils.kmg"), sPremier);
}

TEST_F(FichierParametres, ReadsWhatOlderVersionsAndOtherHandsWrote)
{
    stPARAMETRESGENERATION st;
    st.tabCouleurs[1] = 77;
    // Element names match whatever their case, as COULEURS and fondfenetre show, and the unknown
    // colour is passed over without failing the read.
    ASSERT_TRUE(
        bLit(st, sGabarit("<COULEURS PatchMenu=\"1\"><fondfenetre>12</fondfenetre><Inconnue>3</Inconnue></COULEURS>"
                          "<Generation><Android>1</Android></Generation>"
                          "<CouleursSerie><Serie_0>9</Serie_0><Serie_3>5</Serie_3><Serie_1>4</Serie_1>"
                          "<Serie_2000000000>1</Serie_2000000000></CouleursSerie>"
                          "<Police><PoliceGenerale Charset=\"2\">3</PoliceGenerale></Police>",
                          "1.1")));
    EXPECT_EQ(st.tabCouleurs[0], 12u);
    EXPECT_EQ(st.tabCouleurs[1], 77u) << "a colour that is left out stays";
    EXPECT_TRUE(st.bPatchMenu);
    EXPECT_EQ(st.nMode, GENERATION_ANDROID);
    // Numbering starts at 1, so Serie_1 gives the first entry, 4, and Serie_3 the third, 5. The
    // gap at 2 also holds 5. Serie_0 and Serie_2000000000 are ignored; the latter must not make
    // the list grow to its number.
    EXPECT_EQ(st.tabCouleursSerie, (std::vector<COLORREF>{4, 5, 5}));
    EXPECT_EQ(st.stGenerale.sNom, CXYString(u"Police 3"));
    EXPECT_EQ(st.stGenerale.nJeu, 2);
    // The same structure is read into again on purpose: the series of the first file must not
    // survive in it.
    ASSERT_TRUE(bLit(st, sGabarit("<Police><PoliceGenerale>3</PoliceGenerale></Police>")));
    EXPECT_EQ(st.stGenerale.sNom, CXYString(u"3")) << "a name from version 1.2 on";
    EXPECT_TRUE(st.tabCouleursSerie.empty()) << "nothing is left of the file read before";
    ASSERT_TRUE(bLit(st, sGabarit("<ActionBarIOS7>mNk=</ActionBarIOS7>")));
    EXPECT_TRUE(st.clActionBarIOS7.bEstVide()) << "a value that is cut short";
}

TEST_F(FichierParametres, RefusesWithoutTouchingTheSettings)
{
    struct stREFUS
    {
        std::string sXml;
        const char16_t* pszMessage;
    };
    // The first text has its wrong end tag on the third line, and the message must say so. A ".."
    // is refused in the prefix, the destination and the name, even inside a full path such as
    // C:\a\..\..\b.
    const stREFUS REFUS[] = {
        {"<Gabarit>\n<Couleurs>\n</Gabarit>", u"Ligne 3"},
        {"", u"Ligne 1"},
        {sGabarit("", "2.0"), u"version"},
        {sGabarit("<Generation><Prefixe>..\\..\\x</Prefixe></Generation>"), u"caractères invalides"},
        {sGabarit("<Generation><Destination>C:\\a\\..\\..\\b</Destination></Generation>"), u"caractères invalides"},
        {"<Gabarit Nom=\"../../x\" Version=\"1.3\"/>", u"caractères invalides"},
    };
    for (const auto& [sXml, pszMessage] : REFUS) {
        stPARAMETRESGENERATION st = stComplets();
        // The answer is prepared before the read, because the message appears during it.
        bureau::RepondMessage(IDOK, pszMessage);
        EXPECT_FALSE(bLit(st, sXml)) << sXml;
        // Four of the texts carry a name of their own, so a reader that filled the settings while
        // it parsed would already have replaced this one.
        EXPECT_EQ(st.sNom, CXYString(u"Été & fils"));
        EXPECT_EQ(st.tabCouleursSerie.size(), 3u);
    }
    // An entity that would grow stays the text that it is.
    stPARAMETRESGENERATION st;
    // Expanded, the target would be sixteen x; the reference has to come through as plain text
    // instead.
    ASSERT_TRUE(bLit(st, "<!DOCTYPE Gabarit [<!ENTITY a \"xxxxxxxx\">]>" +
                             sGabarit("<Generation><Cible>&a;&a;</Cible></Generation>")));
    EXPECT_EQ(st.sCible, CXYString(u"&a;&a;"));
}

TEST_F(FichierParametres, IsChosenForItsEditionOnly)
{
    struct stCHOIX
    {
        const char16_t *pszFichier, *pszMessage;
    };
    Pose("tous.kmg", sGabarit("<Generation ProduitCible=\"0\"/>"));
    Pose("mobile.kmg", sGabarit("<Generation ProduitCible=\"6\"/>"));
    Pose("abime.kmg", "<Gab");
    // A null message means that the file is accepted. The damaged one passes too: this check
    // refuses a file made for another target or one that is absent, and leaves broken content to
    // the reader.
    for (const auto& [pszFichier, pszMessage] : {stCHOIX{u"C:\\tous.kmg", nullptr},
                                                 {u"C:\\abime.kmg", nullptr},
                                                 {u"C:\\mobile.kmg", u"n'est pas un fichier de paramétrage"},
                                                 {u"C:\\absent.kmg", u"n'est pas un fichier valide"},
                                                 {u"", u"n'est pas un fichier valide"}})
    {
        if (pszMessage) bureau::RepondMessage(IDOK, pszMessage);
        EXPECT_EQ(bVerifieFichierParametres(pszFichier, nullptr), !pszMessage);
    }
}

TEST_F(FichierParametres, RemembersGeneratedTemplates)
{
    // Empty files are enough, since the list looks at whether a file exists and not at what it
    // holds.
    Pose("a.kmg", "");
    Pose("b.kmg", "");
    _CXErrorModule355 clErreur;
    const auto stUn = [](const char16_t* psz) { return stGABARITGENERE{u"25", u"A & B", psz}; };
    // The first two paths differ in case alone and count as one template, so three entries come
    // back as two.
    ASSERT_TRUE(bEcritListeGabarits({stUn(u"C:\\a.kmg"), stUn(u"C:\\A.KMG"), stUn(u"C:\\b.kmg")}, clErreur));
    EXPECT_EQ(tabLitListeGabarits().size(), 2u);
    // The list itself is not written again: an entry whose file has gone is dropped while reading.
    std::filesystem::remove(m_clDossier / "b.kmg");
    const auto tab = tabLitListeGabarits();
    ASSERT_EQ(tab.size(), 1u);
    EXPECT_EQ(tab[0].sNom, CXYString(u"A & B"));
}

} // namespace
