#pragma once
// The dialogs around the views of layouts. Their windows belong to the panes of the frame that host them.

#include "dialogs/runtime/dialog_window_base.h"

#include <cstdint>
#include <optional>

class CAgencementEd;
class CAgencementEdManager;
class CDocFenetre;
class CFrameFenetre;
class CMenu;
class CWndSupportVueAgencement;

// A client runs an action of such a window by its name: SendMessage(WM_ACTIONFENETRE, the text).
constexpr UINT WM_ACTIONFENETRE = WM_USER + 200;

// The bar above a view: title of its layout, switch of the automatic mode, buttons.
class CFSupportVueAgencement : public CKXDialog
{
public:
    CFSupportVueAgencement(CWndSupportVueAgencement& clSupport, HWND hParent);
    int nGetHauteurBarre() const { return m_nHauteurBarre; }
    void OublieFenetre() { m_hWnd = nullptr; } // the window went with the frame

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    void OnFermeVue();
    void OnSplitVue();
    void OnModeAuto();
    void OnDescriptionAgencement();
    void OnUpdateTitre();

    CWndSupportVueAgencement& m_clSupport;
    int m_nHauteurBarre = 12;
};

// The thumbnails: a row for each layout.
class CFSupportVignetteAgencementEd : public CKXDialog
{
public:
    CFSupportVignetteAgencementEd(CDocFenetre& clDoc, HWND hParent);

    // Off by itself for a large window: then only the current layout gets new pictures.
    bool bRafraichissementAuto();
    void ExecuteCommande(UINT nCommande, std::uint64_t qwAgencement); // of the menu of a row
    void OublieFenetre() { m_hWnd = nullptr; }                        // the window went with the frame

protected:
    void nInitDialogue() override;
    tACTIONS pGetTableActions() override;

private:
    CAgencementEdManager* pGetManager() const; // null once the document is closed
    CFrameFenetre* pGetCadre() const;
    static std::uint64_t qwLigneCliquee();

    void Remplit(bool bForce);
    void MetAJourVignettes(std::uint64_t qwSeul, bool bForce);
    SIZE GetTailleMax() const; // of the window in any of them
    void EcritVignette(int nLigne, CAgencementEd& clAgencement, SIZE tailleMax) const;
    void ColoreTitres() const;
    void PrepareMenu(CMenu& clMenu, std::uint64_t qwAgencement);

    void OnContextMenu();
    void OnContextMenuExt();
    void OnDoubleClic();
    void OnUpdateAll() { Remplit(false); }
    void OnUpdateVignette() { MetAJourVignettes(0, false); }
    void OnUpdateThisVignette();
    void OnUpdateEntete() { ColoreTitres(); }
    void OnChangeVignetteLayout();

    CDocFenetre& m_clDoc;
    std::optional<bool> m_bAuto; // not decided yet
    bool m_bProportionnelles = true;
};

CXYString sGetTitreAgencement(const CAgencementEd& clAgencement); // "[2] 360x640 - Portrait - ..."
