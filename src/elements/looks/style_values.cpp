/*
 * Reads, writes and names single looks through a style object made for the element's type, and
 * lists which looks a type has. They come in two sets: attributes that the style object lists, and
 * properties of the element itself that tabGetProprietesDuStyle picks by type. GardeAspect reads a
 * current look and files it as an override through pAjouteStyleSurchargeElem. Where no style
 * object can be made, the answers are an empty list, false, 0 or an empty name.
 */
#include "elements/looks/style_values.h"

#include "elements/base/element.h"
#include "elements/looks/series_colours.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"

#include <span>

std::vector<DWORD> tabGetProprietesStyle(int nType)
{
    std::vector<DWORD> tabProprietes;
    if (const auto clStyle = CreeStyleObjChamp(nType))
        for (const DWORD dw : clStyle->pGetListeProprietes()) tabProprietes.push_back(dwSansAcces(dw));
    return tabProprietes;
}

namespace {
std::span<const int> tabGetPropres(int nType)
{
    // These arrays are static because the span that is returned only points at them.
    static constexpr int ALIGNEMENTS[] = {PROP_CADRAGEH, PROP_CADRAGEV};
    static constexpr int OPTIONS[] = {PROP_CADRAGEH, PROP_CADRAGEV, PROP_ATTNBETAPEANIMATION};
    static constexpr int BOUTON[] = {PROP_IMAGEFOND_ETAT, PROP_ATTMODEETIREMENTIMAGE, PROP_ATTNBETAPEANIMATION,
                                     PROP_ATTLARGEURHALO, PROP_ATTHAUTEURHALO};
    static constexpr int JAUGE[] = {PROP_IMAGE, PROP_IMAGEFOND, PROP_ATTOPTIONIMAGE, PROP_ATTOPTIONIMAGEFOND};
    static constexpr int POTAR[] = {PROP_IMAGE,          PROP_IMAGEFOND,          PROP_IMAGE_ETAT,
                                    PROP_ATTTYPECURSEUR, PROP_ATTDESSINEREGLESUP, PROP_ATTDESSINEREGLEINF};
    static constexpr int SPLITTER[] = {PROP_IMAGE};
    static constexpr int NOTATION[] = {PROP_IMAGE, PROP_IMAGE_ETAT};
    static constexpr int RUBAN[] = {PROP_IMAGE_ETAT, PROP_ATTNBETAPEANIMATION};
    static constexpr int ANIMATION[] = {PROP_IMAGE, PROP_ATTNBETAPEANIMATION, PROP_DUREEANIM, PROP_ANIMATIONALLERRETOUR,
                                        PROP_ATTTYPEJAUGE_JAUGEINFINIE};
    switch (nType) {
    case TYPE_IMAGE:
    case TYPE_CODEBARRE:
    case TYPE_GRAPHE:
        return ALIGNEMENTS;
    case TYPE_INTERRUPTEUR:
    case TYPE_SELECTEUR:
        return OPTIONS;
    case TYPE_BOUTON:
        return BOUTON;
    case TYPE_JAUGE:
        return JAUGE;
    case TYPE_POTAR:
        return POTAR;
    case TYPE_SPLITTER:
        return SPLITTER;
    case TYPE_NOTATION:
        return NOTATION;
    case TYPE_RUBAN:
        return RUBAN;
    case TYPE_JAUGEINFINIE:
        return ANIMATION;
    default:
        return {};
    }
}
} // namespace

std::vector<int> tabGetProprietesDuStyle(int nType)
{
    const std::span<const int> tabPropres = tabGetPropres(nType);
    std::vector<int> tab(tabPropres.begin(), tabPropres.end());
    // Runs for every type, so one without a list of its own still gets the colours that
    // bCouleurDesLooks doesn't claim for it.
    for (const int nId : COULEURS_PROPRES)
        if (!bCouleurDesLooks(nId, nType)) tab.push_back(nId);
    return tab;
}

bool bLitProprieteStyleChamp(const CEBase& clElement, DWORD dwPropriete, CAny& clValeur)
{
    const auto clStyle = CreeStyleObjChamp(clElement.nGetTypeElement());
    return clStyle && clStyle->bLitPropriete(dwPropriete, clValeur, clElement);
}

bool bEcritProprieteStyleChamp(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur, CAny* pclAvant)
{
    const auto clStyle = CreeStyleObjChamp(clElement.nGetTypeElement());
    // The old value is read before the new one is written. When the caller asks for it and it
    // can't be read, nothing is written and the answer is false.
    return clStyle && (!pclAvant || clStyle->bLitPropriete(dwPropriete, *pclAvant, clElement)) &&
           clStyle->bEcritPropriete(dwPropriete, clValeur, clElement);
}

CTReference<CStyleSurchargeElem> pAjouteStyleSurchargeElem(CEBase& clElement, DWORD dwPropriete, const CAny& clDuStyle)
{
    CListeSurchargeStyle& clSurcharges = clElement.clGetSurchargesStyle();
    // Without a template there is nothing to override.
    if (!clSurcharges.GetGabarit().dwA) return nullptr;
    auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
    clSurcharge->FixeAttribut(dwPropriete, clDuStyle);
    // Null also means that there was an override for this look already; that one stays with the
    // value it had. On success the list and the caller hold the same object.
    return clSurcharges.bAjouteSurcharge(*clSurcharge) ? clSurcharge : nullptr;
}

void GardeAspect(CEBase& clElement, DWORD dwPropriete)
{
    CAny clValeur;
    // The value read here is filed as what the style gave, so this has to run before the look is
    // changed. A look that can't be read leaves no override.
    if (bLitProprieteStyleChamp(clElement, dwPropriete, clValeur))
        pAjouteStyleSurchargeElem(clElement, dwPropriete, clValeur);
}

void GardeCouleursSeries(CEBase& clElement)
{
    constexpr DWORD MODE_COULEURS_SERIES = 12450;
    GardeAspect(clElement, MODE_COULEURS_SERIES);
}

DWORD nIdentifiantStyleElement(const CEBase& clElement, int nPropriete)
{
    const auto clStyle = clElement.bEstChamp() ? CreeStyleObjPourElement(&clElement) : nullptr;
    // An answer of 0 means no look: bLitValeur reads nothing for an attribute of 0.
    return clStyle ? clStyle->nConvertitIdentifiant(nPropriete) : 0;
}

CXYString sGetNomProprieteStyle(int nType, DWORD dwPropriete, const char16_t* pszSeparateur)
{
    CXYString sNom;
    const auto clStyle = CreeStyleObjChamp(nType);
    // A fresh empty string is returned on failure, so nothing that a failed attempt left in sNom
    // gets out.
    return clStyle && clStyle->bConstruitNomPropriete(sNom, dwPropriete, pszSeparateur) ? sNom : CXYString();
}
