/*
 * Fills a list control with the catalogue's devices and turns the selected line back into a
 * device. Affiche has to run first, since it builds the rows that pGetPlateforme looks up.
 */
#include "platform/host/project/platform_selector.h"

#include "dialogs/runtime/named_control_access.h"

#include <algorithm>

namespace {
constexpr const char16_t* LISTE = u"LST_Appareils";
} // namespace

void CSelecteurPlateforme::Affiche(const char16_t* pszFenetreInterne, std::span<const int> tabPlateformes)
{
    nFenetreInterneChange(pszFenetreInterne, u"FI_SelecteurAppareils");
    nListeVide(LISTE);
    m_tabLignes.clear();
    for (const CTReference<IPlateforme>& cl : m_clCatalogue.tabGetEntrees()) {
        const bool bVoulue = tabPlateformes.empty() || std::ranges::count(tabPlateformes, cl->nGetCode());
        // An empty list of codes lets every device through; the filter, if one is set, can still
        // hide it.
        if (!bVoulue || (m_pfnMasquee && m_pfnMasquee(*cl))) continue;
        const SIZE taille = cl->GetTaille();
        nListeAjoute(LISTE, taille.cx
                                ? sChaineFormatee(u"%s (%d x %d)", cl->sGetNom().sGetChaine(), taille.cx, taille.cy)
                                : cl->sGetNom());
        // Added together with the visible line, so that both have the same index.
        m_tabLignes.push_back(cl);
    }
}

CTReference<IPlateforme> CSelecteurPlateforme::pGetPlateforme()
{
    // Lines count from 1, rows from 0; an index outside the rows gives null.
    const int nLigne = nListeSelectionN(LISTE, 1) - 1;
    return nLigne >= 0 && nLigne < std::ssize(m_tabLignes) ? m_tabLignes[static_cast<std::size_t>(nLigne)] : nullptr;
}
