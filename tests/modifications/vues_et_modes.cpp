// One window in two frames, the mode that edits the zones of its pattern, and windows that may only be read.

#include "editing/layers/window_handle_layer.h"
#include "elements/containers/panels/pane_control_base.h"
#include "elements/properties/anchoring_values.h"
#include "features/arrange/anchoring_feature.h"
#include "features/templates/template_zones.h"
#include "module/entry/module_object.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"
#include "tests/modifications/fenetre_modifiee.h"
#include "tests/module/editeur/programme_essai.h"
#include "view/editview/commands/window_view_commands.h"

// Two frames with a view each on one document, which holds the buttons A and B. m_pclVue is the
// view the base class provides and m_pclAutre the one in the added frame. Tests switch between
// them with Va, act in one and check what the other shows or has selected.
class CDeuxVues : public CFenetreModifiee
{
protected:
    void SetUp() override
    {
        // The document and the first frame come from the base class, so this has to run before
        // anything is added.
        CFenetreModifiee::SetUp();
        m_pclA = &clBouton(u"A", {40, 40, 120, 64});
        m_pclB = &clBouton(u"B", {60, 100, 140, 124});
        m_pclCadre = m_pclVues->CreateNewFrame(m_pclDoc, &clCadre());
        // CreateNewFrame only builds the frame. This call sends the initial update to its view and
        // makes that view active, without which GetActiveView below could return null.
        m_pclVues->InitialUpdateFrame(m_pclCadre, m_pclDoc);
        Travaille();
        m_pclAutre = static_cast<CVueFenetre*>(m_pclCadre->GetActiveView());
    }
    // As a click on its frame does.
    void Va(CVueFenetre& clVue)
    {
        clVue.GetParentFrame()->ActivateFrame();
        Travaille();
        EXPECT_TRUE(clVue.bVueCourante());
    }
    // Reads the colour one view shows at a point given in window coordinates. The point travels as
    // an empty rectangle because the view converts rectangles, and pending painting is let through
    // before the pixel is read.
    COLORREF clDans(CVueFenetre& clVue, int x, int y)
    {
        RECT rc{x, y, x, y};
        clVue.ConvertitRectClient(rc);
        Travaille();
        return bureau::nPixel(clVue.m_hWnd, rc.left, rc.top);
    }

    CEBase *m_pclA = nullptr, *m_pclB = nullptr;
    CFrameWnd* m_pclCadre = nullptr;
    CVueFenetre* m_pclAutre = nullptr;
};

TEST_F(CDeuxVues, EachHasItsSelectionOfWhatThereIs)
{
    ASSERT_NE(m_pclAutre, m_pclVue);
    Va(*m_pclVue);
    Selectionne({m_pclA, m_pclB});
    Va(*m_pclAutre);
    SelectionneElement(m_pclAutre, *m_pclA);
    // Still two, although the other view has just selected A alone: this list is the first view's.
    EXPECT_EQ(tabSelection().size(), 2u);
    // Sent to the second frame, the command deletes only what is selected there, so B stays.
    m_pclCadre->SendMessage(WM_COMMAND, ID_SUPPRIMER, 0);
    Travaille();
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 1);
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclB}) << "the other view forgets it, too";
    // Without its history the document can no longer bring A back, and the first view's selection
    // must still hold just B.
    m_pclDoc->clGetContremaitre().VideHistorique();
    Va(*m_pclVue);
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclB});
    Commande(ID_SUPPRIMER);
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 0);
}

