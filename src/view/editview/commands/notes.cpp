// Notes that the developer sticks on the window: the host shows them, and tells the view what he does with them.

#include "base/host/host_services.h"
#include "base/ui/zoom.h"
#include "dialogs/controls/post_it_adapters.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

namespace {
// Links the notes kept by the host with the window being edited. The commands and messages of the
// view pass through CPostItEditeurX, which turns a point into a place, and through the host
// service, which creates, moves, attaches or deletes the note. Changes to notes ask the document
// for permission first and mark it as modified after success.
IServicePostIt* pGetService() { return nAppelleApplicationHote<IServicePostIt>(SERVICE_POSTIT); }
HWND hNote(WPARAM wParam) { return reinterpret_cast<HWND>(wParam); }
} // namespace

void CVueFenetre::OnUpdateNouvellePersoNote(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(pGetElementFenetre() && pGetDocFenetre()->bEstModifiable() && CPostItEditeurX(*this).bAccepte());
}

void CVueFenetre::OnNouvellePersoNote()
{
    constexpr POINT COIN{20, 20}; // without a context menu
    const CPostItEditeurX clEditeur(*this);
    if (!clEditeur.bAccepte() || !pGetDocFenetre()->bPeutModifier()) return;
    // The last click is used when there is one, else the fixed corner.
    const POINT pt = GetDernierClic() == POINT{-1, -1} ? COIN : GetDernierClic();
    if (pGetService()->hCree(m_hWnd, clEditeur.pCreeLocalisation(pt))) pGetDocFenetre()->SetModifiedFlag(TRUE);
}

LRESULT CVueFenetre::OnAttachePersoNote(WPARAM wParam, LPARAM)
{
    if (IServicePostIt* pclService = pGetService()) pclService->Attache(hNote(wParam), m_hWnd);
    return 0;
}

LRESULT CVueFenetre::OnSupprimePersoNote(WPARAM wParam, LPARAM)
{
    IServicePostIt* pclService = pGetService();
    // The order matters: permission is asked before the note is deleted, and the flag is set after
    // a deletion that succeeded.
    if (pclService && pGetDocFenetre()->bPeutModifier() && pclService->bSupprime(hNote(wParam)))
        pGetDocFenetre()->SetModifiedFlag(TRUE);
    return 0;
}

LRESULT CVueFenetre::OnDeplacePersoNote(WPARAM wParam, LPARAM lParam)
{
    const CPostItEditeurX clEditeur(*this);
    if (!clEditeur.bAccepte() || !pGetDocFenetre()->bPeutModifier()) return 0;
    // LOWORD and HIWORD are unsigned. The cast to short keeps negative positions, so 65531 becomes
    // -5.
    POINT pt{static_cast<short>(LOWORD(lParam)), static_cast<short>(HIWORD(lParam))};
    DezoomPoint(pt, m_nZoom);
    const CPostItPlace clPlace = clEditeur.pCreeLocalisation(pt);
    // The content is copied into the new place before bRemplace exchanges the two; otherwise the
    // moved note would lack it.
    pGetService()->CopieContenu(hNote(wParam), clPlace->stGetNote());
    if (!pGetService()->bRemplace(hNote(wParam), clPlace)) return 0;
    pGetService()->Attache(hNote(wParam), m_hWnd);
    pGetDocFenetre()->SetModifiedFlag(TRUE);
    return 0;
}

void CVueFenetre::RafraichitPersoNotes() { CPostItEditeurX(*this).AffichePostIts(); }

void CVueFenetre::ReplacePersoNotes()
{
    if (IServicePostIt* pclService = pGetService()) pclService->Replace(m_hWnd);
}
