#include "features/arrange/initialisation_order.h"

#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/live_window.h"

#include <algorithm>
#include <cstring>
#include <unordered_map>

namespace {
using CIdentifiants = std::vector<std::uint64_t>;
constexpr int REGLAGE_ORDREINITIALISATION = 20820; // of live containers other than the window

CIdentifiants tabLit(IObjetVivant& clConteneur)
{
    if (const IFenetreVivante* pclFenetre = clConteneur.pCastFenetre()) return pclFenetre->tabGetOrdreInitialisation();
    CAny clValeur;
    CXYBuffer clOctets;
    clConteneur.LitReglage(REGLAGE_ORDREINITIALISATION, clValeur);
    CIdentifiants tab(clValeur.nLitBinaire(&clOctets) == ANY_OK ? clOctets.nGetLongueur() / sizeof(std::uint64_t) : 0);
    if (!tab.empty()) std::memcpy(tab.data(), clOctets.pGetDonnees(), std::span(tab).size_bytes());
    return tab;
}

void Ecrit(IObjetVivant& clConteneur, const CIdentifiants& tab)
{
    if (IFenetreVivante* pclFenetre = clConteneur.pCastFenetre()) return pclFenetre->FixeOrdreInitialisation(tab);
    CAny clValeur;
    if (!tab.empty()) clValeur.FixeBuffer(tab.data(), static_cast<int>(std::span(tab).size_bytes()));
    clConteneur.FixeReglage(REGLAGE_ORDREINITIALISATION, clValeur);
}
} // namespace

CListeElementsBase tabGetOrdreInitialisation(const CEBase& clConteneur)
{
    CListeElementsBase tabChamps;
    if (!clConteneur.pGetInterfaceConteneur()) return tabChamps;
    for (int i = 0; CEBase* pcl = clConteneur.pGetEnfantBase(i); ++i)
        if (pcl->bEstChamp()) tabChamps.push_back(pcl);
    std::unordered_map<std::uint64_t, std::size_t> tabRangs;
    for (const std::uint64_t qw : tabLit(*clConteneur.pGetInterfaceConteneur())) tabRangs.emplace(qw, tabRangs.size());
    std::ranges::stable_sort(tabChamps, {}, [&](const CEBase* pcl) {
        const auto it = tabRangs.find(pcl->nGetIdentifiantObjet());
        return it == tabRangs.end() ? tabRangs.size() : it->second;
    });
    return tabChamps;
}

int nIndiceOrdreInitialisation(const CEBase& clChamp, const CEBase& clConteneur)
{
    const CListeElementsBase tab = tabGetOrdreInitialisation(clConteneur);
    const auto it = std::ranges::find(tab, &clChamp);
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

CModifOrdreInitialisation::CModifOrdreInitialisation(const std::vector<stORDRE>& tabOrdres)
{
    for (const stORDRE& st : tabOrdres) {
        if (!st.pclConteneur->pGetInterfaceConteneur()) continue;
        CIdentifiants& tab = m_tabOrdres.emplace_back(st.pclConteneur, CIdentifiants()).second;
        for (const CEBase* pcl : st.tabChamps) tab.push_back(pcl->nGetIdentifiantObjet());
    }
}

bool CModifOrdreInitialisation::bExecute(CDocument* pclDoc, CView*)
{
    constexpr std::size_t PAR_CONTENEUR = 8;
    bAjouteTaille(pclDoc, PAR_CONTENEUR * m_tabOrdres.size());
    return EchangeOrdres(*pclDoc);
}

bool CModifOrdreInitialisation::EchangeOrdres(CDocument& clDoc)
{
    for (auto& [pclConteneur, tab] : m_tabOrdres) {
        IObjetVivant& clVivant = *pclConteneur->pGetInterfaceConteneur();
        Ecrit(clVivant, std::exchange(tab, tabLit(clVivant)));
    }
    clDoc.UpdateAllViews(nullptr);
    return true;
}
