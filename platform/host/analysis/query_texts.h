#pragma once
// What the text of a statement tells, and the database doesn't.

#include <string>
#include <string_view>
#include <vector>

bool bMemeMot(std::string_view a, std::string_view b);

struct stMOT
{
    std::size_t nDebut, nFin;
    int nProfondeur; // of parentheses
    std::string sTexte;
};

// Words, quoted names, and single signs; blanks and comments are passed over.
std::vector<stMOT> tabGetMots(const std::string& s);

// What the columns of a query count or add up, as a column declares it; empty for the others. For queries that give no
// row from which SQLite could tell it.
std::vector<std::string> tabGetTypesCalcules(const std::string& sSql);

// What a query sorts its rows by.
struct stTRIREQUETE
{
    std::size_t nDebut, nFin; // in its text, without collation and direction
    std::string sColonne;     // its name or number; empty for what is computed
    bool bCollation;          // it says itself how texts are compared
    bool bDescendant;
};
std::vector<stTRIREQUETE> tabGetTri(const std::string& sSql);
