#pragma once

#include "styles/values/effect_categories.h"

// Makes the pictures of several states that templates need, from one picture. All answer null on failure.
class CManagerImageEffet
{
public:
    using tIMAGE = CTReference<IImagePeinture>;

    explicit CManagerImageEffet(CCategorieEffet* pclCategorie) : m_pclCategorie(pclCategorie) {}
    virtual ~CManagerImageEffet() = default;

    tIMAGE pGenereEtats(const IImagePeinture& clImage, std::span<const int> tabEtats) const; // side by side
    tIMAGE pGenereEtatsTransition(const IImagePeinture& clImage, std::span<const int> tabDepart,
                                  std::span<const int> tabArrivee) const;
    // Six pictures one below the other, fading from the first to the second.
    static tIMAGE pGenereTransition(const tIMAGE& pclDepart, const tIMAGE& pclArrivee);
    static tIMAGE pAssembleVertical(std::span<const tIMAGE> tabImages) { return pAssemble(tabImages, true); }
    static tIMAGE pAssembleHorizontal(std::span<const tIMAGE> tabImages) { return pAssemble(tabImages, false); }

private:
    static tIMAGE pAssemble(std::span<const tIMAGE> tabImages, bool bVertical);

    CTReference<CCategorieEffet> m_pclCategorie;
};
