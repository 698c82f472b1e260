// Panes, groups of ribbons and cells of layouts, edited in the description of their control.

#include "elements/containers/panels/layout_control_element.h"
#include "elements/containers/panels/template_instance_element.h"
#include "modifications/controls/container_association.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/parts/panes.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "tests/description/description_essai.h"

namespace {

// "Accueil(GRPRUB_Regroupement1)": panes by their captions, groups by their names, cells by their sizes.
std::string sParties(const CEBase& clParent)
{
    // Children are asked for by index until a null comes back, so a control without parts gives ""
    // and the names are parted by one space, as in "70 45 70".
    std::string s;
    for (int i = 0; const CEBase* pcl = clParent.pGetEnfantBase(i); ++i) {
        if (i) s += ' ';
        // A cell is written as its initial width. Cells of equal width therefore look alike here,
        // and a test that tells them apart has to give them different widths.
        if (pcl->nGetTypeElement() == TYPE_CELLULELAYOUT)
            s += std::to_string(pcl->nLitProp(PROP_LARGEURINITIALE));
        else
            s += s8Bits((pcl->pCastCEVoletBase() ? pcl->sLitProp(PROP_LIBELLE) : pcl->sGetNom()).sGetChaine());
        // Only panes of a ribbon are followed by brackets, filled by the same function from their
        // groups. An empty ribbon pane would read "Accueil()".
        if (pcl->pCastCEVoletRuban()) s += '(' + sParties(*pcl) + ')';
    }
    return s;
}

// Fixture whose Verifie runs one and the same edit twice, first left by ESC and then accepted, and
// checks the parts after each. Since pfn runs twice, a test must prepare two answers for each
// message or dialog that pfn brings up.
class Parties : public CDescriptionEssai
{
protected:
    // Whatever pfn changes, leaving keeps nothing, and accepting is one step that is undone to the byte.
    void Verifie(CEBase& clChamp, const std::string& sAttendues, const std::function<void(CFenetrePilotee&)>& pfn)
    {
        // Both states are taken before any description is open: the bytes show whether undoing
        // restores the whole document, the parts give a readable message when the control itself
        // differs.
        const std::string sAvant = sOctets(), sAvantParties = sParties(clChamp);
        // ESC has to come first, because the second round must start from the unchanged control
        // for sAttendues to hold.
        for (const char16_t* pszBouton : {u"ESC", u"BTN_OK"}) {
            CFenetrePilotee cl = clDecrit(clChamp);
            pfn(cl);
            cl.Clique(pszBouton);
            // A fatal failure here leaves Verifie only; the calling test goes on with its next
            // statement.
            ASSERT_FALSE(cl.bOuverte());
            // pszBouton is compared as a string and not as a pointer, since equal literals need
            // not share an address.
            EXPECT_EQ(sParties(clChamp), pszBouton == std::u16string(u"ESC") ? sAvantParties : sAttendues);
        }
        // Kept before undoing, as the reference for what redoing must bring back.
        const std::string sApres = sOctets();
        // A single step is undone. If accepting had recorded two, the parts or the bytes would
        // still differ from those before.
        clDoc().Annule(1);
        EXPECT_EQ(sParties(clChamp), sAvantParties);
        EXPECT_EQ(sEcart(sAvant, sOctets()), "");
        // Redoing also leaves the control as it was accepted, so that a second Verifie in the same
        // test builds on the result of the first.
        clDoc().Refait(1);
        EXPECT_EQ(sEcart(sApres, sOctets()), "");
    }
};

TEST_F(Parties, AtMostSoManyPanesBeginsWithAllThatThereAre)
{
    CEBase& clOnglet = clAjoute(TYPE_ONGLET);
    CFenetrePilotee cl = clDecrit(clOnglet);
    ASSERT_TRUE(cl.bMontre(u"ATTNBVOLETLIGNE_SEL"));
    cl.Choisit(u"ATTNBVOLETLIGNE_SEL", 2);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clOnglet.nLitProp(PROP_ATTNBVOLETLIGNE), 2);
}

