/*
 * Shows a window and its controls as flat pictures stacked in depth, seen in perspective and
 * turned with the mouse, and tells which of them lies under a point. Construit takes the pictures
 * of the scene's visible faces, Dessine projects their corners and keeps the transforms, and
 * pObjetSousPoint inverts these, so it answers for the last drawing. Reconstruit and Reinitialise
 * merely set a flag, and the next Dessine takes the pictures anew. bAttache has to come first,
 * since the scene and the view start out null.
 */
#include "platform/host/tools/renderer_3d.h"

#include "platform/live/drawing/drawing.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/gdi/pixels.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/user.h"

#include <array>
#include <cmath>
#include <QPolygonF>
#include <ranges>

namespace {
constexpr double DISTANCE_OEIL = 1500; // of the viewer from the window, in pixels
constexpr double DISTANCE_MIN = 100;   // what comes nearer isn't shown
// A drag over 100 pixels turns the scene by 0.5 radians, about 29 degrees.
constexpr float RADIANS_PAR_PIXEL = 0.005F;

// The control alone, on a ground of that colour. The function gets each row of the picture.
template <class F>
void DessineSur(const CObjetVivant& cl, SIZE taille, QRgb nFond, const F& fLigne)
{
    const HDC hdc = CreateCompatibleDC(nullptr);
    const HBITMAP hImage = CreateBitmap(taille.cx, taille.cy, 1, 32, nullptr);
    const HGDIOBJ hAncien = SelectObject(hdc, hImage);
    imageDC(hdc).fill(nFond);
    const RECT rc{0, 0, taille.cx, taille.cy};
    // A window is drawn in two steps, its frame over the whole picture and its content into the
    // client rectangle.
    if (cl.pCastFenetreConst()) {
        DessineCadreVivant(cl, hdc, rc);
        DessineVivant(cl, hdc, cl.GetRectClient(), false);
    } else
        DessineVivant(cl, hdc, rc, false);
    const QImage clImage = imageDC(hdc);
    // No row is handed over when the bitmap couldn't be made.
    for (int y = 0; hImage && y < clImage.height(); ++y)
        fLigne(y, reinterpret_cast<const QRgb*>(clImage.constScanLine(y)));
    // GDI doesn't delete a bitmap that is still selected into a DC, so the former one goes back in
    // first.
    SelectObject(hdc, hAncien);
    DeleteObject(hImage);
    DeleteDC(hdc);
}

// What lets the ground through is what two grounds tell apart: both as light or as dark as the window, since texts take
// a colour that can be read on what lies below them. Nothing of what is too large for a picture.
QImage clDessineFace(const CObjetVivant& cl, SIZE taille, bool bFondSombre)
{
    constexpr std::int64_t PIXELS_MAX = 50'000'000; // several pictures of that size fit into memory
    constexpr int ECART = 64;
    // Multiplied in 64 bits, since 70000 by 70000 would overflow 32 bits.
    if (std::int64_t{taille.cx} * taille.cy > PIXELS_MAX) return {};
    QImage clFace = imageReserve({taille.cx, taille.cy}, QImage::Format_ARGB32_Premultiplied);
    if (clFace.isNull()) return {};
    clFace.fill(0);
    // A light window gets the grounds 255 and 191, a dark one 64 and 0.
    const int nClair = bFondSombre ? ECART : 255, nSombre = nClair - ECART;
    const auto pFace = [&](int y) { return reinterpret_cast<QRgb*>(clFace.scanLine(y)); };
    DessineSur(cl, taille, qRgb(nClair, nClair, nClair),
               [&](int y, const QRgb* pClair) { std::copy_n(pClair, taille.cx, pFace(y)); });
    // The second pass reads the first picture out of clFace and overwrites it pixel by pixel, so
    // the lighter ground has to be drawn before the darker one.
    DessineSur(cl, taille, qRgb(nSombre, nSombre, nSombre), [&](int y, const QRgb* pSombre) {
        QRgb* p = pFace(y);
        for (int x = 0; x < taille.cx; ++x) {
            // An opaque pixel is equal on both grounds: difference 0, opacity 255. One that
            // nothing was drawn on differs by the full 64 and gets opacity 0; a difference of 32
            // gives 255 - 127 = 128.
            const int nFond = std::clamp(qGreen(p[x]) - qGreen(pSombre[x]), 0, ECART);
            const int nOpacite = 255 - nFond * 255 / ECART;
            // Takes away the share of the darker ground, which leaves the premultiplied colour:
            // half-transparent black on 191 reads about 95, and 95 - 191 * 32 / 64 is 0. The
            // opacity is the upper bound, since a premultiplied channel can't exceed its alpha.
            const auto nSansFond = [&](int n) { return std::clamp(n - nSombre * nFond / ECART, 0, nOpacite); };
            p[x] = qRgba(nSansFond(qRed(pSombre[x])), nSansFond(qGreen(pSombre[x])), nSansFond(qBlue(pSombre[x])),
                         nOpacite);
        }
    });
    return clFace;
}

// Not on another pane or plane than those that are shown.
bool bMontre(const CObjetVivant* pcl)
{
    while (pcl && pcl->bVisible()) pcl = pcl->pGetParentVivant();
    // Null is reached when the object and its whole chain of parents are visible; a hidden one
    // stops the walk.
    return !pcl;
}

class CRendu3D final : public IRendu3D
{
public:
    bool bAttache(IScene3D& clScene, HWND hVue) override
    {
        m_pclScene = &clScene;
        m_hVue = hVue;
        return true;
    }
    UINT nGetErreur() const override { return 0; }
    void Reconstruit() override { m_bAConstruire = true; }
    // Drops what the mouse has turned; the rotation and translation set from outside stay.
    void Reinitialise() override
    {
        m_bAConstruire = true;
        m_stSouris = {};
    }
    void FixeRotation(const stVECTEUR3D& stRadians) override { m_stRotation = stRadians; }
    void FixeTranslation(const stVECTEUR3D& stDecalage) override { m_stTranslation = stDecalage; }
    // The depth between two neighbouring levels, in pixels. The pictures themselves are flat, so a
    // new value needs another drawing but no rebuild.
    void FixeParametre(int nParametre) override { m_nEcart = nParametre; }

