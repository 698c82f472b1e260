// Window documents and their files.

#include "objects/window/window_object_manipulator.h"
#include "platform/host/interface/project/window_client.h"
#include "platform/windows/user.h"
#include "templates/model/window_rad_information.h"
#include "tests/support/full_disk.h"
#include "tests/view/document_fenetre.h"

// Saves in one run of the program and reads back in another, so that nothing kept in memory can
// stand in for the file.
TEST_F(CProgrammeFenetres, WindowsAreSavedClosedAndOpenedAgainAsTheyWere)
{
    CDocFenetre* pclDoc = pNouvelle();
    ASSERT_TRUE(pAjoute(*pclDoc, 4, nullptr, u"BTN_Ok"));
    // A copy, as the document won't outlive the first run.
    const RECT rc = pclDoc->pGetElementRacine()->pGetEnfant(0)->GetRect();
    ASSERT_TRUE(pclDoc->DoFileSave());
    EXPECT_FALSE(pclDoc->IsModified());
    // The view must hear of the save exactly once.
    EXPECT_EQ(std::ranges::count(clVue(*pclDoc).m_tabIndications, 0x800), 1);
    EXPECT_EQ(pclDoc->GetPathName(), u"C:\\projet\\FEN_Fenetre1.kxw");
    EXPECT_TRUE(bExiste("projet/FEN_Fenetre1.kxw"));
    EXPECT_TRUE(pclDoc->bEstDansProjet());
    // The document knows at which step it was saved: going back one step makes it differ from the
    // file, and going forward again makes it equal, without another save.
    pclDoc->Annule(1);
    EXPECT_TRUE(pclDoc->IsModified());
    pclDoc->Refait(1);
    EXPECT_FALSE(pclDoc->IsModified()) << "as it was saved";
    Ouvre(); // another run of the program

    ASSERT_TRUE(m_pclProgramme->bOuvreElement(u"FEN_Fenetre1"));
    bureau::Travaille();
    // The active view could belong to another kind of document; the cast then gives null and the
    // test stops.
    pclDoc = dynamic_cast<CDocFenetre*>(m_pclProgramme->pGetVueActive()->GetDocument());
    ASSERT_TRUE(pclDoc);
    EXPECT_FALSE(pclDoc->IsModified());
    ASSERT_EQ(pclDoc->pGetObjetFenetre()->nGetNbElements(), 1);
    const CEBase& clBouton = *pclDoc->pGetObjetFenetre()->pGetElement(0);
    EXPECT_EQ(clBouton.NomComplet(), u"FEN_Fenetre1.BTN_Ok");
    // GetRect returns by value. The reference lets the address of that temporary be taken, and it
    // lives until the comparison is done.
    EXPECT_TRUE(EqualRect(&rc, &static_cast<const RECT&>(clBouton.GetRect())));
    EXPECT_EQ(pclDoc->pGetObjetFenetre()->sGetRepertoireDependance(), u"C:\\projet");
}

TEST_F(CProgrammeFenetres, ASaveThatFailsSaysSoAndChangesNothing)
{
    CDocFenetre* pclDoc = pNouvelle();
    ASSERT_TRUE(pAjoute(*pclDoc, 4, nullptr, u"BTN_Ok"));
    ASSERT_TRUE(pclDoc->DoFileSave());
    const std::string sAvant = sOctets("projet/FEN_Fenetre1.kxw");
    const ULONGLONG ullAvant = pclDoc->pGetObjetFenetre()->nGetIdentifiant();
    // Makes the document differ from its file, so each failed save below must leave it marked as
    // changed.
    ASSERT_TRUE(pAjoute(*pclDoc, 4));

    // The disk stays full until the end of the test.
    const CDisquePlein clPlein;
    // First over its own file, then to a new path. A failure must leave the path, the identifier
    // and the folder of the document alone in both cases.
    for (const char16_t* pszChemin : {u"C:\\projet\\FEN_Fenetre1.kxw", u"C:\\ailleurs.kxw"}) {
        // One answer for each round, ready before the save that shows the message.
        bureau::RepondMessage(IDOK, u"Une erreur est survenue lors de la sauvegarde de la fenêtre");
        EXPECT_FALSE(pclDoc->DoSave(pszChemin));
        EXPECT_TRUE(pclDoc->IsModified());
        EXPECT_EQ(pclDoc->GetPathName(), u"C:\\projet\\FEN_Fenetre1.kxw");
        EXPECT_EQ(pclDoc->pGetObjetFenetre()->nGetIdentifiant(), ullAvant);
        EXPECT_EQ(pclDoc->pGetObjetFenetre()->sGetRepertoireDependance(), u"C:\\projet");
    }
    // The old file keeps every byte, and no half-written one stays at the new path.
    EXPECT_EQ(sOctets("projet/FEN_Fenetre1.kxw"), sAvant);
    EXPECT_FALSE(bExiste("ailleurs.kxw"));
}

