/*
 * Checks that a JSON text is read into a tree of nodes, with members kept in order and numbers
 * given a type that holds them, and that a text outside the grammar gives no tree at all.
 */
#include "base/containers/json_nodes.h"

#include "base/values/variant_value.h"

#include <gtest/gtest.h>

TEST(NoeudsJSON, ADocumentIsReadAsATree)
{
    const auto clRacine = pAnalyseJSON(" { \"Nom\" : \"\\u00c9t\\u00e9 \\ud83d\\ude00 \xC3\xA9\\n\", \"n\": -12, "
                                       "\"grand\": 5000000000, \"enorme\": 18446744073709551615, \"r\": 1.5e2,"
                                       "\"oui\": true, \"rien\": null, \"liste\": [1, [], {\"x\": 0}], \"NOM\": 2 } ");
    ASSERT_TRUE(clRacine);
    ASSERT_EQ(clRacine->nGetGenre(), NOEUDJSON_OBJET);
    EXPECT_EQ(clRacine->nGetNbMembres(), 9);
    EXPECT_EQ(clRacine->sGetNomMembre(8), u"NOM");
    const auto clValeur = [&](const char16_t* pszNom) {
        CAny cl;
        EXPECT_TRUE(clRacine->pGetMembre(pszNom)->LitValeur(cl));
        return cl;
    };
    CXYString sNom;
    // Names are found whatever their case, and Nom comes before NOM, which is kept as member 8.
    const CAny clNom = clValeur(u"nom");
    EXPECT_LT(clNom.nLitChaineW(&sNom), ANY_ERREUR);
    EXPECT_EQ(sNom, u"Été 😀 é\n") << "the first one of the name";
    EXPECT_EQ(clValeur(u"N").nGetType(), TYPEANY_I4);
    EXPECT_EQ(clValeur(u"grand").nGetType(), TYPEANY_I8);
    EXPECT_EQ(clValeur(u"enorme").nGetType(), TYPEANY_UI8);
    EXPECT_EQ(clValeur(u"r").nGetType(), TYPEANY_R8);
    EXPECT_EQ(clValeur(u"oui").nGetType(), TYPEANY_BOOL);

    CAny cl;
    EXPECT_TRUE(clRacine->pGetMembre(u"rien")->bEstNul());
    // A null member exists but has no value to read; an absent one gives no node.
    EXPECT_FALSE(clRacine->pGetMembre(u"rien")->LitValeur(cl));
    EXPECT_FALSE(clRacine->pGetMembre(u"absent"));
    const auto clListe = clRacine->pGetMembre(u"liste");
    EXPECT_EQ(clListe->nGetNb(), 3);
    EXPECT_EQ(clListe->pGetElement(2)->nGetNbMembres(), 1);
    EXPECT_FALSE(clListe->pGetElement(3));
}

TEST(NoeudsJSON, AnythingElseIsRefused)
{
    for (const char* psz : {"", "{", "[1,]", "{\"a\":1,}", "{a:1}", "[1] 2", "\"a", "\"\\x\"", "\"\\u12\"",
                            "\"\\ud83d\"", "01", "1.", "-", "+1", "tru", "[\"\t\"]", "{\"a\" 1}"})
        EXPECT_FALSE(pAnalyseJSON(psz)) << psz;
    EXPECT_TRUE(pAnalyseJSON(std::string(200, '[') + std::string(200, ']')));
    // Nothing here is closed either, so what counts is that the call returns from 100000 levels
    // with a refusal.
    EXPECT_FALSE(pAnalyseJSON(std::string(100000, '[')));
}
