/*
 * Turns inotify events under a folder into a handle that can be waited on.
 * FindFirstChangeNotificationW builds a CSurveillance, whose thread reads the events and raises a
 * counter when some pass the filter. A wait notes how far the counter had got,
 * FindNextChangeNotification makes that the new starting point, and the handle is signalled while
 * the counter is ahead of it. The destructor stops the thread through an eventfd.
 */
#include "platform/windows/file.h"
#include "platform/windows/files/internal.h"
#include "platform/windows/kernel.h"
#include "platform/windows/kernel_objects.h"

#include <array>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <map>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/inotify.h>
#include <thread>
#include <unistd.h>

namespace fs = std::filesystem;

// ---- Changes in a folder --------------------------------------------------------------------------------------------

namespace {
// Gives 0 when no flag of the filter has a counterpart here, which FindFirstChangeNotificationW
// refuses. Names of files and of folders share the same events; bCompte tells them apart.
std::uint32_t nMasque(DWORD nFiltre)
{
    std::uint32_t n = 0;
    if (nFiltre & (FILE_NOTIFY_CHANGE_FILE_NAME | FILE_NOTIFY_CHANGE_DIR_NAME)) n |= IN_CREATE | IN_DELETE | IN_MOVE;
    if (nFiltre & FILE_NOTIFY_CHANGE_ATTRIBUTES) n |= IN_ATTRIB;
    if (nFiltre & (FILE_NOTIFY_CHANGE_SIZE | FILE_NOTIFY_CHANGE_LAST_WRITE)) n |= IN_MODIFY;
    return n;
}

// A watched folder: a thread of its own reads what the disk tells, for as long as the handle is open.
class CSurveillance : public CObjetNoyau
{
public:
    CSurveillance(std::string sDossier, bool bSousDossiers, DWORD nFiltre)
        : m_nFiltre(nFiltre),
          m_bSousDossiers(bSousDossiers),
          m_nInotify(inotify_init1(IN_CLOEXEC | IN_NONBLOCK)),
          m_nFin(eventfd(0, EFD_CLOEXEC))
    {
        m_bValide = m_nInotify >= 0 && m_nFin >= 0 && bAjouteDossier(sDossier);
        // Started last: the thread goes on with the map that bAjouteDossier has just filled, and
        // no lock guards that map.
        if (m_bValide) m_clThread = std::thread([this] { Lit(); });
    }
    ~CSurveillance() override
    {
        if (m_clThread.joinable()) {
            // Wakes the poll in Lit, which has no time limit. The thread must have ended before
            // its descriptors are closed.
            eventfd_write(m_nFin, 1);
            m_clThread.join();
        }
        close(m_nInotify);
        close(m_nFin);
    }

    bool bValide() const { return m_bValide; }
    bool bAttendable() const override { return true; }
    bool bSignale() const override { return m_nChanges > m_nVus; }
    void Prend() override { m_nRapportes = m_nChanges; }
    // What changed after the last wait that told of a change signals the handle again at once.
    void Rearme()
    {
        const CChangementEtat clChangement;
        m_nVus = m_nRapportes;
    }

private:
    bool bAjouteDossier(const std::string& sDossier)
    {
        const std::uint32_t nSuivi = m_bSousDossiers ? IN_CREATE | IN_MOVED_TO : 0; // new folders are watched too
        const int n = inotify_add_watch(m_nInotify, sDossier.c_str(), nMasque(m_nFiltre) | nSuivi | IN_ONLYDIR);
        if (n < 0) return false;
        // inotify gives the same number again for a folder it already watches, so one that moved
        // within the tree gets its new path here.
        m_tabDossiers[n] = sDossier;
        std::error_code eErreur;
        // The watch is set before the folder is listed, so a subfolder made in between is still
        // noticed. Links are left out, as they could lead round in circles. A subfolder that can't
        // be watched doesn't make the whole fail.
        if (m_bSousDossiers)
            for (const auto& cl : fs::directory_iterator(sDossier, eErreur))
                if (cl.is_directory(eErreur) && !cl.is_symlink(eErreur)) bAjouteDossier(cl.path().string());
        return true;
    }

