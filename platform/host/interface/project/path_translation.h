#pragma once

class CXYString;

// Where a file that an element names lies once the element has moved. Part of service 2.
class ITraductionChemins
{
public:
    // The folder is the element's former one, the destination its new file. False: the file keeps its name.
    virtual bool bTraduitChemin(CXYString& sFichier, const CXYString& sRepertoire, const CXYString& sDestination) = 0;

protected:
    ~ITraductionChemins() = default;
};
