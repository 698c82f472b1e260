/*
 * Carries data from a source to its readers by clipboard or by drag and drop. COleDataSource keeps
 * offers, ready or made on demand, and COleDataObject reads them from a source or from the system
 * clipboard. A hidden window owns the clipboard for the current source and makes the promised data
 * when asked. A drag goes through OnBeginDrag, then CGlisser follows the window under the pointer
 * and calls its registered COleDropTarget: enter first, then scroll and over, and at the end leave
 * or drop.
 */
#include "platform/mfc/ole.h"

#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/command_keys.h"
#include "platform/windows/desk.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shared_blocks.h"
#include "platform/windows/shell.h"

#include <unordered_map>
#include <utility>

IMPLEMENT_DYNAMIC(COleDataSource, CCmdTarget)
IMPLEMENT_DYNAMIC(COleDropSource, CCmdTarget)
IMPLEMENT_DYNAMIC(COleDropTarget, CCmdTarget)

// ---- Pieces of data -------------------------------------------------------------------------------------------------

void ReleaseStgMedium(STGMEDIUM* pMedium)
{
    if (!pMedium) return;
    // Handles are freed only when pUnkForRelease is null. The medium is cleared in both cases, so
    // releasing it again does nothing.
    if (!pMedium->pUnkForRelease) {
        if (pMedium->tymed == TYMED_HGLOBAL && pMedium->hGlobal) ::GlobalFree(pMedium->hGlobal);
        if (pMedium->tymed == TYMED_GDI) ::DeleteObject(pMedium->hBitmap);
    }
    *pMedium = {};
}

namespace {

HBITMAP hCopieBitmap(HBITMAP hSource)
{
    BITMAP stBitmap{};
    if (!::GetObjectW(hSource, sizeof stBitmap, &stBitmap)) return nullptr;
    const HBITMAP hCopie = ::CreateBitmap(stBitmap.bmWidth, stBitmap.bmHeight, 1, stBitmap.bmBitsPixel, nullptr);
    CDC clDe, clVers;
    clDe.CreateCompatibleDC(nullptr);
    clVers.CreateCompatibleDC(nullptr);
    // The former objects are kept and selected back after the blit: a bitmap still selected in a
    // context can't be selected in another, and the copy must be free for its new owner.
    const HGDIOBJ hAvantDe = ::SelectObject(clDe, hSource), hAvantVers = ::SelectObject(clVers, hCopie);
    clVers.BitBlt(0, 0, stBitmap.bmWidth, stBitmap.bmHeight, &clDe, 0, 0, SRCCOPY);
    ::SelectObject(clDe, hAvantDe);
    ::SelectObject(clVers, hAvantVers);
    return hCopie;
}

STGMEDIUM stCopie(const STGMEDIUM& stSource)
{
    STGMEDIUM stMedium;
    stMedium.tymed = stSource.tymed;
    // Whatever isn't a bitmap is taken for a global block, so no other kind of medium may come
    // here.
    if (stSource.tymed == TYMED_GDI)
        stMedium.hBitmap = hCopieBitmap(stSource.hBitmap);
    else
        stMedium.hGlobal = hPartageBloc(stSource.hGlobal); // a thousand copied controls take many megabytes
    return stMedium;
}

// The clipboard hands out bare handles; their format tells what they are.
STGMEDIUM stMediumDe(UINT nFormat, HANDLE h)
{
    STGMEDIUM stMedium;
    stMedium.tymed = nFormat == CF_BITMAP ? TYMED_GDI : TYMED_HGLOBAL;
    // The handles of a STGMEDIUM share one place, so this sets hBitmap too. The null checks on
    // hGlobal elsewhere cover bitmaps for the same reason.
    stMedium.hGlobal = h;
    return stMedium;
}

} // namespace

// ---- Sources --------------------------------------------------------------------------------------------------------

COleDataSource::~COleDataSource() { Empty(); }

void COleDataSource::Empty()
{
    for (stOFFRE& stOffre : m_tabOffres) ReleaseStgMedium(&stOffre.stMedium);
    m_tabOffres.clear();
}

void COleDataSource::InternalRelease()
{
    // The last reference deletes the object, so a source given to the clipboard must come from
    // new.
    if (--m_nReferences == 0) delete this;
}

// The source owns the medium from here on and frees it when it is replaced or emptied; the caller
// must not.
void COleDataSource::Offre(CLIPFORMAT cfFormat, const FORMATETC* pFormat, const STGMEDIUM& stMedium)
{
    FORMATETC stFormat = pFormat ? *pFormat : FORMATETC();
    stFormat.cfFormat = cfFormat;
    // Ready data says itself what kind it is. A delayed offer comes with TYMED_NULL and keeps the
    // kind that the caller named.
    if (stMedium.tymed != TYMED_NULL) stFormat.tymed = stMedium.tymed;
    // A format has one offer at most: a new one takes the old one's place in the list and frees
    // its data.
    for (stOFFRE& stOffre : m_tabOffres) {
        if (stOffre.stFormat.cfFormat != cfFormat) continue;
        ReleaseStgMedium(&stOffre.stMedium);
        stOffre = {stFormat, stMedium};
        return;
    }
    m_tabOffres.push_back({stFormat, stMedium});
}

