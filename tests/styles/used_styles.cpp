// The styles of a project, made and changed where one is chosen, and those that a window's controls follow.

#include "base/files/paths.h"
#include "base/text/dates_and_colours.h"
#include "elements/base/control_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/looks/style_values.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/template_style_commands.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/style_copy.h"
#include "module/services/editor_options.h"
#include "objects/window/window_object.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "styles/dialogs/style_operations.h"
#include "styles/refresh/look_refresher.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/model/default_look.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/pictures.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <functional>

namespace {

// LISTE is the list of styles in SELSTYLE, TABLE the one of controls in EditeStyleFenetre.
constexpr const char16_t *LISTE = u"LISTEIMAGESTYLE", *TABLE = u"TABLECHAMP";

// Finds the row of a control by the name in column 2, so the tests don't depend on the order of
// the table. Rows count from 1, which leaves 0 for a name that isn't there.
int nLigne(const CFenetrePilotee& f, const char16_t* pszNom)
{
    for (int i = 1; i <= f.nLignes(TABLE); ++i)
        if (f.sCellule(TABLE, i, 2) == pszNom) return i;
    return 0;
}

// Starts each test with FEN_A and its three controls. The helpers either go through the document
// and the dialogs, as a user would, and leave steps to undo, or read looks and drawn colours
// without changing them.
class StylesUtilises : public CProgrammeEssai
{
protected:
    StylesUtilises() : CProgrammeEssai(false) {}
    void SetUp() override
    {
        // The base comes first, since the script needs its program. If the script fails, the fatal
        // failure keeps the test's body from running.
        CProgrammeEssai::SetUp();
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")\n"
                         "AjouteChamp(4,Rect(20,60,120,90),\"BTN_B\")\nAjouteChamp(2,Rect(20,100,220,124),\"SAI_C\")"),
                  "");
        m_pclProgramme->clGetModules().LiberePilote();
    }
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()); }
    CDocFenetre& clDoc() { return *clVue().pGetDocFenetre(); }
    // Looks in the active window only, and anew on each call. A reference from before a window was
    // closed and opened again must not be used; ask again by name.
    CEBase& clElement(const char16_t* pszNom) { return *clDoc().pGetObjetFenetre()->pChercheElementParNom(pszNom); }
    // Goes from the control's two identifiers to a name: the sheet first, then the style within
    // it. If either isn't found the name is empty, so a control without a style and one whose
    // style was deleted look alike.
    CXYString sStyle(const char16_t* pszNom)
    {
        const CListeSurchargeStyle::stGABARIT& st = clElement(pszNom).clGetSurchargesStyle().GetGabarit();
        const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(st.qwStyle);
        const CGabaritChamp* pcl = clFeuille ? clFeuille->pGetGabaritParIdentifiant(st.dwA) : nullptr;
        return pcl ? pcl->sNom : CXYString();
    }
    std::u16string sChoisi(const CFenetrePilotee& f) { return f.sTexte(LISTE); }
    // Each one is called CHP and then found by that name, so a loop that asks for several undoes
    // the former first, through the Annule at the end of its body.
    CEBase& clNouveau(int nType)
    {
        EXPECT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ",Rect(20,200,220,300),\"CHP\")"), "");
        return clElement(u"CHP");
    }
    // Runs through the document and so makes one step for Annule. bAppliqueGabaritChamp, called
    // directly in some tests, makes none, which matters wherever steps are counted.
    void Applique(CEBase& cl, CGabaritFile& clFeuille,
                  const CGabaritChamp& clStyle) // but for what is the control's own
    {
        constexpr DWORD OPTIONS = GABARIT_USUEL | GABARIT_GARDESURCHARGES;
        clDoc().bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(cl, clFeuille, clStyle, OPTIONS), nullptr);
    }
    // Gives BTN_A the style BTN_Principal through the chooser and leaves it selected, which later
    // commands rely on.
    CEBase& clAvecStyle()
    {
        SelectionneElement(&clVue(), clElement(u"BTN_A"));
        AttendDialogue(u"SELSTYLE", [](CFenetrePilotee& f) {
            f.Choisit(LISTE, u"BTN_Principal");
            f.Clique(u"BTN_OK");
        });
        clVue().ChoisitStyle();
        return clElement(u"BTN_A");
    }
    // SendMessageW returns only once the command is done. What the command asks, in a message or a
    // dialog, must therefore have its answer prepared before this is called.
    void Commande(const char16_t* pszChamp, UINT nCommande)
    {
        SelectionneElement(&clVue(), clElement(pszChamp));
        SendMessageW(clVue().m_hWnd, WM_COMMAND, nCommande, 0);
        bureau::Travaille();
    }
    // Reads what is painted, where clLitCouleurStyle reads what the looks hold; the two can differ
    // if drawing adapts a colour. With several texts the last one counts, and with none
    // COULEUR_AUCUNE is given.
    COLORREF clTexteDessine(const char16_t* pszNom)
    {
        struct : IVisiteurTexteDessine
        {
            void Visite(int, COLORREF clTexte, COLORREF) override { cl = clTexte; }
            COLORREF cl = COULEUR_AUCUNE;
        } clVisiteur;
        // A cast to a reference, so a gateway that can't list its texts throws here instead of
        // giving a null pointer.
        dynamic_cast<ITextesDessines&>(*g_pclPasserelle)
            .VisiteTextes(*clElement(pszNom).pGetObjetAssocie(), clVisiteur);
        return clVisiteur.cl;
    }
    // Makes a new control from the style instead of looking at an existing one, whose overrides
    // would hide the style's colour. A style called Valider must be in the project's sheet.
    static COLORREF clDuStyle() // as a control that takes it now gets it
    {
        const CTReference<CGabaritFile> clProjet = pGetGabaritManager()->pGetFeuilleStyle();
        return clLitCouleurStyle(*clProjet->pGetGabaritParNom(u"Valider")->pCreeChamp()->pGetObjetChamp(),
                                 {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE});
    }
    // Opens the description and returns with it still open, so that the caller can change more and
    // confirm. Libellé is chosen because CouleurPolice then concerns the caption.
    CFenetrePilotee clDecritLettres() // of BTN_A
    {
        clDoc().OuvreDescription(clElement(u"BTN_A"));
        bureau::Travaille();
        CFenetrePilotee cl = clDialogueOuvert(u"OngletBouton");
        EXPECT_TRUE(cl.bMontre(u"Element"));
        cl.Choisit(u"Element", u"Libellé");
        return cl;
    }
    // The colour is changed but not confirmed: the caller has to press BTN_OK. The new value isn't
    // known here, so the tests compare with the colour from before.
    CFenetrePilotee clCouleurChangee()
    {
        CFenetrePilotee cl = clDecritLettres();
        EXPECT_TRUE(cl.bChangeValeur(u"CouleurPolice"));
        return cl;
    }
    // The ground of the outer frame, as the looks hold it, whether it comes from the style or from
    // the control itself.
    static COLORREF clFond(const CEBase& cl)
    {
        return clLitCouleurStyle(*cl.pGetObjetChamp(), {PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND});
    }
};

