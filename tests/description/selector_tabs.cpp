// Check boxes and radio buttons: their options are edited as a list, and applied in one step.

#include "description/tabs/input/selector_option_list.h"
#include "elements/controls/input/option_elements.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"

namespace {

// Drives the description dialog of check boxes and radio buttons as a user would, then looks at
// what reached the element. A test adds a control, opens its dialog with clDecrit, shows a tab
// with bMontre, edits rows by name and ends with OK, Apply or Escape. The result is read from the
// control's children, or by comparing the document's bytes with a copy taken before. Rows in the
// dialog count from 1, while the children of the control count from 0.
const std::u16string OPTIONS = u"ZROption", LIBELLE = u"SAI_LIBOPTION", SOUSLIBELLE = u"SAI_LIBSOUSOPTION",
                     MODES = u"ZRModeAffichage";
// The values are row numbers in the MODES list, so their order has to be that of the list:
// IMAGES_SOUSLIBELLES selects row 4.
enum eLIGNEMODE // of the list of presentations
{
    STANDARD = 1,
    IMAGES,
    SOUSLIBELLES,
    IMAGES_SOUSLIBELLES
};

class OngletOptions : public CDescriptionEssai
{
protected:
    // Joins one property of each child with bars, so a single comparison covers number, order and
    // content, as in "Avant|Trois|Deux|Un". The walk ends at the first null child. A bar inside a
    // caption isn't escaped and would look like one more option.
    static std::string sOptions(const CEBase& clChamp, int nId = PROP_LIBELLE)
    {
        std::string s;
        // The bar depends on the index, not on s being empty, so an empty first caption still
        // counts: "|Deux".
        for (int i = 0; const CEBase* pcl = clChamp.pGetEnfantBase(i); ++i)
            s += (i ? "|" : "") + s8Bits(pcl->sLitProp(nId).sGetChaine());
        return s;
    }
};

TEST_F(OngletOptions, OptionsComeMoveAndGoInOneStep)
{
    for (const int nType : {TYPE_INTERRUPTEUR, TYPE_SELECTEUR}) {
        SCOPED_TRACE(nType);
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        // A new control may already have options, and the list must start with exactly those.
        const int nAvant = clChamp.nGetNbEnfants();
        const std::string sAvant = sOctets();
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(OPTIONS));
        EXPECT_EQ(cl.nLignes(OPTIONS), nAvant);
        while (cl.nLignes(OPTIONS) < 3) cl.Clique(u"BTN_AJOUTEOPTSEL");
        // Adding also selects the new row, here the third.
        EXPECT_EQ(cl.nValeur(OPTIONS), 3);
        for (const auto& [nLigne, sTexte] : {std::pair(1, u"Un"), {2, u"Deux"}, {3, u"Trois"}})
            cl.ModifieDansLigne(LIBELLE, nLigne, sTexte);
        cl.Choisit(OPTIONS, 3);
        cl.Clique(u"BTN_PREMIEREOPTSEL"); // 3 1 2
        cl.Clique(u"BTN_INSEREOPTSEL");   // new 3 1 2
        cl.ModifieDansLigne(LIBELLE, 1, u"Avant");
        cl.Choisit(OPTIONS, 2);
        cl.Clique(u"BTN_DUPLIQUEOPTSEL"); // new 3 3 1 2
        cl.Choisit(OPTIONS, 5);
        cl.Clique(u"BTN_MONTEOPTSEL"); // new 3 3 2 1
        cl.Choisit(OPTIONS, 2);
        cl.Clique(u"BTN_SUPPRIMEOPTSEL"); // new 3 2 1
        // The preview is read before OK, so its four options can only come from the edited list,
        // not from the element.
        ASSERT_TRUE(cl.bMontre(u"Element"));
        const IObjetVivant* pclApercu =
            pChercheOngletNonModal(&clChamp)->pGetObjetsApercu()->pclFenetre->pGet(eListeVivante::CHAMPS, 0);
        EXPECT_EQ(pclApercu->nNb(eListeVivante::OPTIONS), 4) << "the preview has them, too";
        cl.Clique(u"BTN_OK");
        EXPECT_FALSE(cl.bOuverte());
        // The copy of "Trois" had the same caption, so it doesn't matter which of the two was
        // deleted.
        EXPECT_EQ(sOptions(clChamp), "Avant|Trois|Deux|Un");
        VerifieUnPas(sAvant);

        // Opened on an option: the same list. The last one can't go.
        const std::string sQuatre = sOctets();
        // Child 1 is the second option; describing it has to open the dialog of the whole control.
        clDoc().OuvreDescription(*clChamp.pGetEnfantBase(1));
        bureau::Travaille();
        CFenetrePilotee clEncore = clDialogueOuvert(u"OngletInterrupteurRTF");
        ASSERT_TRUE(clEncore.bMontre(OPTIONS));
        // Row 1 is selected again after each deletion, before the button is asked. From n rows
        // this makes n - 1 clicks, then the button goes inactive.
        for (clEncore.Choisit(OPTIONS, 1); clEncore.bActif(u"BTN_SUPPRIMEOPTSEL"); clEncore.Choisit(OPTIONS, 1))
            clEncore.Clique(u"BTN_SUPPRIMEOPTSEL");
        EXPECT_EQ(clEncore.nLignes(OPTIONS), 1);
        // Escape drops the deletions, so the bytes must equal those taken before opening.
        clEncore.Clique(u"ESC");
        EXPECT_EQ(sEcart(sQuatre, sOctets()), "");
    }
}

