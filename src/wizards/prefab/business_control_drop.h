#pragma once
// A ready-made control on its way into a window. The files that it needs follow once it is there: who gives up leaves
// nothing behind.

#include "base/containers/reference_counting.h"
#include "editing/transfer/data_sources.h"
#include "elements/window/support_window.h"
#include "wizards/prefab/business_controls.h"

class CVueFenetre;

// The controls that stand in a window itself, without what only adorns it.
std::vector<CEBase*> tabGetChampsSansDecor(const CObjetFenetre& clObjet);

class CChampPrefaAction : public CKXUnknown
{
public:
    virtual bool bGlisseDepose(CObjetFenetre& clFenetre) = 0; // the user puts it down
    virtual bool bDeposeDansVue(CVueFenetre& clVue, POINT pt) = 0;
};

class CChampPrefaActionOleDrop_RepMetierFEN : public CChampPrefaAction
{
public:
    CChampPrefaActionOleDrop_RepMetierFEN(CChampPrefa_SourceRepMetierFEN& clSource, CTReference<CObjetFenetre> clObjet,
                                          const std::vector<CEBase*>& tabChamps);
    bool bGlisseDepose(CObjetFenetre& clFenetre) override;
    bool bDeposeDansVue(CVueFenetre& clVue, POINT pt) override;

private:
    const CTReference<CChampPrefa_SourceRepMetierFEN> m_clSource;
    const CTReference<CObjetFenetre> m_clObjet;
    CXAutoCreateSCSupport m_clSupport;
    CSourcePtr<COleChampDataSource> m_pclDonnees;
};
