/*
 * Takes text documents through creation, saving, renaming, locking, reopening and closing, and
 * checks title, path, project entries and files after each step. Elements are put into a project
 * folder with Cree or Pose, then worked on through pOuvre or pNouveau. Answers to questions are
 * queued beforehand with RepondFichier, RepondMessage and AttendDialogue, so those lines must
 * stand before the call that asks, in the order of its questions. Where a test queues nothing, the
 * call is expected to ask nothing.
 */
#include "autres/commun_editeur/documents/open_document_environment.h"
#include "dialogs/runtime/executor_client.h"
#include "objects/files/files_by_path.h"
#include "platform/host/application/session_store.h"
#include "platform/language/dialogs/dialog_driver.h"
#include "tests/autres/documents/document_texte.h"

// MFC document templates create documents and views from their runtime class, which needs these
// definitions once in the program.
IMPLEMENT_DYNCREATE(CDocTexte, CDocumentObjetKX)
IMPLEMENT_DYNCREATE(CVueTexte, CView)

namespace {
// The documents see these paths; sOctets, bExiste and Pose reach the same files as "projet/a.txk"
// and so on.
constexpr const char16_t* pszA = u"C:\\projet\\a.txk";
constexpr const char16_t* pszB = u"C:\\projet\\b.txk";
constexpr const char16_t* pszC = u"C:\\projet\\c.txk";
} // namespace

class Documents : public CAvecProjet
{
};

// The editor's dialogs, which the module brings along.
struct CLangageCharge
{
    // The executor is loaded before the library that is opened through it. EXPECT is used since a
    // fatal gtest assertion can't return from a constructor: a failed load is recorded and the
    // test goes on.
    CLangageCharge()
    {
        EXPECT_EQ(nChargeExecuteur(u"kx250vm.dll"), KSE_SUCCES);
        EXPECT_EQ(nAppelHoteOuvreKXL(sCheminSysteme(sFichierProjet("/data/KXFEN.KXL")).c_str()), KSE_SUCCES);
    }
    ~CLangageCharge() { DechargeExecuteur(); }
};

// ---- The whole life -------------------------------------------------------------------------------------------------

TEST_F(Documents, ADocumentIsMadeSavedClosedOpenedAndSavedUnderAnotherName)
{
    CDocTexte* pclDoc = pNouveau();
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(pclDoc->GetTitle(), u"Texte1");
    EXPECT_TRUE(pclDoc->bEstModifiable());
    EXPECT_FALSE(pclDoc->bEstDansProjet());
    pclDoc->Ecrit(u"un");
    // The ending .txk is added to the path, which keeps its accent, while the element's name loses
    // it: "Poème" gives Poème.txk and Poeme.
    bureau::RepondFichier({u"C:\\projet\\Poème"}); // without its ending
    ASSERT_TRUE(pclDoc->DoFileSave());
    EXPECT_FALSE(pclDoc->IsModified());
    EXPECT_EQ(pclDoc->GetTitle(), u"Poeme") << "a new element is named after its file";
    EXPECT_EQ(pclDoc->GetPathName(), u"C:\\projet\\Poème.txk");
    EXPECT_EQ(clProjet().sElements(), "Poeme=C:\\projet\\Poème.txk");
    EXPECT_TRUE(pclDoc->bEstDansProjet());
    pclDoc->OnFileClose(); // nothing to ask
    EXPECT_FALSE(pSeul());

    pclDoc = pOuvre(u"C:\\projet\\Poème.txk");
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(pclDoc->m_cl->m_sContenu, u"un");
    EXPECT_EQ(pclDoc->eGetEtape(), eETAPE::RATTACHE);
    pclDoc->Ecrit(u"deux");
    // Needed from here on only: the first save named the new element after its file, but saving an
    // existing one under another file opens the AjoutProjet dialog.
    const CLangageCharge clLangage;
    bureau::RepondFichier({pszB});
    // Runs while DoSave is waiting in the dialog. The name proposed is the stem of the chosen
    // file, b.txk.
    AttendDialogue(u"AjoutProjet", [](CFenetrePilotee& cl) {
        EXPECT_EQ(cl.sTexte(u"NOMLOGIQUE"), u"b");
        EXPECT_FALSE(cl.bVisible(u"LIBERREUR")) << "that name is free";
        // Each refusal shows a message and leaves the dialog open for the next try. "poème"
        // clashes with Poeme, so neither case nor accents make a name different.
        for (const auto& [pszNom, pszRefus] : {std::pair(u"", u"vide"), std::pair(u"poème", u"déjà utilisé")}) {
            cl.Saisit(u"NOMLOGIQUE", pszNom);
            bureau::RepondMessage(IDOK, pszRefus);
            cl.Clique(u"BTN_OK");
        }
        cl.Saisit(u"NOMLOGIQUE", u"Ode");
        cl.Clique(u"BTN_OK");
    });
    // A null path makes DoSave ask for a file, whereas DoFileSave writes to the one the document
    // has. The former element stays in the project with its old content.
    ASSERT_TRUE(pclDoc->DoSave(nullptr));
    EXPECT_EQ(pclDoc->GetTitle(), u"Ode");
    EXPECT_EQ(clProjet().sElements(), "Ode=C:\\projet\\b.txk Poeme=C:\\projet\\Poème.txk");
    EXPECT_EQ(sContenu(u"C:\\projet\\Poème.txk"), u"un");
    EXPECT_EQ(sContenu(pszB), u"deux");
}

