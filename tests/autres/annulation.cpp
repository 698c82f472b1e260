/*
 * Runs small commands that write one letter each against a document whose whole content is a
 * string, and checks how the history records, merges, drops, undoes and redoes them. The
 * assertions compare the document's text, the captions in the history from newest to oldest, and
 * the journal in which a command notes that it was forgotten, refused or destroyed. Reading the
 * journal empties it, so an expected string covers what happened since the previous read. Later
 * tests reach the same history through source control, menus, a drop-down list and script
 * commands.
 */
#include "platform/windows/user.h"
#include "tests/autres/document_essai.h"

// The matching declarations are in the header. These definitions must exist in one translation
// unit only, so they can't move there.
IMPLEMENT_DYNCREATE(CDocMemoire, CDocUndoRedo)
IMPLEMENT_DYNCREATE(CVueMemoire, CView)

namespace {
// Entries that share a key are candidates for merging; the tests need the same value on both
// sides, not this particular one.
auto fnCle = [](CEcrit& cl) { cl.m_nCle = 7; };
// Makes both bExecute and bAnnule of the command return false.
auto fnEchoue = [](CEcrit& cl) { cl.m_bEchoue = true; };
} // namespace

class Annulation : public CAvecDocument
{
};

// ---- Undo, redo, saved or not ---------------------------------------------------------------------------------------

TEST_F(Annulation, EntriesAreUndoneAndRedoneInOrder)
{
    Ecrit("ABC");
    // A positive count undoes that many entries, here C then B. A count of -1 goes as far as the
    // history allows.
    EXPECT_TRUE(bAnnule(2));
    EXPECT_EQ(m_pDoc->m_s, "A");
    EXPECT_TRUE(bRefait(-1));
    EXPECT_EQ(m_pDoc->m_s, "ABC");
    EXPECT_TRUE(bAnnule(-1));
    EXPECT_EQ(m_pDoc->m_s, "");
    EXPECT_TRUE(bAnnule(1)); // nothing left

    // A new change drops what could be redone. The three entries are told so and destroyed in the
    // order in which they would have been redone, A first.
    Ecrit("D");
    EXPECT_FALSE(cl().bRefairePossible());
    EXPECT_EQ(CEcrit::sJournalPris(), "+A~A+B~B+C~C");

    // A command that isn't recordable still changes the text but adds no entry, so the history
    // goes on describing a document that ends with D.
    m_pDoc->bExecuteFoncUtil(pEcrit('N', [](CEcrit& f) { f.m_bEnregistrable = false; }), nullptr);
    EXPECT_EQ(m_pDoc->m_s, "DN");
    EXPECT_EQ(sHistorique(), "écrit D|");
    EXPECT_FALSE(bAnnule()); // D is no longer at the end: it stays in the history
    EXPECT_TRUE(cl().bAnnulationPossible());
}

TEST_F(Annulation, ModifiedMarkFollowsTheSavedState)
{
    Ecrit("AB");
    EXPECT_TRUE(m_pDoc->IsModified());
    // Clearing the mark makes the current place in the history the saved one. Undo and redo then
    // set or clear the mark by comparing with that place.
    m_pDoc->SetModifiedFlag(FALSE);
    bAnnule();
    EXPECT_TRUE(m_pDoc->IsModified());
    bRefait();
    EXPECT_FALSE(m_pDoc->IsModified());
    bAnnule(-1);
    bRefait(-1);
    EXPECT_FALSE(m_pDoc->IsModified());

    // B is undone and then dropped by C. After C is undone the history holds A alone, as it did
    // one step before the save, and no redo leads to AB any more.
    bAnnule();
    Ecrit("C"); // the way back to AB is gone
    bAnnule();
    EXPECT_TRUE(m_pDoc->IsModified());
}

