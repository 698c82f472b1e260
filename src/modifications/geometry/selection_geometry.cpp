#include "modifications/geometry/selection_geometry.h"

#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/window/edited_document.h"

bool CModifGeometrieSelection::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_clOrdre.Applique(false);
    if (!CGroupeFoncUtil::bAnnule(pclDoc, pclVue)) return false;
    m_clGeometrie.Echange();
    CFoncSubHeritage::Annule();
    CFoncSubAgencement::Annule(clDoc);
    SelectionneElements(pclVue, m_tabSelection);
    clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
    return true;
}

bool CModifGeometrieSelection::bRefait(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    CFoncSubAgencement::Refait(clDoc);
    m_clGeometrie.Echange();
    CFoncSubHeritage::Refait();
    if (!CGroupeFoncUtil::bRefait(pclDoc, pclVue)) return false;
    m_clOrdre.Applique(true);
    SelectionneElements(pclVue, m_tabSelection);
    clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
    return true;
}

void CModifGeometrieSelection::SurRefus(CDocument* pclDoc, CView*) { pclDoc->UpdateAllViews(nullptr, MAJ_POSITION); }

bool CModifGeometrieSelection::bPlusieursAgencements() const
{
    return !m_tabSelection.empty() && m_tabSelection.front()->pGetFenetre()->clGetAgencements().nGetNb() > 1;
}
