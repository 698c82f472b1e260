#include "objects/files/editor_file.h"

#include "base/host/host_services.h"
#include "objects/files/project_file.h"
#include "platform/host/interface/project/file_service.h"

IXStream* pCreeFluxEditeur()
{
    IServiceFichierHote* pclService = pGetEnvironnementHote();
    IXStream* pclFlux = pclService ? pclService->pCreeFlux() : nullptr;
    return pclFlux ? pclFlux : new CDiskFile;
}

IXStream* CEltProjetFileEditeur::pCreeFlux() { return pCreeFluxEditeur(); }
