#pragma once
// How the picture of an image, or the text of a label, moves: a type, and numbers that belong to it.

#include <optional>
#include <vector>

class CEBase;

class CEnregistrementAnimation
{
public:
    explicit CEnregistrementAnimation(const CEBase& cl);
    int nGetType() const { return m_tab.empty() ? -1 : m_tab.front(); } // -1 without animation
    std::optional<int> nGet(int nParametre) const;
    void Fixe(int nParametre, int nValeur);
    void EcritDans(CEBase& cl) const;

private:
    std::vector<int> m_tab; // the type first
};
