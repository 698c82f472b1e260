// What dialogs are filled with: rows, fonts, effects; and questions.

#include "dialogs/fields/font_control.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/looks/style_element_base.h"
#include "features/filters/feature_filters.h"
#include "platform/host/application/application.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/images/image_service_access.h"
#include "platform/windows/desk.h"
#include "platform/windows/file.h"
#include "styles/values/effect_categories.h"
#include "tests/support/projet.h"

#include <fstream>
#include <gtest/gtest.h>

// Exercises the functions that fill and read dialog controls against real windows opened in a
// simulated desk. The fixture starts the desk, builds the host, loads the executor and opens a
// project, after which a test calls Ouvre and then writes and reads controls by name. Events of
// that window go through a callback to the font control in m_pclPolice, if a test has set one.
// Popups are answered by a lambda given to AttendDialogue before the click that opens them. Styles
// builds on the same fixture and opens its window in SetUp.
class Dialogues : public testing::Test
{
protected:
    // The checks are EXPECT and not ASSERT because a fatal assertion contains a return statement,
    // which GoogleTest can't use in a constructor. A failed load therefore doesn't stop the test
    // body from running.
    Dialogues()
    {
        bureau::Commence();
        m_pclHote = std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{.bAutomate = true});
        FixeNomModuleKSE();
        EXPECT_EQ(nChargeExecuteur(u"kx250vm.dll"), KSE_SUCCES);
        EXPECT_EQ(nAppelHoteOuvreKXL(sCheminSysteme(sFichierProjet("/tests/dialogs/KXFEN.KXL")).c_str()), KSE_SUCCES);
    }
    // The body runs before the members are destroyed, so the executor is unloaded while the host
    // in m_pclHote still exists. The desk's sBilan is compared after that unloading.
    ~Dialogues() override
    {
        DechargeExecuteur();
        EXPECT_EQ(bureau::sBilan(), "");
    }
    // A window that doesn't wait. Its events go to the font control, if there is one.
    void Ouvre(const char16_t* pszFenetre)
    {
        // The lambda captures nothing and gets the fixture back through p. It reads m_pclPolice at
        // each event, so a test may set the font control after the window is open. It is
        // registered before the opening, so that events raised while the window opens find it.
        nAppelHoteSetCallback(
            [](void* p, const char16_t* pszEvenement) {
                if (auto* pclPolice = static_cast<Dialogues*>(p)->m_pclPolice) pclPolice->bTraiteAction(pszEvenement);
            },
            this);
        // A failure here leaves Ouvre only. A test body that called it goes on, whereas a failure
        // during SetUp keeps the body from running.
        ASSERT_EQ(nOuvreFenetreSoeurKSE(pszFenetre), KSE_SUCCES);
    }

    std::unique_ptr<CApplicationHote> m_pclHote;
    // Not owned. Tests point it at a local CChampPolice and set it back to null before that local
    // goes out of scope, since a later event would otherwise reach a destroyed object.
    CChampPolice* m_pclPolice = nullptr;
};

TEST_F(Dialogues, NothingIsAskedOfAnExecutorThatIsntThere)
{
    // The fixture's destructor unloads once more, so this test also relies on a second unload
    // being accepted.
    DechargeExecuteur();
    // Without an executor, writing reports KSE_NONCHARGE, while the reading functions have no code
    // to return and give 0, an empty text or null.
    EXPECT_EQ(EcritValeurChamp(u"X", u"a"), KSE_NONCHARGE);
    EXPECT_EQ(nLitValeurChamp(u"X"), 0);
    EXPECT_TRUE(sLitValeurChamp(u"X").bEstVide());
    EXPECT_EQ(pAppelHoteGetContexteElement(), nullptr);
    EXPECT_EQ(nChargeExecuteur(u"absent.dll"), KSE_SANSBIBLIOTHEQUE);
}

