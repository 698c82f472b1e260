#pragma once

#include "platform/mfc/wnd.h"
#include "view/frame/layout_support_dialogs.h"

class CDocFenetre;

// The thumbnails in the frame, which asks for new pictures. It ends with its window.
class CWndSupportVignetteAgencementEd : public CWnd
{
    DECLARE_DYNAMIC(CWndSupportVignetteAgencementEd)
public:
    static CWndSupportVignetteAgencementEd* pCree(CDocFenetre& clDoc, CWnd& clParent,
                                                  UINT nId); // null when the pane couldn't be made
    static SIZE GetTailleBase() { return {150, 150}; }       // before scaling

    void DemandeMiseAJourTout();      // at once, after layouts came or went
    void DemandeMiseAJourVignettes(); // once for many changes in a row, and never while the user drags
    void DemandeMiseAJourEntete();

    void PostNcDestroy() override
    {
        m_pclDialogue->OublieFenetre();
        delete this;
    }
    void OnTimer(UINT_PTR nId);
    DECLARE_MESSAGE_MAP()

private:
    CWndSupportVignetteAgencementEd() = default;
    bool bCree(CDocFenetre& clDoc, CWnd& clParent, UINT nId);
    void ArreteTimer();

    std::unique_ptr<CFSupportVignetteAgencementEd> m_pclDialogue;
    UINT_PTR m_nTimer = 0;
    const char16_t* m_pszAction = nullptr; // when the timer fires
};
