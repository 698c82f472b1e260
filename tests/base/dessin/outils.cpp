// Bitmaps as files, stored looks, fonts in their order, pictures with transparency.

#include "base/buffers/growable_buffer.h"
#include "base/buffers/serialisation_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/drawing/drawing_description_records.h"
#include "base/drawing/font_descriptions.h"
#include "base/drawing/gradient_fill.h"
#include "base/drawing/image_styles.h"
#include "base/drawing/painting_service_access.h"
#include "dialogs/runtime/named_operations.h"
#include "platform/host/application/application.h"
#include "platform/windows/file.h"
#include "platform/windows/user.h"

#include <fstream>
#include <gtest/gtest.h>

TEST(Dessin, BitmapsAreWrittenAsFilesOfTheirDepth)
{
    struct stCAS
    {
        int nBits, nDebutPixels;
    };
    // The pixels start after 14 bytes of file header, 40 of bitmap header and the colour data: 2 *
    // 4 bytes of palette give 62, 256 * 4 give 1078, 24 bits have none, and 32 bits carry three
    // masks of 4 bytes, so 66.
    for (const auto& [nBits, nDebutPixels] : {stCAS{1, 62}, {8, 1078}, {24, 54}, {32, 66}}) {
        CBitmapIO clBitmap;
        clBitmap.CreateBitmap(5, 3, 1, nBits, nullptr);
        CSimpleBuffer clFichier;
        ASSERT_TRUE(clBitmap.bCopieDansBuffer(clFichier)) << nBits;
        const BYTE* p = clFichier.pGetDonnees();
        EXPECT_EQ(p[0], 'B');
        // The offset is stored with its low byte first. Two of its four bytes are enough, as the
        // values here stay far below 65536.
        EXPECT_EQ(p[10] | p[11] << 8, nDebutPixels) << nBits;
        const int nTaille = clBitmap.nCalculeTailleFichierBitmap();
        // Rows are padded to a multiple of 4 bytes. At 24 bits a row of 5 pixels takes 16 bytes
        // instead of 15, so the file has 54 + 3 * 16 = 102.
        EXPECT_EQ(p[2] | p[3] << 8, nTaille);
        std::vector<BYTE> tab(nTaille, 0xCD);
        // One byte short must be refused before anything is written; the filler value in the first
        // byte shows whether that holds.
        EXPECT_FALSE(clBitmap.nCopieBitmapDansBuffer(tab.data(), nTaille - 1));
        EXPECT_EQ(tab[0], 0xCD);
        EXPECT_TRUE(clBitmap.nCopieBitmapDansBuffer(tab.data(), nTaille));
    }
    EXPECT_EQ(CBitmapIO().nCalculeTailleFichierBitmap(), 0);
}

TEST(Dessin, WhatIsDrawnComesBackFromTheFile)
{
    CDCBitmapIO clDC;
    ASSERT_TRUE(clDC.bCree({10, 10}));
    clDC.FillSolidRect(0, 0, 10, 10, RGB(10, 20, 30));
    CSimpleBuffer clFichier;
    ASSERT_TRUE(clDC.bCopieDansBuffer(clFichier));
    EXPECT_EQ(clDC.GetPixel(5, 5), RGB(10, 20, 30)) << "still selected";

    const std::string sChemin = testing::TempDir() + "dessin.bmp";
    std::ofstream(sChemin, std::ios::binary)
        .write(reinterpret_cast<const char*>(clFichier.pGetDonnees()), clFichier.nGetTaille());
    CBitmapIO clBitmap;
    ASSERT_TRUE(clBitmap.bChargeFichier(sLarge(sChemin).c_str()));
    // A failed load leaves the bitmap loaded before in place: the pixel read below still comes
    // from it.
    EXPECT_FALSE(clBitmap.bChargeFichier(u"C:\\absent.bmp"));
    CDC clLu;
    clLu.CreateCompatibleDC(nullptr);
    CBitmap* pclAvant = clLu.SelectObject(&clBitmap);
    EXPECT_EQ(clLu.GetPixel(3, 9), RGB(10, 20, 30));
    // A bitmap cannot be deleted while it is selected in a device context, so the former one goes
    // back first.
    clLu.SelectObject(pclAvant);
}

