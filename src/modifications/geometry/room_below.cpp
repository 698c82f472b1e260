#include "modifications/geometry/room_below.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/caption_width.h"
#include "elements/base/control_element.h"
#include "elements/base/element_types.h"
#include "elements/containers/growing_container.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/edge_bands.h"
#include "elements/window/seen_heights.h"
#include "elements/window/window_element.h"
#include "features/layouts/container_growth.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_prerequisite.h"
#include "modifications/geometry/lined_up_fields.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <map>
#include <set>
#include <tuple>
#include <unordered_map>

static bool bFait(CDocFenetre& clDoc, std::unique_ptr<CFoncUtil> pclFonc)
{
    return clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
}

constexpr LONG PRES = 4; // nearer than that, controls seem to touch

// Without what lies along the sides of a window.
static CListeElementsBase tabGetVoisins(const CEBase& clConteneur)
{
    CListeElementsBase tab = tabGetEnfants(clConteneur);
    std::erase_if(tab, [](const CEBase* pcl) { return !pcl->bEstChamp() || bSuitBord(*pcl); });
    return tab;
}

// The window becomes larger for what it holds, or gives back what it had become so. That is known for all sizes between
// the two, also once this is undone.
static bool bAgranditFenetre(CDocFenetre& clDoc, SIZE plus, DWORD dwOptions)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const SIZE taille = clFenetre.GetTaille(), tailleMax = clFenetre.m_stGain.taille;
    SIZE gain = clFenetre.m_stGain.plus;
    gain = {taille.cx - tailleMax.cx + gain.cx, taille.cy - tailleMax.cy + gain.cy};
    if (taille.cx > tailleMax.cx || taille.cy > tailleMax.cy || gain.cx < 0 || gain.cy < 0) gain = {};
    plus = {std::max(plus.cx, -gain.cx), std::max(plus.cy, -gain.cy)};
    if (plus == SIZE{} || !bFait(clDoc, std::make_unique<CChangeTailleFenetre>(
                                            SIZE{taille.cx + plus.cx, taille.cy + plus.cy}, dwOptions)))
        return false;
    if (plus.cx > 0 || plus.cy > 0)
        clFenetre.m_stGain = {{gain.cx + plus.cx, gain.cy + plus.cy}, clFenetre.GetTaille()};
    return true;
}

static bool bChangeHauteur(CDocFenetre& clDoc, CEBase& clChamp, LONG nPlus)
{
    const RECT rcAvant = clChamp.GetRect();
    const RECT rc{rcAvant.left, rcAvant.top, rcAvant.right, rcAvant.bottom + nPlus};
    return bFait(clDoc, clChamp.pCreeModifPosTaille(rc, false)) && bDescendDessous(clDoc, clChamp, rcAvant);
}

static bool bChangeRangee(CDocFenetre& clDoc, CEBase& clConteneur, int nId, LONG nEtendue)
{
    if (!bFait(clDoc, pCreeModifPropChamp(clConteneur, nId, CAny(static_cast<int>(nEtendue)), 0))) return false;
    CEBase& clGrandit = *pGetQuiGrandit(clConteneur); // a looper shows one row at least
    const LONG nPlus = rcGetClient(clConteneur).bottom - clGrandit.GetRect().bottom;
    if (nPlus > 0) bChangeHauteur(clDoc, clGrandit, nPlus);
    return true;
}

// False when the row holds that, and for containers without rows.
static bool bAgranditRangee(CDocFenetre& clDoc, CEBase& clConteneur, const RECT& rcContenu, LONG nMarge)
{
    const auto [nId, nEtendue] = GetRangeeAvec(clConteneur, rcContenu, nMarge);
    return nEtendue && bChangeRangee(clDoc, clConteneur, nId, nEtendue);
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
// Notes what a control holds down.
class CFoncRetient final : public CFoncUtil
{
public:
    CFoncRetient(CEChamp& clChamp, const CEChamp::stPOUSSEE& st) : m_clChamp(clChamp), m_stPoussee(st) {}
    bool bExecute(CDocument*, CView*) override { return std::swap(m_clChamp.m_stPoussee, m_stPoussee), true; }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString&) override {} // always a part of another change

private:
    CEChamp& m_clChamp;
    CEChamp::stPOUSSEE m_stPoussee; // to set next
};

// What goes down or up as one: controls side by side, or the lower side of a frame around what became higher.
struct stRANG
{
    CListeElementsBase tab;
    bool bCadre = false;
    LONG nDescente = 0;

