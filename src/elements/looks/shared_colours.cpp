#include "elements/looks/shared_colours.h"

#include "base/text/dates_and_colours.h"
#include "elements/base/element.h"
#include "elements/looks/style_values.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_property_identifiers.h"

#include <algorithm>
#include <span>

namespace {
// What is drawn with them.
constexpr stPLACESTYLE TEXTES[] = {{PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE}, {PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE},
                                   {PARTIE_CELLULE, ATTRIBUT_COULEURTEXTE}, {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEUR},
                                   {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEUR}, {PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE}};
constexpr stPLACESTYLE FONDS[] = {{PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND},
                                  {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND},
                                  {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURFOND},
                                  {PARTIE_VOLETACTIF, ATTRIBUT_COULEURFOND},
                                  {PARTIE_DEFAUT, ATTRIBUT_COULEURFOND}};
} // namespace

bool bRendCouleursAuxParties(CEBase& clCopie, const CEBase& clElement)
{
    bool bRendu = false;
    for (const int nId : COULEURS_PROPRES) {
        const bool bTexte = nId == PROP_COULEUR;
        const CAny clCommune = clCopie.LitPropValeur(nId);
        if (stPlaceCouleurPropre(clCopie.nGetTypeElement(), bTexte) ||
            nResoutCouleur(clCommune.nVersEntierNonSigne()) > 0xFFFFFF)
            continue;
        const std::span<const stPLACESTYLE> tabPlaces = bTexte ? std::span<const stPLACESTYLE>(TEXTES) : FONDS;
        const auto bChoisie = [&](const stPLACESTYLE& st) {
            CAny clAvant, clApres;
            const DWORD dw = dwIdentifiantStyle(st.nPartie, st.nAttribut);
            return bLitProprieteStyleChamp(clElement, dw, clAvant) && bLitProprieteStyleChamp(clCopie, dw, clApres) &&
                   !clAvant.bEgal(clApres);
        };
        if (std::ranges::none_of(tabPlaces, bChoisie)) continue;
        for (const stPLACESTYLE& st : tabPlaces)
            if (!bChoisie(st))
                bEcritProprieteStyleChamp(clCopie, dwIdentifiantStyle(st.nPartie, st.nAttribut), clCommune);
        CAny clAucune;
        clAucune.AffecteEntierNonSigne(COULEUR_INVALIDE);
        bRendu |= clCopie.bEcritProp(nId, clAucune);
    }
    return bRendu;
}

std::vector<int> tabGetCouleursRendues(const CEBase& clCopie, const CEBase& clElement)
{
    std::vector<int> tab;
    for (const int nId : COULEURS_PROPRES)
        if (!stPlaceCouleurPropre(clCopie.nGetTypeElement(), nId == PROP_COULEUR) &&
            !clCopie.LitPropValeur(nId).bEgal(clElement.LitPropValeur(nId)))
            tab.push_back(nId);
    return tab;
}
