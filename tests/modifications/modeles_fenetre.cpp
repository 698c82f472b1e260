// A window follows a template of windows through any changes of both: its own title, size and controls stay, everything
// else is the template's, and undo brings the former window back.

#include "base/drawing/nested_rectangles.h"
#include "editing/layers/control_information_layer.h"
#include "elements/base/control_element.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/controls/input/selector_base.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "features/arrange/group_features.h"
#include "features/layouts/adding_layout.h"
#include "features/layouts/layout_parameters.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_cancel.h"
#include "features/templates/override_record_cancel.h"
#include "features/templates/template_removal_feature.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "modifications/menus/action_bar.h"
#include "modifications/menus/context_menus.h"
#include "modifications/menus/menu_options.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/selector_options.h"
#include "modifications/properties/control_style_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/column_widths.h"
#include "modifications/tables/columns.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/style_places.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/template_manager.h"
#include "templates/update/dropped_parts.h"
#include "tests/modifications/modeles_essai.h"
#include "view/document/window_document_factory.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <array>
#include <iterator>
#include <map>
#include <random>

namespace {
// Adds the window template MDLF_M, with a button, a container and a button inside it, and lets
// FEN_A follow it. Applying the template is the last step in the window's undo list when a test
// begins. The window keeps its four controls from the base fixture beside those of the template.
class CFenetresSuivies : public CModeles
{
protected:
    explicit CFenetresSuivies(int nEdition = EDITIONHOTE_BUREAU) : CModeles(true, nEdition) {}
    // Width and height are handled like properties by sValeur and ChangeFenetre, which test for
    // these two numbers first. They must differ from the property identifiers that are used with
    // them.
    static constexpr int LARGEUR = 32, HAUTEUR = 33;

    void SetUp() override
    {
        CModeles::SetUp();
        // The view is kept because opening the template activates that one. Its frame is activated
        // again below, so that scripts reach the window.
        const CView* pclVue = m_pclProgramme->pGetVueActive();
        m_pclModele = dynamic_cast<CDocFenTemplate*>(pGetDocTemplateParType(FENETRE_MODELE))
                          ->pOuvreDocument(OUVERTURE_NOMMEE, u"MDLF_M");
        ASSERT_TRUE(m_pclModele);
        pclVue->GetParentFrame()->ActivateFrame();
        clAjoute(clRacine(), BOUTON, u"BTN_M", {10, 10});
        clAjoute(clRacine(), SUPERCHAMP, u"SC_M", {10, 50}, {150, 90});
        clAjoute(clDuModele(u"SC_M"), BOUTON, u"BTN_MDedans", {20, 60});
        ASSERT_TRUE(m_pclModele->DoSave(u"C:\\projet\\MDLF_M.kxt"));
        ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));
        // The template is referred to by name, so it has to be stored before it can be applied.
        ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"MDLF_M"), nullptr, MAJMODELE_PRINCIPAL))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
    }
    CEFenetre& clRacine() { return *m_pclModele->pGetObjetFenetre()->pGetFenetre(); }
    // Everything is turned into text, so that sizes and properties can be kept and compared in one
    // map.
    static CXYString sValeur(const CEBase& clElement, int nPropriete)
    {
        const RECT rc = clElement.GetRect();
        return nPropriete == LARGEUR   ? sChaineFormatee(u"%d", rc.nLargeur())
               : nPropriete == HAUTEUR ? sChaineFormatee(u"%d", rc.nHauteur())
                                       : clElement.sLitProp(nPropriete);
    }
    // Makes a real change on every call. Sizes grow by n + 1, so that 0 still adds a pixel and 50
    // adds 51; titles and numbers come from m_nSerie, which increases each time, so window and
    // template never get the same value by chance.
    void ChangeFenetre(CDocFenetre& clDoc, int nPropriete, int n)
    {
        CEFenetre& clFenetre = *clDoc.pGetElementRacine();
        const SIZE taille = clFenetre.GetTaille();
        if (nPropriete == LARGEUR || nPropriete == HAUTEUR)
            EXPECT_TRUE(bFait<CChangeTailleFenetre>(
                clDoc, nPropriete == LARGEUR ? SIZE{taille.cx + 1 + n, taille.cy} : SIZE{taille.cx, taille.cy + 1 + n},
                0U));
        else if (nPropriete == PROP_TITRE)
            Change(clFenetre, nPropriete, CAny(sChaineFormatee(u"Titre %d", ++m_nSerie).sGetChaine()));
        else
            Change(clFenetre, nPropriete, CAny(++m_nSerie));
    }

    // Removes the window's own controls, for tests in which they would stand in the way of the
    // layout under test. BTN_Dedans goes with its container.
    void OteLesSiens()
    {
        for (const char16_t* psz : {u"BTN_Un", u"BTN_Deux", u"SC_Boite"})
            ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
    }
    // Adds a second layout of the given width, with the controls anchored to follow, and returns
    // to the first one. The window is updated beforehand, so that the new layout starts with all
    // that the template holds by then.
    void CreeEtroit(LONG nLargeur, LONG nPlusHaut = 0)
    {
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
        CEFenetre& clFenetre = *clObjet().pGetFenetre();
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{nLargeur, clFenetre.GetTaille().cy + nPlusHaut},
                                                TAILLEFENETRE_ANCRE));
        clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    }
    RECT rcEtroit(const char16_t* psz)
    {
        return DansAgencement(1, [&] { return cl(psz).GetRect(); });
    }
    void VerifieOrdre(std::initializer_list<const char16_t*> tab, LONG x)
    {
        ASSERT_TRUE(bMetAJour());
        LONG yFin = 0;
        for (const char16_t* psz : tab) {
            EXPECT_EQ(rcEtroit(psz).left, x) << s8Bits(psz);
            EXPECT_GT(rcEtroit(psz).top, yFin) << s8Bits(psz);
            yFin = rcEtroit(psz).bottom;
        }
    }

    // Seeded anew in each round of the random test, so that the draws of a round depend on its
    // number alone.
    std::mt19937 m_clHasard;
    int m_nSerie = 0;
};

// The project file is written in the constructor, because SetUp already starts the program on it.
// It has two languages, which the tests of the action bar rely on for their second texts.
class CFenetresMobilesSuivies : public CFenetresSuivies
{
protected:
    explicit CFenetresMobilesSuivies(const char* pszConfiguration = "Android\tandroid\t2029")
        : CFenetresSuivies(EDITIONHOTE_MOBILE)
    {
        Pose("projet/projet.tsv",
             std::string("nom\tEssai\nlangue\tfr-FR\nlangue\ten-GB\nconfiguration\t") + pszConfiguration + "\n");
    }
};
// The same project with another platform, for tests in which the place of the options matters.
class CFenetresIOSSuivies : public CFenetresMobilesSuivies
{
protected:
    CFenetresIOSSuivies() : CFenetresMobilesSuivies("iOS\tios\t4003") {}
};
} // namespace

TEST_F(CFenetresSuivies, UndoneTheWindowIsStillShownAsTheUserChose)
{
    auto& clVue = dynamic_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    // The grid flag is toggled and not set, so that it differs from its former state whatever that
    // was.
    clVue.FixeEtatGrille(clVue.dwGetEtatGrille() ^ GRILLE_AIMANTE);
    clVue.BasculeAffichage(INFO_ANCRAGES | INFO_NOMS);
    const DWORD dwInfos = clVue.pGetCalqueInfo()->dwGetInfos(), dwGrille = clVue.dwGetEtatGrille();
    // This takes back the application of the template from SetUp, which replaces much of the
    // window. The choices of the view, made since then, are no part of that step and have to
    // survive.
    m_pclDoc->Annule(1);
    EXPECT_EQ(clVue.pGetCalqueInfo()->dwGetInfos(), dwInfos);
    EXPECT_EQ(clVue.dwGetEtatGrille(), dwGrille);
}

// The template would bring it again beside what replaced it.
TEST_F(CFenetresSuivies, WhatTheTemplateGivesThemCantBeReplaced)
{
    constexpr int FENETREINTERNE = 34642, CARROUSEL = 34722, MODELE = 34791, DEFAIT = 33646;
    // Each case names a command, a control of the template and one of the window's own. The
    // container is used for the last command, which works on what holds other controls.
    for (const auto& [nCommande, pszModele, pszPropre] : {std::tuple{FENETREINTERNE, u"BTN_M", u"BTN_Un"},
                                                          {CARROUSEL, u"BTN_M", u"BTN_Un"},
                                                          {MODELE, u"BTN_M", u"BTN_Un"},
                                                          {DEFAIT, u"SC_M", u"SC_Boite"}})
    {
        // Even an overridden control still belongs to the template, so overriding it must not open
        // the way to replacing it.
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(pszModele)));
        for (const char16_t* psz : {pszModele, pszPropre}) {
            SelectionneElement(m_pclProgramme->pGetVueActive(), cl(psz));
            ASSERT_EQ(sLance("Menu(" + std::to_string(nCommande) + ")"), "");
            // The command replaces the window's own control, whose name is then gone, and leaves
            // that of the template alone.
            EXPECT_EQ(pcl(psz) != nullptr, psz == pszModele) << nCommande;
        }
        // Two steps per case: the override and the replacement of the own control. The refused
        // command must have left none, or the next case would begin in a wrong state.
        m_pclDoc->Annule(2);
    }
}

TEST_F(CFenetresSuivies, WhatTheyOverrideFollowsIntoAContainerOfTheTemplate)
{
    constexpr int DISPOSITION = 35875, MODELE = 34791;
    // BTN_N doesn't exist yet and is added to the template in its round, while BTN_M is there
    // since SetUp. Each goes into a container by a different command.
    for (const auto& [pszNom, nCommande] : {std::pair{u"BTN_N", DISPOSITION}, {u"BTN_M", MODELE}}) {
        if (!pcl(pszNom)) clAjoute(clRacine(), BOUTON, pszNom, {10, 200});
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(pszNom)));
        Change(cl(pszNom), PROP_LIBELLE, CAny(u"Le mien"));
        // The window moves its overridden control far away. The place is expected to be lost
        // below, because it meant nothing inside the new container, while the label is kept.
        Place(cl(pszNom), {300, 300, 360, 324});
        ASSERT_EQ(sLance("ActiveDocument(\"MDLF_M\")\nSelection(\"" + s8Bits(pszNom) + "\")\nMenu(" +
                         std::to_string(nCommande) + ")"),
                  "");
        ASSERT_TRUE(bMetAJour());
        // Both are looked up again by name, since wrapping the control may have put another
        // element in its place.
        const CEBase &clModele = clDuModele(pszNom), &clIci = clExige(clObjet().pChercheElementParNom(pszNom));
        EXPECT_EQ(clIci.GetRect(), clModele.GetRect());
        EXPECT_EQ(clIci.sLitProp(PROP_LIBELLE), u"Le mien");
    }
}

