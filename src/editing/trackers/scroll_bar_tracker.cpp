#include "editing/trackers/scroll_bar_tracker.h"

#include "base/drawing/saved_dc.h"
#include "base/ui/zoom.h"
#include "editing/layers/layers.h"
#include "editing/trackers/mouse_drag.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/time_controls.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/command_keys.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <utility>

// ---- The window of a bar --------------------------------------------------------------------------------------------

// The window of a bar, which takes the mouse as any scroll bar does. It is never seen: the control draws the bar. Its
// points count from the bar's corner, in pixels of the edited window.
class CFenetreAscenseur : public CWnd
{
public:
    CFenetreAscenseur(const CAscenseurVivant& clAscenseur, CWnd& clVue); // none while the bar isn't shown
    ~CFenetreAscenseur() override;

    void OnLButtonDown(UINT nTouches, POINT pt);
    void OnMouseMove(UINT nTouches, POINT pt);
    void OnLButtonUp(UINT nTouches, POINT pt);
    void OnTimer(UINT_PTR nTimer);
    void OnCancelMode(); // the thumb goes back
    DECLARE_MESSAGE_MAP()

private:
    static constexpr UINT_PTR TIMER_REPETE = 1;
    void Lache();

    CAscenseurVivant m_clAscenseur;
    POINT m_ptCoin{}, m_pt{}, m_ptDepart{}; // from the control's corner
    int m_nPartie = -1;                     // the part of the bar that is held
    int m_nDepart = 0;
};

BEGIN_MESSAGE_MAP(CFenetreAscenseur, CWnd)
ON_WM_LBUTTONDOWN()
ON_WM_MOUSEMOVE()
ON_WM_LBUTTONUP()
ON_WM_TIMER()
ON_WM_CANCELMODE()
END_MESSAGE_MAP()

CFenetreAscenseur::CFenetreAscenseur(const CAscenseurVivant& clAscenseur, CWnd& clVue) : m_clAscenseur(clAscenseur)
{
    RECT rc;
    if (!m_clAscenseur.bGetRect(rc)) return;
    m_ptCoin = {rc.left, rc.top};
    CreateEx(0, AfxRegisterWndClass(0), u"", WS_CHILD, rc, &clVue, 0);
}

CFenetreAscenseur::~CFenetreAscenseur()
{
    if (m_hWnd) DestroyWindow();
}

void CFenetreAscenseur::OnLButtonDown(UINT, POINT pt)
{
    constexpr UINT PREMIERE_PAUSE = 400;
    m_pt = {pt.x + m_ptCoin.x, pt.y + m_ptCoin.y};
    m_nPartie = m_clAscenseur.nPartieSousPoint(m_pt);
    if (m_nPartie < 0) return;
    m_ptDepart = m_pt;
    m_nDepart = m_clAscenseur.nGetPosition();
    SetCapture();
    if (m_nPartie == ASCENSEUR_CURSEUR) return;
    m_clAscenseur.Clique(m_pt);
    SetTimer(TIMER_REPETE, PREMIERE_PAUSE);
}

void CFenetreAscenseur::OnMouseMove(UINT, POINT pt)
{
    if (m_nPartie < 0) return;
    m_pt = {pt.x + m_ptCoin.x, pt.y + m_ptCoin.y};
    if (m_nPartie == ASCENSEUR_CURSEUR)
        m_clAscenseur.FixePosition(m_clAscenseur.nPositionApresGlisse(m_nDepart, m_ptDepart, m_pt));
}

// An arrow or the area beside the thumb goes on while it is held, as long as the mouse is over it.
void CFenetreAscenseur::OnTimer(UINT_PTR)
{
    constexpr UINT PAUSE = 50;
    if (m_clAscenseur.nPartieSousPoint(m_pt) == m_nPartie) m_clAscenseur.Clique(m_pt);
    SetTimer(TIMER_REPETE, PAUSE);
}

void CFenetreAscenseur::OnLButtonUp(UINT nTouches, POINT pt)
{
    OnMouseMove(nTouches, pt);
    Lache();
}

void CFenetreAscenseur::OnCancelMode()
{
    if (m_nPartie == ASCENSEUR_CURSEUR) m_clAscenseur.FixePosition(m_nDepart);
    Lache();
}

void CFenetreAscenseur::Lache()
{
    m_nPartie = -1;
    KillTimer(TIMER_REPETE);
    if (::GetCapture() == m_hWnd) ::ReleaseCapture();
}

// ---- One press ------------------------------------------------------------------------------------------------------

