#pragma once
// Names in a piece of code.

#include "base/text/shared_text.h"

#include <functional>
#include <span>
#include <string>
#include <vector>

// The name that takes the place of one; null keeps it. The answer is read before the next question.
using CNouveauNom = std::function<const CXYString*(const CXYString& sNom)>;

// Texts and comments stay as they are.
std::u16string sRemplaceNoms(const std::u16string& sCode, const CNouveauNom& fNouveau);

// "FEN_A.TABLE_B.COL_C", one name after the other. One that only the running program knows is empty.
using CCheminNom = std::vector<std::u16string>;
CCheminNom tabDecoupeChemin(const std::u16string& sNom); // without indices
std::u16string sJointChemin(const CCheminNom& tabNoms);
// Tells each name in the code, with the place of its last part.
void ParcourtNoms(const std::u16string& sCode,
                  const std::function<void(const CCheminNom& tabNom, std::size_t nDebut)>& f);

// A part of an element of the project that gets another name, or an item or a file of its analysis.
struct stPARTIERENOMMEE
{
    CCheminNom tabAncien; // the element, what holds the part, and the part; a file alone
    std::u16string sNouveau;
    bool bSeule = true; // in the element; else the short name means it only beside it

    std::u16string sAncienComplet() const;
    std::u16string sNouveauComplet() const;
};

// Code that belongs to a part: there the short name is enough. Others say the element first, or what shows it there.
std::u16string sRenommePartie(const std::u16string& sCode, const stPARTIERENOMMEE& st, const CCheminNom& tabIci,
                              std::span<const std::u16string> tabMontrePar = {});
