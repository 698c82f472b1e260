/*
 * Translates a file name with the translator given, or else with the one that the host's
 * environment service provides. Without either, the name stays unchanged and the answer is false.
 */
#include "objects/project/move_context.h"

#include "base/host/host_services.h"
#include "platform/host/interface/project/path_translation.h"

bool CContextPourDeplacementObjetBase::bTraduitChemin(CXYString& sFichier, const CXYString& sRepertoire,
                                                      const CXYString& sDestination, ITraductionChemins* pclTraduction)
{
    if (!pclTraduction) pclTraduction = nAppelleApplicationHote<ITraductionChemins>(SERVICE_ENVIRONNEMENT);
    return pclTraduction && pclTraduction->bTraduitChemin(sFichier, sRepertoire, sDestination);
}