    const CEBase* pclProche() const { return tab.front(); }
    LONG y() const { return bCadre ? tab.front()->GetRect().bottom : tab.front()->GetRect().top; }
    bool bCouvert(const RECT& rc, LONG n) const // once it went so far
    {
        return std::ranges::any_of(tab, [&](const CEBase* pcl) {
            RECT rcApres = pcl->GetRect();
            if (bCadre) return PtInRect(&rcApres, {rc.left, rc.top}) && rc.bottom + PRES > rcApres.bottom + n;
            OffsetRect(&rcApres, 0, n);
            return bSeCroisent(rc, rcApres);
        });
    }
};

// What holds that down, and where it stood before and stands now.
struct stAPPUI
{
    CEBase* pcl;
    RECT rcAvant, rc;

    void Retient(CDocFenetre& clDoc, const stRANG& st, LONG nPlus) const
    {
        if (CEChamp* pclChamp = pcl->pCastCEChamp())
            bFait(clDoc, std::make_unique<CFoncRetient>(*pclChamp,
                                                        CEChamp::stPOUSSEE{rc.nHauteur() - nPlus, st.pclProche(),
                                                                           st.y() + st.nDescente - rc.top - nPlus}));
    }
    LONG nRetenait(const stRANG& stRang) const // by how much; 0 once either was moved
    {
        const CEChamp::stPOUSSEE st = pcl->pCastCEChamp() ? pcl->pCastCEChamp()->m_stPoussee : CEChamp::stPOUSSEE();
        const LONG nPlus = std::max<LONG>(rcAvant.nHauteur() - st.nHauteur, 0);
        return st.pclProche == stRang.pclProche() && st.nEcart == stRang.y() - rcAvant.top - nPlus ? nPlus : 0;
    }
};

// The one of them that held the next ones, or else the lowest.
stAPPUI stGetAppui(const stRANG& st, const stRANG& stDessous)
{
    std::vector<stAPPUI> tab;
    for (CEBase* pcl : st.tab) {
        RECT rc = pcl->GetRect();
        rc.bottom += st.nDescente;
        if (!st.bCadre) rc.top += st.nDescente;
        tab.push_back({pcl, pcl->GetRect(), rc});
    }
    return *std::ranges::max_element(
        tab, {}, [&](const stAPPUI& stAppui) { return std::pair(stAppui.nRetenait(stDessous), stAppui.rc.bottom); });
}

// From top to bottom, each frame behind what lies in it.
std::vector<stRANG> tabGetRangs(CListeElementsBase tabDessous, CListeElementsBase tabCadres)
{
    const auto nHaut = [](const CEBase* pcl) {
        const auto [x, y] = pcl->GetPosition();
        return std::pair(y, x);
    };
    std::ranges::sort(tabDessous, {}, nHaut);
    std::ranges::sort(tabCadres, {}, [](const CEBase* pcl) { return pcl->GetRect().bottom; });
    std::vector<stRANG> tabRangs;
    auto itCadre = tabCadres.begin();
    LONG yFin = 0;
    for (CEBase* pcl : tabDessous) {
        const RECT rc = pcl->GetRect();
        for (; itCadre != tabCadres.end() && !bDedans(rc, (*itCadre)->GetRect()); ++itCadre)
            tabRangs.push_back({{*itCadre}, true});
        if (tabRangs.empty() || tabRangs.back().bCadre || rc.top >= yFin) tabRangs.emplace_back();
        tabRangs.back().tab.push_back(pcl);
        yFin = std::max(yFin, rc.bottom);
    }
    for (; itCadre != tabCadres.end(); ++itCadre) tabRangs.push_back({{*itCadre}, true});
    return tabRangs;
}
} // namespace

// How far others hold down the row of a control.
static LONG nGetPortee(CEBase& clChamp, const CListeElementsBase& tabVoisins)
{
    const RECT rc = clChamp.GetRect();
    CListeElementsBase tabRang{&clChamp};
    for (CEBase* pcl : tabVoisins)
        if (const RECT rcAutre = pcl->GetRect(); rcAutre.top < rc.bottom && rcAutre.bottom > rc.top)
            tabRang.push_back(pcl);
    LONG nPortee = 0;
    for (CEBase* pcl : tabVoisins) {
        const CEChamp* pclChamp = pcl->pCastCEChamp();
        const auto it = pclChamp ? std::ranges::find(tabRang, pclChamp->m_stPoussee.pclProche) : tabRang.end();
        if (it != tabRang.end())
            nPortee = std::max(nPortee, stAPPUI{pcl, pcl->GetRect(), pcl->GetRect()}.nRetenait({{*it}}));
    }
    return nPortee;
}

