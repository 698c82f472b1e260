/*
 * Extends the handle layer with what must follow the selection in the window editor. A new
 * selection is recorded, passed to the open description, checked for anchoring conflicts and
 * reported to the host, in that order. The description refreshes only after a pause, through a
 * timer that each new selection restarts. Conflicts are kept in m_clAncrage, where both the
 * painting and the status line read them, so they are calculated before either is brought up to
 * date.
 */
#include "editing/layers/window_handle_layer.h"

#include "autres/commun_editeur/documents/document_template.h"
#include "base/drawing/rectangles.h"
#include "base/drawing/saved_dc.h"
#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "editing/layers/non_modal_description.h"
#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/image_catalogue_notice.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/application/ribbon.h"
#include "platform/host/interface/application/selection.h"
#include "platform/host/interface/project/object_link.h"
#include "platform/mfc/gdi.h"
#include "view/document/window_document.h"

namespace {

constexpr UINT_PTR TIMER_DESCRIPTION = 39064;
constexpr UINT PAUSE_DESCRIPTION = 500; // the user may be going through the controls

// Gives 0 when the document has no template of the expected class. The constructor calls it with
// :: because the inherited member of the same name would otherwise be found first.
int nGetReference(const CDocFenetre& clDoc)
{
    const auto* pclModele = DYNAMIC_DOWNCAST(CDocKXTemplate, clDoc.GetDocTemplate());
    return pclModele ? static_cast<int>(pclModele->nGetTypeDocument()) : 0;
}

} // namespace

BEGIN_MESSAGE_MAP(CCalquePoigneeFenetre, CCalquePoignee)
ON_WM_TIMER()
END_MESSAGE_MAP()

CCalquePoigneeFenetre::CCalquePoigneeFenetre(CDocFenetre& clDoc, CWnd* pclVue)
    : CCalquePoignee(true, nAppelleApplicationHote<IObservateurSelection>(SERVICE_CODE), ::nGetReference(clDoc),
                     pclVue),
      m_clDoc(clDoc)
{
}

CElementSelection* CCalquePoigneeFenetre::pGetSeul() const
{
    return nGetNbSelection() == 1 ? pGetPrincipal() : nullptr;
}

void CCalquePoigneeFenetre::Invalide(CWnd* pclEmetteur, LPARAM lIndications, CObject* pclObjet)
{
    CCalquePoignee::Invalide(pclEmetteur, lIndications, pclObjet);
    // The base class handles the hints first. Moved or removed elements can change the conflicts
    // although the selection itself stays the same.
    if (lIndications & (MAJ_POSITION | MAJ_ELEMENTS)) VerifieAncrageAuto(pGetSeul()); // some may be gone
}

// ---- Another selection ---------------------------------------------------------------------------------------------

void CCalquePoigneeFenetre::SurChangementSelection()
{
    // Commands follow at once. What comes with a change of the window waits for its end, when all is in its place.
    // Only the framework's part: the host's own would go on with its scripts.
    if (CWinApp* pclHote = AfxGetApp(); pclHote && m_clDoc.clGetContremaitre().bAuRepos()) pclHote->CWinApp::OnIdle(0);
    EnregistreSelection(m_clDoc, GetSelection());
    SuitDescription();
    VerifieAncrageAuto(pGetSeul());
    InformeHote();
}

void CCalquePoigneeFenetre::SuitDescription()
{
    CFDescNonModalSync* pclDescription = CFDescNonModalSync::pGetDescription(m_clDoc.GetDocTemplate());
    // A timer needs a window, so nothing is remembered or started before the layer has one.
    if (!pclDescription || !m_hWnd) return;
    pclDescription->MemoriseSelection(GetSelection());         // also when empty: deleted elements may be remembered
    m_nTimer = SetTimer(TIMER_DESCRIPTION, PAUSE_DESCRIPTION); // a timer that runs begins again
}

void CCalquePoigneeFenetre::OnTimer(UINT_PTR nIdTimer)
{
    if (nIdTimer != m_nTimer) return;
    // The timer fires once per pause: Windows would repeat it until it is killed. The member is
    // back at 0 before the refresh is asked for.
    KillTimer(std::exchange(m_nTimer, 0));
    CFDescNonModalSync* pclDescription = CFDescNonModalSync::pGetDescription(m_clDoc.GetDocTemplate());
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    // The description and the active frame are asked for now and not when the timer started, since
    // either may have changed during the pause. A window in the background doesn't refresh the
    // description.
    if (pclDescription && pclCadres && pclCadres->pGetCadreActif() == GetParentFrame())
        pclDescription->DemandeRafraichissement(&m_clDoc);
}

