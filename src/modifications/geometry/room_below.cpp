#include "modifications/geometry/room_below.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_prerequisite.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <functional>
#include <iterator>

static bool bFait(CDocFenetre& clDoc, std::unique_ptr<CFoncUtil> pclFonc)
{
    return clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
}

// Without what lies along the sides of a window.
static CListeElementsBase tabGetVoisins(const CEBase& clConteneur)
{
    CListeElementsBase tab = tabGetEnfants(clConteneur);
    std::erase_if(tab, [](const CEBase* pcl) { return !pcl->bEstChamp() || bSuitBord(*pcl); });
    return tab;
}

// The window becomes larger for what it holds, or gives back what it had become so.
static bool bAgranditFenetre(CDocFenetre& clDoc, SIZE plus, DWORD dwOptions)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const SIZE taille = clFenetre.GetTaille();
    const SIZE gain = clFenetre.m_stGain.taille == taille ? clFenetre.m_stGain.plus : SIZE{};
    plus = {std::max(plus.cx, -gain.cx), std::max(plus.cy, -gain.cy)};
    if (plus == SIZE{} || !bFait(clDoc, std::make_unique<CChangeTailleFenetre>(
                                            SIZE{taille.cx + plus.cx, taille.cy + plus.cy}, dwOptions)))
        return false;
    const SIZE reste{gain.cx + plus.cx, gain.cy + plus.cy};
    if (reste != SIZE{}) clFenetre.m_stGain = {reste, clFenetre.GetTaille()}; // else as it was, for when this is undone
    return true;
}

// The content of a container came from yAvant down to yApres: where no margin would be left below it, the container
// becomes higher, and what is around it, too. False for those that keep their height.
static bool bFaitPlace(CDocFenetre& clDoc, CEBase& clConteneur, LONG yAvant, LONG yApres)
{
    constexpr LONG DEPASSE = 16; // what sticks out further does so on purpose
    if (RECT rc; !clConteneur.bGetRectClient(rc)) return false;
    const LONG yBas = rcEntreBandes(clConteneur).bottom, nPlus = yApres + std::min(yBas - yAvant, 2 * MARGE) - yBas;
    if (yAvant > yBas + DEPASSE || nPlus <= 0) return true;
    if (&clConteneur == clDoc.pGetElementRacine()) return bAgranditFenetre(clDoc, {0, nPlus}, 0);
    if (clConteneur.nGetTypeElement() == TYPE_CELLULELAYOUT) return true; // it follows what it holds
    CEBase* pclGrandit = pGetQuiGrandit(clConteneur);
    if (!pclGrandit) return false;
    LONG nPlusAutour = nPlus;
    if (auto* pclZone = pCastCEChampZoneRepete(pclGrandit); pclZone && pclZone->nLitProp(PROP_VERTICAL))
    { // its rows do
        const RECT rcLigne = pclZone->GetRectInterne();
        const int nHauteur = rcLigne.nHauteur() + nPlus;
        if (!bFait(clDoc, pCreeModifPropChamp(*pclZone, PROP_HAUTEURLIGNE, CAny(nHauteur), 0))) return false;
        nPlusAutour = rcLigne.top + nHauteur - pclZone->GetRect().bottom; // it shows one row at least
        if (nPlusAutour <= 0) return true;
    }
    const RECT rcAvant = pclGrandit->GetRect();
    const RECT rc{rcAvant.left, rcAvant.top, rcAvant.right, rcAvant.bottom + nPlusAutour};
    return bFait(clDoc, pclGrandit->pCreeModifPosTaille(rc, false)) && bDescendDessous(clDoc, *pclGrandit, rcAvant);
}

// The content of a window came up by so much.
static void RendHauteur(CDocFenetre& clDoc, const CEBase& clConteneur, LONG nMoins)
{
    if (&clConteneur != clDoc.pGetElementRacine()) return;
    const LONG nLibre = rcEntreBandes(clConteneur).bottom - UnionRectangles(tabGetVoisins(clConteneur)).bottom;
    bAgranditFenetre(clDoc, {0, -std::clamp<LONG>(nLibre, 0, nMoins)}, 0);
}

