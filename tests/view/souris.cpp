// Working with the mouse on the edited window.

#include "base/host/host_services.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/data_sources.h"
#include "elements/base/hit_test.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/drop_down_supports.h"
#include "modifications/common/selected_elements.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_access.h"
#include "tests/view/vue_fenetre.h"

// Drives the edited window with simulated clicks, drags and keys, then checks the selection,
// positions, properties and pixels that come out. Every test starts from two buttons, placed at
// (40, 40) and (40, 100), and most of the later ones add a combo below them. Places inside the
// window go through ptVue to become points of the view, which is what the mouse helpers and the
// pixel reads take. Selection changes that wait for a possible second click need Travaille with a
// delay before they can be checked, and painting has to run before a pixel is read.
class CSouris : public CVues
{
protected:
    void SetUp() override
    {
        CVues::SetUp();
        m_pclBouton = pPose(4, u"BTN_Un", 40, 40);
        m_pclAutre = pPose(4, u"BTN_Deux", 40, 100);
        m_pclVue->SetFocus();
        Travaille();
    }
    POINT ptCoin(const CEBase& clElement) { return clElement.GetPosition(); }

    CEBase* m_pclBouton = nullptr;
    CEBase* m_pclAutre = nullptr;
};

TEST_F(CSouris, ClicksSelect)
{
    Clique(ptMilieu(*m_pclBouton));
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclBouton});
    Clique(ptMilieu(*m_pclAutre), MK_CONTROL);
    EXPECT_EQ(tabSelection(), (CListeElementsBase{m_pclBouton, m_pclAutre}));
    Clique(ptMilieu(*m_pclAutre), MK_CONTROL); // the click waits for a second one
    // Lets the wait for a second click run out. Adding a control with Ctrl showed at once above,
    // whereas taking out one that is already selected shows after this delay.
    Travaille(1000);
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclBouton});
    Clique(ptVue(200, 200));
    EXPECT_TRUE(tabSelection().empty());
    // The drag starts on empty ground, so it draws a selection frame instead of moving a control.
    // It passes over both buttons.
    Glisse(ptVue(20, 20), ptVue(180, 140));
    EXPECT_EQ(tabSelection().size(), 2u);
    Clique(ptMilieu(*m_pclBouton)); // chooses one of them
    // By now the click before must have narrowed the selection to the first button. Ctrl then adds
    // the second one and gives both. Were the two still selected, Ctrl would take the second out
    // and leave one.
    Clique(ptMilieu(*m_pclAutre), MK_CONTROL);
    Travaille(1000);
    EXPECT_EQ(tabSelection(), (CListeElementsBase{m_pclBouton, m_pclAutre}));
}

// For every type of control, with one inside where it takes one.
TEST_F(CSouris, ADragFindsWhatASingleLookFinds)
{
    constexpr int COLONNES = 8, PAS = 9;
    for (int nType = 2, n = 0; nType < 130; ++nType) {
        // n counts the controls really created, so refused types leave no gap in the grid. The
        // tenth has n = 9 and lands in column 1, row 1, at (90, 60).
        const POINT pt{20 + n % COLONNES * 70, 20 + n / COLONNES * 40}; // they overlap
        CEBase* pcl = clFenetre().bAccepteEnfantType(nType) ? pAjoute(*m_pclDoc, nType) : nullptr;
        if (!pcl) continue; // there is no such type
        ++n;
        pcl->Deplace(pt);
        // The inner control starts 60 to the right and the next column 70 to the right, so it
        // reaches towards the neighbour and gives the search overlapping candidates.
        if (pcl->bAccepteEnfantType(4))
            if (CEBase* pclDedans = pAjoute(*m_pclDoc, 4, pcl)) pclDedans->Deplace({pt.x + 60, pt.y + 10});
    }
    // Built after the last control is in place and then asked about every point, while the
    // window's own method answers each point separately. The two must agree.
    const CRechercheSousPoint clRecherche(clFenetre());
    const SIZE taille = clFenetre().GetTailleFenetre();
    constexpr DWORD GLISSER = TOUCHE_SIGNALES | TOUCHE_DANSOPAQUES | TOUCHE_INTOUCHABLES;
    // The zero needs its DWORD type, as a braced list in a range loop must hold values of one
    // type.
    for (const DWORD dwOptions : {GLISSER, TOUCHE_VISIBLES, DWORD{0}})
        for (int y = 0; y < taille.cy; y += PAS)
            for (int x = 0; x < taille.cx; x += PAS) {
                CElementSelection *pclConteneur, *pclAutre;
                // ASSERT stops at the first point that differs instead of reporting the same fault
                // all over the grid. The container is compared as well, since the same element may
                // be found with another container.
                ASSERT_EQ(clRecherche.pElementSousPoint({x, y}, dwOptions, m_pclAutre, &pclConteneur),
                          clFenetre().pElementSousPoint({x, y}, dwOptions, m_pclAutre, &pclAutre));
                ASSERT_EQ(pclConteneur, pclAutre);
            }
}

