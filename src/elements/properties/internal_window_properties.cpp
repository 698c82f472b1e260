#include "elements/properties/internal_window_properties.h"

#include "platform/live/interface/property_ids.h"

#include <iterator>

int nProprieteFenetreInterne(int nIndice)
{
    constexpr int PROPRIETES[] = {PROP_ATTFENETREINTERNE,        PROP_ATTFIPULLTOREFRESH,
                                  PROP_ATTFIAJOUTELEMSUPPL,      PROP_ATTFIBALAYAGELIGNEGAUCHE,
                                  PROP_ATTFIBALAYAGELIGNEDROITE, PROP_ATTFISWIPEMENUGAUCHE,
                                  PROP_ATTFISWIPEMENUDROITE,     PROP_ATTFIETATCHARGEMENT,
                                  PROP_ATTFISOURCERUBAN,         PROP_FENETREDETAILLIGNE};
    return nIndice >= 0 && nIndice < std::ssize(PROPRIETES) ? PROPRIETES[nIndice] : -1;
}
