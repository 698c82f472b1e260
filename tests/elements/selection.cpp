/*
 * Exercises the tree of selectable elements on small frames and buttons added under one root:
 * state bits, paths, hit tests, groups, tracking, arrays and layers. Each test builds its elements
 * through Ajoute, changes one bit or link at a time and asks the tree again, so the order of its
 * steps matters: later expectations rest on bits that earlier lines set. Parents pass state down
 * to their parts and layers to their members, while hit tests and reports start at the root or
 * climb back to it. Selections adds two helpers that turn an element array into a plain vector for
 * comparison by pointer and order.
 */
#include "base_vivants.h"

#include "elements/selection/selection_array.h"
#include "elements/window/layer_element.h"

// ---- State ----------------------------------------------------------------------------------------------------------

TEST_F(Elements, StateBitsComeFromLayerAndParent)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {10, 10, 110, 110});
    CBoutonEssai& clBouton = Ajoute(clCadre, u"BTN", {20, 20, 60, 40});
    EXPECT_EQ(clBouton.dwGetEtat(), ETAT_VISIBLE);

    // The return value is the bit as it was before the call, not whether the call worked: false
    // when it is first set, true when it is cleared again.
    EXPECT_FALSE(clBouton.bModifieEtat(ETAT_SOUSELEMENT, true));
    EXPECT_TRUE(clBouton.bModifieEtat(ETAT_SOUSELEMENT, false)) << "it was set";
    EXPECT_EQ(clBouton.dwGetEtat(), ETAT_VISIBLE) << "bits outside those of nSetEtat are cleared, too";

    clBouton.bModifieEtat(ETAT_SOUSELEMENT, true);
    clCadre.bModifieEtat(ETAT_VERROUILLE, true);
    EXPECT_TRUE(clBouton.bTesteEtat(ETAT_VERROUILLE)) << "a part is locked with its parent";
    // A lock of its own cuts the button off from the parent's lock, and as ETAT_VERROUILLE isn't
    // set on the button itself, it tests as unlocked although clCadre still is locked.
    clBouton.bModifieEtat(ETAT_VERROU_PROPRE, true);
    EXPECT_FALSE(clBouton.bTesteEtat(ETAT_VERROUILLE));

    CElementCalque clCalque, clAutre;
    // The button joins two layers, and -1 appends it to each. The layers stand beside the tree:
    // clCadre remains its parent, but what the first layer says about locks and visibility counts
    // as well.
    clCalque.AjouteEnfant(&clBouton, -1);
    clAutre.AjouteEnfant(&clBouton, -1);
    EXPECT_EQ(clBouton.pGetCalque(), &clCalque) << "the first layer decides";
    // The layer's lock gets through even though ETAT_VERROU_PROPRE is still set from above; that
    // bit only shuts out the parent.
    clCalque.bModifieEtat(ETAT_VERROUILLE, true);
    EXPECT_TRUE(clBouton.bTesteEtat(ETAT_VERROUILLE));
    clCalque.bModifieEtat(ETAT_VISIBLE, false);
    EXPECT_FALSE(clBouton.bTesteEtat(ETAT_VISIBLE));
    // Leaving the second layer must not disturb the link to the first one, and only after leaving
    // both is the button without a layer.
    clAutre.RetireEnfant(&clBouton);
    EXPECT_EQ(clBouton.pGetCalque(), &clCalque);
    clCalque.RetireEnfant(&clBouton);
    EXPECT_FALSE(clBouton.bACalque());
}

// ---- Names ----------------------------------------------------------------------------------------------------------

