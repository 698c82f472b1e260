/*
 * Keeps windows and templates in step with the templates they are based on. The context remembers
 * each template with its version and starts a full update only when that list has changed; the two
 * functions below it work without this memory.
 */
#include "module/interface/templates_for_host.h"

#include "base/host/host_services.h"
#include "features/templates/project_template.h"
#include "features/templates/template_application.h"
#include "objects/window/window_object.h"
#include "templates/model/template_manager.h"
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
    // exchange returns the old list and stores the new one, so old is compared with new: a version
    // going from 4 to 5 is enough.
    const bool bChange = std::exchange(m_tabTemplates, tabGetTemplates()) != m_tabTemplates;
    // Read again, or the versions saved by the update would look like a change next time.
    if (bChange && CReactualisationTemplate().bMajTousModeles(false, false)) m_tabTemplates = tabGetTemplates();
    return true;
}

void MajQuiSuivent(std::span<const CXYString> tabModeles)
{
    CReactualisationTemplate().bMajModelesModifies(std::vector<stMODELEVU>(tabModeles.begin(), tabModeles.end()));
}

void PrendGabaritProjet(CObjetFenetre& clObjet)
{
    // A window that isn't waiting for the project's template is left alone.
    if (bAttendGabaritProjet(clObjet))
        CFenetreAppliqueGabarit(clObjet, {})
            .nAppliqueGabarit(clGetGabaritProjet(), -1, APPLIQUE_USUEL | APPLIQUE_SANSFICHIERS, 0);
}
