// Drags that begin without a button held.

#include "editing/transfer/data_sources.h"
#include "platform/windows/kernel.h"
#include "tests/mfc/bureau.h"

namespace {
// Runs a drag without a button held and ends it in six ways, checking the effect it reports and
// the input it leaves behind. The target takes a copy wherever the pointer is, so the outcome
// depends on the events alone. These are handed over as steps before DoDragDrop, which returns
// only when the drag is over.
class CCible : public COleDropTarget
{
public:
    DROPEFFECT OnDragOver(CWnd*, COleDataObject*, DWORD, POINT) override { return DROPEFFECT_COPY; }
    // Giving back the effect received makes the drop count as done; -1 would send MFC on to
    // OnDrop.
    DROPEFFECT OnDropEx(CWnd*, COleDataObject*, DROPEFFECT dwEffet, DROPEFFECT, POINT) override { return dwEffet; }
};
} // namespace

TEST_F(CSurBureau, DragsWithoutAButtonEndAtTheNextClick)
{
    using bureau::enSOURIS;
    CFrameWnd* pCadre = pOuvreCadre();
    const HWND hWnd = pCadre->m_hWnd;
    CCible clCible;
    ASSERT_TRUE(clCible.Register(pCadre));
    const auto Souris = [hWnd](enSOURIS eAction, int x, int y, UINT uTouches = 0) {
        bureau::Etape([=] { bureau::Souris(hWnd, eAction, x, y, uTouches); });
    };
    POINT ptAnnulation{100, 100};
    pCadre->ClientToScreen(&ptAnnulation);
    // In screen coordinates, from 100,100 to 150,150 of the frame's client area: the move to
    // 120,120 enters it, while 60,60 and 70,80 stay outside.
    const RECT rcAnnulation = {ptAnnulation.x, ptAnnulation.y, ptAnnulation.x + 50, ptAnnulation.y + 50};

    enum eFIN
    {
        CLIC,
        ANNULATION,
        DROIT,
        RENONCE,  // Ctrl+Z takes back this drag, not a change made before
        COMMANDE, // chosen by its key, which is left for it
        AILLEURS  // beside every target: the click is for what lies there
    };
    for (const eFIN eFin : {CLIC, ANNULATION, DROIT, RENONCE, COMMANDE, AILLEURS}) {
        // This has to be the last case, since the target isn't registered again.
        if (eFin == AILLEURS) clCible.Revoke();
        bureau::Souris(hWnd, enSOURIS::Bouge, 10, 10);
        bureau::Travaille();
        COleDataSource clSource;
        clSource.CacheGlobalData(CF_UNICODETEXT, GlobalAlloc(GMEM_MOVEABLE, 2));
        COleDropLBtnUP clDepot(0, &rcAnnulation);
        Souris(enSOURIS::Bouge, 60, 60);
        if (eFin == ANNULATION)
            Souris(enSOURIS::Bouge, 120, 120);
        else if (eFin == COMMANDE || eFin == RENONCE)
            bureau::Etape([=] { bureau::bTouche(eFin == COMMANDE ? "Ctrl+S" : "Ctrl+Z"); });
        else if (eFin == DROIT)
            Souris(enSOURIS::Appuie, 60, 60, MK_RBUTTON);
        else {
            Souris(enSOURIS::Appuie, 70, 80);
            // Beside the targets the release is sent after the drag, once the click has been found
            // in the queue.
            if (eFin == CLIC) Souris(enSOURIS::Relache, 70, 80);
        }
        EXPECT_EQ(clSource.DoDragDrop(DROPEFFECT_COPY, nullptr, &clDepot), eFin == CLIC ? DROPEFFECT_COPY : 0u);
        if (eFin == DROIT) bureau::Souris(hWnd, enSOURIS::Relache, 60, 60, MK_RBUTTON);
        MSG stMessage;
        EXPECT_EQ(PeekMessageW(&stMessage, hWnd, WM_KEYDOWN, WM_KEYDOWN, PM_REMOVE) != 0, eFin == COMMANDE);
        // PM_REMOVE also empties the queue of what was found, so that it can't disturb what
        // follows.
        EXPECT_EQ(PeekMessageW(&stMessage, hWnd, WM_LBUTTONDOWN, WM_LBUTTONDOWN, PM_REMOVE) != 0, eFin == AILLEURS);
        if (eFin == AILLEURS) bureau::Souris(hWnd, enSOURIS::Relache, 70, 80);
        EXPECT_EQ(GetCapture(), nullptr);
    }
}
