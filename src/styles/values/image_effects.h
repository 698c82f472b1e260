#pragma once
// What makes the picture of a state, such as pressed or greyed, of a control's normal picture.

#include "base/drawing/painting_service_access.h"

#include <array>
#include <span>
#include <string>
#include <vector>

class IElementXML;

class IEffet : public IInterfaceAddRefRelease
{
public:
    virtual void Lit(const IElementXML& clElement) = 0;
    virtual void Ecrit(IElementXML& clParent) const = 0; // as a child of its own name
    virtual const char* pszGetNom() const = 0;           // null for several in one
    // The dialog of effects has the same controls for each of the five states.
    virtual void RemplitDialogue(int nEtat) const = 0;
    virtual void LitDialogue(int nEtat) = 0;
    // Works on the image itself and gives it back.
    virtual CTReference<IImagePeinture> pclApplique(const CTReference<IImagePeinture>& clImage) const = 0;
};
using CListeEffets = std::vector<CTReference<IEffet>>;

CTReference<IImagePeinture> pclAppliqueEffets(const CListeEffets& tabEffets, CTReference<IImagePeinture> clImage);

enum class eVALEUREFFET
{
    ENTIER,
    COULEUR, // a COLORREF
    OPACITE, // 0 to 1
    BOOLEEN
};

struct stPARAMETREEFFET
{
    const char* pszAttribut;
    eVALEUREFFET eGenre;
    double dDefaut;
};

// An effect with its parameters. The option belongs to the filter that does the work; it isn't stored.
class CEffetBase : public CImplInterfaceAddRefRelease<IEffet>
{
public:
    const char* pszGetNom() const override { return m_pszNom; }
    void Lit(const IElementXML& clElement) override;
    void Ecrit(IElementXML& clParent) const override;
    void RemplitDialogue(int nEtat) const override;
    void LitDialogue(int nEtat) override;
    CTReference<IImagePeinture> pclApplique(const CTReference<IImagePeinture>& clImage) const override;

    double dGetValeur(int nIndice) const { return m_tabValeurs[nIndice]; }

protected:
    CEffetBase(const char* pszNom, std::span<const stPARAMETREEFFET> tabParametres, int nCodeFiltre,
               bool bOptionFiltre = false);
    virtual void Filtre(IFiltreImage& clFiltre) const = 0;
    COLORREF clGetCouleur() const { return static_cast<COLORREF>(m_tabValeurs[0]); }
    int nGetValeur(int nIndice) const { return static_cast<int>(m_tabValeurs[nIndice]); }
    float fGetOpacite() const { return static_cast<float>(m_tabValeurs[1]); }

    std::array<double, 3> m_tabValeurs{};
    const bool m_bOptionFiltre;

private:
    const char* const m_pszNom;
    const std::span<const stPARAMETREEFFET> m_tabParametres;
    const int m_nCodeFiltre;
};

class EffetContour : public CEffetBase
{
public:
    explicit EffetContour(bool bOptionFiltre);
    EffetContour(COLORREF cl, int nEpaisseur, bool bOptionFiltre);

protected:
    void Filtre(IFiltreImage& clFiltre) const override;
};

class EffetIncrustation : public CEffetBase
{
public:
    explicit EffetIncrustation(bool bOptionFiltre);
    EffetIncrustation(COLORREF cl, double dOpacite, bool bOptionFiltre);

protected:
    void Filtre(IFiltreImage& clFiltre) const override;
};

class EffetOmbre : public CEffetBase
{
public:
    explicit EffetOmbre(bool bOptionFiltre);
    EffetOmbre(COLORREF cl, double dOpacite, bool bOptionFiltre);

protected:
    void Filtre(IFiltreImage& clFiltre) const override;
};

class EffetSymetrie : public CEffetBase
{
public:
    explicit EffetSymetrie(bool bVerticale = false);

protected:
    void Filtre(IFiltreImage& clFiltre) const override;
};

class EffetTSL : public CEffetBase
{
public:
    explicit EffetTSL(int nTeinte = 0, int nSaturation = 0, int nLuminosite = 0);

protected:
    void Filtre(IFiltreImage& clFiltre) const override;
};

// A control of a state, in the dialog of effects: "INT_Ombre" and 3 give "INT_Ombre3".
std::u16string sChampEffet(const char* pszModele, const char* pszEffet, int nEtat); // "%s" in the pattern: the effect

// Several effects as one. Never stored nor shown.
class CEffetCombine : public CImplInterfaceAddRefRelease<IEffet>
{
public:
    explicit CEffetCombine(CListeEffets tabEffets) : m_tabEffets(std::move(tabEffets)) {}
    void Lit(const IElementXML&) override {}
    void Ecrit(IElementXML&) const override {}
    void RemplitDialogue(int) const override {}
    void LitDialogue(int) override {}
    const char* pszGetNom() const override { return nullptr; }
    CTReference<IImagePeinture> pclApplique(const CTReference<IImagePeinture>& clImage) const override
    {
        return pclAppliqueEffets(m_tabEffets, clImage);
    }

private:
    CListeEffets m_tabEffets;
};
