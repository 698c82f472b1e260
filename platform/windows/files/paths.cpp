/*
 * Translates Windows names into real paths and back, and decides where writing is allowed.
 * sCheminComplet works on the text and the current folder, sCheminReel then puts the folder of the
 * drive in front and looks for the spelling on the disk, and sCheminSysteme goes the other way.
 * Drives and current folder share one lock, the lists filled by CDossierClos and CDossierPermis
 * another; functions that take the drive lock must not be called while it is held. A drive other
 * than C: has to be mounted by MonteLecteur before names on it can be resolved.
 */
#include "platform/windows/agreed_folders.h"
#include "platform/windows/file.h"
#include "platform/windows/files/internal.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <array>
#include <deque>
#include <dirent.h>
#include <fcntl.h>
#include <filesystem>
#include <memory>
#include <mutex>
#include <unistd.h>
#include <vector>

namespace fs = std::filesystem;

namespace {
constexpr std::size_t nPrefixeLong = 4; // "\\?\"

// The state of the drives, with index 0 for A:. An empty folder stands for "/", so tabMontes is
// needed to tell a drive on the root from one that isn't mounted. clVerrou guards the other
// fields.
struct stLECTEURS
{
    std::mutex clVerrou;
    std::array<std::string, 26> tabDossiers; // without a slash at the end
    std::array<bool, 26> tabMontes{};
    std::u16string sCourant; // empty: the program's own
};

stLECTEURS& stLecteurs()
{
    // Never destroyed, so that destructors that run at the end of the program can still use it.
    static stLECTEURS& s_st = *[] {
        auto* pst = new stLECTEURS;
        pst->tabMontes[2] = true; // C: is the root of the disk
        return pst;
    }();
    return s_st;
}

// Gives 0 to 25, or -1 for what isn't a letter; callers have to test that before they use it as an
// index.
int nLecteur(char16_t c)
{
    c = towupper(c);
    return c >= u'A' && c <= u'Z' ? c - u'A' : -1;
}

// "/" becomes empty, which is the form that tabDossiers expects for the root.
std::string sSansSlashFinal(std::string s)
{
    while (s.ends_with('/')) s.pop_back();
    return s;
}

bool bSeparateur(char16_t c) { return c == u'\\' || c == u'/'; }

std::u16string sRepertoireCourant()
{
    {
        stLECTEURS& st = stLecteurs();
        const std::lock_guard clGarde(st.clVerrou);
        if (!st.sCourant.empty()) return st.sCourant;
    }
    // The lock has to be released by now: sCheminSysteme takes it again, and a std::mutex can't be
    // locked twice by one thread.
    std::error_code eErreur;
    const std::u16string s = sCheminSysteme(fs::current_path(eErreur).string());
    // A folder of the process that lies on no mounted drive has no Windows name. The root of C:
    // stands in, as sExtraitRacine cuts the first three characters off as a root.
    return s.empty() ? u"C:\\" : s;
}
} // namespace

// ---- Drives ---------------------------------------------------------------------------------------------------------

void MonteLecteur(char16_t cLettre, const std::string& sDossier)
{
    const int n = nLecteur(cLettre);
    if (n < 0) return;
    std::error_code eErreur;
    // weakly_canonical also accepts a folder that isn't there yet. If it fails, the name is kept
    // as given.
    const fs::path clAbsolu = fs::weakly_canonical(sDossier, eErreur);
    stLECTEURS& st = stLecteurs();
    const std::lock_guard clGarde(st.clVerrou);
    st.tabDossiers[static_cast<std::size_t>(n)] = sSansSlashFinal(eErreur ? sDossier : clAbsolu.string());
    st.tabMontes[static_cast<std::size_t>(n)] = true;
}

// Goes back to the state at the start. The current folder goes as well, since it may lie on a
// drive that is no longer mounted.
void DemonteLecteurs()
{
    stLECTEURS& st = stLecteurs();
    const std::lock_guard clGarde(st.clVerrou);
    st.tabDossiers = {};
    st.tabMontes = {};
    st.tabMontes[2] = true;
    st.sCourant.clear();
}

