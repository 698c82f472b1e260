// Loopers, multi-line zones and spreadsheets: controls that are made of rows.
#include "platform/live/drawing/tables.h"

#include "platform/live/interface/zone_settings.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/spreadsheet_cells.h"

#include <algorithm>
#include <ranges>
#include <string>

namespace {
// Upper limit for lengths and column counts read from the settings. The clamps that use it take 1
// as lower limit wherever the value later divides or moves a loop forward, and 0 elsewhere.
constexpr int ETENDUE_MAX = 32000;

// The PROP_ numbers are read with nProp, the REGLAGE_ numbers with nReglage; the two are not
// interchangeable in the calls below.
enum eREGLAGEZONE
{
    PROP_HAUTEURLIGNE = 81,
    PROP_BARREOUTILS = 272,
    REGLAGE_ANCRAGECOLONNES = 10228,
    REGLAGE_LARGEURCOLONNE = 10229,
    REGLAGE_HAUTEURRUPTURE = 10437,
    REGLAGE_AVECRUBAN = 10566,
    REGLAGE_MODEAFFICHAGE = 10597 // 1: a gallery
};

// A negative growth shrinks the rectangle on all four sides: with a frame 3 thick, 0,0,100,50
// becomes 3,3,97,47.
RECT rcDansCadre(const CApparence& clApparence, const RECT& rcCorps)
{
    const int nCadre = nGetEpaisseurCadre(clApparence.stGetCadre(PARTIE_CADREINTERNE));
    return rcGonfle(rcCorps, -nCadre, -nCadre);
}

COLORREF nGetCouleurTrait(const stDESSIN& st, int nAttribut)
{
    return static_cast<COLORREF>(st.clApparence.nLit(PARTIE_DIVERS, nAttribut));
}

// ---- Looper ---------------------------------------------------------------------------------------------------------

// The cells of a looper in the room that it has. They fill its columns across, then the next row.
struct stGRILLE
{
    // When false the grid is turned over: cells fill downwards first, and each further "row"
    // stands to the right of the last one.
    bool bVerticale;
    SIZE traits; // at the right of a cell, and under it
    SIZE pas;    // of the cells, with those lines
    // nColonnes counts cells along the direction of filling, so it is a number of cells down when
    // bVerticale is false. Both counts are at least 1, which the divisions below rely on.
    LONG nColonnes, nCellules;

    stGRILLE(const CObjetVivant& cl, const CApparence& clApparence, const RECT& rcVue)
    {
        const bool bGalerie = cl.nReglage(REGLAGE_MODEAFFICHAGE) == 1;
        // A gallery ignores the anchoring and the direction that the control holds: it runs
        // downwards and fits its columns to the width.
        const int nAncrage = bGalerie ? 1 : cl.nReglage(REGLAGE_ANCRAGECOLONNES);
        bVerticale = bGalerie || cl.nProp(PROP_VERTICAL);
        // Whatever its type, a separator takes one pixel; without one the comparison gives 0 and
        // the cells touch.
        traits = {clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURV) != 0,
                  clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURH) != 0};
        pas = {std::clamp(cl.nReglage(REGLAGE_LARGEURCOLONNE), 1, ETENDUE_MAX) + traits.cx,
               std::clamp(cl.nProp(PROP_HAUTEURLIGNE), 1, ETENDUE_MAX) + traits.cy};
        // A looper without items still has one cell, since its controls need a first cell to lie
        // in.
        nCellules = std::max(cl.nNb(eListeVivante::ITEMS), 1);

