#pragma once
// What a host with other editors does for a paste. Its application object implements it, or doesn't.

#include "base/text/shared_text.h"

#include <memory>

class IKXGroup;

class IColleHote
{
public:
    // The group's controls for a window of the target kind, from an element of another type; null when it can't.
    virtual std::unique_ptr<IKXGroup> pConvertitGroupe(int nTypeSource, int nTypeCible, IKXGroup& clGroupe) = 0;
    virtual void ColleGroupe(IKXGroup& clGroupe) = 0; // of which a window has no use
    // May bring a dropped file into the folder, and tell its new path. False refuses it.
    virtual bool bVerifieFichierPourProjet(CXYString& sChemin, const CXYString& sRepertoire) = 0;

protected:
    virtual ~IColleHote() = default;
};

// Brings what is pasted from another project.
class IApporteElements
{
public:
    // The element that has this file there is copied into the open project, with what it needs, unless that has it:
    // under which name and where, and whether it holds the same there. False for a file that is in reach as it is.
    virtual bool bApporteElement(CXYString& sNom, CXYString& sChemin, bool& bMemeVersion) = 0;

protected:
    virtual ~IApporteElements() = default;
};
