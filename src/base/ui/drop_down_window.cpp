#include "base/ui/drop_down_window.h"

#include "base/host/host_services.h"
#include "platform/host/interface/application/colours.h"
#include "platform/windows/kernel.h"

namespace {

constexpr const char16_t *CLE_LARGEUR = u"Width", *CLE_HAUTEUR = u"Height";

std::u16string sSection(const CDeroule& clDeroule)
{
    const std::string_view sNom = clDeroule.GetRuntimeClass()->m_lpszClassName;
    return {sNom.begin(), sNom.end()};
}

} // namespace

CDeroule* CDeroule::s_pclOuvert = nullptr;

IMPLEMENT_DYNAMIC(CDeroule, CWnd)
BEGIN_MESSAGE_MAP(CDeroule, CWnd)
ON_WM_ACTIVATE()
ON_WM_NCACTIVATE()
ON_WM_CHAR()
ON_WM_NCHITTEST()
ON_WM_DESTROY()
ON_WM_CANCELMODE()
ON_MESSAGE(WM_FLOATSTATUS, &CDeroule::OnFloatStatus)
ON_WM_GETMINMAXINFO()
END_MESSAGE_MAP()

bool bGetRectBoutonBarre(HWND hBarre, UINT nCommande, RECT& rc)
{
    constexpr UINT INDICE_DE_COMMANDE = WM_USER + 25, RECT_ELEMENT = WM_USER + 29;
    const LRESULT nIndice = SendMessageW(hBarre, INDICE_DE_COMMANDE, nCommande, 0);
    if (nIndice < 0 || !SendMessageW(hBarre, RECT_ELEMENT, nIndice, reinterpret_cast<LPARAM>(&rc))) return false;
    MapWindowPoints(hBarre, nullptr, reinterpret_cast<POINT*>(&rc), 2);
    return true;
}

// ---- Life ----------------------------------------------------------------------------------------------------------

CDeroule::~CDeroule() { RetireHook(); }

bool CDeroule::bCree(int cx, int cy, bool bVisible, HWND hAncre, UINT nCommande, HWND hParent)
{
    const CWnd* pclPrincipale = AfxGetMainWnd();
    if (!hParent && pclPrincipale) hParent = pclPrincipale->m_hWnd;
    m_hWndAncre = hAncre;
    RetireHook();
    m_hHook = SetWindowsHookExW(WH_MOUSE, &CDeroule::HookSouris, nullptr, GetCurrentThreadId());
    s_pclOuvert = this;

    RECT rc{};
    if (!bGetRectBoutonBarre(hAncre, nCommande, rc) && !::GetWindowRect(hAncre, &rc)) {
        POINT pt{}; // from a menu: at the mouse
        GetCursorPos(&pt);
        rc = {pt.x, pt.y, pt.x, pt.y};
    }
    LitTaille(cx, cy);
    IServiceCouleurHote* pclCouleurs = pGetServiceCouleurHote();
    if (!m_brFond.GetSafeHandle())
        m_brFond.CreateSolidBrush(pclCouleurs ? pclCouleurs->nGetCouleur(0) : GetSysColor(COLOR_WINDOW));
    return CreateEx(0, AfxRegisterWndClass(0, nullptr, m_brFond), u"",
                    WS_POPUP | WS_THICKFRAME | (bVisible ? WS_VISIBLE : 0), rc.left, rc.bottom, cx, cy, hParent,
                    nullptr);
}

bool CDeroule::bCreeDepuisMessage(int cx, int cy, bool bVisible, HWND hParent)
{
    const MSG* pstMessage = GetCurrentMessage();
    return pstMessage && bCree(cx, cy, bVisible, reinterpret_cast<HWND>(pstMessage->lParam),
                               static_cast<UINT>(pstMessage->wParam), hParent);
}

void CDeroule::RetireHook()
{
    if (!m_hHook) return;
    UnhookWindowsHookEx(m_hHook);
    m_hHook = nullptr;
    if (s_pclOuvert == this) s_pclOuvert = nullptr;
}

void CDeroule::Termine(int nResultat)
{
    m_nResultat = nResultat;
    RetireHook();
    EndModalLoop(nResultat);
    DestroyWindow();
}

void CDeroule::Valide()
{
    m_nResultat = DEROULE_VALIDE;
    if (bEnBoucle()) Termine(DEROULE_VALIDE);
}

void CDeroule::Annule()
{
    if (bEnBoucle()) Termine(DEROULE_ANNULE);
}

// ---- Size ----------------------------------------------------------------------------------------------------------

