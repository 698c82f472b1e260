// The tree of live objects, and where each lies.
#include "platform/live/objects/live_object_impl.h"

#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/objects/links.h"
#include "platform/live/objects/storage.h"

#include <algorithm>

namespace {
bool bContient(const RECT& rc, POINT pt)
{
    return pt.x >= rc.left && pt.x < rc.right && pt.y >= rc.top && pt.y < rc.bottom;
}
} // namespace

// ---- Lists ----------------------------------------------------------------------------------------------------------

constinit const CObjetVivant::TabVivants CObjetVivant::s_tabVide;

std::span<const CObjetVivant::TabVivants> CObjetVivant::tabGetListes() const
{
    return m_ptabListes ? std::span<const TabVivants>(*m_ptabListes) : std::span<const TabVivants>();
}

CObjetVivant::TabVivants& CObjetVivant::tabPrend(eListeVivante eListe)
{
    if (!m_ptabListes) m_ptabListes = std::make_unique<decltype(m_ptabListes)::element_type>();
    return (*m_ptabListes)[static_cast<std::size_t>(eListe)];
}

int CObjetVivant::nIndice(eListeVivante eListe, const IObjetVivant* pclObjet) const
{
    const CObjetVivant* pcl = pDepuis(pclObjet);
    const TabVivants& tab = tabGet(eListe);
    if (!tab.empty() && tab.back().pclGet() == pcl) return nNb(eListe) - 1;
    const auto it = std::ranges::find(tab, pcl, [](const auto& cl) { return cl.pclGet(); });
    return it == tab.end() ? -1 : static_cast<int>(it - tab.begin());
}

IObjetVivant* CObjetVivant::pGet(eListeVivante eListe, int nIndice) const
{
    return nIndice < 0 || nIndice >= nNb(eListe) ? nullptr : tabGet(eListe)[static_cast<std::size_t>(nIndice)].pclGet();
}

IObjetVivant* CObjetVivant::pCreeDans(eListeVivante eListe, int nIndice)
{
    const int nType = m_stType.nGetContenu(eListe);
    if (nType <= 0) return nullptr;
    const auto clObjet = clCreeCompte<CObjetVivant>(nType);
    Insere(eListe, nIndice, clObjet.pclGet());
    return clObjet.pclGet();
}

void CObjetVivant::Insere(eListeVivante eListe, int nIndice, IObjetVivant* pclObjet)
{
    const CTReference<CObjetVivant> clObjet(pDepuis(pclObjet));
    if (!clObjet) return;
    for (const CObjetVivant* pcl = this; pcl; pcl = pcl->m_pclParent)
        if (pcl == clObjet.pclGet()) return; // nothing can hold itself

    if (clObjet->m_pclParent) clObjet->m_pclParent->Retire(clObjet->m_eListe, pclObjet);
    TabVivants& tab = tabPrend(eListe);
    const bool bFin = nIndice < 0 || nIndice >= nNb(eListe);
    tab.insert(bFin ? tab.end() : tab.begin() + nIndice, clObjet);
    clObjet->m_pclParent = this;
    clObjet->m_eListe = eListe;
    // An order number that says what the index said already asks for nothing.
    const int nRang = bFin ? nNb(eListe) : nIndice + 1;
    if (clObjet->m_nOrdre == nRang || (!clObjet->m_nOrdre && bFin)) clObjet->m_bOrdreDemande = false;
    m_bATrier |= clObjet->m_bOrdreDemande;
    Renumerote(eListe, bFin ? nNb(eListe) - 1 : nIndice);
    OnChange();
}

void CObjetVivant::Retire(eListeVivante eListe, IObjetVivant* pclObjet)
{
    const int n = nIndice(eListe, pclObjet);
    if (n < 0) return;
    TabVivants& tab = tabPrend(eListe);
    const CTReference<CObjetVivant> clObjet = tab[static_cast<std::size_t>(n)];
    tab.erase(tab.begin() + n);
    clObjet->m_pclParent = nullptr;
    Renumerote(eListe, n);
    OnChange();
}

void CObjetVivant::Rattache(CObjetVivant& clObjet, CObjetVivant* pclParent)
{
    clObjet.m_pclParent = pclParent;
    clObjet.m_eListe = eListeVivante::ITEMS;
}

void CObjetVivant::Vide(eListeVivante eListe)
{
    if (tabGet(eListe).empty()) return;
    const TabVivants tab = std::exchange(tabPrend(eListe), {});
    for (const auto& clObjet : tab) clObjet->m_pclParent = nullptr;
    OnChange();
}

void CObjetVivant::Deplace(eListeVivante eListe, int nDe, int nVers)
{
    TabVivants& tab = tabPrend(eListe);
    const int n = nNb(eListe);
    if (nDe < 0 || nDe >= n || nVers < 0 || nVers >= n || nDe == nVers) return;
    const auto it = tab.begin();
    if (nDe < nVers)
        std::rotate(it + nDe, it + nDe + 1, it + nVers + 1);
    else
        std::rotate(it + nVers, it + nDe, it + nDe + 1);
    Renumerote(eListe, std::min(nDe, nVers));
    OnChange();
}

