// What is dropped on an edited window, and what is told before it is.

#include "dialogs/runtime/named_control_access.h"
#include "editing/transfer/data_sources.h"
#include "editing/transfer/drag_outlines.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/containers/panels/tab_control_element.h"
#include "elements/containers/panels/toolbar_element.h"
#include "modifications/controls/adding_control.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/static_registrations.h"
#include "platform/host/automation/macro_recorder.h"
#include "platform/host/automation/script_runner.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "platform/windows/shell.h"
#include "tests/view/vue_fenetre.h"
#include "view/editview/commands/window_view_commands.h"

#include <sstream>

using enum bureau::enSOURIS;

namespace {
// Drops things on an edited window with a real drag. DoDragDrop keeps control until the button is
// let go, so dwDepose lays out the moves, the look in between and the release as steps beforehand,
// then starts the drag that they feed. Tests that drag an element of the window itself do the same
// by hand, with a press, steps and Travaille. Points are given in the window's coordinates and
// turned into the view's by ptVue.
class CDepots : public CVues
{
protected:
    // Holds the data over window points, one after the other, then lets go. Between: what is to be looked at.
    DROPEFFECT dwDepose(COleDataSource& clSource, std::initializer_list<POINT> tabPoints,
                        std::function<void()> pfnAvant = {})
    {
        const HWND hVue = m_pclVue->m_hWnd;
        for (const POINT ptFenetre : tabPoints) {
            const POINT pt = ptVue(ptFenetre.x, ptFenetre.y);
            // Captured by value, since the step runs during the drag, when this pt is long gone.
            bureau::Etape([=] { bureau::Souris(hVue, Bouge, pt.x, pt.y, MK_LBUTTON); });
        }
        // Comes after the last move and before the release, while whatever the drag displays is
        // still on the screen.
        if (pfnAvant) bureau::Etape(pfnAvant);
        // The release happens at the last point of the list, which therefore must not be empty.
        const POINT ptFin = ptVue(tabPoints.end()[-1].x, tabPoints.end()[-1].y);
        bureau::Etape([=] { bureau::Souris(hVue, Relache, ptFin.x, ptFin.y, MK_LBUTTON); });
        const POINT ptDebut = ptVue(5, 5);
        // Sent at once and not as a step: the mouse is already over the view with its button down
        // when the drag begins.
        bureau::Souris(hVue, Bouge, ptDebut.x, ptDebut.y, MK_LBUTTON);
        const RECT rcPartout{};
        COleDropLBtnUP clDepot(0, &rcPartout);
        // Without it, MFC's drop source first waits for the mouse to leave a rectangle or for a
        // delay to pass.
        clDepot.m_bDemarreImmediat = true;
        const DROPEFFECT dwEffet = clSource.DoDragDrop(DROPEFFECT_COPY | DROPEFFECT_MOVE, nullptr, &clDepot);
        // Lets the messages that the drop has left behind run before the caller looks at the
        // window.
        Travaille();
        return dwEffet;
    }
    void Photo(const char* pszNom)
    {
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(nullptr, (std::string(pszDossier) + "/" + pszNom).c_str());
    }
    int nNbElements() { return m_pclDoc->pGetObjetFenetre()->nGetNbElements(); }
    // Offers the bytes of the value as they lie in memory, so T must hold no pointers of its own.
    // A literal is passed as an array and brings its final zero: u"Bonjour" gives 8 characters.
    // CacheGlobalData hands the block over to the source, and nothing is freed here.
    template <class T>
    static void Offre(COleDataSource& clSource, CLIPFORMAT cf, const T& valeur)
    {
        HGLOBAL hBloc = nullptr;
        ASSERT_TRUE(bCopieDansGlobal(hBloc, &valeur, sizeof valeur));
        clSource.CacheGlobalData(cf, hBloc);
    }
    // The newest element, as long as new ones are added at the end. The window must hold at least
    // one, or the index would be -1.
    CEBase* pDernier()
    {
        CObjetFenetre& cl = *m_pclDoc->pGetObjetFenetre();
        return cl.pGetElement(cl.nGetNbElements() - 1);
    }
};
} // namespace

TEST_F(CDepots, AFileBecomesTheContentOfTheControlUnderTheMouse)
{
    CEBase* pclImage = pAjoute(*m_pclDoc, TYPE_IMAGE);
    pclImage->ModifieRect({40, 40, 140, 140});
    const int nAvant = m_pclDoc->pGetObjetFenetre()->nGetNbElements();
    COleDataSource clSource;
    clSource.CacheGlobalData(CF_HDROP, hCreeListeFichiers(std::vector<std::u16string>{u"/tmp/photo.png"}));
    dwDepose(clSource, {{60, 60}, {90, 90}}, [&] { Photo("depot_image.png"); });
    // Both points lie inside the image control, so the file goes into it and no element is
    // created.
    EXPECT_EQ(m_pclDoc->pGetObjetFenetre()->nGetNbElements(), nAvant);
    EXPECT_NE(pclImage->sLitProp(PROP_VALEURINITIALE).nCherche(u"photo.png"), -1);
}