TEST_F(Dialogues, RowsHaveTextsAndHiddenValues)
{
    Ouvre(u"PoliceEssai");
    const char16_t* pszListe = u"LISTE_Essai";
    AjouteElementListeValeur(pszListe, u"Un", 10);
    AjouteElementListeImageValeur(pszListe, nullptr, 12, 3, 20);
    AjouteElementListeTexteValeurChaine(pszListe, u"Trois", u"logo", u"C:\\a");
    AjouteElementListeValeurPointeur(pszListe, u"Quatre", this);
    // Rows count from 1, so inserting at 1 pushes the others down: Zéro 1, Un 2, the image row 3,
    // Trois 4, Quatre 5. That is why the value 20 is found in row 3 and the selections below use 4
    // and 5.
    InsereElementListeValeur(pszListe, 1, u"Zéro", 0);
    EXPECT_EQ(nListeNombre(pszListe), 5);
    EXPECT_EQ(nListeCherche(pszListe, 20), 3);
    nListeSelectionne(pszListe, 4);
    EXPECT_EQ(std::u16string(sListeValeurSelectionnee(pszListe).sGetChaine()), u"C:\\a");
    nListeSelectionne(pszListe, 5);
    // A pointer is kept as text in the row's hidden value and turned back by pDepuisTextePointeur.
    // An ordinary number such as 12 must give null and not an address.
    EXPECT_EQ(pDepuisTextePointeur(sListeValeurSelectionnee(pszListe).sGetChaine()), this);
    EXPECT_EQ(pDepuisTextePointeur(u"12"), nullptr);
    EXPECT_EQ(std::u16string(clDialogueOuvert(u"PoliceEssai").sCellule(pszListe, 2)), u"Un");

    EXPECT_TRUE(bChampExiste(pszListe));
    EXPECT_FALSE(bElementExiste(u"LISTE_Autre"));
    EXPECT_EQ(nCodeErreurKSE(), 0) << "asking isn't an error";
    char16_t sz[4];
    EcritValeurChamp(u"PoliceTaille", u"12345");
    // The size counts the terminating zero: of 12345, three characters fit in sz, and the fourth
    // place ends the text.
    CopieValeurChamp(u"PoliceTaille", sz, 4);
    EXPECT_EQ(std::u16string(sz), u"123");
    {
        // Two guards on one control are nested on purpose. If each simply flipped the property,
        // the second would switch the display on again and the check inside the block would fail.
        const CBasculeProprieteChamp clBascule(pszListe);
        const CBasculeProprieteChamp clDedans(pszListe);
        EXPECT_FALSE(nLitPropEntierChamp(pszListe, PROP_AFFICHAGEACTIF));
    }
    // The guards are destroyed in reverse order, the inner one first, and only when both are gone
    // must the display be active again.
    EXPECT_TRUE(nLitPropEntierChamp(pszListe, PROP_AFFICHAGEACTIF));
}

TEST_F(Dialogues, FilesBecomeValues)
{
    Ouvre(u"PoliceEssai");
    const std::string sFichier = testing::TempDir() + "valeur.txt";
    // The stream is a temporary, so it is flushed and closed at the end of this statement, before
    // the file is loaded into the control.
    std::ofstream(sFichier) << "contenu";
    EXPECT_FALSE(ChargeFichierDansChamp(u"IMG_Essai", -1, u"C:\\absent.txt"));
    EXPECT_TRUE(ChargeFichierDansChamp(u"IMG_Essai", -1, sCheminSysteme(sFichier).c_str()));
    CAny clValeur;
    LitValeurChampAny(u"IMG_Essai", clValeur);
    int nTaille = 0;
    clValeur.Interne().nGetTailleDonnees(&nTaille);
    // The seven letters of "contenu", one byte each, with no terminating zero added.
    EXPECT_EQ(nTaille, 7);
}

TEST_F(Dialogues, QuestionsHaveTheirOwnButtons)
{
    // The answer is prepared first, because the question returns only once it has one. 2 is the
    // second button, u"Non", as buttons count from 1.
    bureau::RepondMessage(2, u"Voulez-vous ?");
    EXPECT_EQ(nQuestion2Boutons(u"Titre", u"Voulez-vous ?", u"Oui", u"Non", ICONE_QUESTION), 2);
    EXPECT_EQ(nAfficheMessageRes(7, 1), 1);
}

TEST_F(Dialogues, AMessageThatWasTickedOffIsRemembered)
{
    EXPECT_FALSE(bLitCocheNPA(16998));
    EcritCocheNPA(16998);
    EXPECT_TRUE(bLitCocheNPA(16998));
    // Ticks are kept per message number, so having ticked 16998 leaves 22828 unticked.
    EXPECT_FALSE(bLitCocheNPA(22828));
}

