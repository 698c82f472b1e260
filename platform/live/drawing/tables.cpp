// Tables with their columns and breaks, and super-controls: what scrolls. Columns stand side by side or one under the
// other; both are worked out as distances along the edge of the titles and from it.
#include "platform/live/drawing/tables.h"

#include "base/buffers/header_cell_style.h"
#include "base/text/dates_and_colours.h"
#include "base/text/durations.h"
#include "elements/containers/tables/column_header_grid.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/fast_scrolling.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/drawing/time/gantt_charts.h"
#include "platform/live/drawing/time/scales.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/table_cells.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/gauges.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <limits>
#include <numbers>
#include <numeric>
#include <ranges>
#include <set>
#include <span>

namespace {
// CL_FILET draws the strong edges: below the band of titles, above results, at the end of the
// fixed columns and around the sign of a branch. CL_ETEINT is the weaker one, between titles and
// at the lower edge of a break.
constexpr COLORREF CL_FILET = RGB(171, 173, 179), CL_ETEINT = RGB(208, 211, 216);
constexpr int PRISE = 3; // reach of a separator on each side, where the mouse takes it
// Both are sizes before the density of the screen is applied. PICTO is also the grid in which the
// pin and the arrows of the order are drawn: their points are scaled by the place's size over
// PICTO, so changing it moves them within their place.
constexpr int PICTO = 12, MARGETITRE = 5;

// The index isn't checked here, so callers have to keep it between 0 and nNb() - 1; a negative one
// would turn into a huge one in the cast.
const CObjetVivant& clGet(const CObjetVivant& cl, eListeVivante eListe, int nIndice)
{
    return *cl.tabGet(eListe)[static_cast<std::size_t>(nIndice)];
}

// A column shows its records through its first control. A column may have none, so the answer has
// to be tested for null before use.
const CObjetVivant* pGetContenu(const CObjetVivant& clColonne)
{
    return clColonne.nNb(eListeVivante::CONTENU) ? &clGet(clColonne, eListeVivante::CONTENU, 0) : nullptr;
}

// A value of a column in the mask of its control, as that shows it elsewhere.
CXYString sDansColonne(const CObjetVivant* pclContenu, const CXYString& sValeur)
{
    // Without a control there is no mask to apply, and the stored text is shown as it is.
    if (!pclContenu) return sValeur;
    return pclContenu->nProp(PROP_MOTDEPASSE) ? sEnPoints(sValeur) : sAffiche(*pclContenu, sValeur);
}

// Either the control or its column can ask for several lines. Measuring rows and drawing cells
// both ask here; if they decided differently, rows would grow for texts that are then drawn on one
// line, or the reverse.
bool bSurPlusieursLignes(const CObjetVivant& clColonne, const CObjetVivant& clContenu)
{
    return clContenu.nProp(PROP_MULTILIGNE) || clColonne.nReglage(PROP_ATTRETOURLIGNEAUTO);
}

// True when columns stand side by side and records lie one under the other, with the titles on
// top. Hierarchical tables are like that whatever their own setting says; others follow
// PROP_VERTICAL. Nearly all of the geometry below turns on this answer.
bool bColonnesCouchees(const CObjetVivant& cl)
{
    return cl.nGetType() == TYPE_TABLEHIERARCHIQUE || cl.nProp(PROP_VERTICAL);
}

// Turns distances into rectangles, so that the code needs no separate case for each direction. The
// first two distances run along the edge of the titles, the last two away from it: with titles on
// top, rc(0, nLongueur(), 20, 40) is a band across the table from 20 to 40 below its upper edge.
CCote clCoteTitres(const CObjetVivant& cl, const RECT& rc)
{
    return {bColonnesCouchees(cl) ? CCote::HAUT : CCote::GAUCHE, rc};
}

// Where records stand side by side it lies, and is no lower than its letters, as rows are.
LONG nGetLargeurColonne(const CObjetVivant& clColonne)
{
    // A hidden column has the width 0. It keeps its index and its zone, so that indices of zones
    // and of columns stay the same.
    const LONG nPropre = clColonne.bVisible() ? clColonne.GetTaille().cx : 0;
    const CObjetVivant* pclTable = clColonne.pGetParentVivant();
    // The 0 of a hidden column leaves here before the minimum is applied, which would bring the
    // column back into sight.
    if (!nPropre || !pclTable || bColonnesCouchees(*pclTable)) return nPropre;
    const auto clApparence = CApparence::clDe(*pclTable);
    constexpr int TRAIT = 1;
    // Here the width is really a height. With letters 16 high, a column of 10 becomes 17, which
    // leaves room for its line.
    return std::max({nPropre, clApparence->nGetHauteurTexte(PARTIE_ELEMENT) + TRAIT,
                     clApparence->nGetHauteurTexte(PARTIE_TITRECOLONNE) + TRAIT});
}

// Measures of one record away from the titles. Layout and drawing each work them out anew through
// stGetRangee, so they have to come from the same settings and looks for both.
struct stRANGEE
{
    LONG nTotale; // with margins and line
    LONG nCalcul; // of the results: less than rows that are high for pictures
    RECT rcMarges;
    bool bTrait;
};
stRANGEE stGetRangee(const CObjetVivant& cl, const CApparence& clApparence)
{
    const auto nMarge = [&](int nId) -> LONG { return std::clamp(cl.nReglage(nId), 0, 1000); };
    stRANGEE st;
    st.rcMarges = {nMarge(PROP_ATTMARGEGENERIQUEGAUCHE), nMarge(PROP_ATTMARGEGENERIQUEHAUT),
                   nMarge(PROP_ATTMARGEGENERIQUEDROITE), nMarge(PROP_ATTMARGEGENERIQUEBAS)};
    // Added after the limit, so the left margin may reach 2000.
    st.rcMarges.left += std::clamp(cl.nProp(PROP_RETRAITGAUCHE), 0, 1000); // besides those of its columns
    st.bTrait = clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH) != 0;
    const bool bCouchees = bColonnesCouchees(cl);
    // Only margins in the direction in which records follow each other make a row thicker: those
    // above and below where rows lie across, those at the left and right where records stand side
    // by side.
    const LONG nMarges = bCouchees ? st.rcMarges.top + st.rcMarges.bottom : st.rcMarges.left + st.rcMarges.right,
               nTexte = bCouchees ? clApparence.nGetHauteurTexte(PARTIE_ELEMENT) : 1;
    // With letters 15 high, a chosen height of 20, margins of 2 and 2 and a line, a row takes 20 +
    // 4 + 1 = 25. The total is at least 1 because the height is, and nDessineRangees relies on
    // that when it divides by it.
    st.nTotale =
        std::max(nTexte, std::clamp<LONG>(cl.nReglage(PROP_ATTHAUTEURLIGNESANSMARGE), 1, 10000)) + nMarges + st.bTrait;
    // A row that is 105 high for its pictures, with letters 15 high, gives results only 30; a
    // usual row of 25 gives them all of its 25.
    st.nCalcul = bCouchees ? std::min(st.nTotale, 2 * nTexte) : st.nTotale;
    return st;
}

// The cells of the titles. The last row holds those of the columns, unless a wider cell covers them, and is as high as
// turned titles and time scales need.
struct stTITRES
{
    // nRangee is the height of one row of titles, and 0 when titles aren't shown. nAjout is what
    // the last row gets on top of that. Both are needed together, which is why others ask
    // nGetDebut rather than multiply.
    CGrilleSurEntete clGrille;
    LONG nRangee, nAjout = 0;

    stTITRES(const CObjetVivant& cl, const CApparence& clApparence)
        : nRangee(clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_LIBELLEAFFICHE)
                      ? std::clamp(clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR), 0, 10000)
                      : 0)
    {
        CAny clValeur;
        cl.LitReglage(PROP_ATTSURENTETE, clValeur);
        const int nColonnes = cl.nNb(eListeVivante::COLONNES);
        // A stored grid that can't be read, or that was made for another number of columns, gives
        // way to a single row with one cell for each column. Cells can then be looked up by the
        // index of a column without leaving the grid.
        if (!clGrille.bLitGrilleSurEnteteValeur(clValeur) || clGrille.nGetColonnes() != nColonnes)
            clGrille.InitGrilleSurEntete(1, std::vector<int>(static_cast<std::size_t>(nColonnes), 1));
        const double dAngle = cl.nProp(PROP_ANGLETITRE) * std::numbers::pi / 180;
        const LOGFONTW stPolice = dAngle ? clApparence.stGetTexte(PARTIE_TITRECOLONNE).stPolice : LOGFONTW{};
        for (int i = 0; nRangee && i < nColonnes; i++) {
            const CObjetVivant& clColonne = clGet(cl, eListeVivante::COLONNES, i);
            LONG nBesoin = 0;
            if (dAngle) {
                const SIZE taille = TailleTexte(stPolice, clColonne.sProp(PROP_TITRE), 0, false);
                // The height of the box around a turned text, plus the margins at both ends. A
                // title of 60 by 14 at 30 degrees needs 30 + 12.1, rounded to 42, and 10 for
                // margins: 52. Absolute values keep this right for angles beyond 90 and for
                // negative ones.
                nBesoin = std::lround(std::abs(taille.cx * std::sin(dAngle)) + std::abs(taille.cy * std::cos(dAngle))) +
                          2 * MARGETITRE;
            }
            // A time scale stands in the title only where titles are on top; at the left there
            // would be no width for its days.
            if (const CObjetVivant* pcl = bColonnesCouchees(cl) ? pGetContenu(clColonne) : nullptr;
                pcl && pcl->nGetType() == TYPE_GANTT)
                nBesoin = std::max<LONG>(nBesoin, temps::nGetHauteurEchelle(*pcl));
            // What the title's own cell already covers is taken off first. With rows of 20, a
            // title that spans two of them and needs 52 adds 12; one that stands in the last row
            // alone adds 32. The column that needs most decides for all.
            nAjout = std::max(nAjout, nBesoin - (nGetLignes() - nGetLigneTitre(i)) * nRangee);
        }
    }
    // An empty grid still counts as one row, so the band keeps its height.
    int nGetLignes() const { return std::max(1, clGrille.nGetLignes()); }
    // Where a row of titles begins; given the number of rows, it answers where the band ends. Only
    // that last value includes nAjout: with two rows of 20 and an addition of 32, the answers are
    // 0, 20 and 72, so the last row is 52 high.
    LONG nGetDebut(int nLigne) const { return nLigne * nRangee + (nLigne < nGetLignes() ? 0 : nAjout); }
    LONG nGetBandeau() const { return nGetDebut(nGetLignes()); }
    // The row where the column's own title begins; -1 when it has none.
    int nGetLignePropre(int nColonne) const
    {
        for (int i = 0; i < clGrille.nGetLignes(); i++) {
            const stCelluleSurEntete& st = clGrille.GetCellule(i, nColonne);
            // Its own title is a cell that is one column wide and reaches down to the last row. A
            // cell that covers several columns, or ends higher up, is a heading above it.
            if (st.nColonnes == 1 && i + st.nLignes == nGetLignes()) return i;
        }
        return -1;
    }
    // A column below a wider cell has no title of its own, but can still be found in the last row
    // of the band.
    int nGetLigneTitre(int nColonne) const // where the mouse finds it
    {
        const int nPropre = nGetLignePropre(nColonne);
        return nPropre < 0 ? nGetLignes() - 1 : nPropre;
    }
};

// The signs of a column's title, each at its place around the text: a pin, the search, and the order of its rows. They
// are empty where there is none; narrow columns have no room for them.
struct stSIGNESTITRE
{
    // rcTexte is filled in any case, also when the signs are left out. The others stay empty
    // without a sign, and an empty rectangle is what tells callers to draw nothing and to take no
    // click.
    RECT rcFixation, rcLoupe, rcTri, rcTexte;
};

// DisposeTitreColonne takes the places for the mouse from here and TitreColonne those for drawing,
// so that a click meets the sign that is seen. The order of the steps matters: the pin is placed
// first, then the search, then the order, and a later one on the same side moves inwards.
stSIGNESTITRE stPlaceSignes(const CObjetVivant& cl, const CApparence& clApparence, int nColonne, const RECT& rcTitre)
{
    constexpr int A_DROITE = 5;
    // Pairs of horizontal and vertical place, without the one in the middle, which belongs to the
    // text. Styles count them from 1, so A_DROITE, the fifth, is {2, 1}: at the right, half way
    // down.
    constexpr SIZE PLACES[] = {{0, 0}, {1, 0}, {2, 0}, {0, 1}, {2, 1}, {0, 2}, {1, 2}, {2, 2}}; // row after row
    const LONG nPicto = clApparence.nDense(PICTO);
    const int nAngle = cl.nProp(PROP_ANGLETITRE);
    const LONG nAutour = nAngle ? 1 : clApparence.nDense(MARGETITRE);
    const RECT rcBlanc = clApparence.rcLit(PARTIE_TITRECOLONNE, ATTRIBUT_MARGES);
    stSIGNESTITRE st{};
    st.rcTexte = {rcTitre.left + nAutour + rcBlanc.left, rcTitre.top + rcBlanc.top,
                  rcTitre.right - nAutour - rcBlanc.right, rcTitre.bottom - rcBlanc.bottom};
    // With signs of 12, a title has to be 72 wide and 12 high before it gets one. Below that the
    // text keeps all the room.
    if (rcTitre.nLargeur() < 6 * nPicto || rcTitre.nHauteur() < nPicto) return st;
    const RECT rcMarges = clApparence.rcLit(PARTIE_TITRECOLONNE, ATTRIBUT_MARGESPICTOS);
    // The ends of a title are where the separators of columns are taken. Signs stay out of their
    // reach, or a click on one could start to resize the column.
    const RECT rc{rcTitre.left + PRISE + rcMarges.left, rcTitre.top + rcMarges.top,
                  rcTitre.right - PRISE - rcMarges.right, rcTitre.bottom - rcMarges.bottom};
    LONG tabPris[3]{};                                                 // at the left, in the middle, at the right
    // The angle is doubled in effect, since the half circle is 90 here: a text and the same text
    // turned by 180 degrees run along the same diagonal and leave the same corners free.
    const bool bMonte = std::sin(nAngle * std::numbers::pi / 90) >= 0; // to the right
    const auto rcPlace = [&](int nPlace) {
        const auto [nH, nVoulu] = PLACES[std::clamp<int>(nPlace, 1, std::size(PLACES)) - 1];
        // Turned titles need the whole width, and leave two corners free.
        const LONG nV = !nAngle ? nVoulu : bMonte == (nH == CADRAGE_DROITE) ? CADRAGE_BAS : CADRAGE_HAUT;
        // The side remembers how much is taken. The first sign there is moved by 0, the next by
        // 12, the third by 24, away from the edge at the right and to the right elsewhere.
        const LONG nPris = std::exchange(tabPris[nH], tabPris[nH] + nPicto);
        const RECT rcSigne = rcDecale(rcAligne(rc, {nPicto, nPicto}, nH, nV), nH == CADRAGE_DROITE ? -nPris : nPris, 0);
        // Signs of turned titles stand in the free corners, so the text doesn't have to make room
        // for them.
        if (nAngle) return rcSigne;
        if (nH == CADRAGE_GAUCHE) st.rcTexte.left = std::max(st.rcTexte.left, rcSigne.right + 2);
        if (nH == CADRAGE_DROITE) st.rcTexte.right = std::min(st.rcTexte.right, rcSigne.left);
        return rcSigne;
    };
    const CObjetVivant& clColonne = clGet(cl, eListeVivante::COLONNES, nColonne);
    // Those of what a column does without are switches of the editor.
    const auto bMontre = [&](int nId) { return !cl.nReglage(REGLAGE_ENCOURS) || clColonne.nReglage(nId); };
    // The last column gets no pin, so that something is left that can scroll beside the fixed
    // ones.
    if (nColonne + 1 < cl.nNb(eListeVivante::COLONNES) && bMontre(PROP_ATTFIXEAGAUCHE))
        st.rcFixation = rcPlace(A_DROITE);
    // This setting of the style takes away the search and the order, but not the pin, which has
    // been placed by now.
    if (!clApparence.nLit(PARTIE_TITRECOLONNE, ATTRIBUT_AVECPICTOTRI)) return st;
    const auto rcSelonStyle = [&](int nAttribut) { return rcPlace(clApparence.nLit(PARTIE_TITRECOLONNE, nAttribut)); };
    const bool bRecherche = bRechercheParTitre(cl.nGetType(), cl.nReglage(PROP_ATTASCENSEURPROP) != 0,
                                               cl.nReglage(PROP_ATTSOURCEREMPLISSAGE));
    if (cl.nProp(PROP_MODELOUPE) && bRecherche && bMontre(PROP_ATTCOLRECHERCHE))
        st.rcLoupe = rcSelonStyle(ATTRIBUT_POSITIONLOUPE);
    // A style may put the sign of a column that is in order elsewhere than that of one that merely
    // can be. Being in order comes first when both are true.
    if (clColonne.nProp(PROP_TRIEE) || clColonne.nProp(PROP_TRIABLE))
        st.rcTri = rcSelonStyle(clColonne.nProp(PROP_TRIEE) ? ATTRIBUT_POSITIONTRIE : ATTRIBUT_POSITIONTRIABLE);
    return st;
}

