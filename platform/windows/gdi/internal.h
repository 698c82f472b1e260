#pragma once

#include "platform/windows/gdi/pixels.h"
#include "platform/windows/gdi/surface.h"

#include <atomic>
#include <optional>
#include <QFont>
#include <QFontMetricsF>
#include <QHash>
#include <QStaticText>
#include <vector>

// What lies behind the drawing handles. Only for the sources of platform/windows/gdi.

class CDc;

// ---- Objects and their handles ------------------------------------------------------------------

class CObjetGdi
{
public:
    explicit CObjetGdi(UINT uGenre) : m_uGenre(uGenre) {}
    virtual ~CObjetGdi() = default;
    CObjetGdi(const CObjetGdi&) = delete;
    CObjetGdi& operator=(const CObjetGdi&) = delete;

    const UINT m_uGenre; // OBJ_...
    bool m_bStock = false;
};

class CPlume : public CObjetGdi
{
public:
    static constexpr UINT GENRE = OBJ_PEN;
    explicit CPlume(const LOGPEN& log) : CObjetGdi(GENRE), m_log(log) {}
    bool bNulle() const { return m_log.lopnStyle == PS_NULL; }
    // A broken line is always one pixel wide, at every zoom.
    bool bPointillee() const
    {
        return m_log.lopnStyle >= PS_DASH && m_log.lopnStyle <= PS_DASHDOTDOT && m_log.lopnWidth.x <= 1;
    }

    const LOGPEN m_log;
};

class CBrosse : public CObjetGdi
{
public:
    static constexpr UINT GENRE = OBJ_BRUSH;
    CBrosse(const LOGBRUSH& log, const QImage& motif = {}, bool bMotifMono = false)
        : CObjetGdi(GENRE), m_log(log), m_motif(motif), m_bMotifMono(bMotifMono)
    {
    }
    bool bNulle() const { return m_log.lbStyle == BS_NULL; }

    const LOGBRUSH m_log;
    const QImage m_motif;    // of a hatch or pattern
    const bool m_bMotifMono; // black stands for the text colour, white for the background colour
};

class CPolice : public CObjetGdi
{
public:
    static constexpr UINT GENRE = OBJ_FONT;
    explicit CPolice(const LOGFONTW& log) : CObjetGdi(GENRE), m_log(log) {}

    const LOGFONTW m_log;
};

// What one thread measures and draws a font with: Qt's fonts may not be shared between threads. A
// program shows the same texts over and over, so they are measured and laid out once.
class CFonte
{
public:
    explicit CFonte(const LOGFONTW& log);
    int nLargeur(const QString& sTexte) { return texte(sTexte).nLargeur; }
    QSize Mesure(const QString& sTexte, UINT uFormat, int nLargeurMax);   // as DrawTextW lays it out
    void Ecrit(QPainter& peintre, QPointF pt, const QString& sTexte);     // from the top of the line
    void Ecrit(CDc& dc, QPoint pt, const QString& sTexte, QRgb nCouleur); // in pixels

    const LOGFONTW m_log;
    const QFont m_police;
    const QFontMetricsF m_metrique;
    const int m_nAscendante, m_nHauteur; // whole logical units

private:
    struct stTEXTE
    {
        int nLargeur;
        std::optional<QStaticText> texte{};
        QRect rcEncre{}; // what its letters touch, from the top of the line; empty where that isn't sure
        // As it was drawn last on a plain ground: there it looks the same in any place.
        QImage image{};
        std::optional<QRgb> nFond{};
        QRgb nCouleur = 0;
    };
    stTEXTE& texte(const QString& sTexte);

    QHash<QString, stTEXTE> m_tabTextes;
    // A long table asks for all its texts again whenever a row is chosen.
    QHash<std::pair<QString, std::pair<UINT, int>>, QSize> m_tabMesures;
};
std::shared_ptr<CFonte> pFonte(const LOGFONTW& log);

