#include "module/entry/module_exports.h"

#include "base/text/shared_text.h"
#include "module/entry/module_object.h"
#include "module/services/resource_strings.h"
#include "platform/language/interface/environment.h"
#include "platform/language/interface/running_program.h"
#include "platform/language/interface/text_manager.h"
#include "platform/mfc/core.h"
#include "platform/windows/kernel.h"

#include <bit>

namespace {
// ---- The language's services, lent by whoever starts the execution -------------------------------------------

using PFNEXECUTION = INT_PTR (*)(int nCode, INT_PTR nParametre);

int s_nUtilisations = 0;

// What the caller doesn't have stays as it was: texts live on while callers come and go.
template <class T>
void DemandeService(PFNEXECUTION pfn, int nService, T*& pclService)
{
    if (const INT_PTR n = pfn(EXECUTION_SERVICE, nService)) pclService = reinterpret_cast<T*>(n);
}

bool bInterrogeServicesExecution(HMODULE hAppelant)
{
    const auto pfn = reinterpret_cast<PFNEXECUTION>(GetProcAddress(hAppelant, "Execution"));
    if (!pfn) return false;
    DemandeService(pfn, SERVICELANGAGE_EXECUTION, g_stServicesTexte.pclExecution);
    DemandeService(pfn, SERVICELANGAGE_ENVIRONNEMENT, g_stServicesTexte.pclEnvironnement);
    DemandeService(pfn, SERVICELANGAGE_TEXTE, g_stServicesTexte.pclTexte);
    return true;
}

bool bDebutExecution(const stDEBUTEXECUTION& st)
{
    if (s_nUtilisations == 0 && st.hAppelant && !bInterrogeServicesExecution(st.hAppelant)) return false;
    s_nUtilisations++;
    return true;
}

INT_PTR nControleExecution()
{
    const IExecutionLangage* pcl = g_stServicesTexte.pclExecution;
    constexpr int nVERSION_CONTROLE = 2;
    const bool bSansControle = !pcl || const_cast<IExecutionLangage*>(pcl)->nGetVersion() < nVERSION_CONTROLE;
    return bSansControle || s_nUtilisations ? 1 : 2;
}

// ---- Loading and unloading -----------------------------------------------------------------------------------

AFX_EXTENSION_MODULE s_stExtension;

BOOL bEntreeModule(HINSTANCE hModule, DWORD nRaison, void*)
{
    if (nRaison == DLL_PROCESS_DETACH) {
        AfxTermExtensionModule(s_stExtension);
        TermineRessources();
        return TRUE;
    }
    if (!bInitialiseRessources(hModule) || !AfxInitExtensionModule(s_stExtension, hModule)) return FALSE;
    new CDynLinkLibrary(s_stExtension); // the framework ends it
    return TRUE;
}

const HMODULE s_hModule =
    DeclareModule({.pszNom = u"kxfen.dll", .pszBibliotheque = "libkxfen.so", .pfnEntree = bEntreeModule});
} // namespace

int nGetVersionCmd() { return VERSION_COMMANDES; }

void InitCmd(CPtrArray* ptabModules) { ptabModules->Add(static_cast<IModuleEditeur*>(new CEditFenetre)); }

int CommandeComposante(int nCode, void* pParametre)
{
    switch (nCode) {
    case COMPOSANTE_CROCHETCHAINES:
        FixeCrochetChaines(std::bit_cast<PFNCROCHETCHAINES>(pParametre));
        return 1;
    case COMPOSANTE_CHAINE: {
        stDEMANDECHAINE& st = *static_cast<stDEMANDECHAINE*>(pParametre);
        return st.nLongueur = nChargeChaineTampon(st.nId, st.pszTampon, st.nTaille);
    }
    case 4:
        return -1;
    default:
        return 0;
    }
}

INT_PTR Execution(int nCode, INT_PTR nParametre)
{
    switch (nCode) {
    case EXECUTION_DEBUT:
        return bDebutExecution(*reinterpret_cast<const stDEBUTEXECUTION*>(nParametre));
    case EXECUTION_FIN:
        if (s_nUtilisations) s_nUtilisations--;
        return 1;
    case EXECUTION_TEXTE:
        g_stServicesTexte.pclEnvironnement = reinterpret_cast<IEnvironnementLangage*>(nParametre);
        return 1;
    case 4963:
        return nControleExecution();
    case 4879: // announcements that concern only modules with execution objects of their own
    case 5684:
    case 5864:
        return 1;
    default:
        return 0;
    }
}