// The title of a column with the signs that people click.
void DisposeTitreColonne(const stMESURE& st, const stTITRES& stTitres, int i, const RECT& rcColonne)
{
    // Taken from the column's own rectangle, so that distances along the edge begin at the column
    // rather than at the table.
    const CCote clColonne = clCoteTitres(st.cl, rcColonne);
    const RECT rc =
        clColonne.rc(0, clColonne.nLongueur(), stTitres.nGetDebut(stTitres.nGetLigneTitre(i)), stTitres.nGetBandeau());
    st.AjouteZone(ZONE_TITRECOLONNE, i, rc);
    const CObjetVivant* pclContenu = pGetContenu(clGet(st.cl, eListeVivante::COLONNES, i));
    if (pclContenu && pclContenu->nGetType() == TYPE_GANTT) {
        const LONG x = std::min(rc.left + temps::nGetTailleJour(*pclContenu), rc.right);
        // The mouse takes the end of the first day here, to make days wider. The zone also has a
        // second use: TitreColonne draws a scale of days instead of a text wherever it exists, so
        // both go together.
        return st.AjouteZone(ZONE_SEPARATEURJOUR, i, {x - PRISE, rc.top, x + PRISE, rc.bottom});
    }
    // Without a title of its own a column has no signs either; the wider cell above it isn't about
    // this column alone.
    if (stTitres.nGetLignePropre(i) < 0) return;
    const stSIGNESTITRE stSignes = stPlaceSignes(st.cl, st.clApparence, i, rc);
    if (!bVide(stSignes.rcFixation)) st.AjouteZone(ZONE_FIXATION, i, stSignes.rcFixation);
    if (!bVide(stSignes.rcLoupe)) st.AjouteZone(ZONE_LOUPE, i, stSignes.rcLoupe);
}
} // namespace

// A character for each record; empty without any, and without breaks.
static CXYString sGetGroupes(const CObjetVivant& cl)
{
    return cl.nNb(eListeVivante::RUPTURES) ? cl.sReglage(REGLAGE_GROUPESLIGNES) : CXYString();
}

// What hangs below rows only suits those that lie across.
static bool bAvecDetails(const CObjetVivant& cl)
{
    // Hierarchical tables are left out, since they use the levels of their rows for the tree. A
    // table with details keeps in them only whether each row is unfolded.
    return (cl.nGetType() == TYPE_TABLE || cl.nGetType() == TYPE_ZONEREPETEE) && cl.nProp(PROP_VERTICAL) &&
           bTexteNonVide(cl.sProp(PROP_FENETREDETAILLIGNE));
}

// Each value depends on the one before: no height without the possibility of details, and no
// levels without a height. Members are initialised in the order of their declaration, which
// therefore has to be this one. With an empty sNiveaux all that follows answers 0.
stDETAILS::stDETAILS(const CObjetVivant& cl)
    : bPossibles(bAvecDetails(cl)),
      nHauteur(bPossibles ? std::clamp(cl.nReglage(REGLAGE_HAUTEURDETAIL), 0, 10000) : 0),
      sNiveaux(nHauteur ? cl.sReglage(REGLAGE_NIVEAUXLIGNES).sGetChaine() : u"")
{
}

static bool bOuvert(char16_t c) { return !(c & LIGNE_ENROULEE); }

// Records behind the end of sNiveaux count as folded. sGetNiveauxLignes fills them up in the same
// sense, so that signs and heights agree.
LONG stDETAILS::n(std::size_t nLigne) const
{
    return nLigne < sNiveaux.size() && bOuvert(sNiveaux[nLigne]) ? nHauteur : 0;
}

// With three unfolded rows and a height of 80 this is 240. It is what a table grows by over the
// same rows without details.
LONG stDETAILS::nTous() const { return nHauteur * static_cast<LONG>(std::ranges::count_if(sNiveaux, bOuvert)); }

// A hidden part takes no height, yet stays in the walk over the groups, where it still marks where
// a group begins or ends.
static LONG nGetHauteurRupture(const CObjetVivant& clTable, int i)
{
    const CObjetVivant& clPartie = clGet(clTable, eListeVivante::RUPTURES, i);
    return clPartie.bVisible() ? std::clamp(clPartie.nReglage(PROP_ATTHAUTEURRUPTURE), 0, 10000) : 0;
}

static bool bToujoursVisible(const stPLACEDISPOSEE& st)
{
    // Parts come in pairs, the header of a break at the even index and its footer at the odd one
    // after it. Only a header can stay in sight.
    return st.nIndice % 2 == 0 && st.pclObjet->nReglage(PROP_ATTHAUTRUPTURETOUJOURSVISIBLE);
}

// The header of the group at the upper end stays there, below those of the groups around it, until its group ends.
static void RetientRuptures(const stMESURE& st, const CCote& clCote, LONG yHaut)
{
    // Distances from the edge of the titles, whichever way the table lies; they can be compared
    // with yHaut.
    const auto yDe = [&](const stPLACEDISPOSEE& stPlace) {
        return clCote.bCouche() ? stPlace.rc.top - clCote.rc(0, 0, 0, 0).top
                                : stPlace.rc.left - clCote.rc(0, 0, 0, 0).left;
    };
    auto& tab = st.st.tabPlaces;
    // From the outermost break inwards. Each header that is held moves yHaut down, and the next
    // inner one stops below it.
    for (int i = 0; i < st.cl.nNb(eListeVivante::RUPTURES); i += 2) {
        const auto bAvant = [&](const stPLACEDISPOSEE& stPlace) {
            return stPlace.nIndice == i && yDe(stPlace) < yHaut;
        };
        // Searched from the end, which gives the last header of this break that has moved above
        // the limit: that of the group now at the upper end.
        const auto it = std::find_if(tab.rbegin(), tab.rend(), bAvant);
        if (it == tab.rend() || !bToujoursVisible(*it)) continue;
        // it.base() is the place just behind the header. From there, the first part of this break
        // or of one around it is the group's own footer. It is there even when hidden or folded
        // away, because ParcourtGroupes closes each group it opens, so itFin can be followed
        // without a test.
        const auto itFin =
            std::find_if(it.base(), tab.end(), [=](const auto& stPlace) { return stPlace.nIndice <= i + 1; });
        // The end of the group pushes its header away. With the limit at 20 and a header of 24, a
        // footer at 300 leaves it at 20; when the footer has come to 30, the header stands at 6
        // and is partly hidden by the titles.
        const LONG n = nGetHauteurRupture(st.cl, i), y = std::min(yHaut, yDe(*itFin) - n);
        it->rc = clCote.rc(0, clCote.nLongueur(), y, y + n);
        yHaut = y + n;
    }
}

static bool bEnroule(const CXYString& sLignes, int nLigne, int nRupture)
{
    // A record carries a bit for each break whose group is folded. Records behind the end of the
    // text count as unfolded.
    return nLigne < sLignes.nGetLongueur() && (sLignes[nLigne] & (GROUPE_ENROULE << nRupture));
}

// The parts of the breaks and the records, one after the other, and whether each is seen: of a folded group only its
// header is. Records also come with their number in their group. Without groups there is one record.
template <class FPartie, class FLigne>
static void ParcourtGroupes(const CObjetVivant& cl, const CXYString& sLignes, FPartie&& fPartie, FLigne&& fLigne)
{
    // Breaks are stored as pairs, hence the half. An empty text still makes one round, so that a
    // table without records shows its headers and footers.
    const int nRuptures = cl.nNb(eListeVivante::RUPTURES) / 2, nLignes = std::max(sLignes.nGetLongueur(), 1);
    int nFermee = nRuptures; // the outermost one that is folded there
    LONG nRang = 0;
    const auto Bas = [&](int nDe, int nLigne) {
        // Footers close from the innermost break outwards, the reverse of how headers open. The
        // footer of a folded group is hidden with its records, which is why i has to be below
        // nFermee and not equal to it.
        for (int i = nRuptures - 1; i >= nDe; i--) fPartie(2 * i + 1, nLigne, i < nFermee);
    };
    for (int nLigne = 0; nLigne < nLignes; nLigne++) {
        // The digit of a record names the outermost break whose group changes there; the number of
        // breaks itself means that none does. With two breaks, "021" gives both headers, two
        // records, the inner footer, the inner header, a record, then the inner and the outer
        // footer. The first record opens all groups, whatever its digit.
        const int nChangee = nLigne ? std::clamp((sLignes[nLigne] & (GROUPE_ENROULE - 1)) - u'0', 0, nRuptures) : 0;
        if (nLigne) Bas(nChangee, nLigne - 1);
        // A folded group stays folded while only breaks inside it change. It ends when its own
        // break, or one around it, does.
        if (nChangee <= nFermee) nFermee = nRuptures;
        for (int i = nChangee; i < nRuptures; i++) {
            // Equal is allowed here: the header of the folded group itself stays in sight, or it
            // could not be unfolded again.
            fPartie(2 * i, nLigne, i <= nFermee);
            // Once an outer group is folded, the state of those inside it makes no difference.
            if (i < nFermee && bEnroule(sLignes, nLigne, i)) nFermee = i;
        }
        // The number starts again at 0 with each group, so that in a looper a new group begins a
        // new row rather than filling up that of the one before.
        nRang = nChangee < nRuptures ? 0 : nRang + 1;
        fLigne(nLigne, nFermee == nRuptures, nRang);
    }
    // Nothing follows that could close the last groups, so they are closed here.
    Bas(0, nLignes - 1);
}

// Where groups can be folded: at the left end of a header, or at the right one beside a control that stands there.
static RECT rcSigneRupture(const CObjetVivant& clHaut, const RECT& rc)
{
    // No higher than 24, so that in a high header the sign stays in the upper corner.
    const SIZE taille{16, std::min<LONG>(rc.nHauteur(), 24)};
    // Asks whether a visible control covers the place, in the coordinates of the header itself.
    // The place is counted from its upper left corner, as positions of controls are.
    const auto bLibre = [&](LONG x) {
        const RECT rcSigne{x, 0, x + taille.cx, taille.cy};
        return std::ranges::none_of(clHaut.tabGet(eListeVivante::CHAMPS), [&](const auto& cl) {
            const POINT pt = cl->GetPosition();
            const RECT rcChamp{pt.x, pt.y, pt.x + cl->GetTaille().cx, pt.y + cl->GetTaille().cy};
            RECT rcCommun;
            return cl->bVisible() && IntersectRect(&rcCommun, &rcChamp, &rcSigne);
        });
    };
    // The left end is preferred, and also taken when both are covered. Drawing and the search
    // below the mouse share this rule, so they find the same end.
    const LONG xDroite = rc.nLargeur() - taille.cx, x = !bLibre(0) && bLibre(xDroite) ? xDroite : 0;
    return {rc.left + x, rc.top, rc.left + x + taille.cx, rc.top + taille.cy};
}

// Fills tabPlaces with the parts of the breaks and tabRangees with the place of each record,
// relative to the first, whose own place it answers. Without anything to group both lists stay
// empty, and the answer is just the end of the titles less what has been scrolled.
LONG nDisposeRuptures(const stMESURE& st, const CCote& clCote, LONG yHaut, LONG nDefile, stRANGEES stRangees)
{
    // Records of a folded group are sent far out of sight instead of being left out, so that the
    // index in tabRangees stays that of the record.
    constexpr LONG AILLEURS = -100'000;
    LONG y = yHaut - nDefile, yPremiere = y, yLigne = y;
    const bool bEnCours = st.cl.nReglage(REGLAGE_ENCOURS);
    CXYString sLignes = sGetGroupes(st.cl);
    const int nRuptures = st.cl.nNb(eListeVivante::RUPTURES) / 2;
    if (!nRuptures || (sLignes.bEstVide() && bEnCours)) return y; // there is nothing to group
    if (!bEnCours) {
        // One row of the first group.
        const char16_t cSuite = static_cast<char16_t>(u'0' + nRuptures);
        // The first group ends where a digit other than "nothing changes" follows, searched behind
        // the first record. With two breaks, "0221" has its next group at 3; a looper with four
        // records in a row keeps "022", a table with one keeps "0".
        const std::size_t nGroupe = std::u16string_view(sLignes.sGetChaine()).find_first_not_of(cSuite, 1);
        sLignes = sLignes.Gauche(static_cast<int>(std::min<std::size_t>(nGroupe, stRangees.nParRangee)));
    }
    const stDETAILS stDetails(st.cl);
    ParcourtGroupes(
        st.cl, sLignes,
        [&](int i, int nLigne, bool bVue) {
            const LONG n = bVue ? nGetHauteurRupture(st.cl, i) : 0;
            // Hidden parts are stored too, with no height. RetientRuptures finds the end of a
            // group by them.
            st.st.tabPlaces.push_back(
                {&clGet(st.cl, eListeVivante::RUPTURES, i), i, clCote.rc(0, clCote.nLongueur(), y, y + n), nLigne});
            y += n;
        },
        [&](int nLigne, bool bVue, LONG nRang) {
            const auto n = static_cast<std::size_t>(nLigne);
            // Only the first record of a row moves y on; the others in it share yLigne. With three
            // in a row, the records 0, 1 and 2 of a group stand at one height and record 3 begins
            // the next row.
            if (nRang % stRangees.nParRangee == 0)
                yLigne = bVue ? std::exchange(y, y + stRangees.nHauteur + st.st.nAjout(n) + stDetails.n(n)) : AILLEURS;
            if (!nLigne) yPremiere = yLigne;
            st.st.tabRangees.push_back(yLigne - yPremiere);
        });
    // Comes last, as it needs the places of all parts. It moves headers alone: records keep their
    // places and pass behind them.
    if (nDefile) RetientRuptures(st, clCote, yHaut);
    return yPremiere;
}

const stPLACEDISPOSEE* pstGetSigneRupture(const CObjetVivant& cl, POINT pt)
{
    if (!cl.nNb(eListeVivante::RUPTURES) || !cl.nReglage(PROP_ATTENROULEAUTORUPTURE)) return nullptr;
    RECT rcVue, rcBandeau; // what has moved behind the titles or out of sight isn't meant
    if (!cl.bGetRectZone(ZONE_VUE, -1, rcVue) || !PtInRect(&rcVue, pt)) return nullptr;
    if (cl.bGetRectZone(ZONE_BANDEAU, -1, rcBandeau) && PtInRect(&rcBandeau, pt)) return nullptr;
    const stPLACEDISPOSEE* pstTrouve = nullptr;
    // Where several signs lie at the same point, the last one found counts, unless one is held in
    // sight. Of those, the first in the list counts, just as DessineRuptures draws the first on
    // top of the others.
    for (const stPLACEDISPOSEE& stPlace : cl.stGetDisposition().tabPlaces) {
        const RECT rc = rcSigneRupture(*stPlace.pclObjet, stPlace.rc);
        if (stPlace.nIndice % 2 || !PtInRect(&rc, pt)) continue;
        pstTrouve = &stPlace;
        if (bToujoursVisible(stPlace)) break; // it lies over the others
    }
    return pstTrouve;
}

void DessineRuptures(const stDESSIN& st, bool bEnfants)
{
    const auto Dessine = [&](const stPLACEDISPOSEE& stPlace) {
        if (bVide(stPlace.rc)) return;
        // Says which record is being drawn as long as it lives. The controls of the break take
        // their values by it, and DessineRupture reads from it whether the group is folded.
        const CRangeeDessinee clRangee(stPlace.nRangee);
        DessineVivant(*stPlace.pclObjet, st.clToile.hGet(), stPlace.rc, bEnfants);
    };
    std::vector<const stPLACEDISPOSEE*> tabDessus; // others move behind them
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        if (bToujoursVisible(stPlace))
            tabDessus.push_back(&stPlace);
        else
            Dessine(stPlace);
    // Drawn backwards, so that outer headers, which come first in the list, end up on top of inner
    // ones that are being pushed away.
    for (const stPLACEDISPOSEE* pst : tabDessus | std::views::reverse) Dessine(*pst);
}

