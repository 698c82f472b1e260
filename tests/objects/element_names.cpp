/*
 * Checks how an element names, finds and stacks the controls of a window. The first test builds a
 * small tree and asks for free names, for whether a name is taken and for controls by path. The
 * second compares the computed overlap levels with a slow, direct count over random rectangles.
 * Both go through CObjetEssai, a bare element object around the fixture's root.
 */
#include "objects/window/element_object_base.h"
#include "tests/elements/base_vivants.h"

#include <random>

namespace {
class CObjetEssai : public CObjetKXElt
{
public:
    explicit CObjetEssai(CEBase& clRacine) : m_clRacine(clRacine) {}
    CEBase* pGetElementPrincipal() override { return &m_clRacine; }

private:
    CEBase& m_clRacine;
};
} // namespace

TEST_F(Elements, NamesAreMadeUnique)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {10, 10, 110, 110});
    Ajoute(clRacine(), u"Champ09", {0, 0, 9, 9});
    Ajoute(clCadre, u"Été", {0, 0, 9, 9});
    Ajoute(clCadre, u"007", {0, 0, 9, 9});
    CObjetEssai clObjet(clRacine());
    // The spelling asked for is kept while case and accents are ignored in the comparison, and
    // leading zeros keep their width: "007" gives "008". Only the last nine digits are counted up:
    // in Champ12999999999, "12" stays and 999999999 becomes 1000000000.
    const struct
    {
        const char16_t *pszNom, *pszUnique;
        int nMode = 0;
    } tab[] = {
        {u"Libre", u"Libre"},
        {u"Libre", u"Libre1", NOM_TOUJOURS_NOUVEAU},
        {u"champ09", u"champ10"},
        {u"ETE", u"ETE1"},
        {u"ETE", u"ETE", NOM_ENFANTS_DIRECTS},
        {u"007", u"008"},
        {u"FEN", u"FEN1"}, // the window's own
        {u"Champ999", u"Champ1000", NOM_TOUJOURS_NOUVEAU},
        {u"Champ12999999999", u"Champ121000000000", NOM_TOUJOURS_NOUVEAU},
        {u"Champ9999999998", u"Champ9999999999", NOM_TOUJOURS_NOUVEAU},
    };
    for (const auto& st : tab) {
        CXYString sNom = st.pszNom;
        clObjet.CalculeNomUnique(&clRacine(), sNom, st.nMode);
        EXPECT_EQ(sNom, st.pszUnique);
    }
    // True means that the name is in use, not that it was given.
    EXPECT_TRUE(clObjet.bAppliqueNomElement(&clRacine(), u"Champ09", 0)) << "taken";
    EXPECT_FALSE(clObjet.bAppliqueNomElement(&clCadre, u"Champ09", 0)) << "not in there";
    EXPECT_TRUE(clObjet.bAppliqueNomElement(&clCadre, u"Champ09", NOM_DEPUIS_MARQUE));

    EXPECT_NE(pChercheParChemin(&clRacine(), u"cadre.ete", 0), nullptr);
    EXPECT_EQ(pChercheParChemin(&clRacine(), u"absent.ete", 0), nullptr);
    // The search starts below the frame, which doesn't contain itself.
    EXPECT_EQ(pChercheParChemin(&clCadre, u"cadre.ete", 0), nullptr);
    EXPECT_NE(pChercheParChemin(&clCadre, u"cadre.ete", NOM_DEPUIS_RACINE), nullptr);
}

TEST_F(Elements, OverlapLevelsCountWhatLiesBelow)
{
    // The rule as it is told: an element stands one above the highest of those before it that it covers.
    std::minstd_rand clHasard(7);
    std::vector<CBoutonEssai*> tabBoutons;
    for (int i = 0; i < 300; ++i) {
        const auto n = [&](int nMax) { return static_cast<LONG>(clHasard() % nMax); };
        const LONG x = n(900), y = n(600);
        // One button in ten may be up to 600 by 400, so that it covers many others. The braces
        // have their values computed from left to right, which keeps the rectangles the same at
        // each run.
        tabBoutons.push_back(&Ajoute(clRacine(), u"B", {x, y, x + n(i % 10 ? 80 : 600), y + n(i % 10 ? 40 : 400)}));
    }
    CObjetEssai(clRacine()).CalculeNiveaux();
    for (size_t i = 0; i < tabBoutons.size(); ++i) {
        int nAttendu = 0;
        const RECT a = tabBoutons[i]->GetRect();
        for (size_t j = 0; j < i; ++j) {
            const RECT b = tabBoutons[j]->GetRect();
            // Strict comparisons: rectangles that only share an edge, or that have no width or
            // height, don't cover each other.
            if (std::max(a.left, b.left) < std::min(a.right, b.right) &&
                std::max(a.top, b.top) < std::min(a.bottom, b.bottom))
                nAttendu = std::max(nAttendu, tabBoutons[j]->nGetValeurAuxiliaire() + 1);
        }
        // Stops at the first error, as the later levels are expected from the earlier ones.
        ASSERT_EQ(tabBoutons[i]->nGetValeurAuxiliaire(), nAttendu) << i;
    }
}
