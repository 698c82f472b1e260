#pragma once
// What the tabs of toggle switches share: the values of both positions, and a sketch of how the captions stand.

#include "description/framework/control_tab_base.h"
#include "description/framework/sub_element_editing.h"
#include "elements/base/element.h"

#include <array>

class CFOngletInterrupteurABasculeCommun : public CFOngletChamp
{
public:
    explicit CFOngletInterrupteurABasculeCommun(const stCREATIONONGLET& stCreation);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    int nGetNbModifsSpecifiques() override;
    bool bAppliqueModifsSpecifiques() override;
    bool ApresApplication(bool bApplique) override;

    // The names of the controls are completed by "_OFF_" and "_ON_".
    virtual tPROPSOUSELEMENTS pGetTableProprietesOptions() = 0;
    virtual void AvantMajApercu() {}
    void RemplitOptions();
    void LitOptions();

private:
    static constexpr int NB_OPTIONS = 2; // off and on
    template <class F>
    void PourChaqueValeur(const F& f);
    CEBase& clGetOption(int nOption) const { return *m_pclElement->pGetEnfantBase(nOption); }
    void OnMajApercu();
    void DefinitSelonMode(CKXDialUICmd& clCommande, UINT nIdRaison);
    void MajEtatCadrageInterne(CKXDialUICmd& clCommande);
    void MajEtatLargeurCurseur(CKXDialUICmd& clCommande);
    void MajEtatCadrageExterne(CKXDialUICmd& clCommande);

    std::array<CInfoPourSubElement, NB_OPTIONS> m_tabOptions;
};
