#pragma once

#include "platform/mfc/frame.h"

#include <vector>

class CCalquePoignee;
class CElementSelection;

// The rectangle that selects elements while the user draws it. Shift takes only what lies inside it, Ctrl keeps what
// was selected before; both may change on the way.
class CLassoTracker : public CRectTracker
{
public:
    explicit CLassoTracker(CCalquePoignee& clCalque);

    // Until the button is let go; false when there is no rectangle.
    bool bSuitLasso(POINT pt);
    RECT GetRectLogique() const; // in pixels of the edited window
    bool bStrict() const { return m_bStrict; }
    bool bAjoute() const { return m_bAjoute; }
    bool bAnnule() const { return m_bAnnule; }

    void DrawTrackerRect(const RECT* prc, CWnd* pclDecoupe, CDC* pclDC, CWnd* pclFenetre) override;

private:
    void Etape(CDC* pclDC, POINT pt, bool bRelache);
    void Redessine(CDC* pclDC);
    void LitTouches();
    UINT nGetIdConseil() const;
    void Selectionne(const RECT& rc);
    void SelectionneEnfants(CElementSelection& clParent, const RECT& rc);

    CCalquePoignee& m_clCalque;
    std::vector<CElementSelection*> m_tabParties; // columns that were selected before: no lasso takes any
    std::vector<BYTE> m_tabMarques;               // of each element, in the order of the tree
    size_t m_nIndice = 0;                         // where a pass stands
    bool m_bArrete = false;                       // the lasso has found the one element that it may take
    bool m_bStrict = false, m_bAjoute = false, m_bAnnule = false;
    bool m_bBouge = false;
};
