// Layouts: their list, their own values, undo, storage and the frame that shows them.

#include "base/drawing/nested_rectangles.h"
#include "base/values/plane_numbers.h"
#include "conversion/controls/type_change.h"
#include "conversion/copies/screen_layout.h"
#include "editing/alignment/alignment_engine.h"
#include "editing/alignment/automatic_anchoring.h"
#include "editing/layers/control_information_layer.h"
#include "elements/base/caption_width.h"
#include "elements/containers/panels/multi_line_zone_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/break_element.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/selector_base.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/alignment_feature.h"
#include "features/arrange/anchoring_feature.h"
#include "features/layouts/layout_deletion.h"
#include "features/layouts/layout_parameters.h"
#include "features/layouts/layout_property_overrides.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/indexed_control_switch.h"
#include "modifications/geometry/frame_sizes.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/menus/menu_options.h"
#include "modifications/menus/menu_to_ribbon.h"
#include "modifications/parts/multi_line_zone.h"
#include "modifications/parts/selector_options.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/tables/breaks.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/columns.h"
#include "objects/files/object_files.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/needed_sizes.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/project/platform_catalogue.h"
#include "platform/host/project/device_catalogue.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/values/style_property_identifiers.h"
#include "tests/modifications/fenetre_modifiee.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/frame/layout_thumbnails_pane.h"
#include "view/frame/layout_title_bar.h"

#include <random>

namespace {
constexpr UINT CMD_CREE = 35501, CMD_TAILLE = 35507, CMD_ANCRAGE = 35508, CMD_POLICE = 35559, CMD_INVISIBLE = 35516,
               CMD_VISIBLE = 35517, CMD_DISPOSITION = 35875;
// A is 80 wide and B 200, both 24 high and one below the other, so a test can tell from a
// coordinate which control and which edge has moved.
constexpr RECT RC_A{20, 20, 100, 44}, RC_B{20, 80, 220, 104};
// Comes to 20 - 220 - 51 = -251: a control as wide as B that takes the whole change would end at
// -51.
constexpr int TROP = RC_B.left - RC_B.right - 51; // leaves no room for an anchored control there

// Starts from a window with two controls and no layouts. Tests create layouts with Cree, show one
// with Montre, change it, and read the others with rcDans without showing them.
class CAgencements : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        // The base class goes first, as the two controls are added to the window it prepares.
        CFenetreModifiee::SetUp();
        m_pclA = &clBouton(u"A", RC_A);
        m_pclB = &clAjoute(2, u"B", RC_B);
    }
    CAgencementEdManager& clManager() { return clFenetre().clGetAgencements(); }
    // Commands and views take this identifier rather than the index, since indexes shift when a
    // layout is deleted.
    std::uint64_t qw(int n) { return clManager().pGetAgencement(n)->qwGetIdentifiant(); }
    // Sent to the frame like a choice in the menu, so the command acts on what is selected and on
    // the layout that is shown.
    void Commande(UINT nId)
    {
        clCadre().SendMessage(WM_COMMAND, nId, 0);
        bureau::Travaille();
    }
    // Loops on the count instead of counting commands: out of none, the first command makes two
    // layouts at once, which is why a single undo takes back Cree(2).
    void Cree(int nNb)
    {
        while (clManager().nGetNb() < nNb) ASSERT_TRUE(bExecute(std::make_unique<CFoncAjouteAgencementEd>()));
    }
    void Montre(int n) { clCadre().AfficheVue(qw(n)); }
    // Reads the rectangle as layout n has it while another stays on screen. The switch lasts as
    // long as clBascule, so the value is taken before the return.
    RECT rcDans(int n, const CEBase* pcl)
    {
        const CAgencementTemporaire clBascule(clFenetre(), qw(n));
        return pcl->GetRect();
    }
    // Runs as a command and so leaves an undo step, unlike tests that call ModifieRect or
    // ModifieTaille directly.
    void Pose(CEBase* pcl, const RECT& rc) { ASSERT_TRUE(bExecute(pcl->pCreeModifPosTaille(rc, true))); }
    // The rate is in thousandths of the window's change, so 1000 makes B grow by as much as the
    // window. It is written directly, outside any command.
    void AncreLargeurB()
    {
        for (const auto& [nId, nValeur] : {std::pair{PROP_AUTOEXTENSION, 8}, {PROP_TAUXANCRAGELARGEUR, 1000}})
            m_pclB->bEcritProp(nId, nValeur);
    }
    // Changes the outer width alone, with the option that lets anchored controls follow; a
    // negative dx narrows the window.
    void Agrandit(int dx)
    {
        const SIZE taille = clFenetre().GetTailleFenetre();
        ASSERT_TRUE(
            bExecute(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + dx, taille.cy}, TAILLEFENETRE_ANCRE)));
    }
    // Unlike Agrandit this takes the size to reach, and it means the client area, not the window
    // with its frame.
    void Taille(SIZE taille)
    {
        ASSERT_TRUE(
            bExecute(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_CLIENT | TAILLEFENETRE_ANCRE)));
    }
    // Whether its menu shows the mark of a selection that is of two minds.
    bool bCocheMixte(UINT nId)
    {
        CMenu clMenu;
        clMenu.CreatePopupMenu();
        clMenu.AppendMenu(0, nId, u"x");
        CCmdUI cl;
        cl.m_nID = nId;
        cl.m_pMenu = &clMenu;
        // Asks the command handlers as an opening menu would. The item must exist by then, because
        // the answer is written into it.
        cl.DoUpdate(m_pclVue, TRUE);
        MENUITEMINFOW st{};
        st.cbSize = sizeof st;
        st.fMask = MIIM_CHECKMARKS | MIIM_STATE;
        GetMenuItemInfoW(clMenu.GetSafeHmenu(), 0, TRUE, &st);
        // A plain tick sets the state alone. MFC draws the mixed state with a bitmap of its own,
        // so both together tell it apart.
        return (st.fState & MFS_CHECKED) && st.hbmpChecked;
    }
    // The command is one step, which is undone and redone exactly.
    void VerifieCommande(UINT nId)
    {
        const CEtat tabAvant = tabEtat();
        Commande(nId);
        const CEtat tabApres = tabEtat();
        // Without this, a command that does nothing would pass the two comparisons below.
        EXPECT_NE(tabApres, tabAvant) << nId;
        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone");
        // The command ends up done, so what follows in a test builds on its effect.
        m_pclDoc->Refait(1);
        Compare(tabApres, "redone");
    }

    CEBase *m_pclA = nullptr, *m_pclB = nullptr;
};

// Dialogs wait for a person.
class CAgencementsDialogues : public CAgencements
{
    std::unique_ptr<CApplicationHote> pCreeProgramme() override
    {
        // Conditions are left at their defaults here, whereas the mobile tests below set
        // bAutomate.
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
};

// Runs in the mobile edition with two layouts of unequal size: the first has the 960 by 600 of the
// window, the second is ECRAN.
class CAgencementsMobiles : public CAgencements
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override
    {
        return std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = true, .nProduit = EDITIONHOTE_MOBILE});
    }
    // A phone lies across beside the shown tablet.
    void SetUp() override
    {
        CAgencements::SetUp();
        // Sized before any layout exists, so the first one takes this over from the window.
        ASSERT_TRUE(bExecute(pclDepuisScript(u"ChangeTailleFenetre(Size(960,600), 0)")));
        Cree(2);
        // The layout isn't shown at this point: its size goes into its own data, and the window
        // takes it on when Montre(1) shows it.
        clManager().pGetAgencement(1)->clGetExec().FixeTaille(ECRAN);
    }
    // Draws by script, as a command, so that layouts react as to a user's drawing. pszDans is
    // appended behind the last argument and has to begin with a comma.
    CEBase* pDessine(int nType, const RECT& rc, const char16_t* pszDans = u"")
    {
        const std::u16string sLigne = sChaineFormatee(u"AjouteChamp(%d, Rect(%d,%d,%d,%d), \"N\", 1%s)", nType, rc.left,
                                                      rc.top, rc.right, rc.bottom, pszDans)
                                          .sGetChaine();
        EXPECT_TRUE(bExecute(pclDepuisScript(sLigne)));
        // What was just drawn is selected, so the selection's front is the new control.
        return tabGetSelection(m_pclVue).front();
    }
    static constexpr SIZE ECRAN{400, 250};
};
} // namespace

TEST_F(CAgencements, AnchoredControlsFollowTheRoomWhateverAnotherSystemShowsAroundIt)
{
    for (const auto& [nId, nValeur] : {std::pair{PROP_AUTOEXTENSION, 1}, {PROP_TAUXANCRAGEBAS, 1000}})
        m_pclA->bEcritProp(nId, nValeur);
    Cree(2);
    Montre(0);
    const SIZE taille = clFenetre().GetTaille();
    clManager().pGetAgencement(1)->bSetPlateforme(
        pCreePlateformeMultiOS(PLATEFORME_ANDROID, APPAREIL_TELEPHONE).pclGet());
    Montre(1);
    // Makes sure that the other system's surroundings did change the outer size; otherwise the
    // next check would prove nothing.
    EXPECT_NE(clFenetre().GetTaille(), taille);
    // The control goes by the room inside, which is the same, so it must not move with the outer
    // size.
    EXPECT_EQ(m_pclA->GetRect(), RC_A);
}

TEST_F(CAgencements, MembersOfAnArrayHavePlacesOfTheirOwn)
{
    constexpr UINT CMD_POSITION = 35506;
    constexpr RECT RC_AUTRE{20, 120, 220, 144}, RC_LA{20, 200, 220, 224};
    CEBase& clAutre = clAjoute(2, u"C", RC_AUTRE);
    Cree(2);
    Montre(1);
    Selectionne({&clAutre});
    Commande(CMD_POSITION);
    // The position was dissociated just before, so the move to 200 concerns layout 1, while layout
    // 0 keeps 120.
    Pose(&clAutre, RC_LA);
    // Puts C into the array of B or takes it out, and checks after either step that both layouts
    // still have C at their own height.
    const auto Rejoint = [&](bool bMembre) {
        ASSERT_TRUE(bExecute(std::make_unique<CModifChampIndice>(clAutre, bMembre, bMembre ? m_pclB : nullptr)));
        EXPECT_EQ(rcDans(1, &clAutre).top, RC_LA.top);
        EXPECT_EQ(rcDans(0, &clAutre).top, RC_AUTRE.top);
    };
    // In, out and in again, so that C ends as a member for the checks that follow.
    for (const bool bMembre : {true, false, true}) Rejoint(bMembre);
    ASSERT_TRUE(clAutre.bEcritProp(PROP_ATTINDICE, 4));
    for (const int n : {0, 1}) EXPECT_EQ(rcDans(n, m_pclB).top, RC_B.top) << n;
    EXPECT_EQ(rcDans(0, &clAutre).top, RC_AUTRE.top);
    EXPECT_EQ(rcDans(1, &clAutre).top, RC_LA.top);

    // A new member stands below its source in each of them.
    constexpr UINT CMD_DUPLIQUE_INDICE = 33793;
    Montre(0);
    Selectionne({&clAutre});
    Commande(CMD_DUPLIQUE_INDICE);
    const CEBase* pclTroisieme = tabGetSelection(m_pclVue).front();
    ASSERT_NE(pclTroisieme, &clAutre);
    // The first turn checks the command and then undoes and redoes it; the second checks the
    // redone state and ends with the command undone.
    for (int nTour = 0; nTour < 2; ++nTour) {
        // The distance from the source is compared, not the place, since the source stands at 120
        // in one layout and at 200 in the other.
        EXPECT_EQ(rcDans(1, pclTroisieme).top - RC_LA.top, rcDans(0, pclTroisieme).top - RC_AUTRE.top);
        m_pclDoc->Annule(1);
        if (nTour == 0) m_pclDoc->Refait(1);
    }
    Montre(1);

    // They grow back to sizes of their own, too.
    AncreLargeurB();
    clAutre.bEcritProp(PROP_AUTOEXTENSION, 8);
    clAutre.bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
    // First narrower by 251, which is more than the 200 both controls have, then back by as much.
    // A width that was cut off at nothing has to be restored from what the layout remembers.
    for (const int n : {TROP, -TROP}) Agrandit(n);
    EXPECT_EQ(m_pclB->GetRect().nLargeur(), RC_B.nLargeur());
    EXPECT_EQ(clAutre.GetRect().nLargeur(), RC_LA.nLargeur());
}

TEST_F(CAgencements, TheFirstOneComesWithWhatTheWindowWasAndSplitsTheFrame)
{
    const CEtat tabAvant = tabEtat();
    Cree(2);
    EXPECT_EQ(clManager().nGetIndiceCourant(), 0) << "the window stays as it is";
    Montre(1);
    // The existing view is kept and shows the other layout; no second one is made.
    EXPECT_EQ(clCadre().pChercheVue(qw(1)), m_pclVue);
    EXPECT_EQ(sGetTitreAgencement(*clManager().pGetCourant()), u"[2] Libre - Bureau");
    EXPECT_FALSE(clManager().bSelectionneAgencement(0));

    // One step back takes away both layouts, although another one was shown in between: showing is
    // no step of its own.
    m_pclDoc->Annule(1);
    EXPECT_EQ(clManager().qwGetCourant(), 0u);
    EXPECT_FALSE(clCadre().bPartage());
    // Without layouts the view lies directly in the frame again, as it did before the split.
    EXPECT_EQ(m_pclVue->GetParent(), &clCadre());
    Compare(tabAvant, "undone");
    m_pclDoc->Refait(1);
    // Redoing brings back the layout that was on screen before the undo, not the first.
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);
    EXPECT_TRUE(clCadre().bPartage());
}