void COleDataSource::CacheGlobalData(CLIPFORMAT cfFormat, HGLOBAL hGlobal, FORMATETC* lpFormatEtc)
{
    // Format 0 is passed instead of cfFormat so that the medium is a global block whatever the
    // format.
    Offre(cfFormat, lpFormatEtc, stMediumDe(0, hGlobal));
}

void COleDataSource::CacheData(CLIPFORMAT cfFormat, STGMEDIUM* lpStgMedium, FORMATETC* lpFormatEtc)
{
    Offre(cfFormat, lpFormatEtc, *lpStgMedium);
}

// The empty medium marks the offer as a promise, which bDonne fulfils through OnRenderData.
void COleDataSource::DelayRenderData(CLIPFORMAT cfFormat, FORMATETC* lpFormatEtc) { Offre(cfFormat, lpFormatEtc, {}); }

BOOL COleDataSource::OnRenderGlobalData(FORMATETC*, HGLOBAL*) { return FALSE; }

BOOL COleDataSource::OnRenderData(FORMATETC* lpFormatEtc, STGMEDIUM* lpStgMedium)
{
    if (!(lpFormatEtc->tymed & TYMED_HGLOBAL)) return FALSE;
    HGLOBAL hGlobal = lpStgMedium->hGlobal;
    // The handle goes by address so that the handler can supply a block. Coming from bDonne it
    // starts as null, and success without a block counts as failure.
    if (!OnRenderGlobalData(lpFormatEtc, &hGlobal) || !hGlobal) return FALSE;
    lpStgMedium->tymed = TYMED_HGLOBAL;
    lpStgMedium->hGlobal = hGlobal;
    return TRUE;
}

const COleDataSource::stOFFRE* COleDataSource::pOffre(CLIPFORMAT cfFormat) const
{
    const auto it = std::find_if(m_tabOffres.begin(), m_tabOffres.end(),
                                 [=](const stOFFRE& stOffre) { return stOffre.stFormat.cfFormat == cfFormat; });
    return it == m_tabOffres.end() ? nullptr : &*it;
}

BOOL COleDataSource::bDonne(CLIPFORMAT cfFormat, STGMEDIUM& stMedium)
{
    stMedium = {};
    const stOFFRE* pstOffre = pOffre(cfFormat);
    if (!pstOffre) return FALSE;
    if (pstOffre->stMedium.tymed != TYMED_NULL) {
        // The caller gets a copy of its own to release, and the offer stays good for the next
        // request.
        stMedium = stCopie(pstOffre->stMedium);
        return stMedium.hGlobal != nullptr;
    }
    FORMATETC stFormat = pstOffre->stFormat; // the source may change its offers meanwhile
    // Rendered data goes straight to the caller and isn't kept, so the next request renders it
    // again.
    if (OnRenderData(&stFormat, &stMedium)) return TRUE;
    // A handler that failed may have left something in the medium.
    ReleaseStgMedium(&stMedium);
    return FALSE;
}

// ---- The clipboard --------------------------------------------------------------------------------------------------

namespace {

// Owns the clipboard for a source, and makes its data when others ask.
class CProprietaire : public CWnd
{
public:
    static CProprietaire* pActuel()
    {
        // Another program may have taken the clipboard since, so having a window isn't enough: the
        // system is asked who owns it now.
        CProprietaire* p = s_pProprietaire;
        return p && p->m_hWnd && ::GetClipboardOwner() == p->m_hWnd ? p : nullptr;
    }
    static CProprietaire* pPret()
    {
        if (!s_pProprietaire) {
            s_pProprietaire = new CProprietaire;
            if (!s_pProprietaire->CreateEx(0, nullptr, nullptr, WS_POPUP, RECT{}, nullptr, 0)) return nullptr;
        }
        return s_pProprietaire;
    }
    // Takes over the caller's reference without adding one, and gives back the one to the former
    // source.
    void FixeSource(COleDataSource* pSource)
    {
        COleDataSource* const pAvant = std::exchange(m_pSource, pSource);
        if (pAvant) pAvant->InternalRelease();
    }
    COleDataSource* pSource() const { return m_pSource; }

