#include "view/editview/window_view_checks.h"

#include "checks/analysis/interface_corrector.h"
#include "checks/analysis/maintenance_menu.h"
#include "elements/window/window_element.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/editview/window_view_commands.h"

namespace {
constexpr UINT ID_MENU_MAINTENANCE = 34561;
}

bool bCommandeAnalyse(CVueFenetre& clVue, UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo)
{
    if (nID == ID_MENU_MAINTENANCE && nCode == CN_UPDATE_COMMAND_UI) {
        static_cast<CCmdUI*>(pExtra)->Enable(clVue.pGetDocFenetre()->bEstModifiable() &&
                                             bPeutAjouterMenuMaintenance(*clVue.pGetElementFenetre()));
        return true;
    }
    if ((nID != ID_CORRECTEUR && nID != ID_MENU_MAINTENANCE) || nCode != CN_COMMAND) return false;
    if (pHandlerInfo)
        *pHandlerInfo = {&clVue, nullptr};
    else if (nID == ID_CORRECTEUR)
        CCorrecteurIHM().Lance(clVue, *clVue.pGetElementFenetre());
    else
        AjouteMenuMaintenance(*clVue.pGetDocFenetre(), false);
    return true;
}
