#pragma once

#include "platform/language/dialogs/dialog_control.h"

#include <map>

class QPainter;

constexpr int MARGE_RANGEE = 3; // between the edge of a row and its controls

// Shows the rows of a looper with real controls in each, or those of any control as tiles side by side. Labels and
// images are painted; the other controls have fields, in the rows that are seen only. The window owns the object.
class CGrilleLignes
{
public:
    static bool bPour(const CChampDialogue& cl); // else its rows are those of a table
    static HWND hCree(CChampDialogue& cl, HWND hParent, const RECT& rc);
    static CGrilleLignes* pclDe(HWND hWnd); // null for any other window
    static std::optional<SIZE>
    tailleAjustee(CChampDialogue& cl); // of tiles in a given number of columns, to their rows

    void Actualise();
    void Montre(int nLigne);
    int nLigneSous(POINT pt) const; // 0 for none
    int nPremiereVue() const;
    RECT rcLigne(int nLigne) const; // empty for one that isn't seen
    RECT rcChamp(const CChampDialogue& clFils, int nLigne) const;
    HWND hGetChamp(CChampDialogue& clFils); // in the current row; null for one that is painted

private:
    struct stCASE
    {
        RECT rc; // in the whole content
        int nLigne;
        CChampDialogue* pclRupture; // whose header it is; null for the row itself
    };
    using tCHAMPS = std::map<CChampDialogue*, HWND>;
    using tPLACES = std::vector<std::pair<CChampDialogue*, RECT>>;
    using PFNDESSIN = int (*)(HDC hDC, SIZE* pTaille, int nIndice, void* pDonnee);

    CGrilleLignes(CChampDialogue& cl, HWND hWnd) : m_cl(cl), m_hWnd(hWnd) {}
    static LRESULT Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bTraite(UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bPrendEntree() const;
    int nRangeeSeule() const;

    int nColonnes() const;
    int nHauteurLigne(int nLigne) const;
    tPLACES tabPlaces(int nLigne, const RECT& rc) const;
    void Dispose();
    RECT rcVu(const stCASE& st) const; // empty when it is scrolled away
    const stCASE* pstCaseSous(POINT pt) const;
    void Defile(int nVers);

    void ActualiseChamps();
    void ActualiseChamp(CChampDialogue& clFils, HWND hWnd, int nLigne);
    HWND hCreeChampLigne(CChampDialogue& clFils, const RECT& rc);
    void TraiteChamp(CChampDialogue& clFils, const stEVTCHAMP& st);

    void Peint();
    void PeintLigne(HDC hDC, const stCASE& st);
    void PeintTuile(QPainter& peintre, int nLigne, const RECT& rc);
    void PeintImageDuClient(HDC hDC, int nLigne, const RECT& rc);
    void PeintRupture(QPainter& peintre, const stCASE& st);

    bool bLigneActive(int nLigne) const; // else neither mouse nor keys select it
    void Appuie(POINT pt, WPARAM wTouches, bool bDroit);
    void Relache(POINT pt);
    void Survole(POINT pt);
    bool bEmporte(POINT pt, WPARAM wTouches);
    bool bTouche(int nTouche);
    bool bCherche(char16_t cTouche, const std::vector<int>& tabVues);
    int nLigneAuBord(POINT pt) const;

    CChampDialogue& m_cl;
    const HWND m_hWnd;
    std::vector<stCASE> m_tabCases;
    std::map<int, tCHAMPS> m_tabRangees; // by row
    int m_nDefile = 0, m_nCourante = 0, m_nAppuyee = 0, m_nSurvolee = 0, m_nEtiree = 0;
    POINT m_ptAppuyee{};
    std::u16string m_sFrappe; // the letters of a search, and when the last one came
    DWORD m_dwFrappe = 0;
    PFNDESSIN m_pfnDessin = nullptr;
    void* m_pDonneeDessin = nullptr;
};

// For the window of any control with rows, which count from 1; 0 or false for none.
int nLigneAuPoint(HWND hWnd, POINT pt);
bool bRectDeCellule(HWND hWnd, const CChampDialogue& clColonne, int nLigne, RECT& rc);

// Breaks: rows that follow each other with the same value of an attribute stand under a header, which folds them.
int nDebutRupture(CChampDialogue& clRupture, int nLigne); // the first row under the same header; 0 outside
void PlieRupture(CChampDialogue& clRupture, int nLigne, bool bPlie);
