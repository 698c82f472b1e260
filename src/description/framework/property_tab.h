#pragma once
// A tab without preview or style pane, whose whole content is properties of its element and changes of its own.

#include "description/framework/tab_base.h"

class CFOngletBaseProp : public CFOngletBase
{
public:
    using CFOngletBase::CFOngletBase;

    void Valide() override { nValideEtVerifie(); }
    void nFinDialogue() override;
    bool bAppliqueModifications() override;

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    bool bRecupereSaisie() override { return bLitFenetre(); }
    int nVerifieAvantApplication(bool bSimpleQuestion) override;
    bool bConfirmeAvantEditionCode() override;

    virtual int nGetNbModifsSpecifiques() { return 0; } // beside the properties
    virtual bool bAppliqueModifsSpecifiques() { return true; }
    virtual void OnAbandonEditionCode() {}

    int m_nNbModifsSpecifiques = 0; // at the last check
};
