// Tables and trees: their columns, titles and rows, and the results below them.
#include "elements/properties/conditional_formatting.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/style_places.h"
#include "platform/windows/text.h"
#include "tests/live/drawing/drawn_window.h"
#include "tests/support/projet.h"

#include <algorithm>
#include <tuple>
#include <utility>

TEST(DessinVivant, TablesLayTheirColumnsOutBothWays)
{
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    IObjetVivant& clPremiere = clColonne(clTable, u"A", 100, 2, u"x");
    clColonne(clTable, u"B", 120, 2, u"y");
    const RECT rcClient = clTable.GetRectClient();
    EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1),
              (RECT{rcClient.left + 100, rcClient.top, rcClient.left + 220, rcClient.bottom}));

    clPremiere.bEcritPropriete(73, CAny(0));
    EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1).left, rcClient.left) << "hidden columns take no room";
    clPremiere.bEcritPropriete(73, CAny(1));
    clPremiere.bEcritPropriete(PROP_PLAN, CAny(2));
    for (const int nPlan : {1, 2, 0}) {
        clMaquette->bEcritPropriete(PROP_PLAN, CAny(nPlan));
        EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1).left, rcClient.left + (nPlan == 1 ? 0 : 100)) << nPlan;
    }
    clPremiere.bEcritPropriete(32, CAny(500));
    EXPECT_LT(clTable.GetRectClient().bottom, rcClient.bottom) << "a scroll bar appears";
    EXPECT_EQ(clTable.stZoneSousPoint({rcClient.left + 4, rcClient.bottom - 4}).nZone, ZONE_ASCENSEURH);

    clPremiere.bEcritPropriete(32, CAny(static_cast<int>(rcClient.nLargeur()) - 120));
    const auto clApparence = CTReference<IApparence>::Adopte(clTable.pGetApparence());
    RECT rcAscenseur;
    for (const auto& [nPartie, nCadre] : {std::pair{PARTIE_CADREEXTERNE, 2}, {PARTIE_CADREINTERNE, 5}}) {
        clApparence->EcritAttribut(nPartie, ATTRIBUT_TYPECADRE, 0, CAny(nCadre));
        EXPECT_FALSE(clTable.bGetRectZone(ZONE_ASCENSEURH, -1, rcAscenseur))
            << "a frame takes its room from the last one";
        clApparence->EcritAttribut(nPartie, ATTRIBUT_TYPECADRE, 0, CAny());
    }

    clPremiere.bEcritPropriete(32, CAny(40));
    clTable.bEcritPropriete(60, CAny(0));
    EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1),
              (RECT{rcClient.left, rcClient.top + 40, rcClient.right, rcClient.top + 160}));
}

// The others move behind them, as long as there is room.
TEST(DessinVivant, FixedColumnsStayInSight)
{
    for (const auto& [nFixe, bReste, bEnCours] :
         {std::tuple{100, true, true}, {100, true, false}, {500, false, true}, {500, false, false}})
    {
        CMaquette clMaquette;
        IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 200});
        clColonne(clTable, u"Client", nFixe, TYPE_SAISIE, u"Aubert").FixeReglage(PROP_ATTFIXEAGAUCHE, 1);
        for (const char16_t* psz : {u"Rue", u"Ville", u"Pays"}) clColonne(clTable, psz, 120, TYPE_SAISIE, psz);
        clTable.FixeReglage(REGLAGE_ENCOURS, bEnCours);
        const RECT rcFixe = rcZone(clTable, ZONE_COLONNE, 0), rcAutre = rcZone(clTable, ZONE_COLONNE, 1);
        const CPhoto clAvant(*clMaquette, 100);
        clTable.FixeReglage(REGLAGE_DEFILEMENTH, 70);
        const CPhoto clApres(*clMaquette, 100);
        EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 0).left, rcFixe.left - (bReste ? 0 : 70));
        EXPECT_EQ(rcZone(clTable, ZONE_COLONNE, 1).left, rcAutre.left - 70);
        const stZONEVIVANTE stTitre = clTable.stZoneSousPoint({rcFixe.left + 50, rcFixe.top + 5});
        EXPECT_EQ(stTitre.nZone, ZONE_TITRECOLONNE);
        EXPECT_EQ(stTitre.nIndice, 0) << "what has moved behind isn't meant";
        int nEcarts = 0;
        for (LONG y = rcFixe.top; y < rcFixe.top + 100; ++y)
            for (LONG x = rcFixe.left; x < rcFixe.left + 100; ++x) nEcarts += clAvant.clEn(x, y) != clApres.clEn(x, y);
        EXPECT_EQ(nEcarts == 0, bReste);
    }
}

