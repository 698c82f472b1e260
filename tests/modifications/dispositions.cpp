// Controls that share out room: layouts and their cells, dockable panels, drawers, splitters.

#include "base/drawing/nested_rectangles.h"
#include "conversion/windows/automatic_splitters.h"
#include "dialogs/fields/drawer_positioner.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/transfer/data_sources.h"
#include "elements/containers/panels/dockable_pane_element.h"
#include "elements/containers/panels/drawer_control_element.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/properties/anchoring_values.h"
#include "features/layouts/adding_layout.h"
#include "modifications/clipboard/copy.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/parts/layout_cell_commands.h"
#include "modifications/parts/layout_cells.h"
#include "modifications/properties/control_property_change.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_modifiee.h"
#include "view/frame/multi_view_frame.h"

namespace {
using CRects = std::vector<RECT>;

class CDispositions : public CFenetreModifiee
{
protected:
    // What the user does is one step, which goes and comes back exactly.
    template <class F>
    void Verifie(const F& fAction)
    {
        const CEtat tabAvant = tabEtat();
        const int nAvant = nEntrees();
        fAction();
        ASSERT_EQ(nEntrees(), nAvant + 1);
        const CEtat tabApres = tabEtat();
        for (int i = 0; i < 2; ++i) {
            m_pclDoc->Annule(1);
            Compare(tabAvant, "undone");
            m_pclDoc->Refait(1);
            Compare(tabApres, "redone");
        }
    }
    // The same for a change that makes new identifiers, which a script can't make again.
    void VerifieNouveau(std::unique_ptr<CFoncUtil> pclFonc) { EXPECT_TRUE(bVerifie(std::move(pclFonc), false)); }
    template <class T = CEBase>
    T& clNouveau(int nType, const RECT& rc, CEBase* pclParent = nullptr)
    {
        const stCREATIONCHAMP st{.nType = nType, .taille = rc.GetTaille()};
        auto pclAjout = std::make_unique<CAjouteChamp>(st, pclParent, POINT{rc.left, rc.top}, false);
        const CAjouteChamp& clAjout = *pclAjout;
        VerifieNouveau(std::move(pclAjout));
        return dynamic_cast<T&>(*clAjout.pGetElement());
    }
    CListeElementsBase tabBoutons(const CRects& tabRects)
    {
        CListeElementsBase tab;
        for (const RECT& rc : tabRects) tab.push_back(&clBouton(sChaineFormatee(u"BTN_%d", ++m_nBoutons), rc));
        return tab;
    }
    template <class T>
    T& clConteneur(UINT nCommande, const CListeElementsBase& tabChamps)
    {
        Selectionne(tabChamps);
        Verifie([&] { Commande(nCommande); });
        return dynamic_cast<T&>(*tabChamps.front()->pGetParentReel());
    }
    // Three cells, 60, 70 and 80 wide, from (20, 20) on.
    CEChampLayout& clLigne()
    {
        m_tabBoutons = tabBoutons({{20, 20, 80, 60}, {90, 20, 150, 60}, {160, 20, 230, 60}});
        auto& clLayout = clConteneur<CEChampLayout>(35875, m_tabBoutons);
        Selectionne({&clLayout});
        return clLayout;
    }
    static CRects tabRects(const CListeElementsBase& tabElements)
    {
        CRects tab;
        for (const CEBase* pcl : tabElements) tab.push_back(pcl->GetRect());
        return tab;
    }
    static CRects tabCellules(const CEBase& clLayout) { return tabRects(tabGetEnfants(clLayout)); }
    void Tire(POINT ptDe, POINT ptVers, UINT nTouches = 0)
    {
        Glisse(ptVue(ptDe.x, ptDe.y), ptVue(ptVers.x, ptVers.y), nTouches);
    }
    // By its title.
    void TirePanneau(CEBase& clPanneau, POINT ptVers, UINT nTouches = 0)
    {
        Selectionne({&clPanneau});
        Verifie([&] { Tire({clPanneau.GetRect().left + 40, clPanneau.GetRect().top + 10}, ptVers, nTouches); });
    }

    CListeElementsBase m_tabBoutons;
    int m_nBoutons = 0;
};

// ---- Layouts --------------------------------------------------------------------------------------------------------

TEST_F(CDispositions, TheSelectionBecomesCellsByRowsOrElseByColumns)
{
    const struct
    {
        CRects tabChamps, tabCellules;
        bool bColonne;
    } tabCas[] = {
        {{{10, 10, 60, 30}, {70, 10, 120, 30}, {130, 12, 190, 34}},
         {{10, 10, 60, 34}, {60, 10, 120, 34}, {120, 10, 190, 34}},
         false},
        {{{10, 70, 60, 90}, {10, 10, 60, 30}, {70, 10, 90, 30}, {10, 34, 60, 54}}, // 4 apart is one row, 16 isn't
         {{10, 10, 90, 54}, {10, 54, 90, 90}},
         true},
        {{{10, 10, 60, 30}, {10, 60, 60, 80}, {70, 10, 120, 100}}, {{10, 10, 60, 100}, {60, 10, 120, 100}}, false},
        {{{10, 10, 60, 30}}, {{10, 10, 60, 30}}, true},
    };
    for (const auto& st : tabCas) {
        const CListeElementsBase tab = tabBoutons(st.tabChamps);
        const auto& clLayout = clConteneur<CEChampLayout>(35875, tab);
        EXPECT_EQ(clLayout.bColonne(), st.bColonne);
        EXPECT_EQ(tabCellules(clLayout), st.tabCellules);
        EXPECT_EQ(tabRects(tab), st.tabChamps);
        m_pclDoc->Annule(1);
        Selectionne(tab);
        ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(126,Rect(0,0,100,100),,-18)")));
        EXPECT_EQ(tabCellules(*tab.front()->pGetParentBase()->pGetParentBase()), st.tabCellules);
    }
}

TEST_F(CDispositions, WhatGrewWithTheWindowStillDoesInItsCell)
{
    CEBase &clTable = clNouveau(TYPE_TABLE, {20, 20, 320, 120}),
           &clBouton = clNouveau(TYPE_BOUTON, {220, 140, 320, 164});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    clConteneur<CEChampLayout>(35875, {&clTable, &clBouton});
    const SIZE taille = clFenetre().GetTaille();
    VerifieNouveau(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + 30, taille.cy + 50}, TAILLEFENETRE_ANCRE));
    EXPECT_EQ(clTable.GetTaille(), (SIZE{330, 150}));
    EXPECT_EQ(clBouton.GetPosition().y, 190);
}