// Each of these leads to a history that looks like the one at the save, on a document that isn't as it was saved.
TEST_F(Annulation, ALostSavedStateIsNeverFoundAgain)
{
    m_pDoc->m_nTailleMax = 30; // room for one entry
    // B pushes A out of the history. Undoing B empties the history while the text is still "A", so
    // an empty history can't be taken for the untouched document.
    Ecrit("AB");
    bAnnule();
    EXPECT_EQ(m_pDoc->m_s, "A");
    EXPECT_TRUE(m_pDoc->IsModified()) << "the empty history stood for the new document";

    m_pDoc->m_nTailleMax = 1000;
    m_pDoc->bExecuteFoncUtil(pEcrit('C', fnCle), nullptr);
    m_pDoc->SetModifiedFlag(FALSE);
    // D has the key of C and is merged into the entry that was on top at the save. Undo and redo
    // lead back to that same entry, but it now writes "CD", so the identity of the top entry isn't
    // enough to recognise the saved state.
    m_pDoc->bExecuteFoncUtil(pEcrit('D', fnCle), nullptr);
    EXPECT_TRUE(m_pDoc->IsModified());
    bAnnule();
    bRefait();
    EXPECT_EQ(m_pDoc->m_s, "ACD");
    EXPECT_TRUE(m_pDoc->IsModified()) << "the saved entry has taken in another change";
}

TEST_F(Annulation, HistoryStaysWithinItsMemory)
{
    // The limits of 30 for one entry and 80 for three depend on what an entry weighs by itself. If
    // that weight changes, these numbers have to follow.
    m_pDoc->m_nTailleMax = 80; // three small entries
    Ecrit("ABCD");
    EXPECT_EQ(sHistorique(), "écrit D|écrit C|écrit B|");
    // The oldest entry goes first, and it is told that it can't be undone any more before it is
    // destroyed.
    EXPECT_EQ(CEcrit::sJournalPris(), "-A~A");

    bAnnule();
    // The weight of 500 is above the limit of 80 by itself. The entry is kept all the same, but
    // everything else goes: the undo entries from the newest to the oldest, then D, which was
    // waiting to be redone.
    m_pDoc->bExecuteFoncUtil(std::make_unique<CEcrit>('G', 500), nullptr);
    EXPECT_EQ(sHistorique(), "écrit G|");
    EXPECT_EQ(CEcrit::sJournalPris(), "-C~C-B~B+D~D");
    // As soon as a newer entry exists, the oversized one is dropped like any other old entry.
    Ecrit("H");
    EXPECT_EQ(sHistorique(), "écrit H|");

    CEcrit clLourd('L');
    // The 90 is counted although the answer is false, since it passes the limit of 80. The next
    // call adds nothing: the weight stays at 90, not 91.
    EXPECT_FALSE(clLourd.bAjouteTaille(m_pDoc.get(), 90));
    EXPECT_FALSE(clLourd.bAjouteTaille(m_pDoc.get(), 1));
    EXPECT_EQ(clLourd.nGetPoids(), 90u);
}

TEST_F(Annulation, ChangesWithTheSameKeyBecomeOneEntry)
{
    for (char c : {'A', 'B', 'C'}) m_pDoc->bExecuteFoncUtil(pEcrit(c, fnCle), nullptr);
    // B and C were absorbed by A and then destroyed. Neither was in the history by itself, so
    // there is no "-" or "+" mark for them.
    EXPECT_EQ(CEcrit::sJournalPris(), "~B~C");
    Ecrit("D");
    bAnnule();
    // E is merged into A, which is on top again once D is undone. Merging adds no entry, yet it
    // must drop the redo of D, because D would now follow a different text.
    m_pDoc->bExecuteFoncUtil(pEcrit('E', fnCle), nullptr);
    EXPECT_FALSE(cl().bRefairePossible()) << "what could be redone is no longer what follows";
    EXPECT_EQ(sHistorique(), "écrit A|");
    // One undo removes all four letters, "ABCE", because the entry compares and cuts its own
    // letter together with those it absorbed.
    bAnnule();
    EXPECT_EQ(m_pDoc->m_s, "");
}

TEST_F(Annulation, UndoStopsAtTheBarrier)
{
    Ecrit("AB");
    CFoncUtil* pclB = cl().pGetDerniereEntree();
    // The call returns the previous barrier, null at first, so a caller can put it back later.
    EXPECT_EQ(cl().pFixeBarriere(pclB), nullptr);
    Ecrit("C");
    stDESCANNULATION stDescription;
    // Indexes count from 0 at the newest entry: 0 is C and 1 is B, the barrier.
    EXPECT_TRUE(m_pDoc->bDescriptionAnnuler(1, stDescription));
    EXPECT_EQ(stDescription.bBarriere, 1);
    // Asks for everything but takes back C alone. The barrier entry itself stays done.
    EXPECT_TRUE(bAnnule(-1));
    EXPECT_EQ(m_pDoc->m_s, "AB");
    // The barrier moves to an entry that isn't in the history, so the next undo meets no barrier
    // and runs down to the empty document.
    EXPECT_EQ(cl().pFixeBarriere(&*pEcrit('X')), pclB);
    EXPECT_TRUE(bAnnule(-1));
    EXPECT_EQ(m_pDoc->m_s, "");
}