// Its second line has no room, and isn't begun.
TEST(DessinVivant, ACellShowsTheWordsOfARichText)
{
    const auto tabCellule = [](const char16_t* psz, int nRiche, int nType = TYPE_SAISIE) {
        CMaquette clMaquette;
        IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 400, 200});
        clColonne(clTable, u"Note", 300, nType, psz)
            .pGet(eListeVivante::CONTENU, 0)
            ->bEcritPropriete(PROP_RICHEDIT, CAny(nRiche));
        return CPhoto(*clMaquette, 100).tabEn({0, 0, 400, 200});
    };
    EXPECT_NE(tabCellule(u"{\\rtf1 Metz}", 1), tabCellule(u"{\\rtf1 Metz}", 0));
    EXPECT_EQ(tabCellule(u"{\\rtf1 Metz}", 1), tabCellule(u"{\\rtf1 Metz\\par Lyon}", 1));
    EXPECT_EQ(tabCellule(u"<p>Metz</p>", 0, TYPE_HTML), tabCellule(u"Metz", 0, TYPE_HTML));
}

TEST(DessinVivant, RowsOfTablesShowNumbersInTheMaskOfTheirColumnAndPasswordsAsDots)
{
    constexpr int NUMERIQUE = 1;
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    for (const int nContenu : {TYPE_SAISIE, TYPE_LIBELLE, TYPE_COMBO}) {
        IObjetVivant& clPrix = clColonne(clTable, u"", 100, nContenu, u"");
        CMaquette::clAjouteDans(clPrix, eListeVivante::ITEMS, u"1234567");
        SIZE taille{}, tailleMasque{};
        ASSERT_TRUE(clPrix.bGetTailleContenu(taille));
        IObjetVivant& clContenu = *clPrix.pGet(eListeVivante::CONTENU, 0);
        clContenu.bEcritPropriete(PROP_TYPESAISIE, CAny(NUMERIQUE));
        CMaquette::Texte(clContenu, PROP_MASQUESAISIE, u"999 999 999,99");
        ASSERT_TRUE(clPrix.bGetTailleContenu(tailleMasque));
        EXPECT_GT(tailleMasque.cx, taille.cx + 15) << nContenu;
    }

    SIZE tailles[2];
    for (int i = 0; i < 2; i++) {
        IObjetVivant& clMotDePasse = clColonne(clTable, u"", 100, 2, u"");
        CMaquette::clAjouteDans(clMotDePasse, eListeVivante::ITEMS, i ? u"WWWWWWWW" : u"iiiiiiii");
        clMotDePasse.pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(PROP_MOTDEPASSE, CAny(1));
        ASSERT_TRUE(clMotDePasse.bGetTailleContenu(tailles[i]));
    }
    EXPECT_EQ(tailles[0], tailles[1]) << "dots";
}

TEST(DessinVivant, TheMarkOfTheCurrentRowStandsBesideItsTexts)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    constexpr int MARQUE = 14;
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    CMaquette::clAjouteDans(clColonne(clTable, u"", 200, 2, u""), eListeVivante::ITEMS, u"MMMM");
    clTable.bEcritPropriete(PROP_COULEUR, CAny(static_cast<int>(ROUGE)));
    RECT rcLigne = rcZone(clTable, ZONE_LIGNE, 0);
    const auto nRouges = [&] { return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte(rcLigne, ROUGE); };
    const int nAvant = nRouges();
    EXPECT_GT(nAvant, 5);
    clAdopte(clTable.pGetApparence())->EcritAttribut(PARTIE_SELECTEURLIGNE, ATTRIBUT_FLECHESELECTEUR, 0, CAny(1));
    rcLigne.left += MARQUE;
    EXPECT_EQ(nRouges(), nAvant);
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_SELECTEURLIGNE, ATTRIBUT_COULEUR, 0, CAny(static_cast<int>(ROUGE)));
    rcLigne = {rcLigne.left - MARQUE, rcLigne.top, rcLigne.left, rcLigne.bottom};
    EXPECT_GT(nRouges(), 0);
}