// As when all of a window is copied into another one with the same template. By itself it is.
TEST_F(CFenetresSuivies, WhatTheTemplateGivesThemIsNotPastedAlongWithTheirOwn)
{
    // Both selections add exactly one control, for different reasons. Of BTN_M and BTN_Un only the
    // latter is pasted, while BTN_M by itself is pasted as a control of the window's own.
    for (const CListeElementsBase& tab : {CListeElementsBase{&cl(u"BTN_M"), &cl(u"BTN_Un")}, {&cl(u"BTN_M")}}) {
        ASSERT_TRUE(CopieSelectionDansPressePapier(*m_pclDoc, tab));
        COleDataObject clDonnees;
        ASSERT_TRUE(clDonnees.AttachClipboard());
        const int nAvant = clObjet().nGetNbElements();
        ASSERT_TRUE(
            bFait<CFoncColleDataObjetCreation>(*m_pclDoc, nullptr, clDonnees, nullptr, g_cfKXGroup, POINT{300, 300}));
        EXPECT_EQ(clObjet().nGetNbElements(), nAvant + 1);
    }
}

TEST_F(CFenetresSuivies, AMessageBarOfTheirOwnLeavesTheFootWhereItIs)
{
    // The anchor is written straight into the template, and the window then becomes 51 pixels
    // higher than it. From there on the button's place in the window differs from that in the
    // template, and each update has to work it out.
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clDuModele(u"BTN_M"));
    ChangeFenetre(*m_pclDoc, HAUTEUR, 50);
    ASSERT_TRUE(bMetAJour());
    Change(*clObjet().pGetFenetre(), PROP_BARREDEMESSAGE, CAny(1));
    const RECT rc = cl(u"BTN_M").GetRect();
    // Two updates, each with a new button at 40 and then at 70, so that the update really has work
    // to do. If the room of the message bar were counted again each time, the foot would drift.
    for (int i = 1; i <= 2; ++i) {
        clAjoute(clRacine(), BOUTON, sChaineFormatee(u"BTN_%d", i).sGetChaine(), {200, 10 + 30 * i});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"BTN_M").GetRect(), rc);
    }
}

TEST_F(CFenetresSuivies, AreAsLargeAsTheTemplateAgainWithoutASizeOfTheirOwn)
{
    // Each direction grows by 51, which makes both width and height the window's own.
    for (const int nPropriete : {LARGEUR, HAUTEUR}) ChangeFenetre(*m_pclDoc, nPropriete, 50);
    ASSERT_NE(clObjet().pGetFenetre()->GetTaille(), clRacine().GetTaille());
    CHeritage& clHeritage = *clObjet().pGetFenetre()->pGetLienModele();
    // All overrides of the window go at once and make a single step, so one undo must give back
    // width and height together.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeElem>(*m_pclDoc, clHeritage, tabGetItems(clHeritage))); });
    EXPECT_EQ(clObjet().pGetFenetre()->GetTaille(), clRacine().GetTaille());
}

// Random changes on both sides pile up over thirty rounds on the same two documents. After every
// update the window must have its own values where it set some and the template's elsewhere, and
// must hold the controls of both. The update must also undo, redo and repeat without a difference.
TEST_F(CFenetresSuivies, KeepWhatIsTheirsThroughEveryChangeOfTheTemplate)
{
    constexpr int PROPRIETES[] = {PROP_TITRE, PROP_LARGEURMIN, PROP_COULEURFOND, LARGEUR, HAUTEUR};
    // Holds the last value the window chose for each property. A property that is missing here is
    // expected to follow the template.
    std::map<int, CXYString> tabGardes;
    std::vector<std::u16string> tabPropres = {u"BTN_Un", u"SC_Boite"}, tabModele = {u"BTN_M", u"SC_M", u"BTN_MDedans"};
    for (unsigned nGraine = 1; nGraine <= 30; ++nGraine) {
        SCOPED_TRACE(nGraine);
        m_clHasard.seed(nGraine);
        const auto nTire = [&](std::size_t n) { return static_cast<std::size_t>(m_clHasard() % n); };
        const std::u16string sNumero = sChaineFormatee(u"%u", nGraine).sGetChaine();
        // Rounds 4, 8 and so on up to 28 let the window choose a value, which joins the kept ones.
        // The others leave the window's properties as they are.
        if (nGraine % 4 == 0) {
            const int nPropriete = PROPRIETES[nTire(std::size(PROPRIETES))];
            ChangeFenetre(*m_pclDoc, nPropriete, static_cast<int>(nTire(40)));
            tabGardes[nPropriete] = sValeur(*clObjet().pGetFenetre(), nPropriete);
        }
        tabPropres.push_back(u"BTN_Propre" + sNumero);
        // The window's own button goes into the container of the template in about half of the
        // rounds, so updates have to keep it in a parent that isn't the window's.
        clAjoute(nTire(2) ? cl(u"SC_M") : *clObjet().pGetFenetre(), BOUTON, tabPropres.back().c_str(), {15, 70});

        for (int i = 0; i < 3; ++i)
            ChangeFenetre(*m_pclModele, PROPRIETES[nTire(std::size(PROPRIETES))], static_cast<int>(nTire(40)));
        const std::u16string sNeuf = u"BTN_Neuf" + sNumero;
        // One of seven outcomes. Cases 0 to 4 have one chance each, and the remaining two both add
        // an input field.
        switch (nTire(7)) {
        case 0: // of the window's frame
            // The flags are set directly on the new button and mark it as part of the frame, which
            // the update has to bring like the other controls.
            clAjoute(clRacine(), BOUTON, sNeuf.c_str(), {5, 5}).nFixeDrapeaux(5);
            tabModele.push_back(sNeuf);
            break;
        case 1:
            EXPECT_TRUE(bFait<CFoncAjoutMenuContextuel>(*m_pclModele, (u"MENU_" + sNumero).c_str()));
            break;
        case 2:
            AjouteGroupe(*m_pclModele, (u"GRP_" + sNumero).c_str());
            break;
        case 3: // it goes, unless the window has a control in it
            // The first three are never deleted, since the window may have put its own buttons
            // into SC_M. At least one control added by an earlier round must be there to go.
            if (tabModele.size() > 3) {
                EXPECT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(tabModele.back().c_str())));
                tabModele.pop_back();
            }
            break;
        case 4:
            // The window has to find the control under its new name afterwards, so the update must
            // recognise it by something other than the name.
            Change(clDuModele(tabModele.back().c_str()), PROP_NOM, CAny((u"BTN_Renomme" + sNumero).c_str()));
            tabModele.back() = u"BTN_Renomme" + sNumero;
            break;
        default:
            clAjoute(clRacine(), SAISIE, sNeuf.c_str(), {60, 5});
            tabModele.push_back(sNeuf);
        }
        // The snapshot is taken after the changes on both sides and right before the update, so
        // the single undo below must lead back to exactly this.
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        const CEtat tabApres = tabEtat();
        for (const int nPropriete : PROPRIETES)
            EXPECT_EQ(sValeur(*clObjet().pGetFenetre(), nPropriete),
                      tabGardes.contains(nPropriete) ? tabGardes.at(nPropriete) : sValeur(clRacine(), nPropriete))
                << nPropriete;
        for (const std::u16string& sNom : tabPropres)
            EXPECT_TRUE(clObjet().pChercheElementParNom(sNom.c_str())) << s8Bits(sNom.c_str());
        for (const std::u16string& sNom : tabModele) {
            const CEBase* pcl = clObjet().pChercheElementParNom(sNom.c_str());
            // This has to stop the test, because the next line uses the pointer.
            ASSERT_TRUE(pcl) << s8Bits(sNom.c_str());
            EXPECT_EQ(pcl->GetRect(), clDuModele(sNom.c_str()).GetRect()) << s8Bits(sNom.c_str());
        }
        // Menus are counted and not compared: repeated updates must not add the same one twice.
        EXPECT_EQ(clObjet().pGetFenetre()->nGetNbMenusContextuels(), clRacine().nGetNbMenusContextuels());

        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        // Forced, because the window is already up to date and a plain call could return without
        // doing anything.
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
        // Rounds 5, 10 and so on store the window, alternating the two file forms: round 5 uses
        // form 2 and round 10 form 1. The following rounds then work on links that were read from
        // a file.
        if (nGraine % 5 == 0) { // stored and read, the window follows on
            Rouvre(nGraine % 2 + 1);
            ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE))
                << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        }
        // Later rounds build on this one, so after a failure they would only repeat it.
        if (HasFailure()) return;
    }
}

TEST_F(CFenetresSuivies, ATextAtTheFootOfTheTemplatesSidePanelIsThereInANarrowerLayout)
{
    OteLesSiens();
    const SIZE taille = clRacine().GetRectLocal().GetTaille();
    // The text and the button stand 40 above the foot. The text lies from 10 to 150 on the panel
    // of 170, the button beside the panel at 190.
    const int yPied = static_cast<int>(taille.cy) - 40;
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Panneau", {0, 0}, {170, taille.cy});
    clAjoute(clRacine(), SAISIE, u"SAI_Nom", {190, 20}, {150, 24});
    // The layout is made before the text and the button exist, so the update itself has to find
    // them a place there. It is only 50 narrower, so both can stand just where they stand in the
    // wide one.
    CreeEtroit(clRacine().GetTaille().cx - 50);
    clAjoute(clRacine(), TYPE_LIBELLE, u"LIB_Pied", {10, yPied}, {140, 20});
    clAjoute(clRacine(), BOUTON, u"BTN_Aide", {190, yPied});
    ASSERT_TRUE(bMetAJour());
    for (const char16_t* psz : {u"LIB_Pied", u"BTN_Aide"}) EXPECT_EQ(rcEtroit(psz), cl(psz).GetRect());
}

TEST_F(CFenetresSuivies, WhatTheTemplateMovesNeverCoversWhatALayoutHasElsewhere)
{
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    const SIZE taille = clFenetre.GetTaille();
    // The second layout becomes 250 narrower, with anchored controls following.
    clFenetre.ModifieTaille({taille.cx - 250, taille.cy}, true);
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    // In the wide layout the fields reach from 10 to 260 and from 350 to 600, side by side. That
    // leaves no room beside each other in the narrow one.
    constexpr std::pair<const char16_t*, LONG> CHAMPS[] = {{u"SAI_Gauche", 10}, {u"SAI_Droite", 350}};
    for (const auto& [psz, x] : CHAMPS) clAjoute(clRacine(), SAISIE, psz, {x, 160}, {250, 24});
    ASSERT_TRUE(bMetAJour()); // in the narrow one they stand below each other
    // The template moves both down by 30 in the same row. Given the same new height in the narrow
    // layout they would meet, though there one stands below the other.
    for (const auto& [psz, x] : CHAMPS) Place(clDuModele(psz), {x, 190, x + 250, 214});
    ASSERT_TRUE(bMetAJour());
    // Hides the member of the same name and takes the number of the field instead of its name.
    const auto rcLa = [&](int i) { return DansAgencement(1, [&] { return cl(CHAMPS[i].first).GetRect(); }); };
    EXPECT_FALSE(bSeCroisent(rcLa(0), rcLa(1)));
}