// How far it goes down, or up again, so that it keeps its distance to what holds it; one that only became higher may
// take some of that. What others hold down stays, and so does what it went down together with the control that changes.
// Where one of them would be covered, it holds that from now on.
static void Descend(CDocFenetre& clDoc, stRANG& stRang, LONG yProche, const stAPPUI& stAppui, bool bGarde,
                    const CListeElementsBase& tabAutres, LONG nPortee)
{
    const LONG yAvant = stAppui.rcAvant.bottom;
    CListeElementsBase tabPortent; // it only went down together with them
    LONG nRetenu = stAppui.nRetenait(stRang), nAutres = 0, nEcart = std::min(yProche - yAvant, MARGE);
    for (CEBase* pcl : tabAutres) {
        const LONG n = stAPPUI{pcl, pcl->GetRect(), pcl->GetRect()}.nRetenait(stRang);
        nRetenu = std::max(nRetenu, n);
        if (n && n <= nPortee) tabPortent.push_back(pcl);
        if (n <= nPortee) continue;
        nAutres = std::max(nAutres, n - nPortee);
        nEcart = std::min(nEcart, yProche - pcl->GetRect().bottom);
    }
    nPortee = std::min(nPortee, nRetenu);
    const LONG nDeja = nRetenu - nPortee, yRepos = yProche - nDeja;
    const bool bSuit = bGarde && (stAppui.rc.bottom > yAvant || yProche - yAvant <= MARGE);
    RECT rcAvecEcart = stAppui.rc;
    rcAvecEcart.bottom += std::clamp(nEcart, LONG{0}, PRES);
    const LONG nVoulue = bSuit || stRang.bCouvert(rcAvecEcart, -nDeja) ? stAppui.rc.bottom + nEcart - yRepos : 0,
               nTotal = std::max(nAutres, nVoulue), nDescente = nTotal - nDeja;
    if (nDescente < 0)
        for (CEBase* pcl : tabAutres)
            if (const RECT rc = pcl->GetRect(); stRang.bCouvert(rc, nDescente) && !stRang.bCouvert(rc, 0))
                return stAPPUI{pcl, rc, rc}.Retient(clDoc, stRang, nRetenu);
    stRang.nDescente = nDescente;
    if (!nDescente && !stAppui.nRetenait(stRang)) return;
    for (CEBase* pcl : tabPortent) stAPPUI{pcl, pcl->GetRect(), pcl->GetRect()}.Retient(clDoc, stRang, 0);
    stAppui.Retient(clDoc, stRang, nTotal + nPortee); // at its new height
}

// The content of a container came from yAvant down to yApres: where no margin would be left below it, the container
// becomes higher, and what is around it, too. That is held by what lies lowest. False for those that keep their height.
static bool bFaitPlace(CDocFenetre& clDoc, CEBase& clConteneur, LONG yAvant, LONG yApres, const stAPPUI& stBas)
{
    constexpr LONG DEPASSE = 16; // what sticks out further does so on purpose
    if (RECT rc; !clConteneur.bGetRectClient(rc)) return false;
    const LONG yBas = rcEntreBandes(clConteneur).bottom, nPlus = yApres + std::min(yBas - yAvant, 2 * MARGE) - yBas;
    if (yAvant > yBas + DEPASSE || nPlus <= 0) return true;
    if (bEstFondFenetre(clConteneur.nGetTypeElement())) return bAgranditFenetre(clDoc, {0, nPlus}, 0);
    if (clConteneur.nGetTypeElement() == TYPE_CELLULELAYOUT) return true; // it follows what it holds
    CEBase* pclGrandit = pGetQuiGrandit(clConteneur);
    if (!pclGrandit) return false;
    const stRANG stBord{{pclGrandit}, true};
    const LONG nDeja = stBas.nRetenait(stBord);
    if (!bAgranditRangee(clDoc, clConteneur, {0, 0, 0, yBas + nPlus}, 0) && !bChangeHauteur(clDoc, *pclGrandit, nPlus))
        return false;
    stBas.Retient(clDoc, stBord, nDeja + nPlus);
    return true;
}

