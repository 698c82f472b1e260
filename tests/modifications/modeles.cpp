// Control templates: made of controls, placed, changed, and followed.

#include "base/buffers/buffer_variants.h"
#include "base/host/host_services.h"
#include "base/ui/command_state_probe.h"
#include "conversion/controls/type_change.h"
#include "editing/transfer/data_sources.h"
#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/looks/style_values.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_cancel.h"
#include "features/templates/template_removal_feature.h"
#include "features/templates/template_update_feature.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/adding_control.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/menus/context_menus.h"
#include "modifications/parts/ribbon_groups.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/window_property_change.h"
#include "modifications/tables/columns.h"
#include "module/services/static_registrations.h"
#include "platform/host/application/main_window.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/host/tools/code_change.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "tests/modifications/modeles_essai.h"
#include "view/commands/window_document_models.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

// Rectangles of an instance's controls count from the window's corner, also inside nested
// containers, while those in the template count from the template's own. BTN_Deux stands at (100,
// 140) in the window and the instance at (100, 100), so the template has it at (0, 40), with the
// same size of 80 by 24.
TEST_F(CModeles, ControlsMoveIntoANewTemplateThatAnInstanceShows)
{
    VerifieUnPas([&] { CreeModele(); });
    EXPECT_EQ(clProjet().nGetTypeElement(m_sModele), FENETRE_MODELECHAMPS);
    // The controls that moved are now below the instance, so it is all that the window itself
    // still holds.
    EXPECT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 1);
    EXPECT_EQ(cl(u"CMOD_A").GetRect(), (RECT{100, 100, 400, 200}));
    EXPECT_EQ(cl(u"CMOD_A.BTN_Deux").GetRect(), (RECT{100, 140, 180, 164}));
    EXPECT_EQ(cl(u"CMOD_A.SC_Boite.BTN_Dedans").GetRect(), (RECT{210, 110, 290, 134}));
    EXPECT_EQ(clDuModele(u"BTN_Deux").GetRect(), (RECT{0, 40, 80, 64}));
    EXPECT_EQ(sCode(cl(u"CMOD_A.BTN_Un")), u"Info(1)");
    EXPECT_TRUE(cl(u"CMOD_A.BTN_Un").bTesteEtat(ETAT_FIXE_PAR_MODELE)) << "frozen until it is overridden";
}

// The instances add up on the way: one from CreeModele, CMOD_B, one replayed from its recorded
// parameters, then two that are dropped. Later steps count on that order, since templates are
// reached by index.
TEST_F(CModeles, AnInstanceIsAddedRecordedDroppedPastedAndDeleted)
{
    CreeModele();
    ASSERT_TRUE(bFait<CFoncAjoutMenuContextuel>(*m_pclModele, CXYString(u"MENU_M")));
    ASSERT_TRUE(m_pclModele->DoFileSave());
    VerifieUnPas([&] { clAjouteInstance("CMOD_B"); });
    // CMOD_B starts at (20, 240) and BTN_Deux is at (0, 40) in the template, which gives (20, 280)
    // here.
    EXPECT_EQ(cl(u"CMOD_B.BTN_Deux").GetRect(), (RECT{20, 280, 100, 304}));
    EXPECT_EQ(cl(u"MENU_M").pGetTemplate(), pGetTemplatePorte(cl(u"CMOD_B")));

    // The command's own parameters, as it would record them, are fed to the script function. What
    // is written and what is read therefore have to agree on one format.
    CXYString sParametres;
    CAjouteChamp({.nType = INSTANCE, .nGenre = GENRE_INSTANCEMODELE, .clDonnee = 1}, nullptr, {})
        .bGetParametres(sParametres);
    VerifieUnPas([&] { EXPECT_EQ(sLance("AjouteChamp(" + s8Bits(sParametres.sGetChaine()) + ")"), ""); });

    VerifieUnPas([&] {
        // The block is a DWORD count followed by records of fixed size: 4 + 2 * 1552 = 3108 bytes,
        // the second record beginning at 1556. Each one starts with its type, and the UTF-16 name
        // comes right after. Only the name's characters are copied, so the zeros that end it come
        // from GMEM_ZEROINIT.
        constexpr DWORD NB = 2, TYPE = FENETRE_MODELECHAMPS, TAILLE_OBJET = 1552;
        HGLOBAL hBloc = GlobalAlloc(GMEM_ZEROINIT, sizeof NB + NB * TAILLE_OBJET);
        auto* pBloc = static_cast<BYTE*>(GlobalLock(hBloc));
        std::memcpy(pBloc, &NB, sizeof NB);
        for (DWORD n = 0; n < NB; ++n) {
            BYTE* pObjet = pBloc + sizeof NB + n * TAILLE_OBJET;
            std::memcpy(pObjet, &TYPE, sizeof TYPE);
            std::memcpy(pObjet + sizeof TYPE, m_sModele.sGetChaine(), m_sModele.nGetLongueur() * sizeof(char16_t));
        }
        GlobalUnlock(hBloc);
        const CSourcePtr<COleDataSource> pclSource(new COleDataSource);
        // From here on the data source owns the block and frees it with its cached formats, so the
        // test must not free it as well.
        pclSource->CacheGlobalData(g_cfGroupExp, hBloc);
        COleDataObject clDonnees;
        clDonnees.Attach(pclSource.get());
        EXPECT_TRUE(
            bFait<CFoncColleDataObjetCreation>(*m_pclDoc, nullptr, clDonnees, nullptr, g_cfGroupExp, POINT{300, 300}));
    });
    // 1 + 1 + 1 + 2. The two that were dropped came last, so they are at the indexes 3 and 4 that
    // are compared next.
    ASSERT_EQ(clObjet().nGetNbTemplates(), 5);
    const auto Place = [&](int n) { return clObjet().pGetTemplate(n)->pGetRacine()->GetRect(); };
    EXPECT_GE(Place(4).top, Place(3).bottom) << "of two that are dropped at once, the second stands below";

    // A copy follows the template by itself, also from inside a container.
    CEBase& clOnglet = clAjoute(*clObjet().pGetFenetre(), ONGLET, u"ONG_A", {0, 0}, {500, 400});
    // CMOD_A moves into the first pane of the tab control. Copying ONG_A thus copies an instance
    // that isn't itself selected, the second case of the loop.
    ASSERT_TRUE(bFait<CFoncAssoParent>(*m_pclDoc, cl(u"CMOD_A"), clOnglet.pGetEnfantBase(0)));
    for (const std::string sNom : {"CMOD_B", "ONG_A"}) {
        ASSERT_EQ(sLance("Selection(\"" + sNom + "\")\nCopieDansPressePapier()"), "");
        SelectionneElements(m_pclProgramme->pGetVueActive(), {});
        const int nAvant = clObjet().nGetNbTemplates();
        VerifieUnPas([&] { EXPECT_EQ(sLance("CollePressePapier()"), ""); });
        // In both cases the paste has to make exactly one more instance, found at the former
        // count. Its four children are the two buttons, the box and the button in the box: nested
        // controls count too.
        ASSERT_EQ(clObjet().nGetNbTemplates(), nAvant + 1) << sNom;
        EXPECT_EQ(clObjet().pGetTemplate(nAvant)->nGetNbEnfants(), 4);
    }

    // The menu passes to another instance, and goes with the last.
    VerifieUnPas([&] { bFait<CSuppChamp>(*m_pclDoc, cl(u"CMOD_B")); });
    EXPECT_EQ(cl(u"MENU_M").pGetTemplate(), clObjet().pGetTemplate(0));
    // The roots are gathered before anything is deleted, as deleting shortens the very list that
    // is walked here. They then go in one command, the instance inside ONG_A among them, and the
    // menu is left without anyone to belong to.
    CListeElementsBase tabInstances;
    for (const auto& clTemplate : tabGetTemplates(clObjet())) tabInstances.push_back(clTemplate->pGetRacine());
    VerifieUnPas([&] { bFait<CSuppChamp>(*m_pclDoc, tabInstances); });
    EXPECT_FALSE(pcl(u"MENU_M"));
}

