// Buttons: their captions, pictures and signs, in each of their states.
#include "base/text/dates_and_colours.h"
#include "platform/live/images/image_service_access.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <tuple>
#include <utility>

TEST(DessinVivant, OnADenseScreenPicturesAreAsLargeAsTheWordsBesideThem)
{
    for (const int nType : {TYPE_BOUTON, TYPE_SELECTEUR, TYPE_POTAR}) {
        const auto nRouges = [&](int n) {
            CMaquette clMaquette({120 * n, 120 * n});
            clMaquette->FixeReglage(REGLAGE_POURCENTAGE, 100 * n);
            IObjetVivant& cl = clMaquette.clAjoute(nType, {10 * n, 10 * n, 110 * n, 70 * n}, u"Ok");
            cl.FixeReglage(PROP_ATTLOOKVISTA, 1);
            cl.FixeReglage(PROP_ATTLARGEURIMAGE, 30 * n);
            IObjetVivant& clImagee =
                nType != TYPE_SELECTEUR ? cl : CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"Ok");
            clImagee.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("rouge.png", {18, 18}).c_str()));
            return CPhoto(*clMaquette, 100).nCompte({0, 0, 120 * n, 120 * n}, RGB(255, 0, 0));
        };
        EXPECT_EQ(nRouges(1), 18 * 18) << nType;
        EXPECT_EQ(nRouges(2), 36 * 36) << nType;
    }
}

TEST(DessinVivant, APictureFillsAButtonThatIsTooNarrowForWords)
{
    CMaquette clMaquette({200, 100});
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 34, 34});
    clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Imprimer"));
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(u"absente.png"));
    EXPECT_EQ(rcZone(clBouton, ZONE_PICTO).left, 34 - rcZone(clBouton, ZONE_PICTO).right);
}

TEST(DessinVivant, AnIconOfTheCatalogueIsSquareBeforeItsStatesAreCounted)
{
    CMaquette clMaquette({200, 100});
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 150, 50});
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("icone.png", {160, 32}).c_str()));
    EXPECT_EQ(rcZone(clBouton, ZONE_PICTO).GetTaille(), (SIZE{32, 32}));
}

TEST(DessinVivant, ASignThatIsWiderThanHighHasTheRoomThatWordsLeaveIt)
{
    constexpr SIZE ENSEIGNE{130, 32};
    CMaquette clMaquette({200, 100});
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 150, 50});
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("enseigne.png", ENSEIGNE).c_str()));
    EXPECT_EQ(rcZone(clBouton, ZONE_PICTO).GetTaille(), ENSEIGNE);
    clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Payer"));
    EXPECT_GT(rcZone(clBouton, ZONE_PICTO).nLargeur(), ENSEIGNE.cx / 2);
    clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Payer la facture"));
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(sImageRouge("photo.png", {480, 280}).c_str()));
    EXPECT_LT(rcZone(clBouton, ZONE_PICTO).nLargeur(), 60) << "the words keep their line";
}

TEST(DessinVivant, BelowAPictureOfAnySizeACaptionTakesTheLinesThatItNeeds)
{
    for (const std::u16string& sImage :
         {std::u16string(u"absente.png"), sLarge(sFichierProjet("/data/VMData/ImgDefault_192.png"))})
    {
        CMaquette clMaquette({200, 100});
        IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 120, 100});
        clBouton.bEcritPropriete(PROP_IMAGE, CAny(sImage.c_str()));
        clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Patients"));
        const LONG nLigne = rcZone(clBouton, ZONE_LIBELLE).nHauteur(), nPicto = rcZone(clBouton, ZONE_PICTO).nHauteur();
        clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Patients de la semaine"));
        EXPECT_EQ(rcZone(clBouton, ZONE_LIBELLE).nHauteur(), 2 * nLigne);
        EXPECT_GE(rcZone(clBouton, ZONE_PICTO).nHauteur(), nPicto - nLigne);
        clBouton.FixeTaille({190, 100});
        EXPECT_LT(rcZone(clBouton, ZONE_PICTO).bottom, rcZone(clBouton, ZONE_LIBELLE).top) << "in wide ones, too";
    }
}

TEST(DessinVivant, ACaptionOfSeveralLinesThatIsTooLongEndsWithDots)
{
    for (const int nType : {TYPE_BOUTON, TYPE_FORME}) {
        const auto tabVu = [=](const char16_t* pszTexte) {
            CMaquette clMaquette({100, 100});
            clMaquette.clAjoute(nType, {0, 0, 70, 38}, pszTexte);
            return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({0, 0, 70, 38});
        };
        EXPECT_TRUE(tabVu(u"Patients semaine WWWWWWWW") == tabVu(u"Patients semaine …")) << nType;
    }
}

TEST(DessinVivant, AButtonHasRoomForTheLettersOfEachState)
{
    CMaquette clMaquette({200, 100});
    IObjetVivant& clBouton = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 190, 24});
    clBouton.bEcritPropriete(PROP_LIBELLE, CAny(u"Photographier"));
    clBouton.bEcritPropriete(PROP_IMAGE, CAny(u"absente.png"));
    LOGFONTW stPolice{};
    stPolice.lfHeight = -16;
    clAdopte(clAdopte(clBouton.pGetApparence())->pGetTexte(PARTIE_BOUTONSURVOL))->FixePolice(stPolice);
    const LONG nAuRepos = rcZone(clBouton, ZONE_LIBELLE).nLargeur();
    clBouton.FixeEtatDessin(1);
    EXPECT_GT(rcZone(clBouton, ZONE_LIBELLE).nLargeur(), nAuRepos + 10);
    clBouton.FixeEtatDessin(0);
    EXPECT_EQ(rcZone(clBouton, ZONE_LIBELLE).nLargeur(), nAuRepos);
}

