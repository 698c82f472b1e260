// Colours, gradients, image options and nine-image decors, as a person chooses them.

#include "base/drawing/bitmap_utilities.h"
#include "base/drawing/double_buffered_painting.h"
#include "dialogs/arrange/caption_position_option.h"
#include "dialogs/arrange/margins_dialog.h"
#include "dialogs/fields/colour_combo.h"
#include "dialogs/frames/frame_style_combo.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "dialogs/pictures/image_options_dialog.h"
#include "elements/base/element_types.h"
#include "elements/properties/property_modifier.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/colour_palette.h"
#include "styles/values/image_effect_manager.h"
#include "tests/dialogs/pickers_fixture.h"

#include <filesystem>
#include <fstream>

namespace {

// Drives the choosers for colours, gradients, frames, pictures, captions and margins as a user
// would. The colour and frame tests go through CFChoix, a small dialog added to a copy of the
// product's window files, whose callbacks record what was chosen. Answers to a dialog that waits
// for the user are registered with AttendDialogue before the call that opens it, and those for a
// nested dialog inside the answer that leads to it. Results are then read from the dialog object,
// often against the starting values, to show that untouched fields survive. The last test works on
// bitmaps without a dialog.
constexpr const char16_t* POPUP = u"PopupChoixCouleurAvecDegrade";

class CFChoix : public CKXDialog
{
public:
    explicit CFChoix(DWORD dwOptions) : CKXDialog(u"FEN_Choix", nullptr), m_clFond(u"FOND", &clGetChamps(), dwOptions)
    {
        // Both combos are given the same vector, so a colour added through one can be found in the
        // other. It is declared before them and so destroyed after them.
        for (CKXDialComboCouleur* pcl : {&m_clFond, &m_clTexte})
            pcl->clGetOption().FixeListeCouleursAjoutees(m_tabAjoutees);
        // Only FOND reports its choices, so m_tabChoisies holds nothing of TEXTE.
        m_clFond.m_tabSurChoix.push_back(
            clCreeCompte<CImplSimpleCallBack_1Param<CFChoix, CKXDialComboCouleur*>>(this, &CFChoix::OnChoix));
    }
    void OnChoix(CKXDialComboCouleur* pcl) { m_tabChoisies.push_back(pcl->clGetOption().nGetCouleurSelection()); }
    // The chained assignment gives both radii 8, and the comma then makes 1 the value returned.
    int OnRemplit(CFDCComboCadre::STValeurBtnCadre& st) { return st.dArrondiLargeur = st.dArrondiHauteur = 8, 1; }
    void OnValeurs(CFDCComboCadre::STValeurBtnCadre& st) { m_arrondi = {st.dArrondiLargeur, st.dArrondiHauteur}; }

    std::vector<stDOUBLECOULEUR> m_tabAjoutees;
    CKXDialComboCouleur m_clFond, m_clTexte{u"TEXTE", &clGetChamps(), OPTCOULEUR_USUELLES};
    CFDCComboCadre m_clCadre{&clGetChamps()};
    std::vector<COLORREF> m_tabChoisies;
    std::pair<double, double> m_arrondi;
};

void RepondCouleur(int nCouleur)
{
    // The answer is kept until the colour question comes, after this function has returned, so the
    // colour is captured by copy.
    bureau::Repond(bureau::enQUESTION::Couleur, [=](const bureau::stQUESTION&) {
        return bureau::stREPONSE{nCouleur, {}, {}};
    });
}

class Choix : public CChoixEssai
{
protected:
    // The product's windows, and one that holds the combos.
    void OuvreFenetresEssai()
    {
        std::filesystem::copy(sFichierProjet("/data/dialogues"), m_clDossier / "dialogues",
                              std::filesystem::copy_options::recursive);
        // The stream is a temporary that closes at the end of the statement, so the description is
        // complete on disk before the host call that follows.
        std::ofstream(m_clDossier / "dialogues/FEN_Choix.txt") << R"(window FEN_Choix "Choix"
  combo FOND "Fond" popup=PopupChoixCouleurAvecDegrade change=OnSelectCouleur
  combo TEXTE "Texte" popup=PopupChoixCouleurAvecDegrade change=OnSelectCouleur
  internal CFI_ComboCadreStyle window=CFI_ComboCadreStyle
)";
        ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), KSE_SUCCES);
    }
};

