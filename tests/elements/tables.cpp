// Tables with their columns and breaks, in a window that is shown.

#include "base/values/column_header_grid.h"
#include "binding/model/automatic_calculation.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/code_events.h"
#include "elements/containers/panels/super_control_element.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/control_looks.h"
#include "elements/looks/shared_colours.h"
#include "elements/looks/style_element_base.h"
#include "elements/looks/style_values.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "modifications/clipboard/copy.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/style_copy.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/columns.h"
#include "platform/host/interface/code/code_events.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/table_cells.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "tests/modifications/fenetre_collee.h"
#include "view/editview/commands/window_view_commands.h"

using CLargeurs = std::vector<int>;

// A window with one table, changed by commands, scripts and the mouse. m_pclTable points into the
// open document, so a test that opens the window anew has to look the table up again before it
// uses any of the helpers.
class CTables : public CFenetreCollee
{
protected:
    // Three columns that fill it.
    void SetUp() override
    {
        // The window, its document and the view come from the base class, so this has to run
        // before anything is added.
        CFenetreCollee::SetUp();
        clFenetre().ModifieTaille({640, 420}, false);
        m_pclTable = clAjoute(9, u"TABLE_Essai", {20, 20, 322, 220}).pCastCEChampTableBase();
        // -1 appends, so the column that the table came with is still number 0 when it is deleted
        // below, and Nom, Ville and Pays move up to 0, 1 and 2. At 100 each they fill the table,
        // which is 302 wide with its border.
        for (const char16_t* psz : {u"Nom", u"Ville", u"Pays"}) Insere(-1, CONTENU_SAISIE, psz);
        ASSERT_TRUE(bExecute(std::make_unique<CFoncColonneSupprime>(clColonne(0)))); // that it came with
        // 0 means that no column is anchored, so a width changes without another one making up for
        // it, until a test says otherwise.
        clTable().bEcritProp(PROP_ATTCOLONNEVARIABLE, 0);
        Selectionne({});
        m_pclVue->SetFocus();
        bureau::Travaille();
    }
    CEChampTableBase& clTable() { return *m_pclTable; }
    CEColonneDeTable& clColonne(int i) { return *m_pclTable->pGetColonneDeTable(i); }
    CLargeurs tabLargeurs() { return tabGetLargeursColonnes(clTable()); }
    // Goes through a command and so adds a step to the history. The ASSERT leaves only this
    // helper, not the test that calls it.
    void Insere(int nPosition, int nType, const char16_t* pszNom, int nSousType = -1)
    {
        ASSERT_TRUE(bExecute(std::make_unique<CFoncColonneInsere>(clTable(), nPosition, nType, nSousType, pszNom)));
    }
    void AjouteRupture(int nIndice, const char16_t* pszHaut, const char16_t* pszBas)
    {
        // st owns both halves of the break until release() hands them to the document; the table
        // takes them in before that, while the pointers are still held here.
        auto st = pCreeRupturesZone(clTable(), pszHaut, pszBas, clTable().clGetGestionRupture(), nIndice);
        clTable().InsereRupture(*st.pclHaut, *st.pclBas, nIndice);
        m_pclDoc->bAttacheElement(*st.pclHaut.release());
        m_pclDoc->bAttacheElement(*st.pclBas.release());
    }
    // One header above the first two columns.
    void FixeSurEntete()
    {
        CGrilleSurEntete clGrille;
        // Two rows and one cell for each column. The merge calls take column, row, columns and
        // rows: the first two columns share a cell in the upper row, and each column after them
        // gets one cell across both rows.
        clGrille.InitGrilleSurEntete(2, CLargeurs(clTable().nGetNbColonnes(), 1));
        clGrille.FusionneCellules(0, 0, 2, 1);
        for (int i = 2; i < clTable().nGetNbColonnes(); ++i) clGrille.FusionneCellules(i, 0, 1, 2);
        // The texts are taken from the finished grid so that they have its shape. They are stored
        // in a property of their own, written after the grid and into each layout.
        CGrilleTextes clTextes = clGrille.clGetTextesLangue(1);
        clTextes.FixeTexteGrille(0, 0, u"Client");
        CAny clValeur;
        clGrille.EcritGrilleSurEnteteValeur(clValeur);
        clTable().bEcritProp(PROP_ATTSURENTETE, clValeur);
        clTextes.EcritGrilleTextesValeur(clValeur);
        clTable().bEcritPropTousAgencements(PROP_ATTSURENTETES, clValeur);
    }

    // The middle of a zone in coordinates of the window. Clique and Glisse turn them into those of
    // the view, so they hold at any zoom.
    POINT ptZone(int nZone, int nIndice)
    {
        RECT rc;
        EXPECT_TRUE(clTable().bGetRectZone(nZone, nIndice, rc));
        return {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    }
    void Clique(POINT pt)
    {
        pt = ptVue(pt.x, pt.y);
        bureau::Clique(m_pclVue->m_hWnd, pt.x, pt.y, 0);
        bureau::Travaille(1000); // no second one follows
    }
    // One step of the history, which is undone and redone exactly.
    void Glisse(POINT pt, int dx, int dy, UINT nTouches = 0)
    {
        // The state is taken before and after the drag and compared once it is undone and once it
        // is redone. The drag ends redone, so the caller can go on to test its result.
        const CEtat tabAvant = tabEtat();
        const int nAvant = nEntrees();
        bureau::Glisse(m_pclVue->m_hWnd, ptVue(pt.x, pt.y), ptVue(pt.x + dx, pt.y + dy), nTouches);
        bureau::Travaille(1000);
        // A drag is many mouse moves but must leave a single entry in the history.
        ASSERT_EQ(nEntrees(), nAvant + 1);
        const CEtat tabApres = tabEtat();
        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone");
        m_pclDoc->Refait(1);
        Compare(tabApres, "redone");
    }

    CEChampTableBase* m_pclTable = nullptr;
};

// ---- Values ---------------------------------------------------------------------------------------------------------

TEST_F(CTables, ValuesFollowTheirRules)
{
    // Each row writes a value and reads it back. Writing succeeds even where a rule changes the
    // value: 9 as the anchored column becomes 3, the number of columns, and 256 comes back as 0.
    // The rows run in order on the same elements.
    const struct
    {
        CEBase& clElement;
        int nId, nEcrite, nLue;
    } tabCas[] = {
        {clTable(), PROP_ATTCOLONNEVARIABLE, 9, 3},  {clTable(), PROP_ATTCOLONNEVARIABLE, 0, 0},
        {clTable(), PROP_ATTMODESAISIE, 1, 4},       {clTable(), PROP_ATTMODEAFFCALCUL, 2, 2},
        {clTable(), PROP_ATTMODEAFFCALCUL, 7, 1},    {clColonne(0), PROP_ATTTYPECALCUL, 0x25, 5},
        {clColonne(0), PROP_ATTINDICE, 256, 0},      {clColonne(0), PROP_ATTLARGEURATTEDITION, 77, 77},
        {clColonne(0), PROP_ATTMODETOUCHETAB, 2, 2}, {clColonne(1), PROP_CADRAGEH, 2, 2},
    };
    for (const auto& st : tabCas) {
        EXPECT_TRUE(st.clElement.bEcritProp(st.nId, st.nEcrite)) << st.nId;
        EXPECT_EQ(st.clElement.nLitProp(st.nId), st.nLue) << st.nId;
    }
    EXPECT_EQ(clColonne(1).clGetContenu().nLitProp(PROP_CADRAGEH), 2) << "the cells show it";
    // A column refuses PROP_LIBELLE; its words are in PROP_TITRE.
    EXPECT_FALSE(clColonne(0).bEcritProp(PROP_LIBELLE, u"x"));
    EXPECT_EQ(clTable().sLitProp(PROP_ATTLIBCALCULMOY), u"Moyenne");

    // This text switches the default menu off, and the empty text must be kept as it is
    // afterwards.
    clTable().bEcritProp(PROP_ATTMENUCONTEXTUEL, u"<NO CONTEXT MENU>");
    EXPECT_FALSE(clTable().nLitProp(PROP_ATTMENUDEFAUTTABLE));
    clTable().bEcritProp(PROP_ATTMENUCONTEXTUEL, u"");
    EXPECT_EQ(clTable().sLitProp(PROP_ATTMENUCONTEXTUEL), u"");

    // A readable grid has to be there first, or the refused value below would have nothing to
    // leave unchanged.
    FixeSurEntete();
    clTable().bEcritProp(PROP_ATTSURENTETE, u"no grid");
    EXPECT_TRUE(clTable().bTitresDessinesParLive()) << "what can't be read changes nothing";

    Insere(0, 7, u"Liste");
    EXPECT_EQ(clColonne(0).nGetTypeContenu(), CONTENU_COMBO);
    EXPECT_EQ(clColonne(0).nLitProp(PROP_ATTLARGEURDEROULE), 100);
    // The command is built with a type that columns don't take and must fail as a whole.
    EXPECT_FALSE(bVerifie(std::make_unique<CFoncColonneInsere>(clTable(), 0, 4))) << "no buttons in cells";
}

TEST_F(CTables, EveryPropertyIsUndoneAndCopied)
{
    constexpr int SANS_VALEUR_SIMPLE[] = {10028, 10069, 10068, 10140, 10143, 10301, 10345, 10360, 10484, 10485};
    std::vector<std::tuple<int, int, CXYString>> tabValeurs;
    // -1 stands for the table itself and 0 for its first column; the same numbers find the
    // matching elements in the copy.
    for (int n = -1; n < 1; ++n) {
        CEBase& cl = n < 0 ? static_cast<CEBase&>(clTable()) : clColonne(n);
        for (const int nId : cl.pGetListePropType()) {
            if (std::ranges::count(SANS_VALEUR_SIMPLE, nId)) continue;
            const CAny clAvant = cl.LitPropValeur(nId);
            const bool bTexte = clAvant.nGetType() == TYPEANY_DSTRW || clAvant.nGetType() == TYPEANY_PSTRW;
            // The new value has to differ from the old one, or there would be nothing to undo:
            // texts become "autre", a 1 becomes 0 and any other number becomes 1.
            const CAny clValeur = bTexte ? CAny(u"autre") : CAny(clAvant.nVersEntier() == 1 ? 0 : 1);
            SCOPED_TRACE(nId);
            EXPECT_TRUE(bVerifie(pCreeModifPropChamp(cl, nId, clValeur, 0), false));
            // What is remembered is the value as read after writing, since the element's rules may
            // have changed it.
            tabValeurs.emplace_back(n, nId, cl.sLitProp(nId));
        }
    }
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{m_pclTable}));
    // Pasted to the right of the table, which ends at 322. The paste selects the copy, which is
    // how the next line finds it.
    ASSERT_TRUE(bVerifie(pclColle({330, 20}), false));
    const CEChampTableBase& clCopie = *tabGetSelection(m_pclVue).at(0)->pCastCEChampTableBase();
    for (const auto& [n, nId, sValeur] : tabValeurs) {
        const CEBase& cl = n < 0 ? static_cast<const CEBase&>(clCopie) : *clCopie.pGetColonneDeTable(n);
        if (nId != PROP_ATTMENUDEFAUTTABLE) {
            EXPECT_EQ(cl.sLitProp(nId), sValeur) << nId;
        }
    }
}