TEST_F(CProgrammeFenetres, ClosingAsksWhatBecomesOfTheChanges)
{
    CDocFenetre* pclDoc = pNouvelle();
    ASSERT_TRUE(pAjoute(*pclDoc, 4));
    // Answers are queued before the call that asks. Cancel gives false, which stops the closing;
    // yes saves and lets it go on.
    bureau::RepondMessage(IDCANCEL, u"FEN_Fenetre1");
    EXPECT_FALSE(pclDoc->SaveModified());
    bureau::RepondMessage(IDYES, u"FEN_Fenetre1");
    EXPECT_TRUE(pclDoc->SaveModified());
    EXPECT_TRUE(bExiste("projet/FEN_Fenetre1.kxw"));
    EXPECT_TRUE(pclDoc->SaveModified()) << "nothing to ask any more";
    pAjoute(*pclDoc, 4);
    // The answer is passed in, so no message is queued: IDNO lets the closing go on and drops the
    // last control.
    EXPECT_TRUE(pclDoc->bSauveSiModifie(true, IDNO));
    pclDoc->OnCloseDocument();
    EXPECT_FALSE(pGetManipParType(FENETRE_NORMALE)->pGetObjetOuvert(u"FEN_Fenetre1"));
}

TEST_F(CProgrammeFenetres, WhoeverAttachedAWindowKeepsIt)
{
    // Notes each call in sFait and then returns bReussit through the comma operator, so the test
    // can make a save fail. A description asked for without a parent window would show up as "? ".
    struct CClient : CImplAddRefRelease<IClientFenetre>
    {
        bool bEnregistre(HWND, CXError&) override { return sFait += "enregistre ", bReussit; }
        bool bEnregistreSous(HWND, CXError&) override { return sFait += "sous ", bReussit; }
        bool bDecritFenetre(HWND hParent) override { return sFait += hParent ? "decrit " : "? ", true; }
        std::string sFait;
        bool bReussit = true;
    };
    const auto clClient = clCreeCompte<CClient>();
    CDocFenetre* pclDoc = pNouvelle();
    // From here on the document saves through the client and writes no file of its own.
    pclDoc->pGetObjetFenetre()->pGetGabaritInfo()->FixeObjetTenu(clClient.pclGet());
    pAjoute(*pclDoc, 4);
    // A path leads to bEnregistre, a null path further down to bEnregistreSous; sFait shows both
    // in that order.
    EXPECT_TRUE(pclDoc->DoSave(u"C:\\projet\\a.kxw"));
    EXPECT_FALSE(pclDoc->IsModified());
    pAjoute(*pclDoc, 4);
    // A refusal by the client counts as a failed save, so the document stays changed.
    clClient->bReussit = false;
    EXPECT_FALSE(pclDoc->DoSave(nullptr));
    EXPECT_TRUE(pclDoc->IsModified());
    pclDoc->pGetObjetFenetre()->pGetGabaritInfo()->AjouteDrapeaux(GABARITINFO_DEPUISGABARIT);
    pclDoc->OuvreDescriptionFenetre();
    EXPECT_EQ(clClient->sFait, "enregistre sous decrit ");
    EXPECT_FALSE(bExiste("projet/a.kxw"));
    pclDoc->OnCloseDocument();
    // The reference of the test alone is left: closing the document has released the one held by
    // the window.
    EXPECT_EQ(clClient->nGetReferences(), 1);
}

