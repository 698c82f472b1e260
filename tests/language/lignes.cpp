/*
 * Checks how rows are read, kept and asked for. Marks within a row's text are taken apart by
 * stLitLigne, CMagasinLignes keeps the rows as one flat list in which a depth makes the tree, and
 * the later tests reach lists, tables and trees of an open dialog through the client's numbered
 * calls. Rows count from 1 in the store and in these calls. Adding, moving or deleting one shifts
 * those behind it, so a number returned earlier may stand for another row.
 */
#include "tests/language/client_essai.h"

#include "platform/language/dialogs/dialog_control.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/language/runtime/rich_text.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/text.h"

#include <chrono>

// ---- Texts of rows ------------------------------------------------------------------------------

TEST(TexteDeLigne, MarksAreReadAndNotShown)
{
    // What stands between two \x1BK is the row's value and is not shown; without it the shown text
    // is the value. An empty pair gives an empty value, not the text. A mark that is never closed
    // runs to the end, so "Coupé\x1BK12" still gives 12.
    static constexpr struct
    {
        // Where a B or a C follows, the literal is split after \x1B, because a hex escape takes in
        // every hex digit that comes next.
        const char16_t *psz, *pszTexte, *pszValeur;
    } s_tab[] = {
        {u"Texte\x1BK12\x1BK", u"Texte", u"12"},
        {u"\x1B"
         u"B3[4] Image\x1BKC:\\\\a\x1BK",
         u"Image", u"C:\\a"},
        {u"\x1BPG+Gras\x1BPG-\x1BPT12.5T grand \x1BTRVB(1,2,3)bleu\x1BTN", u"Gras grand bleu", u"Gras grand bleu"},
        {u"Nom\x1B"
         u"CGV(\x1E\x1BX5droite\x1E)",
         u"Nomdroite", u"Nomdroite"},
        {u"Vide\x1BK\x1BK", u"Vide", u""},
        {u"Coupé\x1B", u"Coupé", u"Coupé"},
        {u"Coupé\x1BK12", u"Coupé", u"12"},
        {u"Coupé\x1BP", u"Coupé", u"Coupé"},
    };
    for (const auto& [psz, pszTexte, pszValeur] : s_tab) {
        EXPECT_EQ(stLitLigne(psz).sTexte, pszTexte);
        EXPECT_EQ(stLitLigne(psz).sValeur(), pszValeur);
    }
    EXPECT_EQ(sTexteSimple(u"{\\rtf1{\\fonttbl{\\f0 Arial;}}\\f0 \\'e9t\\u233?\\par {\\b fin}}"), u"été\nfin");
}

TEST(ImageDeLigne, OfASignWithItsStatesTheFirstOneIsShown)
{
    const HDC hdc = CreateCompatibleDC(nullptr);
    const CBitmapChamp clImage = clVignette(sLarge(sFichierProjet("/data/catalogue/heart.png")), {18, 18});
    const HGDIOBJ hAvant = SelectObject(hdc, clImage);
    EXPECT_NE(GetPixel(hdc, 9, 13), GetPixel(hdc, 0, 0)) << "it is as high as there is room for";
    // GDI does not delete a bitmap that is selected in a DC, so the former one goes back before
    // clImage ends.
    SelectObject(hdc, hAvant);
    DeleteDC(hdc);
}

// ---- Rows ---------------------------------------------------------------------------------------

TEST(MagasinLignes, BranchesMoveWithWhatIsBelowThem)
{
    CMagasinLignes cl(true);
    // Writes a dot per level before each text: "a.e.c..db" is a, its children e and c, d below c,
    // then b.
    const auto sTout = [&] {
        std::u16string s;
        for (int i = 1; i <= cl.nNombre(); ++i)
            s += std::u16string(cl.pstLigne(i)->nProfondeur, u'.') + cl.pstLigne(i)->sTexte();
        return s;
    };
    const int nA = cl.nInsere({u"a"}), nB = cl.nInsere({u"b"});
    EXPECT_EQ(cl.nAjouteFils(nA, {u"c"}), 2);
    cl.nAjouteFils(2, {u"d"});
    // The last argument is the row the child is to take: e goes to row 2, before c.
    cl.nAjouteFils(nA, {u"e"}, 2);
    EXPECT_EQ(sTout(), u"a.e.c..db");
    EXPECT_EQ(nB, 2); // as it was then
    cl.bSelectionne(4);
    // c takes d along below b. The chosen d moves from row 4 to row 5, and the selection follows
    // it.
    EXPECT_TRUE(cl.bDeplaceSous(3, 5, true));
    EXPECT_EQ(sTout(), u"a.eb.c..d");
    EXPECT_EQ(cl.tabSelection(), std::vector{5}); // the same row
    EXPECT_FALSE(cl.bDeplaceSous(3, 4, true));    // below itself
    EXPECT_TRUE(cl.bDeplace(3, 1));
    EXPECT_EQ(sTout(), u"b.c..da.e");
    EXPECT_EQ(nLigneDuChemin(cl, u"b\tc\td"), 3);
    // Rows are sorted among those with the same parent, and take their branches along: a comes
    // before b again, while d stays below c.
    cl.Trie([](const auto& a, const auto& b) { return a.sTexte() < b.sTexte(); });
    EXPECT_EQ(sTout(), u"a.eb.c..d");
    // Row 3 is b, and c and d go with it; as d was the chosen row, the selection ends empty.
    EXPECT_TRUE(cl.bSupprime(3));
    EXPECT_EQ(sTout(), u"a.e");
    EXPECT_TRUE(cl.tabSelection().empty());
    EXPECT_EQ(nLigneDuChemin(cl, u"b"), 0);
}