// Panes or cells that became wider than their place: the window does so, as if its edge were pulled, and what stands
// beside them goes aside. All that comes back when they become narrower.
static void EcarteACote(CDocFenetre& clDoc, CEBase& clVolets, const RECT& rcAvant)
{
    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const RECT rc = clVolets.GetRect();
    LONG nPlus = rc.right - rcAvant.right;
    constexpr LONG ECART_VOLETS = 48, ECART_CELLULES = 20; // of a larger one, the rest is used up
    const LONG nEcartGarde = clVolets.pCastCEChampAvecVolet()            ? ECART_VOLETS
                             : clVolets.nGetTypeElement() == TYPE_LAYOUT ? ECART_CELLULES
                                                                         : 0;
    if (clVolets.pGetParentBase() != &clFenetre || !nEcartGarde || !nPlus) return;
    std::vector<std::pair<CEBase*, LONG>> tabACote;
    LONG nBord = rcEntreBandes(clFenetre).right;
    std::vector<std::pair<CEBase*, RECT>> tabRestent{{&clVolets, rc}}; // with what stands at its left
    for (CEBase* pcl : tabGetVoisins(clFenetre)) {
        const RECT rcAutre = pcl->GetRect();
        if (rcAutre.top >= rc.bottom || rcAutre.bottom <= rc.top) continue;
        if (rcAutre.right <= rc.left) tabRestent.emplace_back(pcl, rcAutre);
        if (rcAutre.left < rcAvant.right) continue;
        tabACote.emplace_back(pcl, rcAutre.left);
        nBord = std::min(nBord, rcAutre.left);
    }
    if (nPlus > 0)
        nPlus = std::max<LONG>(rc.right + std::clamp<LONG>(nBord - rcAvant.right, 0, nEcartGarde) - nBord, 0);
    const LONG nAvant = clFenetre.GetTaille().cx;
    if (!bAgranditFenetre(clDoc, {nPlus, 0}, TAILLEFENETRE_ANCRE | TAILLEFENETRE_POURCONTENU)) return;
    CListeElementsBase tabRestes; // what isn't anchored
    for (const auto& [pcl, x] : tabACote)
        if (pcl->GetPosition().x == x) tabRestes.push_back(pcl);
    if (!tabRestes.empty())
        bFait(clDoc, std::make_unique<CDeplaceSelection>(std::move(tabRestes), clFenetre.GetTaille().cx - nAvant, 0,
                                                         DEPLACE_GARDEPARENT));
    for (const auto& [pcl, rcReste] : tabRestent)
        if (pcl->GetRect() != rcReste) bFait(clDoc, pcl->pCreeModifPosTaille(rcReste, true));
}

namespace {
// What controls that became higher hold down: all from the nearest one on, or the lower side of a frame around them.
struct stRETENU
{
    const CEBase* pclProche;
    LONG y;

    void EstRetenuPar(CEBase& cl, LONG nPlus) const
    {
        const RECT rc = cl.GetRect();
        if (CEChamp* pcl = cl.pCastCEChamp()) pcl->m_stPoussee = {rc.nHauteur() - nPlus, pclProche, y - rc.top - nPlus};
    }
    // By how much a control that stands there does so. None, once either was moved.
    LONG nGetPar(CEBase& cl, const RECT& rc) const
    {
        const CEChamp::stPOUSSEE st = cl.pCastCEChamp() ? cl.pCastCEChamp()->m_stPoussee : CEChamp::stPOUSSEE();
        const LONG nPlus = std::max<LONG>(rc.nHauteur() - st.nHauteur, 0);
        return st.pclProche == pclProche && st.nEcart == y - rc.top - nPlus ? nPlus : 0;
    }
};
} // namespace

// How far it goes down, or up again, so that the next one, which begins at yProche, keeps its distance. What others
// hold down stays. Where one of them would be covered, it holds that from now on.
static LONG nGetDescente(const stRETENU& stRetenu, LONG yProche, CEBase& clGrandi, const RECT& rcAvant,
                         const CListeElementsBase& tabVoisins, const std::function<bool(const RECT&, LONG)>& bCouvre)
{
    const RECT rc = clGrandi.GetRect();
    LONG nAutres = 0;
    for (CEBase* pcl : tabVoisins)
        if (pcl != &clGrandi) nAutres = std::max(nAutres, stRetenu.nGetPar(*pcl, pcl->GetRect()));
    const LONG nDeja = std::max(nAutres, stRetenu.nGetPar(clGrandi, rcAvant)), yRepos = yProche - nDeja,
               nEcart = std::min((yRepos >= rcAvant.bottom ? yRepos : yProche) - rcAvant.bottom, MARGE);
    const LONG nVoulue = std::max(nAutres, bCouvre(rc, -nDeja) ? rc.bottom + nEcart - yRepos : 0),
               nDescente = nVoulue - nDeja;
    if (nDescente < 0)
        for (CEBase* pcl : tabVoisins)
            if (pcl != &clGrandi && bCouvre(pcl->GetRect(), nDescente) && !bCouvre(pcl->GetRect(), 0)) {
                stRetenu.EstRetenuPar(*pcl, nDeja);
                return 0;
            }
    if (nDescente && nVoulue) stRETENU{stRetenu.pclProche, stRetenu.y + nDescente}.EstRetenuPar(clGrandi, nVoulue);
    return nDescente;
}

