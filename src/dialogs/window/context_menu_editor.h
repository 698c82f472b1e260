#pragma once

#include "dialogs/runtime/dialog_pilot.h"

#include <vector>

class CDocFenetre;
class CEOptionMenu;

// Adds, renames and deletes the context menus of a window. Nothing reaches the window before the dialog is accepted;
// then all of it is one change.
class CFMenuContextuel : public CKXDialogPilot
{
public:
    // The menu of that name is the selected one at first.
    CFMenuContextuel(CDocFenetre& clDoc, HWND hParent, const CXYString& sMenu = {})
        : CKXDialogPilot(u"EditeMenuContextuel", hParent), m_clDoc(clDoc), m_sMenu(sMenu)
    {
    }

    void Valide() override;

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    struct STActionMenu
    {
        CXYString sAncien;  // empty for one that is added
        CXYString sNouveau; // empty for one that is deleted
        bool bProtege = false;
    };

    STActionMenu& stGetLigne(int nLigne);
    void AjouteLigne(const STActionMenu& st);
    CEOptionMenu* pGetMenuExistant(int nLigne);              // null for one that is new
    int nLigneDuNom(const CXYString& sNom, int nSauf) const; // -1 without
    bool bNomLibre(const CXYString& sNom, int nLigne);
    CXYString sNomParDefaut();
    bool bApplique();

    void OnAjoute();
    void OnSupprime();
    void OnEdite();
    void OnDecrit();
    void OnCopierMenu();
    void OnCollerMenu();
    void OnSelection() { MajBoutons(); }
    void MajBoutons();
    void OnEntree();
    void OnSortie();

    CDocFenetre& m_clDoc;
    const CXYString m_sMenu;
    std::vector<STActionMenu> m_tabMenus;
};