// Two kinds of refusal: a name that is no template of controls, be it unknown or the window's own,
// fails without a message being answered here. A template that would hold itself is refused with a
// message, whether it is added directly or comes by the clipboard.
TEST_F(CModeles, ATemplateThatIsMissingOrHoldsItselfLeavesNothing)
{
    CreeModele();
    const CEtat tabAvant = tabEtat();
    const auto bAjoute = [](CDocFenetre& clDoc, const CXYString& sModele) {
        return clDoc.bCreeChamp(nullptr, {.nType = INSTANCE, .nGenre = GENRE_INSTANCEMODELE, .clDonnee = sModele}, {});
    };
    EXPECT_FALSE(bAjoute(*m_pclDoc, u"CMOD_Absent"));
    EXPECT_FALSE(bAjoute(*m_pclDoc, u"FEN_A"));
    // Compared after both attempts, so neither may leave a trace, such as an instance without
    // controls.
    EXPECT_TRUE(tabEtat() == tabAvant);
    // The answer is given beforehand, because the message appears while the call below is still
    // running. Each refusal uses one up, hence the second one further down.
    bureau::RepondMessage(IDOK, u"Vous ne pouvez pas");
    EXPECT_FALSE(bAjoute(*m_pclModele, m_sModele));
    // The same loop by another way: an instance copied in the window is pasted into the template
    // that it shows.
    ASSERT_EQ(sLance("Selection(\"CMOD_A\")\nCopieDansPressePapier()"), "");
    COleDataObject clCopie;
    ASSERT_TRUE(clCopie.AttachClipboard());
    bureau::RepondMessage(IDOK, u"Vous ne pouvez pas");
    EXPECT_FALSE(bFait<CFoncColleDataObjetCreation>(*m_pclModele, nullptr, clCopie, nullptr, g_cfKXGroup, POINT{}));
}

