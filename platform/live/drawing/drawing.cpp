// Entry points of layout and drawing, and what all types share.
#include "platform/live/drawing/type_routines.h"

#include "base/drawing/lightness.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/outer_background.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/images/images.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/only_frame.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/row_contents.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/live_window_impl.h"

#include "base/text/dates_and_colours.h"

#include <algorithm>
#include <map>
#include <optional>
#include <string>

namespace {
std::map<int, stROUTINES>& clGetRoutines()
{
    static std::map<int, stROUTINES> s_clRoutines;
    return s_clRoutines;
}

void DessineBarreOutil(const stDESSIN& st);

const stINSCRIPTION s_stBarre{{TYPE_BARREOUTIL, nullptr, DessineBarreOutil}};

// A container shows what it holds, anything else a box with the name of its type, until it runs.
void DessineBoite(const stDESSIN& st)
{
    const bool bConteneur = st.cl.stGetType().bListeExiste(eListeVivante::CHAMPS);
    const RECT rc = st.st.rcCorps;
    if (st.cl.nNb(eListeVivante::CHAMPS)) return;
    const int nCadre = st.cl.stGetType().bPlace; // of the control around a pane
    if (bPeintContenu(st, st.cl, rcGonfle(rc, -nCadre, -nCadre))) return;
    if (st.cl.nReglage(REGLAGE_ENCOURS) || (bConteneur && st.cl.stGetType().bPlace)) return;
    if (!bConteneur) st.clToile.Remplit(rc, RGB(250, 250, 250));
    st.clToile.Contour(rc, RGB(200, 204, 210));
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_CONSEIL);
    stTexte.nH = stTexte.nV = 1;
    const CXYString sLibelle(st.cl.stGetType().sLibelle.c_str());
    st.clToile.Texte(rcGonfle(rc, -4, -2), sLibelle, stTexte, CToile::PLUSIEURSLIGNES);
}
void DessineBarreOutil(const stDESSIN& st)
{
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    // The window may have a colour for all of its toolbars.
    if (const CFenetreVivante* pclFenetre = st.cl.pGetFenetreVivante(); pclFenetre && stCadre.clFond > 0xFFFFFF)
        if (const auto cl = static_cast<COLORREF>(pclFenetre->nReglage(PROP_ATTCOULEURFONDBARRE));
            cl != COULEUR_NON_FIXEE)
            stCadre.clFond = nResoutCouleur(cl);
    st.clToile.Cadre(st.st.rcCadre, stCadre);
    DessineBoite(st);
}

// Black or white, whichever is seen, unless a colour was chosen for them.
COLORREF nGetCouleurAutomatique(const CObjetVivant& cl, COLORREF clFond)
{
    const COLORREF clChoisie = clTextesAutomatiques(cl);
    return clChoisie <= 0xFFFFFF ? clChoisie : nTexteSur(clFond > 0xFFFFFF ? nFondAutour(cl) : clFond);
}

constexpr stROUTINES s_stBoite = {0, nullptr, DessineBoite};

const stROUTINES& stGetRoutines(int nType)
{
    const auto it = clGetRoutines().find(nType);
    return it == clGetRoutines().end() ? s_stBoite : it->second;
}

// Controls with a caption of their own beside what they show. Of the others it is the content, or a container shows it.
bool bLibelleAPart(const stTYPEVIVANT& st)
{
    constexpr int s_tabSans[] = {1, 3, 4, 11, 16, 18, 20, 29, 72, 87, 118, 119};
    return st.taille.cx && !std::ranges::binary_search(s_tabSans, st.nType);
}

void Dispose(const CObjetVivant& cl, const CApparence& clApparence, SIZE taille, stDISPOSITION& st)
{
    const RECT rc{0, 0, taille.cx, taille.cy};
    st.rcCadre = st.rcCorps = st.rcClient = rc;
    if (bLibelleAPart(cl.stGetType())) {
        clApparence.PlaceLibelle(rc, st.rcLibelle, st.rcCadre, st.rcCorps);
        st.rcClient = st.rcCorps;
        if (!bVide(st.rcLibelle)) st.tabZones.push_back({ZONE_LIBELLE, -1, st.rcLibelle});
    }
    const auto pfnDispose = stGetRoutines(cl.nGetType()).pfnDispose;
    if (pfnDispose) pfnDispose({cl, clApparence, taille, st});
}
} // namespace

stINSCRIPTION::stINSCRIPTION(std::initializer_list<stROUTINES> tabRoutines)
{
    for (const stROUTINES& st : tabRoutines) clGetRoutines()[st.nType] = st;
}

// ---- Entry points ---------------------------------------------------------------------------------------------------

IApparence* pCreeApparence(CObjetVivant& clObjet)
{
    return clObjet.nGetType() == GENREVIVANT_ITEM ? nullptr : new CApparence(clObjet);
}
void DetacheApparence(IApparence& clApparence) { static_cast<CApparence&>(clApparence).Detache(); }

void DisposeVivant(const CObjetVivant& clObjet, stDISPOSITION& stDisposition)
{
    const bool bLien = clObjet.nGetType() == TYPE_LIENGRAPHIQUE; // a link's size comes from its layout
    if (const auto clApparence = CApparence::clVue(clObjet))
        Dispose(clObjet, *clApparence, bLien ? SIZE{} : clObjet.GetTaille(), stDisposition);
}

