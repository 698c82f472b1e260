// Effects on images, and the filters that apply them.
#include "platform/live/images/images.h"

#include "platform/windows/gdi/surface.h"

#include <algorithm>
#include <cmath>
#include <QPainter>
#include <vector>

namespace {
// Replaces each pixel by what f returns for its value and position. The rows are read as QRgb, so
// the image must have 32 bits per pixel.
template <class F>
void PourChaquePixel(QImage& cl, F&& f)
{
    for (int y = 0; y < cl.height(); y++) {
        auto* p = reinterpret_cast<QRgb*>(cl.scanLine(y));
        for (int x = 0; x < cl.width(); x++) p[x] = f(p[x], x, y);
    }
}

// Paints clDessus, stretched to the full size of clImage, over a copy, so the source stays as it
// was. The opacity is held between 0 and 1.
QImage clFondu(const QImage& clImage, const QImage& clDessus, double dOpacite,
               QPainter::CompositionMode eMode = QPainter::CompositionMode_SourceOver)
{
    QImage cl = clImage.copy();
    QPainter clPeintre(&cl);
    clPeintre.setCompositionMode(eMode);
    clPeintre.setOpacity(std::clamp(dOpacite, 0.0, 1.0));
    clPeintre.drawImage(cl.rect(), clDessus);
    return cl;
}

// Opacities of the image, with a border of nothing around; everything counts as covered when all is.
class CMasque
{
public:
    CMasque(const QImage& cl, bool bTout)
        : m_nLargeur(cl.width() + 2),
          m_tab(static_cast<std::size_t>(m_nLargeur) * static_cast<std::size_t>(cl.height() + 2))
    {
        for (int y = 0; y < cl.height(); y++)
            for (int x = 0; x < cl.width(); x++)
                nEn(x, y) =
                    static_cast<BYTE>(bTout ? 255 : qAlpha(reinterpret_cast<const QRgb*>(cl.constScanLine(y))[x]));
    }
    // Valid from -1 to the width or height inclusive, thanks to the border. In an image 10 wide a
    // row takes 12 entries, so point 3, 2 is at 3 * 12 + 3 + 1 = 40.
    BYTE& nEn(int x, int y) { return m_tab[static_cast<std::size_t>((y + 1) * m_nLargeur + x + 1)]; }
    BYTE nEn(int x, int y) const { return const_cast<CMasque*>(this)->nEn(x, y); }

    // Makes each point what the function gives for it and its four neighbours.
    template <class F>
    void Filtre(int nLargeur, int nHauteur, F&& f)
    {
        // Reads from a copy: otherwise points already rewritten would feed into their neighbours,
        // and one pass would spread across the whole row. The border is not rewritten and stays 0.
        const CMasque cl(*this);
        for (int y = 0; y < nHauteur; y++)
            for (int x = 0; x < nLargeur; x++)
                nEn(x, y) = f(cl.nEn(x, y), cl.nEn(x - 1, y), cl.nEn(x + 1, y), cl.nEn(x, y - 1), cl.nEn(x, y + 1));
    }

private:
    // Must stay declared before m_tab, whose size is computed from it.
    int m_nLargeur;
    std::vector<BYTE> m_tab;
};

// Filter colours have red in the high byte, as QRgb does, and not in the low byte as in a
// COLORREF: 0xFF0000 is red here. The top byte is ignored and the colour made opaque.
QColor clDeFiltre(DWORD nCouleur) { return QColor(QRgb(nCouleur | 0xFF000000)); }
} // namespace

