// New windows of each mobile system, made by their wizards as a person does. With IMAGES_ONGLETS=folder, the pages and
// the windows are pictured there.

#include "autres/commun_editeur/documents/document_template.h"
#include "elements/base/control_element.h"
#include "elements/window/action_bar_element.h"
#include "elements/window/menu_option_elements.h"
#include "module/entry/module_object.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "tests/description/description_essai.h"
#include "tests/support/pictures.h"
#include "view/document/window_document_factory.h"
#include "wizards/content/external_zone_generation.h"
#include "wizards/windows/mobile_windows_wizard.h"

namespace {

// Creates windows for Android, iOS and Windows Mobile devices by running their wizards, and checks
// the elements that come out. Prepare has to come first: it writes the project for one device and
// then sets the fixture up; the parameterised cases have this done by their SetUp. bAssistant
// registers the clicks, lets the rules of the platform make the wizard, opens it and applies it.
// Parcourt supplies the clicks for a known sequence of pages, so the sequence itself is tested.
// VerifieRelecture saves the window and opens it again to compare.
class AssistantMobile : public CDescriptionDonneesEssai
{
protected:
    using tPILOTE = std::function<void(CFenetrePilotee&)>;

    AssistantMobile() : CDescriptionDonneesEssai(EDITIONHOTE_MOBILE) {}
    // Empty so that nothing is opened before the project file exists; Prepare calls the inherited
    // SetUp itself. A case that doesn't go through Prepare has no document.
    void SetUp() override {}

    // A new window for that device, on which the wizard then works as it does before a window is first shown.
    void Prepare(const char* pszCible, int nAppareil)
    {
        // Fields are parted by tabs. The last line holds, for instance, configuration, Essai,
        // android and 2029: the target and the device number decide which wizard comes up.
        Pose("projet/projet.tsv", "nom\tEssai\nlangue\tfr-FR\nanalyse\texemple.db\nconfiguration\tEssai\t" +
                                      std::string(pszCible) + "\t" + std::to_string(nAppareil) + "\n");
        CDescriptionDonneesEssai::SetUp();
    }
    // Asked of the document each time, because VerifieRelecture closes the window and opens it
    // anew; a reference from before isn't to be used after that.
    CEFenetre& clFenetre() { return *clDoc().pGetElementRacine(); }
    std::unique_ptr<IAssistantFenetre> pCree()
    {
        const CFenPlateformeMobile* pclRegles = std::as_const(*clFenetre().pGetPlateforme()).pGetPlateformeMobile();
        return pclRegles->pCreeAssistantFenetre(static_cast<CDocKXTemplate&>(*clDoc().GetDocTemplate()),
                                                *clDoc().pGetObjetFenetre());
    }
    bool bAssistant(const char16_t* pszFenetre, tPILOTE pfn)
    {
        AttendDialogue(pszFenetre, std::move(pfn));
        const auto pclAssistant = pCree();
        // Evaluated from left to right: applying is reached only when the wizard exists and its
        // dialogue was finished. Giving up yields false and leaves the window alone.
        return pclAssistant && pclAssistant->bOuvre() && pclAssistant->bApplique();
    }
    // To the end; on the way each page is handed over before it is left.
    tPILOTE Parcourt(const std::string& sNom, std::vector<int> tabPages,
                     std::function<void(CFenetrePilotee&, int)> pfn = {})
    {
        // Copies the name, the pages and the function, since the result runs after this call has
        // returned.
        return [=](CFenetrePilotee& cl) {
            for (const int nPage : tabPages) {
                // A failed ASSERT leaves this lambda only, not the test: the pages after it aren't
                // clicked, but the caller still goes on.
                ASSERT_EQ(cl.nPlan(), nPage);
                if (pfn) pfn(cl, nPage);
                Photographie(cl, sNom + "-" + std::to_string(nPage));
                cl.Clique(nPage == 20 ? u"SUITERMINER" : u"SUIVANT");
            }
            EXPECT_FALSE(cl.bOuverte());
        };
    }
    // What the window holds, by types and names.
    std::string sContenu()
    {
        // Takes the direct children alone, as type:name, parted by blanks; a window without any
        // gives an empty string. The loop ends at the null that follows the last child.
        std::string s;
        for (int i = 0; const CEBase* pcl = clFenetre().pGetEnfantBase(i); ++i)
            s += (s.empty() ? "" : " ") + std::to_string(pcl->nGetTypeElement()) + ":" +
                 s8Bits(pcl->sGetNom().sGetChaine());
        return s;
    }
    // The file gives back what was made.
    void VerifieRelecture(const std::string& sImage)
    {
        const std::string sAvant = sContenu();
        const SIZE taille = clFenetre().GetTailleFenetre();
        // Opens FEN_A by name, so this suits a window that kept that name. Contents and size are
        // read before, as closing ends the window they come from.
        ASSERT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_A\", 1)"), "");
        EXPECT_EQ(sContenu(), sAvant);
        EXPECT_EQ(clFenetre().GetTailleFenetre().cx, taille.cx);
        EXPECT_EQ(clFenetre().GetTailleFenetre().cy, taille.cy);
        Photographie(m_pclProgramme->pGetVueActive()->m_hWnd, sImage + "-fenetre");
    }
};

