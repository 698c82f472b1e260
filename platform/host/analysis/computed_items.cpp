/*
 * Works out the type, size and decimals of a computed column from the words of its expression. One
 * pass over the words looks up the items they name and notes whether numbers, sums or other
 * calculations take part. Then the surest evidence decides: a lone item is copied, an amount
 * passes on its decimals, and otherwise the type of the first values or a choice between REAL and
 * INTEGER stands.
 */
#include "platform/host/analysis/computed_items.h"

#include "binding/model/item_types.h"

#include <algorithm>

namespace {
bool bParmi(std::string_view sMot, std::initializer_list<std::string_view> tab)
{
    return std::ranges::any_of(tab, [&](std::string_view s) { return bMemeMot(s, sMot); });
}

// What is computed counts as a text of any length as long as nothing tells more.
bool bTypeInconnu(const stRUBRIQUESOURCE& st) { return st.nType == stRubriqueColonne({}, {}).nType && !st.nTaille; }
} // namespace

stRUBRIQUESOURCE stRubriqueCalculee(const std::string& sNom, const std::vector<stMOT>& tabMots,
                                    const std::string& sTypeLu, const std::vector<stRUBRIQUESOURCE>& tabCitees)
{
    const stRUBRIQUESOURCE *pstSeule = nullptr, *pstMontant = nullptr; // the latter has the most decimals
    int nRubriques = 0;
    bool bCalcule = false, bNombres = true, bSomme = false, bReel = false;
    for (auto it = tabMots.begin(); it != tabMots.end(); ++it) {
        const std::string& s = it->sTexte;
        const bool bChiffres = isdigit(static_cast<unsigned char>(s[0])),
                   bPoint = it + 1 != tabMots.end() && it[1].sTexte == ".";
        if (bPoint && !bChiffres) { // the file of the item that follows
            ++it;
            continue;
        }
        if (bParmi(s, {"(", ")", "min", "max"})) continue;
        // An item whose own type is unknown isn't taken here; its name falls through to the other
        // words and makes bNombres false.
        const auto itRubrique = std::ranges::find_if(
            tabCitees, [&](const stRUBRIQUESOURCE& st) { return bMemeMot(st.sNom, s) && !bTypeInconnu(st); });
        if (itRubrique != tabCitees.end()) {
            const CInfoType* pst = pGetInfoTypeRubrique(itRubrique->nType);
            bNombres &= pst && pst->dwDrapeaux & (TYPERUBRIQUE_REEL | TYPERUBRIQUE_ENTIER);
            if (pst && pst->dwDrapeaux & TYPERUBRIQUE_REEL &&
                (!pstMontant || pstMontant->nDecimales < itRubrique->nDecimales))
                pstMontant = &*itRubrique;
            pstSeule = &*itRubrique;
            ++nRubriques;
            continue;
        }
        bCalcule = true;
        if (s == "|") return stRubriqueColonne(sNom, {}); // texts behind each other
        if (bParmi(s, {"count", "when"})) {               // whose items have no part in the value
            const char* pszFin = bMemeMot(s, "count") ? ")" : "then";
            // Without the closing word the search stops at the last word, not behind it, so that
            // the ++it of the loop still ends at end().
            it = std::find_if(it, tabMots.end() - 1, [&](const stMOT& st) {
                return st.nProfondeur == it->nProfondeur && bMemeMot(st.sTexte, pszFin);
            });
        } else if (bParmi(s, {"sum", "avg", "total"})) {
            bSomme = true;
            bReel |= !bMemeMot(s, "sum");
        } else if (bChiffres) {
            // The 1 of "1.5" has a point behind it, which makes the result real.
            bReel |= bPoint;
        } else if (!bParmi(s, {"+", "-", "*", "/", ",", ".", "abs", "round", "coalesce", "ifnull", "distinct", "case",
                               "else", "end"}))
        {
            bNombres = false;
        }
    }
    stRUBRIQUESOURCE st;
    // "max(d)" gets here too, as max and parentheses don't count as a calculation.
    if (nRubriques == 1 && !bCalcule) {
        st = *pstSeule;
        st.nCle = CLE_AUCUNE;
        if (tabMots.back().sTexte == ")") st.sLibelle.clear(); // the last date isn't just any date
    } else if (pstMontant && (!sTypeLu.empty() || bNombres || bSomme)) {
        constexpr int ENTIERS = 10; // a sum is longer than what it adds up
        st.nType = pstMontant->nType;
        st.nDecimales = pstMontant->nDecimales;
        // The sum of a DECIMAL(6,2), which has 4 whole digits, gets 10 and keeps its 2 decimals.
        if (pstMontant->nEntiers + pstMontant->nDecimales > 0) st.nEntiers = std::max(ENTIERS, pstMontant->nEntiers);
    } else if (!sTypeLu.empty() || (!bNombres && !bSomme)) {
        return stRubriqueColonne(sNom, sTypeLu);
    } else {
        // A sum over something unknown counts as REAL, while count(*) without a value read gives
        // INTEGER.
        return stRubriqueColonne(sNom, bReel || !bNombres ? "REAL" : "INTEGER");
    }
    st.sNom = sNom;
    return st;
}
