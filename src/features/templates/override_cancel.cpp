#include "features/templates/override_cancel.h"

#include "elements/window/window_element.h"
#include "features/templates/control_override_feature.h"
#include "features/templates/override_record_cancel.h"
#include "modifications/parts/panes.h"
#include "modifications/tables/columns.h"
#include "objects/window/window_object.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"
#include "view/document/window_document.h"

#include <ranges>

namespace {
// The element gives up its record and its own code. Undo and redo are the same exchange.
class CFoncRendLien final : public CFoncUtil
{
public:
    CFoncRendLien(CEBase& clElement, const CEBase* pclOriginal) // which is there at the first execution only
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
} // namespace

bool CFoncAnnuleSurchargeChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    const CTemplateBase* pclTemplate = bEstElementExclu(m_clElement) ? nullptr : pGetTemplateSuivi(m_clElement);
    const auto clModele = pclTemplate ? pOuvreModele(*pclTemplate, clDoc.clGetErreur()) : nullptr;
    if (!clModele) return false;

    const auto Execute = [&](std::unique_ptr<CFoncUtil> pcl) {
        clDoc.bExecuteFoncUtilSansContexte(std::move(pcl), nullptr);
    };
    const CListeElementsBase tabElements = tabGetAvecParties(m_clElement);
    // Values first, while every part can still keep what a change does to it.
    for (CEBase* pcl : tabElements | std::views::reverse)
        if (CHeritage* pclHeritage = pcl->pGetLienModele())
            Execute(std::make_unique<CFoncAnnuleSurchargeElem>(*pclHeritage, tabGetItems(*pclHeritage)));
        else if (!pcl->bACalque() && pcl->pCastCEColonneDeTable())
            Execute(std::make_unique<CFoncColonneSupprime>(*pcl));
        else if (!pcl->bACalque() && pcl->pCastCEVoletBase())
            Execute(std::make_unique<CFoncVoletBaseSupprime>(*pcl));
    // A root keeps its record, by which it goes on noting what changes. What lay on a pane that is gone has no code.
    for (CEBase* pcl : tabElements)
        if (pcl->bHeriteDeGabarit() && pcl->bACalque() && clDoc.pGetObjetFenetre()->bContientElement(pcl))
            Execute(std::make_unique<CFoncRendLien>(*pcl, pGetOriginal(*pcl, *clModele)));
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CFoncAnnuleSurchargeChamp::sGetDescription(CXYString& sTexte) { DecritSurcharge(m_clElement, sTexte); }
