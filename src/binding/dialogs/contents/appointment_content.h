#pragma once
// The pane "Contenu" of agendas, plannings, time lines and Gantt charts: a source whose rows are appointments, and what
// each of their pieces is bound to.

#include "binding/dialogs/complex_binding_rows.h"
#include "binding/dialogs/contents/content_source_base.h"

#include <optional>

class CFImpOngletContenuAgenda : public CFGIOngletContenu
{
public:
    using CFGIOngletContenu::CFGIOngletContenu;

    void InitialiseVolet() override;
    void RemplitVolet(bool bInfosPartagees) override;

protected:
    stPLANS stGetPlans() override { return {.nProgramme = 3, .nFichier = 4, .nVariable = 4}; }
    void OnModeRemplissage() override;

private:
    struct stCHAMPS
    {
        stCHAMPS(CGestionElementLiaison& clGestion, CFOngletDataMgr& clOnglet);
        CFSuperChampContenuAgenda clLignes;
        CComboPopupElementLiaison clSource;
    };
    // What was bound while the other kind of source was chosen.
    struct stGARDE
    {
        CXYString sSource;
        CAttBindingComplexeGenerique clLiaison;
    };

    void ChangeSource(int nSource);
    void Recharge();
    void MajTypes() { m_stChamps->clLignes.MajLibellesType(m_stChamps->clSource.sGetValeur()); }
    void OnSource();
    void EcritSource();

    std::optional<stCHAMPS> m_stChamps; // once the window is open
    bool m_bLignes = false;             // the rows of the pieces exist
    stGARDE m_stFichier, m_stVariable;
};
