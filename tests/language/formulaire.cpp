/*
 * Clicks, types and moves the focus in open dialogs, then compares what the windows show with what
 * the program reads through m_cl. Fields are looked up by name in the executor, and their windows
 * through the view that holds them. Before a call that waits for its dialog, the steps are queued
 * with bureau::Etape; after one that returns at once, the test acts directly and lets
 * bureau::Travaille do the pending work before it looks. Callbacks given at opening append to a
 * string, so that its words show which events came and in what order.
 */
#include "tests/language/client_essai.h"

#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/field_looks.h"
#include "platform/language/dialogs/gestures.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <cstdlib>

// The same dialogs by hand: steps act on the fields on the screen while the dialog waits.

namespace {
// The name has to belong to a field that exists at that moment. The cast is to a reference, so a
// name that stands for another kind of object throws std::bad_cast here instead of passing on a
// null pointer.
CChampDialogue& clChamp(const char16_t* pszChamp)
{
    return dynamic_cast<CChampDialogue&>(*CExecuteur::clGet().stTrouve(pszChamp).pcl);
}
// Queued steps call this when they run, not when they are queued: the dialog, and with it the
// window, is not there before the opening call.
HWND hChamp(const char16_t* pszChamp)
{
    CChampDialogue& cl = clChamp(pszChamp);
    return cl.clGetFenetre().clGetVue().hGetChamp(cl);
}
void Capture(const char* pszNom)
{
    // Without IMAGES_ONGLETS in the environment no picture is written, so the steps that capture
    // change nothing in an ordinary run.
    if (const char* pszDossier = std::getenv("IMAGES_ONGLETS"))
        bureau::bCapture(nullptr, (std::string(pszDossier) + "/" + pszNom).c_str());
}
void Clique(const char16_t* pszChamp, int x = 10, int y = 10) { bureau::CliqueEcran(hChamp(pszChamp), x, y); }
} // namespace

TEST_F(EssaiDialogue, PeopleUseItsFields)
{
    std::u16string sRecu;
    // In a callback MoiMeme reads the field whose event is running, so one lambda serves them all:
    // it gives the typed text for NOM and the pane's number for VOLETCHANGE.
    const auto pfnNote = [&](const char16_t* pszTexte) {
        sRecu += std::u16string(pszTexte) + m_cl.sLit(u"MoiMeme") + u" ";
    };
    // The steps are queued first because nOuvreModal returns only once the dialog is closed. The
    // Escape has to stay the last of them: without it the call would go on waiting.
    bureau::Etape([] { Capture("dialogue1.png"); });
    bureau::Etape([] { Clique(u"NOMLOGIQUE"); });
    bureau::Etape([] { bureau::FrappeEcran(hChamp(u"NOMLOGIQUE"), u"ab"); });
    bureau::Etape([] { Clique(u"SEL_SENS", 10, 30); });
    bureau::Etape([] { Clique(u"IMG_LIEN"); });
    bureau::Etape([] { bureau::SourisEcran(hChamp(u"IMG_LIEN"), bureau::enSOURIS::Double, 10, 10); });
    bureau::Etape([] { Clique(u"ONGINFO", 90); });
    bureau::Etape([] { Clique(u"TABLE_L", 20, 25); });
    bureau::Etape([] { Capture("dialogue2.png"); });
    bureau::Etape([] { bureau::bToucheEcran(hChamp(u"NOMLOGIQUE"), "Escape"); });
    const int nResultat = nOuvreModal({{u"Creation",
                                        [&] {
                                            // The rows must be there before the click at 20, 25,
                                            // which is to hit the first one and give "ligne:1".
                                            m_cl.nAppelle(1, 20, 1, u"TABLE_L", u"un\tdeux");
                                            m_cl.nAppelle(1, 20, 1, u"TABLE_L", u"trois\tquatre");
                                        }},
                                       {u"NOM", [&] { pfnNote(u"nom:"); }},
                                       {u"SENS", [&] { pfnNote(u"sens:"); }},
                                       {u"LIEN", [&] { sRecu += u"lien "; }},
                                       {u"LIENOUVERT", [&] { sRecu += u"ouvert "; }},
                                       {u"LIGNE", [&] { pfnNote(u"ligne:"); }},
                                       {u"VOLETCHANGE", [&] { pfnNote(u"volet:"); }}});
    EXPECT_EQ(nResultat, 2);
    // NOM comes once for each letter, hence "a" and then "ab". The link speaks three times: for
    // the single click, then for the double click once as a click and once as LIENOUVERT.
    EXPECT_EQ(sRecu, u"nom:a nom:ab sens:2 lien lien ouvert volet:2 ligne:1 ");
}

