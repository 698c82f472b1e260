#pragma once
// The pane "Contenu" of hierarchical tables and tree views: a file for each level, and the items that link it to the
// level above. A single file may be linked to itself.

#include "binding/dialogs/contents/content_source_base.h"
#include "binding/model/hierarchical_files.h"

#include <optional>

class CFImpOngletContenuTableHierachique : public CFGIOngletContenu
{
public:
    CFImpOngletContenuTableHierachique(CFOngletDataMgr& clOnglet, int nType)
        : CFGIOngletContenu(clOnglet), m_nType(nType)
    {
    }

    void InitialiseVolet() override;
    void RemplitVolet(bool bInfosPartagees) override; // also known as ChargeFichierParcouru
    void OnAction(eACTION eAction) override;

protected:
    stPLANS stGetPlans() override;
    void OnModeRemplissage() override;

private:
    struct stCHAMPS
    {
        stCHAMPS(CGestionElementLiaison& clGestion, IKXDialChamp& clParent);
        CComboPopupElementLiaison clFichier, clLienPrecedent, clLienSuivant, clParcours, clAffichee;
    };

    // ---- Levels, as the tree shows them
    COTHNiveau* pGetNiveau() const { return m_sNiveau.bEstVide() ? nullptr : m_clOption.pChercheNiveau(m_sNiveau); }
    void RemplitArbre();
    void SelectionneNoeud(const CXYString& sNumero);
    void OnSelectionNiveau(); // the action "SelTVLiaison"
    void AjouteNiveau();
    void SupprimeNiveau();
    void OnReflexive();

    // ---- The selected one
    void AfficheNiveauCourant();
    void MajEtatChamps();
    void ListeModifiee(CComboPopupElementLiaison& clListe);
    void FichierModifie();
    void ProposeValeursDefaut(COTHNiveau& clNiveau);
    void ProposeLien(COTHNiveau& clPrecedent, COTHNiveau& clNiveau);

    void EcritDescription();
    void RechargeDescription();
    void AppliqueSource(int nSource);

    const int m_nType;
    std::optional<stCHAMPS> m_stChamps; // once the window is open
    COptionTHFichier m_clOption;
    bool m_bVariables = false; // what its levels are; else files and queries
    CXYString m_sNiveau;       // number of the selected one; empty for none
    CXYString m_sAutreChaine;  // levels of the other kind, as they were when this one was chosen
};