    void PostNcDestroy() override
    {
        // The static pointer is cleared first, so that nothing run by the release of the source
        // can find this dying window.
        s_pProprietaire = nullptr;
        FixeSource(nullptr);
        delete this;
    }
    LRESULT OnRendFormat(WPARAM wParam, LPARAM)
    {
        COleDataObject clObjet;
        // The reader holds a reference, so the source outlives whatever its handler does during
        // the rendering. Attaching null is allowed and leaves the reader empty.
        clObjet.Attach(m_pSource);
        STGMEDIUM stMedium;
        // Whoever asks already has the clipboard open, so it isn't opened here. The data is a copy
        // that the system takes over, which is why it isn't released.
        if (m_pSource && clObjet.GetData(static_cast<CLIPFORMAT>(wParam), &stMedium))
            ::SetClipboardData(static_cast<UINT>(wParam), stMedium.hGlobal);
        return 0;
    }
    DECLARE_MESSAGE_MAP()

private:
    COleDataSource* m_pSource = nullptr;
    static CProprietaire* s_pProprietaire;
};
CProprietaire* CProprietaire::s_pProprietaire = nullptr;

BEGIN_MESSAGE_MAP(CProprietaire, CWnd)
ON_MESSAGE(WM_RENDERFORMAT, &CProprietaire::OnRendFormat)
END_MESSAGE_MAP()

// The clipboard, open for as long as the object lives.
class CPressePapiersOuvert
{
public:
    explicit CPressePapiersOuvert(HWND hWnd) : m_bOuvert(::OpenClipboard(hWnd)) {}
    ~CPressePapiersOuvert()
    {
        if (m_bOuvert) ::CloseClipboard();
    }
    // A copy would close the clipboard a second time.
    CPressePapiersOuvert(const CPressePapiersOuvert&) = delete;
    CPressePapiersOuvert& operator=(const CPressePapiersOuvert&) = delete;
    explicit operator bool() const { return m_bOuvert; }

private:
    BOOL m_bOuvert;
};

} // namespace

void COleDataSource::SetClipboard()
{
    CProprietaire* pProprietaire = CProprietaire::pPret();
    // EmptyClipboard makes the window named here the owner, and the owner is the one asked to
    // render.
    const CPressePapiersOuvert clOuvert(pProprietaire ? pProprietaire->m_hWnd : nullptr);
    // The caller's reference is given up in both outcomes: a failure releases it before throwing,
    // a success passes it to the window. The source may be gone once this throws.
    if (!pProprietaire || !clOuvert) {
        InternalRelease();
        AfxThrowResourceException();
    }
    ::EmptyClipboard();
    // A null handle is a promise: the system sends WM_RENDERFORMAT when a reader asks for the
    // format. Ready data is promised too, so nothing is copied for a paste that may not come.
    for (const stOFFRE& stOffre : m_tabOffres) ::SetClipboardData(stOffre.stFormat.cfFormat, nullptr);
    pProprietaire->FixeSource(this);
}

COleDataSource* COleDataSource::GetClipboardOwner()
{
    // Null when another program owns the clipboard, and also after FlushClipboard has let the
    // source go.
    const CProprietaire* pProprietaire = CProprietaire::pActuel();
    return pProprietaire ? pProprietaire->pSource() : nullptr;
}

void COleDataSource::FlushClipboard()
{
    CProprietaire* pProprietaire = CProprietaire::pActuel();
    if (!pProprietaire || !pProprietaire->pSource()) return;
    const CPressePapiersOuvert clOuvert(pProprietaire->m_hWnd);
    if (!clOuvert) return;
    // The formats are noted beforehand, because rendering runs handlers that may change the list
    // of offers.
    std::vector<CLIPFORMAT> tabFormats;
    for (const stOFFRE& stOffre : pProprietaire->pSource()->m_tabOffres)
        tabFormats.push_back(stOffre.stFormat.cfFormat);
    for (const CLIPFORMAT cfFormat : tabFormats) ::GetClipboardData(cfFormat); // has it made, and keeps it
    // The clipboard no longer needs the source, and later readers in this program take the data
    // from the system.
    pProprietaire->FixeSource(nullptr);
}

// ---- Readers --------------------------------------------------------------------------------------------------------

void COleDataObject::Release()
{
    if (m_pSource) std::exchange(m_pSource, nullptr)->InternalRelease();
    m_tabFormats.clear();
    m_nSuivant = 0;
}

void COleDataObject::Attach(COleDataSource* pSource)
{
    Release();
    m_pSource = pSource;
    if (!pSource) return;
    pSource->ExternalAddRef();
    // The list is a snapshot: offers added later go unseen by this reader, and GetData fails for
    // one that has been withdrawn.
    for (const auto& stOffre : pSource->m_tabOffres) m_tabFormats.push_back(stOffre.stFormat);
}

BOOL COleDataObject::AttachClipboard()
{
    Release();
    if (COleDataSource* pSource = COleDataSource::GetClipboardOwner()) {
        Attach(pSource); // the shortest way, and every kind of data
        return TRUE;
    }
    const CPressePapiersOuvert clOuvert(nullptr);
    if (!clOuvert) return FALSE;
    // The enumeration starts from 0 and ends with 0. Just the formats are noted, as the clipboard
    // closes on return and GetData opens it anew.
    for (UINT nFormat = 0; (nFormat = ::EnumClipboardFormats(nFormat)) != 0;) {
        FORMATETC stFormat;
        stFormat.cfFormat = static_cast<CLIPFORMAT>(nFormat);
        stFormat.tymed = stMediumDe(nFormat, nullptr).tymed;
        m_tabFormats.push_back(stFormat);
    }
    return TRUE;
}