// The frame around it that ends next below it becomes higher or lower, and what is below that goes down or up.
static bool bSuitCadre(CDocFenetre& clDoc, CEBase& clCadre, CEBase& clGrandi, const RECT& rcAvant,
                       const CListeElementsBase& tabVoisins)
{
    const RECT rcCadre = clCadre.GetRect();
    const auto bDepasse = [&](const RECT& rc, LONG nDescente) {
        constexpr LONG PRES = 4;
        return PtInRect(&rcCadre, {rc.left, rc.top}) && rc.bottom + PRES > rcCadre.bottom + nDescente;
    };
    const LONG n = nGetDescente({&clCadre, rcCadre.bottom}, rcCadre.bottom, clGrandi, rcAvant, tabVoisins, bDepasse);
    return !n || (bFait(clDoc, clCadre.pCreeModifPosTaille(
                                   {rcCadre.left, rcCadre.top, rcCadre.right, rcCadre.bottom + n}, false)) &&
                  bDescendDessous(clDoc, clCadre, rcCadre));
}

bool bDescendDessous(CDocFenetre& clDoc, CEBase& clGrandi, const RECT& rcAvant)
{
    CEBase& clParent = *clGrandi.pGetParentBase();
    const RECT rc = clGrandi.GetRect();
    if (rc.bottom == rcAvant.bottom) return true;
    const CListeElementsBase tabVoisins = tabGetVoisins(clParent);
    auto [tabDessous, tabCadres, yDessous] = stGetDessous(clGrandi, rcAvant, tabVoisins);
    const auto itCadre = std::ranges::min_element(tabCadres, {}, [](auto* pcl) { return pcl->GetRect().bottom; });
    if (itCadre != tabCadres.end() && std::ranges::none_of(tabDessous, [rcCadre = (*itCadre)->GetRect()](auto* pcl) {
            return bDedans(pcl->GetRect(), rcCadre);
        }))
        return bSuitCadre(clDoc, **itCadre, clGrandi, rcAvant, tabVoisins);
    if (tabDessous.empty()) {
        if (rc.bottom > rcAvant.bottom)
            bFaitPlace(clDoc, clParent, rcAvant.bottom, rc.bottom);
        else
            RendHauteur(clDoc, clParent, rcAvant.bottom - rc.bottom);
        return true;
    }
    const CEBase* pclProche = *std::ranges::min_element(tabDessous, {}, [](auto* pcl) {
        const auto [x, y] = pcl->GetPosition();
        return std::pair(y, x);
    });
    const RECT rcDessous = UnionRectangles(tabDessous);
    CListeElementsBase tabRestent; // they may cover what goes down
    std::ranges::copy_if(tabVoisins, std::back_inserter(tabRestent), [&](const CEBase* pcl) {
        return !std::ranges::count(tabDessous, pcl) && !std::ranges::count(tabCadres, pcl);
    });
    const LONG nDescente = nGetDescente({pclProche, rcDessous.top}, yDessous == SANS_LIMITE ? rcDessous.top : yDessous,
                                        clGrandi, rcAvant, tabRestent, [&](const RECT& rcAutre, LONG n) {
                                            return std::ranges::any_of(tabDessous, [&](const CEBase* pcl) {
                                                RECT rcApres = pcl->GetRect();
                                                OffsetRect(&rcApres, 0, n);
                                                return bSeCroisent(rcAutre, rcApres);
                                            });
                                        });
    LONG yBas = rcDessous.bottom;
    for (const CEBase* pcl : tabCadres) yBas = std::max(yBas, pcl->GetRect().bottom);
    if (!nDescente || !bFaitPlace(clDoc, clParent, yBas, yBas + nDescente)) return true;
    for (CEBase* pcl : tabCadres) {
        RECT rcCadre = pcl->GetRect();
        rcCadre.bottom += nDescente;
        if (!bFait(clDoc, pcl->pCreeModifPosTaille(rcCadre, false))) return false;
    }
    if (!bFait(clDoc, std::make_unique<CDeplaceSelection>(std::move(tabDessous), 0, nDescente, DEPLACE_GARDEPARENT)))
        return false;
    if (nDescente < 0) RendHauteur(clDoc, clParent, -nDescente);
    return true;
}

