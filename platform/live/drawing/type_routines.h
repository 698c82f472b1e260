#pragma once
// The routines that lay out and draw one type of live object. What they place is also what is hit.

#include "base/drawing/lightness.h"
#include "platform/live/drawing/canvas.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/objects/live_object_impl.h"

// Where an arrow points.
enum eSENS
{
    SENS_BAS,
    SENS_HAUT,
    SENS_DROITE,
    SENS_GAUCHE
};

struct stAFFICHAGEIMAGE;

// The property that holds the value that is shown.
inline int nGetValeur(const CObjetVivant& cl)
{
    return cl.sProp(PROP_VALEUR).bEstVide() ? PROP_VALEURINITIALE : PROP_VALEUR;
}

// An object that is being laid out. Its caption is placed already, and the body is what that left.
struct stMESURE
{
    const CObjetVivant& cl;
    const CApparence& clApparence;
    SIZE taille;
    stDISPOSITION& st;

    void AjouteZone(int nZone, int nIndice, const RECT& rc) const { st.tabZones.push_back({nZone, nIndice, rc}); }
    // A scroll bar for nTotal units of which nVisible are shown; without a position, those that are scrolled to.
    void AjouteAscenseur(int nZone, const RECT& rc, LONG nTotal, LONG nVisible, LONG nPosition = -1) const;
    LONG nGetDefilement(int nZone, LONG nTotal, LONG nVisible) const; // the first one that is
    // By the setting of its mode: when needed, always, never.
    bool bAvecAscenseur(int nReglage, bool bDeborde) const;
};

// The panes that have a header. Once the window runs, those that begin hidden have none.
std::vector<int> tabGetVoletsMontres(const CObjetVivant& cl);

// An object that is being drawn; the DC's point (0, 0) is its corner.
struct stDESSIN
{
    const CObjetVivant& cl;
    const CApparence& clApparence;
    SIZE taille;
    const stDISPOSITION& st;
    CToile clToile;
    bool bEnfants;
    stLOOKSREGLES stRegles{};

    bool bGrise() const { return cl.bGrise(); }
    int nOpacitePale() const { return bGrise() ? 50 : 100; } // of what has colours that don't turn grey
    int nOpaciteImage(int nEtat, int nEtats) const;          // pictures without a greyed state are pale instead
    bool bTexteChoisi() const;                               // in a colour that somebody chose
    int nOptionsTexte(int nOptions = 0) const;
    // Text of a part in the object's own colour and alignment, where it has them.
    stTEXTESTYLE stGetTexte(int nPartie, const RECT& rcOu = {}) const; // of words that stand there, or anywhere
    stCADRESTYLE stGetCadre(int nPartie) const;
    // The colour of a text on that background: one that nobody chose gives way where it can't be read.
    COLORREF clAdapte(const stPLACESTYLE& stTexte, COLORREF clTexte, COLORREF clFond) const;
    // The looks of a row: its background is the object's own, where it has one, and its first colour that of its text.
    stCADRESTYLE stGetLigne(int nIndice, const RECT& rcOu = {}) const;
    COLORREF clGetFondLigne(const stCADRESTYLE& stLigne, const RECT& rcOu = {}) const; // or what is seen behind it
    // Behind rows without one: that of the frame, or what is painted there.
    COLORREF clGetFondContenu(const RECT& rcOu = {}) const;
    COLORREF clGetFondPale() const; // what greyed titles fade into: white, or the dark ground of the content
    // The background of the outer frame is seen behind that part of the content, which has none then.
    bool bCadreDerriere(int nPartie) const;
    bool bPhotoDerriere() const; // in place of the frame's ground and that of rows
    // The object's own PROP_COULEUR or PROP_COULEURFOND.
    COLORREF nGetCouleurPropre(int nId, COLORREF clSinon) const;
    int nGetEtatImage(bool bActive = true) const; // which of a picture's states it, or that part of it, shows
    // Null when there is no such zone.
    const RECT* pGetZone(int nZone, int nIndice = -1) const;
    void Ascenseur(int nZone) const;
    LONG nGetDefilement(int nZone) const;             // how much of the content lies before ZONE_VUE
    LONG nGetLigne(int nPartie, LONG nAuMoins) const; // the height of a line in the looks of a part
    // A line in the middle of its room, in the looks of a part.
    void TexteLigne(const RECT& rc, const CXYString& sTexte, int nPartie, int nH,
                    COLORREF clTexte = COULEUR_AUCUNE) const;
    // The looks of a part's texts, with the object's own colour or without; what nobody chose a colour for can be read
    // on what is painted there.
    stTEXTESTYLE stGetTexteSur(const RECT& rc, int nPartie, bool bPropre = true) const;
    // The colour of an arrow or a cross: the one that was chosen, or one that is seen on what is painted there.
    COLORREF clSigneSur(const RECT& rc, COLORREF clChoisie = COULEUR_AUCUNE) const;
    void Fleche(const RECT& rc, int nSens, COLORREF clChoisie = COULEUR_AUCUNE) const; // SENS_...
    void Croix(const RECT& rc, COLORREF clChoisie = COULEUR_AUCUNE, bool bPlus = false) const;
    void Coche(const RECT& rc, COLORREF cl) const; // a check mark without box
    void Loupe(const RECT& rc, COLORREF cl) const; // as large as the rectangle
    // A check box or radio button: 0 unchecked, 1 checked, 3 undetermined.
    void Case(const RECT& rc, int nValeur, bool bRonde) const;
};