TEST(DessinVivant, RowsOfTablesFollowTheirRecordsAndTheRulesOfTheirColumn)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0), BLANC = RGB(255, 255, 255);
    constexpr int CHAMP_VIDE = 2;
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    IObjetVivant& clPhoto = clColonne(clTable, u"", 100, 2, u"");
    for (const char16_t* psz : {u"", u"a.png"}) CMaquette::clAjouteDans(clPhoto, eListeVivante::ITEMS, psz);
    clPhoto.pGet(eListeVivante::CONTENU, 0)
        ->FixeReglage(
            PROP_ATTMISEENFORMECONDITIONNEL,
            clEcritMisesEnForme({{{{false, CHAMP_VIDE}}, {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
    const RECT rcLigne = rcZone(clTable, ZONE_LIGNE, 0);
    const auto tabFonds = [&] {
        const CPhoto clPhotoTable(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<COLORREF> tab;
        for (int i = 0; i < 4; i++)
            tab.push_back(clPhotoTable.clEn(rcLigne.left + 80, rcLigne.top + i * rcLigne.nHauteur() + 4));
        return tab;
    };
    std::vector<COLORREF> tab = tabFonds();
    EXPECT_EQ(tab[0], ROUGE);
    EXPECT_NE(tab[1], ROUGE);
    EXPECT_EQ(tab[3], BLANC) << "no record is there";
    clAdopte(clTable.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES, 0, CAny(1));
    tab = tabFonds();
    EXPECT_NE(tab[3], BLANC) << "empty rows are wanted, too";
    EXPECT_NE(tab[3], ROUGE);
    clPhoto.pGet(eListeVivante::CONTENU, 0)
        ->FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                      clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(u"b"), OPERATEUR_INFERIEUR}},
                                            {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
    tab = tabFonds();
    EXPECT_NE(tab[0], ROUGE) << "what is empty comes before nothing";
    EXPECT_EQ(tab[1], ROUGE);

    // Dates are compared as such: typed ones with those of records, in whatever form the column keeps them.
    constexpr int DATE = 2;
    IObjetVivant& clContenu = *clPhoto.pGet(eListeVivante::CONTENU, 0);
    clContenu.bEcritPropriete(PROP_TYPESAISIE, CAny(DATE));
    CMaquette::Texte(clContenu, PROP_FORMATMEMORISE, u"JJMMAAAA");
    CMaquette::Texte(*clPhoto.pGet(eListeVivante::ITEMS, 0), PROP_LIBELLE, u"20250108000000000");
    CMaquette::Texte(*clPhoto.pGet(eListeVivante::ITEMS, 1), PROP_LIBELLE, u"31122024");
    for (const auto& [nOperateur, nLigne] : {std::pair{OPERATEUR_SUPERIEUR, 0}, {OPERATEUR_EGAL, 1}}) {
        clContenu.FixeReglage(PROP_ATTMISEENFORMECONDITIONNEL,
                              clEcritMisesEnForme({{{{true, PROP_VALEUR, CAny(u"31/12/2024"), nOperateur}},
                                                    {{true, PROP_COULEURFOND, CAny(static_cast<int>(ROUGE))}}}}));
        tab = tabFonds();
        for (const int i : {0, 1}) EXPECT_EQ(tab[static_cast<std::size_t>(i)] == ROUGE, i == nLigne) << nOperateur;
    }
}

TEST(DessinVivant, NoRowOfATableIsLostBelowTheBarOfItsColumns)
{
    constexpr int RANGEES = 4;
    for (LONG nHaut = 90; nHaut < 160; nHaut += 5) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, nHaut});
        IObjetVivant& clLarge = clColonne(cl, u"A", 600, TYPE_SAISIE, u"");
        for (int i = 0; i < RANGEES; i++) CMaquette::clAjouteDans(clLarge, eListeVivante::ITEMS, u"x");
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        const RECT rcLigne = rcZone(cl, ZONE_LIGNE, 0);
        const LONG yFin = rcLigne.top + RANGEES * rcLigne.nHauteur();
        RECT rc;
        EXPECT_EQ(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc), yFin > rcZone(cl, ZONE_ASCENSEURH, -1).top) << nHaut;
    }
}