TEST_F(Dialogues, FontsGoToTheirControlsAndBack)
{
    Ouvre(u"PoliceEssai");
    // The names are given by position, so their order decides which control shows which property.
    // Other tests name only pszCombo and leave the rest unset.
    CChampPolice cl({u"Police", u"PoliceTaille", u"PoliceSouligne", u"PoliceBarre", u"PoliceItalique", u"PoliceGras"});
    cl.RemplitComboAngles(false, u"PoliceAngle");
    ASSERT_GT(cl.clGetCombo().nGetNbPolices(), 1);
    EXPECT_EQ(nListeNombre(u"PoliceAngle"), 15);

    // stLue starts with undefined content, so pConstruitLogFont has to write every field that is
    // compared below.
    LOGFONTW stPolice{}, stLue;
    // copy adds no terminating zero. The name ends properly because stPolice was zeroed and its 12
    // characters are fewer than LF_FACESIZE.
    std::u16string_view(u"MS Shell Dlg").copy(stPolice.lfFaceName, LF_FACESIZE);
    // A negative lfHeight is a character height in pixels. The size control shows points: 16 * 72
    // / 96 gives the 12 expected below.
    stPolice.lfHeight = -16;
    stPolice.lfWeight = 700;
    stPolice.lfUnderline = 1;
    // Windows counts lfEscapement in tenths of a degree, so 900 is shown as 90° and must come back
    // as 900.
    stPolice.lfEscapement = 900;
    cl.AfficheLogFont(stPolice);
    EXPECT_EQ(std::u16string(sLitValeurChamp(u"PoliceTaille").sGetChaine()), u"12");
    EXPECT_EQ(nLitValeurChamp(u"PoliceGras"), 1);
    EXPECT_EQ(std::u16string(clDialogueOuvert(u"PoliceEssai").sTexte(u"PoliceAngle")), u"90°");
    cl.pConstruitLogFont(stLue);
    EXPECT_EQ(std::u16string(stLue.lfFaceName), u"MS Shell Dlg");
    EXPECT_EQ(stLue.lfHeight, -16);
    EXPECT_EQ(stLue.lfWeight, 700);
    EXPECT_EQ(stLue.lfEscapement, 900);
    EXPECT_EQ(stLue.lfUnderline, 1);

    stPolice.lfWeight = 0; // a selection that disagrees
    cl.AfficheLogFontProche(stPolice);
    cl.pConstruitLogFont(stLue);
    EXPECT_EQ(stLue.lfWeight, 0);
    // Written straight to the control, without telling cl. The next pConstruitLogFont must notice,
    // as it builds the font from what the controls hold and not from the last font shown.
    EcritValeurChamp(u"PoliceTaille", u"");
    cl.pConstruitLogFont(stLue);
    EXPECT_EQ(stLue.lfHeight, 0);
    // Greying also drops the choice: the combo's index becomes -1, which stands for no current
    // font.
    cl.FixeEtat(CChampPolice::eAFFICHAGE::GRISE, {});
    EXPECT_FALSE(bChampActif(u"PoliceGras"));
    EXPECT_EQ(cl.clGetCombo().nIndiceCourant(), -1);
}