TEST_F(CDepots, AFileManagerDropsPicturesAsImages)
{
    const int nAvant = nNbElements();
    const std::vector<std::u16string> tabFichiers{u"/tmp/photo.png"};
    // This way there is no drag at all: one message brings the files, and the place travels inside
    // the list with them. It is posted, hence the run of messages before the count.
    PostMessageW(m_pclVue->m_hWnd, WM_DROPFILES,
                 reinterpret_cast<WPARAM>(hCreeListeFichiers(tabFichiers, ptVue(60, 60))), 0);
    Travaille();
    // Stops here if nothing was added, as pDernier would then show some older element.
    ASSERT_EQ(nNbElements(), nAvant + 1);
    EXPECT_EQ(pDernier()->nGetTypeElement(), TYPE_IMAGE);
    EXPECT_NE(pDernier()->sLitProp(PROP_VALEURINITIALE).nCherche(u"photo.png"), -1);
}

TEST_F(CDepots, NewControlsLandWhereTheyAreLetGoAndTellWhere)
{
    FixeOption(u"OptionBulleDnd", 1);
    // Drops a new control of the given type and size, and gives the rectangle that it ends up
    // with, which needn't be the size asked for.
    const auto Pose = [&](int nType, SIZE taille, std::initializer_list<POINT> tab, std::function<void()> pfn = {}) {
        const stENREGISTREMENTCREATION st{
            .nType = nType, .nLargeur = static_cast<int>(taille.cx), .nHauteur = static_cast<int>(taille.cy)};
        COleCreationChampDataSource clSource(st, false);
        EXPECT_EQ(dwDepose(clSource, tab, pfn), DROPEFFECT_COPY);
        return pDernier()->GetRect();
    };
    RECT rcDedans;
    ASSERT_TRUE(clFenetre().bGetRectClient(rcDedans));
    const RECT rc = Pose(TYPE_BOUTON, {100, 24}, {{60, 60}, {rcDedans.left + 4, rcDedans.top + 3}},
                         [&] { Photo("depot_bouton.png"); });
    // At 100 wide its middle is 50 from its left, which puts it 46 pixels left of the inner area:
    // so near the edge, it still follows the mouse and isn't pushed inside.
    EXPECT_EQ(rc.left, rcDedans.left + 4 - 50); // held by its middle

    // Here the mouse itself is let go 6 pixels outside the inner area, and the control is made all
    // the same.
    const RECT rcACote = Pose(TYPE_BOUTON, {100, 24}, {{60, 60}, {rcDedans.left - 6, 60}});
    EXPECT_EQ(rcACote.left, rcDedans.left - 6 - 50);

    // A large one takes the room that it showed.
    const RECT rcTable = Pose(TYPE_TABLE, {200, 100}, {{100, 100}, {200, 160}}, [&] { Photo("depot_table.png"); });
    EXPECT_GT(rcTable.nLargeur(), 200);

    // One that is as wide as the room there stays inside by its top.
    const RECT rcLayout = Pose(TYPE_LAYOUT, {200, 100}, {{60, 60}, {100, rcDedans.top + 3}});
    EXPECT_GT(rcLayout.nLargeur(), 200);
    EXPECT_EQ(rcLayout.top, rcDedans.top);
}

TEST_F(CDepots, ATableThatTakesTheRoomAboveAButtonIsNumberedBeforeIt)
{
    clFenetre().bEcritProp(PROP_ATTORDREAUTO, CAny(1));
    CEBase* pclBouton = pAjoute(*m_pclDoc, TYPE_BOUTON);
    pclBouton->ModifieRect({400, 400, 480, 424});
    const stENREGISTREMENTCREATION st{.nType = TYPE_TABLE, .nLargeur = 200, .nHauteur = 100};
    COleCreationChampDataSource clSource(st, false);
    EXPECT_EQ(dwDepose(clSource, {{100, 60}, {200, 250}}), DROPEFFECT_COPY);
    // The comparison of numbers below means something only if the table really begins above the
    // button.
    ASSERT_LT(pDernier()->GetPosition().y, pclBouton->GetPosition().y);
    // The table was created second, so an order by creation would give it the higher number.
    EXPECT_LT(pDernier()->nLitProp(PROP_ORDRE), pclBouton->nLitProp(PROP_ORDRE));
}

