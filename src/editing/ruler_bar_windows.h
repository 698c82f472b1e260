#pragma once

#include "editing/ruler_bars.h"
#include "platform/mfc/frame.h"

// A ruler beside the view: the pixels of the edited window along one side, its margins and guides.
class CRegleBarFenetre : public CDialogBar
{
public:
    CRegleBarFenetre(CRegleBar& clRegle, bool bHorizontale) : m_clRegle(clRegle), m_bHorizontale(bHorizontale) {}

    BOOL bCree(CFrameWnd* pclCadre);
    void FixeCouleurFond(COLORREF cl);
    // Where the edited window begins, in the client area of the bar; its length is the ruler's.
    void FixeDebut(int nDebut, int nZoom);

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void DoPaint(CDC* pDC) override;
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    DECLARE_MESSAGE_MAP()

private:
    int nEchelle(int nValeur) const;                               // pixels at 96 dots per inch to those of the window
    RECT rcBande(int nDebut, int nFin, int nHaut, int nBas) const; // along the axis, and across it
    int nPosition(int nPixel) const;                               // of the edited window, in the bar
    void DessineGraduations(CDC& clDC, int nLongueurBarre);
    void DessineNombre(CDC& clDC, int nAxe, int nNombre);
    void DessineRepere(CDC& clDC, int nAxe);

    CRegleBar& m_clRegle;
    const bool m_bHorizontale;
    int m_nDebut = 0;
    int m_nZoom = 100;
    COLORREF m_clFond = 0, m_clClair = 0, m_clOmbre = 0, m_clTrait = 0;
};
