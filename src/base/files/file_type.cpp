#include "base/files/file_type.h"

#include "base/files/file_object.h"
#include "base/files/streams.h"

#include <sstream>

namespace {
// The key "type" of the part "info".
DWORD dwTypeDuTexte(const char* pszTexte)
{
    std::istringstream clTexte(pszTexte);
    bool bInfo = false;
    for (std::string sLigne; std::getline(clTexte, sLigne);) {
        const std::size_t nDebut = sLigne.find_first_not_of(' '), nFin = sLigne.find(':');
        if (nFin == std::string::npos || sLigne[nDebut] == '#') continue;
        const std::string sCle = sLigne.substr(nDebut, sLigne.find_first_of(" :", nDebut) - nDebut);
        if (nDebut == 0)
            bInfo = sCle == "info";
        else if (bInfo && sCle == "type")
            return static_cast<DWORD>(std::strtoul(sLigne.c_str() + nFin + 1, nullptr, 10));
    }
    return 0;
}
} // namespace

DWORD dwLitTypeFichier(const char16_t* pszChemin)
{
    constexpr int SANS_ENTETE = 1, ENTETE_LU = 2;
    OnStack<CDiskFile> clFlux;
    stENTETEBINAIRE stEntete;
    const int nLu = nLitEnteteFichier(stEntete, clFlux, pszChemin);
    if (nLu == ENTETE_LU) return stEntete.dwType;
    char szDebut[2048] = {};
    DWORD dwLus = 0;
    const bool bLu =
        nLu == SANS_ENTETE && clFlux.nPositionne(0, nORIGINE_DEBUT) && clFlux.nLit(szDebut, sizeof szDebut - 1, &dwLus);
    return bLu ? dwTypeDuTexte(szDebut) : 0;
}