TEST_F(CDeuxVues, BothShowAChangeAndOneStaysWhenTheOtherCloses)
{
    constexpr int LARGEUR = 340; // side by side
    // The frames stand at 0 and 340 with that same width, so neither covers the other while pixels
    // are read from both.
    for (CWnd* pcl : {static_cast<CWnd*>(&clCadre()), static_cast<CWnd*>(m_pclCadre)})
        pcl->SetWindowPos(nullptr, pcl == m_pclCadre ? LARGEUR : 0, 0, LARGEUR, 500, SWP_NOZORDER);
    Travaille();
    Photographie("deux_vues.png");
    // In A, and where it will be.
    const COLORREF clAvant = clDans(*m_pclVue, 195, 52), clDedans = clDans(*m_pclVue, 45, 52);
    // Were the two colours equal, the comparisons after the move would prove nothing.
    ASSERT_NE(clDedans, clAvant);
    EXPECT_EQ(clDans(*m_pclAutre, 45, 52), clDedans);
    // A moves 150 to the right, from 40 to 190, by a function run through the second view. Both
    // views must then show the button at 195 and the background at 45.
    ASSERT_TRUE(m_pclDoc->bExecuteFoncUtil(m_pclA->pCreeModifPosTaille({190, 40, 270, 64}, true), m_pclAutre) ==
                eEXECUTION::FAIT);
    for (CVueFenetre* pcl : {m_pclVue, m_pclAutre}) {
        EXPECT_EQ(clDans(*pcl, 195, 52), clDedans);
        EXPECT_EQ(clDans(*pcl, 45, 52), clAvant);
    }
    Va(*m_pclAutre);
    // The frame and its view are destroyed by this, so m_pclCadre and m_pclAutre must not be used
    // from here on. The document stays open because the first frame still shows it.
    m_pclCadre->SendMessage(WM_CLOSE);
    Travaille();
    EXPECT_TRUE(m_pclVue->bVueCourante());
    EXPECT_TRUE(clFenetre().bFenetreExiste());
    Va(*m_pclVue);
    EXPECT_TRUE(m_pclVue->bActive());
    Clique(ptMilieu(*m_pclB));
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclB});
    EXPECT_TRUE(m_pclVue->pGetCalquePoignee()->IsWindowVisible());
}

TEST_F(CDeuxVues, EscapeEndsTheWorkInsideAControlWhateverIsSelectedThere)
{
    Va(*m_pclVue);
    CEBase& clBoite = clAjoute(TYPE_SUPERCHAMP, u"SC", {200, 40, 400, 240});
    CEBase& clDedans = clAjoute(4, u"C", {220, 60, 300, 84}, &clBoite);
    m_pclVue->EntreModeEditionSpecifique(clBoite);
    // With a control inside the box selected, Escape must still end the work in the box and not
    // just act on that selection.
    Selectionne({&clDedans});
    Commande(ID_ECHAPPE);
    EXPECT_FALSE(clBoite.bModeEditionInterne());
    // Controls outside the box are hidden while it is being edited, so A being visible shows that
    // the mode has ended completely.
    EXPECT_TRUE(m_pclA->nLitProp(PROP_VISIBLE));
}

TEST_F(CDeuxVues, FramesOfControlsInTheWayFollowUndo)
{
    constexpr COLORREF ROUGE = RGB(255, 0, 0);
    Va(*m_pclVue);
    ASSERT_TRUE(bExecute(std::make_unique<CFoncAncrage>(*m_pclA, ANCRAGE_BAS, stTAUXANCRAGE{0, 1000, 0, 0})));
    Selectionne({m_pclA});
    // A point on the left edge of B at half its height, (100 + 124) / 2 = 112. B lies below A and
    // overlaps it between 60 and 120, so it is in the way of A's bottom anchoring and gets a red
    // frame.
    const POINT pt{m_pclB->GetRect().left, 112};
    ASSERT_EQ(clDans(*m_pclVue, pt.x, pt.y), ROUGE);
    // Moved by 200, A spans 240 to 320 and no longer stands above B, so the red frame goes. Undo
    // brings A back and the frame must return with it.
    m_pclVue->DeplaceSelectionClavier(200, 0, 0);
    EXPECT_NE(clDans(*m_pclVue, pt.x, pt.y), ROUGE);
    m_pclDoc->Annule(1);
    EXPECT_EQ(clDans(*m_pclVue, pt.x, pt.y), ROUGE);
}

// ---- Zones ----------------------------------------------------------------------------------------------------------

class CModeZones : public CDeuxVues
{
protected:
    // This command toggles the mode: given while the mode is on, as SetUp leaves it, it ends it,
    // and given again it starts it.
    static constexpr UINT MODE = 33249;
    void SetUp() override
    {
        CDeuxVues::SetUp();
        Va(*m_pclVue);
        // A fatal failure in SetUp keeps the test body from running, so the tests can rely on the
        // mode being on.
        ASSERT_TRUE(bExecute(std::make_unique<CChangeModeEditionGabarit>(true, 1, 1)));
    }
    CGabaritInfo& clInfo() { return *m_pclDoc->pGetObjetFenetre()->pGetGabaritInfo(); }
};

