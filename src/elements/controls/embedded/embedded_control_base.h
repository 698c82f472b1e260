#pragma once
// What the controls have in common whose content only runs in the program: the editor shows a sample or a picture.

#include "elements/base/control_element.h"
#include "elements/controls/embedded/placeholder_painting.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"

constexpr stPARTIESTYLE PARTIE_LIBELLEINCORPORE{u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr,
                                                tabPositionsLibelleCadre};
constexpr stPARTIESTYLE PARTIE_CADREINCORPORE{u"CStyleElementCadreImage", 2, false, 0, 0x30C78, u"PositionLibelle"};
constexpr stPARTIESTYLE PARTIE_CADREETENDU{u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"};

class CEChampIncorpore : public CEChamp
{
public:
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void RemplitContenuExemple(const CAny& clContenu) override; // the initial value, whatever the content
    CStyleElement* pCreeElementStyle(int nIndice) override;     // caption and frame
    bool bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const override;

protected:
    using CEChamp::CEChamp;
    void InitialiseChamp(bool bNouveau) override; // a new control hides its caption

    bool bEstLie() const; // the control shows the data that it is bound to, and no value
    // Shows the value, unless the control is bound. True when that is no text and a sample is wanted in its place.
    bool bMontreOuDemandeExemple(const CAny& clValeur);
    void MontreRessource(int nRessource); // a document of the module; nothing when it is missing
    void AncreEnLargeurEtHauteur();
    // Of a content of that size, with what caption and frame take around it.
    void AjouteBords(SIZE tailleContenu, int& cx, int& cy) const;
    bool bGetTailleAvecImage(int nPropriete, int& cx, int& cy) const; // false without a picture
    int nListeAvecFichier(int nPropriete, int nLangue, CListeDepMulti& tabFichiers) const;
};

// With a picture in its live window.
class CEChampSubstitut : public CEChampIncorpore, public CESubPaintEx
{
public:
    bool bCreeFenetre(HWND hwndParent) override;
    bool bCreeFenetreApercu(HWND hwndParent) override;
    void DetruitFenetre() override;
    // The picture, for a live control that isn't the element's own.
    ICallBackPaintEd& clGetSubstitut()
    {
        AttacheSubstitut();
        return *this;
    }

protected:
    CEChampSubstitut(CElementSelection* pclParent, IObjetVivant* pclVivant, const char16_t* pszImage,
                     DWORD dwAffichage = 0)
        : CEChampIncorpore(pclParent, pclVivant), m_pszSubstitut(pszImage), m_dwAffichageSubstitut(dwAffichage)
    {
    }
    void AttacheSubstitut() { InitialisePeinture(m_pszSubstitut, *this, m_dwAffichageSubstitut); }

private:
    const char16_t* const m_pszSubstitut;
    const DWORD m_dwAffichageSubstitut;
};