BOOL COleDataObject::GetNextFormat(FORMATETC* lpFormatEtc)
{
    // The walk goes through the list once; attaching again starts it over.
    if (m_nSuivant >= m_tabFormats.size()) return FALSE;
    *lpFormatEtc = m_tabFormats[m_nSuivant++];
    return TRUE;
}

BOOL COleDataObject::IsDataAvailable(CLIPFORMAT cfFormat, FORMATETC* lpFormatEtc)
{
    // Without lpFormatEtc the format alone decides; with it, the two must also share a kind of
    // medium.
    return std::any_of(m_tabFormats.begin(), m_tabFormats.end(), [=](const FORMATETC& stFormat) {
        return stFormat.cfFormat == cfFormat && (!lpFormatEtc || (lpFormatEtc->tymed & stFormat.tymed));
    });
}

BOOL COleDataObject::GetData(CLIPFORMAT cfFormat, STGMEDIUM* lpStgMedium, FORMATETC* lpFormatEtc)
{
    *lpStgMedium = {};
    if (!IsDataAvailable(cfFormat, lpFormatEtc)) return FALSE;
    if (m_pSource) return m_pSource->bDonne(cfFormat, *lpStgMedium);
    const CPressePapiersOuvert clOuvert(nullptr);
    // This handle belongs to the clipboard and holds while it is open, so it is copied before
    // clOuvert closes it.
    const HANDLE h = clOuvert ? ::GetClipboardData(cfFormat) : nullptr;
    if (!h) return FALSE;
    *lpStgMedium = stCopie(stMediumDe(cfFormat, h));
    return lpStgMedium->hGlobal != nullptr;
}

HGLOBAL COleDataObject::GetGlobalData(CLIPFORMAT cfFormat, FORMATETC* lpFormatEtc)
{
    STGMEDIUM stMedium;
    if (!GetData(cfFormat, &stMedium, lpFormatEtc)) return nullptr;
    // The block passes to the caller, who must free it.
    if (stMedium.tymed == TYMED_HGLOBAL) return stMedium.hGlobal;
    ReleaseStgMedium(&stMedium);
    return nullptr;
}

// ---- Drop sources ---------------------------------------------------------------------------------------------------

UINT COleDropSource::nDragMinDist = 2;
UINT COleDropSource::nDragDelay = 200;

// True when a mouse or key message was taken, which is left to the caller undispatched. Other
// messages are dispatched here, and false also covers an empty queue.
bool COleDropSource::bPrendSaisieOuDistribue(MSG& stMessage)
{
    const bool bSaisie = ::PeekMessageW(&stMessage, nullptr, WM_MOUSEFIRST, WM_MOUSELAST, PM_REMOVE) ||
                         ::PeekMessageW(&stMessage, nullptr, WM_KEYFIRST, WM_KEYLAST, PM_REMOVE);
    if (!bSaisie && !::PeekMessageW(&stMessage, nullptr, 0, 0, PM_REMOVE)) return false;
    // PeekMessageW returns WM_QUIT whatever its filter, so it can come out of the input branch
    // too. It is posted again for the outer loop, and callers see it in stMessage.
    if (stMessage.message == WM_QUIT)
        ::PostQuitMessage(static_cast<int>(stMessage.wParam));
    else if (!bSaisie)
        ::DispatchMessageW(&stMessage);
    return bSaisie && stMessage.message != WM_QUIT;
}

BOOL COleDropSource::OnBeginDrag(CWnd* pWnd)
{
    // The button that is down drops, the other one cancels.
    const bool bDroit = ::GetKeyState(VK_RBUTTON) < 0 && ::GetKeyState(VK_LBUTTON) >= 0;
    m_dwButtonDrop = bDroit ? MK_RBUTTON : MK_LBUTTON;
    m_dwButtonCancel = bDroit ? MK_LBUTTON : MK_RBUTTON;
    m_bDragStarted = FALSE;

    const DWORD dwDebut = ::GetTickCount();
    pWnd->SetCapture();
    while (!m_bDragStarted && ::GetCapture() == pWnd->m_hWnd) {
        MSG stMessage{};
        if (bPrendSaisieOuDistribue(stMessage)) {
            // This range covers presses, releases and double clicks of the three buttons, so
            // letting go before the drag has begun leaves a plain click.
            if (stMessage.message >= WM_LBUTTONDOWN && stMessage.message <= WM_MBUTTONDBLCLK) break;
            if (bToucheRenonce(stMessage)) break;
            // Both the point and the rectangle are in screen coordinates.
            m_bDragStarted = !::PtInRect(&m_rectStartDrag, stMessage.pt);
        }
        if (stMessage.message == WM_QUIT) break;
        // Held long enough, it begins where it is.
        const DWORD dwAttendu = ::GetTickCount() - dwDebut;
        // After 150 of 200 milliseconds the wait below lasts 50 at most, so the delay ends on time
        // even when no message comes.
        if (dwAttendu >= nDragDelay)
            m_bDragStarted = TRUE;
        else if (!m_bDragStarted)
            ::MsgWaitForMultipleObjects(0, nullptr, FALSE, nDragDelay - dwAttendu, QS_ALLINPUT);
    }
    // Another window may have taken the capture meanwhile, and keeps it.
    if (::GetCapture() == pWnd->m_hWnd) ::ReleaseCapture();
    return m_bDragStarted;
}