TEST_F(Documents, ClosingAsksWhatBecomesOfTheChanges)
{
    Cree(u"a", u"avant");
    CDocTexte* pclDoc = pOuvre(pszA);
    pclDoc->Ecrit(u"après");
    bureau::RepondMessage(IDCANCEL, u"La fenêtre 'a' a été modifiée");
    pclDoc->OnFileClose();
    ASSERT_EQ(pSeul(), pclDoc);
    // Takes away what opening and the cancelled close have logged, so that the next sPris shows
    // the real close alone.
    m_clHote.m_clSuivi.sPris();
    bureau::RepondMessage(IDNO);
    pclDoc->OnFileClose();
    EXPECT_FALSE(pSeul());
    EXPECT_EQ(m_clHote.m_clSuivi.sPris(), "event128:a forget:a closed:a event4:a ");
    EXPECT_EQ(sContenu(pszA), u"avant");

    pclDoc = pOuvre(pszA);
    pclDoc->Ecrit(u"après");
    bureau::RepondMessage(IDYES);
    pclDoc->OnFileClose();
    EXPECT_FALSE(pSeul());
    EXPECT_EQ(sContenu(pszA), u"après");

    pclDoc = pOuvre(pszA);
    // The document is unmodified, so no question is queued: the refusal alone has to keep it open.
    m_clHote.m_clSuivi.m_bRefuse = true; // its code has something to lose
    pclDoc->OnFileClose();
    EXPECT_EQ(pSeul(), pclDoc);
}

TEST_F(Documents, ASaveThatFailsLeavesEverythingAsItWasAndSaysSo)
{
    Cree(u"a", u"avant");
    Cree(u"b", u"autre");
    // Whole files are compared later, not just their texts, so that a failed save can't change
    // even a header unnoticed.
    const std::string sAvant = sOctets("projet/a.txk"), sAutre = sOctets("projet/b.txk");
    CDocTexte* pclDoc = pOuvre(pszA);
    pclDoc->Ecrit(u"après");
    // Makes the element's own writing fail, whatever the target: first its own file, then a new
    // one, then an existing one.
    pclDoc->m_cl->m_bSauvable = false;
    EXPECT_FALSE(pclDoc->DoFileSave());
    EXPECT_EQ(m_clHote.m_nErreurs, 1);

    // The target doesn't exist yet, and a failed write must not leave a half-made file there.
    bureau::RepondFichier({pszC});
    EXPECT_FALSE(pclDoc->DoSave(nullptr));
    EXPECT_FALSE(bExiste("projet/c.txk"));
    // While b belongs to the project its file would be refused outright; without the entry, the
    // save gets as far as the question about replacing it.
    clProjet().bRetireElement(u"b");
    bureau::RepondFichier({pszB}); // replaces a file that nobody needs
    bureau::RepondMessage(IDYES, u"existe déjà");
    EXPECT_FALSE(pclDoc->DoSave(nullptr));
    // One error for each failed save: a.txk, c.txk and b.txk.
    EXPECT_EQ(m_clHote.m_nErreurs, 3);
    EXPECT_EQ(sOctets("projet/b.txk"), sAutre);
    EXPECT_EQ(sOctets("projet/a.txk"), sAvant);
    EXPECT_EQ(pclDoc->GetTitle(), u"a");
    EXPECT_EQ(pclDoc->m_cl->sGetNom(), u"a");
    EXPECT_EQ(pclDoc->GetPathName(), pszA);
    EXPECT_TRUE(pclDoc->IsModified());
    EXPECT_EQ(clProjet().sElements(), "a=C:\\projet\\a.txk");

    // The document has kept its name, path and changes through the three failures, so an ordinary
    // save can now finish the work.
    pclDoc->m_cl->m_bSauvable = true;
    EXPECT_TRUE(pclDoc->DoFileSave());
    EXPECT_EQ(sContenu(pszA), u"après");
}

// ---- Files and names ------------------------------------------------------------------------------------------------