// ---- Groups ---------------------------------------------------------------------------------------------------------

// Its members don't tell the views: the manager does, once.
TEST_F(Annulation, AGroupIsOneEntry)
{
    class CVueCompte : public CVueMemoire
    {
    public:
        // Counts the notifications, which shows whether the views are told once for the group or
        // once for each letter.
        void OnUpdate(CView*, LPARAM, CObject*) override { ++m_nNombre; }
        int m_nNombre = 0;
    } clVue;
    m_pDoc->AddView(&clVue);
    Ecrit("A");
    m_pDoc->SetModifiedFlag(FALSE);
    ASSERT_EQ(cl().DebutModification(u"Groupe"), eEXECUTION::FAIT);
    Ecrit("BCD");
    // The three letters are already in the text, but the mark isn't set until the group is closed.
    EXPECT_FALSE(m_pDoc->IsModified());
    // Drops the entry of A, which is why only the group is listed afterwards and why undoing
    // everything stops at "A".
    cl().VideHistorique(); // keeps what is being built
    EXPECT_TRUE(cl().bFinModification());
    EXPECT_TRUE(m_pDoc->IsModified());
    EXPECT_EQ(sHistorique(), "Groupe|");
    EXPECT_EQ(clVue.m_nNombre, 1);
    for (int i = 0; i < 2; ++i) {
        bAnnule(-1);
        EXPECT_EQ(m_pDoc->m_s, "A");
        bRefait(-1);
        EXPECT_EQ(m_pDoc->m_s, "ABCD");
        // One notification came from closing the group, and each round adds one for the undo and
        // one for the redo: 3 after the first round, 5 after the second.
        EXPECT_EQ(clVue.m_nNombre, 3 + 2 * i);
    }
    // m_pDoc owns the document. With automatic deletion left on, removing the last view would
    // close and delete it a first time, and the fixture would delete it again.
    m_pDoc->m_bAutoDelete = FALSE; // the view that goes is its last one
    m_pDoc->RemoveView(&clVue);
    Ecrit("E"); // not into the closed group
    EXPECT_EQ(sHistorique(), "écrit E|Groupe|");
}

TEST_F(Annulation, EmptyAndUnopenedGroupsLeaveTheHistoryAlone)
{
    Ecrit("AB");
    bAnnule();
    EXPECT_EQ(cl().DebutModificationId(28180), eEXECUTION::FAIT);
    // An open group is listed as the newest entry even while it is empty.
    EXPECT_EQ(sHistorique(), "Annuler|écrit A|");
    // False means that no group was added. The empty entry leaves the history again.
    EXPECT_FALSE(cl().bFinModification());
    EXPECT_FALSE(cl().bFinModification()); // closed without having been opened
    EXPECT_EQ(sHistorique(), "écrit A|");
    // B could be redone before the group was opened. That is lost even though the group brought no
    // change.
    EXPECT_FALSE(cl().bRefairePossible());

    // Undo in the middle of a group undoes what there is of it, and nothing is added to it later.
    cl().DebutModification(u"Groupe");
    Ecrit("C");
    // Takes back C and ends the building of the group. After the redo, D therefore becomes an
    // entry of its own, and the closing call finds no open group and returns false.
    bAnnule();
    bRefait();
    Ecrit("D");
    EXPECT_FALSE(cl().bFinModification());
    EXPECT_EQ(sHistorique(), "écrit D|Groupe|écrit A|");
}

