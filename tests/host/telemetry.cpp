// What the users of a window did, shown over its controls.

#include "platform/host/interface/tools/telemetry.h"
#include "platform/host/application/main_window.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/panes/telemetry_results_overlay.h"

namespace {
// Opens a window with two buttons over an optional table of uses, switches the overlay on and
// works off the waiting messages, so that a test begins after the first evaluation. Tests then ask
// the overlay for its state or compare pixels of the buttons.
class Telemetrie : public CProgrammeEssai
{
protected:
    void Ouvre(const std::string& sTable)
    {
        // Without a table no file is written, which gives the case of a table that is missing.
        if (!sTable.empty()) Pose("projet/telemetrie.tsv", sTable);
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4, Rect(20,20,120,50), \"BTN_A\")\n"
                         "AjouteChamp(4, Rect(20,80,120,110), \"BTN_B\")\n"),
                  "");
        m_pclProgramme->clGetModules().LiberePilote();
        BasculeAffichageTlm(clVue());
        bureau::Travaille();
    }
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()); }
    CAffichageTlm& clAffichage() { return clGetAffichageTlm(clVue()); }

    // Of the lower left corner of a button, where no text stands.
    COLORREF nPixel(int yBas)
    {
        bureau::Travaille();
        CClientDC clDC(&clVue());
        RECT rc{23, yBas - 4, 24, yBas - 3};
        clVue().ConvertitRectClient(rc);
        return clDC.GetPixel(rc.left, rc.top);
    }
};

TEST_F(Telemetrie, ColoursWhatIsUsedInThePeriod)
{
    Ouvre("0\t\tFEN_A.BTN_A\t30\t600\t0\n0\tAutre\tFEN_A.BTN_B\t99\t9\t0\n0\t\tFEN_B.BTN_B\t99\t9\t0\n"
          "-70\t\tFEN_A.BTN_B\t10\t0\t2\n");
    CAffichageTlm& cl = clAffichage();
    EXPECT_EQ(cl.nGetEtat(), 2);
    // Of the four rows the first alone counts: the others have another second column, another
    // window or a day outside the period. BTN_A thus has 30 of 30 uses, 100 percent.
    EXPECT_EQ(cl.nGetUtilisationMax(), 100);
    EXPECT_EQ(cl.nGetSeuil(), 50);
    const COLORREF nUtilise = nPixel(50), nNeutre = nPixel(110);
    EXPECT_NE(nUtilise, nNeutre);

    // Other measures need no other sums.
    cl.RazModifications();
    cl.FixeOptionChampNonUtilise(true);
    cl.Applique();
    EXPECT_EQ(cl.nGetUtilisationMax(), 100);
    EXPECT_EQ(nPixel(50), nUtilise);
    EXPECT_NE(nPixel(110), nNeutre);

    // Another period does: the other button has a quarter of the uses then.
    cl.RazModifications();
    cl.FixePeriode(u"20000101", u"99991231000000000", u"M");
    cl.Applique();
    bureau::Travaille();
    // Now the row of 70 days ago counts too: 30 of 30 + 10 uses make 75 percent for BTN_A, and the
    // 10 of BTN_B are too few for a colour.
    EXPECT_EQ(cl.nGetUtilisationMax(), 75);
    EXPECT_EQ(nPixel(110), nNeutre);

    BasculeAffichageTlm(clVue());
    EXPECT_EQ(nPixel(50), nNeutre);
}

TEST_F(Telemetrie, TellsOfATableThatCannotBeRead)
{
    Ouvre({});
    CXYString sMessage;
    EXPECT_EQ(clAffichage().nGetEtat(&sMessage), 1);
    EXPECT_NE(std::u16string(sMessage.sGetChaine()).find(u"telemetrie.tsv"), std::u16string::npos);
    // One fault in each: a missing column, a 30th of February, a control without its window, a
    // negative count, a count beyond 32 bits, and bytes that form no row.
    for (const char* psz : {"0\t\tFEN_A.BTN_A\t1\t2\n", "20260230\t\tFEN_A.BTN_A\t1\t2\t3\n", "0\t\tBTN_A\t1\t2\t3\n",
                            "0\t\tFEN_A.BTN_A\t-1\t2\t3\n", "0\t\tFEN_A.BTN_A\t99999999999\t2\t3\n", "\xFF\xFE\x01"})
    {
        Pose("projet/telemetrie.tsv", psz);
        // The file has changed behind the overlay, which must drop what it knows before it is
        // drawn again.
        clAffichage().Vide();
        clAffichage().Redessine();
        bureau::Travaille();
        EXPECT_EQ(clAffichage().nGetEtat(&sMessage), 1) << psz;
        EXPECT_NE(std::u16string(sMessage.sGetChaine()).find(u"endommagée"), std::u16string::npos) << psz;
    }
}

TEST_F(Telemetrie, FollowsAControlThatGetsAnotherName)
{
    Ouvre("# uses\n0\t\tFEN_A.BTN_A\t30\t600\t0\n0\t\tFEN_B.BTN_A\t1\t2\t3\n");
    ASSERT_EQ(sLance("SauveFenetre()\nPropriete(\"NOM\", \"BTN_Neuf\", \"BTN_A\")\nSauveFenetre()\n"), "");
    // The comment line and the namesake in FEN_B stay byte for byte.
    EXPECT_EQ(sOctets("projet/telemetrie.tsv"), "# uses\n0\t\tFEN_A.BTN_Neuf\t30\t600\t0\n0\t\tFEN_B.BTN_A\t1\t2\t3\n");
}

// Whoever asked may be gone before the sums are there.
TEST_F(Telemetrie, EndsWithItsView)
{
    Ouvre("0\t\tFEN_A.BTN_A\t30\t600\t0\n");
    clAffichage().Vide();
    clVue().UpdateWindow();
    clAffichage().Redessine();
    clVue().UpdateWindow(); // asks
    // State 0 proves that the sums are still awaited when the document closes; the pumping below
    // then delivers them to nobody.
    ASSERT_EQ(clAffichage().nGetEtat(), 0);
    clVue().pGetDocFenetre()->SetModifiedFlag(FALSE);
    clVue().pGetDocFenetre()->OnCloseDocument();
    bureau::Travaille();
    EXPECT_EQ(m_pclProgramme->pGetVueActive(), nullptr);
}
} // namespace