// The content of a container ended at yAvant and came up by so much: the margin below it stays, and what other panes
// need.
static void RendHauteur(CDocFenetre& clDoc, CEBase& clConteneur, LONG yAvant, LONG nMoins, const stAPPUI& stBas)
{
    const auto nGetLibre = [&](const CEBase& cl) {
        const LONG yBas = rcEntreBandes(cl).bottom, yFin = UnionRectangles(tabGetVoisins(cl)).bottom,
                   nMarge = std::clamp<LONG>(yBas - std::max(yAvant, yFin), 0, 2 * MARGE);
        return std::clamp<LONG>(yBas - yFin - nMarge, 0, nMoins);
    };
    if (bEstFondFenetre(clConteneur.nGetTypeElement())) {
        bAgranditFenetre(clDoc, {0, -nGetLibre(clConteneur)}, 0);
        return;
    }
    CEBase* pclGrandit = pGetQuiGrandit(clConteneur);
    if (!pclGrandit) return;
    const stRANG stBord{{pclGrandit}, true};
    const LONG nGain = stBas.nRetenait(stBord);
    nMoins = std::min(nMoins, nGain);
    const int nId = GetRangeeAvec(clConteneur, {}, 0).first;
    const bool bRangee = nId && nId != PROP_ATTLARGEURCOL;
    for (const CEBase* pcl :
         bRangee || pclGrandit == &clConteneur ? CListeElementsBase{&clConteneur} : tabGetEnfants(*pclGrandit))
        nMoins = nGetLibre(*pcl);
    if (nMoins > 0 && (bRangee ? bChangeRangee(clDoc, clConteneur, nId, rcGetClient(clConteneur).nHauteur() - nMoins)
                               : bChangeHauteur(clDoc, *pclGrandit, -nMoins)))
        stBas.Retient(clDoc, stBord, nGain - nMoins);
}

using CPlaces = std::vector<std::pair<CEBase*, RECT>>;

// Of those that lie in a row.
static CPlaces tabGetPlacesEnRangee(std::span<CEBase* const> tabElements)
{
    CPlaces tabPlaces;
    for (CEBase* pcl : tabElements)
        if (GetRangeeAvec(*pcl->pGetParentBase(), {}, 0).first) tabPlaces.emplace_back(pcl, pcl->GetRect());
    return tabPlaces;
}

// The row grew for them: their anchoring doesn't follow it.
static void RendPlaces(CDocFenetre& clDoc, const CPlaces& tabPlaces)
{
    for (const auto& [pcl, rc] : tabPlaces)
        if (pcl->GetRect() != rc) bFait(clDoc, pcl->pCreeModifPosTaille(rc, true));
}

void MontreDansRangee(CDocFenetre& clDoc, std::span<CEBase* const> tabVenus)
{
    const CPlaces tabPlaces = tabGetPlacesEnRangee(tabVenus);
    for (const auto& [pcl, rc] : tabPlaces)
        bAgranditRangee(clDoc, *pcl->pGetParentBase(), rc, stGetEspacement(pcl->bPlateformeMobile()).nEcartY);
    RendPlaces(clDoc, tabPlaces);
}

void FaitPlaceAuBas(CDocFenetre& clDoc, CEBase& clVenu)
{
    CEBase& clConteneur = *clVenu.pGetParentBase();
    const RECT rc = clVenu.GetRect();
    const LONG yBas = rcEntreBandes(clConteneur).bottom, nEcart = stGetEspacement(clVenu.bPlateformeMobile()).nEcartY;
    if (rc.bottom > yBas) bFaitPlace(clDoc, clConteneur, yBas - nEcart, rc.bottom, {&clVenu, rc, rc});
}

namespace {
// What is anchored to the bottom of a container follows it, like whatever goes down in there, unless it would cover
// others. Beside one that is anchored so itself, all stay in line.
class CSuiventBas
{
public:
    CSuiventBas(const CEBase& clConteneur, const CEBase& clGrandi)
        : m_clConteneur(clConteneur), m_yBas(rcGetClient(clConteneur).bottom)
    {
        if (bAncre(clGrandi)) return;
        for (CEBase* pcl : tabGetVoisins(clConteneur)) m_tab.emplace_back(pcl, pcl->GetPosition().y);
    }
    void Suit(CDocFenetre& clDoc) const
    {
        const LONG nPlus = rcGetClient(m_clConteneur).bottom - m_yBas;
        CListeElementsBase tab, tabRestent;
        for (const auto& [pcl, y] : m_tab)
            (bAncre(*pcl) && pcl->GetPosition().y == y ? tab : tabRestent).push_back(pcl);
        const auto bCouvre = [&](const CEBase* pcl) {
            RECT rc = pcl->GetRect();
            OffsetRect(&rc, 0, nPlus);
            return std::ranges::any_of(tabRestent, [&](const CEBase* pclReste) {
                return bSeCroisent(rc, pclReste->GetRect()) && !bSeCroisent(pcl->GetRect(), pclReste->GetRect());
            });
        };
        if (nPlus && !tab.empty() && std::ranges::none_of(tab, bCouvre))
            bFait(clDoc, std::make_unique<CDeplaceSelection>(std::move(tab), 0, nPlus, DEPLACE_GARDEPARENT));
    }

private:
    static bool bAncre(const CEBase& cl) { return stANCRAGE::stLit(cl).nBits & ANCRAGE_BAS; }

