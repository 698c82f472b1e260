#pragma once
// The routines that lay out and draw one type of live object. What they place is also what is hit.

#include "platform/live/drawing/canvas.h"
#include "platform/live/drawing/drawing.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/objects/live_object_impl.h"

// Properties and settings that drawing reads.
enum ePROPRIETEDESSIN
{
    PROP_VALEUR = 1,
    PROP_LIBELLE = 5,
    PROP_MASQUE = 16,
    PROP_COULEUR = 20,
    PROP_COULEURFOND = 21,
    PROP_ETAT = 29,
    PROP_VALEURINITIALE = 34,
    PROP_TITRE = 35,
    PROP_MULTILIGNE = 39,
    PROP_CADRAGEH = 40,
    PROP_CADRAGEV = 41,
    PROP_RTF = 42,
    PROP_MOTDEPASSE = 43,
    PROP_TEXTEAFFICHE = 46,
    PROP_IMAGE = 52,
    PROP_IMAGEETATS = 53,
    PROP_IMAGEFOND = 54,
    PROP_IMAGEFONDETATS = 55,
    PROP_BORNEMIN = 56,
    PROP_BORNEMAX = 57,
    PROP_VERTICAL = 60,
    PROP_TYPESAISIE = 61,
    PROP_TRIABLE = 83,
    PROP_VISIBLE = 73,
    PROP_OPACITE = 135,
    PROP_LETTREAPPEL = 142,
    PROP_RETRAITGAUCHE = 149,
    PROP_CONSEIL = 153,
    PROP_SOUSLIBELLE = 163,
    PROP_BOUTONCALENDRIER = 168,
    PROP_MODELOUPE = 176, // 0: titles of columns have none
    PROP_HTML = 184,
    PROP_BOUTONCALCULATRICE = 219,
    PROP_BOUTONFERMER = 277,
    PROP_BOUTONNOUVEAU = 278,
    PROP_ONGLETDYNAMIQUE = 295,
    PROP_BOUTONSUPPRESSION = 315,
    PROP_JETONS = 368,
    PROP_JETONSUPPRIMABLE = 373,
    PROP_TAILLEPOLICEMIN = 378,

    REGLAGE_MODEASCH = 10012, // 2: never
    REGLAGE_MODEASCV = 10013,
    REGLAGE_AVECSAISIE = 10016,
    REGLAGE_NBCOLONNES = 10019,
    REGLAGE_OPTIONIMAGE = 10028,
    REGLAGE_OPTIONIMAGEFOND = 10029,
    REGLAGE_COTEVOLETS = 10031, // 0 top, 1 bottom, 2 left, 3 right
    REGLAGE_FIXEAGAUCHE = 10037,
    REGLAGE_BARRETITRE = 10042,
    REGLAGE_MENUSYSTEME = 10043,
    REGLAGE_REDUCTION = 10044,
    REGLAGE_AGRANDISSEMENT = 10045,
    REGLAGE_VOLETSPROPORTIONNELS = 10055,
    REGLAGE_NBVOLETSLIGNE = 10056,
    REGLAGE_TYPECADRE = 10058, // of a window; 2: none
    REGLAGE_FORME = 10071,
    REGLAGE_TYPEFLECHE = 10072,
    REGLAGE_ANGLESRONDS = 10073,
    REGLAGE_EPAISSEUR = 10074,
    REGLAGE_TRAITVERTICAL = 10075,
    REGLAGE_COLONNERECHERCHE = 10088,
    REGLAGE_SEPARATEURMENU = 10093,
    REGLAGE_OPTIONCOCHEE = 10094,
    REGLAGE_TITREMULTILIGNE = 10187,
    REGLAGE_MODE9IMAGES = 10102,
    REGLAGE_DECOR9IMAGE = 10103,
    REGLAGE_COLONNESPROPORTIONNELLES = 10163,
    REGLAGE_OPTIONMULTILIGNE = 10189,
    REGLAGE_OPTIONRTF = 10190,
    REGLAGE_ETIREMENT = 10234, // of a button's background: 1 in its width, 3 as nine images
    REGLAGE_NBETAPES = 10250,  // of a picture that moves, one below the other
    REGLAGE_LARGEURHALO = 10255,
    REGLAGE_HAUTEURHALO = 10256,
    REGLAGE_MODEFLECHE = 10418,    // 1: an arrow, 2: behind a line
    REGLAGE_DANSACTIONBAR = 10429, // menu options
    REGLAGE_MODEBASCULE = 10606,
    REGLAGE_CADRAGEEXTERNE = 10607,
    REGLAGE_CADRAGEINTERNE = 10608,
    REGLAGE_DEMICURSEUR = 10609,
    REGLAGE_HAUTEURAUTO = 10284,
    REGLAGE_LOOKVISTA = 10286, // options stand beside a column of pictures
    REGLAGE_HAUTEUROPTION = 10288,
    REGLAGE_RETRAITVOLETS = 10422,
    REGLAGE_MODEVOLETS = 10458, // 2: no headers
    REGLAGE_MARGELIGNEHAUT = 10585,
    REGLAGE_MARGELIGNEBAS = 10586,
    REGLAGE_MARGELIGNEGAUCHE = 10587,
    REGLAGE_MARGELIGNEDROITE = 10588,
    REGLAGE_HAUTEURLIGNE = 10589,
    REGLAGE_LARGEURIMAGE = 10157,
    REGLAGE_ETATSCOCHE = 10285,
    REGLAGE_MIRE = 10537,        // something stands for a picture that isn't there
    REGLAGE_TYPELARGEUR = 10174, // of a message-bar cell; 2: what the others leave
    REGLAGE_ICONE = 10050
};

