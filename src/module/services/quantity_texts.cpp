#include "module/services/quantity_texts.h"

#include "base/text/text_helpers.h"
#include "module/services/resource_strings.h"

#include <algorithm>
#include <string>

CXYString sFormateDureeMinutes(int nMinutes)
{
    struct stUNITE
    {
        int nMinutes;
        int nLigne; // of the text with all units
    };
    constexpr int HEURE = 60, JOUR = 24 * HEURE;
    constexpr UINT TEXTE_UNITES = 42018;
    constexpr stUNITE s_tabUnites[] = {{7 * JOUR, 3},   {180 * JOUR, 6}, {90 * JOUR, 5}, {30 * JOUR, 4},
                                       {365 * JOUR, 7}, {JOUR, 2},       {HEURE, 1},     {1, 0}};
    const auto& stUnite = *std::ranges::find_if(
        s_tabUnites, [=](const stUNITE& st) { return nMinutes ? nMinutes % st.nMinutes == 0 : st.nMinutes == 1; });
    const int nValeur = nMinutes / stUnite.nMinutes;
    CTString sUnites;
    bFormateSectionRessourceT(nValeur != 1, TEXTE_UNITES, sUnites, nValeur);
    std::u16string sLignes = sUnites.pszGetChaine();
    std::erase(sLignes, u'\r');
    CXYString sUnite;
    CXYString(sLignes.c_str()).bChamp(stUnite.nLigne, u"\n", sUnite);
    return sUnite;
}

CXYString sFormateReelCompact(double dValeur)
{
    std::u16string s = sChaineFormatee(u"%.*f", 3, dValeur).sGetChaine();
    s.erase(s.find_last_not_of(u'0') + 1);
    if (s.ends_with(u'.')) s.pop_back();
    return CXYString(s.c_str());
}
