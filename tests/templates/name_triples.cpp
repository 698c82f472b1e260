/*
 * Adds triples of names to one list in turn and checks the place returned and the count after
 * each.
 */
#include "templates/generation/name_triples.h"

#include <gtest/gtest.h>

TEST(Triplets, AreAddedOnce)
{
    CListeTriplets cl;
    const struct
    {
        const char16_t *psz1, *psz2, *psz3;
        int nPlace, nNombre;
    } tab[] = {{u"A", u"B", u"X", 0, 1},
               {u"a", u"b", u"x", 0, 1},
               {u"Y", u"Z", u"C", 1, 2},
               {u"A", u"B", u"C", 2, 3}, // each came with others
               {u"À", u"B", u"C", 2, 3}};
    // Case and accents do not tell names apart, so the second and fifth rows add nothing.
    for (const auto& st : tab) {
        EXPECT_EQ(cl.AjouteTriplet(st.psz1, st.psz2, st.psz3), st.nPlace) << st.nPlace;
        EXPECT_EQ(cl.nGetNombre(), st.nNombre);
    }
}
