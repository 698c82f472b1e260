// What the host asks of charts and plannings.

#include "module/interface/window_editor_interface.h"

#include "elements/containers/charts/chart_control_element.h"
#include "elements/containers/charts/planning_element.h"

// Answers a host's requests on charts and plannings by checking the element's kind first, so an
// element of another kind gives false or 0 rather than an error.
bool CEditeurFenetreInterf::NotifieGraphe(CEBase& clGraphe)
{
    // A chart without an associated object has nothing to redraw, so the host gets false.
    if (clGraphe.nGetTypeElement() != CEChampGraphe::TYPE || !clGraphe.pGetObjetAssocie()) return false;
    clGraphe.pGetObjetAssocie()->Rafraichit();
    return true;
}

bool CEditeurFenetreInterf::LitSeriesGraphe(CEBase& clGraphe, int nLangue, CSeriesGraphe& clSeries)
{
    const auto* pclGraphe = dynamic_cast<const CEChampGraphe*>(&clGraphe);
    return pclGraphe && pclGraphe->LitSeries(clSeries, nLangue);
}

double CEditeurFenetreInterf::rGetValeurPlanning(CEBase& clPlanning)
{
    const auto* pclPlanning = dynamic_cast<const CEChampPlanning*>(&clPlanning);
    return pclPlanning ? pclPlanning->rGetTailleJourCourante() : 0;
}
