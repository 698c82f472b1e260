#pragma once
// Tabs of controls that show their value through an input type: its choice, the masks that suit it, and the format in
// which programs get the value.

#include "description/framework/control_tab_base.h"
#include "description/masks/input_sub_types.h"
#include "dialogs/controls/input_mask_controllers.h"

class CFOngletFormat : public CFOngletChamp
{
public:
    CFOngletFormat(const stCREATIONONGLET& stCreation, std::unique_ptr<CChampSousTypeSaisieBase> pclSousType);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    void RecupereSaisiesSpecifiques() override;
    bool ApresApplication(bool bApplique) override;
    int nVerifieNomElement(CEBase& clElement, CXYString* psNom) override; // and the masks

    virtual stInfoTypeSaisie stGetInfo();                   // as the tab holds it now
    virtual void EcritInfo(const stInfoTypeSaisie& stInfo); // the properties that a sub-type stands for
    virtual void ApresChangementType(const stInfoTypeSaisie& /*stInfo*/) {}
    virtual void OnMasqueSaisieChoisi(const stInfoTypeSaisie& /*stInfo*/) {}
    void OnSousTypeSaisie(); // the user has chosen another sub-type
    void AfficheSousType();
    void MajInfoMasques();
    void OnMajUI() { MetAJourUIChamp(); }

    const std::unique_ptr<CChampSousTypeSaisieBase> m_pclSousType;
    CMasqueSaisieDialChamp m_clMasqueSaisie, m_clMasqueAffichage;

private:
    void OnInitPopup() { m_pclSousType->RemplitZoneSousTypes(); }
    void OnMasqueChoisi(const CXYString& sFormat);
    void OnCalculeAuto();
    void AfficheMasquesEtFormat();
    void MajEtatPrecis(CKXDialUICmd& clCommande);
    void MajEtatComboMasque(CKXDialUICmd& clCommande);
    void MajEtatMasqueAffichage(CKXDialUICmd& clCommande);

    int m_nTailleTexte = 0; // comes back with a text type
};

// What an update pass is about.
class CFOngletUICmdSaisie : public CKXDialUICmd
{
public:
    explicit CFOngletUICmdSaisie(const stInfoTypeSaisie& stInfo) : m_stInfo(stInfo) {}
    const stInfoTypeSaisie m_stInfo;
};
