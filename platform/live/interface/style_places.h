#pragma once
// Where each look of a control lies in its IApparence. The editor writes and the live control draws at the same place:
// the part, attribute and state that the look's style identifier names. The few looks that have two names are listed at
// the end; IApparence takes either.

#include "platform/windows/types.h"

#include <algorithm>

// Stored.
enum ePARTIESTYLE : int
{
    PARTIE_OBJET = 0, // what belongs to no part
    PARTIE_LIBELLE = 1,
    PARTIE_CADREEXTERNE = 2,
    PARTIE_DIVERS = 3,
    PARTIE_TEXTESAISIE = 4, // also the texts of options
    PARTIE_CADREINTERNE = 5,
    PARTIE_CONSEIL = 6,
    PARTIE_ASCENSEUR = 7, // states 0 to 2: the button before, the button after, the thumb
    PARTIE_COCHE = 8,
    PARTIE_CADRECOCHE = 9,
    PARTIE_ELEMENT = 10,
    PARTIE_SELECTION = 11,
    PARTIE_SURVOL = 12,
    PARTIE_TITRECOLONNE = 13,
    PARTIE_LIGNEPAIRE = 14,
    PARTIE_LIGNEIMPAIRE = 15,
    PARTIE_SELECTEURLIGNE = 16,
    PARTIE_SUPPORT = 17,
    PARTIE_CURSEUR = 18,
    PARTIE_BOUTON = 19,
    PARTIE_CELLULE = 20,
    PARTIE_CELLULESELECTION = 21,
    PARTIE_CELLULESURVOL = 22,
    PARTIE_VOLETINACTIF = 23,
    PARTIE_VOLETACTIF = 24,
    PARTIE_TITREGRAPHE = 25,
    PARTIE_AXES = 26,
    PARTIE_LEGENDE = 27,
    PARTIE_ETIQUETTES = 28,
    PARTIE_TRAIT = 29,
    PARTIE_JAUGE = 30,
    PARTIE_FONDASCENSEUR = 31,
    PARTIE_BOUTONSASCENSEUR = 32, // of the scroll-bar control; states 0 and 1
    PARTIE_CURSEURASCENSEUR = 33, // likewise
    PARTIE_BOUTONSURVOL = 34,
    PARTIE_BOUTONENFONCE = 35,
    PARTIE_DEFAUT = 36,
    PARTIE_SAMEDI = 37,
    PARTIE_DIMANCHE = 38,
    PARTIE_HORSBORNES = 39,
    PARTIE_HORSMOIS = 40,
    PARTIE_AUJOURDHUI = 41,
    PARTIE_FERIE = 42,
    PARTIE_SOUSLIBELLE = 43,
    PARTIE_JAUGECIRCULAIRE = 44,
    PARTIE_AIGUILLE = 45,
    PARTIE_GRADUATION = 46,
    PARTIE_GROUPE = 47,
    PARTIE_GROUPESELECTION = 48,
    PARTIE_JOURSSEMAINE = 49,
    PARTIE_MOIS = 50,
    PARTIE_RENDEZVOUS = 51,
    PARTIE_RENDEZVOUSSELECTION = 52,
    PARTIE_PLAGEHORAIRE = 53,
    PARTIE_VALEURS = 54,
    PARTIE_RESSOURCES = 55,
    PARTIE_BANDEAU = 56,
    PARTIE_REGROUPEMENT = 57,
    PARTIE_LIBELLEREGROUPEMENT = 58,
    PARTIE_RUPTURE = 59,
    PARTIE_SUIVANTPRECEDENT = 60,
    PARTIE_IMAGESVOLETS = 61, // of a looper: the second of its two gallery buttons
    PARTIE_AVANCEMENT = 62,
    PARTIE_HORAIREOUVRABLE = 63,
    PARTIE_HORAIRESELECTION = 64,
    PARTIE_PROPRIETE = 65, // properties of the element, not of its looks
    PARTIE_ENTETESELECTION = 66,
    PARTIE_ENTETESURVOL = 67,
    PARTIE_NOUVEAUFERMER = 68,
    PARTIE_MENU = 69,
    PARTIE_MENUSELECTION = 70,
    PARTIE_FONDLIGNE = 71,
    PARTIE_BOUTONFOCUS = 72,
    PARTIE_TEXTESAUTOMATIQUES = 73,
    PARTIE_BARREOUTILS = 74,
    PARTIE_ENTETEMOIS = 75,
    PARTIE_ENTETESEMAINE = 76,
    PARTIE_JOURSMODEMOIS = 77,
    PARTIE_CADREFOCUS = 78,
    PARTIE_JETONS = 79,
    PARTIE_TITREPANNEAU = 80,
    PARTIE_SEPARATEUR = 81,
    PARTIE_POPUP = 82,
    // Of a toggle switch, off then on. Slides and knobs have the five states of eETATSTYLE.
    PARTIE_GLISSIERENON = 83,
    PARTIE_GLISSIEREOUI = 84,
    PARTIE_CURSEURNON = 85,
    PARTIE_CURSEUROUI = 86,
    PARTIE_INTERNENON = 87,
    PARTIE_INTERNEOUI = 88,
    PARTIE_EXTERNENON = 89,
    PARTIE_EXTERNEOUI = 90,
    PARTIE_GLISSIERE = 91
};

