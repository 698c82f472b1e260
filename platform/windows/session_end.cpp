#include "platform/windows/session_end.h"

#include "platform/windows/user/window.h"

#include <QGuiApplication>
#include <QSessionManager>
#include <QSocketNotifier>

#include <atomic>
#include <csignal>
#include <cstdlib>
#include <fcntl.h>
#include <unistd.h>
#include <utility>

namespace {
std::function<bool()> g_pfnTermine;
int g_tabTube[2] = {-1, -1};
std::atomic<bool> g_bEnAttente = false;
static_assert(std::atomic<bool>::is_always_lock_free); // the handler may come at any time

extern "C" void SignalRecu(int nSignal)
{
    if (g_bEnAttente.exchange(true)) {
        std::signal(nSignal, SIG_DFL);
        std::raise(nSignal);
    }
    [[maybe_unused]] const ssize_t n = ::write(g_tabTube[1], "", 1);
}

constexpr int SIGNAUX[] = {SIGHUP, SIGINT, SIGTERM};

void FixeOptions(int nOptions)
{
    for (const int nSignal : SIGNAUX) {
        struct sigaction st = {};
        sigaction(nSignal, nullptr, &st);
        if (st.sa_handler != SignalRecu) continue;
        st.sa_flags = nOptions;
        sigaction(nSignal, &st, nullptr);
    }
}

bool bDemande()
{
    static bool s_bPosee = false;
    if (!g_pfnTermine) return true;
    if (std::exchange(s_bPosee, true)) return false; // the user has the question in front of him
    bool bFinit = false;
    try {
        bFinit = g_pfnTermine();
    } catch (...) {
        TraiteException();
    }
    s_bPosee = false;
    return bFinit;
}
} // namespace

bool bSansPersonne()
{
    const QString sPlateforme = QGuiApplication::platformName();
    return sPlateforme == QLatin1String("offscreen") || sPlateforme == QLatin1String("minimal");
}

CLectureInterruptible::CLectureInterruptible() { FixeOptions(0); }
CLectureInterruptible::~CLectureInterruptible() { FixeOptions(SA_RESTART); }
bool bSignalRecu() { return g_bEnAttente; }

void SuitFinDemandee(std::function<bool()> pfnTermine)
{
    if (std::exchange(g_pfnTermine, std::move(pfnTermine)) || g_tabTube[0] >= 0) return;
    QObject::connect(qApp, &QGuiApplication::commitDataRequest, qApp, [](QSessionManager& clSession) {
        const bool bPermis = clSession.allowsInteraction();
        if (bPermis && !bDemande()) clSession.cancel();
        if (bPermis) clSession.release();
    });

    // When the display is lost, Qt calls exit() in the midst of the work: what closes at the end would wait for ever.
    std::atexit([] {
        if (g_pfnTermine) std::_Exit(1);
    });

    // Too large a file, or output that nobody reads any more: writing fails then, and what writes says so.
    for (const int nSignal : {SIGXFSZ, SIGPIPE}) std::signal(nSignal, [](int) {});

    if (::pipe2(g_tabTube, O_CLOEXEC | O_NONBLOCK) != 0) return; // signals end the program at once then
    auto* pclVeille = new QSocketNotifier(g_tabTube[0], QSocketNotifier::Read, qApp);
    QObject::connect(pclVeille, &QSocketNotifier::activated, qApp, [] {
        for (char c; ::read(g_tabTube[0], &c, 1) > 0;) {
        }
        g_bEnAttente = false;
        bDemande();
    });
    for (const int nSignal : SIGNAUX) {
        struct sigaction st
        {
        };
        sigaction(nSignal, nullptr, &st);
        if (st.sa_handler == SIG_IGN) continue; // as nohup wants it
        st = {};
        st.sa_handler = SignalRecu;
        st.sa_flags = SA_RESTART;
        sigaction(nSignal, &st, nullptr);
    }
}
