#pragma once
// Images, and the two services that make them: "MainPnt", which paints, and "MainIMG", which loads and stores. One
// image object serves both. Objects handed out carry one reference for the caller.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

class CSimpleBuffer;
class CXError;
class IBlocStyle;
struct stInfoAppelHote;

enum eFORMATIMAGE
{
    FORMATIMAGE_EXTENSION = 0, // by the extension of the path
    FORMATIMAGE_PNG = 1,
    FORMATIMAGE_BMP = 2,
    FORMATIMAGE_JPEG = 3,
    FORMATIMAGE_GIF = 4,
    FORMATIMAGE_APERCU = 8 // of whole windows; PNG too
};

// How an image is shown in its rectangle.
class IOptionsDessin : public IInterfaceAddRefRelease
{
public:
    // Transparency: 1 the image's own, 2 magenta, 3 the colour of the upper left pixel.
    virtual void FixeMode(int nTransparence) = 0;
    virtual int nGetMode() const = 0;
    // Display: mode in the low word (1 real size, 2 centred, 3 stretched, 4 repeated, 5 to 8 in proportion and their
    // centred and extended forms, 9 and 10 in proportion without growing), 0x200000 smooth, 0x40000 and 0x80000 centred
    // and at the right, 0x10000 and 0x20000 centred and at the bottom.
    virtual void FixeDrapeaux(DWORD dwAffichage) = 0;
    virtual DWORD nGetDrapeaux() const = 0;
    virtual void FixeRotation(int nDegres) = 0; // clockwise, in quarters
    virtual void FixeSymetrie(bool bVerticale, bool bHorizontale) = 0;
};

class IFiltreImage;

class IImagePeinture : public IInterfaceAddRefRelease
{
public:
    // ---- Content. Loading fails for files and bytes that are no image, and then changes nothing.
    virtual bool bChargeFichier(const char16_t* pszChemin) = 0;
    virtual bool bChargeDonnees(const void* pDonnees, DWORD nTaille) = 0;
    // Rows from the top, 4 bytes a pixel: blue, green, red, opacity.
    virtual bool ChargePixels(const void* pPixels, SIZE taille) = 0;
    virtual bool bLitPixels(void* pPixels, DWORD nTaille) const = 0;
    virtual bool bSauve(const char16_t* pszChemin, int nFormat) const = 0; // the file is replaced whole or not at all
    virtual bool bExporte(CSimpleBuffer& clSortie, const stInfoAppelHote* pstInfo = nullptr) const = 0; // as PNG

    virtual int nGetLargeur() const = 0;
    virtual int nGetHauteur() const = 0;
    virtual int nGetBitsPixel() const = 0;
    // What an export is told about the image: its width and height.
    virtual int nGetParametreExport() const = 0;
    virtual int nGetParametreExport2() const = 0;

    // ---- Drawing
    virtual void FixeRectangle(const RECT& rc) = 0; // the image's own size until set
    virtual void FixeOptionsDessin(IOptionsDessin* pclOptions) = 0;
    virtual bool Dessine(HDC hdc) const = 0;

    // ---- New images made of this one; null for senseless sizes
    virtual IImagePeinture* pCoupe(const RECT& rc) const = 0;
    virtual IImagePeinture* pCopieTaille(SIZE taille) const = 0;
    virtual IImagePeinture* pTourne(int nDegres) const = 0; // clockwise
    virtual IImagePeinture* pConvertit(int nBitsPixel) const = 0;

    // Null for a code without filter: 1 mirror, 2 hue, saturation and luminosity, 3 another image over this one,
    // 4 overlay, 5 shadow, 6 outline, 9 scale.
    virtual IFiltreImage* GetFiltre(int nCode) = 0;
};
using IImageComposant = IImagePeinture;

// Works on the image that gave it. Operations of another filter than the one asked for do nothing.
class IFiltreImage : public IInterfaceAddRefRelease
{
public:
    virtual bool AppliqueSymetrie(int nMode) = 0;                                // 1 vertical, 2 horizontal
    virtual bool AppliqueTSL(int nTeinte, int nSaturation, int nLuminosite) = 0; // degrees, percent, percent
    virtual bool AppliqueImage(const IImagePeinture& clImage, float fOpacite) = 0;
    // Colours as filters take them: the overlay's has red in the low byte, the others' blue. With the last argument the
    // transparent parts of the image are covered too.
    virtual bool AppliqueIncrustation(const COLORREF& cl, float fOpacite, bool bTout) = 0;
    virtual bool AppliqueOmbre(DWORD nCouleur, float fOpacite, bool bTout) = 0;
    virtual bool AppliqueContour(DWORD nCouleur, int nEpaisseur, bool bTout) = 0;
    virtual IImagePeinture* pApplique(SIZE taille) = 0; // a new image of that size; this one stays
};

// A picture in the making.
class ISurfacePeinture : public IInterfaceAddRefRelease
{
public:
    virtual SIZE GetTaille() const = 0;
    // The opacity replaces what was there: 0 makes a hole.
    virtual void Remplit(const RECT& rc, COLORREF cl, BYTE nOpacite) = 0;
    virtual void DessineImage(const IImagePeinture& clImage, const RECT& rc, DWORD dwAffichage) = 0;
    // For whatever draws on device contexts; what is drawn there is opaque. Nothing else may draw before it is back.
    virtual HDC hPrendDC() = 0;
    virtual void RendDC(HDC hdc) = 0;
    virtual IImagePeinture* pGetImage() const = 0; // a copy
};

// Smooth lines on a device context, in its logical units: they follow its zoom.
class IContextePeinture : public IInterfaceAddRefRelease
{
public:
    virtual void Polyligne(const POINT* pPoints, int nPoints, COLORREF cl, double dEpaisseur, BYTE nOpacite) = 0;
};

class IServicePeinture : public IInterfaceAddRefRelease
{
public:
    virtual IImagePeinture* pclCreeImage() = 0; // empty
    // From the first file that is an image; null when none is.
    virtual IImagePeinture* pCreeImageFichier(const char16_t* pszChemin, const char16_t* pszAutre) = 0;
    virtual ISurfacePeinture* pCreeSurface(SIZE taille) = 0; // transparent; null for a senseless size
    virtual IContextePeinture* pCreeContexte(HDC hdc) = 0;
    virtual int nGetNiveau() const = 0;
};

class IComposantImage : public IInterfaceAddRefRelease
{
public:
    virtual IOptionsDessin* pCreeOptionsDessin() = 0;
    virtual IImagePeinture* pChargeFichier(const char16_t* pszChemin, CXError* pclErreur) = 0;
    virtual IImagePeinture* pChargeDonnees(const void* pDonnees, DWORD nTaille, CXError* pclErreur) = 0;
    virtual IImagePeinture* pChargeBitmap(HBITMAP hBitmap, IOptionsDessin* pclOptions) = 0;
    virtual bool bExporteImage(const IImagePeinture& clImage, int nFormat, CSimpleBuffer& clSortie,
                               CXError* pclErreur) = 0;
    virtual IBlocStyle* pCreeCouleur() = 0; // holds a colour record
    // The extensions of the image files that can be read, each ".EXT" and a tab.
    virtual CXYString sGetExtensions() const = 0;
};
