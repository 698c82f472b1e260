// Tab controls with their panes, over the real live objects.

#include "base_vivants.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/multi_pane_controls.h"
#include "elements/containers/panels/pane_elements.h"
#include "elements/containers/panels/tab_control_element.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/style_places.h"

namespace {
class Onglets : public Elements
{
protected:
    // With panes "Volet 1" and "Volet 2".
    CEChampOnglet& clOnglet()
    {
        auto& cl = Ajoute<CEChampOnglet>(clRacine(), u"ONG", {100, 50, 400, 250});
        cl.CreeVoletsDefaut(0);
        // Pane numbers count from 1 here and in PROP_VALEUR, while pGetVolet counts from 0: this
        // shows pGetVolet(0).
        cl.SelectionneVolet(1);
        return cl;
    }
};

// "A|B|C", and whether the live panes are in the same order.
CXYString sVolets(const CEChampAvecVolet& cl)
{
    CXYString sTout;
    for (int i = 0; i < cl.nGetNbEnfants(); ++i) {
        // Compares the objects and not their captions, so equal texts can't hide a wrong order.
        // Only as many live panes as there are elements are looked at, which lets a dynamic tab
        // have one more.
        EXPECT_EQ(cl.pGetVolet(i)->pGetObjetAssocie(), cl.pGetChampVivant()->pGet(eListeVivante::VOLETS, i));
        if (i) sTout.nAjoute(u"|");
        sTout += cl.pGetVolet(i)->sLitProp(PROP_LIBELLE);
    }
    return sTout;
}

// In the middle of a header, or of a button beside them.
POINT ptZone(const CEChampOnglet& cl, int nZone, int nIndice)
{
    RECT rc;
    EXPECT_TRUE(cl.pGetChampVivant()->bGetRectZone(nZone, nIndice, rc));
    const POINT pt = cl.GetPosition();
    // Zones are relative to the control and clicks are not, hence the added position: for a
    // control at x = 100, a zone from 0 to 80 gives 140.
    return {pt.x + (rc.left + rc.right) / 2, pt.y + (rc.top + rc.bottom) / 2};
}

bool bClique(CEChampOnglet& cl, POINT pt)
{
    std::unique_ptr<CFoncUtil> pclModif;
    // True means that the control used the click itself. A command handed back through pclModif is
    // dropped with the local pointer.
    return cl.bGereClicInterne(nullptr, pt, 0, 100, true, pclModif);
}

std::vector<const CElementSelection*> tabMontres(const CElementSelection& cl)
{
    std::vector<const CElementSelection*> tab;
    // Holds the place of the walk between calls, so each pass needs a new one. The null that ends
    // the walk isn't added to the list.
    stPOSITIONPARCOURS stPosition;
    while (const CElementSelection* pcl = cl.pEnfantSuivant(stPosition)) tab.push_back(pcl);
    return tab;
}
using tMONTRES = std::vector<const CElementSelection*>;
} // namespace

TEST_F(Onglets, PanesFollowTheirLiveOnes)
{
    CEChampOnglet& cl = clOnglet();
    EXPECT_EQ(sVolets(cl), u"Volet 1|Volet 2");
    cl.pInsereVolet(1)->bEcritProp(PROP_LIBELLE, u"B");
    // Index 9 is past the end and appends, whereas 1 above puts the new pane before the second
    // one.
    cl.pInsereVolet(9)->bEcritProp(PROP_LIBELLE, u"D");
    EXPECT_EQ(sVolets(cl), u"Volet 1|B|Volet 2|D");
    // Moving and removing both return the index that the pane had before: 3 here, 1 for the
    // removal below.
    EXPECT_EQ(cl.DeplaceEnfant(cl.pGetVolet(3), 0), 3);
    EXPECT_EQ(sVolets(cl), u"D|Volet 1|B|Volet 2");
    // A pane taken out belongs to the caller. This pointer frees it at the end of the test, when
    // the control no longer holds it.
    const std::unique_ptr<CEBase> pclRetire(cl.pGetVolet(1));
    EXPECT_EQ(cl.RetireEnfant(pclRetire.get()), 1);
    EXPECT_EQ(sVolets(cl), u"D|B|Volet 2");
    EXPECT_EQ(cl.pGetChampVivant()->nNb(eListeVivante::VOLETS), 3);
}

