/*
 * Runs the drag of a frame with handles: it finds the handle under the mouse, follows the input in
 * a message loop of its own and reports whether the rectangle changed. nTrack brackets the drag
 * with DebutSuivi and FinSuivi, nTrackHandle holds its state, and SuitSouris or SuitSaisie feeds
 * points from the mouse or the typing window into bEtape, which moves, adjusts and redraws the
 * frame. m_rcLogique is in pixels of the edited window and m_rect is the same zoomed; a drag moves
 * m_rect, and nTrack takes the result over at the end.
 */
#include "editing/trackers/frame_tracker.h"

#include "base/ui/zoom.h"
#include "editing/trackers/position_tracker_popup.h"
#include "editing/trackers/tracking_bubble.h"
#include "elements/selection/selection_base.h"
#include "platform/mfc/doc.h"
#include "platform/windows/command_keys.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"

#include <algorithm>

namespace {

constexpr int NB_POIGNEES = 8;
// One past hitMiddle in the cursor table, so bFixeCurseur can tell a decided move from a middle
// that is still to be examined.
constexpr int CURSEUR_DEPLACE = 9;
constexpr UINT_PTR TIMER_DEFILEMENT = 0x7AC5;
// Both bytes are 0xFF: bDefile found no direction on either axis.
constexpr UINT SANS_DEFILEMENT = 0xFFFF;

POINT ptGetCurseur(const CWnd& clFenetre)
{
    POINT pt;
    ::GetCursorPos(&pt);
    clFenetre.ScreenToClient(&pt);
    return pt;
}

bool bDansFenetre(HWND hFenetre, HWND hAutre) { return hAutre == hFenetre || ::IsChild(hFenetre, hAutre); }

} // namespace

DWORD dwGetTouchesSuivi()
{
    // The sign bit of GetKeyState means pressed. It reflects the messages read so far, not the
    // keyboard at this instant.
    const auto dwBit = [](int nTouche, DWORD dw) { return ::GetKeyState(nTouche) < 0 ? dw : 0; };
    return dwBit(VK_SHIFT, SUIVI_MAJ) | dwBit(VK_MENU, SUIVI_ALT) | dwBit(VK_CONTROL, SUIVI_CTRL);
}

// ---- Place and settings --------------------------------------------------------------------------------------------

CCadreTracker::CCadreTracker(const RECT& rc, UINT nStyle) : CRectTracker(&rc, nStyle), m_rcLogique(rc) {}

void CCadreTracker::FixeRect(const RECT& rc)
{
    m_rcLogique = rc;
    m_rect = rc;
    ZoomRect(m_rect, m_nZoom);
}

void CCadreTracker::Deplace(POINT pt)
{
    RECT rc = m_rcLogique;
    OffsetRect(&rc, pt.x - rc.left, pt.y - rc.top);
    FixeRect(rc);
}

void CCadreTracker::FixeTaille(SIZE taille)
{
    const RECT& rc = m_rcLogique;
    FixeRect({rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy});
}

void CCadreTracker::FixeZoom(int nZoom)
{
    if (nZoom == m_nZoom) return;
    m_nZoom = nZoom;
    // Starts from the unzoomed rectangle, so repeated changes of zoom don't add up rounding
    // errors. The qualified call goes past overrides: one that refuses rectangles during a drag
    // doesn't stop the zoom.
    CCadreTracker::FixeRect(RECT(m_rcLogique));
}

void CCadreTracker::FixeDPI(int nDPI)
{
    m_nDPI = nDPI;
    m_nHandleSize = MulDiv(m_nTaillePoignee, nDPI, 96);
}

void CCadreTracker::FixeTaillePoignee(int nTaille)
{
    m_nTaillePoignee = nTaille;
    FixeDPI(m_nDPI);
}

DWORD CCadreTracker::nModifieDrapeauxEtat(DWORD dwBits, DWORD dwMasque)
{
    return m_dwOptions = (m_dwOptions & ~dwMasque) | dwBits;
}

