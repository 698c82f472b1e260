// Custom and round frames, edited by mouse in their dialog and over the view.

#include "dialogs/frames/custom_frame_dialogs.h"
#include "elements/base/element_types.h"
#include "elements/looks/style_element_base.h"
#include "platform/live/interface/appearance.h"
#include "styles/values/style_access.h"
#include "tests/dialogs/pickers_fixture.h"

namespace {

class Cadres : public CChoixEssai
{
protected:
    void SetUp() override
    {
        CChoixEssai::SetUp();
        m_pclChamp = pPose(TYPE_LIBELLE, u"LIB", 150, 80);
        m_pclChamp->ModifieTaille({200, 100}, true);
    }
    IApparence& clLooks() { return *m_pclChamp->pGetObjetChamp(); }
    int nTypeCadre() { return nLitStyle(clLooks(), {PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE}); }
    stCADREPERSO stCadre()
    {
        return stRecordValeur<stCADREPERSO>(clLitStyle(clLooks(), {PARTIE_CADREEXTERNE, ATTRIBUT_CADREPERSO}));
    }
    CTReference<CStyleElement> pclPartieCadre()
    {
        // Walks the style elements by index up to the one with the custom frame. The end is a null
        // element, which is returned too, so callers check the result before using it.
        for (int i = 0;; ++i) {
            CTReference<CStyleElement> pcl(m_pclChamp->pCreeElementStyle(i));
            if (!pcl || pcl->dwGetOptions() & ELTSTYLE_CADREPERSO) return pcl;
        }
    }
    // Presses, waits nAttente, then moves and releases. The wait decides whether it counts as a
    // drag: 20 is too brief, 100 is enough.
    static void Tire(HWND hWnd, POINT ptDe, POINT ptVers, int nAttente)
    {
        bureau::Souris(hWnd, bureau::enSOURIS::Appuie, ptDe.x, ptDe.y);
        bureau::Travaille(nAttente);
        bureau::Souris(hWnd, bureau::enSOURIS::Bouge, ptVers.x, ptVers.y, MK_LBUTTON);
        bureau::Souris(hWnd, bureau::enSOURIS::Relache, ptVers.x, ptVers.y);
        bureau::Travaille(1000);
    }