TEST_F(CAgencements, DeletedOnesComeBackInTheirPlace)
{
    Cree(3);
    // Kept here because the index 1 stands for another layout after the deletion.
    const std::uint64_t qw0 = qw(0), qw1 = qw(1);
    Montre(1);
    Pose(m_pclA, {50, 20, 130, 44});
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeAgencementEd>(qw1)));
    // When the shown layout goes, the first one takes its place, and the controls with it.
    EXPECT_EQ(clManager().qwGetCourant(), qw0);
    EXPECT_EQ(m_pclA->GetRect(), RC_A);
    // qw(1) is now what used to be the third layout.
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeAgencementEd>(qw(1))));
    EXPECT_FALSE(clManager().bAAgencements()) << "one alone is none";

    // Takes back both deletions. The layout must return to its old index with its old identifier
    // and with the values it had alone.
    m_pclDoc->Annule(2);
    ASSERT_EQ(clManager().nGetNb(), 3);
    EXPECT_EQ(qw(1), qw1);
    EXPECT_EQ(clManager().qwGetCourant(), qw1);
    EXPECT_EQ(m_pclA->GetRect().left, 50);
}

TEST_F(CAgencements, MovesConcernOneLayoutAndAreUndoneThere)
{
    Cree(3);
    Montre(1);
    ASSERT_TRUE(bVerifie(m_pclA->pCreeModifPosTaille({60, 20, 140, 44}, true), false));
    // The move changed x alone, but the position becomes the layout's own as a pair, so y is
    // dissociated as well.
    EXPECT_TRUE(clManager().bEstDissociee(*m_pclA, PROP_YINITIAL));
    EXPECT_FALSE(clManager().bEstDissociee(*m_pclA, PROP_LARGEURINITIALE)) << "it didn't change";
    EXPECT_EQ(rcDans(2, m_pclA), RC_A);

    Selectionne({m_pclB});
    // Two presses of a key in a row make one step: the single undo below takes back both.
    m_pclVue->DeplaceSelectionClavier(1, 0, DEPLACE_AGENCEMENTS);
    m_pclVue->DeplaceSelectionClavier(1, 0, DEPLACE_AGENCEMENTS);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
    m_pclDoc->Annule(1);
    // The undo first returns to the layout in which the change was made, though layout 0 was on
    // screen.
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
    EXPECT_FALSE(clManager().bEstDissociee(*m_pclB, PROP_XINITIAL));

    // A place or size that is typed is like one that was dragged.
    Montre(1);
    for (const auto& [nId, n] : {std::pair{PROP_YINITIAL, 130}, {PROP_LARGEURINITIALE, 99}}) {
        ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*m_pclB, nId, CAny(n), 0), false));
        EXPECT_EQ(m_pclB->nLitProp(nId), n);
        EXPECT_EQ(rcDans(0, m_pclB), RC_B);
    }
    // Two typed values, two steps.
    m_pclDoc->Annule(2);
    Selectionne({m_pclA, m_pclB});
    ASSERT_TRUE(bVerifie(
        std::make_unique<CFoncAlign>(ALIGNE_HAUT, REFERENCE_PREMIER, CListeElementsBase{m_pclA, m_pclB}, false),
        false));
    // The first control is the reference, so B goes up to A's top edge, in this layout alone.
    EXPECT_EQ(m_pclB->GetRect().top, m_pclA->GetRect().top);
    EXPECT_EQ(rcDans(0, m_pclB), RC_B);
    m_pclDoc->Annule(1);

    // Without the automatic mode a move writes the value that the layouts share. B has none of its
    // own left after the undo, so layout 0 follows to 30.
    clManager().FixeModeAuto(false);
    Pose(m_pclB, {30, 80, 230, 104});
    EXPECT_EQ(rcDans(0, m_pclB).left, 30);
}

TEST_F(CAgencements, ChangesOfAGroupAreUndoneInTheirLayout)
{
    Cree(2);
    Pose(m_pclA, {60, 20, 140, 44});
    // What happens until the group is closed is a single step.
    m_pclDoc->clGetContremaitre().DebutModification(u"Groupe");
    Pose(m_pclA, {90, 20, 170, 44});
    m_pclDoc->clGetContremaitre().bFinModification();
    Montre(1);
    m_pclDoc->Annule(1);
    // Back to 60, not to 20: the move before the group is a step of its own. Layout 1 is on screen
    // at the undo and must not receive the value.
    EXPECT_EQ(rcDans(0, m_pclA).left, 60);
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);
}

// Anchored in the larger layout, where they were made for the smaller one, controls stay as they were there.
TEST_F(CAgencements, AnchoringChangesNothingInTheOthers)
{
    constexpr DWORD TOUS = 0xF;
    const stTAUXANCRAGE stEntiers{TAUX_ENTIER, TAUX_ENTIER, TAUX_ENTIER, TAUX_ENTIER};
    const CListeElementsBase tabDeux{m_pclA, m_pclB};
    Cree(2);
    Montre(1);
    // Layout 1 becomes 300 wider, so an anchoring set there means another margin than in layout 0.
    Agrandit(300);
    // At once: what the layout itself knows of its size is still the old one.
    ASSERT_TRUE(bExecute(pCreeModifPropChamp(*m_pclA, PROP_AUTOEXTENSION, CAny(int{ANCRAGE_DROITE}), 0)));
    EXPECT_EQ(rcDans(0, m_pclA), RC_A);
    m_pclDoc->Annule(1);
    // Covers the right edge and the width, set from the larger layout, and then the width set from
    // the smaller one.
    for (const auto& [nVu, nAncrage] : {std::pair(1, ANCRAGE_DROITE), {1, ANCRAGE_LARGEUR}, {0, ANCRAGE_LARGEUR}}) {
        Montre(nVu);
        // The same anchoring by two routes, the property pane and the dialog; both have to leave
        // the places alone.
        std::unique_ptr<CFoncUtil> tabFoncs[] = {
            pCreeModifPropChampMulti(tabDeux, PROP_AUTOEXTENSION, CAny(nAncrage), 0),
            std::make_unique<CFoncAncrage>(tabDeux, nAncrage, TOUS, stEntiers)};
        for (auto& pclFonc : tabFoncs) {
            SCOPED_TRACE(pclFonc->pszGetNomCommande() == std::u16string_view(u"AncrageSelection") ? "dialog" : "pane");
            ASSERT_TRUE(bVerifie(std::move(pclFonc), false));
            for (const int n : {0, 1}) {
                EXPECT_EQ(rcDans(n, m_pclA), RC_A) << nAncrage;
                EXPECT_EQ(rcDans(n, m_pclB), RC_B) << nAncrage;
            }
            m_pclDoc->Annule(1);
            // The undo must remove the values that were made separate, too, or the next round
            // would start from dissociated controls.
            EXPECT_FALSE(clManager().bEstDissociee(*m_pclA, PROP_XINITIAL));
        }
    }

    // What no longer follows the window stays there, too.
    Montre(0);
    AncreLargeurB();
    Montre(1);
    // B must have grown with the wider layout, otherwise removing the anchoring would have nothing
    // to preserve.
    ASSERT_GT(m_pclB->GetRect().right, RC_B.right);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*m_pclB, PROP_AUTOEXTENSION, CAny(0), 0), false));
    EXPECT_EQ(rcDans(0, m_pclB), RC_B);

    // Nor is what lies in a container.
    CEBase& clTiroir = clAjoute(34, u"TIR", {10, 110, 590, 300});
    Commande(CMD_TAILLE);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAssoParent>(*m_pclA, &clTiroir)));
    Montre(0);
    // The drawer is 190 wide in layout 0 but 580 in layout 1, so a width worked out from the wrong
    // one would show in A.
    Pose(&clTiroir, {10, 110, 200, 300});
    Montre(1);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*m_pclA, PROP_AUTOEXTENSION, CAny(int{ANCRAGE_LARGEUR}), 0), false));
    EXPECT_EQ(rcDans(0, m_pclA).nLargeur(), RC_A.nLargeur());
}

TEST_F(CAgencements, AnchoredControlsFollowTheSizeOfEachLayoutWithoutDrift)
{
    m_pclB->bEcritProp(PROP_AUTOEXTENSION, 8);
    // A third of the change, which doesn't come out even: 200 wider gives 66.6, rounded to 67, and
    // 100 wider gives 33.
    m_pclB->bEcritProp(PROP_TAUXANCRAGELARGEUR, 333);
    Cree(3);
    Montre(1);
    Agrandit(100);
    Montre(2);
    Agrandit(200);
    // Shown over and over so that rounding errors would add up if a size were worked out from the
    // last one shown.
    for (int i = 0; i < 3; ++i) Montre(0), Montre(1), Montre(2);
    EXPECT_EQ(m_pclB->GetRect().right, RC_B.right + 67);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);

    const RECT rcMontre = rcDans(1, m_pclB);
    // One pixel of tolerance for rounding. What matters comes next: dissociating the anchoring
    // must leave this rectangle as it is.
    EXPECT_NEAR(rcMontre.right, RC_B.right + 33, 1);
    Selectionne({m_pclB});
    VerifieCommande(CMD_ANCRAGE);
    // The place becomes each layout's own together with the anchoring.
    EXPECT_TRUE(clManager().bEstDissociee(*m_pclB, PROP_XINITIAL));
    EXPECT_EQ(rcDans(1, m_pclB), rcMontre) << "each layout keeps what it showed";
    // Anchoring is now the layout's own, so this rate applies in layout 0 and the two differ.
    m_pclB->bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
    VerifieCommande(CMD_TAILLE); // shared again, under rates that differ
    Montre(1);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
}

TEST_F(CAgencements, TheInsideOfAControlIsAsLargeAsBeforeInTheOthers)
{
    constexpr UINT CMD_MEMELARGEUR = 33066;
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,200,300,224), \"SAI_A\")")));
    CEBase& clSaisie = *tabGetSelection(m_pclVue).front();
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(14, Rect(310,200,610,224), \"COMBO_A\")")));
    CEBase& clCombo = *tabGetSelection(m_pclVue).front();
    ASSERT_TRUE(bExecute(pclDepuisScript(u"Propriete(\"LIBELLE\", \"Ici\", \"COMBO_A\")")));
    Cree(2);
    const RECT rc = clCombo.GetRectInterne();
    RECT rcMoins = rc;
    rcMoins.right -= 40;
    // rcDans gives the outer rectangle; the part without the caption needs a switch of its own.
    const auto Ailleurs = [&] {
        const CAgencementTemporaire clBascule(clFenetre(), qw(0));
        return clCombo.GetRectInterne();
    };
    Montre(1);
    Selectionne({&clSaisie, &clCombo});
    // The edit control is 280 wide and the combo 300, so taking on the same width narrows the
    // combo, and with it the inside.
    VerifieCommande(CMD_MEMELARGEUR);
    EXPECT_LT(clCombo.GetRectInterne().right, rc.right);
    EXPECT_EQ(Ailleurs(), rc);
    m_pclDoc->Annule(1);
    // The second way to the same change: the inner frame is pulled directly, 40 narrower.
    ASSERT_TRUE(bVerifie(pCreeChangeTailleInterne(clCombo, rcMoins), false));
    EXPECT_EQ(clCombo.GetRectInterne(), rcMoins);
    EXPECT_EQ(Ailleurs(), rc);
}

TEST_F(CAgencements, AnAnchoredControlStopsAtItsLimitsAndComesBack)
{
    // B is 200 wide, so it can give 20 and take 30 before it stops.
    constexpr LONG LIMITES[] = {180, 230};
    AncreLargeurB();
    m_pclB->bEcritProp(PROP_LARGEURMIN, LIMITES[0]);
    m_pclB->bEcritProp(PROP_LARGEURMAX, LIMITES[1]);
    Cree(2);
    for (const int dx : {-150, 150}) {
        Agrandit(dx);
        // A change of 150 would lead to 50 or 350; the index picks 180 when shrinking and 230 when
        // growing.
        EXPECT_EQ(m_pclB->GetTaille().cx, LIMITES[dx > 0]);
        EXPECT_EQ(rcDans(1, m_pclB), RC_B);
        // Counting back from the limit would give 180 + 150 = 330. The way back must therefore
        // start from the width without limits.
        Agrandit(-dx);
        EXPECT_EQ(m_pclB->GetRect(), RC_B);
    }
}

// Scripts and Shift leave anchored controls alone while the window grows.
TEST_F(CAgencements, AWindowThatGrowsAloneLeavesTheOthersAsTheyWere)
{
    AncreLargeurB();
    Cree(2);
    // Neither of the options holds TAILLEFENETRE_ANCRE, which is what makes controls follow in
    // Agrandit.
    for (const DWORD dwOptions : {DWORD{0}, TAILLEFENETRE_DECALE}) {
        clManager().MemoriseEtSynchronise();
        const SIZE taille = clFenetre().GetTailleFenetre();
        EXPECT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + 100, taille.cy}, dwOptions)));
        EXPECT_EQ(rcDans(1, m_pclA), RC_A);
        EXPECT_EQ(rcDans(1, m_pclB), RC_B);
        m_pclDoc->Annule(1);
    }
}

TEST_F(CAgencements, BarsTakeTheirRoomFromTheFrameInEachOfThem)
{
    constexpr UINT CMD_MENU = 33198, CMD_BARREMESSAGE = 34165;
    // Anchored in height at the full rate, B would stretch with any change of the inside, so an
    // unchanged B proves that the frame gave the room.
    m_pclB->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_HAUTEUR);
    m_pclB->bEcritProp(PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER);
    Cree(2);
    const SIZE taille = clFenetre().GetRectLocal().GetTaille();
    for (const UINT nId : {CMD_MENU, CMD_BARREMESSAGE}) {
        VerifieCommande(nId);
        // Ends with layout 0 on screen, so the second command starts from the same layout as the
        // first.
        for (const int n : {1, 0}) {
            Montre(n);
            EXPECT_EQ(clFenetre().GetRectLocal().GetTaille(), taille) << nId;
            EXPECT_EQ(m_pclB->GetRect(), RC_B) << nId;
        }
    }
}

