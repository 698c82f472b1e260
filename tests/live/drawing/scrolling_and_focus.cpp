// What people use while a window runs: the focus, scroll bars, and letters beside rows.
#include "platform/live/drawing/fast_scrolling.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/live_object_impl.h"
#include "tests/live/drawing/drawn_window.h"

#include <utility>

TEST(DessinVivant, WhatKeysChangeShowsThatItHasTheFocus)
{
    constexpr int AVEC_FOCUS = 3;
    constexpr RECT PLACE{10, 10, 210, 150};
    for (const int nType :
         {TYPE_SAISIE, TYPE_BASCULE, TYPE_POTAR, TYPE_SPIN, TYPE_ARBRE, TYPE_CALENDRIER, TYPE_ZONEREPETEE})
    {
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        const auto nBleus = [&] { return CPhoto(*clMaquette, 100).nCompte(PLACE, RGB(0, 90, 158)); };
        const int nAuRepos = nBleus();
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_GT(nBleus(), nAuRepos) << nType;
        constexpr stPLACESTYLE TEXTE{PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE};
        clAdopte(cl.pGetApparence())->EcritAttribut(TEXTE.nPartie, TEXTE.nAttribut, 0, CAny(int{RGB(90, 50, 21)}));
        EXPECT_GT(nBleus(), nAuRepos) << nType << ": a style of the project";
        clMaquette->FixeReglage(PROP_ATTGABARIT, u"250 Terre");
        EXPECT_EQ(nBleus(), nAuRepos) << nType;
    }

    { // options leave the rest of their control to what stands below them
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_INTERRUPTEUR, PLACE, u"");
        CMaquette::clAjouteDans(cl, eListeVivante::OPTIONS, u"Option");
        cl.FixeEtatDessin(AVEC_FOCUS);
        const CPhoto clPhoto(*clMaquette, 100);
        EXPECT_GT(clPhoto.nCompte(PLACE, RGB(0, 90, 158)), PLACE.nLargeur());
        EXPECT_EQ(clPhoto.nCompte({PLACE.left, PLACE.bottom - 50, PLACE.right, PLACE.bottom + 50}, RGB(0, 90, 158)), 0);
    }

    // Black around a pale field would look like the ground of a dark window, or of a dark band.
    for (const bool bBande : {false, true}) {
        CMaquette clMaquette;
        clMaquette->FixeReglage(REGLAGE_ENCOURS, 1);
        IObjetVivant& clFond = bBande ? clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 300, 200}, u"") : *clMaquette;
        clFond.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(20, 40, 60)}));
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, PLACE);
        cl.bEcritPropriete(PROP_COULEURFOND, CAny(int{RGB(255, 251, 234)}));
        cl.FixeEtatDessin(AVEC_FOCUS);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte(PLACE, RGB(255, 255, 255)), PLACE.nHauteur()) << bBande;
    }
    for (const int nType : {TYPE_ONGLET, TYPE_RUBAN, TYPE_BOITEAOUTILS}) { // at the open header
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, PLACE);
        CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, u"Volet");
        const auto tabPoints = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn(PLACE); };
        const std::vector<COLORREF> tabAuRepos = tabPoints();
        cl.FixeEtatDessin(AVEC_FOCUS);
        EXPECT_NE(tabPoints(), tabAuRepos) << nType;
    }
}

TEST(DessinVivant, WhatDoesntFitIsReachedWhileAWindowRuns)
{
    constexpr struct
    {
        int nType, nZone, nIndice;
    } CONTROLES[] = {{9, ZONE_LIGNE, 0}, {30, ZONE_LIGNE, 0}, {7, ZONE_PASITEM, -1}, {27, ZONE_PASITEM, -1}};
    for (const auto& st : CONTROLES) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(st.nType, {0, 0, 300, 120});
        IObjetVivant& clItems = st.nType == 9 ? clColonne(cl, u"A", 296, 2, u"") : cl;
        for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(clItems, eListeVivante::ITEMS, u"x");
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        RECT rc;
        EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc)) << st.nType;
        EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rc)) << st.nType << ": columns make room for the bar";
        const LONG yAvant = rcZone(cl, st.nZone, st.nIndice).top;
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 10);
        EXPECT_EQ(rcZone(cl, st.nZone, st.nIndice).top, yAvant - 10) << st.nType;
        cl.FixeReglage(REGLAGE_ENCOURS, 0);
        EXPECT_EQ(rcZone(cl, st.nZone, st.nIndice).top, yAvant) << st.nType << ": it is edited at its beginning";
    }
}

