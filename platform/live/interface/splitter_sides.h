#pragma once
// Splitters part the room of a container. When that gets another size, what lies on one side of a splitter stays there:
// where the bar stays, only one side grows.

#include "platform/live/interface/anchored_places.h"
#include "platform/windows/types.h"

#include <optional>
#include <vector>

// A direction across the window, or down.
struct stAXE
{
    bool bVertical; // the direction of a vertical bar, which moves across
    LONG nDebut(const RECT& rc) const { return bVertical ? rc.left : rc.top; }
    LONG nFin(const RECT& rc) const { return bVertical ? rc.right : rc.bottom; }
    LONG n(POINT pt) const { return bVertical ? pt.x : pt.y; }
    LONG n(SIZE taille) const { return bVertical ? taille.cx : taille.cy; }
    POINT pt(LONG n) const { return bVertical ? POINT{n, 0} : POINT{0, n}; }
    SIZE taille(LONG n) const { return bVertical ? SIZE{n, 0} : SIZE{0, n}; }
    LONG nEcart(const RECT& rcBarre, const RECT& rc, bool bApres) const // between the sides that face each other
    {
        return bApres ? nDebut(rc) - nFin(rcBarre) : nFin(rc) - nDebut(rcBarre);
    }
    // Whether both have something in common in the other direction.
    bool bEnFace(const RECT& rc, const RECT& rcAutre) const
    {
        return bVertical ? rc.top < rcAutre.bottom && rcAutre.top < rc.bottom
                         : rc.left < rcAutre.right && rcAutre.left < rc.right;
    }
};

// On which side of a splitter a control lies, and how far from it: negative before it.
struct stCOTESEPARATEUR
{
    bool bApres;
    LONG nEcart;
};

// Nothing for what the bar doesn't separate from anything.
inline std::optional<stCOTESEPARATEUR> stGetCote(const IObjetVivant& clBarre, const IObjetVivant& cl)
{
    const stAXE stAxe{nLitEntierVivant(clBarre, PROP_VERTICAL) != 0};
    const RECT rcBarre = rcDansParent(clBarre), rc = rcDansParent(cl);
    const bool bApres = stAxe.nDebut(rc) >= stAxe.nFin(rcBarre);
    const LONG nEcart = stAxe.nEcart(rcBarre, rc, bApres);
    const bool bDessous = !bApres && nEcart > 0;
    if (&cl == &clBarre || bDessous || !stAxe.bEnFace(rcBarre, rc) || cl.nGetType() == TYPE_PANNEAUDOCKABLE) return {};
    return stCOTESEPARATEUR{bApres, nEcart};
}

class CCotesSeparateurs
{
public:
    // Of its controls, before they follow its size. The function tells those that count.
    template <class F>
    void Note(const IObjetVivant& clConteneur, F&& bCompte)
    {
        std::vector<IObjetVivant*> tab, tabBarres;
        for (int i = 0; IObjetVivant* pcl = clConteneur.pGet(eListeVivante::CHAMPS, i); ++i) {
            if (!bCompte(*pcl)) continue;
            tab.push_back(pcl);
            if (pcl->nGetType() == TYPE_SPLITTER) tabBarres.push_back(pcl);
        }
        if (tabBarres.empty()) return;
        for (IObjetVivant* pcl : tab) NoteProches(*pcl, tabBarres);
    }

    // After that. The function moves one, and has it and its contents follow their anchoring.
    template <class F>
    void Suit(F&& fSuit) const
    {
        constexpr int TOUT = 1000;
        for (const stNOTE& st : m_tab) {
            const stAXE stAxe{nLitEntierVivant(*st.pclBarre, PROP_VERTICAL) != 0};
            const LONG n =
                stAxe.nEcart(rcDansParent(*st.pclBarre), rcDansParent(*st.pcl), st.stCote.bApres) - st.stCote.nEcart;
            if (!n) continue;
            const auto tabTaux = CAncresVivantes::tabGetTaux(*st.pcl);
            const int nBouge = tabTaux[stAxe.bVertical ? 0 : 1], nEtire = tabTaux[stAxe.bVertical ? 2 : 3];
            if (nBouge || !nEtire) { // the control goes with the bar before it, or with the one that its side ends at
                if (nBouge == (st.stCote.bApres ? 0 : TOUT)) fSuit(*st.pcl, stAxe.pt(-n), SIZE{});
                continue;
            }
            const LONG nPlus = st.stCote.bApres ? n : -n, nTaille = stAxe.n(st.pcl->GetTaille()),
                       nVoulue = std::max(nTaille + nPlus, std::min(nTaille, RESTEVIVANT));
            const bool bSuit = nDansLimites(*st.pcl, !stAxe.bVertical, nVoulue) != nTaille;
            fSuit(*st.pcl, st.stCote.bApres ? stAxe.pt(-n) : POINT{},
                  bSuit ? stAxe.taille(MulDiv(nPlus, TOUT, nEtire)) : SIZE{});
        }
    }

private:
    struct stNOTE
    {
        IObjetVivant *pcl, *pclBarre;
        stCOTESEPARATEUR stCote;
    };

    // In both directions the next bar before it and the next one after it.
    void NoteProches(IObjetVivant& cl, const std::vector<IObjetVivant*>& tabBarres)
    {
        for (const bool bVertical : {false, true})
            for (const bool bApres : {false, true}) {
                std::optional<stNOTE> stProche;
                for (IObjetVivant* pclBarre : tabBarres) {
                    if ((nLitEntierVivant(*pclBarre, PROP_VERTICAL) != 0) != bVertical) continue;
                    const auto stCote = stGetCote(*pclBarre, cl);
                    if (stCote && stCote->bApres == bApres &&
                        (!stProche || std::abs(stCote->nEcart) < std::abs(stProche->stCote.nEcart)))
                        stProche = stNOTE{&cl, pclBarre, *stCote};
                }
                if (stProche) m_tab.push_back(*stProche);
            }
    }

    std::vector<stNOTE> m_tab;
};
