// Cells of a spreadsheet: what they hold, and what their formulas come to.
#include "platform/live/objects/spreadsheet_cells.h"

#include <gtest/gtest.h>

namespace {
constexpr auto NOMBRE = stVALEURCELLULE::NOMBRE, TEXTE = stVALEURCELLULE::TEXTE, ERREUR = stVALEURCELLULE::ERREUR;

// Turns each UTF-16 unit into one char. This isn't UTF-8, but both sides of a comparison go
// through it in the same way.
std::string sEtroit(std::u16string_view s) { return {s.begin(), s.end()}; }
} // namespace

TEST(FeuilleTableur, FormulasComeToTheirValue)
{
    // The comma is what results are written with. Numbers are read with either sign, as 3389.5 and
    // 0,107 in the first row show.
    CFeuilleTableur clFeuille(u',');
    clFeuille.AjouteRangee(u"Mars\t3389.5\t0,107\t'12\t20%");
    // B2 is 2 * 3389,5 = 6779, so C2 is 3389,5 + 6779 + 1 = 10169,5.
    clFeuille.AjouteRangee(u"=A1&\" !\"\t=B1*2\t=SOMME(B1:B2;1)\t=D3");
    // D2 and D3 ask for each other, which has to end in an error instead of going round. The
    // division by zero in B3 must reach C3 unchanged.
    clFeuille.AjouteRangee(u"=A9\t=1/0\t=B3+1\t=D2");
    // Days come before months, and 27 is read as 2027. A day that doesn't exist stays a text, as
    // does whatever follows an apostrophe.
    clFeuille.AjouteRangee(u"12/03/2027\t3/4/27\t31/02/2027\t'12/03/2027");

    // Formulas are given without their "=". From 12 March to 3 April is 19 + 3 = 22 days. NB
    // leaves out D1, a text, though D1+1 is 13.
    const struct
    {
        const char16_t* pszFormule;
        stVALEURCELLULE::eGENRE eGenre;
        const char16_t* pszTexte;
    } CAS[] = {
        {u"1+2*3", NOMBRE, u"7"},
        {u"(1+2)*3^2/2", NOMBRE, u"13,5"},
        {u"-2+--3", NOMBRE, u"1"},
        {u"50%*4", NOMBRE, u"2"},
        {u"E1*10", NOMBRE, u"2"},
        {u"0.1+0,2", NOMBRE, u"0,3"},
        {u"$B$2", NOMBRE, u"6779"},
        {u"A2", TEXTE, u"Mars !"},
        {u"D1+1", NOMBRE, u"13"}, // a text that names a number
        {u"C2", NOMBRE, u"10169,5"},
        {u"moyenne(b1:b2)", NOMBRE, u"5084,25"},
        {u"MAX(C1;0.5)-MIN(C1:C1)", NOMBRE, u"0,393"},
        {u"NB(A1:ZZ9999999)", ERREUR, u"#REF!"}, // errors among them
        {u"NB(A1:D1)", NOMBRE, u"2"},
        {u"SI(B1>1000;\"grande\";\"petite\")", TEXTE, u"grande"},
        {u"SI(A1=\"Mars\";1)", NOMBRE, u"1"},
        {u"MOYENNE(A1:A1)", ERREUR, u"#DIV/0!"},
        {u"C3", ERREUR, u"#DIV/0!"},
        {u"D2", ERREUR, u"#REF!"}, // it needs itself
        {u"Z99+1", NOMBRE, u"1"},
        {u"A1*2", ERREUR, u"#VALEUR!"},
        {u"RIEN(1)", ERREUR, u"#NOM?"},
        {u"10^400", ERREUR, u"#NOMBRE!"},
        {u"1+", ERREUR, u"#VALEUR!"},
        {u"1 2", ERREUR, u"#VALEUR!"},
        {u"\"sans fin", ERREUR, u"#VALEUR!"},
        {u"", ERREUR, u"#VALEUR!"},
        {u"A4", NOMBRE, u"12/03/2027"},
        {u"C4", TEXTE, u"31/02/2027"},
        {u"A4<B4", NOMBRE, u"1"},
        {u"SI(A4>\"13/02/2027\";\"après\")", TEXTE, u"après"},
        {u"B4-A4", NOMBRE, u"22"},
        {u"30+A4", NOMBRE, u"11/04/2027"},
        {u"D4-12", NOMBRE, u"28/02/2027"},
        {u"MAX(A4:B4)", NOMBRE, u"03/04/2027"},
        {u"NB(A4:D4)", NOMBRE, u"2"},
        {u"A4*1", NOMBRE, u"46458"}, // as other spreadsheets count the days
        {u"A4+10^9", ERREUR, u"#NOMBRE!"},
    };
    for (const auto& st : CAS) {
        const stVALEURCELLULE stValeur = clFeuille.stCalcule(st.pszFormule);
        EXPECT_EQ(stValeur.eGenre, st.eGenre) << sEtroit(st.pszFormule);
        EXPECT_EQ(sEtroit(stValeur.sTexte), sEtroit(st.pszTexte)) << sEtroit(st.pszFormule);
    }
    // The column comes first and both count from 0, so this is D1 and the next is A3, which refers
    // to the empty A9.
    EXPECT_EQ(clFeuille.stGetValeur(3, 0).eGenre, TEXTE);
    EXPECT_EQ(clFeuille.stGetValeur(0, 2).eGenre, stVALEURCELLULE::VIDE) << "what it needs is empty";
}

TEST(FeuilleTableur, EndlessNestingIsAnError)
{
    CFeuilleTableur clFeuille(u',');
    // Each cell asks for the one below it, from A1 to A99999. No cell comes back to itself, so
    // only the depth can be refused, and before the stack runs out.
    for (int i = 2; i <= 100000; i++) {
        const std::string sSuivante = "=A" + std::to_string(i);
        clFeuille.AjouteRangee(std::u16string(sSuivante.begin(), sSuivante.end()));
    }
    EXPECT_EQ(clFeuille.stGetValeur(0, 0).eGenre, ERREUR);
    // The same holds for a single formula with 100000 open brackets.
    EXPECT_EQ(clFeuille.stCalcule(std::u16string(100000, u'(')).eGenre, ERREUR);
}