void CCadreTracker::AjouteTailleMagnetique(const STInfoMagnetisme& st)
{
    if (std::find(m_tabMagnetisme.begin(), m_tabMagnetisme.end(), st) == m_tabMagnetisme.end())
        m_tabMagnetisme.push_back(st);
}

// ---- Hit tests -----------------------------------------------------------------------------------------------------

UINT CCadreTracker::GetHandleMask() const
{
    // Handles can be grabbed only in look 1. The shift by 4 puts handle i at bit i, as
    // nHitTestHandles expects.
    return (m_dwOptions & TRACKER_ASPECT) == 1 ? (m_dwOptions & TRACKER_POIGNEES) >> 4 : 0;
}

RECT CCadreTracker::GetRectVrai() const
{
    RECT rc;
    GetTrueRect(&rc);
    return rc;
}

int CCadreTracker::nGetMargeCadre() const
{
    constexpr UINT DEUX_COTES = resizeInside | resizeOutside;
    if ((m_nStyle & hatchInside) || (m_nStyle & DEUX_COTES) == DEUX_COTES) return -1;
    if (m_nStyle & DEUX_COTES) return GetHandleSize();
    return m_nStyle & (solidLine | dottedLine) ? 1 : 0;
}

void CCadreTracker::GetRectPoignee(int nPoignee, RECT& rc) const
{
    // With handles inside and outside, they lie across the line.
    static constexpr POINT VERS_DEDANS[NB_POIGNEES] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1},
                                                       {0, 1}, {-1, 0}, {0, -1},  {1, 0}};
    GetHandleRect(nPoignee, &rc);
    if (!(m_nStyle & resizeInside) || !(m_nStyle & resizeOutside) || nPoignee < 0 || nPoignee >= NB_POIGNEES) return;
    // Half a handle inwards: with 6 pixels the top left one shifts by 3 right and 3 down, the top
    // one by 3 down only.
    const int nDemi = GetHandleSize() / 2;
    OffsetRect(&rc, VERS_DEDANS[nPoignee].x * nDemi, VERS_DEDANS[nPoignee].y * nDemi);
}

int CCadreTracker::nHitTestHandles(POINT pt) const
{
    RECT rc = GetRectVrai();
    if (!PtInRect(&rc, pt)) return hitNothing;
    const UINT nMasque = GetHandleMask();
    // Corners have the lowest numbers, so where the handles of a small frame overlap, the corner
    // wins.
    for (int i = 0; i < NB_POIGNEES; ++i) {
        if (!(nMasque >> i & 1)) continue;
        GetRectPoignee(i, rc);
        if (PtInRect(&rc, pt)) return i;
    }
    if ((m_nStyle & hatchedBorder) || (m_dwOptions & TRACKER_BORD_POIGNEES)) return hitMiddle;
    rc = m_rect;
    NormaliseRect(rc);
    InflateRect(&rc, 1, 1);
    return PtInRect(&rc, pt) ? hitMiddle : hitNothing;
}

