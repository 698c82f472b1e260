#include "features/layouts/layout_prerequisite.h"

#include "editing/transfer/mandatory_container.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_base.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/column_shares.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_dissociation.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/tables/column_widths.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "view/document/window_document.h"
#include "view/frame/multi_view_frame.h"

#include <algorithm>
#include <iterator>
#include <map>
#include <unordered_map>
#include <unordered_set>

namespace {
using CSurcharge = CFoncSurchargePropChampAgencement;

// Which container each control lies in.
std::unordered_map<CEBase*, const CEBase*> tabGetConteneurs(CDocFenetre& clDoc)
{
    std::unordered_map<CEBase*, const CEBase*> tab;
    CObjetFenetre& clObjet = *clDoc.pGetObjetFenetre();
    for (int i = 0; CEBase* pcl = clObjet.pGetElement(i); ++i)
        if (bDissociationProposee(*pcl, PROP_XINITIAL) && bProprieteAgencable(*pcl, PROP_XINITIAL) &&
            pcl->nGetTypeElement() != TYPE_BARREOUTIL)
            tab.emplace(pcl, pcl->pGetParentBase());
    return tab;
}

RECT rcGetClient(const CEBase& clElement)
{
    RECT rcClient{};
    clElement.pGetParentBase()->bGetRectClient(rcClient);
    return rcClient;
}

SIZE tailleVue(const CEBase& clElement)
{
    const RECT rc = clElement.GetRect(), rcClient = rcGetClient(clElement);
    RECT rcVu;
    IntersectRect(&rcVu, &rc, &rcClient);
    return rcVu.GetTaille();
}

// Whether it begins inside: one that is wider than its container sticks out at the end.
bool bDebutVu(const CEBase& clElement)
{
    const RECT rc = clElement.GetRect(), rcClient = rcGetClient(clElement);
    return rc.left >= rcClient.left && rc.top >= rcClient.top;
}

constexpr LONG MARGE = 16; // beside what takes all the room

struct stVENU
{
    CEBase* pcl;
    RECT rc, rcClient; // here
    SIZE vue;
    bool bDebutVu, bTaillePropre;
    std::vector<int> tabColonnes; // widths that all layouts share, in a table that doesn't scroll
};

std::vector<int> tabGetColonnes(const CAgencementEdManager& clManager, const CEBase& clElement)
{
    const CEChampTableBase* pclTable = clElement.pCastCEChampTableBase();
    int dx = 0, dy = 0;
    if (!pclTable || !pclTable->bSensVertical() || !pclTable->bGetTailleContenu(dx, dy) || dx > 0) return {};
    for (int i = 0; i < pclTable->nGetNbColonnes(); ++i)
        if (clManager.bEstDissociee(*pclTable->pGetColonneDeTable(i), PROP_LARGEURINITIALE)) return {};
    return tabGetLargeursColonnes(*pclTable);
}

void SuiventColonnes(const stVENU& st)
{
    if (st.tabColonnes.empty()) return;
    const CEChampTableBase& clTable = *st.pcl->pCastCEChampTableBase();
    const std::vector<int> tab =
        tabPartageAilleurs(*clTable.pGetChampVivant(), st.tabColonnes, clTable.GetTaille().cx - st.rc.nLargeur());
    for (int i = 0; i < std::ssize(tab); ++i) clTable.pGetColonneDeTable(i)->bEcritProp(PROP_LARGEURINITIALE, tab[i]);
}

// As wide as here, as far as there is room beside a small margin. Neighbours that share the width follow it. A low one
// stays low, since it would cover what lies below it, unless nothing would be left.
SIZE GetTailleAilleurs(const stVENU& st)
{
    constexpr int RESTE = 3;
    const SIZE taille = st.pcl->GetTaille(), place = rcGetClient(*st.pcl).GetTaille();
    const LONG nMarge =
        std::clamp<LONG>(std::min(st.rc.left - st.rcClient.left, st.rcClient.right - st.rc.right), 0, MARGE);
    const LONG nVoulue = std::min(st.rc.nLargeur(), place.cx - 2 * nMarge);
    const bool bPartage = stANCRAGE::stLit(*st.pcl).nTauxLargeur < TAUX_ENTIER && taille.cx >= st.rc.nLargeur() / RESTE;
    return {taille.cx > place.cx || (taille.cx < nVoulue && !bPartage) ? nVoulue : taille.cx,
            taille.cy <= 0 ? std::min(st.rc.nHauteur() / RESTE, place.cy) : taille.cy};
}

CListeElementsBase tabGetElements(const std::vector<stVENU>& tab)
{
    CListeElementsBase tabElements;
    for (const stVENU& st : tab) tabElements.push_back(st.pcl);
    return tabElements;
}

// With what may follow their size. In a row of cells, all do.
CListeElementsBase tabGetSuivent(const CListeElementsBase& tabVenus)
{
    std::unordered_set<const CEBase*> tabVus;
    CListeElementsBase tab;
    const auto Ajoute = [&](auto&& fAjoute, CEBase& cl) -> void {
        if (!tabVus.insert(&cl).second) return;
        tab.push_back(&cl);
        CListeElementsBase tabDedans;
        AjouteAncres(cl, tabDedans);
        if (cl.nGetTypeElement() == TYPE_LAYOUT || cl.nGetTypeElement() == TYPE_CELLULELAYOUT)
            std::ranges::copy(tabGetEnfants(cl), std::back_inserter(tabDedans));
        for (CEBase* pcl : tabDedans) fAjoute(fAjoute, *pcl);
    };
    for (CEBase* pcl : tabVenus) {
        const bool bCellule = pcl->pGetParentBase()->nGetTypeElement() == TYPE_CELLULELAYOUT;
        Ajoute(Ajoute, bCellule ? *pcl->pGetParentBase()->pGetParentBase() : *pcl);
    }
    return tab;
}

// A cell of a layout control is as long in each layout as what it holds is there.
class CCelluleSuivie
{
public:
    CCelluleSuivie(CECelluleLayout& clCellule, const CListeElementsBase& tabVenus)
        : m_clCellule(clCellule),
          m_clLayout(static_cast<CEChampLayoutCommun&>(*clCellule.pGetParentBase())),
          m_tabVenus(tabVenus),
          m_nEtendue(clCellule.nGetProprieteEtendue()),
          m_ptVenus(ptGetVenus()),
          m_nReste(clCellule.nLitProp(m_nEtendue) - nGetFin()),
          m_bToutSeVoit(nGetManque() <= 0)
    {
    }

