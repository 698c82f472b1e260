// Frames around the selected elements of an edited window: how they look, and how the mouse drags them.

#include "autres/commun_editeur/undo/command_objects.h"
#include "editing/layers/non_modal_description.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/control_resize_tracker.h"
#include "elements/containers/panels/super_control_element.h"
#include "elements/controls/input/inner_frame_control.h"
#include "elements/properties/anchoring_values.h"
#include "module/services/editor_options.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "tests/view/vue_fenetre.h"

// Lets its inner frame be seen.
struct CSaisieOuverte : CEChampCadreInt
{
    using CEChampCadreInt::pGetTrackerInterne;
};

// Plays drags on the frames around three controls, two buttons and an input placed one below the
// other. bGlisse presses, queues the moves and the release, then lets nClicPoignee follow the
// mouse until the button is up. The change comes back as a command in m_pclFonc, which Applique
// runs on the document. Points are in window units, and Souris turns them into view pixels, so the
// same drag serves at several zooms.
class CTraceurs : public CVues
{
protected:
    void SetUp() override
    {
        CVues::SetUp();
        m_pclA = pAjouteEn(TYPE_BOUTON, {20, 20, 120, 50});
        m_pclB = pAjouteEn(TYPE_BOUTON, {20, 80, 120, 110});
        m_pclSaisie = pAjouteEn(TYPE_SAISIE, {20, 140, 220, 164});
    }
    CEBase* pAjouteEn(int nType, const RECT& rc)
    {
        CEBase* pcl = pAjoute(*m_pclDoc, nType);
        pcl->ModifieRect(rc);
        return pcl;
    }
    CCalquePoignee& clCalque() { return *m_pclVue->pGetCalquePoignee(); }
    void Selectionne(std::initializer_list<CElementSelection*> tab)
    {
        CElementSelectionArrayEx tabElements;
        for (CElementSelection* pcl : tab) tabElements.Add(pcl);
        clCalque().bModifieSelection(tabElements, SELECTION_LISTE);
        bureau::Travaille();
    }
    void Souris(bureau::enSOURIS eAction, POINT ptFenetre)
    {
        const POINT pt = ptVue(ptFenetre.x, ptFenetre.y);
        bureau::Souris(m_pclVue->m_hWnd, eAction, pt.x, pt.y, MK_LBUTTON);
    }
    // The button goes down, and the view leaves it alone.
    void AppuieSeul(POINT ptFenetre)
    {
        // A disabled view doesn't start a drag of its own on the press, which leaves it to the
        // test to call nClicPoignee or nLasso. Travaille must work off the press before the view
        // is enabled again, or the view could still act on it.
        m_pclVue->EnableWindow(FALSE);
        Souris(bureau::enSOURIS::Appuie, ptFenetre);
        bureau::Travaille();
        m_pclVue->EnableWindow();
    }
    // A drag by window points, with something to look at before the button is let go. True: a frame took it.
    bool bGlisse(POINT ptDebut, POINT ptFin, std::function<void()> pfnAvantFin = {})
    {
        using enum bureau::enSOURIS;
        // The mouse goes by the middle first: from 120, 110 to 155, 131 it passes 137, 120. The
        // steps are queued before nClicPoignee, which follows them up to the release, and
        // pfnAvantFin sees the controls while the button is still down.
        AppuieSeul(ptDebut);
        bureau::Etape([=, this] { Souris(Bouge, {(ptDebut.x + ptFin.x) / 2, (ptDebut.y + ptFin.y) / 2}); });
        bureau::Etape([=, this] { Souris(Bouge, ptFin); });
        if (pfnAvantFin) bureau::Etape(pfnAvantFin);
        bureau::Etape([=, this] { Souris(Relache, ptFin); });
        const bool bPris = clCalque().nClicPoignee(0, ptDebut, m_pclFonc);
        bureau::Travaille();
        return bPris;
    }

    // While the mouse drags, nothing else may be worked off.
    void PhotoPendant(const std::string& sNom)
    {
        if (const char* pszDossier = std::getenv("IMAGES"))
            bureau::bCapture(m_pclProgramme->m_pMainWnd->m_hWnd, (pszDossier + ("/" + sNom + ".png")).c_str());
    }

