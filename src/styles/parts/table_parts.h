#pragma once
// Style parts that only tables and their kin have.

#include "elements/looks/style_element_base.h"

class ICadre;
class ILibelle;

// The text of the column titles, and whether there are any.
class CStyleElementLibelleTitreColonneBase : public CStyleElement
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    std::span<const stENTREEVALEUR> pGetTableValeurs() const override { return m_tabPositions; }
    void EcritPolice(IApparence& clCible, const LOGFONTW& stPolice) override;
    bool bLitPolice(IApparence& clSource, LOGFONTW& stPolice) override;
    void EcritPremiereCouleur(IApparence& clCible, COLORREF cl) override;
    bool bLitPremiereCouleur(IApparence& clSource, COLORREF& cl) override;

protected:
    // The positions outlive the part.
    explicit CStyleElementLibelleTitreColonneBase(std::span<const stENTREEVALEUR> tabPositions);
    virtual CTReference<ILibelle> pGetObjetPartie(IApparence& clSource) const = 0;

private:
    const std::span<const stENTREEVALEUR> m_tabPositions;
};

// A picture behind rows, or none.
class CStyleElementCadreLigneBase : public CStyleElement
{
    DECLARE_CLASSE_RUNTIME(CStyleElement)

    int nGetTypeImageCadre() const override { return 17; }
    void EcritTypeCadre(IApparence& clCible, int nType) override;
    bool bLitTypeCadre(IApparence& clSource, int& nType) override;
    void EcritCadreImage(IApparence& clCible, const CXYString& sImage, const stDECOR9IMAGE& stDecor, int nNbEtats,
                         int nDebordement) override;
    bool bLitCadreImage(IApparence& clSource, CXYString* psImage, stDECOR9IMAGE* pstDecor, int* pnNbEtats,
                        int* pnDebordement) override;
    COLORREF AppliqueSurbrillance(IApparence& clSource, COLORREF cl) override;
    COLORREF RetireSurbrillance(IApparence& clSource) override;

protected:
    CStyleElementCadreLigneBase(int nCategorie, int nIdentifiant, int nPartie); // of the looks

private:
    CTReference<ICadre> pGetObjetPartie(IApparence& clSource) const;

    const int m_nPartie;
    int m_nTypeAvant = 0; // the highlight
};

class CStyleElementCadreFondLigne final : public CStyleElementCadreLigneBase
{
public:
    CStyleElementCadreFondLigne() : CStyleElementCadreLigneBase(24, 157, 71) {}
};
