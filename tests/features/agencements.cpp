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
#include "features/layouts/free_place.h"
#include "features/layouts/layout_deletion.h"
#include "features/layouts/layout_parameters.h"
#include "features/layouts/layout_property_overrides.h"
#include "features/layouts/reading_order.h"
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
#include "view/editview/window_view_commands.h"
#include "view/frame/layout_thumbnails_pane.h"
#include "view/frame/layout_title_bar.h"

#include <random>
#include <ranges>

namespace {
constexpr UINT CMD_CREE = 35501, CMD_TAILLE = 35507, CMD_ANCRAGE = 35508, CMD_POLICE = 35559, CMD_INVISIBLE = 35516,
               CMD_VISIBLE = 35517, CMD_DISPOSITION = 35875;
constexpr RECT RC_A{20, 20, 100, 44}, RC_B{20, 80, 220, 104};
constexpr int TROP = RC_B.left - RC_B.right - 51; // leaves no room for an anchored control there

class CAgencements : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        CFenetreModifiee::SetUp();
        m_pclA = &clBouton(u"A", RC_A);
        m_pclB = &clAjoute(2, u"B", RC_B);
    }
    CAgencementEdManager& clManager() { return clFenetre().clGetAgencements(); }
    std::uint64_t qw(int n) { return clManager().pGetAgencement(n)->qwGetIdentifiant(); }
    void Commande(UINT nId)
    {
        clCadre().SendMessage(WM_COMMAND, nId, 0);
        bureau::Travaille();
    }
    void Cree(int nNb)
    {
        while (clManager().nGetNb() < nNb) ASSERT_TRUE(bExecute(std::make_unique<CFoncAjouteAgencementEd>()));
    }
    void Montre(int n) { clCadre().AfficheVue(qw(n)); }
    RECT rcDans(int n, const CEBase* pcl)
    {
        const CAgencementTemporaire clBascule(clFenetre(), qw(n));
        return pcl->GetRect();
    }
    void Pose(CEBase* pcl, const RECT& rc) { ASSERT_TRUE(bExecute(pcl->pCreeModifPosTaille(rc, true))); }
    void AncreLargeurB()
    {
        for (const auto& [nId, nValeur] : {std::pair{PROP_AUTOEXTENSION, 8}, {PROP_TAUXANCRAGELARGEUR, 1000}})
            m_pclB->bEcritProp(nId, nValeur);
    }
    void Agrandit(int dx)
    {
        const SIZE taille = clFenetre().GetTailleFenetre();
        ASSERT_TRUE(
            bExecute(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + dx, taille.cy}, TAILLEFENETRE_ANCRE)));
    }
    void Taille(SIZE taille)
    {
        ASSERT_TRUE(
            bExecute(std::make_unique<CChangeTailleFenetre>(taille, TAILLEFENETRE_CLIENT | TAILLEFENETRE_ANCRE)));
    }
    // A second one has another size. The button that is answered keeps to the lower side of both.
    CEBase& clAvecPied(SIZE ici, SIZE la)
    {
        Taille(ici);
        CEBase& clPied = clBouton(u"F", {20, ici.cy - 50, 100, ici.cy - 20});
        stANCRAGE{ANCRAGE_BAS}.Ecrit(clPied);
        Cree(2);
        Montre(1);
        Taille(la);
        Montre(0);
        return clPied;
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
        cl.DoUpdate(m_pclVue, TRUE);
        MENUITEMINFOW st{};
        st.cbSize = sizeof st;
        st.fMask = MIIM_CHECKMARKS | MIIM_STATE;
        GetMenuItemInfoW(clMenu.GetSafeHmenu(), 0, TRUE, &st);
        return (st.fState & MFS_CHECKED) && st.hbmpChecked;
    }
    // The command is one step, which is undone and redone exactly.
    void VerifieCommande(UINT nId)
    {
        const CEtat tabAvant = tabEtat();
        Commande(nId);
        const CEtat tabApres = tabEtat();
        EXPECT_NE(tabApres, tabAvant) << nId;
        m_pclDoc->Annule(1);
        Compare(tabAvant, "undone");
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
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
};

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
        ASSERT_TRUE(bExecute(pclDepuisScript(u"ChangeTailleFenetre(Size(960,600), 0)")));
        Cree(2);
        clManager().pGetAgencement(1)->clGetExec().FixeTaille(ECRAN);
    }
    CEBase* pDessine(int nType, const RECT& rc, const char16_t* pszDans = u"")
    {
        const std::u16string sLigne = sChaineFormatee(u"AjouteChamp(%d, Rect(%d,%d,%d,%d), \"N\", 1%s)", nType, rc.left,
                                                      rc.top, rc.right, rc.bottom, pszDans)
                                          .sGetChaine();
        EXPECT_TRUE(bExecute(pclDepuisScript(sLigne)));
        return tabGetSelection(m_pclVue).front();
    }
    // What was copied in another container. Buttons keep to its lower side.
    CListeElementsBase tabColle(const std::vector<std::pair<int, RECT>>& tab)
    {
        pDessine(TYPE_SUPERCHAMP, {0, 100, 960, 600});
        CListeElementsBase tabSources;
        for (const auto& [nType, rc] : tab) tabSources.push_back(pDessine(nType, rc, u", \"N\""));
        stANCRAGE{ANCRAGE_BAS}.Ecrit(*tabSources.back());
        NoteAncrageChoisi(*tabSources.back());
        Selectionne(tabSources);
        EXPECT_TRUE(bExecute(pclDepuisScript(u"CopieDansPressePapier()")));
        m_pclDoc->Annule(static_cast<int>(tab.size()) + 1);
        EXPECT_TRUE(bVerifie(pclDepuisScript(u"CollePressePapier()"), false));
        CListeElementsBase tabColles = tabGetSelection(m_pclVue);
        std::ranges::sort(tabColles, {},
                          [](const CEBase* pcl) { return std::pair(pcl->GetRect().left, pcl->GetRect().top); });
        return tabColles;
    }
    LONG nHauteurLa() { return clManager().pGetAgencement(1)->clGetExec().GetTaille().cy; }
    void VerifieSuite(const CListeElementsBase& tab) // one below the other
    {
        LONG yFin = 0;
        for (const CEBase* pcl : tab) {
            const RECT rc = rcDans(1, pcl);
            EXPECT_GE(rc.top, yFin);
            EXPECT_GE(rc.left, 0);
            EXPECT_LE(rc.right, ECRAN.cx);
            yFin = rc.bottom;
        }
        EXPECT_LE(yFin, nHauteurLa());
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
    EXPECT_NE(clFenetre().GetTaille(), taille);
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
    Pose(&clAutre, RC_LA);
    const auto Rejoint = [&](bool bMembre) {
        ASSERT_TRUE(bExecute(std::make_unique<CModifChampIndice>(clAutre, bMembre, bMembre ? m_pclB : nullptr)));
        EXPECT_EQ(rcDans(1, &clAutre).top, RC_LA.top);
        EXPECT_EQ(rcDans(0, &clAutre).top, RC_AUTRE.top);
    };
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
    for (int nTour = 0; nTour < 2; ++nTour) {
        EXPECT_EQ(rcDans(1, pclTroisieme).top - RC_LA.top, rcDans(0, pclTroisieme).top - RC_AUTRE.top);
        m_pclDoc->Annule(1);
        if (nTour == 0) m_pclDoc->Refait(1);
    }
    Montre(1);

    // They grow back to sizes of their own, too.
    AncreLargeurB();
    clAutre.bEcritProp(PROP_AUTOEXTENSION, 8);
    clAutre.bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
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
    EXPECT_EQ(clCadre().pChercheVue(qw(1)), m_pclVue);
    EXPECT_EQ(sGetTitreAgencement(*clManager().pGetCourant()), u"[2] Libre - Bureau");
    EXPECT_FALSE(clManager().bSelectionneAgencement(0));

    m_pclDoc->Annule(1);
    EXPECT_EQ(clManager().qwGetCourant(), 0u);
    EXPECT_FALSE(clCadre().bPartage());
    EXPECT_EQ(m_pclVue->GetParent(), &clCadre());
    Compare(tabAvant, "undone");
    m_pclDoc->Refait(1);
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);
    EXPECT_TRUE(clCadre().bPartage());
}

TEST_F(CAgencements, DeletedOnesComeBackInTheirPlace)
{
    Cree(3);
    const std::uint64_t qw0 = qw(0), qw1 = qw(1);
    Montre(1);
    Pose(m_pclA, {50, 20, 130, 44});
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeAgencementEd>(qw1)));
    EXPECT_EQ(clManager().qwGetCourant(), qw0);
    EXPECT_EQ(m_pclA->GetRect(), RC_A);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeAgencementEd>(qw(1))));
    EXPECT_FALSE(clManager().bAAgencements()) << "one alone is none";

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
    EXPECT_TRUE(clManager().bEstDissociee(*m_pclA, PROP_YINITIAL));
    EXPECT_FALSE(clManager().bEstDissociee(*m_pclA, PROP_LARGEURINITIALE)) << "it didn't change";
    EXPECT_EQ(rcDans(2, m_pclA), RC_A);

    Selectionne({m_pclB});
    m_pclVue->DeplaceSelectionClavier(1, 0, DEPLACE_AGENCEMENTS);
    m_pclVue->DeplaceSelectionClavier(1, 0, DEPLACE_AGENCEMENTS);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
    m_pclDoc->Annule(1);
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
    m_pclDoc->Annule(2);
    Selectionne({m_pclA, m_pclB});
    ASSERT_TRUE(bVerifie(
        std::make_unique<CFoncAlign>(ALIGNE_HAUT, REFERENCE_PREMIER, CListeElementsBase{m_pclA, m_pclB}, false),
        false));
    EXPECT_EQ(m_pclB->GetRect().top, m_pclA->GetRect().top);
    EXPECT_EQ(rcDans(0, m_pclB), RC_B);
    m_pclDoc->Annule(1);

    clManager().FixeModeAuto(false);
    Pose(m_pclB, {30, 80, 230, 104});
    EXPECT_EQ(rcDans(0, m_pclB).left, 30);
}

TEST_F(CAgencements, ChangesOfAGroupAreUndoneInTheirLayout)
{
    Cree(2);
    Pose(m_pclA, {60, 20, 140, 44});
    m_pclDoc->clGetContremaitre().DebutModification(u"Groupe");
    Pose(m_pclA, {90, 20, 170, 44});
    m_pclDoc->clGetContremaitre().bFinModification();
    Montre(1);
    m_pclDoc->Annule(1);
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
    Agrandit(300);
    // At once: what the layout itself knows of its size is still the old one.
    ASSERT_TRUE(bExecute(pCreeModifPropChamp(*m_pclA, PROP_AUTOEXTENSION, CAny(int{ANCRAGE_DROITE}), 0)));
    EXPECT_EQ(rcDans(0, m_pclA), RC_A);
    m_pclDoc->Annule(1);
    for (const auto& [nVu, nAncrage] : {std::pair(1, ANCRAGE_DROITE), {1, ANCRAGE_LARGEUR}, {0, ANCRAGE_LARGEUR}}) {
        Montre(nVu);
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
            EXPECT_FALSE(clManager().bEstDissociee(*m_pclA, PROP_XINITIAL));
        }
    }

    // What no longer follows the window stays there, too.
    Montre(0);
    AncreLargeurB();
    Montre(1);
    ASSERT_GT(m_pclB->GetRect().right, RC_B.right);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*m_pclB, PROP_AUTOEXTENSION, CAny(0), 0), false));
    EXPECT_EQ(rcDans(0, m_pclB), RC_B);

    // Nor is what lies in a container.
    CEBase& clTiroir = clAjoute(34, u"TIR", {10, 110, 590, 300});
    Commande(CMD_TAILLE);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAssoParent>(*m_pclA, &clTiroir)));
    Montre(0);
    Pose(&clTiroir, {10, 110, 200, 300});
    Montre(1);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*m_pclA, PROP_AUTOEXTENSION, CAny(int{ANCRAGE_LARGEUR}), 0), false));
    EXPECT_EQ(rcDans(0, m_pclA).nLargeur(), RC_A.nLargeur());
}

TEST_F(CAgencements, AnchoredControlsFollowTheSizeOfEachLayoutWithoutDrift)
{
    m_pclB->bEcritProp(PROP_AUTOEXTENSION, 8);
    m_pclB->bEcritProp(PROP_TAUXANCRAGELARGEUR, 333);
    Cree(3);
    Montre(1);
    Agrandit(100);
    Montre(2);
    Agrandit(200);
    for (int i = 0; i < 3; ++i) Montre(0), Montre(1), Montre(2);
    EXPECT_EQ(m_pclB->GetRect().right, RC_B.right + 67);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);

    const RECT rcMontre = rcDans(1, m_pclB);
    EXPECT_NEAR(rcMontre.right, RC_B.right + 33, 1);
    Selectionne({m_pclB});
    VerifieCommande(CMD_ANCRAGE);
    EXPECT_TRUE(clManager().bEstDissociee(*m_pclB, PROP_XINITIAL));
    EXPECT_EQ(rcDans(1, m_pclB), rcMontre) << "each layout keeps what it showed";
    m_pclB->bEcritProp(PROP_TAUXANCRAGELARGEUR, 1000);
    VerifieCommande(CMD_TAILLE); // shared again, under rates that differ
    Montre(1);
    Montre(0);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
}

TEST_F(CAgencements, WhatANarrowOneWouldSqueezeCanBeReadThereAndIsAsBeforeInTheOthers)
{
    AncreLargeurB();
    Cree(2);
    Agrandit(TROP);
    EXPECT_EQ(m_pclB->GetTaille().cx, RC_B.nLargeur()) << "it has room, alone in its row";
    Montre(1);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);
    Agrandit(TROP);
    Agrandit(20); // still too narrow to follow it
    m_pclDoc->Annule(1);
    Agrandit(-TROP);
    EXPECT_EQ(m_pclB->GetRect(), RC_B);

    const RECT rcMince{RC_B.left, RC_B.top, RC_B.left + 5, RC_B.bottom};
    Pose(m_pclB, rcMince);
    for (const int dx : {100, -100}) Agrandit(dx);
    EXPECT_EQ(m_pclB->GetRect(), rcMince);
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
    const auto Ailleurs = [&] {
        const CAgencementTemporaire clBascule(clFenetre(), qw(0));
        return clCombo.GetRectInterne();
    };
    Montre(1);
    Selectionne({&clSaisie, &clCombo});
    VerifieCommande(CMD_MEMELARGEUR);
    EXPECT_LT(clCombo.GetRectInterne().right, rc.right);
    EXPECT_EQ(Ailleurs(), rc);
    m_pclDoc->Annule(1);
    ASSERT_TRUE(bVerifie(pCreeChangeTailleInterne(clCombo, rcMoins), false));
    EXPECT_EQ(clCombo.GetRectInterne(), rcMoins);
    EXPECT_EQ(Ailleurs(), rc);
}

TEST_F(CAgencements, AnAnchoredControlStopsAtItsLimitsAndComesBack)
{
    constexpr LONG LIMITES[] = {180, 230};
    AncreLargeurB();
    m_pclB->bEcritProp(PROP_LARGEURMIN, LIMITES[0]);
    m_pclB->bEcritProp(PROP_LARGEURMAX, LIMITES[1]);
    Cree(2);
    for (const int dx : {-150, 150}) {
        Agrandit(dx);
        EXPECT_EQ(m_pclB->GetTaille().cx, LIMITES[dx > 0]);
        EXPECT_EQ(rcDans(1, m_pclB), RC_B);
        Agrandit(-dx);
        EXPECT_EQ(m_pclB->GetRect(), RC_B);
    }
}

// Scripts and Shift leave anchored controls alone while the window grows.
TEST_F(CAgencements, AWindowThatGrowsAloneLeavesTheOthersAsTheyWere)
{
    AncreLargeurB();
    Cree(2);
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
    m_pclB->bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_HAUTEUR);
    m_pclB->bEcritProp(PROP_TAUXANCRAGEHAUTEUR, TAUX_ENTIER);
    Cree(2);
    const SIZE taille = clFenetre().GetRectLocal().GetTaille();
    for (const UINT nId : {CMD_MENU, CMD_BARREMESSAGE}) {
        VerifieCommande(nId);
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
    clManager().FixeModeAuto(false);
    Pose(m_pclA, {20, 20, 160, 44});
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);

    Selectionne({m_pclA, m_pclB});
    EXPECT_EQ(CFoncSurchargePropChampAgencement::nEtatSurchargeSelection(m_pclVue, PROP_LARGEURINITIALE), 2);
    EXPECT_TRUE(bCocheMixte(CMD_TAILLE));
    VerifieCommande(CMD_TAILLE); // the other one, too
    EXPECT_FALSE(bCocheMixte(CMD_TAILLE));
    VerifieCommande(CMD_TAILLE); // neither
    EXPECT_EQ(rcDans(1, m_pclA).right, 160);
    m_pclDoc->Annule(1);
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);
    EXPECT_FALSE(
        bExecute(std::make_unique<CFoncSurchargePropChampAgencement>(CListeElementsBase{m_pclA}, PROP_LIBELLE)));
}

TEST_F(CAgencements, AControlIsHiddenInOneOfThem)
{
    Cree(2);
    Selectionne({m_pclA});
    VerifieCommande(CMD_INVISIBLE);
    EXPECT_TRUE(m_pclA->bTesteEtat(ETAT_VERROUILLE));
    Montre(1);
    EXPECT_TRUE(m_pclA->nLitProp(PROP_VISIBLEINITIAL));
    EXPECT_FALSE(m_pclA->bTesteEtat(ETAT_VERROUILLE));
    Selectionne({m_pclA});
    VerifieCommande(CMD_VISIBLE);
    Montre(0);
    EXPECT_TRUE(m_pclA->nLitProp(PROP_VISIBLEINITIAL));

    m_pclB->bEcritProp(PROP_VISIBLEINITIAL, 0); // in all of them
    EXPECT_TRUE(
        bVerifie(std::make_unique<CFoncSurchargePropChampAgencement>(CListeElementsBase{m_pclB}, PROP_VISIBLEINITIAL)));
}

TEST_F(CAgencements, WhatWasHiddenComesBackBesideWhatTookItsPlace)
{
    constexpr UINT CMD_PLACE = 35506;
    Cree(2);
    Selectionne({m_pclA});
    Commande(CMD_INVISIBLE);
    Selectionne({m_pclB});
    Commande(CMD_PLACE);
    Pose(m_pclB, {RC_A.left, RC_A.top, RC_A.left + RC_B.nLargeur(), RC_A.top + RC_B.nHauteur()});
    Montre(1);
    Selectionne({m_pclA});
    VerifieCommande(CMD_VISIBLE);
    const RECT rcA = rcDans(0, m_pclA), rcB = rcDans(0, m_pclB);
    RECT rcCommun;
    EXPECT_FALSE(IntersectRect(&rcCommun, &rcA, &rcB));
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);
}

TEST_F(CAgencements, ATableIsHiddenWithItsPartsAndShowsThemAsTheyWere)
{
    auto& clTable = dynamic_cast<CEChampTableBase&>(clAjoute(TYPE_TABLE, u"TAB", {20, 120, 320, 300}));
    CEColonneDeTable& clColonne = *clTable.pGetColonneDeTable(0);
    clColonne.bEcritProp(PROP_VISIBLEINITIAL, 0); // in all of them
    Cree(2);
    Selectionne({&clTable});
    VerifieCommande(CMD_INVISIBLE);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncRuptureZone>(
        clTable, std::vector<CDescriptionRupture>{{.sNomHaut = u"RUPT_Haut", .sNomBas = u"RUPT_Bas"}},
        std::vector<int>())));
    const CERuptureZone& clRupture = *clTable.pGetRupture(0, true);
    EXPECT_TRUE(clRupture.bTesteEtat(ETAT_VERROUILLE)) << "it came later";
    Selectionne({&clTable});
    VerifieCommande(CMD_VISIBLE);
    EXPECT_FALSE(clRupture.bTesteEtat(ETAT_VERROUILLE));
    EXPECT_FALSE(clColonne.bTesteEtat(ETAT_VISIBLE));
}

