// The first layouts of a mobile window.

#include "base/host/host_services.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "modifications/controls/container_association.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"
#include "wizards/windows/first_layout_wizard.h"

// Runs the wizard that gives a mobile window its first layouts, one for each orientation, and
// checks their sizes and how controls follow them. nCree registers the clicks, opens the dialogue
// modally and returns how it ended; the layouts are then read from the manager of the root
// element. The walk ends on page 20 when two layouts are to be made and on page 8 when there would
// be one alone, which is then not made.
class PremiersAgencements : public CDescriptionEssai
{
protected:
    PremiersAgencements() : CDescriptionEssai(EDITIONHOTE_MOBILE) {}
    int nCree(std::function<void(CFenetrePilotee&)> pfn)
    {
        AttendDialogue(u"AssCreationFirstAgencement", std::move(pfn));
        return CFAssCreationFirstAgencement(clDoc(), hGetFenetrePrincipale()).nOuvreModal();
    }
    CAgencementEdManager& clGetAgencements() { return clDoc().pGetElementRacine()->clGetAgencements(); }
};

TEST_F(PremiersAgencements, EachWayOfHoldingTheDeviceGetsALayoutOfTheSizeThatTheWindowHas)
{
    const SIZE taille = clDoc().pGetElementRacine()->GetTailleFenetre();
    const std::string sAvant = sOctets();
    // Offered while the window has no layouts, and no longer once they are made, as the same call
    // below shows.
    ASSERT_TRUE(bProposePremiersAgencements(clDoc()));
    EXPECT_EQ(nCree([](CFenetrePilotee& cl) {
                  for (int i = 0; i < 8 && cl.nPlan() != 20; ++i) {
                      Photographie(cl, "PremiersAgencements-" + std::to_string(cl.nPlan()));
                      cl.Clique(u"SUIVANT");
                  }
                  Photographie(cl, "PremiersAgencements-20");
                  cl.Clique(u"TERMINER");
              }),
              DIALOGUE_VALIDE);
    const auto tab = clGetAgencements().tabGetAgencements();
    ASSERT_EQ(tab.size(), 2u);
    EXPECT_EQ(tab[0]->clGetExec().nGetOrientation(), 0);
    EXPECT_EQ(tab[1]->clGetExec().nGetOrientation(), 1);
    EXPECT_EQ(tab[0]->clGetExec().GetTaille(), taille);
    EXPECT_FALSE(bProposePremiersAgencements(clDoc()));
    VerifieUnPas(sAvant);
}

// It scrolls, and what lies at its end is in reach.
TEST_F(PremiersAgencements, AWindowThatIsHigherThanItsScreenStaysSo)
{
    CEFenetre& clFenetre = *clDoc().pGetElementRacine();
    const SIZE taille{clFenetre.GetTailleFenetre().cx, clFenetre.GetTailleFenetre().cy + 100};
    clFenetre.ModifieTaille(taille, true);
    nCree([](CFenetrePilotee& cl) {
        for (int i = 0; i < 8 && cl.nPlan() != 20; ++i) cl.Clique(u"SUIVANT");
        cl.Clique(u"TERMINER");
    });
    ASSERT_EQ(clGetAgencements().nGetNb(), 2);
    // This holds for the other orientation too: its layout isn't cut down to the height of the
    // screen.
    for (const auto& cl : clGetAgencements().tabGetAgencements()) EXPECT_EQ(cl->clGetExec().GetTaille().cy, taille.cy);
}

