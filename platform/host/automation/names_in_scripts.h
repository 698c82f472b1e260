#pragma once
// Names that tests and macros hold: in quotes, "FEN_A" or "FEN_A.BTN_OK", and as a recorded selection has them,
// TEXT(BTN_OK,SAI_Nom).

#include "base/text/code_names.h"

// An element of the project.
std::u16string sRenommeDansTests(const std::u16string& sTests, const CXYString& sAncien, const CXYString& sNouveau);

// A part of one. The script may leave out the window that it works in: the one in front when it begins, which may be
// unknown, until it opens or makes another.
std::u16string sRenommeDansScript(const std::u16string& sScript, const stPARTIERENOMMEE& st,
                                  std::u16string sFenetreAuDebut);
