/*
 * Registers one set of three exports under two module names, so that a loader finds the same
 * version check, gateway and exchange rates under either.
 */
#include "platform/live/objects/objects_module.h"

#include "platform/live/objects/exchange_rates.h"
#include "platform/live/objects/gateway_impl.h"

#include "platform/windows/kernel.h"

namespace {
int nCheckVersion() { return 25; }

void* pQueryProxy(int nCode)
{
    IPasserelle& clPasserelle = CPasserelle::clGet();
    // Codes other than PROXY_PASSERELLE get null, which a caller has to check before use.
    return nCode == PROXY_PASSERELLE ? &clPasserelle : nullptr;
}
} // namespace

void InstalleObjetsVivants()
{
    const std::vector<stEXPORT> tabExports{{"CheckVersion", pfnExport(nCheckVersion)},
                                           {"pQueryProxy", pfnExport(pQueryProxy)},
                                           {"OBJ_pclGetTauxDeChange", pfnExport(OBJ_pclGetTauxDeChange)}};
    DeclareModule({.pszNom = u"DIZOR.dll", .tabExports = tabExports});
    DeclareModule({.pszNom = u"kx250obj.dll", .tabExports = tabExports, .bCharge = true});
}
