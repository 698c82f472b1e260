#include "objects/editor_file.h"

#include "base/ui/host_services.h"
#include "objects/project_file.h"
#include "platform/host/interface/service_fichier_hote.h"

IXStream* pCreeFluxEditeur()
{
    IServiceFichierHote* pclService = pGetEnvironnementHote();
    IXStream* pclFlux = pclService ? pclService->pCreeFlux() : nullptr;
    return pclFlux ? pclFlux : new CDiskFile;
}

IXStream* CEltProjetFileEditeur::pCreeFlux() { return pCreeFluxEditeur(); }
