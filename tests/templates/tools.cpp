// What the authors of templates work with: controls of the wrong size are found and corrected, pictures get new names.

#include "editing/transfer/clipboard_copy.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "features/templates/style_replacement.h"
#include "module/services/module_state.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/dialogs/batch_template_dialog.h"
#include "templates/model/template_layer_places.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/pictures.h"
#include "view/document/window_document.h"

namespace {
// Drives the tools for template authors through their real dialogs and checks the document, and
// for pictures the files too, behind them. The fixture's tests build the window FEN_A with script
// lines, call LiberePilote once the scripts are done, and only then open a dialog and work it by
// the names of its controls. Results are read from the elements themselves, and undo is tried on
// corrections and renamed pictures. The last test needs no window: it gives rectangles to the
// search for free room and compares the answer.
class OutilsGabarit : public CProgrammeEssai
{
protected:
    OutilsGabarit() : CProgrammeEssai(false) {}
    // The corrector's test switches this global on. Clearing it here, not at the end of that test,
    // also covers a test that an ASSERT leaves early.
    ~OutilsGabarit() override { g_bModeInterne = false; }

    // Searches by name at each call and dereferences the result, so the control must exist in the
    // window that is open now.
    CEBase& cl(const char16_t* pszNom) { return *clDoc().pGetObjetFenetre()->pChercheElementParNom(pszNom); }
    // Builds one script line, such as AjouteChamp(4, Rect(20,20,100,44), "BTN_A"). An empty answer
    // means that the script ran without error. A failed ASSERT only leaves this helper, and the
    // calling test goes on.
    void Ajoute(int nType, const RECT& rc, const char* pszNom)
    {
        ASSERT_EQ(sLance("AjouteChamp(" + std::to_string(nType) + ", Rect(" + std::to_string(rc.left) + "," +
                         std::to_string(rc.top) + "," + std::to_string(rc.right) + "," + std::to_string(rc.bottom) +
                         "), \"" + pszNom + "\")"),
                  "");
    }
};

constexpr const char16_t *POSITION_Y = u"2", *LARGEUR = u"3"; // choices of the column

// Gathers the corrector's rows for one control as "choice present>proposed;", from columns 4, 5
// and 6. Rows and columns count from 1. A spin one pixel too low at 21 gives "2 21>20;", and a
// control without rows gives an empty string.
std::u16string sEcarts(const CFenetrePilotee& cl, const std::u16string& sChamp)
{
    std::u16string s;
    for (int i = 1; i <= cl.nLignes(u"TABLE_PROP"); ++i)
        if (cl.sCellule(u"TABLE_PROP", i, 1) == sChamp)
            s += cl.sCellule(u"TABLE_PROP", i, 4) + u" " + cl.sCellule(u"TABLE_PROP", i, 5) + u">" +
                 cl.sCellule(u"TABLE_PROP", i, 6) + u";";
    return s;
}
} // namespace