int CCadreTracker::nHitTestBordure(POINT pt) const
{
    if (!(m_dwOptions & TRACKER_BORD_POIGNEES) || !(m_nStyle & hatchedBorder) || PtInRect(&m_rect, pt))
        return hitMiddle;
    constexpr int COIN_MAX = 20;
    const RECT rc = GetRectVrai();
    const int cx = rc.nLargeur(), cy = rc.nHauteur();
    // For a frame of 200 by 60 the corners are 20 by 10: a sixth of the width is cut to 20, a
    // sixth of the height is 10. cxMilieu is then 90 and cyMilieu 25, so the top zone spans 90 to
    // 110, and between it and the corners the border still counts as the middle.
    const int cxCoin = std::min(cx / 6, COIN_MAX), cyCoin = std::min(cy / 6, COIN_MAX);
    const int cxMilieu = (cx - cxCoin) / 2, cyMilieu = (cy - cyCoin) / 2;
    const struct
    {
        int nPoignee;
        RECT rc;
    } tabZones[] = {
        {hitTopLeft, {rc.left, rc.top, rc.left + cxCoin, rc.top + cyCoin}},
        {hitTopRight, {rc.right - cxCoin, rc.top, rc.right, rc.top + cyCoin}},
        {hitBottomRight, {rc.right - cxCoin, rc.bottom - cyCoin, rc.right, rc.bottom}},
        {hitBottomLeft, {rc.left, rc.bottom - cyCoin, rc.left + cxCoin, rc.bottom}},
        {hitTop, {rc.left + cxMilieu, rc.top, rc.right - cxMilieu, rc.top + cyMilieu}},
        {hitBottom, {rc.left + cxMilieu, rc.bottom - cyMilieu, rc.right - cxMilieu, rc.bottom}},
        {hitLeft, {rc.left, rc.top + cyMilieu, rc.left + cxMilieu, rc.bottom - cyMilieu}},
        {hitRight, {rc.right - cxMilieu, rc.top + cyMilieu, rc.right, rc.bottom - cyMilieu}},
    };
    for (const auto& st : tabZones)
        if (PtInRect(&st.rc, pt)) return st.nPoignee;
    return hitMiddle;
}

int CCadreTracker::nHitTest(POINT pt) const
{
    POINT ptZoom = pt;
    ZoomPoint(ptZoom, m_nZoom);
    const int nPoignee = HitTest(ptZoom);
    // The middle answers only on the frame itself, outside the element, and only if the border may
    // move it; otherwise nothing is hit.
    if (nPoignee == hitMiddle)
        return (m_dwOptions & TRACKER_BORD_DEPLACE) && !PtInRect(&m_rcLogique, pt) ? hitMiddle : hitNothing;
    const bool bCoin = nPoignee >= hitTopLeft && nPoignee <= hitBottomLeft;
    return bCoin && (m_dwOptions & TRACKER_COINS_DEPLACENT) ? hitMiddle : nPoignee;
}

bool CCadreTracker::bFixeCurseur(CWnd* pclFenetre, UINT nZoneTouchee, POINT ptOrigine) const
{
    static constexpr int CURSEURS[] = {IDC_SIZENWSE, IDC_SIZENESW, IDC_SIZENWSE, IDC_SIZENESW, IDC_SIZENS,
                                       IDC_SIZEWE,   IDC_SIZENS,   IDC_SIZEWE,   IDC_SIZEALL,  IDC_SIZEALL};
    if (nZoneTouchee != static_cast<UINT>(HTCLIENT)) return false;
    const POINT ptCurseur = ptGetCurseur(*pclFenetre);
    const POINT pt{ptCurseur.x + ptOrigine.x, ptCurseur.y + ptOrigine.y};

    int nPoignee = nHitTestHandles(pt);
    if (nPoignee < 0) return false;
    nPoignee = nNormaliseHit(nPoignee);
    if (nPoignee == hitMiddle) {
        if (PtInRect(&m_rect, pt)) return false;
        nPoignee = nHitTestBordure(pt);
        if (nPoignee == hitMiddle) {
            if (!(m_nStyle & hatchedBorder) || !(m_dwOptions & TRACKER_BORD_DEPLACE)) return false;
            nPoignee = CURSEUR_DEPLACE;
        }
    }
    if (nPoignee <= hitBottomLeft && (m_dwOptions & TRACKER_COINS_DEPLACENT)) nPoignee = CURSEUR_DEPLACE;
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(CURSEURS[nPoignee])));
    return true;
}

// ---- Tracking ------------------------------------------------------------------------------------------------------

