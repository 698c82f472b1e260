#include "platform/live/objects/appearance.h"

#include "base/drawing/lightness.h"
#include "platform/live/drawing/canvas.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/only_frame.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/storage.h"

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/text/dates_and_colours.h"
#include "platform/windows/gdi.h"

#include <algorithm>
#include <array>
#include <cstring>

namespace {
constexpr COLORREF CL_TRAIT = RGB(171, 173, 179), CL_BLANC = RGB(255, 255, 255), CL_FACE = RGB(240, 240, 240);
constexpr COLORREF CL_SURVOL = RGB(229, 241, 251), CL_RAYURE = RGB(246, 248, 251), CL_TITRE = RGB(243, 244, 246);
// The blue of the shipped styles, but for one step: they couldn't store what equals the theme.
constexpr COLORREF CL_SELECTION = RGB(15, 108, 190);
constexpr COLORREF CL_SEPARATEUR = RGB(226, 229, 233);
// White, too, but plain white can be chosen, and is then seen on any other ground.
constexpr COLORREF CL_FENETRE = 0xF4800000;
constexpr COLORREF CL_NOIR = COULEUR_TEXTESYSTEME, CL_CONSEIL = RGB(130, 130, 130), CL_AUCUNE = COULEUR_AUCUNE;
constexpr COLORREF CL_GRIS = RGB(96, 96, 96), CL_PALE = RGB(160, 164, 170), CL_ENTETE = RGB(245, 246, 248);
constexpr COLORREF CL_REPOS = RGB(243, 245, 248), CL_AUJOURDHUI = RGB(226, 239, 252),
                   CL_GRADUATION = RGB(150, 154, 160);
constexpr COLORREF CL_PISTE = RGB(208, 212, 218), CL_BORD = RGB(120, 126, 134), CL_SIGNE = RGB(84, 84, 84);

// What a part looks like while nobody changes it. The first row that fits counts; 0 fits every type or part.
struct stTHEME
{
    int nType, nPartie;
    int nCadre;
    COLORREF clTrait, clFond, clTexte;
    int nH, nV;
    bool bGras = false;
};
constexpr stTHEME s_tabTheme[] = {
    {TYPE_FENETRE, PARTIE_LIBELLE, 1, CL_TRAIT, CL_FACE, CL_NOIR, 0, 1},
    {TYPE_BOUTON, 0, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_ACTIONBAR, PARTIE_LIBELLE, 1, CL_TRAIT, CL_BLANC, CL_NOIR, 0, 1},
    {TYPE_BARREMESSAGE, PARTIE_LIBELLE, 1, CL_TRAIT, CL_FACE, CL_NOIR, 0, 1},
    {TYPE_SPIN, PARTIE_LIBELLE, 2, RGB(190, 194, 200), RGB(250, 250, 250), CL_NOIR, 1, 1},
    {TYPE_FORME, PARTIE_LIBELLE, 1, RGB(0, 0, 0), CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_RUBAN, PARTIE_LIBELLE, 1, CL_TRAIT, RGB(226, 234, 246), CL_NOIR, 0, 1},
    {TYPE_TIROIR, PARTIE_LIBELLE, 2, RGB(200, 204, 210), CL_AUCUNE, CL_NOIR, 0, 1},
    {TYPE_PANNEAUDOCKABLE, PARTIE_LIBELLE, 2, RGB(160, 168, 180), CL_AUCUNE, CL_NOIR, 0, 1},
    {TYPE_BOITEAOUTILS, PARTIE_VOLETACTIF, 2, CL_TRAIT, RGB(214, 228, 246), CL_NOIR, 0, 1},
    {TYPE_BOITEAOUTILS, PARTIE_VOLETINACTIF, 2, CL_TRAIT, CL_FACE, CL_NOIR, 0, 1},
    {TYPE_POSTIT, PARTIE_LIBELLE, 1, CL_TRAIT, RGB(255, 240, 150), CL_NOIR, 0, 0},
    {TYPE_LIENGRAPHIQUE, PARTIE_LIBELLE, 1, RGB(70, 90, 120), CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_POSTIT, PARTIE_AUJOURDHUI, 1, CL_TRAIT, CL_AUCUNE, CL_GRIS, 2, 2},
    // Gauges and sliders
    {TYPE_JAUGE, PARTIE_JAUGECIRCULAIRE, 2, CL_GRADUATION, CL_BLANC, CL_NOIR, 1, 1},
    {TYPE_JAUGE, PARTIE_GRADUATION, 1, CL_TRAIT, CL_AUCUNE, CL_GRIS, 1, 1},
    {TYPE_POTAR, PARTIE_SUPPORT, 1, CL_TRAIT, CL_PISTE, CL_NOIR, 0, 1},
    {TYPE_RANGESLIDER, PARTIE_FONDASCENSEUR, 1, CL_TRAIT, CL_PISTE, CL_NOIR, 0, 1},
    {TYPE_RANGESLIDER, PARTIE_CURSEURASCENSEUR, 1, CL_TRAIT, CL_SELECTION, CL_NOIR, 0, 1},
    {TYPE_RANGESLIDER, PARTIE_BOUTONSASCENSEUR, 2, CL_BORD, CL_BLANC, CL_NOIR, 0, 1},
    {0, PARTIE_SUPPORT, 2, CL_BORD, CL_BLANC, CL_NOIR, 0, 1},
    {0, PARTIE_ASCENSEUR, 1, CL_TRAIT, COULEUR_AUTOMATIQUE, CL_NOIR, 0, 1},
    {0, PARTIE_FONDASCENSEUR, 1, CL_TRAIT, COULEUR_AUTOMATIQUE, CL_NOIR, 0, 1},
    {0, PARTIE_CURSEURASCENSEUR, 1, CL_TRAIT, COULEUR_AUTOMATIQUE, CL_NOIR, 0, 1},
    {TYPE_POTARROT, PARTIE_CURSEUR, 1, CL_TRAIT, CL_SELECTION, CL_NOIR, 0, 1},
    {TYPE_BASCULE, PARTIE_GLISSIERENON, TYPECADRE_ARRONDI, CL_AUCUNE, RGB(128, 134, 142), CL_NOIR, 0, 1},
    {TYPE_BASCULE, PARTIE_GLISSIEREOUI, TYPECADRE_ARRONDI, CL_AUCUNE, CL_SELECTION, CL_NOIR, 0, 1},
    {TYPE_BASCULE, PARTIE_CURSEURNON, TYPECADRE_ARRONDI, CL_AUCUNE, CL_BLANC, CL_NOIR, 0, 1},
    {TYPE_BASCULE, PARTIE_CURSEUROUI, TYPECADRE_ARRONDI, CL_AUCUNE, CL_BLANC, CL_NOIR, 0, 1},
    {TYPE_BASCULE, PARTIE_INTERNENON, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_BASCULE, PARTIE_INTERNEOUI, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {0, PARTIE_CURSEUR, 2, CL_BORD, CL_BLANC, CL_NOIR, 0, 1},
    // Cells and rows
    {TYPE_LISTEIMAGE, PARTIE_CELLULE, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 2},
    {TYPE_LISTEIMAGE, PARTIE_CELLULESURVOL, 1, CL_TRAIT, CL_SURVOL, CL_NOIR, 1, 2},
    {TYPE_LISTEIMAGE, PARTIE_CELLULESELECTION, 1, CL_TRAIT, CL_SELECTION, CL_BLANC, 1, 2},
    {TYPE_LISTEIMAGE, PARTIE_LIGNEPAIRE, 1, CL_AUCUNE, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_LISTEIMAGE, PARTIE_LIGNEIMPAIRE, 1, CL_AUCUNE, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_ARBRE, PARTIE_LIGNEPAIRE, 1, CL_NOIR, CL_AUCUNE, CL_NOIR, 0, 1},
    {TYPE_ARBRE, PARTIE_LIGNEIMPAIRE, 1, CL_NOIR, CL_AUCUNE, CL_NOIR, 0, 1},
    {0, PARTIE_CELLULESURVOL, 1, CL_TRAIT, CL_SURVOL, CL_NOIR, 0, 1},
    {0, PARTIE_SURVOL, 1, CL_TRAIT, CL_SURVOL, CL_NOIR, 0, 1},
    // Charts, organisation charts, tree maps and dashboards
    {TYPE_GRAPHE, PARTIE_LEGENDE, 1, CL_AUCUNE, CL_AUCUNE, CL_NOIR, 0, 1},
    {TYPE_GRAPHE, PARTIE_TITREGRAPHE, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 0, 1, true},
    {TYPE_GRAPHE, PARTIE_AXES, 1, CL_TRAIT, CL_AUCUNE, CL_GRIS, 0, 1},
    {TYPE_ORGANIGRAMME, PARTIE_ELEMENT, 2, RGB(140, 184, 228), RGB(232, 242, 252), CL_NOIR, 1, 1, true},
    {TYPE_ORGANIGRAMME, PARTIE_SELECTION, 1, CL_TRAIT, CL_SELECTION, CL_BLANC, 1, 1, true},
    {TYPE_ORGANIGRAMME, PARTIE_SOUSLIBELLE, 1, CL_TRAIT, CL_AUCUNE, CL_GRIS, 1, 1},
    {TYPE_TREEMAP, PARTIE_ELEMENT, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_TREEMAP, PARTIE_GROUPE, 1, CL_TRAIT, RGB(224, 227, 231), CL_NOIR, 0, 1, true},
    {TYPE_TREEMAP, PARTIE_GROUPESELECTION, 1, CL_TRAIT, CL_SELECTION, CL_BLANC, 0, 1, true},
    {TYPE_TABLEAUDEBORD, PARTIE_ELEMENT, 2, RGB(200, 204, 210), CL_BLANC, CL_NOIR, 0, 0},
    {TYPE_TABLEAUDEBORD, PARTIE_SELECTION, 2, RGB(51, 153, 255), CL_BLANC, CL_NOIR, 0, 0},
    // Days and hours. A calendar has no background behind its numbers.
    {TYPE_CALENDRIER, PARTIE_AUJOURDHUI, TYPECADRE_ARRONDI, CL_AUCUNE, CL_SELECTION, CL_BLANC, 1, 1},
    {TYPE_CALENDRIER, PARTIE_JOURSSEMAINE, 1, CL_TRAIT, CL_AUCUNE, CL_GRIS, 1, 1},
    {TYPE_CALENDRIER, PARTIE_LIGNEPAIRE, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_CALENDRIER, PARTIE_LIGNEIMPAIRE, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_CALENDRIER, PARTIE_BOUTON, 1, CL_TRAIT, CL_AUCUNE, CL_SELECTION, 1, 1},
    {TYPE_CALENDRIER, PARTIE_SAMEDI, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_CALENDRIER, PARTIE_DIMANCHE, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {0, PARTIE_AUJOURDHUI, 1, CL_TRAIT, CL_AUJOURDHUI, CL_NOIR, 1, 1},
    {0, PARTIE_SAMEDI, 1, CL_TRAIT, CL_REPOS, CL_NOIR, 1, 1},
    {0, PARTIE_DIMANCHE, 1, CL_TRAIT, CL_REPOS, CL_NOIR, 1, 1},
    {TYPE_AGENDA, PARTIE_HORSBORNES, 1, CL_TRAIT, CL_REPOS, CL_NOIR, 1, 1},
    {TYPE_PLANNING, PARTIE_HORSBORNES, 1, CL_TRAIT, CL_REPOS, CL_NOIR, 1, 1},
    {0, PARTIE_HORSMOIS, 1, CL_TRAIT, CL_AUCUNE, CL_PALE, 1, 1},
    {0, PARTIE_MOIS, 1, CL_TRAIT, CL_ENTETE, CL_NOIR, 1, 1},
    {0, PARTIE_JOURSSEMAINE, 1, CL_TRAIT, CL_ENTETE, CL_NOIR, 1, 1},
    {0, PARTIE_PLAGEHORAIRE, 1, CL_TRAIT, CL_ENTETE, CL_GRIS, 1, 1},
    {0, PARTIE_RESSOURCES, 1, CL_TRAIT, CL_ENTETE, CL_NOIR, 0, 1},
    {0, PARTIE_ENTETEMOIS, 1, CL_TRAIT, CL_ENTETE, CL_NOIR, 1, 1},
    {0, PARTIE_ENTETESEMAINE, 1, CL_TRAIT, CL_ENTETE, CL_GRIS, 1, 1},
    {0, PARTIE_RENDEZVOUS, TYPECADRE_ARRONDI, CL_AUCUNE, RGB(140, 190, 236), CL_NOIR, 0, 0},
    {0, PARTIE_RENDEZVOUSSELECTION, TYPECADRE_ARRONDI, RGB(0, 84, 153), CL_SELECTION, CL_BLANC, 0, 0},
    {0, PARTIE_AVANCEMENT, 1, CL_TRAIT, CL_SELECTION, CL_NOIR, 0, 1},
    {TYPE_ORGANIGRAMME, PARTIE_TRAIT, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 0, 1},
    {0, PARTIE_TRAIT, 1, CL_GRIS, CL_AUCUNE, CL_NOIR, 0, 1}, // of Gantt charts, also in tables
    {0, PARTIE_POPUP, 1, CL_TRAIT, CL_BLANC, CL_NOIR, 0, 1},
    {0, PARTIE_JETONS, TYPECADRE_ARRONDI, CL_AUCUNE, RGB(222, 233, 246), CL_NOIR, 0, 1},
    {0, PARTIE_COCHE, 1, RGB(0, 0, 0), CL_AUCUNE, CL_NOIR, 1, 1},
    {0, PARTIE_BANDEAU, 1, CL_TRAIT, RGB(214, 232, 250), CL_NOIR, 0, 1},
    {0, PARTIE_LIBELLEREGROUPEMENT, 1, CL_TRAIT, RGB(238, 242, 248), CL_GRIS, 1, 1},
    {0, PARTIE_TITREPANNEAU, 1, CL_TRAIT, CL_ENTETE, CL_NOIR, 0, 1},
    {0, PARTIE_SEPARATEUR, 1, CL_TRAIT, CL_PISTE, CL_NOIR, 0, 1},
    {0, PARTIE_CADRECOCHE, 1, CL_BORD, CL_BLANC, CL_NOIR, 1, 1},
    {TYPE_INTERRUPTEUR, PARTIE_CADREINTERNE, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 0, 1},
    {TYPE_SELECTEUR, PARTIE_CADREINTERNE, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 0, 1},
    {0, PARTIE_CADREINTERNE, 2, CL_TRAIT, CL_BLANC, CL_NOIR, 0, 1},
    {0, PARTIE_CONSEIL, 1, CL_TRAIT, CL_AUCUNE, CL_CONSEIL, 0, 1},
    {0, PARTIE_SOUSLIBELLE, 1, CL_TRAIT, CL_AUCUNE, CL_CONSEIL, 0, 0},
    {TYPE_OPTIONMENU, PARTIE_ELEMENT, 1, CL_TRAIT, CL_BLANC, CL_NOIR, 0, 1},
    {0, PARTIE_SELECTION, 1, CL_TRAIT, CL_SELECTION, CL_BLANC, 0, 1},
    {0, PARTIE_CELLULESELECTION, 1, CL_TRAIT, CL_SELECTION, CL_BLANC, 0, 1},
    {0, PARTIE_TEXTESAUTOMATIQUES, 1, COULEUR_AUTOMATIQUE, CL_AUCUNE, CL_NOIR, 0, 1},
    {TYPE_TABLEUR, PARTIE_TITRECOLONNE, 1, CL_TRAIT, CL_TITRE, CL_NOIR, 1, 1},
    {TYPE_TABLEUR, PARTIE_ENTETESURVOL, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {TYPE_TABLEUR, PARTIE_ENTETESELECTION, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 1, 1},
    {0, PARTIE_TITRECOLONNE, 1, CL_TRAIT, CL_TITRE, CL_NOIR, 0, 1},
    {0, PARTIE_LIGNEPAIRE, 1, CL_NOIR, CL_RAYURE, CL_NOIR, 0, 1},
    {0, PARTIE_LIGNEIMPAIRE, 1, CL_NOIR, CL_FENETRE, CL_NOIR, 0, 1},
    {0, PARTIE_RUPTURE, 1, CL_TRAIT, RGB(228, 236, 247), CL_NOIR, 0, 1},
    {0, PARTIE_VOLETACTIF, 2, CL_TRAIT, CL_BLANC, CL_NOIR, 1, 1},
    {0, PARTIE_VOLETINACTIF, 2, CL_TRAIT, CL_FACE, CL_NOIR, 1, 1},
    {0, PARTIE_JOURSMODEMOIS, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 2, 0},
    {0, PARTIE_MENU, 1, CL_TRAIT, CL_BLANC, CL_NOIR, 0, 1},
    {0, PARTIE_MENUSELECTION, 1, CL_TRAIT, CL_SELECTION, CL_BLANC, 0, 1},
    {0, 0, 1, CL_TRAIT, CL_AUCUNE, CL_NOIR, 0, 1},
};

const stTHEME& stGetTheme(int nType, int nPartie)
{
    // A few parts are asked for again and again while a window is drawn.
    struct stCONNU
    {
        int nType, nPartie;
        const stTHEME* pst;
    };
    constexpr std::size_t CONNUS = 256;
    thread_local std::array<stCONNU, CONNUS> s_tabConnus{};
    stCONNU& st = s_tabConnus[(static_cast<std::size_t>(nType) * 37 + static_cast<std::size_t>(nPartie)) % CONNUS];
    const auto bConvient = [=](const stTHEME& stTheme) {
        return (!stTheme.nType || stTheme.nType == nType) && (!stTheme.nPartie || stTheme.nPartie == nPartie);
    };
    if (!st.pst || st.nType != nType || st.nPartie != nPartie)
        st = {nType, nPartie, std::ranges::find_if(s_tabTheme, bConvient)};
    return *st.pst;
}

// Where new controls of a type have their caption, and the room beside it.
struct stPLACELIBELLE
{
    int nType;
    int nPosition;
    RECT rcMarges;
    int nTaille;
};
constexpr stPLACELIBELLE s_tabPlaces[] = {
    {TYPE_SAISIE, LIBELLE_GAUCHE, {62, 2, 0, 2}, 0},
    {TYPE_LIBELLE, LIBELLE_DANSCADRE, {}, 0},
    {TYPE_COMBO, LIBELLE_GAUCHE, {62, 2, 0, 2}, 0},
    {TYPE_COMBOTABLE, LIBELLE_GAUCHE, {2, 2, 0, 2}, 60},
    {TYPE_JAUGE, LIBELLE_GAUCHE, {}, 0},
    {TYPE_NOTATION, LIBELLE_GAUCHE, {}, 0},
    {0, LIBELLE_DESSUS, {}, 0},
};

const stPLACELIBELLE& stGetPlaceLibelle(int nType)
{
    return *std::ranges::find_if(s_tabPlaces, [=](const auto& st) { return !st.nType || st.nType == nType; });
}

// What the theme says of looks that are the same everywhere.
constexpr auto DEFAUTS = [] {
    std::array<std::optional<int>, 256> tab{};
    const auto Fixe = [&](std::int64_t nValeur, std::initializer_list<int> tabAttributs) {
        for (const int n : tabAttributs) tab[static_cast<std::size_t>(n)] = static_cast<int>(nValeur);
    };
    Fixe(CL_TRAIT, {ATTRIBUT_COULEUROMBRE});
    Fixe(CL_SEPARATEUR, {ATTRIBUT_COULEURSEPARATEURH, ATTRIBUT_COULEURSEPARATEURV});
    Fixe(CL_SELECTION, {ATTRIBUT_COULEURJAUGE, ATTRIBUT_COULEURAIGUILLE, ATTRIBUT_COULEURSUPPORT});
    Fixe(RGB(214, 84, 72), {ATTRIBUT_COULEURNEGATIVE});
    Fixe(CL_GRIS, {ATTRIBUT_COULEURORIGINE});
    Fixe(CL_GRADUATION, {ATTRIBUT_COULEURGRADUATION, ATTRIBUT_COULEURGRADUATION2});
    Fixe(CL_SIGNE, {ATTRIBUT_COULEURFLECHE});
    Fixe(CL_GRILLE, {ATTRIBUT_COULEURQUADRILLAGE});
    Fixe(96, {ATTRIBUT_OPACITESEPARATEUR});
    Fixe(50, {ATTRIBUT_LUMINOSITEFLOU});
    Fixe(4, {ATTRIBUT_DECALAGEFLOUH, ATTRIBUT_DECALAGEFLOUV});
    // Of a dial, in percent of its radius and in degrees
    Fixe(72, {ATTRIBUT_RAYONAIGUILLE});
    Fixe(-135, {ATTRIBUT_ANGLEMIN});
    Fixe(135, {ATTRIBUT_ANGLEMAX});
    Fixe(8, {ATTRIBUT_TAILLESUPPORT});
    Fixe(0x10001, {ATTRIBUT_STYLEGRADUATION});           // main ones, with their values
    Fixe(500, {ATTRIBUT_POSITIONX, ATTRIBUT_POSITIONY}); // of a needle, in thousandths
    // Of the signs in titles: at the right
    Fixe(5, {ATTRIBUT_POSITIONTRIABLE, ATTRIBUT_POSITIONTRIE, ATTRIBUT_POSITIONLOUPE});
    Fixe(1, {ATTRIBUT_EPAISSEUR, ATTRIBUT_TYPESEPARATEURH, ATTRIBUT_TYPESEPARATEURV, ATTRIBUT_NBETATSIMAGE,
             ATTRIBUT_NBETATS, ATTRIBUT_NBETATS2, ATTRIBUT_NBETATS3, ATTRIBUT_AVECPICTOTRI,
             ATTRIBUT_TRAITHIERARCHIE, // none
             ATTRIBUT_PLUSMOINSRACINE, ATTRIBUT_AVECLISERET, ATTRIBUT_ALIGNEMENTIMAGEV, ATTRIBUT_THEME,
             ATTRIBUT_AVECFLECHES});
    Fixe(0, {ATTRIBUT_TYPEOMBRE, ATTRIBUT_AVECDEGRADE, ATTRIBUT_TYPETRAIT, ATTRIBUT_FOCUSPERSO});
    return tab;
}();

// Nothing for looks that the theme doesn't speak of.
std::optional<int> nGetDefaut(int nType, int nPartie, int nPropriete)
{
    const stTHEME& st = stGetTheme(nType, nPartie);
    switch (nPropriete) {
    case ATTRIBUT_TYPECADRE:
        return st.nCadre;
    case ATTRIBUT_COULEUR:
    case ATTRIBUT_COULEUR2:
        return static_cast<int>(st.clTrait);
    case ATTRIBUT_COULEURFOND:
        return static_cast<int>(st.clFond);
    case ATTRIBUT_COULEURTEXTE:
        return static_cast<int>(st.clTexte);
    case ATTRIBUT_COULEURFONDTEXTE:
        return static_cast<int>(COULEUR_AUCUNE);
    case ATTRIBUT_ALIGNEMENTH:
        return st.nH;
    case ATTRIBUT_ALIGNEMENTV:
        return st.nV;
    case ATTRIBUT_POSITIONLIBELLE:
        return nPartie == PARTIE_LIBELLE ? stGetPlaceLibelle(nType).nPosition : LIBELLE_DANSCADRE;
    case ATTRIBUT_TAILLEGRADUATION:
        return nPartie == PARTIE_GRADUATION ? 14 : 25;
    case ATTRIBUT_EPAISSEURTRAIT:
        return nPartie == PARTIE_AIGUILLE ? 2 : 1;
    case ATTRIBUT_LIBELLEAFFICHE: { // not around components and banners, nor above the headers of days
        constexpr int SANS_LIBELLE[] = {TYPE_OLE,      TYPE_ACTIVEX,   TYPE_CALENDRIER, TYPE_AGENDA,
                                        TYPE_PLANNING, TYPE_PUBLICITE, TYPE_TIMELINE,   TYPE_GANTT};
        return nPartie != PARTIE_LIBELLE || !std::ranges::count(SANS_LIBELLE, nType);
    }
    case ATTRIBUT_TYPECOCHE:
        return nType == TYPE_SELECTEUR ? 2 : 3; // a dot, a tick
    case ATTRIBUT_SURCHARGES:                   // every part has frame colours
        return SURCHARGE_COULEURSCADRE;
    case ATTRIBUT_TAILLELIBELLE2:
    case ATTRIBUT_AJOUTGAUCHE:
        return 0;
    default:
        return static_cast<std::size_t>(nPropriete) < DEFAUTS.size() ? DEFAUTS[static_cast<std::size_t>(nPropriete)]
                                                                     : std::nullopt;
    }
}

constexpr bool bCouleur(int nPropriete) { return eGetGenreAttribut(nPropriete) == eGenreAttribut::COULEUR; }

constexpr int nCle(stPLACESTYLE st)
{
    return (st.nEtat & 7) << 21 | (st.nPartie & 0x1FF) << 12 | (st.nAttribut & 0xFFF);
}

// ---- Looks that have several names. A type of 0 stands for all.

struct stAUTREPARTIE
{
    int nType, nPartie, nStockee;
};
constexpr stAUTREPARTIE s_tabAutresParties[] = {
    {0, PARTIE_CADREEXTERNE, PARTIE_LIBELLE},
    {TYPE_SPIN, PARTIE_CADREINTERNE, PARTIE_LIBELLE},
    {TYPE_FORME, PARTIE_TRAIT, PARTIE_LIBELLE},
    {TYPE_BARREOUTIL, PARTIE_DIVERS, PARTIE_LIBELLE},
    {TYPE_GANTT, PARTIE_HORAIREOUVRABLE, PARTIE_LIGNEIMPAIRE},
    {TYPE_GANTT, PARTIE_HORAIRESELECTION, PARTIE_SELECTION},
};

constexpr stPLACESTYLE stImageStyle(int n) { return {PARTIE_OBJET, ATTRIBUT_IMAGESTYLE + n - 1}; }

struct stAUTREPLACE
{
    int nType;
    stPLACESTYLE stPlace, stStockee;
};
constexpr stAUTREPLACE s_tabAutresPlaces[] = {
    {0, {PARTIE_DIVERS, ATTRIBUT_THEME}, {PARTIE_OBJET, ATTRIBUT_THEME}},
    {0, {PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE}, {PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE}},
    {0, {PARTIE_ASCENSEUR, ATTRIBUT_COULEURPISTE}, {PARTIE_FONDASCENSEUR, ATTRIBUT_COULEURFOND}},
    {0, {PARTIE_FONDASCENSEUR, ATTRIBUT_IMAGEASCV}, {PARTIE_ASCENSEUR, ATTRIBUT_IMAGEASCV}},
    {0, {PARTIE_FONDASCENSEUR, ATTRIBUT_IMAGEASCH}, {PARTIE_ASCENSEUR, ATTRIBUT_IMAGEASCH}},
    {0, {PARTIE_BOUTONSASCENSEUR, ATTRIBUT_AVECFLECHES}, {PARTIE_ASCENSEUR, ATTRIBUT_AVECFLECHES}},
    {0, {PARTIE_SELECTION, ATTRIBUT_COULEURFONDTEXTE}, {PARTIE_SELECTION, ATTRIBUT_COULEURFOND}},
    {0, {PARTIE_MENU, ATTRIBUT_COULEURFONDTEXTE}, {PARTIE_MENU, ATTRIBUT_COULEURFOND}},
    {0, {PARTIE_MENUSELECTION, ATTRIBUT_COULEURFONDTEXTE}, {PARTIE_MENUSELECTION, ATTRIBUT_COULEURFOND}},
    {TYPE_OPTIONMENU, {PARTIE_ELEMENT, ATTRIBUT_COULEURFONDTEXTE}, {PARTIE_ELEMENT, ATTRIBUT_COULEURFOND}},
    {TYPE_SAISIE, stImageStyle(2), {PARTIE_BOUTON, ATTRIBUT_IMAGECALENDRIER}},
    {TYPE_SAISIE, stImageStyle(3), {PARTIE_JETONS, ATTRIBUT_IMAGECADRE}},
    {TYPE_SAISIE, stImageStyle(4), {PARTIE_JETONS, ATTRIBUT_IMAGEFERMER}},
    {TYPE_COMBO, stImageStyle(1), {PARTIE_CADREINTERNE, ATTRIBUT_IMAGECADRE}},
    {TYPE_COMBO, stImageStyle(2), {PARTIE_BOUTON, ATTRIBUT_IMAGECADRE}},
    {TYPE_COMBOTABLE, stImageStyle(1), {PARTIE_CADREINTERNE, ATTRIBUT_IMAGECADRE}},
    {TYPE_COMBOTABLE, stImageStyle(2), {PARTIE_BOUTON, ATTRIBUT_IMAGECADRE}},
    {TYPE_SPIN, stImageStyle(1), {PARTIE_CADREINTERNE, ATTRIBUT_IMAGEMOINS}},
    {TYPE_LISTEIMAGE, stImageStyle(2), {PARTIE_CELLULE, ATTRIBUT_IMAGECADRE}},
    {TYPE_LISTEIMAGE, stImageStyle(3), {PARTIE_CELLULESELECTION, ATTRIBUT_IMAGECADRE}},
    {TYPE_LISTEIMAGE, stImageStyle(4), {PARTIE_CELLULESURVOL, ATTRIBUT_IMAGECADRE}},
    {TYPE_RUBAN, stImageStyle(2), {PARTIE_REGROUPEMENT, ATTRIBUT_IMAGECADRE}},
    {TYPE_RUBAN, stImageStyle(3), {PARTIE_LIBELLEREGROUPEMENT, ATTRIBUT_IMAGECADRE}},
    {TYPE_BASCULE, stImageStyle(1), {PARTIE_GLISSIERENON, ATTRIBUT_IMAGE}},
    {TYPE_BASCULE, stImageStyle(2), {PARTIE_GLISSIEREOUI, ATTRIBUT_IMAGE}},
    {TYPE_BASCULE, stImageStyle(3), {PARTIE_CURSEURNON, ATTRIBUT_IMAGE}},
    {TYPE_BASCULE, stImageStyle(4), {PARTIE_CURSEUROUI, ATTRIBUT_IMAGE}},
    {TYPE_ONGLET, stImageStyle(2), {PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETHAUT}},
    {TYPE_ONGLET, stImageStyle(3), {PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETBAS}},
    {TYPE_ONGLET, stImageStyle(4), {PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETGAUCHE}},
    {TYPE_ONGLET, stImageStyle(5), {PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEVOLETDROITE}},
    {TYPE_ONGLET, stImageStyle(6), {PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEBOUTONSHAUT}},
    {TYPE_ONGLET, stImageStyle(7), {PARTIE_IMAGESVOLETS, ATTRIBUT_IMAGEBOUTONSBAS}},
};
// Drawing asks for places all the time: most attributes have no other one.
constexpr auto s_tabAvecAutrePlace = [] {
    std::array<bool, ATTRIBUT_IMAGESTYLE + 10> tab{};
    for (const stAUTREPLACE& st : s_tabAutresPlaces) tab[static_cast<std::size_t>(st.stPlace.nAttribut)] = true;
    return tab;
}();

int nGetPartieStockee(int nType, int nPartie)
{
    for (const stAUTREPARTIE& st : s_tabAutresParties)
        if (st.nPartie == nPartie && (!st.nType || st.nType == nType)) return st.nStockee;
    return nPartie;
}

COLORREF nPeinte(COLORREF cl)
{
    const COLORREF clResolue = nResoutCouleur(cl);
    return clResolue > 0xFFFFFF ? COULEUR_AUCUNE : clResolue;
}

constexpr DWORD TAILLEPOLICE = 92;

bool bVersPolice(const CAny& clValeur, LOGFONTW& st)
{
    CXYBuffer clDonnees;
    if (clValeur.nLitBinaire(&clDonnees) != ANY_OK || clDonnees.nGetLongueur() != static_cast<int>(TAILLEPOLICE))
        return false;
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(clDonnees.pGetDonnees(), TAILLEPOLICE);
    for (LONG* p : {&st.lfHeight, &st.lfWidth, &st.lfEscapement, &st.lfOrientation, &st.lfWeight})
        *p = clBuffer.LitEntier();
    for (BYTE* p : {&st.lfItalic, &st.lfUnderline, &st.lfStrikeOut, &st.lfCharSet, &st.lfOutPrecision,
                    &st.lfClipPrecision, &st.lfQuality, &st.lfPitchAndFamily})
        *p = clBuffer.nLitOctet();
    for (WCHAR& c : st.lfFaceName) c = static_cast<WCHAR>(clBuffer.Lit16());
    return true;
}

LOGFONTW stPoliceDefaut(int nType, int nPartie)
{
    LOGFONTW st{};
    GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof(st), &st);
    if (stGetTheme(nType, nGetPartieStockee(nType, nPartie)).bGras) st.lfWeight = FW_BOLD;
    return st;
}
} // namespace

// ---- The bag --------------------------------------------------------------------------------------------------------

bool bLitOctets(const CAny& clValeur, void* pEnregistrement, int nTaille)
{
    CXYBuffer clOctets;
    if (clValeur.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() < nTaille) return false;
    std::memcpy(pEnregistrement, clOctets.pGetDonnees(), static_cast<std::size_t>(nTaille));
    return true;
}

CApparence::CApparence(CObjetVivant& clObjet) : m_pclObjet(&clObjet), m_nType(clObjet.nGetType()) {}

CTReference<CApparence> CApparence::clDe(const IObjetVivant& clObjet)
{
    // The looks of an object that nobody asked for yet are made here; that changes nothing that is seen.
    IApparence* pclApparence = const_cast<IObjetVivant&>(clObjet).pGetApparence();
    return CTReference<CApparence>::Adopte(static_cast<CApparence*>(pclApparence));
}

stPLACESTYLE CApparence::stGetPlace(int nPartie, int nPropriete, int nEtat) const
{
    if (nPropriete == ATTRIBUT_DEBORDEMENTIMAGE) nPropriete = ATTRIBUT_EPAISSEUR;
    nPartie = nGetPartieStockee(m_nType, nPartie);
    if (!nEtat && static_cast<unsigned>(nPropriete) < s_tabAvecAutrePlace.size() && s_tabAvecAutrePlace[nPropriete])
        for (const stAUTREPLACE& st : s_tabAutresPlaces)
            if (st.stPlace.nAttribut == nPropriete && st.stPlace.nPartie == nPartie &&
                (!st.nType || st.nType == m_nType))
                return st.stStockee;
    return {nPartie, nPropriete, nEtat};
}

const CAny* CApparence::pclCherche(int nPartie, int nPropriete, int nEtat) const
{
    if (m_tabAttributs.empty()) return nullptr;
    const auto it = m_tabAttributs.find(nCle(stGetPlace(nPartie, nPropriete, nEtat)));
    return it == m_tabAttributs.end() ? nullptr : &it->second;
}

void CApparence::Reprend(const CApparence& clAutre, int nPropriete)
{
    const auto bConcerne = [nPropriete](const auto& st) { return (st.first & 0xFFF) == nPropriete; };
    if (&clAutre == this) return;
    CValeursTriees<CAny>& tab = tabChange();
    tab.RetireSi(bConcerne);
    for (const auto& st : clAutre.m_tabAttributs)
        if (bConcerne(st)) tab.FixeValeur(st.first, st.second);
}

CAny CApparence::clLit(int nPartie, int nPropriete, int nEtat) const
{
    const CAny* pcl = pclCherche(nPartie, nPropriete, nEtat);
    return pcl ? *pcl : CAny();
}

COLORREF clTextesAutomatiques(const CObjetVivant& cl)
{
    for (const CObjetVivant* pcl = cl.pGetParentVivant(); pcl; pcl = pcl->pGetParentVivant())
        if (const auto clApparence = CApparence::clDe(*pcl);
            clApparence && clApparence->bModifiee(PARTIE_TEXTESAUTOMATIQUES))
            return clApparence->stGetCadre(PARTIE_TEXTESAUTOMATIQUES).cl1;
    const CFenetreVivante* pclFenetre = cl.pGetFenetreVivante();
    const int nChoisie = pclFenetre ? pclFenetre->nProp(PROP_COULEURTEXTEAUTOMATIQUE) : 0;
    return nChoisie ? nPeinte(static_cast<COLORREF>(nChoisie)) : COULEUR_AUCUNE;
}

COLORREF clAuTravers(COLORREF cl, COLORREF clFond)
{
    const auto n = [](int n1, int n2) { return n1 * n2 / 255; };
    return RGB(n(GetRValue(cl), GetRValue(clFond)), n(GetGValue(cl), GetGValue(clFond)),
               n(GetBValue(cl), GetBValue(clFond)));
}

COLORREF clTraitSur(COLORREF clTrait, COLORREF clFond)
{
    constexpr int SOMBRE = 60, CLAIR = 110, PART = 17; // of 100
    constexpr int PERDU = 16;
    if (clTrait > 0xFFFFFF || clFond > 0xFFFFFF) return clTrait;
    if (nGris(clFond) >= CLAIR) return nEcartGris(clTrait, clFond) < PERDU ? clAuTravers(clTrait, clFond) : clTrait;
    const int nPart = PART + (100 - PART) * std::max(nGris(clFond) - SOMBRE, 0) / (CLAIR - SOMBRE);
    return clVers(clFond, clTrait, nPart);
}

int CApparence::nLit(int nPartie, int nPropriete, int nEtat) const
{
    if (const CAny* pcl = pclCherche(nPartie, nPropriete, nEtat))
        return pcl->nGetType() == TYPEANY_UI4 ? static_cast<int>(pcl->nVersEntierNonSigne()) : pcl->nVersEntier();
    return nLitTheme(nPartie, nPropriete).value_or(0);
}

std::optional<int> CApparence::nLitTheme(int nPartie, int nPropriete) const
{
    const stPLACESTYLE st = stGetPlace(nPartie, nPropriete);
    if (nPropriete == ATTRIBUT_TAILLELIBELLE1) return nDense(stGetPlaceLibelle(m_nType).nTaille);
    if (st.nPartie == PARTIE_LIBELLE) {
        if (st.nAttribut == ATTRIBUT_TYPECADRE && bBordeParTheme(m_nType)) return TYPECADRE_SIMPLE;
        if (st.nAttribut == ATTRIBUT_COULEURFOND && bUnSeulCadre(m_nType)) return static_cast<int>(CL_FENETRE);
    }
    if (st.nPartie == PARTIE_CADREINTERNE && st.nAttribut == ATTRIBUT_COULEURFOND &&
        std::ranges::count(AVEC_CONTENU, m_nType))
        return static_cast<int>(CL_FENETRE);
    const bool bTitre = st.nPartie == PARTIE_TITRECOLONNE && st.nAttribut == ATTRIBUT_HAUTEUR;
    if (!bTitre && nPropriete != ATTRIBUT_HAUTEURLIGNE) return nGetDefaut(m_nType, st.nPartie, st.nAttribut);
    const int nTexte = static_cast<int>(nGetHauteurTexte(nPartie));
    return bTitre ? std::max<int>(nDense(HAUTEURTITRE_NOUVELLE), nTexte + nDense(4)) : nTexte + nDense(3);
}

double CApparence::dLit(int nPartie, int nPropriete, int nEtat) const
{
    const bool bArrondi = nPropriete == ATTRIBUT_ARRONDIHAUTEUR || nPropriete == ATTRIBUT_ARRONDILARGEUR;
    double d = bArrondi ? ARRONDI : nLitTheme(nPartie, nPropriete).value_or(0);
    if (const CAny* pcl = pclCherche(nPartie, nPropriete, nEtat)) pcl->nLitReel(&d);
    return d;
}

CXYString CApparence::sLit(int nPartie, int nPropriete, int nEtat) const
{
    CXYString s;
    if (const CAny* pcl = pclCherche(nPartie, nPropriete, nEtat)) pcl->nLitChaineW(&s);
    return s;
}

// A value that equals the theme's leaves the bag, so that looks put back after a try are as they were.
void CApparence::Ecrit(int nPartie, int nPropriete, int nEtat, const CAny& clValeur)
{
    const int nType = clValeur.nGetType(), n = nCle(stGetPlace(nPartie, nPropriete, nEtat));
    const bool bNombre = nType >= TYPEANY_BOOL && nType <= TYPEANY_I4;
    const auto nValeur = [&] {
        return bCouleur(nPropriete) ? static_cast<int>(clValeur.nVersEntierNonSigne()) : clValeur.nVersEntier();
    };
    if (clValeur.bEstVide() || (bNombre && nLitTheme(nPartie, nPropriete) == nValeur()))
        tabChange().erase(n);
    else if (nType == TYPEANY_PSTRW || (bNombre && bCouleur(nPropriete))) { // one stored form for texts and colours
        CAny clStockee;
        if (bNombre)
            clStockee.AffecteEntierNonSigne(static_cast<DWORD>(nValeur()));
        else
            clStockee.AffecteChaine(clValeur.sVersTexte());
        tabChange().FixeValeur(n, std::move(clStockee));
    } else
        tabChange().FixeValeur(n, bNombre ? CAny(nValeur()) : clValeur);
    if (m_pclObjet) m_pclObjet->Rafraichit();
}

void CApparence::FixeVue(const stPLACESTYLE& st, const CAny& clValeur)
{
    tabChange().FixeValeur(nCle(stGetPlace(st.nPartie, st.nAttribut)), clValeur);
}

RECT CApparence::rcLit(int nPartie, int nPropriete, int nEtat) const
{
    CXYBuffer clDonnees;
    const CAny* pcl = pclCherche(nPartie, nPropriete, nEtat);
    if (!pcl || pcl->nLitBinaire(&clDonnees) != ANY_OK || clDonnees.nGetLongueur() != 16)
        return nPropriete == ATTRIBUT_MARGESCORPS ? rcMargesDefaut() : RECT{};
    OnStack<CKXBuffer> clBuffer;
    clBuffer.AttacheMemoire(clDonnees.pGetDonnees(), 16);
    RECT rc;
    clBuffer.LitEntier(rc.left).LitEntier(rc.top).LitEntier(rc.right).LitEntier(rc.bottom);
    return rc;
}

void CApparence::EcritRect(int nPartie, int nPropriete, int nEtat, const RECT& rc)
{
    OnStack<CKXBuffer> clBuffer;
    clBuffer.EcritEntier(rc.left).EcritEntier(rc.top).EcritEntier(rc.right).EcritEntier(rc.bottom);
    const RECT rcDefaut = nPropriete == ATTRIBUT_MARGESCORPS ? rcMargesDefaut() : RECT{};
    CAny clValeur;
    if (!EqualRect(&rc, &rcDefaut)) clValeur.FixeBuffer(clBuffer.pGetDonnees(), 16);
    Ecrit(nPartie, nPropriete, nEtat, clValeur);
}

// A part without a font takes that of what it stands among: chosen rows are written as the others are.
static constexpr std::pair<int, int> POLICES[] = {
    {PARTIE_CONSEIL, PARTIE_TEXTESAISIE},          {PARTIE_SELECTION, PARTIE_ELEMENT},
    {PARTIE_MENUSELECTION, PARTIE_MENU},           {PARTIE_GROUPESELECTION, PARTIE_GROUPE},
    {PARTIE_CELLULESELECTION, PARTIE_CELLULE},     {PARTIE_CELLULESURVOL, PARTIE_CELLULE},
    {PARTIE_ENTETESELECTION, PARTIE_TITRECOLONNE}, {PARTIE_ENTETESURVOL, PARTIE_TITRECOLONNE}};

LONG CApparence::nGetHauteurTexte(int nPartie) const
{
    LOGFONTW stPolice;
    LitPolice(nPartie, 0, stPolice);
    LONG nHauteur = TailleTexte(stPolice, u"Ag").cy;
    for (const auto& [nParmi, nAutour] : POLICES)
        if (nAutour == nPartie) nHauteur = std::max(nHauteur, nGetHauteurTexte(nParmi));
    return nHauteur;
}

void CApparence::LitPolice(int nPartie, int nEtat, LOGFONTW& stPolice) const
{
    LitPoliceGardee(nPartie, nEtat, stPolice);
    stPolice.lfHeight = nDense(stPolice.lfHeight);
}

LONG CApparence::nDense(LONG n) const { return m_pclObjet ? nDense(*m_pclObjet, n) : n; }

LONG CApparence::nDense(const CObjetVivant& cl, LONG n)
{
    const int nPourcentage = cl.nReglage(REGLAGE_DENSITE);
    return nPourcentage > 100 ? MulDiv(n, nPourcentage, 100) : n;
}

// The caption beside the body has room for its text.
RECT CApparence::rcMargesDefaut() const
{
    const RECT rc = stGetPlaceLibelle(m_nType).rcMarges;
    return {nDense(rc.left), rc.top, rc.right, rc.bottom};
}

void CApparence::LitPoliceGardee(int nPartie, int nEtat, LOGFONTW& stPolice) const
{
    const auto* pst = std::ranges::find(POLICES, nPartie, &std::pair<int, int>::first);
    const CAny* pcl = pclCherche(nPartie, ATTRIBUT_POLICE, nEtat);
    if (!pcl && pst != std::end(POLICES)) {
        pcl = pclCherche(pst->second, ATTRIBUT_POLICE, 0);
        if (pcl || nPartie == PARTIE_CONSEIL) nPartie = pst->second;
    }
    stPolice = stPoliceDefaut(m_nType, nPartie);
    if (pcl) bVersPolice(*pcl, stPolice);
}

// ---- For drawing ----------------------------------------------------------------------------------------------------

bool CApparence::bModifiee(int nPartie) const
{
    const auto it = m_tabAttributs.lower_bound(nCle(stGetPlace(nPartie, 0, 0)));
    return it != m_tabAttributs.end() && it->first <= nCle(stGetPlace(nPartie, 0xFFF, 0));
}

bool CApparence::bCadreModifie(int nPartie, int nEtat) const
{
    const auto it = m_tabAttributs.lower_bound(nCle(stGetPlace(nPartie, ATTRIBUT_TYPECADRE, nEtat)));
    return it != m_tabAttributs.end() && it->first <= nCle(stGetPlace(nPartie, ATTRIBUT_COULEURFOND, nEtat));
}

COLORREF CApparence::clLitCouleur(int nPartie, int nPropriete, COLORREF clSinon) const
{
    CAny clValeur;
    const COLORREF cl =
        bLitAttribut(nPartie, nPropriete, 0, clValeur) ? nPeinte(clValeur.nVersEntierNonSigne()) : COULEUR_AUCUNE;
    return cl == COULEUR_AUCUNE ? clSinon : cl;
}

COLORREF CApparence::clLitChoisie(int nPartie, int nPropriete) const
{
    return pclCherche(nPartie, nPropriete, 0) ? clLitCouleur(nPartie, nPropriete, COULEUR_AUCUNE) : COULEUR_AUCUNE;
}

COLORREF CApparence::clLitTrait(int nPropriete, COLORREF clSinon) const
{
    const COLORREF cl = clLitCouleur(PARTIE_DIVERS, nPropriete, clSinon);
    if (pclCherche(PARTIE_DIVERS, nPropriete, 0)) return cl;
    const auto clPropre = static_cast<COLORREF>(m_pclObjet ? m_pclObjet->nProp(PROP_COULEURFOND) : 0);
    COLORREF clFond = !m_pclObjet                       ? COULEUR_AUCUNE
                      : clPropre == COULEUR_TRANSPARENT ? nFondAutour(*m_pclObjet)
                                                        : nResoutCouleur(clPropre);
    for (const int nCadre : {PARTIE_LIGNEIMPAIRE, PARTIE_CADREINTERNE, PARTIE_CADREEXTERNE})
        if (clFond > 0xFFFFFF && (bFondChoisi(nCadre) || pclCherche(nCadre, ATTRIBUT_AVECDEGRADE, 0)))
            clFond = stGetCadre(nCadre).clFond;
    return clTraitSur(cl, clFond);
}

bool CApparence::bFondChoisi(int nPartie) const { return pclCherche(nPartie, ATTRIBUT_COULEURFOND, 0); }

bool CApparence::bAutomatique(const stPLACESTYLE& st) const
{
    const CAny* pcl = pclCherche(st.nPartie, st.nAttribut, st.nEtat);
    return !pcl || pcl->nVersEntierNonSigne() == COULEUR_TEXTESYSTEME;
}

// Texts on a gradient, and what can only have one colour, go by the one in its midst.
static COLORREF clMilieu(const stDESCDEGRADE& st)
{
    const COLORREF clAvant = nPeinte(st.nGenre > 2 ? st.clEtape1 : st.cl1),
                   clApres = nPeinte(st.nGenre > 3   ? st.clEtape2
                                     : st.nGenre > 2 ? st.clEtape1
                                                     : st.cl2);
    if (clAvant > 0xFFFFFF || clApres > 0xFFFFFF) return COULEUR_AUCUNE;
    return (clAvant & clApres) + ((clAvant ^ clApres) & 0xFEFEFE) / 2; // of each of the three parts
}

void CApparence::SuitDensite() const
{
    const int nDensite = m_pclObjet ? m_pclObjet->nReglage(REGLAGE_DENSITE) : 0;
    if (std::exchange(m_nDensiteResolue, nDensite) != nDensite) OublieResolus();
}

stCADRESTYLE CApparence::stGetCadre(int nPartie, int nEtat) const
{
    SuitDensite();
    const int nCleCadre = nCle({nPartie, 0, nEtat});
    stCADRESTYLE st;
    if (const auto it = std::ranges::find(m_tabCadres, nCleCadre, &CCadres::value_type::first); it != m_tabCadres.end())
        static_cast<stCADREUNI&>(st) = it->second;
    else if (st = stResoutCadre(nPartie, nEtat); !st.stDegrade && !st.stPerso && st.sImage.bEstVide())
        m_tabCadres.emplace_back(nCleCadre, st);
    return st;
}

stCADRESTYLE CApparence::stResoutCadre(int nPartie, int nEtat) const
{
    const auto cl = [&](int nPropriete) { return nPeinte(static_cast<COLORREF>(nLit(nPartie, nPropriete, nEtat))); };
    stCADRESTYLE st;
    st.nType = nLit(nPartie, ATTRIBUT_TYPECADRE, nEtat);
    st.nEpaisseur = std::clamp(nLit(nPartie, ATTRIBUT_EPAISSEUR, nEtat), 0, 100);
    st.cl1 = cl(ATTRIBUT_COULEUR);
    st.cl2 = pclCherche(nPartie, ATTRIBUT_COULEUR2, nEtat) ? cl(ATTRIBUT_COULEUR2) : st.cl1; // then reliefs shine white
    st.clFond = cl(ATTRIBUT_COULEURFOND);
    // Looks give them none: all that is chosen in a control has the same.
    if (nPartie == PARTIE_RENDEZVOUSSELECTION || nPartie == PARTIE_GROUPESELECTION)
        st.clFond = clLitCouleur(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, st.clFond);
    const bool bSurvol = nPartie == PARTIE_SURVOL && !pclCherche(nPartie, ATTRIBUT_COULEURFOND, nEtat);
    if (bSurvol && pclCherche(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0)) { // a hint of it
        const int nLignes =
            pclCherche(PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURFOND, 0) ? PARTIE_LIGNEIMPAIRE : PARTIE_CADREINTERNE;
        st.clFond = clVers(clLitCouleur(nLignes, ATTRIBUT_COULEURFOND, CL_FENETRE),
                           clLitCouleur(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, st.clFond), 15);
    }
    const auto nArrondi = [&](int n) {
        return nDense(static_cast<LONG>(std::clamp(dLit(nPartie, n, nEtat), 0.0, 1000.0)));
    };
    st.arrondi = {nArrondi(ATTRIBUT_ARRONDILARGEUR), nArrondi(ATTRIBUT_ARRONDIHAUTEUR)};
    st.nTypeTrait = nLit(nPartie, ATTRIBUT_TYPETRAIT, nEtat);
    if (nGetPartieStockee(m_nType, nPartie) == PARTIE_LIBELLE && bCadreAutourCorps()) { // the theme's is the body's
        if (!pclCherche(nPartie, ATTRIBUT_TYPECADRE, nEtat)) st.nType = TYPECADRE_AUCUN;
        if (!pclCherche(nPartie, ATTRIBUT_COULEURFOND, nEtat)) st.clFond = COULEUR_AUCUNE;
    }
    const bool bModifie = bCadreModifie(nPartie, nEtat);
    st.bTheme = bSuitTheme() && !bModifie;
    if (stCADREPERSO stPerso;
        st.nType == TYPECADRE_PERSO && bLitOctets(clLit(nPartie, ATTRIBUT_CADREPERSO, nEtat), &stPerso, sizeof stPerso))
        st.stPerso = stPerso;
    if (!bModifie) return st;

    stDESCDEGRADE stDegrade;
    if (nLit(nPartie, ATTRIBUT_AVECDEGRADE, nEtat) &&
        bLitOctets(clLit(nPartie, ATTRIBUT_DEGRADE, nEtat), &stDegrade, sizeof stDegrade))
    {
        st.stDegrade = stDegrade;
        st.clFond = clMilieu(stDegrade);
    }
    // A picture that was given alone counts, too; one that another kind of frame has replaced doesn't.
    if (m_pclObjet && (st.nType == TYPECADRE_IMAGE || !pclCherche(nPartie, ATTRIBUT_TYPECADRE, nEtat)))
        st.sImage = sCheminImageObjet(*m_pclObjet, sLit(nPartie, ATTRIBUT_IMAGECADRE, nEtat));
    st.nEtatsImage = nLit(nPartie, ATTRIBUT_NBETATSIMAGE, nEtat);
    bLitOctets(clLit(nPartie, ATTRIBUT_DECOR9IMAGE, nEtat), &st.stDecor, sizeof st.stDecor);
    return st;
}

// Until one is chosen, texts that stand on the window take the colour that it has for them.
COLORREF CApparence::clSurFenetre(int nPartie) const
{
    nPartie = nGetPartieStockee(m_nType, nPartie);
    const bool bOptions = m_nType == TYPE_INTERRUPTEUR || m_nType == TYPE_SELECTEUR;
    const bool bDessus = nPartie == PARTIE_LIBELLE       ? m_nType != TYPE_BOUTON
                         : nPartie == PARTIE_TEXTESAISIE ? bOptions
                                                         : nPartie == PARTIE_EXTERNENON || nPartie == PARTIE_EXTERNEOUI;
    return m_pclObjet && bDessus && stGetTheme(m_nType, nPartie).clFond == CL_AUCUNE ? clTextesAutomatiques(*m_pclObjet)
                                                                                     : COULEUR_AUCUNE;
}

stTEXTESTYLE CApparence::stGetTexte(int nPartie, int nEtat) const
{
    SuitDensite();
    const int nCleTexte = nCle({nPartie, 0, nEtat});
    auto it = std::ranges::find(m_tabTextes, nCleTexte, &CTextes::value_type::first);
    if (it == m_tabTextes.end()) it = m_tabTextes.emplace(m_tabTextes.end(), nCleTexte, stResoutTexte(nPartie, nEtat));
    stTEXTESTYLE st = it->second;
    if (!pclCherche(nPartie, ATTRIBUT_COULEURTEXTE, nEtat))
        if (const COLORREF clFenetre = clSurFenetre(nPartie); clFenetre <= 0xFFFFFF) {
            st.clTexte = clFenetre;
            st.bAutomatique = false;
        }
    return st;
}

stTEXTESTYLE CApparence::stResoutTexte(int nPartie, int nEtat) const
{
    const auto cl = [&](int nPropriete) { return nPeinte(static_cast<COLORREF>(nLit(nPartie, nPropriete, nEtat))); };
    stTEXTESTYLE st;
    st.nPartie = nPartie;
    st.clTexte = cl(ATTRIBUT_COULEURTEXTE);
    st.bAutomatique = bAutomatique({nPartie, ATTRIBUT_COULEURTEXTE, nEtat});
    if (stGetPlace(nPartie, ATTRIBUT_COULEURFONDTEXTE, nEtat).nAttribut == ATTRIBUT_COULEURFONDTEXTE)
        st.clFond = cl(ATTRIBUT_COULEURFONDTEXTE); // else it is the frame's, and drawn with that
    st.clOmbre = cl(ATTRIBUT_COULEUROMBRE);
    st.nTypeOmbre = nLit(nPartie, ATTRIBUT_TYPEOMBRE, nEtat);
    st.nH = nLit(nPartie, ATTRIBUT_ALIGNEMENTH, nEtat);
    st.nV = nLit(nPartie, ATTRIBUT_ALIGNEMENTV, nEtat);
    // Without looks of its own the hint is written as the text is, also with those that it had before.
    const bool bCommeTexte = nPartie == PARTIE_CONSEIL && !nLit(nPartie, ATTRIBUT_CONSEILPERSO);
    if (bCommeTexte) st.clTexte = nPeinte(static_cast<COLORREF>(*nLitTheme(nPartie, ATTRIBUT_COULEURTEXTE)));
    LitPolice(bCommeTexte ? PARTIE_TEXTESAISIE : nPartie, bCommeTexte ? 0 : nEtat, st.stPolice);
    return st;
}

int CApparence::nGetPositionLibelle() const
{
    const int nPosition = nLit(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE);
    const bool bSurTrait = nLit(PARTIE_LIBELLE, ATTRIBUT_TYPECADRE) == TYPECADRE_TRAITCENTRE;
    return bSurTrait && (nPosition == LIBELLE_DESSUS || nPosition == LIBELLE_DANSCADRE) ? LIBELLE_ACHEVAL : nPosition;
}

bool CApparence::bCadreAutourCorps() const
{
    if (!bBordeParTheme(m_nType)) return false;
    const int nPosition = nGetPositionLibelle();
    return !nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE) ||
           (nPosition != LIBELLE_DANSCADRE && nPosition != LIBELLE_ACHEVAL);
}

stFLOUSTYLE CApparence::stGetFlou() const
{
    constexpr int NIVEAUMAX = 20, DECALAGEMAX = 100;
    const auto n = [&](int nAttribut, int nMin, int nMax) {
        return std::clamp(nLit(PARTIE_DIVERS, nAttribut), nMin, nMax);
    };
    const int nNiveau = n(ATTRIBUT_NIVEAUFLOU, 0, NIVEAUMAX);
    if (!nNiveau) return {};
    return {
        (nNiveau + 1) / 2,
        100 - n(ATTRIBUT_LUMINOSITEFLOU, 0, 100),
        {n(ATTRIBUT_DECALAGEFLOUH, -DECALAGEMAX, DECALAGEMAX), n(ATTRIBUT_DECALAGEFLOUV, -DECALAGEMAX, DECALAGEMAX)}};
}

RECT CApparence::rcSansPourtour(const RECT& rcChamp) const
{
    if (m_tabAttributs.empty()) return rcChamp;
    const RECT rcMarges = rcLit(PARTIE_LIBELLE, ATTRIBUT_MARGES);
    const stFLOUSTYLE st = stGetFlou();
    const auto n = [&](LONG nMarge, LONG nOmbre) {
        return std::clamp<LONG>(nMarge, 0, 1000) + std::max<LONG>(0, st.nRayon + nOmbre);
    };
    const LONG x = rcChamp.left + n(rcMarges.left, -st.decalage.cx), y = rcChamp.top + n(rcMarges.top, -st.decalage.cy);
    return {x, y, std::max(x, rcChamp.right - n(rcMarges.right, st.decalage.cx)),
            std::max(y, rcChamp.bottom - n(rcMarges.bottom, st.decalage.cy))};
}

void CApparence::PlaceLibelle(const RECT& rcEntier, RECT& rcLibelle, RECT& rcCadre, RECT& rcCorps) const
{
    const RECT rcChamp = rcSansPourtour(rcEntier);
    const stCADRESTYLE stCadre = stGetCadre(PARTIE_LIBELLE);
    const int nBord = nGetEpaisseurCadre(stCadre);
    // What is typed has a frame of its own, which stands clear of this one.
    constexpr int DEUX_CADRES[] = {TYPE_SAISIE, TYPE_COMBO, TYPE_COMBOTABLE, TYPE_JAUGE}, ECART = 3;
    const int nCote = nBord && std::ranges::count(DEUX_CADRES, m_nType) ? nBord + ECART : nBord;
    const int nPosition = nGetPositionLibelle();
    const bool bGauche = nPosition == LIBELLE_GAUCHE || nPosition == LIBELLE_GAUCHEDEHORS;

    CAny clValeur;
    CXYString sLibelle;
    if (m_pclObjet && m_pclObjet->bLitPropriete(5, clValeur)) clValeur.nLitChaineW(&sLibelle);
    // The caption of a shape or a note stands inside; so does one that takes the place of the hint in an empty field.
    const bool bDedans =
        m_nType == TYPE_FORME || m_nType == TYPE_POSTIT || nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL);
    const bool bLibelle = nLit(PARTIE_LIBELLE, ATTRIBUT_LIBELLEAFFICHE) && sLibelle.nGetLongueur() && !bDedans;