TEST(DessinVivant, RowsGrowWithTheirTextsUpToAHeight)
{
    constexpr int USUELLE = 20, MAX = 50;
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 130});
    IObjetVivant& clNotes = clColonne(cl, u"Notes", 60, TYPE_SAISIE, u"");
    clNotes.FixeReglage(PROP_ATTRETOURLIGNEAUTO, 1);
    cl.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, USUELLE);
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    IObjetVivant& clPremiere = CMaquette::clAjouteDans(clNotes, eListeVivante::ITEMS, u"x");
    for (int i = 0; i < 3; i++) CMaquette::clAjouteDans(clNotes, eListeVivante::ITEMS, u"x");
    const auto nHauteur = [&] { return rcZone(cl, ZONE_LIGNE, 0).nHauteur(); };
    const LONG nAvant = nHauteur();
    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"one two three four five six seven eight"));
    EXPECT_EQ(nHauteur(), nAvant);
    RECT rc;
    EXPECT_FALSE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc));
    cl.bEcritPropriete(PROP_HAUTEURLIGNEMAX, CAny(MAX));
    EXPECT_EQ(nHauteur(), nAvant + MAX - USUELLE);
    EXPECT_TRUE(cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc)) << "the others move down";
    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"one two"));
    EXPECT_EQ(nHauteur(), nAvant) << "as wide as the column";

    clNotes.pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(PROP_FORMATHTML, CAny(1));
    clNotes.FixeReglage(PROP_ATTRETOURLIGNEAUTO, 0);
    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"<p>x</p><p>x</p><p>x</p>"));
    EXPECT_EQ(nHauteur(), nAvant + MAX - USUELLE) << "as a page is laid out";

    clPremiere.bEcritPropriete(PROP_LIBELLE, clTexte(u"x"));
    IObjetVivant& clChamps = *clColonne(cl, u"Champs", 60, TYPE_SUPERCHAMP, u"").pGet(eListeVivante::CONTENU, 0);
    IObjetVivant& clLibelle = clMaquette.clAjoute(TYPE_LIBELLE, {0, 0, 60, 20}, u"", &clChamps);
    CMaquette::clAjouteDans(clLibelle, eListeVivante::ITEMS, u"one two three four five six seven eight");
    EXPECT_EQ(nHauteur(), nAvant + MAX - USUELLE) << "also of controls in a column";
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    clLibelle.bEcritPropriete(PROP_COULEURFOND, CAny(static_cast<int>(ROUGE)));
    EXPECT_EQ(
        CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(90, rcZone(cl, ZONE_LIGNE, 0).top + MAX - USUELLE + 10),
        ROUGE);
}

TEST(DessinVivant, TitlesAndRowsOfTablesHaveTheHeightsOfTheirLooks)
{
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(9, {0, 0, 300, 200});
    clColonne(clTable, u"A", 100, 2, u"x");
    const auto clApparence = clAdopte(clTable.pGetApparence());
    CAny clValeur;
    ASSERT_TRUE(clApparence->bLitAttribut(13, 58, 0, clValeur)) << "the theme's height, though nobody set one";
    EXPECT_EQ(rcZone(clTable, ZONE_TITRECOLONNE, 0).bottom, clTable.GetRectClient().top + clValeur.nVersEntier());

    clApparence->EcritAttribut(13, 58, 0, CAny(50));
    clTable.FixeReglage(10589, 30);
    const RECT rcSeparateur = rcZone(clTable, ZONE_SEPARATEURLIGNE);
    EXPECT_EQ(ptMilieu(rcSeparateur).y, clTable.GetRectClient().top + 50 + 30 + 2 + 1) << "margins and line count too";
    LOGFONTW stPolice{};
    stPolice.lfHeight = -60;
    clAdopte(clApparence->pGetTexte(PARTIE_ELEMENT))->FixePolice(stPolice);
    clTable.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, 16);
    EXPECT_GT(rcZone(clTable, ZONE_SEPARATEURLIGNE).top, rcSeparateur.top + 20) << "a larger font isn't cut";
    EXPECT_FALSE(clApparence->bLitAttribut(13, 61, 0, clValeur));

    IObjetVivant& clImages = clMaquette.clAjoute(TYPE_LISTEIMAGE, {0, 0, 300, 200});
    clImages.bEcritPropriete(PROP_MODELISTVIEW, CAny(1));
    clImages.FixeReglage(PROP_ATTNBLIGNELISTVIEW, 1);
    CMaquette::clAjouteDans(clImages, eListeVivante::ITEMS, u"Nom");
    const LONG nHauteur = rcZone(clImages, ZONE_ITEM, 0).nHauteur();
    clAdopte(clAdopte(clImages.pGetApparence())->pGetTexte(PARTIE_CELLULE))->FixePolice(stPolice);
    EXPECT_GT(rcZone(clImages, ZONE_ITEM, 0).nHauteur(), nHauteur + 20) << "nor below a picture";
}

TEST(DessinVivant, ColumnsThatCanBeSortedShowItOnDarkTitlesToo)
{
    constexpr RECT TITRE{100, 2, 300, 20};
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 100});
    clAdopte(clTable.pGetApparence())
        ->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(RGB(128, 0, 0))));
    IObjetVivant& cl = clColonne(clTable, u"", 300, TYPE_SAISIE, u"");
    const auto nClairs = [&] {
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        int n = 0;
        for (LONG x = TITRE.left; x < TITRE.right; ++x)
            for (LONG y = TITRE.top; y < TITRE.bottom; ++y) n += GetGValue(clPhoto.clEn(x, y)) > 80;
        return n;
    };
    const int nSans = nClairs();
    cl.bEcritPropriete(PROP_TRIABLE, CAny(1));
    EXPECT_GT(nClairs(), nSans);
}

