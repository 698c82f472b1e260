// What the tabs of simple controls do beyond their properties.

#include "base/buffers/serialisation_buffer.h"
#include "dialogs/controls/arrow_button_popup.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/reserved_block_control.h"
#include "elements/controls/basic/button_picture_animation.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/looks/style_element_base.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/menus/context_menus.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "tests/description/description_essai.h"

namespace {

// Drives the description dialogs of edits, buttons and other simple controls, and checks the rules
// that go beyond storing a property: fields that show, hide or block each other, values that are
// refused, previews, and dialogs opened from the dialog. Each group has an alias of the same
// fixture, which gives its tests a suite name of their own. Answers to messages and handlers of
// further dialogs are set up before the click that needs them. Results are read from the element
// after OK, from the live control, or from the dialog while it is open. A few tests go straight to
// an editor, a popup or a style element instead.
const std::u16string SOUSTYPE = u"CBX_SOUSTYPESAISIE";

// ---- Edits ----------------------------------------------------------------------------------------------------------

using OngletSaisie = CDescriptionEssai;

TEST_F(OngletSaisie, ASubTypeDecidesOnItsOptions)
{
    // The order matters. The walk leaves text for numbers at once and comes back to "Texte" last,
    // so that the length typed at the start can be looked for again.
    const struct
    {
        const char16_t* pszSousType;
        // Row 1 is expected for the text kinds, row 3 for numbers, dates and amounts.
        int nCadrage; // row
        std::vector<std::u16string> tabVisibles, tabAbsents;
    } tabCas[] = {
        {u"Numérique", 3, {u"BORNEMIN_", u"BOUTONCALCULATRICE_"}, {u"TAILLE_", u"BOUTONCALENDRIER_"}},
        {u"Date", 3, {u"BOUTONCALENDRIER_", u"BORNEMAX_"}, {u"BOUTONCALCULATRICE_", u"ATTCOMPLETIONFILESYS_"}},
        {u"Jetons de texte", 1, {u"JETONLISTESEPARATEUR_", u"TAILLE_"}, {u"ATTDEVISEAFFICHAGE_"}},
        {u"Monétaire + Euro", 3, {u"ATTDEVISEAFFICHAGE_"}, {u"JETONLISTESEPARATEUR_"}},
        {u"Texte", 1, {u"ATTCOMPLETIONFILESYS_", u"TAILLE_"}, {u"BORNEMIN_", u"ATTBARREOUTILSRTF_"}},
    };
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_SAISIE));
    // Typed while the control is still a text. The field is hidden by the first case, and its
    // content has to survive that.
    cl.Saisit(u"TAILLE_", u"12");
    for (const auto& st : tabCas) {
        SCOPED_TRACE(s8Bits(st.pszSousType));
        cl.Choisit(SOUSTYPE, std::u16string(st.pszSousType));
        EXPECT_EQ(cl.nValeur(u"CADRAGEH_"), st.nCadrage);
        for (const std::u16string& s : st.tabVisibles) EXPECT_TRUE(cl.bVisible(s)) << s8Bits(s);
        for (const std::u16string& s : st.tabAbsents) EXPECT_FALSE(cl.bVisible(s)) << s8Bits(s);
    }
    EXPECT_EQ(s8Bits(cl.sTexte(u"TAILLE_")), "12") << "the length of a text comes back with it";

    // Rows 1 and 3 are replaced when the sub-type changes, but row 2 must stay.
    cl.Choisit(u"CADRAGEH_", 2);
    cl.Choisit(SOUSTYPE, u"Heure");
    EXPECT_EQ(cl.nValeur(u"CADRAGEH_"), 2) << "a centred control stays so";
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clElement(u"CHP_A").nLitProp(PROP_TYPESAISIE), SAISIE_HEURE);
    // The undo takes back the whole dialog, so the control is a text again.
    clDoc().Annule(1);
    EXPECT_EQ(clElement(u"CHP_A").nLitProp(PROP_TYPESAISIE), SAISIE_TEXTE);
}

TEST_F(OngletSaisie, ADateIsWiderForItsCalendarUnlessTheUserRefusesThat)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE);
    clSaisie.bEcritProp(PROP_TYPESAISIE, CAny(int{SAISIE_DATE}));
    int cx, cy;
    ASSERT_TRUE(clSaisie.pCastCEChamp()->bGetTailleContenu(cx, cy));
    RECT rc = clSaisie.GetRect();
    // Makes the inner width just that of the content, which leaves no room for a calendar button.
    // If the content needs 80 and the inside has 100, the right edge moves by 80 - 100 = -20.
    rc.right += cx - clSaisie.GetRectInterne().nLargeur();
    clSaisie.ModifieRect(rc);
    // The refusal is tried first. Both rounds start from rc, as each ends with an undo.
    for (const bool bElargit : {false, true}) {
        CFenetrePilotee cl = clDecrit(clSaisie);
        // Reply 1 widens the control and reply 2 leaves it as it is; the button is added either
        // way.
        bureau::RepondMessage(bElargit ? 1 : 2, u"élargir le champ");
        cl.Coche(u"BOUTONCALENDRIER_", true);
        cl.Clique(u"BTN_OK");
        EXPECT_TRUE(clSaisie.nLitProp(PROP_BOUTONCALENDRIER));
        EXPECT_EQ(clSaisie.GetRect().right > rc.right, bElargit);
        // One undo has to take back the button and the width together; the next round needs both
        // as they were.
        clDoc().Annule(1);
        EXPECT_EQ(clSaisie.GetRect(), rc);
    }
}

