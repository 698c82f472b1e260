/*
 * Writes 0 to the window's display property at once, then posts the frame a message that queues
 * behind those already waiting.
 */
#include "editing/layers/suspended_redraw.h"

#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/wnd.h"

void SuspendRedessinLive(CEFenetre& clFenetre, CWnd& clCadre)
{
    clFenetre.bEcritProp(PROP_AFFICHAGEACTIF, CAny(0));
    clCadre.PostMessage(WM_REPRENDREDESSIN);
}
