#include "tests/language/client_essai.h"

#include "platform/language/champ_dialogue.h"
#include "platform/language/texte_riche.h"

#include <chrono>

// ---- Texts of rows ------------------------------------------------------------------------------

TEST(TexteDeLigne, MarksAreReadAndNotShown)
{
    static constexpr struct
    {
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

// ---- Rows ---------------------------------------------------------------------------------------

TEST(MagasinLignes, BranchesMoveWithWhatIsBelowThem)
{
    CMagasinLignes cl(true);
    const auto sTout = [&] {
        std::u16string s;
        for (int i = 1; i <= cl.nNombre(); ++i)
            s += std::u16string(cl.pstLigne(i)->nProfondeur, u'.') + cl.pstLigne(i)->sTexte();
        return s;
    };
    const int nA = cl.nInsere({u"a"}), nB = cl.nInsere({u"b"});
    EXPECT_EQ(cl.nAjouteFils(nA, {u"c"}), 2);
    cl.nAjouteFils(2, {u"d"});
    cl.nAjouteFils(nA, {u"e"}, 2);
    EXPECT_EQ(sTout(), u"a.e.c..db");
    EXPECT_EQ(nB, 2); // as it was then
    cl.bSelectionne(4);
    EXPECT_TRUE(cl.bDeplaceSous(3, 5, true));
    EXPECT_EQ(sTout(), u"a.eb.c..d");
    EXPECT_EQ(cl.tabSelection(), std::vector{5}); // the same row
    EXPECT_FALSE(cl.bDeplaceSous(3, 4, true));    // below itself
    EXPECT_TRUE(cl.bDeplace(3, 1));
    EXPECT_EQ(sTout(), u"b.c..da.e");
    EXPECT_EQ(nLigneDuChemin(cl, u"b\tc\td"), 3);
    cl.Trie([](const auto& a, const auto& b) { return a.sTexte() < b.sTexte(); });
    EXPECT_EQ(sTout(), u"a.eb.c..d");
    EXPECT_TRUE(cl.bSupprime(3));
    EXPECT_EQ(sTout(), u"a.e");
    EXPECT_TRUE(cl.tabSelection().empty());
    EXPECT_EQ(nLigneDuChemin(cl, u"b"), 0);
}

TEST(MagasinLignes, TenThousandRowsBelowOneParentTakeNoTime)
{
    const auto tDebut = std::chrono::steady_clock::now();
    CMagasinLignes cl;
    const int nRacine = cl.nInsere({u"racine"});
    for (int i = 0; i < 10000; ++i) {
        const int n = cl.nAjouteFils(nRacine, {std::int64_t{i}});
        cl.bSelectionne(n);
        ASSERT_EQ(cl.nFilsDeNom(nRacine, sTexteDe(std::int64_t{i})), n);
    }
    EXPECT_LT(std::chrono::steady_clock::now() - tDebut, std::chrono::seconds(2));
}

// ---- As the client asks for them ----------------------------------------------------------------

class EssaiLignes : public EssaiDialogue
{
protected:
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
    m_cl.nDemande(58, 1, u"-COL_Valeur");
    EXPECT_EQ(sColonne(), u"abc");
    EXPECT_EQ(m_cl.nDemande(358, 0, u"TABLE_L", 3, 1), 1);
    EXPECT_EQ(sColonne(), u"cab");
    m_cl.nEcrit(u"COL_Nom", 22, 4, 1);
    EXPECT_EQ(m_cl.nLit(u"COL_Nom", 22, 1) + m_cl.nLit(u"COL_Nom", 22, 2), 4);
    m_cl.nDemande(26, 0, u"TABLE_L");
    m_cl.nLit(u"COL_Nom");
    EXPECT_TRUE(m_cl.m_stResultat.bNul);
    EXPECT_NE(m_cl.nEcrit(u"COL_Nom", -1, u"x", 9), 0);
}