TEST_F(CAgencements, CommandsDissociateAndShareAgain)
{
    Cree(2);
    Selectionne({m_pclA});
    VerifieCommande(CMD_TAILLE);
    // With the automatic mode off, the new width stays in this layout just because the size was
    // dissociated by the command before.
    clManager().FixeModeAuto(false);
    Pose(m_pclA, {20, 20, 160, 44});
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);

    Selectionne({m_pclA, m_pclB});
    // A has a size of its own and B hasn't, which makes 2, the mixed state.
    EXPECT_EQ(CFoncSurchargePropChampAgencement::nEtatSurchargeSelection(m_pclVue, PROP_LARGEURINITIALE), 2);
    EXPECT_TRUE(bCocheMixte(CMD_TAILLE));
    // Three presses go round: from mixed to both dissociated, from both to neither.
    VerifieCommande(CMD_TAILLE); // the other one, too
    EXPECT_FALSE(bCocheMixte(CMD_TAILLE));
    VerifieCommande(CMD_TAILLE); // neither
    // Shared again, the width becomes that of the shown layout, so A ends at 160 in the other one,
    // too.
    EXPECT_EQ(rcDans(1, m_pclA).right, 160);
    m_pclDoc->Annule(1);
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);
    // A caption isn't among the properties a layout may have for itself, so the command is
    // refused.
    EXPECT_FALSE(
        bExecute(std::make_unique<CFoncSurchargePropChampAgencement>(CListeElementsBase{m_pclA}, PROP_LIBELLE)));
}

TEST_F(CAgencements, AControlIsHiddenInOneOfThem)
{
    Cree(2);
    Selectionne({m_pclA});
    VerifieCommande(CMD_INVISIBLE);
    // Hidden in the shown layout, the control is also locked in the editor; the lock goes when
    // layout 1 is shown.
    EXPECT_TRUE(m_pclA->bTesteEtat(ETAT_VERROUILLE));
    Montre(1);
    EXPECT_TRUE(m_pclA->nLitProp(PROP_VISIBLEINITIAL));
    EXPECT_FALSE(m_pclA->bTesteEtat(ETAT_VERROUILLE));
    Selectionne({m_pclA});
    // Given where the control can be seen already, the command makes the value common again, so
    // that layout 0 shows it as well.
    VerifieCommande(CMD_VISIBLE);
    Montre(0);
    EXPECT_TRUE(m_pclA->nLitProp(PROP_VISIBLEINITIAL));

    m_pclB->bEcritProp(PROP_VISIBLEINITIAL, 0); // in all of them
    EXPECT_TRUE(
        bVerifie(std::make_unique<CFoncSurchargePropChampAgencement>(CListeElementsBase{m_pclB}, PROP_VISIBLEINITIAL)));
}

TEST_F(CAgencements, ATableIsHiddenWithItsPartsAndShowsThemAsTheyWere)
{
    auto& clTable = dynamic_cast<CEChampTableBase&>(clAjoute(TYPE_TABLE, u"TAB", {20, 120, 320, 300}));
    CEColonneDeTable& clColonne = *clTable.pGetColonneDeTable(0);
    clColonne.bEcritProp(PROP_VISIBLEINITIAL, 0); // in all of them
    Cree(2);
    Selectionne({&clTable});
    VerifieCommande(CMD_INVISIBLE);
    // Adds a break while the table is hidden, to see whether a new part takes on the table's
    // state.
    ASSERT_TRUE(bExecute(std::make_unique<CFoncRuptureZone>(
        clTable, std::vector<CDescriptionRupture>{{.sNomHaut = u"RUPT_Haut", .sNomBas = u"RUPT_Bas"}},
        std::vector<int>())));
    const CERuptureZone& clRupture = *clTable.pGetRupture(0, true);
    EXPECT_TRUE(clRupture.bTesteEtat(ETAT_VERROUILLE)) << "it came later";
    Selectionne({&clTable});
    VerifieCommande(CMD_VISIBLE);
    // Showing the table unlocks what was hidden along with it. The column stays hidden, since that
    // is its own value in the window.
    EXPECT_FALSE(clRupture.bTesteEtat(ETAT_VERROUILLE));
    EXPECT_FALSE(clColonne.bTesteEtat(ETAT_VISIBLE));
}

TEST_F(CAgencements, WhatAHiddenColumnLeavesGoesToTheOthersOfThatLayoutAlone)
{
    auto& clTable = dynamic_cast<CEChampTableBase&>(clAjoute(TYPE_TABLE, u"TAB", {20, 120, 520, 300}));
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(bExecute(std::make_unique<CFoncColonneInsere>(clTable, 1)));
    clTable.bEcritProp(PROP_ATTCOLONNEVARIABLE, 1);
    Cree(2);
    // Reads the widths as layout n has them; like rcDans it leaves the shown layout in place.
    const auto tabLa = [&](int n) {
        const CAgencementTemporaire clBascule(clFenetre(), qw(n));
        return tabGetLargeursColonnes(clTable);
    };
    for (const int n : {0, 1}) { // by then the widths are each layout's own
        Montre(n);
        const std::vector<int> tabIci = tabLa(n), tabAilleurs = tabLa(1 - n);
        // Another column in each turn: the second in layout 0, the third in layout 1, so the first
        // turn's result can't help the second.
        Selectionne({clTable.pGetColonneDeTable(1 + n)});
        VerifieCommande(CMD_INVISIBLE);
        // The first column takes up the whole width that the hidden one leaves; the other layout's
        // widths must be the same as before.
        EXPECT_EQ(tabLa(n)[0], tabIci[0] + tabIci[1 + n]);
        EXPECT_EQ(tabLa(1 - n), tabAilleurs);
    }
}

TEST_F(CAgencements, AWindowAsNarrowAsItsFrameOrLowerThanItsTitleBarComesBackSo)
{
    Cree(2);
    const SIZE tailleAutre = clFenetre().GetTailleFenetre();
    const RECT rc = clFenetre().GetRectLocal();
    // The first size leaves an inside of no width at all, the second is 5 high in total. An inner
    // size worked out from them would be nothing or less, yet the outer size must return exactly.
    for (const SIZE taille : {SIZE{tailleAutre.cx - rc.nLargeur(), tailleAutre.cy}, SIZE{tailleAutre.cx, 5}}) {
        ASSERT_TRUE(bExecute(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_ANCRE)));
        Montre(1);
        EXPECT_EQ(clFenetre().GetTailleFenetre(), tailleAutre);
        Montre(0);
        EXPECT_EQ(clFenetre().GetTailleFenetre(), taille);
    }
}

// What goes down for it in one layout does so in the other, too, where something else may lie below.
TEST_F(CAgencements, CaptionsThatGoAboveTheirFieldsCoverNothingInAnyLayout)
{
    // B, C and D stand in a column with gaps of 8, while the selector E stands beside them from
    // 240 on.
    const std::array tabChamps{m_pclB, &clAjoute(2, u"C", {20, 112, 220, 136}), &clAjoute(2, u"D", {20, 144, 220, 168}),
                               &clAjoute(TYPE_SELECTEUR, u"E", {240, 80, 440, 134})};
    Taille({460, 300});
    Cree(2);
    Montre(1);
    // At 260 wide the place of E beside the column is gone, so the two layouts have different
    // neighbours below the fields.
    Taille({260, 400});
    for (const int nIci : {0, 1}) {
        Montre(nIci);
        // A caption above makes the field higher than the gap of 8 allows, so whatever lies below
        // has to move down.
        for (CEBase* pcl : {tabChamps[0], tabChamps[1]})
            ASSERT_TRUE(bVerifie(std::make_unique<CModifAttStyle>(
                *pcl, dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), CAny(LIBELLE_DESSUS))));
        for (const int n : {0, 1})
            for (const CEBase* pcl : tabChamps)
                for (const CEBase* pclAutre : tabChamps)
                    EXPECT_TRUE(pcl == pclAutre || !bSeCroisent(rcDans(n, pcl), rcDans(n, pclAutre)))
                        << nIci << n << s8Bits(pcl->sGetNom().sGetChaine()) << s8Bits(pclAutre->sGetNom().sGetChaine());
        // Two fields were changed, one step for each, and the next turn starts from the original
        // places.
        m_pclDoc->Annule(2);
    }
}

TEST_F(CAgencements, PanesWhoseHeadersGoToTheSideAndBackHoldTheirControlsAsBefore)
{
    Taille({700, 400});
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"ONG", {16, 120, 680, 340});
    CListeElementsBase tab;
    for (const int n : {0, 1, 2, 3}) {
        // Four fields in two columns at x = 30 and 360 and two rows at y = 170 and 202, which fill
        // the pane.
        const LONG x = n % 2 ? 360 : 30, y = 170 + 32 * (n / 2);
        tab.push_back(&clAjoute(2, (u"SAI_" + std::u16string(1, u'1' + n)).c_str(), {x, y, x + 300, y + 24},
                                clOnglet.pGetEnfantBase(0)));
    }
    Cree(2);
    Montre(1);
    // The second layout is narrower and higher, so the fields lie differently there before the
    // headers move.
    Taille({500, 480});
    Montre(0);
    const auto tabGetPlaces = [&] {
        std::vector<RECT> tabPlaces;
        for (const CEBase* pcl : tab)
            for (const int n : {0, 1}) tabPlaces.push_back(rcDans(n, pcl));
        return tabPlaces;
    };
    const std::vector<RECT> tabAvant = tabGetPlaces();
    // Headers on the left take width, headers on top take height. After both changes the two
    // effects must have cancelled out in either layout.
    for (const int nCote : {BORD_GAUCHE, BORD_HAUT})
        ASSERT_TRUE(bExecute(pCreeModifPropChamp(clOnglet, PROP_ATTPOSVOLET, CAny(nCote), 0)));
    EXPECT_EQ(tabGetPlaces(), tabAvant);
}

// What another layout makes of it is no change there.
TEST_F(CAgencements, ADockedToolbarThatWasMovedInOneIsAsLongAsBefore)
{
    CEBase& clBarre = clAjoute(TYPE_BARREOUTIL, u"BAR", {0, 110, 69, 140});
    CEBase& clVoisine = clAjoute(TYPE_BARREOUTIL, u"BAR_Voisine", {200, 110, 269, 140});
    Cree(2);
    Montre(1);
    Agrandit(-300);
    // Both bars are put in the same place, so they have to share the edge; the length taken next
    // is the one layout 1 settled on.
    for (CEBase* pcl : {&clBarre, &clVoisine}) Pose(pcl, {0, 108, 69, 138});
    const RECT rc = clBarre.GetRect();
    // Showing the other layout and coming back must not lay the bar out again with a different
    // length.
    Montre(0);
    Montre(1);
    EXPECT_EQ(clBarre.GetRect(), rc);
}

TEST_F(CAgencements, AContainerThatIsSizedInOneKeepsItsContentInTheOthers)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {10, 60, 410, 300});
    // B goes into the first pane, where its full anchoring refers to the tab control's width.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclB, clOnglet.pGetEnfantBase(0)), false));
    AncreLargeurB();
    const RECT rcAvant = m_pclB->GetRect();
    Cree(2);
    Montre(1);
    for (const bool bAuto : {true, false}) { // then only the container's size is its own
        clManager().FixeModeAuto(bAuto);
        Selectionne({&clOnglet});
        // With the automatic mode off, nothing is dissociated by itself, so the container's size
        // has to be made separate by hand.
        if (!bAuto) Commande(CMD_TAILLE);
        ASSERT_TRUE(bVerifie(clOnglet.pCreeModifPosTaille({10, 60, 310, 300}, true)));
        // The tab control goes from 400 to 300 wide, so B has 100 left of its 200, although B's
        // own values weren't dissociated in the second turn.
        EXPECT_EQ(m_pclB->GetTaille().cx, rcAvant.nLargeur() - 100) << "it follows";
        EXPECT_EQ(rcDans(0, m_pclB), rcAvant) << bAuto;
        m_pclDoc->Annule(1);
        EXPECT_EQ(m_pclB->GetRect(), rcAvant);
    }

    // The columns of a table follow it there alone.
    Montre(0);
    auto& clTable = dynamic_cast<CEChampTableBase&>(clAjoute(TYPE_TABLE, u"TAB", {10, 310, 410, 400}));
    const auto nLargeurColonne = [&] { return clTable.pGetColonneDeTable(0)->nGetLargeur(); };
    const int nAvant = nLargeurColonne();
    Montre(1);
    clManager().FixeModeAuto(true);
    // From 400 to 50 wide, so little that the column has to shrink with the table.
    ASSERT_TRUE(bVerifie(clTable.pCreeModifPosTaille({10, 310, 60, 400}, true)));
    EXPECT_LT(nLargeurColonne(), nAvant);
    Montre(0);
    EXPECT_EQ(nLargeurColonne(), nAvant);
}

