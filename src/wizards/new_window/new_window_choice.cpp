// Which dialog asks what a new window is made from.

#include "base/host/host_services.h"
#include "dialogs/tools/window_capture_dialog.h"
#include "module/services/module_state.h"
#include "objects/platforms/platform_rules.h"
#include "objects/window/window_object.h"
#include "platform/mfc/wnd.h"
#include "templates/dialogs/new_template_dialog.h"
#include "wizards/new_window/desktop_new_window.h"
#include "wizards/new_window/mobile_new_window.h"

#include <memory>

namespace {
template <class C>
bool bChoisit(C& clDialogue, stNOUVELLEFENETRE& stNouvelle)
{
    if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
    clDialogue.GetChoix(stNouvelle);
    return true;
}

bool bChoisitFenetre(CDocFenTemplate& clModele, stNOUVELLEFENETRE& stNouvelle)
{
    const int nType = static_cast<int>(clModele.nGetTypeDocument());
    const HWND hParent = hGetDernierePopupActive();
    if (nType == FENETRE_INTERNE) { // an internal window begins like the windows of the project
        bool bImpose;
        if (CFNouvFenetreBase::bGetGabaritDefaut(stNouvelle.clGabarit, bImpose))
            stNouvelle.nOuverture = OUVERTURE_GABARIT;
        return true;
    }
    if (nType == FENETRE_MODELE || nType == FENETRE_MODELECHAMPS) {
        CFNouvModele clDialogue(nType, hParent);
        if (clDialogue.nOuvreModal() != DIALOGUE_VALIDE) return false;
        stNouvelle = clDialogue.stGetChoix();
        return true;
    }
    const CTReference<CFenPlateformeBase> clRegles = pCreeFenPlateformeCourante();
    if (clRegles ? clRegles->pGetPlateformeMobile() != nullptr : g_bModeMobile) {
        CFNouvFenetreMobile clDialogue(hParent);
        return bChoisit(clDialogue, stNouvelle);
    }
    CFNouvFenetre clDialogue(hParent);
    return bChoisit(clDialogue, stNouvelle);
}

CTReference<CObjetFenetre> clCapture(CDocFenTemplate& clModele, const stNOUVELLEFENETRE& st)
{
    CFenAspirateur clDialogue(clModele,
                              {.hFenetre = st.hAspiree, .sNom = st.sNom, .bIgnoreInconnus = st.bIgnoreInconnus},
                              hGetDernierePopupActive());
    return clDialogue.nOuvreModal() == DIALOGUE_VALIDE ? clDialogue.clGetObjet() : nullptr;
}

const bool s_bDeclare = (g_pfnChoixFenetre = bChoisitFenetre, g_pfnCaptureFenetre = clCapture, true);
} // namespace
