// How the selection of the edited window changes, and who is told.

#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/layers/layers.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/selection.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"

#include <algorithm>

namespace {

constexpr int BEAUCOUP = 20;               // from there on the hourglass shows
constexpr int MAX_CADRES_REDESSINES = 100; // more frames than that cost more than the whole view

// The distinct name goes along because NotifieRetrait later uses it to tell the host which element
// leaves.
stDESCRIPTEURSELECTION stDecrit(const CElementSelection& clElement)
{
    return {clElement.sGetNom(), sNomDistinct(clElement)};
}

// The hourglass, when it's worth it.
class CAttenteSi
{
public:
    // CWaitCursor shows the hourglass while it lives, so this object must be a named local that
    // spans the whole slow part.
    explicit CAttenteSi(bool bAttend)
    {
        if (bAttend) m_pclAttente = std::make_unique<CWaitCursor>();
    }

private:
    std::unique_ptr<CWaitCursor> m_pclAttente;
};

} // namespace

// ---- Who is told ---------------------------------------------------------------------------------------------------

bool CCalquePoignee::bVueActive() const
{
    // A view outside any frame counts as inactive, so neither the host nor the observer hears of
    // it.
    const CFrameWnd* pclCadre = m_pclVue->GetParentFrame();
    return pclCadre && pclCadre->GetActiveView() == m_pclVue;
}

// Null when the view has no document of this kind. Callers take that as no objection: the host and
// the observer are then told.
const IDocumentSelection* CCalquePoignee::pGetDocumentSelection() const
{
    const CView* pclVue = DYNAMIC_DOWNCAST(CView, m_pclVue);
    return pclVue ? dynamic_cast<const IDocumentSelection*>(pclVue->GetDocument()) : nullptr;
}

// Null means that the host must not be told now. The answer depends on the active view and on the
// document, so it is asked anew for each change rather than kept.
IServiceSelectionHote* CCalquePoignee::pGetHote() const
{
    IApplicationHote* pclHote = pGetApplicationHote();
    if (!pclHote || m_bHoteIgnore || !bVueActive()) return nullptr;
    const IDocumentSelection* pclDoc = pGetDocumentSelection();
    return !pclDoc || pclDoc->bSelectionVersHote() ? pclHote->pGetServiceSelection() : nullptr;
}

// Same conditions as for the host, except that m_bHoteIgnore plays no part and the document
// answers separately for each of the two.
IObservateurSelection* CCalquePoignee::pGetObservateur() const
{
    if (!m_pclObservateur || !bVueActive()) return nullptr;
    const IDocumentSelection* pclDoc = pGetDocumentSelection();
    return !pclDoc || pclDoc->bSelectionVersObservateur() ? m_pclObservateur : nullptr;
}

// Between opening and closing, the host receives the elements one by one inside its own batch,
// while the observer gets the whole list of names at the end. SurChangementSelection also runs
// just once, on closing. m_bLot is a plain flag, not a counter: batches can't be nested, since
// closing an inner one would end the outer one too.
void CCalquePoignee::OuvreLot(bool bOuvre)
{
    m_bLot = bOuvre;
    m_nRedessinesLot = 0;
    if (IServiceSelectionHote* pclHote = pGetHote()) bOuvre ? pclHote->DebutLot() : pclHote->FinLot();
    if (bOuvre) return;
    if (IObservateurSelection* pcl = pGetObservateur()) pcl->FixeSelectionNoms(tabGetNoms(), m_nReference);
    SurChangementSelection();
}

// In the order of the selection. Elements without a name are left out, so the list may be shorter
// than the selection.
std::vector<CXYString> CCalquePoignee::tabGetNoms() const
{
    std::vector<CXYString> tabNoms;
    for (const CElementSelection* pclElement : m_tabSelection)
        if (!pclElement->sGetNom().bEstVide()) tabNoms.push_back(pclElement->NomComplet());
    return tabNoms;
}

