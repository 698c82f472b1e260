/*
 * Checks a grid of merged header cells above the columns of a table: how it is stored, how it
 * takes damaged data, and how inserting, deleting and moving columns changes its spans. The column
 * functions work on a grid packed in a CAny, so sForme unpacks the result into a short text that
 * can be compared, while sContenu gives the raw bytes. The damage test and the column test start
 * from the same grid with one merged cell. The last test passes texts in two languages through an
 * element to a second grid.
 */
#include "base/buffers/serialisation_buffer.h"
#include "base/values/variant_value.h"
#include "elements/containers/tables/column_header_texts.h"

#include <gtest/gtest.h>
#include <map>
#include <string>

namespace {
std::string sContenu(const CGrilleSurEntete& cl)
{
    CKXBuffer clTampon;
    cl.EcritGrilleSurEntete(clTampon);
    return {reinterpret_cast<const char*>(clTampon.pGetDonnees()), clTampon.nGetTailleActuelle()};
}

// The spans of each row, columns by rows, with the French text of each cell.
std::string sForme(const CAny& clValeur)
{
    CGrilleSurEntete cl;
    if (!cl.bLitGrilleSurEnteteValeur(clValeur)) return "illisible";
    std::string s;
    for (int l = 0; l < cl.nGetLignes(); ++l, s += "/")
        for (int c = 0; c < cl.nGetColonnes(); ++c) {
            // 32A is a cell over 3 columns and 2 rows with the text A, and 00 is a place that such
            // a cell covers.
            const stCelluleSurEntete& st = cl.GetCellule(l, c);
            s += std::to_string(st.nColonnes) + std::to_string(st.nLignes);
            for (const char16_t* p = st.clTextes.sGetTexteLangue(1); *p; ++p) s += static_cast<char>(*p);
            s += ' ';
        }
    return s;
}

CTStringPL clTexte(const char16_t* psz)
{
    CTStringPL cl;
    cl.AjouteLangue(1, psz);
    return cl;
}

// Row 0: a cell A over columns 1 to 3 and over both rows; all others 1 x 1.
CAny clValeurAvecFusion()
{
    CGrilleSurEntete cl;
    cl.InitGrilleSurEntete(2, {1, 1, 0, 1, 1});
    // The column comes first here, then the row, then the spans; GetCellule takes the row first.
    // The same cell is therefore 1, 0 here and 0, 1 below.
    cl.FusionneCellules(1, 0, 3, 2);
    cl.GetCellule(0, 1).clTextes = clTexte(u"A");
    cl.GetCellule(0, 1).tabStyle = {7, 8, 9};
    CAny clValeur;
    cl.EcritGrilleSurEnteteValeur(clValeur);
    return clValeur;
}

TEST(ColumnHeaderGrid, IsStoredOnlyWhenInUse)
{
    CGrilleSurEntete cl;
    cl.InitGrilleSurEntete(1, {1, 1});
    // The length is given because the bytes contain zeros, at which a plain literal would end.
    EXPECT_EQ(sContenu(cl), std::string("\2\0\0\0\x08\0\0\0\0\0\0\0\x0C\0\0\0\0\0\0\0\0\0\0\0", 24));
    cl.FusionneCellules(0, 0, 2, 1);
    cl.GetCellule(0, 0).tabStyle = {7};
    const std::string sStocke = sContenu(cl);
    EXPECT_EQ(sStocke.substr(0, 20), std::string("\2\0\0\0\x10\0\0\0\2\0\0\0\1\0\0\0\1\0\0\0", 20));
    EXPECT_EQ(sStocke.substr(sStocke.size() - 17), std::string("\1\0\0\0\7\x0C\0\0\0\0\0\0\0\0\0\0\0", 17));

    CKXBuffer clTampon;
    clTampon.Remplace(sStocke.data(), static_cast<DWORD>(sStocke.size()));
    CGrilleSurEntete clRelue;
    EXPECT_TRUE(clRelue.LitGrilleSurEntete(clTampon));
    EXPECT_EQ(sContenu(clRelue), sStocke);
}

TEST(ColumnHeaderGrid, RefusesDamage)
{
    CGrilleSurEntete cl;
    cl.bLitGrilleSurEnteteValeur(clValeurAvecFusion());
    const std::string sStocke = sContenu(cl);
    CGrilleTextes clTextes;
    for (size_t n = 0; n < sStocke.size(); ++n) {
        CKXBuffer clTampon;
        // Each shorter beginning, from 0 bytes on, must be refused and leave the grid empty, not
        // half filled or with its former cells.
        clTampon.Remplace(sStocke.data(), static_cast<DWORD>(n));
        EXPECT_FALSE(cl.LitGrilleSurEntete(clTampon)) << n;
        EXPECT_EQ(cl.nGetColonnes(), 0);
        for (const char nMasque : {'\x01', '\x80', '\xFF'}) {
            std::string sAbime = sStocke;
            sAbime[n] ^= nMasque;
            clTampon.Remplace(sAbime.data(), static_cast<DWORD>(sAbime.size()));
            // Changed bits may still give a readable grid, so both results are accepted, but a
            // grid that loads must stand being worked with.
            if (cl.LitGrilleSurEntete(clTampon)) cl.bDeplacementPossible(0, 1); // no more than the sanitizers allow
            clTampon.Deplace(0);
            clTextes.LitGrilleTextes(clTampon);
        }
    }
}

TEST(ColumnHeaderGrid, FollowsTheColumnsOfItsTable)
{
    const CAny clDepart = clValeurAvecFusion();
    EXPECT_EQ(sForme(clDepart), "11 32A 00 00 11 /11 00 00 00 11 /");
    // Column 2 lies inside A, so an insertion there widens A to 4 and drops the text N, while at 1
    // the new column goes before A. Deleting 1 or 2 narrows A to 2 and keeps its text. A target
    // counts without the moved column: 0 to 3 lands just behind A. Moves into or out of A are
    // refused, but not the one within it.
    const struct
    {
        bool (*pfnChange)(CAny&);
        const char* pszAttendu; // null when refused
    } tabCas[] = {
        {[](CAny& cl) { return InsereColonneSurEntete(cl, 2, clTexte(u"N")); },
         "11 42A 00 00 00 11 /11 00 00 00 00 11 /"},
        {[](CAny& cl) { return InsereColonneSurEntete(cl, 1, clTexte(u"N")); },
         "11 11N 32A 00 00 11 /11 11N 00 00 00 11 /"},
        {[](CAny& cl) { return InsereColonneSurEntete(cl, 6, {}); }, nullptr},
        {[](CAny& cl) { return AjouteColonneSurEntete(cl, clTexte(u"N")); },
         "11 32A 00 00 11 11N /11 00 00 00 11 11N /"},
        {[](CAny& cl) { return SupprimeColonneSurEntete(cl, 2); }, "11 22A 00 11 /11 00 00 11 /"},
        {[](CAny& cl) { return SupprimeColonneSurEntete(cl, 1); }, "11 22A 00 11 /11 00 00 11 /"},
        {[](CAny& cl) { return SupprimeColonneSurEntete(cl, 0); }, "32A 00 00 11 /00 00 00 11 /"},
        {[](CAny& cl) { return SupprimeColonneSurEntete(cl, 5); }, nullptr},
        {[](CAny& cl) { return DeplaceColonneSurEntete(cl, 0, 3); }, "32A 00 00 11 11 /00 00 00 11 11 /"},
        {[](CAny& cl) { return DeplaceColonneSurEntete(cl, 1, 3); }, "11 32A 00 00 11 /11 00 00 00 11 /"},
        {[](CAny& cl) { return DeplaceColonneSurEntete(cl, 2, 0); }, nullptr},
        {[](CAny& cl) { return DeplaceColonneSurEntete(cl, 0, 2); }, nullptr},
        {[](CAny& cl) { return DeplaceColonneSurEntete(cl, 0, 5); }, nullptr},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(&st - tabCas);
        CAny clValeur = clDepart;
        EXPECT_EQ(st.pfnChange(clValeur), st.pszAttendu != nullptr);
        // A refused change must leave the value as it was.
        EXPECT_EQ(sForme(clValeur), st.pszAttendu ? st.pszAttendu : sForme(clDepart));
    }
    EXPECT_TRUE(bPeutDeplacerColonne(clDepart, 4, 0));
    EXPECT_FALSE(bPeutDeplacerColonne(clDepart, 4, 2));
    // An empty value has no merged cells that could block a move.
    EXPECT_TRUE(bPeutDeplacerColonne(CAny(), 4, 2));
}

// An element with two languages, as far as the texts need one.
struct CElementEssai
{
    std::map<int, CAny> tabValeurs{{1, {}}, {2, {}}};