TEST_F(OutilsGabarit, TheCorrectorFindsWhatIsOutOfPlaceAndMendsIt)
{
    constexpr int BOUTON = 4, SAISIE = 2, SPIN = 11, LARGE = 25;
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    Ajoute(SAISIE, {20, 20, 220, 44}, "SAI_Un");
    Ajoute(SAISIE, {20, 80, 220, 104}, "SAI_Deux");
    // The spin, the button and the expected values are derived from these rectangles as the
    // document holds them, not from the numbers asked for above.
    const RECT rcUn = cl(u"SAI_Un").GetRectInterne(), rcDeux = cl(u"SAI_Deux").GetRectInterne();
    // Touches the right edge of its input and has the same height, but sits one pixel too low, so
    // that its vertical position is out of place.
    Ajoute(SPIN, {rcUn.right, rcUn.top + 1, rcUn.right + 16, rcUn.bottom + 1}, "SPIN_Un");
    // The button overlaps its input by two pixels and is 25 wide, where the corrector wants 24.
    const LONG nGauche = cl(u"SAI_Deux").GetRect().right - 2;
    Ajoute(BOUTON, {nGauche, rcDeux.top, nGauche + LARGE, rcDeux.top + 24}, "BTN_Deux");
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    m_pclProgramme->clGetModules().LiberePilote();

    g_bModeInterne = true;
    m_pclProgramme->m_pMainWnd->SendMessage(WM_COMMAND, 33628);
    CFenetrePilotee clCorrecteur = clDialogueOuvert(u"CorrecteurGabarit");
    Photographie(clCorrecteur, "correcteur");
    const std::u16string sTop = sChaineFormatee(u"2 %d>%d;", rcUn.top + 1, rcUn.top).sGetChaine();
    // Looks for a part of the string, because the corrector may list other differences of the same
    // control.
    EXPECT_NE(sEcarts(clCorrecteur, u"SPIN_Un").find(sTop), std::u16string::npos);
    EXPECT_NE(sEcarts(clCorrecteur, u"BTN_Deux").find(std::u16string(LARGEUR) + u" 25>24;"), std::u16string::npos);

    // Corrects just the vertical position of the spin. The number of rows is asked for again on
    // each pass, so the loop keeps to the table even if a correction changes it.
    for (int i = 1; i <= clCorrecteur.nLignes(u"TABLE_PROP"); ++i)
        if (clCorrecteur.sCellule(u"TABLE_PROP", i, 1) == u"SPIN_Un" &&
            clCorrecteur.sCellule(u"TABLE_PROP", i, 4) == POSITION_Y)
        {
            clCorrecteur.Choisit(u"TABLE_PROP", i);
            clCorrecteur.Clique(u"BTN_MODIFIER");
        }
    EXPECT_EQ(cl(u"SPIN_Un").GetRect().top, rcUn.top);
    // The table is loaded again before it is read, so the missing row comes from a fresh
    // comparison with the window.
    clCorrecteur.Clique(u"BTN_CHARGER");
    EXPECT_EQ(sEcarts(clCorrecteur, u"SPIN_Un").find(u"2 "), std::u16string::npos);
    // A single undo brings the pixel back: the correction is one step.
    clDoc().Annule(1);
    EXPECT_EQ(cl(u"SPIN_Un").GetRect().top, rcUn.top + 1);

    // It stays open when the window goes.
    ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()"), "");
    m_pclProgramme->clGetModules().LiberePilote();
    // The answer has to be ready before the click, since the message appears while the click is
    // being handled.
    bureau::RepondMessage(IDOK, u"Mauvais Doc/Vue");
    clCorrecteur.Clique(u"BTN_AFFICHER");
    clCorrecteur.Clique(u"BTN_FERMER");
}

TEST_F(OutilsGabarit, APictureIsRenamedWithAllThatShowIt)
{
    constexpr int BOUTON = 4;
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    // Each file holds its own name as its content. That is how the renamed file can be recognised
    // further down.
    for (const char* psz : {"loupe.png", "croix.png"}) Pose("projet/" + std::string(psz), psz);
    CListeElementsBase tab;
    // Two buttons share a picture and the third has its own, so three controls must give two rows
    // in the dialog.
    for (const auto& [pszNom, pszImage] : {std::pair("BTN_A", u"C:\\projet\\loupe.png"),
                                           {"BTN_B", u"C:\\projet\\loupe.png"},
                                           {"BTN_C", u"C:\\projet\\croix.png"}})
    {
        Ajoute(BOUTON, {20, 20, 100, 44}, pszNom);
        // The name is widened by copying exactly five characters, which fits BTN_A to BTN_C. A
        // longer name would be cut.
        tab.push_back(m_pclProgramme->pGetVueActive() ? clDoc().pGetObjetFenetre()->pChercheElementParNom(
                                                            std::u16string(pszNom, pszNom + 5).c_str())
                                                      : nullptr);
        ASSERT_TRUE(tab.back()->bEcritProp(PROP_IMAGE, CXYString(pszImage)));
    }
    m_pclProgramme->clGetModules().LiberePilote();
    const auto Image = [&](int i) { return std::u16string(tab[i]->sLitProp(PROP_IMAGE).sGetChaine()); };
    const auto Ouvre = [&](const std::function<void(CFenetrePilotee&)>& fn) {
        // The handler is registered first because nOuvreModal returns only when the dialog has
        // closed.
        AttendDialogue(u"BatchGabarit", fn);
        CFBatchGabarit(clDoc(), tab, CFBatchGabarit::IMAGES, m_pclProgramme->m_pMainWnd->GetSafeHwnd()).nOuvreModal();
    };
    Ouvre([&](CFenetrePilotee& clFenetre) {
        EXPECT_EQ(clFenetre.nLignes(u"TABLE_IMAGESOURCE"), 2);
        clFenetre.Choisit(u"TABLE_IMAGESOURCE", 1);
        // The proposed name has neither folder nor extension. Both are kept when the new name is
        // applied, so "cherche" becomes C:\projet\cherche.png.
        EXPECT_EQ(clFenetre.sTexte(u"SAI_NouveauNom"), u"loupe");
        Photographie(clFenetre, "images");
        clFenetre.Saisit(u"SAI_NouveauNom", u"cherche");
        clFenetre.Clique(u"BTN_OK");
    });
    EXPECT_EQ(Image(0), u"C:\\projet\\cherche.png");
    EXPECT_EQ(Image(1), u"C:\\projet\\cherche.png");
    EXPECT_EQ(sOctets("projet/cherche.png"), "loupe.png");
    EXPECT_FALSE(bExiste("projet/loupe.png"));
    // One undo restores the property of both buttons and the file on disk.
    clDoc().Annule(1);
    EXPECT_EQ(Image(1), u"C:\\projet\\loupe.png");
    EXPECT_TRUE(bExiste("projet/loupe.png"));

    // A list of names; one that isn't used is told.
    bCopieTexte(u"croix\tfermer\r\nabsente\tautre\r\nloupe\ta.b\r\nreste");
    Ouvre([&](CFenetrePilotee& clFenetre) {
        // The question counts three of the four lines, as "reste" has no tab and so no new name.
        bureau::RepondMessage(IDYES, u"Voulez-vous renommer les 3 images ?");
        // "absente" is shown by no control. "loupe" is in use again after the undo, but its new
        // name "a.b" is not taken, and it is reported in the same list.
        bureau::RepondMessage(IDOK, u"Image Non trouvé :\r\n\r\n\r\nabsente\r\nloupe\r\n\r\nEffectué");
        clFenetre.Clique(u"BTN_IMPORT");
        // Cancelling afterwards doesn't take back the import: "croix" stays "fermer".
        clFenetre.Clique(u"BTN_ANNULE");
    });
    EXPECT_EQ(Image(2), u"C:\\projet\\fermer.png");
    EXPECT_TRUE(bExiste("projet/fermer.png"));
    EXPECT_EQ(Image(0), u"C:\\projet\\loupe.png");
}