TEST_F(OngletSaisie, TheCalendarOfADateIsDescribedInOneStepWithIt)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE);
    clSaisie.bEcritProp(PROP_TYPESAISIE, CAny(int{SAISIE_DATE}));
    // The first day chosen in the round before. 0 stands for no calendar yet: then the box is
    // ticked, and there is no earlier day to compare.
    int nAvant = 0;
    for (const int nJour : {7, 3}) { // of a new calendar, and of one that is there
        const std::string sAvant = sOctets();
        CFenetrePilotee cl = clDecrit(clSaisie);
        if (!nAvant) {
            bureau::RepondMessage(1, u"élargir le champ");
            cl.Coche(u"BOUTONCALENDRIER_", true);
        }
        AttendDialogue(u"OngletCalendrier", [&, nJour](CFenetrePilotee& f) {
            EXPECT_TRUE(f.bMontre(u"ATTDIMANCHEPREMIER_"));
            // Skipped in the first round; in the second the calendar must open with the 7 that was
            // stored.
            EXPECT_TRUE(!nAvant || f.nValeur(u"ATTDIMANCHEPREMIER_") == nAvant);
            // The new day is remembered within the call, after the comparison with the old one.
            f.Choisit(u"ATTDIMANCHEPREMIER_", nAvant = nJour);
            f.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_CALENDRIER");
        cl.Clique(u"BTN_OK");
        // The calendar is confirmed in its own dialog while the description is still open, yet
        // both must make one step.
        VerifieUnPas(sAvant);
    }
}

TEST_F(OngletSaisie, ADateIsNoBoundOfANumber)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_SAISIE));
    cl.Choisit(SOUSTYPE, u"Date");
    // Both fields accept the text as long as the control is a date. After the change to a number
    // they must be empty, not hold a date or some number read from it.
    for (const char16_t* psz : {u"VALEURINITIALE_", u"BORNEMAX_"}) cl.Saisit(psz, u"28/02/2026");
    cl.Choisit(SOUSTYPE, u"Numérique");
    for (const char16_t* psz : {u"VALEURINITIALE_", u"BORNEMAX_"}) EXPECT_EQ(s8Bits(cl.sTexte(psz)), "");
    cl.Clique(u"ESC");
}

TEST_F(OngletSaisie, ApplyingTakesAPercentAndShowsTheNewName)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE);
    CFenetrePilotee cl = clDecrit(clSaisie);
    cl.Saisit(u"NOM_", u"SAI_Ville");
    // The tab with the opacity has to be shown before the field is used.
    ASSERT_TRUE(cl.bMontre(u"OPACITE_"));
    // The blank and the percent sign are dropped: 50 is stored.
    cl.Saisit(u"OPACITE_", u"50 %");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(clSaisie.nLitProp(PROP_OPACITE), 50);
    // An empty field is refused with the message about the range. Reading it as 0 would make the
    // control invisible without a word.
    cl.Saisit(u"OPACITE_", u"");
    bureau::RepondMessage(IDOK, u"entre 0 et 100");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(clSaisie.nLitProp(PROP_OPACITE), 50) << "nothing isn't 0";
    // The title shows the name from the first application; the second was refused.
    EXPECT_EQ(s8Bits(sLitPropChaineChamp(MAFENETRE, PROP_TITRE).sGetChaine()),
              "Description d'un champ de saisie - SAI_Ville");
}

TEST_F(OngletSaisie, EachSubTypeStaysWhenItIsApplied)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_SAISIE));
    const int nLignes = cl.nLignes(SOUSTYPE);
    // Steps through the rows, wrapping while counting from 1. With 10 rows and a step of 3, row 10
    // leads to (10 - 1 + 3) % 10 + 1 = 3. Step 1 reaches every row; the longer ones add changes
    // between rows that aren't neighbours.
    for (int nPas : {1, 3, 5}) // from each kind to others
        for (int i = 0, nLigne = 1; i < nLignes; ++i, nLigne = (nLigne - 1 + nPas) % nLignes + 1) {
            cl.Choisit(SOUSTYPE, nLigne);
            // The text is compared rather than the row, so the check is on the sub-type that the
            // user reads.
            const std::u16string s = cl.sTexte(SOUSTYPE);
            cl.Clique(u"BTN_APPLIQUE");
            EXPECT_EQ(s8Bits(cl.sTexte(SOUSTYPE)), s8Bits(s));
        }
}

