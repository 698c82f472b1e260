#pragma once
// Single elements of a window: found as the host names them, and what it asks of them.

#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <cstdint>

class CDocEdite;
class CEBase;
class CObjetFenetre;

// "window" or "window.element"; with an index, a part of that element. Null for a name that stands for nothing.
CEBase* pGetElementQualifie(CObjetFenetre* pclObjet, const CXYString& sNomQualifie, int nIndice = -1);
// Before the host changes it as a step of the document: one that a template brought is overridden.
void SurchargeElementQualifie(CDocEdite& clDoc, const CXYString& sNomQualifie);
CEBase* pChercheElementParIdentifiant(CEBase& clElement, std::uint64_t qwIdentifiant); // itself, or below it

// The language, or the one among the element's that replaces it best; 0 for none.
int nCleAgencementLangue(const CEBase& clElement, int nLangue);
// Leaves out of the rectangle the gaps that belong between the element and its container.
void RetireMargesPositionAuto(CEBase& clElement, RECT& rc);