TEST_F(EssaiDialogue, TheFocusIsWhereOneExpectsIt)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    bureau::Travaille();
    EXPECT_EQ(GetFocus(), hChamp(u"NOMLOGIQUE"));
    const HWND hDialogue = GetActiveWindow();

    // A field that is made late keeps its place.
    const HWND hTardif = hChamp(u"TABLE_L"), hOnglet = hChamp(u"ONGINFO");
    Clique(u"ONGINFO", 90);
    bureau::Travaille();
    // GetNextDlgTabItem goes by the order of the child windows, so a table window put at the end
    // would not be found right behind its tab control.
    EXPECT_EQ(GetNextDlgTabItem(hDialogue, hOnglet, false), hTardif);
    clChamp(u"ONGINFO").Ecrit(PROP_ETAT, 0, std::int64_t{4}); // what stands on a greyed tab control is greyed, too
    bureau::Travaille();
    // Disabled windows are passed over by GetNextDlgTabItem, so another answer shows that the
    // table was greyed along with the tab control.
    EXPECT_NE(GetNextDlgTabItem(hDialogue, hOnglet, false), hTardif);

    const HWND hTaille = hChamp(u"SAI_TAILLE");
    SetFocus(hTaille);
    // A second top-level window takes the activation from the dialog. When the dialog gets it
    // back, it has to return the focus to the field that had it, not to itself or to its first
    // field.
    const HWND hAutre =
        CreateWindowExW(0, u"STATIC", u"", WS_POPUP | WS_VISIBLE, 0, 0, 9, 9, nullptr, nullptr, nullptr, nullptr);
    SetActiveWindow(hAutre);
    SetActiveWindow(hDialogue);
    EXPECT_EQ(GetFocus(), hTaille);
    DestroyWindow(hAutre);
    clChamp(u"SAI_TAILLE").Ecrit(PROP_ETAT, 0, std::int64_t{4});
    bureau::Travaille();
    // IsChild is false for the dialog itself and for a null handle, so the focus has to be on a
    // control within the dialog.
    EXPECT_TRUE(IsChild(hDialogue, GetFocus())) << "the keyboard goes on after its field was greyed";
}

TEST_F(EssaiDialogue, AFieldForNumbersKeepsItsValueUntilItGetsOneThatItTakes)
{
    std::u16string sRecu;
    m_cl.nOuvre(11, u"Touches", {{u"NBR", [&] { sRecu += m_cl.sLit(u"SAI_NOMBRE") + u" "; }}});
    bureau::Travaille();
    const HWND hNombre = hChamp(u"SAI_NOMBRE"), hNom = hChamp(u"SAI_NOM");
    const auto pfnTape = [&](const char16_t* pszTexte) {
        DonneFocusChamp(hNombre);
        bureau::FrappeEcran(hNombre, pszTexte);
        bureau::Travaille();
    };
    pfnTape(u"25");
    EXPECT_EQ(sRecu, u"25 "); // 2 is too small
    SetFocus(hNom);
    bureau::Travaille();
    // No number at all, one above 50, one below 10, and one that only begins like a number: all
    // four leave the program's value at 25.
    for (const char16_t* psz : {u"abc", u"51", u"-20", u"1x"}) {
        pfnTape(psz);
        EXPECT_EQ(m_cl.sLit(u"SAI_NOMBRE"), u"25");
        // The answer is prepared before the focus moves, since it is leaving the field that brings
        // up the message, and the message waits for its button.
        bureau::RepondMessage(IDOK, u"compris entre 10 et 50");
        SetFocus(hNom);
        bureau::Travaille();
        EXPECT_EQ(GetFocus(), hNombre);
        EXPECT_EQ(sTexteChamp(hNombre), u"25");
    }
}

