// Pictures, bar codes, films, documents and pages.
#include "base/drawing/nine_image_record.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/interface/bar_code.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <array>
#include <fstream>
#include <set>
#include <sys/stat.h>
#include <utility>

TEST(DessinVivant, ASquareBarCodeStandsWhereItsAlignmentSays)
{
    constexpr int QR = 23;
    for (const int nCadrage : {0, 1, 2}) {
        CMaquette clMaquette({320, 120});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, {10, 10, 310, 110});
        cl.FixeReglage(PROP_ATTTYPECODEBARRE, QR);
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"12345"));
        cl.bEcritPropriete(PROP_CADRAGEH, CAny(nCadrage));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        for (int i = 0; i < 3; ++i) { // along the middle of each third
            int nSombres = 0;
            for (int x = 16; x < 106; ++x) nSombres += GetRValue(clPhoto.clEn(x + 100 * i, 60)) < 50;
            EXPECT_EQ(nSombres > 10, i == nCadrage) << nCadrage;
        }
    }
}

TEST(DessinVivant, OnADenseScreenCaptionsOfACarouselAreAsLongAsUsual)
{
    int tabSombres[3]; // columns of pixels
    for (const int n : {1, 2}) {
        CMaquette clMaquette({220 * n, 120 * n});
        clMaquette->FixeReglage(REGLAGE_POURCENTAGE, 100 * n);
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CARROUSEL, {10 * n, 10 * n, 210 * n, 70 * n});
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMMM");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        const auto bSombre = [&](int x) {
            return std::ranges::any_of(clPhoto.tabEn({x, 12 * n, x + 1, 68 * n}),
                                       [](COLORREF c) { return GetRValue(c) < 100; });
        };
        tabSombres[n] = 0;
        for (int x = 20 * n; x < 200 * n; ++x) tabSombres[n] += bSombre(x);
    }
    EXPECT_GT(2 * tabSombres[2], 3 * tabSombres[1]);
}

TEST(DessinVivant, APageHasTheGroundThatItChoosesOrElseThatOfItsLooks)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0), VERT = RGB(0, 128, 0);
    const std::pair<std::u16string, COLORREF> tabPages[] = {
        {u" bgcolor=red", ROUGE}, {u" style=\"background-color:#f00\"", ROUGE}, {u"", VERT}};
    for (const auto& [sFond, clAttendue] : tabPages) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_HTML, {10, 10, 110, 60});
        cl.bEcritPropriete(PROP_VALEUR, CAny((u"<html><body" + sFond + u">G</body></html>").c_str()));
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(VERT)));
        EXPECT_EQ(CPhoto(*clMaquette, 100).clEn(105, 55), clAttendue);
    }
}

TEST(DessinVivant, ATextWithoutTagsIsAPageToo)
{
    const auto nBlancs = [](const char16_t* psz, const char16_t* pszRubrique = u"") {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_HTML, {10, 10, 210, 110});
        cl.bEcritPropriete(PROP_VALEUR, CAny(psz));
        cl.bEcritPropriete(PROP_LIENOB, CAny(pszRubrique));
        return CPhoto(*clMaquette, 100).nCompte({10, 10, 210, 110}, RGB(255, 255, 255));
    };
    EXPECT_EQ(nBlancs(u"Sec, citron"), nBlancs(u"<p>Sec, citron</p>"));
    EXPECT_NE(nBlancs(u"example.org"), nBlancs(u"<p>example.org</p>")) << "an address is only named";
    EXPECT_EQ(nBlancs(u"", u"Vin.Notes"), nBlancs(u"<p></p>"));

    std::u16string sTables = u"Sec"; // would be laid out for ever
    for (int i = 0; i < 40; ++i) sTables += u"<table><tr><td>";
    EXPECT_EQ(nBlancs(sTables.c_str()), nBlancs(u"<p>Sec</p>"));
}

TEST(DessinVivant, AnImageWithoutAFileShowsTheGroundOfItsFrame)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PLACE);
    cl.FixeReglage(PROP_ATTAFFICHEMIRE_ED, 1);
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 500);
}

