#include "module/services/module_steps.h"

#include <utility>

namespace {
// Filled by static objects of other sources, so they can't be objects that need to be constructed first.
constinit const CEtapeModule* s_pclEtapes = nullptr;
} // namespace

CEtapeModule::CEtapeModule(eETAPEMODULE eEtape, PFN pfn)
    : m_eEtape(eEtape), m_pfn(pfn), m_pclSuivante(std::exchange(s_pclEtapes, this))
{
}

bool CEtapeModule::bLance(eETAPEMODULE eEtape, CEditFenetre& clModule)
{
    const bool bFin = eEtape >= eETAPEMODULE::FinPanneaux;
    for (const CEtapeModule* p = s_pclEtapes; p; p = p->m_pclSuivante)
        if (p->m_eEtape == eEtape && !p->m_pfn(clModule) && !bFin) return false;
    return true;
}
