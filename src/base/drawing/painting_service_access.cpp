#include "base/drawing/painting_service_access.h"

#include "base/buffers/growable_buffer.h"
#include "base/errors/error_records.h"
#include "base/host/host_services.h"
#include "platform/host/interface/application/component_manager.h"

namespace {

constexpr int VERSION_PEINTURE = 7;

template <class I>
CTReference<I> clAdopte(I* pcl)
{
    return CTReference<I>::Adopte(pcl);
}

} // namespace

CTReference<IServicePeinture> pGetServicePeinture()
{
    auto* pclComposantes = nAppelleApplicationHote<IGestionnaireComposantes>(SERVICE_COMPOSANTES);
    if (!pclComposantes) return nullptr;
    _CXErrorModule355 clErreur;
    return clAdopte(pclComposantes->pInterroge<IServicePeinture>(u"MainPnt", VERSION_PEINTURE, &clErreur));
}

CTReference<IImagePeinture> pCreeImageVide()
{
    const auto pclService = pGetServicePeinture();
    return clAdopte(pclService ? pclService->pclCreeImage() : nullptr);
}

int nGetCapaciteServicePeinture()
{
    const auto pclService = pGetServicePeinture();
    const int nNiveau = pclService ? pclService->nGetNiveau() : 0;
    return nNiveau > 1 ? nNiveau : 0;
}

CTReference<IContextePeinture> pCreeContextePeintureDC(HDC hDC)
{
    const auto pclService = pGetServicePeinture();
    return clAdopte(pclService ? pclService->pCreeContexte(hDC) : nullptr);
}

bool bCreeImageAppareil(CSimpleBuffer& clSortie, const char16_t* pszChemin, SIZE taille)
{
    clSortie.SetSize(0);
    auto pclImage = pCreeImageVide();
    if (!pclImage || !pclImage->bChargeFichier(pszChemin)) return false;
    constexpr int FILTRE_ECHELLE = 9;
    if (const auto pclFiltre = clAdopte(pclImage->GetFiltre(FILTRE_ECHELLE)))
        if (auto pclReduite = clAdopte(pclFiltre->pApplique(taille))) pclImage = std::move(pclReduite);
    return pclImage->bExporte(clSortie) && !clSortie.bEstVide();
}

IImagePeinture* stSourceImage::pGetImage()
{
    if (pGetImageExistante()) return pGetImageExistante();
    const auto pclService = pGetServicePeinture();
    if (!pclService) return nullptr;
    m_pclPropre = clAdopte(pclService->pCreeImageFichier(m_sPremiere.sGetChaine(), m_sSeconde.sGetChaine()));
    return m_pclPropre.pclGet();
}

int nEtatsImage(const CXYString& sImage, int nAvant)
{
    constexpr int ETATS_CATALOGUE = 5;
    stSourceImage stImage(sImage);
    const IImagePeinture* pclImage = sImage.bEstVide() ? nullptr : stImage.pGetImage();
    if (!pclImage) return nAvant;
    const int nLargeur = pclImage->nGetLargeur(), nHauteur = pclImage->nGetHauteur();
    if (nLargeur == ETATS_CATALOGUE * nHauteur) return ETATS_CATALOGUE;
    return nAvant > 1 && (2 * nLargeur < nAvant * nHauteur || nLargeur % nAvant) ? 1 : nAvant;
}
