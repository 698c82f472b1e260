#pragma once
// The colours of a control's text and background are properties, too. In simple controls they are the looks of one
// part. Other controls keep them apart from their looks, and show them in all their parts.

#include "base/drawing/lightness.h"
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

// Texts whose colour gives way on a background where it can't be read, unless somebody chose it.
constexpr stPLACESTYLE TEXTES_ADAPTES[] = {{PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_TEXTESAISIE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_TITRECOLONNE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEUR},
                                           {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEUR},
                                           {PARTIE_VOLETACTIF, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_VOLETINACTIF, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_TITREPANNEAU, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_TITREGRAPHE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_AXES, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_LEGENDE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_ETIQUETTES, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_SAMEDI, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_DIMANCHE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_BOUTON, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_SOUSLIBELLE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_SELECTION, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_MOIS, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_RESSOURCES, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_ENTETEMOIS, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_ENTETESEMAINE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_ENTETESELECTION, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_CELLULESELECTION, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_CELLULESURVOL, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_RENDEZVOUS, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_GROUPE, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_AUJOURDHUI, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_INTERNENON, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_INTERNENON, ATTRIBUT_COULEURTEXTE2},
                                           {PARTIE_INTERNENON, ATTRIBUT_COULEURTEXTE3},
                                           {PARTIE_INTERNEOUI, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_INTERNEOUI, ATTRIBUT_COULEURTEXTE2},
                                           {PARTIE_INTERNEOUI, ATTRIBUT_COULEURTEXTE3},
                                           {PARTIE_EXTERNENON, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_EXTERNENON, ATTRIBUT_COULEURTEXTE2},
                                           {PARTIE_EXTERNEOUI, ATTRIBUT_COULEURTEXTE},
                                           {PARTIE_EXTERNEOUI, ATTRIBUT_COULEURTEXTE2}};

// Where it is noted what a style gave to one of them: stored, in that order, behind the pictures of styles.
constexpr stPLACESTYLE stPlaceDuStyle(const stPLACESTYLE& stTexte)
{
    constexpr int PREMIERE = ATTRIBUT_IMAGESTYLE + 12;
    const auto bMeme = [&](const stPLACESTYLE& st) {
        return st.nPartie == stTexte.nPartie && st.nAttribut == stTexte.nAttribut;
    };
    return {PARTIE_OBJET, PREMIERE + static_cast<int>(std::ranges::find_if(TEXTES_ADAPTES, bMeme) - TEXTES_ADAPTES)};
}

// Further states of that place, once a template has brought other grounds: which colour somebody had chosen, and on
// which ground.
constexpr int ETAT_CHOISIE = 1, ETAT_CHOISIESUR = 2;

// Nothing when it gave none, or somebody chose a colour against it. Black is noted, too.
inline void NoteTexteDuStyle(IApparence& clLooks, const stPLACESTYLE& stTexte, COLORREF cl = COULEUR_TEXTESYSTEME)
{
    const stPLACESTYLE st = stPlaceDuStyle(stTexte);
    const bool bAucun = cl == COULEUR_TEXTESYSTEME;
    clLooks.EcritAttribut(st.nPartie, st.nAttribut, 0, bAucun ? CAny() : CAny(static_cast<int>(cl)));
    if (!bAucun) return;
    for (const int nEtat : {ETAT_CHOISIE, ETAT_CHOISIESUR}) // what is chosen is for the ground that is there
        clLooks.EcritAttribut(st.nPartie, st.nAttribut, nEtat, {});
}

// Nobody chose another colour since.
inline bool bTexteDuStyle(const IApparence& clLooks, const stPLACESTYLE& stTexte)
{
    const stPLACESTYLE st = stPlaceDuStyle(stTexte);
    CAny clNotee, clTexte;
    return clLooks.bLitAttribut(st.nPartie, st.nAttribut, 0, clNotee) &&
           clLooks.bLitAttribut(stTexte.nPartie, stTexte.nAttribut, 0, clTexte) &&
           clNotee.nVersEntierNonSigne() == clTexte.nVersEntierNonSigne();
}

