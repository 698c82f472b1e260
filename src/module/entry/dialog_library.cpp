// The executor and the library of the editor's dialog windows come and go with the module.

#include "base/host/host_services.h"
#include "dialogs/runtime/executor_client.h"
#include "module/entry/module_object.h"
#include "module/services/module_steps.h"
#include "platform/host/interface/application/module_host.h"

namespace {

// The module's name is set before the executor loads. The step succeeds only if that load reports
// KSE_SUCCES.
const CEtapeModule s_clExecuteur(eETAPEMODULE::Executeur, [](CEditFenetre& clModule) {
    FixeNomModuleKSE();
    return nChargeExecuteur(clModule.pGetHote()->sGetCheminExecuteur()) == KSE_SUCCES;
});

const CEtapeModule s_clDialogues(eETAPEMODULE::Dialogues, [](CEditFenetre&) {
    char16_t szDossier[261];
    IContexteThread* pclContexte = pGetContexteThreadCourant();
    // Without a thread context or a data directory the step fails here, before szDossier is read
    // to build the library's path.
    if (!pclContexte || !pclContexte->bGetRepertoire(u"Data", szDossier, 261)) return false;
    return nAppelHoteOuvreKXL(sChaineFormatee(u"%s\\KXFEN.KXL", szDossier)) == KSE_SUCCES;
});

// Reports success whatever unloading does, so this step can't fail.
const CEtapeModule s_clFin(eETAPEMODULE::Destruction, [](CEditFenetre&) {
    DechargeExecuteur();
    return true;
});

} // namespace
