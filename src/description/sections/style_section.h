#pragma once
// The controls of a tab that edit one visual part of a control after the other: font, colours, shadow, frame, place of
// the caption, and the popups of some frames. Every change goes at once to the looks that the preview shows.

#include "dialogs/fields/colour_choices.h"
#include "dialogs/fields/font_control.h"
#include "dialogs/pictures/image_input_options.h"
#include "platform/live/interface/appearance.h"

#include <utility>

class CEChamp;
class CFDCParentPopupConteneurSaisieImageEd;
class CFOngletBase;
class CStyleElement;
class IApparence;
struct stDECOR9IMAGE;

class CSectionStyle
{
public:
    explicit CSectionStyle(CFOngletBase& clOnglet);
    ~CSectionStyle();

    CChampPolice& clGetPolice() { return m_clPolice; }
    COptionCouleurEx& clGetCouleur() { return m_clCouleur; }

    // ---- Filling, in this order; the working copy is made between the two.
    void Prepare();
    void PreparePolice(CChampPolice& clPolice) const; // a tab's own font controls, before they are shown
    void Remplit();
    void FixeChamp(const CEChamp* pclChamp) { m_pclChamp = pclChamp; } // the working copy, if there is one

    // ---- The current part
    void OnSelection();                              // "SEL": the part chosen in the list
    void Selectionne(int nIndice);                   // chooses the part in the list, too
    void RechargeCourant();                          // as if the part was chosen anew
    void RechargeTous();                             // the looks changed behind the parts' backs: they count from there
    void LitCourant();                               // the part takes what the controls show
    void PrepareControles(CStyleElement* pclAncien); // lists that suit the part, and its values as the looks have them

    // ---- Actions
    void OnChoixPolice(); // "SPO"
    void OnPolice();      // "SIP"
    void OnCouleurPolice();
    void OnCouleur();
    COLORREF clPrendChoisie() { return std::exchange(m_clChoisie, COULEUR_AUCUNE); } // by the last of these actions
    void OnOmbre();
    void OnCadre();
    void OnParametreAnimation();
    void OnEtatPropre(); // "SPL": the place of the caption, or whatever else the part's own control shows

    // ---- Popups of frames
    bool bOuvrePopupCadre(int nCadre); // false for a kind without
    void OnEditeCadre();
    void OnInitArrondi();
    void OnArrondi();
    bool bRemplitCadreImage();
    void LitCadreImage();
    void OnInitCadreImage();
    void OnCadreImage();
    void OnDecor9Image();
    void OnInitImagesAscenseur();
    void OnInitMarges();
    void OnMarges();

    // ---- Image inputs of the popup that is open; a new set takes the place of the former one.
    CFDCParentPopupConteneurSaisieImageEd& clNouveauConteneur();
    CFDCParentPopupConteneurSaisieImageEd* pGetConteneur() const { return m_pclConteneur.get(); }
    void InitialiseConteneur();
    void DetruitConteneur();
    void AfficheTailleImageRupture();

private:
    CStyleElement* pCourant() const;
    CChampPolice& clPolice() const; // the font controls that the tab has for the current part
    IApparence& clLooks() const;
    bool bPret() const; // a part is selected, and there are looks to work on
    bool bMobile() const;

    void RetirePartiesSansObjet();
    int nRemplitParties();
    void AjouteCouleursUtilisees();
    void RemplitOmbres() const;
    void ChangeCourant(CStyleElement& clNouveau, int nIndice);
    void RemplitCouleurs(const CStyleElement* pclAncien);
    void RemplitPositions() const;
    void RemplitCadres() const;
    void ChargeValeurs();
    void ChargeCouleurs();
    void ChargeCadre() const;
    void AfficheCourant();
    bool bCadreEditable(int nCadre) const;
    void EcritCadreImage(const CXYString& sImage, const stDECOR9IMAGE& stDecor, int nNbEtats, int nDebordement);
    void OnImageDuCatalogue(ISaisieImageFDCRetourCatalogue* pstRetour);
    void OnCheminCadre(const ISaisieImageFDCOption::STUserChangeChemin*);
    void OnCheminAscenseur(const ISaisieImageFDCOption::STUserChangeChemin*);
    CXYString sImageGardee(const char16_t* pszChamp) const;

    CFOngletBase& m_clOnglet;
    const CEChamp* m_pclChamp = nullptr;
    CChampPolice m_clPolice;
    CTReference<CPaletteCouleur> m_pclPalette; // of the window's template
    COptionCouleurEx m_clCouleurPolice, m_clCouleur;
    COLORREF m_clChoisie = COULEUR_AUCUNE;
    std::unique_ptr<CFDCParentPopupConteneurSaisieImageEd> m_pclConteneur;
};
