#pragma once

#include "editing/guides/ruler_bar_windows.h"
#include "editing/layers/layers.h"
#include "objects/window/ruler_pair.h"
#include "view/frame/document_frame.h"

#include <optional>

// The bits of the option about them.
constexpr int REGLES_AFFICHEES = 0x1, REGLES_SANSGUIDES = 0x2;

// A document's frame with rulers around its view. The user shows and hides them, and copies guides from window to
// window.
class CMDIRulerChildFrame : public CFrameObjetKX, public ICadreAvecRegles, public IReglesCalque
{
    DECLARE_DYNCREATE(CMDIRulerChildFrame)
public:
    CMDIRulerChildFrame();

    CRegle& clGetRegles() override { return m_clRegles; }
    const CRegle& clGetRegles() const override { return m_clRegles; }
    bool bReglesAffichees() const { return m_clRegles.bGetAffichee(); }
    bool bGuidesAffiches() const { return m_bGuides; }
    void AfficheRegles(bool bAffiche);
    bool bLitRegles(CKXBuffer& clBuffer); // false, and unchanged, when it is cut short
    CRegleBarFenetre& clGetBarreFenetre(bool bHorizontale) { return bHorizontale ? m_clBarreH : m_clBarreV; }

    // The layer over the view to which the rulers belong; null when it goes. The rulers can't be shown without one.
    void FixeCalque(CCalquePoignee* pclCalque);
    CCalquePoignee* pGetCalque() const { return m_pclCalque; }
    void RecalculeRegles(); // the view has another size, zoom or place
    void Recalcule(int, int) override { RecalculeRegles(); }
    void RedessineRegles() override;
    // The view and the ruler, between two positions on it.
    void InvalideEntre(bool bHorizontale, int n1, int n2);
    void DessineGuides(CDC& clDC) override;

    // What the mouse drags: dotted lines show where it is, and a guide stays where it was until the end.
    struct stSUIVI
    {
        bool bHorizontale;
        int nRepere; // any margin when both go together
        bool bLesDeux;
        int nDepart; // of a guide that was there before; -1 for a new one
    };
    void FixeSuivi(const std::optional<stSUIVI>& st) { m_stSuivi = st; }

    BOOL OnCreateClient(CREATESTRUCTW* pstCreation, CCreateContext* pclContexte) override;

    void OnAfficheGuides();
    void OnUpdateGuides(CCmdUI* pCmdUI);
    void OnBasculeRegles() { AfficheRegles(!bReglesAffichees()); }
    void OnUpdateRegles(CCmdUI* pCmdUI);
    void OnCopieReperes();
    void OnColleReperes();
    void OnUpdateColleReperes(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

private:
    void DessineMarges(CDC& clDC, bool bHorizontale);
    void DessineSuivi(CDC& clDC, const RECT& rcVue);

    CRegle m_clRegles;
    CRegleBarFenetre m_clBarreH, m_clBarreV;
    CCalquePoignee* m_pclCalque = nullptr;
    bool m_bGuides = true;
    std::optional<stSUIVI> m_stSuivi;
};
