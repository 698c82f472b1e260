#pragma once

#include "platform/host/interface/application/command_button.h"
#include "view/frame/multi_view_frame.h"
#include "view/frame/ruler_frame.h"

class CDocFenetre;
class CEBase;
class CVueMenu;

// The frame of an edited window: its views with the rulers around them, and above them a banner when something other
// than the controls is edited.
class CFrameFenetre : public CMDIRulerChildFrame, public CMultiViewFrame
{
    DECLARE_DYNCREATE(CFrameFenetre)
public:
    static constexpr UINT WM_DONNEESLIVE = WM_USER + 210; // wParam: whether controls show real data

    static constexpr COLORREF TEXTE_INFO = 0xFBADC0DE;                               // the system's colour for tips
    void FixeBandeau(UINT nIdTexte, COLORREF clFond, COLORREF clTexte = TEXTE_INFO); // text 0: none
    // A command at the end of the banner; nothing without a banner.
    void CreeBoutonBandeau(UINT nCommande, UINT nIdBulle);

    // The live window isn't drawn until the messages that wait now are done.
    void SuspendRedessinLive();
    // The menu that a menu view shows; null when there is none.
    static CEBase* pGetMenuAffiche(const CVueMenu& clVue);

    CMDIChildWnd& clGetCadre() override { return *this; }
    void FormateTitre(CDocumentObjetKX& clDoc, CXYString& sTitre) override;
    bool bGetTailleApercu(SIZE& taille, int nGenre) override;
    bool bDessineApercu(HDC hdc, int nGenre) override;
    void RecalcLayout(BOOL bNotify = TRUE) override;

    void OnMDIActivate(BOOL bActive, CWnd* pclActivee, CWnd* pclDesactivee);
    void OnMove(int x, int y);
    void OnSize(UINT nType, int cx, int cy);
    BOOL OnEraseBkgnd(CDC* pDC);
    void OnBasculeRegles();
    LRESULT OnChangeDPI(WPARAM wParam, LPARAM lParam);
    LRESULT OnReprendRedessin(WPARAM wParam, LPARAM lParam);
    LRESULT OnDonneesLive(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

private:
    CVueMenu* pGetVueMenuActive() const;
    CDocFenetre* pGetDocFenetre();
    int nEchelle(int nValeur) const; // pixels at 96 dots per inch to those of this frame
    void DessineBandeau(CDC& clDC);
    void PlaceBoutonBandeau();
    template <class F>
    void ChangePlace(const F& f);

    bool m_bBandeau = false;
    CXYString m_sBandeau;
    std::unique_ptr<IBoutonCommande> m_pclBoutonBandeau;
    COLORREF m_clFondBandeau = 0, m_clTexteBandeau = 0;
};