// So that its looks can be judged on a control whose content fits. A range slider wears them itself.
static void DessineAscenseurExemple(const stDESSIN& st)
{
    constexpr LONG TOTAL = 3, VISIBLE = 1;
    if (st.cl.nGetType() == TYPE_RANGESLIDER || st.pGetZone(ZONE_ASCENSEURV) || st.pGetZone(ZONE_ASCENSEURH)) return;
    const RECT rc = rcGonfle(st.st.rcCorps, -1, -1);
    stDISPOSITION stExemple = st.st;
    stMESURE{st.cl, st.clApparence, st.taille, stExemple}.AjouteAscenseur(
        ZONE_ASCENSEURV,
        {std::max(rc.left, rc.right - nGetLargeurAscenseur(st.clApparence)), rc.top, rc.right, rc.bottom}, TOTAL,
        VISIBLE);
    stDESSIN{st.cl, st.clApparence, st.taille, stExemple, st.clToile, st.bEnfants}.Ascenseur(ZONE_ASCENSEURV);
}

namespace {
// Where the frame's line stops beside a caption that stands across it.
// A coloured one goes on behind the whole caption.
RECT rcLibelleSurTrait(const stDESSIN& st)
{
    const RECT& rc = st.st.rcLibelle;
    if (bVide(rc) || st.clApparence.nGetPositionLibelle() != LIBELLE_ACHEVAL) return {};
    const LONG nTexte = TailleTexte(st.clApparence.stGetTexte(PARTIE_LIBELLE).stPolice, st.cl.sProp(PROP_LIBELLE)).cx;
    const bool bCouleur = st.stGetCadre(PARTIE_CADREEXTERNE).clFond <= 0xFFFFFF;
    return {rc.left - 3, bCouleur ? rc.top : st.st.rcCadre.top, std::min(rc.right, rc.left + nTexte + 3), rc.bottom};
}

// Rows, titles, buttons and scroll bars are square: what they cover outside a round frame is given back in the end.
class CCoinsRonds
{
public:
    CCoinsRonds(const stDESSIN& st, int nPartie, const RECT& rc) : m_clToile(st.clToile), m_rc(rc)
    {
        constexpr int COINS_CACHES[] = {TYPE_LISTE,          TYPE_TABLE,           TYPE_ARBRE,
                                        TYPE_LISTEIMAGE,     TYPE_ZONEREPETEE,     TYPE_TABLEHIERARCHIQUE,
                                        TYPE_TABLEOLAP,      TYPE_TABLEAUDEBORD,   TYPE_TABLEUR,
                                        TYPE_ZONEMULTILIGNE, TYPE_IMAGE,           TYPE_JAUGE,
                                        TYPE_JAUGEINFINIE,   TYPE_PANNEAUDOCKABLE, TYPE_BOITEAOUTILS,
                                        TYPE_RUBAN,          TYPE_COMBO,           TYPE_COMBOTABLE,
                                        TYPE_INTERRUPTEUR,   TYPE_SELECTEUR};
        constexpr LONG A_PEINE = 8;                                                    // so little stays unseen
        const bool bDefile = st.cl.nGetType() == TYPE_SAISIE && st.pGetZone(ZONE_VUE); // fields of several lines
        if (!bBordeParTheme(st.cl.nGetType()) && !std::ranges::count(COINS_CACHES, st.cl.nGetType()) && !bDefile)
            return;
        m_stCadre = st.stGetCadre(nPartie);
        if (std::min(m_stCadre.arrondi.cx, m_stCadre.arrondi.cy) <= A_PEINE || !nGetEpaisseurCadre(m_stCadre) ||
            clGetDedansCadre(m_stCadre, QRectF(0, 0, rc.nLargeur(), rc.nHauteur())).isEmpty())
            return; // square frames and pictures hide nothing of the content
        m_clDessous = m_clToile.clDessous(rc);
        m_rcLibelle =
            st.cl.nGetType() == TYPE_RUBAN ? rcSousEntetes(st.st, CCote::HAUT, m_stCadre) : rcLibelleSurTrait(st);
    }
    CCoinsRonds(const CCoinsRonds&) = delete;
    CCoinsRonds& operator=(const CCoinsRonds&) = delete;
    ~CCoinsRonds()
    {
        if (m_clDessous.style() == Qt::NoBrush) return;
        const CDecoupe clDecoupe(m_clToile.hGet(), m_rc);
        ExcludeClipRect(m_clToile.hGet(), m_rcLibelle.left, m_rcLibelle.top, m_rcLibelle.right, m_rcLibelle.bottom);
        m_clToile.Peint(m_rc, [&](QPainter& clPeintre, const QRect& rcQt) {
            QPainterPath clTout;
            clTout.addRect(rcQt);
            clPeintre.setRenderHint(QPainter::Antialiasing);
            clPeintre.fillPath(clTout - clGetDedansCadre(m_stCadre, rcQt), m_clDessous);
        });
        m_clToile.Cadre(m_rc, stSansFond(m_stCadre));
    }

private:
    const CToile& m_clToile;
    RECT m_rc, m_rcLibelle{};
    stCADRESTYLE m_stCadre;
    QBrush m_clDessous;
};

// What the focus is shown around: options, which begin at the edge of their control, may leave much of it empty.
RECT rcFocus(const stDESSIN& st)
{
    if (st.cl.nGetType() != TYPE_INTERRUPTEUR && st.cl.nGetType() != TYPE_SELECTEUR) return st.st.rcCorps;
    RECT rcOptions{};
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces) UnionRect(&rcOptions, &rcOptions, &stPlace.rc);
    return IntersectRect(&rcOptions, &rcOptions, &st.st.rcCorps) ? rcGonfle(rcOptions, 3, 0) : st.st.rcCorps;
}

