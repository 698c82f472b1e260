#include "modifications/controls/pane_association.h"

#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "modifications/controls/container_association.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/property_ids.h"

bool CFoncAssoVoletMulti::bExecute(CDocument* pclDoc, CView* pclVue)
{
    const CEBase* pclPremier = m_clVolets.pGetVolet(0);
    const bool bVolets = pclPremier && pclPremier->pCastCEVoletOnglet() && !pclPremier->bPlateformeMobile();
    if (bVolets)
        std::erase_if(m_tabSelection, [](const CEBase* pcl) { return !pcl->bProprieteExiste(PROP_VOLETSASSOCIES); });
    CListeElementsBase tabAilleurs;
    for (CEBase* pcl : m_tabSelection) {
        m_clAvant.Memorise(*pcl, PROP_VOLETSASSOCIES);
        if (!bVolets || !m_clVolets.bContientVoletDe(*pcl)) tabAilleurs.push_back(pcl);
    }
    if (!tabAilleurs.empty())
        static_cast<CDocEdite*>(pclDoc)->bExecuteFoncUtilSansContexte(
            std::make_unique<CFoncAssoParent>(std::move(tabAilleurs), m_clVolets.pGetVolet(0)), nullptr);
    for (CEBase* pcl : m_tabSelection) {
        if (bVolets && m_clVolets.bContientVoletDe(*pcl)) m_clVolets.EcritPropriete(*pcl); // unless it was refused
        m_clApres.Memorise(*pcl, PROP_VOLETSASSOCIES);
    }
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncAssoVoletMulti::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    m_clAvant.Restaure();
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

bool CFoncAssoVoletMulti::bRefait(CDocument* pclDoc, CView* pclVue)
{
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    m_clApres.Restaure();
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

void CFoncAssoVoletMulti::sGetDescription(CXYString& sTexte)
{
    constexpr UINT TEXTE = 4095;
    const CEBase* pclVolet = m_clVolets.pGetVolet(0);
    bFormateRessourceXY(TEXTE, sTexte, u"", pclVolet ? pclVolet->pGetParentBase()->sGetNom() : CXYString());
}
