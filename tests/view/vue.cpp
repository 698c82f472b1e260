// The editing view: how a window is drawn, zoomed, placed and scrolled, and what is shown over it.

#include "base/values/plane_numbers.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/tab_order_badges.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/stack_group.h"
#include "modifications/controls/adding_control.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/properties/control_property_change.h"
#include "modifications/tables/columns.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/view/vue_fenetre.h"
#include "view/document/background_colour.h"
#include "view/editview/commands/window_view_commands.h"

#include <filesystem>
#include <fstream>
#include <iterator>

// ---- Drawing --------------------------------------------------------------------------------------------------------

TEST_F(CVues, TheShadowFadesAwayOnEverySideAndLeavesTheWindowAlone)
{
    // The handles would otherwise be drawn over the edges where colours are read.
    m_pclVue->pGetCalquePoignee()->FixePoigneesVisibles(false);
    RECT rc = clFenetre().GetRect();
    m_pclVue->ConvertitRectClient(rc);
    const POINT ptDedans{rc.left + 8, rc.bottom - 8};
    const COLORREF clDedans = clPoint(ptDedans);
    FixeAfficheOmbreSousFenetre(true);
    m_pclVue->Invalidate();
    Photographie("ombre.png");
    // Green alone serves as the lightness: the shadow is darkest at the window and gets lighter
    // outwards.
    const auto nClarte = [&](LONG x, LONG y) { return GetGValue(clPoint({x, y})); };
    const LONG x = (rc.left + rc.right) / 2, y = (rc.top + rc.bottom) / 2;
    // The right and bottom of a RECT lie already outside, so left - 2 and right + 1 are both the
    // second pixel out, and left - 8 and right + 7 both the eighth.
    EXPECT_LT(nClarte(rc.left - 2, y), nClarte(rc.left - 8, y));
    EXPECT_LT(nClarte(rc.right + 1, y), nClarte(rc.right + 7, y));
    EXPECT_LT(nClarte(x, rc.top - 2), nClarte(x, rc.top - 8));
    EXPECT_LT(nClarte(x, rc.bottom + 1), nClarte(x, rc.bottom + 7));
    EXPECT_EQ(clPoint(ptDedans), clDedans);
    // Put back so that a later test doesn't start with the shadow on.
    FixeAfficheOmbreSousFenetre(false);
}

TEST_F(CVues, TheWindowIsDrawnWhereItsPointsAreAtEveryZoom)
{
    m_pclVue->pGetCalquePoignee()->FixePoigneesVisibles(false);
    const SIZE taille = clFenetre().GetTailleFenetre();
    const RECT rcMarges = clFenetre().GetMargesCadre();
    // Window points count from inside the frame, so the left and top margins come off the outer
    // size: 400 by 300 with margins of 4 and 24 gives (396, 276).
    const POINT ptCoin{taille.cx - rcMarges.left, taille.cy - rcMarges.top}; // its lower right one, as a window point
    for (const int nZoom : {25, 50, 100, 200, 330, 500}) {
        m_pclVue->FixeZoom(nZoom);
        // Far more than there is to scroll, so the view stops at its end and the lower right
        // corner is in sight even at 500.
        m_pclVue->ScrollToPosition({100000, 100000});
        const POINT pt = ptVue(ptCoin.x, ptCoin.y);
        const POINT ptRetour = m_pclVue->ptFenetre(pt);
        // The integer division allows 2 points at 25, 1 at 50 and none from 100 up: at 25 one
        // pixel covers four points, so the way back can't be exact.
        EXPECT_NEAR(ptRetour.x, ptCoin.x, 50 / nZoom) << nZoom;
        EXPECT_NEAR(ptRetour.y, ptCoin.y, 50 / nZoom) << nZoom;
        // Two pixels inside the corner something is drawn; two pixels to the right of it or below
        // it only the background may be seen.
        EXPECT_NE(clPoint({pt.x - 2, pt.y - 2}), clGetCouleurFond()) << nZoom;
        EXPECT_EQ(clPoint({pt.x + 2, pt.y - 2}), clGetCouleurFond()) << nZoom;
        EXPECT_EQ(clPoint({pt.x - 2, pt.y + 2}), clGetCouleurFond()) << nZoom;
    }
}

