#pragma once
// What a host may tell beside the rest of a data file (IFichierGenerique) or of what the code declares
// (IElementGenerique): ask them for it.

#include "base/text/shared_text.h"

#include <vector>

// Whose engine keeps the files.
enum eGENREBASE
{
    BASE_AUTRE = 0,
    BASE_ORBASE = 1, // the development environment's own
};

class IOrganisationHote
{
public:
    virtual std::vector<CXYString> tabGetDossiers() { return {}; } // in which the developer put it, outermost first
    virtual int nGetGenreBase() { return BASE_ORBASE; }

protected:
    virtual ~IOrganisationHote() = default;
};

template <class T>
std::vector<CXYString> tabGetDossiersHote(T* pclQuoi)
{
    auto* pcl = dynamic_cast<IOrganisationHote*>(pclQuoi);
    return pcl ? pcl->tabGetDossiers() : std::vector<CXYString>();
}
