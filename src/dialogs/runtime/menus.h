#pragma once
// Menus that are copied, renamed and pruned, and popup menus shown for a window.

#include "platform/mfc/wnd.h"

#include <functional>

// Positions count from 0. Headings ("Styles") stand in menus as commands that nobody runs; pruning treats them as
// separators.
class CMenuEx : public CMenu
{
public:
    int nChercheCommande(UINT nId) const;                 // position, -1 when absent
    int nChercheSousMenu(const char16_t* pszTexte) const; // likewise; case doesn't count
    bool bEstSeparateur(UINT nPosition) const;
    bool bEstSousMenu(UINT nPosition) const;
    bool bEstSeparateurOuTitre(UINT nPosition) const;

    bool bInsereSeparateur(int nPosition); // -1: at the end
    // With everything that opens from the item: nothing is shared with the source.
    bool bCopieElement(const CMenu& clSource, UINT nPositionSource, UINT nPosition);
    bool bCopieMenu(const CMenu& clSource, int nPosition); // all items, from that position on; -1: at the end
    bool bFixeTexte(UINT nPosition, const char16_t* pszTexte);
    bool bFixeTexteDescription(const char16_t* pszTexte); // of the command that describes the selection

    void SupprimeElementEtSeparateur(UINT nPosition); // and the separator before it
    // 1, or 2 when a separator or heading that nothing follows any more went too; 0 when nothing did.
    int nSupprimeElement(UINT nPosition);
};

// Loaded whole, it can stand for one of its submenus, and later for the whole menu again.
class CSubMenuEx : public CMenuEx
{
public:
    ~CSubMenuEx() override;
    bool bSelectionneSousMenu(int nPosition); // below 0: back to the whole menu

private:
    CMenuEx m_menuRacine; // while this stands for a part of it
};

// Whether the menu, or one that opens from it, has a command that can be run now.
bool bMenuACommandeActive(const CMenu& clMenu);
// The control of the running dialog, if it has one, is enabled when the menu that it would open has such a command.
void ActiveChampSelonMenu(const char16_t* pszChamp, const std::function<void(CSubMenuEx&)>& fRemplit);

// Shows a menu at a point of the screen and gives the chosen command, 0 for none. The window runs it, unless the flags
// ask for the command alone (TPM_RETURNCMD).
UINT nAfficheMenuContextuel(HMENU hMenu, UINT nOptions, int x, int y, CWnd* pclFenetre);
