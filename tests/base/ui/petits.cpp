// Colour palettes, typing languages, icons of control kinds, and other small things of the interface.

#include "autres/commun_editeur/documents/test_run_launcher.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/containers/json_nodes.h"
#include "base/ui/animation_timer.h"
#include "dialogs/fields/linked_colour_combos.h"
#include "dialogs/fields/typing_language.h"
#include "elements/base/control_type_table.h"
#include "module/services/resource_strings.h"
#include "platform/windows/kernel.h"
#include "styles/values/colour_palette.h"
#include "tests/base/ui/dialogue_ouvert.h"

class Petits : public CDialogueOuvert
{
};

// Writes a palette to a buffer, reads it into another that already holds a colour, then checks
// that a failed reading changes nothing.
TEST_F(Petits, APaletteKeepsItsColoursAndHasAllRoles)
{
    const auto pcl = clCreeCompte<CPaletteCouleur>();
    stREFCOULEUR stFond = pcl->pAjouteCouleur(102), stSienne = pcl->pAjouteCouleur(CPaletteCouleur::CLE_NOUVELLE);
    pcl->FixeCouleur(stFond, 0x123456);
    pcl->FixeNom(stSienne, u"Sienne");
    pcl->FixeCouleur(stSienne, 0x80000005); // one of the system's

    OnStack<CKXBuffer> clBuffer;
    pcl->nEcrit(clBuffer);
    clBuffer.SePositionne(0);
    const auto pclLue = clCreeCompte<CPaletteCouleur>();
    pclLue->pAjouteCouleur(0); // goes
    EXPECT_TRUE(pclLue->nLit(clBuffer));
    EXPECT_EQ(pclLue->nGetNbCouleurs(), 135);

    // With the index cleared, the lookups below can't go straight to the entry and have to fall
    // back on the key.
    stSienne.m_nIndice = 0; // found again by its key
    EXPECT_EQ(CXYString(pclLue->pszGetNom(stSienne)), u"Sienne");
    // The high bit marks a system colour and the low part is its index, 5, COLOR_WINDOW. It is
    // resolved when asked for, so this line expects white instead of the stored number, while a
    // plain colour comes back as it was set.
    EXPECT_EQ(pclLue->nGetCouleurRVB(stSienne), 0xFFFFFFu);
    EXPECT_EQ(pclLue->nGetCouleurRVB(stFond), 0x123456u);
    // This reference matches no entry: the colour it carries, 7, is still given, but there is no
    // name to return.
    stREFCOULEUR stAbsente(COLORREF{7});
    EXPECT_EQ(*pclLue->pGetCouleur(stAbsente), 7u);
    EXPECT_EQ(pclLue->pszGetNom(stAbsente), nullptr);

    // Cut anywhere, it leaves the palette as it was.
    for (DWORD n = 0; n + 1 < clBuffer.nGetTaille(); ++n) {
        // Holds only the first n bytes. The bound is written n + 1 < size so that an empty buffer
        // can't make an unsigned subtraction wrap; the longest copy still lacks two bytes.
        OnStack<CKXBuffer> clCoupe;
        clCoupe.EcritStocke(clBuffer.pGetDonnees(), n);
        clCoupe.SePositionne(0);
        EXPECT_THROW(pclLue->nLit(clCoupe), CErreurLectureBuffer) << n;
    }
    // The same palette went through each failed reading, so a single partial change to the number
    // of colours would show here.
    EXPECT_EQ(pclLue->nGetNbCouleurs(), 135);
}

TEST_F(Petits, AnimationsSkipStepsThatComeLate)
{
    STAnimation st;
    EXPECT_EQ(st.nValeurAnimation(80, COURBE_LINEAIRE), 80) << "not begun";
    // Ten steps over 1000 ms, thus one step for each 100 ms.
    st.bDemarreAnimation(10, 1000);
    // The step follows the clock but moves by at least one. The first call gives 1 at once; 500 ms
    // later the clock gives 5, and steps 2 to 4 are skipped; 10 ms after that the clock still says
    // 5, yet the call moves on to 6. The last two columns are 1-(1-t)^3 and 1-(1-t)^5, cut to
    // whole numbers: at t = 0.5 they give 875 and 968.
    const struct
    {
        int nAttente, nEtape;
        int tabValeurs[4]; // of 1000, by curve
    } tab[] = {{0, 1, {100, 92, 271, 409}}, {500, 5, {500, 500, 875, 968}}, {10, 6, {600, 639, 936, 989}}};
    for (const auto& [nAttente, nEtape, tabValeurs] : tab) {
        Sleep(nAttente);
        ASSERT_TRUE(st.bEtapeSuivanteAnimation());
        EXPECT_EQ(st.nEtape, nEtape);
        // Adding i to COURBE_LINEAIRE relies on the four curves having consecutive values, in the
        // order of the columns.
        for (int i = 0; i < 4; ++i) EXPECT_EQ(st.nValeurAnimation(1000, COURBE_LINEAIRE + i), tabValeurs[i]) << i;
    }
    // Now the whole duration has passed: one more call succeeds, to show the final value, and the
    // next one reports the end.
    Sleep(1000);
    EXPECT_TRUE(st.bEtapeSuivanteAnimation());
    EXPECT_EQ(st.nValeurAnimation(1000, COURBE_RALENTIE), 1000);
    EXPECT_FALSE(st.bEtapeSuivanteAnimation());

    st.bDemarreAnimation(10, 1000, false);
    EXPECT_TRUE(st.bEtapeSuivanteAnimation());
    EXPECT_FALSE(st.bEtapeSuivanteAnimation()) << "not animated";
}

