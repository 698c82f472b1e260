/*
 * Opens a modal editor on the picture and decor named by a tab's properties, and writes the decor
 * back only when the dialog ends with DIALOGUE_VALIDE. With any other answer the properties stay
 * as they were.
 */
#include "description/tabs/basic/nine_images.h"

#include "base/drawing/image_options_record.h"
#include "description/framework/tab_base.h"
#include "dialogs/frames/nine_image_dialog.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"

bool bEditeDecor9Images(CFOngletBase& clOnglet, const stPROPS9IMAGES& st)
{
    CEBase& clElement = *clOnglet.pGetElement();
    CAny clDecor, clOptions;
    clOnglet.bGetValeurPropriete(st.nDecor, clDecor);
    clOnglet.bGetValeurPropriete(st.nOptions, clOptions);
    CFDecor9Image clDialogue(sCheminImage(clElement, clOnglet.sGetPropriete(st.nImage)), clElement.GetRectLocal(),
                             stLitEnregistrement<stDECOR9IMAGE>(clDecor),
                             {.nModeAffichage = stOptionAffImageDepuisAny(clOptions).nTransparence},
                             clOnglet.pHandleFenetre(), clOnglet.pGetFiltreFonc());
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    // The decor is stored as the raw bytes of a stDECOR9IMAGE, so changing that struct changes the
    // stored form.
    clDecor.FixeBuffer(&clDialogue.stGetDecor(), sizeof(stDECOR9IMAGE));
    clOnglet.SetPropriete(st.nDecor, clDecor);
    clOnglet.SetProprieteEntier(st.nMode, 1);
    return true;
}
