// A window takes the looks of a template, and gives them back.

#include "base/buffers/buffer_variants.h"
#include "base/buffers/checked_fields.h"
#include "base/drawing/lightness.h"
#include "conversion/controls/type_change.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/layers.h"
#include "editing/layers/selection_view.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/looks/style_values.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/window_element.h"
#include "features/templates/applying_template_window.h"
#include "features/templates/template_style_commands.h"
#include "modifications/properties/window_property_change.h"
#include "module/entry/module_object.h"
#include "module/entry/project_template.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/module_state.h"
#include "objects/window/ruler_pair.h"
#include "platform/host/interface/application/environment.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/drawn_texts.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "styles/dialogs/style_operations.h"
#include "styles/values/style_access.h"
#include "styles/values/style_property_identifiers.h"
#include "templates/dialogs/apply_template_dialog.h"
#include "templates/model/rad_pattern_zones.h"
#include "templates/model/template_lists.h"
#include "templates/model/template_manager.h"
#include "templates/model/window_rad_information.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/pictures.h"
#include "tests/support/projet.h"
#include "view/document/window_document.h"
#include "view/document/window_document_factory.h"

#include <filesystem>
#include <fstream>
#include <ranges>
#include <set>

namespace {
// What bApplique uses unless told otherwise. APPLIQUE_PARNOM, APPLIQUE_SURCHARGES and
// APPLIQUE_NEUFS are not in it: tests that need those add them with |. A flag added here would
// change what each test without options of its own checks.
constexpr DWORD TOUT =
    APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_FENETRE | APPLIQUE_DECOR | APPLIQUE_RETIREDECOR | APPLIQUE_MARGES;

// Starts the program with the customer form open and gives short ways to it. Many tests lean on
// the undo history: a template applied by bApplique is one step, and so is a script line that
// changes something. The number given to Annule must therefore match what the test has just done;
// one too many also undoes what came before, down to the steps of SetUp.
class ApplicationGabarit : public CProgrammeEssai
{
protected:
    using CEtat = std::vector<BYTE>;
    explicit ApplicationGabarit(bool bAutomate = true) : CProgrammeEssai(bAutomate) {}

    // The sample's customer form.
    void SetUp() override
    {
        // The base class comes first: the script and m_pclProgramme below need the program that it
        // sets up.
        CProgrammeEssai::SetUp();
        std::ifstream clFichier(sFichierProjet("/data/projet/client.script"));
        std::string sScript{std::istreambuf_iterator<char>(clFichier), {}};
        // Cuts the script just before its first FermeFenetre, so that the form is still open when
        // the test begins. The word must be in it: without it, or when the file couldn't be read,
        // find gives npos and resize throws.
        sScript.resize(sScript.find("FermeFenetre"));
        ASSERT_EQ(sLance(sScript), "");
        m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    }
    CObjetFenetre& clObjet() { return *m_pclDoc->pGetObjetFenetre(); }
    CEFenetre& clFenetre() { return *clObjet().pGetFenetre(); }
    // The window as bytes, to be compared as a whole: what the editor stores of it, then what the
    // live window writes, then the identifier of its template in 64 bits. They are copied out of
    // the buffer, which ends with this call. Two equal results mean that all three parts are
    // equal, but a difference doesn't tell which part it is in.
    CEtat tabEtat()
    {
        OnStack<CKXBufferMark> clBuffer;
        EXPECT_TRUE(clObjet().bEcritPartieEdition(clBuffer, TAMPON_LANGUES));
        clFenetre().pGetObjetAssocie()->Ecrit(clBuffer, ECRITVIVANT_GROUPANT);
        EcritEntier64(clBuffer, clFenetre().qwGetIdentifiantGabarit());
        return {clBuffer.pGetDonnees(), clBuffer.pGetDonnees() + clBuffer.nGetTailleActuelle()};
    }
    // Goes through the document, so that success leaves one step to undo. Anything but FAIT counts
    // as false. The command is made for the window of m_pclDoc, while the view is the active one:
    // a test that switches windows has to set m_pclDoc as well.
    bool bApplique(const char16_t* pszGabarit, DWORD dwOptions = TOUT)
    {
        return m_pclDoc->bExecuteFoncUtil(pCreeFoncGabarit(clObjet(), {pszGabarit}, dwOptions),
                                          m_pclProgramme->pGetVueActive()) == eEXECUTION::FAIT;
    }
    // Asks the gateway for the texts as they are drawn, not for a property. A colour that is
    // changed on the way to the screen therefore shows here. Without any text the answer stays
    // COULEUR_AUCUNE.
    COLORREF clGetTexteVu(const char16_t* pszChamp) // of what is drawn last
    {
        struct : IVisiteurTexteDessine
        {
            // Each text overwrites the colour of the one before, which is why the last one counts.
            // The second colour is of no use here.
            void Visite(int, COLORREF cl, COLORREF) override { clTexte = cl; }
            COLORREF clTexte = COULEUR_AUCUNE;
        } clVisiteur;
        const CEBase& clChamp = *clObjet().pChercheElementParNom(pszChamp);
        // The cast is to a reference: a gateway that can't list its texts throws instead of giving
        // a null pointer.
        dynamic_cast<ITextesDessines&>(*g_pclPasserelle).VisiteTextes(*clChamp.pGetObjetAssocie(), clVisiteur);
        return clVisiteur.clTexte;
    }

    // The document that all helpers above work on. SetUp takes it from the active view; it doesn't
    // follow when a script opens another window, so tests that go on with that one set it again.
    CDocFenetre* m_pclDoc = nullptr;
};
} // namespace

// The template is applied first, and its identifier noted. Each script then makes a window out of
// a selected control and opens it by its name. The second one goes back to FEN_Client before,
// since the first has left another window active.
TEST_F(ApplicationGabarit, WhatIsMadeOfControlsFollowsTheTemplateOfTheirWindow)
{
    ASSERT_TRUE(bApplique(u"250 Terre"));
    const std::uint64_t qwGabarit = clFenetre().qwGetIdentifiantGabarit();
    ASSERT_NE(qwGabarit, 0U);
    for (const char* psz : {"Selection(\"SAI_Nom\")\nMenu(34642)\nOuvreFenetre(\"FI_FenetreInterne1\", 1)",
                            "OuvreFenetre(\"FEN_Client\", 1)\nSelection(\"SAI_Prenom\")\nMenu(34791)\n"
                            "OuvreFenetre(\"MDLC_ModeleChamps1\", 1)"})
    {
        ASSERT_EQ(sLance(psz), "");
        const auto& clDoc = static_cast<const CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
        // Without this check, a script that opened nothing would compare the form with itself, and
        // the test would pass.
        ASSERT_NE(&clDoc, m_pclDoc);
        EXPECT_EQ(clDoc.pGetElementRacine()->qwGetIdentifiantGabarit(), qwGabarit);
    }
}

// Only the property is written here, the template itself is not applied. The control that is added
// next must still follow the sheet whose identifier belongs to the name in that property.
TEST_F(ApplicationGabarit, NewControlsWearTheOneThatTheirWindowNames)
{
    for (const char* psz : {"250 Terre", "", "250 Azur"}) {
        ASSERT_EQ(sLance("ProprieteFenetre(\"ATTGABARIT\", \"" + std::string(psz) +
                         "\")\nAjouteChamp(4, Rect(10,10,90,34), \"BTN_Neuf\")"),
                  "");
        const std::uint64_t qwSuivi =
            clObjet().pChercheElementParNom(u"BTN_Neuf")->clGetSurchargesStyle().GetGabarit().qwStyle;
        EXPECT_EQ(qwSuivi, nLitIdentifiantGabarit(CNomEdition::clDepuisTexte(clFenetre().sLitProp(PROP_ATTGABARIT))));
        EXPECT_EQ(qwSuivi != 0, *psz != 0) << psz;
        // Two steps, the property and the control. With both gone, the next round starts from the
        // same window and can use the name BTN_Neuf again.
        m_pclDoc->Annule(2);
    }
}

// A new control of each type shows its caption at first; the style with the telling name then has
// to hide it. Reading the value both before and after proves that the style did it, and not the
// way in which the control was made.
TEST_F(ApplicationGabarit, OnlyStylesWithoutACaptionHideIt)
{
    // Captions are hidden in two ways: entries and lists say it by the position of the caption,
    // buttons by a value of their own. Hence each row names the property to read and the value
    // that means hidden, LIBELLE_AUCUN or 0.
    constexpr DWORD POSITION = dwIdentifiantStyle(PARTIE_LIBELLE, ATTRIBUT_POSITIONLIBELLE),
                    AFFICHE = dwIdentifiantStyle(PARTIE_DIVERS, ATTRIBUT_LIBELLEAFFICHE);
    ASSERT_TRUE(bApplique(u"250 Azur"));
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(clFenetre().qwGetIdentifiantGabarit());
    ASSERT_TRUE(clFeuille);
    for (const auto& [nType, pszStyle, dwPropriete, nCache] :
         {std::tuple{TYPE_SAISIE, u"SAI_SansLibelle", POSITION, int{LIBELLE_AUCUN}},
          {TYPE_LISTE, u"LISTE_SansLib", POSITION, int{LIBELLE_AUCUN}},
          {TYPE_BOUTON, u"BTN_Ok_SansLib", AFFICHE, 0}})
    {
        SCOPED_TRACE(s8Bits(pszStyle));
        ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(10,10,190,90), \"CHP_Neuf\")"), "");
        CEBase& clNeuf = *clObjet().pChercheElementParNom(u"CHP_Neuf");
        CAny clValeur;
        ASSERT_TRUE(bLitProprieteStyleChamp(clNeuf, dwPropriete, clValeur));
        EXPECT_NE(clValeur.nVersEntier(), nCache);
        const CGabaritChamp* pclStyle = clFeuille->pGetGabaritParNom(pszStyle);
        ASSERT_TRUE(pclStyle);
        m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(clNeuf, *clFeuille, *pclStyle), nullptr);
        ASSERT_TRUE(bLitProprieteStyleChamp(clNeuf, dwPropriete, clValeur));
        EXPECT_EQ(clValeur.nVersEntier(), nCache);
        // Takes back the style and the control, but not the template, which all three rows share.
        m_pclDoc->Annule(2);
    }
}

