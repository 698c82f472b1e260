/*
 * Keeps the state of device contexts and gives drawing code access to their pixels, which belong
 * either to a window's surface or to a selected bitmap. bPrepare runs MajZone, which fetches the
 * zone and pixel pointer again when they are out of date, and then MajClip. After it, fills either
 * write to memory directly or use the one painter each CDc keeps. Salit then collects the changed
 * area in the surface, until rgnPrendSale takes it. Two counters, one for zones and one for
 * reallocations, tell a DC that what it holds is stale.
 */
#include "platform/windows/gdi/internal.h"

#include <algorithm>
#include <cstring>
#include <QGuiApplication>
#include <QScreen>
#include <utility>

// ---- Surfaces -----------------------------------------------------------------------------------

namespace {
QImage imageNoire(QSize taille)
{
    QImage image = imageReserve(taille, QImage::Format_RGB32);
    image.fill(Qt::black);
    return image;
}
} // namespace

// Keeps the top left part that both sizes share; new area is black. An unchanged size returns
// early, so that DCs need not fetch their pixels again.
void CSurface::Redimensionne(QSize taille)
{
    if (taille == m_image.size()) return;
    // Negative sizes become zero.
    QImage image = imageNoire(taille.expandedTo({0, 0}));
    const QSize commun = taille.boundedTo(m_image.size());
    for (int y = 0; y < commun.height(); ++y)
        std::copy_n(m_image.constScanLine(y), size_t(std::max(0, commun.width())) * 4, image.scanLine(y));
    m_image = std::move(image);
    m_rgnSale &= m_image.rect();
    // DCs hold raw pointers into the old pixels; MajZone compares this count and drops them.
    ++m_nReallocations;
}

QImage CSurface::image() const
{
    // A view of the same memory that does not own it, so drawing on it changes the surface without
    // detaching a copy. It must not be used after the next reallocation.
    return QImage(const_cast<uchar*>(m_image.constBits()), m_image.width(), m_image.height(), m_image.bytesPerLine(),
                  m_image.format());
}

void CSurface::Salit(const QRect& rc)
{
    constexpr int NRECTSMAX = 16; // a region of many pieces costs more than showing what lies between
    const bool bPropre = m_rgnSale.isEmpty();
    // A quick way out for repeated drawing in one place; it looks at the first piece only.
    if (!bPropre && m_rgnSale.begin()->contains(rc)) return;
    m_rgnSale += rc;
    if (m_rgnSale.rectCount() > NRECTSMAX) m_rgnSale = m_rgnSale.boundingRect();
    // Called just on the change from clean to changed: many drawing calls give one notice until
    // the region is taken.
    if (bPropre && !rc.isEmpty() && fnSalie) fnSalie();
}

// Taking the region also empties it, which arms fnSalie again.
QRegion CSurface::rgnPrendSale() { return std::exchange(m_rgnSale, QRegion()); }

// ---- Bits ---------------------------------------------------------------------------------------

QPainter::CompositionMode modeQt(int nCode)
{
    // Indexed by the four-bit code: bit 3 is the result for source and destination both 1, bit 2
    // for source alone, bit 1 for destination alone, bit 0 for neither. So 6 is exclusive or and 8
    // is and. Entry 12, the copy, is SourceOver, which respects alpha, so transparent pixels of a
    // pattern leave gaps.
    static constexpr QPainter::CompositionMode s_tabModes[16] = {
        QPainter::RasterOp_ClearDestination,        QPainter::RasterOp_NotSourceAndNotDestination,
        QPainter::RasterOp_NotSourceAndDestination, QPainter::RasterOp_NotSource,
        QPainter::RasterOp_SourceAndNotDestination, QPainter::RasterOp_NotDestination,
        QPainter::RasterOp_SourceXorDestination,    QPainter::RasterOp_NotSourceOrNotDestination,
        QPainter::RasterOp_SourceAndDestination,    QPainter::RasterOp_NotSourceXorDestination,
        QPainter::CompositionMode_Destination,      QPainter::RasterOp_NotSourceOrDestination,
        QPainter::CompositionMode_SourceOver,       QPainter::RasterOp_SourceOrNotDestination,
        QPainter::RasterOp_SourceOrDestination,     QPainter::RasterOp_SetDestination,
    };
    return s_tabModes[nCode & 15];
}