    void Applique()
    {
        // The command is handed over below, so m_pclFonc is not to be counted on afterwards:
        // another Applique needs another drag.
        ASSERT_TRUE(m_pclFonc);
        EXPECT_EQ(m_pclDoc->bExecuteFoncUtil(std::move(m_pclFonc), m_pclVue), eEXECUTION::FAIT);
        bureau::Travaille();
    }

    std::unique_ptr<CFoncUtil> m_pclFonc;
    CEBase *m_pclA = nullptr, *m_pclB = nullptr, *m_pclSaisie = nullptr;
};

TEST_F(CTraceurs, HandlesTellWhatIsSelectedAtEveryZoom)
{
    constexpr COLORREF BLEU = RGB(51, 153, 255), BLANC = 0xFFFFFF, GRIS = RGB(192, 192, 192);
    for (const int nZoom : {100, 200, 330}) {
        m_pclVue->FixeZoom(nZoom);
        const std::string sFichier = std::to_string(nZoom) + ".png";
        const auto clPoignee = [&](CEBase* pcl) { return clPoint(ptVue(pcl->GetRect().left, pcl->GetRect().top)); };
        clCalque().RafraichitEtatCommandes();
        Photographie(("fenetre" + sFichier).c_str());
        EXPECT_NE(clPoignee(m_pclA), BLEU) << nZoom;
        Selectionne({m_pclA});
        EXPECT_EQ(clPoignee(m_pclA), BLEU) << nZoom;
        Selectionne({m_pclA, m_pclB, m_pclSaisie});
        Photographie(("trois" + sFichier).c_str());
        // Blue is for a control selected alone. Among several, the first of the list gets grey
        // handles and the next one white.
        EXPECT_EQ(clPoignee(m_pclA), GRIS) << nZoom;
        EXPECT_EQ(clPoignee(m_pclB), BLANC) << nZoom;
    }
}

TEST_F(CTraceurs, AControlFollowsItsHandleAndWaitsForTheCommand)
{
    const RECT rcAvant = m_pclB->GetRect();
    for (const int nZoom : {100, 200}) {
        m_pclVue->FixeZoom(nZoom);
        Selectionne({m_pclB});
        RECT rcPendant{};
        EXPECT_TRUE(bGlisse({120, 110}, {155, 131}, [&] {
            rcPendant = m_pclB->GetRect();
            PhotoPendant("glisse" + std::to_string(nZoom));
        }));
        // The bottom asked for is 131, but it settles on 134, six above the input that begins at
        // 140. The right side stays at the 155 asked for.
        const RECT rcVoulu{20, 80, 155, 134}; // the usual gap above the next control
        EXPECT_EQ(rcPendant, rcVoulu);
        // The control follows while it is dragged and goes back once the drag is over. From then
        // on the new place lives in the command until Applique runs it.
        EXPECT_EQ(m_pclB->GetRect(), rcAvant);
        Applique();
        EXPECT_EQ(m_pclB->GetRect(), rcVoulu);
        m_pclDoc->Annule(1);
        EXPECT_EQ(m_pclB->GetRect(), rcAvant);
    }
}

TEST_F(CTraceurs, TheInputZoneIsDraggedInsideItsControl)
{
    Selectionne({m_pclSaisie});
    const RECT rcAvant = m_pclSaisie->GetRectInterne();
    RECT rcPoignee;
    // The using declaration in CSaisieOuverte opens the access, but the member pointer keeps the
    // type of the class that declares the function. It can therefore be called on the real
    // control, which needn't be a CSaisieOuverte.
    const auto& clSaisie = static_cast<CEChampCadreInt&>(*m_pclSaisie);
    (clSaisie.*&CSaisieOuverte::pGetTrackerInterne)()->GetRectPoignee(7, rcPoignee);
    const POINT pt{(rcPoignee.left + rcPoignee.right) / 2, (rcPoignee.top + rcPoignee.bottom) / 2};
    // Handle 7 moves the left side: 30 to the right makes the inner zone narrower, and its right
    // side stays.
    EXPECT_TRUE(bGlisse(pt, {pt.x + 30, pt.y}));
    Applique();
    EXPECT_EQ(m_pclSaisie->GetRectInterne().left, rcAvant.left + 30);
    EXPECT_EQ(m_pclSaisie->GetRectInterne().right, rcAvant.right);
    Photographie("zone.png");
}

