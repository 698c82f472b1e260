#include "base/host/source_control.h"

#include "base/host/host_services.h"
#include "platform/host/interface/project/modification_control.h"
#include "platform/host/interface/project/source_control.h"

#include <algorithm>

bool bReserveFichiers(std::vector<CXYString>& tabChemins)
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    if (!pclControle || !pclControle->bSourceActif()) return true;
    // Files that somebody else has, or has renamed, are asked for last: they don't keep the others from being changed.
    const auto itTenus = std::stable_partition(tabChemins.begin(), tabChemins.end(), [&](const CXYString& s) {
        return !pclSource || pclSource->bPeutExtraire(s);
    });
    const std::vector<CXYString> tabLibres(tabChemins.begin(), itTenus), tabTenus(itTenus, tabChemins.end());
    bool bRecharge = false;
    if (!tabLibres.empty() && !pclControle->bAutoriseModification(tabLibres, 0, bRecharge)) return false;
    if (!tabTenus.empty()) pclControle->bAutoriseModification(tabTenus, 0, bRecharge); // which tells who has them
    std::erase_if(tabChemins, [&](const CXYString& s) {
        const DWORD dwEtat = pclControle->dwGetEtatSource(s);
        return dwEtat != ETATSOURCE_NONGERE && !(dwEtat & ETATSOURCE_MODIFIABLE);
    });
    return true;
}

bool bPrisParUnAutre(const CXYString& sChemin)
{
    auto* pclControle = nAppelleApplicationHote<IControleModification>(SERVICE_ENVIRONNEMENT);
    auto* pclSource = nAppelleApplicationHote<IControleSourceHote>(SERVICE_ENVIRONNEMENT);
    bool bRecharge = false;
    return pclControle && pclSource && pclControle->bSourceActif() && !pclSource->bPeutExtraire(sChemin) &&
           !pclControle->bPeutModifier(sChemin, bRecharge);
}
