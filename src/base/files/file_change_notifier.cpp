/*
 * Watches folders on one thread and posts a message to the windows that follow them, once changes
 * have come to rest. Ajoute and Retire alter the list under m_clVerrou and set m_hReveil, upon
 * which nSurveille builds its set of system handles anew. A change marks its folder, and Signale
 * tells the followers when the pause has passed without another. The thread starts with the first
 * folder.
 */
#include "base/files/file_change_notifier.h"

#include "base/text/text_helpers.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <utility>

CFileChangeNotification::CFileChangeNotification(DWORD dwPause)
    : m_dwPause(dwPause),
      m_hReveil(CreateEventW(nullptr, FALSE, FALSE, nullptr)),
      m_clThread([this](const CProcThread& clThread) { return nSurveille(clThread); })
{
}

CFileChangeNotification::~CFileChangeNotification()
{
    // The request comes before the event, so that the thread finds it on waking. The handle can be
    // closed only after the thread has ended, since it waits on it.
    m_clThread.DemandeArret();
    SetEvent(m_hReveil);
    m_clThread.bAttend(INFINITE);
    CloseHandle(m_hReveil);
}

void CFileChangeNotification::Ajoute(const CXYString& sDossier, HWND hWnd, UINT nMessage)
{
    std::u16string sChemin = sDossier.sGetChaine();
    sChemin.erase(sChemin.find_last_not_of(u"/\\ ") + 1);
    {
        const std::lock_guard clGarde(m_clVerrou);
        const auto it = std::ranges::find_if(m_tabDossiers, [&](const stDOSSIER& st) {
            return nCompareChaineSansCasse(st.sChemin.c_str(), sChemin.c_str()) == 0;
        });
        const stABONNE stAbonne{hWnd, nMessage};
        if (it != m_tabDossiers.end()) {
            if (!std::ranges::count(it->tabAbonnes, stAbonne)) it->tabAbonnes.push_back(stAbonne);
            // The set of folders is the same, so the thread needn't wake.
            return;
        }
        m_tabDossiers.push_back({sChemin, {stAbonne}});
    }
    m_clThread.Demarre();
    SetEvent(m_hReveil);
}

void CFileChangeNotification::Retire(HWND hWnd, UINT nMessage)
{
    {
        const std::lock_guard clGarde(m_clVerrou);
        for (stDOSSIER& st : m_tabDossiers) std::erase(st.tabAbonnes, stABONNE{hWnd, nMessage});
        if (!std::erase_if(m_tabDossiers, [](const stDOSSIER& st) { return st.tabAbonnes.empty(); })) return;
    }
    SetEvent(m_hReveil);
}

bool CFileChangeNotification::bVide() const
{
    const std::lock_guard clGarde(m_clVerrou);
    return m_tabDossiers.empty();
}

void CFileChangeNotification::Signale()
{
    const std::lock_guard clGarde(m_clVerrou);
    // Folders that the system refused are told at every call, as nothing would mark them.
    for (stDOSSIER& st : m_tabDossiers)
        if (std::exchange(st.bChange, false) || st.bRefuse)
            for (const stABONNE& stAbonne : st.tabAbonnes) ::PostMessageW(stAbonne.hWnd, stAbonne.nMessage, 0, 0);
}

// Each change begins the pause anew: many in a row are told once.
UINT CFileChangeNotification::nSurveille(const CProcThread& clThread)
{
    constexpr DWORD RELANCE = 600'000; // for folders that the system doesn't watch
    constexpr std::size_t MAX_ATTENDUS = 64;
    bool bContinue = true;
    while (bContinue && !clThread.bDoitArreter()) {
        std::vector<HANDLE> tabAttendus{m_hReveil};
        // The empty path stands beside the wake event, so that one index serves both lists.
        std::vector<std::u16string> tabChemins{{}};
        bool bRefuse = false, bChange = false;
        {
            const std::lock_guard clGarde(m_clVerrou);
            for (stDOSSIER& st : m_tabDossiers) {
                const HANDLE h =
                    tabAttendus.size() < MAX_ATTENDUS
                        ? FindFirstChangeNotificationW(st.sChemin.c_str(), FALSE, FILE_NOTIFY_CHANGE_FILE_NAME)
                        : INVALID_HANDLE_VALUE;
                st.bRefuse = h == INVALID_HANDLE_VALUE;
                bRefuse |= st.bRefuse;
                // A change still waiting for its pause survives the rebuilding.
                bChange |= st.bChange;
                if (st.bRefuse) continue;
                tabAttendus.push_back(h);
                tabChemins.push_back(st.sChemin);
            }
        }
        for (;;) {
            const DWORD n = WaitForMultipleObjects(static_cast<DWORD>(tabAttendus.size()), tabAttendus.data(), FALSE,
                                                   bChange   ? m_dwPause
                                                   : bRefuse ? RELANCE
                                                             : INFINITE);
            // Must come before the range test below, which would take this value for a failed wait
            // and end the thread.
            if (n == WAIT_TIMEOUT) {
                Signale();
                bChange = false;
                continue;
            }
            bContinue = n < tabAttendus.size();
            if (!bContinue || n == 0) break;
            FindNextChangeNotification(tabAttendus[n]);
            bChange = true;
            const std::lock_guard clGarde(m_clVerrou);
            // Found by path, not by index: the list may have changed since the handles were made.
            for (stDOSSIER& st : m_tabDossiers) st.bChange |= st.sChemin == tabChemins[n];
        }
        // From 1, because handle 0 is the event, which the object still needs.
        for (std::size_t i = 1; i < tabAttendus.size(); ++i) FindCloseChangeNotification(tabAttendus[i]);
    }
    return 0;
}