// ---- Android --------------------------------------------------------------------------------------------------------

TEST_F(AssistantMobile, AndroidProposesAListBelowAnActionBar)
{
    Prepare("android", 2029);
    ASSERT_TRUE(bAssistant(u"AssFenVierge_Android_06",
                           Parcourt("Android", {1, 2, 6, 7, 8, 20}, [](CFenetrePilotee& cl, int nPage) {
                               // On the first page the wizard can't be finished yet; from the
                               // second on it can, with what is proposed for the rest.
                               EXPECT_EQ(cl.bActif(u"TERMINER"), nPage != 1) << nPage;
                               if (nPage == 8) cl.Choisit(u"FInt_ZoneContenuComboFichier.SEL_REMPLISSAGEZR", 2);
                           })));
    EXPECT_TRUE(clFenetre().bAvecActionBar());
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE), 2);
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1) << sContenu();
    const CEBase& clListe = *clFenetre().pGetEnfantBase(0);
    EXPECT_EQ(clListe.nGetTypeElement(), TYPE_ZONEREPETEE);
    const RECT rc = clListe.GetRect(), rcFenetre = clFenetre().GetRectLocal();
    EXPECT_EQ(rc.right, rcFenetre.right);
    EXPECT_EQ(rc.bottom, rcFenetre.bottom);
    // The initial values of the images are joined, so a second image with a value would make the
    // comparison fail. The path is relative, without the folder of the project.
    std::string sImages;
    for (int i = 0; const CEBase* pcl = clListe.pGetEnfantBase(i); ++i)
        if (pcl->nGetTypeElement() == TYPE_IMAGE) sImages += s8Bits(pcl->sLitProp(PROP_VALEURINITIALE).sGetChaine());
    EXPECT_EQ(sImages, ".\\iOS_ZR_Arrow.png") << "found wherever the project lies";
    VerifieRelecture("Android");
}

TEST_F(AssistantMobile, TheRowsOfADenseScreenHaveRoomForTheirTexts)
{
    Prepare("android", 2092);
    ASSERT_TRUE(bAssistant(u"AssFenVierge_Android_06",
                           Parcourt("AndroidDense", {1, 2, 6, 7, 8, 20}, [](CFenetrePilotee& cl, int nPage) {
                               if (nPage == 8) cl.Choisit(u"FInt_ZoneContenuComboFichier.SEL_REMPLISSAGEZR", 2);
                           })));
    const CEBase& clListe = *clFenetre().pGetEnfantBase(0);
    int nTextes = 0;
    for (int i = 0; const CEBase* pcl = clListe.pGetEnfantBase(i); ++i) {
        if (pcl->nGetTypeElement() != TYPE_LIBELLE) continue;
        SIZE taille{};
        // The live control measures its text; the height that the wizard gave the label must not
        // be smaller.
        ASSERT_TRUE(static_cast<const CEChamp*>(pcl)->pGetChampVivant()->bGetTailleContenu(taille));
        EXPECT_GE(pcl->GetTaille().cy, taille.cy);
        ++nTextes;
    }
    EXPECT_GT(nTextes, 0);
}

