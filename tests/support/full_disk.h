#pragma once
// No file grows beyond a few bytes while it lives.

#include <csignal>
#include <sys/resource.h>

class CDisquePlein
{
public:
    CDisquePlein()
    {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_stAvant);
        const rlimit st{10, m_stAvant.rlim_max};
        setrlimit(RLIMIT_FSIZE, &st);
    }
    ~CDisquePlein() { setrlimit(RLIMIT_FSIZE, &m_stAvant); }
    CDisquePlein(const CDisquePlein&) = delete;
    CDisquePlein& operator=(const CDisquePlein&) = delete;

private:
    rlimit m_stAvant;
};
