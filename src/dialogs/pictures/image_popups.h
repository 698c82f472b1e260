#pragma once
// Popups of a description tab in which the pictures of a control's parts are chosen. Each controller stands for the
// button that opens its popup.

#include "dialogs/fields/host_inputs.h"

#include <array>

class IFOngletBase;

// ---- Values ---------------------------------------------------------------------------------------------------------

// As a text: the path, then the number of states on a line of its own.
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

// The style parts whose pictures these popups edit derive from these records.
struct stIMAGESVOLET
{
    std::array<CXYString, 6> tabImages; // top, bottom, left, right; top and bottom for three buttons
    int n3Images = 0, nNbEtapes = 0;
};

struct stIMAGESBOUTONSONGLET
{
    stIMAGEETATS stNouveau{{}, 1}, stFermer{{}, 1}, stCadre{{}, 1};
    bool bImageFondCadre = false; // the new-tab button is framed with the tabs' own picture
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
        bool bChampEtats = false; // its name with "_ETAT" holds the number of states
        int nEtatsFixes = 0;
    };
    void Ouvre(std::initializer_list<stSAISIE> tabSaisies); // the first one is kept
    void Ferme();
    virtual void MetAJour() {}                        // after the user changed a path
    void Applique();                                  // the current style part, to the preview
    void FixeLibelleGarde(const char16_t* pszModele); // the kept input takes that label's text

    IFOngletBase& m_clOnglet;

private:
    void OnChangeChemin(const ISaisieImageFDCOption::STUserChangeChemin* pst);

    std::unique_ptr<CFDCParentPopupConteneurSaisieImageEd> m_pclConteneur;
    IFDCSaisieImage* m_pclGardee = nullptr;
};

// The buttons that add and close tabs. The current style part is a stIMAGESBOUTONSONGLET.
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

// The tabs themselves. The current style part is a stIMAGESVOLET.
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
