#include "features/templates/template_removal_feature.h"

#include "conversion/controls/type_change.h"
#include "elements/containers/panels/super_control_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/controls/deleting_controls.h"
#include "modifications/menus/context_menus.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_source.h"

namespace {
// The layer leaves the window and lets its members go, and comes back.
class CFoncQuitteTemplate final : public CFoncUtil
{
public:
    explicit CFoncQuitteTemplate(CTemplateBase& clTemplate)
        : m_clTemplate(&clTemplate), m_pclRacine(clTemplate.bPrincipal() ? clTemplate.pGetRacine() : nullptr)
    {
        for (CEBase* pcl : clTemplate.tabGetMembres()) {
            m_tabLiens.emplace_back(pcl, pcl->pGetLienModele());
            m_tabCodes.emplace_back(pcl, CCodeElement(*pcl));
        }
        if (m_pclRacine) m_tabCodes.emplace_back(m_pclRacine, CCodeElement(*m_pclRacine));
        if (m_pclRacine) m_clLienRacine = CTReference<CHeritage>(m_pclRacine->pGetLienModele());
    }

    bool bExecute(CDocument* pclDoc, CView*) override
    {
        for (const auto& [pclElement, clCode] : m_tabCodes) QuitteCodeModele(*pclElement);
        for (const auto& [pclElement, clLien] : m_tabLiens) {
            m_clTemplate->DetacheElement(*pclElement);
            pclElement->LibereLienModele();
        }
        static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre()->RetireTemplate(m_clTemplate.pclGet());
        return bFixeRacine(*pclDoc, nullptr, nullptr);
    }
    bool bAnnule(CDocument* pclDoc, CView*) override
    {
        for (const auto& [pclElement, clLien] : m_tabLiens) {
            m_clTemplate->AttacheElement(*pclElement);
            pclElement->FixeLienModele(clLien.pclGet());
        }
        for (const auto& [pclElement, clCode] : m_tabCodes) clCode.DonneA(*pclElement);
        static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre()->AjouteTemplate(m_clTemplate.pclGet(),
                                                                            m_clTemplate->m_nPlaceQuittee);
        return bFixeRacine(*pclDoc, m_clTemplate.pclGet(), m_clLienRacine.pclGet());
    }
    void sGetDescription(CXYString& sTexte) override { sTexte.Vide(); }

private:
    bool bFixeRacine(CDocument& clDoc, CTemplateBase* pclTemplate, CHeritage* pclLien)
    {
        if (m_pclRacine) {
            m_pclRacine->FixeModele(pclTemplate);
            m_pclRacine->FixeLienModele(pclLien);
        }
        auto& clDocFenetre = static_cast<CDocEdite&>(clDoc);
        if (ICollecteurDeclaration* pclExplorateur = clDocFenetre.pGetExplorateur())
            for (const auto& [pclElement, clLien] : m_tabLiens) pclElement->DeclareElementSeulDefaut(*pclExplorateur);
        clDocFenetre.NotifieElementProjet(false);
        clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS);
        return true;
    }

    const CTReference<CTemplateBase> m_clTemplate;
    CEBase* const m_pclRacine; // null when it doesn't carry the template
    CTReference<CHeritage> m_clLienRacine;
    std::vector<std::pair<CEBase*, CTReference<CHeritage>>> m_tabLiens;
    std::vector<std::pair<CEBase*, CCodeElement>> m_tabCodes; // as long as they follow the template's
};
} // namespace

CFoncTemplateSupp::CFoncTemplateSupp(CTemplateBase& clTemplate, bool bDissocie)
    : m_clTemplate(&clTemplate), m_bDissocie(bDissocie)
{
}

CFoncTemplateSupp::~CFoncTemplateSupp() = default;

bool CFoncTemplateSupp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CTemplateBase& clTemplate = *m_clTemplate;
    if (clTemplate.pGetObjetFenetre() != clDoc.pGetObjetFenetre()) return false;
    const auto Execute = [&](std::unique_ptr<CFoncUtil> pcl) {
        clDoc.bExecuteFoncUtilSansContexte(std::move(pcl), nullptr);
    };
    CEBase* pclInstance = clTemplate.bEstTemplateChamp() ? clTemplate.pGetRacine() : nullptr;

    // What dresses the window stays with it.
    CListeElementsBase tabSupprimes = clTemplate.tabGetMembres();
    std::erase_if(tabSupprimes, [&](const CEBase* pcl) {
        return m_bDissocie || !pcl->bEstChamp() || pcl->bEstInterne() ||
               (!pclInstance && clTemplate.bPrincipal() && bEstElementSpecial(*pcl));
    });
    if (!tabSupprimes.empty()) Execute(std::make_unique<CSuppChamp>(tabSupprimes, SUPPRESSION_INTERNE));
    if (!m_bDissocie || pGetAutreInstance(*clDoc.pGetObjetFenetre(), clTemplate))
        Execute(std::make_unique<CFoncSyncSuppTemplateMenuCtx>(clTemplate));
    Execute(std::make_unique<CFoncQuitteTemplate>(clTemplate));
    if (m_bDissocie && pclInstance) Execute(std::make_unique<CFoncTransforme>(*pclInstance, CESuperChamp::TYPE));
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

void CFoncTemplateSupp::sGetDescription(CXYString& sTexte)
{
    bFormateRessourceXY(m_bDissocie ? 9581 : 9582, sTexte, m_clTemplate->sGetNom().sGetChaine());
}

std::unique_ptr<CFoncUtil> pCreeFoncSupprime(CTemplateBase& clTemplate, bool bDissocie)
{
    if (!bDissocie && clTemplate.bEstTemplateChamp() && clTemplate.pGetRacine())
        return std::make_unique<CSuppChamp>(*clTemplate.pGetRacine());
    return std::make_unique<CFoncTemplateSupp>(clTemplate, bDissocie);
}
