#pragma once
// Which panes and planes must be in front for a control to be seen: found, applied, written as a short text and undone.

#include "base/text/shared_text.h"

#include <functional>
#include <vector>

class CEBase;
class CObjetFenetre;

// The planes that show the element and all that holds it; empty for those that are on every plane. Where there is no
// such plane, the outer containers decide.
std::vector<int> tabGetPlansCommuns(const CEBase& clElement);
inline int nPlanCommun(const CEBase& clElement)
{
    const std::vector<int> tabPlans = tabGetPlansCommuns(clElement);
    return tabPlans.empty() ? 0 : tabPlans.front();
}

class CChampPremierPlan
{
public:
    // The pane of a control (property 1, from 1) or the plane of the window (property 36). -1: only a step of the way.
    struct STChampProp
    {
        CEBase* pclElement = nullptr;
        int nPropriete = -1, nValeur = -1;
    };
    using CListe = std::vector<STChampProp>; // the outermost last

    explicit CChampPremierPlan(CObjetFenetre& clObjet) : m_clObjet(clObjet) {}
    // Is told of each setting first; true: it did it itself.
    void FixeApplication(std::function<bool(const STChampProp&)> pfn) { m_pfnApplique = std::move(pfn); }

    void MetAuPremierPlan(CEBase& clElement) const { AppliqueListePremierPlan(CollecteChaine(clElement)); }
    // "FEN_A[36=3].ONG_1[1=2]"; false for what is seen anyway.
    bool bDecritPremierPlan(CEBase& clElement, CXYString& sTexte) const;
    // A text that names something that is gone is applied up to there. The list, when given, brings all back.
    void AppliqueTextePremierPlan(const CXYString& sTexte, CListe* ptabAvant = nullptr) const;
    void AppliqueListePremierPlan(const CListe& tab) const;

private:
    CListe CollecteChaine(CEBase& clElement) const;
    CListe AnalyseTextePremierPlan(const CXYString& sTexte) const;

    CObjetFenetre& m_clObjet;
    std::function<bool(const STChampProp&)> m_pfnApplique;
};