TEST_F(StylesUtilises, TheChooserComesBackWithTheSheetsThatWereTicked)
{
    SelectionneElement(&clVue(), clElement(u"BTN_A"));
    // The first time ASPSEL3 is ticked; the test unticks it and cancels. The second time it must
    // be found unticked, so the ticks are kept even when no style was taken.
    for (const bool bTickee : {true, false}) {
        AttendDialogue(u"SELSTYLE", [=](CFenetrePilotee& f) {
            EXPECT_TRUE(f.nValeur(u"ASPSEL1") == 1 && f.nValeur(u"ASPSEL3") == bTickee);
            f.Coche(u"ASPSEL3", false);
            f.Clique(u"BTN_ANNULE");
        });
        clVue().ChoisitStyle();
    }
    // The choice of sheets is an option of the module and would outlast this test; removed, it
    // leaves the next ones the usual ticks.
    EffaceOptionModule(u"CatStyleSelection");
}

TEST_F(StylesUtilises, OfTheProjectAreMadeChangedAndDeletedInTheChooser)
{
    SelectionneElement(&clVue(), clElement(u"BTN_A"));
    AttendDialogue(u"SELSTYLE", [&](CFenetrePilotee& f) {
        f.Choisit(LISTE, 2);
        // The later counts start from here: the copy makes nAvant + 1, Rouge makes nAvant + 2, and
        // deleting the copy brings it back to nAvant + 1.
        const int nAvant = f.nLignes(LISTE);
        f.Clique(u"BTN_ASPAJOUTER");
        const std::u16string sCopie = sChoisi(f);
        EXPECT_EQ(f.nLignes(LISTE), nAvant + 1);
        EXPECT_TRUE(f.bActif(u"BTN_ASPSUPPRIMER"));
        Photographie(f, "copie");

        // One that isn't described stays no style.
        AttendDialogue({}, [](CFenetrePilotee& g) { g.Clique(u"ESC"); });
        f.Clique(u"BTN_ASPCREER");
        EXPECT_EQ(f.nLignes(LISTE), nAvant + 1);
        EXPECT_EQ(sChoisi(f), sCopie);
        // A new answer is needed for the second try, as the former was used up by the cancelled
        // one. It must be set before the button opens the description.
        AttendDialogue({}, [](CFenetrePilotee& g) {
            Photographie(g, "description");
            g.Saisit(u"NOM_", u"Rouge");
            g.Clique(u"BTN_OK");
        });
        f.Clique(u"BTN_ASPCREER");
        EXPECT_EQ(f.nLignes(LISTE), nAvant + 2);
        EXPECT_EQ(sChoisi(f), u"Rouge");

        // Shows nothing in the list, so only the selection is checked here. Its effect is seen
        // after the dialog: bPrefere is set, and new buttons take Rouge without being asked.
        f.Clique(u"BTN_ASPDEFAUT");
        EXPECT_EQ(sChoisi(f), u"Rouge");
        f.Choisit(LISTE, sCopie);
        // Deleting asks first, so the Yes has to be ready before the click.
        bureau::RepondMessage(IDYES, {});
        f.Clique(u"BTN_ASPSUPPRIMER");
        EXPECT_EQ(f.nLignes(LISTE), nAvant + 1);
        // The row that was selected has just been deleted, so Rouge is chosen again before OK
        // takes the selected style.
        f.Choisit(LISTE, u"Rouge");
        Photographie(f, "rouge");
        f.Clique(u"BTN_OK");
    });
    clVue().ChoisitStyle();
    EXPECT_EQ(sStyle(u"BTN_A"), u"Rouge");
    EXPECT_TRUE(pGetFeuilleStyleProjet()->pGetGabaritParNom(u"Rouge")->bPrefere);
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(20,20,100,44),\"BTN_Neuf\")"), "");
    EXPECT_EQ(sStyle(u"BTN_Neuf"), u"Rouge") << "the default of its type";
    // The window now follows a template that could bring a default of its own; the project's must
    // still win for a button added after it.
    clDoc().bExecuteFoncUtil(pCreeFoncGabarit(*clDoc().pGetObjetFenetre(), {u"250 Azur"}, 0), &clVue());
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(20,220,100,244),\"BTN_Sous\")"), "");
    EXPECT_EQ(sStyle(u"BTN_Sous"), u"Rouge") << "under a template, too";
}

