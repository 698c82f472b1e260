// Loopers, multi-line zones, hierarchical tables and spreadsheets, and the lists of their parts.

#include "base/drawing/nested_rectangles.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/tables/break_binding_dialog.h"
#include "dialogs/tables/breaks_dialog.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/transfer/clipboard_copy.h"
#include "elements/base/caption_width.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/selector_base.h"
#include "elements/looks/composite_frame.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/drawing_order_command.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/frame_sizes.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/resizing_selection.h"
#include "modifications/parts/multi_line_zone.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/selector_options.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/breaks.h"
#include "modifications/tables/columns.h"
#include "modifications/tables/looper_attributes.h"
#include "modifications/tables/table_columns.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "tests/modifications/fenetre_collee.h"
#include "tests/modifications/fichier_essai.h"
#include "tests/support/pictures.h"

// A fixture for controls that hold parts. Controls are made through clCree, their parts are
// replaced through bListe, and VerifieGeste wraps whatever must be a single undo step. Expected
// coordinates are worked out from the rectangles given to clCree.
class CZones : public CFenetreCollee
{
protected:
    // Stands in a list of parts for one that does not exist yet; other entries carry the index
    // that an existing part has before the change.
    static constexpr int NOUVEAU = CFoncListeParties::NOUVEAU;
    using CNoms = std::vector<std::u16string>;

    // The rectangle is in window coordinates even when a parent is given: a button made at {30,
    // 27} in a looper at {20, 20} has the position (30, 27). The result is a reference, so a
    // failure is reported with EXPECT, as ASSERT can only leave a function that returns nothing.
    CEBase& clCree(int nType, const char16_t* pszNom, const RECT& rc, CEBase* pclParent = nullptr, int nSousType = -1)
    {
        const stCREATIONCHAMP st{nType, nSousType, rc.GetTaille(), GENRE_SIMPLE};
        auto pclAjout = std::make_unique<CAjouteChamp>(st, pclParent, POINT{rc.left, rc.top}, false);
        // The reference is taken before the pointer is moved away, because the new element is
        // asked of the command after it has run. It holds only as long as the receiver keeps the
        // command.
        const CAjouteChamp& clAjout = *pclAjout;
        pclAjout->FixeNom(pszNom);
        EXPECT_TRUE(bVerifie(std::move(pclAjout), false)) << nType;
        return *clAjout.pGetElement();
    }
    // The looper is 300 by 200 with its corner at (20, 20); the numbers expected for rows and
    // columns depend on that.
    CEChampZoneRepete& clCreeZone(int nSousType = -1)
    {
        return *pCastCEChampZoneRepete(&clCree(30, u"ZR_A", {20, 20, 320, 220}, nullptr, nSousType));
    }
    // The wanted parts are given in their new order, the removed ones by their old index.
    // DESCRIPTION cannot be deduced from a braced list, so such calls name it, and then need extra
    // parentheses inside ASSERT_TRUE because a macro splits its arguments at the comma.
    template <class FONC, class DESCRIPTION, class CHAMP>
    bool bListe(CHAMP& clChamp, std::vector<DESCRIPTION> tabVoulus, std::vector<int> tabSupprimes = {})
    {
        return bVerifie(std::make_unique<FONC>(clChamp, std::move(tabVoulus), tabSupprimes));
    }
    // Gives the direct children in their stored order, so a comparison checks order and names at
    // once.
    static CNoms tabNoms(const CEBase& clParent)
    {
        CNoms tab;
        for (int i = 0; i < clParent.nGetNbEnfants(); ++i)
            tab.push_back(clParent.pGetEnfant(i)->sGetNomChemin().sGetChaine());
        return tab;
    }
    // What the user does is one step, and comes back exactly.
    void VerifieGeste(const std::function<void()>& fGeste)
    {
        const CEtat tabAvant = tabEtat();
        const int nAvant = nEntrees();
        fGeste();
        // Leaves before the undo below, which would take back an earlier step if the gesture had
        // made no entry.
        ASSERT_EQ(nEntrees(), nAvant + 1);
        const CEtat tabApres = tabEtat();
        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone");
        // The gesture stays in effect afterwards, so callers go on from its result and must undo
        // it themselves if they need the earlier state.
        m_pclDoc->Refait(1);
        Compare(tabApres, "redone");
    }
    void TireBord(const RECT& rc, int dy, int nPrise = -1) // the handle lies inside, or outside
    {
        // The pull is straight down or up at half the width, so only the height is asked to
        // change.
        const int x = (rc.left + rc.right) / 2;
        VerifieGeste([&] { Glisse(ptVue(x, rc.bottom + nPrise), ptVue(x, rc.bottom + nPrise + dy)); });
    }
    // The copy is made from the stored form.
    CEBase& clCopie(CEBase& clElement, POINT pt)
    {
        Selectionne({&clElement});
        Commande(ID_EDIT_COPY);
        EXPECT_TRUE(bVerifie(pclColle(pt), false));
        // What was pasted is taken to be the last child of the window, so nothing may be added
        // between the paste and this line.
        return *clFenetre().pGetEnfantBase(clFenetre().nGetNbEnfants() - 1);
    }
};

// ---- Looper ---------------------------------------------------------------------------------------------------------

