/*
 * Paints a picture over a control, scaled down to fit and centred, and steps through its frames on
 * a window timer. The window owns the timing and the repainting: FixeApercu stops the old preview,
 * takes the new one and starts it if it has several frames. Each tick then reaches Avance, which
 * selects the next frame and invalidates the window, and OnPaint calls Dessine. The preview
 * remembers the window for as long as its timer runs, so that it can stop it.
 */
#include "dialogs/fields/preview_support.h"

#include "platform/live/interface/image_component.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>

BEGIN_MESSAGE_MAP(CWndSupportSimpleApercu, CWnd)
ON_WM_PAINT()
ON_WM_TIMER()
END_MESSAGE_MAP()

namespace {
constexpr UINT_PTR MINUTERIE = 2;

class CApercuImage final : public CImplAddRefRelease<IApercuAnime>
{
public:
    CApercuImage(IImagePeinture& clImage, int nColonnes, int nLignes) : m_clImage(&clImage)
    {
        // At least one column and one row, since Dessine divides by both.
        m_clStyle.FixeColonnesLignes(std::max(nColonnes, 1), std::max(nLignes, 1));
    }
    ~CApercuImage() override { Arrete(); }

    IStyleImage& clGetStyle() override { return m_clStyle; }

    void Dessine(HDC hDC, const RECT& rc) override
    {
        const int nColonnes = m_clStyle.nGetColonnes(), nImage = m_clStyle.nGetImageCourante();
        // A picture of 200 by 100 in 4 columns and 2 rows has frames of 50 by 50. Frame 5, counted
        // from 0, is in column 1 of row 1, so it begins at (50, 50).
        const SIZE taille{m_clImage->nGetLargeur() / nColonnes, m_clImage->nGetHauteur() / m_clStyle.nGetLignes()};
        const POINT pt{nImage % nColonnes * taille.cx, nImage / nColonnes * taille.cy};
        const auto clVue =
            CTReference<IImagePeinture>::Adopte(m_clImage->pCoupe({pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy}));
        if (!clVue) return;
        const int nLargeur = rc.nLargeur(), nHauteur = rc.nHauteur();
        // The limit of 1.0 prevents enlarging. A frame of 200 by 100 in an area of 100 by 100 gets
        // 0.5, is drawn at 100 by 50, and starts 25 down.
        const double dEchelle = std::min({1.0, 1.0 * nLargeur / taille.cx, 1.0 * nHauteur / taille.cy});
        const int cx = static_cast<int>(taille.cx * dEchelle), cy = static_cast<int>(taille.cy * dEchelle);
        const POINT ptCoin{rc.left + (nLargeur - cx) / 2, rc.top + (nHauteur - cy) / 2};
        const auto clReduite =
            CTReference<IImagePeinture>::Adopte(clVue->pCopieTaille({std::max(cx, 1), std::max(cy, 1)}));
        // Very flat or narrow frames can shrink to 0, hence the minimum of one pixel for the copy.
        if (!clReduite) return;
        clReduite->FixeRectangle({ptCoin.x, ptCoin.y, ptCoin.x + cx, ptCoin.y + cy});
        clReduite->Dessine(hDC);
    }

    void PrepareAnimation(int nIntervalle) override { m_nIntervalle = nIntervalle; }
    void Demarre(HWND hWnd, UINT_PTR nMinuterie) override
    {
        // A running timer is stopped first, while its window and number are still known.
        Arrete();
        m_nMinuterie = SetTimer(hWnd, nMinuterie, static_cast<UINT>(m_nIntervalle), nullptr);
        m_hWnd = hWnd;
    }
    void Avance(HWND hWnd) override
    {
        const int nNombre = m_clStyle.nGetColonnes() * m_clStyle.nGetLignes();
        // The current frame is counted from 0 but selected by a number from 1. With 4 frames, 0
        // leads to 2, and the last, 3, wraps round to 1.
        m_clStyle.nSelectionneImage((m_clStyle.nGetImageCourante() + 1) % nNombre + 1);
        InvalidateRect(hWnd, nullptr, TRUE);
    }
    void Arrete() override
    {
        // Does nothing when no timer runs, so it can be called repeatedly.
        if (m_hWnd) KillTimer(m_hWnd, m_nMinuterie);
        m_hWnd = nullptr;
    }

private:
    const CTReference<IImagePeinture> m_clImage;
    CStyleImageLocal m_clStyle;
    int m_nIntervalle = 0;
    HWND m_hWnd = nullptr; // while it runs
    UINT_PTR m_nMinuterie = 0;
};
} // namespace

CTReference<IApercuAnime> pCreeApercuImage(IImagePeinture& clImage, int nColonnes, int nLignes)
{
    return clCreeCompte<CApercuImage>(clImage, nColonnes, nLignes);
}

void CWndSupportSimpleApercu::FixeApercu(const CTReference<IApercuAnime>& clApercu)
{
    constexpr int INTERVALLE = 100;
    constexpr DWORD OPTION = 2, AFFICHAGE = 0x200006; // made smaller, in good quality
    // Stopped explicitly, because another reference may keep the old preview alive with its timer.
    if (m_pApercu) m_pApercu->Arrete();
    m_pApercu = clApercu;
    if (m_pApercu) {
        IStyleImage& clStyle = m_pApercu->clGetStyle();
        clStyle.FixeOption(OPTION);
        clStyle.FixeModeAffichage(AFFICHAGE);
        // A single frame needs no timer, and without a window there is nothing to attach one to.
        if (m_hWnd && clStyle.nGetColonnes() * clStyle.nGetLignes() > 1) {
            m_pApercu->PrepareAnimation(INTERVALLE);
            m_pApercu->Demarre(m_hWnd, MINUTERIE);
        }
    }
    // Also for null, so that the old picture disappears.
    if (m_hWnd) Invalidate(TRUE);
}

void CWndSupportSimpleApercu::OnPaint()
{
    Default(); // what the control itself shows lies below
    if (!m_pApercu) return;
    // Default has already handled the paint message and validated the window, so this draws
    // through an ordinary client context.
    CClientDC dc(this);
    RECT rc;
    GetClientRect(&rc);
    m_pApercu->Dessine(dc.m_hDC, rc);
}

void CWndSupportSimpleApercu::OnTimer(UINT_PTR nMinuterie)
{
    // The control may have timers of its own, so it gets the message too.
    Default();
    if (m_pApercu && nMinuterie == MINUTERIE) m_pApercu->Avance(m_hWnd);
}
