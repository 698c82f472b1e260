// The kinds of frames, with their backgrounds.
#include "platform/live/drawing/canvas.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/custom_frames.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/images/images.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <cmath>
#include <string_view>
#include <vector>

namespace {
enum eFORME
{
    AUCUN,
    LIGNES,   // rectangles, one inside the other
    BAS,      // the lower line
    MILIEU,   // a line at the height of the caption
    COINHAUT, // left and upper line
    ARRONDI,
    ROND
};

// A kind that shades its own background goes from lighter to darker, by so many percent.
struct stFORMECADRE
{
    int nType;
    eFORME eForme;
    std::string_view sLignes = {}; // from the outside: plain (-), raised (^), sunken (v) or left out ( ); empty: plain
    // Percentages for QColor::lighter: 100 leaves the colour as it is, and less than 100 darkens
    // it. Equal values mean that the kind has no shading of its own.
    int nHaut = 100, nBas = 100;
};
// The order matters: stSansFond takes the first entry of a shape as its plain kind, so an unshaded
// kind has to stand before the shaded ones of the same shape.
constexpr stFORMECADRE s_tabFormes[] = {
    {TYPECADRE_SIMPLE, LIGNES},
    {3, LIGNES, "^"},
    {4, LIGNES, "v"},
    {5, LIGNES, "vv"},
    {6, LIGNES, "^^"},
    {7, LIGNES, "v^"},
    {8, LIGNES, "^v"},
    {9, LIGNES, "v ^"},
    {10, LIGNES, "^ v"},
    {11, LIGNES, "-v"},
    {12, LIGNES, "-^"},
    {13, COINHAUT},
    {14, LIGNES, "v-"},
    {15, BAS},
    {TYPECADRE_DEGRADE, LIGNES, {}, 112, 90},
    {TYPECADRE_DEMIDEGRADE, COINHAUT, {}, 112, 90},
    {TYPECADRE_DEMIDEGRADESELECTION, COINHAUT, {}, 85, 104},
    {TYPECADRE_DEMIDEGRADESURVOL, COINHAUT, {}, 120, 97},
    {TYPECADRE_DEGRADESELECTION, LIGNES, {}, 85, 104},
    {TYPECADRE_DEGRADESURVOL, LIGNES, {}, 120, 97},
    {TYPECADRE_ARRONDI, ARRONDI},
    {TYPECADRE_IMAGE, LIGNES, "-"}, // while it has no picture
    {TYPECADRE_TRAITCENTRE, MILIEU},
    {TYPECADRE_ARRONDITRANSPARENT, ARRONDI},
    {TYPECADRE_ARRONDIRELIEF, ARRONDI, {}, 112, 90},
    {TYPECADRE_ARRONDIOMBRE, ARRONDI},
    {TYPECADRE_PERSO, LIGNES},
    {TYPECADRE_ROND, ROND},
};

stFORMECADRE stGetForme(const stCADRESTYLE& st)
{
    const auto it = std::ranges::find(s_tabFormes, st.nType, &stFORMECADRE::nType);
    // An unknown type becomes a frame without lines, thickness or shading; its background is still
    // filled.
    return it == std::end(s_tabFormes) ? stFORMECADRE{st.nType, AUCUN} : *it;
}

// At angle 0 from left to right, then clockwise. The colours between stand at their percentages.
QBrush clGetDegrade(const stDESCDEGRADE& stDegrade, const QRectF& rc)
{
    // Qt counts angles counterclockwise, hence the minus. The vector is half a unit long, so going
    // from the centre by it both ways spans the rectangle: at 0 from the left edge to the right,
    // at 90 from the top to the bottom.
    const QPointF ptSens = QLineF::fromPolar(0.5, -stDegrade.nAngle).p2();
    const QPointF ptDemi(ptSens.x() * rc.width(), ptSens.y() * rc.height());
    QLinearGradient clDegrade(rc.center() - ptDemi, rc.center() + ptDemi);
    const std::pair<int, COLORREF> tabEtapes[] = {{0, stDegrade.cl1},
                                                  {100, stDegrade.cl2},
                                                  {stDegrade.nPositionEtape1, stDegrade.clEtape1},
                                                  {stDegrade.nPositionEtape2, stDegrade.clEtape2}};
    // The two ends come first in the table, so two colours use them alone, and a third or fourth
    // adds the steps between. The clamp keeps the span inside the table whatever nGenre holds.
    for (const auto& [nPosition, cl] : std::span(tabEtapes).first(std::clamp(stDegrade.nGenre, 2, 4))) {
        const COLORREF clResolue = nResoutCouleur(cl);
        clDegrade.setColorAt(std::clamp(nPosition, 0, 100) / 100.0,
                             clResolue > 0xFFFFFF ? QColor(Qt::transparent) : clDepuisCOLORREF(clResolue));
    }
    return clDegrade;
}

bool bFondOmbre(const stCADRESTYLE& st) { return st.stDegrade || stGetForme(st).nHaut != stGetForme(st).nBas; }

void DessineRelief(const CToile& clToile, const RECT& rc, const stCADRESTYLE& st, std::string_view sLignes)
{
    // Two equal colours would leave no relief to see, so white serves as the light.
    const COLORREF clLumiere = st.cl2 == st.cl1 ? RGB(255, 255, 255) : st.cl2;
    for (LONG i = 0; const char c : sLignes) {
        const RECT rcLigne = rcGonfle(rc, -i, -i);
        // Counted before the test for a blank, because a line that is left out still takes its
        // place: in "v ^" the raised line lies 2 inside the outer one.
        i++;
        if (c == ' ') continue;
        const COLORREF clHaut = c == '^' ? clLumiere : st.cl1;
        // The outline goes all around first, then the upper and left sides are painted over it. A
        // raised line ends up light above and dark below, a sunken one the reverse, and a plain
        // one has cl1 on all sides. Stopping 1 short leaves the corners at the lower left and
        // upper right to the outline.
        clToile.Contour(rcLigne, c == 'v' ? clLumiere : st.cl1);
        clToile.Remplit({rcLigne.left, rcLigne.top, rcLigne.right - 1, rcLigne.top + 1}, clHaut);
        clToile.Remplit({rcLigne.left, rcLigne.top, rcLigne.left + 1, rcLigne.bottom - 1}, clHaut);
    }
}

void DessineArrondi(QPainter& clPeintre, QRectF rc, const stCADRESTYLE& st)
{
    constexpr double OMBRE = 2;
    const int n = st.nEpaisseur;
    const auto Dessine = [&](const QRectF& rcForme) {
        if (st.nType == TYPECADRE_ROND) return clPeintre.drawEllipse(rcForme);
        // The style gives the full width and height of the corner's ellipse, while Qt wants the
        // radii.
        clPeintre.drawRoundedRect(rcForme, st.arrondi.cx / 2.0, st.arrondi.cy / 2.0);
    };
    clPeintre.setRenderHint(QPainter::Antialiasing);
    if (st.nType == TYPECADRE_ARRONDIOMBRE) {
        clPeintre.setPen(QPen(QColor(0, 0, 0, 48), OMBRE));
        // The pen is 2 wide and its middle runs 1 inside the right and lower edges, so the shadow
        // ends exactly at them. The frame itself then gives up 2 on those sides to let it show.
        Dessine(rc.adjusted(OMBRE, OMBRE, -OMBRE / 2, -OMBRE / 2));
        rc.adjust(0, 0, -OMBRE, -OMBRE);
    }
    const Qt::PenStyle eStyle = st.nType == TYPECADRE_ROND ? eStyleTrait(st.nTypeTrait) : Qt::SolidLine;
    // A thickness of 0 needs NoPen, since Qt draws a pen of width 0 as a line one pixel wide.
    clPeintre.setPen(st.cl1 > 0xFFFFFF || !n ? QPen(Qt::NoPen) : QPen(clDepuisCOLORREF(st.cl1), n, eStyle));
    clPeintre.setBrush(clGetFondCadre(st, rc));
    // Qt centres a line on its path. Moving the path inwards by half the thickness, 1.5 for a line
    // of 3, keeps the line inside the rectangle.
    Dessine(rc.adjusted(n / 2.0, n / 2.0, -n / 2.0, -n / 2.0));
}
} // namespace

