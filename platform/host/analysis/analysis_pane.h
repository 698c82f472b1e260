#pragma once
// The pane "Analyse": files, views, queries and their items, to be dragged onto a window, renamed, described, deleted.

#include "base/text/shared_text.h"
#include "platform/mfc/frame.h"
#include "platform/windows/types.h"

#include <set>
#include <string>
#include <vector>

class CAnalyseSqlite;
class CProjetHote;

// Files and items, "file.item", to the window under the mouse.
DROPEFFECT dwGlisseAnalyse(const std::vector<std::u16string>& tabChemins);

class CBarreAnalyse : public CControlBar
{
public:
    BOOL Create(CFrameWnd* pclCadre);
    // When the analysis has changed, or another project is open: windows that show data follow, also while nobody sees
    // the pane.
    void Actualise();
    void Montre(const std::u16string& sFichier); // with its items

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    BOOL PreTranslateMessage(MSG* pMsg) override;
    void OnSize(UINT nType, int cx, int cy);
    void OnChoix();
    void OnContextMenu(CWnd* pclFenetre, POINT pt);
    DECLARE_MESSAGE_MAP()

private:
    std::u16string sGetChemin(int nLigne) const; // empty for none
    void Remplit();
    void Selectionne(const std::u16string& sChemin);
    void Ouvre(int nLigne); // or closes
    void ChoisitBase();
    void Renomme(const std::u16string& sChemin);

    CListBox m_clListe;
    std::vector<std::u16string> m_tabChemins; // of the rows; empty for the one that chooses a database
    std::set<std::u16string> m_tabOuverts;    // files whose items are shown
    const CProjetHote* m_pclProjet = nullptr;
    const CAnalyseSqlite* m_pclAnalyse = nullptr;
    std::vector<CXYString> m_tabRequetes; // of the project
    DWORD m_nVersion = 0;
    bool m_bPerimee = false;
    std::u16string m_sClique; // the row that was clicked last, and when
    DWORD m_dwClic = 0;
};