TEST_F(CTables, ColumnsHaveTheirValuesInEachLanguage)
{
    CEColonneDeTable& cl = clColonne(0);
    const int nLangue = cl.nGetAgencementCourant(), nAutre = nLangue + 1;
    cl.AjouteAgencement(nAutre, true);
    cl.bEcritProp(PROP_MASQUESAISIE, u"AAA");
    cl.bEcritProp(PROP_VALEURINITIALE, u"un");
    // Values go into the layout that is current, so the other one must be selected before its
    // values are written.
    cl.nSelectionneAgencement(nAutre);
    cl.bEcritProp(PROP_MASQUESAISIE, u"999");
    cl.bEcritProp(PROP_VALEURINITIALE, u"one");
    for (const auto& [n, pszMasque, pszValeur] :
         {std::tuple(nLangue, u"AAA", u"un"), std::tuple(nAutre, u"999", u"one")}) {
        // Switching back to the first layout shows that the second didn't overwrite it. The mask
        // is read from the content of the cells and the initial value from the column, as both
        // have to follow the switch.
        cl.nSelectionneAgencement(n);
        EXPECT_EQ(cl.clGetContenu().sLitProp(PROP_MASQUESAISIE), pszMasque);
        EXPECT_EQ(cl.sLitProp(PROP_VALEURINITIALE), pszValeur);
    }
}

TEST_F(CTables, OptionalEventsFollowTheValues)
{
    // The last two rows of the table below point to the halves of this break, so it must exist
    // before they are built.
    AjouteRupture(0, u"RUPT_Haut", u"RUPT_Bas");
    auto& clCode = dynamic_cast<IEvenementsCode&>(*m_pclDoc->pGetObjetFenetre()->pGetObjetCode());
    // An event depends on a value, not just on the property: mode 2 offers event 222, mode 3
    // offers 224 instead. Of a break, only the upper half gets event 250.
    const struct
    {
        const CEBase& clElement;
        int nId, nValeur, nEvenement;
        bool bOffert;
    } tabCas[] = {
        {clTable(), PROP_ATTSOURCEREMPLISSAGE, 1, 22, true},
        {clTable(), PROP_ATTMODEBALAYAGELIGNE, 2, 222, true},
        {clTable(), PROP_ATTMODEBALAYAGELIGNE, 3, 222, false},
        {clTable(), PROP_ATTMODEBALAYAGELIGNE, 3, 224, true},
        {clTable(), PROP_ATTPULLTOREFRESH, 1, 230, true},
        {*clTable().pGetRupture(0, true), PROP_ATTENROULEAUTORUPTURE, 1, 250, true},
        {*clTable().pGetRupture(0, false), PROP_ATTENROULEAUTORUPTURE, 1, 250, false},
    };
    for (const auto& st : tabCas) {
        EXPECT_EQ(std::ranges::count(tabGetEvenementsType(st.clElement.nGetTypeElement()), st.nEvenement), 1)
            << "the code editor doesn't know event " << st.nEvenement;
        // With 0 no event of the table may be offered, which also resets the property for the next
        // row. The value is written to the table even where the event belongs to a break.
        for (const int nValeur : {st.nValeur, 0}) {
            clTable().bEcritProp(st.nId, nValeur);
            EXPECT_EQ(clCode.bEvenementOffert(st.clElement.NomComplet(), st.nEvenement), nValeur && st.bOffert)
                << st.nEvenement;
        }
    }
    clTable().bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clTable().bEcritProp(PROP_PARCOURTAUTO, 0); // rows are read by the code then
    EXPECT_FALSE(clCode.bEvenementOffert(clTable().NomComplet(), 22));
    // With a source but without automatic reading, event 35 is offered in place of 22.
    EXPECT_TRUE(clCode.bEvenementOffert(clTable().NomComplet(), 35));
}

// ---- Columns --------------------------------------------------------------------------------------------------------

TEST_F(CTables, AnchoredColumnsShareAChangeOfSize)
{
    // Changes the width by a command, reads the columns and undoes it, so each call starts from
    // the same table. The widths must be read before the undo.
    const auto Elargit = [&](int dx) {
        RECT rc = clTable().GetRect();
        rc.right += dx;
        EXPECT_TRUE(bVerifie(clTable().pCreeModifPosTaille(rc, true), false));
        const CLargeurs tab = tabLargeurs();
        m_pclDoc->Annule(1);
        return tab;
    };
    EXPECT_EQ(Elargit(30), (CLargeurs{100, 100, 100})) << "none is anchored";
    clTable().bEcritProp(PROP_ATTCOLONNEVARIABLE, 2);
    // The number counts from 1, so 2 is the middle column, and it takes the whole 30.
    EXPECT_EQ(Elargit(30), (CLargeurs{100, 130, 100}));
    clColonne(0).bEcritProp(PROP_TAUXANCRAGELARGEUR, 1);
    clColonne(2).bEcritProp(PROP_TAUXANCRAGELARGEUR, 3);
    // The rates 1 and 3 share the change: 40 less is 10 from the first column and 30 from the
    // last.
    EXPECT_EQ(Elargit(-40), (CLargeurs{90, 100, 70}));
    // By the same shares the last column would lose 90 and end at 10. It stops at 16, and the 6
    // that it can't give fall to the first one: 100 - 30 - 6 = 64.
    EXPECT_EQ(Elargit(-120), (CLargeurs{64, 100, 16}));
    // The four changes add up to 0. Columns squeezed to their smallest on the way must come back
    // to 100, without a remainder lost to rounding.
    for (const int dx : {-120, -100, 30, 190}) // nearly nothing is left of the table meanwhile
        clTable().ModifieTaille({clTable().GetTaille().cx + dx, clTable().GetTaille().cy}, true);
    EXPECT_EQ(tabLargeurs(), (CLargeurs{100, 100, 100}));
    clColonne(1).bEcritProp(PROP_LARGEURINITIALE, 110);
    // The columns now need 310 in a room of 300. With 50 more, 10 close the gap and 40 are shared
    // as 10 and 30; with 8 more they still don't fit, so nothing is shared.
    for (const auto& [dx, tab] : {std::pair{50, CLargeurs{110, 110, 130}}, // they didn't fit: these 10 come first
                                  {8, CLargeurs{100, 110, 100}},
                                  {-50, CLargeurs{100, 110, 100}}})
        EXPECT_EQ(Elargit(dx), tab) << dx;
    // Tied to the window, the table grows with it by 40. With a middle column of 100, the 40 are
    // shared as 10 and 30; with 120, only 20 are left, shared as 5 and 15.
    stANCRAGE{.nBits = ANCRAGE_LARGEUR}.Ecrit(clTable());
    CEFenetre& clFenetre = *m_pclDoc->pGetElementRacine();
    const SIZE tailleFenetre = clFenetre.GetTaille();
    for (const CLargeurs& tab : {CLargeurs{110, 100, 130}, CLargeurs{105, 120, 115}}) { // with their window
        clColonne(1).bEcritProp(PROP_LARGEURINITIALE, tab[1]);
        clFenetre.ModifieTaille({tailleFenetre.cx + 40, tailleFenetre.cy}, true);
        EXPECT_EQ(tabLargeurs(), tab);
        clFenetre.ModifieTaille(tailleFenetre, true);
        EXPECT_EQ(tabLargeurs(), (CLargeurs{100, tab[1], 100}));
    }
    for (const int i : {0, 1, 2}) clColonne(i).bEcritProp(PROP_LARGEURINITIALE, i == 1 ? 110 : 100);

    SIZE taille;
    RECT rc;
    clColonne(2).bEcritProp(PROP_VISIBLEINITIAL, 0);
    ASSERT_TRUE(clTable().bGetTailleAjustee(taille, rc, true));
    // Two visible columns of 100 and 110, and 2 for the border. The hidden one doesn't count.
    EXPECT_EQ(taille, (SIZE{212, 200}));
    // The whole 10 goes to the first column, as the hidden one takes no share in spite of its rate
    // of 3.
    EXPECT_EQ(Elargit(10), (CLargeurs{110, 110, 100})) << "a hidden one keeps its width";
}

