/*
 * Edits the predefined action of an element's event through fields that the host's action editor
 * manages in this dialog's window. The property modifier puts the current value into the window,
 * the host editor then takes over, and the buttons are forwarded to it with the window's full
 * name. On acceptance the modifier reads the window again, and the caller fetches the changes.
 */
#include "dialogs/controls/click_action_dialog.h"

#include "dialogs/controls/click_actions.h"
#include "elements/base/element.h"
#include "platform/host/interface/tools/description_tools.h"
#include "platform/live/interface/property_ids.h"

CKXDialog::tACTIONS CFActionPredefinie::pGetTableActions()
{
    using C = CFActionPredefinie;
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"RET", &C::Valide},
                                                               {u"ESC", &C::Annule},
                                                               {u"SelectAction", &C::OnAction},
                                                               {u"EditeAction", &C::OnFenetre},
                                                               {u"AffectationFIAction", &C::OnFenetreInterne}});
    return s_cl;
}

void CFActionPredefinie::nInitDialogue()
{
    // The value must be in its field before the host's editor is initialised on it.
    m_clModifieur.AffichePropriete(PROP_ATTACTIONCLIC, m_clElement.nGetTypeElement(), m_clElement);
    InitialiseChampsAction(&m_clElement, &m_clObjet, m_nEvenement);
    CKXDialog::nInitDialogue();
}

void CFActionPredefinie::OnAction() { pGetEditeurActions()->Selectionne(sNomCompletFenetre()); }
void CFActionPredefinie::OnFenetre() { pGetEditeurActions()->Edite(sNomCompletFenetre()); }
void CFActionPredefinie::OnFenetreInterne() { pGetEditeurActions()->AffecteFenetreInterne(sNomCompletFenetre()); }

void CFActionPredefinie::Valide()
{
    std::vector<int> tabIds;
    // The fields are read before the base class ends the dialog. The element isn't changed here:
    // the differences wait in m_tabChangements.
    m_clModifieur.CollecteModificationsPropriete(PROP_ATTACTIONCLIC, m_clElement.nGetTypeElement(), m_clElement, tabIds,
                                                 m_tabChangements);
    CKXDialog::Valide();
}
