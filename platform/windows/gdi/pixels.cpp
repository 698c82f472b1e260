/*
 * Lends out blocks of pixels and keeps up to four that were given back for the next request of the
 * same size. pPrendPixels looks in the reserve before it allocates, and stRENDPIXELS puts a block
 * there or frees it; both reach the reserve under its lock. Blocks too small or too large bypass
 * it.
 */
#include "platform/windows/gdi/pixels.h"

#include <algorithm>
#include <iterator>
#include <mutex>
#include <new>
#include <numeric>
#include <utility>

namespace {
constexpr std::size_t NGARDEMIN = 1 << 16, NGARDEMAX = 1 << 24; // pixels of a block worth keeping
constexpr std::size_t NTOTALMAX = 1 << 25;                      // of all that are kept

// Lives as long as the process: the last images go after everything else.
struct stRESERVE
{
    std::mutex verrou;
    tPIXELS::pointer tabPixels[4] = {};
    std::size_t tabNombres[4] = {};
    std::size_t nSuivant = 0; // the one that gives way
};

stRESERVE& stReserve()
{
    static stRESERVE& st = *new stRESERVE;
    return st;
}

bool bGarde(std::size_t nNombre) { return nNombre >= NGARDEMIN && nNombre <= NGARDEMAX; }
} // namespace

// The pixels hold anything at first, even those of an earlier image. Null when memory runs out.
tPIXELS pPrendPixels(std::size_t nNombre)
{
    if (bGarde(nNombre)) {
        stRESERVE& st = stReserve();
        const std::lock_guard garde(st.verrou);
        const auto it = std::find(std::begin(st.tabNombres), std::end(st.tabNombres), nNombre);
        if (it != std::end(st.tabNombres)) {
            *it = 0;
            return tPIXELS(std::exchange(st.tabPixels[it - st.tabNombres], nullptr), {nNombre});
        }
    }
    return tPIXELS(new (std::nothrow) QRgb[nNombre], {nNombre});
}

void stRENDPIXELS::operator()(QRgb* pPixels) const
{
    if (bGarde(nNombre)) {
        stRESERVE& st = stReserve();
        const std::lock_guard garde(st.verrou);
        const auto it = std::find(std::begin(st.tabNombres), std::end(st.tabNombres), 0u);
        const std::size_t n =
            it != std::end(st.tabNombres) ? it - st.tabNombres : st.nSuivant++ % std::size(st.tabNombres);
        // Without the block about to be replaced. Others of 24 million pixels together leave room
        // for 9 million, not for 10.
        const std::size_t nAutres =
            std::accumulate(std::begin(st.tabNombres), std::end(st.tabNombres), std::size_t{0}) - st.tabNombres[n];
        if (nAutres + nNombre <= NTOTALMAX) {
            st.tabNombres[n] = nNombre;
            // Leaves the block that gave way, or null, for the delete below.
            std::swap(pPixels, st.tabPixels[n]);
        }
    }
    delete[] pPixels;
}

QImage imageReserve(QSize taille, QImage::Format eFormat)
{
    if (taille.isEmpty()) return QImage(taille, eFormat);
    tPIXELS pPixels =
        pPrendPixels(static_cast<std::size_t>(taille.width()) * static_cast<std::size_t>(taille.height()));
    if (!pPixels) return {};
    // Goes with the last copy of the image, which calls the function below.
    auto* pGarde = new tPIXELS(std::move(pPixels));
    return QImage(
        reinterpret_cast<uchar*>(pGarde->get()), taille.width(), taille.height(), taille.width() * 4, eFormat,
        [](void* p) { delete static_cast<tPIXELS*>(p); }, pGarde);
}
