/*
 * Keeps track of what can be seen of a window and what must still be repainted, and hands out
 * device contexts clipped to that. Invalidations gather in rgnMaj, in the window's own
 * coordinates, and enter the window in g_aPeindre; hFenetreAPeindre picks from that map,
 * PeintMaintenant sends WM_PAINT at once, and BeginPaint turns the pending region into rgnPeinture
 * until EndPaint. Visible regions are in coordinates of the top-level window's surface and stay
 * cached until AgencementChange, which has to follow a change of layout. Messages sent on the way
 * may destroy windows, so handles are looked up again after them.
 */
#include "platform/windows/kernel.h"
#include "platform/windows/user/canvas.h"

#include <map>
#include <utility>

// Visible and update regions, device contexts of windows, painting.

namespace {
quint64 g_nAgencement = 1; // counts the changes, so that regions are computed once for each
// Windows with something pending, by the number also held in their nOrdreMaj. A lower number is
// painted earlier, and a window has one entry at most.
std::map<quint64, HWND> g_aPeindre;
// Raised before use, so 0 is never handed out and can mean "not in the map".
quint64 g_nOrdreMaj = 0;
HWND g_hVerrou = nullptr; // LockWindowUpdate

CFenetre* pAvecErreur(HWND hWnd)
{
    CFenetre* pFen = pFenetre(hWnd);
    if (!pFen) SetLastError(ERROR_INVALID_WINDOW_HANDLE);
    return pFen;
}

// Under a field everything is painted: it may let the background through.
bool bCouvre(const CFenetre& fen) { return fen.bMontree() && !fen.pChamp && !(fen.dwExStyle & WS_EX_TRANSPARENT); }

bool bDessinSuspendu(const CFenetre& fen)
{
    // The window itself counts too: a lock or bSansDessin on one window holds back its whole
    // subtree.
    for (const CFenetre* p = &fen; p; p = p->pParent)
        if (p->bSansDessin || p->hWnd == g_hVerrou) return true;
    return false;
}
} // namespace

void AgencementChange()
{
    // Makes all cached visible regions stale at once; rgnVisible computes one again when it is
    // next asked for.
    ++g_nAgencement;
    ZonesPerimees();
}

// ---- Visible regions --------------------------------------------------------------------------------

QRegion rgnVisible(const CFenetre& fen)
{
    if (fen.nAgencement == g_nAgencement) return fen.rgnVisibleConnue;
    QRegion rgn;
    // Hidden windows and those without a parent, such as the desktop, keep the empty region.
    if (fen.bMontree() && fen.pParent) {
        const QRect rc(ptOrigineSurface(fen), fen.rc.size());
        // Top-level windows are not cut by their neighbours, only child windows are.
        if (fen.bHautNiveau()) {
            rgn = rc;
        } else {
            const CFenetre& parent = *fen.pParent;
            const QPoint ptClient = ptOrigineSurface(parent) + parent.rcClient.topLeft();
            rgn = rgnVisible(parent) & rc & QRect(ptClient, parent.rcClient.size());
            // Siblings ahead in the list lie on top, so the walk ends at the window itself. Their
            // rc counts from the parent's client corner: with that corner at (10,30) on the
            // surface, a sibling at (5,5) is cut out at (15,35).
            for (const CFenetre* p : parent.tabEnfants) {
                if (p == &fen || rgn.isEmpty()) break;
                if (bCouvre(*p) && p->rc.intersects(fen.rc)) rgn -= p->rc.translated(ptClient);
            }
        }
    }
    fen.rgnVisibleConnue = rgn;
    fen.nAgencement = g_nAgencement;
    return rgn;
}

