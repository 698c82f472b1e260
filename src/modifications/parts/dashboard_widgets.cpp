#include "modifications/parts/dashboard_widgets.h"

#include "elements/containers/panels/dashboard_control_element.h"
#include "elements/containers/panels/dashboard_widget_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/selected_elements.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"

// ---- The list -------------------------------------------------------------------------------------------------------

CFoncTableauDeBord::CFoncTableauDeBord(CEChampTableauDeBord& clTableau, CListeParties tabWidgets)
    : CFoncPartiesFenetre(clTableau, clTableau.nGetNbEnfants(), std::move(tabWidgets)), m_clTableau(clTableau)
{
}

CEBase& CFoncTableauDeBord::pCreeSousElement(int nPosition)
{
    return clAvecFenetre(m_clTableau.pCreeWidget(nPosition), nPosition);
}

void CFoncTableauDeBord::EchangeSousElements(int nPosition1, int nPosition2)
{
    m_clTableau.EchangeWidgets(nPosition1, nPosition2);
}

bool CFoncTableauDeBord::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    AppliqueSousElements(clDoc);
    Montre(clDoc);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

bool CFoncTableauDeBord::bAnnule(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    AnnuleSousElements(clDoc);
    Montre(clDoc);
    return true;
}

bool bPiloteTableauDeBord(CDocEdite& clDoc, IPiloteCommande& clCommande, CView* pclVue)
{
    CListeElementsBase tabSelection;
    CListeParties tabWidgets;
    if (!bPrendSelection(clCommande, pclVue, tabSelection)) return false;
    auto* pclTableau = dynamic_cast<CEChampTableauDeBord*>(tabSelection.front());
    return pclTableau && bLitParties(clCommande, pclTableau->nGetNbEnfants(), tabWidgets) &&
           clDoc.bExecuteFoncUtil(std::make_unique<CFoncTableauDeBord>(*pclTableau, tabWidgets), pclVue) ==
               eEXECUTION::FAIT;
}

// ---- Places and sizes -----------------------------------------------------------------------------------------------

void CFoncModifConfigTDB::MemoriseAvant()
{
    m_tabConfig.clear();
    for (int i = 0; CEBase* pclWidget = m_clTableau.pGetEnfantBase(i); ++i)
        for (const int nId :
             {PROP_VISIBLEINITIAL, PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE})
            m_tabConfig.push_back({pclWidget, nId, pclWidget->LitPropValeur(nId), {}});
}

bool CFoncModifConfigTDB::bMemoriseApres()
{
    for (stConfigWidget& st : m_tabConfig) st.clApres = st.pclWidget->LitPropValeur(st.nPropriete);
    std::erase_if(m_tabConfig, [](const auto& st) { return st.clAvant.nVersEntier() == st.clApres.nVersEntier(); });
    return !m_tabConfig.empty();
}

void CFoncModifConfigTDB::Ecrit(CAny stConfigWidget::*pclValeur) const
{
    for (const stConfigWidget& st : m_tabConfig) st.pclWidget->bEcritProp(st.nPropriete, st.*pclValeur);
}

// The widgets are put back as they stand in the window, also while somebody works inside the dashboard.
void CFoncModifConfigTDB::EcritAuRepos(CAny stConfigWidget::*pclValeur) const
{
    IObjetVivant& clVivant = *m_clTableau.pGetObjetAssocie();
    const int nEdition = clVivant.nReglage(REGLAGE_EDITIONWIDGETS);
    clVivant.FixeReglage(REGLAGE_EDITIONWIDGETS, 0);
    Ecrit(pclValeur);
    clVivant.FixeReglage(REGLAGE_EDITIONWIDGETS, nEdition);
}

void CFoncModifConfigTDB::Montre(CDocument& clDoc) const
{
    CIndicationElements clIndication(&m_clTableau);
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_SELECTIONNE, &clIndication);
}

bool CFoncModifConfigTDB::bExecute(CDocument* pclDoc, CView*)
{
    Ecrit(&stConfigWidget::clApres);
    for (const stConfigWidget& st : m_tabConfig) AjouteProp(*st.pclWidget, st.nPropriete);
    Montre(*pclDoc);
    return true;
}

bool CFoncModifConfigTDB::bAnnule(CDocument* pclDoc, CView*)
{
    EcritAuRepos(&stConfigWidget::clAvant);
    Annule();
    Montre(*pclDoc);
    return true;
}

bool CFoncModifConfigTDB::bRefait(CDocument* pclDoc, CView*)
{
    EcritAuRepos(&stConfigWidget::clApres);
    Refait();
    Montre(*pclDoc);
    return true;
}

void CFoncModifConfigTDB::sGetDescription(CXYString& sTexte) { DecritElement(3124, m_clTableau, sTexte); }