UINT GetDriveTypeW(LPCWSTR pszRacine)
{
    // sRepertoireCourant takes the lock itself, so this has to come before clGarde.
    const std::u16string sRacine = pszRacine ? pszRacine : sRepertoireCourant().substr(0, 3);
    const int n = sRacine.size() >= 2 && sRacine[1] == u':' ? nLecteur(sRacine[0]) : -1;
    stLECTEURS& st = stLecteurs();
    const std::lock_guard clGarde(st.clVerrou);
    return n >= 0 && st.tabMontes[static_cast<std::size_t>(n)] ? DRIVE_FIXED : DRIVE_NO_ROOT_DIR;
}

// ---- Full names -----------------------------------------------------------------------------------------------------

namespace {
// Splits off what no ".." can remove: "C:\" or "\\server\share\". What is left out comes from the current folder.
std::u16string sExtraitRacine(std::u16string& s)
{
    if (s.size() >= 2 && bSeparateur(s[0]) && bSeparateur(s[1])) {
        // The first search ends the server, the second the share: "\\server\share\a" gives the
        // root "\\server\share\" and leaves "\a". When either is missing, the whole text becomes
        // the root.
        std::size_t nFin = s.find_first_of(u"\\/", 2);
        if (nFin != s.npos) nFin = s.find_first_of(u"\\/", nFin + 1);
        std::u16string sRacine = s.substr(0, nFin);
        s.erase(0, nFin);
        std::ranges::replace(sRacine, u'/', u'\\');
        return sRacine + u'\\';
    }
    const std::u16string sCourant = sRepertoireCourant();
    if (s.size() >= 2 && s[1] == u':' && nLecteur(s[0]) >= 0) {
        const std::u16string sRacine = s.substr(0, 2) + u'\\';
        s.erase(0, 2);
        const bool bRelatif = s.empty() || !bSeparateur(s[0]);
        // "C:a.txt" counts from the current folder if that is on C:; with C:\Data it becomes
        // "Data\a.txt" below "C:\". On another drive it counts from the root.
        if (bRelatif && nLecteur(sCourant[0]) == nLecteur(sRacine[0])) s = sCourant.substr(3) + u'\\' + s;
        return sRacine;
    }
    // "\a" takes just the drive from the current folder, "a" the whole of it. s must not be empty
    // here, which sCheminComplet sees to.
    if (!bSeparateur(s[0])) s = sCourant.substr(3) + u'\\' + s;
    return sCourant.substr(0, 3);
}

std::u16string_view sSansFin(std::u16string_view s)
{
    const std::size_t n = s.find_last_not_of(u". ");
    return s.substr(0, n == s.npos ? 0 : n + 1);
}

std::vector<std::u16string> tabElements(const std::u16string& s)
{
    std::vector<std::u16string> tab;
    for (std::size_t nDebut = 0; nDebut < s.size();) {
        // After the last separator find_first_of gives npos, which min turns into the end of the
        // text.
        const std::size_t nFin = std::min(s.find_first_of(u"\\/", nDebut), s.size());
        const std::u16string_view sElement = std::u16string_view(s).substr(nDebut, nFin - nDebut);
        nDebut = nFin + 1;
        // Has to be tested before sSansFin, which would leave nothing of "..". At the root there
        // is nothing to remove and it has no effect.
        if (sElement == u"..") {
            // "." and the gaps between doubled separators come out empty and are dropped:
            // "a\..\b.\.\c" gives "b" and "c".
            if (!tab.empty()) tab.pop_back();
        } else if (const auto sNom = sSansFin(sElement); !sNom.empty()) {
            tab.emplace_back(sNom); // the system drops dots and blanks at the end of a name
        }
    }
    return tab;
}

DWORD nRendTexte(const std::u16string& s, DWORD nMax, LPWSTR psz)
{
    // The length counts without the closing zero if the text fits, and with it if not: "C:\a"
    // gives 4 for nMax 5, but 5 for nMax 4. Callers can thus ask for the size with a null buffer.
    if (s.size() >= nMax || !psz) return static_cast<DWORD>(s.size() + 1);
    wcscpy(psz, s.c_str());
    return static_cast<DWORD>(s.size());
}
} // namespace

