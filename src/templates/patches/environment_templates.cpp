/*
 * Looks up the style sheet of a window that follows one of two known ones and, when the manager no
 * longer has it, asks once in a session whether to close the program.
 */
#include "templates/patches/environment_templates.h"

#include "base/host/host_services.h"
#include "elements/window/window_element.h"
#include "module/services/editor_options.h"
#include "module/services/module_state.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/application.h"
#include "platform/mfc/core.h"
#include "platform/mfc/wnd.h"
#include "templates/model/template_manager.h"
#include "templates/patches/internal_patches.h"

void VerifieGabaritEnvironnement(const CObjetFenetre& clObjet)
{
    static bool s_bAverti = false;
    IApplicationHote* pclHote = pGetApplicationHote();
    // Under automation nobody would answer the box, so nothing is looked up then.
    if (s_bAverti || !g_bModeInterne || g_bModeMobile || !pclHote || pclHote->bSousAutomate()) return;
    const std::uint64_t qwGabarit = clObjet.pGetFenetre() ? clObjet.pGetFenetre()->qwGetIdentifiantGabarit() : 0;
    if ((qwGabarit != GABARIT_ASSISTANT && qwGabarit != GABARIT_EDITEUR) ||
        nGetXDesactiveMessageGabaritAssistantEditeur() || pGetGabaritManager()->pGetStyleParIdentifiant(qwGabarit))
        return;
    // Set before the box opens: its message loop may bring another window here, which would ask a
    // second time.
    s_bAverti = true;
    constexpr const char16_t* TEXTE =
        u"ATTENTION !!! \n Gabarit Assistant ou Editeur non trouvé. \n\n VOULEZ-VOUS FERMER Korvex ?";
    CWnd* pclPrincipale = AfxGetMainWnd();
    // Posted, so that the window closes only after this call has returned to its caller.
    if (AfxMessageBox(TEXTE, MB_YESNO | MB_ICONSTOP) == IDYES && pclPrincipale)
        pclPrincipale->PostMessage(WM_CLOSE); // the main window asks what becomes of unsaved work
}
