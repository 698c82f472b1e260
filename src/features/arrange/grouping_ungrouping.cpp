#include "features/arrange/grouping_ungrouping.h"

#include "elements/base/element.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/mfc/doc.h"

#include <unordered_set>

namespace {
const CDeclareFoncUtil<CGroupeSelection> s_clGroupe(u"GroupeSelection");
const CDeclareFoncUtil<CDegroupeSelection> s_clDegroupe(u"DegroupeSelection");

// Joins each element to the one before. None may be in a ring yet.
void FormeAnneau(std::span<CElementSelection* const> tabMembres)
{
    for (std::size_t i = 1; i < tabMembres.size(); ++i) tabMembres[i]->FusionneGroupe(tabMembres[i - 1]);
}
} // namespace

// ---- Rings ----------------------------------------------------------------------------------------------------------

void CAnneaux::Retire(std::span<CEBase* const> tabElements)
{
    m_tabRetires.assign(tabElements.begin(), tabElements.end());
    m_tabAnneaux.clear();
    const std::unordered_set<const CElementSelection*> tabRetires(tabElements.begin(), tabElements.end());
    for (CEBase* pclElement : tabElements) {
        if (!pclElement->bEstGroupe()) continue;
        CElementSelection::CListeElements tabMembres;
        pclElement->ListeGroupe(tabMembres);
        std::vector<CElementSelection*> tabAvant, tabRestants;
        for (int i = 0; i < tabMembres.GetSize(); ++i) {
            tabAvant.push_back(tabMembres.GetAt(i));
            if (!tabRetires.contains(tabAvant.back())) tabRestants.push_back(tabAvant.back());
        }
        pclElement->DissoutGroupe();
        FormeAnneau(tabRestants);
        m_tabAnneaux.push_back(std::move(tabAvant));
    }
}

void CAnneaux::Restaure()
{
    for (CEBase* pclElement : m_tabRetires) pclElement->DissoutGroupe();
    for (const auto& tabMembres : m_tabAnneaux) {
        for (CElementSelection* pclMembre : tabMembres) pclMembre->DissoutGroupe();
        FormeAnneau(tabMembres);
    }
}

// ---- Both changes ---------------------------------------------------------------------------------------------------

bool CModifGroupement::bExecute(CDocument* pclDoc, CView*)
{
    if (m_tabSelection.empty()) return false;
    Change();
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CModifGroupement::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    m_clAnneaux.Restaure();
    SelectionneElements(pclVue, m_tabSelection);
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CModifGroupement::bRefait(CDocument* pclDoc, CView* pclVue)
{
    Change();
    SelectionneElements(pclVue, m_tabSelection);
    pclDoc->UpdateAllViews(nullptr);
    return true;
}

bool CModifGroupement::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    return clParametres.nGetNbParametre() == 0 && bPrendSelection(clParametres, pclVue, m_tabSelection);
}

// ---- Grouping -------------------------------------------------------------------------------------------------------

void CGroupeSelection::Change()
{
    CModifGroupement::Change();
    for (CEBase* pclElement : m_tabSelection) pclElement->FusionneGroupe(m_tabSelection.front());
}

std::unique_ptr<CFoncUtil> CGroupeSelection::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CGroupeSelection>();
}

// ---- Ungrouping -----------------------------------------------------------------------------------------------------

bool CDegroupeSelection::bExecute(CDocument* pclDoc, CView* pclVue)
{
    std::erase_if(m_tabSelection, [](const CEBase* pclElement) { return !pclElement->bEstGroupe(); });
    return CModifGroupement::bExecute(pclDoc, pclVue);
}

std::unique_ptr<CFoncUtil> CDegroupeSelection::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CDegroupeSelection>();
}