TEST_F(CAgencements, WhatIsAnchoredInAControlThatHasAnAnchoringOfItsOwnInEachStaysWhereItIs)
{
    CEBase& clSuper = clAjoute(TYPE_SUPERCHAMP, u"SC", {10, 60, 410, 300});
    m_pclB->Deplace({200, m_pclB->GetPosition().y});
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclB, &clSuper), false));
    // B hangs on the right edge of the super control, which in turn stretches with the window: B
    // moves by what its parent gains or loses.
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clSuper);
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(*m_pclB);
    Cree(2);
    Montre(1);
    Agrandit(-100);
    const RECT rcIci = m_pclB->GetRect(), rcLa = rcDans(0, m_pclB);
    // The window is 100 narrower here, the super control with it, and so B lies 100 further left.
    EXPECT_EQ(rcIci.left, rcLa.left - 100);
    Selectionne({&clSuper});
    // Dissociating the parent's anchoring works out its references anew; the child has to stay in
    // place in both layouts.
    VerifieCommande(CMD_ANCRAGE);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRect(), rcLa);
    Montre(1);
    EXPECT_EQ(m_pclB->GetRect(), rcIci);
}

TEST_F(CAgencements, AWindowThatIsNarrowInOneOfThemLeavesTheColumnsOfTheOthers)
{
    auto& clTable = dynamic_cast<CEChampTableBase&>(clAjoute(TYPE_TABLE, u"TAB", {10, 310, 410, 400}));
    clTable.bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEUR);
    clTable.bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    Cree(2);
    Montre(1);
    const int nAvant = clTable.pGetColonneDeTable(0)->nGetLargeur();
    const SIZE taille = clFenetre().GetTaille();
    // The table is 400 wide and follows fully, so 10 are left to it and the columns are squeezed.
    // Going back must restore them from layout 0's own values.
    ASSERT_TRUE(
        bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx - 390, taille.cy}, TAILLEFENETRE_ANCRE)));
    EXPECT_LT(clTable.pGetColonneDeTable(0)->nGetLargeur(), nAvant);
    Montre(0);
    EXPECT_EQ(clTable.pGetColonneDeTable(0)->nGetLargeur(), nAvant);
}

// Dropped on a pane, and out of it again: what the other layouts show stays, unless the pane would cut it off.
TEST_F(CAgencements, ControlsThatChangeContainerStayWhereTheOthersHaveThem)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {300, 60, 600, 300});
    CEBase& clVolet = *clOnglet.pGetEnfantBase(0);
    // Both places lie within the tab control, which spans 300 to 600, so layouts 0 and 1 can keep
    // theirs when A goes into the pane.
    constexpr RECT RC_DEDANS{320, 120, 400, 144}, RC_AILLEURS{420, 200, 500, 224};
    const auto Associe = [&](CEBase* pclCible) {
        ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclA, pclCible), false));
    };
    Cree(3);
    Montre(1);
    Pose(m_pclA, RC_AILLEURS);
    Montre(0);
    Pose(m_pclA, RC_DEDANS);
    Associe(&clVolet);
    EXPECT_EQ(m_pclA->GetRect(), RC_DEDANS);
    // Layout 1 had put A elsewhere inside the pane's area, and nothing cuts it off there.
    EXPECT_EQ(rcDans(1, m_pclA), RC_AILLEURS);
    EXPECT_EQ(rcDans(2, m_pclA), RC_DEDANS) << "it was beside the pane";
    Associe(nullptr);
    EXPECT_EQ(rcDans(1, m_pclA), RC_AILLEURS);
    // Takes back the way out and the way in; the placements made before stay.
    m_pclDoc->Annule(2);
    EXPECT_EQ(rcDans(2, m_pclA), RC_A);
    m_pclDoc->Refait(1);
    EXPECT_EQ(rcDans(1, m_pclA), RC_AILLEURS);
    EXPECT_EQ(rcDans(2, m_pclA), RC_DEDANS);
}

TEST_F(CAgencements, WhatIsDraggedIntoAContainerAndOutAgainIsWhereItWasInTheOthers)
{
    Cree(2);
    // Turns the target into a distance from the current place, since the command moves by an
    // amount.
    const auto Tire = [&](POINT pt) {
        const POINT ptAvant = m_pclA->GetPosition();
        Selectionne({m_pclA});
        ASSERT_TRUE(bVerifie(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_pclA}, pt.x - ptAvant.x,
                                                                 pt.y - ptAvant.y, DEPLACE_AGENCEMENTS | DEPLACE_SEUL),
                             false));
    };
    const auto Sort = [&](POINT pt) { // some containers keep what is dragged out of them, until the user says otherwise
        Tire(pt);
        if (m_pclA->pGetParentBase() != &clFenetre()) {
            ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclA, nullptr), false));
        }
    };
    // Next to each type stands a height inside it: 124 for the toolbar, which reaches from 120 to
    // 160, and lower down for those with headers.
    for (const auto& [nType, yDedans] : {std::pair(TYPE_ONGLET, 180),
                                         {TYPE_BOITEAOUTILS, 180},
                                         {TYPE_TIROIR, 180},
                                         {TYPE_ZONEREPETEE, 124},
                                         {TYPE_SUPERCHAMP, 130},
                                         {TYPE_LAYOUT, 130},
                                         {TYPE_BARREOUTIL, 124}})
    {
        SCOPED_TRACE(nType);
        // How many steps come together depends on the type, as some need a second command to let
        // go, so they are counted instead of assumed.
        const int nAvant = nEntrees();
        Montre(1);
        CEBase& clConteneur = clAjoute(nType, u"CONT", {300, 120, 560, nType == TYPE_BARREOUTIL ? 160 : 300});
        const RECT rcAvant = m_pclA->GetRect();
        Tire({320, yDedans});
        EXPECT_TRUE(m_pclA->bEstDescendantDe(&clConteneur));
        Sort({40, 200});
        // The way in and out was made in layout 1. Layout 0 must still have the place from before,
        // though the parent changed twice for both.
        EXPECT_EQ(rcDans(0, m_pclA), rcAvant);
        EXPECT_EQ(m_pclA->GetPosition(), (POINT{40, 200}));
        m_pclDoc->Annule(nEntrees() - nAvant);
        EXPECT_EQ(rcDans(0, m_pclA), RC_A);
        EXPECT_EQ(rcDans(1, m_pclA), RC_A);
        // Removed directly and without a step, so that the next type can be added under the same
        // name.
        m_pclDoc->bRetireElement(clConteneur);
    }
}

TEST_F(CAgencements, ATableIsReadAmongTheOthersAlsoInANarrowOneThatHasNoRoomThere)
{
    Taille({640, 560});
    CEBase& clOK = clBouton(u"OK", {420, 520, 520, 548});
    stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(clOK);
    // The images stand side by side from 260 to 370 and the button at 520, which leaves a band
    // between them for the table.
    clAjoute(TYPE_IMAGE, u"I", {20, 260, 220, 370});
    const CEBase& clImage = clAjoute(TYPE_IMAGE, u"J", {240, 260, 620, 370});
    Cree(2);
    Montre(1);
    // 100 lower and almost half as wide: the images and the button remain, but the table's 120 no
    // longer fit between them.
    Taille({340, 460});
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(320,380,620,500), \"T\", 1)"), false));
    const RECT rc = rcDans(1, tabGetSelection(m_pclVue).front());
    // In the narrow layout the table must come after the images and before the button, as one
    // reads it in the wide one, without touching either.
    EXPECT_GE(rc.top, rcDans(1, &clImage).bottom);
    EXPECT_LE(rc.bottom, rcDans(1, &clOK).top);
}

TEST_F(CAgencements, ANewToolbarCoversNothingInAnyOfThem)
{
    Taille({640, 400});
    Cree(2);
    Montre(1);
    // In layout 1 the controls stand closer to the top: A at 8 is in the way of a bar of 34, and B
    // at 40 is in the way of A once that has moved down.
    Pose(m_pclA, {20, 8, 100, 32});
    Pose(m_pclB, {20, 40, 220, 64});
    const RECT rcA = m_pclA->GetRect(), rcB = m_pclB->GetRect();
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(22, Rect(0,0,640,34), \"BAR\")"), false));
    const CEBase* pclBarre = tabGetSelection(m_pclVue).front();
    for (const int n : {0, 1}) EXPECT_GE(rcDans(n, m_pclA).top, rcDans(n, pclBarre).bottom) << n;
    // A was pushed down towards B, so B has to move on as well.
    EXPECT_GE(rcDans(1, m_pclB).top, rcDans(1, m_pclA).bottom);
    m_pclDoc->Annule(1);
    EXPECT_EQ(rcDans(1, m_pclA), rcA);
    EXPECT_EQ(rcDans(1, m_pclB), rcB);
}

TEST_F(CAgencements, AToolbarTakesItsRoomAlongToAnotherSideInAllOfThem)
{
    constexpr LONG EPAISSEUR = 34;
    Cree(2);
    Montre(1);
    Pose(m_pclA, {20, 8, 100, 32});
    // The places without the bar, indexed by layout; every check measures the shift from here.
    const RECT tabA[] = {RC_A, m_pclA->GetRect()};
    Montre(0);
    const SIZE taille = clFenetre().GetTaille();
    // The rectangle's size doesn't matter: a docked bar takes the length of its side and its own
    // thickness.
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(22, Rect(0,0,9,9), \"BAR\")"), false));
    CEBase& clBarre = *tabGetSelection(m_pclVue).front();
    // Expects both layouts to shift A by the same amount, and the shown window to grow by as much.
    const auto Verifie = [&](SIZE plus) {
        for (const int n : {0, 1}) {
            const RECT rc = rcDans(n, m_pclA);
            EXPECT_EQ((SIZE{rc.left - tabA[n].left, rc.top - tabA[n].top}), plus) << n;
        }
        EXPECT_EQ(clFenetre().GetTaille(), (SIZE{taille.cx + plus.cx, taille.cy + plus.cy}));
    };
    Verifie({0, EPAISSEUR});
    // Left shifts things to the right and top shifts them down. At the bottom nothing needs to
    // shift, so the distance is nothing.
    for (const auto& [nCote, plus] :
         {std::pair(BORD_GAUCHE, SIZE{EPAISSEUR, 0}), {BORD_BAS, SIZE{}}, {BORD_HAUT, SIZE{0, EPAISSEUR}}})
    {
        SCOPED_TRACE(nCote);
        ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clBarre, PROP_ATTPOSITIONDOCK, CAny(int{nCote}), 0)));
        Verifie(plus);
    }
    // The bar is still selected, so this deletes it, and its room has to go with it.
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"SupprimeSelection()")));
    Verifie({});
}

TEST_F(CAgencements, AFrameThatGivesWayToTheButtonBesideItStillSurroundsItsFields)
{
    Taille({640, 400});
    // The frame reaches to 500 and the field inside it to 484, which makes the margin of 16 that
    // is checked at the end.
    CEBase &clCadre = clAjoute(TYPE_FORME, u"C", {20, 120, 500, 220}),
           &clNom = clAjoute(TYPE_SAISIE, u"N", {36, 136, 484, 160});
    for (CEBase* pcl : {&clCadre, &clNom}) stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(*pcl);
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(TYPE_BOUTON, u"B", {520, 120, 620, 148}));
    Cree(2);
    Montre(1);
    // At 360 wide the button beside them, anchored to the right, needs room that the frame has to
    // give. The field must shrink by the same amount to stay inside.
    Taille({360, 400});
    EXPECT_EQ(clCadre.GetRect().right - clNom.GetRect().right, 16);
}

TEST_F(CAgencements, WhatIsDrawnIsReadInTheSameOrderInANarrowOne)
{
    Taille({640, 400});
    const CEBase &clFichier = clAjoute(TYPE_SAISIE, u"FICHIER", {20, 120, 500, 144}),
                 &clFin = clBouton(u"FIN", {520, 340, 600, 364});
    Cree(2);
    Montre(1);
    Taille({340, 400});
    Montre(0);
    // Draws in layout 0 and answers where the new control has ended up in the narrow layout.
    const auto rcDessine = [&](const char16_t* psz) {
        EXPECT_TRUE(bExecute(pclDepuisScript(psz)));
        return rcDans(1, tabGetSelection(m_pclVue).front());
    };
    const RECT rcAvant = rcDans(1, &clFichier), rcIci = clFichier.GetRect();
    // The button is drawn 8 to the right of the field. The second value is read after the drawing,
    // because the field has changed in layout 1 by then.
    const RECT rcParcourir = rcDessine(u"AjouteChamp(4, Rect(508,120,600,144), \"PARCOURIR\", 1)"),
               rcFichier = rcDans(1, &clFichier);
    EXPECT_EQ(rcParcourir.top, rcFichier.top);
    EXPECT_EQ(rcParcourir.left - rcFichier.right, 8) << "the field gives way";
    // A caption and its field in a new row: in the narrow layout they must still share a line,
    // with the same gap of 8.
    const RECT rcLibelle = rcDessine(u"AjouteChamp(3, Rect(324,156,404,180), \"LIB\", 1)"),
               rcSaisie = rcDessine(u"AjouteChamp(2, Rect(412,156,600,180), \"SAI\", 1)");
    EXPECT_GE(rcLibelle.top, rcFichier.bottom);
    EXPECT_EQ(rcSaisie.top, rcLibelle.top);
    EXPECT_EQ(rcSaisie.left - rcLibelle.right, 8);
    const RECT rcAide = rcDessine(u"AjouteChamp(4, Rect(432,340,512,364), \"AIDE\", 1)"), rcFin = rcDans(1, &clFin);
    // Drawn to the left of the last button, so it stands in that button's row there, too.
    EXPECT_EQ(rcAide.top, rcFin.top);
    EXPECT_LE(rcAide.right, rcFin.left);
    // What gives way in the narrow layout must leave the shown one alone.
    EXPECT_EQ(clFichier.GetRect(), rcIci);
    // Four controls were drawn, so four steps back must also restore the width that the field had
    // given up.
    m_pclDoc->Annule(4);
    EXPECT_EQ(rcDans(1, &clFichier), rcAvant);
}