TEST_F(Parties, PanesComeGoAndMoveInOneStep)
{
    for (const int nType : {TYPE_ONGLET, TYPE_BOITEAOUTILS}) {
        SCOPED_TRACE(nType);
        // Both controls end up in the same window, so the type number goes into the name to keep
        // the names distinct.
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        // Traced: "Volet 1 Volet 2" becomes "Premier Volet 2", then "Premier Volet 2 Volet 3" with
        // the new pane selected, then "Premier Volet 2 Dernier", and two moves up give "Dernier
        // Premier Volet 2".
        Verifie(clChamp, "Dernier Premier Volet 2", [&](CFenetrePilotee& cl) {
            cl.Saisit(u"LIBELLE_VOLET", u"Premier");
            cl.Clique(u"Nouveau");
            EXPECT_EQ(s8Bits(cl.sTexte(u"LIBELLE_VOLET")), "Volet 3");
            cl.Saisit(u"LIBELLE_VOLET", u"Dernier");
            cl.Saisit(u"IMAGE_VOLET_", u"logo.png");
            cl.Coche(u"VISIBLEINITIAL_VOLET", false);
            for (int i = 0; i < 2; ++i) cl.Clique(u"DPMoins");
            // After two moves the third pane is the first one, and there is nowhere further up to
            // go.
            EXPECT_FALSE(cl.bActif(u"DPMoins"));
            Photographie(cl, "volets");
            // Inserting and deleting at once cancel out: the inserted pane is the selected one, so
            // it goes again and three panes remain.
            cl.Clique(u"Inserer");
            cl.Clique(u"Supprimer");
            ASSERT_TRUE(cl.bMontre(u"Element"));
            // The preview has objects of its own, apart from clChamp, which stays unchanged until
            // the description is applied. The control described is the first field of the preview
            // window.
            const IObjetVivant* pclApercu =
                pChercheOngletNonModal(&clChamp)->pGetObjetsApercu()->pclFenetre->pGet(eListeVivante::CHAMPS, 0);
            for (const auto& [nId, sValeur] : {std::pair(PROP_LIBELLE, u"Dernier"), {PROP_IMAGE, u"logo.png"}}) {
                CAny clPremier;
                pclApercu->pGet(eListeVivante::VOLETS, 0)->bLitPropriete(nId, clPremier);
                EXPECT_EQ(clPremier.sVersTexte(), sValeur) << "the preview has them, too";
            }
            EXPECT_EQ(pclApercu->nNb(eListeVivante::VOLETS), 3);
        });
        // The flag was cleared while the pane was still the third; it must have moved along with
        // it. The next Verifie starts from the three panes accepted here and deletes until the
        // button goes grey, which happens with one pane left.
        EXPECT_FALSE(clChamp.pGetEnfantBase(0)->nLitProp(PROP_VISIBLEINITIAL));
        // From the pane that is seen on.
        Verifie(clChamp, "Dernier", [](CFenetrePilotee& cl) {
            while (cl.bActif(u"Supprimer")) cl.Clique(u"Supprimer");
        });
    }
}

TEST_F(Parties, ADynamicTabMayLoseItsPanesAndAStaticOneGetsNewOnes)
{
    CEBase& clChamp = clAjoute(TYPE_ONGLET);
    // Taken with the static panes still there, to show below that losing them does not shrink the
    // control.
    const SIZE taille = clChamp.GetTaille();
    // Making the tab dynamic asks about its two static panes, once in the round left by ESC and
    // once in the accepted one.
    for (int i = 0; i < 2; ++i) bureau::RepondMessage(IDYES, u"2 volets statiques");
    Verifie(clChamp, "", [](CFenetrePilotee& cl) { cl.Coche(u"ONGLETDYNAMIQUE_", true); });
    EXPECT_EQ(clChamp.GetTaille(), taille);
    // No answer is prepared for the way back: there are no panes to lose, and the tab gets two
    // fresh ones.
    Verifie(clChamp, "Volet 1 Volet 2", [](CFenetrePilotee& cl) { cl.Coche(u"ONGLETDYNAMIQUE_", false); });
}

