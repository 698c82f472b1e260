#include "modifications/controls/deleting_controls.h"

#include "binding/model/element_references.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/layouts/docked_room.h"
#include "modifications/controls/abandoned_queries.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/side_bars.h"
#include "modifications/menus/context_menus.h"
#include "modifications/properties/stream_list.h"
#include "module/services/resource_strings.h"
#include "module/services/text_ids.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/template_layers.h"

#include <ranges>
#include <unordered_set>

namespace {
const CDeclareFoncUtil<CSuppChamp> s_clDeclaration(u"SupprimeSelection");

// What stands in the window for itself: controls, and what holds an array of them.
bool bSeRetire(const CEBase& clElement)
{
    return clElement.bEstChamp() || clElement.nGetTypeElement() == TYPE_SUPPORTINDICE;
}

// What docked panels take from their window, which grew for it.
stPLACEDOCK stGetPlaceRendue(const CEFenetre& clFenetre, const CListeElementsBase& tabElements)
{
    std::vector<IChampPanneauDockable*> tabDocks;
    for (const CEBase* pcl : tabElements)
        if (const auto* pclPanneau = dynamic_cast<const CEChampPanneauDockable*>(pcl);
            pclPanneau && pclPanneau->clGetDock().nGetCote() != DOCK_FLOTTANT)
            tabDocks.push_back(&pclPanneau->clGetDock());
    if (tabDocks.empty()) return {};
    IFenetreVivante& clVivante = *clFenetre.pGetFenetreVivante();
    const CXYString sAvant = clVivante.sGetConfigurationDock();
    const RECT rcAvant = tabDocks.front()->GetZoneLibre();
    for (IChampPanneauDockable* pclDock : tabDocks) pclDock->Libere();
    const RECT rc = tabDocks.front()->GetZoneLibre();
    clVivante.FixeConfigurationDock(sAvant);
    return stPLACEDOCK::stEntre(rcAvant, rc);
}

// A container that comes back into a bar may lie elsewhere than when its contents left it.
void SuitParent(CEBase& clElement, POINT ptAncienne)
{
    const POINT pt = clElement.GetPosition(), ptParent = clElement.pGetParentBase()->GetPosition();
    if (clElement.pGetParentBase()->pGetParent() && ptParent != ptAncienne)
        clElement.Deplace({pt.x + ptParent.x - ptAncienne.x, pt.y + ptParent.y - ptAncienne.y});
}
} // namespace

CSuppChamp::CSuppChamp(CListeElementsBase tabElements, DWORD dwOptions)
    : m_tabElements(std::move(tabElements)), m_dwOptions(dwOptions)
{
}

CSuppChamp::~CSuppChamp() = default;

// ---- Execution ------------------------------------------------------------------------------------------------------

// What a container holds comes before it. The parts that a control makes by itself stay in it. The last ones go
// first, so that the lists they leave have nothing to shift.
void CSuppChamp::ListeElements()
{
    std::unordered_set<const CEBase*> tabListes;
    const auto Ajoute = [&](auto&& fAjoute, CEBase& clElement) -> void {
        if (tabListes.contains(&clElement)) return;
        for (int i = clElement.nGetNbEnfants() - 1; !(m_dwOptions & SUPPRESSION_SANSENFANTS) && i >= 0; --i)
            if (CEBase& clEnfant = *clElement.pGetEnfantBase(i);
                !clEnfant.bTesteEtat(ETAT_INTERNE) || !bSeRetire(clEnfant))
                fAjoute(fAjoute, clEnfant);
        if (!bSeRetire(clElement)) return;
        tabListes.insert(&clElement);
        m_tabRetires.push_back({.pclElement = &clElement});
    };
    const CListeElementsBase tabElements = tabSansContenus(m_tabElements);
    for (CEBase* pclElement : tabElements | std::views::reverse) Ajoute(Ajoute, *pclElement);
}

