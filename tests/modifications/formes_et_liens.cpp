// Shapes, lines that are dragged by their ends, and links that follow their controls.

#include "editing/trackers/multi_point_tracker.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/controls/basic/shape_element.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/geometry/line_geometry.h"
#include "platform/live/interface/shapes.h"
#include "tests/modifications/fenetre_garnie.h"
#include "view/editview/commands/shapes.h"

#include <set>

// Drives shape controls and the links between controls through creation, property changes, mouse
// drags, undo and macros, and compares ends, corners and rectangles with exact numbers. A line's
// ends lie within its rectangle, so most tests turn a rectangle into ends or corners, or the other
// way round. Links have no geometry to set: they are made from two selected controls, and their
// points are read again after those controls have moved, grown or been renamed. The helpers cast
// without asking, so a test has to hand them the right type of element. Where a test undoes a
// step, it often does so to bring back the start for the next one.
class CFormes : public CFenetreGarnie
{
protected:
    // Type 20 is the one that yields a CEForme, which is what makes the static cast hold. The kind
    // goes in as the last argument of the creation.
    CEForme& clForme(int nForme, const RECT& rc) { return static_cast<CEForme&>(clCree(20, rc, nForme)); }
    // Only for kinds that have two ends: for another one the expectation fails the test.
    static std::pair<POINT, POINT> Extremites(const CEBase& cl)
    {
        POINT ptDebut, ptFin;
        EXPECT_TRUE(static_cast<const CEForme&>(cl).bGetExtremitesLigne(&ptDebut, &ptFin));
        return {ptDebut, ptFin};
    }
    // Takes the last child of the window, which is where a link that was just made is found. The
    // dynamic cast gives null when another control is last, and the tests read that as "no link
    // was made".
    CEChampLienGraphique* pclLien()
    {
        return dynamic_cast<CEChampLienGraphique*>(clFenetre().pGetEnfantBase(clFenetre().nGetNbEnfants() - 1));
    }
    // The cast isn't checked, so only a link may be passed, although the parameter takes any
    // element.
    static std::vector<POINT> tabPoints(const CEBase* pclLien)
    {
        std::vector<POINT> tab;
        static_cast<const CEChampLienGraphique*>(pclLien)->nGetPoints(tab);
        return tab;
    }
};

TEST_F(CFormes, EveryKindLivesAsOtherControlsDo)
{
    // -1 asks for no kind in particular and comes out as a rectangle.
    for (const int nForme : {-1, 0, 1, 2, 3, 4, 5}) {
        SCOPED_TRACE(nForme);
        CEForme& cl = clForme(nForme, {20, 30, 120, 90});
        EXPECT_EQ(cl.nLitProp(PROP_ATTTYPEFORME), nForme < 0 ? FORME_RECTANGLE : nForme);
        // A separator doesn't take the height that it is given: 30 to 90 becomes 30 to 32, while
        // the other kinds keep all four sides.
        EXPECT_EQ(cl.GetRect(), (RECT{20, 30, 120, nForme == FORME_SEPARATEUR ? 32 : 90}));
        EXPECT_EQ(cl.pGetListePropType().size(), nForme == FORME_FLECHE ? 4U : nForme == FORME_SEPARATEUR ? 2U : 3U);
        VerifieVie(cl);
    }
    VerifieVie(clCree(118, {20, 30, 120, 90}));
}

TEST_F(CFormes, AMacroMakesTheSameKind)
{
    CXYString sTexte;
    // This command is never executed. It only writes its parameters, from which the script call
    // below is put together.
    CAjouteChamp({20, FORME_ELLIPSE, {50, 40}}, nullptr, {8, 8}).bGetParametres(sTexte);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(" + std::u16string(sTexte.sGetChaine()) + u")")));
    EXPECT_EQ(tabSelection().at(0)->nLitProp(PROP_ATTTYPEFORME), FORME_ELLIPSE);
}