TEST_F(ApplicationGabarit, ATitleGivenToAControlThatHasNoneAtFirstStaysWithAnotherStyle)
{
    ASSERT_TRUE(bApplique(u"250 Azur"));
    const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(clFenetre().qwGetIdentifiantGabarit());
    // The sheet is fetched while the window wears the template, then the template is undone. The
    // controls below are thus made without one, and the style from clFeuille is the first that
    // they get.
    m_pclDoc->Annule(1);
    for (const int nType : {TYPE_PLANNING, TYPE_ORGANIGRAMME}) {
        // The type is part of the name because nothing is undone between the rounds: both controls
        // are in the window at the end.
        const std::string sNom = "CHP_" + std::to_string(nType);
        ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(10,10,390,290), \"" + sNom +
                         "\")\nPropriete(\"LIBELLE\", \"Equipes\")"),
                  "");
        CEBase& cl = *clObjet().pChercheElementParNom(sLarge(sNom).c_str());
        ASSERT_TRUE(cl.pCastCEChamp()->pGetObjetLibelle()->bAffiche());
        // Finds the style of the sheet that suits this control, so that the test doesn't depend on
        // how the sheet names it.
        const CGabaritChamp* pclStyle = pChercheChampGabarit(cl, *clFeuille);
        ASSERT_TRUE(pclStyle);
        m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(cl, *clFeuille, *pclStyle), nullptr);
        EXPECT_TRUE(cl.pCastCEChamp()->pGetObjetLibelle()->bAffiche()) << nType;
    }
}

// The caption has to outlive two things in turn: the change into another type, where its position
// must stay as well, and then another template.
TEST_F(ApplicationGabarit, ACaptionStaysWhenAControlBecomesAnother)
{
    ASSERT_TRUE(bApplique(u"250 Azur"));
    for (const auto& [nType, nVers] : {std::pair{TYPE_INTERRUPTEUR, TYPE_BASCULE}, {TYPE_LISTEIMAGE, TYPE_ZONEREPETEE}})
    {
        ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(10,10,190,90), \"CHP_Neuf\")"), "");
        // Looks the control up by its name at each call. The lambda therefore also serves after
        // the change of type, whichever object bears the name by then.
        const auto pclLibelle = [&] {
            return clObjet().pChercheElementParNom(u"CHP_Neuf")->pCastCEChamp()->pGetObjetLibelle();
        };
        const int nPosition = pclLibelle()->nGetModePosition();
        ASSERT_TRUE(pclLibelle()->bAffiche());
        m_pclDoc->bExecuteFoncUtil(
            std::make_unique<CFoncTransforme>(*clObjet().pChercheElementParNom(u"CHP_Neuf"), nVers), nullptr);
        EXPECT_TRUE(pclLibelle()->bAffiche()) << nType;
        EXPECT_EQ(pclLibelle()->nGetModePosition(), nPosition) << nType;
        ASSERT_TRUE(bApplique(u"250 Terre"));
        EXPECT_TRUE(pclLibelle()->bAffiche()) << nType;
        if (nVers == TYPE_BASCULE) { // its title has the letters of its texts
            auto& clBascule = *clObjet().pChercheElementParNom(u"CHP_Neuf")->pGetObjetChamp();
            CAny clTitre, clTexte;
            ASSERT_TRUE(clBascule.bLitAttribut(PARTIE_LIBELLE, ATTRIBUT_COULEURTEXTE, 0, clTitre));
            ASSERT_TRUE(clBascule.bLitAttribut(PARTIE_EXTERNEOUI, ATTRIBUT_COULEURTEXTE, 0, clTexte));
            EXPECT_EQ(clTitre.nVersEntier(), clTexte.nVersEntier());
        }
        // Three steps of this round: the new control, its change of type and 250 Terre. The window
        // is back in 250 Azur for the next pair.
        m_pclDoc->Annule(3);
    }
}

// What a combo drops is a control within it, and must follow the same style as a control of that
// type which stands in the window. CHP_Autre is there to compare with. The comparison is made
// under one template, then again under the next.
TEST_F(ApplicationGabarit, WhatAComboDropsLooksLikeTheOthersOfItsType)
{
    ASSERT_TRUE(bApplique(u"250 Azur"));
    for (const auto& [nCombo, nType] : {std::pair{TYPE_COMBOTABLE, TYPE_TABLE}, {TYPE_COMBO, TYPE_LISTEIMAGE}}) {
        ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(10,50,190,90), \"CHP_Autre\")\n" +
                         "AjouteChamp(14, Rect(10,10,190,34), \"CBO_Neuve\")"),
                  "");
        m_pclDoc->bExecuteFoncUtil(
            std::make_unique<CFoncTransforme>(*clObjet().pChercheElementParNom(u"CBO_Neuve"), nCombo), nullptr);
        // A null pointer gives 0, as does a control without a style. The EXPECT_NE in Compare so
        // catches both a combo that drops nothing and one whose list was left undressed; without
        // it, two zeros would count as equal.
        const auto dwStyle = [](CEBase* pcl) { return pcl ? pcl->clGetSurchargesStyle().GetGabarit().dwA : 0; };
        const auto Compare = [&] {
            EXPECT_NE(dwStyle(pGetDeroule(*clObjet().pChercheElementParNom(u"CBO_Neuve"))), 0U) << nType;
            EXPECT_EQ(dwStyle(pGetDeroule(*clObjet().pChercheElementParNom(u"CBO_Neuve"))),
                      dwStyle(clObjet().pChercheElementParNom(u"CHP_Autre")))
                << nType;
        };
        Compare();
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bApplique(u"250 Terre"));
        Compare();
        m_pclDoc->Annule(1);
        // Undoing the template must also bring back what the combo drops, which is why the whole
        // window is compared here and not just the style.
        EXPECT_TRUE(tabEtat() == tabAvant) << nType;
        m_pclDoc->Annule(3);
    }
}

TEST_F(ApplicationGabarit, AChosenColourStaysWhenAControlBecomesAnother)
{
    // A COLORREF has red in its lowest byte: 0x9DF5FF is red 255, green 245, blue 157, a light
    // yellow. The script gets it in decimal digits, as 10352127.
    constexpr int FOND = 0x9DF5FF;
    ASSERT_TRUE(bApplique(u"250 Terre"));
    for (const auto& [nType, nVers] :
         {std::pair{TYPE_COMBO, TYPE_COMBOTABLE}, {TYPE_POTAR, TYPE_POTARROT}, {TYPE_INTERRUPTEUR, TYPE_SELECTEUR}})
    {
        ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(10,10,190,90), \"CHP_Neuf\")\n" +
                         "Propriete(\"COULEURFOND\", " + std::to_string(FOND) + ")"),
                  "");
        const auto clChamp = [&]() -> CEBase& { return *clObjet().pChercheElementParNom(u"CHP_Neuf"); };
        m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncTransforme>(clChamp(), nVers), nullptr);
        // Makes sure that the type has really changed: the colour of a control left as it was
        // would prove nothing.
        ASSERT_EQ(clChamp().nGetTypeElement(), nVers);
        EXPECT_EQ(clChamp().nLitProp(PROP_COULEURFOND), FOND) << nType;
        m_pclDoc->Annule(3);
    }
}

// The mode is written into the window once, and SauveFenetre keeps it in the file. The project's
// template is then changed while the window is open, and must be there after the window was closed
// and opened again. The second round starts from a file that already wears 250 Terre, so the
// window must change and not merely be dressed for the first time.
TEST_F(ApplicationGabarit, AWindowThatAlwaysWearsThatOfTheProjectTakesItWhenItIsOpened)
{
    ASSERT_EQ(sLance("ProprieteFenetre(\"ATTMODEAPPLIQUEGABARITOUVERTURE\", 2)"), "");
    for (const char16_t* psz : {u"250 Terre#KX", u"250 Azur#KX"}) {
        g_pclProjet->FixeGabaritProjet(psz);
        ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_Client\", 1)"), "");
        // Closing ended the former document. The pointer has to be taken anew before clFenetre is
        // used.
        m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
        EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), psz);
    }
}

// Builds a history of four steps, a caption and three templates, and keeps the state after each of
// them. It then goes back and forth through all of it and compares bytes. In between it checks the
// selection and the strip that comes with a template.
TEST_F(ApplicationGabarit, ComesAndGoesToTheByteWithWhatWasDoneAroundIt)
{
    const CEtat tabAvant = tabEtat();
    ASSERT_EQ(sLance("Selection(\"BTN_Valider\")\nPropriete(\"LIBELLE\", \"Fini\")"), "");
    // Starts with the state that has the new caption. After the loop, index 0 is the caption, 1 is
    // Azur, 2 is Terre and 3 is Azur again.
    std::vector<CEtat> tabEtats{tabEtat()};
    for (const char16_t* pszGabarit : {u"250 Azur", u"250 Terre", u"250 Azur"}) {
        ASSERT_TRUE(bApplique(pszGabarit));
        EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), pszGabarit);
        // Exactly one child may bear the mark of a template's strip. With none the strip is
        // missing; two would mean that the next template was put beside the former one.
        EXPECT_EQ(std::ranges::count_if(std::views::iota(0, clFenetre().nGetNbEnfants()),
                                        [&](int i) { return clFenetre().pGetEnfantBase(i)->bDrapeauxEgalCinq(); }),
                  1)
            << "the edge of the former template is gone";
        tabEtats.push_back(tabEtat());
    }
    const auto& clCalque = *dynamic_cast<IVueSelection&>(*m_pclProgramme->pGetVueActive()).pGetCalqueSelection();
    EXPECT_EQ(clCalque.nGetNbSelection(), 1) << "what was selected still is";
    ASSERT_EQ(sLance("Selection(0)"), "");
    ASSERT_TRUE(bApplique(u"250 Terre"));
    EXPECT_TRUE(clCalque.bFenetreSelectionnee());
    // This template, and the height below, are undone at once. Otherwise the history would hold
    // more steps than tabEtats has states, and the walk would compare the wrong ones.
    m_pclDoc->Annule(1);
    ASSERT_EQ(sLance("Selection(\"LIB_Bande\")\nPropriete(\"HAUTEUR\", 9)"), "") << "what comes with it can be changed";
    m_pclDoc->Annule(1);
    // The second turn undoes what was redone, which fails if a redo restores the looks but not
    // what its own undo needs.
    for (int nTour = 0; nTour < 2; ++nTour) {
        // The index has no sign, so it is compared before it is lowered: the body runs with 3, 2,
        // 1 and 0, and the loop ends without going below zero. Each state is checked before the
        // step that leaves it.
        for (std::size_t n = tabEtats.size(); n-- > 0;) {
            EXPECT_TRUE(tabEtat() == tabEtats[n]) << "undone to " << n;
            m_pclDoc->Annule(1);
        }
        EXPECT_TRUE(tabEtat() == tabAvant);
        for (std::size_t n = 0; n < tabEtats.size(); ++n) {
            m_pclDoc->Refait(1);
            EXPECT_TRUE(tabEtat() == tabEtats[n]) << "redone to " << n;
        }
    }
}