TEST_F(Parties, PanesThatAreUndoneWhileTheyAreDescribedAreAppliedAgain)
{
    // Eight rounds: two types, adding or deleting, and the applied step either left undone or
    // redone before the description is accepted.
    for (const int nType : {TYPE_ONGLET, TYPE_RUBAN})
        for (const char16_t* pszBouton : {u"Nouveau", u"Supprimer"})
            for (const bool bRefait : {false, true}) {
                // The name repeats in four rounds of a type, which works because the control is
                // deleted at the end of each round.
                CEBase& clChamp = clAjoute(nType, "X_" + std::to_string(nType));
                const std::string sAvant = sParties(clChamp);
                CFenetrePilotee cl = clDecrit(clChamp);
                cl.Clique(pszBouton);
                cl.Clique(u"BTN_APPLIQUE");
                const std::string sApplique = sParties(clChamp), sApres = sOctets();
                // The step is undone behind the back of the open description, which still shows
                // the parts as they were applied.
                clDoc().Annule(1);
                EXPECT_EQ(sParties(clChamp), sAvant);
                if (bRefait) clDoc().Refait(1);
                // Accepting must lead to the applied parts both ways: by making the change anew
                // when it was undone, or by finding it already there.
                cl.Clique(u"BTN_OK");
                EXPECT_EQ(sParties(clChamp), sApplique);
                // After redoing there is nothing left to change, so not one byte may differ.
                // Without it the change is made a second time and only the parts are compared.
                if (bRefait) {
                    EXPECT_EQ(sEcart(sApres, sOctets()), "");
                }
                clDoc().bExecuteFoncUtil(std::make_unique<CSuppChamp>(clChamp), nullptr);
            }
}

TEST_F(Parties, WhatComesWhileOthersAreDescribedStays)
{
    CEBase& clOnglet = clAjoute(TYPE_ONGLET);
    {
        CFenetrePilotee cl = clDecrit(clOnglet);
        cl.Saisit(u"LIBELLE_VOLET", u"Premier");
        // The pane is inserted at position 0 by a command of its own, past the open description.
        // Accepting must keep it and still give the new caption to the pane that was first when
        // the description opened, now the second.
        clDoc().bExecuteFoncUtil(std::make_unique<CFoncVoletBaseInsere>(*clOnglet.pCastCEChampAvecVolet(), 0), nullptr);
        cl.Clique(u"BTN_OK");
    }
    EXPECT_EQ(sParties(clOnglet), "Volet 3 Premier Volet 2");

    // Also when one of them lies in memory where one was that had been applied and undone.
    CEBase& clAutre = clAjoute(TYPE_ONGLET, "ONG_B");
    {
        CFenetrePilotee cl = clDecrit(clAutre);
        cl.Clique(u"Nouveau");
        cl.Saisit(u"LIBELLE_VOLET", u"Nouveau");
        cl.Clique(u"BTN_APPLIQUE");
        clDoc().Annule(1);
        // Undoing has freed the number 3, so the inserted panes are called Volet 3, 4 and 5. Each
        // goes to the front, hence their falling order; the pane from the description is added
        // again at the end.
        for (int i = 0; i < 3; ++i)
            clDoc().bExecuteFoncUtil(std::make_unique<CFoncVoletBaseInsere>(*clAutre.pCastCEChampAvecVolet(), 0),
                                     nullptr);
        cl.Clique(u"BTN_OK");
    }
    EXPECT_EQ(sParties(clAutre), "Volet 5 Volet 4 Volet 3 Volet 1 Volet 2 Nouveau");

    CEBase& clRuban = clAjoute(TYPE_RUBAN, "RUB_A");
    CFenetrePilotee clPremiere = clDecrit(clRuban);
    clPremiere.Clique(u"BTN_NouveauRgp");
    clPremiere.Clique(u"BTN_OK");
    // The parts with the new group, before the step is undone; the second description is opened
    // while the group is missing.
    const std::string sApres = sParties(clRuban);
    clDoc().Annule(1);
    CFenetrePilotee cl = clDecrit(clRuban);
    cl.Saisit(u"LIBELLE_VOLET", u"Premier");
    // The caption typed so far is not yet a step of the document, so the undone one can still be
    // redone. It brings back a group that this description has not seen.
    clDoc().Refait(1);
    cl.Clique(u"BTN_OK");
    // Everything from the first bracket on must equal the state with the new group; only the
    // caption of the first pane differs.
    EXPECT_EQ(sParties(clRuban), "Premier" + sApres.substr(sApres.find('(')));
}

