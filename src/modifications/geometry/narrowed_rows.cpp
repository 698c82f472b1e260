#include "modifications/geometry/narrowed_rows.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/caption_width.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/docked_bars.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/close_neighbours.h"
#include "features/layouts/followed_cell.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/inserted_rows.h"
#include "features/layouts/reading_order.h"
#include "modifications/common/selected_elements.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <map>
#include <ranges>

// Whose controls are broken into rows by themselves.
static CListeElementsBase tabGetConteneurs(CEBase& clChamp)
{
    switch (clChamp.nGetTypeElement()) {
    case TYPE_ONGLET:
    case TYPE_BOITEAOUTILS:
        return tabGetEnfants(clChamp);
    case TYPE_MODELECHAMPS:
    case TYPE_PANNEAUDOCKABLE:
    case TYPE_SUPERCHAMP:
    case TYPE_TIROIR:
    case TYPE_ZONEREPETEE:
        return {&clChamp};
    default:
        return {};
    }
}

CRangsRetrecis::CRangsRetrecis(CEBase& clConteneur) : CRangsRetrecis(clConteneur, tabGetEnfants(clConteneur)) {}

CRangsRetrecis::CRangsRetrecis(CEBase& clConteneur, const CListeElementsBase& tabElements)
    : m_clConteneur(clConteneur),
      m_rcAvant(rcGetClient(clConteneur)),
      m_ecart{stGetEspacement(clConteneur.bPlateformeMobile()).nEcartX,
              stGetEspacement(clConteneur.bPlateformeMobile()).nEcartY},
      m_nInterligne(MARGE)
{
    constexpr int DEFILENT[] = {TYPE_LISTE, TYPE_LISTEIMAGE, TYPE_ARBRE};
    LONG xFin = m_rcAvant.right; // what lies beyond it in all layouts is put aside there
    for (const auto& cl : clConteneur.pGetFenetre()->clGetAgencements().tabGetAgencements())
        xFin = std::max(xFin, cl->clGetExec().GetTaille().cx);
    std::vector<std::pair<CEBase*, RECT>> tabPlaces;
    for (CEBase* pcl : tabElements) {
        if (!pcl->bEstChamp() || !pcl->bTesteEtat(ETAT_VISIBLE) || !bAPlace(*pcl) || pcl->GetRect().left >= xFin)
            continue;
        tabPlaces.emplace_back(pcl, pcl->GetRect());
        for (CEBase* pclDedans : tabGetConteneurs(*pcl)) m_tabDedans.emplace_back(*pclDedans);
    }
    const std::vector<RECT> tabPanneaux = tabGetPanneaux(clConteneur);
    const stATTACHES st = stGetAttaches(tabPlaces);
    std::vector<int> tabNb(tabPlaces.size()); // side by side
    for (const std::size_t n : st.tabACote) ++tabNb[n];
    for (std::size_t i = 0; i < tabPlaces.size(); ++i) {
        const auto& [pcl, rc] = tabPlaces[i];
        const stANCRAGE stAncrage = stANCRAGE::stLit(*pcl);
        m_tab.push_back({pcl, rc, stAncrage.nBits, stAncrage.nBits & ANCRAGE_DROITE ? stAncrage.nTauxDroite : 0,
                         st.tabACote[i], st.tabEnPile[i],
                         pcl->nGetTypeElement() == TYPE_BOUTON && tabNb[st.tabACote[i]] == 1,
                         std::ranges::any_of(tabPanneaux, [&](const RECT& rcFond) { return bDedans(rc, rcFond); })});
    }
    for (stPLACE& st : m_tab)
        st.bPartage = std::ranges::count(DEFILENT, st.pcl->nGetTypeElement()) &&
                      std::ranges::any_of(m_tab, [&](const stPLACE& stAutre) {
                          return stAutre.nAncrage & ANCRAGE_HAUTEUR && bEnRang(st.rc, stAutre.rc);
                      });
    NoteMarges();
    NoteInterligne(rangSansPanneaux(m_tab));
}

CRangsRetrecis::CRangsRetrecis(const CRangsRetrecis& clAutour, CRang rang, const RECT& rcAvant, const RECT& rcIci)
    : m_clConteneur(clAutour.m_clConteneur),
      m_rcCadre(rcIci),
      m_rcAvant(rcAvant),
      m_ecart(clAutour.m_ecart),
      m_nInterligne(clAutour.m_nInterligne),
      m_rcMarges{MARGE, 0, MARGE, 0}
{
    NoteInterligne(rang);
}

CRangsRetrecis::CRang CRangsRetrecis::rangSansPanneaux(CRang tous)
{
    return {tous.begin(), std::ranges::stable_partition(tous, std::logical_not(), &stPLACE::bPanneau).begin()};
}

void CRangsRetrecis::NoteInterligne(CRang rang)
{
    std::vector<LONG> tabEcarts;
    LONG yFin = 0;
    for (const CRang& rangSeul : tabCoupe(rang, eCOUPE::RANGS)) {
        const RECT rc = rcGetUnion(rangSeul);
        if (rangSeul.begin() != rang.begin() && rc.top <= yFin + 2 * MARGE) tabEcarts.push_back(rc.top - yFin);
        yFin = rc.bottom;
    }
    if (tabEcarts.empty()) return;
    const auto itMilieu = tabEcarts.begin() + (std::ssize(tabEcarts) - 1) / 2;
    std::ranges::nth_element(tabEcarts, itMilieu);
    m_nInterligne = std::clamp(*itMilieu, m_ecart.cy, MARGE);
}

