#include "modifications/common/selected_elements.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/replay.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "base/ui/zoom.h"
#include "editing/layers/selection_view.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/tables/olap_part_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/names/name_scope.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/common/named_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/macro_recorder.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <map>
#include <unordered_set>

// ---- Selection ------------------------------------------------------------------------------------------------------

CListeElementsBase tabGetElements(const CElementSelectionArrayEx& tabSelection)
{
    CListeElementsBase tabElements;
    for (int i = 0; i < tabSelection.GetSize(); ++i)
        if (tabSelection.GetAt(i)->nGetGenre() == GENRE_ELEMENT)
            tabElements.push_back(static_cast<CEBase*>(tabSelection.GetAt(i)));
    return tabElements;
}

namespace {
CCalquePoignee* pGetCalque(CView* pclVue)
{
    const auto* pclSelection = dynamic_cast<const IVueSelection*>(pclVue);
    return pclSelection ? pclSelection->pGetCalqueSelection() : nullptr;
}

// The window's view has more to do than its layer.
void Selectionne(CView* pclVue, std::span<CEBase* const> tabElements, DWORD dwOptions)
{
    CElementSelectionArrayEx tabSelection;
    for (CEBase* pclElement : tabElements) tabSelection.Add(pclElement);
    if (auto* pclFenetre = dynamic_cast<IVueFenetre*>(pclVue))
        pclFenetre->bModifieSelection(tabSelection, dwOptions);
    else if (CCalquePoignee* pclCalque = pGetCalque(pclVue))
        pclCalque->bModifieSelection(tabSelection, dwOptions);
}
} // namespace

CListeElementsBase tabGetSelection(CView* pclVue)
{
    const CCalquePoignee* pclCalque = pGetCalque(pclVue);
    return pclCalque ? tabGetElements(pclCalque->GetSelection()) : CListeElementsBase();
}

void SelectionneElements(CView* pclVue, std::span<CEBase* const> tabElements)
{
    CCalquePoignee* pclCalque = pGetCalque(pclVue);
    if (!pclCalque) return;
    // The window is, when nothing else is. Options are chosen in their menu: here no key could reach them.
    if (tabElements.empty() || tabElements.front()->nGetTypeElement() == TYPE_OPTIONMENU)
        return pclCalque->RafraichitEtatCommandes();
    // What is undone on a hidden pane must be seen, or the next key would change it unseen.
    MontreVoletsDe(*tabElements.front());
    if (std::ranges::equal(tabGetSelection(pclVue), tabElements)) return;
    pclCalque->ToutDeselectionner(); // one element among several selected ones would leave them selected
    Selectionne(pclVue, tabElements, SELECTION_LISTE | SELECTION_SEUL);
}

void SelectionneElement(CView* pclVue, CEBase& clElement)
{
    CEBase* const tabElement[] = {&clElement};
    Selectionne(pclVue, tabElement, SELECTION_REMPLACE);
}

void EnregistreSelection(CDocEdite& clDoc, const CElementSelectionArrayEx& tabSelection)
{
    IEnregistreurMacro* pclMacro = pGetEnregistreurPour(clDoc);
    if (!pclMacro || !clDoc.clGetContremaitre().bAuRepos()) return;
    CXYString sNoms;
    for (const CEBase* pclElement : tabGetElements(tabSelection)) {
        if (!sNoms.bEstVide()) sNoms.nAjoute(u",");
        sNoms += sNomDistinct(*pclElement, pclElement->pGetFenetre());
    }
    if (sNoms.bEstVide() && !tabSelection.IsEmpty()) { // zones have no names: they are found by their place
        const RECT rc = tabSelection[0]->GetRect();
        return pclMacro->AjoutePas(u"KXFEN", u"Selection", u"Rect(%d,%d,%d,%d),1",
                                   Arguments(rc.left, rc.top, rc.right, rc.bottom));
    }
    pclMacro->AjoutePas(u"KXFEN", u"Selection", sNoms.bEstVide() ? u"0" : u"TEXT(%s)", Arguments(sNoms.sGetChaine()));
}