TEST(DessinVivant, AnImageNamesTheFileThatIsMissing)
{
    constexpr RECT PLACE{10, 10, 300, 200};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PLACE);
    cl.FixeReglage(PROP_ATTAFFICHEMIRE_ED, 1);
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
    EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
    cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"absente.png"));
    EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20);
}

TEST(DessinVivant, APhotoStandsUprightUnlessItIsWantedAsItWasTaken)
{
    constexpr char A_DROITE[] = "\xFF\xE1\0\x22"
                                "Exif\0\0MM\0*\0\0\0\x08\0\x01\x01\x12\0\x03\0\0\0\x01\0\x06\0\0\0\0\0";
    const std::string sFichier = testing::TempDir() + "photo.jpg";
    const std::vector<DWORD> tabPixels(40 * 20, 0xFFFF0000);
    const auto clImage = clAdopte(clAdopte(pGetServicePeintureVivant())->pclCreeImage());
    ASSERT_TRUE(clImage->ChargePixels(tabPixels.data(), {40, 20}));
    ASSERT_TRUE(clImage->bSauve(sLarge(sFichier).c_str(), FORMATIMAGE_JPEG));
    std::ifstream clFlux(sFichier, std::ios::binary);
    std::string sOctets{std::istreambuf_iterator<char>(clFlux), {}};
    std::ofstream(sFichier, std::ios::binary) << sOctets.insert(2, A_DROITE, sizeof A_DROITE);
    for (const bool bRedresse : {true, false}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, {10, 10, 110, 110});
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(sLarge(sFichier).c_str()));
        if (!bRedresse) cl.FixeReglage(PROP_ATTORIENTATIONIMGEXIF, CAny(0));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(GetGValue(clPhoto.clEn(60, 15)) < 50, bRedresse) << "above its middle";
        EXPECT_EQ(GetGValue(clPhoto.clEn(15, 60)) < 50, !bRedresse) << "beside it";
    }
}

TEST(DessinVivant, APipeIsNoPictureThatMoves)
{
    const std::string sTuyau = testing::TempDir() + "tuyau.gif";
    std::remove(sTuyau.c_str());
    ASSERT_EQ(mkfifo(sTuyau.c_str(), 0600), 0);
    CMaquette clMaquette;
    clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
    clMaquette.clAjoute(TYPE_IMAGE, {10, 10, 110, 110})
        .bEcritPropriete(PROP_VALEURINITIALE, CAny(sLarge(sTuyau).c_str()));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
}

TEST(DessinVivant, WhatALikenessHidesIsSeenOnceTheWindowRuns)
{
    constexpr RECT PLACE{10, 10, 210, 160};
    const std::u16string sFichier = sImageRouge("grande.png", {400, 100});
    const struct
    {
        int nType, nId;
        CAny clValeur;
    } CAS[] = {{TYPE_CUBE, PROP_VALEURINITIALE, CAny(sFichier.c_str())},
               {TYPE_CARTE, PROP_IMAGE, CAny(sFichier.c_str())},
               {TYPE_WEBCAM, PROP_COULEURFOND, CAny(255)}};
    const auto bVu = [](int nId, int nEnCours) { return nEnCours || nId != PROP_VALEURINITIALE; };
    for (const auto& st : CAS)
        for (const int nEnCours : {0, 1}) {
            CMaquette clMaquette;
            clMaquette->FixeReglage(REGLAGE_ENCOURS, nEnCours);
            clMaquette.clAjoute(st.nType, PLACE).bEcritPropriete(st.nId, st.clValeur);
            EXPECT_EQ(nCompteRouges(clMaquette, PLACE) > 100, bVu(st.nId, nEnCours)) << st.nType;
        }

    const DWORD tabOptions[10] = {1}; // in its real size
    CAny clOptions;
    clOptions.FixeBuffer(tabOptions, sizeof tabOptions);
    for (const int nAvec : {0, 1}) {
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PLACE);
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(sFichier.c_str()));
        cl.FixeReglage(PROP_ATTOPTIONIMAGE, clOptions);
        cl.FixeReglage(PROP_ATTASCZOOMAUTO, nAvec);
        RECT rc;
        EXPECT_EQ(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rc), nAvec == 1);
        EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc));
    }
}