TEST_F(StylesUtilises, AreChangedForSeveralControlsAsOneChange)
{
    const CXYString sAvant = sStyle(u"BTN_A");
    std::u16string sNouveau;
    AttendDialogue(u"EditeStyleFenetre", [&](CFenetrePilotee& f) {
        for (const char16_t* pszNom : {u"BTN_A", u"BTN_B"}) {
            f.Choisit(TABLE, nLigne(f, pszNom));
            // Set within the outer dialog's script, because the chooser opens from there, and
            // again for each control, as each BTN_MODIFIER opens one.
            AttendDialogue(u"SELSTYLE", [&](CFenetrePilotee& g) {
                // The last row, whichever style that is. Its name is kept so that the controls can
                // be compared with it afterwards.
                g.Choisit(LISTE, g.nLignes(LISTE));
                sNouveau = g.sTexte(LISTE);
                g.Clique(u"BTN_OK");
            });
            f.Clique(u"BTN_MODIFIER");
        }
        Photographie(f, "utilises");
        f.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clDoc().EditeStyleFenetre());
    EXPECT_EQ(sStyle(u"BTN_A"), sNouveau.c_str());
    EXPECT_EQ(sStyle(u"BTN_B"), sNouveau.c_str());

    // What is taken back before the end changes nothing.
    AttendDialogue(u"EditeStyleFenetre", [&](CFenetrePilotee& f) {
        for (const char16_t* pszNom : {u"BTN_A", u"BTN_B"}) {
            f.Choisit(TABLE, nLigne(f, pszNom));
            f.Clique(u"BTN_DISSOCIER");
        }
        // Acts on the row chosen last, BTN_B. BTN_A stays without a style while BTN_B keeps the
        // one it had when the dialog opened.
        f.Clique(u"BTN_RETABLIR");
        f.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clDoc().EditeStyleFenetre());
    EXPECT_TRUE(sStyle(u"BTN_A").bEstVide());
    EXPECT_EQ(sStyle(u"BTN_B"), sNouveau.c_str());
    // Two steps, one for each time the dialog was confirmed, although the first changed two
    // controls.
    clDoc().Annule(2);
    EXPECT_EQ(sStyle(u"BTN_A"), sAvant);
    EXPECT_EQ(sStyle(u"BTN_B"), sAvant);
}

// In the pane of properties, by scripts, or by anything else that changes a property.
TEST_F(StylesUtilises, ColoursThatAControlGetsAsPropertiesAreItsOwnAgainstTheStyle)
{
    CEBase& cl = clAvecStyle();
    const auto nSurcharges = [&] { return cl.clGetSurchargesStyle().nGetNb(); };
    // The number of places in the looks where this type of control keeps its ground. Writing the
    // one property must override each of them, so this is the count expected below. The flag is
    // true where the colour of the text is meant.
    const int nPlaces = static_cast<int>(tabPlacesCouleurPropre(cl.nGetTypeElement(), false).size());
    const COLORREF clDuStyle = clFond(cl);
    EXPECT_EQ(static_cast<COLORREF>(cl.nLitProp(PROP_COULEURFOND)), clDuStyle) << "the pane shows what is seen";
    // Reading the property found the style's colour without making it the control's own.
    EXPECT_EQ(nSurcharges(), 0);

    // A COLORREF has red in its lowest byte, so 0x00FFFF is yellow, not cyan.
    EXPECT_TRUE(clVue().bEcritProprieteElements({&cl}, PROP_COULEURFOND, CAny(0x00FFFF)));
    EXPECT_EQ(clFond(cl), 0x00FFFFu);
    EXPECT_EQ(nSurcharges(), nPlaces);
    clDoc().Annule(1);
    EXPECT_EQ(clFond(cl), clDuStyle);
    // The overrides have to go with the colour. If they stayed, the control would hold on to its
    // ground when its style changes later.
    EXPECT_EQ(nSurcharges(), 0);
    clDoc().Refait(1);
    EXPECT_EQ(nSurcharges(), nPlaces);

    // Sent without selecting anything, as BTN_A is still selected since it was given its style.
    SendMessageW(clVue().m_hWnd, WM_COMMAND, ID_SUPPRIME_SURCHARGES, 0);
    EXPECT_EQ(clFond(cl), clDuStyle);
    EXPECT_EQ(nSurcharges(), 0);
}

TEST_F(StylesUtilises, ColoursThatFormerFilesHaveBesideTheLooksStayWhenTheStyleIsTakenAgain)
{
    constexpr COLORREF CL = 0x00FFFF;
    // Written to the object itself, past the looks and the overrides, which is how such a colour
    // stands in the file. Saving and opening again then makes the control from that file.
    clAvecStyle().pGetObjetAssocie()->FixeReglage(PROP_COULEURFOND, static_cast<int>(CL));
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\",1)"), "");
    EXPECT_EQ(clFond(clElement(u"BTN_A")), CL);
    // Takes the styles of the window again. The colour must count as the control's own by now, or
    // the style's ground would replace it.
    EXPECT_EQ(CReacAspect::nReactualiseFenetre(clDoc(), false, true), eEXECUTION::FAIT);
    EXPECT_EQ(clFond(clElement(u"BTN_A")), CL);
    // The one override is what protects the colour the next time, too.
    EXPECT_EQ(clElement(u"BTN_A").clGetSurchargesStyle().nGetNb(), 1);
}

TEST_F(StylesUtilises, HaveTheGroundOfTheImageThatTheyAreMadeOf)
{
    constexpr COLORREF CL = 0xFFE0C0;
    ASSERT_EQ(sLance("AjouteChamp(8, Rect(20,200,200,300), \"IMG_A\")"), "");
    clElement(u"IMG_A").bEcritProp(PROP_COULEURFOND, CAny(static_cast<int>(CL)));
    // The command asks for the name of the new style in this dialog, which has to be prepared
    // before Commande runs.
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"Ciel");
        f.Clique(u"BTN_1");
    });
    Commande(u"IMG_A", ID_AJOUTE_STYLE);
    // Once the style is made the control follows it. Had the style missed the ground, which was
    // set as a property, the image would show another one here.
    EXPECT_EQ(clFond(clElement(u"IMG_A")), CL);
}

TEST_F(StylesUtilises, TakeWhatOneOfTheirControlsChangedAndGiveItToTheOthers)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255);
    // White is set before the style is made, so Valider has it as the colour of its captions and
    // BTN_B gets it from there.
    clElement(u"BTN_A").bEcritProp(PROP_COULEUR, CAny(static_cast<int>(BLANC)));
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"Valider");
        f.Clique(u"BTN_1");
    });
    Commande(u"BTN_A", ID_AJOUTE_STYLE);
    ASSERT_EQ(sStyle(u"BTN_A"), u"Valider");
    AttendDialogue(u"SELSTYLE", [](CFenetrePilotee& f) {
        f.Choisit(LISTE, u"Valider");
        f.Clique(u"BTN_OK");
    });
    SelectionneElement(&clVue(), clElement(u"BTN_B"));
    clVue().ChoisitStyle();
    ASSERT_EQ(sStyle(u"BTN_B"), u"Valider");
    EXPECT_EQ(clTexteDessine(u"BTN_B"), BLANC) << "as chosen, though hard to read on its ground";

    // The colour in the looks, for comparing the two buttons. What is drawn was checked just
    // above.
    const auto clTexte = [&](const char16_t* pszChamp) {
        return clLitCouleurStyle(*clElement(pszChamp).pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE});
    };
    const COLORREF clAvant = clTexte(u"BTN_B");
    clCouleurChangee().Clique(u"BTN_OK");
    // Fatal, because what follows means nothing unless the two differ: the change is in BTN_A
    // alone, and the style hasn't heard of it.
    ASSERT_TRUE(clTexte(u"BTN_A") != clAvant && clTexte(u"BTN_B") == clAvant);

    EXPECT_GT(clElement(u"BTN_A").clGetSurchargesStyle().nGetNb(), 0);
    // The update asks before it changes the other controls, so the answer is prepared.
    bureau::RepondMessage(1, {});
    Commande(u"BTN_A", ID_MAJ_STYLE);
    // What was BTN_A's own has moved into the style, so nothing is left to override and both
    // buttons have the same colour.
    EXPECT_EQ(clElement(u"BTN_A").clGetSurchargesStyle().nGetNb(), 0);
    EXPECT_EQ(clTexte(u"BTN_B"), clTexte(u"BTN_A"));
    const COLORREF clApres = clTexte(u"BTN_A");
    EXPECT_EQ(clDuStyle(), clApres);
    clDoc().Annule(1);
    EXPECT_EQ(clDuStyle(), clAvant) << "in one step, and with the style";
    // BTN_A keeps the new colour because its override has come back; BTN_B, which had none,
    // returns to the old one with the style.
    EXPECT_TRUE(clTexte(u"BTN_A") == clApres && clTexte(u"BTN_B") == clAvant);
    clDoc().Refait(1);
    EXPECT_TRUE(clDuStyle() == clApres && clTexte(u"BTN_B") == clApres);
    // Expects one line for each control that follows the style, with its window first. Both are
    // listed whichever of them is asked about.
    bureau::RepondMessage(IDOK, u"FEN_A : BTN_A\nFEN_A : BTN_B");
    Commande(u"BTN_B", ID_UTILISATIONS_STYLE);
}

