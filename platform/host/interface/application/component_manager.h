#pragma once

#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

class CXError;

// Gives components by name.
class IGestionnaireComposantes : public IObjetHote
{
public:
    virtual HMODULE hGetModule() = 0; // the library behind them, null for none of its own
    // Null, with the error filled when there is one, for a name that is unknown or has another version. What the
    // address points to belongs to the name; whoever asks knows it.
    virtual void* pInterroge(LPCWSTR pszNom, int nVersion, CXError* pclErreur) = 0;
    template <class T>
    T* pInterroge(LPCWSTR pszNom, int nVersion, CXError* pclErreur)
    {
        return static_cast<T*>(pInterroge(pszNom, nVersion, pclErreur));
    }
};