TEST_F(CAgencements, WhatAHiddenColumnLeavesGoesToTheOthersOfThatLayoutAlone)
{
    auto& clTable = dynamic_cast<CEChampTableBase&>(clAjoute(TYPE_TABLE, u"TAB", {20, 120, 520, 300}));
    for (int i = 0; i < 2; ++i) ASSERT_TRUE(bExecute(std::make_unique<CFoncColonneInsere>(clTable, 1)));
    clTable.bEcritProp(PROP_ATTCOLONNEVARIABLE, 1);
    Cree(2);
    const auto tabLa = [&](int n) {
        const CAgencementTemporaire clBascule(clFenetre(), qw(n));
        return tabGetLargeursColonnes(clTable);
    };
    for (const int n : {0, 1}) { // by then the widths are each layout's own
        Montre(n);
        const std::vector<int> tabIci = tabLa(n), tabAilleurs = tabLa(1 - n);
        Selectionne({clTable.pGetColonneDeTable(1 + n)});
        VerifieCommande(CMD_INVISIBLE);
        EXPECT_EQ(tabLa(n)[0], tabIci[0] + tabIci[1 + n]);
        EXPECT_EQ(tabLa(1 - n), tabAilleurs);
    }
}

TEST_F(CAgencements, AWindowAsNarrowAsItsFrameOrLowerThanItsTitleBarComesBackSo)
{
    Cree(2);
    const SIZE tailleAutre = clFenetre().GetTailleFenetre();
    const RECT rc = clFenetre().GetRectLocal();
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
    const std::array tabChamps{m_pclB, &clAjoute(2, u"C", {20, 112, 220, 136}), &clAjoute(2, u"D", {20, 144, 220, 168}),
                               &clAjoute(TYPE_SELECTEUR, u"E", {240, 80, 440, 134})};
    Taille({460, 300});
    Cree(2);
    Montre(1);
    Taille({260, 400});
    for (const int nIci : {0, 1}) {
        Montre(nIci);
        for (CEBase* pcl : {tabChamps[0], tabChamps[1]})
            ASSERT_TRUE(bVerifie(std::make_unique<CModifAttStyle>(
                *pcl, dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), CAny(LIBELLE_DESSUS))));
        for (const int n : {0, 1})
            for (const CEBase* pcl : tabChamps)
                for (const CEBase* pclAutre : tabChamps)
                    EXPECT_TRUE(pcl == pclAutre || !bSeCroisent(rcDans(n, pcl), rcDans(n, pclAutre)))
                        << nIci << n << s8Bits(pcl->sGetNom().sGetChaine()) << s8Bits(pclAutre->sGetNom().sGetChaine());
        m_pclDoc->Annule(2);
    }
}

TEST_F(CAgencements, WhatIsBelowACaptionThatGoesAboveStaysAsCloseInEachLayout)
{
    const std::array tab{&clBouton(u"C", {20, 112, 100, 140}), &clBouton(u"D", {20, 137, 100, 161})};
    const LONG yAvant = tab[1]->GetRect().top;
    Cree(2);
    for (const bool bGrandit : {false, true}) { // the window, as it is low
        if (bGrandit) Taille({clFenetre().GetTaille().cx, 170});
        if (bGrandit) stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(*tab[0]);
        ASSERT_TRUE(bVerifie(std::make_unique<CModifAttStyle>(
            *m_pclB, dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), CAny(LIBELLE_DESSUS))));
        EXPECT_GT(tab[1]->GetRect().top, yAvant);
        for (const CEBase* pcl : tab) EXPECT_EQ(rcDans(1, pcl).top, pcl->GetRect().top);
        m_pclDoc->Annule(1);
    }
}

TEST_F(CAgencements, PanesWhoseHeadersGoToTheSideAndBackHoldTheirControlsAsBefore)
{
    Taille({700, 400});
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"ONG", {16, 120, 680, 340});
    std::vector<CEBase*> tab{&clOnglet};
    for (const int n : {0, 1, 2, 3}) {
        const LONG x = n % 2 ? 360 : 30, y = 170 + 32 * (n / 2);
        tab.push_back(&clAjoute(2, (u"SAI_" + std::u16string(1, u'1' + n)).c_str(), {x, y, x + 300, y + 24},
                                clOnglet.pGetEnfantBase(0)));
    }
    Cree(2);
    Montre(1);
    Taille({500, 480});
    Montre(0);
    const auto tabGetPlaces = [&] {
        std::vector<RECT> tabPlaces;
        for (const CEBase* pcl : tab)
            for (const int n : {0, 1}) tabPlaces.push_back(rcDans(n, pcl));
        return tabPlaces;
    };
    const std::vector<RECT> tabAvant = tabGetPlaces();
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
    for (CEBase* pcl : {&clBarre, &clVoisine}) Pose(pcl, {0, 108, 69, 138});
    const RECT rc = clBarre.GetRect();
    Montre(0);
    Montre(1);
    EXPECT_EQ(clBarre.GetRect(), rc);
}

TEST_F(CAgencements, AContainerThatIsSizedInOneKeepsItsContentInTheOthers)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {10, 60, 410, 300});
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(*m_pclB, clOnglet.pGetEnfantBase(0)), false));
    AncreLargeurB();
    const RECT rcAvant = m_pclB->GetRect();
    Cree(2);
    Montre(1);
    for (const bool bAuto : {true, false}) { // then only the container's size is its own
        clManager().FixeModeAuto(bAuto);
        Selectionne({&clOnglet});
        if (!bAuto) Commande(CMD_TAILLE);
        ASSERT_TRUE(bVerifie(clOnglet.pCreeModifPosTaille({10, 60, 310, 300}, true)));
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
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clSuper);
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(*m_pclB);
    Cree(2);
    Montre(1);
    Agrandit(-100);
    const RECT rcIci = m_pclB->GetRect(), rcLa = rcDans(0, m_pclB);
    EXPECT_EQ(rcIci.left, rcLa.left - 100);
    Selectionne({&clSuper});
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
    EXPECT_EQ(rcDans(1, m_pclA), RC_AILLEURS);
    EXPECT_EQ(rcDans(2, m_pclA), RC_DEDANS) << "it was beside the pane";
    Associe(nullptr);
    EXPECT_EQ(rcDans(1, m_pclA), RC_AILLEURS);
    m_pclDoc->Annule(2);
    EXPECT_EQ(rcDans(2, m_pclA), RC_A);
    m_pclDoc->Refait(1);
    EXPECT_EQ(rcDans(1, m_pclA), RC_AILLEURS);
    EXPECT_EQ(rcDans(2, m_pclA), RC_DEDANS);
}

TEST_F(CAgencements, WhatIsDraggedIntoAContainerAndOutAgainIsWhereItWasInTheOthers)
{
    Cree(2);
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
    for (const auto& [nType, yDedans] : {std::pair(TYPE_ONGLET, 180),
                                         {TYPE_BOITEAOUTILS, 180},
                                         {TYPE_TIROIR, 180},
                                         {TYPE_ZONEREPETEE, 124},
                                         {TYPE_SUPERCHAMP, 130},
                                         {TYPE_LAYOUT, 130},
                                         {TYPE_BARREOUTIL, 124}})
    {
        SCOPED_TRACE(nType);
        const int nAvant = nEntrees();
        Montre(1);
        CEBase& clConteneur = clAjoute(nType, u"CONT", {300, 120, 560, nType == TYPE_BARREOUTIL ? 160 : 300});
        const RECT rcAvant = m_pclA->GetRect();
        Tire({320, yDedans});
        EXPECT_TRUE(m_pclA->bEstDescendantDe(&clConteneur));
        const int nDedans = nEntrees();
        Sort({40, 200});
        EXPECT_EQ(rcDans(0, m_pclA), rcAvant);
        EXPECT_EQ(m_pclA->GetPosition(), (POINT{40, 200}));

        // What was inside before doesn't stay over it, nor does it cover what lies elsewhere there.
        m_pclDoc->Annule(nEntrees() - nDedans);
        constexpr POINT PT_DEHORS{20, 200};
        Pose(m_pclB, {PT_DEHORS.x, PT_DEHORS.y, 220, 224});
        Montre(0);
        Sort(PT_DEHORS);
        Montre(1);
        for (const CEBase* pcl : {&clConteneur, m_pclB}) {
            const RECT rcLa = m_pclA->GetRect(), rc = pcl->GetRect();
            RECT rcCommun;
            EXPECT_FALSE(IntersectRect(&rcCommun, &rcLa, &rc)) << pcl->nGetTypeElement();
        }
        m_pclDoc->Annule(nEntrees() - nAvant);
        EXPECT_EQ(rcDans(0, m_pclA), RC_A);
        EXPECT_EQ(rcDans(1, m_pclA), RC_A);
        m_pclDoc->bRetireElement(clConteneur);
    }
}

TEST_F(CAgencements, WhatComesIntoAContainerLiesInsideItInSmallerOnes)
{
    constexpr RECT RC_PETIT{10, 110, 150, 180};
    CEBase& clTiroir = clAjoute(34, u"TIR", {300, 60, 600, 300});
    Cree(2);
    Montre(1);
    Pose(&clTiroir, RC_PETIT);
    Montre(0);
    const auto bDedans = [&](const CEBase* pcl) { return ::bDedans(rcDans(1, pcl), rcDans(1, &clTiroir)); };
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(4, Rect(500,250,580,274), \"N\", 1, \"TIR\")"), false));
    EXPECT_TRUE(bDedans(clTiroir.pGetEnfantBase(0)));
    Pose(m_pclA, {320, 200, 400, 224}); // its place stays shared
    clManager().AnnuleDissociation(*m_pclA, PROP_XINITIAL);
    clManager().AnnuleDissociation(*m_pclA, PROP_YINITIAL);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAssoParent>(*m_pclA, &clTiroir)));
    EXPECT_TRUE(bDedans(m_pclA));
    m_pclDoc->Annule(1);
    EXPECT_FALSE(clManager().bEstDissociee(*m_pclA, PROP_XINITIAL));
    m_pclDoc->Refait(1);
    EXPECT_TRUE(bDedans(m_pclA));

    // So does one that was wider there than the container.
    Pose(m_pclB, {560, 120, 760, 144});
    Montre(1);
    Pose(m_pclB, {-60, 120, 130, 144});
    Montre(0);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAssoParent>(*m_pclB, &clTiroir)));
    EXPECT_TRUE(bDedans(m_pclB));
}

TEST_F(CAgencements, WhatFillsAPaneDoesSoInEach)
{
    constexpr RECT RC_ONGLET[] = {{300, 60, 600, 300}, {300, 60, 450, 180}};
    CEBase& clOnglet = clAjoute(16, u"ONG", RC_ONGLET[0]);
    Cree(2);
    Montre(1);
    Pose(&clOnglet, RC_ONGLET[1]);
    for (const int nIci : {0, 1}) {
        Montre(nIci);
        const RECT rc = RC_ONGLET[nIci];
        const auto sLigne = sChaineFormatee(u"AjouteChamp(9, Rect(%d,%d,%d,%d), \"T\", 1, \"ONG\")", rc.left + 10,
                                            rc.top + 40, rc.right - 10, rc.bottom - 12);
        ASSERT_TRUE(bVerifie(pclDepuisScript(sLigne.sGetChaine()), false));
        const RECT rcLa = rcDans(1 - nIci, tabGetSelection(m_pclVue).front()), rcAutour = RC_ONGLET[1 - nIci];
        EXPECT_EQ(rcLa, (RECT{rcAutour.left + 10, rcAutour.top + 40, rcAutour.right - 10, rcAutour.bottom - 12}));
        m_pclDoc->Annule(1);
    }
    Montre(0); // made beside the pane, it is larger there
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(310,100,590,288), \"T\", 1)"), false));
    CEBase* pclTable = tabGetSelection(m_pclVue).front();
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(*pclTable);
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncAssoParent>(*pclTable, &clOnglet), false));
    EXPECT_EQ(rcDans(1, pclTable), (RECT{310, 100, 440, 168}));
}

TEST_F(CAgencements, NewControlsAndCopiesTakeAFreePlaceBesideTheOthers)
{
    constexpr LONG LARGEUR = 360, Y = 300, BAS = Y + 26;
    CEBase &clValider = clBouton(u"V", {410, Y, 510, BAS}), &clAnnuler = clBouton(u"N", {520, Y, 620, BAS});
    Cree(2);
    Montre(1);
    Agrandit(LARGEUR - clFenetre().GetRectLocal().nLargeur());
    Pose(&clValider, {130, Y, 230, BAS});
    Pose(&clAnnuler, {240, Y, 340, BAS});
    Montre(0);
    Selectionne({&clValider});
    VerifieCommande(ID_DUPLIQUER); // here it lies half on the other
    EXPECT_EQ(rcDans(1, tabGetSelection(m_pclVue).front()), (RECT{130, BAS + 6, 230, BAS + 32}));
    m_pclDoc->Annule(1);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(4, Rect(300,300,400,326), \"D\", 1)"), false));
    EXPECT_EQ(rcDans(1, tabGetSelection(m_pclVue).front()), (RECT{20, Y, 120, BAS})) << "as far from it as here";
}

TEST(CPlaceLibre, WhereRoomIsScarceNothingCoversTheHeadersOfATable)
{
    constexpr RECT FENETRE{0, 20, 400, 300}, NOUVEAU{16, 84, 116, 138};
    for (const auto& [nBas, nAttendu] : {std::pair(200, 206), {244, 246}, {290, 236}}) {
        const stOBSTACLE tab[] = {{{16, 160, 384, 300}, {16, 60, 384, nBas}}};
        EXPECT_EQ(ptPlaceLibre(NOUVEAU, NOUVEAU, tab, FENETRE, false), (POINT{16, nAttendu})) << nBas;
    }
}

TEST_F(CAgencements, NothingIsCoveredWhereALayoutIsFull)
{
    constexpr LONG LARGEUR = 320, HAUT = 120;
    const RECT rcFenetre = clFenetre().GetRectLocal();
    CEBase& clTable = clAjoute(TYPE_TABLE, u"T", {20, HAUT, rcFenetre.right - 300, rcFenetre.bottom});
    Cree(2);
    Montre(1);
    Agrandit(LARGEUR - rcFenetre.right);
    Pose(&clTable, {0, HAUT, LARGEUR, rcFenetre.bottom});
    Montre(0);
    for (const int nAncrage : {0, ANCRAGE_LARGEURETHAUTEUR}) {
        stANCRAGE{nAncrage}.Ecrit(clTable);
        const std::u16string sLigne = sChaineFormatee(u"AjouteChamp(8, Rect(%d,120,%d,260), \"I\", 1)",
                                                      rcFenetre.right - 280, rcFenetre.right - 20)
                                          .sGetChaine();
        ASSERT_TRUE(bVerifie(pclDepuisScript(sLigne), false));
        const RECT rcImage = rcDans(1, tabGetSelection(m_pclVue).front());
        EXPECT_GE(rcImage.top, rcDans(1, &clTable).bottom) << nAncrage;
        EXPECT_LE(rcImage.bottom, clManager().pGetAgencement(1)->clGetExec().GetTaille().cy) << nAncrage;
        m_pclDoc->Annule(1);
    }
}

TEST_F(CAgencements, WhatLandsBelowAnAnchoredTableStaysThereWhenTheWindowGrows)
{
    constexpr LONG PLUS = 100;
    const RECT rcFenetre = clFenetre().GetRectLocal();
    CEBase& clTable = clAjoute(9, u"T", {20, 120, rcFenetre.right - 20, rcFenetre.bottom - 50});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    Cree(2);
    Montre(1);
    Pose(&clTable, {20, 120, 320, rcFenetre.bottom - 50});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(2, Rect(340,130,540,154), \"N\", 1)"), false));
    const CEBase* pclNouveau = tabGetSelection(m_pclVue).front();
    const RECT rcIci = pclNouveau->GetRect();
    Montre(0);
    const RECT rcAvant = pclNouveau->GetRect();
    EXPECT_GE(rcAvant.top, clTable.GetRect().bottom);
    const SIZE taille = clFenetre().GetTailleFenetre();
    ASSERT_TRUE(bExecute(
        std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx + PLUS, taille.cy + PLUS}, TAILLEFENETRE_ANCRE)));
    EXPECT_EQ(pclNouveau->GetPosition(), (POINT{rcAvant.left, rcAvant.top + PLUS}));
    EXPECT_EQ(rcDans(1, pclNouveau), rcIci);
}

// At the right of a wide one it gets out of the way of its neighbour; in a narrow one it lies below that.
TEST_F(CAgencements, AControlAndItsCopyAreAnchoredForTheirPlaceInEach)
{
    constexpr LONG LARGEUR = 800, ETROIT = 400, BAS = 420;
    const auto nAncrage = [&](int n, const CEBase* pcl) {
        const CAgencementTemporaire clBascule(clFenetre(), qw(n));
        return stANCRAGE::stLit(*pcl).nBits;
    };
    Agrandit(LARGEUR - clFenetre().GetRectLocal().nLargeur());
    Pose(m_pclA, {600, 20, 700, 44});
    Pose(m_pclB, {16, 60, 386, 84});
    AncreLargeurB();
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(410,60,784,84), \"D\", 1)")));
    CEBase* pclDate = tabGetSelection(m_pclVue).front();
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(9, u"T", {16, 100, 784, BAS}));
    ASSERT_EQ(stANCRAGE::stLit(*pclDate).nBits, ANCRAGE_DROITE);
    Cree(2);
    Montre(1);
    Agrandit(ETROIT - LARGEUR);
    clManager().MemoriseAgencementCourant();
    const POINT pt = pclDate->GetPosition();
    ASSERT_TRUE(bVerifie(
        std::make_unique<CDeplaceSelection>(CListeElementsBase{pclDate}, 16 - pt.x, 460 - pt.y, DEPLACE_AGENCEMENTS),
        false));
    EXPECT_EQ(nAncrage(1, pclDate), ANCRAGE_BAS | ANCRAGE_LARGEUR);
    EXPECT_EQ(nAncrage(0, pclDate), ANCRAGE_DROITE);
    Selectionne({pclDate});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"CopieDansPressePapier()")));
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"CollePressePapier(2, Point(16,490))"), false));
    const CEBase* pclCopie = tabGetSelection(m_pclVue).front();
    EXPECT_LT(rcDans(0, pclCopie).left, ETROIT);
    EXPECT_EQ(nAncrage(0, pclCopie), ANCRAGE_BAS);
}

TEST_F(CAgencements, ButtonsThatAreDrawnFromLeftToRightStandSoInEach)
{
    constexpr LONG LARGEUR = 640, ETROIT = 360;
    Agrandit(LARGEUR - clFenetre().GetRectLocal().nLargeur());
    Cree(2);
    Montre(1);
    Agrandit(ETROIT - LARGEUR);
    Montre(0);
    const LONG nBas = clFenetre().GetRectLocal().bottom - 10;
    for (const std::vector<int>& tabX : {std::vector{320, 420, 520}, {440, 540}}) {
        CListeElementsBase tab;
        for (const int x : tabX) {
            const auto sLigne =
                sChaineFormatee(u"AjouteChamp(4, Rect(%d,%d,%d,%d), \"D\", 1)", x, nBas - 26, x + 90, nBas);
            ASSERT_TRUE(bVerifie(pclDepuisScript(sLigne.sGetChaine()), false));
            tab.push_back(tabGetSelection(m_pclVue).front());
        }
        for (std::size_t i = 1; i < tab.size(); ++i)
            EXPECT_LT(rcDans(1, tab[i - 1]).right, rcDans(1, tab[i]).left) << i;
        EXPECT_LE(rcDans(1, tab.back()).right, ETROIT);
        m_pclDoc->Annule(static_cast<int>(tab.size()));
    }
}

TEST_F(CAgencements, WhatIsDrawnOnAPictureLiesOnItInEach)
{
    constexpr RECT LA{300, 250, 500, 350};
    clAjoute(TYPE_IMAGE, u"F", {10, 110, 600, 400}); // behind all
    CEBase& clImage = clAjoute(TYPE_IMAGE, u"I", {20, 120, 220, 220});
    Cree(2);
    Montre(1);
    Pose(&clImage, LA);
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(3, Rect(40,140,140,164), \"L\", 1)"), false));
    const RECT rc = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_TRUE(rc.left > LA.left && rc.top > LA.top && rc.right < LA.right && rc.bottom < LA.bottom) << rc.top;

    // Nothing is meant to lie on an input: from there it is dragged to its place.
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(4, Rect(30,82,90,102), \"N\", 1)"), false));
    const RECT rcBouton = rcDans(1, tabGetSelection(m_pclVue).front()), rcSaisie = rcDans(1, m_pclB);
    RECT rcCommun;
    EXPECT_FALSE(IntersectRect(&rcCommun, &rcBouton, &rcSaisie));
}

