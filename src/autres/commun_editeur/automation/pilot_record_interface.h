#pragma once

#include "base/containers/reference_counting.h"
#include "platform/windows/types.h"

// What the host's recorder asks an editor about the menu commands that the user gives.
class IPiloteRecordEditeur : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0;
    virtual const char16_t* pszGetModule() = 0;
    // The document runs the command under its own name, so the recorder needn't write it down as a menu command.
    virtual bool bEstCommandeRoutee(UINT nCommande) = 0;
};

// The host's recorder offers it beside IEnregistreurMacro, to the modules that it calls when it begins.
class IPilotesMacro
{
public:
    virtual void DeclarePilote(CTReference<IPiloteRecordEditeur> clPilote) = 0; // until the recording ends

protected:
    virtual ~IPilotesMacro() = default;
};
