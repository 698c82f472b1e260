#pragma once
// Damages stored data in the ways that files are damaged, or made to do harm. The same ones at each run.

#include <cstring>
#include <random>
#include <string>
#include <vector>

class CMutations
{
public:
    std::size_t nHasard(std::size_t nBorne) { return nBorne ? m_clHasard() % nBorne : 0; }

    std::string sChange(std::string s)
    {
        for (std::size_t n = 1 + nHasard(4); n > 0 && !s.empty(); --n) ChangeUneFois(s);
        return s;
    }

private:
    void ChangeUneFois(std::string& s)
    {
        constexpr unsigned INTERESSANTS[] = {0, 1, 3, 4, 0x7F, 0xFF, 0xFFFF, 0x10000, 0x7FFFFFFF, 0x80000000, ~0u};
        const std::size_t nPlace = nHasard(s.size()), nLongueur = 1 + nHasard(std::min<std::size_t>(s.size(), 64));
        switch (nHasard(6)) {
        case 0:
            s.resize(nPlace);
            break;
        case 1:
            s[nPlace] ^= static_cast<char>(1u << nHasard(8));
            break;
        case 2: { // a size or a count that lies
            const unsigned n = INTERESSANTS[nHasard(std::size(INTERESSANTS))];
            if (nPlace + sizeof n <= s.size()) std::memcpy(s.data() + nPlace, &n, sizeof n);
            break;
        }
        case 3:
            s.erase(nPlace, nLongueur);
            break;
        case 4:
            s.insert(nPlace, s.substr(nHasard(s.size()), nLongueur));
            break;
        default:
            for (std::size_t i = nPlace; i < std::min(s.size(), nPlace + nLongueur); ++i)
                s[i] = static_cast<char>(nHasard(256));
        }
    }

    std::mt19937 m_clHasard;
};