HRESULT COleDropSource::QueryContinueDrag(BOOL bEscapePressed, DWORD dwKeyState)
{
    // Cancelling comes before the test of the drop button, so it works while that button is still
    // held.
    if (bEscapePressed || (dwKeyState & m_dwButtonCancel)) {
        m_bDragStarted = FALSE;
        return DRAGDROP_S_CANCEL;
    }
    if (dwKeyState & m_dwButtonDrop) return S_OK;
    return m_bDragStarted ? DRAGDROP_S_DROP : DRAGDROP_S_CANCEL;
}

HRESULT COleDropSource::GiveFeedback(DROPEFFECT) { return m_bDragStarted ? DRAGDROP_S_USEDEFAULTCURSORS : S_OK; }

// ---- Drop targets ---------------------------------------------------------------------------------------------------

int COleDropTarget::nScrollInset = 11;
int COleDropTarget::nScrollDelay = 50;
int COleDropTarget::nScrollInterval = 50;

namespace {

std::unordered_map<HWND, COleDropTarget*>& tabCibles()
{
    // The pointers are borrowed: an entry stands until Revoke takes it out.
    static std::unordered_map<HWND, COleDropTarget*> s_tabCibles;
    return s_tabCibles;
}

} // namespace

BOOL COleDropTarget::Register(CWnd* pWnd)
{
    // The insertion is tested last, so a refusal leaves nothing to undo. It fails when the window
    // already has a target.
    if (m_hWnd || !pWnd || !::IsWindow(pWnd->m_hWnd) || !tabCibles().emplace(pWnd->m_hWnd, this).second) return FALSE;
    m_hWnd = pWnd->m_hWnd;
    pWnd->DragAcceptFiles();
    return TRUE;
}

void COleDropTarget::Revoke()
{
    if (m_hWnd) tabCibles().erase(std::exchange(m_hWnd, nullptr));
}

COleDropTarget* COleDropTarget::pSous(HWND hWnd)
{
    // The nearest registered window on the way up wins, so a plain child falls to its parent's
    // target. For a popup window GetParent gives the owner, and the search goes on there.
    for (; hWnd; hWnd = ::GetParent(hWnd)) {
        const auto it = tabCibles().find(hWnd);
        if (it != tabCibles().end()) return it->second;
    }
    return nullptr;
}

DROPEFFECT COleDropTarget::OnDragEnter(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point)
{
    // These default handlers pass the event to a view; another kind of window refuses the drag
    // unless a derived target overrides them.
    CView* pView = DYNAMIC_DOWNCAST(CView, pWnd);
    return pView ? pView->OnDragEnter(pDataObject, dwKeyState, point) : DROPEFFECT_NONE;
}

DROPEFFECT COleDropTarget::OnDragOver(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point)
{
    CView* pView = DYNAMIC_DOWNCAST(CView, pWnd);
    return pView ? pView->OnDragOver(pDataObject, dwKeyState, point) : DROPEFFECT_NONE;
}

BOOL COleDropTarget::OnDrop(CWnd* pWnd, COleDataObject* pDataObject, DROPEFFECT dropEffect, POINT point)
{
    CView* pView = DYNAMIC_DOWNCAST(CView, pWnd);
    return pView && pView->OnDrop(pDataObject, dropEffect, point);
}

DROPEFFECT COleDropTarget::OnDropEx(CWnd* pWnd, COleDataObject* pDataObject, DROPEFFECT dropDefault,
                                    DROPEFFECT dropList, POINT point)
{
    CView* pView = DYNAMIC_DOWNCAST(CView, pWnd);
    // -1 stands for not handled and makes dwDepose go on to OnDrop.
    return pView ? pView->OnDropEx(pDataObject, dropDefault, dropList, point) : static_cast<DROPEFFECT>(-1);
}

void COleDropTarget::OnDragLeave(CWnd* pWnd)
{
    if (CView* pView = DYNAMIC_DOWNCAST(CView, pWnd)) pView->OnDragLeave();
}

