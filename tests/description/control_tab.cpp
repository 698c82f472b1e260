// What the description of every control offers, on a tab that adds nothing of its own.

#include "base/buffers/serialisation_buffer.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "description/framework/control_tab_base.h"
#include "dialogs/animation/control_animation_dialog.h"
#include "dialogs/runtime/executor_client.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "module/entry/module_object.h"
#include "module/interface/window_editor_interface.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/file.h"
#include "styles/values/control_animations.h"
#include "styles/values/style_access.h"
#include "tests/description/description_essai.h"

#include <map>
#include <tuple>

namespace {

// Drives the description dialogs of controls as a person would and checks what reaches the
// element, the document's bytes or the drawing. The fixture registers a bare tab for edit controls
// and captions, so their tests see only what the shared base offers; other types open with the tab
// already declared for them. A test adds a control, opens its modeless description with clDecrit,
// names fields to show, fill or click, and ends with OK or ESC. The handler of a modal dialog or
// message is queued before the click that opens it. Undo and no-change checks compare byte images
// taken by sOctets.
class COngletCommun final : public CFOngletChamp
{
public:
    // The last value is the dialog's name: clDecrit finds the open description by the tab's name,
    // and the style test waits for "OngletCommun" under the same name.
    explicit COngletCommun(const stCREATIONONGLET& st)
        : CFOngletChamp({st.pclDocument, st.clElement, st.hParent, u"OngletCommun"})
    {
    }
    // Its address is handed to pfnDeclareOnglet, so the signature has to stay that of
    // PFNNOUVELONGLET.
    static std::unique_ptr<CFOngletBase> pNouveau(const stCREATIONONGLET& st)
    {
        return std::make_unique<COngletCommun>(st);
    }
};

class DescriptionCommune : public CDescriptionEssai
{
protected:
    void SetUp() override
    {
        CDescriptionEssai::SetUp();
        // Both folders are merged into one. Without an overwrite option, a file that has the same
        // name in both makes the copy throw, and the test fails in its set-up.
        for (const char* pszDossier : {"/data/dialogues", "/tests/description/dialogues"})
            std::filesystem::copy(sFichierProjet(pszDossier), m_clDossier / "dialogues",
                                  std::filesystem::copy_options::recursive);
        ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), 0);
        // The declaration outlives a test, so the factory it replaces is kept with its type and
        // TearDown can put it back.
        for (const int nType : {TYPE_SAISIE, TYPE_LIBELLE})
            m_tabAvant.emplace_back(nType, pfnDeclareOnglet(nType, &COngletCommun::pNouveau));
    }
    void TearDown() override
    {
        // Runs even when an assertion stopped SetUp. The list is then empty or holds just the
        // types that were already replaced, so nothing else is touched.
        for (const auto& [nType, pfn] : m_tabAvant) pfnDeclareOnglet(nType, pfn);
    }
    // The pane with the list of parts is brought forward first, then the part is chosen by its
    // text as shown to the user, accents included.
    static void ChoisitPartie(CFenetrePilotee& cl, const std::u16string& sPartie)
    {
        cl.bMontre(u"Element");
        cl.Choisit(u"Element", sPartie);
    }
    // With the number of their pixels.
    static std::map<COLORREF, int> tabCouleursVues(const CEBase& clChamp)
    {
        // Takes the drawn area from the element but draws the live window that holds it, so what
        // lies behind or over the control counts as well.
        return tabCouleursVues(*clChamp.pGetFenetre()->pGetObjetAssocie(), clChamp.GetRect());
    }
    // Draws the window into a bitmap in memory and counts the exact colours inside rc. The bitmap
    // starts at the window's origin, so window coordinates serve unchanged: for {20, 20, 260, 160}
    // it is 260 by 160, and 240 x 140 = 33,600 pixels are counted. Right and bottom are excluded.
    static std::map<COLORREF, int> tabCouleursVues(IObjetVivant& clFenetre, const RECT& rc)
    {
        const HDC hdcEcran = GetDC(nullptr), hdc = CreateCompatibleDC(hdcEcran);
        // Made to match the screen and not the memory context: a new memory context holds a
        // monochrome bitmap of one pixel, and one made to match it would lose the colours.
        const HBITMAP hBitmap = CreateCompatibleBitmap(hdcEcran, rc.right, rc.bottom);
        ReleaseDC(nullptr, hdcEcran);
        SelectObject(hdc, hBitmap);
        clFenetre.pCastFenetre()->DessineFenetre(hdc, {0, 0}, DESSINEVIVANT_SANSCADRE);
        std::map<COLORREF, int> tab;
        for (LONG y = rc.top; y < rc.bottom; ++y)
            for (LONG x = rc.left; x < rc.right; ++x) ++tab[GetPixel(hdc, x, y)];
        // The context goes first, because a bitmap can't be deleted while it is selected into one.
        DeleteDC(hdc);
        DeleteObject(hBitmap);
        return tab;
    }
    // Looks the drawer up by name at each call, so no test holds on to a window that may have been
    // closed or opened again.
    static CFenetrePilotee clTiroir() { return clDialogueOuvert(u"FSTYLETIROIRHERITAGE"); }

    // Control type and the factory that was declared for it before SetUp; restored in TearDown.
    std::vector<std::pair<int, PFNNOUVELONGLET>> m_tabAvant;
};