// Works in two steps because the view has to be known before the content can be placed, and the
// bars come after it. The call makes rc smaller and stores it as ZONE_VUE; the function it answers
// adds the bars. That one keeps a reference to st and must not outlive it.
std::function<void()> fPlaceAscenseurs(const stMESURE& st, RECT& rc, bool bH, bool bV)
{
    const RECT rcTout = rc;
    const LONG nLarge = nGetLargeurAscenseur(st.clApparence);
    if (bH) rc.bottom = std::max(rc.top, rc.bottom - nLarge);
    if (bV) rc.right = std::max(rc.left, rc.right - nLarge);
    st.AjouteZone(ZONE_VUE, -1, rc);
    return [&st, rc, rcTout, bH, bV] {
        // Read when the bars are added, not when the function is made, so the size of the content
        // has to be set by then.
        const SIZE taille = st.st.tailleContenu;
        if (bH)
            st.AjouteAscenseur(ZONE_ASCENSEURH, {rc.left, rc.bottom, rc.right, rcTout.bottom},
                               std::max(taille.cx, rc.nLargeur()), rc.nLargeur());
        if (bV)
            st.AjouteAscenseur(ZONE_ASCENSEURV, {rc.right, rc.top, rcTout.right, rc.bottom},
                               std::max(taille.cy, rc.nHauteur()), rc.nHauteur());
    };
}

POINT ptPlaceContenu(const stMESURE& st, RECT& rcVue, SIZE taille)
{
    const bool bLarge = taille.cx > rcVue.nLargeur(), bHaut = taille.cy > rcVue.nHauteur();
    // A bar takes room that the other direction may then lack. In a view of 100 by 100 with bars
    // of 16, a content of 120 by 90 needs the lower bar; that leaves a height of 84, so the second
    // bar comes as well.
    const bool bH = bLarge || (bHaut && taille.cx > rcVue.nLargeur() - nGetLargeurAscenseur(st.clApparence));
    const bool bV = bHaut || (bLarge && taille.cy > rcVue.nHauteur() - nGetLargeurAscenseur(st.clApparence));
    // Has to be set before the bars are placed, which happens at once in the next step. That also
    // makes rcVue smaller, and the scrolling below is limited by this smaller view.
    st.st.tailleContenu = taille;
    fPlaceAscenseurs(st, rcVue, bH, bV)();
    return {rcVue.left - st.nGetDefilement(ZONE_ASCENSEURH, taille.cx, rcVue.nLargeur()),
            rcVue.top - st.nGetDefilement(ZONE_ASCENSEURV, taille.cy, rcVue.nHauteur())};
}

namespace {
// How many columns stay in sight while the others scroll, as long as these have room beside them.
int nGetColonnesFixes(const CObjetVivant& clTable, LONG nLongueur)
{
    LONG nPrise = 0;
    int n = 0;
    for (const auto& cl : clTable.tabGet(eListeVivante::COLONNES)) {
        // Only the columns at the beginning that follow each other without a gap can be fixed. One
        // that is marked further back scrolls like the rest.
        if (!cl->nReglage(PROP_ATTFIXEAGAUCHE)) break;
        nPrise += nGetLargeurColonne(*cl);
        ++n;
    }
    // Fixed columns that would fill the whole length leave nothing to scroll, so all of them
    // scroll then: with a length of 300, two of 100 stay fixed, three don't.
    return nPrise < nLongueur ? n : 0;
}

// Answers those that are in sight, the fixed ones last: they lie over the others. The widest one gives up what the bar
// beside the rows takes.
std::vector<stZONEDISPOSEE> tabDisposeColonnes(const stMESURE& st, const CCote& clCote, LONG nLongueur, LONG nCede)
{
    std::vector<stZONEDISPOSEE> tabVisibles;
    const auto& tabColonnes = st.cl.tabGet(eListeVivante::COLONNES);
    // Of several widest ones this is the first. MesureRangees chooses in the same way; otherwise
    // it would break lines for a width that another column has lost.
    const auto itLarge =
        std::ranges::max_element(tabColonnes, {}, [](const auto& cl) { return nGetLargeurColonne(*cl); });
    const int nFixes = nGetColonnesFixes(st.cl, clCote.nLongueur());
    LONG x = 0, xFixes = 0;
    for (int i = 0; i < st.cl.nNb(eListeVivante::COLONNES); i++) {
        if (i == nFixes) {
            xFixes = x;
            // From the first column that isn't fixed, all move by what has been scrolled. xFixes
            // keeps the end of the fixed ones, behind which they disappear.
            x -= st.nGetDefilement(clCote.bCouche() ? ZONE_ASCENSEURH : ZONE_ASCENSEURV, nLongueur, clCote.nLongueur());
        }
        const LONG nPropre = nGetLargeurColonne(clGet(st.cl, eListeVivante::COLONNES, i));
        const LONG nLarge = i == itLarge - tabColonnes.begin() ? std::max<LONG>(0, nPropre - nCede) : nPropre;
        // Columns without width or out of sight get their zone as well. Searches that go through
        // the columns by index until a zone is missing depend on there being no gap.
        st.AjouteZone(ZONE_COLONNE, i, clCote.rc(x, x + nLarge, 0, clCote.nProfondeur()));
        // A column is in sight when some of it lies between the fixed ones and the far end. For
        // the fixed ones themselves xFixes is still 0.
        if (nLarge && x < clCote.nLongueur() && x + nLarge > xFixes) tabVisibles.push_back(st.st.tabZones.back());
        x += nLarge;
    }
    if (xFixes) st.AjouteZone(ZONE_COLONNESFIXES, -1, clCote.rc(0, xFixes, 0, clCote.nProfondeur()));
    // Brings the scrolling columns to the front and the fixed ones behind them, without changing
    // the order within either group.
    std::ranges::rotate(tabVisibles, std::ranges::find_if(
                                         tabVisibles, [=](int n) { return n >= nFixes; }, &stZONEDISPOSEE::nIndice));
    return tabVisibles;
}
} // namespace

namespace {
// The rows of a hierarchical table that lie below no closed branch; all of one whose rows have details to unfold.
struct stLIGNEVUE
{
    // nLigne is the index of the record, which differs from that of the displayed row as soon as a
    // branch above it is closed. nNiveau is its depth, 0 at the root.
    int nLigne, nNiveau;
    bool bBranche, bOuverte;
};
// Each character stands for a record: the lower four bits are its level, and one bit says that it
// is folded. Of "01221" with the second record folded, the records 0, 1 and 4 remain, since the
// two of level 2 lie below it.
std::vector<stLIGNEVUE> tabGetLignesVues(std::u16string_view sNiveaux, bool bDetails)
{
    constexpr int AUCUN = 10;
    const auto nGetNiveau = [&](std::size_t i) { return i < sNiveaux.size() ? sNiveaux[i] & 0xF : 0; };
    std::vector<stLIGNEVUE> tab;
    int nFerme = AUCUN;
    for (std::size_t i = 0; i < sNiveaux.size(); ++i) {
        const int nNiveau = nGetNiveau(i);
        // A record of the same level as the closed one, or of a lower one, ends the closed branch
        // and is shown again.
        if (nNiveau > nFerme) continue;
        const bool bOuverte = !(sNiveaux[i] & LIGNE_ENROULEE);
        nFerme = bOuverte ? AUCUN : nNiveau;
        // A record is a branch when the next one lies deeper; behind the last one the level counts
        // as 0. With details any record can be unfolded. All of these are of level 0, so a folded
        // one hides no other.
        tab.push_back({static_cast<int>(i), nNiveau, bDetails || nGetNiveau(i + 1) > nNiveau, bOuverte});
    }
    return tab;
}

// Where the sign of a branch stands in its cell, and what has none ends.
RECT rcSigneNoeud(const CObjetVivant& clTable, const RECT& rcCellule, int nNiveau)
{
    const LONG nRetrait = CApparence::nDense(clTable, 16), x = rcCellule.left + nNiveau * nRetrait;
    return {x, rcCellule.top, x + nRetrait, rcCellule.bottom};
}

// Which has the signs; -1 without any.
int nGetColonneArbre(const CObjetVivant& clTable)
{
    // The setting counts from 1, the answer from 0. A setting of 0 or less means the first column.
    if (clTable.nGetType() == TYPE_TABLEHIERARCHIQUE) return std::max(clTable.nReglage(PROP_ATTCOLONNETV), 1) - 1;
    if (!bAvecDetails(clTable)) return -1;
    const auto& tabColonnes = clTable.tabGet(eListeVivante::COLONNES);
    // The first column that has a width. When none has, the answer is the number of columns, which
    // matches no zone and so gives no signs.
    return static_cast<int>(
        std::ranges::find_if(tabColonnes, [](const auto& cl) { return nGetLargeurColonne(*cl) > 0; }) -
        tabColonnes.begin());
}

// The first column leaves room for a band beside the rows.
LONG nGetSelecteur(const CApparence& clApparence)
{
    constexpr LONG LARGEUR = 14;
    return clApparence.nLit(PARTIE_SELECTEURLIGNE, ATTRIBUT_FLECHESELECTEUR) ? LARGEUR : 0;
}
} // namespace

// The one with the most items of a looper itself and the columns of a table, or the tasks in them.
static const CObjetVivant& clGetPorteurItems(const CObjetVivant& clTable)
{
    // Columns may hold lists of different lengths, and the longest one tells how many records
    // there are. Cells of the shorter ones stay empty at the end. When lists are equally long, the
    // first one counts, beginning with the control itself.
    const CObjetVivant* pcl = &clTable;
    for (const auto& clColonne : clTable.tabGet(eListeVivante::COLONNES)) {
        const CObjetVivant* pclContenu = pGetContenu(*clColonne);
        const bool bTaches = pclContenu && pclContenu->nGetType() == TYPE_GANTT;
        const CObjetVivant& clPorteur = bTaches ? *pclContenu : *clColonne;
        if (clPorteur.nNb(eListeVivante::ITEMS) > pcl->nNb(eListeVivante::ITEMS)) pcl = &clPorteur;
    }
    return *pcl;
}

static int nGetNbItems(const CObjetVivant& clTable) { return clGetPorteurItems(clTable).nNb(eListeVivante::ITEMS); }

const CObjetVivant* pGetItemLigne(const CObjetVivant& cl, int nLigne)
{
    const auto& tabItems = clGetPorteurItems(cl).tabGet(eListeVivante::ITEMS);
    // Null for rows behind the last record, which a table may show to fill its height.
    return nLigne < std::ssize(tabItems) ? tabItems[static_cast<std::size_t>(nLigne)].pclGet() : nullptr;
}

IObjetVivant* pGetCelluleSousPoint(const CObjetVivant& clTable, POINT pt)
{
    // For a title the column itself is the answer. For a cell it is the item of the column in the
    // record below the mouse, and null where there is no column.
    const stZONEVIVANTE stZone = clTable.stZoneSousPoint(pt);
    if (stZone.nZone == ZONE_TITRECOLONNE) return clTable.pGet(eListeVivante::COLONNES, stZone.nIndice);
    const auto& tabItems = clGetPorteurItems(clTable).tabGet(eListeVivante::ITEMS);
    const auto nLigne = std::ranges::find(tabItems, pGetItemSousPoint(clTable, pt),
                                          [](const auto& cl) -> const IObjetVivant* { return cl.pclGet(); }) -
                        tabItems.begin();
    RECT rc; // fixed columns come first, and lie over the others
    for (int i = 0; clTable.bGetRectZone(ZONE_COLONNE, i, rc); ++i)
        if (PtInRect(&rc, pt))
            return clGet(clTable, eListeVivante::COLONNES, i).pGet(eListeVivante::ITEMS, static_cast<int>(nLigne));
    return nullptr;
}

std::u16string sGetNiveauxLignes(const CObjetVivant& clTable)
{
    std::u16string s = clTable.sReglage(REGLAGE_NIVEAUXLIGNES).sGetChaine();
    // Makes the text as long as there are records. New ones begin folded at level 0, and
    // characters of records that are gone are cut off.
    if (bAvecDetails(clTable)) s.resize(static_cast<std::size_t>(nGetNbItems(clTable)), u'0' | LIGNE_ENROULEE);
    return s;
}

static std::vector<stLIGNEVUE> tabGetLignesVues(const CObjetVivant& clTable)
{
    return tabGetLignesVues(sGetNiveauxLignes(clTable), bAvecDetails(clTable));
}

static int nGetNbEnregistrements(const CObjetVivant& clTable)
{
    // Records below closed branches don't count. Without levels the list would be empty, and the
    // number of items is used.
    const int nNb = static_cast<int>(tabGetLignesVues(clTable).size());
    return nNb ? nNb : nGetNbItems(clTable);
}

void DisposeNoeuds(const stMESURE& st, const RECT& rcPremiere, const RECT& rcColonne)
{
    // While the table is edited its tree is a sample, whose signs can't be clicked.
    if (!st.cl.nReglage(REGLAGE_ENCOURS)) return;
    const stDETAILS stDetails(st.cl);
    const bool bSurvol = stDetails.bPossibles && st.cl.nReglage(PROP_ATTDETAILLIGNESURVOL);
    const std::vector<LONG>& tabRangees = st.st.tabRangees;
    std::size_t nRangee = 0;
    for (const stLIGNEVUE& stLigne : tabGetLignesVues(st.cl)) {
        const std::size_t n = nRangee++;
        // The row is found by its place among those displayed, the record by nLigne. Without a
        // list of places rows are evenly spaced, so the third one lies two heights below the
        // first.
        RECT rcLigne = rcDecale(rcPremiere, 0,
                                n < tabRangees.size() ? tabRangees[n] : static_cast<LONG>(n) * rcPremiere.nHauteur());
        rcLigne.bottom += st.st.nAjout(n);
        RECT rc = rcSigneNoeud(st.cl, {rcColonne.left, rcLigne.top, rcColonne.right, rcLigne.bottom}, stLigne.nNiveau);
        // In a looper there is no column to hold the sign, and the whole row unfolds its details.
        if (st.cl.nGetType() == TYPE_ZONEREPETEE) rc = rcLigne;
        // The details belong to the zone, so that they stay unfolded while the mouse moves from
        // the row down into them.
        if (bSurvol) rc = {rcLigne.left, rcLigne.top, rcLigne.right, rcLigne.bottom + stDetails.n(n)};
        if (stLigne.bBranche && rc.bottom > rcColonne.top && rc.top < rcColonne.bottom)
            st.AjouteZone(ZONE_BOUTON, stLigne.nLigne, rc);
    }
}

// The bits of the calculations that columns ask for, each with a row at the far end.
static int nGetCalculs(const CObjetVivant& clTable)
{
    // Columns that ask for the values 1 and 4 give 5: two rows of results, one for the sum and one
    // for the count. Hidden columns ask for nothing.
    int nTous = 0;
    if (clTable.nReglage(PROP_ATTMODEAFFCALCUL))
        for (const auto& cl : clTable.tabGet(eListeVivante::COLONNES))
            nTous |= cl->bVisible() ? cl->nReglage(PROP_ATTTYPECALCUL) : 0;
    return nTous;
}

// What the titles, records and breaks of a table take in a window that runs; 0 while it is edited.
static LONG nGetProfondeurLignes(const stMESURE& st, LONG nBandeau, const stRANGEE& stRangee)
{
    if (!st.cl.nReglage(REGLAGE_ENCOURS)) return 0;
    const int nCalculs = std::popcount(static_cast<unsigned>(nGetCalculs(st.cl)));
    // Has to come to the same length as the layout that follows, as scrolling is limited by it.
    // Heights that MesureRangees has added are included, so it has to run before.
    return nBandeau + nCalculs * stRangee.nCalcul +
           nGetHauteurRangees(st, nGetNbEnregistrements(st.cl), {stRangee.nTotale});
}