TEST(DessinVivant, RowsOfATableLookTheSameOnItsPhotographAndOnThatOfItsFrame)
{
    const std::u16string sFichier = sImageRouge("rouge.png", {40, 40});
    const auto tabLigne = [&](bool bDuCadre) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 200, 100});
        clColonne(cl, u"", 180, TYPE_SAISIE, u"Offre");
        if (bDuCadre)
            clAdopte(cl.pGetApparence())
                ->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_IMAGECADRE, 0, CAny(sFichier.c_str()));
        else
            cl.bEcritPropriete(PROP_IMAGEFOND, CAny(sFichier.c_str()));
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(rcZone(cl, ZONE_LIGNE, 0));
    };
    EXPECT_EQ(tabLigne(false), tabLigne(true));
}

TEST(DessinVivant, TheDaysOfACalendarAreReadOnADarkPhotograph)
{
    const std::u16string sFichier = sImageRouge("rouge.png", {40, 40});
    CMaquette clMaquette;
    clAdopte(clMaquette.clAjoute(TYPE_CALENDRIER, {0, 0, 200, 200}).pGetApparence())
        ->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_IMAGECADRE, 0, CAny(sFichier.c_str()));
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte({10, 100, 140, 150}, RGB(255, 255, 255)), 10);
}

TEST(DessinVivant, PicturesKeepToTheirPlace)
{
    constexpr RECT PHOTO{10, 10, 110, 110}, COIN{10, 10, 20, 20}, CURSEUR{60, 150, 260, 200}, AVANT{0, 150, 60, 200};
    const std::u16string sFichier = sImageRouge("rouge.png", {40, 40});
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_IMAGE, PHOTO);
    cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(sFichier.c_str()));
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, 0, CAny(TYPECADRE_ROND));
    clMaquette.clAjoute(TYPE_POTAR, CURSEUR).bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    EXPECT_EQ(nCompteRouges(clMaquette, COIN), 0);
    EXPECT_GT(nCompteRouges(clMaquette, PHOTO), 7000);
    EXPECT_EQ(nCompteRouges(clMaquette, AVANT), 0);
    EXPECT_GT(nCompteRouges(clMaquette, CURSEUR), 1000);
    constexpr RECT LISTE{300, 110, 500, 200};
    IObjetVivant& clListe = clMaquette.clAjoute(TYPE_LISTEIMAGE, LISTE);
    clListe.Vide(eListeVivante::ITEMS);
    CMaquette::clAjouteDans(clListe, eListeVivante::ITEMS, u"Chaise");
    EXPECT_EQ(nCompteRouges(clMaquette, LISTE), 0);
    clListe.FixeReglage(PROP_ATTIMAGEDEFAUT, sFichier.c_str());
    EXPECT_GT(nCompteRouges(clMaquette, LISTE), 500) << "for rows without a picture";
    constexpr RECT TABLE{10, 210, 210, 310};
    clMaquette.clAjoute(TYPE_TABLE, TABLE).bEcritPropriete(PROP_IMAGEFOND, CAny(sFichier.c_str()));
    EXPECT_GT(nCompteRouges(clMaquette, TABLE), 200 * 100 / 2) << "behind the rows";
    constexpr RECT TITRES{300, 210, 500, 310};
    IObjetVivant& clTitres = clMaquette.clAjoute(TYPE_TABLE, TITRES);
    clColonne(clTitres, u"Nom", 200, TYPE_SAISIE, u"");
    EXPECT_EQ(nCompteRouges(clMaquette, TITRES), 0);
    clAdopte(clTitres.pGetApparence())
        ->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_IMAGEPICTOTITRE, 0, CAny(sFichier.c_str()));
    EXPECT_GT(nCompteRouges(clMaquette, TITRES), 20) << "in place of the magnifier, also of a column without search";
    constexpr RECT BOUTON{300, 10, 380, 60};
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, BOUTON, u"Valider");
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    clBouton.bEcritPropriete(PROP_COULEURFOND, CAny(0x8C4610)); // a blue that is as dark
    EXPECT_GT(nCompteRouges(clMaquette, BOUTON), 16 * 16 - 1);
    EXPECT_LT(nCompteRouges(clMaquette, BOUTON), 32 * 32) << "its words have their room";
    constexpr RECT CASES{300, 70, 400, 94};
    IObjetVivant& clCases = clMaquette.clAjoute(TYPE_INTERRUPTEUR, CASES);
    clCases.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    clCases.FixeReglage(PROP_ATTLARGEURIMAGE, 40);
    for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(clCases, eListeVivante::OPTIONS, u"");
    EXPECT_GT(nCompteRouges(clMaquette, CASES), 0);
    EXPECT_LE(nCompteRouges(clMaquette, CASES), 2 * 12 * 12) << "one below the other";
    constexpr RECT OPTIONS{420, 10, 520, 90};
    IObjetVivant& clSelecteur = clMaquette.clAjoute(TYPE_SELECTEUR, OPTIONS);
    CMaquette::clAjouteDans(clSelecteur, eListeVivante::OPTIONS, u"")
        .bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    clSelecteur.FixeReglage(PROP_ATTLOOKVISTA, 1);
    clSelecteur.FixeReglage(PROP_ATTLARGEURIMAGE, 40);
    const int nEntiere = nCompteRouges(clMaquette, OPTIONS);
    clSelecteur.FixeReglage(PROP_ATTIMAGEETAT, 5);
    EXPECT_GT(nEntiere, 0);
    EXPECT_EQ(nCompteRouges(clMaquette, OPTIONS), nEntiere) << "a single picture beside others with states";
    constexpr RECT JAUGE{300, 100, 500, 140};
    IObjetVivant& clJauge = clMaquette.clAjoute(TYPE_JAUGE, JAUGE);
    clJauge.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    const int nPleins = nCompteRouges(clMaquette, JAUGE);
    stDECOR9IMAGE stSansCentre = DECOR9IMAGE_DEFAUT;
    stSansCentre.tabZones[4] = 0;
    CAny clDecor;
    clDecor.FixeBuffer(&stSansCentre, sizeof stSansCentre);
    clJauge.FixeReglage(PROP_ATTOPTION9IMAGES_IMAGE, clDecor);
    clJauge.FixeReglage(PROP_ATTMODE9IMAGES_IMAGE, CAny(1));
    EXPECT_GT(nPleins, 2 * nCompteRouges(clMaquette, JAUGE)) << "only the sides of what is filled";
    constexpr RECT GRAPHE{300, 150, 500, 250};
    IObjetVivant& clGraphe = clMaquette.clAjoute(TYPE_GRAPHE, GRAPHE);
    clGraphe.bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    const int nFond = nCompteRouges(clMaquette, GRAPHE);
    clGraphe.FixeReglage(PROP_ATTOPTION9IMAGES, clDecor);
    clGraphe.FixeReglage(PROP_ATTMODE9IMAGES, CAny(1));
    EXPECT_GT(nFond, 2 * nCompteRouges(clMaquette, GRAPHE)) << "the same of its background";
    CMaquette clMere;
    (*clMere).bEcritPropriete(PROP_IMAGE, CAny(sFichier.c_str()));
    EXPECT_EQ(nCompteRouges(clMere, PHOTO), 100 * 100) << "stretched behind an MDI parent";
    constexpr std::array<int, 10> DANSLECOIN{1};
    CAny clOptions;
    clOptions.FixeBuffer(DANSLECOIN.data(), sizeof DANSLECOIN);
    (*clMere).FixeReglage(PROP_ATTOPTIONIMAGEMDI, clOptions);
    EXPECT_EQ(nCompteRouges(clMere, PHOTO), 30 * 30);
    for (const int nType : {TYPE_LISTE, TYPE_ARBRE, TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_IMAGE}) {
        CMaquette clAutre;
        clAdopte(clAutre.clAjoute(nType, TABLE).pGetApparence())
            ->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_IMAGECADRE, 0, CAny(sFichier.c_str()));
        const int nRouges = nCompteRouges(clAutre, TABLE);
        EXPECT_GT(nRouges, 200 * 100 / 2) << nType << ": behind what the frame holds";
        EXPECT_TRUE(nType == TYPE_IMAGE || nRouges < 200 * 100 - 300) << nType << ": it doesn't cover that";
    }
}

