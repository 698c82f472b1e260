#include "elements/properties/anchoring_values.h"

#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

stANCRAGE stANCRAGE::stLit(const CEBase& clElement)
{
    return {clElement.nLitProp(PROP_AUTOEXTENSION), clElement.nLitProp(PROP_TAUXANCRAGEDROITE),
            clElement.nLitProp(PROP_TAUXANCRAGEBAS), clElement.nLitProp(PROP_TAUXANCRAGELARGEUR),
            clElement.nLitProp(PROP_TAUXANCRAGEHAUTEUR)};
}

void stANCRAGE::Ecrit(CEBase& clElement) const
{
    clElement.bEcritProp(PROP_AUTOEXTENSION, nBits);
    clElement.bEcritProp(PROP_TAUXANCRAGEDROITE, nTauxDroite);
    clElement.bEcritProp(PROP_TAUXANCRAGEBAS, nTauxBas);
    clElement.bEcritProp(PROP_TAUXANCRAGELARGEUR, nTauxLargeur);
    clElement.bEcritProp(PROP_TAUXANCRAGEHAUTEUR, nTauxHauteur);
}
