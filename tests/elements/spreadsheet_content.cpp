/*
 * Checks how sheets of cells turn into text and back: tabs part cells, line breaks part rows and a
 * form feed begins a named sheet, which typed text shows as a heading between equals signs.
 */
#include "elements/containers/tables/spreadsheet_content.h"

#include <gtest/gtest.h>

TEST(ContenuTableur, SheetsAreReadAsTheyWereWritten)
{
    CContenuTableur cl(u"a\tb\r\n\t2");
    EXPECT_EQ(cl.nGetNbFeuilles(), 1);
    EXPECT_TRUE(cl.sGetTexte() == u"a\tb\n\t2") << "one sheet has no name";
    // A tab inside a cell would read as a new cell, so it is stored as a space. The second sheet
    // also gives both their names.
    cl.clGetFeuille(cl.nAjouteFeuille()).FixeCellule(1, 2, u"x\ty");
    const CContenuTableur clRelu(cl.sGetTexte());
    EXPECT_TRUE(clRelu.sGetNoms() == u"Feuille1\nFeuille2");
    EXPECT_TRUE(clRelu.clGetFeuille(0).sGetCellule(1, 1) == u"2");
    EXPECT_TRUE(clRelu.clGetFeuille(1).sGetCellule(1, 2) == u"x y");
    EXPECT_TRUE(clRelu.sGetTexte() == cl.sGetTexte());
    for (const char16_t* psz : {u"", u"\f", u"\fSeule", u"\n\n", u"\f\f"})
        EXPECT_GE(CContenuTableur(psz).nGetNbFeuilles(), 1);
}

TEST(ContenuTableur, SheetsStayApartWhenTheirTextIsTyped)
{
    constexpr std::u16string_view DEUX = u"\fFeuille1\na\tb\n1\fTotaux\n=A1\fVide";
    const std::u16string sLisible = sFeuillesLisibles(DEUX);
    EXPECT_TRUE(sLisible == u"=== Feuille1 ===\na\tb\n1\n=== Totaux ===\n=A1\n=== Vide ===");
    EXPECT_TRUE(sFeuillesStockees(sLisible) == DEUX);
    // A line typed above the first heading becomes the first row of that sheet.
    EXPECT_TRUE(sFeuillesStockees(u"XX\n" + sLisible) == u"\fFeuille1\nXX\na\tb\n1\fTotaux\n=A1\fVide");
    for (const std::u16string_view s : {u"", u"a\tb\n2", u"===  ===", u"=A1"}) {
        EXPECT_TRUE(sFeuillesLisibles(s) == s);
        EXPECT_TRUE(sFeuillesStockees(s) == s);
    }
}
