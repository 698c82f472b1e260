// Loopers and multi-line zones: controls that are made of rows.
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/drawing/tables/breaks.h"
#include "platform/live/drawing/tables/rows.h"
#include "platform/live/drawing/tables/unfolding.h"

#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/galleries.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/interface/zone_settings.h"
#include "platform/live/objects/drawn_row.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <string>
#include <utility>

namespace {
// Caps sizes and numbers of columns taken from settings. A step of 32001 times 32000 columns,
// about 1.02 thousand million, still fits a LONG.
constexpr int ETENDUE_MAX = 32000;

// ---- Looper ---------------------------------------------------------------------------------------------------------

int nGetNbCellules(const CObjetVivant& cl) { return std::max(cl.nNb(eListeVivante::ITEMS), bSansCellule(cl) ? 0 : 1); }

// The cells of a looper in the room that it has. They fill its columns across, then the next row.
struct stGRILLE
{
    bool bVerticale;
    SIZE traits;   // at the right of a cell, and under it
    SIZE pas;      // of the cells, with those lines
    LONG nTravers; // the room across
    LONG nColonnes, nCellules;
    const CGalerieSerree clGalerie;

    stGRILLE(const CObjetVivant& cl, const CApparence& clApparence, const RECT& rcVue) : clGalerie(cl)
    {
        const int nAffichage = cl.nReglage(PROP_ATTMODEAFFICHAGEZR), nAncrage = nGetAncrageColonnes(cl);
        const CObjetVivant* pclImage = nAffichage == AFFICHAGE_GALERIELIGNES ? pGetImageGalerie(cl) : nullptr;
        // The picture takes its place of the row, with the same margin on both sides.
        const LONG nImage = pclImage ? 2 * std::max<LONG>(pclImage->GetPosition().x, 0) + pclImage->GetTaille().cx : 0;
        // When true, cells go from left to right and further rows are added below. Otherwise they
        // go from top to bottom and further columns are added at the right; nColonnes then counts
        // the cells that stand under one another.
        bVerticale = nAffichage == AFFICHAGE_GALERIECOLONNES || pclImage || cl.nProp(PROP_VERTICAL);
        traits = {clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURV) != 0,
                  clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH) != 0};
        // A picture gallery without anchoring ignores the column width and takes its step from the
        // picture.
        const LONG nLargeur = nAncrage || !nImage ? cl.nReglage(PROP_ATTLARGEURCOL) : 0;
        // The lower bound of 1 also protects the division by the step further down.
        pas = {std::clamp(std::max(nLargeur, nImage), LONG{1}, LONG{ETENDUE_MAX}) + traits.cx,
               std::clamp(cl.nProp(PROP_HAUTEURLIGNE), 1, ETENDUE_MAX) + traits.cy};
        nCellules = nGetNbCellules(cl);

