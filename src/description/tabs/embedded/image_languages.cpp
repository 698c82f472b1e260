/*
 * Opens the image options dialog on one property, filled from the tab's modifier with the values
 * of the languages, and writes them back only if it is validated.
 */
#include "description/tabs/embedded/image_languages.h"

#include "description/framework/tab_base.h"
#include "dialogs/pictures/image_options_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"

void EditeImageLangues(CFOngletBase& clOnglet)
{
    const int nId = nIdProprieteParNomControle(sChaineFormatee(u"%s_", sLitValeurChamp(u"gszProp")));
    if (nId == -1) return;
    CProprieteModifieur& clModifieur = *clOnglet.pGetModifieur();
    CFOptionAffImage clDialogue(-1, nId, clOnglet.pGetElement()->nGetTypeElement(), &clModifieur,
                                clOnglet.pHandleFenetre(), 0);
    // Folder and right to change come from the tab and must be set before the dialog opens.
    clDialogue.m_sRepertoire = clOnglet.sGetRepertoireImagesDefaut();
    clDialogue.m_bModifiable = clOnglet.bModifiable();
    clDialogue.LitValeursMulti(clModifieur);
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) clDialogue.EcritValeursMulti(clModifieur);
}