// Tells the host the whole selection again, in one batch, though nothing has changed. With an
// empty selection it is the window that is told.
void CCalquePoignee::RepublieSelectionHote()
{
    IServiceSelectionHote* pclHote = pGetHote();
    if (!pclHote) return;
    pclHote->DebutLot();
    if (m_tabSelection.IsEmpty()) {
        m_bFenetreSelectionnee = false; // so that it's told again
        SelectionneFenetre(false);
    }
    const CAttenteSi clAttente(nGetNbSelection() > BEAUCOUP);
    for (const CElementSelection* pclElement : m_tabSelection) pclHote->AjouteObjetLot(stDecrit(*pclElement));
    pclHote->FinLot();
}

void CCalquePoignee::RepublieSelectionObservateur()
{
    IObservateurSelection* pclObservateur = pGetObservateur();
    if (!pclObservateur) return;
    if (m_tabSelection.IsEmpty()) {
        // No need to reset m_bFenetreSelectionnee as for the host: SelectionneFenetre tells the
        // observer even when the window was selected already.
        SelectionneFenetre(false);
        return;
    }
    const CAttenteSi clAttente(nGetNbSelection() > BEAUCOUP);
    pclObservateur->FixeSelectionNoms(tabGetNoms(), m_nReference);
}

// ---- One element at a time -----------------------------------------------------------------------------------------

bool CCalquePoignee::bSelectionnable(const CElementSelection* pclElement) const
{
    // A sub-element can't be selected unless it has ETAT_VERROU_PROPRE; bAjouteElement turns to
    // its parent instead.
    if (pclElement->bTesteEtat(ETAT_SOUSELEMENT) && !pclElement->bTesteEtat(ETAT_VERROU_PROPRE)) return false;
    return !pclElement->bTesteEtat(ETAT_INTOUCHABLE) && !pclElement->bTesteEtat(ETAT_PASCIBLE) &&
           !pclElement->bTesteEtat(ETAT_SAUTE);
}

// True when the element, or its parent in its place, is selected afterwards, even if it was
// before. False lets bFaitLeTour try the next one of a pile.
bool CCalquePoignee::bAjouteElement(CElementSelection* pclElement, bool bNotifie)
{
    // Goes up one level only; the parent must then pass bSelectionnable itself.
    if (pclElement->bTesteEtat(ETAT_SOUSELEMENT) && !pclElement->bTesteEtat(ETAT_VERROU_PROPRE))
        pclElement = pclElement->pGetParent();
    if (!pclElement || !bSelectionnable(pclElement)) return false;
    AjouteElement(pclElement, bNotifie);
    return true;
}

// The window's handles go.
void CCalquePoignee::QuitteFenetre()
{
    // Redrawn only if the window was selected until now; a null element stands for the window's
    // frame.
    if (std::exchange(m_bFenetreSelectionnee, false)) InvalideElement(nullptr);
}

void CCalquePoignee::AjouteElement(CElementSelection* pclElement, bool bNotifie)
{
    // m_tabContenus answers whether an element is selected, m_tabSelection keeps the order. Both
    // must change together; a duplicate stops here, before it reaches the array or anyone is told.
    if (!m_tabContenus.insert(pclElement).second) return;
    m_tabSelection.Add(pclElement);
    QuitteFenetre();
    InvalideElement(pclElement);
    if (nGetNbSelection() == 2) InvalideElement(pGetPrincipal()); // alone, it looked different
    if (bNotifie) {
        // Inside a batch the host only collects; outside, the element is announced on its own.
        if (IServiceSelectionHote* pclHote = pGetHote())
            m_bLot ? pclHote->AjouteObjetLot(stDecrit(*pclElement)) : pclHote->SelectionneObjet(stDecrit(*pclElement));
        // Nothing for the observer during a batch, because OuvreLot sends it all names on closing.
        // An element without a name is never announced to it.
        IObservateurSelection* pclObservateur =
            m_bLot || pclElement->sGetNom().bEstVide() ? nullptr : pGetObservateur();
        // The first element starts a new selection for the observer, later ones are added to it.
        if (pclObservateur && nGetNbSelection() == 1)
            pclObservateur->SelectionneNom(pclElement->NomComplet(), m_nReference);
        else if (pclObservateur)
            pclObservateur->AjouteNom(pclElement->NomComplet(), m_nReference);
    }
    if (!m_bLot && !m_pclLasso) SurChangementSelection(); // a batch and a lasso tell it once, at their end
}