TEST_F(EssaiDialogue, ANumberThatARowRefusesChangesNoOther)
{
    m_cl.nOuvre(11, u"Autre", {});
    for (const char16_t* psz : {u"4", u"7"}) m_cl.nDemande(266, 1, u"ZR_Nombres", psz);
    bureau::Travaille();
    const auto hRang = [](int nLigne) {
        clChamp(u"ZR_Nombres").SelectionneLigne(nLigne);
        bureau::Travaille();
        return hChamp(u"SAI_Rang");
    };
    // A field of the repeated zone has a window for each row, and hChamp gives that of the current
    // one. Row 2 is asked for first so that row 1 is current when the typing begins.
    const HWND hSecond = hRang(2), hPremier = hRang(1);
    DonneFocusChamp(hPremier);
    bureau::FrappeEcran(hPremier, u"-3");
    bureau::Travaille();
    bureau::RepondMessage(IDOK, u"supérieur ou égal à 1");
    SetFocus(hSecond);
    bureau::Travaille();
    EXPECT_EQ(GetFocus(), hPremier);
    EXPECT_EQ(m_cl.sLit(u"ZR_Nombres[1].SAI_Rang"), u"4");
    // Row 2 is checked too, because moving to its field is what brings the refusal: -3 must not
    // land there in place of 7.
    EXPECT_EQ(m_cl.sLit(u"ZR_Nombres[2].SAI_Rang"), u"7");
}

TEST_F(EssaiDialogue, AComboThatIsGreyInOneRowOffersAllItsEntriesInAnother)
{
    m_cl.nOuvre(11, u"Autre", {});
    for (const char16_t* psz : {u"4", u"7"}) m_cl.nDemande(266, 1, u"ZR_Nombres", psz);
    m_cl.nEcrit(u"COMBO_Sens", PROP_ETAT, 4, 2);
    const PFNASPECTCELLULE pfn = pfnAspectCellules(clChamp(u"COMBO_Sens"));
    // The state was written for row 2 of the zone, whereas nEntree counts the combo's entries from
    // 0. Were the two mixed up, entry 1 would come out grey.
    for (const int nEntree : {0, 1}) EXPECT_FALSE(pfn(nEntree, 0).bGrisee) << nEntree;
}

TEST_F(EssaiDialogue, ATreeStaysAsItIsSeenWhileABranchIsFilled)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    clChamp(u"ONGINFO").Ecrit(VALEUR_CHAMP, 0, std::int64_t{3});
    CMagasinLignes& clLignes = clChamp(u"ARBRE_A").clGetLignes();
    for (int i = 0; i < 50; ++i) clLignes.nInsere({std::u16string(1, static_cast<char16_t>(u'0' + i))});
    // The chosen row is a child of row 1, which is folded next. Putting the selection back by
    // showing it would therefore unfold the branch and scroll to the top, which the checks below
    // rule out.
    clLignes.bSelectionne(clLignes.nAjouteFils(1, {u"choisie"}));
    bureau::Travaille();
    clLignes.pstLigne(1)->bPliee = true;
    // The fold was written straight into the row, so the store has to be told to pass it on to the
    // window. Its rows count from 1, those of the window from 0: row 1 here is row 0 in
    // bLignePliee.
    clLignes.SignaleLigne(1);
    const HWND hArbre = hChamp(u"ARBRE_A");
    bMontreLigne(hArbre, 10, true);
    bureau::Travaille();
    const int nPremiere = nPremiereLigne(hArbre);
    EXPECT_GT(nPremiere, 2);
    clLignes.nAjouteFils(40, {u"nouvelle"});
    bureau::Travaille();
    EXPECT_TRUE(bLignePliee(hArbre, 0));
    EXPECT_EQ(nPremiereLigne(hArbre), nPremiere);

    // Who moves a row down goes with it.
    clLignes.bSelectionne(nPremiere + 1);
    bureau::Travaille();
    // The row goes to the last place, far below what is seen, so the window has to scroll down to
    // keep it in view.
    clLignes.bDeplace(nPremiere + 1, clLignes.nNombre());
    bureau::Travaille();
    EXPECT_GT(nPremiereLigne(hArbre), nPremiere);
}

