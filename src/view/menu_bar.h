#pragma once

#include "platform/mfc/wnd.h"

#include <memory>

class CElementSelection;
class CVueMenu;

// The options of a menu of the edited window, shown over it so that they can be changed in their place.
class CBarreMenu : public CWnd
{
public:
    // What ExecuteAction does.
    enum eACTION
    {
        ACTION_FERME = 6, // the submenu that is open
        ACTION_DESCRIPTION = 11,
        ACTION_ASSISTANTAIDE = 15,
        ACTION_OUVREAIDE = 16,
        ACTION_CODE = 32840
    };

    virtual void Place() = 0;                // after any change of the menu, of the zoom or of the view's scrolling
    virtual RECT GetRectContenu() const = 0; // in pixels of the window
    virtual bool bContientElement(const CElementSelection& clElement) const = 0;
    virtual void ExecuteAction(int nAction) = 0;
    virtual bool nFixeActif(bool bActif) = 0; // it has the keyboard; answers whether it had
    virtual void FixeOptionCourante(int nIndice) = 0;
    virtual void OuvreMenuContextuel(CWnd* pWnd, POINT pt) = 0;
    virtual void DoubleClic(UINT nFlags, POINT pt) = 0;
};

// The bar of a menu of the window, hidden, in the view. Null where menus are shown by the window itself alone.
std::unique_ptr<CBarreMenu> pCreeBarreMenu(CVueMenu& clVue, int nMenu);
