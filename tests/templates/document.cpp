// A style sheet as a document: opened, arranged, changed, undone and saved.

#include "base/buffers/buffer_variants.h"
#include "description/framework/tab_base.h"
#include "description/framework/tab_factory.h"
#include "editing/layers/template_information_layer.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/template_drag_drop.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/module_state.h"
#include "platform/host/application/main_window.h"
#include "platform/host/automation/macro_recorder.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/part_style.h"
#include "templates/model/template_manager.h"
#include "tests/module/editeur/programme_essai.h"
#include "tests/support/pictures.h"
#include "tests/support/projet.h"
#include "view/document/template_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/template_view.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>

namespace {
// The tests drive the running editor on a private copy of a style sheet. SetUp() puts the copy
// where the program looks for it and keeps the bytes of its body; bOuvre() then opens it, and
// clDoc(), clVue() and tabStyles() can be used only after that. Changes go in through commands,
// scripts, dialogs, the mouse or direct calls on the document. They are judged by the number of
// controls and by comparing the bytes that a save would write, or has written, with those kept at
// the start. Answers to messages, menus and dialogs are registered before the action that asks for
// them.
constexpr const char16_t* CHEMIN = u"C:\\projet\\Essai.sty";

class Gabarits : public CProgrammeEssai
{
protected:
    Gabarits() : CProgrammeEssai(false) {}

    // The base comes first, then the copy, then the reading: m_tabAvant has to hold the sheet
    // before a test opens or saves it. copy_file() throws if the target exists already, so the
    // copy must be the first to take that name.
    void SetUp() override
    {
        CProgrammeEssai::SetUp();
        std::filesystem::copy_file(sFichierProjet("/data/Standard.sty"), sFichier());
        m_tabAvant = tabLit();
    }
    // The same file as CHEMIN, seen from outside the program: its C:\projet is the folder "projet"
    // below m_clDossier.
    std::filesystem::path sFichier() const { return m_clDossier / "projet/Essai.sty"; }
    // Writes the body into a buffer that lives only in this call and copies the bytes out, so the
    // result doesn't depend on the buffer or the sheet afterwards.
    static std::vector<BYTE> tabCorps(const CGabaritFile& clFeuille)
    {
        OnStack<CKXBuffer> clCorps;
        clFeuille.EcritCorps(clCorps);
        return {clCorps.pGetDonnees(), clCorps.pGetDonnees() + clCorps.nGetTaille()};
    }
    // Where two contents part; empty for the same.
    static std::string sDifference(const std::vector<BYTE>& tabA, const std::vector<BYTE>& tabB)
    {
        if (tabA == tabB) return {};
        // The search ends with the shorter content, so a mere prefix is reported at its end:
        // {1,2,3} and {1,2} give "at 2, 3 and 2 bytes".
        const auto it = std::ranges::mismatch(tabA, tabB).in1;
        return "at " + std::to_string(it - tabA.begin()) + ", " + std::to_string(tabA.size()) + " and " +
               std::to_string(tabB.size()) + " bytes";
    }
    // What the file holds now.
    static std::vector<BYTE> tabLit()
    {
        // Reads the file into a sheet object of its own, so the result shows the disk and not the
        // state of the document that is open.
        const auto clFeuille = clCreeCompte<CGabaritFile>(CHEMIN);
        EXPECT_TRUE(clFeuille->bCharge());
        return tabCorps(*clFeuille);
    }
    // What a save would write.
    std::vector<BYTE> tabEcrirait()
    {
        // tabCorps() looks at the sheet and not at the controls, so the document has to carry its
        // state over first. The file itself isn't written.
        clDoc().ReporteDansFeuille();
        return tabCorps(*clDoc().pGetGabaritFile());
    }
    // Has to succeed before any helper below is used, since clDoc() dereferences m_pclDoc
    // unchecked. A failed opening leaves a null pointer, which the cast keeps and which is
    // returned as false; the tests with damaged files rely on that.
    bool bOuvre()
    {
        m_pclDoc = static_cast<CDocGabaritChamp*>(m_pclProgramme->OpenDocumentFile(CHEMIN));
        bureau::Travaille();
        return m_pclDoc;
    }
    CDocGabaritChamp& clDoc() { return *m_pclDoc; }
    // The cast is unchecked: it holds only as long as the view of a sheet is the active one.
    CVueGabarit& clVue() { return static_cast<CVueGabarit&>(*m_pclProgramme->pGetVueActive()); }
    // Lists the direct children of the sheet's root window in their own order, for a negative type
    // without a filter. The pointers belong to the document, and the list is a snapshot: it has to
    // be fetched again to see what a change added or removed.
    std::vector<CEBase*> tabStyles(int nType = -1)
    {
        std::vector<CEBase*> tab;
        const CEFenetre& clFenetre = *clDoc().pGetElementRacine();
        for (int i = 0; i < clFenetre.nGetNbEnfants(); ++i)
            if (CEBase* pcl = clFenetre.pGetEnfantBase(i); nType < 0 || pcl->nGetTypeElement() == nType)
                tab.push_back(pcl);
        return tab;
    }
    // Takes the way of a menu entry, through the frame of the view, and lets the program finish
    // its pending work, so that a check can follow at once.
    void Commande(UINT nId)
    {
        clVue().GetParentFrame()->SendMessage(WM_COMMAND, nId);
        bureau::Travaille();
    }
    // An empty list leaves nothing selected; command 33374 then describes the sheet instead of a
    // style.
    void Selectionne(std::vector<CEBase*> tab) { SelectionneElements(&clVue(), tab); }

