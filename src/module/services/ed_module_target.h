#pragma once

#include "base/host/editor_interface.h"

class ICloudCmd;
class ICollecteurAudit;
class IMagasinEnvironnement;

// Kinds of things whose interface the host asks for.
enum eCHOSEMODULE
{
    CHOSE_TYPE,    // the number of a kind of element
    CHOSE_ELEMENT, // STInfoExplorateur
    CHOSE_DOCUMENT,
    CHOSE_CADRE,
    CHOSE_VUE,
};

// Why there is no interface.
enum eERREURINTERFACE
{
    INTERFACE_INCONNUE = 1, // the thing isn't this module's
    INTERFACE_SANSDOCUMENT = 2,
    INTERFACE_NONGEREE = 3,
    INTERFACE_INACCESSIBLE = 5, // no way leads from the thing to the interface wanted
};

// An editor module, as the host asks it for interfaces. The host owns the module: nobody counts it.
class IEdModuleTarget : public IEdInterface
{
public:
    int nGetVersionInterface() override { return 7; }
    int nGetIdentifiantInterface() override { return 0; }

    // The thing is a number cast to a pointer, an element record, or an object of the framework. The caller releases
    // the answer. The error may be null.
    virtual IEdInterface* pGetInterfaceObjet(void* pChose, int nGenre, int nIdentifiant, int* pnErreur) = 0;
    virtual int nGetNumeroModule() = 0; // also the module's number in error messages
    virtual int nGetCodeModule() = 0;
    virtual LPCWSTR pszGetNomModule(int nIndice) = 0; // null past the last

    // Which documents are open, and where their frames stand.
    virtual void SauveEnvironnementDocuments(IMagasinEnvironnement&) {}
    virtual void RestaureEnvironnementDocuments(IMagasinEnvironnement&) {}

    // Goes through those that run a remote client's commands, one for each kind of documents: start with 0. The caller
    // releases them; null past the last.
    virtual ICloudCmd* pEnumereCommandesDistantes(int& /*nIndice*/) { return nullptr; }

    virtual void AjouteElementsAuditStatique(ICollecteurAudit&) {} // the checks that it has for the project's audit
};
