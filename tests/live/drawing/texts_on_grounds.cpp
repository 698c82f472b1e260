// Texts can be read on any ground, unless their own colour was chosen.
#include "base/drawing/lightness.h"
#include "base/text/dates_and_colours.h"
#include "elements/properties/conditional_formatting.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/style_access.h"
#include "tests/live/drawing/drawn_window.h"

#include <algorithm>
#include <set>
#include <tuple>
#include <utility>

namespace {
// Of what stands at 10, 10.
COLORREF clLettresVues(const CPhoto& clPhoto, COLORREF clFond)
{
    COLORREF clVu = clFond;
    for (int i = 0; i < 30 * 14; ++i)
        clVu = std::max(clVu, clPhoto.clEn(10 + i % 30, 10 + i / 30),
                        [&](COLORREF a, COLORREF b) { return dContraste(a, clFond) < dContraste(b, clFond); });
    return clVu;
}
} // namespace

TEST(DessinVivant, LettersThatDontFitAreLeftOut)
{
    std::set<int> tabFins;
    for (LONG nLargeur = 40; nLargeur < 60; ++nLargeur) {
        CMaquette clMaquette({200, 100});
        clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 10 + nLargeur, 30}, u"MMMMMMMMMMMM");
        const CPhoto clPhoto(*clMaquette, 100);
        int x = 150;
        while (x > 20 && clPhoto.nCouleurs({x, 40, x + 1, 65}) == 1) --x;
        tabFins.insert(x);
    }
    EXPECT_LE(tabFins.size(), 4u) << "half a letter would end elsewhere in each of them";
    EXPECT_GT(*tabFins.begin(), 20);

    // Nor is a line that has only half of its height, where dots were chosen.
    for (const int nFin : {0, int{DT_END_ELLIPSIS}, int{DT_PATH_ELLIPSIS}}) {
        CMaquette clMaquette({200, 100});
        IObjetVivant& cl =
            clMaquette.clAjoute(TYPE_LIBELLE, {10, 10, 110, 47}, u"Le total de la commande que le client doit payer");
        cl.bEcritPropriete(PROP_ELLIPSE, CAny(nFin));
        const LONG y = clMaquette->GetMargesCadre().top + 10;
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCouleurs({12, y + 30, 108, y + 37}) > 1, !nFin) << nFin;
    }
    // Where there is room for one line, a word that is too long is begun.
    CMaquette clMaquette({200, 100});
    clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 110, 34}, u"Le WWWWWWWWWWWWWWWW");
    const LONG y = clMaquette->GetMargesCadre().top + 10;
    EXPECT_GT(CPhoto(*clMaquette, 100).nCouleurs({85, y + 6, 100, y + 18}), 1u);
    // Of a long number on the right, the first digits are seen, and dots.
    constexpr char16_t NOMBRE[] = u"8888888888888888888888888888888888888888";
    for (const int nType : {TYPE_SAISIE, TYPE_LIBELLE}) {
        CMaquette clSeul({200, 100});
        IObjetVivant& clNombre = clSeul.clAjoute(nType, {10, 50, 190, 74}, NOMBRE);
        clNombre.bEcritPropriete(PROP_CADRAGEH, CAny(2));
        clNombre.bEcritPropriete(PROP_VALEUR, clTexte(NOMBRE));
        const CPhoto clPhoto(*clSeul, 100);
        EXPECT_GT(clPhoto.nCouleurs({120, y + 44, 140, y + 52}), 1u) << nType;
        EXPECT_EQ(clPhoto.nCouleurs({180, y + 44, 186, y + 52}), 1u) << nType;
    }
}

TEST(DessinVivant, WordsWithLooksOfTheirOwnCastTheirShadowToo)
{
    constexpr RECT PLACE{10, 10, 300, 60};
    for (const char16_t* pszTexte : {u"Total", u"{\\rtf1{\\colortbl;\\red0\\green0\\blue200;}{\\b\\cf1 Total}}"}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, PLACE);
        cl.bEcritPropriete(PROP_RICHEDIT, CAny(1));
        cl.bEcritPropriete(PROP_LIBELLE, CAny(pszTexte));
        const auto clApparence = clAdopte(cl.pGetApparence());
        clApparence->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEUROMBRE, 0, CAny(255));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        clApparence->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_TYPEOMBRE, 0, CAny(1));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 5);
    }
}

TEST(DessinVivant, WordsWithAColourOfTheirOwnAreReadOnAnyGround)
{
    constexpr RECT PLACE{10, 10, 300, 60};
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(32, 36, 42), JAUNE = RGB(255, 255, 0);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, PLACE);
    cl.bEcritPropriete(PROP_RICHEDIT, CAny(1));
    const auto clPhoto = [&](const char16_t* pszCouleur, COLORREF clFond) {
        cl.bEcritPropriete(PROP_LIBELLE,
                           CAny(sChaineFormatee(u"{\\rtf1{\\colortbl;%s;}{\\b\\cf1 Total}}", pszCouleur)));
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
        return CPhoto(*clMaquette, 100);
    };
    for (const auto& [pszCouleur, clFond] :
         {std::pair{u"\\blue139", BLANC}, {u"\\blue139", NUIT}, {u"\\red255\\green255\\blue255", BLANC}})
        EXPECT_GT(std::ranges::count_if(clPhoto(pszCouleur, clFond).tabEn(PLACE),
                                        [&](COLORREF c) { return nEcartGris(c, clFond) > ECART_LISIBLE; }),
                  20)
            << clFond;
    EXPECT_GT(clPhoto(u"\\red255\\green255", BLANC).nCompte(PLACE, JAUNE), 0) << "chosen so";
}