TEST_F(Annulation, ATemporaryManagerLeavesNoTrace)
{
    Ecrit("A");
    // The call hands over the manager that was in place. It must be kept and given back, since it
    // holds the entry of A.
    auto pclPropre = m_pDoc->pFixeContremaitre(std::make_unique<CContremaitre>(*m_pDoc, true));
    Ecrit("B");
    // Brings the temporary manager back to its own starting point, which is the document with A,
    // not the saved one. The mark must not be cleared on that account.
    bAnnule();
    EXPECT_TRUE(m_pDoc->IsModified()) << "A isn't saved";
    m_pDoc->pFixeContremaitre(std::move(pclPropre));
    EXPECT_EQ(sHistorique(), "écrit A|");
}

// A group that throws takes back what it has run; an entry whose undoing throws stays.
TEST_F(Annulation, AChangeThatThrowsHasFailed)
{
    class CRompu : public CGroupeFoncUtil
    {
        bool bExecute(CDocument* pclDoc, CView*) override
        {
            // C is written before the exception, so there is something to take back. The final
            // text "AB" shows that it was.
            EXPECT_TRUE(static_cast<CDocMemoire*>(pclDoc)->bExecuteFoncUtilSansContexte(pEcrit('C'), nullptr));
            throw std::runtime_error("panne");
        }
    };
    class CSansRetour : public CEcrit
    {
    public:
        using CEcrit::CEcrit;
        // Throws instead of returning false. The manager must turn that into a failed undo and
        // leave both the entry and the text as they were.
        bool bAnnule(CDocument*, CView*) override { throw CXError(); }
    };
    Ecrit("A");
    m_pDoc->bExecuteFoncUtil(std::make_unique<CSansRetour>('B'), nullptr);
    EXPECT_EQ(m_pDoc->bExecuteFoncUtil(std::make_unique<CRompu>(), nullptr), eEXECUTION::ECHEC);
    // The text of the standard exception reaches the user as the error message.
    EXPECT_EQ(m_clHote.m_tabErreurs, std::vector<std::u16string>{u"panne"});
    // The manager must not believe that it is still running a command after an exception, or later
    // commands would be taken for nested ones.
    EXPECT_TRUE(cl().bAuRepos());
    EXPECT_FALSE(bAnnule());
    EXPECT_EQ(m_pDoc->m_s, "AB");
    EXPECT_EQ(sHistorique(), "écrit B|écrit A|");
}

// ---- Source control -------------------------------------------------------------------------------------------------

class ControleSource : public CAvecDocument
{
protected:
    // The states are looked up by path, so the document gets its path before a test runs. The
    // tests begin in a state in which a change has to be put to the host.
    ControleSource()
    {
        m_pDoc->SetPathName(m_sChemin.c_str(), FALSE);
        m_clEnv.m_bActif = true;
        m_clEnv.m_tabEtats[m_sChemin] = 0x1000;
    }
    const std::u16string m_sChemin = u"C:\\projet\\F.kxw";
    CEnvironnementEssai& m_clEnv = m_clHote.m_clEnvironnement;
};

TEST_F(ControleSource, TheHostIsAskedUnlessTheUserHasTheFile)
{
    m_clEnv.m_sLie = u"F.kxc";
    EXPECT_EQ(m_pDoc->bExecuteFoncUtil(pEcrit('A', [](CEcrit& f) { f.m_bLie = true; }), nullptr), eEXECUTION::FAIT);
    // The linked file comes first, then the document, each followed by a semicolon, all in a
    // single question.
    EXPECT_EQ(m_clEnv.m_tabDemandes, std::vector<std::u16string>{u"F.kxc;" + m_sChemin + u";"});

    m_clEnv.m_fnReponse = [](bool&) { return false; };
    EXPECT_EQ(Ecrit('B'), eEXECUTION::REFUS);
    // A refused command is told so and destroyed without having run. Undoing, checking and opening
    // a group go through the same question and get the same refusal.
    EXPECT_EQ(CEcrit::sJournalPris(), "!B~B");
    EXPECT_FALSE(bAnnule());
    EXPECT_EQ(cl().eVerifieModifiable(), eEXECUTION::REFUS);
    EXPECT_EQ(cl().DebutModification(u"G"), eEXECUTION::REFUS);
    EXPECT_FALSE(cl().bFinModification());
    EXPECT_EQ(m_pDoc->m_s, "A");

    // The host's answer is still no, so getting FAIT in these states shows that the answer no
    // longer decides.
    for (DWORD dwEtat : {0x40u, 0x100u, ETATSOURCE_NONGERE}) {
        m_clEnv.m_tabEtats[m_sChemin] = dwEtat;
        EXPECT_EQ(cl().eVerifieModifiable(), eEXECUTION::FAIT);
    }
    Ecrit("C");
}

