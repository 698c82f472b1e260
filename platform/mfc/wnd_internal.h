#pragma once

#include "platform/mfc/wnd.h"

#include <vector>

// What the sources of the framework share.
namespace afx {

// Temporary objects of windows and menus that are gone.
void VideFenetresTemporaires();
void VideMenusTemporaires();

// Menus, titles and layouts that wait for an idle turn, in all frames.
void MetAJourCadres();

// All windows that have an object of the framework, parents before their children.
std::vector<HWND> tabFenetresPermanentes();

// Walking a list whose objects may go meanwhile: a position is the next object itself.
template <class T>
POSITION posPremier(const std::vector<T*>& tab)
{
    return tab.empty() ? nullptr : reinterpret_cast<POSITION>(tab.front());
}
template <class T>
T* pSuivant(const std::vector<T*>& tab, POSITION& pos)
{
    const auto it = std::find(tab.begin(), tab.end(), reinterpret_cast<T*>(pos));
    pos = it == tab.end() || it + 1 == tab.end() ? nullptr : reinterpret_cast<POSITION>(it[1]);
    return it == tab.end() ? nullptr : *it;
}

} // namespace afx

// The tips of a window that has them enabled: one tool, for whatever lies under the mouse.
class CBulles
{
public:
    void Suit(CWnd& clWnd, MSG* pMsg);

private:
    CToolTipCtrl m_clBulle;
    INT_PTR m_nSousSouris = -1;
};