TEST(DessinVivant, ColumnTitlesHaveTheFrameAndTheMarginsThatWereChosen)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 100});
    clColonne(clTable, u"M", 100, TYPE_SAISIE, u"");
    clColonne(clTable, u"", 100, TYPE_SAISIE, u"");
    const auto clApparence = clAdopte(clTable.pGetApparence());
    const auto clCadre = clAdopte(clApparence->pGetCadre(PARTIE_TITRECOLONNE));
    clCadre->FixeTypeCadre(TYPECADRE_LIGNES);
    clApparence->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_COULEUR, 0, CAny(static_cast<int>(ROUGE)));
    const RECT rc = rcZone(clTable, ZONE_BANDEAU);
    const auto nRouges = [&] {
        return CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCompte({rc.left, rc.top, rc.right, rc.bottom}, ROUGE);
    };
    EXPECT_GE(nRouges(), rc.nLargeur() - 2) << "no other line lies on it";

    const RECT rcGauche{rc.left, rc.top + 1, rc.left + 30, rc.bottom - 1};
    EXPECT_GT(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rcGauche), 1);
    clAdopte(clApparence->pGetLibelle(PARTIE_TITRECOLONNE))->FixeMarges({30, 0, 0, 0});
    EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs(rcGauche), 1);
}

TEST(DessinVivant, AColumnTitleHasTheLinesThatThereIsRoomFor)
{
    CMaquette clMaquette;
    IObjetVivant& clTable = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 300, 100});
    clTable.FixeReglage(PROP_ATTTITRECOLMULTI, 1);
    clColonne(clTable, u"MMMM MMMM MMMM MMMM MMMM MMMM", 100, TYPE_SAISIE, u"");
    const auto clApparence = clAdopte(clTable.pGetApparence());
    for (const auto& [nLignes, nHauteur] : {std::pair(1, 26), std::pair(2, 36)}) { // the first one nearly has two
        clApparence->EcritAttribut(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR, 0, CAny(nHauteur));
        const RECT rc = rcZone(clTable, ZONE_TITRECOLONNE, 0);
        const LONG y = (rc.top + rc.bottom) / 2;
        const int nCouleurs =
            CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).nCouleurs({rc.left, y - 1, rc.left + 15, y + 1});
        EXPECT_EQ(nCouleurs > 1, nLignes == 1) << "two of them have a gap between them";
    }
}

TEST(DessinVivant, TheIndentOfATreeMovesSignsAndBoxesTooAndNothingIsTickedButInItsSample)
{
    constexpr RECT PLACE{10, 10, 210, 110};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ARBRE, PLACE);
    CMaquette::clAjouteDans(CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"A"), eListeVivante::ITEMS, u"B");
    cl.FixeReglage(PROP_ATTAVECCOCHE, 1);
    const auto xSigne = [&] {
        RECT rc{};
        EXPECT_TRUE(cl.bGetRectZone(ZONE_BOUTON, 0, rc));
        return rc.left;
    };
    const LONG xAvant = xSigne();
    cl.bEcritPropriete(PROP_RETRAITGAUCHE, CAny(20));
    EXPECT_EQ(xSigne(), xAvant + 20);
    const auto tabEdition = CPhoto(*clMaquette, 100).tabEn(PLACE);
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    EXPECT_EQ(CPhoto(*clMaquette, 100).tabEn(PLACE), tabEdition);
}

TEST(DessinVivant, PicturesOfBranchesStandBehindTheSignThatUnfoldsThem)
{
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEHIERARCHIQUE, {10, 10, 290, 210});
    IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
    for (int i = 0; i < 2; ++i) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, u"");
    cl.FixeReglage(REGLAGE_NIVEAUXLIGNES, u"01");
    cl.FixeReglage(REGLAGE_ENCOURS, 1);
    RECT rc;
    ASSERT_TRUE(cl.bGetRectZone(ZONE_BOUTON, 0, rc));
    OffsetRect(&rc, 10, 10);
    const auto tabPixels = [&](LONG nDecalage) {
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        std::vector<COLORREF> tab;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) tab.push_back(clPhoto.clEn(x + nDecalage, y));
        return tab;
    };
    const auto tabSigne = tabPixels(0), tabDerriere = tabPixels(rc.nLargeur());
    for (const int nAttribut : {ATTRIBUT_IMAGEDEROULEE, ATTRIBUT_IMAGEENROULEE})
        clAdopte(cl.pGetApparence())
            ->EcritAttribut(PARTIE_DIVERS, nAttribut, 0,
                            CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
    EXPECT_EQ(tabPixels(0), tabSigne);
    EXPECT_NE(tabPixels(rc.nLargeur()), tabDerriere);
}