TEST(DessinVivant, WhatLiesBehindATransparentControlIsSeen)
{
    constexpr RECT PLACE{10, 10, 400, 300};
    constexpr int TRANSPARENT_CHOISI = static_cast<int>(0xFF000000), MOITIE = 390 * 290 / 2;
    for (const int nType : {TYPE_ARBRE, TYPE_TABLE, TYPE_ZONEREPETEE, TYPE_LISTEIMAGE, TYPE_GRAPHE, TYPE_CODEBARRE,
                            TYPE_CALENDRIER, TYPE_CUBE, TYPE_MULTIMEDIA})
    {
        CMaquette clMaquette;
        clMaquette.clAjoute(TYPE_LIBELLE, PLACE).bEcritPropriete(PROP_COULEURFOND, CAny(255));
        clMaquette.clAjoute(nType, PLACE).bEcritPropriete(PROP_COULEURFOND, CAny(TRANSPARENT_CHOISI));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), MOITIE) << nType;
    }
}

TEST(DessinVivant, AutomaticTextsHaveTheColourOfTheirWindow)
{
    constexpr RECT PLACE{10, 10, 210, 40};
    for (const bool bDemandee : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_LIBELLE, PLACE, u"Automatique");
        if (bDemandee) cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(COULEUR_AUTOMATIQUE)));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0);
        clMaquette->bEcritPropriete(PROP_COULEURTEXTEAUTOMATIQUE, CAny(255));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20);
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(RGB(32, 48, 80))));
        EXPECT_GT(nCompteRouges(clMaquette, PLACE), 20) << "it was chosen for that";
        cl.bEcritPropriete(PROP_COULEUR, CAny(0));
        EXPECT_EQ(nCompteRouges(clMaquette, PLACE), 0) << "black was chosen";
    }
}

TEST(DessinVivant, TextsOnDarkGroundsCanBeRead)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), BLEU = RGB(0, 0, 120);
    constexpr int GRISE = 4, SOMME = 1, LU = 40;
    constexpr std::tuple<int, int, bool, RECT> CAS[] = {
        {TYPE_BOUTON, PARTIE_LIBELLE, true, {20, 20, 280, 90}},
        {TYPE_TABLE, PARTIE_TITRECOLONNE, true, {12, 28, 100, 44}},    // the title
        {TYPE_TABLE, PARTIE_TITRECOLONNE, false, {12, 82, 100, 96}},   // the sum
        {TYPE_TABLEUR, PARTIE_CADREINTERNE, false, {14, 34, 60, 48}}}; // the name of the chosen cell
    for (const auto& [nType, nPartie, bGrise, rc] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 100}, u"MMMM");
        if (nType == TYPE_TABLE) {
            clColonne(cl, u"MMMM", 200, TYPE_SAISIE, u"");
            clColonne(cl, u"N", 50, TYPE_SAISIE, u"").FixeReglage(PROP_ATTTYPECALCUL, SOMME);
        }
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        cl.bEcritPropriete(PROP_ETATINITIAL, CAny(bGrise ? GRISE : 0));
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(BLEU)));
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(BLANC)));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        const COLORREF clFond = clPhoto.clEn(rc.left, rc.top);
        EXPECT_EQ(clFond == BLEU, !bGrise) << nType << ": greyed, the ground is pale";
        EXPECT_GT(std::ranges::count_if(clPhoto.tabEn(rc), [=](COLORREF c) { return nEcartGris(c, clFond) > LU; }), 20)
            << nType << bGrise;
    }
}

TEST(DessinVivant, CaptionsWithoutAChosenColourAreSeenOnADarkWindow)
{
    constexpr COLORREF NUIT = RGB(0, 0, 60), BRUN = RGB(60, 0, 0), GRIS = RGB(96, 96, 96);
    for (const int nType : {TYPE_LIBELLE, TYPE_SAISIE, TYPE_INTERRUPTEUR, TYPE_TABLE})
        for (const COLORREF clTexte : {COULEUR_AUCUNE, BRUN, COLORREF{0}}) {
            CMaquette clMaquette;
            const bool bColore = clTexte && clTexte != COULEUR_AUCUNE;
            const COLORREF clFond = bColore ? NUIT : GRIS;
            clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(clFond)));
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 100}, u"MMMM");
            cl.bEcritPropriete(PROP_MULTILIGNE, CAny(1)); // its caption stands at the top
            const auto clLooks = clAdopte(cl.pGetApparence());
            const CAny clChoisie(static_cast<int>(clTexte));
            if (clTexte != COULEUR_AUCUNE) clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, clChoisie);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            const COLORREF clVu = clLettresVues(clPhoto, clFond);
            EXPECT_EQ(dContraste(clVu, clFond) > 4.5, clTexte == COULEUR_AUCUNE) << nType << " " << clTexte;
        }
}