TEST_F(EssaiDialogue, AComboTakesWhatIsTypedInPlaceOfItsRow)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    bureau::Travaille();
    clChamp(u"COMBO_LIBRE").SelectionneLigne(2);
    bureau::Travaille();
    const HWND hCombo = hChamp(u"COMBO_LIBRE");
    Clique(u"COMBO_LIBRE");
    bureau::bToucheEcran(hCombo, "Ctrl+A");
    bureau::FrappeEcran(hCombo, u"17");
    bureau::Travaille();
    EXPECT_EQ(sTexteChamp(hCombo), u"17");
    EXPECT_EQ(m_cl.sLit(u"COMBO_LIBRE"), u"17");

    // This one asks for numbers: it takes nothing else but its rows.
    const HWND hNom = hChamp(u"NOMLOGIQUE");
    // The order matters: "abc" is refused and falls back to what was taken just before it, the row
    // "Auto".
    for (const auto& [pszTexte, pszPris] : {std::pair(u"2,5", u"2,5"), {u"Auto", u"Auto"}, {u"abc", u"Auto"}}) {
        SetFocus(hCombo);
        bureau::bToucheEcran(hCombo, "Ctrl+A");
        bureau::FrappeEcran(hCombo, pszTexte);
        bureau::Travaille();
        // Only "abc" brings up a message, so an answer is prepared for that turn alone.
        if (std::u16string_view(pszTexte) == u"abc") bureau::RepondMessage(IDOK, u"doit être un nombre");
        SetFocus(hNom);
        bureau::Travaille();
        EXPECT_EQ(m_cl.sLit(u"COMBO_LIBRE"), pszPris);
        EXPECT_EQ(sTexteChamp(hCombo), pszPris);
    }
    bureau::FrappeEcran(hCombo, u"abc");
    bureau::Travaille();
    // The refused text is still in the field, as the focus has not left it since; choosing row 1
    // settles the matter before any message is due.
    gestes::Choisit(clChamp(u"COMBO_LIBRE"), 1);
    bureau::Travaille();
    EXPECT_EQ(sTexteChamp(hCombo), u"8") << "a row takes the place of what was refused";
}

TEST_F(EssaiDialogue, KeysDoWhatButtonsDoAndNoMore)
{
    std::u16string sRecu;
    bool bRefuse = false;
    // psz is captured by value, since the parameter is gone when the inner lambda runs; sRecu
    // outlives both and is taken by reference.
    const auto pfnNote = [&](const char16_t* psz) { return [&sRecu, psz] { sRecu += psz; }; };
    const auto pfnQuitte = [&] {
        sRecu += u"quitte ";
        if (bRefuse) m_cl.nAppelle(1, 127, 0, u"SAI_NOM"); // gives it the focus back
    };
    m_cl.nOuvre(
        11, u"Touches",
        {{u"SUP", pfnNote(u"sup ")}, {u"QUITTE", pfnQuitte}, {u"NUIT", pfnNote(u"nuit ")}, {u"RET", pfnNote(u"ret ")}});
    bureau::Travaille();
    const auto pfnTouche = [&](const char16_t* pszChamp, const char* pszTouche) {
        DonneFocusChamp(hChamp(pszChamp));
        EXPECT_TRUE(bureau::bToucheEcran(hChamp(pszChamp), pszTouche));
        bureau::Travaille();
    };
    for (const int nLigne : {3, 4, 3}) { // a letter goes from one row to the next that begins with it
        pfnTouche(u"ZR_Types", "D");
        EXPECT_EQ(clChamp(u"ZR_Types").clGetLignes().nCourante(), nLigne);
    }
    Sleep(500);                                                             // a pause begins another search
    // D goes on from row 3 to row 4. A follows without a pause and makes "DA", which leads back to
    // row 3.
    for (const auto& [pszTouche, nLigne] : {std::pair{"D", 4}, {"A", 3}}) { // several, to the row that begins with them
        pfnTouche(u"ZR_Types", pszTouche);
        EXPECT_EQ(clChamp(u"ZR_Types").clGetLignes().nCourante(), nLigne);
    }
    pfnTouche(u"LISTE_NOMS", "Delete"); // its button is greyed
    EXPECT_EQ(sRecu, u"");
    clChamp(u"BTN_SUP").Ecrit(PROP_ETAT, 0, std::int64_t{0});
    pfnTouche(u"LISTE_NOMS", "Delete");
    DonneFocusChamp(hChamp(u"SAI_NOM"));
    // The message is handed to bPreTraite by hand, as a message loop would do before dispatching
    // it. True means that it was dealt with there; QUITTE has to run before RET.
    MSG msg{hChamp(u"SAI_NOM"), WM_KEYDOWN, VK_RETURN, 0, 0, {}};
    EXPECT_TRUE(CExecuteur::clGet().bPreTraite(msg)); // as if the field had been left
    bureau::Travaille();
    EXPECT_EQ(sRecu, u"sup quitte ret ");
    bRefuse = true;
    // Enter is still taken, but the callback gives the focus back to SAI_NOM, and that keeps RET
    // from running: only "quitte " is added.
    EXPECT_TRUE(CExecuteur::clGet().bPreTraite(msg));
    bureau::Travaille();
    EXPECT_EQ(sRecu, u"sup quitte ret quitte ") << "what the field holds was refused";
    bRefuse = false;

    // "Noms" has the letter N, "Nombre" the next free one.
    pfnTouche(u"LISTE_NOMS", "Alt+O");
    EXPECT_EQ(GetFocus(), hChamp(u"SAI_NOMBRE"));
    sRecu.clear();
    pfnTouche(u"LISTE_NOMS", "Alt+U");
    pfnTouche(u"LISTE_NOMS", "Alt+S"); // buttons below keep their letter, whatever stands above
    EXPECT_EQ(sRecu, u"nuit sup ");
}