TEST_F(Choix, UneListeTrouveOuAjouteChaqueValeur)
{
    OuvreFenetresEssai();
    CFChoix clDialogue(OPTCOULEUR_STANDARD | OPTCOULEUR_TRANSPARENT | OPTCOULEUR_AUTOMATIQUE);
    COptionCouleurEx& cl = clDialogue.m_clFond.clGetOption();
    cl.FixeCouleurAutomatique(CCouleurPalette(COLORREF{0xFF})); // shows as red, and still isn't
    ASSERT_EQ(clDialogue.nOuvreNonModal(), 0);
    EXPECT_EQ(clDialogueOuvert(u"FEN_Choix").nLignes(u"FOND"), 54);

    const struct
    {
        COLORREF cl1, cl2;
        int nIndice;
        COLORREF clLue;
    } tabCas[] = {{COULEUR_SANS, COULEUR_SANS, 0, COULEUR_TRANSPARENT},
                  {COULEUR_AUTOMATIQUE, COULEUR_AUTOMATIQUE, 1, COULEUR_AUTOMATIQUE},
                  {0xFF, 0xFF, 19, 0xFF},
                  {0xFF, 0x7F, 19, 0xFF}, // with its own shade
                  {0xFF, 0xBF, 54, 0xFF},
                  {0x123456, 0x123456, 55, 0x123456},
                  {0xFF, 0xBF, 54, 0xFF}};
    // The cases depend on their order, since added colours stay in the list: 0xFF with 0xBF isn't
    // among the 54 lines and gets index 54, 0x123456 gets 55, and the first pair is then found
    // again at 54 instead of being added twice.
    for (const auto& st : tabCas) {
        cl.SelectionneDoubleCouleur(st.cl1, st.cl2);
        EXPECT_EQ(cl.nGetIndiceCourant(), st.nIndice);
        EXPECT_EQ(cl.nGetCouleurSelection(), st.clLue);
    }
    EXPECT_EQ(cl.nGetTypeSelection(), OPTCOULEUR_DOUBLE);

    cl.ChangeOptions(OPTCOULEUR_STANDARD | OPTCOULEUR_DEGRADE);
    cl.SelectionneDegrade(tabDegradesPredefinis()[3]);
    EXPECT_EQ(cl.nGetIndiceCourant(), COptionCouleurEx::INDICE_DEGRADE + 3);
    // Once gradients are no longer offered, the selection falls back to the first colour of the
    // gradient instead of being lost.
    cl.ChangeOptions(OPTCOULEUR_STANDARD);
    EXPECT_EQ(cl.nGetCouleurSelection(), tabDegradesPredefinis()[3].cl1);
    cl.SelectionneCouleur(COULEUR_AUTOMATIQUE);
    EXPECT_EQ(s8Bits(clDialogueOuvert(u"FEN_Choix").sTexte(u"FOND")), " Automatique") << "isn't offered, but named";
    // Transparent isn't offered any more either, and selecting it leaves no valid selection.
    cl.SelectionneCouleur(COULEUR_SANS);
    EXPECT_FALSE(cl.bSelectionValide());
}

