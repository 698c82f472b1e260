#pragma once
// Where anchored controls go when what they lie in grows or shrinks.

#include "base/values/variant_value.h"
#include "platform/live/interface/array_members.h"
#include "platform/live/interface/dockable_panel.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <utility>

inline int nLitEntierVivant(const IObjetVivant& cl, int nId)
{
    CAny clValeur;
    return cl.bLitPropriete(nId, clValeur) && !clValeur.bEstVide() ? clValeur.nVersEntier() : 0;
}

// The width or the height that is nearest to the wanted one, of those that a window or a control may have.
inline LONG nDansLimites(const IObjetVivant& cl, bool bHauteur, LONG n)
{
    const LONG nMin = nLitEntierVivant(cl, bHauteur ? PROP_HAUTEURMIN : PROP_LARGEURMIN),
               nMax = nLitEntierVivant(cl, bHauteur ? PROP_HAUTEURMAX : PROP_LARGEURMAX);
    if (nMax > 0) n = std::min(n, nMax);
    return nMin > 0 ? std::max(n, nMin) : n;
}

inline RECT rcDansParent(const IObjetVivant& cl)
{
    const POINT pt = cl.GetPosition();
    const SIZE taille = cl.GetTaille();
    return {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
}

// So much of a squeezed control can still be seen and taken.
constexpr LONG RESTEVIVANT = 16;

// Place and size as anchoring gave them, and the same in thousandths and without limits: what shrinks and grows again
// loses nothing to rounding, nor to having been too small. Then it shows the rest, also in thousandths; one that was
// made thinner stays so.
struct stANCREVIVANTE
{
    std::array<LONG, 4> tabDonnes{};
    std::array<std::int64_t, 4> tabExacts{};
    std::array<std::int64_t, 4> tabRestes{};

    // Where it is now, wherever anchoring had put it.
    void Constate(const std::array<LONG, 4>& tab)
    {
        for (std::size_t i = 0; i < tab.size(); i++) {
            if (tab[i] == tabDonnes[i]) continue;
            tabDonnes[i] = tab[i];
            tabExacts[i] = std::int64_t{tab[i]} * 1000;
            tabRestes[i] = std::int64_t{std::min(tab[i], RESTEVIVANT)} * 1000;
        }
    }
    LONG nGet(const IObjetVivant& cl, std::size_t i, bool bSuit) const
    {
        const bool bTaille = bSuit && i >= 2;
        const std::int64_t nExact = bTaille ? std::max(tabExacts[i], tabRestes[i]) : tabExacts[i];
        const auto n = static_cast<LONG>(std::llround(static_cast<double>(nExact) / 1000));
        return bTaille ? nDansLimites(cl, i == 3, n) : n;
    }
};

class CAncresVivantes
{
public:
    // The container of the control grew by that much. The function is given its new place and size.
    template <class F>
    void Suit(IObjetVivant& clChamp, SIZE ecart, F&& fPose)
    {
        if (ecart == SIZE{}) return;
        const POINT fin = GetFin(clChamp);
        const std::array<int, 4> tabTaux = tabGetTaux(clChamp, POINT{fin.x + ecart.cx, fin.y + ecart.cy});
        if (tabTaux == std::array<int, 4>{}) return;
        stANCREVIVANTE& st = m_tab[qwCleVivante(clChamp)];
        st.Constate(tabLit(clChamp));
        std::array<LONG, 4> tab{};
        for (std::size_t i = 0; i < tab.size(); i++) {
            st.tabExacts[i] += std::int64_t{i % 2 ? ecart.cy : ecart.cx} * tabTaux[i];
            tab[i] = st.nGet(clChamp, i, tabTaux[i] != 0);
        }
        fPose(POINT{tab[0], tab[1]}, SIZE{tab[2], tab[3]});
        st.tabDonnes = tabLit(clChamp);
        for (const std::size_t i : {0, 1}) // only sizes have limits: another place is that of a toolbar's own order
            if (st.tabDonnes[i] != tab[i]) st.tabExacts[i] = std::int64_t{st.tabDonnes[i]} * 1000;
    }

    // The control's texts were drawn at one percentage, and are at another now.
    template <class F>
    void MetAEchelle(const IObjetVivant& clChamp, int nDe, int nVers, F&& fPose)
    {
        constexpr std::int64_t DEMI = 500;
        stANCREVIVANTE& st = m_tab[qwCleVivante(clChamp)];
        auto tab = tabLit(clChamp);
        st.Constate(tab);
        for (std::size_t i = 0; i < tab.size(); i++) {
            const bool bLimite = std::abs(st.tabExacts[i] - std::int64_t{tab[i]} * 1000) > DEMI;
            for (std::int64_t* pn : {&st.tabExacts[i], &st.tabRestes[i]}) *pn = *pn * nVers / nDe;
            tab[i] = st.nGet(clChamp, i, bLimite);
        }
        fPose(POINT{tab[0], tab[1]}, SIZE{tab[2], tab[3]});
        st.tabDonnes = tabLit(clChamp);
    }

    // Former versions left controls in the row of a looper more than their anchoring would: they follow from there.
    void PartDIci(const IObjetVivant& clChamp)
    {
        const auto it = m_tab.find(qwCleVivante(clChamp));
        if (it == m_tab.end()) return;
        stANCREVIVANTE& st = it->second;
        st.tabDonnes = tabLit(clChamp);
        for (std::size_t i = 0; i < st.tabDonnes.size(); i++)
            if (st.tabDonnes[i] != st.nGet(clChamp, i, true)) st.tabExacts[i] = std::int64_t{st.tabDonnes[i]} * 1000;
    }

    // Where its right and its lower side would be without any limits.
    POINT GetFin(const IObjetVivant& clChamp) const
    {
        stANCREVIVANTE st = stGet(qwCleVivante(clChamp));
        st.Constate(tabLit(clChamp));
        return {static_cast<LONG>((st.tabExacts[0] + st.tabExacts[2]) / 1000),
                static_cast<LONG>((st.tabExacts[1] + st.tabExacts[3]) / 1000)};
    }

    // The width of a column in thousandths, as it would be if its table had room for all of them, and the one that it
    // keeps in a smaller table.
    struct stLARGEUR
    {
        std::int64_t nExacte, nReste;
    };
    stLARGEUR stGetLargeur(const IObjetVivant& clColonne) const
    {
        stANCREVIVANTE st = stGet(qwCleVivante(clColonne));
        st.Constate(tabLit(clColonne));
        return {st.tabExacts[2], st.tabRestes[2]};
    }
    void FixeLargeur(const IObjetVivant& clColonne, const stLARGEUR& stLargeur)
    {
        stANCREVIVANTE& st = m_tab[qwCleVivante(clColonne)];
        st.Constate(tabLit(clColonne));
        st.tabExacts[2] = stLargeur.nExacte;
        st.tabRestes[2] = stLargeur.nReste;
    }

    // For changes that are undone.
    stANCREVIVANTE stGet(std::uint64_t qwCle) const
    {
        const auto it = m_tab.find(qwCle);
        return it == m_tab.end() ? stANCREVIVANTE() : it->second;
    }
    void Fixe(std::uint64_t qwCle, const stANCREVIVANTE& st)
    {
        if (st.tabDonnes == stANCREVIVANTE().tabDonnes)
            m_tab.erase(qwCle);
        else
            m_tab[qwCle] = st;
    }

    // How far place and size follow the container: x, y, width and height, in thousandths.
    static std::array<int, 4> tabGetTaux(const IObjetVivant& clChamp)
    {
        const RECT rc = rcDansParent(clChamp);
        return tabGetTaux(clChamp, POINT{rc.right, rc.bottom});
    }

private:
    // Of one that would end there in its container if it followed that all the way.
    static std::array<int, 4> tabGetTaux(const IObjetVivant& clChamp, POINT fin)
    {
        static constexpr struct
        {
            int nBit, nTaux;
        } TAUX[] = {{4, PROP_TAUXANCRAGEDROITE},
                    {1, PROP_TAUXANCRAGEBAS},
                    {8, PROP_TAUXANCRAGELARGEUR},
                    {2, PROP_TAUXANCRAGEHAUTEUR}};
        constexpr int TOUT = 1000;
        if (clChamp.nGetType() == TYPE_SUPPORTFENETRE) return {0, 0, TOUT, TOUT}; // fills an internal window
        const int nAncrage = nLitEntierVivant(clChamp, PROP_AUTOEXTENSION);
        if (!nAncrage && clChamp.nGetType() == TYPE_BARREOUTIL) return tabGetTauxBarre(clChamp, fin);
        std::array<int, 4> tab{};
        for (std::size_t i = 0; i < tab.size(); i++)
            if (nAncrage & TAUX[i].nBit) tab[i] = nLitEntierVivant(clChamp, TAUX[i].nTaux);
        if (clChamp.nGetType() == TYPE_ZONEMULTILIGNE) tab[3] = 0; // as high as its lines
        return tab;
    }

    static std::array<LONG, 4> tabLit(const IObjetVivant& clChamp)
    {
        const POINT pt = clChamp.GetPosition();
        const SIZE taille = clChamp.GetTaille();
        return {pt.x, pt.y, taille.cx, taille.cy};
    }

    // A docked bar stays at its side, and is as long as that only if it reaches the end. For one that stands the bars
    // along the lower side may be the end.
    static std::array<int, 4> tabGetTauxBarre(const IObjetVivant& clBarre, POINT fin)
    {
        constexpr int TOUT = 1000, EN_BAS = 1;
        constexpr LONG ARRONDI = 2;
        constexpr std::array<int, 4> COTES[] = {
            {0, 0, TOUT, 0}, {0, TOUT, TOUT, 0}, {0, 0, 0, TOUT}, {TOUT, 0, 0, TOUT}};
        const int nCote = clBarre.nReglage(PROP_ATTPOSITIONDOCK);
        const IObjetVivant* pclFenetre = clBarre.pGetParent();
        if (nCote < 0 || nCote >= std::ssize(COTES) || !pclFenetre) return {};
        LONG nEnBas = 0;
        for (int i = 0; const IObjetVivant* pcl = pclFenetre->pGet(eListeVivante::CHAMPS, i); ++i)
            if (pcl->nGetType() == TYPE_BARREOUTIL && pcl->nReglage(PROP_ATTPOSITIONDOCK) == EN_BAS)
                nEnBas += pcl->GetTaille().cy;
        const RECT rc = rcEntrePanneaux(*pclFenetre);
        std::array<int, 4> tab = COTES[nCote];
        if (std::abs(rc.right - fin.x) > ARRONDI) tab[2] = 0;
        if (fin.y > rc.bottom + ARRONDI || fin.y < rc.bottom - nEnBas - ARRONDI) tab[3] = 0;
        return tab;
    }

    std::map<std::uint64_t, stANCREVIVANTE> m_tab; // by the key of the control
};
