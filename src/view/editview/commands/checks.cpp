// Commands that look at the whole window and better it.

#include "checks/analysis/interface_corrector.h"
#include "checks/analysis/maintenance_menu.h"
#include "elements/window/window_element.h"
#include "view/document/window_document.h"
#include "view/editview/commands/view_commands.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

namespace {
constexpr UINT ID_MENU_MAINTENANCE = 34561;

void Corrige(CVueFenetre& clVue) { CCorrecteurIHM().Lance(clVue, *clVue.pGetElementFenetre()); }
void AjouteMaintenance(CVueFenetre& clVue) { AjouteMenuMaintenance(*clVue.pGetDocFenetre(), false); }
void SiMaintenance(CVueFenetre& clVue, CCmdUI& clCommande)
{
    clCommande.Enable(clVue.pGetDocFenetre()->bEstModifiable() &&
                      bPeutAjouterMenuMaintenance(*clVue.pGetElementFenetre()));
}

const CCommandesVue s_clCommandes{Commande<Corrige, &CVueFenetre::OnUpdateFenetreNonVideModifiable>(ID_CORRECTEUR),
                                  Commande<AjouteMaintenance, SiMaintenance>(ID_MENU_MAINTENANCE)};
} // namespace