void CCalquePoignee::RetireElement(CElementSelection* pclElement, bool bRedessine, bool bNotifie)
{
    // An element that isn't selected changes nothing and nobody is told.
    if (!m_tabContenus.erase(pclElement)) return;
    m_tabSelection.RemoveAt(m_tabSelection.nIndice(pclElement));
    if (bRedessine) {
        InvalideElement(pclElement);
        InvalideElement(pGetPrincipal()); // the next main element; without any, the window's handles show
    }
    if (bNotifie) NotifieRetrait(*pclElement);
    if (!m_pclLasso) SurChangementSelection();
}

// The host knows the element by its distinct name, the observer by its full name. The observer
// isn't told of an element without a name, as it was never given one.
void CCalquePoignee::NotifieRetrait(const CElementSelection& clElement) const
{
    if (IServiceSelectionHote* pclHote = pGetHote()) pclHote->DeselectionneObjet(sNomDistinct(clElement));
    IObservateurSelection* pclObservateur = clElement.sGetNom().bEstVide() ? nullptr : pGetObservateur();
    if (pclObservateur) pclObservateur->RetireNom(clElement.NomComplet(), m_nReference);
}

// What an undone or deleted change took away. In one go: it may be everything.
bool CCalquePoignee::bRetirePartis()
{
    // What was taken out of a window still knows its parent; the window doesn't know it any more.
    const CObjetFenetre* pclObjet = m_pclRacine ? m_pclRacine->pGetInfoRacine() : nullptr;
    // Without a root everything is gone; the root itself never is.
    const auto bParti = [&](const CElementSelection* pcl) {
        if (!m_pclRacine) return true;
        if (pcl == m_pclRacine) return false;
        // The genre is checked before the cast to CEBase, so elements of another genre are judged
        // by their ancestry alone.
        const bool bRetire = pclObjet && pcl->nGetGenre() == GENRE_ELEMENT && pcl != pclObjet->pGetFenetre() &&
                             !pclObjet->bContientElement(static_cast<const CEBase*>(pcl));
        return bRetire || !pcl->bEstDescendantDe(m_pclRacine);
    };

    // The remaining elements are gathered and put in place at the end, so the array isn't changed
    // while it is walked and no search is needed for each removal. SurChangementSelection runs
    // once for all of them.
    CElementSelectionArrayEx tabRestent;
    for (CElementSelection* pclElement : m_tabSelection) {
        if (!bParti(pclElement)) {
            tabRestent.Add(pclElement);
            continue;
        }
        m_tabContenus.erase(pclElement);
        NotifieRetrait(*pclElement);
    }
    // Same number as before: nothing went, so nobody is told. Frames aren't redrawn here;
    // Invalide, which calls this, repaints everything afterwards.
    if (tabRestent.GetSize() == nGetNbSelection()) return false;
    m_tabSelection = std::move(tabRestent);
    SurChangementSelection();
    return true;
}

// Leaves neither elements nor the window selected, and doesn't run SurChangementSelection or tell
// the observer. The caller has to add something or end with TermineModification, which selects the
// window when nothing else is.
void CCalquePoignee::ToutDeselectionner()
{
    IServiceSelectionHote* pclHote = pGetHote();
    if (m_tabSelection.IsEmpty()) {
        if (pclHote && m_bFenetreSelectionnee && m_pclRacine) pclHote->DeselectionneObjet(m_pclRacine->NomComplet());
        QuitteFenetre();
        return;
    }
    if (pclHote) pclHote->VideSelection();
    // Copied first: the frames to redraw are still needed once the lists are empty.
    const CElementSelectionArrayEx tabAnciens = m_tabSelection;
    m_tabSelection.RemoveAll();
    m_tabContenus.clear();
    // From 101 elements on, the whole layer is painted again instead of each frame.
    if (tabAnciens.GetSize() > MAX_CADRES_REDESSINES)
        InvalideRect();
    else
        for (CElementSelection* pclElement : tabAnciens) InvalideElement(pclElement);
}

