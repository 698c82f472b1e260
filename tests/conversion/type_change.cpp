// Every control that can become another one does so, is saved and read back, and is what it was after one undo.

#include "conversion/controls/type_change.h"
#include "base/ui/command_state_probe.h"
#include "elements/base/element_factory.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/style_values.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/tables/breaks.h"
#include "modifications/tables/columns.h"
#include "modifications/tables/looper_attributes.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/style_places.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "tests/modifications/fenetre_garnie.h"

// The helpers hand the control on by its name, CHP_Source: clPrepare gives it, and clTransforme
// finds the result by it. A test that prepares several sources therefore has to delete the last
// one before the next takes the name.
class CChangementsType : public CFenetreGarnie
{
protected:
    CEBase& clPrepare(int nType)
    {
        CEBase& cl = clCree(nType, {20, 30, 220, 130});
        m_pclDoc->RenommeElement(cl, u"CHP_Source");
        EcritCodeEvenement(*m_pclDoc, cl, EVENEMENT_CLIC, u"Bip()");
        return cl;
    }
    // The change replaces the element, so the caller goes on with the returned reference and not
    // with cl. What happens is reported by EXPECT, since the ASSERT macros of GoogleTest need a
    // function that returns void; after a failure the lookup still runs.
    CEBase& clTransforme(CEBase& cl, int nType)
    {
        Selectionne({&cl});
        EXPECT_TRUE(bVerifie(std::make_unique<CFoncTransforme>(cl, nType), false)); // what is new has a new identity
        return clElement(u"CHP_Source");
    }
    CEBase& clColonne(CEBase& clTable, const char16_t* pszNom, int nContenu)
    {
        // The tests count on a new column landing behind those already there: three insertions
        // into a fresh table are found later at 1, 2 and 3, after the column it starts with.
        auto pcl = std::make_unique<CFoncColonneInsere>(clTable, 99, nContenu);
        // Taken before the move, which leaves pcl empty. The column is asked of the command after
        // it has run, so the command has to outlive bExecute.
        const CFoncColonneInsere& clInsertion = *pcl;
        EXPECT_TRUE(bExecute(std::move(pcl)));
        m_pclDoc->RenommeElement(*clInsertion.pGetColonne(), pszNom);
        return *clInsertion.pGetColonne();
    }
};

TEST_F(CChangementsType, EveryPairKeepsNamePlaceAndCodeAndIsUndoneInOneStep)
{
    struct
    {
        // Source type and target type. Not each pair has its reverse: a table becomes a looper,
        // but no looper becomes a table here. A combo to a combo is a case too, where the type
        // stays and the rest of the checks hold all the same.
        int nDe, nVers;
    } constexpr PAIRES[] = {
        {TYPE_SELECTEUR, TYPE_INTERRUPTEUR},
        {TYPE_INTERRUPTEUR, TYPE_SELECTEUR},
        {TYPE_INTERRUPTEUR, TYPE_BASCULE},
        {TYPE_BASCULE, TYPE_INTERRUPTEUR},
        {TYPE_COMBO, TYPE_COMBOTABLE},
        {TYPE_COMBOTABLE, TYPE_COMBO},
        {TYPE_COMBO, TYPE_COMBO},
        {TYPE_POTAR, TYPE_POTARROT},
        {TYPE_POTARROT, TYPE_POTAR},
        {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE},
        {TYPE_TABLEHIERARCHIQUE, TYPE_TABLE},
        {TYPE_TABLE, TYPE_ZONEREPETEE},
        {TYPE_TABLEHIERARCHIQUE, TYPE_ZONEREPETEE},
        {TYPE_LISTEIMAGE, TYPE_ZONEREPETEE},
        {TYPE_SAISIE, TYPE_LIBELLE},
        {TYPE_BOUTON, TYPE_LIBELLE}, // without rules of its own
        {TYPE_SUPERCHAMP, TYPE_IMAGE},
    };
    Relit([](CObjetFenetre&) {}); // the window gets the number that files know it by
    for (const auto& st : PAIRES) {
        SCOPED_TRACE(testing::Message() << st.nDe << " to " << st.nVers);
        CEBase& clSource = clPrepare(st.nDe);
        if (clSource.bProprieteExiste(PROP_LIBELLE)) clSource.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Pays"));
        // With a child inside, the comparison after the undo also covers what the source
        // contained.
        if (st.nDe == TYPE_SUPERCHAMP) clBouton(u"BTN_Dedans", {30, 50, 90, 70}, &clSource);
        const int nOrdre = clSource.nLitProp(PROP_ORDRE), nPlan = clSource.nLitProp(PROP_PLAN);
        const POINT pt = clSource.GetPosition();
        // Taken after the last write to the source, so that it is the state one undo has to
        // restore. An earlier snapshot would differ by the caption or the inner button.
        const CEtat tabAvant = tabEtat();

        CEBase& clNouveau = clTransforme(clSource, st.nVers);
        EXPECT_EQ(clNouveau.nGetTypeElement(), st.nVers);
        // Position 0 means that the description begins with this text; the name of the new type
        // follows and is left open.
        EXPECT_EQ(sDescription().find(u"transformation de 'CHP_Source' en "), 0u);
        EXPECT_EQ(clNouveau.nLitProp(PROP_ORDRE), nOrdre);
        EXPECT_EQ(clNouveau.nLitProp(PROP_PLAN), nPlan);
        EXPECT_TRUE(st.nDe == TYPE_SAISIE || clNouveau.GetPosition() == pt); // an edit also has a frame
        EXPECT_EQ(sCode(clNouveau), u"Bip()");
        // Saves and reads the window again, then compares the new control with the one of that
        // name in the copy read. A property that the change sets but the file loses shows up here.
        Relit([&](CObjetFenetre& clLue) { ComparePropres(clNouveau, clLue.pChercheElementParNom(u"CHP_Source")); });
        EXPECT_TRUE(CListeElementsBase{&clNouveau} == tabGetSelection(m_pclVue));

        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone after all");
        // The element is looked up again, because the undo has put the source back under that
        // name. ASSERT ends the test if the deletion fails, as the next round would otherwise
        // prepare a second CHP_Source.
        ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(clElement(u"CHP_Source"))));
    }
}

