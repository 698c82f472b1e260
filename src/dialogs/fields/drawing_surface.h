#pragma once

#include "base/containers/callbacks.h"
#include "platform/mfc/gdi.h"
#include "platform/mfc/wnd.h"

// Takes over the window of a dialog's surface, and turns its painting, mouse and size into callbacks.
class CWndSubMereEditInPlace : public CWnd
{
public:
    struct STCallbackPaint
    {
        CDC& clDC; // off the screen
        RECT rcClient;
    };
    struct STCallbackMouseEvent
    {
        UINT nTouches; // MK_ values
        POINT pt;
    };
    struct STCallbackOnSize
    {
        UINT nType;
        int cx, cy;
    };
    template <class T>
    using tLISTE = std::vector<CTReference<ISimpleCallBack<T&>>>;

    ~CWndSubMereEditInPlace() override { Relache(); }

    void Prend(const char16_t* pszChamp); // of the current dialog
    void Relache();                       // and forgets the callbacks
    void Redessine();

    // The target must outlive the callback.
    template <class C, class T>
    static void Ajoute(tLISTE<T>& tab, C* pclCible, void (C::*pfn)(T&))
    {
        tab.push_back(clCreeCompte<CImplSimpleCallBack_1Param<C, T&>>(pclCible, pfn));
    }
    tLISTE<STCallbackPaint> m_tabPaint;
    tLISTE<STCallbackMouseEvent> m_tabMouseMove, m_tabLButtonDown, m_tabLButtonUp, m_tabLButtonDblClk;
    tLISTE<STCallbackOnSize> m_tabSize;

protected:
    LRESULT WindowProc(UINT uMsg, WPARAM wParam, LPARAM lParam) override;

private:
    void Peint();
};