TEST_F(Parties, GroupsMoveFromPaneToPaneAndKeepTheirNamesApart)
{
    constexpr const char16_t *ARBRE = u"THVoletRuban", *NOM = u"NOM_REGROUPEMENT_";
    CEBase& clRuban = clAjoute(TYPE_RUBAN);
    ASSERT_EQ(sParties(clRuban), "Accueil(GRPRUB_Regroupement1) Affichage(GRPRUB_Regroupement2)");
    // One answer for each run of the edit below, which tries to take a name that another group
    // already has.
    for (int i = 0; i < 2; ++i) bureau::RepondMessage(IDOK, u"GRPRUB_Regroupement2");
    Verifie(clRuban,
            "Accueil(GRPRUB_Regroupement1) Affichage(Mes_outils GRPRUB_Regroupement2) Volet 3(GRPRUB_Regroupement3)",
            [&](CFenetrePilotee& cl) {
                // The rows of the tree count panes and groups together: 1 Accueil, 2 its group, 3
                // Affichage, 4 its group.
                cl.Choisit(ARBRE, 2);
                cl.Saisit(NOM, u"GRPRUB_Regroupement2");
                // Typing alone does not check the name; that is done by the action for leaving the
                // field. The taken name is refused and the former one returns.
                cl.Action(u"OnSortieNomRgp");
                EXPECT_EQ(s8Bits(cl.sTexte(NOM)), "GRPRUB_Regroupement1");
                cl.Saisit(NOM, u"Mes outils");
                // The space is replaced on leaving, so "Mes outils" becomes "Mes_outils".
                cl.Action(u"OnSortieNomRgp");
                // The group is the last of its pane, so moving it down carries it into the next
                // pane, ahead of the group there.
                cl.Clique(u"DPPlus");
                Photographie(cl, "regroupements");
                cl.Choisit(ARBRE, 1);
                cl.Clique(u"BTN_NouveauRgp");
                // The first free number is used: renaming the group has released
                // GRPRUB_Regroupement1.
                EXPECT_EQ(s8Bits(cl.sTexte(NOM)), "GRPRUB_Regroupement1");
                cl.Clique(u"Nouveau");
            });
    Verifie(clRuban, "Affichage(Mes_outils)", [&](CFenetrePilotee& cl) {
        // The rows are now 1 Accueil, 2 its group, 3 Affichage, 4 Mes_outils, 5
        // GRPRUB_Regroupement2, 6 Volet 3, 7 its group.
        cl.Choisit(ARBRE, 5); // GRPRUB_Regroupement2
        cl.Clique(u"Supprimer");
        // With the group gone, row 5 is Volet 3. It is deleted before row 1, as deleting Accueil
        // first would shift the rows below it. Both panes take their groups with them.
        for (const int nLigne : {5, 1}) {
            cl.Choisit(ARBRE, nLigne);
            cl.Clique(u"Supprimer");
        }
    });
    // Describing a group opens the description of its ribbon with that group selected.
    clDoc().OuvreDescription(*clRuban.pGetEnfantBase(0)->pGetEnfantBase(0));
    bureau::Travaille();
    CFenetrePilotee cl = clDialogueOuvert(u"OngletRuban");
    EXPECT_EQ(s8Bits(cl.sTexte(NOM)), "Mes_outils");
    // The new group is moved up past Mes_outils and applied; it must stay selected, so that it can
    // move down again.
    for (const char16_t* psz : {u"BTN_NouveauRgp", u"DPMoins", u"BTN_APPLIQUE"}) cl.Clique(psz);
    EXPECT_TRUE(cl.bActif(u"DPPlus")) << "the former first group follows";
    cl.Clique(u"ESC");
}

