#pragma once
// Menus of a window that runs: those of its bar, of its controls, and the one behind a phone's action bar.

#include "platform/live/interface/live_window.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/drawn_menus.h"
#include "platform/windows/user.h"

#include <vector>

class CObjetFenetre;

class CMenuExecution
{
public:
    // The number of each option is its place in the list, from 1, behind that. The menu may be null: it is empty then.
    explicit CMenuExecution(const IObjetVivant* pclMenu, bool bSuiteBarre = false, int nAvant = 0);
    ~CMenuExecution() { DestroyMenu(m_hMenu); }
    CMenuExecution(const CMenuExecution&) = delete;
    CMenuExecution& operator=(const CMenuExecution&) = delete;

    HMENU hGet() const { return m_hMenu; }
    const IObjetVivant* pGetOption(int nNumero) const; // null for another number
    // The option that was chosen, once fOuvre has shown the menu; null without one.
    template <class F>
    const IObjetVivant* pChoisit(const F& fOuvre) const
    {
        return m_tabOptions.empty() ? nullptr : pGetOption(fOuvre(m_hMenu));
    }

private:
    HMENU hCree(const IObjetVivant& clParent, bool bSuiteBarre);

    const int m_nAvant;
    std::vector<const CObjetVivant*> m_tabOptions;
    const HMENU m_hMenu;
};

// Below that rectangle of the screen; on a phone, what its action bar has no room for.
const IObjetVivant* pChoisitOption(const IObjetVivant& clMenu, const RECT& rc, HWND hwnd, bool bSuiteBarre = false);
// While it is open, its options have the looks that were chosen for them.
void MesureOption(MEASUREITEMSTRUCT& st);
void DessineOption(const DRAWITEMSTRUCT& st);

const IObjetVivant* pMenuNomme(const IFenetreVivante& clFenetre, const CXYString& sNom); // null without one
struct stMENU
{
    const IObjetVivant* pcl = nullptr;
    const CObjetFenetre* pclSource = nullptr; // of the window that has it
};
// The menu of the control at a point, or else of what the control stands in; null without one.
stMENU stGetMenuContextuel(const IFenetreVivante& clFenetre, const CObjetFenetre* pclSource, POINT pt);