TEST_F(Dialogues, ThePopupShowsFontsAndTakesOne)
{
    Ouvre(u"PoliceEssai");
    CChampPolice cl({.pszCombo = u"Police"});
    m_pclPolice = &cl;
    cl.RemplitComboAngles(false, nullptr);
    const char16_t* pszChoisie = u"Liberation Mono"; // a part of no other name
    nAppelHoteOuvreKXL(sCheminSysteme(sFichierProjet("/data/KXFEN.KXL")).c_str());
    // The lambda runs while the popup is open, that is during the click further down, and captures
    // locals by reference. Those locals must therefore live until that click has returned.
    AttendDialogue(u"PopupChoixPolice", [&](CFenetrePilotee& clPopup) {
        EXPECT_EQ(clPopup.nLignes(u"TABLE_Police"), cl.clGetCombo().nGetNbPolices());
        bureau::Travaille();
        // Pictures are taken only when the IMAGES variable names a folder, so an ordinary run
        // writes none.
        if (const char* pszDossier = getenv("IMAGES"))
            bureau::bCapture(pHandleChamp(u"PopupChoixPolice"), (pszDossier + std::string("/polices.png")).c_str());
        clPopup.Saisit(u"SAI_FiltrePolice", pszChoisie);
        // The row must exist before it is read and clicked. A failure leaves only this lambda, not
        // the whole test.
        ASSERT_GE(clPopup.nLignes(u"TABLE_Police"), 1);
        EXPECT_LT(clPopup.nLignes(u"TABLE_Police"), cl.clGetCombo().nGetNbPolices());
        bureau::Travaille();
        EXPECT_NE(std::u16string(sLitValeurChampInd(u"COL_ExemplePolice", 1).sGetChaine()).find(pszChoisie),
                  std::u16string::npos);
        bureau::CliqueEcran(pHandleChamp(u"TABLE_Police"), 60, 24); // the first row, under the titles
        bureau::Travaille();
        EXPECT_FALSE(clPopup.bOuverte());
    });
    // This one call runs the whole path: click, callback, bTraiteAction, popup, the lambda above,
    // and the choice stored in cl. The result can be read as soon as it returns.
    clDialogueOuvert(u"PoliceEssai").Clique(u"COMBO_Police");
    EXPECT_EQ(std::u16string(cl.clGetCombo().pGetCourante()->pszGetNom()), pszChoisie);
    // The combo counts its fonts from 0 and the control its rows from 1, hence the + 1. The
    // window's name is put before the control's, so the lookup doesn't depend on which window is
    // current.
    EXPECT_EQ(nLitValeurChamp(u"PoliceEssai.COMBO_Police"), cl.clGetCombo().nIndiceCourant() + 1) << "its row is shown";

    // Going to another font and back makes each pass a real change, and leaves pszChoisie current,
    // which the check after the host's fonts change needs.
    for (const char16_t* pszAutre : {u"Liberation Serif", pszChoisie}) { // by keys alone
        AttendDialogue(u"PopupChoixPolice", [&](CFenetrePilotee& clPopup) {
            clPopup.Saisit(u"SAI_FiltrePolice", pszAutre);
            SendMessageW(pHandleChamp(u"SAI_FiltrePolice"), WM_KEYDOWN, VK_RETURN, 0);
            bureau::Travaille();
            EXPECT_FALSE(clPopup.bOuverte());
        });
        clDialogueOuvert(u"PoliceEssai").Clique(u"COMBO_Police");
        EXPECT_EQ(std::u16string(cl.clGetCombo().pGetCourante()->pszGetNom()), pszAutre);
    }
    m_pclPolice = nullptr;
    CChampPolice clAutre({.pszCombo = u"Autre"});
    EXPECT_FALSE(clAutre.bTraiteAction(u"OnTOUCHEPOLICE_SelectionPoliceParListeCombo")) << "each takes its own choice";

    // The host's fonts change: the list is another, the choice stays.
    const CTReference<iDescFont> clAvant(cl.clGetCombo().pGetCourante());
    m_pclHote->clGetNotifications().DiffuseEvenement(
        {.ullCode = EVENEMENT_ENVIRONNEMENT, .dwSousCode = SOUSCODE_POLICES});
    const iDescFont* pclApres = cl.clGetCombo().pGetPolice(cl.clGetCombo().nIndiceCourant());
    ASSERT_NE(pclApres, nullptr);
    // clAvant keeps a reference to the former font, so a new one can't have been created at the
    // same address and the comparison of pointers is meaningful.
    EXPECT_NE(pclApres, clAvant.pclGet());
    EXPECT_EQ(std::u16string(pclApres->pszGetNom()), pszChoisie);
}

// A target with few fonts.
class CFiltrePolices : public IFilterFoncEd
{
public:
    const char16_t* pszGetSuffixeFenetre() override { return u""; }
    stFFReponse GetChampDispo(int, IFFContextGen*) override { return {DISPO_OUI}; }
    stFFReponse GetPropAttDispo(int, int, IFFContextGen*) override { return {DISPO_OUI}; }
    stFFReponse GetValeurPropAttDispo(int, int, const CAny&, IFFContextGen*) override { return {DISPO_OUI}; }
    stFFReponse GetFeatureDispo(int nFonctionnalite, int, IFFContextGen*) override
    {
        // Both arms are written as DWORD because the value is chosen at run time: a braced return
        // doesn't accept a narrowing conversion from another integer type.
        return {nFonctionnalite == 26 ? DWORD{DISPO_NON} : DWORD{DISPO_OUI}};
    }
    // clValeur has to hold an iDescFont pointer, as the name is read from it directly. Fonts whose
    // name starts with Liberation are accepted, the others refused.
    stFFReponse GetValueFeatureDispo(int, int, const CAny& clValeur, IFFContextGen*) override
    {
        const iDescFont* pclPolice = nullptr;
        clValeur.Interne().nGetValeur(&pclPolice);
        return {std::u16string_view(pclPolice->pszGetNom()).starts_with(u"Liberation") ? DWORD{DISPO_OUI}
                                                                                       : DWORD{DISPO_NON}};
    }
    stFFReponse GetPropAttDispoChampNonDispo(int, int, IFFContextGen*) override { return {DISPO_OUI}; }
    void FixeCollecteComplete(bool) override {}
    DWORD nGetMasqueCible() override { return 0x40; }
    int nGetNbFiltres() override { return 1; }
};

