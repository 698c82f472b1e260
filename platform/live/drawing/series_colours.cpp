#include "platform/live/drawing/series_colours.h"

#include "base/buffers/buffer_variants.h"

#include <cstring>

std::optional<COLORREF> clSerieDesLooks(const CApparence& clApparence, std::size_t nSerie)
{
    constexpr int COULEURS_DES_LOOKS = 3;
    CAny clCouleurs;
    CXYBuffer clOctets;
    if (clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES) != COULEURS_DES_LOOKS ||
        !clApparence.bLitAttribut(PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES, 0, clCouleurs) ||
        clCouleurs.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() < int{sizeof(COLORREF)})
        return {};
    COLORREF clSerie;
    const std::size_t nNb = clOctets.nGetLongueur() / sizeof clSerie;
    std::memcpy(&clSerie, static_cast<const BYTE*>(clOctets.pGetDonnees()) + nSerie % nNb * sizeof clSerie,
                sizeof clSerie);
    return clSerie & 0xFFFFFF;
}