    const CEBase& m_clConteneur;
    const LONG m_yBas;
    std::vector<std::pair<CEBase*, LONG>> m_tab; // with their places before
};
} // namespace

bool bDescendDessous(CDocFenetre& clDoc, CEBase& clGrandi, const RECT& rcAvant)
{
    CEBase& clParent = *clGrandi.pGetParentBase();
    const RECT rc = clGrandi.GetRect();
    if (rc.bottom == rcAvant.bottom) return true;
    CListeElementsBase tabAutres = tabGetVoisins(clParent);
    const auto [tabDessous, tabCadres, yDessous] = stGetDessous(clGrandi, rcAvant, tabAutres);
    std::erase_if(tabAutres, [&](const CEBase* pcl) {
        return pcl == &clGrandi || std::ranges::count(tabDessous, pcl) || std::ranges::count(tabCadres, pcl);
    });
    std::vector<stRANG> tabRangs = tabGetRangs(tabDessous, tabCadres);
    stAPPUI stAppui{&clGrandi, rcAvant, rc};
    const LONG nPortee = nGetPortee(clGrandi, tabAutres);
    LONG yAvant = rcAvant.bottom, yApres = rc.bottom; // where all of that ends
    bool bReste = false;
    for (const stRANG* pstDessus = nullptr; stRANG & st : tabRangs) {
        if (pstDessus && !bReste) stAppui = stGetAppui(*pstDessus, st);
        if (!bReste)
            Descend(clDoc, st, !pstDessus && !st.bCadre && yDessous != SANS_LIMITE ? yDessous : st.y(), stAppui,
                    pstDessus, tabAutres, nPortee);
        bReste |= !st.nDescente;
        const LONG yBas = st.bCadre ? st.y() : UnionRectangles(st.tab).bottom;
        yAvant = std::max(yAvant, yBas);
        yApres = std::max(yApres, yBas + st.nDescente);
        pstDessus = &st;
    }
    CEBase* const pclAutour = pGetQuiGrandit(clParent);
    const stAPPUI stBas = tabRangs.empty() || !tabRangs.front().nDescente
                              ? stAPPUI{&clGrandi, rcAvant, rc}
                              : stGetAppui(tabRangs.back(), {{pclAutour ? pclAutour : &clParent}, true});
    const CSuiventBas clSuivent(clParent, clGrandi);
    CListeElementsBase tabChangent{&clGrandi};
    for (const stRANG& st : tabRangs) tabChangent.insert(tabChangent.end(), st.tab.begin(), st.tab.end());
    const CPlaces tabPlaces = tabGetPlacesEnRangee(tabChangent);
    if (yApres > yAvant && !bFaitPlace(clDoc, clParent, yAvant, yApres, stBas)) return true;
    RendPlaces(clDoc, tabPlaces);
    for (const stRANG& st : tabRangs) {
        if (!st.nDescente) break;
        RECT rcCadre = st.tab.front()->GetRect();
        rcCadre.bottom += st.nDescente;
        if (!bFait(clDoc, st.bCadre
                              ? st.tab.front()->pCreeModifPosTaille(rcCadre, false)
                              : std::make_unique<CDeplaceSelection>(st.tab, 0, st.nDescente, DEPLACE_GARDEPARENT)))
            return false;
    }
    if (yApres < yAvant) {
        const CPlaces tabRemontes = tabGetPlacesEnRangee(tabChangent);
        RendHauteur(clDoc, clParent, yAvant, yAvant - yApres, stBas);
        RendPlaces(clDoc, tabRemontes);
    }
    clSuivent.Suit(clDoc);
    return true;
}

