#include "platform/live/drawing/series_colours.h"

#include "base/buffers/buffer_variants.h"
#include "platform/live/interface/series_defaults.h"
#include "platform/live/objects/live_object_impl.h"

#include <cstring>

std::optional<COLORREF> clSerieDesLooks(const CApparence& clApparence, std::size_t nSerie)
{
    constexpr int COULEURS_DES_LOOKS = 3;
    if (clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_MODECOULEURSERIES) != COULEURS_DES_LOOKS) return {};
    CAny clCouleurs;
    CXYBuffer clOctets;
    if (!clApparence.bLitAttribut(PARTIE_DIVERS, ATTRIBUT_COULEURSSERIES, 0, clCouleurs) ||
        clCouleurs.nLitBinaire(&clOctets) != ANY_OK || clOctets.nGetLongueur() < int{sizeof(COLORREF)})
        return COULEURS_SERIES_DEFAUT[nSerie % std::size(COULEURS_SERIES_DEFAUT)];
    COLORREF clSerie;
    const std::size_t nNb = clOctets.nGetLongueur() / sizeof clSerie;
    std::memcpy(&clSerie, static_cast<const BYTE*>(clOctets.pGetDonnees()) + nSerie % nNb * sizeof clSerie,
                sizeof clSerie);
    return clSerie & 0xFFFFFF;
}

COLORREF nGetTeinte(const CObjetVivant& cl, std::size_t nSerie)
{
    const auto clApparence = CApparence::clDe(cl);
    if (const auto clSerie = clApparence ? clSerieDesLooks(*clApparence, nSerie) : std::nullopt) return *clSerie;
    // Then the same darker, and lighter, so that many parts can be told apart.
    const COLORREF clSerie = COULEURS_SERIES_DEFAUT[nSerie % std::size(COULEURS_SERIES_DEFAUT)];
    const auto nNuance = [nTour = nSerie / std::size(COULEURS_SERIES_DEFAUT) % 3](int n) {
        return nTour == 0 ? n : nTour == 1 ? n * 2 / 3 : (n + 255) / 2;
    };
    return RGB(nNuance(GetRValue(clSerie)), nNuance(GetGValue(clSerie)), nNuance(GetBValue(clSerie)));
}