TEST_F(Documents, FilesOfOtherElementsArentTaken)
{
    Cree(u"a", u"A");
    Cree(u"b", u"B");
    CDocTexte* pclDoc = pNouveau();
    // The refusal brings the file dialog back, hence a second file answer. An empty one cancels,
    // and the save returns false.
    bureau::RepondFichier({pszB});
    bureau::RepondMessage(IDOK, u"L'élément b du projet utilise déjà le fichier");
    bureau::RepondFichier({}); // gives up
    EXPECT_FALSE(pclDoc->DoFileSave());

    // The proposed path is now taken without a dialog. As b's entry claims Texte1.txk, a 1 is put
    // behind the whole stem: Texte11, not Texte2.
    m_clHote.m_clEnvironnement.m_bSansQuestion = true;
    clProjet().m_tabElements.at(u"b").sChemin = u"C:\\projet\\Texte1.txk"; // the name that is proposed
    EXPECT_TRUE(pclDoc->DoFileSave());
    EXPECT_EQ(pclDoc->GetPathName(), u"C:\\projet\\Texte11.txk");
    EXPECT_EQ(sContenu(pszB), u"B");
}

TEST_F(Documents, NamesThatAreTakenGoOnCounting)
{
    for (const char16_t* psz : {u"Fen", u"Fenetre12", u"Fenetre13"}) clProjet().bAjouteElement(psz, psz, TYPE_TEXTE);
    CDocTexte* pclDoc = pNouveau();
    const struct
    {
        // With a null path the element's own name is tried, otherwise the stem of the file.
        // Fenetre12 and Fenetre13 are taken, so counting goes on to Fenetre14; FEN has no number
        // and meets Fen, so it becomes FEN1.
        const char16_t *pszNom, *pszChemin, *pszAttendu;
        // Also true when the name merely had to be altered: nobody has a_b, but the = of "a=b"
        // can't stay.
        bool bConflit;
    } tabCas[] = {
        {u"Libre", nullptr, u"Libre", false},      {u"Fenetre12", nullptr, u"Fenetre14", true},
        {u"FEN", nullptr, u"FEN1", true},          {u"Libre", u"C:\\x\\Autre.txk", u"Autre", false},
        {u"Fen", u"C:\\x\\a=b.txk", u"a_b", true},
    };
    for (const auto& st : tabCas) {
        pclDoc->m_cl->Renomme(st.pszNom);
        CXYString sNom;
        EXPECT_EQ(pclDoc->bCalculeNomElementUnique(*pclDoc->m_cl, st.pszChemin, sNom, true), st.bConflit);
        EXPECT_EQ(sNom, st.pszAttendu);
    }
}

TEST_F(Documents, AFileFollowsTheNameOfItsElementAtTheNextSave)
{
    Cree(u"a", u"A");
    CDocTexte* pclDoc = pOuvre(pszA);
    // The title and the project entry change at once; the file keeps its name until the next save.
    pclDoc->RenommeElement(u"c");
    EXPECT_EQ(pclDoc->GetTitle(), u"c");
    EXPECT_TRUE(pclDoc->IsModified());
    EXPECT_EQ(clProjet().sElements(), "c=C:\\projet\\a.txk");
    // Giving up the changes has to undo the entry as well, or the project would name an element
    // that its file doesn't know.
    bureau::RepondMessage(IDNO); // the name was a change like others
    pclDoc->OnFileClose();
    EXPECT_EQ(clProjet().sElements(), "a=C:\\projet\\a.txk");

    pclDoc = pOuvre(pszA);
    pclDoc->RenommeElement(u"c");
    // The save moves the file along with the name, so a.txk is gone afterwards and not left as a
    // second copy.
    EXPECT_TRUE(pclDoc->DoFileSave());
    EXPECT_EQ(clProjet().sElements(), "c=C:\\projet\\c.txk");
    EXPECT_EQ(pclDoc->GetPathName(), pszC);
    EXPECT_FALSE(bExiste("projet/a.txk"));

    pclDoc->RenommeElement(u"d");
    // A foreign file in the way must survive. The move fails with a message, then another file is
    // asked for, and the empty answer gives up: the entry has the new name d with the old path
    // c.txk.
    Pose("projet/d.txk", "somebody's");
    bureau::RepondMessage(IDOK, u"Impossible de renommer le fichier C:\\projet\\c.txk en C:\\projet\\d.txk");
    bureau::RepondFichier({});
    EXPECT_FALSE(pclDoc->DoFileSave());
    EXPECT_EQ(pclDoc->GetPathName(), pszC);
    EXPECT_EQ(sOctets("projet/d.txk"), "somebody's");
    EXPECT_EQ(clProjet().sElements(), "d=C:\\projet\\c.txk");

    Cree(u"b", u"B");
    // Here the rename itself refuses, before any save, because B and b count as the same name.
    bureau::RepondMessage(IDOK, u"ce nom est déjà utilisé");
    pclDoc->RenommeElement(u"B");
    EXPECT_EQ(pclDoc->m_cl->sGetNom(), u"d");
}

