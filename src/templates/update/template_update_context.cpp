/*
 * Lists the project's templates by name, kind and file version, and updates them all only when
 * that list differs from the last one.
 */
#include "templates/update/template_update_context.h"

#include "base/host/host_services.h"
#include "objects/window/window_object.h"
#include "templates/model/template_source.h"
#include "templates/update/project_update.h"

auto CContextReactualisationTemplate::tabGetTemplates() -> std::vector<STContexteTemplate>
{
    std::vector<STContexteTemplate> tab;
    for (const int nType : {FENETRE_MODELE, FENETRE_MODELECHAMPS})
        for (const CXYString& sNom : tabGetModelesProjet(nType))
            tab.push_back({sNom, nType, nVersionFichierModele(sNom, nType)});
    return tab;
}

// An update saves the templates that use others.
bool CContextReactualisationTemplate::bReactualise()
{
    if (!pGetProjetCourant()) return false;
    const bool bChange = std::exchange(m_tabTemplates, tabGetTemplates()) != m_tabTemplates;
    // The update changes versions by saving, so the list is read again; otherwise the next call
    // would see a change. A failed update is not tried again until something else changes.
    if (bChange && CReactualisationTemplate().bMajTousModeles(false, false)) m_tabTemplates = tabGetTemplates();
    return true;
}