TEST_F(DescriptionCommune, ThePictogramOfRulesIsChosenOnceItIsTheControlsOwn)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    CFenetrePilotee cl = clDecrit(clChamp);
    ASSERT_TRUE(cl.bMontre(u"BTN_PersonaliseAMI"));
    const std::u16string sAvant = cl.sValeur(u"BTN_PersonaliseAMI");
    // The handler is queued before the click because the dialog is modal: the click returns once
    // the dialog is closed, and the handler has to run in between.
    const auto Ouvre = [&](const std::function<void(CFenetrePilotee&)>& pfn) {
        AttendDialogue(u"FEN_PictoAMI", pfn);
        cl.Clique(u"BTN_PersonaliseAMI");
    };
    Ouvre([](CFenetrePilotee& f) {
        // Without the override both lists are disabled, so ticking INT_Surcharge has to come
        // before the two choices.
        EXPECT_FALSE(f.bActif(u"CMOD_Picto") || f.bActif(u"CMOD_PositionPictoAMI"));
        f.Coche(u"INT_Surcharge", true);
        f.Choisit(u"CMOD_Picto", 3);
        f.Choisit(u"CMOD_PositionPictoAMI", 2);
        Photographie(f, "picto");
        f.Clique(u"BTN_OK");
    });
    EXPECT_NE(cl.sValeur(u"BTN_PersonaliseAMI"), sAvant) << "the button says so";
    Ouvre([](CFenetrePilotee& f) {
        EXPECT_EQ(f.nValeur(u"CMOD_Picto"), 3);
        f.Choisit(u"CMOD_Picto", 1);
        f.Clique(u"BTN_ANNULE");
    });
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTPICTOAMI_SURCHARGE), 1);
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTPICTOAMI_INDICE), 2);
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTPICTOAMI_POSITION), 1);
}

TEST_F(DescriptionCommune, SmallDialogsGoToTheElementWithTheRest)
{
    CEBase& clChamp = clAjoute(TYPE_SAISIE);
    // Written before the description opens, so that it opens on a currency field with the euro,
    // whose options are chosen further down.
    clChamp.bEcritProp(PROP_TYPESAISIE, SAISIE_MONETAIREEURO);
    clChamp.bEcritProp(PROP_ATTEURO, 1);
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.bMontre(u"BTN_LETTREAPPEL");
    AttendDialogue(u"Raccourci", [](CFenetrePilotee& f) { f.Choisit(u"TOUCHE", u"F5"), f.Clique(u"BTN_OK"); });
    cl.Clique(u"BTN_LETTREAPPEL");
    EXPECT_EQ(cl.sTexte(u"LETTREAPPEL"), u"F5");

    cl.bMontre(u"BTN_MiseEnForme");
    EXPECT_EQ(cl.sLibelle(u"BTN_MiseEnForme"), u"<Aucune mise en forme>");
    // Validating the dialog as it opens is enough to create a first rule; the button's text then
    // goes from "none" to a sentence that begins with "Lorsque".
    AttendDialogue(u"MiseEnFormeFiche", [](CFenetrePilotee& f) { f.Clique(u"BTN_OK"); });
    cl.Clique(u"BTN_MiseEnForme");
    EXPECT_TRUE(cl.sLibelle(u"BTN_MiseEnForme").starts_with(u"Lorsque"));

    AttendDialogue(u"OPTIONEURO", [](CFenetrePilotee& f) { f.Choisit(u"ATTDEVISEBULLE_", 1), f.Clique(u"BTN_OK"); });
    cl.Action(u"OPTEURO");
    // Read after the small dialog was validated but before OK. If that dialog wrote straight to
    // the element, this value would already be the new one and the comparison below would fail.
    const int nDeviseAvant = clChamp.nLitProp(PROP_ATTDEVISEBULLE);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.nLitProp(PROP_ATTLETTREAPPEL), VK_F5);
    EXPECT_NE(clChamp.nLitProp(PROP_ATTDEVISEBULLE), nDeviseAvant);
    EXPECT_FALSE(clChamp.LitPropValeur(PROP_ATTMISEENFORMECONDITIONNEL).bEstVide());
}

TEST_F(DescriptionCommune, ThePreviewShowsWhatWasChosenAndApplied)
{
    // The property under test also gives the name of its field through pszGetNomChampPropriete, so
    // a new case needs a type and a property only.
    for (const auto& [nType, nPropriete] :
         {std::pair(TYPE_LIBELLE, PROP_LIBELLE), std::pair(TYPE_POSTIT, PROP_VALEURINITIALE)})
    {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        CFenetrePilotee cl = clDecrit(clChamp);
        IFOngletBase& clOnglet = *pChercheOngletNonModal(&clChamp);
        // Asks the tab for its preview objects at each call and reads the property of the first
        // control there, which is the copy being previewed and not the element.
        const auto sApercu = [&] {
            CAny clTexte;
            clOnglet.pGetObjetsApercu()->pclFenetre->pGet(eListeVivante::CHAMPS, 0)->bLitPropriete(nPropriete, clTexte);
            return s8Bits(clTexte.sVersTexte().sGetChaine());
        };
        cl.Saisit(pszGetNomChampPropriete(nPropriete), u"Total");
        // Compares two truths, so it fails both ways: a note that lags behind the typing, and a
        // caption that changes before its pane is left.
        EXPECT_EQ(sApercu() == "Total", nType == TYPE_POSTIT) << "notes are seen as they are typed";
        ASSERT_TRUE(cl.bMontre(u"Element"));
        EXPECT_EQ(sApercu(), "Total") << "the pane of looks follows the others";
        // The field is on another pane than the looks and has to be shown again before it can be
        // typed into.
        ASSERT_TRUE(cl.bMontre(pszGetNomChampPropriete(nPropriete)));
        cl.Saisit(pszGetNomChampPropriete(nPropriete), u"Somme");
        // Applying must refresh the preview by itself, without a change of pane, and leave the
        // description open for the last OK.
        cl.Clique(u"BTN_APPLIQUE");
        EXPECT_EQ(sApercu(), "Somme");
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(s8Bits(clChamp.sLitProp(nPropriete).sGetChaine()), "Somme");
    }
}