TEST_F(CZones, TheSelectionBecomesTheRowOfALooperAndIsRepeated)
{
    constexpr UINT ZONE_AVEC_SELECTION = 34569;
    CEBase& clNom = clCree(2, u"SAI_Nom", {40, 40, 240, 64});
    CEBase& clOk = clCree(4, u"BTN_Ok", {250, 40, 330, 64});
    const RECT rcOk = clOk.GetRect();
    Selectionne({&clNom, &clOk});
    VerifieGeste([&] { Commande(ZONE_AVEC_SELECTION); });
    CEChampZoneRepete* pclZone = pCastCEChampZoneRepete(clOk.pGetParentBase());
    ASSERT_TRUE(pclZone);
    // The button changes its parent but not its place in the window.
    EXPECT_EQ(clOk.GetRect(), rcOk);
    // The two controls span {40, 40, 330, 64}, and the row leaves 6 pixels on each side of that.
    // It is 36 high, and the next row begins 37 further down.
    EXPECT_EQ(pclZone->GetRectInterne(), (RECT{34, 34, 336, 70}));
    EXPECT_EQ((pclZone->GetTaille().cy - 2) % 37, 0) << "whole rows";
    Photographie("zone_repetee.png");

    // x = 256 lies inside the button, which begins at 250; x = 244 lies in the gap after the
    // field, which ends at 240, and so shows the row itself.
    const COLORREF clBouton = clPoint(ptVue(256, 46));
    EXPECT_EQ(clPoint(ptVue(256, 46 + 37)), clBouton);
    EXPECT_NE(clPoint(ptVue(244, 46 + 37)), clBouton) << "only every second row is as white as a button";
    // Three rows down is an odd row again, with the same background as the first repeated one.
    const COLORREF clFond = clPoint(ptVue(244, 46 + 3 * 37));
    // The button now begins at 255, so x = 253, which it covered before, must show the background
    // in the repeated row too.
    ASSERT_TRUE(bExecute(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clOk}, 5, 0, DEPLACE_GARDEPARENT)));
    EXPECT_EQ(clPoint(ptVue(253, 46 + 3 * 37)), clFond) << "every row is drawn again";

    // Takes back the move and the looper, so both controls are free again with their first
    // positions.
    m_pclDoc->Annule(2);
    Selectionne({&clNom, &clOk});
    // The rectangle in the script has no say here: the row comes out as it did from the command,
    // fitted to the selection.
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(30,Rect(0,0,300,200),,-4)")));
    EXPECT_EQ(clOk.pGetParentBase()->GetRectInterne(), (RECT{34, 34, 336, 70}));

    // It follows the window as they did.
    for (const auto& [nNom, nOk, nZone] : {std::array{ANCRAGE_LARGEUR, 0, ANCRAGE_LARGEUR},
                                           {0, ANCRAGE_DROITE | ANCRAGE_BAS, ANCRAGE_LARGEUR | ANCRAGE_HAUTEUR},
                                           {ANCRAGE_DROITE, ANCRAGE_DROITE, ANCRAGE_DROITE},
                                           {0, 0, 0}})
    {
        // Takes back the looper made last, at first the one from the script above. The selection
        // is not made anew, so the two controls must still be selected when the next looper is
        // added.
        m_pclDoc->Annule(1);
        clNom.bEcritProp(PROP_AUTOEXTENSION, nNom);
        clOk.bEcritProp(PROP_AUTOEXTENSION, nOk);
        ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(30,Rect(0,0,300,200),,-4)")));
        // When just one control follows the right or bottom edge, the looper stretches that way;
        // when both follow the right edge, it moves as a whole; when neither is anchored, it is
        // not anchored either.
        EXPECT_EQ(clOk.pGetParentBase()->nLitProp(PROP_AUTOEXTENSION), nZone);
    }
}

TEST_F(CZones, TheRowIsDraggedAndStaysLargeEnoughForItsControls)
{
    CEChampZoneRepete& clZone = clCreeZone();
    CEBase& clBouton = clCree(4, u"BTN_A", {30, 27, 110, 51}, &clZone);
    Selectionne({&clZone});
    TireBord(clZone.GetRectInterne(), 32);
    // A pull of 32 gives about 80, so the row was about 48 high before; the comparison allows 4
    // pixels either way.
    EXPECT_NEAR(clZone.nLitProp(PROP_HAUTEURLIGNE), 80, 4);
    // Going 70 up from about 80 would cut through the button, so the row stops 6 pixels below the
    // button's bottom at 51.
    TireBord(clZone.GetRectInterne(), -70);
    EXPECT_EQ(clZone.GetRectInterne().bottom, 51 + 6);
    EXPECT_TRUE(bVerifie(pCreeModifPropChamp(clBouton, PROP_AUTOEXTENSION, CAny(ANCRAGE_BAS), 0)));
    // Growing the row to 90 moves the bottom-anchored button down with it, which is why the gap of
    // 6 is compared with the button's new rectangle.
    EXPECT_TRUE(bVerifie(pCreeChangeTailleInterne(clZone, {0, 0, 300, 90})));
    EXPECT_EQ(clZone.GetRectInterne().bottom, clBouton.GetRect().bottom + 6) << "what is anchored follows";
    // With rows running down, the width stays that of the looper: 500 is asked for and 300
    // remains.
    EXPECT_TRUE(bVerifie(pCreeChangeTailleInterne(clZone, {0, 0, 500, 60})));
    EXPECT_EQ(clZone.nLitProp(PROP_ATTLARGEURCOL), 300);

    clZone.bEcritProp(PROP_VERTICAL, 0);
    EXPECT_EQ(clZone.pGetTrackerLigne()->dwGetOptions() & TRACKER_POIGNEES, 0x200u);
    // Now the other direction is bound: a height of 500 is asked for and the looper's own 200
    // remains.
    EXPECT_TRUE(bVerifie(pCreeChangeTailleInterne(clZone, {0, 0, 120, 500})));
    EXPECT_EQ(clZone.nLitProp(PROP_HAUTEURLIGNE), 200);
    Photographie("zone_horizontale.png");
    clZone.bEcritProp(PROP_ATTMODEAFFICHAGEZR, 1);
    // This display mode offers three handle flags where the plain horizontal looper had one.
    EXPECT_EQ(clZone.pGetTrackerLigne()->dwGetOptions() & TRACKER_POIGNEES, 0x640u);
}

