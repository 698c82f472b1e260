#pragma once
// The ways from one file of a database to another, through its links.

#include "platform/host/interface/project/database.h"

// Of SERVICE_REQUETES, beside its other interfaces.
class IServiceCheminsLiens
{
public:
    // Link by link: the first end is left, the second one reached. Empty when no links lead there; with bVersUn only
    // those count by which a record leads to one other.
    using CChemin = std::vector<stLIENFICHIERS>;
    virtual CChemin tabGetChemin(IAnalyseGenerique& clAnalyse, const CXYString& sDepart, const CXYString& sArrivee,
                                 bool bVersUn) = 0;

protected:
    virtual ~IServiceCheminsLiens() = default;
};
