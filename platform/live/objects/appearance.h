#pragma once
// Looks of live objects: one bag of attributes for all their parts, and the theme for what it lacks.

#include "base/values/variant_value.h"
#include "base/drawing/gradient_records.h"
#include "base/drawing/nine_image_record.h"
#include "platform/live/interface/appearance.h"

#include <map>
#include <optional>

class IObjetVivant;

// Parts and properties, numbered as style identifiers number them. Stored.
enum ePARTIESTYLE : int
{
    PARTIE_OBJET = 0, // what belongs to no part
    PARTIE_LIBELLE = 1,
    PARTIE_CADREEXTERNE = 2, // the same object as the caption
    PARTIE_DIVERS = 3,
    PARTIE_TEXTE = 4,
    PARTIE_CADREINTERNE = 5,
    PARTIE_CONSEIL = 6,
    PARTIE_ASCENSEUR = 7,
    PARTIE_COCHE = 8,
    PARTIE_CADRECOCHE = 9,
    PARTIE_ELEMENT = 10,
    PARTIE_SELECTION = 11,
    PARTIE_TITRECOLONNE = 13,
    PARTIE_LIGNEPAIRE = 14,
    PARTIE_LIGNEIMPAIRE = 15,
    PARTIE_VOLETINACTIF = 23,
    PARTIE_VOLETACTIF = 24,
    PARTIE_FONDASCENSEUR = 31,
    PARTIE_BOUTONSURVOL = 34,
    PARTIE_BOUTONENFONCE = 35,
    PARTIE_SOUSLIBELLE = 43,
    PARTIE_RUPTURE = 59,
    PARTIE_MENU = 69,
    PARTIE_MENUSELECTION = 70,
    PARTIE_BOUTONFOCUS = 72,
    PARTIE_CADREFOCUS = 78
};

enum eATTRIBUTSTYLE : int
{
    ATTRIBUT_POLICE = 1, // the whole font
    ATTRIBUT_TYPEOMBRE = 8,
    ATTRIBUT_COULEUROMBRE = 9,
    ATTRIBUT_COULEURTEXTE = 10,
    ATTRIBUT_TYPECADRE = 21,
    ATTRIBUT_ARRONDIHAUTEUR = 22,
    ATTRIBUT_ARRONDILARGEUR = 23,
    ATTRIBUT_IMAGECADRE = 24,
    ATTRIBUT_DECOR9IMAGE = 25,
    ATTRIBUT_NBETATSIMAGE = 26,
    ATTRIBUT_AVECDEGRADE = 27,
    ATTRIBUT_DEGRADE = 28,
    ATTRIBUT_EPAISSEUR = 30,
    ATTRIBUT_TYPETRAIT = 31,
    ATTRIBUT_MARGES = 32,
    ATTRIBUT_COULEUR = 39,
    ATTRIBUT_COULEUR2 = 40,
    ATTRIBUT_COULEURFOND = 41,
    ATTRIBUT_POSITIONLIBELLE = 43,
    ATTRIBUT_ALIGNEMENTH = 44,
    ATTRIBUT_ALIGNEMENTV = 45,
    ATTRIBUT_ALIGNEMENTIMAGEH = 46,
    ATTRIBUT_ALIGNEMENTIMAGEV = 47,
    ATTRIBUT_THEME = 48,
    ATTRIBUT_IMAGEASCV = 53,
    ATTRIBUT_IMAGEASCH = 54,
    ATTRIBUT_HAUTEURLIGNE = 57,
    ATTRIBUT_HAUTEUR = 58,
    ATTRIBUT_IMAGEPICTOTITRE = 61,
    ATTRIBUT_COULEURSEPARATEURV = 63,
    ATTRIBUT_TYPESEPARATEURV = 64,
    ATTRIBUT_COULEURSEPARATEURH = 65,
    ATTRIBUT_TYPESEPARATEURH = 66,
    ATTRIBUT_LIBELLEAFFICHE = 114,
    ATTRIBUT_AVECFLECHES = 132,
    ATTRIBUT_OPACITESEPARATEUR = 139,
    ATTRIBUT_CADREPERSO = 146,
    ATTRIBUT_IMAGECOCHE = 149,
    ATTRIBUT_COCHEADROITE = 151,
    ATTRIBUT_FOCUSPERSO = 161,

    // Without a number of their own among the style properties
    ATTRIBUT_COULEURFONDTEXTE = 4000,
    ATTRIBUT_MARGESCORPS = 4001,
    ATTRIBUT_TAILLELIBELLE1 = 4002,
    ATTRIBUT_TAILLELIBELLE2 = 4003,
    ATTRIBUT_AJOUTGAUCHE = 4004,
    ATTRIBUT_IMAGESTYLE = 4010 // and the eleven after it
};

// Where a caption stands. Those at the left share their line with the body.
enum ePOSITIONLIBELLE : int
{
    LIBELLE_DESSUS = 0, // above the frame
    LIBELLE_GAUCHEDEHORS = 1,
    LIBELLE_ACHEVAL = 2, // across the frame's upper line
    LIBELLE_DANSCADRE = 3,
    LIBELLE_GAUCHE = 4
};

