// Lists of styles: their pictures come from a worker thread, while the dialog is used or closed.

#include "base/ui/command_state_probe.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/executor_client.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/control_element.h"
#include "elements/looks/control_pictures.h"
#include "elements/looks/default_image_cache.h"
#include "elements/window/window_element.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/own_colours.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/interface/type_codes.h"
#include "styles/dialogs/ribbon_style_list.h"
#include "styles/dialogs/style_chooser.h"
#include "styles/dialogs/style_operations.h"
#include "templates/model/default_look.h"
#include "templates/model/sample_control.h"
#include "templates/model/standard_templates.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/pictures.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

#include <thread>

namespace {

// The gallery in a window of its own.
class CFGalerie : public CKXDialog
{
public:
    CFGalerie() : CKXDialog(u"FEN_Galerie", nullptr) {}
    CFDCListeStyleRuban m_clGalerie{&clGetChamps()};
};

// Shares one open window between its helpers: Ouvre must run first, after which clVue, clDoc and
// clElement go through the program's active view on each call, so they follow whichever window is
// active at that moment.
class Apercus : public CProgrammeEssai
{
protected:
    Apercus() : CProgrammeEssai(false) {}

    void Ouvre(const std::string& sChamps)
    {
        ASSERT_EQ(sLance("CreeFenetre(\"FEN_A\")\n" + sChamps), "");
        m_pclProgramme->clGetModules().LiberePilote();
    }
    // The cast is unchecked and the pointer is followed at once, so a window view has to be the
    // active one.
    CVueFenetre& clVue() { return static_cast<CVueFenetre&>(*m_pclProgramme->pGetVueActive()); }
    CDocFenetre& clDoc() { return *clVue().pGetDocFenetre(); }
    CEBase& clElement(const char16_t* pszNom) { return *clDoc().pGetObjetFenetre()->pChercheElementParNom(pszNom); }
    // Messages are handled after the selection, before the caller looks at what depends on it. An
    // empty list selects nothing, which the gallery test uses.
    void Selectionne(std::vector<CEBase*> tab)
    {
        SelectionneElements(&clVue(), tab);
        bureau::Travaille();
    }
    // Polls a condition that another thread brings about. With 4000 turns of at least 2 ms it
    // waits 8 seconds or more before it gives up, and it handles messages on each turn. The
    // condition is asked many times, so asking must change nothing.
    template <class F>
    static bool bAttend(F fVrai)
    {
        for (int i = 0; i < 4000 && !fVrai(); ++i) {
            bureau::Travaille();
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        }
        // Asked once more, since the last turn may have made it true after the loop's own
        // question.
        return fVrai();
    }
};

} // namespace

// The worker gives looks and draws, while the interface does the same with other controls.
TEST_F(Apercus, AreTheSameOnAWorkerAsOnTheInterfaceThread)
{
    Ouvre("");
    const CGabaritFile& clFeuille = *pGetGabaritStandard(GABARIT_STANDARD);
    // Gives the exported bytes of each style's picture, in the order of the sheet, so that two
    // runs can be compared index by index. With bFil the picture is drawn on a thread of its own,
    // otherwise here.
    const auto tabImages = [&](bool bFil) {
        std::vector<std::vector<BYTE>> tab;
        for (const CGabaritChamp& clStyle : clFeuille.tabGetChamps()) {
            CApercuStyle clApercu(clStyle.nType);
            const stSTYLEFIGE st(&clFeuille, clStyle);
            CTReference<IImagePeinture> clImage;
            if (bFil) {
                // Written by the worker and read by the loop below, hence atomic. It is set after
                // clImage, so it tells that the drawing is over.
                std::atomic<bool> bFini = false;
                std::thread cl([&] {
                    clImage = clApercu.pDessine(st, {154, 99});
                    bFini = true;
                });
                while (!bFini) {
                    // The picture is dropped: this drawing is only there to run at the same time
                    // as the worker's, with the same type and style but an object of its own.
                    CApercuStyle(clStyle.nType).pDessine(st, {154, 99});
                    bureau::Travaille();
                }
                // Needed before clImage is read below, and before the thread object goes:
                // destroying one that can still be joined ends the process.
                cl.join();
            } else
                clImage = clApercu.pDessine(st, {154, 99});
            CSimpleBuffer clOctets;
            // EXPECT and not ASSERT, since this lambda returns a value. A missing picture still
            // adds an entry, here an empty one, so the later indexes stay in step.
            EXPECT_TRUE(clImage && clImage->bExporte(clOctets)) << clStyle.nType;
            tab.emplace_back(clOctets.pGetDonnees(), clOctets.pGetDonnees() + clOctets.nGetTaille());
        }
        return tab;
    };
    const auto tabAvant = tabImages(false), tabApres = tabImages(true);
    // Has to hold before the loop, which uses one index for both lists.
    ASSERT_EQ(tabAvant.size(), tabApres.size());
    std::size_t i = 0;
    for (const CGabaritChamp& clStyle : clFeuille.tabGetChamps()) {
        EXPECT_TRUE(tabAvant[i] == tabApres[i]) << "type " << clStyle.nType;
        ++i;
    }
}

