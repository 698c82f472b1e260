#pragma once

#include "editing/ruler_pair.h"
#include "view/document_frame_editors.h"

// A document's frame with rulers around its view. The user shows and hides them, and copies guides from window to
// window.
class CMDIRulerChildFrame : public CFrameObjetKX
{
    DECLARE_DYNCREATE(CMDIRulerChildFrame)
public:
    CRegle& clGetRegles() { return m_clRegles; }
    bool bReglesAffichees() const { return m_bReglesAffichees; }
    void AfficheRegles(bool bAffiche);
    void PermetRegles() { m_bReglesPermises = true; } // a view that they belong to has come
    void LitRegles(CKXBuffer& clBuffer);

    BOOL OnCreateClient(CREATESTRUCTW* pstCreation, CCreateContext* pclContexte) override;

    void OnAfficheGuides();
    void OnBasculeRegles() { AfficheRegles(!m_bReglesAffichees); }
    void OnUpdateRegles(CCmdUI* pCmdUI);
    void OnCopieReperes();
    void OnColleReperes();
    DECLARE_MESSAGE_MAP()

private:
    CRegle m_clRegles;
    bool m_bReglesAffichees = false;
    bool m_bReglesPermises = false;
};