TEST_F(CAgencements, ATableThatGoesFurtherDownLeavesTheRoomBelowIt)
{
    constexpr LONG LARGEUR = 640, ETROIT = 360, DESSOUS = 60;
    Agrandit(LARGEUR - clFenetre().GetRectLocal().nLargeur());
    Cree(2);
    Montre(1);
    Agrandit(ETROIT - LARGEUR);
    Montre(0);
    const LONG nBas = clFenetre().GetRectLocal().bottom;
    for (const CXYString& sChamp :
         {CXYString(u"2, Rect(20,120,300,144), \"U\""), CXYString(u"2, Rect(320,120,600,144), \"D\""),
          sChaineFormatee(u"9, Rect(20,160,620,%d), \"T\"", nBas - DESSOUS)})
        ASSERT_TRUE(
            bVerifie(pclDepuisScript(sChaineFormatee(u"AjouteChamp(%s, 1)", sChamp.sGetChaine()).sGetChaine()), false));
    const RECT rcTable = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_GT(rcTable.top, 160);
    EXPECT_EQ(rcTable.bottom, nBas - DESSOUS);
}

TEST_F(CAgencements, ATitleStaysAtTheTopOfANarrowOneAndATableTakesTheRoomThatIsFree)
{
    constexpr SIZE LARGE{800, 400}, ETROIT{400, 600};
    const CEBase& clFermer = clAvecPied(LARGE, ETROIT);
    Montre(1);
    Pose(m_pclB, {RC_B.left, 200, RC_B.right, 224});
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(3, Rect(110,20,780,44), \"L\", 1)"), false));
    const RECT rcTitre = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_EQ((POINT{rcTitre.left, rcTitre.top}), (POINT{110, 20}));
    EXPECT_LE(rcTitre.right, ETROIT.cx);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(3, Rect(240,354,590,374), \"L\", 1)"), false));
    EXPECT_EQ(rcDans(1, tabGetSelection(m_pclVue).front()).nLargeur(), 350) << "a hint beside the button";
    m_pclDoc->Annule(1);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(20,120,780,340), \"T\", 1)"), false));
    const RECT rcTable = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_GE(rcTable.top, 224);
    EXPECT_LE(rcTable.bottom, rcDans(1, &clFermer).top);
    EXPECT_EQ(clManager().pGetAgencement(1)->clGetExec().GetTaille().cy, ETROIT.cy);
}

TEST_F(CAgencements, TablesShareTheHeightOfANarrowOneAndAreReadInEach)
{
    constexpr SIZE LARGE{800, 500}, ETROIT{400, 700};
    CEBase& clFermer = clAvecPied(LARGE, ETROIT);
    CListeElementsBase tab{m_pclB};
    for (const RECT rc : {RECT{20, 120, 390, 320}, {410, 120, 780, 320}, {20, 330, 390, 440}}) {
        ASSERT_TRUE(bVerifie(pclDepuisScript(sChaineFormatee(u"AjouteChamp(9, Rect(%d,%d,%d,%d), \"T\", 1)", rc.left,
                                                             rc.top, rc.right, rc.bottom)
                                                 .sGetChaine()),
                             false));
        tab.push_back(tabGetSelection(m_pclVue).front());
    }
    tab.push_back(&clFermer);
    for (std::size_t i = 1; i < tab.size(); ++i) {
        EXPECT_GE(rcDans(1, tab[i]).top, rcDans(1, tab[i - 1]).bottom) << i;
        EXPECT_GE(rcDans(1, tab[i]).nHauteur(), tab[i]->GetTaille().cy / 2) << i;
    }
    EXPECT_EQ(clManager().pGetAgencement(1)->clGetExec().GetTaille().cy, ETROIT.cy);

    Montre(1); // the other one is lower, but has room
    m_pclDoc->Annule(3);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(20,120,380,320), \"T\", 1)"), false));
    EXPECT_EQ(rcDans(0, tabGetSelection(m_pclVue).front()).nHauteur(), 200);
}

TEST_F(CAgencements, ATableIsReadAmongTheOthersAlsoInANarrowOneThatHasNoRoomThere)
{
    Taille({640, 560});
    CEBase& clOK = clBouton(u"OK", {420, 520, 520, 548});
    stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(clOK);
    clAjoute(TYPE_IMAGE, u"I", {20, 260, 220, 370});
    const CEBase& clImage = clAjoute(TYPE_IMAGE, u"J", {240, 260, 620, 370});
    Cree(2);
    Montre(1);
    Taille({340, 460});
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(320,380,620,500), \"T\", 1)"), false));
    const RECT rc = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_GE(rc.top, rcDans(1, &clImage).bottom);
    EXPECT_LE(rc.bottom, rcDans(1, &clOK).top);
}

TEST_F(CAgencements, ATableInAPaneMakesRoomForWhatStandsBesideItInAWiderOne)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {20, 60, 600, 400});
    Cree(2);
    Montre(1);
    Pose(&clOnglet, {20, 60, 320, 400});
    Montre(0);
    CListeElementsBase tab;
    for (const char16_t* psz : {u"AjouteChamp(9, Rect(30,100,490,388), \"T\", 1, \"ONG\")",
                                u"AjouteChamp(4, Rect(500,100,580,124), \"B\", 1, \"ONG\")",
                                u"AjouteChamp(4, Rect(500,130,580,154), \"C\", 1, \"ONG\")"})
    {
        ASSERT_TRUE(bVerifie(pclDepuisScript(psz), false));
        tab.push_back(tabGetSelection(m_pclVue).front());
        if (tab.size() == 1) stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(*tab.front());
    }
    for (const CEBase* pcl : {tab[1], tab[2]}) {
        EXPECT_GE(rcDans(1, pcl).top, rcDans(1, tab[0]).bottom);
        EXPECT_LE(rcDans(1, pcl).bottom, rcDans(1, &clOnglet).bottom);
    }
}

TEST_F(CAgencements, ATableThatFindsLittleRoomInAPaneKeepsClearOfItsBorder)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {20, 120, 600, 440});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(2, Rect(30,160,590,184), \"N\", 1, \"ONG\")"), false));
    CEBase& clChamp = *tabGetSelection(m_pclVue).front();
    Cree(2);
    Montre(1);
    Pose(&clChamp, {30, 160, 590, 334});
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(30,250,590,430), \"T\", 1, \"ONG\")"), false));
    const RECT rc = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_GE(rc.top, 334);
    EXPECT_LT(rc.bottom, rcDans(1, &clOnglet).bottom - 5);
}

TEST_F(CAgencements, AFieldBetweenTwoOthersStandsBetweenThemWhereTheyTouch)
{
    const SIZE taille = clFenetre().GetRectLocal().GetTaille();
    CEBase& clBas = clBouton(u"F", {20, taille.cy - 40, 100, taille.cy - 16});
    Cree(2);
    Montre(1);
    Pose(m_pclB, {RC_B.left, RC_A.bottom, taille.cx - 16, RC_A.bottom + 24});
    const RECT rcBas = clBas.GetRect();
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(2, Rect(20,50,220,74), \"N\", 1)"), false));
    const RECT rc = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_GE(rc.top, RC_A.bottom);
    EXPECT_GE(rcDans(1, m_pclB).top, rc.bottom);
    EXPECT_EQ(rcDans(1, &clBas), rcBas) << "the empty rows above it take it up";
    m_pclDoc->Annule(1);
    EXPECT_EQ(rcDans(1, m_pclB).top, RC_A.bottom);
}

// A list at the left, what belongs to it at the right, buttons below.
TEST_F(CAgencements, RowsAreBrokenWhereOneBecomesNarrowAndTablesGiveWayWhereItGetsLower)
{
    constexpr SIZE LARGE{860, 580}, ETROIT{420, 580}, BAS{420, 440};
    Taille(LARGE);
    const stANCRAGE HAUTE{ANCRAGE_LARGEURETHAUTEUR}, DROITE{ANCRAGE_DROITE};
    const std::vector<std::pair<CEBase*, stANCRAGE>> tab{
        {&clAjoute(TYPE_TABLE, u"G", {16, 100, 416, 500}), HAUTE},
        {&clAjoute(TYPE_SAISIE, u"S", {432, 100, 844, 124}), DROITE},
        {&clAjoute(TYPE_TABLE, u"D", {432, 140, 844, 500}), {ANCRAGE_HAUTEUR | ANCRAGE_DROITE}},
        {&clAjoute(TYPE_BOUTON, u"N", {16, 520, 96, 548}), {ANCRAGE_BAS}},
        {&clAjoute(TYPE_BOUTON, u"F", {764, 520, 844, 548}), {ANCRAGE_BAS}}};
    for (const auto& [pcl, stAncrage] : tab) stAncrage.Ecrit(*pcl);
    const auto tabLit = [&] {
        std::vector<RECT> tabRects;
        for (const auto& [pcl, stAncrage] : tab) tabRects.push_back(pcl->GetRect());
        return tabRects;
    };
    Cree(2);
    Montre(1);
    const std::vector<RECT> tabAvant = tabLit();
    for (const LONG cx : {700, 500}) { // in steps, too: the left one would be a strip
        Taille({cx, LARGE.cy});
        EXPECT_EQ(tab[1].first->GetRect().top >= tab[0].first->GetRect().bottom, cx == 500);
        EXPECT_LE(tab[4].first->GetRect().right, cx);
    }
    m_pclDoc->Annule(2);
    EXPECT_EQ(tabLit(), tabAvant);
    for (int nTour = 0; nTour < 2; ++nTour) {
        Taille(ETROIT);
        Taille(BAS);
        const std::vector<RECT> tabLa = tabLit();
        for (std::size_t i = 0; i < tab.size(); ++i) {
            EXPECT_TRUE(bDedans(tabLa[i], {16, 16, BAS.cx - 16, BAS.cy})) << i;
            for (std::size_t n = 0; n < i; ++n) EXPECT_FALSE(bSeCroisent(tabLa[n], tabLa[i])) << n << i;
        }
        EXPECT_EQ(rcDans(0, tab[0].first), tabAvant[0]);
        m_pclDoc->Annule(2);
        EXPECT_EQ(tabLit(), tabAvant);
        m_pclDoc->Refait(2);
        EXPECT_EQ(tabLit(), tabLa);
        m_pclDoc->Annule(2);
        for (const auto& [pcl, stAncrage] : tab) EXPECT_EQ(stANCRAGE::stLit(*pcl), stAncrage);
    }
    Taille(ETROIT);
    Montre(0);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(4, Rect(104,520,184,548), \"M\", 1)")));
    const CEBase* pclNouveau = tabGetSelection(m_pclVue).front();
    Montre(1);
    Taille(BAS);
    EXPECT_EQ(pclNouveau->GetRect().top, tab[3].first->GetRect().top) << "beside the other buttons";
}

TEST_F(CAgencements, AButtonThatHasNoRoomBesideTheLastRowStandsRightAboveIt)
{
    Taille({640, 480});
    CEBase* pclPremier = nullptr;
    for (const auto& [psz, x] : {std::pair(u"OK", 410), {u"ANNULER", 516}, {u"SUP", 24}}) {
        pclPremier = &clAjoute(TYPE_BOUTON, psz, {x, 440, x + 94, 468});
        stANCRAGE{ANCRAGE_BAS | (x > 24 ? ANCRAGE_DROITE : 0)}.Ecrit(*pclPremier);
    }
    Cree(2);
    Montre(1);
    Taille({360, 480});
    Montre(0);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(4, Rect(130,440,224,468), \"IMP\")")));
    const RECT rc = rcDans(1, tabGetSelection(m_pclVue).front()), rcPremier = rcDans(1, pclPremier);
    EXPECT_EQ(rcPremier.top, 440);
    EXPECT_LE(rc.bottom, rcPremier.top);
    EXPECT_GE(rc.bottom, rcPremier.top - 16);
}

TEST_F(CAgencements, FieldsOfAFrameAreOneColumnInANarrowOne)
{
    constexpr LONG PAS = 34;
    Taille({720, 500});
    CEBase& clCadre = clAjoute(TYPE_FORME, u"F", {20, 120, 700, 260});
    CListeElementsBase tab;
    const auto Ajoute = [&](int nType, LONG x, LONG y) {
        const CXYString sLigne =
            sChaineFormatee(u"AjouteChamp(%d, Rect(%d,%d,%d,%d))", nType, x, y, x + 300, y + PAS - 10);
        ASSERT_TRUE(bVerifie(pclDepuisScript(sLigne.sGetChaine()), false));
        tab.push_back(tabGetSelection(m_pclVue).front());
    };
    for (const auto& [nType, x, y] : {std::tuple(TYPE_COMBO, 36, 140),
                                      {TYPE_SAISIE, 384, 140},
                                      {TYPE_SAISIE, 36, 140 + PAS},
                                      {TYPE_COMBO, 384, 140 + PAS},
                                      {TYPE_SAISIE, 36, 140 + 2 * PAS}})
        Ajoute(nType, x, y);
    Cree(2);
    Montre(1);
    Taille({360, 500});
    Montre(0);
    Ajoute(TYPE_SAISIE, 384, 140 + 2 * PAS);
    Montre(1);
    for (std::size_t i = 1; i < tab.size(); ++i) {
        const RECT rc = tab[i]->GetRect(), rcDessus = tab[i - 1]->GetRect();
        EXPECT_NEAR(rc.top - rcDessus.top, PAS, 1) << i;
        EXPECT_EQ(rc.right, rcDessus.right) << i;
        EXPECT_EQ(tab[i]->GetRectInterne().left, tab[i - 1]->GetRectInterne().left) << i;
        EXPECT_TRUE(bDedans(rc, clCadre.GetRect())) << i;
    }
}

TEST_F(CAgencements, WhatContainersHoldIsSeenWhereOneBecomesNarrow)
{
    Taille({640, 820});
    std::vector<CListeElementsBase> tab;
    for (LONG y = 120;
         const int nType : {TYPE_ONGLET, TYPE_SUPERCHAMP, TYPE_ZONEREPETEE, TYPE_BOITEAOUTILS, TYPE_PANNEAUDOCKABLE})
    {
        const std::u16string sNom(1, static_cast<char16_t>(u'E' + tab.size()));
        CListeElementsBase& tabIci = tab.emplace_back();
        tabIci.push_back(&clAjoute(nType, sNom.c_str(), {20, y, 620, y + 100}));
        for (const LONG x : {36, 316}) {
            const CXYString sLigne = sChaineFormatee(u"AjouteChamp(2, Rect(%d,%d,%d,%d), \"N\", 1, \"%s\")", x, y + 40,
                                                     x + 264, y + 64, sNom.c_str());
            ASSERT_TRUE(bExecute(pclDepuisScript(sLigne.sGetChaine())));
            tabIci.push_back(tabGetSelection(m_pclVue).front());
        }
        y += 120;
    }
    CEBase& clAutreVolet = clAjoute(TYPE_TABLE, u"T", {36, 150, 604, 210}, tab[0][0]->pGetEnfantBase(1));
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAutreVolet);
    Cree(2);
    Montre(1);
    ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{360, 820}, TAILLEFENETRE_ANCRE)));
    EXPECT_EQ(clAutreVolet.GetRect().bottom, tab[0][0]->GetRect().bottom - 10);
    LONG yFin = 0;
    for (const CListeElementsBase& tabIci : tab) {
        EXPECT_GE(tabIci[0]->GetRect().top, yFin);
        yFin = tabIci[0]->GetRect().bottom;
        EXPECT_GE(tabIci[2]->GetRect().top, tabIci[1]->GetRect().bottom);
        RECT rc{};
        tabIci[0]->bGetRectClient(rc);
        for (const CEBase* pcl : {tabIci[1], tabIci[2]}) EXPECT_TRUE(bDedans(pcl->GetRect(), rc));
    }
}

TEST_F(CAgencements, ButtonsOnASidePanelStayWhereAContainerBesideItGrowsInANarrowOne)
{
    Taille({640, 480});
    clAjoute(TYPE_FORME, u"P", {0, 60, 150, 420});
    const CEBase &clBouton = clAjoute(TYPE_BOUTON, u"B", {10, 230, 140, 258}),
                 &clDessous = clAjoute(TYPE_SAISIE, u"D", {170, 230, 600, 254});
    clAjoute(TYPE_SUPERCHAMP, u"S", {170, 120, 600, 200});
    for (const char16_t* psz : {u"AjouteChamp(2, Rect(180,130,380,154), \"G\", 1, \"S\")",
                                u"AjouteChamp(2, Rect(390,130,590,154), \"N\", 1, \"S\")"})
        ASSERT_TRUE(bExecute(pclDepuisScript(psz)));
    Cree(2);
    Montre(1);
    const RECT rc = clBouton.GetRect();
    const LONG y = clDessous.GetRect().top;
    Taille({420, 480});
    EXPECT_GT(clDessous.GetRect().top, y);
    EXPECT_EQ(clBouton.GetRect(), rc);
}

TEST_F(CAgencements, AFieldKeepsItsMarginInATabWhereOneBecomesNarrow)
{
    Taille({640, 400});
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"O", {20, 120, 620, 300});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(36,160,336,184), \"N\", 1, \"O\")")));
    const CEBase* pcl = tabGetSelection(m_pclVue).front();
    Cree(2);
    Montre(1);
    ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{362, 400}, TAILLEFENETRE_ANCRE)));
    EXPECT_EQ(pcl->GetRect().left, clOnglet.GetRect().left + 16);
    EXPECT_LE(pcl->GetRect().right, clOnglet.GetRect().right - 16);
}

TEST_F(CAgencements, ANewToolbarCoversNothingInAnyOfThem)
{
    Taille({640, 400});
    Cree(2);
    Montre(1);
    Pose(m_pclA, {20, 8, 100, 32});
    Pose(m_pclB, {20, 40, 220, 64});
    const RECT rcA = m_pclA->GetRect(), rcB = m_pclB->GetRect();
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(22, Rect(0,0,640,34), \"BAR\")"), false));
    const CEBase* pclBarre = tabGetSelection(m_pclVue).front();
    for (const int n : {0, 1}) EXPECT_GE(rcDans(n, m_pclA).top, rcDans(n, pclBarre).bottom) << n;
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
    const RECT tabA[] = {RC_A, m_pclA->GetRect()};
    Montre(0);
    const SIZE taille = clFenetre().GetTaille();
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(22, Rect(0,0,9,9), \"BAR\")"), false));
    CEBase& clBarre = *tabGetSelection(m_pclVue).front();
    const auto Verifie = [&](SIZE plus) {
        for (const int n : {0, 1}) {
            const RECT rc = rcDans(n, m_pclA);
            EXPECT_EQ((SIZE{rc.left - tabA[n].left, rc.top - tabA[n].top}), plus) << n;
        }
        EXPECT_EQ(clFenetre().GetTaille(), (SIZE{taille.cx + plus.cx, taille.cy + plus.cy}));
    };
    Verifie({0, EPAISSEUR});
    for (const auto& [nCote, plus] :
         {std::pair(BORD_GAUCHE, SIZE{EPAISSEUR, 0}), {BORD_BAS, SIZE{}}, {BORD_HAUT, SIZE{0, EPAISSEUR}}})
    {
        SCOPED_TRACE(nCote);
        ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clBarre, PROP_ATTPOSITIONDOCK, CAny(int{nCote}), 0)));
        Verifie(plus);
    }
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"SupprimeSelection()")));
    Verifie({});
}

TEST_F(CAgencements, ListsOfAFullTabMakeRoomWhereOneIsNarrow)
{
    Taille({440, 420});
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"O", {10, 110, 430, 410});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clOnglet);
    CListeElementsBase tab; // from top to bottom
    for (const auto& [nType, rc, nAncrage] : {std::tuple{TYPE_SAISIE, RECT{25, 150, 210, 174}, 0},
                                              {TYPE_LIBELLE, {25, 180, 415, 200}, ANCRAGE_LARGEUR},
                                              {TYPE_TABLE, {25, 210, 415, 350}, ANCRAGE_LARGEURETHAUTEUR},
                                              {TYPE_BOUTON, {325, 360, 415, 384}, ANCRAGE_BAS | ANCRAGE_DROITE}})
    {
        tab.push_back(&clAjoute(nType, sChaineFormatee(u"C%d", nType), rc, clOnglet.pGetEnfantBase(0)));
        stANCRAGE{nAncrage}.Ecrit(*tab.back());
    }
    Cree(2);
    Montre(1);
    Taille({300, 420});
    Montre(0);
    for (const char16_t* pszChange : {u"AjouteChamp(2, Rect(225,150,415,174), \"N\", 1, \"O\")",
                                      u"Propriete(\"LIBELLE\", \"Ce client est livré le matin, à son atelier, sauf le "
                                      u"lundi et les jours fériés, où il faut "
                                      u"le prévenir la veille\", \"C3\")"})
    {
        ASSERT_TRUE(bVerifie(pclDepuisScript(pszChange), false));
        const CAgencementTemporaire clBascule(clFenetre(), qw(1));
        CListeElementsBase tabLa = tabGetEnfants(*clOnglet.pGetEnfantBase(0));
        std::ranges::sort(tabLa, {}, [](const CEBase* pcl) { return pcl->GetRect().top; });
        for (std::size_t i = 1; i < tabLa.size(); ++i)
            EXPECT_GE(tabLa[i]->GetRect().top, tabLa[i - 1]->GetRect().bottom) << i;
        EXPECT_EQ(tabLa.back(), tab.back());
        EXPECT_LT(tabLa.back()->GetRect().bottom, clOnglet.GetRect().bottom);
        EXPECT_EQ(nGetHauteurDans(*tab[1]->pCastCEChamp(), tab[1]->GetTaille().cx), tab[1]->GetTaille().cy);
    }
}

