#pragma once

#include "platform/windows/fields.h"

#include <optional>
#include <unordered_map>
#include <unordered_set>
#include <vector>

class CChampDialogue;
class CFenetreDialogue;

// Shows any dialog: one layout for all, captions beside their fields, groups as boxes, panes as tabs, and real fields
// that people use. Controls have their places from the start; a field is made when it is first seen, or asked for.
class CVueDialogue
{
public:
    explicit CVueDialogue(CFenetreDialogue& clFenetre);
    ~CVueDialogue();
    CVueDialogue(const CVueDialogue&) = delete;
    CVueDialogue& operator=(const CVueDialogue&) = delete;

    void Cree(HWND hParent);
    void CreeInterne(CChampDialogue& cl);              // the window that was loaded into that control
    void PlacePopup(const CChampDialogue* pclOuvreur); // beside that control, or at the mouse
    void Montre(); // from then on what changes is shown at the next turn of the message loop
    void Detruit();
    HWND hGetFenetre() const { return m_hWnd; }
    HWND hGetChamp(CChampDialogue& cl, int nPartie = 0); // a part is one of several options

    void SignaleChamp(CChampDialogue& cl);
    void SignalePropriete(CChampDialogue& cl, int nPropriete);
    void SignaleTout();              // also the places
    void SignaleEtats();             // whether controls are seen and can be used
    void Oublie(CChampDialogue& cl); // before it is destroyed
    void Actualise();                // now
    std::optional<int> clLitPlace(const CChampDialogue& cl, int nPropriete);
    SIZE taillePlacee(SIZE tailleVoulue); // of the content, once its controls have their places
    void FixeFocus(CChampDialogue& cl);

private:
    friend class CPlaceurDialogue;
    struct stCHAMPVU
    {
        RECT rc = {}, rcTitre = {};
        std::optional<RECT> rcInitial;
        std::optional<int> tabForcees[4]; // x, y, height, width that the program has set
        HWND hWnd = nullptr;
        std::vector<HWND> tabOptions;
    };

    static LRESULT Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bTraite(UINT uMsg, WPARAM wParam, LPARAM lParam);
    bool bAction(UINT uMsg, WPARAM wParam, LPARAM lParam);
    void Peint();
    void PeintChamp(HDC hDC, CChampDialogue& cl, const stCHAMPVU& st);
    void Programme();
    void Place();
    void Agrandit();
    void Defile(int nVers);
    bool bActive(bool bActive, HWND hAutre);

    void CreeChamp(CChampDialogue& cl, stCHAMPVU& st);
    void RangeChamp(const CChampDialogue& cl, HWND hWnd);
    void FocusAuPremier();
    void Ecoute(CChampDialogue& cl, HWND hWnd, int nOption);
    void ActualiseChamp(CChampDialogue& cl, stCHAMPVU& st);
    void ActualiseOptions(CChampDialogue& cl, stCHAMPVU& st);
    void ActualiseLignes(CChampDialogue& cl, stCHAMPVU& st);
    void ActualiseColonnes(CChampDialogue& cl, HWND hWnd);
    void ActualiseValeur(CChampDialogue& cl, HWND hWnd);
    void TraiteChamp(CChampDialogue& cl, const stEVTCHAMP& st, int nOption);
    void TraiteValeur(CChampDialogue& cl, HWND hWnd);
    void OuvreMenu(CChampDialogue& cl);

    CFenetreDialogue& m_clFenetre;
    HWND m_hWnd = nullptr;
    HWND m_hFocus = nullptr; // when the window was last active
    bool m_bMontree = false, m_bProgramme = false, m_bPlace = false, m_bToutChange = true;
    int m_nDefile = 0;
    SIZE m_tailleContenu = {};
    std::unordered_map<const CChampDialogue*, stCHAMPVU> m_tabChamps;
    std::unordered_set<CChampDialogue*> m_tabChanges;
};