TEST(DessinVivant, LeavesOfATreeAllHaveThePictureOfWhatIsFolded)
{
    constexpr RECT PLACE{10, 10, 210, 110};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_ARBRE, PLACE);
    IObjetVivant& clFeuille = CMaquette::clAjouteDans(cl, eListeVivante::ITEMS, u"A");
    clFeuille.FixeReglage(REGLAGE_ITEMPICTO, 1);
    clAdopte(cl.pGetApparence())
        ->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_IMAGEDEROULEE, 0,
                        CAny(sLarge(sFichierProjet("/data/catalogue/home.png")).c_str()));
    const auto tabAvant = CPhoto(*clMaquette, 100).tabEn(PLACE);
    clFeuille.FixeReglage(REGLAGE_ITEMDEROULE, 1);
    EXPECT_EQ(CPhoto(*clMaquette, 100).tabEn(PLACE), tabAvant);
}

// What comes to the same is written alike: times have 60 minutes, and a date that was added to another is none.
TEST(DessinVivant, ResultsBelowAColumnAreOfItsKind)
{
    constexpr int NOMBRE = 1, DATE = 2, HEURE = 3, SOMME = 1, MOYENNE = 2, MINIMUM = 8;
    const struct
    {
        int nType;
        const char16_t *pszFormat, *pszMasque;
        int nCalcul;
        std::vector<const char16_t*> tabA, tabB;
        const char16_t* pszMasqueB = pszMasque;
    } CAS[] = {{HEURE, u"HHMM", u"HH:MM", SOMME, {u"0730", u"0840"}, {u"0810", u"0800"}},
               {HEURE, u"HHMM", u"HH:MM", MINIMUM, {u"0730", u"0840"}, {u"0900", u"0730"}},
               {DATE, u"AAAAMMJJ", u"JJ/MM/AAAA", SOMME, {u"20250102", u"20250103"}, {u"20260102", u"20260109"}},
               {NOMBRE, u"", u"9 999 €", MOYENNE, {u"1000", u"1001"}, {u"1000", u"1001"}, u"9 999,99 €"},
               {NOMBRE, u"", u"9 999 €", MOYENNE, {u"10.2", u"11.2"}, {u"11", u"11"}}}; // shown in whole euros
    for (const auto& st : CAS) {
        const auto tabPixels = [&](const std::vector<const char16_t*>& tabValeurs, const char16_t* pszMasque) {
            CMaquette clMaquette;
            IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 100});
            IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
            IObjetVivant& clContenu = *clN.pGet(eListeVivante::CONTENU, 0);
            clContenu.bEcritPropriete(PROP_TYPESAISIE, CAny(st.nType));
            clContenu.bEcritPropriete(PROP_FORMATMEMORISE, CAny(st.pszFormat));
            clContenu.bEcritPropriete(PROP_MASQUESAISIE, CAny(u"9 999,99 €"));
            clN.bEcritPropriete(PROP_MASQUEAFFICHAGE, CAny(pszMasque));
            clN.FixeReglage(PROP_ATTTYPECALCUL, st.nCalcul);
            cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
            for (const char16_t* psz : tabValeurs) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
            const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
            return clPhoto.tabEn({12, 82, 280, 96});
        };
        EXPECT_EQ(tabPixels(st.tabA, st.pszMasque), tabPixels(st.tabB, st.pszMasqueB)) << st.nType << " " << st.nCalcul;
    }
}

TEST(DessinVivant, ResultsAreAlignedAsTheNumbersAbove)
{
    for (const auto& [nCadrage, xEncre] : {std::pair{0, 12}, {1, 110}, {2, 210}}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 100});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.pGet(eListeVivante::CONTENU, 0)->bEcritPropriete(PROP_CADRAGEH, CAny(nCadrage));
        clN.FixeReglage(PROP_ATTTYPECALCUL, 1);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, u"12");
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        for (const int x : {12, 110, 210}) {
            const auto tab = clPhoto.tabEn({x, 84, x + 45, 96});
            EXPECT_EQ(std::ranges::count(tab, tab[0]) != std::ssize(tab), x == xEncre) << nCadrage << " " << x;
        }
    }
}