TEST_F(CDispositions, CellsFollowTheArrangementOfTheirLayout)
{
    CEChampLayout& clLayout = clLigne();
    clLayout.ModifieRect({20, 20, 320, 60});
    const struct
    {
        int nPropriete, nValeur;
        CRects tabCellules;
        RECT rcLibre;
    } tabCas[] = {
        {PROP_MARGEINTERCELLULES, 5, {{20, 20, 80, 60}, {85, 20, 155, 60}, {160, 20, 240, 60}}, {240, 20, 320, 60}},
        {PROP_ATTDISPOSITIONALIGNE, 1, {{100, 20, 160, 60}, {165, 20, 235, 60}, {240, 20, 320, 60}}, {20, 20, 100, 60}},
        {PROP_ATTNUMCELLULEANCREE, 2, {{20, 20, 80, 60}, {85, 20, 235, 60}, {240, 20, 320, 60}}, {20, 20, 20, 60}},
    };
    for (const auto& st : tabCas) {
        ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clLayout, st.nPropriete, CAny(st.nValeur), 0)));
        EXPECT_EQ(tabCellules(clLayout), st.tabCellules);
        RECT rc;
        clLayout.bGetRectClient(rc);
        EXPECT_EQ(rc, st.rcLibre);
        EXPECT_EQ(m_tabBoutons[2]->GetRect().right, st.tabCellules[2].right);
    }
    EXPECT_EQ(clLayout.pChercheCelluleSousPoint({82, 30}), clLayout.pGetCellule(1)); // the gap goes with the next one
    EXPECT_EQ(clLayout.tabGetIntervalles(), (CRects{{80, 20, 85, 60}, {235, 20, 240, 60}}));
    EXPECT_EQ(clLayout.pGetCellule(0)->pGetTracker()->dwGetOptions(), 0x480801u);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clLayout, PROP_DISPOSITION, CAny(1), 0)));
    EXPECT_EQ(clLayout.pGetCellule(0)->pGetTracker()->dwGetOptions(), 0x410101u);
}

TEST_F(CDispositions, CellsMoveComeAndGoAndTheAnchoredOneStaysSo)
{
    CEChampLayout& clLayout = clLigne();
    clLayout.bEcritProp(PROP_ATTNUMCELLULEANCREE, 2);
    const auto nAncree = [&] { return clLayout.nLitProp(PROP_ATTNUMCELLULEANCREE); };
    const std::u16string sNom = clLayout.sGetNom().sGetChaine();

    EXPECT_FALSE(bVerifie(std::make_unique<CFoncCelluleLayoutDeplace>(*clLayout.pGetCellule(0), false)));
    EXPECT_FALSE(bVerifie(std::make_unique<CFoncCelluleLayoutDeplace>(*clLayout.pGetCellule(2), true)));
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncCelluleLayoutDeplace>(*clLayout.pGetCellule(2), false)));
    EXPECT_EQ(sDescription(), u"Echange des cellules " + sNom + u"[2] et " + sNom + u"[3]");
    EXPECT_EQ(m_tabBoutons[2]->GetRect(), (RECT{90, 20, 160, 60}));
    EXPECT_EQ(nAncree(), 3);

    VerifieNouveau(pclDepuisScript(u"InsereCelluleLayout(0)"));
    EXPECT_EQ(nAncree(), 4);
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncCelluleLayoutSupprime>(*clLayout.pGetCellule(1))));
    EXPECT_FALSE(m_pclDoc->pGetObjetFenetre()->bContientElement(m_tabBoutons[0]));
    EXPECT_EQ(nAncree(), 3);
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncCelluleLayoutSupprime>(*clLayout.pGetCellule(2))));
    EXPECT_EQ(nAncree(), 0);

    EXPECT_FALSE(pclDepuisScript(u"SupprimeCelluleLayout(2)"));
    Selectionne({m_tabBoutons[2]});
    EXPECT_FALSE(pclDepuisScript(u"InsereCelluleLayout(0)"));
}

TEST_F(CDispositions, TheContextMenuIsAboutTheCellUnderTheMouse)
{
    CEChampLayout& clLayout = clLigne();
    const auto Choisit = [&](POINT pt, UINT nCommande) {
        bureau::Repond(bureau::enQUESTION::Menu, [=](const bureau::stQUESTION& st) {
            EXPECT_EQ(st.sQuoi.find(u"Monter"), st.sQuoi.npos); // a row has no such command
            EXPECT_NE(st.sQuoi.find(u"Déplacer à gauche"), st.sQuoi.npos);
            return bureau::stREPONSE{.nResultat = static_cast<int>(nCommande), .tabTextes = {}};
        });
        Verifie([&] { Clique(ptVue(pt.x, pt.y), MK_RBUTTON); });
    };
    Choisit({85, 50}, 35876);
    EXPECT_EQ(m_tabBoutons[1]->pGetParent(), clLayout.pGetCellule(0));
    m_pclVue->FixeDernierClic({25, 50});
    EXPECT_FALSE(clEtat(35876).m_bPermis);
    EXPECT_TRUE(clEtat(35877).m_bPermis);
    Choisit({25, 50}, 35861);
    EXPECT_EQ(clLayout.pGetCellule(0)->nGetNbEnfants(), 0);
    Choisit({25, 50}, 35860);
    EXPECT_EQ(clLayout.nGetNbEnfants(), 3);
    EXPECT_FALSE(clEtat(35860).m_bPermis);
}

