#include "base/values/plane_numbers.h"

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <algorithm>
#include <cstring>

std::vector<int> tabLitPlans(const CAny& clPlans)
{
    std::vector<int> tabPlans;
    if (clPlans.bEstVide()) return tabPlans;
    CXYBuffer clOctets;
    if (clPlans.nLitBinaire(&clOctets) == ANY_OK) {
        tabPlans.resize(static_cast<std::size_t>(clOctets.nGetLongueur()) / sizeof(int));
        if (!tabPlans.empty()) std::memcpy(tabPlans.data(), clOctets.pGetDonnees(), tabPlans.size() * sizeof(int));
        return tabPlans;
    }
    CXYString sPlans;
    clPlans.nLitChaineW(&sPlans);
    constexpr int MAX_PLAN = 100000;
    for (const char16_t* p = sPlans; *p;) {
        if (*p < u'0' || *p > u'9') {
            ++p;
            continue;
        }
        int nPlan = 0;
        for (; *p >= u'0' && *p <= u'9'; ++p) nPlan = std::min(nPlan * 10 + (*p - u'0'), MAX_PLAN);
        tabPlans.push_back(nPlan);
    }
    return tabPlans;
}

namespace {
bool bSurTous(const std::vector<int>& tabPlans)
{
    return tabPlans.empty() || std::ranges::find(tabPlans, 0) != tabPlans.end();
}
} // namespace

bool bSurPlan(const CAny& clPlans, int nPlan)
{
    const std::vector<int> tabPlans = tabLitPlans(clPlans);
    return nPlan == 0 || bSurTous(tabPlans) || std::ranges::find(tabPlans, nPlan) != tabPlans.end();
}

bool bPlansCommuns(const std::vector<int>& tabPlans, const std::vector<int>& tabAutres)
{
    return bSurTous(tabPlans) || bSurTous(tabAutres) ||
           std::ranges::find_first_of(tabPlans, tabAutres) != tabPlans.end();
}

CAny clEcritPlans(const std::vector<int>& tabPlans)
{
    if (tabPlans.size() == 1) return CAny(tabPlans.front());
    CAny clPlans;
    clPlans.FixeBuffer(tabPlans.data(), static_cast<int>(tabPlans.size() * sizeof(int)));
    return clPlans;
}
