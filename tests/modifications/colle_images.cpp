// Pictures and files of other programs, and what the project's other editors drag out.

#include "modifications/clipboard/paste_content.h"
#include "modifications/clipboard/paste_creation.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/code/object_code.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/shell.h"
#include "tests/modifications/fenetre_collee.h"

// Who opens notes.
class CModeleNotes : public CMultiDocTemplate
{
public:
    CModeleNotes() : CMultiDocTemplate(0, nullptr, nullptr, nullptr) {}
    void LoadTemplate() override {}
    Confidence MatchDocType(LPCWSTR pszChemin, CDocument*&) override
    {
        return std::u16string_view(pszChemin).ends_with(u".xyz") ? yesAttemptNative : noAttempt;
    }
    CDocument* OpenDocumentFile(LPCWSTR, BOOL) override { return ++m_nOuverts, nullptr; }

    int m_nOuverts = 0;
};

class CColleImages : public CFenetreCollee
{
protected:
    // Two by one: red, blue.
    static std::vector<BYTE> tabDIB()
    {
        std::vector<BYTE> tab(sizeof(BITMAPINFOHEADER) + 8);
        BITMAPINFOHEADER st{};
        st.biSize = sizeof st;
        st.biWidth = 2;
        st.biHeight = st.biPlanes = 1;
        st.biBitCount = 24;
        std::memcpy(tab.data(), &st, sizeof st);
        tab[sizeof st + 2] = tab[sizeof st + 3] = 255;
        return tab;
    }
};

TEST_F(CColleImages, PicturesAreKeptInAFileThatAnImageShows)
{
    const std::vector<BYTE> tab = tabDIB();
    PoseDonnees(CF_DIB, tab.data(), tab.size());
    bureau::RepondFichier({u"C:\\projet\\rouge.bmp"});
    ASSERT_TRUE(bExecute(pclColle({30, 40})));
    const CEBase& clImage = *tabGetSelection(m_pclVue).at(0);
    EXPECT_EQ(clImage.nGetTypeElement(), 8);
    EXPECT_EQ(clImage.sLitProp(PROP_VALEURINITIALE), u".\\rouge.bmp") << "found wherever the project goes";
    EXPECT_EQ(clImage.GetRect(), (RECT{30, 40, 32, 41})) << "as large as the picture";

    PoseDonnees(CF_DIB, tab.data(), tab.size());
    bureau::RepondFichier({});
    EXPECT_FALSE(bVerifie(pclColle({0, 0}), false)) << "given up";
}

TEST_F(CColleImages, DroppedFilesThatAreNoPicturesGoToTheHost)
{
    const std::vector<BYTE> tab = tabDIB();
    Pose("projet/a b.bmp", std::string("BM") + std::string(12, '\0') + std::string(tab.begin(), tab.end()));
    auto* pclNotes = new CModeleNotes;
    m_pclProgramme->AddDocTemplate(pclNotes);
    PoseFichiers({u"C:\\projet\\a b.bmp", u"C:\\projet\\c.BMP", u"C:\\projet\\notes.xyz"});
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    EXPECT_EQ(pclNotes->m_nOuverts, 1) << "while the paste can still be undone";
    EXPECT_EQ(tabNomsSelection(), (std::vector<std::u16string>{u"IMG_a_b", u"IMG_c"}));
    PoseFichiers({u"C:\\projet\\notes.xyz"});
    EXPECT_FALSE(bVerifie(pclColle({10, 10}), false));
    EXPECT_EQ(pclNotes->m_nOuverts, 2);
}