TEST(DessinVivant, BarCodesTurnWithTheirDigitsBesideWhichTheLongerBarsReachDown)
{
    constexpr RECT PLACE{10, 10, 210, 210};
    constexpr int BANDE = 14, BORD = 8;
    const auto nSombres = [&](int nOptions, int nCote) { // along one edge: bottom, left, top, right
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, PLACE);
        cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"3760123456789"));
        cl.FixeReglage(PROP_ATTOPTIONCODEBARRE, nOptions);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int n = 0;
        for (int i = 0; i < BANDE; ++i)
            for (LONG j = PLACE.left + BORD; j < PLACE.right - BORD; ++j) {
                const LONG nPres = PLACE.left + BORD + i, nLoin = PLACE.right - BORD - i;
                const POINT tab[] = {{j, nLoin}, {nPres, j}, {j, nPres}, {nLoin, j}};
                n += GetRValue(clPhoto.clEn(tab[nCote].x, tab[nCote].y)) < 128;
            }
        return n;
    };
    for (int i = 0; i < 4; ++i) {
        const int nTour = (i & 1 ? CODEBARRE_QUART : 0) | (i & 2 ? CODEBARRE_DEMI : 0) | CODEBARRE_VALEUR;
        const int nChiffres = nSombres(nTour, i);
        EXPECT_LT(nChiffres, nSombres(nTour, (i + 2) % 4) / 2) << i;
        EXPECT_GT(nChiffres, 50) << i;
        EXPECT_GT(nSombres(nTour | CODEBARRE_GARDES, i), nChiffres + 50) << i;
    }
}