// Compares pictures of the whole frame, byte for byte. A test changes something, then bToutAJour
// takes the picture as it stands and a second one after a complete redraw; a difference means that
// some place wasn't drawn again. This works only if the same state is drawn alike twice.
class CVuesPhotographiees : public CVues
{
protected:
    void SetUp() override
    {
        CVues::SetUp();
        clFenetre().bEcritProp(PROP_ATTBARREDETITRE, CAny(0)); // its round signs are never drawn twice alike
        // Without its title bar the window has other margins, which must be computed before the
        // views are drawn again.
        clFenetre().MajMargesCadre();
        m_pclDoc->UpdateAllViews(nullptr);
    }
    std::string sImage()
    {
        // Lets pending painting finish, so that the picture shows what the view has drawn by
        // itself.
        bureau::Travaille();
        const std::filesystem::path clFichier = m_clDossier / "image.png";
        // A failed capture must be reported here: two empty pictures, or the same old file read
        // twice, would compare as equal.
        EXPECT_TRUE(bureau::bCapture(clCadre().m_hWnd, clFichier.c_str()));
        std::ifstream clFlux(clFichier, std::ios::binary);
        return std::string(std::istreambuf_iterator(clFlux), {});
    }
    // Whether what is seen is what drawing everything gives.
    bool bToutAJour()
    {
        // Has to be taken before the redraw below, which would mend whatever is missing.
        const std::string sVue = sImage();
        // The view and the rulers are children of the frame, so they are only reached with
        // RDW_ALLCHILDREN.
        clCadre().RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN);
        return sVue == sImage();
    }
};

// Controls, names, grid, rulers.
TEST_F(CVuesPhotographiees, ScrollingLeavesNothingBehind)
{
    for (int i = 0; i < 5; ++i) pAjoute(*m_pclDoc, 4)->Deplace({40 + 90 * i, 60 * i});
    m_pclVue->BasculeAffichage(INFO_NOMS);
    m_pclVue->FixeEtatGrille(GRILLE_AIMANTE | GRILLE_DESSINEE);
    clCadre().AfficheRegles(true);
    for (const int nZoom : {100, 200, 330}) {
        m_pclVue->FixeZoom(nZoom);
        // Each position is reached from the one before: a small slanting step, one with a little
        // upward move, a jump past the right end, then back to the left and down.
        for (const POINT pt : {POINT{37, 23}, POINT{71, 5}, POINT{10000, 5}, POINT{3, 400}}) {
            m_pclVue->ScrollToPosition(pt);
            EXPECT_TRUE(bToutAJour()) << nZoom << " " << pt.x << "," << pt.y;
        }
    }
}

// Only their places are drawn again, whatever else is shown over the window.
TEST_F(CVuesPhotographiees, AddedAndMovedControlsAreSeenAtOnce)
{
    constexpr int TYPES[] = {2, 3, 4, 5, 8, 9, 14, 22};
    for (const DWORD dwInfos : {DWORD{0}, INFO_ORDRENAVIGATION, INFO_NOMS, INFO_CADRES}) {
        // The display is toggled, so the same call after the inner loop turns it off again and
        // just one kind of information is shown at a time.
        if (dwInfos) m_pclVue->BasculeAffichage(dwInfos);
        for (int i = 0; i < static_cast<int>(std::size(TYPES)); ++i) {
            // Goes up and to the left, from (200, 230) to (60, 55) for the last type, so the
            // controls overlap and are drawn over each other.
            const POINT pt{200 - 20 * i, 230 - 25 * i}; // each before those that are there
            auto pclAjout =
                std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = TYPES[i], .taille = {120, 40}}, nullptr, pt);
            // The document takes the action over in the next call and pclAjout is empty
            // afterwards. The reference still reaches the element, as long as the document keeps
            // the action to undo it.
            const CAjouteChamp& clAjout = *pclAjout;
            ASSERT_EQ(m_pclDoc->bExecuteFoncUtil(std::move(pclAjout), m_pclVue), eEXECUTION::FAIT);
            EXPECT_TRUE(bToutAJour()) << "type " << TYPES[i] << " with " << dwInfos;
            m_pclDoc->bExecuteFoncUtil(
                std::make_unique<CDeplaceSelection>(CListeElementsBase{clAjout.pGetElement()}, 90, 60), m_pclVue);
            EXPECT_TRUE(bToutAJour()) << "moved type " << TYPES[i] << " with " << dwInfos;
        }
        if (dwInfos) m_pclVue->BasculeAffichage(dwInfos);
        // Each type made two entries, one to add and one to move, so 16 undos empty the window for
        // the next kind of information.
        m_pclDoc->Annule(2 * static_cast<int>(std::size(TYPES)));
    }
}