TEST_F(CColleImages, PicturesPastedOnAControlBecomeItsOwn)
{
    struct stCAS
    {
        int nType;
        int nPropriete;
    };
    for (const stCAS& st : {stCAS{4, PROP_IMAGE}, stCAS{8, PROP_VALEURINITIALE}}) {
        CEBase& clChamp = clAjoute(st.nType, u"", {10, 10, 90, 40});
        const auto pclModif = [&](const std::u16string& sFichier) {
            PoseFichiers({sFichier, u"C:\\projet\\autre.bmp"});
            COleDataObject clDonnees;
            clDonnees.AttachClipboard();
            return clChamp.pCreeFoncColleDataObjet(&clDonnees, {}, g_cfKXGroup);
        };
        EXPECT_FALSE(bVerifie(pclModif(u"C:\\projet\\notes.xyz"), false));
        ASSERT_TRUE(bVerifie(pclModif(u"C:\\projet\\x.bmp"), false));
        EXPECT_EQ(clChamp.sLitProp(st.nPropriete), u".\\x.bmp");
        EXPECT_EQ(sDescription(), u"coller au format Fichiers Windows");
    }
    EXPECT_FALSE(clAjoute(2, u"", {10, 10, 90, 40}).pCreeFoncColleDataObjet(nullptr, {}, g_cfKXGroup));
}

TEST_F(CColleImages, WindowsAndHelpPagesOfTheProjectBecomeButtonsThatOpenThem)
{
    const auto Ecrit = [](std::string& s, std::size_t nPosition, const std::u16string& sTexte) {
        s.replace(nPosition, sTexte.size() * 2, reinterpret_cast<const char*>(sTexte.data()), sTexte.size() * 2);
    };
    std::string sObjets(4 + 2 * 1552, '\0');
    sObjets[0] = 2;
    sObjets[4] = sObjets[4 + 1552] = 2;
    Ecrit(sObjets, 8, u"FEN_Client");
    Ecrit(sObjets, 8 + 1552, u"Ma \"fenêtre");
    PoseDonnees(g_cfGroupExp, sObjets.data(), sObjets.size());
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    const CListeElementsBase tab = tabGetSelection(m_pclVue);
    ASSERT_EQ(tab.size(), 2u);
    EXPECT_EQ(tab[1]->GetRect().top, tab[0]->GetRect().bottom + 6);
    EXPECT_EQ(sCode(*tab[0]), u"// Ouvre la fenêtre FEN_Client\r\nOuvre(FEN_Client)\r\n ");
    EXPECT_EQ(sCode(*tab[1]), u"// Ouvre la fenêtre \"Ma fenêtre\"\r\nOuvre(\"Ma fenêtre\")\r\n ");

    sObjets[4] = sObjets[4 + 1552] = 8;
    Ecrit(sObjets, 4 + 1552 + 1038, u"Outils");
    PoseDonnees(g_cfGroupExp, sObjets.data(), sObjets.size());
    ASSERT_TRUE(bVerifie(pclColle({200, 10}), false));
    const CListeElementsBase tabInternes = tabGetSelection(m_pclVue);
    ASSERT_EQ(tabInternes.size(), 2u);
    EXPECT_EQ(tabInternes[0]->nGetTypeElement(), 31) << "internal windows are shown in place";
    EXPECT_EQ(tabInternes[0]->GetRect(), (RECT{200, 10, 300, 110}));
    EXPECT_EQ(tabInternes[1]->sLitProp(PROP_ATTFENETREINTERNE), u"Outils.Ma \"fenêtre");

    std::string sPage(560, '\0');
    sPage[0] = 12;
    Ecrit(sPage, 4, u"Aide");
    Ecrit(sPage, 516, u"Accueil");
    PoseDonnees(g_cfAidPageMinimal, sPage.data(), sPage.size());
    ASSERT_TRUE(bVerifie(pclColle({10, 10}), false));
    const CEBase& clAide = *tabGetSelection(m_pclVue).at(0);
    EXPECT_EQ(clAide.nLitProp(PROP_ATTTYPEBOUTON), 4);
    EXPECT_EQ(clAide.nLitProp(PROP_ATTVALEURACTION), 12);
    EXPECT_EQ(clAide.sLitProp(PROP_LIBELLE), u"Aide");
    EXPECT_NE(sCode(clAide).find(u"Rozad( \"Accueil\", NumHelp(MoiMeme))"), std::u16string::npos);
}