TEST(MagasinLignes, TheLastRowLeftStaysCurrent)
{
    CMagasinLignes cl;
    cl.nInsere({u"a"});
    cl.nInsere({u"b"});
    cl.bSelectionne(2);
    // b moves up from 2 to 1, and the current number has to follow instead of pointing past the
    // end.
    cl.bSupprime(1);
    EXPECT_EQ(cl.nCourante(), 1);
}

TEST(MagasinLignes, TenThousandRowsBelowOneParentTakeNoTime)
{
    const auto tDebut = std::chrono::steady_clock::now();
    CMagasinLignes cl;
    const int nRacine = cl.nInsere({u"racine"});
    for (int i = 0; i < 10000; ++i) {
        const int n = cl.nAjouteFils(nRacine, {std::int64_t{i}});
        cl.bSelectionne(n);
        // A search from the first child on would take about 50 million comparisons over the 10000
        // turns, so this lookup and the selection must not slow down as the rows grow.
        ASSERT_EQ(cl.nFilsDeNom(nRacine, sTexteDe(std::int64_t{i})), n);
    }
    EXPECT_LT(std::chrono::steady_clock::now() - tDebut, std::chrono::seconds(2));
}

// ---- As the client asks for them ----------------------------------------------------------------

class EssaiLignes : public EssaiDialogue
{
protected:
    // Each test gets its own fixture object, hence a newly opened dialog.
    EssaiLignes() { m_cl.nOuvre(11, u"AjoutEssai", {}); }
    std::u16string sColonne()
    {
        std::u16string s;
        for (int i = 1; i <= m_cl.nDemande(23, 0, u"TABLE_L"); ++i) s += m_cl.sLit(u"COL_Nom", -1, i);
        return s;
    }
};

TEST_F(EssaiLignes, ListsAndCombosFindTheirRows)
{
    m_cl.nDemande(15, 0, u"COMBO_TYPE");
    EXPECT_EQ(m_cl.nDemande(8, 1, u"COMBO_TYPE", u"Un\x1BK10\x1BK"), 1);
    m_cl.nDemande(8, 1, u"COMBO_TYPE", u"Trois\x1BK30\x1BK");
    // Put in at row 2, it pushes Trois to 3; the searches below rely on that.
    m_cl.nDemande(132, 1, u"COMBO_TYPE", u"Deux\x1BK20\x1BK", 2);
    EXPECT_EQ(m_cl.nDemande(93, 0, u"COMBO_TYPE", 20), 2);
    EXPECT_EQ(m_cl.nDemande(93, 1, u"COMBO_TYPE", u"Trois", 1), 3);
    EXPECT_EQ(m_cl.nDemande(93, 0, u"COMBO_TYPE", 40), -1);
    m_cl.nDemande(16, 0, u"COMBO_TYPE", 3);
    EXPECT_EQ(m_cl.nDemande(9, 0, u"COMBO_TYPE"), 3);
    EXPECT_EQ(m_cl.sLit(u"COMBO_TYPE", 1, 3), u"30"); // hidden values come first
    m_cl.nEcrit(u"COMBO_TYPE", -1, u"Un");
    EXPECT_EQ(m_cl.nLit(u"COMBO_TYPE"), 1);
    m_cl.nDemande(10, 1, u"COMBO_TYPE", 1);
    EXPECT_EQ(m_cl.nDemande(9, 0, u"COMBO_TYPE"), -1);
    EXPECT_NE(m_cl.nAppelle(1, 10, 1, u"COMBO_TYPE", 9), 0);
    // Without a row number the same call empties the whole combo: two rows were left, none remain.
    m_cl.nDemande(10, 0, u"COMBO_TYPE");
    EXPECT_EQ(m_cl.nDemande(18, 0, u"COMBO_TYPE"), 0);
    m_cl.nAppelle(0, 0, 0, u"COMBO_TYPE", 14); // as its window has it
    EXPECT_EQ(m_cl.nDemande(18, 0, u"COMBO_TYPE"), 2);
}