QRegion rgnClient(const CFenetre& fen)
{
    // In surface coordinates like rgnVisible, but not cached. With WS_CLIPCHILDREN the covering
    // children are cut out as well.
    const QPoint ptClient = ptOrigineSurface(fen) + fen.rcClient.topLeft();
    QRegion rgn = rgnVisible(fen) & QRect(ptClient, fen.rcClient.size());
    if (!(fen.dwStyle & WS_CLIPCHILDREN)) return rgn;
    for (const CFenetre* p : fen.tabEnfants)
        if (bCouvre(*p)) rgn -= p->rc.translated(ptClient);
    return rgn;
}

// ---- Device contexts --------------------------------------------------------------------------------

namespace {
enum class enDC
{
    Client,
    Fenetre,
    Peinture
};

HDC hCreeDC(HWND hWnd, enDC eGenre)
{
    // The function keeps the handle, not the pointer, and looks the window up on each run, so it
    // copes with a window that has gone since.
    return hCreeDCFenetre(hWnd, [hWnd, eGenre] {
        stZONEDC zone;
        CFenetre* pFen = pFenetre(hWnd);
        if (!pFen || pFen == pBureau()) return zone;
        const CFenetre& racine = pFen->clRacine();
        const QPoint ptFenetre = ptOrigineSurface(*pFen);
        zone.pSurface = racine.pSurface;
        zone.ptEcran = racine.rc.topLeft();
        zone.ptOrigine = eGenre == enDC::Fenetre ? ptFenetre : ptFenetre + pFen->rcClient.topLeft();
        // Surface and origin are already set here; only the visible region is left out while
        // drawing is suspended.
        if (bDessinSuspendu(*pFen)) return zone;
        zone.rgnVisible = eGenre == enDC::Fenetre ? rgnVisible(*pFen) : rgnClient(*pFen);
        // Between BeginPaint and EndPaint the painting context is held to rgnPeinture. A CS_OWNDC
        // window has one context for everything, perhaps created by GetDC, so its kind says
        // nothing and hDCPropre is tested instead.
        if (pFen->bPeint && (eGenre == enDC::Peinture || pFen->hDCPropre))
            zone.rgnVisible &= pFen->rgnPeinture.translated(ptFenetre);
        return zone;
    });
}

HDC hDCClient(CFenetre& fen, enDC eGenre)
{
    if (!(fen.pClasse->wc.style & CS_OWNDC)) return hCreeDC(fen.hWnd, eGenre);
    // Created on first use and then handed out again, whatever kind is asked for later.
    if (!fen.hDCPropre) fen.hDCPropre = hCreeDC(fen.hWnd, eGenre);
    return fen.hDCPropre;
}

void RendDC(const CFenetre* pFen, HDC hDC)
{
    // A window's own context outlives ReleaseDC and EndPaint. If the window is gone, the context
    // is destroyed.
    if (!pFen || pFen->hDCPropre != hDC) DetruitDCFenetre(hDC);
}
} // namespace

HDC GetDC(HWND hWnd)
{
    if (!hWnd || hWnd == GetDesktopWindow()) return hCreeDC(nullptr, enDC::Client);
    CFenetre* pFen = pAvecErreur(hWnd);
    return pFen ? hDCClient(*pFen, enDC::Client) : nullptr;
}

HDC GetWindowDC(HWND hWnd)
{
    if (!hWnd) return GetDC(nullptr);
    return pAvecErreur(hWnd) ? hCreeDC(hWnd, enDC::Fenetre) : nullptr;
}

int ReleaseDC(HWND hWnd, HDC hDC)
{
    if (GetObjectType(hDC) != OBJ_DC) return 0;
    RendDC(pFenetre(hWnd), hDC);
    return 1;
}

// ---- Update regions ---------------------------------------------------------------------------------