TEST_F(CFenetresSuivies, SeeWhatTheyHaveInATabOfTheTemplateThoughThatBecomesLower)
{
    // The tab ends at 400 and becomes 100 lower, so it ends at 300. The window's button at 360
    // would then lie outside it and no longer be seen.
    constexpr LONG MOINS = 100;
    clAjoute(clRacine(), ONGLET, u"ONG_M", {20, 150}, {400, 250});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*cl(u"ONG_M").pGetEnfantBase(0), BOUTON, u"BTN_Propre", {250, 360});
    clAjoute(*cl(u"ONG_M").pGetEnfantBase(0), TABLE, u"TABLE_A", {40, 190}, {200, 150});
    // The table follows the height of the tab, so it shrinks with it and shows below whether it
    // gets its height back.
    stANCRAGE{ANCRAGE_HAUTEUR}.Ecrit(cl(u"ONG_M.TABLE_A"));
    const LONG nTable = cl(u"ONG_M.TABLE_A").GetTaille().cy;
    // Pairs of the tab's anchor in the template and the button's anchor in the window. They cover
    // a tab that follows the window's height or is resized directly, each with and without a
    // button that holds on to the foot.
    for (const auto& [nAncrage, nSien] :
         {std::pair(0, 0), {ANCRAGE_HAUTEUR, 0}, {0, ANCRAGE_BAS}, {ANCRAGE_HAUTEUR, ANCRAGE_BAS}})
    {
        SCOPED_TRACE(nAncrage + nSien);
        stANCRAGE{nAncrage}.Ecrit(clDuModele(u"ONG_M"));
        stANCRAGE{nSien}.Ecrit(cl(u"ONG_M.BTN_Propre"));
        // An anchored button starts higher, at 190, while the other starts at 360, near the foot
        // that is about to rise.
        cl(u"ONG_M.BTN_Propre").Deplace({250, nSien ? 190 : 360});
        // Hides the helper of the same name. An anchored tab is changed through the height of the
        // template, any other one by its own rectangle, so both ways lead to the same difference
        // in height.
        const auto Change = [&, bAncre = nAncrage != 0](LONG nPlus) {
            const SIZE taille = clRacine().GetTaille();
            const RECT rc = clDuModele(u"ONG_M").GetRect();
            if (bAncre)
                clRacine().ModifieTaille({taille.cx, taille.cy + nPlus}, true); // the tab follows
            else
                Place(clDuModele(u"ONG_M"), {rc.left, rc.top, rc.right, rc.bottom + nPlus});
            ASSERT_TRUE(bMetAJour());
        };
        Change(-MOINS);
        EXPECT_TRUE(bDedans(cl(u"ONG_M.BTN_Propre").GetRect(), cl(u"ONG_M").GetRect()));
        EXPECT_LE(cl(u"ONG_M").GetRect().bottom, clObjet().pGetFenetre()->GetRectLocal().bottom);
        Change(MOINS);
        // Lower and higher again by the same amount must cancel out, and the table is 150 high as
        // before. A height that was cut off on the way would show here.
        EXPECT_EQ(cl(u"ONG_M.TABLE_A").GetTaille().cy, nTable);
    }
}

// Deleted there by mistake and brought back.
TEST_F(CFenetresSuivies, WhatTheyOverrodeIsTheTemplatesAgainWhenThatHasItAgain)
{
    // A plain field and a table, because the table has columns that could be lost or doubled when
    // it is joined to the template again.
    for (const auto& [nType, psz] : {std::pair(SAISIE, u"SAI_Ville"), {TABLE, u"TABLE_Lignes"}}) {
        clAjoute(clRacine(), nType, psz, {24, 160}, {200, 100});
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
        Change(cl(psz), PROP_LIBELLE, CAny(u"Commune"));
        const int nParties = cl(psz).nGetNbEnfants();
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
        // The template no longer has the control, but the window overrode it and so keeps it, now
        // without a layer.
        EXPECT_FALSE(cl(psz).bACalque()) << "the window's own";
        // Stored and read in between, so that the memory of where the control came from has to be
        // in the file.
        Rouvre(1);
        m_pclModele->Annule(1);
        // Another place than before, so that the rectangle checked below can only come from the
        // template, while the label is still the window's.
        Place(clDuModele(psz), {30, 200, 230, 300});
        VerifieUnPas([&] { ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage()); });
        EXPECT_TRUE(cl(psz).bACalque() && cl(psz).bHeriteDeGabarit());
        EXPECT_EQ(cl(psz).sLitProp(PROP_LIBELLE), u"Commune");
        EXPECT_EQ(cl(psz).GetRect(), clDuModele(psz).GetRect());
        // The parts of both sides have to be matched. Adding the template's to those that are
        // there would double the number.
        EXPECT_EQ(cl(psz).nGetNbEnfants(), nParties);
        // Clears both sides for the next type. The control goes from the template first, which
        // makes it the window's own, and only then can it be deleted there.
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(psz)));
        ASSERT_TRUE(bMetAJour());
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(psz)));
    }
}

TEST_F(CFenetresSuivies, RowsBetweenAHeadAndButtonsStayWhereTheyAreWhenThoseBecomeHigher)
{
    OteLesSiens();
    const SIZE client = clRacine().GetRectLocal().GetTaille();
    // The rows have 66 pixels between the head's end plus 10 and the top of the button.
    const LONG yBouton = client.cy - 40, yHaut = yBouton - 66, xMilieu = client.cx / 2;
    clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {}, {client.cx, yHaut - 10});
    CEBase& clBouton = clAjoute(clRacine(), BOUTON, u"BTN_OK", {client.cx - 100, yBouton}, {84, 24});
    stANCRAGE{ANCRAGE_DROITE | ANCRAGE_BAS}.Ecrit(clBouton);
    ASSERT_TRUE(bMetAJour());
    struct stCHAMP // two columns, whose rows don't all begin at the same height
    {
        const char16_t* pszNom;
        POINT pt;
    };
    // The lowest field starts at 35 and is 24 high, so it ends at 59 of those 66, which leaves 7
    // above the button.
    const stCHAMP tabChamps[] = {{u"SAI_0", {16, yHaut}},
                                 {u"SAI_1", {xMilieu, yHaut}},
                                 {u"SAI_2", {16, yHaut + 31}},
                                 {u"SAI_3", {xMilieu, yHaut + 35}}};
    for (const auto& [psz, pt] : tabChamps) clAjoute(*clObjet().pGetFenetre(), SAISIE, psz, pt, {xMilieu - 30, 24});
    // The button's top rises by 8 and so comes to 58, one pixel above the end of the lowest field.
    // Even so no row may move, neither the uneven right column nor the left one.
    Place(clBouton, {client.cx - 100, yBouton - 8, client.cx - 16, yBouton + 24});
    ASSERT_TRUE(bMetAJour());
    for (const auto& [psz, pt] : tabChamps) EXPECT_EQ(cl(psz).GetPosition(), pt) << s8Bits(psz);
}

TEST_F(CFenetresSuivies, TheirListStaysAboveTheirTotalWhenTheHeadAboveItBecomesThinner)
{
    // The head ends at 56, so the list at 72 starts 16 below it. It ends at 372 and the total
    // follows at 380.
    constexpr LONG X = 170, Y = 72;
    OteLesSiens();
    const RECT rcClient = clRacine().GetRectLocal();
    CEBase& clTete = clAjoute(clRacine(), TYPE_FORME, u"FRM_Tete", {0, 0}, {rcClient.right, 56});
    ASSERT_TRUE(bMetAJour());
    CEBase& clTable = clAjoute(*clObjet().pGetFenetre(), TABLE, u"TABLE_Propre", {X, Y}, {300, 300});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clTable);
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Total", {X, Y + 308}, {200, 24}));
    // The new field of the template covers 68 to 92 and so crosses the top of the list, which has
    // to give way.
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y - 4}, {200, 24});
    ASSERT_TRUE(bMetAJour());
    // Read after the list has given way, so this is the place that has to hold while the head
    // becomes thinner.
    const RECT rc = clTable.GetRect();
    Place(clTete, {0, 0, rcClient.right, 44});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clTable.GetRect(), rc);
    Place(clTete, {0, 0, rcClient.right, 64});
    ASSERT_TRUE(bMetAJour());
    // The field that pushed the list down goes and the head returns to 56 before one common
    // update. The list must then be back at 72, with neither change counted twice or forgotten.
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"SAI_Neuve")));
    Place(clTete, {0, 0, rcClient.right, 56});
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clTable.GetPosition().y, Y) << "both at once";
}

TEST_F(CFenetresSuivies, TheirFieldsKeepTheHeightThatTheyGotSinceTheyMadeRoom)
{
    constexpr LONG X = 24, BASSE = 24, HAUTE = 40, ECART = 8, PLUS = 28;
    constexpr const char16_t *MODELE[] = {u"SAI_M1", u"SAI_M2"}, *PROPRES[] = {u"SAI_P1", u"SAI_P2"},
                             *TABLE_PROPRE = u"TABLE_P", *PIED = u"BTN_Pied";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const LONG yPied = clRacine().GetRectLocal().bottom - 60;
    // Row i starts i times the height plus the gap below y. From 56, low fields stand at 56 and
    // 88, high ones at 56 and 104.
    const auto rcChamp = [](LONG y, LONG i, LONG nHauteur) {
        const LONG yIci = y + i * (nHauteur + ECART);
        return RECT{X, yIci, X + 300, yIci + nHauteur};
    };
    const auto ChangeModele = [&](LONG nHauteur) {
        for (const LONG i : {0, 1}) Place(clDuModele(MODELE[i]), rcChamp(56, i, nHauteur));
        ASSERT_TRUE(bMetAJour());
    };
    // Resizes both fields of the window and moves its table by the difference. From 24 to 40 the
    // table goes down by 2 * 16 = 32, as if the user had made the room by hand.
    const auto ChangePropres = [&](LONG nHauteur) { // as captions above them do
        const LONG y = cl(PROPRES[0]).GetPosition().y, nPlus = 2 * (nHauteur - cl(PROPRES[0]).GetTaille().cy);
        for (const LONG i : {0, 1}) Place(cl(PROPRES[i]), rcChamp(y, i, nHauteur));
        RECT rc = cl(TABLE_PROPRE).GetRect();
        OffsetRect(&rc, 0, nPlus);
        Place(cl(TABLE_PROPRE), rc);
    };
    for (const char16_t* psz : MODELE) clAjoute(clRacine(), SAISIE, psz, {X, 56}, {300, BASSE});
    clAjoute(clRacine(), BOUTON, PIED, {X + 320, yPied}, {80, 24});
    // Both fields of the template were created at the same place. This gives them their rows
    // before the window gets anything of its own.
    ChangeModele(BASSE);
    for (const LONG i : {0, 1}) clAjoute(clFenetre, SAISIE, PROPRES[i], {X, 120 + i * (BASSE + ECART)}, {300, BASSE});
    clAjoute(clFenetre, TABLE, TABLE_PROPRE, {X, 190}, {300, yPied - 20 - 190});
    ChangeModele(HAUTE);
    // The window becomes 28 higher without its controls being anchored along, so the foot button
    // is moved by the same 28 in the next statement.
    ASSERT_TRUE(
        bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{clFenetre.GetTaille().cx, clFenetre.GetTaille().cy + PLUS}, 0U));
    cl(PIED).ModifieRect({X + 320, yPied + PLUS, X + 400, yPied + PLUS + 24});
    // The order matters from here. The window's fields become high while the template's are high,
    // and low again while those are low. The last change of the template must not bring back the
    // height of 40 from the earlier time.
    ChangePropres(HAUTE);
    ChangeModele(BASSE);
    ChangePropres(BASSE);
    ChangeModele(HAUTE);
    for (const char16_t* psz : PROPRES) EXPECT_EQ(cl(psz).GetTaille().cy, BASSE);
}