TEST(DessinVivant, AChosenCaptionKeepsItsColourOnAFrameOfNearlyTheSameLightness)
{
    constexpr COLORREF ORANGE = RGB(255, 150, 0), CREME = RGB(255, 245, 220);
    for (const int nType : {TYPE_SAISIE, TYPE_TABLE, TYPE_LISTE, TYPE_ARBRE}) {
        CMaquette clMaquette;
        const auto clLooks = clAdopte(clMaquette.clAjoute(nType, {10, 10, 290, 100}, u"MMMM").pGetApparence());
        clLooks->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ORANGE)));
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(CREME)));
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 60, 100}, ORANGE), 0) << nType;
    }
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ORGANIGRAMME, {10, 10, 290, 100});
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(ORANGE)));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 290, 100}, ORANGE), 0);
}

TEST(DessinVivant, TextsAreSeenOnTheDarkGroundOfTheirControl)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60);
    for (const int nType : {TYPE_GRAPHE, TYPE_LISTEIMAGE, TYPE_CARROUSEL, TYPE_SPIN}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 190}, u"");
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(NUIT)));
        if (nType == TYPE_GRAPHE)
            cl.bEcritPropriete(PROP_TITRE, CAny(u"MMMM"));
        else if (nType != TYPE_SPIN)
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        const CPhoto clPhoto(*clMaquette, 200, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({12, 12, 270, 188}, BLANC), 5) << nType;
    }
}

TEST(DessinVivant, WordsSuitTheGroundBelowThemWhateverElseTheirControlCovers)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60), GRIS = RGB(200, 200, 200);
    constexpr LONG BORD = 140, TOUT = 300;
    constexpr std::pair<int, LONG> CAS[] = {{TYPE_LIBELLE, BORD}, {TYPE_SELECTEUR, BORD}, {TYPE_SAISIE, BORD},
                                            {TYPE_LISTE, BORD},   {TYPE_ARBRE, BORD},     {TYPE_TABLE, TOUT},
                                            {TYPE_BOUTON, TOUT},  {TYPE_FORME, TOUT},     {TYPE_POSTIT, TOUT}};
    for (const auto& [nType, nSombre] : CAS) {
        CMaquette clMaquette;
        clMaquette->bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(GRIS)));
        clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, nSombre, 100}, u"")
            .bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(NUIT)));
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 90},
                                               nType == TYPE_LIBELLE || nType == TYPE_BOUTON ? u"MMMM" : u"");
        if (nType != TYPE_LIBELLE) cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(COULEUR_TRANSPARENT)));
        if (nType == TYPE_SELECTEUR) CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"MMMM");
        if (nType == TYPE_LISTE || nType == TYPE_ARBRE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        if (nType == TYPE_SAISIE || nType == TYPE_POSTIT) cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(u"MMMM"));
        if (nType == TYPE_BOUTON) // without the system's face
            clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_OBJET, ATTRIBUT_THEME, 0, CAny(0));
        if (nType == TYPE_TABLE) clColonne(cl, u"", 200, TYPE_SAISIE, u"MMMM");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({12, 12, 270, 88}, BLANC), 0) << nType;
        EXPECT_EQ(clPhoto.nCompte({12, 12, 270, 88}, 0), 0) << nType;
    }
}

TEST(DessinVivant, TextsCanBeReadOnTheDarkGradientOfTheOuterFrame)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(20, 20, 60), CIEL = RGB(60, 60, 140);
    constexpr std::pair<int, RECT> CAS[] = {{TYPE_BOUTON, {12, 12, 208, 208}},   {TYPE_LIBELLE, {12, 12, 208, 208}},
                                            {TYPE_GRAPHE, {12, 40, 208, 208}},   {TYPE_CARROUSEL, {12, 30, 208, 208}},
                                            {TYPE_ARBRE, {12, 30, 208, 208}},    {TYPE_CALENDRIER, {12, 100, 180, 180}},
                                            {TYPE_CODEBARRE, {12, 30, 208, 208}}};
    for (const auto& [nType, rc] : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 210, 210}, u"MMMM");
        if (nType == TYPE_CARROUSEL || nType == TYPE_ARBRE) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
        if (nType == TYPE_CODEBARRE) cl.bEcritPropriete(PROP_VALEURINITIALE, clTexte(u"12345"));
        const auto clLooks = clAdopte(cl.pGetApparence());
        EcritDegradeCadre(*clAdopte(clLooks->pGetCadre(PARTIE_CADREEXTERNE)),
                          {.cl1 = CIEL, .cl2 = NUIT, .nAngle = 90, .nGenre = 2});
        clLooks->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_AVECDEGRADE, 0, CAny(1));
        const CPhoto clPhoto(*clMaquette, 220, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte(rc, BLANC), 20) << nType;
        EXPECT_EQ(clPhoto.nCompte(rc, 0), 0) << nType;
    }
}
