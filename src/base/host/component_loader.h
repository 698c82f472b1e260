#pragma once
// Loads the module of the product's objects, and unloads it.

#include "platform/windows/types.h"

class CXError;

// A loaded module and the functions that it exports; those that it doesn't are null.
struct stCOMPOSANTE
{
    HMODULE hModule = nullptr;
    FARPROC pfnQueryProxy = nullptr;
    FARPROC pfnQueryProxyEx = nullptr;
    FARPROC pfnDeclareProxy = nullptr;
    FARPROC pfnCommandeComposante = nullptr;
};

// A module that was refused stays loaded until DechargeComposante.
int bChargeComposante(stCOMPOSANTE& stComposante, CXError* pclErreur, const char16_t* pszRepertoire);
void DechargeComposante(stCOMPOSANTE& stComposante);
// The module's path in the directory, and whether it is there; its bare name without directory.
int CheminComposante(char16_t* pszChemin, const char16_t* pszRepertoire);

// What the module's function answers, 0 when the module doesn't export it.
int nAppelleInitDLL(HMODULE hModule, int nValeur);
int nAppelleTermDLL(HMODULE hModule, int nValeur);

// The module stands for no other: two null pointers and two empty texts.
extern "C" void DeclareProxy(void** ppProxy1, char16_t* pszNom1, void** ppProxy2, char16_t* pszNom2);
