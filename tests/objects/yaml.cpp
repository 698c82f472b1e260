// Project elements as text: what is written, byte for byte, what is read, and what is refused.

#include "tests/objects/yaml_essai.h"

#include "base/text/multilingual_string_lists.h"
#include "module/services/resource_strings.h"
#include "platform/windows/kernel.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {
// Each test gets a fresh writer, reader and error. clEcrit and clLit work on the same part,
// CLEYAML_INFO, so a test can write with one and read the text back with the other.
class YAML : public testing::Test
{
protected:
    // GetModuleHandleW finds a module that is already loaded and doesn't load one, so kxfen.dll
    // has to be in the process before the first test. The tests compare messages word for word.
    YAML() { bInitialiseRessources(GetModuleHandleW(u"kxfen.dll")); }
    ~YAML() override { TermineRessources(); }

    // A failed read is only noted and the method goes on. pGetPartie, asked with true, then throws
    // for the missing part, so the null pointer isn't followed. The object belongs to m_clLecteur,
    // which the next call reads into again.
    IEdDeserializerObject& clLit(const std::string& sTexte)
    {
        EXPECT_TRUE(bLitYAML(m_clLecteur, sTexte, m_clErreur)) << sTexte;
        IEdDeserializerPartie* pcl = m_clLecteur.pGetPartie(CLEYAML_INFO, true);
        return *pcl->pGetRacine();
    }
    IEdSerializerObject& clEcrit() { return m_clRedacteur.pGetPartie(CLEYAML_INFO).clGetRacine(); }

    // Gives the message of the CXError that f throws, or an empty string when f ends normally.
    // Exceptions of other types pass through and fail the test.
    template <class F>
    static std::u16string sErreur(F&& f)
    {
        try {
            f();
        } catch (const CXError& clErreur) {
            return clErreur.sGetMessage();
        }
        return {};
    }

    CEdSerializerYAML m_clRedacteur;
    CEdDeserializerYAML m_clLecteur;
    _CXErrorModule355 m_clErreur;
};

// In the text these keys are label, value, text and rows, as the expected document below shows.
constexpr int CLE_LIBELLE = 104, CLE_VALEUR = 110, CLE_TEXTE = 112, CLE_LIGNES = 129;
} // namespace

TEST_F(YAML, TextsStandPlainOnlyWhereTheyCantBeTakenForSomethingElse)
{
    // The text on the left, its scalar on the right. A leading word or number decides as much as a
    // whole one: "null et plus" is quoted for its first word, while "nullable" and "12a" stay
    // plain.
    const std::pair<const char16_t*, const char*> tabCas[] = {
        {u"FEN_Exemple", "FEN_Exemple"},
        {u"deux mots", "deux mots"},
        {u"truest", "truest"},
        {u"nullable", "nullable"},
        {u"12a", "12a"},
        {u"élan", "élan"},
        {u"\U0001F600", "\U0001F600"},
        {u"", "\"\""},
        {u"True", "\"True\""},
        {u"null et plus", "\"null et plus\""},
        {u"123", "\"123\""},
        {u"1.5e3", "\"1.5e3\""},
        {u"2019-12-02T10", "\"2019-12-02T10\""},
        {u"-", "\"-\""},
        {u"a:b", "\"a:b\""},
        {u"a#b", "\"a#b\""},
        {u"fin ", "\"fin \""},
        {u"a\"\\\t\r\n", "\"a\\\"\\\\\\t\\r\\n\""},
        {u"\u007F\uE000\uFFFF\u00FF", "\"\\x7f\\ue000\\U0000ffffÿ\""},
        {u"a\u2028b", "\"a\\u2028b\""},
    };
    for (const auto& [pszTexte, pszAttendu] : tabCas) {
        EXPECT_EQ(sScalaireYAML(CXYString(pszTexte)), pszAttendu);
        // The scalar has to come back as the text it was made of, so each case is also read as the
        // value of a key.
        EXPECT_EQ(clLit("info :\n text : " + sScalaireYAML(CXYString(pszTexte))).Lit<CXYString>(CLE_TEXTE), pszTexte);
    }
    // Half of a surrogate pair, followed by a letter. It is no valid character, yet it has to
    // survive the way out and back.
    const char16_t szMoitie[] = {0xD83D, u'x', 0};
    EXPECT_EQ(clLit("info :\n text : " + sScalaireYAML(CXYString(szMoitie))).Lit<CXYString>(CLE_TEXTE), szMoitie);
}