// Adds the options one by one and looks at what each leaves alone. The steps build on each other
// and none is undone: the third only works because the second has made the controls follow a
// template.
TEST_F(ApplicationGabarit, OptionsChooseWhatChanges)
{
    const CAny clFond = clFenetre().LitPropValeur(PROP_COULEURFOND);
    // Sums up the looks of the button in one number. CalculeCRC has to run before dwCRC is read.
    const auto Aspect = [&] {
        CGabaritChamp cl;
        cl.PrendChamp(*clObjet().pChercheElementParNom(u"BTN_Valider")->pCastCEChamp(), {});
        cl.CalculeCRC();
        return cl.dwCRC;
    };
    const DWORD dwAspect = Aspect();
    const int nEnfants = clFenetre().nGetNbEnfants();
    ASSERT_TRUE(bApplique(u"250 Azur", APPLIQUE_CHAMPS));
    EXPECT_EQ(Aspect(), dwAspect) << "it follows no template";
    EXPECT_TRUE(clFenetre().LitPropValeur(PROP_COULEURFOND).bEgal(clFond));
    ASSERT_TRUE(bApplique(u"250 Azur", APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS));
    const DWORD dwAzur = Aspect();
    EXPECT_NE(dwAzur, dwAspect);
    ASSERT_TRUE(bApplique(u"250 Terre", APPLIQUE_CHAMPS)) << "now it does";
    EXPECT_NE(Aspect(), dwAzur);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), nEnfants);
    const SIZE tailleClient = clFenetre().pGetFenetreVivante()->GetTailleClient();
    // APPLIQUE_FENETRE changes the ground of the window but not the room inside it, which must
    // have the same size as before.
    ASSERT_TRUE(bApplique(u"250 Terre", APPLIQUE_FENETRE));
    EXPECT_FALSE(clFenetre().LitPropValeur(PROP_COULEURFOND).bEgal(clFond));
    EXPECT_EQ(clFenetre().pGetFenetreVivante()->GetTailleClient(), tailleClient);
}

TEST_F(ApplicationGabarit, AnEmptiedGroundOfTheWindowIsThatOfItsTemplate)
{
    ASSERT_TRUE(bApplique(u"250 Terre"));
    const int nFond = clFenetre().nLitProp(PROP_COULEURFOND);
    // First a colour of the window's own, 255 for pure red, which reads back as it is. Then the
    // value that means none: the property must give the template's colour, not that value.
    for (const int n : {255, static_cast<int>(COULEUR_NON_FIXEE)}) {
        m_pclDoc->bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(PROP_COULEURFOND, CAny(n), 0), nullptr);
        EXPECT_EQ(clFenetre().nLitProp(PROP_COULEURFOND), n == 255 ? n : nFond);
    }
}

TEST_F(ApplicationGabarit, AnInternalWindowHasTheGroundOfItsTemplateOrItsOwn)
{
    ASSERT_EQ(sLance("Selection(\"BTN_Valider\")\nMenu(34642)\nMenu(34320)"), "");
    // The script has made a window out of the button and opened it, and from here on the helpers
    // work on that one. The next line makes sure that it is of the internal type, since the test
    // is about no other.
    m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    ASSERT_EQ(clObjet().nGetType(), FENETRE_INTERNE);
    // Sets the ground before each template, so that the calls don't depend on each other: without
    // that, the colour left by one template could pass for a choice of the window.
    const auto nGetFond = [&](const char16_t* pszGabarit, int nAvant) {
        m_pclDoc->bExecuteFoncUtil(std::make_unique<CModifPropFenetre>(PROP_COULEURFOND, CAny(nAvant), 0), nullptr);
        EXPECT_TRUE(bApplique(pszGabarit));
        return clFenetre().nLitProp(PROP_COULEURFOND);
    };
    const int nSans = static_cast<int>(COULEUR_NON_FIXEE);
    const int nAzur = nGetFond(u"250 Azur", nSans), nTerre = nGetFond(u"250 Terre", nSans);
    EXPECT_NE(nAzur, nSans);
    EXPECT_NE(nTerre, nAzur);
    // Red was set before, and the template must leave it: the ground of a template only fills in
    // where the window has none.
    EXPECT_EQ(nGetFond(u"250 Terre", 255), 255);
}

// Letters of closed tabs must be dark, because pale ones look like those of tabs that can't be
// opened. The limit is on the grey value of the colour, so it holds for any hue that a template
// uses.
TEST_F(ApplicationGabarit, TabsThatCanBeOpenedDontLookGreyed)
{
    constexpr int SOMBRE = 96;
    for (const char16_t* pszGabarit : {u"250 Azur", u"250 Terre"}) {
        ASSERT_TRUE(bApplique(pszGabarit));
        const IApparence& clLooks = *clObjet().pChercheElementParNom(u"ONG_Details")->pGetObjetChamp();
        const int cl = nLitStyle(clLooks, {PARTIE_VOLETINACTIF, ATTRIBUT_COULEURTEXTE});
        EXPECT_LT(nGris(static_cast<COLORREF>(cl)), SOMBRE) << s8Bits(pszGabarit);
        // The open one belongs to its pane.
        EXPECT_EQ(nLitStyle(clLooks, {PARTIE_VOLETACTIF, ATTRIBUT_COULEURFOND}),
                  nLitStyle(clLooks, {PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND}))
            << s8Bits(pszGabarit);
    }
}

// Checks that the ground below the mouse differs from the ordinary one in two styles of buttons,
// and that lists use the same colour for it as buttons do.
TEST_F(ApplicationGabarit, WhatLiesBelowTheMouseHasTheColoursOfTheTemplate)
{
    CGabaritManager& clManager = *pGetGabaritManager();
    const auto clFond = [](const CEBase& cl, int nPartie) {
        return clLitCouleurStyle(*cl.pGetObjetChamp(), {nPartie, ATTRIBUT_COULEURFOND});
    };
    for (const char16_t* pszGabarit : {u"250 Azur", u"250 Terre"}) {
        ASSERT_TRUE(bApplique(pszGabarit));
        const auto clFeuille = clManager.pGetFeuilleLue(clManager.GetCheminFeuilleStyle({pszGabarit}));
        ASSERT_TRUE(clFeuille);
        CEBase& clBouton = *clObjet().pChercheElementParNom(u"BTN_Valider");
        // Reads the weight from the font in use. It is called once for the ordinary button and
        // then after each style.
        const auto nGetGraisse = [&] {
            LOGFONTW stPolice{};
            clTexteStyle(*clBouton.pGetObjetChamp(), PARTIE_LIBELLE)->GetPolice(stPolice);
            return stPolice.lfWeight;
        };
        // The first round leaves BTN_Contour on the button. The weight taken here is therefore
        // ordinary in the second round only because TOUT gives the button its usual style back.
        const LONG nOrdinaire = nGetGraisse(); // the main button has letters as bold as that, an outlined one hasn't
        for (const auto& [psz, bOrdinaire] : {std::pair{u"BTN_Principal", true}, {u"BTN_Contour", false}}) {
            // Put on the button directly, not as a command of the document. The Annule below is
            // for the list, which was added last.
            ASSERT_TRUE(bAppliqueGabaritChamp(clBouton, clFeuille.pclGet(), *clFeuille->pGetGabaritParNom(psz), 0));
            EXPECT_NE(clFond(clBouton, PARTIE_BOUTONSURVOL), clFond(clBouton, PARTIE_LIBELLE)) << s8Bits(psz);
            EXPECT_EQ(nGetGraisse() == nOrdinaire, bOrdinaire) << s8Bits(psz);
        }
        ASSERT_EQ(sLance("AjouteChamp(27, Rect(10,10,190,90), \"LSI_Neuve\")"), "");
        EXPECT_EQ(clFond(*clObjet().pChercheElementParNom(u"LSI_Neuve"), PARTIE_CELLULESURVOL),
                  clFond(clBouton, PARTIE_BOUTONSURVOL));
        m_pclDoc->Annule(1);
    }
}

