#pragma once
// Records of a fixed layout, to and from the blocks in which live objects keep them.

#include "base/buffers/growable_buffer.h"
#include "platform/live/interface/appearance.h"

#include <cstring>

// False, and the record as it was, for a block that is too short: one that was never written.
template <class T>
bool bLitBlocStyle(const IBlocStyle& clBloc, T& st)
{
    CSimpleBuffer clOctets;
    clBloc.Lit(clOctets);
    if (clOctets.nGetTaille() < sizeof st) return false;
    std::memcpy(&st, clOctets.pGetDonnees(), sizeof st);
    return true;
}

template <class T>
void EcritBlocStyle(IBlocStyle& clBloc, const T& st)
{
    clBloc.Ecrit(CSimpleBuffer(&st, sizeof st));
}
