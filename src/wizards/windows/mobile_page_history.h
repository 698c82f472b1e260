#pragma once
// The pages that were entered going forward, for wizards whose way depends on what is chosen.

#include <vector>

class CHistoriquePages
{
public:
    void Entre(int nPage) { m_tab.push_back(nPage); }
    // Leaves the last page: the one before it. The first one stays.
    int nRecule()
    {
        if (m_tab.size() > 1) m_tab.pop_back();
        return m_tab.back();
    }

private:
    std::vector<int> m_tab;
};
