#pragma once

#include "base/text/shared_text.h"

#include <memory>

class CXError;

// Keeps source control informed while an element gets a new file.
class ILienSourceControle
{
public:
    virtual ~ILienSourceControle() = default;

    virtual void Termine(const CXYString& sChemin) = 0; // the file is written
};

// The repository through which people share the elements of a project. The environment (service 2) offers it when it
// works with check-outs. The state of a file is IControleModification's. Elements are told by the path that the project
// knows; after a failure the error says why, or is empty when the user gave up.
class IControleSourceHote
{
public:
    virtual bool bAvecExtractions() { return true; } // the open project has a repository
    // The working copy is the project's own file, which is read-only while it isn't checked out.
    virtual bool bSurPlace() { return false; }

    // Checked out: from then on only this user may write the element, in a working copy of its own.
    virtual bool bExtrait(const CXYString& sChemin, CXYString& sCopie, CXError& clErreur) = 0;
    virtual bool bReintegre(const CXYString& sChemin, const CXYString& sCopie, CXError& clErreur) = 0;
    // Whether the element is checked out by itself when it is first changed.
    virtual bool bExtraitAuChangement(const CXYString& sChemin) = 0;
    // The file is checked out here, or can be: it is still in its place there, and nobody else has it.
    virtual bool bPeutExtraire(const CXYString& /*sChemin*/) { return true; }

    virtual CXYString sGetTexteEtat(const CXYString& /*sChemin*/) { return {}; }     // for the caption of its frames
    virtual int nOuverture(const CXYString& sChemin) = 0;                            // a document on it is opened
    virtual bool bVersionPlusRecente(const CXYString& /*sChemin*/) { return false; } // somebody else checked one in
    virtual CXYString sGetDetenteur(const CXYString& /*sChemin*/) { return {}; } // who checked it out; empty: nobody
    virtual bool bDesAutres(const CXYString& /*sChemin*/) { return false; }      // somebody else has handed it in last
    virtual void Notifie(const CXYString& sChemin, int nValeur) = 0;
    virtual void Ajoute(const CXYString& sChemin) = 0; // a new file of the project
    virtual std::unique_ptr<ILienSourceControle> pCreeLien() = 0;

    // Where elements go that are given to everybody, and the folder from which they can; empty without one.
    virtual CXYString sGetRepertoirePartage() = 0;
    virtual CXYString sGetRepertoireReference() { return sGetRepertoirePartage(); }
    virtual bool bPartage(const CXYString& sNom, CXError& clErreur) = 0;

protected:
    virtual ~IControleSourceHote() = default;
};
