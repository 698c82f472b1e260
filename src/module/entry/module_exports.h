#pragma once
// The module's exported functions, as its host finds them by name in "kxfen.dll". They are called on the host's
// user-interface thread only.

#include "platform/mfc/collections.h"

class IGestionnaireComposantes;

constexpr int VERSION_COMMANDES = 119;

// Codes of "Execution".
constexpr int EXECUTION_SERVICE = 3053; // what the caller's own "Execution" answers: its services by number
constexpr int EXECUTION_DEBUT = 3985;   // stDEBUTEXECUTION; 0 refuses, all else answers 1
constexpr int EXECUTION_FIN = 4875;     // once for each start
constexpr int EXECUTION_TEXTE = 4878;   // IEnvironnementLangage: the language of texts from now on

// Services that the caller's "Execution" is asked for; 0 for those that it doesn't have.
enum eSERVICELANGAGE
{
    SERVICELANGAGE_FABRIQUE = 7,       // IGestionnaireComposantes: objects by name
    SERVICELANGAGE_NIVEAU = 8,         // a number: how new its interfaces are
    SERVICELANGAGE_EXECUTION = 9,      // IExecutionLangage
    SERVICELANGAGE_ENVIRONNEMENT = 12, // IEnvironnementLangage
    SERVICELANGAGE_TEXTE = 13,         // IGestionnaireTexte
};

struct stDEBUTEXECUTION
{
    HMODULE hAppelant = nullptr; // the module whose "Execution" lends the services; null for none
    INT_PTR nValeur1 = 0, nValeur2 = 0;
    IGestionnaireComposantes* pclFabrique = nullptr; // instead of the caller's service
};

// Codes of "CommandeComposante".
constexpr int COMPOSANTE_CROCHETCHAINES = 2; // PFNCROCHETCHAINES of resource_strings.h
constexpr int COMPOSANTE_CHAINE = 3;         // stDEMANDECHAINE

struct stDEMANDECHAINE
{
    DWORD dwReserve;
    UINT nId;
    LPWSTR pszTampon;
    int nTaille;
    int nLongueur; // the answer, 0 without such a text
};

extern "C" {
int nGetVersionCmd();
void InitCmd(CPtrArray* ptabModules); // appends a new module object, an IModuleEditeur that the host owns
int CommandeComposante(int nCode, void* pParametre);
INT_PTR Execution(int nCode, INT_PTR nParametre);
}
