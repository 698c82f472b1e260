#pragma once
// What conditional formats say, and what only their properties tell.

#include "base/values/conditional_formats.h"

#include <span>

std::span<const UINT> tabTextesConditionsPredefinies();
std::span<const UINT> tabTextesActionsPredefinies();
UINT nIdTexteOperateur(int nOperateur);                 // 0 for none
CXYString sTextePropriete(int nPropriete, bool bRiche); // "la propriété <Couleur>"; with bRiche its name is bold
CXYString sResumeMiseEnForme(const CMiseEnForme& clRegle, int nType, bool bRiche); // on two lines

bool bCouleursIdentiques(const stTERMEMISEENFORME& stA, const stTERMEMISEENFORME& stB); // of text and background
