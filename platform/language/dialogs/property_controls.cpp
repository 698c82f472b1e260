/*
 * Builds the controls of the windows that describe an element from tables in files. The rows of
 * proprietes.tsv are joined by id with captions and choices, once on first use, and the result is
 * kept for later calls. A field name leads to its property through pstProprieteDecrite, and
 * stChampDePropriete turns that property into the description of a control, with the bounds and
 * choices that suit the element types given. The types that a window describes come from types.tsv
 * through tabTypesDecrits.
 */
#include "platform/language/dialogs/property_controls.h"

#include "base/files/data_table.h"
#include "base/values/number_bounds.h"
#include "platform/language/dialogs/dialog_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/objects/type_tables.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <unordered_map>

namespace {
// How a value is shown, by the number that the table of properties has for it.
struct stGENREVALEUR
{
    int nControle;
    const char16_t* pszMot;
    bool bNombre = false;
    // Added to the options that the word itself already brings.
    UINT uOptions = 0;
    bool bSens = false; // with a box beside it for the descending order
};
constexpr int CONTROLE_REEL = 22;
// Searched by number, so the order of the entries is free. A number without an entry, such as 12,
// leaves bDecrite false and the property is shown as a plain edit.
constexpr stGENREVALEUR s_tabGenres[] = {
    {1, u"table"},
    {2, u"edit"},
    {3, u"edit"},
    {4, u"edit", true},
    {5, u"combo"},
    {6, u"combo"},
    {7, u"combo"},
    {8, u"combo", false, CHAMP_SAISIE},
    {9, u"radio"},
    {10, u"radio"},
    {11, u"check"},
    {13, u"edit"},
    {14, u"edit"},
    {15, u"edit"},
    {16, u"table"},
    {17, u"combo", false, 0, true},
    {19, u"radio"},
    {20, u"check"},
    {18, u"combo", false, CHAMP_SAISIE},
    {21, u"combo"},
    {CONTROLE_REEL, u"edit", true},
    {23, u"toggle", false, CHAMP_BASCULE},
    {24, u"edit", false, 0, true},
    {25, u"combo"},
    {26, u"edit"},
    {27, u"edit"},
    {28, u"edit"},
    {29, u"combo", false, CHAMP_SAISIE},
};
constexpr int CONTROLE_CACHE = 14; // holds bytes that buttons change
constexpr int CONTROLE_BITS = 20;  // a box for each

// The result points into the static table and stays valid; null for a number that it lacks.
const stGENREVALEUR* pstGenreValeur(int nControle)
{
    const auto* pst = std::ranges::find(s_tabGenres, nControle, &stGENREVALEUR::nControle);
    return pst == std::end(s_tabGenres) ? nullptr : pst;
}

// The captions of properties are texts from here on, by their numbers.
std::map<int, std::u16string> tabLitLibelles()
{
    // The text with id 70012 is the caption of property 12; lower ids are skipped.
    constexpr int PREMIER = 70000;
    std::map<int, std::u16string> tab;
    const CTableDonnees clTable("strings.tsv");
    for (int i = 0; i < clTable.nGetNbLignes(); ++i)
        if (const int nId = clTable.nGet(i, "id"); nId >= PREMIER) tab[nId - PREMIER] = sLarge(clTable.sGet(i, "text"));
    return tab;
}

// Several rows may share an id: their choices are appended in the order of the file.
std::map<int, std::vector<stPROPRIETEDECRITE::stCHOIX>> tabLitChoix()
{
    std::map<int, std::vector<stPROPRIETEDECRITE::stCHOIX>> tab;
    const CTableDonnees clTable("choix_proprietes.tsv");
    for (int i = 0; i < clTable.nGetNbLignes(); ++i)
        tab[clTable.nGet(i, "id")].push_back({sLarge(clTable.sGet(i, "libelle")), clTable.tabGetNombres(i, "types")});
    return tab;
}
} // namespace

// A window that describes several types shows the choices of the first.
std::vector<std::u16string> stPROPRIETEDECRITE::tabLibellesChoix(const std::vector<int>& tabTypes) const
{
    std::vector<std::u16string> tab;
    // A choice without types suits any element. When tabTypes is empty, those are the only ones
    // left.
    for (const stCHOIX& st : tabChoix)
        if (st.tabTypes.empty() || (!tabTypes.empty() && std::ranges::count(st.tabTypes, tabTypes[0])))
            tab.push_back(st.sLibelle);
    return tab;
}

std::span<const stPROPRIETEDECRITE> tabProprietesDecrites()
{
    // Built on the first call and not changed afterwards, so spans and pointers into it stay
    // valid.
    static const auto s_tab = [] {
        auto tabLibelles = tabLitLibelles();
        auto tabChoix = tabLitChoix();
        const CTableDonnees clTable("proprietes.tsv");
        std::vector<stPROPRIETEDECRITE> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
            const int nId = clTable.nGet(i, "id"), nControle = clTable.nGet(i, "controle");
            const std::u16string sNom = sLarge(clTable.sGet(i, "nom"));
            // Fields are found by name, so a property without one is left out.
            if (sNom.empty()) continue;
            const stGENREVALEUR* pstGenre = pstGenreValeur(nControle);
            // An id without a caption gets an empty entry here, and the name is shown in its
            // place.
            const std::u16string& sLibelle = tabLibelles[nId];
            tab.push_back({nId, sNom, sLibelle.empty() ? sNom : sLibelle, nControle, pstGenre != nullptr,
                           pstGenre && pstGenre->bSens, std::move(tabChoix[nId])});
        }
        return tab;
    }();
    return s_tab;
}