TEST_F(DescriptionCommune, TheLimitsOfAControlLieAroundItsSize)
{
    CEBase& clChamp = clAjoute(TYPE_BOUTON);
    const SIZE taille = clChamp.GetTaille();
    CFenetrePilotee cl = clDecrit(clChamp);
    ASSERT_TRUE(cl.bMontre(u"LARGEURMIN_"));
    // Types a value that breaks a limit, queues the answer to the message that complains, and
    // checks that OK left the description open. With a width of 240, a minimum of 241 is refused,
    // while 240 itself is accepted.
    const auto Refuse = [&](const char16_t* pszChamp, int nValeur) {
        cl.Saisit(pszChamp, sLarge(std::to_string(nValeur)));
        bureau::RepondMessage(IDOK, u"doit être un nombre");
        cl.Clique(u"BTN_OK");
        ASSERT_TRUE(cl.bOuverte());
    };
    Refuse(u"LARGEURMIN_", taille.cx + 1);
    Refuse(u"HAUTEURMAX_", taille.cy - 1);
    cl.Saisit(u"LARGEURMIN_", sLarge(std::to_string(taille.cx)));
    // The minimum now equals the current width, so an initial width one pixel smaller falls below
    // it.
    Refuse(u"LARGEURINITIALE_", taille.cx - 1);
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.nLitProp(PROP_LARGEURMIN), taille.cx);
    clChamp.bEcritProp(PROP_HAUTEURMIN, taille.cy);
    RECT rc = clChamp.GetRect();
    const RECT rcAvant = rc;
    rc.right -= 20;
    rc.bottom -= 5;
    // Both minimums equal the current size. A rectangle made 20 narrower and 5 lower comes back
    // whole, with its right and bottom edges where they were.
    clChamp.CorrigeRect(rc);
    EXPECT_EQ(rc, rcAvant) << "the mouse stops there, too";

    // The minimum is now 50 above the real width. Making the control 5 taller must not widen it on
    // the way: with a width of 240 and a minimum of 290, it stays 240.
    clChamp.bEcritProp(PROP_LARGEURMIN, taille.cx + 50);
    rc.bottom += 5;
    clChamp.CorrigeRect(rc);
    EXPECT_EQ(rc.GetTaille(), (SIZE{taille.cx, taille.cy + 5})) << "one that is too narrow stays so";
}

TEST_F(DescriptionCommune, LooksAndPropertiesOfAButtonAreAppliedTogether)
{
    CEBase& clChamp = clAjoute(TYPE_BOUTON);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    cl.Saisit(u"LIBELLE_", u"Valider");
    ChoisitPartie(cl, u"Libellé");
    ASSERT_TRUE(cl.bChangeValeur(u"CouleurPolice"));
    const std::u16string sCouleur = cl.sValeur(u"CouleurPolice");
    // Caption and colour sit on different panes, one a property and the other a style. One Apply
    // has to write both as a single undo step, which VerifieUnPas checks at the end.
    cl.Clique(u"BTN_APPLIQUE");
    EXPECT_EQ(cl.sValeur(u"CouleurPolice"), sCouleur);
    // Leaving by ESC drops only what came after Apply, so the caption is still expected on the
    // element.
    cl.Clique(u"ESC");
    EXPECT_EQ(clChamp.sLitProp(PROP_LIBELLE), u"Valider");
    VerifieUnPas(sAvant);
}

TEST_F(DescriptionCommune, TheLettersOfACaptionMeasureTheTextThatIsTypedWithThem)
{
    // The long caption may take room from the input zone but has to leave at least 40 pixels; the
    // short one must leave its width exactly as it was, even with letters of size 12.
    for (const auto& [sNom, pszLibelle, bTient] :
         {std::tuple("CHP_A", u"Nom du navire en entier", false), std::tuple("CHP_B", u"Quai", true)})
    {
        CEBase& clChamp = clAjoute(TYPE_SAISIE, sNom);
        const LONG nAvant = clChamp.GetRectInterne().nLargeur();
        CFenetrePilotee cl = clDecrit(clChamp);
        cl.Saisit(u"LIBELLE_", pszLibelle);
        // The caption is typed before its letters are resized, and both wait for the same OK, so
        // the measure has to use the new text with the new font.
        ChoisitPartie(cl, u"Libellé");
        cl.Saisit(u"PoliceTaille", u"12");
        cl.Clique(u"BTN_OK");
        const LONG nApres = clChamp.GetRectInterne().nLargeur();
        EXPECT_TRUE(bTient ? nApres == nAvant : nApres >= 40) << sNom << ": " << nAvant << " -> " << nApres;
    }
}

TEST_F(DescriptionCommune, ThePaneOfStylesBeginsWithAPartThatIsSeen)
{
    // The chosen part is remembered from one description to the next, even when it is left by ESC.
    // The cases below go through types that don't have the remembered part and check which one is
    // shown in its place.
    CFenetrePilotee clBouton = clDecrit(clAjoute(TYPE_BOUTON));
    ChoisitPartie(clBouton, u"Dans un ruban"); // the last one that was chosen: calendars have none
    clBouton.Clique(u"ESC");
    CFenetrePilotee cl = clDecrit(clAjoute(TYPE_CALENDRIER, "CHP_B"));
    ASSERT_TRUE(cl.bMontre(u"Element"));
    EXPECT_EQ(cl.sTexte(u"Element"), u"Style par défaut");
    cl.Clique(u"ESC");

    CFenetrePilotee clAvecLibelle = clDecrit(clAjoute(TYPE_SAISIE, "CHP_L"));
    ChoisitPartie(clAvecLibelle, u"Libellé"); // others have none to dress
    clAvecLibelle.Clique(u"ESC");
    const std::tuple<int, const char*, const char16_t*> SANS_TEXTE[] = {
        {TYPE_SAISIE, "CHP_C", u"Texte de la zone de saisie"}, {TYPE_GRAPHE, "CHP_D", u"Police des étiquettes"}};
    for (const auto& [nType, pszNom, pszPartie] : SANS_TEXTE) {
        CEBase& clChamp = clAjoute(nType, pszNom);
        // An empty caption takes "Libellé" out of the parts that can be seen, so the list has to
        // open on one that this type does show.
        clChamp.bEcritProp(PROP_LIBELLE, u"");
        CFenetrePilotee clSansTexte = clDecrit(clChamp);
        ASSERT_TRUE(clSansTexte.bMontre(u"Element"));
        EXPECT_EQ(clSansTexte.sTexte(u"Element"), pszPartie);
        clSansTexte.Clique(u"ESC");
    }
    // The replacements shown in the loop weren't chosen by anyone, so they must not have
    // overwritten the remembered "Libellé".
    CFenetrePilotee clEncore = clDecrit(clAjoute(TYPE_SAISIE, "CHP_E"));
    ASSERT_TRUE(clEncore.bMontre(u"Element"));
    EXPECT_EQ(clEncore.sTexte(u"Element"), u"Libellé") << "nobody has chosen another one since";
    clEncore.Clique(u"ESC");
}

