#pragma once
// The picture that stands in image controls without one. It comes in several sizes, each read when it is first needed.

#include "platform/live/interface/image_component.h"

#include <mutex>
#include <vector>

struct CCacheMultiImageItem
{
    int nTaille;
    CTReference<IImagePeinture> clImage; // null until it was asked for
};

class CCacheMultiImage
{
public:
    // The sizes from the smallest; the format of the files' names takes one.
    CCacheMultiImage(const char16_t* pszFormat, std::initializer_list<int> tabTailles);

    // The largest below that size, else the smallest of all; the smallest above it, else the largest. One image may be
    // drawn by one thread at a time.
    CTReference<IImagePeinture> pGetImageInferieure(int nTaille, bool bAccepteEgal);
    CTReference<IImagePeinture> pGetImageSuperieure(int nTaille);
    void Libere(); // what was read

    // In the middle of the rectangle, never enlarged; small where the display mode leaves pictures their own size. From
    // any thread; false without a picture.
    bool bDessine(HDC hdc, const RECT& rc, int nMode);

private:
    CTReference<IImagePeinture> pCharge(CCacheMultiImageItem& stItem);

    const char16_t* const m_pszFormat;
    std::recursive_mutex m_clVerrou;
    std::vector<CCacheMultiImageItem> m_tabItems;
};

CCacheMultiImage& clGetImagesDefaut();