bool bPrendSelection(IPiloteCommande& clParametres, CView* pclVue, CListeElementsBase& tabElements)
{
    tabElements = tabGetSelection(pclVue);
    if (tabElements.empty()) clParametres.FixeErreur(u"Pas de champ selectionne");
    return !tabElements.empty();
}

CEBase* pGetElementPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue)
{
    CXYString sNom;
    if (!clParametres.GetParametreTexte(1, sNom)) {
        const CListeElementsBase tabSelection = tabGetSelection(pclVue);
        return tabSelection.empty() ? nullptr : tabSelection.front();
    }
    CEBase* pclElement = pChercheDepuisScript(*pclDoc, sNom);
    if (pclElement) SelectionneElement(pclVue, *pclElement);
    return pclElement;
}

CXYString sNomPourScript(const CEBase& clElement)
{
    if (!clElement.pGetParent()) return clElement.sGetNom();
    // With its containers: super-controls may hold namesakes.
    const CXYString sChemin = sNomDistinct(clElement, clElement.pGetFenetre());
    if (dynamic_cast<const CEPartieOLAP*>(&clElement)) // never selected: its table is
        return sChaineFormatee(u"%s,%d", sNomPourScript(*clElement.pGetParentBase()).sGetChaine(),
                               clElement.nIndiceDansParent());
    if (!clElement.bTesteEtat(ETAT_SOUSELEMENT)) return sChemin;
    return sChaineFormatee(u"%s,%d", sChemin.sGetChaine(), clElement.nIndiceDansParent());
}

CEBase* pChercheDepuisScript(CDocument& clDoc, const CXYString& sTexte)
{
    const int nVirgule = sTexte.nCherche(u",");
    const CXYString sNom = nVirgule < 0 ? sTexte : sTexte.Gauche(nVirgule);
    const CObjetFenetre& clObjet = *static_cast<CDocEdite&>(clDoc).pGetObjetFenetre();
    CEBase* pclElement = clObjet.pChercheElementParNom(sNom, true);
    if (!pclElement) pclElement = clObjet.pChercheElementParNom(sNom);
    if (!pclElement || nVirgule < 0) return pclElement;
    CEBase* pclEnfant = pclElement->pGetEnfantBase(_wtoi(sTexte.sGetChaine() + nVirgule + 1));
    return pclEnfant ? pclEnfant : pclElement;
}

CEBase* pPrendElementNomme(IPiloteCommande& clParametres, int nParametre, CDocument& clDoc)
{
    const CXYString sNom = clParametres.sGetParametre(nParametre);
    CEBase* pclElement = pChercheDepuisScript(clDoc, sNom);
    if (!pclElement) clParametres.FixeErreur(sChaineFormatee(u"Le champ '%s' est inconnu", sNom));
    return pclElement;
}

void MontreElements(CDocEdite& clDoc, CEBase* pclNouveau)
{
    if (clDoc.clGetContremaitre().bModificationEnCours())
        return clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_ENREGISTRE);
    if (!pclNouveau) return clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
    CIndicationElements clIndication(pclNouveau);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
}

bool bConcerneElements(CReplayFoncUtilSelection& clSelection, std::span<CEBase* const> tabElements)
{
    auto* pclSelection = dynamic_cast<CReplayFoncUtilSelectionEBase*>(&clSelection);
    return pclSelection && pclSelection->bAjouteElements(tabElements);
}

CListeElementsBase tabSansContenus(std::span<CEBase* const> tabElements)
{
    const std::unordered_set<const CElementSelection*> tabListes(tabElements.begin(), tabElements.end());
    CListeElementsBase tabRestants;
    for (CEBase* pclElement : tabElements) {
        const CElementSelection* pcl = pclElement->pGetParent();
        while (pcl && !tabListes.contains(pcl)) pcl = pcl->pGetParent();
        if (!pcl) tabRestants.push_back(pclElement);
    }
    return tabRestants;
}

