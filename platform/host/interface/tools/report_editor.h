#pragma once

#include "base/text/shared_text.h"

constexpr int SERVICE_ETATS = 8;

// The report editor of a host that has one.
class IServiceEtatsHote
{
public:
    // Makes a report that prints the table, and tells its name; empty when there is none.
    virtual CXYString sCreeEtatSurTable(int nTypeFenetre, const CXYString& sFenetre, const CXYString& sTable,
                                        bool bDansProjet) = 0;

protected:
    virtual ~IServiceEtatsHote() = default;
};