void CObjetVivant::Echange(eListeVivante eListe, int i, int j)
{
    TabVivants& tab = tabPrend(eListe);
    const int n = nNb(eListe);
    if (i < 0 || i >= n || j < 0 || j >= n || i == j) return;
    std::swap(tab[static_cast<std::size_t>(i)], tab[static_cast<std::size_t>(j)]);
    Renumerote(eListe, std::min(i, j));
    OnChange();
}

void CObjetVivant::Renumerote(eListeVivante eListe, int nDepuis)
{
    const TabVivants& tab = tabGet(eListe);
    for (int i = nDepuis; i < nNb(eListe); i++)
        if (CObjetVivant& cl = *tab[static_cast<std::size_t>(i)]; !cl.m_bOrdreDemande) cl.m_nOrdre = i + 1;
}

void CObjetVivant::FixeOrdre(int nOrdre)
{
    m_nOrdre = nOrdre;
    m_bOrdreDemande = true;
    if (m_pclParent) m_pclParent->m_bATrier = true;
}

// Controls that were given an order number go where it says; the others keep their order around them.
void CObjetVivant::RetrieEnfants()
{
    if (!std::exchange(m_bATrier, false)) return;
    TabVivants& tab = tabPrend(eListeVivante::CHAMPS);
    const auto itDemandes =
        std::stable_partition(tab.begin(), tab.end(), [](const auto& cl) { return !cl->m_bOrdreDemande; });
    TabVivants tabDemandes(itDemandes, tab.end());
    if (tabDemandes.empty()) return;
    tab.erase(itDemandes, tab.end());
    const auto nRang = [](const auto& cl) { return cl->m_nOrdre > 0 ? cl->m_nOrdre : INT_MAX; };
    std::ranges::stable_sort(tabDemandes, {}, nRang);
    for (const auto& clObjet : tabDemandes) {
        const auto n = std::min<std::size_t>(static_cast<std::size_t>(nRang(clObjet)) - 1, tab.size());
        tab.insert(tab.begin() + static_cast<std::ptrdiff_t>(n), clObjet);
        clObjet->m_bOrdreDemande = false;
    }
    Renumerote(eListeVivante::CHAMPS, 0);
    OnChange();
}

// ---- Places ---------------------------------------------------------------------------------------------------------

const stDISPOSITION& CObjetVivant::stGetDisposition() const
{
    if (!m_pstDisposition) {
        auto pst = std::make_unique<stDISPOSITION>();
        DisposeVivant(*this, *pst);
        m_pstDisposition = std::move(pst);
    }
    return *m_pstDisposition;
}

// With the parts that it lays out, whose inside depends on its own. Its controls have places of their own.
void CObjetVivant::OublieDisposition() const
{
    m_pstDisposition.reset();
    for (const TabVivants& tab : tabGetListes()) {
        if (tab.empty()) continue;
        const CObjetVivant& cl = *tab.front(); // all are alike
        const bool bPartie =
            cl.m_stType.bPlace || cl.m_eListe == eListeVivante::COLONNES || cl.m_eListe == eListeVivante::CONTENU;
        if (cl.m_eListe == eListeVivante::CHAMPS || !bPartie) continue;
        for (const auto& clObjet : tab) clObjet->OublieDisposition();
    }
}

// Where the parent lays the object out, for one that has no place of its own; in the parent's coordinates. Null for
// widgets, which count in cells.
const RECT* CObjetVivant::pGetPlace() const
{
    if (!m_stType.bPlace || !m_pclParent || m_eListe == eListeVivante::WIDGETS) return nullptr;
    const stDISPOSITION& st = m_pclParent->stGetDisposition();
    const auto it = std::ranges::find(st.tabPlaces, this, &stPLACEDISPOSEE::pclObjet);
    return it == st.tabPlaces.end() ? nullptr : &it->rc;
}

POINT CObjetVivant::GetOrigineEnfants() const
{
    if (pCastFenetreConst()) { // pixels of the edited window count from its client area
        const auto nDefile = [this](int nId) { return m_tabValeurs.contains(nId) ? nReglage(nId) : 0; };
        return {-nDefile(REGLAGE_DEFILEMENTH), -nDefile(REGLAGE_DEFILEMENTV)}; // for the place of each control
    }
    const RECT rc = GetRect();
    const RECT rcClient = GetRectClient();
    return {rc.left + rcClient.left, rc.top + rcClient.top};
}

RECT CObjetVivant::GetRect() const
{
    const POINT ptDecalage = GetDecalage();
    RECT rc = GetPlace();
    OffsetRect(&rc, ptDecalage.x, ptDecalage.y);
    return rc;
}