TEST_F(EssaiDialogue, AClickChoosesItsRowAfterWhatItEndsIsDone)
{
    // nLigne counts from 1 as in the store, while bRectLigne and nLigneCourante count from 0. Both
    // sides are compared, as the window could show another row than the store has. A failed
    // ASSERT_TRUE leaves this lambda, not the test.
    const auto pfnCliqueLigne = [](const char16_t* pszChamp, int nLigne) {
        RECT rc{};
        ASSERT_TRUE(bRectLigne(hChamp(pszChamp), nLigne - 1, rc));
        Clique(pszChamp, rc.left + 30, rc.top + 4);
        bureau::Travaille();
        EXPECT_EQ(clChamp(pszChamp).clGetLignes().nCourante(), nLigne);
        EXPECT_EQ(nLigneCourante(hChamp(pszChamp)), nLigne - 1);
    };
    // Who hears that the name was left shows its row, at once.
    m_cl.nOuvre(11, u"Touches", {{u"QUITTE", [&] {
                                      // The click on row 2 takes the focus from SAI_NOM, and so
                                      // this runs in the middle of it, choosing row 1 and
                                      // redrawing the list. The clicked row has to win all the
                                      // same.
                                      clChamp(u"LISTE_NOMS").SelectionneLigne(1);
                                      clChamp(u"LISTE_NOMS").clGetFenetre().clGetVue().Actualise();
                                  }}});
    bureau::Travaille();
    SetFocus(hChamp(u"SAI_NOM"));
    bureau::Travaille();
    pfnCliqueLigne(u"LISTE_NOMS", 2);

    std::u16string sRecu;
    m_cl.nOuvre(11, u"AjoutEssai",
                {{u"CELLULE", [&] { sRecu += m_cl.sLit(u"COL_Nom", -1, 1) + m_cl.sLit(u"TABLE_L") + u" "; }},
                 {u"LIGNE", [&] { sRecu += u"ligne" + m_cl.sLit(u"TABLE_L") + u" "; }}});
    for (const char16_t* psz : {u"un", u"deux"}) m_cl.nAppelle(1, 20, 1, u"TABLE_L", psz);
    clChamp(u"ONGINFO").Ecrit(VALEUR_CHAMP, 0, std::int64_t{2});
    bureau::Travaille();
    pfnCliqueLigne(u"TABLE_L", 1);
    // What the first click noted is dropped. CELLULE then reads the name in row 1 and the number
    // of the current row: "x1" shows that the edit was finished while row 1 was still current, and
    // "ligne2" that the row changed afterwards.
    sRecu.clear();
    ASSERT_TRUE(bEditeCellule(hChamp(u"TABLE_L"), 0, 0));
    bureau::FrappeEcran(hChamp(u"TABLE_L"), u"x");
    pfnCliqueLigne(u"TABLE_L", 2);
    EXPECT_EQ(sRecu, u"x1 ligne2 ") << "the name is that of the row in which it was typed";
}

TEST_F(EssaiDialogue, DecimalsStandBehindACommaInFieldsAndCells)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    m_cl.nAppelle(1, 20, 1, u"TABLE_L", u"1.5");
    clChamp(u"COL_Valeur").Ecrit(VALEUR_CHAMP, 1, 2.5);
    clChamp(u"SAI_TAILLE").Ecrit(VALEUR_CHAMP, 0, 3.5);
    EXPECT_EQ(sCellule(hChamp(u"TABLE_L"), 0, 0), u"1.5"); // a text stays as it was written
    EXPECT_EQ(sCellule(hChamp(u"TABLE_L"), 0, 1), u"2,5");
    EXPECT_EQ(sTexteChamp(hChamp(u"SAI_TAILLE")), u"3,5");
}