TEST_F(Parties, CellsOfALayoutThatIsTurnedRoundStillHoldTheirControls)
{
    CEBase& clLayout = clAjoute(TYPE_LAYOUT);
    clLayout.bEcritProp(PROP_DISPOSITION, CAny(1));
    // A new layout has no cells, so one is added before it can be asked for.
    static_cast<CEChampLayout&>(clLayout).pAjouteCellule(0);
    CEBase& clCellule = *clLayout.pGetEnfantBase(0);
    const POINT pt = clCellule.GetPosition();
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    // The rectangle is reckoned from the position of the cell, so that the button lies where the
    // cell is before it becomes its child.
    clBouton.ModifieRect({pt.x + 80, pt.y + 5, pt.x + 160, pt.y + 29});
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAssoParent>(clBouton, &clCellule), nullptr);
    Verifie(clLayout, "106 45", [](CFenetrePilotee& cl) {
        cl.Clique(u"Nouveau");
        cl.Choisit(u"DISPOSITION_", 1);
    });
}

TEST_F(Parties, CellsAreCopiedAndTheAnchoredOneIsFollowed)
{
    CEBase& clLayout = clAjoute(TYPE_LAYOUT);
    const auto Etend = [](CFenetrePilotee& cl, const char16_t* psz) { cl.Saisit(u"LARGEURINITIALE_CELLULE", psz); };
    // Traced: two new cells, the second widened, give "45 70"; moved up "70 45"; copied "70 70
    // 45"; the copy moved down "70 45 70".
    Verifie(clLayout, "70 45 70", [&](CFenetrePilotee& cl) {
        cl.Clique(u"Nouveau");
        cl.Clique(u"Nouveau");
        Etend(cl, u"70");
        cl.Coche(u"INT_OCCUPERTOUTESPACE", true);
        cl.Clique(u"DPMoins");
        // The anchor was set on the second cell and goes with it to place 1.
        EXPECT_EQ(cl.nValeur(u"ATTNUMCELLULEANCREE_"), 1);
        cl.Clique(u"BTN_Dupliquer");
        cl.Clique(u"DPPlus");
        Photographie(cl, "cellules");
    });
    // What lies in a cell is drawn in its row, and copied with it.
    CEBase& clCellule = *clLayout.pGetEnfantBase(2);
    const POINT pt = clCellule.GetPosition();
    CEBase& clBouton = clAjoute(TYPE_BOUTON, "BTN_A");
    clBouton.ModifieRect({pt.x + 5, pt.y + 40, pt.x + 60, pt.y + 64});
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAssoParent>(clBouton, &clCellule), nullptr);
    // Were the button not in the cell, the picture and the deletion below would prove nothing
    // about cells with contents.
    ASSERT_EQ(clLayout.pGetEnfantBase(2)->nGetNbEnfants(), 1);
    Verifie(clLayout, "45 70", [&](CFenetrePilotee& cl) {
        Photographie(cl, "cellules2");
        // The first cell is selected on opening. It is also the anchored one, so deleting it sets
        // the number back to 0.
        cl.Clique(u"BTN_SUPPRIME");
        EXPECT_EQ(cl.nValeur(u"ATTNUMCELLULEANCREE_"), 0);
    });
}

class Groupants : public Parties, public testing::WithParamInterface<int>
{
};
// Each test of the suite runs once with either type, both of which can hold other controls.
INSTANTIATE_TEST_SUITE_P(Types, Groupants, testing::Values(TYPE_SUPERCHAMP, CEChampModeleChamps::TYPE));

