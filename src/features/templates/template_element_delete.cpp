#include "features/templates/template_element_delete.h"

#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/template_drag_drop.h"
#include "objects/window/edited_document.h"

bool CFenCopieGabDansPressePapier::bExecute(CDocument* pclDoc, CView*)
{
    if (m_tabElements.empty()) return false;
    const RECT rc = UnionRectangles(m_tabElements);
    return bMetDansPressePapier(
        new COleGabaritDataSource(static_cast<CDocEdite*>(pclDoc)->pGetObjetFenetre(), m_tabElements,
                                  {(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2}, false, m_clFeuille));
}

bool CFenCopieGabDansPressePapier::bGetParametres(CXYString& sTexte)
{
    sTexte.Vide();
    return true;
}