TEST_F(OngletSaisie, SeveralLinesAreTickedFromTheStart)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE);
    clSaisie.bEcritProp(PROP_MULTILIGNE, CAny(true));
    // The dialog is only looked at: the property set above must show without any click.
    EXPECT_EQ(clDecrit(clSaisie).nValeur(u"ATTMULTILIGNE_"), 1);
}

// One that has an initial value, too.
TEST_F(OngletSaisie, ThePreviewOfAnInputShowsItsCueWhileThatIsStyled)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    clChamp.bEcritProp(PROP_VALEURINITIALE, u"Dupont");
    CFenetrePilotee cl = clDecrit(clChamp);
    // This is the control of the preview, not clChamp, so changes show in it before they are
    // applied. It is fetched once and read again after each selection.
    const IObjetVivant& clApercu =
        *pChercheOngletNonModal(&clChamp)->pGetObjetsApercu()->pclFenetre->pGet(eListeVivante::CHAMPS, 0);
    const auto sValeur = [&](int nPropriete) {
        CAny clTexte;
        clApercu.bLitPropriete(nPropriete, clTexte);
        return s8Bits(clTexte.sVersTexte().sGetChaine());
    };
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Coche(u"CocheValeurChamp", true);
    const std::string sExemple = sValeur(PROP_VALEUR);
    cl.Choisit(u"Element", u"Texte d'indication");
    // A value of either kind would cover the cue, so the preview must have neither. Joining the
    // two strings checks both at once.
    EXPECT_EQ(sValeur(PROP_VALEUR) + sValeur(PROP_VALEURINITIALE), "");
    cl.Choisit(u"Element", u"Zone de saisie");
    EXPECT_EQ(sValeur(PROP_VALEUR), sExemple) << "samples are still wanted";
    cl.Clique(u"BTN_OK");
    // The preview was emptied for a while, but the element must keep its initial value.
    EXPECT_EQ(clChamp.sLitProp(PROP_VALEURINITIALE), u"Dupont");
}

TEST_F(OngletSaisie, LookingAtACueWithLooksOfItsOwnChangesNothing)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    // Filled at the end of the first round, when the cue has been given looks of its own.
    std::string sAvant;
    // The first round ticks the box and stores that. The second only selects the cue and presses
    // OK, which must not change a byte.
    for (const bool bChoisit : {true, false}) {
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(u"Element"));
        cl.Choisit(u"Element", u"Texte d'indication");
        if (bChoisit) cl.Coche(u"INT_MODIFSTYLETEXTECONSEIL", true);
        cl.Clique(u"BTN_OK");
        if (bChoisit) sAvant = sOctets();
    }
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

TEST_F(OngletSaisie, ACaptionInPlaceOfTheHintHasTheLettersOfThat)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_SAISIE));
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", u"Libellé");
    // The place that blocks the letters comes first, so the second case also shows that they
    // become available again.
    for (const auto& [pszPlace, bLettres] :
         {std::pair(u"A la place du texte d'indication", false), {u"A gauche", true}}) {
        cl.Choisit(u"PositionLibelle", pszPlace);
        for (const char16_t* psz : {u"PoliceGras", u"CouleurPolice", u"Ombre"})
            EXPECT_EQ(cl.bActif(psz), bLettres) << s8Bits(psz);
    }
    cl.Clique(u"ESC");
}

TEST_F(OngletSaisie, AnArrayRefusesAnIndexTwice)
{
    clAjoute(TYPE_SAISIE);
    CEBase& clB = clAjoute(TYPE_SAISIE, "CHP_B");
    {
        CFenetrePilotee cl = clDecrit(clB);
        cl.Saisit(u"NOM_", u"CHP_A");
        // The name is already that of the first control, so the dialog offers to make an array of
        // both.
        bureau::RepondMessage(IDYES, u"champ indicé");
        cl.Clique(u"BTN_OK");
    }
    // The index that the dialog gave. It must be above 0, because 0 means no index, as the end of
    // the test shows.
    const int nIndice = clB.pCastCEChampSaisie()->nGetIndice();
    ASSERT_GT(nIndice, 0);
    CFenetrePilotee cl = clDecrit(clB);
    // Index 1 is taken by the other control, and 256 is one above the limit of 255. Each must
    // bring its own message and leave the dialog open.
    for (const auto& [pszIndice, pszMessage] : {std::pair(u"1", u"déjà utilisé"), {u"256", u"est 255"}}) {
        cl.Saisit(u"ATTINDICE_", pszIndice);
        bureau::RepondMessage(IDOK, pszMessage);
        cl.Clique(u"BTN_OK");
        ASSERT_TRUE(cl.bOuverte()) << s8Bits(pszIndice);
    }
    // Neither refused index may have reached the element.
    EXPECT_EQ(clB.pCastCEChampSaisie()->nGetIndice(), nIndice);
    // With 0 the control leaves the array, which is accepted.
    cl.Saisit(u"ATTINDICE_", u"0");
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(cl.bOuverte());
    EXPECT_EQ(clB.pCastCEChampSaisie()->nGetIndice(), 0);
}

