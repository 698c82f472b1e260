/*
 * Checks the edges of the text class and the arrays: positions outside the content, arguments that
 * lie in the object being changed, and which calls throw where others adjust.
 */
#include "platform/mfc/core.h"

#include <gtest/gtest.h>

// ---- Texts ----------------------------------------------------------------------------------------------------------

TEST(CString, TakesApartAndChanges)
{
    const CString clChemin(u"C:\\Projet\\FEN_Menu.formes");
    // Without a backslash ReverseFind gives -1, and Mid(0) would return the whole text.
    EXPECT_EQ(clChemin.Mid(clChemin.ReverseFind(u'\\') + 1), CString(u"FEN_Menu.formes"));
    // The start -3 becomes 0 while the count stays 2, hence "C:".
    EXPECT_EQ(clChemin.Mid(-3, 2), CString(u"C:")); // positions are brought back to the text
    EXPECT_EQ(clChemin.Left(900), clChemin);
    EXPECT_EQ(clChemin.Find(u"absent"), -1);

    CString cl(u"un,deux,,trois");
    // The inserted text contains the searched comma itself; it isn't searched again, so three
    // replacements remain three.
    EXPECT_EQ(cl.Replace(u",", u", "), 3);
    EXPECT_EQ(cl, CString(u"un, deux, , trois"));
    cl = u"àé";
    EXPECT_EQ(cl.MakeUpper(), CString(u"ÀÉ"));
    EXPECT_EQ(CString(u"FENÊTRE").CompareNoCase(u"fenêtre"), 0);
    EXPECT_LT(CString(u"a"), CString(u"b"));
}

TEST(CString, ChecksPositionsAndBuffers)
{
    CString cl(u"abc");
    // The position equal to the length can be read, as the closing null, but not written.
    EXPECT_EQ(cl.GetAt(3), u'\0');
    EXPECT_THROW(cl.GetAt(4), CInvalidArgException);
    EXPECT_THROW(cl.SetAt(3, u'x'), CInvalidArgException);
    EXPECT_EQ(CString(static_cast<const char16_t*>(nullptr)), CString());

    char16_t* psz = cl.GetBuffer(10);
    psz[1] = u'\0';
    // Without a length the text ends at the first null, here after one character.
    cl.ReleaseBuffer();
    EXPECT_EQ(cl, CString(u"a"));
}

TEST(CString, FormatsTypedArguments)
{
    CString cl;
    cl.Format(u"%s:%d", CString(u"FEN"), 2);
    cl.AppendFormat(u" (v %S)", "3");
    EXPECT_EQ(cl, CString(u"FEN:2 (v 3)"));
    cl.Format(u"%s", cl); // its own text as argument
    EXPECT_EQ(cl, CString(u"FEN:2 (v 3)"));
    // A failed load empties the text instead of keeping the old one.
    EXPECT_FALSE(cl.LoadString(0xF0FF));
    EXPECT_TRUE(cl.IsEmpty());
}

// ---- Collections ----------------------------------------------------------------------------------------------------

TEST(CArray, ThrowsOutsideItsBounds)
{
    CArray<UINT> tab;
    tab.SetSize(3);
    EXPECT_EQ(tab.GetSize(), 3);
    EXPECT_EQ(tab[0], 0u);
    for (const int nIndice : {-1, 3}) {
        EXPECT_THROW(tab[nIndice], CInvalidArgException);
        EXPECT_THROW(tab.SetAt(nIndice, 1), CInvalidArgException);
        EXPECT_THROW(tab.RemoveAt(nIndice, 1), CInvalidArgException);
    }
    // Position 2 exists, but two elements from there would end at 4, beyond the size of 3.
    EXPECT_THROW(tab.RemoveAt(2, 2), CInvalidArgException);
    EXPECT_THROW(tab.SetSize(-1), CInvalidArgException);
    EXPECT_THROW(tab.InsertAt(-1, 1), CInvalidArgException);
}

TEST(CArray, TakesItsOwnElementsAsArguments)
{
    CStringArray tab;
    tab.Add(u"un texte assez long pour la mémoire");
    // The argument is a reference into the array, whose elements move during the insertion; its
    // value must be secured first.
    for (int i = 0; i < 20; i++) tab.InsertAt(0, tab[0]);
    EXPECT_EQ(tab.GetSize(), 21);
    EXPECT_EQ(tab[20], tab[0]);
    tab.InsertAt(300, u"fin"); // beyond the end it grows as far as needed
    // Position 300 needs 301 elements; those between the old end and the new one are empty texts.
    EXPECT_EQ(tab.GetSize(), 301);
    EXPECT_TRUE(tab[299].IsEmpty());
}

TEST(CTypedPtrArray, GivesPointersWithTheirType)
{
    int a = 1, b = 2;
    CTypedPtrArray<CPtrArray, int*> tab;
    tab.Add(&a);
    tab.Add(&b);
    tab[0] = &b;
    int nSomme = 0;
    for (const int* p : tab) nSomme += *p;
    // The first entry was overwritten, so both point to b: 2 + 2.
    EXPECT_EQ(nSomme, 4);
    EXPECT_THROW(tab[2], CInvalidArgException);
}
