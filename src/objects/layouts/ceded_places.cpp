/*
 * Keeps, for one layout, which controls came from another, what changed to make room for them, and
 * how to undo that. Note records a round of changes; bConstate then looks which controls are seen,
 * bCommeLaissee whether the layout is still as it was left, and Rend gives the former values back,
 * after which tabGetSansPlace lists who needs room. Controls are known by key and found again
 * through the map of tabGetParCle. For storage all is flattened into records, from which
 * pclReprend builds it anew.
 */
#include "objects/layouts/ceded_places.h"

#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/array_members.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>
#include <utility>

CElementsParCle tabGetParCle(const CEFenetre& clFenetre)
{
    CElementsParCle tab;
    for (int i = 0; CEBase* pcl = clFenetre.pGetObjet()->pGetElement(i); ++i)
        if (bGardeParAgencement(pcl)) tab.emplace(qwCleVivante(*pcl->pGetObjetAssocie()), pcl);
    return tab;
}

static bool bVuDans(const CAgencementEd& clAgencement, const CEBase& clElement)
{
    CAny clVisible;
    // A control without a value of its own in this layout counts as seen.
    return !bLitSurcharge(clAgencement.clGetExec(), clElement, PROP_VISIBLEINITIAL, clVisible) ||
           clVisible.nVersEntier();
}

// Adds to what earlier calls noted. The controls that came are entered first, because the loop
// over the values asks whether a control is one of them.
void CPlaceCedee::Note(const CAgencementEd& clAgencement, std::uint64_t qwReference,
                       const std::vector<CEBase*>& tabVenus, const CValeursPropres& tabAvant,
                       const CValeursPropres& tabApres, LONG nHauteurAvant)
{
    m_qwReference = qwReference;
    ++m_nArrivees;
    for (const CEBase* pcl : tabVenus) {
        // A control that comes again keeps the number of its first arrival: noted in rounds 1 and
        // 2, it stays in 1, and only its two flags are renewed.
        stVENU& st = m_tabVenus.try_emplace(qwCleVivante(*pcl->pGetObjetAssocie()), stVENU{m_nArrivees}).first->second;
        st.bVu = st.bPlace = bVuDans(clAgencement, *pcl);
    }
    // The first height other than 0 stays, so that Rend goes back to before the first round; the
    // height after is renewed each time.
    if (!m_nHauteurAvant) m_nHauteurAvant = nHauteurAvant;
    m_nHauteurDepuis = clAgencement.clGetExec().GetTaille().cy;
    for (const auto& [cle, clValeur] : tabApres) {
        const auto& [qwAgencement, qwElement, nId] = cle;
        const auto itAvant = tabAvant.find(cle);
        const bool bVenu = m_tabVenus.contains(qwElement);
        // For controls that were there already, only values that existed before and differ now are
        // kept. This also ensures that itAvant can be read below when the control isn't one that
        // came.
        if (qwAgencement != clAgencement.qwGetIdentifiant() ||
            (!bVenu && (itAvant == tabAvant.end() || itAvant->second.bEgal(clValeur))))
            continue;
        const auto [it, bNouvelle] = m_tabValeurs.try_emplace({qwElement, nId});
        // Set only once: a width that goes from 100 to 80, then to 60 in a second round, ends with
        // 100 before and 60 since.
        if (bNouvelle && !bVenu) it->second.nAvant = nVersLongueur(itAvant->second);
        it->second.nDepuis = nVersLongueur(clValeur);
    }
}

bool CPlaceCedee::bConstate(const CAgencementEd& clAgencement, const CElementsParCle& tabElements)
{
    bool bChange = false;
    for (auto& [qwElement, st] : m_tabVenus) {
        const auto it = tabElements.find(qwElement);
        const bool bVu = it != tabElements.end() && bVuDans(clAgencement, *it->second);
        // The exchange runs for each entry, even once a change is found, so all flags are up to
        // date afterwards. A deleted control counts as not seen.
        bChange |= std::exchange(st.bVu, bVu) != bVu;
    }
    return bChange;
}

CArrivees CPlaceCedee::tabGetSansPlace(const CElementsParCle& tabElements) const
{
    CArrivees tab;
    for (const auto& [qwElement, st] : m_tabVenus)
        if (st.bVu && !st.bPlace) tab[st.nArrivee].push_back(tabElements.at(qwElement));
    return tab;
}

bool CPlaceCedee::bCommeLaissee(const CAgencementEd& clAgencement, const CElementsParCle& tabElements) const
{
    if (m_nHauteurAvant && clAgencement.clGetExec().GetTaille().cy != m_nHauteurDepuis) return false;
    return std::ranges::all_of(m_tabValeurs, [&](const auto& paire) {
        const auto& [qwElement, nId] = paire.first;
        const auto it = tabElements.find(qwElement);
        CAny clValeur;
        // Controls that are deleted or hidden can't speak against the layout; a seen one whose
        // value is missing or has another length does.
        return it == tabElements.end() || !bVuDans(clAgencement, *it->second) ||
               (bLitSurcharge(clAgencement.clGetExec(), *it->second, nId, clValeur) &&
                nVersLongueur(clValeur) == paire.second.nDepuis);
    });
}

