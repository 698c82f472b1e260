#pragma once

#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

// The host's settings and named folders, as one thread sees them. A null section is the common one.
// Reading a value that doesn't exist answers false and leaves the output alone.
class IContexteThread : public IObjetHote
{
public:
    virtual void Initialise(LPCWSTR pszModule) = 0;

    virtual BOOL bLitEntierSection(LPCWSTR pszCle, int* pnValeur, LPCWSTR pszSection) = 0;
    virtual BOOL bLitChaineSection(LPCWSTR pszCle, LPWSTR pszValeur, int nTaille, LPCWSTR pszSection) = 0;
    virtual BOOL bLitBinaireSection(LPCWSTR pszCle, void* pValeur, int nTaille, LPCWSTR pszSection) = 0;
    virtual BOOL EcritEntierSection(LPCWSTR pszCle, int nValeur, LPCWSTR pszSection) = 0;
    virtual BOOL EcritChaineSection(LPCWSTR pszCle, LPCWSTR pszValeur, LPCWSTR pszSection) = 0;
    virtual BOOL EcritBinaireSection(LPCWSTR pszCle, const void* pValeur, int nTaille, LPCWSTR pszSection) = 0;
    virtual BOOL SupprimeValeurSection(LPCWSTR pszCle, LPCWSTR pszSection) = 0;

    // The folder of a name such as "Data" or "Project"; buffers hold 261 characters.
    virtual BOOL bGetRepertoire(LPCWSTR pszNom, LPWSTR pszChemin, int nTaille) = 0;
    // Whether the user holds a group-ware right in a project.
    virtual BOOL bLitDroit(LPCWSTR pszDroit, BOOL* pbAccorde, LPCWSTR pszProjet) = 0;
};