// A round frame takes the colour.
void TraceFocus(const stDESSIN& st, LONG nDedans, COLORREF cl)
{
    for (const auto& [nPartie, rc] :
         {std::pair{PARTIE_CADREINTERNE, st.st.rcCorps}, {PARTIE_CADREEXTERNE, st.st.rcCadre}}) {
        stCADRESTYLE stCadre = stSansFond(st.stGetCadre(nPartie));
        if (clGetDedansCadre(stCadre, QRectF(0, 0, rc.nLargeur(), rc.nHauteur())).isEmpty()) continue;
        stCadre.cl1 = cl;
        if (stCadre.stPerso)
            for (STTraitCadre& stTrait : stCadre.stPerso->tabTraits) stTrait.cl = cl;
        return st.clToile.Cadre(rcGonfle(rc, -nDedans, -nDedans), stCadre);
    }
    st.clToile.Contour(rcGonfle(rcFocus(st), -nDedans, -nDedans), cl);
}

// Buttons and tabs mark it in their own way, without looks for it.
void DessineFocus(const stDESSIN& st)
{
    constexpr int SAISIES[] = {
        TYPE_SAISIE,     TYPE_COMBO,  TYPE_COMBOTABLE, TYPE_INTERRUPTEUR,      TYPE_SELECTEUR, TYPE_BASCULE,
        TYPE_SPIN,       TYPE_POTAR,  TYPE_POTARROT,   TYPE_RANGESLIDER,       TYPE_NOTATION,  TYPE_LISTE,
        TYPE_LISTEIMAGE, TYPE_ARBRE,  TYPE_TABLE,      TYPE_TABLEHIERARCHIQUE, TYPE_TABLEOLAP, TYPE_TABLEUR,
        TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING,   TYPE_ZONEREPETEE};
    const RECT rc = rcFocus(st);
    if (st.clApparence.bFocusPersonnalise()) return st.clToile.Cadre(rc, st.clApparence.stGetCadre(PARTIE_CADREFOCUS));
    const int nType = st.cl.nGetType();
    if (!bFenetreEnCours(st.cl) || !std::ranges::count(SAISIES, nType)) return;
    // Templates of looks have no colour for it. That of their captions suits them.
    const CFenetreVivante* pclFenetre = st.cl.pGetFenetreVivante();
    const bool bGabarit = pclFenetre && bTexteNonVide(pclFenetre->sReglage(PROP_ATTGABARIT));
    const COLORREF clVoulue = bGabarit ? st.clApparence.stGetTexte(PARTIE_LIBELLE).clTexte : RGB(0, 90, 158);
    const RECT rcBord{rc.left, rc.bottom - 3, rc.right, rc.bottom - 1}; // the slide of a switch ends above
    const COLORREF clFocus = clLisibleSur(clVoulue, clGetFondPeint(st.clToile.hGet(), rcBord));
    // On a pale field in a dark window or band, it would look like that: another one around it tells them apart.
    const COLORREF clAutour = clGetFondPeint(st.clToile.hGet(), {rc.left - 2, rc.top, rc.left, rc.bottom});
    const bool bPerdu = nEcartGris(clFocus, clAutour <= 0xFFFFFF ? clAutour : nFondAutour(st.cl)) < ECART_LISIBLE;
    if (bPerdu) TraceFocus(st, 0, nTexteSur(clFocus));
    TraceFocus(st, bPerdu, clFocus);
}
} // namespace

// What turns nothing grey by itself is pale as a whole.
static bool bPalitEntier(int nType)
{
    constexpr int PALES[] = {TYPE_CALENDRIER, TYPE_AGENDA,     TYPE_PLANNING,   TYPE_TIMELINE,      TYPE_GANTT,
                             TYPE_OLE,        TYPE_ACTIVEX,    TYPE_DOTNET,     TYPE_XAML,          TYPE_WEBCAM,
                             TYPE_CONFERENCE, TYPE_MULTIMEDIA, TYPE_CARTE,      TYPE_PUBLICITE,     TYPE_CUBE,
                             TYPE_CODEBARRE,  TYPE_FORME,      TYPE_LECTEURPDF, TYPE_DOCUMENTTEXTE, TYPE_IMAGE};
    return std::ranges::count(PALES, nType) != 0;
}

int nOpaciteDe(const CObjetVivant& cl)
{
    return pstGetProprieteVivante(PROP_OPACITE)->bExistePour(cl.nGetType()) ? cl.nProp(PROP_OPACITE) : 100;
}

// Draws the controls inside, and what a window has over them.
static void DessineChamps(const stDESSIN& st)
{
    const HDC hdc = st.clToile.hGet();
    const RECT& rcClient = st.st.rcClient;
    const bool bFenetre = st.cl.pCastFenetreConst() != nullptr;
    const bool bZone = st.cl.nGetType() == TYPE_ZONEREPETEE; // controls of a looper stand in its first row
    const bool bChamps = st.bEnfants && st.cl.nNb(eListeVivante::CHAMPS) > 0;
    if (bChamps && !(bZone && bSansCellule(st.cl))) {
        std::optional<CRangeeDessinee> clPremiere;
        if (bZone) clPremiere.emplace(0);
        const CDecoupe clVue(hdc, st.st.rcVueChamps.value_or(RECT{0, 0, st.taille.cx, st.taille.cy}));
        DessineEnfants(st, eListeVivante::CHAMPS,
                       bFenetre ? st.cl.GetOrigineEnfants() : POINT{rcClient.left, rcClient.top});
    }
    if (!bFenetre) return;
    {
        const CRepere clCoin(hdc, {-rcClient.left, -rcClient.top, 0, 0}, false);
        DessineBarreSurChamps(st);
        if (!bChamps) return;
        DessineAscenseurs(st);
    }
    if (st.pGetZone(ZONE_ASCENSEURH) && st.pGetZone(ZONE_ASCENSEURV)) DessineGripFenetre(st); // bars leave the corner
}

