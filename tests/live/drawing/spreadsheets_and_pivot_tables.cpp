// Spreadsheets and pivot tables.
#include "base/drawing/lightness.h"
#include "elements/containers/tables/spreadsheet_mouse.h"
#include "elements/properties/conditional_formatting.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/spreadsheet_settings.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/time_controls.h"
#include "tests/live/drawing/drawn_window.h"

#include <utility>

TEST(DessinVivant, TotalsOfAPivotTableStayInSightWhenTheyAreToldTo)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEOLAP, PLACE);
    cl.pCreeDans(eListeVivante::MESURES, -1);
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES}) {
        IObjetVivant& clDimension = *cl.pCreeDans(eListeVivante::DIMENSIONS, -1);
        clDimension.FixeReglage(REGLAGE_AXE, nAxe);
        clDimension.FixeReglage(REGLAGE_MEMBRES, u"1\n2\n3\n4\n5\n6\n7\n8\n9");
    }
    clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_COULEURFOND, 0, CAny(255));
    const auto nTitresEtTotaux = [&](bool bVisibles) {
        cl.FixeReglage(PROP_ATTTOTALTOUJOURSVISIBLE, bVisibles);
        return CPhoto(*clMaquette, 100).nCompte(PLACE, 255);
    };
    for (const int nPosition : {TOTAUX_A_DROITE, TOTAUX_EN_BAS}) {
        cl.FixeReglage(PROP_ATTPOSITIONTOTAUX, nPosition);
        EXPECT_GT(nTitresEtTotaux(true), nTitresEtTotaux(false) + 1000) << nPosition;
    }
}

TEST(DessinVivant, TotalsOfAPivotTableAreCalledAsItsMeasureSaysWhereverThatStands)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEOLAP, PLACE);
    IObjetVivant& clMesure = *cl.pCreeDans(eListeVivante::MESURES, -1);
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES})
        cl.pCreeDans(eListeVivante::DIMENSIONS, -1)->FixeReglage(REGLAGE_AXE, nAxe);
    cl.FixeReglage(PROP_ATTPOSITIONTOTAUX, TOTAUX_A_DROITE | TOTAUX_EN_BAS);
    for (const bool bCoteACote : {false, true})
        for (const int nLibelle : {PROP_ATTLIBTOTALLIGNE, PROP_ATTLIBTOTALCOLONNE}) {
            cl.FixeReglage(PROP_ATTVALEURSCOTEACOTE, bCoteACote);
            clMesure.FixeReglage(nLibelle, CAny());
            const auto tabAvant = CPhoto(*clMaquette, 100).tabEn(PLACE);
            clMesure.FixeReglage(nLibelle, u"En tout");
            EXPECT_NE(CPhoto(*clMaquette, 100).tabEn(PLACE), tabAvant) << bCoteACote << nLibelle;
        }
}

TEST(DessinVivant, RowsOfAPivotTableThatRunsAreMarkedWhereTheMouseFindsThem)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    constexpr int TOTAL = 9;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEOLAP, PLACE);
    cl.pCreeDans(eListeVivante::MESURES, -1)->FixeReglage(REGLAGE_VALEURSMESURE, u" ");
    IObjetVivant& clDimension = *cl.pCreeDans(eListeVivante::DIMENSIONS, -1);
    clDimension.FixeReglage(REGLAGE_AXE, AXE_LIGNES);
    clDimension.FixeReglage(REGLAGE_MEMBRES, u"1\n2\n3\n4\n5\n6\n7\n8\n9");
    cl.FixeReglage(PROP_ATTPOSITIONTOTAUX, TOTAUX_EN_BAS);
    cl.FixeReglage(PROP_ATTTOTALTOUJOURSVISIBLE, 1);
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    for (const int nPartie : {PARTIE_SELECTION, PARTIE_SURVOL}) {
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(255));
        clAdopte(cl.pGetApparence())->EcritAttribut(nPartie, ATTRIBUT_TYPECADRE, 0, CAny(int{TYPECADRE_SIMPLE}));
    }
    for (const int nLigne : {0, 3, TOTAL, -1, -4}) { // chosen, then hovered
        RECT rc{};
        ASSERT_TRUE(cl.bGetRectZone(ZONE_LIGNE, nLigne < 0 ? -nLigne - 1 : nLigne, rc)) << nLigne;
        cl.FixeReglage(REGLAGE_LIGNECHOISIE, std::max(nLigne + 1, 0));
        cl.FixeReglage(REGLAGE_ITEMSURVOLE, std::min(nLigne, 0));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        EXPECT_GT(clPhoto.nCompte(rc, 255), 500) << nLigne;
        EXPECT_EQ(clPhoto.nCompte(rc, 255), clPhoto.nCompte(PLACE, 255)) << nLigne;
    }
}