CEBase* pGetConteneurMontre(CEBase* pclConteneur)
{
    constexpr int TYPES_AVECVOLETS[] = {TYPE_ONGLET, TYPE_BOITEAOUTILS, TYPE_RUBAN};
    if (pclConteneur && std::ranges::count(TYPES_AVECVOLETS, pclConteneur->nGetTypeElement()) > 0)
        pclConteneur = pclConteneur->pGetEnfantBase(pclConteneur->nLitProp(PROP_VALEUR) - 1);
    constexpr int ZONE_MULTILIGNE = 97; // stands for its first line
    if (pclConteneur && pclConteneur->nGetTypeElement() == ZONE_MULTILIGNE) return pclConteneur->pGetEnfantBase(0);
    const bool bGroupes = pclConteneur && pclConteneur->pCastCEVoletRuban() && pclConteneur->nGetNbEnfants();
    return bGroupes ? pclConteneur->pGetEnfantBase(pclConteneur->nGetNbEnfants() - 1) : pclConteneur;
}

RECT UnionRectangles(std::span<CEBase* const> tabElements)
{
    RECT rcUnion{};
    for (const CEBase* pclElement : tabElements) {
        const RECT rc = pclElement->GetRect(), rcAvant = rcUnion;
        UnionRect(&rcUnion, &rcAvant, &rc);
    }
    return rcUnion;
}

RECT rcGetVisible(const CEBase& clElement)
{
    constexpr int POIGNEE = 6;
    RECT rc;
    // The element's frame keeps its zoom: the mouse may be dragging it.
    const int nZoom = clElement.pGetTracker() ? clElement.pGetTracker()->nGetZoom() : 100;
    if (clElement.bGetRectTracker(rc, nZoom))
        DezoomRect(rc, nZoom);
    else
        rc = clElement.GetRect();
    InflateRect(&rc, POIGNEE, POIGNEE);
    const RECT rcAutres = rcGetEntraine(clElement);
    UnionRect(&rc, &rc, &rcAutres);
    return rc;
}

RECT rcGetEntraine(const CEBase& clElement)
{
    constexpr int REPETENT[] = {TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_TABLEHIERARCHIQUE};
    CEBaseCommun* pclAutour = nullptr;
    if (clElement.bAncetreDeType(REPETENT, &pclAutour)) return rcGetVisible(*pclAutour->pGetElementBase());
    if (clElement.nGetTypeElement() != TYPE_BOUTON || !clElement.pGetParentBase()) return {};
    const RECT rc = clElement.GetRect(), rcParent = clElement.pGetParentBase()->GetRect();
    return {rcParent.left, rc.top, rcParent.right, rc.bottom}; // pictures of equal buttons beside it follow its own
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void DecritElement(UINT nTexte, const CEBase& clElement, CXYString& sTexte)
{
    const CEBase* pclNomme = &clElement; // the table of a combo has no name
    while (pclNomme->sGetNom().bEstVide() && pclNomme->pGetParentBase()) pclNomme = pclNomme->pGetParentBase();
    bFormateRessourceXY(nTexte, sTexte, pclNomme->sGetNom().sGetChaine());
}

void DecritTypeEtNom(UINT nTexte, const CEBase& clElement, CXYString& sTexte)
{
    CXYString sType = sTexteRessource(static_cast<UINT>(clElement.nGetIdNomType()));
    CTString sMinuscules(sType);
    sMinuscules.Minuscules();
    bFormateRessourceXY(nTexte, sTexte, sMinuscules.pszGetChaine(), clElement.sGetNom().sGetChaine());
}

void DecritElements(UINT nUn, UINT nPlusieurs, std::span<CEBase* const> tabElements, CXYString& sTexte)
{
    if (tabElements.size() == 1)
        DecritElement(nUn, *tabElements.front(), sTexte);
    else
        ChargeChaineDansXYString(nPlusieurs, sTexte);
}

// ---- Graphic links --------------------------------------------------------------------------------------------------

void AjouteLiensGraphiques(CListeElementsBase& tabElements)
{
    CEChampLienGraphique::bLiensInternes(CListeElementsBase(tabElements), tabElements);
}

bool bEstExtremiteLienGraphique(const CEBase& clElement) { return CEChampLienGraphique::bEstRelie(clElement); }
