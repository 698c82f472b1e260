#include "elements/looks/style_values.h"

#include "elements/base/element.h"
#include "elements/looks/series_colours.h"
#include "styles/objects/style_object_factory.h"

std::vector<DWORD> tabGetProprietesStyle(int nType)
{
    std::vector<DWORD> tabProprietes;
    if (const auto clStyle = CreeStyleObjChamp(nType))
        for (const DWORD dw : clStyle->pGetListeProprietes()) tabProprietes.push_back(dwSansAcces(dw));
    return tabProprietes;
}

bool bLitProprieteStyleChamp(const CEBase& clElement, DWORD dwPropriete, CAny& clValeur)
{
    const auto clStyle = CreeStyleObjChamp(clElement.nGetTypeElement());
    return clStyle && clStyle->bLitPropriete(dwPropriete, clValeur, clElement);
}

bool bEcritProprieteStyleChamp(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur, CAny* pclAvant)
{
    const auto clStyle = CreeStyleObjChamp(clElement.nGetTypeElement());
    return clStyle && (!pclAvant || clStyle->bLitPropriete(dwPropriete, *pclAvant, clElement)) &&
           clStyle->bEcritPropriete(dwPropriete, clValeur, clElement);
}

void GardeAspect(CEBase& clElement, DWORD dwPropriete)
{
    CListeSurchargeStyle& clSurcharges = clElement.clGetSurchargesStyle();
    CAny clValeur;
    if (!clSurcharges.GetGabarit().dwA || !bLitProprieteStyleChamp(clElement, dwPropriete, clValeur)) return;
    const auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
    clSurcharge->FixeAttribut(dwPropriete, clValeur);
    clSurcharges.bAjouteSurcharge(*clSurcharge);
}

void GardeCouleursSeries(CEBase& clElement)
{
    constexpr DWORD MODE_COULEURS_SERIES = 12450;
    GardeAspect(clElement, MODE_COULEURS_SERIES);
}

DWORD nIdentifiantStyleElement(const CEBase& clElement, int nPropriete)
{
    const auto clStyle = clElement.bEstChamp() ? CreeStyleObjPourElement(&clElement) : nullptr;
    return clStyle ? clStyle->nConvertitIdentifiant(nPropriete) : 0;
}

CXYString sGetNomProprieteStyle(int nType, DWORD dwPropriete, const char16_t* pszSeparateur)
{
    CXYString sNom;
    const auto clStyle = CreeStyleObjChamp(nType);
    return clStyle && clStyle->bConstruitNomPropriete(sNom, dwPropriete, pszSeparateur) ? sNom : CXYString();
}