TEST_F(CVuesPhotographiees, PropertiesThatChangeTogetherAreSeenAtOnce)
{
    CEBase& clElement = *pAjoute(*m_pclDoc, TYPE_BOUTON);
    m_pclDoc->UpdateAllViews(nullptr);
    // Both changes travel in one stack, so they are executed together and a single undo takes both
    // back.
    auto pclPile = std::make_unique<CPileMacro>(u"");
    for (const int nId : {PROP_COULEURFOND, PROP_COULEUR})
        pclPile->Empile(pCreeModifPropChamp(clElement, nId, CAny(nId == PROP_COULEUR ? 0xFFFFFF : 200), 0));
    // The picture isn't used. Taking it finishes the pending painting, so that only what the
    // change itself invalidates can make the next comparison succeed.
    sImage();
    ASSERT_EQ(m_pclDoc->bExecuteFoncUtil(std::move(pclPile), m_pclVue), eEXECUTION::FAIT);
    EXPECT_TRUE(bToutAJour());
    m_pclDoc->Annule(1);
    EXPECT_TRUE(bToutAJour());
}

TEST_F(CVuesPhotographiees, ATableThatScrollsToAColumnIsDrawnAnew)
{
    // Throws if TYPE_TABLE gives anything but a table, which ends the test here.
    auto& clTable = dynamic_cast<CEChampTableBase&>(*pAjoute(*m_pclDoc, TYPE_TABLE));
    for (int i = 0; i < 4; ++i)
        ASSERT_EQ(m_pclDoc->bExecuteFoncUtil(std::make_unique<CFoncColonneInsere>(clTable, -1), m_pclVue),
                  eEXECUTION::FAIT);
    for (const int nColonne : {0, clTable.nGetNbColonnes() - 1}) {
        // Settles the painting first, so that the scrolling alone has to bring the view up to
        // date.
        sImage();
        m_pclVue->AssureVisible(clTable.pGetEnfantBase(nColonne));
        EXPECT_TRUE(bToutAJour()) << nColonne;
    }
    // Without this the test would pass with a table wide enough to show its columns without
    // scrolling.
    EXPECT_GT(clTable.nGetPositionAscenseur(), 0);
}

TEST_F(CVues, OnlyWhatChangedIsDrawnAgain)
{
    bureau::Travaille();
    // Empties the update region, sends the hint and reads what became invalid. No message may be
    // handled in between, since painting would empty the region again. If nothing was invalidated,
    // the rectangle is all zeros.
    const auto rcADessiner = [this](LPARAM lHint, CObject* pclObjet) {
        ::ValidateRect(m_pclVue->m_hWnd, nullptr);
        m_pclDoc->UpdateAllViews(nullptr, lHint, pclObjet);
        RECT rc{};
        GetUpdateRect(m_pclVue->m_hWnd, &rc, FALSE);
        return rc;
    };
    RECT rcVue, rcElement{100, 100, 180, 124};
    m_pclVue->GetClientRect(&rcVue);
    CIndicationRect clRect(rcElement);
    // At zoom 100 the element is 24 pixels high and 22 are added on each side, so the bottom lies
    // 46 below the element's top.
    const RECT rc = rcADessiner(MAJ_RECT, &clRect);
    const POINT ptCoin = ptVue(100, 100);
    EXPECT_EQ(rc.left, ptCoin.x - 22); // with what lies around the element
    EXPECT_EQ(rc.bottom, ptCoin.y + 24 + 22);
    // An update without a hint invalidates the full width of the view; saving invalidates nothing.
    EXPECT_EQ(rcADessiner(0, nullptr).right, rcVue.right);
    EXPECT_EQ(rcADessiner(MAJ_ENREGISTRE, nullptr).right, 0);

    ::ValidateRect(m_pclVue->m_hWnd, nullptr);
    m_pclVue->FixeOrigineFenetre(40, 40, false); // everything moved
    RECT rcApres{};
    GetUpdateRect(m_pclVue->m_hWnd, &rcApres, FALSE);
    EXPECT_EQ(rcApres.right, rcVue.right);
}