void EcarteADroite(CDocFenetre& clDoc, const CEBase& clGrandi, const RECT& rcAvant)
{
    const CEBase& clParent = *clGrandi.pGetParentBase();
    const RECT rc = clGrandi.GetRect();
    CListeElementsBase tab = tabGetVoisins(clParent);
    std::set<LONG> tabColonnes;
    for (const CEBase* pcl : tab)
        if (const RECT rcAutre = pcl->GetRect();
            rcAutre.left >= rcAvant.right && rcAutre.top < rc.bottom && rcAutre.bottom > rc.top)
            tabColonnes.insert(rcAutre.left);
    if (tabColonnes.empty()) return;
    std::erase_if(tab, [&](const CEBase* pcl) { return !tabColonnes.contains(pcl->GetPosition().x); });
    const LONG xFin = rcEntreBandes(clParent).right;
    const auto bEtroit = [](const CEBase* pcl) { return stANCRAGE::stLit(*pcl).nBits & ANCRAGE_LARGEUR; };
    LONG nPlus = rc.right + std::min(*tabColonnes.begin() - rcAvant.right, MARGE) - *tabColonnes.begin();
    for (const CEBase* pcl : tab) {
        const RECT rcAutre = pcl->GetRect();
        const LONG nCede = bEtroit(pcl) ? rcAutre.nLargeur() - nGetLargeurUtile(*pcl) : 0;
        nPlus = std::min(nPlus, std::max(xFin - PRES - rcAutre.right, nCede));
    }
    if (nPlus <= 0) return;
    CListeElementsBase tabEtroits;
    std::ranges::copy_if(tab, std::back_inserter(tabEtroits), [&](const CEBase* pcl) {
        return bEtroit(pcl) && pcl->GetRect().right + nPlus > xFin - MARGE;
    });
    std::erase_if(tab, [&](CEBase* pcl) { return std::ranges::count(tabEtroits, pcl); });
    for (CEBase* pcl : tabEtroits) {
        RECT rcAutre = pcl->GetRect();
        rcAutre.left += nPlus;
        bFait(clDoc, pcl->pCreeModifPosTaille(rcAutre, true));
    }
    if (!tab.empty()) bFait(clDoc, std::make_unique<CDeplaceSelection>(std::move(tab), nPlus, 0, DEPLACE_GARDEPARENT));
}

static RECT rcGetLa(const CEBase& clElement, const CAgencementEd& clLa)
{
    return rcGetLa(clElement, clLa, GetEcartLa(*clElement.pGetParentBase(), clLa));
}

// How wide its panes are there, and how high it is.
static SIZE GetTailleLa(const CEBase& cl, const CAgencementEd& clLa)
{
    const CEBase* pclVolet = cl.pCastCEChampAvecVolet() ? cl.pGetEnfantBase(0) : nullptr;
    return {pclVolet ? rcGetClient(*pclVolet).nLargeur() + GetEcartLa(*pclVolet, clLa).cx : 0,
            rcGetLa(cl, clLa).nHauteur()};
}

static LONG yGetInterieur(const CEBase& cl)
{
    return cl.bACadreInterne() ? cl.GetRectInterne().top - cl.GetRect().top : 0;
}

CHauteursAvant::CHauteursAvant(std::span<CEBase* const> tabElements, bool bTitres) : m_clColonnes(tabElements)
{
    for (CEBase* pcl : tabElements) {
        if (!pcl->bEstChamp() || pcl->pCastCESupportFenetreInterne()) continue; // which grows with its window
        CEBase* const pclDeroule = pGetDeroule(*pcl);
        if (CEChampTableBase* pclTable = (pclDeroule ? pclDeroule : pcl)->pCastCEChampTableBase())
            m_tabTables.emplace_back(*pclTable, bTitres);
        stAVANT& st = m_tab.emplace_back(pcl, pcl->GetRect(), yGetInterieur(*pcl));
        const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(*pcl);
        if (!pclManager) continue;
        for (const auto& cl : pclManager->tabGetAgencements())
            if (cl.pclGet() != pclManager->pGetCourant())
                st.tabAilleurs.emplace_back(cl.pclGet(), GetTailleLa(*pcl, *cl));
    }
    std::ranges::sort(m_tab, std::greater(), [](const stAVANT& st) { return st.rc.top; });
    if (!m_tab.empty() && !m_tab.front().tabAilleurs.empty())
        OublieDescentes(*m_tab.front().pcl->pGetFenetre(), tabElements);
}

// Words that are seen whole here only. How high they are in letters of another layout can't be told from here.
static bool bTexteCoupeLa(const CEBase& cl, const CAgencementEd& clLa)
{
    const CEBase& clParent = *cl.pGetParentBase();
    RECT rcDedans;
    if (!bPeutRetrecir(cl) || !clParent.bGetRectClient(rcDedans)) return false;
    const bool bLignes = bPasseALaLigne(cl) && !cl.pGetFenetre()->clGetAgencements().bEstDissociee(cl, PROP_STYLE);
    const auto bEntier = [&](const RECT& rc, LONG nDroite) {
        return rc.right <= nDroite && (!bLignes || rc.nHauteur() >= nGetHauteurDans(*cl.pCastCEChamp(), rc.nLargeur()));
    };
    return bEntier(cl.GetRect(), rcDedans.right) &&
           !bEntier(rcGetLa(cl, clLa), rcDedans.right + GetEcartLa(clParent, clLa).cx);
}

