#include "editing/layers/change_preview.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "editing/layers/suspended_redraw.h"
#include "elements/window/window_element.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

CTrackingIDClientFonc::CTrackingIDClientFonc(std::unique_ptr<CFoncUtil> pclFonc, CVueFenetre& clVue)
    : m_pclFonc(std::move(pclFonc)), m_clVue(clVue), m_clGarde(clVue.pGetCheckDeleteThis())
{
}

CTrackingIDClientFonc::~CTrackingIDClientFonc() = default;

BOOL CTrackingIDClientFonc::bAutoriseActivation() { return bValide() && pGetVueActive() == &m_clVue; }

// What comes and goes while the mouse passes over a list is drawn once, when it is complete.
void CTrackingIDClientFonc::Prepare() const
{
    CEFenetre* pclFenetre = m_clVue.pGetDocFenetre()->pGetElementRacine();
    if (pclFenetre && m_clVue.pGetFrameFenetre()) SuspendRedessinLive(*pclFenetre, *m_clVue.GetParentFrame());
}

BOOL CTrackingIDClientFonc::bDemarre(void*)
{
    if (!bPeutActiver()) return FALSE;
    Prepare();
    if (!m_pclFonc->bExecute(m_clVue.GetDocument(), &m_clVue)) return FALSE;
    Retient(*m_clVue.GetDocument());
    return TRUE;
}

BOOL CTrackingIDClientFonc::bArrete(void*)
{
    if (!bEstValide()) return FALSE;
    Oublie();
    Prepare();
    return m_pclFonc->bAnnule(m_clVue.GetDocument(), &m_clVue);
}

void CTrackingIDClientFonc::TermineEssai()
{
    const CTReference<CTrackingIDClientFonc> clGarde(this);
    if (bEstValide()) bDesactive(nullptr);
}