void CAscenceurTracker::DessineCadres(CDC& clDC, const RECT& rcElement, const RECT& rcContenu)
{
    const CEtatDC clEtat(&clDC);
    clDC.DrawFocusRect(&rcElement);
    clDC.ExcludeClipRect(&rcElement);
    clDC.DrawFocusRect(&rcContenu);
}

namespace {
template <class F>
class CDessinCalque final : public CCalque::IDessin
{
public:
    explicit CDessinCalque(F fDessine) : m_fDessine(fDessine) {}
    void Appelle(CDC& clDC) override { m_fDessine(clDC); }

private:
    F m_fDessine;
};
} // namespace

bool CAscenceurTracker::Suit(CWnd* pclCalque, POINT pt)
{
    auto* pclPoignees = dynamic_cast<CCalquePoignee*>(pclCalque);
    CVueFenetre* pclVue = pGetVueFenetreParente(pclCalque);
    RECT rcBarre;
    if (!pclPoignees || !pclVue || !m_clAscenseur.bGetRect(rcBarre)) return true;
    const RECT rcElement = GetRectElement();
    OffsetRect(&rcBarre, rcElement.left, rcElement.top);
    if (!PtInRect(&rcBarre, pt) || ::GetKeyState(VK_LBUTTON) >= 0 || ::GetCapture()) return true;

    CFenetreAscenseur clBarre(m_clAscenseur, *pclVue);
    clBarre.SendMessage(WM_LBUTTONDOWN, MK_LBUTTON, MAKELPARAM(pt.x - rcBarre.left, pt.y - rcBarre.top));
    if (::GetCapture() != clBarre.m_hWnd) return true;

    const CTReference<CCalque::IDessin> clCadres(new CDessinCalque([&](CDC& clDC) {
        RECT rc = rcElement, rcContenu = GetRectContenu();
        ZoomRect(rc, pclPoignees->nGetZoom());
        ZoomRect(rcContenu, pclPoignees->nGetZoom());
        DessineCadres(clDC, rc, rcContenu);
    }));
    const bool bPoignees = pclPoignees->bPoigneesVisibles();
    pclPoignees->FixePoigneesVisibles(false);
    pclPoignees->AjouteDessin(clCadres.pclGet());
    pclPoignees->InvalideRect();
    if (!bTransmet(*pclVue, clBarre, {rcBarre.left, rcBarre.top})) return false;
    pclPoignees->RetireDessin(clCadres.pclGet());
    pclPoignees->FixePoigneesVisibles(bPoignees);
    pclPoignees->InvalideRect();
    return true;
}

// Hands the bar all messages until it lets the mouse go; its points are those of the edited window, whatever the zoom.
// What it moves is drawn at once. False when the view went meanwhile.
bool CAscenceurTracker::bTransmet(CVueFenetre& clVue, const CFenetreAscenseur& clBarre, POINT ptBarre)
{
    const HWND hVue = clVue.m_hWnd, hBarre = clBarre.m_hWnd;
    RECT rcAvant = GetRectContenu();
    int nPosition = -1; // the press itself may have moved it
    for (MSG st; ::GetCapture() == hBarre;) {
        if (const int n = m_clAscenseur.nGetPosition(); std::exchange(nPosition, n) != n) {
            RECT rc = GetRectContenu();
            for (const RECT& rcAutre : {std::exchange(rcAvant, rc), GetRectElement()}) UnionRect(&rc, &rc, &rcAutre);
            clVue.RedessineZoneAvecEnfants(rc);
            clVue.UpdateWindow();
        }
        if (::GetMessageW(&st, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(st.wParam)); // the loops outside want it too
            ::SendMessageW(hBarre, WM_CANCELMODE, 0, 0);
            return true;
        }
        if (st.hwnd == hBarre && st.message >= WM_MOUSEFIRST && st.message <= WM_MOUSELAST) {
            POINT pt{GET_X_LPARAM(st.lParam), GET_Y_LPARAM(st.lParam)};
            ::MapWindowPoints(hBarre, hVue, &pt, 1);
            pt = clVue.ptFenetre(pt);
            st.lParam = MAKELPARAM(pt.x - ptBarre.x, pt.y - ptBarre.y);
        }
        if (bToucheRenonce(st))
            ::SendMessageW(hBarre, WM_CANCELMODE, 0, 0);
        else if (st.message != WM_KEYDOWN && st.message != WM_KEYUP)
            ::DispatchMessageW(&st);
        if (!::IsWindow(hVue)) return false;
    }
    clVue.RedessineZoneAvecEnfants(GetRectElement());
    return true;
}