TEST_F(CTraceurs, ATextDrawnOutTakesSeveralLines)
{
    constexpr int COURRIEL = 17;
    for (const int nMasque : {COURRIEL, 0}) {
        // The mask decides whether a field drawn higher takes several lines: 17 keeps it to one, 0
        // lets it have more.
        m_pclSaisie->bEcritProp(PROP_MASQUESAISIE, nMasque);
        Selectionne({m_pclSaisie});
        EXPECT_TRUE(bGlisse({120, 164}, {120, 224}));
        Applique();
        EXPECT_GT(m_pclSaisie->GetRect().bottom, 200);
        EXPECT_EQ(m_pclSaisie->nLitProp(PROP_MULTILIGNE), nMasque != COURRIEL) << "an address has only one";
        m_pclDoc->Annule(1);
        EXPECT_EQ(m_pclSaisie->GetRect().bottom, 164);
        EXPECT_EQ(m_pclSaisie->nLitProp(PROP_MULTILIGNE), 0);
    }
}

TEST_F(CTraceurs, SeveralControlsFollowTheOneThatIsDragged)
{
    // The anchors decide how a control follows. A is drawn 30 wider on its right side; B, held to
    // the right, keeps its width and moves by 30, from 20 and 120 to 50 and 150.
    stANCRAGE{ANCRAGE_DROITE}.Ecrit(*m_pclB);
    stANCRAGE{ANCRAGE_LARGEUR}.Ecrit(*m_pclA);
    Selectionne({m_pclA, m_pclB});
    FixeOptionPosAuto(0);
    RECT rcPendant{};
    EXPECT_TRUE(bGlisse({120, 35}, {150, 35}, [&] { rcPendant = m_pclB->GetRect(); }));
    EXPECT_EQ(m_pclA->pGetTracker()->GetRect(), (RECT{20, 20, 150, 50}));
    EXPECT_EQ(rcPendant, (RECT{50, 80, 150, 110}));
    const auto* pclTracker = dynamic_cast<CCadreTrackerFenResizeChamp*>(m_pclA->pGetTracker());
    const auto tabSuivent = pclTracker->tabRecupereModifications();
    ASSERT_EQ(tabSuivent.size(), 2U);
    EXPECT_EQ(tabSuivent[1].first, m_pclB);
    EXPECT_EQ(m_pclB->GetRect(), (RECT{20, 80, 120, 110})); // until the command runs
    Applique();
    EXPECT_EQ(m_pclB->GetRect(), rcPendant);
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclA->GetRect(), (RECT{20, 20, 120, 50}));
    EXPECT_EQ(m_pclB->GetRect(), (RECT{20, 80, 120, 110}));
}

TEST_F(CTraceurs, TheWindowJustEnclosesItsControls)
{
    const RECT rc = clFenetre().GetRect(), rcMarges = clFenetre().GetMargesCadre();
    const int x = (rc.left + rc.right) / 2;
    clCalque().RafraichitEtatCommandes();
    // Six pixels below the edit, whose bottom doesn't follow the window.
    const int nVoulu = 164 + 6 + rcMarges.bottom;
    // The drop is 4 past the fitting height. Without a key the bottom settles on nVoulu; Alt keeps
    // it from doing so, and it stays at nVoulu + 4.
    for (const auto& [nTouche, nBas] : {std::pair{0, nVoulu}, std::pair{VK_MENU, nVoulu + 4}}) {
        if (nTouche) bureau::Touche(nTouche, true);
        EXPECT_TRUE(bGlisse({x, rc.bottom}, {x, nVoulu + 4}, [&] { PhotoPendant("fenetreglisse"); }));
        if (nTouche) bureau::Touche(nTouche, false);
        Applique();
        EXPECT_EQ(clFenetre().GetRect().bottom, nBas) << nTouche;
        m_pclDoc->Annule(1);
        EXPECT_EQ(clFenetre().GetRect(), rc);
    }
}