// CMOD_A gets overrides and a control of its own, while CMOD_B is left as it came. Each change of
// the template can then be looked at twice: where it must arrive, and where the window's own work
// must win.
TEST_F(CModeles, AnUpdateBringsWhatChangedAndKeepsWhatTheWindowDid)
{
    CreeModele();
    clAjouteInstance("CMOD_B");
    for (const char16_t* pszNom : {u"CMOD_A.BTN_Un", u"CMOD_A.BTN_Deux"}) cl(pszNom).pGetHeritage(true);
    Change(cl(u"CMOD_A.BTN_Un"), PROP_LIBELLE, CAny(u"A moi"));
    // It goes 5 to the right and keeps its top, width and height. Only the left differs from the
    // template, which matters for the rectangle that is expected after the update.
    Place(cl(u"CMOD_A.BTN_Un"), {105, 100, 185, 124});
    FixeCode(cl(u"CMOD_A.BTN_Un"), u"Info(2)");
    // The template knows nothing of this control: it belongs to the instance alone, though it
    // stands in a box that comes from the template.
    FixeCode(clAjoute(cl(u"CMOD_A.SC_Boite"), BOUTON, u"BTN_Propre", {220, 150}), u"Info(3)");
    // Kept to show that the update changes the existing control instead of making another in its
    // place.
    const std::uint64_t qwIdentifiant = cl(u"CMOD_B.BTN_Un").nGetIdentifiantObjet();

    // Overrides and links to the template have to survive being stored, in both forms. Elements
    // are looked up by name again afterwards, since those from before the reopening may not be
    // used any more.
    for (const DWORD nForme : {1u, 2u}) {
        Rouvre(nForme);
        ASSERT_EQ(clObjet().nGetNbTemplates(), 2);
        EXPECT_EQ(pGetTemplatePorte(cl(u"CMOD_B"))->tabGetEntrees().size(), 4u);
    }

    // One change of each kind follows: caption, place, a container that moves by 10, the size of
    // the whole, a new name, code, a control less and a control more.
    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Neuf"));
    Place(clDuModele(u"BTN_Un"), {10, 2, 100, 26});
    Place(clDuModele(u"SC_Boite"), {110, 0, 310, 100});
    Place(clSupport(), {0, 0, 320, 130});
    // With a new name, the control can't be matched by its name. The update has to bring
    // BTN_Renomme and leave no BTN_Dedans behind.
    Change(clDuModele(u"BTN_Dedans"), PROP_NOM, CAny(u"BTN_Renomme"));
    FixeCode(clDuModele(u"BTN_Un"), u"Info(4)");
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclModele, clDuModele(u"BTN_Deux")));
    clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {0, 100});
    const CEtat tabAvant = tabEtat();
    ASSERT_TRUE(bMetAJour());

    // It keeps its corner at (20, 240) and takes the template's new size of 320 by 130: 20 + 320 =
    // 340 and 240 + 130 = 370.
    EXPECT_EQ(cl(u"CMOD_B").GetRect(), (RECT{20, 240, 340, 370}));
    EXPECT_EQ(cl(u"CMOD_B.BTN_Un").sLitProp(PROP_LIBELLE), u"Neuf");
    // The template's (10, 2, 100, 26), moved by the instance's corner (20, 240).
    EXPECT_EQ(cl(u"CMOD_B.BTN_Un").GetRect(), (RECT{30, 242, 120, 266}));
    EXPECT_EQ(cl(u"CMOD_B.BTN_Un").nGetIdentifiantObjet(), qwIdentifiant);
    EXPECT_EQ(sCode(cl(u"CMOD_B.BTN_Un")), u"Info(4)");
    EXPECT_TRUE(pcl(u"CMOD_B.SAI_Neuf") && pcl(u"CMOD_B.SC_Boite.BTN_Renomme"));
    EXPECT_FALSE(pcl(u"CMOD_B.BTN_Deux") || pcl(u"CMOD_B.SC_Boite.BTN_Dedans"));

    EXPECT_EQ(cl(u"CMOD_A.BTN_Un").sLitProp(PROP_LIBELLE), u"A moi");
    // Left stays at 105, where the template alone would give 110. The others follow: top 100 + 2,
    // right 105 + 90, bottom 102 + 24.
    EXPECT_EQ(cl(u"CMOD_A.BTN_Un").GetRect(), (RECT{105, 102, 195, 126})) << "only its left is its own";
    EXPECT_EQ(sCode(cl(u"CMOD_A.BTN_Un")), u"Info(2)");
    // The template lost this button. CMOD_B lost it with the update, but here the override keeps
    // it, as a plain control that no longer stands for one of the template.
    EXPECT_FALSE(cl(u"CMOD_A.BTN_Deux").bACalque()) << "overridden, so it stays";
    // The box went from 100 to 110 in the template, and what the window had put into it goes
    // along: 220 becomes 230.
    EXPECT_EQ(cl(u"CMOD_A.SC_Boite.BTN_Propre").GetPosition(), (POINT{230, 150}));
    EXPECT_EQ(sCode(cl(u"CMOD_A.SC_Boite.BTN_Propre")), u"Info(3)");

    // Undoing the update gives back the former bytes, but the window still counts as modified.
    // Redoing must land on exactly the state that the update had reached.
    const CEtat tabApres = tabEtat();
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabEtat() == tabAvant && m_pclDoc->IsModified());
    m_pclDoc->Refait(1);
    EXPECT_TRUE(tabEtat() == tabApres);

    // A name that the window has taken meanwhile stops it before anything changes.
    clAjoute(clSupport(), BOUTON, u"BTN_Deux", {0, 60});
    // CMOD_A still has the BTN_Deux that it kept, now its own, so the template's new button of
    // that name has no place there. The update fails as a whole and the state remains that of the
    // last one.
    EXPECT_FALSE(bMetAJour());
    EXPECT_TRUE(tabEtat() == tabApres);
    EXPECT_GT(CXYString(m_pclDoc->clGetErreur().sGetMessage()).nCherche(u"Conflit de nom avec le champ 'BTN_Deux'"), 0);
}

// The window is renamed first and updated under its new name. Undoing two steps crosses both, so
// the name must not stick at the one that the update had met, and redoing two must bring it back.
TEST_F(CModeles, UndoingMoreThanAnUpdateGivesTheWindowItsFormerNameBack)
{
    CreeModele();
    ASSERT_TRUE(bFait<CModifPropFenetre>(*m_pclDoc, PROP_NOM, CAny(u"FEN_B"), 0));
    Change(clDuModele(u"BTN_Un"), PROP_LIBELLE, CAny(u"Neuf"));
    ASSERT_TRUE(bMetAJour());
    m_pclDoc->Annule(2);
    EXPECT_EQ(clObjet().sGetNom(), u"FEN_A");
    m_pclDoc->Refait(2);
    EXPECT_EQ(clObjet().sGetNom(), u"FEN_B");
}