TEST_F(CAgencements, AFrameAroundATabControlIsUndoneWithWhatItDidInThePanesOfTheOthers)
{
    Taille({642, 480});
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"O", {20, 120, 620, 300});
    Cree(2);
    Montre(1);
    Pose(&clOnglet, {20, 120, 180, 300});
    // The fields lie side by side in layout 0 but on top of each other in layout 1, and reach
    // beyond the edge of the narrower tab control there.
    for (const LONG x : {40, 320})
        Pose(&clAjoute(2, u"C", {x, 160, x + 260, 184}, clOnglet.pGetEnfantBase(0)), {40, 160, 190, 190});
    Montre(0);
    // The frame is put around both the field and the tab control, so the contents of the pane are
    // concerned indirectly.
    Selectionne({m_pclB, &clOnglet});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(40,Rect(0,0,100,20),,-3)"), false));
}

TEST_F(CAgencements, ATabBelowFieldsKeepsItsMarginsInANarrowOneAndAListInItItsWidth)
{
    constexpr LONG MARGE_ICI = 6, LARGEUR = 220;
    Taille({720, 480});
    // Clears the window of the usual two controls, so just the three drawn next are there; A and B
    // aren't used any more in this test.
    Selectionne({m_pclA, m_pclB});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    for (const char16_t* psz :
         {u"2, Rect(14,12,214,36), \"N\"", u"2, Rect(309,12,509,36), \"V\"", u"4, Rect(480,440,560,464), \"F\""})
        ASSERT_TRUE(bExecute(pclDepuisScript((u"AjouteChamp(" + std::u16string(psz) + u", 1)").c_str())));
    Cree(2);
    Montre(1);
    Taille({400, 480});
    Montre(0);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(16, Rect(6,42,714,416), \"O\", 1)")));
    CEBase& clOnglet = *tabGetSelection(m_pclVue).front();
    EXPECT_EQ(rcDans(1, &clOnglet).left, MARGE_ICI);
    // The tab control is drawn from 6 to 714 in a width of 720, so both margins are 6. At 400 it
    // should reach from 6 to 394.
    EXPECT_EQ(rcDans(1, &clOnglet).right, 400 - MARGE_ICI);
    CEBase& clTable = clAjoute(9, u"T", {109, 65, 459, 430});
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clTable);
    Montre(1);
    // In layout 1 the list is given a width of its own, 220 instead of 350, which has to survive
    // the clipboard.
    Pose(&clTable, {109, 20, 109 + LARGEUR, 460}); // too high for the pane
    Montre(0);
    Selectionne({&clTable});
    // Copied and deleted, then pasted into the tab control: the pasted list is a new control and
    // can have its width just from what the clipboard brought along.
    ASSERT_TRUE(bExecute(pclDepuisScript(u"CopieDansPressePapier()")));
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"CollePressePapier(2, Point(109,75), \"O\")"), false));
    const CEBase& clCollee = *tabGetSelection(m_pclVue).front();
    EXPECT_EQ(rcDans(1, &clCollee).nLargeur(), LARGEUR);
}

TEST_F(CAgencements, WhatWaitsBeyondTheEdgeOfTheWindowIsInNobodysWay)
{
    const LONG nLargeur = clFenetre().GetRectLocal().nLargeur();
    CEBase& clTable = clAjoute(TYPE_TABLE, u"T", {20, 120, nLargeur - 120, 300});
    const stANCRAGE st{ANCRAGE_LARGEURETHAUTEUR};
    // First beyond the right edge, where the control can't be seen, then 100 inside it and right
    // beside the table.
    for (const LONG x : {nLargeur, nLargeur - 100}) {
        CEBase& clBouton = clAjoute(TYPE_BOUTON, u"N", {x, 150, x + 80, 180});
        // Written again in each turn, as AncreNouveau may have taken a part of the anchoring away
        // in the one before.
        st.Ecrit(clTable);
        AncreNouveau(clTable, true);
        // The table keeps its full anchoring just when the control lies outside; the one inside is
        // in its way.
        EXPECT_EQ(stANCRAGE::stLit(clTable).nBits == st.nBits, x == nLargeur);
        // Made small and moved to the corner, so that it isn't in the way in the next turn.
        clBouton.ModifieRect({0, 0, 10, 10});
    }
}

TEST_F(CAgencements, ALowInternalWindowShowsAllItHoldsWhereATableGivesWay)
{
    const LONG nHauteur = clFenetre().GetRectLocal().nHauteur();
    // The order counts, because the controls stay in the window: the table is measured alone,
    // before the internal window with its demand is there.
    for (const int nType : {TYPE_TABLE, TYPE_FENETREINTERNE}) {
        stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(nType, u"N", {20, 120, 320, 260}));
        // The table can shrink and so needs less than the present height. The internal window
        // can't, so all of the height is needed.
        EXPECT_EQ(nGetHauteurNecessaire(*clFenetre().pGetObjetAssocie(), nHauteur) == nHauteur,
                  nType == TYPE_FENETREINTERNE);
    }
}

TEST_F(CAgencements, InANewOneAnchoredControlsFollowItsSizeThoughTheyWereArrangedInAnother)
{
    constexpr LONG PLUS = 200;
    AncreLargeurB();
    Cree(2);
    Montre(1);
    // Layout 1 has B 40 narrower. The new layout must not start from this arrangement, nor from
    // the last one that was shown.
    Pose(m_pclB, {RC_B.left, RC_B.top, RC_B.right - 40, RC_B.bottom});
    Montre(0);
    const SIZE taille = clFenetre().GetRectLocal().GetTaille();
    ASSERT_TRUE(
        pAjouteAgencement(*m_pclDoc, {CTReference(clFenetre().pGetPlateforme())}, {taille.cx + PLUS, taille.cy}));
    // The new layout is 200 wider than layout 0, so B has its 200 from there and 200 more.
    EXPECT_EQ(rcDans(2, m_pclB).nLargeur(), RC_B.nLargeur() + PLUS);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
}

TEST_F(CAgencements, ControlsMakeRoomForTheRibbonInEach)
{
    Cree(2);
    Montre(1);
    Pose(m_pclB, {RC_B.left, 10, RC_B.right, 34});
    Montre(0);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAjoutMenuPrincipal>(u"Fichier")));
    // Taken after the menu and before the ribbon, so the difference is the ribbon's alone.
    const std::array tabAvant{rcDans(0, m_pclB).top, rcDans(1, m_pclB).top};
    ASSERT_TRUE(bExecute(std::make_unique<CFoncTransMenuRuban>()));
    const LONG nRuban = tabGetSelection(m_pclVue).front()->GetTaille().cy;
    // The shift is the same height in both layouts, though B stands at 80 in one and at 10 in the
    // other.
    const auto Verifie = [&](LONG nPlus) {
        for (const int n : {0, 1}) EXPECT_EQ(rcDans(n, m_pclB).top, tabAvant[n] + nPlus);
    };
    Verifie(nRuban);
    m_pclDoc->Annule(1);
    Verifie(0);
    m_pclDoc->Refait(1);
    Verifie(nRuban);
}

TEST_F(CAgencementsMobiles, EachFillsItsScreenWhateverBarsTheWindowHas)
{
    constexpr UINT CMD_ACTIONBAR = 35320;
    const auto nPleine = [&](int n) { return nGetHauteurPleine(clFenetre(), clManager().pGetAgencement(n)); };
    // Gives the layout the full height of its screen at its present width, with anchored controls
    // following.
    const auto Remplit = [&](int n) {
        Montre(n);
        const SIZE taille{clFenetre().GetRectLocal().nLargeur(), nPleine(n)};
        bExecute(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_CLIENT | TAILLEFENETRE_ANCRE));
    };
    clFenetre().bEcritProp(PROP_ATTMODEOUVREMOBILE, 1);
    Remplit(0);
    Remplit(1);
    CEBase& clSuit = *pDessine(TYPE_BOUTON, {20, 180, 120, 220});
    ASSERT_TRUE(bExecute(pCreeModifPropChamp(clSuit, PROP_AUTOEXTENSION, CAny(int{ANCRAGE_BAS}), 0)));
    Pose(&clSuit, {20, 200, 120, 240}); // a place of its own here
    // The gap between the button and the lower edge, which an anchoring at the bottom has to keep.
    const auto nReste = [&](int n) { return nPleine(n) - rcDans(n, &clSuit).bottom; };
    // Two heights and then two gaps, so n finds the height and 2 + n the gap of layout n.
    const std::array tabAvant{nPleine(0), nPleine(1), nReste(0), nReste(1)};
    for (int nTour = 0; nTour < 2; ++nTour) {
        VerifieCommande(CMD_ACTIONBAR);
        for (const int n : {0, 1}) {
            Montre(n);
            EXPECT_EQ(clFenetre().GetRectLocal().nHauteur(), nPleine(n));
            // The command switches the bar on in the first turn and off in the second, so the
            // usable height differs first and is then the old one.
            EXPECT_EQ(nPleine(n) == tabAvant[n], nTour == 1);
            EXPECT_EQ(nReste(n), tabAvant[2 + n]);
        }
    }
}

TEST_F(CAgencementsMobiles, OnADenserScreenAllKeepsItsProportions)
{
    constexpr int DOUBLE = 2092;
    const auto clDense = pCreeFenPlateforme(CCatalogueAppareils().pGetParIdentifiant(DOUBLE).pclGet());
    const RECT rcDedans = m_pclB->GetRectInterne();
    // Exactly twice the 960 by 600 of the first layout, so all expected values are doubled ones.
    ASSERT_TRUE(pAjouteAgencement(*m_pclDoc, {clDense}, {1920, 1200}));
    Montre(2);
    EXPECT_EQ(m_pclA->GetRect(), (RECT{40, 40, 200, 88}));
    EXPECT_EQ(m_pclB->GetRectInterne().left, 2 * rcDedans.left) << "the caption has its room";

    // Odd on purpose: halves of these numbers have to be rounded in the other layouts.
    constexpr RECT RC_IMPAIR{41, 301, 242, 380};
    const CEBase* pcl = pDessine(TYPE_BOUTON, RC_IMPAIR);
    // Position and size are rounded separately: 41 / 2 gives 21, and the width of 201 gives 101,
    // so the right edge is at 122 and not at 121.
    EXPECT_EQ(rcDans(0, pcl), (RECT{21, 151, 122, 191}));
    for (const int n : {0, 1, 2}) Montre(n);
    // Doubling the rounded values would give 42 for the left edge. The dense layout has to keep
    // what was drawn in it.
    EXPECT_EQ(pcl->GetRect(), RC_IMPAIR) << "lost by rounding";
}

TEST_F(CAgencementsMobiles, OfACopyForAnotherSystemTheyAreForItsDevices)
{
    constexpr struct
    {
        int nDe, nVers;
        SIZE taille;
    } APPAREILS[] = {{2029, 4003, {375, 667}}, {2030, 4005, {768, 1024}}, {2092, 4020, {640, 1136}}};
    CCatalogueAppareils clAppareils;
    for (const auto& st : APPAREILS) {
        const auto clRegles = pCreeFenPlateforme(clAppareils.pGetParIdentifiant(st.nDe).pclGet());
        ASSERT_TRUE(pAjouteAgencement(*m_pclDoc, {clRegles, ORIENTATION_PORTRAIT, 0x40}));
    }
    // Turns the window towards a device of the other system, to which the second of the three
    // added layouts, index 3, corresponds.
    SuitAppareil(*m_pclDoc->pGetObjetFenetre(), *clAppareils.pGetParIdentifiant(4005));
    EXPECT_EQ(clManager().nGetIndiceCourant(), 3);
    // The shown layout holds its values in the window; they must be stored before its data is read
    // below.
    clManager().MemoriseAgencementCourant();
    // The layouts added here start at index 2, behind the two that SetUp made.
    for (int i = 2; const auto& st : APPAREILS) {
        const CAgencementEd& cl = *clManager().pGetAgencement(i++);
        EXPECT_EQ(cl.pGetDescription()->nGetIdentifiant(), st.nVers);
        EXPECT_EQ(cl.clGetExec().GetTaille(), st.taille) << st.nVers;
    }
}

TEST_F(CAgencementsMobiles, WhatNarrowsWithItsNewContainerComesBackWhole)
{
    constexpr UINT CMD_SUPERCHAMP = 33639;
    CEBase* pclTable = pDessine(TYPE_TABLE, {4, 200, 956, 300});
    Selectionne({pclTable});
    Commande(CMD_DISPOSITION);
    Montre(1);
    // Goes up two levels, since the table lies in a cell and the cell in the arrangement that the
    // command made.
    Selectionne({m_pclA, pclTable->pGetParentBase()->pGetParentBase()});
    VerifieCommande(CMD_SUPERCHAMP);
}

TEST_F(CAgencementsMobiles, AllThatAWindowHoldsIsCopiedWithoutItsActionBar)
{
    constexpr UINT CMD_ACTIONBAR = 35320;
    Commande(CMD_ACTIONBAR);
    Commande(ID_SELECTIONNE_TOUT);
    // Counted with the action bar already in the window. Twice as many afterwards shows that the
    // copy has the controls but no second bar.
    const int nAvant = clFenetre().nGetNbEnfants();
    Commande(ID_DUPLIQUER);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 2 * nAvant);
}

TEST_F(CAgencements, ARibbonLiesAtTheTopOfEach)
{
    constexpr UINT CMD_RUBAN = 35240;
    Cree(2);
    Pose(m_pclB, {20, 300, 220, 324});
    VerifieCommande(CMD_RUBAN);
    // Nothing was in the way at the top of this layout, yet the ribbon must not land at a place
    // taken over from the other one.
    EXPECT_EQ(rcDans(1, tabGetSelection(m_pclVue).front()).top, 0);
}