// Works without looking for the name on the disk: "C:/Data/./x" becomes "C:\Data\x". A prefix
// "\\?\" stays in front, and an empty name stays empty.
std::u16string sCheminComplet(std::u16string_view sChemin)
{
    std::u16string s(sChemin);
    if (s.empty()) return s;
    std::u16string sResultat;
    if (s.starts_with(u"\\\\?\\")) {
        sResultat = s.substr(0, nPrefixeLong);
        s.erase(0, nPrefixeLong);
        if (s.empty()) return sResultat;
    }
    // Read now, as sExtraitRacine changes s.
    const bool bFinSeparateur = bSeparateur(s.back());
    sResultat += sExtraitRacine(s);
    const auto tab = tabElements(s);
    for (const auto& sElement : tab) sResultat.append(sElement).append(1, u'\\');
    // A separator at the end stays if the caller wrote one. With no elements the result is the
    // root alone, which must keep its own.
    if (!tab.empty() && !bFinSeparateur) sResultat.pop_back();
    return sResultat;
}

DWORD GetFullPathNameW(LPCWSTR pszChemin, DWORD nMax, LPWSTR pszComplet, LPWSTR* ppszFichier)
{
    const std::u16string s = sCheminComplet(pszChemin ? pszChemin : u"");
    if (ppszFichier) *ppszFichier = nullptr;
    if (s.empty()) return SetLastError(ERROR_INVALID_NAME), 0;
    const DWORD n = nRendTexte(s, nMax, pszComplet);
    // nRendTexte gives exactly the length when it has copied the text; otherwise there is nothing
    // in the buffer to point into. A name that ends in a separator has no file part.
    if (n == s.size() && ppszFichier && s.back() != u'\\') *ppszFichier = pszComplet + s.rfind(u'\\') + 1;
    return n;
}

BOOL SetCurrentDirectoryW(LPCWSTR pszRepertoire)
{
    std::u16string s = sCheminComplet(pszRepertoire ? pszRepertoire : u"");
    // Must run before the lock is taken, as it goes through sCheminReel, which takes it too.
    const DWORD nAttributs = GetFileAttributesW(s.c_str());
    if (nAttributs == INVALID_FILE_ATTRIBUTES) return FALSE;
    if (!(nAttributs & FILE_ATTRIBUTE_DIRECTORY)) return SetLastError(ERROR_PATH_NOT_FOUND), FALSE;
    // "C:\Data\" loses its last character, "C:\" must keep it.
    if (s.size() > 3 && s.back() == u'\\') s.pop_back();
    stLECTEURS& st = stLecteurs();
    const std::lock_guard clGarde(st.clVerrou);
    // The folder of the process itself isn't changed; relative names find this one through
    // sRepertoireCourant.
    st.sCourant = s;
    return TRUE;
}

// ---- Real names -----------------------------------------------------------------------------------------------------

namespace {
// access follows links, so a link without a target counts as not there.
bool bExiste(const std::string& s) { return ::access(s.c_str(), F_OK) == 0; }

// The name in the folder that is the same but for its case; the name itself when there is none.
std::string sNomSurDisque(const std::string& sDossier, const std::u16string& sNom)
{
    const std::string sExact = s8Bits(sNom);
    // The exact spelling wins where several names differ by case alone, and it saves reading the
    // folder.
    if (bExiste(sDossier + "/" + sExact)) return sExact;
    // With the slash added an empty sDossier means the root. If opendir fails, the loop doesn't
    // run and closedir isn't called.
    const std::unique_ptr<DIR, int (*)(DIR*)> pDossier(opendir((sDossier + "/").c_str()), closedir);
    while (const dirent* pst = pDossier ? readdir(pDossier.get()) : nullptr)
        if (_wcsicmp(sLarge(pst->d_name).c_str(), sNom.c_str()) == 0) return pst->d_name;
    return sExact;
}

bool bNomValide(const std::u16string& s)
{
    // Separators are allowed, as sCheminReel passes whole paths. The test for c < 32 has to come
    // first, since wcschr would find a zero at the end of its list.
    return std::ranges::none_of(s, [](char16_t c) { return c < 32 || wcschr(u"<>:\"|?*", c); });
}
} // namespace

bool bNommable(const std::u16string& sNom)
{
    // A name with dots or blanks at its end would lose them in tabElements and lead to another
    // file.
    return bNomValide(sNom) && sNom.find_first_of(u"\\/") == sNom.npos && sSansFin(sNom) == sNom;
}

