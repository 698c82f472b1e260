/*
 * Checks what the program asks of its host application, with a host and without one, then the text
 * splitter and the walks and copies of folder trees. The test host hands out services that write
 * what they are asked into s_tabJournal, and the tests compare this journal with the calls they
 * expect, in order. s_nContextes tells how many thread contexts are alive. Both are shared by the
 * whole file, so the journal is emptied before each test of the Hote fixture.
 */
#include "base/host/host_services.h"
#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "base/text/text_splitter.h"
#include "base/ui/progress_gauge.h"
#include "platform/host/interface/application/messages.h"
#include "platform/mfc/core.h"
#include "tests/base/files/lecteur.h"

#include <vector>

namespace {
// What a host hands out, noting what was asked of it.
std::vector<std::u16string> s_tabJournal;
// The second thread of UnContexteParThread changes this plain int too, so the test reads it only
// after waiting for that thread to end.
int s_nContextes = 0;

class CContexteEssai : public IContexteThread
{
public:
    CContexteEssai() { ++s_nContextes; }
    ~CContexteEssai() override { --s_nContextes; }

    // Only this call leaves a trace. The reads and writes below answer FALSE, as a host without
    // settings would.
    void Initialise(LPCWSTR pszModule) override { s_tabJournal.emplace_back(pszModule); }
    BOOL bLitEntierSection(LPCWSTR, int*, LPCWSTR) override { return FALSE; }
    BOOL bLitChaineSection(LPCWSTR, LPWSTR, int, LPCWSTR) override { return FALSE; }
    BOOL bLitBinaireSection(LPCWSTR, void*, int, LPCWSTR) override { return FALSE; }
    BOOL EcritEntierSection(LPCWSTR, int, LPCWSTR) override { return FALSE; }
    BOOL EcritChaineSection(LPCWSTR, LPCWSTR, LPCWSTR) override { return FALSE; }
    BOOL EcritBinaireSection(LPCWSTR, const void*, int, LPCWSTR) override { return FALSE; }
    BOOL SupprimeValeurSection(LPCWSTR, LPCWSTR) override { return FALSE; }
    BOOL bGetRepertoire(LPCWSTR, LPWSTR, int) override { return FALSE; }
    BOOL bLitDroit(LPCWSTR, BOOL*, LPCWSTR) override { return FALSE; }
};

class CMessageEssai : public IServiceMessageHote
{
public:
    void Prepare(int) override {}
    int nAffiche(HWND, LPCWSTR pszModule, UINT nOptions, UINT nIdMessage, CListeArguments clArguments) override
    {
        // The options come before the message number, and the arguments are only counted: options
        // 0x24, message 1234 and two arguments end the entry with "36 1234 2".
        s_tabJournal.push_back(
            sFormate(u"%s %d %d %d", pszModule, nOptions, nIdMessage, static_cast<int>(clArguments.size())));
        return IDYES;
    }
};

class CJaugeEssai : public IJaugeHote
{
public:
    // Written on destruction, so the journal also shows when the owner let go of the gauge.
    ~CJaugeEssai() override { s_tabJournal.emplace_back(u"ferme"); }
    void FixeImage(LPCWSTR pszImage, int) override { s_tabJournal.emplace_back(pszImage); }
    void FixeEtape(LPCWSTR pszEtape) override { s_tabJournal.emplace_back(pszEtape); }
    void Avance(int) override { s_tabJournal.emplace_back(u"+"); }
    void Complete() override { s_tabJournal.emplace_back(u"complete"); }
};

class CHoteEssai : public CWinApp, public IApplicationHote
{
public:
    // The thread that builds the host counts as the application's own, which sets it apart from
    // the thread started in UnContexteParThread.
    CHoteEssai() { m_nThreadID = GetCurrentThreadId(); }

    // Service 2 belongs to the host: callers get a plain pointer that is good only while the host
    // lives.
    IObjetHote* pGetService(int nNumero) override { return nNumero == 2 ? &m_clService : nullptr; }
    // These services are made anew at each call and belong to the caller. Any number but 4 and 19
    // gives null.
    std::unique_ptr<IObjetHote> pCreeService(int nNumero) override
    {
        if (nNumero == 4) return std::make_unique<CContexteEssai>();
        if (nNumero == 19) return std::make_unique<CMessageEssai>();
        return nullptr;
    }
    IServiceCouleurHote* pGetServiceCouleurHote() override { return nullptr; }
    std::unique_ptr<IJaugeHote> pCreeJauge(HWND, LPCWSTR, LPCWSTR, int) override
    {
        return std::make_unique<CJaugeEssai>();
    }
    std::unique_ptr<IJaugeHote> pCreeJauge2(HWND, LPCWSTR, LPCWSTR, int) override { return nullptr; }
    void AfficheErreur(const CXError&) override {}