// The room that the frame takes on each side, by which the content is inset. Reliefs take one unit
// for each character, blanks included, so "v ^" gives 3 whatever nEpaisseur says; the other shapes
// use nEpaisseur.
int nGetEpaisseurCadre(const stCADRESTYLE& st)
{
    if (st.stPerso) return nGetEpaisseurCadre(*st.stPerso);
    const stFORMECADRE stForme = stGetForme(st);
    if (stForme.eForme == AUCUN) return 0;
    return stForme.sLignes.empty() ? st.nEpaisseur : static_cast<int>(stForme.sLignes.size());
}

// A gradient of the style goes before the shading of the kind, and that before the plain colour.
// Without any colour a plain kind gets an empty brush, but a shaded one needs something to shade
// and takes the system's face colour.
QBrush clGetFondCadre(const stCADRESTYLE& st, const QRectF& rc)
{
    if (st.stDegrade) return clGetDegrade(*st.stDegrade, rc);
    if (!bFondOmbre(st)) return st.clFond > 0xFFFFFF ? QBrush() : QBrush(clDepuisCOLORREF(st.clFond));
    const QColor clFond = clDepuisCOLORREF(st.clFond > 0xFFFFFF ? GetSysColor(COLOR_3DFACE) : st.clFond);
    QLinearGradient clDegrade(rc.topLeft(), rc.bottomLeft());
    clDegrade.setColorAt(0, clFond.lighter(stGetForme(st).nHaut));
    clDegrade.setColorAt(1, clFond.lighter(stGetForme(st).nBas));
    return clDegrade;
}