TEST_F(CDispositions, ACellIsSizedByItsHandleAndThoseBehindItFollow)
{
    CEChampLayout& clLayout = clLigne();
    clLayout.ModifieRect({20, 20, 320, 60});
    Verifie([&] { Tire({78, 40}, {108, 40}, MK_SHIFT); });
    EXPECT_EQ(tabCellules(clLayout), (CRects{{20, 20, 110, 60}, {110, 20, 180, 60}, {180, 20, 260, 60}}));
    EXPECT_EQ(m_tabBoutons[1]->GetRect(), (RECT{120, 20, 180, 60}));
    EXPECT_TRUE(bVerifie(clLayout.pGetCellule(1)->pCreeModifPosTaille({110, 20, 300, 60}, true)));

    // What doesn't fit is reached by working inside.
    EXPECT_EQ(clLayout.nGetMasqueCadreExterne(), 6);
    m_pclVue->EntreModeEditionSpecifique(clLayout);
    EXPECT_EQ(clLayout.pGetTracker()->dwGetOptions() & TRACKER_POIGNEES, 0u);
    Verifie([&] { Tire({378, 40}, {338, 40}, MK_SHIFT); });
    EXPECT_EQ(clLayout.pGetCellule(2)->GetTaille().cx, 40);
}

TEST_F(CDispositions, WhatArrivesBesideTheCellsGetsANewOne)
{
    for (const bool bFin : {false, true}) {
        CEChampLayout& clLayout = clNouveau<CEChampLayout>(126, {20, 20, 420, 80});
        clLayout.bEcritProp(PROP_ATTDISPOSITIONALIGNE, bFin);
        const auto rcSens = [=](RECT rc) { return bFin ? RECT{440 - rc.right, rc.top, 440 - rc.left, rc.bottom} : rc; };
        const auto Controle = [&](const CEBase& cl, const RECT& rc, const RECT& rcCellule) {
            EXPECT_EQ(cl.GetRect(), rcSens(rc)) << bFin;
            EXPECT_EQ(cl.pGetParent()->GetRect(), rcSens(rcCellule)) << bFin;
        };
        CEBase& clAjoute = clNouveau(4, rcSens({30, 30, 110, 54}), &clLayout);
        Controle(clAjoute, {30, 30, 110, 54}, {20, 20, 110, 80});

        CEBase& clDeplace = *tabBoutons({rcSens({130, 130, 190, 154})}).front();
        Selectionne({&clDeplace});
        VerifieNouveau(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clDeplace}, 0, -100));
        Controle(clDeplace, {130, 30, 190, 54}, {110, 20, 190, 80});

        const auto pclSource = pCreeSourceDonneesSelection(*m_pclDoc, CListeElementsBase{&clAjoute});
        COleDataObject clDonnees;
        clDonnees.Attach(pclSource.get());
        m_pclVue->FixeEtatGrille(0);
        Verifie([&] { m_pclVue->CreeChampsDepuisDonnees(&clLayout, clDonnees, {rcSens({0, 0, 80, 0}).left, 300}); });
        Controle(*tabSelection().front(), {190, 20, 270, 44}, {190, 20, 270, 80}); // it lay outside
        EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clLayout), false));
    }
}

TEST_F(CDispositions, WhatWouldCoverTheControlOfACellGetsOneBesideIt)
{
    CEChampLayout& clLayout = clLigne();
    const CEBase& clNouveauBouton = clNouveau(4, {100, 25, 150, 49}, clLayout.pGetCellule(1));
    EXPECT_EQ(clNouveauBouton.GetRect(), (RECT{160, 20, 210, 44}));
    EXPECT_EQ(m_tabBoutons[2]->GetRect().left, 220);
    CEBase& clDeplace = *tabBoutons({{80, 130, 140, 154}}).front();
    Selectionne({&clDeplace});
    VerifieNouveau(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clDeplace}, 0, -110));
    EXPECT_EQ(clLayout.pGetCellule(1)->pGetEnfantBase(0), &clDeplace);
    EXPECT_GE(m_tabBoutons[1]->GetRect().left, clDeplace.GetRect().right);
}

TEST_F(CDispositions, ALayoutGrowsWithItsCellsInAllLayoutsOfTheWindow)
{
    CEChampLayout& clLayout = clLigne();
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjouteAgencementEd>()));
    const RECT rcAvant = clLayout.GetRect();
    clNouveau(4, rcAvant, &clLayout);
    const RECT rc = clLayout.GetRect();
    EXPECT_GT(rc.right, rcAvant.right);
    for (const int n : {1, 0}) {
        clFenetre().clGetAgencements().bSelectionneAgencementIndice(n);
        EXPECT_EQ(clLayout.GetRect(), rc) << n;
    }
}

TEST_F(CDispositions, WhatTakesTheRoomBelowAChartMovesDownWhenTheChartGrows)
{
    CEBase& clGraphe = clNouveau(TYPE_GRAPHE, {20, 20, 420, 120});
    clGraphe.bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEURETHAUTEUR);
    const CSourcePtr<COleCreationChampDataSource> pclSource(new COleCreationChampDataSource(
        {.nType = TYPE_TABLE, .nSousType = -1, .nLargeur = 200, .nHauteur = 100, .nGenre = GENRE_SIMPLE}, false));
    COleDataObject clDonnees;
    clDonnees.Attach(pclSource.get());
    Verifie([&] { m_pclVue->CreeChampsDepuisDonnees(nullptr, clDonnees, {40, 100}); }); // where it covers the chart
    const CEBase& clTable = *tabSelection().front();
    EXPECT_GE(clTable.GetRect().top, clGraphe.GetRect().bottom);
    EXPECT_EQ(clTable.nLitProp(PROP_AUTOEXTENSION), ANCRAGE_LARGEUR | ANCRAGE_BAS);
}