TEST_F(PremiersAgencements, WhatFollowsItsWindowKeepsItsFirstRowAndItsDistanceAndWhatItHolds)
{
    // IMG_A ends at 300. In the second row the control starts at 330, so there is a gap of 30, and
    // the page may lose 20 of its height. In the third the button ends at 470 and its container at
    // 500: again 30, of which 20 may go, against 120 in the first row.
    constexpr struct
    {
        int nAncrage;
        LONG y, nBaisse; // how much lower the page may be
        bool bRemplit;
    } tab[] = {{ANCRAGE_HAUTEUR, 300, 120, false}, {ANCRAGE_BAS, 330, 20, false}, {ANCRAGE_HAUTEUR, 300, 20, true}};
    const LONG nPage = clDoc().pGetElementRacine()->GetRectLocal().nHauteur();
    clAjoute(TYPE_IMAGE, "IMG_A").ModifieRect({0, 200, 100, 300});
    CEBase &cl = clAjoute(TYPE_SUPERCHAMP), &clDedans = clAjoute(TYPE_BOUTON, "BTN_A");
    for (const auto& st : tab) {
        cl.ModifieRect({0, st.y, 340, st.y + 200});
        cl.bEcritProp(PROP_AUTOEXTENSION, st.nAncrage);
        // Both rates are set in every row, so a change of the anchor is enough to go from one case
        // to the next.
        for (const int nTaux : {PROP_TAUXANCRAGEBAS, PROP_TAUXANCRAGEHAUTEUR}) cl.bEcritProp(nTaux, TAUX_ENTIER);
        if (st.bRemplit) {
            clDedans.ModifieRect({10, 440, 90, cl.GetRect().bottom - 30});
            EXPECT_EQ(clDoc().bExecuteFoncUtil(std::make_unique<CFoncAssoParent>(clDedans, &cl), nullptr),
                      eEXECUTION::FAIT);
        }
        nCree([](CFenetrePilotee& clDialogue) {
            for (int i = 0; i < 8 && clDialogue.nPlan() != 20; ++i) clDialogue.Clique(u"SUIVANT");
            clDialogue.Clique(u"TERMINER");
        });
        EXPECT_EQ(clGetAgencements().tabGetAgencements()[1]->clGetExec().GetTaille().cy, nPage - st.nBaisse);
        // Takes the layouts away in one step; the next row needs a window that has none.
        clDoc().Annule(1);
    }
}

TEST_F(PremiersAgencements, ColumnsFollowTheirTableInEachOfThem)
{
    auto& clTable = dynamic_cast<CEChampTableBase&>(clAjoute(TYPE_TABLE));
    clTable.ModifieRect({10, 300, 350, 400});
    clTable.bEcritProp(PROP_AUTOEXTENSION, ANCRAGE_LARGEUR);
    clTable.bEcritProp(PROP_TAUXANCRAGELARGEUR, TAUX_ENTIER);
    // Selects the layout before it measures, because the column has the width of the current
    // layout, and leaves it selected.
    const auto nLargeur = [&](int nAgencement) {
        clGetAgencements().bSelectionneAgencementIndice(nAgencement);
        return clTable.pGetColonneDeTable(0)->nGetLargeur();
    };
    const int nAvant = nLargeur(0);
    const std::string sAvant = sOctets();
    nCree([](CFenetrePilotee& cl) {
        for (int i = 0; i < 8 && cl.nPlan() != 20; ++i) cl.Clique(u"SUIVANT");
        cl.Clique(u"TERMINER");
    });
    const auto& tab = clGetAgencements().tabGetAgencements();
    const LONG nPlus = tab[1]->clGetExec().GetTaille().cx - tab[0]->clGetExec().GetTaille().cx;
    // The column takes the whole difference between the two widths. Layout 0 is read last, which
    // makes it the current one again before the states are compared.
    EXPECT_EQ(nLargeur(1), nAvant + nPlus);
    EXPECT_EQ(nLargeur(0), nAvant);
    VerifieUnPas(sAvant);
}

TEST_F(PremiersAgencements, OneAloneIsNotMade)
{
    const std::string sAvant = sOctets();
    EXPECT_EQ(nCree([](CFenetrePilotee& cl) {
                  while (cl.nPlan() < 3) cl.Clique(u"SUIVANT");
                  // With this choice a single orientation remains, and the wizard leads to page 8
                  // instead of 20. TERMINER there ends like giving up, and the window keeps its
                  // bytes.
                  cl.Choisit(u"SEL_AgtOrientation", 2);
                  for (int i = 0; i < 5 && cl.nPlan() != 8; ++i) cl.Clique(u"SUIVANT");
                  EXPECT_EQ(cl.nPlan(), 8);
                  cl.Clique(u"TERMINER");
              }),
              DIALOGUE_ANNULE);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
    // Declining the wizard has a code of its own, so a caller can tell it from giving up.
    EXPECT_EQ(nCree([](CFenetrePilotee& cl) { cl.Clique(u"BTN_PASASSISTANT"); }),
              CFAssCreationFirstAgencement::SANS_ASSISTANT);
}