TEST_F(Elements, NamesFollowTheTree)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {10, 10, 110, 110});
    // Both frames have the same name on purpose: the inner one becomes a part, and a part has no
    // place in paths, so "CADRE" must turn up once and not twice.
    CCadreEssai& clVolet = Ajoute<CCadreEssai>(clCadre, u"CADRE", {10, 30, 110, 110});
    clVolet.bModifieEtat(ETAT_SOUSELEMENT, true);
    CBoutonEssai& clBouton = Ajoute(clVolet, u"Été", {20, 40, 60, 60});

    EXPECT_EQ(clBouton.NomComplet(), u"FEN.CADRE.Été");
    // Asked for its own path, the part answers with that of its parent.
    EXPECT_EQ(clVolet.NomComplet(), u"FEN.CADRE");
    EXPECT_EQ(clBouton.NomRelatif(&clRacine()), u"CADRE.Été");
    EXPECT_EQ(clBouton.NomCheminRelatif(&clCadre), u"Été");
    EXPECT_EQ(clBouton.NomCheminRelatif(&clBouton), u"");

    // The second argument makes the search go below the direct children. The button is three
    // levels down, so without it nothing is found.
    EXPECT_EQ(clRacine().pChercheElementParNom(u"ete", false), nullptr);
    EXPECT_EQ(clRacine().pChercheElementParNom(u"ete", true), &clBouton) << "neither case nor accents count";
    clVolet.bModifieEtat(ETAT_RACINE, true);
    EXPECT_EQ(clRacine().pChercheElementParNom(u"ete", true, true), nullptr) << "roots of their own are left out";

    EXPECT_EQ(clRacine().pChercheElementParChemin(u"cadre.ete"), &clBouton)
        << "through the part without a place in paths";
    // The last name must match as a whole; "etendu" merely begins like the button's name.
    EXPECT_EQ(clRacine().pChercheElementParChemin(u"cadre.etendu"), nullptr);
    // The three ways up differ here: the real parent skips the part and gives clCadre, the root is
    // the nearest element with ETAT_RACINE, which is clVolet since the lines above, and the level
    // is 2 although three elements stand above the button.
    EXPECT_EQ(clBouton.pGetParentReel(), &clCadre);
    EXPECT_EQ(clBouton.pElementRacine(), &clVolet);
    EXPECT_EQ(clBouton.nGetNiveau(), 2);
}

// ---- Hit tests ------------------------------------------------------------------------------------------------------

