#pragma once
// Layouts that nobody has arranged are as they became when they got their size. What an update of a template does to
// the window reaches them as if they only got it then.

#include "platform/windows/types.h"

#include <cstdint>
#include <vector>

class CAgencementEd;
class CDocFenetre;

class CAgencementsIntacts
{
public:
    explicit CAgencementsIntacts(const CDocFenetre& clDoc); // before the update
    // After it, which was made in that one. False if somebody has arranged another.
    bool bRefait(CDocFenetre& clDoc, std::uint64_t qwReference) const;

private:
    struct stAVANT
    {
        std::uint64_t qwAgencement = 0;
        LONG nHauteur = 0;
        bool bIntact = false;
    };
    const stAVANT& stCherche(const CAgencementEd& clAgencement) const;

    std::vector<stAVANT> m_tab;
};