TEST_F(ApplicationGabarit, WhatIsChosenHasOneColourInAllControls)
{
    ASSERT_TRUE(bApplique(u"250 Terre"));
    // Adds a control of the type, reads the ground of what is selected in it and removes the
    // control again, so that one name and one place serve for all types.
    const auto nGetFond = [&](int nType) {
        EXPECT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(10,10,190,90), \"CHP_Neuf\")"), "");
        const int cl = nLitStyle(*clObjet().pChercheElementParNom(u"CHP_Neuf")->pGetObjetChamp(),
                                 {PARTIE_SELECTION, ATTRIBUT_COULEURFOND});
        m_pclDoc->Annule(1);
        return cl;
    };
    // The list gives the colour that the others are held against. The test asks for one colour,
    // whichever it is, and so needs no change when the template gets another.
    const int nListe = nGetFond(TYPE_LISTE);
    for (const int n : {TYPE_CALENDRIER, TYPE_AGENDA, TYPE_PLANNING, TYPE_TIMELINE, TYPE_GANTT, TYPE_TREEMAP})
        EXPECT_EQ(nGetFond(n), nListe) << n;

    // Today, in both styles of calendars.
    ASSERT_EQ(sLance("AjouteChamp(47, Rect(10,10,190,190), \"CAL_Neuf\")"), "");
    CEBase& clCalendrier = *clObjet().pChercheElementParNom(u"CAL_Neuf");
    const auto clJour = [&] {
        return clLitCouleurStyle(*clCalendrier.pGetObjetChamp(), {PARTIE_AUJOURDHUI, ATTRIBUT_COULEURFOND});
    };
    const COLORREF clSimple = clJour();
    // The same calendar gets its second style; the colour of today, read before, has to stay.
    ASSERT_TRUE(bAppliqueGabaritParNom(clCalendrier, u"CAL_Negatif"));
    EXPECT_EQ(clJour(), clSimple);
}

// The sheet is read through the manager, without the window wearing the template. Each row then
// puts one style on one control and asks for the ground of one part, which must be no colour at
// all and not one that merely equals the window's.
TEST_F(ApplicationGabarit, StylesWithoutAGroundLetAnyThrough)
{
    CGabaritManager& clManager = *pGetGabaritManager();
    const auto clFeuille = clManager.pGetFeuilleLue(clManager.GetCheminFeuilleStyle({u"250 Azur"}));
    ASSERT_TRUE(clFeuille);
    ASSERT_EQ(sLance("AjouteChamp(2, Rect(10,10,190,34), \"SAI_Neuf\")"), "");
    // Buttons that look like links or help are checked twice, at rest and with the focus: a ground
    // that appears with the focus would be just as wrong.
    constexpr struct
    {
        const char16_t *pszChamp, *pszStyle;
        int nPartie;
    } CAS[] = {{u"BTN_Valider", u"BTN_Lien_Simple", PARTIE_LIBELLE},
               {u"BTN_Valider", u"BTN_Lien_Simple", PARTIE_BOUTONFOCUS},
               {u"BTN_Valider", u"BTN_Aide", PARTIE_LIBELLE},
               {u"BTN_Valider", u"BTN_Aide", PARTIE_BOUTONFOCUS},
               {u"SAI_Neuf", u"SAI_Sans_Fond", PARTIE_CADREINTERNE}};
    for (const auto& st : CAS) {
        CEBase& cl = *clObjet().pChercheElementParNom(st.pszChamp);
        ASSERT_TRUE(bAppliqueGabaritChamp(cl, clFeuille.pclGet(), *clFeuille->pGetGabaritParNom(st.pszStyle), 0));
        EXPECT_EQ(clLitCouleurStyle(*cl.pGetObjetChamp(), {st.nPartie, ATTRIBUT_COULEURFOND}), COULEUR_AUCUNE)
            << s8Bits(st.pszStyle);
    }
}

TEST_F(ApplicationGabarit, ChartsAndTablesHaveTheSeriesOfEachTemplate)
{
    ASSERT_EQ(sLance("AjouteChamp(33, Rect(10,10,290,190), \"GRF_Neuf\")\n"
                     "AjouteChamp(9, Rect(10,200,290,290), \"TABLE_Neuve\")"),
              "");
    std::vector<COLORREF> tabAvant;
    for (const char16_t* pszGabarit : {u"250 Azur", u"250 Terre"}) {
        ASSERT_TRUE(bApplique(pszGabarit, APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_PARNOM));
        const std::vector<COLORREF> tab = tabLitCouleursSerie(*clObjet().pChercheElementParNom(u"GRF_Neuf"));
        EXPECT_EQ(tab.size(), tabGetCouleursSerieDefaut().size());
        // Compares with the colours of the former template and keeps the new ones in the same go.
        // The first round compares with an empty list; that there are colours at all is what the
        // line before checks.
        EXPECT_NE(tab, std::exchange(tabAvant, tab));
        EXPECT_EQ(tab, tabLitCouleursSerie(*clObjet().pChercheElementParNom(u"TABLE_Neuve")));
    }
}

// Controls get looks of their own before any template, and the first application has to tell those
// from the looks that a new control has: what was chosen stays, the rest changes. BTN_Valider has
// its letters set to 255 for red, TABLE_Commandes its ground to 25600 for a green of 100, while
// BTN_Annuler is left alone to show the other case.
TEST_F(ApplicationGabarit, ControlsThatFollowedNoTemplateKeepWhatNoNewOneHas)
{
    constexpr DWORD GARDE = APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_PARNOM | APPLIQUE_SURCHARGES;
    ASSERT_EQ(sLance("Propriete(\"COULEUR\", 255, \"BTN_Valider\")\n"
                     "Propriete(\"COULEURFOND\", 25600, \"TABLE_Commandes\")"),
              "");
    const auto Couleur = [&](const char16_t* pszChamp, int nPropriete) {
        return clObjet().pChercheElementParNom(pszChamp)->LitPropValeur(nPropriete).nVersEntier();
    };
    const int nAnnuler = Couleur(u"BTN_Annuler", PROP_COULEUR);
    ASSERT_EQ(sLance("AjouteChamp(76, Rect(20,440,300,640), \"AGD_Rouge\")\n"
                     "AjouteChamp(2, Rect(20,650,300,674), \"SAI_Carree\")"),
              "");
    const IApparence& clCarree = *clObjet().pChercheElementParNom(u"SAI_Carree")->pGetObjetChamp();
    constexpr stPLACESTYLE CADRE{PARTIE_CADREINTERNE, ATTRIBUT_TYPECADRE};
    ASSERT_EQ(nLitStyle(clCarree, CADRE), TYPECADRE_ARRONDI);
    ASSERT_EQ(sLance("ModifAttStyle(5, 21, 2, \"SAI_Carree\")"), "");
    CEBase& clAgenda = *clObjet().pChercheElementParNom(u"AGD_Rouge");
    // A single red series, written straight to the control. As no new control comes with that, it
    // has to count as a choice.
    const COLORREF SERIES[] = {255};
    EcritCouleursSerie(clAgenda, SERIES);
    ASSERT_TRUE(bApplique(u"250 Terre", GARDE));
    EXPECT_EQ(tabLitCouleursSerie(clAgenda), (std::vector{SERIES[0]}));
    EXPECT_EQ(nLitStyle(clCarree, CADRE), TYPECADRE_SIMPLE) << "the frame of those without the standard looks";
    EXPECT_EQ(Couleur(u"BTN_Valider", PROP_COULEUR), 255);
    EXPECT_EQ(Couleur(u"TABLE_Commandes", PROP_COULEURFOND), 25600);
    constexpr DWORD TRAITS = dwIdentifiantStyle(PARTIE_DIVERS, ATTRIBUT_COULEURSEPARATEURH);
    const CEBase& clTable = *clObjet().pChercheElementParNom(u"TABLE_Commandes");
    EXPECT_FALSE(clTable.clGetSurchargesStyle().pChercheSurchargeStyle(TRAITS)) << "they only suit the dark ground";
    EXPECT_NE(Couleur(u"BTN_Annuler", PROP_COULEUR), nAnnuler) << "it was as new";
    // A second template: what the first one kept must now stay for good, although these controls
    // follow a template by now.
    ASSERT_TRUE(bApplique(u"250 Azur", GARDE));
    EXPECT_EQ(Couleur(u"BTN_Valider", PROP_COULEUR), 255) << "now an override";
    EXPECT_EQ(tabLitCouleursSerie(clAgenda), (std::vector{SERIES[0]}));
    // Without APPLIQUE_SURCHARGES nothing protects the chosen colour any longer, and the
    // template's takes its place.
    ASSERT_TRUE(bApplique(u"250 Azur", APPLIQUE_CHAMPS | APPLIQUE_PARNOM));
    EXPECT_NE(Couleur(u"BTN_Valider", PROP_COULEUR), 255);
}

// Letters get a chosen colour in four controls, and one button a yellow ground too. The template
// may bring other grounds, but must not adapt those letters to them.
TEST_F(ApplicationGabarit, LettersKeepTheColourThatWasChosenOnAnyGround)
{
    constexpr COLORREF BLEU = RGB(0, 120, 215), JAUNE = RGB(255, 255, 0), GRIS = RGB(192, 192, 192),
                       CREME = RGB(255, 255, 230), NOIR = 0;
    // The second round uses black, which is 0 as a number and must not be taken for a colour that
    // nobody chose.
    for (const COLORREF clBouton : {BLEU, NOIR}) {
        for (const auto& [psz, cl] : {std::pair{"BTN_Valider", clBouton},
                                      {"BTN_Annuler", CREME},
                                      {"LIB_Livraison", BLEU},
                                      {"LIB_Identite", GRIS}})
            ASSERT_EQ(sLance("Propriete(\"COULEUR\", " + std::to_string(cl) + ", \"" + psz + "\")"), "");
        ASSERT_EQ(sLance("Propriete(\"COULEURFOND\", " + std::to_string(JAUNE) + ", \"BTN_Annuler\")"), "");
        const CEtat tabAvant = tabEtat();
        ASSERT_TRUE(bApplique(u"250 Azur", TOUT | APPLIQUE_PARNOM | APPLIQUE_SURCHARGES));
        EXPECT_EQ(clGetTexteVu(u"BTN_Valider"), clBouton);
        EXPECT_EQ(clGetTexteVu(u"LIB_Livraison"), BLEU);
        EXPECT_EQ(clGetTexteVu(u"BTN_Annuler"), CREME);
        EXPECT_EQ(clGetTexteVu(u"LIB_Identite"), GRIS);
        // Undoes the template and leaves the colours that the scripts set, since tabAvant was
        // taken after those.
        m_pclDoc->Annule(1);
        EXPECT_TRUE(tabEtat() == tabAvant);
    }
}

