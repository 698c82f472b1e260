// Windows hear of other files in the folders that they follow.

#include "base/files/file_change_notifier.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/file.h"
#include "platform/windows/kernel.h"
#include "tests/mfc/bureau.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <thread>

namespace {
constexpr UINT MESSAGE = WM_USER + 7;

class CFenetreSuiveuse : public CWnd
{
public:
    LRESULT WindowProc(UINT nMessage, WPARAM wParam, LPARAM lParam) override
    {
        // Counts the message and still passes it on to the base class.
        m_nMessages += nMessage == MESSAGE;
        return CWnd::WindowProc(nMessage, wParam, lParam);
    }
    // However busy the machine is.
    bool bEntend()
    {
        // Notifications arrive as window messages, so the wait has to keep handling them. It ends
        // with the first one, or after at least 20 seconds without any.
        for (int i = 0; i < 20'000 && !m_nMessages; ++i) {
            bureau::Travaille();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return m_nMessages > 0;
    }
    int m_nMessages = 0;
};
} // namespace

class ChangementsFichiers : public CSurBureau
{
};

TEST_F(ChangementsFichiers, WindowsHearOfOtherFilesInTheirFolder)
{
    // The process id keeps the folders of simultaneous runs apart.
    const std::filesystem::path clDossier =
        std::filesystem::temp_directory_path() / ("suivi_" + std::to_string(GetCurrentProcessId()));
    std::filesystem::create_directories(clDossier / "Autre");
    CFenetreSuiveuse clPremiere, clSeconde;
    for (CFenetreSuiveuse* pcl : {&clPremiere, &clSeconde})
        pcl->CreateEx(0, AfxRegisterWndClass(0), u"", WS_POPUP, {0, 0, 10, 10}, nullptr, 0u);
    {
        constexpr DWORD PAUSE = 20;
        CFileChangeNotification clSuivi(PAUSE);
        clSuivi.Ajoute(sCheminSysteme(clDossier.string()).c_str(), clPremiere.m_hWnd, MESSAGE);
        // The same folder once more, with a backslash at the end. The one Retire below must undo
        // both entries, or bVide would stay false at the end.
        clSuivi.Ajoute((sCheminSysteme(clDossier.string()) + u"\\").c_str(), clPremiere.m_hWnd, MESSAGE);
        clSuivi.Ajoute(sCheminSysteme((clDossier / "Autre").string()).c_str(), clSeconde.m_hWnd, MESSAGE);
        // The watch begins on another thread: files come until one is seen.
        for (int i = 0; i < 200 && !clPremiere.m_nMessages; ++i) {
            // Each turn creates a new file and closes it at once; the wait after it is five times
            // the notifier's pause.
            std::ofstream(clDossier / std::to_string(i)) << "x";
            bureau::Travaille();
            std::this_thread::sleep_for(std::chrono::milliseconds(5 * PAUSE));
        }
        EXPECT_TRUE(clPremiere.bEntend());
        // The files went into the parent folder, so the window that follows "Autre" must have
        // heard nothing.
        EXPECT_EQ(clSeconde.m_nMessages, 0);

        clSuivi.Retire(clPremiere.m_hWnd, MESSAGE);
        EXPECT_FALSE(clSuivi.bVide());
        clSuivi.Retire(clSeconde.m_hWnd, MESSAGE);
        EXPECT_TRUE(clSuivi.bVide());
    }
    // The notifier is already gone here, so it can no longer send to these windows or watch the
    // folder being removed.
    clPremiere.DestroyWindow();
    clSeconde.DestroyWindow();
    std::filesystem::remove_all(clDossier);
}