TEST_P(Groupants, TakeControlsInAndGiveThemBack)
{
    CEBase& clSuper = clAjoute(GetParam(), "SC_A");
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(300,200,380,224),\"BTN_A\")"), "");
    // The selection dialog comes up inside the click on BTN_AjouteChamp, so its handlers must wait
    // beforehand, one for each run in Verifie.
    for (int i = 0; i < 2; ++i)
        AttendDialogue(u"SELECTEURCHAMP", [](CFenetrePilotee& cl) {
            // Walks down the tree until the selected row is BTN_A. The row count bounds the
            // search, so a missing button ends in a failed comparison and not in an endless loop.
            for (int n = 1; n <= cl.nLignes(u"ArbreChamp") && s8Bits(cl.sTexte(u"ArbreChamp")) != "BTN_A"; ++n)
                cl.Choisit(u"ArbreChamp", n);
            cl.Clique(u"BTN_OK");
        });
    Verifie(clSuper, "BTN_A", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_AjouteChamp"); });
    Verifie(clSuper, "", [](CFenetrePilotee& cl) {
        // Nothing can be taken out until a contained control is selected; BTN_A is in row 2.
        EXPECT_FALSE(cl.bActif(u"BTN_EnleveChamp"));
        cl.Choisit(u"ArbreChamp", 2);
        Photographie(cl, "superchamp");
        cl.Clique(u"BTN_EnleveChamp");
    });
}

// They leave it only with the template; those that are overridden are described.
TEST_F(Parties, ControlsOfATemplateStayInIt)
{
    CEBase& clInstance = clAjoute(CEChampModeleChamps::TYPE, "CMOD_A");
    ASSERT_EQ(sLance("AjouteChamp(4,Rect(30,30,90,54),\"BTN_A\",1,\"CMOD_A\")"), "");
    CEBase& clBouton = *clInstance.pGetEnfantBase(0);
    clInstance.FixeModele(clCreeCompte<CTemplateChampFenetre>().pclGet());
    // This makes the button one of the template's own elements, which is what keeps it from being
    // taken out.
    pGetTemplatePorte(clInstance)->AttacheElement(clBouton);
    // The order matters: the link set in the second round is not removed again. It enables
    // describing the button, but not taking it out.
    for (const bool bSurcharge : {false, true}) {
        if (bSurcharge) clBouton.FixeLienModele(clCreeCompte<CHeritage>(clBouton, 0).pclGet());
        CFenetrePilotee cl = clDecrit(clInstance);
        cl.Choisit(u"ArbreChamp", 2);
        EXPECT_FALSE(cl.bActif(u"BTN_EnleveChamp"));
        EXPECT_EQ(cl.bActif(u"BTN_DecritChamp"), bSurcharge);
        cl.Clique(u"ESC");
    }
}

TEST_F(Parties, ASuperControlHasProceduresOfItsOwn)
{
    CEBase& clSuper = clAjoute(TYPE_SUPERCHAMP, "SC_A");
    const auto sProcedures = [](CFenetrePilotee& cl) {
        std::string s;
        // Rows count from 1, and each name is followed by a space, hence the one at the end of the
        // expected text.
        for (int i = 1; i <= cl.nLignes(u"LISTEPROCEDURE"); ++i) s += s8Bits(cl.sCellule(u"LISTEPROCEDURE", i)) + " ";
        return s;
    };
    {
        CFenetrePilotee cl = clDecrit(clSuper);
        ASSERT_TRUE(cl.bMontre(u"LISTEPROCEDURE"));
        EXPECT_FALSE(cl.bActif(u"BTN_EnleveProcedure"));
        cl.Clique(u"BTN_AjouteProcedure");
        cl.Clique(u"BTN_AjouteProcedure");
        Photographie(cl, "procedures");
        // The answer must be ready before the click that asks. Yes deletes Procédure2, so its name
        // is free for the next one added; No below keeps Procédure1.
        bureau::RepondMessage(IDYES, u"Procédure2");
        cl.Clique(u"BTN_EnleveProcedure");
        cl.Clique(u"BTN_AjouteProcedure");
        cl.Choisit(u"LISTEPROCEDURE", 1);
        bureau::RepondMessage(IDNO, u"Procédure1");
        cl.Clique(u"BTN_EnleveProcedure");
        // ESC does not take the procedures back: both are expected after the window is saved and
        // opened again.
        cl.Clique(u"ESC");
    }
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
    // The control is looked up by name, because clSuper refers to an element of the window that
    // was closed.
    CFenetrePilotee cl = clDecrit(clElement(u"SC_A"));
    EXPECT_EQ(sProcedures(cl), "Procédure1 Procédure2 ");
    cl.Clique(u"ESC");
}