// Caption and frame of a button at rest, hovered, pressed and with the focus.
constexpr int PARTIES_BOUTON[] = {PARTIE_LIBELLE, PARTIE_BOUTONSURVOL, PARTIE_BOUTONENFONCE, PARTIE_BOUTONFOCUS};

enum eETATSTYLE : int
{
    ETATSTYLE_NORMAL,
    ETATSTYLE_ENFONCE,
    ETATSTYLE_GRISE,
    ETATSTYLE_FOCUS,
    ETATSTYLE_SURVOL
};

// Stored.
enum eATTRIBUTSTYLE : int
{
    ATTRIBUT_POLICE = 1, // IApparence keeps the whole font here; identifiers name its face, and its other fields next
    ATTRIBUT_TAILLEPOLICE = 2,
    ATTRIBUT_GRAS = 3,
    ATTRIBUT_SOULIGNE = 4,
    ATTRIBUT_ITALIQUE = 5,
    ATTRIBUT_BARRE = 6,
    ATTRIBUT_ANGLEPOLICE = 7,
    ATTRIBUT_TYPEOMBRE = 8,
    ATTRIBUT_COULEUROMBRE = 9,
    ATTRIBUT_COULEURTEXTE = 10,
    ATTRIBUT_COULEURTEXTE2 = 11,
    ATTRIBUT_COULEURTEXTE3 = 12,
    ATTRIBUT_TYPECADRE = 21,
    ATTRIBUT_ARRONDIHAUTEUR = 22,
    ATTRIBUT_ARRONDILARGEUR = 23,
    ATTRIBUT_IMAGECADRE = 24,
    ATTRIBUT_DECOR9IMAGE = 25,
    ATTRIBUT_NBETATSIMAGE = 26,
    ATTRIBUT_AVECDEGRADE = 27,
    ATTRIBUT_DEGRADE = 28,
    ATTRIBUT_DEBORDEMENTIMAGE = 29,
    ATTRIBUT_EPAISSEUR = 30, // of a frame
    ATTRIBUT_TYPETRAIT = 31,
    ATTRIBUT_MARGES = 32,
    ATTRIBUT_COULEUR = 39, // of a frame or a line; of odd and even rows: their text
    ATTRIBUT_COULEUR2 = 40,
    ATTRIBUT_COULEURFOND = 41,
    ATTRIBUT_POSITIONLIBELLE = 43,
    ATTRIBUT_ALIGNEMENTH = 44,
    ATTRIBUT_ALIGNEMENTV = 45,
    ATTRIBUT_ALIGNEMENTIMAGEH = 46,
    ATTRIBUT_ALIGNEMENTIMAGEV = 47,
    ATTRIBUT_THEME = 48,
    ATTRIBUT_NIVEAUFLOU = 49, // 0: no blurred shadow
    ATTRIBUT_LUMINOSITEFLOU = 50,
    ATTRIBUT_DECALAGEFLOUH = 51,
    ATTRIBUT_DECALAGEFLOUV = 52,
    ATTRIBUT_IMAGEASCV = 53,
    ATTRIBUT_IMAGEASCH = 54,
    ATTRIBUT_COULEURPISTE = 55,
    ATTRIBUT_TYPECOCHE = 56,
    ATTRIBUT_HAUTEURLIGNE = 57,
    ATTRIBUT_HAUTEUR = 58,
    ATTRIBUT_LARGEUR = 59,
    ATTRIBUT_AVECPICTOTRI = 60,
    ATTRIBUT_IMAGEPICTOTITRE = 61,
    ATTRIBUT_LIGNESVIDES = 62,
    ATTRIBUT_COULEURSEPARATEURV = 63,
    ATTRIBUT_TYPESEPARATEURV = 64,
    ATTRIBUT_COULEURSEPARATEURH = 65,
    ATTRIBUT_TYPESEPARATEURH = 66, // 0 to 3
    ATTRIBUT_FLECHESELECTEUR = 67,
    ATTRIBUT_IMAGEPLUSMOINS = 68,
    ATTRIBUT_COULEURGRADUATION = 69,
    ATTRIBUT_EPAISSEURTRAIT = 70,
    ATTRIBUT_AVECCREUX = 71,
    ATTRIBUT_GRADUATIONLIEE = 72,
    ATTRIBUT_COULEURFLECHE = 73,
    ATTRIBUT_POSITIONIMAGE = 74,
    ATTRIBUT_IMAGEINDEPENDANTE = 75, // the picture has alignments of its own
    ATTRIBUT_AVECLISERET = 76,
    ATTRIBUT_PLUSMOINSRACINE = 77,
    ATTRIBUT_AVECPOURCENTAGE = 78,
    ATTRIBUT_COULEURNEGATIVE = 79,
    ATTRIBUT_COULEURORIGINE = 80,
    ATTRIBUT_COULEURJAUGE = 81,
    ATTRIBUT_INTERCADREH = 82,
    ATTRIBUT_INTERCADREV = 83,
    ATTRIBUT_LISERETENCADRE = 84,
    ATTRIBUT_CONSEILPERSO = 85,
    ATTRIBUT_POURCENTAGEINVERSE = 86,
    ATTRIBUT_POSITIONTRIABLE = 87, // 1 to 8: the places around the title, row after row
    ATTRIBUT_POSITIONTRIE = 88,
    ATTRIBUT_POSITIONLOUPE = 89,
    ATTRIBUT_ANIMATION = 90,
    ATTRIBUT_TYPEAIGUILLE = 91,
    ATTRIBUT_COULEURAIGUILLE = 92,
    ATTRIBUT_RAYONAIGUILLE = 93,
    ATTRIBUT_RAYONOPPOSE = 94,
    ATTRIBUT_IMAGEAIGUILLE = 95,
    ATTRIBUT_MODEDEGRADE = 96, // of a needle: whether it has one
    ATTRIBUT_ANGLEMIN = 97,
    ATTRIBUT_ANGLEMAX = 98,
    ATTRIBUT_POSITIONX = 99,
    ATTRIBUT_POSITIONY = 100,
    ATTRIBUT_STYLEGRADUATION = 101,
    ATTRIBUT_COULEURGRADUATION2 = 102,
    ATTRIBUT_TAILLEGRADUATION = 103,
    ATTRIBUT_COULEURSUPPORT = 104,
    ATTRIBUT_TAILLESUPPORT = 105,
    ATTRIBUT_IMAGESUPPORT = 106,
    ATTRIBUT_IMAGEBORDURE = 107,
    ATTRIBUT_IMAGEFONDJAUGE = 108,
    ATTRIBUT_DEGRADELCD = 109,
    ATTRIBUT_IMAGEPLUSMOINSRUPTURE = 110,
    ATTRIBUT_COULEURSELECTIONIMAGE = 111,
    ATTRIBUT_IMAGEPRECEDENT = 112,
    ATTRIBUT_IMAGESUIVANT = 113,
    ATTRIBUT_LIBELLEAFFICHE = 114,
    ATTRIBUT_AVECOMBRE = 115,
    ATTRIBUT_BANDEAUSURLIBELLE = 116,
    ATTRIBUT_IMAGEVOLETHAUT = 117,
    ATTRIBUT_IMAGEVOLETBAS = 118,
    ATTRIBUT_IMAGEVOLETGAUCHE = 119,
    ATTRIBUT_IMAGEVOLETDROITE = 120,
    ATTRIBUT_IMAGEBOUTONSHAUT = 121,
    ATTRIBUT_IMAGEBOUTONSBAS = 122,
    ATTRIBUT_NBETAPES = 123,
    ATTRIBUT_TROISIMAGES = 124,
    ATTRIBUT_POSITIONCOCHE = 125,
    ATTRIBUT_IMAGEMOINS = 126,
    ATTRIBUT_COULEURBORDURE = 127,
    ATTRIBUT_COULEURQUADRILLAGE = 128,
    ATTRIBUT_COULEURHAUSSE = 129,
    ATTRIBUT_SEPARATEURHEURES = 130,
    ATTRIBUT_LIBELLEEXTERNE = 131,
    ATTRIBUT_AVECFLECHES = 132,
    ATTRIBUT_ATTENUE = 133,
    ATTRIBUT_AVECPOSITIONSLIBRES = 134,
    ATTRIBUT_POSITIONSLIBRES = 135,
    ATTRIBUT_IMAGEELEMENT = 136,
    ATTRIBUT_IMAGEFONDELEMENT = 137,
    ATTRIBUT_COULEURSEPARATEUR = 138,
    ATTRIBUT_OPACITESEPARATEUR = 139,
    ATTRIBUT_ALIGNEMENTRUBAN = 140,
    ATTRIBUT_COULEURFOND2 = 141,
    ATTRIBUT_IMAGENOUVEAU = 142,
    ATTRIBUT_IMAGEFERMER = 143,
    ATTRIBUT_NBETATS = 144,
    ATTRIBUT_NBETATS2 = 145,
    ATTRIBUT_CADREPERSO = 146,
    ATTRIBUT_IMAGECADRENOUVEAU = 147,
    ATTRIBUT_NBETATS3 = 148,
    ATTRIBUT_IMAGECOCHE = 149,
    ATTRIBUT_RETRAITGAUCHE = 150,
    ATTRIBUT_COCHEADROITE = 151,
    ATTRIBUT_IMAGECALENDRIER = 152,
    ATTRIBUT_IMAGEENROULEE = 153,
    ATTRIBUT_IMAGEDEROULEE = 154,
    ATTRIBUT_TRAITHIERARCHIE = 155,
    ATTRIBUT_ENRELIEF = 156,
    ATTRIBUT_IMAGEPLUSMOINSDETAIL = 157,
    ATTRIBUT_COULEURFEUILLES = 158,
    ATTRIBUT_TEXTESURTRAIT = 159,
    ATTRIBUT_JUXTAPOSE = 160,
    ATTRIBUT_FOCUSPERSO = 161,
    ATTRIBUT_MODECOULEURSERIES = 162,
    ATTRIBUT_LIBELLEENCONSEIL = 163,
    ATTRIBUT_IMAGEFLECHES = 164,
    ATTRIBUT_IMAGEHAUT = 165,
    ATTRIBUT_IMAGEBAS = 166,
    ATTRIBUT_IMAGEGAUCHE = 167,
    ATTRIBUT_IMAGEDROITE = 168,
    ATTRIBUT_IMAGE = 169,
    ATTRIBUT_DECORIMAGE = 170,
    ATTRIBUT_DEBORDEMENT = 171,
    ATTRIBUT_MARGEHAUT = 172,
    ATTRIBUT_MARGEBAS = 173,
    ATTRIBUT_MARGEGAUCHE = 174,
    ATTRIBUT_MARGEDROITE = 175,
    ATTRIBUT_RETRAITTEXTE = 176,
    ATTRIBUT_MARGESPICTOS = 177,