TEST_F(StylesUtilises, UpdatedInADescriptionComeBackWhenThatIsUndone)
{
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"Valider");
        f.Clique(u"BTN_1");
    });
    Commande(u"BTN_A", ID_AJOUTE_STYLE);
    ASSERT_EQ(sLance("SauveFenetre()\nCreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(20,20,120,50),\"BTN_C\")"), "");
    // Taken while FEN_B is active, as clElement couldn't find it later. The reference lasts
    // because FEN_B isn't closed when FEN_A is opened again.
    CEBase& clAilleurs = clElement(u"BTN_C");
    const CTReference<CGabaritFile> clProjet = pGetGabaritManager()->pGetFeuilleStyle();
    Applique(clAilleurs, *clProjet, *clProjet->pGetGabaritParNom(u"Valider"));
    ASSERT_EQ(sLance("SauveFenetre()\nOuvreFenetre(\"FEN_A\",1)"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    const auto clTexteAilleurs = [&] {
        return clLitCouleurStyle(*clAilleurs.pGetObjetChamp(), {PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE});
    };
    // Both are noted: the style's colour and what is painted on the button. The undo has to bring
    // back the two together.
    const COLORREF clAvant = clDuStyle(), clBouton = clTexteDessine(u"BTN_A");
    CFenetrePilotee cl = clCouleurChangee();
    bureau::RepondMessage(1, {});
    // Updates the style from the description while that is still open, with the colour that hasn't
    // been confirmed. The OK after it ends the description.
    clDialogueOuvert(u"FSTYLETIROIRHERITAGE").Clique(u"BTN_Modifier");
    cl.Clique(u"BTN_OK");
    const COLORREF clApres = clDuStyle();
    EXPECT_TRUE(clApres != clAvant && clTexteAilleurs() == clApres);
    // Undone in FEN_A alone. The style belongs to the project, so BTN_C in the other window must
    // go back with it.
    clDoc().Annule(1);
    EXPECT_TRUE(clDuStyle() == clAvant && clTexteDessine(u"BTN_A") == clBouton);
    EXPECT_EQ(clTexteAilleurs(), clAvant) << "nor does another window keep it";
    clDoc().Refait(1);
    EXPECT_TRUE(clDuStyle() == clApres && clTexteDessine(u"BTN_A") != clBouton);
    EXPECT_EQ(clTexteAilleurs(), clApres);
}

TEST_F(StylesUtilises, ChangedWhereOneIsChosenComeBackWhenThatIsUndone)
{
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"Valider");
        f.Clique(u"BTN_1");
    });
    Commande(u"BTN_A", ID_AJOUTE_STYLE);
    // Edits Valider from within the chooser and then takes it. The script for the inner dialog is
    // set first, as BTN_ASPEDITER opens that. It serves the three ways below, which differ only in
    // where the chooser is opened.
    const auto ChangeStyle = [](CFenetrePilotee& f) {
        AttendDialogue({}, [](CFenetrePilotee& g) {
            g.bMontre(u"Element");
            g.Choisit(u"Element", u"Libellé");
            g.bChangeValeur(u"CouleurPolice");
            g.Clique(u"BTN_OK");
        });
        f.Choisit(LISTE, u"Valider");
        f.Clique(u"BTN_ASPEDITER");
        f.Clique(u"BTN_OK");
    };
    const COLORREF clAvant = clDuStyle(), clBouton = clTexteDessine(u"BTN_A");
    // The chooser itself, the table of the window's styles, and the drawer beside a description.
    // They are held as std::function because lambdas each have a type of their own.
    const std::function<void()> tabChemins[] = {[&] {
                                                    AttendDialogue(u"SELSTYLE", ChangeStyle);
                                                    clVue().ChoisitStyle();
                                                },
                                                [&] {
                                                    AttendDialogue(u"EditeStyleFenetre", [&](CFenetrePilotee& f) {
                                                        f.Choisit(TABLE, nLigne(f, u"BTN_A"));
                                                        AttendDialogue(u"SELSTYLE", ChangeStyle);
                                                        f.Clique(u"BTN_MODIFIER");
                                                        // The table is cancelled, yet the style stays
                                                        // changed: that was confirmed in the chooser, and
                                                        // the check after each way expects it here as well.
                                                        f.Clique(u"BTN_ANNULE");
                                                    });
                                                    clDoc().EditeStyleFenetre();
                                                },
                                                [&] {
                                                    clDoc().OuvreDescription(clElement(u"BTN_A"));
                                                    bureau::Travaille();
                                                    CFenetrePilotee cl = clDialogueOuvert(u"OngletBouton");
                                                    cl.bMontre(u"Element");
                                                    AttendDialogue(u"SELSTYLE", ChangeStyle);
                                                    clDialogueOuvert(u"FSTYLETIROIRHERITAGE").Clique(u"BTN_SelStyle");
                                                    cl.Clique(u"BTN_OK");
                                                }};
    for (const auto& Change : tabChemins) {
        // The place in the array, for the messages: 0, 1 or 2 tells which way failed.
        const auto nChemin = &Change - tabChemins;
        SelectionneElement(&clVue(), clElement(u"BTN_A"));
        Change();
        EXPECT_TRUE(clDuStyle() != clAvant && clTexteDessine(u"BTN_A") != clBouton) << nChemin;
        // One step, whichever way was taken. It also puts the style back to clAvant, from which
        // the next way starts.
        clDoc().Annule(1);
        EXPECT_TRUE(clDuStyle() == clAvant && clTexteDessine(u"BTN_A") == clBouton) << nChemin;
    }
}