// The same codes as modeQt, for loops that work without a painter. With code 6, source byte 0xF0
// and destination byte 0x3C, bit 1 adds 0x0C and bit 2 adds 0xC0: 0xCC.
QRgb nCombine(int nCode, QRgb s, QRgb d)
{
    if (nCode == NCODECOPIE) return s;
    // Starting from opaque black keeps the alpha bits set whatever the code.
    QRgb n = NNOIR;
    if (nCode & 1) n |= ~s & ~d;
    if (nCode & 2) n |= ~s & d;
    if (nCode & 4) n |= s & ~d;
    if (nCode & 8) n |= s & d;
    return n;
}

// ---- The device context itself ------------------------------------------------------------------

namespace {

// Counts the times that window zones became out of date; each window DC compares it with the value
// it saw last.
std::atomic<unsigned> s_nZones = 1;

// What a DC in memory holds at first: a bitmap that any number of DCs may share, since it has no
// pixels to draw on.
HBITMAP hBitmapStock()
{
    // Made once, at first use. m_bStock is what exempts it from belonging to a single DC.
    static const HGDIOBJ s_h = [] {
        std::shared_ptr<CBitmapGdi> p = pCreeBitmap(0, 0, 1);
        p->m_bStock = true;
        return hEnregistre(p);
    }();
    return static_cast<HBITMAP>(s_h);
}

// Tools are kept both as handles and as the objects behind them, so drawing needs no lookup.
stETATDC etatInitial()
{
    stETATDC etat;
    etat.hPlume = static_cast<HPEN>(GetStockObject(BLACK_PEN));
    etat.hBrosse = static_cast<HBRUSH>(GetStockObject(WHITE_BRUSH));
    etat.hPolice = static_cast<HFONT>(GetStockObject(SYSTEM_FONT));
    etat.pPlume = pRefObjet<CPlume>(etat.hPlume);
    etat.pBrosse = pRefObjet<CBrosse>(etat.hBrosse);
    etat.pPolice = pRefObjet<CPolice>(etat.hPolice);
    return etat;
}

} // namespace

// Touches no DC: each window DC asks its fnZone again the next time it prepares.
void ZonesPerimees() { ++s_nZones; }

// With just the stock bitmap there are no pixels, so bPrepare fails until a real bitmap is
// selected.
CDc::CDc() : CObjetGdi(GENRE), m_etat(etatInitial()) { m_etat.hBitmap = hBitmapStock(); }
CDc::CDc(HWND hWnd, FNZONEDC fnZone)
    : CObjetGdi(GENRE), m_etat(etatInitial()), m_hWnd(hWnd), m_fnZone(std::move(fnZone))
{
}
CDc::~CDc()
{
    // Gives up the claim, so that another DC can select the bitmap.
    if (m_pBitmap) m_pBitmap->m_pDc = nullptr;
}

bool CDc::bSelectionneBitmap(HBITMAP hBitmap)
{
    std::shared_ptr<CBitmapGdi> p = pRefObjet<CBitmapGdi>(hBitmap);
    if (!p || bFenetre()) return false;
    // Must come before the claim below, which would fail because this DC already holds the bitmap.
    if (p == m_pBitmap) return true;
    const CDc* pLibre = nullptr;
    // A bitmap belongs to one DC at a time, and the exchange tests and claims it in one step. The
    // old bitmap is released only afterwards, so a failure leaves this DC as it was.
    if (!p->m_bStock && !p->m_pDc.compare_exchange_strong(pLibre, this)) return false;
    if (m_pBitmap) m_pBitmap->m_pDc = nullptr;
    // The painter and image use the old bitmap's memory, so they go before the pointer to it does.
    Ferme();
    m_pBitmap = p->m_bStock ? nullptr : std::move(p);
    m_etat.hBitmap = hBitmap;
    return true;
}

