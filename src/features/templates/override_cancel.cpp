#include "features/templates/override_cancel.h"

#include "elements/containers/panels/ribbon_control_element.h"
#include "elements/controls/input/selector_base.h"
#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_record_cancel.h"
#include "modifications/parts/panes.h"
#include "modifications/parts/ribbon_groups.h"
#include "modifications/parts/selector_options.h"
#include "modifications/tables/columns.h"
#include "objects/window/edited_document.h"
#include "objects/window/window_object.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"

#include <algorithm>
#include <ranges>

namespace {
// The element gives up its record and its own code. Undo and redo are the same exchange.
class CFoncRendLien final : public CFoncUtil
{
public:
    CFoncRendLien(CEBase& clElement, const CEBase* pclOriginal) // the original is there at the first execution only
        : m_clElement(clElement), m_pclOriginal(pclOriginal), m_clCode(clElement)
    {
    }

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        m_clElement.FixeLienModele(std::exchange(m_clLien, m_clElement.pDetacheLienModele()).pclGet());
        if (const CEBase* pclOriginal = std::exchange(m_pclOriginal, nullptr))
            RendCodeModele(m_clElement, *pclOriginal);
        else
            std::exchange(m_clCode, CCodeElement(m_clElement)).DonneA(m_clElement);
        m_clElement.MajEtatCommandesElement();
        MontreSurcharge(*pclDoc, clGetProprietaire(m_clElement));
        return true;
    }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { DecritSurcharge(m_clElement, sTexte); }

private:
    CEBase& m_clElement;
    const CEBase* m_pclOriginal;
    CTReference<CHeritage> m_clLien;
    CCodeElement m_clCode;
};

// The panes of a ribbon, with the template's groups back where they are there: those that lie on a pane of the ribbon's
// own would leave with it. Empty when all are.
std::vector<stVOLETRUBANVOULU> tabRendRegroupements(const CEBase& clRuban, CObjetFenetre& clModele)
{
    std::vector<stVOLETRUBANVOULU> tab;
    std::vector<std::pair<const CEBase*, stREGROUPEMENTVOULU>> tabRendus; // with their pane in the template
    for (int i = 0; i < clRuban.nGetNbEnfants(); ++i) {
        const CEBase& clVolet = *clRuban.pGetEnfantBase(i);
        tab.push_back({.nAncienIndice = i});
        for (int j = 0; j < clVolet.nGetNbEnfants(); ++j) {
            CEBase& cl = *clVolet.pGetEnfantBase(j);
            const CEBase* pclOriginal = !clVolet.bACalque() && cl.bACalque() ? pGetOriginal(cl, clModele) : nullptr;
            if (pclOriginal)
                tabRendus.push_back({pclOriginal->pGetParentBase(), {&cl, cl.sGetNom()}});
            else
                tab.back().tabGroupes.push_back({&cl, cl.sGetNom()});
        }
    }
    for (const auto& [pclVolet, st] : tabRendus) {
        const auto it = std::ranges::find_if(tab, [&](const stVOLETRUBANVOULU& stVolet) {
            return pGetOriginal(*clRuban.pGetEnfantBase(stVolet.nAncienIndice), clModele) == pclVolet;
        });
        if (it == tab.end()) return {};
        it->tabGroupes.push_back(st);
    }
    return tabRendus.empty() ? std::vector<stVOLETRUBANVOULU>() : tab;
}

int nGetPlaceModele(const CEBase& clPartie, CObjetFenetre& clModele)
{
    const CEBase* pclOriginal = pGetOriginal(clPartie, clModele);
    return pclOriginal ? pclOriginal->nIndiceDansParent() : clPartie.nIndiceDansParent();
}

std::unique_ptr<CFoncUtil> pCreeVersDebut(CEBase& clPartie) // null for what has no order among others
{
    if (clPartie.pCastCEColonneDeTable()) return std::make_unique<CFoncColonneDeplace>(clPartie, false);
    if (clPartie.pCastCEVoletBase()) return std::make_unique<CFoncVoletBaseDeplace>(clPartie, false);
    return nullptr;
}