TEST_F(CFormes, AMacroMakesTheSameIndexedCopy)
{
    CEBase& clSource = clAjoute(2, u"SAI_Mois", {10, 10, 200, 34});
    auto pclAjout = std::make_unique<CAjouteChamp>(
        stCREATIONCHAMP{
            .nType = 2, .taille = clSource.GetTaille(), .nGenre = GENRE_COPIEINDICEE, .clDonnee = &clSource},
        clSource.pGetParentBase(), POINT{10, 40});
    // Ownership goes to bExecute, but the parameters are read from the command after it has run,
    // hence the reference. It is read before the undo, too.
    CAjouteChamp& clAjout = *pclAjout;
    ASSERT_TRUE(bExecute(std::move(pclAjout)));
    CXYString sTexte;
    clAjout.bGetParametres(sTexte);
    // The first copy has to go, so that the one from the macro can become SAI_Mois[2] in its turn.
    m_pclDoc->Annule(1);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(" + std::u16string(sTexte.sGetChaine()) + u")")));
    EXPECT_EQ(clElement(u"SAI_Mois[2]").GetPosition(), (POINT{10, 40}));
}

TEST_F(CFormes, AChangeOfKindOrSizeGivesTheLineBack)
{
    CEForme& cl = clForme(FORME_RECTANGLE, {100, 100, 200, 200});
    ASSERT_TRUE(bChange(cl, PROP_ATTTYPEFORME, CAny(FORME_LIGNE)));
    // The ends keep 6 from each side of the rectangle: 100 + 6 = 106 and 200 - 6 = 194.
    EXPECT_EQ(Extremites(cl), (std::pair{POINT{106, 106}, POINT{194, 194}}));
    // Corners run start, end, end, start for a line without thickness. This one starts at the
    // right, at 190,110, and goes down to the left, which the later steps must not turn round.
    ASSERT_TRUE(bVerifie(
        std::make_unique<CChangePosTailleLigne>(cl, CQuadrilatere{{{190, 110}, {110, 150}, {110, 150}, {190, 110}}}),
        false));
    // The same 6 outwards: the ends span 110 to 190 and 110 to 150, which makes 104 to 196 and 104
    // to 156.
    EXPECT_EQ(cl.GetRect(), (RECT{104, 104, 196, 156}));
    EXPECT_TRUE(bVerifie(pCreeChangePosTailleChamp(cl, {104, 104, 108, 108}, nullptr, 0))) << "as small as it gets";
    // Back to the rectangle of 104 to 196, from which the next width is counted.
    m_pclDoc->Annule(1);
    ASSERT_TRUE(bChange(cl, PROP_LARGEURINITIALE, CAny(112)));
    // A width of 112 makes the rectangle go from 104 to 216, so the ends are at 110 and 210. The
    // start is still the right one.
    EXPECT_EQ(Extremites(cl), (std::pair{POINT{210, 110}, POINT{110, 150}}));
    ASSERT_TRUE(bChange(cl, PROP_ATTTYPEFORME, CAny(FORME_SEPARATEUR)));
    EXPECT_EQ(cl.GetTaille().cy, 2);
    EXPECT_EQ(cl.pGetTracker()->dwGetOptions() & TRACKER_POIGNEES, 0xA00U);
    // A thickness of 0 is accepted but kept as 1.
    cl.bEcritProp(PROP_ATTEPAISSEUR, 0);
    EXPECT_EQ(cl.nLitProp(PROP_ATTEPAISSEUR), 1);
}