// What a drag holds for as long as it runs.
struct CCadreTracker::stSUIVI
{
    stSUIVI(CCadreTracker& clTracker, CWnd* pclFenetre, CWnd* pclDecoupe, int nPoignee)
        : clTracker(clTracker),
          pclFenetre(pclFenetre),
          pclDecoupe(pclDecoupe),
          nPoignee(nPoignee),
          bCapture(!clTracker.m_pclSaisie),
          rcDepart(clTracker.m_rect)
    {
        clTracker.m_bEnSuivi = true;
        if (bCapture) pclFenetre->SetCapture();
    }
    // Runs on each way out of the drag, so timer, capture, bubble and flags don't outlive it. The
    // capture is released only if the window still has it, since another may have taken it
    // meanwhile.
    ~stSUIVI()
    {
        ArreteTimer();
        if (bCapture && ::GetCapture() == pclFenetre->m_hWnd) ::ReleaseCapture();
        CBullePourTracker::Cache();
        clTracker.m_bErase = clTracker.m_bFinalErase = FALSE;
        clTracker.m_bEnSuivi = false;
    }
    stSUIVI(const stSUIVI&) = delete;
    stSUIVI& operator=(const stSUIVI&) = delete;

    void ArreteTimer()
    {
        if (bTimer) pclFenetre->KillTimer(TIMER_DEFILEMENT);
        bTimer = false;
    }
    POINT ptModifie() const { return {px ? *px : 0, py ? *py : 0}; }

    CCadreTracker& clTracker;
    CWnd* pclFenetre;
    CWnd* pclDecoupe;
    int nPoignee;
    bool bCapture;
    RECT rcDepart;
    RECT rcPrecedent{};
    CDC* pclDC = nullptr;
    int *px = nullptr, *py = nullptr; // the coordinates that the mouse modifies
    POINT ptDecalage{};               // of the mouse from them
    POINT ptOrigine{};                // of the window's content at the start: it may scroll
    bool bBouge = false, bFini = false, bTimer = false;
};

// Whole pixels of the edited window may be larger than a handle. Where the mouse still is there, it knows better.
POINT CCadreTracker::ptGetExact(CWnd* pclFenetre, POINT pt) const
{
    ZoomPoint(pt, m_nZoom);
    if (m_nZoom <= 100) return pt;
    const POINT ptCurseur = ptGetCurseur(*pclFenetre), ptOrigine = CClientDC(pclFenetre).GetWindowOrg();
    const POINT ptExact{ptCurseur.x + ptOrigine.x, ptCurseur.y + ptOrigine.y};
    // At 400 % the tolerance is 4 pixels: point 10 becomes 40, a cursor at 42 is taken as it is,
    // one at 50 is ignored and 40 stays.
    const int nPixel = m_nZoom / 100;
    return std::abs(ptExact.x - pt.x) <= nPixel && std::abs(ptExact.y - pt.y) <= nPixel ? ptExact : pt;
}

int CCadreTracker::nTrack(CWnd* pclFenetre, POINT pt, UINT nOptions, CElementSelection* pclClient)
{
    constexpr int RIEN = 2, CHANGE = 1;
    pt = ptGetExact(pclFenetre, pt);
    int nPoignee = nHitTestHandles(pt);
    if (nPoignee == hitMiddle) nPoignee = nHitTestBordure(pt);
    if (nPoignee < 0) return RIEN;
    if (nPoignee <= hitBottomLeft && (m_dwOptions & TRACKER_COINS_DEPLACENT)) nPoignee = hitMiddle;
    // A move needs an axis that may move, and either the caller's wish or the option that always
    // allows it. With a typing window it is refused.
    const bool bDeplacement = (m_dwOptions & (TRACKER_BOUGE_X | TRACKER_BOUGE_Y)) &&
                              ((nOptions & SUIVI_DEPLACE) || (m_dwOptions & TRACKER_BOUGE_TOUJOURS)) &&
                              !(nOptions & SUIVI_SAISIE);
    if (nPoignee == hitMiddle && !bDeplacement) return RIEN;

    m_bAllowInvert = FALSE;
    const POINT ptCurseur = ptGetCurseur(*pclFenetre);
    m_nPoignee = nPoignee;
    if (nOptions & SUIVI_SAISIE) {
        m_pclSaisie = pCreeSaisie(ptCurseur);
        if (!m_pclSaisie) return RIEN;
    }
    // Set before DebutSuivi and cleared only after FinSuivi, because both of them and the steps
    // between work on the client.
    m_pclClient = pclClient;
    m_pclParent = pclFenetre->GetParent();
    DebutSuivi(nPoignee);
    m_rcDebut = m_rect;
    const int nBoucle = nTrackHandle(nPoignee, pclFenetre, ptCurseur, nullptr);
    m_pclSaisie.reset();
    // An override must keep the dragged rectangle, which is read just after this call.
    FinSuivi();
    AfficheMessageStatut(0);
    if (nBoucle == CHANGE)
        m_rcLogique = GetRectSuivi();
    else
        m_rect = m_rcDebut;
    m_pclClient = nullptr;
    m_pclParent = nullptr;
    return nBoucle == CHANGE ? CHANGE : nResultatInchange(nPoignee, nBoucle);
}

