#pragma once

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"

#include <vector>

// Who uses what among the elements of the project.
class IUtilisationsHote : public IObjetHote
{
public:
    virtual int nGetVersion() = 0;
    virtual int nGetEtat() = 0; // 0: ready; 1 to 3: still looking
    virtual std::vector<CXYString> tabGetUtilisateurs(const CXYString& sElement) = 0;
};

// Another interface of the same service.
class IReferencesCodeHote
{
public:
    // How often the code of the project names a part of an element: "FEN_Client.Saisies".
    virtual int nGetNbReferences(const CXYString& sNomComplet, int nType) = 0;

protected:
    virtual ~IReferencesCodeHote() = default;
};

// The same service tells those who make the editor itself from its users. Versions up to 93 lack it.
class IModeInterne
{
public:
    virtual bool bModeInterne() = 0;

protected:
    ~IModeInterne() = default;
};
