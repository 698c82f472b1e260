/*
 * Gives each test a fresh desk and windows driven by a std::function. hCree hands the address of a
 * stored function to the new window, Proc puts it in the user data at WM_NCCREATE and asks it
 * first about later messages, and DefWindowProcW answers what it leaves.
 */
#pragma once

#include "platform/windows/desk.h"
#include "platform/windows/user.h"

#include <functional>
#include <gtest/gtest.h>
#include <vector>

// A scripted desk for each test, and windows whose procedure is a function of the test.
class CEssaiFenetres : public testing::Test
{
protected:
    using FNMESSAGE = std::function<bool(HWND, const MSG&, LRESULT&)>; // true: handled

    void SetUp() override
    {
        bureau::Commence();
        WNDCLASSW wc{};
        wc.lpfnWndProc = Proc;
        wc.hbrBackground = static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH));
        wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
        wc.style = CS_DBLCLKS;
        wc.lpszClassName = u"ESSAI";
        RegisterClassW(&wc);
        wc.style |= CS_OWNDC;
        wc.lpszClassName = u"ESSAI_DC";
        RegisterClassW(&wc);
    }
    void TearDown() override
    {
        // Emptied and not freed: windows still alive hold these addresses and may get messages
        // during sBilan.
        for (auto& p : m_tab) *p = {}; // what they refer to is gone with the body of the test
        EXPECT_EQ(bureau::sBilan(), "");
    }

    HWND hCree(HWND hParent, const RECT& rc, FNMESSAGE pfn = {}, DWORD dwStyle = 0, DWORD dwExStyle = 0,
               const char16_t* pszClasse = u"ESSAI")
    {
        // Held by pointer, so that the address stays good when the vector grows.
        m_tab.push_back(std::make_unique<FNMESSAGE>(std::move(pfn)));
        // A window with a parent is a child unless WS_POPUP is asked for.
        dwStyle |= WS_VISIBLE | (hParent && !(dwStyle & WS_POPUP) ? WS_CHILD : WS_POPUP);
        return CreateWindowExW(dwExStyle, pszClasse, u"Essai", dwStyle, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(),
                               hParent, nullptr, nullptr, m_tab.back().get());
    }

private:
    static LRESULT Proc(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
    {
        if (uMsg == WM_NCCREATE)
            SetWindowLongPtrW(
                hWnd, GWLP_USERDATA,
                reinterpret_cast<LONG_PTR>(reinterpret_cast<const CREATESTRUCTW*>(lParam)->lpCreateParams));
        // Null for messages before WM_NCCREATE, which get the default.
        const auto* pfn = reinterpret_cast<const FNMESSAGE*>(GetWindowLongPtrW(hWnd, GWLP_USERDATA));
        LRESULT lResultat = 0;
        if (pfn && *pfn && (*pfn)(hWnd, {hWnd, uMsg, wParam, lParam, 0, {}}, lResultat)) return lResultat;
        return DefWindowProcW(hWnd, uMsg, wParam, lParam);
    }
    std::vector<std::unique_ptr<FNMESSAGE>> m_tab;
};