TEST_F(CSouris, WhatADragKnowsOfPlacesEndsWithAChange)
{
    CCalqueInfo& clCalque = *m_pclVue->pGetCalqueInfo();
    clCalque.clRetientPlaces(clFenetre());
    m_pclBouton->Deplace({150, 90});
    // A null sender means that no view is left out, so this one learns of the move too.
    m_pclDoc->UpdateAllViews(nullptr);
    // Each place handed out must match the element's present rectangle. A place kept from before
    // the move would still put the first button at (40, 40) instead of (150, 90).
    clCalque.PourChaqueEnfant(clFenetre(),
                              [](const CElementSelection& cl, const RECT& rc, bool) { EXPECT_EQ(rc, cl.GetRect()); });
}

TEST_F(CSouris, TheOpenImageListOfAComboShowsItsLines)
{
    constexpr COLORREF BLANC = RGB(255, 255, 255);
    auto& clCombo = static_cast<CEChampCombo&>(*pPose(CEChampCombo::TYPE, u"COMBO_A", 40, 160));
    clCombo.pGetChampVivant()->FixeReglage(PROP_ATTCOMBOLISTEIMAGE, 1);
    RECT rcBouton;
    ASSERT_TRUE(clCombo.bGetRectZone(ZONE_BOUTON, -1, rcBouton));
    Selectionne({&clCombo});
    Clique(ptVue(rcBouton.left + 3, rcBouton.top + 3));
    ASSERT_TRUE(clCombo.bListeOuverte());
    bureau::Travaille();
    // The open list hangs from the lower edge of this rectangle, so points in it are counted down
    // from rc.bottom.
    const RECT rc = clCombo.GetRectInterne();
    const POINT pt = ptVue(rc.left + 12, rc.bottom + 12); // in the first cell
    EXPECT_NE(bureau::nPixel(m_pclVue->m_hWnd, pt.x, pt.y), BLANC);
}

TEST_F(CSouris, TheArrowOfAComboSelectsItAlone)
{
    auto& clCombo = static_cast<CEChampCombo&>(*pPose(CEChampCombo::TYPE, u"COMBO_A", 40, 160));
    RECT rcBouton;
    ASSERT_TRUE(clCombo.bGetRectZone(ZONE_BOUTON, -1, rcBouton));
    // Another control is selected first, so that a single click has to do both things: open the
    // list and replace the selection.
    Selectionne({m_pclBouton});
    Clique(ptVue(rcBouton.left + 3, rcBouton.top + 3));
    EXPECT_TRUE(clCombo.bListeOuverte());
    EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{&clCombo});
    Touche("Escape");
    EXPECT_FALSE(clCombo.bListeOuverte());
}

