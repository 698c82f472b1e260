/*
 * Answers what a kind of control is called, which pictures stand for it and which live properties
 * its types have. The names and picture numbers come from a data file that is read once, on the
 * first question. A control type is first turned into its kind by nInfoTypeChamp, an element tells
 * its kind itself, and nGetImage then picks the wanted picture column from the row of that kind.
 */
#include "elements/base/control_type_table.h"

#include "base/files/data_table.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"

#include <algorithm>

const stDESCTYPECHAMP* pGetDescriptionTypeChamp(int nType)
{
    // Filled on the first call and never changed afterwards, so the pointers handed out stay valid
    // while the program runs.
    static const auto s_tab = [] {
        const CTableDonnees clTable("icones_types.tsv");
        std::vector<stDESCTYPECHAMP> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab.push_back({clTable.nGet(i, "type"), static_cast<UINT>(clTable.nGet(i, "nom")), clTable.nGet(i, "liste"),
                           clTable.nGet(i, "objet")});
        return tab;
    }();
    const auto it = std::ranges::find(s_tab, nType, &stDESCTYPECHAMP::nType);
    return it == s_tab.end() ? nullptr : &*it;
}

std::span<const int> tabInfoPropTypeChamp(int nType)
{
    // Must stay in rising order of the type numbers, because it is searched by halving.
    constexpr int SANS_LISTE[] = {TYPE_SUPPORTINDICE, TYPE_OPTIONINTERRUPTEUR, TYPE_OPTIONSELECTEUR,
                                  TYPE_VOLET,         TYPE_VOLETBOITEAOUTILS,  TYPE_FLUX,
                                  TYPE_VOLETRUBAN,    TYPE_BOUTONACTIONBAR,    TYPE_LIGNEZONEMULTILIGNE,
                                  TYPE_MESUREOLAP,    TYPE_DIMENSIONOLAP,      TYPE_WIDGET,
                                  TYPE_CELLULELAYOUT, TYPE_OPTIONBASCULE};
    // A type without a name text gets an empty list, like the parts named above.
    if (!nInfoTypeChamp(nType, INFOTYPE_IDNOM) || std::ranges::binary_search(SANS_LISTE, nType)) return {};
    return tabGetProprietesVivantes(nType == TYPE_COLONNEANCIENNE ? TYPE_COLONNE : nType);
}

int nInfoPropTypeChamp(int nType) { return static_cast<int>(tabInfoPropTypeChamp(nType).size()); }

int nGetImageTypeElement(int nType)
{
    const stDESCTYPECHAMP* pst = pGetDescriptionTypeChamp(nType);
    // Icons count from 0 and the result from 1: icon 4 gives 5. An unknown kind shares the 1 of
    // icon 0.
    return pst ? pst->nIconeListe + 1 : 1;
}

namespace {
// Windows have a picture, too, though they are in no category.
int nGetImage(int nCategorie, int nType, int stDESCTYPECHAMP::*pnImage)
{
    constexpr int IMAGE_FENETRE = 1;
    // Kind 0 has no row to look up: a window gets its fixed picture, other types get -1.
    if (nCategorie == 0) return nType == TYPE_FENETRE ? IMAGE_FENETRE : -1;
    const stDESCTYPECHAMP* pst = pGetDescriptionTypeChamp(nCategorie);
    return pst ? pst->*pnImage : -1;
}
} // namespace

CXYString sImageTypeChamp(int nTypeChamp)
{
    constexpr int LISTE_TYPES = 80, AVANT_TYPES = 348;
    const int nGenre = stGetTypeElement(nTypeChamp).nGenreObjet;
    // With icon 4 the picture is 348 + 5 = 353.
    return nGenre ? sImageElement(LISTE_TYPES, AVANT_TYPES + nGetImageTypeElement(nGenre))
                  : sImageElementNommee(u"PetiteFenetre.bmp");
}

int nGetImageCategorie(int nCategorie) { return nGetImage(nCategorie, 0, &stDESCTYPECHAMP::nIconeListe); }

int nGetImageTypeChamp(int nType)
{
    return nGetImage(nInfoTypeChamp(nType, INFOTYPE_GENREOBJET), nType, &stDESCTYPECHAMP::nIconeListe);
}

int nGetImageBTypeChamp(int nType)
{
    return nGetImage(nInfoTypeChamp(nType, INFOTYPE_GENREOBJET), nType, &stDESCTYPECHAMP::nIconeObjet);
}

int nGetImageElement(const CEBaseCommun& clElement)
{
    return nGetImage(clElement.nGetGenreObjet(), clElement.nGetTypeElement(), &stDESCTYPECHAMP::nIconeListe);
}

int nGetImageBElement(const CEBaseCommun& clElement)
{
    return nGetImage(clElement.nGetGenreObjet(), clElement.nGetTypeElement(), &stDESCTYPECHAMP::nIconeObjet);
}