TEST_F(StylesUtilises, PutCaptionsAboveWhereNoOtherPlaceWasChosen)
{
    ASSERT_EQ(sLance("AjouteChamp(2,Rect(20,140,220,164),\"SAI_D\")\nAjouteChamp(2,Rect(20,170,220,194),\"SAI_E\")\n"
                     "AjouteChamp(4,Rect(224,140,248,164),\"BTN_D\")"),
              "");
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    // Makes a style of the control as it is at that moment. SAI_C is used twice with one name, so
    // the two styles are told apart by their references, not looked up by name.
    const auto clStyle = [&](const char16_t* psz) -> const CGabaritChamp& {
        return *pAjouteStyle(*clFeuille, *clElement(psz).pCastCEChamp(), psz);
    };
    // Goes through the same change as a choice by the user, so the place counts as the control's
    // own when a style is applied afterwards.
    const auto PlaceLibelle = [&](const char16_t* psz, int nPlace) {
        clDoc().bExecuteFoncUtil(
            std::make_unique<CModifAttStyle>(
                clElement(psz), dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE), CAny(nPlace)),
            nullptr);
    };
    // The order matters: this style is made while the caption is still beside the field, clDessus
    // only after it was moved above.
    const CGabaritChamp& clACote = clStyle(u"SAI_C");
    PlaceLibelle(u"SAI_C", LIBELLE_DESSUS);
    PlaceLibelle(u"SAI_E", LIBELLE_DANSCADRE);
    IApparence& clLooksE = *clElement(u"SAI_E").pCastCEChamp()->pGetObjetChamp();
    EcritStyle(clLooksE, {PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL}, 1);
    const CGabaritChamp& clDessus = clStyle(u"SAI_C");

    CEBase &clD = clElement(u"SAI_D"), &clE = clElement(u"SAI_E");
    const RECT rc = clD.GetRect(), rcInterne = clD.GetRectInterne();
    for (CEBase* pcl : {&clD, &clE}) Applique(*pcl, *clFeuille, clDessus);
    // With the caption above, the inner part starts at the left edge of the whole. The outer
    // rectangle stays as it was, so nothing else in the window is disturbed.
    EXPECT_EQ(clD.GetRectInterne().left, rc.left);
    EXPECT_EQ(clD.GetRect(), rc);
    // Applied a second time, as an update does. SAI_E must still have its caption within the
    // frame, since that place was chosen for it.
    bAppliqueGabaritChamp(clE, clFeuille.pclGet(), clDessus, GABARIT_USUEL | GABARIT_GARDESURCHARGES); // it was updated
    EXPECT_EQ(clE.pCastCEChamp()->pGetObjetLibelle()->nGetModePosition(), LIBELLE_DANSCADRE);
    EXPECT_EQ(nLitStyle(clLooksE, {PARTIE_LIBELLE, ATTRIBUT_LIBELLEENCONSEIL}), 1) << "in place of the hint";
    Applique(clD, *clFeuille, clACote);
    // Back to the very rectangles from the start: moving the caption above and beside again must
    // not shrink or shift the field.
    EXPECT_TRUE(clD.GetRect() == rc && clD.GetRectInterne() == rcInterne);
}

TEST_F(StylesUtilises, PutACaptionAboveThatStayedBesideItsFieldWhileLooksWereReproduced)
{
    ASSERT_EQ(sLance("AjouteChamp(2,Rect(20,140,220,164),\"SAI_D\")"), "");
    CEBase &clC = clElement(u"SAI_C"), &clD = clElement(u"SAI_D");
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const auto nPlace = [&] { return clD.pCastCEChamp()->pGetObjetLibelle()->nGetModePosition(); };
    const CGabaritChamp& clACote = *pAjouteStyle(*clFeuille, *clC.pCastCEChamp(), u"A cote");
    // Both fields start from the same style with the caption beside, so that only SAI_C is changed
    // by the script below.
    for (CEBase* pcl : {&clC, &clD}) Applique(*pcl, *clFeuille, clACote);
    ASSERT_EQ(sLance("ModifAttStyle(1,43," + std::to_string(LIBELLE_DESSUS) + ",\"SAI_C\")"), "");
    COrigineStyle::Choisit(clC);
    // Copies the looks of SAI_C but not the place of its caption, which stays on the left in
    // SAI_D.
    clDoc().bExecuteFoncUtil(COrigineStyle::pGet()->pCreeCopie(clD), nullptr);
    EXPECT_EQ(nPlace(), LIBELLE_GAUCHE);
    // The place that the copy left alone must not count as one chosen for SAI_D, otherwise this
    // style couldn't move the caption above.
    Applique(clD, *clFeuille, *pAjouteStyle(*clFeuille, *clC.pCastCEChamp(), u"Dessus"));
    EXPECT_EQ(nPlace(), LIBELLE_DESSUS);
}