// ---- Zoom and place -------------------------------------------------------------------------------------------------

TEST_F(CVues, ZoomGoesByStepsAndFits)
{
    // SendMessage comes back once the command is done, so the zoom can be read without waiting.
    const auto nApres = [this](UINT nCommande) {
        m_pclVue->SendMessage(WM_COMMAND, nCommande);
        return m_pclVue->nGetZoom();
    };
    EXPECT_EQ(m_pclVue->nGetZoom(), 100);
    EXPECT_EQ(nApres(ID_ZOOM_PLUS), 150);
    m_pclVue->FixeZoom(120);
    // 120 is no step of its own: going down from it stops at 100, the next one below.
    EXPECT_EQ(nApres(ID_ZOOM_MOINS), 100);
    EXPECT_EQ(nApres(ID_ZOOM_25), 25);
    // 25 is the lowest step, and a further command leaves it there.
    EXPECT_EQ(nApres(ID_ZOOM_MOINS), 25);
    // The toggle goes from 25 to 100, then to 200, then to a zoom at which the window fits and no
    // scroll bar is needed.
    EXPECT_EQ(nApres(ID_ZOOM_BASCULE), 100);
    EXPECT_EQ(nApres(ID_ZOOM_BASCULE), 200);
    EXPECT_EQ(nApres(ID_ZOOM_BASCULE) % 10, 0); // the whole window is seen
    EXPECT_FALSE(m_pclVue->GetStyle() & (WS_HSCROLL | WS_VSCROLL));
    // Any zoom can be set, not only the steps, but 1500 is cut to 1000.
    m_pclVue->FixeZoom(1500);
    EXPECT_EQ(m_pclVue->nGetZoom(), 1000);
    for (const char* psz : {"Ctrl+Num0", "Ctrl+Alt+Num0", "Ctrl+Alt+0"}) {
        m_pclVue->FixeZoom(200);
        Touche(psz);
        EXPECT_EQ(m_pclVue->nGetZoom(), 100) << psz;
    }
}

TEST_F(CVues, TheWindowFitsItsFrameAndIsCentredInALargerOne)
{
    EXPECT_FALSE(m_pclVue->GetStyle() & (WS_HSCROLL | WS_VSCROLL));
    EXPECT_EQ(m_pclVue->GetOrigine(), (POINT{15, 15}));
    RECT rc, rcApres;
    const SIZE taille = clFenetre().GetTailleFenetre();
    // First the window shrinks by 100 and the frame is fitted to it. Then it gets its first size
    // back without that call, and the frame has to grow by itself.
    for (const int nMoins : {100, 0}) {
        clFenetre().ModifieTaille({taille.cx - nMoins, taille.cy - nMoins}, false);
        if (nMoins) m_pclVue->AdapteFenetre();
        m_pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
        bureau::Travaille();
        EXPECT_FALSE(m_pclVue->GetStyle() & (WS_HSCROLL | WS_VSCROLL)) << "the frame grows with it";
    }
    clCadre().SetWindowPos(nullptr, 0, 0, 800, 700, SWP_NOMOVE | SWP_NOZORDER);
    // The command toggles the rulers, so two turns show and hide them; the outer frame must keep
    // its size both times.
    for (int i = 0; i < 2; ++i) { // rulers come and go, and there is room for them
        clCadre().GetWindowRect(&rc);
        clCadre().SendMessage(WM_COMMAND, ID_REGLES);
        clCadre().GetWindowRect(&rcApres);
        EXPECT_EQ(rcApres, rc);
    }
    clCadre().MDIMaximize();
    bureau::Travaille();
    m_pclVue->GetClientRect(&rc);
    // Half of the free width is left on each side: a client width of 1000 and a window of 400 give
    // 300.
    EXPECT_EQ(m_pclVue->GetOrigine().x, (rc.right - clFenetre().GetTailleFenetre().cx) / 2);

    // Nothing of it goes past the edge, however it is moved; and then it isn't centred any more.
    m_pclVue->DecaleOrigineFenetre(-5000, -5000, true);
    EXPECT_EQ(m_pclVue->GetOrigine(), (POINT{15, 15}));
    // The origin is counted in window units: 30 at zoom 50 makes 15 pixels, as 15 did at 100.
    m_pclVue->FixeZoom(50);
    EXPECT_EQ(m_pclVue->GetOrigine(), (POINT{30, 30})); // the same on the screen
}