        // The room along the direction of filling. Cells that fill downwards share the height with
        // the breaks, so each break's height comes off first.
        LONG nTravers = bVerticale ? nLargeur(rcVue) : nHauteur(rcVue);
        for (const auto& clPartie : cl.tabGet(eListeVivante::RUPTURES))
            if (!bVerticale) nTravers -= std::clamp(clPartie->nReglage(REGLAGE_HAUTEURRUPTURE), 0, ETENDUE_MAX);
        // A reference, so that stretching the step further down changes pas itself, in the
        // direction that is being filled.
        LONG& nPas = bVerticale ? pas.cx : pas.cy;
        // These three modes take the number of columns from the setting. The others take what
        // fits: a room of 500 with a step of 101 gives 4, and a room narrower than one cell still
        // gives 1.
        const bool bFixe = nAncrage == 0 || nAncrage == 2 || nAncrage == 5;
        nColonnes = std::clamp<LONG>(bFixe ? cl.nReglage(REGLAGE_NBCOLONNES) : nTravers / nPas, 1, ETENDUE_MAX);
        // Mode 0 spreads the columns over the room: 500 for 4 columns makes a step of 125. The
        // minimum of 2 leaves a pixel of cell beside a separator.
        if (nAncrage == 0) nPas = std::max<LONG>(nTravers / nColonnes, 2);
    }

    SIZE GetTaille() const
    {
        // Rounded up, so that a row that is not full counts: 7 cells in 3 columns give (7 + 2) / 3
        // = 3 rows.
        const LONG nRangees = (nCellules + nColonnes - 1) / nColonnes;
        return {pas.cx * (bVerticale ? nColonnes : nRangees), pas.cy * (bVerticale ? nRangees : nColonnes)};
    }
    // Without its lines.
    RECT rcCellule(const RECT& rcPremiere, LONG n) const
    {
        // With 3 columns, cell 5 is in column 2 of row 1: two steps right and one down when
        // vertical, one right and two down otherwise. The size stays that of rcPremiere.
        const LONG nColonne = n % nColonnes, nRangee = n / nColonnes;
        return rcDecale(rcPremiere, pas.cx * (bVerticale ? nColonne : nRangee),
                        pas.cy * (bVerticale ? nRangee : nColonne));
    }
};

// Its controls lie in the first cell.
void DisposeZoneRepetee(const stMESURE& st)
{
    RECT rcVue = rcDansCadre(st.clApparence, st.st.rcCorps);
    // This first grid only tells whether the content outgrows the room. The bars then take their
    // place, and the grid is built again from rcVue, as its columns may depend on the room that is
    // left.
    const SIZE taille = stGRILLE(st.cl, st.clApparence, rcVue).GetTaille();
    const bool bH = st.bAvecAscenseur(REGLAGE_MODEASCH, taille.cx > nLargeur(rcVue));
    const bool bV = st.bAvecAscenseur(REGLAGE_MODEASCV, taille.cy > nHauteur(rcVue));
    // What this returns is kept and called last, once tailleContenu and the first cell are known.
    const auto fAscenseurs = fPlaceAscenseurs(st, rcVue, bH, bV);

    const stGRILLE stGrille(st.cl, st.clApparence, rcVue);
    st.st.tailleContenu = stGrille.GetTaille();
    // The extent of the cells that goes with the breaks: a single row when rows follow each other
    // downwards, else the full height of the grid.
    const LONG nRangee = stGrille.bVerticale ? stGrille.pas.cy : st.st.tailleContenu.cy;
    const LONG y = rcVue.top + nDisposeRuptures(st, {CCote::HAUT, rcVue}, 0, nRangee);
    // rcClient is the first cell without its separators. Drawing derives the other cells from it,
    // so its size must remain the step less the lines.
    st.st.rcClient = {rcVue.left, y, rcVue.left + stGrille.pas.cx - stGrille.traits.cx,
                      y + stGrille.pas.cy - stGrille.traits.cy};
    st.AjouteZone(ZONE_LIGNE, 0, st.st.rcClient);
    fAscenseurs();
}

