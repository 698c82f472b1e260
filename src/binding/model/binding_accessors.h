#pragma once
// The texts by which an element is bound: its link, the file that it browses, the items that it shows and stores.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <span>
#include <string>
#include <utility>
#include <vector>

class CEBase;

// Wherever they name that file, item or variable, or something below it. Answers whether they did.
bool bRenommeDansLiaisons(CEBase& clElement, const CXYString& sAncien, const CXYString& sNouveau);
// The same without writing: the properties that would change, and their new values.
std::vector<std::pair<int, CAny>> tabRenommeLiaisons(CEBase& clElement, const CXYString& sAncien,
                                                     const CXYString& sNouveau);
// The same for bindings to what is about to go: those that name one of these, or something below it, are cleared.
std::vector<std::pair<int, CAny>> tabSupprimeLiaisons(CEBase& clElement, std::span<const CXYString> tabNoms);

// What each of its bindings names, as "file", "file.item" or ":variable".
struct stLIAISONELEMENT
{
    int nPropriete;
    std::vector<std::u16string> tabNoms;
};
std::vector<stLIAISONELEMENT> tabGetLiaisonsElement(CEBase& clElement);
