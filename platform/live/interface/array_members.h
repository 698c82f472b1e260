#pragma once
// The members of an array share an identifier; what is kept for each of them goes by a key of its own.

#include "platform/live/interface/live_object.h"
#include "platform/windows/text.h"

#include <cstdint>
#include <string_view>

// From the second member on, its index tells it apart.
inline std::uint64_t qwCleVivante(const IObjetVivant& clObjet)
{
    constexpr int PLACE_INDICE = 56;
    const CXYString sNom = clObjet.sGetNom();
    const std::u16string_view s = sNom.sGetChaine();
    const std::size_t nCrochet = s.ends_with(u']') ? s.rfind(u'[') : s.npos;
    const int nIndice = nCrochet == s.npos ? 0 : _wtoi(s.data() + nCrochet + 1);
    const std::uint64_t qwIdentifiant = clObjet.nGetIdentifiant();
    return nIndice > 1 ? qwIdentifiant ^ static_cast<std::uint64_t>(nIndice) << PLACE_INDICE : qwIdentifiant;
}