TEST_F(CAgencements, CellsGiveWayWhereOneBecomesNarrowAndAScrollBarLiesBelowThoseThatDoNotFit)
{
    Taille({840, 400});
    Pose(m_pclA, {20, 20, 300, 44});
    Pose(m_pclB, {310, 20, 600, 44});
    Selectionne({m_pclA, m_pclB});
    Commande(CMD_DISPOSITION);
    const CEBase& clLayout = *m_pclA->pGetParentBase()->pGetParentBase();
    Cree(2);
    for (const LONG cx : {380, 260}) {
        for (const int n : {0, 1}) Montre(n);
        ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{cx, 400}, TAILLEFENETRE_ANCRE)));
        for (const CEBase* pcl : {m_pclA, m_pclB}) EXPECT_GE(pcl->GetTaille().cx, 150);
        EXPECT_EQ(m_pclB->GetRect().right <= cx, cx == 380);
        EXPECT_EQ(clLayout.GetTaille().cy >= 24 + 16, cx == 260);
    }
    Montre(0);
    const CXYString sLigne =
        sChaineFormatee(u"AjouteChamp(2, Rect(400,20,600,44), \"N\", 1, \"%s\")", clLayout.sGetNom().sGetChaine());
    ASSERT_TRUE(bVerifie(pclDepuisScript(sLigne.sGetChaine()), false));
    for (const CEBase* pcl : {m_pclA, m_pclB, tabGetSelection(m_pclVue).front()})
        EXPECT_GE(rcDans(1, pcl).nLargeur(), 150);
}

TEST_F(CAgencements, WhatASplitterPartsStaysSideBySideWhereOneBecomesNarrow)
{
    Taille({640, 400});
    const CListeElementsBase tab{&clAjoute(TYPE_TABLE, u"G", {20, 120, 318, 300}),
                                 &clAjoute(TYPE_SPLITTER, u"S", {320, 120, 325, 300}),
                                 &clAjoute(TYPE_TABLE, u"D", {327, 120, 620, 300})};
    Cree(2);
    Montre(1);
    ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{360, 400}, TAILLEFENETRE_ANCRE)));
    LONG xFin = 0;
    for (const CEBase* pcl : tab) {
        EXPECT_GE(pcl->GetRect().left, xFin);
        xFin = pcl->GetRect().right;
        EXPECT_EQ(pcl->GetRect().top, tab[0]->GetRect().top);
    }
    EXPECT_LT(xFin, 350);
    EXPECT_GT(tab[0]->GetTaille().cx, 120);
}

TEST_F(CAgencements, WhatLiesOnAFrameStaysInItWhereOneBecomesNarrowAndLabelsGoOnInTheNextLine)
{
    Taille({640, 400});
    CEBase &clCadre = clAjoute(TYPE_FORME, u"C", {20, 120, 620, 220}),
           &clTexte = clAjoute(TYPE_LIBELLE, u"L", {32, 130, 600, 150});
    clTexte.bEcritProp(PROP_LIBELLE, u"A title that is far too long for a layout as narrow as this one becomes");
    const CListeElementsBase tab{&clTexte, &clAjoute(TYPE_SAISIE, u"G", {32, 160, 300, 184}),
                                 &clAjoute(TYPE_SAISIE, u"D", {316, 160, 608, 184})};
    Cree(2);
    Montre(1);
    ASSERT_TRUE(bVerifie(std::make_unique<CChangeTailleFenetre>(SIZE{360, 400}, TAILLEFENETRE_ANCRE)));
    const RECT rc = clCadre.GetRect();
    LONG yFin = rc.top;
    for (const CEBase* pcl : tab) {
        EXPECT_TRUE(bDedans(pcl->GetRect(), {rc.left + 12, yFin, rc.right - 12, rc.bottom}));
        yFin = pcl->GetRect().bottom;
    }
    EXPECT_GE(clTexte.GetTaille().cy, 26) << "two lines";
}

TEST_F(CAgencements, ALogoKeepsItsSizeAndSideBesideATitleWhereOneBecomesNarrow)
{
    constexpr LONG LARGE = 640, ETROIT = 340;
    Taille({LARGE, 400});
    const CEBase &clTete = clAjoute(TYPE_FORME, u"TETE", {0, 120, LARGE, 180}),
                 &clLogo = clAjoute(TYPE_IMAGE, u"LOGO", {12, 126, 72, 174}),
                 &clDroite = clAjoute(TYPE_IMAGE, u"DROITE", {LARGE - 72, 126, LARGE - 12, 174});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(3, Rect(88,138,400,162), \"TITRE\")")));
    const CEBase& clTitre = *tabGetSelection(m_pclVue).front();
    clAjoute(TYPE_FORME, u"PANNEAU", {0, 170, 80, 390}); // the head covers its top
    Cree(2);
    Montre(1);
    const RECT rcLogo = clLogo.GetRect(), rcTitre = clTitre.GetRect();
    Taille({ETROIT, 400});
    EXPECT_EQ(clTete.GetTaille().cy, 60);
    EXPECT_EQ(clLogo.GetRect(), rcLogo);
    EXPECT_EQ(clDroite.GetTaille(), rcLogo.GetTaille());
    EXPECT_NEAR(clDroite.GetRect().right, ETROIT - 12, 2);
    EXPECT_EQ(clTitre.GetPosition(), (POINT{rcTitre.left, rcTitre.top}));
    EXPECT_LE(clTitre.GetRect().right, clDroite.GetRect().left);
}

TEST_F(CAgencements, AFrameThatGivesWayToTheButtonBesideItStillSurroundsItsFields)
{
    Taille({640, 400});
    CEBase &clCadre = clAjoute(TYPE_FORME, u"C", {20, 120, 500, 220}),
           &clNom = clAjoute(TYPE_SAISIE, u"N", {36, 136, 484, 160});
    for (CEBase* pcl : {&clCadre, &clNom}) stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(*pcl);
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clAjoute(TYPE_BOUTON, u"B", {520, 120, 620, 148}));
    Cree(2);
    Montre(1);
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
    const auto rcDessine = [&](const char16_t* psz) {
        EXPECT_TRUE(bExecute(pclDepuisScript(psz)));
        return rcDans(1, tabGetSelection(m_pclVue).front());
    };
    const RECT rcAvant = rcDans(1, &clFichier), rcIci = clFichier.GetRect();
    const RECT rcParcourir = rcDessine(u"AjouteChamp(4, Rect(508,120,600,144), \"PARCOURIR\", 1)"),
               rcFichier = rcDans(1, &clFichier);
    EXPECT_EQ(rcParcourir.top, rcFichier.top);
    EXPECT_EQ(rcParcourir.left - rcFichier.right, 8) << "the field gives way";
    const RECT rcLibelle = rcDessine(u"AjouteChamp(3, Rect(324,156,404,180), \"LIB\", 1)"),
               rcSaisie = rcDessine(u"AjouteChamp(2, Rect(412,156,600,180), \"SAI\", 1)");
    EXPECT_GE(rcLibelle.top, rcFichier.bottom);
    EXPECT_EQ(rcSaisie.top, rcLibelle.top);
    EXPECT_EQ(rcSaisie.left - rcLibelle.right, 8);
    const RECT rcAide = rcDessine(u"AjouteChamp(4, Rect(432,340,512,364), \"AIDE\", 1)"), rcFin = rcDans(1, &clFin);
    EXPECT_EQ(rcAide.top, rcFin.top);
    EXPECT_LE(rcAide.right, rcFin.left);
    EXPECT_EQ(clFichier.GetRect(), rcIci);
    m_pclDoc->Annule(4);
    EXPECT_EQ(rcDans(1, &clFichier), rcAvant);
}

// Two columns of fields, of which some have labels or a button of their own, and a list with its filter beside others.
TEST_F(CAgencements, WhatBelongsTogetherStaysSoWhereOneBecomesNarrow)
{
    constexpr SIZE LARGE{640, 480}, ETROIT{340, 480};
    Taille(LARGE);
    CEBase &clFichier = clAjoute(TYPE_SAISIE, u"FICHIER", {20, 120, 500, 144}),
           &clParcourir = clAjoute(TYPE_BOUTON, u"PARCOURIR", {508, 120, 600, 144}),
           &clNom = clAjoute(TYPE_LIBELLE, u"NOM", {20, 156, 104, 180}),
           &clSaisieNom = clAjoute(TYPE_SAISIE, u"SNOM", {112, 156, 300, 180}),
           &clRue = clAjoute(TYPE_LIBELLE, u"RUE", {324, 156, 404, 180}),
           &clSaisieRue = clAjoute(TYPE_SAISIE, u"SRUE", {412, 156, 600, 180}),
           &clVille = clAjoute(TYPE_SAISIE, u"VILLE", {20, 192, 300, 216}),
           &clPays = clAjoute(TYPE_SAISIE, u"PAYS", {20, 228, 300, 252}),
           &clFiltre = clAjoute(TYPE_COMBO, u"FILTRE", {324, 192, 616, 216}),
           &clTable = clAjoute(TYPE_TABLE, u"T", {324, 224, 616, 400});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,420,500,444), \"DOSSIER\")")));
    const CEBase *pclDossier = tabGetSelection(m_pclVue).front(),
                 *pclChoisir = &clAjoute(TYPE_BOUTON, u"CHOISIR", {508, 420, 600, 444});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"Propriete(\"LIBELLE\", \"Dossier des données\", \"DOSSIER\")")));
    Cree(2);
    Montre(1);
    Taille(ETROIT);
    EXPECT_GE(pclChoisir->GetRect().top, pclDossier->GetRect().bottom) << "nobody could type beside it";
    for (const auto& [pclGauche, pclDroite] :
         {std::pair(&clFichier, &clParcourir), {&clNom, &clSaisieNom}, {&clRue, &clSaisieRue}})
    {
        EXPECT_EQ(pclGauche->GetRect().top, pclDroite->GetRect().top);
        EXPECT_EQ(pclDroite->GetRect().left - pclGauche->GetRect().right, 8);
        EXPECT_LE(pclDroite->GetRect().right, ETROIT.cx - 16);
    }
    const CEBase* pclDessus = nullptr;
    for (const CEBase* pcl : {&clFichier, &clNom, &clRue, &clVille, &clPays, &clFiltre, &clTable}) {
        EXPECT_EQ(pcl->GetRect().left, 20);
        EXPECT_TRUE(!pclDessus || pclDessus->GetRect().bottom < pcl->GetRect().top) << "in the order of reading";
        pclDessus = pcl;
    }
}

// Each case in the order of reading.
TEST_F(CAgencements, HeadingsAndTotalsAreReadWithTheirColumnsAndRowsOfButtonsWhole)
{
    const std::vector<std::pair<int, RECT>> CAS[] = {
        {{TYPE_LIBELLE, {20, 16, 90, 36}}, // two headings above their fields
         {TYPE_SAISIE, {20, 44, 300, 68}},
         {TYPE_SAISIE, {20, 76, 200, 100}},
         {TYPE_LIBELLE, {324, 16, 400, 36}},
         {TYPE_SAISIE, {324, 44, 616, 68}},
         {TYPE_SAISIE, {324, 76, 616, 100}},
         {TYPE_BOUTON, {20, 116, 110, 140}}},
        {{TYPE_BOUTON, {20, 16, 110, 40}}, // close above a tree that has a table beside it
         {TYPE_BOUTON, {120, 16, 210, 40}},
         {TYPE_BOUTON, {220, 16, 310, 40}},
         {TYPE_ARBRE, {20, 52, 220, 200}},
         {TYPE_TABLE, {240, 52, 616, 200}}},
        {{TYPE_IMAGE, {530, 12, 620, 60}}, // a logo above the end of a row
         {TYPE_SAISIE, {20, 72, 280, 96}},
         {TYPE_SAISIE, {290, 72, 500, 96}},
         {TYPE_BOUTON, {530, 72, 616, 96}}},
        {{TYPE_TABLE, {20, 16, 616, 100}}, // totals below it
         {TYPE_SAISIE, {20, 142, 240, 166}},
         {TYPE_COMBO, {20, 172, 240, 196}},
         {TYPE_SAISIE, {420, 112, 616, 136}},
         {TYPE_SAISIE, {420, 142, 616, 166}},
         {TYPE_SAISIE, {420, 172, 616, 196}}},
        {{TYPE_TABLE, {20, 16, 616, 100}}, // a form in two columns below it
         {TYPE_SAISIE, {20, 112, 310, 136}},
         {TYPE_SAISIE, {326, 112, 616, 136}},
         {TYPE_SAISIE, {20, 142, 310, 166}},
         {TYPE_SAISIE, {326, 142, 616, 166}}},
    };
    for (const auto& tabCas : CAS) {
        std::vector<std::pair<CEBase*, RECT>> tab;
        for (const auto& [nType, rc] : tabCas) tab.emplace_back(&clAjoute(nType, u"C", rc), rc);
        const std::vector<CEBase*> tabLus = tabGetOrdreLecture(tab);
        EXPECT_TRUE(std::ranges::equal(tabLus, tab | std::views::keys)) << &tabCas - CAS;
    }
}

TEST_F(CAgencements, LinesOfABrokenRowKeepItsIndentAndTheColumnThatGoesOnBelow)
{
    constexpr SIZE LARGE{640, 480}, ETROIT{340, 480};
    Taille(LARGE);
    const CEBase &clCherche = clAjoute(TYPE_SAISIE, u"CHERCHE", {32, 120, 260, 144}),
                 &clEtat = clAjoute(TYPE_COMBO, u"ETAT", {276, 120, 500, 144}),
                 &clFiltre = clAjoute(TYPE_BOUTON, u"FILTRE", {508, 120, 608, 144});
    clAjoute(TYPE_TABLE, u"T", {20, 160, 620, 260});
    clAjoute(TYPE_BOUTON, u"PLUS", {20, 270, 220, 294});
    CEBase* tabTotaux[3];
    constexpr const char16_t* TOTAUX[] = {u"HT", u"TVA", u"TTC"};
    for (int i = 0; i < 3; ++i) {
        tabTotaux[i] = &clAjoute(TYPE_SAISIE, TOTAUX[i], {420, 270 + 32 * i, 620, 294 + 32 * i});
        stANCRAGE{ANCRAGE_DROITE}.Ecrit(*tabTotaux[i]);
    }
    Cree(2);
    Montre(1);
    Taille(ETROIT);
    EXPECT_EQ(clEtat.GetRect().left, clCherche.GetRect().left);
    EXPECT_LE(clFiltre.GetRect().right, ETROIT.cx - 32);
    for (const CEBase* pcl : tabTotaux) {
        EXPECT_EQ(pcl->GetRect().left, tabTotaux[2]->GetRect().left);
        EXPECT_EQ(pcl->GetRect().right, tabTotaux[2]->GetRect().right);
    }
}

TEST_F(CAgencements, ButtonsAndTotalsKeepTheirSideAndStayTogetherWhereOneBecomesNarrow)
{
    constexpr SIZE LARGE{640, 480}, ETROIT{500, 480};
    Taille(LARGE);
    clAjoute(TYPE_TABLE, u"T1", {16, 16, 312, 116});
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clAjoute(TYPE_TABLE, u"T2", {328, 16, 624, 116}));
    const CEBase &clAjouter = clBouton(u"AJOUTER", {328, 128, 388, 152}),
                 &clValider = clBouton(u"VALIDER", {496, 128, 556, 152}),
                 &clFermer = clBouton(u"FERMER", {564, 128, 624, 152});
    clAjoute(TYPE_TABLE, u"T3", {16, 168, 624, 268});
    clAjoute(TYPE_SAISIE, u"NOTES", {16, 280, 408, 332});
    const CEBase &clHT = clAjoute(TYPE_SAISIE, u"HT", {424, 280, 624, 304}),
                 &clTVA = clAjoute(TYPE_SAISIE, u"TVA", {424, 312, 624, 336}),
                 &clTTC = clAjoute(TYPE_SAISIE, u"TTC", {424, 344, 624, 368});
    Cree(2);
    Montre(1);
    Taille(ETROIT);
    EXPECT_EQ(clAjouter.GetRect().left, 16);
    EXPECT_EQ(clFermer.GetRect().right, ETROIT.cx - 16);
    EXPECT_EQ(clFermer.GetRect().left - clValider.GetRect().right, 8);
    for (const CEBase* pcl : {&clTVA, &clTTC}) EXPECT_EQ(pcl->GetRect().left, clHT.GetRect().left);
}

TEST_F(CAgencements, AColumnOfButtonsStaysAtItsSideOfTheFormWhereOneBecomesNarrow)
{
    Taille({640, 480});
    const CEBase& clBas = clBouton(u"BAS", {10, 156, 140, 184});
    clBouton(u"HAUT", {10, 120, 140, 148});
    clAjoute(TYPE_SAISIE, u"NOM", {160, 120, 620, 144});
    const CListeElementsBase tab{&clAjoute(TYPE_SAISIE, u"RUE", {160, 156, 380, 180}),
                                 &clAjoute(TYPE_SAISIE, u"VILLE", {400, 156, 620, 180})};
    const CEBase &clOK = clBouton(u"OK", {500, 320, 630, 348}), &clAnnuler = clBouton(u"ANNULER", {500, 356, 630, 384});
    clAjoute(TYPE_SAISIE, u"PAYS", {20, 320, 480, 344});
    const CListeElementsBase tabAutres{&clAjoute(TYPE_SAISIE, u"TEL", {20, 356, 240, 380}),
                                       &clAjoute(TYPE_SAISIE, u"FAX", {260, 356, 480, 380})};
    Cree(2);
    Montre(1);
    Taille({460, 480});
    EXPECT_EQ(clBas.GetPosition(), (POINT{10, 156}));
    for (const CEBase* pcl : tab) EXPECT_EQ(pcl->GetRect().left, 160);
    EXPECT_EQ(clOK.GetPosition(), (POINT{320, 320}));
    EXPECT_EQ(clAnnuler.GetPosition(), (POINT{320, 356}));
    for (const CEBase* pcl : tabAutres) EXPECT_EQ(pcl->GetRect().left, 20);
}

TEST_F(CAgencements, AnIndentedFormGoesLeftAsAWholeWhereOneBecomesNarrow)
{
    Taille({640, 480});
    const CListeElementsBase tab{&clAjoute(TYPE_SAISIE, u"NOM", {170, 120, 560, 144}),
                                 &clAjoute(TYPE_SAISIE, u"RUE", {170, 152, 620, 176}),
                                 &clAjoute(TYPE_TABLE, u"T", {170, 188, 460, 300})};
    Cree(2);
    Montre(1);
    Taille({500, 480});
    for (const CEBase* pcl : tab) EXPECT_EQ(pcl->GetRect().left, tab[1]->GetRect().left);
    EXPECT_LE(tab[1]->GetRect().right, 500);
}

TEST_F(CAgencements, ButtonsThatWouldTouchStandInTwoRowsWhereOneBecomesNarrow)
{
    Taille({640, 440});
    const CEBase& clGauche = clBouton(u"G", {20, 400, 120, 428});
    CEBase &clOK = clBouton(u"O", {406, 400, 506, 428}), &clAnnuler = clBouton(u"N", {520, 400, 620, 428});
    for (CEBase* pcl : {&clOK, &clAnnuler}) stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(*pcl);
    Cree(2);
    Montre(1);
    Taille({354, 440});
    EXPECT_GE(clOK.GetRect().top, clGauche.GetRect().bottom);
    EXPECT_EQ(clOK.GetRect().top, clAnnuler.GetRect().top);
}