TEST_F(CModeZones, KeysWalkAndMoveZonesNotControls)
{
    CCalquePoigneeFenetre& clPoignees = *m_pclVue->pGetCalquePoignee();
    // With a single zone Tab would have nowhere to go, and the walk would prove nothing.
    ASSERT_GT(clInfo().nGetNbEnfants(), 1);
    m_pclVue->SetFocus();
    const CVisiteDialogues clVisite;
    const CEtat tabAvant = tabEtat();
    // One Tab more than there are zones, so that the walk wraps: with three zones it visits 0, 1,
    // 2 and 0 again. Shift+Tab then goes back from the first to the last.
    for (int i = 0; i <= clInfo().nGetNbEnfants(); ++i) {
        Touche("Tab");
        EXPECT_EQ(clPoignees.pGetPrincipal(), clInfo().pGetEnfant(i % clInfo().nGetNbEnfants())) << i;
    }
    Touche("Shift+Tab");
    EXPECT_EQ(clPoignees.pGetPrincipal(), clInfo().pGetEnfant(clInfo().nGetNbEnfants() - 1));
    // Keys that would delete, paste or otherwise act on controls must leave the state untouched
    // while zones are being edited.
    for (const char* psz :
         {"Delete", "Space", "Return", "Ctrl+A", "Ctrl+X", "Ctrl+D", "Ctrl+V", "Alt+V", "F2", "Ctrl+G"})
        Touche(psz);
    Compare(tabAvant, "keys");
    Photographie("zones.png");
}

TEST_F(CModeZones, ClosingAndChangingViewsKeepsTheMode)
{
    // The mode was entered once, with the first view current, and yet the second view is in it
    // too.
    EXPECT_TRUE(m_pclAutre->bModeGabarit());
    const int nZones = clInfo().nGetNbEnfants();
    // The same zone is selected in both views, so deleting it from the second also tests that the
    // first lets go of it.
    m_pclVue->pGetCalquePoignee()->SelectionneElement(clInfo().pGetEnfant(0), 0);
    Va(*m_pclAutre);
    m_pclAutre->pGetCalquePoignee()->SelectionneElement(clInfo().pGetEnfant(0), 0);
    CFoncModifZoneGabarit::stDESCZONE st;
    st.eOperation = CFoncModifZoneGabarit::SUPPRIMEE;
    ASSERT_TRUE(bExecute(std::make_unique<CFoncModifZoneGabarit>(0, st)));
    EXPECT_EQ(clInfo().nGetNbEnfants(), nZones - 1);
    EXPECT_EQ(m_pclVue->pGetCalquePoignee()->nGetNbSelection(), 0);
    m_pclCadre->SendMessage(WM_CLOSE);
    Travaille();
    Va(*m_pclVue);
    EXPECT_TRUE(m_pclVue->bModeGabarit());
    m_pclDoc->Annule(1);
    Commande(MODE);
    EXPECT_FALSE(m_pclVue->bModeGabarit());
    Clique(ptMilieu(*m_pclB));
    EXPECT_EQ(tabSelection(), CListeElementsBase{m_pclB});
}

TEST_F(CModeZones, WorkInsideAControlEndsFirst)
{
    // Leaves the mode that SetUp entered, so that the box can be added and edited from inside.
    Commande(MODE);
    CEBase& clBoite = clAjoute(TYPE_SUPERCHAMP, u"SC", {200, 40, 400, 240});
    m_pclVue->EntreModeEditionSpecifique(clBoite);
    EXPECT_FALSE(m_pclA->nLitProp(PROP_VISIBLE));
    // Given while the box is being edited, the command must first end that work, which makes A
    // visible again, before the zones take over.
    Commande(MODE);
    ASSERT_TRUE(m_pclVue->bModeGabarit());
    EXPECT_TRUE(m_pclA->nLitProp(PROP_VISIBLE));
    Commande(MODE);
    // Leaving the zones must not lead back into the box: the current element is the root.
    EXPECT_FALSE(clBoite.bModeEditionInterne());
    EXPECT_EQ(m_pclVue->pGetElementCourant(), m_pclVue->pGetElementRacine());
}