// Between breaks that lie across the rows there is one row.
void DessineCellules(const stDESSIN& st, const RECT& rcVue)
{
    // The grid is not kept after layout. It is worked out again from the view, so layout and
    // drawing must both go through stGRILLE to agree on columns and steps.
    const stGRILLE stGrille(st.cl, st.clApparence, rcVue);
    const bool bUneRangee = stGrille.bVerticale && !st.st.tabPlaces.empty();
    // The minimum matters when there are fewer cells than columns: 2 cells in 3 columns draw 2,
    // not 3.
    const LONG nNb = bUneRangee ? std::min(stGrille.nColonnes, stGrille.nCellules) : stGrille.nCellules;
    for (LONG n = 0; n < nNb; n++) {
        const RECT rc = stGrille.rcCellule(st.st.rcClient, n);
        // The separators are included in the test, so that a cell is still drawn when only its
        // line falls in the area to repaint.
        const RECT rcTout{rc.left, rc.top, rc.right + stGrille.traits.cx, rc.bottom + stGrille.traits.cy};
        if (!RectVisible(st.clToile.hGet(), &rcTout)) continue;
        // The parity is that of the row, counted from one: with 4 columns, cells 0 to 3 are odd
        // and cells 4 to 7 are even.
        const int nPartie = n / stGrille.nColonnes % 2 ? PARTIE_LIGNEPAIRE : PARTIE_LIGNEIMPAIRE;
        st.clToile.Remplit(rc, st.clApparence.stGetCadre(nPartie).clFond);
        if (st.clApparence.bCadreModifie(PARTIE_FONDLIGNE))
            st.clToile.Cadre(rc, st.clApparence.stGetCadre(PARTIE_FONDLIGNE));
        // A style that is being edited may ask for a cell that is chosen, or hovered.
        if (n == 0 && st.cl.nGetEtatDessin() == 2) st.clToile.Cadre(rc, st.clApparence.stGetCadre(PARTIE_SELECTION));
        if (n == 0 && st.cl.nGetEtatDessin() == 1) st.clToile.Cadre(rc, st.clApparence.stGetCadre(PARTIE_SURVOL));
        // Without a separator this rectangle has no width. It stops at the foot of the cell, and
        // the horizontal line below runs on to cover the corner.
        st.clToile.Remplit({rc.right, rc.top, rcTout.right, rc.bottom},
                           nGetCouleurTrait(st, ATTRIBUT_COULEURSEPARATEURV));
        st.clToile.Remplit({rc.left, rc.bottom, rcTout.right, rcTout.bottom},
                           nGetCouleurTrait(st, ATTRIBUT_COULEURSEPARATEURH));
        // The controls of cell 0 are the real ones and are drawn after this routine, so only the
        // other cells repeat them here.
        if (n == 0 || !st.bEnfants) continue;
        const CDecoupe clDecoupe(st.clToile.hGet(), rc);
        // Built before the controls are drawn and alive until the end of this pass, so that it
        // spans the drawing of cell n even though nothing uses it by name.
        const CRangeeDessinee clRangee(static_cast<int>(n));
        DessineEnfants(st, eListeVivante::CHAMPS, {rc.left, rc.top});
    }
}

// Serves the breaks of a looper as well as the lines of a multi-line zone. Both layouts leave
// their objects and rectangles in tabPlaces, in drawing order.
void DessinePlaces(const stDESSIN& st)
{
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        DessineVivant(*stPlace.pclObjet, st.clToile.hGet(), stPlace.rc, st.bEnfants);
}

void DessineZoneRepetee(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    DessineAscenseurs(st);
    // Layout must have run first, for the view is read here without a test. Breaks are drawn after
    // the cells and so cover them where they meet.
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    {
        // The braces end this clip before the narrower one for the first cell is set.
        const CDecoupe clDecoupe(st.clToile.hGet(), rcVue);
        DessineCellules(st, rcVue);
        DessinePlaces(st);
    }
    // The controls of the first cell come next; the clip ends with the drawing of a container.
    const RECT rc = rcCommun(rcVue, st.st.rcClient);
    // Limited to the part of the first cell that lies in the view. With no controls to come, the
    // clip is left as it was.
    if (st.cl.nNb(eListeVivante::CHAMPS)) IntersectClipRect(st.clToile.hGet(), rc.left, rc.top, rc.right, rc.bottom);
}

// ---- Multi-line zone ------------------------------------------------------------------------------------------------