TEST_F(CFenetresSuivies, KeepTheirTabsAboveTheButtonsWhenTheTemplateGetsABandBelowThose)
{
    constexpr LONG X = 24, Y = 160, LIGNE = 28;
    constexpr const char16_t *ONGLETS = u"ONG_Propre", *BAS = u"BTN_Bas", *BANDE = u"FRM_Etat", *ETAT = u"LIB_Etat";
    OteLesSiens();
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    const RECT rcClient = clRacine().GetRectLocal();
    // The button stands from 36 to 12 above the foot, and the tabs end 10 above it.
    const LONG yBas = rcClient.bottom - 36;
    clAjoute(clRacine(), BOUTON, BAS, {X, yBas}, {80, 24});
    ASSERT_TRUE(bMetAJour());
    CEBase& clOnglet = clAjoute(clFenetre, ONGLET, ONGLETS, {X, Y}, {426, yBas - Y - 10});
    clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Dedans", {X + 12, yBas - 40}, {200, 24});
    // ChangeFenetre adds one to what it is given, so the template becomes exactly 28 higher, the
    // height of the new band.
    ChangeFenetre(*m_pclModele, HAUTEUR, LIGNE - 1);
    // The band begins where the client area used to end, so it fills just the strip that was
    // added.
    clAjoute(clRacine(), TYPE_FORME, BANDE, {0, rcClient.bottom}, {rcClient.right, LIGNE});
    clAjoute(clRacine(), TYPE_LIBELLE, ETAT, {X, rcClient.bottom + 4}, {200, 18});
    // The new field lies at the very place of the window's tabs. The tabs have to move down in the
    // same update in which the band comes in below the buttons.
    clAjoute(clRacine(), SAISIE, u"SAI_Neuve", {X, Y}, {426, 24});
    ASSERT_TRUE(bMetAJour());
    // From top to bottom the order must be tabs, button, band, with the text still on its band and
    // the band ending at the foot of the window.
    EXPECT_GE(cl(BAS).GetPosition().y, cl(ONGLETS).GetRect().bottom);
    EXPECT_GE(cl(BANDE).GetPosition().y, cl(BAS).GetRect().bottom);
    EXPECT_TRUE(bDedans(cl(ETAT).GetRect(), cl(BANDE).GetRect()));
    EXPECT_EQ(cl(BANDE).GetRect().bottom, clFenetre.GetRectLocal().bottom);
    const CEtat tabApres = tabEtat();
    ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
    EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
}

// For a tab that belongs to the template and carries two input fields of the window, one row of 32
// apart.
class CFenetresAOnglet : public CFenetresSuivies
{
protected:
    static constexpr LONG X = 26, Y = 200, RANG = 32;

    // A tab of the model with room for as many lines, on which two fields of the window lie.
    CEBase& clAjouteOnglet(LONG nRangs, int nAncrage, SIZE tailleChamp)
    {
        // The tab starts 50 above the first row and is 50 + 32 * nRangs high. With 2 rows it
        // reaches from 150 to 264, and the fields at 200 and 232 just fit. The result is the
        // template's tab, not the window's copy of it.
        OteLesSiens();
        CEBase& clOnglet = clAjoute(clRacine(), ONGLET, u"ONG_M", {10, Y - 50}, {560, 50 + nRangs * RANG});
        stANCRAGE{nAncrage}.Ecrit(clOnglet);
        EXPECT_TRUE(bMetAJour());
        clAjoute(clVolet(0), SAISIE, u"SAI_Un", {X, Y}, tailleChamp);
        clAjoute(clVolet(0), SAISIE, u"SAI_Deux", {X, Y + RANG}, tailleChamp);
        return clOnglet;
    }
    // The pane in the window, looked up on each call because an update may have changed the tab in
    // between.
    CEBase& clVolet(int i) { return *cl(u"ONG_M").pGetEnfantBase(i); }
};

TEST_F(CFenetresAOnglet, ATabThatBecomesHigherDoesSoWhereANarrowLayoutHasASizeForIt)
{
    constexpr SIZE TAILLE{200, 24};
    const CEBase& clOnglet = clAjouteOnglet(2, ANCRAGE_LARGEUR, TAILLE);
    // The tab is 560 wide and the layout 400, so there it has a size of its own, which the later
    // updates have to adjust.
    CreeEtroit(400);
    const LONG yFin = rcEtroit(u"ONG_M").bottom;
    // The template's new field takes exactly the place of SAI_Un. Both fields of the window have
    // to go down a row, and the tab must grow with them in the narrow layout too.
    CEBase& clNeuf = clAjoute(*clOnglet.pGetEnfantBase(0), SAISIE, u"SAI_Neuf", {X, Y}, TAILLE);
    ASSERT_TRUE(bMetAJour());
    EXPECT_GT(rcEtroit(u"ONG_M").bottom, rcEtroit(u"ONG_M.SAI_Deux").bottom);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clNeuf));
    ASSERT_TRUE(bMetAJour());
    // Once the new field is gone, the narrow tab must give back precisely the height it had
    // gained.
    EXPECT_EQ(rcEtroit(u"ONG_M").bottom, yFin);
}

TEST_F(CFenetresSuivies, WhatTheyHaveBesideASidePanelIsNoRowOfWhatStandsOnThat)
{
    constexpr int FORME = 20;
    // The panel covers the whole height and is 120 wide. The window's field starts 16 to the right
    // of it, at the same height as the button on the panel.
    constexpr LONG PANNEAU = 120, Y = 160;
    OteLesSiens();
    clAjoute(clRacine(), FORME, u"FRM_Menu", {0, 0}, {PANNEAU, clRacine().GetRectLocal().bottom});
    CEBase& clMenu = clAjoute(clRacine(), BOUTON, u"BTN_Menu", {10, Y}, {PANNEAU - 20, 24});
    ASSERT_TRUE(bMetAJour());
    clAjoute(*clObjet().pGetFenetre(), SAISIE, u"SAI_Propre", {PANNEAU + 16, Y}, {200, 24});
    // The button goes to 148 and then to 200. Taken as one row with the field, it would drag that
    // along or be held back by it.
    for (const LONG y : {Y - 12, Y + 40}) {
        clMenu.Deplace({10, y});
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(cl(u"BTN_Menu").GetPosition().y, y);
        EXPECT_EQ(cl(u"SAI_Propre").GetPosition().y, Y);
        // Back to the common height after each move, so that both begin from the arrangement that
        // could be mistaken for a row.
        clMenu.Deplace({10, Y});
        ASSERT_TRUE(bMetAJour());
    }
}

TEST_F(CFenetresSuivies, WhatALooperHoldsStaysInTheNarrowerRowsThatTheyGaveIt)
{
    constexpr const char16_t *ZONE = u"ZR_M", *DEDANS = u"ZR_M.SAI_Z";
    // The field is 300 wide in a looper of 420. With the three columns set below, a row has about
    // 140, so the field can't keep the width the template gives it.
    clAjoute(clAjoute(clRacine(), TYPE_ZONEREPETEE, ZONE, {24, 160}, {420, 200}), SAISIE, u"SAI_Z", {30, 164},
             {300, 24});
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(ZONE)));
    Change(cl(ZONE), PROP_ATTNBCOLONNE, CAny(3));
    // The place after the change of columns is what the forced update must leave, though the
    // template still has its own.
    const RECT rc = cl(DEDANS).GetRect();
    ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
    EXPECT_EQ(cl(DEDANS).GetRect(), rc);
}

TEST_F(CFenetresSuivies, BarsOfTheirOwnKeepTheirRoom)
{
    OteLesSiens();
    clAjoute(clRacine(), BOUTON, u"BTN_Pied", {10, clRacine().GetRectLocal().bottom - 30});
    // The helper contains assertions, which leave only the helper itself. The wrapper makes the
    // test stop as well.
    ASSERT_NO_FATAL_FAILURE(CreeEtroit(200));
    // The size without a bar, which must come back once each bar is deleted.
    const SIZE tailleSans = cl(u"BTN_M").pGetFenetre()->GetTaille();
    // Two types of bar, and the second type once more with a property changed. All get the same
    // name, so the loop can treat them alike.
    for (const char* pszBarre :
         {"AjouteChamp(87, Rect(0,0,300,100), \"Barre\")", "AjouteChamp(22, Rect(0,0,200,40), \"Barre\")",
          "AjouteChamp(22, Rect(0,0,200,40), \"Barre\")\nPropriete(10133, 1, \"Barre\")"})
    {
        SCOPED_TRACE(pszBarre);
        ASSERT_EQ(sLance(pszBarre), "");
        // Window, bar and buttons are compared in the wide layout, and the buttons in the narrow
        // one as well, because a bar takes its room in both.
        const auto tabPlaces = [&] {
            return std::array{cl(u"BTN_M").pGetFenetre()->GetRect(),
                              cl(u"Barre").GetRect(),
                              cl(u"BTN_M").GetRect(),
                              cl(u"BTN_Pied").GetRect(),
                              rcEtroit(u"BTN_M"),
                              rcEtroit(u"BTN_Pied")};
        };
        const auto tabAvant = tabPlaces();
        // The bar must really have made the window higher, or the comparison below would prove
        // nothing.
        ASSERT_GT(tabAvant[0].nHauteur(), tailleSans.cy);
        // A harmless change of a label, so that the update has something to bring.
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(tabPlaces(), tabAvant);
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(u"Barre")));
        EXPECT_EQ(cl(u"BTN_M").pGetFenetre()->GetTaille(), tailleSans);
    }
}