void CDc::Restaure(stETATDC&& etat)
{
    const HBITMAP hBitmap = m_etat.hBitmap, hAncien = etat.hBitmap;
    m_etat = std::move(etat);
    // The state must name the bitmap really selected. The present handle is put back first, and
    // bSelectionneBitmap changes it only if it succeeds.
    m_etat.hBitmap = hBitmap;
    if (hAncien != hBitmap) bSelectionneBitmap(hAncien); // the bitmap may be gone, or selected elsewhere by now
    // Clip and mapping are derived from the state just replaced.
    m_bClipAJour = false;
    MajRepere();
}

// ---- Mapping ------------------------------------------------------------------------------------

SIZE CDc::tVueEffective() const
{
    // In isotropic mode one side of the viewport shrinks until both axes have the same scale;
    // other modes use it as set. The products are in 64 bits because two LONG values may overflow.
    const SIZE w = m_etat.tFenetre, v = m_etat.tVue;
    if (m_etat.nModeRepere != MM_ISOTROPIC) return v;
    const auto nSigne = [](LONG n, int64_t m) { return static_cast<LONG>(n < 0 ? -m : m); };
    const int64_t wx = std::abs(int64_t{w.cx}), wy = std::abs(int64_t{w.cy}), vx = std::abs(int64_t{v.cx}),
                  vy = std::abs(int64_t{v.cy});
    // A window of 100 x 100 in a viewport of 200 x 100 compares 20000 with 10000, so the width
    // becomes 100. The result is rounded, is at least 1 and keeps its sign, which holds the axis
    // direction. Being here means wy is not zero.
    if (vx * wy > vy * wx) return {nSigne(v.cx, std::max<int64_t>(1, (wx * vy + wy / 2) / wy)), v.cy};
    if (vx * wy < vy * wx) return {v.cx, nSigne(v.cy, std::max<int64_t>(1, (wy * vx + wx / 2) / wx))};
    return v;
}

// Must follow each change to the mapping, since m_tVue and m_bZoom are what the conversions use.
void CDc::MajRepere()
{
    m_tVue = tVueEffective();
    m_bZoom = m_tVue != m_etat.tFenetre;
}

QTransform CDc::transformation() const
{
    // Qt applies the step added last first: minus window origin, times scale, plus viewport origin
    // and DC origin. With window origin 10, scale 2, viewport origin 5 and DC origin 100, x = 30
    // becomes 20, 40, 145.
    QTransform t = QTransform::fromTranslate(m_etat.ptVue.x + m_ptOrigine.x(), m_etat.ptVue.y + m_ptOrigine.y());
    if (m_bZoom) t.scale(double(m_tVue.cx) / m_etat.tFenetre.cx, double(m_tVue.cy) / m_etat.tFenetre.cy);
    return t.translate(-m_etat.ptFenetre.x, -m_etat.ptFenetre.y);
}

// ---- Pixels -------------------------------------------------------------------------------------

void CDc::Ferme()
{
    // The painter ends before its image goes, as QPainter requires. The null pixel pointer makes
    // MajZone fetch everything again.
    m_peintre.reset();
    m_image = QImage();
    m_pPixels = nullptr;
    m_bClipAJour = false;
}