    rcCadre = rcChamp;
    rcLibelle = {};
    const RECT rcMarges = rcLit(PARTIE_LIBELLE, ATTRIBUT_MARGESCORPS);
    rcCorps = {rcChamp.left + rcMarges.left + nLit(PARTIE_LIBELLE, ATTRIBUT_TAILLELIBELLE1) +
                   nLit(PARTIE_LIBELLE, ATTRIBUT_AJOUTGAUCHE),
               rcChamp.top + rcMarges.top, rcChamp.right - rcMarges.right, rcChamp.bottom - rcMarges.bottom};
    InflateRect(&rcCorps, -nCote, m_nType == TYPE_JAUGE ? -nCote : -nBord); // other types have margins there

    if (bLibelle && bGauche) {
        constexpr int ESPACE = 2; // between caption and body
        rcLibelle = {rcChamp.left, rcCorps.top, rcCorps.left - ESPACE, rcCorps.bottom};
        constexpr int UNE_LIGNE[] = {TYPE_SAISIE, TYPE_COMBO, TYPE_COMBOTABLE};
        const bool bUneLigne =
            m_pclObjet && std::ranges::count(UNE_LIGNE, m_nType) && !m_pclObjet->nProp(PROP_MULTILIGNE);
        const LONG nLigne = nDense(20); // beside several lines it stands at the first one
        if (!bUneLigne && rcCorps.nHauteur() > 2 * nLigne) {
            LOGFONTW stPolice;
            LitPolice(PARTIE_LIBELLE, 0, stPolice);
            const LONG nTexte = TailleTexte(stPolice, sLibelle).cy + 4;
            rcLibelle.bottom = std::min(rcCorps.bottom, rcCorps.top + std::max(nLigne, nTexte));
        }
        if (nPosition == LIBELLE_GAUCHE)
            rcLibelle.left += nCote;
        else {
            rcCadre.left = rcCorps.left - nCote;
            rcLibelle.right -= nCote - nBord;
        }
    } else if (bLibelle) {
        LOGFONTW stPolice;
        LitPolice(PARTIE_LIBELLE, 0, stPolice);
        const int nHauteur = TailleTexte(stPolice, sLibelle, rcChamp.nLargeur()).cy + 2;
        const int nHaut = rcChamp.top + (nPosition == LIBELLE_DANSCADRE ? nBord : 0);
        rcLibelle = {rcChamp.left, nHaut, rcChamp.right, nHaut + nHauteur};
        rcCorps.top += nHauteur;
        if (nPosition == LIBELLE_DESSUS) rcCadre.top += nHauteur;
        if (nPosition == LIBELLE_ACHEVAL) rcCadre.top += nHauteur / 2;
        if (nPosition != LIBELLE_DESSUS && nBord) InflateRect(&rcLibelle, -nBord - 6, 0);
    }
    rcCorps.right = std::max(rcCorps.left, rcCorps.right);
    rcCorps.bottom = std::max(rcCorps.top, rcCorps.bottom);
}