void DisposeZoneMultiligne(const stMESURE& st)
{
    const RECT& rc = st.st.rcCorps;
    LONG y = rc.top;
    for (int i = 0; const auto& clLigne : st.cl.tabGet(eListeVivante::LIGNES)) {
        // A line may have no height at all. Lines are not cut at the bottom of the control, so the
        // total tells what they need.
        const LONG yFin = y + std::clamp(clLigne->nReglage(REGLAGE_HAUTEURLIGNEZML), 0, ETENDUE_MAX);
        // The exchange gives the old y as the top and moves y on to the next line: heights 20 and
        // 30 from 5 give 5 to 25, then 25 to 55, and a content height of 50.
        st.st.tabPlaces.push_back({clLigne.pclGet(), i++, {rc.left, std::exchange(y, yFin), rc.right, yFin}});
    }
    st.st.tailleContenu.cy = y - rc.top;
}

void DessineZoneMultiligne(const stDESSIN& st)
{
    const stCADRESTYLE stCadre = st.stGetCadre(PARTIE_CADREINTERNE);
    st.clToile.Cadre(st.st.rcCorps, stCadre);
    const COLORREF clTrait = st.clApparence.clLitCouleur(PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEURH, stCadre.cl1);
    // The first line has no separator. The others have theirs in the last pixel of the line above:
    // a line that begins at 25 has it at 24.
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces | std::views::drop(1))
        st.clToile.Remplit({stPlace.rc.left, stPlace.rc.top - 1, stPlace.rc.right, stPlace.rc.top}, clTrait);
    if (st.cl.nGetEtatDessin() == 2 && !st.st.tabPlaces.empty())
        st.clToile.Cadre(st.st.tabPlaces.front().rc, st.clApparence.stGetCadre(PARTIE_BANDEAU));
    // The lines come last, so that what they draw lies over the separators and the band.
    DessinePlaces(st);
}

// ---- Spreadsheet ----------------------------------------------------------------------------------------------------

constexpr LONG HAUTEUR_BARRE = 24, LARGEUR_NUMEROS = 32, LARGEUR_CELLULE = 72;

// A ribbon or a tool bar, then the line of the formula, stand above the cells.
void DisposeTableur(const stMESURE& st)
{
    RECT rc = rcDansCadre(st.clApparence, st.st.rcCorps);
    const bool bOutils = st.cl.nReglage(REGLAGE_AVECRUBAN) || st.cl.nProp(PROP_BARREOUTILS);
    // Starts at 1 when there is no bar, so index 0 keeps meaning the tools and index 1 the
    // formula, whichever are present.
    for (int i = !bOutils; i < 2; i++) {
        // Takes 24 pixels from the top, or what is left: in a height of 30 the bands are 0 to 24
        // and 24 to 30, and no room remains for cells.
        const LONG y = std::exchange(rc.top, std::min(rc.top + HAUTEUR_BARRE, rc.bottom));
        st.AjouteZone(ZONE_BANDEAU, i, {rc.left, y, rc.right, rc.top});
    }
    st.st.tailleContenu = {4 * nLargeur(rc), 4 * nHauteur(rc)}; // a sheet goes on past what is seen
    fPlaceAscenseurs(st, rc, true, true)();
    // The fourfold size was for the scroll bars alone; it is cleared so that it does not pass for
    // what the content needs.
    st.st.tailleContenu = {};
}

// The line of the formula shows what was typed into the first cell.
void DessineBarresTableur(const stDESSIN& st, const stTEXTESTYLE& stTitre, COLORREF clTrait, const CXYString& sContenu)
{
    // The zone is absent when layout found neither ribbon nor tool bar.
    if (const RECT* prc = st.pGetZone(ZONE_BANDEAU, 0)) {
        st.clToile.Remplit(*prc, st.clApparence.stGetCadre(PARTIE_TITRECOLONNE).clFond);
        // Boxes 20 wide set 22 apart: 2 to 22, then 24 to 44. The sixth ends at 132, and in a
        // narrower control the caller's clip cuts it.
        RECT rc{prc->left + 2, prc->top + 2, prc->left + HAUTEUR_BARRE - 2, prc->bottom - 2};
        for (const char16_t* pszOutil : {u"G", u"I", u"S", u"%", u"€", u"Σ"}) {
            st.clToile.Contour(rc, clTrait);
            st.clToile.Texte(rc, pszOutil, stTitre);
            rc = rcDecale(rc, HAUTEUR_BARRE - 2, 0);
        }
    }
    const RECT& rc = *st.pGetZone(ZONE_BANDEAU, 1);
    const LONG x = rc.left + LARGEUR_NUMEROS + LARGEUR_CELLULE / 2;
    // One pixel wider on each side, which puts the side strokes outside the caller's clip and
    // leaves only the top and bottom ones.
    st.clToile.Contour(rcGonfle(rc, 1, 0), clTrait);
    st.clToile.Texte({rc.left, rc.top, x, rc.bottom}, u"A1", stTitre);
    st.clToile.Remplit({x, rc.top, x + 1, rc.bottom}, clTrait);
    st.clToile.Texte({x, rc.top, x + HAUTEUR_BARRE, rc.bottom}, u"fx", stTitre);
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_ELEMENT);
    // At the left, whatever alignment the style gives to the cells.
    stTexte.nH = 0;
    st.clToile.Texte({x + HAUTEUR_BARRE, rc.top, rc.right, rc.bottom}, sContenu, stTexte,
                     st.nOptionsTexte(CToile::SANSLETTREAPPEL));
}