TEST_F(CDepots, AnAgendaNearTheEdgeOfAPaneTakesAllOfItWithItsButtons)
{
    CEBase* pclOnglet = pAjoute(*m_pclDoc, TYPE_ONGLET);
    pclOnglet->ModifieRect({20, 20, 620, 520});
    RECT rcDedans;
    ASSERT_TRUE(pclOnglet->bGetRectClient(rcDedans));
    const stENREGISTREMENTCREATION st{
        .nType = TYPE_AGENDA, .nLargeur = 400, .nHauteur = 300, .nGenre = GENRE_ASSISTANT};
    COleCreationChampDataSource clSource(st, false);
    // Let go 30 pixels from the pane's inner corner, near enough for the agenda to take the whole
    // pane instead of its 400 by 300.
    EXPECT_EQ(
        dwDepose(clSource, {{200, 200}, {rcDedans.left + 30, rcDedans.top + 30}}, [&] { Photo("depot_agenda.png"); }),
        DROPEFFECT_COPY);
    const CEBase& clVolet = *pclOnglet->pGetEnfantBase(0);
    // The agenda brings at least one button along, and the indexes 0 and 1 read next need both to
    // be there.
    ASSERT_GT(clVolet.nGetNbEnfants(), 1);
    const RECT rcAgenda = clVolet.pGetEnfantBase(0)->GetRect(), rcBouton = clVolet.pGetEnfantBase(1)->GetRect();
    EXPECT_GT(rcAgenda.nLargeur(), 580);
    EXPECT_GT(rcAgenda.bottom, 500);
    EXPECT_GE(rcBouton.top, rcDedans.top);
    // The button stands above: the agenda begins under it, with a gap of less than 20 pixels.
    EXPECT_GE(rcAgenda.top, rcBouton.bottom);
    EXPECT_LT(rcAgenda.top, rcBouton.bottom + 20);
}

TEST_F(CDepots, WhatIsDroppedBelowTheBandOfADrawerBeginsThere)
{
    CEBase* pclTiroir = pAjoute(*m_pclDoc, TYPE_TIROIR);
    pclTiroir->ModifieRect({20, 20, 320, 320});
    const LONG yBande = pclTiroir->GetRectInterne().bottom;
    for (const int nType : {TYPE_TABLE, TYPE_CALENDRIER}) { // one takes the room there, the other is too high for it
        // Held by its middle at y = 230, a control 280 high would reach up to 90. Its top has to
        // stay at or below the end of the band instead.
        const stENREGISTREMENTCREATION st{.nType = nType, .nLargeur = 200, .nHauteur = 280};
        COleCreationChampDataSource clSource(st, false);
        EXPECT_EQ(dwDepose(clSource, {{100, 200}, {170, 230}}), DROPEFFECT_COPY);
        // The last child of the drawer and not pDernier, which also proves that the drop went into
        // the drawer.
        const CEBase& cl = *pclTiroir->pGetEnfantBase(pclTiroir->nGetNbEnfants() - 1);
        ASSERT_EQ(cl.nGetTypeElement(), nType);
        EXPECT_GE(cl.GetRect().top, yBande);
    }
}

TEST_F(CDepots, AButtonGoesBetweenThoseOfAToolbar)
{
    pAjoute(*m_pclDoc, TYPE_ONGLET)->ModifieRect({0, 0, 400, 200}); // it lies below the toolbar
    auto* pclBarre = static_cast<CEBarreOutil*>(pAjoute(*m_pclDoc, TYPE_BARREOUTIL));
    pclBarre->ModifieRect({20, 20, 320, 50});
    for (const char16_t* pszNom : {u"Un", u"Deux"})
        pAjoute(*m_pclDoc, TYPE_BOUTON, pclBarre, pszNom)->ModifieTaille({40, 28}, true);
    // Taken before the drop, because the indexes shift with it: Deux goes from 1 to 2.
    const std::vector<CEBase*> tabAvant{pclBarre->pGetFils(0), pclBarre->pGetFils(1)};
    const RECT rcDeux = tabAvant[1]->GetRect();
    const stENREGISTREMENTCREATION st{.nType = TYPE_BOUTON, .nLargeur = 40, .nHauteur = 24};
    COleCreationChampDataSource clSource(st, false);
    // Ten pixels into a button that is 40 wide is its left half, so the new one goes before Deux
    // and after Un.
    EXPECT_EQ(dwDepose(clSource, {{200, 100}, {rcDeux.left + 10, rcDeux.top + 10}}, [&] { Photo("depot_barre.png"); }),
              DROPEFFECT_COPY);
    ASSERT_EQ(pclBarre->nGetNbFils(), 3);
    EXPECT_EQ(tabAvant, (std::vector{pclBarre->pGetFils(0), pclBarre->pGetFils(2)}));
}