    // Without a number of their own among the style properties
    ATTRIBUT_COULEURFONDTEXTE = 4000,
    ATTRIBUT_MARGESCORPS = 4001,
    ATTRIBUT_TAILLELIBELLE1 = 4002,
    ATTRIBUT_TAILLELIBELLE2 = 4003,
    ATTRIBUT_AJOUTGAUCHE = 4004,
    ATTRIBUT_SURCHARGES = 4005, // eSURCHARGESTYLE
    ATTRIBUT_COULEURSSERIES = 4006,
    ATTRIBUT_IMAGESTYLE = 4010 // and the eleven after it
};

// What a sort of days, a header or an appointment has of its own; the rest is the default part's.
enum eSURCHARGESTYLE : int
{
    SURCHARGE_NOMPOLICE = 0x01,
    SURCHARGE_GRAS = 0x02,
    SURCHARGE_ITALIQUE = 0x04,
    SURCHARGE_SOULIGNE = 0x08,
    SURCHARGE_BARRE = 0x10,
    SURCHARGE_TAILLEPOLICE = 0x20,
    SURCHARGE_COULEURSCADRE = 0x80
};

// Kinds of frames that code tells apart. Stored.
enum eTYPECADRESTYLE : int
{
    TYPECADRE_AUCUN = 1,
    TYPECADRE_SIMPLE = 2,
    TYPECADRE_DEGRADE = 17,
    TYPECADRE_DEMIDEGRADE = 18,
    TYPECADRE_DEMIDEGRADESELECTION = 19,
    TYPECADRE_DEMIDEGRADESURVOL = 20,
    TYPECADRE_DEGRADESELECTION = 21,
    TYPECADRE_DEGRADESURVOL = 22,
    TYPECADRE_ARRONDI = 23,
    TYPECADRE_IMAGE = 24, // its thickness is the overflow of the picture
    TYPECADRE_TRAITCENTRE = 25,
    TYPECADRE_ARRONDITRANSPARENT = 27,
    TYPECADRE_ARRONDIRELIEF = 28,
    TYPECADRE_ARRONDIOMBRE = 29,
    TYPECADRE_PERSO = 30,
    TYPECADRE_ROND = 31
};
constexpr bool bCadreArrondi(int nType)
{
    return nType == TYPECADRE_ARRONDI || (nType >= TYPECADRE_ARRONDITRANSPARENT && nType <= TYPECADRE_ARRONDIOMBRE);
}

