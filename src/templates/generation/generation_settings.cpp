/*
 * Gives the settings of a generation their default effects and their reset, and tells from the
 * mode and the target which kind of template is wanted.
 */
#include "templates/generation/generation_settings.h"

#include "module/services/module_state.h"

// The position is the category's number: tabCreeEffets passes both together, so "Tool" has to stay
// third for category 2.
const std::array<const char*, NB_CATEGORIESEFFET> TabCategoriesEffet = {
    "Btn",     "Picto",   "Tool",   "Combo",   "Saisie",   "IntSel", "Detail",
    "ScrollH", "ScrollV", "Cursor", "ColPict", "ColTitle", "Media"};

CEFFETSGENERATION tabCreeEffets()
{
    CEFFETSGENERATION tab;
    for (int i = 0; i < NB_CATEGORIESEFFET; ++i) tab[i] = clCreeCompte<CCategorieEffet>(i, TabCategoriesEffet[i]);
    return tab;
}

void stPARAMETRESGENERATION::ReinitialiseParametres()
{
    // Clearing the whole structure would lose the palette. The effects are created anew, not reset
    // in place, so copies that share the old ones keep them.
    const CPALETTEGENERATION tabGardees = tabCouleurs;
    *this = {};
    tabCouleurs = tabGardees;
}

bool stPARAMETRESGENERATION::bCibleAndroid() const
{
    // The mode alone isn't enough: outside mobile mode the answer is no, and the Material design
    // for computers isn't Android either.
    return g_bModeMobile &&
           (nMode == GENERATION_ANDROID || nMode == GENERATION_ANDROIDHOLO || nMode == GENERATION_ANDROIDMATERIAL);
}

bool stPARAMETRESGENERATION::bCibleIOS() const
{
    return g_bModeMobile && (nMode == GENERATION_IOS || nMode == GENERATION_IOS7);
}

bool stPARAMETRESGENERATION::bCibleProduit() const { return sCible.bEgalSouple(u"Produit"); }