TEST_F(CDispositions, TheListOfCellsIsEditedInOneStep)
{
    CEChampLayout& clLayout = clLigne();
    VerifieNouveau(std::make_unique<CFoncChampLayout>(
        clLayout, std::vector<CDescriptionCelluleLayout>{{2}, {-1, 1}, {0}, {}}, std::vector{1}));
    EXPECT_EQ(tabCellules(clLayout),
              (CRects{{20, 20, 100, 60}, {100, 20, 170, 60}, {170, 20, 230, 60}, {230, 20, 280, 60}}));
    EXPECT_EQ(m_tabBoutons[2]->pGetParent(), clLayout.pGetCellule(0));
    EXPECT_FALSE(m_pclDoc->pGetObjetFenetre()->bContientElement(m_tabBoutons[1]));
    EXPECT_EQ(tabCellules(*clLayout.pGetCellule(1)), (CRects{{110, 20, 170, 60}}));
}

TEST_F(CDispositions, CopiesOfContainersHoldCopiesOfTheirControls)
{
    CEChampLayout& clLayout = clLigne();
    CEBase& clTiroir = clNouveau(34, {20, 100, 220, 300});
    CEBase& clPanneau = clConteneur<CEBase>(35958, tabBoutons({{300, 100, 380, 124}}));
    CEBase &clSplitter = clNouveau(28, {250, 100, 255, 300}), &clNatif = clNouveau(125, {300, 200, 400, 300});
    const auto Compare = [](auto&& fCompare, const CEBase& cl, const CEBase& clCopie) -> void {
        EXPECT_EQ(clCopie.nGetTypeElement(), cl.nGetTypeElement());
        EXPECT_EQ(clCopie.GetTaille(), cl.GetTaille());
        ASSERT_EQ(clCopie.nGetNbEnfants(), cl.nGetNbEnfants());
        for (int i = 0; i < cl.nGetNbEnfants(); ++i)
            fCompare(fCompare, *cl.pGetEnfantBase(i), *clCopie.pGetEnfantBase(i));
    };
    for (CEBase* pcl : CListeElementsBase{&clLayout, &clTiroir, &clPanneau, &clSplitter, &clNatif}) {
        Selectionne({pcl});
        Verifie([&] { m_pclVue->OnCmdDupliquer(); });
        ASSERT_NE(tabSelection().front(), pcl);
        Compare(Compare, *pcl, *tabSelection().front());
        EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(tabSelection())));
    }
}

// ---- Dockable panels ------------------------------------------------------------------------------------------------

TEST_F(CDispositions, TheWindowMakesRoomForAPanelWhereItIsDocked)
{
    const SIZE taille = clFenetre().pGetFenetreVivante()->GetTailleClient();
    auto& clPanneau = clNouveau<CEChampPanneauDockable>(131, {150, 100, 270, 200});
    CEBase& clDedans = clNouveau(4, {160, 130, 240, 154}, &clPanneau);
    CEBase& clDehors = clBouton(u"BTN_Dehors", {20, 20, 100, 44});
    EXPECT_EQ(clPanneau.sLitProp(PROP_TITRE), u"Panneau dockable");
    EXPECT_FALSE(clPanneau.bAccepteEnfantType(131) || clPanneau.bAccepteEnfantType(22));

    TirePanneau(clPanneau, {5, 150});
    EXPECT_EQ(clPanneau.GetRect(), (RECT{0, 0, 120, taille.cy}));
    EXPECT_EQ(clDedans.GetPosition(), (POINT{10, 30}));
    EXPECT_EQ(clDehors.GetPosition(), (POINT{140, 20}));
    EXPECT_EQ(clPanneau.pGetTracker()->dwGetOptions() & TRACKER_POIGNEES, 0x200u);

    TirePanneau(clPanneau, {250, taille.cy - 5}); // from one side to another
    EXPECT_EQ(clPanneau.GetRect(), (RECT{0, taille.cy, taille.cx, taille.cy + 100}));
    EXPECT_EQ(clDehors.GetPosition(), (POINT{20, 20}));
    EXPECT_TRUE(bVerifie(clPanneau.pCreeModifPosTaille({0, taille.cy + 20, taille.cx, taille.cy + 100}, true)));
    EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clPanneau)));
    EXPECT_EQ(clFenetre().pGetFenetreVivante()->GetTailleClient(), (SIZE{taille.cx, taille.cy + 20})) << "it goes too";
    m_pclDoc->Annule(2);

    TirePanneau(clPanneau, {200, 150});
    EXPECT_EQ(clPanneau.GetRect(), (RECT{160, 140, 280, 240}));
    EXPECT_EQ(clFenetre().pGetFenetreVivante()->GetTailleClient(), taille);

    TirePanneau(clPanneau, {5, 150});
    TirePanneau(clPanneau, {taille.cx + 60, 150}); // into the room that the window loses then
    EXPECT_EQ(clPanneau.GetRect(), (RECT{taille.cx - 120, 140, taille.cx, 240}));
    EXPECT_THROW(clFenetre().pGetFenetreVivante()->FixeConfigurationDock(u"1 2 gauche"), CXError);
}

