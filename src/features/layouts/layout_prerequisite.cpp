#include "features/layouts/layout_prerequisite.h"

#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/edited_document.h"
#include "view/frame/multi_view_frame.h"

std::unique_ptr<CFoncUtil> CFoncUtilPrerequisAgencement::pEnveloppe(std::unique_ptr<CFoncUtil> pclFonc,
                                                                    const CDocEdite& clDoc)
{
    const CEFenetre* pclFenetre = clDoc.pGetElementRacine();
    const std::uint64_t qwCourant = pclFenetre ? pclFenetre->clGetAgencements().qwGetCourant() : 0;
    if (!qwCourant) return pclFonc;
    return std::make_unique<CFoncUtilPrerequisAgencement>(std::move(pclFonc), qwCourant);
}

bool CFoncUtilPrerequisAgencement::bPrerequisCompatible(CFoncUtilPrerequis& clAutre, CDocument*)
{
    const auto* pclAutre = dynamic_cast<CFoncUtilPrerequisAgencement*>(&clAutre);
    return pclAutre && pclAutre->m_qwAgencement == m_qwAgencement;
}

// The layout is gone when the change is its own deletion, which has to be undone all the same.
bool CFoncUtilPrerequisAgencement::bEtablit(CDocument* pclDoc) const
{
    auto& clDoc = *static_cast<CDocEdite*>(pclDoc);
    CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (clManager.qwGetCourant() == m_qwAgencement || !clManager.pChercheAgencement(m_qwAgencement)) return true;
    AfficheAgencement(clDoc, m_qwAgencement);
    return clManager.qwGetCourant() == m_qwAgencement;
}