// The caption and its bold letters arrive with the same OK. bGetRectLibelle then has to find a
// place for the caption on the image.
TEST_F(DescriptionCommune, ACaptionIsShownWithTheLooksThatAreChosenWithIt)
{
    CEBase& clImage = clAjoute(TYPE_IMAGE);
    CFenetrePilotee cl = clDecrit(clImage);
    cl.Saisit(u"LIBELLE_", u"Photo");
    ChoisitPartie(cl, u"Libellé");
    cl.Coche(u"PoliceGras", true);
    cl.Clique(u"BTN_OK");
    RECT rc{};
    EXPECT_TRUE(clImage.pCastCEChamp()->bGetRectLibelle(rc));
}

TEST_F(DescriptionCommune, TheColourThatAPartHadIsChosenAgainOverThatOfTheWholeControl)
{
    // A COLORREF holds its bytes as blue, green, red from the highest down: 0x00FFFF has no blue
    // and full green and red, which is yellow.
    constexpr int JAUNE = 0x00FFFF;
    CEBase& clChamp = clAjoute(TYPE_JAUGE);
    const auto clOuvre = [&] {
        CFenetrePilotee cl = clDecrit(clChamp);
        ChoisitPartie(cl, u"Cadre interne");
        return cl;
    };
    CFenetrePilotee clAvant = clOuvre();
    // The inner frame's own colour, read before the colour of the whole control covers it.
    const int nPropre = clAvant.nValeur(u"CouleurPolice");
    clAvant.Clique(u"ESC");
    clChamp.bEcritProp(PROP_COULEURFOND, CAny(JAUNE));
    CFenetrePilotee clLibelle = clDecrit(clChamp);
    ChoisitPartie(clLibelle, u"Cadre extérieur");
    clLibelle.Choisit(u"CouleurPolice", 45);
    clLibelle.Clique(u"BTN_OK");
    EXPECT_EQ(clChamp.nLitProp(PROP_COULEURFOND), JAUNE) << "the outer frame lies behind the caption";
    CFenetrePilotee cl = clOuvre();
    EXPECT_NE(cl.nValeur(u"CouleurPolice"), nPropre) << "what is seen is told";
    // The value chosen is the one the part had from the start. It must still count as a change,
    // because the colour of the whole control hides it; the check below sees that colour give way.
    cl.Choisit(u"CouleurPolice", nPropre);
    cl.Clique(u"BTN_OK");
    EXPECT_NE(clChamp.nLitProp(PROP_COULEURFOND), JAUNE);
}

TEST_F(DescriptionCommune, TheColourOfAWholeControlIsToldAsThatOfItsFrame)
{
    CEBase& clChamp = clAjoute(TYPE_AGENDA);
    // Closes with OK and not ESC, so that anything OK writes without being asked shows up in the
    // byte comparison.
    const auto nFond = [&] {
        CFenetrePilotee cl = clDecrit(clChamp);
        ChoisitPartie(cl, u"Cadre extérieur");
        const int n = cl.nValeur(u"COULEURFOND");
        cl.Clique(u"BTN_OK");
        return n;
    };
    const int nAvant = nFond();
    clChamp.bEcritProp(PROP_COULEURFOND, CAny(static_cast<int>(RGB(255, 255, 0))));
    // Taken after the property was written, so that only the second look is compared.
    const std::string sAvant = sOctets();
    EXPECT_NE(nFond(), nAvant);
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "looking changes nothing";
}

TEST_F(DescriptionCommune, TheColoursOfAWholeControlAreThoseThatWereChosenLast)
{
    constexpr COLORREF VERT = RGB(192, 240, 208), ROUGE = RGB(192, 0, 0);
    // pszFond names the field that picks the background in the outer frame, which isn't the same
    // for all types. bTexte says whether the text colour of the whole control appears in the
    // drawing; it doesn't for TYPE_ZONEREPETEE.
    struct stCAS
    {
        int nType;
        const char16_t* pszFond;
        bool bTexte = true;
    };
    constexpr stCAS CAS[] = {{TYPE_CALENDRIER, u"COULEURFOND"}, {TYPE_AGENDA, u"COULEURFOND"},
                             {TYPE_PLANNING, u"COULEURFOND"},   {TYPE_GANTT, u"COULEURFOND"},
                             {TYPE_TIMELINE, u"COULEURFOND"},   {TYPE_ZONEREPETEE, u"CouleurPolice", false},
                             {TYPE_TREEMAP, u"CouleurPolice"}};
    for (const stCAS& st : CAS) {
        SCOPED_TRACE(st.nType);
        CEBase& clChamp = clAjoute(st.nType, "CHP_" + std::to_string(st.nType));
        const auto tabDessin = [&] { return tabCouleursVues(clChamp); };
        const auto Choisit = [&](const char16_t* pszChamp, int nLigne) {
            CFenetrePilotee cl = clDecrit(clChamp);
            ChoisitPartie(cl, u"Cadre extérieur");
            cl.Choisit(pszChamp, nLigne);
            cl.Clique(u"BTN_OK");
        };
        clChamp.bEcritProp(PROP_COULEURFOND, CAny(static_cast<int>(VERT)));
        clChamp.bEcritProp(PROP_COULEUR, CAny(static_cast<int>(ROUGE)));
        // Changes the frame and nothing about colours. The colours written as properties must
        // survive an OK that was given for something else.
        Choisit(u"Cadre", 4);
        EXPECT_TRUE(tabDessin().contains(VERT)) << "another look changes no colour";
        EXPECT_EQ(tabDessin().contains(ROUGE), st.bTexte);
        Choisit(st.pszFond, 45);
        const COLORREF clChoisie =
            clLitCouleurStyle(*clChamp.pGetObjetChamp(), {PARTIE_CADREEXTERNE, ATTRIBUT_COULEURFOND});
        EXPECT_NE(clChoisie, VERT);
        // Both halves are needed: the new background has to be drawn, and no pixel of the old one
        // may be left.
        EXPECT_TRUE(tabDessin().contains(clChoisie) && !tabDessin().contains(VERT)) << std::hex << clChoisie;
    }
}