CXYString sNomColonne(int n) // A to Z, then AA
{
    std::u16string sNom;
    // Letters are found from the last to the first; the - 1 is there because no letter stands for
    // zero. For 27: 1 gives B, then 27 / 26 - 1 = 0 gives A, then -1 stops, hence AB.
    for (; n >= 0; n = n / 26 - 1) sNom.insert(0, 1, static_cast<char16_t>(u'A' + n % 26));
    return sNom.c_str();
}

// Each item is a row.
CFeuilleTableur clLitFeuille(const CObjetVivant& cl)
{
    char16_t cDecimale, cMilliers;
    // Fills both separators, but only the decimal one goes to the sheet.
    CPasserelle::clGet().GetSeparateurs(cDecimale, cMilliers);
    CFeuilleTableur clFeuille(cDecimale);
    for (const auto& clRangee : cl.tabGet(eListeVivante::ITEMS))
        clFeuille.AjouteRangee(clRangee->sProp(PROP_LIBELLE).sGetChaine());
    return clFeuille;
}

// Numbers stand at the right, errors in the middle.
void DessineRangeeTableur(const stDESSIN& st, CFeuilleTableur& clFeuille, int nRangee, RECT rc, LONG xFin)
{
    constexpr int A_GAUCHE = 0, AU_MILIEU = 1, A_DROITE = 2;
    stTEXTESTYLE stTexte = st.stGetTexte(PARTIE_ELEMENT);
    // Ends with the row's cells or at the first cell that begins past the right edge. rc is a
    // copy, so moving it does not affect the caller.
    for (int i = 0; i < clFeuille.nGetNbCellules(nRangee) && rc.left < xFin; i++) {
        const stVALEURCELLULE& stCellule = clFeuille.stGetValeur(i, nRangee);
        stTexte.nH = stCellule.eGenre == stVALEURCELLULE::NOMBRE   ? A_DROITE
                     : stCellule.eGenre == stVALEURCELLULE::ERREUR ? AU_MILIEU
                                                                   : A_GAUCHE;
        st.clToile.Texte({rc.left + st.cl.nReglage(REGLAGE_MARGELIGNEGAUCHE), rc.top,
                          rc.right - st.cl.nReglage(REGLAGE_MARGELIGNEDROITE), rc.bottom},
                         stCellule.sTexte.c_str(), stTexte, st.nOptionsTexte(CToile::SANSLETTREAPPEL));
        rc = rcDecale(rc, LARGEUR_CELLULE, 0);
    }
}