// Makes the window the selected thing. The host and SurChangementSelection hear of it only if it
// wasn't selected before, the observer each time. bRedessine also marks the window's frame for
// painting.
void CCalquePoignee::SelectionneFenetre(bool bRedessine)
{
    if (bRedessine) InvalideElement(nullptr);
    // The flag is set even without a root; in that case nobody is told.
    const bool bDejaSelectionnee = std::exchange(m_bFenetreSelectionnee, true);
    if (!m_pclRacine) return;
    if (IServiceSelectionHote* pclHote = bDejaSelectionnee ? nullptr : pGetHote())
        pclHote->SelectionneObjet(stDecrit(*m_pclRacine));
    if (IObservateurSelection* pclObservateur = pGetObservateur()) {
        const CXYString sNom = m_pclRacine->sGetNom().bEstVide() ? CXYString() : m_pclRacine->NomComplet();
        if (!sNom.bEstVide()) pclObservateur->SelectionneNom(sNom, m_nReference);
        // The last argument is true for a window with a name; without one it follows bRedessine.
        pclObservateur->FenetreSelectionnee(m_nReference, sNom, sNom.bEstVide() ? bRedessine : true);
    }
    if (!bDejaSelectionnee) SurChangementSelection();
}

// ---- Drawing again only what changed -------------------------------------------------------------------------------