namespace {
using CDescentes = std::unordered_map<const CEBase*, LONG>; // of those that have the same place in all layouts

// What a container holds, in another layout, and where that began before the change.
class CVoisinsLa
{
public:
    CVoisinsLa(const CEBase& clConteneur, const CAgencementEd& clLa, const CDescentes& tabDescentes)
    {
        const SIZE ecart = GetEcartLa(clConteneur, clLa);
        m_yFin = rcGetClient(clConteneur).bottom + ecart.cy;
        for (const CEBase* pcl : tabGetEnfants(clConteneur)) {
            if (!pcl->bEstChamp()) continue;
            const auto it = tabDescentes.find(pcl);
            const RECT rc = rcGetLa(*pcl, clLa, ecart);
            m_tab.emplace_back(pcl, rc, rc.top - (it == tabDescentes.end() ? 0 : it->second));
        }
    }
    // One that reaches so much further down there, and what lies below it or nearly the end of the container.
    bool bCouvre(const CEBase& cl, const RECT& rc, LONG nPlus) const
    {
        const auto bDessous = [&](const auto& voisin) {
            const auto& [pcl, rcAutre, yAvant] = voisin;
            return pcl != &cl && yAvant >= rc.bottom - nPlus && bSeCroisent(rc, rcAutre);
        };
        return nPlus > 0 && (rc.bottom + MARGE / 2 > m_yFin || std::ranges::any_of(m_tab, bDessous));
    }

private:
    std::vector<std::tuple<const CEBase*, RECT, LONG>> m_tab;
    LONG m_yFin;
};
} // namespace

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

// The button right behind a field stays beside what is typed there when the caption goes above that, or back.
static void SuitInterieur(CDocFenetre& clDoc, const CEBase& clChamp, LONG yAvant, LONG nPlus)
{
    constexpr LONG JEU = 4;
    const RECT rc = clChamp.GetRect();
    CListeElementsBase tab = tabGetVoisins(*clChamp.pGetParentBase());
    std::erase_if(tab, [&](const CEBase* pcl) {
        const auto [x, y] = pcl->GetPosition();
        return pcl->nGetTypeElement() != TYPE_BOUTON || x < rc.right || x > rc.right + MARGE ||
               std::abs(y - rc.top - yAvant) > JEU;
    });
    if (!tab.empty()) bFait(clDoc, std::make_unique<CDeplaceSelection>(std::move(tab), 0, nPlus, DEPLACE_GARDEPARENT));
}

// All stands there again, and holds down what it did.
static void Reprend(CDocFenetre& clDoc, const CHauteursVues::CEtat& clEtat)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    std::unordered_map<std::uint64_t, const CHauteursVues::stHAUTEUR*> tab;
    for (const CHauteursVues::stHAUTEUR& st : clEtat) tab.emplace(st.qwElement, &st);
    for (CEBase* pcl : tabGetArbre(clFenetre)) {
        const auto it = tab.find(pcl->qwGetIdentifiantUnique());
        if (it == tab.end()) continue;
        const auto& [qw, y, nHauteur, nRangee, stPoussee] = *it->second;
        if (nRangee && nRangee != pcl->nLitProp(PROP_HAUTEURLIGNE))
            bFait(clDoc, pCreeModifPropChamp(*pcl, PROP_HAUTEURLIGNE, CAny(nRangee), 0));
        if (const RECT rc = pcl->GetRect(); rc.top != y || rc.nHauteur() != nHauteur)
            bFait(clDoc, pcl == &clFenetre ? std::make_unique<CChangeTailleFenetre>(SIZE{rc.nLargeur(), nHauteur}, 0)
                                           : pcl->pCreeModifPosTaille({rc.left, y, rc.right, y + nHauteur}, true));
        if (CEChamp* pclChamp = pcl->pCastCEChamp();
            pclChamp && (pclChamp->m_stPoussee.pclProche || stPoussee.pclProche))
            bFait(clDoc, std::make_unique<CFoncRetient>(*pclChamp, stPoussee));
    }
}

namespace {
struct stPLUSBAS
{
    SIZE plus{};
    bool bTexteCoupe = false;
};
using CPlusBas = std::map<std::pair<CEBase*, const CAgencementEd*>, stPLUSBAS>; // in other layouts
} // namespace