TEST_F(CFormes, TheHandlesOfALineAreItsEndsAndItsEdge)
{
    // With 6 taken off each side, the arrow runs level from 100,100 to 200,100. The points of the
    // cases below count from there.
    CEForme& cl = clForme(FORME_FLECHE, {94, 94, 206, 106});
    Relit([](CObjetFenetre&) {}); // storing numbers the elements
    const CEtat tabAvant = tabEtat();
    // Each case drags from ptDe to ptVers with these keys held and starts from the same arrow,
    // since the loop undoes each drag. A dragged end changes its own two corners, as when the
    // start goes past the end and is still first. From 100,100 to 250,106 is close enough to level
    // to snap to 100, unless Shift is held. The edge is taken at the middle of the line and moves
    // across it only: of 10 and -30, just the 30 counts.
    const struct
    {
        const char* pszCas;
        POINT ptDe, ptVers;
        UINT nTouches;
        CQuadrilatere tabCoins;
    } tabCas[] = {
        {"the end", {200, 100}, {180, 160}, 0, {{{100, 100}, {180, 160}, {180, 160}, {100, 100}}}},
        {"the start, past the end", {100, 100}, {260, 40}, 0, {{{260, 40}, {200, 100}, {200, 100}, {260, 40}}}},
        {"nearly level", {200, 100}, {250, 106}, 0, {{{100, 100}, {250, 100}, {250, 100}, {100, 100}}}},
        {"free", {200, 100}, {250, 106}, MK_SHIFT, {{{100, 100}, {250, 106}, {250, 106}, {100, 100}}}},
        {"the edge", {150, 100}, {160, 70}, 0, {{{100, 70}, {200, 70}, {200, 100}, {100, 100}}}},
    };
    for (const auto& st : tabCas) {
        SCOPED_TRACE(st.pszCas);
        Selectionne({&cl});
        Glisse(ptVue(st.ptDe.x, st.ptDe.y), ptVue(st.ptVers.x, st.ptVers.y), st.nTouches);
        EXPECT_EQ(cl.LitGeometrieLigne(), st.tabCoins);
        EXPECT_EQ(cl.GetRect(), RectEnglobantQuadrilatere(st.tabCoins));
        EXPECT_EQ(sDescription(), u"changement de taille de '" + std::u16string(cl.sGetNom().sGetChaine()) + u"'");
        // The corners have to survive storing and reading as well, not just the rectangle around
        // them.
        Relit([&](CObjetFenetre& clLue) {
            EXPECT_EQ(static_cast<CEForme*>(clLue.pChercheElementParNom(cl.sGetNom()))->LitGeometrieLigne(),
                      st.tabCoins);
        });
        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone");
    }
    // The thickness grows to one side of the line only. A drag of 40 to the other side leaves no
    // entry in the history.
    const int nAvant = nEntrees();
    Glisse(ptVue(150, 100), ptVue(150, 140));
    EXPECT_EQ(nEntrees(), nAvant) << "the edge doesn't cross the line";

    // First the edge goes up by 20, then the end swings from the right to straight below the
    // start. The thickness turns with the line: the 20 that lay above it now lie to its right,
    // from 100 to 120.
    Glisse(ptVue(150, 100), ptVue(150, 80));
    Glisse(ptVue(200, 100), ptVue(100, 200));
    EXPECT_EQ(cl.LitGeometrieLigne(), (CQuadrilatere{{{120, 100}, {120, 200}, {100, 200}, {100, 100}}})) << "as thick";
}

TEST_F(CFormes, ALineIsOnlyHitNearItself)
{
    // Both points are inside the rectangle. The line runs along its diagonal, about 3 away from
    // 52,48 but about 14 away from 60,40.
    const CEForme& cl = clForme(FORME_LIGNE, {0, 0, 100, 100});
    EXPECT_TRUE(cl.bPointDans({52, 48}));
    EXPECT_FALSE(cl.bPointDans({60, 40}));
}

