#pragma once

#include <string_view>

// While one lives, whoever else wants one of a file in the same folder waits, in this program or another: for between
// reading a file and replacing it. After ten seconds the wait is over, and nobody is kept out.
class CVerrouDossier
{
public:
    explicit CVerrouDossier(std::u16string_view sFichier);
    ~CVerrouDossier();
    CVerrouDossier(const CVerrouDossier&) = delete;
    CVerrouDossier& operator=(const CVerrouDossier&) = delete;

private:
    const int m_nFd;
};