void CRangsRetrecis::NoteMarges()
{
    m_rcMarges = {2 * MARGE, 0, 2 * MARGE, 0};
    const auto Reduit = [](LONG& nMoindre, LONG n) {
        if (n > 0) nMoindre = std::min(nMoindre, std::max(n, MARGE));
    };
    for (const stPLACE& st : m_tab) {
        Reduit(m_rcMarges.left, st.rc.left - m_rcAvant.left);
        Reduit(m_rcMarges.right, m_rcAvant.right - st.rc.right);
    }
    m_rcMarges.right = std::min(m_rcMarges.right, m_rcMarges.left); // there may be nothing at the right
}

CListeElementsBase CRangsRetrecis::tabGetElements() const
{
    CListeElementsBase tab;
    for (const stPLACE& st : m_tab) {
        tab.push_back(st.pcl);
        if (st.pcl->nGetTypeElement() != TYPE_LAYOUT) continue;
        for (CEBase* pclCellule : tabGetEnfants(*st.pcl)) {
            tab.push_back(pclCellule);
            std::ranges::copy(tabGetEnfants(*pclCellule), std::back_inserter(tab));
        }
    }
    for (const CRangsRetrecis& cl : m_tabDedans) std::ranges::copy(cl.tabGetElements(), std::back_inserter(tab));
    return tab;
}

// Those that stand side by side, or one below the other beside something else.
void CRangsRetrecis::ChercheBoutons(CRang rang, std::vector<CRang>& tabBoutons, bool bPartie)
{
    const auto bBoutons = [](CRang part) { return std::ranges::all_of(part, &stPLACE::bBouton); };
    if (bPartie && bBoutons(rang)) return tabBoutons.push_back(rang);
    for (const eCOUPE eCoupe : {eCOUPE::RANGS, eCOUPE::COLONNES}) {
        const auto tabParts = tabCoupe(rang, eCoupe, false);
        if (tabParts.size() < 2) continue;
        for (auto it = tabParts.begin(), itFin = it; it != tabParts.end(); it = itFin) {
            itFin = std::next(it);
            if (eCoupe == eCOUPE::COLONNES && bBoutons(*it)) itFin = std::find_if_not(itFin, tabParts.end(), bBoutons);
            ChercheBoutons({it->begin(), std::prev(itFin)->end()}, tabBoutons, true);
        }
        return;
    }
}

// As anchoring places them, or in several lines where they have no room.
void CRangsRetrecis::RangeBoutons(CRang rang) const
{
    const RECT rcClient = rcGetCadre(), rcZone = rcGetZone(rcGetUnion(rang));
    const LONG dx = rcClient.left - m_rcAvant.left, nPlus = rcClient.nLargeur() - m_rcAvant.nLargeur();
    const auto rcAncree = [=](const stPLACE& st) {
        RECT rc = st.rc;
        OffsetRect(&rc, MulDiv(nPlus, st.nTauxDroite, TAUX_ENTIER), 0);
        return rc;
    };
    nDecale(rang, dx, 0);
    std::ranges::sort(rang, {}, [](const stPLACE& st) { return std::pair(st.rc.top, st.rc.left); });
    const bool bTiennent =
        std::ranges::all_of(rang,
                            [&](const stPLACE& st) {
                                return rcAncree(st).left >= rcZone.left && rcAncree(st).right <= rcZone.right;
                            }) &&
        std::ranges::adjacent_find(rang, [&](const stPLACE& st, const stPLACE& stSuivante) {
            return bSeGenent(st, rcAncree(st), stSuivante, rcAncree(stSuivante));
        }) == rang.end();
    if (!bTiennent) nPose(rang, 0);
    for (stPLACE& st : rang)
        if (bTiennent) st.rc = rcAncree(st);
    nDecale(rang, 0, -rcGetUnion(rang).top);
}

std::vector<stBOUTONS> CRangsRetrecis::tabGetBoutons() const
{
    std::vector<stPLACE> tab = m_tab;
    std::vector<CRang> tabRangs;
    ChercheBoutons(rangSansPanneaux(tab), tabRangs, false);
    CVoisins tabPlaces;
    for (const stPLACE& st : m_tab) tabPlaces.emplace_back(st.pcl, st.rc);
    std::vector<stBOUTONS> tabBoutons;
    for (const CRang& rang : tabRangs) {
        const eSENS eSens = rang.size() == 1                                   ? eSENS::SEUL
                            : tabCoupe(rang, eCOUPE::RANGS, false).size() == 1 ? eSENS::RANG
                                                                               : eSENS::COLONNE;
        stBOUTONS& st = tabBoutons.emplace_back(stBOUTONS{{}, eSens});
        const stAUTOUR stAutour = stGetAutour(rcGetUnion(rang), tabPlaces, m_rcAvant, rcGetClient(m_clConteneur));
        CRangsRetrecis clAutour = *this;
        clAutour.Encadre(stAutour.rcIci, stAutour.rcLa);
        clAutour.RangeBoutons(rang);
        for (const stPLACE& stBouton : rang) st.tab.emplace_back(stBouton.pcl, stBouton.rc);
    }
    for (const CRangsRetrecis& cl : m_tabDedans) std::ranges::move(cl.tabGetBoutons(), std::back_inserter(tabBoutons));
    return tabBoutons;
}