std::string sCheminReel(std::u16string_view sChemin)
{
    // The prefix goes, so names that carry it follow the same rules as others.
    if (sChemin.starts_with(u"\\\\?\\")) sChemin.remove_prefix(nPrefixeLong);
    std::u16string s = sCheminComplet(sChemin);
    // Names such as "\\server\share\" have no drive and can't be resolved.
    if (s.size() < 3 || s[1] != u':') return SetLastError(ERROR_PATH_NOT_FOUND), std::string();
    std::string sReel;
    {
        const auto n = static_cast<std::size_t>(nLecteur(s[0]));
        stLECTEURS& st = stLecteurs();
        const std::lock_guard clGarde(st.clVerrou);
        if (!st.tabMontes[n]) return SetLastError(ERROR_PATH_NOT_FOUND), std::string();
        sReel = st.tabDossiers[n];
    }
    s.erase(0, 3);
    // The colon of the drive has been cut off by now, so any other one is refused here.
    if (!bNomValide(s)) return SetLastError(ERROR_INVALID_NAME), std::string();

    std::string sExact = s8Bits(s);
    std::ranges::replace(sExact, '\\', '/');
    sExact = sSansSlashFinal(sReel + "/" + sExact);
    // An empty result means failure to the callers, so the root has to be named.
    if (sExact.empty()) return "/";
    if (bExiste(sExact)) return sExact;
    // Each part is looked for in the folder already found, and a part that is missing keeps its
    // spelling, so that names of new files resolve too. With D: on /srv/data and "Docs" on the
    // disk, "D:\docs\new.txt" gives "/srv/data/Docs/new.txt".
    for (const std::u16string& sElement : tabElements(s)) sReel += "/" + sNomSurDisque(sReel, sElement);
    return sReel;
}

// ---- What lies where ------------------------------------------------------------------------------------------------

namespace {
// The name behind all links, also those to what isn't there yet. Empty where that can't be told.
std::string sSansLiens(const fs::path& clChemin)
{
    // Ends the walk when links lead in a circle.
    constexpr int LIENS_MAX = 40;
    // tabReste holds the parts still to walk, while clFait is free of links at each step.
    std::deque<fs::path> tabReste(clChemin.begin(), clChemin.end());
    fs::path clFait = "/";
    for (int nLiens = 0; !tabReste.empty();) {
        const fs::path clPartie = tabReste.front();
        tabReste.pop_front();
        if (clPartie == "/") clFait = clPartie;
        if (clPartie == "..") clFait = clFait.parent_path();
        if (clPartie.empty() || clPartie == "/" || clPartie == "." || clPartie == "..") continue;
        std::error_code eErreur;
        const fs::file_type eType = fs::symlink_status(clFait / clPartie, eErreur).type();
        // "none" means that the status couldn't be read, for want of rights for example. A part
        // that doesn't exist has another type and is added below like a normal one.
        if (eType == fs::file_type::none) return {};
        if (eType == fs::file_type::symlink) {
            const fs::path clCible = fs::read_symlink(clFait / clPartie, eErreur);
            if (eErreur || ++nLiens > LIENS_MAX) return {};
            // The target takes the place of the link, ahead of what remains. In /a a link to
            // "../b" leads to "/b"; a target that begins with "/" starts again from the root.
            tabReste.insert(tabReste.begin(), clCible.begin(), clCible.end());
        } else
            clFait /= clPartie;
    }
    return clFait.string();
}

// Compares the paths by their texts alone.
bool bDessous(std::string_view sDossier, std::string_view sChemin)
{
    if (sDossier.ends_with('/')) sDossier.remove_suffix(1);
    // The slash after the folder keeps "/ab" from counting as below "/a". The folder itself
    // counts, and "/" becomes empty and holds every absolute path.
    return sChemin.starts_with(sDossier) && (sChemin.size() == sDossier.size() || sChemin[sDossier.size()] == '/');
}

// The bool of an entry selects its rule in bEcriturePermise: with true, writing is allowed below
// such folders alone; with false, a name below the folder is refused if links lead it outside.
struct stCLOS
{
    std::mutex clVerrou;
    std::vector<std::pair<std::string, bool>> tabDossiers; // a folder that several hold stands there as often
    std::vector<std::string> tabPermis;                    // the same folders, behind all links
};

stCLOS& stClos()
{
    // Not destroyed at the end, when destructors of the folder objects may still need the lists.
    static stCLOS& s_st = *new stCLOS;
    return s_st;
}
} // namespace

