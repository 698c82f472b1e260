#include "modifications/common/lone_drawing.h"

#include "elements/base/element.h"
#include "modifications/common/selected_elements.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

bool bSeuleSaPlaceChange(const CEBase& clElement)
{
    constexpr int BARRERTF_PARTAGEE = 2;
    if (clElement.bEstConteneur() || bEstExtremiteLienGraphique(clElement)) return false;
    return clElement.bPlateformeMobile() || (clElement.nLitProp(PROP_ATTBARREOUTILSRTF) != BARRERTF_PARTAGEE &&
                                             !clElement.bAncetreDeTypeUnique(TYPE_RUBAN));
}