LONG CRangsRetrecis::nDecale(CRang rang, LONG dx, LONG dy)
{
    for (stPLACE& st : rang) OffsetRect(&st.rc, dx, dy);
    return rcGetUnion(rang).bottom;
}

// An upright splitter.
bool CRangsRetrecis::bSepare(const stPLACE& st)
{
    return st.pcl->nGetTypeElement() == TYPE_SPLITTER && st.rc.nHauteur() > st.rc.nLargeur();
}

// What a splitter parts stays side by side: all have their share of the width, as before.
LONG CRangsRetrecis::nPartage(CRang rang, const RECT& rcZone, LONG y)
{
    const RECT rc = rcGetUnion(rang);
    const auto nMet = [&](LONG x) { return rcZone.left + MulDiv(x - rc.left, rcZone.nLargeur(), rc.nLargeur()); };
    LONG xSepare = rcZone.left;
    std::ranges::stable_sort(rang, {}, [](const stPLACE& st) { return st.rc.left; });
    for (stPLACE& st : rang) {
        const LONG x = std::max(nMet(st.rc.left), xSepare);
        if (bSepare(st))
            st.rc.right = xSepare = x + st.rc.nLargeur();
        else
            st.rc.right = std::max(nMet(st.rc.right), x);
        st.rc.left = x;
        st.bCede = st.rc.right == rcZone.right;
    }
    return nDecale(rang, 0, y - rc.top);
}

// Whether two that stood apart have come too near to each other, at these places.
bool CRangsRetrecis::bSeGenent(const stPLACE& st, const RECT& rc, const stPLACE& stAutre, const RECT& rcAutre) const
{
    const auto rcAvecEcart = [this](const RECT& rcSans) {
        return RECT{rcSans.left - m_ecart.cx / 2, rcSans.top, rcSans.right + m_ecart.cx / 2, rcSans.bottom};
    };
    return !bSeCroisent(st.rc, stAutre.rc) &&
           (bSeCroisent(rc, rcAutre) ||
            (bSeCroisent(rcAvecEcart(rc), rcAutre) && !bSeCroisent(rcAvecEcart(st.rc), stAutre.rc)));
}

bool CRangsRetrecis::bLisibles(CRang rang) const
{
    constexpr std::size_t NOMBRE_MAX = 1000; // compared with each other
    if (std::ranges::count(rang, TYPE_SPLITTER, [](const stPLACE& st) { return st.pcl->nGetTypeElement(); }))
        return true; // it shares out what there is
    for (const stPLACE& st : rang) {
        const RECT rc = st.pcl->GetRect();
        const bool bEntier = rang.size() > 1 || st.pcl->nGetTypeElement() == TYPE_FENETREINTERNE;
        if (rc.nLargeur() < std::min(st.rc.nLargeur(), nGetLargeurUtile(*st.pcl)) / (bEntier ? 1 : 4)) return false;
        if (const CEChamp* pcl = st.pcl->pCastCEChamp();
            rc.nLargeur() < st.rc.nLargeur() && pcl && nGetHauteurDans(*pcl, rc.nLargeur()) > rc.nHauteur())
            return false;
        if (st.pcl->nGetTypeElement() == TYPE_LAYOUT && rc.nLargeur() < st.rc.nLargeur() &&
            UnionRectangles(tabGetEnfants(*st.pcl)).nLargeur() > rc.nLargeur())
            return false;
        if (rang.size() <= NOMBRE_MAX && std::ranges::any_of(rang, [&](const stPLACE& stAutre) {
                return &stAutre != &st && bSeGenent(st, rc, stAutre, stAutre.pcl->GetRect());
            }))
            return false;
    }
    return true;
}

void CRangsRetrecis::MetAEchelle(int nDe, int nVers)
{
    m_rcAvant = rcAEchelle(m_rcAvant, nDe, nVers);
    for (stPLACE& st : m_tab) st.rc = rcAEchelle(st.rc, nDe, nVers);
    for (CRangsRetrecis& cl : m_tabDedans) cl.MetAEchelle(nDe, nVers);
}

void CRangsRetrecis::Encadre(const RECT& rcAvant, const RECT& rcIci)
{
    m_rcAvant = rcAvant;
    if (rcIci != rcGetClient(m_clConteneur)) m_rcCadre = rcIci;
    NoteMarges();
}

RECT CRangsRetrecis::rcGetCadre() const { return m_rcCadre.value_or(rcGetClient(m_clConteneur)); }

bool CRangsRetrecis::bSerres()
{
    return rcGetCadre().nLargeur() < m_rcAvant.nLargeur() &&
           (std::ranges::any_of(tabCoupe(CRang(m_tab), eCOUPE::RANGS), [this](CRang rang) { return !bTient(rang); }) ||
            std::ranges::any_of(m_tabDedans, &CRangsRetrecis::bSerres));
}

// As anchoring has placed them, with the margin that they have.
bool CRangsRetrecis::bTient(CRang rang) const
{
    const RECT rcZone = rcGetZone(rcGetUnion(rang));
    const auto bDansZone = [&](const stPLACE& st) {
        const RECT rc = st.pcl->GetRect();
        return rc.right <= rcZone.right && rc.left >= std::min(rcZone.left, st.rc.left);
    };
    return std::ranges::all_of(rang, bDansZone) && bLisibles(rang);
}

