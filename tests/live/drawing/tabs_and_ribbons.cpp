// Tabs, ribbons and toolboxes: their headers, and the panes beside these.
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <cstdlib>
#include <utility>

TEST(DessinVivant, PanesLieBesideTheirHeaders)
{
    CMaquette clMaquette;
    IObjetVivant& clOnglet = clMaquette.clAjoute(16, {10, 20, 210, 220});
    for (const char16_t* psz : {u"A", u"B", u"C"}) CMaquette::clAjouteDans(clOnglet, eListeVivante::VOLETS, psz);
    const IObjetVivant& clVolet = *clOnglet.pGet(eListeVivante::VOLETS, 1);
    clOnglet.FixeReglage(REGLAGE_HAUTEURVOLET, 20);
    clOnglet.FixeReglage(10056, 1);
    const struct
    {
        int nCote;
        POINT ptVolet;
        SIZE taille;
    } tab[] = {{0, {0, 62}, {200, 138}}, {1, {0, 0}, {200, 138}}, {2, {62, 0}, {138, 200}}, {3, {0, 0}, {138, 200}}};
    for (const auto& st : tab) {
        clOnglet.FixeReglage(10031, st.nCote);
        EXPECT_EQ(clVolet.GetPosition(), st.ptVolet) << st.nCote;
        EXPECT_EQ(clVolet.GetTaille(), st.taille) << st.nCote;
        EXPECT_EQ(clVolet.GetDecalage(), (POINT{10, 20})) << st.nCote;
    }
    clOnglet.FixeReglage(10458, 2);
    EXPECT_EQ(clVolet.GetTaille(), (SIZE{200, 200})) << "no headers";

    // More headers than fit: the current one is shown, the others are reached by buttons.
    clOnglet.FixeReglage(10458, 0);
    clOnglet.FixeReglage(10031, 0);
    clOnglet.FixeReglage(10056, 0);
    for (int i = 0; i < 20; i++) CMaquette::clAjouteDans(clOnglet, eListeVivante::VOLETS, u"Encore un");
    clOnglet.bEcritPropriete(1, CAny(15));
    EXPECT_LE(rcZone(clOnglet, ZONE_VOLET, 14).right, rcZone(clOnglet, ZONE_VOLETPRECEDENT).left);
    RECT rc;
    EXPECT_FALSE(clOnglet.bGetRectZone(ZONE_VOLET, 0, rc));

    clOnglet.FixeReglage(REGLAGE_HAUTEURVOLET, 0);
    const LONG nHauteur = rcZone(clOnglet, ZONE_VOLET, 14).nHauteur();
    constexpr int EN_HAUT = 2;
    clOnglet.pGet(eListeVivante::VOLETS, 14)->bEcritPropriete(PROP_IMAGE, CAny(u"logo.png"));
    EXPECT_EQ(rcZone(clOnglet, ZONE_VOLET, 14).nHauteur(), nHauteur);
    clAdopte(clOnglet.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_POSITIONIMAGE, 0, CAny(EN_HAUT));
    EXPECT_GE(rcZone(clOnglet, ZONE_VOLET, 14).nHauteur(), nHauteur + 16) << "so has a picture above them";
    clOnglet.pGet(eListeVivante::VOLETS, 14)->bEcritPropriete(PROP_IMAGE, CAny());
    LOGFONTW stPolice{};
    stPolice.lfHeight = -11;
    stPolice.lfEscapement = 900;
    clAdopte(clAdopte(clOnglet.pGetApparence())->pGetTexte(PARTIE_VOLETINACTIF))->FixePolice(stPolice);
    EXPECT_GT(rcZone(clOnglet, ZONE_VOLET, 14).nHauteur(), nHauteur + 20) << "captions that stand upright have room";
}

TEST(DessinVivant, HeadersOfARibbonHaveRoomForTheirTypeWhicheverIsLarger)
{
    for (const int nPartie : {PARTIE_VOLETACTIF, PARTIE_VOLETINACTIF}) {
        CMaquette clMaquette({640, 260});
        IObjetVivant& clRuban = clMaquette.clAjoute(TYPE_RUBAN, {0, 0, 600, 120});
        for (int i = clRuban.nNb(eListeVivante::VOLETS); i < 2; ++i) clRuban.pCreeDans(eListeVivante::VOLETS, -1);
        clRuban.pGet(eListeVivante::VOLETS, 1)->bEcritPropriete(PROP_LIBELLE, CAny(u"Affichage"));
        const LONG nAvant = rcZone(clRuban, ZONE_VOLET, 1).nLargeur();
        LOGFONTW stPolice{};
        stPolice.lfHeight = -30;
        clAdopte(clAdopte(clRuban.pGetApparence())->pGetTexte(nPartie))->FixePolice(stPolice);
        EXPECT_GT(rcZone(clRuban, ZONE_VOLET, 1).nLargeur(), 3 * nAvant / 2);
        EXPECT_GT(rcZone(clRuban, ZONE_VOLET, 1).nHauteur(), 30);
    }
}

