#include "modifications/geometry/line_geometry.h"

#include "elements/base/view_hints.h"
#include "elements/controls/basic/shape_element.h"
#include "modifications/common/selected_elements.h"
#include "view/document/window_document.h"

bool CChangePosTailleLigne::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocFenetre&>(*pclDoc);
    m_pclForme->AppliqueGeometrieLigne(std::exchange(m_tabCoins, m_pclForme->LitGeometrieLigne()));
    clDoc.SignaleModification(*m_pclForme, SUIVI_TAILLE);
    clDoc.SignaleModification(*m_pclForme, SUIVI_POSITION);
    clDoc.UpdateAllViews(nullptr);
    return true;
}

// The frame has gone with the mouse already.
void CChangePosTailleLigne::SurRefus(CDocument* pclDoc, CView*)
{
    m_pclForme->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

void CChangePosTailleLigne::sGetDescription(CXYString& sTexte) { DecritElement(929, *m_pclForme, sTexte); }
