#pragma once

// Where the rows of a control come from: PROP_ATTSOURCEREMPLISSAGE.
enum eSOURCECONTENU : int
{
    SOURCE_PROGRAMME = 0,
    SOURCE_FICHIERDIRECT = 1, // a file or a query that is read while it is shown
    SOURCE_FICHIERMEMOIRE = 2,
    SOURCE_VARIABLE = 3,
};
constexpr bool bSourceFichier(int nSource)
{
    return nSource == SOURCE_FICHIERDIRECT || nSource == SOURCE_FICHIERMEMOIRE;
}