TEST_F(Apercus, ShowInTheRibbonWhereStylesDiffer)
{
    Ouvre("");
    const CGabaritFile& clFeuille = *pGetGabaritStandard(GABARIT_STANDARD);
    for (const auto& [nType, pszUn, pszAutre] :
         {std::tuple(TYPE_LISTE, u"LISTE_SansLib", u"LISTE_Douce"), {TYPE_TABLEUR, u"TABLE_Simple", u"TABLE_Coloree"}})
    {
        // Both names are followed without a check, so each must be in the standard sheet. Whole
        // exported pictures are compared: one differing byte is enough to tell the styles apart.
        const auto tabOctets = [&](const char16_t* pszNom) {
            CSimpleBuffer cl;
            CApercuStyle(nType).pDessine({&clFeuille, *clFeuille.pGetGabaritParNom(pszNom)}, {108, 42})->bExporte(cl);
            return std::vector<BYTE>(cl.pGetDonnees(), cl.pGetDonnees() + cl.nGetTaille());
        };
        EXPECT_FALSE(tabOctets(pszUn) == tabOctets(pszAutre)) << nType;
    }
}

TEST_F(Apercus, ShowWordsInTheColourThatTheControlGets)
{
    Ouvre("");
    const CGabaritFile& clFeuille = *pGetGabaritStandard(GABARIT_STANDARD);
    const stSTYLEFIGE st(&clFeuille, *clFeuille.pGetGabaritParNom(u"LIB_Simple"));
    constexpr SIZE TAILLE{154, 99};
    // One pixel as bLitPixels writes it, four bytes with blue first. The buffer for 154 by 99
    // pixels thus has 15246 entries and 60984 bytes.
    struct stPIXEL
    {
        BYTE nBleu, nVert, nRouge, nOpacite;
        bool operator==(const stPIXEL&) const = default;
    };
    std::vector<stPIXEL> tab(TAILLE.cx * TAILLE.cy);
    ASSERT_TRUE(CApercuStyle(TYPE_LIBELLE)
                    .pDessine(st, TAILLE)
                    ->bLitPixels(tab.data(), static_cast<DWORD>(tab.size() * sizeof(stPIXEL))));
    // Only pixels that are exactly black and fully opaque count. Blended ones at the edges of
    // letters don't, so the bound is low.
    EXPECT_GT(std::ranges::count(tab, stPIXEL{0, 0, 0, 255}), 5) << "black";
}

TEST_F(Apercus, FindThePicturesOfAControl)
{
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")\nPropriete(\"IMAGE\",\"plus.png\")\nSauveFenetre()");
    const CEChamp& clBouton = *clElement(u"BTN_A").pCastCEChamp();
    // The property was given as a bare name, but the look that is shown must have the full path,
    // or the picture couldn't be found from elsewhere.
    const CXYString sImage = clGetAspectMontre(clBouton).pCreeChamp()->sLitProp(PROP_IMAGE);
    EXPECT_EQ(sImage, sCheminImage(clBouton, CXYString(u"plus.png")));
    EXPECT_NE(sImage, u"plus.png");
}