TEST_F(CZones, AMemberOfAnArrayLandsWhereItIsDropped)
{
    CEBase &clUn = clCree(2, u"SAI_A", {400, 20, 600, 44}), &clDeux = clCree(2, u"SAI_B", {400, 60, 600, 84});
    // SAI_B becomes a member of an array together with SAI_A, and a drag must still move it by the
    // distance of the mouse.
    ASSERT_TRUE(bVerifie(std::make_unique<CModifChampIndice>(clDeux, true, &clUn)));
    Selectionne({&clDeux});
    const POINT pt = ptMilieu(clDeux);
    Glisse(pt, {pt.x, pt.y + 200});
    // The top was 60 and the drag goes 200 down; the place of the other member has no influence.
    EXPECT_EQ(clDeux.GetRect().top, 260);
}

TEST_F(CZones, ControlsThatAreDraggedOrDroppedOntoARowOrALineGoIntoIt)
{
    CEChampZoneRepete& clZone = clCreeZone();
    auto& clLignes = *pCastCEChampZoneMultiligne(&clCree(97, u"ZM_A", {20, 240, 320, 288}));
    // The zone starts with one line, so the added one is child 1, the second target below.
    // Dropping there shows that the line under the mouse is found, not simply the first.
    clLignes.AjouteLignes(1);
    CEBase& clBouton = clCree(4, u"BTN_A", {400, 20, 480, 44});
    constexpr UINT BOUTON_DU_SELECTEUR = 32839;
    for (CEBase* pclCible : {static_cast<CEBase*>(&clZone), clLignes.pGetEnfantBase(1)}) {
        const POINT pt = pclCible->GetPosition();
        Selectionne({&clBouton});
        // The drop point is counted from the target's own corner, so the same offsets serve the
        // row and the line.
        VerifieGeste([&] { Glisse(ptMilieu(clBouton), ptVue(pt.x + 100, pt.y + 24)); });
        EXPECT_EQ(clBouton.pGetParentBase(), pclCible);

        POINT ptEcran = ptVue(pt.x + 200, pt.y + 24);
        m_pclVue->ClientToScreen(&ptEcran);
        // The answer to the drag must be ready before the command starts it, and it takes screen
        // coordinates, hence the conversion just above.
        bureau::RepondGlisser(DROPEFFECT_COPY, ptEcran);
        VerifieGeste([&] { Commande(BOUTON_DU_SELECTEUR); });
        // The button dragged in before and the control just dropped.
        EXPECT_EQ(pclCible->nGetNbEnfants(), 2);
        // A click inside the container must reach the button and not select the container around
        // it.
        Clique(ptMilieu(clBouton));
        EXPECT_EQ(tabSelection(), CListeElementsBase{&clBouton});
        // Takes back the drop and the drag, so the button lies free in the window for the next
        // target.
        m_pclDoc->Annule(2);
    }
    EXPECT_FALSE(clZone.bAccepteEnfantType(126));

    // All rows show what the first one holds.
    auto& clTable = dynamic_cast<CEChampTableBase&>(clCree(9, u"TABLE_A", {340, 240, 640, 420}));
    clTable.bEcritProp(PROP_ATTHAUTEURLIGNESANSMARGE, 40);
    // A column of this content can hold controls, so it serves as a target in the same way as the
    // looper's row.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncColonneInsere>(clTable, 0, CONTENU_SUPERCHAMP), false));
    for (CEBase* pclCible : {static_cast<CEBase*>(&clZone), static_cast<CEBase*>(clTable.pGetColonneDeTable(0))}) {
        RECT rcLigne;
        ASSERT_TRUE(pclCible->bGetRectClient(rcLigne));
        // bGetRectClient gives the first row, so 20 pixels below its bottom is a point in a later
        // one.
        const POINT ptAutreLigne = ptVue((rcLigne.left + rcLigne.right) / 2, rcLigne.bottom + 20);
        POINT ptEcran = ptAutreLigne;
        m_pclVue->ClientToScreen(&ptEcran);
        bureau::RepondGlisser(DROPEFFECT_COPY, ptEcran);
        Commande(BOUTON_DU_SELECTEUR);
        const bool bZone = pclCible == &clZone;
        CEBase& clTitre = clCree(3, bZone ? u"LIB_A" : u"LIB_B", {340, 60, 640, 84}); // wider than the column
        Selectionne({&clTitre});
        const POINT ptTitre = ptVue(350, 72);
        Glisse(ptTitre, ptAutreLigne);
        ASSERT_EQ(pclCible->nGetNbEnfants(), 2);
        for (int i = 0; i < 2; ++i) {
            const RECT rc = pclCible->pGetEnfantBase(i)->GetRect();
            // Both controls were dropped on a later row but must lie within the height of the
            // first, since that is where the contents of the rows are kept.
            EXPECT_TRUE(rc.top >= rcLigne.top && rc.bottom <= rcLigne.bottom)
                << i << ": " << rc.top << " " << rc.bottom << " in " << rcLigne.top << " " << rcLigne.bottom;
        }
    }
}

