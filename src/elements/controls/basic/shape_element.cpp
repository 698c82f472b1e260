/*
 * Edits shapes: rectangles, lines, arrows, separators and others, with the kind held by the live
 * control. For a line or an arrow, the ends are settings relative to the element's corner, and
 * m_tabBord caches the other side of its band. LitGeometrieLigne() joins both into four corners in
 * window coordinates, and AppliqueGeometrieLigne() stores such corners and sets the rectangle
 * around them. Resizing, moving, hit testing and the tracker build on these two. A change of kind
 * resets the ends and replaces the tracker.
 */
#include "elements/controls/basic/shape_element.h"

#include "base/text/dates_and_colours.h"
#include "editing/trackers/element_trackers.h"
#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"
#include "modifications/geometry/line_geometry.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/shapes.h"

#include <algorithm>
#include <cmath>

namespace {
// Registered without style parts, because their masks depend on the kind of shape;
// pCreeElementStyle() builds them when asked.
const CTypeFabrique s_clType(CEForme::TYPE, pNouvelElement<CEForme>);

// Every kind keeps them all, and offers some. The ends are there for changes that have to give them back.
constexpr int REGLAGES[] = {PROP_ATTTYPEFORME, PROP_ATTTYPEFLECHE,   PROP_ATTANGLEROND, PROP_ATTEPAISSEUR,
                            PROP_ATTVERTICAL,  PROP_ATTANTIALIASING, REGLAGE_LIGNEX1,   REGLAGE_LIGNEY1,
                            REGLAGE_LIGNEX2,   REGLAGE_LIGNEY2};

// The end that lies further along the axis goes with its corner. They never pass the others, and the start stops short
// of the end, so that the way back is the same.
void Etire(CQuadrilatere& tab, LONG POINT::*pAxe, LONG nDelta)
{
    const bool bFin = tab[COIN_FIN].*pAxe >= tab[COIN_DEBUT].*pAxe;
    const LONG nLigne = std::abs(tab[COIN_FIN].*pAxe - tab[COIN_DEBUT].*pAxe);
    // Start 10, end 40 and a change of -50: the end may move by -30 at most and stops at 10. With
    // start 40 and end 10, the start moves by -29 and stops at 11. Were it to reach 10, the next
    // call would see equal ends and move the end instead.
    nDelta = std::max(nDelta, bFin ? -nLigne : 1 - nLigne);
    tab[bFin ? COIN_FIN : COIN_DEBUT].*pAxe += nDelta;
    // The border corner takes the same step as its end, which keeps the band's offset there.
    tab[bFin ? COIN_FINBORD : COIN_DEBUTBORD].*pAxe += nDelta;
}
} // namespace

CEForme::CEForme(CElementSelection* pclParent, IObjetVivant* pclVivant) : CEChamp(pclParent, pclVivant) { Construit(); }

void CEForme::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    if (!bNouveau) return;
    bEcritPropBase(PROP_ATTTYPEFORME, CAny(FORME_RECTANGLE));
    bEcritPropBase(PROP_COULEUR, CAny(static_cast<int>(nResoutCouleur(COULEUR_AUTOMATIQUE))));
    bEcritPropBase(PROP_ATTEPAISSEUR, CAny(1));
}

CStyleElement* CEForme::pCreeElementStyle(int nIndice)
{
    const stPARTIESTYLE tabParties[] = {
        {u"CStyleElementLibelle", 1, false, 0, bEstLigne() ? 0x0DU : 0x10004FU},
        {u"CStyleElementCadreForme", 2, false, 0, bSansInterieur(nGetForme()) ? 0x60U : 0x90068U, u"PositionLibelle"},
    };
    return pCreePartieStyle(*this, tabParties, nIndice);
}

// ---- Properties -----------------------------------------------------------------------------------------------------

int CEForme::nGetForme() const
{
    // Without a live control the shape counts as a rectangle. So when bEstLigne() is true there is
    // a live control, and the line methods rely on that when they dereference it.
    return pGetChampVivant() ? pGetChampVivant()->nReglage(PROP_ATTTYPEFORME) : int{FORME_RECTANGLE};
}