void CCalquePoigneeFenetre::InformeHote()
{
    if (auto* pclRuban = nAppelleApplicationHote<IRubanHote>(SERVICE_RUBAN)) pclRuban->Notifie(RUBAN_SELECTION, 0, 0);
    auto* pclSeul = dynamic_cast<CEBase*>(pGetSeul()); // a zone of a pattern is none
    // Null tells the catalogue that no single control is selected: there are none or several, or
    // the one selected isn't a control.
    NotifieCatalogue(pclSeul ? pclSeul->pCastCEChamp() : nullptr, m_clDoc);
    // With no element or several selected, the host and the code editor are told about the root
    // instead.
    const CElementSelection* pclElement = pGetSeul() ? pGetSeul() : pGetRacine();
    const CXYString sNom = pclElement ? pclElement->NomCheminComplet() : CXYString();
    // Without a name neither of them is told, but the ribbon and the catalogue have been by now.
    if (sNom.bEstVide()) return;
    if (IApplicationHote* pclHote = pGetApplicationHote()) {
        stLIENOBJET stLien;
        stLien.dwGenre = static_cast<DWORD>(nGetReference());
        stLien.FixeNom(sNom.sGetChaine());
        pclHote->ElementSelectionne(stLien);
    }
    if (IObservateurSelection* pclCode = pGetObservateur()) pclCode->FenetreSelectionnee(nGetReference(), sNom, true);
}

// ---- Anchoring -----------------------------------------------------------------------------------------------------

// What the frames around the controls mean.
static void DitConflitAncrage(bool bConflit)
{
    constexpr UINT SUPERPOSITIONS = 11189; // and, on other lines, what to do
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    if (!pclCadres) return;
    CXYString sTexte = bConflit ? sTexteRessource(SUPERPOSITIONS) : CXYString();
    // Only the first line of the resource fits the status line; a text without a line break stays
    // whole.
    if (const int nFin = sTexte.nCherche(u"\n"); nFin >= 0) sTexte.Tronque(nFin);
    pclCadres->AfficheStatut(0, bConflit ? sTexte.sGetChaine() : nullptr);
}

void CCalquePoigneeFenetre::DitConflits(bool bVueActive) const
{
    // Without conflicts the status line is left alone, as another text may stand there. With
    // conflicts, a view that becomes inactive takes its message away.
    if (!m_clAncrage.tabGetConflits().IsEmpty()) DitConflitAncrage(bVueActive);
}

void CCalquePoigneeFenetre::VerifieAncrageAuto(CElementSelection* pclElement)
{
    // Read before the new calculation: frames that are on the screen now must be wiped even if the
    // new selection has no conflicts.
    bool bRedessine = !m_clAncrage.tabGetConflits().IsEmpty();
    if (!pclElement)
        m_clAncrage.Vide();
    else if (m_clAncrage.bCalcule(pclElement))
        bRedessine = !m_clAncrage.bInchange();
    if (!bRedessine) return;
    pGetVue()->RedrawWindow();
    // The conflicts are read again here, after the calculation, so the message appears or goes
    // along with the frames.
    DitConflitAncrage(!m_clAncrage.tabGetConflits().IsEmpty());
}

void CCalquePoigneeFenetre::DessineComplement(CDC* pclDC)
{
    constexpr COLORREF BLEU = RGB(0, 0, 255), ROUGE = RGB(255, 0, 0);
    const CElementSelection* pclElement = m_clAncrage.pGetElement();
    if (!pclElement || m_clAncrage.tabGetConflits().IsEmpty() || !pclElement->bTesteEtat(ETAT_VISIBLE)) return;
    const auto Encadre = [&](const CElementSelection& cl, COLORREF clTrait) {
        CPen clStylo(PS_SOLID, 1, clTrait);
        // It must come after the pen, so that it ends first and the pen is no longer selected when
        // it is destroyed.
        const CEtatDC clEtat(pclDC);
        pclDC->SelectStockObject(NULL_BRUSH);
        pclDC->SelectObject(&clStylo);
        RECT rc = cl.GetRect();
        ZoomRect(rc, nGetZoom());
        if (pclDC->RectVisible(&rc)) DessineRectangle(pclDC, rc);
    };
    // The selected element is framed first, so where frames meet the red of a conflict lies over
    // the blue.
    Encadre(*pclElement, BLEU);
    for (const CElementSelection* pclConflit : m_clAncrage.tabGetConflits())
        if (pclConflit->bTesteEtat(ETAT_VISIBLE)) Encadre(*pclConflit, ROUGE);
}

std::unique_ptr<CFoncUtil> CCalquePoigneeFenetre::pTraiteDoubleClic(POINT pt) const
{
    // An element fixed by its template stops the search: the root isn't asked either.
    if (pGetPrincipal() && pGetPrincipal()->bTesteEtat(ETAT_FIXE_PAR_MODELE)) return nullptr;
    // The first element that offers a function wins. A null pointer or an element that isn't a
    // CEBase fails the cast and is passed over.
    for (CElementSelection* pcl : {pGetPrincipal(), pGetRacine()})
        if (auto* pclElement = dynamic_cast<CEBase*>(pcl))
            if (auto pclFonc = pclElement->pCreeFoncDoubleClic(pt)) return pclFonc;
    return nullptr;
}