TEST_F(CAgencements, WhatIsMadeOfControlsInAWideOneSurroundsThemInTheOthers)
{
    constexpr UINT CMD_SUPERCHAMP = 33639, CMD_ZONE = 34569;
    Cree(3);
    Montre(1);
    // The shown layout is far wider than the other two, so a container that took its measure from
    // it could be misplaced there.
    Agrandit(600);
    for (const UINT nCommande : {CMD_SUPERCHAMP, CMD_ZONE, CMD_DISPOSITION}) {
        Selectionne({m_pclA, m_pclB});
        Commande(nCommande);
        const CEBase* pclConteneur = tabGetSelection(m_pclVue).front();
        // B's right edge is the outermost, so a container reaching that far takes in both.
        for (const int n : {0, 2}) EXPECT_GE(rcDans(n, pclConteneur).right, RC_B.right) << nCommande;
        m_pclDoc->Annule(1);
    }
}

TEST_F(CAgencements, WhatIsMadeOfControlsLiesWhereTheyAreInEach)
{
    constexpr UINT CMD_SUPERCHAMP = 33639, CMD_ZONE = 34569;
    constexpr LONG DY = 100;
    Cree(2);
    Montre(1);
    for (CEBase* pcl : {m_pclA, m_pclB}) {
        RECT rc = pcl->GetRect();
        // Both controls lie 100 lower in layout 1, with their distance to each other unchanged.
        OffsetRect(&rc, 0, DY);
        Pose(pcl, rc);
    }
    Montre(0);
    for (const UINT nCommande : {CMD_SUPERCHAMP, CMD_ZONE}) {
        Selectionne({m_pclA, m_pclB});
        Commande(nCommande);
        const CEBase* pclFait = tabGetSelection(m_pclVue).front();
        const RECT rc = pclFait->GetRect(), rcLa = rcDans(1, pclFait);
        EXPECT_EQ(rcLa.GetTaille(), rc.GetTaille()) << nCommande;
        // The container must be as large as in layout 0 but shifted like its contents.
        EXPECT_EQ(rcLa.top - rc.top, DY) << nCommande;
        m_pclDoc->Annule(1);
        EXPECT_EQ(rcDans(1, m_pclA).top, RC_A.top + DY);
    }
}

TEST_F(CAgencements, WhatASuperControlHeldStaysInEachWhenItIsUndone)
{
    constexpr UINT CMD_CREE_SUPERCHAMP = 33639, CMD_DEFAIT = 33646;
    Cree(2);
    Selectionne({m_pclA, m_pclB});
    Commande(CMD_CREE_SUPERCHAMP);
    CEBase* pclSuper = tabGetSelection(m_pclVue).front();
    Montre(1);
    RECT rc = pclSuper->GetRect();
    OffsetRect(&rc, 200, 100);
    // Moved in layout 1 alone, and what it holds goes along.
    Pose(pclSuper, rc);
    const RECT rcLa = m_pclA->GetRect();
    Selectionne({pclSuper});
    VerifieCommande(CMD_DEFAIT);
    // After it is taken apart, the controls belong to the window again, and their places have to
    // be converted for both layouts, not just for the shown one.
    EXPECT_EQ(m_pclA->pGetParentBase(), &clFenetre());
    EXPECT_EQ(m_pclA->GetRect(), rcLa);
    EXPECT_EQ(rcDans(0, m_pclA), RC_A);
    EXPECT_EQ(rcDans(0, m_pclB), RC_B);
}

TEST_F(CAgencements, ADrawerIsFoldedInAllAndAsHighAsBeforeInEach)
{
    constexpr UINT CMD_TIROIR = 34709;
    // The drawer is 140 high in layout 0 and 200 in layout 1.
    constexpr RECT RC_TIROIR{10, 110, 300, 250}, RC_LA{10, 110, 300, 310};
    CEBase& clTiroir = clAjoute(34, u"TIR", RC_TIROIR);
    Cree(2);
    Montre(1);
    Pose(&clTiroir, RC_LA);
    Selectionne({&clTiroir});
    VerifieCommande(CMD_TIROIR);
    EXPECT_LT(clTiroir.GetRect().bottom, RC_TIROIR.bottom);
    // Folded, it is equally high everywhere, so the two heights have to be remembered elsewhere.
    EXPECT_EQ(rcDans(0, &clTiroir), clTiroir.GetRect());
    Montre(0);
    Selectionne({&clTiroir});
    VerifieCommande(CMD_TIROIR);
    // Unfolded from the other layout than it was folded in, and still both get their own heights
    // back.
    EXPECT_EQ(clTiroir.GetRect(), RC_TIROIR);
    EXPECT_EQ(rcDans(1, &clTiroir), RC_LA);
}

TEST_F(CAgencements, ACellIsSizedInOneAlone)
{
    Cree(2);
    Selectionne({m_pclA, m_pclB});
    Commande(CMD_DISPOSITION);
    CEBase* pclCellule = m_pclA->pGetParentBase();
    const RECT rcAvant = pclCellule->GetRect();
    Montre(1);
    Pose(pclCellule, {rcAvant.left, rcAvant.top, rcAvant.right + 30, rcAvant.bottom + 30});
    // Just tested for a difference: neighbouring cells have a say in the size that comes out.
    EXPECT_NE(pclCellule->GetRect(), rcAvant);
    EXPECT_EQ(rcDans(0, pclCellule), rcAvant);
    m_pclDoc->Annule(1);
    EXPECT_EQ(pclCellule->GetRect(), rcAvant);
}

TEST_F(CAgencements, AToolbarPlacesItsControlsWhicheverIsShown)
{
    CEBase& clBarre = clAjoute(TYPE_BARREOUTIL, u"BAR", {300, 20, 600, 50});
    const RECT rcAvant = m_pclA->GetRect();
    constexpr RECT RC_DEPLACE{60, 20, 140, 44};
    Cree(2);
    Pose(m_pclA, RC_DEPLACE);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAssoParent>(*m_pclA, &clBarre)));
    const RECT rcDansBarre = m_pclA->GetRect();
    for (int nTour = 0; nTour < 2; ++nTour) {
        Montre(1);
        EXPECT_EQ(m_pclA->GetRect(), rcDansBarre);
        m_pclDoc->Annule(1);
        // The undo runs while layout 1 is shown and must give either layout its own former place,
        // not the bar's.
        EXPECT_EQ(rcDans(0, m_pclA), RC_DEPLACE);
        EXPECT_EQ(rcDans(1, m_pclA), rcAvant);
        m_pclDoc->Refait(1);
    }
}

TEST_F(CAgencements, AToolbarLeavesNoGapForWhatALayoutHides)
{
    CEBase& clBarre = clAjoute(TYPE_BARREOUTIL, u"BAR", {300, 20, 600, 50});
    CEBase& clApres = clBouton(u"APRES", RC_B);
    for (CEBase* pcl : {m_pclA, &clApres}) ASSERT_TRUE(bExecute(std::make_unique<CFoncAssoParent>(*pcl, &clBarre)));
    const LONG nPremier = m_pclA->GetRect().left;
    Cree(2);
    Selectionne({m_pclA});
    VerifieCommande(CMD_INVISIBLE);
    // The hidden button takes no room, so the next one moves up to the first place.
    EXPECT_EQ(clApres.GetRect().left, nPremier);
    Montre(1);
    // In layout 1 the button is visible, and its neighbour follows directly behind it.
    EXPECT_EQ(clApres.GetRect().left, m_pclA->GetRect().right);
    // The bar must lay out its buttons again with the width of this layout: 130 later the next one
    // starts.
    m_pclA->ModifieTaille({130, 24}, false);
    EXPECT_EQ(clApres.GetRect().left, nPremier + 130);
}

TEST_F(CAgencements, OfADissociatedStyleOnlyTheFontDiffers)
{
    constexpr int PARTIE = 1, POLICE = 1, COULEUR = 10;
    Cree(2);
    Selectionne({m_pclA});
    Commande(CMD_POLICE);
    // Written while the font is dissociated: 31 stays in layout 0, whereas the colour on the next
    // line isn't part of the font and goes to both.
    m_pclA->pGetObjetChamp()->EcritAttribut(PARTIE, POLICE + 1, 0, CAny(31));
    m_pclA->pGetObjetChamp()->EcritAttribut(PARTIE, COULEUR, 0, CAny(0x123456));
    const auto nLit = [&](int nAttribut) {
        CAny clValeur;
        return m_pclA->pGetObjetChamp()->bLitAttribut(PARTIE, nAttribut, 0, clValeur) ? clValeur.nVersEntier() : 0;
    };
    Montre(1);
    EXPECT_EQ(nLit(COULEUR), 0x123456);
    EXPECT_NE(nLit(POLICE + 1), 31);
    Montre(0);
    EXPECT_EQ(nLit(POLICE + 1), 31);
}

TEST_F(CAgencements, TheCaptionWidthGoesWithTheSize)
{
    Cree(2);
    Selectionne({m_pclB});
    Commande(CMD_TAILLE);
    const RECT rcAvant = m_pclB->GetRectInterne();
    // Moves the left edge of the inside by 15 and leaves the outside alone, which makes the
    // caption wider.
    m_pclB->ModifieRectInterne({rcAvant.left + 15, rcAvant.top, rcAvant.right, rcAvant.bottom});
    Montre(1);
    // The caption's width belongs to the size that was dissociated, so the other layout still has
    // the former one.
    EXPECT_EQ(m_pclB->GetRectInterne(), rcAvant);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRectInterne().left, rcAvant.left + 15);
}

TEST_F(CAgencements, RowsOfALooperAreSizedInOneOfThem)
{
    constexpr int HAUTEUR = 60;
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE, u"ZR", {20, 120, 420, 400});
    CEBase& clDedans = clAjoute(TYPE_BOUTON, u"C", {40, 125, 140, 135}, &clZone);
    Cree(2);
    const auto nAilleurs = [&] {
        const CAgencementTemporaire clBascule(clFenetre(), qw(1));
        return clZone.nLitProp(PROP_HAUTEURLIGNE);
    };
    const int nAvant = clZone.nLitProp(PROP_HAUTEURLIGNE);
    const RECT rcAvant = clDedans.GetRect();
    RECT rc = clZone.GetRectInterne();
    rc.bottom = rc.top + HAUTEUR;
    for (const bool bPropre : {false, true}) { // already, before anything in it was anchored
        if (bPropre) clManager().DissocieTaille(clZone);
        stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(clDedans);
        // Two ways to the same height of a row: pulling the inner frame, or typing the property.
        for (const bool bCadre : {true, false}) {
            ASSERT_TRUE(bVerifie(bCadre ? pCreeChangeTailleInterne(clZone, rc)
                                        : pCreeModifPropChamp(clZone, PROP_HAUTEURLIGNE, CAny(HAUTEUR), 0)));
            EXPECT_EQ(clZone.nLitProp(PROP_HAUTEURLIGNE), HAUTEUR);
            // Anchored in height, the button in the row grows by just what the row gains.
            EXPECT_EQ(clDedans.GetTaille().cy, rcAvant.nHauteur() + HAUTEUR - nAvant);
            EXPECT_EQ(nAilleurs(), nAvant) << bCadre;
            EXPECT_EQ(rcDans(1, &clDedans), rcAvant) << bPropre << bCadre;
            m_pclDoc->Annule(1);
        }
        // The anchoring is taken away again so that the next turn can dissociate the size before
        // anything is anchored.
        stANCRAGE{}.Ecrit(clDedans);
    }
}

TEST_F(CAgencements, WhatALooperHoldsComesBackFromANarrowOne)
{
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE, u"ZR", {20, 120, 220, 400});
    CEBase& clDedans = clAjoute(TYPE_BOUTON, u"C", {40, 125, 140, 149}, &clZone);
    for (CEBase* pcl : {&clZone, &clDedans}) stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(*pcl);
    const RECT rcAvant = clDedans.GetRect();
    Cree(2);
    Selectionne({&clZone});
    Commande(CMD_TAILLE);
    Montre(1);
    // Layout 0 is made another size while it isn't shown, so the looper has two widths and the
    // button follows one after the other.
    clManager().pGetAgencement(0)->clGetExec().FixeTaille({900, 500});
    // Goes back and forth twice; a width carried over from the other layout would show at the end.
    for (const int n : {0, 1, 0, 1}) Montre(n);
    EXPECT_EQ(clDedans.GetRect(), rcAvant);
}

TEST_F(CAgencements, ColumnsAreSizedInOneOfThem)
{
    CEBase& clTable = clAjoute(TYPE_TABLE, u"TAB", {20, 120, 520, 420});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"InsereColonne(0, 2, \"TAB\")")));
    CEBase& clColonne = *clTable.pGetEnfantBase(0);
    Cree(2);
    const LONG nAvant = clColonne.GetRect().nLargeur();
    Selectionne({&clColonne});
    // Takes 40 from the first column in the shown layout, where that width then becomes its own.
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"TailleColonne(0,-40)"), false));
    EXPECT_EQ(clColonne.GetRect().nLargeur(), nAvant - 40);
    EXPECT_EQ(rcDans(1, &clColonne).nLargeur(), nAvant);
}