TEST_F(EssaiLignes, TablesKeepCellsSelectionAndOrder)
{
    m_cl.nDemande(20, 1, u"TABLE_L", u"b\t2\t0x12");
    m_cl.nDemande(38, 0, u"TABLE_L", u"a", u"10");
    m_cl.nDemande(144, 2, u"TABLE_L", u"c\t1", 1);
    EXPECT_EQ(sColonne(), u"cba");
    EXPECT_EQ(m_cl.sLit(u"COL_Ptr", -1, 2), u"0x12");
    EXPECT_EQ(m_cl.sLit(u"COL_Ptr", -1, 1), u"");
    EXPECT_EQ(m_cl.nDemande(72, 0, u"COL_Valeur", 10), 3);
    EXPECT_EQ(m_cl.nDemande(72, 0, u"COL_Nom", u"z"), -1);

    m_cl.nDemande(25, 1, u"TABLE_L", 2);
    m_cl.nLit(u"COL_Nom");
    EXPECT_EQ(m_cl.sLit(u"COL_Nom"), u"b"); // of the current row
    EXPECT_EQ(m_cl.nDemande(24, 1, u"TABLE_L", 1), 2);
    EXPECT_EQ(m_cl.nDemande(24, 1, u"TABLE_L", 2), -1);
    // The minus sign asks for descending order, by number: 10, 2, 1 gives "abc". Compared as
    // texts, 2 would come before 10 and give "bac".
    m_cl.nDemande(58, 1, u"-COL_Valeur");
    EXPECT_EQ(sColonne(), u"abc");
    EXPECT_EQ(m_cl.nDemande(358, 0, u"TABLE_L", 3, 1), 1);
    EXPECT_EQ(sColonne(), u"cab");
    m_cl.nEcrit(u"COL_Nom", 22, 4, 1);
    // The sum is 4, so one of the two rows has the value and the other has 0: it was written to
    // row 1 alone.
    EXPECT_EQ(m_cl.nLit(u"COL_Nom", 22, 1) + m_cl.nLit(u"COL_Nom", 22, 2), 4);
    m_cl.nDemande(26, 0, u"TABLE_L");
    m_cl.nLit(u"COL_Nom");
    EXPECT_TRUE(m_cl.m_stResultat.bNul);
    EXPECT_NE(m_cl.nEcrit(u"COL_Nom", -1, u"x", 9), 0);
    // Of three rows the second is deleted and its successor becomes the chosen row 2; that one is
    // now the last, so row 1 follows; after it there is none, -1.
    for (const int nSuivante : {2, 1, -1}) { // of the last one, the one before it
        if (nSuivante == 2) m_cl.nDemande(25, 1, u"TABLE_L", 2);
        m_cl.nDemande(7, 0, u"TABLE_L", m_cl.nDemande(24, 1, u"TABLE_L", 1));
        EXPECT_EQ(m_cl.nDemande(24, 1, u"TABLE_L", 1), nSuivante);
    }
}

