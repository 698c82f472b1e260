#pragma once

#include <vector>

class CAny;

// The planes that a control stands on: one number, numbers in a text, or an array of them as bytes.
std::vector<int> tabLitPlans(const CAny& clPlans);
CAny clEcritPlans(const std::vector<int>& tabPlans);
// Plane 0 is common to all, and so is a control without planes.
bool bSurPlan(const CAny& clPlans, int nPlan);
// Whether two controls are ever seen together.
bool bPlansCommuns(const std::vector<int>& tabPlans, const std::vector<int>& tabAutres);