void EcarteRangees(const stMESURE& st, LONG nRangee, LONG nPlace)
{
    // Stores where each row begins when rows aren't evenly spaced and no breaks have done so
    // already. MesureRangees must have run. When tabRangees stays empty, the others take it that
    // each row lies at its index times the usual height.
    const stDETAILS stDetails(st.cl);
    const bool bPareilles = !stDetails.nTous() && st.st.tabAjouts.empty();
    // Scrolling by letters needs the places even when all rows are alike.
    if (!st.st.tabPlaces.empty() || (bPareilles && eGetDefilementRapide(st.cl) != RAPIDE_LETTRES)) return;
    const bool bVides = st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES);
    const auto nNb = static_cast<std::size_t>(nGetNbEnregistrements(st.cl));
    LONG y = 0;
    // When the style wants empty rows, the list goes on behind the last record until the table is
    // filled.
    for (std::size_t n = 0; n < nNb || (bVides && y < nPlace); ++n) {
        st.st.tabRangees.push_back(y);
        y += nRangee + st.st.nAjout(n) + stDetails.n(n);
    }
}

LONG nGetHauteurRangees(const stMESURE& st, LONG nEnregistrements, stRANGEES stRangees)
{
    const stDETAILS stDetails(st.cl);
    const CXYString sLignes = sGetGroupes(st.cl);
    // Without groups, rows are counted by rounding up: 7 records with 3 in a row and a height of
    // 40 take 3 rows, or 120. Unfolded details and taller rows come on top.
    if (sLignes.bEstVide())
        return (nEnregistrements + stRangees.nParRangee - 1) / stRangees.nParRangee * stRangees.nHauteur +
               stDetails.nTous() + std::accumulate(st.st.tabAjouts.begin(), st.st.tabAjouts.end(), LONG{});
    LONG n = 0;
    // The same walk and the same conditions as in nDisposeRuptures. A change there has to be made
    // here too, or the end of the table could not be reached by scrolling, or a gap would follow
    // it.
    ParcourtGroupes(
        st.cl, sLignes, [&](int i, int, bool bVue) { n += bVue ? nGetHauteurRupture(st.cl, i) : 0; },
        [&](int nLigne, bool bVue, LONG nRang) {
            const auto i = static_cast<std::size_t>(nLigne);
            if (bVue && nRang % stRangees.nParRangee == 0) n += stRangees.nHauteur + st.st.nAjout(i) + stDetails.n(i);
        });
    return n;
}

// Rows whose texts need more lines grow, up to the height that was chosen for it. The widest column may have given up
// some of its width.
static void MesureRangees(const stMESURE& st, LONG nCede)
{
    const stRANGEE stRangee = stGetRangee(st.cl, st.clApparence);
    const RECT& rcMarges = stRangee.rcMarges;
    // The room for the content alone, without margins and line, since the greatest height is
    // compared with the texts.
    const LONG nUsuelle = stRangee.nTotale - rcMarges.top - rcMarges.bottom - stRangee.bTrait,
               nMax = std::clamp(st.cl.nProp(PROP_HAUTEURLIGNEMAX), 0, 10000);
    // Rows grow only when the chosen limit exceeds their usual height, and only where they lie
    // across; elsewhere a longer text has no height to win.
    if (nMax <= nUsuelle || !bColonnesCouchees(st.cl)) return;
    const auto& tabColonnes = st.cl.tabGet(eListeVivante::COLONNES);
    const auto itLarge =
        std::ranges::max_element(tabColonnes, {}, [](const auto& cl) { return nGetLargeurColonne(*cl); });
    const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_ELEMENT).stPolice;
    const std::vector<stLIGNEVUE> tabLignes = tabGetLignesVues(st.cl);
    // One entry for each displayed row, beginning at 0: a row never becomes lower than usual.
    std::vector<LONG> tab(static_cast<std::size_t>(nGetNbEnregistrements(st.cl)));
    for (auto it = tabColonnes.begin(); it != tabColonnes.end(); ++it) {
        const CObjetVivant &clColonne = **it, *pclContenu = pGetContenu(clColonne);
        if (!clColonne.bVisible() || !pclContenu) continue;
        const int nRiches = nOptionsRiches(*pclContenu);
        const bool bTexte = nRiches || bSurPlusieursLignes(clColonne, *pclContenu),
                   bChamps = pclContenu->nGetType() == TYPE_SUPERCHAMP;
        // The width that the cell leaves for its text, without margins and indents, as it is when
        // the cell is drawn. If both differed, lines would break in other places than was
        // measured.
        const LONG nLargeur = nGetLargeurColonne(clColonne) - (it == itLarge ? nCede : 0) - rcMarges.left -
                              rcMarges.right - clColonne.nProp(PROP_RETRAITGAUCHE);
        const auto nGetAjout = [&](int nItem) -> LONG {
            // A super-control is measured with its own controls. A row that is being edited gets
            // nothing.
            if (bChamps) return bRangeeEditee(st.cl, nItem) ? 0 : nMesureAjout(*pclContenu, nItem, nMax - nUsuelle);
            if (nItem >= clColonne.nNb(eListeVivante::ITEMS)) return 0;
            const CXYString sTexte =
                sDansColonne(pclContenu, clGet(clColonne, eListeVivante::ITEMS, nItem).sProp(PROP_LIBELLE));
            const LONG nHauteur =
                TailleTexteRiche(stPolice, sTexte, nRiches | CToile::SANSLETTREAPPEL, static_cast<int>(nLargeur)).cy;
            // With a usual height of 20 and a limit of 60, a text of 75 adds 40. One of 14 gives
            // -6, which the maximum with 0 below drops.
            return std::min(nHauteur, nMax) - nUsuelle;
        };
        // Displayed rows are turned into records first, as closed branches may lie between them.
        // The tallest cell decides for its row.
        for (std::size_t i = 0; i < tab.size() && nLargeur > 0 && (bTexte || bChamps); ++i)
            tab[i] = std::max(tab[i], nGetAjout(i < tabLignes.size() ? tabLignes[i].nLigne : static_cast<int>(i)));
    }
    // Stored only if some row grows, because EcarteRangees takes an empty list to mean that the
    // rows are alike.
    if (std::ranges::any_of(tab, std::identity())) st.st.tabAjouts = std::move(tab);
}

LONG nGetAjoutDessine(const stDESSIN& st)
{
    // A super-control in a column has no list of heights of its own. What its row has gained is
    // worked out from the size in which it is drawn.
    const CObjetVivant* pclColonne = st.cl.nGetType() == TYPE_SUPERCHAMP ? st.cl.pGetParentVivant() : nullptr;
    if (!pclColonne || pclColonne->nGetType() != TYPE_COLONNE)
        return st.st.nAjout(static_cast<std::size_t>(nGetRangeeDessinee()));
    const CObjetVivant* pclTable = pclColonne->pGetParentVivant();
    if (!pclTable || bRangeeEditee(*pclTable, nGetRangeeDessinee()) || !bColonnesCouchees(*pclTable)) return 0;
    const stRANGEE stRangee = stGetRangee(*pclTable, *CApparence::clDe(*pclTable));
    // A cell is drawn without the line below it, while nTotale includes that line. With a usual
    // row of 25 and a cell of 64, the row has gained 64 + 1 - 25 = 40.
    return st.taille.cy + stRangee.bTrait - stRangee.nTotale;
}

// With what the mouse takes to make titles and columns larger.
static void DisposeTitres(const stMESURE& st, const stTITRES& stTitres, const CCote& clCote,
                          std::span<const stZONEDISPOSEE> tabVisibles)
{
    // Without titles there is nothing to click or to make higher, but the separators of the
    // columns stay, so that columns can be resized on the rows.
    const LONG nBandeau = stTitres.nGetBandeau();
    if (nBandeau) {
        for (const stZONEDISPOSEE& stColonne : tabVisibles)
            DisposeTitreColonne(st, stTitres, stColonne.nIndice, stColonne.rc);
        st.AjouteZone(ZONE_SEPARATEURTITRE, -1, clCote.rc(0, clCote.nLongueur(), nBandeau - PRISE, nBandeau + PRISE));
    }
    for (const stZONEDISPOSEE& stColonne : tabVisibles) {
        // Breaks lie over the columns, and with them the controls that people want to take.
        const CCote clColonne = clCoteTitres(st.cl, stColonne.rc);
        const LONG nFin = st.st.tabPlaces.empty() ? clColonne.nProfondeur() : nBandeau;
        st.AjouteZone(ZONE_SEPARATEURCOLONNE, stColonne.nIndice,
                      clColonne.rc(clColonne.nLongueur() - PRISE, clColonne.nLongueur() + PRISE, 0, nFin));
    }
}

// Works inwards: frame, sum of the columns, height of the titles, then bars, and only then places.
// Breaks come before EcarteRangees, which leaves their list alone; columns before the signs of
// branches, which need the tree's column. DisposeColonne later reads the zones of the first row
// and of the columns.
void DisposeTable(const stMESURE& st)
{
    const int nCadre = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    RECT& rc = st.st.rcClient;
    rc = rcGonfle(st.st.rcCorps, -nCadre, -nCadre);
    const bool bCouchees = bColonnesCouchees(st.cl);
    LONG nColonnes = 0;
    for (const auto& clColonne : st.cl.tabGet(eListeVivante::COLONNES)) nColonnes += nGetLargeurColonne(*clColonne);
    const stTITRES stTitres(st.cl, st.clApparence);
    const stRANGEE stRangee = stGetRangee(st.cl, st.clApparence);
    const LONG nBandeau = stTitres.nGetBandeau(), nRangee = stRangee.nTotale;

    // Sample rows fill what there is: only the columns can be too long for it. To the bar of the rows the widest column
    // gives way. What frames take from them is no reason for a bar, either: the last one gives it up.
    const LONG nCadres = 2 * (nCadre + nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREEXTERNE)));
    const CCote clPlace = clCoteTitres(st.cl, rc);
    // The columns may exceed the room by the thickness of the frames before a bar appears. A table
    // whose columns add up to exactly its outer width therefore does without one.
    const bool bColonnes = st.bAvecAscenseur(bCouchees ? PROP_ATTMODEASCHORIZ : PROP_ATTMODEASCVERT,
                                             nColonnes > clPlace.nLongueur() + nCadres);
    // The rows give way to nothing: below the bar of the columns none could be seen.
    const LONG nAscenseur = nGetLargeurAscenseur(st.clApparence),
               nPlaceLignes = clPlace.nProfondeur() - (bColonnes ? nAscenseur : 0);
    MesureRangees(st, 0);
    LONG nLignes = nGetProfondeurLignes(st, nBandeau, stRangee);
    // While the table is edited nLignes is 0, so rows alone don't call for a bar.
    const bool bLignes =
        st.bAvecAscenseur(bCouchees ? PROP_ATTMODEASCVERT : PROP_ATTMODEASCHORIZ, nLignes && nLignes > nPlaceLignes);
    // If the columns fit without the bar of the rows, they should fit with it, too. With columns
    // of 300 in a room of 300 and a bar of 16, the widest gives up 16; in a room of 400 nothing
    // has to be given up.
    const LONG nCede = bLignes && !bColonnes ? std::max<LONG>(0, nColonnes + nAscenseur - clPlace.nLongueur()) : 0;
    if (nCede) {
        // The narrower column may need more lines, which makes rows taller, so they are measured
        // again and the total with them.
        MesureRangees(st, nCede);
        nLignes = nGetProfondeurLignes(st, nBandeau, stRangee);
    }
    const LONG nPremiere = nRangee + st.st.nAjout(0);
    st.st.tailleContenu = bCouchees ? SIZE{nColonnes, nLignes} : SIZE{nLignes, nColonnes};
    // From here on rc is the view without the bars, and positions are taken from it through a new
    // clCote. The bars themselves are added at the very end.
    const auto fAscenseurs = fPlaceAscenseurs(st, rc, bCouchees ? bColonnes : bLignes, bCouchees ? bLignes : bColonnes);

    const CCote clCote = clCoteTitres(st.cl, rc);
    const auto rcBande = [&](LONG y, LONG yFin) { return clCote.rc(0, clCote.nLongueur(), y, yFin); };
    const LONG nDefile =
        st.nGetDefilement(bCouchees ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, nLignes, clCote.nProfondeur());
    const LONG yRangee = nDisposeRuptures(st, clCote, nBandeau, nDefile, {nRangee});
    EcarteRangees(st, nRangee, clCote.nProfondeur() - yRangee);
    // The index -1 is the whole band of titles; the single rows of it follow from 0.
    st.AjouteZone(ZONE_BANDEAU, -1, rcBande(0, nBandeau));
    for (int i = 0; i < stTitres.nGetLignes(); ++i)
        st.AjouteZone(ZONE_BANDEAU, i, rcBande(stTitres.nGetDebut(i), stTitres.nGetDebut(i + 1)));
    // Only the first row has a zone. Others are found from it by tabRangees or by the usual
    // height, and its start already contains the scrolling.
    st.AjouteZone(ZONE_LIGNE, 0, rcBande(yRangee, yRangee + nPremiere));
    const std::vector<stZONEDISPOSEE> tabVisibles = tabDisposeColonnes(st, clCote, nColonnes, nCede);
    const auto itArbre = std::ranges::find_if(st.st.tabZones, [nArbre = nGetColonneArbre(st.cl)](const auto& stZone) {
        return stZone.nZone == ZONE_COLONNE && stZone.nIndice == nArbre;
    });
    if (itArbre != st.st.tabZones.end()) {
        // Copied, because DisposeNoeuds adds zones to the same list, after which the iterator may
        // point nowhere.
        RECT rcArbre = itArbre->rc;
        if (rcArbre.left == rc.left) rcArbre.left += nGetSelecteur(st.clApparence);
        // Given the usual height without the first row's addition, since DisposeNoeuds adds for
        // each row its own.
        DisposeNoeuds(st, rcBande(yRangee, yRangee + nRangee), rcArbre);
    }

    st.AjouteZone(ZONE_SEPARATEURLIGNE, -1, rcBande(yRangee + nPremiere - PRISE, yRangee + nPremiere + PRISE));
    DisposeTitres(st, stTitres, clCote, tabVisibles);
    fAscenseurs();
}

namespace {
CXYString sCalcule(const CObjetVivant& clColonne, int nCalcul);
}

// Its control stands in its cell of the first row. It would like to be as wide as its title, the data that it shows and
// the results below them.
void DisposeColonne(const stMESURE& st)
{
    const CObjetVivant* pclTable = st.cl.pGetParentVivant();
    const CObjetVivant* pclContenu = pGetContenu(st.cl);
    if (pclTable) {
        const auto clApparence = CApparence::clDe(*pclTable);
        const LOGFONTW stPolice = clApparence->stGetTexte(PARTIE_ELEMENT).stPolice;
        const RECT rcMarges = stGetRangee(*pclTable, *clApparence).rcMarges;
        const RECT rcTitre = clApparence->rcLit(PARTIE_TITRECOLONNE, ATTRIBUT_MARGES);
        // Two signs are counted beside the title, so that it still fits when it can be searched
        // and sorted.
        LONG cx = TailleTexte(clApparence->stGetTexte(PARTIE_TITRECOLONNE).stPolice, st.cl.sProp(PROP_TITRE)).cx +
                  2 * PICTO + rcTitre.left + rcTitre.right;
        for (const auto& clItem : st.cl.tabGet(eListeVivante::ITEMS))
            if (!pclContenu || pclContenu->nGetType() != TYPE_IMAGE)
                cx = std::max(cx, TailleTexte(stPolice,
                                              sTexteSansRTF(sDansColonne(pclContenu, clItem->sProp(PROP_LIBELLE))), 0,
                                              false)
                                      .cx);
        const int nCalculs = pclTable->nReglage(PROP_ATTMODEAFFCALCUL) ? st.cl.nReglage(PROP_ATTTYPECALCUL) : 0;
        for (int i = 0; i < std::ssize(LIBELLES_CALCULS); ++i)
            if (nCalculs >> i & 1) cx = std::max(cx, TailleTexte(stPolice, sCalcule(st.cl, i), 0, false).cx);
        st.st.tailleContenu.cx = cx + rcMarges.left + rcMarges.right;
    }
    RECT rcColonne, rcLigne;
    // Depends on the zones that DisposeTable has stored. Without a table, or before that, the
    // column only learns the width it would like.
    if (!pclTable || !pclTable->bGetRectZone(ZONE_LIGNE, 0, rcLigne) ||
        !pclTable->bGetRectZone(ZONE_COLONNE, pclTable->nIndice(eListeVivante::COLONNES, &st.cl), rcColonne))
        return;
    const RECT rcTable = pclTable->GetRectClient();
    const POINT pt = st.cl.GetPosition();
    // The cell is where the column and the first row cross, whichever of them gives the horizontal
    // extent.
    const RECT rc = bColonnesCouchees(*pclTable) ? RECT{rcColonne.left, rcLigne.top, rcColonne.right, rcLigne.bottom}
                                                 : RECT{rcLigne.left, rcColonne.top, rcLigne.right, rcColonne.bottom};
    // Zones are counted from the table, but a column's own area from its own position, so both
    // offsets are taken off.
    st.st.rcClient = rcDecale(rc, -rcTable.left - pt.x, -rcTable.top - pt.y);
}