// Shifts the hue by degrees, and saturation and lightness by percentage points. It works on
// ARGB32, where colours are not multiplied by their opacity, and then goes back to the format of
// the source.
QImage clTSL(const QImage& clImage, int nTeinte, int nSaturation, int nLuminosite)
{
    QImage cl = clImage.convertToFormat(QImage::Format_ARGB32);
    const auto fBorne = [](double d) { return static_cast<float>(std::clamp(d, 0.0, 1.0)); };
    // Zero is a transparent pixel, which returns before the comparison, so the empty memory cannot
    // match by mistake.
    QRgb nAvant = 0, nApres = 0;
    PourChaquePixel(cl, [&](QRgb n, int, int) {
        if (!qAlpha(n)) return n;
        if (n == nAvant) return nApres; // images have large areas of one colour
        float fH, fS, fL;
        QColor(n).getHslF(&fH, &fS, &fL);
        // Greys have no hue and report -1, which counts as 0 here. Taking off the floor wraps
        // round the circle both ways: 350 degrees plus 20 is about 1.028, which becomes 0.028, or
        // 10 degrees.
        double dTeinte = std::max(fH, 0.0F) + nTeinte / 360.0;
        dTeinte -= std::floor(dTeinte);
        const QRgb nCouleur = QColor::fromHslF(static_cast<float>(dTeinte), fBorne(fS + nSaturation / 100.0),
                                               fBorne(fL + nLuminosite / 100.0))
                                  .rgb();
        nAvant = n;
        return nApres = (nCouleur & 0xFFFFFF) | (n & 0xFF000000);
    });
    return cl.convertToFormat(clImage.format());
}

// Lays one colour over the image. With bTout it also fills the transparent parts; without it,
// SourceAtop keeps the opacity of each pixel and tints only what is there.
QImage clIncrustation(const QImage& clImage, QColor cl, double dOpacite, bool bTout)
{
    QImage clCouleur(clImage.size(), clImage.format());
    clCouleur.fill(cl);
    return clFondu(clImage, clCouleur, dOpacite,
                   bTout ? QPainter::CompositionMode_SourceOver : QPainter::CompositionMode_SourceAtop);
}

// Falls into the image from its upper left edges, as on something pressed in.
QImage clOmbre(const QImage& clImage, QColor cl, double dOpacite, bool bTout)
{
    constexpr int DECALAGE = 2, FLOU = 3;
    const int w = clImage.width(), h = clImage.height();
    CMasque clMasque(clImage, bTout);
    // Keeps the opacities in place, since clMasque is overwritten below and both are needed at the
    // end.
    const CMasque clForme(clMasque);
    // Each point takes the inverse of the opacity two to the left and two up; what falls outside
    // counts as empty. In an opaque image, columns and rows 0 and 1 get 255 and the rest 0.
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++)
            clMasque.nEn(x, y) =
                static_cast<BYTE>(255 - (x < DECALAGE || y < DECALAGE ? 0 : clForme.nEn(x - DECALAGE, y - DECALAGE)));
    // The weights add up to 8, so the result stays within a byte. The empty border softens the
    // edge too: 255 in the first column, with three neighbours of 255, becomes 1785 / 8 = 223.
    for (int i = 0; i < FLOU; i++)
        clMasque.Filtre(
            w, h, [](int n, int a, int b, int c, int d) { return static_cast<BYTE>((4 * n + a + b + c + d) / 8); });
    QImage clVoile(clImage.size(), QImage::Format_ARGB32);
    clVoile.fill(cl);
    // Multiplying by the shape keeps the shadow inside the image's own opaque parts. The opacity
    // of cl itself is replaced.
    PourChaquePixel(clVoile, [&](QRgb n, int x, int y) {
        return (n & 0xFFFFFF) | static_cast<QRgb>(clMasque.nEn(x, y) * clForme.nEn(x, y) / 255) << 24;
    });
    return clFondu(clImage, clVoile, dOpacite);
}

// Draws the outline inside the shape: each pass of the minimum eats one point off its edge, and
// what was lost becomes the line. With a thickness of 2, an opaque 10 by 10 image keeps its inner
// 6 by 6 points uncovered.
QImage clContour(const QImage& clImage, QColor cl, int nEpaisseur, bool bTout)
{
    const int w = clImage.width(), h = clImage.height();
    CMasque clMasque(clImage, bTout);
    const CMasque clForme(clMasque);
    for (int i = 0; i < std::clamp(nEpaisseur, 0, 50); i++)
        clMasque.Filtre(w, h, [](BYTE n, BYTE a, BYTE b, BYTE c, BYTE d) { return std::min({n, a, b, c, d}); });
    QImage clTrait(clImage.size(), QImage::Format_ARGB32);
    clTrait.fill(cl);
    PourChaquePixel(clTrait, [&](QRgb n, int x, int y) {
        // Cannot be negative, as the minimum includes the point itself and so only lowers it.
        return (n & 0xFFFFFF) | static_cast<QRgb>(clForme.nEn(x, y) - clMasque.nEn(x, y)) << 24;
    });
    return clFondu(clImage, clTrait, 1);
}

