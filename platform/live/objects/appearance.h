#pragma once
// Looks of live objects: one bag of attributes for all their parts, and the theme for what it lacks.

#include "base/containers/sorted_values.h"
#include "base/drawing/custom_frame_record.h"
#include "base/drawing/gradient_records.h"
#include "base/drawing/lightness.h"
#include "base/drawing/nine_image_record.h"
#include "base/values/variant_value.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"

#include <optional>
#include <utility>
#include <vector>

class CObjetVivant;
class IObjetVivant;
struct stECHELLEVIVANTE;

// A frame and a text as they are to be drawn: colours resolved, COULEUR_AUCUNE for none.
struct stCADREUNI
{
    int nType = 1;
    int nEpaisseur = 1;
    COLORREF cl1 = COULEUR_AUCUNE, cl2 = COULEUR_AUCUNE, clFond = COULEUR_AUCUNE;
    SIZE arrondi;
    int nTypeTrait = 0;
    bool bTheme = false; // nothing of the frame was ever changed
};
struct stCADRESTYLE : stCADREUNI
{
    std::optional<stDESCDEGRADE> stDegrade; // in place of the background colour, which is that in its midst
    std::optional<stCADREPERSO> stPerso;    // of a custom frame, in place of its line
    // A picture that takes the place of all that, with its states side by side.
    CXYString sImage;
    int nEtatsImage = 1;
    stDECOR9IMAGE stDecor{{1, 1, 1, 1, 1, 1, 1, 1, 1}, {4, 4, 4, 4}};
};
struct stFLOUSTYLE
{
    int nRayon = 0;   // 0: no shadow
    int nOpacite = 0; // percent
    SIZE decalage;
};
struct stTEXTESTYLE
{
    COLORREF clTexte = 0, clFond = COULEUR_AUCUNE, clOmbre = 0;
    int nH = 0, nV = 0;
    int nTypeOmbre = 0;
    LONG nDefile = 0; // how much of its lines lies above the place, out of sight
    LOGFONTW stPolice{};
    int nPartie = 0;           // whose looks these are; 0 for others
    bool bAutomatique = false; // nobody chose its colour
    COLORREF clChoisie() const { return bAutomatique ? COULEUR_AUCUNE : clTexte; }
};

// A record that a value holds as bytes; false, and the record as it was, for any other value.
bool bLitOctets(const CAny& clValeur, void* pEnregistrement, int nTaille);

// What fills their inner frame has a ground.
constexpr int AVEC_CONTENU[] = {TYPE_LISTE,     TYPE_LISTEIMAGE,        TYPE_ARBRE,
                                TYPE_TABLE,     TYPE_TABLEHIERARCHIQUE, TYPE_TABLEUR,
                                TYPE_TABLEOLAP, TYPE_ZONEREPETEE,       TYPE_ZONEMULTILIGNE};

// What the nearest container that has one gives to automatic texts, or the window; COULEUR_AUCUNE for none.
COLORREF clTextesAutomatiques(const CObjetVivant& cl);
COLORREF clAuTravers(COLORREF cl, COLORREF clFond); // as it is seen through a pale ground
constexpr COLORREF CL_GRILLE = RGB(224, 227, 231);  // of the lines between days, cells and graduations
// A pale line would glare on a dark ground: the darker that is, the less lighter the line. On one as pale as itself it
// would be lost.
COLORREF clTraitSur(COLORREF clTrait, COLORREF clFond);

class CApparence : public CImplAddRefRelease<IApparence>
{
public:
    explicit CApparence(CObjetVivant& clObjet);

    // Of any live object that has looks; with one reference.
    static CTReference<CApparence> clDe(const IObjetVivant& clObjet);
    // As it is drawn: what a combo drops has what was chosen there for its lines, and not for itself.
    static CTReference<CApparence> clVue(const CObjetVivant& clObjet);
    void Detache() { m_pclObjet = nullptr; }

    static constexpr double ARRONDI = 10; // width and height of the corners of rounded frames

