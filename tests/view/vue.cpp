// The editing view: how a window is drawn, zoomed, placed and scrolled.

#include "tests/view/vue_fenetre.h"
#include "view/editview/window_view_commands.h"
#include "view/work_area.h"

TEST_F(CVues, TheWindowIsDrawnWhereItsPointsAreAtEveryZoom)
{
    const SIZE taille = clFenetre().GetTailleFenetre();
    const RECT rcMarges = clFenetre().GetMargesCadre();
    const POINT ptCoin{taille.cx - rcMarges.left, taille.cy - rcMarges.top}; // its lower right one, as a window point
    for (const int nZoom : {25, 50, 100, 200, 330, 500}) {
        m_pclVue->FixeZoom(nZoom);
        m_pclVue->ScrollToPosition({100000, 100000});
        const POINT pt = ptVue(ptCoin.x, ptCoin.y);
        const POINT ptRetour = m_pclVue->ptFenetre(pt);
        EXPECT_NEAR(ptRetour.x, ptCoin.x, 50 / nZoom) << nZoom;
        EXPECT_NEAR(ptRetour.y, ptCoin.y, 50 / nZoom) << nZoom;
        EXPECT_NE(clPoint({pt.x - 2, pt.y - 2}), clGetCouleurFond()) << nZoom;
        EXPECT_EQ(clPoint({pt.x + 2, pt.y - 2}), clGetCouleurFond()) << nZoom;
        EXPECT_EQ(clPoint({pt.x - 2, pt.y + 2}), clGetCouleurFond()) << nZoom;
        Photographie(("coin" + std::to_string(nZoom) + ".png").c_str());
    }
}

TEST_F(CVues, ZoomGoesByStepsAndFits)
{
    const auto nApres = [this](UINT nCommande) {
        m_pclVue->SendMessage(WM_COMMAND, nCommande);
        return m_pclVue->nGetZoom();
    };
    EXPECT_EQ(m_pclVue->nGetZoom(), 100);
    EXPECT_EQ(nApres(ID_ZOOM_PLUS), 150);
    m_pclVue->FixeZoom(120);
    EXPECT_EQ(nApres(ID_ZOOM_MOINS), 100);
    EXPECT_EQ(nApres(ID_ZOOM_25), 25);
    EXPECT_EQ(nApres(ID_ZOOM_MOINS), 25);
    EXPECT_EQ(nApres(ID_ZOOM_BASCULE), 100);
    EXPECT_EQ(nApres(ID_ZOOM_BASCULE), 200);
    EXPECT_EQ(nApres(ID_ZOOM_BASCULE) % 10, 0); // the whole window is seen
    EXPECT_FALSE(m_pclVue->GetStyle() & (WS_HSCROLL | WS_VSCROLL));
    m_pclVue->FixeZoom(1500);
    EXPECT_EQ(m_pclVue->nGetZoom(), 1000);
}