TEST_F(CDepots, ACaptionComesLevelWithAnother)
{
    CEBase* pclBouton = pAjoute(*m_pclDoc, TYPE_BOUTON);
    pclBouton->ModifieRect({40, 200, 140, 240});
    CEBase* pclTexte = pAjoute(*m_pclDoc, TYPE_LIBELLE);
    pclTexte->bEcritProp(PROP_LIBELLE, CXYString(u"Texte"));
    pclTexte->ModifieRect({40, 40, 120, 57});
    m_pclVue->SetFocus();
    const HWND hVue = m_pclVue->m_hWnd;
    const POINT ptDebut = ptVue(80, 48), ptFin = ptVue(307, 221);
    bureau::Souris(hVue, Appuie, ptDebut.x, ptDebut.y);
    // The first move, nine pixels to the side, is there to turn the press into a drag; the target
    // follows.
    for (const POINT pt : {POINT{ptDebut.x + 9, ptDebut.y}, ptFin, ptFin})
        bureau::Etape([=] { bureau::Souris(hVue, Bouge, pt.x, pt.y); });
    bureau::Etape([this] { Photo("depot_texte.png"); });
    bureau::Etape([=] { bureau::Souris(hVue, Relache, ptFin.x, ptFin.y); });
    Travaille();
    // The button's middle is at y = 220 and the caption is 17 high: 220 less 8.5 is 211.5, hence
    // 212 give or take one.
    EXPECT_NEAR(pclTexte->GetRect().top, 212, 1); // in the middle of the button's height
}

// A group as the clipboard has it: the small picture of its control is transparent around that.
TEST_F(CDepots, ReadyMadeControlsComeWithTheirPicture)
{
    constexpr UINT PREDEFINI = 3281;
    Selectionne({pPose(TYPE_BOUTON, u"BTN_Pret", 300, 200)});
    // A real button goes through the clipboard, so the group data offered below is what the
    // program itself writes and not an imitation.
    Commande(ID_COPIER);
    COleDataObject clCopie;
    ASSERT_TRUE(clCopie.AttachClipboard());
    COleDataSource clSource;
    clSource.CacheGlobalData(g_cfKXGroup, clCopie.GetGlobalData(g_cfKXGroup));
    Offre(clSource, g_cfWizDrag, PREDEFINI);
    const POINT pt = ptVue(200, 100);
    // Counts, in a row of 40 pixels centred on the mouse, those that no longer have the colour of
    // the ground. The row is given by its distance from the mouse.
    const auto nChanges = [&](int y, COLORREF clFond) {
        int n = 0;
        for (int x = -20; x < 20; ++x) n += bureau::nPixel(m_pclVue->m_hWnd, pt.x + x, pt.y + y) != clFond;
        return n;
    };
    // Read before the drag, while nothing covers that point yet.
    const COLORREF clFond = clPoint(pt);
    const int nAvant = nNbElements();
    EXPECT_EQ(dwDepose(clSource, {{100, 60}, {200, 100}},
                       [&] {
                           // The row through the mouse crosses the control's picture. The one 18
                           // pixels lower is past it and must show the window unchanged.
                           EXPECT_GT(nChanges(0, clFond), 5);
                           EXPECT_EQ(nChanges(18, clFond), 0);
                           Photo("depot_pret.png");
                       }),
              DROPEFFECT_COPY);
    ASSERT_EQ(nNbElements(), nAvant + 1);
    const RECT rc = pDernier()->GetRect();
    EXPECT_NEAR((rc.left + rc.right) / 2, 200, 6); // held by its middle; others may attract it
    EXPECT_NEAR((rc.top + rc.bottom) / 2, 100, 6);
}

// An inch wide, half as high, and held by its middle.
TEST_F(CDepots, AnObjectOfAnotherProgramHasItsOutline)
{
    // Sizes are in hundredths of a millimetre, as OLE counts them: 2540 is one inch and 1270 half
    // of one. The last two say where in the object the mouse holds it.
    struct stDESCRIPTEUR
    {
        DWORD dwTaille = 52;
        BYTE tabClasse[16]{};
        DWORD dwAspect = 1;
        LONG nLargeur = 2540, nHauteur = 1270, nPriseX = 1270, nPriseY = 635;
    };
    COleDataSource clSource;
    Offre(clSource, g_cfObjectDescriptor, stDESCRIPTEUR{});
    Offre(clSource, CF_UNICODETEXT, u"Bonjour");
    // Tab says in words what will happen, from now on.
    EXPECT_EQ(nGetOptionBulleDnd(), 0);
    EXPECT_EQ(dwDepose(clSource, {{100, 60}, {200, 100}},
                       [&] {
                           Photo("depot_ole.png");
                           // Tab is pressed and let go while the drag is still on, and this turns
                           // the option from 0 to 1 for good.
                           for (const bool bEnfonce : {true, false}) bureau::Touche(VK_TAB, bEnfonce);
                       }),
              DROPEFFECT_COPY);
    EXPECT_EQ(nGetOptionBulleDnd(), 1);
    const RECT rc = pDernier()->GetRect();
    // One inch is 96 pixels here. Held by its middle at (200, 100), the object of 96 by 48 begins
    // at 200 - 48 = 152 and 100 - 24 = 76.
    EXPECT_NEAR(rc.left, 152, 6);
    EXPECT_NEAR(rc.top, 76, 6);
    EXPECT_EQ(rc.nLargeur(), 96);
}

