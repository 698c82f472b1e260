#pragma once
// A 256-bit digest of bytes that come piece by piece.

#include "platform/windows/types.h"

#include <array>

// The same bytes give the same digest, however they are cut into pieces.
struct stEmpreinte256
{
    ULONGLONG ullGraine = 0;
    std::array<ULONGLONG, 4> tabVoies{};
    std::array<BYTE, 32> tabAttente{}; // bytes that don't fill a block yet
    DWORD dwAttente = 0;
};

void InitialiseEmpreinte256(stEmpreinte256& stEtat, ULONGLONG ullGraine);
void AjouteEmpreinte256(stEmpreinte256& stEtat, const void* pOctets, size_t nNombre);
std::array<ULONGLONG, 4> TermineEmpreinte256(stEmpreinte256 stEtat);