TEST_F(OutilsGabarit, AFontThatOnlyBecomesBoldKeepsItsName)
{
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")"), "");
    Ajoute(TYPE_LIBELLE, {20, 20, 100, 44}, "LIB_A");
    const CListeElementsBase tab{&cl(u"LIB_A")};
    m_pclProgramme->clGetModules().LiberePilote();
    // Read before the dialog changes the font, as the name and character set to compare with.
    const LOGFONTW stAvant = tabGetPolicesUtilisees(tab).front();
    AttendDialogue(u"BatchGabarit", [](CFenetrePilotee& cl) {
        cl.Choisit(u"CBX_POLICESOURCE", 1);
        // Only bold is ticked and no other font is chosen, so name and character set must come
        // through untouched.
        cl.Coche(u"POLICEGRAS", true);
        cl.Clique(u"BTN_OK");
    });
    CFBatchGabarit(clDoc(), tab, CFBatchGabarit::POLICES, m_pclProgramme->m_pMainWnd->GetSafeHwnd()).nOuvreModal();
    const LOGFONTW st = tabGetPolicesUtilisees(tab).front();
    EXPECT_EQ(st.lfWeight, FW_BOLD);
    EXPECT_EQ(std::u16string(st.lfFaceName), stAvant.lfFaceName);
    EXPECT_EQ(st.lfCharSet, stAvant.lfCharSet);
}

TEST(ZoneLibreModele, IsTheLargestBesideTheMembers)
{
    // The bounds are those of all members together. In the second case they are 800 x 600, the
    // small rectangle lies within another and changes nothing, and 650 x 550 stays free. Members
    // that fill their bounds leave an empty rectangle at the bottom or right edge.
    const auto Attend = [](std::vector<RECT> tab, const RECT& rc) { EXPECT_EQ(rcZoneLibre(std::move(tab)), rc); };
    Attend({{0, 0, 800, 50}, {0, 550, 800, 600}}, {0, 50, 800, 550}); // a band above, and one below
    Attend({{0, 0, 150, 600}, {10, 10, 140, 40}, {0, 0, 800, 50}}, {150, 50, 800, 600});
    Attend({{0, 0, 800, 600}}, {0, 600, 800, 600});
    Attend({{0, 0, 300, 600}}, {300, 0, 300, 600});
}
