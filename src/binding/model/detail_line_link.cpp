/*
 * Converts a detail line's link between its text and its parts. The text has an optional source
 * and a tab, the destination, then a colon and items separated by commas. Names are shortened
 * against a file on writing and qualified against it on reading, so both directions need the same
 * browsed file.
 */
#include "binding/model/detail_line_link.h"

#include "binding/model/binding_names.h"
#include "binding/model/binding_paths.h"

namespace {
CXYString sTexteDe(std::u16string_view s) { return CXYString(s.data(), static_cast<int>(s.size())); }
CXYString sFichierDe(const CXYString& sRubrique) { return sTexteDe(SepareCheminLiaison(sRubrique.sGetChaine()).sTete); }
} // namespace

stLiaisonDetailLigne stLitLiaisonDetailLigne(const CXYString& sTexte, const CXYString& sFichierParcouru)
{
    stLiaisonDetailLigne st{.bActive = !sTexte.bEstVide()};
    const std::u16string_view s = sTexte.sGetChaine();
    // An empty text is an inactive link; the automatic one is active with its names left empty.
    if (!st.bActive || s == LIAISON_DETAIL_AUTO) return st;
    const std::size_t nFin = s.find(u':');
    // Without a colon nFin is npos and the whole text is taken. "A", tab, "B:C,D" gives source A,
    // destination B and items C and D.
    const auto tabLien = tabDecoupe(s.substr(0, nFin), u'\t');
    if (tabLien.size() > 1) st.sSource = sGetNomQualifieLiaison(sTexteDe(tabLien.front()), sFichierParcouru);
    st.sDestination = sTexteDe(tabLien.back());
    if (nFin == s.npos) return st;
    // The destination must be set by now, since its file qualifies the items.
    for (const std::u16string_view sRubrique : tabDecoupe(s.substr(nFin + 1), u','))
        st.tabRubriques.push_back(sGetNomQualifieLiaison(sTexteDe(sRubrique), sFichierDe(st.sDestination)));
    return st;
}

CXYString sEcritLiaisonDetailLigne(const stLiaisonDetailLigne& st, const CXYString& sFichierParcouru)
{
    if (!st.bActive) return {};
    // Without a destination the link is written as automatic, whatever else is filled in.
    if (st.sDestination.bEstVide()) return LIAISON_DETAIL_AUTO;
    std::u16string s;
    if (!st.sSource.bEstVide()) (s = sGetNomSansSource(sFichierParcouru, st.sSource).sGetChaine()) += u'\t';
    s += st.sDestination.sGetChaine();
    // The colon goes before the first item and commas before the others, so a link without items
    // has no colon.
    char16_t cSeparateur = u':';
    for (const CXYString& sRubrique : st.tabRubriques) {
        (s += cSeparateur) += sGetNomSansSource(sFichierDe(st.sDestination), sRubrique).sGetChaine();
        cSeparateur = u',';
    }
    return s.c_str();
}