// ---- Reading only ---------------------------------------------------------------------------------------------------

TEST_F(CDeuxVues, WhoOnlyReadsChangesNothingByHand)
{
    clAjoute(16, u"ONG", {160, 40, 460, 200});
    clAjoute(14, u"TABLE", {40, 220, 400, 380});
    Va(*m_pclVue);
    // Comes after the controls are added, since adding them needs a document that can still be
    // modified.
    m_pclDoc->PasseEnLectureSeule();
    ASSERT_FALSE(m_pclDoc->bEstModifiable());
    Travaille();
    const CVisiteDialogues clVisite;
    const CEtat tabAvant = tabEtat();
    const int nAvant = nEntrees();
    m_pclVue->SetFocus();
    // Tries the keys and drags on the buttons from SetUp as well as on the two controls added
    // here, comparing the state after each control so that a failure names it.
    for (int i = 0; i < clFenetre().nGetNbEnfants(); ++i) {
        CEBase& cl = *clFenetre().pGetEnfantBase(i);
        const POINT pt = ptMilieu(cl);
        Clique(pt);
        for (const char* psz :
             {"Delete", "Right", "Alt+Right", "Space", "Return", "Ctrl+X", "Ctrl+D", "Ctrl+V", "Ctrl+G"})
            Touche(psz);
        Glisse(pt, {pt.x + 30, pt.y + 30});
        RECT rc;
        m_pclVue->bGetRectElement(&cl, rc);
        // Starts one pixel outside the bottom right corner, where a drag would resize the control
        // if that were allowed.
        Glisse({rc.right + 1, rc.bottom + 1}, {rc.right + 31, rc.bottom + 31});
        Glisse({rc.left + 60, rc.top + 8}, {rc.left + 90, rc.top + 8}); // captions of columns and panes
        // Changing the visible pane is permitted, and the comparison that follows requires that it
        // not count as a change.
        if (CEChampAvecVolet* pclVolets = cl.pCastCEChampAvecVolet()) pclVolets->SelectionneVolet(1); // he may look
        Compare(tabAvant, ("control " + std::to_string(i)).c_str());
    }
    EXPECT_EQ(nEntrees(), nAvant);
    EXPECT_FALSE(m_pclDoc->IsModified());
}

// ---- Opened twice ---------------------------------------------------------------------------------------------------

TEST_F(CProgrammeEssai, AWindowIsOpenOnceWhicheverWayItIsAskedFor)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\nAjouteChamp(4,Rect(20,20,100,44),\"BTN_A\")\nSauveFenetre()"), "");
    const std::u16string sChemin = clProjet().sGetCheminElement(u"FEN_A").sGetChaine();
    const CDocument* const pclDoc = m_pclProgramme->pGetVueActive()->GetDocument();
    const std::size_t nNom = sChemin.rfind(u'\\') + 1;
    std::u16string sAutreCasse = sChemin;
    // Only the letters a to z are raised; accented ones in the path stay as they are.
    for (char16_t& c : sAutreCasse)
        if (c >= u'a' && c <= u'z') c -= u'a' - u'A';
    // Goes up from the project's directory and down again, turning "projet\X" into
    // "projet\..\projet\X". It names the same file only as long as that directory is called
    // projet.
    const std::u16string sDetour = sChemin.substr(0, nNom) + u"..\\projet\\" + sChemin.substr(nNom);
    for (const std::u16string& s : {sChemin, sAutreCasse, sDetour}) {
        EXPECT_EQ(m_pclProgramme->OpenDocumentFile(s.c_str()), pclDoc);
        // The template is asked directly as well, because MFC looks for a document that is already
        // open at the level of the application.
        EXPECT_EQ(pGetDocTemplateParType(2)->OpenDocumentFile(s.c_str()), pclDoc);
    }
    // The script gives the bare name in lower case, and the active view must still belong to the
    // same document.
    EXPECT_EQ(sLance("OuvreFenetre(\"fen_a\",1)"), "");
    EXPECT_EQ(m_pclProgramme->pGetVueActive()->GetDocument(), pclDoc);
}
