#pragma once
// Images of the live objects, and what makes and draws them.

#include "platform/live/images/image_service_access.h"

#include <QImage>

class QPainter;

struct stAFFICHAGEIMAGE
{
    int nMode = 3;
    bool bLisse = true;
    int nH = 0, nV = 0; // 0 left or top, 1 centre, 2 right or bottom
    int nTransparence = 1;
    int nRotation = 0;
    bool bSymetrieH = false, bSymetrieV = false;

    // The modes that centre a picture come after those that ask for a place.
    bool bCentree() const;
    bool bAgrandit() const; // pictures that are smaller than their place
    void FixePlace(int nH, int nV);

    void FixeDrapeaux(DWORD dwAffichage);
    DWORD dwGetDrapeaux() const;
    // From the display record of ten 32-bit words; what is missing or wrong stays.
    void Lit(const void* pDonnees, int nTaille);
};

// Where an image of that size lies in a rectangle; it may stick out. Repeated images fill it.
QRectF rcImageAffichee(const stAFFICHAGEIMAGE& st, QSizeF taille, const QRectF& rc);
// The image as it is shown: turned, mirrored, with its transparent colour gone.
QImage clPrepare(const QImage& clImage, const stAFFICHAGEIMAGE& st);
void PeintImage(QPainter& clPeintre, const QRectF& rc, const QImage& clImage, const stAFFICHAGEIMAGE& st);

// Null for files that are no image. Kept until the file changes, for as long as there is room. Photos stand upright,
// unless they are wanted as the camera was held.
QImage clImageFichier(const CXYString& sChemin, bool bRedresse = true);
QSize TailleImageFichier(const CXYString& sChemin, bool bRedresse = true); // of that image, without reading its pixels
int OublieImagesFichiers(const CXYString& sDossier);                       // number of forgotten files
bool bImageAnimee(const CXYString& sChemin);
QImage clMomentImage(const CXYString& sChemin); // of an animated one, as it is now; null for others
QImage clImageDonnees(const void* pDonnees, std::size_t nTaille, bool bRedresse = true);
QByteArray clEncodeImage(const QImage& clImage, int nFormat); // of eFORMATIMAGE; empty for an empty image

class CImageVivante : public CImplAddRefRelease<IImagePeinture>
{
public:
    explicit CImageVivante(const QImage& clImage = {}) { Fixe(clImage); }

    const QImage& clGet() const { return m_clImage; }
    void Fixe(const QImage& clImage);

    bool bChargeFichier(const char16_t* pszChemin) override;
    bool bChargeDonnees(const void* pDonnees, DWORD nTaille) override;
    bool ChargePixels(const void* pPixels, SIZE taille) override;
    bool bLitPixels(void* pPixels, DWORD nTaille) const override;
    bool bSauve(const char16_t* pszChemin, int nFormat) const override;
    bool bExporte(CSimpleBuffer& clSortie, const stInfoAppelHote* pstInfo) const override;
    int nGetLargeur() const override { return m_clImage.width(); }
    int nGetHauteur() const override { return m_clImage.height(); }
    int nGetBitsPixel() const override { return m_nBits; }
    int nGetParametreExport() const override { return nGetLargeur(); }
    int nGetParametreExport2() const override { return nGetHauteur(); }
    void FixeRectangle(const RECT& rc) override { m_rc = rc; }
    void FixeOptionsDessin(IOptionsDessin* pclOptions) override;
    bool Dessine(HDC hdc) const override;
    IImagePeinture* pCoupe(const RECT& rc) const override;
    IImagePeinture* pCopieTaille(SIZE taille) const override;
    IImagePeinture* pTourne(int nDegres) const override;
    IImagePeinture* pConvertit(int nBitsPixel) const override;
    IFiltreImage* GetFiltre(int nCode) override;

private:
    QImage m_clImage; // premultiplied, 32 bits
    int m_nBits = 32;
    RECT m_rc;
    stAFFICHAGEIMAGE m_stAffichage;
};

// Effects on the pixels; each keeps the size.
QImage clTSL(const QImage& clImage, int nTeinte, int nSaturation, int nLuminosite);
QImage clIncrustation(const QImage& clImage, QColor cl, double dOpacite, bool bTout);
QImage clOmbre(const QImage& clImage, QColor cl, double dOpacite, bool bTout);
QImage clContour(const QImage& clImage, QColor cl, int nEpaisseur, bool bTout);
