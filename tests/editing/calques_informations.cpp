// What the information layer shows over a window of real elements.

#include "base/drawing/double_buffered_painting.h"
#include "editing/layers/information_layer.h"
#include "features/filters/feature_filters.h"
#include "platform/host/application/application.h"
#include "platform/live/images/image_service_access.h"
#include "tests/elements/base_vivants.h"

namespace {

// What pGetListeInfos returns is a span, which refers to this array without copying it, so the
// array has to outlive every layer that asks.
constexpr DWORD ORDRE[] = {INFO_CONTOURS, INFO_SURFACES, INFO_CADREEDITION, INFO_FILTRE,
                           INFO_NOMS,     INFO_GROUPES,  INFO_MARQUESETAT};
constexpr COLORREF BLANC = RGB(255, 255, 255);

// The least that the layer needs to be built: a list of kinds, and names that are left as they
// are.
class CCalqueEssai : public CCalqueInfo
{
public:
    using CCalqueInfo::CCalqueInfo;
    std::span<const DWORD> pGetListeInfos() const override { return ORDRE; }
    void AjusteNom(CElementSelection*, CXYString&) override {}
};

// Says that buttons don't exist.
class CSansBoutons : public CFilterFoncMixer
{
public:
    CSansBoutons() : CFilterFoncMixer({}, 0) {}
    // Types other than 4 are answered with DISPO_OUI, and so the frame stays free of hatches while
    // the buttons get them.
    stFFReponse GetChampDispo(int nType, IFFContextGen*) override { return {nType == 4 ? DISPO_NON : DISPO_OUI}; }
};

} // namespace

// A window with one button, and a frame with a second button in it. Each test asks Dessine for
// some kinds of information, which go to an image and not to a window, then counts with nPoints
// what has been marked in chosen parts of it.
class Informations : public Elements
{
protected:
    void SetUp() override
    {
        Elements::SetUp();
        m_pclHote = std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{.bAutomate = true});
        m_pclBouton = &Ajoute(clRacine(), u"BTN_Valider", {20, 20, 140, 50});
        m_pclCadre = &Ajoute<CCadreEssai>(clRacine(), u"SC_Adresse", {20, 70, 280, 180});
        // Placed in the window's coordinates, not the frame's: the rectangle lies within that of
        // the frame, and the hatches test looks for it there.
        Ajoute(*m_pclCadre, u"BTN_Copier", {40, 100, 160, 130});
        m_pclCalque = std::make_unique<CCalqueEssai>(&m_clVue);
        m_pclCalque->SetElement(&clRacine());
    }
    void TearDown() override
    {
        // The reverse of SetUp: the layer points to the root element and goes before the elements,
        // and the host that was made after the base's own preparation goes last.
        m_pclCalque.reset();
        Elements::TearDown();
        m_pclHote.reset();
    }
    // Draws these kinds alone, and keeps the picture for whoever wants to look.
    void Dessine(DWORD dwInfos, int nZoom = 100)
    {
        // Takes out every kind first, as the layer keeps them from one call to the next and a test
        // would count the marks of the previous one.
        m_pclCalque->RetireInfo(~0u);
        m_pclCalque->AjouteInfo(dwInfos);
        m_pclCalque->SetZoom(nZoom);
        // The image grows with the zoom: 320 by 220 at 100 becomes 640 by 440 at 200. Rectangles
        // given to nPoints have to be scaled by the caller in the same way.
        m_clImage.bCree({320 * nZoom / 100, 220 * nZoom / 100});
        // nPoints counts what differs from white, so the image has to be white all over before the
        // layer draws.
        m_clImage.FillSolidRect(0, 0, 320 * nZoom / 100, 220 * nZoom / 100, BLANC);
        m_pclCalque->Dessine(&m_clImage, false);
        // Pictures are written when IMAGES names a folder; otherwise the tests leave no files.
        if (const char* pszDossier = getenv("IMAGES")) {
            const auto pclComposant = CTReference<IComposantImage>::Adopte(pGetComposantImageVivant());
            CDC clCopie;
            clCopie.CreateCompatibleDC(&m_clImage);
            CBitmap clBitmap;
            clBitmap.CreateCompatibleBitmap(&m_clImage, 320 * nZoom / 100, 220 * nZoom / 100);
            clCopie.SelectObject(&clBitmap);
            clCopie.BitBlt(0, 0, 320 * nZoom / 100, 220 * nZoom / 100, &m_clImage, 0, 0, SRCCOPY);
            // Releases the bitmap from the DC before it is handed on, as GDI wants a bitmap to be
            // selected in no DC while its bits are fetched.
            clCopie.DeleteDC();
            const auto pclImage = CTReference<IImagePeinture>::Adopte(pclComposant->pChargeBitmap(clBitmap, nullptr));
            // The kinds, as a decimal number, and the zoom make the name: Dessine(0, 200) gives
            // infos_0_200.png. The same pair drawn again in another test writes to the same name.
            pclImage->bSauve(sLarge(pszDossier + std::string("/infos_") + std::to_string(dwInfos) + "_" +
                                    std::to_string(nZoom) + ".png")
                                 .c_str(),
                             FORMATIMAGE_PNG);
        }
    }
    // Counts in pixels of the image, without the right column and the bottom row of the rectangle.
    int nPoints(const RECT& rc)
    {
        int n = 0;
        for (int y = rc.top; y < rc.bottom; ++y)
            for (int x = rc.left; x < rc.right; ++x) n += m_clImage.GetPixel(x, y) != BLANC;
        return n;
    }

    std::unique_ptr<CApplicationHote> m_pclHote;
    CWnd m_clVue;
    std::unique_ptr<CCalqueEssai> m_pclCalque;
    CBoutonEssai* m_pclBouton = nullptr;
    CCadreEssai* m_pclCadre = nullptr;
    CDCBitmapIO m_clImage;
};