void CPlaceCedee::Rend(const CAgencementEd& clAgencement, const CElementsParCle& tabElements)
{
    IAgencementVivant& clExec = clAgencement.clGetExec();
    // The table is emptied as it is read, so a second call gives nothing back. Values of controls
    // that came have no length before and are left alone.
    for (const auto& [cle, st] : std::exchange(m_tabValeurs, {}))
        if (const auto it = tabElements.find(cle.first); it != tabElements.end() && st.nAvant)
            if (CAny clValeur; bLitSurcharge(clExec, *it->second, cle.second, clValeur))
                clExec.FixeValeur(it->second->pGetObjetAssocie(), cle.second, clAvecLongueur(clValeur, *st.nAvant));
    if (const LONG nHauteur = std::exchange(m_nHauteurAvant, 0)) clExec.FixeTaille({clExec.GetTaille().cx, nHauteur});
    // The controls that came stay known, but without a place: those that are seen will then be
    // listed by tabGetSansPlace.
    for (auto& [qwElement, st] : m_tabVenus) st.bPlace = false;
}

// ---- In the window's file -------------------------------------------------------------------------------------------

void CPlaceCedee::AjouteFiches(std::uint64_t qwAgencement, int nDe, std::vector<stFICHECEDEE>& tab) const
{
    // The four numbers of a record change meaning with its kind: here arrivals and two heights,
    // for VENU the arrival and two flags, for values the property and two lengths.
    tab.push_back({qwAgencement, m_qwReference, nDe + stFICHECEDEE::CHANGE, m_nArrivees,
                   static_cast<int>(m_nHauteurAvant), static_cast<int>(m_nHauteurDepuis)});
    for (const auto& [qwElement, st] : m_tabVenus)
        tab.push_back({qwAgencement, qwElement, nDe + stFICHECEDEE::VENU, st.nArrivee, st.bVu, st.bPlace});
    // The kind tells whether there was a length before, since 0 is written for none and could also
    // be a real length.
    for (const auto& [cle, st] : m_tabValeurs)
        tab.push_back({qwAgencement, cle.first, nDe + (st.nAvant ? stFICHECEDEE::VALEUR : stFICHECEDEE::VALEUR_VENU),
                       cle.second, st.nAvant.value_or(0), st.nDepuis});
}

void CPlaceCedee::Reprend(const stFICHECEDEE& st)
{
    // Taking the remainder removes the offset of the descents: kind 7 is 5 + 2 and is read as
    // VALEUR, like a plain 2.
    switch (st.nGenre % stFICHECEDEE::DESCENTE) {
    case stFICHECEDEE::CHANGE:
        m_qwReference = st.qwElement;
        m_nArrivees = st.nCle;
        m_nHauteurAvant = st.nAvant;
        m_nHauteurDepuis = st.nDepuis;
        break;
    case stFICHECEDEE::VENU:
        m_tabVenus[st.qwElement] = {st.nCle, st.nAvant != 0, st.nDepuis != 0};
        break;
    case stFICHECEDEE::VALEUR:
        m_tabValeurs[{st.qwElement, st.nCle}] = {st.nAvant, st.nDepuis};
        break;
    default:
        m_tabValeurs[{st.qwElement, st.nCle}] = {std::nullopt, st.nDepuis};
    }
}

std::vector<stFICHECEDEE> CPlacesCedees::tabGetFiches() const
{
    std::vector<stFICHECEDEE> tabFiches;
    for (const auto& [qwAgencement, cl] : tab) cl.AjouteFiches(qwAgencement, 0, tabFiches);
    for (const auto& [qwAgencement, st] : tabDescentes) {
        st.clPlaces.AjouteFiches(qwAgencement, stFICHECEDEE::DESCENTE, tabFiches);
        for (const auto& [qwElement, plus] : st.tabGrandis)
            tabFiches.push_back({qwAgencement, qwElement, stFICHECEDEE::GRANDI, 0, static_cast<int>(plus.cx),
                                 static_cast<int>(plus.cy)});
    }
    return tabFiches;
}

std::shared_ptr<const CPlacesCedees> CPlacesCedees::pclReprend(std::span<const stFICHECEDEE> tabFiches)
{
    if (tabFiches.empty()) return nullptr;
    auto pcl = std::make_shared<CPlacesCedees>();
    // GRANDI is 4, below DESCENTE, yet belongs to the descents; it has to be tested before the
    // comparison that picks the table. Entries are made on first use, so the order of the records
    // between layouts doesn't matter.
    for (const stFICHECEDEE& st : tabFiches)
        if (st.nGenre == stFICHECEDEE::GRANDI)
            pcl->tabDescentes[st.qwAgencement].tabGrandis[st.qwElement] = {st.nAvant, st.nDepuis};
        else
            (st.nGenre < stFICHECEDEE::DESCENTE ? pcl->tab[st.qwAgencement]
                                                : pcl->tabDescentes[st.qwAgencement].clPlaces)
                .Reprend(st);
    return pcl;
}