        nTravers = bVerticale ? rcVue.nLargeur() : rcVue.nHauteur();
        // Cells that run downwards share the height with the headers of the groups, so these are
        // taken off before counting how many fit.
        for (const auto& clPartie : cl.tabGet(eListeVivante::RUPTURES))
            if (!bVerticale) nTravers -= std::clamp(clPartie->nReglage(PROP_ATTHAUTEURRUPTURE), 0, ETENDUE_MAX);
        // A reference, so that the stretching below changes the step itself.
        LONG& nPas = bVerticale ? pas.cx : pas.cy;
        nColonnes = std::clamp<LONG>(bNombreColonnesFixe(nAncrage) ? cl.nReglage(PROP_ATTNBCOLONNE) : nTravers / nPas,
                                     1, ETENDUE_MAX);
        // Without anchoring, the columns share the whole room: 200 with a step of 60 holds 3,
        // whose step becomes 66. The minimum of 2 leaves a cell 1 wide beside a line of 1, even
        // when a fixed number of columns exceeds the room.
        if (nAncrage == 0) nPas = std::max<LONG>(nTravers / nColonnes, nImage ? nPas : 2); // pictures stay whole
    }

    bool bEnLignes() const { return bVerticale && nColonnes == 1 && !clGalerie; } // cells stand one below the other
    // Rows of cells that lie across hold a whole group.
    stRANGEES stGetRangees() const
    {
        // In the second form one row has the height of the whole grid: 3 cells with a step of 20
        // make 60. At least one cell per row is given, even for an empty looper.
        return bVerticale ? stRANGEES{pas.cy, nColonnes} : stRANGEES{pas.cy * nColonnes, std::max<LONG>(nCellules, 1)};
    }
    // Reads the additions that MesureRangees stored, so it must be called after it. A gallery is
    // as large as the rectangle around its pictures.
    SIZE GetTaille(const stMESURE& st) const
    {
        if (clGalerie) {
            RECT rcTout;
            for (const RECT& rc : tabGetGalerie(st.st)) UnionRect(&rcTout, &rcTout, &rc);
            return rcTout.GetTaille();
        }
        // Rounded up, so that a partly filled column has its full width: 7 cells by 3 take 3
        // steps.
        return {pas.cx * (bVerticale ? nColonnes : (nCellules + nColonnes - 1) / nColonnes),
                nGetHauteurRangees(st.cl, st.st, nCellules, stGetRangees())};
    }
    LONG nCellulesVues(const RECT& rcVue) const
    {
        // The added 1 covers the row cut by the edge: a height of 100 with a step of 30 needs 4
        // rows, thus 12 cells in 3 columns.
        return nColonnes * (1 + (bVerticale ? rcVue.nHauteur() / pas.cy : rcVue.nLargeur() / pas.cx));
    }
    std::vector<RECT> tabGetGalerie(const stDISPOSITION& st) const
    {
        return clGalerie.tabDispose(st, pas, nTravers, nCellules);
    }
    // Without its lines.
    RECT rcCellule(const RECT& rcPremiere, LONG n) const
    {
        // With 3 columns, cell 7 has column 1 and row 2. It lies 1 step right and 2 down when
        // vertical, 2 right and 1 down otherwise.
        const LONG nColonne = n % nColonnes, nRangee = n / nColonnes;
        return rcDecale(rcPremiere, pas.cx * (bVerticale ? nColonne : nRangee),
                        pas.cy * (bVerticale ? nRangee : nColonne));
    }
};

// Rows grow with their texts up to the height that was chosen for it, cells of a gallery with their picture.
void MesureRangees(const stMESURE& st, const stGRILLE& stGrille)
{
    const CGalerieSerree& clGalerie = stGrille.clGalerie;
    // Measuring happens once, before it is known whether a scroll bar appears. A gallery therefore
    // sets the width of the bar aside in any case. In other loopers this is what the highest row
    // may gain over the usual one, without its line.
    const LONG nPlus = clGalerie ? stGrille.nTravers - nGetLargeurAscenseur(st.clApparence) - stGrille.pas.cx
                                 : std::clamp(st.cl.nProp(PROP_HAUTEURLIGNEMAX), 0, ETENDUE_MAX) -
                                       (stGrille.pas.cy - stGrille.traits.cy);
    if (!clGalerie && (nPlus <= 0 || !stGrille.bEnLignes())) return;
    // Entry n belongs to cell n; a row that is being edited gets 0 so that the positions still
    // match.
    for (int n = 0; n < stGrille.nCellules; ++n)
        st.st.tabAjouts.push_back(bRangeeEditee(st.cl, n) ? 0
                                  : clGalerie             ? clGalerie.nMesureAjout(n, nPlus)
                                                          : nMesureAjout(st.cl, n, nPlus));
}