void CDeroule::LitTaille(int& cx, int& cy)
{
    IContexteThread* pclReglages = pGetContexteThreadCourant();
    if (!pclReglages) return;
    const std::u16string sNom = sSection(*this);
    pclReglages->bLitEntierSection(CLE_LARGEUR, &cx, sNom.c_str());
    pclReglages->bLitEntierSection(CLE_HAUTEUR, &cy, sNom.c_str());
}

void CDeroule::OnDestroy()
{
    if (IContexteThread* pclReglages = pGetContexteThreadCourant()) {
        RECT rc;
        GetWindowRect(&rc);
        const std::u16string sNom = sSection(*this);
        pclReglages->EcritEntierSection(CLE_LARGEUR, rc.nLargeur(), sNom.c_str());
        pclReglages->EcritEntierSection(CLE_HAUTEUR, rc.nHauteur(), sNom.c_str());
    }
    CWnd::OnDestroy();
}

// The window hangs under its anchor: only its right and bottom edges can be dragged.
LRESULT CDeroule::OnNcHitTest(POINT pt)
{
    const LRESULT nZone = CWnd::OnNcHitTest(pt);
    return nZone == HTLEFT || nZone == HTTOP || nZone == HTTOPLEFT || nZone == HTTOPRIGHT ? HTCLIENT : nZone;
}

void CDeroule::OnGetMinMaxInfo(MINMAXINFO* pstInfo)
{
    CWnd::OnGetMinMaxInfo(pstInfo);
    pstInfo->ptMinTrackSize = {50, 50};
}

// ---- What closes it ------------------------------------------------------------------------------------------------

BOOL CDeroule::PreTranslateMessage(MSG* pMsg)
{
    if (CWnd::PreTranslateMessage(pMsg)) return TRUE;
    if (pMsg->message < WM_KEYFIRST || pMsg->message > WM_KEYLAST) return FALSE;
    if (pMsg->message == WM_KEYDOWN && pMsg->wParam == VK_ESCAPE) return Annule(), TRUE;
    // Keys typed here aren't shortcuts of the windows behind: a dialog that opened would end with this window.
    TranslateMessage(pMsg);
    DispatchMessageW(pMsg);
    return TRUE;
}

void CDeroule::OnChar(UINT nCaractere, UINT nRepetitions, UINT nOptions)
{
    CWnd::OnChar(nCaractere, nRepetitions, nOptions);
    if (nCaractere == VK_ESCAPE) Annule();
}

void CDeroule::OnActivate(UINT nEtat, CWnd*, BOOL)
{
    if (nEtat == WA_INACTIVE && m_nResultat != DEROULE_VALIDE && !bGardeOuvert()) PostMessage(WM_CANCELMODE);
}

BOOL CDeroule::OnNcActivate(BOOL bActive)
{
    const BOOL bReponse = CWnd::OnNcActivate(bActive);
    if (!bActive && m_nResultat != DEROULE_VALIDE && !bGardeOuvert()) PostMessage(WM_CANCELMODE);
    return bReponse;
}

void CDeroule::OnCancelMode()
{
    if (!bGardeOuvert() && m_nResultat != DEROULE_VALIDE) Annule();
}

// The frame behind keeps the look of an active one.
LRESULT CDeroule::OnFloatStatus(WPARAM wParam, LPARAM)
{
    constexpr WPARAM ACTIVE_ENSEMBLE = 0x40;
    return (wParam & ACTIVE_ENSEMBLE) != 0;
}

LRESULT CDeroule::HookSouris(int nCode, WPARAM wParam, LPARAM lParam)
{
    CDeroule* pclOuvert = s_pclOuvert;
    const HHOOK hHook = pclOuvert ? pclOuvert->m_hHook : nullptr;
    const bool bPresse = wParam == WM_LBUTTONDOWN || wParam == WM_RBUTTONDOWN || wParam == WM_MBUTTONDOWN;
    if (nCode < 0 || !bPresse || !pclOuvert) return CallNextHookEx(hHook, nCode, wParam, lParam);

    const HWND hCible = reinterpret_cast<const MOUSEHOOKSTRUCT*>(lParam)->hwnd;
    for (HWND hWnd = hCible; hWnd; hWnd = ::GetParent(hWnd))
        if (hWnd == pclOuvert->m_hWnd) return CallNextHookEx(hHook, nCode, wParam, lParam);
    pclOuvert->PostMessage(WM_CANCELMODE);
    // The button that opened it closes it: the press must not open it again.
    return hCible && hCible == pclOuvert->m_hWndAncre ? 1 : CallNextHookEx(hHook, nCode, wParam, lParam);
}