TEST_F(EssaiDialogue, AClickOutsideAndEnterCloseAPopup)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    const HWND hDialogue = GetAncestor(hChamp(u"BTN_OK"), GA_ROOT);
    bureau::Etape([] { Capture("popup.png"); });
    // Activating the dialog takes the activation from the popup, as a click outside would. The
    // call below returns when the popup is closed, so the step is queued before it.
    bureau::Etape([=] { SetActiveWindow(hDialogue); });
    m_cl.nAppelle(1, 238, 0, u"PopupEssai", 8, u"NOMLOGIQUE");
    bureau::Etape([this] {
        MSG msg{hChamp(u"LISTE_CHOIX"), WM_KEYDOWN, VK_RETURN, 0, 0, {}};
        EXPECT_TRUE(CExecuteur::clGet().bPreTraite(msg));
    });
    m_cl.nAppelle(1, 238, 0, u"PopupEssai", 8, u"NOMLOGIQUE");
    EXPECT_EQ(CExecuteur::clGet().pclFenetreOuverte(u"PopupEssai"), nullptr);
    EXPECT_TRUE(IsWindow(hDialogue));
}

TEST_F(EssaiDialogue, AFilteredPopupGivesARowByEnterAndNothingWithoutOne)
{
    m_cl.nOuvre(11, u"FiltreEssai", {});
    bureau::Etape([this] {
        // This try without a row comes first, since the Enter that follows closes the popup.
        // SendMessageW goes straight to the window procedure, past bPreTraite, so the field itself
        // has to answer the key.
        clDialogueOuvert(u"PopupFiltre").Clique(u"BTN_CHOISIR");
        ASSERT_TRUE(CExecuteur::clGet().pclFenetreOuverte(u"PopupFiltre")) << "no row is chosen";
        SendMessageW(hChamp(u"SAI_FILTRE"), WM_KEYDOWN, VK_RETURN, 0);
    });
    CExecuteur::clGet().OuvrePopupDuChamp(clChamp(u"BTN_FILTRE"));
    EXPECT_EQ(m_cl.sLit(u"BTN_FILTRE"), u"Rouge");
}

TEST_F(EssaiDialogue, TheSecondClickOfADoubleClickLeavesThePopupOpen)
{
    m_cl.nOuvre(11, u"FiltreEssai", {});
    const std::size_t nAvant = CExecuteur::clGet().tabGetFenetres().size();
    // This stands for the second click, while the outer call still waits with its popup: the
    // dialog is activated, then the popup is asked for again.
    bureau::Etape([&] {
        SetActiveWindow(GetAncestor(hChamp(u"BTN_FILTRE"), GA_ROOT));
        CExecuteur::clGet().OuvrePopupDuChamp(clChamp(u"BTN_FILTRE"));
    });
    bureau::Etape([&] {
        // One window more than before: the popup was neither left closed nor opened twice.
        EXPECT_EQ(CExecuteur::clGet().tabGetFenetres().size(), nAvant + 1);
        SendMessageW(hChamp(u"SAI_FILTRE"), WM_KEYDOWN, VK_RETURN, 0);
    });
    CExecuteur::clGet().OuvrePopupDuChamp(clChamp(u"BTN_FILTRE"));
    EXPECT_EQ(CExecuteur::clGet().tabGetFenetres().size(), nAvant);
}