TEST_F(CAgencements, LinesOfATableThatIsTurnedRoundAreAsHighInEach)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(9, Rect(20,120,600,300), \"T\", 1)")));
    CEBase& clTable = *tabGetSelection(m_pclVue).front();
    const CEBase* pclColonne = clTable.pGetEnfantBase(0);
    Cree(2);
    Montre(1);
    Pose(&clTable, {20, 120, 320, 300});
    Montre(0);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clTable, PROP_VERTICAL, CAny(0), 0), false));
    // Columns that have become lines are as high in the narrow layout as in the shown one.
    EXPECT_EQ(rcDans(1, pclColonne).nHauteur(), pclColonne->GetRect().nHauteur());
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clTable, PROP_VERTICAL, CAny(1), 0), false));
    EXPECT_LE(rcDans(1, pclColonne).nLargeur(), 300);
    // Turned back, the column has to fill most of a table that is 300 wide there, without sticking
    // out.
    EXPECT_GT(rcDans(1, pclColonne).nLargeur(), 200);
}

TEST_F(CAgencements, ANewColumnIsSeenInEachOne)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(9, Rect(20,120,520,300), \"TABLE\", 1)")));
    CEChampTableBase& clTable = *tabGetSelection(m_pclVue).front()->pCastCEChampTableBase();
    Cree(2);
    Montre(1);
    Pose(&clTable, {20, 120, 320, 300});
    // A column is inserted in either layout and looked for in the other, which wasn't on screen at
    // the time.
    for (const int n : {0, 1}) {
        Montre(n);
        Selectionne({&clTable});
        ASSERT_TRUE(bVerifie(pclDepuisScript(u"InsereColonne(1, 2, -1)"), false));
        Montre(1 - n);
        int dx = 0, dy = 0;
        clTable.bGetTailleContenu(dx, dy);
        EXPECT_LE(dx, 0) << n;
    }
}

TEST_F(CAgencements, AFieldGetsItsLinesAlsoWhereAnotherStandsCloseBelow)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, u"A", {20, 200, 180, 224});
    // Just 8 below the first field, so there is no room for more lines unless it moves.
    const CEBase& clDessous = clAjoute(TYPE_SAISIE, u"B", {20, 232, 180, 256});
    Cree(2);
    Montre(1);
    Pose(&clSaisie, {20, 200, 150, 224});
    Montre(0);
    Selectionne({&clSaisie});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"Propriete(\"MULTILIGNE\", 1)")));
    // The field is narrower in layout 1, but the added height is the same.
    EXPECT_EQ(rcDans(1, &clSaisie).nHauteur(), clSaisie.GetTaille().cy);
    EXPECT_GT(rcDans(1, &clDessous).top, rcDans(1, &clSaisie).bottom);
}

TEST_F(CAgencements, AMultiLineZoneIsAsHighAsItsLinesInAllOfThem)
{
    constexpr int PLUS = 120;
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(97, Rect(20,30,320,78), \"ZM_A\")")));
    CEBase& clZone = *tabGetSelection(m_pclVue).front();
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clZone);
    const SIZE taille = clZone.GetTaille();
    CEBase& clDedans = clAjoute(TYPE_BOUTON, u"C", {270, 40, 310, 60}, clZone.pGetEnfantBase(0));
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clDedans);
    Cree(2);
    Montre(1);
    clFenetre().clGetAgencements().DissocieTaille(clZone);
    const SIZE tailleFenetre = clFenetre().GetTaille();
    // Larger by 120 in both directions, so the anchoring in height would show if it took effect.
    clFenetre().ModifieTaille({tailleFenetre.cx + PLUS, tailleFenetre.cy + PLUS}, true);
    for (const int n : {0, 1, 0}) {
        Montre(n);
        // n * PLUS adds nothing in layout 0 and 120 to the width in layout 1. The height is
        // decided by the lines and stays, despite the anchoring.
        EXPECT_EQ(clZone.GetTaille(), (SIZE{taille.cx + n * PLUS, taille.cy})) << n;
        EXPECT_EQ(clDedans.GetPosition(), (POINT{270 + n * PLUS, 40})) << n;
    }
}

TEST_F(CAgencements, AControlOfAnotherTypeDiffersBetweenThemAsBefore)
{
    constexpr int PLUS = 30;
    Cree(2);
    // In layout 0 B is 30 wider; this difference is what has to survive the change of type.
    Pose(m_pclB, {RC_B.left, RC_B.top, RC_B.right + PLUS, RC_B.bottom});
    Montre(1);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncTransforme>(*m_pclB, TYPE_LIBELLE)));
    const CEBase& clLibelle = *tabGetSelection(m_pclVue).front();
    const RECT rc = clLibelle.GetRect();
    EXPECT_LT(rc.nLargeur(), RC_B.nLargeur()) << "its caption has become a label, too";
    // The label has another width than the field had, so the 30 are added to the new width and not
    // to the old one.
    EXPECT_EQ(rcDans(0, &clLibelle), (RECT{rc.left, rc.top, rc.right + PLUS, rc.bottom}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
    EXPECT_EQ(rcDans(0, m_pclB).right, RC_B.right + PLUS);
}

TEST_F(CAgencements, AColumnThatIsHiddenInOneIsSeenInTheOthersWhateverItsTableBecomes)
{
    clAjoute(TYPE_TABLE, u"T", {20, 120, 320, 300});
    Cree(2);
    Montre(1);
    for (const auto& [nType, bCacheeIci] : {std::pair(TYPE_TABLEHIERARCHIQUE, true), {TYPE_ZONEREPETEE, false}}) {
        // Looked up by name in each turn, since a change of type puts another object in the place
        // of the old one.
        CEBase* pclTable = m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"T");
        Selectionne({pclTable->pGetEnfantBase(0)});
        Commande(CMD_INVISIBLE);
        ASSERT_TRUE(bVerifie(std::make_unique<CFoncTransforme>(*pclTable, nType), false));
        const auto bVisible = [&](int n) {
            const CAgencementTemporaire clBascule(clFenetre(), qw(n));
            return m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"T")->pGetEnfantBase(0)->nLitProp(
                       PROP_VISIBLEINITIAL) != 0;
        };
        EXPECT_TRUE(bVisible(0)) << nType;
        // A hierarchical table keeps the column hidden in layout 1. What a looper has instead is
        // visible in both.
        EXPECT_EQ(bVisible(1), !bCacheeIci) << nType;
        // Hiding and changing the type are two steps.
        m_pclDoc->Annule(2);
    }
}

TEST_F(CAgencements, AControlThatShrinksWithItsTypeIsSeenInAllOfThem)
{
    CEBase& clTable = clAjoute(TYPE_TABLE, u"TAB", {20, 120, 520, 420});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"InsereColonne(0, 2, \"TAB\")")));
    Cree(2);
    Montre(1);
    // The table is far smaller in layout 1, and the looper made out of it must not become lower
    // there than in the shown one.
    Pose(&clTable, {20, 120, 200, 220});
    Montre(0);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncTransforme>(clTable, TYPE_ZONEREPETEE)));
    const CEBase& clZone = *tabGetSelection(m_pclVue).front();
    EXPECT_GE(rcDans(1, &clZone).nHauteur(), clZone.GetRect().nHauteur());
}

TEST_F(CAgencements, AnInsideThatFollowsItsControlStillDoesSoAfterwards)
{
    CEBase& clSuper = clAjoute(TYPE_SUPERCHAMP, u"SUP", {20, 120, 220, 300});
    Cree(2);
    Pose(&clSuper, {20, 120, 320, 280});
    Montre(1);
    Montre(0);
    // The size was changed and both layouts shown in turn, and still no fixed inner width may have
    // been stored in place of the one that follows.
    EXPECT_EQ(clSuper.pGetObjetAssocie()->nReglage(PROP_ATTLARGEUREXTERNE), 0);
}

TEST_F(CAgencements, ADeletedControlBringsItsValuesBack)
{
    Cree(2);
    Pose(m_pclA, {60, 20, 140, 44});
    Selectionne({m_pclA});
    Commande(ID_SUPPRIMER);
    // The deleted control must leave no values of its own behind in the manager.
    EXPECT_EQ(clManager().GetNbObjetsDissocies(), 0);
    Montre(1);
    m_pclDoc->Annule(1);
    // The undo goes back to layout 0, where the control was deleted, and its 60 applies there.
    EXPECT_EQ(m_pclA->GetRect().left, 60);
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);
}

TEST_F(CAgencements, AGroupThatIsPartlyDissociatedIsCompleted)
{
    Cree(2);
    // Sets the width alone, 80 and 81, as data might have it; the size is otherwise dissociated as
    // a whole.
    for (const int i : {0, 1}) clManager().pGetAgencement(i)->SetSurcharge(*m_pclA, PROP_LARGEURINITIALE, CAny(80 + i));
    clManager().CompleteGroupesDissocies();
    EXPECT_TRUE(clManager().bEstDissociee(*m_pclA, PROP_HAUTEURINITIALE));
    // The given value survives the completion: 20 + 81.
    EXPECT_EQ(rcDans(1, m_pclA).right, RC_A.left + 81);
}

// Runs the same test once for the binary form of the file and once for its text form.
class CAgencementsEnregistres : public CAgencements, public testing::WithParamInterface<eFORME>
{
};
INSTANTIATE_TEST_SUITE_P(, CAgencementsEnregistres, testing::Values(FORME_BINAIRE, FORME_TEXTE));

TEST_P(CAgencementsEnregistres, TheyAreShownAgainAsTheyWere)
{
    m_pclDoc->pGetObjetFenetre()->nFixeIndicateur(GetParam());
    AncreLargeurB();
    constexpr RECT RC_MOITIE{20, 140, 220, 164};
    CEBase& clMoitie = clBouton(u"C", RC_MOITIE); // which loses half a pixel to rounding in the narrow one
    clMoitie.bEcritProp(PROP_AUTOEXTENSION, int{ANCRAGE_LARGEUR});
    // Half the rate: narrowing by 251 takes 125.5 from C, which can't be stored exactly.
    clMoitie.bEcritProp(PROP_TAUXANCRAGELARGEUR, 500);
    Cree(3);
    Montre(2);
    Pose(m_pclA, {60, 50, 140, 74});
    Agrandit(120);
    const LONG nLargeur = clFenetre().GetTailleFenetre().cx;
    clFenetre().SetPlateforme(pCreePlateformeMultiOS(0, APPAREIL_TABLETTE).pclGet());
    clManager().pGetCourant()->clGetExec().FixeMasqueCible(0x50);
    clManager().pGetCourant()->clGetExec().FixeOrientation(ORIENTATION_PAYSAGE);
    Montre(1);
    // Takes more from B than it has, so the file is written while B has no sensible width on
    // screen.
    Agrandit(TROP);
    clCadre().AfficheVueCote(qw(2));
    const std::uint64_t qw2 = qw(2);
    const CXYString sChemin = sChaineFormatee(u"C:\\projet\\%s.kxw", clFenetre().sGetNom());
    ASSERT_TRUE(m_pclDoc->DoSave(sChemin));
    // Starts a fresh program, so nothing but the file can bring the state back.
    Ouvre();

    ASSERT_TRUE(m_pclProgramme->bOuvreElement(sChemin.sGetChaine()));
    bureau::Travaille();
    // The members still point to the view and document of the former program and have to be
    // replaced before the helpers are used again.
    m_pclVue = dynamic_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive());
    ASSERT_TRUE(m_pclVue);
    m_pclDoc = m_pclVue->pGetDocFenetre();
    Photographie("agencements.png");
    EXPECT_EQ(m_pclDoc->pGetObjetFenetre()->nGetFormeLue(), static_cast<DWORD>(GetParam()));
    ASSERT_EQ(clManager().nGetNb(), 3);
    EXPECT_EQ(qw(2), qw2);
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);
    // Layout 1 was the current one and layout 2 stood beside it; both views have to be open again.
    EXPECT_TRUE(clCadre().pChercheVue(qw2));
    // Restoring sizes and places while loading must not count as a change by the user.
    EXPECT_FALSE(m_pclDoc->IsModified());
    const CEBase* pclA = m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"A");
    EXPECT_EQ(pclA->GetRect(), RC_A);
    Montre(0);
    // The full width returns although the file was saved with a layout on screen that was too
    // narrow for it.
    EXPECT_EQ(m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"B")->GetRect(), RC_B);
    EXPECT_EQ(m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"C")->GetRect(), RC_MOITIE);
    Montre(2);
    EXPECT_EQ(pclA->GetRect().top, 50);
    EXPECT_EQ(clFenetre().GetTailleFenetre().cx, nLargeur);
    EXPECT_EQ(sGetTitreAgencement(*clManager().pGetCourant()),
              u"[3] 1024x768 - Paysage - MultiOS Tablette (Android, Windows)");
}

TEST_F(CAgencements, TheirBlockIsCheckedWhenItIsRead)
{
    Cree(3);
    clManager().FixeLargeurVignettes(90);
    OnStack<CKXBuffer> clBloc;
    clManager().bToBuffer(clBloc);
    // The manager now differs from the block in two ways, so the reading has something to restore.
    clManager().SupprimeAgencement(2);
    clManager().FixeLargeurVignettes(1);
    clBloc.SePositionne(0);
    ASSERT_TRUE(clManager().bFromBuffer(clBloc));
    EXPECT_EQ(clManager().nGetLargeurVignettes(), 90) << "behind a layout too many";

    clBloc.EcritEntierEnPosition(8, 4); // version
    clBloc.SePositionne(0);
    ASSERT_TRUE(clManager().bFromBuffer(clBloc));
    // A block marked as version 4 doesn't yet bring the width, so it becomes 180 instead of the 90
    // that is still in the bytes.
    EXPECT_EQ(clManager().nGetLargeurVignettes(), 180);
    clBloc.EcritEntierEnPosition(12, 6); // oldest reader
    clBloc.SePositionne(0);
    // When the block asks for a newer reader than this one, it is refused with an answer.
    EXPECT_FALSE(clManager().bFromBuffer(clBloc));
    OnStack<CKXBufferOwnerMemory> clCoupe(clBloc.pGetDonnees(), 40);
    // A block that ends too early throws instead, as the reading runs beyond its 40 bytes.
    EXPECT_THROW(clManager().bFromBuffer(clCoupe), CErreurLectureBuffer);
}

