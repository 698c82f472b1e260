/*
 * Makes strips of state pictures out of one source picture. For each state asked for, the source
 * is copied, the category's effects are applied to the copy, and pAssemble draws the results onto
 * one new surface. Transitions build two such strips and put blended steps between them. A null
 * picture at any step makes the whole result null, so a strip never lacks a state.
 */
#include "styles/values/image_effect_manager.h"

#include <algorithm>

namespace {
using tIMAGE = CManagerImageEffet::tIMAGE;

// Effects work in place, so without this copy each state would add its effects to those of the
// state before.
tIMAGE pCopie(const IImagePeinture& clImage)
{
    return tIMAGE::Adopte(clImage.pCoupe({0, 0, clImage.nGetLargeur(), clImage.nGetHauteur()}));
}
} // namespace

tIMAGE CManagerImageEffet::pGenereEtats(const IImagePeinture& clImage, std::span<const int> tabEtats) const
{
    std::vector<tIMAGE> tabImages;
    // Without a category the strip still has one plain copy per state, so its layout stays the
    // same.
    for (const int nEtat : tabEtats)
        tabImages.push_back(m_pclCategorie ? m_pclCategorie->pclApplique(pCopie(clImage), nEtat) : pCopie(clImage));
    return pAssembleHorizontal(tabImages);
}

tIMAGE CManagerImageEffet::pGenereEtatsTransition(const IImagePeinture& clImage, std::span<const int> tabDepart,
                                                  std::span<const int> tabArrivee) const
{
    return pGenereTransition(pGenereEtats(clImage, tabDepart), pGenereEtats(clImage, tabArrivee));
}

tIMAGE CManagerImageEffet::pGenereTransition(const tIMAGE& pclDepart, const tIMAGE& pclArrivee)
{
    constexpr int FILTRE_MELANGE = 3, ETAPES = 5;
    if (!pclDepart || !pclArrivee) return nullptr;
    std::vector<tIMAGE> tabImages{pclDepart};
    // The steps blend at 0.2, 0.4, 0.6 and 0.8; with the untouched start and end that makes six
    // pictures. Each step begins from a fresh copy of the start, so the blends don't build on each
    // other.
    for (int i = 1; i < ETAPES; ++i) {
        const tIMAGE pclEtape = pCopie(*pclDepart);
        const auto pclFiltre =
            CTReference<IFiltreImage>::Adopte(pclEtape ? pclEtape->GetFiltre(FILTRE_MELANGE) : nullptr);
        if (!pclFiltre || !pclFiltre->AppliqueImage(*pclArrivee, static_cast<float>(i) / ETAPES)) return nullptr;
        tabImages.push_back(pclEtape);
    }
    tabImages.push_back(pclArrivee);
    return pAssembleVertical(tabImages);
}

tIMAGE CManagerImageEffet::pAssemble(std::span<const tIMAGE> tabImages, bool bVertical)
{
    constexpr DWORD TAILLE_REELLE = 1;
    std::vector<RECT> tabPlaces;
    SIZE taille{};
    for (const tIMAGE& pcl : tabImages) {
        if (!pcl) return nullptr;
        // Each picture begins where the strip ends so far. Side by side, 10x16 then 20x12 gives
        // the second the place {10, 0, 30, 12} and a surface of 30x16: lengths add up, and the
        // other side takes the largest.
        const POINT pt = bVertical ? POINT{0, taille.cy} : POINT{taille.cx, 0};
        const RECT& rc = tabPlaces.emplace_back(RECT{pt.x, pt.y, pt.x + pcl->nGetLargeur(), pt.y + pcl->nGetHauteur()});
        taille = {std::max(taille.cx, rc.right), std::max(taille.cy, rc.bottom)};
    }
    const auto pclService = pGetServicePeinture();
    const auto pclSurface =
        CTReference<ISurfacePeinture>::Adopte(pclService ? pclService->pCreeSurface(taille) : nullptr);
    if (!pclSurface) return nullptr;
    for (std::size_t i = 0; i < tabImages.size(); ++i)
        pclSurface->DessineImage(*tabImages[i], tabPlaces[i], TAILLE_REELLE);
    return tIMAGE::Adopte(pclSurface->pGetImage());
}
