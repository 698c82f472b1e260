#pragma once

#include "platform/mfc/wnd.h"

#include <optional>
#include <set>

class CAgencementEd;
class CAgencementEdManager;
class CDC;
class CDocFenetre;
class CFrameFenetre;

// The layouts of a window, one below the other, each with its picture. A click shows one; the right button offers more.
// It ends with its window.
class CWndSupportVignetteAgencementEd : public CWnd
{
    DECLARE_DYNAMIC(CWndSupportVignetteAgencementEd)
public:
    static CWndSupportVignetteAgencementEd* pCree(CDocFenetre& clDoc, CWnd& clParent,
                                                  UINT nId); // null when it couldn't

    void DemandeMiseAJourTout();      // at once, after layouts came or went
    void DemandeMiseAJourVignettes(); // once for many changes in a row, and never while the user drags
    void DemandeMiseAJourEntete() { Invalidate(); }
    // Off by itself for a large window: then only the layouts that are shown get new pictures.
    bool bRafraichissementAuto() const;
    RECT rcGetLigne(int nIndice) const;                               // in the client area
    void ExecuteCommande(UINT nCommande, std::uint64_t qwAgencement); // of its menu

    void PostNcDestroy() override { delete this; }
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSize(UINT nType, int cx, int cy);
    void OnVScroll(UINT nCode, UINT nPosition, CWnd* pclBarre);
    BOOL OnMouseWheel(UINT nFlags, short zDelta, POINT ptEcran);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnContextMenu(CWnd* pWnd, POINT ptEcran);
    void OnTimer(UINT_PTR nId);
    DECLARE_MESSAGE_MAP()

private:
    explicit CWndSupportVignetteAgencementEd(CDocFenetre& clDoc) : m_clDoc(clDoc) {}

    CAgencementEdManager* pGetManager() const; // null once the document is closed
    CFrameFenetre& clGetCadre() const;
    std::uint64_t qwSousPoint(POINT pt) const;
    void MetAJourVignettes(std::uint64_t qwSeul, bool bForce);
    void DessineLigne(CDC& clDC, const CAgencementEd& clAgencement, RECT rc, SIZE tailleMax) const;
    void Defile(int nVers);

    CDocFenetre& m_clDoc;
    std::optional<bool> m_bAutoChoisi; // by the user
    bool m_bProportionnelles = true;   // all at the scale of the largest
    std::set<std::uint64_t> m_tabPerimees;
    int m_nDefile = 0;
};
