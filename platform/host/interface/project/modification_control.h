#pragma once

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <span>

class CXError;

// State of a file that is under no source control; of others, one of these bits says that the user may write.
constexpr DWORD ETATSOURCE_NONGERE = 0xF0000000;
constexpr DWORD ETATSOURCE_MODIFIABLE = 0x140;
constexpr DWORD ETATSOURCE_EXTRAIT = 0x40;     // among them: checked out by this user
constexpr DWORD ETATSOURCE_A_AJOUTER = 0x1000; // nobody else has it yet; one of that name may be another's

// Of a change in an open document: what the user did there is lost when the document is read again.
constexpr DWORD MODIFICATION_DOCUMENT = 0x4004;

// Source control, as the editors ask it before a change. The host's environment (service 2) answers.
class IControleModification
{
public:
    // False without a project or a repository, and while source control is off.
    virtual bool bSourceActif() = 0;
    virtual DWORD dwGetEtatSource(const CXYString& sChemin) = 0;
    // The file of the element that the project links to this one; false when there is none.
    virtual bool bGetElementLie(const CXYString& sChemin, CXYString& sCheminLie) = 0;

    // May these files be changed now? The host may ask the user, get the files, and reload or close their documents
    // meanwhile: bRecharge says so.
    virtual bool bAutoriseModification(std::span<const CXYString> tabChemins, DWORD dwOptions, bool& bRecharge) = 0;
    // May this file be changed? Asked before a dialog opens; bArret asks the caller to stop whatever it does.
    virtual bool bPeutModifier(const CXYString& sChemin, bool& bArret) = 0;

    // A document is closed to be read again: true when it is to stay closed, as its element is about to go.
    virtual bool bResteFerme() { return false; }
    // Tells the user why a file can't be written, in its own way; false leaves that to the caller.
    virtual bool bAfficheRefus(const CXError& /*clErreur*/) { return false; }

protected:
    virtual ~IControleModification() = default;
};
