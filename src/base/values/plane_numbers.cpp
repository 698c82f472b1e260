/*
 * Turns a value that lists planes into a sorted vector and compares such vectors. tabLitPlans
 * reads an integer, the bytes of an int array or a text parted by commas; clEcritPlans writes a
 * single plane as an integer and other lists as bytes. The comparisons take an empty list and one
 * that contains 0 alike, as standing on all planes.
 */
#include "base/values/plane_numbers.h"

#include "base/text/shared_text.h"
#include "base/values/variant_value.h"

#include <algorithm>
#include <cstring>
#include <string>

namespace {
// Capping after each digit keeps the next multiplication by ten far inside an int, however many
// digits are typed.
constexpr int MAX_PLAN = 100000;

void Ordonne(std::vector<int>& tabPlans)
{
    std::ranges::sort(tabPlans);
    tabPlans.erase(std::ranges::unique(tabPlans).begin(), tabPlans.end());
}

int nLitPlan(std::u16string_view s)
{
    int nPlan = 0;
    // Reading stops at the first character that is no digit, so " 12,3" gives 12 and the caller
    // need not cut the field off. With nothing but spaces the start is npos and the result 0.
    for (std::size_t n = s.find_first_not_of(u' '); n < s.size() && s[n] >= u'0' && s[n] <= u'9'; ++n)
        nPlan = std::min(nPlan * 10 + (s[n] - u'0'), MAX_PLAN);
    return nPlan;
}

bool bSurTous(const std::vector<int>& tabPlans)
{
    return tabPlans.empty() || std::ranges::find(tabPlans, 0) != tabPlans.end();
}
} // namespace

std::vector<int> tabLitPlans(const CAny& clPlans)
{
    std::vector<int> tabPlans;
    if (clPlans.bEstVide() || clPlans.bEstNul()) return tabPlans;
    // A number outside the range is not taken here and falls through to the readings below.
    if (clPlans.nGetType() == TYPEANY_I4) // as nearly always
        if (const int nPlan = clPlans.nVersEntier(); nPlan >= 0 && nPlan <= MAX_PLAN) return {nPlan};
    if (CXYBuffer clOctets; clPlans.nLitBinaire(&clOctets) == ANY_OK) {
        // Bytes left over that make no whole int are dropped: 10 bytes give two planes.
        tabPlans.resize(static_cast<std::size_t>(clOctets.nGetLongueur()) / sizeof(int));
        if (!tabPlans.empty()) std::memcpy(tabPlans.data(), clOctets.pGetDonnees(), tabPlans.size() * sizeof(int));
    } else if (CXYString sPlans; clPlans.nLitChaineW(&sPlans) < ANY_ERREUR && !sPlans.bEstVide()) {
        const std::u16string_view s = sPlans.sGetChaine();
        // Without another comma the minimum is the size, and adding one ends the loop. Since a
        // start equal to the size still counts, "5," gives 5 and 0.
        for (std::size_t nDebut = 0; nDebut <= s.size(); nDebut = std::min(s.find(u',', nDebut), s.size()) + 1)
            tabPlans.push_back(nLitPlan(s.substr(nDebut)));
    }
    Ordonne(tabPlans);
    return tabPlans;
}

CXYString sTextePlans(const std::vector<int>& tabPlans)
{
    std::string s;
    for (const int nPlan : tabPlans) s += (s.empty() ? "" : ",") + std::to_string(nPlan);
    return std::u16string(s.begin(), s.end()).c_str();
}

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
    // An empty list also goes on as a buffer, of 0 bytes.
    if (tabPlans.size() == 1) return CAny(tabPlans.front());
    CAny clPlans;
    clPlans.FixeBuffer(tabPlans.data(), static_cast<int>(tabPlans.size() * sizeof(int)));
    return clPlans;
}

bool bMemesPlans(const std::vector<int>& tabPlans, const std::vector<int>& tabAutres)
{
    // Comparing the vectors element by element works because both are sorted without repeats. {}
    // and {0,2} differ but mean the same.
    return tabPlans == tabAutres || (bSurTous(tabPlans) && bSurTous(tabAutres));
}