TEST_F(CDispositions, EveryLayoutOfTheWindowMakesRoomForADockedPanel)
{
    const SIZE taille = clFenetre().pGetFenetreVivante()->GetTailleClient(), basse{taille.cx - 60, taille.cy - 40};
    auto& clPanneau = clNouveau<CEChampPanneauDockable>(131, {150, 100, 270, 200});
    CEBase &clCommun = clBouton(u"BTN_Commun", {20, 20, 100, 44}),
           &clPropre = clBouton(u"BTN_Propre", {20, 60, 100, 84});
    CEBase& clAncre = clBouton(u"BTN_Ancre", {170, 20, 250, 44});
    clAncre.bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_DROITE);
    clAncre.bEcritProp(PROP_TAUXANCRAGEDROITE, TAUX_ENTIER);
    CAgencementEdManager& clAgencements = clFenetre().clGetAgencements();
    const auto Montre = [&](int n) {
        AfficheAgencement(*m_pclDoc, clAgencements.pGetAgencement(n)->qwGetIdentifiant());
    };
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjouteAgencementEd>()));
    Montre(1);
    ASSERT_TRUE(bExecute(std::make_unique<CChangeTailleFenetre>(basse, TAILLEFENETRE_CLIENT | TAILLEFENETRE_ANCRE)));
    clAgencements.DissociePosition(clPropre);
    clPropre.Deplace({30, 90});
    const auto VerifiePlaces = [&](int nMontre, SIZE plus, LONG nDecalage) {
        for (const int n : {1 - nMontre, nMontre}) {
            SCOPED_TRACE(n);
            Montre(n);
            const SIZE avant = n ? basse : taille;
            EXPECT_EQ(clFenetre().pGetFenetreVivante()->GetTailleClient(),
                      (SIZE{avant.cx + plus.cx, avant.cy + plus.cy}));
            EXPECT_EQ(clCommun.GetPosition(), (POINT{20 + nDecalage, 20}));
            EXPECT_EQ(clPropre.GetPosition(), (n ? POINT{30 + nDecalage, 90} : POINT{20 + nDecalage, 60}));
            EXPECT_EQ(clAncre.GetPosition(), (POINT{(n ? 110 : 170) + nDecalage, 20}));
        }
    };
    Montre(0);
    TirePanneau(clPanneau, {5, 150});
    VerifiePlaces(1, {120, 0}, 120);
    TirePanneau(clPanneau, {200, 150}); // where it wasn't docked
    VerifiePlaces(1, {}, 0);
    TirePanneau(clPanneau, {5, 150});
    TirePanneau(clPanneau, {250, basse.cy - 5}); // from one side to another
    VerifiePlaces(0, {0, 100}, 0);
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clPanneau)));
    VerifiePlaces(0, {}, 0);
}

TEST_F(CDispositions, DockedPanelsStayWhereTheyAreWhenAContainerIsMadeOfAllControls)
{
    auto& clPanneau = clNouveau<CEChampPanneauDockable>(131, {150, 100, 270, 200});
    CEBase& clBouton1 = clBouton(u"BTN_A", {20, 20, 100, 44});
    TirePanneau(clPanneau, {5, 150});
    const RECT rc = clPanneau.GetRect();
    Selectionne({&clPanneau});
    EXPECT_FALSE(clEtat(33639).m_bPermis);
    Selectionne({&clBouton1, &clPanneau});
    Verifie([&] { Commande(33639); });
    CEBase& clSuper = *clBouton1.pGetParentBase();
    EXPECT_EQ(clSuper.GetRect(), clBouton1.GetRect());
    EXPECT_EQ(clPanneau.GetRect(), rc);
    EXPECT_FALSE(bExecute(std::make_unique<CFoncAssoParent>(clPanneau, &clSuper)));
    TirePanneau(clPanneau, {200, 150});
    EXPECT_EQ(clPanneau.GetTaille(), (SIZE{120, 100}));
}

TEST_F(CDispositions, PanelsDockedOnEachOtherAreTabs)
{
    auto& clPremier = clNouveau<CEChampPanneauDockable>(131, {50, 50, 200, 150});
    auto& clSecond = clNouveau<CEChampPanneauDockable>(131, {220, 50, 320, 150});
    TirePanneau(clPremier, {5, 150});
    TirePanneau(clSecond, {60, 200});
    const RECT rc = clPremier.GetRect();
    EXPECT_EQ(clSecond.GetRect(), rc);
    EXPECT_EQ(clSecond.nGetPositionAncrage(), 0);
    Verifie([&] { Tire({rc.right - 2, rc.bottom / 2}, {rc.right + 28, rc.bottom / 2}); });
    EXPECT_EQ(clPremier.GetRect(), (RECT{rc.left, rc.top, rc.right + 30, rc.bottom}));
    EXPECT_EQ(clSecond.GetRect(), clPremier.GetRect()) << "tabs are as large as each other";
    m_pclDoc->Annule(1);
    EXPECT_EQ(clFenetre().pElementSousPoint({60, 100}, 0), &clSecond);
    EXPECT_FALSE(clEtat(35966).m_bPermis);
    Verifie([&] { Commande(35968); });
    EXPECT_EQ(clSecond.clGetDock().nGetIndiceVolet(), 0);

    const POINT ptVolet{rc.right - 20, rc.bottom - 10};
    EXPECT_EQ(clSecond.nGetMenuContextuel(ptVolet), 25);
    EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{&clSecond});
    Clique(ptVue(ptVolet.x, ptVolet.y));
    EXPECT_EQ(clFenetre().pElementSousPoint({60, 100}, 0), &clPremier);
    EXPECT_TRUE(tabGetSelection(m_pclVue).empty()) << "the next key would change the hidden one unseen";
    EXPECT_EQ(clPremier.nGetMenuContextuel(ptVolet), 26);
    m_pclVue->AssureVisible(&clSecond);
    EXPECT_EQ(clFenetre().pElementSousPoint({60, 100}, 0), &clSecond);
}

TEST_F(CDispositions, ANewPanelIsPutDownByAClickOrGivenUp)
{
    const auto pPlace = [&] {
        return m_pclDoc->bCreeChamp(nullptr, {.nType = 131, .taille = {100, 80}, .nGenre = GENRE_PANNEAU}, {});
    };
    const CEtat tabAvant = tabEtat();
    bureau::Etape([] { bureau::bTouche("Escape"); });
    EXPECT_FALSE(pPlace());
    Compare(tabAvant, "given up");
    Verifie([&] {
        bureau::Etape([&] { bureau::Clique(m_pclVue->m_hWnd, ptVue(200, 4).x, ptVue(200, 4).y); });
        const auto* pcl = dynamic_cast<CEChampPanneauDockable*>(pPlace());
        ASSERT_TRUE(pcl);
        EXPECT_EQ(pcl->nGetPositionAncrage(), DOCK_HAUT);
    });
}