stCADRESTYLE stSansFond(stCADRESTYLE st)
{
    st.clFond = COULEUR_AUCUNE;
    // Has to be cleared before the test below, which would otherwise count any frame with a
    // gradient as shaded and change its type. As it stands, TYPECADRE_ARRONDIRELIEF becomes
    // TYPECADRE_ARRONDI, while unshaded kinds keep their type. The search finds an entry, since a
    // shaded shape comes from that same table.
    st.stDegrade.reset();
    if (bFondOmbre(st)) // a plain one of that shape, which comes first
        st.nType = std::ranges::find(s_tabFormes, stGetForme(st).eForme, &stFORMECADRE::eForme)->nType;
    return st;
}

// The path is empty for frames with a picture and for shapes with straight sides; callers have to
// take that as no special outline, not as an area without room.
QPainterPath clGetDedansCadre(const stCADRESTYLE& st, const QRectF& rc)
{
    QPainterPath clChemin;
    const eFORME eForme = stGetForme(st).eForme;
    if (!st.sImage.bEstVide()) return clChemin;
    if (st.stPerso) return clGetDedansCadrePerso(rc, *st.stPerso);
    if (eForme == ROND) clChemin.addEllipse(rc);
    if (eForme == ARRONDI) clChemin.addRoundedRect(rc, st.arrondi.cx / 2.0, st.arrondi.cy / 2.0);
    return clChemin;
}

