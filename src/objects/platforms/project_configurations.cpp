/*
 * Reads the project's configurations to tell which templates and which generation targets go with
 * a window. A template name comes from the host's record for a generation code and is then matched
 * with the template manager's list. Masks are joined from lists of configurations, which the two
 * fill functions append to without clearing them first. Without a project, names come out empty
 * and masks fall back to the edition's default.
 */
#include "objects/platforms/project_configurations.h"

#include "base/containers/name_tables.h"
#include "base/host/editor_interface.h"
#include "base/host/host_services.h"
#include "objects/platforms/platform_rules.h"
#include "objects/platforms/window_platforms.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/configuration.h"
#include "templates/model/template_manager.h"

#include <algorithm>

namespace {
IEnvironnementHote* pGetEnvironnement() { return nAppelleApplicationHote<IEnvironnementHote>(SERVICE_ENVIRONNEMENT); }

// An edition that neither the name nor the host tells is the one that runs.
CNomEdition clGetGabaritGeneration(int nCode)
{
    const stGENERATION st = pGetEnvironnement()->stGetGeneration(nCode);
    CNomEdition cl = CNomEdition::clDepuisTexte(st.sNom);
    // Callers recognise a missing generation by its empty name, so no edition is filled in for it.
    if (cl.sNom.bEstVide()) return {};
    // An edition written in the name goes before the host's family. CompleteEdition comes last, so
    // that it sees what both have told.
    if (cl.nEdition == CNomEdition::INDETERMINEE) cl.nEdition = st.wFamille;
    cl.CompleteEdition();
    return clCompleteNomGabarit(cl);
}
} // namespace

IConfigurationProjet* pGetConfigurationCourante()
{
    IProjetHote* pclProjet = pGetProjetCourant();
    return pclProjet ? pclProjet->pGetConfigurationCourante() : nullptr;
}

bool bConfigurationAvecFenetres(IConfigurationProjet& clConfiguration)
{
    constexpr int GENRE_QUI_REPOND = 19;
    // Kinds below 19 pass without being asked; from 19 on, the configuration itself has to accept
    // kind 0.
    return clConfiguration.nGetGenre() < GENRE_QUI_REPOND || clConfiguration.bAccepteGenre(0);
}

bool bHorsConfigurations(const CObjetKX& clObjet) { return clObjet.nEtatStockage() == ETAT_SANS_FICHIER; }

void RemplitConfigurationsElement(CListeConfigurations& tab, CObjetKX& clObjet, bool bFiltre)
{
    IProjetHote* pclProjet = clObjet.pGetProjet();
    // An object without a file leaves the list as it was, and so does one without a project.
    if (!pclProjet || bHorsConfigurations(clObjet)) return;
    STInfoExplorateur stInfo;
    clObjet.RemplitInfoExplorateur(stInfo);
    for (int i = 0; i < pclProjet->nGetNbConfigurations(); ++i)
        if (IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i);
            pcl && (!bFiltre || bConfigurationAvecFenetres(*pcl)) && pcl->bContientElement(stInfo))
            tab.push_back(pcl);
}

void RemplitConfigurations(CListeConfigurations& tab)
{
    IProjetHote* pclProjet = pGetProjetCourant();
    for (int i = 0; pclProjet && i < pclProjet->nGetNbConfigurations(); ++i)
        if (IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i); pcl && bConfigurationAvecFenetres(*pcl))
            tab.push_back(pcl);
}

// ---- Templates of new windows ---------------------------------------------------------------------------------------

CNomEdition clCompleteNomGabarit(const CNomEdition& clNom)
{
    CGabaritManager& clManager = *pGetGabaritManager();
    // A name that is empty or already names a template is kept. Otherwise it is taken for a
    // displayed name, and the edition has to match too.
    if (clNom.sNom.bEstVide() || clManager.bExisteGabarit(clNom)) return clNom;
    for (const auto& clItem : clManager.GetListeGabarits())
        if (const CNomEdition& cl = clItem->GetNomGabarit();
            bMemeNom(clItem->sGetNomAffiche(), clNom.sNom) && cl.nEditionEffective() == clNom.nEditionEffective())
            return cl;
    // Without a match the name comes back unchanged, so the result may name a template that
    // doesn't exist.
    return clNom;
}