void DessineTableur(const stDESSIN& st)
{
    const COLORREF clTrait = nGetCouleurTrait(st, ATTRIBUT_COULEURSEPARATEURH);
    const int nMontre = st.cl.nGetEtatDessin();
    stTEXTESTYLE stTitre = st.clApparence.stGetTexte(PARTIE_TITRECOLONNE);
    stTitre.nH = 1;
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    // Holds until the end of the routine, and keeps the bars, the tools and the formula off the
    // frame.
    const CDecoupe clDansCadre(st.clToile.hGet(), rcDansCadre(st.clApparence, st.st.rcCorps));
    DessineAscenseurs(st);
    CFeuilleTableur clFeuille = clLitFeuille(st.cl);
    // The formula line takes the cell's content, whereas the grid shows its computed value. It
    // must be drawn before the clip to the view, as it stands above it.
    DessineBarresTableur(st, stTitre, clTrait, clFeuille.sGetContenu(0, 0).c_str());

    const RECT& rc = *st.pGetZone(ZONE_VUE);
    const CDecoupe clDansVue(st.clToile.hGet(), rc);
    // One pixel for the line, then height and margins of at least 1 each: 16, 2 and 2 give 21. The
    // step is thus at least 4 and the loop over the rows moves forward.
    LONG nPas = 1;
    for (const int nId : {REGLAGE_HAUTEURLIGNE, REGLAGE_MARGELIGNEHAUT, REGLAGE_MARGELIGNEBAS})
        nPas += std::clamp(st.cl.nReglage(nId), 1, ETENDUE_MAX);
    const POINT pt{rc.left + LARGEUR_NUMEROS, rc.top + nPas}; // of the first cell
    const stCADRESTYLE stTitres = st.clApparence.stGetCadre(PARTIE_TITRECOLONNE);
    st.clToile.Cadre({rc.left, rc.top, rc.right, pt.y}, stTitres);
    st.clToile.Cadre({rc.left, rc.top, pt.x, rc.bottom}, stTitres);
    // The width of the view sets the number of columns, not the content, so empty columns have a
    // letter too.
    for (LONG x = pt.x, n = 0; x < rc.right; x += LARGEUR_CELLULE, n++) {
        const RECT rcTitre{x, rc.top, x + LARGEUR_CELLULE, pt.y};
        // The header of the chosen cell, or of one that is hovered, where a style is being edited.
        const int nEntete = n == 0 && nMontre == 2   ? PARTIE_ENTETESELECTION
                            : n == 0 && nMontre == 1 ? PARTIE_ENTETESURVOL
                                                     : PARTIE_TITRECOLONNE;
        if (nEntete != PARTIE_TITRECOLONNE) st.clToile.Cadre(rcTitre, st.clApparence.stGetCadre(nEntete));
        // In the last pixel before the column, over the header and the whole height; the first one
        // parts the row numbers from the cells.
        st.clToile.Remplit({x - 1, rc.top, x, rc.bottom}, clTrait);
        st.clToile.Texte(rcTitre, sNomColonne(n),
                         nEntete == PARTIE_TITRECOLONNE ? stTitre : st.clApparence.stGetTexte(nEntete));
    }
    for (LONG y = pt.y, n = 0; y < rc.bottom; y += nPas, n++) {
        st.clToile.Remplit({rc.left, y - 1, rc.right, y}, clTrait);
        st.clToile.Texte({rc.left, y, pt.x, y + nPas}, sChaineFormatee(u"%d", n + 1), stTitre);
        // Rows past the end of the sheet show their number and line only, down to the bottom of
        // the view.
        if (n < clFeuille.nGetNbRangees())
            DessineRangeeTableur(st, clFeuille, static_cast<int>(n), {pt.x, y, pt.x + LARGEUR_CELLULE, y + nPas},
                                 rc.right);
    }
    // Starts one pixel early at the left and the top, to cover the lines there; those at the right
    // and the bottom already lie within the step.
    const RECT rcChoisie{pt.x - 1, pt.y - 1, pt.x + LARGEUR_CELLULE, pt.y + nPas};
    if (nMontre == 2) st.clToile.Cadre(rcChoisie, st.clApparence.stGetCadre(PARTIE_SELECTION));
    st.clToile.Contour(rcChoisie, st.clApparence.stGetCadre(PARTIE_SELECTION).clFond, 2);
}

// Ties each number to its layout and its drawing. 98 has no layout routine, and its own drawing
// paints nothing.
const stINSCRIPTION s_stZones{
    {30, DisposeZoneRepetee, DessineZoneRepetee},
    {97, DisposeZoneMultiligne, DessineZoneMultiligne},
    {98, nullptr, [](const stDESSIN&) {}}, // its zone draws what is behind its controls
    {114, DisposeTableur, DessineTableur},
};
} // namespace