TEST_F(ApplicationGabarit, GroundsThatWereChosenKeepTheirGradient)
{
    constexpr DWORD GARDE = APPLIQUE_CHAMPS | APPLIQUE_TOUSCHAMPS | APPLIQUE_PARNOM | APPLIQUE_SURCHARGES;
    constexpr COLORREF VIOLET = RGB(90, 0, 90);
    ASSERT_EQ(sLance("AjouteChamp(29, Rect(20,650,200,800), \"BAO\")"), "");
    const CEBase& clBoite = *clObjet().pChercheElementParNom(u"BAO");
    const CTReference<ILibelle> clVolet = clLibelleStyle(*clBoite.pGetObjetChamp(), PARTIE_VOLETACTIF);
    // Ground, gradient flag and gradient colours, violet to black, are written straight to the
    // live text of the open pane. A template that keeps the ground has to keep the gradient with
    // it.
    EcritCouleurStyle(*clBoite.pGetObjetChamp(), {PARTIE_VOLETACTIF, ATTRIBUT_COULEURFOND}, VIOLET);
    clVolet->FixeAvecDegrade(true);
    EcritDegradeCadre(*clVolet, {.cl1 = VIOLET, .cl2 = 0, .nGenre = 2});
    ASSERT_TRUE(bApplique(u"250 Terre", GARDE));
    EXPECT_TRUE(clVolet->bADegrade());
}

// A style of the project's own sheet bears a name that the template has too. Following by name
// must not mix them up. Only APPLIQUE_TOUSCHAMPS may take the button away from that style, and the
// looks that it had from there become its own.
TEST_F(ApplicationGabarit, StylesOfTheProjectBelongToNoTemplate)
{
    constexpr DWORD GARDE = APPLIQUE_CHAMPS | APPLIQUE_PARNOM | APPLIQUE_SURCHARGES;
    ASSERT_EQ(sLance("Selection(\"BTN_Valider\")\nModifAttStyle(1, 2, -40, \"BTN_Valider\")\n"
                     "Propriete(\"COULEUR\", 192, \"BTN_Valider\")"),
              "");
    CEChamp& clBouton = *clObjet().pChercheElementParNom(u"BTN_Valider")->pCastCEChamp();
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const CGabaritChamp* pclStyle = pAjouteStyle(*clFeuille, clBouton, u"BTN_Annuler"); // which the template has, too
    ASSERT_TRUE(pclStyle);
    m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(clBouton, *clFeuille, *pclStyle), nullptr);
    // Reads the height from the live font. In a LOGFONT a negative height counts the letters
    // without the space above them, so -40 must come back as -40.
    const auto nTaille = [&] {
        LOGFONTW stPolice{};
        const auto clApparence = CTReference<IApparence>::Adopte(clBouton.pGetObjetAssocie()->pGetApparence());
        CTReference<ITexteStyle>::Adopte(clApparence->pGetTexte(PARTIE_LIBELLE))->GetPolice(stPolice);
        return stPolice.lfHeight;
    };
    EXPECT_EQ(nTaille(), -40);
    ASSERT_EQ(sLance("Propriete(\"COULEURFOND\", 16711680, \"BTN_Valider\")"), "");
    // APPLIQUE_PARNOM without APPLIQUE_TOUSCHAMPS: the button still follows the sheet of the
    // project, although 250 Azur has a BTN_Annuler as well.
    ASSERT_TRUE(bApplique(u"250 Azur", GARDE));
    EXPECT_TRUE(clBouton.clGetSurchargesStyle().bSuit(clFeuille->qwGetIdentifiant(), pclStyle->dwIdentifiant));
    ASSERT_TRUE(bApplique(u"250 Azur", GARDE | APPLIQUE_TOUSCHAMPS));
    EXPECT_FALSE(clBouton.clGetSurchargesStyle().bSuit(clFeuille->qwGetIdentifiant(), pclStyle->dwIdentifiant));
    EXPECT_EQ(nTaille(), -40) << "what the style gave it is its own now";
    // The script wrote 192, which is RGB(192, 0, 0), as red is the lowest byte. The colour is
    // checked as drawn, on the blue ground that was set in between.
    EXPECT_EQ(clGetTexteVu(u"BTN_Valider"), RGB(192, 0, 0));
}

// The project's sheet gets a style marked as preferred, made from the button itself. The same
// template is applied without and with APPLIQUE_NEUFS, and the button may follow that style only
// in the second case.
TEST_F(ApplicationGabarit, NewControlsHaveTheStyleThatTheProjectChoseForAll)
{
    CEChamp& clBouton = *clObjet().pChercheElementParNom(u"BTN_Valider")->pCastCEChamp();
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    CGabaritChamp clStyle;
    clStyle.PrendChamp(clBouton, {});
    clStyle.bPrefere = true;
    clFeuille->AjouteChamp(std::move(clStyle));
    for (const DWORD dwNeufs : {DWORD{0}, APPLIQUE_NEUFS}) {
        ASSERT_TRUE(bApplique(u"250 Azur", TOUT | dwNeufs));
        EXPECT_EQ(clBouton.clGetSurchargesStyle().GetGabarit().qwStyle == clFeuille->qwGetIdentifiant(), dwNeufs != 0);
    }
}

// Dressed in 250 Terre, the table gives its looks to a style of the project and follows it. Back
// in 250 Azur, it must have the same sum as at first. A remainder of 250 Terre, kept as if
// somebody had chosen it, would change that sum.
TEST_F(ApplicationGabarit, LeavingAStyleOfTheProjectKeepsNothingOfTheFormerTemplate)
{
    ASSERT_EQ(sLance("AjouteChamp(9, Rect(10,10,190,90), \"TABLE_A\")"), "");
    CEChamp& clTable = *clObjet().pChercheElementParNom(u"TABLE_A")->pCastCEChamp();
    const auto Aspect = [&](const char16_t* pszGabarit) {
        EXPECT_TRUE(bApplique(pszGabarit, TOUT | APPLIQUE_PARNOM | APPLIQUE_SURCHARGES));
        CGabaritChamp cl;
        cl.PrendChamp(clTable, {});
        cl.CalculeCRC();
        return cl.dwCRC;
    };
    const DWORD dwAzur = Aspect(u"250 Azur");
    // Shows that the two templates differ for this table; otherwise the last check would hold
    // whatever happened.
    EXPECT_NE(Aspect(u"250 Terre"), dwAzur);
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const CGabaritChamp* pclStyle = pAjouteStyle(*clFeuille, clTable, u"TABLE_Projet");
    ASSERT_TRUE(pclStyle);
    m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncChangeGabaritChamp>(clTable, *clFeuille, *pclStyle), nullptr);
    EXPECT_EQ(Aspect(u"250 Azur"), dwAzur);
}

TEST_F(ApplicationGabarit, WhatATableBecomesFollowsTheTemplate)
{
    ASSERT_TRUE(bApplique(u"250 Terre"));
    ASSERT_EQ(sLance("Selection(\"TABLE_Commandes\")\nTransformeType(30)"), "");
    const CEBase& clZone = *clObjet().pChercheElementParNom(u"TABLE_Commandes");
    // The loop below ends at the first null child, so it would pass without looking at anything if
    // the zone were empty.
    ASSERT_GT(clZone.nGetNbEnfants(), 0);
    EXPECT_NE(clZone.clGetSurchargesStyle().GetGabarit().dwA, 0U);
    for (int i = 0; CEBase* pcl = clZone.pGetEnfantBase(i); ++i)
        EXPECT_NE(pcl->clGetSurchargesStyle().GetGabarit().dwA, 0U) << i;
}

// Gives three controls an arrangement before the template comes. POT_Debout gets its one from its
// shape alone: its rectangle is 30 wide and 80 high, and PROP_VERTICAL has to be 1 without the
// script naming it.
TEST_F(ApplicationGabarit, ControlsStayArrangedAsTheyAre)
{
    ASSERT_EQ(sLance("AjouteChamp(10, Rect(20,440,100,520), \"JAU_Cadran\")\n"
                     "Propriete(\"TYPEJAUGE\", 1)\n"
                     "AjouteChamp(12, Rect(140,440,170,520), \"POT_Debout\")\n"
                     "Propriete(\"ATTPOSVOLET\", 2, \"ONG_Details\")"),
              "");
    ASSERT_TRUE(bApplique(u"250 Azur"));
    const auto nLit = [&](const char16_t* pszNom, int nId) {
        return clObjet().pChercheElementParNom(pszNom)->nLitProp(nId);
    };
    EXPECT_EQ(nLit(u"JAU_Cadran", PROP_TYPEJAUGE), 1);
    EXPECT_EQ(nLit(u"POT_Debout", PROP_VERTICAL), 1);
    EXPECT_EQ(nLit(u"ONG_Details", PROP_ATTPOSVOLET), 2);
}

