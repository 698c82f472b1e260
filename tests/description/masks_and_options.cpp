// Masks, and the small dialogs that the panes of all controls open.

#include "base/values/plane_numbers.h"
#include "description/masks/input_sub_types.h"
#include "dialogs/controls/application_features_dialogs.h"
#include "dialogs/controls/currency_options_dialog.h"
#include "dialogs/controls/input_mask_controllers.h"
#include "dialogs/controls/mouse_cursor_choice.h"
#include "dialogs/runtime/named_control_access.h"
#include "dialogs/tables/formatting_rule_list.h"
#include "dialogs/window/call_letter_dialog.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/properties/mask_availability.h"
#include "elements/properties/mask_catalogue.h"
#include "module/services/module_state.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "tests/support/pictures.h"
#include "tests/support/projet.h"
#include "tests/view/vue_fenetre.h"

namespace {

// Shows an edit control as its tab does.
class CDialogueMasques : public CKXDialog
{
public:
    CDialogueMasques(CEBase& clElement, const CListeLangue& clLangues)
        : CKXDialog(u"EssaiMasques", nullptr),
          m_clElement(clElement),
          m_clModifieur(1, &clLangues),
          m_clMasque(u"MASQUESAISIE", m_clModifieur, nullptr, TYPE_SAISIE, &clGetChamps())
    {
    }
    // The ids returned and the values left in m_tabValeurs come from the same collection, so a
    // test can read both side by side. The list is emptied first, which means that it holds the
    // values of the latest call and none from an earlier one.
    std::vector<int> tabChangees()
    {
        std::vector<int> tabIds;
        m_tabValeurs.clear();
        m_clModifieur.CollecteModificationsElement(m_clElement, tabIds, m_tabValeurs);
        return tabIds;
    }