TEST_F(ControleSource, ADocumentThatWentMeanwhileIsNotTouched)
{
    // The document is destroyed inside its own call. Once the question returns, the manager must
    // not use the document or itself, and the result PERDU says so. The command is destroyed
    // without a "!" mark, as there is nobody left to tell.
    m_clEnv.m_fnReponse = [this](bool& bRecharge) {
        m_pDoc.reset();
        return bRecharge = true;
    };
    EXPECT_EQ(m_pDoc->bExecuteFoncUtil(pEcrit('A'), nullptr), eEXECUTION::PERDU);
    EXPECT_EQ(CEcrit::sJournalPris(), "~A");

    // The host says nothing, but the template no longer knows the document.
    auto* pclModele = new CMultiDocTemplate(0, RUNTIME_CLASS(CDocMemoire), nullptr, nullptr);
    m_clHote.AddDocTemplate(pclModele);
    // The template registers the document it creates and its list loses it when the document is
    // deleted. That is how the loss can be noticed when the answer doesn't mention it.
    auto* pclDoc = static_cast<CDocMemoire*>(pclModele->CreateNewDocument());
    pclDoc->SetPathName(m_sChemin.c_str(), FALSE);
    m_clEnv.m_fnReponse = [&](bool&) {
        delete pclDoc;
        return true;
    };
    EXPECT_FALSE(pclDoc->bExecuteFoncUtilSansContexte(pEcrit('B'), nullptr));
}

TEST_F(ControleSource, ACommandThatRunsDuringTheQuestionIsNotDoneTwice)
{
    // Off while the two letters are written, so that the first question counted is the one asked
    // by the undo.
    m_clEnv.m_bActif = false;
    Ecrit("AB");
    m_clEnv.m_bActif = true;
    int nQuestions = 0;
    m_clEnv.m_fnReponse = [&](bool&) {
        // The inner undo asks the second question, gets a yes and removes B. The outer one then
        // finds that the history has moved and gives up with false; if it went on, A would go as
        // well.
        if (++nQuestions == 1) bAnnule();
        return true;
    };
    EXPECT_FALSE(bAnnule());
    EXPECT_EQ(m_pDoc->m_s, "A");
    EXPECT_EQ(nQuestions, 2);
}

// ---- The document's commands ----------------------------------------------------------------------------------------

TEST_F(Annulation, OnlyWhatTheUserDidIsRecordedAndReported)
{
    m_clHote.m_clEnregistreur.m_bActif = true;
    // Capital letters are run directly and small ones from inside another command or a group. b
    // fails while A is running: the error stays in the document, but no message is shown.
    m_pDoc->bExecuteFoncUtil(
        pEcrit('A',
               [&](CEcrit& f) { f.m_fnPendant = [&] { m_pDoc->bExecuteFoncUtil(pEcrit('b', fnEchoue), nullptr); }; }),
        nullptr);
    EXPECT_TRUE(m_clHote.m_tabErreurs.empty());
    EXPECT_TRUE(m_pDoc->clGetErreur().bErreur());

    cl().DebutModification(u"");
    Ecrit('c');
    m_pDoc->bExecuteFoncUtil(pEcrit('d', fnEchoue), nullptr);
    cl().bFinModification();
    EXPECT_TRUE(m_clHote.m_tabErreurs.empty());

    EXPECT_EQ(m_pDoc->bExecuteFoncUtil(pEcrit('E', fnEchoue), nullptr), eEXECUTION::ECHEC);
    EXPECT_EQ(m_clHote.m_tabErreurs, std::vector<std::u16string>{u"échec"});
    m_pDoc->bFixeAffichageErreurs(false);
    // With the display turned off the command still fails, but the number of messages stays at 1.
    EXPECT_FALSE(m_pDoc->bExecuteFoncUtilSansContexte(pEcrit('F', fnEchoue), nullptr));
    EXPECT_EQ(m_clHote.m_tabErreurs.size(), 1u);

    m_pDoc->NotifieSauvegarde(nullptr);
    m_pDoc->NotifieSauvegarde(u"F.kxw");
    // Failed commands are recorded too, as E and F show. b, c and d are left out because another
    // command or a group covers them.
    EXPECT_EQ(sUTF8(m_clHote.m_clEnregistreur.m_sMacro),
              "KXFEN.Ecrit(A) KXFEN.Ecrit(E) KXFEN.Ecrit(F) KXFEN.SauveDocument() KXFEN.SauveDocument(F.kxw) ");
}