TEST_F(Choix, LePopupDonnePastillesCouleursEtDegrades)
{
    OuvreFenetresEssai();
    const auto pclPalette = clCreeCompte<CPaletteCouleur>();
    for (int nCle = 0; nCle < 134; ++nCle) {
        stREFCOULEUR st = pclPalette->pAjouteCouleur(nCle);
        // RGB keeps the low byte of each part: for key 19 the blue is 703, hence 191. The red is
        // the key itself, so no two keys share a colour.
        pclPalette->FixeCouleur(st, RGB(nCle, 250 - nCle, nCle * 37));
    }
    CFChoix clDialogue(OPTCOULEUR_USUELLES | OPTCOULEUR_DOUBLE | OPTCOULEUR_TRANSPARENT | OPTCOULEUR_DEGRADE);
    COptionCouleurEx& cl = clDialogue.m_clFond.clGetOption();
    cl.FixePaletteEtOption(pclPalette.pclGet());
    ASSERT_EQ(clDialogue.nOuvreNonModal(), 0);
    CFenetrePilotee clFenetre = clDialogueOuvert(u"FEN_Choix");
    // The answer is registered before the click, since the click is what opens the popup.
    const auto Popup = [&](std::function<void(CFenetrePilotee&)> f) {
        AttendDialogue(POPUP, std::move(f));
        clFenetre.Clique(u"FOND");
    };
    const auto Pastille = [](const char16_t* pszZone, int nLigne) {
        return [=](CFenetrePilotee& f) { f.Choisit(pszZone, nLigne), f.Clique(pszZone); };
    };

    cl.SelectionneCouleur(0xFF);
    Popup([](CFenetrePilotee& f) {
        Photographie(f, "couleurs");
        // Swatches count from 1 and have no lines for transparent and automatic before them, so
        // the red at index 19 in the list of the test above is 19 - 2 + 1 = 18 here.
        EXPECT_EQ(f.nValeur(u"ZR_CoulStd"), 18);
        EXPECT_FALSE(f.bVisible(u"INT_Automatique"));
        // Refusing the colour question and then closing the popup must leave no entry in
        // m_tabChoisies, which is compared below.
        RepondCouleur(-1);
        f.Clique(u"BTN_PlusCouleurs");
        f.Ferme();
    });
    Popup(Pastille(u"ZR_CoulStd", 30));
    Popup(Pastille(u"ZR_CoulPaletteTexte", 2)); // key 19, as a plain colour
    EXPECT_EQ(cl.nGetClePaletteSelection(), CLE_SANSPALETTE);
    Popup([](CFenetrePilotee& f) { f.Coche(u"INT_Transparent", true); });
    Popup([](CFenetrePilotee& f) { RepondCouleur(0x123456), f.Clique(u"BTN_PlusCouleurs"); });
    // The red set by SelectionneCouleur is absent here, as a selection made by code doesn't reach
    // OnChoix.
    EXPECT_EQ(clDialogue.m_tabChoisies,
              (std::vector<COLORREF>{0xFF0000, RGB(19, 231, 19 * 37), COULEUR_TRANSPARENT, 0x123456}));
    // The popup of TEXTE was never opened; it finds the colour through the shared vector.
    EXPECT_GE(clDialogue.m_clTexte.clGetOption().nChercheDoubleCouleur(0x123456, 0x123456), 0);

    Popup([](CFenetrePilotee& f) {
        AttendDialogue(u"FondDegrade", [](CFenetrePilotee& g) {
            g.Choisit(u"ZR_Degrade", 6);
            g.Regle(u"POT_Potentiomètre1", 3);
            g.Regle(u"SAI_DistanceCoul1A2", 40);
            RepondCouleur(0x00FFFF);
            g.Clique(u"IMG_Image3");
            Photographie(g, "degrade");
            g.Clique(u"BTN_OK");
        });
        f.Clique(u"BTN_PlusDegrades");
    });
    stDESCDEGRADE stDegrade;
    ASSERT_TRUE(cl.bGetDegradeSelectionne(stDegrade));
    // The third colour, 3 and 40 are the values set in the dialog; the first two colours weren't
    // touched after swatch 6 was picked.
    EXPECT_TRUE(bMemeDegrade(stDegrade, {0xF2C955, 0xED802F, 0x00FFFF, 0, 90, 3, 40, 0}));
    clDialogue.m_clTexte.clGetOption().SelectionneCouleur(0xFF);
    clDialogue.m_clCadre.RemplitCombo();
    clDialogue.m_clCadre.SelectionneType(24);
    Photographie(clFenetre, "combos");
}

