// The kinds of frames, with their backgrounds.
#include "platform/live/drawing/canvas.h"

#include "base/text/dates_and_colours.h"
#include "platform/live/drawing/custom_frames.h"
#include "platform/live/images/images.h"

#include <algorithm>
#include <cmath>
#include <string_view>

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
    int nHaut = 100, nBas = 100;
};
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
    return it == std::end(s_tabFormes) ? stFORMECADRE{st.nType, AUCUN} : *it;
}

// At angle 0 from left to right, then clockwise. The colours between stand at their percentages.
QBrush clGetDegrade(const stDESCDEGRADE& stDegrade, const QRectF& rc)
{
    const QPointF ptSens = QLineF::fromPolar(0.5, -stDegrade.nAngle).p2();
    const QPointF ptDemi(ptSens.x() * rc.width(), ptSens.y() * rc.height());
    QLinearGradient clDegrade(rc.center() - ptDemi, rc.center() + ptDemi);
    const std::pair<int, COLORREF> tabEtapes[] = {{0, stDegrade.cl1},
                                                  {100, stDegrade.cl2},
                                                  {stDegrade.nPositionEtape1, stDegrade.clEtape1},
                                                  {stDegrade.nPositionEtape2, stDegrade.clEtape2}};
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
    const COLORREF clLumiere = st.cl2 == st.cl1 ? RGB(255, 255, 255) : st.cl2;
    for (LONG i = 0; const char c : sLignes) {
        const RECT rcLigne = rcGonfle(rc, -i, -i);
        i++;
        if (c == ' ') continue;
        const COLORREF clHaut = c == '^' ? clLumiere : st.cl1;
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
        clPeintre.drawRoundedRect(rcForme, st.arrondi.cx / 2.0, st.arrondi.cy / 2.0);
    };
    clPeintre.setRenderHint(QPainter::Antialiasing);
    if (st.nType == TYPECADRE_ARRONDIOMBRE) {
        clPeintre.setPen(QPen(QColor(0, 0, 0, 48), OMBRE));
        Dessine(rc.adjusted(OMBRE, OMBRE, -OMBRE / 2, -OMBRE / 2));
        rc.adjust(0, 0, -OMBRE, -OMBRE);
    }
    const Qt::PenStyle eStyle = st.nType == TYPECADRE_ROND ? eStyleTrait(st.nTypeTrait) : Qt::SolidLine;
    clPeintre.setPen(st.cl1 > 0xFFFFFF || !n ? QPen(Qt::NoPen) : QPen(clDepuisCOLORREF(st.cl1), n, eStyle));
    clPeintre.setBrush(clGetFondCadre(st, rc));
    Dessine(rc.adjusted(n / 2.0, n / 2.0, -n / 2.0, -n / 2.0));
}
} // namespace

int nGetEpaisseurCadre(const stCADRESTYLE& st)
{
    const stFORMECADRE stForme = stGetForme(st);
    if (stForme.eForme == AUCUN) return 0;
    return stForme.sLignes.empty() ? st.nEpaisseur : static_cast<int>(stForme.sLignes.size());
}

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

void CToile::Cadre(const RECT& rc, const stCADRESTYLE& st) const
{
    if (const QImage clImage = st.sImage.bEstVide() ? QImage() : clImageFichier(st.sImage); !clImage.isNull()) {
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
    if (stForme.eForme == LIGNES && !stForme.sLignes.empty()) return DessineRelief(*this, rc, st, stForme.sLignes);
    if (stForme.eForme == LIGNES && n) Contour(rc, st.cl1, n);
    if (stForme.eForme == BAS) Remplit({rc.left, rc.bottom - n, rc.right, rc.bottom}, st.cl1);
    if (stForme.eForme == MILIEU || stForme.eForme == COINHAUT)
        Remplit({rc.left, rc.top, rc.right, rc.top + n}, st.cl1);
    if (stForme.eForme == COINHAUT) Remplit({rc.left, rc.top, rc.left + n, rc.bottom}, st.cl1);
}

// Veils of growing size, each a share of the darkness, make the soft edge.
void CToile::OmbreFloue(const RECT& rc, const stFLOUSTYLE& st) const
{
    const RECT rcOmbre = rcGonfle(rcDecale(rc, st.decalage.cx, st.decalage.cy), st.nRayon, st.nRayon);
    Peint(rcOmbre, [&](QPainter& clPeintre, const QRect& rcQt) {
        const int nVoiles = 2 * st.nRayon + 1;
        QColor clVoile(Qt::black);
        clVoile.setAlphaF(static_cast<float>(1 - std::pow(1 - st.nOpacite / 101.0, 1.0 / nVoiles)));
        clPeintre.setRenderHint(QPainter::Antialiasing);
        clPeintre.setPen(Qt::NoPen);
        clPeintre.setBrush(clVoile);
        for (int i = 0; i < nVoiles; i++)
            clPeintre.drawRoundedRect(rcQt.adjusted(i, i, -i, -i), nVoiles - i, nVoiles - i);
    });
}