TEST_F(Onglets, WhatIsOnThePaneShownIsSeen)
{
    CEChampOnglet& cl = clOnglet();
    // Both buttons have the same rectangle, so the one found at {130, 110} depends on nothing but
    // the pane shown.
    auto& cl1 = Ajoute(*cl.pGetVolet(0), u"UN", {120, 100, 180, 124});
    auto& cl2 = Ajoute(*cl.pGetVolet(1), u"DEUX", {120, 100, 180, 124});
    EXPECT_EQ(cl2.GetRect(), (RECT{120, 100, 180, 124}));
    // The pane itself has no part in the full name, and its children use the coordinates of the
    // window, not their own within the pane.
    EXPECT_EQ(cl2.NomComplet(), u"FEN.ONG.DEUX");
    EXPECT_EQ(cl.pGetVolet(1)->GetRect(), cl.GetRect());
    EXPECT_EQ(clRacine().pElementSousPoint({130, 110}, 0), &cl1);

    // A click on a header shows its pane; on that of the pane shown, it is for the control.
    const POINT ptEntete = ptZone(cl, ZONE_VOLET, 1);
    EXPECT_NE(cl.nGetCurseur(ptEntete), 0);
    EXPECT_TRUE(bClique(cl, ptEntete));
    EXPECT_EQ(clRacine().pElementSousPoint({130, 110}, 0), &cl2);
    EXPECT_FALSE(bClique(cl, ptEntete));
    EXPECT_FALSE(bClique(cl, {130, 110}));

    // Without a current pane the initial one is shown, but takes nothing new.
    cl.SelectionneVolet(0);
    cl.bEcritPropBase(PROP_VALEURINITIALE, CAny(1));
    EXPECT_EQ(tabMontres(cl), (tMONTRES{&cl1}));
    EXPECT_FALSE(cl.pGetVoletCourant());

    // On several panes, and on one plane of the window only.
    cl.SelectionneVolet(2);
    // The list counts from 1, so the button now shows on the second pane as well. The pane's own
    // children come first in the walk, then the associated ones.
    cl1.bEcritProp(PROP_VOLETSASSOCIES, u"1, 2");
    EXPECT_EQ(tabMontres(cl), (tMONTRES{&cl2, &cl1}));
    // The window shows plane 1, so the button on plane 2 drops out, while the other one, given no
    // plane, stays.
    cl1.bEcritProp(PROP_PLAN, 2);
    clRacine().bEcritProp(PROP_PLAN, 1);
    EXPECT_EQ(tabMontres(cl), (tMONTRES{&cl2}));
}

TEST_F(Onglets, AnchoredControlsFollowThePanes)
{
    CEChampOnglet& cl = clOnglet();
    cl.InitialiseNouvelElement(); // grows with the window
    auto& clBouton = Ajoute(*cl.pGetVolet(1), u"B", {300, 200, 360, 224});
    clBouton.bEcritProp(PROP_AUTOEXTENSION, 4);
    clBouton.bEcritProp(PROP_TAUXANCRAGEDROITE, 1000);
    const SIZE taille = clRacine().GetTailleFenetre();
    clRacine().ModifieTaille({taille.cx + 50, taille.cy + 20}, true);
    EXPECT_EQ(cl.GetRect(), (RECT{100, 50, 450, 270}));
    // The button moves by the 50 added to the width and keeps its size, 300 to 350 and 360 to 410;
    // the 20 of height don't touch it. The control above grows by both instead.
    EXPECT_EQ(clBouton.GetRect(), (RECT{350, 200, 410, 224}));
}

