// A chart: its title, its legend, and what these leave to the axes and figures.
#include "platform/live/drawing/charts/axes.h"
#include "platform/live/drawing/charts/figures.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr int TAILLEMAX = 10000;
constexpr int PASTILLE = 14; // before an entry of the legend

// Distances that nobody chose yet are -1, and sizes 0: those stay as the chart would have them.
LONG nALaMain(const CObjetVivant& cl, int nReglage, LONG nAutomatique, int nSans = -1)
{
    // nSans is the value that means "not chosen", and it stands in for the setting while placing
    // by hand is off. It also decides the lower bound: a distance of -5 stays -5, a size of -5
    // becomes 1.
    const int n = cl.nReglage(PROP_ATTPOSITIONNEMENTMANUEL) ? cl.nReglage(nReglage) : nSans;
    return n == nSans ? nAutomatique : std::clamp(n, nSans ? -TAILLEMAX : 1, TAILLEMAX);
}

// What was placed by hand follows a chart of another size: what lay in the middle stays there, the rest keeps its
// distance to the nearer side. It is at least as large as its texts need: a title around its middle.
RECT rcALaMain(const stMESURE& st, int nReglage, RECT rc, bool bAvecTaille)
{
    const bool bTitre = nReglage == PROP_ATTTITREY;
    // One direction at a time. The setting after nPlace holds the size that belongs to it, and
    // nDebut and nFin come in with the automatic place, which stays untouched if none was chosen.
    const auto Place = [&](int nPlace, int nReference, LONG nTaille, LONG nMin, LONG nMax, LONG& nDebut, LONG& nFin) {
        constexpr int AUCUNE = -1;
        const LONG nPlacee = nALaMain(st.cl, nPlace, AUCUNE);
        if (nPlacee == AUCUNE) return;
        // nPlus is how much the chart has grown since it was arranged, 0 without a reference.
        // nTiers tells in which third of the former room the middle lay. With 300 grown to 400, an
        // item of 40 placed at 130 has its middle at 150, in third 1, and moves by 50; at 10 it
        // stays, at 250 it moves by the whole 100.
        const LONG nBesoin = nFin - nDebut, nChoisie = nALaMain(st.cl, nPlace + 1, nBesoin, 0),
                   nLongueur = bAvecTaille ? std::max(nChoisie, nBesoin) : nBesoin,
                   nPlus = nTaille - nALaMain(st.cl, nReference, nTaille, 0),
                   nTiers = 3 * (nPlacee + nChoisie / 2) / std::max<LONG>(nMax - nMin - nPlus, 1);
        nDebut =
            nMin + nPlacee + nPlus * std::clamp<LONG>(nTiers, 0, 2) / 2 - (bTitre ? (nLongueur - nChoisie) / 2 : 0);
        // The end is held inside first, then the start: what is longer than the body begins at its
        // near edge and is cut at the far one.
        nDebut = std::max(nMin, std::min(nDebut, nMax - nLongueur));
        nFin = std::min(nDebut + nLongueur, nMax);
    };
    const RECT& rcCorps = st.st.rcCorps;
    // The settings must follow each other as top, height, left, width, since the others are
    // reached by adding to the first.
    Place(nReglage, PROP_ATTHAUTEURREF, st.taille.cy, rcCorps.top, rcCorps.bottom, rc.top, rc.bottom);
    Place(nReglage + 2, PROP_ATTLARGEURREF, st.taille.cx, rcCorps.left, rcCorps.right, rc.left, rc.right);
    return rc;
}

// Places 3 and 4 are above and below the chart, as in COTES of DisposeGraphe.
bool bLegendeEnLigne(const CObjetVivant& cl) { return cl.nReglage(PROP_ATTLEGENDE) > 2; }

struct stREPERE
{
    CXYString sTexte;
    QColor clPastille; // none where the series has no colour of its own
};
// DisposeGraphe and DessineLegende both build their entries here, so they measure and draw the
// same list. A heat map explains its scale, one entry for each graduation in the colour of a cell
// of that value; other charts name their series.
std::vector<stREPERE> tabGetLegende(const CObjetVivant& cl, const stGRAPHE& stGraphe)
{
    std::vector<stREPERE> tab;
    const stECHELLE& st = stGraphe.tabEchelles[0];
    if (stGraphe.bEst(GRAPHE_HEATMAP) && !stGraphe.tabEntrees.empty())
        for (const double d : st.tabGraduations)
            tab.push_back({sFormate(cl.sReglage(PROP_ATTFORMATGRADUATIONS), d), stGraphe.clCellule(st.dPlace(d))});
    for (const stGRAPHE::stENTREE& stEntree : stGraphe.tabEntrees)
        if (!stGraphe.bEst(GRAPHE_HEATMAP))
            tab.push_back({stEntree.sTitre, stEntree.eTrace == eTRACE::COTATIONS
                                                ? Qt::transparent
                                                : clDepuisCOLORREF(stEntree.clCouleur)});
    return tab;
}