TEST_F(AssistantMobile, AListOfAFileShowsItsItems)
{
    Prepare("android", 2029);
    // The controls lie in an inner window of the page, and its name has to stand before theirs.
    const auto Combo = [](const char16_t* psz) { return std::u16string(u"FInt_ZoneContenuComboFichier.") + psz; };
    ASSERT_TRUE(bAssistant(u"AssFenVierge_Android_06",
                           Parcourt("AndroidFichier", {1, 2, 6, 7, 8, 9, 20}, [&](CFenetrePilotee& cl, int nPage) {
                               // The popup opens during the click, so its own clicks are
                               // registered first. The path goes down a tree, its levels parted by
                               // tabs.
                               const auto Choisit = [&](const char16_t* pszCombo, const char16_t* pszChemin) {
                                   AttendDialogue(u"PopupElementLiaison", [=](CFenetrePilotee& clPopup) {
                                       clPopup.Choisit(u"TV_VARIABLES", pszChemin);
                                       clPopup.Clique(u"BTN_SelectVariable");
                                   });
                                   cl.Clique(Combo(pszCombo));
                               };
                               // Choosing a file here is what brings page 9, where its items are
                               // linked; the cases above, without a file, go from 8 to 20.
                               if (nPage == 8) Choisit(u"COMBO_FICHIERPARCOURU", u"Analyse\tRendezVous");
                               if (nPage != 9) return;
                               Choisit(u"COMBO_RUBPOURLIBELLE", u"<Elément courant> (RendezVous)\tObjet");
                               Choisit(u"COMBO_RUBPOURSOUSLIBELLE", u"<Elément courant> (RendezVous)\tDebut");
                           })));
    const CEBase& clListe = *clFenetre().pGetEnfantBase(0);
    EXPECT_STREQ(s8Bits(clListe.sLitProp(PROP_FICHIERPARCOURU).sGetChaine()).c_str(), "RendezVous");
    std::string sLiens, sMoment;
    for (int i = 0; const CEBase* pcl = clListe.pGetEnfantBase(i); ++i) {
        if (pcl->nGetTypeElement() != TYPE_LIBELLE) continue;
        sLiens += s8Bits(pcl->sLitProp(PROP_LIENOB).sGetChaine()) + ";";
        CAny clTexte;
        // Every label gets the same moment, 9 o'clock on 3 March 2025, written from the year to
        // the milliseconds without separators. sMoment keeps what the last label shows, and that
        // is the one linked to Debut: day first, without seconds.
        pcl->pGetObjetAssocie()->bEcritPropriete(PROP_LIBELLE, CAny(u"20250303090000000"));
        pcl->pGetObjetAssocie()->bLitPropriete(PROP_TEXTEAFFICHE, clTexte);
        sMoment = s8Bits(clTexte.sVersTexte().sGetChaine());
    }
    EXPECT_EQ(sLiens, "RendezVous.Objet;RendezVous.Debut;");
    EXPECT_EQ(sMoment, "03/03/2025 09:00");
    VerifieRelecture("AndroidFichier");
}

TEST_F(AssistantMobile, OnAndroidASmallerWindowHasNoBarWhateverWasChosen)
{
    Prepare("android", 2029);
    // The choice of a smaller window leads from page 1 straight to 20, so the pages on bars and
    // contents don't come up.
    ASSERT_TRUE(
        bAssistant(u"AssFenVierge_Android_06", Parcourt("AndroidCentree", {1, 20}, [](CFenetrePilotee& cl, int nPage) {
                       if (nPage == 1) cl.Choisit(u"SEL_TYPEFENETRE", 2);
                   })));
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE), 5);
    EXPECT_FALSE(clFenetre().nLitProp(PROP_ATTBARREDETITRE));
    EXPECT_EQ(clFenetre().GetTailleFenetre().cx, 360 - 27);
    EXPECT_EQ(clFenetre().GetTailleFenetre().cy, 320);
    EXPECT_EQ(sContenu(), "");
    VerifieRelecture("AndroidCentree");
}

TEST_F(AssistantMobile, AndroidTabsFillTheWindowBelowItsTitle)
{
    Prepare("android", 2029);
    ASSERT_TRUE(bAssistant(u"AssFenVierge_Android_06",
                           Parcourt("AndroidOnglets", {1, 2, 20}, [](CFenetrePilotee& cl, int nPage) {
                               if (nPage != 2) return;
                               // Without an action bar and with tabs in place of a list, page 2
                               // leads directly to the last one. The preview follows the choice at
                               // once.
                               cl.Choisit(u"SEL_BARRETITREACTIONBAR", 1);
                               cl.Choisit(u"SEL_ONGLETOUZR", 1);
                               EXPECT_TRUE(cl.bVisible(u"Elt_ImgOnglet"));
                               EXPECT_FALSE(cl.bVisible(u"Elt_ImgContenu"));
                           })));
    EXPECT_FALSE(clFenetre().bAvecActionBar());
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1);
    EXPECT_EQ(clFenetre().pGetEnfantBase(0)->nGetTypeElement(), TYPE_ONGLET);
    EXPECT_EQ(clFenetre().pGetEnfantBase(0)->GetRect().top, -1);
    VerifieRelecture("AndroidOnglets");
}

// ---- As the command for a new window does ---------------------------------------------------------------------------

