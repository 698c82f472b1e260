#pragma once
// What leaves the editor by drag and drop.

#include "platform/mfc/ole.h"

// Drags that may begin with the button already up, such as those that a menu or a click starts: the next press and
// release of the left button drops, the right one or Escape gives up.
class COleDropLBtnUP : public COleDropSource
{
public:
    // The cursor is a resource, shown while a drop would copy; 0 for the usual ones. Inside the rectangle, on the
    // screen, the drag is given up.
    explicit COleDropLBtnUP(UINT nCurseur = 0, const RECT* pRectAnnulation = nullptr);

    BOOL OnBeginDrag(CWnd* pWnd) override;
    HRESULT QueryContinueDrag(BOOL bEscapePressed, DWORD dwKeyState) override;
    HRESULT GiveFeedback(DROPEFFECT dropEffect) override;

    bool m_bDemarreImmediat = false; // without waiting for the mouse to move

private:
    enum class eATTENTE
    {
        CONTINUE,
        COMMENCE,
        ABANDONNE
    };
    eATTENTE eTraiteMessage(const MSG& stMessage, DWORD dwDebut) const;

    UINT m_nCurseur;
    RECT m_rcAnnulation = {};
    bool m_bBoutonEnfonce = false; // seen down since the drag began
};
