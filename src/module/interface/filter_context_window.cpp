// What the context of a filter's question learns from the editor above it.

#include "elements/base/shared_element_base.h"
#include "module/interface/window_editor_interface.h"
#include "module/services/window_kinds.h"
#include "objects/platforms/filter_context.h"
#include "objects/window/window_object.h"
#include "view/document/window_document.h"

// Without a document the context still gets its element, which can lead to the window by itself.
CFilterFoncGenContextFen CFilterFoncGenContextFen::clDuDocument(const CDocEdite* pclDoc, CEBaseCommun* pclElement)
{
    return CFilterFoncGenContextFen(pclDoc ? pclDoc->pGetObjetFenetre() : nullptr, pclElement);
}

IEditeurFenetre* CFilterFoncGenContextFen::pGetEditeurObjet() const
{
    // The context's own window object comes first. The element's root is asked only without one,
    // and with neither the answer is null.
    CObjetFenetre* pclObjet = m_pclObjet ? m_pclObjet : m_pclElement ? m_pclElement->pGetInfoRacine() : nullptr;
    return pclObjet ? pGetEditeurParType(pclObjet->nGetType()) : nullptr;
}
