#pragma once

#include "platform/windows/types.h"

class IEdModuleTarget;
class IHoteModule;
class IPiloteEditeur;

constexpr int RAISON_FINHOTE = 3; // the host ends

// An editor module, as the host drives it. The module's export "InitCmd" appends one, as this interface, to the host's
// array of modules (a CPtrArray); the host deletes it before it unloads the module. When it is a command target too,
// the host offers it the commands that no document took.
class IModuleEditeur
{
public:
    virtual ~IModuleEditeur() = default;

    virtual int nGetVersionCmd() = 0;

    // The three steps of its start, in this order. False refuses: the host shuts it down again.
    virtual bool bChargeModule(IHoteModule& clHote) = 0;
    virtual bool bInitialiseModule() = 0;
    virtual bool bInitialiseApresChargement() = 0; // when all modules are initialised
    virtual void TermineModule(int nRaison) = 0;

    // Objects by code. The first keeps what it gives; the second gives a reference.
    virtual void* GetInterfaceParCode(int nCode) = 0;
    virtual void* pGetObjetParCode(int nCode) = 0;
    virtual IEdModuleTarget* pGetInterfaceModule(int nVersion) = 0;
    virtual IPiloteEditeur* pCreePilotage(int nOption) = 0; // the caller releases it; null without documents to drive

    virtual void NotifieExecutionTest(bool bDebut) = 0;
    virtual void NotifieModule(int nCode, int nParametre, void** ppObjet) = 0;
};
