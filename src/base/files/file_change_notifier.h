#pragma once
// Tells windows when files came, went or got other names in the folders that they follow.

#include "base/host/worker_thread.h"
#include "base/text/shared_text.h"

#include <mutex>
#include <string>
#include <vector>

class CFileChangeNotification
{
public:
    static constexpr DWORD PAUSE = 1500; // without a change, before those who follow are told: in milliseconds

    explicit CFileChangeNotification(DWORD dwPause = PAUSE);
    ~CFileChangeNotification();
    CFileChangeNotification(const CFileChangeNotification&) = delete;
    CFileChangeNotification& operator=(const CFileChangeNotification&) = delete;

    // The window gets the message posted, without parameters. Folders that can't be watched count as changed now and
    // then.
    void Ajoute(const CXYString& sDossier, HWND hWnd, UINT nMessage);
    void Retire(HWND hWnd, UINT nMessage); // from all folders
    bool bVide() const;                    // nobody follows anything

private:
    struct stABONNE
    {
        HWND hWnd;
        UINT nMessage;
        bool operator==(const stABONNE&) const = default;
    };
    struct stDOSSIER
    {
        std::u16string sChemin;
        std::vector<stABONNE> tabAbonnes;
        bool bChange = false; // and nobody was told yet
        bool bRefuse = false; // by the system
    };

    UINT nSurveille(const CProcThread& clThread);
    void Signale();

    const DWORD m_dwPause;
    const HANDLE m_hReveil; // the folders are others, or it is the end
    mutable std::mutex m_clVerrou;
    std::vector<stDOSSIER> m_tabDossiers;
    CProcThread m_clThread;
};