// In that place: somebody chose it where it is hard to read, and so it stays on any ground.
constexpr COLORREF COULEUR_CHOISIE = COULEUR_NON_FIXEE;

// And the text colour of a whole control while it has none, as that would be lost on the grounds of its template.
constexpr stPLACESTYLE TEXTE_CEDE{PARTIE_OBJET, ATTRIBUT_IMAGESTYLE + 75};

inline void NoteChoisieSur(IApparence& clLooks, const stPLACESTYLE& stNotee, COLORREF cl, COLORREF clFond)
{
    clLooks.EcritAttribut(stNotee.nPartie, stNotee.nAttribut, ETAT_CHOISIE, CAny(static_cast<int>(cl)));
    clLooks.EcritAttribut(stNotee.nPartie, stNotee.nAttribut, ETAT_CHOISIESUR, CAny(static_cast<int>(clFond)));
}

// None while that colour has stayed on its ground, or when nobody chose it.
inline COLORREF clChoisieSur(const IApparence& clLooks, const stPLACESTYLE& stNotee, COLORREF cl)
{
    CAny clChoisie, clFond;
    const bool bNotee = clLooks.bLitAttribut(stNotee.nPartie, stNotee.nAttribut, ETAT_CHOISIE, clChoisie) &&
                        clChoisie.nVersEntierNonSigne() == cl &&
                        clLooks.bLitAttribut(stNotee.nPartie, stNotee.nAttribut, ETAT_CHOISIESUR, clFond);
    return bNotee ? clFond.nVersEntierNonSigne() : COULEUR_AUCUNE;
}

// The same for backgrounds: one that a style gave to the content gives way to one that was chosen for the outer frame.
// Special days have grounds that suit those of the others.
constexpr int FONDS_DU_STYLE[] = {PARTIE_CADREEXTERNE,  PARTIE_CADREINTERNE, PARTIE_LIGNEPAIRE, PARTIE_LIGNEIMPAIRE,
                                  PARTIE_AUJOURDHUI,    PARTIE_SAMEDI,       PARTIE_DIMANCHE,   PARTIE_FERIE,
                                  PARTIE_HORSBORNES,    PARTIE_VOLETACTIF,   PARTIE_CADRECOCHE, PARTIE_SUPPORT,
                                  PARTIE_FONDASCENSEUR, PARTIE_DEFAUT};
constexpr stPLACESTYLE stPlaceFondDuStyle(int nPartie)
{
    constexpr int PREMIERE = ATTRIBUT_IMAGESTYLE + 76, DERNIERE = 0xFFF, SUITE = 3900; // an attribute has twelve bits
    const int n = PREMIERE + static_cast<int>(std::ranges::find(FONDS_DU_STYLE, nPartie) - FONDS_DU_STYLE);
    return {PARTIE_OBJET, n <= DERNIERE ? n : SUITE + n - DERNIERE};
}

// The header of the open pane keeps a ground that was chosen for it beside a common one, unless the common text colour
// would be lost there.
inline bool bEntetePropre(const IApparence& clLooks, COLORREF clTexteCommun)
{
    const auto clLit = [&](const stPLACESTYLE& st) {
        CAny cl;
        clLooks.bLitAttribut(st.nPartie, st.nAttribut, 0, cl);
        return static_cast<COLORREF>(cl.nVersEntierNonSigne());
    };
    const COLORREF clEntete = clLit({PARTIE_VOLETACTIF, ATTRIBUT_COULEURFOND});
    return clEntete <= 0xFFFFFF && clEntete != clLit({PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND}) &&
           clEntete != clLit(stPlaceFondDuStyle(PARTIE_VOLETACTIF)) &&
           (clTexteCommun > 0xFFFFFF || nEcartGris(clTexteCommun, clEntete) >= ECART_VISIBLE);
}

// The property only tells what a look has: who takes the looks has it already.
inline bool bCouleurDesLooks(int nId, int nType)
{
    return (nId == COULEURS_PROPRES[0] || nId == COULEURS_PROPRES[1]) &&
           stPlaceCouleurPropre(nType, nId == COULEURS_PROPRES[0]);
}