TEST_F(CZones, ButtonsOfAToolbarStayInTheirOrderInASuperControl)
{
    CEBase& clBarre = clCree(22, u"BO_A", {0, 0, 400, 30});
    CListeElementsBase tabBoutons;
    for (const char16_t* psz : {u"BTN_A", u"BTN_B", u"BTN_C", u"BTN_D"}) {
        // Steps of 100 with unequal widths: for a bar at 0 the buttons are 60, 80, 100 and 60
        // wide, so the gaps differ and an even respacing would be noticed.
        const LONG x = clBarre.GetPosition().x + 100 * std::ssize(tabBoutons);
        tabBoutons.push_back(&clCree(4, psz, {x, 2, x + 60 + 20 * (x % 3), 26}, &clBarre));
    }
    CEBase& clDehors = clCree(4, u"BTN_E", {20, 200, 80, 224});
    const POINT ptDevant = tabBoutons[1]->GetPosition();
    // The offsets lead from the button's corner (20, 200) to that of the second button, so it
    // lands in front of it and becomes child 1.
    ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{&clDehors}, ptDevant.x - 20,
                                                             ptDevant.y - 200, DEPLACE_PARENTIMPOSE, &clBarre)));
    EXPECT_EQ(clBarre.pGetEnfantBase(1), &clDehors) << "where it was dropped";
    m_pclDoc->Annule(1);
    // The last button stays out of the selection, so the super control takes three of the four and
    // must find its place beside the remaining one.
    tabBoutons.pop_back();
    Selectionne(tabBoutons);
    std::vector<POINT> tabAvant;
    for (const CEBase* pcl : tabBoutons) tabAvant.push_back(pcl->GetPosition());
    for (const char16_t* psz : {u"AjouteChamp(40,Rect(0,0,100,20),,-3)", u"AjouteChamp(126,Rect(0,0,100,20),,-18)"}) {
        ASSERT_TRUE(bVerifie(pclDepuisScript(psz), false));
        // The new control takes the place of the first selected button, which lies somewhere
        // inside it.
        EXPECT_TRUE(tabBoutons[0]->bEstDescendantDe(clBarre.pGetEnfantBase(0)));
        // Distances from the first button are compared, not positions, because the group may shift
        // as a whole while it is wrapped.
        for (std::size_t i = 1; i < tabBoutons.size(); ++i)
            EXPECT_EQ(tabBoutons[i]->GetPosition().x - tabBoutons[0]->GetPosition().x, tabAvant[i].x - tabAvant[0].x);
        m_pclDoc->Annule(1);
    }
}

TEST_F(CZones, AttributesBreaksAndControlsKeepTheirPlacesAmongTheChildren)
{
    CEChampZoneRepete& clZone = clCreeZone();
    CEBase& clA = clCree(4, u"BTN_A", {30, 27, 110, 51}, &clZone);
    CEBase& clB = clCree(2, u"SAI_B", {120, 27, 280, 51}, &clZone);
    // Breaks are added before attributes and after the controls, on purpose unlike the order of
    // the children: attributes, then the header and footer of breaks, then controls.
    ASSERT_TRUE((bListe<CFoncRuptureZone, CDescriptionRupture>(clZone, {{NOUVEAU, u"RUPT_Haut", u"RUPT_Bas"}})));
    ASSERT_TRUE((bListe<CFoncAttributZone, CDescriptionAttribut>(clZone, {{NOUVEAU, u"ATT_X"}, {NOUVEAU, u"ATT_Y"}})));
    EXPECT_EQ(sDescription(), u"modification de 'ZR_A'");
    EXPECT_EQ(tabNoms(clZone), (CNoms{u"ATT_X", u"ATT_Y", u"RUPT_Haut", u"RUPT_Bas", u"BTN_A", u"SAI_B"}));
    EXPECT_EQ(clA.GetPosition().y, 27 + 24) << "under the header";
    // The label goes into the header of break 0, so the copy further down has something nested to
    // bring along.
    clCree(3, u"LIB_Titre", {40, 23, 140, 43}, clZone.pGetRupture(0, true));
    Selectionne({&clZone});
    Photographie("zone_rupture.png");

    EXPECT_TRUE(bVerifie(std::make_unique<CFoncZOrder>(clB, 0), false));
    // Rank 0 among the controls is child 4, after two attributes, a header and a footer. A wrong
    // offset here would put a control among the parts.
    EXPECT_EQ(clB.nIndiceDansParent(), 4);
    EXPECT_EQ(clA.nLitProp(PROP_ZORDER), 2);
    // The property is written counting from 0 but read counting from 1: after 0 is written, BTN_A
    // is child 4 and reads 1.
    EXPECT_TRUE(bExecute(std::make_unique<CModifPropChamp>(CListeElementsBase{&clA}, PROP_ZORDER, CAny(0), 0)));
    EXPECT_EQ(clA.nIndiceDansParent(), 4);
    EXPECT_EQ(clA.nLitProp(PROP_ZORDER), 1) << "the live looper has the same order";
    // SAI_B is in front again, and the last comparison of names relies on that.
    m_pclDoc->Annule(1);

    CEBase& clAutre = clCopie(clZone, {340, 20});
    EXPECT_EQ(tabNoms(clAutre), tabNoms(clZone));
    EXPECT_EQ(tabNoms(*clAutre.pGetEnfantBase(2)), CNoms{u"LIB_Titre"});
    // Child 5 is BTN_A, behind SAI_B. The copy lies 320 further right, so x goes from 30 to 350,
    // while y stays at 51.
    EXPECT_EQ(clAutre.pGetEnfantBase(5)->GetPosition(), (POINT{350, 51}));
    EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clAutre)));

    CEBase& clHaut = *clZone.pGetRupture(0, true);
    // The header refers to its attribute by index, so each reordering has to renumber it and a
    // removal has to clear it.
    const auto nLie = [&] { return clHaut.nLitProp(PROP_ATTATTRIBUTRUPTURE); };
    ASSERT_TRUE((bListe<CFoncAttributZone, CDescriptionAttribut>(clZone, {{1}, {0}})));
    EXPECT_EQ(nLie(), 1) << "ATT_X";
    // The indexes are those before this change: 0 is ATT_Y, kept behind the new ATT_Z, and 1 is
    // ATT_X, removed.
    ASSERT_TRUE((bListe<CFoncAttributZone, CDescriptionAttribut>(clZone, {{NOUVEAU, u"ATT_Z"}, {0}}, {1})));
    EXPECT_EQ(nLie(), -1) << "ATT_X has gone";
    // Header and footer ask for the same name; the footer becomes R1, so names stay distinct.
    ASSERT_TRUE((bListe<CFoncRuptureZone, CDescriptionRupture>(clZone, {{NOUVEAU, u"R", u"R"}, {0}})));
    // The old break comes first and the new one second, so the next call removes the old one by
    // index 0.
    ASSERT_TRUE((bListe<CFoncRuptureZone, CDescriptionRupture>(clZone, {{1}, {0}})));
    ASSERT_TRUE((bListe<CFoncRuptureZone, CDescriptionRupture>(clZone, {{1}}, {0})));
    EXPECT_EQ(tabNoms(clZone), (CNoms{u"ATT_Z", u"ATT_Y", u"R", u"R1", u"SAI_B", u"BTN_A"}));
}

