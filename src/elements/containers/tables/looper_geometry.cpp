// Loopers: the first row, the frame by which it is sized, and the sizes that follow from it.
#include "elements/containers/tables/looper_element.h"

#include "base/ui/zoom.h"
#include "editing/trackers/element_trackers.h"
#include "elements/base/part_frames.h"
#include "elements/containers/panels/plane_container.h"
#include "modifications/geometry/frame_sizes.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/looper_display.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>

namespace {
// Keeps the top left corner of rc and gives it the extent taille. With an empty rc it wraps a bare
// size for ModifieRectInterne, which reads nothing but the size.
constexpr RECT rcDeTaille(const RECT& rc, SIZE taille)
{
    return {rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy};
}
} // namespace

// A gallery in columns counts as vertical even when PROP_VERTICAL is zero, so callers that need
// the direction of the layout ask here and not the property alone.
bool CEChampZoneRepete::bEstVerticale() const
{
    return nLitProp(PROP_VERTICAL) || nLitProp(PROP_ATTMODEAFFICHAGEZR) == AFFICHAGE_GALERIECOLONNES;
}

bool CEChampZoneRepete::bColonnesAncrees() const
{
    return nLitProp(PROP_ATTMODEANCRAGECOLZR) || nLitProp(PROP_ATTMODEAFFICHAGEZR) == AFFICHAGE_GALERIECOLONNES;
}

bool CEChampZoneRepete::bNombreColonnesFixe() const
{
    // The :: reaches the free function of the same name. Without it the member would hide that
    // function, and the call with an argument wouldn't compile.
    return ::bNombreColonnesFixe(nLitProp(PROP_ATTMODEANCRAGECOLZR));
}

// The vertical spacing serves in both directions, so the margin at the right of the controls
// equals the one under them.
int CEChampZoneRepete::nGetEcart() const { return stGetEspacement(bPlateformeMobile()).nEcartY; }

// The lines at the right of a cell and under it.
SIZE CEChampZoneRepete::GetSeparateurs() const
{
    constexpr int PARTIE_DIVERS = 3, SEPARATEUR_VERTICAL = 64, SEPARATEUR_HORIZONTAL = 66;
    // A separator counts for one unit of width whatever its type, and for none when the attribute
    // can't be read or is zero. The step from one row to the next is thus the extent of the row
    // plus this value.
    const auto nTrait = [this](int nAttribut) -> LONG {
        CAny clType;
        return pGetObjetChamp()->bLitAttribut(PARTIE_DIVERS, nAttribut, 0, clType) && clType.nVersEntier();
    };
    return {nTrait(SEPARATEUR_VERTICAL), nTrait(SEPARATEUR_HORIZONTAL)};
}

// ---- The first row --------------------------------------------------------------------------------------------------

RECT CEChampZoneRepete::GetRectVue() const
{
    RECT rc;
    bGetRectZone(ZONE_VUE, -1, rc);
    return rc;
}

RECT CEChampZoneRepete::GetRectInterne() const
{
    RECT rc;
    bGetRectZone(ZONE_LIGNE, 0, rc);
    return rc;
}

// An extent that stays as it is shown isn't written: it may be one that follows the looper's.
void CEChampZoneRepete::ModifieRectInterne(const RECT& rc)
{
    // The extents are compared as asked for, before the limits below, so an unchanged one is left
    // unwritten even if it exceeds the looper.
    const SIZE tailleAvant = GetRectInterne().GetTaille(), tailleVoulue = rc.GetTaille();
    SIZE taille = {std::max<LONG>(tailleVoulue.cx, 0), std::max<LONG>(tailleVoulue.cy, 0)};
    // Only one extent is limited to the looper's: the width with PROP_VERTICAL, the height without
    // it. The other may exceed it.
    if (nLitProp(PROP_VERTICAL))
        taille.cx = std::min(taille.cx, GetTaille().cx);
    else
        taille.cy = std::min(taille.cy, GetTaille().cy);
    if (tailleVoulue.cy != tailleAvant.cy) bEcritProp(PROP_HAUTEURLIGNE, taille.cy);
    if (tailleVoulue.cx != tailleAvant.cx) bEcritProp(PROP_ATTLARGEURCOL, taille.cx);
    // The properties alone don't move the rows; callers such as bRetailleCellule read the new
    // geometry straight after this.
    AppliquePosition(false);
}

// Rows that each show an internal window take no first control.
bool CEChampZoneRepete::bGetRectClient(RECT& rc, int) const
{
    // The rectangle is filled in even when the answer is false.
    rc = GetRectInterne();
    return nGetNbFils() > nGetPremierChamp() || !nLitProp(PROP_ATTCONTENU1FIPARLIGNE);
}