TEST_F(AssistantMobile, TheNewWindowOpensUnderItsNameAndCanBeChanged)
{
    Prepare("android", 2029);
    auto& clModele = static_cast<CDocFenTemplate&>(*clDoc().GetDocTemplate());
    // Giving up comes first: no document is returned, and the one open before is still the current
    // one, under its old name.
    AttendDialogue(u"AssFenVierge_Android_06", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_ANNULE"); });
    EXPECT_FALSE(clModele.pOuvreDocument(OUVERTURE_ASSISTANT));
    EXPECT_EQ(s8Bits(clDoc().pGetObjetFenetre()->sGetNom().sGetChaine()), "FEN_A") << "nothing is left of it";

    // The name follows from the title: FEN_ in front and an underscore for the blank. TERMINER on
    // page 2 accepts what is proposed for the pages left out, hence the one child below.
    AttendDialogue(u"AssFenVierge_Android_06", [](CFenetrePilotee& cl) {
        cl.Saisit(u"TITRE_", u"Mes clients");
        cl.Clique(u"SUIVANT");
        cl.Clique(u"TERMINER");
    });
    ASSERT_TRUE(clModele.pOuvreDocument(OUVERTURE_ASSISTANT));
    EXPECT_EQ(s8Bits(clDoc().pGetObjetFenetre()->sGetNom().sGetChaine()), "FEN_Mes_clients");
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1) << sContenu();
    const std::string sAvant = sOctets();
    EXPECT_EQ(sLance("AjouteChamp(2,Rect(16,80,344,118),\"SAI_Nom\")"), "");
    VerifieUnPas(sAvant);
    // Written out here because VerifieRelecture opens FEN_A, and this window has another name. The
    // two children are the one from the wizard and SAI_Nom.
    EXPECT_EQ(sLance("SauveFenetre()\nFermeFenetre()\nOuvreFenetre(\"FEN_Mes_clients\", 1)"), "");
    EXPECT_EQ(clFenetre().nGetNbEnfants(), 2);
    EXPECT_TRUE(clFenetre().bAvecActionBar());
}

TEST_F(AssistantMobile, AHostMayHaveAListMadeThatShowsAFile)
{
    Prepare("android", 2029);
    const auto pclListe = pCreeZoneContenuGenerationExterne();
    pclListe->FixeModele(pclListe->MODELE_LISTE);
    pclListe->FixeValeur(2);
    pclListe->FixeTexte(pclListe->TEXTE_SOURCE, u"Client");
    pclListe->FixeTexte(pclListe->TEXTE_LIBELLE, u"Nom");
    const CEBase* pclZone = pclListe->pGenere(*clDoc().pGetObjetFenetre(), {0, 0, 300, 400});
    ASSERT_TRUE(pclZone);
    EXPECT_EQ(s8Bits(pclZone->sLitProp(PROP_FICHIERPARCOURU).sGetChaine()), "Client");
    EXPECT_EQ(s8Bits(pclZone->pGetEnfantBase(0)->sLitProp(PROP_LIENOB).sGetChaine()), "Client.Nom");

    pclListe->FixeModele(pclListe->MODELE_LIGNES);
    pclListe->FixeNbLignes(2);
    pclZone = pclListe->pGenere(*clDoc().pGetObjetFenetre(), {0, 0, 300, 400});
    ASSERT_TRUE(pclZone);
    std::string s;
    // A std::function, because the lambda calls itself and needs a name of a known type for that.
    // It writes the caption of an element before those of its children, and an empty caption
    // leaves a bare comma.
    const std::function<void(const CEBase&)> Ajoute = [&](const CEBase& cl) {
        s += s8Bits(cl.sLitProp(PROP_LIBELLE).sGetChaine()) + ",";
        for (int i = 0; const CEBase* pcl = cl.pGetEnfantBase(i); ++i) Ajoute(*pcl);
    };
    Ajoute(*pclZone);
    // Nine commas, so nine elements: the zone, then the same four for each of the two lines,
    // namely an empty one, the choice, its label and an empty one.
    EXPECT_EQ(s, ",,Choix 1,Libellé,,,Choix 2,Libellé,,");
}

// ---- Names ----------------------------------------------------------------------------------------------------------

TEST_F(AssistantMobile, TheNameFollowsTheTitleAndATakenOneIsProposedAnew)
{
    Prepare("ios", 4003);
    // FEN_A is saved and FEN_B becomes the window in hand, so that FEN_A is a name taken by
    // another window.
    ASSERT_EQ(sLance("SauveFenetre()"), "");
    ASSERT_EQ(sLance("CreeFenetre(\"FEN_B\")"), "");
    AttendDialogue(u"AssFenVierge_Ios_06", [&](CFenetrePilotee& cl) {
        cl.Saisit(u"TITRE_", u"Mes clients");
        cl.Clique(u"SUIVANT");
        // Without contents the wizard goes from page 2 straight to the last.
        cl.Coche(u"INT_ZoneContenu", false);
        cl.Clique(u"SUIVANT");
        ASSERT_EQ(cl.nPlan(), 20);
        EXPECT_EQ(cl.sTexte(u"NOM_"), u"FEN_Mes_clients");
        cl.Saisit(u"NOM_", u"FEN_A");
        // The answer No keeps the page and the name as typed; Yes, further down, accepts the
        // proposal, which is FEN_A with a 1 behind it.
        bureau::RepondMessage(IDNO);
        cl.Clique(u"SUITERMINER");
        EXPECT_EQ(cl.nPlan(), 20) << "refused: the page stays";
        EXPECT_EQ(cl.sTexte(u"NOM_"), u"FEN_A");
        bureau::RepondMessage(IDYES);
        cl.Clique(u"SUITERMINER");
    });
    // Made here and not through bAssistant, since the name has to be read between opening and
    // applying.
    const auto pclAssistant = pCree();
    ASSERT_TRUE(pclAssistant->bOuvre());
    EXPECT_EQ(s8Bits(pclAssistant->sGetNom().sGetChaine()), "FEN_A1");
    ASSERT_TRUE(pclAssistant->bApplique());
    EXPECT_EQ(s8Bits(clFenetre().sLitProp(PROP_TITRE).sGetChaine()), "Mes clients");
}

