#pragma once
// Chooses what a line of a multi-line zone shows, among the usual kinds; a line of one's own is described on a second
// page.

#include "dialogs/runtime/wizard_base.h"
#include "wizards/content/looper_row_content.h"

class CFAssLigneZoneMultiligne final : public CKXAssist
{
public:
    struct stLIGNE
    {
        UINT nGenre = 0; // the text that names it; 0 is none
        STDescriptionZoneContenu stDescription;
    };

    // A line that has a kind already begins with it.
    CFAssLigneZoneMultiligne(CDocFenetre& clDoc, const stLIGNE& stLigne, HWND hParent);
    stLIGNE stGetLigne() const { return {m_nGenre, m_clConfiguration.stGetConfiguration()}; }

    // An icon for a kind on a platform; empty for an unknown one.
    static const char16_t* pszGetImage(UINT nGenre);

protected:
    tACTIONS pGetTableActions() override;
    ACTIONS_HERITEES(CKXAssist)
    void ApresEntreePlan(int nPlan, bool bEnAvant) override;
    bool bPlanValide(int nPlan) override;
    int nPlanSuivant(int nPlan) override;

private:
    void Prepare();
    void Synchronise(); // the description follows the kind that is selected
    void OnSelTypeLigne();

    CDocFenetre& m_clDoc;
    const stLIGNE m_stDepart;
    UINT m_nGenre = 0;
    CFIConfigZRZoneMultiligneIOS m_clConfiguration;
};
