#pragma once
// What moving and resizing the selection share: the places before, what followed from the change, and the way back.

#include "features/arrange/tab_order_commands.h"
#include "features/layouts/layout_dissociation.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/selected_elements.h"

class CModifGeometrieSelection : public CTFoncSelection<CGroupeFoncUtil>,
                                 public CFoncSubHeritage,
                                 public CFoncSubAgencement
{
public:
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;

protected:
    using CTFoncSelection::CTFoncSelection;
    bool bPlusieursAgencements() const; // in the window of the selection

    CGeometrieSauvee m_clGeometrie;
    CMajOrdreNavAuto m_clOrdre;
};