void DessineVivant(const CObjetVivant& clObjet, HDC hdc, const RECT& rc, bool bEnfants)
{
    if (bVide(rc) || !RectVisible(hdc, &rc) || !clObjet.bVisible()) return;
    const auto clApparence = CApparence::clVue(clObjet);
    if (!clApparence) return;

    // A column's control is shown in cells of another size than its own.
    const SIZE taille = rc.GetTaille();
    const CContenuRangee clContenu(clObjet);
    CValeurRangee clValeur(clObjet);
    stLOOKSREGLES stRegles = stGetLooksRegles(clObjet); // what they give it counts as its own
    if (stRegles.bCache) return;
    if (stRegles.bGrise) stRegles.tabProprietes.emplace_back(PROP_ETATINITIAL, CAny(int{CObjetVivant::GRISE}));
    clValeur.Donne(clObjet, stRegles.tabProprietes);
    const bool bPropre = clValeur.bPropre() && !clObjet.bEtatParRangee() &&
                         (clObjet.pCastFenetreConst() || taille == clObjet.GetTaille());
    stDISPOSITION stAutre;
    if (!bPropre) Dispose(clObjet, *clApparence, taille, stAutre);
    const stDISPOSITION& st = bPropre ? clObjet.stGetDisposition() : stAutre;

    const CRepere clRepere(hdc, rc, clObjet.nNb(eListeVivante::CHAMPS) > 0);
    const stDESSIN stDessin{clObjet, *clApparence, taille, st, CToile(hdc), bEnfants, stRegles};
    const int nOpacite = bPalitEntier(clObjet.nGetType()) ? stDessin.nOpacitePale() : 100;
    const RECT rcEntier{0, 0, taille.cx, taille.cy};
    const CTransparence clTransparence(hdc, rcEntier, clObjet.pCastFenetreConst() ? 100 : nOpaciteDe(clObjet));
    if (nOpacite < 100 && bUnSeulCadre(clObjet.nGetType())) // a dark window would be seen through its ground
        stDessin.clToile.Remplit(st.rcCorps, stDessin.stGetCadre(PARTIE_CADREINTERNE).clFond);
    const CTransparence clPale(hdc, rcEntier, nOpacite);
    const bool bLibelle = bLibelleAPart(clObjet.stGetType());
    const auto Dessine = [&](const stDESSIN& stOu) {
        const CCoinsRonds clDehors(stOu, PARTIE_CADREEXTERNE, st.rcCadre);
        if (bLibelle) DessineCadreEtLibelle(stOu);
        const CCoinsRonds clDedans(stOu, PARTIE_CADREINTERNE,
                                   clObjet.nGetType() == TYPE_RUBAN ? st.rcClient : st.rcCorps);
        stGetRoutines(clObjet.nGetType()).pfnDessine(stOu);
    };
    if (bLibelle || clObjet.nGetType() == TYPE_LIBELLE)
        if (const stFLOUSTYLE stFlou = clApparence->stGetFlou(); stFlou.nRayon && !bTextesVisites())
            stDessin.clToile.OmbreFloue(taille, stFlou, [&](const CToile& clToile) {
                Dessine({clObjet, *clApparence, taille, st, clToile, bEnfants, stRegles});
            });
    Dessine(stDessin);
    stDessin.clToile.RepasseContour(st.rcCorps);
    if (clObjet.nGetEtatDessin() == ETATDESSIN_FOCUS) DessineFocus(stDessin);
    if (clObjet.nGetEtatDessin() == ETATDESSIN_ASCENSEUR) DessineAscenseurExemple(stDessin);
    DessineChamps(stDessin);
}

// The background of the whole object, none where others are seen through it.
static COLORREF clSonFond(const CObjetVivant& cl)
{
    const COLORREF clPropre = nResoutCouleur(static_cast<COLORREF>(cl.nProp(PROP_COULEURFOND)));
    const auto clApparence = clPropre > 0xFFFFFF ? CApparence::clDe(cl) : nullptr;
    const int nPartie = cl.nGetType() == TYPE_ONGLET ? PARTIE_VOLETACTIF : PARTIE_LIBELLE;
    return clApparence ? clApparence->stGetCadre(nPartie).clFond : clPropre;
}

COLORREF stDESSIN::clAdapte(const stPLACESTYLE& stTexte, COLORREF clTexte, COLORREF clFond) const
{
    const bool bChoisie = !clApparence.bAutomatique(stTexte) || clTexte == clTextesAutomatiques(cl);
    return bChoisie ? clTexte : clLisibleSur(clTexte, clFond);
}

void DessineCadreEtLibelle(const stDESSIN& st)
{
    const RECT& rc = st.st.rcLibelle;
    stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREEXTERNE);
    // A background of its own is that of the body: a caption beside it keeps the frame's.
    const COLORREF clPropre = st.nGetCouleurPropre(PROP_COULEURFOND, COULEUR_AUCUNE);
    const bool bACote = !bVide(rc) && st.clApparence.nGetPositionLibelle() == LIBELLE_GAUCHE && clPropre <= 0xFFFFFF;
    // What is round has that ground itself.
    const bool bRond = clPropre <= 0xFFFFFF &&
                       (bCadranPeint(st.cl) || (std::ranges::count(AVEC_CONTENU, st.cl.nGetType()) &&
                                                bCadreArrondi(st.clApparence.stGetCadre(PARTIE_CADREINTERNE).nType)));
    if (bACote || bRond) stCadre.clFond = st.clApparence.stGetCadre(PARTIE_CADREEXTERNE).clFond;
    st.clToile.Cadre(st.st.rcCadre, stCadre);
    if (bACote && !bRond) st.clToile.Remplit(st.st.rcCorps, clPropre);
    if (bVide(rc)) return;
    const CXYString sLibelle = st.cl.sProp(PROP_LIBELLE);
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_LIBELLE);
    if (rc.bottom <= st.st.rcCorps.top) stTexte.nV = 1; // above, it is as high as its text
    if (const RECT rcTrou = rcLibelleSurTrait(st); !bVide(rcTrou)) {
        stTexte.nH = 0;
        st.clToile.Remplit(rcTrou, stCadre.clFond <= 0xFFFFFF ? stCadre.clFond : nFondAutour(st.cl));
    }
    stTexte.clTexte = clLisibleSur(stTexte, clGetFondPeint(st.clToile.hGet(), rcMots(rc, sLibelle, stTexte)));
    const bool bLignes =
        rc.nHauteur() > 2 * -stTexte.stPolice.lfHeight && rc.nHauteur() >= 2 * TailleTexte(stTexte.stPolice, u"Ag").cy;
    // The caption's colour suits the background by now, or was chosen.
    int nOptions = st.nOptionsTexte(bLignes ? CToile::PLUSIEURSLIGNES : 0) & ~CToile::AUTREFOND;
    // Types that leave no choice always mark their call letter.
    if (!pstGetProprieteVivante(PROP_LETTREAPPELLIBELLE)->bExistePour(st.cl.nGetType()))
        nOptions &= ~CToile::SANSLETTREAPPEL;
    st.clToile.Texte(rc, sLibelle, stTexte, nOptions);
}