std::unique_ptr<ISaisieTracker> CCadreTracker::pCreeSaisie(POINT pt) { return pCreePopupPositionTracker(*this, pt); }

int CCadreTracker::nTrackHandle(int nPoignee, CWnd* pclFenetre, POINT pt, CWnd* pclDecoupe)
{
    // Coming back to the start after moving counts apart from never having moved; nTrack hands
    // both to nResultatInchange.
    constexpr int CHANGE = 1, IMMOBILE = 2, REVENU = 3;
    // A frame below that was let go where it was pressed may have taken the release.
    if (!m_pclSaisie && (::GetCapture() || ::GetKeyState(VK_LBUTTON) >= 0)) return IMMOBILE;
    stSUIVI stSuivi(*this, pclFenetre, pclDecoupe, nPoignee);
    pclFenetre->UpdateWindow();
    if (pclDecoupe) pclDecoupe->UpdateWindow();

    m_sizeLast = {};
    m_nDefilement = SANS_DEFILEMENT;
    stSuivi.ptDecalage = pt;
    GetModifyPointers(nPoignee, &stSuivi.px, &stSuivi.py, &stSuivi.ptDecalage.x, &stSuivi.ptDecalage.y);
    DebutPoignee(nPoignee, stSuivi.ptModifie());
    {
        // The DC lives only in this block, so it is released before stSuivi ends the drag; pclDC
        // must not be used after it.
        CClientDC clDC(pclDecoupe ? pclDecoupe : pclFenetre);
        stSuivi.pclDC = &clDC;
        stSuivi.ptOrigine = clDC.GetWindowOrg();
        if (m_pclSaisie)
            SuitSaisie(stSuivi);
        else
            SuitSouris(stSuivi);
    }
    // A release with no move before it may still have been attracted to another place, and bEtape
    // doesn't count it as a move: a mere click must not change the rectangle.
    if (!stSuivi.bBouge) m_rect = stSuivi.rcDepart;
    if (m_rect != stSuivi.rcDepart) return CHANGE;
    return stSuivi.bBouge ? REVENU : IMMOBILE;
}