TEST_F(CAgencements, ATreeSharesTheHeightWithTheTableBesideItWhereOneBecomesNarrow)
{
    constexpr SIZE ETROIT{400, 450};
    Taille({640, 450});
    CEBase& clTable = clAjoute(TYPE_TABLE, u"T", {20, 120, 310, 430});
    const CEBase& clArbre = clAjoute(TYPE_ARBRE, u"R", {330, 120, 620, 430});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    Cree(2);
    Montre(1);
    Taille(ETROIT);
    EXPECT_GE(clArbre.GetRect().top, clTable.GetRect().bottom);
    EXPECT_NEAR(clArbre.GetTaille().cy, clTable.GetTaille().cy, 2);
    EXPECT_EQ(clFenetre().GetRectLocal().GetTaille(), ETROIT);
}

TEST_F(CAgencements, OneThatIsPulledStepByStepIsAsIfItHadGotItsSizeAtOnce)
{
    Taille({640, 440});
    const LONG nLarge = clFenetre().GetTaille().cx;
    CEBase &clTable = clAjoute(TYPE_TABLE, u"T", {20, 200, 620, 380}), &clOK = clBouton(u"OK", {540, 400, 620, 424});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    stANCRAGE{ANCRAGE_BAS | ANCRAGE_DROITE}.Ecrit(clOK);
    const CListeElementsBase tab{&clAjoute(TYPE_SAISIE, u"G", {20, 120, 310, 144}),
                                 &clAjoute(TYPE_SAISIE, u"D", {330, 120, 620, 144}), &clTable, &clOK};
    Cree(2);
    const auto tabPlaces = [&] {
        std::vector<RECT> tabIci{clFenetre().GetRectLocal()};
        for (const CEBase* pcl : tab) tabIci.push_back(pcl->GetRect());
        return tabIci;
    };
    const auto Tire = [&](LONG cx) {
        ASSERT_TRUE(bVerifie(
            std::make_unique<CChangeTailleFenetre>(SIZE{cx, clFenetre().GetTaille().cy}, TAILLEFENETRE_ANCRE)));
    };
    for (const int nMontre : {1, 0}) {
        Montre(nMontre);
        const auto tabAvant = tabPlaces();
        Tire(360);
        const auto tabEtroites = tabPlaces();
        EXPECT_GT(tabEtroites[2].top, tabEtroites[1].top) << "in two rows";
        Tire(nLarge);
        EXPECT_EQ(tabPlaces(), tabAvant);
        for (const LONG cx : {700, 480, 360}) Tire(cx);
        EXPECT_EQ(tabPlaces(), tabEtroites);
        Selectionne({&clOK});
        ASSERT_TRUE(bExecute(pclDepuisScript(u"DeplaceSelection(-10,0)")));
        Tire(nLarge);
        auto tabVoulues = tabAvant;
        OffsetRect(&tabVoulues.back(), -10, 0);
        EXPECT_EQ(tabPlaces(), tabVoulues) << "all but what was moved";
        Tire(360);
        ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,200,300,224), \"N\")")));
        const CEBase& clNeuf = *tabGetSelection(m_pclVue).front();
        ASSERT_TRUE(bExecute(pclDepuisScript(u"ChangeTailleSelection(10,0)")));
        const RECT rcNeuf = clNeuf.GetRect();
        for (const LONG cx : {340, 500, 360}) Tire(cx);
        EXPECT_EQ(clNeuf.GetRect(), rcNeuf) << "where it was put";
        Tire(nLarge);
        EXPECT_EQ(tabPlaces(), tabVoulues) << "with what came since";
        m_pclDoc->Annule(6);
    }
}

TEST_F(CAgencements, OneIsAsIfNobodyHadTouchedItOnceAllIsUndone)
{
    Cree(2);
    Montre(1);
    Agrandit(40);
    const auto bIntact = [this] { return clManager().pGetCourant()->bIntact(); };
    ASSERT_TRUE(bIntact());
    Pose(m_pclA, {RC_A.left + 10, RC_A.top, RC_A.right + 10, RC_A.bottom});
    Agrandit(40);
    ASSERT_FALSE(bIntact());
    m_pclDoc->Annule(2);
    EXPECT_TRUE(bIntact());
}

TEST_F(CAgencements, WhatAContainerBringsIsSeenInNarrowerOnes)
{
    constexpr LONG ETROIT = 360;
    clAjoute(16, u"O", {20, 120, 620, 400});
    for (const char16_t* psz :
         {u"40, Rect(30,160,600,210), \"SC\", 1, \"O\"", u"2, Rect(40,180,290,204), \"U\", 1, \"SC\"",
          u"2, Rect(310,180,560,204), \"D\", 1, \"SC\""})
        ASSERT_TRUE(bExecute(pclDepuisScript((u"AjouteChamp(" + std::u16string(psz) + u")").c_str())));
    Selectionne({tabGetSelection(m_pclVue).front()->pGetParentBase()});
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(*tabGetSelection(m_pclVue).front()); // it begins beyond the left edge there
    ASSERT_TRUE(bExecute(pclDepuisScript(u"CopieDansPressePapier()")));
    Cree(2);
    Montre(1);
    Agrandit(ETROIT - clFenetre().GetRectLocal().nLargeur());
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"CollePressePapier(2, Point(10,420))"), false));
    const CEBase& clSuper = *tabGetSelection(m_pclVue).front();
    ASSERT_EQ(clSuper.nGetNbEnfants(), 2);
    const RECT rcUn = rcDans(1, clSuper.pGetEnfantBase(0)), rcDeux = rcDans(1, clSuper.pGetEnfantBase(1));
    EXPECT_GE(rcDeux.top, rcUn.bottom);
    EXPECT_LE(rcDeux.right, rcDans(1, &clSuper).right);
    EXPECT_LE(rcDeux.bottom, rcDans(1, &clSuper).bottom);
    clAjoute(TYPE_SUPERCHAMP, u"L", {20, 20, 620, 110}); // wider than the window there
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(4, Rect(500,50,600,74), \"B\", 1, \"L\")")));
    EXPECT_LE(rcDans(1, tabGetSelection(m_pclVue).front()).right, ETROIT);
}

TEST_F(CAgencements, AFormThatIsPastedIsReadInANarrowOneAsWhereThatBecameNarrow)
{
    Taille({700, 520});
    Selectionne({m_pclA, m_pclB});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    CEBase& clSource = clAjoute(TYPE_SUPERCHAMP, u"S", {0, 0, 700, 520});
    CListeElementsBase tab;
    for (const char16_t* psz :
         {u"2, Rect(14,12,214,35), \"N\"", u"2, Rect(309,12,509,35), \"T\"", u"6, Rect(309,60,409,114), \"V\""})
    {
        ASSERT_TRUE(bExecute(pclDepuisScript((u"AjouteChamp(" + std::u16string(psz) + u", 1, \"S\")").c_str())));
        tab.push_back(tabGetSelection(m_pclVue).front());
    }
    Selectionne(tab);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"CopieDansPressePapier()")));
    Selectionne({&clSource});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    Cree(2);
    Montre(1);
    Taille({420, 520});
    Montre(0);
    const auto rcLa = [&](const char16_t* psz) {
        return rcDans(1, m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(psz));
    };
    for (const bool bVide : {true, false}) {
        if (!bVide) clAjoute(TYPE_BOUTON, u"AIDE", {20, 440, 110, 464});
        ASSERT_TRUE(bVerifie(pclDepuisScript(u"CollePressePapier()"), false));
        EXPECT_EQ(rcLa(u"T").left, rcLa(u"N").left);
        EXPECT_EQ(rcLa(u"T").nLargeur(), rcLa(u"N").nLargeur());
        EXPECT_GE(rcLa(u"T").top, rcLa(u"N").bottom);
        ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    }
}

TEST_F(CAgencements, AColumnThatIsDraggedIntoAPaneIsWholeThereInANarrowOne)
{
    Taille({642, 560});
    Selectionne({m_pclA, m_pclB});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    CListeElementsBase tab;
    for (LONG y = 20; y < 200; y += 36)
        for (const LONG x : {20, 340}) {
            ASSERT_TRUE(bExecute(pclDepuisScript(
                sChaineFormatee(u"AjouteChamp(2, Rect(%d,%d,%d,%d), \"C\", 1)", x, y, x + 280, y + 24).sGetChaine())));
            if (x > 20) tab.push_back(tabGetSelection(m_pclVue).front());
        }
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(16, Rect(20,220,620,480), \"O\", 1)")));
    const CEBase& clOnglet = *tabGetSelection(m_pclVue).front();
    Cree(2);
    Montre(1);
    Taille({340, 560});
    Montre(0);
    Selectionne(tab);
    ASSERT_TRUE(
        bVerifie(std::make_unique<CDeplaceSelection>(tab, -270, 257, DEPLACE_AGENCEMENTS | DEPLACE_SEUL), false));
    LONG yFin = rcDans(1, &clOnglet).top;
    for (const CEBase* pcl : tab) {
        const RECT rc = rcDans(1, pcl);
        EXPECT_GE(rc.top, yFin);
        EXPECT_TRUE(bDedans(rc, rcDans(1, &clOnglet)));
        yFin = rc.bottom;
    }
    EXPECT_GE(rcDans(1, &clOnglet).bottom, yFin + 10);
}

TEST_F(CAgencements, AFrameAroundATabControlIsUndoneWithWhatItDidInThePanesOfTheOthers)
{
    Taille({642, 480});
    CEBase& clOnglet = clAjoute(TYPE_ONGLET, u"O", {20, 120, 620, 300});
    Cree(2);
    Montre(1);
    Pose(&clOnglet, {20, 120, 180, 300});
    for (const LONG x : {40, 320})
        Pose(&clAjoute(2, u"C", {x, 160, x + 260, 184}, clOnglet.pGetEnfantBase(0)), {40, 160, 190, 190});
    Montre(0);
    Selectionne({m_pclB, &clOnglet});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(40,Rect(0,0,100,20),,-3)"), false));
}

TEST_F(CAgencements, ATabBelowFieldsKeepsItsMarginsInANarrowOneAndAListInItItsWidth)
{
    constexpr LONG MARGE_ICI = 6, LARGEUR = 220;
    Taille({720, 480});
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
    EXPECT_EQ(rcDans(1, &clOnglet).right, 400 - MARGE_ICI);
    CEBase& clTable = clAjoute(9, u"T", {109, 65, 459, 430});
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clTable);
    Montre(1);
    Pose(&clTable, {109, 20, 109 + LARGEUR, 460}); // too high for the pane
    Montre(0);
    Selectionne({&clTable});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"CopieDansPressePapier()")));
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"CollePressePapier(2, Point(109,75), \"O\")"), false));
    const CEBase& clCollee = *tabGetSelection(m_pclVue).front();
    EXPECT_EQ(rcDans(1, &clCollee).nLargeur(), LARGEUR);
}

TEST_F(CAgencements, WhatLiesBelowTheWindowInOneIsSeenInTheOthersWithoutMakingThemHigher)
{
    Cree(2);
    const LONG nHauteur = clFenetre().GetRectLocal().nHauteur();
    const std::u16string sLigne =
        sChaineFormatee(u"AjouteChamp(4, Rect(20,%d,120,%d), \"N\")", nHauteur + 40, nHauteur + 64).sGetChaine();
    ASSERT_TRUE(bExecute(pclDepuisScript(sLigne)));
    EXPECT_LE(rcDans(1, tabGetSelection(m_pclVue).front()).bottom, nHauteur);
    EXPECT_EQ(clManager().pGetAgencement(1)->clGetExec().GetTaille().cy, nHauteur);
}

TEST_F(CAgencements, ATableLeavesRoomForWhatLiesAboveItInALowContainer)
{
    CEBase& clSuper = clAjoute(TYPE_SUPERCHAMP, u"SC", {20, 120, 320, 420});
    Cree(2);
    Montre(1);
    Pose(&clSuper, {20, 120, 320, 250});
    clAjoute(TYPE_TABLE, u"Dessous", {20, 260, 320, 440}); // it can't grow
    Montre(0);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(4, Rect(40,150,140,174), \"N\", 1, \"SC\")")));
    const CEBase* pclBouton = tabGetSelection(m_pclVue).front();
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(30,180,310,410), \"T\", 1, \"SC\")"), false));
    const CEBase* pclTable = tabGetSelection(m_pclVue).front();
    EXPECT_GE(rcDans(1, pclTable).top, rcDans(1, pclBouton).bottom);
    EXPECT_LE(rcDans(1, pclTable).bottom, rcDans(1, &clSuper).bottom);
}

TEST_F(CAgencements, WhatWaitsBeyondTheEdgeOfTheWindowIsInNobodysWay)
{
    const LONG nLargeur = clFenetre().GetRectLocal().nLargeur();
    CEBase& clTable = clAjoute(TYPE_TABLE, u"T", {20, 120, nLargeur - 120, 300});
    const stANCRAGE st{ANCRAGE_LARGEURETHAUTEUR};
    for (const LONG x : {nLargeur, nLargeur - 100}) {
        CEBase& clBouton = clAjoute(TYPE_BOUTON, u"N", {x, 150, x + 80, 180});
        EXPECT_EQ(stAncrageNouveau(clTable, st).nBits == st.nBits, x == nLargeur);
        clBouton.ModifieRect({0, 0, 10, 10});
    }
}

TEST_F(CAgencements, ALowInternalWindowShowsAllItHoldsWhereATableGivesWay)
{
    const LONG nHauteur = clFenetre().GetRectLocal().nHauteur();
    for (const int nType : {TYPE_TABLE, TYPE_FENETREINTERNE}) {
        stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(nType, u"N", {20, 120, 320, 260}));
        EXPECT_EQ(nGetHauteurNecessaire(*clFenetre().pGetObjetAssocie(), nHauteur) == nHauteur,
                  nType == TYPE_FENETREINTERNE);
    }
}

TEST_F(CAgencements, ASuperControlIsAsWideInEachAsItsFieldsNeed)
{
    CEBase& clSuper = clAjoute(40, u"SC", {20, 120, 120, 220});
    Cree(2);
    Montre(1);
    Pose(&clSuper, {20, 120, 300, 270});
    clManager().MemoriseAgencementCourant();
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(2, Rect(40,160,240,184), \"N\", 1, \"SC\")"), false));
    const RECT rc = rcDans(0, tabGetSelection(m_pclVue).front());
    EXPECT_EQ(rc.nLargeur(), 200);
    EXPECT_LE(rc.right, rcDans(0, &clSuper).right);
}

TEST_F(CAgencements, InANewOneAnchoredControlsFollowItsSizeThoughTheyWereArrangedInAnother)
{
    constexpr LONG PLUS = 200;
    AncreLargeurB();
    Cree(2);
    Montre(1);
    Pose(m_pclB, {RC_B.left, RC_B.top, RC_B.right - 40, RC_B.bottom});
    Montre(0);
    const SIZE taille = clFenetre().GetRectLocal().GetTaille();
    ASSERT_TRUE(
        pAjouteAgencement(*m_pclDoc, {CTReference(clFenetre().pGetPlateforme())}, {taille.cx + PLUS, taille.cy}));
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
    const std::array tabAvant{rcDans(0, m_pclB).top, rcDans(1, m_pclB).top};
    ASSERT_TRUE(bExecute(std::make_unique<CFoncTransMenuRuban>()));
    const LONG nRuban = tabGetSelection(m_pclVue).front()->GetTaille().cy;
    const auto Verifie = [&](LONG nPlus) {
        for (const int n : {0, 1}) EXPECT_EQ(rcDans(n, m_pclB).top, tabAvant[n] + nPlus);
    };
    Verifie(nRuban);
    m_pclDoc->Annule(1);
    Verifie(0);
    m_pclDoc->Refait(1);
    Verifie(nRuban);
}

TEST_F(CAgencementsMobiles, WhatIsDrawnOnATabletIsInReachOnAPhone)
{
    CListeElementsBase tab{m_pclB};
    for (const RECT rc : {RECT{500, 80, 800, 120}, {20, 200, 320, 240}, {500, 200, 800, 240}, {20, 440, 320, 480}})
        tab.push_back(pDessine(TYPE_SAISIE, rc));
    VerifieSuite(tab);
    const LONG nAvant = nHauteurLa();
    m_pclDoc->Annule(4);
    EXPECT_EQ(nHauteurLa(), ECRAN.cy);
    m_pclDoc->Refait(4);
    EXPECT_EQ(nHauteurLa(), nAvant);
    VerifieSuite(tab);
}

TEST_F(CAgencementsMobiles, EachFillsItsScreenWhateverBarsTheWindowHas)
{
    constexpr UINT CMD_ACTIONBAR = 35320;
    const auto nPleine = [&](int n) { return nGetHauteurPleine(clFenetre(), clManager().pGetAgencement(n)); };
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
    const auto nReste = [&](int n) { return nPleine(n) - rcDans(n, &clSuit).bottom; };
    const std::array tabAvant{nPleine(0), nPleine(1), nReste(0), nReste(1)};
    for (int nTour = 0; nTour < 2; ++nTour) {
        VerifieCommande(CMD_ACTIONBAR);
        for (const int n : {0, 1}) {
            Montre(n);
            EXPECT_EQ(clFenetre().GetRectLocal().nHauteur(), nPleine(n));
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
    ASSERT_TRUE(pAjouteAgencement(*m_pclDoc, {clDense}, {1920, 1200}));
    Montre(2);
    EXPECT_EQ(m_pclA->GetRect(), (RECT{40, 40, 200, 88}));
    EXPECT_EQ(m_pclB->GetRectInterne().left, 2 * rcDedans.left) << "the caption has its room";

    constexpr RECT RC_IMPAIR{41, 301, 242, 380};
    const CEBase* pcl = pDessine(TYPE_BOUTON, RC_IMPAIR);
    EXPECT_EQ(rcDans(0, pcl), (RECT{21, 151, 122, 191}));
    for (const int n : {0, 1, 2}) Montre(n);
    EXPECT_EQ(pcl->GetRect(), RC_IMPAIR) << "lost by rounding";

    const RECT rc = m_pclB->GetRect();
    Pose(m_pclB, {rc.left, rc.top, rc.right + 20, rc.bottom});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"ModifAttStyle(1, 43, 0, \"B\")"))); // its caption above
    EXPECT_GT(m_pclB->GetTaille().cy, rc.nHauteur());
    EXPECT_NEAR(2 * rcDans(0, m_pclB).nHauteur(), m_pclB->GetTaille().cy, 1);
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
    SuitAppareil(*m_pclDoc->pGetObjetFenetre(), *clAppareils.pGetParIdentifiant(4005));
    EXPECT_EQ(clManager().nGetIndiceCourant(), 3);
    clManager().MemoriseAgencementCourant();
    for (int i = 2; const auto& st : APPAREILS) {
        const CAgencementEd& cl = *clManager().pGetAgencement(i++);
        EXPECT_EQ(cl.pGetDescription()->nGetIdentifiant(), st.nVers);
        EXPECT_EQ(cl.clGetExec().GetTaille(), st.taille) << st.nVers;
    }
}

TEST_F(CAgencementsMobiles, TablesThatFollowTheWindowKeepRowsOnAPhone)
{
    const CEBase *pclHaut = pDessine(TYPE_TABLE, {300, 20, 900, 220}),
                 *pclBas = pDessine(TYPE_TABLE, {300, 240, 900, 440});
    EXPECT_GE(rcDans(1, pclHaut).nHauteur(), 80);
    EXPECT_GE(rcDans(1, pclBas).top, rcDans(1, pclHaut).bottom);

    const LONG nAvant = rcDans(1, pclHaut).nHauteur(), nFenetre = nHauteurLa();
    pDessine(TYPE_IMAGE, {20, 120, 290, 430}); // beside them here, and below there
    EXPECT_GT(nHauteurLa(), nFenetre);
    EXPECT_EQ(rcDans(1, pclHaut).nHauteur(), nAvant);
}

