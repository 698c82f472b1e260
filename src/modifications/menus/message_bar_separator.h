#pragma once
// The line at the right of a cell of the message bar is moved.

#include "autres/commun_editeur/undo/command_objects.h"
#include "platform/windows/types.h"

#include <vector>

class CEFenetre;
class CWnd;

// The widths once a cell has that one. No cell gets narrower than 8; what is missing is taken from those before.
std::vector<int> RecalculeLargeursCases(std::vector<int> tabLargeurs, int nCase, int nLargeur, bool bSuivanteAbsorbe);

class CDeplaceSeparateurCaseBarre final : public CFoncUtil
{
public:
    CDeplaceSeparateurCaseBarre() = default; // for the automation
    CDeplaceSeparateurCaseBarre(int nCase, int nLargeur, bool bSuivanteAbsorbe);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bAnnule(pclDoc, pclVue); }

    unsigned nGetTexteDescription() override { return 10143; } // "modification de la barre de message"
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    int m_nCase = 0, m_nLargeur = 0;
    bool m_bSuivanteAbsorbe = false;
    std::vector<BYTE> m_tabEtat; // of the cells, after the next step
};

// The cell whose line lies under a point of the window; -1 for none.
int nSeparateurCaseSousPoint(const CEFenetre& clFenetre, POINT pt);
// The mouse drags that line; null when it ends where it was.
std::unique_ptr<CFoncUtil> pSuitSeparateurCase(CEFenetre& clFenetre, CWnd* pclCalque, POINT pt);