TEST_F(OngletSaisie, AControlOfNoWindowIsDescribedFromItsBytes)
{
    IEditeurFenetre& clEditeur = *pGetEditeurParType(2);
    // Carries the control from call to call: empty for a new one, filled by OK, read again by the
    // next call.
    OnStack<CKXBuffer> clOctets;
    int nType = TYPE_SAISIE;
    // The tab remembered for this type is forgotten, so what earlier tests left behind can't
    // decide where the dialog opens.
    CFOngletBase::OublieOngletMemorise(nType);
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) { cl.Clique(u"ESC"); });
    EXPECT_EQ(clEditeur.nDecritChampSerialise(nType, clOctets, nullptr), 0);
    // Escape on a new control must leave the buffer empty, not write a control with default
    // values.
    EXPECT_EQ(clOctets.nGetTailleActuelle(), 0u);
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) {
        EXPECT_FALSE(cl.bMontre(u"Element")) << "nobody asks for its looks";
        cl.Saisit(u"TAILLE_", u"33");
        cl.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clEditeur.nDecritChampSerialise(nType, clOctets, nullptr), DIALOGUE_VALIDE);
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) {
        // No element exists between the calls, so 33 can only come from the bytes.
        EXPECT_EQ(s8Bits(cl.sTexte(u"TAILLE_")), "33");
        cl.Clique(u"ESC");
    });
    EXPECT_EQ(clEditeur.nDecritChampSerialise(nType, clOctets, nullptr), 0);
}

// ---- Buttons --------------------------------------------------------------------------------------------------------

using OngletBouton = CDescriptionEssai;

TEST_F(OngletBouton, OneButtonOfAWindowHasItsTimer)
{
    CEBase &clA = clAjoute(TYPE_BOUTON, "BTN_A"), &clB = clAjoute(TYPE_BOUTON, "BTN_B");
    // The timer belongs to the window, which names the button and has the delay. Both are read as
    // one text, such as "BTN_A 10"; without a timer the name is empty and " 0" remains.
    const auto sMinuterie = [&] {
        const CEFenetre& cl = *clA.pGetFenetre();
        return s8Bits(cl.sLitProp(PROP_ATTBTNVALIDEAUTO).sGetChaine()) + " " +
               std::to_string(cl.nLitProp(PROP_ATTVALIDEAUTO));
    };
    // BTN_A gets the timer first. BTN_B then sees the note that another button has it, and takes
    // it over by ticking its own box.
    for (const auto& [pcl, psz] : {std::pair(&clA, "BTN_A 10"), {&clB, "BTN_B 10"}}) {
        CFenetrePilotee cl = clDecrit(*pcl);
        ASSERT_TRUE(cl.bMontre(u"INT_BTNVALIDE"));
        EXPECT_EQ(cl.bVisible(u"LIB_INFOBTNVALIDE"), pcl == &clB);
        cl.Coche(u"INT_BTNVALIDE", true);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(sMinuterie(), psz);
    }
    CFenetrePilotee cl = clDecrit(clB);
    ASSERT_TRUE(cl.bMontre(u"INT_BTNVALIDE"));
    cl.Coche(u"INT_BTNVALIDE", false);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sMinuterie(), " 0");
}

TEST_F(OngletBouton, EachStateHasItsStyle)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_BOUTON));
    ASSERT_TRUE(cl.bMontre(u"Element"));
    EXPECT_LT(cl.nLignes(u"Element"), 8) << "the parts of single states aren't listed";
    cl.Choisit(u"Element", 1);
    cl.Choisit(u"Etat", 3);
    // The size before the change. State 2 has to show the same, since the new size is typed for
    // state 3 only.
    const std::u16string sAvant = cl.sTexte(u"PoliceTaille");
    cl.Saisit(u"PoliceTaille", u"21");
    cl.Choisit(u"Etat", 2);
    EXPECT_EQ(s8Bits(cl.sTexte(u"PoliceTaille")), s8Bits(sAvant));
    // Going back shows that 21 was kept for state 3 and not just dropped with the change of state.
    cl.Choisit(u"Etat", 3);
    EXPECT_EQ(s8Bits(cl.sTexte(u"PoliceTaille")), "21");
    cl.Clique(u"ESC");
}