TEST_F(Dialogues, ThePopupRecommendsTheFontsOfPhones)
{
    Ouvre(u"PoliceEssai");
    CChampPolice cl({.pszCombo = u"Police"});
    m_pclPolice = &cl;
    cl.RemplitComboAngles(true, nullptr);
    // The filter is created here and handed to the reference, so the test doesn't delete it.
    // Filter and platforms are both set before the click that opens the popup.
    cl.clGetCombo().FixeFiltreFonc(CTReference<IFilterFoncEd>(new CFiltrePolices));
    cl.FixePlateformes(0x40);
    nAppelHoteOuvreKXL(sCheminSysteme(sFichierProjet("/data/KXFEN.KXL")).c_str());
    AttendDialogue(u"PopupChoixPolice", [&](CFenetrePilotee& clPopup) {
        bureau::Travaille();
        if (const char* pszDossier = getenv("IMAGES"))
            bureau::bCapture(pHandleChamp(u"PopupChoixPolice"),
                             (pszDossier + std::string("/polices_mobile.png")).c_str());
        const int nPolices = clPopup.nLignes(u"TABLE_Police");
        EXPECT_GT(nPolices, 0);
        // Each font the filter lets through has two rows, one in the full list and one among the
        // recommended, so 3 fonts would give 6 rows.
        EXPECT_EQ(nPolices % 2, 0) << "each also stands among the recommended ones";
        // The mask 0x40 given to FixePlateformes brings up the Android column and switch, while
        // iOS stays hidden and the Windows switch stays off.
        EXPECT_TRUE(bChampVisible(u"COL_PlateformeAndroid"));
        EXPECT_FALSE(bChampVisible(u"COL_PlateformeIOS"));
        EXPECT_EQ(clPopup.nValeur(u"SC_FiltrePlateformeAndroid"), 1);
        EXPECT_EQ(clPopup.nValeur(u"SC_FiltrePlateformeWindows"), 0);
        clPopup.Clique(u"BTN_ANNULE");
    });
    clDialogueOuvert(u"PoliceEssai").Clique(u"COMBO_Police");
    m_pclPolice = nullptr;
}

TEST_F(Dialogues, EffectsAreShownAndReadBack)
{
    Ouvre(u"EffetsEssai");
    CCategorieEffet cl(CATEGORIE_CURSEUR, "Cursor");
    cl.RemplitDialogue();
    EXPECT_EQ(nLitValeurChamp(u"INT_Defaut2"), 1);
    EXPECT_FALSE(bChampActif(u"INT_Ombre2"));
    EXPECT_TRUE(bChampActifInd(u"ONG_Etats", 5));
    EXPECT_FALSE(bChampActifInd(u"ONG_Etats", 3));

    // The default is switched off before the effects are entered: the category starts in its
    // default state, where the shadow switch is inactive.
    EcritValeurChampEntier(u"INT_Defaut2", 0);
    EcritValeurChampEntier(u"INT_Ombre2", 1);
    EcritValeurChampEntier(u"SAI_Ombre_Opacite2", 35);
    EcritPropChamp(u"Ombre_Couleur2", PROP_COULEURFOND, 0xBEFFFF);
    EcritValeurChampEntier(u"INT_Symetrie2", 1);
    EcritValeurChampEntier(u"SEL_SensSymetrie2", 2);
    cl.LitDialogue();
    // The controls ending in 2 belong to the pressed state. It gets two effects, the shadow and
    // the symmetry, while the greyed state, which wasn't touched, stays at its default.
    ASSERT_EQ(cl.GetEffets(ETATIMAGE_ENFONCE).size(), 2u);
    EXPECT_TRUE(cl.bParDefaut(ETATIMAGE_GRISE));

    // Other values are put in the controls so that 35 and 2 can come back only from what
    // LitDialogue stored in cl, and not from what was left in the window.
    EcritValeurChampEntier(u"SAI_Ombre_Opacite2", 0);
    EcritValeurChampEntier(u"SEL_SensSymetrie2", 1);
    cl.RemplitDialogue();
    EXPECT_EQ(nLitValeurChamp(u"SAI_Ombre_Opacite2"), 35);
    EXPECT_EQ(nLitValeurChamp(u"POT_Ombre_Opacite2"), 35);
    EXPECT_EQ(nLitPropEntierChamp(u"Ombre_Couleur2", PROP_COULEURFOND), 0xBEFFFF);
    EXPECT_EQ(nLitValeurChamp(u"SEL_SensSymetrie2"), 2);
    EXPECT_EQ(nLitValeurChamp(u"INT_Defaut2"), 0);
    EXPECT_TRUE(bChampActif(u"INT_TSL2"));
}