// Entries that don't fit below each other, or side by side, go on in further columns or lines.
struct stGRILLELEGENDE
{
    // Starts at zero, as the widest text is sought from there.
    SIZE tailleEntree{};
    int nColonnes, nLignes;

    stGRILLELEGENDE(const CObjetVivant& cl, const LOGFONTW& stPolice, const std::vector<stREPERE>& tabReperes,
                    SIZE place)
    {
        for (const auto& stRepere : tabReperes)
            tailleEntree.cx = std::max(tailleEntree.cx, TailleTexte(stPolice, stRepere.sTexte, 0, false).cx);
        tailleEntree.cx += CApparence::clDe(cl)->nDense(PASTILLE + MARGE);
        tailleEntree.cy = nGetLigneTexte(stPolice);
        const int nNb = static_cast<int>(tabReperes.size());
        const bool bEnLigne = bLegendeEnLigne(cl);
        if (!bEnLigne) // closer to each other rather than in two columns
            tailleEntree.cy =
                std::clamp(place.cy / std::max(nNb, 1), TailleTexte(stPolice, u"Ag", 0, false).cy, tailleEntree.cy);
        const LONG nTiennent = bEnLigne ? place.cx / tailleEntree.cx : place.cy / tailleEntree.cy;
        // Divides and rounds up: 7 entries by 3 make 3 ranks.
        const auto nRangs = [=](int n) { return (nNb + n - 1) / n; };
        // At least one entry is needed, or the upper bound would fall below the lower one. One
        // that is wider or higher than the room still counts as fitting once.
        const int nAutres = nRangs(std::clamp(static_cast<int>(nTiennent), 1, nNb));
        // Rounding a second time evens out the ranks: of 7 entries with room for 5 side by side, 2
        // lines are needed, and these get 4 columns, so 4 and 3 rather than 5 and 2.
        nColonnes = bEnLigne ? nRangs(nAutres) : nAutres;
        nLignes = bEnLigne ? nAutres : nRangs(nAutres);
    }
};

