#pragma once
// Elements take a place in the order of the keyboard that others had.

#include "modifications/common/selected_elements.h"

class CDocEdite;

// The elements come together, in their own order, just before a control that lies beside them. If that control has no
// place, they keep theirs.
void PlaceAvantDansOrdre(CDocEdite& clDoc, std::span<CEBase* const> tabElements, const CEBase& clSuivant);

// What is made of elements is reached where the first of them is. To be called while they still lie beside it.
void PrendPlaceDansOrdre(CDocEdite& clDoc, CEBase& clNouveau, std::span<CEBase* const> tabElements);

// Copies, in the order in which they came, are reached in that of their originals, whose numbers come with them.
struct stNUMEROLU
{
    CEBase* pclCopie;
    int nNumero;
};
void GardeOrdreDesOriginaux(std::vector<stNUMEROLU> tabCopies);