// Each group fills its rows like a looper of its own. The style may want empty cells behind the last one.
void DisposeCellules(const stMESURE& st, const stGRILLE& stGrille, const RECT& rcVue)
{
    // This is the first cell, already scrolled; the others are placed from it, so rcClient must be
    // set before the call.
    const RECT& rcPremiere = st.st.rcClient;
    if (stGrille.clGalerie) {
        for (int n = 0; RECT rc : stGrille.tabGetGalerie(st.st)) {
            rc = rcDecale(rc, rcPremiere.left, rcPremiere.top);
            st.AjouteZone(ZONE_LIGNE, n++,
                          {rc.left, rc.top, rc.right - stGrille.traits.cx, rc.bottom - stGrille.traits.cy});
        }
        return;
    }
    const std::vector<LONG>& tabRangees = st.st.tabRangees;
    const bool bVides = st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES);
    // Offsets in tabRangees, if there are some, decide the number of cells, and no empty ones are
    // added then.
    const auto nNb = static_cast<LONG>(tabRangees.size()),
               nToutes = nNb ? nNb : std::max(stGrille.nCellules, bVides ? stGrille.nCellulesVues(rcVue) : 0);
    for (LONG n = 0, nRang = 0; n < nToutes; ++n, ++nRang) {
        const auto i = static_cast<std::size_t>(n);
        // A change of offset marks a new group. Its first cell takes rank 0 and so starts at the
        // first column, even if the previous group left its last row incomplete.
        if (n && n < nNb && tabRangees[i] != tabRangees[i - 1]) nRang = 0;
        RECT rc = rcDecale(stGrille.rcCellule(rcPremiere, nRang), 0, n < nNb ? tabRangees[i] : 0);
        // The first cell already contains its own addition, which is taken out again. From a first
        // cell 50 high with an addition of 10, a row with 25 becomes 65 high.
        rc.bottom += st.st.nAjout(i) - st.st.nAjout(0);
        st.AjouteZone(ZONE_LIGNE, static_cast<int>(n), rc);
    }
}

// As it opens over the window: a picture, and the buttons around it.
void DisposeGalerieOuverte(const stMESURE& st)
{
    constexpr LONG BOUTON = 32, MARGE = 8;
    const RECT& rc = st.st.rcCorps;
    const LONG x = rc.right - MARGE - BOUTON, y = (rc.top + rc.bottom - BOUTON) / 2;
    const auto AjouteBouton = [&](int nZone, POINT pt) {
        st.AjouteZone(nZone, -1, {pt.x, pt.y, pt.x + BOUTON, pt.y + BOUTON});
    };
    // DessineGalerieOuverte expects all three buttons to have a zone, so none of them may be left
    // out here.
    AjouteBouton(ZONE_VOLETPRECEDENT, {rc.left + MARGE, y});
    AjouteBouton(ZONE_VOLETSUIVANT, {x, y});
    AjouteBouton(ZONE_BOUTON, {x, rc.top + MARGE});
    // The margins keep the picture clear of the buttons at its sides: in a body of 400 by 300 it
    // spans 48 to 352 across and 40 to 260 down, and the next button starts at 360.
    st.AjouteZone(ZONE_PICTO, -1, rcGonfle(rc, -(BOUTON + 2 * MARGE), -(BOUTON + MARGE)));
    st.st.rcVueChamps.emplace(); // the row isn't seen
}

// Controls of a looper lie in its first cell.
void DisposeZoneRepetee(const stMESURE& st)
{
    if (st.cl.nReglage(REGLAGE_GALERIEOUVERTE)) return DisposeGalerieOuverte(st);
    RECT rcVue = rcDansCadre(st.clApparence, st.st.rcCorps);
    // This first grid only tells whether the contents overflow. The bars may take room from rcVue,
    // which can change the number and width of columns, so the grid is built again before anything
    // is placed.
    const stGRILLE stSansBarre(st.cl, st.clApparence, rcVue);
    // Has to precede GetTaille, which counts the grown heights when it decides on the bars.
    MesureRangees(st, stSansBarre);
    SIZE taille = stSansBarre.GetTaille(st);
    const bool bH = st.bAvecAscenseur(PROP_ATTMODEASCHORIZ, taille.cx > rcVue.nLargeur());
    const bool bV = st.bAvecAscenseur(PROP_ATTMODEASCVERT, taille.cy > rcVue.nHauteur());
    const auto fAscenseurs = fPlaceAscenseurs(st, rcVue, bH, bV);

    const stGRILLE stGrille(st.cl, st.clApparence, rcVue);
    st.st.tailleContenu = taille = stGrille.GetTaille(st);
    // The first cell stays in view while it is edited.
    const bool bDefile = st.cl.nReglage(REGLAGE_ENCOURS) != 0;
    const LONG x = rcVue.left - (bDefile ? st.nGetDefilement(ZONE_ASCENSEURH, taille.cx, rcVue.nLargeur()) : 0);
    const LONG yDefile = bDefile ? st.nGetDefilement(ZONE_ASCENSEURV, taille.cy, rcVue.nHauteur()) : 0;
    const LONG y = rcVue.top + nDisposeRuptures(st, {CCote::HAUT, rcVue}, 0, yDefile, stGrille.stGetRangees());
    const SIZE ajout = stGrille.clGalerie.GetAjout(st.st.nAjout(0));
    // The lines are left out of the cell, while the growth of row 0 is included; DisposeCellules
    // relies on both.
    st.st.rcClient = {x, y, x + stGrille.pas.cx - stGrille.traits.cx + ajout.cx,
                      y + stGrille.pas.cy - stGrille.traits.cy + ajout.cy};
    if (stGrille.bEnLignes()) EcarteRangees(st, stGrille.pas.cy, rcVue.bottom - y);
    DisposeCellules(st, stGrille, rcVue);
    if (stGrille.bEnLignes()) DisposeNoeuds(st, {x, y, st.st.rcClient.right, y + stGrille.pas.cy}, rcVue);
    fAscenseurs();
    // Only the part of the first cell that is in view shows controls. With a cell from 0 to 50 and
    // a header over 0 to 20, they are visible from 20 on.
    RECT& rcChamps = st.st.rcVueChamps.emplace(rcCommun(rcVue, st.st.rcClient));
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces) // headers that stay in sight cover them
        if (!bVide(rcCommun(rcChamps, stPlace.rc))) rcChamps.top = stPlace.rc.bottom;
}