class CBitmapGdi : public CObjetGdi
{
public:
    static constexpr UINT GENRE = OBJ_BITMAP;
    CBitmapGdi(tPIXELS pPixels, int nLargeur, int nHauteur, int nBits)
        : CObjetGdi(GENRE), m_pPixels(std::move(pPixels)), m_nLargeur(nLargeur), m_nHauteur(nHauteur), m_nBits(nBits)
    {
    }
    // An image over the same memory. Bitmaps of one bit hold pure black and white.
    QImage image(QImage::Format format = QImage::Format_RGB32) const
    {
        return QImage(reinterpret_cast<uchar*>(m_pPixels.get()), m_nLargeur, m_nHauteur, m_nLargeur * 4, format);
    }
    bool bMono() const { return m_nBits == 1; }

    const tPIXELS m_pPixels;
    const int m_nLargeur, m_nHauteur, m_nBits;
    bool m_bTransparence = false;            // the fourth byte means something
    std::atomic<const CDc*> m_pDc = nullptr; // where it is selected
};

class CRegion : public CObjetGdi
{
public:
    static constexpr UINT GENRE = OBJ_REGION;
    explicit CRegion(const QRegion& rgn) : CObjetGdi(GENRE), m_rgn(rgn) {}

    QRegion m_rgn;
};

HGDIOBJ hEnregistre(std::shared_ptr<CObjetGdi> pObjet); // null for null
std::shared_ptr<CObjetGdi> pRefObjet(HGDIOBJ h);        // null for a bad handle
CObjetGdi* pObjet(HGDIOBJ h);                           // the object without holding it
bool bOublie(HGDIOBJ h);

template <class T>
T* pObjet(HGDIOBJ h)
{
    CObjetGdi* p = pObjet(h);
    return p && p->m_uGenre == T::GENRE ? static_cast<T*>(p) : nullptr;
}
template <class T>
std::shared_ptr<T> pRefObjet(HGDIOBJ h)
{
    std::shared_ptr<CObjetGdi> p = pRefObjet(h);
    return p && p->m_uGenre == T::GENRE ? std::static_pointer_cast<T>(p) : nullptr;
}

// Null for a size that is negative or takes too much memory. Black at first.
std::shared_ptr<CBitmapGdi> pCreeBitmap(int nLargeur, int nHauteur, int nBits);

// ---- Geometry -----------------------------------------------------------------------------------

constexpr int NCOORDMAX = 1 << 27; // beyond, coordinates are cut: sums of them still fit
constexpr int nBorne(int64_t n)
{
    return static_cast<int>(n < -NCOORDMAX ? -NCOORDMAX : n > NCOORDMAX ? NCOORDMAX : n);
}

// n * nFacteur / nDiviseur rounded as MulDiv does, without its limit.
constexpr int64_t nZoom(int64_t n, int nFacteur, int nDiviseur)
{
    if (nFacteur == nDiviseur) return n;
    const int64_t nProduit = n * nFacteur, d = nDiviseur < 0 ? -int64_t{nDiviseur} : nDiviseur;
    const int64_t q = ((nProduit < 0 ? -nProduit : nProduit) + d / 2) / d;
    return (nProduit < 0) != (nDiviseur < 0) ? -q : q;
}

inline QRect rcQt(const RECT& rc) // normalised
{
    const int l = nBorne(std::min(rc.left, rc.right)), t = nBorne(std::min(rc.top, rc.bottom));
    return {QPoint(l, t), QPoint(nBorne(std::max(rc.left, rc.right)) - 1, nBorne(std::max(rc.top, rc.bottom)) - 1)};
}
// As "&" on two rectangles without negative sizes, but inlined: every call that draws needs some.
inline QRect rcCommun(const QRect& a, const QRect& b)
{
    return {QPoint(std::max(a.left(), b.left()), std::max(a.top(), b.top())),
            QPoint(std::min(a.right(), b.right()), std::min(a.bottom(), b.bottom()))};
}
inline RECT rcGdi(const QRect& rc) { return {rc.left(), rc.top(), rc.right() + 1, rc.bottom() + 1}; }
int nGenreRegion(const QRegion& rgn); // NULLREGION, SIMPLEREGION, COMPLEXREGION