TEST(Dessin, StoredLooksAreReadInEveryVersion)
{
    CStyleImageLocal clStyle;
    // Both values are held within 1 to 65535.
    clStyle.FixeColonnesLignes(0, 100000);
    EXPECT_EQ(clStyle.nGetColonnes(), 1);
    EXPECT_EQ(clStyle.nGetLignes(), 65535);
    // Returns the image that was current before: 1 at the start, then 3. The negative number ends
    // up as image 0.
    EXPECT_EQ(clStyle.nSelectionneImage(3), 1);
    EXPECT_EQ(clStyle.nSelectionneImage(-4), 3);
    EXPECT_EQ(clStyle.nGetImageCourante(), 0);
    // An invalid colour is replaced by magenta, the same default that the old stored form gets
    // below.
    clStyle.FixeCouleurTransparente(COULEUR_INVALIDE);
    EXPECT_EQ(clStyle.nGetCouleurTransparente(), 0xFF00FFu);
    EXPECT_TRUE(clStyle.bFixeEchelles(1, 2));
    clStyle.FixeReglageH(77);

    CKXBuffer clBuffer;
    EcritStyleImage(clBuffer, clStyle);
    // Pins the stored size, so that a field added by mistake to the written form is noticed.
    EXPECT_EQ(clBuffer.nGetTaille(), 88u);
    CStyleImageLocal clLu;
    LitStyleImage(clBuffer, clLu);
    EXPECT_EQ(clLu.GetEchelles().dVerticale, 2);
    EXPECT_EQ(clLu.nGetReglageH(), 77u);

    // The oldest form has neither version nor colour.
    CKXBuffer clAncien;
    // The first integer comes back as the display mode and the fourth as the number of lines. The
    // option reads as 1 although no 1 is stored, and the missing colour becomes the default.
    for (const int n : {3, 0, 4, 5, 0, 0, 0, 0, 0, 0}) clAncien.EcritEntier(n);
    // The result is dropped, so the call is made for its effect on the buffer. In these tests it
    // stands between the last write and the first read of each buffer.
    clAncien.nGetTaille();
    CStyleImageLocal clVieux;
    LitStyleImage(clAncien, clVieux);
    EXPECT_EQ(clVieux.nGetModeAffichage(), 3u);
    EXPECT_EQ(clVieux.nGetOption(), 1u);
    EXPECT_EQ(clVieux.nGetLignes(), 5);
    EXPECT_EQ(clVieux.nGetCouleurTransparente(), 0xFF00FFu);
    EXPECT_FALSE(clVieux.bEstAgrandi());

    CKXBuffer clCoupe;
    // Two integers are too few for a complete record, so reading throws. The target keeps its old
    // mode, which means it may be changed only after the reading has succeeded.
    clCoupe.EcritEntier(12).EcritEntier(4);
    clCoupe.nGetTaille();
    EXPECT_ANY_THROW(LitStyleImage(clCoupe, clVieux));
    EXPECT_EQ(clVieux.nGetModeAffichage(), 3u) << "unchanged";
}

TEST(Dessin, DecorsSkipWhatLaterVersionsAdd)
{
    stDecor9Image stDecor;
    stDecor.FixeMarges(1, 2, 3, 4);
    stDecor.tabZonesVisibles[8] = 0;
    CKXBuffer clBuffer;
    EcritDecor9ImageBuffer(clBuffer, stDecor);
    EXPECT_EQ(clBuffer.nGetTailleActuelle(), 72u);
    // The record starts with its own size. Raising 72 to 80 makes 0x11 and 0x22 part of it, like
    // fields of a later version. The reader must skip these 8 bytes and stop exactly before 0x33.
    clBuffer.EcritEntierEnPosition(0, 80);
    clBuffer.EcritEntier(0x11).EcritEntier(0x22).EcritEntier(0x33);
    clBuffer.nGetTaille();
    stDecor9Image stLu;
    LitDecor9ImageBuffer(clBuffer, stLu);
    // The margins are given as left, top, right, bottom, so the third number is the right one.
    EXPECT_EQ(stLu.nMargeDroite, 3u);
    EXPECT_EQ(stLu.nMargeHaut, 2u);
    EXPECT_EQ(stLu.tabZonesVisibles[8], 0u);
    EXPECT_EQ(clBuffer.LitEntier<int>(), 0x33);

    const stRectPositionTaille st(RECT{0, 0, 10, 10});
    // Sharing the corner point (10, 10) already counts as an intersection, unlike with
    // IntersectRect; a gap of one unit does not.
    EXPECT_TRUE(st.bIntersecte(stRectPositionTaille(RECT{10, 10, 12, 12})));
    EXPECT_FALSE(st.bIntersecte(stRectPositionTaille(RECT{11, 0, 12, 12})));
}

namespace {
// Holds the name as a bare pointer, so it must be given a text that lives as long as the object,
// such as a literal.
class CPoliceEssai : public CDescFontMSShellDlg
{
public:
    CPoliceEssai(const char16_t* pszNom, BYTE nJeu, DWORD dwPlateformes = POLICE_WINDOWS)
        : m_pszNom(pszNom), m_nJeu(nJeu), m_dwPlateformes(dwPlateformes)
    {
    }
    const char16_t* pszGetNom() const override { return m_pszNom; }
    BYTE nGetJeuCaracteres() const override { return m_nJeu; }
    DWORD nGetPlateformes() const override { return m_dwPlateformes; }

private:
    const char16_t* m_pszNom;
    BYTE m_nJeu;
    DWORD m_dwPlateformes;
};

class CActions : public CSubKXToucheMap
{
public:
    void OnUn() { m_sJournal += u'1'; }
    void OnDeux() { m_sJournal += u'2'; }
    CTable pGetTable() const override
    {
        static constexpr stTOUCHE TABLE[] = {Touche<&CActions::OnUn>(u"OnUn")};
        return TABLE;
    }
    // Ignores the index and never reports an end, so a search for an unknown name has to notice
    // the repetition by itself or it would run forever.
    CTable pGetTableSuivante(int) const override // the same again and again
    {
        static constexpr stTOUCHE TABLE[] = {Touche<&CActions::OnDeux>(u"OnDeux")};
        return TABLE;
    }
    std::u16string m_sJournal;
};
} // namespace