std::vector<RECT> CEChampZoneRepete::tabGetLignes() const
{
    std::vector<RECT> tab;
    // The number of rows found so far is the index of the next one, and the first index without a
    // rectangle ends the list.
    for (RECT rc; bGetRectZone(ZONE_LIGNE, static_cast<int>(tab.size()), rc);) tab.push_back(rc);
    return tab;
}

POINT CEChampZoneRepete::ptPremiereLigne(POINT pt) const
{
    // The point is brought back by the remainder of its distance to a row. With a first row at x =
    // 10, 100 wide, and a separator of 1, the step is 101. A point at x = 250 lies 38 into the
    // third row, which starts at 212, and becomes 48.
    const RECT rcLigne = GetRectInterne(), rcVue = GetRectVue();
    RECT rcIci = rcLigne; // behind the last one, they go on like that
    for (const RECT& rc : tabGetLignes())
        if (PtInRect(&rc, pt)) rcIci = rc;
    const SIZE trait = GetSeparateurs();
    const LONG nPasX = rcLigne.nLargeur() + trait.cx, nPasY = rcLigne.nHauteur() + trait.cy;
    // With breaks the rows aren't evenly spaced, so the point comes back unchanged. So does a
    // point outside the view, and a step below 1 is refused because it would divide by zero.
    if (m_nPartiesRuptures || nPasX < 1 || nPasY < 1 || !PtInRect(&rcVue, pt)) return pt;
    return {rcLigne.left + (pt.x - rcIci.left) % nPasX, rcLigne.top + (pt.y - rcIci.top) % nPasY};
}

void CEChampZoneRepete::ReappliqueStyle()
{
    // The style goes first, so that the position is worked out with it already in place.
    CEChamp::ReappliqueStyle();
    AppliquePosition(false);
}

// ---- Sizes that fit -------------------------------------------------------------------------------------------------

SIZE CEChampZoneRepete::GetTailleLigneMin() const
{
    // Measured from the corner of the row to the far edge of the controls, plus one gap. For a row
    // at x = 10 and controls that end at 150 with a gap of 8, the width is 140 + 8 = 148.
    const RECT rcLigne = GetRectInterne(), rcChamps = GetRectEnfants();
    return {std::max<LONG>(rcChamps.right - rcLigne.left, 0) + nGetEcart(),
            std::max<LONG>(rcChamps.bottom - rcLigne.top, 0) + nGetEcart()};
}

int CEChampZoneRepete::nGetLargeurPropre() const
{
    const bool bSuit =
        nLitProp(PROP_VERTICAL) && !nLitProp(PROP_ATTMODEANCRAGECOLZR) && !nLitProp(PROP_ATTMODEAFFICHAGEZR);
    // When the width follows the looper, the stored one may be too small for the controls, so the
    // larger of the two is taken.
    return std::max<int>(nLitProp(PROP_ATTLARGEURCOL), bSuit ? GetTailleLigneMin().cx : 0);
}

bool CEChampZoneRepete::bGetTailleContenu(int& cx, int& cy) const
{
    const RECT rcChamps = GetRectEnfants();
    cx = cy = 0;
    if (IsRectEmpty(&rcChamps)) return false;
    const SIZE tailleMin = GetTailleLigneMin(), tailleLigne = GetRectInterne().GetTaille();
    // Negative when the row is larger than its controls need, so adding the difference also
    // shrinks it.
    cx = tailleMin.cx - tailleLigne.cx;
    cy = tailleMin.cy - tailleLigne.cy;
    return true;
}

// Where the row follows the looper it comes to fit its controls; otherwise it keeps the extent that was chosen.
bool CEChampZoneRepete::bGetTailleAjustee(SIZE& taille, RECT& rc, bool bAvecLibelle) const
{
    int dx, dy;
    if (!bGetTailleContenu(dx, dy)) return false;
    SIZE tailleLigne = GetRectInterne().GetTaille();
    // The conditional yields the member itself, not a copy, so the addition changes tailleLigne:
    // its width when rows lie one under the other, its height otherwise.
    if (!bColonnesAncrees()) (bEstVerticale() ? tailleLigne.cx : tailleLigne.cy) += bEstVerticale() ? dx : dy;
    rc = rcDeTaille(GetRect(), GetTailleLignesEntieres(tailleLigne));
    taille = (bAvecLibelle ? rc : pGetObjetLibelle()->GetRectCorps(rc)).GetTaille();
    return true;
}