// The first that applies draws the whole frame: a picture, a custom frame, a rounded shape. What
// remains is straight, and gets its background first and its lines over it.
void CToile::Cadre(const RECT& rc, const stCADRESTYLE& stVoulu) const
{
    const stCADRESTYLE st = CTextesRangee::stGetCadre(stVoulu);
    // A picture that can't be loaded leaves a null image, and the frame is then drawn by its type
    // like one without a picture.
    if (const QImage clImage = st.sImage.bEstVide() ? QImage() : clImageFichier(st.sImage); !clImage.isNull()) {
        // TYPECADRE_IMAGE alone reaches beyond the rectangle, by its thickness on each side.
        const int nDebordement = st.nType == TYPECADRE_IMAGE ? st.nEpaisseur : 0;
        return NeufImages(rcGonfle(rc, nDebordement, nDebordement), clEtatImage(clImage, 0, st.nEtatsImage),
                          st.stDecor);
    }
    if (st.stPerso)
        return Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) {
            PeintCadrePerso(clPeintre, rcQt, *st.stPerso, clGetFondCadre(st, rcQt));
        });
    const stFORMECADRE stForme = stGetForme(st);
    if (stForme.eForme == ARRONDI || stForme.eForme == ROND)
        return Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) { DessineArrondi(clPeintre, rcQt, st); });

    if (bFondOmbre(st))
        Peint(rc, [&](QPainter& clPeintre, const QRect& rcQt) { clPeintre.fillRect(rcQt, clGetFondCadre(st, rcQt)); });
    else
        Remplit(rc, st.clFond);
    const int n = st.nEpaisseur;
    // Has to come before the plain outline: these kinds bring their own lines, one unit each, and
    // don't use the thickness.
    if (stForme.eForme == LIGNES && !stForme.sLignes.empty()) return DessineRelief(*this, rc, st, stForme.sLignes);
    if (stForme.eForme == LIGNES && n) Contour(rc, st.cl1, n);
    if (stForme.eForme == BAS) Remplit({rc.left, rc.bottom - n, rc.right, rc.bottom}, st.cl1);
    // COINHAUT shares the upper line with MILIEU and adds the left one below.
    if (stForme.eForme == MILIEU || stForme.eForme == COINHAUT)
        Remplit({rc.left, rc.top, rc.right, rc.top + n}, st.cl1);
    if (stForme.eForme == COINHAUT) Remplit({rc.left, rc.top, rc.left + n, rc.bottom}, st.cl1);
}

namespace {
// What the function draws, on a background of one colour.
QImage clDessineSur(COLORREF clFond, SIZE taille, QSize taillePixels,
                    const std::function<void(const CToile&)>& fDessine)
{
    const HDC hdcEcran = GetDC(nullptr), hdc = CreateCompatibleDC(hdcEcran);
    // Made to match the screen, because a new memory DC holds a monochrome bitmap, and one made to
    // match that would have no colours.
    const HBITMAP hImage = CreateCompatibleBitmap(hdcEcran, taillePixels.width(), taillePixels.height());
    const HGDIOBJ hAvant = SelectObject(hdc, hImage);
    // The mode must be set before the extents, which are ignored in most other modes. From then on
    // fDessine works in the logical units of taille, while the bitmap has as many pixels as the
    // device will show.
    SetMapMode(hdc, MM_ANISOTROPIC);
    SetWindowExtEx(hdc, taille.cx, taille.cy, nullptr);
    SetViewportExtEx(hdc, taillePixels.width(), taillePixels.height(), nullptr);
    const CToile clToile(hdc);
    clToile.Remplit({0, 0, taille.cx, taille.cy}, clFond);
    fDessine(clToile);
    // The copy has pixels of its own, which outlive the bitmap deleted below.
    const QImage clImage = imageDC(hdc).copy().convertToFormat(QImage::Format_RGB32);
    // GDI can't delete a bitmap that is still selected, so the former one goes back first.
    SelectObject(hdc, hAvant);
    DeleteObject(hImage);
    DeleteDC(hdc);
    ReleaseDC(nullptr, hdcEcran);
    return clImage;
}

// Makes each point the mean of those around it, along lines of which the next point is so many further.
void Adoucit(std::vector<int>& tab, int nLignes, int nPasLigne, int nPoints, int nPas, int nRayon)
{
    // The means are kept apart until the line is done, because the running sum still has to
    // subtract old values that lie behind the current point.
    std::vector<int> tabMoyennes(static_cast<std::size_t>(nPoints));
    for (int nLigne = 0; nLigne < nLignes; nLigne++) {
        int* const p = &tab[static_cast<std::size_t>(nLigne) * static_cast<std::size_t>(nPasLigne)];
        // A running sum, so the cost doesn't grow with the radius. Starting at -nRayon fills it
        // before the first mean. With a radius of 1, point 0 gets (p0 + p1) / 3, and at point 2
        // the sum gains p3 and loses p0.
        for (int i = -nRayon, nSomme = 0; i < nPoints; i++) {
            if (i + nRayon < nPoints) nSomme += p[(i + nRayon) * nPas];
            if (i > nRayon) nSomme -= p[(i - nRayon - 1) * nPas];
            // The divisor stays the same at the ends, so points outside count as 0 and the shadow
            // fades towards the edges.
            if (i >= 0) tabMoyennes[static_cast<std::size_t>(i)] = nSomme / (2 * nRayon + 1);
        }
        for (int i = 0; i < nPoints; i++) p[i * nPas] = tabMoyennes[static_cast<std::size_t>(i)];
    }
}
} // namespace