TEST_F(CSouris, TheWindowThatAComboDropsIsSeenThere)
{
    constexpr COLORREF FOND = RGB(240, 240, 240); // of a window, not of a list
    // The document is saved before the combo is added, so the window to be dropped holds the two
    // buttons and not the combo that drops it.
    ASSERT_TRUE(m_pclDoc->OnSaveDocument(u"C:\\projet\\FEN_Popup.kxw"));
    pGetProjetCourant()->bAjouteElement(u"FEN_Popup", u"C:\\projet\\FEN_Popup.kxw", TYPEELEMENT_FENETRE);
    auto& clCombo = static_cast<CEChampCombo&>(*pPose(CEChampCombo::TYPE, u"COMBO_A", 40, 160));
    clCombo.bEcritProp(PROP_ATTFENETREPOPUP, u"FEN_Popup");
    RECT rcBouton;
    ASSERT_TRUE(clCombo.bGetRectZone(ZONE_BOUTON, -1, rcBouton));
    Selectionne({&clCombo});
    Clique(ptVue(rcBouton.left + 3, rcBouton.top + 3));
    bureau::Travaille();
    const RECT rc = clCombo.GetRectInterne();
    // Twelve pixels in from the corner is clear of the saved buttons, which start at (40, 40), so
    // the background shows here.
    const POINT pt = ptVue(rc.left + 12, rc.bottom + 12);
    EXPECT_EQ(bureau::nPixel(m_pclVue->m_hWnd, pt.x, pt.y), FOND);
}

TEST_F(CSouris, ColumnsAreSizedInTheOpenTableOfACombo)
{
    auto& clCombo = static_cast<CEChampComboTable&>(*pPose(CEChampComboTable::TYPE, u"COMBO_A", 40, 160));
    clCombo.ModifieTaille({260, 24}, false);
    RECT rcBouton;
    ASSERT_TRUE(clCombo.bGetRectZone(ZONE_BOUTON, -1, rcBouton));
    Selectionne({&clCombo});
    Clique(ptVue(rcBouton.left + 3, rcBouton.top + 3));
    ASSERT_TRUE(clCombo.bListeOuverte());
    Photographie("combo-table");

    // Its separator is the only part of the titles that the mouse can take.
    const RECT rc = clCombo.GetRectInterne();
    POINT pt{rc.left + 10, rc.bottom + 8};
    while (pt.x < rc.right && !clCombo.nTestePoigneeElement(m_pclVue, pt, 0, 100)) ++pt.x;
    ASSERT_LT(pt.x, rc.right);
    const CEBase& clColonne = *clCombo.clGetTable().tabGetColonnes().front();
    const int nAvant = clColonne.nLitProp(PROP_LARGEURINITIALE);
    Glisse(ptVue(pt.x, pt.y), ptVue(pt.x + 40, pt.y));
    // Forty pixels of drag must give forty more in the property. The single undo below must bring
    // back the old width, so the whole drag has to be one step.
    EXPECT_EQ(clColonne.nLitProp(PROP_LARGEURINITIALE), nAvant + 40);
    EXPECT_TRUE(clCombo.bListeOuverte());
    m_pclDoc->Annule(1);
    EXPECT_EQ(clColonne.nLitProp(PROP_LARGEURINITIALE), nAvant);

    // A click inside selects the column. The table stays open around it.
    Selectionne({&clCombo});
    Clique(ptVue(rc.left + 8, rc.bottom + 40));
    EXPECT_EQ(tabSelection(), CListeElementsBase{const_cast<CEBase*>(&clColonne)});
    EXPECT_TRUE(clCombo.bListeOuverte());
    // The column must report where the open table shows it, under the combo, and not a place of
    // its own elsewhere. The last click is counted from this rectangle, which proves that it
    // matches what the mouse finds.
    const RECT rcColonne = clColonne.GetRect();
    EXPECT_TRUE(rcColonne.left >= rc.left && rcColonne.top >= rc.bottom) << rcColonne.left << "," << rcColonne.top;
    m_pclDoc->UpdateAllViews(nullptr);
    Photographie("combo-colonne");
    EXPECT_EQ(tabSelection().size(), 1u) << "the window knows it";
    Clique(ptVue(rcColonne.left + 8, rcColonne.top + 50));
    EXPECT_EQ(tabSelection(), CListeElementsBase{const_cast<CEBase*>(&clColonne)});
}