TEST_F(CAgencementsMobiles, TheRoomBelowTheControlsGoesFirstOnALowerScreen)
{
    CListeElementsBase tab;
    for (const auto& [nType, rc] :
         {std::pair(TYPE_ZONEREPETEE, RECT{20, 110, 320, 200}), {TYPE_BOUTON, {20, 204, 120, 230}}})
        tab.push_back(pDessine(nType, rc));
    for (const CEBase* pcl : tab) {
        EXPECT_EQ(rcDans(1, pcl).top, pcl->GetRect().top);
        EXPECT_EQ(rcDans(1, pcl).nHauteur(), pcl->GetRect().nHauteur());
    }
    EXPECT_EQ(nHauteurLa(), ECRAN.cy);

    // Then what follows the height of the window makes room, if all fits then.
    m_pclDoc->Annule(2);
    const CEtat tabAvant = tabEtat();
    tab = {pDessine(TYPE_ZONEREPETEE, {20, 110, 320, 400}), pDessine(TYPE_BOUTON, {20, 404, 120, 430})};
    VerifieSuite(tab);
    EXPECT_EQ(nHauteurLa(), ECRAN.cy);
    const LONG nAvant = rcDans(1, tab[0]).nHauteur();
    tab.push_back(pDessine(TYPE_IMAGE, {20, 440, 320, 590}));
    VerifieSuite(tab);
    EXPECT_EQ(rcDans(1, tab[0]).nHauteur(), nAvant);
    m_pclDoc->Annule(3);
    Compare(tabAvant, "undone");
}

TEST_F(CAgencementsMobiles, AFilterAboveAListIsAboveItOnAFullPhone)
{
    CEBase* pclListe = pDessine(TYPE_LISTE, {20, 200, 340, 500});
    const RECT rcListe = rcDans(1, pclListe);
    CEBase* pclFiltre = pDessine(TYPE_COMBO, {20, 150, 340, 182});
    VerifieSuite({m_pclB, pclFiltre, pclListe});
    m_pclDoc->Annule(1);
    EXPECT_EQ(rcDans(1, pclListe), rcListe);
}

TEST_F(CAgencementsMobiles, WhatGoesBelowAListLeavesItsHeight)
{
    const CEBase* pclListe = pDessine(TYPE_ZONEREPETEE, {20, 110, 380, 590});
    const RECT rcListe = rcDans(1, pclListe);
    const CEBase* pclTable = pDessine(TYPE_TABLE, {400, 110, 900, 590});
    EXPECT_EQ(rcDans(1, pclListe), rcListe);
    const LONG nEcart = rcDans(1, pclTable).top - rcListe.bottom;
    EXPECT_TRUE(nEcart >= 0 && nEcart <= 16) << nEcart;
}

TEST_F(CAgencementsMobiles, ATableGivesUpTheHeightOfWhatGoesBelowIt)
{
    constexpr SIZE DEBOUT{400, 580};
    clManager().pGetAgencement(1)->clGetExec().FixeTaille(DEBOUT);
    CListeElementsBase tab;
    for (const auto& [nType, rc] : {std::pair(TYPE_TABLE, RECT{20, 120, 480, 500}),
                                    {TYPE_BOUTON, {490, 120, 850, 160}},
                                    {TYPE_BOUTON, {490, 170, 850, 210}}})
        tab.push_back(pDessine(nType, rc));
    VerifieSuite(tab);
    EXPECT_EQ(nHauteurLa(), DEBOUT.cy);
}

TEST_F(CAgencementsMobiles, WhatLiesBelowAMultiLineZoneMakesRoomForItsNewLines)
{
    CEBase* pclZone = pDessine(TYPE_ZONEMULTILIGNE, {0, 100, 400, 148});
    CEBase* pclBouton = pDessine(TYPE_BOUTON, {20, 170, 340, 202});
    clManager().DissocieTaille(*pclBouton);
    const LONG nEcart = rcDans(1, pclBouton).top - rcDans(1, pclZone).bottom;
    const std::vector<CDescriptionLigneZML> tabLignes{{0}, {}, {}, {}};
    for (const bool bGroupe : {false, true}) { // as a description does it
        auto pclFonc =
            std::make_unique<CFoncZoneMultiligne>(*pCastCEChampZoneMultiligne(pclZone), tabLignes, std::vector<int>());
        if (bGroupe) {
            auto pclGroupe = std::make_unique<CPileFoncUtilGrp>(CXYString(u"G"));
            pclGroupe->Empile(std::move(pclFonc));
            ASSERT_TRUE(bVerifie(std::move(pclGroupe)));
        } else
            ASSERT_TRUE(bVerifie(std::move(pclFonc)));
        EXPECT_GE(pclBouton->GetPosition().y - pclZone->GetRect().bottom, nEcart);
        VerifieSuite({pclZone, pclBouton});
        EXPECT_GE(rcDans(1, pclBouton).top - rcDans(1, pclZone).bottom, nEcart);
        m_pclDoc->Annule(1);
        EXPECT_EQ(nHauteurLa(), ECRAN.cy);
    }
}

TEST_F(CAgencementsMobiles, ATextThatBecomesLongerIsWholeInItsContainerInEachLayout)
{
    const std::u16string sLong =
        u"Nous livrons du lundi au vendredi, entre huit heures et midi, sauf en août et à Noël.";
    for (const int nType : {TYPE_ZONEREPETEE, TYPE_TIROIR, TYPE_BOITEAOUTILS, TYPE_ONGLET}) {
        SCOPED_TRACE(nType);
        CEBase* pclConteneur = pDessine(nType, {20, 110, 320, 230});
        RECT rc;
        ASSERT_TRUE(
            (nType == TYPE_BOITEAOUTILS || nType == TYPE_ONGLET ? pclConteneur->pGetEnfantBase(0) : pclConteneur)
                ->bGetRectClient(rc));
        CEBase* pclTexte = pDessine(TYPE_LIBELLE, {30, rc.bottom - 24, 200, rc.bottom - 4}, u", \"N\"");
        clManager().DissocieTaille(*pclConteneur);
        ASSERT_TRUE(bVerifie(pCreeModifPropChamp(*pclTexte, PROP_LIBELLE, CAny(sLong.c_str()), 0)));
        for (const int nAgencement : {1, 0}) {
            Montre(nAgencement);
            ASSERT_TRUE(pclTexte->pGetParentBase()->bGetRectClient(rc));
            EXPECT_LE(pclTexte->GetRect().bottom, rc.bottom) << nAgencement;
        }
        m_pclDoc->Annule(3);
    }
}

TEST_F(CAgencementsMobiles, WhatMadeRoomHasItBackWhenTheOthersAreHiddenOrDeleted)
{
    CEBase* pclListe = pDessine(TYPE_ZONEREPETEE, {20, 110, 380, 590});
    const RECT rcSeule = rcDans(1, pclListe);
    CListeElementsBase tab;
    for (const LONG y : {110, 160, 210}) tab.push_back(pDessine(TYPE_SAISIE, {400, y, 900, y + 40}));
    const LONG nHauteur = nHauteurLa();
    Montre(1);
    Selectionne({tab[1]});
    VerifieCommande(CMD_INVISIBLE);
    VerifieSuite({pclListe, tab[0], tab[2]});
    EXPECT_LT(nHauteurLa(), nHauteur);
    Selectionne({tab[0], tab[2]});
    VerifieCommande(CMD_INVISIBLE);
    EXPECT_EQ(pclListe->GetRect(), rcSeule);
    EXPECT_EQ(nHauteurLa(), ECRAN.cy);
    Selectionne({tab[1]});
    VerifieCommande(CMD_VISIBLE);
    VerifieSuite({pclListe, tab[1]});
    m_pclDoc->Annule(3);
    EXPECT_EQ(nHauteurLa(), nHauteur);

    Montre(0);
    Selectionne(tab);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"SupprimeSelection()"), false));
    EXPECT_EQ(rcDans(1, pclListe), rcSeule);
    m_pclDoc->Annule(1);

    RECT rcVoulue = rcSeule; // somebody arranges it there
    rcVoulue.bottom -= 7;
    Montre(1);
    Pose(pclListe, rcVoulue);
    Selectionne(tab);
    Commande(CMD_INVISIBLE);
    EXPECT_EQ(pclListe->GetRect(), rcVoulue);
}

TEST_F(CAgencementsMobiles, WhatSticksOutOfAPhoneIsSeenOnATablet)
{
    const LONG nLargeur = clFenetre().GetRectLocal().nLargeur();
    Montre(1);
    pDessine(TYPE_TABLE, {20, 120, 300, 220});
    const CEBase* pclBouton = pDessine(TYPE_BOUTON, {310, 120, 600, 160}); // keeps clear of the table
    EXPECT_LE(rcDans(0, pclBouton).right, nLargeur);
}

TEST_F(CAgencementsMobiles, TheEmptyRoomAboveANewControlGoesBeforeTheWindowGrows)
{
    const CEBase* pclBas = pDessine(TYPE_BOUTON, {20, 480, 120, 520});
    EXPECT_LE(rcDans(1, pclBas).bottom, ECRAN.cy);
    EXPECT_EQ(nHauteurLa(), ECRAN.cy);
    const CEBase* pclDessous = pDessine(TYPE_BOUTON, {20, 540, 120, 580});
    EXPECT_EQ(rcDans(1, pclDessous).top - rcDans(1, pclBas).bottom, 20);
    EXPECT_GT(nHauteurLa(), rcDans(1, pclDessous).bottom);
}

TEST_F(CAgencementsMobiles, WhatIsPastedReadsFromLeftToRight)
{
    clManager().pGetAgencement(1)->clGetExec().FixeTaille({400, 900});
    VerifieSuite(tabColle({{TYPE_TABLE, {20, 120, 380, 500}}, {TYPE_BOUTON, {400, 120, 760, 160}}}));
}

TEST_F(CAgencementsMobiles, WhatFitsAsItStandsKeepsItsPlaceBeforeTheRest)
{
    clManager().pGetAgencement(1)->clGetExec().FixeTaille({400, 900});
    Selectionne({m_pclA, m_pclB});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"SupprimeSelection()")));
    const CListeElementsBase tab = tabColle({{TYPE_SAISIE, {20, 120, 380, 144}},
                                             {TYPE_SAISIE, {20, 152, 200, 176}},
                                             {TYPE_SAISIE, {210, 152, 380, 176}},
                                             {TYPE_BOUTON, {400, 120, 500, 144}}});
    VerifieSuite({tab[0], tab[1], tab[3]});
    EXPECT_EQ(rcDans(1, tab[1]).top, rcDans(1, tab[2]).top);
}

TEST_F(CAgencementsMobiles, TheEmptyRoomInWhatIsPastedGoesFirst)
{
    const CListeElementsBase tab = tabColle({{TYPE_LISTE, {20, 120, 320, 400}}, {TYPE_BOUTON, {20, 540, 320, 580}}});
    VerifieSuite(tab);
    EXPECT_LE(rcDans(1, tab[1]).top - rcDans(1, tab[0]).bottom, 20);
}

TEST_F(CAgencementsMobiles, ATableThatGoesBelowAnotherControlEndsWithItsWindow)
{
    pDessine(TYPE_BOUTON, {20, 120, 120, 160});
    const CEBase* pclTable = pDessine(TYPE_TABLE, {130, 110, 940, 560});
    EXPECT_GE(rcDans(1, pclTable).top, 160);
    EXPECT_LE(rcDans(1, pclTable).bottom, nHauteurLa());
    EXPECT_LE(nHauteurLa(), ECRAN.cy + 10);
}

TEST_F(CAgencementsMobiles, AContainerThatIsLargerOnATabletGrowsForWhatItHolds)
{
    CEBase& clSuper = *pDessine(TYPE_SUPERCHAMP, {20, 120, 320, 200});
    Pose(&clSuper, {20, 120, 900, 580});
    CListeElementsBase tab;
    for (const RECT rc : {RECT{40, 140, 440, 180}, {460, 140, 860, 180}, {40, 500, 440, 540}})
        tab.push_back(pDessine(TYPE_SAISIE, rc, u", \"N\""));
    VerifieSuite(tab);
    EXPECT_LE(rcDans(1, tab.back()).bottom, rcDans(1, &clSuper).bottom);
}

TEST_F(CAgencementsMobiles, ALooperMadeOfWideFieldsHasItsScrollBarBesideThem)
{
    constexpr UINT CMD_ZONE = 34569;
    for (const LONG xFin : {LONG{960}, ECRAN.cx}) { // where it stands alike in both, it has to fit the phone
        CEBase* pclLarge = pDessine(TYPE_SAISIE, {16, 200, xFin - 16, 240});
        Selectionne({pclLarge});
        VerifieCommande(CMD_ZONE);
        const CEBase* pclZone = pclLarge->pGetParentBase();
        EXPECT_LT(pclLarge->GetRect().right, pclZone->GetRectInterne().right);
        EXPECT_LE(rcDans(1, pclZone).right, ECRAN.cx);
        m_pclDoc->Annule(2);
    }
}

TEST_F(CAgencementsMobiles, WhatNarrowsWithItsNewContainerComesBackWhole)
{
    constexpr UINT CMD_SUPERCHAMP = 33639;
    CEBase* pclTable = pDessine(TYPE_TABLE, {4, 200, 956, 300});
    Selectionne({pclTable});
    Commande(CMD_DISPOSITION);
    Montre(1);
    Selectionne({m_pclA, pclTable->pGetParentBase()->pGetParentBase()});
    VerifieCommande(CMD_SUPERCHAMP);
}

TEST_F(CAgencementsMobiles, AllThatAWindowHoldsIsCopiedWithoutItsActionBar)
{
    constexpr UINT CMD_ACTIONBAR = 35320;
    Commande(CMD_ACTIONBAR);
    Commande(ID_SELECTIONNE_TOUT);
    const int nAvant = clFenetre().nGetNbEnfants();
    Commande(ID_DUPLIQUER);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 2 * nAvant);
}

TEST_F(CAgencements, CellsAreAsLongInEachOneAsWhatTheyHold)
{
    constexpr LONG LARGEUR = 250;
    constexpr RECT RC_A_LA{20, 20, 320, 44}, RC_B_LA{330, 20, 430, 44};
    Pose(m_pclB, {110, 20, 310, 44});
    Cree(3);
    Montre(2);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"ChangeTailleFenetre(Size(250,400), 0)")));
    Montre(1);
    Pose(m_pclA, RC_A_LA);
    Pose(m_pclB, RC_B_LA);
    Montre(0);
    const auto tabEtats = [&] {
        std::vector<CEtat> tab;
        for (const int i : {1, 2, 0}) Montre(i), tab.push_back(tabEtat());
        return tab;
    };
    const auto tabAvant = tabEtats();
    Selectionne({m_pclA, m_pclB});
    Commande(CMD_DISPOSITION);
    const auto tabApres = tabEtats();
    EXPECT_EQ(rcDans(1, m_pclA), RC_A_LA);
    EXPECT_EQ(rcDans(1, m_pclA->pGetParentBase()).nLargeur(), RC_A_LA.nLargeur());
    EXPECT_EQ(rcDans(1, m_pclB).nLargeur(), RC_B_LA.nLargeur());
    EXPECT_LE(rcDans(1, m_pclB).right, rcDans(1, m_pclA->pGetParentBase()->pGetParentBase()).right);
    EXPECT_LE(rcDans(2, m_pclB).right, LARGEUR) << "both share a row that is too short";
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabEtats() == tabAvant);
    m_pclDoc->Refait(1);
    EXPECT_TRUE(tabEtats() == tabApres);
}

TEST_F(CAgencements, ControlsOfOneCellThatStandOneBelowTheOtherElsewhereStillDo)
{
    const LONG yFin = clFenetre().GetRectLocal().nHauteur();
    Pose(m_pclB, {110, 20, 310, 44});
    CEBase *pclC = &clBouton(u"C", {20, 60, 100, 84}), *pclDessous = &clAjoute(TYPE_TABLE, u"D", {20, 100, 320, yFin});
    Cree(2);
    Montre(1);
    Pose(m_pclB, {20, 60, 220, 84});
    Pose(pclC, {20, 100, 100, 124});
    Pose(pclDessous, {20, 140, 320, yFin});
    Montre(0);
    Selectionne({m_pclA, m_pclB, pclC});
    VerifieCommande(CMD_DISPOSITION);
    EXPECT_GE(rcDans(1, m_pclB).top, rcDans(1, m_pclA).bottom);
    EXPECT_GE(rcDans(1, pclC).top, rcDans(1, m_pclB).bottom);

    m_pclDoc->Annule(1);
    Montre(1); // there each has a cell
    Selectionne({m_pclA, m_pclB, pclC});
    VerifieCommande(CMD_DISPOSITION);
    EXPECT_EQ(rcDans(0, m_pclA), RC_A);
    EXPECT_GE(rcDans(0, pclDessous).top, rcDans(0, pclC).bottom);
    EXPECT_LE(rcDans(0, pclDessous).bottom, clManager().pGetAgencement(0)->clGetExec().GetTaille().cy);
}

TEST_F(CAgencements, InputsInCellsHaveTheirWidthWhereThereIsRoom)
{
    constexpr RECT RC_C{20, 220, 300, 243}, RC_D{330, 220, 610, 243};
    CEBase &clC = clAjoute(2, u"C", RC_C), &clD = clAjoute(2, u"D", RC_D);
    Cree(2);
    Montre(1);
    Agrandit(900 - clFenetre().GetRectLocal().nLargeur());
    Pose(m_pclA, {20, 20, 560, 200});
    Pose(&clC, {590, 20, 870, 43});
    Pose(&clD, {590, 55, 870, 78});
    const auto VerifieDans = [&](int n, const CListeElementsBase& tab) {
        Selectionne(tab);
        VerifieCommande(CMD_DISPOSITION);
        const RECT rcC = rcDans(n, &clC), rcD = rcDans(n, &clD);
        RECT rcCommun;
        EXPECT_FALSE(IntersectRect(&rcCommun, &rcC, &rcD));
        for (const CEBase* pcl : {&clC, &clD}) {
            const RECT rc = rcDans(n, pcl), rcAutour = rcDans(n, pcl->pGetParentBase()->pGetParentBase());
            EXPECT_EQ(rc.nLargeur(), RC_C.nLargeur()) << n;
            EXPECT_LE(rc.right, rcAutour.right) << n;
            EXPECT_LE(rc.bottom, rcAutour.bottom) << n;
        }
        m_pclDoc->Annule(1);
    };
    VerifieDans(0, {m_pclA, &clC, &clD}); // the inputs share a cell
    Montre(0);
    VerifieDans(1, {&clC, &clD}); // a row that is too long for where they stand there
}

TEST_F(CAgencements, ARibbonLiesAtTheTopOfEach)
{
    constexpr UINT CMD_RUBAN = 35240;
    Cree(2);
    Pose(m_pclB, {20, 300, 220, 324});
    VerifieCommande(CMD_RUBAN);
    EXPECT_EQ(rcDans(1, tabGetSelection(m_pclVue).front()).top, 0);
}

TEST_F(CAgencements, WhatIsMadeOfControlsInAWideOneSurroundsThemInTheOthers)
{
    constexpr UINT CMD_SUPERCHAMP = 33639, CMD_ZONE = 34569;
    Cree(3);
    Montre(1);
    Agrandit(600);
    for (const UINT nCommande : {CMD_SUPERCHAMP, CMD_ZONE, CMD_DISPOSITION}) {
        Selectionne({m_pclA, m_pclB});
        Commande(nCommande);
        const CEBase* pclConteneur = tabGetSelection(m_pclVue).front();
        for (const int n : {0, 2}) EXPECT_GE(rcDans(n, pclConteneur).right, RC_B.right) << nCommande;
        m_pclDoc->Annule(1);
    }
}

TEST_F(CAgencements, WhatIsMadeOfControlsLiesWhereTheyAreInEach)
{
    constexpr UINT CMD_SUPERCHAMP = 33639, CMD_ZONE = 34569, CMD_CARROUSEL = 34722;
    constexpr LONG DY = 100;
    CEBase* pclC = &clBouton(u"C", {120, 130, 200, 154}); // below them here, and among them there
    Cree(2);
    Montre(1);
    for (CEBase* pcl : {m_pclA, m_pclB}) {
        RECT rc = pcl->GetRect();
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
        EXPECT_EQ(rcLa.top - rc.top, DY) << nCommande;
        m_pclDoc->Annule(1);
        EXPECT_EQ(rcDans(1, m_pclA).top, RC_A.top + DY);
    }
    Selectionne({m_pclA});
    Commande(CMD_CARROUSEL); // larger than what it is made of
    const CEBase* pclFait = tabGetSelection(m_pclVue).front();
    for (const int n : {0, 1})
        for (const CEBase* pcl : {m_pclB, pclC}) {
            const RECT rc = rcDans(n, pclFait), rcAutre = rcDans(n, pcl);
            RECT rcCommun;
            EXPECT_FALSE(IntersectRect(&rcCommun, &rc, &rcAutre)) << n;
        }
}

