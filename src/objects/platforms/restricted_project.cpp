/*
 * Compares the generation code of the current project's current configuration with one constant,
 * afresh on each call, so that the answer follows a switch of configuration.
 */
#include "objects/platforms/restricted_project.h"

#include "base/host/host_services.h"
#include "platform/host/interface/project/configuration.h"
#include "platform/host/interface/project/project.h"

bool bProjetRestreint()
{
    constexpr int GENERATION_NET = 8;
    IProjetHote* pclProjet = pGetProjetCourant();
    IConfigurationProjet* pclConfiguration = pclProjet ? pclProjet->pGetConfigurationCourante() : nullptr;
    return pclConfiguration && pclConfiguration->nGetCodeGeneration() == GENERATION_NET;
}