namespace {
void RetireMaj(CFenetre& fen)
{
    if (fen.nOrdreMaj) g_aPeindre.erase(fen.nOrdreMaj);
    fen.nOrdreMaj = 0;
}

// Parents come before the children that are repainted with them: they may paint over these.
void InscritMaj(CFenetre& fen, bool bApresParent)
{
    // A waiting window keeps its place, unless its parent is repainted with it. If the child has 5
    // and the parent now gets 6, the child moves to 7 and paints after it.
    if (fen.nOrdreMaj && !bApresParent) return;
    RetireMaj(fen);
    fen.nOrdreMaj = ++g_nOrdreMaj;
    g_aPeindre.emplace(fen.nOrdreMaj, fen.hWnd);
}

void InvalideArbre(CFenetre& fen, const QRegion& rgn, UINT uFlags, bool bAvecParent)
{
    // The region comes in the window's own coordinates, with (0,0) at the corner of its frame, and
    // is cut to the window. RDW_INTERNALPAINT goes on even if nothing is left.
    const QRegion rgnIci = rgn & QRect(QPoint(), fen.rc.size());
    if (rgnIci.isEmpty() && !(uFlags & RDW_INTERNALPAINT)) return;
    fen.rgnMaj += rgnIci & fen.rcClient;
    if (uFlags & RDW_ERASE) fen.bEfface = true;
    // The frame is marked only if the region reaches outside the client area.
    if ((uFlags & RDW_FRAME) && !(rgnIci - fen.rcClient).isEmpty()) fen.bCadre = true;
    if (uFlags & RDW_INTERNALPAINT) fen.bMajInterne = true;
    InscritMaj(fen, bAvecParent);

    // RDW_ALLCHILDREN wins over RDW_NOCHILDREN. With neither, WS_CLIPCHILDREN decides: children
    // that are clipped out are not affected by the parent's painting.
    const bool bEnfants = (uFlags & RDW_ALLCHILDREN) || !((uFlags & RDW_NOCHILDREN) || (fen.dwStyle & WS_CLIPCHILDREN));
    if (!bEnfants) return;
    // From window to client coordinates, then in the loop to those of the child. With the client
    // corner at (4,24) and a child at (10,10), the point (20,40) becomes (16,16) and then (6,6).
    const QRegion rgnEnfants = (rgnIci & fen.rcClient).translated(-fen.rcClient.topLeft());
    const QRect rcEnfants = rgnEnfants.boundingRect();
    for (CFenetre* p : fen.tabEnfants)
        if (p->bMontree() && p->rc.intersects(rcEnfants))
            InvalideArbre(*p, rgnEnfants.translated(-p->rc.topLeft()),
                          (uFlags & ~RDW_INTERNALPAINT) | RDW_FRAME | RDW_ERASE, true);
}
} // namespace

void Invalide(CFenetre& fen, const QRegion& rgn, UINT uFlags)
{
    // The desktop is not painted itself: its region is passed on to the shown top-level windows,
    // with their frames and children. Other windows collect nothing while they are not visible.
    if (&fen != pBureau()) {
        if (bVisible(fen)) InvalideArbre(fen, rgn, uFlags, false);
        return;
    }
    for (CFenetre* p : fen.tabEnfants)
        if (p->bMontree())
            InvalideArbre(*p, rgn.translated(-p->rc.topLeft()), uFlags | RDW_ALLCHILDREN | RDW_FRAME, false);
}

