#pragma once
// What the text of a statement tells, and the database doesn't.

#include <string>
#include <string_view>
#include <vector>

bool bMemeMot(std::string_view a, std::string_view b);

struct stMOT
{
    std::size_t nDebut = 0, nFin = 0;
    int nProfondeur = 0; // of parentheses
    std::string sTexte;
};

// Words, quoted names, and single signs; blanks and comments are passed over.
std::vector<stMOT> tabGetMots(const std::string& s);

// A column of a query, and the words that make it up.
struct stCOLONNEREQUETE
{
    std::string sNom; // the column's name in the answer; empty without
    std::vector<stMOT> tabMots;
};
// The columns of all queries in a text. Those inside others come first, and that of the text itself last.
std::vector<std::vector<stCOLONNEREQUETE>> tabGetColonnes(const std::string& sSql);

// What a query sorts its rows by.
struct stTRIREQUETE
{
    std::size_t nDebut, nFin; // in the query's text, without collation and direction
    std::string sColonne;     // the column's name or number; empty for what is computed
    bool bCollation;          // the query says itself how texts are compared
    bool bDescendant;
};
std::vector<stTRIREQUETE> tabGetTri(const std::string& sSql);
