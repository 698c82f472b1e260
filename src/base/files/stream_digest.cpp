#include "base/files/stream_digest.h"

#include <algorithm>
#include <bit>
#include <cstring>

namespace {
constexpr ULONGLONG ullMULTIPLICATEUR = 0x9E3779B97F4A7BB9;
constexpr int nROTATION_FIN = 29;

ULONGLONG ullMot(const BYTE* pOctets)
{
    ULONGLONG ull;
    std::memcpy(&ull, pOctets, sizeof ull);
    return ull;
}

void Mele(ULONGLONG& ullVoie, ULONGLONG ullValeur, int nRotation)
{
    ullVoie = (std::rotl(ullVoie, nRotation) + ullVoie) * ullMULTIPLICATEUR + ullValeur;
}

void MeleBloc(std::array<ULONGLONG, 4>& tabVoies, const BYTE* pOctets)
{
    constexpr int tabRotations[] = {29, 31, 33, 35};
    for (int i = 0; i < 4; ++i) Mele(tabVoies[i], ullMot(pOctets + 8 * i), tabRotations[i]);
}

// Spreads each bit over the whole word.
ULONGLONG ullDisperse(ULONGLONG ull)
{
    ull = (ull ^ ull >> 33) * 0xFF51AFD7ED558CCD;
    ull = (ull ^ ull >> 33) * 0xC4CEB9FE1A85EC53;
    return ull ^ ull >> 33;
}
} // namespace

void InitialiseEmpreinte256(stEmpreinte256& stEtat, ULONGLONG ullGraine)
{
    stEtat = {};
    stEtat.ullGraine = ullGraine;
    stEtat.tabVoies.fill(ullGraine * ullMULTIPLICATEUR);
}

void AjouteEmpreinte256(stEmpreinte256& stEtat, const void* pOctets, size_t nNombre)
{
    constexpr size_t nBLOC = 32;
    const BYTE* p = static_cast<const BYTE*>(pOctets);
    if (stEtat.dwAttente > 0) {
        const size_t n = std::min(nNombre, nBLOC - stEtat.dwAttente);
        std::copy_n(p, n, stEtat.tabAttente.begin() + stEtat.dwAttente);
        stEtat.dwAttente += static_cast<DWORD>(n);
        if (stEtat.dwAttente < nBLOC) return;
        MeleBloc(stEtat.tabVoies, stEtat.tabAttente.data());
        stEtat.dwAttente = 0;
        p += n;
        nNombre -= n;
    }
    for (; nNombre >= nBLOC; p += nBLOC, nNombre -= nBLOC) MeleBloc(stEtat.tabVoies, p);
    std::copy_n(p, nNombre, stEtat.tabAttente.begin());
    stEtat.dwAttente = static_cast<DWORD>(nNombre);
}

std::array<ULONGLONG, 4> TermineEmpreinte256(stEmpreinte256 stEtat)
{
    auto& tabVoies = stEtat.tabVoies;
    const DWORD dwMots = stEtat.dwAttente / 8;
    for (DWORD i = 0; i < dwMots; ++i) Mele(tabVoies[i], ullMot(&stEtat.tabAttente[8 * i]), nROTATION_FIN);
    if (const DWORD dwReste = stEtat.dwAttente % 8) {
        BYTE tabReste[8] = {};
        std::copy_n(&stEtat.tabAttente[8 * dwMots], dwReste, tabReste);
        Mele(tabVoies[3], ullMot(tabReste), nROTATION_FIN);
    }
    for (ULONGLONG& ull : tabVoies) ull ^= stEtat.ullGraine;

    const ULONGLONG ullSomme = tabVoies[0] + tabVoies[1] + tabVoies[2] + tabVoies[3];
    std::array<ULONGLONG, 4> tab{ullDisperse(ullSomme), ullDisperse(tabVoies[1] + ullSomme),
                                 ullDisperse(tabVoies[2] + ullSomme), ullDisperse(tabVoies[3] + ullSomme)};
    tab[0] += tab[1] + tab[2] + tab[3];
    for (int i = 1; i < 4; ++i) tab[i] += tab[0];
    return tab;
}
