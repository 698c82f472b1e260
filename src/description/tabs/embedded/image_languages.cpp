#include "description/tabs/embedded/image_languages.h"

#include "description/framework/tab_base.h"
#include "dialogs/pictures/image_options_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"

void EditeImageLangues(CFOngletBase& clOnglet, int nProprieteOptions)
{
    const int nId = nIdProprieteParNomControle(sChaineFormatee(u"%s_", sLitValeurChamp(u"gszProp")));
    if (nId == -1) return;
    CProprieteModifieur& clModifieur = *clOnglet.pGetModifieur();
    CFOptionAffImage clDialogue(nProprieteOptions, nId, clOnglet.pGetElement()->nGetTypeElement(), &clModifieur,
                                clOnglet.pHandleFenetre(), nProprieteOptions == -1 ? DWORD{0} : DWORD{OPTIMAGE_TOUT});
    clDialogue.m_sRepertoire = clOnglet.sGetRepertoireImagesDefaut();
    clDialogue.m_bModifiable = clOnglet.bModifiable();
    clDialogue.LitValeursMulti(clModifieur);
    if (clDialogue.nOuvreModal() == DIALOGUE_VALIDE) clDialogue.EcritValeursMulti(clModifieur);
}
