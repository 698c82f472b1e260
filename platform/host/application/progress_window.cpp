/*
 * Shows the progress of a long task in a small window with a line of text and a bar. Each change
 * of step or text goes through Montre, which paints at once instead of waiting for a message loop
 * that isn't running. Texts may be given as strings or as numbers of string resources in the
 * module named at construction.
 */
#include "platform/host/application/progress_window.h"

#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"

#include <algorithm>

BEGIN_MESSAGE_MAP(CJaugeHote, CWnd)
ON_WM_PAINT()
END_MESSAGE_MAP()

namespace {
constexpr SIZE TAILLE = {360, 80};
constexpr int MARGE = 12, HAUTEUR_BARRE = 18;
} // namespace

// At least one step is assumed, because OnPaint divides by the number of steps.
CJaugeHote::CJaugeHote(HWND hParent, LPCWSTR pszModule, LPCWSTR pszTitre, int nNbEtapes)
    : m_sModule(pszModule ? pszModule : u""), m_nNbEtapes(std::max(1, nNbEtapes))
{
    RECT rc{};
    ::GetWindowRect(hParent ? hParent : ::GetDesktopWindow(), &rc);
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_WAIT)), ::GetSysColorBrush(COLOR_3DFACE));
    // Centred on the parent, or on the desktop without one: a parent from 100 to 900 gives (1000 -
    // 360) / 2 = 320 as left edge.
    CreateEx(0, pszClasse, sTexte(pszTitre).c_str(), WS_POPUP | WS_CAPTION | WS_VISIBLE,
             (rc.left + rc.right - TAILLE.cx) / 2, (rc.top + rc.bottom - TAILLE.cy) / 2, TAILLE.cx, TAILLE.cy, hParent,
             nullptr);
    Montre();
}

// Until the screen hears of the window, it shows nothing of it, and goes on showing the menu that the work was chosen
// from. Nothing else is answered meanwhile.
void CJaugeHote::Montre()
{
    constexpr DWORD DELAI = 50;
    Invalidate();
    UpdateWindow();
    const DWORD dwMaintenant = ::GetTickCount();
    // Limits the look at the queue to once in 50 ms, however quickly the steps follow. The
    // unsigned difference stays right when the tick count wraps.
    if (dwMaintenant - m_dwMontree < DELAI) return;
    m_dwMontree = dwMaintenant;
    MSG stMessage;
    ::PeekMessageW(&stMessage, m_hWnd, WM_PAINT, WM_PAINT, PM_NOREMOVE);
}

std::u16string CJaugeHote::sTexte(LPCWSTR pszTexte) const
{
    if (!IS_INTRESOURCE(pszTexte)) return pszTexte;
    const char16_t* pszModele = nullptr;
    const UINT nId = static_cast<UINT>(reinterpret_cast<std::uintptr_t>(pszTexte));
    // With a size of 0, LoadStringW returns a pointer to the resource itself, which needn't end in
    // a zero; hence the string is built from the length n. A null pszTexte counts as number 0 and
    // gives an empty text.
    const int n =
        nId ? LoadStringW(GetModuleHandleW(m_sModule.c_str()), nId, reinterpret_cast<LPWSTR>(&pszModele), 0) : 0;
    return n > 0 ? std::u16string(pszModele, n) : std::u16string();
}

void CJaugeHote::FixeEtape(LPCWSTR pszEtape)
{
    m_sEtape = sTexte(pszEtape);
    Montre();
}

void CJaugeHote::Avance(int nEtapes)
{
    // Negative steps go back; the clamp keeps the bar within its frame.
    m_nEtape = std::clamp(m_nEtape + nEtapes, 0, m_nNbEtapes);
    Montre();
}

void CJaugeHote::OnPaint()
{
    CPaintDC clDC(this);
    RECT rc;
    GetClientRect(&rc);
    RECT rcTexte = rc;
    ::InflateRect(&rcTexte, -MARGE, -MARGE / 2);
    clDC.SetBkMode(TRANSPARENT);
    clDC.DrawText(m_sEtape.c_str(), &rcTexte, DT_SINGLELINE | DT_END_ELLIPSIS);
    const int nHaut = rc.bottom - MARGE - HAUTEUR_BARRE, nLargeur = rc.right - 2 * MARGE;
    clDC.FillSolidRect(MARGE, nHaut, nLargeur, HAUTEUR_BARRE, ::GetSysColor(COLOR_WINDOW));
    // Painted over the empty bar: with a width of 300, step 2 of 3 fills 200.
    clDC.FillSolidRect(MARGE, nHaut, ::MulDiv(nLargeur, m_nEtape, m_nNbEtapes), HAUTEUR_BARRE,
                       ::GetSysColor(COLOR_HIGHLIGHT));
}