// In a window that scripts reach.
TEST_F(CDepots, ACopyByMouseIsMadeAgainByItsMacro)
{
    // Runs lines of script in the program and comes back when its message loop ends. An empty
    // failure text means that every line went through.
    const auto Lance = [&](const std::string& sLignes) {
        std::ostringstream clSortie;
        CPilotageHote clPilotage(*m_pclProgramme, clSortie);
        clPilotage.AjouteLignes("macro", sLignes);
        clPilotage.Demarre();
        while (m_pclProgramme->PumpMessage()) {
        }
        EXPECT_EQ(clPilotage.sGetEchec(), "") << sLignes;
    };
    Lance("CreeFenetre(\"FEN_Macro\")");
    // The script has opened a window of its own, so the fixture's view and document are pointed at
    // it; pDernier, nNbElements and the others work through them.
    m_pclVue = static_cast<CVueFenetre*>(m_pclProgramme->pGetVueActive());
    m_pclDoc = m_pclVue->pGetDocFenetre();
    CEBase* pclBouton = pPose(TYPE_BOUTON, u"BTN_Source", 40, 40);
    Selectionne({pclBouton});
    auto& clMacro = *static_cast<CEnregistreurHote*>(m_pclProgramme->pGetEnregistreurMacro());
    const int nAvant = nNbElements();
    clMacro.Commence();
    const POINT ptDebut = ptMilieu(*pclBouton);
    // Ctrl makes the drag a copy, and this is the one action between Commence and Termine that the
    // macro has to hold.
    Glisse(ptDebut, {ptDebut.x + 160, ptDebut.y + 90}, MK_CONTROL);
    clMacro.Termine();
    ASSERT_EQ(nNbElements(), nAvant + 1);
    const RECT rc = pDernier()->GetRect();
    EXPECT_GT(rc.left, 150);

    // Takes the copy back, then selects the source again, so that the script starts from the same
    // state as the mouse did.
    m_pclDoc->Annule(1);
    ASSERT_EQ(nNbElements(), nAvant);
    Selectionne({pclBouton});
    std::string sScript;
    for (const std::u16string& s : clMacro.tabGetLignes()) sScript += s8Bits(s) + "\n";
    EXPECT_NE(sScript.find("CopieDansPressePapier"), sScript.npos) << sScript;
    Lance(sScript);
    ASSERT_EQ(nNbElements(), nAvant + 1) << sScript;
    // The same place and size, not merely one more element: the macro has to carry the distance of
    // the drag too.
    EXPECT_EQ(pDernier()->GetRect(), rc) << sScript;
}

// Ctrl and Shift together give a control the looks of the one that is dragged, and leave both where they are.
TEST_F(CDepots, LooksAreDroppedOnAControlThatIsMarked)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    FixeOption(u"OptionBulleDnd", 1);
    CEBase* pclSource = pPose(TYPE_BOUTON, u"BTN_Source", 40, 40);
    CEBase* pclCible = pPose(TYPE_BOUTON, u"BTN_Cible", 240, 140);
    // Gets the style of a control's text. Adopte takes over the reference that pGetTexte gives, so
    // each use releases it at the end of the expression.
    const auto clTexte = [](CEBase* pcl) {
        return CTReference<ITexteStyle>::Adopte(pcl->pGetObjetChamp()->pGetTexte(1));
    };
    clTexte(pclSource)->FixeCouleurTexte(ROUGE);
    Selectionne({pclSource});
    const HWND hVue = m_pclVue->m_hWnd;
    const POINT ptDebut = ptMilieu(*pclSource), ptFin = ptMilieu(*pclCible);
    const RECT rcSource = pclSource->GetRect(), rcCible = pclCible->GetRect();
    constexpr UINT TOUCHES = MK_CONTROL | MK_SHIFT;
    // The press comes with Ctrl alone; Shift joins it from the first move on, as TOUCHES.
    bureau::Souris(hVue, Appuie, ptDebut.x, ptDebut.y, MK_CONTROL);
    for (const POINT pt : {POINT{ptDebut.x + 9, ptDebut.y}, ptFin, ptFin})
        bureau::Etape([=] { bureau::Souris(hVue, Bouge, pt.x, pt.y, TOUCHES); });
    bureau::Etape([this] { Photo("depot_gabarit.png"); });
    bureau::Etape([=] { bureau::Souris(hVue, Relache, ptFin.x, ptFin.y, TOUCHES); });
    Travaille();
    EXPECT_EQ(clTexte(pclCible)->nGetCouleurTexte(), ROUGE);
    // Neither a move nor a copy may result from the drag: both rectangles stay as they were before
    // the press.
    EXPECT_EQ(pclSource->GetRect(), rcSource);
    EXPECT_EQ(pclCible->GetRect(), rcCible);
}