// One device of the parameterised cases: its names for the test and the project, its number, and
// the dialogue to expect. The last three members have defaults, and the entries of APPAREILS leave
// them out.
struct stAPPAREIL
{
    const char *pszNom, *pszCible;
    int nAppareil;
    const char16_t* pszFenetre;
    // On Windows Mobile, what a maximised window gets when every box is ticked.
    bool bBarre = false, bOnglets = false;
    int nOptions = 0; // of the menu
};
class AssistantAppareil : public AssistantMobile, public testing::WithParamInterface<stAPPAREIL>
{
protected:
    // Replaces the empty one, so the device is ready when the body starts and the cases don't call
    // Prepare.
    void SetUp() override { Prepare(GetParam().pszCible, GetParam().nAppareil); }
};

TEST_P(AssistantAppareil, GivingUpLeavesTheWindowAsItWas)
{
    const std::string sAvant = sOctets();
    // bOuvre has to fail after BTN_ANNULE, so that nothing is applied; the page already passed
    // must not have changed the window either.
    EXPECT_FALSE(bAssistant(GetParam().pszFenetre, [](CFenetrePilotee& cl) {
        cl.Clique(u"SUIVANT");
        cl.Clique(u"BTN_ANNULE");
    }));
    EXPECT_EQ(sEcart(sAvant, sOctets()), "");
}

const stAPPAREIL APPAREILS[] = {{"Android", "android", 2029, u"AssFenVierge_Android_06"},
                                {"iOS", "ios", 4003, u"AssFenVierge_Ios_06"},
                                {"iPad", "ios", 4005, u"AssFenVierge_IosIPad_06"}};
// The two flags and the number behind the dialogue are what a maximised window is expected to get:
// PocketPC has a bar, tabs and one option, CE just the option.
const stAPPAREIL ANCIENS[] = {{"PocketPC", "windows-ce", 1001, u"AssFenVierge_Pocket", true, true, 1},
                              {"CE", "windows-ce", 1002, u"AssFenVierge_CE", false, false, 1},
                              {"Smartphone", "windows-ce", 1004, u"AssFenVierge_Smart", true, false, 2}};
// GoogleTest makes this a part of the name of the test, so it has to be unique within the suite
// and made of letters, digits or underscores.
const auto sNomCas = [](const auto& stCas) { return stCas.param.pszNom; };
INSTANTIATE_TEST_SUITE_P(Recents, AssistantAppareil, testing::ValuesIn(APPAREILS), sNomCas);
INSTANTIATE_TEST_SUITE_P(Anciens, AssistantAppareil, testing::ValuesIn(ANCIENS), sNomCas);

// ---- iOS ------------------------------------------------------------------------------------------------------------

TEST_F(AssistantMobile, IOSLaysTheListBetweenItsBars)
{
    Prepare("ios", 4003);
    ASSERT_TRUE(
        bAssistant(u"AssFenVierge_Ios_06", Parcourt("iOS", {1, 2, 4, 5, 20}, [](CFenetrePilotee& cl, int nPage) {
                       if (nPage == 2) {
                           // The selector hangs on the navigation bar: without the bar it is
                           // inactive. The box is ticked again before anything is chosen.
                           cl.Coche(u"INT_NavBarre", false);
                           EXPECT_FALSE(cl.bActif(u"SEL_TabToolBar"));
                           cl.Coche(u"INT_NavBarre", true);
                           cl.Choisit(u"SEL_TabToolBar", 2);
                       }
                       if (nPage == 4)
                           cl.Choisit(u"FInt_ZoneContenuChoixListe.ZR_ChoixZoneContenu", 7); // lines with an action
                   })));
    ASSERT_TRUE(clFenetre().pGetActionBar());
    EXPECT_EQ(clFenetre().pGetActionBar()->nGetNbBoutons(), 2);
    EXPECT_EQ(s8Bits(clFenetre().pGetActionBar()->pGetBouton(1)->sLitProp(PROP_LIBELLE).sGetChaine()), "Vue 2");
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1) << sContenu();
    EXPECT_EQ(clFenetre().pGetEnfantBase(0)->nGetTypeElement(), TYPE_SUPERCHAMP) << "the lines scroll in it";
    VerifieRelecture("iOS");
}