TEST(DessinVivant, TheChosenRowOfAPivotTableIsReadOnAPaleGround)
{
    constexpr RECT PLACE{0, 0, 400, 160};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEOLAP, PLACE);
    IObjetVivant& clMesure = *cl.pCreeDans(eListeVivante::MESURES, -1);
    IObjetVivant& clDimension = *cl.pCreeDans(eListeVivante::DIMENSIONS, -1);
    clDimension.FixeReglage(REGLAGE_AXE, AXE_LIGNES);
    clDimension.FixeReglage(REGLAGE_MEMBRES, u"1");
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    cl.FixeReglage(REGLAGE_LIGNECHOISIE, 1);
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(int{RGB(160, 180, 210)}));
    const auto nNoirs = [&](const char16_t* pszValeur) {
        clMesure.FixeReglage(REGLAGE_VALEURSMESURE, pszValeur);
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(PLACE, 0);
    };
    EXPECT_GT(nNoirs(u"11111"), nNoirs(u" "));
}

TEST(DessinVivant, ValuesOfPivotTablesFollowTheirRules)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& clMesure =
        *clMaquette.clAjoute(TYPE_TABLEOLAP, {10, 10, 400, 200}).pCreeDans(eListeVivante::MESURES, -1);
    for (const bool bTient : {false, true}) {
        clMesure.FixeReglage(
            PROP_ATTMISEENFORMECONDITIONNEL,
            clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(0), bTient ? OPERATEUR_SUPERIEUR : OPERATEUR_INFERIEUR}},
                                  {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
        EXPECT_EQ(CPhoto(*clMaquette, 100).nCompte({10, 10, 400, 200}, ROUGE) > 500, bTient);
    }
    clMesure.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL, CAny());
    const auto nFond = [&](const char16_t* pszValeur) {
        clMesure.FixeReglage(REGLAGE_VALEURSMESURE, pszValeur);
        return CPhoto(*clMaquette, 100).nCompte({10, 10, 400, 200}, RGB(255, 255, 255));
    };
    EXPECT_LT(nFond(u"0"), nFond(u" "));
    const int nSansMasque = nFond(u"2.5");
    clMesure.bEcritPropriete(PROP_MASQUEAFFICHAGE, CAny(u"MoneySystemMask$"));
    EXPECT_LT(nFond(u"2.5"), nSansMasque) << "2,50 €";
    clMesure.FixeReglage(PROP_ATTMISEABLANC, 1);
    EXPECT_EQ(nFond(u"0"), nFond(u" "));
}

TEST(DessinVivant, TheThumbOfASpreadsheetFollowsTheMouse)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {10, 10, 410, 410});
    const auto ptCurseur = [&] {
        RECT rc{};
        EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, ASCENSEUR_CURSEUR, rc));
        return POINT{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    };
    for (const int nGlisse : {100, -40, -60}) {
        const POINT pt = ptCurseur();
        const auto pclCurseur = CCurseurTableur::pPrend(cl, pt);
        ASSERT_TRUE(pclCurseur);
        pclCurseur->Va({pt.x, pt.y + nGlisse});
        EXPECT_NEAR(ptCurseur().y, pt.y + nGlisse, 2);
        pclCurseur->Lache();
    }
    EXPECT_LT(cl.nReglage(REGLAGE_DEFILEMENTV), 100);
}

TEST(DessinVivant, ColumnsOfASpreadsheetAreAsWideAsTheirTextsAndScrollOneByOne)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {10, 10, 410, 410});
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"Cercles galvanisés\t5,60");
    EXPECT_GT(rcZone(cl, ZONE_TITRECOLONNE, 0).nLargeur(), LARGEUR_CELLULE);
    EXPECT_EQ(rcZone(cl, ZONE_TITRECOLONNE, 1).nLargeur(), LARGEUR_CELLULE);
    int nPremiere = 0;
    for (const int nPartie : {ASCENSEUR_LIGNEAPRES, ASCENSEUR_LIGNEAVANT, ASCENSEUR_LIGNEAPRES, ASCENSEUR_LIGNEAPRES}) {
        EXPECT_TRUE(bDefileTableur(cl, ptMilieu(rcZone(cl, ZONE_ASCENSEURH, nPartie))));
        nPremiere += nPartie == ASCENSEUR_LIGNEAPRES ? 1 : -1;
        RECT rc;
        EXPECT_TRUE(cl.bGetRectZone(ZONE_TITRECOLONNE, nPremiere, rc));
        EXPECT_FALSE(cl.bGetRectZone(ZONE_TITRECOLONNE, nPremiere - 1, rc));
    }
}