// Values are written and read as text, so one table of cases serves numbers and names alike. The
// two table types get opposite initial states, 0 one way and 1 the other, so a target that just
// kept one fixed state would fail in one direction.
TEST_F(CChangementsType, WhatBothTypesHaveStaysAlthoughTheyBeginOrStoreItOtherwise)
{
    // Const and not constexpr: a vector that holds allocated memory can't be part of a constexpr
    // variable.
    struct
    {
        int nDe, nVers;
        std::vector<std::pair<int, const char16_t*>> tabValeurs;
    } const CAS[] = {
        {TYPE_TABLE, TYPE_TABLEHIERARCHIQUE, {{PROP_ETATINITIAL, u"0"}}},
        {TYPE_TABLEHIERARCHIQUE, TYPE_TABLE, {{PROP_ETATINITIAL, u"1"}}},
        {TYPE_COMBO, TYPE_COMBOTABLE, {{PROP_ATTSOURCEREMPLISSAGE, u"2"}, {PROP_FICHIERPARCOURU, u"Client"}}},
        {TYPE_COMBOTABLE, TYPE_COMBO, {{PROP_ATTSOURCEREMPLISSAGE, u"2"}, {PROP_FICHIERPARCOURU, u"Client"}}},
    };
    for (const auto& st : CAS) {
        SCOPED_TRACE(testing::Message() << st.nDe << " to " << st.nVers);
        CEBase& clSource = clPrepare(st.nDe);
        for (const auto& [nId, pszValeur] : st.tabValeurs) clSource.bEcritProp(nId, CAny(pszValeur));
        const CEBase& clNouveau = clTransforme(clSource, st.nVers);
        for (const auto& [nId, pszValeur] : st.tabValeurs) EXPECT_EQ(clNouveau.sLitProp(nId), pszValeur) << nId;
        ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(clElement(u"CHP_Source"))));
    }
}

