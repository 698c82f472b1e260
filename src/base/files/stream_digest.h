#pragma once
// A 256-bit digest of bytes that come piece by piece, and the objects runtime's table of currency rates.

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

// ---- Currency rates ------------------------------------------------------------------------------------------

struct stTAUXDECHANGE
{
    BYTE tabOctets[16];
};

// Belongs to the objects runtime.
struct stTABLETAUXDECHANGE
{
    DWORD dwReserve;
    const stTAUXDECHANGE* pstTaux;
    WORD wNombre;
    WORD wDefaut;
};

const stTABLETAUXDECHANGE* pGetTableTauxDeChange(HMODULE hObjets); // null when the runtime has none
int nGetNbTauxDeChange(const stTABLETAUXDECHANGE& stTable);
// Index 0xFFFF is the default rate; one beyond the end gives an empty rate. Null for an empty table.
const stTAUXDECHANGE* pGetTauxDeChange(const stTABLETAUXDECHANGE& stTable, WORD wIndice);