// Of those that went, another radio button takes the place; no other box is ticked.
TEST_F(OngletOptions, TheOptionThatIsChosenFirstStaysChosen)
{
    // Each case starts with option 2 chosen and makes one click on row nOption. Inserting at row 1
    // pushes the choice to 3, and moving row 2 up brings it to 1. Deleting row 2 leaves a radio
    // button on 1 but a check box on 0, with nothing ticked.
    struct
    {
        int nType, nOption;
        const char16_t* pszBouton;
        int nApres;
    } constexpr CAS[] = {
        {TYPE_SELECTEUR, 2, u"BTN_SUPPRIMEOPTSEL", 1},  {TYPE_SELECTEUR, 1, u"BTN_SUPPRIMEOPTSEL", 1},
        {TYPE_SELECTEUR, 1, u"BTN_INSEREOPTSEL", 3},    {TYPE_SELECTEUR, 2, u"BTN_MONTEOPTSEL", 1},
        {TYPE_INTERRUPTEUR, 1, u"BTN_INSEREOPTSEL", 3}, {TYPE_INTERRUPTEUR, 2, u"BTN_SUPPRIMEOPTSEL", 0}};
    for (const auto& st : CAS) {
        // The index of the case, 0 to 5, keeps the names apart, as the controls share one window.
        CEBase& clChamp = clAjoute(st.nType, "CHP_" + std::to_string(&st - CAS));
        clChamp.bEcritProp(PROP_VALEURINITIALE, 2);
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(OPTIONS));
        while (cl.nLignes(OPTIONS) < 2) cl.Clique(u"BTN_AJOUTEOPTSEL");
        cl.Choisit(OPTIONS, st.nOption);
        cl.Clique(st.pszBouton);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(clChamp.nLitProp(PROP_VALEURINITIALE), st.nApres) << s8Bits(st.pszBouton) << st.nOption;
    }
}

// A style made from SEL_A is given to SEL_B. Adding an option to SEL_B must then neither detach
// the style nor record its looks as overrides.
TEST_F(OngletOptions, AChosenStyleStaysWhileOptionsChange)
{
    // Leaves the caption selected, because the style fields act on the selected part. ASSERT_TRUE
    // can't be used here, since it needs a function that returns void.
    const auto Ouvre = [&](CEBase& clChamp) {
        CFenetrePilotee cl = clDecrit(clChamp);
        cl.bMontre(u"Element");
        cl.Choisit(u"Element", u"Libellé");
        return cl;
    };
    const auto clTiroir = [] { return clDialogueOuvert(u"FSTYLETIROIRHERITAGE"); };
    CEBase &clModele = clAjoute(TYPE_SELECTEUR, "SEL_A"), &clChamp = clAjoute(TYPE_SELECTEUR, "SEL_B");
    CFenetrePilotee cl = Ouvre(clModele);
    cl.Coche(u"PoliceGras", true);
    clTiroir().Saisit(u"SAI_NOMSTYLE", u"Titre");
    clTiroir().Clique(u"BTN_Ajouter");
    bureau::bTouche("Enter"); // goes to the description, where nothing that the style brought is refused
    bureau::Travaille();
    EXPECT_FALSE(cl.bOuverte());

    cl = Ouvre(clChamp);
    // The answer is set up before the click that opens the dialog.
    AttendDialogue(u"SELSTYLE", [](CFenetrePilotee& f) {
        f.Choisit(u"LISTEIMAGESTYLE", u"Titre");
        f.Clique(u"BTN_OK");
    });
    clTiroir().Clique(u"BTN_SelStyle");
    // Visits the options and comes back to the style tab, so both have seen the changed list
    // before OK.
    ASSERT_TRUE(cl.bMontre(OPTIONS));
    cl.Clique(u"BTN_AJOUTEOPTSEL");
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Clique(u"BTN_OK");
    // No override, and yet bold when opened again: the look still comes from the style.
    EXPECT_EQ(clChamp.clGetSurchargesStyle().nGetNb(), 0);
    cl = Ouvre(clChamp);
    EXPECT_EQ(cl.nValeur(u"PoliceGras"), 1);
    cl.Clique(u"ESC");
}

