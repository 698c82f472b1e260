#include "elements/looks/default_image_cache.h"

#include "base/text/text_helpers.h"
#include "elements/controls/embedded/placeholder_painting.h"
#include "module/services/module_state.h"

#include <algorithm>

CCacheMultiImage::CCacheMultiImage(const char16_t* pszFormat, std::initializer_list<int> tabTailles)
    : m_pszFormat(pszFormat)
{
    for (const int nTaille : tabTailles) m_tabItems.push_back({nTaille, nullptr});
}

CTReference<IImagePeinture> CCacheMultiImage::pCharge(CCacheMultiImageItem& stItem)
{
    CXYBuffer clOctets;
    if (!stItem.clImage && g_pclImageMain && bLitFichierProduit(sChaineFormatee(m_pszFormat, stItem.nTaille), clOctets))
        stItem.clImage = CTReference<IImagePeinture>::Adopte(
            g_pclImageMain->pChargeDonnees(clOctets.pGetDonnees(), clOctets.nGetLongueur(), nullptr));
    return stItem.clImage;
}

CTReference<IImagePeinture> CCacheMultiImage::pGetImageInferieure(int nTaille, bool bAccepteEgal)
{
    const std::lock_guard clGarde(m_clVerrou);
    const auto itApres = std::ranges::find_if(m_tabItems, [=](const CCacheMultiImageItem& st) {
        return bAccepteEgal ? st.nTaille > nTaille : st.nTaille >= nTaille;
    });
    return pCharge(itApres == m_tabItems.begin() ? *itApres : *std::prev(itApres));
}

CTReference<IImagePeinture> CCacheMultiImage::pGetImageSuperieure(int nTaille)
{
    const std::lock_guard clGarde(m_clVerrou);
    const auto it =
        std::ranges::find_if(m_tabItems, [=](const CCacheMultiImageItem& st) { return st.nTaille >= nTaille; });
    return pCharge(it == m_tabItems.end() ? m_tabItems.back() : *it);
}

void CCacheMultiImage::Libere()
{
    const std::lock_guard clGarde(m_clVerrou);
    for (CCacheMultiImageItem& st : m_tabItems) st.clImage = nullptr;
}

bool CCacheMultiImage::bDessine(HDC hdc, const RECT& rc, int nMode)
{
    constexpr int ETIREE = 3, PROPORTION = 5, ETENDUE = 7, REDUITE = 9; // the latter three also centred
    const std::lock_guard clGarde(m_clVerrou);
    const auto [nPetit, nGrand] = std::minmax({static_cast<int>(rc.nLargeur()), static_cast<int>(rc.nHauteur())});
    const bool bRemplit = nMode == ETIREE || nMode == ETENDUE || nMode == ETENDUE + 1;
    const CTReference<IImagePeinture> clImage = bRemplit ? pGetImageSuperieure(nGrand)
                                                : nMode >= PROPORTION && nMode <= REDUITE + 1
                                                    ? pGetImageSuperieure(nPetit)
                                                    : pGetImageInferieure(nPetit * 9 / 10, false);
    if (!clImage) return false;
    const auto clOptions = CTReference<IOptionsDessin>::Adopte(g_pclImageMain->pCreeOptionsDessin());
    clOptions->FixeDrapeaux(CESubPaintEx::AFFICHAGE_DEFAUT);
    clImage->FixeOptionsDessin(clOptions.pclGet());
    clImage->FixeRectangle(rc);
    return clImage->Dessine(hdc);
}

CCacheMultiImage& clGetImagesDefaut()
{
    static CCacheMultiImage s_cl(u"ImgDefault_%d.png", {48, 96, 192, 288, 384, 480});
    return s_cl;
}
