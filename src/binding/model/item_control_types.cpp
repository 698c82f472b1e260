/*
 * Answers two questions about an item or a variable: which control shows it by default, and which
 * controls can show it. The second is looked up in one table of families, keyed by item type or by
 * editor code, with a separate list of controls for the web product. Defaults are coded apart from
 * that table, so a change to one has to be checked against the other. The overloads that take an
 * item read its type and memo kind, then call those that take numbers.
 */
#include "binding/model/item_control_types.h"

#include "base/host/host_services.h"
#include "platform/host/interface/project/binary_memo.h"
#include "platform/host/interface/project/database.h"

#include <algorithm>
#include <iterator>
#include <vector>

namespace {
constexpr int SAISIE = 2, LIBELLE = 3, INTERRUPTEUR = 5, SELECTEUR = 6, LISTE = 7, IMAGE = 8, TABLE = 9, COMBO = 14,
              OLE = 15, IMAGE_WEB = 22, SUPERCHAMP = 40;
constexpr int RUBRIQUE_MEMOBINAIRE5 = 18, RUBRIQUE_MEMOBINAIRE = 30, RUBRIQUE_BOOLEEN = 37, RUBRIQUE_ENUMERATION = 42,
              RUBRIQUE_COMBINAISON = 43;

bool bProduitWeb()
{
    constexpr int PRODUIT_WEB = 30;
    return CodeProduitHote == PRODUIT_WEB;
}

// Items that the same controls can show.
struct stFAMILLE
{
    std::vector<int> tabRubriques, tabCodes;
    std::vector<int> tabTypes, tabTypesWeb;

    // The product is asked at each call, so the answer follows the current host. The span views
    // the static table and needs no release.
    std::span<const int> tabGetTypes() const { return bProduitWeb() ? tabTypesWeb : tabTypes; }
};
// Positions of the first four rows of tabFamilles(); moving those rows without these values
// changes the fallbacks and the memo lookups.
enum
{
    FAMILLE_TEXTE,  // also of unknown items
    FAMILLE_ENTIER, // also of unknown kinds
    FAMILLE_IMAGE,
    FAMILLE_DOCUMENT
};

const std::vector<stFAMILLE>& tabFamilles()
{
    // The image and document rows have no keys, so only their position reaches them. The document
    // row has an empty web list: no control shows such a memo there.
    static const std::vector<stFAMILLE> s_tab = {
        {{}, {256, 259, 260, 272}, {2, 3, 8, 7, 14, 27, 26}, {2, 10, 3, 22, 7, 14, 16, 17}},
        {{3, 4, 5, 8, 9, 25, 26, 27, 33, 34, 35, 36},
         {},
         {2, 3, 5, 6, 7, 10, 11, 12, 13, 14, 18, 26, 85},
         {2, 10, 3, 5, 6, 7, 14}},
        {{}, {}, {8, 27}, {22}},
        {{}, {}, {15}, {}},
        {{17}, {258}, {2, 3}, {2, 10, 3}},                                // currency
        {{24, 38, 46, 47}, {264}, {2, 3}, {3, 10, 2}},                    // automatic identifiers
        {{6, 7, 13, 41}, {}, {2, 3, 10, 11, 12, 13, 18, 85}, {2, 10, 3}}, // reals
        {{44, 45}, {269, 274, 275}, {2, 3}, {2, 3}},                      // universal identifiers
        {{RUBRIQUE_BOOLEEN}, {261}, {5, 6, 2, 3}, {5, 6, 2, 3}},
        {{}, {262}, {8, 2, 15, 27}, {22, 2, 10}},
        {{}, {263}, {3}, {3, 10}},
        {{}, {265, 271}, {5}, {5}},
        {{}, {266, 267, 268}, {6, 7, 14, 3}, {6, 7, 14, 3}},
        {{}, {270}, {6}, {6}},
        {{}, {273}, {2, 3, 47}, {2, 10, 3, 47, 16, 17}},
    };
    return s_tab;
}

// The member pointer selects which keys are searched, and the first row with the key wins. Code
// 261 finds the row of RUBRIQUE_BOOLEEN and gives 5, 6, 2, 3.
std::span<const int> tabGetTypes(std::vector<int> stFAMILLE::*ptabMembres, int nMembre, int nFamilleDefaut)
{
    for (const stFAMILLE& st : tabFamilles())
        if (std::ranges::count(st.*ptabMembres, nMembre)) return st.tabGetTypes();
    return tabFamilles()[nFamilleDefaut].tabGetTypes();
}

bool bMemoBinaire(int nTypeRubrique)
{
    return nTypeRubrique == RUBRIQUE_MEMOBINAIRE || nTypeRubrique == RUBRIQUE_MEMOBINAIRE5;
}
} // namespace

