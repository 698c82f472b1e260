#include "base/host/component_loader.h"

#include "base/errors/error_records.h"
#include "base/files/file_system_operations.h"
#include "platform/windows/kernel.h"

namespace {
constexpr const char16_t* pszMODULE = u"KXFEN";
constexpr const char16_t* pszCOMPOSANTE = u"DIZOR.dll";
constexpr int nVERSION = 25;
constexpr int nERREUR_CHARGEMENT = 3550002;

template <class PFN>
PFN pfnCherche(HMODULE hModule, const char* pszNom)
{
    return reinterpret_cast<PFN>(GetProcAddress(hModule, pszNom));
}

void AjouteCirconstances(CXError& clErreur, const char16_t* pszChemin, const char16_t* pszRepertoire)
{
    clErreur.AjouteDebug(u"DLL qui provoque le chargement : %s", pszMODULE);
    clErreur.AjouteDebug(u"DLL a charger : %s", pszCOMPOSANTE);
    clErreur.AjouteDebug(u"DLL chargee : %s", pszChemin);
    if (pszRepertoire && *pszRepertoire) clErreur.AjouteDebug(u"Chemin des DLL : %s", pszRepertoire);
}

int nAppelle(HMODULE hModule, const char* pszFonction, int nValeur)
{
    const auto pfn = pfnCherche<int (*)(int)>(hModule, pszFonction);
    return pfn ? pfn(nValeur) : 0;
}
} // namespace

int CheminComposante(char16_t* pszChemin, const char16_t* pszRepertoire)
{
    const bool bRepertoire = pszRepertoire && *pszRepertoire;
    FabriqueChemin(pszChemin, bRepertoire ? pszRepertoire : nullptr, pszCOMPOSANTE, nullptr);
    return bRepertoire && bFichierExiste(pszChemin);
}

int bChargeComposante(stCOMPOSANTE& stComposante, CXError* pclErreur, const char16_t* pszRepertoire)
{
    char16_t szChemin[nTAILLE_CHEMIN];
    CheminComposante(szChemin, pszRepertoire);
    {
        const CModeErreurSilencieux clMode;
        stComposante.hModule = LoadLibraryW(szChemin);
    }
    const HMODULE hModule = stComposante.hModule;
    if (!hModule) {
        const DWORD dwErreur = GetLastError();
        if (!pclErreur) return 0;
        pclErreur->nFixeErreurDef(gstErrorDef, nERREUR_CHARGEMENT, szChemin);
        pclErreur->FixeCodeSysteme(dwErreur);
        AjouteCirconstances(*pclErreur, szChemin, pszRepertoire);
        return 0;
    }
    const auto pfnVersion = pfnCherche<int (*)()>(hModule, "CheckVersion");
    if (pfnVersion && pfnVersion() != nVERSION) {
        if (!pclErreur) return 0;
        pclErreur->nFixeErreurDef(gstErrorDef, nERREUR_CHARGEMENT, szChemin);
        pclErreur->AjouteDebug(u"Version incompatible");
        AjouteCirconstances(*pclErreur, szChemin, pszRepertoire);
        return 0;
    }
    const auto pfnInitialise = pfnCherche<int (*)(HMODULE)>(hModule, "bExternalInitLibrary");
    if (pfnInitialise && !pfnInitialise(hModule)) return 0;

    stComposante.pfnQueryProxy = GetProcAddress(hModule, "pQueryProxy");
    stComposante.pfnQueryProxyEx = GetProcAddress(hModule, "pQueryProxyEx");
    stComposante.pfnDeclareProxy = GetProcAddress(hModule, "DeclareProxy");
    stComposante.pfnCommandeComposante = GetProcAddress(hModule, "CommandeComposante");
    return 1;
}

void DechargeComposante(stCOMPOSANTE& stComposante)
{
    if (!stComposante.hModule) return;
    if (const auto pfnTermine = pfnCherche<void (*)()>(stComposante.hModule, "ExternalTermLibrary")) pfnTermine();
    FreeLibrary(stComposante.hModule);
    stComposante = {};
}

int nAppelleInitDLL(HMODULE hModule, int nValeur) { return nAppelle(hModule, "InitDLL", nValeur); }
int nAppelleTermDLL(HMODULE hModule, int nValeur) { return nAppelle(hModule, "TermDLL", nValeur); }

extern "C" void DeclareProxy(void** ppProxy1, char16_t* pszNom1, void** ppProxy2, char16_t* pszNom2)
{
    *ppProxy1 = *ppProxy2 = nullptr;
    *pszNom1 = *pszNom2 = 0;
}