TEST_F(Apercus, FillTheChooserAndEndWithIt)
{
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")");
    // The first pass leaves the worker at least half a second to deliver; the second cancels at
    // once, so the dialog and then clChoix may end while pictures are still being made.
    for (const bool bAttendImages : {true, false}) {
        CFSelStyle clChoix({&clElement(u"BTN_A")}, pGetGabaritFenetre(clElement(u"BTN_A")), nullptr);
        // Set before nOuvreModal, which returns only when the dialog is closed: nothing after it
        // could press the button.
        AttendDialogue(u"SELSTYLE", [&](CFenetrePilotee& f) {
            EXPECT_GT(f.nLignes(u"LISTEIMAGESTYLE"), 0);
            if (bAttendImages)
                for (int i = 0; i < 100; ++i) {
                    bureau::Travaille(5);
                    std::this_thread::sleep_for(std::chrono::milliseconds(5));
                }
            Photographie(f, bAttendImages ? "choix_style" : "choix_style_debut");
            f.Clique(u"BTN_ANNULE");
        });
        EXPECT_EQ(clChoix.nOuvreModal(), DIALOGUE_ANNULE);
    }
}

TEST_F(Apercus, ASuppliedTitleIsLargerThanOrdinaryText)
{
    // Makes a control from the style and asks its caption for the font, so the height is the one
    // that a control would get.
    const auto nHauteur = [](const char16_t* pszStyle) {
        const auto pclChamp = pGetGabaritStandard(GABARIT_STANDARD)->pGetGabaritParNom(pszStyle)->pCreeChamp();
        LOGFONTW st{};
        CTReference<ITexteStyle>::Adopte(pclChamp->pGetObjetChamp()->pGetTexte(PARTIE_LIBELLE))->GetPolice(st);
        return st.lfHeight;
    };
    // Larger letters have the lower number: a height of -24 is less than one of -12.
    EXPECT_LT(nHauteur(u"LIB_Titre_Gras"), nHauteur(u"LIB_Simple")) << "heights of letters are negative";
}

