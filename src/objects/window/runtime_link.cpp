/*
 * Loads the runtime for the first link, checks that module and runtime accept each other, and
 * publishes the gateway in g_pclPasserelle; later links only raise the count. Each successful link
 * needs one DelieRuntimeObjets, a failed one none.
 */
#include "objects/window/runtime_link.h"

#include "base/errors/error_records.h"
#include "base/host/component_loader.h"
#include "base/text/text_helpers.h"
#include "elements/base/element.h"
#include "platform/live/interface/gateway.h"
#include "platform/windows/kernel.h"

#include <utility>

namespace {
constexpr LPCWSTR pszMODULE = u"kxfen.dll", pszRUNTIME = u"kx250obj.dll";
constexpr LPCWSTR pszVERSION = u"25.0.173.102", pszVERSIONMIN_RUNTIME = u"14.00Aa";
constexpr UINT MESSAGE_MODULE_ANCIEN = 28117, MESSAGE_RUNTIME_ANCIEN = 28567;

int s_nLiens = 0;
stCOMPOSANTE s_stComposante;

CXYString sCheminModule(LPCWSTR pszNom)
{
    // One character longer than the size passed on, and zeroed, so that a path that is cut off
    // still ends in a zero.
    char16_t szChemin[261] = {};
    GetModuleFileNameW(GetModuleHandleW(pszNom), szChemin, 260);
    return szChemin;
}

template <class... A>
bool bRefuse(CXError* pclErreur, UINT nMessage, const A&... a)
{
    // The result is false in any case, so callers can refuse in one statement; without an error
    // object only the reason is lost.
    if (!pclErreur) return false;
    pclErreur->AjouteMessageRes(gstErrorDef, nMessage, pszMODULE, pszRUNTIME, a...);
    pclErreur->nFixeErreur(ERREUR_FATALE);
    return false;
}

// The module and the runtime must be recent enough for each other.
bool bVerifieVersionRuntime(IPasserelle& clPasserelle, CXError* pclErreur)
{
    const bool bModuleAccepte = clPasserelle.bAccepteModule(pszMODULE, pszVERSION);
    const CXYString sRuntime = clPasserelle.sGetVersion(), sMinimum(pszVERSIONMIN_RUNTIME);
    if (bModuleAccepte && nCompareNaturel(sRuntime, sRuntime.nGetLongueur(), sMinimum, sMinimum.nGetLongueur()) >= 0)
        return true;

    stVERSIONVIVANTE st;
    clPasserelle.GetVersionModule(pszMODULE, st);
    const CXYString sDossier = sCheminModule(pszMODULE), sDossierRuntime = sCheminModule(pszRUNTIME);
    // If both checks fail, only this message is given.
    if (!bModuleAccepte)
        return bRefuse(pclErreur, MESSAGE_MODULE_ANCIEN, st.sVersionMinModule, sDossier, pszVERSIONMIN_RUNTIME,
                       pszVERSION, st.sVersion, sDossierRuntime);
    return bRefuse(pclErreur, MESSAGE_RUNTIME_ANCIEN, pszVERSIONMIN_RUNTIME, sDossier, pszVERSION, st.sVersion,
                   sDossierRuntime);
}

IPasserelle* pCherchePasserelle()
{
    const auto pfn = reinterpret_cast<PFNQUERYPROXYVIVANT>(s_stComposante.pfnQueryProxy);
    return pfn ? static_cast<IPasserelle*>(pfn(PROXY_PASSERELLE)) : nullptr;
}
} // namespace

bool nLieRuntimeObjets(void* pclHote, CXError* pclErreur, const char16_t* pszRepertoire)
{
    // Later links ignore their arguments: the host and the directory of the first one stay in
    // force.
    if (s_nLiens > 0) return ++s_nLiens;
    IPasserelle* pclPasserelle =
        bChargeComposante(s_stComposante, pclErreur, pszRepertoire) ? pCherchePasserelle() : nullptr;
    if (!pclPasserelle || !bVerifieVersionRuntime(*pclPasserelle, pclErreur)) {
        // The count is still 0 here, so the next call starts afresh with loading.
        DechargeComposante(s_stComposante);
        return false;
    }
    pclPasserelle->DeclareHote(pclHote);
    g_pclPasserelle = pclPasserelle;
    return ++s_nLiens;
}

void DelieRuntimeObjets()
{
    // With two links, the first call takes the count to 1 and leaves; the second goes on. A call
    // at 0 does nothing.
    if (s_nLiens == 0 || --s_nLiens > 0) return;
    // The host is withdrawn while the runtime is still loaded, as the gateway can't be called
    // after that.
    g_pclPasserelle->DeclareHote(nullptr);
    g_pclPasserelle = nullptr;
    DechargeComposante(s_stComposante);
}