// From side to side, with the margins that it has, but none wider than those of its container and an indent.
RECT CRangsRetrecis::rcGetZone(const RECT& rc) const
{
    const auto nMarge = [](LONG n, LONG nMax) {
        return n < -ALIGNES || n > nMax + MARGE ? nMax : std::max<LONG>(n, 0);
    };
    RECT rcZone = rcGetCadre();
    rcZone.left += nMarge(rc.left - m_rcAvant.left, m_rcMarges.left);
    rcZone.right -= nMarge(m_rcAvant.right - rc.right, m_rcMarges.right);
    return rcZone;
}

// Columns beside something higher that have rows in common are read row by row, as they would be without it.
std::vector<CRangsRetrecis::CRang> CRangsRetrecis::tabReunit(std::vector<CRang> tabColonnes, bool bAttaches)
{
    for (std::size_t nNb = tabColonnes.size() - 1; nNb > 1; --nNb)
        for (auto it = tabColonnes.begin(); it + nNb <= tabColonnes.end(); ++it) {
            const CRang ensemble(it->begin(), (it + nNb - 1)->end());
            std::vector<stPLACE> tab(ensemble.begin(), ensemble.end()); // they are put into another order
            if (tabCoupe(CRang(tab), eCOUPE::RANGS, bAttaches).size() < 2) continue;
            *it = ensemble;
            tabColonnes.erase(it + 1, it + nNb);
            return tabColonnes;
        }
    return tabColonnes;
}

LONG CRangsRetrecis::nPose(CRang rang, LONG y) const
{
    const RECT rc = rcGetUnion(rang), rcZone = rcGetZone(rc);
    if (rc.nLargeur() <= rcZone.nLargeur()) {
        const LONG x = std::clamp(rc.left, rcZone.left, rcZone.right - rc.nLargeur());
        for (stPLACE& st : rang) st.bADroite |= x > rcZone.left && x + rc.nLargeur() == rcZone.right;
        return nDecale(rang, x - rc.left, y - rc.top);
    }
    const auto itTete = std::ranges::find_if(rang, [&](const stPLACE& st) {
        return bDecor(*st.pcl) && nGetBord(st.rc, {m_rcAvant.left, rc.top, m_rcAvant.right, rc.bottom}) == BORD_HAUT;
    });
    if (itTete != rang.end()) { // with what lies on it, also where it covers the top of a side panel
        const RECT rcTete = itTete->rc;
        const CRang rangReste(
            std::ranges::stable_partition(rang, [&](const stPLACE& st) { return bDedans(st.rc, rcTete); }));
        const LONG nEcart = rcGetUnion(rangReste).top - rcTete.bottom;
        return nPose(rangReste, nPose(rang.first(rang.size() - rangReste.size()), y) + nEcart);
    }
    const auto itBord = std::ranges::find_if(rang, [&](const stPLACE& st) { // nearly as high as all that is beside it
        const bool bHaut = 4 * st.rc.nHauteur() >= 3 * rc.nHauteur();
        return !m_rcCadre && bDecor(*st.pcl) && bHaut &&
               bBordDebout(nGetBord(st.rc, {m_rcAvant.left, st.rc.top, m_rcAvant.right, st.rc.bottom}));
    });
    if (itBord != rang.end()) return nPoseACote(rang, RECT(itBord->rc), y); // it changes its place among them
    if (const auto rcBoutons = rcGetColonneBoutons(rang)) return nPoseACote(rang, *rcBoutons, y);
    if (std::ranges::any_of(rang, bSepare)) {
        const auto tabRangs = tabCoupe(rang, eCOUPE::RANGS, false);
        return tabRangs.size() > 1 ? nPoseRangs(tabRangs, y) : nPartage(rang, rcZone, y);
    }
    for (const bool bAttaches : {true, false}) {
        if (const auto tabRangs = tabCoupe(rang, eCOUPE::RANGS, bAttaches); tabRangs.size() > 1)
            return nPoseRangs(tabRangs, y);
        if (const auto tabColonnes = tabCoupe(rang, eCOUPE::COLONNES, bAttaches); tabColonnes.size() > 1)
            return nPoseColonnes(tabReunit(tabColonnes, bAttaches), y);
        for (stPLACE& st : rang) // a field gives way to its button or label
            if (const int nType = st.pcl->nGetTypeElement();
                nType != TYPE_BOUTON && nType != TYPE_LIBELLE && nType != TYPE_IMAGE)
                st.nAncrage |= ANCRAGE_LARGEUR;
    }
    const auto it = std::ranges::max_element(
        rang, {}, [](const stPLACE& st) { return std::int64_t{st.rc.nLargeur()} * st.rc.nHauteur(); });
    if (const RECT rcFond = it->rc;
        rang.size() > 1 && std::ranges::all_of(rang, [&](const stPLACE& st) { return bPoseSur(st.rc, rcFond); }))
    {
        std::iter_swap(rang.begin(), it); // the others lie on it
        const CRang rangDessus = rang.subspan(1);
        const RECT rcDessus = rcGetUnion(rangDessus);
        const LONG yFin =
            CRangsRetrecis(*this, rangDessus, rcFond, rcZone).nPose(rangDessus, y + rcDessus.top - rc.top) +
            rcFond.bottom - rcDessus.bottom;
        rang.front().rc = {rcZone.left, y + rcFond.top - rc.top, rcZone.right, yFin};
        return rcGetUnion(rang).bottom;
    }
    for (stPLACE& st : rang) { // on each other
        OffsetRect(&st.rc, rcZone.left - rc.left, y - rc.top);
        st.rc.right = std::min(st.rc.right, st.rc.left + rcZone.nLargeur());
        bRameneDans(st.rc, {rcZone.left, st.rc.top, rcZone.right, st.rc.bottom});
        if (const CEChamp* pcl = st.pcl->pCastCEChamp()) // words go on in the next line
            st.rc.bottom += nGetHauteurDans(*pcl, st.rc.nLargeur()) - pcl->GetTaille().cy;
    }
    return rcGetUnion(rang).bottom;
}