TEST_F(CFenetresSuivies, PanesAndOptionsThatTheyDeletedStayAwayWhileTheyOverrideTheControl)
{
    clAjoute(clRacine(), ONGLET, u"ONG_M", {320, 50}, {300, 200});
    clAjoute(clRacine(), SELECTEUR, u"SEL_M", {320, 300}, {200, 60});
    ASSERT_TRUE(bMetAJour());
    // The labels in their order tell which parts are left, not merely how many.
    const auto tabLibelles = [&](const char16_t* psz) {
        std::vector<CXYString> tab;
        for (const CEBase* pcl : tabGetEnfants(cl(psz))) tab.push_back(pcl->sLitProp(PROP_LIBELLE));
        return tab;
    };
    // The keys are addresses and not texts. An entry is found through the very pointer it was
    // stored with, so the second loop goes through the map instead of naming the controls again.
    std::map<const char16_t*, std::vector<CXYString>> tabAvant;
    for (const char16_t* psz : {u"ONG_M", u"SEL_M"}) {
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(psz)));
        // The window drops the first part of each control that it overrides, so it has one less
        // than the template.
        SupprimePartie(*m_pclDoc, *cl(psz).pGetEnfantBase(0));
        tabAvant[psz] = tabLibelles(psz);
        ASSERT_EQ(tabAvant[psz].size() + 1, clDuModele(psz).nGetNbEnfants());
    }
    for (int n = 0; n < 2; ++n) { // also from its file
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(n));
        ASSERT_TRUE(bMetAJour());
        for (const auto& [psz, tab] : tabAvant) EXPECT_EQ(tabLibelles(psz), tab) << s8Bits(psz);
        ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
        m_pclDoc = pGetActif();
    }
    // Without the override the window has no say over the panes any more, and the deleted one has
    // to be there again after an update.
    ASSERT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, cl(u"ONG_M")));
    Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(2));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(u"ONG_M").nGetNbEnfants(), clDuModele(u"ONG_M").nGetNbEnfants());
}

TEST_F(CFenetresSuivies, OfTheTabsThatTheTemplateDropsOnlyThoseThatTheyUsedStay)
{
    clAjoute(clRacine(), ONGLET, u"ONG_M", {320, 50}, {300, 200});
    // Looked up on each use, because the tab is changed between the calls.
    const auto clOnglet = [this]() -> CEBase& { return clDuModele(u"ONG_M"); };
    while (clOnglet().nGetNbEnfants() < 4)
        ASSERT_TRUE((bFait<CFoncVoletBaseInsere>(*m_pclModele, static_cast<CEChampAvecVolet&>(clOnglet()), 1)));
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"ONG_M")));
    // Of the four panes the window puts a button into number 1 and renames number 2. Number 3
    // stays as the template gave it.
    clAjoute(*cl(u"ONG_M").pGetEnfantBase(1), BOUTON, u"BTN_Dedans", {400, 120});
    Change(*cl(u"ONG_M").pGetEnfantBase(2), PROP_LIBELLE, CAny(u"Le sien"));
    while (clOnglet().nGetNbEnfants() > 1)
        ASSERT_TRUE(bFait<CFoncVoletBaseSupprime>(*m_pclModele, *clOnglet().pGetEnfantBase(1)));
    ASSERT_TRUE(bMetAJour());
    // The template is left with one pane. Numbers 1 and 2 stay for what the window did in them and
    // number 3 goes, which makes three.
    ASSERT_EQ(cl(u"ONG_M").nGetNbEnfants(), 3);
    EXPECT_EQ(cl(u"ONG_M.BTN_Dedans").pGetParent(), cl(u"ONG_M").pGetEnfantBase(1));
    EXPECT_EQ(cl(u"ONG_M").pGetEnfantBase(2)->sLitProp(PROP_LIBELLE), u"Le sien");
}

TEST_F(CFenetresSuivies, WhatIsNoLongerOverriddenHasTheOptionsOfTheTemplateAlone)
{
    constexpr int SELECTEUR = 6;
    clAjoute(clRacine(), SELECTEUR, u"SEL_M", {320, 50}, {200, 60});
    ASSERT_TRUE(bMetAJour());
    auto& clSelecteur = *cl(u"SEL_M").pCastCEChampSelecteurInterrupteurBase();
    const RECT rc = clSelecteur.GetRect();
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clSelecteur));
    // The first list gives the former place of each option: 0 and 1 keep the two that are there,
    // and each -1 adds a new one. That makes four until the override is cancelled.
    ASSERT_TRUE(bFait<CFoncOptionSelInt>(*m_pclDoc, clSelecteur, std::vector{0, 1, -1, -1}, std::vector<int>()));
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clSelecteur)); });
    EXPECT_EQ(clSelecteur.nGetNbEnfants(), 2);
    // The control must also give back whatever height the two extra options took.
    EXPECT_EQ(clSelecteur.GetRect(), rc);
}

TEST_F(CFenetresSuivies, ColumnsOfATableThatIsNoLongerOverriddenFillIt)
{
    clAjoute(clRacine(), TABLE, u"TABLE_M", {20, 200}, {400, 150});
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclModele, clDuModele(u"TABLE_M"), 1));
    // The table follows the window's width, so its columns have to be stretched once the window is
    // 120 wider than the template.
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(clDuModele(u"TABLE_M"));
    ASSERT_TRUE(bMetAJour());
    const SIZE taille = clRacine().GetTaille();
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx + 120, taille.cy}, TAILLEFENETRE_ANCRE));
    CEBase& clTable = cl(u"TABLE_M");
    const auto tabLargeurs = [&] { return tabGetLargeursColonnes(*clTable.pCastCEChampTableBase()); };
    // These widths already include the 120, so cancelling must not simply return those of the
    // template.
    const std::vector<int> tab = tabLargeurs();
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clTable));
    // A third kind of change: the window's own column takes width from the others. It must go, and
    // the others must fill the table again.
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclDoc, clTable, 2));
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clTable)); });
    EXPECT_EQ(tabLargeurs(), tab);
}

TEST_F(CFenetresSuivies, WhatIsNoLongerOverriddenGivesBackTheRoomOfItsLetters)
{
    // The first field stands 8 above the second. The two buttons stand side by side, 40 above the
    // foot, at 200 and 300.
    static constexpr const char16_t* NOMS[] = {u"SAI_M", u"SAI_Dessous", u"BTN_Pied", u"BTN_ACote"};
    const int yPied = static_cast<int>(clRacine().GetRectLocal().bottom) - 40;
    clAjoute(clRacine(), SAISIE, NOMS[0], {300, 260}, {300, 24});
    clAjoute(clRacine(), SAISIE, NOMS[1], {300, 292}, {300, 24});
    for (const int n : {2, 3}) clAjoute(clRacine(), BOUTON, NOMS[n], {100 * n, yPied}, {80, 24});
    for (const int n : {2, 3}) stANCRAGE{ANCRAGE_BAS}.Ecrit(clDuModele(NOMS[n]));
    ASSERT_TRUE(bMetAJour());
    // Includes the window itself and the inner rectangle of the first field, so that neither a
    // window left too high nor a shifted input area goes unnoticed.
    const auto tabPlaces = [&] {
        std::vector<RECT> tab{clObjet().pGetFenetre()->GetRect(), cl(NOMS[0]).GetRectInterne()};
        for (const char16_t* psz : NOMS) tab.push_back(cl(psz).GetRect());
        return tab;
    };
    const std::vector<RECT> tabAvant = tabPlaces();
    // Once cancelled straight away and once after an update in between, which must not take the
    // enlarged places for the original ones.
    for (const bool bMisAJour : {false, true})
        for (const int n : {0, 2}) {
            ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(NOMS[n])));
            // Larger letters make the control need more room, so what stands near it is moved.
            ASSERT_TRUE(bFait<CModifAttStyle>(*m_pclDoc, cl(NOMS[n]),
                                              dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_TAILLEPOLICE), CAny(-28)));
            ASSERT_TRUE(!bMisAJour || bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
            // Even when just one of the two foot buttons has the larger letters, both must begin
            // at the same height.
            EXPECT_EQ(cl(NOMS[2]).GetPosition().y, cl(NOMS[3]).GetPosition().y);
            VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, cl(NOMS[n]))); });
            EXPECT_EQ(tabPlaces(), tabAvant) << n << bMisAJour;
        }
}

TEST_F(CFenetresSuivies, WhatIsNoLongerOverriddenHasItsPartsInTheOrderOfTheTemplate)
{
    constexpr std::pair<int, const char16_t*> CHAMPS[] = {
        {TABLE, u"TABLE_M"}, {ONGLET, u"ONG_M"}, {SELECTEUR, u"SEL_M"}};
    for (const auto& [nType, psz] : CHAMPS) clAjoute(clRacine(), nType, psz, {320, 50}, {300, 100});
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclModele, clDuModele(u"TABLE_M"), 1));
    ASSERT_TRUE(bMetAJour());
    for (const auto& [nType, psz] : CHAMPS) {
        CEBase& clChamp = cl(psz);
        // The addresses are kept, not copies. The comparison at the end therefore asks for the
        // same elements in the same order, so parts that were created anew would fail.
        const std::vector<CEBase*> tabParties = tabGetEnfants(clChamp);
        ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clChamp));
        // Each type has its own function to bring the first part behind the second. For the
        // options the list {1, 0} does it by naming the former places.
        if (nType == TABLE)
            bFait<CFoncColonneDeplace>(*m_pclDoc, *tabParties[0], true);
        else if (nType == ONGLET)
            bFait<CFoncVoletBaseDeplace>(*m_pclDoc, *tabParties[0], true);
        else
            bFait<CFoncOptionSelInt>(*m_pclDoc, *clChamp.pCastCEChampSelecteurInterrupteurBase(), std::vector{1, 0},
                                     std::vector<int>());
        // Makes sure that the order did change, since the results of the moves above aren't looked
        // at.
        ASSERT_EQ(clChamp.pGetEnfantBase(1), tabParties[0]) << nType;
        VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clChamp)); });
        EXPECT_EQ(tabGetEnfants(clChamp), tabParties) << nType;
    }
}

TEST_F(CFenetresSuivies, ControlsThatTheyPutIntoALayoutOfTheTemplateStayWhenThatIsGone)
{
    constexpr int DISPOSITION = 126;
    clAjoute(clRacine(), DISPOSITION, u"DISP_M", {24, 20}, {380, 260});
    ASSERT_TRUE(bMetAJour());
    // Added by script with the container's name, so that the field takes part in the arrangement
    // instead of just lying on it.
    ASSERT_EQ(sLance("AjouteChamp(2, Rect(60,160,260,184), \"SAI_Propre\", 0, \"DISP_M\")"),
              ""); // in a cell of its own
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"DISP_M")));
    ASSERT_TRUE(bMetAJour());
    // The field is searched by its plain name, because its former container can't be part of its
    // path any more.
    EXPECT_TRUE(clObjet().pChercheElementParNom(u"SAI_Propre"));
}

