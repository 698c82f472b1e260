#pragma once
// Fields of stored formats beside those of the buffer itself. Readers throw CErreurLectureBuffer at the end of the
// content.

#include "base/buffers/serialisation_buffer.h"

// 64-bit numbers, such as identifiers and dates.
inline void EcritEntier64(CKXBuffer& clBuffer, std::uint64_t qw)
{
    clBuffer.pEcritPaireEntiers(static_cast<DWORD>(qw), static_cast<DWORD>(qw >> 32));
}
inline std::uint64_t qwLitEntier64(CKXBuffer& clBuffer)
{
    DWORD dwBas, dwHaut;
    clBuffer.pLitPaireEntiers(dwBas, dwHaut);
    return static_cast<std::uint64_t>(dwHaut) << 32 | dwBas;
}

// The offset after a sized block that must be there whole.
inline DWORD nLitBlocEntier(CKXBuffer& clBuffer)
{
    const DWORD nTaille = clBuffer.LitEntier<DWORD>();
    if (nTaille < sizeof nTaille) throw CErreurLectureBuffer();
    clBuffer.VerifieLecture(nTaille - sizeof nTaille);
    return clBuffer.nGetPosition() + nTaille - static_cast<DWORD>(sizeof nTaille);
}