// From the side of the window at which several of them stand beside all the rest. Those at the right leave it the room
// to be read.
std::optional<RECT> CRangsRetrecis::rcGetColonneBoutons(CRang rang) const
{
    const auto tabColonnes = tabCoupe(rang, eCOUPE::COLONNES);
    const auto bBoutons = [](CRang part) { return part.size() > 1 && std::ranges::all_of(part, &stPLACE::bBouton); };
    if (m_rcCadre || tabColonnes.size() < 2) return {};
    const RECT rc = rcGetUnion(rang), rcDebut = rcGetUnion(tabColonnes.front()), rcFin = rcGetUnion(tabColonnes.back());
    if (bBoutons(tabColonnes.front())) return RECT{m_rcAvant.left, rc.top, rcDebut.right, rc.bottom};
    const LONG nPlace = rcGetZone(rc).nLargeur() - (rc.right - rcFin.left) - MARGE;
    const auto bLisible = [=](const stPLACE& st) {
        return st.rc.left >= rcFin.left || std::min(st.rc.nLargeur(), nGetLargeurUtile(*st.pcl)) <= nPlace;
    };
    if (!bBoutons(tabColonnes.back()) || !std::ranges::all_of(rang, bLisible)) return {};
    return RECT{rcFin.left, rc.top, m_rcAvant.right, rc.bottom};
}

// A ground as high as all that lies beside it stays at its side of the window, with what lies on it; so does a column
// of buttons. The others go below it where they couldn't be read beside it.
LONG CRangsRetrecis::nPoseACote(CRang rang, const RECT& rcFond, LONG y) const
{
    const RECT rc = rcGetUnion(rang), rcClient = rcGetClient(m_clConteneur);
    const CRang rangCote(
        std::ranges::stable_partition(rang, [=](const stPLACE&st) { return bPoseSur(st.rc, rcFond); })),
        rangFond = rang.first(rang.size() - rangCote.size());
    const int nBord = nGetBord(rcFond, {m_rcAvant.left, rcFond.top, m_rcAvant.right, rcFond.bottom});
    const LONG nReste = nMargeBas(rc.bottom - rcGetUnion(rangCote).bottom);
    nDecale(rangFond, nBord == BORD_DROITE ? rcClient.right - m_rcAvant.right : 0, y - rc.top);
    const CRangsRetrecis clCote(*this, rangCote, rcSansBarre(m_rcAvant, {nBord, rcFond}),
                                rcSansBarre(rcClient, {nBord, rcGetUnion(rangFond)}));
    const RECT rcZone = clCote.rcGetZone(rcGetUnion(rangCote));
    for (stPLACE& st : rangFond) st.bBrise = false;
    if (std::ranges::any_of(rangCote, [=](const stPLACE& st) {
            return std::min(st.rc.nLargeur(), nGetLargeurUtile(*st.pcl)) * 3 / 4 > rcZone.nLargeur();
        }))
    {
        for (stPLACE& st : rangFond) st.bPanneau = false;
        nDecale(rangCote, m_rcAvant.left - clCote.m_rcAvant.left, 0);
        return nPose(rangCote, rcGetUnion(rangFond).bottom + m_nInterligne);
    }
    nDecale(rangCote, 0, y - rc.top);
    const LONG yFin = clCote.nPoseSuite(rangCote) + nReste;
    for (stPLACE& st : rangCote) st.bCede |= st.nAncrage & ANCRAGE_LARGEUR && st.rc.right == rcZone.right;
    for (stPLACE& st : rangFond)
        if (st.rc.nHauteur() == rcFond.nHauteur()) st.rc.bottom = std::max(st.rc.bottom, yFin);
    return rcGetUnion(rang).bottom;
}

LONG CRangsRetrecis::nPoseRangs(std::span<const CRang> tabRangs, LONG y) const
{
    LONG yAvant = rcGetUnion(tabRangs.front()).top, yFin = y;
    for (const CRang& rang : tabRangs) {
        const RECT rc = rcGetUnion(rang);
        yFin = nPose(rang, yFin + std::min(rc.top - yAvant, MARGE));
        yAvant = rc.bottom;
    }
    return yFin;
}

// What followed the right side of the window, and was the last of its row, reaches it again. Small ones stay small.
void CRangsRetrecis::Elargit(CRang rang, LONG xFin)
{
    const RECT rc = rcGetUnion(rang);
    for (stPLACE& st : rang) {
        const bool bLarge = 2 * st.rc.nLargeur() >= xFin - rc.left;
        if (st.rc.right == rc.right && st.nAncrage & (bLarge ? ANCRAGE_LARGEUR | ANCRAGE_DROITE : ANCRAGE_LARGEUR))
            st.rc.right = std::max(rc.right, xFin);
    }
    if (const LONG nPlus = rcGetUnion(rang).right - rc.right) DecaleBoutons(rang, rc, nPlus);
}

