#include "dialogs/fields/drawer_positioner.h"

#include <algorithm>
#include <utility>

namespace {
constexpr int ECART = 1, DEPASSEMENT_MIN = 50, LARGEUR_MINI = 256;
constexpr const char16_t* PROPRIETE = u"CSubClassTaillePos";
} // namespace

// Listens to one of the two windows, as long as both it and the positioner are there.
class CSubClassTaillePos
{
public:
    CSubClassTaillePos(CPositionneurTiroir& clPositionneur, HWND hWnd) : m_clPositionneur(clPositionneur), m_hWnd(hWnd)
    {
        SetPropW(hWnd, PROPRIETE, this);
        m_pfnAvant =
            reinterpret_cast<WNDPROC>(SetWindowLongPtrW(hWnd, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(WindowProc)));
    }
    CSubClassTaillePos(const CSubClassTaillePos&) = delete;
    CSubClassTaillePos& operator=(const CSubClassTaillePos&) = delete;
    ~CSubClassTaillePos() { Detache(); }

    HWND hGetFenetre() const { return m_hWnd; } // null when the window is gone
    void FixeLargeurMin(int nLargeur) { m_nLargeurMin = nLargeur; }

private:
    void Detache()
    {
        if (!m_hWnd) return;
        SetWindowLongPtrW(m_hWnd, GWLP_WNDPROC, reinterpret_cast<LONG_PTR>(m_pfnAvant));
        RemovePropW(std::exchange(m_hWnd, nullptr), PROPRIETE);
    }

    static LRESULT WindowProc(HWND hWnd, UINT nMessage, WPARAM wParam, LPARAM lParam)
    {
        auto& cl = *static_cast<CSubClassTaillePos*>(GetPropW(hWnd, PROPRIETE));
        if (nMessage == WM_DESTROY) cl.Detache();
        if (nMessage == WM_WINDOWPOSCHANGING || nMessage == WM_WINDOWPOSCHANGED)
            if (auto& st = *reinterpret_cast<WINDOWPOS*>(lParam); !(st.flags & SWP_NOSIZE))
                st.cx = std::max(st.cx, cl.m_nLargeurMin);
        const LRESULT nResultat = CallWindowProcW(cl.m_pfnAvant, hWnd, nMessage, wParam, lParam);
        if ((nMessage == WM_MOVE || nMessage == WM_SIZE) && GetPropW(hWnd, PROPRIETE) == &cl)
            cl.m_clPositionneur.Suit(cl);
        return nResultat;
    }

    CPositionneurTiroir& m_clPositionneur;
    HWND m_hWnd;
    WNDPROC m_pfnAvant = nullptr;
    int m_nLargeurMin = -1;
};

CPositionneurTiroir::CPositionneurTiroir() = default;
CPositionneurTiroir::~CPositionneurTiroir() = default;

bool CPositionneurTiroir::Attache(HWND hHote, HWND hTiroir, int nMargeHaut, int nAjustementBas, bool bSinonGauche)
{
    for (const HWND hWnd : {hHote, hTiroir})
        if (hHote == hTiroir || !IsWindow(hWnd) || GetPropW(hWnd, PROPRIETE)) return false;
    m_nMargeHaut = nMargeHaut;
    m_nAjustementBas = nAjustementBas;
    m_bSinonGauche = bSinonGauche;
    m_pclTiroir = std::make_unique<CSubClassTaillePos>(*this, hTiroir);
    m_pclHote = std::make_unique<CSubClassTaillePos>(*this, hHote);
    if (RECT rcHote, rc; bLitRects(rcHote, rc)) { // at first the host makes room, as far as the screen has any
        const int nManque = rcHote.right + ECART + rc.right - rc.left - GetSystemMetrics(SM_CXSCREEN);
        if (nManque > 0 && rcHote.left > 0)
            SetWindowPos(hHote, nullptr, std::max<int>(rcHote.left - nManque, 0), rcHote.top, 0, 0,
                         SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    }
    Suit(*m_pclHote);
    return true;
}

void CPositionneurTiroir::Deploie(bool bDeploye, int nExtension)
{
    RECT rcHote, rc;
    if (bDeploye == m_bDeploye || !bLitRects(rcHote, rc)) return;
    m_bOccupe = true;
    m_bDeploye = bDeploye;
    m_nExtension = nExtension;
    if (bDeploye) m_nDepassement = m_nLargeurReduite = rc.nLargeur();
    m_pclTiroir->FixeLargeurMin(bDeploye ? rc.right - nExtension - rcHote.left : -1);
    if (!bDeploye)
        SetWindowPos(m_pclTiroir->hGetFenetre(), nullptr, 0, 0,
                     std::max<int>(m_nLargeurReduite, rc.right - rcHote.right + ECART), rc.nHauteur(),
                     SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
    PlaceTiroir();
    m_bOccupe = false;
}

void CPositionneurTiroir::Suit(const CSubClassTaillePos& clOrigine)
{
    if (std::exchange(m_bOccupe, true)) return;
    if (&clOrigine == m_pclHote.get())
        PlaceTiroir();
    else
        PlaceHote();
    m_bOccupe = false;
}

bool CPositionneurTiroir::bLitRects(RECT& rcHote, RECT& rcTiroir) const
{
    return m_pclHote && m_pclHote->hGetFenetre() && m_pclTiroir->hGetFenetre() &&
           GetWindowRect(m_pclHote->hGetFenetre(), &rcHote) && GetWindowRect(m_pclTiroir->hGetFenetre(), &rcTiroir);
}

void CPositionneurTiroir::PlaceTiroir()
{
    RECT rcHote, rc;
    if (!bLitRects(rcHote, rc)) return;
    const int nEcran = GetSystemMetrics(SM_CXSCREEN);
    int x = m_bDeploye ? rcHote.left + m_nExtension : rcHote.right + ECART;
    int nLargeur = m_bDeploye ? std::min<int>(rcHote.right + m_nDepassement, nEcran) - x : rc.nLargeur();
    if (!m_bDeploye) nLargeur = std::min(nLargeur, std::max(nEcran - x, LARGEUR_MINI));
    if (!m_bDeploye && x + nLargeur > nEcran) {
        const int nGauche = rcHote.left - ECART - nLargeur;
        x = nGauche >= 0 ? nGauche : m_bSinonGauche ? std::max<int>(rcHote.left, 0) : nEcran - nLargeur;
    }
    m_nDecalage = x - rcHote.left;
    SetWindowPos(m_pclTiroir->hGetFenetre(), nullptr, x, rcHote.top + m_nMargeHaut, nLargeur,
                 rcHote.nHauteur() + m_nAjustementBas - m_nMargeHaut, SWP_NOZORDER | SWP_NOACTIVATE);
    m_nDepassement = std::max(m_nDepassement, DEPASSEMENT_MIN);
}

void CPositionneurTiroir::PlaceHote()
{
    RECT rcHote, rc;
    if (!bLitRects(rcHote, rc)) return;
    const int nLargeur = rcHote.nLargeur();
    const int x = rc.left - m_nDecalage;
    SetWindowPos(m_pclHote->hGetFenetre(), m_pclTiroir->hGetFenetre(), x, rc.top - m_nMargeHaut, nLargeur,
                 rc.nHauteur() + m_nMargeHaut - m_nAjustementBas, SWP_NOACTIVATE);
    m_nDepassement = std::max<int>(rc.right - x - nLargeur, DEPASSEMENT_MIN);
}