    // Those that came stand in it as they do here.
    void Suit() const
    {
        const POINT pt = ptGetVenus();
        for (CEBase* pcl : m_tabVenus) {
            if (pt == m_ptVenus) break;
            const POINT ptAvant = pcl->GetPosition();
            pcl->Deplace({ptAvant.x + m_ptVenus.x - pt.x, ptAvant.y + m_ptVenus.y - pt.y});
        }
        FixeEtendue(m_clCellule, nGetFin() + m_nReste);
        if (!m_bToutSeVoit) return;
        if (nGetManque() > 0) Agrandit();
        if (!bEnLigne() || nGetManque() > 0) Partage();
    }

private:
    bool bEnLigne() const { return m_nEtendue == PROP_LARGEURINITIALE; }
    LONG nLong(SIZE taille) const { return bEnLigne() ? taille.cx : taille.cy; }

    void FixeEtendue(CEBase& clCellule, int n) const
    {
        if (n != clCellule.nLitProp(m_nEtendue)) clCellule.bEcritProp(m_nEtendue, n);
    }

    // How much longer its cells are than the layout control.
    LONG nGetManque() const
    {
        int cx = 0, cy = 0;
        m_clLayout.bGetTailleContenu(cx, cy);
        return nLong({cx, cy}) - nLong(m_clLayout.GetTaille());
    }

    void Agrandit() const
    {
        const RECT rc = m_clLayout.GetRect(), rcClient = rcGetClient(m_clLayout);
        const LONG nPlace = bEnLigne() ? rcClient.right - MARGE - rc.right : rcClient.bottom - MARGE - rc.bottom;
        const LONG nPlus = std::min(nGetManque(), nPlace);
        if (nPlus > 0)
            m_clLayout.ModifieTaille(
                {rc.nLargeur() + (bEnLigne() ? nPlus : 0), rc.nHauteur() + (bEnLigne() ? 0 : nPlus)}, true);
    }

    // All that the cells hold is seen from side to side: those of a row share its width.
    void Partage() const
    {
        const CListeElementsBase tabCellules = tabGetEnfants(m_clLayout);
        const LONG nNb = std::ssize(tabCellules), nMarges = m_clLayout.nLitProp(PROP_MARGEINTERCELLULES) * (nNb - 1);
        const LONG nLargeur = m_clLayout.GetTaille().cx, nPart = bEnLigne() ? (nLargeur - nMarges) / nNb : nLargeur;
        for (CEBase* pclCellule : tabCellules) {
            for (CEBase* pcl : tabGetEnfants(*pclCellule)) {
                const RECT rc = pcl->GetRect();
                const LONG nReste = nPart - (rc.left - pclCellule->GetPosition().x);
                if (nReste > 0 && nReste < rc.nLargeur()) pcl->ModifieTaille({nReste, rc.nHauteur()}, true);
            }
            if (bEnLigne()) FixeEtendue(*pclCellule, std::min<int>(pclCellule->nLitProp(m_nEtendue), nPart));
        }
    }