// Each part cuts its band from rc, so the order counts: title, then legend, and the figures get
// what is left. The zones added here are what DessineGraphe looks up later.
void DisposeGraphe(const stMESURE& st)
{
    constexpr int COTES[] = {CCote::DROITE, CCote::GAUCHE, CCote::HAUT, CCote::BAS}, EN_BAS = 4;
    const RECT& rcCorps = st.st.rcCorps;
    const LONG nMarge = st.clApparence.nDense(MARGE);
    RECT rc = rcGonfle(rcCorps, -nMarge, -nMarge);
    const stGRAPHE stGraphe(st.cl);

    if (const int nPlace = st.cl.nReglage(PROP_ATTTITREPOSITION); nPlace && bTexteNonVide(st.cl.sProp(PROP_TITRE))) {
        const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_TITREGRAPHE).stPolice;
        const LONG nLigne = nGetLigneTexte(stPolice),
                   nTitre = TailleTexte(stPolice, st.cl.sProp(PROP_TITRE), 0, false).cx;
        const RECT rcBande = rcPrend(rc, nPlace == EN_BAS ? CCote::BAS : CCote::HAUT, nLigne + nMarge);
        const SIZE taille{std::min(nTitre + 2 * nMarge, rcBande.nLargeur()), nLigne + 2};
        // Placing by hand moves the title alone; the band it would have had stays cut from rc.
        st.AjouteZone(ZONE_TITREGRAPHE, -1, rcALaMain(st, PROP_ATTTITREY, rcCentre(rcBande, taille), true));
    }
    if (const int nPlace = st.cl.nReglage(PROP_ATTLEGENDE); nPlace >= 1 && nPlace <= 4 && stGraphe.nGetNb()) {
        const bool bLigne = bLegendeEnLigne(st.cl);
        const std::vector<stREPERE> tabReperes = tabGetLegende(st.cl, stGraphe);
        // The 4 are the 2 pixels on each side that DessineLegende keeps free inside the frame.
        stGRILLELEGENDE stGrille(st.cl, st.clApparence.stGetTexte(PARTIE_LEGENDE).stPolice, tabReperes,
                                 {rc.nLargeur() - 4, rc.nHauteur() - 4});
        const auto [nEntree, nLigne] = stGrille.tailleEntree;
        const bool bSelonContenu = st.cl.nReglage(PROP_ATTTAILLELEGENDEAUTO);
        // A height chosen by hand sets the lines, and the columns follow: 64 with lines of 20
        // gives 3 lines, so 7 entries take 3 columns.
        if (const LONG nHaut = bSelonContenu ? 0 : nALaMain(st.cl, PROP_ATTLEGENDEHAUTEUR, 0, 0)) {
            const int nNb = static_cast<int>(tabReperes.size()); // as many lines as it was given room for
            stGrille.nLignes = std::clamp(static_cast<int>((nHaut - 4) / nLigne), 1, nNb);
            stGrille.nColonnes = (nNb + stGrille.nLignes - 1) / stGrille.nLignes;
        }
        // Beside the chart the legend gets half of the width at most, above or below it all of it.
        const SIZE taille{std::min(nEntree * stGrille.nColonnes + 4, rc.nLargeur() / (bLigne ? 1 : 2)),
                          nLigne * stGrille.nLignes + 4};
        // A small chart does without, unless it was given its place.
        const LONG nTrace = stGraphe.bAvecAxes() ? 3 * LIGNE : LIGNE;
        // A legend at the side must also leave each column a readable width, though no more than
        // its entries need.
        const bool bTient = bLigne ? taille.cy + nTrace <= rc.nHauteur()
                                   : taille.cy <= rc.nHauteur() && taille.cx + nTrace <= rc.nLargeur() &&
                                         taille.cx / stGrille.nColonnes >= std::min<LONG>(nEntree, 3 * PASTILLE);
        if (bTient || st.cl.nReglage(PROP_ATTPOSITIONNEMENTMANUEL)) {
            // The band is cut only now, so a legend that is left out costs the figures no room.
            const RECT rcBande = rcPrend(rc, COTES[nPlace - 1], (bLigne ? taille.cy : taille.cx) + nMarge);
            st.AjouteZone(ZONE_LEGENDE, -1, rcALaMain(st, PROP_ATTLEGENDEY, rcCentre(rcBande, taille), !bSelonContenu));
        }
    }
    // The margins are measured from the body, so a chosen one replaces whatever title and legend
    // left on that side. Their settings follow each other as top, bottom, left, right.
    rc = {rcCorps.left + nALaMain(st.cl, PROP_ATTMARGEHAUT + 2, rc.left - rcCorps.left),
          rcCorps.top + nALaMain(st.cl, PROP_ATTMARGEHAUT, rc.top - rcCorps.top),
          rcCorps.right - nALaMain(st.cl, PROP_ATTMARGEHAUT + 3, rcCorps.right - rc.right),
          rcCorps.bottom - nALaMain(st.cl, PROP_ATTMARGEHAUT + 1, rcCorps.bottom - rc.bottom)};
    // Margins that cross leave an empty zone, not a reversed one. It is added in any case, for
    // DessineGraphe reads it without asking whether it exists.
    st.AjouteZone(ZONE_TRACE, -1, {rc.left, rc.top, std::max(rc.left, rc.right), std::max(rc.top, rc.bottom)});
}

void DessineLegende(const stDESSIN& st, const stGRAPHE& stGraphe, const RECT& rcLegende)
{
    // Clips to the legend for as long as this object lives, so long texts end at the frame.
    const CDecoupe clDecoupe(st.clToile.hGet(), rcLegende);
    constexpr SIZE ARRONDI{8, 8};
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(PARTIE_LEGENDE);
    const bool bArrondi = st.cl.nReglage(PROP_ATTBORDARRONDILEGENDE);
    stCadre.nType = bArrondi ? TYPECADRE_ARRONDI : TYPECADRE_SIMPLE;
    stCadre.arrondi = bArrondi ? ARRONDI : SIZE{};
    st.clToile.Cadre(rcLegende, stCadre);
    const RECT rc = rcGonfle(rcLegende, -2, -2);
    const std::vector<stREPERE> tabReperes = tabGetLegende(st.cl, stGraphe);
    // The grid is worked out anew from the room the zone really has, which may have been set by
    // hand.
    const stGRILLELEGENDE stGrille(st.cl, st.clApparence.stGetTexte(PARTIE_LEGENDE).stPolice, tabReperes,
                                   {rc.nLargeur(), rc.nHauteur()});
    const LONG nCarre = st.clApparence.nDense(8);
    for (int i = 0; i < std::ssize(tabReperes); i++) {
        const bool bEnLigne = bLegendeEnLigne(st.cl);
        const int nColonne = bEnLigne ? i % stGrille.nColonnes : i / stGrille.nLignes,
                  nLigne = bEnLigne ? i / stGrille.nColonnes : i % stGrille.nLignes;
        // Multiplying before dividing lets neighbours share an edge and the last one reach the
        // end: 3 columns in 100 begin at 0, 33 and 66.
        RECT rcEntree{rc.left + rc.nLargeur() * nColonne / stGrille.nColonnes,
                      rc.top + rc.nHauteur() * nLigne / stGrille.nLignes,
                      rc.left + rc.nLargeur() * (nColonne + 1) / stGrille.nColonnes,
                      rc.top + rc.nHauteur() * (nLigne + 1) / stGrille.nLignes};
        // rcPrend takes the strip of the patch away from rcEntree, so this must come before the
        // text, which gets the rest.
        st.clToile.Peint(rcCentre(rcPrend(rcEntree, CCote::GAUCHE, st.clApparence.nDense(PASTILLE)), {nCarre, nCarre}),
                         [&](QPainter& clPeintre, const QRect& rcPastille) {
                             clPeintre.fillRect(rcPastille, tabReperes[i].clPastille);
                         });
        st.TexteLigne(rcEntree, tabReperes[i].sTexte, PARTIE_LEGENDE, 0);
    }
}

