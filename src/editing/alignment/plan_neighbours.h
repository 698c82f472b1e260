#pragma once
// Which controls of a plan may run into one another, found by their places: most lie in other rows and columns, or
// don't move.

#include "platform/windows/types.h"

#include <memory>
#include <unordered_map>
#include <vector>

class CNoeudPlan;
struct stANCRAGE;

class CVoisinsPlan
{
public:
    CVoisinsPlan();
    ~CVoisinsPlan();
    CVoisinsPlan(const CVoisinsPlan&) = delete;
    CVoisinsPlan& operator=(const CVoisinsPlan&) = delete;

    // Where the sides of a control that is anchored so go when its container grows.
    static constexpr int BOUGE_H = 1, BOUGE_V = 2;
    static int nMouvements(const stANCRAGE& st);

    // Controls that may be in the way of one that moves like that: of its container, also on other controls, in the
    // order of the plan.
    std::vector<const CNoeudPlan*> tabVoisins(const CNoeudPlan& clNoeud, int nMouvements);
    void AncrageChange(const CNoeudPlan& clNoeud); // the node's m_stAncrage has changed

private:
    struct stPORTEE;
    stPORTEE& stGetPortee(const CNoeudPlan& clParent);

    std::unordered_map<const CNoeudPlan*, std::unique_ptr<stPORTEE>> m_tabPortees; // by what holds the controls
};
