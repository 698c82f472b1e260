// The painting service and the image service.
#include "platform/live/images/images.h"
#include "platform/live/interface/appearance.h"

#include "base/buffers/growable_buffer.h"
#include "base/errors/error_records.h"
#include "platform/windows/gdi/pixels.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {
// Numbers of the texts in images.tsv, so the two must agree.
enum eTEXTEIMAGE : UINT
{
    TEXTEIMAGE_VIDE = 1,
    TEXTEIMAGE_FICHIER = 2,
    TEXTEIMAGE_DONNEES = 3
};

// With the file's name where the text has a place for one.
void Signale(CXError* pclErreur, UINT nTexte, const char16_t* pszFichier = u"")
{
    if (!pclErreur) return;
    // The module and its texts are declared once, at the first error that has a record to go to.
    static const HMODULE s_hModule = [] {
        const HMODULE h = DeclareModule({.pszNom = u"images.dll", .bCharge = true});
        DeclareChaines(h, "images.tsv");
        return h;
    }();
    const char16_t* pszModele = nullptr;
    std::u16string sMessage;
    // With a length of 0, LoadStringW copies nothing and puts the address of the text into
    // pszModele. If the text is not found, the error is still set, with an empty line.
    if (LoadStringW(s_hModule, nTexte, reinterpret_cast<LPWSTR>(&pszModele), 0))
        bFormateMessage(sMessage, pszModele, Arguments(pszFichier));
    pclErreur->nFixeErreur(ERREUR_NON_FATALE);
    pclErreur->AjouteLigneMessage(sMessage.c_str());
}

// Collects display settings for images. CImageVivante::FixeOptionsDessin takes a copy of them
// through stGet.
class COptionsDessin : public CImplAddRefRelease<IOptionsDessin>
{
public:
    const stAFFICHAGEIMAGE& stGet() const { return m_st; }

    void FixeMode(int nTransparence) override { m_st.nTransparence = std::clamp(nTransparence, 1, 3); }
    int nGetMode() const override { return m_st.nTransparence; }
    void FixeDrapeaux(DWORD dwAffichage) override { m_st.FixeDrapeaux(dwAffichage); }
    DWORD nGetDrapeaux() const override { return m_st.dwGetDrapeaux(); }
    // The remainder keeps its sign: 450 becomes 90, and -450 becomes -90.
    void FixeRotation(int nDegres) override { m_st.nRotation = nDegres % 360; }
    void FixeSymetrie(bool bVerticale, bool bHorizontale) override
    {
        m_st.bSymetrieV = bVerticale;
        m_st.bSymetrieH = bHorizontale;
    }

private:
    stAFFICHAGEIMAGE m_st;
};

// A drawing surface with opacity that can also lend itself out as a device context. Its pixels
// start undefined: m_bVierge says so until clGet clears them or RendDC writes every one. Whatever
// paints or reads the surface must therefore go through clGet, not m_cl.
class CSurfacePeinture : public CImplAddRefRelease<ISurfacePeinture>
{
public:
    explicit CSurfacePeinture(SIZE taille)
        : m_cl(imageReserve({taille.cx, taille.cy}, QImage::Format_ARGB32_Premultiplied))
    {
    }
    // Takes back a context still lent out, so its GDI objects are freed; without one, RendDC
    // returns at once.
    ~CSurfacePeinture() override { RendDC(m_hdc); }

    SIZE GetTaille() const override { return {m_cl.width(), m_cl.height()}; }
    void Remplit(const RECT& rc, COLORREF cl, BYTE nOpacite) override
    {
        QPainter clPeintre(&clGet());
        // Source replaces the pixels, opacity included: filling with opacity 0 erases, where the
        // default mode would change nothing.
        clPeintre.setCompositionMode(QPainter::CompositionMode_Source);
        QColor clQt = clDepuisCOLORREF(cl);
        clQt.setAlpha(nOpacite);
        clPeintre.fillRect(QRect(rc.left, rc.top, rc.nLargeur(), rc.nHauteur()), clQt);
    }
    void DessineImage(const IImagePeinture& clImage, const RECT& rc, DWORD dwAffichage) override
    {
        stAFFICHAGEIMAGE st;
        st.FixeDrapeaux(dwAffichage);
        QPainter clPeintre(&clGet());
        PeintImage(clPeintre, QRectF(rc.left, rc.top, rc.nLargeur(), rc.nHauteur()),
                   static_cast<const CImageVivante&>(clImage).clGet(), st);
    }