// Whatever the height of the rows and the width of the first column.
TEST(DessinVivant, ResultsTakeTheHeightOfATextAndTheirCaptionsAllFreeCells)
{
    const auto tabPixels = [](int nPremiere, int nMode, const RECT& rc) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
        clColonne(cl, u"", nPremiere, TYPE_SAISIE, u"");
        clColonne(cl, u"", 150 - nPremiere, TYPE_SAISIE, u"");
        clColonne(cl, u"N", 100, TYPE_SAISIE, u"").FixeReglage(PROP_ATTTYPECALCUL, 1);
        cl.FixeReglage(PROP_ATTHAUTEURLIGNESANSMARGE, 80);
        cl.FixeReglage(PROP_ATTLIBCALCULSOMME, u"Somme");
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, nMode);
        const CPhoto clPhoto(*clMaquette, 190, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn(rc);
    };
    constexpr RECT TOTAL{12, 170, 280, 188}, AU_DESSUS{12, 120, 280, 150};
    EXPECT_EQ(tabPixels(20, 2, TOTAL), tabPixels(130, 2, TOTAL));
    EXPECT_EQ(tabPixels(20, 2, AU_DESSUS), tabPixels(20, 0, AU_DESSUS));
}

TEST(DessinVivant, AColumnCountsTheRecordsOfItsLevel)
{
    constexpr int COMPTEUR = 4;
    const auto tabPixels = [](const char16_t* pszNiveaux, const std::vector<const char16_t*>& tabValeurs) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLEHIERARCHIQUE, {10, 10, 290, 190});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.FixeReglage(PROP_ATTTYPECALCUL, COMPTEUR);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        cl.FixeReglage(REGLAGE_NIVEAUXLIGNES, pszNiveaux);
        for (const char16_t* psz : tabValeurs) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
        const CPhoto clPhoto(*clMaquette, 190, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn({12, 172, 280, 188});
    };
    EXPECT_EQ(tabPixels(u"011", {u"", u"5", u"6"}), tabPixels(u"00", {u"5", u"6"}));
    EXPECT_EQ(tabPixels(u"01", {u"5", u"6"}), tabPixels(u"00", {u"5", u""})) << "a record without a value is one";
    EXPECT_NE(tabPixels(u"00", {u"5", u"6"}), tabPixels(u"0", {u"5"}));
}

TEST(DessinVivant, ResultsFollowTheLastRecordOrStandBelowTheTable)
{
    const auto tabPixels = [](int nMode, bool bEnCours) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.FixeReglage(PROP_ATTTYPECALCUL, 1);
        for (const char16_t* psz : {u"1", u"2"}) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, nMode);
        cl.FixeReglage(REGLAGE_ENCOURS, bEnCours);
        RECT rcLigne;
        EXPECT_TRUE(cl.bGetRectZone(ZONE_LIGNE, 0, rcLigne));
        const LONG nHaut = rcLigne.nHauteur(),
                   yFin = 10 + (nMode == 1 ? rcLigne.bottom + 2 * nHaut : cl.GetRectClient().bottom);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn({12, yFin - nHaut + 3, 250, yFin - 3});
    };
    EXPECT_EQ(tabPixels(1, false), tabPixels(2, false));
    EXPECT_EQ(tabPixels(1, true), tabPixels(2, true));
}

TEST(DessinVivant, ResultsLieOverTheBreaksBelowThem)
{
    const auto tabPixels = [](const char16_t* pszGroupes) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 100});
        IObjetVivant& clN = clColonne(cl, u"N", 250, TYPE_SAISIE, u"");
        clN.FixeReglage(PROP_ATTTYPECALCUL, 1);
        for (const char16_t* psz : {u"1", u"2", u"3", u"4"}) CMaquette::clAjouteDans(clN, eListeVivante::ITEMS, psz);
        for (const char16_t* psz : {u"HAUT", u"BAS"})
            CMaquette::clAjouteDans(cl, eListeVivante::RUPTURES, psz).FixeReglage(PROP_ATTHAUTEURRUPTURE, 30);
        cl.FixeReglage(PROP_ATTMODEAFFCALCUL, 2);
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        cl.FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(pszGroupes));
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        return clPhoto.tabEn({12, 84, 250, 96});
    };
    EXPECT_EQ(tabPixels(u"0000"), tabPixels(u"0111"));
}

TEST(DessinVivant, LinesBetweenColumnsEndWithTheLastGroup)
{
    for (const bool bVides : {false, true}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
        CMaquette::clAjouteDans(clColonne(cl, u"N", 100, TYPE_SAISIE, u""), eListeVivante::ITEMS, u"1");
        for (const char16_t* psz : {u"HAUT", u"BAS"}) CMaquette::clAjouteDans(cl, eListeVivante::RUPTURES, psz);
        clAdopte(cl.pGetApparence())->EcritAttribut(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES, 0, CAny(int{bVides}));
        const std::vector<COLORREF> tab = CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).tabEn({80, 170, 140, 171});
        EXPECT_EQ(std::ranges::count(tab, tab.front()) < std::ssize(tab), bVides);
    }
}