// A frame and a text as they are to be drawn: colours resolved, COULEUR_AUCUNE for none.
struct stCADRESTYLE
{
    int nType = 1;
    int nEpaisseur = 1;
    COLORREF cl1 = COULEUR_AUCUNE, cl2 = COULEUR_AUCUNE, clFond = COULEUR_AUCUNE;
    SIZE arrondi;
    int nTypeTrait = 0;
    bool bTheme = false;                    // nothing of the frame was ever changed
    std::optional<stDESCDEGRADE> stDegrade; // in place of the background colour
    // A picture that takes the place of all that, with its states side by side.
    CXYString sImage;
    int nEtatsImage = 1;
    stDECOR9IMAGE stDecor{{1, 1, 1, 1, 1, 1, 1, 1, 1}, {4, 4, 4, 4}};
};
struct stTEXTESTYLE
{
    COLORREF clTexte = 0, clFond = COULEUR_AUCUNE, clOmbre = 0;
    int nH = 0, nV = 0;
    int nTypeOmbre = 0;
    LOGFONTW stPolice{};
};

// A record that a value holds as bytes; false, and the record as it was, for any other value.
bool bLitOctets(const CAny& clValeur, void* pEnregistrement, int nTaille);

class CApparence : public CImplAddRefRelease<IApparence>
{
public:
    explicit CApparence(IObjetVivant& clObjet);

    // Of any live object that has looks; with one reference.
    static CTReference<CApparence> clDe(const IObjetVivant& clObjet);
    void Detache() { m_pclObjet = nullptr; }

    // ---- Single attributes: what was written, or else the theme's. An empty value brings the theme back.
    CAny clLit(int nPartie, int nPropriete, int nEtat = 0) const;
    void Ecrit(int nPartie, int nPropriete, int nEtat, const CAny& clValeur);
    int nLit(int nPartie, int nPropriete, int nEtat = 0) const;
    double dLit(int nPartie, int nPropriete, int nEtat = 0) const;
    CXYString sLit(int nPartie, int nPropriete, int nEtat = 0) const;
    RECT rcLit(int nPartie, int nPropriete, int nEtat = 0) const;
    void EcritRect(int nPartie, int nPropriete, int nEtat, const RECT& rc);
    void LitPolice(int nPartie, int nEtat, LOGFONTW& stPolice) const;

    void Reprend(const CApparence& clAutre, int nPropriete); // of all parts and states

    // ---- For drawing
    bool bModifiee(int nPartie) const override;
    stCADRESTYLE stGetCadre(int nPartie, int nEtat = 0) const;
    stTEXTESTYLE stGetTexte(int nPartie, int nEtat = 0) const;
    // What the caption and the margins leave of a control's rectangle, and where the caption stands beside it. The
    // caption's rectangle is empty when there is none to show.
    void PlaceLibelle(const RECT& rcChamp, RECT& rcLibelle, RECT& rcCadre, RECT& rcCorps) const;

    // ---- IApparence
    ILibelle* pGetCadreLibelle() override { return pGetLibelle(PARTIE_LIBELLE); }
    ICadre* pGetCadre(int nPartie, int nEtat = 0) override { return pGetLibelle(nPartie, nEtat); }
    ILibelle* pGetLibelle(int nPartie, int nEtat = 0) override;
    ITexteStyle* pGetTexte(int nPartie, int nEtat = 0) override;
    IStyleAscenseur* pGetAscenseur() override;
    ICadre* pGetCadreFocus() override { return pGetLibelle(PARTIE_CADREFOCUS); }
    IObjetLibelle* pGetObjetLibelle() override;
    ICadre* pGetCadreInterne() override { return pGetLibelle(PARTIE_CADREINTERNE); }

    bool bSuitTheme() const override { return nLit(PARTIE_OBJET, ATTRIBUT_THEME); }
    void FixeSuitTheme(bool bTheme) override;
    bool bFocusPersonnalise() const override { return nLit(PARTIE_CADREFOCUS, ATTRIBUT_FOCUSPERSO); }
    void FixeFocusPersonnalise(bool bPerso) override;
    CXYString sGetImageStyle(int n) const override;
    void FixeImageStyle(int n, const CXYString& sImage) override;
    IBlocStyle* pGetBloc(int nPartie, int nPropriete, int nEtat = 0) override;
    bool bLitAttribut(int nPartie, int nPropriete, int nEtat, CAny& clValeur) const override;
    void EcritAttribut(int nPartie, int nPropriete, int nEtat, const CAny& clValeur) override;

    void Ecrit(CKXBuffer& clBuffer) const override;
    void Lit(CKXBuffer& clBuffer) override;

private:
    const CAny* pclCherche(int nPartie, int nPropriete, int nEtat) const;
    std::optional<int> nLitTheme(int nPartie, int nPropriete) const; // while nothing else was written
    bool bCadreModifie(int nPartie, int nEtat) const;

    IObjetVivant* m_pclObjet; // null once it is gone
    int m_nType;
    std::map<int, CAny> m_tabAttributs; // by part, state and property, as in style identifiers
};