TEST_F(Onglets, HeadersThatDontFitAreReachedByButtons)
{
    CEChampOnglet& cl = clOnglet();
    // Ten panes in a control 300 wide: their headers don't fit, which is what brings up the two
    // buttons.
    for (int i = 0; i < 8; ++i) cl.pInsereVolet(0)->bEcritProp(PROP_LIBELLE, u"A rather long caption");
    // The buttons have no index of their own, hence -1.
    EXPECT_TRUE(bClique(cl, ptZone(cl, ZONE_VOLETSUIVANT, -1)));
    EXPECT_EQ(cl.nLitProp(PROP_VALEUR), 2);
    EXPECT_TRUE(bClique(cl, ptZone(cl, ZONE_VOLETPRECEDENT, -1)));
    EXPECT_FALSE(bClique(cl, ptZone(cl, ZONE_VOLETPRECEDENT, -1))) << "there is none before the first";
    EXPECT_EQ(cl.nLitProp(PROP_VALEUR), 1);
}

TEST_F(Onglets, DraggedFramesChangeTheHeaders)
{
    CEChampOnglet& cl = clOnglet();
    cl.pInsereVolet(2);
    cl.bEcritProp(PROP_ATTNBVOLETLIGNE, 1); // three rows
    IObjetVivant& clVivant = *cl.pGetChampVivant();
    clVivant.FixeReglage(REGLAGE_HAUTEURVOLET, 20);
    // Three rows of 20 and 2 more pixels below the top edge at 50: 50 + 60 + 2 = 112.
    EXPECT_EQ(cl.GetRectInterne(), (RECT{100, 112, 400, 250}));
    // The same sum backwards: 142 - 50 - 2 leaves 90 for three rows, so 30 each. Dragging back to
    // 112 must give exactly 20 again, without drift.
    cl.ModifieRectInterne({100, 142, 400, 250});
    EXPECT_EQ(clVivant.nReglage(REGLAGE_HAUTEURVOLET), 30);
    cl.ModifieRectInterne({100, 112, 400, 250});
    EXPECT_EQ(clVivant.nReglage(REGLAGE_HAUTEURVOLET), 20);

    // On a device with small points, the same room holds headers of half the height.
    cl.bEcritProp(PROP_ATTNBVOLETLIGNE, 0);
    clVivant.FixeReglage(REGLAGE_POURCENTAGE, 200);
    // A single row now has 92 - 50 - 2 = 40 pixels, and at 200 percent that is a height of 20.
    cl.ModifieRectInterne({100, 92, 400, 250});
    EXPECT_EQ(clVivant.nReglage(REGLAGE_HAUTEURVOLET), 20);
    EXPECT_EQ(cl.GetRectInterne().top, 92);

    // The 42 pixels taken by the headers come off another edge each time: bottom 250 to 208, left
    // 100 to 142, right 400 to 358.
    for (const auto& [nCote, rc] : {std::pair{1, RECT{100, 50, 400, 208}}, std::pair{2, RECT{142, 50, 400, 250}},
                                    std::pair{3, RECT{100, 50, 358, 250}}})
    {
        cl.bEcritProp(PROP_ATTPOSVOLET, nCote);
        EXPECT_EQ(cl.GetRectInterne(), rc) << nCote;
    }
    cl.bEcritProp(PROP_ATTMODEBOUTONONGLET, 2);
    EXPECT_EQ(cl.GetRectInterne(), cl.GetRect()) << "no headers";
}

TEST_F(Onglets, DynamicTabEndsWithWhatTheProgramAdds)
{
    clRacine().AjouteAgencement(1, false);
    CEChampOnglet& cl = clOnglet();
    const IObjetVivant& clVivant = *cl.pGetChampVivant();
    cl.bEcritProp(PROP_LIBELLESINOUVEAU, u"Nouveau");
    cl.bEcritProp(PROP_ONGLETDYNAMIQUE, 1);
    // The mode adds a live pane that has no element, so the live count is one above the number of
    // children. Code that pairs the two by index must stop at the children.
    ASSERT_EQ(clVivant.nNb(eListeVivante::VOLETS), 3);
    EXPECT_EQ(cl.nGetNbEnfants(), 2);
    CAny clLibelle;
    clVivant.pGet(eListeVivante::VOLETS, 2)->bLitPropriete(PROP_LIBELLE, clLibelle);
    CXYString sLibelle = clLibelle.sVersTexte();
    EXPECT_EQ(sLibelle, u"Nouveau (dynamique)");
    // Number 3 is that extra pane; with no element behind it, it can't become the current one and
    // the value reads 1.
    cl.SelectionneVolet(3);
    EXPECT_EQ(cl.nLitProp(PROP_VALEUR), 1);
    // The new pane goes in before the extra one, which moves from live index 2 to 3 and so stays
    // last.
    cl.pInsereVolet(2)->bEcritProp(PROP_LIBELLE, u"C");
    EXPECT_EQ(sVolets(cl), u"Volet 1|Volet 2|C");
    EXPECT_EQ(clVivant.pGet(eListeVivante::VOLETS, 3)->sGetNom(), u"(MDI)");
    EXPECT_EQ(cl.nNbVoletsMin(), 0);
    cl.bEcritProp(PROP_ONGLETDYNAMIQUE, 0);
    // Three elements and three live panes: the extra one went with the mode.
    EXPECT_EQ(clVivant.nNb(eListeVivante::VOLETS), 3);
}