CNomEdition GetGenerationCourante(int* pnCode)
{
    IConfigurationProjet* pclCourante = pGetConfigurationCourante();
    // The code is -1 without a current configuration, and pnCode receives that too.
    const int nCode = pclCourante ? pclCourante->nGetCodeGeneration() : -1;
    if (pnCode) *pnCode = nCode;
    return pclCourante ? clGetGabaritGeneration(nCode) : CNomEdition();
}

CNomEdition GetGenerationDefaut()
{
    return pGetProjetCourant() ? clGetGabaritGeneration(nGetCodeGenerationDefaut()) : CNomEdition();
}

std::vector<CNomEdition> tabGetGenerations()
{
    std::vector<CNomEdition> tab;
    IProjetHote* pclProjet = pGetProjetCourant();
    for (int i = 0; pclProjet && i < pclProjet->nGetNbConfigurations(); ++i) {
        IConfigurationProjet* pcl = pclProjet->pGetConfiguration(i);
        const CNomEdition cl = pcl ? clGetGabaritGeneration(pcl->nGetCodeGeneration()) : CNomEdition();
        // Duplicates stay: two configurations of the same generation give two entries, in the
        // order of the project.
        if (!cl.sNom.bEstVide()) tab.push_back(cl);
    }
    return tab;
}

int nGetCodeGenerationDefaut() { return bEditionMobile() ? 2 : 0; }

// ---- Targets --------------------------------------------------------------------------------------------------------

DWORD nMasqueConfigurations(const CListeConfigurations& tab)
{
    DWORD dwMasque = 0;
    // Masks 1 and 4 give 5; an empty list gives 0.
    for (IConfigurationProjet* pcl : tab) dwMasque |= pcl->nGetMasque();
    return dwMasque;
}

DWORD nGetMasqueDefaut() { return bEditionMobile() ? 4 : 1; }

DWORD nGetMasqueCourant()
{
    IConfigurationProjet* pclCourante = pGetConfigurationCourante();
    return pclCourante ? pclCourante->nGetMasque() : nGetMasqueDefaut();
}

DWORD nGetMasqueElement(CObjetKX& clObjet)
{
    CListeConfigurations tab;
    RemplitConfigurationsElement(tab, clObjet, true);
    // An object in no configuration with windows takes the current mask. The default then replaces
    // a mask of 0, so the result is never 0.
    const DWORD dwMasque = tab.empty() ? nGetMasqueCourant() : nMasqueConfigurations(tab);
    return dwMasque ? dwMasque : nGetMasqueDefaut();
}

bool bConfigurationType20()
{
    constexpr int SERVICE = 20;
    CListeConfigurations tab;
    RemplitConfigurations(tab);
    return std::ranges::any_of(tab, [](IConfigurationProjet* pcl) { return pcl->nGetType() == SERVICE; });
}

bool bObjetPourMobile(CObjetFenetre& clObjet)
{
    CListePlateformePourFenetre clListe;
    clListe.RemplitPourObjet(clObjet, false);
    // One mobile platform is enough. The edition answers when there is none, so in the mobile
    // edition the result is true for any object.
    for (int i = 0; i < clListe.nGetNb(); ++i)
        if (clListe.pCreeRegles(i)->bEstMobile()) return true;
    return bEditionMobile();
}

bool bConfigurationsEnMode1(const CListeConfigurations& tab)
{
    constexpr DWORD AVEC_ASPECT = 0x400;
    const auto bAvecAspect = [](IConfigurationProjet* pcl) { return (pcl->nGetOptions() & AVEC_ASPECT) != 0; };
    // The any_of is needed because all_of alone would accept a list where no configuration has the
    // option, or an empty one. Configurations without it don't count: one with the option in mode
    // 1 beside one without gives true, and a further one with it in mode 2 gives false.
    return std::ranges::any_of(tab, bAvecAspect) && std::ranges::all_of(tab, [&](IConfigurationProjet* pcl) {
               return !bAvecAspect(pcl) || pcl->nGetMode() == 1;
           });
}
