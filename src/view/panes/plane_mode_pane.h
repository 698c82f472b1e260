#pragma once
// The docked pane "Mode plan": the window in which the user works as a tree of its planes, with their controls. A
// caption that is typed there is a change of the window; a plane that is chosen there is shown.

#include "conversion/windows/containment_tree_builder.h"
#include "dialogs/fields/docked_dialog.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "view/document/window_followers.h"

#include <vector>

class CDocFenetre;
class CVueFenetre;

class CFFenModePlan final : public CKXDialog, public CConstruitRepresentationPlan
{
public:
    explicit CFFenModePlan(HWND hParent) : CKXDialog(u"FEN_DockModePlan", hParent) {}

    void Active(CDocFenetre* pclDoc); // null: no window is being edited
    void DemandeRafraichissement();   // as soon as the program is idle, if the pane is shown
    void SuitSelection();             // of the window
    CDocFenetre* pGetDocument() const { return m_pclDoc; }

private:
    struct stNOEUD
    {
        int nParent; // row; 0 at the top
        CXYString sLibelle, sNom;
        CEBase* pclElement; // null for a plane
        int nPlan;

        bool bMemePlace(const stNOEUD& st) const
        {
            return nParent == st.nParent && pclElement == st.pclElement && nPlan == st.nPlan;
        }
    };

    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool bAccepteFils(const CEBase& clConteneur, const CEBase& clElement) const override;

    void EcritLibelle(int nNoeud, const CXYString& sLibelle);
    void OnRafraichit();
    void OnLibelleModifie();
    void OnChoisit();
    void OnOuvreMenu();
    void OnInserePlan();
    void OnSupprimePlan();
    void OnEditePlans();

    void Enumere(const CNoeudPlan& clNoeud, int nParent, std::vector<stNOEUD>& tab);
    std::vector<stNOEUD> tabConstruitNoeuds();
    CVueFenetre* pGetVue() const;
    const stNOEUD* pstChoisi() const;             // null without
    bool bExiste(const CEBase* pclElement) const; // the rows may be older than the last change
    void Commande(UINT nId);

    CDocFenetre* m_pclDoc = nullptr;
    bool m_bDemande = false;
    int m_nDernierPlan = 0;
    const CElementSelection* m_pclSuivi = nullptr; // the element whose row was chosen last; it may be gone
    std::vector<stNOEUD> m_tabNoeuds;              // as the rows show them
};

class CFDockModePlan final : public CDockKXDial, public CSuiveurFenetres
{
public:
    static constexpr UINT IDENTIFIANT = 14151; // and the text of its title

    explicit CFDockModePlan(HWND hParent);
    ~CFDockModePlan() override;

    void OnShowWindow(BOOL bMontre, UINT nEtat);
    LRESULT OnIdleUpdateCmdUI(WPARAM, LPARAM);
    DECLARE_MESSAGE_MAP()

private:
    void FenetreFermee(CDocFenetre& clDoc) override;
    void FenetreActualisee(CDocFenetre& clDoc) override;
    void FenetreQuittee(CDocFenetre& clDoc) override { FenetreFermee(clDoc); }
    void ContenuChange(CDocFenetre& clDoc) override;

    CFFenModePlan m_clModePlan;
};