// The mouse is at a point; true when it was let go there.
bool CCadreTracker::bEtape(stSUIVI& st, POINT pt, bool bRelache)
{
    st.rcPrecedent = m_rect;
    const POINT ptOrigine = st.pclDC->GetWindowOrg();
    // The difference of the two origins makes up for scrolling since the start: an origin that
    // went from 100 to 130 adds 30 to x.
    if (st.px) *st.px = pt.x - st.ptDecalage.x + ptOrigine.x - st.ptOrigine.x;
    if (st.py) *st.py = pt.y - st.ptDecalage.y + ptOrigine.y - st.ptOrigine.y;
    const bool bPlace = bSuitPoint(st.nPoignee, st.ptModifie());
    // Unless a derived class has placed the rectangle itself, a move keeps the size of the start:
    // the right and bottom sides are set again from the left and top.
    if (!bPlace && st.nPoignee == hitMiddle) {
        m_rect.right = m_rect.left + st.rcDepart.nLargeur();
        m_rect.bottom = m_rect.top + st.rcDepart.nHauteur();
    }
    const RECT rcAvant = m_rect;
    AdjustRect(st.nPoignee, &m_rect);
    AfficheBulle(st.pclFenetre, st.pclDC);
    // The adjustment moved the rectangle, so the derived class places its elements again, now from
    // the adjusted coordinates, which ptModifie reads out of m_rect.
    if (bPlace && m_rect != rcAvant) bSuitPoint(st.nPoignee, st.ptModifie());

    m_bFinalErase = bRelache;
    const bool bChange = m_rect != st.rcPrecedent;
    if (bChange || bRelache) {
        // Before the first move no frame is on the screen, so there is nothing to erase.
        if (st.bBouge) {
            m_bErase = TRUE;
            if (bRelache) AvantEffacementFinal();
            DrawTrackerRect(&st.rcPrecedent, st.pclDecoupe, st.pclDC, st.pclFenetre);
        }
        OnChangedRect(st.rcPrecedent);
        if (!bRelache) st.bBouge = true;
    }
    if (bChange && !bRelache) {
        m_bErase = FALSE;
        DrawTrackerRect(&m_rect, st.pclDecoupe, st.pclDC, st.pclFenetre);
    }
    return bRelache;
}

void CCadreTracker::Redessine(stSUIVI& st)
{
    for (const BOOL bEfface : {TRUE, FALSE}) {
        m_bErase = bEfface;
        DrawTrackerRect(&m_rect, st.pclDecoupe, st.pclDC, st.pclFenetre);
    }
}

// The rectangle stays as it is: this ends a drag whose result counts, whereas Annule goes back to
// the start afterwards.
void CCadreTracker::EffaceFinal(stSUIVI& st)
{
    st.bFini = true;
    if (!st.bBouge) return;
    m_bErase = m_bFinalErase = TRUE;
    AvantEffacementFinal();
    DrawTrackerRect(&m_rect, st.pclDecoupe, st.pclDC, st.pclFenetre);
}

void CCadreTracker::Annule(stSUIVI& st)
{
    // Erasing comes first, as it needs the place where the frame was drawn last.
    EffaceFinal(st);
    m_rect = st.rcDepart;
}

void CCadreTracker::SuitSouris(stSUIVI& st)
{
    while (!st.bFini) {
        MSG stMessage;
        // 0 for WM_QUIT and -1 for an error both give up the drag.
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam)); // the loops outside want it too
            return Annule(st);
        }
        POINT pt{GET_X_LPARAM(stMessage.lParam), GET_Y_LPARAM(stMessage.lParam)};
        // The timer stands in for the mouse, so scrolling goes on while the mouse rests at the
        // border. It is stopped here and set again below if the view still scrolls, so one tick
        // becomes one move.
        if (stMessage.message == WM_TIMER && stMessage.wParam == TIMER_DEFILEMENT && st.bTimer) {
            st.ArreteTimer();
            pt = ptGetCurseur(*st.pclFenetre);
            stMessage = {st.pclFenetre->m_hWnd,  WM_MOUSEMOVE,   MK_LBUTTON,
                         MAKELPARAM(pt.x, pt.y), stMessage.time, stMessage.pt};
        }
        switch (stMessage.message) {
        case WM_MOUSEMOVE:
            if (bDefile(st.pclFenetre, pt)) {
                // The flag makes this happen once for a run of scrolling; the next bEtape without
                // a release clears it.
                if (!m_bFinalErase) {
                    m_bFinalErase = TRUE;
                    DrawTrackerRect(&m_rect, st.pclDecoupe, st.pclDC, st.pclFenetre);
                }
                st.ArreteTimer();
                st.bTimer = st.pclFenetre->SetTimer(TIMER_DEFILEMENT, m_dwDelaiDefilement) != 0;
                ::DispatchMessageW(&stMessage);
                break;
            }
            [[fallthrough]];
        case WM_LBUTTONUP: // also where the view would scroll: a frame never sticks to a mouse that is let go
            st.bFini = bEtape(st, pt, stMessage.message == WM_LBUTTONUP);
            break;
        case WM_KEYDOWN:
        case WM_KEYUP:
            if (bSuitTouche(st, stMessage)) Annule(st);
            break;
        case WM_RBUTTONDOWN:
            Annule(st);
            break;
        // Painting and the rest must go on while this loop runs; an undispatched WM_PAINT would
        // keep coming back.
        default:
            ::DispatchMessageW(&stMessage);
        }
    }
}