    // Device contexts know no opacity: what is transparent gets a colour that nobody draws with, and is transparent
    // again where it still has it.
    HDC hPrendDC() override
    {
        // One context at a time: a second request gets null until RendDC has taken the first back.
        if (m_hdc) return nullptr;
        // Keeps what the context starts from, the surface painted over the marker colour, so that
        // RendDC can tell which pixels were drawn on. A blank surface needs no such copy, as all
        // its pixels start as the marker.
        if (!m_bVierge) {
            m_clAvant = QImage(m_cl.size(), QImage::Format_RGB32);
            m_clAvant.fill(MARQUE);
            QPainter(&m_clAvant).drawImage(0, 0, m_cl);
        }
        m_hBitmap =
            m_bVierge ? CreateBitmap(m_cl.width(), m_cl.height(), 1, 32, nullptr) : hBitmapDepuisImage(m_clAvant);
        m_hdc = CreateCompatibleDC(nullptr);
        m_hAvant = SelectObject(m_hdc, m_hBitmap);
        if (m_bVierge) imageDC(m_hdc).fill(MARQUE);
        return m_hdc;
    }
    void RendDC(HDC hdc) override
    {
        // Ignores a foreign handle, and one returned twice.
        if (!m_hdc || hdc != m_hdc) return;
        const QImage clApres = imageDC(m_hdc);
        // The loop below gives every pixel of a blank surface a value, so clGet must not clear it
        // afterwards and wipe out the drawing.
        const bool bVierge = std::exchange(m_bVierge, false);
        const int nLargeur = m_cl.width();
        for (int y = 0; y < m_cl.height(); y++) {
            auto* p = reinterpret_cast<QRgb*>(m_cl.scanLine(y));
            const auto* pAvant =
                m_clAvant.isNull() ? nullptr : reinterpret_cast<const QRgb*>(m_clAvant.constScanLine(y));
            const auto* pApres = reinterpret_cast<const QRgb*>(clApres.constScanLine(y));
            // A pixel that differs from its starting value was drawn on and becomes opaque. One
            // that does not keeps its former colour and opacity, or turns transparent if the
            // surface was blank. So a half transparent pixel survives untouched, and drawing
            // exactly the starting value counts as not drawing.
            for (int x = 0; x < nLargeur; x++)
                if (pApres[x] != (pAvant ? pAvant[x] : MARQUE))
                    p[x] = pApres[x] | 0xFF000000;
                else if (bVierge)
                    p[x] = 0;
        }
        // The former bitmap goes back in first, because GDI does not delete a bitmap that is still
        // selected into a context.
        SelectObject(m_hdc, m_hAvant);
        DeleteDC(m_hdc);
        DeleteObject(m_hBitmap);
        m_hdc = nullptr;
        m_clAvant = {};
    }
    IImagePeinture* pGetImage() const override { return new CImageVivante(clGet()); }

private:
    static constexpr QRgb MARQUE = 0xFF01FE03;

    // Nothing is written before it is needed: the pictures of large windows are made again and again.
    QImage& clGet() const
    {
        // Clears at the first access only. This happens even in const methods such as pGetImage,
        // which is why both fields are mutable.
        if (std::exchange(m_bVierge, false)) m_cl.fill(0);
        return m_cl;
    }

    mutable QImage m_cl;
    mutable bool m_bVierge = true;
    // Null while no context is out, and also while one is out that began on a blank surface;
    // RendDC then compares with MARQUE.
    QImage m_clAvant;
    HDC m_hdc = nullptr;
    HBITMAP m_hBitmap = nullptr;
    HGDIOBJ m_hAvant = nullptr;
};

// Draws on a device context that belongs to the caller: it is kept as a bare handle and not
// deleted here, so it must stay valid as long as this object is used.
class CContextePeinture : public CImplAddRefRelease<IContextePeinture>
{
public:
    explicit CContextePeinture(HDC hdc) : m_hdc(hdc) {}

    void Polyligne(const POINT* pPoints, int nPoints, COLORREF cl, double dEpaisseur, BYTE nOpacite) override
    {
        const CPeintreDC clPeintre(m_hdc);
        if (!clPeintre || !pPoints || nPoints < 2) return;
        QColor clQt = clDepuisCOLORREF(cl);
        clQt.setAlpha(nOpacite);
        clPeintre->setRenderHint(QPainter::Antialiasing);
        // Flat ends stop at the centre of the end pixels. With width 1, a level line at y = 4 is
        // centred on 4.5 and fills row 4 exactly, without smearing into its neighbours.
        clPeintre->setPen(QPen(clQt, dEpaisseur, Qt::SolidLine, Qt::FlatCap, Qt::MiterJoin));
        QPolygonF clLigne;
        for (int i = 0; i < nPoints; i++) clLigne << QPointF(pPoints[i].x + 0.5, pPoints[i].y + 0.5); // pixel centres
        clPeintre->drawPolyline(clLigne);
    }

private:
    HDC m_hdc;
};