void InvalideSous(CFenetre& parent, const QRegion& rgn)
{
    // The region arrives in surface coordinates and is brought to those of the parent.
    Invalide(parent, rgn.translated(-ptOrigineSurface(parent)), RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
}

void OublieMaj(CFenetre& fen)
{
    RetireMaj(fen);
    fen.rgnMaj = QRegion();
    fen.bEfface = fen.bCadre = fen.bMajInterne = false;
    // The lock must not outlast the window that holds it, or LockWindowUpdate would refuse every
    // later one.
    if (g_hVerrou == fen.hWnd) g_hVerrou = nullptr;
}

namespace {
void Valide(CFenetre& fen, const QRegion* pRgn)
{
    // Without a region everything is validated. Erasing and internal painting are dropped only
    // once nothing is left, and a pending frame keeps the window in the map.
    fen.rgnMaj = pRgn ? fen.rgnMaj - *pRgn : QRegion();
    if (!fen.rgnMaj.isEmpty()) return;
    fen.bEfface = fen.bMajInterne = false;
    if (!fen.bCadre) RetireMaj(fen);
}

// In the window's own coordinates; everything without a rectangle or region.
QRegion rgnDemandee(const CFenetre& fen, const RECT* pRect, HRGN hRgn)
{
    // Region and rectangle come in client coordinates, and the region wins if both are given.
    if (hRgn) return rgnDeHandle(hRgn).translated(fen.rcClient.topLeft());
    if (!pRect) return QRect(QPoint(), fen.rc.size());
    return Rect(*pRect).normalized().translated(fen.rcClient.topLeft());
}

// What WM_PAINT would have to repaint, in the window's own coordinates.
QRegion rgnMajVisible(const CFenetre& fen)
{
    // The pending region itself stays untouched, so it can still be painted once drawing is
    // allowed again.
    if (fen.rgnMaj.isEmpty() || bDessinSuspendu(fen)) return {};
    return fen.rgnMaj & rgnClient(fen).translated(-ptOrigineSurface(fen));
}

BOOL InvalidePartie(HWND hWnd, const RECT* pRect, HRGN hRgn, BOOL bErase)
{
    CFenetre* pFen = hWnd ? pAvecErreur(hWnd) : pBureau();
    if (!pFen) return FALSE;
    // Without a rectangle rgnDemandee gives the whole window; the cut keeps the frame out.
    const QRegion rgn = rgnDemandee(*pFen, pRect, hRgn) & pFen->rcClient;
    Invalide(*pFen, rgn, RDW_INVALIDATE | (bErase ? RDW_ERASE : 0));
    return TRUE;
}
} // namespace

BOOL InvalidateRect(HWND hWnd, const RECT* pRect, BOOL bErase) { return InvalidePartie(hWnd, pRect, nullptr, bErase); }

BOOL ValidateRect(HWND hWnd, const RECT* pRect)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return FALSE;
    const QRegion rgn = rgnDemandee(*pFen, pRect, nullptr);
    Valide(*pFen, &rgn);
    return TRUE;
}

BOOL GetUpdateRect(HWND hWnd, RECT* pRect, BOOL bErase)
{
    const HRGN hRgn = CreateRectRgn(0, 0, 0, 0);
    const int nGenre = GetUpdateRgn(hWnd, hRgn, bErase);
    if (pRect) GetRgnBox(hRgn, pRect);
    DeleteObject(hRgn);
    return nGenre > NULLREGION;
}

namespace {
// Frame and background, without WM_PAINT.
void EffaceMaintenant(CFenetre& fen)
{
    const HWND hWnd = fen.hWnd;
    if (std::exchange(fen.bCadre, false)) SendMessageW(hWnd, WM_NCPAINT, 1, 0);
    if (!IsWindow(hWnd) || !fen.bEfface || rgnMajVisible(fen).isEmpty()) return;
    PAINTSTRUCT ps;
    // BeginPaint erases, but also validates everything. Region and internal flag are therefore
    // saved and put back, and the window is entered in the map again, so that WM_PAINT still
    // comes.
    const QRegion rgnMaj = fen.rgnMaj;
    const bool bPaint = fen.bMajInterne;
    BeginPaint(hWnd, &ps);
    EndPaint(hWnd, &ps);
    if (!IsWindow(hWnd)) return;
    fen.rgnMaj += rgnMaj;
    fen.bMajInterne = bPaint;
    InscritMaj(fen, false);
}
} // namespace

int GetUpdateRgn(HWND hWnd, HRGN hRgn, BOOL bErase)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return ERRORREGION;
    if (bErase) EffaceMaintenant(*pFen);
    // Erasing sends messages, so the window may be gone by now. The caller gets the region in
    // client coordinates.
    if (!IsWindow(hWnd) || !bFixeRegion(hRgn, rgnMajVisible(*pFen).translated(-pFen->rcClient.topLeft())))
        return ERRORREGION;
    RECT rc;
    return GetRgnBox(hRgn, &rc);
}