// Goes from combo to table combo and back, so the lines have to become rows and then lines again,
// in the second language as well as in the current one.
TEST_F(CChangementsType, AListThatWasATableMeanwhileHasItsRowsInEachLanguage)
{
    constexpr int ANGLAIS = 3;
    // The language has to exist in the window before a text can be written for it.
    ASSERT_TRUE(m_pclDoc->pGetObjetFenetre()->bAjouteLangueEtHeritage(ANGLAIS));
    CEBase& clCombo = clPrepare(TYPE_COMBO);
    clCombo.bEcritPropAgencement(PROP_CONTENUINITIAL, {m_pclDoc->nGetLangueCourante(), CAny(u"Chien\r\nChat")});
    clCombo.bEcritPropAgencement(PROP_CONTENUINITIAL, {ANGLAIS, CAny(u"Dog\r\nCat")});
    CAny clAnglais;
    // The inner change runs first and its result is the source of the outer one. English is what
    // gets read: a change that carried the current language alone would give Chien and Chat, or
    // nothing.
    clTransforme(clTransforme(clCombo, TYPE_COMBOTABLE), TYPE_COMBO)
        .LitPropAgencement(PROP_CONTENUINITIAL, ANGLAIS, clAnglais);
    EXPECT_EQ(clAnglais.sVersTexte(), u"Dog\r\nCat");
}

TEST_F(CChangementsType, ASwitchHasRoomForTheTextOfTheBox)
{
    CEBase& clCase = clPrepare(TYPE_INTERRUPTEUR);
    // 80 - 20 makes the box 60 wide, too narrow for its text as a switch.
    clCase.ModifieRect({20, 30, 80, 70});
    const CEBase& clBascule = clTransforme(clCase, TYPE_BASCULE);
    SIZE taille;
    RECT rc;
    ASSERT_TRUE(clBascule.bGetTailleAjustee(taille, rc, true));
    // Guards the case itself: were the fitted width 60 or less, the next check would pass without
    // the switch having grown.
    EXPECT_GT(rc.nLargeur(), 60);
    EXPECT_GE(clBascule.GetTaille().cx, rc.nLargeur());
}

TEST_F(CChangementsType, ASliderAndItsKnobHaveTheSameSize)
{
    // 180 wide and 36 high, far from square, so a change that fitted the rectangle to a round knob
    // would be noticed, on the way there or back.
    constexpr RECT RC{20, 30, 200, 66};
    CEBase& clCurseur = clPrepare(TYPE_POTAR);
    clCurseur.ModifieRect(RC);
    CEBase& clRotatif = clTransforme(clCurseur, TYPE_POTARROT);
    EXPECT_EQ(clRotatif.GetRect(), RC);
    EXPECT_EQ(clTransforme(clRotatif, TYPE_POTAR).GetRect(), RC);
}

TEST_F(CChangementsType, TheTextOfABoxKeepsItsLettersAsThatOfASwitch)
{
    CEBase& clCase = clPrepare(TYPE_INTERRUPTEUR);
    // The script command works on the selection, so the box has to be selected before the command
    // is built.
    Selectionne({&clCase});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"ModifAttStyle(4, 3, 1)")));
    CEBase& clBascule = clTransforme(clCase, TYPE_BASCULE);
    // The same text belongs to another part of the style in each type: PARTIE_TEXTESAISIE for the
    // box, PARTIE_EXTERNEOUI for the switch. The caller therefore names the part along with the
    // control.
    const auto nGras = [](const CEBase& cl, int nPartie) {
        CAny clValeur;
        EXPECT_TRUE(bLitProprieteStyleChamp(cl, dwIdentifiantStyle(nPartie, ATTRIBUT_GRAS), clValeur));
        return clValeur.nVersEntier();
    };
    EXPECT_EQ(nGras(clBascule, PARTIE_EXTERNEOUI), 1);
    EXPECT_EQ(nGras(clTransforme(clBascule, TYPE_INTERRUPTEUR), PARTIE_TEXTESAISIE), 1);
}

TEST_F(CChangementsType, ACaptionThatASwitchHidesStaysHidden)
{
    // Both states are tried, since a change that hid or showed each caption regardless would pass
    // with one of them.
    for (const bool bAffiche : {false, true}) {
        CEBase& clBascule = clPrepare(TYPE_BASCULE);
        clBascule.pCastCEChamp()->pGetObjetLibelle()->FixeAffiche(bAffiche);
        CEBase& clCase = clTransforme(clBascule, TYPE_INTERRUPTEUR);
        EXPECT_EQ(clCase.pCastCEChamp()->pGetObjetLibelle()->bAffiche(), bAffiche);
        m_pclDoc->Annule(1);
        ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(clElement(u"CHP_Source"))));
    }
}