TEST_F(Choix, LeBoutonDuCadreOuvreSesReglages)
{
    OuvreFenetresEssai();
    CFChoix clDialogue(OPTCOULEUR_STANDARD);
    using ST = CFDCComboCadre::STValeurBtnCadre;
    CFDCComboCadre& cl = clDialogue.m_clCadre;
    // Both callbacks are in place before the button is used: OnRemplit supplies 8 and 8 for the
    // popup, and OnValeurs takes the result, in which only the height has become 20.
    cl.m_clRemplitPopup.Fixe(
        clCreeCompte<CImplSimpleCallBackRet_1Param<CFChoix, ST&, int>>(&clDialogue, &CFChoix::OnRemplit).pclGet());
    cl.m_clValeursPopup.Fixe(
        clCreeCompte<CImplSimpleCallBack_1Param<CFChoix, ST&>>(&clDialogue, &CFChoix::OnValeurs).pclGet());
    ASSERT_EQ(clDialogue.nOuvreNonModal(), 0);
    CFenetrePilotee clFenetre = clDialogueOuvert(u"FEN_Choix");
    cl.RemplitCombo();
    cl.SelectionneType(2);
    EXPECT_FALSE(clFenetre.bVisible(u"Btn_Cadre"));
    cl.SelectionneType(23);
    AttendDialogue(u"PopupCadreArrondi", [](CFenetrePilotee& f) { f.Regle(u"HAUTEURARRONDI", 20), f.Ferme(); });
    clFenetre.Clique(u"Btn_Cadre");
    EXPECT_EQ(clDialogue.m_arrondi, std::pair(8.0, 20.0));
}