void DessineCellules(const stDESSIN& st, const RECT& rcVue)
{
    constexpr LONG SIGNE = 16; // in the corner of a row, below its controls
    const stGRILLE stGrille(st.cl, st.clApparence, rcVue);
    const bool bVides = st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES);
    const stDETAILS stDetails(st.cl);
    int nLigne = -1;
    for (std::optional<LONG> nDebut; const auto& [nZone, n, rc] : st.st.tabZones) {
        // Cells behind the last record are drawn only when the style wants empty ones.
        if (nZone != ZONE_LIGNE || (n >= stGrille.nCellules && !bVides)) continue;
        const LONG nIci = stGrille.clGalerie ? 0 : stGrille.bVerticale ? rc.top : rc.left; // pictures have one ground
        // Counts rows rather than cells, so neighbours share a ground: tops of 0, 0, 40, 40 give
        // rows 0, 0, 1, 1. This must come before the visibility test, or the ground of a row would
        // depend on which part is being repainted.
        if (std::exchange(nDebut, nIci) != nIci) nLigne++;
        // Includes the lines, so a cell is also drawn when only its line needs repainting.
        const RECT rcTout{rc.left, rc.top, rc.right + stGrille.traits.cx, rc.bottom + stGrille.traits.cy};
        if (!RectVisible(st.clToile.hGet(), &rcTout)) continue;
        st.clToile.Remplit(rc, st.stGetLigne(nLigne).clFond);
        if (st.clApparence.bCadreModifie(PARTIE_FONDLIGNE))
            st.clToile.Cadre(rc, st.clApparence.stGetCadre(PARTIE_FONDLIGNE));
        const CObjetVivant* pclItem = pGetItemLigne(st.cl, n);
        if (bItemChoisi(st.cl, st.clToile.hGet(), rc, pclItem, n == 0))
            st.clToile.Cadre(rc, st.clApparence.stGetCadre(PARTIE_SELECTION));
        if (bItemSurvole(st.cl, pclItem, n == 0)) st.clToile.Cadre(rc, st.clApparence.stGetCadre(PARTIE_SURVOL));
        st.clToile.Remplit({rc.right, rc.top, rcTout.right, rc.bottom},
                           st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURV));
        DessineTraitLignes(st, {rc.left, rc.bottom, rcTout.right, rcTout.bottom});
        if (stDetails.bPossibles && stGrille.bEnLignes() && n < stGrille.nCellules)
            DessineSigneNoeud(st, {rc.right - SIGNE, rc.top, rc.right, rc.top + SIGNE},
                              stDetails.n(static_cast<std::size_t>(n)) != 0);
        // The controls themselves lie in cell 0. The other cells get them drawn at their own
        // corner, and empty cells stay without.
        if (n == 0 || n >= stGrille.nCellules || !st.bEnfants) continue;
        const CDecoupe clDecoupe(st.clToile.hGet(), rc);
        // Must stay alive during DessineEnfants, so that the controls show the values of row n.
        const CRangeeDessinee clRangee(n);
        DessineEnfants(st, eListeVivante::CHAMPS, {rc.left, rc.top});
    }
    const RECT& rcPremiere = st.st.rcClient;
    // Uses the step rather than the height of the first cell, which may have grown; this is the
    // same rectangle that DisposeZoneRepetee gave to DisposeNoeuds.
    DessineDetails(st, {rcPremiere.left, rcPremiere.top, rcPremiere.right, rcPremiere.top + stGrille.pas.cy});
}