    // Members are built in the order in which they stand here. m_clMasque receives m_clModifieur
    // in its constructor, so it has to stay below it.
    CEBase& m_clElement;
    CProprieteModifieur m_clModifieur;
    CMasqueSaisieDialChamp m_clMasque;
    CChampSousTypeSaisie m_clSousType;
    std::vector<stANYMULTI> m_tabValeurs;

private:
    // The table is built once and serves every instance, which works because it holds pointers to
    // methods and no pointer to a dialog. It extends the table of the base, so the actions known
    // there go on working.
    tACTIONS pGetTableActions() override
    {
        using C = CDialogueMasques;
        static const CActions s_cl(
            CKXDialog::pGetTableActions(),
            {{u"OnSousTypeSaisie", &C::OnSousType}, {u"OnInitPopup", &C::OnPopup}, {u"ESC", &C::Annule}});
        return s_cl;
    }
    // The choices and values of the element are put in place first, then the sub-types, the mask
    // and the cursors. The base's own initialisation comes last, when the fields have been filled.
    void nInitDialogue() override
    {
        m_clModifieur.RemplitChoixElement(m_clElement, true);
        m_clModifieur.AfficheProprietesElement(m_clElement);
        m_clSousType.InitialiseSousTypes(nullptr, TYPE_SAISIE, &m_clElement);
        m_clSousType.SelectionneSousType();
        m_clMasque.Charge();
        CChoixCurseurSouris().RemplitCurseurs();
        CKXDialog::nInitDialogue();
    }
    void OnPopup() { m_clSousType.RemplitZoneSousTypes(); }
    // The selection must be read first, since both the mask and the remembered format depend on
    // the m_stInfo that it fills. The format that results from the change of type is remembered
    // under that type; after "Date" is chosen, the test below finds AAAAMMJJ under SAISIE_DATE.
    void OnSousType()
    {
        m_clSousType.LitSelection(false);
        m_clMasque.m_stInfo = m_clSousType.m_stInfo;
        ChargeFormatMemorise(m_clSousType.m_stInfo.nTypeSaisie,
                             m_clMasque.m_clGestion.ChangeTypeSaisie(m_clElement, m_clSousType.m_stInfo));
    }
};

// Each test starts from a window with one edit control, SAI_A, and two languages. Those that need
// the tab run their steps through Decrit, while the others open their own dialog directly.
class SharedDialogs : public CVues
{
protected:
    std::unique_ptr<CApplicationHote> pCreeProgramme() override
    {
        return std::make_unique<CApplicationHote>(CApplicationHote::stCONDITIONS{});
    }
    void SetUp() override
    {
        CVues::SetUp();
        namespace fs = std::filesystem;
        // Both folders are copied into the same one. No option allows overwriting, so a file name
        // that exists in both would make the second copy throw.
        for (const char* pszDossier : {"/data/dialogues", "/tests/description/dialogues"})
            fs::copy(sFichierProjet(pszDossier), m_clDossier / "dialogues", fs::copy_options::recursive);
        // A failure here ends SetUp before the control exists. The body of the test is then
        // skipped, so m_pclSaisie isn't used while it is null.
        ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), 0);
        // Both languages have to be in the list before the control is synchronised with it below,
        // as the tests read the mask of 1 and of 2 separately.
        for (const int nLangue : {1, 2}) m_clLangues.nAjouteLangue(nLangue);
        m_pclSaisie = pPose(TYPE_SAISIE, u"SAI_A", 10, 10);
        m_pclSaisie->SynchroniseAgencements(m_clLangues, false);
    }
    void TearDown() override { m_pclDoc->OnCloseDocument(); }

    // Runs pfn while the tab is open. The steps are registered before nOuvreModal because that
    // call returns when the dialog has closed, and the ESC at their end is what closes it.
    void Decrit(const std::function<void(CFenetrePilotee&, CDialogueMasques&)>& pfn)
    {
        CDialogueMasques clDialogue(*m_pclSaisie, m_clLangues);
        AttendDialogue(u"EssaiMasques", [&](CFenetrePilotee& cl) {
            // Code such as CChoixCurseurSouris is given no dialog, so this one's context is made
            // active around the steps. The former context is kept and put back before the dialog
            // closes.
            void* pAvant = clDialogue.pActiveContexteElement();
            pfn(cl, clDialogue);
            clDialogue.clGetChamps().RestaureContexteElement(pAvant);
            cl.Action(u"ESC");
        });
        clDialogue.nOuvreModal();
    }
    // The steps for the popup are registered before the click that opens it. Choosing a row may
    // close the popup already, hence the test before the row is clicked as well.
    static void ChoisitDansPopup(CFenetrePilotee& cl, const char16_t* pszCombo, const char16_t* pszPopup,
                                 const char16_t* pszListe, int nLigne)
    {
        AttendDialogue(pszPopup, [=](CFenetrePilotee& clPopup) {
            clPopup.Choisit(pszListe, nLigne);
            if (clPopup.bOuverte()) clPopup.Clique(pszListe);
        });
        cl.Clique(pszCombo);
    }

    CListeLangue m_clLangues;
    CEBase* m_pclSaisie = nullptr;
};

} // namespace