    // Borrowed from the program and null until bOuvre() has succeeded.
    CDocGabaritChamp* m_pclDoc = nullptr;
    // The body as SetUp() found it. A test whose first save alters the sheet has to read it again,
    // as the one about menus does.
    std::vector<BYTE> m_tabAvant;
};
} // namespace

TEST_F(Gabarits, ASheetOpensWithAControlForEachStyleAndIsWrittenBackAsItWas)
{
    ASSERT_TRUE(bOuvre());
    EXPECT_EQ(CXYString(clDoc().GetTitle()), u"Gabarit : Essai");
    std::size_t nStyles = 0;
    for (const CGabaritChamp& cl : clDoc().pGetGabaritFile()->tabGetChamps()) {
        // Only the types listed in tabGetOrdreGenres() are shown as controls; other styles are
        // neither looked for nor counted.
        if (!std::ranges::count(tabGetOrdreGenres(), cl.nTypeRAD)) continue;
        ++nStyles;
        // Control and style are matched by the identifier, not by the name.
        EXPECT_TRUE(std::ranges::any_of(
            tabStyles(), [&](CEBase* pcl) { return pcl->clGetSurchargesStyle().GetGabarit().dwA == cl.dwIdentifiant; }))
            << "no control for a style of type " << cl.nType << " RAD " << cl.nTypeRAD;
    }
    // The loop finds a control for each counted style; equal numbers show that there are no
    // further controls besides.
    EXPECT_EQ(tabStyles().size(), nStyles);
    EXPECT_FALSE(clDoc().IsModified());
    Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, "gabarit");
    // Without any change, carrying the controls back into the sheet has to give exactly the bytes
    // that were read.
    EXPECT_EQ(sDifference(tabEcrirait(), m_tabAvant), "");
    // A second opening returns the document that is there, so two documents never compete for this
    // file.
    EXPECT_EQ(m_pclProgramme->OpenDocumentFile(CHEMIN), m_pclDoc) << "it is open already";
}

TEST_F(Gabarits, EachKindHasItsRowAndEachNameItsRoom)
{
    ASSERT_TRUE(bOuvre());
    const std::vector<CEBase*> tab = tabStyles();
    for (const CEBase* pcl : tab)
        for (const CEBase* pclAutre : tab) {
            // Only the first rectangle grows by the 24 pixels, but the loops visit each pair in
            // both orders, so the room above each control is tested against the other one. A
            // control with its top at 50 counts from 26, and one that ends at 30 in the same
            // columns would fail.
            RECT rc = pcl->GetRect(), rcAutre = pclAutre->GetRect(), rcCommun;
            rc.top -= 24; // its name
            EXPECT_TRUE(pcl == pclAutre || !IntersectRect(&rcCommun, &rc, &rcAutre))
                << pcl->nGetTypeElement() << " on " << pclAutre->nGetTypeElement();
        }
    const std::vector<int>& tabBandes = clVue().pGetCalqueInfo()->tabGetPositionsBandes();
    // The assertion also keeps front() away from an empty list. The positions have to begin at 0
    // and must not descend.
    ASSERT_GT(tabBandes.size(), 2u);
    EXPECT_EQ(tabBandes.front(), 0);
    EXPECT_TRUE(std::ranges::is_sorted(tabBandes));
}