TEST_F(CTables, CommandsOfTheViewActOnTheSelectedColumn)
{
    AjouteRupture(0, u"RUPT_Haut", u"RUPT_Bas");
    // The view acts on what is selected when the message arrives, so the column is selected first,
    // by its number at that moment.
    const auto Commande = [&](int nColonne, UINT nId) {
        Selectionne({&clColonne(nColonne)});
        m_pclVue->SendMessage(WM_COMMAND, nId);
    };
    Commande(0, ID_COLONNE_DROITE);
    EXPECT_EQ(clColonne(1).sGetNom(), u"Nom");
    // This adds a column in third place and pushes Pays behind it. That makes four, and the
    // deletion below takes Ville, which has been first since the move.
    Commande(2, 33220);
    EXPECT_EQ(clColonne(2).nGetTypeContenu(), CONTENU_INTERRUPTEUR);
    Commande(0, ID_COLONNE_SUPPRIME);
    ASSERT_EQ(clTable().nGetNbColonnes(), 3);
    EXPECT_EQ(clColonne(0).sGetNom(), u"Nom");

    const RECT rc = clColonne(1).GetRect();
    EXPECT_EQ(clTable().pGetSousElementSousPoint({rc.left + 5, rc.top + 5}), &clColonne(1));
}

TEST_F(CTables, ACopiedColumnIsPastedAsTheLastOne)
{
    clColonne(1).bEcritProp(PROP_VALEURINITIALE, u"Lyon");
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clColonne(1)}));
    // Given the table as its parent, the pasted column goes to the end, although the point lies
    // over the first one.
    ASSERT_TRUE(bVerifie(pclColle({30, 30}, m_pclTable), false));
    ASSERT_EQ(clTable().nGetNbColonnes(), 4);
    EXPECT_EQ(clColonne(3).sLitProp(PROP_VALEURINITIALE), u"Lyon");
    // Two columns of one table can't share a name or an identifier unless they are indexed, so the
    // copy needs new ones.
    EXPECT_FALSE(clColonne(3).sGetNom() == clColonne(1).sGetNom());
    EXPECT_NE(clColonne(3).nGetIdentifiantObjet(), clColonne(1).nGetIdentifiantObjet());
}

TEST_F(CTables, WidthsChangeByCommands)
{
    Selectionne({&clColonne(1)});
    // The left side of the selected column moves by 10: it gains what its neighbour loses, and the
    // sum of both stays 200.
    EXPECT_TRUE(bVerifie(pclDepuisScript(u"TailleColonne(-10,0)")));
    EXPECT_EQ(tabLargeurs(), (CLargeurs{90, 110, 100}));
    // Here the number is the width that the first column gets, and its neighbour makes up the
    // difference: 105 and 95.
    EXPECT_TRUE(bVerifie(std::make_unique<CDeplaceSeparateurColonne>(clColonne(0), 105, true), false));
    EXPECT_EQ(tabLargeurs(), (CLargeurs{105, 95, 100}));
    Selectionne({&clTable()});
    EXPECT_TRUE(bVerifie(pclDepuisScript(u"DeplaceSeparateurColonne(-100,2)")));
    EXPECT_EQ(tabLargeurs(), (CLargeurs{100, 0, 0}));
    // With the table selected instead of a column, this script gives no command.
    EXPECT_FALSE(pclDepuisScript(u"TailleColonne(1,1)"));
}

TEST_F(CTables, AnchoredColumnsTakeTheRoomOfOneThatGoes)
{
    clColonne(1).bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
    EXPECT_TRUE(bVerifie(std::make_unique<CFoncColonneSupprime>(clColonne(0)), false));
    // The 100 of the deleted column go to Ville, the one with a rate, and Pays stays as it is.
    EXPECT_EQ(tabLargeurs(), (CLargeurs{200, 100}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(tabLargeurs(), (CLargeurs{100, 100, 100}));
}

TEST_F(CTables, ColumnsThatScrollKeepTheirWidthsWhenOthersComeAndGo)
{
    // Three times 200 is more than the room of 300, so the table scrolls. Even with one column
    // hidden 400 remain, so there is no free room to share and the rates have no effect.
    for (const int i : {0, 1, 2}) {
        clColonne(i).bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
        clColonne(i).bEcritProp(PROP_LARGEURINITIALE, 200);
    }
    EXPECT_TRUE(bVerifie(pCreeModifPropChamp(clColonne(0), PROP_VISIBLEINITIAL, CAny(0), 0), false));
    EXPECT_EQ(tabLargeurs(), (CLargeurs{200, 200, 200}));
    EXPECT_TRUE(bVerifie(std::make_unique<CFoncColonneInsere>(clTable(), 1), false));
    // The new column comes with 100 and pushes the others back without narrowing them. The hidden
    // one is still in the list.
    EXPECT_EQ(tabLargeurs(), (CLargeurs{200, 100, 200, 200}));
}

TEST_F(CTables, MacrosNameAColumnThatGoesWithOthers)
{
    CEBase& clBouton = clAjoute(4, u"BTN_A", {400, 20, 480, 44});
    // Builds the command only to ask for its parameters; it isn't run, so the column is still
    // there for the next call.
    const auto sParametres = [&] {
        CXYString s;
        EXPECT_TRUE(CFoncColonneSupprime(clColonne(1)).bGetParametres(s));
        return s;
    };
    Selectionne({&clColonne(1)});
    EXPECT_EQ(sParametres(), u"1");
    Selectionne({&clBouton, &clColonne(1)});
    // A bare number is enough while the column alone is selected. Beside another control the macro
    // has to say which table is meant.
    EXPECT_EQ(sParametres(), u"'TABLE_Essai.Ville'");
}

TEST_F(CTables, HeadersAnchorAndBreaksFollowTheColumns)
{
    FixeSurEntete();
    AjouteRupture(0, u"RUPT_Haut", u"RUPT_Bas");
    // Both values mean Pays but count differently: the anchored column from 1, with 0 for none,
    // and that of the break from 0, with -1 for none. So 3 and 2 become 4 and 3 after an insertion
    // in front, and 0 and -1 once Pays is deleted.
    clTable().bEcritProp(PROP_ATTCOLONNEVARIABLE, 3);
    clTable().pGetRupture(0, true)->bEcritProp(PROP_ATTATTRIBUTRUPTURE, 2);
    // Each step stays done and the next one starts from it.
    const auto Verifie = [&](std::unique_ptr<CFoncUtil> pclFonc, int nAncree, int nRupture) {
        EXPECT_TRUE(bVerifie(std::move(pclFonc), false));
        EXPECT_EQ(clTable().nLitProp(PROP_ATTCOLONNEVARIABLE), nAncree);
        EXPECT_EQ(clTable().pGetRupture(0, true)->nLitProp(PROP_ATTATTRIBUTRUPTURE), nRupture);
        EXPECT_TRUE(clTable().bTitresDessinesParLive());
        // The live table keeps a list of its own; its order must match that of the elements after
        // each command, or clicks and drawing would reach the wrong column.
        for (int i = 0; i < clTable().nGetNbColonnes(); ++i)
            EXPECT_EQ(clTable().pGetChampVivant()->pGet(eListeVivante::COLONNES, i), clColonne(i).pGetObjetAssocie());
    };
    Verifie(std::make_unique<CFoncColonneInsere>(clTable(), 0), 4, 3);
    Verifie(std::make_unique<CFoncColonneDeplace>(clColonne(3), false), 3, 2);
    Verifie(std::make_unique<CFoncColonneSupprime>(clColonne(2)), 0, -1);

    CEBase& clArbre = clAjoute(TYPE_TABLEHIERARCHIQUE, u"TABLEH_Essai", {20, 240, 322, 400});
    ASSERT_TRUE(bExecute(std::make_unique<CFoncColonneInsere>(clArbre, 1)));
    CEBase& clSeconde = *clArbre.pCastCEChampTableBase()->pGetColonneDeTable(1);
    // The second column moves to the front, so the tree's column goes from first to second place.
    EXPECT_TRUE(bVerifie(std::make_unique<CFoncColonneDeplace>(clSeconde, false), false));
    EXPECT_EQ(clArbre.nLitProp(PROP_ATTCOLONNETV), 2) << "the tree stays with its column";
}

TEST_F(CTables, IndexedColumnsShareAName)
{
    Insere(-1, CONTENU_SAISIE, u"Autre");
    // Without a partner the first column starts the group. The next two ask for 4 and 2; -1 leaves
    // the choice to the group, which gives 3.
    clColonne(0).RejoindreGroupeIndice(nullptr, -1);
    clColonne(1).RejoindreGroupeIndice(&clColonne(0), 4);
    clColonne(2).RejoindreGroupeIndice(&clColonne(0), 2);
    clColonne(3).RejoindreGroupeIndice(&clColonne(0), -1);
    // Renaming one member renames them all, since they share a name and an identifier and differ
    // only by index.
    clColonne(2).FixeNom(u"Mois");
    EXPECT_EQ(clColonne(1).sGetNomChemin(), u"Mois[4]");
    EXPECT_EQ(clColonne(3).sGetNomChemin(), u"Mois[3]");
    EXPECT_EQ(clColonne(3).nGetIdentifiantObjet(), clColonne(0).nGetIdentifiantObjet());

    // Counts the columns that stand for a group. A group has one, however many columns are in it.
    const auto nPrincipales = [](const CEChampTableBase& cl) {
        return std::ranges::count_if(cl.tabGetColonnes(), &CEColonneDeTable::bEstElementPrincipal);
    };
    ASSERT_TRUE(bExecute(std::make_unique<CFoncColonneSupprime>(clColonne(0))));
    // The first column stood for the group. When it goes another must take over, and when it comes
    // back by undo there must still be one and not two.
    EXPECT_EQ(nPrincipales(clTable()), 1);
    m_pclDoc->Annule(1);
    EXPECT_EQ(nPrincipales(clTable()), 1);

    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{m_pclTable}));
    ASSERT_TRUE(bExecute(pclColle({330, 20})));
    EXPECT_EQ(nPrincipales(*tabGetSelection(m_pclVue).at(0)->pCastCEChampTableBase()), 1);

    int nIndice;
    EXPECT_TRUE(clColonne(1).QuitterGroupeIndice(u"Seule", nIndice));
    // The index that it had comes back through the argument. The column now stands for itself
    // beside the group, hence two.
    EXPECT_EQ(nIndice, 4);
    EXPECT_EQ(nPrincipales(clTable()), 2);
}