// Buttons at the right end of a list stay there when it becomes wider.
void CRangsRetrecis::DecaleBoutons(CRang rang, const RECT& rcAvant, LONG nPlus)
{
    for (const CRang& rangSeul : tabCoupe(rang, eCOUPE::RANGS, false)) {
        if (!std::ranges::all_of(rangSeul, &stPLACE::bBouton)) continue;
        std::ranges::sort(rangSeul, std::greater(), [](const stPLACE& st) { return st.rc.right; });
        LONG x = rcAvant.right;
        const auto itReste = std::ranges::find_if(
            rangSeul, [&](const stPLACE& st) { return st.rc.right < std::exchange(x, st.rc.left) - 2 * MARGE; });
        const CRang rangFin(rangSeul.begin(), itReste);
        if (rangFin.empty() || rcGetUnion(rangFin).left == rcAvant.left) continue;
        nDecale(rangFin, nPlus, 0);
        for (stPLACE& st : rangFin) st.bADroite = true;
    }
}

// What follows the width of the window gives way first, as far as it can be read, and a title beside others.
LONG CRangsRetrecis::nGetLargeurMoindre(CRang rang)
{
    const LONG nLargeur = rcGetUnion(rang).nLargeur();
    SIZE taille;
    if (RECT rc; rang.size() == 1 && rang.front().pcl->nGetTypeElement() == TYPE_LIBELLE &&
                 rang.front().pcl->pCastCEChamp()->bGetTailleAjustee(taille, rc, true))
        return std::min(nLargeur, taille.cx);
    LONG nUtile = 0;
    for (const stPLACE& st : rang)
        nUtile = std::max(nUtile, st.nAncrage & ANCRAGE_LARGEUR ? nGetLargeurUtile(*st.pcl) : nLargeur);
    return std::min(nLargeur, nUtile);
}

LONG CRangsRetrecis::nGetEcart(CRang rang, CRang rangSuivant) const
{
    return std::clamp(rcGetUnion(rangSuivant).left - rcGetUnion(rang).right, m_ecart.cx, MARGE);
}

// Those at the other end of the row go together to the last line, if they have the room.
std::size_t CRangsRetrecis::nGetGroupe(std::span<const CRang> tabColonnes, std::size_t nNb, LONG nPlace) const
{
    for (std::size_t i = tabColonnes.size(), nLargeur = 0; --i > 0;) {
        nLargeur += nGetLargeurMoindre(tabColonnes[i]);
        if (std::cmp_greater(nLargeur, nPlace)) break;
        if (i < nNb && rcGetUnion(tabColonnes[i]).left - rcGetUnion(tabColonnes[i - 1]).right > 2 * MARGE) return i;
        nLargeur += nGetEcart(tabColonnes[i - 1], tabColonnes[i]);
    }
    return nNb;
}

// As many beside each other as fit.
LONG CRangsRetrecis::nPoseColonnes(std::span<const CRang> tabColonnes, LONG y) const
{
    const RECT rcZone = rcGetZone({rcGetUnion(tabColonnes.front()).left, 0, rcGetUnion(tabColonnes.back()).right, 0});
    LONG yFin = y - m_nInterligne;
    for (const CRang rangPremier = tabColonnes.front(); !tabColonnes.empty();) {
        std::size_t nNb = 0;
        for (LONG nLargeur = 0; nNb < tabColonnes.size(); ++nNb) {
            nLargeur += nGetLargeurMoindre(tabColonnes[nNb]);
            if (nNb) nLargeur += nGetEcart(tabColonnes[nNb - 1], tabColonnes[nNb]);
            if (nNb && nLargeur > rcZone.nLargeur()) break;
        }
        if (nNb < tabColonnes.size()) nNb = nGetGroupe(tabColonnes, nNb, rcZone.nLargeur());
        yFin = nPoseLigne(tabColonnes.first(nNb), rcZone, yFin + m_nInterligne);
        tabColonnes = tabColonnes.subspan(nNb);
        if (tabColonnes.empty()) break;
        const bool bADroite = std::ranges::all_of(
            tabColonnes.front(), [](const stPLACE& st) { return st.bBouton && st.nAncrage & ANCRAGE_DROITE; });
        const LONG dx = bADroite ? rcZone.right - rcGetUnion(tabColonnes.back()).right // ends a line, else begins one
                                 : rcGetUnion(rangPremier).left - rcGetUnion(tabColonnes.front()).left;
        for (const CRang& rang : tabColonnes) nDecale(rang, dx, 0);
    }
    return yFin;
}

