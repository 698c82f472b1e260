// Images: files and pixels, how they are shown, and the effects on them.
#include "platform/live/images/image_service_access.h"

#include "base/buffers/growable_buffer.h"
#include "base/errors/error_records.h"
#include "platform/windows/gdi.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {
template <class I>
CTReference<I> clAdopte(I* pcl)
{
    return CTReference<I>::Adopte(pcl);
}
using CImage = CTReference<IImagePeinture>;

// Alpha is in the highest byte, then red, green and blue. That isn't the order of RGB(), which has
// red in the lowest byte.
constexpr DWORD ROUGE = 0xFFFF0000, BLEU = 0xFF0000FF, VIDE = 0;

CImage clDePixels(std::vector<DWORD> tab, SIZE taille)
{
    // The service is only held until the end of this statement; the image is used long after.
    const CImage cl = clAdopte(clAdopte(pGetServicePeintureVivant())->pclCreeImage());
    EXPECT_TRUE(cl->ChargePixels(tab.data(), taille));
    return cl;
}
std::vector<DWORD> tabPixels(const IImagePeinture& cl)
{
    // One DWORD for each pixel, row after row, while the size handed over is in bytes: a 2 by 2
    // image needs 4 elements and 16 bytes.
    std::vector<DWORD> tab(static_cast<std::size_t>(cl.nGetLargeur() * cl.nGetHauteur()));
    EXPECT_TRUE(cl.bLitPixels(tab.data(), static_cast<DWORD>(tab.size() * 4)));
    return tab;
}
} // namespace

TEST(ImagesVivantes, EveryFormatIsWrittenAndReadBack)
{
    // Not a multiple of anything, and without any order: a GIF fills its table several times.
    std::vector<DWORD> tab(237 * 223);
    // A fixed start gives the same image in each run, so that a failure can be repeated.
    DWORD dwHasard = 1;
    for (DWORD& dw : tab) {
        dwHasard = dwHasard * 1664525 + 1013904223;
        // The two highest bits choose: half of the values are red, a quarter blue, a quarter
        // white. The first value is 1015568748, below 2 to the 30th, so the first pixel is white.
        // Three colours also fit in the table of a GIF without loss.
        dw = dwHasard >> 31 ? ROUGE : dwHasard >> 30 ? BLEU : 0xFFFFFFFF;
    }
    const CImage clImage = clDePixels(tab, {237, 223});
    const auto clComposant = clAdopte(pGetComposantImageVivant());
    for (const char* pszExtension : {"png", "bmp", "gif", "jpg"}) {
        // The extension alone tells bSauve which format to write here.
        const std::u16string sChemin = sLarge(testing::TempDir() + "image." + pszExtension);
        ASSERT_TRUE(clImage->bSauve(sChemin.c_str(), FORMATIMAGE_EXTENSION)) << pszExtension;
        const CImage clLue = clAdopte(clComposant->pChargeFichier(sChemin.c_str(), nullptr));
        ASSERT_TRUE(clLue) << pszExtension;
        EXPECT_EQ(clLue->nGetLargeur(), 237) << pszExtension;
        // JPEG changes colours a little, so only its width is compared. The others must match
        // exactly, and the plain == keeps a failure from printing 52851 pixels.
        if (std::string(pszExtension) != "jpg") {
            EXPECT_TRUE(tabPixels(*clLue) == tab) << pszExtension;
        }
    }
    // The folder doesn't exist, and that must come back as false.
    EXPECT_FALSE(clImage->bSauve(u"/nulle/part/image.png", FORMATIMAGE_PNG));
}

TEST(ImagesVivantes, ATransparentColourOf16BitsIsLeftOut)
{
    constexpr char FICHIER[] =
        "\x89\x50\x4E\x47\x0D\x0A\x1A\x0A\x00\x00\x00\x0D\x49\x48\x44\x52\x00\x00\x00\x02\x00\x00\x00\x01\x10\x02"
        "\x00\x00\x00\x2B\xD0\x34\x9E\x00\x00\x00\x06\x74\x52\x4E\x53\x00\x00\x00\x00\xFF\xFF\xD0\x80\x15\x6E\x00"
        "\x00\x00\x10\x49\x44\x41\x54\x78\xDA\x63\xF8\xFF\x9F\x01\x0A\xFE\xFF\x07\x00\x19\xF3\x03\xFD\xA0\x0E\xAE"
        "\xFE\x00\x00\x00\x00\x49\x45\x4E\x44\xAE\x42\x60\x82"; // red, and the transparent blue
    // Starts as a single blue pixel, so the two pixels read at the end prove that loading replaces
    // both size and content.
    const CImage clImage = clDePixels({BLEU}, {1, 1});
    // The -1 leaves out the zero that ends the string literal, which isn't part of the file.
    ASSERT_TRUE(clImage->bChargeDonnees(FICHIER, sizeof FICHIER - 1));
    EXPECT_EQ(tabPixels(*clImage), (std::vector<DWORD>{ROUGE, VIDE}));
}

