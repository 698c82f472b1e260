#pragma once
// A sized block behind an element's buffer that holds one flag. Formats before 11 lack the size, revision 0 of the
// element's type lacks the flag.

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"

inline void EcritBlocIndicateur(CKXBuffer& clBuffer, bool bIndicateur)
{
    const DWORD nBloc = clBuffer.nDebutBlocTaille();
    clBuffer.EcritEntier(bIndicateur ? 1 : 0);
    clBuffer.nFinBlocTaille(nBloc);
}

inline void LitBlocIndicateur(CKXBuffer& clBuffer, WORD wVersion, bool& bIndicateur)
{
    constexpr BYTE VERSION_AVEC_BLOCS = 11;
    const DWORD nFin = LOBYTE(wVersion) >= VERSION_AVEC_BLOCS ? nLitBlocEntier(clBuffer) : 0;
    if (HIBYTE(wVersion) >= 1) bIndicateur = clBuffer.LitEntier();
    if (nFin) clBuffer.SePositionne(nFin);
}
