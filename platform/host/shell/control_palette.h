#pragma once
// The controls that can be created at present, family by family, each with its icon. A click on a name runs its
// command; one on a family folds or unfolds it.

#include "platform/mfc/frame.h"

#include <set>
#include <string>
#include <vector>

class CBarreChamps : public CControlBar
{
public:
    BOOL Create(CFrameWnd* pclCadre);
    void Ajoute(const std::u16string& sFamille, UINT nCommande, const std::u16string& sNom); // each command once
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
        UINT nCommande;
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
    std::set<std::u16string> m_tabRepliees;
    std::vector<stLIGNE> m_tabLignes;
    int m_nHaut = 0;    // first pixel that is seen
    int m_nSurvol = -1; // row under the mouse
};