LONG CRangsRetrecis::nPoseLigne(std::span<const CRang> tabColonnes, const RECT& rcZone, LONG y) const
{
    LONG nManque = -rcZone.nLargeur(), yLigne = rcGetUnion(tabColonnes.front()).top;
    for (std::size_t i = 0; i < tabColonnes.size(); ++i) {
        nManque += rcGetUnion(tabColonnes[i]).nLargeur() + (i ? nGetEcart(tabColonnes[i - 1], tabColonnes[i]) : 0);
        yLigne = std::min(yLigne, rcGetUnion(tabColonnes[i]).top);
    }
    LONG xFin = rcZone.right, yFin = y;
    bool bADroite = true; // one beside the other
    for (std::size_t i = tabColonnes.size(); i-- > 0;) {
        const CRang& rang = tabColonnes[i];
        const LONG nEcart = i ? nGetEcart(tabColonnes[i - 1], rang) : 0, nMoindre = nGetLargeurMoindre(rang);
        RECT rc = rcGetUnion(rang);
        if (const LONG nCede = std::min(nManque, rc.nLargeur() - nMoindre); nCede > 0 && tabColonnes.size() > 1) {
            const bool bCadre = std::ranges::count(rang, rc, &stPLACE::rc) > 0; // on which the others lie
            nManque -= nCede;
            for (stPLACE& st : rang) {
                const LONG nMarge = bCadre ? std::min(rc.right - st.rc.right, MARGE) : 0;
                st.rc.right = std::min(st.rc.right, rc.right - nCede - nMarge);
                st.bCede = true;
            }
            rc.right -= nCede;
        }
        const LONG x = std::max(std::min(rc.left, xFin - rc.nLargeur()), rcZone.left);
        bADroite = bADroite && x + rc.nLargeur() == xFin;
        for (stPLACE& st : rang) st.bADroite = bADroite;
        bADroite = bADroite && !rang.front().bCede;
        xFin = x - nEcart;
        nDecale(rang, x - rc.left, 0);
        if (i + 1 == tabColonnes.size()) Elargit(rang, rcZone.right);
        const CRangsRetrecis clDansZone(*this, rang, rcGetUnion(rang), rcZone); // it keeps the margins of its row
        yFin = std::max(yFin, clDansZone.nPose(rang, y + rc.top - yLigne));
    }
    return yFin;
}

// The last line of a broken row stays in line with the row below it, as anchoring has placed both.
void CRangsRetrecis::Aligne(CRang rangBrise, CRang rangDessous)
{
    stPLACE& st = *std::ranges::max_element(rangBrise, {}, [](const stPLACE& st) { return st.rc.bottom; });
    const RECT rc = st.pcl->GetRect();
    const auto bALaLigne = [&](const stPLACE& stAutre) { return &stAutre == &st || stAutre.rc.bottom <= st.rc.top; };
    const auto bAligne = [&](const stPLACE& stBas) { return stBas.rc.left == rc.left && stBas.rc.right == rc.right; };
    if (!std::ranges::all_of(rangBrise, bALaLigne) || std::ranges::none_of(rangDessous, bAligne)) return;
    st.rc = {rc.left, st.rc.top, rc.right, st.rc.bottom};
    st.bBrise = false;
}

// Each row stays at its height as long as the one above it leaves the room.
LONG CRangsRetrecis::nPoseSuite(CRang tous) const
{
    LONG yAvant = 0, yFin = 0;
    CRang rangBrise;
    std::map<LONG, std::vector<CRang>> tabAlignes; // by their left side
    for (const CRang& rang : tabCoupe(tous, eCOUPE::RANGS)) {
        const RECT rc = rcGetUnion(rang);
        tabAlignes[rc.left].push_back(rang);
        const LONG nEcart = rc.top - yAvant <= ALIGNES ? 0 : std::clamp(rc.top - yAvant, m_ecart.cy, MARGE),
                   y = yFin ? std::max(rc.top, yFin + nEcart) : rc.top;
        yAvant = rc.bottom;
        const bool bTientIci = bTient(rang);
        for (stPLACE& st : rang) {
            if (bTientIci) st.rc = st.pcl->GetRect();
            st.bBrise = !bTientIci;
        }
        yFin = bTientIci ? nDecale(rang, 0, y - rcGetUnion(rang).top) : nPose(rang, y);
        if (bTientIci && !rangBrise.empty()) Aligne(rangBrise, rang);
        rangBrise = bTientIci ? CRang() : rang;
    }
    for (const auto& [x, tabRangs] : tabAlignes) { // they go left together
        LONG xVoulu = x;
        for (const CRang& rang : tabRangs) xVoulu = std::min(xVoulu, rcGetUnion(rang).left);
        for (const CRang& rang : tabRangs) {
            const RECT rc = rcGetUnion(rang);
            if (rc.left == xVoulu) continue;
            nDecale(rang, xVoulu - rc.left, 0);
            Elargit(rang, rc.right);
        }
    }
    return yFin;
}

LONG CRangsRetrecis::nRange()
{
    const RECT rcCadre = rcGetCadre();
    const SIZE ecart{rcCadre.left - m_rcAvant.left, rcCadre.top - m_rcAvant.top}; // it may have moved
    OffsetRect(&m_rcAvant, ecart.cx, ecart.cy);
    nDecale(m_tab, ecart.cx, ecart.cy);
    const LONG yAvant = rcGetUnion(m_tab).bottom;
    nPoseSuite(m_tab);
    for (const stPLACE& st : m_tab) {
        if (st.rc == st.pcl->GetRect()) continue;
        st.pcl->Deplace({st.rc.left, st.rc.top});
        if (st.rc.GetTaille() != st.pcl->GetTaille()) st.pcl->ModifieTaille(st.rc.GetTaille(), true);
    }
    RangeDedans();
    PartageHauteur();
    return rcGetUnion(m_tab).bottom + nMargeBas(m_rcAvant.bottom - yAvant);
}