// Toolbars are shown where they will be, at the side of the window.
TEST_F(CDepots, AToolbarIsShownWhereItDocks)
{
    const stENREGISTREMENTCREATION st{.nType = TYPE_BARREOUTIL, .nSousType = 1, .nLargeur = 200, .nHauteur = 30};
    COleCreationChampDataSource clSource(st, false);
    std::u16string sPlace;
    EXPECT_EQ(dwDepose(clSource, {{150, 60}, {160, 80}},
                       [&] {
                           // The bubble's text has to be read during the drag; it is compared
                           // afterwards, once the bar exists and its rectangle is known.
                           sPlace = sLitValeurChamp(u"BulleLeftOrAlone.LIB_COORD1").sGetChaine();
                           Photo("depot_barre_ancree.png");
                       }),
              DROPEFFECT_COPY);
    // Looks for the corner as the bubble writes it: a bar at (0, 25) must appear as "0 , 25".
    const auto bDit = [&](const RECT& rc) {
        const CXYString sAttendue = sChaineFormatee(u"%d , %d", rc.left, rc.top);
        return sPlace.find(sAttendue.sGetChaine()) != sPlace.npos;
    };
    CEBase& clBarre = *pDernier();
    const RECT rc = clBarre.GetRect();
    EXPECT_TRUE(bDit(rc)) << s8Bits(sPlace);

    // Moved, it stays there.
    Selectionne({&clBarre});
    const HWND hVue = m_pclVue->m_hWnd;
    // Far enough upwards to leave the side, were it not docked there.
    const POINT ptDebut = ptMilieu(clBarre), ptFin{ptDebut.x + 60, ptDebut.y - 120};
    bureau::Souris(hVue, Appuie, ptDebut.x, ptDebut.y);
    for (const POINT pt : {POINT{ptDebut.x + 9, ptDebut.y}, ptFin, ptFin})
        bureau::Etape([=] { bureau::Souris(hVue, Bouge, pt.x, pt.y); });
    // Writes to sPlace by reference, which is fine as Travaille runs the step before the test goes
    // on.
    bureau::Etape([&] { sPlace = sLitValeurChamp(u"BulleLeftOrAlone.LIB_COORD1").sGetChaine(); });
    bureau::Etape([=] { bureau::Souris(hVue, Relache, ptFin.x, ptFin.y); });
    Travaille();
    // The drag went 60 right and 120 up. The bar follows sideways, while its height in the window
    // doesn't change.
    EXPECT_EQ(clBarre.GetRect(), (RECT{rc.left + 60, rc.top, rc.right + 60, rc.bottom}));
    EXPECT_TRUE(bDit(clBarre.GetRect())) << s8Bits(sPlace);
}