TEST_F(Gabarits, EveryChangeIsUndoneToTheByte)
{
    ASSERT_TRUE(bOuvre());
    // The same pointer is selected again for each case, also after a deletion. That works because
    // undoing brings back the very same control and doesn't build a new one.
    CEBase* const pclBouton = tabStyles(TYPE_BOUTON).front();
    const std::size_t nNb = tabStyles().size();
    // One way to change the sheet together with what it should lead to; the loop below does the
    // change, checks it and takes it back.
    struct stCAS
    {
        const char* pszNom;
        std::function<void()> fChange;
        int nEcart;             // in the number of styles
        bool bEnDouble = false; // what replaces a style looks like it
    };
    const stCAS s_tabCas[] = {
        {"delete", [&] { Commande(32770); }, -1},
        {"cut", [&] { Commande(57635); }, -1},
        {"duplicate",
         [&] {
             // The copy bears a name that exists, so the program asks. Answer 3 keeps both styles
             // and the count grows by one, while answer 2 in the next case puts the copy in the
             // place of the old one and the count stays.
             bureau::RepondMessage(3, u"exite déjà"); // as another one
             Commande(33219);
         },
         1},
        {"replace",
         [&] {
             bureau::RepondMessage(2, u"exite déjà");
             Commande(33219);
         },
         0, true},
        {"rename",
         [&] {
             // The handler has to be registered before the command, because it works inside the
             // dialog that the command opens.
             AttendDialogue(u"OngletBouton", [](CFenetrePilotee& cl) {
                 cl.Saisit(u"NOM_", u"BTN_Autre");
                 cl.Clique(u"BTN_OK");
             });
             Commande(33374);
         },
         0},
        {"default style",
         [&] {
             AttendDialogue(u"OngletBouton", [](CFenetrePilotee& cl) {
                 // Inverts what is set instead of setting a fixed value, so there is a change
                 // whatever the style began with.
                 cl.Coche(u"INTDEFAUT", !cl.nValeur(u"INTDEFAUT"));
                 cl.Clique(u"BTN_OK");
             });
             Commande(33374);
         },
         0},
        {"looks of windows",
         [&] {
             // The loop has selected the button; without a selection the same command 33374 opens
             // "OngletGabarit", the description of the sheet.
             Selectionne({});
             AttendDialogue(u"OngletGabarit", [](CFenetrePilotee& cl) {
                 EXPECT_EQ(cl.sTexte(u"NOM_"), u"Essai");
                 // The panes are photographed only if the environment names a folder for the
                 // pictures; the changes below are made either way.
                 if (const char* psz = std::getenv("IMAGES_ONGLETS"))
                     cl.bCaptureVolets(psz + std::string("/gabarit_onglet"));
                 cl.Saisit(u"ATTPOSMENUX_", u"33");
                 cl.Choisit(u"COULEURFOND", 4);
                 cl.Clique(u"BTN_OK");
             });
             Commande(33374);
         },
         0},
        {"new control",
         [&] {
             // The control is there before its description opens: leaving that with ESC still
             // gives one style more.
             AttendDialogue(u"OngletImage", [](CFenetrePilotee& cl) { cl.Clique(u"ESC"); });
             Commande(32915);
         },
         1},
        // As macros record them
        {"script: delete", [&] { EXPECT_EQ(sLance("SupprimeSelectionGabarit()"), ""); }, -1},
        {"script: copy and paste",
         [&] {
             // Pasting into the sheet the style was copied from meets its own name, so the
             // question about doubles comes up here as well.
             bureau::RepondMessage(3, u"exite déjà");
             EXPECT_EQ(sLance("CopieGabaritDansPressePapier()\nGabaritCollePressePapier()"), "");
         },
         1},
        {"script: new control", [&] { EXPECT_EQ(sLance("GabaritAjouteChamp(4,Rect(20,20,140,44),\"BTN_Pas\")"), ""); },
         1},
        {"script: sheet",
         [&] {
             // Passes the opposite of the present setting, because a macro that set what is set
             // already would change nothing and fail the checks in the loop.
             const bool bCreation = clDoc().pGetGabaritFile()->bGabaritCreation();
             EXPECT_EQ(sLance(bCreation ? "ModifieInfoGabaritChamp(0)" : "ModifieInfoGabaritChamp(1)"), "");
         },
         0}};
    // The cases share one document, so each of them has to end exactly as it began. A failed undo
    // would also spoil the cases after it.
    for (const stCAS& st : s_tabCas) {
        SCOPED_TRACE(st.pszNom);
        Selectionne({pclBouton});
        st.fChange();
        // A negative nEcart is converted to an unsigned number and wraps round to the right sum:
        // 20 styles and -1 give 19.
        EXPECT_EQ(tabStyles().size(), nNb + st.nEcart);
        EXPECT_TRUE(clDoc().IsModified());
        // The bytes must differ, except where the replacement looks like the style it replaces:
        // there the document counts as modified although its content is the same.
        EXPECT_EQ(sDifference(tabEcrirait(), m_tabAvant).empty(), st.bEnDouble);
        // Command 57643 is sent once per case, so each change, even a script of two calls, has to
        // be one single step to undo.
        Commande(57643);
        EXPECT_EQ(tabStyles().size(), nNb);
        EXPECT_EQ(sDifference(tabEcrirait(), m_tabAvant), "");
    }
}