bool CSuppChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    constexpr std::size_t POIDS_ELEMENT = 832;
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (!(m_dwOptions & SUPPRESSION_INTERNE)) AjouteLiensGraphiques(m_tabElements);
    ListeElements();
    if (m_tabRetires.empty()) return false;
    bAjouteTaille(pclDoc, m_tabRetires.size() * POIDS_ELEMENT);

    const CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    const stPLACEDOCK stPlace = stGetPlaceRendue(clFenetre, tabGetPartis());
    RECT rcBarres = clFenetre.GetZoneEntreBarres();
    OffsetRect(&rcBarres, stPlace.debut.cx, stPlace.debut.cy); // with all that the window holds
    RetireTous(clDoc);
    const CListeElementsBase tabPartis = tabGetPartis();
    FaitPlaceBords(clDoc, stPlace, {}, false);
    SuitBords(clDoc, tabPartis, rcBarres, !(m_dwOptions & SUPPRESSION_INTERNE));
    MemoriseDependances(clDoc, tabPartis);
    SupprimeFluxAbandonnes(clDoc, tabPartis);
    for (const CEBase* pclElement : tabPartis)
        if (CTemplateBase* pclTemplate = pGetTemplatePorte(*pclElement))
            clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CFoncSyncSuppTemplateMenuCtx>(*pclTemplate), pclVue);
    if (!(m_dwOptions & SUPPRESSION_INTERNE) && clDoc.bAvecInterface()) ProposeSupprimerRequetes(clDoc, tabPartis);
    m_clOrdre.Calcule(clDoc);
    MontreElements(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CSuppChamp::RetireTous(CDocEdite& clDoc)
{
    for (stRETIRE& st : m_tabRetires) {
        CEBase& clParent = *st.pclElement->pGetParentBase();
        st.ptParent = clParent.GetPosition();
        st.clLegs.Legue(*st.pclElement);
        clDoc.bRetireElement(*st.pclElement, &st.clCode, &st.nIndice);
        st.pclHors.reset(st.pclElement);
        if (clParent.bEstGroupant()) clDoc.SignaleModification(clParent, SUIVI_AUTRE);
    }
}

// The deleted controls, with those that stayed inside them.
CListeElementsBase CSuppChamp::tabGetPartis() const
{
    CListeElementsBase tabElements;
    for (const stRETIRE& st : m_tabRetires) tabElements.push_back(st.pclElement);
    for (std::size_t n = 0; n < tabElements.size(); ++n)
        for (int i = 0; i < tabElements[n]->nGetNbEnfants(); ++i)
            tabElements.push_back(tabElements[n]->pGetEnfantBase(i));
    return tabElements;
}

// What else speaks of the elements: the others that name them, and their groups.
void CSuppChamp::MemoriseDependances(CDocEdite& clDoc, const CListeElementsBase& tabElements)
{
    for (const stREFERENCEELEMENT& st : tabChercheReferences(*clDoc.pGetObjetFenetre(), tabElements))
        ModifiePropriete(*st.pclElement, st.nPropriete, st.clSans);
    m_clAnneaux.Retire(tabElements);

    CEActionBar* pclBarre = clDoc.pGetElementRacine()->pGetActionBar();
    if (!pclBarre || (m_dwOptions & SUPPRESSION_INTERNE)) return;
    for (const CEBase* pclElement : tabElements)
        if (pclElement->nGetTypeElement() == TYPE_IFRAMEACTIONBAR)
            ModifiePropriete(*pclBarre, PROP_ATTAVECZONEIFRAME, CAny());
}

void CSuppChamp::ModifiePropriete(CEBase& clElement, int nPropriete, const CAny& clValeur)
{
    bool bTrouve;
    const CAny clAvant = clElement.LitPropValeur(nPropriete, &bTrouve);
    if (bTrouve && clElement.bEcritProp(nPropriete, clValeur))
        m_tabChanges.push_back({&clElement, nPropriete, clValeur, clAvant});
}

// ---- Back and forth -------------------------------------------------------------------------------------------------

bool CSuppChamp::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_clOrdre.Applique(false);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    for (stRETIRE& st : m_tabRetires | std::views::reverse) {
        if (!st.pclHors) continue; // back since an attempt that stopped half-way
        SuitParent(*st.pclElement, st.ptParent);
        if (!clDoc.bInsereElement(*st.pclElement, st.clCode.pclGet(), st.nIndice)) return false;
        st.pclHors.release();
        st.clCode = nullptr;
        st.clLegs.Reprend(*st.pclElement);
    }
    for (const stCHANGEPROP& st : m_tabChanges | std::views::reverse)
        st.pclElement->bEcritProp(st.nPropriete, st.clAncienne);
    m_clAnneaux.Restaure();
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    SelectionneElements(pclVue, m_tabElements);
    return true;
}

bool CSuppChamp::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    RetireTous(clDoc);
    for (const stCHANGEPROP& st : m_tabChanges) st.pclElement->bEcritProp(st.nPropriete, st.clNouvelle);
    m_clAnneaux.Retire(tabGetPartis());
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    m_clOrdre.Applique(true);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

void CSuppChamp::OublieAnnulation()
{
    m_tabRetires.clear(); // what is inside containers first
    CGroupeFoncUtil::OublieAnnulation();
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CSuppChamp::sGetDescription(CXYString& sTexte)
{
    constexpr UINT SUPPRESSION = 326, COUPE = 2557, COUPE_SELECTION = 2558;
    const bool bCoupe = m_dwOptions & SUPPRESSION_COUPE;
    if (m_tabRetires.size() == 1)
        DecritTypeEtNom(bCoupe ? COUPE : SUPPRESSION, *m_tabRetires.front().pclElement, sTexte);
    else
        ChargeChaineDansXYString(bCoupe ? COUPE_SELECTION : TEXTE_SUPPRESSIONSELECTION, sTexte);
}

bool CSuppChamp::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    return clParametres.nGetNbParametre() == 0 && bPrendSelection(clParametres, pclVue, m_tabElements);
}