TEST_F(OngletBouton, APictureBehindTheCaptionTakesThePlaceOfTheFrame)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_BOUTON));
    // First without a picture, then with one. !*pszImage is true for the empty name, so the frame
    // can be edited only in the first round.
    for (const char16_t* pszImage : {u"", u"fond.png"}) {
        cl.bMontre(pszGetNomChampPropriete(PROP_IMAGEFOND));
        cl.Saisit(pszGetNomChampPropriete(PROP_IMAGEFOND), pszImage);
        ASSERT_TRUE(cl.bMontre(u"Element"));
        cl.Choisit(u"Element", u"Cadre extérieur");
        EXPECT_EQ(cl.bActif(u"Cadre"), !*pszImage);
        cl.Choisit(u"Element", u"Libellé");
        // The caption is drawn in both cases, so its colour must stay available.
        EXPECT_TRUE(cl.bActif(u"CouleurPolice"));
    }
    cl.Clique(u"ESC");
}

TEST_F(OngletBouton, TheCaptionStandsWhereItWasPut)
{
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    CFenetrePilotee cl = clDecrit(clBouton);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", u"Libellé");
    cl.Choisit(u"PositionLibelle", u"Positionnement libre");
    AttendDialogue(u"PositionnementLibreBtn", [](CFenetrePilotee& clPositions) {
        EXPECT_FALSE(clPositions.bVisible(u"BTN_APPLIQUE"));
        // The fields are reached by a qualified name, so the prefix is put before each of them
        // here.
        const auto Saisit = [&](const char16_t* pszChamp, const char16_t* pszValeur) {
            clPositions.Saisit(std::u16string(u"MDC_PosLibreLibelle.") + pszChamp, pszValeur);
        };
        Saisit(u"XLIBRE", u"7"), Saisit(u"YLIBRE", u"3");
        Saisit(u"LARGEURLIBRE", u"40"), Saisit(u"HAUTEURLIBRE", u"12");
        clPositions.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_PERSOPOSLIBELLE");
    cl.Clique(u"BTN_OK");
    RECT rc{};
    // The rectangle is asked of the live control, which shows that the four numbers are used for
    // drawing and not only stored.
    ASSERT_TRUE(clBouton.pCastCEChamp()->pGetChampVivant()->bGetRectZone(ZONE_LIBELLE, -1, rc));
    // Left 7 and width 40 give right 47; top 3 and height 12 give bottom 15.
    EXPECT_EQ(rc, (RECT{7, 3, 47, 15}));
}

TEST_F(OngletBouton, AStateTakesOverTheAnimationOfAnother)
{
    constexpr DWORD REPOS = 1, SURVOL = 5, DUREE = 800;
    CEBase& clBouton = clAjoute(TYPE_BOUTON);
    CFenetrePilotee cl = clDecrit(clBouton);
    ASSERT_TRUE(cl.bMontre(u"BTN_ATTPARAMANIMPICTOBOUTON"));
    AttendDialogue(u"OptionParamAnimPictoBouton", [](CFenetrePilotee& clEtats) {
        clEtats.Choisit(u"ZR_Anim", 1);
        clEtats.ModifieDansLigne(u"INT_Anime", 1, u"1");
        clEtats.ModifieDansLigne(u"SAI_DureeTotale", 1, u"800");
        // Copies the settings of row 1 to the hover state.
        clEtats.Action(u"OnReporterVersSurvole");
        clEtats.Choisit(u"ZR_Anim", 1);
        // Row 1 is switched off after the copy. The hover state must keep its 800, so it can't
        // merely point to the settings of row 1.
        clEtats.ModifieDansLigne(u"INT_Anime", 1, u"0");
        clEtats.Clique(u"BTN_OK");
    });
    cl.Clique(u"BTN_ATTPARAMANIMPICTOBOUTON");
    cl.Clique(u"BTN_OK");
    CParamAnimPictoBouton clAnimation;
    ASSERT_TRUE(clAnimation.bDepuisValeur(clBouton.LitPropValeur(PROP_ATTPARAMANIMPICTOBOUTON)));
    EXPECT_EQ(*clAnimation.pGetEtat(SURVOL), (CAttParamAnimPictoBouton_1Etat{SURVOL, 2, 0, 0, DUREE}));
    EXPECT_EQ(*clAnimation.pGetEtat(REPOS), CAttParamAnimPictoBouton_1Etat{REPOS}) << "it keeps what it had";
}

TEST_F(OngletBouton, TheArrowNamesWhatIsMissing)
{
    clAjoute(TYPE_BOUTON);
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(u"MENU_A"), nullptr);
    // The popup is given a menu that the window doesn't have, while MENU_A exists. It has to list
    // both and mark the lost one.
    CFPopupBoutonFleche clPopup(&clDoc(), {stFLECHEBOUTON::SEPAREE, u"MENU_Perdu", {}, true}, nullptr);
    AttendDialogue(u"PopupBoutonFleche", [](CFenetrePilotee& cl) {
        constexpr int PREMIER_MENU = 2; // with the menus of the window
        EXPECT_NE(s8Bits(cl.sCellule(u"THAction", PREMIER_MENU)).find("(non trouvé)"), std::string::npos);
        EXPECT_NE(s8Bits(cl.sCellule(u"THAction", PREMIER_MENU + 1)).find("MENU_A"), std::string::npos);
        EXPECT_TRUE(cl.bActif(u"INT_RECOPIEMENU"));
        // Row 1 is no menu, so there is nothing to copy and the box goes inactive. With the second
        // type of arrow it disappears altogether.
        cl.Choisit(u"THAction", 1);
        EXPECT_FALSE(cl.bActif(u"INT_RECOPIEMENU"));
        cl.Choisit(u"SELTypeFleche", 2);
        EXPECT_FALSE(cl.bVisible(u"INT_RECOPIEMENU"));
        cl.Clique(u"BTN_OK");
    });
    // The call returns once the handler has pressed OK, and the values are then read from the
    // popup object.
    EXPECT_EQ(clPopup.nOuvreModal(), DIALOGUE_VALIDE);
    EXPECT_EQ(clPopup.stGetValeurs().nType, stFLECHEBOUTON::BOUTON);
    // Choosing row 1 and another type must also drop the name of the lost menu.
    EXPECT_TRUE(clPopup.stGetValeurs().sMenu.bEstVide());
}

// ---- Others ---------------------------------------------------------------------------------------------------------

using OngletsSimples = CDescriptionEssai;

TEST_F(OngletsSimples, ALinkJoinsTwoControls)
{
    clAjoute(TYPE_BOUTON, "BTN_A");
    clAjoute(TYPE_BOUTON, "BTN_B");
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_LIENGRAPHIQUE, "LIEN"));
    // One more row than there are buttons: the buttons take rows 2 and 3, as the popup shows
    // below.
    EXPECT_EQ(cl.nLignes(u"CHAMPDEPART_"), 3);
    cl.Choisit(u"CHAMPDEPART_", u"BTN_A");
    cl.Choisit(u"CHAMPARRIVEE_", u"BTN_B");
    AttendDialogue(u"PopupChoixChamp", [](CFenetrePilotee& clPopup) { // with a picture of each
        EXPECT_EQ(clPopup.sCellule(u"ZRChamp", 3), u"BTN_B");
        // Row 2 is BTN_A, which is already the start of the link. A control can't be both ends, so
        // the start must become empty.
        clPopup.Choisit(u"ZRChamp", 2);
        clPopup.Clique(u"ZRChamp");
    });
    cl.Clique(u"CHAMPARRIVEE_");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(s8Bits(clElement(u"LIEN").sLitProp(PROP_CHAMPDEPART).sGetChaine()), "");
    EXPECT_EQ(s8Bits(clElement(u"LIEN").sLitProp(PROP_CHAMPARRIVEE).sGetChaine()), "BTN_A");
}