namespace {
// Registers itself as the source of real data for as long as it lives and clears the global
// pointer when it goes. As there is one pointer, only one such object may exist at a time. It
// answers with the same texts whatever elements are asked about.
struct CDonnees final : IServiceDonneesReelles
{
    explicit CDonnees(std::vector<CTextes> tab) : tabColonnes(std::move(tab)) { g_pclServiceDonneesReelles = this; }
    ~CDonnees() { g_pclServiceDonneesReelles = nullptr; }
    bool bLitDonnees(std::span<CEBase* const>, std::vector<CTextes>& tab) override
    {
        tab = tabColonnes;
        return true;
    }

    std::vector<CTextes> tabColonnes;
};
} // namespace

TEST_F(CTables, BoundColumnsShowRealDataAndFitThem)
{
    // Must live to the end of the test, as the widths are measured from these texts.
    const CDonnees clDonnees({{u"A"}, {u"Saint-Remy-en-Bouzemont-Saint-Genest"}});
    Insere(-1, CONTENU_IMAGE, u"Photo");
    CAny clMire;
    // A column of pictures doesn't offer this property, so reading it fails instead of giving an
    // empty value.
    EXPECT_FALSE(clColonne(clTable().nGetNbColonnes() - 1).LitPropElement(PROP_ATTAFFICHEMIRE_ED, clMire));
    // Bound to its source before the fit, so that the columns are measured by the real data: a
    // single letter makes the first narrower than 100 and the long name widens the second.
    clTable().bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    clTable().AjusteColonnesAuContenu();
    EXPECT_LT(tabLargeurs()[0], 100);
    EXPECT_GT(tabLargeurs()[1], 180);
    SIZE taille;
    RECT rc;
    EXPECT_TRUE(clColonne(1).bGetTailleAjustee(taille, rc, false)) << "as wide when its item alone is dropped";
    EXPECT_EQ(taille.cx, tabLargeurs()[1]);
    EXPECT_LT(clTable().nGetHauteurLigneTotale(false), 30) << "rows stay as high as they were";
}

TEST_F(CTables, TheAnchoredColumnMakesUpForTheWidthOfAnotherOne)
{
    clTable().bEcritProp(PROP_ATTCOLONNEVARIABLE, 1);
    // The anchored first column takes the whole extra width, so there is plenty to give away in
    // the cases below.
    clTable().ModifieTaille({600, 200}, true);
    const CLargeurs tabAvant = tabLargeurs();
    // Each case is undone at the end and starts again from tabAvant, so the order of the calls
    // doesn't matter.
    const auto Essaie = [&](int nColonne, int nId, const CAny& cl, const CLargeurs& tab) {
        ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clColonne(nColonne), nId, cl, 0)));
        EXPECT_EQ(tabLargeurs(), tab) << nColonne << " " << nId;
        m_pclDoc->Annule(1);
        EXPECT_EQ(tabLargeurs(), tabAvant);
    };
    const int n = tabAvant[0];
    Essaie(1, PROP_LARGEURINITIALE, CAny(150), {n - 50, 150, 100});
    Essaie(1, PROP_LARGEURINITIALE, CAny(60), {n + 40, 60, 100});
    // 600 more is beyond what the first column has. It stops at 80, and the columns then need more
    // room than the table has.
    Essaie(1, PROP_LARGEURINITIALE, CAny(700), {80, 700, 100}); // it can still be read
    // A width given to the anchored column itself stays as given; no other column makes up for it.
    Essaie(0, PROP_LARGEURINITIALE, CAny(90), {90, 100, 100});
    Essaie(1, PROP_TITRE, CAny(u"Nom et adresse du client"), tabAvant);
}

TEST_F(CTables, AColumnOfCheckBoxesIsAsWideAsItsTitle)
{
    Insere(-1, CONTENU_INTERRUPTEUR, u"Livree");
    CEBase& cl = clColonne(clTable().nGetNbColonnes() - 1);
    cl.bEcritProp(PROP_TITRE, CAny(u"Livraison complète"));
    SIZE taille;
    RECT rc;
    ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, false));
    // The boxes are narrow, so what takes it beyond the usual 100 is the title.
    EXPECT_GT(taille.cx, 100);
}

// ---- Mouse ----------------------------------------------------------------------------------------------------------

TEST_F(CTables, SeparatorsAreDragged)
{
    // Without Shift only the column before the separator changes. With it the next one makes up
    // the difference: 70 + 15 and 100 - 15, a sum of 170 before and after.
    Glisse(ptZone(ZONE_SEPARATEURCOLONNE, 0), -30, 0);
    EXPECT_EQ(tabLargeurs(), (CLargeurs{70, 100, 100}));
    Glisse(ptZone(ZONE_SEPARATEURCOLONNE, 0), 15, 0, MK_SHIFT);
    EXPECT_EQ(tabLargeurs(), (CLargeurs{85, 85, 100}));
    Glisse({50, ptZone(ZONE_SEPARATEURLIGNE, -1).y}, 0, 8);
    EXPECT_EQ(clTable().nLitProp(PROP_ATTHAUTEURLIGNESANSMARGE), 24);
    // Distances are in the window's coordinates, so the drag of 20 counts the same at twice the
    // size.
    m_pclVue->FixeZoom(200);
    Glisse({50, ptZone(ZONE_SEPARATEURTITRE, -1).y}, 0, 20);
    EXPECT_EQ(clTable().nGetHauteurTitre(), 44);

    // The separator has moved with the title, so its place is looked up again. The double click
    // then fits the title to its text.
    const POINT ptTitre{50, ptZone(ZONE_SEPARATEURTITRE, -1).y};
    ASSERT_TRUE(bVerifie(clTable().pCreeFoncDoubleClic(ptTitre), false));
    EXPECT_LT(clTable().nGetHauteurTitre(), 30);
    // Once the title fits, there is nothing left to change, and the command must not leave an
    // empty step in the history.
    EXPECT_FALSE(clTable().pCreeFoncDoubleClic({50, ptZone(ZONE_SEPARATEURTITRE, -1).y})->bEnregistrable());

    Clique({50, 100});
    const CListeElementsBase tabSelection = tabGetSelection(m_pclVue);
    ASSERT_EQ(tabSelection.size(), 1u);
    EXPECT_EQ(tabSelection[0]->pGetParentBase(), m_pclTable) << "the click after a drag counts: it goes into the table";
}

TEST_F(CTables, OnlyTheRowOfTurnedTitlesIsHigher)
{
    FixeSurEntete();
    const auto nHauteur = [&](int nRangee) {
        RECT rc;
        EXPECT_TRUE(clTable().bGetRectZone(ZONE_BANDEAU, nRangee, rc));
        return rc.nHauteur();
    };
    const LONG nAvant = nHauteur(0);
    // Both rows begin at the same height, so a difference below comes from the turned titles. They
    // are in the lower row; the upper one holds only the common header.
    EXPECT_EQ(nHauteur(1), nAvant);
    clTable().bEcritProp(PROP_ANGLETITRE, 90);
    EXPECT_EQ(nHauteur(0), nAvant);
    EXPECT_GT(nHauteur(1), nAvant);
    // -1 measures the whole band. Turned back into a title height it must give the old value, or
    // just touching the separator would resize the table.
    EXPECT_EQ(clTable().nHauteurTitreDepuisBandeau(nHauteur(-1)), nAvant)
        << "a drag that moves nothing changes nothing";
    EXPECT_GT(ptZone(ZONE_FIXATION, 0).y, ptZone(ZONE_TITRECOLONNE, 0).y + 5) << "in a corner that the words leave";
}

