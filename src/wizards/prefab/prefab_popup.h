#pragma once
// The ready-made controls, as a popup or in a pane: categories, a search, and a picture of each. The user takes one and
// puts it into his window.

#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "wizards/prefab/business_control_drop.h"

class CFPopupChampPrefa final : public CKXDialog
{
public:
    using FFENETRE = std::function<CObjetFenetre*()>; // the one that is edited now; null without

    // With a type, only what stands for controls of that type, when there is any.
    CFPopupChampPrefa(CChampPrefaManagerFEN& clManager, FFENETRE fFenetre, HWND hParent, int nType = 0);
    void FixeVolet() { m_bVolet = true, FixeNom(u"VoletPrefa"); } // the popup stays open
    ~CFPopupChampPrefa() override;

    bool bOccupe() const { return m_nOccupations > 0; } // a picture is being made, or a control tried out

    // Below a button, on the screen. True: a control has come into the window.
    bool bChoisit(const RECT& rcBouton);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void nFinDialogue() override;
    void Valide() override { OnClic(); }

private:
    friend class CChampThreadCellChampPrefa;

    void RemplitPopup(bool bForce);
    void RemplitCategories();
    void RemplitChamps();
    void ArreteVignettes();
    CChampPrefaBase* pGetChampCourant() const; // of the row at hand; null without

    void OnSelectCategorie();
    bool bPose(CChampPrefaBase& clPrefa);
    void OnClic();
    void OnBeginDrag();
    void OnReload();
    void OnVideRecherche();
    void OnRecherche() { RemplitPopup(false); }
    void OnTester();
    void OnReinitVignette();
    void OnAfficheLigneZR();

    CChampPrefaManagerFEN& m_clManager;
    const FFENETRE m_fFenetre;
    bool m_bVolet = false;
    const int m_nType;
    RECT m_rcBouton{};
    stResultatFiltrePrefa m_stResultat; // what is shown
    bool m_bRemplissage = false;        // of the categories
    CChampPrefaBase* m_pclChoisi = nullptr;
    bool m_bGlisse = false;
    std::atomic<int> m_nOccupations = 0;
    std::atomic<bool> m_bAbandon = false; // of pictures that are being made
    std::unique_ptr<CChampThread> m_pclVignettes;
};
