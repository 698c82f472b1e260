#pragma once

#include "elements/selection/selection_base.h"

// Where an element's own name must be unique. A table or a super-control is such a place only for what lies in it.
inline CElementSelection* pPorteeDuNom(CElementSelection& clElement)
{
    return (clElement.pGetParent() ? clElement.pGetParent() : &clElement)->pElementRacine();
}

// The element's own name, with its index when it is a member of an array.
inline CXYString sNomPropre(const CElementSelection& clElement)
{
    const CXYString sNom = clElement.sGetNomChemin(); // some elements have no name there
    return sNom.bEstVide() ? clElement.sGetNom() : sNom;
}

// The names from the ancestor, or from the window, down to the element. Members of an array share their name, so theirs
// ends with the index: "SAI_A[2]". CObjetFenetre::pChercheElementParNom finds the element by it, whatever it is.
CXYString sNomDistinct(const CElementSelection& clElement, const CElementSelection* pclAncetre = nullptr);

// A text as the name of an element: what a name can't hold becomes "_". No text is no name.
CXYString sNomElementValide(const CXYString& sTexte);

// The number of the text that says why no element can have that name; 0 when one can.
UINT nRefusNomElement(const CXYString& sNom);