std::span<const int> CEForme::pGetListePropType() const
{
    static constexpr int FLECHE[] = {PROP_ATTTYPEFORME, PROP_ATTEPAISSEUR, PROP_ATTTYPEFLECHE, PROP_ATTANTIALIASING};
    static constexpr int SEPARATEUR[] = {PROP_ATTTYPEFORME, PROP_ATTVERTICAL};
    static constexpr int RECTANGLE[] = {PROP_ATTTYPEFORME, PROP_ATTEPAISSEUR, PROP_ATTANGLEROND};
    static constexpr int AUTRES[] = {PROP_ATTTYPEFORME, PROP_ATTEPAISSEUR, PROP_ATTANTIALIASING};
    switch (nGetForme()) {
    case FORME_FLECHE:
        return FLECHE;
    case FORME_SEPARATEUR:
        return SEPARATEUR;
    case FORME_RECTANGLE:
        return RECTANGLE;
    default:
        return AUTRES;
    }
}

bool CEForme::LitPropElement(int nId, CAny& clValeur) const
{
    // The ends of a line skip the base's own reading; the test relies on their ids being numbered
    // from REGLAGE_LIGNEX1 upwards.
    return nId >= REGLAGE_LIGNEX1 ? LitPropEtendue(nId, clValeur) : CEChamp::LitPropElement(nId, clValeur);
}

bool CEForme::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!pGetChampVivant() || !std::ranges::count(REGLAGES, nId)) return CEChamp::LitPropEtendue(nId, clValeur);
    pGetChampVivant()->LitReglage(nId, clValeur);
    return true;
}

bool CEForme::bEcritPropType(int nId, const CAny& clValeur)
{
    if (!pGetChampVivant() || !std::ranges::count(REGLAGES, nId)) return CEChamp::bEcritPropType(nId, clValeur);
    // An empty thickness or 0 is stored as 1, so that the outline does not vanish.
    const bool bSansEpaisseur = nId == PROP_ATTEPAISSEUR && (clValeur.bEstVide() || clValeur.nVersEntier() == 0);
    pGetChampVivant()->FixeReglage(nId, bSansEpaisseur ? CAny(1) : clValeur);
    // The cached border was worked out from the old ends; LitGeometrieLigne() computes it again
    // when next asked.
    if (nId >= REGLAGE_LIGNEX1) m_tabBord.reset();
    return true;
}

bool CEForme::bEcritPropElement(int nId, const CAny& clValeur)
{
    // Called for its side effect, the filling of m_tabBord. After the base has changed the size,
    // the border would be computed from the new rectangle and the old ends.
    if (nId == PROP_LARGEURINITIALE || nId == PROP_HAUTEURINITIALE) LitGeometrieLigne(); // of the size that it has now
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    // Comes after the base has stored the value, since OnFormeChange() asks nGetForme() for the
    // new kind.
    if (nId == PROP_ATTTYPEFORME) OnFormeChange();
    if (nId == PROP_ATTVERTICAL && pGetTracker()) pGetTracker()->nModifieDrapeauxEtat(dwGetEtatTracker(), ~0U);
    return true;
}

// A line begins as the diagonal, a separator lies along the top.
void CEForme::OnFormeChange()
{
    const bool bCadre = pGetTracker();
    // The class of the tracker depends on the kind, so the old one can't be kept; it is made again
    // at the end if there was one.
    DetruitTracker();
    // Takes the four ids to be consecutive. Writing through bEcritPropType() also drops the cached
    // border.
    for (int nId = REGLAGE_LIGNEX1; nId <= REGLAGE_LIGNEY2; ++nId) bEcritPropType(nId, CAny());
    const RECT rc = GetRect();
    if (bEstLigne()) {
        const POINT ptDebut{rc.left + MARGE_LIGNE, rc.top + MARGE_LIGNE};
        // In a rectangle too small for both margins the end would fall before the start; it is
        // held at the start instead.
        const POINT ptFin{std::max(ptDebut.x, rc.right - MARGE_LIGNE), std::max(ptDebut.y, rc.bottom - MARGE_LIGNE)};
        // Each border corner equals its end, so the new line begins with a band of no width.
        AppliqueGeometrieLigne({ptDebut, ptFin, ptFin, ptDebut});
    } else if (nGetForme() == FORME_SEPARATEUR) {
        bEcritPropBase(PROP_ATTVERTICAL, CAny(0));
        CTReference<ILibelle>::Adopte(pGetObjetChamp()->pGetCadreLibelle())
            ->FixeCouleursCadre(COULEUR_CLAIR, COULEUR_FONCE);
        constexpr LONG EPAISSEUR = 2;
        ModifieRect({rc.left, rc.top, rc.right, rc.top + EPAISSEUR});
    }
    if (bCadre) CreeTracker();
}