TEST_F(CVues, DragsPastAnEdgeMakeTheViewGrow)
{
    const SIZE tailleAvant = m_pclVue->GetTotalSize();
    // With FALSE as its second argument OnScrollBy only tells whether it could scroll, and moves
    // nothing.
    const auto bPeutDefiler = [this] { return m_pclVue->OnScrollBy({0, 30}, FALSE) != FALSE; };
    // The first question is refused but starts the wait. It is still refused after 500 ms and
    // granted some 400 ms later, so asking in between doesn't start the wait anew.
    EXPECT_FALSE(bPeutDefiler());
    bureau::Travaille(500);
    EXPECT_FALSE(bPeutDefiler()); // the mouse may only pass
    bureau::Travaille(400);
    EXPECT_TRUE(bPeutDefiler());
    EXPECT_GT(m_pclVue->GetTotalSize().cy, tailleAvant.cy);
    EXPECT_TRUE(m_pclVue->OnScrollBy({0, 30}, TRUE));
    EXPECT_EQ(m_pclVue->GetDeviceScrollPosition().y, 30);
    // A full update takes back the room gained by the drag.
    m_pclDoc->UpdateAllViews(nullptr);
    bureau::Travaille();
    EXPECT_EQ(m_pclVue->GetTotalSize().cy, tailleAvant.cy);
}

TEST_F(CVues, TheHandMovesTheViewUntilEscape)
{
    // At this zoom the window is larger than the frame, so there is something to scroll.
    m_pclVue->FixeZoom(500);
    const HWND hVue = m_pclVue->m_hWnd;
    bureau::Touche(VK_MENU, true);
    bureau::Souris(hVue, bureau::enSOURIS::Bouge, 200, 200);
    bureau::Travaille();
    // The steps are lined up beforehand, because DeplaceVueALaMain keeps control until the button
    // is released or Escape is pressed.
    bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, 150, 180); });
    bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Relache, 150, 180); });
    m_pclVue->DeplaceVueALaMain();
    // The view follows the hand: from (200, 200) to (150, 180) it scrolls by 50 and 20.
    EXPECT_EQ(m_pclVue->GetDeviceScrollPosition(), (POINT{50, 20}));
    bureau::Etape([=] { bureau::Souris(hVue, bureau::enSOURIS::Bouge, 100, 100); });
    bureau::Etape([] { bureau::Touche(VK_ESCAPE, true); });
    // Escape gives back the position from before this drag, though the mouse had already moved on
    // to (100, 100).
    m_pclVue->DeplaceVueALaMain();
    // Keys pressed here stay down until they are released, which would disturb what comes after.
    bureau::Touche(VK_ESCAPE, false);
    bureau::Touche(VK_MENU, false);
    EXPECT_EQ(m_pclVue->GetDeviceScrollPosition(), (POINT{50, 20}));
    EXPECT_FALSE(GetCapture());
}

// ---- Views of one window --------------------------------------------------------------------------------------------

TEST_F(CVues, TheLiveWindowGoesToTheViewInWhichTheUserWorks)
{
    EXPECT_TRUE(m_pclVue->bVueCourante() && m_pclVue->bActive());
    // A second frame with its own view on the same document; there is still only one live window,
    // which moves to the view in use.
    CFrameWnd* pclCadre = m_pclVues->CreateNewFrame(m_pclDoc, &clCadre());
    m_pclVues->InitialUpdateFrame(pclCadre, m_pclDoc);
    bureau::Travaille();
    auto* pclSeconde = static_cast<CVueFenetre*>(pclCadre->GetActiveView());
    ASSERT_TRUE(pclSeconde && pclSeconde != m_pclVue);
    EXPECT_TRUE(pclSeconde->bVueCourante());
    EXPECT_FALSE(m_pclVue->bActive());
    EXPECT_FALSE(m_pclVue->pGetCalquePoignee()->IsWindowVisible());

    pclCadre->DestroyWindow(); // the other one has it again
    bureau::Travaille();
    EXPECT_TRUE(m_pclVue->bVueCourante());
    EXPECT_TRUE(clFenetre().bFenetreExiste());
}