TEST_F(CTraceurs, ALassoSelectsWhileItIsDrawn)
{
    using enum bureau::enSOURIS;
    const auto nTrace = [&](POINT ptFin, int nTouche, std::function<void()> pfnAvantFin = {}) {
        // The lasso starts at 10, 10, above and left of the three controls. The key goes down as a
        // step after the press, so it acts on the lasso and not on the press.
        AppuieSeul({10, 10});
        if (nTouche) bureau::Etape([=] { bureau::Touche(nTouche, true); });
        bureau::Etape([=, this] { Souris(Bouge, {12, 12}); });
        bureau::Etape([=, this] { Souris(Bouge, ptFin); });
        if (pfnAvantFin) bureau::Etape(pfnAvantFin);
        bureau::Etape([=, this] { Souris(Relache, ptFin); });
        DWORD dwOptions = 0;
        RECT rc{};
        const int nResultat = clCalque().nLasso(dwOptions, rc);
        bureau::Travaille();
        if (nTouche) bureau::Touche(nTouche, false);
        bureau::Travaille();
        return nResultat;
    };
    int nPendant = 0;
    // The rectangle from 10, 10 to 60, 90 cuts both buttons without enclosing them, and that is
    // enough to select them. The count is 2 before the release already.
    EXPECT_EQ(nTrace({60, 90}, 0,
                     [&] {
                         nPendant = clCalque().nGetNbSelection();
                         PhotoPendant("lasso");
                     }),
              1);
    EXPECT_EQ(nPendant, 2);
    EXPECT_EQ(clCalque().nGetNbSelection(), 2);
    // m_pclA ends at 120, 50 and so fits within 130, 90. m_pclB ends at 110, below the lasso, and
    // stays out.
    EXPECT_EQ(nTrace({130, 90}, VK_SHIFT), 1); // only what lies inside
    EXPECT_EQ(clCalque().nGetNbSelection(), 1);
    EXPECT_EQ(clCalque().pGetPrincipal(), m_pclA);
    Selectionne({m_pclSaisie});
    EXPECT_EQ(nTrace({60, 90}, VK_CONTROL), 1); // with what was there
    EXPECT_EQ(clCalque().nGetNbSelection(), 3);
    // Carried through, this lasso would leave two selected, as above. The count of 3 afterwards
    // shows that the earlier selection is kept.
    for (const char* psz : {"Escape", "Ctrl+Z"})
        EXPECT_EQ(nTrace({60, 90}, 0, [=] { bureau::bTouche(psz); }), 0) << psz;
    EXPECT_EQ(clCalque().nGetNbSelection(), 3);
    EXPECT_EQ(nTrace({10, 10}, 0), 1); // a click beside everything
    EXPECT_TRUE(clCalque().bFenetreSelectionnee());
}

TEST_F(CTraceurs, ASideThatIsDraggedLeavesTheOthersWhereTheyAre)
{
    // At 50 percent one view pixel is two window units, so odd coordinates such as 21 and 81 have
    // no pixel of their own. Sides read back from the view would be rounded; here the right one
    // alone may change.
    m_pclVue->FixeZoom(50);
    m_pclB->ModifieRect({21, 81, 121, 112}); // between two pixels of the view
    Selectionne({m_pclB});
    ASSERT_TRUE(bGlisse({121, 97}, {161, 97}));
    Applique();
    const RECT rc = m_pclB->GetRect();
    EXPECT_GT(rc.right, 150);
    EXPECT_EQ(rc, (RECT{21, 81, rc.right, 112}));
}