TEST_F(Onglets, NoImageStaysNoImage)
{
    CEChampOnglet& cl = clOnglet();
    cl.bEcritProp(PROP_ATTIMAGESTYLECADRE11, u"*AUCUNE*");
    EXPECT_EQ(cl.sLitProp(PROP_ATTIMAGESTYLECADRE11), u"");
    // "*AUCUNE*" reads back as an empty text, so writing back what was read must not wipe the
    // mark. The attribute below still holds it.
    cl.bEcritProp(PROP_ATTIMAGESTYLECADRE11, u"");
    CAny clImage;
    EXPECT_TRUE(cl.pGetObjetChamp()->bLitAttribut(PARTIE_NOUVEAUFERMER, ATTRIBUT_IMAGEFERMER, 0, clImage));
    EXPECT_TRUE(clImage.bEgal(CAny(u"*AUCUNE*")));
    cl.bEcritProp(PROP_ATTIMAGESTYLECADRE1, u"cadre.png");
    EXPECT_EQ(CTReference<ICadre>::Adopte(cl.pGetObjetChamp()->pGetCadreInterne())->sGetImage(), u"cadre.png");
}

TEST_F(Onglets, TabsTravelWithWhatTheyHold)
{
    clRacine().AjouteAgencement(1, false);
    CEChampOnglet& cl = clOnglet();
    // Any type that the factory makes.
    CEBase* pclSaisie = CreeEChampSelonType(2, cl.pGetVolet(1), nullptr, false);
    pclSaisie->FixeNom(u"SAI");
    pclSaisie->ModifieRect({150, 120, 250, 144});
    cl.pGetVolet(1)->AjouteEnfant(pclSaisie, -1);
    pclSaisie->FixeIdentifiantUnique(77);
    cl.SelectionneVolet(2);

    CGroupeEssai clGroupe;
    CXError clErreur;
    // The result is the index of the new entry in clGroupe.tab, used as such further down; a
    // negative one means failure.
    const int nEntree = cl.nDeclareElement(clGroupe, false, false, nullptr, nullptr);
    ASSERT_GE(nEntree, 0);
    CEChampOnglet clColle(&clRacine());
    // Returns the entry that was read, or -1 on failure. The control it fills was made without
    // panes; panes, children, identifiers and the selected pane all come from the data.
    EXPECT_EQ(clColle.nRelitElementDeclare(clGroupe, nEntree, clErreur), nEntree);
    EXPECT_EQ(sVolets(clColle), u"Volet 1|Volet 2");
    EXPECT_EQ(clColle.nLitProp(PROP_VALEUR), 2);
    ASSERT_EQ(clColle.pGetVolet(1)->nGetNbEnfants(), 1);
    const CEBase& clDedans = *clColle.pGetVolet(1)->pGetEnfantBase(0);
    EXPECT_EQ(clDedans.sGetNom(), u"SAI");
    EXPECT_EQ(clDedans.qwGetIdentifiantUnique(), 77u);

    // Cut short, or with a pane that doesn't exist.
    CSimpleBuffer& clDonnees = clGroupe.tab[static_cast<std::size_t>(nEntree)].tabDonnees[DONNEEGROUPE_ELEMENT];
    constexpr DWORD FIN = 8; // number of the pane, empty block
    // Changes the stored pane number to 9, with only two panes there. That isn't an error: the
    // reading succeeds and the first pane is shown.
    clDonnees.pGetDonnees()[clDonnees.nGetTaille() - FIN] = 9;
    EXPECT_EQ(clColle.nRelitElementDeclare(clGroupe, nEntree, clErreur), nEntree);
    EXPECT_EQ(clColle.nLitProp(PROP_VALEUR), 1);
    // Copies from a temporary, since the source would otherwise be the very buffer being replaced.
    // The cut takes the last 8 bytes and one more, so the data ends within what comes before the
    // pane number.
    clDonnees.Copie(CSimpleBuffer(clDonnees).pGetDonnees(), clDonnees.nGetTaille() - FIN - 1);
    EXPECT_EQ(clColle.nRelitElementDeclare(clGroupe, nEntree, clErreur), -1);
}

