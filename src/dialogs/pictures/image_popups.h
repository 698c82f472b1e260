#pragma once
// Popups of a description tab in which the pictures of a control's parts are chosen. Each controller stands for the
// button that opens its popup.

#include "dialogs/fields/host_inputs.h"

#include <span>

class IFOngletBase;

// ---- Values ---------------------------------------------------------------------------------------------------------

// An image and its states as a text: the path, then the number of states on a line of its own.
struct stIMAGEETATS
{
    CXYString sImage;
    int nNbEtats = 5;

    static stIMAGEETATS stDepuisTexte(const CXYString& sTexte);
    CXYString sTexte() const;
    bool operator==(const stIMAGEETATS& st) const;
};

struct stIMAGEPLUSMOINS
{
    CXYString sPlus, sMoins;
    int nNbEtats = 4;

    static stIMAGEPLUSMOINS stDepuisTexte(const CXYString& sTexte);
    CXYString sTexte() const;
    bool operator==(const stIMAGEPLUSMOINS& st) const;
};

// ---- The inputs of an open popup ------------------------------------------------------------------------------------

using CFDCSaisieImageEd = CPtrObjetChampHote;

// Made during an event of the popup, whose controls it then stands for.
class CFDCParentPopupConteneurSaisieImageEd : public CKXDialChamp
{
public:
    explicit CFDCParentPopupConteneurSaisieImageEd(IKXDialChamp* pclParent);

    CFDCSaisieImageEd& AjouteSaisieImage(const char16_t* pszChamp,
                                         const CTReference<CSaisieImageFDCOptionBase>& pclOptions);
    void Initialise(); // once all are added

private:
    std::vector<std::unique_ptr<CFDCSaisieImageEd>> m_tabSaisies;
};

// ---- Controllers ----------------------------------------------------------------------------------------------------

class CFDCPopupImage : public CKXDialChamp
{
public:
    CFDCPopupImage(const CXYString& sBouton, IKXDialChamp* pclParent, IFOngletBase& clOnglet)
        : CKXDialChamp(sBouton, pclParent), m_clOnglet(clOnglet)
    {
    }

protected:
    struct stSAISIE
    {
        const char16_t* pszChamp;
        unsigned nGenre;
        int nTaille = -1;
        bool bChampEtats = false; // the control named pszChamp + "_ETAT" holds the number of states
        int nEtatsFixes = 0;
    };
    void Ouvre(std::initializer_list<stSAISIE> tabSaisies); // the first one is kept
    void Ferme();
    virtual void MetAJour() {} // after the user changed a path
    void Applique();           // the current style part, to the preview
    // The note of the button has the value of one control on each line, in this order.
    void LitNote(std::span<const char16_t* const> tabChamps);
    void EcritNote(std::span<const char16_t* const> tabChamps);
    void FixeLibelleGarde(const char16_t* pszModele); // the kept input takes that label's text

    IFOngletBase& m_clOnglet;

private:
    void OnChangeChemin(const ISaisieImageFDCOption::STUserChangeChemin* pst);

    std::unique_ptr<CFDCParentPopupConteneurSaisieImageEd> m_pclConteneur;
    IFDCSaisieImage* m_pclGardee = nullptr;
};

// The buttons that add and close tabs.
class CFDCPopupImageBtnOngletDynamique : public CFDCPopupImage
{
public:
    using CFDCPopupImage::CFDCPopupImage;

private:
    tACTIONS pGetTableActions() override;
    void OnInitPopup();
    void MetAJour() override;
    void OnUseImageFondCadre();
    void AfficheOptionCadre();
};

// The tabs themselves.
class CFDCPopupImageOnglet : public CFDCPopupImage
{
public:
    using CFDCPopupImage::CFDCPopupImage;

private:
    tACTIONS pGetTableActions() override;
    void OnInitPopup();
    void MetAJour() override;
};

// The note of its button is a stIMAGEPLUSMOINS.
class CFDCPopupImagePlusMoinsOnglet : public CFDCPopupImage
{
public:
    using CFDCPopupImage::CFDCPopupImage;

private:
    tACTIONS pGetTableActions() override;
    void OnInitPopup();
    void OnFermeturePopup();
    void OnIntImgBtnMoins();
};

// The note of its button is a stIMAGEETATS.
class CFDCPopupImageNbEtatSelonNote : public CFDCPopupImage
{
public:
    using CFDCPopupImage::CFDCPopupImage;

private:
    tACTIONS pGetTableActions() override;
    void OnInitPopup();
    void OnFermeturePopup();
};
