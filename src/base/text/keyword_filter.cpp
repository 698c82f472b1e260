#include "base/text/keyword_filter.h"

#include "base/text/text_helpers.h"

namespace {
CXYString sReplie(const CXYString& sTexte)
{
    CXYString sReplie;
    const int nLongueur = sTexte.nGetLongueur();
    if (nLongueur == 0) return sReplie;
    const int nPlace = 2 * nLongueur + 1; // room for ligatures that come apart
    sReplie.nReserve(nPlace);
    const int nEcrits =
        nMappeChaineLocale(COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT, sReplie.pGetTampon(), nPlace, sTexte, nLongueur);
    if (nEcrits <= 0) return sTexte;
    sReplie.FixeLongueur(nEcrits);
    return sReplie;
}
} // namespace

void CFiltreMotsCles::FixeMotif(const CXYString& sMotif)
{
    CXYString sMots(sMotif);
    sMots.Remplace(u"*", u" ");
    sMots = sReplie(sMots);
    m_tabMots.clear();
    CXYString sMot;
    for (int i = 0; sMots.bChamp(i, u" ", sMot); ++i)
        if (!sMot.bEstVide()) m_tabMots.push_back(sMot);
}

void CFiltreMotsCles::Propose(const CXYString& sTexte)
{
    if (m_tabRestants.empty()) return;
    const CXYString s = sReplie(sTexte);
    std::erase_if(m_tabRestants, [&](const CXYString& sMot) { return s.nCherche(sMot) >= 0; });
}