TEST_F(CTables, ADoubleClickFitsTheTitlesUnlessTheTableIsLocked)
{
    // Made higher than needed first, so that fitting it shows as a change.
    Glisse({50, ptZone(ZONE_SEPARATEURTITRE, -1).y}, 0, 20);
    const int nAvant = clTable().nGetHauteurTitre();
    for (const bool bVerrouillee : {true, false}) {
        Clique({50, 100});
        const POINT pt = ptVue(50, ptZone(ZONE_SEPARATEURTITRE, -1).y);
        // A double click arrives as press, release, double press, release. Only the first half is
        // sent here, so the lock can be set in between.
        bureau::Clique(m_pclVue->m_hWnd, pt.x, pt.y, 0);
        clTable().bModifieEtat(ETAT_FIXE_PAR_MODELE, bVerrouillee); // now, so that the first click is held back
        bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Double, pt.x, pt.y);
        bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Relache, pt.x, pt.y);
        bureau::Travaille(1000);
        // One comparison serves both rounds: the height stays the same exactly when the table is
        // locked.
        EXPECT_EQ(clTable().nGetHauteurTitre() == nAvant, bVerrouillee);
        clTable().bModifieEtat(ETAT_FIXE_PAR_MODELE, false);
    }
}

TEST_F(CTables, ClicksSelectColumnsAndWorkTheirMarkers)
{
    const auto tabFixes = [&] {
        CLargeurs tab;
        for (const CEBase* pcl : clTable().tabGetColonnes()) tab.push_back(pcl->nLitProp(PROP_ATTFIXEAGAUCHE));
        return tab;
    };
    // Pinning a column also pins those on its left, as a pinned one can't stand behind one that
    // scrolls. Clicking the marker of the first column frees them both again.
    Clique(ptZone(ZONE_FIXATION, 1));
    EXPECT_EQ(tabFixes(), (CLargeurs{1, 1, 0}));
    Clique(ptZone(ZONE_FIXATION, 0));
    EXPECT_EQ(tabFixes(), (CLargeurs{0, 0, 0}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(tabFixes(), (CLargeurs{1, 1, 0}));
    Clique(ptZone(ZONE_LOUPE, 2));
    EXPECT_TRUE(clColonne(2).nLitProp(PROP_ATTCOLRECHERCHE));
    RECT rcLoupe;
    clTable().bEcritProp(PROP_ATTASCENSEURPROP, 0);
    clTable().bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 1);
    EXPECT_FALSE(clTable().pGetChampVivant()->bGetRectZone(ZONE_LOUPE, 2, rcLoupe)) << "read while it scrolls";
    clTable().bEcritProp(PROP_ATTSOURCEREMPLISSAGE, 0);

    Selectionne({});
    // The first click takes the table, and a second one on the same spot goes on to the column
    // under it.
    Clique({170, 100});
    EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{m_pclTable});
    Clique({170, 100});
    ASSERT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{&clColonne(1)});
    Photographie("table_colonne.png");

    const auto ptPoignee = [&](bool bDroite) {
        const RECT rc = clColonne(1).GetRect();
        return POINT{bDroite ? rc.right : rc.left, (rc.top + rc.bottom) / 2};
    };
    // From the side of the column itself, the columns behind keep their widths and move along,
    // unlike with the separator.
    Glisse(ptPoignee(true), -40, 0, MK_SHIFT);
    EXPECT_EQ(tabLargeurs(), (CLargeurs{100, 60, 100}));
    // 90 more would make 150, but only the 40 given up before are free behind the last column.
    Glisse(ptPoignee(true), 90, 0, MK_SHIFT);
    EXPECT_EQ(tabLargeurs(), (CLargeurs{100, 100, 100})) << "no further than the room behind the last one";
    // To the left the column grows at the expense of the first one, which ends at 0 and not below:
    // 100 of the 110 are used.
    Glisse(ptPoignee(false), -110, 0, MK_SHIFT);
    EXPECT_EQ(tabLargeurs(), (CLargeurs{0, 200, 100}));
}

TEST_F(CTables, ColumnsScrollWithoutChangingTheWindow)
{
    // The columns now need 450 in a room of 300, so up to 150 can be scrolled.
    clColonne(0).bEcritProp(PROP_LARGEURINITIALE, 250);
    const POINT ptDehors = ptVue(clTable().GetRect().right + 20, clColonne(1).GetRect().top);
    // The point must lie where the second column would be without the table's edge, or the colour
    // below would prove nothing.
    ASSERT_GT(clColonne(1).GetRect().right, clTable().GetRect().right + 20);
    const COLORREF clFond = clPoint(ptDehors);
    Selectionne({&clColonne(1)});
    EXPECT_EQ(clPoint(ptDehors), clFond) << "the frame of a column ends with the table";
    OnStack<CKXBuffer> clAvant, clApres;
    // Written before and after scrolling: the position belongs to the view, so what is stored of
    // the table mustn't grow by it.
    clTable().pGetChampVivant()->Ecrit(clAvant);
    const LONG x = clColonne(2).GetRect().left;
    Clique(ptZone(ZONE_ASCENSEURH, ASCENSEUR_LIGNEAPRES));
    EXPECT_EQ(clTable().nGetPositionAscenseur(), 1);
    Clique(ptZone(ZONE_ASCENSEURH, ASCENSEUR_PAGEAPRES));
    // A page reaches the end, where the 150 that didn't fit are scrolled away.
    EXPECT_EQ(clColonne(2).GetRect().left, x - 150);
    // The frame of the selected column has to move with it.
    EXPECT_EQ(clColonne(2).pGetTracker()->GetRect(), clColonne(2).GetRect());
    for (const int dx : {-300, 300, -300}) { // its thumb follows the mouse, as far as it can
        const POINT pt = ptZone(ZONE_ASCENSEURH, ASCENSEUR_CURSEUR);
        bureau::Glisse(m_pclVue->m_hWnd, ptVue(pt.x, pt.y), ptVue(pt.x + dx, pt.y), 0);
        bureau::Travaille(1000);
        EXPECT_EQ(clColonne(2).GetRect().left, dx < 0 ? x : x - 150);
    }
    clTable().pGetChampVivant()->Ecrit(clApres);
    EXPECT_EQ(clApres.nGetTailleActuelle(), clAvant.nGetTailleActuelle());
}

// ---- Breaks ---------------------------------------------------------------------------------------------------------

TEST_F(CTables, BreaksStackAroundARowAndHoldControls)
{
    AjouteRupture(0, u"RUPT_HautVille", u"RUPT_BasVille");
    // Inserted at 0 as well, so it takes the outer place and the break of Ville becomes number 1.
    AjouteRupture(0, u"RUPT_HautPays", u"RUPT_BasPays");
    CERuptureZone &clHaut0 = *clTable().pGetRupture(0, true), &clHaut1 = *clTable().pGetRupture(1, true);
    CERuptureZone &clBas0 = *clTable().pGetRupture(0, false), &clBas1 = *clTable().pGetRupture(1, false);
    EXPECT_EQ(clTable().pGetEnfant(2)->sGetNom(), u"RUPT_HautVille");
    EXPECT_EQ(clTable().pGetEnfant(4), &clColonne(0));
    // The four halves of the breaks come first among the children and the columns from 4 on. A
    // column can't be moved in between, and -1 says so.
    EXPECT_EQ(clTable().DeplaceEnfant(&clColonne(0), 3), -1);
    // Break 0 encloses break 1, and that one the row: from above 0, 1, row, and below it 1, 0.
    EXPECT_EQ(clHaut1.GetRect().top, clHaut0.GetRect().bottom);
    EXPECT_EQ(clTable().GetRectCorps().top, clHaut1.GetRect().bottom);
    EXPECT_EQ(clBas1.GetRect().top, clTable().GetRectCorps().bottom + 1);
    EXPECT_EQ(clBas0.GetRect().top, clBas1.GetRect().bottom);

    // Both halves share the field that they break on, so it can be written through either one. The
    // property refused next belongs to the upper half.
    clBas1.bEcritProp(PROP_ATTRUBRIQUERUPTURE, u"Ville");
    EXPECT_EQ(clHaut1.sLitProp(PROP_ATTRUBRIQUERUPTURE), u"Ville");
    EXPECT_FALSE(clBas1.bEcritProp(PROP_ATTRUPTUREHAUTE, 1));

    const POINT pt = clHaut1.GetPosition();
    CEBase& clLibelle = clAjoute(3, u"LIB_Ville", {pt.x + 20, pt.y + 2, pt.x + 120, pt.y + 22}, &clHaut1);
    clLibelle.bEcritProp(PROP_LIBELLE, u"Ville : Paris");
    EXPECT_EQ(clFenetre().pElementSousPoint({pt.x + 30, pt.y + 10}, 0), &clLibelle);
    Selectionne({&clHaut0});
    Photographie("table_ruptures.png");
    m_pclVue->SendMessage(WM_COMMAND, ID_REPRODUIT_STYLE);
    EXPECT_FALSE(COrigineStyle::pGet()) << "no other control could take its looks";
    const RECT rc = clHaut0.GetRect();
    Glisse({(rc.left + rc.right) / 2, rc.bottom}, 0, -40, MK_SHIFT);
    // The drag asks for 40 less but the height stops at 4, which is 20 less than before. The break
    // below moves up by these 20 and takes its label and the label's frame with it.
    EXPECT_EQ(clHaut0.nLitProp(PROP_ATTHAUTEURRUPTURE), 4);
    EXPECT_EQ(clLibelle.GetRect().top, pt.y + 2 - 20);
    EXPECT_EQ(clLibelle.pGetTracker()->GetRect(), clLibelle.GetRect());

    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{m_pclTable}));
    ASSERT_TRUE(bVerifie(pclColle({330, 20}), false));
    const CEChampTableBase& clCopie = *tabGetSelection(m_pclVue).at(0)->pCastCEChampTableBase();
    // Four halves of breaks and three columns; the label is a child of its break and not of the
    // table.
    ASSERT_EQ(clCopie.nGetNbEnfants(), 7);
    EXPECT_EQ(clCopie.pGetRupture(1, false)->sLitProp(PROP_ATTRUBRIQUERUPTURE), u"Ville");
    ASSERT_EQ(clCopie.pGetRupture(1, true)->nGetNbEnfants(), 1);
    // The copy stands at 330 instead of 20, so its contents move by 310 as well.
    EXPECT_EQ(clCopie.pGetRupture(1, true)->pGetEnfant(0)->GetRect().left, clLibelle.GetRect().left + 310);
}