TEST_F(Petits, TextsAreTypedInTheirLanguage)
{
    constexpr int ARABE = 31, JEU_ARABE = 178;
    // The same call is made three times: its result must change while the language is active and
    // return to this value afterwards.
    const int nNation = nAppelleEntierKSE(1, 323, 1, 1);
    CLangueSaisieChamp cl;
    cl.ActiveLangue(u"SAI_Texte", ARABE);
    EXPECT_EQ(nLitPropEntierChamp(u"SAI_Texte", PROP_JEUCARACTERES), JEU_ARABE);
    EXPECT_EQ(nLitPropEntierChamp(u"SAI_Texte", PROP_SENSLECTURE), 2);
    EXPECT_NE(nAppelleEntierKSE(1, 323, 1, 1), nNation);
    // Takes no argument, so the object itself has to remember the field and what to put back.
    cl.Restaure();
    EXPECT_EQ(nLitPropEntierChamp(u"SAI_Texte", PROP_JEUCARACTERES), 0);
    EXPECT_EQ(nLitPropEntierChamp(u"SAI_Texte", PROP_SENSLECTURE), 0);
    EXPECT_EQ(nAppelleEntierKSE(1, 323, 1, 1), nNation);
    EXPECT_EQ(nCodePageLangue(0), 1252u);
}

TEST_F(Petits, AWindowHasOneColourChoiceOfEachName)
{
    // Stands in for a colour combo and counts how often it is told to apply its colour again.
    class CCombo : public IComboCouleur
    {
    public:
        CCombo(const char16_t* psz, bool bPropage) : m_sNom(psz), m_bPropage(bPropage) {}
        // The register keeps the address of the combo, as the search below shows, so a combo must
        // leave it before it dies.
        ~CCombo() override { DelieComboCouleur(*this); }
        const CXYString& sGetNom() const override { return m_sNom; }
        bool bPropage() const override { return m_bPropage; }
        void ReappliqueCouleur() override { ++m_nFois; }
        CXYString m_sNom;
        bool m_bPropage;
        int m_nFois = 0;
    };
    const HWND h1 = m_pclDialogue->pHandleFenetre(), h2 = pHandleChamp(u"SAI_Texte");
    CCombo clAvant(u"COULEUR", true), clFond(u"couleur", true), clTexte(u"TEXTE", false), clAutre(u"COULEUR", true);
    // The order matters: clFond has the name of clAvant but for the case, and takes its place
    // because it is linked later.
    for (CCombo* pcl : {&clAvant, &clFond, &clTexte}) LieComboCouleur(h1, *pcl);
    LieComboCouleur(h2, clAutre);
    EXPECT_EQ(pChercheComboCouleur(h1, u"Couleur"), &clFond);
    PropageComboCouleur(clFond);
    PropageComboCouleur(clTexte);
    // Neither is reached: clAvant was replaced, and clAutre has the right name but belongs to
    // another window.
    EXPECT_EQ(clAvant.m_nFois + clAutre.m_nFois, 0);
    EXPECT_EQ(clFond.m_nFois, 1);
    EXPECT_EQ(clTexte.m_nFois, 1);
}

TEST(PetitsSeuls, TablesAndTexts)
{
    ASSERT_TRUE(pGetDescriptionTypeChamp(91));
    EXPECT_EQ(pGetDescriptionTypeChamp(91)->nNom, 43510u);
    EXPECT_EQ(pGetDescriptionTypeChamp(36)->nIconeListe, 40);
    // A number without a description gives null, and the image for that number falls back to 1.
    EXPECT_FALSE(pGetDescriptionTypeChamp(34));
    EXPECT_EQ(nGetImageTypeElement(40), 44);
    EXPECT_EQ(nGetImageTypeElement(34), 1);

    CInfoGo cl(u"FEN_A");
    // The empty parameter adds nothing, not even a space, hence the result "-a -b".
    for (const char16_t* psz : {u"", u"-a", u"-b"}) cl.AjouteParametre(psz);
    EXPECT_EQ(CXYString(cl.pszGetParametres()), u"-a -b");
    EXPECT_FALSE(cl.pszGetTexte4());

    CXYString s;
    const auto pcl = pAnalyseJSON(R"({"Nom":"x","Rien":null})");
    // The member is found whatever the case of its name; one that holds null counts as not read.
    EXPECT_TRUE(bLitMembreTexte(*pcl, u"nom", s));
    EXPECT_EQ(s, u"x");
    EXPECT_FALSE(bLitMembreTexte(*pcl, u"rien", s));
}
