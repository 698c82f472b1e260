#include "base/host/program_launch.h"

#include "platform/windows/kernel.h"
#include "platform/windows/user.h"

#include <string>

int nLanceProcessus(const char16_t* pszCommande)
{
    constexpr int LANCE = 33, PAS_UN_PROGRAMME = 11;
    constexpr DWORD ATTENTE_MAX = 30'000;
    std::u16string sCommande(pszCommande);
    STARTUPINFOW stDemarrage;
    stDemarrage.cb = sizeof stDemarrage;
    stDemarrage.dwFlags = STARTF_USESHOWWINDOW;
    stDemarrage.wShowWindow = SW_SHOW;
    PROCESS_INFORMATION stProcessus;
    if (::CreateProcessW(nullptr, sCommande.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr, &stDemarrage,
                         &stProcessus))
    {
        ::WaitForInputIdle(stProcessus.hProcess, ATTENTE_MAX);
        ::CloseHandle(stProcessus.hThread);
        ::CloseHandle(stProcessus.hProcess);
        return LANCE;
    }
    switch (const DWORD dwErreur = ::GetLastError()) {
    case ERROR_FILE_NOT_FOUND:
    case ERROR_PATH_NOT_FOUND:
        return static_cast<int>(dwErreur);
    case ERROR_BAD_EXE_FORMAT:
        return PAS_UN_PROGRAMME;
    default:
        return 0;
    }
}
