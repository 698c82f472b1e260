#pragma once
// Lines up, sizes, spaces or moves the selected elements, as one change.

#include "features/arrange/tab_order_commands.h"
#include "features/layouts/layout_dissociation.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/saved_geometry.h"
#include "modifications/common/selected_elements.h"

class CFoncAlign final : public CTFoncSelection<CGroupeFoncUtil>, public CFoncSubHeritage, public CFoncSubAgencement
{
public:
    CFoncAlign() = default; // for the automation
    // Bits of ALIGNE_..., and which element the others follow: 0 as last time. One that must move something fails when
    // nothing moved.
    CFoncAlign(DWORD dwOperations, int nReference, CListeElementsBase tabSelection, bool bSiChange);
    // The last alignment again.
    explicit CFoncAlign(CListeElementsBase tabSelection);

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    struct stALIGNEMENT
    {
        DWORD dwOperations;
        int nReference;
    };
    static stALIGNEMENT& stGetDernier(); // while the program runs

    stALIGNEMENT m_st{stGetDernier()};
    bool m_bSiChange = false;
    CGeometrieSauvee m_clGeometrie;
    CMajOrdreNavAuto m_clOrdre;
};

// For a command of the menus; null for others, and without enough elements.
std::unique_ptr<CFoncUtil> pCreeFoncAlignement(UINT nCommande, CListeElementsBase tabSelection);
