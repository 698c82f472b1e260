/*
 * Drives the description of a bar code control to check how its planes are typed and picked. A
 * list with something other than numbers is refused and the dialog stays open. The popup then
 * lists the planes, those in use first, and its choice replaces what the field held; the property
 * follows once OK closes the description.
 */
#include "base/values/plane_numbers.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/live/interface/property_ids.h"
#include "tests/description/description_essai.h"

#include <chrono>
#include <thread>

namespace {

using PlansDuChamp = CDescriptionEssai;

TEST_F(PlansDuChamp, AreChosenAmongThoseOfTheWindow)
{
    // Puts a second control on plane 5, so that row 3 counts two.
    clAjoute(TYPE_CODEBARRE, "AUTRE").bEcritProp(PROP_PLAN, clEcritPlans({5}));
    CEBase& clChamp = clAjoute(TYPE_CODEBARRE);
    clChamp.bEcritProp(PROP_PLAN, clEcritPlans({2, 5}));
    CFenetrePilotee cl = clDecrit(clChamp);
    ASSERT_TRUE(cl.bMontre(u"PLAN_"));
    cl.Saisit(u"PLAN_", u"abc,2");
    bureau::RepondMessage(IDOK, u"Entre les virgules");
    cl.Clique(u"BTN_OK");
    ASSERT_TRUE(cl.bOuverte());

    AttendDialogue(u"PopupPlanInitial", [](CFenetrePilotee& clPopup) {
        // Rows: no plane, 2 and 5 in use, then 1, 3, 4 and 6 to 99.
        EXPECT_EQ(clPopup.nLignes(u"ZRListePlan"), 100);
        EXPECT_EQ(clPopup.nValeur(u"ZRListePlan"), 3);
        EXPECT_EQ(clPopup.sCellule(u"ZRListePlan", 3, 2), u"2 champs");
        EXPECT_EQ(clPopup.sCellule(u"ZRListePlan", 4, 2), u"(Vierge)");
        const auto Image = [](int nLigne) {
            CAny clImage;
            LitValeurChampIndAny(u"PopupPlanInitial.ATTImage", nLigne, clImage);
            CXYBuffer clOctets;
            clImage.nLitBinaire(&clOctets);
            return std::string(reinterpret_cast<const char*>(clOctets.pGetDonnees()), clOctets.nGetLongueur());
        };
        // The picture of a free plane may come late, so it is polled every 10 ms, 500 times at
        // most, before the pictures are compared.
        for (int i = 0; i < 500 && Image(4).empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            bureau::Travaille();
        }
        EXPECT_NE(Image(3), "");
        EXPECT_NE(Image(3), Image(4)) << "a free plane is bare";
        EXPECT_EQ(Image(1), Image(4));
        Photographie(clPopup, "plans");
        // The rows start with no plane, 2, 5, 1, 3, so row 5 is plane 3.
        clPopup.Choisit(u"ZRListePlan", 5);
        clPopup.Clique(u"BTN_OK");
    });
    cl.Clique(u"PLAN_");
    EXPECT_EQ(cl.sValeur(u"PLAN_"), u"3");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(tabLitPlans(clChamp.LitPropValeur(PROP_PLAN)), std::vector{3});
}

} // namespace