TEST_F(CTables, BreaksHaveTheHeightThatIsChosenAndNoneWhileTheyAreInvisible)
{
    AjouteRupture(0, u"RUPT_Haut", u"RUPT_Bas");
    CERuptureZone& clHaut = *clTable().pGetRupture(0, true);
    // Where the row would begin without the break. The later expectations are measured from here.
    const LONG yRangee = clTable().GetRectCorps().top - clHaut.GetTaille().cy;
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clHaut, PROP_HAUTEURINITIALE, CAny(60), 0), false));
    EXPECT_EQ(clTable().GetRectCorps().top, yRangee + 60);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clHaut, PROP_VISIBLEINITIAL, CAny(0), 0), false));
    EXPECT_EQ(clTable().GetRectCorps().top, yRangee);
    // Being invisible takes the room away but not the chosen height, which is needed when the
    // break is shown again.
    EXPECT_EQ(clHaut.nLitProp(PROP_HAUTEURINITIALE), 60);
}

TEST_F(CTables, CalculationsFollowTheNameOfTheirColumn)
{
    AjouteRupture(0, u"RUPT_Haut", u"RUPT_Bas");
    CERuptureZone& clHaut = *clTable().pGetRupture(0, true);
    const POINT pt = clHaut.GetPosition();
    CEBase& clTotal = clAjoute(3, u"LIB_Total", {pt.x + 20, pt.y + 2, pt.x + 120, pt.y + 22}, &clHaut);
    CAny clValeur;
    // The source is stored by the name of its column, so renaming that column has to rewrite the
    // value held by another control.
    stAttBinCalculeAuto{1, stAttBinCalculeAuto::SOURCE_COLONNE, u"Ville"}.VersAny(clValeur);
    clTotal.bEcritProp(PROP_ATTBINCALCULEAUTO, clValeur);
    const auto sCalculee = [&] {
        stAttBinCalculeAuto st;
        st.bDepuisAny(clTotal.LitPropValeur(PROP_ATTBINCALCULEAUTO));
        return st.sColonne;
    };
    // First the wrong column: its new name must leave the calculation alone.
    m_pclDoc->RenommeElement(clColonne(0), u"Prenom");
    EXPECT_EQ(sCalculee(), u"Ville");
    m_pclDoc->RenommeElement(clColonne(1), u"Commune");
    EXPECT_EQ(sCalculee(), u"Commune");
}

TEST_F(CTables, SavedTablesAreReadBackAsTheyWere)
{
    // Nine more columns of different types, which with the first three make the twelve counted
    // after reading.
    for (const int nType : {3, 5, 8, 10, 14, 23, 40, 85, 110}) Insere(-1, nType, u"");
    FixeSurEntete();
    AjouteRupture(0, u"RUPT_Haut", u"RUPT_Bas");
    CERuptureZone& clHaut = *clTable().pGetRupture(0, true);
    const POINT pt = clHaut.GetPosition();
    clAjoute(3, u"LIB_Ville", {pt.x + 20, pt.y + 2, pt.x + 120, pt.y + 22}, &clHaut);
    clHaut.bEcritProp(PROP_ATTRUBRIQUERUPTURE, u"Ville");
    clColonne(1).bEcritProp(PROP_VALEURINITIALE, u"Lyon");
    clColonne(1).bEcritProp(PROP_ATTLARGEURATTEDITION, 77);
    clColonne(2).bEcritProp(PROP_ATTTYPECALCUL, 5);
    const auto tabOctets = [](CEBase& clElement) {
        OnStack<CKXBufferMark> cl;
        AjouteElement(cl, clElement);
        return CEtat(cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTailleActuelle());
    };
    ASSERT_TRUE(m_pclDoc->DoFileSave());
    // The bytes of the table serve as its fingerprint: if anything is lost or changed by saving
    // and reading, the two sequences differ.
    const CEtat tabAvant = tabOctets(clTable());
    const CXYString sFenetre = m_pclDoc->pGetObjetFenetre()->sGetNom();

    Ouvre(); // another run of the program
    ASSERT_TRUE(m_pclProgramme->bOuvreElement(sFenetre.sGetChaine()));
    bureau::Travaille();
    // The document and the table of the first run are gone with it. Both pointers must be fetched
    // again before a helper such as clTable() is used.
    m_pclDoc = dynamic_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    m_pclTable = clElement(u"TABLE_Essai").pCastCEChampTableBase();
    ASSERT_TRUE(m_pclTable);
    // Opening a window must not count as a change to it.
    EXPECT_FALSE(m_pclDoc->IsModified());
    EXPECT_EQ(clTable().nGetNbColonnes(), 12);
    EXPECT_EQ(clColonne(1).clGetContenu().sLitProp(PROP_VALEURINITIALE), u"Lyon");
    const CEtat tabApres = tabOctets(clTable());
    EXPECT_TRUE(tabApres == tabAvant) << "byte " << std::ranges::mismatch(tabApres, tabAvant).in1 - tabApres.begin();
}

// What another runtime keeps with a table, between its size and the empty block of the type.
TEST_F(CTables, AStateThatIsntOursIsKept)
{
    const auto tabOctets = [&] {
        OnStack<CKXBufferMark> cl;
        EXPECT_TRUE(clTable().bToBuffer(cl, TAMPON_LANGUES));
        return CEtat(cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTailleActuelle());
    };
    const auto bLit = [&](const CEtat& tab) {
        CXError clErreur;
        OnStack<CKXBufferMarkOwnerMemory> cl(tab.data(), static_cast<DWORD>(tab.size()));
        return clTable().bLitTampon(cl, TAMPON_LANGUES, clErreur);
    };
    CEtat tab = tabOctets();
    // Checked before it is cut off, since the bytes put in its place only make sense behind this
    // very ending.
    ASSERT_EQ(CEtat(tab.end() - 12, tab.end()), (CEtat{8, 0, 0, 0, 0, 0, 0, 0, 4, 0, 0, 0}));
    tab.resize(tab.size() - 12);
    // Three bytes more than before: the first length grows from 8 to 11 and the size within it
    // from 0 to 3, while the closing 4 stays.
    for (const BYTE n : std::initializer_list<BYTE>{11, 0, 0, 0, 3, 0, 0, 0, 'a', 'b', 'c', 4, 0, 0, 0})
        tab.push_back(n);
    EXPECT_TRUE(bLit(tab));
    // Read and written again, the table gives the same bytes, so what it doesn't understand is
    // passed through untouched.
    EXPECT_EQ(tabOctets(), tab);

    // It goes along with what a table passes on, but not with its style.
    const auto nPartie = [](const CEBase& cl) {
        return dynamic_cast<ITableVivante&>(*cl.pGetObjetAssocie()).clGetPartiePerso().nGetTaille();
    };
    CEChamp& clAutre = *clAjoute(9, u"TABLE_Autre", {330, 20, 600, 220}).pCastCEChamp();
    CSimpleBuffer clStyle;
    // The first call fills clStyle from this table and the second applies it to the other one,
    // which must receive none of the three bytes.
    ASSERT_TRUE(clTable().bAppliqueDonneesChamp(nullptr, false, &clStyle));
    ASSERT_TRUE(clAutre.bAppliqueDonneesChamp(&clStyle, false, nullptr));
    EXPECT_EQ(nPartie(clAutre), 0U);
    // An unusual height, so that its arrival in the other table shows that the data was really
    // taken over.
    clTable().FixeHauteurTitre(41);
    OnStack<CKXBuffer> clPassee;
    clTable().bEcritDonneesChamp(clPassee, {});
    // Back to the start, as reading begins where the buffer stands.
    clPassee.Deplace(0);
    ASSERT_EQ(clAutre.nLitDonneesChamp(clPassee, {}, {}, 0), CEChamp::LECTURE_OK);
    EXPECT_EQ(nPartie(clAutre), 3U);
    EXPECT_EQ(clAutre.pCastCEChampTableBase()->nGetHauteurTitre(), 41);
    CEChamp& clSaisie = *clAjoute(2, u"SAI", {0, 0, 100, 20}).pCastCEChamp();
    EXPECT_TRUE(bCopieDonneesElement(clSaisie, clSaisie));

    // 11 from the end is where the 3 was put. Reading must fail rather than run past the block.
    tab[tab.size() - 11] = 200; // longer than its block
    EXPECT_FALSE(bLit(tab));
}