// Parts that aren't plain controls (columns, panes, members of an array) go through repeated
// updates, together with a control that the window moved to another container and an instance that
// the window made wider.
TEST_F(CModeles, PartsArraysMovedControlsAndTheInstancesOwnSizeSurviveUpdates)
{
    CreeModele();
    clAjoute(clSupport(), TABLE, u"TABLE_T", {0, 70}, {90, 30});
    clAjoute(clSupport(), SELECTEUR, u"SEL_S", {0, 0});
    clAjoute(*clAjoute(clSupport(), ONGLET, u"ONG_O", {0, 0}, {90, 90}).pGetEnfantBase(0), BOUTON, u"BTN_Volet",
             {5, 40});
    // std::exchange hands over the former value: null for SAI_T, which starts the array, then
    // SAI_T for SAI_U, which thereby joins it.
    CEChampSaisie* pclPremier = nullptr;
    for (const char16_t* pszNom : {u"SAI_T", u"SAI_U"}) {
        CEChampSaisie* pclSaisie = clAjoute(clSupport(), SAISIE, pszNom, {0, 0}).pCastCEChampSaisie();
        m_pclModele->bAjouteAuGroupeIndice(*pclSaisie, -1, std::exchange(pclPremier, pclSaisie));
    }
    constexpr int A_DROITE = 4;
    // Tied to the right edge at the full rate, the button moves by as much as the instance widens.
    // The last expectation of this test relies on it.
    Change(clDuModele(u"BTN_Deux"), PROP_AUTOEXTENSION, CAny(A_DROITE));
    Change(clDuModele(u"BTN_Deux"), PROP_TAUXANCRAGEDROITE, CAny(1000));
    ASSERT_TRUE(bMetAJour());

    for (const char16_t* pszNom : {u"CMOD_A.TABLE_T", u"CMOD_A.BTN_Un"}) cl(pszNom).pGetHeritage(true);
    // The column is the window's own, put among those of the template's table at index 1. An
    // update that rebuilt the table from the template would lose it or move it to the end.
    ASSERT_TRUE(bFait<CFoncColonneInsere>(*m_pclDoc, cl(u"CMOD_A.TABLE_T"), 1, CFoncColonneInsere::CONTENU_SAISIE, -1,
                                          u"COL_Propre"));
    // The button changes its container in this window only. In the template it stays directly on
    // the support, so updates must find it without relying on its parent.
    ASSERT_TRUE(bFait<CFoncAssoParent>(*m_pclDoc, cl(u"CMOD_A.BTN_Un"), &cl(u"CMOD_A.SC_Boite")));
    Place(cl(u"CMOD_A"), {100, 100, 450, 200});
    Place(cl(u"CMOD_A.SC_Boite.BTN_Un"), {205, 170, 285, 194});
    // Taken once, before both rounds: the second update works on the outcome of the first, so a
    // part that is doubled or lost each time can't go unseen.
    const int nElements = clObjet().nGetNbElements();
    for (const DWORD nForme : {1u, 2u}) {
        Rouvre(nForme);
        // Nothing in the template has changed since the last update, hence the forced one.
        ASSERT_TRUE(bMajModeles(*m_pclDoc, tabGetTemplates(clObjet()), MAJMODELE_FORCE));
        EXPECT_EQ(clObjet().nGetNbElements(), nElements);
        EXPECT_EQ(pGetTemplatePorte(cl(u"CMOD_A"))->nGetNbEnfants(), nElements - 2);
        EXPECT_EQ(cl(u"CMOD_A.TABLE_T").pGetEnfantBase(1), pcl(u"CMOD_A.TABLE_T.COL_Propre"));
        // Place and parent are the window's, but the code still is the template's: moving a
        // control doesn't cut it off from the rest.
        EXPECT_EQ(cl(u"CMOD_A.SC_Boite.BTN_Un").GetPosition(), (POINT{205, 170}));
        EXPECT_EQ(sCode(cl(u"CMOD_A.SC_Boite.BTN_Un")), u"Info(1)");
        // The instance has its own 350 by 100 instead of the template's width of 300. BTN_Deux
        // therefore stands 50 further right than at first, at 150 instead of 100.
        EXPECT_EQ(cl(u"CMOD_A").GetTaille(), (SIZE{350, 100}));
        EXPECT_EQ(cl(u"CMOD_A.BTN_Deux").GetPosition(), (POINT{150, 140}));
    }
}

// Overrides go back in two ways: one property at a time in the dialog, which leaves the others,
// and all at once by the command at the end.
TEST_F(CModelesDialogues, AnOverrideIsMadeListedAndTakenBack)
{
    CreeModele();
    CEBase& clBouton = cl(u"CMOD_A.BTN_Un");
    const CXYString sLibelle = clBouton.sLitProp(PROP_LIBELLE);
    VerifieUnPas([&] { EXPECT_EQ(sLance("SurchargeChamp(\"CMOD_A.BTN_Un\")"), ""); });
    EXPECT_FALSE(clBouton.bTesteEtat(ETAT_FIXE_PAR_MODELE));
    // A script that succeeds gives an empty string, so any text at all means that the unknown
    // control was refused.
    EXPECT_NE(sLance("SurchargeChamp(\"BTN_Absent\")"), "");
    Change(clBouton, PROP_LIBELLE, CAny(u"A moi"));
    Change(clBouton, PROP_ETATINITIAL, CAny(4));
    Place(clBouton, {105, 100, 185, 124});
    FixeCode(clBouton, u"Info(2)");

    VerifieUnPas([&] {
        // What to do in the dialog is laid down before the command that opens it, because the
        // command doesn't return until the dialog is closed.
        AttendDialogue(u"EditeHeritageEx", [](CFenetrePilotee& f) {
            int nGrise = 0;
            // Rows count from 1 and are walked from the last to the first: deleting one moves only
            // those below it, which have been seen already.
            for (int i = f.nLignes(u"TableSurcharge"); i > 0; --i) {
                nGrise += f.sCellule(u"TableSurcharge", i, 2) == u"Grisé";
                if (f.sCellule(u"TableSurcharge", i, 2) != u"A moi") continue;
                f.Choisit(u"TableSurcharge", i);
                f.Clique(u"BTN_SUPPRIME");
            }
            // The initial state that was set to 4 is listed by its word, and once only.
            EXPECT_EQ(nGrise, 1);
            f.Clique(u"BTN_OK");
        });
        Commande(34738);
    });
    // The caption is the template's again, while the left edge, whose row wasn't deleted, is still
    // the window's 105.
    EXPECT_EQ(clBouton.sLitProp(PROP_LIBELLE), sLibelle);
    EXPECT_EQ(clBouton.GetRect().left, 105);

    // Now everything goes: place and code are the template's, and the control is frozen as it was
    // before it was first overridden.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clBouton)); });
    EXPECT_EQ(clBouton.GetRect(), (RECT{100, 100, 180, 124}));
    EXPECT_EQ(sCode(clBouton), u"Info(1)");
    EXPECT_TRUE(clBouton.bTesteEtat(ETAT_FIXE_PAR_MODELE) && !clBouton.bHeriteDeGabarit());
}