void DessineEnfants(const stDESSIN& st, eListeVivante eListe, POINT ptOrigine)
{
    const CTextesRangee clTextes(st, ptOrigine);
    const std::vector<RECT> tabPlaces = tabGetPlaces(st.cl, eListe, nGetAjoutDessine(st));
    RECT rcVue, rcCommun;
    GetClipBox(st.clToile.hGet(), &rcVue);
    InflateRect(&rcVue, 1, 1); // a zoom rounds it
    for (std::size_t i = 0; const auto& clEnfant : st.cl.tabGet(eListe)) {
        const RECT rc = rcDecale(tabPlaces[i++], ptOrigine.x, ptOrigine.y);
        if (IntersectRect(&rcCommun, &rc, &rcVue)) DessineVivant(*clEnfant, st.clToile.hGet(), rc, true);
    }
}

// ---- What types share -----------------------------------------------------------------------------------------------

COLORREF nFondAutour(const CObjetVivant& cl)
{
    for (const CObjetVivant* pcl = cl.pGetParentVivant(); pcl; pcl = pcl->pGetParentVivant())
        if (const COLORREF clFond = clSonFond(*pcl); clFond <= 0xFFFFFF) return clFond;
    return GetSysColor(COLOR_3DFACE);
}

COLORREF clLisibleSur(COLORREF cl, COLORREF clFond)
{
    const bool bSienne = cl && cl <= 0xFFFFFF; // else it is black where nothing is known of the ground
    return bSienne && (clFond > 0xFFFFFF || nEcartGris(cl, clFond) >= ECART_LISIBLE) ? cl : nTexteSur(clFond);
}

COLORREF clLisibleSur(const stTEXTESTYLE& st, COLORREF clFond)
{
    return st.bAutomatique ? clLisibleSur(st.clTexte, clFond) : st.clTexte;
}

namespace {
// The one that all parts of the control have; none when it keeps its colours part by part.
COLORREF nCouleurCommune(const CObjetVivant& cl, int nId)
{
    return stPlaceCouleurPropre(cl.nGetType(), nId == PROP_COULEUR)
               ? COULEUR_AUCUNE
               : nResoutCouleur(static_cast<COLORREF>(cl.nProp(nId)));
}

// Chosen as such: without a choice, the looks have the background.
bool bFondTransparent(const CObjetVivant& cl)
{
    return !stPlaceCouleurPropre(cl.nGetType(), false) &&
           static_cast<COLORREF>(cl.nProp(PROP_COULEURFOND)) == COULEUR_TRANSPARENT;
}

} // namespace

bool stDESSIN::bTexteChoisi() const
{
    const auto stTexte = stPlaceCouleurPropre(cl.nGetType(), true);
    return stTexte ? !clApparence.bAutomatique(*stTexte) : nCouleurCommune(cl, PROP_COULEUR) <= 0xFFFFFF;
}

int stDESSIN::nOptionsTexte(int nOptions) const
{
    CAny clLettre; // types without the choice always have one
    const bool bSansLettre =
        cl.bLitPropriete(PROP_LETTREAPPELLIBELLE, clLettre) && (clLettre.bEstVide() || !clLettre.nVersEntier());
    const CFenetreVivante* pclFenetre = cl.pGetFenetreVivante();
    const bool bClavier = !pclFenetre || !pclFenetre->nGetPlateforme(); // phones have none
    // The looks chose their colours for their own backgrounds, not for one that the whole control has.
    const bool bAutreFond =
        !bTexteChoisi() && (nCouleurCommune(cl, PROP_COULEURFOND) <= 0xFFFFFF || bCadreDerriere(PARTIE_CADREINTERNE));
    return nOptions | (bGrise() ? CToile::GRISE : 0) | (bSansLettre ? CToile::SANSLETTREAPPEL : 0) |
           (bClavier ? 0 : CToile::LETTRECACHEE) | (bAutreFond ? CToile::AUTREFOND : 0);
}