TEST_F(CSouris, TheOpenListOfAComboLooksAsItsRowsWereChosen)
{
    constexpr COLORREF JAUNE = RGB(192, 176, 0);
    auto& clCombo = static_cast<CEChampCombo&>(*pPose(CEChampCombo::TYPE, u"COMBO_A", 40, 160));
    EcritCouleurStyle(*clCombo.pGetObjetChamp(), {PARTIE_SELECTION, ATTRIBUT_COULEURFOND}, JAUNE);
    LOGFONTW stPolice{};
    // A negative height asks for characters 30 high, without the extra space of the line. The rows
    // become tall enough for the points tested below.
    stPolice.lfHeight = -30;
    clTexteStyle(*clCombo.pGetObjetChamp(), PARTIE_ELEMENT)->FixePolice(stPolice);
    clCombo.bEcritProp(PROP_CONTENUINITIAL, u"Un\r\nMMMM");
    EcritCouleurStyle(*clCombo.pGetObjetChamp(), {PARTIE_ELEMENT, ATTRIBUT_COULEURTEXTE}, RGB(255, 0, 0));
    Selectionne({&clCombo});
    clCombo.OuvreListe();
    m_pclVue->Invalidate();
    Travaille();
    const RECT rc = clCombo.GetRectInterne();
    // Both ends of the first row are tested, as the selection colour must fill the whole width and
    // not just the part behind the text.
    for (const LONG x : {rc.left + 3, rc.right - 4}) { // no caption takes room beside it
        const POINT pt = ptVue(x, rc.bottom + 30);     // as high as its letters
        EXPECT_EQ(CClientDC(m_pclVue).GetPixel(pt.x, pt.y), JAUNE) << x;
    }
    int nRouges = 0;
    for (LONG y = 1; y < 90; ++y)
        for (LONG x = rc.left + 2; x < rc.right; ++x) {
            const POINT pt = ptVue(x, rc.bottom + y);
            // Counts the pixels that are exactly red. Smoothed edges of letters have mixed colours
            // and do not count, which is why the test asks for a minimum and not for an exact
            // number.
            nRouges += CClientDC(m_pclVue).GetPixel(pt.x, pt.y) == RGB(255, 0, 0);
        }
    EXPECT_GT(nRouges, 9) << "the letters of the second row";
}

TEST_F(CSouris, TheTableThatAComboOpensLooksAsTheComboUnlessItHasLooksOfItsOwn)
{
    constexpr COLORREF JAUNE = RGB(192, 176, 0), VERT = RGB(0, 176, 0);
    constexpr stPLACESTYLE FOND{PARTIE_CADREINTERNE, ATTRIBUT_COULEURFOND};
    auto& clCombo = static_cast<CEChampComboTable&>(*pPose(CEChampComboTable::TYPE, u"COMBO_A", 40, 160));
    // Repaints before each reading, so that the pixel shows the style just written and not the
    // previous picture.
    const auto clAuFond = [&] {
        m_pclVue->Invalidate();
        Travaille();
        const POINT pt = ptVue(clCombo.GetRectInterne().left + 5, clCombo.GetRectInterne().bottom + 130);
        return CClientDC(m_pclVue).GetPixel(pt.x, pt.y);
    };
    Selectionne({&clCombo});
    clCombo.OuvreListe();
    // The order matters: the combo's colour can show through only while the table has none of its
    // own. Once the table gets one, it wins.
    EcritCouleurStyle(*clCombo.pGetObjetChamp(), FOND, JAUNE);
    EXPECT_EQ(clAuFond(), JAUNE);
    EcritCouleurStyle(*clCombo.clGetTable().pGetObjetChamp(), FOND, VERT);
    EXPECT_EQ(clAuFond(), VERT);
}