TEST_F(Apercus, OfTheGalleryShowApplyAndTryStyles)
{
    Ouvre("AjouteChamp(4,Rect(20,20,120,50),\"BTN_A\")\nAjouteChamp(4,Rect(20,60,120,90),\"BTN_B\")");
    std::filesystem::copy(sFichierProjet("/data/dialogues"), m_clDossier / "dialogues",
                          std::filesystem::copy_options::recursive);
    // The dialogs copied above and this window must be in the project's folder before CFGalerie
    // opens FEN_Galerie by its name.
    Pose("dialogues/FEN_Galerie.txt", "window FEN_Galerie \"Styles\" width=700 height=260\n"
                                      "  internal FI_ListeStyleRuban window=FI_ListeStyleRuban\n");
    ASSERT_EQ(nAppelHoteOuvreKXL(u"C:\\KXFEN.KXL"), KSE_SUCCES);
    CFGalerie clFenetre;
    ASSERT_EQ(clFenetre.nOuvreNonModal(), 0);
    CFDCListeStyleRuban& clGalerie = clFenetre.m_clGalerie;
    CFDCZRListeStyle& clListe = clGalerie.clGetListe();
    // f drives the window by the names of its controls, while clListe is the object behind the
    // list. The test sets one against the other.
    CFenetrePilotee f = clDialogueOuvert(u"FEN_Galerie");
    constexpr const char16_t* ZONE = u"FI_ListeStyleRuban.ZRListeStyle";

    CEBase &clA = clElement(u"BTN_A"), &clB = clElement(u"BTN_B");
    // The identifier of the style within its sheet, read from the control's overrides. It is 0
    // when the control has been given none.
    const auto dwStyle = [](const CEBase& cl) { return cl.clGetSurchargesStyle().GetGabarit().dwA; };
    Selectionne({&clA});
    clGalerie.Rafraichit(false);
    ASSERT_GT(clListe.nGetNb(), 1);
    EXPECT_EQ(f.nLignes(ZONE), clListe.nGetNb());
    // The rows are there at once but their pictures arrive later, so the photograph has to wait
    // until no row has an empty one.
    EXPECT_TRUE(bAttend([&] {
        for (int i = 0; i < clListe.nGetNb(); ++i)
            if (clListe.pGetItem(i)->clGetApercu().bEstVide()) return false;
        return true;
    }));
    Photographie(f, "galerie");

    // A click gives a style, another takes it away, once; undoing gives back what was.
    const DWORD dwAvant = dwStyle(clA);
    // Choisit moves to the row and Clique then acts on it. Row 2 gives a style, while row 1 is the
    // one for no style.
    f.Choisit(ZONE, 2);
    f.Clique(ZONE);
    const DWORD dwDonne = dwStyle(clA);
    EXPECT_NE(dwDonne, 0u);
    EXPECT_EQ(clListe.nLigneSelectionnee(), 2);
    // The second round asks for what is already so and must add no step. Giving and taking away
    // are then two steps, which Annule(2) takes back; a third would leave it at dwDonne.
    for (int i = 0; i < 2; ++i) {
        f.Choisit(ZONE, 1);
        f.Clique(ZONE);
        EXPECT_EQ(dwStyle(clA), 0u);
    }
    clDoc().Annule(2);
    EXPECT_EQ(dwStyle(clA), dwAvant);

    // With the keys it is tried after a while, and stays once the list is left.
    clGalerie.Rafraichit(true);
    clListe.bSelectionneCle(0, 0, false);
    f.Choisit(ZONE, 1);
    // Nothing has happened yet: moving with the keys only starts a delay, which the 600 ms of the
    // next line outlast.
    EXPECT_EQ(dwStyle(clA), dwAvant);
    bureau::Travaille(600);
    EXPECT_EQ(dwStyle(clA), 0u);
    f.Choisit(ZONE, 2);
    bureau::Travaille(600);
    EXPECT_EQ(dwStyle(clA), dwDonne);
    clListe.bExecuteAction(u"OnSortieLigne_ZRListeStyle");
    EXPECT_EQ(dwStyle(clA), dwDonne);
    // One step takes back both trials, row 1 and then row 2, so trying several styles leaves a
    // single change to undo.
    clDoc().Annule(1);
    EXPECT_EQ(dwStyle(clA), dwAvant);

    // A right click tries none: its menu is about the style that the control has.
    f.Choisit(ZONE, 2);
    // The answer is laid ready first, because the menu waits for one as soon as it opens.
    bureau::RepondMenu(0);
    clListe.bExecuteAction(u"OnConTextMenu_ZRListeStyle");
    bureau::Travaille(600);
    clListe.bExecuteAction(u"OnSortieLigne_ZRListeStyle");
    EXPECT_EQ(dwStyle(clA), dwAvant);

    // The popup has the same pictures; what is chosen there is chosen here.
    clGalerie.Rafraichit(true);
    AttendDialogue(u"PopupListeStyleRuban", [&](CFenetrePilotee& g) {
        EXPECT_EQ(g.nLignes(u"ZRListeStyle"), clListe.nGetNb());
        g.Clique(u"SCCouleurListeStyle.Btn_CouleurListeStyleDamier");
        Photographie(g, "galerie_popup");
        g.Choisit(u"ZRListeStyle", 2);
        g.Clique(u"BTN_OK");
    });
    f.Clique(u"FI_ListeStyleRuban.Btn_CalagePopup");
    EXPECT_EQ(dwStyle(clA), dwDonne);
    // The ground picked in the popup has been carried over to the gallery, as the chosen style
    // was.
    EXPECT_EQ(clListe.nGetModeFond(), 3);
    Photographie(f, "galerie_damier");
    AttendDialogue(u"PopupListeStyleRuban", [&](CFenetrePilotee& g) {
        for (const bool bDedans : {true, false}) {
            // First a point 20 inside the left edge, where the popup has to stay open, then 20
            // outside it. There is no button to press at the end, since leaving closes it.
            bureau::Souris(pHandleChamp(g.sNom().c_str()), bureau::enSOURIS::Bouge, bDedans ? 20 : -20, 20);
            bureau::Travaille(200);
            EXPECT_EQ(g.bOuverte(), bDedans) << "it closes when the mouse leaves it";
        }
    });
    f.Clique(u"FI_ListeStyleRuban.Btn_CalagePopup");

    // One that was deleted is gone at once, and its controls follow none.
    const CTReference<CGabaritFile> clFeuille = pGetFeuilleStyleProjet();
    const CGabaritChamp* pclStyle = pAjouteStyle(*clFeuille, *clA.pCastCEChamp(), u"BTN_Mien");
    ASSERT_TRUE(pclStyle);
    // Written straight into the overrides, with no step to undo. The control keeps these
    // identifiers after the style is deleted below.
    clA.clGetSurchargesStyle().FixeGabarit(clFeuille->qwGetIdentifiant(), pclStyle->dwIdentifiant, pclStyle->sNom);
    clGalerie.Rafraichit(false);
    const int nAvecMien = clListe.nGetNb();
    EXPECT_GT(clListe.nLigneSelectionnee(), 1);
    clFeuille->SupprimeChamp(*pclStyle);
    clGalerie.Rafraichit(false);
    EXPECT_EQ(clListe.nGetNb(), nAvecMien - 1);
    // Row 1, for no style, though the control still holds the identifier of the deleted one.
    EXPECT_EQ(clListe.nLigneSelectionnee(), 1);
    EXPECT_TRUE(CCmdUIGetEnabled(ID_AJOUTE_STYLE).bActive()) << "its looks can become one again";

    // Two controls of different styles choose none.
    Selectionne({&clA, &clB});
    clGalerie.Rafraichit(false);
    // Compares two truths: a row is selected exactly when both controls have the same style. The
    // test needn't know which style BTN_B was created with.
    EXPECT_EQ(clListe.nLigneSelectionnee() > 0, dwStyle(clA) == dwStyle(clB));
    Selectionne({});
    clGalerie.Rafraichit(false);
    EXPECT_EQ(clListe.nGetNb(), 0);

    // The window may close while pictures are being made.
    Selectionne({&clB});
    clGalerie.Rafraichit(true);
    // No message is handled between the refresh and the closing, so the work that was just started
    // may still be going on.
    f.Ferme();
}