TEST_F(Gabarits, AnInputsStyleShowsItsTypeThatItDoesNotChange)
{
    ASSERT_TRUE(bOuvre());
    Selectionne({tabStyles(TYPE_SAISIE).front()});
    AttendDialogue(u"OngletSaisie", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sTexte(u"CBX_SOUSTYPESAISIE"), u"Texte");
        // One expectation for two facts: neither may the type be enabled nor the field for
        // separators be visible.
        EXPECT_FALSE(cl.bActif(u"CBX_SOUSTYPESAISIE") || cl.bVisible(u"JETONLISTESEPARATEUR_"));
        cl.Clique(u"ESC");
    });
    // The expectations above run inside this command, while the dialog is open; the ESC at their
    // end lets it return.
    Commande(33374);
}

TEST_F(Gabarits, ThePreviewOfAStyleShowsThePictureThatWasJustChosen)
{
    ASSERT_TRUE(bOuvre());
    const auto pclOnglet = pCreeOnglet({&clDoc(), *tabStyles(TYPE_BOUTON).front(), m_pclProgramme->m_pMainWnd->m_hWnd});
    // The dialog is built here without a command of the view, so it has to be told before it opens
    // that it describes a style of this sheet.
    pclOnglet->FixeModeGabaritChamp(clDoc().pGetGabaritFile());
    AttendDialogue(u"OngletBouton", [&](CFenetrePilotee& cl) {
        cl.Saisit(pszGetNomChampPropriete(PROP_IMAGE), u"a.png");
        // The pane "Element" is brought up before the preview is read.
        cl.bMontre(u"Element");
        CAny clImage;
        const IObjetVivant& clFenetre = *pclOnglet->pGetObjetsApercu()->pclFenetre;
        // Reads the picture back from the first control of the preview, which shows that the typed
        // name got there although the dialog was never confirmed.
        clFenetre.pGet(eListeVivante::CHAMPS, 0)->bLitPropriete(PROP_IMAGE, clImage);
        EXPECT_EQ(clImage.sVersTexte(), u"a.png");
        cl.Clique(u"ESC");
    });
    // The handler uses pclOnglet by reference and runs within this call, so the dialog object
    // outlives it.
    pclOnglet->nOuvreModal();
}

TEST_F(Gabarits, MacrosTellWhichStylesAChangeMeans)
{
    ASSERT_TRUE(bOuvre());
    auto& clMacro = static_cast<CEnregistreurHote&>(*m_pclProgramme->pGetEnregistreurMacro());
    // The recording begins before the selection and ends before the undoing, so the macro holds
    // the deletion with the style it means, but not its reversal.
    clMacro.Commence();
    const std::vector<CEBase*> tabBoutons = tabStyles(TYPE_BOUTON);
    Selectionne({tabBoutons[1]});
    Commande(32770);
    clMacro.Termine();
    std::string sMacro;
    for (const std::u16string& sLigne : clMacro.tabGetLignes()) sMacro += s8Bits(sLigne) + "\n";
    Commande(57643);
    // Equal pointers in equal order: the indices 0 and 1 still mean the same two buttons when the
    // macro runs.
    ASSERT_EQ(tabStyles(TYPE_BOUTON), tabBoutons);
    // Deliberately the other button. A macro that only deleted the current selection would remove
    // this one, and the last check would fail.
    Selectionne({tabBoutons[0]});
    EXPECT_EQ(sLance(sMacro), "") << sMacro;
    EXPECT_EQ(tabStyles(TYPE_BOUTON).size(), tabBoutons.size() - 1);
    EXPECT_EQ(tabStyles(TYPE_BOUTON)[0], tabBoutons[0]) << sMacro;
}