// Nobody overrides these two controls explicitly. Writing code for them is enough, by the editor's
// change of code or directly, and the template's later Info(4) must not replace it.
TEST_F(CModeles, CodeThatIsWrittenForAControlOfTheTemplateStaysAndOverridesIt)
{
    CreeModele();
    VerifieUnPas([&] {
        EXPECT_TRUE(
            bChangeCode(*clObjet().pGetObjetCode(), cl(u"CMOD_A.BTN_Un").NomComplet(), CLIC, CXYString(u"Info(2)")));
    });
    FixeCode(cl(u"CMOD_A.BTN_Deux"), u"Info(3)"); // as a replacement in a closed window does
    FixeCode(clDuModele(u"BTN_Un"), u"Info(4)");
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(sCode(cl(u"CMOD_A.BTN_Un")), u"Info(2)");
    EXPECT_EQ(sCode(cl(u"CMOD_A.BTN_Deux")), u"Info(3)");
    EXPECT_TRUE(cl(u"CMOD_A.BTN_Un").bHeriteDeGabarit());
}

// The window moves a group of the template into a pane of its own. Taking the override back has to
// return the group before that pane goes, or the group would go with it.
TEST_F(CModeles, AGroupOfTheTemplateComesBackFromAPaneOfTheRibbonsOwn)
{
    constexpr int RUBAN = 87;
    CreeModele();
    auto& clSource = static_cast<CEChampRuban&>(clAjoute(clSupport(), RUBAN, u"RUB", {0, 0}, {90, 90}));
    // Each entry names a pane by its index, then the groups wanted in it. A null element asks for
    // a new group, an existing one is moved. Further down, -1 in place of the index asks for a new
    // pane.
    ASSERT_TRUE(bFait<CFoncVoletRuban>(
        *m_pclModele, clSource, std::vector<stVOLETRUBANVOULU>{{0, {{nullptr, u"GR_Un"}, {nullptr, u"GR_Deux"}}}}));
    ASSERT_TRUE(bMetAJour());
    auto& clRuban = static_cast<CEChampRuban&>(cl(u"CMOD_A.RUB"));
    const CEBase& clVolet = *clRuban.pGetEnfantBase(0);
    // Held by pointer across all that follows: the end of the test wants this very group back in
    // the pane, not a new one of the same name.
    CEBase* const pclUn = clVolet.pGetEnfantBase(0);
    // The panes and groups are overridden along with the ribbon, since the new arrangement touches
    // them all.
    for (CEBase* pcl : tabGetAvecParties(clRuban)) pcl->pGetHeritage(true);
    ASSERT_TRUE(bFait<CFoncVoletRuban>(
        *m_pclDoc, clRuban,
        std::vector<stVOLETRUBANVOULU>{{0, {{clVolet.pGetEnfantBase(1), u"GR_Deux"}}}, {-1, {{pclUn, u"GR_Un"}}}}));
    ASSERT_EQ(clRuban.nGetNbEnfants(), 2);
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncAnnuleSurchargeChamp>(*m_pclDoc, clRuban)); });
    EXPECT_EQ(clRuban.nGetNbEnfants(), 1);
    EXPECT_EQ(clVolet.nGetNbEnfants(), 2);
    EXPECT_EQ(pclUn->pGetParentBase(), &clVolet);
}

// A click on a control inside an instance must reach that control rather than the instance as a
// whole, both when it is selected already and when nothing is.
TEST_F(CModeles, TheMenuOfTheRightButtonReachesTheControlsInAnInstance)
{
    CreeModele();
    auto& clVue = static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive());
    const auto ClicDroit = [&](UINT nCommande) {
        RECT rc{};
        clVue.bGetRectElement(&cl(u"CMOD_A.BTN_Deux"), rc);
        // The choice in the menu is given before the click, as the menu waits for it while the
        // click is handled.
        bureau::RepondMenu(nCommande);
        for (const auto eAction : {bureau::enSOURIS::Appuie, bureau::enSOURIS::Relache})
            bureau::Souris(clVue.m_hWnd, eAction, rc.left + 40, rc.top + 12, MK_RBUTTON);
        bureau::Travaille();
    };
    constexpr UINT ACTION_PREDEFINIE = 34755;
    SelectionneElement(&clVue, cl(u"CMOD_A.BTN_Deux"));
    EXPECT_FALSE(CCmdUIGetEnabled(ACTION_PREDEFINIE).bActive()) << "the template's";
    ClicDroit(34720);
    EXPECT_TRUE(cl(u"CMOD_A.BTN_Deux").bHeriteDeGabarit());
    EXPECT_TRUE(CCmdUIGetEnabled(ACTION_PREDEFINIE).bActive());
    // Without a selection, the second click has to find the control from the place of the mouse
    // alone.
    SelectionneElements(&clVue, {});
    ClicDroit(34739);
    EXPECT_EQ(clVue.pGetElementUnique(), pcl(u"CMOD_A.BTN_Deux"));
}

// Two ways for a window to part with a template: CMOD_A becomes an ordinary container and keeps
// its controls, then CMOD_B is removed with everything it showed.
TEST_F(CModelesDialogues, AnInstanceIsDissociatedOrRemoved)
{
    CreeModele();
    clAjouteInstance("CMOD_B");
    ASSERT_TRUE(bFait<CFoncSurchargeChamp>(*m_pclDoc, cl(u"CMOD_A.BTN_Un")));
    Change(cl(u"CMOD_A.BTN_Un"), PROP_LIBELLE, CAny(u"A moi"));
    cl(u"CMOD_A").pGetObjetChamp()->EcritAttribut(PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE, 0, CAny(TYPECADRE_SIMPLE));
    // A copy, not a reference, because the window is reopened before it is compared.
    const RECT rcDedans = cl(u"CMOD_A.SC_Boite.BTN_Dedans").GetRect();
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTransforme>(*m_pclDoc, cl(u"CMOD_A"), SUPERCHAMP)); });
    Rouvre(1);
    EXPECT_EQ(cl(u"CMOD_A").nGetTypeElement(), SUPERCHAMP);
    EXPECT_EQ(cl(u"CMOD_A.SC_Boite.BTN_Dedans").GetRect(), rcDedans) << "no scroll bars push it away";
    // Both sources are kept: the caption that the window had overridden, and the code that came
    // from the template, now a part of the window.
    EXPECT_EQ(cl(u"CMOD_A.BTN_Un").sLitProp(PROP_LIBELLE), u"A moi");
    EXPECT_EQ(sCode(cl(u"CMOD_A.BTN_Un")), u"Info(1)");
    EXPECT_FALSE(cl(u"CMOD_A.BTN_Deux").bACalque() || cl(u"CMOD_A.BTN_Deux").bTesteEtat(ETAT_FIXE_PAR_MODELE));

    VerifieUnPas([&] {
        AttendDialogue(u"InfoTemplate", [](CFenetrePilotee& f) {
            f.Choisit(u"ONG_MODELE", 2);
            // One row only: CMOD_A has stopped being an instance and may not be listed any more.
            EXPECT_EQ(f.nLignes(u"TABLETEMPLATECHP"), 1);
            f.Choisit(u"TABLETEMPLATECHP", 1);
            bureau::RepondMessage(1, u"supprimer le modèle");
            f.Clique(u"BTN_SUPPRIMERCHP");
            f.Clique(u"BTN_FERME");
        });
        Commande(34672);
    });
    EXPECT_FALSE(pcl(u"CMOD_B"));
    EXPECT_EQ(clObjet().nGetNbTemplates(), 0);
}

