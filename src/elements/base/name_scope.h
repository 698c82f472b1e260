#pragma once

#include "elements/base/selection_base.h"

// Where an element's own name must be unique. A table or a super-control is such a place only for what lies in it.
inline CElementSelection* pPorteeDuNom(CElementSelection& clElement)
{
    return (clElement.pGetParent() ? clElement.pGetParent() : &clElement)->pElementRacine();
}

// A text as the name of an element: what a name can't hold becomes "_". No text is no name.
CXYString sNomElementValide(const CXYString& sTexte);

// The number of the text that says why no element can have that name; 0 when one can.
UINT nRefusNomElement(const CXYString& sNom);