DROPEFFECT COleDropTarget::OnDragScroll(CWnd* pWnd, DWORD dwKeyState, POINT point)
{
    CView* pView = DYNAMIC_DOWNCAST(CView, pWnd);
    if (!pView) return DROPEFFECT_NONE;
    const DROPEFFECT dwVue = pView->OnDragScroll(dwKeyState, point);
    // With DROPEFFECT_SCROLL the view asks for the border scrolling below; any other answer stands
    // as it is.
    if (dwVue != DROPEFFECT_SCROLL) return dwVue;

    RECT rc;
    pView->GetClientRect(&rc);
    RECT rcInterieur = rc;
    ::InflateRect(&rcInterieur, -nScrollInset, -nScrollInset);
    UINT nCode = 0xFFFF;
    if (::PtInRect(&rc, point) && !::PtInRect(&rcInterieur, point)) {
        const auto nSens = [](int n, int nDebut, int nFin) {
            return n < nDebut ? SB_LINEUP : n >= nFin ? SB_LINEDOWN : 0xFF;
        };
        // The low byte is for x, the high one for y, and 0xFF means no movement. In a client area
        // of 200 by 100 with an inset of 11, the point (195, 50) lies beyond 189 across and
        // between 11 and 89 down, which gives 0xFF01: one line to the right.
        nCode = MAKEWORD(nSens(point.x, rcInterieur.left, rcInterieur.right),
                         nSens(point.y, rcInterieur.top, rcInterieur.bottom));
    }
    // FALSE just asks whether the view could scroll that way. Forgetting the code makes a later
    // return to the border wait for the full delay.
    if (nCode == 0xFFFF || !pView->OnScroll(nCode, 0, FALSE)) {
        m_nCodeDefile = 0xFFFF;
        return DROPEFFECT_NONE;
    }
    // The first step waits for the delay, the others for the interval.
    const DWORD dwMaintenant = ::GetTickCount();
    // Passing from a border into a corner changes the code, so the wait begins again.
    if (nCode != m_nCodeDefile) {
        m_nCodeDefile = nCode;
        m_dwDernierDefile = dwMaintenant;
        m_nDelaiDefile = nScrollDelay;
    } else if (dwMaintenant - m_dwDernierDefile >= static_cast<DWORD>(m_nDelaiDefile)) {
        pView->OnScroll(nCode, 0, TRUE);
        m_dwDernierDefile = dwMaintenant;
        m_nDelaiDefile = nScrollInterval;
    }
    return DROPEFFECT_SCROLL;
}

// ---- Dragging -------------------------------------------------------------------------------------------------------

namespace {

// One drag: what it passes over, and what would happen there.
class CGlisser
{
public:
    CGlisser(COleDataSource& clSource, DWORD dwEffets) : m_dwEffets(dwEffets) { m_clObjet.Attach(&clSource); }

    // True while the target scrolls and wants to hear again soon.
    bool bPasse(POINT ptEcran, DWORD dwTouches)
    {
        COleDropTarget* pCible = COleDropTarget::pSous(::WindowFromPoint(ptEcran));
        const HWND hWnd = pCible ? pCible->m_hWnd : nullptr;
        const bool bNouvelle = hWnd != m_hWnd;
        if (bNouvelle) {
            // The old window must hear that the drag left before the new one hears that it came.
            Quitte();
            m_hWnd = hWnd;
        }
        if (!pCible) return false;
        CWnd* pWnd = CWnd::FromHandle(hWnd);
        const POINT pt = ptClient(ptEcran);
        // The first pass over a window enters it and does no more; scrolling and OnDragOver begin
        // with the next. The answer is cut down to the effects that the source allows.
        if (bNouvelle) {
            m_dwEffet = pCible->OnDragEnter(pWnd, &m_clObjet, dwTouches, pt) & m_dwEffets;
            return false;
        }
        const DROPEFFECT dwDefile = pCible->OnDragScroll(pWnd, dwTouches, pt);
        // Scrolling runs handlers that may destroy the window or revoke its target, so the target
        // is looked up again.
        if (pCibleActuelle()) m_dwEffet = pCible->OnDragOver(pWnd, &m_clObjet, dwTouches, pt) & m_dwEffets;
        return dwDefile & DROPEFFECT_SCROLL;
    }
    void Quitte()
    {
        m_dwEffet = DROPEFFECT_NONE;
        // With no window there is no target either, so leaving twice tells nobody anything.
        if (COleDropTarget* pCible = pCibleActuelle()) pCible->OnDragLeave(CWnd::FromHandle(m_hWnd));
        m_hWnd = nullptr;
    }
    DROPEFFECT dwDepose(POINT ptEcran)
    {
        COleDropTarget* pCible = pCibleActuelle();
        // The drop goes to the window of the last bPasse with the effect it answered, so bPasse
        // must come first. A target that answered none is told that the drag left.
        if (!pCible || m_dwEffet == DROPEFFECT_NONE) {
            Quitte();
            return DROPEFFECT_NONE;
        }
        CWnd* pWnd = CWnd::FromHandle(m_hWnd);
        const POINT pt = ptClient(ptEcran);
        const DROPEFFECT dwFait = pCible->OnDropEx(pWnd, &m_clObjet, m_dwEffet, m_dwEffets, pt);
        // A target that is given the drop gets no OnDragLeave, and must tidy up in its drop
        // handler.
        if (dwFait != static_cast<DROPEFFECT>(-1)) return dwFait;
        return pCible->OnDrop(pWnd, &m_clObjet, m_dwEffet, pt) ? m_dwEffet : DROPEFFECT_NONE;
    }
    DROPEFFECT dwEffet() const { return m_dwEffet; }

private:
    // Null once its window is gone, whatever a handler did.
    COleDropTarget* pCibleActuelle() const { return ::IsWindow(m_hWnd) ? COleDropTarget::pSous(m_hWnd) : nullptr; }
    POINT ptClient(POINT pt) const
    {
        ::ScreenToClient(m_hWnd, &pt);
        return pt;
    }

