// What the choices in the wizards of shapes, charts, agendas and plannings come to.

#include "modifications/controls/adding_control.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/shapes.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"

// Places controls through their wizards and checks which properties, sizes, files and neighbouring
// elements come of the clicks. pPlace leaves a script for the dialogue and then creates the
// control, which opens it; Suit steps through pages inside the script and checks their numbers.
// What the user would see is asserted within the script, what was stored is asserted on the
// returned element, which is null after giving up.
class ChoixAssistants : public CDescriptionDonneesEssai
{
protected:
    // An nSousType of -1 leaves the kind open, so the wizard asks for it: a chart starts on page
    // 8, but on page 9 when RADAR is given.
    CEBase* pPlace(int nType, const char16_t* pszFenetre, std::function<void(CFenetrePilotee&)> pfn, int nSousType = -1,
                   SIZE taille = {400, 300})
    {
        AttendDialogue(pszFenetre, std::move(pfn));
        return clDoc().bCreeChamp(nullptr, {.nType = nType, .nSousType = nSousType, .taille = taille}, {20, 20});
    }
    // Clicks once for each page number in the list. A failed ASSERT leaves this helper, not the
    // script that called it, so the clicks after it still happen.
    static void Suit(CFenetrePilotee& cl, std::initializer_list<int> tabPlans, const char16_t* pszBouton = u"SUIVANT")
    {
        for (const int nPlan : tabPlans) {
            cl.Clique(pszBouton);
            ASSERT_EQ(cl.nPlan(), nPlan);
        }
    }
    bool bFichier(const char* psz) const { return std::filesystem::exists(m_clDossier / "projet" / psz); }
};

TEST_F(ChoixAssistants, AShapeIsWhatWasClickedAndASeparatorIsThin)
{
    const CEBase* pclRectangle = pPlace(TYPE_FORME, u"AssForme", [](CFenetrePilotee& cl) { cl.Clique(u"TERMINER"); });
    ASSERT_TRUE(pclRectangle);
    EXPECT_EQ(pclRectangle->nLitProp(PROP_ATTTYPEFORME), FORME_RECTANGLE);

    const CEBase* pclFleche = pPlace(TYPE_FORME, u"AssForme", [](CFenetrePilotee& cl) {
        cl.Clique(u"Image3");
        Suit(cl, {8});
        EXPECT_FALSE(cl.bVisible(u"ATTVERTICAL_"));
        cl.Clique(u"Fleche4");
        // Fleche4 reads 4 in the field and is stored in the property as 3, one less.
        EXPECT_EQ(cl.nValeur(u"ATTTYPEFLECHE_"), 4);
        Suit(cl, {1}, u"PRECEDENT");
        Suit(cl, {8, 20}); // the same shape again keeps what was chosen
        cl.Clique(u"SUITERMINER");
    });
    ASSERT_TRUE(pclFleche);
    EXPECT_EQ(pclFleche->nLitProp(PROP_ATTTYPEFORME), FORME_FLECHE);
    EXPECT_EQ(pclFleche->nLitProp(PROP_ATTTYPEFLECHE), 3);

    const stCREATIONCHAMP stFleche{.nType = TYPE_FORME, .nSousType = FORME_FLECHE, .taille = {100, 12}};
    const CEBase* pclDuMenu = clDoc().bCreeChamp(nullptr, stFleche, {20, 20});
    ASSERT_TRUE(pclDuMenu) << "no wizard asks for a shape that the menu names";
    EXPECT_EQ(pclDuMenu->nLitProp(PROP_ATTTYPEFORME), FORME_FLECHE);

    for (const bool bVertical : {false, true}) {
        const CEBase* pclSeparateur = pPlace(TYPE_FORME, u"AssForme", [&](CFenetrePilotee& cl) {
            cl.Clique(u"Image4");
            Suit(cl, {8});
            cl.Coche(u"ATTVERTICAL_", bVertical);
            Suit(cl, {20});
            EXPECT_FALSE(cl.bVisible(u"LIBELLE_"));
            cl.Clique(u"SUITERMINER");
        });
        ASSERT_TRUE(pclSeparateur);
        // The size asked for is 400 by 300, yet the separator is 400 long both ways and 2 thick:
        // standing up, it doesn't take the height of 300.
        EXPECT_EQ(pclSeparateur->GetTaille(), (bVertical ? SIZE{2, 400} : SIZE{400, 2}));
    }
}

TEST_F(ChoixAssistants, TheRoadOfAChartDependsOnItsKindAndItsBackgroundJoinsTheProject)
{
    // With these two names in use, the copied background gets the next free number,
    // fondgraphe_2.png.
    Pose("projet/fondgraphe.png", "");
    Pose("projet/fondgraphe_1.png", "");
    const CEBase* pclCourbe = pPlace(TYPE_GRAPHE, u"AssGraphe", [](CFenetrePilotee& cl) {
        ASSERT_EQ(cl.nPlan(), 8);
        EXPECT_EQ(cl.nLignes(u"ZR_TYPEGRAPHE"), 37);
        cl.Choisit(u"ZR_TYPEGRAPHE", 1);
        Suit(cl, {9, 11, 10});
        Suit(cl, {11, 9}, u"PRECEDENT");
        cl.Saisit(u"TITRE_", u"Ventes");
        Suit(cl, {11, 10, 12});
        // More than 2 rows means that row 2 can be chosen here, and row 3 for the radar below.
        ASSERT_GT(cl.nLignes(u"ZR_FondGraphe"), 2);
        cl.Choisit(u"ZR_FondGraphe", 2);
        Suit(cl, {20});
        cl.Clique(u"SUITERMINER");
    });
    ASSERT_TRUE(pclCourbe);
    EXPECT_EQ(pclCourbe->nLitProp(PROP_ATTTYPEGRAPHE), 2);
    EXPECT_EQ(pclCourbe->sLitProp(PROP_TITRE), CXYString(u"Ventes"));
    EXPECT_TRUE(bFichier("fondgraphe_2.png"));
    EXPECT_NE(s8Bits(pclCourbe->sLitProp(PROP_IMAGE).sGetChaine()).find("fondgraphe_2.png"), std::string::npos);

    // A kind chosen in a gallery isn't asked for again; a radar has no axes. Whoever gives up leaves no picture.
    constexpr int RADAR = 25;
    EXPECT_FALSE(pPlace(
        TYPE_GRAPHE, u"AssGraphe",
        [](CFenetrePilotee& cl) {
            ASSERT_EQ(cl.nPlan(), 9);
            Suit(cl, {10, 12});
            cl.Choisit(u"ZR_FondGraphe", 3);
            Suit(cl, {20});
            cl.Clique(u"BTN_ANNULE");
        },
        RADAR));
    // Would be the next number, since fondgraphe_2.png remains from the curve.
    EXPECT_FALSE(bFichier("fondgraphe_3.png"));
}

