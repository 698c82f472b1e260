/*
 * Hands out pixel blocks and keeps up to four freed ones for reuse, so that images of a recurring
 * size needn't go back to the allocator. The deleter carries the block's size, and a mutex guards
 * the slots.
 */
#include "platform/windows/gdi_pixels.h"

#include <algorithm>
#include <iterator>
#include <mutex>
#include <new>
#include <utility>

namespace {
constexpr std::size_t NGARDEMIN = 1 << 16, NGARDEMAX = 1 << 23; // pixels of a block worth keeping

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

tPIXELS pPrendPixels(std::size_t nNombre)
{
    if (bGarde(nNombre)) {
        stRESERVE& st = stReserve();
        const std::lock_guard garde(st.verrou);
        // Only an exact size matches. Pixels are not cleared, whether the block is reused or new;
        // a failed allocation gives null.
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
        // A count of 0 marks a free slot. With none free, slots give way in turn, and the swap
        // leaves the displaced block to be deleted after the lock is released.
        const auto it = std::find(std::begin(st.tabNombres), std::end(st.tabNombres), 0u);
        const std::size_t n =
            it != std::end(st.tabNombres) ? it - st.tabNombres : st.nSuivant++ % std::size(st.tabNombres);
        st.tabNombres[n] = nNombre;
        std::swap(pPixels, st.tabPixels[n]);
    }
    delete[] pPixels;
}
