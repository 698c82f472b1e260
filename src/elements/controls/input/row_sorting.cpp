/*
 * Works out the rows that a list or combo shows and keeps its initial choice on the right one. The
 * written content is cut into lines, sorted on folded keys, and may get a custom row in front. Row
 * numbers count from 1 in that shown order, so they depend on the sort settings as much as on the
 * text. Properties are read through a function, which lets the same code run on present values and
 * on those about to be written.
 */
#include "elements/controls/input/row_sorting.h"

#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "elements/controls/input/list_box_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <string>

namespace {
// What is left to compare.
CXYString sCle(const CXYString& sLigne, int nOptions)
{
    const DWORD dwRepli =
        (nOptions & TRI_SANSCASSE ? COMPARE_SANS_CASSE : 0) | (nOptions & TRI_SANSACCENTS ? COMPARE_SANS_ACCENT : 0);
    const int n = sLigne.nGetLongueur();
    std::u16string s(static_cast<std::size_t>(n), u'\0');
    // An empty row isn't mapped at all, and a mapping that returns nothing leaves an empty key.
    s.resize(n ? std::max(0, nMappeChaineLocale(dwRepli, s.data(), n, sLigne, n)) : 0);
    // Spaces go with the punctuation: "a-b c" is compared as "abc".
    if (nOptions & TRI_SANSPONCTUATION) std::erase_if(s, [](char16_t c) { return !iswalnum(c); });
    CXYString sResultat = s.c_str();
    if (nOptions & TRI_SANSESPACESAUTOUR) sResultat.SupprimeEspaces();
    return sResultat;
}
} // namespace

void TrieLignes(const CEBase& clListe, std::vector<CXYString>& tabLignes)
{
    TrieLignes(clListe.nLitProp(PROP_TRIEE), clListe.nLitProp(PROP_OPTIONTRI), tabLignes);
}

void TrieLignes(bool bTriee, int nChoix, std::vector<CXYString>& tabLignes)
{
    if (!bTriee) return;
    // The default is -1, which has every bit set, so it must be replaced before single bits are
    // tested.
    const int nOptions = nChoix == TRI_PARDEFAUT ? TRI_USUEL : nChoix;
    // Keys serve the comparison only and the rows keep their text. Rows with equal keys stay in
    // the order they were written.
    std::ranges::stable_sort(
        tabLignes,
        [=](const CXYString& a, const CXYString& b) {
            // Numeric order wins when both flags are set. With neither, code units decide, and
            // "10" comes before "2".
            if (nOptions & TRI_NUMERIQUE) return nCompareNaturel(a, a.nGetLongueur(), b, b.nGetLongueur()) < 0;
            if (nOptions & TRI_LEXICOGRAPHIQUE) return nCompareChaine(a, b) < 0;
            return std::u16string_view(a.sGetChaine()) < b.sGetChaine();
        },
        [=](const CXYString& s) { return sCle(s, nOptions); });
}

bool bListeDeLignes(int nType) { return nType == TYPE_LISTE || nType == TYPE_LISTEIMAGE || nType == TYPE_COMBO; }

std::vector<CXYString> tabLignesMontrees(const std::function<CAny(int nId)>& fLit)
{
    std::vector<CXYString> tabLignes = tabLignesContenu(fLit(PROP_CONTENUINITIAL).sVersTexte());
    TrieLignes(fLit(PROP_TRIEE).nVersEntier() > 0, fLit(PROP_OPTIONTRI).nVersEntier(), tabLignes);
    // Inserted after the sort, so it stays first and moves the other rows down by one.
    if (fLit(PROP_ATT1LIGNEPERSO).nVersEntier() > 0)
        tabLignes.insert(tabLignes.begin(), fLit(PROP_ATT1LIGNEAFF).sVersTexte());
    return tabLignes;
}

int nNumeroLigne(const std::function<CAny(int nId)>& fLit, const CXYString& sLigne)
{
    const std::vector<CXYString> tabLignes = tabLignesMontrees(fLit);
    // Of equal rows the first one counts.
    const auto it = std::ranges::find(tabLignes, sLigne);
    return it == tabLignes.end() ? 0 : static_cast<int>(it - tabLignes.begin()) + 1;
}

int nSuitLigneInitiale(const CEBase& clListe, const std::function<CAny(int nId)>& fApres)
{
    const int n = clListe.nLitProp(PROP_VALEURINITIALE);
    if (n < 1 || clListe.nLitProp(PROP_ATTSOURCEREMPLISSAGE) || clListe.nLitProp(PROP_ATTAVECSAISIE)) return n;
    const auto tabAvant = tabLignesMontrees([&](int nId) { return clListe.LitPropValeur(nId); });
    const auto tabApres = tabLignesMontrees(fApres);
    const CXYString sContenu = fApres(PROP_CONTENUINITIAL).sVersTexte();
    // Rows change in one language after the other: those of the main one count.
    const bool bAutreLangue = clListe.nGetNbAgencements() > 1 &&
                              clListe.nGetAgencementCourant() != clListe.nGetNumeroAgencement(0) &&
                              !(sContenu == clListe.sLitProp(PROP_CONTENUINITIAL));
    if (bAutreLangue || sContenu.bEstVide() || n > std::ssize(tabAvant)) return n;
    const CXYString& sLigne = tabAvant[static_cast<std::size_t>(n) - 1];
    // Say row 2 of A, B, C is chosen. If the rows become A, X, B, the choice follows B to 3; if
    // they become A, C, no row says B and place 2 now chooses C. The minimum keeps the place
    // inside a list that got shorter.
    const int nPlace = std::min(n, static_cast<int>(tabApres.size()));
    // Its own place is tried first, so that in A, B, A the third row stays chosen and doesn't jump
    // to the first.
    const bool bReste = tabApres[static_cast<std::size_t>(nPlace) - 1] == sLigne;
    const int nTrouvee = bReste ? nPlace : nNumeroLigne(fApres, sLigne);
    return nTrouvee ? nTrouvee : nPlace;
}