TEST_F(OngletOptions, AMarkThatIsNotDrawnCannotBeShaped)
{
    struct stCAS
    {
        int nNatif;
        const char16_t* pszImage;
        bool bForme, bCouleur;
    };
    CEBase& clChamp = clAjoute(TYPE_INTERRUPTEUR);
    // One control serves all cases, so both properties are written each time to clear what the
    // case before had set.
    for (const stCAS& st : {stCAS{0, u"", true, true}, {1, u"", false, true}, {0, u"coche.png", false, false}}) {
        clChamp.bEcritProp(PROP_ATTCHAMPNATIF, CAny(st.nNatif));
        clChamp.bEcritProp(PROP_IMAGE, CAny(st.pszImage));
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(u"Element"));
        cl.Choisit(u"Element", u"Coche");
        EXPECT_EQ(cl.bActif(u"STYLECOCHE"), st.bForme) << st.nNatif;
        EXPECT_EQ(cl.bActif(u"CouleurPolice"), st.bCouleur) << st.nNatif;
        cl.Clique(u"ESC");
    }
}

// Applies a change, undoes it behind the open dialog, then presses OK without another edit. The
// dialog must compare with the element as it is now, not with what it applied last.
TEST_F(OngletOptions, WhatIsUndoneWhileTheyAreDescribedIsAppliedAgain)
{
    CEBase& clChamp = clAjoute(TYPE_SELECTEUR);
    for (const char16_t* pszBouton : {u"BTN_AJOUTEOPTSEL", u"BTN_SUPPRIMEOPTSEL"}) {
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(OPTIONS));
        cl.Choisit(OPTIONS, 1);
        cl.Clique(pszBouton);
        cl.Clique(u"BTN_APPLIQUE");
        const std::string sApplique = sOptions(clChamp);
        clDoc().Annule(1);
        // Makes sure that the undo took the options back; otherwise the last check would prove
        // nothing.
        EXPECT_NE(sOptions(clChamp), sApplique);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(sOptions(clChamp), sApplique);
    }
}

TEST_F(OngletOptions, EnterLeadsToTheNextOptionOrANewOne)
{
    CEBase& clChamp = clAjoute(TYPE_SELECTEUR);
    CFenetrePilotee cl = clDecrit(clChamp);
    ASSERT_TRUE(cl.bMontre(OPTIONS));
    while (cl.nLignes(OPTIONS) < 2) cl.Clique(u"BTN_AJOUTEOPTSEL");
    const int nNb = cl.nLignes(OPTIONS);
    // From the row before the last, the first action only moves on, without a question. From the
    // last row it asks whether to add one.
    cl.Choisit(OPTIONS, nNb - 1);
    cl.Action(u"__OnTestSaisieCascade");
    EXPECT_EQ(cl.nValeur(OPTIONS), nNb);
    // No comes first because it leaves the count as it was. The comparison adds 0 or 1 to nNb.
    for (const int nReponse : {IDNO, IDYES}) {
        bureau::RepondMessage(nReponse, u"nouvelle option");
        cl.Action(u"__OnTestSaisieCascade");
        EXPECT_EQ(cl.nLignes(OPTIONS), nNb + (nReponse == IDYES));
    }
    cl.Clique(u"ESC");
}

TEST_F(OngletOptions, OnceSomebodyTypesAReturnedValueItIsOffered)
{
    constexpr int UTILISER = 1, NE_PAS_UTILISER = 2;
    CEBase& clChamp = clAjoute(TYPE_SELECTEUR);
    // The refusal comes first: it leaves the property at 0, so the question is still open for the
    // second dialog.
    for (const int nReponse : {NE_PAS_UTILISER, UTILISER}) {
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(OPTIONS));
        bureau::RepondMessage(nReponse, u"ValeurRenvoyée");
        cl.ModifieDansLigne(u"SAI_VALEURRENVOYEE", 1, u"A");
        cl.ModifieDansLigne(u"SAI_VALEURRENVOYEE", 2, u"B"); // isn't asked again
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(clChamp.nLitProp(PROP_ATTVALEURPAROPTION), nReponse == UTILISER);
    }
}