TEST_F(CTraceurs, TheViewScrollsWithAFrameHeldAtItsBorder)
{
    using enum bureau::enSOURIS;
    FixeOptionPosAuto(0);
    m_pclVue->FixeZoom(200);
    Selectionne({m_pclSaisie});
    const POINT ptDebut{220, 164};
    RECT rcVue;
    m_pclVue->GetClientRect(&rcVue);
    const int x = rcVue.right - 4, y = ptVue(ptDebut.x, ptDebut.y).y;
    AppuieSeul(ptDebut);
    const int nAvant = m_pclVue->GetScrollPos(SB_HORZ);
    POINT ptFin{};
    bureau::Etape([&] { bureau::Souris(m_pclVue->m_hWnd, Bouge, x - 60, y, MK_LBUTTON); });
    bureau::Etape([&] { bureau::Souris(m_pclVue->m_hWnd, Bouge, x, y, MK_LBUTTON); });
    for (int i = 0; i < 6; ++i) bureau::Etape([] { ::Sleep(60); });
    bureau::Etape([&] {
        // Read before the release: it is the window point under the mouse after the scrolling,
        // which the frame has to have reached.
        ptFin = m_pclVue->ptFenetre({x, y});
        bureau::Souris(m_pclVue->m_hWnd, Relache, x, y, MK_LBUTTON);
    });
    EXPECT_TRUE(clCalque().nClicPoignee(0, ptDebut, m_pclFonc));
    EXPECT_GT(m_pclVue->GetScrollPos(SB_HORZ), nAvant + 20);
    // The frame's rectangle is checked, not the control's, as no command has been run. At 200
    // percent one window unit covers two pixels, hence the tolerance.
    EXPECT_NEAR(m_pclSaisie->pGetTracker()->GetRect().right, ptFin.x, 1); // under the mouse, wherever the view went
}

// ---- Who follows the selection -------------------------------------------------------------------------------------

namespace {
// Notes how many controls are selected whenever commands are to show their state.
class CTemoinCommandes : public CWnd
{
public:
    explicit CTemoinCommandes(CVueFenetre& clVue) : m_clVue(clVue)
    {
        // A child of the frame, because MFC sends WM_IDLEUPDATECMDUI to the descendants of a
        // window as well. Without WS_VISIBLE it isn't seen.
        CreateEx(0, AfxRegisterWndClass(0), u"", WS_CHILD, RECT{}, clVue.GetParentFrame(), 9);
    }
    ~CTemoinCommandes() override { DestroyWindow(); }
    LRESULT OnEtats(WPARAM, LPARAM)
    {
        m_tabNombres.push_back(static_cast<int>(tabGetSelection(&m_clVue).size()));
        return 0;
    }
    DECLARE_MESSAGE_MAP()

    CVueFenetre& m_clVue;
    std::vector<int> m_tabNombres;
};
BEGIN_MESSAGE_MAP(CTemoinCommandes, CWnd)
ON_MESSAGE(WM_IDLEUPDATECMDUI, &CTemoinCommandes::OnEtats)
END_MESSAGE_MAP()
} // namespace

TEST_F(CTraceurs, CommandsFollowTheSelectionAtOnce)
{
    bureau::Travaille();
    CTemoinCommandes clTemoin(*m_pclVue);
    SelectionneElements(m_pclVue, std::vector{m_pclA, m_pclB});
    // One entry, though no Travaille has run since the selection: the commands are told before
    // SelectionneElements comes back.
    EXPECT_EQ(clTemoin.m_tabNombres, std::vector<int>{2});
    // Within a change they wait until all is in its place.
    clTemoin.m_tabNombres.clear();
    m_pclDoc->clGetContremaitre().DebutModification(u"Essai");
    SelectionneElements(m_pclVue, std::vector{m_pclA});
    EXPECT_TRUE(clTemoin.m_tabNombres.empty());
    m_pclDoc->clGetContremaitre().bFinModification();
    bureau::Travaille();
    ASSERT_FALSE(clTemoin.m_tabNombres.empty());
    EXPECT_EQ(clTemoin.m_tabNombres.back(), 1);
}