TEST_F(StylesUtilises, LeaveButtonsTheirOwnPictures)
{
    const CAny clA(CXYString(u"a.png")), clB(CXYString(u"b.png"));
    const auto sImage = [&](const char16_t* pszChamp) { return clElement(pszChamp).sLitProp(PROP_IMAGE); };
    ASSERT_TRUE(clVue().bEcritProprieteElements({&clElement(u"BTN_A")}, PROP_IMAGE, clA));
    AttendDialogue(u"SaisieTexte", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_TEXTE", u"Image");
        f.Clique(u"BTN_1");
    });
    Commande(u"BTN_A", ID_AJOUTE_STYLE);
    // Gives BTN_B the style Image through the chooser. With bAvecImage the style itself is first
    // edited to have a picture. The lambda within copies the flag, as it runs only when the dialog
    // opens.
    const auto Choisit = [&](bool bAvecImage) {
        AttendDialogue(u"SELSTYLE", [=](CFenetrePilotee& f) {
            f.Choisit(LISTE, u"Image");
            if (bAvecImage)
                AttendDialogue(u"OngletBouton", [](CFenetrePilotee& g) {
                    g.Saisit(u"IMAGE_", u"a.png");
                    g.Clique(u"BTN_OK");
                });
            if (bAvecImage) f.Clique(u"BTN_ASPEDITER");
            f.Clique(u"BTN_OK");
        });
        SelectionneElement(&clVue(), clElement(u"BTN_B"));
        clVue().ChoisitStyle();
    };
    Choisit(false);
    EXPECT_EQ(sImage(u"BTN_B"), u"") << "a style made of a button has none";
    Choisit(true);
    // Only the name of the file is compared, because the property may give it with its folder.
    ASSERT_EQ(CXYString(pGetNomFichier(sImage(u"BTN_B"))), u"a.png") << "it had none";
    ASSERT_TRUE(clVue().bEcritProprieteElements({&clElement(u"BTN_B")}, PROP_IMAGE, clB));
    // Read back instead of using clB, so that the later comparisons have the picture in the form
    // in which the control gives it.
    const CXYString sPropre = sImage(u"BTN_B");

    const auto Reproduit = [&] {
        COrigineStyle::Choisit(clElement(u"BTN_A"));
        clDoc().bExecuteFoncUtil(COrigineStyle::pGet()->pCreeCopie(clElement(u"BTN_B")), nullptr);
    };
    COLORREF cl = 0x00FFFF;
    // Three ways to come by the looks before the updates: keeping the style as it is, choosing it
    // again, and copying the looks of BTN_A. None may touch the picture of BTN_B.
    for (const std::function<void()>& fPrend : {std::function<void()>([] {}), {[&] { Choisit(false); }}, {Reproduit}}) {
        fPrend();
        EXPECT_EQ(sImage(u"BTN_B"), sPropre);
        for (const char16_t* pszDe : {u"BTN_A", u"BTN_B"}) {
            // Each round uses a new colour, starting at 0x00FFFE and ending after six at 0x00FFF9.
            // A ground left over from an earlier update can't pass for the new one.
            ASSERT_TRUE(clVue().bEcritProprieteElements({&clElement(pszDe)}, PROP_COULEURFOND, CAny(int(--cl))));
            bureau::RepondMessage(1, {});
            Commande(pszDe, ID_MAJ_STYLE);
            // The update reached both buttons, whichever it came from. This shows that the
            // pictures stayed because they are left alone, not because nothing was passed on.
            EXPECT_TRUE(clFond(clElement(u"BTN_A")) == cl && clFond(clElement(u"BTN_B")) == cl);
            EXPECT_EQ(CXYString(pGetNomFichier(sImage(u"BTN_A"))), u"a.png");
            EXPECT_EQ(sImage(u"BTN_B"), sPropre);
        }
        // Taken off the style, so that the next way has to bring it back by itself.
        Commande(u"BTN_B", ID_DISSOCIE_STYLE);
    }
}

TEST_F(StylesUtilises, GiveRatingsTheirPictureAndCaptionUntilThatIsUndone)
{
    ASSERT_EQ(sLance("AjouteChamp(85,Rect(20,200,220,230),\"NOT_A\")\nAjouteChamp(85,Rect(20,240,220,270),\"NOT_B\")"),
              "");
    CEBase &clA = clElement(u"NOT_A"), &clB = clElement(u"NOT_B");
    // The picture and its number of states belong together: with one but not the other the stars
    // would be cut wrongly. The text is copied so that it can be compared after the undo.
    const auto Image = [](const CEBase& cl) {
        return std::pair(std::u16string(cl.sLitProp(PROP_IMAGE).sGetChaine()), cl.nLitProp(PROP_IMAGE_ETAT));
    };
    const auto avant = Image(clB);
    IObjetLibelle& clLibelle = *clA.pCastCEChamp()->pGetObjetLibelle();
    clLibelle.FixeAffiche(true);
    clLibelle.FixeModePosition(LIBELLE_DESSUS);
    clA.bEcritProp(PROP_IMAGE, u"a.png");
    clA.bEcritProp(PROP_IMAGE_ETAT, 5);
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const CGabaritChamp* pclStyle = pAjouteStyle(*clFeuille, *clA.pCastCEChamp(), u"S");
    // Without the option that keeps overrides, unlike Applique: NOT_B is to take all that the
    // style has.
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(clB, *clFeuille, *pclStyle, GABARIT_USUEL),
                             nullptr);
    EXPECT_EQ(pGetNomFichier(clB.sLitProp(PROP_IMAGE)), CXYString(u"a.png"));
    EXPECT_EQ(clB.nLitProp(PROP_IMAGE_ETAT), 5);
    const IObjetLibelle& clSien = *clB.pCastCEChamp()->pGetObjetLibelle();
    EXPECT_TRUE(clSien.bAffiche() && clSien.nGetModePosition() == LIBELLE_DESSUS);
    clDoc().Annule(1);
    // Annule has to bring back what was set beside the looks, too: the picture, its states, and
    // the caption that was hidden.
    EXPECT_EQ(Image(clB), avant);
    EXPECT_FALSE(clSien.bAffiche());
}

TEST_F(StylesUtilises, CountTheColourOfAWholeControlAsItsOwn)
{
    CEBase& cl = clNouveau(TYPE_NOTATION);
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    Applique(cl, *clFeuille, *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S"));
    const CXYString sAvant = cl.sLitProp(PROP_COULEURFOND);
    ASSERT_TRUE(clVue().bEcritProprieteElements({&cl}, PROP_COULEURFOND, CAny(0x00FFFF)));
    // A single override for the whole control, not one for each place in its looks.
    EXPECT_EQ(cl.clGetSurchargesStyle().nGetNb(), 1);
    Commande(u"CHP", ID_SUPPRIME_SURCHARGES);
    EXPECT_EQ(cl.clGetSurchargesStyle().nGetNb(), 0);
    // Taking away the override must also empty the property. It is compared as text with what was
    // read under the style.
    EXPECT_EQ(cl.sLitProp(PROP_COULEURFOND), sAvant);
}

TEST_F(StylesUtilises, GiveBackTheirColourWhereTheUsersIsEmptied)
{
    // BRUN goes into the style and JAUNE is the user's. They must differ, or emptying the user's
    // colour couldn't be told from keeping it.
    constexpr int BRUN = RGB(120, 60, 0), JAUNE = RGB(255, 255, 0);
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    for (const int nType : {TYPE_BOUTON, TYPE_LIBELLE, TYPE_SAISIE, TYPE_NOTATION})
        for (const int nId : {PROP_COULEUR, PROP_COULEURFOND})
            for (const bool bStyle : {false, true}) {
                SCOPED_TRACE(nType);
                SCOPED_TRACE(nId);
                CEBase& cl = clNouveau(nType);
                // The colour is set before the style is made of the control, so the style has BRUN
                // and not the usual colour. Without a style, the colour to come back is that of
                // the type itself.
                if (bStyle) {
                    cl.bEcritProp(nId, BRUN);
                    Applique(cl, *clFeuille, *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S"));
                }
                const auto nSurcharges = [&] { return cl.clGetSurchargesStyle().nGetNb(); };
                const CXYString sAvant = cl.sLitProp(nId);
                const int nAvant = nSurcharges();
                // Where the type has no places of its own for this colour, the whole control
                // counts as one, hence the least of 1. Without a style there is nothing to
                // override, so 0.
                const int nPlaces =
                    bStyle ? std::max(static_cast<int>(tabPlacesCouleurPropre(nType, nId == PROP_COULEUR).size()), 1)
                           : 0;
                // First a colour, then COULEUR_INVALIDE, which stands for an emptied one. Only
                // after the second may the property read as before, with the overrides back at
                // their first number.
                for (const COLORREF n : {COLORREF{JAUNE}, COULEUR_INVALIDE}) {
                    ASSERT_TRUE(clVue().bEcritProprieteElements({&cl}, nId, CAny(static_cast<int>(n))));
                    EXPECT_EQ(cl.sLitProp(nId) == sAvant, n == COULEUR_INVALIDE);
                    EXPECT_EQ(nSurcharges() - nAvant, n == COULEUR_INVALIDE ? 0 : nPlaces);
                }
                // Takes back the emptying alone, so yellow and its overrides return.
                clDoc().Annule(1);
                EXPECT_EQ(cl.nLitProp(nId), JAUNE);
                EXPECT_EQ(nSurcharges() - nAvant, nPlaces);
                // Takes back yellow, the style if there was one, and the control itself, so the
                // next round can use the name CHP again.
                clDoc().Annule(bStyle ? 3 : 2);
            }
}

TEST_F(StylesUtilises, BringTheirPicturesToTheirSheet)
{
    Pose("projet/a.png", "a");
    std::filesystem::create_directory(m_clDossier / "gabarit");
    // A bare name, which stands for the file in the project's folder, where a.png was put above.
    clElement(u"BTN_A").bEcritProp(PROP_IMAGEFOND, u"a.png");
    // The sheet is only made in memory, but its path decides where its pictures go: C:\gabarit is
    // the folder gabarit created above.
    const auto clFeuille = clCreeCompte<CGabaritFile>(u"C:\\gabarit\\g.sty");
    ASSERT_TRUE(pAjouteStyle(*clFeuille, *clElement(u"BTN_A").pCastCEChamp(), u"S"));
    // Making the style is enough to copy the file beside the sheet, without saving it. A control
    // that takes the style in another project then finds the picture there.
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "gabarit" / "a.png"));
}