TEST_F(Elements, HitTestFindsTheTopmostElement)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& clDessous = Ajoute(clCadre, u"DESSOUS", {10, 10, 50, 50});
    CBoutonEssai& clDessus = Ajoute(clCadre, u"DESSUS", {30, 30, 70, 70});
    // The point lies in both buttons, whose rectangles share 30 to 50 each way. The one added last
    // is in front.
    const POINT ptDeux{40, 40};
    const auto Touche = [&](POINT pt, DWORD dwOptions) { return clRacine().pElementSousPoint(pt, dwOptions); };

    CElementSelection* pclConteneur = nullptr;
    EXPECT_EQ(clRacine().pElementSousPoint(ptDeux, 0, nullptr, &pclConteneur), &clDessus);
    EXPECT_EQ(pclConteneur, &clCadre);
    // The third argument names an element to look past, which gives the next one behind it.
    EXPECT_EQ(clRacine().pElementSousPoint(ptDeux, 0, &clDessus), &clDessous);
    EXPECT_EQ(Touche(ptDeux, TOUCHE_CONTENEURS), &clCadre);
    EXPECT_EQ(Touche({200, 200}, 0), nullptr);

    // Each row sets one bit on the front button and hits the point with the option that belongs to
    // it and then with none. The first three options make the hit pass over such an element; the
    // last one works the other way round and lets an untouchable one be hit.
    struct
    {
        DWORD dwBit, dwOption;
        bool bToucheAvec, bToucheSans;
    } const tabCas[] = {
        {ETAT_VERROUILLE, TOUCHE_SANSVERROU, false, true},
        {ETAT_SAUTE, TOUCHE_SANSSAUTE, false, true},
        {ETAT_PASCIBLE, TOUCHE_CIBLES, false, true},
        {ETAT_INTOUCHABLE, TOUCHE_INTOUCHABLES, true, false},
    };
    for (const auto& stCas : tabCas) {
        clDessus.bModifieEtat(stCas.dwBit, true);
        EXPECT_EQ(Touche(ptDeux, stCas.dwOption) == &clDessus, stCas.bToucheAvec) << stCas.dwBit;
        EXPECT_EQ(Touche(ptDeux, 0) == &clDessus, stCas.bToucheSans) << stCas.dwBit;
        // Cleared again, or the next row would be tested with two bits set.
        clDessus.bModifieEtat(stCas.dwBit, false);
    }

    // An opaque container answers for what is inside it, unless the caller asks to look into
    // opaque ones.
    clCadre.bModifieEtat(ETAT_CONTENEUR_OPAQUE, true);
    EXPECT_EQ(Touche(ptDeux, 0), &clCadre);
    EXPECT_EQ(Touche(ptDeux, TOUCHE_DANSOPAQUES), &clDessus);
    clCadre.bModifieEtat(ETAT_CONTENEUR_OPAQUE, false);
    clCadre.bModifieEtat(ETAT_COMPOSITE, true);
    EXPECT_EQ(Touche(ptDeux, 0), &clCadre) << "hit instead of its direct children";
    clCadre.bModifieEtat(ETAT_COMPOSITE, false);

    clDessus.ModifieRect({80, 80, 150, 150}); // half outside its container
    // 120, 120 is inside the button but beyond the container's edge at 100. A child is hit there
    // until its container clips.
    EXPECT_EQ(Touche({120, 120}, 0), &clDessus);
    clCadre.bModifieEtat(ETAT_CONTENEUR_DECOUPE, true);
    EXPECT_EQ(Touche({120, 120}, 0), nullptr);
}

TEST_F(Elements, ListOfElementsUnderAPointIsInOrderOfDepth)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& clDessous = Ajoute(clCadre, u"DESSOUS", {10, 10, 50, 50});
    CBoutonEssai& clDessus = Ajoute(clCadre, u"DESSUS", {30, 30, 70, 70});
    // Copied into a vector so that lists compare by pointer and order. bTous also takes in locked
    // elements, which false leaves out.
    const auto Liste = [&](bool bTous) {
        CElementSelection::CListeElements tab;
        clRacine().ListeElementsSousPoint({40, 40}, tab, bTous);
        return std::vector<CElementSelection*>(tab.begin(), tab.end());
    };
    using Tab = std::vector<CElementSelection*>;
    EXPECT_EQ(Liste(true), (Tab{&clDessus, &clDessous, &clCadre}));
    clDessous.bModifieEtat(ETAT_VERROUILLE, true);
    EXPECT_EQ(Liste(false), (Tab{&clDessus, &clCadre}));
    // Two bits are set at once. Being opaque doesn't shorten this list, unlike a hit test, and
    // clDessous is still locked but listed because of true.
    clCadre.bModifieEtat(ETAT_CONTENEUR_OPAQUE | ETAT_COMPOSITE, true);
    EXPECT_EQ(Liste(true), (Tab{&clCadre, &clDessus, &clDessous})) << "a composite stands in front of its children";
}

// ---- Groups and tracking --------------------------------------------------------------------------------------------