TEST_F(Annulation, MenusTellWhatIsUndone)
{
    class CItem : public CCmdUI
    {
    public:
        void Enable(BOOL bOn) override
        {
            // DoUpdate looks at this flag after the handler. Left unset, it would call Enable a
            // second time and a second sign would appear in the text.
            m_bEnableChanged = TRUE;
            m_s += bOn ? u"+" : u"-";
        }
        void SetText(LPCWSTR psz) override { m_s += psz; }
        std::u16string m_s;
    };
    const auto sMenu = [&](UINT nCommande) {
        CItem clItem;
        clItem.m_nID = nCommande;
        clItem.DoUpdate(m_pDoc.get(), TRUE);
        CXYString sTexte;
        EXPECT_TRUE(m_pDoc->bGetTexteCommande(nCommande, sTexte));
        // A lone sign means that the caption wasn't touched. Otherwise the menu must show the same
        // text as the one returned for the command.
        EXPECT_TRUE(clItem.m_s.size() == 1 || clItem.m_s.substr(1) == sTexte.sGetChaine());
        return sUTF8(clItem.m_s);
    };
    EXPECT_EQ(sMenu(ID_EDIT_UNDO), "-Impossible d'&annuler");
    EXPECT_EQ(sMenu(32908), "-") << "the list of changes keeps its caption";
    Ecrit("AB");
    bAnnule();
    EXPECT_EQ(sMenu(ID_EDIT_UNDO), "+&Annuler écrit A");
    EXPECT_EQ(sMenu(32907), "+");
    EXPECT_EQ(sMenu(ID_EDIT_REDO), "+&Rétablir écrit B");

    stDESCANNULATION stDescription{u"intact", 5};
    // Index 1 doesn't exist, since A alone can be undone. A failed call must leave the caller's
    // structure as it was.
    EXPECT_FALSE(m_pDoc->bDescriptionAnnuler(1, stDescription));
    EXPECT_EQ(std::u16string(stDescription.szDescription), u"intact");
    // The low word is the index and the high word the longest text wanted: 3 characters of "écrit
    // B" and then the dots.
    EXPECT_TRUE(m_pDoc->bDescriptionRefaire(MAKELONG(0, 3), stDescription));
    EXPECT_EQ(std::u16string(stDescription.szDescription), u"écr...");
    EXPECT_EQ(stDescription.bBarriere, 0);

    // Up to 42 characters the text stays whole. Beyond that, 40 are kept and three dots added,
    // which makes 43. A text of exactly 43 keeps its length but loses its last three characters.
    for (const auto& [nLongueur, nReste] : {std::pair{42, 42}, {43, 43}, {50, 43}}) {
        CXYString sTexte(std::u16string(nLongueur, u'x').c_str());
        TronqueTexte(sTexte, 0);
        EXPECT_EQ(sTexte.nGetLongueur(), nReste);
        EXPECT_EQ(sTexte.nCherche(u"..."), nLongueur > 42 ? 40 : -1);
    }
}