TEST_F(CTables, HeaderCellsGiveAndTakeTheTextsThatTheyShow)
{
    CGrilleSurEntete clGrille;
    clGrille.InitGrilleSurEntete(2, CLargeurs(clTable().nGetNbColonnes(), 1));
    clGrille.FusionneCellules(0, 0, 2, 1);
    // The text is put into the cell of the grid itself, and only the grid is written, so the
    // property for the texts has nothing of its own.
    clGrille.GetCellule(0, 0).clTextes.ModifieTexteLangue(u"Client", 1);
    CAny clValeur;
    clGrille.EcritGrilleSurEnteteValeur(clValeur);
    clTable().bEcritPropBase(PROP_ATTSURENTETE, clValeur); // as windows store it whose languages have no texts
    CGrilleTextes clTextes;
    const auto sTexte = [&] {
        EXPECT_TRUE(clTextes.bLitGrilleTextesValeur(clTable().LitPropValeur(PROP_ATTSURENTETES)));
        return std::u16string(clTextes.sGetTexte(0, 0));
    };
    // Without stored texts they come from the grid, in its shape of two rows.
    EXPECT_EQ(sTexte(), u"Client");
    EXPECT_EQ(clTextes.nGetLignes(), 2);

    // One row of nine doesn't fit this table. The text that is there is kept, but the grid read
    // back has as many columns as the table.
    clTextes.InitGrilleTextes(1, 9); // of another grid
    clTextes.FixeTexteGrille(0, 0, u"Kunde");
    clTextes.EcritGrilleTextesValeur(clValeur);
    clTable().bEcritPropBase(PROP_ATTSURENTETES, clValeur);
    EXPECT_EQ(sTexte(), u"Kunde");
    EXPECT_EQ(clTextes.nGetColonnes(), clTable().nGetNbColonnes());
}

// ---- Looks ----------------------------------------------------------------------------------------------------------

TEST_F(CTables, CellsShowEveryKindOfContent)
{
    clTable().ModifieTaille({610, 260}, false);
    clColonne(0).bEcritProp(PROP_VALEURINITIALE, u"Durand");
    clColonne(1).bEcritProp(PROP_COULEURFOND, RGB(255, 250, 205));
    // A hidden column among the shown ones: the later columns keep their numbers but take up no
    // gap.
    clColonne(2).bEcritProp(PROP_VISIBLEINITIAL, 0);
    Insere(-1, CONTENU_SAISIE, u"Montant", 1);
    Insere(-1, CONTENU_INTERRUPTEUR, u"Payé");
    Insere(-1, CONTENU_JAUGE, u"Avancement");
    Insere(-1, CONTENU_NOTATION, u"Note");
    Insere(-1, CONTENU_SUPERCHAMP, u"Actions");
    Insere(-1, CONTENU_GANTT, u"Gantt");
    clColonne(4).bEcritProp(PROP_LARGEURINITIALE, 50);
    clColonne(6).bEcritProp(PROP_LARGEURINITIALE, 70);
    clColonne(7).bEcritProp(PROP_LARGEURINITIALE, 60);
    clColonne(3).bEcritProp(PROP_ATTTYPECALCUL, 3);
    clTable().bEcritProp(PROP_ATTMODEAFFCALCUL, 1);
    FixeSurEntete();
    // Measured after the widths are set, since the button is placed inside the area of column 7
    // and would otherwise begin elsewhere.
    RECT rc;
    ASSERT_TRUE(clColonne(7).bGetRectClient(rc));
    CEBase& clAction = clBouton(u"BTN_Voir", {rc.left + 2, rc.top, rc.left + 50, rc.bottom}, &clColonne(7));
    clAction.bEcritProp(PROP_LIBELLE, u"Voir");
    EXPECT_EQ(pGetTableDeColonne(clAction), m_pclTable);
    clColonne(0).bEcritProp(PROP_LARGEURINITIALE, 90);
    // The first column went from 100 to 90, so what stands behind it moves 10 to the left.
    EXPECT_EQ(clAction.GetRect().left, rc.left + 2 - 10) << "it goes with its column";
    stANCRAGE{.nBits = ANCRAGE_DROITE}.Ecrit(clAction);
    // The column began at 60. At 80 the button tied to its right side moves by 20, and back at 60
    // it returns to where it was.
    for (const int nLargeur : {80, 60}) {
        clColonne(7).bEcritProp(PROP_LARGEURINITIALE, nLargeur);
        EXPECT_EQ(clAction.GetRect().left, rc.left + 2 - 10 + nLargeur - 60) << "and with its right side";
    }

    Selectionne({});
    m_pclDoc->UpdateAllViews(nullptr);
    Photographie("table.png");
    const RECT rcLigne = clTable().GetRectCorps();
    // Single pixels are read a little inside the cells, clear of the lines between them: the
    // background of Ville, then the filled part of the gauge.
    EXPECT_EQ(clPoint(ptVue(clColonne(1).GetRect().left + 2, rcLigne.top + 2)), RGB(255, 250, 205));
    EXPECT_EQ(clPoint(ptVue(clColonne(5).GetRect().left + 8, rcLigne.top + 9)), RGB(15, 108, 190));
    m_pclVue->FixeZoom(200);
    Photographie("table_200.png");
    m_pclVue->FixeZoom(100);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clTable(), PROP_VERTICAL, CAny(0), 0), false));
    // Laid on its side, the table puts its columns below each other, each one line high.
    EXPECT_EQ(clColonne(1).GetRect().top, clColonne(0).GetRect().top + 40) << "as high as a line, not as it was wide";
    Photographie("table_couchee.png");
}

TEST_F(CTables, StylePartsReachTheirLooks)
{
    IApparence& clLooks = *clTable().pGetObjetChamp();
    const CTReference<CStyleElement> clTitres(clTable().pCreeElementStyle(3)), clSurvol(clTable().pCreeElementStyle(9)),
        clFond(clTable().pCreeElementStyle(10));
    ASSERT_TRUE(clTitres && clSurvol && clFond);
    // There is no part with this number, so no style element is made.
    EXPECT_FALSE(clTable().pCreeElementStyle(22));

    const auto tabPositions = clTitres->pGetTableValeurs();
    // 3 is written first, so that finding 0 afterwards isn't just the starting value. The order
    // counts for the next check as well: entry 0 is what remains, and with it the titles have no
    // area.
    for (const int i : {3, 0}) {
        stENTREEVALEUR st;
        clTitres->EcritValeur(clLooks, tabPositions[i]);
        clTitres->bLitValeur(clLooks, st);
        EXPECT_EQ(CStyleElement::nChercheEntreeValeur(tabPositions, st, false), i);
    }
    const RECT rcTitres = clTable().CalculeRectTitres();
    EXPECT_TRUE(IsRectEmpty(&rcTitres));

    stDECOR9IMAGE stDecor, stLu;
    // Four different margins, so that two sides exchanged on the way would show.
    stDecor.rcMarges = {1, 2, 3, 4};
    stDecor.nModeHauteur = 1;
    CXYString sImage;
    clSurvol->EcritCadreImage(clLooks, u"survol.png", stDecor, 2, -1);
    clSurvol->bLitCadreImage(clLooks, &sImage, &stLu, nullptr, nullptr);
    EXPECT_EQ(stLu, stDecor);
    EXPECT_EQ(sImage, u"survol.png");
    // The picture went to one part only. The same variables are read into again, so the background
    // must overwrite them with an empty name and the default frame.
    clFond->bLitCadreImage(clLooks, &sImage, &stLu, nullptr, nullptr);
    EXPECT_EQ(sImage, u"");
    EXPECT_EQ(stLu, DECOR9IMAGE_DEFAUT) << "all zones, or the next picture isn't seen";
}

// A tree has pictures for its branches, which a table would store and never show.
TEST_F(CTables, LooksOfAnotherTypeOfTableAreConverted)
{
    constexpr int LIGNES = 14, COULEUR = 39, ROUGE = 0x0000FF;
    auto& clArbre = *clAjoute(35, u"TABLE_Arbre", {330, 20, 600, 220}).pCastCEChamp();
    clArbre.pGetObjetChamp()->EcritAttribut(LIGNES, COULEUR, 0, CAny(ROUGE));
    clArbre.bEcritProp(PROP_ATTIMAGEPICTOPLUSMOINS, u"branches.png");
    // Taken before the tree's looks are read, as these must not turn the table into a tree.
    const int nCode = clTable().clGetInfo().nCodeType;

    OnStack<CKXBuffer> clLooks;
    clArbre.bEcritDonneesChamp(clLooks, {});
    clLooks.Deplace(0);
    ASSERT_EQ(clTable().nLitDonneesChamp(clLooks, {}, {}, 0), CEChamp::LECTURE_OK);
    CAny clValeur;
    // The colour of the lines exists in both types and comes across; the picture of the branches
    // must be absent or empty.
    EXPECT_TRUE(clTable().pGetObjetChamp()->bLitAttribut(LIGNES, COULEUR, 0, clValeur));
    EXPECT_EQ(clValeur.nVersEntier(), ROUGE);
    EXPECT_FALSE(clTable().pGetObjetChamp()->bLitAttribut(3, 68, 0, clValeur) && !clValeur.bEstVide());
    EXPECT_EQ(clTable().clGetInfo().nCodeType, nCode);
}

