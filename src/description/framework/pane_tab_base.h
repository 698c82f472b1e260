#pragma once
// Base of the tabs of controls with panes. They edit the panes in a list of their own; a pane that is described opens
// the tab of its control.

#include "description/framework/control_preview.h"
#include "description/framework/control_tab_base.h"
#include "description/framework/sub_element_editing.h"

class CFOngletAvecVolet : public CFOngletChamp, public CFOngletPourSubElement
{
public:
    explicit CFOngletAvecVolet(const stCREATIONONGLET& stCreation);

protected:
    tACTIONS pGetTableActions() override;
    void nInitDialogue() override;
    int nGetNbModifsSpecifiques() override { return m_bModeGabaritChamp ? 0 : nCalculeModifications(); }
    bool bAppliqueModifsSpecifiques() override { return bApplique(); }
    bool ApresApplication(bool bApplique) override;
    void AfficheVoletStyle() override;
    void PrepareApercu(IObjetVivant& clVivant) override;

    // A list may show more than panes.
    virtual void SupprimeSousElement() { Supprime(); }
    virtual void RemonteSousElement() { Remonte(); }
    virtual void DescendSousElement() { Descend(); }
    virtual void MajEtatSupprimeSousElement(CKXDialUICmd& clCommande) { MajEtatSupprime(clCommande); }
    virtual void MajEtatDescendSousElement(CKXDialUICmd& clCommande) { MajEtatDescend(clCommande); }
    virtual void MajEtatRemonteSousElement(CKXDialUICmd& clCommande) { MajEtatRemonte(clCommande); }

    // ---- The panes and their records
    static constexpr int CLE_LIBELLE = 0, CLE_IMAGE = 1, CLE_ETAT = 2, CLE_VISIBLE = 3, CLE_BULLE = 4, NB_CLES = 5;
    int nGetTypeSousElement() override;
    tPROPSOUSELEMENTS pGetTableProprietes() override;
    std::unique_ptr<CFoncUtil> pCreeModificationStructure() override;
    void InitialiseNouvelleInfo(CInfoPourSubElement& clInfo, int nPosition, int nArgument) override;
    CXYString sGetLibelleVolet(const CInfoPourSubElement& clInfo) const; // in the tab's language, else in another
    void FixeTexteLangues(CInfoPourSubElement& clInfo, int nCle, const CXYString& sTexte) const; // in every language

    const CPtrObjetChampHote m_pclImageVolet;

private:
    void OnNouveau();
    void OnInsere();
    void MajVoletInitial(CKXDialUICmd& clCommande);

    CPartiesApercu tabGetVoletsApercu();

    const CPtrSaisieMultilangue m_pclLibelleVolet, m_pclBulleVolet;
    CPartiesApercu m_tabApercu; // the panes that the preview shows
};