TEST(Masks, FieldsAreOfferedWhatSuitsThem)
{
    g_bModeMobile = false; // the edition of the test before may stay
    constexpr int ROULEAU = 0x16400;
    // A row holds the type and present mask of a field, the mask asked about and the expected
    // answer. The present mask counts: MASQUE_SANSJOUR is offered to a date field that has it and
    // refused to one whose mask is 0.
    const struct
    {
        stCONTEXTEMASQUE stChamp;
        int nMasque;
        bool bOffert;
    } tabCas[] = {{{SAISIE_TEXTE, 4}, 2, false},
                  {{SAISIE_DATE, MASQUE_SANSJOUR}, MASQUE_SANSJOUR, true},
                  {{SAISIE_DATE, MASQUE_SANSJOUR}, 0, false},
                  {{SAISIE_DATE, 0}, MASQUE_SANSJOUR, false},
                  {{SAISIE_DATE, 0}, MASQUE_TITREMOIS, false},
                  {{SAISIE_DATE, 0}, ROULEAU, false},
                  {{SAISIE_DATE, 0}, MASQUE_DUREERELATIVE, false},
                  {{SAISIE_DATE, MASQUE_ROULEAU}, MASQUE_DUREERELATIVE, true},
                  {{SAISIE_NUMERIQUE, MASQUE_DECIMALES}, MASQUE_DECIMALES, false},
                  {{SAISIE_NUMERIQUE, MASQUE_DECIMALES}, MASQUE_SIGNE, true}};
    // st has to be a reference: its address less the start of the table gives the row, counted
    // from 0, that a failure prints.
    for (const auto& st : tabCas) EXPECT_EQ(st.stChamp.bMasqueDisponible(st.nMasque), st.bOffert) << &st - tabCas;
    // The two separators trade places, so they can't be replaced one after the other. Turning dots
    // into commas first would give 9,999,99, and the second replacement would then change both
    // commas.
    EXPECT_EQ(sChangeSeparateurs(u"9.999,99", u'.', u',', u',', u'.'), u"9,999.99");
}

TEST(Masks, ExamplesOfNumbersAreAsProgramsWriteThem)
{
    // The blank and the comma passed below are the separators used in the masks. An example drops
    // the grouping and has a decimal point, so 9 999,99 becomes 9999.99. The blank before % is
    // kept, the one before $ isn't.
    const std::pair<const char16_t*, const char16_t*> tabCas[] = {
        {u"9 999,99", u"9999.99"}, {u"999,9 %", u"999.9 %"}, {u"DiskSize", u"123 Ko"}, {u"99 99,9 $", u"9999.9$"}};
    for (const auto& [pszMasque, pszExemple] : tabCas) {
        CXYString sExemple;
        EXPECT_TRUE(bExempleMasque(SAISIE_NUMERIQUE, CAny(pszMasque), u' ', u',', sExemple));
        EXPECT_EQ(sExemple, pszExemple);
    }
}

TEST(PlaneNumbers, ListsAreSortedAndZeroIsEveryPlane)
{
    using V = std::vector<int>;
    // Blanks around a number are ignored, a number given twice is kept once and the result is
    // sorted: 3, 1, 1 becomes 1, 3.
    EXPECT_EQ(tabLitPlans(CAny(u" 3 , 1,1")), (V{1, 3}));
    // Nothing between two commas reads as 0, which sorting then puts first.
    EXPECT_EQ(tabLitPlans(CAny(u"2,,5")), (V{0, 2, 5}));
    EXPECT_EQ(sTextePlans({1, 5, 9}), u"1,5,9");
}