TEST_F(CTables, TheColourOfARowIsSeenBesideThatOfTheWholeTable)
{
    // Windows keeps red in the lowest byte of a colour, so 0x0000FF is red and 0xFF0000 blue.
    constexpr int ROUGE = 0x0000FF, BLEU = 0xFF0000;
    constexpr DWORD PAIRES = dwIdentifiantStyle(PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND),
                    IMPAIRES = dwIdentifiantStyle(PARTIE_LIGNEIMPAIRE, ATTRIBUT_COULEURFOND);
    CEBase &clAvant = clAjoute(9, u"TABLE_Avant", {340, 20, 540, 170}),
           &clCopie = clAjoute(9, u"TABLE_Copie", {340, 180, 540, 330});
    for (CEBase* pcl : {&clAvant, &clCopie}) pcl->bEcritProp(PROP_COULEURFOND, ROUGE);
    // Both tables are still alike, so there is nothing to hand over. Only a part that differs from
    // the state before starts it.
    EXPECT_FALSE(bRendCouleursAuxParties(clCopie, clAvant));
    ASSERT_TRUE(bEcritProprieteStyleChamp(clCopie, PAIRES, CAny(BLEU)));
    EXPECT_TRUE(bRendCouleursAuxParties(clCopie, clAvant));
    EXPECT_EQ(tabGetCouleursRendues(clCopie, clAvant), std::vector{PROP_COULEURFOND});
    // The common red would cover the blue of the even rows. It gives way and is handed to the
    // other parts, so the odd rows are still red.
    for (const auto& [dw, nCouleur] : {std::pair{PAIRES, BLEU}, {IMPAIRES, ROUGE}}) {
        CAny clValeur;
        EXPECT_TRUE(bLitProprieteStyleChamp(clCopie, dw, clValeur));
        EXPECT_EQ(clValeur.nVersEntier(), nCouleur);
    }
}

TEST_F(CTables, AColourForTheWholeTakesThePlaceOfTheCommonOne)
{
    constexpr int ROUGE = 0x0000FF, BLEU = 0xFF0000;
    // Each pair is a common colour and the part that stands for the whole control. A blue written
    // there replaces the red, so this time the red must not be handed down to parts such as the
    // days.
    for (const auto& [nId, dw] : {std::pair{PROP_COULEUR, dwIdentifiantStyle(PARTIE_DEFAUT, ATTRIBUT_COULEURTEXTE)},
                                  {PROP_COULEURFOND, dwIdentifiantStyle(PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND)}})
    {
        constexpr DWORD JOURS = dwIdentifiantStyle(PARTIE_JOURSSEMAINE, ATTRIBUT_COULEURTEXTE);
        CEBase &clAvant = clAjoute(TYPE_AGENDA, u"AGD_Avant", {340, 20, 540, 170}),
               &clCopie = clAjoute(TYPE_AGENDA, u"AGD_Copie", {340, 180, 540, 330});
        // Both begin with the same red, so the blue written to the copy is the only difference
        // between them.
        for (CEBase* pcl : {&clAvant, &clCopie}) pcl->bEcritProp(nId, ROUGE);
        ASSERT_TRUE(bEcritProprieteStyleChamp(clCopie, dw, CAny(BLEU)));
        EXPECT_TRUE(bRendCouleursAuxParties(clCopie, clAvant)) << nId;
        EXPECT_EQ(tabGetCouleursRendues(clCopie, clAvant), std::vector{nId});
        CAny clJours;
        EXPECT_TRUE(bLitProprieteStyleChamp(clCopie, JOURS, clJours));
        EXPECT_NE(clJours.nVersEntier(), ROUGE) << nId;
    }
}

TEST_F(CTables, AColourBehindAllRowsTakesThePlaceOfTheCommonOne)
{
    constexpr int ROUGE = 0x0000FF, BLEU = 0xFF0000;
    // These parts lie behind the rows. If the rows were given the old red, it would hide the blue
    // just chosen, so an even row may have any colour but that one.
    for (const auto& [nType, nPartie] :
         {std::pair{TYPE_TABLE, PARTIE_CADREINTERNE}, {TYPE_TABLE, PARTIE_CADREEXTERNE}, {TYPE_AGENDA, PARTIE_DEFAUT}})
    {
        CEBase &clAvant = clAjoute(nType, u"TABLE_Avant", {340, 20, 540, 170}),
               &clCopie = clAjoute(nType, u"TABLE_Copie", {340, 180, 540, 330});
        for (CEBase* pcl : {&clAvant, &clCopie}) pcl->bEcritProp(PROP_COULEURFOND, ROUGE);
        ASSERT_TRUE(bEcritProprieteStyleChamp(clCopie, dwIdentifiantStyle(nPartie, ATTRIBUT_COULEURFOND), CAny(BLEU)));
        EXPECT_TRUE(bRendCouleursAuxParties(clCopie, clAvant));
        EXPECT_NE(clLitCouleurStyle(*clCopie.pGetObjetChamp(), {PARTIE_LIGNEPAIRE, ATTRIBUT_COULEURFOND}),
                  COLORREF{ROUGE})
            << nPartie;
    }
}

// ---- Super-controls -------------------------------------------------------------------------------------------------

TEST_F(CTables, AnOuterZoneScrollsBehindASuperControl)
{
    auto& cl = *clAjoute(40, u"SC_Essai", {340, 20, 540, 170}).pCastCESuperChamp();
    SIZE taille;
    RECT rc;
    // While it is empty there is nothing to fit it to.
    EXPECT_FALSE(cl.bGetTailleAjustee(taille, rc, true));
    CEBase& clDedans = clBouton(u"BTN_Dedans", {360, 40, 440, 64}, &cl);
    // Without a size of its own the outer zone is just the control.
    EXPECT_EQ(cl.GetRectExterne(), cl.GetRect());

    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(cl, PROP_ATTHAUTEUREXTERNE, CAny(300), 0), false));
    // 300 is twice the visible height of 150, so a vertical bar appears and takes 17 from the
    // width: 540 becomes 523.
    EXPECT_EQ(cl.GetRectExterne(), (RECT{340, 20, 523, 320}));
    EXPECT_FALSE(cl.bScrollBarsNecessaires().bHorizontal);

    m_pclVue->FixeZoom(200);
    cl.pGetChampVivant()->bGetRectZone(ZONE_ASCENSEURV, ASCENSEUR_CURSEUR, rc);
    // The zone is given relative to the control, so its corner is added; 8 more lands inside the
    // thumb.
    const POINT pt{340 + rc.left + 8, 20 + rc.top + 8};
    // At this zoom the thumb may lie outside the view, where the mouse couldn't reach it.
    m_pclVue->CentreSur(ptVue(pt.x, pt.y));
    bureau::Glisse(m_pclVue->m_hWnd, ptVue(pt.x, pt.y), ptVue(pt.x, pt.y + 29), 0); // half of its way
    bureau::Travaille();
    // 150 are hidden, and half of the way is 75. The frame of the button inside has to scroll
    // along.
    EXPECT_EQ(cl.GetRectExterne().top, 20 - 75);
    EXPECT_EQ(clDedans.pGetTracker()->GetRect().top, 40 - 75);
    ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
    // Measured in the outer zone, whatever is scrolled: the button ends 100 to the right and 44
    // down, and each bar adds 17.
    EXPECT_EQ(taille, (SIZE{117, 61})) << "with room for both bars";

    // Moved while the zone is scrolled by 75 and undone when it isn't. The old place has to be
    // kept relative to the zone, or the button would come back 75 too high.
    ASSERT_TRUE(bExecute(clDedans.pCreeModifPosTaille({370, 25, 450, 49}, false)));
    cl.ModifieRectExterne({340, 20, 523, 320});
    m_pclDoc->Annule(1);
    EXPECT_EQ(clDedans.GetRect(), (RECT{360, 40, 440, 64})) << "undone after it was scrolled back";

    rc = {360, 40, 543, 340};
    cl.ContraintZoneExterne(rc, CRectTracker::hitMiddle);
    // Dragged 20 right and down, the zone would leave a gap at its upper left, so it is pushed
    // back.
    EXPECT_EQ(rc, (RECT{340, 20, 523, 320})) << "it never leaves what is seen";
    // 145 would fit into the height of 150, but a width of 300 needs the horizontal bar, and its
    // 17 leave only 133.
    cl.ModifieRectExterne({340, 20, 640, 165});
    EXPECT_TRUE(cl.bScrollBarsNecessaires().bVertical) << "the other bar takes its room";
    Selectionne({&cl});
    m_pclVue->FixeZoom(100);
    Photographie("superchamp.png");
}
