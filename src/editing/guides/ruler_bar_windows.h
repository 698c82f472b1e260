#pragma once

#include "objects/window/ruler.h"
#include "platform/host/interface/application/command_button.h"
#include "platform/mfc/frame.h"

#include <climits>
#include <memory>

class CDocumentObjetKX;
class CFoncUtil;
class CMDIRulerChildFrame;

// A ruler beside the view: the pixels of the edited window along one side, its margins and guides. The mouse makes
// guides there, drags them and the margins, and deletes them.
class CRegleBarFenetre : public CDialogBar
{
public:
    CRegleBarFenetre(CMDIRulerChildFrame& clCadre, CRegleBar& clRegle, bool bHorizontale)
        : m_clCadre(clCadre), m_clRegle(clRegle), m_bHorizontale(bHorizontale)
    {
    }

    BOOL bCree(CFrameWnd* pclCadre);
    void FixeCouleurFond(COLORREF cl);
    // Where the edited window begins, in the client area of the bar; its length is the ruler's.
    void FixeDebut(int nDebut, int nZoom);

    // The position under a point of the screen; false when the window isn't beside it. Or the nearest one inside.
    bool bGetPosition(POINT ptEcran, int& nPosition) const;
    int nGetPositionBornee(POINT ptEcran) const;
    void PositionneCurseurSuivi() const;

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void DoPaint(CDC* pDC) override;
    BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo) override;

    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    BOOL OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonDblClk(UINT nFlags, POINT pt);
    void OnRButtonUp(UINT nFlags, POINT pt);
    void OnDestroy();
    void OnAjouteGuide();
    void OnUpdateAjouteGuide(CCmdUI* pCmdUI);
    void OnSupprimeGuide();
    void OnUpdateSupprimeGuide(CCmdUI* pCmdUI);
    void OnSupprimeTout();
    void OnUpdateSupprimeTout(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

private:
    static constexpr int HORS_FENETRE = INT_MIN;

    int nEchelle(int nValeur) const;                               // pixels at 96 dots per inch to those of the window
    RECT rcBande(int nDebut, int nFin, int nHaut, int nBas) const; // along the axis, and across it
    int nPosition(int nPixel) const;                               // of the edited window, in the bar
    void DessineGraduations(CDC& clDC, int nLongueurBarre);
    void DessineNombre(CDC& clDC, int nAxe, int nNombre);
    void DessineLimites(CDC& clDC); // of the margins
    void CreeBoutonCoin();
    void DessineRepere(CDC& clDC, int nAxe);

    CDocumentObjetKX* pGetDocument() const; // null when the document may not be changed
    bool bExecute(std::unique_ptr<CFoncUtil> pclFonc);

    CMDIRulerChildFrame& m_clCadre;
    CRegleBar& m_clRegle;
    const bool m_bHorizontale;
    bool m_bDoubleClicSupprime = false; // the press before was on a guide, and left it there
    int m_nPositionMenu = HORS_FENETRE; // under the context menu
    int m_nRepereMenu = REPERE_AUCUN;
    int m_nDebut = 0;
    int m_nZoom = 100;
    int m_nLongueurMontree = 0;
    COLORREF m_clFond = 0, m_clClair = 0, m_clOmbre = 0, m_clTrait = 0, m_clTexte = 0;
    std::unique_ptr<IBoutonCommande> m_pclBouton; // above the vertical ruler: shows and hides the guides
};