TEST_F(Documents, WithoutRightsOnTheProjectSavingAsMakesACopy)
{
    Cree(u"a", u"A");
    CDocTexte* pclDoc = pOuvre(pszA);
    pclDoc->Ecrit(u"B");
    // Without rights no entry can be added, so the chosen file gets a copy. The document stays
    // with a.txk and stays modified, since its own file still holds A.
    clProjet().m_bDroits = false;
    bureau::RepondMessage(IDOK, u"Une copie de l'élément sera effectuée");
    bureau::RepondFichier({pszC});
    EXPECT_TRUE(pclDoc->DoSave(nullptr));
    EXPECT_EQ(sContenu(pszC), u"B");
    EXPECT_EQ(sContenu(pszA), u"A");
    EXPECT_EQ(pclDoc->GetPathName(), pszA);
    EXPECT_TRUE(pclDoc->IsModified());
    EXPECT_TRUE(pclDoc->DoFileSave());
    EXPECT_EQ(sContenu(pszA), u"B");
}

TEST_F(Documents, BackupsKeepTheFirstAndTheLastFile)
{
    Cree(u"a", u"1");
    m_clHote.m_bCopieSecours = true;
    CDocTexte* pclDoc = pOuvre(pszA);
    // The three saves find 1, 2 and 3 in the file. The .bkk copy keeps the 1 of the first save,
    // while the .tkk copy ends with the 3 that the last one replaced.
    for (const char16_t* psz : {u"2", u"3", u"4"}) {
        pclDoc->Ecrit(psz);
        EXPECT_TRUE(pclDoc->DoFileSave());
    }
    EXPECT_EQ(sContenu(u"C:\\projet\\Sauvegarde\\a.bkk"), u"1");
    EXPECT_EQ(sContenu(u"C:\\projet\\Sauvegarde\\a.tkk"), u"3");
}

// ---- Opening checks -------------------------------------------------------------------------------------------------

TEST_F(Documents, AnotherHolderLeavesTheDocumentReadOnlyUntilHeIsGone)
{
    Cree(u"a", u"avant");
    // These two handles play another user and must stay open: the first lets others read a.txk but
    // not write it, the second holds the lock file that tells who he is.
    CDiskFile clAutre, clVerrou;
    ASSERT_TRUE(clAutre.nOuvre(pszA, GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, OPEN_EXISTING, 0));
    ASSERT_TRUE(
        clVerrou.nOuvre(u"C:\\projet\\$a.txk", GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, CREATE_ALWAYS, 0));
    CKXBuffer clContenu;
    // The order is what the reader expects: 14 characters without a length, an integer, then two
    // strings, of which the first comes back as the holder's name.
    clContenu.Ecrit("20260101120000", 14).EcritEntier(1u).EcritXYString(u"Zoé").EcritXYString(u"poste");
    clContenu.bEcritDansFlux(clVerrou);
    // The document reads the lock file while this handle is still open, so the bytes can't wait
    // for the close.
    clVerrou.nVideTampons();

    bureau::RepondMessage(IDOK, u"L'élément a est bloqué par 'Zoé'");
    CDocTexte* pclDoc = pOuvre(pszA);
    ASSERT_TRUE(pclDoc);
    EXPECT_FALSE(pclDoc->bEstModifiable());
    CXYString sQui;
    bool bBloque = false;
    EXPECT_TRUE(pclDoc->bOuvertEnLectureSeule(&bBloque, nullptr, &sQui));
    EXPECT_TRUE(bBloque);
    EXPECT_EQ(sQui, u"Zoé");
    bureau::RepondMessage(IDOK, u"est bloqué par 'Zoé'.\r\nImpossible de changer le mode");
    EXPECT_FALSE(pclDoc->bPasseEnLectureEcriture(true));
    EXPECT_TRUE(pclDoc->bEchecChangementMode());
    // A read-only document can't simply be saved, so a file is asked for. Choosing its own leads
    // to the replace question, then to a message that it can't be done, and cancelling there ends
    // the save.
    bureau::RepondFichier({pszA});
    bureau::RepondMessage(IDYES, u"existe déjà");
    bureau::RepondMessage(IDCANCEL, u"La sauvegarde est impossible");
    EXPECT_FALSE(pclDoc->DoFileSave()) << "another file is asked for";

    // Both go before the next write: the sharing mode of clAutre would keep the other writer out
    // as well.
    clVerrou.Ferme();
    clAutre.Ferme();
    { // he had saved something
        // The braces end the reference and its manipulator before the document is asked to become
        // writable.
        CManipTexte clManip;
        const CRefTexte cl = clTexte(clManip.pOuvreObjetParNom(nullptr, pszA, true));
        cl->Change(u"de Zoé");
        ASSERT_TRUE(cl->bEcritFichier());
    }
    // This is the read and write command. Becoming writable reads the file again, as the new
    // content shows, and may replace the document, so the old pointer is fetched afresh.
    pclDoc->OnCmdMsg(33723, CN_COMMAND, nullptr, nullptr);
    pclDoc = pSeul();
    ASSERT_TRUE(pclDoc);
    EXPECT_EQ(pclDoc->m_cl->m_sContenu, u"de Zoé");
    EXPECT_TRUE(pclDoc->bEstModifiable());
    pclDoc->OnLectureSeule();
    EXPECT_FALSE(pclDoc->bEstModifiable());
}