    CMessageEssai m_clService;
};

class CTexteRecu : public CUseString
{
public:
    int nGetLongueur() const override { return static_cast<int>(m_s.size()); }
    // The length decides, so a piece may lie in the middle of a longer text without a null after
    // it.
    void AffecteTexteLongueur(const char16_t* psz, int n) override { m_s.assign(psz, n); }
    void AffecteTexte(const char16_t* psz) override { m_s = psz; }

    std::u16string m_s;
};
} // namespace

class Hote : public Lecteur
{
protected:
    // The journal outlives each test and would otherwise still hold the entries of the one before.
    Hote() { s_tabJournal.clear(); }
};

// With no host built, questions answer null or 0, and a gauge must still take its steps without
// one to show them.
TEST_F(Hote, SansHoteToutEstNul)
{
    EXPECT_EQ(nAppelleApplicationHote(2), nullptr);
    EXPECT_EQ(pGetContexteThreadCourant(), nullptr);
    EXPECT_EQ(nMessageHote(nullptr, 1, 0), 0);
    EXPECT_EQ(nGetValeurEnvironnementHote(), 0);
    CJaugeProgression clJauge(nullptr, 25603, 2);
    clJauge.FixeTexteEtape(1);
    clJauge.Avance();
}

TEST_F(Hote, ServicesParNumero)
{
    CHoteEssai clHote;
    EXPECT_EQ(nAppelleApplicationHote<IServiceMessageHote>(2), &clHote.m_clService);
    EXPECT_EQ(nAppelleApplicationHote<IContexteThread>(2), nullptr); // another interface
    // IDYES can only come from nAffiche, so it proves that the answer travels back from the host.
    EXPECT_EQ(nMessageHote(nullptr, 1234, 0x24, 5, u"x"), IDYES);
    EXPECT_EQ(s_tabJournal, (std::vector<std::u16string>{u"kxfen.dll 36 1234 2"}));
}

TEST_F(Hote, UnContexteParThread)
{
    CHoteEssai clHote;
    // The clock is driven by hand, so that ten seconds can pass without waiting for them.
    CHorloge::clGet().Manuelle();
    CreeTableContextesThread();
    IContexteThread* const pclPrincipal = pGetContexteThreadCourant();
    ASSERT_TRUE(pclPrincipal);
    EXPECT_EQ(s_tabJournal, (std::vector<std::u16string>{u"KXFEN"}));
    // Gives 1 if this thread has a context, if it differs from the main thread's, and if a second
    // question finds the same one. The answer comes back as the exit code of the thread.
    const auto nTravail = [](void* pPrincipal) -> DWORD {
        IContexteThread* const pclContexte = pGetContexteThreadCourant();
        return pclContexte && pclContexte != pPrincipal && pclContexte == pGetContexteThreadCourant();
    };
    DWORD dwThread = 0;
    const HANDLE hThread = CreateThread(nullptr, 0, nTravail, pclPrincipal, 0, &dwThread);
    ASSERT_EQ(WaitForSingleObject(hThread, INFINITE), 0u);
    DWORD dwResultat = 0;
    EXPECT_TRUE(GetExitCodeThread(hThread, &dwResultat) && dwResultat);
    CloseHandle(hThread);
    while (const HANDLE hReste = OpenThread(0x40, FALSE, dwThread)) CloseHandle(hReste); // until it is really gone

    // The context of a thread that ended goes at the first question after ten seconds.
    EXPECT_EQ(pGetContexteThreadCourant(), pclPrincipal);
    // The ended thread's context is still there, since the clock hasn't moved yet.
    EXPECT_EQ(s_nContextes, 2);
    // One millisecond more than ten seconds. The next question then drops the dead thread's
    // context and keeps the caller's.
    CHorloge::clGet().Avance(10001);
    EXPECT_EQ(pGetContexteThreadCourant(), pclPrincipal);
    EXPECT_EQ(s_nContextes, 1);
    LibereTableContextesThread();
    EXPECT_EQ(s_nContextes, 0);
    // The clock isn't the test's own, so it is put back to real time for whoever uses it next.
    CHorloge::clGet().Reelle();
}

