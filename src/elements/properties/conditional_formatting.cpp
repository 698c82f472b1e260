/*
 * Puts a conditional format into words, from resource texts and the names and values of
 * properties. The summary walks the conditions and then the actions, and both go through
 * sTexteTerme, which differs for them only in the table of predefined texts and in the linking
 * word. The other functions give these tables and texts separately, and one compares the colours
 * of two terms.
 */
#include "elements/properties/conditional_formatting.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/properties/property_information.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_PROPRIETE = 18631, TEXTE_AFFECTER = 18894, TEXTE_AVEC = 18895, TEXTE_LORSQUE = 18898,
               TEXTE_ET = 18899, TEXTE_PREMIEROPERATEUR = 18620;

std::u16string sTexte(UINT nId) { return sTexteRessource(nId).sGetChaine(); }

std::u16string sEnValeur(const CXYString& s, bool bRiche)
{
    return bRiche ? u"\x1BPG+" + std::u16string(s.sGetChaine()) + u"\x1BPG-" : s.sGetChaine();
}

std::u16string sTexteTerme(const stTERMEMISEENFORME& st, std::span<const UINT> tabPredefinis, UINT nIdLiaison,
                           int nType, bool bRiche)
{
    // The code of a predefined term is its position in the table, so the order of the tables'
    // entries must stay. Outside the table the text is empty: code 2 among the two actions gives
    // none.
    if (!st.bPropriete)
        return st.nCode >= 0 && st.nCode < std::ssize(tabPredefinis) ? sTexte(tabPredefinis[st.nCode]) : u"";
    return sTextePropriete(st.nCode, bRiche).sGetChaine() + (u' ' + sTexte(nIdLiaison)) + u' ' +
           sEnValeur(CInfoPropriete(st.nCode, nType).sTexteValeur(st.clValeur), bRiche);
}
} // namespace

std::span<const UINT> tabTextesConditionsPredefinies()
{
    // Focus, hovered, empty, no such file, out of bounds, mandatory.
    static constexpr UINT s_tab[] = {18582, 18583, 18584, 18585, 18586, 18687};
    return s_tab;
}

std::span<const UINT> tabTextesActionsPredefinies()
{
    static constexpr UINT s_tab[] = {18670, 18903}; // a star on the left, on the right
    return s_tab;
}

UINT nIdTexteOperateur(int nOperateur)
{
    // The texts of the operators are numbered in a row, 18620 for operator 0 and 18621 for
    // operator 1.
    return nOperateur >= 0 && nOperateur < NB_OPERATEURS ? TEXTE_PREMIEROPERATEUR + nOperateur : 0;
}

CXYString sTextePropriete(int nPropriete, bool bRiche)
{
    CXYString s;
    bFormateRessourceXY(TEXTE_PROPRIETE, s, sEnValeur(sNomPropriete(nPropriete, false), bRiche).c_str());
    return s;
}

CXYString sResumeMiseEnForme(const CMiseEnForme& clRegle, int nType, bool bRiche)
{
    std::u16string s = sTexte(TEXTE_LORSQUE) + u' ';
    for (const stTERMEMISEENFORME& st : clRegle.tabConditions) {
        // The first term is known by its address, so the loop must go by reference and not over
        // copies.
        if (&st != clRegle.tabConditions.data()) s += u' ' + sTexte(TEXTE_ET) + u' ';
        s += sTexteTerme(st, tabTextesConditionsPredefinies(), nIdTexteOperateur(st.nOperateur), nType, bRiche);
    }
    s += u" :\r\n";
    for (const stTERMEMISEENFORME& st : clRegle.tabActions) {
        if (&st != clRegle.tabActions.data()) s += u", ";
        s += sTexte(TEXTE_AFFECTER) + u' ' + sTexteTerme(st, tabTextesActionsPredefinies(), TEXTE_AVEC, nType, bRiche);
    }
    return s.c_str();
}

bool bCouleursIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB)
{
    // The two terms may come in either order, which needs PROP_COULEUR to be the smaller number.
    // Two terms on the same property don't match.
    return stA.bPropriete && stB.bPropriete && std::min(stA.nCode, stB.nCode) == PROP_COULEUR &&
           std::max(stA.nCode, stB.nCode) == PROP_COULEURFOND && stA.clValeur.bEgal(stB.clValeur);
}
