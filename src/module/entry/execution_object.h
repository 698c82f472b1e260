#pragma once
// The module's part in programs of the language that run: it begins with the first one and ends with the last.

#include "module/entry/module_exports.h"

class IGestionnaireComposantes;

// What a module does at the moments of a run. This one has nothing to do at most of them; a module with more derives
// its own.
class CBaseExecutionDLL
{
public:
    virtual ~CBaseExecutionDLL() = default;

    // Asks the caller for its services. False when it has no such export.
    bool bInitialiseDepuisModule(HMODULE hAppelant, IGestionnaireComposantes* pclFabrique);

    virtual bool bInitialise() { return true; }
    virtual void DebutUtilisation(INT_PTR /*nValeur1*/, INT_PTR /*nValeur2*/) {} // each time that a use begins
    virtual void FinUtilisation() {}                                             // when the last use has ended
    virtual void Commande4879() {}
    virtual void Commande5684() {}
    virtual void Commande5864() {}
    virtual bool bCommande4963(INT_PTR /*nParametre*/) { return true; }
    virtual bool bCommande5238(INT_PTR /*nParametre*/) { return false; }

private:
    HMODULE m_hAppelant = nullptr;
};

// Makes objects by name, as callers lend it; null when none did.
IGestionnaireComposantes* pGetFabriqueObjets();