TEST(DessinVivant, ButtonsThatAreAlignedInTheirRibbonBeginAtOneSide)
{
    CMaquette clMaquette({640, 260});
    IObjetVivant& clRuban = clMaquette.clAjoute(TYPE_RUBAN, {0, 0, 600, 120});
    IObjetVivant& clGroupe = clMaquette.clAjouteDans(
        clMaquette.clAjouteDans(clRuban, eListeVivante::VOLETS, u"Accueil"), eListeVivante::REGROUPEMENTS, u"Ventes");
    const auto rcDans = [&](const char16_t* pszLibelle, const char16_t* pszImage, int nZone) {
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_BOUTON, {0, 0, 200, 24}, pszLibelle, &clGroupe);
        cl.bEcritPropriete(PROP_IMAGE, CAny(pszImage));
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_ALIGNEMENTRUBAN, 0, CAny(1));
        return rcZone(cl, nZone);
    };
    const RECT rcPicto = rcDans(u"Devis", u"absente.png", ZONE_PICTO);
    EXPECT_EQ(rcDans(u"Imprimer la fiche", u"absente.png", ZONE_PICTO), rcPicto);
    const RECT rcSeul = rcDans(u"Devis", u"", ZONE_LIBELLE);
    EXPECT_EQ(rcSeul.left, rcPicto.left);
    EXPECT_LT(rcSeul.right, 100) << "no more room than the words need, in which they were centred";
}

TEST(DessinVivant, ThePictureOfAPaneStandsBesideItsWordsUnlessItIsApart)
{
    constexpr int A_GAUCHE = 2;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ONGLET, {0, 0, 280, 200});
    for (const char16_t* psz : {u"i", u"MMMMMMMMMMMM"}) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, psz);
    cl.pGet(eListeVivante::VOLETS, 0)
        ->bEcritPropriete(PROP_IMAGE, CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
    cl.FixeReglage(PROP_ATTPOSVOLET, A_GAUCHE);
    RECT rcBord = rcZone(cl, ZONE_VOLET, 0);
    rcBord = {rcBord.left + 4, rcBord.top + 4, rcBord.left + 24, rcBord.bottom - 4};
    for (const bool bAPart : {false, true}) {
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE, 0, CAny(int{bAPart}));
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rcBord) > 1, bAPart);
    }
    // Nor does it lie on words that are cut off.
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE, 0, CAny(0));
    cl.FixeReglage(PROP_ATTPOSVOLET, 0);
    cl.pGet(eListeVivante::VOLETS, 0)->bEcritPropriete(PROP_LIBELLE, CAny(u"MMMMMMMMMMMMMM MMMMMMMMMMMMMM"));
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({8, 4, 28, 18}), 1);
}

TEST(DessinVivant, TitlesStayAsTheyAreWhenTheirColourChanges)
{
    constexpr COLORREF PRESQUE_NOIR = RGB(1, 1, 1);
    constexpr std::pair<int, int> TITRES[] = {{TYPE_BOITEAOUTILS, PARTIE_VOLETACTIF},
                                              {TYPE_BOITEAOUTILS, PARTIE_VOLETINACTIF},
                                              {TYPE_RUBAN, PARTIE_VOLETACTIF},
                                              {TYPE_RUBAN, PARTIE_VOLETINACTIF},
                                              {TYPE_CALENDRIER, PARTIE_MOIS}};
    for (const auto& [nType, nPartie] : TITRES) {
        CMaquette clMaquette({300, 200});
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 190});
        for (const char16_t* psz : {u"Un", u"Deux"})
            if (nType != TYPE_CALENDRIER) CMaquette::clAjouteDans(cl, eListeVivante::VOLETS, psz);
        const CPhoto clAvant(*clMaquette, 100);
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(nPartie, ATTRIBUT_COULEURTEXTE, 0, CAny(static_cast<int>(PRESQUE_NOIR)));
        const CPhoto clApres(*clMaquette, 100);
        int nEcarts = 0;
        for (int i = 0; i < 300 * 200; ++i)
            nEcarts +=
                std::abs(GetRValue(clAvant.clEn(i % 300, i / 300)) - GetRValue(clApres.clEn(i % 300, i / 300))) > 1;
        EXPECT_EQ(nEcarts, 0) << nType << " " << nPartie;
    }
}
