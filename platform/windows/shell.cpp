/*
 * Finds the user's folders, opens documents and reads or makes the memory block that lists dropped
 * files. Folders come from the environment, with fixed names to fall back on. ShellExecuteW checks
 * a file and completes its name, then hands it to the function set by FixeOuvreDocument or else to
 * the desktop's opener. hCreeListeFichiers writes the block that tabNoms takes apart again, and
 * both DragQuery functions go through tabNoms.
 */
#include "platform/windows/shell.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <vector>

namespace fs = std::filesystem;

// ---- Folders of the user --------------------------------------------------------------------------------------------

namespace {
struct stDOSSIER
{
    int nDossier;
    const char* pszVariable;  // names the real folder
    const char* pszDefaut;    // below the home folder
    const char16_t* pszAutre; // where the real one lies outside all drives
};
constexpr stDOSSIER s_tabDossiers[] = {
    {CSIDL_LOCAL_APPDATA, "XDG_DATA_HOME", ".local/share", u"C:\\Utilisateur\\Local"},
    {CSIDL_APPDATA, "XDG_CONFIG_HOME", ".config", u"C:\\Utilisateur\\Config"},
    {CSIDL_INTERNET_CACHE, "XDG_CACHE_HOME", ".cache", u"C:\\Utilisateur\\Cache"},
    {CSIDL_PERSONAL, "XDG_DOCUMENTS_DIR", "Documents", u"C:\\Utilisateur\\Documents"},
};

// The variable counts only if it holds an absolute path; otherwise the default below HOME is
// taken, for instance /home/x/.config. If neither is set, or the path has no name on a drive,
// pszAutre is the answer, so the result is never empty.
std::u16string sDossierUtilisateur(const stDOSSIER& st)
{
    const char* pszVariable = getenv(st.pszVariable);
    const char* pszMaison = getenv("HOME");
    std::u16string s;
    if (pszVariable && *pszVariable == '/')
        s = sCheminSysteme(pszVariable);
    else if (pszMaison)
        s = sCheminSysteme((fs::path(pszMaison) / st.pszDefaut).string());
    return s.empty() ? st.pszAutre : s;
}
} // namespace

// pszChemin is written only on success.
BOOL SHGetSpecialFolderPathW(HWND, LPWSTR pszChemin, int nDossier, BOOL bCree)
{
    const auto* pst = std::ranges::find(s_tabDossiers, nDossier, &stDOSSIER::nDossier);
    if (!pszChemin || pst == std::end(s_tabDossiers)) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;
    const std::u16string s = sDossierUtilisateur(*pst);
    // At most 259 characters, so that the closing zero still fits into 260.
    if (s.size() >= MAX_PATH) return SetLastError(ERROR_FILENAME_EXCED_RANGE), FALSE;
    std::error_code eErreur;
    // A failure here isn't reported by itself: the look at the attributes below decides, and also
    // refuses a plain file of that name.
    if (bCree) fs::create_directories(sCheminReel(s), eErreur);
    const DWORD nAttributs = GetFileAttributesW(s.c_str());
    if (nAttributs == INVALID_FILE_ATTRIBUTES || !(nAttributs & FILE_ATTRIBUTE_DIRECTORY)) return FALSE;
    wcscpy(pszChemin, s.c_str());
    return TRUE;
}

// ---- Documents ------------------------------------------------------------------------------------------------------

namespace {
constexpr ULONG_PTR nReussi = 33, SE_ERR_NOASSOC = 31;

// Never destroyed, so that it can still be used while the program ends.
PFNOUVREDOCUMENT& pfnOuvre()
{
    static PFNOUVREDOCUMENT& s_pfn = *new PFNOUVREDOCUMENT;
    return s_pfn;
}

bool bAdresseWeb(const std::u16string& s) { return s.starts_with(u"http://") || s.starts_with(u"https://"); }

// The desktop's opener gets one argument, quoted whole: a full name or an address, never an option.
bool bOuvreParBureau(const std::u16string& sFichier)
{
    // A quote would end the argument early and turn the rest of the name into further arguments.
    if (sFichier.find(u'"') != sFichier.npos) return false;
    std::u16string sCommande = u"xdg-open \"" + sFichier + u'"';
    PROCESS_INFORMATION st = {};
    if (!CreateProcessW(nullptr, sCommande.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr, nullptr, &st))
        return false;
    // Nobody waits for the opener: true means that it was started, not that the document is open.
    CloseHandle(st.hProcess);
    CloseHandle(st.hThread);
    return true;
}
} // namespace

void FixeOuvreDocument(PFNOUVREDOCUMENT pfn) { pfnOuvre() = std::move(pfn); }