// ---- WM_PAINT ---------------------------------------------------------------------------------------

namespace {
// Parents that paint later, and don't clip their children out, leave what the children have painted.
void ValideParents(const CFenetre& fen, QRegion rgn)
{
    // Climbs as long as the window covers what lies beneath, moving the region into each parent's
    // coordinates: for a child at (10,20) and a client corner at (4,24), (0,0) becomes (14,44).
    for (const CFenetre* p = &fen; p->pParent && bCouvre(*p); p = p->pParent) {
        rgn.translate(p->rc.topLeft() + p->pParent->rcClient.topLeft());
        if (!(p->pParent->dwStyle & WS_CLIPCHILDREN) && !p->pParent->rgnMaj.isEmpty()) Valide(*p->pParent, &rgn);
    }
}
} // namespace

HDC BeginPaint(HWND hWnd, PAINTSTRUCT* pPaint)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen || !pPaint) return nullptr;
    *pPaint = {};
    // Cleared before sending, so that painting started by the handler doesn't ask for the frame
    // again.
    if (std::exchange(pFen->bCadre, false)) SendMessageW(hWnd, WM_NCPAINT, 1, 0);
    if (!IsWindow(hWnd)) return nullptr;

    // Region and erase flag must be taken before Valide, which clears both.
    pFen->rgnPeinture = rgnMajVisible(*pFen);
    pFen->bPeint = true;
    const bool bEfface = pFen->bEfface;
    Valide(*pFen, nullptr);
    ValideParents(*pFen, pFen->rgnPeinture);
    // rgnPeinture and bPeint decide the clipping in hCreeDC, and a window's own context may have
    // existed before they changed.
    ZonesPerimees();
    const HDC hDC = hDCClient(*pFen, enDC::Peinture);
    pPaint->hdc = hDC;
    pPaint->rcPaint = Rect(pFen->rgnPeinture.boundingRect().translated(-pFen->rcClient.topLeft()));
    // An empty bounding rectangle has been shifted by the client corner, so it is set back to
    // zeros.
    if (pFen->rgnPeinture.isEmpty()) pPaint->rcPaint = {};
    if (bEfface && !pFen->rgnPeinture.isEmpty()) {
        pPaint->fErase = !SendMessageW(hWnd, WM_ERASEBKGND, reinterpret_cast<WPARAM>(hDC), 0);
        // Nobody did: the next painting asks again.
        if (pPaint->fErase && IsWindow(hWnd)) pFen->bEfface = true;
    }
    return hDC;
}

BOOL EndPaint(HWND hWnd, const PAINTSTRUCT* pPaint)
{
    if (!pPaint || !pPaint->hdc) return FALSE;
    CFenetre* pFen = pFenetre(hWnd);
    if (pFen) {
        pFen->bPeint = false;
        pFen->rgnPeinture = QRegion();
        ZonesPerimees();
    }
    // Also reached when the window was destroyed while painting, so its context doesn't remain.
    RendDC(pFen, pPaint->hdc);
    return TRUE;
}

namespace {
// A request by RDW_INTERNALPAINT counts even without a region.
bool bAPeindre(CFenetre& fen) { return fen.bMajInterne || !rgnMajVisible(fen).isEmpty(); }
} // namespace