// An edit becomes two elements: the label that keeps the name and shows the value, and a second
// one, LIB_CHP_Source_Cadre, that has the caption and takes the place of the edit.
TEST_F(CChangementsType, ALabelShowsWhatTheEditHeld)
{
    struct
    {
        int nTypeSaisie;
        // The expected text comes from the first source that has something: the initial value,
        // Dupont; else the link, where Client.Nom gives <Nom>; else the mask, where 999% gives
        // 9.99. With none of them, input type 1 gives 999.
        const char16_t *pszValeur, *pszLien, *pszMasque, *pszTexte;
        int nPositionLibelle;
    } constexpr CAS[] = {{0, u"Dupont", u"", u"", u"Dupont", LIBELLE_GAUCHE},
                         {0, u"", u"Client.Nom", u"", u"<Nom>", LIBELLE_DESSUS},
                         {1, u"", u"", u"", u"999", LIBELLE_ACHEVAL},
                         {1, u"", u"", u"999%", u"9.99", LIBELLE_DANSCADRE}};
    CAgencementEdManager& clAgencements = clFenetre().clGetAgencements();
    // The second layout is there before the edits are made, so that each of them has a place in
    // both.
    ASSERT_TRUE(clAgencements.pCreeAgencement());
    for (const auto& st : CAS) {
        SCOPED_TRACE(testing::Message() << st.nTypeSaisie << CTStringUTF8(st.pszTexte));
        CEBase& clSaisie = clPrepare(TYPE_SAISIE);
        clSaisie.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Montant"));
        clSaisie.bEcritProp(PROP_TYPESAISIE, st.nTypeSaisie);
        // An empty string in the table means that the property isn't written at all and the edit
        // keeps what it was created with.
        if (*st.pszValeur) clSaisie.bEcritPropTousAgencements(PROP_VALEURINITIALE, CAny(st.pszValeur));
        if (*st.pszLien) clSaisie.bEcritProp(PROP_LIENOB, st.pszLien);
        if (*st.pszMasque) clSaisie.bEcritPropTousAgencements(PROP_MASQUESAISIE, CAny(st.pszMasque));
        clSaisie.pCastCEChamp()->pGetObjetLibelle()->FixeModePosition(st.nPositionLibelle);
        // Read after the caption has been moved, as its position can alter the rectangle that the
        // frame must match.
        const RECT rc = clSaisie.GetRect();
        const CEBase& clLibelle = clTransforme(clSaisie, TYPE_LIBELLE);
        EXPECT_EQ(clLibelle.sLitProp(PROP_LIBELLE), st.pszTexte);
        const CEBase& clCadre = clElement(u"LIB_CHP_Source_Cadre");
        EXPECT_EQ(clCadre.sLitProp(PROP_LIBELLE), u"Montant");
        // The layout has to be selected before GetRect is asked for its rectangle. Going from 1 to
        // 0 leaves the first layout selected for the undo and the next round.
        for (const int nAgencement : {1, 0}) {
            clAgencements.bSelectionneAgencementIndice(nAgencement);
            EXPECT_EQ(clCadre.GetRect(), rc) << nAgencement;
        }
        // The frame comes directly before the label among the children of their parent.
        EXPECT_EQ(clCadre.nIndiceDansParent() + 1, clLibelle.nIndiceDansParent());
        m_pclDoc->Annule(1);
        ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(clElement(u"CHP_Source"))));
    }

    // With a caption this long, the frame has to end exactly where the value begins.
    CEBase& clSaisie = clPrepare(TYPE_SAISIE);
    clSaisie.bEcritPropTousAgencements(PROP_LIBELLE, CAny(u"Un libellé bien trop long"));
    const CEBase& clLibelle = clTransforme(clSaisie, TYPE_LIBELLE);
    EXPECT_EQ(clElement(u"LIB_CHP_Source_Cadre").GetRect().right, clLibelle.GetRect().left) << "not under the value";
}