TEST_F(AssistantMobile, AnIOSToolbarHasTwoOptionsOfItsOwn)
{
    Prepare("ios", 4003);
    ASSERT_TRUE(
        bAssistant(u"AssFenVierge_Ios_06", Parcourt("iOSOutils", {1, 2, 20}, [](CFenetrePilotee& cl, int nPage) {
                       if (nPage != 2) return;
                       // Choice 3 makes a menu of two options, where choice 2 in the case above
                       // put two buttons on the action bar. With the contents unticked, pages 4
                       // and 5 fall away.
                       cl.Choisit(u"SEL_TabToolBar", 3);
                       cl.Coche(u"INT_ZoneContenu", false);
                   })));
    const CEOptionMenu* pclMenu = clFenetre().pGetElementMenu();
    ASSERT_TRUE(pclMenu);
    ASSERT_EQ(pclMenu->nGetNbEnfants(), 2);
    EXPECT_EQ(pclMenu->pGetOption(0)->nLitProp(PROP_ATTPICTOPREDEFINIMOBILE), 7);
    EXPECT_EQ(pclMenu->pGetOption(1)->nLitProp(PROP_ATTPICTOPREDEFINIMOBILE), 10);
    VerifieRelecture("iOSOutils");
}

TEST_F(AssistantMobile, ATabletHasTwoSidesWithTheirOwnLists)
{
    Prepare("ios", 4005);
    int nPassage = 0;
    AttendDialogue(u"AssFenVierge_IosIPad_06", [&](CFenetrePilotee& cl) {
        // Pages 2 and 4 come twice, first for the left side and then for the right. Parcourt
        // doesn't fit because the walk also goes back, and because nPassage, the number of choices
        // made on page 4, must tell the sides apart.
        for (const int nPage : {1, 9, 2, 4, 10, 2, 4, 20}) {
            ASSERT_EQ(cl.nPlan(), nPage);
            if (nPage == 9) cl.Choisit(u"SEL_TYPESPLIT", 2);
            EXPECT_EQ(cl.bVisible(u"INT_NavBarre"), nPage == 2 && nPassage == 0) << "only the left side has bars";
            if (nPage == 4)
                cl.Choisit(u"FInt_ZoneContenuChoixListe.ZR_ChoixZoneContenu", nPassage++ ? 6 : 5); // blank ones
            // The counter keeps the two visits to a page apart in the names of the pictures:
            // iPad-0-2 and iPad-1-2. On page 4 it has already gone up, which gives iPad-1-4 and
            // iPad-2-4.
            Photographie(cl, "iPad-" + std::to_string(nPassage) + "-" + std::to_string(nPage));
            if (nPage == 10) { // back and forth: the left side comes back as it was
                cl.Clique(u"PRECEDENT");
                EXPECT_EQ(cl.nPlan(), 4);
                EXPECT_EQ(cl.nValeur(u"FInt_ZoneContenuChoixListe.ZR_ChoixZoneContenu"), 5);
                cl.Clique(u"SUIVANT");
            }
            cl.Clique(nPage == 20 ? u"SUITERMINER" : u"SUIVANT");
        }
    });
    const auto pclAssistant = pCree();
    ASSERT_TRUE(pclAssistant->bOuvre() && pclAssistant->bApplique());
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 2) << sContenu();
    const CEBase &clGauche = *clFenetre().pGetEnfantBase(0), &clDroite = *clFenetre().pGetEnfantBase(1);
    EXPECT_EQ(clGauche.nGetTypeElement(), TYPE_ZONEREPETEE);
    // The left side ends at 300 and the right one starts at 301 or beyond, so they don't overlap.
    EXPECT_EQ(clGauche.GetRect().right, 300);
    EXPECT_EQ(clGauche.nLitProp(PROP_AUTOEXTENSION) & 12, 0) << "it keeps its width";
    EXPECT_GE(clDroite.GetRect().left, 301);
    VerifieRelecture("iPad");
}

TEST_F(AssistantMobile, TheRightSideOfATabletMayShowAnotherWindow)
{
    Prepare("ios", 4005);
    ASSERT_TRUE(bAssistant(u"AssFenVierge_IosIPad_06",
                           Parcourt("iPadInterne", {1, 9, 2, 10, 20}, [](CFenetrePilotee& cl, int nPage) {
                               if (nPage == 9) cl.Choisit(u"SEL_TYPESPLIT", 2);
                               // No contents on the left, so page 4 is left out and the internal
                               // window on the right is the one child.
                               if (nPage == 2) cl.Coche(u"INT_ZoneContenu", false);
                               if (nPage == 10) cl.Choisit(u"SEL_TYPECONTENUZONEDROITE", 2);
                           })));
    ASSERT_EQ(clFenetre().nGetNbEnfants(), 1) << sContenu();
    const CEBase& cl = *clFenetre().pGetEnfantBase(0);
    EXPECT_EQ(cl.nGetTypeElement(), TYPE_FENETREINTERNE);
    EXPECT_EQ(cl.GetRect().left, 301);
    EXPECT_EQ(cl.GetRect().right, clFenetre().GetRectLocal().right);
    VerifieRelecture("iPadInterne");
}