TEST_F(StylesUtilises, LeaveControlsWhatTheyWereGivenBesideTheirLooks)
{
    const CAny clImage(CXYString(u"a.png"));
    // A type, one of its properties and a value other than the one it starts with. These are kept
    // beside the looks, where applying a style again could overwrite them unnoticed.
    const std::tuple<int, int, CAny> CAS[] = {{TYPE_IMAGE, PROP_CADRAGEH, CAny(2)},
                                              {TYPE_INTERRUPTEUR, PROP_CADRAGEV, CAny(1)},
                                              {TYPE_POTAR, PROP_IMAGE, clImage},
                                              {TYPE_NOTATION, PROP_IMAGE, clImage},
                                              {TYPE_BOUTON, PROP_IMAGEFOND, clImage},
                                              {TYPE_JAUGE, PROP_ATTJAUGEPOURCENTAGE, CAny(1)},
                                              {TYPE_LISTE, PROP_ATTIMAGESTYLECADRE1, clImage}};
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    for (const auto& [nType, nId, clValeur] : CAS) {
        SCOPED_TRACE(nType);
        CEBase& cl = clNouveau(nType);
        const CGabaritChamp& clStyle = *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S");
        Applique(cl, *clFeuille, clStyle);
        const CXYString sAvant = cl.sLitProp(nId);
        ASSERT_TRUE(clVue().bEcritProprieteElements({&cl}, nId, clValeur));
        const CXYString sSien = cl.sLitProp(nId);
        // Makes sure that the value did change something. Otherwise the comparison after the style
        // is applied again would hold for nothing.
        EXPECT_NE(sSien, sAvant);
        Applique(cl, *clFeuille, clStyle);
        EXPECT_EQ(cl.sLitProp(nId), sSien);
        // The four steps of a round: the control, the style, the property and the style again.
        clDoc().Annule(4);
    }
}

TEST_F(StylesUtilises, ArrangeAControlOnlyWhereTheyWereMadeOfAnArrangedOne)
{
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    for (const auto& [nType, nId] : {std::pair{TYPE_JAUGE, PROP_TYPEJAUGE}, {TYPE_ONGLET, PROP_ATTPOSVOLET}}) {
        SCOPED_TRACE(nType);
        CEBase& cl = clNouveau(nType);
        // Made while the property still has its first value, so this style has no arrangement to
        // give. The one below is made after it was set to 1.
        const CGabaritChamp& clOrdinaire = *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S");
        cl.bEcritProp(nId, 1);
        const CGabaritChamp& clAutre = *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"T");
        // The ordinary style must leave the arrangement that the control has by now.
        ASSERT_TRUE(bAppliqueGabaritChamp(cl, clFeuille.pclGet(), clOrdinaire, GABARIT_USUEL));
        EXPECT_EQ(cl.nLitProp(nId), 1);
        cl.bEcritProp(nId, 0);
        // Starting again from 0, the other style brings its 1, since it was made of a control that
        // had been arranged.
        ASSERT_TRUE(bAppliqueGabaritChamp(cl, clFeuille.pclGet(), clAutre, GABARIT_USUEL));
        EXPECT_EQ(cl.nLitProp(nId), 1);
        // One step, the new control: the properties and styles above were applied directly and
        // left none.
        clDoc().Annule(1);
    }
}

TEST_F(StylesUtilises, GiveTheirHeightOfTitlesToTablesWithTitlesAboveAlone)
{
    constexpr int AUTRE = 120;
    CEBase& cl = clNouveau(TYPE_TABLE);
    CEChampTableBase& clTable = *cl.pCastCEChampTableBase();
    // Read before anything is changed, so it is the height that the style made below will have.
    const int nDuStyle = clTable.nGetHauteurTitre();
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const CGabaritChamp& clStyle = *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S");
    for (const bool bDebout : {true, false}) {
        cl.bEcritProp(PROP_VERTICAL, bDebout);
        clTable.FixeHauteurTitre(AUTRE);
        ASSERT_TRUE(bAppliqueGabaritChamp(cl, clFeuille.pclGet(), clStyle, GABARIT_USUEL));
        // The style's height goes to the table that stands upright. The other has no titles above,
        // so it keeps 120.
        EXPECT_EQ(clTable.nGetHauteurTitre(), bDebout ? nDuStyle : AUTRE);
    }
}