stTEXTESTYLE stDESSIN::stGetTexte(int nPartie, const RECT& rcOu) const
{
    stTEXTESTYLE st = clApparence.stGetTexte(nPartie);
    if (static_cast<COLORREF>(clApparence.nLit(nPartie, ATTRIBUT_COULEURTEXTE)) == COULEUR_AUTOMATIQUE)
        st.clTexte = nGetCouleurAutomatique(cl, stGetCadre(nPartie).clFond);
    const COLORREF clPropre = nCouleurCommune(cl, PROP_COULEUR);
    constexpr int SANS_COULEUR_COMMUNE[] = {PARTIE_CONSEIL, PARTIE_SELECTION, PARTIE_CELLULESELECTION};
    const bool bDehors = nPartie == PARTIE_LIBELLE && bLibelleHorsCouleur(cl.nGetType());
    if (clPropre <= 0xFFFFFF && !bDehors && !std::ranges::count(SANS_COULEUR_COMMUNE, nPartie)) {
        st.clTexte = clPropre;
        st.bAutomatique = false;
    }

    const auto stTexte = stPlaceCouleurPropre(cl.nGetType(), true), stFond = stPlaceCouleurPropre(cl.nGetType(), false);
    const bool bConseil = nPartie == PARTIE_CONSEIL && !clApparence.nLit(nPartie, ATTRIBUT_CONSEILPERSO);
    if (!stTexte || !(bConseil || nPartie == stTexte->nPartie)) return st;
    if (!bTexteNonVide(cl.sProp(PROP_IMAGEFOND))) {
        const stCADRESTYLE stSien = stGetCadre(stFond->nPartie);
        const bool bFace = cl.nGetType() == TYPE_BOUTON && (stSien.bTheme || !stSien.sImage.bEstVide());
        COLORREF clFond = stSien.clFond;
        if (clFond > 0xFFFFFF && !bFace) {
            const stCADRESTYLE stDehors = stGetCadre(PARTIE_CADREEXTERNE);
            const bool bSien = stDehors.clFond <= 0xFFFFFF || stDehors.stDegrade;
            const RECT rcFond = bVide(rcOu) ? RECT{0, 0, taille.cx, taille.cy} : rcOu;
            clFond = bSien ? stDehors.clFond : clGetFondPeint(clToile.hGet(), rcFond);
        }
        st.clTexte = bConseil ? clPaleSur(clFond) : clLisibleSur(st, clFond);
    }
    return st;
}

stTEXTESTYLE stDESSIN::stGetTexteSur(const RECT& rc, int nPartie, bool bPropre) const
{
    stTEXTESTYLE st = bPropre ? stGetTexte(nPartie) : clApparence.stGetTexte(nPartie);
    if (!bPropre || nCouleurCommune(cl, PROP_COULEUR) > 0xFFFFFF)
        st.clTexte = clAdapte({nPartie, ATTRIBUT_COULEURTEXTE}, st.clTexte, clGetFondPeint(clToile.hGet(), rc));
    return st;
}

stCADRESTYLE stDESSIN::stGetCadre(int nPartie) const
{
    stCADRESTYLE st = clApparence.stGetCadre(nPartie);
    // For check boxes, radio buttons and switches, the system's face colour is that of whatever they stand on.
    constexpr int OPTIONS[] = {TYPE_INTERRUPTEUR, TYPE_SELECTEUR, TYPE_BASCULE};
    if (std::ranges::count(OPTIONS, cl.nGetType()) &&
        static_cast<COLORREF>(clApparence.nLit(nPartie, ATTRIBUT_COULEURFOND)) == COULEUR_BOUTON)
        st.clFond = COULEUR_AUCUNE;
    if (nPartie == PARTIE_CADREINTERNE && (bUnSeulCadre(cl.nGetType()) || cl.nGetType() == TYPE_JAUGEINFINIE) &&
        bAvecFondExterne(clApparence))
        st.clFond = COULEUR_AUCUNE;
    if (nPartie == PARTIE_CADREINTERNE && bUnSeulCadre(cl.nGetType())) {
        if (!clApparence.bCadreAutourCorps() ||
            clApparence.nLit(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE) == TYPECADRE_AUCUN)
            st.nType = TYPECADRE_AUCUN;
        if (clApparence.clLitCouleur(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, COULEUR_AUCUNE) == COULEUR_AUCUNE)
            st.clFond = COULEUR_AUCUNE;
        st.cl1 = st.cl2 = clApparence.stGetCadre(PARTIE_CADREEXTERNE).cl1;
    }
    st.clFond = nGetCouleurPropre(PROP_COULEURFOND, st.clFond);
    if (nCouleurCommune(cl, PROP_COULEURFOND) <= 0xFFFFFF) st.stDegrade.reset();
    if (nPartie == PARTIE_CADREINTERNE && bCadreDerriere(nPartie)) {
        st.clFond = COULEUR_AUCUNE;
        st.stDegrade.reset();
    }
    return st;
}

bool stDESSIN::bCadreDerriere(int nPartie) const
{
    if (!std::ranges::count(AVEC_CONTENU, cl.nGetType())) return false;
    const stCADRESTYLE stCadre = clApparence.stGetCadre(PARTIE_CADREEXTERNE);
    if (!stCadre.sImage.bEstVide() || stCadre.stDegrade) return true;
    // A plain colour stays behind a caption in the frame, and gives way to one that was chosen for the content.
    RECT rcCommun;
    return stCadre.clFond <= 0xFFFFFF && !IntersectRect(&rcCommun, &st.rcLibelle, &st.rcCadre) &&
           nCouleurCommune(cl, PROP_COULEURFOND) > 0xFFFFFF && !clApparence.bFondChoisi(nPartie);
}

bool stDESSIN::bPhotoDerriere() const { return !clImageObjet(cl, cl.sProp(PROP_IMAGEFOND)).isNull(); }

COLORREF stDESSIN::nGetCouleurPropre(int nId, COLORREF clSinon) const
{
    const COLORREF clPropre = nCouleurCommune(cl, nId);
    return clPropre <= 0xFFFFFF ? clPropre : nId == PROP_COULEURFOND && bFondTransparent(cl) ? COULEUR_AUCUNE : clSinon;
}

COLORREF stDESSIN::clGetFondContenu(const RECT& rcOu) const
{
    const COLORREF clFond = bPhotoDerriere() ? COULEUR_AUCUNE : stGetCadre(PARTIE_CADREINTERNE).clFond;
    return clFond <= 0xFFFFFF ? clFond : clGetFondPeint(clToile.hGet(), bVide(rcOu) ? st.rcClient : rcOu);
}