    COleDataObject m_clObjet;
    DWORD m_dwEffets;
    HWND m_hWnd = nullptr;
    DROPEFFECT m_dwEffet = DROPEFFECT_NONE;
};

DWORD dwTouches()
{
    constexpr std::pair<int, DWORD> tab[] = {{VK_LBUTTON, MK_LBUTTON}, {VK_RBUTTON, MK_RBUTTON},
                                             {VK_MBUTTON, MK_MBUTTON}, {VK_SHIFT, MK_SHIFT},
                                             {VK_CONTROL, MK_CONTROL}, {VK_MENU, MK_ALT}};
    DWORD dw = 0;
    // GetKeyState is negative while the key is down, as of the last input message taken from the
    // queue.
    for (const auto& [nTouche, dwMasque] : tab)
        if (::GetKeyState(nTouche) < 0) dw |= dwMasque;
    return dw;
}

void MontreCurseur(COleDropSource& clSource, DROPEFFECT dwEffet)
{
    // A target that scrolls but takes nothing still shows the refusing cursor, as the scroll bit
    // is masked out.
    if (clSource.GiveFeedback(dwEffet) != DRAGDROP_S_USEDEFAULTCURSORS) return;
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(dwEffet & ~DROPEFFECT_SCROLL ? IDC_ARROW : IDC_NO)));
}

// While a drag with no button held waits for its click, one beside every target is for what lies there, and a command
// may be wanted instead: the drag ends, and the click or the key stays in the queue.
bool bVeutAutreChose()
{
    if (dwTouches() & (MK_LBUTTON | MK_RBUTTON | MK_MBUTTON)) return false;
    if (bAttendToucheCommande()) return true;
    MSG stMessage;
    return ::PeekMessageW(&stMessage, nullptr, WM_LBUTTONDOWN, WM_LBUTTONDOWN, PM_NOREMOVE) &&
           !COleDropTarget::pSous(::WindowFromPoint(stMessage.pt));
}

// The mouse of whoever sits there, or of a test that plays him.
DROPEFFECT dwGlisseSouris(CGlisser& clGlisser, COleDropSource& clDepot, CWnd& clWnd)
{
    constexpr UINT_PTR TIMER_DEFILE = 0xD1A6;
    clWnd.SetCapture();
    // Its destructor runs on each way out, a thrown exception included, so neither the timer nor
    // the capture outlives the drag.
    struct stFIN
    {
        HWND hWnd;
        ~stFIN()
        {
            ::KillTimer(hWnd, TIMER_DEFILE);
            if (::GetCapture() == hWnd) ::ReleaseCapture();
        }
    } const stFin{clWnd.m_hWnd};

    for (bool bEchappe = false;;) {
        POINT pt;
        ::GetCursorPos(&pt);
        const HRESULT hr = clDepot.QueryContinueDrag(bEchappe, dwTouches());
        if (hr == DRAGDROP_S_DROP) {
            // Brings the target up to date with the point of release. If the pointer has just
            // reached a new window, this enters it and the drop uses that first answer.
            clGlisser.bPasse(pt, dwTouches());
            if (::GetCapture() == stFin.hWnd)
                ::ReleaseCapture(); // the mouse is free for what the drop asks or arranges
            return clGlisser.dwDepose(pt);
        }
        if (hr != S_OK || ::GetCapture() != stFin.hWnd) break;
        // While the target scrolls, time alone is news.
        if (clGlisser.bPasse(pt, dwTouches()))
            ::SetTimer(stFin.hWnd, TIMER_DEFILE, COleDropTarget::nScrollInterval, nullptr);
        MontreCurseur(clDepot, clGlisser.dwEffet());

        if (bVeutAutreChose()) break;
        MSG stMessage;
        // WM_QUIT makes GetMessageW return 0; it is posted again so that the outer loop ends too.
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam));
            break;
        }
        // Mouse and key messages aren't dispatched, or the windows would act on them during the
        // drag. Their effect is read from the key state and the pointer at the top of the loop.
        const bool bEntree = (stMessage.message >= WM_MOUSEFIRST && stMessage.message <= WM_MOUSELAST) ||
                             (stMessage.message >= WM_KEYFIRST && stMessage.message <= WM_KEYLAST);
        // The timer serves for one tick; the next pass sets it again if the target still scrolls.
        if (stMessage.message == WM_TIMER && stMessage.wParam == TIMER_DEFILE && stMessage.hwnd == stFin.hWnd)
            ::KillTimer(stFin.hWnd, TIMER_DEFILE);
        else if (!bEntree)
            ::DispatchMessageW(&stMessage);
        bEchappe = bToucheRenonce(stMessage);
    }
    clGlisser.Quitte();
    return DROPEFFECT_NONE;
}