// ---- Pictures that a popup edits ------------------------------------------------------------------------------------

TEST_F(Parties, TheButtonsOfTheStylePaneOpenThePicturesOfTheirPart)
{
    struct stCAS
    {
        int nType;
        const char16_t *pszBouton, *pszPopup, *pszImage, *pszNombre;
        bool bAValider = false; // the others show at once what changes
    };
    const stCAS tabCas[] = {
        {TYPE_SAISIE, u"BTN_IMAGECROIXJETON", u"PopupImageEtats", u"IMAGEPLUS", u"IMAGEPLUS_ETAT", true},
        {TYPE_ONGLET, u"BTN_IMAGEVOLET", u"PopupImageOnglet", u"SAI_ImageOngletGauche", u"NbEtapeAnimation"},
        {TYPE_ONGLET, u"BTN_IMAGEBTNPM", u"PopupImagePlusMoins", u"IMAGEPLUS", u"IMAGECADRE_ETAT", true},
        {TYPE_ONGLET, u"BTN_IMAGEBTNNEWCLOSE", u"PopupImageBtnOngletDyn", u"IMAGEBTNFERMER", u"IMAGEBTNFERMER_ETAT"},
    };
    for (const stCAS& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.pszBouton));
        CEBase& clChamp = clAjoute(st.nType, "CHP_" + s8Bits(st.pszBouton));
        // Taken after the control is added, so that undoing below stops short of the adding.
        const std::string sAvant = sOctets();
        const auto MontrePartie = [&](CFenetrePilotee& cl) {
            // Selects one part after another until the button shows. It is hidden for parts that
            // it does not belong to.
            for (int i = 1; !cl.bVisible(st.pszBouton) && i <= cl.nLignes(u"Element"); ++i) cl.Choisit(u"Element", i);
            ASSERT_TRUE(cl.bVisible(st.pszBouton));
        };
        // The first round sets the picture and its number, the second must find both in the popup
        // before setting them again.
        for (const bool bRelit : {false, true}) {
            CFenetrePilotee cl = clDecrit(clChamp);
            ASSERT_TRUE(cl.bMontre(u"Element"));
            MontrePartie(cl);
            AttendDialogue(st.pszPopup, [&](CFenetrePilotee& clPopup) {
                if (bRelit) {
                    EXPECT_EQ(s8Bits(clPopup.sValeur(st.pszImage)), "client.png");
                    EXPECT_EQ(s8Bits(clPopup.sValeur(st.pszNombre)), "3");
                }
                clPopup.Saisit(st.pszImage, u"client.png");
                clPopup.Regle(st.pszNombre, 3);
                Photographie(clPopup, s8Bits(st.pszPopup).c_str());
                st.bAValider ? clPopup.Clique(u"BTN_OK") : clPopup.Ferme();
            });
            cl.Clique(st.pszBouton);
            cl.Clique(u"BTN_OK");
            EXPECT_NE(sOctets(), sAvant);
        }
        // One undo is enough for two accepted descriptions, since the second wrote the same values
        // and left no step of its own.
        clDoc().Annule(1);
        EXPECT_EQ(sEcart(sAvant, sOctets()), "");
    }
}

} // namespace
