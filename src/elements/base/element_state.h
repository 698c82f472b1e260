#pragma once
// What controls tell of themselves to those who look for something that suits them.

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"
#include "platform/windows/types.h"

#include <memory>
#include <vector>

class CEtatStyleChamp;

// The controls of a template are scored against it. -1 for what the element doesn't have.
struct stEtatElement
{
    int nCodeType = -1;
    int nLargeur = -1, nHauteur = -1;
    int nLibelle = -1; // 1 when the caption is shown
    int nPositionLibelle = -1;
    int nValeurType = -1;
    bool bLibellesParEtat = false;
    std::vector<CAny> tabValeurs; // what else the type's looks depend on: names of pictures, a side
    std::shared_ptr<const CEtatStyleChamp> pclStyle;
};

// For the host's catalogue of pictures: what one is wanted for, and where it goes.
struct stINFOCATALOGUE
{
    int nMode = 1;          // how many states the picture should have
    CXYString sDescription; // rich text
    SIZE taille;
    int nProprieteImage = -1, nProprieteEtats = -1;
};
