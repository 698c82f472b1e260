/*
 * Checks how an element's type is found in the text form of its file, and how type numbers are
 * sorted into kinds. Each text is put on drive C: and questioned twice, once by path and once
 * through an open stream. The two answers must agree.
 */
#include "base/files/file_type.h"

#include "tests/base/files/lecteur.h"

namespace {
class TypeFichier : public Lecteur
{
};
} // namespace

TEST_F(TypeFichier, TheTextFormTellsItsTypeAtTheTop)
{
    const std::string sDebut = "info :\n name : FEN_Un\n major_version : 25\n minor_version : 7\n type : 2\n",
                      sFin = " subtype : 3\nwindow :\n";
    struct stCAS
    {
        std::string sTexte;
        DWORD dwType;
        const char16_t* pszDescription;
    };
    // A type of 0 marks a text that must be refused: an unknown escape \q, an unclosed quote, a
    // space after "info :", version lines out of order or absent. In the second case \L becomes
    // U+2028.
    const stCAS tabCas[] = {
        {"# note\r\n  # note\n" + sDebut + " description : un texte\r\n" + sFin, 2, u"un texte"},
        {sDebut + " description : \"a\\\"\\L\\u00e9\\U0001f600\"\n" + sFin, 2, u"a\"\u2028é\U0001F600"},
        {sDebut + " description : \"\"\nwindow :\n", 2, u""},
        {sDebut + " description : \"a\\q\"\n" + sFin, 0, u""},
        {sDebut + " description : \"sans fin\n" + sFin, 0, u""},
        {"info : \n" + sDebut.substr(7) + " description : a\n" + sFin, 0, u""},
        {"info :\n major_version : 25\n name : FEN_Un\n minor_version : 7\n type : 2\n description : a\n", 0, u""},
        {"info :\n name : F\n type : 2\n", 0, u""},
    };
    for (const stCAS& st : tabCas) {
        Pose("a.kxw", st.sTexte);
        EXPECT_EQ(dwLitTypeFichier(u"C:\\a.kxw"), st.dwType) << st.sTexte;
        OnStack<CDiskFile> clFlux;
        stInfoFichierTexte stInfo;
        ASSERT_TRUE(clFlux.nOuvre(u"C:\\a.kxw", GENERIC_READ, FILE_SHARE_READ, OPEN_EXISTING, 0));
        EXPECT_EQ(bLitInfoTexte(stInfo, clFlux), st.dwType != 0) << st.sTexte;
        // A refused text gives no description or form to compare.
        if (!st.dwType) continue;
        EXPECT_EQ(stInfo.sDescription, st.pszDescription);
        EXPECT_EQ(nLitFormeFichierFlux(clFlux), eFORMEFICHIER::TEXTE);
    }
    EXPECT_EQ(dwLitTypeFichier(u"C:\\aucun.kxw"), 0u);
}

TEST_F(TypeFichier, KindsOfElementsAreToldApart)
{
    EXPECT_TRUE(bEstTypeFichierHote(0x101) && !bEstTypeFichierHote(2));
    EXPECT_TRUE(bEstTypeFenetre(18) && bEstTypeFenetre(0x105) && !bEstTypeFenetre(1));
    EXPECT_TRUE(bEstTypeFichierConnu(0x70006) && !bEstTypeFichierConnu(0x70007) && !bEstTypeFichierConnu(0));
    // 0x104 is brought to 18, while 2 stays as it is.
    EXPECT_EQ(nNormaliseTypeFenetre(0x104), 18u);
    EXPECT_EQ(nNormaliseTypeFenetre(2), 2u);
}