TEST(DessinVivant, ARichCaptionUnderlinesItsLetterAsAPlainOneDoes)
{
    const auto nEncre = [](const char16_t* pszTexte) {
        CMaquette clMaquette({200, 60});
        clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 200, 60}).bEcritPropriete(PROP_LIBELLE, CAny(pszTexte));
        return CPhoto(*clMaquette, 100).nCompte({10, 10, 190, 50}, 0);
    };
    EXPECT_EQ(nEncre(u"{\\rtf1 V&alider R&&D}"), nEncre(u"{\\rtf1 V{\\ul a}lider R&D}"));
}

TEST(DessinVivant, TheFocusOfButtonsIsSeenOnGreysAndPictures)
{
    constexpr int AVEC_FOCUS = 3, BORD = 3;
    constexpr RECT PLACE{10, 10, 110, 50}, LISERET{PLACE.left, PLACE.top + BORD, PLACE.right, PLACE.top + BORD + 1};
    for (const std::u16string& sImage : {std::u16string(), sImageRouge("focus.png", {8, 8})}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, PLACE);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURFOND, 0, CAny(int{RGB(128, 128, 128)}));
        cl.bEcritPropriete(PROP_IMAGEFOND, CAny(sImage.c_str()));
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(LISERET, 0), 40) << sImage.size();
    }
}

TEST(DessinVivant, ADarkButtonCanBeReadInEachOfItsStates)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60);
    for (int nEtat = 0; nEtat < static_cast<int>(std::size(PARTIES_BOUTON)); ++nEtat) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 150, 50}, u"MMMM");
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIES_BOUTON[nEtat], ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(NUIT)));
        cl.FixeEtatDessin(nEtat);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte({20, 20, 140, 40}, BLANC), 5) << nEtat;
    }
}

TEST(DessinVivant, AButtonHasTheLettersThatItHasAtRestInEachOfItsStates)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255), NUIT = RGB(0, 0, 60), BRUN = RGB(138, 63, 7);
    struct
    {
        COLORREF clTexte, clFond;
        bool bImage = false; // a red one, on that ground
    } constexpr CAS[] = {{BLANC, RGB(0, 255, 0)}, {BRUN, NUIT}, {BRUN, BLANC, true}};
    const std::u16string sImage = sImageRouge("bouton.png", {140, 40});
    for (const auto& st : CAS)
        for (int nEtat = 0; nEtat < static_cast<int>(std::size(PARTIES_BOUTON)); ++nEtat) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 150, 50}, u"MMMM");
            cl.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(st.clTexte)));
            cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(st.clFond)));
            if (st.bImage) cl.bEcritPropriete(PROP_IMAGEFOND, CAny(sImage.c_str()));
            cl.FixeEtatDessin(nEtat);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            EXPECT_GT(clPhoto.nCompte({20, 20, 140, 40}, st.clTexte), 5)
                << st.clTexte << " " << st.clFond << " " << nEtat;
        }
}

TEST(DessinVivant, AButtonWithOneGroundForAllItsStatesAnswersTheMouse)
{
    constexpr COLORREF VERT = RGB(46, 125, 50);
    struct
    {
        COLORREF clFond;
        const char16_t* pszLibelle = u"M";
        COLORREF clSurvol = COULEUR_AUCUNE; // chosen for that state alone
        bool bLien = false;                 // whose letters answer
    } constexpr CAS[] = {{VERT},
                         {0},
                         {RGB(255, 255, 255)},
                         {COULEUR_TRANSPARENT},
                         {COULEUR_TRANSPARENT, u""},
                         {COULEUR_TRANSPARENT, u"M", COULEUR_AUCUNE, true},
                         {VERT, u"M", RGB(1, 2, 3)}};
    for (const auto& st : CAS) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {10, 10, 150, 50}, st.pszLibelle);
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(st.clFond)));
        const auto clLooks = clAdopte(cl.pGetApparence());
        clLooks->FixeSuitTheme(false); // it answers by itself
        const bool bPropre = st.clSurvol <= 0xFFFFFF, bVu = !st.bLien && !CXYString(st.pszLibelle).bEstVide();
        if (bPropre)
            clLooks->EcritAttribut(PARTIE_BOUTONSURVOL, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(st.clSurvol)));
        for (const int nPartie : {PARTIE_BOUTONSURVOL, PARTIE_BOUTONENFONCE})
            if (st.bLien) clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(VERT)));
        std::vector<COLORREF> tab;
        for (int nEtat = 0; nEtat < static_cast<int>(std::size(PARTIES_BOUTON)); ++nEtat) {
            cl.FixeEtatDessin(nEtat);
            tab.push_back(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(20, 20));
        }
        EXPECT_EQ(tab[1] != tab[0], bVu) << st.clFond;
        EXPECT_EQ(tab[2] != tab[0] && tab[2] != tab[1], bVu) << st.clFond;
        EXPECT_EQ(tab[3], tab[0]) << "the focus has a frame for it";
        EXPECT_EQ(tab[1] == st.clSurvol, bPropre);
    }
}
