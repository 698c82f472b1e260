#pragma once

#include "platform/windows/types.h"

#include <algorithm>
#include <cmath>
#include <vector>

// Things in squares of the surface that they lie on, so that only those nearby are looked at. Each has a number, which
// tells it from the others.
class CIndexSurface
{
public:
    CIndexSurface(const RECT& rc, std::size_t nNb)
        : m_rc(rc),
          m_nCotes(std::max(1, static_cast<int>(std::sqrt(static_cast<double>(nNb))))),
          m_tabCases(static_cast<std::size_t>(m_nCotes) * m_nCotes)
    {
    }

    // In the squares that the rectangle takes and another doesn't.
    void Ajoute(int n, const RECT& rc, const RECT* prcDeja = nullptr)
    {
        const RECT rcCases = GetCases(rc), rcDeja = prcDeja ? GetCases(*prcDeja) : RECT{0, 0, -1, -1};
        PourCases(rcCases, [&](int x, int y) {
            if (x < rcDeja.left || x > rcDeja.right || y < rcDeja.top || y > rcDeja.bottom)
                clGetCase(x, y).push_back(n);
            return false;
        });
    }
    void Retire(int n, const RECT& rc)
    {
        PourCases(GetCases(rc), [&](int x, int y) { return std::erase(clGetCase(x, y), n), false; });
    }

    // Until one says yes; some come more than once.
    template <class F>
    bool bUnDans(const RECT& rc, F&& fDemande) const
    {
        return PourCases(GetCases(rc), [&](int x, int y) { return std::ranges::any_of(clGetCase(x, y), fDemande); });
    }

    // The lines of squares from that place on, down or up. The next one is asked for while the answer is true.
    template <class F>
    void PourLignes(const RECT& rc, bool bBas, F&& fLigne) const
    {
        const RECT rcCases = GetCases(rc);
        for (int y = bBas ? rcCases.top : rcCases.bottom; y >= 0 && y < m_nCotes; y += bBas ? 1 : -1) {
            std::vector<int> tab;
            for (int x = rcCases.left; x <= rcCases.right; ++x) {
                const auto& tabCase = clGetCase(x, y);
                tab.insert(tab.end(), tabCase.begin(), tabCase.end());
            }
            const int nBord =
                bBas ? m_rc.top + nDebutCase(y + 1, m_rc.nHauteur()) : m_rc.top + nDebutCase(y, m_rc.nHauteur());
            if (!fLigne(tab, nBord)) return;
        }
    }

private:
    int nDebutCase(int n, int nTaille) const
    {
        return static_cast<int>(static_cast<long long>(n) * nTaille / m_nCotes);
    }
    int nCase(int n, int nDebut, int nTaille) const
    {
        return nTaille <= 0 ? 0
                            : std::clamp(static_cast<int>(static_cast<long long>(n - nDebut) * m_nCotes / nTaille), 0,
                                         m_nCotes - 1);
    }
    // Cells under the rectangle, widened by 1 on each side: rectangles that only touch count as neighbours.
    RECT GetCases(const RECT& rc) const
    {
        const int w = m_rc.nLargeur(), h = m_rc.nHauteur();
        return {nCase(rc.left - 1, m_rc.left, w), nCase(rc.top - 1, m_rc.top, h), nCase(rc.right + 1, m_rc.left, w),
                nCase(rc.bottom + 1, m_rc.top, h)};
    }
    template <class F>
    bool PourCases(const RECT& rc, F&& f) const
    {
        for (int y = rc.top; y <= rc.bottom; ++y)
            for (int x = rc.left; x <= rc.right; ++x)
                if (f(x, y)) return true;
        return false;
    }
    std::vector<int>& clGetCase(int x, int y) { return m_tabCases[static_cast<std::size_t>(y) * m_nCotes + x]; }
    const std::vector<int>& clGetCase(int x, int y) const
    {
        return m_tabCases[static_cast<std::size_t>(y) * m_nCotes + x];
    }

    const RECT m_rc;
    const int m_nCotes;
    std::vector<std::vector<int>> m_tabCases;
};
