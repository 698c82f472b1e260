/*
 * Asks the host's naming service for the prefixed name; without that service or active rules the
 * name comes back unchanged.
 */
#include "elements/base/naming_rules.h"

#include "base/host/host_services.h"
#include "platform/host/interface/code/naming.h"

CXYString sNomSelonCharte(int nType, const CXYString& sNom)
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    return pclNommage && pclNommage->bReglesActives() ? pclNommage->sAjoutePrefixe(NOMMAGE_CHAMP, nType, sNom) : sNom;
}