// What a column contained is moved and not copied: clDedans, taken before the change, is the same
// object afterwards with another parent, and must still have its full name, its code and its place
// in the cell.
TEST_F(CChangementsType, TheRowOfALooperHoldsWhatTheColumnsHeld)
{
    CEBase& clTable = clPrepare(TYPE_TABLE);
    clColonne(clTable, u"COL_Paye", TYPE_INTERRUPTEUR);
    CEBase& clBoite = clColonne(clTable, u"COL_Boite", TYPE_SUPERCHAMP);
    CEBase& clDedans = clBouton(u"BTN_Dedans", {60, 60, 100, 72}, &clBoite);
    EcritCodeEvenement(*m_pclDoc, clDedans, EVENEMENT_CLIC, u"Ouvre()");
    const CXYString sNom = clDedans.NomComplet();
    clColonne(clTable, u"COL_Part", TYPE_JAUGE).bEcritProp(PROP_ATTJAUGEPOURCENTAGE, 1);
    clTable.pGetEnfantBase(0)->bEcritProp(PROP_ATTSAISIEOBLIGAT, 1);
    RECT rcCellule;
    ASSERT_TRUE(clBoite.bGetRectClient(rcCellule));
    // The place inside the cell, measured from the client area of the column. Added to the
    // position of the new container, it must give the position of the button after the change.
    const POINT pt{clDedans.GetPosition().x - rcCellule.left, clDedans.GetPosition().y - rcCellule.top};

    const CEBase& clZone = clTransforme(clTable, TYPE_ZONEREPETEE);
    // One column from the start and three inserted ones. ASSERT, because the lines below
    // dereference these children.
    ASSERT_EQ(clZone.nGetNbEnfants(), 4);
    EXPECT_EQ(clZone.pGetEnfantBase(0)->nLitProp(PROP_ATTSAISIEOBLIGAT), 1);
    EXPECT_EQ(clZone.pGetEnfantBase(3)->nLitProp(PROP_ATTJAUGEPOURCENTAGE), 1);
    EXPECT_EQ(clZone.pGetEnfantBase(1)->nGetTypeElement(), TYPE_INTERRUPTEUR);
    const auto clCoche = [](const CEBase& cl) {
        return clLitCouleurStyle(*cl.pGetObjetChamp(), {PARTIE_COCHE, ATTRIBUT_COULEUR});
    };
    // The tick must have the colour of a freshly made box, so the new control has the look of its
    // own type and not that of a cell.
    EXPECT_EQ(clCoche(*clZone.pGetEnfantBase(1)), clCoche(clCree(TYPE_INTERRUPTEUR, {10, 300, 110, 330})));
    EXPECT_EQ(clZone.pGetEnfantBase(2)->nGetTypeElement(), TYPE_SUPERCHAMP);
    EXPECT_EQ(clDedans.pGetParent(), clZone.pGetEnfantBase(2));
    EXPECT_EQ(clDedans.NomComplet(), sNom);
    const POINT ptBoite = clZone.pGetEnfantBase(2)->GetPosition();
    EXPECT_EQ(clDedans.GetPosition(), (POINT{ptBoite.x + pt.x, ptBoite.y + pt.y}));
    EXPECT_EQ(sCode(clDedans), u"Ouvre()");
}

// The table is made 400 wide for six columns. The looper that replaces it must come out taller and
// narrower, and the button 10 below the table must stay where it was, even if the looper now
// reaches over it.
TEST_F(CChangementsType, ALooperIsAsLargeAsWhatItsRowsHold)
{
    constexpr int ECART = 10;
    CEBase& clTable = clPrepare(TYPE_TABLE);
    for (const char16_t* psz : {u"COL_A", u"COL_B", u"COL_C", u"COL_D", u"COL_E"}) clColonne(clTable, psz, TYPE_SAISIE);
    clElement(u"COL_C").bEcritProp(PROP_TITRE, u"Date de la commande");
    clTable.ModifieTaille({400, clTable.GetTaille().cy}, true);
    const RECT rc = clTable.GetRect();
    const int nAncrage = clTable.nLitProp(PROP_AUTOEXTENSION);
    const CEBase& clDessous = clBouton(u"BTN_Dessous", {rc.left, rc.bottom + ECART, rc.left + 80, rc.bottom + 40});
    const CEBase& clZone = clTransforme(clTable, TYPE_ZONEREPETEE);
    EXPECT_GT(clZone.GetRect().bottom, rc.bottom);
    EXPECT_LT(clZone.GetRect().right, rc.right);
    EXPECT_EQ(clZone.nLitProp(PROP_AUTOEXTENSION), nAncrage);
    EXPECT_EQ(clDessous.GetRect().top, rc.bottom + ECART) << "nothing makes room";
    const CEChamp& clLong = *clElement(u"COL_C").pCastCEChamp();
    std::vector<stTAILLETEXTE> tabTextes;
    clLong.CalculeTaillesTexte(tabTextes);
    // The room for a caption runs from the left edge of the control to that of its inner part. The
    // longest title, in COL_C, has to fit into it.
    EXPECT_LT(tabTextes.front().taille.cx, clLong.GetRectInterne().left - clLong.GetRect().left) << "seen whole";
    // Child 1 is COL_A, behind the column the table starts with. The inputs line up although their
    // captions differ in length.
    EXPECT_EQ(clLong.GetRectInterne().left, clZone.pGetEnfantBase(1)->GetRectInterne().left);
}