// There others make room for what became larger, and for what went down from where it was.
static void EcarteAilleurs(CDocFenetre& clDoc, CPlusBas tabPlusBas, const std::unordered_map<CEBase*, LONG>& tabAvant)
{
    CDescentes tabDescentes;
    for (const auto& [pcl, y] : tabAvant) { // what has the same place there went down there, too, or came up
        const CAgencementEdManager& clManager = *CAgencementEdManager::pGetManager(*pcl);
        const LONG nPlus = pcl->GetPosition().y - y;
        if (!nPlus || clManager.bEstDissociee(*pcl, PROP_YINITIAL)) continue;
        tabDescentes.emplace(pcl, nPlus);
        for (const auto& cl : clManager.tabGetAgencements())
            if (cl.pclGet() != clManager.pGetCourant()) tabPlusBas[{pcl, cl.pclGet()}].plus.cy += nPlus;
    }
    CGrandis tabAilleurs;
    std::map<std::pair<const CEBase*, const CAgencementEd*>, CVoisinsLa> tabVoisins;
    for (const auto& [cle, st] : tabPlusBas) {
        const auto& [pcl, pclLa] = cle;
        const CEBase& clParent = *pcl->pGetParentBase();
        const auto it = tabVoisins.try_emplace({&clParent, pclLa}, clParent, *pclLa, tabDescentes).first;
        const SIZE plus{std::max<LONG>(st.plus.cx, 0), std::max<LONG>(st.plus.cy, 0)},
            moins{st.plus.cx - plus.cx, st.plus.cy - plus.cy};
        if (moins != SIZE{}) tabAilleurs.push_back({pcl, moins, pclLa->qwGetIdentifiant()});
        if (plus.cx || st.bTexteCoupe || it->second.bCouvre(*pcl, rcGetLa(*pcl, *pclLa), plus.cy))
            tabAilleurs.push_back({pcl, plus, pclLa->qwGetIdentifiant()});
    }
    std::ranges::sort(tabAilleurs, {}, [](const stGRANDI& st) {
        const POINT pt = st.pcl->GetPosition();
        return std::tuple(st.qwAgencement, pt.y, pt.x);
    });
    if (!tabAilleurs.empty())
        clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncVenus>(std::vector<CEBase*>(), std::move(tabAilleurs)),
                                           nullptr);
}

void CHauteursAvant::EcarteDessous(CDocument* pclDoc) const
{
    if (!pclDoc) return;
    CDocFenetre& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    bFait(clDoc, std::make_unique<CFoncAligneChamps>(m_clColonnes));
    for (const CSuitDonnees& cl : m_tabTables) cl.Ajuste(&clDoc);
    CPlusBas tabPlusBas;
    std::unordered_map<CEBase*, LONG> tabAvant; // where all stood that may go down
    for (const auto& [pcl, rc, yInterieur, tabTaillesLa] : m_tab)
        if (!tabTaillesLa.empty() && !tabAvant.contains(pcl))
            for (CEBase* pclVoisin : tabGetVoisins(*pcl->pGetParentBase()))
                tabAvant.emplace(pclVoisin, pclVoisin->GetPosition().y);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    std::vector<std::pair<CEBase*, RECT>> tabChanges;
    if (!clFenetre.clGetAgencements().bAAgencements())
        for (const stAVANT& st : m_tab)
            if (st.pcl->GetTaille().cy != st.rc.nHauteur()) tabChanges.emplace_back(st.pcl, st.rc);
    if (!clFenetre.m_pclHauteursVues) clFenetre.m_pclHauteursVues = std::make_shared<CHauteursVues>();
    CHauteursVues& clVues = *clFenetre.m_pclHauteursVues;
    const auto clEtat = tabChanges.empty() ? std::nullopt : clVues.clCherche(clFenetre, tabChanges);
    for (const auto& [pcl, rc, yInterieur, tabTaillesLa] : m_tab) {
        RECT rcAvant = rc;
        OffsetRect(&rcAvant, 0, pcl->GetPosition().y - rc.top); // the window may have grown for others
        EcarteACote(clDoc, *pcl, rcAvant);
        EcarteDansRegroupement(clDoc, *pcl, rcAvant);
        if (clEtat) continue;
        const LONG nPlus = yGetInterieur(*pcl) - yInterieur;
        if (nPlus < 0) SuitInterieur(clDoc, *pcl, yInterieur, nPlus);
        bDescendDessous(clDoc, *pcl, rcAvant);
        if (nPlus > 0) SuitInterieur(clDoc, *pcl, yInterieur, nPlus);
        for (const auto& [pclLa, avant] : tabTaillesLa) {
            const SIZE apres = GetTailleLa(*pcl, *pclLa);
            const LONG nEtroits = std::abs(avant.cx - apres.cx) > ALIGNES ? avant.cx - apres.cx : 0;
            tabPlusBas[{pcl, pclLa}] = {{nEtroits, apres.cy - avant.cy}, bTexteCoupeLa(*pcl, *pclLa)};
        }
    }
    if (clEtat)
        Reprend(clDoc, *clEtat);
    else if (!tabChanges.empty())
        clVues.Note(clFenetre);
    EcarteAilleurs(clDoc, std::move(tabPlusBas), tabAvant);
}
