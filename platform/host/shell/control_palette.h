#pragma once
// The controls that the active editor can create at present, family by family, each with its icon. A click on a name
// runs its command; one on a family folds or unfolds it.

#include "platform/mfc/frame.h"

#include <set>
#include <string>
#include <vector>

class CBarreChamps : public CControlBar
{
public:
    BOOL Create(CFrameWnd* pclCadre);
    // Each command once. Editors are told apart by the title of their buttons.
    void Ajoute(UINT nEditeur, const std::u16string& sFamille, UINT nCommande, const std::u16string& sNom);
    void FixeEditeur(UINT nEditeur) { m_nEditeur = nEditeur; } // the active one; 0 for none
    int nGetNbCommandes() const { return static_cast<int>(m_tabCommandes.size()); }

    void OnUpdateCmdUI(CFrameWnd* pclCible, BOOL bDisableIfNoHndler) override;
    void DoPaint(CDC* pDC) override;
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnSize(UINT nType, int cx, int cy);
    void OnVScroll(UINT nCode, UINT nPosition, CWnd* pclBarre);
    BOOL OnMouseWheel(UINT nFlags, short nDelta, POINT pt);
    void OnMouseMove(UINT nFlags, POINT pt);
    void OnTimer(UINT_PTR nId);
    void OnLButtonDown(UINT nFlags, POINT pt);
    void OnLButtonDblClk(UINT nFlags, POINT pt) { OnLButtonDown(nFlags, pt); }
    DECLARE_MESSAGE_MAP()

private:
    struct stCOMMANDE
    {
        UINT nEditeur, nCommande;
        std::u16string sFamille, sNom;
        bool bPossible = false;
    };
    struct stLIGNE
    {
        int nCommande = 0; // index; of a family, that of its first
        bool bFamille = false;
    };
    void Remplit();
    void Defile(int nHaut);
    int nSousPoint(POINT pt) const; // -1: none
    void Survole(int nLigne);

    std::vector<stCOMMANDE> m_tabCommandes;
    UINT m_nEditeur = 0;
    std::set<std::u16string> m_tabRepliees;
    std::vector<stLIGNE> m_tabLignes;
    int m_nHaut = 0;    // first pixel that is seen
    int m_nSurvol = -1; // row under the mouse
};