bool bDansDossier(std::u16string_view sDossier, std::u16string_view sChemin)
{
    const std::string sReelDossier = sCheminReel(sDossier), sReelChemin = sCheminReel(sChemin);
    if (sReelDossier.empty() || sReelChemin.empty()) return false;
    const std::string sFinDossier = sSansLiens(sReelDossier), sFinChemin = sSansLiens(sReelChemin);
    if (sFinDossier.empty() || sFinChemin.empty()) return false;
    // What exists has the name that it bears on the disk; the case of other names doesn't count.
    const auto sCompare = [bExistant = bExiste(sFinDossier)](const std::string& s) {
        // For a folder that isn't there yet, sCheminReel keeps the case as written, so "C:\New"
        // and "C:\NEW\a" agree in capitals alone.
        std::u16string sLong = bExistant ? std::u16string() : sLarge(s);
        CharUpperW(sLong.data());
        return bExistant ? s : s8Bits(sLong);
    };
    // Callers go on with the texts: these have to agree, too.
    return bDessous(sCompare(sReelDossier), sCompare(sReelChemin)) &&
           bDessous(sCompare(sFinDossier), sCompare(sFinChemin));
}

CDossierClos::CDossierClos(std::u16string_view sDossier, bool bSeul) : m_sReel(sCheminReel(sDossier)), m_bSeul(bSeul)
{
    stCLOS& st = stClos();
    const std::lock_guard clGarde(st.clVerrou);
    // A name that couldn't be resolved is entered as well. With bSeul it still makes
    // bEcriturePermise refuse what no other such folder holds.
    st.tabDossiers.emplace_back(m_sReel, m_bSeul);
}

CDossierClos::~CDossierClos()
{
    stCLOS& st = stClos();
    const std::lock_guard clGarde(st.clVerrou);
    // Takes out one entry, so the same folder stays closed while another object holds it. The
    // entry must be there, since erase can't be given the end of the list.
    st.tabDossiers.erase(std::ranges::find(st.tabDossiers, std::pair(m_sReel, m_bSeul)));
}

CDossierPermis::CDossierPermis(std::u16string_view sDossier) : m_sFin(sSansLiens(sCheminReel(sDossier)))
{
    stCLOS& st = stClos();
    const std::lock_guard clGarde(st.clVerrou);
    st.tabPermis.push_back(m_sFin);
}

CDossierPermis::~CDossierPermis()
{
    stCLOS& st = stClos();
    const std::lock_guard clGarde(st.clVerrou);
    // As with the closed folders, one entry goes and equal ones of other objects stay.
    st.tabPermis.erase(std::ranges::find(st.tabPermis, m_sFin));
}

std::u16string sCheminSansLiens(std::u16string_view sChemin)
{
    const std::u16string s = sCheminSysteme(sSansLiens(sCheminReel(sChemin)));
    // Where the links lead to a place on no mounted drive there is no Windows name, and the caller
    // gets its own back.
    return s.empty() ? std::u16string(sChemin) : s;
}

bool bEcriturePermise(std::string& sReel, bool bLienSeul)
{
    const fs::path clReel = fs::absolute(sReel);
    // To delete or rename a link touches the folder that holds it and not its target, so with
    // bLienSeul the last part isn't followed.
    const std::string sFin = sSansLiens(bLienSeul ? clReel.parent_path() : clReel);
    std::vector<std::pair<std::string, bool>> tabDossiers;
    std::vector<std::string> tabPermis;
    {
        stCLOS& st = stClos();
        const std::lock_guard clGarde(st.clVerrou);
        // Copies, so that the lock isn't held while sSansLiens reads the disk below.
        tabDossiers = st.tabDossiers;
        tabPermis = st.tabPermis;
    }
    const bool bPermis = std::ranges::any_of(
        tabPermis, [&](const std::string& s) { return !s.empty() && !sFin.empty() && bDessous(s, sFin); });
    bool bSeuls = false, bDedans = false, bSort = false;
    for (const auto& [sDossier, bSeul] : tabDossiers) {
        // The links are followed anew at each call, as they may have changed since the folder was
        // entered.
        const std::string sFinDossier = sDossier.empty() ? sDossier : sSansLiens(sDossier);
        const bool bDans = !sFinDossier.empty() && !sFin.empty() && bDessous(sFinDossier, sFin);
        bSeuls |= bSeul;
        bDedans |= bSeul && bDans;
        // With "/g" closed and "/g/l" a link to "/other", "/g/l/x" lies below "/g" by its text but
        // really in "/other", and is refused. A permitted folder that holds the real place lifts
        // this rule, though not the one for bSeul.
        bSort |= !bSeul && !bDans && !bPermis && !sDossier.empty() && sReel != sDossier && bDessous(sDossier, sReel);
    }
    // Among several folders with bSeul it is enough to lie in one. A place that can't be told,
    // with sFin empty, counts as outside.
    if (bSort || (bSeuls && !bDedans)) return SetLastError(ERROR_ACCESS_DENIED), false;
    // The caller goes on with the place that was checked, and so doesn't have to follow the same
    // links again.
    if (!sFin.empty()) sReel = bLienSeul ? (fs::path(sFin) / clReel.filename()).string() : sFin;
    return true;
}