TEST(DessinVivant, LongNamesOfListsAndTreesAreReachedBelowThem)
{
    constexpr int JAMAIS = 2;
    for (const int nType : {TYPE_LISTE, TYPE_ARBRE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 100, 120});
        CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMMMMMMMMMMMMMMMMMM");
        const LONG nEdition = rcZone(cl, ZONE_ITEM, 0).nLargeur();
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        EXPECT_EQ(rcZone(cl, ZONE_ITEM, 0).nLargeur(), nEdition) << nType;
        const LONG xAvant = rcZone(cl, ZONE_ITEM, 0).left;
        cl.FixeReglage(REGLAGE_DEFILEMENTH, 10);
        EXPECT_EQ(rcZone(cl, ZONE_ITEM, 0).left, xAvant - 10) << nType;
        RECT rc;
        EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURH, ASCENSEUR_PAGEAPRES, rc)) << nType;
        cl.FixeReglage(PROP_ATTMODEASCHORIZ, JAMAIS);
        EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURH, -1, rc)) << nType;
        EXPECT_EQ(rcZone(cl, ZONE_ITEM, 0).left, xAvant) << nType;
    }
}

TEST(DessinVivant, TheEndOfALongTextScrollsIntoItsField)
{
    constexpr const char16_t* TEXTES[] = {u"i\ni\ni\ni\ni\ni\ni\ni\nMMMMM",
                                          u"{\\rtf1 i\\par i\\par i\\par i\\par i\\par i\\par i\\par MMMMM}"};
    for (const bool bRiche : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_SAISIE, {0, 0, 300, 80});
        cl.bEcritPropriete(PROP_MULTILIGNE, CAny(1));
        cl.bEcritPropriete(PROP_RICHEDIT, CAny(bRiche));
        cl.bEcritPropriete(PROP_VALEURINITIALE, CAny(TEXTES[bRiche]));
        RECT rc = rcZone(cl, ZONE_VUE);
        rc.left += 20; // behind the letters above
        const auto bFin = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rc) > 1; };
        EXPECT_FALSE(bFin());
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 1000);
        EXPECT_TRUE(bFin()) << bRiche;
    }
}

TEST(DessinVivant, ScrollBarsAreAsWideAsTheirLooksSay)
{
    constexpr int LARGE = 30;
    for (const int nType : {TYPE_PLANNING, TYPE_TIMELINE, TYPE_TABLEUR, TYPE_LISTE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 310, 110});
        for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"x");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_ASCENSEUR, ATTRIBUT_LARGEUR, 0, CAny(LARGE));
        EXPECT_EQ(rcZone(cl, ZONE_ASCENSEURV, -1).nLargeur(), LARGE) << nType;
    }
}

TEST(DessinVivant, TheTrackOfAScrollBarLetsItsFrameThrough)
{
    constexpr COLORREF BLEU = RGB(0, 0, 255);
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ASCENSEUR, {10, 10, 310, 30});
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND, 0, CAny(int{BLEU}));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({10, 10, 310, 30}, BLEU), 2000);
}

TEST(DessinVivant, WithoutArrowsTheThumbReachesTheEndsOfItsBar)
{
    for (const bool bFleches : {true, false}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_LISTE, {10, 10, 310, 110});
        for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"x");
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_ASCENSEUR, ATTRIBUT_AVECFLECHES, 0, CAny(int{bFleches}));
        const auto rcBarre = [&] { return rcZone(cl, ZONE_ASCENSEURV, -1); };
        const auto rcCurseur = [&] { return rcZone(cl, ZONE_ASCENSEURV, ASCENSEUR_CURSEUR); };
        EXPECT_EQ(rcCurseur().top == rcBarre().top, !bFleches);
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 10000);
        EXPECT_EQ(rcCurseur().bottom == rcBarre().bottom, !bFleches);
    }
}