TEST_F(Choix, LesOptionsDImageGardentCeQuiNEstPasEdite)
{
    const stOPTIONAFFIMAGE stAvant{.dwAffichage = 0x250005, .nTransparence = 2, .nValeurGardee = 7, .nRotation = 90};
    CFOptionAffImage clIntact(7107, stAvant, nullptr, OPTIMAGE_TOUT);
    AttendDialogue(u"OPTIONIMAGESIMPLE", [](CFenetrePilotee& f) {
        Photographie(f, "image");
        EXPECT_EQ(f.nLignes(u"MODEAFFICHAGE"), 17);
        EXPECT_EQ(f.sTexte(u"MODEAFFICHAGE"), u"HQ+Homothétique");
        f.Clique(u"BTN_OK");
    });
    // OK without a change counts as a cancellation, so the caller can tell that there is nothing
    // to store.
    EXPECT_EQ(clIntact.nOuvreModal(), DIALOGUE_ANNULE);

    CFOptionAffImage clMode(7107, stAvant, nullptr, OPTIMAGE_MODE | OPTIMAGE_SYMETRIE);
    AttendDialogue(u"OPTIONIMAGESIMPLE", [](CFenetrePilotee& f) {
        EXPECT_FALSE(f.bActif(u"ROTATION"));
        f.Choisit(u"MODEAFFICHAGE", u"Répété");
        f.Choisit(u"SYMETRIE", 3);
        f.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clMode.nOuvreModal(), DIALOGUE_VALIDE);
    stOPTIONAFFIMAGE stApres = stAvant;
    // Of 0x250005 the new mode drops 0x200000 and turns the last digit from 5 to 4, while 0x50000
    // stays. Comparing the whole structure also holds the rotation of 90 and nValeurGardee to
    // their old values.
    stApres.dwAffichage = 0x50004;
    stApres.nSymetrieVerticale = 1;
    EXPECT_EQ(clMode.m_stOptions, stApres);
    EXPECT_EQ(sResumeOptionAffImage(stAvant),
              u"Mode : Homothétique + HQ\r\nTransparence : Magenta transparent\r\nPosition : "
              u"Centre\r\nRotation : A droite\r\nSymétrie : Aucune");
}

TEST_F(Choix, ChaqueLangueASonImage)
{
    CListeLangue clLangues;
    for (const int nLangue : {1, 2}) clLangues.nAjouteLangue(nLangue);
    CProprieteModifieur clModifieur(1, &clLangues);
    CFOptionAffImage clDialogue(-1, PROP_IMAGE, TYPE_IMAGE, &clModifieur, nullptr, OPTIMAGE_MODE);
    clDialogue.FixeValeursMulti({{1, CAny(u"a.png")}, {2, CAny(u"b.png")}});
    AttendDialogue(u"OPTIONIMAGEMULTI", [](CFenetrePilotee& f) {
        Photographie(f, "images");
        ASSERT_EQ(f.nLignes(u"TABLE_"), 2);
        EXPECT_EQ(f.sCellule(u"TABLE_", 2, 2), u"b.png");
        // Rows and columns count from 1, so this replaces the value of language 2; that of
        // language 1 must come back as it was.
        f.EcritCellule(u"TABLE_", 2, 2, u"c.png");
        f.Clique(u"BTN_OK");
    });
    ASSERT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    std::vector<stANYMULTI> tabValeurs;
    clDialogue.GetValeursMulti(tabValeurs);
    ASSERT_EQ(tabValeurs.size(), 2u);
    EXPECT_TRUE(tabValeurs[0].clValeur.bEgal(CAny(u"a.png")) && tabValeurs[1].clValeur.bEgal(CAny(u"c.png")));
}

TEST_F(Choix, UnDecorSeDecoupeALaSouris)
{
    const CXYString sImage = sCheminSysteme(sFichierProjet("/data/VMData/ImgDefault_480.png")).c_str();
    const stDECOR9IMAGE stAvant{{1, 1, 1, 1, 1, 1, 1, 1, 1}, {10, 10, 10, 10}, -1};
    for (const bool bValide : {true, false}) {
        CFDecor9Image clDecor(sImage, {0, 0, 80, 24}, stAvant, {.nColonnes = 2, .nLignes = 2}, nullptr);
        AttendDialogue(u"Decor9Images", [&](CFenetrePilotee& f) {
            EXPECT_FALSE(f.bVisible(u"INT_1"));
            const HWND hSurface = hChampMontre(u"Decor9Images.IMG_APERCU_100");
            const POINT pt{40, 80}; // of the picture
            // The left margin is 10, so its line is grabbed at pt.x + 10 and carried to 60.
            bureau::Glisse(hSurface, {pt.x + 10, pt.y + 90}, {pt.x + 60, pt.y + 90});
            bureau::Travaille();
            // The lower margin is 10 and its line is grabbed at 170, so the picture is 180 high;
            // dropped at 175, the line leaves a margin of 5.
            bureau::Glisse(hSurface, {pt.x + 120, pt.y + 170}, {pt.x + 120, pt.y + 175});
            bureau::Travaille();
            // Has to come after the first drag: x = 30 lies in the left part only now that its
            // margin is 60, and with 10 it would hit the centre. The click switches off the part
            // at index 3, the left one of the middle row.
            bureau::Clique(hSurface, pt.x + 30, pt.y + 90);
            bureau::Travaille();
            EXPECT_TRUE(f.bVisible(u"INT_1"));
            f.Clique(u"BTN_APERCU");
            Photographie(f, "decor");
            CFenetrePilotee clApercu = clDialogueOuvert(u"Apercu9Images");
            Photographie(clApercu, "apercu");
            f.Clique(bValide ? u"BTN_OK" : u"BTN_ANNULE");
        });
        clDecor.nOuvreModal();
        // Both rounds make the same gestures, and only OK may keep them; a cancelled dialog gives
        // back the starting decor.
        EXPECT_EQ(clDecor.stGetDecor(),
                  (bValide ? stDECOR9IMAGE{{1, 1, 1, 0, 1, 1, 1, 1, 1}, {60, 10, 10, 5}, 1} : stAvant));
    }
    EXPECT_EQ(CFDecor9Image(sImage, {}, {}, {}, nullptr).stGetDecor(), DECOR9IMAGE_DEFAUT) << "none was chosen yet";
}

// Its margins are those of the file, however small it is drawn.
TEST_F(Choix, UneGrandeImageTientDansLaFenetre)
{
    const CXYString sImage = sCheminSysteme(sFichierProjet("/docs/atelier.png")).c_str();
    CFDecor9Image clDecor(sImage, {0, 0, 80, 24}, {{1, 1, 1, 1, 1, 1, 1, 1, 1}, {0, 0, 0, 0}, 1}, {}, nullptr);
    AttendDialogue(u"Decor9Images", [](CFenetrePilotee& f) {
        const HWND hSurface = hChampMontre(u"Decor9Images.IMG_APERCU_100");
        RECT rc;
        GetClientRect(hSurface, &rc);
        EXPECT_LT(rc.right, 700);
        bureau::Glisse(hSurface, {12, 200}, {112, 200});
        bureau::Travaille();
        f.Clique(u"BTN_OK");
    });
    clDecor.nOuvreModal();
    // The drag covers 100 pixels of the surface and yields 184 in the file, so one drawn pixel
    // stands for about 1.84 of the picture.
    EXPECT_EQ(clDecor.stGetDecor().rcMarges, (RECT{184, 0, 0, 0}));
}

TEST_F(Choix, PositionDuLibelleEtMarges)
{
    CFOptionPosition clPosition({.nCode = 1, .nHorizontal = 2, .nImage = 9}, nullptr);
    AttendDialogue(u"OPTIONPOSITION", [](CFenetrePilotee& f) {
        f.Choisit(u"VALIGN", 2);
        Photographie(f, "position");
        f.Clique(u"BTN_OK");
    });
    clPosition.nOuvreModal();
    const stENTREEVALEUR& st = clPosition.stGetPosition();
    // Only the vertical place was chosen, so the other three values, among them nImage, must pass
    // through the dialog unchanged.
    EXPECT_EQ(std::tuple(st.nCode, st.nHorizontal, st.nVertical, st.nImage), std::tuple(1, 2, 2, 9));

    CFZoneCliente clMarges({1, 2, 3, 4}, nullptr);
    AttendDialogue(u"ZoneCliente", [](CFenetrePilotee& f) { f.Regle(u"MDROITE", 30), f.Clique(u"BTN_OK"); });
    clMarges.nOuvreModal();
    EXPECT_EQ(clMarges.rcGetMarges(), (RECT{1, 2, 30, 4}));
}

TEST_F(Choix, UnBitmapSeDessineSansMagentaEtDevientUneSuiteDEtats)
{
    STDCMemoire stSource, stCible;
    const XCDCGetDC clEcran(nullptr);
    stSource.bCreeDCMemoire(clEcran.GetSafeHdc(), 3, 2);
    stCible.bCreeDCMemoire(clEcran.GetSafeHdc(), 2, 1);
    SetPixel(stSource.hDC, 1, 0, 0xFF00FF), SetPixel(stSource.hDC, 2, 0, 0x123456);
    SetPixel(stCible.hDC, 0, 0, 0x00FF00), SetPixel(stCible.hDC, 1, 0, 0x00FF00);
    // GDI lets a bitmap be selected into only one device context at a time, so it is released here
    // before DessineTransparent and the DIB conversion use it.
    SelectObject(stSource.hDC, stSource.hBitmapPrecedent);
    // Copying starts at column 1 of the source: its magenta pixel leaves the green one beneath it,
    // and 0x123456 lands in column 1 of the target.
    DessineTransparent(stCible.hDC, stSource.hBitmap, 1, 0, {0, 0, 2, 1});
    EXPECT_EQ(GetPixel(stCible.hDC, 0, 0), 0x00FF00u);
    EXPECT_EQ(GetPixel(stCible.hDC, 1, 0), 0x123456u);

    const std::u16string sFichier = u"C:\\bitmap.bmp";
    const HGLOBAL hDIB = hDIBDepuisBitmap(stSource.hBitmap, clEcran.GetSafeHdc(), false);
    EXPECT_TRUE(bEcritDIB(sFichier.c_str(), hDIB));
    // The memory block belongs to the caller, who frees it once the file is written.
    GlobalFree(hDIB);
    const auto pclImage = pCreeImageVide();
    ASSERT_TRUE(pclImage->bChargeFichier(sFichier.c_str()));

    const int tabDepart[] = {1, 5, 3, 1, 1}, tabArrivee[] = {1, 2, 3, 4, 5};
    const auto pclCategorie = clCreeCompte<CCategorieEffet>(CATEGORIE_BOUTON, "Bouton");
    const auto pclSuite =
        CManagerImageEffet(pclCategorie.pclGet()).pGenereEtatsTransition(*pclImage, tabDepart, tabArrivee);
    ASSERT_TRUE(pclSuite);
    // Five pairs of states at a picture width of 3 make 15; the height of 12 is six times the
    // picture's 2.
    EXPECT_EQ(std::pair(pclSuite->nGetLargeur(), pclSuite->nGetHauteur()), std::pair(15, 12));
}

} // namespace