TEST_F(AssistantMobile, AnInternalWindowForTheRightSideGetsItsSizeAndItsList)
{
    Prepare("ios", 4005);
    ASSERT_EQ(sLance("CreeFenetre(\"FI_Droite\", 1)"), "");
    // The dialogue is the one that device 4003 gets, although the project is for 4005, and it
    // starts on page 2 instead of 1.
    AttendDialogue(u"AssFenVierge_Ios_06", Parcourt("iPadZone", {2, 4, 5, 7, 20}, [](CFenetrePilotee& cl, int nPage) {
                       EXPECT_FALSE(cl.bVisible(u"INT_NavBarre"));
                       if (nPage == 7) cl.Choisit(u"FInt_ZoneContenuComboFichier.SEL_REMPLISSAGEZR", 2);
                   }));
    // pCree lets the platform choose the wizard and would not ask for this kind, so it is named
    // here.
    const auto pclAssistant = pCreeAssistantFenetre(
        ASSISTANT_ZONECONTENU, static_cast<CDocKXTemplate&>(*clDoc().GetDocTemplate()), *clDoc().pGetObjetFenetre());
    ASSERT_TRUE(pclAssistant && pclAssistant->bOuvre() && pclAssistant->bApplique());
    const CEBase& clZone = *clDoc().pGetObjetFenetre()->pGetElementPrincipal();
    // This is 467: the 768 of the whole width less the 301 at which the right side starts.
    EXPECT_EQ(clZone.GetTaille().cx, 768 - 301);
    ASSERT_EQ(clZone.nGetNbEnfants(), 1);
    EXPECT_EQ(clZone.pGetEnfantBase(0)->nGetTypeElement(), TYPE_ZONEREPETEE);
}

// The catalogue makes the window first; its wizard then works on the open document.
TEST_F(AssistantMobile, TheCatalogueOffersTheRightSideOfATablet)
{
    Prepare("ios", 4005);
    auto& clModele = static_cast<CDocFenTemplate&>(*clDoc().GetDocTemplate());
    AttendDialogue(u"FNouvelleFenetreMobile", [this](CFenetrePilotee& f) {
        f.Choisit(u"ONGLETSEL", 4);
        f.Choisit(u"CFI_Interne.ZRListe", 2);
        Photographie(f, "iPadInterne");
        // Registered within the first handler, before BTN_OK, because that click is what starts
        // the wizard.
        AttendDialogue(u"AssFenVierge_Ios_06",
                       Parcourt("iPadCatalogue", {2, 4, 5, 7, 20}, [](CFenetrePilotee& cl, int nPage) {
                           if (nPage == 7) cl.Choisit(u"FInt_ZoneContenuComboFichier.SEL_REMPLISSAGEZR", 2);
                       }));
        f.Clique(u"BTN_OK");
    });
    EXPECT_FALSE(clModele.pOuvreDocument(OUVERTURE_CHOIX)) << "an internal window has another kind of documents";
    // The new document belongs to the template of internal windows, so it is looked up there.
    // GetNextDoc returns the document at pos and moves pos on.
    auto& clInterne = static_cast<CDocFenTemplate&>(*pGetDocTemplateParType(FENETRE_INTERNE));
    POSITION pos = clInterne.GetFirstDocPosition();
    ASSERT_TRUE(pos);
    auto& clDocInterne = static_cast<CDocFenetre&>(*clInterne.GetNextDoc(pos));
    const CEBase& clZone = *clDocInterne.pGetObjetFenetre()->pGetElementPrincipal();
    EXPECT_EQ(clZone.GetTaille().cx, 768 - 301);
    EXPECT_EQ(clZone.nGetNbEnfants(), 1);
    EXPECT_FALSE(clDocInterne.clGetContremaitre().bAnnulationPossible());

    for (const int nType : {FENETRE_INTERNE, FENETRE_MODELECHAMPS}) { // blank ones are as wide as what shows them
        // Opened without a wizard, they get the full 768 and not the 467 of the right side.
        auto* pclDoc = static_cast<CDocFenTemplate*>(pGetDocTemplateParType(nType))->pOuvreDocument(OUVERTURE_VIERGE);
        ASSERT_TRUE(pclDoc);
        EXPECT_EQ(pclDoc->pGetElementRacine()->GetTailleFenetre().cx, 768) << nType;
    }
}

