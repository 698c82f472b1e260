/*
 * Finds the colour of a series from its number, for charts and for others that colour their parts
 * in turn. The list in the looks comes first; the usual list serves when there are no looks, when
 * they leave the choice to the control, or when their list cannot be read. Both lists start again
 * at their end with another shade, so high numbers get a colour too.
 */
#include "platform/live/drawing/series_colours.h"

#include "base/buffers/buffer_variants.h"
#include "platform/live/interface/series_defaults.h"
#include "platform/live/objects/live_object_impl.h"

#include <cstring>

// After the last colour come the same darker, then lighter, so that many parts can be told apart.
static COLORREF clNuance(COLORREF cl, std::size_t nTour)
{
    // The shades repeat every three rounds: as is, two thirds, halfway to white. A component of
    // 120 becomes 120, 80, 187 and then 120 again.
    const auto nNuance = [nTour](int n) { return nTour % 3 == 0 ? n : nTour % 3 == 1 ? n * 2 / 3 : (n + 255) / 2; };
    return RGB(nNuance(GetRValue(cl)), nNuance(GetGValue(cl)), nNuance(GetBValue(cl)));
}

static COLORREF clUsuelle(std::size_t nSerie)
{
    constexpr std::size_t NB = std::size(COULEURS_SERIES_DEFAUT);
    return clNuance(COULEURS_SERIES_DEFAUT[nSerie % NB], nSerie / NB);
}

std::optional<COLORREF> clSerieDesLooks(const CApparence& clApparence, std::size_t nSerie)
{
    constexpr int COULEURS_DES_LOOKS = 3;
    if (clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES) != COULEURS_DES_LOOKS) return {};
    CAny clCouleurs;
    CXYBuffer clOctets;
    // The last test also guarantees at least one whole colour, without which the remainder below
    // would divide by zero.
    if (!clApparence.bLitAttribut(PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES, 0, clCouleurs) ||
        clCouleurs.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() < int{sizeof(COLORREF)})
        return clUsuelle(nSerie);
    COLORREF clSerie;
    const std::size_t nNb = clOctets.nGetLongueur() / sizeof clSerie;
    // Copied byte by byte, since the buffer need not be aligned for a COLORREF.
    std::memcpy(&clSerie, static_cast<const BYTE*>(clOctets.pGetDonnees()) + nSerie % nNb * sizeof clSerie,
                sizeof clSerie);
    return clNuance(clSerie, nSerie / nNb);
}

COLORREF nGetTeinte(const CObjetVivant& cl, std::size_t nSerie)
{
    const auto clApparence = CApparence::clDe(cl);
    const auto clSerie = clApparence ? clSerieDesLooks(*clApparence, nSerie) : std::nullopt;
    return clSerie ? *clSerie : clUsuelle(nSerie);
}