TEST_F(CDispositions, AStripOfControlsThatBecomesAPanelIsTakenFromTheWindow)
{
    const SIZE taille = clFenetre().GetTaille();
    const LONG yBas = taille.cy - 50, xDroite = taille.cx - 20;
    const CEBase& clReste = clBouton(u"BTN_Reste", {200, 20, 260, 44});
    const struct
    {
        RECT rc;
        LONG nPerdu, xReste;
    } tabCas[] = {{{10, 10, 90, yBas}, 80, 120},
                  {{xDroite - 70, 10, xDroite, yBas}, 70, 200},
                  {{10, 10, 90, 100}, 0, 200},
                  {{150, 10, 220, yBas}, 0, 200},
                  {{270, 10, xDroite, yBas}, 0, 200}}; // what is left would cut the panel
    for (const auto& st : tabCas) {
        const CListeElementsBase tab = tabBoutons({st.rc});
        const RECT rcPanneau = clConteneur<CEChampPanneauDockable>(35958, tab).GetRect();
        const RECT rcFenetre = clFenetre().GetRectLocal();
        EXPECT_TRUE(rcPanneau.left >= 0 && rcPanneau.top >= 0 && rcPanneau.right <= rcFenetre.right) << "it is seen";
        EXPECT_EQ(clFenetre().GetTaille(), (SIZE{taille.cx - st.nPerdu, taille.cy}));
        EXPECT_EQ(clReste.GetRect().left, st.xReste);
        m_pclDoc->Annule(1);
        bExecute(std::make_unique<CSuppChamp>(tab));
    }
}

TEST_F(CDispositions, WhatComesToAHiddenPaneLiesBelowItsHeaders)
{
    const auto rcGetClient = [](const CEBase& cl) {
        RECT rc{};
        EXPECT_TRUE(cl.bGetRectClient(rc));
        return rc;
    };
    CEBase &clBoite = clNouveau(TYPE_BOITEAOUTILS, {20, 240, 220, 380}),
           &clDehors = clNouveau(TYPE_BOUTON, {300, 240, 380, 264}), &clSecond = *clBoite.pGetEnfantBase(1);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAssoParent>(clDehors, &clSecond)));
    clBoite.pCastCEChampAvecVolet()->SelectionneVolet(2);
    EXPECT_TRUE(bDedans(clDehors.GetRect(), rcGetClient(clBoite)));
}

// ---- Drawers and splitters ------------------------------------------------------------------------------------------

TEST_F(CDispositions, ADrawerComesWithItsButtonAndKeepsBothHeights)
{
    constexpr int ANGLAIS = 3;
    ASSERT_TRUE(m_pclDoc->pGetObjetFenetre()->bAjouteLangue(ANGLAIS));
    auto& clTiroir = clNouveau<CEChampTiroir>(34, {20, 20, 220, 220});
    ASSERT_EQ(clTiroir.nGetNbEnfants(), 1);
    const CEBase& clBouton = *clTiroir.pGetEnfantBase(0);
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), u"Enrouler/Dérouler");
    CAny clAnglais;
    EXPECT_TRUE(clBouton.LitPropAgencement(PROP_LIBELLE, ANGLAIS, clAnglais));
    EXPECT_EQ(clAnglais.sVersTexte(), u"Fold/Unfold");
    EXPECT_EQ(clBouton.GetTaille().cx, 188);
    CXYString sCode;
    m_pclDoc->pGetObjetFenetre()->pGetObjetCode()->bGetCode(clBouton.NomComplet(), EVENEMENT_CLIC, sCode);
    const CXYString sNom = clTiroir.sGetNom();
    EXPECT_EQ(sCode, CXYString(sChaineFormatee(u"%s=PAS %s\r\n", sNom.sGetChaine(), sNom.sGetChaine())));
    for (const LONG nLarge : {300, 200}) {
        EXPECT_TRUE(bVerifie(clTiroir.pCreeModifPosTaille({20, 20, 20 + nLarge, 220}, true)));
        EXPECT_EQ(clBouton.GetTaille().cx, nLarge - 12) << "it spans the band";
    }
    const CEBase& clBas = clNouveau(4, {30, 150, 110, 174}, &clTiroir);

    Selectionne({&clTiroir});
    Verifie([&] { Tire({120, 68}, {120, 88}, MK_SHIFT); });
    EXPECT_EQ(clTiroir.GetRect(), (RECT{20, 20, 220, 220}));
    Verifie([&] { Commande(34709); });
    EXPECT_EQ(clTiroir.GetRect(), (RECT{20, 20, 220, 90}));
    EXPECT_FALSE(clTiroir.pGetTrackerBande()); // closed, it has but its band
    EXPECT_NE(clFenetre().pElementSousPoint({40, 160}, 0), &clBas);
    EXPECT_TRUE(bVerifie(clTiroir.pCreeModifPosTaille({20, 20, 220, 60}, true)));
    EXPECT_TRUE(bVerifie(pCreeModifPropChamp(clTiroir, PROP_VALEURINITIALE, CAny(1), 0)));
    EXPECT_EQ(clTiroir.GetRect(), (RECT{20, 20, 220, 220}));
    EXPECT_EQ(clTiroir.GetRectInterne(), (RECT{20, 20, 220, 60}));
}