    CEBase* m_pclChamp = nullptr;
};

TEST(ZonesCadre, UnArrondiResteHorsDesTraitsEtDeSesVoisins)
{
    CDescriptionCadre clCadre;
    // The frame spans x 20 to 120 and y 20 to 100; lines of 4 leave 24 to 116 and 24 to 96 inside.
    // A corner gives its height before its width: the bottom right one is 60 wide and the bottom
    // left one 40, so they meet at x = 60.
    for (STTraitCadre& st : clCadre.tabTraits) st.dEpaisseur = 4;
    clCadre.tabCoins[3] = {true, 0, 30, 60};
    clCadre.tabCoins[2] = {true, 0, 20, 40}; // they touch
    std::array<CZoneTrackingDraggable, 4> tabCoins{CZoneTrackingDraggable(0), CZoneTrackingDraggable(1),
                                                   CZoneTrackingDraggable(2), CZoneTrackingDraggable(3)};
    std::array<stRectPositionTaille, 4> tabRects;
    // All four zones are placed before a point is limited, since each corner is held back by the
    // rectangles of the others.
    for (int i = 0; i < 4; ++i) {
        tabCoins[i].Place({{20, 20}, 100, 80}, &clCadre, {});
        tabRects[i] = tabCoins[i].GetRectZone();
    }
    const struct
    {
        int nCoin;
        POINT pt, ptAttendu;
    } tabCas[] = {{0, {10, 50}, {24, 50}},
                  {0, {22, 22}, {20, 20}},
                  {1, {200, 50}, {116, 50}},
                  {3, {30, 60}, {60, 60}},
                  {2, {90, 99}, {60, 96}}};
    for (auto st : tabCas) {
        tabCoins[st.nCoin].ContraintPoint(st.pt, tabRects);
        EXPECT_EQ(st.pt, st.ptAttendu) << st.nCoin;
    }
    POINT pt{60, 25};
    // The reference point is 20 across and 10 down from the corner at (20, 20). A point 40 across
    // must therefore be 20 down, which moves y from 25 to 40.
    tabCoins[0].ContraintProportion(pt, {40, 30});
    EXPECT_EQ(pt, (POINT{60, 40}));
}

TEST_F(Cadres, LeDialogueArronditEtColoreCeQuiEstChoisi)
{
    const auto pclPartie = pclPartieCadre();
    ASSERT_TRUE(pclPartie);
    CFCadrePersonnalise clDialogue(*m_pclChamp, *pclPartie, clLooks(), nullptr);
    AttendDialogue(u"CadrePersonnalise", [&](CFenetrePilotee& f) {
        const HWND hWnd = hChampMontre(u"CadrePersonnalise.ZoneAcceuil");
        RECT rc{};
        GetClientRect(hWnd, &rc);
        // The frame of 200 by 100 is shown in the middle of the zone; this is its top left corner.
        const POINT pt{(rc.right - 200) / 2, (rc.bottom - 100) / 2};
        Tire(hWnd, pt, {pt.x + 50, pt.y + 50}, 20); // too brief
        EXPECT_EQ(f.nValeur(u"SAI_LargeurArrondi"), 0);
        Tire(hWnd, pt, {pt.x + 30, pt.y + 20}, 100);
        EXPECT_EQ(f.nValeur(u"SAI_LargeurArrondi"), 30);
        EXPECT_FALSE(f.bActif(u"FenInt_COIN.BTN_ApplyTo"));
        // The third choice is a thickness of 2, as the left line shows at the end.
        f.Choisit(u"ZR_Epaisseur", 3);

        // Clicks the middle of the top line. From here the settings go to that line, and the
        // rounding of corners has no meaning for it.
        bureau::Clique(hWnd, pt.x + 100, pt.y + 2);
        bureau::Travaille();
        EXPECT_FALSE(f.bActif(u"SAI_LargeurArrondi"));
        f.Regle(u"SAI_Epaisseur", 8);
        AttendDialogue(u"PopupChoixCouleurAvecDegrade",
                       [](CFenetrePilotee& p) { p.Choisit(u"ZR_CoulStd", 18), p.Clique(u"ZR_CoulStd"); });
        f.Clique(u"COMBO_COULEUR_TRAIT");
        // The top line is taken out of the choice and the bottom one put in, so the dashes that
        // follow go to the bottom alone and the top stays continuous.
        f.Clique(u"BTN_ToggleTop");
        f.Clique(u"BTN_ToggleBottom");
        f.Choisit(u"ZR_TypeTrait", 2);
        AttendDialogue(u"FEN_Popup_SelectionTraitCoin", [](CFenetrePilotee& p) {
            p.Clique(u"BTN_CoinBottomRight");
            Photographie(p, "coins");
            // It closes by itself, but not under the mouse.
            const HWND hPopup = pHandleChamp(u"FEN_Popup_SelectionTraitCoin");
            // Moves the mouse, fires the popup's timer by hand and tells whether the window still
            // exists. At x = 10 the mouse is over the popup; at 500 it is outside.
            const auto Attend = [=](int x) {
                bureau::Souris(hPopup, bureau::enSOURIS::Bouge, x, 10);
                ::SendMessageW(hPopup, WM_TIMER, 0x7E01, 0);
                bureau::Travaille(1500);
                return ::IsWindow(hPopup) != 0;
            };
            EXPECT_TRUE(Attend(10));
            EXPECT_FALSE(Attend(500));
        });
        f.Clique(u"IMG_CoinSelect");
        f.Saisit(u"SAI_LargeurArrondi", u"0");
        Photographie(f, "cadre");
        // The dialog works on its own copy; the element changes when OK is clicked.
        EXPECT_NE(nTypeCadre(), TYPECADRE_PERSO);
        f.Clique(u"BTN_OK");
    });
    ASSERT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    const stCADREPERSO st = stCadre();
    // The drag of 30 across and 20 down rounded the corners together, height first: 20, 30. For
    // the bottom right one the width was then set to 0 and the height stayed.
    EXPECT_EQ(st.tabCoins[1], (STCoinCadre{true, 0, 20, 30}));
    EXPECT_EQ(st.tabCoins[3], (STCoinCadre{true, 0, 20, 0}));
    EXPECT_EQ(st.tabTraits[COTECADRE_HAUT], (STTraitCadre{TRAIT_CONTINU, 0, 8, 0xFF}));
    EXPECT_EQ(st.tabTraits[COTECADRE_BAS].nType, TRAIT_TIRETS);
    EXPECT_EQ(st.tabTraits[COTECADRE_GAUCHE].dEpaisseur, 2);
    m_pclVue->Invalidate();
    // The element starts at y = 80, so y = 85 lies within its top line of 8.
    EXPECT_EQ(clPoint(ptVue(250, 85)), 0xFFu);

    pclPartie->EcritSecondeCouleur(clLooks(), 0xFF00, 0xFF00);
    EXPECT_EQ(stCadre().tabTraits[COTECADRE_HAUT], (STTraitCadre{TRAIT_CONTINU, 0, 8, 0xFF00}));
}

TEST_F(Cadres, AnnulerLeCadreRondRendSonTrait)
{
    const auto pclPartie = pclPartieCadre();
    pclPartie->EcritTypeCadre(clLooks(), TYPECADRE_ROND);
    pclPartie->EcritCadreRond(clLooks(), 2, TRAIT_TIRETS);
    const auto stTrait = [&] {
        std::pair<int, int> st;
        pclPartie->bLitCadreRond(clLooks(), st.first, st.second);
        return st;
    };
    CFPopupCadreRond clPopup(
        *pclPartie, clLooks(), [] {}, nullptr);
    AttendDialogue(u"PopupCadreRond", [&](CFenetrePilotee& f) {
        f.Choisit(u"ZR_Epaisseur", 6);
        // The choice is written to the element at once, so Cancel has to put the old thickness of
        // 2 back.
        EXPECT_EQ(stTrait(), std::pair(5, int{TRAIT_TIRETS}));
        Photographie(f, "rond");
        f.Clique(u"BTN_ANNULE");
    });
    clPopup.nOuvrePopup();
    EXPECT_EQ(stTrait(), std::pair(2, int{TRAIT_TIRETS}));
}

TEST_F(Cadres, SurPlaceLeChangementEstUnSeulPas)
{
    const auto Ouvre = [&] {
        Selectionne({m_pclChamp});
        m_pclVue->SetFocus();
        // Alt is held down to bring up the selection's menu and released after the click on its
        // frame button.
        bureau::Touche(VK_MENU, true);
        Travaille();
        Photographie("bouton_cadre.png");
        clDialogueOuvert(u"FEN_MenuCtxSelection").Clique(u"BTN_Cadre");
        bureau::Touche(VK_MENU, false);
        Travaille(1000); // the popups slide into their places
        return hChampMontre(u"FEN_MereEditInPlace.IMG_ZoneDessin");
    };
    EcritStyle(clLooks(), {PARTIE_CADREEXTERNE, ATTRIBUT_TYPECADRE}, CAny(int{TYPECADRE_AUCUN}));
    // The history is emptied so that the checks on undoing concern only what the frame editor
    // does.
    m_pclDoc->clGetContremaitre().VideHistorique();
    ASSERT_TRUE(Ouvre());
    Clique(ptVue(250, 10));
    // Opening the editor and clicking elsewhere without a change must not leave a step to undo.
    EXPECT_FALSE(m_pclDoc->clGetContremaitre().bAnnulationPossible());

    Tire(Ouvre(), {20, 20}, {60, 50}, 100);
    clDialogueOuvert(u"FEN_SupportPopupEditInPlace_CadreTrait").Regle(u"SAI_Epaisseur", 4);
    if (const char* pszDossier = std::getenv("IMAGES"))
        Travaille(), bureau::bCapture(nullptr, (std::string(pszDossier) + "/sur_place.png").c_str());
    // Nothing reaches the element while the editor is open. The click outside it writes the drag
    // and the thickness together, so one undo takes back both.
    EXPECT_EQ(nTypeCadre(), TYPECADRE_AUCUN);
    Clique(ptVue(250, 10));
    EXPECT_EQ(nTypeCadre(), TYPECADRE_PERSO);
    EXPECT_EQ(stCadre().tabCoins[2], (STCoinCadre{true, 0, 30, 40}));
    EXPECT_EQ(stCadre().tabTraits[0].dEpaisseur, 4);
    m_pclDoc->clGetContremaitre().bAnnuleDernier(m_pclVue, 1);
    EXPECT_EQ(nTypeCadre(), TYPECADRE_AUCUN);
    EXPECT_FALSE(m_pclDoc->clGetContremaitre().bAnnulationPossible());

    // SaveModified asks nothing for an unmodified document. The question, and so the answer
    // Cancel, comes only if the open editor's change is written first.
    m_pclDoc->SetModifiedFlag(FALSE);
    Tire(Ouvre(), {20, 20}, {60, 50}, 100);
    bureau::RepondMessage(IDCANCEL, u"enregistrer");
    EXPECT_FALSE(m_pclDoc->SaveModified()) << "it was still open";

    Tire(Ouvre(), {20, 20}, {60, 50}, 100); // and the view closes with it open
}

} // namespace