void DessinePlaces(const stDESSIN& st)
{
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        DessineVivant(*stPlace.pclObjet, st.clToile.hGet(), stPlace.rc, st.bEnfants);
}

void DessineGalerieOuverte(const stDESSIN& st)
{
    constexpr COLORREF CL_SOMBRE = RGB(38, 40, 44), CL_CLAIR = RGB(235, 237, 240), CL_PHOTO = RGB(122, 130, 142);
    constexpr LONG MOYENNE = 3 * 128;
    const COLORREF clFond = st.clApparence.clLitCouleur(PARTIE_POPUP, ATTRIBUT_COULEURFOND, CL_SOMBRE);
    // The sum of the three components is compared with 384. CL_SOMBRE gives 122, so the signs on
    // it are light.
    const bool bFondClair = GetRValue(clFond) + GetGValue(clFond) + GetBValue(clFond) > MOYENNE;
    const COLORREF clSigne = bFondClair ? CL_SOMBRE : CL_CLAIR;
    st.clToile.Remplit(st.st.rcCorps, clFond);
    const CObjetVivant* pclImage = pGetImageGalerie(st.cl);
    const RECT* prcPhoto = st.pGetZone(ZONE_PICTO);
    // A picture without a size, or none at all, is replaced by a plain surface.
    if (prcPhoto && pclImage && GetTailleImage(*pclImage).cx > 0)
        DessineVivant(*pclImage, st.clToile.hGet(), *prcPhoto, false);
    else if (prcPhoto)
        st.clToile.Remplit(*prcPhoto, CL_PHOTO);
    constexpr struct
    {
        int nZone, nPartie, nImage, nEtats;
        int nFleche; // 0: a cross
    } BOUTONS[] = {
        {ZONE_VOLETPRECEDENT, PARTIE_SUIVANTPRECEDENT, ATTRIBUT_IMAGEPRECEDENT, ATTRIBUT_NBETATS, SENS_GAUCHE},
        {ZONE_VOLETSUIVANT, PARTIE_SUIVANTPRECEDENT, ATTRIBUT_IMAGESUIVANT, ATTRIBUT_NBETATS, SENS_DROITE},
        {ZONE_BOUTON, PARTIE_NOUVEAUFERMER, ATTRIBUT_IMAGEFERMER, ATTRIBUT_NBETATS2, 0},
    };
    for (const auto& stBouton : BOUTONS) {
        const RECT& rcBouton = *st.pGetZone(stBouton.nZone);
        st.clToile.Cadre(rcBouton, st.clApparence.stGetCadre(stBouton.nPartie));
        const QImage clImage = clImageObjet(st.cl, st.clApparence.sLit(stBouton.nPartie, stBouton.nImage));
        // An image from the style comes first. Without one, an arrow or a cross is drawn in the
        // colour that stands out from the ground. A number of states of 0 counts as one.
        if (!clImage.isNull())
            DessineEtatImage(st, rcBouton, clImage, 0, IMAGE_REDUITE, 0,
                             std::max(1, st.clApparence.nLit(stBouton.nPartie, stBouton.nEtats)));
        else if (stBouton.nFleche)
            st.Fleche(rcBouton, stBouton.nFleche, clSigne);
        else
            st.Croix(rcBouton, clSigne);
    }
}