TEST_F(Gabarits, WhatIsSavedIsThereAgainAndWindowsLearnOfIt)
{
    // Taken before the document opens and held to the end, as a window would hold it: each save
    // has to show in this object without its being fetched again.
    const auto clPartagee = pGetGabaritManager()->pGetFeuilleLue(CHEMIN);
    ASSERT_TRUE(clPartagee && bOuvre());
    CEBase& clBouton = *tabStyles(TYPE_BOUTON).front();
    // The identifier stays while the name changes below, so it is what finds the style again after
    // the save.
    const DWORD dwStyle = clBouton.clGetSurchargesStyle().GetGabarit().dwA;
    const DWORD dwAutre = tabStyles(TYPE_SAISIE).front()->clGetSurchargesStyle().GetGabarit().dwA;
    const DWORD dwAvant = clPartagee->pGetGabaritParIdentifiant(dwStyle)->dwCRC;
    const DWORD dwAutreAvant = clPartagee->pGetGabaritParIdentifiant(dwAutre)->dwCRC;
    clDoc().bExecuteFoncUtil(clBouton.pCreeModifPosTaille({0, 0, 222, 33}, true), &clVue());
    clDoc().RenommeElement(clBouton, u"BTN_Large");
    // Lies outside the project's folder; the save is expected to bring a copy into it.
    std::ofstream(m_clDossier / "ailleurs.png") << "a picture";
    clBouton.bEcritPropTousAgencements(PROP_IMAGEFOND, CAny(u"C:\\ailleurs.png"));
    ASSERT_TRUE(clDoc().DoFileSave());
    EXPECT_TRUE(std::filesystem::exists(m_clDossier / "projet/ailleurs.png")) << "where windows look for it";
    EXPECT_FALSE(clDoc().IsModified());
    // Looked up again after the save instead of keeping a pointer into the sheet from before it.
    const CGabaritChamp* pclStyle = clPartagee->pGetGabaritParIdentifiant(dwStyle);
    ASSERT_TRUE(pclStyle);
    EXPECT_EQ(pclStyle->sNom, u"BTN_Large");
    EXPECT_EQ(pclStyle->taille.cx, 222);
    EXPECT_NE(pclStyle->dwCRC, dwAvant);
    EXPECT_EQ(clPartagee->pGetGabaritParIdentifiant(dwAutre)->dwCRC, dwAutreAvant) << "others stay as they were";

    // Undoing still works after a save, and the next save has to carry the former width to the
    // shared sheet.
    clDoc().Annule(1);
    ASSERT_TRUE(clDoc().DoFileSave());
    EXPECT_NE(clPartagee->pGetGabaritParIdentifiant(dwStyle)->taille.cx, 222) << "what was undone is gone there, too";

    constexpr UINT FORCE_MAJ = 32789;
    // Nothing about the input style was edited, yet after this command the next save has to give
    // it another CRC, so those who compare it see a change.
    clDoc().OnCmdMsg(FORCE_MAJ, CN_COMMAND, nullptr, nullptr);
    ASSERT_TRUE(clDoc().DoFileSave());
    EXPECT_NE(clPartagee->pGetGabaritParIdentifiant(dwAutre)->dwCRC, dwAutreAvant) << "unless windows are to take it";

    // One more byte from outside is enough for the document to notice that its file is no longer
    // the one it knows. "No" gives up the save, "Yes" writes all the same.
    std::ofstream(sFichier(), std::ios::app) << ' '; // somebody else saves it
    bureau::RepondMessage(IDNO, u"entre-temps");
    EXPECT_FALSE(clDoc().DoFileSave());
    bureau::RepondMessage(IDYES, u"entre-temps");
    EXPECT_TRUE(clDoc().DoFileSave());
}

TEST_F(Gabarits, ACopyIsAnotherTemplateAndAProtectedFileStays)
{
    ASSERT_TRUE(bOuvre());
    const std::uint64_t qwAvant = clDoc().pGetGabaritFile()->qwGetIdentifiant();
    bureau::RepondMessage(IDNO, u"nouveau gabarit par copie");
    // Refusing the question has to fail the save and leave no file behind.
    EXPECT_FALSE(clDoc().DoSave(u"C:\\projet\\Copie.sty"));
    EXPECT_FALSE(std::filesystem::exists(m_clDossier / "projet/Copie.sty"));
    bureau::RepondMessage(IDYES, u"nouveau gabarit par copie");
    ASSERT_TRUE(clDoc().DoSave(u"C:\\projet\\Copie.sty"));
    // The copy gets an identifier of its own, and the open document goes on as the copy, as its
    // title shows.
    EXPECT_NE(clDoc().pGetGabaritFile()->qwGetIdentifiant(), qwAvant);
    EXPECT_EQ(CXYString(clDoc().GetTitle()), u"Gabarit : Copie");
    // tabLit() reads CHEMIN, hence the first file and not the copy that is open now.
    EXPECT_EQ(sDifference(tabLit(), m_tabAvant), "") << "the first file is as it was";

    std::filesystem::permissions(sFichier(), std::filesystem::perms::owner_read);
    // The document now saves over a file that may only be read. Cancelling must report a failure
    // and leave the bytes as they are.
    bureau::RepondMessage(IDCANCEL, u"protégé en écriture");
    EXPECT_FALSE(clDoc().DoSave(CHEMIN));
    std::filesystem::permissions(sFichier(), std::filesystem::perms::owner_all);
    EXPECT_EQ(sDifference(tabLit(), m_tabAvant), "");
}

TEST_F(Gabarits, DamagedAndMissingSheetsSaySo)
{
    const auto tabOctets = [&] {
        std::ifstream cl(sFichier(), std::ios::binary);
        return std::string(std::istreambuf_iterator<char>(cl), {});
    };
    // sTout has to be declared first, as sDebut is cut from it: of 1001 bytes, the first 500
    // remain.
    const std::string sTout = tabOctets(), sDebut = sTout.substr(0, sTout.size() / 2);
    std::ofstream(sFichier(), std::ios::binary | std::ios::trunc) << sDebut;
    bureau::RepondMessage(IDOK, u"Une erreur est survenue");
    EXPECT_FALSE(bOuvre());
    // A failed opening must not write to the damaged file, of which something might still be
    // recovered.
    EXPECT_EQ(tabOctets(), sDebut);
    std::filesystem::remove(sFichier());
    bureau::RepondMessage(IDOK, u"Impossible d'ouvrir le fichier");
    EXPECT_FALSE(bOuvre());
}

