#pragma once

#include "platform/mfc/doc.h"
#include "platform/windows/desk.h"

#include <gtest/gtest.h>

// An application object and a main window on the scripted desk. Nothing may be left over at the end.
class CSurBureau : public testing::Test
{
protected:
    CSurBureau()
    {
        bureau::Commence();
        m_pApp = std::make_unique<CWinApp>(u"Essai");
    }
    ~CSurBureau() override
    {
        EXPECT_EQ(bureau::sBilan(), "");
        m_pApp.reset();
    }
    template <class T = CFrameWnd>
    T* pOuvreCadre(int cx = 400, int cy = 300, DWORD dwStyle = WS_OVERLAPPEDWINDOW)
    {
        auto* pCadre = new T;
        m_pApp->m_pMainWnd = pCadre;
        EXPECT_TRUE(pCadre->Create(nullptr, u"Cadre", dwStyle, RECT{20, 20, 20 + cx, 20 + cy}));
        pCadre->ShowWindow(SW_SHOW);
        bureau::Travaille();
        return pCadre;
    }

    std::unique_ptr<CWinApp> m_pApp;
};

inline RECT rcDans(const CWnd& clWnd, const CWnd& clParent)
{
    RECT rc;
    clWnd.GetWindowRect(&rc);
    clParent.ScreenToClient(&rc);
    return rc;
}