void CDc::MajZone()
{
    if (bFenetre()) {
        // Asks for the zone only when the counter has moved, so preparing for each drawing call
        // stays cheap.
        if (const unsigned nZones = s_nZones; m_nZones != nZones) {
            m_nZones = nZones;
            const CSurface* pAncienne = m_zone.pSurface.get();
            m_zone = m_fnZone();
            m_ptOrigine = m_zone.ptOrigine;
            m_bClipAJour = false;
            // A move on the same surface needs a new origin and clip, but the pixels and painter
            // can stay.
            if (m_zone.pSurface.get() != pAncienne) Ferme();
        }
        const CSurface* pSurface = m_zone.pSurface.get();
        // The same surface may have new memory after a change of size.
        if (pSurface && pSurface->nReallocations() != m_nReallocations) Ferme();
        if (!pSurface || m_pPixels) return;
        m_nReallocations = pSurface->nReallocations();
        m_image = pSurface->image();
    } else {
        if (!m_pBitmap || m_pPixels) return;
        m_image = m_pBitmap->image();
    }
    // An empty image leaves m_pPixels null, which is how the prepare methods learn that there is
    // nothing to draw on.
    if (m_image.isNull()) return;
    m_pPixels = reinterpret_cast<QRgb*>(const_cast<uchar*>(m_image.constBits()));
    // The step between rows counts pixels, because the row pointers are QRgb.
    m_nPas = static_cast<int>(m_image.bytesPerLine() / 4);
    m_rcPixels = m_image.rect();
}

void CDc::MajClip()
{
    m_rgnClip = rgnVisible();
    // The selected clip is stored relative to the DC's origin, so it moves along with the window.
    // Having none sets no limit, while an empty one hides everything.
    if (m_etat.rgnClip) m_rgnClip &= m_etat.rgnClip->translated(m_ptOrigine);
    m_rcClip = m_rgnClip.boundingRect();
    m_bClipAJour = true;
    // The painter has its own copy of the clip, which peintre renews when next asked.
    m_bClipPeintre = false;
}

// For sources: the clip limits writing, not reading, so it is left alone here.
bool CDc::bPrepareLecture()
{
    MajZone();
    return m_pPixels;
}

// Must succeed before any pixel is written or peintre is called; false also covers a clip that
// leaves nothing.
bool CDc::bPrepare()
{
    MajZone();
    if (!m_bClipAJour) MajClip();
    return m_pPixels && !m_rcClip.isEmpty();
}

QRegion CDc::rgnVisible()
{
    MajZone();
    // Cutting to the image keeps the clip inside memory, and the fills that write directly rely on
    // that.
    return bFenetre() ? m_zone.rgnVisible & m_image.rect() : QRegion(m_image.rect());
}

QPainter& CDc::peintre(int nCode)
{
    // One painter serves many calls. Whoever changes its opacity, brush origin or transform must
    // set it back.
    if (!m_peintre) {
        m_peintre.emplace(&m_image);
        m_bClipPeintre = false;
    }
    if (!m_bClipPeintre) {
        // Never without: a painter ignores the region that follows.
        if (m_rgnClip.rectCount() > 1)
            m_peintre->setClipRegion(m_rgnClip);
        else
            m_peintre->setClipRect(m_rcClip);
        m_bClipPeintre = true;
    }
    if (m_peintre->compositionMode() != modeQt(nCode)) m_peintre->setCompositionMode(modeQt(nCode));
    return *m_peintre;
}

std::optional<QRgb> CDc::nCouleurUnie(const QRect& rc) const
{
    const QRect r = rcCommun(rc, m_rcClip);
    // With several clip pieces, pixels between them are not this DC's, so no answer is given.
    if (r.isEmpty() || m_rgnClip.rectCount() > 1) return std::nullopt;
    const QRgb* const pPremiere = pLigne(r.top()) + r.left();
    // Comparing the row with itself one pixel along shows that all neighbours are equal; a row of
    // one pixel passes. The other rows then need only match the first.
    bool bUnie = std::equal(pPremiere, pPremiere + r.width() - 1, pPremiere + 1);
    for (int y = r.top() + 1; bUnie && y <= r.bottom(); ++y)
        bUnie = std::equal(pPremiere, pPremiere + r.width(), pLigne(y) + r.left());
    return bUnie ? std::optional(*pPremiere) : std::nullopt;
}

void CDc::Salit(const QRect& rc)
{
    // DCs on bitmaps have no surface to tell.
    if (m_zone.pSurface) m_zone.pSurface->Salit(rcCommun(rc, m_rcClip));
}