HINSTANCE ShellExecuteW(HWND, LPCWSTR pszVerbe, LPCWSTR pszFichier, LPCWSTR, LPCWSTR pszRepertoire, int)
{
    const auto hResultat = [](ULONG_PTR n) { return reinterpret_cast<HINSTANCE>(n); };
    const std::u16string sVerbe = pszVerbe && *pszVerbe ? pszVerbe : u"open";
    if (sVerbe != u"open" && sVerbe != u"edit") return hResultat(SE_ERR_NOASSOC);
    std::u16string sFichier = pszFichier ? pszFichier : u"";
    if (!bAdresseWeb(sFichier)) {
        // Only a bare name is looked for in pszRepertoire: a.txt with C:\Docs becomes
        // C:\Docs\a.txt, while sub\a.txt is left as it is.
        const bool bRelatif = !sFichier.empty() && sFichier.find_first_of(u"\\/:") == sFichier.npos;
        if (bRelatif && pszRepertoire && *pszRepertoire) sFichier = std::u16string(pszRepertoire) + u'\\' + sFichier;
        if (GetFileAttributesW(sFichier.c_str()) == INVALID_FILE_ATTRIBUTES) return hResultat(GetLastError());
        char16_t sz[4096];
        if (GetFullPathNameW(sFichier.c_str(), std::size(sz), sz, nullptr) < std::size(sz)) sFichier = sz;
    }
    // The desktop's opener isn't told the verb, so "edit" does the same as "open" there.
    const bool bOuvert = pfnOuvre() ? pfnOuvre()(sVerbe, sFichier) : bOuvreParBureau(sFichier);
    return hResultat(bOuvert ? nReussi : SE_ERR_NOASSOC);
}

// ---- Dropped files --------------------------------------------------------------------------------------------------

namespace {
// Head of the block; the names follow, each ended by a zero and the last by two.
struct stDEPOT
{
    DWORD nDebut;
    POINT pt;
    BOOL bHorsClient;
    BOOL bLarge;
};
static_assert(sizeof(stDEPOT) == 20);

// Another program may have made the block: what it says of itself is held against its size.
std::vector<std::u16string> tabNoms(HDROP hDrop, POINT* ppt = nullptr)
{
    std::vector<std::u16string> tab;
    const SIZE_T nTaille = GlobalSize(hDrop);
    if (nTaille < sizeof(stDEPOT)) return tab;
    const auto* p = static_cast<const BYTE*>(GlobalLock(hDrop));
    stDEPOT st;
    // Copied out, so the head needs no particular alignment in the block.
    std::memcpy(&st, p, sizeof st);
    if (ppt) *ppt = st.pt;
    std::u16string sTout;
    // The names must start behind the head and inside the block, else the list is empty.
    if (st.nDebut >= sizeof st && st.nDebut < nTaille) {
        const SIZE_T nReste = nTaille - st.nDebut;
        if (st.bLarge) {
            // An odd byte at the end is dropped: 7 bytes give 3 characters.
            sTout.resize(nReste / 2);
            std::memcpy(sTout.data(), p + st.nDebut, sTout.size() * 2);
        } else {
            sTout = sLarge({reinterpret_cast<const char*>(p) + st.nDebut, nReste}, CP_ACP);
        }
    }
    GlobalUnlock(hDrop);
    // An empty name or the end of the text stops the loop, so a missing last zero does no harm.
    // With a, 0, b, c, 0, 0 the names start at 0 and 2, and the zero at 5 ends the list.
    for (std::size_t n = 0; n < sTout.size() && sTout[n];) {
        const std::size_t nFin = std::min(sTout.find(u'\0', n), sTout.size());
        tab.push_back(sTout.substr(n, nFin - n));
        n = nFin + 1;
    }
    return tab;
}
} // namespace

// The caller owns the block. For C:\a and C:\b the text has 4 + 1 + 4 + 1 + 1 = 11 characters, so
// the block asks for 20 + 22 = 42 bytes.
HGLOBAL hCreeListeFichiers(std::span<const std::u16string> tabChemins, POINT ptDepot)
{
    std::u16string s;
    for (const std::u16string& sChemin : tabChemins) s.append(sChemin).append(1, u'\0');
    s += u'\0';
    const HGLOBAL h = GlobalAlloc(GHND, sizeof(stDEPOT) + s.size() * 2);
    if (!h) return nullptr;
    auto* p = static_cast<BYTE*>(GlobalLock(h));
    const stDEPOT st = {sizeof st, ptDepot, FALSE, TRUE};
    std::memcpy(p, &st, sizeof st);
    std::memcpy(p + sizeof st, s.data(), s.size() * 2);
    GlobalUnlock(h);
    return h;
}

UINT DragQueryFileW(HDROP hDrop, UINT nFichier, LPWSTR pszChemin, UINT nMax)
{
    const auto tab = tabNoms(hDrop);
    if (nFichier == 0xFFFFFFFF) return static_cast<UINT>(tab.size());
    if (nFichier >= tab.size()) return 0;
    const std::u16string& s = tab[nFichier];
    // The length is given without the closing zero, so a buffer needs one character more.
    if (!pszChemin || !nMax) return static_cast<UINT>(s.size());
    // nMax isn't 0 here, so the subtraction can't wrap. A name of 10 characters in a buffer of 5
    // is cut to 4 and a zero, and the answer is 4.
    const std::size_t n = std::min<std::size_t>(s.size(), nMax - 1);
    std::copy_n(s.data(), n, pszChemin);
    pszChemin[n] = 0;
    return static_cast<UINT>(n);
}

BOOL DragQueryPoint(HDROP hDrop, POINT* ppt)
{
    // Checked here because tabNoms leaves the point untouched when the block is too small for a
    // head.
    if (!ppt || GlobalSize(hDrop) < sizeof(stDEPOT)) return FALSE;
    tabNoms(hDrop, ppt);
    return TRUE;
}
