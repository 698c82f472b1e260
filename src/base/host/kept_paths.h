#pragma once

#include "base/text/shared_text.h"

// As an element in that folder keeps the name of a file: relative wherever both lie in the project, which may move or
// be shared as a whole.
CXYString sCheminGarde(const CXYString& sFichier, const CXYString& sDossier);
// Where that name leads to.
CXYString sCheminDepuisGarde(const CXYString& sFichier, const CXYString& sDossier);
