#include "base/containers/crc32.h"

#include <array>

namespace {
// Row k holds the sums of a byte with k zero bytes behind it, so that eight bytes go in one step.
using CTableCRC = std::array<std::array<DWORD, 256>, 8>;

constexpr CTableCRC clFaitTable()
{
    CTableCRC tab{};
    for (DWORD n = 0; n < 256; ++n) {
        DWORD nSomme = n;
        for (int nBit = 0; nBit < 8; ++nBit) nSomme = (nSomme >> 1) ^ (nSomme & 1 ? 0xEDB88320 : 0);
        tab[0][n] = nSomme;
    }
    for (size_t k = 1; k < tab.size(); ++k)
        for (DWORD n = 0; n < 256; ++n) tab[k][n] = (tab[k - 1][n] >> 8) ^ tab[0][tab[k - 1][n] & 0xFF];
    return tab;
}
constexpr CTableCRC s_tabCRC = clFaitTable();
} // namespace

DWORD nCalculeCRC32(const void* pOctets, int nTaille)
{
    const BYTE* p = static_cast<const BYTE*>(pOctets);
    DWORD nSomme = 0xFFFFFFFF;
    for (; nTaille >= 8; nTaille -= 8, p += 8) {
        DWORD nSuite = 0;
        for (int k = 0; k < 4; ++k) {
            nSuite ^= s_tabCRC[7 - k][(nSomme ^ p[k]) & 0xFF] ^ s_tabCRC[3 - k][p[k + 4]];
            nSomme >>= 8;
        }
        nSomme = nSuite;
    }
    for (; nTaille > 0; --nTaille) nSomme = s_tabCRC[0][(nSomme ^ *p++) & 0xFF] ^ (nSomme >> 8);
    return ~nSomme;
}
