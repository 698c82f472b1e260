/*
 * Holds an flock on the folder that contains a file, from the constructor to the destructor, which
 * lets go by closing the descriptor.
 */
#include "platform/windows/folder_lock.h"

#include "platform/windows/file.h"

#include <cerrno>
#include <chrono>
#include <fcntl.h>
#include <string>
#include <sys/file.h>
#include <thread>
#include <unistd.h>

namespace {
int nVerrouille(const std::string& sReel)
{
    using namespace std::chrono;
    // For "/a/b.txt" this opens "/a/". The lock sits on the folder because replacing the file
    // would leave a lock on the old one.
    const int nFd = open(sReel.substr(0, sReel.rfind('/') + 1).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    const auto tFin = steady_clock::now() + 10s;
    while (nFd >= 0 && flock(nFd, LOCK_EX | LOCK_NB) != 0 && (errno == EWOULDBLOCK || errno == EINTR) &&
           steady_clock::now() < tFin)
        std::this_thread::sleep_for(5ms);
    return nFd;
}
} // namespace

CVerrouDossier::CVerrouDossier(std::u16string_view sFichier) : m_nFd(nVerrouille(sCheminReel(sFichier))) {}

CVerrouDossier::~CVerrouDossier()
{
    if (m_nFd >= 0) close(m_nFd);
}
