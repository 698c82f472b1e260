/*
 * Works out where the corner handles and line bands of the edited frame lie, draws them, and turns
 * a dragged point into a corner's rounding. Place has to run before the geometry is used, since it
 * supplies the rectangle, the scale and the frame pointer, which starts null. The zones share that
 * frame and convert its lengths to pixels at each use, so a rounding changed through one corner
 * moves the neighbouring line bands too. The two constraint methods only adjust a point;
 * AppliquePoint is what writes it into the frame.
 */
#include "dialogs/frames/frame_tracking_zones.h"

#include "base/buffers/growable_buffer.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace {

// Pixels that the zoom does not change, so that a handle stays as easy to take on a small picture
// as on a large one.
constexpr int DEMI_POIGNEE = 6, BANDE_DEHORS = 10, BANDE_DEDANS = 15;
constexpr COLORREF CL_COIN_CHOISI = 0x0080FF, CL_COIN = 0x808000, CL_TRAIT_CHOISI = 0x00A0FF, CL_DISCRET = 0xC0C0C0;

// A pen and a brush, in use for as long as it lives.
class COutils
{
public:
    COutils(CDC& clDC, int nStyle, int nLargeur, COLORREF clTrait, COLORREF clFond)
        : m_clDC(clDC), m_clCrayon(nStyle, nLargeur, clTrait), m_clBrosse(clFond), m_nAvant(clDC.SaveDC())
    {
        // The state was saved in the initialiser list, so restoring it undoes both selections and
        // the background mode.
        clDC.SelectObject(&m_clCrayon);
        clDC.SelectObject(&m_clBrosse);
        // In opaque mode the gaps of a dotted pen would be painted with the background colour.
        clDC.SetBkMode(TRANSPARENT);
    }
    // The destructor's body runs before the members are destroyed, so the pen and the brush are no
    // longer selected when GDI deletes them.
    ~COutils() { m_clDC.RestoreDC(m_nAvant); }

private:
    CDC& m_clDC;
    CPen m_clCrayon;
    CBrush m_clBrosse;
    const int m_nAvant;
};

// Halves go up, for negative values too: 2.5 gives 3 and -2.5 gives -2. The clamp comes first
// because a nearly flat or steep slope can give a value that does not fit in a LONG.
LONG nArrondiPixel(double d) { return static_cast<LONG>(std::floor(std::clamp(d, -32000.0, 32000.0) + 0.5)); }

} // namespace

void CDescriptionCadre::Charge(const CSimpleBuffer& clDonnees, COLORREF clDefaut)
{
    stCADREPERSO st;
    // The default colour is set before the data are copied, so it survives only when they are too
    // short to hold a frame. A colour that does not resolve to RGB gives 0, which is black.
    for (STTraitCadre& stTrait : st.tabTraits) stTrait.cl = bEstCouleurRGB(nResoutCouleur(clDefaut)) ? clDefaut : 0;
    if (clDonnees.nGetTaille() >= sizeof st) std::memcpy(&st, clDonnees.pGetDonnees(), sizeof st);
    // Only the base part is assigned: the two flags that say what may be modified keep their
    // values.
    static_cast<stCADREPERSO&>(*this) = st;
}

CSimpleBuffer CDescriptionCadre::clGetDonnees() const
{
    return {static_cast<const stCADREPERSO*>(this), sizeof(stCADREPERSO)};
}

void CZoneTrackingBase::Place(const stRectPositionTaille& rcCadre, IDescriptionCadre* pclCadre,
                              CConvertisseurPeintreFen stEchelle)
{
    m_rcCadre = rcCadre;
    m_pclCadre = pclCadre;
    m_stEchelle = stEchelle;
}

// ---- Corners -------------------------------------------------------------------------------------------------------

POINT CZoneTrackingDraggable::ptGetCoin() const
{
    const RECT rc = m_rcCadre.GetRect();
    return {m_nNumero & COINCADRE_DROITE ? rc.right : rc.left, m_nNumero & COINCADRE_BAS ? rc.bottom : rc.top};
}

SIZE CZoneTrackingDraggable::tailleArrondi() const
{
    const STCoinCadre& st = m_pclCadre->tabCoins[m_nNumero];
    // A corner that is not rounded counts as 0 by 0 whatever lengths it still stores, which puts
    // its handle on the frame's corner.
    return st.bArrondi ? SIZE{m_stEchelle.nPixels(st.dLargeur), m_stEchelle.nPixels(st.dHauteur)} : SIZE{};
}

SIZE CZoneTrackingDraggable::tailleJusque(POINT pt) const
{
    // Positive inwards for each of the four corners: with a right edge at 200, x = 180 gives 20
    // and x = 210 gives -10. ptA does the reverse.
    const POINT ptCoin = ptGetCoin();
    return {m_nNumero & COINCADRE_DROITE ? ptCoin.x - pt.x : pt.x - ptCoin.x,
            m_nNumero & COINCADRE_BAS ? ptCoin.y - pt.y : pt.y - ptCoin.y};
}

