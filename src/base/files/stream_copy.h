#pragma once

#include "platform/windows/types.h"

#include <algorithm>
#include <memory>

// Copies from the source's position into the target, for any two objects with the operations of a stream.
// A negative size means everything left; a source that ends earlier ends the copy.
template <class S, class C>
int nCopieOctets(S& clSource, C& clCible, LONGLONG llTaille, DWORD dwBloc)
{
    if (llTaille < 0) {
        const LONGLONG llTotal = clSource.nGetTaille();
        if (llTotal < 0) return 0;
        llTaille = std::max<LONGLONG>(llTotal - static_cast<LONGLONG>(clSource.nGetPosition()), 0);
    }
    const auto pBloc = std::make_unique_for_overwrite<BYTE[]>(dwBloc);
    while (llTaille > 0) {
        const auto dwDemande = static_cast<DWORD>(std::min<LONGLONG>(llTaille, dwBloc));
        DWORD dwLus = 0;
        if (!clSource.nLit(pBloc.get(), dwDemande, &dwLus) || !clCible.nEcrit(pBloc.get(), dwLus)) return 0;
        if (dwLus < dwDemande) break;
        llTaille -= dwLus;
    }
    return 1;
}