    POINT ptGetVenus() const
    {
        const RECT rc = UnionRectangles(m_tabVenus);
        const POINT pt = m_clCellule.GetPosition();
        return {rc.left - pt.x, rc.top - pt.y};
    }
    int nGetFin() const
    {
        const RECT rc = UnionRectangles(tabGetEnfants(m_clCellule));
        const POINT pt = m_clCellule.GetPosition();
        return nLong({rc.right - pt.x, rc.bottom - pt.y});
    }

    CECelluleLayout& m_clCellule;
    CEChampLayoutCommun& m_clLayout;
    CListeElementsBase m_tabVenus;
    int m_nEtendue;
    POINT m_ptVenus; // here
    int m_nReste;
    bool m_bToutSeVoit;
};
} // namespace

CFoncUtilPrerequisAgencement::CFoncUtilPrerequisAgencement(std::unique_ptr<CFoncUtil> pclFonc,
                                                           std::uint64_t qwAgencement, bool bEtape,
                                                           CListeElementsBase tabVenus)
    : CFoncUtilPrerequis(std::move(pclFonc)),
      m_qwAgencement(qwAgencement),
      m_bEtape(bEtape),
      m_tabVenus(std::move(tabVenus))
{
}

CFoncUtilPrerequisAgencement::~CFoncUtilPrerequisAgencement() = default;

std::unique_ptr<CFoncUtil> CFoncUtilPrerequisAgencement::pEnveloppe(std::unique_ptr<CFoncUtil> pclFonc,
                                                                    const CDocFenetre& clDoc)
{
    const CEFenetre* pclFenetre = clDoc.pGetElementRacine();
    const std::uint64_t qwCourant = pclFenetre ? pclFenetre->clGetAgencements().qwGetCourant() : 0;
    if (!qwCourant) return pclFonc;
    CListeElementsBase tabVenus;
    if (const auto* pclVenus = dynamic_cast<const CFoncVenus*>(pclFonc.get())) tabVenus = pclVenus->tabGetElements();
    return std::make_unique<CFoncUtilPrerequisAgencement>(std::move(pclFonc), qwCourant,
                                                          !clDoc.clGetContremaitre().bAuRepos(), std::move(tabVenus));
}

bool CFoncUtilPrerequisAgencement::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    if (!m_tabVenus.empty()) RameneAilleurs(clFenetre, m_tabVenus);
    if (m_bEtape || clFenetre.clGetAgencements().nGetNb() < 2) return CFoncUtilPrerequis::bExecute(pclDoc, pclVue);
    const auto tabAvant = tabGetConteneurs(clDoc);
    if (!CFoncUtilPrerequis::bExecute(pclDoc, pclVue)) return false;
    const auto tabApres = tabGetConteneurs(clDoc);
    const auto bNouveau = [&](CEBase* pcl) { return tabApres.contains(pcl) && !tabAvant.contains(pcl); };
    CListeElementsBase tabVenus;
    for (const auto& [pcl, pclConteneur] : tabApres) {
        CEBase* pclVenu = bNouveau(pcl) ? pcl->pGetParentBase() : nullptr;
        while (pclVenu && !bNouveau(pclVenu)) pclVenu = pclVenu->pGetParentBase();
        if (pclVenu) continue; // it came in that one, and is as that has it
        if (const auto it = tabAvant.find(pcl); it == tabAvant.end() || it->second != pclConteneur)
            tabVenus.push_back(pcl);
    }
    if (!tabVenus.empty()) RameneAilleurs(clFenetre, tabVenus);
    return true;
}