TEST(DessinVivant, TheFirstDigitOfABookStandsBeforeTheBars)
{
    constexpr int EAN13 = 3;
    const auto xPremiere = [](int nOptions) { // bar, above the digits
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, {10, 10, 290, 100});
        cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"9782070408504"));
        cl.FixeReglage(PROP_ATTTYPECODEBARRE, EAN13);
        cl.FixeReglage(PROP_ATTOPTIONCODEBARRE, nOptions);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        LONG x = 13;
        while (x < 290 && GetRValue(clPhoto.clEn(x, 40)) > 128) ++x;
        return x;
    };
    EXPECT_GE(xPremiere(CODEBARRE_VALEUR | CODEBARRE_GARDES), xPremiere(CODEBARRE_VALEUR) + 8);
    EXPECT_EQ(xPremiere(CODEBARRE_GARDES), xPremiere(CODEBARRE_VALEUR));
}

TEST(DessinVivant, EachKindOfSquareCodeIsKnownByItsMarks)
{
    constexpr RECT PLACE{10, 10, 200, 150};
    std::set<std::vector<bool>> tabImages;
    constexpr int GENRES[] = {21, 22, 23, 24, 25};
    for (const int nGenre : GENRES) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CODEBARRE, PLACE);
        cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"12345"));
        cl.FixeReglage(PROP_ATTTYPECODEBARRE, nGenre);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<bool> tab;
        for (LONG y = PLACE.top; y < PLACE.bottom; ++y)
            for (LONG x = PLACE.left; x < PLACE.right; ++x) tab.push_back(GetRValue(clPhoto.clEn(x, y)) < 128);
        tabImages.insert(tab);
    }
    EXPECT_EQ(tabImages.size(), std::size(GENRES));
}

