#include "modifications/common/saved_values.h"

#include "base/values/values_in_buffers.h"
#include "elements/base/element.h"

#include <algorithm>
#include <ranges>

void CValeursSauvees::Memorise(CEBase& clElement, int nPropriete)
{
    CAny clValeur;
    if (clElement.LitPropElement(nPropriete, clValeur))
        m_tabValeurs.push_back({&clElement,
                                nPropriete,
                                {clElement.nGetAgencementCourant(), clValeur},
                                clElement.tabGetCopies(nPropriete)});
}

void CValeursSauvees::Restaure() const
{
    for (const stVALEURS& st : m_tabValeurs | std::views::reverse) {
        CEBase& clElement = *st.pclElement;
        clElement.FixeCopies(st.nPropriete, st.tabCopies);
        // Another language may be shown by now; a language without a value of its own shows what it did.
        const int nLangue = clElement.nGetAgencementCourant();
        const auto itCopie = std::ranges::find(st.tabCopies, nLangue, &stANYMULTI::nLangue);
        const bool bCopie = itCopie != st.tabCopies.end() && !itCopie->clValeur.bEstVide();
        if (!bCopie && !st.tabCopies.empty() && st.stVue.nLangue != nLangue) continue;
        const CAny& clVoulue = bCopie ? itCopie->clValeur : st.stVue.clValeur;
        CAny clVivante;
        if (!clElement.LitPropElement(st.nPropriete, clVivante) || !bIdentique(clVivante, clVoulue))
            clElement.bEcritPropElement(st.nPropriete, clVoulue);
    }
}

CValeursSauvees CValeursSauvees::clRelit() const
{
    CValeursSauvees cl;
    for (const stVALEURS& st : m_tabValeurs) cl.Memorise(*st.pclElement, st.nPropriete);
    return cl;
}

std::size_t CValeursSauvees::nGetPoids() const
{
    std::size_t nPoids = 0;
    for (const stVALEURS& st : m_tabValeurs) {
        nPoids += sizeof st + nPoidsValeur(st.stVue.clValeur);
        for (const stANYMULTI& stCopie : st.tabCopies) nPoids += nPoidsValeur(stCopie.clValeur);
    }
    return nPoids;
}

std::size_t nPoidsValeur(const CAny& clValeur)
{
    int nDonnees = 0;
    clValeur.Interne().nGetTailleDonnees(&nDonnees);
    return sizeof clValeur + nDonnees;
}