TEST_F(OngletsSimples, DecimalsStandBehindAPointOrAComma)
{
    CEBase& clNotation = clAjoute(TYPE_NOTATION);
    // Both values have an exact binary form, so they can be compared without a tolerance.
    for (const auto& [pszSaisie, dValeur] : {std::pair(u"2.5", 2.5), {u"3,5", 3.5}}) {
        CFenetrePilotee cl = clDecrit(clNotation);
        cl.Saisit(u"VALEURINITIALE_", pszSaisie);
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(dLitReel(clNotation.LitPropValeur(PROP_VALEURINITIALE)), dValeur);
    }
}

TEST_F(OngletsSimples, TheFirstValueLiesWithinTheBounds)
{
    CEBase& clJauge = clAjoute(TYPE_JAUGE);
    CFenetrePilotee cl = clDecrit(clJauge);
    cl.Saisit(u"VALEURINITIALE_", u"500");
    // The message names the bounds of a new gauge, 0 to 100. The refusal keeps the dialog open, so
    // the value can be corrected in place.
    bureau::RepondMessage(IDOK, u"compris entre 0 et 100");
    cl.Clique(u"BTN_OK");
    ASSERT_TRUE(cl.bOuverte());
    cl.Saisit(u"VALEURINITIALE_", u"50");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clJauge.nLitProp(PROP_VALEURINITIALE), 50);

    // Whichever was typed last.
    CFenetrePilotee clNotation = clDecrit(clAjoute(TYPE_NOTATION, "NOT_A"));
    clNotation.Saisit(u"VALEURINITIALE_", u"3");
    // The 3 was fine when it was typed; only the lower maximum makes it wrong. OK therefore has to
    // check the pair, not just the field that changed last.
    clNotation.Saisit(u"BORNEMAX_", u"2");
    bureau::RepondMessage(IDOK, u"compris entre 0 et 2");
    clNotation.Clique(u"BTN_OK");
    ASSERT_TRUE(clNotation.bOuverte());
    clNotation.Clique(u"ESC");

    CEBase& clSaisie = clAjoute(TYPE_SAISIE, "SAI_A");
    // Only a minimum is set, so the message has a lower limit alone. The value 12,5 is below 20
    // and has decimals.
    for (const auto& [nId, nValeur] : {std::pair(PROP_TYPESAISIE, 1), {PROP_BORNEMIN, 20}})
        clSaisie.bEcritProp(nId, CAny(nValeur));
    CFenetrePilotee clNombre = clDecrit(clSaisie);
    clNombre.Saisit(u"VALEURINITIALE_", u"12,5");
    bureau::RepondMessage(IDOK, u"supérieur ou égal à 20");
    clNombre.Clique(u"BTN_OK");
    ASSERT_TRUE(clNombre.bOuverte());
    clNombre.Clique(u"ESC");

    // Panes and options count from 1.
    for (const int nType : {TYPE_ONGLET, TYPE_RUBAN, TYPE_SELECTEUR}) {
        CFenetrePilotee clParties = clDecrit(clAjoute(nType, "X_" + std::to_string(nType)));
        ASSERT_TRUE(clParties.bMontre(u"VALEURINITIALE_"));
        // A new control of these types has two parts, so 7 is too high. The expected text is only
        // the end of the message, which the three types share.
        clParties.Saisit(u"VALEURINITIALE_", u"7");
        bureau::RepondMessage(IDOK, u"et 2.");
        clParties.Clique(u"BTN_OK");
        ASSERT_TRUE(clParties.bOuverte());
        clParties.Clique(u"ESC");
    }
}