void DessineGraphe(const stDESSIN& st)
{
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcCorps);
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    const CXYString sFond = st.cl.sProp(bTexteNonVide(st.cl.sProp(PROP_IMAGE)) ? PROP_IMAGE : PROP_VALEUR);
    DessineImageFond(st, rcGonfle(st.st.rcCorps, -1, -1), sFond);
    if (const RECT* prc = st.pGetZone(ZONE_TITREGRAPHE))
        st.TexteLigne(*prc, st.cl.sProp(PROP_TITRE), PARTIE_TITREGRAPHE, 1);
    const stGRAPHE stGraphe(st.cl);
    // Without series there remain the frame, the background and the title.
    if (stGraphe.tabEntrees.empty()) return;
    RECT rc = *st.pGetZone(ZONE_TRACE);
    const RECT rcZoomX = rcPrend(rc, CCote::BAS, st.cl.nReglage(PROP_TAILLEZOOMX));
    const RECT rcZoomY = rcPrend(rc, CCote::DROITE, st.cl.nReglage(PROP_TAILLEZOOMY));
    // The lower strip was cut while rc still had its full width; ending it at the new rc.right
    // keeps it clear of the strip on the right. A size of 0 gives an empty strip, which is
    // skipped.
    for (const RECT& rcZoom : {RECT{rcZoomX.left, rcZoomX.top, rc.right, rcZoomX.bottom}, rcZoomY}) {
        if (bVide(rcZoom)) continue;
        const COLORREF clFond = st.clGetFondContenu(rcZoom);
        st.clToile.Remplit(rcZoom, clTraitSur(CL_GRILLE, clFond));
        st.clToile.Remplit(rcGonfle(rcZoom, -3, -3), clTraitSur(RGB(190, 205, 222), clFond));
    }
    LONG nRelief = 0; // what stands out of the axes
    if (stGraphe.bAvecAxes()) {
        // Relief takes a third of the shorter side at most, so that the axes keep room. It is
        // taken off above and on the right, where depth leads.
        nRelief = std::min<LONG>(stGraphe.nGetProfondeurTotale(st.cl), std::min(rc.nHauteur(), rc.nLargeur()) / 3);
        rc = rcDessineAxes(st, stGraphe, {rc.left, rc.top + nRelief, rc.right - nRelief, rc.bottom});
    }
    // Read once the axes are painted and before the figures are, which need the colour they stand
    // on.
    const COLORREF clFond = clGetFondPeint(st.clToile.hGet(), rc);
    st.clToile.Peint(
        {rc.left, rc.top - nRelief, rc.right + nRelief, rc.bottom}, [&](QPainter& clPeintre, const QRect&) {
            // The painted area begins higher by the relief, so the origin moves back down to the
            // corner of the plot, and depth is drawn at negative y.
            clPeintre.translate(0, nRelief);
            CFigures(st.cl, stGraphe, clPeintre, QRectF(0, 0, rc.nLargeur(), rc.nHauteur()), clFond).Dessine();
        });
    if (const RECT* prc = st.pGetZone(ZONE_LEGENDE)) DessineLegende(st, stGraphe, *prc);
}

// Both functions are unnamed outside this file and are reached through this entry for TYPE_GRAPHE.
const stINSCRIPTION s_stTypes{{TYPE_GRAPHE, DisposeGraphe, DessineGraphe}};
} // namespace
