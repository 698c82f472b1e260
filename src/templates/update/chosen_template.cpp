/*
 * Applies a window's chosen template to its controls after the model has changed something. One
 * entry point dresses the copy as the former layer was dressed, the other dresses the window's own
 * controls. Both end in one helper that finds the template by its identifier and does nothing when
 * it is unknown.
 */
#include "templates/update/chosen_template.h"

#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "features/templates/template_application.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
void Habille(CObjetFenetre& clFenetre, std::uint64_t qwGabarit, DWORD dwChamps)
{
    constexpr DWORD OPTIONS = APPLIQUE_PARNOM | APPLIQUE_SURCHARGES | APPLIQUE_SANSFICHIERS;
    if (const auto clFeuille = pGetGabaritManager()->pGetStyleParIdentifiant(qwGabarit))
        CFenetreAppliqueGabarit(clFenetre, {}).nAppliqueGabarit(clFeuille->GetNomGabarit(), -1, OPTIONS | dwChamps, 0);
}
} // namespace

void HabilleCommeAvant(CObjetFenetre& clCopie, const CObjetFenetre& clFenetre, const CTemplateBase& clPrecedent)
{
    const CEFenetre& clRacine = *clFenetre.pGetFenetre();
    const std::uint64_t qwGabarit = clRacine.qwGetIdentifiantGabarit();
    const CHeritage* pclHeritage = clRacine.pGetLienModele();
    // Nothing to do without a template, when the copy wears it already, or when the window merely
    // inherits it from its model without an override.
    if (!qwGabarit || qwGabarit == clCopie.pGetFenetre()->qwGetIdentifiantGabarit() ||
        (pclHeritage && !pclHeritage->bEstSurcharge(PROP_ATTGABARIT, AGENCEMENT_TOUS))) // the model's template
        return;
    // A copy of the list, so dropping what isn't a control leaves the former layer intact.
    std::vector<CEBase*> tabChamps = clPrecedent.tabGetMembres();
    std::erase_if(tabChamps, [](CEBase* pcl) { return !pcl->pCastCEChamp(); });
    const auto nHabilles = std::ranges::count(
        tabChamps, qwGabarit, [](const CEBase* pcl) { return pcl->clGetSurchargesStyle().GetGabarit().qwStyle; });
    // None of the former controls wore this template, so the copy isn't dressed either.
    if (nHabilles == 0) return;
    const bool bDecor = std::ranges::any_of(tabChamps, [](const CEBase* pcl) { return bApporteParGabarit(*pcl); });
    // The flags repeat the former state: with 3 of 5 controls dressed, APPLIQUE_TOUSCHAMPS is left
    // out; with 5 of 5 it is set. Decor is applied only if the former layer had some from a
    // template.
    Habille(clCopie, qwGabarit,
            APPLIQUE_CHAMPS | APPLIQUE_RETIREDECOR | (bDecor ? APPLIQUE_DECOR : 0) |
                (nHabilles == std::ssize(tabChamps) ? APPLIQUE_TOUSCHAMPS : 0));
}

void HabilleChampsPropres(CObjetFenetre& clFenetre)
{
    if (const std::uint64_t qwGabarit = clFenetre.pGetFenetre()->qwGetIdentifiantGabarit())
        Habille(clFenetre, qwGabarit, APPLIQUE_CHAMPS);
}