// Makes a template by hand: a window with a title and margins is saved, closed and moved to a
// folder of templates, together with a sheet copied from 250 Azur. The form then takes decor and
// margins from it.
TEST_F(ApplicationGabarit, TitlesGoOnFromTemplateToTemplateAndMarginsAreTheirs)
{
    constexpr int CODE_TITRE = 16;
    ASSERT_EQ(sLance("CreeFenetre(\"Maison_0\")\nAjouteChamp(3, Rect(0,0,300,20), \"LIB_Haut\")\n"
                     "Propriete(\"LIBELLE\", \"Titre\")"),
              "");
    auto* pclModele = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    // Marks the label as a title. Its text in the template, "Titre", is then only a sample: the
    // form must show its own title in that place.
    pclModele->pGetObjetFenetre()->pChercheElementParNom(u"LIB_Haut")->FixeCodeType(CODE_TITRE);
    ASSERT_EQ(sLance("SetRegleMarge(Rect(11,13,12,14))\nSauveFenetre()\nFermeFenetre()\n"
                     "OuvreFenetre(\"FEN_Client\", 1)"),
              "");
    // The files are moved only after the script has saved and closed the window. pclModele must
    // not be used from there on.
    const std::filesystem::path clGabarit = m_clDossier / "projet/Gabarits/KX/Maison";
    std::filesystem::create_directories(clGabarit);
    std::filesystem::rename(m_clDossier / "projet/Maison_0.kxw", clGabarit / "Maison_0.kxw");
    std::filesystem::copy_file(sFichierProjet("/data/Templates/KX/250 Azur/Azur.sty"), clGabarit / "Maison.sty");

    const auto Titre = [&] { return clObjet().pChercheElementParNom(u"LIB_Haut")->sLitProp(PROP_LIBELLE); };
    ASSERT_TRUE(bApplique(u"Maison", APPLIQUE_DECOR | APPLIQUE_RETIREDECOR));
    EXPECT_EQ(Titre(), u"Fiche client");
    ASSERT_EQ(sLance("Propriete(\"LIBELLE\", \"Clients\", \"LIB_Haut\")"), "");
    // Applying the same template again takes the label away and brings a new one. The text that
    // was typed in the meantime has to pass from the one to the other.
    ASSERT_TRUE(bApplique(u"Maison", APPLIQUE_DECOR | APPLIQUE_RETIREDECOR));
    EXPECT_EQ(Titre(), u"Clients");

    ASSERT_TRUE(bApplique(u"Maison", APPLIQUE_FENETRE | APPLIQUE_MARGES));
    using MARGES = CRegleBar::stMARGES;
    CRegle& clRegles = tabGetCadresAvecRegles(*m_pclDoc).at(0)->clGetRegles();
    // The rectangle in the script is left 11, top 13, right 12, bottom 14. The horizontal ruler
    // therefore has 11 and 12, the vertical one 13 and 14.
    EXPECT_EQ(clRegles.clGetBarreH().stGetMarges(), (MARGES{11, 12}));
    EXPECT_EQ(clRegles.clGetBarreV().stGetMarges(), (MARGES{13, 14}));
}

// Two ways to fail: a template that doesn't exist, whose name has to be in the message, and one
// whose file is there but holds no window. Neither may change the form or leave an entry in the
// history.
TEST_F(ApplicationGabarit, ATemplateThatCantBeReadChangesNothing)
{
    const CEtat tabAvant = tabEtat();
    EXPECT_FALSE(bApplique(u"Absent"));
    EXPECT_NE(std::u16string(m_pclDoc->clGetErreur().sGetMessage()).find(u"Absent"), std::u16string::npos);
    Pose("projet/Gabarits/KX/Casse/Casse_0.kxw", "not a window");
    EXPECT_FALSE(bApplique(u"Casse"));
    EXPECT_TRUE(tabEtat() == tabAvant);
    // Must undo a step of SetUp. If a failed attempt had left an empty entry, that one would be
    // undone instead, and the state would still equal tabAvant.
    m_pclDoc->Annule(1);
    EXPECT_FALSE(tabEtat() == tabAvant) << "nothing of it is in the history";
}

// ---- Dialogs --------------------------------------------------------------------------------------------------------

namespace {
// The same form and helpers for tests that use dialogs. They pass false for bAutomate and drive
// what opens by AttendDialogue.
class DialogueGabarit : public ApplicationGabarit
{
protected:
    DialogueGabarit() : ApplicationGabarit(false) {}
};
} // namespace

TEST_F(DialogueGabarit, ShowsEachChoiceOnTheWindowAndLeavesNothingBehind)
{
    // The order matters: SendMessage returns only when the command has been dealt with, so what is
    // to be done in the dialog has to be registered before. This also lets fUtilise be taken by
    // reference.
    const auto Ouvre = [&](const std::function<void(CFenetrePilotee&)>& fUtilise) {
        m_pclProgramme->clGetModules().LiberePilote(); // as the end of a script does
        AttendDialogue(u"AppliqueGab", fUtilise);
        m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, 33380);
    };
    const CEtat tabAvant = tabEtat();
    // The last entry itself is kept, not a count: after cancelling it must be the same one, so a
    // preview that was added and undone leaves no other in its place.
    const CFoncUtil* pclDerniere = m_pclDoc->clGetContremaitre().pGetDerniereEntree();
    Ouvre([&](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sTexte(u"FITheme.LIB_Gabarit"), u"Azur");
        EXPECT_FALSE(sLitValeurChampInd(u"AppliqueGab.FITheme.ATTImgVersion", 1).bEstVide()) << "of today's generation";
        const CEtat tabAzur = tabEtat();
        cl.Choisit(u"FITheme.ZRListeGabarit", 2);
        EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), u"250 Terre#KX") << "seen at once";
        EXPECT_TRUE(tabEtat() != tabAzur);
        cl.Clique(u"BTN_ANNULE");
    });
    EXPECT_TRUE(tabEtat() == tabAvant);
    EXPECT_FALSE(m_pclDoc->IsModified());
    EXPECT_EQ(m_pclDoc->clGetContremaitre().pGetDerniereEntree(), pclDerniere);

    // Applies one template, previews another and cancels. Cancelling goes back to what was applied
    // and not to the state at the opening, and the whole visit is one step to undo.
    Ouvre([&](CFenetrePilotee& cl) {
        cl.Choisit(u"FITheme.ZRListeGabarit", 2);
        cl.Clique(u"BTN_APPLIQUE");
        cl.Choisit(u"FITheme.ZRListeGabarit", 1);
        cl.Clique(u"BTN_ANNULE");
    });
    EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), u"250 Terre#KX") << "applied while the dialog was open";
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabEtat() == tabAvant);
}

// Four windows meet the template: one that is open, two closed ones that can be read, and a
// damaged one. The damaged one must not stop the others, must be named in the message and must
// keep its bytes.
TEST_F(DialogueGabarit, AppliesToTheProjectAndReportsTheWindowsThatStayAsTheyAre)
{
    ASSERT_EQ(
        sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4, Rect(10,10,90,34), \"BTN_B\")\nSauveFenetre()\nFermeFenetre()\n"
               "CreeFenetre(\"FEN_Cassee\")\nSauveFenetre()\nFermeFenetre()\n"
               "CreeFenetre(\"FEN_D\")\nAjouteChamp(4, Rect(10,10,90,34), \"BTN_D\")\nSauveFenetre()\nFermeFenetre()"),
        "");
    Pose("projet/FEN_Cassee.kxw", "damaged");
    const std::string sB = sOctets("projet/FEN_B.kxw"), sClient = sOctets("projet/FEN_Client.kxw");
    // The answer is prepared before the call, since the message appears while that is still
    // running.
    bureau::RepondMessage(IDOK, u"n'ont pas pris le gabarit 'Azur' et restent comme elles étaient :\r\nFEN_Cassee");
    // Counts the windows that took the template: FEN_B, FEN_D and the open FEN_Client, but not
    // FEN_Cassee.
    EXPECT_EQ(ProjetAppliqueGabarit_JAUGE({u"250 Azur"}, TOUT, tabGetFenetresProjet()), 3);
    EXPECT_EQ(sOctets("projet/FEN_Cassee.kxw"), "damaged");
    EXPECT_NE(sOctets("projet/FEN_B.kxw"), sB);
    EXPECT_EQ(sOctets("projet/FEN_Client.kxw"), sClient) << "it is open: saved by whoever works on it";
    EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), u"250 Azur");
    ASSERT_EQ(sLance("OuvreFenetre(\"FEN_D\", 1)\nValeurPropriete(\"COULEURFOND\", c)"), "");
}

// One dialog opens within another. What to do in the inner one is registered from the outer one,
// before the click on the combo that opens it.
TEST_F(DialogueGabarit, OfAWindowIsChosenBelowTheComboOfItsDescription)
{
    m_pclProgramme->clGetModules().LiberePilote();
    AttendDialogue(u"OngletFenetre", [&](CFenetrePilotee& cl) {
        cl.bMontre(u"SELPLANSTYLE");
        cl.Choisit(u"SELPLANSTYLE", 3);
        AttendDialogue(u"PopupListeGabaritEx", [](CFenetrePilotee& clPopup) {
            EXPECT_EQ(clPopup.sTexte(u"FIListeGabarit.LIB_Gabarit"), u"<Aucun>");
            Photographie(clPopup, "popup");
            // Row 3 is 250 Terre here, whereas the other dialog has it in row 2: the two lists
            // don't share their row numbers.
            clPopup.DoubleClique(u"FIListeGabarit.ZRListeGabarit", 3);
        });
        cl.Clique(u"CBX_GABARIT");
        EXPECT_EQ(cl.sTexte(u"CBX_GABARIT"), u"Terre");
        cl.Action(u"ESC");
    });
    m_pclDoc->OuvreDescriptionFenetre();
}

