// What controls take their values from, as stored with them.

#include "base/values/variant_value.h"
#include "binding/model/binding_names.h"
#include "binding/model/binding_source.h"

#include <gtest/gtest.h>

TEST(BindingSources, NamesAreQualified)
{
    // The source is prefixed only to a non-empty name that has no dot, no leading colon and is not
    // the source itself, ignoring case. ClientNom still becomes Client.ClientNom, since merely
    // starting with the source's name does not count as being qualified.
    const struct
    {
        const char16_t *pszNom, *pszSource, *pszQualifie;
    } tabCas[] = {{u"Nom", u"Client", u"Client.Nom"},
                  {u"Pays.Nom", u"Client", u"Pays.Nom"},
                  {u":gsNom", u"Client", u":gsNom"},
                  {u"client", u"Client", u"client"},
                  {u"ClientNom", u"Client", u"Client.ClientNom"},
                  {u"Nom", u"", u"Nom"},
                  {u"", u"Client", u""}};
    for (const auto& st : tabCas) EXPECT_EQ(sGetNomQualifieLiaison(st.pszNom, st.pszSource), st.pszQualifie);

    CAttSourceRubVarProc_SourceMesure cl, clAutre;
    EXPECT_TRUE(cl.bEgal(clAutre));
    // Only the part after the last dot is kept here, whereas a name with a leading colon, as
    // below, is stored whole, dots included.
    cl.AffecteNom(u"Base.Client.Prénom");
    clAutre.AffecteNom(u"PRENOM");
    EXPECT_EQ(cl.m_sNom, u"Prénom");
    // Equality ignores both case and accents: Prénom matches PRENOM.
    EXPECT_TRUE(cl.bEgal(clAutre));
    EXPECT_EQ(cl.sGetTexte(u"Client"), u"Client.Prénom");
    cl.AffecteNom(u":Calcule.Total");
    EXPECT_EQ(cl.m_sNom, u":Calcule.Total");
    cl.m_eGenre = cl.PROCEDURE;
    cl.m_tabParametres = {u"Client\tNom", u"2"};
    // For a procedure the text comes from the first parameter, with its tab turned into a dot;
    // neither m_sNom nor the second parameter shows.
    EXPECT_EQ(cl.sGetTexte({}), u"Client.Nom");
}

TEST(BindingSources, AreStored)
{
    CAttSourceRubVarProcGenerique cl, clLu;
    cl.m_eGenre = cl.PROCEDURE;
    cl.m_sNom = u":Calcule";
    // The empty last parameter must survive the round trip, so storage cannot drop trailing empty
    // strings.
    cl.m_tabParametres = {u"A", u""};
    cl.m_sSource = u"Client";
    cl.m_tabEntiers = {15995, 15996};
    cl.m_dwSupplement = 7;
    EXPECT_EQ(cl.sGetTexteEntree(0), u"Option");
    EXPECT_EQ(cl.sGetTexteEntree(2), u"A");
    EXPECT_EQ(cl.sGetTexteEntree(4), u"");

    CAny clValeur;
    ASSERT_TRUE(cl.bVersAny(clValeur));
    // This also fills clLu, so the first cut below has a former source to clear.
    ASSERT_TRUE(clLu.bDepuisAny(clValeur));
    EXPECT_EQ(clLu.m_tabParametres, cl.m_tabParametres);
    EXPECT_EQ(clLu.m_tabEntiers, cl.m_tabEntiers);
    EXPECT_EQ(clLu.m_dwSupplement, 7u);
    EXPECT_EQ(clLu.m_sSource, u"Client");
    CAttSourceRubVarProc_SourceMesure clMesure;
    clMesure.Copie(cl);
    EXPECT_TRUE(clMesure.m_tabEntiers.empty()) << "a measure has none";
    EXPECT_EQ(clMesure.m_sSource, u"Client");

    // Any cut is refused, and leaves nothing of the former source.
    CXYBuffer clDonnees;
    ASSERT_EQ(clValeur.nLitBinaire(&clDonnees), ANY_OK);
    // Lengths run from 1 to one short of the whole, as the full buffer is valid.
    for (int n = 1; n < clDonnees.nGetLongueur(); ++n) {
        CAny clCoupe;
        clCoupe.FixeBuffer(clDonnees.pGetDonnees(), n);
        EXPECT_FALSE(clLu.bDepuisAny(clCoupe)) << n;
        EXPECT_TRUE(clLu.bEstVide() && clLu.m_tabEntiers.empty() && clLu.m_tabParametres.empty());
    }
}