TEST_F(CAgencements, TheFrameShowsTwoOfThemAtMost)
{
    Cree(3);
    Pose(m_pclA, {60, 20, 140, 44});
    CFrameFenetre& clFrame = clCadre();
    // Rows count from 1, so the second one shows the layout with index 1.
    clDialogueOuvert(u"SupportVignetteMultivue").DoubleClique(u"ZRVignette", 2);
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);

    clDialogueOuvert(u"SupportVueMultivue").Clique(u"BTNSplitVue");
    EXPECT_EQ(clFrame.tabGetSupports().size(), 2u);
    EXPECT_EQ(clFrame.pChercheVue(qw(2)), clFrame.GetActiveView()) << "the next one, beside";
    // With the side view closed, the main view's layout is the current one again.
    clFrame.FermeVueCote();
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);

    m_pclVue->BasculeAffichage(INFO_NOMS);
    clFrame.AfficheVueCote(qw(0));
    ASSERT_EQ(clFrame.tabGetSupports().size(), 2u);
    // The side view is active and shows layout 0, so the controls have that layout's places.
    EXPECT_EQ(m_pclA->GetRect().left, 60);
    const auto* pclCote = dynamic_cast<const CVueFenetre*>(clFrame.GetActiveView());
    EXPECT_TRUE(pclCote->bActive() && !m_pclVue->bActive());
    EXPECT_EQ(pclCote->bAffiche(INFO_NOMS), m_pclVue->bAffiche(INFO_NOMS)) << "both show the same";
    bureau::Travaille();
    const SIZE taille = m_pclVue->GetTotalSize();
    const auto VerifieTaille = [&] {
        bureau::Travaille();
        EXPECT_EQ(m_pclVue->GetTotalSize(), taille) << "it scrolls as far as its own layout reaches";
    };
    // Acts on layout 0, whose view is active; the scroll range of the other view has to stay that
    // of layout 1.
    Agrandit(600);
    VerifieTaille();
    m_pclDoc->Annule(1);
    // To the left of the window, where a control would widen the scrolled area on the other side.
    Pose(m_pclA, {-300, 20, -220, 44});
    VerifieTaille();
    m_pclDoc->Annule(1);
    clFrame.AfficheVueCote(qw(2));
    EXPECT_EQ(clFrame.tabGetSupports().size(), 2u);
    EXPECT_FALSE(clFrame.pChercheVue(qw(0))) << "the active view took the other one";
    clFrame.SetActiveView(m_pclVue);
    EXPECT_TRUE(m_pclVue->bActive());
    // Making a view active makes its layout the current one.
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);

    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeAgencementEd>(qw(2))));
    // With its layout deleted, the side view has nothing to show and is closed.
    EXPECT_EQ(clFrame.tabGetSupports().size(), 1u);
    clFrame.AfficheVueCote(qw(0));
    // Run through the document, without a view, because the active view is the one that goes with
    // the layout.
    ASSERT_TRUE(m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncSupprimeAgencementEd>(qw(0)), nullptr) ==
                eEXECUTION::FAIT);
    // Just one layout would be left, which counts as none, so the frame isn't divided any more.
    EXPECT_FALSE(clFrame.bPartage());
    bureau::Travaille();
}

TEST_F(CAgencements, WhatIsDraggedIntoTheViewBesideMovesThere)
{
    Cree(2);
    Montre(0);
    clCadre().AfficheVueCote(qw(1));
    auto* pclCote = static_cast<CVueFenetre*>(clCadre().GetActiveView());
    // Another control is selected in the side view beforehand, to show that the drag moves A there
    // and not this selection.
    SelectionneElements(pclCote, std::array{m_pclB});
    clCadre().SetActiveView(m_pclVue);
    Travaille();
    // A point written as a rectangle without extent, because the conversion takes rectangles.
    RECT rcFin{60, 200, 60, 200};
    pclCote->ConvertitRectClient(rcFin);
    POINT ptFin{rcFin.left, rcFin.top};
    ::MapWindowPoints(pclCote->m_hWnd, m_pclVue->m_hWnd, &ptFin, 1);
    Glisse(ptMilieu(*m_pclA), ptFin);
    EXPECT_EQ(rcDans(0, m_pclA), RC_A);
    // The centre of A, which is 80 by 24, lands on (60, 200), so it reaches from 20 to 100 and
    // from 188 to 212.
    EXPECT_EQ(rcDans(1, m_pclA), (RECT{20, 188, 100, 212}));
    EXPECT_EQ(rcDans(1, m_pclB), RC_B);

    constexpr SIZE GRAND{160, 60};
    clCadre().SetActiveView(pclCote);
    // In layout 1 A gets a size of its own, so the copy has two sizes to take over.
    clManager().DissocieTaille(*m_pclA);
    m_pclA->ModifieTaille(GRAND, false);
    clCadre().SetActiveView(m_pclVue);
    Travaille();
    Selectionne({m_pclA});
    // With Ctrl held, the drag makes a copy; the original stays.
    Glisse(ptMilieu(*m_pclA), ptFin, MK_CONTROL);
    const CEBase& clCopie = *tabGetSelection(pclCote).front();
    EXPECT_NE(&clCopie, m_pclA);
    EXPECT_EQ(rcDans(1, &clCopie).GetTaille(), GRAND);
    // The copy was dropped in layout 1 but has the original's size in layout 0, too.
    EXPECT_EQ(rcDans(0, &clCopie).GetTaille(), RC_A.GetTaille());
}

TEST_F(CAgencements, TheThumbnailsKeepTheirWidthOnAnotherScreen)
{
    Cree(2);
    clManager().FixeLargeurVignettes(208);
    // 144 is one and a half times the usual 96, so the pane becomes wider on screen.
    clCadre().SendMessage(CMultiViewFrame::WM_CHANGEDPI, 144);
    RECT rc;
    clCadre().pGetVignettes()->GetWindowRect(&rc);
    EXPECT_EQ(rc.nLargeur(), 304);
    // The stored width must not take on the scaled one, or the file would change with the screen
    // it is opened on.
    EXPECT_EQ(clManager().nGetLargeurVignettes(), 208);
}

TEST_F(CAgencements, TargetsAndDevices)
{
    EXPECT_TRUE(CAgencementEd::bPlateformeDansMasque(6, 0));
    EXPECT_FALSE(CAgencementEd::bPlateformeDansMasque(3, 0x40));
    EXPECT_EQ(CAgencementEd::nPlateformeDuMasque(0x90, 6), 6);
    EXPECT_EQ(CAgencementEd::nPlateformeDuMasque(0x90, 2), 4);
    EXPECT_EQ(CAgencementEd::nLibelleOrientation(7), 4);

    const auto clTelephone = pCreeProfilMultiOS(PLATEFORME_ANDROID, APPAREIL_TELEPHONE);
    bool bChangee;
    const auto clReel = CAgencementEd::pResoutDescription(*clTelephone, bChangee);
    EXPECT_TRUE(bChangee);
    EXPECT_TRUE(CAgencementEd::bMemeEcran(*clTelephone, 0, 0, *clReel, 2, 0x40));
    EXPECT_FALSE(CAgencementEd::bMemeEcran(*clTelephone, 0, 0x80, *clReel, 0, 0x40));

    // A layout for a system that this edition lacks gives way.
    constexpr BYTE PRODUIT_MOBILE = 6;
    Cree(2);
    CAgencementEd& clAndroid = *clManager().pGetAgencement(1);
    clAndroid.bSetPlateforme(pCreeFenPlateforme(clReel.pclGet()).pclGet());
    clAndroid.clGetExec().FixeMasqueCible(0x40);
    EXPECT_TRUE(clManager().bTousValides());
    EXPECT_EQ(clManager().nChercheAgencementAppareil(*clReel, 0), qw(1));
    // Swaps the global product code for one that doesn't support the layout, and keeps the old one
    // to put back.
    const BYTE nProduit = std::exchange(CodeProduitHote, PRODUIT_MOBILE);
    EXPECT_FALSE(clManager().bTousValides());
    clManager().VerifieAgencementCourant(true);
    // Restored before the checks that follow, since the code is global and would affect other
    // tests.
    CodeProduitHote = nProduit;
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);
    EXPECT_TRUE(
        clManager().pGetCourant()->pCreeApercu(clFenetre(), *clAndroid.pGetPlateforme(), true, {})->nGetLargeur() ==
        640);
}

TEST_F(CAgencementsDialogues, ControlsGoToPlanes)
{
    Selectionne({m_pclA});
    // Announced before the command, because the command doesn't return until the dialog is closed.
    AttendDialogue(u"VersPlan", [](CFenetrePilotee& cl) {
        cl.Choisit(u"ZRListePlan", 3);
        cl.Clique(u"BTN_OK");
    });
    Commande(33370);
    EXPECT_EQ(tabLitPlans(m_pclA->LitPropValeur(PROP_PLAN)), std::vector{2});
    // The view goes along to the plane that the control was put on.
    EXPECT_EQ(m_pclVue->nGetPlan(), 2);
}

TEST_F(CAgencementsDialogues, OnTheDesktopTheyAreAddedWithoutAQuestion)
{
    const CEtat tabAvant = tabEtat();
    AttendDialogue(u"AjouteAgencement", [](CFenetrePilotee& cl) {
        cl.Clique(u"BTNAjouter");
        cl.Clique(u"BTNAjouter");
        // The window's own layout and the two that were added.
        EXPECT_EQ(cl.nLignes(u"TableAgencement"), 3);
        cl.Clique(u"BTN_OK");
    });
    Commande(CMD_CREE);
    EXPECT_EQ(clManager().nGetNb(), 3);
    AttendDialogue(u"ParametreAgencement", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.nValeur(u"CFIParametreAgencement.POT_Resolution"), 3);
        cl.Choisit(u"CFIParametreAgencement.SELOrientation", 2);
        cl.Clique(u"BTN_OK");
    });
    Commande(35502);
    EXPECT_EQ(clManager().pGetCourant()->nGetOrientation(), ORIENTATION_PAYSAGE);
    // However many layouts the first dialog added, it is one step, and the parameters are the
    // second.
    m_pclDoc->Annule(2);
    EXPECT_FALSE(clManager().bAAgencements());
    Compare(tabAvant, "undone");
}

TEST_F(CAgencements, AnyRowOfChangesIsUndoneAndRedoneInEveryLayout)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {20, 120, 320, 300});
    // Two controls in the window, a tab control, and one in its pane, so that moves of a container
    // and of its contents get mixed.
    const CListeElementsBase tabTous{m_pclA, m_pclB, &clOnglet,
                                     &clBouton(u"C", {40, 170, 120, 194}, clOnglet.pGetEnfantBase(0))};
    Cree(3);
    // Shows one layout after the other and so ends with the last on screen; the state is compared
    // as each of them has it.
    const auto tabEtats = [&] {
        std::vector<CEtat> tab;
        for (int i = 0; i < 3; ++i) Montre(i), tab.push_back(tabEtat());
        return tab;
    };
    const auto tabAvant = tabEtats();
    const int nAvant = nEntrees();
    // A fixed seed, so a failure can be repeated; the standard lays down the numbers of this
    // generator.
    std::mt19937 clHasard(7);
    const auto n = [&](int nNb) { return static_cast<int>(clHasard() % nNb); };
    for (int i = 0; i < 120; ++i) {
        CEBase* pcl = tabTous[n(4)];
        Selectionne({pcl});
        RECT rc = pcl->GetRect();
        // Eight equally likely actions: switching layouts, moving, keys, the automatic mode, the
        // window's size, the font, and in the default case dissociating.
        switch (n(8)) {
        case 0:
            Montre(n(3));
            break;
        case 1:
            OffsetRect(&rc, n(5), n(5));
            rc.right += n(3);
            // The answer is ignored, as the random shift may be nothing, and a command without
            // effect is no error here.
            bExecute(pcl->pCreeModifPosTaille(rc, true));
            break;
        case 2:
            m_pclVue->DeplaceSelectionClavier(n(3), 1, DEPLACE_AGENCEMENTS | DEPLACE_GARDEPARENT);
            break;
        case 3:
            m_pclVue->RedimensionneSelectionClavier(1, n(2), true);
            break;
        case 4:
            // 0 switches the mode off and 1 or 2 switch it on, so changes go both to shared and to
            // separate values.
            clManager().FixeModeAuto(n(3));
            break;
        case 5:
            Agrandit(n(9) + 1);
            break;
        case 6:
            bExecute(pclDepuisScript(sChaineFormatee(u"ModifAttStyle(1, 2, %d)", -8 - n(20)).sGetChaine()));
            break;
        default:
            clCadre().SendMessage(WM_COMMAND, std::array{35506u, CMD_TAILLE, CMD_ANCRAGE, CMD_POLICE}[n(4)]);
        }
    }
    const auto tabApres = tabEtats();
    // Counted rather than taken as 120: switching layouts adds no step, and several key moves may
    // be joined in one.
    const int nNb = nEntrees() - nAvant;
    m_pclDoc->Annule(nNb);
    // Compares all three layouts, so a value that was undone in the wrong one is noticed, even if
    // the shown one looks right.
    EXPECT_TRUE(tabEtats() == tabAvant);
    m_pclDoc->Refait(nNb);
    EXPECT_TRUE(tabEtats() == tabApres);
}