static RECT rcGetLa(const CEBase& clElement, const CAgencementEd& clLa)
{
    return rcGetLa(clElement, clLa, GetEcartLa(*clElement.pGetParentBase(), clLa));
}

CHauteursAvant::CHauteursAvant(std::span<CEBase* const> tabElements)
{
    for (CEBase* pcl : tabElements) {
        if (!pcl->bEstChamp() || pcl->pCastCESupportFenetreInterne()) continue; // which grows with its window
        stAVANT& st = m_tab.emplace_back(pcl, pcl->GetRect());
        const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(*pcl);
        if (!pclManager) continue;
        for (const auto& cl : pclManager->tabGetAgencements())
            if (cl.pclGet() != pclManager->pGetCourant())
                st.tabAilleurs.emplace_back(cl.pclGet(), rcGetLa(*pcl, *cl).nHauteur());
    }
    std::ranges::sort(m_tab, {}, [](const stAVANT& st) { return st.rc.top; });
}

// Whether it became so much higher in that layout, and covers what lies below it, or is a label whose text is seen
// whole here only.
static bool bManquePlaceLa(const CEBase& clGrandi, const CAgencementEd& clLa, LONG nPlus)
{
    const CEBase& clParent = *clGrandi.pGetParentBase();
    const SIZE ecart = GetEcartLa(clParent, clLa);
    const RECT rc = rcGetLa(clGrandi, clLa, ecart), rcIci = clGrandi.GetRect();
    RECT rcDedans;
    if (clGrandi.nGetTypeElement() == TYPE_LIBELLE && clParent.bGetRectClient(rcDedans)) {
        const auto bEntier = [&](const RECT& rcTexte, LONG nDroite) {
            return rcTexte.right <= nDroite &&
                   rcTexte.nHauteur() >= nGetHauteurDans(*clGrandi.pCastCEChamp(), rcTexte.nLargeur());
        };
        if (bEntier(rcIci, rcDedans.right) && !bEntier(rc, rcDedans.right + ecart.cx)) return true;
    }
    for (int i = 0; const CEBase* pcl = nPlus > 0 ? clParent.pGetEnfantBase(i) : nullptr; ++i)
        if (const RECT rcAutre = rcGetLa(*pcl, clLa, ecart);
            pcl != &clGrandi && pcl->bEstChamp() && rcAutre.top >= rc.bottom - nPlus && bSeCroisent(rc, rcAutre))
            return true;
    return false;
}

// Those at the right of it in a group of a ribbon stay as far from what is before them.
static void EcarteDansRegroupement(CDocFenetre& clDoc, const CEBase& clChange, const RECT& rcAvant)
{
    const CEBase& clGroupe = *clChange.pGetParentBase();
    if (clGroupe.nGetTypeElement() != TYPE_REGROUPEMENT) return;
    CListeElementsBase tabApres;
    LONG xAvant = rcAvant.right, xApres = clChange.GetRect().right;
    for (CEBase* pcl : tabGetEnfants(clGroupe)) {
        if (pcl == &clChange) continue;
        const RECT rc = pcl->GetRect();
        if (rc.left >= rcAvant.right)
            tabApres.push_back(pcl);
        else
            xAvant = std::max(xAvant, rc.right), xApres = std::max(xApres, rc.right);
    }
    if (xAvant == xApres || tabApres.empty()) return;
    bFait(clDoc, std::make_unique<CDeplaceSelection>(std::move(tabApres), xApres - xAvant, 0, DEPLACE_GARDEPARENT));
}

void CHauteursAvant::EcarteDessous(CDocument* pclDoc) const
{
    if (!pclDoc) return;
    CDocFenetre& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    CGrandis tabAilleurs;
    for (const auto& [pcl, rc, tabHauteursLa] : m_tab) {
        RECT rcAvant = rc;
        OffsetRect(&rcAvant, 0, pcl->GetPosition().y - rc.top); // those above it may have pushed it
        EcarteACote(clDoc, *pcl, rcAvant);
        bDescendDessous(clDoc, *pcl, rcAvant);
        EcarteDansRegroupement(clDoc, *pcl, rcAvant);
        for (const auto& [pclLa, nHauteurLa] : tabHauteursLa)
            if (const LONG nPlus = rcGetLa(*pcl, *pclLa).nHauteur() - nHauteurLa; bManquePlaceLa(*pcl, *pclLa, nPlus))
                tabAilleurs.push_back({pcl, nPlus, pclLa->qwGetIdentifiant()});
    }
    if (!tabAilleurs.empty())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncVenus>(std::vector<CEBase*>(), std::move(tabAilleurs)),
                                           nullptr);
}