// An object that is being laid out. Its caption is placed already, and the body is what that left.
struct stMESURE
{
    const CObjetVivant& cl;
    const CApparence& clApparence;
    SIZE taille;
    stDISPOSITION& st;

    void AjouteZone(int nZone, int nIndice, const RECT& rc) const { st.tabZones.push_back({nZone, nIndice, rc}); }
    // A scroll bar for nTotal units of which nVisible are shown.
    void AjouteAscenseur(int nZone, const RECT& rc, LONG nTotal, LONG nVisible) const;
    LONG nGetDefilement(int nZone, LONG nTotal, LONG nVisible) const; // the first one that is
    // By the setting of its mode: when needed, always, never.
    bool bAvecAscenseur(int nReglage, bool bDeborde) const;
};

// An object that is being drawn; the DC's point (0, 0) is its corner.
struct stDESSIN
{
    const CObjetVivant& cl;
    const CApparence& clApparence;
    SIZE taille;
    const stDISPOSITION& st;
    CToile clToile;
    bool bEnfants;

    bool bGrise() const { return cl.nProp(PROP_ETAT) == 4; }
    int nOptionsTexte(int nOptions = 0) const
    {
        CAny clLettre; // types without the choice always have one
        const bool bSansLettre = cl.bLitPropriete(PROP_LETTREAPPEL, clLettre) && !cl.nProp(PROP_LETTREAPPEL);
        return nOptions | (bGrise() ? CToile::GRISE : 0) | (bSansLettre ? CToile::SANSLETTREAPPEL : 0);
    }
    // Text of a part in the object's own colour and alignment, where it has them.
    stTEXTESTYLE stGetTexte(int nPartie) const;
    stCADRESTYLE stGetCadre(int nPartie) const;
    void CadreOmbre(const RECT& rc, stCADRESTYLE stCadre) const; // on the blurred shadow, if the object has one
    int nGetEtatImage() const;                                   // which of a picture's states it shows
    // Null when there is no such zone.
    const RECT* pGetZone(int nZone, int nIndice = -1) const;
    void Ascenseur(int nZone) const;
    void Fleche(const RECT& rc, int nSens, COLORREF cl) const; // 0 down, 1 up, 2 right, 3 left
    void Croix(const RECT& rc, COLORREF cl, bool bPlus = false) const;
    void Coche(const RECT& rc, COLORREF cl) const; // a check mark without box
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

constexpr int ETATDESSIN_FOCUS = 3;
constexpr int LARGEURASCENSEUR = EPAISSEUR_ASCENSEUR, LARGEURBOUTON = 18, TAILLECOCHE = 13;

inline bool bTexteNonVide(const CXYString& s) { return s.nGetLongueur() > 0; }

// What an input control shows while it is edited: its value, else the mask as a text, else the hint; and the part whose
// looks it has.
CXYString sEchantillon(const stDESSIN& st, int& nPartie);

// The data that a text or a picture is bound to, of the row that is being drawn; empty without any.
CXYString sDonneeReelle(const CObjetVivant& cl);
// While it lives, another row than the first is drawn.
class CRangeeDessinee
{
public:
    explicit CRangeeDessinee(int nRangee);
    ~CRangeeDessinee();
    CRangeeDessinee(const CRangeeDessinee&) = delete;
    CRangeeDessinee& operator=(const CRangeeDessinee&) = delete;

private:
    const int m_nAvant;
};

// Display modes of pictures whose options were never set.
constexpr int IMAGE_ETIREE = 3, IMAGE_PROPORTION = 6, IMAGE_REDUITE = 10;
// The picture of an image property; null when there is none, or it can't be read.
QImage clImageObjet(const CObjetVivant& cl, const CXYString& sImage);
// One of the states that a picture has side by side; the first one where there are fewer. The display options are those
// of a setting, 0 for none.
void DessineEtatImage(const stDESSIN& st, const RECT& rc, const QImage& clImage, int nReglageOptions, int nMode,
                      int nEtat, int nEtats);
// The picture in the state that the object is in; false without one.
bool bDessineImage(const stDESSIN& st, const RECT& rc, const CXYString& sImage, int nReglageOptions, int nMode,
                   int nEtats = 1);
// The object's nine-image decor.
stDECOR9IMAGE stGetDecor(const CObjetVivant& cl);
// The outer frame with the caption that the layout placed beside the body.
void DessineCadreEtLibelle(const stDESSIN& st);
void DessineEnfants(const stDESSIN& st, eListeVivante eListe, POINT ptOrigine);
// The colour that an object without a background of its own stands on.
COLORREF nFondAutour(const CObjetVivant& cl);

// Windows
void DisposeFenetre(const stMESURE& st);
void DessineFenetre(const stDESSIN& st);
void DisposeOptionMenu(const stMESURE& st);
void DessineOptionMenu(const stDESSIN& st);
void DisposeBarreMessage(const stMESURE& st);
void DessineBarreMessage(const stDESSIN& st);
void DessineCaseBarre(const stDESSIN& st);
void DisposeActionBar(const stMESURE& st);
void DessineActionBar(const stDESSIN& st);
// Simple controls
void DisposeSaisie(const stMESURE& st);
void DessineSaisie(const stDESSIN& st);
void DisposeLibelle(const stMESURE& st);
void DessineLibelle(const stDESSIN& st);
void DisposeBouton(const stMESURE& st);
void DessineBouton(const stDESSIN& st);
void DisposeOptions(const stMESURE& st);
void DessineOptions(const stDESSIN& st);
void DisposeBascule(const stMESURE& st);
void DessineBascule(const stDESSIN& st);
void DisposeCombo(const stMESURE& st);
void DessineCombo(const stDESSIN& st);
void DessineImage(const stDESSIN& st);
// Containers and tables
void DisposeOnglet(const stMESURE& st);
void DessineOnglet(const stDESSIN& st);
void DisposeTable(const stMESURE& st);
void DessineTable(const stDESSIN& st);
void DisposeColonne(const stMESURE& st);
void DessineRupture(const stDESSIN& st);
void DisposeSuperChamp(const stMESURE& st);
void DessineSuperChamp(const stDESSIN& st);
