/*
 * Serves running programs through one entry point, Execution, which picks an action by its code.
 * The first start asks the calling module for its language services, through an export that is
 * also named Execution, and creates one shared object; later starts add to a count of uses. The
 * end of the last use tells that object, destroys it and forgets the factory. Commands that come
 * while no object exists get a fixed answer.
 */
#include "module/entry/execution_object.h"

#include "base/text/shared_text.h"
#include "platform/host/interface/application/component_manager.h"
#include "platform/language/interface/environment.h"
#include "platform/language/interface/running_program.h"
#include "platform/language/interface/text_manager.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <memory>

namespace {
using PFNEXECUTION = INT_PTR (*)(int nCode, INT_PTR nParametre);

constexpr INT_PTR NIVEAU_INITIAL = 25;
// Only rises: from 25 a caller that answers 30 makes it 30, and a later one that answers 20 leaves
// it there. The end of a run doesn't reset it.
INT_PTR s_nNiveau = NIVEAU_INITIAL;
// Lent by a caller and not released here.
IGestionnaireComposantes* s_pclFabrique = nullptr;

std::unique_ptr<CBaseExecutionDLL> s_pclExecution;
unsigned s_nUtilisations = 0;

// What the caller doesn't have stays as it was: texts live on while callers come and go.
template <class T>
void DemandeService(PFNEXECUTION pfn, int nService, T*& pclService)
{
    if (const INT_PTR n = pfn(EXECUTION_SERVICE, nService)) pclService = reinterpret_cast<T*>(n);
}

PFNEXECUTION InterrogeServicesExecution(HMODULE hAppelant)
{
    const auto pfn = reinterpret_cast<PFNEXECUTION>(GetProcAddress(hAppelant, "Execution"));
    // Without the export no service is touched, and the null result makes the initialisation fail.
    if (!pfn) return nullptr;
    DemandeService(pfn, SERVICELANGAGE_EXECUTION, g_stServicesTexte.pclExecution);
    DemandeService(pfn, SERVICELANGAGE_ENVIRONNEMENT, g_stServicesTexte.pclEnvironnement);
    DemandeService(pfn, SERVICELANGAGE_TEXTE, g_stServicesTexte.pclTexte);
    return pfn;
}

// A first start that failed leaves nothing behind: the next one tries again.
bool bDebut(const stDEBUTEXECUTION& st)
{
    // Later starts skip this block, so their caller and factory aren't looked at.
    if (!s_pclExecution) {
        auto pcl = std::make_unique<CBaseExecutionDLL>();
        if (!pcl->bInitialiseDepuisModule(st.hAppelant, st.pclFabrique)) return false;
        s_pclExecution = std::move(pcl);
    }
    s_pclExecution->DebutUtilisation(st.nValeur1, st.nValeur2);
    ++s_nUtilisations;
    return true;
}

void Fin()
{
    // After two starts the first end goes from 2 to 1 and returns, the second reaches 0 and cleans
    // up. At 0 the decrement is skipped, as the unsigned count would wrap.
    if (s_nUtilisations > 0 && --s_nUtilisations > 0) return;
    if (s_pclExecution) s_pclExecution->FinUtilisation();
    s_pclExecution.reset();
    s_pclFabrique = nullptr; // the factory may go with who lent it
}

INT_PTR nControle(INT_PTR nParametre)
{
    constexpr int VERSION_CONTROLE = 2;
    IExecutionLangage* pcl = g_stServicesTexte.pclExecution;
    // The answer is 1 without asking the object when the service is absent or older than version
    // 2. Otherwise it is 1 if the command agrees, and 2 if it refuses or no object exists.
    if (!pcl || pcl->nGetVersion() < VERSION_CONTROLE) return 1;
    return s_pclExecution && s_pclExecution->bCommande4963(nParametre) ? 1 : 2;
}
} // namespace

IGestionnaireComposantes* pGetFabriqueObjets() { return s_pclFabrique; }

bool CBaseExecutionDLL::bInitialiseDepuisModule(HMODULE hAppelant, IGestionnaireComposantes* pclFabrique)
{
    // With no caller there is nobody to ask: services, factory and level stay as they are.
    if (!hAppelant) return bInitialise();
    m_hAppelant = hAppelant;
    const PFNEXECUTION pfn = InterrogeServicesExecution(m_hAppelant);
    if (!pfn) return false;
    // A factory that is passed in goes before the caller's own; if neither gives one, the previous
    // pointer stays.
    if (pclFabrique)
        s_pclFabrique = pclFabrique;
    else
        DemandeService(pfn, SERVICELANGAGE_FABRIQUE, s_pclFabrique);
    s_nNiveau = std::max(s_nNiveau, pfn(EXECUTION_SERVICE, SERVICELANGAGE_NIVEAU));
    // Comes last so that a derived class finds the services and the factory in place.
    return bInitialise();
}

INT_PTR Execution(int nCode, INT_PTR nParametre)
{
    switch (nCode) {
    case EXECUTION_DEBUT:
        return bDebut(*reinterpret_cast<const stDEBUTEXECUTION*>(nParametre));
    case EXECUTION_FIN:
        Fin();
        return 1;
    case EXECUTION_TEXTE:
        // Replaces the pointer even with zero, unlike DemandeService, which keeps the old one.
        g_stServicesTexte.pclEnvironnement = reinterpret_cast<IEnvironnementLangage*>(nParametre);
        return 1;
    case 4963:
        return nControle(nParametre);
    case 5238:
        return s_pclExecution && s_pclExecution->bCommande5238(nParametre);
    case 4879:
        // The answer is 1 even when there is no object to take the command; the next two codes do
        // the same.
        if (s_pclExecution) s_pclExecution->Commande4879();
        return 1;
    case 5684:
        if (s_pclExecution) s_pclExecution->Commande5684();
        return 1;
    case 5864:
        if (s_pclExecution) s_pclExecution->Commande5864();
        return 1;
    default:
        return 0;
    }
}