COLORREF stDESSIN::clGetFondPale() const
{
    const COLORREF clFond = clGetFondContenu();
    return nTexteSur(clFond) ? clFond : RGB(255, 255, 255);
}

stCADRESTYLE stDESSIN::stGetLigne(int nIndice, const RECT& rcOu) const
{
    const int nPartie = nIndice % 2 ? PARTIE_LIGNEPAIRE : PARTIE_LIGNEIMPAIRE;
    stCADRESTYLE st = clApparence.stGetCadre(nPartie);
    // A colour that was chosen for the frame is seen behind rows for which nobody chose one.
    constexpr COLORREF BLANC = RGB(255, 255, 255);
    const COLORREF clCadre = clApparence.clLitCouleur(PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND, BLANC);
    if (clCadre < BLANC && !clApparence.bFondChoisi(nPartie)) st.clFond = COULEUR_AUCUNE;
    const bool bSansFond = bCadreDerriere(nPartie) || bPhotoDerriere();
    st.clFond = bSansFond ? COULEUR_AUCUNE : nGetCouleurPropre(PROP_COULEURFOND, st.clFond);
    st.cl1 = // of rows, that of their text
        nGetCouleurPropre(PROP_COULEUR, clAdapte({nPartie, ATTRIBUT_COULEUR}, st.cl1, clGetFondLigne(st, rcOu)));
    return st;
}

COLORREF stDESSIN::clGetFondLigne(const stCADRESTYLE& stLigne, const RECT& rcOu) const
{
    return stLigne.clFond <= 0xFFFFFF ? stLigne.clFond : clGetFondContenu(rcOu);
}

int stDESSIN::nOpaciteImage(int nEtat, int nEtats) const
{
    constexpr int ETATS_AVECGRISE = 3, PALE = 40;
    if (bPalitEntier(cl.nGetType())) return 100;
    return (bGrise() || nEtat == ETATSTYLE_GRISE) && nEtats < ETATS_AVECGRISE ? PALE : 100;
}

int stDESSIN::nGetEtatImage(bool bActive) const
{
    constexpr eETATSTYLE s_tabEtats[] = {ETATSTYLE_NORMAL, ETATSTYLE_SURVOL, ETATSTYLE_ENFONCE, ETATSTYLE_FOCUS,
                                         ETATSTYLE_NORMAL};
    if (bGrise()) return ETATSTYLE_GRISE;
    return s_tabEtats[bActive ? std::clamp(cl.nGetEtatDessin(), 0, ETATDESSIN_ASCENSEUR) : 0];
}

const RECT* stDESSIN::pGetZone(int nZone, int nIndice) const
{
    const auto it = std::ranges::find_if(
        st.tabZones, [=](const stZONEDISPOSEE& stZone) { return stZone.nZone == nZone && stZone.nIndice == nIndice; });
    return it == st.tabZones.end() ? nullptr : &it->rc;
}

CXYString sCheminImageObjet(const IObjetVivant& clObjet, const CXYString& sImage)
{
    const char16_t* psz = sImage;
    if (!psz[0] || psz[0] == u'/' || psz[0] == u'\\' || psz[1] == u':') return sImage;
    const CFenetreVivante* pclFenetre = dynamic_cast<const CObjetVivant&>(clObjet).pGetFenetreVivante();
    const CXYString sFenetre = pclFenetre ? pclFenetre->sGetChemin() : CXYString();
    const std::u16string_view sDossier = sFenetre.sGetChaine();
    return (std::u16string(sDossier.substr(0, sDossier.find_last_of(u"/\\") + 1)) + psz).c_str();
}

QImage clImageObjet(const CObjetVivant& cl, const CXYString& sImage)
{
    return sImage.bEstVide() ? QImage() : clImageFichier(sCheminImageObjet(cl, sImage), bRedressePhotos(cl));
}

// Only image controls leave that to their users.
bool bRedressePhotos(const CObjetVivant& cl)
{
    return cl.nGetType() != TYPE_IMAGE || cl.nReglage(PROP_ATTORIENTATIONIMGEXIF);
}

stDECOR9IMAGE stGetDecor(const CObjetVivant& cl, int nReglage)
{
    stDECOR9IMAGE stDecor = stCADRESTYLE().stDecor;
    CAny clDecor;
    cl.LitReglage(nReglage, clDecor);
    bLitOctets(clDecor, &stDecor, sizeof stDecor);
    return stDecor;
}

bool bFenetreEnCours(const CObjetVivant& cl)
{
    const CFenetreVivante* pclFenetre = cl.pGetFenetreVivante();
    return pclFenetre && pclFenetre->nReglage(REGLAGE_ENCOURS);
}

bool bPeintContenu(const stDESSIN& st, const CObjetVivant& cl, const RECT& rc)
{
    ICallBackPaintEd* pclPeintre = cl.pGetPeintre();
    if (!pclPeintre) return false;
    if (bVide(rc)) return true;
    const CRepere clRepere(st.clToile.hGet(), rc, true);
    pclPeintre->OnMessage(PEINTRE_RANGEE, nGetRangeeDessinee());
    pclPeintre->OnMessage(PEINTRE_ETAT, cl.bGrise() ? CObjetVivant::GRISE : 0);
    pclPeintre->Peint(st.clToile.hGet(), rc.nLargeur(), rc.nHauteur());
    return true;
}