void CDc::Binarise(const QRect& rc)
{
    if (!bMono()) return;
    const QRect r = rc & m_rcClip;
    for (int y = r.top(); y <= r.bottom(); ++y)
        std::transform(pLigne(y) + r.left(), pLigne(y) + r.right() + 1, pLigne(y) + r.left(), nVersMono);
}

// ---- Fills --------------------------------------------------------------------------------------

void CDc::RemplitUni(const QRect& rc, QRgb n, int nCode)
{
    const QRect r = rcCommun(rc, m_rcClip);
    if (r.isEmpty() || nCode == NCODERIEN) return;
    // Copies write straight to memory and so must go through the clip pieces themselves; for other
    // codes the painter does the clipping.
    if (nCode == NCODECOPIE)
        for (const QRect& rcPartie : m_rgnClip) RemplitPixels(rcCommun(r, rcPartie), n);
    else
        peintre(nCode).fillRect(r, QColor::fromRgb(n));
    Salit(r);
}

void CDc::RemplitPixels(const QRect& rc, QRgb n)
{
    if (rc.isEmpty()) return;
    QRgb* const pPremiere = pLigne(rc.top()) + rc.left();
    std::fill_n(pPremiere, rc.width(), n);
    // The first row serves as the model for all the others.
    for (int y = 1; y < rc.height(); ++y)
        std::memcpy(pPremiere + ptrdiff_t{y} * m_nPas, pPremiere, size_t(rc.width()) * 4);
}

// Returns the pattern in the colours that apply now, rebuilt only when the bits or either colour
// change. The reference is to the one cached entry, so a call with another brush overwrites it.
const CDc::stMOTIF& CDc::motif(const CBrosse& brosse)
{
    QRgb nTrait = 0, nFond = 0;
    if (brosse.m_bMotifMono) {
        const bool bHachure = brosse.m_log.lbStyle == BS_HATCHED;
        nTrait = nCouleur(bHachure ? brosse.m_log.lbColor : m_etat.crTexte);
        // Zero stands for a gap between hatch lines, where the destination shows through.
        nFond = bHachure && m_etat.nModeFond == TRANSPARENT ? 0 : nCouleur(m_etat.crFond);
    }
    const qint64 nCle = brosse.m_motif.cacheKey();
    if (m_motif.nCle == nCle && m_motif.nTrait == nTrait && m_motif.nFond == nFond) return m_motif;

    // Alpha is needed only when there are gaps: a line colour but no background. Coloured patterns
    // leave both at zero and get RGB32.
    QImage image =
        brosse.m_motif.convertToFormat(nFond || !nTrait ? QImage::Format_RGB32 : QImage::Format_ARGB32_Premultiplied);
    for (int y = 0; y < image.height(); ++y) {
        auto* pLigne = reinterpret_cast<QRgb*>(image.scanLine(y));
        for (int x = 0; x < image.width(); ++x)
            pLigne[x] = !brosse.m_bMotifMono          ? nCouleur(crDepuisRgb(pLigne[x]))
                        : (pLigne[x] & 0xFFFFFF) == 0 ? nTrait
                                                      : nFond;
    }
    QBrush brosseQt;
    brosseQt.setTextureImage(image);
    return m_motif = {nCle, nTrait, nFond, image, brosseQt};
}

QRgb CDc::nPixelBrosse(const CBrosse& brosse, int x, int y)
{
    if (brosse.m_motif.isNull()) return nCouleur(brosse.m_log.lbColor);
    const QImage& image = motif(brosse).image;
    // The remainder in C++ takes the sign of the dividend: left of the origin, -3 % 8 is -3, and
    // adding 8 gives column 5.
    const auto nReste = [](int n, int nDiviseur) { return (n % nDiviseur + nDiviseur) % nDiviseur; };
    const int xMotif = nReste(x - m_ptOrigine.x() - m_etat.ptBrosse.x, image.width());
    const int yMotif = nReste(y - m_ptOrigine.y() - m_etat.ptBrosse.y, image.height());
    return reinterpret_cast<const QRgb*>(image.constScanLine(yMotif))[xMotif];
}

