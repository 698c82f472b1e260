#pragma once
// The values of the corners and of the lines that are selected in the frame editor.

#include "dialogs/fields/colour_combo.h"
#include "dialogs/frames/frame_editing_dialog.h"
#include "dialogs/runtime/update_ui_tables.h"

// The picture that tells which lines or corners are selected; a click opens a popup to choose others.
class CKXDialPopupSelectTraitCoin : public CKXDialChamp
{
public:
    using CKXDialChamp::CKXDialChamp;

    CKXDialEditCadreMain* m_pclSurface = nullptr;

protected:
    tACTIONS pGetTableActions() override;

private:
    template <bool bCoins>
    void OnOuvreSelection();
};

// Drives a window "FI_EditCadreCoin".
class CKXDialEditCadreCoin : public CKXDialChamp
{
public:
    CKXDialEditCadreCoin(const CXYString& sNom, IKXDialChamp* pclParent);

    void AssocieCadre(CKXDialEditCadreMain& clSurface);

    tCALLBACKSVOID m_tabSurModification;

protected:
    tACTIONS pGetTableActions() override;
    void OnApresInitChamps() override { Rafraichit(); }

private:
    static unsigned nChoisis(void* pThis);
    void Rafraichit();
    void Applique(unsigned nCoins);
    void OnModifCoin() { Applique(nChoisis(this)); }
    template <unsigned nCoins>
    void OnApplique()
    {
        Applique(nCoins);
    }

    CKXDialPopupSelectTraitCoin m_clSelection{u"IMG_CoinSelect", this};
    CKXDialEditCadreMain* m_pclSurface = nullptr;
    CKXDialUpdateUI m_clUpdateUI{this};
};

// Drives a window "FI_EditCadreTrait".
class CKXDialEditCadreTrait : public CKXDialChamp
{
public:
    CKXDialEditCadreTrait(const CXYString& sNom, IKXDialChamp* pclParent);

    void AssocieCadre(CKXDialEditCadreMain& clSurface);

    // ---- "SAI_Epaisseur", "ZR_Epaisseur" and "ZR_TypeTrait" of the current window. No type is 0, no thickness -1.
    static void RemplitListes();
    static void AfficheTypeTrait(int nType);
    static int nLitTypeTraitSelectionne();
    static void AfficheEpaisseur(bool bSaisie, double dEpaisseur); // without bSaisie, what is being typed stays
    static double LitEpaisseurSaisie();
    static void CopieEpaisseurChoisie(); // from the list to the input

    tCALLBACKSVOID m_tabSurModification;

protected:
    tACTIONS pGetTableActions() override;
    void OnApresInitChamps() override;

private:
    static unsigned nChoisis(void* pThis);
    void Rafraichit(bool bSaisie);
    void RafraichitTout() { Rafraichit(true); }
    void AfficheCouleur(COLORREF cl);
    template <class F>
    void Modifie(unsigned nTraits, bool bSaisie, F fModifie);
    void OnSelectEpaisseur();
    void OnModifEpaisseur();
    void OnSelectTypeTrait();
    void OnCouleur(CKXDialComboCouleur*);
    template <unsigned nTraits>
    void OnApplique();
    void OnToggleSelectionTrait();
    template <bool bDebut>
    void OnSurvolTrait();

    CKXDialComboCouleur m_clCouleur;
    CKXDialPopupSelectTraitCoin m_clSelection{u"IMG_TraitSelect", this};
    CKXDialEditCadreMain* m_pclSurface = nullptr;
    CKXDialUpdateUI m_clUpdateUI{this};
};
