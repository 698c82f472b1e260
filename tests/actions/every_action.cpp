// What the controls of the description windows send, beyond the fields and buttons that their general check tries: each
// action is answered, whatever it opens being accepted.

#include "elements/base/element_types.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk_answers.h"
#include "platform/windows/user.h"
#include "tests/actions/action_sender.h"
#include "tests/description/description_essai.h"

namespace {

// Runs once per control type, with stAccepte installed for the length of each test to answer the
// system's message, colour and menu questions.
class Actions : public CDescriptionDonneesEssai, public testing::WithParamInterface<int>
{
protected:
    void SetUp() override
    {
        CDescriptionDonneesEssai::SetUp();
        bureau::RepondAuReste(&Actions::stAccepte);
    }
    void TearDown() override
    {
        // The handler is global to the simulated desk, so it is removed before the base fixture
        // goes down and doesn't reach the next test.
        bureau::RepondAuReste(nullptr);
        CDescriptionDonneesEssai::TearDown();
    }

    static bureau::stREPONSE stAccepte(const bureau::stQUESTION& st)
    {
        // Read as a COLORREF, whose low byte is red: red 0xF0, green 0x80, blue 0x20.
        constexpr int ORANGE = 0x2080F0;
        switch (st.eGenre) {
        case bureau::enQUESTION::Message:
            return {IDYES, {}, {}};
        case bureau::enQUESTION::Couleur:
            return {ORANGE, {}, {}};
        case bureau::enQUESTION::Menu:
            return {nPremiereCommande(static_cast<HMENU>(st.pObjet)), {}, {}};
        default:
            return {};
        }
    }
    static int nPremiereCommande(HMENU hMenu)
    {
        // GetMenuItemID gives -1 for a submenu and 0 for a separator, so n > 0 leaves only real
        // commands; greyed and disabled ones are passed over too.
        for (int i = 0; i < GetMenuItemCount(hMenu); ++i)
            if (const int n = static_cast<int>(GetMenuItemID(hMenu, i));
                n > 0 && !(GetMenuState(hMenu, i, MF_BYPOSITION) & (MF_GRAYED | MF_DISABLED)))
                return n;
        // As with a popup menu that the user leaves, 0 stands for no choice.
        return 0;
    }