// ---------------------------------------------------------------------------------------------------------------------

std::u16string sAvecCheminsReels(std::u16string_view sTexte)
{
    std::u16string sSortie;
    for (std::size_t n; (n = sTexte.find(u":\\")) != sTexte.npos && n > 0;) {
        // The letter of the next path ends this one. Without a next path the value is still beyond
        // the text, and min takes another end.
        const std::size_t nAutre = sTexte.find(u":\\", n + 2) - 1; // a path on the same line
        const std::size_t nFin = std::min({sTexte.find_first_of(u"\"<>\r\n", n), nAutre, sTexte.size()});
        // The root alone is resolved, the rest just gets its slashes turned: "Open C:\a\b.txt"
        // becomes "Open /a/b.txt" with C: on "/". A path on a drive that isn't mounted stays as it
        // was.
        const std::string sRacine = sCheminReel(sTexte.substr(n - 1, 3));
        std::u16string sChemin(sTexte.substr(n - 1, nFin - n + 1));
        if (!sRacine.empty()) {
            sChemin.replace(0, 3, sLarge(sRacine.ends_with('/') ? sRacine : sRacine + '/'));
            std::ranges::replace(sChemin, u'\\', u'/');
        }
        (sSortie += sTexte.substr(0, n - 1)) += sChemin;
        sTexte.remove_prefix(nFin);
    }
    return sSortie += sTexte;
}

std::u16string sCheminSysteme(std::string_view sCheminReel)
{
    std::error_code eErreur;
    // Tidies the text without following links.
    const std::string s = sSansSlashFinal(fs::absolute(sCheminReel, eErreur).lexically_normal().string());
    stLECTEURS& st = stLecteurs();
    const std::lock_guard clGarde(st.clVerrou);
    std::size_t nMeilleur = st.tabMontes.size();
    for (std::size_t i = 0; i < st.tabMontes.size(); i++) {
        const std::string& sDossier = st.tabDossiers[i];
        const bool bDedans = s.starts_with(sDossier) && (s.size() == sDossier.size() || s[sDossier.size()] == '/');
        if (!st.tabMontes[i] || !bDedans) continue;
        // The longest folder wins: with C: on "/" and D: on "/srv/data", "/srv/data/x" becomes
        // "D:\x" and not "C:\srv\data\x".
        if (nMeilleur == st.tabMontes.size() || sDossier.size() > st.tabDossiers[nMeilleur].size()) nMeilleur = i;
    }
    if (sCheminReel.empty() || nMeilleur == st.tabMontes.size()) return {};
    std::u16string sReste = sLarge(s.substr(st.tabDossiers[nMeilleur].size()));
    std::ranges::replace(sReste, u'/', u'\\');
    // The folder of a drive itself gives its root, "D:\" and not "D:".
    if (sReste.empty()) sReste = u"\\";
    return std::u16string(1, static_cast<char16_t>(u'A' + nMeilleur)) + u':' + sReste;
}