// Containers grow for what they hold. So does what surrounds them, or lies beside all, and the rest goes further down.
void CRangsRetrecis::RangeDedans()
{
    for (CRangsRetrecis& clDedans : m_tabDedans) {
        if (!clDedans.bSerres()) continue;
        CEBase& cl = clDedans.m_clConteneur;
        const LONG nPlus = clDedans.nRange() - rcGetClient(cl).bottom;
        if (nPlus <= 0) continue;
        if (cl.nGetTypeElement() == TYPE_ZONEREPETEE) { // its rows do
            cl.bEcritProp(PROP_HAUTEURLIGNE, cl.nLitProp(PROP_HAUTEURLIGNE) + nPlus);
            continue;
        }
        CEBase& clChamp = cl.bEstChamp() ? cl : *cl.pGetParentBase();
        Grandit(clChamp, nPlus);
        for (CEBase* pcl : tabGetConteneurs(clChamp)) // its other panes
            if (pcl != &cl) pcl->AppliqueAncrage(0, nPlus);
    }
    for (const stPLACE& st : m_tab)
        if (st.pcl->nGetTypeElement() == TYPE_LAYOUT)
            if (const LONG nPlus = nRetrecitCellules(*st.pcl)) Grandit(*st.pcl, nPlus);
}

void CRangsRetrecis::Grandit(const CEBase& clChamp, LONG nPlus)
{
    const RECT rc = clChamp.GetRect();
    const bool bSurPanneau = std::ranges::find(m_tab, &clChamp, &stPLACE::pcl)->bPanneau;
    for (stPLACE& st : m_tab) {
        if (st.rc.top >= rc.bottom && st.bPanneau == bSurPanneau)
            OffsetRect(&st.rc, 0, nPlus);
        else if (bDedans(rc, st.rc) || nGetBordPanneau(*st.pcl) != BORD_LIBRE)
            st.rc.bottom += nPlus;
        st.pcl->Deplace({st.rc.left, st.rc.top});
        if (st.rc.GetTaille() != st.pcl->GetTaille()) st.pcl->ModifieTaille(st.rc.GetTaille(), false);
    }
}

// What reaches the right side goes on doing so, and what gave way for that.
void CRangsRetrecis::AncreCotes(const stPLACE& st) const
{
    const RECT rcClient = rcGetClient(m_clConteneur);
    stANCRAGE stAncrage = stANCRAGE::stLit(*st.pcl);
    stAncrage.nBits &= ~(ANCRAGE_DROITE | ANCRAGE_LARGEUR);
    stAncrage.nTauxDroite = stAncrage.nTauxLargeur = TAUX_ENTIER;
    const bool bADroite = rcClient.right - st.rc.right <= MARGE;
    if (st.bCede || (bADroite && 2 * st.rc.nLargeur() >= rcClient.nLargeur()))
        stAncrage.nBits |= ANCRAGE_LARGEUR;
    else if (bADroite || st.bADroite)
        stAncrage.nBits |= ANCRAGE_DROITE;
    stAncrage.Ecrit(*st.pcl);
}

// How much of the height all have that follow it, those beside it left out.
LONG CRangsRetrecis::nGetEtiree(const stPLACE& stIci) const
{
    LONG nTotal = stIci.rc.nHauteur(), yFin = 0;
    for (const stPLACE& st : m_tab) {
        if (!(st.nAncrage & ANCRAGE_HAUTEUR) || (st.rc.top < stIci.rc.bottom && st.rc.bottom > stIci.rc.top)) continue;
        nTotal += std::max<LONG>(st.rc.bottom - std::max(st.rc.top, yFin), 0);
        yFin = std::max(yFin, st.rc.bottom);
    }
    return nTotal;
}

void CRangsRetrecis::PartageHauteur()
{
    for (stPLACE& st : m_tab) {
        if (!st.bBrise) continue;
        AncreCotes(st);
        if (st.bPartage) st.nAncrage |= ANCRAGE_HAUTEUR;
    }
    const CRang rangPartage = rangSansPanneaux(m_tab);
    std::ranges::stable_sort(rangPartage, {}, [](const stPLACE& st) { return st.rc.top; });
    struct stSUIT
    {
        LONG yFin;
        int nBas, nFin; // how far its upper and its lower side follow the window
    };
    std::vector<stSUIT> tab;
    int nFin = 0;
    for (const stPLACE& st : rangPartage) {
        int nBas = 0, nHauteur = 0;
        for (const stSUIT& stDessus : tab)
            if (stDessus.yFin <= st.rc.top) nBas = std::max(nBas, stDessus.nFin);
        if (st.nAncrage & ANCRAGE_HAUTEUR) nHauteur = MulDiv(TAUX_ENTIER, st.rc.nHauteur(), nGetEtiree(st));
        tab.push_back({st.rc.bottom, nBas, nBas + nHauteur});
        nFin = std::max(nFin, nBas + nHauteur);
    }
    for (std::size_t i = 0; nFin > 0 && i < rangPartage.size(); ++i) {
        const int nBas = MulDiv(tab[i].nBas, TAUX_ENTIER, nFin),
                  nHauteur = MulDiv(tab[i].nFin, TAUX_ENTIER, nFin) - nBas;
        stANCRAGE st = stANCRAGE::stLit(*rangPartage[i].pcl);
        st.nBits =
            (st.nBits & ~(ANCRAGE_BAS | ANCRAGE_HAUTEUR)) | (nBas ? ANCRAGE_BAS : 0) | (nHauteur ? ANCRAGE_HAUTEUR : 0);
        st.nTauxBas = nBas ? nBas : TAUX_ENTIER;
        st.nTauxHauteur = nHauteur ? nHauteur : TAUX_ENTIER;
        st.Ecrit(*rangPartage[i].pcl);
    }
}
