#pragma once

#include "elements/base/shared_element_base.h"

// Whether code is kept under the element's name: its own, or that of the controls in it, as in a toolbar.
inline bool bANoeudCode(const CEBaseCommun& clElement)
{
    return clElement.bACodeType() || (clElement.bEstChamp() && clElement.bEstConteneur());
}