// What its authors ask for: lists of its styles and files, pictures that lie elsewhere, and a picture of it all.
TEST_F(Gabarits, ItsStylesFilesAndPictureAreExported)
{
    g_bModeInterne = true;
    ASSERT_TRUE(bOuvre());
    // No such file is created; the export below still has to list the picture by its path.
    tabStyles(TYPE_BOUTON).at(0)->bEcritPropTousAgencements(PROP_IMAGE, CAny(u"C:\\ailleurs\\croix.png"));
    bureau::RepondMessage(IDYES, u"dependances");
    // Calls the document's own command handler directly; the result tells whether it dealt with
    // the command.
    EXPECT_TRUE(clDoc().OnCmdMsg(32784, CN_COMMAND, nullptr, nullptr));
    std::ifstream clFichier(m_clDossier / "projet/Essai.csv", std::ios::binary);
    const std::string sOctets{std::istreambuf_iterator<char>(clFichier), {}};
    // The list is written in UTF-16, so two bytes make one character. The heading is compared from
    // the first one, so no byte order mark may precede it.
    const std::u16string sListe(reinterpret_cast<const char16_t*>(sOctets.data()), sOctets.size() / 2);
    EXPECT_TRUE(sListe.starts_with(u"Type;Nom;ID;CptModif\r\n"));
    EXPECT_NE(sListe.find(u"\r\ncroix;C:\\ailleurs\\croix.png\r\n"), std::u16string::npos);

    bureau::RepondMessage(IDOK, u"croix.png");
    EXPECT_TRUE(clDoc().OnCmdMsg(33628, CN_COMMAND, nullptr, nullptr));
    EXPECT_GT(sLitTextePressePapier().nCherche(u"croix.png"), 0);
    bureau::RepondMessage(IDOK, u"Ok : ");
    EXPECT_TRUE(clDoc().OnCmdMsg(34821, CN_COMMAND, nullptr, nullptr));
    // The size is only a lower bound, to tell a real picture from an empty or broken file.
    EXPECT_GT(std::filesystem::file_size(m_clDossier / "projet/Essai.bmp"), 100'000u);
    // Saving clears the mark of modification, so the one found at the end comes from command
    // 34572.
    ASSERT_TRUE(clDoc().DoFileSave());
    bureau::RepondMessage(IDOK, u"Effectué");
    EXPECT_TRUE(clDoc().OnCmdMsg(34572, CN_COMMAND, nullptr, nullptr));
    EXPECT_TRUE(clDoc().IsModified());
    g_bModeInterne = false;
}

TEST_F(Gabarits, MenusGetLooksOfTheirOwn)
{
    ASSERT_TRUE(bOuvre());
    EXPECT_FALSE(clDoc().pGetMenuPrincipal());
    ASSERT_TRUE(clDoc().DoFileSave()); // the sheet names its folder now
    // Only the bytes after this first save can be compared with the later ones.
    m_tabAvant = tabLit();
    Commande(33462);
    ASSERT_TRUE(clDoc().pGetMenuPrincipal());
    ASSERT_TRUE(clDoc().DoFileSave());
    // After the closing, the menus can only come from the file. m_pclDoc must not be used until
    // bOuvre() has set it again.
    m_pclDoc->OnCloseDocument();
    ASSERT_TRUE(bOuvre());
    EXPECT_TRUE(clDoc().pGetMenuPrincipal());
    EXPECT_TRUE(clDoc().pGetMenuPopup());
    // The same command switches both ways: it added the menus above and removes them here, down to
    // the bytes.
    Commande(33462);
    ASSERT_TRUE(clDoc().DoFileSave());
    EXPECT_EQ(sDifference(tabLit(), m_tabAvant), "");
}

TEST_F(Gabarits, TheMouseSelectsDescribesAndDrags)
{
    ASSERT_TRUE(bOuvre());
    // The middle of a control in the coordinates of the view. With an origin of 10, a control from
    // 100 to 180 gives 140 + 10 = 150.
    const auto ptMilieu = [&](const CEBase& cl) {
        const RECT rc = cl.GetRect();
        const POINT ptCoin = clVue().GetOrigineClient();
        return POINT{ptCoin.x + (rc.left + rc.right) / 2, ptCoin.y + (rc.top + rc.bottom) / 2};
    };
    CEBase& clBouton = *tabStyles(TYPE_BOUTON).front();
    const POINT pt = ptMilieu(clBouton);
    bureau::Clique(clVue().m_hWnd, pt.x, pt.y);
    bureau::Travaille(1000);
    EXPECT_EQ(tabGetSelection(&clVue()), (std::vector<CEBase*>{&clBouton}));
    Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, "gabarit_selection");
    bureau::RepondMenu(57634);
    // A position of -1, -1 is how Windows reports a context menu called by the keyboard.
    clVue().OnContextMenu(nullptr, {-1, -1});
    bureau::Travaille();
    clVue().FixeZoom(0);
    EXPECT_LT(clVue().nGetZoom(), 100);
    Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, "gabarit_zoom");
}