TEST(ImagesVivantes, WhatIsNoImageIsRefused)
{
    const auto clComposant = clAdopte(pGetComposantImageVivant());
    const CImage clImage = clDePixels({ROUGE}, {1, 1});
    const std::string sChemin = testing::TempDir() + "faux.png";
    // The stream is a temporary and closes at the end of this line, so the text is in the file
    // before it is read.
    std::ofstream(sChemin) << "GIF89a and no more";
    OnStack<CXError> clErreur;
    EXPECT_FALSE(clComposant->pChargeFichier(sLarge(sChemin).c_str(), &clErreur));
    // The message has to name the file, so that people know which one was refused.
    EXPECT_NE(std::u16string(clErreur.sGetMessage()).find(u"faux.png"), std::u16string::npos);
    EXPECT_FALSE(clImage->bChargeFichier(sLarge(sChemin).c_str()));
    EXPECT_FALSE(clImage->bChargeDonnees("BM", 2));
    const DWORD nPixel = 0;
    // There is one pixel behind the pointer, so each size must be refused before anything is read
    // from it. 40000 by 40000 at 4 bytes each comes to 6.4 billion bytes, more than 32 bits can
    // count.
    for (const SIZE taille : {SIZE{0, 1}, SIZE{-1, 1}, SIZE{40000, 40000}}) {
        EXPECT_FALSE(clImage->ChargePixels(&nPixel, taille));
        EXPECT_FALSE(clImage->pCopieTaille(taille));
    }
    // After all these refusals the image must still have its own pixel.
    EXPECT_EQ(tabPixels(*clImage), std::vector{ROUGE}) << "it is as it was";
}

TEST(ImagesVivantes, FiltersWorkOnTheImageThatGaveThem)
{
    // The filter is asked for anew each time and let go after one operation; what it changed is
    // then read from the image itself.
    const auto Filtre = [](const CImage& cl, int nCode) { return clAdopte(cl->GetFiltre(nCode)); };
    const std::vector<DWORD> tabDeux{ROUGE, BLEU, VIDE, VIDE};
    CImage cl = clDePixels(tabDeux, {2, 2});
    // 2 swaps left and right, 1 swaps top and bottom. The second call works on the result of the
    // first, so the coloured row ends up below, still in its swapped order.
    EXPECT_TRUE(Filtre(cl, 1)->AppliqueSymetrie(2));
    EXPECT_EQ(tabPixels(*cl), (std::vector<DWORD>{BLEU, ROUGE, VIDE, VIDE}));
    EXPECT_TRUE(Filtre(cl, 1)->AppliqueSymetrie(1));
    EXPECT_EQ(tabPixels(*cl), (std::vector<DWORD>{VIDE, VIDE, BLEU, ROUGE}));

    cl = clDePixels(tabDeux, {2, 2});
    // A hue turned by 120 degrees makes red green and blue red, and leaves empty pixels empty.
    EXPECT_TRUE(Filtre(cl, 2)->AppliqueTSL(120, 0, 0));
    EXPECT_EQ(tabPixels(*cl), (std::vector<DWORD>{0xFF00FF00, ROUGE, VIDE, VIDE}));
    EXPECT_TRUE(Filtre(cl, 4)->AppliqueIncrustation(RGB(0, 0, 255), 1.0F, false));
    EXPECT_EQ(tabPixels(*cl), (std::vector<DWORD>{BLEU, BLEU, VIDE, VIDE})) << "what is transparent stays so";
    // With true as the last argument the colour also fills what was transparent, hence four red
    // pixels.
    EXPECT_TRUE(Filtre(cl, 4)->AppliqueIncrustation(RGB(255, 0, 0), 1.0F, true));
    EXPECT_EQ(tabPixels(*cl), std::vector<DWORD>(4, ROUGE));

    cl = clDePixels(std::vector<DWORD>(25, ROUGE), {5, 5});
    // The colour is given here as 0xRRGGBB, so 0x0000FF is blue, where RGB() would make it red.
    // Pixel 2 is in the middle of the top row and takes the outline of 1 pixel; pixel 12 is the
    // centre and keeps its colour.
    EXPECT_TRUE(Filtre(cl, 6)->AppliqueContour(0x0000FF, 1, false));
    EXPECT_EQ(tabPixels(*cl)[2], BLEU);
    EXPECT_EQ(tabPixels(*cl)[12], ROUGE);

    // Unlike the operations above, this one gives a new image and leaves the first at 5 by 5.
    const CImage clPetite = clAdopte(Filtre(cl, 9)->pApplique({2, 3}));
    EXPECT_EQ(clPetite->nGetHauteur(), 3);
    EXPECT_EQ(cl->nGetHauteur(), 5);
    EXPECT_FALSE(Filtre(cl, 9)->AppliqueSymetrie(1)) << "another filter's operation";
    EXPECT_FALSE(cl->GetFiltre(7));
}