void CDc::RemplitBrosse(const QRect& rc, const CBrosse& brosse, int nCode)
{
    if (brosse.bNulle()) return;
    if (brosse.m_motif.isNull()) return RemplitUni(rc, nCouleur(brosse.m_log.lbColor), nCode);
    const QRect r = rc & m_rcClip;
    if (r.isEmpty() || nCode == NCODERIEN) return;
    const stMOTIF& st = motif(brosse);
    // SourceOver skips gaps by itself, and without alpha there are none, so the painter can do
    // both cases.
    if (nCode == NCODECOPIE || !st.image.hasAlphaChannel()) {
        QPainter& p = peintre(nCode);
        // The same origin as in nPixelBrosse, so that both ways of drawing line up.
        p.setBrushOrigin(m_ptOrigine + QPoint(m_etat.ptBrosse.x, m_etat.ptBrosse.y));
        p.fillRect(r, st.brosse);
        p.setBrushOrigin(0, 0); // gradients have their own places
    } else {                    // gaps that a raster operation must leave alone
        // A gap pixel is 0 and is skipped; combined as a colour it would change the destination.
        for (const QRect& rcPartie : m_rgnClip& r)
            for (int y = rcPartie.top(); y <= rcPartie.bottom(); ++y)
                for (int x = rcPartie.left(); x <= rcPartie.right(); ++x)
                    if (const QRgb n = nPixelBrosse(brosse, x, y)) pLigne(y)[x] = nCombine(nCode, n, pLigne(y)[x]);
    }
    Salit(r);
}

void CDc::RemplitBrosse(const QRegion& rgn, const CBrosse& brosse, int nCode)
{
    // The pieces of a QRegion do not overlap, so even an exclusive or meets each pixel once.
    for (const QRect& rc : rgn) RemplitBrosse(rc, brosse, nCode);
}

// ---- For windows and painters -------------------------------------------------------------------

HDC hCreeDCFenetre(HWND hWnd, FNZONEDC fnZone)
{
    return fnZone ? static_cast<HDC>(hEnregistre(std::make_shared<CDc>(hWnd, std::move(fnZone)))) : nullptr;
}
void DetruitDCFenetre(HDC hDC)
{
    // Handles of other DCs are left alone.
    if (const CDc* p = pDc(hDC); p && p->bFenetre()) bOublie(hDC);
}

CPeintreDC::CPeintreDC(HDC hDC, eREPERE eRepere) : m_hDC(hDC)
{
    CDc* p = pDc(hDC);
    // Without pixels or visible area m_pPeintre stays null, and the destructor then does nothing.
    if (!p || !p->bPrepare()) return;
    m_pPeintre = &p->peintre();
    // The painter is the DC's own, so the caller's changes are undone by the restore in the
    // destructor.
    m_pPeintre->save();
    if (eRepere == LOGIQUE)
        m_pPeintre->setTransform(p->transformation());
    else
        m_pPeintre->translate(p->ptOrigine());
}
CPeintreDC::~CPeintreDC()
{
    if (!m_pPeintre) return;
    m_pPeintre->restore();
    CDc* p = pDc(m_hDC);
    // What was drawn is not known, so the whole clip is reduced to two colours where needed and
    // reported as changed.
    p->Binarise(p->rcClip());
    p->Salit(p->rcClip());
}

QImage imageDC(HDC hDC)
{
    CDc* p = pDc(hDC);
    return p && p->bPrepareLecture() ? p->vue() : QImage();
}
QPoint ptOrigineDC(HDC hDC)
{
    CDc* p = pDc(hDC);
    // Called for its side effect: it refreshes the origin if the window's zone is out of date.
    if (p) p->bPrepareLecture();
    return p ? p->ptOrigine() : QPoint();
}
QRect rcVersPeripherique(HDC hDC, const RECT& rc)
{
    const CDc* p = pDc(hDC);
    // Takes the DC's origin off again, so the result is relative to the window and not to its
    // surface.
    return p ? p->rc(rc.left, rc.top, rc.right, rc.bottom).translated(-p->ptOrigine()) : QRect();
}
