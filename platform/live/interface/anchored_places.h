#pragma once
// Where anchored controls go when what they lie in grows or shrinks.

#include "base/values/variant_value.h"
#include "platform/live/interface/live_object.h"

#include <array>
#include <cmath>
#include <map>

// Place and size as anchoring gave them, and the same in thousandths and without limits: what shrinks and grows again
// loses nothing to rounding, nor to having been too small.
struct stANCREVIVANTE
{
    std::array<LONG, 4> tabDonnes{};
    std::array<std::int64_t, 4> tabExacts{};
};

class CAncresVivantes
{
public:
    // The container of the control grew by that much. The function is given its new place and size.
    template <class F>
    void Suit(IObjetVivant& clChamp, SIZE ecart, F&& fPose)
    {
        // For x, y, width and height: the bit of the anchoring, and the property of the rate, in thousandths.
        static constexpr int ANCRAGE = 47, TAUX[4][2] = {{4, 92}, {1, 94}, {8, 93}, {2, 95}};
        const int nAncrage = ecart == SIZE{} ? 0 : nLit(clChamp, ANCRAGE);
        if (!nAncrage) return;
        const auto tabLit = [&] {
            const POINT pt = clChamp.GetPosition();
            const SIZE taille = clChamp.GetTaille();
            return std::array{pt.x, pt.y, taille.cx, taille.cy};
        };
        stANCREVIVANTE& st = m_tab[clChamp.nGetIdentifiant()];
        auto tab = tabLit();
        for (std::size_t i = 0; i < tab.size(); i++) {
            if (tab[i] != st.tabDonnes[i]) st.tabExacts[i] = std::int64_t{tab[i]} * 1000;
            if (nAncrage & TAUX[i][0])
                st.tabExacts[i] += std::int64_t{i % 2 ? ecart.cy : ecart.cx} * nLit(clChamp, TAUX[i][1]);
            tab[i] = static_cast<LONG>(std::llround(static_cast<double>(st.tabExacts[i]) / 1000));
        }
        fPose(POINT{tab[0], tab[1]}, SIZE{tab[2], tab[3]});
        st.tabDonnes = tabLit();
    }

    // For changes that are undone.
    stANCREVIVANTE stGet(std::uint64_t qwIdentifiant) const
    {
        const auto it = m_tab.find(qwIdentifiant);
        return it == m_tab.end() ? stANCREVIVANTE() : it->second;
    }
    void Fixe(std::uint64_t qwIdentifiant, const stANCREVIVANTE& st)
    {
        if (st.tabDonnes == stANCREVIVANTE().tabDonnes)
            m_tab.erase(qwIdentifiant);
        else
            m_tab[qwIdentifiant] = st;
    }

private:
    static int nLit(const IObjetVivant& clChamp, int nId)
    {
        CAny clValeur;
        return clChamp.bLitPropriete(nId, clValeur) && !clValeur.bEstVide() ? clValeur.nVersEntier() : 0;
    }

    std::map<std::uint64_t, stANCREVIVANTE> m_tab; // by the identifier of the control
};