TEST(ImagesVivantes, AnImageIsShownAsItsOptionsSay)
{
    const auto clComposant = clAdopte(pGetComposantImageVivant());
    const CImage clImage = clDePixels(std::vector<DWORD>(50, ROUGE), {10, 5});
    const auto clOptions = clAdopte(clComposant->pCreeOptionsDessin());
    const auto clSurface = clAdopte(clAdopte(pGetServicePeintureVivant())->pCreeSurface({40, 40}));
    // The image is 10 by 5 and the surface 40 by 40. Centred, it starts at (40 - 10) / 2 = 15 and
    // (40 - 5) / 2 = 17, rounded down. Enlarged in proportion, it is 40 by 20, at the top for 5
    // and 10 lower for 6.
    const struct
    {
        DWORD dwAffichage;
        RECT rc; // what gets the image's colour
    } tab[] = {{1, {0, 0, 10, 5}},  {2, {15, 17, 25, 22}},  {3, {0, 0, 40, 40}},
               {4, {0, 0, 40, 40}}, {5, {0, 0, 40, 20}},    {6, {0, 10, 40, 30}},
               {8, {0, 0, 40, 40}}, {10, {15, 17, 25, 22}}, {1 | 0xA0000, {30, 35, 40, 40}}};
    for (const auto& st : tab) {
        // Empties the surface, or red from the case before would widen the rectangle found below.
        clSurface->Remplit({0, 0, 40, 40}, 0, 0);
        clSurface->DessineImage(*clImage, {0, 0, 40, 40}, st.dwAffichage);
        const std::vector<DWORD> tabVus = tabPixels(*clAdopte(clSurface->pGetImage()));
        // Starts inside out, so that the first red pixel sets all four sides; without any red it
        // stays so and matches no case. Pixel 695 is at column 15 and row 17. Right and bottom are
        // one past the last pixel.
        RECT rc{40, 40, 0, 0};
        for (LONG i = 0; i < 1600; i++)
            if (tabVus[static_cast<std::size_t>(i)] == ROUGE)
                rc = {std::min(rc.left, i % 40), std::min(rc.top, i / 40), std::max(rc.right, i % 40 + 1),
                      std::max(rc.bottom, i / 40 + 1)};
        EXPECT_EQ(rc, st.rc) << st.dwAffichage;
    }
}

TEST(ImagesVivantes, WhatADeviceContextDrawsOnASurfaceIsOpaque)
{
    const auto clSurface = clAdopte(clAdopte(pGetServicePeintureVivant())->pCreeSurface({4, 1}));
    const HDC hdc = clSurface->hPrendDC();
    // The first context is still out, so a second request has to give nothing until RendDC.
    EXPECT_FALSE(clSurface->hPrendDC()) << "one at a time";
    SetPixel(hdc, 1, 0, RGB(255, 0, 0));
    // Goes before the image is read. GDI sets no alpha with SetPixel, yet the drawn pixel must
    // come out opaque, and the three it didn't touch must stay empty.
    clSurface->RendDC(hdc);
    EXPECT_EQ(tabPixels(*clAdopte(clSurface->pGetImage())), (std::vector<DWORD>{VIDE, ROUGE, VIDE, VIDE}));
}
