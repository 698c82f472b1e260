#include "view/document/saved_names.h"

#include "base/containers/name_tables.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "view/document/window_document.h"
#include "view/document/window_followers.h"

#include <algorithm>
#include <functional>
#include <map>

namespace {
using CNoms = std::map<std::uint64_t, CXYString>; // by identifier: the members of an array share one

CNoms tabReleve(const CDocFenetre& clDoc)
{
    CNoms tab;
    const CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; const CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (!pcl->bTesteEtat(ETAT_SOUSELEMENT)) tab.try_emplace(pcl->nGetIdentifiantObjet(), pcl->NomComplet());
    return tab;
}

class CNomsEnregistres final : public CSuiveurFenetres
{
public:
    void FenetreOuverte(CDocFenetre& clDoc) override { m_tab[&clDoc] = tabReleve(clDoc); }
    void FenetreFermee(CDocFenetre& clDoc) override { m_tab.erase(&clDoc); }

    std::map<const CDocFenetre*, CNoms> m_tab;
} s_clNoms;

// While one part takes the name that another leaves, it bears one that no code has.
std::vector<stPARTIERENOMMEE> tabEtapes(std::vector<stPARTIERENOMMEE> tab)
{
    constexpr char16_t PROVISOIRE = 0xE000;
    std::ranges::stable_sort(tab, std::greater(), [](const auto& st) { return st.tabAncien.size(); }); // parts first
    const std::size_t nNombre = tab.size();
    for (std::size_t i = 0; i < nNombre; ++i) {
        const bool bCede = std::any_of(
            tab.begin() + static_cast<std::ptrdiff_t>(i), tab.begin() + static_cast<std::ptrdiff_t>(nNombre),
            [&](const auto& st) { return bMemeNom(st.tabAncien.back().c_str(), tab[i].sNouveau.c_str()); });
        if (!bCede) continue;
        stPARTIERENOMMEE st = tab[i];
        st.tabAncien.back() += PROVISOIRE;
        tab[i].sNouveau = st.tabAncien.back();
        tab.push_back(std::move(st));
    }
    return tab;
}
} // namespace

// The window itself is followed by others as soon as it has another name.
static CXYString sDansFenetre(const CDocFenetre& clDoc, const CXYString& sNom)
{
    std::u16string s = sNom.sGetChaine();
    s.replace(0, std::min(s.find(u'.'), s.size()), clDoc.pGetObjetFenetre()->sGetNom().sGetChaine());
    return s.c_str();
}

CXYString sGetNomEnregistre(const CDocFenetre& clDoc, const CEBase& clElement)
{
    const auto itDoc = s_clNoms.m_tab.find(&clDoc);
    if (itDoc == s_clNoms.m_tab.end()) return {};
    const auto it = itDoc->second.find(clElement.nGetIdentifiantObjet());
    return it == itDoc->second.end() ? CXYString() : sDansFenetre(clDoc, it->second);
}

stNOMSCHANGES stPrendNomsChanges(const CDocFenetre& clDoc)
{
    stNOMSCHANGES st;
    CNoms tabApres = tabReleve(clDoc);
    const CNoms tabAvant = std::exchange(s_clNoms.m_tab[&clDoc], tabApres);
    for (const auto& [qwIdentifiant, sApres] : tabApres) {
        const auto it = tabAvant.find(qwIdentifiant);
        const CXYString sAvant = it == tabAvant.end() ? sApres : sDansFenetre(clDoc, it->second);
        if (sAvant == sApres) continue;
        st.tabComplets.emplace_back(sAvant, sApres);
        CCheminNom tabAncien = tabDecoupeChemin(sAvant.sGetChaine());
        const std::u16string sNouveau = tabDecoupeChemin(sApres.sGetChaine()).back();
        if (tabAncien.back() != sNouveau) st.tabParties.push_back({std::move(tabAncien), sNouveau});
    }
    st.tabParties = tabEtapes(std::move(st.tabParties));
    return st;
}