TEST_F(CProgrammeFenetres, FilesOpenForReadingVersionsAndImportsAreTakenAsWhatTheyAre)
{
    CDocFenetre* pclDoc = pNouvelle();
    pAjoute(*pclDoc, 4, nullptr, u"BTN_Ok");
    ASSERT_TRUE(pclDoc->DoFileSave());
    pclDoc->OnCloseDocument();
    // Copied once the document is closed. The name inside the file stays FEN_Fenetre1, and the
    // import takes that one, not the name of the file.
    std::filesystem::copy(m_clDossier / "projet/FEN_Fenetre1.kxw", m_clDossier / "FEN_Autre.kxw");

    // A window from outside the project becomes a new one, with other identifiers.
    CDocFenetre clImport;
    ASSERT_TRUE(clImport.bOuvreFenetre(nullptr, u"C:\\FEN_Autre.kxw", 0, true, true));
    EXPECT_TRUE(clImport.pGetObjetFenetre()->bEstNouveau());
    EXPECT_EQ(clImport.pGetObjetFenetre()->sGetNom(), u"FEN_Fenetre1");
    EXPECT_EQ(clImport.nGetLangueCourante(), 1);
    // This document lives on the stack, and OnCloseDocument would otherwise delete it.
    clImport.m_bAutoDelete = FALSE;
    clImport.OnCloseDocument();
    EXPECT_FALSE(clImport.pGetObjetFenetre());

    // Without the right to write, the window opens complete but can't be changed.
    std::filesystem::permissions(m_clDossier / "projet/FEN_Fenetre1.kxw", std::filesystem::perms::owner_read);
    auto* pclLecture = static_cast<CDocFenetre*>(m_pclModele->OpenDocumentFile(u"C:\\projet\\FEN_Fenetre1.kxw"));
    ASSERT_TRUE(pclLecture);
    EXPECT_FALSE(pclLecture->bEstModifiable());
    EXPECT_EQ(pclLecture->pGetObjetFenetre()->nGetNbElements(), 1);
}

// Whatever byte is wrong: the window opens with all its controls, after a question when something is lost, or the user
// is told that it doesn't.
TEST_F(CProgrammeFenetres, DamagedWindowsOpenWholeOrNotAtAll)
{
    CDocFenetre* pclDoc = pNouvelle();
    for (const int nType : {2, 3, 4, 4}) pAjoute(*pclDoc, nType);
    ASSERT_TRUE(pclDoc->DoFileSave());
    pclDoc->OnCloseDocument();
    const std::string sFichier = "projet/FEN_Fenetre1.kxw", sBon = sOctets(sFichier);
    // Takes one byte in 23, at 0, 23, 46 and so on, to keep the number of rounds down. Each round
    // starts from the good bytes, so only one is wrong at a time.
    for (std::size_t i = 0; i < sBon.size(); i += 23) {
        std::string sCasse = sBon;
        // The mask isn't 0, so the byte always changes.
        sCasse[i] ^= 0x5A;
        Pose(sFichier, sCasse);
        bool bEchec = false, bContinue = false;
        // Plain messages get OK, and the question whether to go on loading gets yes. Other
        // questions get no, unless that one came before: bContinue stays set for the rest of the
        // round.
        const auto Repond = [&](const bureau::stQUESTION& st) {
            const bool bQuestion = st.sQuoi.find(u"Voulez-vous") != st.sQuoi.npos;
            bContinue |= st.sQuoi.find(u"continuer son chargement") != st.sQuoi.npos;
            bEchec |= st.sQuoi.find(u"erreur est survenue lors du chargement") != st.sQuoi.npos;
            return bureau::stREPONSE{!bQuestion ? IDOK : bContinue ? IDYES : IDNO, {}, {}};
        };
        // Up to three messages are provided for. Those not used are taken by the loop below, as
        // they refer to variables of this round and must not answer in the next.
        for (int n = 0; n < 3; ++n) bureau::Repond(bureau::enQUESTION::Message, Repond);
        auto* pclOuvert = static_cast<CDocFenetre*>(m_pclModele->OpenDocumentFile(u"C:\\projet\\FEN_Fenetre1.kxw"));
        while (bureau::bReponsePrete(bureau::enQUESTION::Message)) AfxMessageBox(u""); // nobody asked
        // No document exactly when the user was told of the error: neither a silent failure nor an
        // error followed by a window will do.
        EXPECT_EQ(pclOuvert == nullptr, bEchec) << i;
        if (!pclOuvert) continue;
        EXPECT_EQ(pclOuvert->pGetObjetFenetre()->nGetNbElements(), 4) << i;
        pclOuvert->OnCloseDocument();
    }
}
