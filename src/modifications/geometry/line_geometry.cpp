#include "modifications/geometry/line_geometry.h"

#include "elements/controls/basic/shape_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/recorded_name.h"
#include "modifications/common/selected_elements.h"
#include "objects/window/edited_document.h"

bool CChangePosTailleLigne::bExecute(CDocument* pclDoc, CView*)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    m_pclForme->AppliqueGeometrieLigne(std::exchange(m_tabCoins, m_pclForme->LitGeometrieLigne()));
    clDoc.SignaleModification(*m_pclForme, SUIVI_TAILLE);
    clDoc.SignaleModification(*m_pclForme, SUIVI_POSITION);
    clDoc.UpdateAllViews(nullptr, MAJ_POSITION);
    return true;
}

// The frame has gone with the mouse already.
void CChangePosTailleLigne::SurRefus(CDocument* pclDoc, CView*)
{
    m_pclForme->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

// The two points of each edge
bool CChangePosTailleLigne::bGetParametres(CXYString& sTexte)
{
    const CQuadrilatere& tab = m_tabCoins;
    sTexte.nFormate(u"Rect(%d,%d,%d,%d),Rect(%d,%d,%d,%d)", tab[0].x, tab[0].y, tab[1].x, tab[1].y, tab[2].x, tab[2].y,
                    tab[3].x, tab[3].y);
    sTexte += sSuiteSiAutre(*m_pclForme);
    return true;
}

void CChangePosTailleLigne::sGetDescription(CXYString& sTexte) { DecritElement(929, *m_pclForme, sTexte); }