// A window that is closed gets the template's news in its file, by the dialog that updates them
// all, or when it next opens, after a question.
TEST_F(CModelesDialogues, ClosedWindowsAreUpdatedFromTheTemplateOrAskedAboutWhenTheyOpen)
{
    CreeModele();
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    const auto Ajoute = [&](const char16_t* pszNom) {
        EXPECT_TRUE(m_pclModele->bCreeChamp(nullptr, {.nType = BOUTON, .taille = {60, 24}}, {0, 70}));
        // The new button comes last among the children of the support and has a name given by the
        // editor. It is found by that place and renamed in a second step.
        CEBase& clNouveau = *clSupport().pGetEnfantBase(clSupport().nGetNbEnfants() - 1);
        m_pclModele->bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clNouveau, PROP_NOM, CAny(pszNom), 0), nullptr);
        EXPECT_TRUE(m_pclModele->DoFileSave());
    };
    const auto Ouvre = [&] {
        ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
        // Opening makes another document, and the lookups that follow must go to that one.
        m_pclDoc = pGetActif();
    };

    Ajoute(u"BTN_Trois");
    m_pclProgramme->clGetModules().LiberePilote();
    AttendDialogue(u"MajAllTemplate", [](CFenetrePilotee& f) { f.Clique(u"BTN_OK"); });
    OnMajFenetresAssociees(*m_pclModele, false);
    // The second call finds nothing left to do and says so. A window that was updated but not
    // marked as such would bring the dialog again.
    bureau::RepondMessage(IDOK, u"déjà à jour");
    OnMajFenetresAssociees(*m_pclModele, false);
    Ouvre();
    // Not modified: the button was already in the file and didn't arrive during the opening.
    EXPECT_TRUE(pcl(u"CMOD_A.BTN_Trois") && !m_pclDoc->IsModified());
    ASSERT_EQ(sLance("FermeFenetre()"), "");

    Ajoute(u"BTN_Quatre");
    // This time no update came before. The question names the template, and answering yes brings
    // the button.
    bureau::RepondMessage(IDYES, m_sModele.sGetChaine());
    Ouvre();
    EXPECT_TRUE(pcl(u"CMOD_A.BTN_Quatre"));
}

namespace {
// The project's file is written in the constructor, as Google Test calls SetUp only afterwards,
// when the project must already say that windows follow by themselves.
class CModelesAutomatiques : public CModelesDialogues
{
protected:
    CModelesAutomatiques() { Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nmodeles\tauto\n"); }
};
} // namespace

// Three controls reach the window by different gaps: one that it had but never stored, one saved
// while it was closed, and one saved when the template closes. No question is answered here, so
// opening has to bring them all without asking.
TEST_F(CModelesAutomatiques, AProjectMayWantItsWindowsToFollowTheirTemplatesByThemselves)
{
    CreeModele();
    const auto Ajoute = [&](const char16_t* pszNom) {
        ASSERT_TRUE(m_pclModele->bCreeChamp(nullptr, {.nType = BOUTON, .taille = {60, 24}}, {0, 70}));
        CEBase& clNouveau = *clSupport().pGetEnfantBase(clSupport().nGetNbEnfants() - 1);
        m_pclModele->bExecuteFoncUtilSansContexte(pCreeModifPropChamp(clNouveau, PROP_NOM, CAny(pszNom), 0), nullptr);
    };
    Ajoute(u"BTN_Avant");
    ASSERT_TRUE(m_pclModele->DoFileSave());
    EXPECT_TRUE(pcl(u"CMOD_A.BTN_Avant")) << "a new window, which the project doesn't know";
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    // Marked as modified, the window has unsaved work when the next button arrives.
    // OnCloseDocument then closes it without offering to save.
    m_pclDoc->SetModifiedFlag(TRUE);
    Ajoute(u"BTN_Manque");
    ASSERT_TRUE(m_pclModele->DoFileSave());
    m_pclDoc->OnCloseDocument(); // with what the template had brought: its file misses that
    m_pclProgramme->clGetModules().LiberePilote();
    Ajoute(u"BTN_Trois");
    ASSERT_TRUE(m_pclModele->DoFileSave());
    Ajoute(u"BTN_Quatre");
    // BTN_Quatre has not been saved by itself: it gets into the file by what a document does
    // before it closes.
    ASSERT_TRUE(m_pclModele->SaveModified());
    m_pclModele->OnCloseDocument();
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
    m_pclDoc = pGetActif();
    EXPECT_TRUE(pcl(u"CMOD_A.BTN_Manque") && pcl(u"CMOD_A.BTN_Trois") && pcl(u"CMOD_A.BTN_Quatre"));
}

// The template is renamed while the window that uses it is closed, so the window still names the
// old one in its file. It must come to the new name and the new path when it opens.
TEST_F(CModelesDialogues, WindowsGoOnFollowingATemplateThatGotAnotherName)
{
    CreeModele();
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    static_cast<CProjetHote&>(clProjet()).AjouteLangue(3); // opening the window changes it
    m_pclModele->RenommeElement(u"CMOD_Neuf");
    ASSERT_TRUE(m_pclModele->DoFileSave());
    ASSERT_EQ(clProjet().nGetTypeElement(u"CMOD_Neuf"), FENETRE_MODELECHAMPS);
    ASSERT_EQ(clProjet().nGetTypeElement(m_sModele), 0);
    bureau::RepondMessage(IDYES, u"CMOD_Neuf"); // its file changed, too
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_A\", 1)"), "");
    m_pclDoc = pGetActif();
    EXPECT_EQ(clObjet().pGetTemplate(0)->sGetNom(), u"CMOD_Neuf");
    EXPECT_EQ(clObjet().pGetTemplate(0)->sGetCheminTemplate(), m_pclModele->pGetObjetFenetre()->sGetCheminFichier());
}

