#pragma once

#include <vector>

class CAny;
class CXYString;

// The planes that a control stands on: one number, numbers in a text, or an array of them as bytes. The list is
// sorted and has no number twice; a field of the text that is no number stands for plane 0.
std::vector<int> tabLitPlans(const CAny& clPlans);
CAny clEcritPlans(const std::vector<int>& tabPlans);
CXYString sTextePlans(const std::vector<int>& tabPlans); // "1,3"
// Plane 0 is common to all, and so is a control without planes.
bool bSurPlan(const CAny& clPlans, int nPlan);
// Whether two controls are ever seen together.
bool bPlansCommuns(const std::vector<int>& tabPlans, const std::vector<int>& tabAutres);
bool bMemesPlans(const std::vector<int>& tabPlans, const std::vector<int>& tabAutres);
