// Rows of lists that a worker thread fills, and the rest of what runs a little later or elsewhere.

#include "base/drawing/image_disk_cache.h"
#include "dialogs/fields/worker_thread_cells.h"
#include "dialogs/runtime/dialog_control_controllers.h"
#include "platform/host/application/application.h"
#include "tests/base/ui/dialogue_ouvert.h"

#include <cstring>
#include <filesystem>
#include <thread>

namespace {

// Notes which thread prepared what, and what came.
class CCelluleEssai : public CChampThreadCell
{
public:
    CCelluleEssai(int nValeur, PFNPREPARE pfnThread, PFNPREPARE pfnIHM = nullptr)
    {
        m_clValeur.AffecteEntier(nValeur);
        m_pfnPrepareThread = pfnThread;
        m_pfnPrepareIHM = pfnIHM;
        m_pfnLivre = [](CChampThread& clChamp, CChampThreadCell& clCellule, int nLigne) {
            const int nResultat = std::any_cast<int>(clCellule.m_clResultat);
            EcritValeurChampInd(clChamp.sGetCible(), nLigne, sChaineFormatee(u"%d", nResultat));
        };
    }
    std::thread::id m_nThread;
};

bool bCarre(CChampThread&, CChampThreadCell& clCellule)
{
    const int n = clCellule.m_clValeur.nVersEntier();
    static_cast<CCelluleEssai&>(clCellule).m_nThread = std::this_thread::get_id();
    clCellule.m_clResultat = n * n;
    return true;
}
// Returning false passes the cell on to m_pfnPrepareIHM, if there is one; otherwise its row keeps
// what it shows.
bool bRien(CChampThread&, CChampThreadCell&) { return false; }

class Cellules : public CDialogueOuvert
{
protected:
    void Remplit(int nNombre)
    {
        for (int i = 0; i < nNombre; ++i) nZoneRepeteeAjoute(u"ZR_A", u"-\t");
    }
    // Lets the dialog work until every cell is done.
    void Attend(CChampThread& cl)
    {
        // i moves on only past a finished or absent cell. The dialog has to work in between,
        // because its thread does the interface's preparations and the showing; waiting without it
        // would never end.
        for (int i = 0; i < cl.nNombreCellules();) {
            const auto pcl = cl.pGetCellule(i);
            if (!pcl || pcl->eGetEtat() == CChampThreadCell::FINIE) {
                ++i;
                continue;
            }
            bureau::Travaille();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    std::string sLignes()
    {
        std::string s;
        // Rows count from 1 and cells from 0, so cell i fills row i + 1. A row not yet filled
        // shows the dash from Remplit.
        for (int i = 1; i <= nZoneRepeteeNombre(u"ZR_A"); ++i)
            s += s8Bits(sLitValeurChampInd(u"ATT_Nom", i).sGetChaine()) + " ";
        return s;
    }
};

} // namespace

TEST_F(Cellules, AreMadeOnTheWorkerAndShownByTheDialog)
{
    Remplit(30);
    CChampThread cl;
    ASSERT_TRUE(cl.bAttache(u"ZR_A", nullptr, u"ATT_Nom"));
    std::vector<CTReference<CCelluleEssai>> tab;
    for (int i = 0; i < 30; ++i) {
        // Every tenth can only be made by the interface, and one by nobody.
        const bool bIHM = i % 10 == 9;
        // Cells 9, 19 and 29 are refused by the worker and squared by the interface. Cell 5 is
        // refused with nobody behind it, so its row keeps the dash.
        tab.push_back(clCreeCompte<CCelluleEssai>(i, i == 5 || bIHM ? bRien : bCarre, bIHM ? bCarre : nullptr));
        EXPECT_EQ(cl.AjouteCellule(tab.back().pclGet()), i);
    }
    Attend(cl);
    const std::thread::id nIHM = std::this_thread::get_id();
    EXPECT_NE(tab[0]->m_nThread, nIHM);
    EXPECT_EQ(tab[9]->m_nThread, nIHM);
    EXPECT_EQ(sLignes(), "0 1 4 9 16 - 36 49 64 81 100 121 144 169 196 225 256 289 324 361 400 441 484 529 576 625 676 "
                         "729 784 841 ");

    EcritValeurChampInd(u"ATT_Nom", 3, u"?");
    // Shows the result already there once more, 2 * 2 = 4 over the question mark. A changed value
    // needs RecalculeCellule to be prepared anew: 10 * 10 = 100 in row 4.
    cl.RenvoieCellule(2);
    tab[3]->m_clValeur.AffecteEntier(10);
    cl.RecalculeCellule(3);
    Attend(cl);
    EXPECT_EQ(s8Bits(sLitValeurChampInd(u"ATT_Nom", 3).sGetChaine()), "4");
    EXPECT_EQ(s8Bits(sLitValeurChampInd(u"ATT_Nom", 4).sGetChaine()), "100");
    EXPECT_EQ(nZoneRepeteeCherche(u"ATT_Nom", u"64"), 9);
    EXPECT_EQ(nZoneRepeteeCherche(u"ATT_Nom", 63), -1);
}

TEST_F(Cellules, RestWhileSuspendedAndEndWithTheirWindow)
{
    Remplit(3);
    CChampThread cl;
    ASSERT_TRUE(cl.bAttache(u"ZR_A", nullptr, u"ATT_Nom"));
    cl.Suspend();
    const auto pclUne = clCreeCompte<CCelluleEssai>(2, bCarre);
    cl.AjouteCellule(pclUne.pclGet());
    bureau::Travaille(1000);
    EXPECT_EQ(pclUne->eGetEtat(), CChampThreadCell::A_PREPARER);
    cl.CalculeCelluleImmediat(0); // the user wants it now
    // Read with no work of the dialog in between: the immediate calculation prepares and shows the
    // cell before it returns, even while suspended.
    EXPECT_EQ(sLignes(), "4 - - ");
    cl.Reprend();
    // The reference made here ends with the statement, so the field has to keep one of its own.
    cl.AjouteCellule(clCreeCompte<CCelluleEssai>(3, bCarre).pclGet());
    Attend(cl);
    EXPECT_EQ(sLignes(), "4 9 - ");

    // Stopped in the middle of something long, with messages of others in the queue.
    static std::atomic<bool> s_bCommence;
    s_bCommence = false;
    const auto pclLongue = clCreeCompte<CCelluleEssai>(4, [](CChampThread&, CChampThreadCell&) {
        s_bCommence = true;
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        return false;
    });
    cl.AjouteCellule(pclLongue.pclGet());
    while (!s_bCommence) std::this_thread::yield();
    // The wait above makes sure the worker has entered the long preparation when the dialog ends;
    // afterwards the field must have let go of its window.
    m_pclDialogue->Termine();
    EXPECT_FALSE(cl.m_hWnd);
}

TEST_F(Cellules, MayCloseTheirDialogWhileTheyAreMadeOrShown)
{
    // Static, because the prepare and deliver functions are plain pointers, and the lambdas
    // calling this cannot capture the locals it needs.
    static std::function<void()> s_fnFerme;
    const auto bFerme = [](CChampThread&, CChampThreadCell& clCellule) {
        s_fnFerme();
        // The field and the dialog are gone by now; the cell survives through the reference in
        // pclCellule.
        clCellule.m_clResultat = 1;
        return true;
    };
    for (const bool bEnPreparant : {true, false}) {
        if (!m_pclDialogue) {
            m_pclDialogue = std::make_unique<CKXDialog>(u"FEN_Vignettes", nullptr);
            ASSERT_EQ(m_pclDialogue->nOuvreNonModal(), 0);
        }
        Remplit(2);
        auto pcl = std::make_unique<CChampThread>();
        ASSERT_TRUE(pcl->bAttache(u"ZR_A", nullptr, u"ATT_Nom"));
        s_fnFerme = [&] {
            pcl.reset();
            m_pclDialogue.reset();
        };
        // The worker declines, so closing happens on the interface's thread: in the preparation on
        // the first pass, in the delivery on the second. The plus turns the lambda into a function
        // pointer.
        const auto pclCellule = clCreeCompte<CCelluleEssai>(1, bRien, bEnPreparant ? +bFerme : bCarre);
        if (!bEnPreparant) pclCellule->m_pfnLivre = [](CChampThread&, CChampThreadCell&, int) { s_fnFerme(); };
        pcl->AjouteCellule(pclCellule.pclGet());
        while (pcl) bureau::Travaille();
        EXPECT_FALSE(m_pclDialogue);
    }
}

TEST_F(Cellules, ReachTheirWindowWhileAnotherIsInFront)
{
    Remplit(1);
    CChampThread cl;
    {
        const CGardeContexteChamp clEvenement(m_pclDialogue->clGetChamps()); // as while the dialog opens
        ASSERT_TRUE(cl.bAttache(u"ZR_A", nullptr, u"ATT_Nom"));
    }
    CKXDialog clDevant(u"FEN_Vignettes", nullptr);
    ASSERT_EQ(clDevant.nOuvreNonModal(), 0);
    // Names without a window now reach the one in front, so this row goes to clDevant and sLignes
    // reads from there. The dash shows that the result went to the field's own window, where the 9
    // appears once clDevant has ended.
    Remplit(1);
    cl.AjouteCellule(clCreeCompte<CCelluleEssai>(3, bCarre).pclGet());
    Attend(cl);
    EXPECT_EQ(sLignes(), "- ");
    clDevant.Termine();
    EXPECT_EQ(sLignes(), "9 ");
}

TEST_F(Cellules, ShowPicturesFromFiles)
{
    Remplit(1);
    CChampThread cl(true);
    ASSERT_TRUE(cl.bAttache(u"ZR_A", nullptr, u"ATT_Image"));
    cl.m_tailleApercu = {40, 20};
    for (const auto pfnLivre : {bLivreImageBitmap, bLivreImageExport, bLivreImageExportParam}) {
        const auto pcl = clCreeCompte<CChampThreadCell>();
        pcl->m_clValeur.AffecteChaine(sCheminSysteme(sFichierProjet("/tests/base/ui/image.png")).c_str());
        pcl->m_pfnPrepareThread = bPrepareImageFichier;
        pcl->m_pfnLivre = pfnLivre;
        cl.SupprimeToutesCellules();
        cl.AjouteCellule(pcl.pclGet());
        // Nothing waits for the worker here: the picture has to be there as soon as the value is
        // read.
        EXPECT_EQ(nAppelHoteLitPropElemInd(u"ATT_Image", 1, VALEUR_CHAMP), 0);
        EXPECT_FALSE(bResultatEstTexte()) << "it has the bytes of a picture";
        // Writing to the row must also make the cell let go of its prepared result.
        EcritValeurChampInd(u"ATT_Image", 1, u"");
        EXPECT_FALSE(pcl->m_clResultat.has_value());
    }
    const auto pclAbsente = clCreeCompte<CChampThreadCell>();
    pclAbsente->m_clValeur.AffecteChaine(u"C:\\absent");
    EXPECT_FALSE(bPrepareImageFichier(cl, *pclAbsente));
    for (const bool bExiste : {false, true}) { // the path itself is handed over, where there is a file
        const auto pcl = clCreeCompte<CChampThreadCell>();
        pcl->m_clValeur.AffecteChaine(bExiste ? sCheminSysteme(sFichierProjet("/tests/base/ui/image.png")).c_str()
                                              : u"C:\\absent");
        pcl->m_pfnPrepareThread = bPrepareCheminExiste;
        pcl->m_pfnLivre = bLivreValeur;
        cl.SupprimeToutesCellules();
        cl.AjouteCellule(pcl.pclGet());
        EXPECT_EQ(!sLitValeurChampInd(u"ATT_Image", 1).bEstVide(), bExiste);
    }
}

// ---- Later, and elsewhere ------------------------------------------------------------------------------------------

TEST(ProcDiffere, RunsOnceAfterTheLastDemand)
{
    bureau::Commence();
    int nFois = 0;
    CProcDiffere* pcl = nullptr;
    CProcDiffere cl([&] {
        if (++nFois == 1) pcl->Programme(100); // once more
    });
    pcl = &cl;
    cl.Programme(500);
    bureau::Travaille(300);
    // Moves the run from 500 to 800, so 600 still finds none and 850 one. That run asks for
    // another 100 later, which must be accepted from inside the procedure.
    cl.Programme(500);
    bureau::Travaille(300);
    EXPECT_EQ(nFois, 0);
    bureau::Travaille(250);
    EXPECT_EQ(nFois, 1);
    bureau::Travaille(1000);
    EXPECT_EQ(nFois, 2);
    EXPECT_EQ(bureau::sBilan(), "");
}

TEST(ProcThread, WhatIsLeftUnderTheLockIsDone)
{
    std::vector<int> tabTravail;
    int nSomme = 0;
    {
        CProcThread cl([&](CProcThread& clThread) -> UINT {
            for (;;) {
                const std::lock_guard clGarde(clThread.clGetVerrou());
                // Marked as finished while the lock is still held: an item added later then finds
                // the thread done, and Demarre starts it again. Marked after the unlock, an item
                // added in between could be left in the list.
                if (tabTravail.empty()) return clThread.MarqueTermine(), 0;
                nSomme += tabTravail.back();
                tabTravail.pop_back();
            }
        });
        for (int i = 1; i <= 200; ++i) {
            {
                const std::lock_guard clGarde(cl.clGetVerrou());
                tabTravail.push_back(i);
            }
            cl.Demarre();
        }
        EXPECT_TRUE(cl.bAttend(10000));
    }
    // Read once cl is destroyed. 200 * 201 / 2 = 20100, so no item was lost or taken twice.
    EXPECT_EQ(nSomme, 20100);
}

TEST(CacheDisque, KeepsPicturesThatAreUsed)
{
    bureau::Commence();
    CCacheDiskImage cl;
    cl.Vide();
    // A value to recognise: a read that finds nothing and a write refused for its path both leave
    // the output alone.
    CString sChemin = u"intact";
    EXPECT_FALSE(cl.bLitImage(u"a.png", sChemin));
    EXPECT_FALSE(cl.bEcritImage(u"..\\a.png", CSimpleBuffer("x", 1), sChemin));
    EXPECT_EQ(sChemin, u"intact");
    // a.png is written twice, and the size of 5 checked below shows that nothing of the longer
    // content stays behind "court". sChemin ends up with the path of b.png, the last written.
    for (const auto& [pszNom, pszContenu] : {std::pair(u"a.png", "long content"), {u"a.png", "court"}, {u"b.png", "b"}})
        ASSERT_TRUE(cl.bEcritImage(pszNom, CSimpleBuffer(pszContenu, std::strlen(pszContenu)), sChemin));
    CString sA;
    EXPECT_TRUE(cl.bLitImage(u"a.png", sA));
    EXPECT_EQ(std::filesystem::file_size(sCheminReel(sA.GetString())), 5u);

    // B was used 31 days ago, and A less than 30.
    const auto pfnVieillit = [](const CString& s, int nHeures) {
        const std::filesystem::path chemin = sCheminReel(s.GetString());
        std::filesystem::last_write_time(chemin,
                                         std::filesystem::last_write_time(chemin) - std::chrono::hours(nHeures));
    };
    pfnVieillit(sChemin, 31 * 24);
    pfnVieillit(sA, 30 * 24 - 1);
    // Lets the clean-up start. The deletion happens on another thread, so the loop waits for b.png
    // to vanish before checking that a.png, aged 719 hours and thus just under 30 days, remains.
    bureau::Travaille(300'000);
    while (std::filesystem::exists(sCheminReel(sChemin.GetString()))) std::this_thread::yield();
    EXPECT_TRUE(cl.bLitImage(u"a.png", sA));
    cl.Vide();
    EXPECT_FALSE(cl.bLitImage(u"a.png", sA));
    EXPECT_EQ(bureau::sBilan(), "");
}
