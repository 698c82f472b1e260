#include "checks/analysis/maintenance_menu.h"

#include "autres/commun_editeur/undo/undo_manager.h"
#include "base/host/host_services.h"
#include "elements/selection/view_hints.h"
#include "elements/window/menu_option_elements.h"
#include "elements/window/window_element.h"
#include "modifications/controls/default_event_code.h"
#include "modifications/menus/menu_options.h"
#include "platform/host/interface/tools/maintenance_menu.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

namespace {
CEOptionMenu* pAjouteOption(CDocFenetre& clDoc, CEOptionMenu& clParent, const CXYString& sLibelle)
{
    const int nNb = clParent.nGetNbEnfants();
    clDoc.bExecuteFoncUtil(std::make_unique<CFoncAjoutOptionMenu>(&clParent, nNb, sLibelle), nullptr);
    return clParent.nGetNbEnfants() > nNb ? clParent.pGetOption(nNb) : nullptr;
}
} // namespace

bool bPeutAjouterMenuMaintenance(const CEFenetre& clFenetre)
{
    const CEOptionMenu* pclMenu = clFenetre.pGetElementMenu();
    if (clFenetre.bPlateformeMobile() || !pclMenu || pclMenu->nGetNbEnfants() == 0) return false;
    for (int i = 0; i < pclMenu->nGetNbEnfants(); ++i)
        if (pclMenu->pGetOption(i)->sLitProp(PROP_LIBELLE).nCherche(u"?") >= 0) return false;
    return true;
}

bool AjouteMenuMaintenance(CDocFenetre& clDoc, bool bAssiste)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    auto* pclHote = nAppelleApplicationHote<IMenuMaintenanceHote>(SERVICE_MENUMAINTENANCE);
    if (clFenetre.bPlateformeMobile() || !clFenetre.pGetElementMenu() || !pclHote) return false;
    const CTReference<CCheckDeleteThis> clGarde = clDoc.pGetCheckDeleteThis();
    const auto tabOptions = pclHote->tabGetOptions(hGetFenetrePrincipale(), bAssiste);
    if (tabOptions.empty() || !clGarde->bVivant()) return false;

    CContremaitre& clContremaitre = clDoc.clGetContremaitre();
    if (clContremaitre.eVerifieModifiable() != eEXECUTION::FAIT) return false;
    const bool bGroupe = !clContremaitre.bModificationEnCours();
    if (bGroupe && clContremaitre.DebutModification({}) != eEXECUTION::FAIT) return false;
    CEOptionMenu* pclMenu = pAjouteOption(clDoc, *clFenetre.pGetElementMenu(), u"?");
    if (pclMenu) clDoc.RenommeElement(*pclMenu, u"KorvexHelp"); // by which its own commands know it
    for (const auto& st : tabOptions) {
        CEOptionMenu* pclOption = pclMenu ? pAjouteOption(clDoc, *pclMenu, st.sLibelle) : nullptr;
        // An option that goes takes its code along, and brings it back.
        if (ICodeObjet* pclCode = pclOption ? clDoc.pGetObjetFenetre()->pGetObjetCode() : nullptr)
            pclCode->FixeCode(pclOption->NomComplet(), EVENEMENT_MENU, st.sCode);
    }
    if (bGroupe) clContremaitre.bFinModification();
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_MENU);
    return pclMenu != nullptr;
}
