/*
 * Applies the same random changes to CValeursTriees and to std::map and compares contents, lookups
 * and lower bounds after each step, so order and the handling of duplicates must agree.
 */
#include "base/containers/sorted_values.h"

#include <gtest/gtest.h>

#include <map>
#include <random>
#include <string>

// Whatever is done to them, they hold what a map would.
TEST(CValeursTriees, AreLikeAMap)
{
    CValeursTriees<std::string> tab({{7, "seven"}, {3, "three"}});
    std::map<int, std::string> tabAttendues{{3, "three"}, {7, "seven"}};
    // The fixed seed makes a failing step come back under the same number.
    std::mt19937 clHasard(1);
    for (int i = 0; i < 2000; ++i) {
        const int n = static_cast<int>(clHasard() % 40);
        std::string s = std::to_string(i);
        switch (clHasard() % 4) {
        case 0:
            tab.FixeValeur(n, s);
            tabAttendues[n] = s;
            break;
        case 1:
            ASSERT_EQ(tab.emplace(n, std::string(s)), tabAttendues.emplace(n, s).second);
            break;
        case 2:
            tab.erase(n);
            tabAttendues.erase(n);
            break;
        default:
            // The test of n avoids a division by zero.
            const auto bMultiple = [n](const auto& st) { return n && st.first % n == 0; };
            // Keys are dropped in bulk at multiples of 20 only, which gives the tables time to
            // fill.
            if (i % 20) break;
            tab.RetireSi(bMultiple);
            std::erase_if(tabAttendues, bMultiple);
        }
        ASSERT_TRUE(std::ranges::equal(tab, tabAttendues, [](const auto& a, const auto& b) {
            return a.first == b.first && a.second == b.second;
        })) << i;
        ASSERT_EQ(tab.contains(n), tabAttendues.contains(n));
        ASSERT_EQ(tab.lower_bound(n) - tab.begin(), std::distance(tabAttendues.begin(), tabAttendues.lower_bound(n)));
    }
}
