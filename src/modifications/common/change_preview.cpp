#include "modifications/common/change_preview.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "view/editview/window_view.h"

CTrackingIDClientFonc::CTrackingIDClientFonc(std::unique_ptr<CFoncUtil> pclFonc, CVueFenetre& clVue)
    : m_pclFonc(std::move(pclFonc)), m_clVue(clVue), m_clGarde(clVue.pGetCheckDeleteThis())
{
}

CTrackingIDClientFonc::~CTrackingIDClientFonc() = default;

BOOL CTrackingIDClientFonc::bAutoriseActivation() { return bValide() && pGetVueActive() == &m_clVue; }

BOOL CTrackingIDClientFonc::bDemarre(void*)
{
    return bPeutActiver() && m_pclFonc->bExecute(m_clVue.GetDocument(), &m_clVue);
}

BOOL CTrackingIDClientFonc::bArrete(void*)
{
    return bEstValide() && m_pclFonc->bAnnule(m_clVue.GetDocument(), &m_clVue);
}
