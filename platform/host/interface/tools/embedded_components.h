#pragma once
// Components of other technologies that windows can embed: ActiveX controls and OLE servers of the machine, and .NET
// assemblies of the project.

#include "base/text/shared_text.h"
#include "platform/host/interface/application/host_object.h"
#include "platform/windows/types.h"

#include <vector>

class CAny;

constexpr int FABRIQUE_ACTIVEX = 101, FABRIQUE_DOTNET = 102, FABRIQUE_OLE = 103,
              FABRIQUE_EXECUTIONHTML = 104; // numbers in the host's factory

struct stCOMPOSANTHOTE
{
    CXYString sNom, sIdentifiant;
};

class IActiveXHote : public IObjetHote
{
public:
    virtual std::vector<stCOMPOSANTHOTE> tabGetControles() = 0;
    // As the machine knows a control that is written another way; empty for an unknown one.
    virtual CXYString sGetIdentifiantInscrit(const CXYString& sIdentifiant) = 0;
    // The control's own pages, on properties as it stores them (null: those of a new one). False when the user gives
    // up.
    virtual bool bEditeProprietes(HWND hParent, const CXYString& sIdentifiant, CAny& clProprietes) = 0;
};

class IAssembliesHote : public IObjetHote
{
public:
    struct stESPACE
    {
        CXYString sNom;
        std::vector<CXYString> tabClasses;
    };
    struct stASSEMBLY
    {
        CXYString sNom, sChemin;
    };
    virtual std::vector<stASSEMBLY> tabGetAssemblies() = 0;                 // the project's
    virtual std::vector<stESPACE> tabGetEspaces(const CXYString& sNom) = 0; // of the assembly with that name
    virtual void AjouteAssembly(HWND hParent) = 0;                          // asks the user which one
};

CXYString sGetNomActiveX(const CXYString& sIdentifiant); // as the machine's list calls it; empty for an unknown one

// One object that a server edits.
class IObjetOLEHote : public IObjetHote
{
public:
    virtual std::vector<stCOMPOSANTHOTE> tabGetServeurs() = 0;
    virtual bool bCree(const CXYString& sServeur) = 0;
    virtual bool bOuvre(const CXYString& sFichier) = 0;
    virtual bool bEdite(HWND hParent) = 0; // false when nothing changed
    virtual bool bSauve(const CXYString& sFichier) = 0;
};

// How the project runs the scripts of its pages, which is one setting for all HTML controls.
class IModeExecutionHote : public IObjetHote
{
public:
    virtual CXYString sGetMode() = 0;
    virtual bool bModifiable() = 0;
    virtual void Edite(HWND hParent) = 0; // asks the user
};
