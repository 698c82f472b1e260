#pragma once

#include "base/text/shared_text.h"
#include "platform/mfc/wnd.h"

class CAgencementEd;
class CDC;
class CVueFenetre;

// Holds the view of one layout, below a bar with its title, the switch of the automatic mode and, beside another
// view, a button that closes it. It ends with its window.
class CWndSupportVueAgencement : public CWnd
{
    DECLARE_DYNAMIC(CWndSupportVueAgencement)
public:
    static CWndSupportVueAgencement* pCree(CWnd& clParent, UINT nId); // null when it couldn't

    void AttacheVue(CVueFenetre& clVue, std::uint64_t qwAgencement);
    void DetacheVue(CWnd& clCadre); // it is the only view of that frame then
    CVueFenetre* pGetVue() const { return m_pclVue; }

    // The view with the live window shows the current layout. Before that leaves it, it is told which one it had.
    std::uint64_t qwGetAgencement() const;
    void FixeAgencement(std::uint64_t qwAgencement) { m_qwAgencement = qwAgencement; }
    void DemandeMiseAJourTitre();

    // In the client area; empty for a button that isn't there.
    RECT rcGetBarre() const;
    RECT rcGetBoutonFerme() const;
    RECT rcGetBoutonAuto() const;

    void PostNcDestroy() override { delete this; }
    void OnPaint();
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSize(UINT nType, int cx, int cy);
    void OnLButtonDown(UINT nFlags, POINT pt);
    DECLARE_MESSAGE_MAP()

private:
    void PlaceVue();

    CVueFenetre* m_pclVue = nullptr;
    std::uint64_t m_qwAgencement = 0;
};

// How a layout is named and marked, here and among the thumbnails.
CXYString sGetTitreAgencement(const CAgencementEd& clAgencement);
COLORREF clGetCouleurAgencement(bool bActif);
void EcritTitreAgencement(CDC& clDC, const CXYString& sTexte, RECT rc, COLORREF cl, UINT nAlignement = DT_LEFT);
