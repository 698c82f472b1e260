#include "features/layouts/layout_prerequisite.h"

#include "autres/commun_editeur/undo/change_counter.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/window/edge_bands.h"
#include "elements/window/window_element.h"
#include "features/layouts/former_places.h"
#include "modifications/geometry/followed_cells.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/frame/multi_view_frame.h"

#include <algorithm>
#include <iterator>
#include <optional>
#include <ranges>
#include <span>

CFoncUtilPrerequisAgencement::CFoncUtilPrerequisAgencement(std::unique_ptr<CFoncUtil> pclFonc,
                                                           const IFoncPlaces* pclPlaces, const CFoncVenus* pclVenus,
                                                           std::uint64_t qwAgencement, bool bEtape)
    : CFoncUtilPrerequis(std::move(pclFonc)),
      m_pclPlaces(pclPlaces),
      m_pclVenus(pclVenus),
      m_qwAgencement(qwAgencement),
      m_bEtape(bEtape)
{
}

std::unique_ptr<CFoncUtil> CFoncUtilPrerequisAgencement::pEnveloppe(std::unique_ptr<CFoncUtil> pclFonc,
                                                                    const CDocFenetre& clDoc)
{
    const CEFenetre* pclFenetre = clDoc.pGetElementRacine();
    const std::uint64_t qwCourant = pclFenetre ? pclFenetre->clGetAgencements().qwGetCourant() : 0;
    if (!qwCourant && (bChangeEnCours(clDoc) || !bAvecLayouts(clDoc))) return pclFonc;
    const auto* pclPlaces = dynamic_cast<const IFoncPlaces*>(pclFonc.get());
    const auto* pclVenus = dynamic_cast<const CFoncVenus*>(pclFonc.get());
    return std::make_unique<CFoncUtilPrerequisAgencement>(std::move(pclFonc), pclPlaces, pclVenus, qwCourant,
                                                          !clDoc.clGetContremaitre().bAuRepos());
}

// How many changes run, each a step of the one before.
static int s_nEnCours = 0;
struct stETAPE
{
    stETAPE() { ++s_nEnCours; }
    ~stETAPE() { --s_nEnCours; }
};

// All that may move for them is dissociated while the change runs.
void CFoncUtilPrerequisAgencement::GardeApparenceIci(CDocFenetre& clDoc)
{
    const auto* pclApparence = dynamic_cast<const IFoncApparence*>(&clGetFonc());
    const CEBase* pcl = pclApparence ? pclApparence->pGetHabille() : nullptr;
    if (!pcl || !clDoc.pGetElementRacine()->clGetAgencements().bEstDissociee(*pcl, PROP_STYLE)) return;
    CListeElementsBase tab;
    while ((pcl = pcl->pGetParentBase())) std::ranges::copy(tabGetEnfants(*pcl), std::back_inserter(tab));
    InitMode(clDoc, MODE_DISSOCIE);
    TailleSelection(clDoc, tab);
}

bool CFoncUtilPrerequisAgencement::bExecuteDedans(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    const bool bPremier = !s_nEnCours;
    const stETAPE stEtape;
    const CCellulesAvant clCellules = bPremier ? CCellulesAvant(clDoc) : CCellulesAvant();
    GardeApparenceIci(clDoc);
    m_bFait = CFoncUtilPrerequis::bExecute(pclDoc, pclVue);
    ApresExecution(clDoc);
    if (m_bFait && !clCellules.bEstVide()) {
        m_nAvantCellules = m_tabAilleurs.size();
        m_pclCellules = std::make_unique<CFoncGroupement>(u"");
        clCellules.Suit(clDoc);
        m_pclCellules->Termine();
        if (m_pclCellules->bEstVide()) m_pclCellules.reset();
    }
    return m_bFait;
}

int CFoncUtilPrerequisAgencement::nGetCleFusion()
{
    return m_pclCellules ? m_pclCellules->nGetCleFusion() : CFoncUtilPrerequis::nGetCleFusion();
}

bool CFoncUtilPrerequisAgencement::bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc)
{
    return m_pclCellules ? m_pclCellules->bAbsorbe(pclFonc, pclDoc) : CFoncUtilPrerequis::bAbsorbe(pclFonc, pclDoc);
}

template <class... T>
void CFoncUtilPrerequisAgencement::Ramene(CEFenetre& clFenetre, T&&... reste)
{
    if (CPlaceAilleurs cl; cl.bRamene(clFenetre, std::forward<T>(reste)...)) m_tabAilleurs.push_back(std::move(cl));
}

bool CFoncUtilPrerequisAgencement::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!bEtablit(pclDoc)) return false;
    const CAgencementEdManager& clManager = static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine()->clGetAgencements();
    for (const auto& cl : clManager.tabGetAgencements())
        if (cl.pclGet() != clManager.pGetCourant() && cl->bIntact())
            m_tabIntacts.emplace_back(cl->qwGetIdentifiant(), cl->m_stIntact);
    try {
        if (!bExecutePartout(pclDoc, pclVue)) return false;
    } catch (...) { // maybe while another layout was current
        m_bFait ? bAnnule(pclDoc, pclVue) : bEtablit(pclDoc);
        throw;
    }
    for (const auto& [qwAgencement, st] : m_tabIntacts)
        if (CAgencementEd* pcl = clManager.pChercheAgencement(qwAgencement)) pcl->NoteIntact();
    return true;
}

void CFoncUtilPrerequisAgencement::EchangeIntacts(const CDocFenetre& clDoc)
{
    for (auto& [qwAgencement, st] : m_tabIntacts)
        if (CAgencementEd* pcl = clDoc.pGetElementRacine()->clGetAgencements().pChercheAgencement(qwAgencement))
            std::swap(st, pcl->m_stIntact);
}

