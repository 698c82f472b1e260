/*
 * Lets the mouse drag a widget of a dashboard in the editor and turns the result into a command.
 * Points are made relative to the dashboard's corner before the widget is looked for, both for the
 * cursor and for the click.
 */
#include "editing/trackers/dashboard_mouse.h"

#include "editing/trackers/mouse_drag.h"
#include "elements/containers/panels/dashboard_control_element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/parts/dashboard_widgets.h"
#include "view/editview/window_view.h"

CPriseWidget CSourisTDB::clGetPrise(POINT pt) const
{
    const POINT ptCoin = m_clTableau.GetPosition();
    return {*m_clTableau.pGetChampVivant(), {pt.x - ptCoin.x, pt.y - ptCoin.y}};
}

bool CSourisTDB::bFixeCurseur(CWnd* pclCalque) const
{
    const CVueFenetre* pclVue = pGetVueFenetreParente(pclCalque);
    if (!pclVue) return false;
    POINT pt;
    GetCursorPos(&pt);
    pclVue->ScreenToClient(&pt);
    const UINT nCurseur = nGetCurseur(pclVue->ptFenetre(pt));
    if (nCurseur) SetCursor(LoadCursorW(nullptr, MAKEINTRESOURCEW(nCurseur)));
    return nCurseur;
}

std::unique_ptr<CFoncUtil> CSourisTDB::TraiteClic(CWnd* pclCalque, POINT pt) const
{
    CPriseWidget clPrise = clGetPrise(pt);
    if (!clPrise.bTient()) return nullptr;
    auto pclModif = std::make_unique<CFoncModifConfigTDB>(m_clTableau);
    pclModif->MemoriseAvant();
    const eGLISSE eFin = eSuitSouris(pclCalque, [&](POINT ptSouris) {
        // The distance is counted from the press, not from the last step.
        clPrise.Tire({ptSouris.x - pt.x, ptSouris.y - pt.y});
        return rcGetVisible(m_clTableau);
    });
    if (eFin == eGLISSE::PERDU) return nullptr;
    const bool bAilleurs = clPrise.bPose();
    pclModif->bMemoriseApres();
    // The dashboard goes back to its state before the drag even when the command is returned:
    // running the command makes the change, so both states must be recorded by now.
    pclModif->RendAvant();
    return eFin == eGLISSE::LACHE && bAilleurs ? std::move(pclModif) : nullptr;
}