// ---- Cells ----------------------------------------------------------------------------------------------------------

namespace {
// What the row has settled before its cells are drawn: its texts, whether it is chosen, and the
// ground that the first row has.
struct stLOOKSLIGNE
{
    stTEXTESTYLE stTexte;
    bool bChoisie = false;
    COLORREF clFondPremiere = COULEUR_AUCUNE; // for which the colours of columns were chosen
};

// What a column's control shows in one row: no frame and no caption of its own, and texts as the table has them.
struct stCELLULE
{
    // Holds references only. Cellules makes it for one cell and draws it in the same statement,
    // while all that it refers to still exists. nRangee is the index of the record, not of the
    // displayed row.
    const stDESSIN& stTable;
    const CObjetVivant& clColonne;
    const stDESSIN& stContenu;
    const stLOOKSLIGNE& stLigne;
    int nRangee;

    bool bSansEnregistrement() const
    {
        const int nItems = clColonne.nNb(eListeVivante::ITEMS);
        // A column without any items isn't empty but shows a sample; only one with items can have
        // run out of them.
        return nItems && nRangee >= nItems;
    }
    // As it is stored; what rules look at.
    CXYString sGetValeur() const
    {
        const CObjetVivant& cl = stContenu.cl;
        // Callers have to ask bSansEnregistrement first, since a record behind the last item isn't
        // caught here.
        if (clColonne.nNb(eListeVivante::ITEMS))
            return clGet(clColonne, eListeVivante::ITEMS, nRangee).sProp(PROP_LIBELLE);
        const CXYString s = cl.sProp(PROP_VALEUR);
        return bTexteNonVide(s) ? s : cl.sProp(PROP_VALEURINITIALE);
    }
    stLOOKSREGLES stGetRegles() const
    {
        return bSansEnregistrement() ? stLOOKSREGLES()
                                     : stGetLooksRegles(stContenu.cl, sGetValeur(), stGetLooksLies(clColonne, nRangee));
    }

    // A chosen row hides that of the column.
    COLORREF clGetFondPropre() const
    {
        return stLigne.bChoisie ? COULEUR_AUCUNE
                                : nResoutCouleur(static_cast<COLORREF>(stContenu.cl.nProp(PROP_COULEURFOND)));
    }

    // Row, column and rules choose texts and grounds. On another ground than its own, a text has to be read, too.
    void Habille(stTEXTESTYLE& stTexte, const stLOOKSREGLES& stRegles, const RECT& rc, bool bConseil) const
    {
        constexpr stPLACESTYLE TEXTE{PARTIE_TEXTESAISIE, ATTRIBUT_COULEURTEXTE};
        enum eQUI
        {
            LIGNE,
            COLONNE,
            REGLE
        };
        // Tells who chose a colour: a rule before the column, the column before the row. Values
        // above 0xFFFFFF aren't colours, but mean that none was chosen.
        const auto eQui = [](COLORREF clRegle, bool bColonne) {
            return clRegle <= 0xFFFFFF ? REGLE : bColonne ? COLONNE : LIGNE;
        };
        const bool bCouleur = // which may be black
            stTexte.clTexte || !stContenu.clApparence.clLit(TEXTE.nPartie, TEXTE.nAttribut).bEstVide();
        const bool bDeColonne = !stLigne.bChoisie && (bConseil || bCouleur);
        if (!bDeColonne) stTexte.clTexte = stLigne.stTexte.clTexte;
        stRegles.Habille(stTexte);
        const eQUI eFond = eQui(stRegles.clFond, clGetFondPropre() <= 0xFFFFFF),
                   eTexte = eQui(stRegles.clTexte, bDeColonne);
        // If the same one chose both ground and text, they are taken to go together and nothing is
        // adapted.
        if (eFond == eTexte) return;
        // Read from what is already painted, so the ground of the cell has to be filled before its
        // text is prepared.
        const COLORREF clFond = clGetFondPeint(stTable.clToile.hGet(), rc);
        if (eFond == LIGNE && !bTexteDuStyle(stContenu.clApparence, TEXTE))
            stTexte.clTexte = clDeplaceSur(stTexte.clTexte, stLigne.clFondPremiere, clFond);
        else if (eFond == LIGNE && eTexte == COLONNE && !bConseil) // not as it would be in a field of its own
            stTexte.clTexte =
                stContenu.clAdapte(TEXTE, stContenu.clApparence.stGetTexte(TEXTE.nPartie).clTexte, clFond);
        else
            stTexte.clTexte = clLisibleSur(stTexte.clTexte, clFond, ECART_VISIBLE);
    }

    void Texte(RECT rc, const stLOOKSREGLES& stRegles) const
    {
        const CObjetVivant& cl = stContenu.cl;
        // The button is left out of cells that are no wider than 24, where it would take the place
        // of the text. Elsewhere the text ends before it.
        if (clColonne.nReglage(PROP_ATTBOUTONCOMBO) && rc.nLargeur() > 2 * PICTO) {
            rc.right -= PICTO;
            const RECT rcBouton{rc.right, rc.top, rc.right + PICTO, rc.bottom};
            if (stTable.clApparence.bCadreModifie(PARTIE_BOUTON))
                stTable.clToile.Cadre(rcBouton, stTable.clApparence.stGetCadre(PARTIE_BOUTON));
            stTable.Fleche(rcBouton, SENS_BAS,
                           stTable.clApparence.clLitCouleur(PARTIE_BOUTON, ATTRIBUT_COULEURFLECHE, RGB(96, 96, 96)));
        }
        int nPartie;
        CXYString sTexte = sEchantillon(cl, nPartie);
        const CObjetVivant& clListe = clColonne.nNb(eListeVivante::ITEMS) ? clColonne : cl; // real data, or choices
        if (const int nItems = clListe.nNb(eListeVivante::ITEMS)) {
            // Real records stay within the list, since those behind its end aren't drawn. The
            // choices of a sample start again: with three of them, row 4 shows the second.
            sTexte = sDansColonne(&cl, clGet(clListe, eListeVivante::ITEMS, nRangee % nItems).sProp(PROP_LIBELLE));
            nPartie = PARTIE_TEXTESAISIE;
        }
        stTEXTESTYLE stTexte = stContenu.stGetTexte(nPartie);
        stTexte.stPolice = stLigne.stTexte.stPolice;
        stTexte.nH = cl.nProp(PROP_CADRAGEH);
        stTexte.nV = clColonne.nProp(PROP_CADRAGEV);
        const bool bLignes = bSurPlusieursLignes(clColonne, cl);
        const bool bAuMilieu = cl.nProp(PROP_ELLIPSE) == DT_PATH_ELLIPSIS;
        const bool bGrise = clColonne.nProp(PROP_ETATINITIAL) == 4 || stRegles.bGrise;
        const bool bChoisi = stRegles.clTexte <= 0xFFFFFF || stContenu.bTexteChoisi();
        Habille(stTexte, stRegles, rc, nPartie == PARTIE_CONSEIL);
        const int nOptions = stTable.nOptionsTexte(
            nOptionsRiches(cl) | CToile::SANSLETTREAPPEL | (bLignes ? CToile::PLUSIEURSLIGNES : 0) |
            (bAuMilieu ? CToile::COUPEMILIEU : 0) | (bGrise ? CToile::GRISE : 0));
        stTable.clToile.Texte(rc, sTexte, stTexte, nOptions & ~(bChoisi ? CToile::AUTREFOND : 0));
    }

    void Case(const RECT& rc) const
    {
        const CObjetVivant& cl = stContenu.cl;
        const bool bOption = cl.nNb(eListeVivante::OPTIONS) > 0;
        // In a sample every other row is unticked, so that both states can be seen.
        int nValeur = nRangee % 2 ? 0 : (bOption ? clGet(cl, eListeVivante::OPTIONS, 0) : cl).nProp(PROP_VALEUR);
        if (clColonne.nNb(eListeVivante::ITEMS)) nValeur = _wtoi(sGetValeur()) != 0; // real data
        const LONG nCase = stTable.clApparence.nDense(TAILLECOCHE);
        const RECT rcCase = rcAligne(rc, {nCase, nCase}, cl.nProp(PROP_CADRAGEH), CADRAGE_CENTRE);
        stTable.Case(rcCase, nValeur, false);
    }

    void Image(const RECT& rc) const
    {
        const CTransparence clPale(stTable.clToile.hGet(), rc, stContenu.nOpacitePale());
        bDessineImage(stContenu, rc, sGetValeur(), PROP_ATTOPTIONIMAGE, IMAGE_PROPORTION);
    }

    // Of a gauge or a rating, from 0 to 1. Samples differ from row to row.
    double dGetPart() const
    {
        // Spreads the samples between 20 and 99 percent: row 0 gets 65, row 1 gets 22 and row 2
        // gets 59. The same row gives the same value at each drawing, so that nothing flickers.
        if (!clColonne.nNb(eListeVivante::ITEMS)) return (20 + (nRangee * 37 + 45) % 80) / 100.0;
        const double dMin = stContenu.cl.dReglage(PROP_BORNEMIN), dMax = stContenu.cl.dReglage(PROP_BORNEMAX);
        const double d = (wcstod(sGetValeur(), nullptr) - dMin) / (dMax - dMin);
        // Equal limits divide by 0; the result isn't finite then and counts as 0. Values outside
        // the limits are brought to the nearer one.
        return std::isfinite(d) ? std::clamp(d, 0.0, 1.0) : 0;
    }

    // Templates give tables no look for gauges, but one for what is done of their tasks.
    stCADRESTYLE stGetBarre(bool bNegative) const
    {
        const CApparence& cl = stTable.clApparence;
        stCADRESTYLE stBarre = cl.stGetCadre(PARTIE_JAUGE);
        const bool bPropre = !cl.clLit(PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE).bEstVide();
        const int nCouleur = bNegative ? ATTRIBUT_COULEURNEGATIVE : ATTRIBUT_COULEURJAUGE;
        stBarre.nType = TYPECADRE_AUCUN;
        stBarre.clFond = stContenu.bGrise()     ? CL_JAUGEGRISE
                         : bNegative || bPropre ? cl.clLitCouleur(PARTIE_JAUGE, nCouleur, COULEUR_AUCUNE)
                                                : cl.stGetCadre(PARTIE_AVANCEMENT).clFond;
        // A gradient belongs to the usual colour of the bar, and would cover the one for negative
        // or greyed values.
        if (bNegative || stContenu.bGrise()) stBarre.stDegrade = {};
        return stBarre;
    }

    // What a bar leaves empty; on light grounds it goes with the bars of a template.
    COLORREF clGetVide(COLORREF clFond) const
    {
        constexpr COLORREF CL_VIDE = RGB(226, 229, 233), CL_VIDE_SOMBRE = RGB(58, 64, 72), BLANC = RGB(255, 255, 255);
        if (nTexteSur(clFond)) return CL_VIDE_SOMBRE;
        const CApparence& cl = stTable.clApparence;
        return cl.bModifiee(PARTIE_AVANCEMENT) ? clVers(BLANC, cl.stGetCadre(PARTIE_AVANCEMENT).clFond, 20) : CL_VIDE;
    }

    void Jauge(const RECT& rcCellule) const
    {
        const HDC hdc = stTable.clToile.hGet();
        const bool bPourcentage = stContenu.cl.nReglage(PROP_ATTJAUGEPOURCENTAGE) ||
                                  stTable.clApparence.nLit(PARTIE_JAUGE, ATTRIBUT_AVECPOURCENTAGE);
        const bool bImage =
            bTexteNonVide(stContenu.cl.sProp(PROP_IMAGE)) || bTexteNonVide(stContenu.cl.sProp(PROP_IMAGEFOND));
        stTEXTESTYLE stTexte = stTable.clApparence.stGetTexte(PARTIE_JAUGE);
        constexpr LONG MINCE = 8, MARGES = 4;
        // A picture takes the whole height of the cell, a bar with a percentage that of its text
        // and 4 more, and a plain bar is 8 high. The cell limits all of them.
        const LONG nHaut = bImage         ? rcCellule.nHauteur()
                           : bPourcentage ? TailleTexte(stTexte.stPolice, u"0").cy + MARGES
                                          : MINCE;
        const RECT rc = rcCentre(rcCellule, {rcCellule.nLargeur(), std::min(nHaut, rcCellule.nHauteur())});
        const auto [dDebut, dFin] = GetBoutsJauge(stContenu.cl, dGetPart());
        // The bar ends before it begins when the value is negative, and this is what chooses the
        // colour for such values. Below, the smaller end is put at the left in either case.
        stCADRESTYLE stBarre = stGetBarre(dFin < dDebut);
        stCADRESTYLE stVide;
        // Taken before anything of the gauge is painted, as the colour of its empty part depends
        // on the ground of the row.
        stVide.clFond = clGetVide(stLigne.bChoisie ? stLigne.clFondPremiere : clGetFondPeint(hdc, rc));
        const CTextesRangee clRangee(stTable, rc, stLigne.clFondPremiere, stLigne.bChoisie);
        if (bDessineFondJauge(stContenu, rc)) {
            // The gauge has painted a background of its own, so the percentage has to be readable
            // on that one.
            stVide.clFond = clGetFondPeint(hdc, rc);
        } else {
            CTextesRangee::AccordeBarre(stBarre, stVide);
            stTable.clToile.Remplit(rc, stVide.clFond);
        }
        const auto x = [&rc](double d) -> LONG { return rc.left + std::lround(rc.nLargeur() * d); };
        const RECT rcPleine{x(std::min(dDebut, dFin)), rc.top, x(std::max(dDebut, dFin)), rc.bottom};
        if (bDessineImageJauge(stContenu, rc, rcPleine))
            stBarre.clFond = clGetFondPeint(hdc, rcPleine);
        else
            stTable.clToile.Cadre(rcPleine, stBarre);
        if (!bPourcentage) return;
        stTexte.nH = stTexte.nV = CADRAGE_CENTRE;
        // On the bar, text and ground may change places.
        const COLORREF clACote = clLisibleSur(stTexte, stVide.clFond, ECART_VISIBLE),
                       clDessus = stTable.clApparence.nLit(PARTIE_JAUGE, ATTRIBUT_POURCENTAGEINVERSE)
                                      ? clLisibleSur(stVide.clFond, stBarre.clFond)
                                      : clLisibleSur(stTexte, stBarre.clFond, ECART_VISIBLE);
        const CXYString sTexte = sChaineFormatee(u"%d %%", static_cast<int>(std::lround(dGetPart() * 100)));
        // The same text is drawn three times at the same place, each time cut to one part: before
        // the bar, on it and behind it. A digit over the end of the bar changes its colour in the
        // middle.
        for (const auto& [xDe, xA, clTexte] : {std::tuple(rcCellule.left, rcPleine.left, clACote),
                                               {rcPleine.left, rcPleine.right, clDessus},
                                               {rcPleine.right, rcCellule.right, clACote}})
        {
            const CDecoupe clDecoupe(hdc, {xDe, rcCellule.top, xA, rcCellule.bottom});
            stTexte.clTexte = clTexte;
            stTable.clToile.Texte(rcCellule, sTexte, stTexte, stTable.nOptionsTexte());
        }
    }

    // Marks as high as a line of text, or as their picture.
    void Notation(const RECT& rc) const
    {
        // At least one mark, so that a rating without an upper limit still shows something.
        const int nNotes = std::max(stContenu.cl.nProp(PROP_BORNEMAX), 1);
        const QImage clImage = clImageObjet(stContenu.cl, stContenu.cl.sProp(PROP_IMAGE));
        const LONG nNote = std::min<LONG>(
            rc.nHauteur(), clImage.isNull() ? TailleTexte(stLigne.stTexte.stPolice, u"0").cy : clImage.height());
        const SIZE taille{std::min(rc.nLargeur(), nNote * nNotes), nNote};
        // With five marks and a part of 0.5, two and a half of them are filled.
        DessineNotes(stContenu, rcAligne(rc, taille, clColonne.nProp(PROP_CADRAGEH), clColonne.nProp(PROP_CADRAGEV)),
                     nNotes * dGetPart());
    }