// A new one has no size of its own. It takes its side of the window, and the next one lies beside it.
TEST_F(CDepots, NewToolbarsTakeTheirSideOneBesideTheOther)
{
    // Ten by ten is deliberately useless as a size, and the checks below want a bar as wide as the
    // inner area and more than 20 high.
    const stENREGISTREMENTCREATION st{.nType = TYPE_BARREOUTIL, .nSousType = 0, .nLargeur = 10, .nHauteur = 10};
    RECT rcDedans, rcAvant{};
    ASSERT_TRUE(clFenetre().bGetRectClient(rcDedans));
    CEBase& clOnglet = *pAjoute(*m_pclDoc, TYPE_ONGLET); // it doesn't get them, though they are dropped on it
    clOnglet.ModifieRect(rcDedans);
    for (int i = 0; i < 2; ++i) {
        COleCreationChampDataSource clSource(st, false);
        EXPECT_EQ(dwDepose(clSource, {{150, 60}, {160, 80}}), DROPEFFECT_COPY);
        const RECT rc = pDernier()->GetRect();
        EXPECT_EQ(rc.left, rcDedans.left);
        EXPECT_EQ(rc.right, rcDedans.right);
        EXPECT_GT(rc.nHauteur(), 20);
        // The first bar lies at the inner top, the second directly under the first, whose
        // rectangle rcAvant still holds.
        EXPECT_EQ(rc.top, i ? rcAvant.bottom : rcDedans.top);
        EXPECT_EQ(clOnglet.GetRect().top, rc.bottom) << "it makes way";
        // The tab control gives way at its top, but it still reaches the bottom of the window.
        EXPECT_EQ(clFenetre().GetRectLocal().bottom, clOnglet.GetRect().bottom);
        rcAvant = rc;
    }

    // At another side it stands, with what is in it; undone, both lie as before.
    constexpr int GAUCHE = 2;
    CEBase& clBarre = *pDernier();
    CEBase* tabBoutons[2];
    for (int i = 0; i < 2; ++i) {
        tabBoutons[i] = pAjoute(*m_pclDoc, TYPE_BOUTON, &clBarre, i ? u"Deux" : u"Un");
        tabBoutons[i]->ModifieTaille({30, 30}, true);
    }
    constexpr int LIGNE = 2;
    CEBase& clTrait = *pAjoute(*m_pclDoc, TYPE_FORME, &clBarre, u"Trait");
    clTrait.bEcritProp(PROP_ATTTYPEFORME, LIGNE);
    clTrait.bEcritProp(PROP_ATTVERTICAL, 1);
    // The line is 8 wide and 30 high while the bar lies; standing, these 8 pixels become its
    // height.
    clTrait.ModifieTaille({8, 30}, true);
    const RECT rcBouton = tabBoutons[1]->GetRect(), rcTrait = clTrait.GetRect();
    // Goes through the document's commands rather than writing the property directly, so that
    // Annule can take it back.
    m_pclDoc->bExecuteFoncUtil(pCreeModifPropChamp(clBarre, PROP_ATTPOSITIONDOCK, CAny(GAUCHE), 0), m_pclVue);
    const RECT rcDebout = clBarre.GetRect();
    // Turned to the side, the bar is as wide as it was high, and it runs from below the first bar
    // to the bottom of the window.
    EXPECT_EQ(rcDebout.nLargeur(), rcAvant.nHauteur());
    EXPECT_EQ(rcDebout.top, rcAvant.top) << "below the other one";
    EXPECT_EQ(rcDebout.bottom, clFenetre().GetRectLocal().bottom);
    // From top to bottom the standing bar holds Un, the line and Deux, each beginning where the
    // one before ends.
    EXPECT_EQ(clTrait.GetRect().top, tabBoutons[0]->GetRect().bottom);
    EXPECT_EQ(tabBoutons[1]->GetRect().top, clTrait.GetRect().top + 8);
    EXPECT_EQ(clTrait.nLitProp(PROP_ATTVERTICAL), 0);
    COleCreationChampDataSource clSource(st, false);
    EXPECT_EQ(dwDepose(clSource, {{150, 60}, {160, 80}}), DROPEFFECT_COPY);
    EXPECT_EQ(clBarre.GetRect().top, rcAvant.bottom) << "and below a new one";
    // Takes back the new bar, and the second Annule the change of side. They must go in this
    // order, as each call undoes the latest action.
    m_pclDoc->Annule(1);
    EXPECT_EQ(clBarre.GetRect(), rcDebout);
    m_pclDoc->Annule(1);
    EXPECT_EQ(clBarre.GetRect(), rcAvant);
    EXPECT_EQ(clTrait.GetRect(), rcTrait);
    // The docking had turned the line too, so undoing it must restore this property along with the
    // rectangles.
    EXPECT_EQ(clTrait.nLitProp(PROP_ATTVERTICAL), 1);
    EXPECT_EQ(tabBoutons[1]->GetRect(), rcBouton);
}