void PeintSurSonFond(const stDESSIN& st, const RECT& rc, const std::function<void()>& fPeint)
{
    const COLORREF clFond = st.stGetCadre(PARTIE_CADREEXTERNE).clFond;
    const bool bSansFond =
        bUnSeulCadre(st.cl.nGetType()) && st.stGetCadre(PARTIE_CADREINTERNE).clFond > 0xFFFFFF; // by its looks
    const bool bTransparent = clFond > 0xFFFFFF && (bSansFond || bFondTransparent(st.cl));
    if (!bTransparent && clFond >= RGB(255, 255, 255)) return fPeint();
    st.clToile.Remplit(rc, clFond);
    const CSansBlanc clSansBlanc(st.clToile.hGet(), rc);
    fPeint();
}

LONG nGetHauteurRuban(const CObjetVivant& cl, LONG nSinon)
{
    const int n = cl.pGetPeintre() ? cl.nReglage(REGLAGE_HAUTEURDETAIL) : 0;
    return n > 0 ? n : nSinon;
}

stAFFICHAGEIMAGE stGetAffichage(const CObjetVivant& cl, int nReglageOptions, int nMode)
{
    stAFFICHAGEIMAGE stAffichage;
    stAffichage.nMode = nMode;
    CAny clOptions;
    CXYBuffer clDonnees;
    if (nReglageOptions) cl.LitReglage(nReglageOptions, clOptions);
    if (clOptions.nLitBinaire(&clDonnees) == ANY_OK) stAffichage.Lit(clDonnees.pGetDonnees(), clDonnees.nGetLongueur());
    return stAffichage;
}

void DessineEtatImage(const stDESSIN& st, const RECT& rc, const QImage& clImage, int nReglageOptions, int nMode,
                      int nEtat, int nEtats)
{
    stAFFICHAGEIMAGE stAffichage = stGetAffichage(st.cl, nReglageOptions, nMode);
    const CTransparence clPale(st.clToile.hGet(), rc, st.nOpaciteImage(nEtat, nEtats));
    QImage cl = clEtatImage(clImage, nEtat, nEtats);
    constexpr int ENTIER = 100;
    if (const LONG n = st.clApparence.nDense(ENTIER); n != ENTIER && nMode == IMAGE_REDUITE) {
        cl.setDevicePixelRatio(1.0 * ENTIER / n); // signs keep their size beside the words
        stAffichage.bLisse = true;
    }
    st.clToile.Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
        const QPainterPath clDedans = st.cl.nGetType() == TYPE_IMAGE
                                          ? clGetDedansCadre(st.stGetCadre(PARTIE_CADREEXTERNE), rcQt)
                                          : QPainterPath();
        if (clDedans.isEmpty()) return PeintImage(clPeintre, rcQt, cl, stAffichage);
        // A clip would leave jagged edges.
        const double dZoom = std::max(clPeintre.deviceTransform().m11(), 1.0);
        QImage clFond((QSizeF(rcQt.size()) * dZoom).toSize(), QImage::Format_ARGB32_Premultiplied);
        clFond.fill(Qt::transparent);
        QPainter clPeintreFond(&clFond);
        clPeintreFond.scale(dZoom, dZoom);
        PeintImage(clPeintreFond, rcQt, cl, stAffichage);
        clPeintreFond.end();
        QBrush clPinceau(clFond);
        clPinceau.setTransform(QTransform::fromScale(1 / dZoom, 1 / dZoom));
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.fillPath(clDedans, clPinceau);
    });
}

int nEtatsSigne(const QImage& clImage, int nReglageOptions, int nEtats)
{
    constexpr int ETATS_CATALOGUE = 5;
    if (nEtats > 1) return 2 * clImage.width() > nEtats * clImage.height() ? nEtats : 1;
    return !nReglageOptions && clImage.width() == ETATS_CATALOGUE * clImage.height() ? ETATS_CATALOGUE : nEtats;
}

bool bDessineImage(const stDESSIN& st, const RECT& rc, const CXYString& sImage, int nReglageOptions, int nMode,
                   int nEtats)
{
    const QImage clImage = clImageObjet(st.cl, sImage);
    if (clImage.isNull()) return false;
    if (nMode == IMAGE_REDUITE) nEtats = nEtatsSigne(clImage, nReglageOptions, nEtats);
    DessineEtatImage(st, rc, clImage, nReglageOptions, nMode, st.nGetEtatImage(), nEtats);
    return true;
}

void DessineImageFond(const stDESSIN& st, const RECT& rc, const CXYString& sImage)
{
    const QImage clImage = clImageObjet(st.cl, sImage);
    if (clImage.isNull()) return;
    if (st.cl.nReglage(PROP_ATTMODE9IMAGES)) return st.clToile.NeufImages(rc, clImage, stGetDecor(st.cl));
    DessineEtatImage(st, rc, clImage, PROP_ATTOPTIONIMAGE, IMAGE_ETIREE, st.nGetEtatImage(), 1);
}

bool bDessinePicto(const stDESSIN& st, const RECT& rc, const CXYString& sImage, int nReglageOptions, int nEtat)
{
    const QImage clImage = clImageObjet(st.cl, sImage);
    // The number of states that a side bar tells is that of the picture behind its titles.
    const int nSiens = st.cl.nGetType() == TYPE_BOITEAOUTILS ? 1 : st.cl.nProp(PROP_IMAGE_ETAT);
    const int nEtats = nEtatsSigne(clImage, nReglageOptions, nSiens);
    if (clImage.isNull()) return false;
    DessineEtatImage(st, rc, clImage, nReglageOptions, IMAGE_REDUITE, nEtat, nEtats);
    return true;
}

bool bDessinePictoVolet(const stDESSIN& st, const RECT& rc, const CObjetVivant& clVolet, bool bActif)
{
    const bool bGrise = clVolet.nProp(PROP_ETATINITIAL) == CObjetVivant::GRISE;
    return bDessinePicto(st, rc, clVolet.sProp(PROP_IMAGE), 0, bGrise ? ETATSTYLE_GRISE : st.nGetEtatImage(bActif));
}
