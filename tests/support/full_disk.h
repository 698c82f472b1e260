#pragma once
// No file grows beyond a size while it lives, which is a few bytes unless told.

#include <csignal>
#include <sys/resource.h>

class CDisquePlein
{
public:
    explicit CDisquePlein(rlim_t nTaille = 10)
    {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_stAvant);
        const rlimit st{nTaille, m_stAvant.rlim_max};
        setrlimit(RLIMIT_FSIZE, &st);
    }
    ~CDisquePlein() { setrlimit(RLIMIT_FSIZE, &m_stAvant); }
    CDisquePlein(const CDisquePlein&) = delete;
    CDisquePlein& operator=(const CDisquePlein&) = delete;

private:
    rlimit m_stAvant;
};
