// Planes of a window: put in order with the mouse, named, and numbered anew.

#include "base/values/plane_numbers.h"
#include "dialogs/arrange/plane_rows.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "features/arrange/plane_features.h"
#include "features/templates/window_content.h"
#include "modifications/controls/adding_control.h"
#include "modifications/geometry/moving_selection.h"
#include "platform/host/application/main_window.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/desk.h"
#include "tests/modifications/fenetre_modifiee.h"
#include "tests/support/pictures.h"

#include <chrono>
#include <thread>

namespace {
// Tests the planes of a window at three levels: the list of thumbnails alone, modifications run on
// a document, and the dialogue and pane worked as a person would. The first test compares such
// lists as text. The others share a window of five buttons on known planes, change it and compare
// sPlans() with what is expected, often again after undo. AttendDialogue is given its script
// before the command that opens the dialogue, and bureau::Travaille lets pending work run before a
// result is read.
constexpr UINT CMD_PLANS = 35868;
constexpr const char16_t* ZONE = u"ZRListeDnd";

// "0 1 2 3> <8 9": free numbers that stand for many have an arrow.
std::string sRangees(const CVignettes& tab)
{
    // bEstPlan() is asked first, and a free entry that neither stands alone nor starts a run is
    // taken as its end. In the tests, six free numbers give two entries, 3> <8, while five are
    // written out, 3 4 5 6 7.
    std::string s;
    for (const CVignette& pcl : tab) {
        const std::string sNumero = std::to_string(pcl->nGetNumero());
        s += s.empty() ? "" : " ";
        s += pcl->bEstPlan()                            ? "P" + sNumero
             : pcl->eIntervalle == CPlanVignette::SEUL  ? sNumero
             : pcl->eIntervalle == CPlanVignette::DEBUT ? sNumero + ">"
                                                        : "<" + sNumero;
    }
    return s;
}

// Only planes are passed in; IntercalePlansLibres adds 0 and the free numbers. {1, 2, 9} becomes
// six entries with P9 at index 5, and the indices given to InserePlans count these entries, not
// the planes.
CVignettes tabPlans(std::initializer_list<int> tabNumeros)
{
    CVignettes tab;
    for (const int n : tabNumeros) tab.push_back(pCreePlan(n, {}));
    IntercalePlansLibres(tab);
    return tab;
}

TEST(Plans, FreeNumbersStandBetweenThem)
{
    EXPECT_EQ(sRangees(tabPlans({1, 2, 9})), "0 P1 P2 3> <8 P9");
    EXPECT_EQ(sRangees(tabPlans({1, 4})), "0 P1 2 3 P4");
    constexpr struct
    {
        // nIndice is a place in what remains without P9, 0 P1 P2 3> <8. Index 4 is inside the gap,
        // so nNumero has to say where: 5 leaves 3 and 4 free. With 0 the plane takes the number
        // after the one before it.
        int nIndice, nNumero;
        const char* pszResultat;
    } s_tab[] = {{3, 0, "0 P1 P2 P3"}, // 9 goes before the free numbers
                 {4, 3, "0 P1 P2 P3"},
                 {4, 5, "0 P1 P2 3 4 P5"},
                 {4, 8, "0 P1 P2 3 4 5 6 7 P8"}};
    for (const auto& st : s_tab) {
        // A fresh list for each case, as the calls below change it in place. Renumbering comes
        // before the free entries are put in again, since those follow from the numbers.
        CVignettes tab = tabPlans({1, 2, 9});
        const CVignette pcl9 = tab.back();
        tab.pop_back();
        InserePlans(tab, st.nIndice, {pcl9}, st.nNumero);
        RenumeroteVignettes(tab);
        IntercalePlansLibres(tab);
        EXPECT_EQ(sRangees(tab), st.pszResultat) << st.nNumero;
    }
    // The list is 0 P1 2 3 P4 5> <19 P20, so index 6 is inside the gap. The plane made with 50
    // becomes 10 and splits the gap into 5 to 9 and 11 to 19.
    CVignettes tab = tabPlans({1, 4, 20});
    InserePlans(tab, 6, {pCreePlan(50, {})}, 10);
    RenumeroteVignettes(tab);
    IntercalePlansLibres(tab);
    EXPECT_EQ(sRangees(tab), "0 P1 2 3 P4 5 6 7 8 9 P10 11> <19 P20") << "what follows keeps its number";
}

class CPlansFenetre : public CFenetreModifiee
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override // dialogs wait for a person
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
    void SetUp() override
    {
        CFenetreModifiee::SetUp();
        int x = 0;
        for (const auto& [pszNom, tab] : std::initializer_list<std::pair<const char16_t*, std::vector<int>>>{
                 {u"A", {1}}, {u"B", {2}}, {u"C", {1, 3}}, {u"D", {12}}, {u"E", {}}})
        {
            // A braced list is evaluated from left to right, so x grows by 20 before the other
            // items use it: A gets 20, 20, 100, 44.
            m_tab.push_back(&clBouton(pszNom, {x += 20, x, x + 80, x + 24}));
            if (!tab.empty()) m_tab.back()->bEcritProp(PROP_PLAN, clEcritPlans(tab));
        }
    }
    std::string sPlans()
    {
        std::string s;
        for (const CEBase* pcl : m_tab)
            s += (s.empty() ? "" : " ") + s8Bits(sTextePlans(tabLitPlans(pcl->LitPropValeur(PROP_PLAN))).sGetChaine());
        return s;
    }
    static HWND hZone(CFenetrePilotee&) { return pHandleChamp(u"EditeListePlan.ZRListeDnd"); }
    static void AttendImages()
    {
        // The last of the seven entries is asked for up to 500 times, 10 ms apart, with pending
        // work run in between. bManque refills clOctets at each call, so the call in ASSERT_FALSE
        // leaves there the bytes measured below.
        CXYBuffer clOctets;
        const auto bManque = [&] {
            CAny clImage;
            LitValeurChampIndAny(u"EditeListePlan.IMG_PLAN", 7, clImage);
            return clImage.nLitBinaire(&clOctets) >= ANY_INCOMPATIBLE || !clOctets.nGetLongueur();
        };
        for (int i = 0; i < 500 && bManque(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            bureau::Travaille();
        }
        ASSERT_FALSE(bManque()) << "the last plane has no picture";
        // PNG stores width and height in four bytes each, highest first, from offsets 16 and 20.
        // The last byte is enough because 166 and 99 are below 256.
        constexpr int LARGEUR = 19, HAUTEUR = 23; // where a PNG file has their last bytes
        const auto* pOctets = reinterpret_cast<const BYTE*>(clOctets.pGetDonnees());
        EXPECT_EQ((SIZE{pOctets[LARGEUR], pOctets[HAUTEUR]}), (SIZE{166, 99})) << "it fills its place";
    }
    // Plays the menu without opening it: the row under the mouse is written to the dialogue's
    // variable first, so that the update code, the click and the closing code all work for that
    // row.
    static void Menu(CFenetrePilotee& cl, int nLigne, const char16_t* pszOption)
    {
        EcritValeurChampEntier(u"EditeListePlan.gnIndiceZRSurvol", nLigne);
        cl.Action(u"OnUpdateMenuCtx");
        EXPECT_TRUE(cl.bActif(pszOption));
        cl.Clique(pszOption);
        cl.Action(u"OnTermineMenuCtx");
    }
    // Buttons A to E in this order, so m_tab[3] is D. The pointers are used again after undo and
    // redo, which must therefore keep these same objects.
    CListeElementsBase m_tab;
};

TEST_F(CPlansFenetre, AreDraggedNamedAndNumberedInOneStep)
{
    // A first pass with OK alone, so that the identifiers are already in tabAvant and do not show
    // up as a difference after undo.
    AttendDialogue(u"EditeListePlan", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    Commande(CMD_PLANS); // what is pictured gets identifiers, as when it is saved
    const CEtat tabAvant = tabEtat();
    AttendDialogue(u"EditeListePlan", [](CFenetrePilotee& cl) {
        // None, 1, 2, 3, 4 to 11, 12
        ASSERT_EQ(cl.nLignes(ZONE), 7);
        AttendImages();
        ::Photographie(cl, "plans_ordre");
        const HWND hWnd = hZone(cl);
        // The third plane goes where the first one is.
        using enum bureau::enSOURIS;
        // Four entries to a row, each 172 by 150, with a point 60 inside. Entry 4, plane 3, is at
        // 576, 60; entry 2, plane 1, is at 232, 60.
        const auto ptLigne = [](int n) { return POINT{(n - 1) % 4 * 172 + 60, (n - 1) / 4 * 150 + 60}; };
        const POINT ptDe = ptLigne(4), ptVers = ptLigne(2);
        bureau::Souris(hWnd, Appuie, ptDe.x, ptDe.y);
        bureau::Travaille();
        // A short move with the button held starts the drag before the mouse goes to its target.
        // Travaille() after each event lets it be handled before the next.
        bureau::Souris(hWnd, Bouge, ptDe.x - 20, ptDe.y, MK_LBUTTON);
        bureau::Travaille();
        bureau::Souris(hWnd, Bouge, ptVers.x, ptVers.y, MK_LBUTTON);
        bureau::Travaille();
        ::Photographie(cl, "plans_glisse");
        bureau::Souris(hWnd, Relache, ptVers.x, ptVers.y);
        bureau::Travaille();
        ::Photographie(cl, "plans_depose");

        cl.Choisit(ZONE, 2);
        cl.Clique(u"BtnEdit");
        ::Photographie(cl, "plans_nom");
        // B is already the name of a button, hence the conflict. The answer to the message is set
        // up before the action that shows it.
        cl.ModifieDansLigne(u"SAI_NomPlan", 2, u"B");
        bureau::RepondMessage(IDOK, u"conflit");
        cl.Action(u"OnSortieSaisieNom");
        cl.ModifieDansLigne(u"SAI_NomPlan", 2, u"Accueil");
        cl.Action(u"OnSortieSaisieNom");
        ::Photographie(cl, "plans_nomme");
        cl.Clique(u"BTN_OK");
    });
    Commande(CMD_PLANS);
    // 3 became 1, 1 became 2 and 2 became 3, so C, which was on 1 and 3, is on 2 and 1.
    EXPECT_EQ(sPlans(), "2 3 1,2 12 0");
    EXPECT_EQ(clFenetre().sGetNomPlan(1), u"Accueil");
    const CEtat tabApres = tabEtat();
    m_pclDoc->Annule(1);
    Compare(tabAvant, "undone");
    m_pclDoc->Refait(1);
    Compare(tabApres, "redone");
}

TEST_F(CPlansFenetre, GapsOpenAndCloseFromTheMenu)
{
    AttendDialogue(u"EditeListePlan", [](CFenetrePilotee& cl) {
        Menu(cl, 3, u"MenuCtx_InsererPlan"); // 1, free, 3, 4, free ones, 13
        EXPECT_EQ(cl.nLignes(ZONE), 8);
        Menu(cl, 3, u"MenuCtx_SupprimerPlan");
        // Set up before the option that opens this second dialogue. Starting plane 2 at 5 moves it
        // and those after it by 3, so 3 becomes 6 and 12 becomes 15.
        AttendDialogue(u"SelectionUnPlan", [](CFenetrePilotee& clNumero) {
            ::Photographie(clNumero, "plans_numero");
            clNumero.Saisit(u"SAI_Plan", u"5");
            clNumero.Clique(u"BTN_OK");
        });
        Menu(cl, 3, u"MenuCtx_CommencerA"); // 2 starts at 5: 1, 5, 6, 15
        cl.Clique(u"BTN_OK");
    });
    Commande(CMD_PLANS);
    EXPECT_EQ(sPlans(), "1 5 1,6 15 0");
    m_pclDoc->Annule(1);
    EXPECT_EQ(sPlans(), "1 2 1,3 12 0");

    AttendDialogue(u"EditeListePlan", [](CFenetrePilotee& cl) { // nothing changes, but a plane is shown
        cl.DoubleClique(ZONE, 4);
    });
    const int nAvant = nEntrees();
    Commande(CMD_PLANS);
    EXPECT_EQ(nEntrees(), nAvant);
    EXPECT_EQ(m_pclVue->nGetPlan(), 3);
}

TEST_F(CPlansFenetre, TwoChangePlaces)
{
    // Both pairs refer to the numbers before the change. Applied one after the other, they would
    // leave A and B together on plane 1.
    ASSERT_TRUE(bVerifie(std::make_unique<CFoncModifieOrdrePlans>(
        std::vector<CFoncModifieOrdrePlans::STActionOrdrePlan>{{1, 2}, {2, 1}})));
    EXPECT_EQ(sPlans(), "2 1 2,3 12 0");
}

TEST_F(CPlansFenetre, KeepTheirNamesWhenOthersComeAndGo)
{
    IFenetreVivante& clVivante = *clFenetre().pGetFenetreVivante();
    for (const int n : {1, 2, 12}) clVivante.FixeNomPlan(n, sChaineFormatee(u"P%d", n));
    const auto sNoms = [&] {
        // Names of planes 1 to 19, without the empty ones at the end. If none has a name, npos + 1
        // is 0 and the text is empty.
        std::string s;
        for (int i = 1; i < 20; ++i) s += s8Bits(clVivante.sGetNomPlan(i).sGetChaine()) + ";";
        return s.substr(0, s.find_last_not_of(';') + 1);
    };
    m_pclVue->FixePlan(2, false);
    ASSERT_TRUE(bVerifie(std::make_unique<CInserePlan>(2)));
    EXPECT_EQ(sNoms(), "P1;;P2;;;;;;;;;;P12");
    m_pclVue->FixePlan(3, false);
    ASSERT_TRUE(bVerifie(std::make_unique<CSupprimePlan>(3)));
    EXPECT_EQ(sNoms(), "P1;;;;;;;;;;;P12") << "the plane is gone, its controls are on the one before";
    EXPECT_EQ(sPlans(), "1 2 1,3 12 0");
}

TEST_F(CPlansFenetre, ComeBackWithWhatIsMadeAgainOnThem)
{
    m_pclVue->FixePlan(2, false);
    ASSERT_TRUE(bExecute(std::make_unique<CAjouteChamp>(stCREATIONCHAMP{.nType = 4}, nullptr, POINT{20, 20})));
    m_pclDoc->Annule(1);
    m_pclVue->FixePlan(12, false);
    m_pclDoc->Refait(1);
    EXPECT_EQ(m_pclVue->nGetPlan(), 2);
    // D is on plane 12, so undoing its move must take the view there, although it was put on 1 in
    // between.
    ASSERT_TRUE(bExecute(std::make_unique<CDeplaceSelection>(CListeElementsBase{m_tab[3]}, 0, 5)));
    m_pclVue->FixePlan(1, true);
    m_pclDoc->Annule(1);
    EXPECT_EQ(m_pclVue->nGetPlan(), 12);
}

TEST_F(CPlansFenetre, StandInTheirPaneWithTheirControls)
{
    auto& clPrincipale = *static_cast<CFenetreHote*>(AfxGetMainWnd());
    constexpr UINT MODE_PLAN = 14151;
    clPrincipale.MontreVolet(clPrincipale.nGetVoletModule(MODE_PLAN), true);
    bureau::Travaille();
    CFenetrePilotee cl = clDialogueOuvert(u"FEN_DockModePlan");
    constexpr const char16_t* ARBRE = u"CTRL_OutLine";
    // Looks in both columns, so B is still found by its name when its caption is changed. Rows
    // count from 1, and 0 means not found.
    const auto Ligne = [&](const char16_t* pszNom) {
        for (int i = 1; i <= cl.nLignes(ARBRE); ++i)
            if (cl.sCellule(ARBRE, i, 1) == pszNom || cl.sCellule(ARBRE, i, 2) == pszNom) return i;
        return 0;
    };
    // Planes 0 to 12 have a row each, even the unused ones, and C counts once although it is on
    // two planes.
    ASSERT_EQ(cl.nLignes(ARBRE), 1 + 13 + 5);
    EXPECT_EQ(Ligne(u"E"), Ligne(u"Plan 0") + 1);
    EXPECT_EQ(Ligne(u"D"), Ligne(u"Plan 12") + 1);
    ::Photographie(cl, "plans_volet");

    cl.Choisit(ARBRE, Ligne(u"Plan 12"));
    EXPECT_EQ(m_pclVue->nGetPlan(), 12);
    cl.Choisit(ARBRE, Ligne(u"B"));
    EXPECT_EQ(m_pclVue->nGetPlan(), 2);
    EXPECT_EQ(tabGetSelection(m_pclVue), CListeElementsBase{m_tab[1]});

    const CEtat tabAvant = tabEtat();
    cl.EcritCellule(ARBRE, Ligne(u"B"), 1, u"Suivant");
    EXPECT_EQ(m_tab[1]->sLitProp(PROP_LIBELLE), u"Suivant");
    m_pclDoc->Annule(1);
    Compare(tabAvant, "undone");
    bureau::Travaille();
    EXPECT_NE(cl.sCellule(ARBRE, Ligne(u"B"), 1), u"Suivant") << "the pane follows";

    cl.Choisit(ARBRE, Ligne(u"Plan 2"));
    cl.Clique(u"OPT_Supprime");
    // B falls back to plane 1, C keeps 1 while its 3 becomes 2, and 12 becomes 11.
    EXPECT_EQ(sPlans(), "1 1 1,2 11 0");
    bureau::Travaille();
    EXPECT_EQ(cl.nLignes(ARBRE), 1 + 12 + 5);
    clPrincipale.MontreVolet(clPrincipale.nGetVoletModule(MODE_PLAN), false);
    m_pclDoc->Annule(1);
    EXPECT_EQ(sPlans(), "1 2 1,3 12 0");
    clPrincipale.MontreVolet(clPrincipale.nGetVoletModule(MODE_PLAN), true);
    bureau::Travaille();
    EXPECT_EQ(cl.nLignes(ARBRE), 1 + 13 + 5) << "it was hidden meanwhile";

    m_pclVue->OnActivateView(FALSE, nullptr, m_pclVue); // for another kind of document
    EXPECT_FALSE(cl.bMontre(ARBRE));
    m_pclVue->OnActivateView(TRUE, m_pclVue, m_pclVue);
    bureau::Travaille();
    EXPECT_TRUE(cl.bMontre(ARBRE));
    EXPECT_EQ(cl.nLignes(ARBRE), 1 + 13 + 5);
    ::Photographie(clPrincipale.m_hWnd, "principale");

    ASSERT_TRUE(CContenuFenetre(*m_pclDoc).bRend(*m_pclDoc)); // an update from a template is undone
    bureau::Travaille();
    EXPECT_TRUE(cl.bMontre(ARBRE));
    EXPECT_EQ(cl.nLignes(ARBRE), 1 + 13 + 5);
}
} // namespace
