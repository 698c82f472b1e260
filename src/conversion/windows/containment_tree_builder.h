#pragma once
// Builds the tree of a window's controls in which each lies under the innermost container that holds it, be that its
// parent or only a control around it.

#include "editing/alignment/containment_tree.h"

class CEFenetre;

class CConstruitRepresentationPlan
{
public:
    static constexpr int TOUS_PLANS = -1;

    virtual ~CConstruitRepresentationPlan() = default;

    // The elements must outlive the tree.
    void Construit(CEFenetre& clFenetre, int nPlan);
    CNoeudPlan* pGetRacine() const { return m_pclRacine.get(); }       // null before the tree is built
    const std::vector<int>& tabGetPlans() const { return m_tabPlans; } // planes met beside plane 0, when that was built

protected:
    // Whether a control may go under one that it merely lies on.
    virtual bool bAccepteFils(const CEBase&, const CEBase&) const { return true; }
    virtual void ApresCreationRacine() {}
    // The anchorings as the controls have them, and no marks.
    static void LitValeurs(CNoeudPlan& clNoeud);

private:
    void ConstruitNoeud(CNoeudPlan& clNoeud, int nPlan);
    CNoeudPlan* pChercheEnglobant(const CNoeudPlan& clParent, const CEBase& clElement, bool bFiltre) const;

    std::unique_ptr<CNoeudPlan> m_pclRacine;
    std::vector<int> m_tabPlans;
};