int nGetGenreMemo(IRubriqueGenerique& clRubrique)
{
    // An item without this interface counts as an image memo; the lookups by number ignore the
    // kind unless the type is a binary memo.
    auto* pclMemo = dynamic_cast<IMemoBinaire*>(&clRubrique);
    return pclMemo ? pclMemo->nGetGenreMemo() : GENREMEMO_IMAGE;
}

int nTypeChampDefaut(IRubriqueGenerique& clRubrique)
{
    return nTypeChampDefaut(clRubrique.nGetType(), nGetGenreMemo(clRubrique));
}

std::span<const int> pGetTypesChampsCompatibles(IRubriqueGenerique& clRubrique)
{
    return pGetTypesChampsCompatibles(clRubrique.nGetType(), nGetGenreMemo(clRubrique));
}

std::span<const int> pGetTypesChampsCompatibles(int nTypeRubrique, int nGenreMemo)
{
    // Memo types are in no row's keys; without this test they would get the text family.
    if (bMemoBinaire(nTypeRubrique))
        return tabFamilles()[nGenreMemo == GENREMEMO_IMAGE ? FAMILLE_IMAGE : FAMILLE_DOCUMENT].tabGetTypes();
    return tabGetTypes(&stFAMILLE::tabRubriques, nTypeRubrique, FAMILLE_TEXTE);
}

bool bTypeChampCompatible(int nTypeRubrique, int nTypeChamp, int nGenreMemo)
{
    return std::ranges::count(pGetTypesChampsCompatibles(nTypeRubrique, nGenreMemo), nTypeChamp) > 0;
}

std::span<const int> pGetTypesChampsCompatiblesCode(int nCode)
{
    return tabGetTypes(&stFAMILLE::tabCodes, nCode, FAMILLE_ENTIER);
}

int nTypeChampDefaut(int nTypeRubrique, int nGenreMemo)
{
    if (nTypeRubrique == RUBRIQUE_BOOLEEN || nTypeRubrique == RUBRIQUE_COMBINAISON) return INTERRUPTEUR;
    if (nTypeRubrique == RUBRIQUE_ENUMERATION) return SELECTEUR;
    if (!bMemoBinaire(nTypeRubrique)) return SAISIE;
    if (nGenreMemo == GENREMEMO_IMAGE) return bProduitWeb() ? IMAGE_WEB : IMAGE;
    // No default on the web, in line with the empty web list of the document family.
    return bProduitWeb() ? -1 : OLE;
}

int nTypeChampDefautCode(int nCode)
{
    // The table holds the desktop controls; only IMAGE is exchanged for the web.
    constexpr std::pair<int, int> s_tabCodes[] = {{261, INTERRUPTEUR}, {262, IMAGE},     {263, LIBELLE},
                                                  {265, INTERRUPTEUR}, {266, SELECTEUR}, {267, COMBO},
                                                  {268, LISTE},        {270, SELECTEUR}, {271, INTERRUPTEUR}};
    for (const auto& [nCodeType, nType] : s_tabCodes)
        if (nCodeType == nCode) return nType == IMAGE && bProduitWeb() ? IMAGE_WEB : nType;
    return SAISIE;
}

int nTypeChampDefautVariable(int nTypeLangage, bool bTableau)
{
    constexpr int BOOLEEN = 1, STRUCTURES[] = {35, 36, 37};
    if (nTypeLangage == BOOLEEN) return INTERRUPTEUR;
    // Type 36 gives TABLE as an array and SUPERCHAMP alone, while type 18 gives LISTE or SAISIE.
    if (std::ranges::count(STRUCTURES, nTypeLangage)) return bTableau ? TABLE : SUPERCHAMP;
    return bTableau ? LISTE : SAISIE;
}

bool bTypeLangageSimple(int nTypeLangage)
{
    constexpr int AUTRES[] = {73, 81, 110, 128, 129, 134};
    return (nTypeLangage >= 1 && nTypeLangage <= 31) || std::ranges::count(AUTRES, nTypeLangage);
}
