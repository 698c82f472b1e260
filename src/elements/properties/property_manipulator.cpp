#include "elements/properties/property_manipulator.h"

#include "elements/properties/property_records.h"
#include "platform/live/interface/language_properties.h"

// An initial value goes by its name in the language.
CXYString CManipPropEd::sGetLibellePropriete(int, int nId)
{
    return sNomPropriete(nId, nIdProprieteLangage(nId) != nId);
}