// Told for rows that lie one under the other; the other way is the same, turned.
SIZE CEChampZoneRepete::GetTailleLignesEntieres(SIZE tailleLigne) const
{
    const auto Tourne = [bVerticale = bEstVerticale()](SIZE t) { return bVerticale ? t : SIZE{t.cy, t.cx}; };
    SIZE tailleVue = GetRectVue().GetTaille();
    // Headers and footers of breaks lie between the attributes and the controls among the
    // children. Their heights are taken off the view, since no row can use that room.
    for (int i = m_nAttributs; i < nGetPremierChamp(); ++i) tailleVue.cy -= pGetFils(i)->GetTaille().cy;
    const SIZE vue = Tourne(tailleVue), tout = Tourne(GetTaille());
    const SIZE pas = Tourne({tailleLigne.cx + GetSeparateurs().cx, tailleLigne.cy + GetSeparateurs().cy});
    const auto nCombien = [](LONG nPlace, LONG nPas) { return std::max<LONG>(nPas > 0 ? nPlace / nPas : 0, 1); };
    const LONG nColonnes = bNombreColonnesFixe() ? std::max(nLitProp(PROP_ATTNBCOLONNE), 1) : nCombien(vue.cx, pas.cx);
    // What surrounds the rows is the whole minus the view, and it is kept. For a looper 230 high
    // with a view of 200 and rows of 40 plus a separator of 1, 200 / 41 gives 4 rows, so the
    // height becomes 230 - 200 + 164 = 194. At least one row is counted, even if it doesn't fit.
    return Tourne({tout.cx - vue.cx + nColonnes * pas.cx, tout.cy - vue.cy + nCombien(vue.cy, pas.cy) * pas.cy});
}

RECT CEChampZoneRepete::DisposeChampsLigne(int nLimite)
{
    const int nEcart = nGetEcart();
    const RECT rcLigne = GetRectInterne();
    const LONG yDebut = rcLigne.top + nEcart;
    POINT pt{rcLigne.left + nEcart, yDebut};
    LONG nLargeurColonne = 0, yBas = yDebut;
    for (int i = nGetPremierChamp(); CEBase* pclChamp = pGetFils(i); ++i) {
        const SIZE taille = pclChamp->GetTaille();
        // nLimite is a y coordinate, like pt.y, and not a height. With a gap of 8, a row at y = 0
        // and a limit of 100, a control 40 high goes to 8; the next would start at 56 and need
        // 104, so it opens a column. The first control of a column stays there however high it is,
        // or columns would open without end.
        if (nLimite >= 0 && pt.y > yDebut && pt.y + taille.cy + nEcart > nLimite)
            pt = {pt.x + nEcart + std::exchange(nLargeurColonne, 0), yDebut};
        pclChamp->Deplace(pt);
        pt.y += taille.cy + nEcart;
        nLargeurColonne = std::max(nLargeurColonne, taille.cx);
        // Kept over all columns, because the last one may be shorter than those before it.
        yBas = std::max(yBas, pt.y);
    }
    const POINT ptZone = GetPosition();
    return {ptZone.x, ptZone.y, pt.x + nEcart + nLitProp(PROP_ATTNBCOLONNE) * nLargeurColonne, yBas + nEcart};
}

bool CEChampZoneRepete::bAjusteColonnes()
{
    if (bNombreColonnesFixe()) return false;
    const SIZE taille = GetRectInterne().GetTaille();
    const LONG nPlace = GetRectVue().nLargeur(), nTrait = GetSeparateurs().cx;
    // As many columns as hold the present width, then the room is shared out. In a view of 500,
    // cells of 120 with a separator of 1 give 500 / 121 = 4 columns, and each cell becomes 500 / 4
    // - 1 = 124 wide.
    const LONG nColonnes = std::max<LONG>(nPlace / std::max<LONG>(taille.cx + nTrait, 1), 1);
    return bRetailleCellule({nPlace / nColonnes - nTrait, taille.cy});
}

bool CEChampZoneRepete::bFixeNombreColonnes(int nColonnes)
{
    // Refusing counts below 1 also keeps the division below from dividing by zero. A count too
    // large for the view gives a side below 1, which bRetailleCellule refuses.
    if (nColonnes < 1 || bNombreColonnesFixe()) return false;
    const LONG nCote = GetRectVue().nLargeur() / nColonnes - GetSeparateurs().cx;
    return bRetailleCellule({nCote, nCote});
}

bool CEChampZoneRepete::bRetailleCellule(SIZE taille)
{
    // Read before the change, since the controls are then moved by the difference between this
    // size and the one really reached, which ModifieRectInterne may have limited.
    const SIZE tailleAvant = GetRectInterne().GetTaille();
    if (taille == tailleAvant || taille.cx < 1) return false;
    ModifieRectInterne(rcDeTaille({}, taille));
    ChampsSuiventCellule(tailleAvant);
    return true;
}

