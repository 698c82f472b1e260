#pragma once
// The user drags a guide or a margin marker of a ruler, until the button is let go. Elements with a side on it follow,
// unless Shift is down; both margins go together while they are equal, and with Ctrl the other way round.

#include "base/containers/callbacks.h"
#include "objects/window/ruler.h"

#include <memory>
#include <vector>

class CDC;
class CEBase;
class CElementSelection;
class CFoncUtil;
class CMDIRulerChildFrame;

class CSuiviGuide
{
public:
    // A new guide may be dropped on the other ruler, too: it then crosses the window in the other direction.
    CSuiviGuide(CMDIRulerChildFrame& clCadre, bool bHorizontale, int nRepere, bool bNouveau);
    CSuiviGuide(const CSuiviGuide&) = delete;
    CSuiviGuide& operator=(const CSuiviGuide&) = delete;
    ~CSuiviGuide();

    std::unique_ptr<CFoncUtil> pSuit(); // what to record; null when all is as before

private:
    enum class eBORD
    {
        Libre,
        Fixe, // on a guide that stays
        Tenu, // on the one that is dragged
        Autre // on the other margin
    };
    struct stACCROCHE
    {
        CEBase* pclElement;
        eBORD eDebut, eFin;
        RECT rc; // where it goes
    };
    using COTE = LONG RECT::*;

    CRegleBar& clGetRegle() const;
    int nGetPosition() const { return clGetRegle().nGetPosition(m_nRepere); }
    bool bMarge() const { return m_nRepere < REPERE_AUCUN; }
    void CollecteElementsAccroches(const CElementSelection& clConteneur);
    eBORD eGetBord(int nBord) const;

    bool bMargesEnsemble(bool bControle) const;

    void SuitSouris();
    bool bTouche(const MSG& stMessage);
    // Where the element goes with the guide. Gives the position that its own limits leave.
    int nAppliqueDeplacement(int nPosition, stACCROCHE& st) const;
    int nContraint(const CEBase& clElement, RECT& rc, COTE pCote) const;
    void Deplace(int nPosition);
    void Montre(int nAvant);
    std::unique_ptr<CFoncUtil> pCreeFonc();
    void InvalideCadres() const;
    void DessineCadres(CDC& clDC);

    CMDIRulerChildFrame& m_clCadre;
    const HWND m_hBarre;
    const bool m_bDepartHorizontal; // the ruler on which it began, and that has the mouse
    bool m_bHorizontale;
    int m_nRepere;
    const bool m_bNouveau;
    const int m_nDepart;
    const CRegleBar::stMARGES m_stMargesDepart;
    bool m_bLesDeux;  // margins go together
    bool m_bAccroche; // elements follow
    std::vector<stACCROCHE> m_tabAccroches;
    CTReference<ISimpleCallBack<CDC&>> m_clDessin;
};
