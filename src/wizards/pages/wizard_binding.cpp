// Gives the creation wizards what they need to bind the new control.

#include "binding/dialogs/binding_pane.h"
#include "description/framework/tab_data_manager.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/base/element_types.h"
#include "platform/live/interface/property_ids.h"
#include "wizards/pages/appointment_page.h"
#include "wizards/pages/organisation_chart_page.h"
#include "wizards/pages/table_page.h"

namespace {
// Items are chosen in the tree: links come later, in the description.
class CFImpOngletLienAssistant : public CFGIOngletLien
{
public:
    using CFGIOngletLien::CFGIOngletLien;

    // Keeps the link tab on its tree mode. Writing the selector is followed by OnAction, so that
    // the rest of the tab reacts to the new mode as well. Nothing is touched if the base did not
    // load, if the selector is absent or if it already has the right value.
    void Charge() override
    {
        constexpr const char16_t* TYPE = u"TYPELIAISON";
        constexpr int ARBRE = 1;
        CFGIOngletLien::Charge();
        if (!m_bCharge || !bChampExiste(TYPE) || nLitValeurChamp(TYPE) == ARBRE) return;
        EcritValeurChampEntier(TYPE, ARBRE);
        OnAction(TYPE_LIAISON);
    }
};

template <class CONTENU>
void CreeContenu(CFOngletDataMgr& clOnglet)
{
    // The counted pointer is a temporary that ends with this statement, so the manager has to take
    // its own hold on the tab during the call.
    clOnglet.FixeOngletContenu(clCreeCompte<CONTENU>(clOnglet).pclGet());
}

// The two tabs are decided separately, by the properties the element has: one with both properties
// receives both tabs, and one with neither receives none.
void CreeElements(CFOngletDataMgr& clOnglet, CEBase& clElement)
{
    const int nType = clElement.nGetTypeElement();
    if (clElement.bProprieteExiste(PROP_LIENOB))
        clOnglet.FixeOngletLien(clCreeCompte<CFImpOngletLienAssistant>(clOnglet, nType).pclGet());
    if (!clElement.bProprieteExiste(PROP_FICHIERPARCOURU)) return;
    switch (nType) {
    case TYPE_TABLE:
    case TYPE_ZONEREPETEE:
    case TYPE_COMBO:
    case TYPE_COMBOTABLE:
        return CreeContenu<CFImpOngletContenuAssistantTable>(clOnglet);
    case TYPE_AGENDA:
    case TYPE_PLANNING:
    case TYPE_TIMELINE:
    case TYPE_GANTT:
        return CreeContenu<CFImpOngletContenuAssistantAgenda>(clOnglet);
    case TYPE_ORGANIGRAMME:
        return CreeContenu<CFImpOngletContenuAssistantOrganigramme>(clOnglet);
    default:
        return CreeContenu<CFImpOngletContenuAssistantBase>(clOnglet);
    }
}

// The lambda runs while this unit's static objects are initialised, and that is what registers
// CreeElements. The constant only gives the call a place to stand.
const bool s_bDeclare = [] {
    stGetLiaisonOnglets().pfnCreeElementsAssistant = CreeElements;
    return true;
}();
} // namespace