// Call it once the row has its new size, with the size it had before. It reads the present one
// itself, so a call made too early would move nothing.
void CEChampZoneRepete::ChampsSuiventCellule(SIZE tailleAvant)
{
    const SIZE taille = GetRectInterne().GetTaille();
    for (int i = nGetPremierChamp(); CEBase* pclChamp = pGetFils(i); ++i)
        pclChamp->AppliqueAncrage(taille.cx - tailleAvant.cx, taille.cy - tailleAvant.cy);
}

// ---- The frame of the first row -------------------------------------------------------------------------------------

std::unique_ptr<CCadreTracker> CEChampZoneRepete::pCreeCadre(int)
{
    return std::make_unique<CCadreTrackerPourZR>(GetRectInterne());
}

CEChamp::stCADRE CEChampZoneRepete::stGetCadre(int) const
{
    constexpr DWORD ACTIF = TRACKER_COTES_ACTIFS | 1, COIN = 0x40, DROITE = 0x200, BAS = 0x400;
    constexpr DWORD AIMANTS = TRACKER_AIMANT_HAUT | TRACKER_AIMANT_DROITE | TRACKER_AIMANT_BAS | TRACKER_AIMANT_GAUCHE;
    // The handles offered are those whose extent can be chosen: both with anchored columns,
    // otherwise only the height of rows that lie one under the other, or the width of those side
    // by side.
    const DWORD dwPoignees = bColonnesAncrees() ? COIN | DROITE | BAS : bEstVerticale() ? BAS : DROITE;
    return {GetRectInterne(), ACTIF | AIMANTS | dwPoignees};
}

// Between breaks there is one row, and nothing comes back; nor does it where rows aren't alike.
void CEChampZoneRepete::CompleteCadre(CCadreTracker& clCadre) const
{
    const SIZE tailleLigne = GetRectInterne().GetTaille();
    const auto bAutre = [=](const RECT& rc) { return rc.GetTaille() != tailleLigne; };
    const bool bReviennent = !m_nPartiesRuptures && std::ranges::none_of(tabGetLignes(), bAutre);
    // An empty size stands for rows that don't repeat.
    const SIZE tailleVue = bReviennent ? GetRectVue().GetTaille() : SIZE{};
    // The cast relies on pCreeCadre, which makes this type for the single inner frame. A second
    // kind of frame would need a test of its index here.
    static_cast<CCadreTrackerPourZR&>(clCadre).InitDepuisZoneRepetee(
        {tailleVue.cx, tailleVue.cy, true, GetSeparateurs().cy != 0});
}

void CEChampZoneRepete::CreeRegionTracker(CRgn& clRegion, CWnd* pclSource, CWnd* pclCible, int nZoom) const
{
    CEChamp::CreeRegionTracker(clRegion, pclSource, pclCible, nZoom);
    if (auto* pclLigne = static_cast<CCadreTrackerPourZR*>(pGetTrackerLigne()))
        pclLigne->AjouteLignesARegion(clRegion, *pclSource, *pclCible, nZoom);
}

void CEChampZoneRepete::ContraintRectTracker(CCadreTracker* pclTracker, RECT& rc, int nPoignee) const
{
    // A negative index means that the tracker isn't that of the row, and the base class deals with
    // it. The frame of the row is kept inside the looper on all four sides.
    if (nIndiceCadre(pclTracker) < 0) return CEChamp::ContraintRectTracker(pclTracker, rc, nPoignee);
    const RECT rcZone = GetRect();
    rc = {std::max(rc.left, rcZone.left), std::max(rc.top, rcZone.top), std::min(rc.right, rcZone.right),
          std::min(rc.bottom, rcZone.bottom)};
}

std::unique_ptr<CFoncUtil> CEChampZoneRepete::pCreeModifCadre(int, const RECT& rc)
{
    return pCreeChangeTailleInterne(*this, rc);
}

// The row stays large enough for its controls.
bool CEChampZoneRepete::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                     std::unique_ptr<CFoncUtil>& pclModif)
{
    // Worked out at each call, before the base class follows the mouse, so that controls added or
    // moved since the frame was made count. The minimum is scaled by the zoom.
    const SIZE tailleMin = GetTailleLigneMin();
    if (CCadreTracker* pclLigne = pGetTrackerLigne())
        pclLigne->m_sizeMin = {nZoomValeur(tailleMin.cx, nZoom), nZoomValeur(tailleMin.cy, nZoom)};
    return CEChamp::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}