TEST_F(CChangementsType, TheCodeOfBreaksThatALooperDoesntTakeIsKeptForUndo)
{
    auto& clTable = static_cast<CEChampTableBase&>(clPrepare(TYPE_TABLE));
    // Gives the table and later the looper breaks of the same names, which is what could make the
    // looper's break pick up the code of the old one.
    const auto Rupture = [&](CGestionERuptureZone& clZone) {
        ASSERT_TRUE(bExecute(std::make_unique<CFoncRuptureZone>(
            clZone, std::vector{CDescriptionRupture{.sNomHaut = u"RUPT_Haut", .sNomBas = u"RUPT_Bas"}},
            std::vector<int>{})));
    };
    Rupture(clTable);
    CEBase& clHaut = *clTable.pGetRupture(0, true);
    EcritCodeEvenement(*m_pclDoc, clHaut, EVENEMENT_CLIC, u"Total()");
    auto& clZone = static_cast<CEChampZoneRepete&>(clTransforme(clTable, TYPE_ZONEREPETEE));
    Rupture(clZone);
    EXPECT_EQ(sCode(*clZone.pGetRupture(0, true)), u"") << "another break of that name";
    // Two steps back: the breaks of the looper, then the change of type. clHaut is read through
    // the reference taken before the change, so the old break has to live on while the looper
    // stands in for the table.
    m_pclDoc->Annule(2);
    EXPECT_EQ(sCode(clHaut), u"Total()");
}

TEST_F(CChangementsType, AListOfImagesBecomesAnImageAndItsCaption)
{
    CEBase& clListe = clPrepare(TYPE_LISTEIMAGE);
    clListe.bEcritProp(PROP_FICHIERPARCOURU, u"Produit");
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEE, u"Nom");
    clListe.bEcritProp(PROP_RUBRIQUEAFFICHEEIMAGE, u"Produit.Photo");
    CEBase& clZone = clTransforme(clListe, TYPE_ZONEREPETEE);
    ASSERT_EQ(clZone.nGetNbEnfants(), 4) << "two attributes, and the controls";
    // Attribute 0 feeds the caption and attribute 1 the image.
    const std::pair<int, const char16_t*> ATTENDUS[] = {{PROP_LIBELLE, u"Produit.Nom"},
                                                        {PROP_VALEUR, u"Produit.Photo"}};
    for (int i = 0; i < 2; ++i) {
        const CEBase& clAttribut = *clZone.pGetEnfantBase(i);
        EXPECT_EQ(clAttribut.nLitProp(PROP_ATTPROPASSOCIE), ATTENDUS[i].first);
        EXPECT_EQ(clAttribut.sLitProp(PROP_LIENOB), ATTENDUS[i].second);
        // The name checks that the attribute points to a control in the looper; the control itself
        // is taken by position. The order is crossed: attribute 0 goes with child 3, the label,
        // and attribute 1 with child 2, the image.
        const CEBase* pclChamp = clZone.pChercheElementParNom(clAttribut.sLitProp(PROP_ATTCHAMPASSOCIE), true)
                                     ? clZone.pGetEnfantBase(3 - i)
                                     : nullptr;
        ASSERT_TRUE(pclChamp);
        EXPECT_EQ(pclChamp->nGetTypeElement(), i ? TYPE_IMAGE : TYPE_LIBELLE);
        EXPECT_EQ(pclChamp->sLitProp(PROP_LIENOB), ATTENDUS[i].second);
    }
}