// ---- Filters --------------------------------------------------------------------------------------------------------

namespace {
// The codes callers pass to GetFiltre; 7 and 8 are refused there.
enum eFILTRE
{
    FILTRE_SYMETRIE = 1,
    FILTRE_TSL = 2,
    FILTRE_IMAGE = 3,
    FILTRE_INCRUSTATION = 4,
    FILTRE_OMBRE = 5,
    FILTRE_CONTOUR = 6,
    FILTRE_TAILLE = 9
};

// A filter of one kind, bound to one image. A method of another kind returns false and leaves the
// image alone.
class CFiltreImage : public CImplAddRefRelease<IFiltreImage>
{
public:
    CFiltreImage(CImageVivante& clImage, int nCode) : m_clImage(&clImage), m_nCode(nCode) {}

    bool AppliqueSymetrie(int nMode) override
    {
        // Mode 1 swaps top and bottom; every other value swaps left and right.
        return Applique(FILTRE_SYMETRIE, [=](const QImage& cl) { return cl.mirrored(nMode != 1, nMode == 1); });
    }
    bool AppliqueTSL(int nTeinte, int nSaturation, int nLuminosite) override
    {
        return Applique(FILTRE_TSL, [=](const QImage& cl) { return clTSL(cl, nTeinte, nSaturation, nLuminosite); });
    }
    bool AppliqueImage(const IImagePeinture& clImage, float fOpacite) override
    {
        // The cast is unchecked, so the picture must be a CImageVivante.
        const QImage& clDessus = static_cast<const CImageVivante&>(clImage).clGet();
        return Applique(FILTRE_IMAGE, [&](const QImage& cl) { return clFondu(cl, clDessus, fOpacite); });
    }
    bool AppliqueIncrustation(const COLORREF& clCouleur, float fOpacite, bool bTout) override
    {
        const QColor clQt = clDepuisCOLORREF(clCouleur);
        return Applique(FILTRE_INCRUSTATION,
                        [=](const QImage& cl) { return clIncrustation(cl, clQt, fOpacite, bTout); });
    }
    bool AppliqueOmbre(DWORD nCouleur, float fOpacite, bool bTout) override
    {
        return Applique(FILTRE_OMBRE,
                        [=](const QImage& cl) { return clOmbre(cl, clDeFiltre(nCouleur), fOpacite, bTout); });
    }
    bool AppliqueContour(DWORD nCouleur, int nEpaisseur, bool bTout) override
    {
        return Applique(FILTRE_CONTOUR,
                        [=](const QImage& cl) { return clContour(cl, clDeFiltre(nCouleur), nEpaisseur, bTout); });
    }
    // Unlike the other filters, which change the image in place, this one returns a resized copy,
    // and null for other codes.
    IImagePeinture* pApplique(SIZE taille) override
    {
        return m_nCode == FILTRE_TAILLE ? m_clImage->pCopieTaille(taille) : nullptr;
    }

private:
    // The common gate: f runs only if the code fits and the image is not null, and its result then
    // replaces the image's content.
    template <class F>
    bool Applique(int nCode, F&& f)
    {
        if (m_nCode != nCode || m_clImage->clGet().isNull()) return false;
        m_clImage->Fixe(f(m_clImage->clGet()));
        return true;
    }

    // A counted reference, so that the image outlives the filter.
    const CTReference<CImageVivante> m_clImage;
    const int m_nCode;
};
} // namespace

IFiltreImage* CImageVivante::GetFiltre(int nCode)
{
    const bool bExiste = (nCode >= FILTRE_SYMETRIE && nCode <= FILTRE_CONTOUR) || nCode == FILTRE_TAILLE;
    return bExiste ? new CFiltreImage(*this, nCode) : nullptr;
}
