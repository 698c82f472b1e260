#pragma once

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

class IPiloteCommande;

// Runs the lines of an automation script in an editor module. The module makes one when the host asks for it.
class IPiloteEditeur : public CKXUnknown
{
public:
    virtual int nGetVersionPilote() = 0;
    virtual LPCWSTR pszGetNomModule() = 0;
    virtual LPCWSTR pszGetVersionModule() = 0;

    // What went wrong is told to the host's automation service.
    virtual bool bExecuteCommande(IPiloteCommande& clCommande) = 0;
    virtual int nEvalueTest(IPiloteCommande& clTest) = 0;
    virtual bool bActiveDocument(IPiloteCommande& clCommande) = 0; // by its title, the first parameter
    virtual bool bListeCommandes() = 0;                            // of all that it understands
};