TEST_F(CDispositions, ASplitterStandsAsItsShapeSaysAndPassesThatOnWithItsLooks)
{
    auto &clCouche = clNouveau<CEChamp>(28, {20, 20, 220, 25}), &clDebout = clNouveau<CEChamp>(28, {300, 40, 305, 140});
    EXPECT_EQ(clCouche.nLitProp(PROP_ATTSAUVEPOSSPLITER), 1);
    EXPECT_EQ(clDebout.nLitProp(PROP_VERTICAL), 1);
    SIZE taille;
    RECT rc;
    ASSERT_TRUE(clDebout.bGetTailleAjustee(taille, rc, true));
    EXPECT_EQ(rc, (RECT{300, 40, 305, clFenetre().GetRectLocal().bottom}));

    clDebout.bEcritProp(PROP_IMAGE, u"poignee.png");
    OnStack<CKXBuffer> clDonnees;
    clDebout.bEcritDonneesChamp(clDonnees, {});
    for (const bool bGarde : {true, false}) {
        clDonnees.Deplace(0);
        EXPECT_EQ(clCouche.nLitDonneesChamp(clDonnees, {}, {}, bGarde ? CEChamp::LECTURE_GARDETAILLE : 0),
                  CEChamp::LECTURE_OK);
        EXPECT_EQ(clCouche.nLitProp(PROP_VERTICAL), !bGarde);
        EXPECT_EQ(clCouche.sLitProp(PROP_IMAGE), u"poignee.png");
    }
}

TEST_F(CDispositions, ASplitterIsLaidAcrossItsContainerAsFarAsTheNextOne)
{
    const SIZE taille = clFenetre().pGetFenetreVivante()->GetTailleClient();
    const auto rcPose = [&](UINT nCommande, POINT pt, UINT nTouches) {
        Verifie([&] {
            const POINT ptClic = ptVue(pt.x, pt.y);
            bureau::Etape(
                [&] { bureau::Souris(m_pclVue->m_hWnd, bureau::enSOURIS::Bouge, ptClic.x, ptClic.y, nTouches); });
            bureau::Etape([&] { bureau::Clique(m_pclVue->m_hWnd, ptClic.x, ptClic.y, nTouches); });
            Commande(nCommande);
        });
        return tabGetEnfants(clFenetre()).back()->GetRect();
    };
    EXPECT_EQ(rcPose(35445, {202, 150}, 0), (RECT{200, 0, 205, taille.cy}));
    EXPECT_EQ(rcPose(34097, {300, 102}, 0), (RECT{205, 100, taille.cx, 105}));
    EXPECT_EQ(rcPose(34097, {402, 50}, MK_CONTROL), (RECT{400, 0, 405, 100}));
    const RECT rc = rcPose(35445, {52, 200}, MK_SHIFT);
    EXPECT_EQ(rc.nHauteur(), 200);

    CEBase& clDernier = *tabGetEnfants(clFenetre()).back();
    Selectionne({&clDernier});
    Verifie([&] { Tire({rc.left + 2, 150}, {302, 250}, MK_SHIFT); });
    EXPECT_EQ(clDernier.GetRect(), (RECT{300, 105, 305, taille.cy}));
}

TEST_F(CDispositions, ThePlanPutsEachControlUnderTheInnermostContainer)
{
    CEBase &clGrand = clAjoute(131, u"A", {0, 0, 300, 300}), &clMoyen = clAjoute(131, u"B", {10, 10, 200, 200});
    CEBase &clPetit = clAjoute(131, u"C", {20, 20, 150, 150}), &clDedans = clBouton(u"D", {30, 30, 90, 54});
    clBouton(u"E", {30, 60, 90, 84}).bEcritProp(PROP_PLAN, 2);
    CConstruitRepresentationPlan clPlan;
    clPlan.Construit(clFenetre(), 0);
    const CNoeudPlan* pcl = clPlan.pGetRacine();
    for (const CEBase* pclElement : {&clGrand, &clMoyen, &clPetit, &clDedans}) {
        ASSERT_EQ(pcl->tabGetEnfants().size(), 1u);
        pcl = pcl->tabGetEnfants().front().get();
        EXPECT_EQ(&pcl->clGetElement(), pclElement);
    }
    EXPECT_EQ(clPlan.tabGetPlans(), std::vector{2});
}

TEST_F(CDispositions, SplittersComeBetweenControlsThatCanGrow)
{
    const struct
    {
        CRects tabListes, tabSplitters;
        std::vector<int> tabTaux;
    } tabCas[] = {
        {{{10, 10, 110, 110}, {10, 130, 110, 230}}, {{10, 111, 110, 116}}, {500}},
        {{{10, 10, 110, 110}, {10, 130, 150, 230}}, {{10, 124, 150, 129}}, {500}},
        {{{10, 10, 110, 110}, {10, 115, 110, 215}}, {}, {}}, // no room
        {{{10, 10, 35, 110}, {10, 130, 35, 230}}, {}, {}},   // too short
        {{{10, 10, 110, 110}, {130, 10, 230, 110}, {250, 10, 350, 110}},
         {{111, 10, 116, 110}, {231, 10, 236, 110}},
         {333, 666}},
        {{{10, 10, 110, 110}, {10, 130, 110, 230}, {112, 10, 212, 110}, {112, 130, 212, 230}},
         {{10, 111, 212, 116}},
         {500}},
    };
    for (const auto& st : tabCas) {
        CListeElementsBase tabListes;
        for (const RECT& rc : st.tabListes) stANCRAGE().Ecrit(*tabListes.emplace_back(&clAjoute(9, u"TABLE", rc)));
        if (st.tabSplitters.empty())
            EXPECT_FALSE(bCreeSeparateursEtAncragesAuto(*m_pclDoc, true, false));
        else
            Verifie([&] { EXPECT_TRUE(bCreeSeparateursEtAncragesAuto(*m_pclDoc, true, false)); });
        CListeElementsBase tab = tabGetEnfants(clFenetre());
        std::erase_if(tab, [](const CEBase* pcl) { return pcl->nGetTypeElement() != 28; });
        ASSERT_EQ(tabRects(tab), st.tabSplitters);
        for (std::size_t i = 0; i < tab.size(); ++i) {
            const bool bDebout = tab[i]->nLitProp(PROP_VERTICAL);
            const stANCRAGE stAncrage = stANCRAGE::stLit(*tab[i]);
            EXPECT_EQ(stAncrage.nBits, bDebout ? ANCRAGE_DROITE : ANCRAGE_BAS);
            EXPECT_EQ(bDebout ? stAncrage.nTauxDroite : stAncrage.nTauxBas, st.tabTaux[i]);
            EXPECT_EQ(tabListes[i]->nLitProp(PROP_AUTOEXTENSION), bDebout ? ANCRAGE_LARGEUR : ANCRAGE_HAUTEUR);
        }
        const SIZE taille = clFenetre().GetTaille();
        clFenetre().ModifieTaille({taille.cx + 90, taille.cy + 90}, true);
        const std::vector<RECT> tabApres = tabRects(tabGetEnfants(clFenetre()));
        for (std::size_t i = 0; i < tabApres.size(); ++i)
            for (std::size_t j = 0; j < i; ++j) EXPECT_FALSE(bSeCroisent(tabApres[i], tabApres[j])) << i << j;
        clFenetre().ModifieTaille(taille, true);
        bExecute(std::make_unique<CSuppChamp>(tabGetEnfants(clFenetre())));
    }
}

