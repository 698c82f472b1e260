#pragma once
// What queries and views compute has no declared type. The first rows don't tell it all: sums of amounts may be whole
// by chance, and a query that waits for a parameter has no rows. The items that it is made of tell the rest.

#include "platform/host/analysis/data_sources.h"
#include "platform/host/analysis/query_texts.h"

// The words that make up a column, the type of its first values ("INTEGER", "REAL", or empty for texts and for none),
// and the items of the files that are read.
stRUBRIQUESOURCE stRubriqueCalculee(const std::string& sNom, const std::vector<stMOT>& tabMots,
                                    const std::string& sTypeLu, const std::vector<stRUBRIQUESOURCE>& tabCitees);
