#pragma once

#include "base/drawing/nine_image_record.h"
#include "platform/host/interface/tools/description_tools.h"

#include <optional>

// The pictures that come with the program: strips of square states. The chosen one is copied beside the project's
// others.
class CCatalogueImagesHote : public ICatalogueImagesHote
{
public:
    bool bChoisit(HWND hParent, stCHOIX& stChoix) override;
};

// Puts a picture, or its first states, beside the others of a folder. States get that height. 0 stands for all of them,
// and for theirs. One that is there already may have been changed since, and stays. Empty when it can't be written.
CXYString sPrendImage(const CXYString& sDossier, const CXYString& sSource, int nEtats, int nTaille);

// A name such as "panneau.marge16.png" says that it is cut into nine parts, 16 pixels from its edges.
std::optional<stDECOR9IMAGE> pGetDecorCatalogue(const CXYString& sImage);

// Pictures for dialogs that show them themselves: those of "data/catalogue/NUMBER", the category's.
IObjetHote& clGetServiceCatalogueImages();