// True: the drag is given up.
bool CCadreTracker::bSuitTouche(stSUIVI& st, const MSG& stMessage)
{
    // Bit 30 of the parameter of WM_KEYDOWN: the key was down already, so this is its automatic
    // repeat.
    constexpr LPARAM DEJA_ENFONCEE = 1 << 30;
    const bool bEnfonce = stMessage.message == WM_KEYDOWN;
    const bool bRepete = bEnfonce && (stMessage.lParam & DEJA_ENFONCEE);
    // Pressing or releasing these keys takes effect at once, without waiting for the mouse to
    // move.
    if (!bRepete && (stMessage.wParam == VK_SHIFT || stMessage.wParam == VK_CONTROL)) {
        if (st.bBouge) Redessine(st);
        OnChangedRect(st.rcPrecedent);
    }
    // The bubble comes first: a key that it handles doesn't give up the drag.
    if (bEnfonce && !bRepete && CBullePourTracker::bGereTouche(static_cast<UINT>(stMessage.wParam))) return false;
    return bToucheRenonce(stMessage);
}

// ---- Typing the place ----------------------------------------------------------------------------------------------

void CCadreTracker::SuitSaisie(stSUIVI& st)
{
    const HWND hSaisie = m_pclSaisie->hGetFenetre();
    m_pclSaisie->Place(*st.pclFenetre, st.ptOrigine, false);
    HWND hPremierPlan = ::GetForegroundWindow();
    bool bEntree = false;
    while (!st.bFini) {
        MSG stMessage;
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam));
            return Annule(st);
        }
        const bool bDedans = bDansFenetre(hSaisie, stMessage.hwnd);
        bool bTransmet = true;
        switch (stMessage.message) {
        case WM_KEYDOWN:
            bTransmet = stMessage.wParam != VK_ESCAPE; // the window would close, as if the values were taken
            bEntree = stMessage.wParam == VK_RETURN;
            break;
        case WM_KEYUP:
            // Escape gives up on its release: the loop takes that message too, so it doesn't reach
            // the window that has the keyboard afterwards.
            if (stMessage.wParam != VK_ESCAPE) break;
            return Annule(st);
        case WM_LBUTTONDOWN:
        case WM_RBUTTONDOWN:
        case WM_MBUTTONDOWN:
        case WM_NCLBUTTONDOWN:
            // A press outside is swallowed; its release then ends the input and keeps the values,
            // without pressing anything there.
            bTransmet = bDedans;
            break;
        case WM_LBUTTONUP:
        case WM_RBUTTONUP:
        case WM_MBUTTONUP:
        case WM_NCLBUTTONUP:
            if (!bDedans) return EffaceFinal(st);
            break;
        // The loop sees only messages taken from the queue, so this one must be posted, not sent.
        case ISaisieTracker::WM_SAISIE:
            if (stMessage.hwnd != hSaisie) break;
            AppliqueSaisie(st, stMessage.wParam != 0);
            if (bEntree && !stMessage.wParam) return EffaceFinal(st); // in a field, not on one of its buttons
            bTransmet = false;
            break;
        default:
            break;
        }
        // Tab and the like are handled here; a message that IsDialogMessageW took must not be
        // dispatched a second time.
        const bool bDeChampEnChamp = bTransmet && bDedans && ::IsDialogMessageW(hSaisie, &stMessage);
        if (bTransmet && !bDeChampEnChamp) {
            ::TranslateMessage(&stMessage);
            ::DispatchMessageW(&stMessage);
        }
        const HWND hMaintenant = ::GetForegroundWindow();
        // Only a change counts, so a foreign window that was in front from the start ends nothing.
        if (hMaintenant != hPremierPlan && !bDansFenetre(hSaisie, hMaintenant)) return EffaceFinal(st);
        hPremierPlan = hMaintenant;
    }
}