HWND hFenetreAPeindre(HWND hFiltre)
{
    // A transparent window is painted after whatever lies beneath it.
    for (const bool bTransparentes : {false, true}) {
        // The window returned stays in the map until it is validated, usually by BeginPaint.
        // Handles are used here without a check, so a window has to leave the map, through
        // OublieMaj, before it goes.
        for (auto it = g_aPeindre.begin(); it != g_aPeindre.end();) {
            const HWND hWnd = it->second;
            CFenetre* pFen = pFenetre(hWnd);
            ++it;
            if (((pFen->dwExStyle & WS_EX_TRANSPARENT) != 0) != bTransparentes) continue;
            if (hFiltre && hFiltre != hWnd && !IsChild(hFiltre, hWnd)) continue;
            if (bAPeindre(*pFen)) return hWnd;
            // Suspended windows keep their entry and wait.
            if (bDessinSuspendu(*pFen)) continue;
            // Only the frame is left, or what lay bare is covered again.
            const quint64 nOrdre = pFen->nOrdreMaj;
            if (std::exchange(pFen->bCadre, false) && !rgnVisible(*pFen).isEmpty())
                SendMessageW(hWnd, WM_NCPAINT, 1, 0);
            if (IsWindow(hWnd) && !bAPeindre(*pFen)) Valide(*pFen, nullptr);
            // The message may have changed the map and made the iterator invalid, so the walk goes
            // on from the number.
            it = g_aPeindre.upper_bound(nOrdre);
        }
    }
    return nullptr;
}

void PeintMaintenant(CFenetre& fen, bool bEnfants)
{
    const HWND hWnd = fen.hWnd;
    // A copy, because the messages below change the map. Each window is then checked again: it may
    // be gone or already painted.
    std::vector<std::pair<quint64, HWND>> tab;
    for (const auto& [nOrdre, h] : g_aPeindre)
        if (h == hWnd || (bEnfants && (&fen == pBureau() || IsChild(hWnd, h)))) tab.emplace_back(nOrdre, h);
    for (const auto& [nOrdre, h] : tab) {
        CFenetre* p = pFenetre(h);
        if (!p || !p->nOrdreMaj || bDessinSuspendu(*p)) continue;
        if (bAPeindre(*p))
            SendMessageW(h, WM_PAINT, 0, 0);
        else if (std::exchange(p->bCadre, false))
            SendMessageW(h, WM_NCPAINT, 1, 0);
    }
    // During long work the screen should follow at once.
    CFenetre* pFen = bSansEcran() ? nullptr : pFenetre(hWnd);
    if (!pFen || pFen == pBureau()) return;
    const CFenetre& racine = pFen->clRacine();
    // Qt's repaint draws immediately, while the update in MontreToiles waits for the event loop.
    if (racine.pToile && racine.pSurface->bSale()) racine.pToile->repaint(racine.pSurface->rgnPrendSale());
}

BOOL UpdateWindow(HWND hWnd)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return FALSE;
    PeintMaintenant(*pFen, true);
    return TRUE;
}

BOOL RedrawWindow(HWND hWnd, const RECT* pRect, HRGN hRgn, UINT uFlags)
{
    CFenetre* pFen = hWnd ? pAvecErreur(hWnd) : pBureau();
    if (!pFen) return FALSE;
    if (uFlags & (RDW_INVALIDATE | RDW_INTERNALPAINT)) {
        // With RDW_INTERNALPAINT alone the region is empty, and only bMajInterne is set.
        QRegion rgn = uFlags & RDW_INVALIDATE ? rgnDemandee(*pFen, pRect, hRgn) : QRegion();
        if (!(uFlags & RDW_FRAME)) rgn &= pFen->rcClient;
        Invalide(*pFen, rgn, uFlags);
    } else if (uFlags & RDW_VALIDATE) {
        const QRegion rgn = rgnDemandee(*pFen, pRect, hRgn);
        Valide(*pFen, &rgn);
    }
    // RDW_UPDATENOW includes the erasing, so RDW_ERASENOW counts only without it.
    if (uFlags & RDW_UPDATENOW)
        PeintMaintenant(*pFen, !(uFlags & RDW_NOCHILDREN));
    else if (uFlags & RDW_ERASENOW)
        EffaceMaintenant(*pFen);
    return TRUE;
}

