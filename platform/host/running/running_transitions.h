#pragma once
// How a control of a window that runs goes from one look to the next: a drawer and the panes of a toolbox unroll, those
// of a tab control come as the control or the project has it.

#include "base/drawing/double_buffered_painting.h"
#include "platform/live/interface/live_window.h"

#include <memory>
#include <vector>

class CTransitionExecution
{
public:
    // Before a click there may change it. Null: it does that at once.
    static std::unique_ptr<CTransitionExecution> pPrepare(const IFenetreVivante& clFenetre, IObjetVivant* pclTouche);
    bool bCommence(); // after the click; false: the control is as it was
    bool bEnCours() const;
    void Dessine(HDC hdc); // over the window

private:
    CTransitionExecution(const IFenetreVivante& clFenetre, IObjetVivant& cl, const RECT& rc);
    std::vector<LONG> tabGetDessous() const; // the places of the controls that lie lower in the window
    int nGetEtat() const;                    // the pane in front, or whether the drawer is folded
    void Photographie(STDCMemoire& st) const;

    const IFenetreVivante& m_clFenetre;
    const CTReference<IObjetVivant> m_clChamp;
    const RECT m_rc;
    const int m_nEtatAvant;
    const std::vector<LONG> m_tabDessousAvant;
    STDCMemoire m_stAvant, m_stApres;
    int m_nAnimation = 0;
    LONG m_nReplie = 0, m_nDeplie = 0; // heights of what unrolls
    bool m_bPousse = false;            // all that lies below goes along
    bool m_bSuivant = true;            // a pane behind the one before, or a drawer that opens
    DWORD m_dwDebut = 0, m_dwDuree = 0;
};