TEST_F(YAML, ADocumentIsWrittenByteForByteAndReadBack)
{
    IEdSerializerObject& clInfo = clEcrit();
    clInfo.FixeNom(u"FEN_Exemple");
    // The first name stays: the text below has FEN_Exemple and no trace of this one.
    clInfo.FixeNom(u"Autre");
    clInfo.FixeIdentifiant(0x1A2B);
    clInfo.Ecrit(CLEYAML_VERSIONMAJEURE, 25);
    // The third argument is the default. A value that equals it isn't written, so the text has no
    // line for the minor version.
    clInfo.Ecrit(CLEYAML_VERSIONMINEURE, 3, 3);
    // NaN equals nothing, itself included, so it is written even though the default is NaN as
    // well.
    clInfo.Ecrit(CLE_VALEUR, std::nan(""), std::nan(""));
    // Written as a block with its indentation stated. The key stands at 1 and the block adds 1, so
    // each line starts with two spaces, and " b" with three because it keeps its own.
    clInfo.EcritLignes(CLE_TEXTE, u"a\n\n b\n");
    clInfo.EcritDate(89, "20191202");
    stDateHeure stDate;
    stDate.FixeDateHeure(2019, 12, 2, 10, 20, 30, 500);
    clInfo.EcritDateHeure(90, stDate);
    CTStringPL clLibelles(u"001Bonjour|002Hello");
    clInfo.EcritMultilingue(CLE_LIBELLE, clLibelles);
    IEdSerializerSeq& clLignes = clInfo.clGetSequence(CLE_LIGNES);
    clLignes.AjouteLangue(1);
    clLignes.clAjouteObjet().Ecrit(CLE_VALEUR, true);
    // An object without keys becomes {}, and the sequence without items on the next line becomes
    // [].
    clLignes.clAjouteObjet();
    clInfo.clGetSequence(CLEYAML_CHAMPS);
    // Asking again for a key that exists gives the same sequence, not a second one.
    EXPECT_EQ(&clInfo.clGetSequence(CLE_LIGNES), &clLignes);
    m_clRedacteur.pGetPartie(CLEYAML_FENETRE);

    const std::string sTexte = sEcritYAML(m_clRedacteur, "un\r\ndeux");
    EXPECT_EQ(sTexte, "#un\r\n#deux\r\n"
                      "info :\r\n"
                      " name : FEN_Exemple\r\n"
                      " identifier : 0x1a2b\r\n"
                      " major_version : 25\r\n"
                      " value : nan\r\n"
                      " text : |1+\r\n  a\r\n  \r\n   b\r\n"
                      " enabled : 2019-12-02\r\n"
                      " alias : 2019-12-02T10:20:30.5Z\r\n"
                      " label :\r\n  fr-FR : Bonjour\r\n  en-GB : Hello\r\n"
                      " rows :\r\n  - fr-FR\r\n  -\r\n    value : true\r\n  - {}\r\n"
                      " controls : []\r\n"
                      "window : {}\r\n");

    IEdDeserializerObject& clLu = clLit(sTexte);
    EXPECT_EQ(clLu.sGetNomObligatoire(), u"FEN_Exemple");
    EXPECT_EQ(m_clLecteur.pGetPartie(CLEYAML_INFO)->pChercheObjet(0x1A2B), &clLu);
    // The lines come back with the line ends of the document, \r\n, although they were written
    // with \n.
    EXPECT_EQ(clLu.Lit<CXYString>(CLE_TEXTE), u"a\r\n\r\n b\r\n");
    EXPECT_STREQ(clLu.Lit<stDATEYAML>(89).sz, "20191202");
    EXPECT_EQ(clLu.Lit<stDateHeure>(90), stDate);
    CTStringPL clLibellesLus;
    clLu.LitMultilingue(CLE_LIBELLE, clLibellesLus);
    EXPECT_TRUE(clLibellesLus.bEgal(clLibelles));
    const IEdDeserializerSequence& clLignesLues = *clLu.pGetSequence(CLE_LIGNES, true);
    EXPECT_EQ(clLignesLues.nGetNb(), 3);
    EXPECT_EQ(clLignesLues.pGetPremier()->Lit<stLANGUEYAML>().nLangue, 1);
    EXPECT_TRUE(clLignesLues.pGetPremier()->pGetSuivant()->clGetObjet().Lit<bool>(CLE_VALEUR));
    EXPECT_EQ(clLu.Lit<int>(CLEYAML_VERSIONMAJEURE), 25) << "keys are found in any order";
}