TEST_F(CAgencements, WhatStandsBelowTheControlsOfANewLooperMakesRoomForItsRowsInEach)
{
    constexpr UINT CMD_ZONE = 34569;
    Taille({660, 340});
    CEBase& clTable = clAjoute(TYPE_TABLE, u"T", {320, 20, 640, 200});
    Cree(2);
    Montre(1);
    Taille({400, 340});
    const RECT rc = clTable.GetRect();
    Montre(0);
    Selectionne({m_pclA, m_pclB});
    Commande(CMD_ZONE);
    EXPECT_GE(rcDans(1, &clTable).top, rcDans(1, tabGetSelection(m_pclVue).front()).bottom);
    m_pclDoc->Annule(1);
    EXPECT_EQ(rcDans(1, &clTable), rc);
}

TEST_F(CAgencements, CellsMadeOfControlsThatStandApartElsewhereCoverNothingThere)
{
    Taille({640, 480});
    CEBase* pclEntre = &clBouton(u"C", {320, 20, 400, 44});
    Cree(2);
    Montre(1);
    const LONG x = RC_A.left;
    const std::pair<CEBase*, RECT> tab[] = {
        {m_pclA, {x, 20, x + 80, 44}}, {pclEntre, {x, 60, x + 80, 84}}, {m_pclB, {x, 100, x + 80, 124}}};
    for (const auto& [pcl, rc] : tab) Pose(pcl, rc);
    Montre(0);
    Selectionne({m_pclA, m_pclB});
    Commande(CMD_DISPOSITION);
    const CEBase* pclLayout = tabGetSelection(m_pclVue).front();
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(bSeCroisent(rcDans(1, pclLayout), rcDans(1, pclEntre)));
        for (const CEBase* pcl : {m_pclA, m_pclB}) EXPECT_TRUE(bDedans(rcDans(1, pcl), rcDans(1, pclLayout)));
        m_pclDoc->Annule(1);
        for (const auto& [pcl, rc] : tab) EXPECT_EQ(rcDans(1, pcl), rc);
        m_pclDoc->Refait(1);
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
    Pose(pclSuper, rc);
    const RECT rcLa = m_pclA->GetRect();
    Selectionne({pclSuper});
    VerifieCommande(CMD_DEFAIT);
    EXPECT_EQ(m_pclA->pGetParentBase(), &clFenetre());
    EXPECT_EQ(m_pclA->GetRect(), rcLa);
    EXPECT_EQ(rcDans(0, m_pclA), RC_A);
    EXPECT_EQ(rcDans(0, m_pclB), RC_B);
}

TEST_F(CAgencements, ADrawerIsFoldedInAllAndAsHighAsBeforeInEach)
{
    constexpr UINT CMD_TIROIR = 34709;
    constexpr RECT RC_TIROIR{10, 110, 300, 250}, RC_LA{10, 110, 300, 310};
    CEBase& clTiroir = clAjoute(34, u"TIR", RC_TIROIR);
    Cree(2);
    Montre(1);
    Pose(&clTiroir, RC_LA);
    Selectionne({&clTiroir});
    VerifieCommande(CMD_TIROIR);
    EXPECT_LT(clTiroir.GetRect().bottom, RC_TIROIR.bottom);
    EXPECT_EQ(rcDans(0, &clTiroir), clTiroir.GetRect());
    Montre(0);
    Selectionne({&clTiroir});
    VerifieCommande(CMD_TIROIR);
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
    EXPECT_NE(pclCellule->GetRect(), rcAvant);
    EXPECT_EQ(rcDans(0, pclCellule), rcAvant);
    m_pclDoc->Annule(1);
    EXPECT_EQ(pclCellule->GetRect(), rcAvant);
}

TEST_F(CAgencements, AnAnchoredControlIsSeenInANarrowerWindow)
{
    constexpr LONG LARGEUR = 250;
    Cree(2);
    Montre(1);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"ChangeTailleFenetre(Size(250,400), 0)")));
    Montre(0);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(300,120,600,300), \"TAB\")"), false));
    const RECT rc = rcDans(1, tabGetSelection(m_pclVue).front());
    EXPECT_GE(rc.left, 0);
    EXPECT_LE(rc.right, LARGEUR);
    EXPECT_GT(rc.nLargeur(), LARGEUR / 2);

    // It is as wide as it was drawn where there is room for that.
    constexpr RECT RC_ETROIT{20, 120, 200, 300};
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"AjouteChamp(9, Rect(20,120,200,300), \"TAB_B\")"), false));
    EXPECT_EQ(rcDans(1, tabGetSelection(m_pclVue).front()).nLargeur(), RC_ETROIT.nLargeur());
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
    EXPECT_EQ(clApres.GetRect().left, nPremier);
    Montre(1);
    EXPECT_EQ(clApres.GetRect().left, m_pclA->GetRect().right);
    m_pclA->ModifieTaille({130, 24}, false);
    EXPECT_EQ(clApres.GetRect().left, nPremier + 130);
}

TEST_F(CAgencements, OfADissociatedStyleOnlyTheFontDiffers)
{
    constexpr int PARTIE = 1, POLICE = 1, COULEUR = 10;
    Cree(2);
    Selectionne({m_pclA});
    Commande(CMD_POLICE);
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

// The place of the caption is that of all.
TEST_F(CAgencements, LettersOfOneMakeRoomThereAlone)
{
    constexpr RECT RC_CHAMP{20, 120, 420, 144}, RC_DESSOUS{20, 148, 420, 172};
    CEBase &clChamp = clAjoute(TYPE_SAISIE, u"T", RC_CHAMP), &clDessous = clAjoute(TYPE_SAISIE, u"D", RC_DESSOUS);
    Cree(2);
    Montre(1);
    Selectionne({&clChamp});
    Commande(CMD_POLICE);
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"ModifAttStyle(1, 2, -30)"), false));
    const LONG nPlus = clDessous.GetRect().top - RC_DESSOUS.top;
    EXPECT_GT(nPlus, 0);
    EXPECT_EQ(rcDans(0, &clChamp), RC_CHAMP);
    EXPECT_EQ(rcDans(0, &clDessous), RC_DESSOUS);

    ASSERT_TRUE(bVerifie(pclDepuisScript(u"ModifAttStyle(1, 43, 0)"), false));
    const LONG nLa = rcDans(0, &clDessous).top - RC_DESSOUS.top;
    EXPECT_GT(nLa, 0);
    EXPECT_GT(clDessous.GetRect().top - RC_DESSOUS.top, nLa);
}

TEST_F(CAgencements, TheCaptionWidthGoesWithTheSize)
{
    Cree(2);
    Selectionne({m_pclB});
    Commande(CMD_TAILLE);
    const RECT rcAvant = m_pclB->GetRectInterne();
    m_pclB->ModifieRectInterne({rcAvant.left + 15, rcAvant.top, rcAvant.right, rcAvant.bottom});
    Montre(1);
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
        for (const bool bCadre : {true, false}) {
            ASSERT_TRUE(bVerifie(bCadre ? pCreeChangeTailleInterne(clZone, rc)
                                        : pCreeModifPropChamp(clZone, PROP_HAUTEURLIGNE, CAny(HAUTEUR), 0)));
            EXPECT_EQ(clZone.nLitProp(PROP_HAUTEURLIGNE), HAUTEUR);
            EXPECT_EQ(clDedans.GetTaille().cy, rcAvant.nHauteur() + HAUTEUR - nAvant);
            EXPECT_EQ(nAilleurs(), nAvant) << bCadre;
            EXPECT_EQ(rcDans(1, &clDedans), rcAvant) << bPropre << bCadre;
            m_pclDoc->Annule(1);
        }
        stANCRAGE{}.Ecrit(clDedans);
    }
}

TEST_F(CAgencements, WhatARowHoldsFollowsInAllOfThemWhatTheyShare)
{
    constexpr int PLUS = 40;
    CEBase& clZone = clAjoute(TYPE_ZONEREPETEE, u"ZR", {20, 120, 420, 400});
    clZone.bEcritProp(PROP_ATTMODEANCRAGECOLZR, 1);
    CEBase& clPhoto = clAjoute(TYPE_IMAGE, u"I", {30, 125, 60, 135}, &clZone);
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clPhoto);
    CEBase& clFin = clAjoute(TYPE_BOUTON, u"D", {370, 125, 380, 135}, &clZone);
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(clFin);
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(97, Rect(440,30,600,78), \"ZM_A\")")));
    CEBase& clLigne = *tabGetSelection(m_pclVue).front()->pGetEnfantBase(0);
    CEBase& clFleche = clAjoute(TYPE_BOUTON, u"F", {450, 40, 490, 60}, &clLigne);
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clFleche);
    Cree(2);
    for (CEBase* pcl : {&clPhoto, &clFin, &clFleche}) {
        clManager().DissocieTaille(*pcl);
        CFoncSurchargePropChampAgencement::bDissocieProprieteElement(pcl, PROP_XINITIAL, true);
    }
    RECT rcCellule = clZone.GetRectInterne();
    rcCellule.right += PLUS;
    for (const int nCas : {0, 1, 2}) {
        const int nLargeur = clZone.nLitProp(PROP_ATTLARGEURCOL) + PLUS;
        ASSERT_TRUE(bVerifie(nCas == 0   ? pCreeChangeTailleInterne(clZone, rcCellule)
                             : nCas == 1 ? pCreeModifPropChamp(clZone, PROP_ATTLARGEURCOL, CAny(nLargeur), 0)
                                         : clLigne.pCreeModifPosTaille({0, 0, 10, 48 + PLUS}, true)));
        for (const int n : {0, 1}) {
            EXPECT_EQ(rcDans(n, &clPhoto), (RECT{30, 125, nCas < 2 ? 60 + PLUS : 60, 135})) << nCas << n;
            EXPECT_EQ(rcDans(n, &clFleche).top, nCas < 2 ? 40 : 40 + PLUS) << nCas << n;
        }
        m_pclDoc->Annule(1);
    }
    clZone.bEcritProp(PROP_ATTMODEANCRAGECOLZR, 0);
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clZone, PROP_ATTNBCOLONNE, CAny(2), 0)));
    for (const int n : {0, 1}) EXPECT_NEAR(rcDans(n, &clFin).left, 370 - 200, 10) << n;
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
    clManager().pGetAgencement(0)->clGetExec().FixeTaille({900, 500});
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
    EXPECT_EQ(rcDans(1, pclColonne).nHauteur(), pclColonne->GetRect().nHauteur());
    ASSERT_TRUE(bVerifie(pCreeModifPropChamp(clTable, PROP_VERTICAL, CAny(1), 0), false));
    EXPECT_LE(rcDans(1, pclColonne).nLargeur(), 300);
    EXPECT_GT(rcDans(1, pclColonne).nLargeur(), 200);
}

TEST_F(CAgencements, ANewColumnIsSeenInEachOne)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(9, Rect(20,120,520,300), \"TABLE\", 1)")));
    CEChampTableBase& clTable = *tabGetSelection(m_pclVue).front()->pCastCEChampTableBase();
    Cree(2);
    Montre(1);
    Pose(&clTable, {20, 120, 320, 300});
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

TEST_F(CAgencements, ALongerCaptionHasItsRoomInAllOfThem)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(2, Rect(20,200,320,224), \"SAI_A\")")));
    CEBase& clSaisie = *tabGetSelection(m_pclVue).front();
    Cree(2);
    Montre(1);
    Pose(&clSaisie, {20, 200, 300, 224});
    Montre(0);
    const auto nPlace = [&] {
        const CAgencementTemporaire clBascule(clFenetre(), qw(1));
        return clSaisie.nLitProp(PROP_LARGEURLIBELLE);
    };
    const int nAvant = nPlace();
    ASSERT_TRUE(bExecute(pclDepuisScript(u"Propriete(\"LIBELLE\", \"Date de la commande\", \"SAI_A\")")));
    EXPECT_GT(nPlace(), nAvant);
    m_pclDoc->Annule(1);
    EXPECT_EQ(nPlace(), nAvant);
}

TEST_F(CAgencements, ALongerTextHasItsLinesWhereOneIsNarrowAndWhatLiesBelowGivesWay)
{
    constexpr LONG ETROIT = 240;
    const char16_t* CHANGES[] = {
        u"Propriete(\"LIBELLE\", \"Informations du client qui achète régulièrement, chez nous et ailleurs\")",
        u"ModifAttStyle(1, 2, -40)"};
    CListeElementsBase tab;
    for (const int nType : {TYPE_LIBELLE, TYPE_INTERRUPTEUR, TYPE_BOUTON}) {
        const LONG y = 100 + 60 * static_cast<LONG>(tab.size());
        tab.push_back(&clAjoute(nType, sChaineFormatee(u"C%d", nType), {20, y, 220, y + 50}));
        tab.back()->bEcritProp(PROP_LIBELLE, u"Informations du client");
    }
    Cree(2);
    Montre(1);
    clFenetre().ModifieTaille({ETROIT, clFenetre().GetTaille().cy}, false);
    Montre(0);
    for (std::size_t i = 0; i + 1 < tab.size(); ++i)
        for (const char16_t* pszChange : CHANGES) {
            SCOPED_TRACE(testing::Message() << i << (pszChange == CHANGES[0]));
            const CEBase &cl = *tab[i], &clDessous = *tab[i + 1];
            const RECT rcAvant = rcDans(1, &cl), rcDessous = rcDans(1, &clDessous);
            Selectionne({tab[i]});
            ASSERT_TRUE(bExecute(pclDepuisScript(pszChange)));
            for (const int n : {0, 1}) {
                const CAgencementTemporaire clBascule(clFenetre(), qw(n));
                SIZE taille;
                RECT rc;
                ASSERT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
                EXPECT_LE(rc.bottom, cl.GetRect().bottom) << n;
                EXPECT_LE(cl.GetRect().right, clFenetre().GetRectLocal().right) << n;
                EXPECT_LE(cl.GetRect().bottom, clDessous.GetRect().top) << n;
            }
            if (pszChange == CHANGES[0]) {
                ASSERT_TRUE(bVerifie(pclDepuisScript(u"Propriete(\"LIBELLE\", \"Informations du client\")")));
                EXPECT_EQ(rcDans(1, &clDessous), rcDessous) << "the text is as short as before";
                m_pclDoc->Annule(1);
            }
            m_pclDoc->Annule(1);
            EXPECT_EQ(rcDans(1, &cl), rcAvant);
            EXPECT_EQ(rcDans(1, &clDessous), rcDessous);
        }
    // A low button has no other line: its words are cut there.
    Selectionne({m_pclA});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"Propriete(\"LIBELLE\", \"Informations du client et de ses commandes\")")));
    EXPECT_GT(m_pclA->GetRect().right, ETROIT);
    EXPECT_LE(rcDans(1, m_pclA).right, ETROIT);
}

TEST_F(CAgencements, OptionsThatGoTakeTheirHeightWithThemInEach)
{
    Taille({600, 330});
    CEBase& clOnglets = clAjoute(TYPE_ONGLET, u"O", {16, 120, 580, 280});
    CEBase* const pclVolet = clOnglets.pGetEnfantBase(0);
    CEBase& clOptions = clAjoute(6, u"S", {30, 160, 290, 214}, pclVolet);
    clAjoute(2, u"C", {30, 224, 290, 248}, pclVolet);
    clAjoute(2, u"D", {310, 160, 560, 184}, pclVolet);
    Cree(2);
    Montre(1);
    ASSERT_TRUE(bExecute(std::make_unique<CChangeTailleFenetre>(SIZE{340, 360}, TAILLEFENETRE_ANCRE)));
    constexpr int NOUVEAU = CFoncOptionSelInt::NOUVEAU;
    auto& cl = *clOptions.pCastCEChampSelecteurInterrupteurBase();
    for (const int nMontre : {1, 0}) {
        Montre(nMontre);
        const RECT rcIci = clOptions.GetRect();
        const auto tabLa = [&] {
            std::vector<RECT> tab{rcDans(1, &clOnglets)};
            for (const CEBase* pcl : tabGetEnfants(*pclVolet)) tab.push_back(rcDans(1, pcl));
            return tab;
        };
        const std::vector<RECT> tabAvant = tabLa();
        ASSERT_TRUE(
            bExecute(std::make_unique<CFoncOptionSelInt>(cl, std::vector{0, 1, NOUVEAU, NOUVEAU}, std::vector<int>())));
        EXPECT_GT(clOptions.GetRect().bottom, rcIci.bottom);
        const std::vector<RECT> tabPlus = tabLa();
        ASSERT_TRUE(bExecute(std::make_unique<CFoncOptionSelInt>(cl, std::vector{0, 1}, std::vector{2, 3})));
        EXPECT_EQ(clOptions.GetRect(), rcIci);
        EXPECT_EQ(tabLa(), tabAvant) << nMontre;
        for (const std::vector<RECT>& tab : {tabPlus, tabAvant}) {
            m_pclDoc->Annule(1);
            EXPECT_EQ(tabLa(), tab) << nMontre;
        }
    }
}

TEST_F(CAgencements, HeadersAtTheSideLeaveRoomForWhatLiesOnTheirPanesWhereOneIsNarrow)
{
    Taille({700, 500});
    CEBase& clOnglets = clAjoute(TYPE_ONGLET, u"O", {16, 120, 680, 400});
    CEBase* const pclVolet = clOnglets.pGetEnfantBase(0);
    clAjoute(2, u"C", {30, 160, 340, 184}, pclVolet);
    clAjoute(2, u"D", {360, 160, 660, 184}, pclVolet);
    clAjoute(TYPE_TABLE, u"T", {30, 200, 660, 380}, pclVolet);
    Cree(2);
    Montre(1);
    ASSERT_TRUE(bExecute(std::make_unique<CChangeTailleFenetre>(SIZE{500, 500}, TAILLEFENETRE_ANCRE)));
    Montre(0);
    const auto tabLa = [&] {
        std::vector<RECT> tab{rcDans(1, &clOnglets)};
        for (const CEBase* pcl : tabGetEnfants(*pclVolet)) tab.push_back(rcDans(1, pcl));
        return tab;
    };
    const std::vector<RECT> tabAvant = tabLa();
    ASSERT_TRUE(bExecute(pCreeModifPropChamp(clOnglets, PROP_ATTPOSVOLET, CAny(2), 0)));
    {
        const CAgencementTemporaire clBascule(clFenetre(), qw(1));
        RECT rcVolet;
        ASSERT_TRUE(pclVolet->bGetRectClient(rcVolet));
        for (const CEBase* pcl : tabGetEnfants(*pclVolet)) EXPECT_TRUE(bDedans(pcl->GetRect(), rcVolet));
    }
    const std::vector<RECT> tabACote = tabLa();
    ASSERT_TRUE(bExecute(pCreeModifPropChamp(clOnglets, PROP_ATTPOSVOLET, CAny(0), 0)));
    EXPECT_EQ(tabLa(), tabAvant);
    for (const std::vector<RECT>& tab : {tabACote, tabAvant}) {
        m_pclDoc->Annule(1);
        EXPECT_EQ(tabLa(), tab);
    }
}

TEST_F(CAgencements, LettersThatAllShareAgainHaveTheirRoomInEach)
{
    for (const bool bTaillePropre : {false, true})
        for (const int nType : {TYPE_SAISIE, TYPE_LIBELLE}) {
            SCOPED_TRACE(testing::Message() << nType << " " << bTaillePropre);
            CEBase& cl = clAjoute(nType, u"N", {20, 120, 400, 144});
            cl.bEcritProp(PROP_LIBELLE, u"Prochain départ");
            Cree(2);
            Montre(1);
            Selectionne({&cl});
            if (bTaillePropre) Commande(CMD_TAILLE);
            Commande(CMD_POLICE);
            ASSERT_TRUE(bExecute(pclDepuisScript(u"ModifAttStyle(1, 2, -24)")));
            VerifieCommande(CMD_POLICE);
            Montre(0);
            RECT rc;
            SIZE taille;
            EXPECT_TRUE(cl.bGetTailleAjustee(taille, rc, true));
            EXPECT_LE(rc.bottom, cl.GetRect().bottom);
            cl.ModifieRect({20, 300, 60, 310});
        }
}