int CEForme::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    const int nNb = nListeTextesAgencements(tabFichiers, PROP_IMAGEFOND, nLangue);
    return nNb + CEChamp::nListeProprietesFichiers(nLangue, tabFichiers);
}

// ---- Lines ----------------------------------------------------------------------------------------------------------

bool CEForme::bEstLigne() const { return nGetForme() == FORME_LIGNE || nGetForme() == FORME_FLECHE; }

bool CEForme::bGetExtremitesLigne(POINT* pptDebut, POINT* pptFin) const
{
    if (!bEstLigne()) return false;
    const IObjetVivant& clLigne = *pGetChampVivant();
    const POINT pt = GetPosition();
    // The settings are offsets from the element: at x = 100, a stored 5 gives 105. Either pointer
    // may be null when the caller needs one end.
    if (pptDebut) *pptDebut = {pt.x + clLigne.nReglage(REGLAGE_LIGNEX1), pt.y + clLigne.nReglage(REGLAGE_LIGNEY1)};
    if (pptFin) *pptFin = {pt.x + clLigne.nReglage(REGLAGE_LIGNEX2), pt.y + clLigne.nReglage(REGLAGE_LIGNEY2)};
    return true;
}

CQuadrilatere CEForme::LitGeometrieLigne() const
{
    POINT ptDebut, ptFin;
    if (!bGetExtremitesLigne(&ptDebut, &ptFin)) return {};
    const RECT rc = GetRect();
    if (!m_tabBord) {
        // Kept relative to the top left corner, so a move of the element leaves the cache valid: a
        // corner at 104 in a rectangle starting at 100 is stored as 4, and gives 254 once the
        // rectangle starts at 250.
        const CQuadrilatere tab = tabDecale(CalculeCoinsFormeLigne(rc, ptDebut, ptFin), -rc.left, -rc.top);
        m_tabBord = {tab[COIN_DEBUTBORD], tab[COIN_FINBORD]};
    }
    const auto [pt0, pt1] = *m_tabBord;
    return {{{rc.left + pt0.x, rc.top + pt0.y}, {rc.left + pt1.x, rc.top + pt1.y}, ptFin, ptDebut}};
}

void CEForme::AppliqueGeometrieLigne(const CQuadrilatere& tabCoins)
{
    const RECT rc = RectEnglobantQuadrilatere(tabCoins);
    const CQuadrilatere tab = tabDecale(tabCoins, -rc.left, -rc.top);
    IObjetVivant& clLigne = *pGetChampVivant();
    clLigne.FixeReglage(REGLAGE_LIGNEX1, tab[COIN_DEBUT].x);
    clLigne.FixeReglage(REGLAGE_LIGNEY1, tab[COIN_DEBUT].y);
    clLigne.FixeReglage(REGLAGE_LIGNEX2, tab[COIN_FIN].x);
    clLigne.FixeReglage(REGLAGE_LIGNEY2, tab[COIN_FIN].y);
    m_tabBord = {tab[COIN_DEBUTBORD], tab[COIN_FINBORD]};
    // The base version is named on purpose: for a line, ModifieRect() leads through
    // AjusteRectLigne() back to this method, without end.
    CEChamp::ModifieRect(rc);
    // A tracker of another class, or none, gives null here and is left alone.
    if (auto* pclTracker = dynamic_cast<CFormeTracker*>(pGetTracker())) pclTracker->FixePoints(tabCoins);
}