TEST_F(StylesUtilises, LeaveControlsTheGradientsThatTheyWereGiven)
{
    constexpr std::pair<int, int> CAS[] = {{TYPE_BOITEAOUTILS, PARTIE_VOLETACTIF}, {TYPE_TABLE, PARTIE_CADREINTERNE}};
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    for (const auto& [nType, nPartie] : CAS) {
        SCOPED_TRACE(nType);
        CEBase& cl = clNouveau(nType);
        const CGabaritChamp& clStyle = *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S");
        Applique(cl, *clFeuille, clStyle);
        // Held while the style is applied again and read afterwards, so it must still be the frame
        // that the control draws with.
        const CTReference<ILibelle> clCadre = clLibelleStyle(*cl.pGetObjetChamp(), nPartie);
        const DWORD dw = dwIdentifiantStyle(nPartie, ATTRIBUT_COULEURFOND);
        // The plain colour goes through the document and is marked as the control's own. The
        // gradient is then written straight to the frame, with no mark, and must be kept by virtue
        // of the colour's.
        clDoc().bExecuteFoncUtil(std::make_unique<CModifAttStyle>(cl, dw, clValeurCouleur(0x112233)), nullptr);
        clCadre->FixeAvecDegrade(true);
        EcritDegradeCadre(*clCadre, {.cl1 = 0x112233, .cl2 = 0x445566, .nGenre = 2});
        Applique(cl, *clFeuille, clStyle);
        EXPECT_TRUE(clCadre->bADegrade());
        // The second colour is checked because it belongs to the gradient alone: keeping just the
        // ground would restore only the first.
        EXPECT_EQ(stLitDegradeCadre(*clCadre).cl2, 0x445566u);
        clDoc().Annule(4);
    }
}

TEST_F(StylesUtilises, GivenForColoursAloneLeaveTheCaptionBesideTheFieldWhenTheyAreUpdated)
{
    CEBase& clModele = clNouveau(TYPE_SAISIE);
    clModele.pCastCEChamp()->pGetObjetLibelle()->FixeModePosition(LIBELLE_DESSUS);
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const CGabaritChamp& clStyle = *pAjouteStyle(*clFeuille, *clModele.pCastCEChamp(), u"S");
    CEChamp& cl = *clElement(u"SAI_C").pCastCEChamp();
    const int nAvant = cl.pGetObjetLibelle()->nGetModePosition();
    // The style must want another place than the field has, or keeping it would prove nothing.
    ASSERT_NE(nAvant, LIBELLE_DESSUS);
    // First given with GABARIT_STYLESEUL, which leaves the place of the caption. The usual
    // application after it stands for an update and must not make up for what was left out.
    clDoc().bExecuteFoncUtil(
        std::make_unique<CFoncChangeGabaritChamp>(cl, *clFeuille, clStyle, GABARIT_USUEL | GABARIT_STYLESEUL), nullptr);
    Applique(cl, *clFeuille, clStyle);
    EXPECT_EQ(cl.pGetObjetLibelle()->nGetModePosition(), nAvant);
}

TEST_F(StylesUtilises, LeaveTheCellsOfASpreadsheetTheirColour)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    // CELLULES names one place in the looks, the text of the cells, by its part and attribute
    // together. The change and the final check both concern this place.
    constexpr DWORD GARDE = GABARIT_USUEL | GABARIT_GARDESURCHARGES,
                    CELLULES = dwIdentifiantStyle(PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE);
    ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(TYPE_TABLEUR) + ",Rect(20,200,520,400),\"CHP\")"), "");
    CEChamp& cl = *clElement(u"CHP").pCastCEChamp();
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const CGabaritChamp* pclStyle = pAjouteStyle(*clFeuille, cl, u"S");
    ASSERT_TRUE(bAppliqueGabaritChamp(cl, clFeuille.pclGet(), *pclStyle, GARDE));
    // The only one of the three changes that goes through the document: it marks the red as the
    // user's, so the style applied next has to spare it.
    clDoc().bExecuteFoncUtil(std::make_unique<CModifAttStyle>(cl, CELLULES, clValeurCouleur(ROUGE)), nullptr);
    ASSERT_TRUE(bAppliqueGabaritChamp(cl, clFeuille.pclGet(), *pclStyle, GARDE));
    EXPECT_EQ(clLitCouleurStyle(*cl.pGetObjetChamp(), {PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE}), ROUGE);
}

// Of the whole frame only what was chosen is the user's.
TEST_F(StylesUtilises, LeaveTabsTheirOutlinesBesideAnInnerFrameOfAnotherColour)
{
    constexpr stPLACESTYLE CADRE{PARTIE_CADREINTERNE, ATTRIBUT_COULEUR}, VOLET{PARTIE_VOLETACTIF, ATTRIBUT_COULEUR};
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    CEBase& cl = clNouveau(TYPE_ONGLET);
    const CGabaritChamp& clStyle = *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S");
    Applique(cl, *clFeuille, clStyle);
    // Marks the colour of the inner frame as the control's own. This alone writes no colour; the
    // next line does.
    GardeAspect(cl, dwIdentifiantStyle(CADRE.nPartie, CADRE.nAttribut));
    EcritCouleurStyle(*cl.pGetObjetChamp(), CADRE, ROUGE);
    Applique(cl, *clFeuille, clStyle);
    EXPECT_EQ(clLitCouleurStyle(*cl.pGetObjetChamp(), CADRE), ROUGE);
    // The outline of the pane mustn't turn red along with the frame: the mark covers one place and
    // not those drawn next to it.
    EXPECT_NE(clLitCouleurStyle(*cl.pGetObjetChamp(), VOLET), ROUGE);
}

TEST_F(StylesUtilises, LeaveAButtonItsPictureOnTheSideThatWasChosen)
{
    constexpr stPLACESTYLE APART{PARTIE_DIVERS, ATTRIBUT_IMAGEINDEPENDANTE},
        COTE{PARTIE_LIBELLE, ATTRIBUT_ALIGNEMENTIMAGEH};
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    CEBase& cl = clNouveau(TYPE_BOUTON);
    const CGabaritChamp& clStyle = *pAjouteStyle(*clFeuille, *cl.pCastCEChamp(), u"S");
    Applique(cl, *clFeuille, clStyle);
    // Only the first of the two places is marked. The side, written below without a mark, must be
    // kept along with it, since a picture set apart is of no use on another side than the chosen
    // one.
    GardeAspect(cl, dwIdentifiantStyle(APART.nPartie, APART.nAttribut));
    EcritStyle(*cl.pGetObjetChamp(), APART, 1);
    EcritStyle(*cl.pGetObjetChamp(), COTE, CADRAGE_DROITE);
    Applique(cl, *clFeuille, clStyle);
    EXPECT_EQ(nLitStyle(*cl.pGetObjetChamp(), COTE), CADRAGE_DROITE);
}

} // namespace