TEST_F(SharedDialogs, MasksAreChosenTypedOrDifferByLanguage)
{
    Decrit([](CFenetrePilotee& cl, CDialogueMasques& clDialogue) {
        // Reads what the modifier holds for one language, not what the field shows, so that a
        // difference between languages can be seen.
        const auto sMasque = [&](int nLangue) {
            return clDialogue.m_clModifieur.sLitTexteLangue(PROP_MASQUESAISIE, TYPE_SAISIE, nLangue);
        };
        // Filling the fields mustn't count as a change.
        EXPECT_EQ(clDialogue.tabChangees(), std::vector<int>());
        cl.Saisit(u"MASQUESAISIE", u"Numéro de SIRET");
        // The mask is typed by its label but held as its number. A SIRET has 14 digits, and the
        // size follows the mask.
        EXPECT_EQ(sMasque(2), u"25");
        EXPECT_EQ(cl.sTexte(u"TAILLE_"), u"14");
        ChoisitDansPopup(cl, u"MASQUESAISIE", u"PopupMasque", u"ZR_MasqueTexte", 4);
        EXPECT_EQ(sMasque(1), u"4");

        ChoisitDansPopup(cl, u"CBX_SOUSTYPESAISIE", u"PopupSousTypeSaisie", u"ZR_SousTypeSaisie", 8);
        EXPECT_EQ(sMasque(2), u"MoneySystemMask");
        // The popup is opened a second time just to see which row is selected, and closed without
        // a choice.
        AttendDialogue(u"PopupSousTypeSaisie", [](CFenetrePilotee& clPopup) {
            EXPECT_EQ(clPopup.nValeur(u"ZR_SousTypeSaisie"), 8) << "the keyboard begins there";
            clPopup.Ferme();
        });
        cl.Clique(u"CBX_SOUSTYPESAISIE");
        EXPECT_FALSE(cl.bVisible(u"TAILLE_"));
        ChoisitDansPopup(cl, u"MASQUESAISIE", u"PopupMasque", u"FI_Num.TableMasqueNum", 3);
        EXPECT_TRUE(cl.bVisible(u"LIB_POURCENTPOURCENT"));

        cl.Choisit(u"CBX_SOUSTYPESAISIE", u"Date");
        EXPECT_EQ(sLitFormatMemorise(SAISIE_DATE), u"AAAAMMJJ");
        ChoisitDansPopup(cl, u"MASQUESAISIE", u"PopupMasque", u"TableMasque", 2);
        AttendDialogue(u"MASQUEMULTI", [](CFenetrePilotee& clMulti) {
            // Row 2 is the second language. The first keeps the JJ/MM/AAAA that it has from the
            // popup, and as the two now differ, the single field can no longer be edited.
            clMulti.Choisit(u"TABLE_", 2);
            clMulti.Saisit(u"COLCOMBO", u"MM-JJ");
            clMulti.Clique(u"BTN_OK");
        });
        cl.Clique(u"BTN_MASQUESAISIE_MULTI");
        EXPECT_EQ(sMasque(1), u"JJ/MM/AAAA");
        EXPECT_EQ(sMasque(2), u"MM-JJ");
        EXPECT_FALSE(cl.bActif(u"MASQUESAISIE"));
    });
}

TEST_F(SharedDialogs, ACursorFileTakesThePlaceOfTheOneBefore)
{
    Decrit([](CFenetrePilotee& cl, CDialogueMasques&) {
        const CChoixCurseurSouris clCurseur;
        // A number stands for a cursor without a file, while a file is written as ¤ and its path.
        // Two files follow each other on purpose, because the second must take over the row of the
        // first.
        for (const char16_t* pszCurseur : {u"32649", u"¤C:\\a\\un.cur", u"¤C:\\a\\deux.cur"}) {
            CXYString sCurseur;
            clCurseur.SelectionneCurseur(pszCurseur);
            EXPECT_TRUE(clCurseur.bLitCurseur(sCurseur) && sCurseur == pszCurseur);
        }
        // Had un.cur kept a row of its own, there would be one more. The row shows the name of the
        // file without its folder, though the value read back above is complete.
        EXPECT_EQ(cl.nLignes(u"CURSEURSOURIS"), 16);
        EXPECT_EQ(cl.sTexte(u"CURSEURSOURIS"), u"deux.cur");
    });
}

