/*
 * Puts a layer over the edited view and has the handle layer call it back to draw the corrector's
 * suggestion, from construction until destruction.
 */
#include "checks/analysis/corrector_layer.h"

#include "checks/analysis/interface_corrector.h"
#include "editing/layers/window_handle_layer.h"
#include "view/editview/window_view.h"

CCalqueCorrecteurIHM::CCalqueCorrecteurIHM(CVueFenetre& clVue, const CCorrecteurIHM& clCorrecteur)
    : CCalque(&clVue), m_clVue(clVue), m_clGarde(clVue.pGetCheckDeleteThis()), m_clCorrecteur(clCorrecteur)
{
    RECT rc;
    clVue.GetClientRect(&rc);
    SetZoom(clVue.pGetCalquePoignee()->nGetZoom());
    bCree(u"Calque IHM", rc, &clVue, 0xFFFF);
    const POINT pt = clVue.ConvertitFenetreVersEcranVue();
    FixeOrigine(-pt.x, -pt.y);
    BringWindowToTop();
    m_clDessin =
        clCreeCompte<CImplSimpleCallBack_1Param<CCalqueCorrecteurIHM, CDC&>>(this, &CCalqueCorrecteurIHM::Dessine);
    clVue.pGetCalquePoignee()->AjouteDessin(m_clDessin.pclGet());
}

CCalqueCorrecteurIHM::~CCalqueCorrecteurIHM()
{
    // While the view lives, the callback must be withdrawn, since it points to this object; once
    // the view is gone, its handle layer can't be reached.
    if (m_clGarde->bVivant()) m_clVue.pGetCalquePoignee()->RetireDessin(m_clDessin.pclGet());
}

void CCalqueCorrecteurIHM::DessineCalque(CDC* pclDC, bool) { m_clCorrecteur.DessineSuggestion(*pclDC); }