TEST_F(Informations, OutlinesFollowOptionsAndStates)
{
    // The button's top row, one pixel high and 120 wide. A full outline marks all 120, the corners
    // about 10.
    constexpr RECT BORD_BOUTON{20, 20, 140, 21};
    Dessine(0);
    EXPECT_EQ(nPoints({0, 0, 320, 220}), 0);
    Dessine(INFO_CADRES);
    EXPECT_EQ(nPoints(BORD_BOUTON), 120);
    Dessine(INFO_COINS);
    EXPECT_NEAR(nPoints(BORD_BOUTON), 10, 4);

    m_pclBouton->bModifieEtat(ETAT_VERROUILLE, true);
    // No kind is asked for: the cross comes from the locked state alone. At 200 the button begins
    // at (40, 40), and the rest of its top row up to 280 stays empty.
    Dessine(0, 200);
    EXPECT_EQ(nPoints({40, 40, 54, 41}), 14) << "a cross of 7 pixels, doubled";
    EXPECT_EQ(nPoints({55, 40, 280, 41}), 0);
}

TEST_F(Informations, NamesAndGroupsStandInTheMiddle)
{
    Dessine(INFO_NOMS);
    // A part 40 by 18 around the button's middle at (80, 35). The empty strip at its left shows
    // that the text is centred and has no box around it.
    EXPECT_GT(nPoints({60, 26, 100, 44}), 200);
    EXPECT_EQ(nPoints({20, 20, 30, 50}), 0);
    Dessine(INFO_GROUPES);
    EXPECT_EQ(nPoints({0, 0, 320, 220}), 0) << "no element has a group";
    // Once this property holds a name, the group is drawn where nothing was a moment ago.
    m_pclBouton->bEcritProp(79, u"Saisie");
    Dessine(INFO_GROUPES);
    EXPECT_GT(nPoints({60, 26, 100, 44}), 200);
}

TEST_F(Informations, HatchesLeaveTheDrawingVisible)
{
    Dessine(INFO_SURFACES);
    const int nHachures = nPoints({24, 24, 136, 46});
    EXPECT_GT(nHachures, 200);
    // The inside measures 112 by 22, or 2464 pixels. Hatches have to mark more than 200 and fewer
    // than a third, 821, to be seen without hiding the control.
    EXPECT_LT(nHachures, 112 * 22 / 3);

    Dessine(INFO_FILTRE);
    EXPECT_EQ(nPoints({0, 0, 320, 220}), 0) << "no filter";
    m_pclCalque->FixeFiltreFonc(clCreeCompte<CSansBoutons>());
    Dessine(INFO_FILTRE, 200);
    EXPECT_GT(nPoints({40, 40, 280, 100}), 300);
    // Twice the inner button's {40, 100, 160, 130}. The part checked next lies in the frame too,
    // but to the right of that button.
    EXPECT_GT(nPoints({80, 200, 320, 260}), 300) << "the one inside the frame";
    EXPECT_EQ(nPoints({400, 160, 560, 180}), 0) << "the frame itself exists";
    Dessine(INFO_FILTRE);
}

TEST_F(Informations, TheEditedElementStaysUncovered)
{
    // Editing moves from the window to the frame, and the surroundings are what gets covered.
    m_pclCalque->SetElement(m_pclCadre);
    Dessine(INFO_CADREEDITION);
    // Eight pixels below the frame's bottom at 180, hence outside the edited element. Inside it
    // nothing is marked, not even over its button.
    EXPECT_EQ(m_clImage.GetPixel(150, 188), RGB(255, 255, 0));
    EXPECT_EQ(nPoints({20, 70, 280, 180}), 0);
}

TEST_F(Informations, MarksOfStatesGrowWithTheZoom)
{
    m_pclBouton->bModifieEtat(0x1000000, true);
    Dessine(INFO_MARQUESETAT, 200);
    // The mark keeps to the top left corner, 14 pixels square at 200, and the rest of the button
    // stays clear.
    EXPECT_GT(nPoints({40, 40, 54, 54}), 20);
    EXPECT_EQ(nPoints({60, 40, 260, 100}), 0);
}