TEST_F(CFormes, ASeparatorGoesIntoTheBarWhereTheUserClicked)
{
    CEBase& clBarre = clAjoute(22, u"BAR_Outils", {0, 0, 400, 30});
    clBouton(u"BTN_A", {0, 0, 30, 30}, &clBarre);
    CEBase& clB = clBouton(u"BTN_B", {200, 0, 230, 30}, &clBarre);
    // The bar has to place its buttons first: the click below is computed from the rectangle that
    // the second one has afterwards.
    clBarre.AppliquePosition(false);
    Selectionne({});
    EXPECT_FALSE(clEtat(ID_INSERE_SEPARATEUR).m_bPermis);
    CEBase* pclSecond = clBarre.pGetEnfantBase(1);
    Selectionne({&clB});
    // The last click, 2 inside the second button, decides the place. The separator becomes child 1
    // and pushes that button back to 2.
    m_pclVue->FixeDernierClic({pclSecond->GetRect().left + 2, pclSecond->GetRect().top + 2});
    const CEtat tabAvant = tabEtat();
    Commande(ID_INSERE_SEPARATEUR);
    ASSERT_EQ(clBarre.nGetNbEnfants(), 3);
    const CEBase& cl = *clBarre.pGetEnfantBase(1);
    EXPECT_EQ(cl.GetTaille(), (SIZE{8, pclSecond->GetTaille().cy}));
    EXPECT_TRUE(cl.nLitProp(PROP_ATTVERTICAL));
    m_pclDoc->Annule(1);
    Compare(tabAvant, "undone");
    // In a bar the separator stands upright. The shape is asked for 100 wide and 12 high, and
    // still comes out 8 wide.
    EXPECT_EQ(clCree(20, {390, 5, 490, 17}, FORME_SEPARATEUR, &clBarre).GetTaille().cx, 8)
        << "a line that is dropped there";
}

TEST_F(CFormes, ALinkJoinsTwoControlsAndFollowsThem)
{
    CEBase &clA = clBouton(u"BTN_A", {20, 20, 100, 40}), &clB = clBouton(u"BTN_B", {200, 100, 280, 120});
    Selectionne({&clA, &clB});
    const CEtat tabAvant = tabEtat();
    Commande(ID_CREE_LIEN);
    // The command was only tried for its undo. The link that the rest of the test uses comes from
    // the macro, which takes its two ends from the selection.
    m_pclDoc->Annule(1);
    Compare(tabAvant, "undone");
    Selectionne({&clA, &clB});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(118,Rect(0,0,100,100),,-17)")));
    CEChampLienGraphique* pcl = pclLien();
    ASSERT_TRUE(pcl);
    // The rectangle in the macro has no say. The link leaves A in the middle of its right side,
    // 100,30, and stops one short of B's left side, 199,110. It bends halfway: (100 + 199) / 2 =
    // 149.
    EXPECT_EQ(tabPoints(pcl), (std::vector<POINT>{{100, 30}, {149, 30}, {149, 110}, {199, 110}}));
    // The points span 100 to 199 and 30 to 110, and 7 are added on each side.
    EXPECT_EQ(pcl->GetRect(), (RECT{93, 23, 206, 117}));
    pcl->bEcritProp(PROP_ATTEPAISSEUR, 3);
    // With a thickness of 3, a point 6 above the first stretch still hits it, and one 7 above
    // doesn't.
    EXPECT_TRUE(pcl->bPointDans({120, 24}));
    EXPECT_FALSE(pcl->bPointDans({120, 23}));

    Selectionne({&clB});
    // Nothing lies at 300,300, so its colour stands for the background in the comparisons below.
    const COLORREF clFond = clPoint(ptVue(300, 300));
    EXPECT_NE(clPoint(ptVue(149, 70)), clFond);
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clB}, -180, 100, 0)));
    // B is now at 20,200 to 100,220, right below A. The link changes sides and goes straight down
    // from A's lower side to one short of B's upper side.
    EXPECT_EQ(tabPoints(pcl), (std::vector<POINT>{{60, 40}, {60, 199}}));
    // The old track has to be painted over, although only B was in the selection that moved.
    EXPECT_EQ(clPoint(ptVue(149, 70)), clFond);
    // B grows from 80 to 160 wide, so its middle goes from 60 to 100. At a height of 160 the link
    // is then found at 100 and no longer at 60.
    ASSERT_TRUE(bExecute(pclDepuisScript(u"ChangeTailleSelection(80,0)")));
    EXPECT_EQ(clPoint(ptVue(60, 160)), clFond);
    EXPECT_NE(clPoint(ptVue(100, 160)), clFond);

    ASSERT_TRUE(bChange(clB, PROP_NOM, CAny(u"BTN_Fin")));
    // The link knows its ends by name, so a rename has to reach it, or it would lose B.
    EXPECT_EQ(pcl->sLitProp(PROP_CHAMPARRIVEE), u"BTN_Fin");
    Relit([&](CObjetFenetre& clLue) {
        EXPECT_EQ(tabPoints(clLue.pChercheElementParNom(pcl->sGetNom())), tabPoints(pcl));
    });

    // Only the two controls are copied, yet the link between them comes along. A's copy spans 300
    // to 380, which puts the start of the new link at 340,40.
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA, &clB}));
    ASSERT_TRUE(bVerifie(pclColle({300, 20}), false));
    ASSERT_TRUE(pclLien() && pclLien() != pcl);
    EXPECT_EQ(tabPoints(pclLien()).front(), (POINT{340, 40})) << "the copy joins the copies";
    m_pclDoc->Annule(1);
    const int nAvant = clFenetre().nGetNbEnfants();
    ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, CListeElementsBase{&clA, &clB, pcl}));
    ASSERT_TRUE(bVerifie(pclColle({300, 20}), false));
    EXPECT_EQ(clFenetre().nGetNbEnfants(), nAvant + 3) << "a link that was selected, too, is copied once";
    m_pclDoc->Annule(1);

    // A link goes with the last of its ends. Once A is deleted as well, the window is empty
    // without a step for the link itself.
    ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clB), false));
    EXPECT_EQ(pclLien(), pcl) << "it still has an end";
    ASSERT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clA), false));
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 0);
}