struct stROUTINES
{
    int nType;
    void (*pfnDispose)(const stMESURE& stMesure); // null: nothing inside
    void (*pfnDessine)(const stDESSIN& stDessin);
};

// Stands in a source beside the routines that it makes known.
struct stINSCRIPTION
{
    stINSCRIPTION(std::initializer_list<stROUTINES> tabRoutines);
};

constexpr int ETATDESSIN_SURVOL = 1, ETATDESSIN_FOCUS = 3,
              ETATDESSIN_ASCENSEUR = 4; // only a style that is being edited asks for it
constexpr int LARGEURASCENSEUR = EPAISSEUR_ASCENSEUR, LARGEURBOUTON = 18, TAILLECOCHE = 13,
              ECARTCOCHE = 5;                                                           // between a box and its words
LONG nGetLargeurAscenseur(const CApparence& clApparence);                               // which looks may change
constexpr LONG HAUTEUR_OUTILS = 24;                                                     // of a bar with tools
constexpr COLORREF CL_TRAITFIN = RGB(171, 173, 179), CL_TRAITPALE = RGB(208, 211, 216); // where nobody chose a colour

inline bool bTexteNonVide(const CXYString& s) { return s.nGetLongueur() > 0; }

// What an input control shows while it is edited: its value, else the mask as a text, else the hint; and the part whose
// looks it has.
CXYString sEchantillon(const CObjetVivant& cl, int& nPartie);
int nOptionsRiches(const CObjetVivant& cl);        // for a text with looks of its own, where it may have them
CXYString sEnPoints(const CXYString& sMotDePasse); // a dot for each character
// The dotted lines that lead to an item of a tree, in the room of its sign and left of it. Levels are those of all
// items, from the top; those below the first one have no lines.
void DessineTraitsArbre(const CToile& clToile, std::span<const int> tabNiveaux, int nIndice, int nPremier,
                        const RECT& rcSigne, bool bAvecSigne);
// Whether the looks ask for the lines of a tree.
bool bAvecTraitsArbre(const CApparence& cl);
void DessineGripFenetre(const stDESSIN& st); // in its corner; a message bar has it instead
// Inside a button or the header of a pane that has the focus, unless its looks do without.
void DessineLiseret(const stDESSIN& st, const RECT& rc);
// Buttons side by side, each with its sign.
void DessineOutils(const stDESSIN& st, const RECT& rc, std::u16string_view sSignes);
std::u16string sSignesTexte(const CObjetVivant& cl); // bold, italic and underlined, by their initials

CXYString sValeurStockee(const CObjetVivant& cl); // what rules compare: the value itself, without its mask