TEST_F(DescriptionCommune, TheSignOfAPlayerStaysWhiteOnADarkGround)
{
    constexpr COLORREF NUIT = RGB(32, 48, 64), BLANC = RGB(255, 255, 255);
    CEBase& clChamp = clAjoute(TYPE_MULTIMEDIA);
    clChamp.bEcritProp(PROP_COULEURFOND, CAny(int{NUIT}));
    std::map<COLORREF, int> tab = tabCouleursVues(clChamp);
    EXPECT_GT(tab[NUIT], 10'000);
    // The lower bound proves that the sign is drawn, the upper one that white is a small figure
    // and not the ground. Indexing adds a zero for a missing colour, which is why the map isn't
    // const.
    EXPECT_TRUE(tab[BLANC] > 50 && tab[BLANC] < 1000) << tab[BLANC];
}

TEST_F(DescriptionCommune, ThePreviewFollowsWhatWasTickedOnOtherPanes)
{
    for (const auto& [nType, pszCase, nReglage] : {std::tuple(TYPE_GRAPHE, u"VALEURS_CHOIX", PROP_ATTFORMATVALEURS),
                                                   {TYPE_AGENDA, u"ATTAVECNUMEROSEMAINE_", PROP_ATTAVECNUMEROSEMAINE}})
    {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        CFenetrePilotee cl = clDecrit(clChamp);
        const auto sApercu = [&] {
            const auto* pclObjets = pChercheOngletNonModal(&clChamp)->pGetObjetsApercu();
            return pclObjets->pclFenetre->pGet(eListeVivante::CHAMPS, 0)->sReglage(nReglage);
        };
        const CXYString sAvant = sApercu();
        // The box is on its own pane, and ticking it isn't applied. Going back to the pane of
        // looks is what carries it into the preview.
        ASSERT_TRUE(cl.bMontre(pszCase));
        cl.Coche(pszCase, true);
        ASSERT_TRUE(cl.bMontre(u"Element"));
        EXPECT_FALSE(sApercu() == sAvant) << nType;
        cl.Clique(u"ESC");
    }
}

TEST_F(DescriptionCommune, ThePreviewOfAnAgendaShowsAppointmentsForTheirOwnPart)
{
    constexpr COLORREF RENDEZVOUS = RGB(140, 190, 236);
    CEBase& clChamp = clAjoute(TYPE_AGENDA);
    CFenetrePilotee cl = clDecrit(clChamp);
    for (const auto& [pszPartie, bVu] : {std::pair(u"Rendez-vous", true), {u"Dimanche", false}}) {
        ChoisitPartie(cl, pszPartie);
        // Fetched again after each choice, since the part decides what the preview contains. The
        // area is built from the position and size of the previewed control, in the coordinates of
        // the preview's window.
        IObjetVivant& clFenetre = *pChercheOngletNonModal(&clChamp)->pGetObjetsApercu()->pclFenetre;
        const IObjetVivant& clVu = *clFenetre.pGet(eListeVivante::CHAMPS, 0);
        const POINT pt = clVu.GetPosition();
        const SIZE taille = clVu.GetTaille();
        EXPECT_EQ(tabCouleursVues(clFenetre, {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy}).contains(RENDEZVOUS),
                  bVu)
            << s8Bits(pszPartie);
    }
    cl.Clique(u"ESC");
}

TEST_F(DescriptionCommune, ThePreviewOfAGaugeStaysRoundForAPartOfItsDial)
{
    // The line of the list of parts that is chosen below, a part of the dial.
    constexpr int SUPPORT = 10;
    CEBase& clChamp = clAjoute(TYPE_JAUGE, "JAUGE");
    CFenetrePilotee cl = clDecrit(clChamp);
    const auto nGenre = [&] {
        const auto* pclObjets = pChercheOngletNonModal(&clChamp)->pGetObjetsApercu();
        CAny clGenre;
        pclObjets->pclFenetre->pGet(eListeVivante::CHAMPS, 0)->LitReglage(PROP_TYPEJAUGE, clGenre);
        return clGenre.nVersEntier();
    };
    ASSERT_TRUE(cl.bMontre(u"Element"));
    EXPECT_EQ(nGenre(), 0);
    cl.Choisit(u"Element", SUPPORT);
    EXPECT_EQ(nGenre(), 1);
    // Going to the pane that holds the gauge's own type and back refreshes the preview from the
    // fields. The kind must still be the one the chosen part needs, 1 and not 0.
    ASSERT_TRUE(cl.bMontre(u"TYPEJAUGE"));
    ASSERT_TRUE(cl.bMontre(u"Element"));
    EXPECT_EQ(nGenre(), 1);
    cl.Clique(u"ESC");
}

TEST_F(DescriptionCommune, WordsInsideAShapeOrNoteLeaveItsPreviewAsLargeAsItIs)
{
    for (const int nType : {TYPE_FORME, TYPE_POSTIT}) {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        CFenetrePilotee cl = clDecrit(clChamp);
        ASSERT_TRUE(cl.bMontre(u"Element"));
        const IObjetVivant& clFenetre = *pChercheOngletNonModal(&clChamp)->pGetObjetsApercu()->pclFenetre;
        // Goes through the preview without and with the text, in this order, so the box is really
        // switched and the size is checked on both sides of the change.
        for (const bool bExemple : {false, true}) {
            cl.Coche(u"CocheValeurChamp", bExemple);
            EXPECT_EQ(clFenetre.pGet(eListeVivante::CHAMPS, 0)->GetTaille(), clChamp.GetTaille()) << nType;
        }
        cl.Clique(u"ESC");
    }
}

TEST_F(DescriptionCommune, ThePreviewIsAsLargeAsTheControlWhateverItsLetters)
{
    for (const int nType : {TYPE_BOUTON, TYPE_LIBELLE}) {
        CEBase& clChamp = clAjoute(nType, "CHP_" + std::to_string(nType));
        // 106 - 16 = 90 wide and 40 - 16 = 24 high, a tight fit for "Commander" in letters of size
        // 20.
        constexpr RECT AVANT{16, 16, 106, 40};
        clChamp.ModifieRect(AVANT);
        CFenetrePilotee cl = clDecrit(clChamp);
        cl.Saisit(u"LIBELLE_", u"Commander");
        ChoisitPartie(cl, u"Libellé");
        cl.Saisit(u"PoliceTaille", u"20");
        const IObjetVivant& clFenetre = *pChercheOngletNonModal(&clChamp)->pGetObjetsApercu()->pclFenetre;
        // The size is copied before OK closes the description, and the preview's window with it.
        const SIZE vue = clFenetre.pGet(eListeVivante::CHAMPS, 0)->GetTaille();
        cl.Clique(u"BTN_OK");
        EXPECT_EQ(vue, AVANT.GetTaille()) << nType;
        EXPECT_EQ(clChamp.GetTaille(), AVANT.GetTaille()) << nType;
    }
}

TEST_F(DescriptionCommune, AClickInThePreviewChoosesThePartThere)
{
    CEBase& clChamp = clAjoute(TYPE_BOUTON);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    // Lets pending messages run, so that the preview is laid out before its handle is looked up
    // and clicked.
    bureau::Travaille();
    const HWND hApercu = pHandleChamp(u"OngletBouton.ZoneAcceuil");
    RECT rc;
    GetClientRect(hApercu, &rc);
    const auto sPartie = [&](int x, int y) {
        bureau::CliqueEcran(hApercu, x, y);
        bureau::Travaille();
        return s8Bits(cl.sTexte(u"Element"));
    };
    // The preview leaves a margin around the button. A click at (5, 5) falls in it and chooses the
    // outer frame, while the middle falls on the caption.
    EXPECT_EQ(sPartie(5, 5), "Cadre extérieur") << "beside the button";
    EXPECT_EQ(sPartie(rc.right / 2, rc.bottom / 2), "Libellé");
    cl.Clique(u"BTN_OK");
    EXPECT_EQ(sEcart(sAvant, sOctets()), "") << "looking changes nothing";
}

TEST_F(DescriptionCommune, AnimationsOfEventsAreChosenWithTheirDuration)
{
    CEBase& clChamp = clAjoute(TYPE_LIBELLE);
    CFenetrePilotee cl = clDecrit(clChamp);
    ChoisitPartie(cl, u"Animation de champ");
    ASSERT_EQ(cl.nLignes(u"ZRAnim"), 1);
    Photographie(cl, "animations");
    // The "5" given to the row comes back below as index 2 of the animations accepted for 34; the
    // list and the accepted set don't count alike.
    cl.ModifieDansLigne(u"CBX_Animation", 1, u"5");
    AttendDialogue(u"PopupParamAnimChamp",
                   [](CFenetrePilotee& f) { f.Regle(u"PARAM_DUREE", 900), f.Clique(u"BTN_OK"); });
    // The row has to be selected first: the parameter dialog is opened for the current line.
    cl.Choisit(u"ZRAnim", 1);
    cl.Action(u"OnParametre");
    cl.Clique(u"BTN_OK");

    const CAny clValeur = clLitStyle(*clChamp.pGetObjetChamp(), {PARTIE_DIVERS, ATTRIBUT_ANIMATION});
    const CAnimationsChamp tab = tabLitAnimationsChamp(TYPE_LIBELLE, clValeur);
    ASSERT_EQ(tab.size(), 1u);
    EXPECT_EQ(tab[0], (stANIMATIONEVENEMENT{34, tabGetAnimationsAcceptees(34)[2], 900}));

    // The data stops right after 34. The reader must still give one entry, equal to
    // stANIMATIONEVENEMENT{34} with its other members at their defaults.
    const int tabTronquee[] = {1, 1000, 34};
    CAny clTronquee;
    clTronquee.FixeBuffer(tabTronquee, sizeof tabTronquee);
    EXPECT_EQ(tabLitAnimationsChamp(TYPE_LIBELLE, clTronquee)[0], stANIMATIONEVENEMENT{34});
}

TEST_F(DescriptionCommune, TheDrawerAddsAStyleThenShowsWhatTheControlOverrides)
{
    CEBase& clChamp = clAjoute(TYPE_LIBELLE);
    const std::string sAvant = sOctets();
    CFenetrePilotee cl = clDecrit(clChamp);
    ChoisitPartie(cl, u"Libellé");
    EXPECT_EQ(clTiroir().sTexte(u"LIB_LIAISON"), u"Aucun style lié (dissocié)");
    EXPECT_FALSE(clTiroir().bVisible(u"BTN_Dissocier"));
    clTiroir().Saisit(u"SAI_NOMSTYLE", u"Titre");
    clTiroir().Clique(u"BTN_Ajouter");
    EXPECT_EQ(clTiroir().sTexte(u"LIB_LIAISON"), u"Titre (<Projet>)");
    EXPECT_EQ(clTiroir().sLibelle(u"BTN_Surcharge"), u"Aucune surcharge");

    // Adding the style linked the control with no override. From then on a change made in the pane
    // counts as one, at once in the drawer and on the element after Apply.
    cl.Coche(u"PoliceGras", true);
    EXPECT_EQ(clTiroir().sLibelle(u"BTN_Surcharge"), u"1 surcharge");
    cl.Clique(u"BTN_APPLIQUE");
    // A reference and not a copy: it is read again at the end, once the link has been cut.
    const CListeSurchargeStyle& clLien = clChamp.clGetSurchargesStyle();
    EXPECT_TRUE(clLien.GetGabarit().dwA);
    EXPECT_EQ(clLien.nGetNb(), 1);

    Photographie(clTiroir(), "tiroir"), Photographie(cl, "style");
    AttendDialogue(u"EDITSTYLEHERITAGE", [&](CFenetrePilotee& f) {
        EXPECT_FALSE(IsWindowEnabled(pChercheOngletNonModal(&clChamp)->pHandleFenetre())) << "beside the drawer";
        // Selects all overrides, removes them and validates. Bold then returns to the style's
        // value in the pane, still without Apply.
        f.Clique(u"BTN_Tous"), f.Clique(u"BTN_AnnulerSurcharge"), f.Clique(u"BTN_OK");
    });
    clTiroir().Clique(u"BTN_Surcharge");
    EXPECT_EQ(clTiroir().sLibelle(u"BTN_Surcharge"), u"Aucune surcharge");
    EXPECT_EQ(cl.nValeur(u"PoliceGras"), 0);

    bureau::RepondMessage(1, u"dissocier");
    clTiroir().Clique(u"BTN_Dissocier");
    EXPECT_EQ(clTiroir().sTexte(u"LIB_LIAISON"), u"Aucun style lié (dissocié)");
    cl.Clique(u"BTN_OK");
    EXPECT_FALSE(clLien.GetGabarit().dwA);
    // Apply and the final OK each made a step, so two undos bring the window back to its first
    // bytes.
    clDoc().Annule(2);
    EXPECT_TRUE(sOctets() == sAvant);
}

TEST_F(DescriptionCommune, AnEmptyNoteStaysEmptyWhenItGetsAStyle)
{
    CEBase& clNote = clAjoute(TYPE_POSTIT);
    CFenetrePilotee cl = clDecrit(clNote);
    ASSERT_TRUE(cl.bMontre(u"Element"));
    clTiroir().Saisit(u"SAI_NOMSTYLE", u"Memo");
    clTiroir().Clique(u"BTN_Ajouter");
    cl.Clique(u"BTN_OK");
    EXPECT_TRUE(clNote.clGetSurchargesStyle().GetGabarit().dwA);
    // Taking a style must bring looks only; no text may end up in the note's initial value.
    EXPECT_EQ(clNote.sLitProp(PROP_VALEURINITIALE), u"");
}

TEST_F(DescriptionCommune, AStyleOfTheProjectIsEditedLikeAControlOfItsType)
{
    CEBase& clChamp = clAjoute(TYPE_LIBELLE);
    CFenetrePilotee cl = clDecrit(clChamp);
    ChoisitPartie(cl, u"Libellé");
    clTiroir().Saisit(u"SAI_NOMSTYLE", u"Titre");
    clTiroir().Clique(u"BTN_Ajouter");
    ASSERT_EQ(cl.nValeur(u"PoliceGras"), 0);

    AttendDialogue(u"SELSTYLE", [](CFenetrePilotee& f) {
        // Queued from inside the first handler, because the button that opens the style is clicked
        // there. The style of a caption opens with the tab declared for captions, hence the
        // fixture's own.
        AttendDialogue(u"OngletCommun", [](CFenetrePilotee& g) {
            ChoisitPartie(g, u"Libellé");
            Photographie(g, "gabarit");
            g.Coche(u"PoliceGras", true);
            // A style has no code and belongs to no group, so these two buttons of a control's
            // description are hidden.
            EXPECT_FALSE(g.bVisible(u"BTN_CODE") || g.bVisible(u"BTN_GROUPE"));
            g.bMontre(u"INTDEFAUT");
            Photographie(g, "gabarit_general");
            g.Coche(u"INTDEFAUT", true);
            g.Clique(u"BTN_OK");
        });
        // The text of the default button is followed through a full turn: the box ticked in the
        // style changes it, and the menu entry brings it back.
        const std::u16string sAvant = f.sLibelle(u"BTN_ASPDEFAUT");
        f.Clique(u"BTN_ASPEDITER");
        EXPECT_NE(f.sLibelle(u"BTN_ASPDEFAUT"), sAvant);
        f.Clique(u"MENU_BTN_ASPDEFAUT");
        EXPECT_EQ(f.sLibelle(u"BTN_ASPDEFAUT"), sAvant);
        Photographie(f, "choix");
        f.Clique(u"BTN_OK");
    });
    clTiroir().Clique(u"BTN_SelStyle");
    EXPECT_EQ(cl.nValeur(u"PoliceGras"), 1);
    // Bold reached the control through its style and not as a change of its own, so no override is
    // counted.
    EXPECT_EQ(clTiroir().sLibelle(u"BTN_Surcharge"), u"Aucune surcharge");
}

} // namespace