TEST_F(CZones, AnAttributeTakesTheBindingOfItsControl)
{
    CEChampZoneRepete& clZone = clCreeZone();
    CEBase& clSaisie = clCree(2, u"SAI_Été", {30, 27, 200, 51}, &clZone);
    ASSERT_TRUE((bListe<CFoncAttributZone, CDescriptionAttribut>(clZone, {{}, {}})));
    for (const int i : {0, 1}) {
        // The control is named SAI_Été, and the link must be found although case and accents
        // differ.
        clZone.pGetSousElement(i)->bEcritProp(PROP_ATTCHAMPASSOCIE, u"sai_ete");
        // Attribute 0 shows the value and attribute 1 the caption; both start with the same
        // binding, so what changes below depends on this property alone.
        clZone.pGetSousElement(i)->bEcritProp(PROP_ATTPROPASSOCIE, i ? PROP_LIBELLE : PROP_VALEUR);
        clZone.pGetSousElement(i)->bEcritProp(PROP_LIENOB, u"Avant.X");
    }
    EXPECT_TRUE(bVerifie(pCreeModifPropChamp(clSaisie, PROP_LIENOB, CAny(u"Client.Nom"), 0), false));
    EXPECT_EQ(clZone.pGetSousElement(0)->sLitProp(PROP_LIENOB), u"Client.Nom");
    EXPECT_EQ(clZone.pGetSousElement(1)->sLitProp(PROP_LIENOB), u"Avant.X") << "only labels show it as a caption";
}

TEST_F(CZones, AttributesAndIndexesFollowNewNames)
{
    CEChampZoneRepete& clZone = clCreeZone();
    CEBase& clCombo = clCree(TYPE_COMBO, u"COMBO_Ville", {30, 27, 200, 51}, &clZone);
    ASSERT_TRUE((bListe<CFoncAttributZone, CDescriptionAttribut>(clZone, {{}})));
    CEBase& clAttribut = *clZone.pGetSousElement(0);
    // Written in lower case, so the renaming must recognise the control without regard to case;
    // afterwards the reference has the exact new name.
    clAttribut.bEcritProp(PROP_ATTCHAMPASSOCIE, u"combo_ville");
    clZone.bEcritProp(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR, CAny(clAttribut.sGetNom().sGetChaine()));
    // The control and the attribute are renamed separately, as each is referred to by a different
    // property: one of the attribute, one of the looper.
    m_pclDoc->RenommeElement(clCombo, u"COMBO_Lieu");
    m_pclDoc->RenommeElement(clAttribut, u"ATT_Lieu");
    EXPECT_EQ(clAttribut.sLitProp(PROP_ATTCHAMPASSOCIE), u"COMBO_Lieu");
    EXPECT_EQ(clZone.sLitProp(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR), u"ATT_Lieu");
}

TEST_F(CZones, SomeValuesAreNotReadAsTheyAreWritten)
{
    CEBase &clZone = clCreeZone(), &clArbre = clCree(35, u"TABLEH_A", {0, 0, 200, 100});
    // Each row gives what is written and what is then read. The mode 0 comes back as 3 while 4
    // stays 4, and a source of 1 comes back as 2.
    const struct
    {
        CEBase& clElement;
        int nId, nEcrit, nLu;
    } tabCas[] = {{clZone, PROP_ATTMODESAISIE, 0, 3},
                  {clZone, PROP_ATTMODESAISIE, 4, 4},
                  {clZone, PROP_ATTMEMEINSTANCEPARLIGNEZR, 1, 1},
                  {clArbre, PROP_ATTSOURCEREMPLISSAGE, 0, 0},
                  {clArbre, PROP_ATTSOURCEREMPLISSAGE, 1, 2}};
    // Checked before the loop, which writes 1 to this property.
    EXPECT_EQ(clZone.nLitProp(PROP_ATTMEMEINSTANCEPARLIGNEZR), 0);
    for (const auto& st : tabCas) {
        EXPECT_TRUE(st.clElement.bEcritProp(st.nId, st.nEcrit));
        EXPECT_EQ(st.clElement.nLitProp(st.nId), st.nLu) << st.nId;
    }

    clArbre.bEcritProp(PROP_FICHIERPARCOURU, u"Client;Nom;Nom;;ID\tCommande;Date;Num;ID;");
    CNoms tabFichiers;
    // The number of names found so far is the index of the next one, and the loop ends when no
    // further part is declared. Tabs part the files, and the first field of each is its name.
    for (stSOUSELEMENTDECLARE st; clArbre.pCastCEChamp()->bGetSousElementDeclare(st, tabFichiers.size(), -1);)
        tabFichiers.push_back(st.sNom.sGetChaine());
    EXPECT_EQ(tabFichiers, (CNoms{u"Client", u"Commande"}));
}

TEST_F(CZones, TheFramesOfAGroupChangeTogether)
{
    CEBase& clZone = clCreeZone();
    IApparence& clApparence = *clZone.pGetObjetChamp();
    // Index 3 counts from 0 and is the frame that the properties number 4. It is fetched before
    // the image is written, so reading the image from it shows that it follows later changes.
    const auto clDernier = CTReference<ICadre>::Adopte(clApparence.pGetCadre(61, 3));
    clZone.bEcritProp(PROP_ATTIMAGESTYLECADRE4, u"fleche.png");
    EXPECT_EQ(clDernier->sGetImage(), u"fleche.png");
    // The neighbouring frame keeps its empty image.
    EXPECT_EQ(clZone.sLitProp(PROP_ATTIMAGESTYLECADRE5), u"");

    const auto bADegrade = [&] {
        CAny clValeur;
        return clApparence.bLitAttribut(61, 28, 3, clValeur);
    };
    CTReference<ICadre> clGroupe = clCreeCadreMultiple(clApparence, std::array{60, 61});
    CSimpleBuffer clDegrade(36);
    std::fill_n(static_cast<BYTE*>(clDegrade.pGetDonnees()), 36, BYTE{1});
    CTReference<IBlocStyle>::Adopte(clGroupe->pGetDegrade())->Ecrit(clDegrade);
    // What is written to the frames together is held back at first. It reaches them when the group
    // is released, so the reference must be dropped before a frame is read.
    EXPECT_FALSE(bADegrade());
    clGroupe = nullptr;
    EXPECT_TRUE(bADegrade());
}

