/*
 * Lets a tab edit its calendar options through a temporary edit control. The options go into that
 * control, its calendar is described in a tab of its own, and the result returns to the calling
 * tab as one property value.
 */
#include "description/masks/date_calendar.h"

#include "description/framework/tab_base.h"
#include "description/framework/tab_factory.h"
#include "elements/base/element_factory.h"
#include "elements/controls/input/drop_down_supports.h"
#include "elements/controls/input/edit_control_element.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "templates/model/default_look.h"

namespace {
// An edit for dates that the window doesn't know, with a calendar that has these options, if there are any.
std::unique_ptr<CEChampSaisie> pCreeSaisieDate(const CEBase& clElement, const CAny& clOptions)
{
    std::unique_ptr<CEChampSaisie> pclSaisie(
        dynamic_cast<CEChampSaisie*>(CreeEChampSelonType(TYPE_SAISIE, clElement.pGetFenetre(), nullptr, false)));
    // The type and the calendar button are set before the options, so the control is already a
    // date edit with a calendar when these arrive.
    pclSaisie->bEcritProp(PROP_TYPESAISIE, CAny(int{SAISIE_DATE}));
    pclSaisie->bEcritProp(PROP_BOUTONCALENDRIER, CAny(1));
    pclSaisie->bEcritProp(PROP_ATTBINCALENDRIERSAISIE, clOptions);
    // Options that give a calendar are kept as they are; otherwise the default template is applied
    // to the one made for editing.
    if (pclSaisie->pGetCalendrier()) return pclSaisie;
    AppliqueGabaritDefaut(*pclSaisie->pGetCalendrierEdition());
    return pclSaisie;
}
} // namespace

void PrendCalendrierDefaut(CFOngletBase& clOnglet)
{
    // Empty options lead to the default look, which is then read back as a value.
    clOnglet.SetPropriete(PROP_ATTBINCALENDRIERSAISIE,
                          pCreeSaisieDate(*clOnglet.pGetElement(), {})->LitPropValeur(PROP_ATTBINCALENDRIERSAISIE));
}

void DecritCalendrier(CFOngletBase& clOnglet)
{
    CAny clOptions;
    clOnglet.bGetValeurPropriete(PROP_ATTBINCALENDRIERSAISIE, clOptions);
    // Declared before the tab, so it is destroyed after it: the tab describes a calendar that this
    // control owns.
    const std::unique_ptr<CEChampSaisie> pclSaisie = pCreeSaisieDate(*clOnglet.pGetElement(), clOptions);
    const std::unique_ptr<CFOngletBase> pclOnglet =
        pCreeOnglet({nullptr, *pclSaisie->pGetCalendrierEdition(), clOnglet.pHandleFenetre()});
    // The options are taken back only if a tab was made, validated and applied; otherwise the
    // property keeps its value.
    if (pclOnglet && pclOnglet->nOuvreModal() == DIALOGUE_VALIDE && pclOnglet->bAppliqueModifications())
        clOnglet.SetPropriete(PROP_ATTBINCALENDRIERSAISIE, pclSaisie->LitPropValeur(PROP_ATTBINCALENDRIERSAISIE));
}