BOOL LockWindowUpdate(HWND hWnd)
{
    // Only one window can be locked at a time; null releases the lock.
    if (hWnd && (g_hVerrou || !pAvecErreur(hWnd))) return FALSE;
    const HWND hAvant = std::exchange(g_hVerrou, hWnd);
    ZonesPerimees();
    // The lock is already lifted here. What was held back is not recorded, so the whole window is
    // painted again.
    if (hAvant) RedrawWindow(hAvant, nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
    return TRUE;
}

// ---- Scrolling --------------------------------------------------------------------------------------

BOOL ScrollWindow(HWND hWnd, int dx, int dy, const RECT* pScroll, const RECT* pClip)
{
    CFenetre* pFen = pAvecErreur(hWnd);
    if (!pFen) return FALSE;
    const QPoint ptPas(dx, dy);
    if (ptPas.isNull()) return TRUE;
    const QRect rcClient = pFen->rcClient;
    // Both rectangles come in client coordinates and are brought to the window's own.
    const QRect rcZone = pScroll ? Rect(*pScroll).translated(rcClient.topLeft()) & rcClient : rcClient;
    const QRect rcClip = pClip ? Rect(*pClip).translated(rcClient.topLeft()) & rcClient : rcClient;

    const QPoint ptOrigine = ptOrigineSurface(*pFen);
    const QRegion rgnVue = rgnVisible(*pFen).translated(-ptOrigine) & rcClip;
    // Only pixels that are visible and up to date can be moved; all else is painted again.
    const QRegion rgnBonne = ((rgnVue & rcZone) - pFen->rgnMaj).translated(ptPas) & rgnVue;
    const auto pSurface = pFen->clRacine().pSurface;
    if (pSurface && !rgnBonne.isEmpty() && !bDessinSuspendu(*pFen)) {
        const QRect rcDest = rgnBonne.boundingRect().translated(ptOrigine);
        QImage image = pSurface->image();
        // Source and target may overlap, so the pixels are copied out first. The clip then keeps
        // those of the bounding rectangle that are not good from being drawn.
        const QImage copie = image.copy(rcDest.translated(-ptPas));
        QPainter peintre(&image);
        peintre.setClipRegion(rgnBonne.translated(ptOrigine));
        peintre.drawImage(rcDest.topLeft(), copie);
        pSurface->Salit(rcDest);
    }
    // Children move only when the whole client area scrolls. Their handles and positions are noted
    // first, since a WM_MOVE handler may change the list of children.
    if (!pScroll && !pClip) {
        std::vector<std::pair<HWND, QPoint>> tab;
        for (CFenetre* p : pFen->tabEnfants) {
            p->rc.translate(ptPas);
            tab.emplace_back(p->hWnd, p->rc.topLeft() + p->rcClient.topLeft());
        }
        AgencementChange();
        for (const auto& [h, pt] : tab) SendMessageW(h, WM_MOVE, 0, MAKELPARAM(pt.x(), pt.y()));
        if (!IsWindow(hWnd)) return TRUE;
    }
    // Old and new place of the zone, less what was moved. In a fully visible, valid client area
    // 100 high with dy = -10, rows 0 to 89 are good and 90 to 99 are invalidated.
    const QRegion rgnReste = (rgnVue & (QRegion(rcZone) + rcZone.translated(ptPas))) - rgnBonne;
    Invalide(*pFen, rgnReste, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
    return TRUE;
}

// ---- Towards the screen -----------------------------------------------------------------------------

void MontreToiles()
{
    static quint64 s_nAccorde = 0;
    if (!pBureau()) return;
    if (s_nAccorde != g_nAgencement) {
        // Noted before the call, so a change of layout made during it leads to another round next
        // time. Starting from 0 against 1, the first round always runs.
        s_nAccorde = g_nAgencement;
        AccordeChamps();
    }
    for (const CFenetre* p : pBureau()->tabEnfants)
        if (p->pToile && p->pSurface->bSale()) p->pToile->update(p->pSurface->rgnPrendSale());
}