// The pane whose header the mouse rests on opens, and what it shows attracts.
TEST_F(CDepots, APaneOpensUnderAMouseThatRests)
{
    auto& clOnglet = *static_cast<CEChampOnglet*>(pAjoute(*m_pclDoc, TYPE_ONGLET));
    clOnglet.ModifieRect({20, 20, 420, 280});
    while (clOnglet.nGetNbFils() < 2) clOnglet.pInsereVolet(clOnglet.nGetNbFils());
    // The neighbour that will attract stands in the second pane. Its left edge at 189 is what the
    // new button should align with.
    pAjoute(*m_pclDoc, TYPE_BOUTON, clOnglet.pGetEnfantBase(1), u"BTN_Voisin")->ModifieRect({189, 101, 269, 125});
    clOnglet.SelectionneVolet(1);
    Travaille();
    RECT rcEntete;
    ASSERT_TRUE(clOnglet.bGetRectZone(ZONE_VOLET, 1, rcEntete));
    const POINT ptEntete = ptVue((rcEntete.left + rcEntete.right) / 2, (rcEntete.top + rcEntete.bottom) / 2);
    const HWND hVue = m_pclVue->m_hWnd;
    // Two moves one pixel apart over the header. These steps are laid out before dwDepose adds its
    // own, so the drag passes here first.
    for (const int n : {0, 1})
        bureau::Etape([=] { bureau::Souris(hVue, Bouge, ptEntete.x + n, ptEntete.y, MK_LBUTTON); });
    // Keeps the mouse still for 700 milliseconds with messages running, which gives the pane the
    // time to open.
    bureau::Etape([] { Travaille(700); });
    const stENREGISTREMENTCREATION st{.nType = TYPE_BOUTON, .nLargeur = 80, .nHauteur = 24};
    COleCreationChampDataSource clSource(st, false);
    EXPECT_EQ(dwDepose(clSource, {{230, 180}, {231, 181}}), DROPEFFECT_COPY);
    // The property counts panes from one: 2 is the pane that pGetEnfantBase gives for index 1.
    EXPECT_EQ(clOnglet.nLitProp(PROP_VALEUR), 2);
    EXPECT_EQ(pDernier()->pGetParentBase(), clOnglet.pGetEnfantBase(1));
    // Let go at x = 231, a button 80 wide would begin at 191; the neighbour draws it to 189.
    EXPECT_EQ(pDernier()->GetRect().left, 189); // the mouse is two pixels off
}

// From side to side of the window, or to the one that lies across.
TEST_F(CDepots, SplittersReachAsFarAsTheyCan)
{
    RECT rcDedans;
    ASSERT_TRUE(clFenetre().bGetRectClient(rcDedans));
    const auto Pose = [&](int nVertical, std::initializer_list<POINT> tab) {
        const stENREGISTREMENTCREATION st{
            .nType = TYPE_SPLITTER, .nLargeur = 100, .nHauteur = 4, .nVertical = nVertical};
        COleCreationChampDataSource clSource(st, false);
        EXPECT_EQ(dwDepose(clSource, tab, [&] { Photo(nVertical ? "depot_splitter_v.png" : "depot_splitter_h.png"); }),
                  DROPEFFECT_COPY);
        return pDernier()->GetRect();
    };
    const RECT rcCouche = Pose(0, {{100, 100}, {200, 200}});
    // A hundred wide when asked for, it stretches across the whole inner width.
    EXPECT_EQ((POINT{rcCouche.left, rcCouche.right}), (POINT{rcDedans.left, rcDedans.right}));
    // It is 4 thick and held by its middle at 200, so it begins at about 198. The upright one gets
    // the same left for the same reason.
    EXPECT_NEAR(rcCouche.top, 198, 2);
    const RECT rcDebout = Pose(1, {{100, 100}, {200, 90}});
    // Let go at y = 90, above the lying splitter, it runs from the inner top down to that one and
    // stops there.
    EXPECT_EQ((POINT{rcDebout.top, rcDebout.bottom}), (POINT{rcDedans.top, rcCouche.top}));
    EXPECT_NEAR(rcDebout.left, 198, 2);
}

namespace {
class CDepotsMobiles : public CDepots
{
protected:
    CDepotsMobiles()
    {
        // The project has to be in place before the program starts. A fixture's constructor runs
        // before its SetUp, which leaves time for that.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nconfiguration\tAndroid\tandroid\t2029\n");
    }
    std::unique_ptr<CApplicationHote> pCreeProgramme() override
    {
        return std::make_unique<CApplicationHote>(
            CApplicationHote::stCONDITIONS{.bAutomate = true, .nProduit = EDITIONHOTE_MOBILE});
    }
};
} // namespace

// Where nothing outside it is ever seen.
TEST_F(CDepotsMobiles, ControlsStayInAPhonesWindow)
{
    // Checks that the project was really read as a mobile one, without which the limits below
    // wouldn't apply.
    ASSERT_TRUE(clFenetre().bPlateformeMobile());
    CEBase* pclBouton = pPose(TYPE_BOUTON, u"BTN_Un", 60, 100);
    Selectionne({pclBouton});
    const POINT ptDebut = ptMilieu(*pclBouton);
    // From x = 60, 90 pixels to the left would put the button at -30. It stops at the inner edge
    // instead.
    Glisse(ptDebut, {ptDebut.x - 90, ptDebut.y + 30});
    const RECT rc = pclBouton->GetRect();
    RECT rcDedans;
    ASSERT_TRUE(clFenetre().bGetRectClient(rcDedans));
    EXPECT_EQ(rc.left, rcDedans.left);
    // Downwards there is room, so the 30 pixels of the drag must show. This also proves that the
    // button was moved at all.
    EXPECT_GT(rc.top, 110);
}