TEST_F(SharedDialogs, OnlyChangedCurrencyOptionsGoBack)
{
    // Both controls are made currency fields with the same setting, as SAI_B is to be chosen below
    // as the field linked to SAI_A.
    for (CEBase* pcl : {m_pclSaisie, pPose(TYPE_SAISIE, u"SAI_B", 10, 50)}) {
        pcl->bEcritProp(PROP_TYPESAISIE, SAISIE_MONETAIREEURO);
        pcl->bEcritProp(PROP_ATTEURO, 1);
    }
    Decrit([this](CFenetrePilotee&, CDialogueMasques& clDialogue) {
        RemplitListeChampsEuro(*m_pclDoc->pGetObjetFenetre(), u"SAI_A");
        clDialogue.m_clModifieur.AfficheProprietesElement(*m_pclSaisie);
        CFOptionEuro clOptions(m_pclDoc->pGetObjetFenetre(), u"SAI_A", TYPE_SAISIE, 1, nullptr);
        clOptions.ChargeValeurs(clDialogue.m_clModifieur);
        AttendDialogue(u"OPTIONEURO", [](CFenetrePilotee& cl) {
            constexpr const char16_t* AFFICHEE = u"ATTDEVISEAFFICHAGE_";
            const int nAvant = cl.nValeur(AFFICHEE);
            EXPECT_EQ(cl.sTexte(u"LIB_EXEMPLE"), u"1000,00 €");
            cl.Choisit(AFFICHEE, nAvant + 6);
            // One euro is 1936.27 lire, so the 1000 euros of the example make 1936270.
            EXPECT_EQ(cl.sTexte(u"LIB_EXEMPLE"), u"1000,00 € = 1936270 L.");
            ::Photographie(cl, "devises");
            // The displayed currency goes back to its first row. An option that was changed and
            // restored must not be among the changes collected at the end.
            cl.Choisit(AFFICHEE, nAvant);
            cl.Choisit(u"ATTCHAMPLIEEURO_", u"SAI_B");
            cl.Choisit(u"ATTDEVISEBULLE_", 1);
            cl.Clique(u"BTN_OK");
        });
        ASSERT_EQ(clOptions.nOuvreModal(), DIALOGUE_VALIDE);
        // The dialog works on its own values. They reach the modifier here, and so this has to
        // come before tabChangees.
        clOptions.EnregistreValeurs(clDialogue.m_clModifieur);
        EXPECT_EQ(clDialogue.tabChangees(), (std::vector{PROP_ATTCHAMPLIEEURO, PROP_ATTDEVISEBULLE}));
        // Row 1 of the list for the tooltip is stored as 65535, not as its position. It is the
        // last of the two changes, hence back().
        EXPECT_EQ(clDialogue.m_tabValeurs.back().clValeur.nVersEntier(), 65535);
    });
}

TEST_F(SharedDialogs, ACallLetterIsAKeyAndItsModifiers)
{
    CFLettreAppel clDialogue(RACCOURCI_LIBELLE, false, nullptr);
    AttendDialogue(u"Raccourci", [](CFenetrePilotee& cl) {
        // Modifiers can't be ticked until a key is chosen, so F5 has to come first. Boxes 1 and 3
        // are then Ctrl and Shift, as the text of the result shows.
        EXPECT_FALSE(cl.bActif(u"TOUCHEAVEC"));
        cl.Choisit(u"TOUCHE", u"F5");
        cl.Coche(u"TOUCHEAVEC", true, 1);
        cl.Coche(u"TOUCHEAVEC", true, 3);
        cl.Clique(u"BTN_OK");
    });
    EXPECT_EQ(clDialogue.nOuvreModal(), DIALOGUE_VALIDE);
    // The same function names a shortcut for a keyboard or, with MOBILE, for a phone, where the
    // Enter key reads as the button 'Valider'.
    EXPECT_EQ(CListeRaccourciClavier::sTexteRaccourci(clDialogue.nGetRaccourci(), false, 0), u"Ctrl+Shift+F5");
    EXPECT_EQ(CListeRaccourciClavier::sTexteRaccourci(VK_RETURN, false, CListeRaccourciClavier::MOBILE),
              u"Bouton 'Valider'");
}

