#include "elements/base/code_events.h"

#include "base/files/data_table.h"
#include "base/text/text_helpers.h"
#include "module/services/module_state.h"

#include <algorithm>

namespace {
std::vector<stEVENEMENTCODE> tabLitEvenements()
{
    const CTableDonnees clTable("evenements.tsv"), clTitres("titres_evenements.tsv");
    std::vector<stEVENEMENTCODE> tabEvenements(clTable.nGetNbLignes());
    for (int i = 0; i < clTable.nGetNbLignes(); ++i) {
        stEVENEMENTCODE& st = tabEvenements[i];
        const std::string_view sEdition = clTable.sGet(i, "edition"), sTitreMobile = clTable.sGet(i, "titre_mobile");
        st.nCode = clTable.nGet(i, "code");
        st.tabRangs[0] = clTable.nGet(i, "rang");
        st.tabRangs[1] = clTable.nGet(i, "rang_mobile");
        st.tabEditions[0] = sEdition != "mobile";
        st.tabEditions[1] = sEdition != "bureau";
        st.tabTitres[0] = sLarge(clTable.sGet(i, "titre"));
        st.tabTitres[1] = sTitreMobile.empty() ? st.tabTitres[0] : sLarge(sTitreMobile);
        st.tabTypes = clTable.tabGetNombres(i, "types");
    }
    for (int i = 0; i < clTitres.nGetNbLignes(); ++i) {
        const auto it = std::ranges::find(tabEvenements, clTitres.nGet(i, "evenement"), &stEVENEMENTCODE::nCode);
        for (const int nType : clTitres.tabGetNombres(i, "types"))
            if (it != tabEvenements.end()) it->tabTitresTypes.emplace_back(nType, sLarge(clTitres.sGet(i, "titre")));
    }
    return tabEvenements;
}

const stEVENEMENTCODE* pstCherche(int nCode)
{
    const auto tab = tabGetEvenementsCode();
    const auto it = std::ranges::find(tab, nCode, &stEVENEMENTCODE::nCode);
    return it == tab.end() ? nullptr : &*it;
}
} // namespace

std::span<const stEVENEMENTCODE> tabGetEvenementsCode()
{
    static const std::vector<stEVENEMENTCODE> s_tab = tabLitEvenements();
    return s_tab;
}

int nIndexEvenement(int nCode)
{
    const stEVENEMENTCODE* pst = pstCherche(nCode);
    return pst ? pst->tabRangs[g_bModeMobile] : -1;
}

bool bEvenementApplicable(int nCode)
{
    const stEVENEMENTCODE* pst = pstCherche(nCode);
    return !pst || pst->tabEditions[g_bModeMobile];
}

CXYString sGetTitreEvenement(int nCode, int nType)
{
    const stEVENEMENTCODE* pst = pstCherche(nCode);
    if (!pst) return {};
    const auto it = std::ranges::find(pst->tabTitresTypes, nType, &std::pair<int, std::u16string>::first);
    return (it == pst->tabTitresTypes.end() ? pst->tabTitres[g_bModeMobile] : it->second).c_str();
}

std::vector<int> tabGetEvenementsType(int nType)
{
    std::vector<int> tab;
    for (const stEVENEMENTCODE& st : tabGetEvenementsCode())
        if (st.tabEditions[g_bModeMobile] && std::ranges::binary_search(st.tabTypes, nType)) tab.push_back(st.nCode);
    return tab;
}
