#pragma once
// What a table shows below each of its rows: the records of another file that belong to it.

#include "base/text/shared_text.h"

#include <vector>

struct stLiaisonDetailLigne
{
    bool bActive = false;
    CXYString sSource{}, sDestination{};   // "file.item" with the same value; empty: the link that the database has
    std::vector<CXYString> tabRubriques{}; // "file.item" to show, in order; empty: the usual ones
};

constexpr const char16_t* LIAISON_DETAIL_AUTO = u"*";

// As tables store it: nothing, the link of the database, or "item<tab>file.item:item,item". Items of the table's own
// file, and those to show, go without their file.
stLiaisonDetailLigne stLitLiaisonDetailLigne(const CXYString& sTexte, const CXYString& sFichierParcouru);
CXYString sEcritLiaisonDetailLigne(const stLiaisonDetailLigne& st, const CXYString& sFichierParcouru);