    bool bCompte(const inotify_event& st) const
    {
        // Events asked for only to follow new folders end here. An overflow counts as a change,
        // because events were lost.
        if (!(st.mask & nMasque(m_nFiltre))) return (st.mask & IN_Q_OVERFLOW) != 0;
        const bool bNom = st.mask & (IN_CREATE | IN_DELETE | IN_MOVE);
        const DWORD nVoulu = st.mask & IN_ISDIR ? FILE_NOTIFY_CHANGE_DIR_NAME : FILE_NOTIFY_CHANGE_FILE_NAME;
        return !bNom || m_nFiltre & nVoulu;
    }

    void Lit()
    {
        std::array<pollfd, 2> tabAttente = {{{m_nInotify, POLLIN, 0}, {m_nFin, POLLIN, 0}}};
        while (poll(tabAttente.data(), tabAttente.size(), -1) >= 0 || errno == EINTR) {
            if (tabAttente[1].revents) return;
            alignas(inotify_event) char tab[4096];
            const ssize_t nLus = read(m_nInotify, tab, sizeof tab);
            bool bChange = false;
            // Events vary in length: st.len covers the name and its padding. A failed read gives
            // -1 and skips the loop.
            for (ssize_t n = 0; n < nLus;) {
                inotify_event st;
                std::memcpy(&st, tab + n, sizeof st);
                const auto it = m_tabDossiers.find(st.wd);
                const bool bNouveauDossier = st.mask & IN_ISDIR && st.mask & (IN_CREATE | IN_MOVED_TO);
                if (m_bSousDossiers && bNouveauDossier && it != m_tabDossiers.end())
                    bAjouteDossier(it->second + "/" + (tab + n + sizeof st));
                bChange |= bCompte(st);
                n += static_cast<ssize_t>(sizeof st + st.len);
            }
            if (!bChange) continue;
            const CChangementEtat clChangement;
            m_nChanges++;
        }
    }

    const DWORD m_nFiltre;
    const bool m_bSousDossiers;
    const int m_nInotify, m_nFin;
    bool m_bValide = false;
    std::map<int, std::string> m_tabDossiers; // used by the thread once it runs
    std::thread m_clThread;
    // With 3 changes told by a wait and 5 counted since the start, Rearme sets m_nVus to 3, and 5
    // > 3 signals at once.
    QWORD m_nChanges = 0, m_nRapportes = 0, m_nVus = 0; // under the common lock
};
} // namespace

HANDLE FindFirstChangeNotificationW(LPCWSTR pszRepertoire, BOOL bSousRepertoires, DWORD nFiltre)
{
    const DWORD nAttributs = GetFileAttributesW(pszRepertoire);
    if (nAttributs == INVALID_FILE_ATTRIBUTES) return INVALID_HANDLE_VALUE;
    if (!(nAttributs & FILE_ATTRIBUTE_DIRECTORY) || !nMasque(nFiltre))
        return SetLastError(ERROR_INVALID_PARAMETER), INVALID_HANDLE_VALUE;
    const std::string sReel = sCheminReel(pszRepertoire);
    const auto pcl = std::make_shared<CSurveillance>(sReel, bSousRepertoires != FALSE, nFiltre);
    // errno is read while pcl still lives, before its destructor closes descriptors and may change
    // it.
    if (!pcl->bValide()) return ErreurFichier(errno, sReel), INVALID_HANDLE_VALUE;
    return hAjouteObjet(pcl);
}

BOOL FindNextChangeNotification(HANDLE h)
{
    const auto pcl = pclObjetDe<CSurveillance>(h);
    if (!pcl) return FALSE;
    pcl->Rearme();
    return TRUE;
}

BOOL FindCloseChangeNotification(HANDLE h) { return pclObjetDe<CSurveillance>(h) && CloseHandle(h); }
