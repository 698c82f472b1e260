#pragma once
// SQLite can't give a column another type: its table is made again around it.

#include <string>
#include <string_view>
#include <vector>

class CBaseSqlite;

bool bTypePossible(std::string_view sType); // "VARCHAR(40)", "DECIMAL(10,2)"
// Within the caller's transaction. Values, keys, indexes and triggers stay.
bool bChangeTypeColonne(CBaseSqlite& clBase, const std::string& sTable, const std::string& sColonne,
                        const std::string& sType, std::string& sAbime);