// Three places can name a window: an action on a click, a property, and code. FEN_A stays open
// with all three while FEN_B, which they name, becomes FEN_C.
TEST_F(CModelesDialogues, WhatOpensAWindowFollowsItsName)
{
    constexpr int OUVRE_FENETRE = 2;
    const auto clAction = [](const char16_t* pszFenetre) {
        CAny cl;
        EXPECT_TRUE(
            nAppelleApplicationHote<IEditeurActionsHote>(SERVICE_CODE)->bCreeAction(OUVRE_FENETRE, pszFenetre, cl));
        return cl;
    };
    Change(cl(u"BTN_Un"), PROP_ATTACTIONCLIC, clAction(u"FEN_B"));
    Change(cl(u"BTN_Deux"), PROP_ATTFENETREPOPUP, CAny(u"FEN_B"));
    FixeCode(cl(u"BTN_Deux"), u"Ouvre(FEN_B)");
    ASSERT_EQ(sLance("SauveFenetre()\nCreeFenetre(\"FEN_B\")\nSauveFenetre()"), "");
    CDocFenetre& clB = *pGetActif();
    clB.RenommeElement(u"FEN_C");
    ASSERT_TRUE(clB.DoFileSave());
    EXPECT_TRUE(cl(u"BTN_Un").LitPropValeur(PROP_ATTACTIONCLIC).bEgal(clAction(u"FEN_C")));
    EXPECT_EQ(cl(u"BTN_Deux").sLitProp(PROP_ATTFENETREPOPUP), u"FEN_C");
    EXPECT_EQ(sCode(cl(u"BTN_Deux")), u"Ouvre(FEN_C)");
    EXPECT_FALSE(m_pclDoc->IsModified()) << "it was saved";

    // One that is saved under another name stays beside the new one.
    const ULONGLONG ullAvant = clB.pGetObjetFenetre()->nGetIdentifiant();
    // Saving under another name makes a second window with an identity of its own. FEN_C still
    // exists, so those that open it keep naming it.
    ASSERT_TRUE(clB.DoSave(u"C:\\projet\\FEN_D.kxw"));
    EXPECT_NE(clB.pGetObjetFenetre()->nGetIdentifiant(), ullAvant);
    EXPECT_EQ(cl(u"BTN_Deux").sLitProp(PROP_ATTFENETREPOPUP), u"FEN_C");
}

// Both windows are closed and their files may only be read, but just FEN_A names the one that is
// renamed. Its entry in the results has to lead to it, so that somebody can change it by hand.
TEST_F(CModelesDialogues, WhatCantFollowANewNameIsTold)
{
    Change(cl(u"BTN_Deux"), PROP_ATTFENETREPOPUP, CAny(u"FEN_B"));
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nCreeFenetre(\"FEN_Autre\")\nSauveFenetre()\nFermeFenetre()\n"
                     "CreeFenetre(\"FEN_B\")\nSauveFenetre()"),
              "");
    for (const char* psz : {"projet/FEN_A.kxw", "projet/FEN_Autre.kxw"})
        std::filesystem::permissions(m_clDossier / psz, std::filesystem::perms::owner_read);
    pGetActif()->RenommeElement(u"FEN_C");
    ASSERT_TRUE(pGetActif()->DoFileSave());
    const auto& tab = static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetResultats().tabGetResultats();
    ASSERT_EQ(tab.size(), 1u) << "the other one doesn't use it";
    EXPECT_EQ(tab[0].sElement, u"FEN_A");
    tab[0].pfnOuvre();
    EXPECT_EQ(pGetActif()->pGetObjetFenetre()->sGetNom(), u"FEN_A");
}

// The replay shows its outcome by the number of controls: two get a small dialog each, ten share a
// single one.
TEST_F(CModelesDialogues, ARepeatedActionOutlinesWhatItChanged)
{
    const auto Rejoue = [&](const CListeElementsBase& tab) {
        SelectionneElements(m_pclProgramme->pGetVueActive(), tab);
        Commande(35075);
    };
    ASSERT_EQ(sLance("Selection(\"BTN_Un\")\nPropriete(\"LIBELLE\",\"Encore\")"), "");
    Rejoue({&cl(u"BTN_Deux"), &cl(u"SC_Boite.BTN_Dedans")});
    EXPECT_EQ(cl(u"BTN_Deux").sLitProp(PROP_LIBELLE), u"Encore");
    // Closed one by one: the second is reached only when the first is gone.
    for (int i = 0; i < 2; ++i) clDialogueOuvert(u"ReplayF4").Ferme();
    CListeElementsBase tabDix;
    for (int i = 0; i < 10; ++i)
        tabDix.push_back(&clAjoute(*clObjet().pGetFenetre(), BOUTON, sChaineFormatee(u"BTN_X%d", i).sGetChaine(),
                                   {20 * i, 300}, {18, 20}));
    // A new action with another caption, as the replay repeats the last one.
    ASSERT_EQ(sLance("Selection(\"BTN_Un\")\nPropriete(\"LIBELLE\",\"Dix\")"), "");
    Rejoue(tabDix);
    clDialogueOuvert(u"ReplayF4Multi").Ferme();
}