TEST_F(Hote, JaugeCompleteeAvantSaFin)
{
    CHoteEssai clHote;
    {
        // Two steps are announced and one is made, so "complete" is written before "ferme". In the
        // second block the only step announced is made, and the gauge closes without it. Locals
        // are destroyed in reverse order, so clEtape ends while its gauge still lives.
        CJaugeProgression clJauge(nullptr, 1, 2, u"image.png");
        const CEtapeJauge clEtape(&clJauge, u"a");
    }
    EXPECT_EQ(s_tabJournal, (std::vector<std::u16string>{u"image.png", u"a", u"+", u"complete", u"ferme"}));
    s_tabJournal.clear();
    {
        CJaugeProgression clJauge(nullptr, 1, 1);
        clJauge.Avance();
    }
    EXPECT_EQ(s_tabJournal, (std::vector<std::u16string>{u"+", u"ferme"}));
}

// The state changes only when the hook succeeds: a failed start leaves the client inactive, and a
// failed stop leaves it active.
TEST(ClientDeSuivi, ActifSeulementApresUnDebutReussi)
{
    // Both hooks succeed for any argument but null, which lets the test choose the outcome of each
    // call.
    struct CClient : CTrackingIDClientBase
    {
        BOOL bDemarre(void* pArgument) override { return pArgument != nullptr; }
        BOOL bArrete(void* pArgument) override { return pArgument != nullptr; }
    };
    CClient cl;
    EXPECT_TRUE(cl.bPeutActiver());
    EXPECT_FALSE(cl.bActive(nullptr));
    EXPECT_FALSE(cl.bEstValide());
    EXPECT_TRUE(cl.bActive(&cl));
    EXPECT_TRUE(cl.bEstValide());
    EXPECT_FALSE(cl.bPeutActiver());
    EXPECT_FALSE(cl.bDesactive(nullptr));
    EXPECT_TRUE(cl.bEstValide());
    EXPECT_TRUE(cl.bDesactive(&cl));
    EXPECT_FALSE(cl.bEstValide());
}

TEST(Decoupe, Morceaux)
{
    // An empty text still gives one empty piece, a final separator gives an empty last piece, and
    // an empty separator cuts nothing. The search goes from the left: in "x|||y" the first two
    // bars are the separator and the third stays with "y".
    static const struct
    {
        const char16_t *pszTexte, *pszSeparateur;
        std::vector<std::u16string> tabMorceaux;
    } s_tab[] = {{u"a;b;;c", u";", {u"a", u"b", u"", u"c"}},
                 {u"", u";", {u""}},
                 {u"x|||y", u"||", {u"x", u"|y"}},
                 {u"a;", u";", {u"a", u""}},
                 {u"ab", u"", {u"ab"}}};
    for (const auto& st : s_tab) {
        CDecoupeChaine cl(st.pszTexte, st.pszSeparateur);
        // Initialise with two nulls must start the same text over, so the second pass has to find
        // the same pieces.
        for (int i = 0; i < 2; ++i, cl.Initialise(nullptr, nullptr)) {
            std::vector<std::u16string> tab;
            for (CTexteRecu clRecu; cl.bSuivant(clRecu);) tab.push_back(clRecu.m_s);
            EXPECT_EQ(tab, st.tabMorceaux);
        }
    }
    CDecoupeChaine cl(u"a;", u";");
    const char16_t* psz = nullptr;
    // The result tells whether another piece follows, and psz where the current one begins. On the
    // empty last piece of "a;" the result is already false while psz still points to a text. Only
    // after one more advance is psz null, so psz marks the end, not the result.
    EXPECT_TRUE(cl.bEncoreMorceau(&psz));
    cl.bAvance();
    EXPECT_FALSE(cl.bEncoreMorceau(&psz));
    EXPECT_EQ(*psz, 0);
    cl.bAvance();
    EXPECT_FALSE(cl.bEncoreMorceau(&psz));
    EXPECT_EQ(psz, nullptr);
}

// ---- Walks and copies of trees, which show a gauge -----------------------------------------------------------

