/*
 * Keeps a short history of where a window and its controls stood, to find the places that go with
 * heights the controls have again. For each change clCherche comes first, before the others make
 * room, and Note records the outcome afterwards. tabGetFiches and Reprend turn the first and last
 * states into records and back.
 */
#include "elements/window/seen_heights.h"

#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"

#include <algorithm>
#include <unordered_map>

// The rectangle is passed apart because clCherche needs the one that a control had before, not its
// present one.
static CHauteursVues::stHAUTEUR stGetHauteur(CEBase& cl, const RECT& rc)
{
    const CEChamp* pcl = cl.pCastCEChamp();
    return {cl.qwGetIdentifiantUnique(), rc.top, rc.nHauteur(),
            cl.nGetTypeElement() == TYPE_ZONEREPETEE ? cl.nLitProp(PROP_HAUTEURLIGNE) : 0,
            pcl ? pcl->m_stPoussee : CEChamp::stPOUSSEE()};
}

static CHauteursVues::CEtat clLit(CEFenetre& clFenetre)
{
    CHauteursVues::CEtat clEtat;
    for (CEBase* pcl : tabGetArbre(clFenetre))
        if (pcl == &clFenetre || pcl->bEstChamp()) clEtat.push_back(stGetHauteur(*pcl, pcl->GetRect()));
    return clEtat;
}

std::optional<CHauteursVues::CEtat> CHauteursVues::clCherche(CEFenetre& clFenetre,
                                                             std::span<const std::pair<CEBase*, RECT>> tabChanges)
{
    std::unordered_map<std::uint64_t, stHAUTEUR> tabAvant;
    for (const auto& [pcl, rc] : tabChanges) tabAvant.emplace(pcl->qwGetIdentifiantUnique(), stGetHauteur(*pcl, rc));
    const CEtat clIci = clLit(clFenetre);
    // Rebuilds the state before the change: the present one, with the old rectangles put back for
    // the changed controls.
    CEtat clAvant = clIci;
    for (stHAUTEUR& st : clAvant)
        if (const auto it = tabAvant.find(st.qwElement); it != tabAvant.end()) st = it->second;
    // An unknown state means that something else was changed in between, so the history starts
    // again from it. Example: a control goes from 20 to 50, and both states are kept; back at 20,
    // the state with 50 is found here, and the search below returns the first.
    if (const auto it = std::ranges::find(m_tab, clAvant); it != m_tab.end())
        m_tab.erase(it + 1, m_tab.end()); // the later ones were undone
    else {
        m_tab = {std::move(clAvant)};
        m_tabChanges.clear();
    }
    for (const auto& [qw, st] : tabAvant) m_tabChanges.insert(qw);
    const auto it = std::ranges::find_if(m_tab, [&](const CEtat& clEtat) {
        return std::ranges::equal(clEtat, clIci, [this](const stHAUTEUR& st, const stHAUTEUR& stIci) {
            // Only controls whose height was changed on purpose must match; the others may have
            // been stretched while making room.
            return st.nHauteur == stIci.nHauteur || !m_tabChanges.contains(st.qwElement);
        });
    });
    return it == m_tab.end() ? std::nullopt : std::optional(*it);
}

void CHauteursVues::Note(CEFenetre& clFenetre)
{
    constexpr std::size_t GARDES = 16; // with the first one
    m_tab.push_back(clLit(clFenetre));
    // The second oldest goes, not the oldest: tabGetFiches needs the first state.
    if (m_tab.size() > GARDES) m_tab.erase(m_tab.begin() + 1);
}

std::vector<CHauteursVues::stFICHE> CHauteursVues::tabGetFiches(CEFenetre& clFenetre) const
{
    std::vector<stFICHE> tabFiches;
    if (m_tab.size() < 2 || clLit(clFenetre) != m_tab.back()) return tabFiches;
    for (const short nEtat : {0, 1})
        for (const stHAUTEUR& st : nEtat ? m_tab.back() : m_tab.front())
            tabFiches.push_back(
                {st.qwElement, st.y, st.nHauteur, st.nRangee, nEtat, m_tabChanges.contains(st.qwElement)});
    return tabFiches;
}

void CHauteursVues::Reprend(std::span<const stFICHE> tabFiches)
{
    // Expects an empty history. The records must keep the order of tabGetFiches, since states are
    // compared position by position.
    m_tab.resize(2);
    for (const auto& [qwElement, y, nHauteur, nRangee, nEtat, nChange] : tabFiches) {
        m_tab[nEtat != 0].push_back({qwElement, y, nHauteur, nRangee, {}});
        if (nChange) m_tabChanges.insert(qwElement);
    }
}