// From here the new template takes the place of the first in m_pclModele, so the helpers that look
// into the template look into this one. Unlike an instance, a window that follows it has no
// offset: controls keep the very same coordinates.
TEST_F(CModelesDialogues, AWindowBecomesATemplateThatAnotherFollows)
{
    CreeModele();
    Change(*clObjet().pGetFenetre(), PROP_LIBELLE, CAny(u"Du modèle"));
    cl(u"CMOD_A.BTN_Deux").clGetSurchargesStyle().FixeGabarit(12, 34, u"BTN_Maison");
    Commande(34708);
    m_pclModele = pGetActif();
    ASSERT_EQ(clProjet().nGetTypeElement(u"Modèle_FEN_A"), FENETRE_MODELE);
    // The controls of CMOD_A came along with their code, but the new template doesn't itself
    // follow the first one.
    EXPECT_EQ(m_pclModele->pGetObjetFenetre()->nGetNbTemplates(), 0);
    EXPECT_EQ(sCode(clDuModele(u"CMOD_A.BTN_Un")), u"Info(1)");
    EXPECT_EQ(clDuModele(u"CMOD_A.BTN_Deux").clGetSurchargesStyle().GetGabarit().dwA, 34u);

    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4, Rect(10,10,90,34), \"BTN_Propre\")"), "");
    m_pclDoc = pGetActif();
    ASSERT_TRUE(bFait<CFoncTemplateMaj>(*m_pclDoc, CXYString(u"Modèle_FEN_A"), nullptr, MAJMODELE_PRINCIPAL));
    EXPECT_EQ(clObjet().pGetFenetre()->sLitProp(PROP_LIBELLE), u"Du modèle");
    EXPECT_EQ(cl(u"CMOD_A.BTN_Deux").GetRect(), (RECT{100, 140, 180, 164}));
    EXPECT_EQ(sCode(cl(u"CMOD_A.BTN_Un")), u"Info(1)");

    // Each round adds a button after the template was applied, then undoes and redoes the whole
    // history. For 300, the rectangle is (10, 300, 90, 324). The redo has to rebuild the
    // template's controls first and then the later buttons, of which there is one more each time.
    for (int nY = 300; nY <= 400; nY += 50) {
        const std::string sNom = "BTN_" + std::to_string(nY),
                          sPlace = std::to_string(nY) + ",90," + std::to_string(nY + 24);
        ASSERT_EQ(sLance("AjouteChamp(4, Rect(10," + sPlace + "), \"" + sNom + "\")"), "");
        m_pclDoc->Annule(-1);
        EXPECT_EQ(clObjet().nGetNbTemplates(), 0);
        m_pclDoc->Refait(-1);
        EXPECT_TRUE(pcl(sLarge(sNom).c_str())) << "what came after the template comes back, too";
    }
    EXPECT_TRUE(pcl(u"BTN_300") && pcl(u"CMOD_A.BTN_Un"));

    clAjoute(clSupport(), SAISIE, u"SAI_Neuf", {0, 220});
    // The window's size becomes its own, and an update that brings SAI_Neuf must leave it alone.
    ASSERT_EQ(sLance("ChangeTailleFenetre(Size(700,500), 0)"), "");
    const SIZE taille = clObjet().pGetFenetre()->GetTaille();
    ASSERT_TRUE(bMetAJour());
    EXPECT_EQ(clObjet().pGetFenetre()->GetTaille(), taille);
    EXPECT_FALSE(IsWindowVisible(clObjet().pGetFenetre()->pGetHwnd()));
    EXPECT_TRUE(pcl(u"SAI_Neuf") && pcl(u"BTN_Propre"));
    // The four that remain are the window's own: BTN_Propre and the buttons of the three rounds.
    // The template's controls go with it.
    VerifieUnPas([&] { EXPECT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, *clObjet().pGetTemplate(0), false)); });
    EXPECT_EQ(clObjet().pGetFenetre()->nGetNbEnfants(), 4);
}

TEST_F(CModelesDialogues, MembersThatComeBackKeepTheirPlaces)
{
    CreeModele();
    CTemplateBase& clModele = *clObjet().pGetTemplate(0);
    // A copy of the list, with the pointers in their order. Undoing both steps must bring back the
    // same elements in the same places, also the first one, which was deleted separately before
    // the template went.
    const std::vector<CEBase*> tabMembres = clModele.tabGetMembres();
    ASSERT_GT(tabMembres.size(), 1u);
    ASSERT_TRUE(bFait<CSuppChamp>(*m_pclDoc, *tabMembres.front()));
    ASSERT_TRUE(bFait<CFoncTemplateSupp>(*m_pclDoc, clModele, true));
    m_pclDoc->Annule(2);
    EXPECT_EQ(clModele.tabGetMembres(), tabMembres);
}

// Applying looks fails with a text when the clipboard is empty or holds a control of another type.
// Otherwise it changes the looks alone, not the place.
TEST_F(CModeles, AControlTakesTheLooksOfOneOfItsTypeThatWasCopied)
{
    const std::string sApplique = "Selection(\"BTN_Deux\")\nAppliqueGabaritPressePapier()";
    ASSERT_TRUE(OpenClipboard(nullptr) && EmptyClipboard() && CloseClipboard());
    EXPECT_NE(sLance(sApplique).find("Pas de format dispo"), std::string::npos);
    ASSERT_EQ(sLance("Selection(\"SC_Boite\")\nCopieDansPressePapier()"), "");
    EXPECT_NE(sLance(sApplique), "");

    // The new value is taken from the current one, so that it differs whatever the button starts
    // with.
    const int nAvant = cl(u"BTN_Deux").nLitProp(PROP_IMAGEFOND_ETAT);
    Change(cl(u"BTN_Un"), PROP_IMAGEFOND_ETAT, CAny(nAvant + 2));
    ASSERT_EQ(sLance("Selection(\"BTN_Un\")\nCopieDansPressePapier()"), "");
    EXPECT_EQ(sLance(sApplique), "");
    EXPECT_EQ(cl(u"BTN_Deux").nLitProp(PROP_IMAGEFOND_ETAT), nAvant + 2);
    EXPECT_EQ(cl(u"BTN_Deux").GetRect(), (RECT{100, 140, 180, 164}));
    m_pclDoc->Annule(1);
    EXPECT_EQ(cl(u"BTN_Deux").nLitProp(PROP_IMAGEFOND_ETAT), nAvant);
}
