#pragma once
// Queries follow files and items that take another name.

#include "base/text/shared_text.h"

#include <optional>
#include <string>

class CBaseSqlite;

// The base is the one in which things still have their former names. None when the query doesn't read what is renamed,
// or can't be read itself.
std::optional<std::string> sRenommeDansRequete(CBaseSqlite& clBase, const std::string& sSql, const CXYString& sAncien,
                                               const CXYString& sNouveau);
