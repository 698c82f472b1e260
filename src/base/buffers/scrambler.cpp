#include "base/buffers/scrambler.h"

#include "platform/windows/text.h"

#include <algorithm>
#include <bit>
#include <cstring>
#include <string>

// Stored files depend on every constant and every step here.
namespace {
constexpr CCleCrypt s_clCleDepart = {0x3D, 0xA6, 0x51, 0xC8, 0x17, 0xEB, 0x72, 0x9C,
                                     0x04, 0xB9, 0x6E, 0xD3, 0x28, 0xF5, 0x8A, 0x47};
constexpr BYTE s_nAjustement = 0x5B;

// The key's four words summed, and the halves of the sum.
BYTE nSommeCle(const CCleCrypt& clCle)
{
    DWORD nSomme = 0;
    for (size_t n = 0; n < clCle.size(); n += 4) {
        DWORD nMot;
        std::memcpy(&nMot, &clCle[n], 4);
        nSomme += nMot;
    }
    return static_cast<BYTE>((nSomme >> 16) + nSomme);
}
} // namespace

void CCryptHomeMade::FixeCleOctets(const void* pOctets, DWORD nNombre)
{
    m_clCle = {};
    if (nNombre > 0) std::memcpy(m_clCle.data(), pOctets, std::min<size_t>(nNombre, m_clCle.size()));
}

CCleCrypt CCryptHomeMade::DeriveCle(const void* pOctets, DWORD nNombre)
{
    CCleCrypt clCle = s_clCleDepart;
    const BYTE* p = static_cast<const BYTE*>(pOctets);
    for (DWORD n = 0; n < nNombre; ++n) {
        BYTE& nOctet = clCle[n % 16];
        nOctet = static_cast<BYTE>(std::rotl(static_cast<BYTE>(nOctet ^ p[n]), 3) + clCle[(n + 15) % 16]);
    }
    return clCle;
}

CCleCrypt CCryptHomeMade::DeriveCleTexte(const char16_t* pszTexte)
{
    const std::u16string sTexte = pszTexte ? pszTexte : u"";
    const std::string sTexte8 = s8Bits(sTexte, 1252);
    if (sLarge(sTexte8, 1252) == sTexte) return DeriveCle(sTexte8.data(), static_cast<DWORD>(sTexte8.size()));
    return DeriveCle(sTexte.data(), static_cast<DWORD>(sTexte.size() * 2));
}

CCleCrypt CCryptHomeMade::DeriveCleTexteA(const char* pszTexte)
{
    return DeriveCle(pszTexte, pszTexte ? static_cast<DWORD>(std::strlen(pszTexte)) : 0);
}

void CCryptHomeMade::Crypte(void* pBloc, DWORD nTaille, const CCleCrypt* pclCle) const
{
    const CCleCrypt& clCle = pclCle ? *pclCle : m_clCle;
    BYTE* p = static_cast<BYTE*>(pBloc);
    if (nTaille == 0) return;
    if (nTaille == 1) {
        *p = static_cast<BYTE>(*p + s_nAjustement) ^ nSommeCle(clCle);
        return;
    }
    // Step n changes byte n by its neighbour and its mirror, then the mirror by the new byte n. In the middle of an odd
    // length both are one byte, and a constant stands for the other.
    p[0] = static_cast<BYTE>(p[0] + p[nTaille - 1]) ^ clCle[15];
    for (DWORD n = 1; n < nTaille; ++n) {
        BYTE& nOctet = p[n];
        BYTE& nMiroir = p[nTaille - 1 - n];
        const bool bMilieu = &nOctet == &nMiroir;
        nOctet = static_cast<BYTE>(nOctet + p[n - 1] + (bMilieu ? s_nAjustement : nMiroir)) ^ clCle[n % 16];
        nMiroir = static_cast<BYTE>(nMiroir + (bMilieu ? s_nAjustement : nOctet)) ^ clCle[15 - n % 16];
    }
}

void CCryptHomeMade::Decrypte(void* pBloc, DWORD nTaille, const CCleCrypt* pclCle) const
{
    const CCleCrypt& clCle = pclCle ? *pclCle : m_clCle;
    BYTE* p = static_cast<BYTE*>(pBloc);
    if (nTaille == 0) return;
    if (nTaille == 1) {
        *p = static_cast<BYTE>((*p ^ nSommeCle(clCle)) - s_nAjustement);
        return;
    }
    for (DWORD n = nTaille - 1; n > 0; --n) {
        BYTE& nOctet = p[n];
        BYTE& nMiroir = p[nTaille - 1 - n];
        const bool bMilieu = &nOctet == &nMiroir;
        nMiroir = static_cast<BYTE>((nMiroir ^ clCle[15 - n % 16]) - (bMilieu ? s_nAjustement : nOctet));
        nOctet = static_cast<BYTE>((nOctet ^ clCle[n % 16]) - p[n - 1] - (bMilieu ? s_nAjustement : nMiroir));
    }
    p[0] = static_cast<BYTE>((p[0] ^ clCle[15]) - p[nTaille - 1]);
}
