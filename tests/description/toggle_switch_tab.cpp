/*
 * Drives the description tab of a toggle switch as a user would and checks what reaches the
 * control. Each test adds a control, opens its tab, makes choices in lists, fields and dialogs,
 * then leaves with OK or ESC. Where nothing may change, or undo is checked, the bytes are taken
 * before the tab opens and compared at the end. Colours and pictures are read from the control's
 * own style, apart from the tab, so a value that is merely displayed doesn't pass for one that was
 * applied.
 */
#include "dialogs/runtime/named_control_access.h"
#include "elements/controls/input/toggle_switch_element.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "tests/description/description_essai.h"

#include <set>

namespace {

using OngletBascule = CDescriptionEssai;
const std::u16string MODE = u"ATTMODEAFFICHAGEINTERRUPTEURBASCULE_",
                     DANS_GLISSIERE = u"ATTCADRAGEHLIBELLEOPTION_INTERNE_", AUTOUR = u"ATTCADRAGEHLIBELLEOPTION_",
                     DEMI = u"ATTLARGEURCURSEUR_DEMIGLISSIERE_";

TEST_F(OngletBascule, BothPositionsChangeInOneStep)
{
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBascule);
    cl.Saisit(u"LIBELLE_OPTION_OFF_", u"Non");
    cl.Saisit(u"LIBELLE_OPTION_ON_", u"Oui");
    cl.Saisit(u"VALEURRENVOYEE_OPTION_ON_", u"O");
    cl.Clique(u"BTN_OK");
    // The two positions are children of the control: 0 is OFF and 1 is ON. The text is copied into
    // a string of its own, so the result doesn't depend on what sLitProp returned.
    const auto sLit = [&](int nOption, int nId) {
        return std::u16string(clBascule.pGetEnfantBase(nOption)->sLitProp(nId).sGetChaine());
    };
    EXPECT_EQ(sLit(0, PROP_LIBELLE), u"Non");
    EXPECT_EQ(sLit(1, PROP_LIBELLE), u"Oui");
    EXPECT_EQ(sLit(1, PROP_VALEURRENVOYEE), u"O");
    // Three fields spread over two children were changed, yet one undo has to restore them all.
    clDoc().Annule(1);
    EXPECT_TRUE(sOctets() == sAvant);
}

TEST_F(OngletBascule, TheDisplayModeLeavesWhatItDoesntDecide)
{
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    CFenetrePilotee cl = clDecrit(clBascule);
    // Collects the sketch of each mode. A set drops duplicates, so its size equals the number of
    // modes only if no two modes share a sketch.
    std::set<std::u16string> tabCroquis;
    for (int i = 1; i <= cl.nLignes(MODE); ++i) {
        cl.Choisit(MODE, i);
        SCOPED_TRACE(s8Bits(cl.sTexte(MODE)));
        // Mode 1 disables both fields and hides the outer alignment, mode 2 enables the two and
        // still hides it, and from mode 3 on all three can be used.
        EXPECT_EQ(cl.bActif(DANS_GLISSIERE), i > 1);
        EXPECT_EQ(cl.bActif(DEMI), i > 1);
        EXPECT_EQ(cl.bVisible(AUTOUR), i > 2);
        // The read below gives a field name and no window, so this context has to make the tab the
        // current one. It ends with each pass, before the next choice.
        const CContexteElementTemporaire clContexte(pChercheOngletNonModal(&clBascule));
        tabCroquis.insert(sLitValeurChamp(u"IMG_ApercuIAB").sGetChaine());
    }
    EXPECT_EQ(std::ssize(tabCroquis), cl.nLignes(MODE));
    cl.Clique(u"ESC");
}