// A drag whose end is known, and with it the effect that the keys ask for.
DROPEFFECT dwGlisseVers(CGlisser& clGlisser, POINT pt, DROPEFFECT dwEffet)
{
    DWORD dwTouchesVoulues = MK_LBUTTON;
    // Control asks for a copy, Control with Shift for a link, and the bare button stands for a
    // move.
    if (dwEffet == DROPEFFECT_COPY) dwTouchesVoulues |= MK_CONTROL;
    if (dwEffet == DROPEFFECT_LINK) dwTouchesVoulues |= MK_CONTROL | MK_SHIFT;
    clGlisser.bPasse(pt, dwTouchesVoulues); // comes in
    clGlisser.bPasse(pt, dwTouchesVoulues); // and stays
    // The wanted effect just chooses between dropping and leaving; what is done there follows the
    // target's own answer.
    if (dwEffet != DROPEFFECT_NONE) return clGlisser.dwDepose(pt);
    clGlisser.Quitte();
    return DROPEFFECT_NONE;
}

} // namespace

DROPEFFECT COleDataSource::DoDragDrop(DWORD dwEffects, const RECT* lpRectStartDrag, COleDropSource* pDropSource)
{
    CGlisser clGlisser(*this, dwEffects);
    // With an answer ready, the drag is played straight to its point with its effect, and neither
    // the mouse nor pDropSource takes part.
    bureau::stREPONSE stReponse;
    if (bureau::bReponsePrete(bureau::enQUESTION::Glisser) &&
        bureau::bDemande({bureau::enQUESTION::Glisser, u"DoDragDrop", {}, ::GetActiveWindow(), this}, stReponse))
        return dwGlisseVers(clGlisser, stReponse.pt, static_cast<DROPEFFECT>(stReponse.nResultat));

    // The drag needs a window to hold the mouse capture, and ends at once without one.
    CWnd* pWnd = AfxGetMainWnd() ? AfxGetMainWnd() : CWnd::GetActiveWindow();
    if (!pWnd) return DROPEFFECT_NONE;
    COleDropSource clParDefaut;
    COleDropSource& clDepot = pDropSource ? *pDropSource : clParDefaut;
    if (lpRectStartDrag)
        clDepot.m_rectStartDrag = *lpRectStartDrag;
    else {
        POINT pt;
        ::GetCursorPos(&pt);
        // With the pointer at (100, 80) and a distance of 2, the rectangle is {98, 78, 102, 82}.
        // PtInRect leaves out the right and bottom edges, so reaching x = 102 starts the drag,
        // while on the left it takes 97.
        const int n = static_cast<int>(COleDropSource::nDragMinDist);
        clDepot.m_rectStartDrag = {pt.x - n, pt.y - n, pt.x + n, pt.y + n};
    }
    return clDepot.OnBeginDrag(pWnd) ? dwGlisseSouris(clGlisser, clDepot, *pWnd) : DROPEFFECT_NONE;
}

bool COleDropTarget::bDeposeFichiers(HWND hWnd, HDROP hFichiers)
{
    if (!pSous(hWnd)) return false;
    // DragQueryPoint gives a point in the window's client area, while CGlisser works in screen
    // coordinates.
    POINT pt{};
    ::DragQueryPoint(hFichiers, &pt);
    ::ClientToScreen(hWnd, &pt);
    COleDataSource clSource;
    // clSource takes over hFichiers and frees it on return, so after true the caller must not use
    // the handle. After false it is untouched.
    clSource.CacheGlobalData(CF_HDROP, hFichiers);
    // Refers to clSource, so it must be declared after it and die first.
    CGlisser clGlisser(clSource, DROPEFFECT_COPY | DROPEFFECT_MOVE | DROPEFFECT_LINK);
    // A move here means that no key is held; the target may still answer with a copy or a link, as
    // all three are allowed.
    dwGlisseVers(clGlisser, pt, DROPEFFECT_MOVE);
    return true;
}