    void Dessine(const RECT& rcCellule, const RECT& rcMarges) const
    {
        const stLOOKSREGLES stRegles = stGetRegles();
        const CTransparence clPale(stTable.clToile.hGet(), rcCellule, nOpaciteDe(stContenu.cl));
        // The ground comes first, because texts and gauges read it back from the canvas to choose
        // readable colours. A rule's colour goes before that of the column.
        stTable.clToile.Remplit(rcCellule, stRegles.clFond <= 0xFFFFFF ? stRegles.clFond : clGetFondPropre());
        const RECT rc{rcCellule.left + rcMarges.left + clColonne.nProp(PROP_RETRAITGAUCHE),
                      rcCellule.top + rcMarges.top, rcCellule.right - rcMarges.right,
                      rcCellule.bottom - rcMarges.bottom};
        // A cell that a rule hides, or that no record fills, still has its ground painted.
        if (bVide(rc) || stRegles.bCache || bSansEnregistrement()) return;
        switch (stContenu.cl.nGetType()) {
        case TYPE_INTERRUPTEUR:
            return Case(rc);
        case TYPE_IMAGE:
            return Image(rc);
        case TYPE_JAUGE:
            return Jauge(rc);
        case TYPE_SUPERCHAMP: {
            // The controls inside ask for the number of the drawn record, which holds until the
            // end of this case. They get the whole cell, without the margins of its row.
            const CRangeeDessinee clRangee(nRangee); // its controls show their own records
            const CTextesRangee clTextes(stTable, rcCellule, stLigne.clFondPremiere, stLigne.bChoisie);
            return DessineVivant(stContenu.cl, stTable.clToile.hGet(), rcCellule, true);
        }
        case TYPE_NOTATION:
            return Notation(rc);
        case TYPE_GANTT:
            return temps::DessineRangeeGantt(stTable.clToile, stContenu.cl, rcCellule, nRangee, stLigne.stTexte);
        default:
            return Texte(rc, stRegles);
        }
    }
};

// "0730" as "07:30", and "073015" as "07:30:15".
std::u16string sHeureStockee(const CXYString& sHeure)
{
    if (sHeure.nCherche(u":") >= 0) return sHeure.sGetChaine();
    std::u16string s = std::u16string(sHeure.sGetChaine()).substr(0, 6);
    // From the back to the front, so that the first colon doesn't move the place of the second:
    // "073015" becomes "0730:15" and then "07:30:15". "0730" isn't longer than 4 and gets only the
    // one after the hours.
    for (const std::size_t n : {4, 2})
        if (s.size() > n) s.insert(n, 1, u':');
    return s;
}

// Those of the rows, and of the records that are only counted.
std::vector<CXYString> tabGetValeurs(const CObjetVivant& clColonne)
{
    std::vector<CXYString> tab;
    for (const auto& clItem : clColonne.tabGet(eListeVivante::ITEMS)) tab.push_back(clItem->sProp(PROP_LIBELLE));
    const CXYString sReste = clColonne.sReglage(REGLAGE_VALEURSRANGEES);
    std::u16string_view s = sReste.sGetChaine();
    // Each value ends with a separator; what stands behind the last separator isn't taken.
    for (std::size_t n; (n = s.find(SEPARATEUR_RANGEES)) != s.npos; s.remove_prefix(n + 1))
        tab.emplace_back(std::u16string(s.substr(0, n)).c_str());
    return tab;
}

// A column of a hierarchical table doesn't show the records of each level.
int nCompte(const CObjetVivant& clColonne, const std::vector<CXYString>& tabValeurs)
{
    const CObjetVivant* pclTable = clColonne.pGetParentVivant();
    const bool bNiveaux = pclTable && pclTable->nGetType() == TYPE_TABLEHIERARCHIQUE;
    const CXYString sNiveaux = bNiveaux ? pclTable->sReglage(REGLAGE_NIVEAUXLIGNES) : CXYString();
    std::set<int> tabNiveaux, tabMontres;
    for (std::size_t i = 0; const char16_t cNiveau : std::u16string_view(sNiveaux.sGetChaine())) {
        // Compares the levels that exist with those for which this column holds a value. If they
        // are the same, all records count, also empty ones; if not, empty ones are taken off.
        // Levels 0, 1, 1 with values for the second record alone count 1. In other tables both
        // sets are empty and all records count.
        tabNiveaux.insert(cNiveau & ~LIGNE_ENROULEE);
        if (i < tabValeurs.size() && !tabValeurs[i++].bEstVide()) tabMontres.insert(cNiveau & ~LIGNE_ENROULEE);
    }
    const auto nVides = tabMontres == tabNiveaux ? 0 : std::ranges::count_if(tabValeurs, &CXYString::bEstVide);
    return static_cast<int>(std::ssize(tabValeurs) - nVides);
}

// What the records of a column come to, in the mask of its control.
CXYString sCalcule(const CObjetVivant& clColonne, int nCalcul)
{
    enum // in the order of the columns' bits
    {
        SOMME,
        MOYENNE,
        COMPTEUR,
        MINIMUM,
        MAXIMUM
    };
    constexpr int DATE = 2, HEURE = 3;
    const CObjetVivant* pclContenu = pGetContenu(clColonne);
    const int nType = pclContenu ? pclContenu->nProp(PROP_TYPESAISIE) : 0;
    double dSomme = 0, dExtreme = 0, d;
    int nNombres = 0;
    bool bDuree = false, bEntiers = true;
    CXYString sExtreme; // as it is, with all its digits
    const std::vector<CXYString> tabItems = tabGetValeurs(clColonne);
    for (const CXYString& sItem : tabItems) {
        // Durations are tried before numbers, and one of them is enough to give the result as a
        // duration. What is neither is passed over and counts for no sum, average or extreme.
        if (bLitDuree(nType == HEURE ? sHeureStockee(sItem) : sItem.sGetChaine(), d))
            bDuree = true;
        else if (!bLitNombre(sItem, d))
            continue;
        dSomme += d;
        bEntiers &= d == std::round(d);
        // The first value is taken without a comparison, so that the 0 in dExtreme can't win over
        // values that all lie on one side of it.
        if (!nNombres++ || (nCalcul == MINIMUM ? d < dExtreme : d > dExtreme)) {
            dExtreme = d;
            sExtreme = sItem;
        }
    }
    if (nCalcul == COMPTEUR) return sChaineFormatee(u"%d", nCompte(clColonne, tabItems));
    // The stored text itself is shown, not the number read from it, so no digit gets lost on the
    // way.
    if (nCalcul == MINIMUM || nCalcul == MAXIMUM) return sAfficheMasque({}, sDansColonne(pclContenu, sExtreme));
    // Dates have an earliest and a latest one and can be counted, but a sum or an average of them
    // isn't shown.
    if (nType == DATE) return {};
    const double dResultat = nCalcul == SOMME ? dSomme : dSomme / std::max(nNombres, 1);
    if (bDuree) return sDansColonne(pclContenu, sDuree(dResultat).c_str());
    constexpr double GRAND = 1e9; // smaller ones have digits to spare for what adding up leaves behind
    // Adding 0.1 and 0.2 leaves a trace in the seventeenth digit, which twelve digits hide: the
    // result is 0.3. From 1e9 on more digits are needed before the comma, and 15 are kept.
    const int nChiffres = std::fabs(dResultat) < GRAND ? 12 : 15;
    const CXYString s = QString::number(dResultat, 'g', nChiffres).toStdU16String().c_str();
    const CXYString sColonne = sDansColonne(pclContenu, s);
    // The average of whole numbers seldom is one.
    const bool bArrondie =
        nCalcul == MOYENNE && bEntiers && bLitNombre(sColonne, d) && d == std::round(d) && d != dResultat;
    if (!bArrondie) return sAfficheMasque({}, sColonne);
    std::u16string sMasque = sMasqueAffiche(*pclContenu);
    // Decimals go behind the last digit of the mask. "9 999" becomes "9 999,99", while "9,999",
    // where the comma separates thousands, becomes "9,999.99". A mask without digits gives 0 here,
    // and a general one is used instead.
    const std::size_t nFin = sMasque.rfind(u'9') + 1;
    sMasque.insert(nFin, sMasque.find(u',') < nFin ? u".99" : u",99");
    return sAfficheMasque(nFin ? sMasque.c_str() : u"9 999,99", s);
}

// What is drawn inside the table's frame.
class CDessinTable
{
public:
    // Keeps a reference to the drawing, so it can't live longer than that. DessineTable makes a
    // second one for the fixed columns alone, for which nColonnes leaves out the others.
    explicit CDessinTable(const stDESSIN& st, int nColonnes = std::numeric_limits<int>::max()) // only the first ones
        : m_st(st),
          m_clCote(clCoteTitres(st.cl, st.st.rcClient)),
          m_stTitres(st.cl, st.clApparence),
          m_stRangee(stGetRangee(st.cl, st.clApparence)),
          m_stDetails(st.cl)
    {
        for (const stZONEDISPOSEE& stZone : st.st.tabZones)
            if (stZone.nZone == ZONE_COLONNE && stZone.nIndice < nColonnes) m_tabColonnes.push_back(stZone.rc);
        const std::u16string sNiveaux = sGetNiveauxLignes(st.cl);
        m_bNiveaux = !sNiveaux.empty() || st.cl.nReglage(REGLAGE_ENCOURS);
        m_tabLignes = tabGetLignesVues(st.cl);
        // Other tables keep m_tabNiveaux empty, and so get no lines between the rows of a tree.
        if (st.cl.nGetType() != TYPE_TABLEHIERARCHIQUE) return;
        if (!m_bNiveaux) m_tabLignes = tabGetLignesVues(u"01221", false);
        for (const stLIGNEVUE& stLigne : m_tabLignes) m_tabNiveaux.push_back(stLigne.nNiveau);
        // Rows behind the last displayed record have to show nothing. Of five records with two
        // hidden, the fourth row would be record 3, which is folded away; with the two added it
        // becomes 5, behind the data.
        if (m_bNiveaux) m_nCachees = static_cast<int>(sNiveaux.size() - m_tabLignes.size());
    }

    LONG nDessineRangees() const; // answers where they end
    void Calculs() const;
    void Titres() const;
    void Separateurs(LONG yFin) const;
    void Details() const { DessineDetails(m_st, rcBande(nGetDebutRangees(), nGetDebutRangees() + m_stRangee.nTotale)); }

private:
    int nGetNbRangees() const;
    int nGetNbRemplies() const;
    LONG nGetDebutRangees() const
    {
        // DisposeTable has to have stored this zone; it isn't tested here.
        const RECT &rc = *m_st.pGetZone(ZONE_LIGNE, 0), &rcClient = m_st.st.rcClient;
        return m_clCote.bCouche() ? rc.top - rcClient.top : rc.left - rcClient.left;
    }
    LONG nGetFinCalculs(int nNb) const;
    LONG nGetFinRuptures() const
    {
        // May be asked only when there are breaks. The last part in the list is the footer of the
        // outermost one, which ends the table's content.
        const RECT &rc = m_st.st.tabPlaces.back().rc, &rcClient = m_st.st.rcClient;
        return m_clCote.bCouche() ? rc.bottom - rcClient.top : rc.right - rcClient.left;
    }
    int nGetLigne(int nRangee) const // the record that it shows
    {
        return nRangee < std::ssize(m_tabLignes) ? m_tabLignes[static_cast<std::size_t>(nRangee)].nLigne
                                                 : nRangee + m_nCachees;
    }
    int nGetNbColonnes() const { return static_cast<int>(m_tabColonnes.size()); }
    const CObjetVivant& clGetColonne(int i) const { return clGet(m_st.cl, eListeVivante::COLONNES, i); }
    RECT rcBande(LONG y, LONG yFin) const { return m_clCote.rc(0, m_clCote.nLongueur(), y, yFin); }
    // From one column to another, both included.
    RECT rcCellule(int nDe, int nA, LONG y, LONG yFin) const
    {
        const RECT &rcDe = m_tabColonnes[static_cast<std::size_t>(nDe)],
                   &rcA = m_tabColonnes[static_cast<std::size_t>(nA)];
        const CCote clCote = clCoteTitres(m_st.cl, {rcDe.left, rcDe.top, rcA.right, rcA.bottom});
        return clCote.rc(0, clCote.nLongueur(), y, yFin);
    }
    void Cellules(int nRangee, LONG yDe, LONG yA, const stLOOKSLIGNE& stLooks) const;
    stLOOKSLIGNE stDessineChoix(const RECT& rc, COLORREF clFondPremiere) const // of a row, or of a cell
    {
        m_st.clToile.Cadre(rc, m_st.clApparence.stGetCadre(PARTIE_SELECTION));
        // The frame is painted before the colour of the text is chosen, which depends on what lies
        // below it.
        return {m_st.stGetTexteSur(rc, PARTIE_SELECTION, false), true, clFondPremiere};
    }
    void SelecteurLignes(LONG yDebut, LONG yFin, LONG yCourante) const;
    void TitreColonne(int i, const RECT& rc, stTEXTESTYLE stTexte) const;
    // Its colour suits the titles' band, or was chosen.
    int nOptionsTitre(int nOptions = 0) const
    {
        return m_st.nOptionsTexte(CToile::SANSLETTREAPPEL | nOptions) & ~CToile::AUTREFOND;
    }
    COLORREF clGetFondTitres() const
    {
        return m_st.bGrise() ? m_st.clGetFondPale() : m_st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond;
    }
    stTEXTESTYLE stGetTexteTitre(const RECT& rc) const { return m_st.stGetTexteSur(rc, PARTIE_TITRECOLONNE, false); }
    // Answers the thickness of the frame that the cell has of its own.
    int nStyleCellule(const stSTYLESURENTETE& stStyle, const RECT& rc, stTEXTESTYLE& stTexte) const;
    enum eSIGNE
    {
        FIXATION,
        LOUPE,
        TRI
    };
    void Signe(const RECT& rc, eSIGNE eSigne, bool bActif) const;
    LONG nDessineNoeud(const RECT& rcCellule, int nRangee) const;

    const stDESSIN& m_st;
    const CCote m_clCote;
    const stTITRES m_stTitres;
    const stRANGEE m_stRangee;
    const stDETAILS m_stDetails;
    std::vector<RECT> m_tabColonnes;
    // Of a hierarchical table, or one with details
    std::vector<stLIGNEVUE> m_tabLignes;
    std::vector<int> m_tabNiveaux;
    bool m_bNiveaux = false; // those of records; else a sample
    int m_nCachees = 0;
};

// The tree of a hierarchical table: that of its rows, or a sample with an open branch, then closed ones. Answers where
// the cell's content begins.
LONG CDessinTable::nDessineNoeud(const RECT& rcCellule, int nRangee) const
{
    const bool bConnue = nRangee < std::ssize(m_tabLignes);
    // Rows behind the list count as leaves of level 0 in a table with records. In the sample they
    // become closed branches, since only level 2 is a leaf there.
    const stLIGNEVUE stLigne = bConnue ? m_tabLignes[static_cast<std::size_t>(nRangee)] : stLIGNEVUE{};
    const bool bOuvert = stLigne.bBranche && stLigne.bOuverte;
    const bool bFeuille = m_bNiveaux ? !stLigne.bBranche : stLigne.nNiveau == 2;
    const RECT rcPlace = rcSigneNoeud(m_st.cl, rcCellule, stLigne.nNiveau);
    // Branches have a picture of their own behind their sign, with which all other texts line up.
    const auto sImage = [&](int nAttribut) { return m_st.clApparence.sLit(PARTIE_DIVERS, nAttribut); };
    const CXYString sDeroulee = sImage(ATTRIBUT_IMAGEDEROULEE), sEnroulee = sImage(ATTRIBUT_IMAGEENROULEE);
    const bool bImages = !m_stDetails.bPossibles && (bTexteNonVide(sDeroulee) || bTexteNonVide(sEnroulee));
    // Leaves keep the place of the picture free as well, or their texts would stand further left
    // than those of branches on the same level.
    const LONG x = rcPlace.right + (bImages ? rcPlace.nLargeur() : 0);
    if (bAvecTraitsArbre(m_st.clApparence) && bConnue && !m_tabNiveaux.empty())
        DessineTraitsArbre(m_st.clToile, m_tabNiveaux, nRangee, 0, rcPlace, !bFeuille);
    if (bFeuille || x > rcCellule.right) return x;
    if (bImages)
        bDessineImage(m_st, rcDecale(rcPlace, rcPlace.nLargeur(), 0), bOuvert ? sDeroulee : sEnroulee, 0,
                      IMAGE_REDUITE);
    DessineSigneNoeud(m_st, rcPlace, bOuvert);
    return x;
}

// Those that hold something, unless the style wants empty ones, too. A table that no records fill has samples, until it
// runs, or where rows of a looper have records of their own.
int CDessinTable::nGetNbRangees() const
{
    // No limit here; nDessineRangees takes the smaller of this and what fits into the table.
    return m_st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES) ? std::numeric_limits<int>::max()
                                                                      : nGetNbRemplies();
}
int CDessinTable::nGetNbRemplies() const
{
    constexpr int NB_EXEMPLES = 5;
    const int nNb = nGetNbEnregistrements(m_st.cl);
    const bool bVideIci = nGetRangeeDessinee() && m_st.cl.nReglage(REGLAGE_SANSLIGNE);
    return nNb || bVideIci || m_st.cl.nReglage(REGLAGE_ENCOURS) ? nNb : NB_EXEMPLES;
}

