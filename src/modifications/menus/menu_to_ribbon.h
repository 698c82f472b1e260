#pragma once
// The main menu of a window becomes a ribbon: a pane for each of its menus, a group for the options between two
// separators, a control for each of them.

#include "autres/commun_editeur/undo/command_objects.h"

class CEBase;
class CEChampRuban;
class CEFenetre;

// Fails without a main menu, and in a window that has a ribbon.
class CFoncTransMenuRuban final : public CGroupeFoncUtil
{
public:
    static bool bPossible(const CEFenetre& clFenetre);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande&, CDocument*, CView*) override { return true; }

private:
    CEChampRuban* m_pclRuban = nullptr;
};
