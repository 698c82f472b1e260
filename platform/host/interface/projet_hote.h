#pragma once

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

// A project that the host has open. Its elements keep a reference on it.
class IProjetHote : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() = 0; // of this interface; before 21 there is no choice of form
    virtual CXYString sGetNom() = 0;
    virtual CXYString sGetRepertoire() = 0;
    // The file of an element by its name, empty for one that the project doesn't know.
    virtual CXYString sGetCheminElement(const CXYString& sNom) = 0;
    virtual int nGetFormeElements() = 0; // how their files are written: 1 binary, 2 text
};

// What service 2 says about projects.
class IProjetsHote
{
public:
    virtual IProjetHote* pGetProjetCourant() = 0; // null without one; lent

protected:
    virtual ~IProjetsHote() = default;
};