// The last changes drop down under a button, and the mouse takes as many as the user wants.
TEST_F(Annulation, SeveralChangesAreChosenInAList)
{
    class CBouton : public CWnd
    {
    public:
        explicit CBouton(CDocument& clDoc) : m_clDoc(clDoc) {}
        BOOL OnCommand(WPARAM wParam, LPARAM) override
        {
            // Hands the command to the document, as a frame would do for its active document.
            return m_clDoc.OnCmdMsg(LOWORD(wParam), CN_COMMAND, nullptr, nullptr);
        }
        CDocument& m_clDoc;
    } clBouton(*m_pDoc);
    bureau::Commence();
    clBouton.CreateEx(0, nullptr, u"", WS_POPUP | WS_VISIBLE, 10, 10, 60, 30, nullptr, nullptr);
    Ecrit("ABCDE");

    // The rows run one after the other on the same document. Rows 0 to 2 undo E, D and C; one redo
    // brings C back; releasing outside changes nothing. In the last row three entries remain, so
    // the label stops at 3 although row 9 is pointed at.
    struct
    {
        UINT nCommande;
        int nDe, nVers; // rows where the button goes down and up; -1: outside the window
        const char* pszTexte;
        const char* pszReste;
    } const s_tab[] = {{32907, 0, 2, "Annule 3 opérations", "AB"},
                       {32908, 0, 0, "Rétablit 1 opération", "ABC"},
                       {32908, 1, -1, "Annuler", "ABC"},
                       {32907, 9, 9, "Annule 3 opérations", "ABC"}}; // released beside the list
    for (const auto& st : s_tab) {
        // The step is handed over before the command is sent, because the list exists only while
        // SendMessage is waiting below for the choice.
        bureau::Etape([&] {
            const HWND hListe = GetFocus();
            const HWND hLibelle = GetDlgItem(GetParent(hListe), 0xFFFF);
            const int nHauteur = static_cast<int>(SendMessageW(hListe, LB_GETITEMHEIGHT, 0, 0));
            // The height comes from the list, so the rows are hit whatever the font. With a height
            // of 16, row 2 gives 34; a negative row gives -200, above the window.
            const auto lPlace = [&](int n) { return MAKELPARAM(20, n < 0 ? -200 : nHauteur * n + 2); };
            SendMessageW(hListe, WM_LBUTTONDOWN, MK_LBUTTON, lPlace(st.nDe));
            SendMessageW(hListe, WM_MOUSEMOVE, MK_LBUTTON, lPlace(st.nVers));
            // The label is read before the button goes up, since that ends the choice.
            char16_t szTexte[64];
            GetWindowTextW(hLibelle, szTexte, 64);
            EXPECT_EQ(sUTF8(szTexte), st.pszTexte);
            SendMessageW(hListe, WM_LBUTTONUP, 0, lPlace(st.nVers));
        });
        clBouton.SendMessage(WM_COMMAND, st.nCommande, reinterpret_cast<LPARAM>(clBouton.m_hWnd));
        EXPECT_EQ(m_pDoc->m_s, st.pszReste);
    }
    clBouton.DestroyWindow();
    EXPECT_EQ(bureau::sBilan(), "");
}

TEST_F(Annulation, ScriptsDriveTheHistory)
{
    // Finds a command by name and returns "1" or "0" for its result followed by its error text, or
    // "?" if the name is unknown. "1Pas de undo disponible" is thus a command that succeeded but
    // left a message.
    const auto sLance = [&](const char16_t* pszNom, std::vector<std::u16string> tabParametres = {}) {
        CCommandeEssai clCommande(std::move(tabParametres));
        for (const stCOMMANDEDOCUMENT& st : m_pDoc->pGetTableCommandesPilote(0))
            if (wcscmp(st.pszNom, pszNom) == 0) {
                const std::string sResultat = st.pfnCommande(*m_pDoc, clCommande, nullptr) ? "1" : "0";
                return sResultat + sUTF8(clCommande.pszGetErreur());
            }
        return std::string("?");
    };
    EXPECT_TRUE(m_pDoc->pGetTableCommandesPilote(1).empty());
    EXPECT_EQ(sLance(u"Undo"), "1Pas de undo disponible");
    EXPECT_EQ(sLance(u"DebutGroupe", {u"Deux"}), "1");
    Ecrit("AB");
    EXPECT_EQ(sLance(u"FinGroupe"), "1");
    EXPECT_EQ(sHistorique(), "Deux|");
    EXPECT_EQ(sLance(u"Undo"), "1");
    EXPECT_EQ(m_pDoc->m_s, "");
    EXPECT_EQ(sLance(u"Redo"), "1");
    EXPECT_EQ(sLance(u"Redo"), "1Pas de redo disponible");
    // The answer is prepared first, because the failed save shows a message box. The script gets
    // "0" without a text.
    bureau::RepondMessage(IDOK);
    EXPECT_EQ(sLance(u"SauveDocument", {u"/nulle/part"}), "0"); // this document can't be saved
}