TEST_F(EssaiDialogue, AnEmbeddedDialogLosesItsFrameAndFollowsItsParent)
{
    const HWND hParent = CreateWindowExW(0, u"STATIC", u"Cadre", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 50, 50, 500, 300,
                                         nullptr, nullptr, nullptr, nullptr);
    HWND hWnd = nullptr;
    m_cl.nOuvre(11, u"AjoutEssai", {{u"Creation", [&] {
                                         hWnd =
                                             reinterpret_cast<HWND>(static_cast<std::intptr_t>(m_cl.nDemande(30, 0)));
                                         const LONG nStyle = GetWindowLongW(hWnd, GWL_STYLE);
                                         // The mask clears the two top bits, WS_POPUP and
                                         // WS_CHILD, before WS_CHILD is set. Windows wants this
                                         // done before SetParent, which does not change these
                                         // styles itself.
                                         SetWindowLongW(hWnd, GWL_STYLE, (nStyle & 0x3FFFFFFF) | WS_CHILD);
                                         SetParent(hWnd, hParent);
                                     }}});
    MoveWindow(hWnd, 0, 0, 480, 260, true);
    bureau::Travaille();
    Capture("integre.png");
    RECT rc{};
    GetClientRect(hWnd, &rc);
    // The client area is as high as the whole window, 260, so no title bar or border is left.
    EXPECT_EQ(rc.bottom, 260);
    // Tab goes on to the next field, though the program's own loop runs.
    SetFocus(hChamp(u"NOMLOGIQUE"));
    MSG msg{GetFocus(), WM_KEYDOWN, VK_TAB, 0, 0, {}};
    EXPECT_TRUE(CExecuteur::clGet().bPreTraite(msg));
    EXPECT_EQ(GetFocus(), hChamp(u"SAI_TAILLE"));
    // Windows destroys child windows with their parent, and the executor has to drop its dialog
    // when that happens.
    DestroyWindow(hParent);
    EXPECT_EQ(CExecuteur::clGet().pclFenetreOuverte(u"AjoutEssai"), nullptr);
}

TEST_F(EssaiDialogue, FromPaneToPaneTheFirstFieldTakesTheKeyboard)
{
    m_cl.nOuvre(11, u"Volets", {});
    bureau::Travaille();
    SetFocus(hChamp(u"SAI_UN"));
    // Three presses go through the three panes and round to the first. The key is sent to
    // GetFocus(), which is another field each time.
    for (const char16_t* psz : {u"BTN_DEUX", u"SAI_TROIS", u"SAI_UN"}) {
        bureau::bToucheEcran(GetFocus(), "Ctrl+Tab");
        bureau::Travaille();
        EXPECT_EQ(GetFocus(), hChamp(psz));
    }
}

TEST_F(EssaiDialogue, AnotherPaneComesForOneThatGoes)
{
    m_cl.nOuvre(11, u"Volets", {});
    clChamp(u"ONG").Ecrit(VALEUR_CHAMP, 0, std::int64_t{2});
    bureau::Travaille();
    m_cl.nEcrit(u"BTN_DEUX", PROP_VISIBLE, 0); // nothing is left on it
    bureau::Travaille();
    EXPECT_EQ(m_cl.nLit(u"ONG"), 1);
    EXPECT_TRUE(IsWindowVisible(hChamp(u"SAI_UN")));
}

TEST_F(EssaiDialogue, ADialogHoldsBackAllThatBelongsToItsOwner)
{
    const HWND hCadre = CreateWindowExW(0, u"STATIC", u"Cadre", WS_OVERLAPPEDWINDOW | WS_VISIBLE, 50, 50, 500, 300,
                                        nullptr, nullptr, nullptr, nullptr);
    CExecuteur::clGet().FixeParent(hCadre);
    m_cl.nOuvre(11, u"Touches", {});
    bureau::Travaille();
    const HWND hAutre = GetAncestor(hChamp(u"SAI_NOMBRE"), GA_ROOT);
    bool bAttend = false;
    // The look is taken from within a step, because the other dialog is disabled only while the
    // modal one waits; afterwards it has to be enabled again.
    bureau::Etape([&] { bAttend = !IsWindowEnabled(hAutre); });
    bureau::Etape([] { bureau::bToucheEcran(hChamp(u"NOMLOGIQUE"), "Escape"); });
    CExecuteur::clGet().FixeParent(hCadre);
    nOuvreModal();
    EXPECT_TRUE(bAttend);
    EXPECT_TRUE(IsWindowEnabled(hAutre));
    DestroyWindow(hCadre);
}

TEST_F(EssaiDialogue, AMessageGoesByItself)
{
    m_cl.nOuvre(11, u"AjoutEssai", {});
    bureau::Travaille();
    const HWND hFocus = GetFocus();
    EXPECT_EQ(m_cl.nAppelle(1, 452, 3, u"Anglais", 0, 0, 1, 0x414141), 0);
    bureau::Travaille();
    EXPECT_EQ(clDialogueOuvert(u"Message").sTexte(u"LIB_MESSAGE"), u"Anglais");
    EXPECT_EQ(GetFocus(), hFocus);
    // Nobody presses a button: the longer run gives the message the time to close by itself.
    bureau::Travaille(2000);
    EXPECT_EQ(CExecuteur::clGet().pclFenetreOuverte(u"Message"), nullptr);
}