// Pixels whose centre lies in the shape. Rows outside rcUtile may be missing.
QRegion rgnPolygone(const QPoint* pPoints, int nPoints, int nMode, const QRect& rcUtile);
QRegion rgnArrondie(const QRect& rc, int nLargeurCoin, int nHauteurCoin, const QRect& rcUtile);
// The pixels of a region that touch its outside, nEpaisseur deep.
QRegion rgnContour(const QRegion& rgn, int nEpaisseur);

// ---- Device contexts ----------------------------------------------------------------------------

inline QRgb nRgb(COLORREF cr) { return qRgb(GetRValue(cr), GetGValue(cr), GetBValue(cr)); }
inline COLORREF crDepuisRgb(QRgb n) { return RGB(qRed(n), qGreen(n), qBlue(n)); }
constexpr QRgb NNOIR = 0xFF000000, NBLANC = 0xFFFFFFFF;
inline QRgb nVersMono(QRgb n) { return qGray(n) >= 128 ? NBLANC : NNOIR; }

// Operation of two bits each: bit (2 * source + destination) of nCode is the result. R2_... is nCode + 1.
QPainter::CompositionMode modeQt(int nCode);
QRgb nCombine(int nCode, QRgb nSource, QRgb nDestination);
constexpr int NCODECOPIE = 12, NCODERIEN = 10;

struct stETATDC
{
    int nModeRepere = MM_TEXT;
    POINT ptFenetre, ptVue;
    SIZE tFenetre{1, 1}, tVue{1, 1};
    COLORREF crTexte = 0, crFond = 0xFFFFFF;
    int nModeFond = OPAQUE, nRop2 = R2_COPYPEN, nModeEtire = BLACKONWHITE;
    POINT ptBrosse, ptCourant;
    std::optional<QRegion> rgnClip; // device units
    HPEN hPlume = nullptr;
    HBRUSH hBrosse = nullptr;
    HFONT hPolice = nullptr;
    HBITMAP hBitmap = nullptr;
    std::shared_ptr<CPlume> pPlume;
    std::shared_ptr<CBrosse> pBrosse;
    std::shared_ptr<CPolice> pPolice;
};

class CDc : public CObjetGdi
{
public:
    static constexpr UINT GENRE = OBJ_DC;
    CDc(); // in memory, without pixels
    CDc(HWND hWnd, FNZONEDC fnZone);
    ~CDc() override;

    bool bFenetre() const { return static_cast<bool>(m_fnZone); }
    int nBits() const { return bFenetre() ? 32 : m_pBitmap ? m_pBitmap->m_nBits : 1; }
    bool bMono() const { return nBits() == 1; }

    // State
    stETATDC m_etat;
    std::vector<stETATDC> m_tabSauves;
    bool bSelectionneBitmap(HBITMAP hBitmap);
    void Restaure(stETATDC&& etat);
    void FixeClip(std::optional<QRegion> rgn)
    {
        m_etat.rgnClip = std::move(rgn);
        m_bClipAJour = false;
    }