void CDessinTable::Cellules(int nRangee, LONG yDe, LONG yA, const stLOOKSLIGNE& stLooks) const
{
    const stDISPOSITION stVide;
    const int nArbre = nGetColonneArbre(m_st.cl);
    for (int i = 0; i < nGetNbColonnes(); i++) {
        RECT rc = rcCellule(i, i, yDe, yA);
        // As DisposeTable does for the signs, so that they are clicked where they are drawn.
        if (rc.left == m_st.st.rcClient.left) rc.left += nGetSelecteur(m_st.clApparence);
        // Draws the sign and moves the beginning of the cell behind it, so it has to come before
        // the content is placed.
        if (i == nArbre) rc.left = nDessineNoeud(rc, nRangee);
        const CObjetVivant &clColonne = clGetColonne(i), *pclContenu = pGetContenu(clColonne);
        // Cells that don't need painting are skipped before their looks are fetched, which keeps
        // long tables quick to scroll.
        if (!pclContenu || bVide(rc) || !RectVisible(m_st.clToile.hGet(), &rc)) continue;
        const auto clApparence = CApparence::clDe(*pclContenu);
        if (!clApparence) continue;
        const stDESSIN stContenu{*pclContenu, *clApparence, rc.GetTaille(), stVide, m_st.clToile, false};
        const IObjetVivant* pclItem = clColonne.pGet(eListeVivante::ITEMS, nGetLigne(nRangee));
        const bool bChoisie =
            clColonne.nReglage(REGLAGE_ITEMCHOISISEUL) || (pclItem && pclItem->nReglage(REGLAGE_ITEMCHOISISEUL));
        const stLOOKSLIGNE stCellule = bChoisie ? stDessineChoix(rc, stLooks.clFondPremiere) : stLooks;
        stCELLULE{m_st, clColonne, stContenu, stCellule, nGetLigne(nRangee)}.Dessine(rc, m_stRangee.rcMarges);
    }
}

// Between breaks there is one row.
LONG CDessinTable::nDessineRangees() const
{
    const bool bImage = bDessineImage(m_st, m_st.st.rcClient, m_st.cl.sProp(PROP_IMAGEFOND), PROP_ATTOPTIONIMAGEFOND,
                                      IMAGE_ETIREE); // behind all rows
    const LONG yDebut = nGetDebutRangees();
    // With breaks in a list-less case, the room of a single pixel rounds up to exactly one row.
    const LONG yFin = m_st.st.tabPlaces.empty() ? m_clCote.nProfondeur() : yDebut + 1, nUsuelle = m_stRangee.nTotale;
    const stCADRESTYLE tabFonds[] = {m_st.stGetLigne(0), m_st.stGetLigne(1)};
    const COLORREF clFondPremiere = m_st.clGetFondLigne(tabFonds[0]);
    const stTEXTESTYLE stElement = m_st.clApparence.stGetTexte(PARTIE_ELEMENT);
    const bool bFondLigne = m_st.clApparence.bCadreModifie(PARTIE_FONDLIGNE);
    const std::vector<LONG>& tabRangees = m_st.st.tabRangees; // between breaks
    // Rounded up, so that a row that is cut at the end is drawn too: a room of 100 with rows of 30
    // holds 4. Where places are stored, their number counts, and rows out of sight are skipped one
    // by one below.
    const int nRangees = tabRangees.empty() ? std::min((yFin - yDebut + nUsuelle - 1) / nUsuelle, nGetNbRangees())
                                            : static_cast<int>(tabRangees.size());
    LONG yCourante = yDebut;
    for (int nRangee = 0; nRangee < nRangees; nRangee++) {
        const auto n = static_cast<std::size_t>(nRangee);
        const LONG y = yDebut + (tabRangees.empty() ? nRangee * nUsuelle : tabRangees[n]),
                   nHaut = nUsuelle + m_st.st.nAjout(n);
        const RECT rcRangee = rcBande(y, y + nHaut);
        if (!RectVisible(m_st.clToile.hGet(), &rcRangee)) continue;
        // Colours change with the displayed row, not with the record, so that they still alternate
        // when branches are closed.
        const stCADRESTYLE& stFond = tabFonds[nRangee % 2];
        if (!bImage) m_st.clToile.Remplit(rcRangee, stFond.clFond);
        if (bFondLigne) m_st.clToile.Cadre(rcRangee, m_st.clApparence.stGetCadre(PARTIE_FONDLIGNE));
        stLOOKSLIGNE stLooks{stElement, false, clFondPremiere};
        stLooks.stTexte.clTexte = stFond.cl1; // of rows, the colour is that of the texts
        const CObjetVivant* pclLigne = pGetItemLigne(m_st.cl, nGetLigne(nRangee));
        if (bItemChoisi(m_st.cl, m_st.clToile.hGet(), rcRangee, pclLigne, nRangee == 0)) {
            yCourante = y;
            stLooks = stDessineChoix(rcRangee, clFondPremiere);
        }
        if (bItemSurvole(m_st.cl, pclLigne, nRangee == 0)) {
            m_st.clToile.Cadre(rcRangee, m_st.clApparence.stGetCadre(PARTIE_SURVOL));
            // The mark for the mouse is painted over the row, and the text has to be readable on
            // what results from both.
            stLooks.stTexte.clTexte =
                clLisibleSur(stLooks.stTexte.clTexte, clGetFondPeint(m_st.clToile.hGet(), rcRangee), ECART_VISIBLE);
        }
        if (m_stRangee.bTrait) DessineTraitLignes(m_st, rcBande(y + nHaut - 1, y + nHaut));
        Cellules(nRangee, y, y + nHaut - m_stRangee.bTrait, stLooks);
    }
    // Wraps around when the list is empty; the value is used only when it isn't.
    const std::size_t nDerniere = tabRangees.size() - 1;
    const LONG nRangeesHaut = tabRangees.empty()
                                  ? nRangees * nUsuelle
                                  : tabRangees.back() + nUsuelle + m_st.st.nAjout(nDerniere) + m_stDetails.n(nDerniere);
    const LONG yRangees = std::min(yFin, yDebut + nRangeesHaut);
    SelecteurLignes(yDebut, yRangees, yCourante);
    // Tells DessineTable how far the separators of the columns reach. With breaks that is the end
    // of the last footer, or the far end of the table when empty rows are wanted.
    return m_st.st.tabPlaces.empty() ? yRangees
           : m_st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES)
               ? m_clCote.nProfondeur()
               : std::min(nGetFinRuptures(), m_clCote.nProfondeur());
}

// A band beside the rows, with an arrow at the current one.
void CDessinTable::SelecteurLignes(LONG yDebut, LONG yFin, LONG yCourante) const
{
    const LONG nLarge = nGetSelecteur(m_st.clApparence);
    if (!nLarge || yFin <= yDebut) return;
    RECT rc = m_clCote.rc(0, nLarge, yDebut, yFin);
    const stCADRESTYLE stCadre = m_st.clApparence.stGetCadre(PARTIE_SELECTEURLIGNE);
    m_st.clToile.Cadre(rc, stCadre);
    const bool bCouleur = !m_st.clApparence.clLit(PARTIE_SELECTEURLIGNE, ATTRIBUT_COULEUR).bEstVide();
    m_st.Fleche(m_clCote.rc(0, nLarge, yCourante, yCourante + m_stRangee.nTotale),
                m_clCote.bCouche() ? SENS_DROITE : SENS_BAS,
                bCouleur ? stCadre.cl1 : clSigneACote(RGB(72, 72, 72), nTexteSur(stCadre.clFond)));
}

// They stand at the far end of the table, or follow the last record, in a window that runs even out of sight.
LONG CDessinTable::nGetFinCalculs(int nNb) const
{
    constexpr int APRES_DERNIER = 1;
    if (m_st.cl.nReglage(PROP_ATTMODEAFFCALCUL) != APRES_DERNIER) return m_clCote.nProfondeur();
    // Begins at the first row, whose place already contains the scrolling, so the results move
    // along with the records.
    LONG y = nGetDebutRangees() + nGetNbRemplies() * m_stRangee.nTotale + m_stDetails.nTous() +
             std::accumulate(m_st.st.tabAjouts.begin(), m_st.st.tabAjouts.end(), LONG{});
    if (!m_st.st.tabPlaces.empty()) y = nGetFinRuptures();
    y += nNb * m_stRangee.nCalcul;
    // While the table is edited, sample rows may fill more than there is, and the results are then
    // kept inside.
    return m_st.cl.nReglage(REGLAGE_ENCOURS) ? y : std::min(y, m_clCote.nProfondeur());
}

// A row for each calculation that a column asks for; its caption stands in the first free cell, and goes on into those
// beside it.
void CDessinTable::Calculs() const
{
    const int nTous = nGetCalculs(m_st.cl);
    LONG y = nGetFinCalculs(std::popcount(static_cast<unsigned>(nTous)));
    // Works from the last calculation to the first, as y starts at the lower end and moves up by
    // one row each time.
    for (int nCalcul = std::size(LIBELLES_CALCULS) - 1; nCalcul >= 0; nCalcul--) {
        if (!(nTous >> nCalcul & 1)) continue;
        const LONG yFin = std::exchange(y, y - m_stRangee.nCalcul);
        const COLORREF clFond = m_st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond;
        m_st.clToile.Remplit(rcBande(y, yFin), m_st.stGetLigne(0).clFond); // no row shines through
        {
            const CTransparence clPale(m_st.clToile.hGet(), rcBande(y, yFin), m_st.nOpacitePale());
            m_st.clToile.Remplit(rcBande(y, yFin), clFond);
            m_st.clToile.Remplit(rcBande(y, y + 1), clTraitSur(CL_FILET, clFond));
        }
        const auto bResultat = [&](int i) { return clGetColonne(i).nReglage(PROP_ATTTYPECALCUL) >> nCalcul & 1; };
        CXYString sLibelle = m_st.cl.sReglage(LIBELLES_CALCULS[nCalcul]);
        stTEXTESTYLE stTexte = m_st.clApparence.stGetTexte(PARTIE_ELEMENT);
        stTexte.clTexte = stGetTexteTitre(rcBande(y, yFin)).clTexte; // their background is the titles'
        for (int i = 0; i < nGetNbColonnes(); i++) {
            int nFin = i; // results are as wide as the cells above, so that the numbers line up
            while (m_clCote.bCouche() && !bResultat(i) && nFin + 1 < nGetNbColonnes() && !bResultat(nFin + 1)) ++nFin;
            RECT rc = rcCellule(i, nFin, y, yFin);
            rc.left += m_stRangee.rcMarges.left;
            rc.right -= m_stRangee.rcMarges.right;
            if (bVide(rc)) continue;
            const CObjetVivant* pclContenu = bResultat(i) ? pGetContenu(clGetColonne(i)) : nullptr;
            stTexte.nH = pclContenu ? pclContenu->nProp(PROP_CADRAGEH) : 0;
            m_st.clToile.Texte(rc, bResultat(i) ? sCalcule(clGetColonne(i), nCalcul) : std::exchange(sLibelle, {}),
                               stTexte, nOptionsTitre(CToile::FONDPALE));
        }
    }
}

// Faint while the column does without. Rows that aren't in order may be ordered either way.
void CDessinTable::Signe(const RECT& rc, eSIGNE eSigne, bool bActif) const
{
    constexpr int PALE = 40;
    if (bVide(rc)) return;
    const CTransparence clPale(m_st.clToile.hGet(), rc, bActif ? 100 : PALE);
    const CXYString sImage = m_st.clApparence.sLit(PARTIE_TITRECOLONNE, ATTRIBUT_IMAGEPICTOTITRE);
    if (eSigne == LOUPE && bDessineImage(m_st, rc, sImage, 0, IMAGE_REDUITE)) return;
    const COLORREF clSigne = clLisibleSur(RGB(40, 90, 150), clGetFondTitres());
    if (eSigne == LOUPE) return m_st.Loupe(rc, clSigne);
    m_st.clToile.Peint(rc, [=](QPainter& clPeintre, const QRect& rcPeint) {
        const QColor cl = clDepuisCOLORREF(clSigne);
        clPeintre.setRenderHint(QPainter::Antialiasing);
        // All points below are given in a square of PICTO units and stretched to the size of the
        // place.
        clPeintre.scale(rcPeint.width() / double{PICTO}, rcPeint.height() / double{PICTO});
        clPeintre.setPen(QPen(cl, 1.3, Qt::SolidLine, Qt::RoundCap));
        if (eSigne == TRI) {
            const QPointF tabHaut[] = {{3, 5}, {9, 5}, {6, 2}}, tabBas[] = {{3, 7}, {9, 7}, {6, 10}};
            clPeintre.setPen(Qt::NoPen);
            clPeintre.setBrush(cl);
            clPeintre.drawPolygon(tabHaut, 3);
            // A column that is in order shows one arrow, any other both.
            if (!bActif) clPeintre.drawPolygon(tabBas, 3);
        } else {
            clPeintre.drawRect(QRectF(4, 2, 4, 4.5));
            clPeintre.drawLine(QPointF(2.8, 6.5), QPointF(9.2, 6.5));
            clPeintre.drawLine(QPointF(6, 6.5), QPointF(6, 10.5));
        }
    });
}

void CDessinTable::TitreColonne(int i, const RECT& rc, stTEXTESTYLE stTexte) const
{
    const CObjetVivant& clColonne = clGetColonne(i);
    // The zone exists only for a column with a time scale, so the control can be used here without
    // a test.
    if (m_st.pGetZone(ZONE_SEPARATEURJOUR, i))
        return temps::DessineEchelleJours(m_st.clToile, *pGetContenu(clColonne), rc, stTexte, rc);
    const stSIGNESTITRE stSignes = stPlaceSignes(m_st.cl, m_st.clApparence, i, rc);
    Signe(stSignes.rcLoupe, LOUPE, clColonne.nReglage(PROP_ATTCOLRECHERCHE));
    Signe(stSignes.rcFixation, FIXATION, clColonne.nReglage(PROP_ATTFIXEAGAUCHE));
    Signe(stSignes.rcTri, TRI, clColonne.nProp(PROP_TRIEE));
    RECT rcTexte = stSignes.rcTexte;
    // The picture is 16 wide, and the text begins 20 behind its left edge when there is one.
    const RECT rcImage = rcCentre({rcTexte.left, rc.top, rcTexte.left + 16, rc.bottom}, {16, 16});
    if (bDessinePicto(m_st, rcImage, clColonne.sProp(PROP_IMAGETITRE), 0, stTexte.clTexte, 0)) rcTexte.left += 20;
    const CXYString sTitre = clColonne.sProp(PROP_TITRE);
    if (const int nAngle = m_st.cl.nProp(PROP_ANGLETITRE))
        return m_st.clToile.TexteTourne(rcTexte, sTitre, stTexte, nAngle);
    // A word that is wider than its column would only be cut.
    const bool bLignes = m_st.cl.nReglage(PROP_ATTTITRECOLMULTI) &&
                         TailleTexte(stTexte.stPolice, sTitre, rcTexte.nLargeur(), false).cx <= rcTexte.nLargeur();
    m_st.clToile.Texte(rcTexte, sTitre, stTexte,
                       nOptionsTitre(CToile::FONDPALE | (bLignes ? CToile::PLUSIEURSLIGNES : 0)));
}