TEST_F(CZones, ControlsAndCellsAreArrangedInTheRoomThatThereIs)
{
    CEChampZoneRepete& clZone = clCreeZone();
    for (const char16_t* pszNom : {u"BTN_A", u"BTN_B", u"BTN_C"}) clBouton(pszNom, {30, 30, 110, 54}, &clZone);
    // The buttons begin on the same spot and are stacked: they are 24 high with 6 between them, so
    // the third is at 27 + 2 * 30 = 87.
    clZone.DisposeChampsLigne();
    EXPECT_EQ(clElement(u"BTN_C").GetPosition(), (POINT{27, 87}));
    // With 100 given, two fit one under the other and the third opens a second column at 27 + 80 +
    // 6 = 113. The rectangle ends at 113 + 80 + 6 = 199.
    EXPECT_EQ(clZone.DisposeChampsLigne(100), (RECT{20, 20, 199, 93}));
    EXPECT_EQ(clElement(u"BTN_C").GetPosition(), (POINT{113, 27}));

    EXPECT_FALSE(clZone.bFixeNombreColonnes(3)) << "their number is a property";
    // Until this mode is set, the call above refuses to fix a number of columns; the same call
    // succeeds after it.
    clZone.bEcritProp(PROP_ATTMODEANCRAGECOLZR, 1);
    EXPECT_TRUE(clZone.bAjusteColonnes());
    // In whole numbers 281 / 2 is 140, less 1 is 139.
    EXPECT_EQ(clZone.nLitProp(PROP_ATTLARGEURCOL), 281 / 2 - 1);
    EXPECT_TRUE(clZone.bFixeNombreColonnes(3));
    // The same sum for three columns: 281 / 3 is 93, less 1 is 92.
    EXPECT_EQ(clZone.GetRectInterne(), (RECT{21, 21, 21 + 92, 21 + 92}));
}

// ---- Multi-line zone ------------------------------------------------------------------------------------------------

TEST_F(CZones, LinesAreDraggedCopiedMovedAndRemovedWithTheirControls)
{
    auto& clZone = *pCastCEChampZoneMultiligne(&clCree(97, u"ZM_A", {20, 20, 320, 200}));
    ASSERT_EQ(clZone.nGetNbEnfants(), 1);
    // A height of 180 was asked for, but the zone is as high as its single line, 48.
    EXPECT_EQ(clZone.GetRect(), (RECT{20, 20, 320, 68}));
    CEBase& clBouton = clCree(4, u"BTN_A", {30, 30, 110, 54}, &clZone);
    EcritCodeEvenement(*m_pclDoc, clBouton, EVENEMENT_CLIC, u"Info(1)");

    ASSERT_TRUE((bListe<CFoncZoneMultiligne, CDescriptionLigneZML>(clZone, {{}, {0}, {NOUVEAU, 0}})));
    EXPECT_EQ(clBouton.GetPosition().y, 30 + 48);
    const CEBase* pclDouble = clZone.pGetEnfantBase(2)->pGetEnfantBase(0);
    ASSERT_TRUE(pclDouble);
    // The original is at 30 + 48 = 78, and its copy one line lower at 126.
    EXPECT_EQ(pclDouble->GetRect(), (RECT{30, 126, 110, 150}));
    EXPECT_EQ(sCode(*pclDouble), u"Info(1)");

    Selectionne({&clZone});
    TireBord(clZone.pGetEnfant(0)->GetRect(), 24, 1);
    EXPECT_NEAR(clZone.GetTaille().cy, 3 * 48 + 24, 4);
    // Sets the first line to exactly 60, as the drag is only known to within a few pixels and the
    // rest needs exact numbers.
    EXPECT_TRUE(bVerifie(clZone.pGetEnfantBase(0)->pCreeModifPosTaille({0, 0, 10, 60}, true)));
    // The zone's top at 20, plus 60 and 48 for the lines above, gives 128.
    EXPECT_EQ(clZone.pGetEnfant(2)->GetRect(), (RECT{20, 128, 320, 176}));
    Photographie("zone_multiligne.png");

    CEBase& clAutre = clCopie(clZone, {340, 20});
    EXPECT_EQ(clAutre.GetTaille(), clZone.GetTaille());
    // x moves by 320 like the zone; y is 20 + 60 for the first line, plus the button's 10 within
    // its own line.
    EXPECT_EQ(clAutre.pGetEnfantBase(1)->pGetEnfantBase(0)->GetPosition(), (POINT{350, 90}));
    EXPECT_TRUE(bVerifie(std::make_unique<CSuppChamp>(clAutre)));

    ASSERT_TRUE((bListe<CFoncZoneMultiligne, CDescriptionLigneZML>(clZone, {{NOUVEAU, 1}, {0}}, {1, 2})));
    EXPECT_EQ(clZone.GetTaille().cy, 48 + 60);
    EXPECT_EQ(clZone.pGetEnfantBase(0)->nGetNbEnfants(), 1) << "the copy of a line that went";
}

// ---- Tables ---------------------------------------------------------------------------------------------------------

