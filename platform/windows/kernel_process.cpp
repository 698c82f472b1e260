#include "platform/windows/file.h"
#include "platform/windows/files/internal.h"
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"
#include "platform/windows/text.h"

#include <pwd.h>
#include <spawn.h>
#include <sstream>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {
class CProcessus : public CObjetNoyau
{
public:
    bool bAttendable() const override { return true; }
    bool bSignale() const override { return m_bFini; }

    bool m_bFini = false;
};

// Words part at blanks outside quotes; a backslash before a quote keeps it, as in \".
std::vector<std::string> tabMots(const std::u16string& sCommande)
{
    std::vector<std::string> tab;
    std::u16string sMot;
    bool bMot = false, bGuillemets = false;
    const auto Finit = [&] {
        if (bMot) tab.push_back(s8Bits(sMot));
        sMot.clear();
        bMot = false;
    };
    for (std::size_t i = 0; i < sCommande.size(); i++) {
        const char16_t c = sCommande[i];
        if (c == u'\\' && i + 1 < sCommande.size() && sCommande[i + 1] == u'"') {
            sMot += sCommande[++i];
        } else if (c == u'"') {
            bGuillemets = !bGuillemets;
        } else if (!bGuillemets && (c == u' ' || c == u'\t')) {
            Finit();
            continue;
        } else {
            sMot += c;
        }
        bMot = true;
    }
    Finit();
    return tab;
}

bool bNomSysteme(const std::string& s)
{
    return s.size() > 2 && s[1] == ':' && (s[2] == '\\' || s[2] == '/') &&
           std::isalpha(static_cast<unsigned char>(s[0]));
}

// Programs started here know real names only.
std::string sArgumentReel(const std::string& s)
{
    const std::string sReel = bNomSysteme(s) ? sCheminReel(sLarge(s)) : std::string();
    return sReel.empty() ? s : sReel;
}

// The file of a program, looked for where programs are when it is a bare name.
std::string sTrouveProgramme(const std::string& sNom)
{
    if (bNomSysteme(sNom) || sNom.find('/') != sNom.npos) return sArgumentReel(sNom);
    const char* pszChemins = getenv("PATH");
    std::istringstream clChemins(pszChemins ? pszChemins : "/usr/bin:/bin");
    for (std::string sDossier; std::getline(clChemins, sDossier, ':');) {
        const std::string s = sDossier + "/" + sNom;
        if (!sDossier.empty() && access(s.c_str(), X_OK) == 0) return s;
    }
    return sNom;
}

void AttendFin(pid_t nPid, const std::shared_ptr<CProcessus>& pcl)
{
    while (waitpid(nPid, nullptr, 0) < 0 && errno == EINTR) {
    }
    const CChangementEtat clChangement;
    pcl->m_bFini = true;
}

int nDemarre(const std::string& sProgramme, std::vector<std::string>& tabArguments, const std::string& sDossier,
             pid_t& nPid)
{
    std::vector<char*> tab;
    for (std::string& s : tabArguments) tab.push_back(s.data());
    tab.push_back(nullptr);
    posix_spawn_file_actions_t stActions;
    posix_spawn_file_actions_init(&stActions);
    if (!sDossier.empty()) posix_spawn_file_actions_addchdir_np(&stActions, sDossier.c_str());
    const int nErreur = posix_spawn(&nPid, sProgramme.c_str(), &stActions, nullptr, tab.data(), environ);
    posix_spawn_file_actions_destroy(&stActions);
    return nErreur;
}
} // namespace

BOOL CreateProcessW(LPCWSTR pszProgramme, LPWSTR pszCommande, void*, void*, BOOL, DWORD, void* pEnvironnement,
                    LPCWSTR pszRepertoire, const STARTUPINFOW*, PROCESS_INFORMATION* pstProcess)
{
    std::vector<std::string> tab = pszCommande ? tabMots(pszCommande) : std::vector<std::string>();
    if (tab.empty() && pszProgramme) tab.push_back(s8Bits(pszProgramme));
    if (tab.empty() || pEnvironnement || !pstProcess) return SetLastError(ERROR_INVALID_PARAMETER), FALSE;

    const std::string sProgramme = sTrouveProgramme(pszProgramme ? s8Bits(pszProgramme) : tab[0]);
    for (std::size_t i = 1; i < tab.size(); i++) tab[i] = sArgumentReel(tab[i]);
    std::string sDossier;
    if (pszRepertoire && (sDossier = sCheminReel(pszRepertoire)).empty()) return FALSE;

    pid_t nPid = 0;
    if (const int nErreur = nDemarre(sProgramme, tab, sDossier, nPid)) {
        if (nErreur == ENOEXEC || nErreur == EACCES)
            SetLastError(ERROR_BAD_EXE_FORMAT);
        else
            ErreurFichier(nErreur, sProgramme);
        return FALSE;
    }
    const auto pcl = std::make_shared<CProcessus>();
    std::thread(AttendFin, nPid, pcl).detach();
    *pstProcess = {hAjouteObjet(pcl), hAjouteObjet(pcl), static_cast<DWORD>(nPid), static_cast<DWORD>(nPid)};
    return TRUE;
}

DWORD WaitForInputIdle(HANDLE hProcess, DWORD) { return pclObjetDe<CProcessus>(hProcess) ? 0 : WAIT_FAILED; }

// ---- Who and where ------------------------------------------------------------------------------------------

namespace {
BOOL bRendNom(const char* pszNom, LPWSTR pszSortie, DWORD* pnTaille, DWORD nZeroCompte)
{
    const std::u16string sNom = sLarge(pszNom);
    const auto nNom = static_cast<DWORD>(sNom.size());
    const bool bPlace = nNom < *pnTaille;
    if (bPlace) sNom.copy(pszSortie, nNom);
    if (bPlace) pszSortie[nNom] = 0;
    *pnTaille = nNom + (bPlace ? nZeroCompte : 1);
    if (!bPlace) SetLastError(ERROR_INSUFFICIENT_BUFFER);
    return bPlace;
}
} // namespace

BOOL GetUserNameW(LPWSTR pszNom, DWORD* pnTaille)
{
    passwd st, *pst = nullptr;
    char szTampon[4096];
    const bool bConnu = getpwuid_r(geteuid(), &st, szTampon, sizeof szTampon, &pst) == 0 && pst;
    return bRendNom(bConnu ? pst->pw_name : std::to_string(geteuid()).c_str(), pszNom, pnTaille, 1);
}

BOOL GetComputerNameW(LPWSTR pszNom, DWORD* pnTaille)
{
    char szNom[256] = {};
    gethostname(szNom, sizeof szNom - 1);
    return bRendNom(szNom, pszNom, pnTaille, 0);
}
