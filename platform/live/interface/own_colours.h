#pragma once
// The colours of a control's text and background are properties, too. In simple controls they are the looks of one
// part. Other controls keep them apart from their looks, and show them in all their parts.

#include "base/values/variant_value.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <optional>
#include <vector>

constexpr int COULEURS_PROPRES[] = {20, 21}; // the properties: text and background

// And behind that the property: not 0 when a former file had that colour beside the looks, where no style reached it.
constexpr int REGLAGE_COULEURREPRISE = 30040;

// None for a control with many parts.
inline std::optional<stPLACESTYLE> stPlaceCouleurPropre(int nType, bool bTexte)
{
    switch (nType) {
    case TYPE_BOUTON:
    case TYPE_LIBELLE:
        return stPLACESTYLE{PARTIE_LIBELLE, bTexte ? ATTRIBUT_COULEURTEXTE : ATTRIBUT_COULEURFOND};
    case TYPE_LISTE:
        return bTexte ? stPLACESTYLE{PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE}
                      : stPLACESTYLE{PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND};
    case TYPE_SAISIE:
    case TYPE_COMBO:
    case TYPE_COMBOTABLE:
    case TYPE_INTERRUPTEUR:
    case TYPE_SELECTEUR:
        return bTexte ? stPLACESTYLE{PARTIE_TEXTESAISIE, ATTRIBUT_COULEURTEXTE}
                      : stPLACESTYLE{PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND};
    case TYPE_RUPTURE:
        if (bTexte) return {};
        return stPLACESTYLE{PARTIE_RUPTURE, ATTRIBUT_COULEURFOND};
    case TYPE_BARREOUTIL:
        if (bTexte) return {};
        return stPLACESTYLE{PARTIE_DIVERS, ATTRIBUT_COULEURFOND};
    default:
        return {};
    }
}

// All its places: a button has one in each of its states.
inline std::vector<stPLACESTYLE> tabPlacesCouleurPropre(int nType, bool bTexte)
{
    const auto st = stPlaceCouleurPropre(nType, bTexte);
    if (!st) return {};
    if (nType != TYPE_BOUTON) return {*st};
    std::vector<stPLACESTYLE> tab;
    for (const int nPartie : PARTIES_BOUTON) tab.push_back({nPartie, st->nAttribut});
    return tab;
}

// What texts have at first, and those that a template leaves black. Black itself was chosen, and stays on any ground.
constexpr COLORREF COULEUR_TEXTESYSTEME = 0xF4000000;

// The colour of rows is chosen for their background, and a caption stands on that of the window.
constexpr bool bLibelleHorsCouleur(int nType)
{
    constexpr int AVEC_LIGNES[] = {TYPE_TABLE,      TYPE_TABLEHIERARCHIQUE, TYPE_ARBRE,
                                   TYPE_LISTEIMAGE, TYPE_TABLEUR,           TYPE_TABLEOLAP};
    return std::ranges::count(AVEC_LIGNES, nType) > 0;
}

// The header of the open pane keeps a ground that was chosen for it beside a common one.
inline bool bEntetePropre(const IApparence& clLooks)
{
    const auto clLit = [&](const stPLACESTYLE& st) {
        CAny cl;
        clLooks.bLitAttribut(st.nPartie, st.nAttribut, 0, cl);
        return static_cast<COLORREF>(cl.nVersEntierNonSigne());
    };
    const COLORREF clEntete = clLit({PARTIE_VOLETACTIF, ATTRIBUT_COULEURFOND});
    return clEntete <= 0xFFFFFF && clEntete != clLit({PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND});
}

// The property only tells what a look has: who takes the looks has it already.
inline bool bCouleurDesLooks(int nId, int nType)
{
    return (nId == COULEURS_PROPRES[0] || nId == COULEURS_PROPRES[1]) &&
           stPlaceCouleurPropre(nType, nId == COULEURS_PROPRES[0]);
}
