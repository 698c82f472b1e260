/*
 * Finds what a break can be bound to in two steps: the source yields the items that put its rows
 * in order, then the columns are picked whose link names one of them. InitialiseSource and
 * AjouteChamp come first, as stGetCandidats works on what they stored. Columns are handed back as
 * indices into the stored list, so they hold only as long as that list keeps its order.
 */
#include "binding/model/break_sources.h"

#include "base/text/text_helpers.h"

#include <algorithm>

int stCANDIDATSRUPTURE::nIndiceRubrique(const CXYString& sNom) const
{
    const auto it = std::ranges::find_if(
        tabRubriques, [&](const auto& cl) { return nCompareChaineSansCasse(cl->sGetNom(), sNom) == 0; });
    return it == tabRubriques.end() ? -1 : static_cast<int>(it - tabRubriques.begin());
}

void CSourceRupture::InitialiseSource(IFichierGenerique* pclSource, const CXYString& sRubrique, bool bAvecRubrique)
{
    const char16_t* pszRubrique = sRubrique.sGetChaine();
    m_clSource = CTReference<IFichierGenerique>(pclSource);
    // The comparison adds 1 or 0 to the pointer, which steps over one leading minus: "-DATE" is
    // kept as DATE, "DATE" as it is, and "-" alone becomes empty.
    m_sRubrique = pszRubrique + (*pszRubrique == u'-');
    m_bAvecRubrique = bAvecRubrique;
}

bool CSourceRupture::bParcourtSource() const
{
    constexpr int PAR_PROGRAMME = 0, VARIABLE = 3;
    return m_nModeRemplissage != PAR_PROGRAMME && m_nModeRemplissage != VARIABLE;
}

// Items by which the rows come in order.
std::vector<CTReference<IRubriqueGenerique>> CSourceRupture::tabGetRubriques() const
{
    std::vector<CTReference<IRubriqueGenerique>> tab;
    if (!bParcourtSource() || !m_clSource) return tab;
    const bool bRequete = m_clSource->nGetGenre() == GENREFICHIER_REQUETE;
    if (bRequete && !m_clSource->bRequeteProposable()) return tab;

    // Without an ordering item nothing narrows the choice, so the whole source is offered.
    if (!m_bAvecRubrique) {
        for (WORD i = 0; i < m_clSource->nGetNbRubriques(); ++i) tab.push_back(m_clSource->pGetRubrique(i));
    } else if (bRequete && (m_sRubrique.bEstVide() || m_sRubrique == u"-")) {
        for (WORD i = 0; i < m_clSource->nGetNbCles(); ++i) tab.push_back(m_clSource->pGetCle(i));
    } else if (const auto clCle = m_clSource->pGetRubrique(m_sRubrique); !bRequete && clCle && clCle->bCleComposee()) {
        // A composite key of a file is replaced by its components, looked up by item number and
        // not by position. In a query such a key stays one item.
        for (const WORD nNumero : clCle->tabGetComposantes()) tab.push_back(m_clSource->pGetRubriqueNumero(nNumero));
    } else
        tab.push_back(clCle);
    // Lookups can come back empty, and clCle above is added untested. Dropping those here lets
    // callers use each entry without a test.
    std::erase_if(tab, [](const auto& cl) { return !cl; });
    return tab;
}

stCANDIDATSRUPTURE CSourceRupture::stGetCandidats() const
{
    stCANDIDATSRUPTURE st{tabGetRubriques(), {}};
    for (int i = 0; i < std::ssize(m_tabChamps); ++i) {
        const CXYString& sLiaison = m_tabChamps[i].sLiaison;
        const auto bMontre = [&](const CTReference<IRubriqueGenerique>& cl) {
            const CXYString sNom =
                sChaineFormatee(u"%s.%s", m_clSource->sGetNom().sGetChaine(), cl->sGetNom().sGetChaine());
            return nCompareChaineSansCasse(sLiaison, sNom) == 0;
        };
        // A column without a link stays eligible, and so do all columns when the source isn't
        // browsed. Otherwise the link must read file.item, whatever its case. bMontre uses
        // m_clSource untested: it runs only when there are items, and these need a source.
        if (sLiaison.bEstVide() || !bParcourtSource() || std::ranges::any_of(st.tabRubriques, bMontre))
            st.tabChamps.push_back(i);
    }
    return st;
}