POINT CZoneTrackingDraggable::ptA(SIZE taille) const
{
    const POINT ptCoin = ptGetCoin();
    return {ptCoin.x + (m_nNumero & COINCADRE_DROITE ? -taille.cx : taille.cx),
            ptCoin.y + (m_nNumero & COINCADRE_BAS ? -taille.cy : taille.cy)};
}

stRectPositionTaille CZoneTrackingDraggable::GetRectZone() const
{
    const SIZE taille = tailleArrondi();
    const POINT ptCoin = ptGetCoin(), ptFin = ptA(taille);
    // For right and bottom corners the rounding ends before the corner, hence the minimum: a
    // bottom right corner at (200, 100) rounded by 30 by 20 gives a rectangle that starts at (170,
    // 80).
    return {{std::min(ptCoin.x, ptFin.x), std::min(ptCoin.y, ptFin.y)}, taille.cx, taille.cy};
}

stRectPositionTaille CZoneTrackingDraggable::rcGetPoignee() const
{
    stRectPositionTaille rc(ptA(tailleArrondi()), 0, 0);
    rc.Gonfle(DEMI_POIGNEE, DEMI_POIGNEE);
    return rc;
}

void CZoneTrackingDraggable::Dessine(CDC& clDC) const
{
    const POINT ptCoin = ptGetCoin(), pt = ptA(tailleArrondi());
    {
        const COutils clGuides(clDC, PS_DOT, 1, m_bSelectionnee ? CL_COIN_CHOISI : CL_DISCRET, 0);
        // The two inner sides of the rounding's rectangle; the outer two lie on the frame itself.
        const POINT tabPoints[] = {{pt.x, ptCoin.y}, pt, {ptCoin.x, pt.y}};
        clDC.Polyline(tabPoints, 3);
    }
    const COutils clPoignee(clDC, PS_SOLID, 1, 0, m_bSelectionnee ? CL_COIN_CHOISI : CL_COIN);
    const RECT rc = rcGetPoignee().GetRect();
    clDC.Rectangle(&rc);
}

void CZoneTrackingDraggable::AppliquePoint(POINT pt)
{
    if (!m_bSelectionnee) return;
    const SIZE taille = tailleJusque(pt);
    STCoinCadre& st = m_pclCadre->tabCoins[m_nNumero];
    // A point outside the frame gives a negative distance, taken as 0, and one length of 0 is
    // enough to make the corner square. At a zoom of 200, 30 pixels are stored as 15.
    st.dLargeur = m_stEchelle.dLongueur(std::max<LONG>(taille.cx, 0));
    st.dHauteur = m_stEchelle.dLongueur(std::max<LONG>(taille.cy, 0));
    st.bArrondi = st.dLargeur > 0 && st.dHauteur > 0;
}

void CZoneTrackingDraggable::ContraintPoint(POINT& pt, const std::array<stRectPositionTaille, 4>& tabCoins) const
{
    SIZE taille = tailleJusque(pt);
    // Corner numbers are sets of bits, so the exclusive or flips the side: one bit gives a
    // neighbour, both bits give the opposite corner. tabCoins must therefore be in the order of
    // the corner numbers.
    const auto bTouche = [&](int nAutre) { return tabCoins[m_nNumero].bIntersecte(tabCoins[m_nNumero ^ nAutre]); };
    const auto tailleLibre = [&](int nAutre) {
        const stRectPositionTaille& rc = tabCoins[m_nNumero ^ nAutre];
        // What the other rounding leaves: in a frame 200 wide, a neighbour of 60 leaves 140. The
        // limits apply only once the rectangles meet.
        return SIZE{m_rcCadre.nLargeur - rc.nLargeur, m_rcCadre.nHauteur - rc.nHauteur};
    };
    if (bTouche(COINCADRE_DROITE)) taille.cx = std::min(taille.cx, tailleLibre(COINCADRE_DROITE).cx);
    if (bTouche(COINCADRE_BAS)) taille.cy = std::min(taille.cy, tailleLibre(COINCADRE_BAS).cy);
    if (constexpr int EN_FACE = COINCADRE_DROITE | COINCADRE_BAS; bTouche(EN_FACE)) {
        // The rounding leaves the opposite one the way that it went less deep.
        const SIZE libre = tailleLibre(EN_FACE);
        // With 150 by 90 asked for and 140 by 50 free, the excess is 10 and 40, so the width drops
        // to 140 and the height stays.
        if (taille.cx - libre.cx > taille.cy - libre.cy)
            taille.cy = std::min(taille.cy, libre.cy);
        else
            taille.cx = std::min(taille.cx, libre.cx);
    }
    const auto nTrait = [&](int nCote) { return m_pclCadre->tabTraits[nCote].bVisible ? nEpaisseur(nCote) : 0; };
    const SIZE mini{nTrait(nCoteVertical(m_nNumero)), nTrait(nCoteHorizontal(m_nNumero))};
    // A rounding smaller than both lines falls back to none; otherwise each length is raised to
    // the thickness of the line it crosses. With lines of 4, a size of 2 by 3 becomes 0 by 0, and
    // 2 by 10 becomes 4 by 10.
    const bool bDansTraits = taille.cx < mini.cx && taille.cy < mini.cy;
    pt = ptA(bDansTraits ? SIZE{} : SIZE{std::max(taille.cx, mini.cx), std::max(taille.cy, mini.cy)});
}

