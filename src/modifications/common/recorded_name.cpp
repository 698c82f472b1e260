#include "modifications/common/recorded_name.h"

#include "editing/layers/selection_view.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "platform/mfc/doc.h"

namespace {
// Looks no further than the second one: with many selected, each of them asks.
bool bSeulSelectionne(const CEBase& clElement)
{
    const auto* pclVue = dynamic_cast<const IVueSelection*>(clElement.pGetFenetre()->pGetVueCourante());
    const CCalquePoignee* pclCalque = pclVue ? pclVue->pGetCalqueSelection() : nullptr;
    bool bTrouve = false;
    for (int i = 0; pclCalque && i < pclCalque->GetSelection().GetSize(); ++i) {
        const CElementSelection* pcl = pclCalque->GetSelection().GetAt(i);
        if (pcl->nGetGenre() != GENRE_ELEMENT) continue;
        if (pcl != &clElement) return false;
        bTrouve = true;
    }
    return bTrouve;
}
} // namespace

CXYString sSuiteSiAutre(const CEBase& clElement)
{
    if (bSeulSelectionne(clElement)) return {};
    return sChaineFormatee(u",'%s'", sNomPourScript(clElement).sGetChaine());
}
