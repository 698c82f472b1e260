#pragma once

#include "platform/mfc/frame.h"

#include <string>
#include <vector>

class CModuleHote;

constexpr UINT IDR_HOTE = 128;
constexpr UINT ID_HOTE_MACRO = 0xE200, ID_HOTE_CASCADE = 0xE201, ID_HOTE_MOSAIQUE = 0xE202, ID_HOTE_SUIVANTE = 0xE203,
               ID_HOTE_SCRIPT = 0xE204;

// The line at the bottom: a message, and the panes that the active view has declared.
class CStatutHote : public CControlBar
{
public:
    BOOL Create(CFrameWnd* pclCadre);
    void FixeTexte(int nVolet, LPCWSTR pszTexte);
    void FixeVolets(std::vector<int> tabLargeurs); // after the first, which takes what is left
    const std::u16string& sGetTexte(int nVolet) const { return m_tabVolets.at(nVolet).sTexte; }
    int nGetNbVolets() const { return static_cast<int>(m_tabVolets.size()); }

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void DoPaint(CDC* pDC) override;

private:
    struct stVOLET
    {
        int nLargeur = 0;
        std::u16string sTexte;
    };
    std::vector<stVOLET> m_tabVolets{1};
};

// The controls that can be created, by their names; a click runs the command.
class CBarreChamps : public CControlBar
{
public:
    BOOL Create(CFrameWnd* pclCadre);
    void Ajoute(UINT nCommande, LPCWSTR pszNom);
    int nGetNbCommandes() const { return m_clListe.GetCount(); }

    SIZE CalcFixedLayout(BOOL bStretch, BOOL bHorz) override;
    void OnSize(UINT nType, int cx, int cy);
    void OnChoix();
    DECLARE_MESSAGE_MAP()

private:
    CListBox m_clListe;
};

// The main window: menu, controls at the left, documents, status line.
class CFenetreHote : public CMDIFrameWnd
{
    DECLARE_DYNAMIC(CFenetreHote)
public:
    bool bOuvre();
    void MontreModules(); // puts in what the loaded modules have declared
    CStatutHote& clGetStatut() { return m_clStatut; }
    CBarreChamps& clGetChamps() { return m_clChamps; }

    int OnCreate(CREATESTRUCTW* pstCreation);
    void OnCascade() { MDICascade(); }
    void OnMosaique() { MDITile(); }
    void OnSuivante() { MDINext(); }
    void OnUpdateFenetres(CCmdUI* pCmdUI) { pCmdUI->Enable(MDIGetActive() != nullptr); }
    LRESULT OnIdleStatut(WPARAM wParam, LPARAM lParam);
    DECLARE_MESSAGE_MAP()

private:
    void MontreOptions(const CModuleHote& clModule);

    CStatutHote m_clStatut;
    CBarreChamps m_clChamps;
    const CRuntimeClass* m_pclVueStatut = nullptr; // whose panes are shown
};