TEST_F(OngletsSimples, AMinimumMayBeTypedBeforeItsMaximum)
{
    CEBase& clJauge = clAjoute(TYPE_JAUGE);
    CFenetrePilotee cl = clDecrit(clJauge);
    // No answer to a message is set up, because none may appear while typing. 2010 and 2000 are
    // both above the initial maximum of 100 until 2030 is entered, so the bounds can be checked
    // only on OK.
    for (const auto& [pszChamp, pszValeur] :
         {std::pair(u"VALEURINITIALE_", u"2010"), {u"BORNEMIN_", u"2000"}, {u"BORNEMAX_", u"2030"}})
        cl.Saisit(pszChamp, pszValeur);
    cl.Clique(u"BTN_OK");
    ASSERT_FALSE(cl.bOuverte());
    EXPECT_EQ(clJauge.sLitProp(PROP_VALEURINITIALE), u"2010");
    EXPECT_EQ(clJauge.nLitProp(PROP_BORNEMIN), 2000);
    EXPECT_EQ(clJauge.nLitProp(PROP_BORNEMAX), 2030);
}

TEST_F(OngletsSimples, ImageOptionsExcludeEachOther)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_IMAGE));
    ASSERT_TRUE(cl.bMontre(u"ATTASCZOOMAUTO_"));
    // The mode that allows the automatic zoom comes last, which shows that the option becomes
    // available again.
    for (const auto& [nMode, bPossible] : {std::pair(3, false), {4, false}, {5, true}}) {
        // Goes back to the first pane, where the mode is chosen, in each round.
        cl.Choisit(u"ONGINFO", 1);
        cl.Choisit(u"MODEAFFICHAGE", nMode);
        EXPECT_EQ(cl.bActif(u"ATTASCZOOMAUTO_"), bPossible) << nMode;
    }
    // Mode 5 is still chosen and allowed the zoom a moment ago, so it is the nine images that
    // block it now, and the symmetry too.
    cl.Coche(u"ATTMODE9IMAGES_", true);
    EXPECT_FALSE(cl.bActif(u"ATTASCZOOMAUTO_"));
    EXPECT_FALSE(cl.bActif(u"SYMETRIE"));
    cl.Clique(u"ESC");
}

TEST_F(OngletsSimples, ASignOfAMaskIsExplainedAsSoonAsItIsSeen)
{
    CEBase& clSaisie = clAjoute(TYPE_SAISIE);
    clSaisie.bEcritProp(PROP_TYPESAISIE, 1);
    clSaisie.bEcritProp(PROP_MASQUESAISIE, u"999,9 %");
    CFenetrePilotee cl = clDecrit(clSaisie);
    // The percent sign was in the mask before the dialog opened, so the note must be there without
    // any typing.
    EXPECT_TRUE(cl.bVisible(u"LIB_POURCENTPOURCENT"));
    cl.Clique(u"ESC");
}

TEST_F(OngletsSimples, OnlyATextIsRich)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_LIBELLE));
    cl.Choisit(SOUSTYPE, u"Date");
    EXPECT_TRUE(cl.bActif(u"MASQUESAISIE"));
    // The tick doesn't hold for a date: the box goes back to 0. Choosing RTF ticks it by itself.
    cl.Coche(u"RICHEDIT_", true);
    EXPECT_EQ(cl.nValeur(u"RICHEDIT_"), 0);
    cl.Choisit(SOUSTYPE, u"RTF");
    EXPECT_EQ(cl.nValeur(u"RICHEDIT_"), 1);
    EXPECT_FALSE(cl.bActif(u"ELLIPSE_"));
    cl.Clique(u"ESC");
}