TEST_F(Hote, ParcoursDUnArbre)
{
    for (const char* psz : {"d/b.txt", "d/a.txt", "d/s/c.txt", "d/s/t/e.kxw", "d/z/f.txt"}) Pose(psz, psz);
    // Joins the paths found, in the order of the walk. Five characters are skipped, the length of
    // "C:\d\".
    const auto Liste = [](const char16_t* pszMotif, bool bRecursif, bool bRepertoires) {
        CParseDir cl;
        char16_t sz[nTAILLE_CHEMIN];
        std::u16string s;
        int b = cl.nPremier(u"C:\\d\\", pszMotif, bRecursif, sz, nTAILLE_CHEMIN, bRepertoires);
        for (; b; b = cl.nSuivant(sz, nTAILLE_CHEMIN)) s += std::u16string(sz + 5) + u" ";
        return s;
    };
    // b.txt was made before a.txt but comes after it: names are sorted, and the files of a folder
    // come before those of its subfolders.
    EXPECT_EQ(Liste(u"*.*", true, false), u"a.txt b.txt s\\c.txt s\\t\\e.kxw z\\f.txt ");
    EXPECT_EQ(Liste(u"*.txt", false, false), u"a.txt b.txt ");
    EXPECT_EQ(Liste(u"*", false, true), u"a.txt b.txt s z ");
    EXPECT_EQ(nCompteFichiers(u"C:\\d"), 5);
    CParseDir cl;
    // "C:\d\a.txt" needs eleven characters with its null, so eight are too few. The walk stops
    // with an error instead of cutting the path.
    char16_t szCourt[8];
    EXPECT_EQ(cl.nPremier(u"C:\\d", u"*", false, szCourt, 8, false), 0);
    EXPECT_EQ(cl.dwGetErreur(), DWORD{ERROR_FILENAME_EXCED_RANGE});
}

TEST_F(Hote, CopieDUnArbre)
{
    // Each file holds its own name, which later tells from which tree a copy came.
    for (const char* psz : {"d/a", "d/s/b", "d/s/c", "e/s/b"}) Pose(psz, psz);
    _CXErrorModule355 clErreur;
    EXPECT_TRUE(bCopieRepertoire(u"C:\\d", u"C:\\e\\", &clErreur));
    EXPECT_EQ(sOctets("e/a"), "d/a");
    EXPECT_EQ(sOctets("e/s/b"), "e/s/b"); // kept
    EXPECT_EQ(sOctets("e/s/c"), "d/s/c");

    EXPECT_FALSE(bCopieRepertoire(u"C:\\absent", u"C:\\f", &clErreur));
    EXPECT_FALSE(bCopieRepertoire(u"C:\\d", u"C:\\d\\s\\copie", &clErreur)); // into itself
    Pose("g", "un fichier");
    // C:\g is a file, so no folder can be made below it. The message names both folders, and the
    // debug text the file that was being copied.
    EXPECT_FALSE(bCopieRepertoire(u"C:\\d", u"C:\\g\\x", &clErreur));
    EXPECT_TRUE(std::u16string(clErreur.sGetMessage())
                    .starts_with(u"Erreur lors de la copie du répertoire <C:\\d> dans le répertoire <C:\\g\\x>."));
    EXPECT_TRUE(wcsstr(clErreur.sGetDebug(), u"C:\\d\\a"));
}

TEST_F(Hote, RechercheDesDescriptions)
{
    for (const char* psz : {"r/description.json", "r/a/b/description.json", "r/z/description.json", "r/a/x.json",
                            "r/non/description.json"})
        Pose(psz, "");
    struct CTrouve : CParseDirDelegate::ICallbackFichier
    {
        // A null pst means that the walk asks about a folder: false keeps it out, which is why
        // r\non is missing from the result. Otherwise a file was found, and its path is noted
        // without "C:\".
        bool bAppelle(const char16_t* psz, const CRechercheFichier* pst) override
        {
            if (!pst) return !std::u16string_view(psz).ends_with(u"non");
            m_s += std::u16string(psz + 3) + u" ";
            return true;
        }
        std::u16string m_s;
    } clTrouve;
    ParcourtDescriptions({&clTrouve, &clTrouve}, u"C:\\r");
    // The order goes by depth: r\z comes before r\a\b, although "a" sorts before "z". r\a\x.json
    // has another name and isn't reported.
    EXPECT_EQ(clTrouve.m_s, u"r\\description.json r\\z\\description.json r\\a\\b\\description.json ");
}