TEST_F(CFormes, WithoutAPairTheUserSelectsItBesideASmallWindow)
{
    CEBase &clA = clBouton(u"BTN_A", {20, 20, 100, 40}), &clB = clBouton(u"BTN_B", {200, 100, 280, 120});
    // Steps are queued before the command, because it waits for the user and returns only after
    // they have run.
    const auto Etape = [](auto f) { bureau::Etape(f); };
    Selectionne({&clA});
    // With A alone selected, Enter is refused and the small window stays, so the second step has
    // to leave it with Escape. No link is made.
    Etape([] { bureau::bTouche("Enter"); }); // too early
    Etape([] { bureau::bTouche("Esc"); });
    Commande(ID_CREE_LIEN);
    EXPECT_FALSE(pclLien());

    // Ctrl adds B to the selection instead of replacing A. A was selected first and becomes the
    // start of the link.
    Etape([&] { bureau::Clique(m_pclVue->m_hWnd, ptMilieu(clB).x, ptMilieu(clB).y, MK_CONTROL); });
    Etape([] {
        // The picture is only taken when the environment names a folder for it. The Enter that
        // ends the step is pressed either way.
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(nullptr, (std::string(pszDossier) + "/lien.png").c_str());
        bureau::bTouche("Enter");
    });
    Commande(ID_CREE_LIEN);
    ASSERT_TRUE(pclLien());
    EXPECT_EQ(pclLien()->sLitProp(PROP_CHAMPDEPART), u"BTN_A");
    EXPECT_EQ(pclLien()->sLitProp(PROP_CHAMPARRIVEE), u"BTN_B");
}

TEST_F(CFormes, EveryTypeThatCanBeMadeIsInThePicker)
{
    // Compares types, not commands: it gathers the types behind the creations of the first module,
    // then walks the creation table up to the null that ends it.
    std::set<int> tabOfferts;
    for (const auto& st : m_pclProgramme->clGetModules().tabGetModules().front()->tabGetCreations())
        tabOfferts.insert(nGetTypeCreation(nChercheCommandeCreation(st.nCommande)));
    for (int i = 0; pGetLigneCreation(i); ++i) EXPECT_TRUE(tabOfferts.contains(nGetTypeCreation(i))) << i;
}