TEST_F(DescriptionCommune, AProjectChoosesHowItsControlsAreAnimated)
{
    IEditeurFenetre& clEditeur = *pGetEditeurParType(2);
    OnStack<CKXBuffer> clReglages;
    AttendDialogue(u"AnimationChampPRJ", [](CFenetrePilotee& cl) { cl.Clique(u"BTN_OK"); });
    // Validating without a change returns false and leaves the buffer empty, so a caller can tell
    // that there is nothing to store.
    EXPECT_FALSE(clEditeur.bOuvreAnimationsProjet(clReglages, nullptr));
    EXPECT_EQ(clReglages.nGetTailleActuelle(), 0u) << "nothing changed";

    // The first row: "Aucune animation", then "Variation linéaire".
    AttendDialogue(u"AnimationChampPRJ", [](CFenetrePilotee& cl) {
        Photographie(cl, "animations-projet");
        cl.ModifieDansLigne(u"CBX_Animation", 1, u"1");
        cl.Coche(u"INT_ACTIVATION", false);
        // The button for the defaults goes out as soon as animations are switched off.
        EXPECT_FALSE(cl.bActif(u"BTN_PARDEFAUT"));
        cl.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clEditeur.bOuvreAnimationsProjet(clReglages, nullptr));
    // Reads the buffer back as project settings, through a CAny that takes its bytes and their
    // length.
    const auto stLus = [&] {
        CAny clValeur;
        clValeur.FixeBuffer(clReglages.pGetDonnees(), static_cast<int>(clReglages.nGetTailleActuelle()));
        return stANIMATIONSPROJET(clValeur);
    };
    EXPECT_FALSE(stLus().bActives);
    EXPECT_EQ(stLus().tabAnimations[0].nAnimation, ANIMEVE_AUCUNE);

    // The settings just saved are switched off, and the button for the defaults can't be clicked
    // in that state, so they are normalised before the dialog opens again.
    clEditeur.NormaliseAnimationsProjet(clReglages, true);
    AttendDialogue(u"AnimationChampPRJ", [](CFenetrePilotee& cl) {
        cl.Clique(u"BTN_PARDEFAUT");
        cl.Clique(u"BTN_OK");
    });
    EXPECT_TRUE(clEditeur.bOuvreAnimationsProjet(clReglages, nullptr));
    EXPECT_TRUE(stLus() == stANIMATIONSPROJET());
}

TEST_F(DescriptionCommune, TheProjectKeepsTheAutomaticFeaturesOfItsControls)
{
    constexpr UINT COMMANDE = 0xE206;
    auto* pclProjet = nAppelleApplicationHote<IFonctionnalitesProjetHote>(SERVICE_ENVIRONNEMENT);
    ASSERT_TRUE(pclProjet);
    EXPECT_TRUE(pclProjet->clGetReglagesProjet().bEstVide());
    AttendDialogue(u"FAAProjet", [](CFenetrePilotee& cl) {
        Photographie(cl, "fonctionnalites-projet");
        cl.Choisit(u"COMBO_OBJET", 7);
        cl.Clique(u"BTN_Aucun");
        cl.Clique(u"BTN_OK");
    });
    // SendMessageW returns once the command has been handled, with its modal dialog, so the
    // settings can be read on the next line.
    SendMessageW(hGetFenetrePrincipale(), WM_COMMAND, COMMANDE, 0);
    EXPECT_FALSE(pclProjet->clGetReglagesProjet().bEstVide());

    // And how they are animated.
    constexpr UINT ANIMATIONS = 0xE20E;
    // The first round finds animations on and switches them off; the second must find them off,
    // which shows that the project kept the answer between two openings.
    for (const int nAvant : {1, 0}) {
        AttendDialogue(u"AnimationChampPRJ", [=](CFenetrePilotee& cl) {
            EXPECT_EQ(cl.nValeur(u"INT_ACTIVATION"), nAvant);
            cl.Coche(u"INT_ACTIVATION", false);
            cl.Clique(u"BTN_OK");
        });
        SendMessageW(hGetFenetrePrincipale(), WM_COMMAND, ANIMATIONS, 0);
    }
}

TEST_F(DescriptionCommune, EachTypeOfAnimationKeepsWhatWasTyped)
{
    CFParamAnimation clImage({}, {}, nullptr, nullptr);
    AttendDialogue(u"PARAMANIMATION", [](CFenetrePilotee& cl) {
        cl.Saisit(u"Saisie1", u"4");
        bool bLisible = false;
        EXPECT_TRUE(pChercheChaineSansCasse(sLitProp4Champ(u"Saisie1", bLisible), u"largeur"))
            << "its tip names the parameter";
        Photographie(cl, "animation-vignettes");
        cl.Choisit(u"TYPEANIMATION", 2);
        cl.Coche(u"INT_DEFILE_04", true, 3);
        // Goes back to the first type to see that its "4" is still there, then again to the
        // second, whose ticked direction must be kept as well.
        cl.Choisit(u"TYPEANIMATION", 1);
        EXPECT_EQ(cl.sTexte(u"Saisie1"), u"4");
        cl.Choisit(u"TYPEANIMATION", 2);
        bureau::Travaille(300);
        Photographie(cl, "animation-defilement");
        cl.Clique(u"BTN_OK");
    });
    ASSERT_EQ(clImage.nOuvreModal(), DIALOGUE_VALIDE);
    stPARAMANIMATION st;
    ASSERT_TRUE(st.bDepuisValeur(clImage.clGetAnimation()));
    EXPECT_EQ(st.nType, 1);
    // 1 | 8 = 9: the box that was ticked adds 8, and the 1 was set without the test touching it.
    EXPECT_EQ(st.tabParametres.at(4), 1 | 8) << "to the right and down";

    CFParamAnimationLibelle clTexte({}, u"Bienvenue", nullptr, nullptr);
    AttendDialogue(u"PARAMANIMATIONLibellé", [](CFenetrePilotee& cl) {
        cl.Choisit(u"TYPEANIMATION", 2);
        bureau::Travaille(300);
        Photographie(cl, "animation-texte");
        cl.Action(u"ESC");
    });
    // The variant for texts is left by ESC, which must not be reported as a validated dialog.
    EXPECT_NE(clTexte.nOuvreModal(), DIALOGUE_VALIDE);
}