// One that was made of a window's looks has no window of its own.
TEST_F(ApplicationGabarit, ASheetWithoutWindowGivesItsLooks)
{
    constexpr int BOUTON = 4;
    const auto clTexte = [](CEBase& cl) { return CTReference<ITexteStyle>::Adopte(cl.pGetObjetChamp()->pGetTexte(1)); };
    ASSERT_TRUE(bApplique(u"250 Azur"));
    // Two colours that are easy to recognise, one for the window and one for the letters of its
    // buttons. They are found again in the other window once it wears the template made of this
    // one.
    clFenetre().bEcritProp(PROP_COULEURFOND, 0x123456);
    for (int i = 0; CEBase* pcl = clObjet().pGetElement(i); ++i)
        if (pcl->nGetTypeElement() == BOUTON) clTexte(*pcl)->FixeCouleurTexte(0x654321);
    CDocFenetre& clSource = *m_pclDoc;
    ASSERT_TRUE(clSource.EcraseGabarit(u"Rouge"));
    ASSERT_FALSE(bExiste("projet/Gabarits/KX/Rouge/Rouge_0_D.kxw"));
    const auto clRouge = pGetGabaritManager()->pChercheElementParNom({u"Rouge"});
    // Takes the style for gauges out of the new sheet, so that the template has something missing.
    // That is the case which the gauge of FEN_B is there for.
    clRouge->SupprimeChamp(*clRouge->pChercheMeilleurChamp(10, 0));
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(12,12,132,48),\"BTN_B\")\n"
                     "AjouteChamp(10,Rect(12,60,132,80),\"JAUGE_B\")"),
              "");
    // The helpers turn to FEN_B from here on; clSource still refers to the form that the template
    // was made of.
    m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    const auto clJauge = [&] {
        return clLitCouleurStyle(*clObjet().pChercheElementParNom(u"JAUGE_B")->pGetObjetChamp(),
                                 {PARTIE_JAUGE, ATTRIBUT_COULEURJAUGE});
    };
    // The colour of a gauge that no template has dressed. It has to come back when the window
    // leaves 250 Azur for a template without gauges.
    const COLORREF clNeuve = clJauge();
    ASSERT_TRUE(bApplique(u"250 Azur"));
    EXPECT_NE(clJauge(), clNeuve);
    const CEtat tabAvant = tabEtat();
    ASSERT_TRUE(bApplique(u"Rouge"));
    EXPECT_EQ(clJauge(), clNeuve) << "it has none for gauges: this one doesn't keep the looks of the former template";
    EXPECT_EQ(clFenetre().sLitProp(PROP_ATTGABARIT), u"Rouge");
    EXPECT_EQ(clFenetre().nLitProp(PROP_COULEURFOND), 0x123456);
    EXPECT_EQ(clTexte(*clObjet().pChercheElementParNom(u"BTN_B"))->nGetCouleurTexte(), 0x654321);
    EXPECT_FALSE(clFenetre().pGetEnfantBase(0)->bDrapeauxEgalCinq()) << "the edge of the former template";
    const CEtat tabRouge = tabEtat();
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabEtat() == tabAvant);
    m_pclDoc->Refait(1);
    EXPECT_TRUE(tabEtat() == tabRouge);
    // APPLIQUE_TOUSCHAMPS is left out on purpose of these two calls: the gauge is dressed by 250
    // Azur only if it still counts as following a template after one that had nothing for it.
    for (const char16_t* psz : {u"Rouge", u"250 Azur"}) ASSERT_TRUE(bApplique(psz, APPLIQUE_CHAMPS | APPLIQUE_PARNOM));
    EXPECT_NE(clJauge(), clNeuve) << "it follows the next one that has gauges";
    m_pclDoc->Annule(2);

    // Made once more of that window, it is still the one that the other wears.
    bureau::RepondMessage(IDOK, u"existe déjà");
    ASSERT_TRUE(clSource.EcraseGabarit(u"Rouge"));
    const CGabaritFile* pclFeuille = pGetGabaritFenetre(clFenetre());
    ASSERT_TRUE(pclFeuille);
    // The link of the button was made with the first version of the sheet. It must still lead to
    // the sheet and to a style in it after the template was written again.
    const auto& stLien = clObjet().pChercheElementParNom(u"BTN_B")->clGetSurchargesStyle().GetGabarit();
    EXPECT_EQ(stLien.qwStyle, pclFeuille->qwGetIdentifiant());
    EXPECT_TRUE(pclFeuille->pGetGabaritParIdentifiant(stLien.dwA));
}

// A template is made of a window with one conspicuous button and one plain one. After a detour
// over 250 Azur, each of them must find its own style again, and the plain one must not be taken
// for the conspicuous one.
TEST_F(ApplicationGabarit, OrdinaryControlsAreOrdinaryAgainInAnOwnTemplate)
{
    constexpr int ORANGE = RGB(215, 79, 0);
    std::string sGras;
    // Adds one line for each part of the button, so that BTN_A differs from BTN_B in all of them
    // and not just in its ground.
    for (const int nPartie : PARTIES_BOUTON) sGras += "\nModifAttStyle(" + std::to_string(nPartie) + ",3,1,\"BTN_A\")";
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(12,12,112,40),\"BTN_A\")\n"
                     "AjouteChamp(4,Rect(122,12,222,40),\"BTN_B\")\nPropriete(\"COULEURFOND\"," +
                     std::to_string(ORANGE) + ",\"BTN_A\")" + sGras),
              "");
    m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    ASSERT_TRUE(m_pclDoc->EcraseGabarit(u"Maison"));
    // The combo comes after the template was made, so Maison has no style for it. 250 Azur must
    // dress it all the same, even when only controls that follow a template are asked for.
    ASSERT_EQ(sLance("AjouteChamp(14,Rect(12,60,312,84),\"COMBO_B\")"), "");
    ASSERT_TRUE(bApplique(u"Maison", APPLIQUE_USUEL));
    constexpr DWORD SUIVANTS = APPLIQUE_USUEL & ~APPLIQUE_TOUSCHAMPS;
    ASSERT_TRUE(bApplique(u"250 Azur", SUIVANTS));
    EXPECT_TRUE(clObjet().pChercheElementParNom(u"COMBO_B")->clGetSurchargesStyle().GetGabarit().dwA)
        << "the former template would have dressed it";
    ASSERT_TRUE(bApplique(u"Maison", SUIVANTS));
    EXPECT_EQ(clObjet().pChercheElementParNom(u"BTN_A")->nLitProp(PROP_COULEURFOND), ORANGE);
    EXPECT_NE(clObjet().pChercheElementParNom(u"BTN_B")->nLitProp(PROP_COULEURFOND), ORANGE);
}

// The button is given a style that 250 Azur has and Maison doesn't. It has to wear another one in
// Maison, yet remember the choice for the way back.
TEST_F(ApplicationGabarit, AChosenStyleComesBackWithATemplateThatHasItAlsoAfterTheWindowWasClosed)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(12,12,112,40),\"BTN_A\")"), "");
    m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    ASSERT_TRUE(m_pclDoc->EcraseGabarit(u"Maison"));
    ASSERT_TRUE(bApplique(u"250 Azur", APPLIQUE_USUEL));
    CEBase& clBouton = *clObjet().pChercheElementParNom(u"BTN_A");
    const CGabaritFile& clAzur = *pGetGabaritFenetre(clBouton);
    ASSERT_TRUE(bAppliqueGabaritChamp(clBouton, &clAzur, *clAzur.pGetGabaritParNom(u"BTN_Principal")));
    // A copy, not a reference, because the next template changes the entry in the list.
    const CListeSurchargeStyle::stGABARIT stChoisi = clBouton.clGetSurchargesStyle().GetGabarit();
    ASSERT_TRUE(bApplique(u"Maison", APPLIQUE_USUEL));
    EXPECT_FALSE(clBouton.clGetSurchargesStyle().GetGabarit() == stChoisi);
    CListeSurchargeStyle clLue;
    // Stands for saving and loading the window: only what Copie takes over remains. A choice
    // remembered in any other way would be lost here, and the last check would fail.
    clLue.Copie(clBouton.clGetSurchargesStyle()); // as it is stored
    clBouton.clGetSurchargesStyle() = clLue;
    ASSERT_TRUE(bApplique(u"250 Azur", APPLIQUE_USUEL));
    EXPECT_TRUE(clBouton.clGetSurchargesStyle().GetGabarit() == stChoisi);
}

// Also where the template has larger letters than the window had.
TEST_F(ApplicationGabarit, UndoneItHasTheFilesAgainThatTheProjectDidWithout)
{
    constexpr const char* FEUILLE = "projet/Gabarits/KX/250 Azur/Azur.sty";
    ASSERT_TRUE(bApplique(u"250 Azur"));
    ASSERT_TRUE(bApplique(u"250 Terre"));
    // That there is a file to remove shows two things: applying 250 Azur put its sheet into the
    // project, and 250 Terre left it there. Undoing goes back to the template whose sheet is now
    // missing, and must bring the file along.
    ASSERT_TRUE(std::filesystem::remove(m_clDossier / FEUILLE));
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bExiste(FEUILLE));
}

// A template is made of a window that has only a button and the strip of 250 Azur. The strip must
// not serve as the model for the labels of the form, whose ground would then change.
TEST_F(ApplicationGabarit, TheStripOfATemplateIsNoSampleForLabels)
{
    const auto nFond = [&] { return clObjet().pChercheElementParNom(u"LIB_Identite")->nLitProp(PROP_COULEURFOND); };
    const int nAvant = nFond();
    CDocFenetre* pclClient = m_pclDoc;
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")\nAjouteChamp(4,Rect(12,12,132,48),\"BTN_B\")"), "");
    m_pclDoc = static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    ASSERT_TRUE(bApplique(u"250 Azur"));
    ASSERT_TRUE(clFenetre().pGetEnfantBase(0)->bDrapeauxEgalCinq());
    CDocFenetre* pclSource = m_pclDoc;
    for (const char16_t* psz : {u"Liste", u"Fiche"}) { // the second of a window that follows a pattern
        ASSERT_TRUE(pclSource->EcraseGabarit(psz));
        m_pclDoc = pclClient;
        ASSERT_TRUE(bApplique(psz));
        EXPECT_EQ(nFond(), nAvant);
        // Changes the source after the first round, so that the second template is made of a
        // window that follows a pattern. In the last round it has no further use.
        pclSource->pGetObjetFenetre()->pGetGabaritInfo()->bChoisitGabarit(CGabaritInfo::VIERGE, 1);
    }
}

TEST_F(ApplicationGabarit, ItsStripIsPastedWithTheControlsThatItWasCopiedWith)
{
    ASSERT_TRUE(bApplique(u"250 Azur"));
    ASSERT_TRUE(clFenetre().pGetEnfantBase(0)->bDrapeauxEgalCinq());
    // Runs the script, pastes, and counts the marked strips in whichever window is active then.
    // BTN_Valider has to be there too, since otherwise a paste that did nothing could pass.
    const auto nBandes = [&](const char* pszAvant) {
        EXPECT_EQ(sLance(pszAvant + std::string("\nCollePressePapier()")), "");
        const CObjetFenetre& cl =
            *static_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument())->pGetObjetFenetre();
        EXPECT_TRUE(cl.pChercheElementParNom(u"BTN_Valider"));
        int n = 0;
        for (int i = 0; const CEBase* pcl = cl.pGetElement(i); ++i) n += pcl->bDrapeauxEgalCinq();
        return n;
    };
    EXPECT_EQ(nBandes("Menu(32834)\nMenu(57635)"), 1);
    // Nothing is copied here: the clipboard still holds what the first call put there. The new
    // window has no strip of its own, so the one that is counted came with the paste.
    EXPECT_EQ(nBandes("CreeFenetre(\"FEN_B\")"), 1);
}