TEST_F(Apercus, DefaultPicturesComeInTheSizeThatFits)
{
    Ouvre("");
    CCacheMultiImage& cl = clGetImagesDefaut();
    const auto nLargeur = [](const CTReference<IImagePeinture>& clImage) {
        return clImage ? clImage->nGetLargeur() : 0;
    };
    // The largest size that isn't above the one asked for. The flag lets an equal one count: 96
    // gives 96 with it and 48 without. For 30, where none is small enough, 48 is given all the
    // same.
    EXPECT_EQ(nLargeur(cl.pGetImageInferieure(100, true)), 96);
    EXPECT_EQ(nLargeur(cl.pGetImageInferieure(96, true)), 96);
    EXPECT_EQ(nLargeur(cl.pGetImageInferieure(96, false)), 48);
    EXPECT_EQ(nLargeur(cl.pGetImageInferieure(30, true)), 48);
    // The other way round, the smallest size that is large enough: 97 gives 192. Beyond the
    // largest, 500 gets 480 and not nothing.
    EXPECT_EQ(nLargeur(cl.pGetImageSuperieure(97)), 192);
    EXPECT_EQ(nLargeur(cl.pGetImageSuperieure(500)), 480);
    // The same object, not just the same size: 192 and 100 lead to one picture, which the cache
    // hands out twice.
    EXPECT_EQ(cl.pGetImageSuperieure(192).pclGet(), cl.pGetImageSuperieure(100).pclGet());
}