// Where a caption stands. Those at the left share their line with the body.
enum ePOSITIONLIBELLE : int
{
    LIBELLE_AUCUN = -1, // in identifiers and lists; the looks have a flag for it
    LIBELLE_DESSUS = 0, // above the frame
    LIBELLE_GAUCHEDEHORS = 1,
    LIBELLE_ACHEVAL = 2, // across the frame's upper line
    LIBELLE_DANSCADRE = 3,
    LIBELLE_GAUCHE = 4
};

// Caption and picture of a button, placed by hand in one of its states.
struct stPOSITIONSLIBRES
{
    struct stPLACE
    {
        RECT rc;
        SIZE reference; // of the button in which the rectangle is given

        RECT rcDans(SIZE taille) const
        {
            if (reference.cx <= 0 || reference.cy <= 0) return rc;
            const auto n = [](long long nValeur, LONG nVers, LONG nDe) {
                return static_cast<LONG>((nValeur * nVers + nDe / 2) / nDe);
            };
            return {n(rc.left, taille.cx, reference.cx), n(rc.top, taille.cy, reference.cy),
                    n(rc.right, taille.cx, reference.cx), n(rc.bottom, taille.cy, reference.cy)};
        }
    };
    int bLibres = 0;
    stPLACE stLibelle, stImage;
};