// An origin on an edge of the frame gives no proportion to keep.
void CZoneTrackingDraggable::ContraintProportion(POINT& pt, POINT ptOrigine) const
{
    const POINT ptCoin = ptGetCoin();
    if (ptOrigine.x == ptCoin.x || ptOrigine.y == ptCoin.y) return;
    // The point is kept on the straight line y = a * x + b through the corner and the origin. The
    // test above rules out a zero divisor here and a zero slope in the divisions by a below. With
    // the corner at (0, 0) and the origin at (20, 10), a is 0.5, and (40, 10) becomes (40, 20).
    const double a = static_cast<double>(ptOrigine.y - ptCoin.y) / (ptOrigine.x - ptCoin.x),
                 b = ptCoin.y - ptCoin.x * a;
    if (pt.x > pt.y)
        pt.y = nArrondiPixel(a * pt.x + b);
    else
        pt.x = nArrondiPixel((pt.y - b) / a);

    const bool bBas = m_nNumero & COINCADRE_BAS;
    const RECT rc = m_rcCadre.GetRect();
    const LONG yLimite = bBas ? rc.top + nEpaisseur(COTECADRE_HAUT) : rc.bottom - nEpaisseur(COTECADRE_BAS);
    // The place where the sloping line meets the inner edge of the facing horizontal line, so that
    // limiting both coordinates keeps the proportion.
    const LONG xLimite = nArrondiPixel((yLimite - b) / a);
    pt.y = bBas ? std::max(pt.y, yLimite) : std::min(pt.y, yLimite);
    pt.x = m_nNumero & COINCADRE_DROITE ? std::max(pt.x, xLimite) : std::min(pt.x, xLimite);
}

// ---- Lines ---------------------------------------------------------------------------------------------------------

stRectPositionTaille CZoneTrackingBaseTrait::GetRectZone() const
{
    const int nTravers = bHorizontal() ? m_rcCadre.nHauteur : m_rcCadre.nLargeur;
    const int nDedans = std::max(std::min(nTravers / 2, BANDE_DEDANS), nEpaisseur(m_nNumero));
    // Across a height of 100 with 15 inside, the top band runs from -10 to 15 and the bottom one
    // from 85 to 110.
    const int nPlace = bSecond() ? nTravers - nDedans : -BANDE_DEHORS;

    // The corner where the line starts, at its left or top end; adding the bit of the line's own
    // direction gives the corner where it ends.
    const int nCoin = !bSecond() ? 0 : bHorizontal() ? COINCADRE_BAS : COINCADRE_DROITE;
    const STCoinCadre &stDebut = m_pclCadre->tabCoins[nCoin],
                      &stFin = m_pclCadre->tabCoins[nCoin | (bHorizontal() ? COINCADRE_DROITE : COINCADRE_BAS)];
    const int nAvant = m_stEchelle.nPixels(bHorizontal() ? stDebut.dLargeur : stDebut.dHauteur);
    const int nApres = m_stEchelle.nPixels(bHorizontal() ? stFin.dLargeur : stFin.dHauteur);
    const stRectPositionTaille& rc = m_rcCadre;
    if (bHorizontal()) return {{rc.x + nAvant, rc.y + nPlace}, rc.nLargeur - nAvant - nApres, nDedans + BANDE_DEHORS};
    return {{rc.x + nPlace, rc.y + nAvant}, nDedans + BANDE_DEHORS, rc.nHauteur - nAvant - nApres};
}

// Two arrow heads point at the line, one beyond each of its ends.
void CZoneTrackingBaseTrait::Dessine(CDC& clDC) const
{
    if (!m_bSelectionnee && !m_bSurvolee) return;
    const COLORREF cl = m_bSelectionnee ? CL_TRAIT_CHOISI : CL_DISCRET;
    const COutils clOutils(clDC, PS_SOLID, 3, cl, cl);
    const RECT rc = GetRectZone().GetRect(), rcCadre = m_rcCadre.GetRect();
    const LONG nBord = bHorizontal() ? (bSecond() ? rcCadre.bottom : rcCadre.top)
                       : bSecond()   ? rcCadre.right
                                     : rcCadre.left;
    for (const auto& [nBout, nSens] :
         {std::pair(bHorizontal() ? rc.left : rc.top, -1), {bHorizontal() ? rc.right : rc.bottom, 1}})
    {
        // The tip is 10 pixels beyond the end and the base 16, so the head points back at the
        // line: for a left end at x = 50, the tip is at 40 and the base at 34.
        POINT tabPoints[] = {
            {nBout + 16 * nSens, nBord - 4}, {nBout + 10 * nSens, nBord}, {nBout + 16 * nSens, nBord + 4}};
        // The points are built as for a horizontal line, along first and across second; a vertical
        // one needs them exchanged.
        if (!bHorizontal())
            for (POINT& pt : tabPoints) std::swap(pt.x, pt.y);
        clDC.Polygon(tabPoints, 3);
    }
}
