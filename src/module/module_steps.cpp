/*
 * Keeps two linked lists, one of steps and one of interface classes, that static objects join as
 * they are constructed. Each constructor puts its object at the head, and bLance and pCherche walk
 * from there. The lists hold plain pointers, so registered objects must live as long as the lists
 * are used.
 */
#include "module/module_steps.h"

#include <utility>

namespace {
// Filled by static objects of other sources, so they can't be objects that need to be constructed first.
constinit const CEtapeModule* s_pclEtapes = nullptr;
constinit const CInterfaceClasse* s_pclInterfaces = nullptr;
} // namespace

CEtapeModule::CEtapeModule(eETAPE eEtape, PFN pfn)
    : m_eEtape(eEtape), m_pfn(pfn), m_pclSuivante(std::exchange(s_pclEtapes, this))
{
}

bool CEtapeModule::bLance(eETAPE eEtape, CEditFenetre& clModule)
{
    for (const CEtapeModule* p = s_pclEtapes; p; p = p->m_pclSuivante)
        if (p->m_eEtape == eEtape && !p->m_pfn(clModule)) return false;
    return true;
}

CInterfaceClasse::CInterfaceClasse(int nGenre, const CRuntimeClass* pclClasse, PFN pfn,
                                   const CRuntimeClass* pclDocument)
    : m_nGenre(nGenre),
      m_pclClasse(pclClasse),
      m_pfn(pfn),
      m_pclDocument(pclDocument),
      m_pclSuivante(std::exchange(s_pclInterfaces, this))
{
}

const CInterfaceClasse* CInterfaceClasse::pCherche(int nGenre, const CObject& clObjet)
{
    // The class registered last is tried first, and IsKindOf also accepts derived classes.
    const CInterfaceClasse* p = s_pclInterfaces;
    while (p && (p->m_nGenre != nGenre || !clObjet.IsKindOf(p->m_pclClasse))) p = p->m_pclSuivante;
    return p;
}
