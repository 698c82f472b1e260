#pragma once

#include "platform/mfc/doc.h"

class CFrameFenetre;

// Shows views of one window side by side. The active one takes the room that is left; moving a bar shares out the width
// of the two columns beside it.
class CSplitterFrameFenetre : public CSplitterWnd
{
    DECLARE_DYNCREATE(CSplitterFrameFenetre)
public:
    // Sent to a pane whose column has another number.
    static constexpr UINT WM_COLONNECHANGEE = 0x401;

    CSplitterFrameFenetre();

    // Makes room after the first column; the caller makes the view there, with the size given.
    bool bAjouteColonne(SIZE* pTaille);
    void RetireColonne(int nColonne);
    CView* pGetVueColonne(int nColonne) const;                               // the view in the pane; null without one
    int nGetLargeurDerniere() const { return m_pColInfo.back().nIdealSize; } // as asked for
    CFrameFenetre* pGetCadreFenetre() const;                                 // null outside one

    void RecalcLayout() override;
    void OnDrawSplitter(CDC* pDC, ESplitType nType, const RECT& rect) override;
    void TrackColumnSize(int x, int nColonne) override;

private:
    void RenumerotePanneau(int nAncienne, int nNouvelle);
};
