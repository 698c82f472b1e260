#pragma once

#include "platform/windows/types.h"

class IXStream;

// What the host knows about the files of its elements.
class IServiceFichierHote
{
public:
    virtual ~IServiceFichierHote() = default;

    virtual IXStream* pCreeFlux() = 0;                        // a new stream, without a reference
    virtual int nGetTypeElement(LPCWSTR pszChemin) = 0;       // 0 when the path isn't an element's
    virtual BOOL bExigeNouveauFichier(LPCWSTR pszChemin) = 0; // for an empty path, and a backup copy
    virtual INT_PTR nGetValeur() = 0;
};
