#pragma once
// Filling an organisation chart: each record of a file is a node, and a link of the file with itself leads to the node
// above. The common part serves every window where that is chosen.

#include "binding/dialogs/complex_binding_rows.h"
#include "binding/dialogs/contents/content_source_base.h"
#include "binding/model/hierarchical_files.h"

#include <memory>

class CFImpCommunContenuOrganigramme
{
public:
    CFImpCommunContenuOrganigramme(CGestionElementLiaison& clGestion, CFOngletDataMgr& clOnglet);
    virtual ~CFImpCommunContenuOrganigramme() = default;

protected:
    // ---- Of the window around it
    virtual void OnModificationCombo(CComboPopupElementLiaison& clCombo) = 0;
    virtual bool bGetFichierParcouru(CXYString& sFichier) = 0; // also while a popup is open; false without a file
    virtual int nGetSourceRemplissage() = 0;

    void InitFiltres();
    void AjouteCallbackCombo(CComboPopupElementLiaison& clCombo);
    void RemplitArbreLiaison(CArbreElementLiaison& clArbre);
    void InitSuperChamp();                                       // the roles; once
    void InitChamps();                                           // what can be used, and the preview
    void MajInfoCombo(const CComboPopupElementLiaison& clCombo); // the type of what the combo holds, beside it

    void AfficheLiaison(const COTHNiveau& clNiveau);
    void LitCombos(COTHNiveau& clNiveau) const;
    void EffaceCombos();
    void ChangeFichierParcouru(const CXYString& sNouveau, const CXYString& sAncien);
    void RenommeFichierCombo(CComboPopupElementLiaison& clCombo, const CXYString& sAncien, const CXYString& sNouveau);
    void AfficheExemple();

    CGestionElementLiaison& m_clGestion;
    CFOngletDataMgr& m_clFenetre;
    CFSuperChampContenuAgenda m_clRoles;
    CComboPopupElementLiaison m_clLienParent, m_clLienEnfant;

private:
    void ProposeRubriquesLiaison(const CXYString& sFichier);
    CXYString sGetPremiereValeur(const CXYString& sRubrique);
};

class CFImpOngletContenuOrganigramme : public CFGIOngletContenu
{
public:
    using CFGIOngletContenu::CFGIOngletContenu;

    void InitialiseVolet() override;
    void RemplitVolet(bool bInfosPartagees) override;

protected:
    stPLANS stGetPlans() override { return {.nProgramme = 3, .nFichier = 4, .nVariable = 4}; }
    void OnModeRemplissage() override;

private:
    class CChamps;
    std::shared_ptr<CChamps> m_pclChamps; // once the window is open
};
