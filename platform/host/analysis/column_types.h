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

// What the columns of a query count or add up, as a column declares it; empty for the others. For queries that give no
// row from which SQLite could tell it.
std::vector<std::string> tabGetTypesCalcules(const std::string& sSql);
