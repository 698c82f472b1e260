#pragma once
// The controls of a window as a tree in which each container holds what lies inside it.

#include "editing/alignment/automatic_anchoring.h"

#include <memory>

class CNoeudPlan
{
public:
    CNoeudPlan(CEBase& clElement, bool bConteneur) : m_clElement(clElement), m_bConteneur(bConteneur) {}
    CNoeudPlan(const CNoeudPlan&) = delete;
    CNoeudPlan& operator=(const CNoeudPlan&) = delete;

    CEBase& clGetElement() const { return m_clElement; }
    bool bEstConteneur() const { return m_bConteneur; } // other controls may come to lie inside it
    CNoeudPlan* pGetParent() const { return m_pclParent; }
    const std::vector<std::unique_ptr<CNoeudPlan>>& tabGetEnfants() const { return m_tabEnfants; }

    CNoeudPlan& clAjouteEnfant(std::unique_ptr<CNoeudPlan> pclEnfant, bool bEnTete = false)
    {
        pclEnfant->m_pclParent = this;
        return **m_tabEnfants.insert(bEnTete ? m_tabEnfants.begin() : m_tabEnfants.end(), std::move(pclEnfant));
    }
    // With everything below it; null for the top.
    std::unique_ptr<CNoeudPlan> pDetache();

    // What doesn't change while the tree lives. It is looked at with every other control.
    struct stPLACE
    {
        RECT rc{};
        std::vector<int> tabPlans;
        bool bAncrable = false, bSplitter = false;
    };
    const stPLACE& stGetPlace() const;

    stANCRAGE m_stAncrage; // as it is proposed for the control
    DWORD m_dwMarques = 0; // of whoever goes through the tree

private:
    CEBase& m_clElement;
    bool m_bConteneur;
    CNoeudPlan* m_pclParent = nullptr;
    mutable std::unique_ptr<const stPLACE> m_pstPlace; // null until it is asked for
    std::vector<std::unique_ptr<CNoeudPlan>> m_tabEnfants;
};