const stPROPRIETEDECRITE* pstProprieteDecrite(const std::u16string& sChamp)
{
    static const auto s_tab = [] {
        std::unordered_map<std::u16string, const stPROPRIETEDECRITE*> tab;
        // Both sides of the search go through sCle. If two names give the same key, the first
        // property keeps it.
        for (const stPROPRIETEDECRITE& st : tabProprietesDecrites()) tab.try_emplace(sCle(st.sNom), &st);
        return tab;
    }();
    const auto it = s_tab.find(sCle(sChamp));
    return it == s_tab.end() ? nullptr : it->second;
}

bool bProprieteDesTypes(const stPROPRIETEDECRITE& st, const std::vector<int>& tabTypes)
{
    // False for a property without a live counterpart, and for an empty list of types.
    const stPROPRIETEVIVANTE* pst = pstGetProprieteVivante(st.nId);
    return pst && std::ranges::any_of(tabTypes, [&](int nType) { return pst->bExistePour(nType); });
}

namespace {
// As for the first type; none when another one takes any text there.
std::string sBornePour(const stPROPRIETEDECRITE& stPropriete, const std::vector<int>& tabTypes, eBORNE eBorne)
{
    // A type that lacks the property doesn't count as free: it has no say about the bound.
    const auto bLibre = [&](int nType) {
        return bProprieteDesTypes(stPropriete, {nType}) && sBornePropriete(stPropriete.nId, eBorne, nType).empty();
    };
    // If the first type stops at 10 and the second has the property without a limit, the answer is
    // empty, since 10 would refuse values that the second takes.
    const std::string s = sBornePropriete(stPropriete.nId, eBorne, tabTypes.empty() ? 0 : tabTypes[0]);
    return s.empty() || std::ranges::any_of(tabTypes, bLibre) ? std::string() : s;
}
} // namespace

// Combos start empty: the editor fills them.
stDESCCHAMP stChampDePropriete(const stPROPRIETEDECRITE& stPropriete, const std::vector<int>& tabTypes)
{
    static constexpr stGENREVALEUR s_stTexte{0, u"edit"};
    const stGENREVALEUR* pstGenre = pstGenreValeur(stPropriete.nControle);
    if (!pstGenre) pstGenre = &s_stTexte;
    stDESCCHAMP st;
    st.pstGenre = pstGenreDuMot(pstGenre->pszMot);
    st.sNom = stPropriete.sNom;
    st.sLibelle = stPropriete.sLibelle;
    st.uOptions = st.pstGenre->uOptions | pstGenre->uOptions;
    st.bNombre = pstGenre->bNombre;
    // Of the two kinds marked as numbers, 4 is whole and 22 isn't.
    st.bEntier = st.bNombre && stPropriete.nControle != CONTROLE_REEL;
    for (const auto& [nBorne, eBorne] : {std::pair(PROP_BORNEMIN, eBORNE::Mini), {PROP_BORNEMAX, eBORNE::Maxi}})
        if (const std::string s = sBornePour(stPropriete, tabTypes, eBorne); !s.empty())
            st.tabProprietes[nBorne] = sLarge(s);
    // Kind 20 is a "check" by its word but has a line for each choice, so it is told by its
    // number.
    if (st.pstGenre->eChamp == enCHAMP::Radio || stPropriete.nControle == CONTROLE_BITS)
        st.tabLignes = stPropriete.tabLibellesChoix(tabTypes);
    if (stPropriete.nControle == CONTROLE_CACHE) st.tabProprietes[PROP_VISIBLE] = false;
    return st;
}

// Drops one underscore at the end: "ABC_" and "ABC" both give "GR_FF_ABC".
std::u16string sGroupeDePropriete(const std::u16string& sChamp)
{
    return u"GR_FF_" + sChamp.substr(0, sChamp.size() - sChamp.ends_with(u'_'));
}

// One window may stand on several rows; the codes keep the order of the file, which matters
// wherever the first type decides. Empty for a name that the table lacks.
std::vector<int> tabTypesDecrits(const std::u16string& sFenetre)
{
    static const auto s_tabTypes = [] {
        const CTableDonnees clTable("types.tsv");
        std::map<std::u16string, std::vector<int>> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            if (const auto s = clTable.sGet(i, "onglet"); !s.empty())
                tab[sCle(sLarge(s))].push_back(clTable.nGet(i, "code"));
        return tab;
    }();
    const auto it = s_tabTypes.find(sCle(sFenetre));
    return it == s_tabTypes.end() ? std::vector<int>() : it->second;
}