// Display modes of pictures whose options were never set.
constexpr int IMAGE_ETIREE = 3, IMAGE_REPETEE = 4, IMAGE_PROPORTION = 6, IMAGE_REDUITE = 10;
// The picture of an image property; null when there is none, or it can't be read.
QImage clImageObjet(const CObjetVivant& cl, const CXYString& sImage);
bool bRedressePhotos(const CObjetVivant& cl);
CXYString sCheminImageMontree(const CObjetVivant& clImage); // the file that an image control shows; empty without one
SIZE GetTailleImage(const CObjetVivant& clImage);           // of that picture; 0, 0 without one
// How an object shows its pictures: as the setting says, else in that mode.
stAFFICHAGEIMAGE stGetAffichage(const CObjetVivant& cl, int nReglageOptions, int nMode);
// How many states a sign has. Signs of the catalogue have them also where nobody tells; one that has no room for as
// many as the control tells for several pictures is a single one.
int nEtatsSigne(const QImage& clImage, int nReglageOptions, int nEtats);
// Draws a state of a picture that has several side by side; the first one where there are fewer. The display options
// are those of a setting, 0 for none.
void DessineEtatImage(const stDESSIN& st, const RECT& rc, const QImage& clImage, int nReglageOptions, int nMode,
                      int nEtat, int nEtats);
// The picture in the state that the object is in; false without one.
bool bDessineImage(const stDESSIN& st, const RECT& rc, const CXYString& sImage, int nReglageOptions, int nMode,
                   int nEtats = 1);
// The picture under all else, in nine parts where the object says so.
void DessineImageFond(const stDESSIN& st, const RECT& rc, const CXYString& sImage);
bool bDessinePicto(const stDESSIN& st, const RECT& rc, const CXYString& sImage, int nReglageOptions, int nEtat);
// Draws the picture of a pane, beside its caption.
bool bDessinePictoVolet(const stDESSIN& st, const RECT& rc, const CObjetVivant& clVolet, bool bActif);
// What headers stand on: the corners of a round frame are square there.
RECT rcSousEntetes(const stDISPOSITION& st, int nCote, const stCADRESTYLE& stCadre);
// The marks of a rating, those that the value reaches chosen.
void DessineNotes(const stDESSIN& st, const RECT& rc, double dValeur);
// The pictures of a bar: behind it, and of the part that its value fills. False without one.
bool bDessineFondJauge(const stDESSIN& st, const RECT& rc);
bool bCadranPeint(const CObjetVivant& cl); // the dial has the ground of its gauge, where no picture takes its place
bool bDessineImageJauge(const stDESSIN& st, const RECT& rc, const RECT& rcPleine);
constexpr COLORREF CL_JAUGEGRISE = RGB(170, 170, 170);
// The object's nine-image decor.
stDECOR9IMAGE stGetDecor(const CObjetVivant& cl, int nReglage = PROP_ATTOPTION9IMAGES);
// The outer frame with the caption that the layout placed beside the body.
void DessineCadreEtLibelle(const stDESSIN& st);
void DessineEnfants(const stDESSIN& st, eListeVivante eListe, POINT ptOrigine);
// How much higher than usual the row is in which the controls of a looper, or of a column, are drawn.
LONG nGetAjoutDessine(const stDESSIN& st);
bool bFenetreEnCours(const CObjetVivant& cl);
// What something outside paints for the object, such as an internal window that runs there; false without.
bool bPeintContenu(const stDESSIN& st, const CObjetVivant& cl, const RECT& rc);
// A likeness that the function paints on white stands on the control's ground, or on what is seen through it.
void PeintSurSonFond(const stDESSIN& st, const RECT& rc, const std::function<void()>& fPeint);
LONG nGetHauteurRuban(const CObjetVivant& cl, LONG nSinon); // above a document: of the window that runs there
// The colour that an object without a background of its own stands on.
COLORREF nFondAutour(const CObjetVivant& cl);
// A colour that nobody chose, unless it would be lost there: then black or white. A chosen one is drawn as it is.
COLORREF clLisibleSur(COLORREF cl, COLORREF clFond);
COLORREF clLisibleSur(const stTEXTESTYLE& st, COLORREF clFond);
COLORREF clPaleSur(COLORREF clFond); // of greyed texts, hints and the like

void DessineBarreSurChamps(const stDESSIN& st); // the bar that lets the controls of its window be seen