TEST_F(CChangementsType, ALooperHasTheColoursThatWereChosenForTheRows)
{
    constexpr int FOND = 0xC0F0FF, TEXTE = 0x0000C0, AUTRE = 0x00C000;
    for (const int nType : {TYPE_TABLE, TYPE_LISTEIMAGE}) {
        SCOPED_TRACE(nType);
        CEBase& clSource = clPrepare(nType);
        if (nType == TYPE_TABLE) {
            clColonne(clSource, u"COL_A", TYPE_SAISIE);
            // One column has a colour of its own, set before that of the table. It must survive
            // both the later write to the table and the change of type.
            clColonne(clSource, u"COL_B", TYPE_SAISIE).bEcritProp(PROP_COULEUR, AUTRE);
        }
        clSource.bEcritProp(PROP_COULEURFOND, FOND);
        clSource.bEcritProp(PROP_COULEUR, TEXTE);
        CEBase& clZone = clTransforme(clSource, TYPE_ZONEREPETEE);
        EXPECT_EQ(clZone.nLitProp(PROP_COULEURFOND), FOND);
        // The loop ends at the null that follows the last child. Children other than edits and
        // labels, such as attributes, are passed over.
        for (int i = 0; const CEBase* pcl = clZone.pGetEnfantBase(i); ++i) {
            if (pcl->nGetTypeElement() != TYPE_SAISIE && pcl->nGetTypeElement() != TYPE_LIBELLE) continue;
            EXPECT_EQ(pcl->nLitProp(PROP_COULEUR), pcl->sGetNom() == u"COL_B" ? AUTRE : TEXTE);
        }
        ASSERT_TRUE(bExecute(std::make_unique<CSuppChamp>(clZone)));
    }
}

// The same change again goes over the whole selection, and passes over what it doesn't fit.
TEST_F(CChangementsType, TheLastChangeOfTypeIsRepeatedOnASelection)
{
    // The return type is spelled out, since a lambda without it would deduce a value and try to
    // copy the control.
    const auto clPot = [&](const char16_t* pszNom, int nType, int x) -> CEBase& {
        CEBase& cl = clCree(nType, {x, 10, x + 80, 40});
        m_pclDoc->RenommeElement(cl, pszNom);
        return cl;
    };
    CEBase &clA = clPot(u"POT_A", TYPE_POTAR, 10), &clB = clPot(u"POT_B", TYPE_POTAR, 110),
           &clC = clPot(u"POT_C", TYPE_POTAR, 210), &clD = clPot(u"BTN_D", TYPE_BOUTON, 310);
    Selectionne({&clA});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"TransformeType(13)")));
    // An unknown type name gives no command. As nothing is run, the change to be repeated below is
    // still the one before.
    EXPECT_FALSE(pclDepuisScript(u"TransformeType(\"Nuage\")"));
    Selectionne({&clB, &clC, &clD});
    // Taken when POT_A is already changed, so the undo must bring back POT_B and POT_C and leave
    // POT_A a knob. The repetition over several controls is thus one step.
    const CEtat tabAvant = tabEtat();
    m_pclDoc->OnRejoueDerniere();
    for (const char16_t* pszNom : {u"POT_A", u"POT_B", u"POT_C"})
        EXPECT_EQ(clElement(pszNom).nGetTypeElement(), TYPE_POTARROT) << CTStringUTF8(pszNom);
    EXPECT_EQ(clElement(u"BTN_D").nGetTypeElement(), TYPE_BOUTON);
    m_pclDoc->Annule(1);
    Compare(tabAvant, "undone");
}