    // ---- Single attributes: what was written, or else the theme's. An empty value brings the theme back.
    CAny clLit(int nPartie, int nPropriete, int nEtat = 0) const;
    void Ecrit(int nPartie, int nPropriete, int nEtat, const CAny& clValeur);
    int nLit(int nPartie, int nPropriete, int nEtat = 0) const;
    double dLit(int nPartie, int nPropriete, int nEtat = 0) const;
    CXYString sLit(int nPartie, int nPropriete, int nEtat = 0) const;
    RECT rcLit(int nPartie, int nPropriete, int nEtat = 0) const;
    void EcritRect(int nPartie, int nPropriete, int nEtat, const RECT& rc);
    LONG nDense(LONG n) const; // a length that belongs to texts: on a dense screen they are larger
    static LONG nDense(const CObjetVivant& cl, LONG n);
    void LitPolice(int nPartie, int nEtat, LOGFONTW& stPolice) const; // as it is drawn, on a dense screen too
    void LitPoliceGardee(int nPartie, int nEtat, LOGFONTW& stPolice) const;
    LONG nGetHauteurTexte(int nPartie) const; // of one line, also while it is chosen or hovered

    // The room around and between texts; the object is named by its key.
    void MetAEchelle(const stECHELLEVIVANTE& st, std::uint64_t qwObjet);
    void Reprend(const CApparence& clAutre, int nPropriete); // of all parts and states
    void Reprend(CApparence&& clAutre) { tabChange() = std::move(clAutre.tabChange()); }

    // ---- For drawing
    bool bModifiee(int nPartie) const override;
    bool bCadreModifie(int nPartie, int nEtat = 0) const;
    COLORREF clLitCouleur(int nPartie, int nPropriete, COLORREF clSinon) const; // resolved; the last where it has none
    COLORREF clLitChoisie(int nPartie, int nPropriete) const;                   // none where nobody chose
    COLORREF clLitTrait(int nPropriete, COLORREF clSinon = COULEUR_AUCUNE) const; // dims on a dark ground until chosen
    int nGetType() const { return m_nType; }
    bool bAutomatique(const stPLACESTYLE& st) const; // a colour of a text that nobody chose
    bool bFondChoisi(int nPartie) const;
    stCADRESTYLE stGetCadre(int nPartie, int nEtat = 0) const;
    stTEXTESTYLE stGetTexte(int nPartie, int nEtat = 0) const;
    int nGetPositionLibelle() const; // a line that is centred on the caption runs across it
    // The only frame of a type is drawn around the body, unless its caption stands in it.
    bool bCadreAutourCorps() const;
    stFLOUSTYLE stGetFlou() const;
    RECT rcSansPourtour(const RECT& rcChamp) const; // what the blank margins and the blurred shadow leave of a control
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
    bool bChoisi(const stPLACESTYLE& st) const;                 // no style gave it
    void FixeVue(const stPLACESTYLE& st, const CAny& clValeur); // the object isn't told
    COLORREF clSurFenetre(int nPartie) const;
    RECT rcMargesDefaut() const;                                               // beside the caption
    stPLACESTYLE stGetPlace(int nPartie, int nPropriete, int nEtat = 0) const; // under which it is kept
    const CAny* pclCherche(int nPartie, int nPropriete, int nEtat) const;
    std::optional<int> nLitTheme(int nPartie, int nPropriete) const; // while nothing else was written

    CObjetVivant* m_pclObjet; // null once it is gone
    int m_nType;
    CValeursTriees<CAny> m_tabAttributs; // by part, state and property, as in style identifiers; see tabChange

    // What they come to, by part and state, for the density that the window has: drawing asks again and again.
    using CCadres = std::vector<std::pair<int, stCADREUNI>>;
    using CTextes = std::vector<std::pair<int, stTEXTESTYLE>>;
    mutable int m_nDensiteResolue = 0;
    mutable CCadres m_tabCadres; // but for gradients, pictures and custom frames
    mutable CTextes m_tabTextes; // but for the colour that the window has for them
    void OublieResolus() const
    {
        m_tabCadres.clear();
        m_tabTextes.clear();
    }
    void SuitDensite() const;
    CValeursTriees<CAny>& tabChange() // to change them
    {
        OublieResolus();
        return m_tabAttributs;
    }
    stCADRESTYLE stResoutCadre(int nPartie, int nEtat) const;
    stTEXTESTYLE stResoutTexte(int nPartie, int nEtat) const;
};