TEST_F(Onglets, LooksArePassedOn)
{
    CEChampOnglet clSource(nullptr), cl(nullptr);
    clSource.bEcritProp(PROP_ATTPOSVOLET, 2);
    clSource.bEcritProp(PROP_ATTVOLETPROPOR, 1);
    OnStack<CKXBuffer> clDonnees;
    clSource.bEcritDonneesChamp(clDonnees, {});
    // The reading that keeps sizes has to come first: both fill the same control, and once the
    // proportions were set to 1 the first case could no longer show that they are left out.
    for (const auto& [dwOptions, nProportions] : {std::pair{CEChamp::LECTURE_GARDETAILLE, 0}, std::pair{DWORD{0}, 1}}) {
        clDonnees.Deplace(0);
        EXPECT_EQ(cl.nLitDonneesChamp(clDonnees, {}, {}, dwOptions), CEChamp::LECTURE_OK);
        // Whatever the options leave out is still read past, so the buffer ends at the same place
        // in both cases.
        EXPECT_EQ(clDonnees.nGetReste(), 0u);
        EXPECT_EQ(cl.nGetPositionVolets(), 2);
        EXPECT_EQ(cl.nLitProp(PROP_ATTVOLETPROPOR), nProportions);
    }
}

TEST_F(Onglets, ControlsRememberTheirPanes)
{
    CEChampOnglet& cl = clOnglet();
    cl.pInsereVolet(2);
    auto& clBouton = Ajoute(*cl.pGetVolet(1), u"B", {120, 100, 180, 124});
    CDecodeurPropVolet clVolets;
    clVolets.Decode(clBouton);
    // A control with no list of panes counts as being on the one that holds it, here number 2.
    EXPECT_EQ(clVolets.clEncode(clBouton).nVersEntier(), 2) << "its own";
    clVolets.AjouteVoletDe(cl.pGetVolet(2));
    clVolets.AjouteVoletDe(cl.pGetVolet(0));
    clVolets.AjouteIndice(0);
    clVolets.AjouteIndice(7);
    clVolets.EcritPropriete(clBouton);
    // Index 0 was added twice and 7 doesn't exist, so neither leaves a trace. Its own pane leads,
    // and the others follow in rising order although 3 was added before 1.
    EXPECT_EQ(clBouton.sLitProp(PROP_VOLETSASSOCIES), u"2,1,3");

    CDecodeurPropVolet clLus;
    clLus.Decode(clBouton);
    EXPECT_TRUE(clLus.bEgal(clVolets));
    cl.DeplaceEnfant(cl.pGetVolet(2), 0);
    // Follows the panes and not their old numbers: after the move 1 is 2, 2 is 3 and 3 is 1. The
    // button's own pane, now 3, still comes first in the text.
    EXPECT_TRUE(clLus.bRenumerote());
    clLus.EcritPropriete(clBouton);
    EXPECT_EQ(clBouton.sLitProp(PROP_VOLETSASSOCIES), u"3,1,2");
    EXPECT_TRUE(clLus.bContientVoletDe(clBouton));
    EXPECT_TRUE(clLus.SupprimeIndice(0));
    EXPECT_EQ(clLus.nGetNb(), 2);
}