    // Mapping, into pixels of the surface or bitmap. Valid after bPrepare.
    SIZE tVueEffective() const; // with equal scales for MM_ISOTROPIC
    int nX(int x) const
    {
        return nBorne(nZoom(int64_t{x} - m_etat.ptFenetre.x, m_tVue.cx, m_etat.tFenetre.cx) + m_etat.ptVue.x +
                      m_ptOrigine.x());
    }
    int nY(int y) const
    {
        return nBorne(nZoom(int64_t{y} - m_etat.ptFenetre.y, m_tVue.cy, m_etat.tFenetre.cy) + m_etat.ptVue.y +
                      m_ptOrigine.y());
    }
    QPoint pt(int x, int y) const { return {nX(x), nY(y)}; }
    QRect rc(int l, int t, int r, int b) const { return rcQt({nX(l), nY(t), nX(r), nY(b)}); }
    int nTailleX(int cx) const { return nBorne(nZoom(cx, m_tVue.cx, m_etat.tFenetre.cx)); }
    int nTailleY(int cy) const { return nBorne(nZoom(cy, m_tVue.cy, m_etat.tFenetre.cy)); }
    void MajRepere();
    bool bZoom() const { return m_bZoom; }
    QTransform transformation() const; // the DC's mapping, for what Qt scales

    // Pixels. False when nothing can be drawn: no pixels, or all clipped.
    bool bPrepare();
    bool bPrepareLecture(); // bPrepare without regard to clipping
    QRect rcPixels() const { return m_rcPixels; }
    // An image on the same memory. A plain copy of m_image would make its painter draw elsewhere.
    QImage vue(QImage::Format format = QImage::Format_RGB32) const
    {
        return QImage(reinterpret_cast<uchar*>(m_pPixels), m_image.width(), m_image.height(), m_nPas * 4, format);
    }
    QPoint ptOrigine() const { return m_ptOrigine; }
    QPoint ptEcran() const { return m_zone.ptEcran; }
    QRegion rgnVisible(); // without the DC's own clip region; pixels of the surface
    const QRegion& rgnClip() const { return m_rgnClip; }
    const QRect& rcClip() const { return m_rcClip; }
    std::optional<QRgb> nCouleurUnie(const QRect& rc) const; // of all that isn't clipped; none where it differs
    QRgb* pLigne(int y) const { return m_pPixels + static_cast<ptrdiff_t>(y) * m_nPas; }
    int nPas() const { return m_nPas; }
    QPainter& peintre(int nCode = NCODECOPIE); // open, clipped, without transform
    void Salit(const QRect& rc);
    void Binarise(const QRect& rc); // after antialiased drawing on one bit

    // Colours and fills, in pixels of the surface
    QRgb nCouleur(COLORREF cr) const { return bMono() ? nVersMono(nRgb(cr)) : nRgb(cr); }
    void RemplitUni(const QRect& rc, QRgb n, int nCode);
    void RemplitBrosse(const QRect& rc, const CBrosse& brosse, int nCode);
    void RemplitBrosse(const QRegion& rgn, const CBrosse& brosse, int nCode);
    // The colour that a brush puts on a pixel; 0 where it leaves a gap.
    QRgb nPixelBrosse(const CBrosse& brosse, int x, int y);
    int nCodeRop() const { return m_etat.nRop2 - 1; }

private:
    void MajZone();
    void MajClip();
    void Ferme();
    void RemplitPixels(const QRect& rc, QRgb n);

    HWND m_hWnd = nullptr;
    FNZONEDC m_fnZone;
    stZONEDC m_zone;
    unsigned m_nZones = 0, m_nReallocations = 0;
    std::shared_ptr<CBitmapGdi> m_pBitmap;

    QImage m_image; // over the memory of the surface or bitmap
    QRgb* m_pPixels = nullptr;
    QRect m_rcPixels;
    int m_nPas = 0; // pixels from one row to the next
    QPoint m_ptOrigine;
    QRegion m_rgnClip;
    QRect m_rcClip;
    bool m_bClipAJour = false, m_bClipPeintre = false, m_bZoom = false;
    SIZE m_tVue{1, 1};
    std::optional<QPainter> m_peintre;

    struct stMOTIF // the pattern filled with last
    {
        qint64 nCle = 0;
        QRgb nTrait = 0, nFond = 0;
        QImage image;
        QBrush brosse;
    };
    const stMOTIF& motif(const CBrosse& brosse);
    stMOTIF m_motif;
};

inline CDc* pDc(HDC hDC) { return pObjet<CDc>(hDC); }