    // Those of the frame that all descriptions share.
    std::vector<stENVOI> tabEnvoisCommuns()
    {
        // The label serves only to open a description. What it lists is later skipped for the
        // tested type, and it stays in the document beside the tested control.
        CFenetrePilotee cl = clDecrit(clAjoute(TYPE_LIBELLE, "LIB_Voisin"));
        const std::vector<stENVOI> tab = tabEnvois(cl);
        cl.Clique(u"ESC");
        return tab;
    }
};

TEST_P(Actions, AreAnswered)
{
    const std::vector<stENVOI> tabCommuns = tabEnvoisCommuns();
    CObjetFenetre& clObjet = *clDoc().pGetObjetFenetre();
    int nPlace = 0; // some answers put another control into it
    // The search has no upper bound: it relies on clAjoute having put the control into this very
    // object.
    for (const CEBase& clChamp = clAjoute(GetParam()); clObjet.pGetElement(nPlace) != &clChamp;) ++nPlace;
    // Has to stay alive through the whole loop, so that the dialogs opened by an action are handed
    // to Accepte.
    const CVisiteDialogues clVisite(&Accepte);
    int nEnvoyes = 0;
    auto pcl = std::make_unique<CFenetrePilotee>(clDecrit(*clObjet.pGetElement(nPlace)));
    // The list is taken once, from the first dialog; later sends find their controls by name, even
    // in a dialog that was opened again.
    for (const stENVOI& st : tabEnvois(*pcl)) {
        if (std::ranges::count(tabCommuns, st)) continue;
        SCOPED_TRACE(s8Bits(st.sChamp) + " " + std::to_string(st.nEvenement));
        // An action may have closed the description. It is opened again on whatever element now
        // stands at nPlace, as a reference to the first one could be stale.
        if (!pcl->bOuverte()) pcl = std::make_unique<CFenetrePilotee>(clDecrit(*clObjet.pGetElement(nPlace)));
        // Adds 1 for a send that was made and 0 for one that was refused; a refusal alone doesn't
        // fail the test.
        nEnvoyes += bEnvoie(*pcl, st);
    }
    EXPECT_GT(nEnvoyes, 0);
}

INSTANTIATE_TEST_SUITE_P(Types, Actions,
                         testing::Values(TYPE_BOUTON, TYPE_COMBO, TYPE_JAUGE, TYPE_LISTEIMAGE, TYPE_TREEMAP),
                         [](const auto& stCas) {
                             // The type number keeps the names distinct, which the test library
                             // demands, even if two types share the same tab text.
                             return s8Bits(stGetTypeElement(stCas.param).sOnglet) + "_" + std::to_string(stCas.param);
                         });

using Pages = CDescriptionEssai;

TEST_F(Pages, TheCaptionOfACellIsPlacedFreely)
{
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_LISTEIMAGE));
    ASSERT_TRUE(cl.bMontre(u"Element"));
    cl.Choisit(u"Element", 1);
    EXPECT_FALSE(cl.bVisible(u"BTN_PERSO"));
    cl.Choisit(u"Element", std::u16string(u"Cadre et libellé élément"));
    ASSERT_TRUE(cl.bVisible(u"BTN_PERSO"));
    // Has to be prepared before the click on BTN_PERSO, which opens the dialog that this function
    // fills in.
    AttendDialogue(u"OPTIONPOSITION", [](CFenetrePilotee& clPosition) {
        clPosition.Choisit(u"HALIGN", 3);
        clPosition.Clique(u"BTN_OK");
    });
    const std::string sAvant = sOctets();
    cl.Clique(u"BTN_PERSO");
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_TRUE(sOctets() != sAvant);
}

TEST_F(Pages, AColumnOfSeveralLinesScrolls)
{
    CEBase& clTable = clAjoute(TYPE_TABLE);
    clDoc().bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, -1), nullptr);
    CFenetrePilotee cl = clDecrit(clTable);
    cl.Choisit(u"TABLE_SELCOL", 1);
    // Two lines come first and one line second, so the test sees scrolling switched on and then
    // off again.
    for (const int nLignes : {2, 1}) {
        ASSERT_TRUE(cl.bMontre(u"CBX_SOUSTYPESAISIE"));
        cl.Choisit(u"CBX_SOUSTYPESAISIE", nLignes);
        EXPECT_EQ(cl.nValeur(u"ATTDEFILEMENTV_"), nLignes == 2);
    }
}

TEST_F(Pages, APictureOfTheCatalogueBringsItsEdges)
{
    CEBase& clChamp = clAjoute(TYPE_JAUGE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    const std::u16string sPanneau = sCheminSysteme(sFichierProjet("/data/catalogue/34/06_panneau.marge18.png"));
    // The function refers to local variables, so it must be taken out before the test ends.
    // Questions other than for a file get an empty answer.
    bureau::RepondAuReste([&](const bureau::stQUESTION& st) -> bureau::stREPONSE {
        if (st.eGenre != bureau::enQUESTION::Fichier) return {};
        return {IDOK, {sPanneau}, {}};
    });
    {
        // The block limits the handling of opened dialogs to this one send.
        const CVisiteDialogues clVisite;
        EXPECT_TRUE(bEnvoie(cl, {u"IMAGEFOND_", BOUTONS_DU_CHAMP}));
    }
    bureau::RepondAuReste(nullptr);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.sLitProp(PROP_IMAGEFOND), u"06_panneau.marge18.png") << "beside the project's other images";
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTMODE9IMAGES), 1);
    VerifieUnPas(sAvant);
}

} // namespace