TEST(DessinVivant, HeadersOfTheChosenCellHaveTheirOwnLooks)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr RECT PLACE{10, 10, 400, 300};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, PLACE);
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_ENTETESELECTION, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(ROUGE)));
    cl.FixeReglage(REGLAGE_CELLULECHOISIE, 1 | 2 << 16);
    for (const auto& [nZone, nChoisie] : {std::pair{ZONE_TITRECOLONNE, 1}, std::pair{ZONE_LIGNE, 2}})
        for (int i = 0; i < 4; ++i) {
            RECT rc;
            ASSERT_TRUE(cl.bGetRectZone(nZone, i, rc));
            OffsetRect(&rc, PLACE.left, PLACE.top);
            EXPECT_EQ(nCompteRouges(clMaquette, rc) > 100, i == nChoisie) << nZone << " " << i;
        }
}

TEST(DessinVivant, ChosenCellsHaveTheFrameThatWasChosenAndFiguresThatCanBeRead)
{
    constexpr int ROUGE = 255, PALE = RGB(255, 255, 200), CHOISI = 2;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {0, 0, 400, 300});
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"MMMM");
    cl.FixeEtatDessin(CHOISI);
    const RECT rcTitre = rcZone(cl, ZONE_TITRECOLONNE, 0), rcLigne = rcZone(cl, ZONE_LIGNE, 0),
               rc{rcTitre.left, rcLigne.top, rcTitre.right, rcLigne.bottom};
    const auto clLooks = clAdopte(cl.pGetApparence());
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEURFOND, 0, CAny(PALE));
    EXPECT_EQ(nCompteRouges(clMaquette, rc), 0);
    const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    EXPECT_GT(clPhoto.nCompte(rc, 0), 5);
    EXPECT_GT(nEcartGris(clPhoto.clEn(rc.left, ptMilieu(rc).y), PALE), 60) << "framed on any ground";
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_COULEUR, 0, CAny(ROUGE));
    clLooks->EcritAttribut(PARTIE_SELECTION, ATTRIBUT_TYPECADRE, 0, CAny(int{TYPECADRE_SIMPLE}));
    EXPECT_GT(nCompteRouges(clMaquette, rc), 20);
}

TEST(DessinVivant, TheRibbonOfASpreadsheetIsAFormOfItsToolbar)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {0, 0, 400, 300});
    const auto nHauteur = [&](bool bBarre, bool bRuban) {
        cl.bEcritPropriete(PROP_BARREOUTILSVISIBLE, CAny(int{bBarre}));
        cl.FixeReglage(PROP_ATTAVECRUBAN, bRuban);
        return rcZone(cl, ZONE_BANDEAU, 1).top;
    };
    EXPECT_EQ(nHauteur(false, true), nHauteur(false, false));
    EXPECT_GT(nHauteur(true, true), nHauteur(true, false));
}

TEST(DessinVivant, WhatASpreadsheetSaysByItselfIsInItsLanguage)
{
    constexpr int ANGLAIS = 2;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEUR, {0, 0, 400, 300});
    cl.bEcritPropriete(PROP_MULTIFEUILLE, CAny(1));
    cl.bEcritPropriete(PROP_BARREOUTILSVISIBLE, CAny(1));
    cl.FixeReglage(REGLAGE_FEUILLES, u"Feuille1\nVentes");
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"=RIEN()");
    CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"=1/0");
    const auto rcCellule = [&](int nRangee) {
        const RECT rcTitre = rcZone(cl, ZONE_TITRECOLONNE, 0), rcLigne = rcZone(cl, ZONE_LIGNE, nRangee);
        return RECT{rcTitre.left, rcLigne.top, rcTitre.right, rcLigne.bottom};
    };
    const std::pair<RECT, bool> CAS[] = {{rcZone(cl, ZONE_BANDEAU, 0), true},
                                         {rcZone(cl, ZONE_VOLET, 0), true},
                                         {rcZone(cl, ZONE_VOLET, 1), false}, // somebody named it
                                         {rcCellule(0), true},
                                         {rcCellule(1), false}};
    const CPhoto clFrancais(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    cl.FixeReglage(REGLAGE_LANGUEDATES, ANGLAIS);
    const CPhoto clAnglais(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
    for (std::size_t i = 0; const auto& [rc, bAutre] : CAS)
        EXPECT_EQ(clFrancais.tabEn(rc) != clAnglais.tabEn(rc), bAutre) << i++;
}
