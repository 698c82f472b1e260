#pragma once
// The texts of a table element above its columns: one grid for each of its languages, in a property of their own.

#include "base/values/column_header_grid.h"
#include "elements/properties/property_languages.h"

constexpr int s_nProprieteTextesSurEntete = 10485;

template <class ELEMENT>
void AppliqueTextesLangues(const ELEMENT& clElement, CGrilleSurEntete& clGrille)
{
    std::vector<stANYMULTI> tabValeurs;
    clElement.LitPropTousAgencements(s_nProprieteTextesSurEntete, tabValeurs);
    for (const stANYMULTI& stValeur : tabValeurs) {
        CGrilleTextes clTextes;
        if (clTextes.bLitGrilleTextesValeur(stValeur.clValeur))
            clGrille.AppliqueTextesLangue(clTextes, stValeur.nLangue);
    }
}

template <class ELEMENT>
void EcritTextesLangues(ELEMENT& clElement, const CGrilleSurEntete& clGrille)
{
    for (int n = 0; n < clElement.nGetNbAgencements(); ++n) {
        stANYMULTI stValeur{clElement.nGetNumeroAgencement(n), {}};
        clGrille.clGetTextesLangue(stValeur.nLangue).EcritGrilleTextesValeur(stValeur.clValeur);
        clElement.bEcritPropAgencement(s_nProprieteTextesSurEntete, stValeur);
    }
}