RECT CObjetVivant::GetPlace() const
{
    if (const auto rc = rcLien(*this)) return *rc;
    const RECT* prc = pGetPlace();
    const auto& [x, y] = m_ptPosition;
    return prc ? *prc : RECT{x, y, x + m_taille.cx, y + m_taille.cy};
}

POINT CObjetVivant::GetPosition() const
{
    const RECT rc = GetPlace();
    return {rc.left, rc.top};
}

POINT CObjetVivant::GetDecalage() const
{
    if (!m_pclParent) return m_ptDecalage;
    if (!pGetPlace()) return m_pclParent->GetOrigineEnfants();
    if (m_pclParent->pCastFenetreConst()) { // a bar, beside the inside from whose corner everything counts
        const RECT rcClient = m_pclParent->GetRectClient();
        return {-rcClient.left, -rcClient.top};
    }
    const RECT rc = m_pclParent->GetRect();
    return {rc.left, rc.top};
}

void CObjetVivant::FixePosition(POINT pt)
{
    pt = {std::clamp(pt.x, -MESUREVIVANTE_MAX, MESUREVIVANTE_MAX),
          std::clamp(pt.y, -MESUREVIVANTE_MAX, MESUREVIVANTE_MAX)};
    if (pt == m_ptPosition) return;
    m_ptPosition = pt;
    if (bCompteAutour()) OnChange();
    PlaceFenetre();
}

void CObjetVivant::FixeTaille(SIZE taille)
{
    taille = {std::clamp<LONG>(taille.cx, 0, MESUREVIVANTE_MAX), std::clamp<LONG>(taille.cy, 0, MESUREVIVANTE_MAX)};
    if (taille == m_taille) return;
    m_taille = taille;
    OnChange();
    PlaceFenetre();
}

// The frame around the inside doesn't depend on the size. An inside that scrolls has a size of its own.
void CObjetVivant::FixeTailleClient(SIZE taille)
{
    if (pstGetProprieteVivante(PROP_ATTLARGEUREXTERNE)->bExistePour(nGetType())) {
        const RECT rcCorps = stGetDisposition().rcCorps;
        const bool bPropre = taille != rcCorps.GetTaille();
        FixeReglage(PROP_ATTLARGEUREXTERNE, bPropre ? taille.cx : 0);
        FixeReglage(PROP_ATTHAUTEUREXTERNE, bPropre ? taille.cy : 0);
        return;
    }
    const auto Change = [&] {
        const SIZE tailleTotale = GetTaille();
        const RECT rc = GetRectClient();
        FixeTaille({tailleTotale.cx - rc.nLargeur() + taille.cx, tailleTotale.cy - rc.nHauteur() + taille.cy});
        return rc.nLargeur() > 0 && rc.nHauteur() > 0;
    };
    if (!Change()) Change(); // a size too small for the frame didn't show how large that is
}

// Within its limits, and at least one pixel each way; the edge that the handle drags gives way. One that was larger or
// smaller before stays so while it is moved, or sized the other way.
void CObjetVivant::AjusteRect(RECT& rc, int nPoignee) const
{
    const auto Borne = [&](LONG& nDebut, LONG& nFin, bool bAuDebut, LONG nAvant, bool bHauteur) {
        const LONG n = nFin - nDebut;
        if (n == nAvant && n > 0) return;
        const LONG nVoulue = std::max<LONG>(1, nDansLimites(*this, bHauteur, n));
        (bAuDebut ? nDebut : nFin) = bAuDebut ? nFin - nVoulue : nDebut + nVoulue;
    };
    const SIZE taille = GetTaille();
    Borne(rc.left, rc.right, nPoignee == 0 || nPoignee == 3 || nPoignee == 7, taille.cx, false);
    Borne(rc.top, rc.bottom, nPoignee == 0 || nPoignee == 1 || nPoignee == 4, taille.cy, true);
}

bool CObjetVivant::bGetTailleContenu(SIZE& taille) const
{
    const SIZE tailleContenu = stGetDisposition().tailleContenu;
    if (!tailleContenu.cx && !tailleContenu.cy) return false;
    taille = tailleContenu;
    return true;
}

stZONEVIVANTE CObjetVivant::stZoneSousPoint(POINT pt) const
{
    const auto& tab = stGetDisposition().tabZones;
    const auto it = std::find_if(tab.rbegin(), tab.rend(), [pt](const auto& st) { return bContient(st.rc, pt); });
    return it == tab.rend() ? stZONEVIVANTE{} : stZONEVIVANTE{it->nZone, it->nIndice};
}

bool CObjetVivant::bGetRectZone(int nZone, int nIndice, RECT& rc) const
{
    const auto& tab = stGetDisposition().tabZones;
    const auto it =
        std::ranges::find_if(tab, [=](const auto& st) { return st.nZone == nZone && st.nIndice == nIndice; });
    if (it == tab.end()) return false;
    rc = it->rc;
    return true;
}
