#pragma once
// Rows of the project's database, for controls that show them while their window is designed.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"

#include <vector>

// Takes the names of files and queries. What isn't 0 is an answer for the caller.
class IConsommateurSources
{
public:
    virtual int nChargeSource(const CXYString& sNom) = 0;
    virtual int nChargeSourceProjet() = 0; // the last one is a query of the project

protected:
    virtual ~IConsommateurSources() = default;
};

class IFournisseurDonnees : public IInterfaceAddRefRelease, public IConsommateurSources
{
public:
    virtual bool bValide() = 0; // false: the database has changed, a new provider is due
    virtual void Active() = 0;
    virtual void Desactive() = 0;

    // The first rows of a source, as texts that a control shows, one for each item; empty without any.
    virtual std::vector<std::vector<CXYString>> tabGetLignes(const CXYString& sSource,
                                                             const std::vector<CXYString>& tabRubriques) = 0;
};
