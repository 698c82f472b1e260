/*
 * Finds the project that a document or an object belongs to, and asks the host what that project
 * contains. The search for dependent windows uses the current project, since it has neither
 * document nor object to start from, and the two tests for types share one check.
 */
#include "module/interface/project_elements.h"

#include "autres/commun_editeur/documents/document_base.h"
#include "base/host/host_services.h"
#include "module/services/module_state.h"
#include "module/services/window_kinds.h"
#include "objects/project/project_object.h"
#include "platform/host/interface/application/environment.h"
#include "platform/host/interface/project/element_uses.h"

#include <algorithm>
#include <array>

IProjetHote* pGetProjetElement(CDocumentObjetKX* pclDoc, CObjetKX* pclObjet)
{
    // A document's answer is final, even when it is null; the object's project isn't tried after
    // it.
    if (pclDoc) return pclDoc->pGetProjet(pclObjet);
    if (pclObjet && pclObjet->pGetProjet()) return pclObjet->pGetProjet();
    return pGetProjetCourant();
}

void ListeFenetresDependantes(std::vector<CXYString>& tabFenetres, const CXYString& sElement)
{
    auto* pclUtilisations = nAppelleApplicationHote<IUtilisationsHote>(SERVICE_UTILISATIONS);
    IProjetHote* pclProjet = pGetProjetElement(nullptr, nullptr);
    if (!pclUtilisations || pclUtilisations->nGetEtat() != 0 || !pclProjet) return;
    // Users that aren't of a window kind are left out, as are names that the caller's list already
    // holds.
    for (const CXYString& sNom : pclUtilisations->tabGetUtilisateurs(sElement))
        if (nGenreDeType(pclProjet->nGetTypeElement(sNom)) >= 0 && std::ranges::count(tabFenetres, sNom) == 0)
            tabFenetres.push_back(sNom);
}

bool bContientTypeParmi(IProjetHote& clProjet, std::span<const int> tabTypes)
{
    // A type of 0 is skipped without asking the project.
    return std::ranges::any_of(tabTypes, [&](int nType) { return nType && !clProjet.tabGetElements(nType).empty(); });
}

bool bProjetContientTypes(IProjetHote* pclProjet)
{
    std::array<int, NB_GENREFENETRE> tabTypes;
    std::ranges::transform(g_tabGenreFenetre, tabTypes.begin(), &stGENREFENETRE::nType);
    return pclProjet && bContientTypeParmi(*pclProjet, tabTypes);
}