// ---- Windows Mobile -------------------------------------------------------------------------------------------------

class AssistantAncien : public AssistantAppareil
{
};
// A suite of its own, since a TEST_P runs for every instance of its suite; AssistantAppareil has
// the devices of APPAREILS too, whose wizards have other pages.
INSTANTIATE_TEST_SUITE_P(Tous, AssistantAncien, testing::ValuesIn(ANCIENS), sNomCas);

TEST_P(AssistantAncien, AMaximisedWindowGetsTheBarsOfItsDevice)
{
    const stAPPAREIL& st = GetParam();
    ASSERT_TRUE(bAssistant(st.pszFenetre, Parcourt(st.pszNom, {1, 2, 20}, [&](CFenetrePilotee& cl, int nPage) {
                               if (nPage != 2) return;
                               // The devices need not offer the same boxes, so a missing one is
                               // passed over.
                               for (const char16_t* psz : {u"INT_BARRESUP", u"INT_ONGLET", u"INT_MENU"})
                                   if (cl.bExiste(psz)) cl.Coche(psz, true);
                           })));
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE), 1);
    EXPECT_EQ(clFenetre().pGetElementMenu()->nGetNbEnfants(), st.nOptions);
    // Device 1002, the CE one, has its menu at the top; on the other two it lies lower than 100.
    const bool bMenuEnHaut = st.nAppareil == 1002;
    EXPECT_EQ(clFenetre().pGetFenetreVivante()->GetPositionMenu().y > 100, !bMenuEnHaut) << "as the device shows it";
    // The flags count as 0 or 1 in the sum: two children for PocketPC, none for CE, one for
    // Smartphone.
    EXPECT_EQ(clFenetre().nGetNbEnfants(), st.bBarre + st.bOnglets) << sContenu();
    VerifieRelecture(st.pszNom);
}

TEST_F(AssistantMobile, OnWindowsMobileASmallerWindowHasTheButtonsThatItsPreviewShows)
{
    Prepare("windows-ce", 1001);
    ASSERT_TRUE(
        bAssistant(u"AssFenVierge_Pocket", Parcourt("WMPopup", {1, 3, 4, 20}, [](CFenetrePilotee& cl, int nPage) {
                       if (nPage == 1) cl.Choisit(u"SEL_TYPEFENETRE", 2);
                       if (nPage == 3) {
                           cl.Saisit(u"LARGEURINITIALE_", u"900"); // wider than the screen
                           EXPECT_EQ(cl.sTexte(u"LARGEURINITIALE_"), u"240");
                           cl.Saisit(u"LARGEURINITIALE_", u"200");
                       }
                       if (nPage == 4)
                           for (const int nLigne : {6, 7})
                               cl.EcritCellule(u"LISTEIMAGEBOUTON", nLigne, 1, u"1"); // to close and to quit
                   })));
    EXPECT_EQ(clFenetre().nLitProp(PROP_ATTMODEOUVREMOBILE), 5);
    std::vector<int> tabTypes;
    for (int i = 0; const CEBase* pcl = clFenetre().pGetEnfantBase(i); ++i)
        tabTypes.push_back(pcl->nLitProp(PROP_ATTTYPEBOUTON));
    EXPECT_EQ(tabTypes, (std::vector<int>{1, 3, 0, 0})) << "Return and Escape have one button each";
    VerifieRelecture("WMPopup");
}

// Tests the calculation alone, without a window or a wizard. The rate is 1000 divided by the
// number of columns: one button takes one column, four take two, seven take three, hence 1000, 500
// and 333.
TEST(GrilleBoutons, ButtonsShareTheBottomOfTheWindow)
{
    const RECT rc{0, 0, 240, 200};
    const auto Place = [&](int nNb, int i) { return CFAssFenetrePocket::nPlaceBoutonGrille(nNb, i, rc, {60, 24}); };
    EXPECT_EQ(Place(1, 0).nTauxAncrage, 1000);
    EXPECT_EQ(Place(4, 0).nTauxAncrage, 500);
    EXPECT_EQ(Place(7, 0).nTauxAncrage, 333);
    EXPECT_EQ(Place(4, 2).rc.left, Place(4, 0).rc.left) << "two columns";
    EXPECT_EQ(Place(4, 3).rc.bottom, 190);
    // Seven in three columns leave button 6 alone in the third line.
    EXPECT_EQ(Place(7, 6).rc.left, Place(7, 0).rc.left) << "the last line begins at its left";
    // Three buttons of 200 would need 600 in a width of 240.
    EXPECT_LE(CFAssFenetrePocket::nPlaceBoutonGrille(3, 2, rc, {200, 24}).rc.right, 240) << "they shrink";
}
} // namespace
