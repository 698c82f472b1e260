#pragma once
// Queries follow files and items that take another name.

#include "base/text/shared_text.h"

#include <string>
#include <utility>
#include <vector>

class CAnalyseSqlite;
class IPartieNommee;

struct stREQUETERENOMMEE
{
    std::string sSql{};                                         // empty: it reads as before
    std::vector<std::pair<CXYString, CXYString>> tabColonnes{}; // items of its answer, by their former and new names
};

// The base still has the former name, or has the new one already. Empty for a query that can't be read.
stREQUETERENOMMEE stRenommeDansRequete(CAnalyseSqlite& clAnalyse, const std::string& sSql, const CXYString& sAncien,
                                       const CXYString& sNouveau);

CXYString sGetSqlRequete(IPartieNommee& clRequete); // of one that an element keeps