TEST_F(Documents, ReadersOfASharedProjectOnlyRead)
{
    Cree(u"a", u"A");
    clProjet().m_bPartage = true;
    // Nobody else holds the file: the shared project and this setting together are enough to keep
    // the document from writing.
    CReglagesDocuments::s_bLecteurSeulement = true;
    CDocTexte* pclDoc = pOuvre(pszA);
    ASSERT_TRUE(pclDoc);
    EXPECT_FALSE(pclDoc->m_cl->bDetientEcriture());
    EXPECT_FALSE(pclDoc->bEstModifiable());
}

TEST_F(Documents, AFileOfAnotherVersionIsCopiedAsideFirst)
{
    // Offset of the byte in the file that tells the generation. Files written now have 25 there,
    // and putting 24 makes an older one.
    constexpr size_t POSITION_GENERATION = 14;
    Cree(u"a", u"A");
    std::string sAncien = sOctets("projet/a.txk");
    ASSERT_EQ(sAncien[POSITION_GENERATION], 25);
    sAncien[POSITION_GENERATION] = 24;
    Pose("projet/a.txk", sAncien);
    ASSERT_TRUE(pOuvre(pszA)) << "the project was told about its version";
    m_pclModele->CloseAllDocuments();

    // An element of the project was opened without a question; once its entry is gone, the same
    // file has to be asked about.
    clProjet().bRetireElement(u"a");
    bureau::RepondMessage(IDNO, u"est au format Atelier 24");
    EXPECT_FALSE(pOuvre(pszA));
    EXPECT_FALSE(bExiste("projet/Sauvegarde_Version24"));
    bureau::RepondMessage(IDYES);
    EXPECT_TRUE(pOuvre(pszA));
    // The copy must hold the old bytes exactly as they were before the opening.
    EXPECT_EQ(sOctets("projet/Sauvegarde_Version24/a.txk"), sAncien);
    m_pclModele->CloseAllDocuments();

    std::filesystem::remove_all(m_clDossier / "projet/Sauvegarde_Version24");
    // An ordinary file under the folder's name keeps the folder from being made, so the copy
    // fails. The element opens all the same, with one error more.
    Pose("projet/Sauvegarde_Version24", "no folder");
    Pose("projet/a.txk", sAncien);
    clProjet().bRetireElement(u"a");
    const int nErreurs = m_clHote.m_nErreurs;
    bureau::RepondMessage(IDYES);
    EXPECT_TRUE(pOuvre(pszA));
    EXPECT_EQ(m_clHote.m_nErreurs, nErreurs + 1) << "without the copy, but not without a word";
}

TEST_F(Documents, ARenameThatTheProjectMissedIsOffered)
{
    Cree(u"a", u"A");
    // Leaves a single entry, ancien, for a file that calls its element a. It is used twice, since
    // the answer Yes puts the entry right.
    const auto Manque = [&] { clProjet().m_tabElements = {{u"ancien", {pszA, TYPE_TEXTE}}}; };
    Manque();
    bureau::RepondMessage(IDNO, u"L'élément ancien (C:\\projet\\a.txk) a été renommé en a hors du projet");
    ASSERT_TRUE(pOuvre(pszA));
    EXPECT_EQ(clProjet().sElements(), "ancien=C:\\projet\\a.txk");
    m_pclModele->CloseAllDocuments();
    bureau::RepondMessage(IDYES);
    ASSERT_TRUE(pOuvre(pszA));
    EXPECT_EQ(clProjet().sElements(), "a=C:\\projet\\a.txk");
    m_pclModele->CloseAllDocuments();

    Manque();
    // The entry can't be corrected now, so the question is whether to open at all: No opens
    // nothing, Yes opens and leaves ancien in the project.
    clProjet().m_bDroits = false;
    bureau::RepondMessage(IDNO, u"Vous n'avez pas les droits");
    EXPECT_FALSE(pOuvre(pszA));
    bureau::RepondMessage(IDYES);
    EXPECT_TRUE(pOuvre(pszA));
    EXPECT_EQ(clProjet().sElements(), "ancien=C:\\projet\\a.txk");
}