    int nGetNbAgencements() const { return 2; }
    int nGetNumeroAgencement(int n) const { return n + 1; }
    bool bEcritPropAgencement(int, const stANYMULTI& st) { return tabValeurs[st.nLangue] = st.clValeur, true; }
    bool LitPropTousAgencements(int, std::vector<stANYMULTI>& tab) const
    {
        for (const auto& [nLangue, clValeur] : tabValeurs) tab.push_back({nLangue, clValeur});
        return true;
    }
};

TEST(ColumnHeaderGrid, GivesItsTextsToEachLanguage)
{
    CGrilleSurEntete cl;
    cl.InitGrilleSurEntete(2, {1, 1});
    cl.GetCellule(1, 0).clTextes = clTexte(u"un");
    cl.GetCellule(1, 0).clTextes.AjouteLangue(2, u"one");
    CElementEssai clElement;
    EcritTextesLangues(clElement, cl);

    CGrilleSurEntete clAutre;
    // One column fewer than the source: row 1, column 0 exists in both grids and gets its texts,
    // and the cell without a text stays empty.
    clAutre.InitGrilleSurEntete(2, {1});
    AppliqueTextesLangues(clElement, clAutre);
    EXPECT_EQ(std::u16string(clAutre.GetCellule(1, 0).clTextes.sGetTexteLangue(1)), u"un");
    EXPECT_EQ(std::u16string(clAutre.GetCellule(1, 0).clTextes.sGetTexteLangue(2)), u"one");
    EXPECT_EQ(std::u16string(clAutre.GetCellule(0, 0).clTextes.sGetTexteLangue(2)), u"");
}
} // namespace