// How much of each point is covered shows where black and white backgrounds differ less.
void CToile::OmbreFloue(SIZE taille, const stFLOUSTYLE& st, const std::function<void(const CToile&)>& fDessine) const
{
    constexpr int PASSES = 2; // each pass does its part of the radius
    const RECT rc{0, 0, taille.cx, taille.cy};
    const QRect rcPixels = rcVersPeripherique(m_hdc, rc);
    if (bVide(rc) || rcPixels.isEmpty()) return;
    // fDessine runs twice and must draw the same both times, since a difference between the two
    // runs would be taken for transparency.
    const QImage clNoir = clDessineSur(RGB(0, 0, 0), taille, rcPixels.size(), fDessine),
                 clBlanc = clDessineSur(RGB(255, 255, 255), taille, rcPixels.size(), fDessine);
    const int nLarge = rcPixels.width(), nHaut = rcPixels.height();
    std::vector<int> tab;
    tab.reserve(static_cast<std::size_t>(nLarge) * static_cast<std::size_t>(nHaut));
    // Both backgrounds are grey, so one channel is enough. An untouched point has 255 on white and
    // 0 on black, which gives 0; a covered one is alike on both, which gives 255.
    for (int y = 0; y < nHaut; y++)
        for (int x = 0; x < nLarge; x++)
            tab.push_back(255 - std::clamp(qGreen(clBlanc.pixel(x, y)) - qGreen(clNoir.pixel(x, y)), 0, 255));
    // Pixels for each logical unit, taken from the width and used for the radius and for both
    // directions of the offset.
    const double dZoom = static_cast<double>(nLarge) / taille.cx;
    // At least one pixel for each pass, so even a radius of 0 is softened a little.
    int nReste = std::max(PASSES, static_cast<int>(std::lround(st.nRayon * dZoom)));
    for (int i = PASSES; i > 0; i--) {
        // Rounded up, with the rest left to the next pass: a radius of 5 is done as 3 and then 2.
        const int nRayon = (nReste + i - 1) / i;
        // First along the rows, whose points lie side by side, then down the columns, whose points
        // are nLarge apart. Together they blur over a square.
        Adoucit(tab, nHaut, nLarge, nLarge, 1, nRayon);
        Adoucit(tab, nLarge, 1, nHaut, nLarge, nRayon);
        nReste -= nRayon;
    }
    // Black has no colour parts to multiply, so the alpha can be written as it is. The opacity is
    // a percentage: 255 at 40 gives 102. The image is no larger than the drawing, so the blur is
    // cut off at its edges.
    QImage clOmbre(nLarge, nHaut, QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < nHaut; y++)
        for (int x = 0; x < nLarge; x++)
            clOmbre.setPixel(x, y, qRgba(0, 0, 0, tab[static_cast<std::size_t>(y * nLarge + x)] * st.nOpacite / 100));
    // Position and offset are already in pixels, so the painter has to work in those of the
    // device; with the logical mapping they would be scaled twice.
    const CPeintreDC clPeintre(m_hdc, CPeintreDC::PERIPHERIQUE);
    const QPointF ptDecalage(st.decalage.cx * dZoom, st.decalage.cy * dZoom);
    if (clPeintre) clPeintre->drawImage(rcPixels.topLeft() + ptDecalage.toPoint(), clOmbre);
}