void CCalquePoignee::RedessineRegion(CRgn& clRegion)
{
    // The region comes in the layer's coordinates and is shifted to those of the view. It is
    // changed in place, so a caller can't use it again as it was.
    const POINT ptOrigine = GetOrigine();
    clRegion.OffsetRgn(-ptOrigine.x, -ptOrigine.y);
    // This only marks the region; painting follows later. That's why a caller may ask for it
    // before it has finished changing the selection.
    m_pclVue->RedrawWindow(nullptr, clRegion, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

void CCalquePoignee::RedessineCadre(const CElementSelection& clElement)
{
    CRgn clRegion;
    // An empty region, since the object needs a GDI region before the tracker's shape can be put
    // into it.
    clRegion.CreateRectRgn(0, 0, 0, 0);
    clElement.CreeRegionTracker(clRegion, this, m_pclVue, m_nZoom);
    RedessineRegion(clRegion);
}

void CCalquePoignee::RedessineContour(const CElementSelection& clElement)
{
    RECT rc = clElement.GetRect();
    ZoomRect(rc, m_nZoom);
    CRgn clRegion, clDedans;
    clRegion.CreateRectRgnIndirect(&rc);
    // Taking the rectangle that is one pixel smaller on each side out of the full one leaves a
    // ring one pixel wide. This covers the outline that DessineParent draws, without repainting
    // the inside of the container.
    InflateRect(&rc, -1, -1);
    clDedans.CreateRectRgnIndirect(&rc);
    clRegion.CombineRgn(&clRegion, &clDedans, RGN_DIFF);
    RedessineRegion(clRegion);
}

// Marks an element's frame for painting, and the outline of the parent that is shown because of
// it. Null means the window. A hidden layer needs nothing.
void CCalquePoignee::InvalideElement(CElementSelection* pclElement)
{
    if (!m_hWnd || !IsWindowVisible()) return;
    if (!pclElement) {
        if (m_pclRacine && m_bFenetreSelectionnable) RedessineCadre(*m_pclRacine);
        return;
    }
    // The count runs only during a batch or a lasso. Frames 1 to 100 are redrawn singly, the 101st
    // marks the whole layer, and later ones return at once because everything is marked already.
    if ((m_bLot || m_pclLasso) && ++m_nRedessinesLot > MAX_CADRES_REDESSINES) {
        if (m_nRedessinesLot == MAX_CADRES_REDESSINES + 1) InvalideRect();
        return;
    }
    RedessineCadre(*pclElement);
    if (const CElementSelection* pclParent = pGetParentSouligne(pclElement)) RedessineContour(*pclParent);
}

// ---- Changing the selection ----------------------------------------------------------------------------------------

void CCalquePoignee::TermineModification()
{
    // Ends each change by the user: it keeps the rule that the window is selected when no element
    // is, which ToutDeselectionner breaks for a moment.
    if (m_tabSelection.IsEmpty())
        SelectionneFenetre(true);
    else if (const HWND hClavier = ::GetFocus(); ::IsChild(m_pclVue->m_hWnd, hClavier))
        m_pclVue->SetFocus(); // keys are for what is selected now, not for the window's menu
    // Posted rather than sent, so that the state of the commands is refreshed after the current
    // message is done.
    if (m_hWnd) PostMessage(WM_IDLEUPDATECMDUI);
}

// The window is selected when nothing else is.
bool CCalquePoignee::SelectionneElement(CElementSelection* pclElement, DWORD dwOptions)
{
    // The root never enters the selection array. Clearing that is enough, as TermineModification
    // then selects the window.
    if (pclElement == m_pclRacine) {
        ToutDeselectionner();
        TermineModification();
        return true;
    }
    CElementSelectionArrayEx tab;
    tab.Add(pclElement);
    return bModifieSelection(tab, dwOptions);
}

// True when the selection was changed, false when there was nothing to do. Only a change moves the
// focus and refreshes the commands.
bool CCalquePoignee::bModifieSelection(const CElementSelectionArrayEx& tabElements, DWORD dwOptions)
{
    if (tabElements.IsEmpty()) return false;
    const DWORD dwMode = dwOptions & SELECTION_MODE;
    // The same elements in the same order: replacing them would only flicker and tell everyone
    // again.
    if (dwMode == SELECTION_REMPLACE && (dwOptions & SELECTION_LISTE) &&
        std::ranges::equal(tabElements, m_tabSelection))
        return false;
    if (!(dwMode == SELECTION_CYCLE ? bFaitLeTour(tabElements, dwOptions) : bAjouteOuRemplace(tabElements, dwOptions)))
        return false;
    TermineModification();
    return true;
}

bool CCalquePoignee::bGroupeSelectionne(CElementSelection* pclElement) const
{
    CElementSelection::CListeElements tabGroupe;
    pclElement->ListeGroupe(tabGroupe);
    // One selected member is enough; the group needn't be selected as a whole.
    return std::any_of(tabGroupe.begin(), tabGroupe.end(), [&](const auto* pcl) { return bContientElement(pcl); });
}

void CCalquePoignee::AjouteGroupe(CElementSelection* pclElement)
{
    CElementSelection::CListeElements tabGroupe;
    pclElement->ListeGroupe(tabGroupe);
    const CAttenteSi clAttente(tabGroupe.GetSize() > BEAUCOUP);
    OuvreLot(true);
    // Members that are selected already are passed over by AjouteElement, so the element that
    // brought in its group isn't added twice.
    for (CElementSelection* pclMembre : tabGroupe) bAjouteElement(pclMembre, true);
    OuvreLot(false);
}

// What a container holds. Inner parts are passed over, but not what they hold.
void CCalquePoignee::AjouteContenu(CElementSelection* pclConteneur, bool bToutNiveau)
{
    // Expects the caller to have opened a batch, because it calls itself for nested containers and
    // batches don't nest.
    stPOSITIONPARCOURS stPosition;
    pclConteneur->InitParcours(&stPosition.nIndice, &stPosition.nDernier);
    while (CElementSelection* pclEnfant = pclConteneur->pEnfantSuivant(stPosition)) {
        const bool bInterne = pclEnfant->bTesteEtat(ETAT_INTERNE);
        if (!bInterne) bAjouteElement(pclEnfant, true);
        // With bToutNiveau each container is entered unless it has ETAT_DUNBLOC. Without it only
        // inner parts are entered, so what they hold counts as the direct content of the
        // container.
        if (pclEnfant->bEstConteneur() && (bToutNiveau ? !pclEnfant->bTesteEtat(ETAT_DUNBLOC) : bInterne))
            AjouteContenu(pclEnfant, bToutNiveau);
    }
}

// Handles the modes other than the cycle. False means that the selection stayed as it was.
bool CCalquePoignee::bAjouteOuRemplace(const CElementSelectionArrayEx& tabElements, DWORD dwOptions)
{
    const bool bRemplace = (dwOptions & SELECTION_MODE) == SELECTION_REMPLACE;
    const int nAvant = nGetNbSelection();
    // Also when adding to an empty selection, so that the host hears that the window is no longer
    // selected. It must run before a batch is opened.
    const auto Vide = [&] {
        if (bRemplace || nAvant == 0) ToutDeselectionner();
    };

    const auto itPossible =
        std::find_if(tabElements.begin(), tabElements.end(), [&](const auto* pcl) { return bSelectionnable(pcl); });
    // If none can be selected the first is taken all the same, since bAjouteElement may still find
    // its parent selectable.
    CElementSelection* const pclChoisi = itPossible != tabElements.end() ? *itPossible : tabElements.GetAt(0);

    // A list of a single element takes the ordinary way below, with its groups and contents.
    if ((dwOptions & SELECTION_LISTE) && tabElements.GetSize() > 1) {
        Vide();
        OuvreLot(true);
        for (CElementSelection* pclElement : tabElements) bAjouteElement(pclElement, true);
        OuvreLot(false);
    } else if (bContientElement(pclChoisi)) {
        if (bRemplace || (dwOptions & SELECTION_GARDE)) return false;
        // When adding, a second click on a selected element takes it out again, unless
        // SELECTION_GARDE keeps it.
        RetireElement(pclChoisi, true, true);
    } else {
        Vide();
        // Asked before the element is added: if its group lists the element too, the answer would
        // change afterwards and the group would be left out.
        const bool bGroupe = !(dwOptions & SELECTION_SEUL) && pclChoisi->bEstGroupe() && !bGroupeSelectionne(pclChoisi);
        bAjouteElement(pclChoisi, true);
        if (bGroupe)
            AjouteGroupe(pclChoisi);
        else if ((dwOptions & SELECTION_CONTENU) && pclChoisi->bEstConteneur()) {
            const CWaitCursor clAttente;
            OuvreLot(true);
            AjouteContenu(pclChoisi, false);
            OuvreLot(false);
        }
    }

    return true;
}

// The element of a pile that the next click on the same place selects.
int CCalquePoignee::nChoisitSuivant(const CElementSelectionArrayEx& tabElements, int nSelectionne, bool bGroupes,
                                    bool& bGroupeVu) const
{
    const int nNombre = tabElements.GetSize();
    // nSelectionne equals nNombre when nothing in the pile is selected.
    if (nSelectionne < nNombre) {
        // The cycle: in a pile of three, after index 2 comes (2 + 1) % 3 = 0, the top again. With
        // several elements selected the click doesn't move on, but picks the one already selected,
        // or the top when groups are wanted.
        if (nGetNbSelection() == 1) return (nSelectionne + 1) % nNombre;
        return bGroupes ? 0 : nSelectionne;
    }
    if (bGroupes) return 0;
    for (int i = 0; i < nNombre; ++i)
        if (tabElements.GetAt(i)->bEstGroupe() && bGroupeSelectionne(tabElements.GetAt(i))) {
            // A group with a selected member is found here. Telling the caller keeps it from
            // adding the group again, so that this click selects the member alone.
            bGroupeVu = true;
            return i;
        }
    const CElementSelection* pclPrincipal = pGetPrincipal();
    // The main element lies inside the opaque container at the top, so the user is working in
    // there: the element below the container is chosen instead of the container.
    const bool bDansPremier = pclPrincipal && nNombre > 1 && tabElements.GetAt(0)->bTesteEtat(ETAT_CONTENEUR_OPAQUE) &&
                              pclPrincipal->bEstDescendantDe(tabElements.GetAt(0));
    return bDansPremier ? 1 : 0;
}

bool CCalquePoignee::bFaitLeTour(const CElementSelectionArrayEx& tabElements, DWORD dwOptions)
{
    const int nNombre = tabElements.GetSize();
    const auto itSelectionne =
        std::find_if(tabElements.begin(), tabElements.end(), [&](const auto* pcl) { return bContientElement(pcl); });
    int nSelectionne = static_cast<int>(std::distance(tabElements.begin(), itSelectionne));
    if ((dwOptions & SELECTION_LISTE) && nSelectionne < nNombre) return false;
    // A single element that is already selected alone, and isn't part of a group, leaves nothing
    // to move on to.
    if (nNombre == 1 && nGetNbSelection() == 1 && nSelectionne == 0 && !tabElements.GetAt(0)->bEstGroupe())
        return false;

    // The head of the pile tells whether the click fell on the same place as the last one. If not,
    // the cycle starts afresh instead of going on from the selected element.
    if (nSelectionne > 0 && tabElements.GetAt(0) != m_pclTetePile) nSelectionne = nNombre; // another pile of elements
    m_pclTetePile = tabElements.GetAt(0);

    const bool bSeul = dwOptions & SELECTION_SEUL;
    const bool bGroupes = !bSeul && (m_tabSelection.IsEmpty() || (dwOptions & SELECTION_GROUPES));
    bool bGroupeVu = false;
    int nChoisi = nChoisitSuivant(tabElements, nSelectionne, bGroupes, bGroupeVu);
    // This and nChoisitSuivant read the old selection, so both must come before
    // ToutDeselectionner.
    const bool bAvecGroupe = !bSeul && !bGroupeVu && (bGroupes || !bGroupeSelectionne(tabElements.GetAt(nChoisi)));

    ToutDeselectionner();
    // With SELECTION_POSSIBLE the search goes down the pile to the first element that can be
    // selected. If none can, the selection stays empty and TermineModification selects the window.
    while (!bAjouteElement(tabElements.GetAt(nChoisi), true) && (dwOptions & SELECTION_POSSIBLE) &&
           nChoisi + 1 < nNombre)
        ++nChoisi;
    CElementSelection* const pclChoisi = tabElements.GetAt(nChoisi);
    if (bAvecGroupe && pclChoisi->bEstGroupe()) AjouteGroupe(pclChoisi);
    return true;
}

// ---- What the user does --------------------------------------------------------------------------------------------

bool CCalquePoignee::SelectionneAuPoint(UINT nTouches, POINT pt, DWORD dwMode)
{
    // The same value as the next constant, but for another argument: this bit is looked for in
    // nTouches, the other in dwMode.
    constexpr UINT TOUCHE_ALT = 0x20;
    constexpr DWORD MODE_VERROUILLES = 0x20;
    if (!m_pclRacine) return false;
    const DWORD dwRecherche = (dwMode & (TOUCHE_SANSSAUTE | TOUCHE_TOUSCONTENEURS)) | TOUCHE_CIBLES |
                              (dwMode & MODE_VERROUILLES ? 0 : TOUCHE_SANSVERROU);
    CElementSelectionArrayEx tabElements;
    m_pclRacine->pElementsSousPoint(pt, tabElements, dwRecherche);
    AjusteElementsSousPoint(tabElements);

    if (tabElements.IsEmpty()) {
        // A click on nothing selects the window, except with Ctrl, which keeps the selection, or
        // when the window is selected already.
        if ((nTouches & MK_CONTROL) || m_bFenetreSelectionnee) return false;
        RafraichitEtatCommandes();
        return true;
    }
    if (dwMode & SELECTION_LISTE) { // taken hold of: what is selected there stays so, otherwise one of them is chosen
        if (std::ranges::any_of(tabElements, [&](const auto* pcl) { return bContientElement(pcl); })) return false;
        dwMode &= ~SELECTION_LISTE;
    }
    if (nTouches & MK_CONTROL) {
        // Ctrl replaces whatever mode was asked for, so bAjouteOuRemplace adds or takes out and
        // the cycle isn't used.
        dwMode = (dwMode & ~SELECTION_MODE) | SELECTION_AJOUTE;
        // A table comes before its columns. Beside a selected one, another column is meant.
        const CElementSelection *pclPrincipal = pGetPrincipal(), *pclTete = tabElements.GetAt(0);
        if (pclPrincipal && pclPrincipal->pGetParent() == pclTete && tabElements.GetSize() > 1 &&
            tabElements.GetAt(1)->pGetParent() == pclTete)
            tabElements.RemoveAt(0);
    }
    if (nTouches & MK_SHIFT) dwMode |= SELECTION_GROUPES;
    if (nTouches & TOUCHE_ALT) {
        dwMode |= SELECTION_CONTENU;
        // SELECTION_CONTENU has effect only in bAjouteOuRemplace, so the cycle has to give way to
        // it.
        if ((dwMode & SELECTION_MODE) == SELECTION_CYCLE) dwMode &= ~SELECTION_MODE;
    }
    return bModifieSelection(tabElements, dwMode);
}

bool CCalquePoignee::bSelectionSousPoint(POINT pt) const
{
    if (!m_pclRacine) return false;
    CElementSelection::CListeElements tabElements;
    // Searched without TOUCHE_SANSVERROU, which SelectionneAuPoint normally adds.
    m_pclRacine->pElementsSousPoint(pt, tabElements, TOUCHE_CIBLES);
    return std::any_of(tabElements.begin(), tabElements.end(), [&](const auto* pcl) { return bContientElement(pcl); });
}

void CCalquePoignee::RafraichitEtatCommandes()
{
    // Drops every selected element, which leaves the window selected; the commands are refreshed
    // by the message that TermineModification posts.
    ToutDeselectionner();
    TermineModification();
}

void CCalquePoignee::SelectionneTout()
{
    if (!m_pclRacine) return;
    const CWaitCursor clAttente;
    OuvreLot(true);
    // What was selected before isn't cleared; it keeps its place at the front, and elements met
    // again are passed over.
    AjouteContenu(m_pclRacine, true);
    OuvreLot(false);
    TermineModification();
}

// Goes through the direct children of the window only. The result says whether there was a window
// to search, not how many elements were found.
int CCalquePoignee::SelectionneDansRect(const RECT& rc, bool bStrict, bool bAjoute)
{
    if (!m_pclRacine) return 0;
    if (!bAjoute) ToutDeselectionner();
    const CWaitCursor clAttente;
    OuvreLot(true);
    stPOSITIONPARCOURS stPosition;
    m_pclRacine->InitParcours(&stPosition.nIndice, &stPosition.nDernier);
    while (CElementSelection* pclEnfant = m_pclRacine->pEnfantSuivant(stPosition)) {
        const RECT rcEnfant = pclEnfant->GetRect();
        RECT rcCommun;
        // Strict asks that the common part be the whole child. For a frame from 0,0 to 100,100 and
        // a child from 80,80 to 120,120 the common part ends at 100,100: the child is taken only
        // when not strict.
        if (IntersectRect(&rcCommun, &rc, &rcEnfant) && (!bStrict || EqualRect(&rcCommun, &rcEnfant)))
            bAjouteElement(pclEnfant, true);
    }
    OuvreLot(false);
    // After the batch is closed, so that the window is announced on its own and not as a part of
    // it.
    if (m_tabSelection.IsEmpty()) SelectionneFenetre(true);
    return 1;
}