// The frame of a cell with looks of its own; its text gets what it has.
int CDessinTable::nStyleCellule(const stSTYLESURENTETE& stStyle, const RECT& rc, stTEXTESTYLE& stTexte) const
{
    const auto clPeinte = [](COLORREF cl) {
        const COLORREF clResolue = nResoutCouleur(cl);
        return clResolue > 0xFFFFFF ? COULEUR_AUCUNE : clResolue;
    };
    const auto bFixe = [&](DWORD dw) { return (stStyle.dwFixes & dw) != 0; };
    stStyle.AppliquePolice(stTexte.stPolice);
    if (bFixe(stSTYLESURENTETE::FIXE_TEXTE)) stTexte.clTexte = clPeinte(stStyle.clTexte);
    if (bFixe(stSTYLESURENTETE::FIXE_ALIGNEMENT)) stTexte.nH = stStyle.nH, stTexte.nV = stStyle.nV;

    constexpr DWORD CADRE = stSTYLESURENTETE::FIXE_FOND | stSTYLESURENTETE::FIXE_COULEURCADRE;
    // Without a frame of its own the cell answers 0, and Titres draws the usual lines around it.
    // The band's frame, painted before, stays visible below.
    if (!bFixe(CADRE | stSTYLESURENTETE::FIXE_TYPECADRE)) return 0;
    stCADRESTYLE stCadre = m_st.clApparence.stGetCadre(PARTIE_TITRECOLONNE);
    stCadre.bTheme = false;
    if (bFixe(stSTYLESURENTETE::FIXE_FOND)) {
        stCadre.clFond = clPeinte(stStyle.clFond);
        stCadre.stDegrade.reset();
        if (stStyle.bDegrade) stCadre.stDegrade = stStyle.stDegrade;
    }
    if (bFixe(stSTYLESURENTETE::FIXE_COULEURCADRE))
        stCadre.cl1 = clPeinte(stStyle.clCadre1), stCadre.cl2 = clPeinte(stStyle.clCadre2);
    if (bFixe(stSTYLESURENTETE::FIXE_TYPECADRE)) {
        const auto nArrondi = [](double d) { return static_cast<LONG>(std::clamp(d, 0.0, 1000.0)); };
        stCadre.nType = stStyle.nTypeCadre;
        stCadre.arrondi = {nArrondi(stStyle.dArrondiLargeur), nArrondi(stStyle.dArrondiHauteur)};
        stCadre.sImage = stStyle.nTypeCadre == TYPECADRE_IMAGE
                             ? sCheminImageObjet(m_st.cl, stStyle.sImage.pszGetChaine())
                             : CXYString();
        stCadre.nEtatsImage = std::max(1, stStyle.nEtatsImage);
        stCadre.stDecor = stStyle.stDecor;
    }
    m_st.clToile.Cadre(rc, stCadre);
    // Chosen after the frame is painted, as it has to suit the new ground. A colour that the style
    // sets itself isn't touched.
    if (!bFixe(stSTYLESURENTETE::FIXE_TEXTE)) stTexte.clTexte = stGetTexteTitre(rc).clTexte;
    return nGetEpaisseurCadre(stCadre);
}

void CDessinTable::Titres() const
{
    if (!m_stTitres.nRangee) return;
    const stCADRESTYLE stBandeau = m_st.clApparence.stGetCadre(PARTIE_TITRECOLONNE);
    const COLORREF clFond = clGetFondTitres();
    const LONG yFin = m_stTitres.nGetBandeau();
    const int nCadre = nGetEpaisseurCadre(stBandeau);
    const RECT rcBandeau = rcBande(0, yFin), rcDedans = rcGonfle(rcBandeau, -nCadre, -nCadre);
    // Frames that were chosen keep their lines.
    const auto Trait = [&](RECT rc, const RECT& rcOu, COLORREF cl) {
        // Cuts a line to the inside of the given area, so that it doesn't run across the frame of
        // the band.
        if (IntersectRect(&rc, &rc, &rcOu)) m_st.clToile.Remplit(rc, clTraitSur(cl, clFond));
    };
    {
        // Greyed titles are pale, not tinted by what lies behind them.
        if (m_st.bGrise() && stBandeau.clFond <= 0xFFFFFF) m_st.clToile.Remplit(rcBandeau, clFond);
        const CTransparence clPale(m_st.clToile.hGet(), rcBandeau, m_st.nOpacitePale());
        m_st.clToile.Cadre(rcBandeau, stBandeau);
    }
    const stTEXTESTYLE stTexte = stGetTexteTitre(rcBandeau);
    stTEXTESTYLE stCentre = stTexte;
    stCentre.nH = 1;
    CAny clValeur;
    CGrilleTextes clTextes;
    m_st.cl.LitReglage(PROP_ATTSURENTETES, clValeur);
    clTextes.bLitGrilleTextesValeur(clValeur);
    Trait(rcBande(yFin - 1, yFin), rcDedans, CL_FILET);
    for (int nLigne = 0; nLigne < m_stTitres.clGrille.nGetLignes(); nLigne++)
        for (int i = 0; i < nGetNbColonnes(); i++) {
            const stCelluleSurEntete& stCellule = m_stTitres.clGrille.GetCellule(nLigne, i);
            if (stCellule.bCouverte()) continue;
            // A wide cell may reach beyond the columns that are drawn, namely when only the fixed
            // ones are; it is cut at the last of them.
            const RECT rc = rcCellule(i, std::min(i + stCellule.nColonnes, nGetNbColonnes()) - 1,
                                      m_stTitres.nGetDebut(nLigne), m_stTitres.nGetDebut(nLigne + stCellule.nLignes));
            if (bVide(rc) || !RectVisible(m_st.clToile.hGet(), &rc)) continue;
            const bool bTitre = m_stTitres.nGetLignePropre(i) == nLigne;
            stTEXTESTYLE stTexteCellule = bTitre ? stTexte : stCentre;
            const int nPropre = nStyleCellule(stSTYLESURENTETE::Lit(stCellule.tabStyle), rc, stTexteCellule);
            if (bTitre) {
                TitreColonne(i, rc, stTexteCellule);
            } else {
                int nLangue = 0;
                const CXYString sTexte = clTextes.bDansGrille(nLigne, i)
                                             ? clTextes.sGetTexte(nLigne, i)
                                             : stCellule.clTextes.pszGetTexteDisponible(&nLangue, 0);
                m_st.clToile.Texte(rcGonfle(rc, -MARGETITRE, 0), sTexte, stTexteCellule, nOptionsTitre());
            }
            RECT rcTraits;
            if (nPropre || !IntersectRect(&rcTraits, &rc, &rcDedans)) continue;
            Trait({rc.right - 1, rc.top, rc.right, rc.bottom}, rcTraits, CL_ETEINT);
            Trait({rc.left, rc.bottom - 1, rc.right, rc.bottom}, rcTraits, CL_ETEINT);
            // Repeats the line below the band inside this cell: a cell in the last row has just
            // drawn its fainter one over it.
            Trait(rcBande(yFin - 1, yFin), rcTraits, CL_FILET);
        }
}

// The last of the fixed columns has a stronger one.
void CDessinTable::Separateurs(LONG yFin) const
{
    const bool bTraits = m_st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURV);
    // Answers no behind the last column. In the pass for the fixed columns this makes the last of
    // them the one with the strong line.
    const auto bFixe = [&](int i) { return i < nGetNbColonnes() && clGetColonne(i).nReglage(PROP_ATTFIXEAGAUCHE); };
    for (int i = 0; i < nGetNbColonnes(); i++) {
        const CCote clColonne = clCoteTitres(m_st.cl, m_tabColonnes[static_cast<std::size_t>(i)]);
        const bool bFort = bFixe(i) && !bFixe(i + 1);
        const LONG x = clColonne.nLongueur();
        if (x && (bTraits || bFort))
            m_st.clToile.Remplit(clColonne.rc(x - 1, x, m_stTitres.nGetBandeau(), yFin),
                                 bFort ? CL_FILET : m_st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURV));
    }
}
} // namespace

void DessineSigneNoeud(const stDESSIN& st, const RECT& rcPlace, bool bOuvert)
{
    // Made odd: 12 becomes 13, so that there is a middle line of one pixel.
    const LONG nCote = st.clApparence.nDense(9) | 1; // its lines cross in the midst
    const int nImage = stDETAILS(st.cl).bPossibles ? ATTRIBUT_IMAGEPLUSMOINSDETAIL : ATTRIBUT_IMAGEPLUSMOINS;
    if (const QImage clImage = clImageObjet(st.cl, st.clApparence.sLit(PARTIE_DIVERS, nImage)); !clImage.isNull()) {
        DessineEtatImage(st, rcPlace, clImage, 0, IMAGE_REDUITE, bOuvert, 2);
        return;
    }
    const RECT rc = rcCentre(rcPlace, {nCote, nCote});
    st.clToile.Contour(rc, CL_FILET);
    const COLORREF clSigne =
        st.bGrise() ? CL_FILET : clLisibleSur(RGB(64, 64, 64), clGetFondPeint(st.clToile.hGet(), rc), ECART_VISIBLE);
    st.clToile.Remplit(rcGonfle(rc, -2, -nCote / 2), clSigne);
    if (!bOuvert) st.clToile.Remplit(rcGonfle(rc, -nCote / 2, -2), clSigne);
}

void DessineDetails(const stDESSIN& st, const RECT& rcPremiere)
{
    const stDETAILS stDetails(st.cl);
    // Needs stored places: without them no row has unfolded details, and the loop does nothing.
    for (std::size_t n = 0; st.cl.pGetPeintre() && n < st.st.tabRangees.size(); ++n) {
        RECT rc = rcDecale(rcPremiere, 0, st.st.tabRangees[n]);
        rc.bottom += st.st.nAjout(n);
        // Moves the rectangle from the row to what hangs below it. A row from 0 to 25 with details
        // of 80 gives 25 to 105; a folded one gives an empty rectangle and is skipped.
        rc.top = std::exchange(rc.bottom, rc.bottom + stDetails.n(n));
        if (bVide(rc) || !RectVisible(st.clToile.hGet(), &rc)) continue;
        st.clToile.Remplit(rc, st.stGetLigne(static_cast<int>(n % 2)).clFond);
        rc.left += nGetSelecteur(st.clApparence) + std::max(st.cl.nProp(PROP_RETRAITDETAILLIGNE), 0);
        // What is painted below takes its values from this record until the end of the round.
        const CRangeeDessinee clRangee(static_cast<int>(n));
        bPeintContenu(st, st.cl, rc);
    }
}

void DessineTraitLignes(const stDESSIN& st, const RECT& rc)
{
    constexpr int POINTILLE = 3;
    const COLORREF cl = st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURH);
    if (st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH) == POINTILLE)
        st.clToile.Points(rc, {2, 2}, cl);
    else
        st.clToile.Remplit(rc, cl);
}

void DessineAscenseurs(const stDESSIN& st)
{
    st.Ascenseur(ZONE_ASCENSEURH);
    st.Ascenseur(ZONE_ASCENSEURV);
    const RECT *prcH = st.pGetZone(ZONE_ASCENSEURH), *prcV = st.pGetZone(ZONE_ASCENSEURV);
    // Only two bars leave a corner between them that neither paints.
    if (!prcH || !prcV) return;
    const COLORREF clPiste = st.clApparence.stGetCadre(PARTIE_FONDASCENSEUR).clFond;
    st.clToile.Remplit({prcV->left, prcH->top, prcV->right, prcH->bottom},
                       clPiste > 0xFFFFFF ? RGB(240, 240, 240) : clPiste);
}

void DessineTable(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    DessineAscenseurs(st);

    // Later steps cover earlier ones: details and breaks lie over the separators, results over the
    // records, and the titles come last because rows that have been scrolled pass below them.
    const auto Dessine = [&](const CDessinTable& clDessin, const RECT& rc) { // columns may be longer than the table
        const CDecoupe clDecoupe(st.clToile.hGet(), rc);
        const LONG yFin = clDessin.nDessineRangees();
        clDessin.Separateurs(yFin);
        clDessin.Details();
        DessineRuptures(st, true);
        clDessin.Calculs();
        clDessin.Titres();
    };
    const RECT& rcClient = st.st.rcClient;
    Dessine(CDessinTable(st), rcClient);
    const CCote clCote = clCoteTitres(st.cl, rcClient);
    const int nFixes = nGetColonnesFixes(st.cl, clCote.nLongueur());
    // A second pass is needed only when columns can scroll. It draws the fixed ones again, cut to
    // their own area, over those that have moved below them.
    if (!nFixes || !st.pGetZone(clCote.bCouche() ? ZONE_ASCENSEURH : ZONE_ASCENSEURV)) return;
    const RECT& rcDerniere = *st.pGetZone(ZONE_COLONNE, nFixes - 1); // the others have moved behind them
    Dessine(CDessinTable(st, nFixes), clCote.bCouche()
                                          ? RECT{rcClient.left, rcClient.top, rcDerniere.right, rcClient.bottom}
                                          : RECT{rcClient.left, rcClient.top, rcClient.right, rcDerniere.bottom});
}

// With the table's looks for breaks, until it has its own.
void DessineRupture(const stDESSIN& st)
{
    const CObjetVivant* pclTable = st.cl.pGetParentVivant();
    const auto clTable = pclTable ? CApparence::clDe(*pclTable) : CTReference<CApparence>();
    // Without a table the own looks have to do. The test comes first, so that clTable is used only
    // when there is one.
    const bool bPropre = !pclTable || st.clApparence.bModifiee(PARTIE_RUPTURE);
    const RECT& rc = st.st.rcCorps;
    const stCADRESTYLE stCadre = (bPropre ? st.clApparence : *clTable).stGetCadre(PARTIE_RUPTURE);
    st.clToile.Cadre(rc, stCadre);
    st.clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, clTraitSur(CL_ETEINT, stCadre.clFond));
    if (!pclTable || !pclTable->nReglage(PROP_ATTENROULEAUTORUPTURE) || !st.cl.nReglage(PROP_ATTRUPTUREHAUTE)) return;
    const auto& tab = pclTable->tabGet(eListeVivante::RUPTURES);
    const auto it = std::ranges::find(tab, &st.cl, [](const auto& cl) { return cl.pclGet(); });
    // Two parts belong to a break, so the index is halved. The record is the one that
    // DessineRuptures has set while it draws this header.
    const bool bFermee = bEnroule(sGetGroupes(*pclTable), nGetRangeeDessinee(), static_cast<int>(it - tab.begin()) / 2);
    const RECT rcSigne = rcSigneRupture(st.cl, rc);
    const QImage clSignes = clImageObjet(st.cl, clTable->sLit(PARTIE_DIVERS, ATTRIBUT_IMAGEPLUSMOINSRUPTURE));
    if (clSignes.isNull())
        st.Fleche(rcSigne, bFermee ? SENS_DROITE : SENS_BAS, clSigneACote(RGB(96, 96, 96), nTexteSur(stCadre.clFond)));
    else
        DessineEtatImage(st, rcSigne, clSignes, 0, IMAGE_REDUITE, !bFermee, 2);
}

// ---- Super-control --------------------------------------------------------------------------------------------------

// Its controls lie in the outer zone, which is the body until it has a size of its own.
void DisposeSuperChamp(const stMESURE& st)
{
    RECT rcVue = st.st.rcCorps;
    SIZE taille{st.cl.nReglage(PROP_ATTLARGEUREXTERNE), st.cl.nReglage(PROP_ATTHAUTEUREXTERNE)};
    // Both sizes have to be given; if one is missing, neither counts and nothing needs to scroll.
    if (taille.cx <= 0 || taille.cy <= 0) taille = rcVue.GetTaille();
    const POINT pt = ptPlaceContenu(st, rcVue, taille);
    // The controls are placed in the whole outer zone, whose corner moves out of the view when it
    // is scrolled. rcVueChamps keeps the part that can be seen, without the bars.
    st.st.rcClient = {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
    st.st.rcVueChamps = rcVue;
}

void DessineSuperChamp(const stDESSIN& st)
{
    DessineAscenseurs(st);
    const bool bPerdu = !st.cl.nNb(eListeVivante::CHAMPS) && !st.cl.nReglage(REGLAGE_ENCOURS) &&
                        !nGetEpaisseurCadre(st.stGetCadre(PARTIE_CADREEXTERNE));
    if (bPerdu) st.clToile.Contour({0, 0, st.taille.cx, st.taille.cy}, CL_FILET); // an empty one is to be found again
}