TEST_F(CZones, AListOfColumnsIsAppliedInOneStep)
{
    CEChampTableBase& clTable = *clCree(35, u"TABLEH_A", {10, 10, 510, 170}).pCastCEChampTableBase();
    const auto bColonnes = [&](std::vector<CDescriptionColonne> tab, std::vector<int> tabSupprimes = {}) {
        return bListe<CFoncColTable>(clTable, std::move(tab), std::move(tabSupprimes));
    };
    clTable.pGetColonneDeTable(0)->bEcritProp(PROP_LARGEURINITIALE, 160);
    ASSERT_TRUE(bColonnes({{NOUVEAU, u"COL_A"}, {0}, {NOUVEAU, u"COL_B", CONTENU_SUPERCHAMP}}));
    // The number counts from 1, with 0 for none: the column that the table began with is now at
    // index 1 and reads as 2.
    EXPECT_EQ(clTable.nLitProp(PROP_ATTCOLONNEVARIABLE), 2);
    clCree(114, u"TBLR_A", {10, 180, 510, 380}).bEcritProp(PROP_CONTENUINITIAL, u"Jupiter\t69911\r\nMars\t3389.5");
    Photographie("arbre_et_tableur.png");

    ASSERT_TRUE((bListe<CFoncRuptureZone, CDescriptionRupture>(clTable, {{NOUVEAU, u"H", u"B"}})));
    CEColonneDeTable& clConteneur = *clTable.pGetColonneDeTable(2);
    clCree(4, u"BTN_A", clConteneur.GetRect(), &clConteneur);
    // COL_B comes first and changes its content, the table's first column goes, and COL_C joins an
    // array with entry 1 of this new list, COL_A. Both then have the array's name with an index,
    // and the name COL_C is not used.
    ASSERT_TRUE(bColonnes({{2, {}, CONTENU_GANTT}, {0}, {NOUVEAU, u"COL_C", 0, true, 1}}, {1}));
    EXPECT_EQ(tabNoms(clTable), (CNoms{u"H", u"B", u"COL_B", u"COL_A[1]", u"COL_A[2]"}));
    // The reference taken before still answers, so the column was changed in place and not
    // replaced by another.
    EXPECT_EQ(clConteneur.nGetTypeContenu(), CONTENU_GANTT);
    EXPECT_EQ(clTable.nLitProp(PROP_ATTCOLONNEVARIABLE), 0) << "the anchored one went";

    EXPECT_FALSE(bColonnes({{0}, {1, {}, CONTENU_IMAGE}, {2}})) << "an indexed column is for input";
    EXPECT_FALSE(bColonnes({{NOUVEAU, u"COL_D", 4}}));
    EcritCodeEvenement(*m_pclDoc, *clTable.pGetColonneDeTable(1), EVENEMENT_INITIALISATION, u"Info(1)");
    ASSERT_TRUE(bColonnes({{0, {}, CONTENU_INTERRUPTEUR}, {2}}, {1}));
    // The column now at index 1 was at 2. The code was written on the member that has been
    // removed, and the one left in the array has it.
    EXPECT_EQ(sCode(*clTable.pGetColonneDeTable(1), EVENEMENT_INITIALISATION), u"Info(1)");
}

// ---- Dialogs --------------------------------------------------------------------------------------------------------

class CZonesDialogues : public CZones
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override // with somebody to answer
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
    void SetUp() override
    {
        // The base must be set up first; then the source gets its file before the fields that may
        // order rows. One is bound to another file, one to an item of this file in other case, and
        // one to nothing.
        CZones::SetUp();
        m_clSource.InitialiseSource(clCreeCompte<CFichierEssai>().pclGet(), {}, false);
        for (const CInfoChampPourRupture& st : std::vector<CInfoChampPourRupture>{
                 {u"ATT_Ailleurs", u"Autre.Nom"}, {u"ATT_Nom", u"client.nom"}, {u"ATT_Libre", {}}})
            m_clSource.AjouteChamp(st);
    }
    CSourceRupture m_clSource{1};
};

TEST_F(CZonesDialogues, ABreakIsBoundToWhatOrdersTheRows)
{
    CFLiaisonRupture clDialogue(nullptr, CInfoRupture{0, true, {}, 2}, m_clSource);
    // The answers are laid down before nOuvreModal, which returns only once the dialog is closed.
    AttendDialogue(u"FenEditLiaisonRupture", [](CFenetrePilotee& cl) {
        // ATT_Ailleurs is left out because its binding names another file. The field with index 2
        // is therefore in the second row, and row and index must not be confused.
        EXPECT_EQ(cl.nLignes(u"COMBO_AttRupture"), 2);
        EXPECT_EQ(cl.sTexte(u"COMBO_AttRupture"), u"ATT_Libre");
        cl.Choisit(u"SEL_TypeLiaison", 2);
        EXPECT_EQ(cl.sTexte(u"COMBO_RubRupture"), u"Nom, Un libellé assez long");
        cl.Choisit(u"COMBO_RubRupture", 4);
        cl.Clique(u"BTN_OK");
    });
    ASSERT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(clDialogue.stGetRupture().sRubrique, u"Notes[2]");
    // A break is bound either to an attribute or to an item, so choosing an item clears the
    // attribute it had.
    EXPECT_EQ(clDialogue.stGetRupture().nAttribut, -1);

    m_clSource.InitialiseSource(clCreeCompte<CFichierEssai>().pclGet(), u"-Actif", true);
    // The item is found without regard to case, and the minus sign of the order is not part of its
    // name.
    EXPECT_EQ(m_clSource.stGetCandidats().nIndiceRubrique(u"ACTIF"), 0);
    // The fields are still known after the source is set again. With this order only the unbound
    // one qualifies, as ATT_Nom is bound to another item.
    EXPECT_EQ(m_clSource.stGetCandidats().tabChamps, std::vector<int>{2});
}

