#include "features/layouts/change_in_layout.h"

#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "objects/window/edited_document.h"

// The views then look at the shown one again.
bool CFoncDansAgencement::bJoue(bool (CFoncUtil::*pfnSens)(CDocument*, CView*), CDocument* pclDoc)
{
    bool bFait;
    {
        const CAgencementTemporaire clBascule(*static_cast<CDocEdite*>(pclDoc)->pGetElementRacine(), m_qwAgencement);
        bFait = (m_pclFonc.get()->*pfnSens)(pclDoc, nullptr);
    }
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return bFait;
}