TEST_F(ChoixAssistants, AnAgendaCanHaveButtonsThatChangeItsPeriod)
{
    for (const bool bBoutons : {false, true}) {
        // Counted anew on each pass, as the agenda of the first stays in the window. Without
        // buttons no more than one element is added, with them there are several.
        const int nAvant = clDoc().pGetObjetFenetre()->nGetNbElements();
        const std::string sAvant = sOctets();
        const CEBase* pcl = pPlace(TYPE_AGENDA, u"AssAgenda", [&](CFenetrePilotee& cl) {
            cl.Choisit(u"SELTYPEMEMOIRE", 1); // filled by code
            Suit(cl, {8});
            cl.Coche(u"INT_CHAMPNAVIGATION", bBoutons);
            // Registered inside the script, just before the button that opens this second dialogue
            // over the first.
            AttendDialogue(u"GranulariteAgenda", [](CFenetrePilotee& clPas) { clPas.Clique(u"BTN_OK"); });
            cl.Clique(u"BTN_ModeAffichageAgenda");
            Suit(cl, {20});
            cl.Clique(u"SUITERMINER");
        });
        ASSERT_TRUE(pcl);
        EXPECT_EQ(clDoc().pGetObjetFenetre()->nGetNbElements() > nAvant + 1, bBoutons);
        VerifieUnPas(sAvant);
    }
}

TEST_F(ChoixAssistants, APlanningHasTheChosenDays)
{
    // fPeriode plays the inner dialogue while the outer script waits on its button. It is captured
    // by reference, which holds because pPlace runs the script before it returns.
    const auto pPlanning = [&](const std::function<void(CFenetrePilotee&)>& fPeriode) {
        return pPlace(TYPE_PLANNING, u"AssPlanning", [&](CFenetrePilotee& cl) {
            cl.Choisit(u"SELTYPEMEMOIRE", 1);
            Suit(cl, {8});
            AttendDialogue(u"GranularitePlanning", fPeriode);
            cl.Clique(u"BTN_ModeAffichagePlanning");
            Suit(cl, {9, 20});
            cl.Clique(u"SUITERMINER");
        });
    };
    const CEBase* pclMois = pPlanning([](CFenetrePilotee& clPeriode) {
        clPeriode.Choisit(u"SelModeZoom", u"Un mois");
        // 999999 is refused with this message, and the dialogue stays open for the next value.
        bureau::RepondMessage(IDOK, u"nombre compris");
        clPeriode.Saisit(u"SAI_DimMinimal", u"999999");
        clPeriode.Clique(u"BTN_OK");
        clPeriode.Saisit(u"SAI_DimMinimal", u"157.5");
        clPeriode.Choisit(u"CBX_UniteDimMinimal", u"pixels par semaine");
        clPeriode.Clique(u"BTN_OK");
    });
    ASSERT_TRUE(pclMois);
    // 157.5 pixels for a week of 7 days are 22.5 for a day, the unit that is stored.
    EXPECT_EQ(pclMois->sLitProp(PROP_ATTDIMZONEJOURSMIN), u"22.5");
    const CEBase* pclJour = pPlanning([](CFenetrePilotee& clPeriode) {
        clPeriode.Choisit(u"SelModeZoom", u"Un jour");
        clPeriode.Clique(u"BTN_OK");
    });
    ASSERT_TRUE(pclJour);
    EXPECT_EQ(pclJour->nLitProp(PROP_ATTAVECHEURE), 1) << "a single day is read by its hours";
}

TEST_F(ChoixAssistants, RolesAreProposedToItemsOfTheirName)
{
    pPlace(TYPE_ORGANIGRAMME, u"AssOrganigramme", [](CFenetrePilotee& cl) {
        Suit(cl, {2});
        cl.Choisit(u"ArbreFICHIERPARCOURU.TV_ArbreSource", u"Analyse\tClient");
        Suit(cl, {10});
        std::string s;
        // Slots are tried from 0 to 19 and missing ones are passed over. A dot in the text marks
        // an item that was proposed, so s lists what was filled: Client.Notes matches by name,
        // while the letters id inside Fidele must not count as an ID.
        for (int i = 0; i < 20; ++i)
            if (const std::u16string sCombo = u"SCSupportLien.SCLien_" + sLarge(std::to_string(i)) + u".CBXBaselien";
                cl.bExiste(sCombo) && cl.sTexte(sCombo).find(u'.') != std::u16string::npos)
                s += s8Bits(cl.sTexte(sCombo)) + " ";
        EXPECT_EQ(s, "Client.Notes ") << "Fidele is no ID";
        cl.Clique(u"BTN_ANNULE");
    });
}