bool CFoncUtilPrerequisAgencement::bExecutePartout(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = *static_cast<CDocFenetre*>(pclDoc);
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    const auto Ajoute = [this](std::vector<CPlaceAilleurs> tab) {
        std::ranges::move(tab, std::back_inserter(m_tabAilleurs));
    };
    if (m_pclVenus) {
        Ajoute(CPlaceAilleurs::tabRend(clFenetre)); // they may come back
        CGrandis tabGrandis = m_pclVenus->tabGetGrandis();
        const auto tabMoindres = std::ranges::stable_partition(
            tabGrandis, [](const stGRANDI& st) { return st.plus.cx >= 0 && st.plus.cy >= 0; });
        Ajoute(CPlaceAilleurs::tabRemonte(clFenetre, CGrandis(tabMoindres.begin(), tabMoindres.end())));
        tabGrandis.erase(tabMoindres.begin(), tabMoindres.end());
        Ramene(clFenetre, m_pclVenus->tabGetNouveaux(), CConteneurs(), false, tabGrandis);
    }
    if (s_nEnCours || m_bEtape || clManager.nGetNb() < 2) return bExecuteDedans(pclDoc, pclVue);
    const CConteneurs tabAvant = tabGetConteneurs(clDoc);
    std::optional<CPlacesAvant> clAvant;
    if (m_pclPlaces && m_pclPlaces->bGardeRangs()) clAvant.emplace(clFenetre, m_pclPlaces->qwGetReference(clDoc));
    if (!bExecuteDedans(pclDoc, pclVue)) return false;
    if (m_pclPlaces && m_pclPlaces->bToutEnPlace(clDoc)) return true;
    const bool bCopies = m_pclPlaces && m_pclPlaces->bCopieIci();
    std::vector<CEBase*> tabVenus = tabGetVenus(clDoc, tabAvant, bCopies);
    std::erase_if(tabVenus, [this](const CEBase* pcl) { return m_pclPlaces && m_pclPlaces->bAPlace(*pcl); });
    if (m_pclPlaces) std::ranges::copy(m_pclPlaces->tabGetDeplaces(clDoc), std::back_inserter(tabVenus));
    std::erase_if(tabVenus, [](const CEBase* pcl) { return bLongeBord(*pcl); }); // which they do in each layout
    const std::uint64_t qwIci = clManager.qwGetCourant();
    if (m_pclPlaces) clManager.bSelectionneAgencement(m_pclPlaces->qwGetReference(clDoc));
    if (clAvant) std::ranges::copy(clAvant->tabOublieEcartes(clFenetre, tabVenus), std::back_inserter(tabVenus));
    Ramene(clFenetre, tabVenus, tabAvant, bCopies, CGrandis(), clAvant ? &*clAvant : nullptr);
    clManager.bSelectionneAgencement(qwIci);
    Ajoute(CPlaceAilleurs::tabRend(clFenetre));
    if (m_pclPlaces) m_pclPlaces->Placees(clDoc);
    return true;
}

bool CFoncUtilPrerequisAgencement::bEtablitAvantAnnulation(CDocument* pclDoc, CView*)
{
    if (!bEtablit(pclDoc)) return false;
    CEFenetre& clFenetre = *static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine();
    const std::span tabAilleurs(m_tabAilleurs);
    for (CPlaceAilleurs& cl : tabAilleurs.subspan(m_nAvantCellules) | std::views::reverse) cl.Annule(clFenetre);
    if (m_pclCellules && !m_pclCellules->bAnnule(pclDoc, nullptr)) return false;
    for (CPlaceAilleurs& cl : tabAilleurs.first(m_nAvantCellules) | std::views::reverse) cl.Annule(clFenetre);
    return true;
}

bool CFoncUtilPrerequisAgencement::bEtablitAvantRetablissement(CDocument* pclDoc, CView*)
{
    if (!bEtablit(pclDoc)) return false;
    Refait(*static_cast<CDocFenetre*>(pclDoc));
    return true;
}

bool CFoncUtilPrerequisAgencement::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CFoncUtilPrerequis::bRefait(pclDoc, pclVue)) return false;
    CEFenetre& clFenetre = *static_cast<CDocFenetre*>(pclDoc)->pGetElementRacine();
    const std::span tabAilleurs(m_tabAilleurs);
    for (CPlaceAilleurs& cl : tabAilleurs.first(m_nAvantCellules)) cl.Refait(clFenetre);
    if (m_pclCellules && !m_pclCellules->bRefait(pclDoc, nullptr)) return false;
    for (CPlaceAilleurs& cl : tabAilleurs.subspan(m_nAvantCellules)) cl.Refait(clFenetre);
    Repartage(*static_cast<CDocFenetre*>(pclDoc));
    EchangeIntacts(*static_cast<CDocFenetre*>(pclDoc));
    return true;
}

bool CFoncUtilPrerequisAgencement::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    EchangeIntacts(*static_cast<CDocFenetre*>(pclDoc)); // first: the change may bring all that layouts had
    if (CFoncUtilPrerequis::bAnnule(pclDoc, pclVue)) {
        Annule(*static_cast<CDocFenetre*>(pclDoc));
        Repartage(*static_cast<CDocFenetre*>(pclDoc));
        return true;
    }
    EchangeIntacts(*static_cast<CDocFenetre*>(pclDoc));
    return false;
}

void CFoncUtilPrerequisAgencement::FusionnePrerequis(CFoncUtilPrerequis& clAutre, CDocument*)
{
    auto& clFusionnee = static_cast<CFoncUtilPrerequisAgencement&>(clAutre);
    std::ranges::move(clFusionnee.m_tabAilleurs, std::back_inserter(m_tabAilleurs));
    ReprendDissociations(clFusionnee);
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