bool CApparence::bLitAttribut(int nPartie, int nPropriete, int nEtat, CAny& clValeur) const
{
    if (const CAny* pcl = pclCherche(nPartie, nPropriete, nEtat)) {
        clValeur = *pcl;
        return true;
    }
    const std::optional<int> n = nLitTheme(nPartie, nPropriete);
    if (n && bCouleur(nPropriete))
        clValeur.AffecteEntierNonSigne(static_cast<DWORD>(*n));
    else if (n)
        clValeur.AffecteEntier(*n);
    return n.has_value();
}

void CApparence::EcritAttribut(int nPartie, int nPropriete, int nEtat, const CAny& clValeur)
{
    Ecrit(nPartie, nPropriete, nEtat, clValeur);
}

// ---- Storage --------------------------------------------------------------------------------------------------------

void CApparence::Ecrit(CKXBuffer& clBuffer) const
{
    if (!m_tabAttributs.empty()) EcritValeursVivantes(clBuffer, m_tabAttributs);
}

void CApparence::Lit(CKXBuffer& clBuffer)
{
    CValeursTriees<CAny> tabAttributs;
    if (clBuffer.nGetReste()) tabAttributs = CLecteurVivant(clBuffer).tabLitValeurs();
    tabChange() = std::move(tabAttributs);
    if (m_pclObjet) m_pclObjet->Rafraichit();
}