// With a new button of the template beside its others.
TEST_F(CFenetresSuivies, WhatTheyAnchorInTheirOwnWayIsWhereThatLedAfterChangesOfTheTemplate)
{
    constexpr const char16_t* LISTE = u"TABLE_M";
    OteLesSiens();
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clAjoute(clRacine(), TABLE, LISTE, {24, 160}, {400, 200}));
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(LISTE)));
    // In the template the list follows width and height, in the window the width alone.
    Change(cl(LISTE), PROP_AUTOEXTENSION, CAny(ANCRAGE_LARGEUR));
    const SIZE taille = clObjet().pGetFenetre()->GetTaille();
    // Of the 100 pixels in each direction the list takes just those in width: it then reaches from
    // 24 to 524 and stays 200 high.
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{taille.cx + 100, taille.cy + 100}, TAILLEFENETRE_ANCRE));
    // First at the place it has, then 10 lower. The label changes both times, so that there is
    // something to bring in the first round too.
    for (const LONG y : {160, 170}) {
        Place(clDuModele(LISTE), {24, y, 424, y + 200});
        Change(clDuModele(LISTE), PROP_LIBELLE, CAny(y));
        ASSERT_TRUE(bMetAJour());
        // The template says 424 for the right edge, and the window's own 100 must be added once
        // per update and not pile up.
        EXPECT_EQ(cl(LISTE).GetRect(), (RECT{24, y, 524, y + 200}));
    }
}

TEST_F(CFenetresSuivies, AWindowThatIsWideEnoughStaysAsItIsWhenItsTemplateBecomesAsWide)
{
    OteLesSiens();
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    // The window is widened by 160 on its own, and its table then uses that room up to 40 before
    // the edge.
    const SIZE taille{clFenetre.GetTaille().cx + 160, clFenetre.GetTaille().cy};
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, taille, TAILLEFENETRE_ANCRE));
    const RECT rc = clAjoute(clFenetre, TABLE, u"TABLE_Propre", {180, 60}, {taille.cx - 220, 200}).GetRect();
    // Now the template gets the same size. Adding its growth to the window would count the 160
    // twice and push the table wider.
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, taille, TAILLEFENETRE_ANCRE));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clFenetre.GetTaille(), taille);
    EXPECT_EQ(cl(u"TABLE_Propre").GetRect(), rc);
}

TEST_F(CFenetresSuivies, ButtonsStayBelowTheTableOfANewTabInANarrowLayout)
{
    constexpr LONG X = 24, Y = 160, ETROIT = 300;
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    OteLesSiens();
    ASSERT_TRUE(bFait<CFoncAjouteAgencementEd>(*m_pclDoc));
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(1);
    const SIZE taille = clFenetre.GetTaille();
    // The second layout is 300 wide and 150 higher than the first. It exists before the tab does,
    // so the update has to fit the tab into it.
    clFenetre.ModifieTaille({ETROIT, taille.cy + 150}, true);
    clFenetre.clGetAgencements().bSelectionneAgencementIndice(0);
    CEBase& clOnglet = clAjoute(clRacine(), ONGLET, u"ONG", {X, Y}, {taille.cx - 2 * X, 200});
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clOnglet);
    CEBase& clVolet = *clOnglet.pGetEnfantBase(0);
    // In the pane the table covers 200 to 310 and the button 320 to 344, and the tab ends at 360.
    // The table follows the height and the button the foot, so wrong heights would let them
    // overlap.
    stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(
        clAjoute(clVolet, TABLE, u"TABLE_O", {X + 12, Y + 40}, {taille.cx - 2 * X - 24, 110}));
    stANCRAGE{ANCRAGE_BAS}.Ecrit(clAjoute(clVolet, BOUTON, u"BTN_O", {X + 12, Y + 160}, {100, 24}));
    ASSERT_TRUE(bMetAJour());
    // The tab must keep its margin of 24 on the right, so it may reach 276 at most.
    EXPECT_LE(rcLa(u"ONG").right, ETROIT - X);
    EXPECT_GE(rcLa(u"ONG.BTN_O").top, rcLa(u"ONG.TABLE_O").bottom);
    EXPECT_LE(rcLa(u"ONG.BTN_O").bottom, rcLa(u"ONG").bottom);
}

TEST_F(CFenetresSuivies, StayAsTheyAreWhenOnlyTheColourBehindTheButtonsOfTheTemplateGoes)
{
    constexpr LONG PIED = 50;
    constexpr const char16_t *BANDE = u"FRM_Pied", *CHAMP = u"SAI_Propre";
    OteLesSiens();
    // The band fills the lowest 50 pixels over the full width, and the button lies on it 10 below
    // its edge.
    const LONG x = clRacine().GetRectLocal().right, y = clRacine().GetRectLocal().bottom - PIED;
    clAjoute(clRacine(), TYPE_FORME, BANDE, {0, y}, {x, PIED});
    clAjoute(clRacine(), BOUTON, u"BTN_Fermer", {x - 100, y + 10});
    ASSERT_TRUE(bMetAJour());
    CEFenetre& clFenetre = *clObjet().pGetFenetre();
    // The window becomes 100 higher than its template, so the band is lower there than in the
    // template.
    ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclDoc, SIZE{clFenetre.GetTaille().cx, clFenetre.GetTaille().cy + 100},
                                            TAILLEFENETRE_ANCRE));
    // The window's field stands 40 above the band, where a closing of the gap would catch it.
    clAjoute(clFenetre, SAISIE, CHAMP, {x - 300, cl(BANDE).GetPosition().y - 40}, {280, 24});
    const RECT rcChamp = cl(CHAMP).GetRect();
    const SIZE taille = clFenetre.GetTaille();
    // Just the band goes and the button stays. The strip is still in use, so neither may the
    // window shrink nor the field move down.
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(BANDE)));
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(cl(CHAMP).GetRect(), rcChamp);
    EXPECT_EQ(clFenetre.GetTaille(), taille);
}

TEST_F(CFenetresSuivies, InAFolderThatWasCopiedTheyOpenUnchanged)
{
    clObjet().bChangeRepertoireDependances(u"C:\\avant", true);
    // The image is given relative to the folder of the window, so it must not count as changed
    // just because that folder is another one.
    cl(u"BTN_Un").bEcritProp(PROP_IMAGE, u".\\fleche.png"); // which was copied, too
    CXError clErreur;
    ASSERT_TRUE(clObjet().bEcritFichier(u"C:\\projet\\FEN_B.kxw", nullptr, &clErreur));
    // Closing destroys the document, so m_pclDoc is no longer valid and none of the helpers that
    // use it may be called from here on.
    m_pclDoc->OnCloseDocument();
    CDocument* pclDoc = m_pclProgramme->OpenDocumentFile(u"C:\\projet\\FEN_B.kxw");
    ASSERT_TRUE(pclDoc);
    // Opening brings the window up to date if need be. Here nothing differs, so the user must not
    // be asked to save.
    EXPECT_FALSE(pclDoc->IsModified());
}

TEST_F(CFenetresSuivies, TheirListsGrowWithTheTemplateWhateverFollowsItOnItsBands)
{
    constexpr LONG EPAISSEUR = 60;
    constexpr SIZE PLUS{100, 80};
    constexpr const char16_t* LISTE = u"TABLE_Propre";
    for (const bool bTete : {true, false}) { // a head with a logo at its right, or a side panel with one at its foot
        SCOPED_TRACE(bTete);
        // The second round finds them gone already, so deleting them again would fail.
        if (bTete) OteLesSiens();
        const SIZE taille = clRacine().GetTaille(), client = clRacine().GetRectLocal().GetTaille();
        CEBase& clBande = clAjoute(clRacine(), TYPE_FORME, u"FRM_Bande", {},
                                   bTete ? SIZE{client.cx, EPAISSEUR} : SIZE{EPAISSEUR, client.cy});
        // The logo is 40 wide and stands 14 from the edge that it follows, the right one on a head
        // and the lower one on a side panel. So it moves when the template grows, though it lies
        // on a band.
        CEBase& clLogo = clAjoute(clRacine(), TYPE_IMAGE, u"IMG_Logo",
                                  bTete ? POINT{client.cx - 54, 10} : POINT{10, client.cy - 54}, {40, 40});
        stANCRAGE{bTete ? ANCRAGE_DROITE : ANCRAGE_BAS}.Ecrit(clLogo);
        ASSERT_TRUE(bMetAJour());
        CEBase& clListe =
            clAjoute(*clObjet().pGetFenetre(), TABLE, LISTE, {200, 160}, {client.cx - 216, client.cy - 176});
        stANCRAGE{ANCRAGE_LARGEURETHAUTEUR}.Ecrit(clListe);
        const RECT rc = clListe.GetRect();
        ASSERT_TRUE(bFait<CChangeTailleFenetre>(*m_pclModele, SIZE{taille.cx + PLUS.cx, taille.cy + PLUS.cy},
                                                TAILLEFENETRE_ANCRE));
        ASSERT_TRUE(bMetAJour());
        // The upper left corner stays and the other moves by the whole growth of 100 and 80. The
        // logo that moved along must not be taken for something that needs the list's room.
        EXPECT_EQ(cl(LISTE).GetRect(), (RECT{rc.left, rc.top, rc.right + PLUS.cx, rc.bottom + PLUS.cy}));
        ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, cl(LISTE)));
        // Everything of this round goes from both sides, while the template keeps its new size.
        // That is why the sizes are read again at the start of the next one.
        for (CEBase* pcl : {&clBande, &clLogo}) ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, *pcl));
    }
}

