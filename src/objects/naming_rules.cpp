#include "objects/naming_rules.h"

#include "base/ui/host_services.h"
#include "platform/host/interface/ed_service_nom.h"

CXYString sNomSelonCharte(int nType, const CXYString& sNom)
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    return pclNommage && pclNommage->bReglesActives() ? pclNommage->sAjoutePrefixe(NOMMAGE_CHAMP, nType, sNom) : sNom;
}