TEST_F(CChangementsType, CommandsAreOfferedForWhatTheyCanChange)
{
    // The state of a command depends on the selection, so the selection is set before the command
    // is asked.
    const auto bOfferte = [&](UINT nId, const CListeElementsBase& tab) {
        Selectionne(tab);
        return CCmdUIGetEnabled(nId).bActive();
    };
    CEBase &clTable = clCree(TYPE_TABLE, {10, 10, 210, 110}), &clInter = clCree(TYPE_INTERRUPTEUR, {10, 120, 110, 150}),
           &clCombo = clCree(TYPE_COMBO, {10, 160, 110, 180});
    struct
    {
        UINT nId;
        CEBase* pcl;
    } const OFFERTES[] = {
        {34773, &clTable}, {34753, &clTable}, {33338, &clInter}, {35976, &clInter}, {33644, &clCombo}};
    for (const auto& st : OFFERTES) {
        EXPECT_TRUE(bOfferte(st.nId, {st.pcl})) << st.nId;
        // Adds a control of another type: the box if the source is the table, else the table. A
        // mixed selection withdraws the command, as does an empty one.
        EXPECT_FALSE(bOfferte(st.nId, {st.pcl, &clTable == st.pcl ? &clInter : &clTable})) << st.nId;
        EXPECT_FALSE(bOfferte(st.nId, {})) << st.nId;
    }
    EXPECT_FALSE(bOfferte(33652, {&clTable}));
    // The same table that was offered 34773 above loses it once its source of filling is 1.
    clTable.bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    EXPECT_FALSE(bOfferte(34773, {&clTable}));
    // One more option withdraws 35976, yet 33338 still runs on the same control below and makes it
    // a TYPE_SELECTEUR.
    static_cast<CEChampSelecteurInterrupteurBase&>(clInter).pInsereOption(1);
    EXPECT_FALSE(bOfferte(35976, {&clInter}));
    Selectionne({&clInter});
    Commande(33338);
    EXPECT_EQ(tabGetSelection(m_pclVue).at(0)->nGetTypeElement(), TYPE_SELECTEUR);
}

// Looks pass between the types that say so, and only what the other type has.
TEST_F(CChangementsType, RelatedTypesTakeEachOthersLooks)
{
    constexpr DWORD POLICE = 0x1001;
    constexpr std::pair<int, int> PAIRES[] = {{TYPE_TABLE, TYPE_TABLEHIERARCHIQUE},
                                              {TYPE_TABLEHIERARCHIQUE, TYPE_TABLE},
                                              {TYPE_TABLE, TYPE_TABLEOLAP},
                                              {TYPE_TABLE, TYPE_TABLEUR},
                                              {TYPE_FENETREINTERNE, TYPE_IFRAMEACTIONBAR},
                                              {TYPE_IFRAMEACTIONBAR, TYPE_FENETREINTERNE}};
    for (const auto& [nDe, nVers] : PAIRES) {
        SCOPED_TRACE(testing::Message() << nDe << " to " << nVers);
        // These controls are made without a command and belong to the unique_ptr, so each round
        // frees its own and there is nothing to undo.
        const auto pCree = [&](int nType) {
            return std::unique_ptr<CEBase>(CreeEChampSelonType(nType, &clFenetre(), nullptr, false));
        };
        const auto pclDe = pCree(nDe), pclVers = pCree(nVers);
        ASSERT_TRUE(pclDe && pclVers && pclVers->bTypeCompatible(nDe));
        const auto clStyle = CreeStyleObjPourElement(pclDe.get()), clAutre = CreeStyleObjPourElement(pclVers.get());
        CAny clAvant, clDonne, clPris;
        ASSERT_TRUE(clAutre->bLitPropriete(POLICE, clAvant, *pclVers));
        // The order counts: write, read back, then make sure that the font differs from what the
        // other control had. If the two were equal, the check after loading would prove nothing.
        // The comparison uses the value read back, in whatever form the style keeps it.
        ASSERT_TRUE(clStyle->bEcritPropriete(POLICE, CAny(u"Courier"), *pclDe) &&
                    clStyle->bLitPropriete(POLICE, clDonne, *pclDe) && !clDonne.bEgal(clAvant));
        OnStack<CKXBuffer> clBuffer;
        pclDe->pCastCEChamp()->bEcritDonneesChamp(clBuffer, {});
        // Writing leaves the position at the end, so the buffer is rewound before the other
        // control reads it.
        clBuffer.Deplace(0);
        EXPECT_EQ(pclVers->pCastCEChamp()->nLitDonneesChamp(clBuffer, {}, {}, 0), CEChamp::LECTURE_OK);
        // Nothing may be left over: the reader has to get past the data its own type has no use
        // for, or whatever follows in a buffer would be read from the wrong place.
        EXPECT_EQ(clBuffer.nGetReste(), 0u);
        EXPECT_TRUE(clAutre->bLitPropriete(POLICE, clPris, *pclVers) && clPris.bEgal(clDonne));
        // Taking over the data of a related type must not turn the control into that type.
        EXPECT_EQ(pclVers->nGetTypeElement(), nVers);
    }
}
