#pragma once
// A style sheet as a document of its own: a window that no file holds shows a control for each style, with the menus
// and the action bar that the sheet dresses. It is edited as any window is; saving writes the looks back into the
// sheet.

#include "view/document/window_document.h"

#include <span>
#include <unordered_map>

class CGabaritFile;
struct CGabaritChamp;

// The kinds of styles (ETYPE_RAD) in the order in which their rows are shown.
std::span<const int> tabGetOrdreGenres();

class CDocGabaritChamp : public CDocFenetre
{
    DECLARE_DYNCREATE(CDocGabaritChamp)
public:
    CDocGabaritChamp();
    ~CDocGabaritChamp() override;

    // A sheet of its own: others learn of changes once it is saved. Null before it is opened.
    CGabaritFile* pGetGabaritFile() const;
    // Borrowed; null for a sheet that has none.
    CEOptionMenu* pGetMenuPrincipal() const { return m_pclMenuPrincipal.get(); }
    CEOptionMenu* pGetMenuPopup() const { return m_pclMenuPopup.get(); }
    CEActionBar* pGetActionBar() const { return m_pclActionBar; }
    void CreeMenus(); // main and context menu, with the looks that the template gives them
    void SupprimeMenus();
    bool CreeActionBar(); // false where windows have none
    void SupprimeActionBar();

    // The sheet as it would be saved now.
    void ReporteDansFeuille();

    // ---- As a window document

    CManipObjetKX* pGetManipObjet() override; // a handler of its own: the host has no elements of this kind
    bool bFinOuverture(const char16_t* pszChemin, bool bOption, bool bEcriture) override;
    bool bAjouteNouvelElement(CEBase& clElement, bool bGarderNom, int nPosition = -1,
                              bool bInteractif = false) override;
    CEBase* bCreeChamp(CEBase* pclParent, const stCREATIONCHAMP& stCreation, POINT pt) override;
    void OuvreDescription(CEBase& clElement); // of the looks
    void DecritFeuille();                     // what the sheet gives to windows
    bool DecritPartie(CEBase* pclPartie);     // a menu or the action bar; false without one, or without a tab for it
    std::span<const stCOMMANDEDOCUMENT> pGetTableCommandesPilote(int nNiveau) override;
    std::unique_ptr<IPositionProjet> pCreePositionProjet() override;
    bool bSansDialogueHote() override { return true; }
    bool bModificationsEnAttente() override { return false; } // styles have no code
    CString sGetNomFichierDefaut() override;

    // ---- Framework

    void SetTitle(LPCWSTR pszTitre) override;
    void SetPathName(LPCWSTR pszChemin, BOOL bAddToMRU = TRUE) override;
    BOOL OnNewDocument() override { return FALSE; }
    BOOL OnOpenDocument(LPCWSTR pszChemin) override { return bFinOuverture(pszChemin, false, true); }
    BOOL OnSaveDocument(LPCWSTR pszChemin) override;
    BOOL DoSave(LPCWSTR pszChemin, BOOL bReplace = TRUE) override;
    BOOL DoFileSave() override;
    BOOL SaveModified() override;
    void OnCloseDocument() override;
    void OnChangedViewList() override { CDocument::OnChangedViewList(); }
    BOOL CanCloseFrame(CFrameWnd* pFrame) override { return CDocument::CanCloseFrame(pFrame); }

    // ---- Commands

    bool bCreeChampCommande(UINT nCommande, bool bGlisser) override;
    void OnUpdateCreeChampCommande(CCmdUI* pCmdUI) override;
    void OnUpdateDesactive(CCmdUI* pCmdUI) { pCmdUI->Enable(FALSE); }
    void OnUpdateToujours(CCmdUI* pCmdUI) { pCmdUI->Enable(); }
    void OnGabaritCreation();
    void OnUpdateGabaritCreation(CCmdUI* pCmdUI);
    void OnGabaritProtege();
    void OnUpdateGabaritProtege(CCmdUI* pCmdUI);
    void OnAvecMenu();
    void OnUpdateAvecMenu(CCmdUI* pCmdUI);
    void OnAvecActionBar();
    void OnUpdateAvecActionBar(CCmdUI* pCmdUI);
    void OnRemplaceAspect();
    void OnCouleursSeries();
    void OnUpdateCouleursSeries(CCmdUI* pCmdUI) { pCmdUI->Enable(bEstModifiable()); }
    void OnCompare();
    void OnRecharger(); // the file may have changed: then another document takes this one's place
    // For developers
    BOOL OnCommandeInterne(UINT nCommande);
    void OnUpdateCommandeInterne(CCmdUI* pCmdUI);
    DECLARE_MESSAGE_MAP()

private:
    // A style as it was when its control was made, or written last. It is written back as it was unless the control
    // writes something else since: what a style says beside its looks stays, and windows that follow it aren't updated.
    struct stORIGINE
    {
        CXYString sNomMontre;
        DWORD dwEmpreinte = 0;
        std::shared_ptr<const CGabaritChamp> pclStyle;
    };

    struct stPARTIE // a control that shows a style
    {
        CEBase* pclElement;
        int nGenre; // of a part that is no control
    };

    bool bConstruitAffichage();
    std::vector<stPARTIE> tabGetParties();
    CEBase* pCreeChampDepuisGabarit(const CGabaritChamp& clStyle, POINT pt);
    DWORD dwEmpreinte(const CEBase& clElement) const;
    void Memorise(CEBase& clElement, const CGabaritChamp& clStyle);
    CGabaritChamp clStyleDe(CEBase& clElement, int nGenrePartie);
    bool bFichierProtege(const CString& sChemin) const;
    void MontreDansFenetresOuvertes(); // what was saved

    CTReference<CGabaritFile> m_clGabaritFile;
    std::unique_ptr<CEOptionMenu> m_pclMenuPrincipal, m_pclMenuPopup;
    CEActionBar* m_pclActionBar = nullptr;
    std::unordered_map<DWORD, stORIGINE>
        m_tabOrigines;             // by the style's identifier, whether its control is there or not
    std::vector<DWORD> m_tabOrdre; // of the styles in the file, also of those that were deleted
    std::unique_ptr<CManipObjetKX> m_pclManip;
};