TEST_F(OngletsSimples, AStandardCursorHasNoImage)
{
    CEBase& clChamp = clAjoute(TYPE_POTAR);
    clChamp.bEcritProp(PROP_IMAGE, CAny(u"a.png"));
    CFenetrePilotee cl = clDecrit(clChamp);
    EXPECT_EQ(cl.nValeur(u"TypeCurseur"), 1);
    EXPECT_FALSE(cl.bActif(u"ATTTYPECURSEUR_"));
    // An image makes the dialog open with type 1. Choosing type 2 has to remove the image from the
    // element on OK, not only hide its field.
    cl.Choisit(u"TypeCurseur", 2);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(s8Bits(clChamp.sLitProp(PROP_IMAGE).sGetChaine()), "");
}

TEST_F(OngletsSimples, APartOfAScrollBarTakesThePicturesOfTheOthersWithIt)
{
    CEBase& clChamp = clAjoute(TYPE_ASCENSEUR);
    const CTReference<CStyleElement> clCurseur(clChamp.pCreeElementStyle(3));
    IApparence& clLooks = *clChamp.pGetObjetChamp();
    clCurseur->MemoriseEtat();
    // Nothing has changed since the state was memorised. This is the baseline for the opposite
    // answer at the end.
    EXPECT_FALSE(clCurseur->bRelitEtat());
    // The order matters: the frame first becomes an image and then leaves that again. Although it
    // ends as a simple one, the element must report that there is something to read again.
    for (const int nCadre : {TYPECADRE_IMAGE, TYPECADRE_SIMPLE}) clCurseur->EcritTypeCadre(clLooks, nCadre);
    EXPECT_TRUE(clCurseur->bRelitEtat());
}

TEST_F(OngletsSimples, AScrollBarKeepsItsPicture)
{
    CEBase& clChamp = clAjoute(TYPE_ASCENSEUR);
    // Outlives both rounds. The second round only reads, so the value checked at the end comes
    // from the dialog opened again.
    std::string sLue;
    for (const bool bEcrit : {true, false}) {
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(u"Element"));
        cl.Choisit(u"Element", 2);
        if (bEcrit) cl.Choisit(u"Cadre", u"Image (Mode 9 Images)");
        // The handler runs when BTN_Cadre is clicked below. Only the first round types a name; the
        // popup is closed without pressing OK in either.
        AttendDialogue(u"PopupImageAscenceur", [&](CFenetrePilotee& clImages) {
            if (bEcrit) clImages.Saisit(u"ATTIMAGESTYLEASCV_", u"ascenseur.png");
            sLue = s8Bits(clImages.sTexte(u"ATTIMAGESTYLEASCV_"));
            clImages.Ferme();
        });
        cl.Clique(u"BTN_Cadre");
        cl.Clique(u"BTN_OK");
    }
    EXPECT_EQ(sLue, "ascenseur.png");
}

TEST_F(OngletsSimples, TheMenuOfTheSelectedControlIsTheSelectedOne)
{
    // Two menus are needed so that the one of the control, in row 2, differs from the first row.
    for (const char16_t* psz : {u"MENU_A", u"MENU_B"})
        clDoc().bExecuteFoncUtil(std::make_unique<CFoncAjoutMenuContextuel>(psz), nullptr);
    CEBase& clChamp = clAjoute(TYPE_BOUTON);
    clChamp.bEcritProp(PROP_ATTMENUCONTEXTUEL, CAny(u"MENU_B"));
    // The command works on the selection, so the control has to be selected before it is sent.
    SelectionneElements(m_pclProgramme->pGetVueActive(), CListeElementsBase{&clChamp});
    AttendDialogue(u"EditeMenuContextuel", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.nValeur(u"TableMenuCtx"), 2);
        cl.Ferme();
    });
    constexpr UINT CMD_EDITEMENUS = 23621;
    clDoc().OnCommandeFenetre(CMD_EDITEMENUS);

    CFenetrePilotee cl = clDecrit(clChamp); // which can do without one again
    cl.Choisit(u"ONGINFO", 2);
    AttendDialogue(u"PopupMenuContextuel", [](CFenetrePilotee& clPopup) {
        // One row more than there are menus: row 1 stands for none, and choosing it empties the
        // property.
        EXPECT_EQ(clPopup.nLignes(u"LISTE_MenuContextuel"), 3);
        clPopup.Choisit(u"LISTE_MenuContextuel", 1);
        // The choice may already have closed the popup; Escape is sent only if it is still open.
        if (clPopup.bOuverte()) clPopup.Action(u"ESC");
    });
    cl.Clique(u"COMBO_MENUCONTEXTUEL");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.sLitProp(PROP_ATTMENUCONTEXTUEL), u"");
}

} // namespace
