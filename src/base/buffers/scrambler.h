// Makes stored bytes unreadable at a glance. This is no encryption and finds no damage.
#pragma once

#include "platform/windows/types.h"

#include <array>

using CCleCrypt = std::array<BYTE, 16>;

class CCryptHomeMade
{
public:
    void FixeCle(const CCleCrypt& clCle) { m_clCle = clCle; }
    // The first 16 bytes at most; zeros take the place of missing ones.
    void FixeCleOctets(const void* pOctets, DWORD nNombre);
    // A text of code page 1252 gives the same key in its wide and its 8-bit form. Null is the empty text.
    void FixeCleTexte(const char16_t* pszTexte) { m_clCle = DeriveCleTexte(pszTexte); }
    void FixeCleTexteA(const char* pszTexte) { m_clCle = DeriveCleTexteA(pszTexte); }
    const CCleCrypt& GetCle() const { return m_clCle; }

    static CCleCrypt DeriveCle(const void* pOctets, DWORD nNombre);
    static CCleCrypt DeriveCleTexte(const char16_t* pszTexte);
    static CCleCrypt DeriveCleTexteA(const char* pszTexte);

    // In place; the length stays. Without a key given, the own one counts.
    void Crypte(void* pBloc, DWORD nTaille, const CCleCrypt* pclCle = nullptr) const;
    void Decrypte(void* pBloc, DWORD nTaille, const CCleCrypt* pclCle = nullptr) const;

private:
    CCleCrypt m_clCle{};
};