TEST_F(Elements, GroupRingJoinsAndParts)
{
    CBoutonEssai& clA = Ajoute(clRacine(), u"A", {0, 0, 10, 10});
    CBoutonEssai& clB = Ajoute(clRacine(), u"B", {0, 0, 10, 10});
    CBoutonEssai& clC = Ajoute(clRacine(), u"C", {0, 0, 10, 10});
    CElementSelection::CListeElements tab;
    // An element in no group can leave safely: the call gives back the element itself.
    EXPECT_EQ(clA.QuitteGroupe(), &clA);
    clA.FusionneGroupe(&clB);
    clB.FusionneGroupe(&clC);
    // Joining two members of one ring must neither split it nor list anyone twice, hence the count
    // of 3 below.
    clA.FusionneGroupe(&clC); // already in it
    clC.ListeGroupe(tab);
    EXPECT_EQ(tab.GetSize(), 3);
    EXPECT_TRUE(clA.bDansGroupe(&clC));
    // B was the link between A and C when the group was made; these two have to stay together
    // without it.
    clB.QuitteGroupe();
    EXPECT_FALSE(clB.bEstGroupe());
    EXPECT_TRUE(clA.bDansGroupe(&clC));
    EXPECT_FALSE(clA.bDansGroupe(&clB));
}

TEST_F(Elements, TrackingIsReportedUpToThoseThatFollowTheirParts)
{
    // Records each report as a pair of identifier and phase, in the order in which they arrive.
    class CSuivi : public ISuiviModifications
    {
    public:
        void Signale(const stIDENTIFIANTSUIVI& st, int nPhase) override { tab.push_back({st.dwIdentifiant, nPhase}); }
        std::vector<std::pair<DWORD, int>> tab;
    } clSuivi;
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& clBouton = Ajoute(clCadre, u"BTN", {0, 0, 10, 10});
    clBouton.stGetIdentifiantSuivi().dwIdentifiant = 7;
    clRacine().stGetIdentifiantSuivi().dwIdentifiant = 9;
    clRacine().bModifieEtat(ETAT_SUIVI_PARENT, true);
    clBouton.RapporteIdentifiantsSuivi(clSuivi, 2);
    // The button reports first with the phase that was passed, 2; the root follows with phase 0.
    // The frame between them lacks ETAT_SUIVI_PARENT and is passed over, but the climb goes on
    // beyond it.
    EXPECT_EQ(clSuivi.tab, (std::vector<std::pair<DWORD, int>>{{7, 2}, {9, 0}}));

    clCadre.InitialiseIdentifiantSuivi(3);
    EXPECT_EQ(clCadre.stGetIdentifiantSuivi().wSequence, 0);
    EXPECT_EQ(clCadre.stGetIdentifiantSuivi().w2, 3);
    // The copy is taken while w2 is 3. Releasing it with false puts it back over the 4 that was
    // written meanwhile.
    clCadre.hCopieIdentifiantSuivi();
    clCadre.stGetIdentifiantSuivi().w2 = 4;
    clCadre.LibereCopieSuivi(false);
    EXPECT_EQ(clCadre.stGetIdentifiantSuivi().w2, 3) << "the copy came back";
}

// ---- Arrays of selected elements ------------------------------------------------------------------------------------

class Selections : public Elements
{
protected:
    using Tab = std::vector<CElementSelection*>;
    static Tab Contenu(const CElementSelectionArrayEx& tab) { return {tab.begin(), tab.end()}; }
    static void Remplit(CElementSelectionArrayEx& tab, std::initializer_list<CElementSelection*> liste)
    {
        // Emptied first, so that the array holds just the given elements in the given order,
        // duplicates included.
        tab.RemoveAll();
        for (CElementSelection* pcl : liste) tab.Add(pcl);
    }
};