TEST_F(CZonesDialogues, BreaksAreChosenInTheOrderOfTheirItemsAndLosingControlsIsAskedAbout)
{
    CEChampZoneRepete& clZone = clCreeZone();
    ASSERT_TRUE((bListe<CFoncRuptureZone, CDescriptionRupture>(clZone, {{NOUVEAU, u"H", u"B"}})));
    clBouton(u"BTN_A", {30, 22, 110, 44}, clZone.pGetRupture(0, true));
    // Field 7 does not exist, as the source has three, so the dialog shows this break as invalid.
    const CInfoRupture tabRuptures[] = {{clZone.pGetRupture(0, true), true, {}, 7}};
    CFModifRupture clDialogue(nullptr, clZone, tabRuptures, m_clSource);
    AttendDialogue(u"FenModifRupture", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sCellule(u"TABLE_RUPTURE", 1, 3), u"<rupture invalide>");
        // The rows are picked from the bottom up, so a row leaving the list could not shift those
        // still to be picked.
        for (const int nLigne : {4, 3, 1}) { // an attribute, the last item, the first one
            cl.Choisit(u"TABLE_RUPTURE_POSSIBLE", nLigne);
            cl.Clique(u"BTN_AJOUTE");
        }
        cl.Clique(u"BTN_MONTE");
        cl.Choisit(u"TABLE_RUPTURE", 3);
        // This takes out the invalid break, leaving the three that were added. Its header holds
        // BTN_A, hence the question when the dialog is accepted.
        cl.Clique(u"BTN_ENLEVE");
        // The first answer keeps the dialog open, which the check at the start of the second round
        // confirms; the second answer lets it close.
        for (const char16_t* pszReponse : {u"BTN_2", u"BTN_1"}) {
            EXPECT_TRUE(cl.bOuverte());
            AttendDialogue(u"Question", [=](CFenetrePilotee& clQuestion) { clQuestion.Clique(pszReponse); });
            cl.Clique(u"BTN_OK");
        }
    });
    ASSERT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    CNoms tab;
    for (const auto& st : clDialogue.tabGetRuptures()) tab.push_back(st.sNom.sGetChaine());
    EXPECT_EQ(tab, (CNoms{u"Nom", u"Notes", u"ATT_Nom"}));
}

TEST_F(CZonesDialogues, TheContentOfASpreadsheetIsTypedOverIt)
{
    constexpr UINT EDITION_SPECIFIQUE = 35510;
    CEBase& clTableur = clCree(114, u"TBLR_A", {10, 10, 510, 310});
    // The last cell lies 30 columns to the right, so accepting the dialog also has to keep what is
    // far from the first cell.
    const std::u16string sLarge = u"a" + std::u16string(30, u'\t') + u"loin";
    clTableur.bEcritProp(PROP_CONTENUINITIAL, sLarge.c_str());
    Selectionne({&clTableur});
    AttendDialogue(u"SupportEditionTableur", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    Commande(EDITION_SPECIFIQUE);
    // The one entry is the creation of the control: accepting without a change adds none, nor does
    // writing the property directly.
    EXPECT_EQ(nEntrees(), 1);
    AttendDialogue(u"SupportEditionTableur", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sTexte(u"SAI_Cellule"), u"a");
        // Two down, then right, left, left again at the edge, and right: the second step to the
        // left must stop at the first column, so the cell reached is the third row, second column.
        for (const char16_t* pszPas : {u"BAS", u"BAS", u"DROITE", u"GAUCHE", u"GAUCHE", u"DROITE"}) cl.Action(pszPas);
        cl.Saisit(u"SAI_Cellule", u"=2*\t6");
        EXPECT_EQ(cl.sTexte(u"SAI_Contenu"), u"=2*\t6");
        cl.Action(u"BAS");
        cl.Saisit(u"SAI_Cellule", u"faute");
        // The first one gives up the text being typed; the second, with nothing being typed, must
        // not close the dialog.
        for (int i = 0; i < 2; ++i) cl.Action(u"RENONCE"); // as the key Escape does
        EXPECT_TRUE(cl.bOuverte()) << "what was typed before stays";
        cl.Clique(u"BTN_OK");
    });
    VerifieGeste([&] { Commande(EDITION_SPECIFIQUE); });
    // Two line ends and one tab lead to the cell. The tab that was typed is stored as a space,
    // since a tab parts cells.
    const std::u16string sApres = sLarge + u"\n\n\t=2* 6";
    EXPECT_EQ(clTableur.sLitProp(PROP_CONTENUINITIAL).sGetChaine(), sApres);

    // With the mouse: a second sheet, and a cell of it.
    clTableur.bEcritProp(PROP_MULTIFEUILLE, 1);
    AttendDialogue(u"SupportEditionTableur", [](CFenetrePilotee& cl) {
        const HWND hGrille = pHandleChamp(u"TBLR_Support");
        RECT rc{};
        GetClientRect(hGrille, &rc);
        const auto Clique = [&](int x, int y) {
            bureau::Souris(hGrille, bureau::enSOURIS::Appuie, x, y);
            bureau::Souris(hGrille, bureau::enSOURIS::Relache, x, y);
            bureau::Travaille();
        };
        cl.Saisit(u"SAI_Cellule", u"=1+1");
        Clique(129, rc.bottom - 12);
        // An empty cell shows that another sheet is open, as the first one has just been given a
        // formula.
        EXPECT_EQ(cl.sTexte(u"SAI_Cellule"), u"");
        // The click lands in the second column, which is why both pasted rows are stored with a
        // leading tab.
        Clique(32 + 72 + 20, 70);
        // The text ends with a line break, which must not add an empty row after the last one.
        ASSERT_TRUE(bCopieTexte(u"x\ty\r\nz\tdeux\r\n"));
        cl.Action(u"COLLE");
        ::Photographie(cl, "SupportEditionTableur");
        cl.Clique(u"BTN_OK");
    });
    VerifieGeste([&] { Commande(EDITION_SPECIFIQUE); });
    const std::u16string sFeuilles = clTableur.sLitProp(PROP_CONTENUINITIAL).sGetChaine();
    // A sheet is stored as a form feed, its name and a line end before its rows; the formula has
    // replaced the first cell of the old contents.
    EXPECT_TRUE(sFeuilles.starts_with(u"\fFeuille1\n=1+1\t")) << sFeuilles.size();
    EXPECT_TRUE(sFeuilles.ends_with(u"\tx\ty\n\tz\tdeux"));
}