TEST(DessinVivant, TheHeaderOfAGroupCanStayInSightUntilItEnds)
{
    constexpr LONG HAUTE = 30;
    for (const int nType : {TYPE_TABLE, TYPE_ZONEREPETEE}) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(nType, {10, 10, 290, 210});
        IObjetVivant& clLignes = nType == TYPE_TABLE ? clColonne(cl, u"N", 250, TYPE_SAISIE, u"") : cl;
        clLignes.Vide(eListeVivante::ITEMS);
        for (int i = 0; i <= 40; ++i) CMaquette::clAjouteDans(clLignes, eListeVivante::ITEMS, u"1");
        for (const char16_t* psz : {u"HAUT", u"BAS"})
            CMaquette::clAjouteDans(cl, eListeVivante::RUPTURES, psz).FixeReglage(PROP_ATTHAUTEURRUPTURE, int{HAUTE});
        IObjetVivant& clHaut = *cl.pGet(eListeVivante::RUPTURES, 0);
        EXPECT_TRUE(clHaut.bEcritPropriete(PROP_COULEURFOND, CAny(255)));
        cl.FixeReglage(REGLAGE_ENCOURS, 1);
        cl.FixeReglage(REGLAGE_GROUPESLIGNES,
                       CXYString(((u"0" + std::u16string(19, u'1')) + (u"0" + std::u16string(20, u'1'))).c_str()));
        RECT rcLigne;
        ASSERT_TRUE(cl.bGetRectZone(ZONE_LIGNE, 0, rcLigne));
        const RECT rcHaut{20, 10 + rcLigne.top - HAUTE, 120, 10 + rcLigne.top};
        const int nTous = nCompteRouges(clMaquette, rcHaut);
        EXPECT_GT(nTous, 100 * HAUTE / 2) << nType;
        cl.FixeReglage(REGLAGE_DEFILEMENTV, 100);
        EXPECT_EQ(nCompteRouges(clMaquette, rcHaut), 0) << nType;
        clHaut.FixeReglage(PROP_ATTHAUTRUPTURETOUJOURSVISIBLE, 1);
        EXPECT_EQ(nCompteRouges(clMaquette, rcHaut), nTous) << nType;
        cl.FixeReglage(REGLAGE_DEFILEMENTV, static_cast<int>(20 * rcLigne.nHauteur() + HAUTE - 5));
        const int nPousse = nCompteRouges(clMaquette, rcHaut);
        EXPECT_TRUE(nPousse > 0 && nPousse < nTous) << nType << ": its footer pushes it out";
    }
}

TEST(DessinVivant, CellsKeepTheIndentOfTheirTableBesideThatOfTheirColumn)
{
    const auto nDebut = [](int nTable, int nColonne) {
        CMaquette clMaquette;
        IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {0, 0, 200, 100});
        IObjetVivant& clUne = clColonne(cl, u"", 190, TYPE_SAISIE, u"MMMM");
        cl.bEcritPropriete(PROP_RETRAITGAUCHE, CAny(nTable));
        clUne.bEcritPropriete(PROP_RETRAITGAUCHE, CAny(nColonne));
        const RECT rc = rcZone(cl, ZONE_LIGNE, 0);
        const CPhoto clPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE);
        LONG x = 3;
        while (x < 150 && !clPhoto.nCompte({x, rc.top + 2, x + 1, rc.bottom - 2}, 0)) ++x;
        return x;
    };
    const LONG nSans = nDebut(0, 0);
    EXPECT_EQ(nDebut(30, 0), nSans + 30);
    EXPECT_EQ(nDebut(30, 10), nSans + 40);
}

TEST(DessinVivant, RowsWithoutAColourOfTheirOwnShowThatOfTheirFrame)
{
    constexpr COLORREF NUIT = RGB(0, 0, 60), BRUN = RGB(120, 60, 0);
    constexpr POINT PREMIERE{150, 45};
    CMaquette clMaquette;
    IObjetVivant& cl = clMaquette.clAjoute(TYPE_TABLE, {10, 10, 290, 190});
    clColonne(cl, u"MM", 200, TYPE_SAISIE, u"MM");
    const auto clLooks = clAdopte(cl.pGetApparence());
    for (const auto& [nPartie, clFond] : {std::pair(PARTIE_CADREINTERNE, NUIT), {PARTIE_LIGNEIMPAIRE, BRUN}}) {
        clLooks->EcritAttribut(nPartie, ATTRIBUT_COULEURFOND, 0, CAny(static_cast<int>(clFond)));
        EXPECT_EQ(CPhoto(*clMaquette, 100, DESSINEVIVANT_SANSCADRE).clEn(PREMIERE.x, PREMIERE.y), clFond);
    }
}