TEST_F(Documents, ACopyWhoseNameIsTakenGetsAnotherThatIsSaved)
{
    Cree(u"a", u"A");
    // It has to be open: the copied file also calls its element a, and the clash is with the open
    // element rather than with the entry.
    ASSERT_TRUE(pOuvre(pszA));
    std::filesystem::copy_file(m_clDossier / "projet/a.txk", m_clDossier / "projet/c.txk");
    bureau::RepondMessage(IDOK, u"renommé automatiquement en a1");
    CDocTexte* pclCopie = pOuvre(pszC);
    ASSERT_TRUE(pclCopie);
    EXPECT_TRUE(pclCopie->IsModified()) << "else it tells the same at each opening";
}

TEST_F(Documents, ACopyThatWasNeverSavedIsStillWhatTheProjectCallsIt)
{
    Cree(u"a", u"A");
    ASSERT_TRUE(pOuvre(pszA));
    std::filesystem::copy_file(m_clDossier / "projet/a.txk", m_clDossier / "projet/c.txk");
    bureau::RepondMessage(IDOK, u"renommé automatiquement en a1");
    // The first round renames to a1 with a message and marks the document modified. The second
    // finds a1 again but has no message queued and must stay unmodified.
    for (int i = 0; i < 2; ++i) {
        CDocTexte* pclCopie = pOuvre(pszC);
        ASSERT_TRUE(pclCopie);
        EXPECT_EQ(pclCopie->pGetObjet()->sGetNom(), u"a1");
        EXPECT_EQ(pclCopie->IsModified(), i == 0);
        // OnCloseDocument closes without asking, so the new name is never written and the file
        // still says a in the next round.
        pclCopie->SetModifiedFlag(FALSE);
        pclCopie->OnCloseDocument();
    }
}

TEST_F(Documents, AnElementOfTheProjectKeepsItsNameThereWhileAnotherFileBearsIt)
{
    Cree(u"a", u"A");
    std::filesystem::copy_file(m_clDossier / "projet/a.txk", m_clDossier / "projet/c.txk");
    const std::string sElements = clProjet().sElements();
    // No message here: the project has an a, but it isn't open, so the copy may bear the name for
    // now.
    ASSERT_TRUE(pOuvre(pszC));
    bureau::RepondMessage(IDOK, u"renommé automatiquement en a1");
    // The message comes, yet the document is not modified and its entry doesn't change, since the
    // project already knows this file as a.
    CDocTexte* pclDoc = pOuvre(pszA);
    ASSERT_TRUE(pclDoc);
    EXPECT_FALSE(pclDoc->IsModified());
    pclDoc->Ecrit(u"B");
    EXPECT_TRUE(pclDoc->DoFileSave()) << "into its file, without a question";
    EXPECT_EQ(clProjet().sElements(), sElements);
}

// What was kept for a test run is all that a crash leaves of the changes.
TEST_F(Documents, ChangesKeptBeforeACrashComeBackUntilTheyAreSavedOrGivenUp)
{
    Cree(u"a", u"avant");
    CDocTexte* pclDoc = pOuvre(pszA);
    EXPECT_TRUE(pclDoc->bEnregistreAvantAction()) << "nothing to keep";
    pclDoc->Ecrit(u"perdu ?");
    // The changes go into the file without counting as saved: the document remains modified, and
    // answering No later still brings back "avant".
    EXPECT_TRUE(pclDoc->bEnregistreAvantAction());
    EXPECT_TRUE(pclDoc->IsModified());
    // Taken before the close, which removes the kept changes; these are the bytes a crash would
    // leave.
    const std::string sReste = sOctets("projet/a.txk");
    bureau::RepondMessage(IDNO);
    pclDoc->OnFileClose();
    EXPECT_EQ(sContenu(pszA), u"avant");

    std::string sEncore = sReste;
    // The first round gives the recovered changes up, the second saves them. The second starts
    // from the file as the first opening left it, which shows that reopening alone doesn't lose
    // them.
    for (const bool bGarde : {false, true}) { // the second crash comes before anything is saved
        Pose("projet/a.txk", sEncore);
        pclDoc = pOuvre(pszA);
        ASSERT_TRUE(pclDoc);
        EXPECT_EQ(pclDoc->m_cl->m_sContenu, u"perdu ?");
        EXPECT_TRUE(pclDoc->IsModified());
        sEncore = sOctets("projet/a.txk");
        // Only this round closes with changes; after a save there is nothing to ask.
        if (!bGarde) bureau::RepondMessage(IDNO);
        EXPECT_TRUE(!bGarde || pclDoc->DoFileSave());
        stENTETEVERSION stVersion;
        // The && keeps the version from being read in the round without a save.
        EXPECT_FALSE(bGarde && pclDoc->m_cl->bLitVersion(2, stVersion)) << "what was saved before is replaced";
        pclDoc->OnFileClose();
        EXPECT_EQ(sContenu(pszA), bGarde ? u"perdu ?" : u"avant");
    }
}