TEST_F(OngletOptions, ThePresentationDecidesWhatAnOptionHas)
{
    CEBase& clChamp = clAjoute(TYPE_INTERRUPTEUR);
    const int nHauteur = 40;
    // Sized before the bytes are taken, so that this isn't part of the step that is checked. The
    // height must survive the change of presentation.
    clChamp.ModifieTaille({200, nHauteur}, true);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    EXPECT_TRUE(cl.bActif(u"TROISETAT_"));
    EXPECT_FALSE(cl.bVisible(u"ATTVALEURPAROPTION_"));
    cl.Choisit(MODES, IMAGES_SOUSLIBELLES);
    EXPECT_FALSE(cl.bActif(u"TROISETAT_"));
    EXPECT_TRUE(cl.bVisible(u"ATTBANDEAUOPTION_"));
    ASSERT_TRUE(cl.bMontre(OPTIONS));
    cl.ModifieDansLigne(SOUSLIBELLE, 1, u"Explication");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTLOOKVISTA), 1);
    EXPECT_EQ(s8Bits(clChamp.pGetEnfantBase(0)->sLitProp(PROP_SOUSLIBELLE).sGetChaine()), "Explication");
    EXPECT_EQ(clChamp.GetTaille().cy, nHauteur);
    VerifieUnPas(sAvant);

    // They open the presentation that shows them, and go with it.
    CFenetrePilotee clEncore = clDecrit(clChamp);
    EXPECT_EQ(clEncore.nValeur(MODES), IMAGES_SOUSLIBELLES);
    // Going back to the plain presentation has to empty the sub-caption that was typed, not just
    // hide it.
    clEncore.Choisit(MODES, STANDARD);
    EXPECT_TRUE(clEncore.bActif(u"TROISETAT_"));
    clEncore.Clique(u"BTN_OK");
    EXPECT_EQ(s8Bits(clChamp.pGetEnfantBase(0)->sLitProp(PROP_SOUSLIBELLE).sGetChaine()), "");
}

TEST_F(OngletOptions, RichCaptionsAndHelpBelongToTheirOption)
{
    CEBase& clChamp = clAjoute(TYPE_SELECTEUR);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    ASSERT_TRUE(cl.bMontre(u"ATTOPTIONRTF_"));
    // The line break is typed while several lines are allowed. Switching that off must turn it
    // into a blank, which the search for "Une Option" checks.
    cl.Coche(u"ATTOPTIONMULTILIGNE_", true);
    cl.ModifieDansLigne(LIBELLE, 1, u"Une\r\nOption");
    cl.Coche(u"ATTOPTIONMULTILIGNE_", false);
    cl.Coche(u"ATTOPTIONRTF_", true);
    EXPECT_FALSE(cl.bActif(u"ATTOPTIONMULTILIGNE_"));
    ASSERT_TRUE(cl.bMontre(u"SEL_MODE_AIDE"));
    cl.Choisit(u"SEL_MODE_AIDE", 2);
    // Row 2 is filled first, so that going to row 1 shows whether its field is empty or still has
    // the text of row 2.
    cl.Choisit(u"TABLEOPTION", 2);
    cl.Saisit(u"BULLE_OPTION", u"La seconde");
    cl.Saisit(u"ATTNUMHELP_OPTION", u"12");
    cl.Choisit(u"TABLEOPTION", 1);
    EXPECT_EQ(s8Bits(cl.sTexte(u"BULLE_OPTION")), "");
    cl.Saisit(u"BULLE_OPTION", u"La première");
    ASSERT_TRUE(cl.bMontre(u"ZROption"));
    cl.Choisit(u"ZROption", 2);
    // The help has to move with its option: 12 was typed for row 2 and ends up first, and the
    // other option has 0.
    cl.Clique(u"BTN_MONTEOPTSEL");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sOptions(clChamp, PROP_BULLE), "La seconde|La première");
    EXPECT_EQ(sOptions(clChamp, PROP_NUMEROAIDE), "12|0");
    // Only the start of the first option is looked at. After the move that is the former second
    // one, whose caption nobody typed.
    EXPECT_TRUE(sOptions(clChamp).starts_with("{\\rtf")) << sOptions(clChamp);
    EXPECT_NE(sOptions(clChamp).find("Une Option"), std::string::npos);
    CFenetrePilotee clRevue = clDecrit(clChamp);
    EXPECT_EQ(clRevue.nValeur(u"SEL_MODE_AIDE"), 2) << "the help that there is";
    clRevue.Clique(u"ESC");
    VerifieUnPas(sAvant);
}

} // namespace
