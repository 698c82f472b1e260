#pragma once

#include "elements/containers/panels/multi_pane_controls.h"
#include "modifications/common/saved_values.h"
#include "modifications/common/selected_elements.h"

// Controls are shown on some panes of one tab; those that lie on none of them go onto the first. Without a pane they go
// back onto the window. Elsewhere than in a tab of the desktop they only go onto the first one.
class CFoncAssoVoletMulti final : public CGroupeFoncUtil
{
public:
    CFoncAssoVoletMulti(CListeElementsBase tabSelection, const CDecodeurPropVolet& clVolets)
        : m_tabSelection(std::move(tabSelection)), m_clVolets(clVolets)
    {
    }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;

private:
    CListeElementsBase m_tabSelection;
    const CDecodeurPropVolet m_clVolets;
    CValeursSauvees m_clAvant, m_clApres;
};