TEST_F(CAgencements, WhatIsWrittenInOneHasRoomInTheLargerLettersOfAnother)
{
    Cree(2);
    for (const bool bTaillePropre : {false, true})
        for (const int nType : {TYPE_SAISIE, TYPE_SELECTEUR, TYPE_LIBELLE}) {
            SCOPED_TRACE(testing::Message() << nType << " " << bTaillePropre);
            Montre(1);
            ASSERT_TRUE(bExecute(
                pclDepuisScript(sChaineFormatee(u"AjouteChamp(%d, Rect(20,120,400,144), \"N\")", nType).sGetChaine())));
            CEBase& cl = *tabGetSelection(m_pclVue).front();
            CEChamp& clChamp = *cl.pCastCEChamp();
            auto* const pclOptions = cl.pCastCEChampSelecteurInterrupteurBase();
            if (bTaillePropre) Commande(CMD_TAILLE);
            Commande(CMD_POLICE);
            ASSERT_TRUE(
                bExecute(pclDepuisScript(pclOptions ? u"ModifAttStyle(4, 2, -24)" : u"ModifAttStyle(1, 2, -24)")));
            const RECT rcAvant = cl.GetRect(), rcDedansAvant = cl.GetRectInterne();
            Montre(0);
            ASSERT_TRUE(bExecute(pclOptions ? std::make_unique<CFoncOptionSelInt>(
                                                  *pclOptions, std::vector{0, 1, -1, -1}, std::vector<int>())
                                            : pclDepuisScript(u"Propriete(\"LIBELLE\", \"Voie ou quai concerné\")")));
            Montre(1);
            RECT rc;
            SIZE taille;
            if (nType == TYPE_SAISIE) {
                std::vector<stTAILLETEXTE> tabTailles;
                clChamp.CalculeTaillesTexte(tabTailles);
                EXPECT_TRUE(clChamp.bGetRectLibelle(rc) && tabTailles[0].taille.cx <= rc.nLargeur());
            } else {
                EXPECT_TRUE(clChamp.bGetTailleAjustee(taille, rc, true));
                EXPECT_TRUE(rc.right <= cl.GetRect().right && rc.bottom <= cl.GetRect().bottom);
            }
            Montre(0);
            m_pclDoc->Annule(1);
            Montre(1);
            EXPECT_EQ(cl.GetRect(), rcAvant);
            EXPECT_EQ(cl.GetRectInterne(), rcDedansAvant);
            cl.ModifieRect({20, 300, 60, 310});
        }
}

// Each is 30 wider there. What its own property does to its height, it does there, too.
TEST_F(CAgencements, AControlThatSizesItselfDoesSoInAllOfThem)
{
    constexpr int PLUS_LARGE = 30;
    const std::pair<int, const char16_t*> CAS[] = {
        {TYPE_SAISIE, u"ModifAttStyle(1, 43, 0)"},         // the caption above the frame
        {TYPE_COMBO, u"ModifAttStyle(1, 43, 0)"},          //
        {TYPE_ZONEMULTILIGNE, u"ModifAttStyle(1, 43, 0)"}, //
        {TYPE_SAISIE, u"Propriete(\"MULTILIGNE\", 1)"},
        {TYPE_POTAR, u"Propriete(\"VERTICAL\", 1)"},
        {TYPE_FORME, u"Propriete(10071, 2)"}, // a line
        {TYPE_SELECTEUR, nullptr}};           // gets two more options
    Cree(2);
    for (const auto& [nType, pszChange] : CAS) {
        const int nDebut = nEntrees();
        Montre(1);
        ASSERT_TRUE(bExecute(
            pclDepuisScript(sChaineFormatee(u"AjouteChamp(%d, Rect(20,200,150,230), \"N\")", nType).sGetChaine())));
        CEBase& cl = *tabGetSelection(m_pclVue).front();
        Montre(0);
        Pose(&cl, {20, 200, 20 + cl.GetTaille().cx + PLUS_LARGE, 200 + cl.GetTaille().cy});
        Montre(1);
        const LONG nAvant = cl.GetTaille().cy, nAvantLa = rcDans(0, &cl).nHauteur();
        std::unique_ptr<CFoncUtil> pclFonc;
        if (pszChange)
            pclFonc = pclDepuisScript(pszChange);
        else
            pclFonc = std::make_unique<CFoncOptionSelInt>(*cl.pCastCEChampSelecteurInterrupteurBase(),
                                                          std::vector{0, 1, -1, -1}, std::vector<int>());
        ASSERT_TRUE(bExecute(std::move(pclFonc)));
        const LONG nApres = cl.GetTaille().cy, nApresLa = rcDans(0, &cl).nHauteur();
        EXPECT_NE(nApres, nAvant) << nType;
        EXPECT_EQ(nApresLa, nApres + (nType == TYPE_POTAR ? PLUS_LARGE : 0)) << nType;
        m_pclDoc->Annule(1);
        EXPECT_EQ(rcDans(0, &cl).nHauteur(), nAvantLa) << nType;
        m_pclDoc->Refait(1);
        EXPECT_EQ(rcDans(0, &cl).nHauteur(), nApresLa) << nType;
        m_pclDoc->Annule(nEntrees() - nDebut);
    }
}

TEST_F(CAgencements, AFieldGetsItsLinesAlsoWhereAnotherStandsCloseBelow)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE, u"A", {20, 200, 180, 224});
    const CEBase& clDessous = clAjoute(TYPE_SAISIE, u"B", {20, 232, 180, 256});
    Cree(2);
    Montre(1);
    Pose(&clSaisie, {20, 200, 150, 224});
    Montre(0);
    Selectionne({&clSaisie});
    ASSERT_TRUE(bVerifie(pclDepuisScript(u"Propriete(\"MULTILIGNE\", 1)")));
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
    clFenetre().ModifieTaille({tailleFenetre.cx + PLUS, tailleFenetre.cy + PLUS}, true);
    for (const int n : {0, 1, 0}) {
        Montre(n);
        EXPECT_EQ(clZone.GetTaille(), (SIZE{taille.cx + n * PLUS, taille.cy})) << n;
        EXPECT_EQ(clDedans.GetPosition(), (POINT{270 + n * PLUS, 40})) << n;
    }
}

TEST_F(CAgencements, OptionsSideBySideHaveTheirRoomInAllOfThem)
{
    ASSERT_TRUE(bExecute(pclDepuisScript(u"AjouteChamp(6, Rect(20,200,130,254), \"SEL_A\")")));
    CEBase& clOptions = *tabGetSelection(m_pclVue).front();
    Cree(2);
    Montre(1);
    Pose(&clOptions, {20, 200, 122, 254});
    Montre(0);
    const LONG nAvant = rcDans(1, &clOptions).nLargeur();
    ASSERT_TRUE(bExecute(pclDepuisScript(u"Propriete(\"ATTNBCOLONNE\", 2, \"SEL_A\")")));
    EXPECT_GT(rcDans(1, &clOptions).nLargeur(), nAvant);
    EXPECT_EQ(rcDans(1, &clOptions).nLargeur(), clOptions.GetTaille().cx);
    m_pclDoc->Annule(1);
    EXPECT_EQ(rcDans(1, &clOptions).nLargeur(), nAvant);

    ASSERT_TRUE(
        bExecute(pclDepuisScript(u"Propriete(\"LIBELLE\", \"Un titre plus long que les options\", \"SEL_A\")")));
    EXPECT_GT(clOptions.GetTaille().cx, nAvant);
    EXPECT_EQ(rcDans(1, &clOptions).GetTaille(), clOptions.GetTaille());
}

TEST_F(CAgencements, AControlOfAnotherTypeDiffersBetweenThemAsBefore)
{
    constexpr int PLUS = 30;
    Cree(2);
    Pose(m_pclB, {RC_B.left, RC_B.top, RC_B.right + PLUS, RC_B.bottom});
    Montre(1);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncTransforme>(*m_pclB, TYPE_LIBELLE)));
    const CEBase& clLibelle = *tabGetSelection(m_pclVue).front();
    const RECT rc = clLibelle.GetRect();
    EXPECT_LT(rc.nLargeur(), RC_B.nLargeur()) << "its caption has become a label, too";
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
        EXPECT_EQ(bVisible(1), !bCacheeIci) << nType;
        m_pclDoc->Annule(2);
    }
}

TEST_F(CAgencements, AControlThatShrinksWithItsTypeIsSeenInAllOfThem)
{
    CEBase& clTable = clAjoute(TYPE_TABLE, u"TAB", {20, 120, 520, 420});
    ASSERT_TRUE(bExecute(pclDepuisScript(u"InsereColonne(0, 2, \"TAB\")")));
    Cree(2);
    Montre(1);
    Pose(&clTable, {20, 120, 200, 220});
    Montre(0);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncTransforme>(clTable, TYPE_ZONEREPETEE)));
    const CEBase& clZone = *tabGetSelection(m_pclVue).front();
    EXPECT_GE(rcDans(1, &clZone).nHauteur(), clZone.GetRect().nHauteur());
}

TEST_F(CAgencements, AnAnchoredTableThatBecomesANarrowLooperIsSeenInAllOfThem)
{
    constexpr LONG LARGEUR = 700, ETROIT = 360;
    Agrandit(LARGEUR - clFenetre().GetRectLocal().nLargeur());
    CEBase& clTable = clAjoute(TYPE_TABLE, u"TAB", {20, 120, 680, 420});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    Cree(2);
    Montre(1);
    Agrandit(ETROIT - LARGEUR);
    Montre(0);
    clManager().MemoriseAgencementCourant();
    Selectionne({&clTable});
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncTransforme>(clTable, TYPE_ZONEREPETEE), false));
    const CEBase& clZone = *tabGetSelection(m_pclVue).front();
    EXPECT_EQ(rcDans(1, &clZone).nLargeur(), clZone.GetRect().nLargeur());
}

TEST_F(CAgencements, AnInsideThatFollowsItsControlStillDoesSoAfterwards)
{
    CEBase& clSuper = clAjoute(TYPE_SUPERCHAMP, u"SUP", {20, 120, 220, 300});
    Cree(2);
    Pose(&clSuper, {20, 120, 320, 280});
    Montre(1);
    Montre(0);
    EXPECT_EQ(clSuper.pGetObjetAssocie()->nReglage(PROP_ATTLARGEUREXTERNE), 0);
}

TEST_F(CAgencements, ADeletedControlBringsItsValuesBack)
{
    Cree(2);
    Pose(m_pclA, {60, 20, 140, 44});
    Selectionne({m_pclA});
    Commande(ID_SUPPRIMER);
    EXPECT_EQ(clManager().GetNbObjetsDissocies(), 0);
    Montre(1);
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclA->GetRect().left, 60);
    EXPECT_EQ(rcDans(1, m_pclA), RC_A);
}

TEST_F(CAgencements, AGroupThatIsPartlyDissociatedIsCompleted)
{
    Cree(2);
    for (const int i : {0, 1}) clManager().pGetAgencement(i)->SetSurcharge(*m_pclA, PROP_LARGEURINITIALE, CAny(80 + i));
    clManager().CompleteGroupesDissocies();
    EXPECT_TRUE(clManager().bEstDissociee(*m_pclA, PROP_HAUTEURINITIALE));
    EXPECT_EQ(rcDans(1, m_pclA).right, RC_A.left + 81);
}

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
    Agrandit(TROP);
    clCadre().AfficheVueCote(qw(2));
    const std::uint64_t qw2 = qw(2);
    const CXYString sChemin = sChaineFormatee(u"C:\\projet\\%s.kxw", clFenetre().sGetNom());
    ASSERT_TRUE(m_pclDoc->DoSave(sChemin));
    Ouvre();

    ASSERT_TRUE(m_pclProgramme->bOuvreElement(sChemin.sGetChaine()));
    bureau::Travaille();
    m_pclVue = dynamic_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive());
    ASSERT_TRUE(m_pclVue);
    m_pclDoc = m_pclVue->pGetDocFenetre();
    Photographie("agencements.png");
    EXPECT_EQ(m_pclDoc->pGetObjetFenetre()->nGetFormeLue(), static_cast<DWORD>(GetParam()));
    ASSERT_EQ(clManager().nGetNb(), 3);
    EXPECT_EQ(qw(2), qw2);
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);
    EXPECT_TRUE(clCadre().pChercheVue(qw2));
    EXPECT_FALSE(m_pclDoc->IsModified());
    const CEBase* pclA = m_pclDoc->pGetObjetFenetre()->pChercheElementParNom(u"A");
    EXPECT_EQ(pclA->GetRect(), RC_A);
    Montre(0);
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
    clManager().SupprimeAgencement(2);
    clManager().FixeLargeurVignettes(1);
    clBloc.SePositionne(0);
    ASSERT_TRUE(clManager().bFromBuffer(clBloc));
    EXPECT_EQ(clManager().nGetLargeurVignettes(), 90) << "behind a layout too many";

    clBloc.EcritEntierEnPosition(8, 4); // version
    clBloc.SePositionne(0);
    ASSERT_TRUE(clManager().bFromBuffer(clBloc));
    EXPECT_EQ(clManager().nGetLargeurVignettes(), 180);
    clBloc.EcritEntierEnPosition(12, 6); // oldest reader
    clBloc.SePositionne(0);
    EXPECT_FALSE(clManager().bFromBuffer(clBloc));
    OnStack<CKXBufferOwnerMemory> clCoupe(clBloc.pGetDonnees(), 40);
    EXPECT_THROW(clManager().bFromBuffer(clCoupe), CErreurLectureBuffer);
}

TEST_F(CAgencements, TheFrameShowsTwoOfThemAtMost)
{
    Cree(3);
    Pose(m_pclA, {60, 20, 140, 44});
    CFrameFenetre& clFrame = clCadre();
    clDialogueOuvert(u"SupportVignetteMultivue").DoubleClique(u"ZRVignette", 2);
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);

    clDialogueOuvert(u"SupportVueMultivue").Clique(u"BTNSplitVue");
    EXPECT_EQ(clFrame.tabGetSupports().size(), 2u);
    EXPECT_EQ(clFrame.pChercheVue(qw(2)), clFrame.GetActiveView()) << "the next one, beside";
    clFrame.FermeVueCote();
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);

    m_pclVue->BasculeAffichage(INFO_NOMS);
    clFrame.AfficheVueCote(qw(0));
    ASSERT_EQ(clFrame.tabGetSupports().size(), 2u);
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
    Agrandit(600);
    VerifieTaille();
    m_pclDoc->Annule(1);
    Pose(m_pclA, {-300, 20, -220, 44});
    VerifieTaille();
    m_pclDoc->Annule(1);
    clFrame.AfficheVueCote(qw(2));
    EXPECT_EQ(clFrame.tabGetSupports().size(), 2u);
    EXPECT_FALSE(clFrame.pChercheVue(qw(0))) << "the active view took the other one";
    clFrame.SetActiveView(m_pclVue);
    EXPECT_TRUE(m_pclVue->bActive());
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);

    ASSERT_TRUE(bExecute(std::make_unique<CFoncSupprimeAgencementEd>(qw(2))));
    EXPECT_EQ(clFrame.tabGetSupports().size(), 1u);
    clFrame.AfficheVueCote(qw(0));
    ASSERT_TRUE(m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncSupprimeAgencementEd>(qw(0)), nullptr) ==
                eEXECUTION::FAIT);
    EXPECT_FALSE(clFrame.bPartage());
    bureau::Travaille();
}

TEST_F(CAgencements, WhatIsDraggedIntoTheViewBesideMovesThere)
{
    Cree(2);
    Montre(0);
    clCadre().AfficheVueCote(qw(1));
    auto* pclCote = static_cast<CVueFenetre*>(clCadre().GetActiveView());
    SelectionneElements(pclCote, std::array{m_pclB});
    clCadre().SetActiveView(m_pclVue);
    Travaille();
    RECT rcFin{60, 200, 60, 200};
    pclCote->ConvertitRectClient(rcFin);
    POINT ptFin{rcFin.left, rcFin.top};
    ::MapWindowPoints(pclCote->m_hWnd, m_pclVue->m_hWnd, &ptFin, 1);
    Glisse(ptMilieu(*m_pclA), ptFin);
    EXPECT_EQ(rcDans(0, m_pclA), RC_A);
    EXPECT_EQ(rcDans(1, m_pclA), (RECT{20, 188, 100, 212}));
    EXPECT_EQ(rcDans(1, m_pclB), RC_B);

    constexpr SIZE GRAND{160, 60};
    clCadre().SetActiveView(pclCote);
    clManager().DissocieTaille(*m_pclA);
    m_pclA->ModifieTaille(GRAND, false);
    clCadre().SetActiveView(m_pclVue);
    Travaille();
    Selectionne({m_pclA});
    Glisse(ptMilieu(*m_pclA), ptFin, MK_CONTROL);
    const CEBase& clCopie = *tabGetSelection(pclCote).front();
    EXPECT_NE(&clCopie, m_pclA);
    EXPECT_EQ(rcDans(1, &clCopie).GetTaille(), GRAND);
    EXPECT_EQ(rcDans(0, &clCopie).GetTaille(), RC_A.GetTaille());
}

TEST_F(CAgencements, TheThumbnailsKeepTheirWidthOnAnotherScreen)
{
    Cree(2);
    clManager().FixeLargeurVignettes(208);
    clCadre().SendMessage(CMultiViewFrame::WM_CHANGEDPI, 144);
    RECT rc;
    clCadre().pGetVignettes()->GetWindowRect(&rc);
    EXPECT_EQ(rc.nLargeur(), 304);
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
    const BYTE nProduit = std::exchange(CodeProduitHote, PRODUIT_MOBILE);
    EXPECT_FALSE(clManager().bTousValides());
    clManager().VerifieAgencementCourant(true);
    CodeProduitHote = nProduit;
    EXPECT_EQ(clManager().nGetIndiceCourant(), 1);
    EXPECT_TRUE(
        clManager().pGetCourant()->pCreeApercu(clFenetre(), *clAndroid.pGetPlateforme(), true, {})->nGetLargeur() ==
        640);
}

TEST_F(CAgencementsDialogues, ControlsGoToPlanes)
{
    Selectionne({m_pclA});
    AttendDialogue(u"VersPlan", [](CFenetrePilotee& cl) {
        cl.Choisit(u"ZRListePlan", 3);
        cl.Clique(u"BTN_OK");
    });
    Commande(33370);
    EXPECT_EQ(tabLitPlans(m_pclA->LitPropValeur(PROP_PLAN)), std::vector{2});
    EXPECT_EQ(m_pclVue->nGetPlan(), 2);
}

TEST_F(CAgencementsDialogues, OnTheDesktopTheyAreAddedWithoutAQuestion)
{
    const CEtat tabAvant = tabEtat();
    AttendDialogue(u"AjouteAgencement", [](CFenetrePilotee& cl) {
        cl.Clique(u"BTNAjouter");
        cl.Clique(u"BTNAjouter");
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
    m_pclDoc->Annule(2);
    EXPECT_FALSE(clManager().bAAgencements());
    Compare(tabAvant, "undone");
}

TEST_F(CAgencements, AnyRowOfChangesIsUndoneAndRedoneInEveryLayout)
{
    CEBase& clOnglet = clAjoute(16, u"ONG", {20, 120, 320, 300});
    const CListeElementsBase tabTous{m_pclA, m_pclB, &clOnglet,
                                     &clBouton(u"C", {40, 170, 120, 194}, clOnglet.pGetEnfantBase(0))};
    Cree(3);
    const auto tabEtats = [&] {
        std::vector<CEtat> tab;
        for (int i = 0; i < 3; ++i) Montre(i), tab.push_back(tabEtat());
        return tab;
    };
    const auto tabAvant = tabEtats();
    const int nAvant = nEntrees();
    std::mt19937 clHasard(7);
    const auto n = [&](int nNb) { return static_cast<int>(clHasard() % nNb); };
    for (int i = 0; i < 120; ++i) {
        CEBase* pcl = tabTous[n(4)];
        Selectionne({pcl});
        RECT rc = pcl->GetRect();
        switch (n(8)) {
        case 0:
            Montre(n(3));
            break;
        case 1:
            OffsetRect(&rc, n(5), n(5));
            rc.right += n(3);
            bExecute(pcl->pCreeModifPosTaille(rc, true));
            break;
        case 2:
            m_pclVue->DeplaceSelectionClavier(n(3), 1, DEPLACE_AGENCEMENTS | DEPLACE_GARDEPARENT);
            break;
        case 3:
            m_pclVue->RedimensionneSelectionClavier(1, n(2), true);
            break;
        case 4:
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
    const int nNb = nEntrees() - nAvant;
    m_pclDoc->Annule(nNb);
    EXPECT_TRUE(tabEtats() == tabAvant);
    m_pclDoc->Refait(nNb);
    EXPECT_TRUE(tabEtats() == tabApres);
}