void ErreurFichier(int nErrno, const std::string& sReel)
{
    static constexpr struct
    {
        int nErrno;
        DWORD nErreur;
    } s_tab[] = {{EACCES, ERROR_ACCESS_DENIED},      {EPERM, ERROR_ACCESS_DENIED},
                 {EROFS, ERROR_WRITE_PROTECT},       {EISDIR, ERROR_ACCESS_DENIED},
                 {EEXIST, ERROR_ALREADY_EXISTS},     {ENOTEMPTY, ERROR_DIR_NOT_EMPTY},
                 {ENOSPC, ERROR_DISK_FULL},          {EDQUOT, ERROR_DISK_FULL},
                 {EFBIG, ERROR_DISK_FULL},           {ENAMETOOLONG, ERROR_FILENAME_EXCED_RANGE},
                 {ENOTDIR, ERROR_PATH_NOT_FOUND},    {EBUSY, ERROR_SHARING_VIOLATION},
                 {ETXTBSY, ERROR_SHARING_VIOLATION}, {EINVAL, ERROR_INVALID_PARAMETER},
                 {ENOMEM, ERROR_NOT_ENOUGH_MEMORY}};
    // Windows tells a missing file from a missing folder, errno doesn't; so the folder part of the
    // name is looked for on the disk.
    if (nErrno == ENOENT) {
        const std::string sDossier = sReel.substr(0, sReel.rfind('/') + 1);
        return SetLastError(sDossier.empty() || bExiste(sDossier) ? ERROR_FILE_NOT_FOUND : ERROR_PATH_NOT_FOUND);
    }
    // An errno that isn't in the table is reported as ERROR_GEN_FAILURE.
    const auto* p = std::ranges::find(s_tab, nErrno, [](const auto& st) { return st.nErrno; });
    constexpr DWORD ERROR_GEN_FAILURE = 31;
    SetLastError(p == std::end(s_tab) ? ERROR_GEN_FAILURE : p->nErreur);
}

// ---- Temporary names ------------------------------------------------------------------------------------------------

DWORD GetTempPathW(DWORD nMax, LPWSTR pszRepertoire)
{
    std::error_code eErreur;
    std::u16string s = sCheminSysteme(fs::temp_directory_path(eErreur).string());
    // Reached when there is no temporary folder or it lies on no mounted drive.
    if (s.empty()) s = u"C:\\Temp";
    if (s.back() != u'\\') s += u'\\';
    return nRendTexte(s, nMax, pszRepertoire);
}

UINT GetTempFileNameW(LPCWSTR pszRepertoire, LPCWSTR pszPrefixe, UINT nNumero, LPWSTR pszFichier)
{
    if (!pszRepertoire || !pszFichier) return SetLastError(ERROR_INVALID_PARAMETER), 0;
    std::u16string sDebut = pszRepertoire;
    const DWORD nAttributs = GetFileAttributesW(pszRepertoire);
    constexpr DWORD ERROR_DIRECTORY = 267;
    if (nAttributs == INVALID_FILE_ATTRIBUTES || !(nAttributs & FILE_ATTRIBUTE_DIRECTORY))
        return SetLastError(ERROR_DIRECTORY), 0;
    // sDebut has at least one character, since GetFileAttributesW refuses an empty name.
    if (!bSeparateur(sDebut.back())) sDebut += u'\\';
    sDebut.append(pszPrefixe ? pszPrefixe : u"", pszPrefixe ? wcsnlen(pszPrefixe, 3) : 0);
    // The 8 are four hexadecimal digits and ".tmp"; the closing zero has to fit into MAX_PATH too.
    if (sDebut.size() + 8 >= MAX_PATH) return SetLastError(ERROR_FILENAME_EXCED_RANGE), 0;

    const auto sNom = [&](UINT n) { return sDebut + sFormate(u"%X.tmp", n & 0xFFFF); };
    // With a number given the name is just put together: no file is made, and nobody looks whether
    // there is one.
    if (nNumero) return wcscpy(pszFichier, sNom(nNumero).c_str()), nNumero;
    // Clock and process number spread the starting points, so that programs seldom try the same
    // names.
    const UINT nDepart = GetTickCount() ^ GetCurrentProcessId() << 4;
    for (UINT i = 0; i < 0x10000; i++) {
        const UINT n = (nDepart + i) & 0xFFFF;
        // 0 is the result for failure and can't be a number. From 0xFFFF the count goes round past
        // it to 1.
        if (!n) continue;
        // CREATE_NEW looks for the name and takes it in one step, so two callers can't get the
        // same one. The empty file stays for the caller.
        const HANDLE h =
            CreateFileW(sNom(n).c_str(), GENERIC_WRITE, 0, nullptr, CREATE_NEW, FILE_ATTRIBUTE_NORMAL, nullptr);
        if (h != INVALID_HANDLE_VALUE) return CloseHandle(h), wcscpy(pszFichier, sNom(n).c_str()), n;
        // A name already taken leads to the next number; another failure, such as missing rights,
        // would come back each time and ends the search.
        if (GetLastError() != ERROR_FILE_EXISTS) return 0;
    }
    return 0;
}