// A document that is worked on without being shown asks nobody.
TEST_F(Documents, WithoutAViewNothingIsAsked)
{
    Cree(u"a", u"A");
    // The template makes only the document here, with neither frame nor view.
    auto* pclDoc = static_cast<CDocTexte*>(m_pclModele->CreateNewDocument());
    ASSERT_TRUE(pclDoc->bOuvre(pszA));
    pclDoc->Ecrit(u"B");
    EXPECT_FALSE(pclDoc->DoSave(nullptr)) << "there is no file to save to";
    // True means that closing may go on, although the change is lost.
    EXPECT_TRUE(pclDoc->SaveModified());
    pclDoc->OnCloseDocument();
    EXPECT_EQ(sContenu(pszA), u"A");
}

// ---- Commands -------------------------------------------------------------------------------------------------------

TEST_F(Documents, TheDocumentIsReadAgainFromTheDisk)
{
    Cree(u"a", u"A");
    CDocTexte* pclDoc = pOuvre(pszA);
    pclDoc->Ecrit(u"B");
    bureau::RepondMessage(IDNO, u"Vos modifications vont être perdues");
    pclDoc->Actualise(1);
    ASSERT_EQ(pSeul(), pclDoc);
    bureau::RepondMessage(IDYES);
    pclDoc->Actualise(1);
    // Reading again may put another document in place of the old one, so the earlier pointer isn't
    // used from here on.
    ASSERT_TRUE(pSeul());
    EXPECT_EQ(pSeul()->m_cl->m_sContenu, u"A");
    EXPECT_FALSE(pSeul()->IsModified());
}

TEST_F(Documents, ALanguageIsChosenForAllDocuments)
{
    Cree(u"a", u"A");
    CDocTexte *pclUn = pOuvre(pszA), *pclDeux = pNouveau(), *pclAutre = pNouveau();
    for (CDocTexte* pclDoc : {pclUn, pclDeux})
        for (int nLangue : {1, 3, 5}) pclDoc->m_clLangues.nAjouteLangue(nLangue);
    pclAutre->m_clLangues.nAjouteLangue(1);
    // Going back from 1 wraps to 5, the last of 1, 3, 5. The choice reaches the other documents
    // too, except those without that language.
    pclUn->OnLanguePrecedente(); // round the list
    EXPECT_EQ(pclUn->m_nLangue, 5);
    EXPECT_EQ(pclDeux->m_nLangue, 5);
    EXPECT_EQ(pclAutre->m_nLangue, 1) << "it doesn't have that one";
    pclDeux->OnLangueSuivante();
    EXPECT_EQ(pclUn->m_nLangue, 1);

    CMenu clMenu;
    clMenu.CreatePopupMenu();
    clMenu.InsertMenu(0, MF_BYPOSITION, 1, u"ancien");
    CCmdUI clCommande;
    clCommande.m_nID = 40101;
    clCommande.m_pMenu = &clMenu;
    pclUn->OnUpdateLangue(&clCommande);
    // Three entries for three languages: the one that was there before doesn't stay as a fourth.
    ASSERT_EQ(clMenu.GetMenuItemCount(), 3u);
    // The id goes by the language, the caption by the place: the second entry is language 3, so
    // 40101 + 3, but it reads "&2".
    EXPECT_EQ(clMenu.GetMenuItemID(1), 40104u);
    CString sTexte;
    clMenu.GetMenuString(1, sTexte, MF_BYPOSITION);
    EXPECT_EQ(sTexte.Left(5), u"&2 - ");
    EXPECT_TRUE(clMenu.GetMenuState(0, MF_BYPOSITION) & MF_CHECKED);
}