// Columns and panes stand in the order of the template again.
void RendOrdre(CDocEdite& clDoc, CEBase& clElement, CObjetFenetre& clModele)
{
    std::vector<int> tabPlaces;
    for (int i = 0; CEBase* pcl = clElement.pGetEnfantBase(i); ++i) {
        if (!pCreeVersDebut(*pcl)) return;
        tabPlaces.push_back(nGetPlaceModele(*pcl, clModele));
        for (int j = i; j > 0 && tabPlaces[j] < tabPlaces[j - 1]; --j) {
            clDoc.bExecuteFoncUtilSansContexte(pCreeVersDebut(*clElement.pGetEnfantBase(j)), nullptr);
            std::swap(tabPlaces[j], tabPlaces[j - 1]);
        }
    }
}
} // namespace

bool CFoncAnnuleSurchargeChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    const CTemplateBase* pclTemplate = bEstElementExclu(m_clElement) ? nullptr : pGetTemplateSuivi(m_clElement);
    const auto clModele = pclTemplate ? pOuvreModele(*pclTemplate, clDoc.clGetErreur()) : nullptr;
    if (!clModele) return false;

    const auto Execute = [&](std::unique_ptr<CFoncUtil> pcl) {
        clDoc.bExecuteFoncUtilSansContexte(std::move(pcl), nullptr);
    };
    if (auto* pclRuban = dynamic_cast<CEChampRuban*>(&m_clElement))
        if (auto tabVolets = tabRendRegroupements(*pclRuban, *clModele); !tabVolets.empty())
            Execute(std::make_unique<CFoncVoletRuban>(*pclRuban, std::move(tabVolets)));
    if (auto* pclOptions = m_clElement.pCastCEChampSelecteurInterrupteurBase()) {
        std::vector<int> tabHeritees, tabPropres;
        for (int i = 0; i < pclOptions->nGetNbEnfants(); ++i)
            (pclOptions->pGetEnfantBase(i)->bACalque() ? tabHeritees : tabPropres).push_back(i);
        std::ranges::sort(tabHeritees, {},
                          [&](int i) { return nGetPlaceModele(*pclOptions->pGetEnfantBase(i), *clModele); });
        if (!tabPropres.empty() || !std::ranges::is_sorted(tabHeritees))
            Execute(std::make_unique<CFoncOptionSelInt>(*pclOptions, tabHeritees, tabPropres));
    }
    const CListeElementsBase tabElements = tabGetAvecParties(m_clElement);
    // Values first, while every part can still keep what a change does to it.
    for (CEBase* pcl : tabElements | std::views::reverse)
        if (CHeritage* pclHeritage = pcl->pGetLienModele())
            Execute(std::make_unique<CFoncAnnuleSurchargeElem>(*pclHeritage, tabGetItems(*pclHeritage)));
        else if (!pcl->bACalque() && pcl->pCastCEColonneDeTable())
            Execute(std::make_unique<CFoncColonneSupprime>(*pcl));
        else if (!pcl->bACalque() && pcl->pCastCEVoletBase())
            Execute(std::make_unique<CFoncVoletBaseSupprime>(*pcl));
    RendOrdre(clDoc, m_clElement, *clModele);
    // A root keeps its record, by which it goes on noting what changes. What lay on a pane that is gone has no code.
    for (CEBase* pcl : tabElements)
        if (pcl->bHeriteDeGabarit() && pcl->bACalque() && clDoc.pGetObjetFenetre()->bContientElement(pcl))
            Execute(std::make_unique<CFoncRendLien>(*pcl, pGetOriginal(*pcl, *clModele)));
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CFoncAnnuleSurchargeChamp::sGetDescription(CXYString& sTexte) { DecritSurcharge(m_clElement, sTexte); }