TEST_F(Selections, ExpandAndPrune)
{
    CCadreEssai& clOnglet = Ajoute<CCadreEssai>(clRacine(), u"ONGLET", {0, 0, 100, 100});
    CCadreEssai& clVolet1 = Ajoute<CCadreEssai>(clOnglet, u"V1", {0, 0, 100, 100});
    CCadreEssai& clVolet2 = Ajoute<CCadreEssai>(clOnglet, u"V2", {0, 0, 100, 100});
    CBoutonEssai& clBouton1 = Ajoute(clVolet1, u"b1", {10, 10, 20, 20});
    CBoutonEssai& clBouton2 = Ajoute(clVolet2, u"A2", {50, 50, 70, 70});
    CElementSelectionArrayEx tab;

    Remplit(tab, {&clOnglet});
    tab.AjouteDescendants();
    // Depth first: the button of the first pane comes before the second pane.
    EXPECT_EQ(Contenu(tab), (Tab{&clOnglet, &clVolet1, &clBouton1, &clVolet2, &clBouton2}));
    tab.SupprimeDescendants();
    EXPECT_EQ(Contenu(tab), (Tab{&clOnglet}));

    Remplit(tab, {&clBouton1, &clBouton2, &clBouton1, &clOnglet, &clBouton2});
    // The first occurrence of each element stays where it is, so the order of b1, A2 and ONGLET is
    // kept.
    tab.SupprimeDoublons();
    EXPECT_EQ(Contenu(tab), (Tab{&clBouton1, &clBouton2, &clOnglet}));
    // Keeps those for which the callback answers yes when given 4, here the buttons; the frame
    // goes.
    tab.FiltreTableauPtr(CElementSelectionArrayEx::bEstDeType, 4);
    EXPECT_EQ(Contenu(tab), (Tab{&clBouton1, &clBouton2}));
    EXPECT_EQ(tab.GetRectEnglobant(), (RECT{10, 10, 70, 70}));
    EXPECT_EQ(CElementSelectionArrayEx().GetRectEnglobant(), RECT{});
    EXPECT_GT(CElementSelectionArrayEx::nCompareNom(&clBouton1, &clBouton2), 0);

    Remplit(tab, {&clOnglet});
    tab.AjouteElementsLies();
    EXPECT_EQ(tab.GetSize(), 1) << "children stored with their container move with it";
    // Now the children have to be listed themselves. V1 is a part, so its button is added in its
    // place; V2 still stores its own children, so A2 isn't added.
    clVolet1.m_bEnfants = clOnglet.m_bEnfants = false;
    clVolet1.bModifieEtat(ETAT_SOUSELEMENT, true);
    tab.AjouteElementsLies();
    EXPECT_EQ(Contenu(tab), (Tab{&clOnglet, &clBouton1, &clVolet2}));

    clOnglet.bModifieEtat(ETAT_GROUPANT, true);
    tab.SupprimeContenusGroupants();
    EXPECT_EQ(Contenu(tab), (Tab{&clOnglet}));
}

// ---- Layers ---------------------------------------------------------------------------------------------------------

TEST_F(Elements, LayerIsStoredWithItsMembers)
{
    CCadreEssai& clCadre = Ajoute<CCadreEssai>(clRacine(), u"CADRE", {0, 0, 100, 100});
    CBoutonEssai& clA = Ajoute(clCadre, u"A", {0, 0, 10, 10});
    CBoutonEssai& clB = Ajoute(clRacine(), u"B", {0, 0, 10, 10});
    // Outlives the inner block, since the layer is read back after the one that wrote it has been
    // destroyed.
    OnStack<CKXBuffer> clBuffer;
    {
        CElementCalque clCalque;
        clCalque.FixeNom(u"GAB");
        clCalque.AjouteEnfant(&clA, -1);
        // Position 0 puts B in front of A. B is the one renamed later, so reading must get past an
        // unknown first entry and still find A behind it.
        clCalque.AjouteEnfant(&clB, 0);
        EXPECT_TRUE(clCalque.bEcritCalque(clBuffer, nullptr, 0));
    }
    EXPECT_FALSE(clA.bACalque()) << "the layer is gone";

    clB.FixeNom(u"Autre");
    clBuffer.Deplace(0);
    CElementCalque clLu;
    ASSERT_TRUE(clLu.bLitCalque(clBuffer, clRacine()));
    EXPECT_EQ(clLu.sGetNom(), u"GAB");
    ASSERT_EQ(clLu.nGetNbEnfants(), 1) << "what has another name now is passed over";
    EXPECT_EQ(clLu.pGetEnfant(0), &clA);
}