    void Dessine(HDC hdc) override;
    bool bTraiteMessage(const MSG& stMessage) override;
    IObjetVivant* pObjetSousPoint(POINT pt, POINT& ptObjet) const override;
    IObjetVivant* pGetChoisi() const override { return m_pclChoisi; }
    void FixeChoisi(IObjetVivant* pclObjet) override { m_pclChoisi = pclObjet; }

private:
    struct stIMAGE
    {
        stFACE3D stFace;
        QImage clImage;
        QTransform clPlace; // of the picture in the view, as it was drawn last
        bool bVue = false;
    };

    void Construit();
    bool bProjette(double x, double y, double z, QPointF& pt) const;
    bool bDeDos() const;

    IScene3D* m_pclScene = nullptr;
    HWND m_hVue = nullptr;
    std::vector<stIMAGE> m_tabImages;
    bool m_bAConstruire = true;
    stVECTEUR3D m_stRotation, m_stTranslation;
    stVECTEUR3D m_stSouris; // what the mouse has turned besides
    int m_nEcart = 0;
    POINT m_ptSouris{};
    IObjetVivant* m_pclChoisi = nullptr;
};

void CRendu3D::Construit()
{
    m_tabImages.clear();
    // A window's picture decides on the grounds for the faces after it, so the scene has to list
    // the window before its controls.
    bool bFondSombre = false;
    for (const stFACE3D& st : m_pclScene->tabGetFaces()) {
        const SIZE taille = st.rc.GetTaille();
        // The cast of a reference throws std::bad_cast when a face carries another kind of object.
        const auto& clObjet = dynamic_cast<const CObjetVivant&>(*st.pclObjet);
        if (taille.cx <= 0 || taille.cy <= 0 || !bMontre(&clObjet)) continue;
        m_tabImages.push_back({st, clDessineFace(clObjet, taille, bFondSombre), {}});
        const QImage& clImage = m_tabImages.back().clImage;
        if (clObjet.pCastFenetreConst() && !clImage.isNull())
            bFondSombre = qGray(clImage.pixel(clImage.rect().center())) < 128;
    }
    // A choice whose object has no picture any more is dropped, so that no pointer to a control
    // that is gone stays behind.
    if (std::ranges::none_of(m_tabImages, [&](const stIMAGE& st) { return st.stFace.pclObjet == m_pclChoisi; }))
        m_pclChoisi = nullptr;
    m_bAConstruire = false;
}

// Of a point that counts from the middle of the window, into the view. False behind the viewer.
bool CRendu3D::bProjette(double x, double y, double z, QPointF& pt) const
{
    // Turns two coordinates in place; dAvant keeps the old a, which the formula for b still needs.
    // The three turns below don't commute, so their order is part of the result.
    const auto Tourne = [](double& a, double& b, double dAngle) {
        const double dAvant = a, dCos = std::cos(dAngle), dSin = std::sin(dAngle);
        a = dAvant * dCos + b * dSin;
        b = b * dCos - dAvant * dSin;
    };
    Tourne(x, z, m_stRotation.x + m_stSouris.x);
    Tourne(y, z, m_stRotation.y + m_stSouris.y);
    Tourne(x, y, m_stRotation.z + m_stSouris.z);
    // Larger z is nearer. At z = 0 without translation the scale is 1500 / 1500 = 1, at z = 300 it
    // is 1500 / 1200 = 1.25.
    const double dDistance = DISTANCE_OEIL - z - m_stTranslation.z;
    if (dDistance < DISTANCE_MIN) return false;
    const double dEchelle = DISTANCE_OEIL / dDistance;
    RECT rcVue;
    GetClientRect(m_hVue, &rcVue);
    // The middle of the window lands in the middle of the view. A positive y translation moves up,
    // while y in the view grows downwards.
    pt = {rcVue.right / 2.0 + (x + m_stTranslation.x) * dEchelle,
          rcVue.bottom / 2.0 + (y - m_stTranslation.y) * dEchelle};
    return true;
}

// The window is seen from behind: what stands on it is farther away than itself.
bool CRendu3D::bDeDos() const
{
    // Half a turn about one axis gives -1, about both it gives 1, the front again. The z rotation
    // turns within the picture and doesn't count.
    return std::cos(m_stRotation.x + m_stSouris.x) * std::cos(m_stRotation.y + m_stSouris.y) < 0;
}

void CRendu3D::Dessine(HDC hdc)
{
    if (m_bAConstruire) Construit();
    if (m_tabImages.empty()) return;
    // The first picture kept gives the centre that the whole stack turns around.
    const RECT& rcFenetre = m_tabImages.front().stFace.rc;
    const double xMilieu = (rcFenetre.left + rcFenetre.right) / 2.0, yMilieu = (rcFenetre.top + rcFenetre.bottom) / 2.0;
    CPeintreDC clPeintre(hdc, CPeintreDC::PERIPHERIQUE);
    if (!clPeintre) return;
    clPeintre->setRenderHints(QPainter::SmoothPixmapTransform | QPainter::Antialiasing);
    const QTransform clAvant = clPeintre->transform();

    std::vector<stIMAGE*> tabOrdre;
    for (stIMAGE& st : m_tabImages) tabOrdre.push_back(&st);
    // There is no depth test: what is nearer is painted later and covers the rest. The stable sort
    // keeps the scene's order within a level, and from behind the whole order is reversed.
    std::ranges::stable_sort(tabOrdre, {}, [](const stIMAGE* pst) { return pst->stFace.nNiveau; });
    if (bDeDos()) std::ranges::reverse(tabOrdre);
    for (stIMAGE* pst : tabOrdre) {
        const RECT& rc = pst->stFace.rc;
        const double z = pst->stFace.nNiveau * m_nEcart;
        QPolygonF clCoins(4);
        const std::array tabCoins{POINT{rc.left, rc.top}, POINT{rc.right, rc.top}, POINT{rc.right, rc.bottom},
                                  POINT{rc.left, rc.bottom}};
        pst->bVue = true;
        // One corner that comes too near hides the whole face.
        for (int i = 0; i < 4; ++i)
            pst->bVue &= bProjette(tabCoins[i].x - xMilieu, tabCoins[i].y - yMilieu, z, clCoins[i]);
        const QRectF rcImage(0, 0, pst->clImage.width(), pst->clImage.height());
        // The perspective that takes the picture's corners to the projected ones; it fails when
        // these fall into a line, as for a face seen edge-on.
        pst->bVue = pst->bVue && QTransform::quadToQuad(QPolygonF({rcImage.topLeft(), rcImage.topRight(),
                                                                   rcImage.bottomRight(), rcImage.bottomLeft()}),
                                                        clCoins, pst->clPlace);
        if (!pst->bVue) continue;
        // clPlace applies first, then what the painter already had. clPlace is kept without that,
        // so a hit test takes points of the view.
        clPeintre->setTransform(pst->clPlace * clAvant);
        clPeintre->drawImage(0, 0, pst->clImage);
        if (pst->stFace.pclObjet == m_pclChoisi) {
            clPeintre->setPen(QPen(QColor(0, 120, 215), 2));
            clPeintre->drawRect(rcImage);
        }
    }
    clPeintre->setTransform(clAvant);
}

// The scene turns with the right button held down.
bool CRendu3D::bTraiteMessage(const MSG& stMessage)
{
    if (stMessage.hwnd != m_hVue || (stMessage.message != WM_MOUSEMOVE && stMessage.message != WM_RBUTTONDOWN))
        return false;
    // Through short, because the coordinates can be negative: -1 would otherwise read as 65535.
    const POINT pt{static_cast<short>(LOWORD(stMessage.lParam)), static_cast<short>(HIWORD(stMessage.lParam))};
    // Noted on moves without the button too, so that a drag goes on from the last position and
    // doesn't jump.
    const POINT ptAvant = std::exchange(m_ptSouris, pt);
    if (stMessage.message != WM_MOUSEMOVE || !(stMessage.wParam & MK_RBUTTON)) return false;
    m_stSouris.x += static_cast<float>(pt.x - ptAvant.x) * RADIANS_PAR_PIXEL;
    m_stSouris.y += static_cast<float>(pt.y - ptAvant.y) * RADIANS_PAR_PIXEL;
    return true;
}

// ptObjet counts from the top left corner of the face found, and is left alone when there is none.
IObjetVivant* CRendu3D::pObjetSousPoint(POINT pt, POINT& ptObjet) const
{
    const stIMAGE* pstTrouvee = nullptr;
    const bool bDos = bDeDos();
    for (const stIMAGE& st : m_tabImages) {
        bool bInverse;
        const QTransform clInverse = st.clPlace.inverted(&bInverse);
        if (!st.bVue || !bInverse) continue;
        const QPointF ptImage = clInverse.map(QPointF(pt.x, pt.y));
        if (!QRectF(0, 0, st.clImage.width(), st.clImage.height()).contains(ptImage)) continue;
        const int nNiveau = st.stFace.nNiveau, nTrouve = pstTrouvee ? pstTrouvee->stFace.nNiveau : 0;
        // Follows the painting order: from the front the higher level wins and, on the same level,
        // the later face; from behind the lower level and the earlier face.
        if (pstTrouvee && (bDos ? nNiveau >= nTrouve : nNiveau < nTrouve)) continue;
        pstTrouvee = &st;
        ptObjet = {static_cast<LONG>(ptImage.x()), static_cast<LONG>(ptImage.y())};
    }
    return pstTrouvee ? pstTrouvee->stFace.pclObjet : nullptr;
}
} // namespace

std::unique_ptr<IObjetHote> pCreeRendu3D() { return std::make_unique<CRendu3D>(); }