// ---- What is shown over the window ----------------------------------------------------------------------------------

TEST_F(CVues, InformationIsShownInTurn)
{
    // Hides the fixture's Touche within this test: here it takes a command, not the name of a key.
    const auto Touche = [this](UINT nCommande) { m_pclVue->SendMessage(WM_COMMAND, nCommande); };
    const auto dwInfos = [this](DWORD dwMasque) { return m_pclVue->pGetCalqueInfo()->dwGetInfos() & dwMasque; };
    constexpr DWORD CADRES = INFO_SURFACES | INFO_CADRES, NOMS = INFO_ANCRAGES | INFO_NOMS | INFO_GROUPES;
    // The cycle starts with none shown and comes round to surfaces again after the step that shows
    // neither.
    for (const DWORD dw : {INFO_SURFACES, INFO_CADRES, DWORD{0}, INFO_SURFACES}) {
        Touche(ID_CYCLE_CADRES);
        EXPECT_EQ(dwInfos(CADRES), dw);
    }
    // Names and frames turn separately: the four steps above left the anchors on.
    EXPECT_EQ(dwInfos(NOMS), INFO_ANCRAGES);
    Touche(ID_VOIR_NOMS);
    for (const DWORD dw : {INFO_NOMS, INFO_GROUPES, DWORD{0}, INFO_ANCRAGES}) {
        Touche(ID_CYCLE_NOMS);
        EXPECT_EQ(dwInfos(NOMS), dw);
    }
}

TEST_F(CVues, BadgesTellTheOrderOfTheKeyboard)
{
    pAjoute(*m_pclDoc, 4);
    CEBase& clCadre = clConteneur(*m_pclDoc, u"CADRE");
    pAjoute(*m_pclDoc, 4, &clCadre);
    pAjoute(*m_pclDoc, 4)->bEcritProp(PROP_ORDRE, CAny(0)); // the keyboard passes over it
    // The first button is 1, the container 2 and the button in it 2.1; the one with order 0 gets
    // no badge.
    CCorrelationTabOrder clOrdre;
    clOrdre.Calcule(clFenetre());
    std::u16string sBadges;
    for (const auto& st : clOrdre.tabGetBadges()) sBadges += st.sLibelle.sGetChaine() + std::u16string(u" ");
    EXPECT_TRUE(sBadges == u"1 2 2.1 ");
}

TEST_F(CVues, WhatMovesKeepsToGuidesAndGrid)
{
    POINT pt;
    // With neither grid nor guide, the point comes back as it was.
    m_pclVue->MagnetisePoint(pt, {13, -13}, true);
    EXPECT_EQ(pt, (POINT{13, -13}));
    m_pclVue->SendMessage(WM_COMMAND, ID_GRILLE);
    const COLORREF clSansGrille = clPoint(ptVue(25, 25));
    EXPECT_NE(clPoint(ptVue(24, 24)), clSansGrille); // a point of the grid
    m_pclVue->MagnetisePoint(pt, {13, -13}, true);
    // The grid has steps of 12 and rounds towards zero: 13 gives 12 and -13 gives -12, not -24.
    EXPECT_EQ(pt, (POINT{12, -12}));

    clCadre().AfficheRegles(true);
    clCadre().clGetRegles().clGetBarreH().nAjouteGuide(100);
    RECT rc;
    m_pclVue->MagnetiseRect(rc, {95, 40, 195, 80}, true);
    // The guide at 100 goes before the grid and the rectangle moves as a whole, so its width of
    // 100 is kept.
    EXPECT_EQ(rc.left, 100);
    EXPECT_EQ(rc.right, 200);
    m_pclVue->MagnetiseRect(rc, {95, 40, 195, 80}, false);
    // With false the guide is passed over and only the grid counts: 95 goes down to 84, seven
    // steps of 12, though 96 is nearer.
    EXPECT_EQ(rc.left, 84);
}

