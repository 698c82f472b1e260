#pragma once
// What all panes "Contenu" have in common: where the rows come from, and which controls that leaves.

#include "binding/model/row_sources.h"
#include "binding/tree/binding_manager.h"
#include "description/framework/tab_data_manager.h"
#include "description/framework/tab_items.h"

class CFGIOngletContenu : public IOngletContenu
{
public:
    using IOngletContenu::IOngletContenu;

    void InitialiseControlesFichier();
    bool bActiveSelonAnalyse(bool bActif, bool bAvecAnalyse); // the pane; whether it can be used
    void MajSourceRemplissage();                              // leaves out the sources that there aren't

    // ---- IOngletContenu, for panes that lack the controls of an action
    void InitialiseVolet() override;
    void OnAction(eACTION eAction) override;
    bool bAvecComboRubriqueParcourue() override { return false; }
    CTReference<IFichierGenerique> pGetFichierParcouru() override { return nullptr; }

protected:
    // The plane of FI_Contenu for each source.
    struct stPLANS
    {
        int nProgramme, nFichier, nVariable;
        bool bAccesDirect = false; // files needn't be loaded
    };
    virtual stPLANS stGetPlans() = 0;
    virtual void OnModeRemplissage() = 0; // the user chose another source
    virtual void ChangeSourceRemplissage(int nSource) { AfficheSource(nSource); }
    virtual void ActiveContenu(bool /*bActif*/) {}
    virtual bool bAccepteVariables() const { return true; }

    void AfficheSource(int nSource);
    int nGetSource() const;        // the one that the element gets
    int nGetSourceChoisie() const; // the one that the selectors say
    void FixeFichierParcouru(const CXYString& sFichier);
    CXYString sGetFichierParcouru() const;
    void ActiveSelon(const char16_t* pszChamp, bool bActif); // as the tab's rights allow
    CGestionElementLiaison* pGetGestion() const;
    CXYString sDecritType(const CXYString& sChemin) const; // of what a path leads to
    // Beside that control: the type, or what it means that there is none.
    void EcritInfo(const CXYString& sChamp, const CXYString& sChemin, const CXYString& sSansType = {});
};