// Styles are dragged within the sheet, and data from elsewhere into it.
TEST_F(Gabarits, WhatIsDroppedOnTheSheetBecomesAStyle)
{
    constexpr DWORD PERMIS = DROPEFFECT_COPY | DROPEFFECT_MOVE;
    constexpr UINT RIEN = 0;
    ASSERT_TRUE(bOuvre());
    const POINT ptCoin = clVue().GetOrigineClient(), ptDebut{20, 20};
    const CEBase* pclMarque = nullptr; // what would take the drop
    // Plays what OLE does with a target: enter, move over, drop if an effect was granted, leave.
    // It returns the effect of the drop, or DROPEFFECT_NONE if the move was refused already.
    const auto Depose = [&](COleDataSource& clSource, bool bInterne, DWORD dwTouches, POINT pt, const char* pszImage) {
        clDoc().FixeEtatGlisser(bInterne, &ptDebut, true);
        COleDataObject clDonnees;
        clDonnees.Attach(&clSource);
        CGabaritDropTarget clCible(clVue());
        const POINT ptEcran{pt.x + ptCoin.x, pt.y + ptCoin.y};
        // Enters nine pixels away from the goal, so that the following OnDragOver() is a real
        // movement.
        clCible.OnDragEnter(&clVue(), &clDonnees, dwTouches, {ptEcran.x - 9, ptEcran.y - 9});
        const DROPEFFECT dw = clCible.OnDragOver(&clVue(), &clDonnees, dwTouches, ptEcran);
        Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, pszImage);
        EXPECT_TRUE(!pclMarque || pclMarque->bTesteEtat(ETAT_CALQUE_8));
        const DROPEFFECT dwFait = dw ? clCible.OnDropEx(&clVue(), &clDonnees, dw, PERMIS, ptEcran) : dw;
        clCible.OnDragLeave(&clVue());
        // The state set before the drag has to be taken back, or the next one would begin with it;
        // the marking of the target must be gone, too.
        clDoc().FixeEtatGlisser(false, nullptr, true);
        EXPECT_FALSE(pclMarque && pclMarque->bTesteEtat(ETAT_CALQUE_8));
        bureau::Travaille();
        return dwFait;
    };
    const auto Texte = [&](DWORD dwTouches, POINT pt = {60, 60}) {
        COleDataSource clSource;
        HGLOBAL hBloc = nullptr;
        // sizeof counts bytes with the final zero: seven letters and the zero make 16. The data
        // source takes over the block and frees it.
        EXPECT_TRUE(bCopieDansGlobal(hBloc, u"Bonjour", sizeof u"Bonjour"));
        clSource.CacheGlobalData(CF_UNICODETEXT, hBloc);
        return Depose(clSource, false, dwTouches, pt, "gabarit_texte");
    };
    std::size_t nNb = tabStyles().size();
    EXPECT_EQ(Texte(MK_LBUTTON | MK_SHIFT), DROPEFFECT_NONE) << "texts are only copied";
    EXPECT_EQ(tabStyles().size(), nNb);
    pclMarque = tabStyles(TYPE_ONGLET).front();
    const RECT rcOnglet = pclMarque->GetRect();
    // Shift asks for a move, which texts don't allow. The control below is marked all the same
    // while the mouse is over it, as Depose checks.
    EXPECT_EQ(Texte(MK_LBUTTON | MK_SHIFT, {rcOnglet.left + 20, rcOnglet.bottom - 10}), DROPEFFECT_NONE);
    pclMarque = nullptr;
    EXPECT_EQ(Texte(MK_LBUTTON), DROPEFFECT_COPY);
    // nNb is counted up inside the comparison, so it stays the expected number for the steps that
    // follow.
    EXPECT_EQ(tabStyles().size(), ++nNb);

    const auto Bouton = [&](DWORD dwTouches, POINT pt) {
        CEBase* pclBouton = tabStyles(TYPE_BOUTON).front();
        const CSourcePtr<COleGabaritDataSource> pclSource(new COleGabaritDataSource(
            clDoc().pGetObjetFenetre(), {&pclBouton, 1}, ptDebut, true, *clDoc().pGetGabaritFile()));
        return Depose(*pclSource, true, dwTouches, pt, "gabarit_bouton");
    };
    EXPECT_EQ(Bouton(MK_LBUTTON | MK_CONTROL, ptDebut), DROPEFFECT_NONE) << "where it was";
    // A move within the sheet is done by the target itself. Reporting a move would make the source
    // delete the style, so the result is none and the count stays.
    EXPECT_EQ(Bouton(MK_LBUTTON, {200, 60}), DROPEFFECT_NONE) << "the source has nothing left to do";
    EXPECT_EQ(tabStyles().size(), nNb);
    bureau::RepondMessage(3, u"exite déjà"); // as another one
    EXPECT_EQ(Bouton(MK_LBUTTON | MK_CONTROL, {200, 60}), DROPEFFECT_COPY);
    EXPECT_EQ(tabStyles().size(), ++nNb);
    // With the right button a menu decides what the drop does; choosing nothing leaves the sheet
    // alone.
    bureau::RepondMenu(RIEN);
    EXPECT_EQ(Bouton(MK_RBUTTON, {200, 60}), DROPEFFECT_NONE);
    EXPECT_EQ(tabStyles().size(), nNb);

    const RECT rc = tabStyles(TYPE_BOUTON).front()->GetRect();
    const POINT ptBouton{ptCoin.x + (rc.left + rc.right) / 2, ptCoin.y + (rc.top + rc.bottom) / 2};
    bureau::RepondMenu(ID_DEPOT_COPIE);
    bureau::RepondMessage(3, u"exite déjà");
    // The whole way with real mouse messages, so the view has to begin the drag itself, which
    // Depose does in its place above.
    bureau::Glisse(clVue().m_hWnd, ptBouton, {ptBouton.x + 200, ptBouton.y + 60}, MK_RBUTTON);
    bureau::Travaille();
    EXPECT_EQ(tabStyles().size(), ++nNb);
}