TEST_F(Documents, CommandsFollowWhereTheElementIsKept)
{
    Cree(u"a", u"A");
    CDocTexte* pclDoc = pOuvre(pszA);
    struct CEtat : CCmdUI
    {
        void Enable(BOOL bOn) override { m_cEtat = bOn ? '+' : '-'; }
        // A check replaces the mark that Enable left, so * doesn't tell whether the command is
        // enabled. No check leaves the mark alone.
        void SetCheck(int nCheck) override { m_cEtat = nCheck ? '*' : m_cEtat; }
        // A blank that remains shows a command whose state nobody set.
        char m_cEtat = ' ';
    };
    // Save, save as, read only, read and write, update, check out, check in.
    const std::pair<DWORD, const char*> tabCas[] = {{ETAT_PROJET, "+++*++-"},
                                                    {ETAT_SANS_FICHIER, "+------"},
                                                    {ETAT_EXTRAIT, "++--+-+"},
                                                    {ETAT_JAMAIS_ECRIT, "----+--"}};
    for (const auto& [nEtat, pszAttendu] : tabCas) {
        pclDoc->m_cl->FixeEtatStockage(nEtat);
        std::string sEtats;
        // The ids stand in the order of the marks. In "+++*++-" the fourth is 33723, checked
        // because the document is writable, and the last is 33778, disabled because nothing is
        // checked out.
        for (const UINT nCommande : {57603u, 57604u, 33722u, 33723u, 33724u, 33777u, 33778u}) {
            CEtat clEtat;
            clEtat.m_nID = nCommande;
            clEtat.DoUpdate(pclDoc, FALSE);
            sEtats += clEtat.m_cEtat;
        }
        EXPECT_EQ(sEtats, pszAttendu) << nEtat;
    }
    // Puts the real state back before the document is closed.
    pclDoc->m_cl->FixeEtatStockage(ETAT_PROJET);
}

TEST_F(Documents, AnElementIsCheckedOutAndInAgain)
{
    Cree(u"a", u"A");
    m_clHote.m_clEnvironnement.m_bSource = true;
    m_clHote.m_clEnvironnement.m_dwEtatSource = 0;
    CDocTexte* pclDoc = pOuvre(pszA);
    ASSERT_TRUE(pclDoc);
    EXPECT_FALSE(pclDoc->bEstModifiable());
    EXPECT_FALSE(pclDoc->DoFileSave());
    // Changes what the source will answer; the document itself becomes writable only through
    // OnExtraire.
    m_clHote.m_clEnvironnement.m_dwEtatSource = ETATSOURCE_MODIFIABLE;
    pclDoc->OnExtraire();
    EXPECT_TRUE(pclDoc->bEstModifiable());
    pclDoc->Ecrit(u"B");
    EXPECT_TRUE(pclDoc->DoFileSave());
    EXPECT_EQ(sContenu(pszA), u"A") << "others still see the element of before";
    // Left unsaved on purpose: checking in must bring C into the project, not the B of the last
    // save.
    pclDoc->Ecrit(u"C");
    pclDoc->OnReintegrer();
    EXPECT_EQ(pclDoc->m_cl->nEtatStockage(), DWORD{ETAT_PROJET});
    EXPECT_EQ(sContenu(pszA), u"C");
    EXPECT_EQ(m_clHote.m_nErreurs, 0);
}

TEST_F(Documents, PlacesOfFramesAreKeptAsTexts)
{
    WINDOWPLACEMENT st = {};
    st.showCmd = SW_SHOWMAXIMIZED;
    st.ptMinPosition = {-32000, -32000};
    st.rcNormalPosition = {10, 20, 300, 400};
    const CXYString sTexte = sCodePlacement(st);
    // Two digits for the show command, then eight numbers of a sign and five digits: minimised and
    // maximised position, then left, top, right and bottom. The fixed widths let it be read back
    // without separators.
    EXPECT_EQ(sTexte, u"03-32000-32000+00000+00000+00010+00020+00300+00400");
    WINDOWPLACEMENT stLu;
    ASSERT_TRUE(bDecodePlacement(sTexte, stLu));
    EXPECT_EQ(sCodePlacement(stLu), sTexte);
    EXPECT_FALSE(bDecodePlacement(u"03", stLu));

    Cree(u"a", u"A");
    CDocTexte* pclDoc = pOuvre(pszA);
    // A second frame on the same document, so that there are two places to keep.
    m_pclModele->InitialUpdateFrame(m_pclModele->CreateNewFrame(pclDoc, nullptr), pclDoc);
    CReglagesHote clReglages;
    CMagasinEnvironnement clMagasin(clReglages, clProjet());
    struct CPlaces : CEnvIEdDocumentMFC
    {
        using CEnvIEdDocumentMFC::CEnvIEdDocumentMFC;
        // The name given here is the first part of the keys; the number of the frame follows, from
        // 0: a_0, a_1.
        void RemplitInfoDocument(stDOCUMENTOUVERT& stOuvert) override { stOuvert.sNom = u"a"; }
    } clPlaces(clMagasin, *pclDoc, u"Textes");
    stDOCUMENTOUVERT stDocument;
    ASSERT_TRUE(clPlaces.bSauvePlacements(stDocument));
    for (const char16_t* pszCadre : {u"a_0", u"a_1"})
        EXPECT_TRUE(bDecodePlacement(clMagasin.sLit(u"Textes", pszCadre), stLu)) << "each frame has its own";
}
