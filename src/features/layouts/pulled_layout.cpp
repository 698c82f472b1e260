#include "features/layouts/pulled_layout.h"

#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/room_in_other_layouts.h"
#include "features/templates/template_update_feature.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

#include <algorithm>

using stETAT = stETATAGENCEMENT;
using stTIRE = CAgencementEd::stTIRE;

static std::uint64_t qwDans(const CEBase& clElement)
{
    return bAPlace(clElement) ? qwCle(*clElement.pGetParentBase()) : 0;
}

// How the layout is without what came from others, as long as nobody has arranged it since.
static stETAT stRendCedees(CDocFenetre& clDoc)
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (const auto& pclCedees = clManager.pclGetPlacesCedees(); pclCedees) {
        clManager.MemoriseAgencementCourant();
        const CElementsParCle tabElements = tabGetParCle(*clDoc.pGetElementRacine());
        const CAgencementEd& clAgencement = *clManager.pGetCourant();
        if (const auto it = pclCedees->tab.find(clAgencement.qwGetIdentifiant());
            it != pclCedees->tab.end() && it->second.bCommeLaissee(clAgencement, tabElements))
        {
            CPlaceCedee(it->second).Rend(clAgencement, tabElements);
            clManager.ReappliqueAgencementCourant();
        }
    }
    return stETAT::stLit(clDoc);
}

// Where nobody has arranged it, but it had to follow other changes than those, it begins as its updates do.
CDepartTire::CDepartTire(CDocFenetre& clDoc)
    : m_clDoc(clDoc), m_taille(clDoc.pGetElementRacine()->GetRectLocal().GetTaille())
{
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    const std::uint64_t qwIci = clManager.qwGetCourant(), qwSuivi = qwGetAgencementSuivi(clDoc);
    const bool bSuit = qwSuivi != qwIci && clManager.pGetCourant()->bIntact();
    const stETAT stIci = stRendCedees(clDoc);
    Lit(stIci);
    if (!bSuit || stIci == m_stArrivee) {
        m_stDepart = m_stDepart.stDecale(stIci, m_stArrivee);
        return;
    }
    clManager.bSelectionneAgencement(qwSuivi);
    m_stDepart = stETAT::stLit(clDoc);
    clManager.bSelectionneAgencement(qwIci);
    m_tabVenus.clear();
}

void CDepartTire::Lit(const stETAT& stIci)
{
    const CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    m_stDepart = m_stArrivee = stIci;
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    CElementsParCle tabVenus = tabElements;
    std::erase_if(tabVenus, [&](const auto& paire) { return !stIci.tab.contains({paire.first, PROP_XINITIAL}); });
    for (const stTIRE& st : clFenetre.clGetAgencements().pGetCourant()->m_tabTires) {
        if (!st.qwElement) {
            LONG SIZE::*const pn = st.nId == PROP_LARGEURINITIALE ? &SIZE::cx : &SIZE::cy;
            m_stDepart.taille.*pn = st.nDepart;
            m_stArrivee.taille.*pn = st.nArrivee;
            continue;
        }
        const auto it = stIci.tab.find({st.qwElement, static_cast<int>(st.nId)});
        if (it == stIci.tab.end() || qwDans(*tabElements.at(st.qwElement)) != st.qwConteneur) continue;
        m_stDepart.tab[it->first] = clAvecLongueur(it->second, st.nDepart);
        m_stArrivee.tab[it->first] = clAvecLongueur(it->second, st.nArrivee);
        tabVenus.erase(st.qwElement);
    }
    for (const auto& [qw, pcl] : tabVenus) m_tabVenus.push_back(pcl);
}

LONG CDepartTire::nReprend()
{
    CAgencementEdManager& clManager = m_clDoc.pGetElementRacine()->clGetAgencements();
    m_stDepart.DonneA(m_clDoc, *clManager.pGetCourant());
    clManager.ReappliqueAgencementCourant();
    if (m_tabVenus.empty()) return 0;
    const SIZE taille = m_stDepart.taille;
    PlaceVenus({taille.cx - m_taille.cx, taille.cy - m_taille.cy});
    m_stDepart = stETAT::stLit(m_clDoc);
    return m_stDepart.taille.cy - taille.cy;
}

// As in any other layout: one of those shows where they belong. Bands keep to their side.
void CDepartTire::PlaceVenus(SIZE ecart) const
{
    CEFenetre& clFenetre = *m_clDoc.pGetElementRacine();
    CListeElementsBase tab = m_tabVenus;
    const auto tabBandes =
        std::ranges::partition(tab, [](const CEBase* pcl) { return bAPlace(*pcl) && !bLongeBord(*pcl); });
    for (CEBase* pcl : tabBandes) pcl->AppliqueAncrage(ecart.cx, ecart.cy);
    tab.erase(tabBandes.begin(), tabBandes.end());
    if (tab.empty()) return;
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const std::uint64_t qwIci = clManager.qwGetCourant();
    const auto pclCedees = clManager.pclGetPlacesCedees();
    clManager.bSelectionneAgencement(
        clManager.pGetAgencement(clManager.nGetIndiceCourant() ? 0 : 1)->qwGetIdentifiant());
    CPlaceAilleurs(qwIci).Replace(clFenetre, {{1, tab}});
    clManager.bSelectionneAgencement(qwIci);
    clManager.pclGetPlacesCedees() = pclCedees; // this layout remembers by itself what gives way
}

std::vector<stTIRE> tabGetTires(const CDocFenetre& clDoc, const stETAT& stDepart)
{
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const std::uint64_t qwIci = clFenetre.clGetAgencements().qwGetCourant();
    const CElementsParCle tabElements = tabGetParCle(clFenetre);
    const stETAT stIci = stETAT::stLit(clDoc);
    std::vector<stTIRE> tab{{qwIci, 0, 0, PROP_LARGEURINITIALE, stDepart.taille.cx, stIci.taille.cx},
                            {qwIci, 0, 0, PROP_HAUTEURINITIALE, stDepart.taille.cy, stIci.taille.cy}};
    for (const auto& [cle, clValeur] : stIci.tab) {
        const auto it = stDepart.tab.find(cle);
        const int nArrivee = nVersLongueur(clValeur),
                  nDepart = it == stDepart.tab.end() ? nArrivee : nVersLongueur(it->second);
        if (nDepart != nArrivee || cle.second == PROP_XINITIAL)
            tab.push_back({qwIci, qwDans(*tabElements.at(cle.first)), cle.first, cle.second, nDepart, nArrivee});
    }
    return tab;
}