void CCadreTracker::AppliqueSaisie(stSUIVI& st, bool bReplace)
{
    const RECT rcAvant = m_rect;
    // At 250 % this is 3: bEtape is tried with a push of 0, 1, 2 and 3 until the rectangle
    // changes. Up to 100 % there is just the one try.
    const int nPousseMax = m_nZoom > 100 ? (m_nZoom + 99) / 100 : 0;
    for (int nPousse = 0; nPousse <= nPousseMax && m_rect == rcAvant; ++nPousse)
        bEtape(st, m_pclSaisie->ptGetSouris(nPousse), false);
    m_pclSaisie->AfficheValeurs();
    m_pclSaisie->Place(*st.pclFenetre, st.pclDC->GetWindowOrg(), bReplace);
}

// ---- Scrolling at the borders of the view --------------------------------------------------------------------------

// True when the view scrolls with the mouse at that point; it then has, if the time had come.
bool CCadreTracker::bDefile(CWnd* pclFenetre, POINT pt)
{
    UINT nCode = SANS_DEFILEMENT;
    CView* pclVue = DYNAMIC_DOWNCAST(CView, pclFenetre);
    // The frame's window may lie inside the view; the point then has to be in the view's
    // coordinates.
    if (!pclVue && (pclVue = DYNAMIC_DOWNCAST(CView, pclFenetre->GetParent())))
        pclFenetre->MapWindowPoints(pclVue, &pt, 1);
    if (pclVue) {
        RECT rc;
        pclVue->GetClientRect(&rc);
        // Tested before the rectangle shrinks: the strip inside the border scrolls, not what lies
        // outside the view.
        const bool bDansVue = PtInRect(&rc, pt);
        const int nBord = static_cast<int>(::GetProfileIntW(u"windows", u"DragScrollInset", 11));
        InflateRect(&rc, -nBord, -nBord);
        // 0 is up or left, 1 is down or right, 0xFF no direction; the vertical one goes into the
        // high byte. In a view of 400 by 300 with the default inset, x 395 and y 100 give 0xFF01.
        const auto nSens = [](int n, int nDebut, int nFin) { return n < nDebut ? 0U : n >= nFin ? 1U : 0xFFU; };
        if (bDansVue) nCode = nSens(pt.y, rc.top, rc.bottom) << 8 | nSens(pt.x, rc.left, rc.right);
    }
    // With FALSE, OnScroll only tells whether it could scroll. Without a view nCode is still
    // SANS_DEFILEMENT, so the null pointer isn't reached.
    if (nCode == SANS_DEFILEMENT || !pclVue->OnScroll(nCode, 0, FALSE)) {
        m_nDefilement = SANS_DEFILEMENT;
        return false;
    }
    const DWORD dwMaintenant = ::GetTickCount();
    // A new direction starts with the delay; after the first scroll the interval takes its place.
    // SuitSouris sets its timer from the same field.
    if (nCode != m_nDefilement) {
        m_dwDelaiDefilement = ::GetProfileIntW(u"windows", u"DragScrollDelay", 50);
        m_dwDernierDefilement = dwMaintenant;
        m_nDefilement = nCode;
    }
    if (dwMaintenant - m_dwDernierDefilement > m_dwDelaiDefilement) {
        pclVue->OnScroll(nCode, 0, TRUE);
        m_dwDernierDefilement = dwMaintenant;
        m_dwDelaiDefilement = ::GetProfileIntW(u"windows", u"DragScrollInterval", 50);
    }
    return true;
}