TEST_F(SharedDialogs, ARuleThatChecksAnotherPropertyKeepsItsOperator)
{
    // A rule is a list of conditions followed by a list of actions; here there is one of each.
    CListeMiseEnForme tabRegles{{{{true, 1, CAny(u"a"), OPERATEUR_DIFFERENT}}, {{true, PROP_COULEURFOND, CAny(255)}}}};
    AttendDialogue(u"MiseEnFormeTable", [](CFenetrePilotee& clListe) {
        // Each dialog registers the steps of the next one before the click that opens it, so the
        // nesting follows that of the windows.
        AttendDialogue(u"MiseEnFormeFiche", [](CFenetrePilotee& cl) {
            cl.Choisit(u"ZRCondition", 1);
            AttendDialogue(u"PopupProprieteMiseEnForme", [](CFenetrePilotee& clPopup) {
                // The row after the present one is taken, which makes sure that the property
                // differs from the one the condition had.
                clPopup.Choisit(u"TableProp", clPopup.nValeur(u"TableProp") + 1);
                if (clPopup.bOuverte()) clPopup.Clique(u"TableProp");
            });
            cl.Clique(u"CBXCondition");
            cl.Clique(u"BTN_OK");
        });
        clListe.Clique(u"BTN_Editer");
        clListe.Clique(u"BTN_OK");
    });
    ASSERT_EQ(nEditeMisesEnForme(tabRegles, TYPE_SAISIE, nullptr), DIALOGUE_VALIDE);
    EXPECT_NE(tabRegles[0].tabConditions.at(0).nCode, 1);
    EXPECT_EQ(tabRegles[0].tabConditions.at(0).nOperateur, OPERATEUR_DIFFERENT);
}

TEST_F(SharedDialogs, ARuleComparesANumberWithNumbers)
{
    CListeMiseEnForme tabRegles{
        {{{true, PROP_VALEUR, CAny(u"abc"), OPERATEUR_SUPERIEUR}}, {{true, PROP_COULEURFOND, CAny(255)}}}};
    AttendDialogue(u"MiseEnFormeTable", [](CFenetrePilotee& clListe) {
        AttendDialogue(u"MiseEnFormeFiche", [](CFenetrePilotee& cl) {
            // The value "abc" can't be compared as a number, so OK brings a message and the sheet
            // must stay open. The test closes both dialogs by cancelling.
            bureau::RepondMessage(IDOK, u"doit être un nombre");
            cl.Clique(u"BTN_OK");
            ASSERT_TRUE(cl.bOuverte());
            cl.Clique(u"BTN_ANNULE");
        });
        clListe.Clique(u"BTN_Editer");
        clListe.Clique(u"BTN_ANNULE");
    });
    EXPECT_EQ(nEditeMisesEnForme(tabRegles, TYPE_SAISIE, nullptr, true), DIALOGUE_ANNULE);
}