TEST_F(YAML, BlocksOfBytesTravelInsideTheText)
{
    std::string sLong(100'000, 'x');
    clEcrit().EcritBloc(6, 0, "abc", 3);
    // A hundred thousand equal bytes have to fit in a text of less than 5,000, so the block must
    // be stored compressed.
    clEcrit().EcritBloc(1, 4, sLong.data(), static_cast<DWORD>(sLong.size()));
    const std::string sTexte = sEcritYAML(m_clRedacteur);
    // "info :" and its line end take 8 characters, so the key is the first thing in the part.
    EXPECT_EQ(sTexte.find(" internal_properties : BQAAAAUAAA"), 8u);
    EXPECT_LT(sTexte.size(), 5'000u);
    IEdDeserializerObject& cl = clLit(sTexte);
    EXPECT_EQ(cl.pGetBloc(6, 0, true)->tabOctets, (std::vector<BYTE>{'a', 'b', 'c'}));
    EXPECT_EQ(cl.pGetBloc(1, 4, true)->tabOctets.size(), sLong.size());
    EXPECT_EQ(cl.pGetBloc(6, 1, false), nullptr);
    // The third argument says whether the block is required: without it a missing block is a null
    // pointer, with it an error that names the line.
    EXPECT_NE(sErreur([&] { cl.pGetBloc(6, 1, true); }).find(u"ligne <2>"), std::u16string::npos);
}

TEST_F(YAML, ValuesComeInTheTypeThatIsAskedFor)
{
    // The same key stands here nine times. Each read takes the next one, also when the read before
    // it failed, so the order of the checks below has to follow the order of the lines.
    IEdDeserializerObject& cl =
        clLit("info :\n value : 128\n value : -128\n value : 0x7f\n value : 010\n value : TRUE\n"
              " value : yes\n value : \"5\"\n value : 3000000000 # much\n value : 1.5e3\n");
    // 128 is one more than a signed byte can hold, while -128 on the next line just fits.
    EXPECT_NE(sErreur([&] { cl.Lit<std::int8_t>(CLE_VALEUR); }).find(u"<value> à la ligne <2>"), std::u16string::npos);
    EXPECT_EQ(cl.Lit<std::int8_t>(CLE_VALEUR), -128);
    EXPECT_EQ(cl.Lit<std::int8_t>(CLE_VALEUR), 127);
    // 010 has a leading zero and is read as octal, which makes 8.
    EXPECT_EQ(cl.Lit<std::int8_t>(CLE_VALEUR), 8);
    EXPECT_TRUE(cl.Lit<bool>(CLE_VALEUR));
    EXPECT_FALSE(sErreur([&] { cl.Lit<bool>(CLE_VALEUR); }).empty());
    EXPECT_FALSE(sErreur([&] { cl.Lit<DWORD>(CLE_VALEUR); }).empty()) << "a quoted value is a text";
    EXPECT_EQ(cl.Lit<DWORD>(CLE_VALEUR), 3'000'000'000u);
    EXPECT_EQ(cl.Lit<double>(CLE_VALEUR), 1500.0);
    // The key isn't in the document, so the default is given back.
    EXPECT_EQ(cl.Lit<int>(CLE_TEXTE, 7), 7);
    const auto bJamais = [](const int*) { return false; };
    // The third argument is a check of the value. When it says no, the read throws, whatever the
    // value is.
    EXPECT_NE(sErreur([&] { cl.Lit<int>(CLE_VALEUR, 0, bJamais); }).find(u"n'est pas valide"), std::u16string::npos);
    EXPECT_NE(sErreur([&] { cl.RefuseCle(CLE_TEXTE); }).find(u"<text> n'existe pas"), std::u16string::npos);
    EXPECT_NE(sErreur([&] { cl.sGetNomObligatoire(); }).find(u"<name>"), std::u16string::npos);
    EXPECT_NE(sErreur([&] { m_clLecteur.pGetPartie(CLEYAML_FENETRE, true); }).find(u"<window>"), std::u16string::npos);
}

TEST_F(YAML, DamagedTextsAreRefusedWithTheirPlace)
{
    // Code, line and column of the place where reading stops. In the case of \U00110000 the quote
    // is at column 8, the escape takes 9 to 18, and the error is told at 19, just behind it.
    const struct
    {
        std::string sTexte;
        unsigned nCode, nLigne, nColonne;
    } tabCas[] = {
        {"info :\n rows :\n - a\n", 1, 3, 3},
        {"info :\n rows :\n  - a\n  value : 1\n", 2, 4, 10},
        {"info :\n value : 1\n  text : a\n", 3, 3, 9},
        {"info :\n rows :\n  - a\n   - b\n", 4, 4, 5},
        {" info : a\n", 5, 1, 8},
        {"info : \"é\\q\"", 6, 1, 12},
        {"info : \"\\x1g\"", 7, 1, 12},
        {"info : \"\\ud8\"", 8, 1, 13},
        {"info : \"\\U00110000\"", 9, 1, 19},
        {"info : \"a\n", 10, 2, 1},
        {"info : |1-x\n a", 11, 1, 11},
        {"info : |0\n a", 12, 1, 9},
        {"info :\n\ntext : a\n", 13, 2, 1},
        {"info : a : b\n", 13, 1, 10},
        {"info : \"a\" b\n", 13, 1, 12},
        {"info :\n internal_properties : BQAA\n", 14, 2, 28},
        {"info :\n internal_properties : BQ*A\n", 14, 2, 28},
        {"info :\n identifier : 12z\n", 15, 2, 18},
        {"info :\n name : []\n", 16, 2, 11},
        {"info : [1]", 17, 1, 9},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.sTexte);
        EXPECT_FALSE(bLitYAML(m_clLecteur, st.sTexte, m_clErreur));
        // A document that fails leaves no part behind, so nothing half read can be used. The same
        // reader then takes the next case.
        EXPECT_EQ(m_clLecteur.pGetPartie(CLEYAML_INFO), nullptr);
        EXPECT_EQ(CXYString(m_clErreur.sGetMessage()),
                  sChaineFormatee(u"L'erreur s'est produite à proximité de la ligne %u, colonne %u.", st.nLigne,
                                  st.nColonne));
        EXPECT_EQ(CXYString(m_clErreur.sGetDebug()), sChaineFormatee(u"code=%u", st.nCode));
    }
    // The length is given because the text has null bytes, at which a plain literal would end.
    EXPECT_FALSE(bLitYAML(m_clLecteur, std::string("i\0n\0", 4), m_clErreur));
    EXPECT_EQ(CXYString(m_clErreur.sGetMessage()), u"L'encodage doit être UTF8.");
}

TEST_F(YAML, PeopleMayWriteItTheirWay)
{
    IEdDeserializerObject& cl =
        clLit("# a note\ninfo:\n    # another\n    text: \"a\\\n       b\n  c\\u00e9\"   # why\n"
              "    rows:\n      -  1\n      - [ ]\n    value: |\n      x\n\n      y\n\n"
              "    label:  two words  \n    unknown_thing: 3");
    EXPECT_EQ(cl.Lit<CXYString>(CLE_TEXTE), u"ab cé");
    EXPECT_EQ(cl.pGetSequence(CLE_LIGNES, true)->pGetPremier()->pGetSuivant()->clGetSequence().nGetNb(), 0);
    // Without a stated indentation the first line of the block sets it. The empty line inside
    // stays, and of the line ends at the close just one is kept.
    EXPECT_EQ(cl.Lit<CXYString>(CLE_VALEUR), u"x\n\ny\n");
    EXPECT_EQ(cl.Lit<CXYString>(CLE_LIBELLE), u"two words");
}