// ---- Parts of a control in the style tab ---------------------------------------------------------------------------

class Styles : public Dialogues
{
protected:
    // The rows must exist before RemplitOnglet can select one by its hidden value. Cadre gets 2,
    // 23 and 24 in rows 1 to 3, and both colour lists get 5 and 7 in rows 1 and 2.
    void SetUp() override
    {
        Ouvre(u"StyleEssai");
        m_clPolice.RemplitComboAngles(false, u"PoliceAngle");
        for (const int n : {2, 23, 24}) AjouteElementListeValeur(u"Cadre", u"cadre", n);
        for (const char16_t* psz : {u"CouleurPolice", u"COULEUR"})
            for (const int n : {5, 7}) AjouteElementListeValeur(psz, u"couleur", n);
    }
    // For each: '-' hidden, 'g' grey, 'A' active.
    static std::string sEtats()
    {
        std::string s;
        // The order of the names fixes what each character in the expected texts means. Visibility
        // is tested first, so a hidden control gives '-' whether it is active or not.
        for (const char16_t* psz : {u"PoliceTaille", u"Ombre", u"PositionLibelle", u"CouleurPolice", u"Cadre",
                                    u"BTN_Cadre", u"BTN_BlancTournant", u"COULEUR"})
            s += !bChampVisible(psz) ? '-' : bChampActif(psz) ? 'A' : 'g';
        return s;
    }
    // Built after the base fixture has loaded the executor and destroyed before it is unloaded, as
    // a derived class's members live inside the life of its base.
    CChampPolice m_clPolice{
        {u"Police", u"PoliceTaille", u"PoliceSouligne", u"PoliceBarre", u"PoliceItalique", u"PoliceGras"}};
};

TEST_F(Styles, APartShowsTheSectionsThatApply)
{
    // With 0x4F, "AAAAgg-A" reads: size, shadow, label position and font colour active, Cadre and
    // its button grey, margins hidden, second colour active. The last two cases share the bits
    // 0x410, and in both Cadre is active.
    const struct
    {
        DWORD dwOptions;
        int nLigneCadre;
        const char* pszEtats;
        const char16_t *pszCouleur1, *pszCouleur2;
    } tabCas[] = {{0, 0, "gg-ggg-g", u"Couleur :", u"Couleur :"},
                  {0x100, 0, "gg------", u"Couleur :", u"Couleur :"},
                  {0x200, 0, "---ggg-g", u"Couleur :", u"Couleur :"},
                  {0x4F, 0, "AAAAgg-A", u"Couleur police :", u"Coul. ombre:"},
                  {0x4478, 2, "gg-AAAAA", u"Couleur fond :", u"Couleur cadre :"},
                  {0x410, 1, "gg-gA--g", u"Couleur :", u"Couleur cadre :"}};
    for (const auto& st : tabCas) {
        CStyleElement cl(CATEGORIESTYLE_CADRE, 1, st.dwOptions, u"PositionLibelle");
        cl.SetTypeCadre(st.nLigneCadre);
        // The window stays the same for all cases, so filling must also undo the former case:
        // 0x100 hides Cadre, and 0x200 right after needs it visible again.
        cl.RemplitOnglet(m_clPolice);
        EXPECT_EQ(sEtats(), st.pszEtats) << st.dwOptions;
        EXPECT_EQ(std::u16string(sLitPropChaineChamp(u"CouleurPolice", PROP_LIBELLE)), st.pszCouleur1) << st.dwOptions;
        EXPECT_EQ(std::u16string(sLitPropChaineChamp(u"COULEUR", PROP_LIBELLE)), st.pszCouleur2) << st.dwOptions;
    }
    EXPECT_EQ(nCodeErreurKSE(), 0);
}