// Uses the interface that other components get instead of the commands of the editor: making a
// window from a template, fetching its model, and applying it with and without undo.
TEST_F(ApplicationGabarit, OtherComponentsApplyTemplatesAndMakeWindowsFromThem)
{
    IEditeurFenetre& clEditeur = *pGetEditeurParType(FENETRE_NORMALE);
    const auto clNeuve = clEditeur.pCreeObjetDepuisGabarit(u"FEN_Neuve", u"250 Azur#KX", 0, nullptr);
    ASSERT_TRUE(clNeuve);
    EXPECT_EQ(clNeuve->sGetNom(), u"FEN_Neuve");
    const CEBase* pclBande = clNeuve->pChercheElementParNom(u"LIB_Bande");
    ASSERT_TRUE(pclBande);
    EXPECT_TRUE(pclBande->bDrapeauxEgalCinq());
    EXPECT_NE(clNeuve->pGetFenetre()->qwGetIdentifiantGabarit(), 0u);
    EXPECT_TRUE(clEditeur.pCreeObjetDepuisGabarit(u"FEN_Vide", u"Absent", 0, nullptr)) << "an empty one";
    EXPECT_TRUE(clEditeur.pGetGabaritModele(u"250 Azur#KX", 0));
    EXPECT_FALSE(clEditeur.pGetGabaritModele(u"250 Azur#KX", 9));

    const CEtat tabAvant = tabEtat();
    // The attempt with an unknown template comes first. The single Annule below then has to reach
    // tabAvant, which also shows that one entry was made and not two.
    EXPECT_FALSE(clEditeur.AppliqueGabaritAnnulable(clObjet(), u"Absent", 0, TOUT));
    EXPECT_TRUE(clEditeur.AppliqueGabaritAnnulable(clObjet(), u"250 Terre#KX", 0, TOUT));
    m_pclDoc->Annule(1);
    EXPECT_TRUE(tabEtat() == tabAvant);
    // The form without undo. Its last argument asks for a picture, which must be as wide as the
    // window.
    const auto clImage = clEditeur.AppliqueGabarit(*clNeuve, u"250 Terre#KX", 0, true);
    ASSERT_TRUE(clImage);
    EXPECT_EQ(clImage->nGetLargeur(), clNeuve->pGetFenetre()->GetTaille().cx);
}

TEST_F(ApplicationGabarit, ListsOfTemplatesShowTheEditedPlane)
{
    // Moves the button to the second plane, so that the two planes have something to differ in.
    ASSERT_EQ(sLance("Selection(\"BTN_Valider\")\nPropriete(\"PLAN\", 2)"), "");
    const auto clListe = pGetGabaritManager()->pCreeEnumGabaritFI();
    const auto Image = [&](int nPlan) {
        clListe->ApercuFenetreProjet(*m_pclDoc->pGetObjetFenetre(), nPlan, 0, 0);
        CAny clImage;
        EXPECT_TRUE(clListe->bGetApercuGabarit({u"250 Azur", CNomEdition::BUREAU}, clImage));
        return clImage;
    };
    EXPECT_FALSE(Image(1).bEgal(Image(2)));

    // A picture is found beside the window's file.
    Pose("projet/rouge.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='1' height='1'><rect x='0' width='1' "
                             "height='1' fill='red'/></svg>");
    ASSERT_EQ(sLance("SauveFenetre()\nAjouteChamp(8, Rect(20,20,200,200), \"IMG\")\n"
                     "Propriete(\"VALEURINITIALE\", \"absente.svg\", \"IMG\")"),
              "");
    // The window with a picture that can't be found. Compared with it, the next one differs in the
    // file name alone, so a difference in the preview means that rouge.svg was found and drawn.
    const CAny clSans = Image(1);
    ASSERT_EQ(sLance("Propriete(\"VALEURINITIALE\", \"rouge.svg\", \"IMG\")"), "");
    EXPECT_FALSE(Image(1).bEgal(clSans));
}

// The previews show the template's own window, or one that a pattern fills. The pattern must
// change the picture and still differ from template to template; an unknown one gives the
// template's own window again.
TEST_F(ApplicationGabarit, ListsOfTemplatesShowTheWindowOfAPattern)
{
    constexpr int FICHE = 1, INCONNU = 32000;
    // Both files have to be there before the project is opened, since projet.tsv names the
    // analysis that goes with it.
    Pose("projet/ventes.sql", "CREATE TABLE client (id INTEGER PRIMARY KEY, nom TEXT, ville TEXT);");
    Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\tventes.db\n");
    ASSERT_TRUE(m_pclProgramme->bOuvreProjet(u"C:\\projet"));
    const auto clListe = pGetGabaritManager()->pCreeEnumGabaritFI();
    const auto Image = [&](const char16_t* pszGabarit) {
        CAny clImage;
        EXPECT_TRUE(clListe->bGetApercuGabarit({pszGabarit, CNomEdition::BUREAU}, clImage));
        return clImage;
    };
    clListe->ApercuStandard();
    const CAny clSienne = Image(u"250 Azur");
    clListe->ApercuElementHote(FICHE, 1);
    const CAny clFiche = Image(u"250 Azur");
    EXPECT_FALSE(clFiche.bEgal(clSienne));
    EXPECT_FALSE(clFiche.bEgal(Image(u"250 Terre")));
    clListe->ApercuElementHote(INCONNU, 1);
    EXPECT_TRUE(Image(u"250 Azur").bEgal(clSienne));
}

namespace {
// Comes from CProgrammeEssai directly, so there is no customer form: the test makes its own
// window. The host is the one for phones, without automation because a dialog is used.
class DialogueGabaritMobile : public CProgrammeEssai
{
protected:
    DialogueGabaritMobile() : CProgrammeEssai(false, EDITIONHOTE_MOBILE) {}
};
} // namespace

TEST_F(DialogueGabaritMobile, OffersAPhoneItsOwnTemplatesFirst)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,60), \"BTN_A\")"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    // Registered before the command is sent, as SendMessage doesn't return while the dialog is
    // open.
    AttendDialogue(u"AppliqueGab", [](CFenetrePilotee& cl) {
        EXPECT_GT(cl.nLignes(u"FITheme.ZRListeGabarit"), 1);
        EXPECT_EQ(cl.sTexte(u"FITheme.LIB_Gabarit"), u"Corail");
        cl.Clique(u"BTN_ANNULE");
    });
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, 33380);
}

namespace {
// The same host for tests that work with scripts alone.
class GabaritMobile : public CProgrammeEssai
{
protected:
    GabaritMobile() : CProgrammeEssai(true, EDITIONHOTE_MOBILE) {}
};
} // namespace

// Others fill the screen.
TEST_F(GabaritMobile, AWindowThatOpensOverOthersHasTheSizeThatItsTemplateGives)
{
    constexpr int CENTREE = 5;
    const SIZE taille{200, 150};
    const CNomEdition clGabarit{u"250 Corail", CNomEdition::MOBILE};
    CGabaritManager& clManager = *pGetGabaritManager();
    // Copies the template into the project first, so that the changes below go to the copy there.
    ASSERT_TRUE(clManager.bCopieGabaritDansProjet(clGabarit));
    const CXYString sModele = clManager.GetCheminFenetreGabarit(clGabarit, 0, 0);
    auto& clModeles = dynamic_cast<CDocFenTemplate&>(*pGetDocTemplateParType(FENETRE_NORMALE));
    CDocFenetre* pclModele = pOuvreFichierCache(sModele, FENETRE_NORMALE, true);
    ASSERT_TRUE(pclModele);
    pclModele->pGetElementRacine()->bEcritProp(PROP_ATTMODEOUVREMOBILE, CENTREE);
    pclModele->pGetObjetFenetre()->ModifieTailleFenetre(taille);
    // Read back after the change, since the window may not take exactly the size that was asked
    // for. The new window is compared with this one and not with 200 by 150.
    const SIZE tailleModele = pclModele->pGetElementRacine()->GetTailleFenetre();
    pclModele->SetModifiedFlag();
    ASSERT_TRUE(pclModele->DoFileSave());
    // The template has to be saved and closed before a window is made from it. pclModele must not
    // be used after this.
    pclModele->OnCloseDocument();

    stNOUVELLEFENETRE stNouvelle;
    stNouvelle.nOuverture = OUVERTURE_GABARIT;
    stNouvelle.clGabarit = clGabarit;
    const CDocFenetre* pclDoc = clModeles.pOuvreChoix(stNouvelle);
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(pclDoc->pGetElementRacine()->nLitProp(PROP_ATTMODEOUVREMOBILE), CENTREE);
    EXPECT_EQ(pclDoc->pGetElementRacine()->GetTailleFenetre(), tailleModele);
}

// 250 Corail colours the bar, 250 Azur has nothing for it. The bar must then look like a new one
// and not go on in the colour of the template that was left, while undoing brings that colour
// back.
TEST_F(GabaritMobile, TheBarGivesUpTheColoursOfTheFormerTemplate)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nMenu(35320)"), "");
    auto& clDoc = static_cast<CDocFenetre&>(*m_pclProgramme->pGetVueActive()->GetDocument());
    const auto nFond = [&] { return clDoc.pGetElementRacine()->pGetActionBar()->nLitProp(PROP_COULEURFOND); };
    const int nNeuf = nFond();
    std::vector<int> tabFonds;
    for (const CNomEdition& clGabarit :
         {CNomEdition{u"250 Corail", CNomEdition::MOBILE}, CNomEdition{u"250 Azur", CNomEdition::BUREAU}})
    {
        ASSERT_EQ(clDoc.bExecuteFoncUtil(pCreeFoncGabarit(*clDoc.pGetObjetFenetre(), clGabarit, TOUT),
                                         m_pclProgramme->pGetVueActive()),
                  eEXECUTION::FAIT);
        tabFonds.push_back(nFond());
    }
    EXPECT_NE(tabFonds[0], nNeuf);
    EXPECT_EQ(tabFonds[1], nNeuf);
    clDoc.Annule(1);
    EXPECT_EQ(nFond(), tabFonds[0]);
}