void DessineZoneRepetee(const stDESSIN& st)
{
    if (st.cl.nReglage(REGLAGE_GALERIEOUVERTE)) return DessineGalerieOuverte(st);
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    DessineAscenseurs(st);
    // DessineCellules computes its grid anew from this view instead of receiving the one of the
    // layout, so both have to start from the same rectangle.
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    {
        // The clip ends with this block, before the shade is drawn over the whole body.
        const CDecoupe clDecoupe(st.clToile.hGet(), rcVue);
        DessineCellules(st, rcVue);
        DessineRuptures(st, st.bEnfants);
    }
    if (stCadre.nType == TYPECADRE_ARRONDIOMBRE) // the frame's shade lies inside, over the rows
        st.clToile.Cadre(st.st.rcCorps, stSansFond(stCadre));
}

// ---- Multi-line zone ------------------------------------------------------------------------------------------------

void DisposeZoneMultiligne(const stMESURE& st)
{
    const RECT& rc = st.st.rcCorps;
    LONG y = rc.top;
    for (int i = 0; const auto& clLigne : st.cl.tabGet(eListeVivante::LIGNES)) {
        // A hidden line has height 0 but keeps its entry, so the indices follow the list. Heights
        // of 30, hidden and 20 give 0 to 30, 30 to 30 and 30 to 50, with contents of 50.
        const int nHauteur = clLigne->bVisible() ? clLigne->nReglage(REGLAGE_HAUTEURLIGNEZML) : 0;
        const LONG yFin = y + std::clamp(nHauteur, 0, ETENDUE_MAX);
        // The exchange hands over the old y as the top and moves y on to the end, where the next
        // line begins.
        st.st.tabPlaces.push_back({clLigne.pclGet(), i++, {rc.left, std::exchange(y, yFin), rc.right, yFin}});
    }
    st.st.tailleContenu.cy = y - rc.top;
}

void DessineZoneMultiligne(const stDESSIN& st)
{
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    const COLORREF clTrait = st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURH, stCadre.cl1);
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces) {
        // The separator covers the last pixel row of what stands above. The first line has none,
        // nor does a hidden one.
        if (stPlace.rc.top > st.st.rcCorps.top && !bVide(stPlace.rc))
            st.clToile.Remplit({stPlace.rc.left, stPlace.rc.top - 1, stPlace.rc.right, stPlace.rc.top}, clTrait);
        constexpr int SELECTION_SIMPLE = 1;
        const bool bSeChoisit = stPlace.pclObjet->nReglage(PROP_ATTMODESELECTIONLIGNEZML) == SELECTION_SIMPLE;
        // A line that can't be chosen is passed as null; the last argument marks the first line.
        if (bItemChoisi(st.cl, st.clToile.hGet(), stPlace.rc, bSeChoisit ? stPlace.pclObjet : nullptr,
                        !stPlace.nIndice))
            st.clToile.Cadre(stPlace.rc, st.clApparence.stGetCadre(PARTIE_BANDEAU));
    }
    // Comes last, so that the controls lie over the separators and the frames of chosen lines.
    DessinePlaces(st);
}

// Ties each type to its layout and its drawing. The drawing reads what the layout left in the
// disposition, so the two must be changed together.
const stINSCRIPTION s_stZones{
    {TYPE_ZONEREPETEE, DisposeZoneRepetee, DessineZoneRepetee},
    {TYPE_ZONEMULTILIGNE, DisposeZoneMultiligne, DessineZoneMultiligne},
    {TYPE_LIGNEZONEMULTILIGNE, nullptr, [](const stDESSIN&) {}}, // the zone draws what is behind its controls
};
} // namespace

std::optional<stRANGEESOUSPOINT> pGetRangeeSousPoint(const CObjetVivant& clZone, POINT pt)
{
    RECT rcVue;
    if (!clZone.bGetRectZone(ZONE_VUE, -1, rcVue) || !PtInRect(&rcVue, pt)) return {};
    const stDISPOSITION& st = clZone.stGetDisposition();
    // Empty cells behind the last record don't answer, nor do the lines between cells. The second
    // value is the shift from the first cell: with that one at 0, 0, a row at 0, 80 gives 0, 80,
    // and subtracting it brings a point back among the controls.
    for (const auto& [nZone, n, rc] : st.tabZones)
        if (nZone == ZONE_LIGNE && n < nGetNbCellules(clZone) && PtInRect(&rc, pt))
            return stRANGEESOUSPOINT{n, {rc.left - st.rcClient.left, rc.top - st.rcClient.top}};
    return {};
}