TEST(DessinVivant, AWindowKeepsItsGripBetweenItsScrollBars)
{
    CMaquette clMaquette({300, 200});
    clMaquette.clAjoute(TYPE_BOUTON, {400, 300, 500, 330}, u"Loin");
    for (const int nId : {int{REGLAGE_ENCOURS}, int{PROP_ATTASCENSEURAUTO}}) clMaquette->FixeReglage(nId, 1);
    const SIZE taille = clMaquette->GetRectClient().GetTaille();
    const auto nFond = [&] {
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        return clPhoto.nCompte({taille.cx - 12, taille.cy - 12, taille.cx, taille.cy},
                               clPhoto.clEn(taille.cx - 1, taille.cy - 12));
    };
    clMaquette->FixeReglage(PROP_ATTGRIP, 0);
    const int nSans = nFond();
    clMaquette->FixeReglage(PROP_ATTGRIP, 1);
    EXPECT_LT(nFond(), nSans);
}

TEST(DessinVivant, LettersBesideRowsLeadToTheFirstThatBeginsWithThem)
{
    constexpr int ANDROID = 2;
    const auto Remplit = [](IObjetVivant& cl) {
        for (const char16_t* psz : {u"Aubert", u"bois", u"Étage", u"Eau", u"Main", u"Sac", u"Thé"})
            CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, psz);
    };
    for (const int nType : {TYPE_LISTE, TYPE_TABLE, TYPE_ZONEREPETEE}) {
        SCOPED_TRACE(nType);
        CMaquette clMaquette;
        clMaquette->FixePlateforme(ANDROID);
        IObjetVivant& cl = clMaquette.clAjoute(nType, {0, 0, 200, 260});
        if (nType != TYPE_TABLE) Remplit(cl);
        if (nType != TYPE_LISTE) {
            IObjetVivant& clNom = nType == TYPE_TABLE ? CMaquette::clAjouteDans(cl, eListeVivante::COLONNES, u"Nom")
                                                      : clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 80, 20}, u"", &cl);
            clNom.bEcritPropriete(PROP_NOM, CAny(u"Nom"));
            Remplit(clNom);
        }
        cl.bEcritPropriete(PROP_VERTICAL, CAny(1));
        cl.bEcritPropriete(PROP_HAUTEURLIGNE, CAny(30));
        for (const int nId : {int{REGLAGE_ENCOURS}, PROP_ATTSCROLLRAPIDE, PROP_ATTINDEXATIONALPHABETHIQUE})
            cl.FixeReglage(nId, 1);
        cl.FixeReglage(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR, CAny(u"Nom"));

        const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
        const RECT rc = rcZone(cl, ZONE_ASCENSEURV);
        EXPECT_LE(rcZone(cl, ZONE_VUE).right, rc.left);
        const std::vector<LONG>& tabRangees = clVivant.stGetDisposition().tabRangees;
        ASSERT_EQ(tabRangees.size(), 7U);
        EXPECT_LT(tabRangees[1], tabRangees[2]);
        const std::pair<char16_t, std::size_t> CAS[] = {{u'A', 0}, {u'B', 1}, {u'C', 2},
                                                        {u'E', 2}, {u'N', 5}, {u'Z', 6}};
        for (const auto& [cLettre, nRangee] : CAS) {
            const LONG y = rc.top + (2 * (cLettre - u'A') + 1) * rc.nHauteur() / 52;
            EXPECT_EQ(nGetPositionLettre(clVivant, {rc.left + 1, y}), tabRangees[nRangee]) << int{cLettre};
            EXPECT_EQ(nGetPositionLettre(clVivant, {rc.left - 1, y}), -1);
        }
    }
}
