#pragma once
// Chooses what a line of a multi-line zone shows, among the usual kinds; a line of one's own is described on a second
// page.

#include "dialogs/runtime/wizard_base.h"
#include "wizards/content/looper_row_content.h"

class CDocEdite;

class CFAssLigneZoneMultiligne final : public CKXAssist
{
public:
    struct stLIGNE
    {
        UINT nGenre = 0; // the text that names it; 0 is none
        STDescriptionZoneContenu stDescription;
    };

    // A line that has a kind already begins with it.
    CFAssLigneZoneMultiligne(CDocEdite& clDoc, const stLIGNE& stLigne, HWND hParent);
    stLIGNE stGetLigne() const { return {m_nGenre, m_clConfiguration.stGetConfiguration()}; }

    // An illustration of a kind, as a platform shows it; empty for an unknown one.
    static CXYString sGetImage(UINT nGenre, const CFenPlateformeBase* pclRegles);

protected:
    tACTIONS pGetTableActions() override;
    void ApresEntreePlan(int nPlan, bool bEnAvant) override;
    bool bPlanValide(int nPlan) override;
    int nPlanSuivant(int nPlan) override;
    bool bPeutTerminer() override;

private:
    void Prepare();
    void Synchronise(); // the description follows the kind that is selected
    void OnSelTypeLigne();
    void OnApresCreation();

    CDocEdite& m_clDoc;
    const stLIGNE m_stDepart;
    UINT m_nGenre = 0;
    CFIConfigZRZoneMultiligneIOS m_clConfiguration;
};