TEST_F(CFenetresSuivies, WearTheirOwnTemplateOrElseThatOfTheirModel)
{
    constexpr DWORD TOUT = APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE;
    // Runs directly on the given document, so the same lambda dresses the template or the window.
    const auto Habille = [&](CDocFenetre& clDoc, const char16_t* psz, DWORD dwDecor = 0) {
        EXPECT_EQ(clDoc.bExecuteFoncUtil(pCreeFoncGabarit(*clDoc.pGetObjetFenetre(), {psz}, TOUT | dwDecor), nullptr),
                  eEXECUTION::FAIT);
    };
    // The window, its background and three controls, one of them inside a container, must all
    // follow the named style sheet.
    const auto VerifieTout = [&](const char16_t* psz) {
        const auto clFeuille = pGetGabaritManager()->pChercheElementParNom({psz});
        const CEFenetre& clFenetre = *clObjet().pGetFenetre();
        EXPECT_EQ(clFenetre.qwGetIdentifiantGabarit(), clFeuille->qwGetIdentifiant());
        const auto tabProprietes = CGabaritFile::tabGetProprietes();
        // The sheet is asked by place and not by identifier, so the place of the background colour
        // in its list of properties is looked up first.
        const auto nFond = std::ranges::find(tabProprietes, PROP_COULEURFOND) - tabProprietes.begin();
        EXPECT_EQ(clFenetre.nLitProp(PROP_COULEURFOND), clFeuille->GetPropriete(static_cast<int>(nFond)).nVersEntier());
        for (const char16_t* pszChamp : {u"BTN_M", u"SC_M.BTN_MDedans", u"BTN_Neuf"})
            EXPECT_EQ(cl(pszChamp).clGetSurchargesStyle().GetGabarit().qwStyle, clFeuille->qwGetIdentifiant())
                << s8Bits(pszChamp);
    };
    clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {60, 5});
    Habille(*m_pclModele, u"250 Terre");
    ASSERT_TRUE(bMetAJour());
    VerifieTout(u"250 Terre");
    const CEBase& clPropre = *m_pclDoc->bCreeChamp(nullptr, {.nType = BOUTON, .taille = {80, 24}}, {60, 200});
    // The window's own button was created while the sheet of the template applied, and has to
    // change along with it.
    for (const char16_t* psz : {u"250 Azur", u"250 Terre"}) {
        Habille(*m_pclModele, psz);
        ASSERT_TRUE(bMetAJour());
        EXPECT_EQ(clPropre.clGetSurchargesStyle().GetGabarit().qwStyle,
                  clObjet().pGetFenetre()->qwGetIdentifiantGabarit())
            << "the window's own";
    }
    // The button is taken out of the template so that it comes in anew below. By then the window
    // has chosen a sheet of its own, and the newcomer must wear that one and not the template's.
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_Neuf")));
    ASSERT_TRUE(bMetAJour());
    VerifieUnPas([&] { Habille(*m_pclDoc, u"250 Azur"); });
    clAjoute(clRacine(), BOUTON, u"BTN_Neuf", {60, 5});
    ASSERT_TRUE(bMetAJour());
    VerifieTout(u"250 Azur");
    for (const char16_t* psz : {u"250 Azur", u"250 Terre"}) { // with its band, which lies elsewhere in the other one
        Habille(*m_pclModele, psz, APPLIQUE_DECOR | APPLIQUE_RETIREDECOR);
        ASSERT_TRUE(bMetAJour());
        // Changing the sheet has to take the former band away, so there is one each time and not a
        // second beside it.
        int nBandes = 0;
        for (int i = 0; const CEBase* pcl = clObjet().pGetElement(i); ++i)
            if (bApporteParGabarit(*pcl)) {
                ++nBandes;
                // Wider than high in both cases, so the band also got the shape that belongs to
                // the window and not a leftover one.
                EXPECT_GT(pcl->GetTaille().cx, pcl->GetTaille().cy) << s8Bits(psz);
            }
        EXPECT_EQ(nBandes, 1) << s8Bits(psz);
    }
}

// Looks that were edited in the window follow no style, whatever the template of the model gives its control since.
TEST_F(CFenetresSuivies, KeepTheLooksThatTheyChose)
{
    // A reference to a style other than zero means that the control still follows one.
    const auto bSuitUnStyle = [](const CEBase& cl) { return cl.clGetSurchargesStyle().GetGabarit().dwA != 0; };
    CSimpleBuffer clLooks;
    // The looks of the button are taken as they are and given back as the window's own, which cuts
    // the tie to the style without changing what is seen.
    ASSERT_TRUE(cl(u"BTN_M").bAppliqueDonneesChamp(nullptr, true, &clLooks));
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"BTN_M")));
    ASSERT_TRUE(bFait<CModifStyleChamp>(*m_pclDoc, cl(u"BTN_M"), clLooks, true));
    ASSERT_EQ(m_pclModele->bExecuteFoncUtil(pCreeFoncGabarit(*m_pclModele->pGetObjetFenetre(), {u"250 Azur"},
                                                             APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS),
                                            nullptr),
              eEXECUTION::FAIT);
    ASSERT_TRUE(bMetAJour());
    // The button in the container was not overridden and shows that the new style did arrive.
    // Without this check the next one could pass for the wrong reason.
    EXPECT_TRUE(bSuitUnStyle(cl(u"SC_M.BTN_MDedans")));
    EXPECT_FALSE(bSuitUnStyle(cl(u"BTN_M")));
}

// Other components ask for it through the editor, whether the window is open or not.
TEST_F(CFenetresSuivies, AreBroughtUpToDateForOthers)
{
    IEditeurFenetre& clEditeur = *pGetEditeurParType(FENETRE_NORMALE);
    const auto ChangeModele = [&](const char16_t* psz) {
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(psz));
        ASSERT_TRUE(m_pclModele->DoFileSave());
    };
    ChangeModele(u"Neuf");
    // With the window open, the change must show in the document's own object at once.
    EXPECT_TRUE(clEditeur.nReactualiseDepuisModeles(clObjet(), nullptr));
    EXPECT_EQ(clObjet().pChercheElementParNom(u"BTN_M")->sLitProp(PROP_LIBELLE), u"Neuf");
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    // The window is closed. With null here clDocDe passes over it, and Change in the lambda still
    // finds the template.
    m_pclDoc = nullptr;
    ChangeModele(u"Encore");
    // Opened as an object alone, without a document or a view.
    const CTReference<CObjetFenetre> clFermee = clEditeur.pOuvreObjet(u"FEN_A", {});
    ASSERT_TRUE(clFermee);
    EXPECT_TRUE(clEditeur.ReactualiseFenetreDepuisModeles(*clFermee));
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
    m_pclDoc = pGetActif();
    EXPECT_EQ(clObjet().pChercheElementParNom(u"BTN_M")->sLitProp(PROP_LIBELLE), u"Encore");
}

// Instances share the context menus of their template, also once the window was stored and read, or brought back.
TEST_F(CModeles, InstancesKeepTheMenusOfTheirTemplate)
{
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjoutMenuContextuel>(*m_pclModele, u"MENU_M"));
    ASSERT_TRUE(m_pclDoc->DoSave(u"C:\\projet\\FEN_A.kxw"));
    ASSERT_TRUE(bMetAJour());
    // A second instance of the same template, which must not bring the menu a second time.
    clAjouteInstance("CMOD_B");
    const CEFenetre* pclFenetre = clObjet().pGetFenetre();
    ASSERT_EQ(pclFenetre->nGetNbMenusContextuels(), 1);
    for (const DWORD nForme : {1u, 2u}) {
        Rouvre(nForme);
        // The link to the template has to survive each of the two file forms, since without it the
        // updates below would have nothing to follow.
        ASSERT_TRUE(clObjet().pGetFenetre()->pGetElementListe(0)->pGetTemplate()) << nForme;
        const CEtat tabAvant = tabEtat();
        // The text contains the form, so the label is new in each round and the update has work to
        // do.
        Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(sChaineFormatee(u"Forme %u", nForme).sGetChaine()));
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant);
        // Updated again after the undo. The menu that came back with the undo must be recognised
        // as that of the template and not be added once more.
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet())))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        EXPECT_EQ(clObjet().pGetFenetre()->nGetNbMenusContextuels(), 1);
        EXPECT_EQ(cl(u"CMOD_B.BTN_Un").sLitProp(PROP_LIBELLE), clDuModele(u"BTN_Un").sLitProp(PROP_LIBELLE));
    }
}

TEST_F(CFenetresMobilesSuivies, HaveTheActionBarThatTheirTemplateHas)
{
    // Four rounds switch the bar on, off, on and off again, so that both directions are also tried
    // on a window that has been through them.
    for (int i = 0; i < 4; ++i) {
        SCOPED_TRACE(i);
        const bool bAvant = clRacine().bAvecActionBar();
        ASSERT_EQ(clObjet().pGetFenetre()->bAvecActionBar(), bAvant);
        Change(clRacine(), PROP_ATTBARREDETITRE, CAny(1));
        // The title bar is switched on first in every round, so the action bar is the only one of
        // the two that changes back and forth.
        Change(clRacine(), PROP_ATTACTIONBAR, CAny(!bAvant));
        ASSERT_EQ(clRacine().bAvecActionBar(), !bAvant);
        Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        const CEtat tabApres = tabEtat();
        EXPECT_EQ(clObjet().pGetFenetre()->bAvecActionBar(), !bAvant);
        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant) << "undone";
        m_pclDoc->Refait(1);
        EXPECT_TRUE(tabEtat() == tabApres) << "redone";
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE))
            << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
        EXPECT_TRUE(tabEtat() == tabApres) << "the second time changes nothing";
    }
}

TEST_F(CFenetresMobilesSuivies, FillTheirScreenWithTheActionBarOfTheirTemplate)
{
    CEFenetre& clPage = *clObjet().pGetFenetre();
    CAgencementEdManager& clManager = clPage.clGetAgencements();
    // What the page lacks to fill the screen in the current layout. It is 0 when it fills it, and
    // below 0 when it is too high.
    const auto nManque = [&] {
        return nGetHauteurPleine(clPage, clManager.pGetCourant()) - clPage.GetRectLocal().nHauteur();
    };
    // The page is made to fill its screen first, so that a difference at the end comes from the
    // bar alone.
    Change(clPage, PROP_HAUTEURINITIALE, CAny(static_cast<int>(clPage.GetTaille().cy + nManque())));
    for (const int nOrientation : {ORIENTATION_PORTRAIT, ORIENTATION_PAYSAGE})
        ASSERT_NE(m_pclDoc->CreeAgencementPourFormat(clObjet().pGetPlateforme(), nOrientation), 0u);
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR}) Change(clRacine(), nId, CAny(1));
    // The bar takes room from the page, so the update has to correct the height in every layout
    // and not just in the one that is shown.
    ASSERT_TRUE(bMetAJour());
    EXPECT_TRUE(clPage.bAvecActionBar());
    for (const auto& cl : clManager.tabGetAgencements()) {
        // The layout is really selected here, because nManque reads the current one.
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        EXPECT_EQ(nManque(), 0);
    }
}