// ---- Places ---------------------------------------------------------------------------------------------------------

struct stPLACESTYLE
{
    int nPartie = 0, nAttribut = 0, nEtat = 0;
    bool operator==(const stPLACESTYLE&) const = default;
};

enum class eGenreAttribut
{
    ENTIER,
    BOOLEEN,
    COULEUR,
    REEL,
    TEXTE, // the path of a picture
    OCTETS
};

constexpr eGenreAttribut eGetGenreAttribut(int nAttribut)
{
    constexpr int BOOLEENS[] = {27,  48,  60,  62,  64,  67,  71,  72,  75,  76,  77,  78,  84,  85,  86, 114,
                                115, 116, 124, 130, 131, 132, 133, 134, 140, 151, 156, 159, 160, 161, 163};
    constexpr int COULEURS[] = {9,  10, 11, 12,  39,  40,  41,  55,  63,  65,  69,  73,  79,
                                80, 81, 92, 102, 104, 111, 127, 128, 129, 138, 141, 158, 4000};
    constexpr int REELS[] = {22, 23, 93, 94, 97, 98, 103, 105};
    constexpr int TEXTES[] = {24,  53,  54,  61,  68,  95,  106, 107, 108, 110, 112, 113, 117, 118, 119, 120, 121,
                              122, 126, 142, 143, 147, 149, 152, 153, 154, 157, 164, 165, 166, 167, 168, 169};
    constexpr int BLOCS[] = {1, 25, 28, 32, 90, 109, 135, 146, 170, 177, 4001, 4006};
    using enum eGenreAttribut;
    const auto bDans = [nAttribut](const auto& tab) { return std::ranges::binary_search(tab, nAttribut); };
    return bDans(COULEURS)   ? COULEUR
           : bDans(BOOLEENS) ? BOOLEEN
           : bDans(REELS)    ? REEL
           : bDans(TEXTES)   ? TEXTE
           : bDans(BLOCS)    ? OCTETS
                             : ENTIER;
}

// Looks that have several names:
// - outer frame and main caption are one part, and so are a spin's inner frame, a shape's line and a tool bar's frame;
// - a frame's overflow is its thickness; selections and menus have one background for their text and their frame;
// - a Gantt chart's working and selected hours are the odd and selected rows of the other time scales;
// - the numbered style images are the pictures that the type's identifiers name.
// A table keeps its check-box, gauge and Gantt columns, and a dockable panel its tabs, among its own parts.