TEST_F(CDispositions, ARowOfCellsGoesDownWithTheWindowAsOne)
{
    CEBase &clUn = clBouton(u"A", {10, 100, 90, 124}), &clDeux = clBouton(u"B", {100, 100, 180, 124});
    for (const auto& [yDeux, nAncrage] : {std::pair{100, ANCRAGE_BAS}, {140, ANCRAGE_HAUTEUR}}) {
        stANCRAGE{}.Ecrit(clUn);
        stANCRAGE{ANCRAGE_BAS}.Ecrit(clDeux);
        clDeux.Deplace({100, yDeux});
        Selectionne({&clUn, &clDeux});
        ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(126, Rect(0,0,100,100), \"D\", -18)")));
        EXPECT_EQ(stANCRAGE::stLit(*clUn.pGetParentBase()->pGetParentBase()).nBits, nAncrage);
        m_pclDoc->Annule(1);
    }
}

TEST_F(CDispositions, WhatCanGrowIsAnchoredSoWhereItDoesNotMove)
{
    CEBase& clTable = clAjoute(9, u"TABLE", {10, 10, 110, 110});
    const std::pair<stANCRAGE, stANCRAGE> tabCas[] = {
        {{.nTauxLargeur = 300}, {ANCRAGE_LARGEUR | ANCRAGE_HAUTEUR}},
        {{ANCRAGE_BAS}, {ANCRAGE_BAS | ANCRAGE_LARGEUR}},
        {{ANCRAGE_DROITE}, {ANCRAGE_DROITE | ANCRAGE_HAUTEUR}},
    };
    for (const auto& [stAvant, stApres] : tabCas) {
        stAvant.Ecrit(clTable);
        Verifie([&] { EXPECT_TRUE(bCreeSeparateursEtAncragesAuto(*m_pclDoc, false, true)); });
        EXPECT_EQ(stANCRAGE::stLit(clTable), stApres);
    }
    EXPECT_EQ(sDescription(), u"ajout automatique des ancrages");
    stANCRAGE{.nBits = ANCRAGE_LARGEUR | ANCRAGE_HAUTEUR, .nTauxLargeur = 500}.Ecrit(clTable);
    EXPECT_FALSE(bCreeSeparateursEtAncragesAuto(*m_pclDoc, true, true));
}

TEST_F(CDispositions, ADrawerWindowAndItsHostFollowEachOther)
{
    const auto hNouvelle = [](int nLargeur) {
        return CreateWindowExW(0, u"STATIC", u"", WS_POPUP, 100, 100, nLargeur, 200, nullptr, nullptr, nullptr,
                               nullptr);
    };
    const auto rcDe = [](HWND hWnd) {
        RECT rc;
        return GetWindowRect(hWnd, &rc), rc;
    };
    const HWND hHote = hNouvelle(300), hTiroir = hNouvelle(80);
    CPositionneurTiroir clPositionneur;
    ASSERT_TRUE(clPositionneur.Attache(hHote, hTiroir, 20, -10));
    MoveWindow(hHote, 50, 60, 300, 240, TRUE);
    EXPECT_EQ(rcDe(hTiroir), (RECT{351, 80, 431, 290}));
    MoveWindow(hTiroir, 401, 120, 80, 170, TRUE);
    EXPECT_EQ(rcDe(hHote), (RECT{100, 100, 400, 300}));

    clPositionneur.Deploie(true, 110);
    EXPECT_EQ(rcDe(hTiroir), (RECT{210, 120, 481, 290}));
    MoveWindow(hTiroir, 210, 120, 100, 170, TRUE);
    EXPECT_EQ(rcDe(hTiroir).right, 481);
    clPositionneur.Deploie(false, 0);
    EXPECT_EQ(rcDe(hTiroir), (RECT{401, 120, 483, 290}));

    const int nEcran = GetSystemMetrics(SM_CXSCREEN); // a host that leaves no room beside it
    MoveWindow(hHote, 0, 100, nEcran - 10, 200, TRUE);
    const RECT rcSurHote = rcDe(hTiroir);
    EXPECT_EQ(rcSurHote.right, nEcran);
    clPositionneur.Deploie(true, 110);
    EXPECT_EQ(rcDe(hTiroir), (RECT{110, 120, nEcran, 290}));
    clPositionneur.Deploie(false, 0);
    EXPECT_EQ(rcDe(hTiroir), rcSurHote);

    const HWND hLarge = hNouvelle(nEcran - 10), hAutreTiroir = hNouvelle(80);
    CPositionneurTiroir clAGauche;
    ASSERT_TRUE(clAGauche.Attache(hLarge, hAutreTiroir, 20, -10, true));
    EXPECT_EQ(rcDe(hAutreTiroir).left, rcDe(hLarge).left);
    DestroyWindow(hLarge);
    DestroyWindow(hAutreTiroir);

    DestroyWindow(hHote);
    MoveWindow(hTiroir, 0, 0, 20, 20, TRUE);
    clPositionneur.Deploie(true, 110);
    EXPECT_EQ(rcDe(hTiroir), (RECT{0, 0, 20, 20}));
    DestroyWindow(hTiroir);
}
} // namespace