TEST_F(SharedDialogs, RulesAreEditedCheckedAndStored)
{
    CListeMiseEnForme tabRegles{{{{true, 1, CAny(u"a"), OPERATEUR_CONTIENT}, {true, 73, CAny(1), OPERATEUR_DIFFERENT}},
                                 {{true, PROP_COULEURFOND, CAny(255)}, {true, PROP_COULEUR, CAny(0x123456)}}}};
    const CXYString sResume = sResumeMiseEnForme(tabRegles[0], TYPE_SAISIE, false);
    // A colour has its red in the lowest byte: 0x123456 gives R=0x56=86, V=0x34=52 and B=0x12=18.
    // The value 255 has red alone and is written by name.
    EXPECT_EQ(sResume,
              u"Lorsque la propriété <Valeur> contient \"a\" et la propriété <Visible> est différente de Oui :\r\n"
              u"affecter la propriété <Couleur fond> avec Rouge, affecter la propriété <Couleur> avec R=86 V=52 B=18");
    AttendDialogue(u"MiseEnFormeTable", [](CFenetrePilotee& clListe) {
        AttendDialogue(u"MiseEnFormeFiche", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
        clListe.Clique(u"BTN_Editer");
        for (int i = 0; i < 2; ++i) {
            AttendDialogue(u"MiseEnFormeFiche", [](CFenetrePilotee& cl) {
                // A new action starts as a copy of the first, and two alike are refused by number.
                // Giving the second another property lets OK through.
                cl.Choisit(u"ZRAction", 1);
                cl.Clique(u"BtnPlusAction");
                bureau::RepondMessage(IDOK, u"Les actions 1 et 2");
                cl.Clique(u"BTN_OK");
                cl.Choisit(u"ZRAction", 2);
                AttendDialogue(u"PopupProprieteMiseEnForme", [](CFenetrePilotee& clPopup) {
                    clPopup.Choisit(u"TableProp", 3);
                    if (clPopup.bOuverte()) clPopup.Clique(u"TableProp");
                });
                cl.Clique(u"CBXAction");
                cl.Clique(u"BTN_OK");
            });
            clListe.Clique(u"BTN_Ajouter");
        }
        // Both added rules were made by the same steps, so the list refuses 2 and 3 as alike until
        // one is deleted. The remaining one is then moved above the original rule.
        bureau::RepondMessage(IDOK, u"2 et 3");
        clListe.Clique(u"BTN_OK");
        clListe.Clique(u"BTN_Supprimer");
        clListe.Choisit(u"TableItem", 2);
        clListe.Clique(u"BTN_Monter");
        clListe.Clique(u"BTN_OK");
    });
    ASSERT_EQ(nEditeMisesEnForme(tabRegles, TYPE_SAISIE, nullptr), DIALOGUE_VALIDE);
    // The rules go through their stored form before they are checked. The added one is now first,
    // and the original second with the summary it had at the start.
    tabRegles = tabLitMisesEnForme(clEcritMisesEnForme(tabRegles));
    ASSERT_EQ(tabRegles.size(), 2u);
    EXPECT_EQ(tabRegles[0].tabActions.at(1).nCode, PROP_COULEUR);
    EXPECT_EQ(sResumeMiseEnForme(tabRegles[1], TYPE_SAISIE, false), sResume);

    // Stored rules that end too early give an empty list, not the part that could be read.
    const int tabTronquee[] = {1, 1000, 1000};
    CAny clTronquee;
    clTronquee.FixeBuffer(tabTronquee, sizeof tabTronquee);
    EXPECT_TRUE(tabLitMisesEnForme(clTronquee).empty());
}

TEST_F(SharedDialogs, SubFeaturesGoOffWithTheirFeature)
{
    constexpr int ANNULER = 1, PRESSEPAPIERS = 2, COUPER = 3;
    CReglagesFAA clProjet;
    clProjet.Active(TYPE_SAISIE, ANNULER, false);
    CFFAAChamp clDialogue({}, clProjet, TYPE_SAISIE, nullptr);
    AttendDialogue(u"FAAChamp", [](CFenetrePilotee& cl) {
        cl.Choisit(u"ZRFAA", 2);
        cl.ModifieDansLigne(u"INT_Actif", 2, u"0");
        cl.Clique(u"BTN_OK");
    });
    clDialogue.nOuvreModal();
    const CReglagesFAA clReglages(clDialogue.clGetReglages().clGetValeur());
    EXPECT_TRUE(clReglages.bActive(TYPE_SAISIE, ANNULER)) << "the project's choice isn't the control's";
    EXPECT_FALSE(clReglages.bActive(TYPE_SAISIE, PRESSEPAPIERS) || clReglages.bActive(TYPE_SAISIE, COUPER));

    CFFAAProjet clDuProjet(clProjet, nullptr);
    // The project had switched ANNULER off. BTN_Retour undoes that for the chosen type, so what
    // remains equals settings that were never changed.
    AttendDialogue(u"FAAProjet", [](CFenetrePilotee& cl) {
        cl.Choisit(u"COMBO_OBJET", 7);
        cl.Clique(u"BTN_Retour");
        cl.Clique(u"BTN_OK");
    });
    clDuProjet.nOuvreModal();
    EXPECT_TRUE(clDuProjet.clGetReglages() == CReglagesFAA());
}