TEST_F(CFenetresMobilesSuivies, HaveTheActionBarAsItIsThere)
{
    const auto clBarre = [&](CDocFenetre* pclDoc) -> CEActionBar& {
        return *pclDoc->pGetElementRacine()->pGetActionBar();
    };
    // Puts the background colour, the two button labels and the texts of the views into one line,
    // where a missing label shows as a double space.
    const auto sBarre = [&] { // with its views in both languages
        const CEActionBar& cl = clBarre(m_pclDoc);
        std::string s = std::to_string(cl.nLitProp(PROP_COULEURFOND));
        const auto Ajoute = [&](const CXYString& sTexte) { s += " " + s8Bits(sTexte.sGetChaine()); };
        Ajoute(cl.sLitProp(PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE));
        Ajoute(cl.sLitProp(PROP_ATTLIBELLE_BTNACTIONBAR_DROITE));
        for (int i = 0; const CEBase* pcl = cl.pGetBouton(i); ++i)
            for (int n = 0; n < pcl->nGetNbAgencements(); ++n) {
                CAny clTexte;
                pcl->LitPropAgencement(PROP_LIBELLE, pcl->nGetNumeroAgencement(n), clTexte);
                Ajoute(clTexte.sVersTexte());
            }
        return s;
    };
    for (CDocFenetre* pclDoc : {m_pclModele, m_pclDoc})
        for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
            ASSERT_TRUE(bFait<CModifPropFenetre>(*pclDoc, nId, CAny(1), 0));
    // The window sets just the right label. The template sets this one too, and the left one and
    // the colour.
    Change(clBarre(m_pclDoc), PROP_ATTLIBELLE_BTNACTIONBAR_DROITE, CAny(u"Mien"));
    Change(clBarre(m_pclModele), PROP_ATTLIBELLE_BTNACTIONBAR_DROITE, CAny(u"Plus"));
    Change(clBarre(m_pclModele), PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE, CAny(u"Retour"));
    Change(clBarre(m_pclModele), PROP_COULEURFOND, CAny(77));
    VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
    // The colour 77 and "Retour" come from the template. "Plus" has to yield to the window's
    // "Mien".
    EXPECT_EQ(sBarre(), "77 Retour Mien");

    ASSERT_TRUE(bFait<CFoncBoutonActionBar>(*m_pclModele, clBarre(m_pclModele), CListeParties{u"", u""}));
    for (const int nForme : {1, 2}) {
        Rouvre(nForme);
        Change(clBarre(m_pclModele), PROP_COULEURFOND, CAny(nForme));
        // The left label is emptied in the template, which has to arrive as well. It leaves the
        // double space before "Mien" in the expected text.
        Change(clBarre(m_pclModele), PROP_ATTLIBELLE_BTNACTIONBAR_GAUCHE, CAny());
        for (const int i : {0, 1}) {
            CEBase& clVue = *clBarre(m_pclModele).pGetBouton(i);
            // The first language gets 10 and 11 in the first round and 20 and 21 in the second.
            // The other language keeps "View", written into the second layout of the view.
            Change(clVue, PROP_LIBELLE, CAny(10 * nForme + i));
            clVue.bEcritPropAgencement(PROP_LIBELLE, {clVue.nGetNumeroAgencement(1), CAny(u"View")});
        }
        VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
        // In the second round the second view reads "Vue" and not 21, because the window renamed
        // it at the end of the first. Its text in the other language is still the template's.
        EXPECT_EQ(sBarre(), nForme == 1 ? "1  Mien 10 View 11 View" : "2  Mien 20 View Vue View");
        Change(*clBarre(m_pclDoc).pGetBouton(1), PROP_LIBELLE, CAny(u"Vue"));
    }
}

TEST_F(CFenetresMobilesSuivies, HaveTheOptionsOfTheActionBarAmongTheirOwn)
{
    // Lists the labels of the options in order, with a star behind those that have no template and
    // so are the window's own.
    const auto sOptions = [&] {
        const CEBase* pclMenu = m_pclDoc->pGetElementRacine()->pGetElementMenuPrincipal();
        std::string s;
        for (int i = 0; pclMenu && i < pclMenu->nGetNbEnfants(); ++i) {
            const CEBase& cl = *pclMenu->pGetEnfantBase(i);
            s += s8Bits(cl.sLitProp(PROP_LIBELLE).sGetChaine()) + (cl.pGetTemplate() ? "" : "*") + " ";
        }
        return s;
    };
    const auto clOption = [](CDocFenetre* pclDoc, int n) -> CEBase& {
        return *pclDoc->pGetElementRacine()->pGetElementMenu()->pGetOption(n);
    };
    const auto Ajoute = [&](CDocFenetre* pclDoc, int nPlace, const char16_t* psz) {
        CEOptionMenu& clMenu = clExigeMenuPrincipal(*pclDoc);
        ASSERT_TRUE(bFait<CFoncAjoutOptionMenu>(*pclDoc, &clMenu, nPlace, psz));
    };
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
        ASSERT_TRUE(bFait<CModifPropFenetre>(*m_pclModele, nId, CAny(1), 0));
    Ajoute(m_pclModele, 0, u"Bagues");
    Ajoute(m_pclModele, 1, u"Partager");
    FixeCode(clOption(m_pclModele, 0), u"Info(1)");
    VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
    EXPECT_EQ(sOptions(), "Bagues Partager ");
    EXPECT_EQ(sCode(clOption(m_pclDoc, 0)), sCode(clOption(m_pclModele, 0)));

    // The window puts its option between the two of the template. "Partager" moves to place 2,
    // where it is overridden and renamed.
    Ajoute(m_pclDoc, 1, u"Aide");
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, clOption(m_pclDoc, 2)));
    Change(clOption(m_pclDoc, 2), PROP_LIBELLE, CAny(u"Envoyer"));
    for (const int nForme : {1, 2}) {
        Rouvre(nForme);
        Change(clOption(m_pclModele, 0), PROP_LIBELLE, CAny(nForme));
        // The template now gets an option of the same label as the window's own. Both have to
        // remain, and the check below asks that their names differ.
        if (nForme == 2) Ajoute(m_pclModele, 2, u"Aide");
        VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
        EXPECT_EQ(sOptions(), nForme == 1 ? "1 Aide* Envoyer " : "2 Aide* Envoyer Aide ");
    }
    EXPECT_NE(clOption(m_pclDoc, 1).sGetNom(), clOption(m_pclDoc, 3).sGetNom());
    // With true, what came from the template stays and becomes the window's own, so all four have
    // a star.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, *clObjet().pGetTemplate(0), true)); });
    EXPECT_EQ(sOptions(), "2* Aide* Envoyer* Aide* ");
    m_pclDoc->Annule(1);
    // With false it goes, including the renamed "Envoyer", which was an override and not an option
    // of the window's own.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, *clObjet().pGetTemplate(0), false)); });
    EXPECT_EQ(sOptions(), "Aide* ");
    ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"MDLF_M"), nullptr, MAJMODELE_PRINCIPAL));
    EXPECT_EQ(sOptions(), "Aide* ") << "a menu of its own";
    // The first round deletes the window's last own option, and an update then brings the three of
    // the template. The second deletes those, and as the window dropped them itself, they stay
    // away.
    for (const char* pszApres : {"2 Partager Aide ", ""}) { // what it drops doesn't come again
        CEOptionMenu* pclMenu = m_pclDoc->pGetElementRacine()->pGetElementMenu();
        while (pclMenu->nGetNbEnfants()) ASSERT_TRUE(bFait<CFoncSupprimeOptionMenu>(*m_pclDoc, pclMenu, 0));
        // Undone and redone, so that the menu is also correct when its last option went by a redo.
        m_pclDoc->Annule(1);
        m_pclDoc->Refait(1);
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_EQ(sOptions(), pszApres);
    }
}

TEST_F(CFenetresSuivies, KeepTheirMainMenuAndItsCode)
{
    ASSERT_TRUE(bFait<CFoncAjoutMenuPrincipal>(*m_pclDoc, u"Fichier"));
    // The code hangs on the option of the window's own menu. An update that rebuilt the menu could
    // keep the label and lose this.
    FixeCode(*m_pclDoc->pGetElementRacine()->pGetElementMenu()->pGetOption(0), u"Info(2)");
    Change(clDuModele(u"BTN_M"), PROP_LIBELLE, CAny(++m_nSerie));
    VerifieUnPas([&] { EXPECT_TRUE(bMetAJour()); });
    EXPECT_EQ(sCode(*m_pclDoc->pGetElementRacine()->pGetElementMenu()->pGetOption(0)), u"Info(2)");
}

// There the options lie below the window.
TEST_F(CFenetresIOSSuivies, KeepTheirControlsAboveTheBarThatTheirTemplateGets)
{
    for (const int nId : {PROP_ATTBARREDETITRE, PROP_ATTACTIONBAR})
        ASSERT_TRUE(bFait<CModifPropFenetre>(*m_pclModele, nId, CAny(1), 0));
    ASSERT_TRUE(bMetAJour());
    // The button hangs on to the foot, so it must move whenever the usable height changes.
    Place(cl(u"BTN_Un"), {100, 300, 180, 324});
    stANCRAGE{ANCRAGE_BAS}.Ecrit(cl(u"BTN_Un"));
    // The distance from the top of the button to the lower edge of the client area, which has to
    // be the same with and without the bar.
    const auto nReste = [&] {
        return m_pclDoc->pGetElementRacine()->GetRectLocal().bottom - cl(u"BTN_Un").GetRect().top;
    };
    const LONG nAvant = nReste(), nHauteur = m_pclDoc->pGetElementRacine()->GetRectLocal().bottom;
    // The option appears in the template first and is then undone there, so the window has to give
    // up the room for the bar and take it back.
    for (const bool bAvec : {true, false}) {
        if (bAvec)
            ASSERT_TRUE(bFait<CFoncAjoutMenuPrincipal>(*m_pclModele, u"Partager"));
        else
            m_pclModele->Annule(1);
        ASSERT_TRUE(bMetAJour());
        // The usable height must be smaller exactly while there is an option.
        EXPECT_EQ(m_pclDoc->pGetElementRacine()->GetRectLocal().bottom < nHauteur, bAvec);
        EXPECT_EQ(nReste(), nAvant);
    }
}

TEST_F(CFenetresSuivies, KeepTheirFrameWhenTheirTemplateGoes)
{
    // Marked as part of the frame, unlike BTN_M, so that the two are treated differently when the
    // template is removed.
    clAjoute(clRacine(), BOUTON, u"BTN_Cadre", {5, 5}).nFixeDrapeaux(5);
    ASSERT_TRUE(bMetAJour());
    ASSERT_TRUE(clObjet().pChercheElementParNom(u"BTN_Cadre"));
    // The window would lose its frame along with the template, so this button stays as its own
    // even though the flag false removes what the template gave.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, *clObjet().pGetTemplate(0), false)); });
    EXPECT_TRUE(clObjet().pChercheElementParNom(u"BTN_Cadre"));
    EXPECT_FALSE(clObjet().pChercheElementParNom(u"BTN_M"));
}

// As when the looks of the whole project change.
TEST_F(CFenetresSuivies, TakeTheFrameThatBothHaveGot)
{
    // Both documents get a frame button of the same name, independently of each other, before they
    // are brought together.
    for (CEBase* pcl : {&clRacine(), clObjet().pGetFenetre()})
        clAjoute(*pcl, BOUTON, u"BTN_Bande", {0, 0}).nFixeDrapeaux(5);
    ASSERT_TRUE(bMetAJour()) << s8Bits(m_pclDoc->clGetErreur().sGetMessage());
    // The two must become one. A layer on the button shows that it is now linked to the template
    // and no longer just the window's own.
    EXPECT_TRUE(cl(u"BTN_Bande").bACalque()) << "that of the template";
}