// The line goes to the rectangle, and fills it as far as it can.
void CEForme::AjusteRectLigne(const RECT& rc)
{
    CQuadrilatere tab = LitGeometrieLigne();
    RECT rcBande = RectEnglobantQuadrilatere(tab);
    // A band 60 wide going into a rectangle 100 wide is stretched by 40. Etire() may shorten it
    // less than asked, so the result can stay larger than rc.
    Etire(tab, &POINT::x, rc.nLargeur() - rcBande.nLargeur());
    Etire(tab, &POINT::y, rc.nHauteur() - rcBande.nHauteur());
    // Measured again because the stretching has moved corners; the shift then brings the band's
    // top left corner to that of rc.
    rcBande = RectEnglobantQuadrilatere(tab);
    AppliqueGeometrieLigne(tabDecale(tab, rc.left - rcBande.left, rc.top - rcBande.top));
}

void CEForme::ModifieRect(const RECT& rc) { bEstLigne() ? AjusteRectLigne(rc) : CEChamp::ModifieRect(rc); }

void CEForme::AppliquePosition(bool bTransmet)
{
    bEstLigne() ? AjusteRectLigne(GetRect()) : CEChamp::AppliquePosition(bTransmet);
}

// The band, and a little beside it.
bool CEForme::bPointDans(POINT pt) const
{
    if (!CEChamp::bPointDans(pt)) return false;
    if (!bEstLigne()) return true;
    const CQuadrilatere tab = LitGeometrieLigne();
    const double dx = tab[COIN_FINBORD].x - tab[COIN_DEBUTBORD].x, dy = tab[COIN_FINBORD].y - tab[COIN_DEBUTBORD].y;
    // A band without length has no direction, and the division below would be by zero; the whole
    // rectangle counts instead.
    if (dx == 0 && dy == 0) return true;
    const double dLongueur = std::hypot(dx, dy);
    // A vector of length MARGE_LIGNE across the band, cut to whole pixels. For dx = 30 and dy = 0
    // it gives ox = 0 and oy = MARGE_LIGNE, so the border side moves up and the line side down.
    const auto ox = static_cast<int>(dy / dLongueur * MARGE_LIGNE), oy = static_cast<int>(dx / dLongueur * MARGE_LIGNE);
    const CQuadrilatere tabBord = tabDecale(tab, ox, -oy), tabLigne = tabDecale(tab, -ox, oy);
    // The corners are listed around the band; in another order the polygon would cross itself.
    const POINT tabBande[] = {tabBord[COIN_DEBUTBORD], tabBord[COIN_FINBORD], tabLigne[COIN_FIN], tabLigne[COIN_DEBUT]};
    CRgn clBande;
    // If the region can't be made, the point counts as inside, the rectangle having been tested
    // already.
    return !clBande.CreatePolygonRgn(tabBande, 4, ALTERNATE) || clBande.PtInRegion(pt);
}

// ---- Frame ----------------------------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEForme::pCreeTrackerCadre()
{
    if (bEstLigne()) return std::make_unique<CFormeTracker>(LitGeometrieLigne());
    // A separator starts out just 2 thick, so its handles go outside; inside they would cover it.
    const UINT nPoignees = nGetForme() == FORME_SEPARATEUR ? CRectTracker::resizeOutside : CRectTracker::resizeInside;
    return std::make_unique<CCadreTrackerFen>(GetRect(), CRectTracker::dottedLine | nPoignees, true, true);
}

DWORD CEForme::dwGetEtatTracker() const
{
    constexpr DWORD EXTREMITES_ET_BORD = 0x1C0, GAUCHE_DROITE = 0xA00, HAUT_BAS = 0x500;
    DWORD dwPoignees = bEstLigne() ? EXTREMITES_ET_BORD : TRACKER_POIGNEES;
    // A separator can be stretched along its length alone. bEcritPropElement() asks for this state
    // again when the orientation changes.
    if (nGetForme() == FORME_SEPARATEUR) dwPoignees = nLitProp(PROP_ATTVERTICAL) ? HAUT_BAS : GAUCHE_DROITE;
    return TRACKER_BORD_DEPLACE | dwPoignees | 1;
}

std::unique_ptr<CFoncUtil> CEForme::pCreeModifSuivi()
{
    // The cast also gives null when there is no tracker, and the base's change is then used. For a
    // line, the change takes the points that the tracker holds now, not those stored in the
    // element.
    const auto* pclTracker = dynamic_cast<CFormeTracker*>(pGetTracker());
    if (!pclTracker) return CEChamp::pCreeModifSuivi();
    return std::make_unique<CChangePosTailleLigne>(*this, pclTracker->GetPoints());
}