TEST(Dessin, FontsHaveAnOrderAndActionsTheirNames)
{
    const CPoliceEssai clPerso(u"Zèbre", 0, POLICE_PERSO), clArial(u"Arial", 0), clArial2(u"ARIAL", 0),
        clSymbole(u"Aaa", SYMBOL_CHARSET), clGrec(u"Arial", 161);
    const CDescFontNonDefini clVide(u"Ø");
    // The kind of font outweighs its name: the personal font "Zèbre" leads and the symbol font
    // "Aaa" comes last. Between the two Arials the character set decides, 0 before 161.
    const iDescFont* tabOrdre[] = {&clPerso, &clVide, &clArial, &clGrec, &clSymbole};
    // Each neighbouring pair is compared both ways round, because a sort needs the sign to flip
    // when the arguments are swapped.
    for (int i = 0; i + 1 < 5; ++i) {
        EXPECT_LT(nCompareDescFont(tabOrdre[i], tabOrdre[i + 1]), 0) << i;
        EXPECT_GT(nCompareDescFont(tabOrdre[i + 1], tabOrdre[i]), 0) << i;
    }
    EXPECT_EQ(nCompareDescFont(&clArial, &clArial2), 0);
    EXPECT_LT(nCompareDescFont(nullptr, &clArial), 0);

    CActions clActions;
    EXPECT_TRUE(clActions.bExecuteTouche(u"ONUN"));
    // Found in the following table, after the object's own table gave no match. The journal "12"
    // shows that each action ran once and in this order.
    EXPECT_TRUE(clActions.bExecuteTouche(u"ondeux"));
    EXPECT_FALSE(clActions.bExecuteTouche(u"OnTrois"));
    EXPECT_EQ(clActions.m_sJournal, u"12");
}

TEST(Dessin, GradientsAndTransparencyArePainted)
{
    // Has to be asked before clHote exists, since the host brings the painting service.
    EXPECT_FALSE(pGetServicePeinture()) << "no host";
    const CApplicationHote clHote({.bAutomate = true});
    // The same picture is drawn on black and on white, and the difference gives the opacity: 255 -
    // (white - black). Equal pixels are opaque, and black against white is fully transparent.
    CDCBitmapIO clNoir, clBlanc;
    ASSERT_TRUE(clNoir.bCree({3, 2}) && clBlanc.bCree({3, 2}));
    clNoir.FillSolidRect(0, 0, 3, 2, RGB(0, 0, 0));
    clBlanc.FillSolidRect(0, 0, 3, 2, RGB(255, 255, 255));
    for (CDC* pclDC : {static_cast<CDC*>(&clNoir), static_cast<CDC*>(&clBlanc)}) pclDC->SetPixel(1, 0, RGB(9, 8, 7));
    clNoir.SetPixel(2, 1, RGB(100, 100, 100));
    clBlanc.SetPixel(2, 1, RGB(155, 155, 155));

    const auto pclImage = pTransformeBitmap(*pGetServicePeinture(), {3, 2}, clNoir, clBlanc);
    ASSERT_TRUE(pclImage);
    DWORD tab[6];
    ASSERT_TRUE(pclImage->bLitPixels(tab, sizeof tab));
    EXPECT_EQ(tab[0], 0u);
    EXPECT_EQ(tab[1], 0xFF090807) << "the first row is the top one";
    // Entry 5 is x = 2 in the second row. There 255 - (155 - 100) = 200, and the colour is scaled
    // back to full strength: 100 * 255 / 200 = 127.5, hence the tolerance of 1.
    EXPECT_EQ(tab[5] >> 24, 200u);
    EXPECT_NEAR(tab[5] & 0xFF, 127, 1);

    // Creating again replaces the 3 by 2 bitmap. With 101 rows, row 50 is the exact middle, where
    // red has fallen to about 255 / 2.
    ASSERT_TRUE(clNoir.bCree({4, 101}));
    EXPECT_TRUE(bRemplitDegradeVertical(&clNoir, {0, 0, 4, 101}, RGB(255, 0, 0), RGB(0, 0, 255)));
    EXPECT_GT(GetRValue(clNoir.GetPixel(2, 1)), 240);
    EXPECT_GT(GetBValue(clNoir.GetPixel(2, 99)), 240);
    EXPECT_NEAR(GetRValue(clNoir.GetPixel(2, 50)), 127, 4);

    CSimpleBuffer clPng(4);
    // A missing file gives false and must not leave a partial picture in the buffer.
    EXPECT_FALSE(bCreeImageAppareil(clPng, u"C:\\absent.png", {8, 8}));
    EXPECT_TRUE(clPng.bEstVide());
}