// The first colour of the captions is seen in the position that the list tells; several states are ticked in a dialog.
TEST_F(OngletBascule, ThePreviewIsInThePositionAndStateThatAreStyled)
{
    const std::u16string ETATS = u"FIStyle_CBX_Etat", POSITIONS = u"FIStyle_CBX_ValeurIAB";
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBascule);
    ASSERT_TRUE(cl.bMontre(ETATS));
    EXPECT_EQ(cl.sTexte(ETATS), u"<Tous>");
    EXPECT_EQ(cl.sTexte(POSITIONS), u"OFF");
    Photographie(cl, "bascule_off");

    // The handler is registered before the list is set to <Multiple>, because that choice opens
    // the dialog. It captures by copy, so it doesn't rely on the parameter of a call that may have
    // returned.
    const auto ChoisitPlusieurs = [&](bool bValide) {
        AttendDialogue(u"ChoixMultipleEtatChamp", [=](CFenetrePilotee& clChoix) {
            for (const int nLigne : {3, 4, 5}) clChoix.EcritCellule(u"TABLE_ChoixMultiple", nLigne, 1, u"0");
            clChoix.Clique(bValide ? u"BTN_OK" : u"BTN_ANNULE");
        });
        cl.Choisit(ETATS, u"<Multiple>");
    };
    // Cancelling comes first and must put <Tous> back. The accepted run then starts from another
    // text than <Multiple>, so its check can't pass on a leftover.
    ChoisitPlusieurs(false);
    EXPECT_EQ(cl.sTexte(ETATS), u"<Tous>");
    ChoisitPlusieurs(true);
    EXPECT_EQ(cl.sTexte(ETATS), u"<Multiple>");
    {
        const CContexteElementTemporaire clContexte(pChercheOngletNonModal(&clBascule));
        EXPECT_EQ(std::u16string(sLitPropChaineChamp(ETATS.c_str(), PROP_NOTE).sGetChaine()), u"3");
    }
    cl.Choisit(ETATS, u"Grisé");
    cl.Choisit(POSITIONS, u"ON");
    Photographie(cl, "bascule_on_grise");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "looking changes nothing";
}

// What one choice changed isn't lost when another one is shown.
TEST_F(OngletBascule, ChosenStatesAndPositionsAreStyledTogether)
{
    const std::u16string PARTIES = u"Element", ETAT = u"FIStyle_CBX_Etat", POSITION = u"FIStyle_CBX_ValeurIAB";
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    // Asks the control's style for one part in one state, which lets the same question be put
    // before the tab opens and after it closes.
    const auto nCouleur = [&](int nPartie, int nEtat) {
        return clLitCouleurStyle(*clBascule.pGetObjetChamp(), {nPartie, ATTRIBUT_COULEURFOND, nEtat});
    };
    const std::string sAvant = sOctets();
    const COLORREF clRepos = nCouleur(PARTIE_GLISSIERENON, ETATSTYLE_NORMAL),
                   clOui = nCouleur(PARTIE_GLISSIEREOUI, ETATSTYLE_SURVOL);
    CFenetrePilotee cl = clDecrit(clBascule);
    ASSERT_TRUE(cl.bMontre(PARTIES));
    // Walks the parts until one offers the list of states. The loop also ends when no part does,
    // hence the assertion after it.
    for (int i = 1; i <= cl.nLignes(PARTIES) && !cl.bVisible(ETAT); ++i) cl.Choisit(PARTIES, i);
    ASSERT_TRUE(cl.bVisible(ETAT));
    EXPECT_EQ(s8Bits(cl.sTexte(ETAT)), "<Tous>");
    AttendDialogue(u"ChoixMultipleEtatChamp", [](CFenetrePilotee& f) { f.Clique(u"BTN_ANNULE"); });
    cl.Choisit(ETAT, u"<Multiple>");
    EXPECT_EQ(s8Bits(cl.sTexte(ETAT)), "<Tous>");
    cl.Choisit(ETAT, u"Survol");
    Photographie(cl, "OngletInterrupteurABascule-survol");
    // Changes the colour for the hover state in the position shown at that moment. If the field
    // refused, the comparisons at the end would prove nothing, so the test stops here.
    ASSERT_TRUE(cl.bChangeValeur(u"CouleurPolice"));
    // Moves to the other position and then to another state without touching a colour. The pending
    // change must neither get lost nor spread to what is now shown.
    cl.Choisit(POSITION, 2);
    cl.Choisit(ETAT, 1);
    cl.Clique(u"BTN_OK");
    // Of the three colours read, the hover one of the OFF slide must differ from the resting
    // colour noted at the start. The OFF slide at rest and the ON slide under hover must be as
    // they were.
    EXPECT_NE(nCouleur(PARTIE_GLISSIERENON, ETATSTYLE_SURVOL), clRepos);
    EXPECT_EQ(nCouleur(PARTIE_GLISSIERENON, ETATSTYLE_NORMAL), clRepos);
    EXPECT_EQ(nCouleur(PARTIE_GLISSIEREOUI, ETATSTYLE_SURVOL), clOui);
    VerifieUnPas(sAvant);
}

