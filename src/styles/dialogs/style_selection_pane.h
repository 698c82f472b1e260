#pragma once
// Lists, each with its preview, the styles that controls can take, and works on those of the sheets that may be
// changed. Its controls are those of the window that holds it.

#include "autres/commun_editeur/undo/single_step.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_name.h"

class CApercuStyle;
class CChampThread;

class CPlanSelStyle
{
public:
    CPlanSelStyle(std::vector<CEBase*> tabChamps, CGabaritFile* pclGabaritFenetre); // at least one control
    ~CPlanSelStyle();

    void Initialise(HWND hParent, const CXYString& sFenetre);
    void Remplit() { ConstruitListe(); }

    // Null while nothing is chosen. The looks of a control have no sheet.
    CGabaritChamp* pGetGabaritChampSelectionne() const;
    CGabaritFile* pGetFichierSelectionne() const;
    bool bAAppliquer() const; // nValideSelection: something other than the present looks is chosen
    CListeFoncs tabPrendMajs() { return std::move(m_tabMajs); } // of styles that others may follow

    void OnChangeTheme();
    void OnChangeSources();
    void OnClicListe();
    void OnEditer();
    void OnCreer();
    void OnAjouter();
    void OnSupprimer();
    void OnDefaut();

private:
    struct stENTREE
    {
        CGabaritChamp* pclStyle;
        CGabaritFile* pclFeuille;
    };

    CXYString sNom(const char16_t* pszControle) const;
    bool bPlusieurs() const { return m_tabChamps.size() > 1; }
    int nGetType() const;
    CGabaritFile* pGetFeuilleDefaut() const;
    const stENTREE* pstGetSelection() const;
    bool bSelectionModifiable() const;
    bool bFeuilleProjetModifiable() const;

    DWORD dwInitialiseSources(); // the sources that are available
    bool bInitialiseThemes();
    void EcritSources() const;
    void ConstruitListe(const CGabaritChamp* pclVoulu = nullptr);
    void RemplitVignettes();
    void AjouteSource(CGabaritFile* pclFeuille);
    int nChercheStyleDesChamps() const;
    void Selectionne(int nIndice);
    void MajCommandes() const;
    CXYString sGetNomAffiche(const stENTREE& st) const;
    CXYString sGetTexteSource(const stENTREE& st) const;
    COLORREF clGetCouleur(const stENTREE& st) const;

    static int DessineElementListe(HDC hDC, SIZE* pTaille, int nIndice, void* pPlan);
    void DessineElement(HDC hDC, SIZE taille, int nIndice) const;
    void DessineMarques(HDC hDC, int nDroite, const stENTREE& st) const;

    const CGabaritChamp* AjouteAFeuilleProjet(stENTREE st);
    bool bPrendFeuille(CGabaritFile* pclFeuille); // to change it
    bool bEditeStyle(bool bNouveau);
    void SupprimeSelection();

    const std::vector<CEBase*> m_tabChamps;
    const CTReference<CGabaritFile> m_clGabaritFenetre;
    CTReference<CGabaritFile> m_clProjet, m_clTheme;
    std::vector<CNomEdition> m_tabThemes;
    std::vector<CGabaritChamp> m_tabAspects; // of each control
    std::vector<stENTREE> m_tabEntrees;
    std::unique_ptr<CApercuStyle> m_pclApercu;    // null for controls that can't share a style
    std::unique_ptr<CChampThread> m_pclVignettes; // a cell for each entry; it ends before what it draws with
    DWORD m_dwSources = 0;
    int m_nSelection = -1;
    CListeFoncs m_tabMajs;
    HWND m_hParent = nullptr;
    CXYString m_sFenetre;
};