namespace {

// A description that stays open, and notes what it is told.
class CDescriptionEssai : public CWnd, public CFDescNonModalSync
{
public:
    explicit CDescriptionEssai(CWnd* pclParent)
    {
        CreateEx(0, AfxRegisterWndClass(0), u"", WS_CHILD, RECT{}, pclParent, 9);
        m_hFenetre = m_hWnd;
        m_bSuspendu = false;
    }
    ~CDescriptionEssai() override { DestroyWindow(); }
    LRESULT OnAction(WPARAM pszAction, LPARAM)
    {
        // The name of the action comes as a pointer to UTF-16 text in wParam, and RAFRAICHIR adds
        // one to the count. Whatever the action, the waiting elements become the described ones
        // and the refresh flag is cleared.
        m_nRafraichie += std::u16string_view(reinterpret_cast<const char16_t*>(pszAction)) == u"RAFRAICHIR";
        m_tabDecrits = m_tabAttente;
        m_bRafraichissement = false;
        return 0;
    }
    void DetacheDocument() override {}
    bool bEstFenetreAncrage() const override { return false; }
    CKXDialog* pGetDialogue() override { return nullptr; }
    CDocFenetre* pGetDocument() const override { return nullptr; }
    DECLARE_MESSAGE_MAP()

    int m_nRafraichie = 0;
};
BEGIN_MESSAGE_MAP(CDescriptionEssai, CWnd)
ON_MESSAGE(WM_ACTIONEXTERNE, &CDescriptionEssai::OnAction)
END_MESSAGE_MAP()

} // namespace

TEST_F(CTraceurs, AnOpenDescriptionFollowsTheSelectionAfterAPause)
{
    bureau::Travaille(1000); // the view has told of the new controls
    CDescriptionEssai clDescription(m_pclProgramme->m_pMainWnd);
    CFDescNonModalSync::FixeDescriptionNonModale(m_pclDoc->GetDocTemplate(), &clDescription);
    Selectionne({m_pclA});
    // The pause starts again with a new selection. After twice 400 milliseconds the first
    // selection is 800 old, yet nothing has been told. 200 more make 600 since m_pclB was
    // selected, and a single refresh comes, for m_pclB.
    bureau::Travaille(400);
    Selectionne({m_pclB});
    bureau::Travaille(400);
    EXPECT_EQ(clDescription.m_nRafraichie, 0);
    bureau::Travaille(200);
    EXPECT_EQ(clDescription.m_nRafraichie, 1);
    EXPECT_TRUE(clDescription.bContientElement(m_pclB));
    EXPECT_FALSE(clDescription.bContientElement(m_pclA));
}

TEST_F(CTraceurs, AHeldArrowGoesOnScrolling)
{
    using enum bureau::enSOURIS;
    const RECT rcChamp{260, 20, 460, 170};
    auto& cl = *pAjouteEn(TYPE_SUPERCHAMP, rcChamp)->pCastCESuperChamp();
    cl.ModifieRectExterne({260, 20, 443, 620});
    Selectionne({&cl});
    RECT rc;
    ASSERT_TRUE(cl.pGetChampVivant()->bGetRectZone(ZONE_ASCENSEURV, ASCENSEUR_LIGNEAPRES, rc));
    // The zone is relative to the field, so the field's corner is added to get window points. The
    // aim is the middle of the arrow.
    const POINT pt{rcChamp.left + (rc.left + rc.right) / 2, rcChamp.top + (rc.top + rc.bottom) / 2};
    const auto nDefile = [&] { return 20 - cl.GetRectExterne().top; };
    int nUnPas = 0, nTenu = 0;
    // Runs while the button is still down. The first reading is the step made by the press itself;
    // the 1000 milliseconds of Travaille let the repeats come, and the release ends them.
    bureau::Etape([&] {
        nUnPas = nDefile();
        bureau::Travaille(1000);
        nTenu = nDefile();
        Souris(Relache, pt);
    });
    Souris(Appuie, pt);
    bureau::Travaille();
    EXPECT_GT(nUnPas, 0);
    EXPECT_GE(nTenu, 8 * nUnPas);
    EXPECT_TRUE(clCalque().bPoigneesVisibles());
}