class CServicePeinture : public CImplAddRefRelease<IServicePeinture>
{
public:
    IImagePeinture* pclCreeImage() override { return new CImageVivante; }
    // Tries pszChemin first, and pszAutre only if that fails; null if neither loads.
    IImagePeinture* pCreeImageFichier(const char16_t* pszChemin, const char16_t* pszAutre) override
    {
        const auto clImage = clCreeCompte<CImageVivante>();
        if (!clImage->bChargeFichier(pszChemin) && !clImage->bChargeFichier(pszAutre)) return nullptr;
        // The local reference is given up on return, so the caller needs one of its own.
        clImage->AddRef();
        return clImage.pclGet();
    }
    // Null unless both sides lie between 1 and 16384, which also keeps the pixel buffer within
    // bounds.
    ISurfacePeinture* pCreeSurface(SIZE taille) override
    {
        constexpr LONG COTEMAX = 16384;
        const bool bPossible = taille.cx > 0 && taille.cy > 0 && taille.cx <= COTEMAX && taille.cy <= COTEMAX;
        return bPossible ? new CSurfacePeinture(taille) : nullptr;
    }
    IContextePeinture* pCreeContexte(HDC hdc) override { return hdc ? new CContextePeinture(hdc) : nullptr; }
    int nGetNiveau() const override { return 1; }
};

// A record that nobody looks into here.
class CBlocLibre : public CImplAddRefRelease<IBlocStyle>
{
public:
    // Hands back what Ecrit last stored, without interpreting it; empty before the first call.
    void Lit(CSimpleBuffer& clSortie) const override { clSortie = m_cl; }
    void Ecrit(const CSimpleBuffer& clDonnees) override { m_cl = clDonnees; }

private:
    CSimpleBuffer m_cl;
};

// Loads and exports images. The loaders all end in pCree, which turns a null image into a null
// pointer; those for files and data then also fill the caller's error record, if there is one.
class CComposantImage : public CImplAddRefRelease<IComposantImage>
{
public:
    IOptionsDessin* pCreeOptionsDessin() override { return new COptionsDessin; }
    IImagePeinture* pChargeFichier(const char16_t* pszChemin, CXError* pclErreur) override
    {
        IImagePeinture* pclImage = pCree(clImageFichier(CXYString(pszChemin)));
        // The path may be null, and the message then gets an empty name.
        if (!pclImage) Signale(pclErreur, TEXTEIMAGE_FICHIER, pszChemin ? pszChemin : u"");
        return pclImage;
    }
    IImagePeinture* pChargeDonnees(const void* pDonnees, DWORD nTaille, CXError* pclErreur) override
    {
        IImagePeinture* pclImage = pCree(clImageDonnees(pDonnees, nTaille));
        if (!pclImage) Signale(pclErreur, TEXTEIMAGE_DONNEES);
        return pclImage;
    }
    IImagePeinture* pChargeBitmap(HBITMAP hBitmap, IOptionsDessin* pclOptions) override
    {
        IImagePeinture* pclImage = pCree(imageDeBitmap(hBitmap));
        // Null options are allowed and give the image the default display.
        if (pclImage) pclImage->FixeOptionsDessin(pclOptions);
        return pclImage;
    }
    bool bExporteImage(const IImagePeinture& clImage, int nFormat, CSimpleBuffer& clSortie, CXError* pclErreur) override
    {
        // An empty result means that encoding failed: it is reported, and the method returns
        // false.
        const QByteArray clOctets = clEncodeImage(static_cast<const CImageVivante&>(clImage).clGet(), nFormat);
        clSortie.Copie(clOctets.constData(), static_cast<DWORD>(clOctets.size()));
        if (clOctets.isEmpty()) Signale(pclErreur, TEXTEIMAGE_VIDE);
        return !clOctets.isEmpty();
    }
    IBlocStyle* pCreeCouleur() override { return new CBlocLibre; }
    CXYString sGetExtensions() const override
    {
        // Each extension ends with a tab, the last one included.
        return u".PNG\t.JPG\t.JPEG\t.GIF\t.BMP\t.ICO\t.SVG\t.WEBP\t.TIF\t.TIFF\t";
    }

private:
    static IImagePeinture* pCree(const QImage& clImage)
    {
        return clImage.isNull() ? nullptr : new CImageVivante(clImage);
    }
};
} // namespace

// Stands here because COptionsDessin is known only in this file. The cast is unchecked, so the
// options must come from pCreeOptionsDessin. The settings are copied: changing the options later
// does not affect the image until they are set again.
void CImageVivante::FixeOptionsDessin(IOptionsDessin* pclOptions)
{
    m_stAffichage = pclOptions ? static_cast<const COptionsDessin*>(pclOptions)->stGet() : stAFFICHAGEIMAGE();
}

IServicePeinture* pGetServicePeintureVivant() { return new CServicePeinture; }
IComposantImage* pGetComposantImageVivant() { return new CComposantImage; }
