#include "base/text/highlighted_ranges.h"

#include "base/text/dates_and_colours.h"

#include <algorithm>

void FusionneChevauchements(CTableauPositionTexte& tabPlaces)
{
    std::ranges::sort(tabPlaces, {}, &stPOSITIONTEXTE::nDebut);
    CTableauPositionTexte tab;
    for (const stPOSITIONTEXTE& st : tabPlaces) {
        if (tab.empty() || st.nDebut > tab.back().nDebut + tab.back().nLongueur)
            tab.push_back(st);
        else
            tab.back().nLongueur = std::max(tab.back().nLongueur, st.nDebut + st.nLongueur - tab.back().nDebut);
    }
    tabPlaces = std::move(tab);
}

CXYString sMarqueRangsTexte(const CXYString& sTexte, std::span<const CTableauPositionTexte> tabGroupes,
                            COLORREF nCouleur)
{
    if (nCouleur == COULEUR_AUTOMATIQUE) return sTexte;
    CTableauPositionTexte tabPlaces;
    for (const CTableauPositionTexte& tab : tabGroupes) tabPlaces.insert(tabPlaces.end(), tab.begin(), tab.end());
    FusionneChevauchements(tabPlaces);

    nCouleur = nResoutCouleur(nCouleur);
    const std::u16string sDebut =
        sFormate(u"\033FRVB(%d,%d,%d)", GetRValue(nCouleur), GetGValue(nCouleur), GetBValue(nCouleur));
    std::u16string s = sTexte.sGetChaine();
    const std::size_t nTaille = s.size();
    for (auto it = tabPlaces.rbegin(); it != tabPlaces.rend(); ++it)
        if (it->nDebut < nTaille)
            s.insert(std::min(it->nDebut + it->nLongueur, nTaille), u"\033FT").insert(it->nDebut, sDebut);
    return s.c_str();
}
