#pragma once
// The way to the painting service: images with transparency, their effects, smooth lines. Without a host that has it
// the answers are null.

#include "platform/live/interface/image_component.h"

CTReference<IServicePeinture> pGetServicePeinture();
CTReference<IImagePeinture> pCreeImageVide();
int nGetCapaciteServicePeinture(); // 0: images only

// Draws smooth lines on a device context, in its logical units.
CTReference<IContextePeinture> pCreeContextePeintureDC(HDC hDC);

// How many states a picture has that comes in place of one with so many: a row of five squares is like those of the
// host's catalogue, and what is too narrow for them, or doesn't divide into them, has one.
int nEtatsImage(const CXYString& sImage, int nAvant);

// The picture of a device, scaled and ready to be sent: a PNG. False, and an empty buffer, for what is no image.
bool bCreeImageAppareil(CSimpleBuffer& clSortie, const char16_t* pszChemin, SIZE taille);

// Names an image, and keeps the object once somebody asked for it.
class stSourceImage
{
public:
    explicit stSourceImage(const CXYString& sPremiere = {}, const CXYString& sSeconde = {})
        : m_sPremiere(sPremiere), m_sSeconde(sSeconde)
    {
    }

    IImagePeinture* pGetImage(); // made at the first call; null when neither file is an image
    IImagePeinture* pGetImageExistante() const { return m_pclPropre.pclGet(); }
    CTReference<IImagePeinture> pGetImageNouvelleReference() { return CTReference<IImagePeinture>(pGetImage()); }
    void LibereImage() { m_pclPropre = nullptr; }

private:
    CXYString m_sPremiere, m_sSeconde; // paths; the second serves when the first is none
    CTReference<IImagePeinture> m_pclPropre;
};
