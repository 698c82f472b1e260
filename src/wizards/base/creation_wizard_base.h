#pragma once
// A dialog that sets a new control up before it joins its window.

#include "base/text/shared_text.h"

#include <memory>

class CEBase;

// What a table is made to show.
constexpr int CREATION_FICHIER = 3, CREATION_TABLEAUSIMPLE = 8, CREATION_TABLEAUSTRUCTURES = 15;

class CFAssCreation
{
public:
    virtual ~CFAssCreation() = default;

    // Before it opens. The name of a variable begins with a colon.
    virtual void FixeSource(int nMode, const CXYString& sSource) = 0;
    // Asks the user, who may choose a name and another control in place of this one. False when he gives up.
    virtual bool bChoisit(std::unique_ptr<CEBase>& pclElement) = 0;
    // Once the control is in the window. False takes it out again.
    virtual bool bTermine() = 0;
};