TEST_F(CSouris, AColumnIsSelectedWhereItsComboShowsIt)
{
    auto& clCombo = static_cast<CEChampComboTable&>(*pPose(CEChampComboTable::TYPE, u"COMBO_A", 40, 160));
    m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clCombo.clGetTable(), 1), m_pclVue);
    m_pclDoc->Annule(1);
    m_pclDoc->Refait(1);
    // Undoing and redoing the insertion must leave the combo selected. Nothing here has opened its
    // list, so it is AssureVisible that must open it to show the column.
    EXPECT_EQ(tabSelection(), CListeElementsBase{&clCombo});
    m_pclVue->AssureVisible(clCombo.pGetEnfantBase(1));
    EXPECT_TRUE(clCombo.bListeOuverte());
}

TEST_F(CSouris, ADraggedControlMovesInOneStep)
{
    const POINT pt = ptMilieu(*m_pclBouton);
    Glisse(pt, {pt.x + 103, pt.y + 21}, MK_SHIFT); // nothing attracts it
    // (40, 40) plus (103, 21) gives exactly (143, 61), so a pull towards a neighbour would be
    // noticed.
    EXPECT_EQ(ptCoin(*m_pclBouton), (POINT{143, 61}));
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclBouton});
    // One undo must take back the whole drag. If each mouse move were a step, the button would
    // stop on the way.
    m_pclDoc->Annule(1);
    EXPECT_EQ(ptCoin(*m_pclBouton), (POINT{40, 40}));
    EXPECT_EQ(ptCoin(*m_pclAutre), (POINT{40, 100}));
}

TEST_F(CSouris, AClickSelectsAfterADialogThatTookTheReleaseBefore)
{
    const POINT pt = ptMilieu(*m_pclBouton);
    Clique(pt);
    Travaille(1000);
    // Sent alone, with no release after it, which leaves the view as it is when a dialog swallows
    // the release.
    m_pclVue->SendMessage(WM_LBUTTONDBLCLK, MK_LBUTTON, MAKELPARAM(pt.x, pt.y));
    MSG msg;
    // Takes the posted command out of the queue, which proves that it was sent and keeps the
    // dialog from opening later in the test.
    ASSERT_TRUE(PeekMessageW(&msg, nullptr, WM_COMMAND, WM_COMMAND, PM_REMOVE)) << "opens the description";
    Clique(ptMilieu(*m_pclAutre));
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclAutre});
}

// A selected container holds back the clicks on what lies in it.
TEST_F(CSouris, ADoubleClickMeansTheControlInASelectedTab)
{
    CEBase* pclOnglet = pPose(16, u"ONG_Un", 200, 40);
    ASSERT_TRUE(pclOnglet);
    CEBase* pclDedans = pAjoute(*m_pclDoc, 4, pclOnglet);
    ASSERT_TRUE(pclDedans);
    pclOnglet->ModifieTaille({240, 160}, false);
    // The tab covers 200 to 440 across and 40 to 200 down, so (260, 120) lies inside it.
    pclDedans->Deplace({260, 120});
    Selectionne({pclOnglet});
    const POINT pt = ptMilieu(*pclDedans);
    Clique(pt);
    ASSERT_EQ(tabSelection(), CListeElementsBase{pclOnglet}) << "it may be the first half";
    // Follows the click without any delay, while that click is still held back. The pair must then
    // reach the inner control instead of the tab.
    m_pclVue->SendMessage(WM_LBUTTONDBLCLK, MK_LBUTTON, MAKELPARAM(pt.x, pt.y));
    EXPECT_EQ(tabSelection(), CListeElementsBase{pclDedans});
}
