#include "modifications/parts/layout_cells.h"

#include "editing/transfer/data_sources.h"
#include "elements/containers/panels/layout_cell.h"
#include "elements/containers/panels/layout_control_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/clipboard/copy.h"
#include "modifications/clipboard/paste_creation.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/parts/sub_elements.h"
#include "module/services/static_registrations.h"
#include "objects/window/edited_document.h"

#include <algorithm>

namespace {
// The list itself, without what its cells hold.
class CListeCellules final : public CFoncUtil, CFoncPourSubElement
{
public:
    CListeCellules(CEChampLayout& clLayout, const std::vector<int>& tabVoulues, const std::vector<int>& tabSupprimees)
        : CFoncPourSubElement(clLayout, tabVoulues, tabSupprimees)
    {
    }
    bool bExecute(CDocument* pclDoc, CView*) override
    {
        return AppliqueSousElements(static_cast<CDocEdite&>(*pclDoc)), true;
    }
    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        return AnnuleSousElements(static_cast<CDocEdite&>(*pclDoc)), true;
    }
    void sGetDescription(CXYString&) override {}

private:
    CEChampLayout& clGetLayout() const { return static_cast<CEChampLayout&>(m_clConteneur); }
    CEBase& pCreeSousElement(int nPosition) override { return *clGetLayout().pAjouteCellule(nPosition); }
    void EchangeSousElements(int nPosition1, int nPosition2) override
    {
        clGetLayout().EchangeCellules(nPosition1, nPosition2);
    }
};

void CopieContenu(CDocEdite& clDoc, const CEBase& clSource, CEBase& clCellule)
{
    clCellule.ModifieTaille(clSource.GetTaille(), false);
    const CListeElementsBase tabChamps = tabGetEnfants(clSource);
    if (tabChamps.empty()) return;
    const auto pclSource = pCreeSourceDonneesSelection(clDoc, tabChamps);
    COleDataObject clDonnees;
    clDonnees.Attach(pclSource.get());
    const POINT ptPremier = tabChamps.front()->GetPosition(), ptDe = clSource.GetPosition();
    const POINT ptVers = clCellule.GetPosition(), pt{ptVers.x + ptPremier.x - ptDe.x, ptVers.y + ptPremier.y - ptDe.y};
    clDoc.bExecuteFoncUtilSansContexte(
        std::make_unique<CFoncColleDataObjetCreation>(&clCellule, clDonnees, nullptr, g_cfKXGroup, pt), nullptr);
}
} // namespace

CFoncChampLayout::CFoncChampLayout(CEChampLayout& clLayout, std::vector<CDescriptionCelluleLayout> tabVoulues,
                                   std::vector<int> tabSupprimees)
    : m_clLayout(clLayout), m_tabVoulues(std::move(tabVoulues)), m_tabSupprimees(std::move(tabSupprimees))
{
}

// Cells go last: one of them may be copied.
bool CFoncChampLayout::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const CListeElementsBase tabAvant = tabGetEnfants(m_clLayout);
    CListeElementsBase tabSupprimees, tabCopiees;
    std::vector<int> tabPositions;
    for (const int n : m_tabSupprimees)
        if (m_clLayout.pGetCellule(n)) tabSupprimees.push_back(m_clLayout.pGetCellule(n));
    for (const CDescriptionCelluleLayout& st : m_tabVoulues) {
        if (std::ranges::count(m_tabSupprimees, st.nAnciennePosition)) continue;
        tabPositions.push_back(st.nAnciennePosition);
        if (st.nAnciennePosition == CFoncPourSubElement::NOUVEAU)
            tabCopiees.push_back(m_clLayout.pGetCellule(st.nPositionCopiee));
    }

    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CListeCellules>(m_clLayout, tabPositions, std::vector<int>()),
                                       nullptr);
    auto itCopiee = tabCopiees.begin();
    for (CEBase* pclCellule : tabGetEnfants(m_clLayout)) {
        if (std::ranges::count(tabAvant, pclCellule)) continue;
        if (const CEBase* pclSource = *itCopiee++) CopieContenu(clDoc, *pclSource, *pclCellule);
    }
    SupprimeCellules(clDoc, tabSupprimees);
    return bMontre(clDoc) && CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CFoncChampLayout::SupprimeCellules(CDocEdite& clDoc, const CListeElementsBase& tabCellules)
{
    std::vector<int> tabPositions;
    CListeElementsBase tabChamps;
    for (const CEBase* pclCellule : tabCellules) {
        tabPositions.push_back(pclCellule->nIndiceDansParent());
        std::ranges::copy(tabGetEnfants(*pclCellule), std::back_inserter(tabChamps));
    }
    if (!tabChamps.empty()) clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CSuppChamp>(tabChamps), nullptr);
    clDoc.bExecuteFoncUtilSansContexte(std::make_unique<CListeCellules>(m_clLayout, std::vector<int>(), tabPositions),
                                       nullptr);
}

bool CFoncChampLayout::bAnnule(CDocument* pclDoc, CView*)
{
    return CGroupeFoncUtil::bAnnule(pclDoc, nullptr) && bMontre(*pclDoc);
}

bool CFoncChampLayout::bRefait(CDocument* pclDoc, CView*)
{
    return CGroupeFoncUtil::bRefait(pclDoc, nullptr) && bMontre(*pclDoc);
}

bool CFoncChampLayout::bMontre(CDocument& clDoc) const
{
    m_clLayout.AppliquePosition(true);
    CIndicationElements clIndication(&m_clLayout);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
    return true;
}

void CFoncChampLayout::sGetDescription(CXYString& sTexte) { DecritElement(3124, m_clLayout, sTexte); }
