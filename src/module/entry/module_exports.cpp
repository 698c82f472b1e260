#include "module/entry/module_exports.h"

#include "base/files/file_object.h"
#include "module/entry/module_object.h"
#include "module/services/resource_strings.h"
#include "platform/mfc/core.h"
#include "platform/windows/kernel.h"

#include <bit>

namespace {
// ---- Loading and unloading -----------------------------------------------------------------------------------

AFX_EXTENSION_MODULE s_stExtension;

BOOL bEntreeModule(HINSTANCE hModule, DWORD nRaison, void*)
{
    if (nRaison == DLL_PROCESS_DETACH) {
        LibereServiceTrace();
        AfxTermExtensionModule(s_stExtension);
        TermineRessources();
        return TRUE;
    }
    if (!bInitialiseRessources(hModule) || !AfxInitExtensionModule(s_stExtension, hModule)) return FALSE;
    new CDynLinkLibrary(s_stExtension); // the framework ends it
    ChargeServiceTrace();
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