TEST_F(CVues, PlanesAreGoneThrough)
{
    for (const int nPlan : {2, 5}) pAjoute(*m_pclDoc, 4)->bEcritProp(PROP_PLAN, CAny(nPlan));
    const auto nApres = [this](UINT nCommande) {
        m_pclVue->SendMessage(WM_COMMAND, nCommande);
        // The view and the window each hold the current plane, and they have to agree after every
        // command.
        EXPECT_EQ(clFenetre().nGetPlanCourant(), m_pclVue->nGetPlan());
        return m_pclVue->nGetPlan();
    };
    EXPECT_EQ(nApres(ID_PLAN_PRECEDENT), 0);
    EXPECT_EQ(nApres(ID_PLAN_SUIVANT), 1);
    // The "used" commands stop only at planes that hold a control, here 2 and 5, and stay on 5
    // when none follows.
    EXPECT_EQ(nApres(ID_PLAN_SUIVANTUTILISE), 2);
    EXPECT_EQ(nApres(ID_PLAN_SUIVANTUTILISE), 5);
    EXPECT_EQ(nApres(ID_PLAN_SUIVANTUTILISE), 5);
    EXPECT_EQ(nApres(ID_PLAN_PRECEDENTUTILISE), 2);
    EXPECT_EQ(nApres(ID_PLAN_DERNIER), 5);
    m_pclVue->FixePlan(2, true);
    const auto sPlans = [this] {
        return sChaineFormatee(u"%d %d", clFenetre().pGetEnfantBase(0)->nLitProp(PROP_PLAN),
                               clFenetre().pGetEnfantBase(1)->nLitProp(PROP_PLAN));
    };
    // Inserting at plane 2 pushes up what lies there and above: 2 and 5 become 3 and 6.
    nApres(ID_PLAN_INSERE);
    EXPECT_EQ(sPlans(), u"3 6");
    m_pclVue->FixePlan(3, true);
    nApres(ID_PLAN_SUPPRIME);
    EXPECT_EQ(sPlans(), u"2 5");
    // Undoes the removal and then the insertion, by way of 3 and 6; the redo then brings back the
    // insertion alone.
    m_pclDoc->Annule(2);
    EXPECT_EQ(sPlans(), u"2 5");
    m_pclDoc->Refait(1);
    EXPECT_EQ(sPlans(), u"3 6");

    m_pclVue->FixePlan(5000, true);
    // Going on from 5000 gives 999, not 5001.
    EXPECT_EQ(nApres(ID_PLAN_SUIVANT), 999);
    EXPECT_EQ(nApres(ID_PLAN_AUCUN), 0);
}

TEST_F(CVues, ControlsComeForwardOnThePlaneThatTheyShareWithTheirContainer)
{
    CEBase& clCadre = clConteneur(*m_pclDoc, u"CADRE");
    CEBase& clDedans = *pAjoute(*m_pclDoc, 4, &clCadre);
    // Only the planes are set anew; the view keeps its plane from one case to the next, so the
    // order of the cases matters.
    const auto nApres = [&](std::vector<int> tabCadre, std::vector<int> tabDedans) {
        clCadre.bEcritProp(PROP_PLAN, clEcritPlans(tabCadre));
        clDedans.bEcritProp(PROP_PLAN, clEcritPlans(tabDedans));
        m_pclVue->AmeneAuPremierPlan(clDedans);
        return m_pclVue->nGetPlan();
    };
    // 5 is the only plane that both have.
    EXPECT_EQ(nApres({3, 5}, {4, 5}), 5);
    // Both 2 and 5 would do, but the view is still on 5 from the case before and must not go to 2.
    EXPECT_EQ(nApres({2, 5}, {2, 5}), 5) << "it is seen already";
    // With no plane in common the container decides, so 7 is shown and neither 1 nor 3.
    EXPECT_EQ(nApres({7}, {1, 3}), 7) << "inside that, it can't be seen elsewhere";
}