TEST(DessinVivant, ASignIsPaleWhereItIsGreyed)
{
    constexpr RECT PLACE{10, 10, 210, 50};
    const std::int32_t tabAnimation[] = {0, 0, 0, 0, 0, 5, 1}; // an image control shows one of the five states
    CAny clAnimation;
    clAnimation.FixeBuffer(tabAnimation, sizeof tabAnimation);
    for (const auto& [nType, nImage] : {std::pair{TYPE_NOTATION, PROP_IMAGE}, {TYPE_IMAGE, PROP_VALEURINITIALE}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        cl.bEcritPropriete(nImage, CAny(sLarge(sFichierProjet("/data/catalogue/heart.png")).c_str()));
        if (nType == TYPE_NOTATION) cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(5));
        cl.FixeReglage(PROP_ATTANIMPARAM, clAnimation);
        const auto nVus = [&](COLORREF clSigne) {
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, clSigne);
        };
        constexpr COLORREF ENCRE = RGB(59, 70, 86);
        EXPECT_GT(nVus(ENCRE), 100) << nType;
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(int{CObjetVivant::GRISE}));
        EXPECT_EQ(nVus(ENCRE), 0) << nType;
    }
}

TEST(DessinVivant, AFilmHasAButtonForTheWholeScreenOnlyWhereThatIsChosen)
{
    constexpr int STANDARD = 1, AVEC_ECRAN = 2;
    for (const int nBoutons : {STANDARD, AVEC_ECRAN}) {
        CMaquette clMaquette;
        clMaquette.clAjoute(TYPE_MULTIMEDIA, {0, 0, 200, 120}).FixeReglage(PROP_ATTMODEBTNVIDEO, CAny(nBoutons));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.nCompte({180, 100, 198, 119}, RGB(255, 255, 255)) > 0, nBoutons == AVEC_ECRAN);
        EXPECT_GT(clPhoto.nCompte({60, 100, 90, 119}, RGB(255, 255, 255)), 0) << "the arrows";
    }
}

TEST(DessinVivant, WordsOfACarouselThatStandBehindAPictureAreLeftOut)
{
    for (const LONG nHauteur : {70, 300}) {
        const RECT rc{0, 0, 300, nHauteur};
        CMaquette clMaquette({300, 300});
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_CARROUSEL, rc);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, CAny(255));
        for (const char16_t* psz : {u"", u"MMMMMM"}) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, psz);
        EXPECT_EQ(nCompteRouges(clMaquette, rc) > 0, nHauteur == 300);
    }
}

TEST(DessinVivant, AnImageEditorWhosePictureWasTakenAwayIsEmpty)
{
    CMaquette clMaquette({200, 160});
    CAny clSansImage;
    clSansImage.AffecteMemoImage(nullptr);
    const RECT rc{20, 20, 180, 140};
    clMaquette.clAjoute(TYPE_EDITEURIMAGE, rc).bEcritPropriete(PROP_VALEUR, clSansImage);
    EXPECT_GT(CPhoto(*clMaquette, 100).nCouleurs(rc), 1); // its tools
}

TEST(DessinVivant, DocumentsLieOnTheGroundThatTheirLooksGiveThem)
{
    constexpr COLORREF VERT = RGB(0, 128, 0), BLEU = RGB(0, 0, 128);
    for (const int nType : {TYPE_EDITEURIMAGE, TYPE_DOCUMENTTEXTE, TYPE_LECTEURPDF}) {
        CMaquette clMaquette;
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(BLEU)));
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 110});
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(VERT)));
        cl.bEcritPropriete(PROP_BARREOUTILSVISIBLE, CAny(1));
        cl.FixeReglage(PROP_ATTAPPLIQUEGABARITSURRUBAN, 1);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_EQ(clPhoto.clEn(14, 100), VERT) << nType;
        EXPECT_EQ(clPhoto.clEn(200, 14), BLEU) << nType << ": its tools stand on that of the window";
    }
}