TEST_F(Gabarits, TheStatusLineShowsTheZoomOfASheetAndChangesIt)
{
    ASSERT_TRUE(bOuvre());
    CStatutHote& clStatut = static_cast<CFenetreHote*>(m_pclProgramme->m_pMainWnd)->clGetStatut();
    const auto sZoom = [&] {
        // The status line is brought up to date when the program is idle, so that has to happen
        // before the last pane is read.
        m_pclProgramme->OnIdle(0);
        bureau::Travaille();
        return clStatut.sGetTexte(clStatut.nGetNbVolets() - 1);
    };
    const auto Clique = [&](int nDepuisDroite) {
        // The position is measured from the right edge of the last pane: 6 pixels hit the part
        // that opens the menu, 40 the part that takes a typed number.
        const RECT& rc = clStatut.GetRectVolet(clStatut.nGetNbVolets() - 1);
        bureau::Clique(clStatut.m_hWnd, rc.right - nDepuisDroite, (rc.top + rc.bottom) / 2);
        bureau::Travaille();
    };
    EXPECT_EQ(sZoom(), u"Zoom 100%");
    bureau::RepondMenu(51);
    Clique(6);
    EXPECT_EQ(sZoom(), u"Zoom 50%");
    Photographie(m_pclProgramme->m_pMainWnd->m_hWnd, "zoom_feuille");
    Clique(40);
    // The click has given the focus to the input, so the keys go to whatever window holds it now.
    bureau::FrappeEcran(::GetFocus(), u"75");
    EXPECT_TRUE(bureau::bTouche("Enter"));
    bureau::Travaille();
    EXPECT_EQ(sZoom(), u"Zoom 75%");
    EXPECT_EQ(clVue().nGetZoom(), 75);
}

// A double click on the line below a table's titles makes them as high as they need, instead of describing the table.
TEST_F(Gabarits, ADoubleClickBelowTheTitlesOfATableSizesThem)
{
    ASSERT_TRUE(bOuvre());
    const std::vector<CEBase*> tab = tabStyles(TYPE_TABLE);
    ASSERT_FALSE(tab.empty());
    auto& clTable = static_cast<CEChampTableBase&>(*tab.front());
    Selectionne({&clTable});
    // Twenty more than the present height leaves something for the double click to take away.
    clTable.FixeHauteurTitre(clTable.nGetHauteurTitre() + 20);
    const int nAvant = clTable.nGetHauteurTitre();
    // Looks for the line from the top of the table downwards, 30 pixels from its left edge. If
    // there is none, y reaches the bottom and the assertion after it stops the test. nColonne is
    // only needed for the call.
    int nColonne, y = clTable.GetRect().top;
    const int x = clTable.GetRect().left + 30;
    while (y < clTable.GetRect().bottom && clTable.nZoneSousPoint({x, y}, nColonne) != ZONE_SEPARATEURTITRE) ++y;
    ASSERT_LT(y, clTable.GetRect().bottom);
    const POINT ptCoin = clVue().GetOrigineClient();
    // SendMessage() returns after the click was dealt with, so the height can be read at once. The
    // origin turns the table's coordinates into those of the view.
    clVue().SendMessage(WM_LBUTTONDBLCLK, MK_LBUTTON, MAKELPARAM(x + ptCoin.x, y + ptCoin.y));
    EXPECT_LT(clTable.nGetHauteurTitre(), nAvant);
}
