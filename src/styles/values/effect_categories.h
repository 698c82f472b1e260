#pragma once
// The effects that make the five pictures of one kind of control: the user's, or built-in ones.

#include "styles/values/image_effects.h"

#include <string>

enum eCATEGORIEEFFET
{
    CATEGORIE_BOUTON,
    CATEGORIE_PICTO,
    CATEGORIE_OUTIL,
    CATEGORIE_COMBO,
    CATEGORIE_SAISIE,
    CATEGORIE_INTSEL,
    CATEGORIE_DETAIL,
    CATEGORIE_ASCENSEURH,
    CATEGORIE_ASCENSEURV,
    CATEGORIE_CURSEUR,
    CATEGORIE_PICTOCOLONNE,
    CATEGORIE_TITRECOLONNE,
    CATEGORIE_MEDIA
};

// States, from 1.
constexpr int ETATIMAGE_NORMAL = 1, ETATIMAGE_ENFONCE = 2, ETATIMAGE_GRISE = 3, ETATIMAGE_SELECTIONNE = 4,
              ETATIMAGE_SURVOL = 5, NB_ETATIMAGE = 5, ETATIMAGE_TOUS = 6;

class CCategorieEffet : public CAddRefRelease
{
public:
    CCategorieEffet(int nCategorie, const char* pszElement); // the element is the category's name in parameter files

    int nGetCategorie() const { return m_nCategorie; }
    // Adds what the element holds; names that nobody knows are passed over.
    void Lit(const IElementXML& clElement);
    void Ecrit(IElementXML* pclParent) const; // only states with effects of their own

    void RemplitDialogue() const;
    void LitDialogue();

    // The picture of a state. It is made in the given image; null for none.
    CTReference<IImagePeinture> pclApplique(const CTReference<IImagePeinture>& clImage, int nEtat);

    // With the values that a new effect has; null for a name that isn't one.
    CTReference<IEffet> pclCreeEffet(const char* pszNom) const;
    static int nGetEtat(const char* pszElement); // ETATIMAGE_TOUS for a name that isn't one
    void Vide(int nEtat);

    bool bParDefaut(int nEtat) const { return m_tabEtats[nEtat - 1].bDefaut; }
    const CListeEffets& GetEffets(int nEtat) const { return m_tabEtats[nEtat - 1].tabEffets; }

private:
    struct stETAT
    {
        CListeEffets tabEffets;
        CListeEffets tabDefauts; // made when first needed
        bool bDefaut = true;
    };
    void CreeEffetsDefaut(int nEtat);
    void InitOngletEtats() const;

    std::array<stETAT, NB_ETATIMAGE> m_tabEtats;
    const std::string m_sElement;
    const int m_nCategorie;
    const bool m_bOptionFiltre;
};