TEST_F(EssaiLignes, TreesGoByPathsAndTreeTablesByRows)
{
    const auto pfnAjoute = [&](const char16_t* pszChemin, const char16_t* pszIdentifiant) {
        // The arguments are pushed one by one, and the 6 in the call below is their number.
        m_cl.Empile(u"ARBRE_A").Empile(pszChemin).Empile(7).Empile(u"b.gif").Empile(pszIdentifiant).Empile(0);
        EXPECT_EQ(nKSEAppelle(&m_cl.m_stContexte, 1, 42, 7, 6), 0);
    };
    pfnAjoute(u"a\tb", u"1");
    pfnAjoute(u"a\tb", u"2"); // the same text, another one
    pfnAjoute(u"a\tc", u"3");
    EXPECT_EQ(m_cl.nDemande(51, 0, u"ARBRE_A", u"a"), 3);
    const auto sTexte = [&](int nFonction, auto... arg) {
        m_cl.nDemande(nFonction, 0, u"ARBRE_A", arg...);
        nKSEOperation(&m_cl.m_stContexte, 5, KSE_TEXTE, 0);
        return std::u16string(m_cl.m_stResultat.pszTexte);
    };
    // 1 starts with the first child and 0 goes on from there. The fourth call finds no more and
    // adds an empty text.
    std::u16string sFils = sTexte(53, u"a", 1);
    for (int i = 0; i < 3; ++i) sFils += sTexte(53, u"a", 0);
    EXPECT_EQ(sFils, u"bbc");
    EXPECT_EQ(sTexte(303, u"3"), u"a\tc");
    // Two children are called b, so the identifier between the \x1BI marks picks the second.
    m_cl.nDemande(55, 0, u"ARBRE_A", u"a\tb\x1BI2\x1BI");
    EXPECT_EQ(sTexte(54), u"a\tb");
    EXPECT_EQ(sTexte(54, 1), u"a\x1BI\x1BI\tb\x1BI2\x1BI");
    m_cl.nDemande(50, 0, u"ARBRE_A", u"a\tc", u"d");
    EXPECT_EQ(m_cl.nDemande(56, 0, u"ARBRE_A", u"a\tc"), -1);
    m_cl.nDemande(44, 0, u"ARBRE_A", u"a");
    EXPECT_EQ(sTexte(54), u"");
    EXPECT_NE(m_cl.nAppelle(1, 44, 0, u"ARBRE_A", u"a"), 0);

    const int nA = m_cl.nDemande(306, 0, u"TABLEH_A", -1, u"a", u"1");
    const int nB = m_cl.nDemande(306, 0, u"TABLEH_A", nA, u"b");
    EXPECT_EQ(m_cl.nDemande(306, 0, u"TABLEH_A", nB, u"c"), 3);
    const int nD = m_cl.nDemande(306, 0, u"TABLEH_A", nA, u"d");
    EXPECT_EQ(m_cl.nDemande(321, 2, u"TABLEH_A", nA, u"Premier"), nB);
    // "+" goes to the next row with the same parent: from b to d, past c, which is below b.
    EXPECT_EQ(m_cl.nDemande(321, 2, u"TABLEH_A", nB, u"+"), nD);
    EXPECT_EQ(m_cl.nDemande(321, 2, u"TABLEH_A", nD, u"+"), -1);
    EXPECT_EQ(m_cl.nDemande(322, 1, u"TABLEH_A", nD), nA);
    EXPECT_EQ(m_cl.nDemande(307, 0, u"TABLEH_A", nA, 1, u"e"), 2);
    EXPECT_EQ(m_cl.sLit(u"COLH_Nom", -1, 3), u"b");
}

TEST_F(EssaiLignes, RowsArePreparedWhenTheyAreSeen)
{
    m_cl.nOuvre(11, u"Autre",
                {{u"PREPARE", [&] { m_cl.nEcrit(u"ATT_Fin", -1, (m_cl.sLit(u"ATT_Nom") + u"!").c_str()); }}});
    m_cl.nDemande(266, 1, u"ZR_Vue", u"a");
    m_cl.nDemande(266, 1, u"ZR_Vue", u"b");
    EXPECT_EQ(m_cl.nDemande(278, 0, u"ATT_Nom", u"b", 1, 1), 2);
    EXPECT_EQ(m_cl.sLit(u"ZR_Vue[2].ATT_Nom"), u"b");
    // Reading from the program does not run PREPARE, so ATT_Fin is still empty. This has to come
    // before sCellule, which asks as the window does and gets "b!".
    EXPECT_EQ(m_cl.sLit(u"ATT_Fin", -1, 2), u"");
    EXPECT_EQ(clDialogueOuvert(u"Autre").sCellule(u"ZR_Vue", 2, 2), u"b!");
}

TEST_F(EssaiLignes, AnAttributeIsAsLargeAsTheControlThatShowsIt)
{
    m_cl.nOuvre(11, u"Touches", {});
    EXPECT_EQ(m_cl.nLit(u"ATT_Nom", PROP_LARGEURVIVANTE), 90);
}

TEST_F(EssaiLignes, ACombosRowsMayHaveTheSameText)
{
    for (const char16_t* psz : {u"COMBO_TYPE", u"COMBO_LIBRE"}) {
        m_cl.nDemande(15, 0, psz);
        m_cl.nDemande(8, 1, psz, u"x\x1BK1\x1BK");
        m_cl.nDemande(8, 1, psz, u"x\x1BK2\x1BK");
        m_cl.nDemande(16, 0, psz, 2);
        // Were the choice found again by its text, the first "x" would match and give 1.
        EXPECT_EQ(m_cl.nDemande(9, 0, psz), 2);
        EXPECT_EQ(m_cl.sLit(psz, 46), u"x");
        m_cl.nDemande(17, 0, psz);
        EXPECT_EQ(m_cl.sLit(psz, 46), u"");
    }
}
