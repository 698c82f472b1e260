// Dialogs about the platforms of a project.

#include "base/host/host_services.h"
#include "dialogs/platforms/platform_choice_dialog.h"
#include "dialogs/tools/filter_verification.h"
#include "tests/description/description_essai.h"

namespace {

using Plateformes = CDescriptionEssai;

// Device 2029 is handed over as already present, so the six rows are what remains to be added, and
// the first of them is device 2025.
TEST_F(Plateformes, ADeviceIsChosenAmongThoseThatAreNotThereYet)
{
    CCatalogueAppareils clCatalogue;
    const std::vector tabPresentes{clCatalogue.pGetParIdentifiant(2029)};
    CFAjoutePlateformeConfigPrj clDialogue({PLATEFORME_ANDROID}, tabPresentes, hGetFenetrePrincipale());
    // Set up before nOuvreModal, which returns only once the dialog is closed and so needs someone
    // to press its buttons.
    AttendDialogue(u"AjoutePlateformeConfigPrj", [](CFenetrePilotee& cl) {
        Photographie(cl, "AjoutePlateformeConfigPrj");
        EXPECT_EQ(cl.nLignes(u"LST_Appareils"), 6);
        cl.Choisit(u"LST_Appareils", 1);
        cl.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    // Asserted, not just expected, because the next line dereferences the choice.
    ASSERT_TRUE(clDialogue.pGetChoix());
    EXPECT_EQ(clDialogue.pGetChoix()->nGetIdentifiant(), 2025u);
}

TEST_F(Plateformes, DevelopersSeeWhereFiltersAndEditorDisagree)
{
    CFVerifFilterFonc clDialogue(clDoc(), hGetFenetrePrincipale());
    AttendDialogue(u"VerificationFilterFonc", [](CFenetrePilotee& cl) {
        cl.Clique(u"BTN_ANALYSE");
        const int nLignes = cl.nLignes(u"TableAnalyse");
        EXPECT_GT(nLignes, 0);
        // Had the second run added its rows to those of the first, the count would have doubled.
        cl.Clique(u"BTN_ANALYSE");
        EXPECT_EQ(cl.nLignes(u"TableAnalyse"), nLignes) << "only those of the last run are shown";
        Photographie(cl, "VerificationFilterFonc");
        cl.Clique(u"BTN_FERMER");
    });
    clDialogue.nOuvreModal();
}

} // namespace