TEST_F(Styles, APartKnowsWhetherTheUserChangedIt)
{
    CStyleElement cl(CATEGORIESTYLE_LIBELLE, 0, 0x447B, u"");
    LOGFONTW stPolice{};
    stPolice.lfHeight = -13;
    stPolice.lfWeight = 400;
    cl.SetPolice(1, stPolice, 0);
    cl.SetPremiereCouleur(7);
    cl.SetTypeCadre(2);
    cl.SetMarges({1, 2, 3, 4});
    // Most changes go through a control, but SetArrondi alters the element itself, and reading the
    // tab afterwards must not wipe that out. The margins come last because each pass first expects
    // them as 2;1;4;3.
    const std::function<void()> tabChangements[] = {[] { EcritValeurChamp(u"PoliceTaille", u"12"); },
                                                    [] { nListeSelectionne(u"Ombre", 2); },
                                                    [] { nListeSelectionne(u"CouleurPolice", 1); },
                                                    [&] { cl.SetArrondi(4, 4); },
                                                    [] { nListeSelectionne(u"Cadre", 3); },
                                                    [] { EcritPropChamp(u"BTN_BlancTournant", PROP_NOTE, u"7;8"); }};
    for (const auto& Change : tabChangements) {
        // cl is kept from pass to pass, so the changes add up. Remembering the values again makes
        // the former change part of the new starting point.
        cl.MemoriseValeurs();
        cl.RemplitOnglet(m_clPolice);
        EXPECT_EQ(std::u16string(sLitPropChaineChamp(u"BTN_BlancTournant", PROP_NOTE)), u"2;1;4;3");
        // Reading an untouched tab must not count as a change, although the values have been
        // through the controls' texts and rows in between.
        cl.LitOnglet(m_clPolice, true);
        EXPECT_FALSE(cl.bEstModifie()) << &Change - tabChangements;
        Change();
        cl.LitOnglet(m_clPolice, true);
        EXPECT_TRUE(cl.bEstModifie()) << &Change - tabChangements;
    }
    // The text gives the top before the left, so 7;8 becomes left 8 and top 7, and numbers that
    // are absent become 0. For the same reason margins 1, 2, 3, 4 are shown as 2;1;4;3.
    EXPECT_EQ(LitRectTexte(u"BTN_BlancTournant"), (RECT{8, 7, 0, 0}));
}

TEST_F(Styles, PartsHaveNamesNumbersAndChoices)
{
    EXPECT_EQ(std::u16string(CStyleElement(0, 56, 0, u"").sGetNom()), u"Ombre floue");
    EXPECT_TRUE(CStyleElement(0, 18, 0, u"").sGetNom().bEstVide());
    EXPECT_EQ(nGetPartieElementStyle(21, 97), 56);
    // The same second number gives another part depending on the first: 7 is 11 under 21, stays 7
    // under 29, and is 0 under 18.
    EXPECT_EQ(nGetPartieElementStyle(21, 7), 11);
    EXPECT_EQ(nGetPartieElementStyle(29, 7), 7);
    EXPECT_EQ(nGetPartieElementStyle(18, 7), 0);

    // With true, only the entry whose alignment agrees will do, so a query without nHorizontal
    // finds nothing and gives -1. With false, the same query finds the entry that has no
    // alignment, at index 1.
    const stENTREEVALEUR tab[] = {{.nCode = 1, .bAlignement = true, .nHorizontal = 2}, {.nCode = 1, .nDernier = 9}};
    EXPECT_EQ(CStyleElement::nChercheEntreeValeur(tab, {.nCode = 1, .nHorizontal = 2}, true), 0);
    EXPECT_EQ(CStyleElement::nChercheEntreeValeur(tab, {.nCode = 1}, true), -1);
    EXPECT_EQ(CStyleElement::nChercheEntreeValeur(tab, {.nCode = 1}, false), 1);
}