// All that came into a container together, as far as there is room. What sticks out here may do so elsewhere.
void CFoncUtilPrerequisAgencement::RameneAilleurs(CEFenetre& clFenetre, const CListeElementsBase& tabVenus)
{
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    // Outer ones first: what they hold has to know their size.
    std::map<std::pair<int, CEBase*>, std::vector<stVENU>> tabConteneurs;
    for (CEBase* pcl : tabVenus)
        tabConteneurs[{pcl->nGetNiveau(), pcl->pGetParentBase()}].push_back(
            {pcl, pcl->GetRect(), rcGetClient(*pcl), tailleVue(*pcl), bDebutVu(*pcl),
             clManager.bEstDissociee(*pcl, PROP_LARGEURINITIALE), tabGetColonnes(clManager, *pcl)});
    std::map<const CEBase*, CCelluleSuivie> tabCellules;
    for (const auto& [stCle, tab] : tabConteneurs)
        if (auto* pclCellule = dynamic_cast<CECelluleLayout*>(stCle.second))
            tabCellules.try_emplace(pclCellule, *pclCellule, tabGetElements(tab));
    const CListeElementsBase tabSuivent = tabGetSuivent(tabVenus);
    const auto tabLit = [&] {
        CListeSubAgencement tab = CSurcharge::tabLitSurcharges(clFenetre, tabSuivent, PROP_XINITIAL);
        std::ranges::move(CSurcharge::tabLitSurcharges(clFenetre, tabSuivent, PROP_LARGEURINITIALE),
                          std::back_inserter(tab));
        return tab;
    };
    m_tabAvant = tabLit();
    CListeSubAgencement tabPropres;
    for (const int nId : {PROP_XINITIAL, PROP_LARGEURINITIALE})
        CSurcharge::bPrepareSurcharges(clFenetre, tabSuivent, nId, tabPropres);
    CSurcharge::AppliqueSurcharges(clFenetre, tabPropres, true);
    {
        const CAgencementTemporaire clBascule(clFenetre);
        for (const auto& clAgencement : clManager.tabGetAgencements()) {
            if (clAgencement->qwGetIdentifiant() == m_qwAgencement) continue;
            clManager.bSelectionneAgencement(clAgencement->qwGetIdentifiant());
            for (const auto& [stCle, tab] : tabConteneurs) {
                const CEBase* pclConteneur = stCle.second;
                if (const auto it = tabCellules.find(pclConteneur); it != tabCellules.end()) {
                    it->second.Suit();
                    continue;
                }
                for (const stVENU& st : tab) {
                    const SIZE taille = GetTailleAilleurs(st);
                    if (!st.bTaillePropre && taille != st.pcl->GetTaille()) st.pcl->ModifieTaille(taille, true);
                    SuiventColonnes(st);
                }
                const auto bMoinsVu = [](const stVENU& st) {
                    const SIZE taille = st.pcl->GetTaille(), vue = tailleVue(*st.pcl);
                    return vue.cx < std::min(taille.cx, st.vue.cx) || vue.cy < std::min(taille.cy, st.vue.cy) ||
                           (st.bDebutVu && !bDebutVu(*st.pcl));
                };
                RECT rcClient;
                if (std::ranges::none_of(tab, bMoinsVu) || !pclConteneur->bGetRectClient(rcClient)) continue;
                const CListeElementsBase tabEnsemble = tabGetElements(tab);
                const RECT rcAvant = UnionRectangles(tabEnsemble);
                RECT rcApres = rcAvant;
                bRameneDans(rcApres, rcClient);
                for (CEBase* pcl : tabEnsemble) {
                    RECT rc = pcl->GetRect();
                    OffsetRect(&rc, rcApres.left - rcAvant.left, rcApres.top - rcAvant.top);
                    bRameneDans(rc, rcClient);
                    if (rc != pcl->GetRect()) pcl->Deplace({rc.left, rc.top}); // as far in as it goes
                }
            }
        }
    }
    CSurcharge::ReassocieProprietesIdentiques(clFenetre, tabPropres);
    m_tabRamenes = tabLit();
}

// Their places are shared again, or those that the change gives back.
bool CFoncUtilPrerequisAgencement::bEtablitAvantAnnulation(CDocument* pclDoc, CView*)
{
    if (!bEtablit(pclDoc)) return false;
    CEFenetre& clFenetre = *static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine();
    CSurcharge::AnnuleSurcharges(clFenetre, m_tabRamenes);
    CSurcharge::AppliqueSurcharges(clFenetre, m_tabAvant, false);
    return true;
}

bool CFoncUtilPrerequisAgencement::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CFoncUtilPrerequis::bRefait(pclDoc, pclVue)) return false;
    CSurcharge::AppliqueSurcharges(*static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine(), m_tabRamenes, false);
    return true;
}

void CFoncUtilPrerequisAgencement::FusionnePrerequis(CFoncUtilPrerequis& clAutre, CDocument*)
{
    auto& clSuivant = static_cast<CFoncUtilPrerequisAgencement&>(clAutre);
    std::ranges::move(clSuivant.m_tabRamenes, std::back_inserter(m_tabRamenes));
    m_tabAvant.insert(m_tabAvant.begin(), clSuivant.m_tabAvant.begin(), clSuivant.m_tabAvant.end()); // the first lasts
}

bool CFoncUtilPrerequisAgencement::bPrerequisCompatible(CFoncUtilPrerequis& clAutre, CDocument*)
{
    const auto* pclAutre = dynamic_cast<CFoncUtilPrerequisAgencement*>(&clAutre);
    return pclAutre && pclAutre->m_qwAgencement == m_qwAgencement;
}

// The layout is gone when the change is its own deletion, which has to be undone all the same.
bool CFoncUtilPrerequisAgencement::bEtablit(CDocument* pclDoc) const
{
    auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (clManager.qwGetCourant() == m_qwAgencement || !clManager.pChercheAgencement(m_qwAgencement)) return true;
    AfficheAgencement(clDoc, m_qwAgencement);
    return clManager.qwGetCourant() == m_qwAgencement;
}