TEST_F(OngletBascule, TheColourOfInnerCaptionsReachesBothPositions)
{
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    const auto nCouleur = [&](int nPartie) {
        return clLitCouleurStyle(*clBascule.pGetObjetChamp(), {nPartie, ATTRIBUT_COULEURTEXTE3});
    };
    const COLORREF clAvant = nCouleur(PARTIE_INTERNENON);
    CFenetrePilotee cl = clDecrit(clBascule);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", u"Libellé des modes internes");
    // With <Tous> a single change of colour is meant for OFF and ON alike.
    cl.Choisit(u"FIStyle_CBX_ValeurIAB", u"<Tous>");
    ASSERT_TRUE(cl.bChangeValeur(u"COULEURPERSO"));
    cl.Clique(u"BTN_OK");
    // Needed beside the equality below, which would also hold if both captions had the same colour
    // from the start and nothing was applied.
    EXPECT_NE(nCouleur(PARTIE_INTERNENON), clAvant);
    EXPECT_EQ(nCouleur(PARTIE_INTERNEOUI), nCouleur(PARTIE_INTERNENON));
}

TEST_F(OngletBascule, PicturesReplaceSlideAndKnob)
{
    const std::u16string PARTIES = u"Element", IMAGES = u"FIStyle_BtnParamBoutonCadre",
                         CHOIX = u"FIStyle_SEL_ChoixCadre";
    CEBase& clBascule = clAjoute(CEChampInterrupteurABascule::TYPE);
    const auto sImage = [&](int nPartie) {
        CXYString s = clLitStyle(*clBascule.pGetObjetChamp(), {nPartie, ATTRIBUT_IMAGE}).sVersTexte();
        return s8Bits(s.sGetChaine());
    };
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clBascule);
    ASSERT_TRUE(cl.bMontre(PARTIES));
    // Stops at the first part that shows the picture button, wherever it stands in the list.
    for (int i = 1; i <= cl.nLignes(PARTIES) && !cl.bVisible(IMAGES); ++i) cl.Choisit(PARTIES, i);
    cl.Choisit(u"FIStyle_CBX_ValeurIAB", 3); // both
    // Choice 1 opens the picture dialog. Cancelling it must bring the selector back to 2 instead
    // of leaving it on a choice without a picture.
    AttendDialogue(u"ParamImageIAB", [](CFenetrePilotee& f) { f.Clique(u"BTN_ANNULE"); });
    cl.Choisit(CHOIX, 1);
    EXPECT_EQ(cl.nValeur(CHOIX), 2);
    // Gives the positions different answers: a file for OFF, and for ON a choice that disables its
    // file name.
    AttendDialogue(u"ParamImageIAB", [](CFenetrePilotee& f) {
        f.Saisit(u"SAI_IMAGEOFF", u"non.png");
        f.Choisit(u"SEL_IMAGEON", 2);
        EXPECT_FALSE(f.bActif(u"SAI_IMAGEON"));
        Photographie(f, "ParamImageIAB");
        f.Clique(u"BTN_OK");
    });
    cl.Choisit(CHOIX, 1);
    // OFF has a picture and ON has none, so neither choice fits both and the selector reads -1.
    // The button for the picture's settings is disabled too.
    EXPECT_EQ(cl.nValeur(CHOIX), -1) << "the other position is drawn";
    EXPECT_FALSE(cl.bActif(IMAGES));
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sImage(PARTIE_GLISSIERENON), "non.png");
    // The file given for OFF must not have been copied to ON, although both positions were chosen
    // in the list.
    EXPECT_EQ(sImage(PARTIE_GLISSIEREOUI), "");
    VerifieUnPas(sAvant);
}

} // namespace
