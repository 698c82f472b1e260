#include "platform/language/dialogs/property_controls.h"

#include "base/files/data_table.h"
#include "platform/live/objects/type_tables.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {
// How a value is shown, by the number that the table of properties has for it.
struct stGENREVALEUR
{
    int nControle;
    const char16_t* pszMot;
    bool bNombre = false;
    UINT uOptions = 0;
    bool bSens = false; // with a box beside it for the descending order
};
constexpr stGENREVALEUR s_tabGenres[] = {
    {1, u"table"},
    {2, u"edit"},
    {3, u"edit"},
    {4, u"edit", true},
    {5, u"combo"},
    {6, u"combo"},
    {7, u"combo"},
    {8, u"combo", false, CHAMP_SAISIE},
    {9, u"radio"},
    {10, u"radio"},
    {11, u"check"},
    {13, u"edit"},
    {14, u"edit"},
    {15, u"edit"},
    {16, u"table"},
    {17, u"combo", false, 0, true},
    {19, u"radio"},
    {20, u"check"},
    {18, u"combo", false, CHAMP_SAISIE},
    {21, u"combo"},
    {22, u"edit", true},
    {23, u"toggle", false, CHAMP_BASCULE},
    {24, u"edit", false, 0, true},
    {25, u"combo"},
    {26, u"edit"},
    {27, u"edit"},
    {28, u"list"},
    {29, u"combo", false, CHAMP_SAISIE},
};
constexpr int CONTROLE_CACHE = 14; // holds bytes that buttons change

const std::map<int, std::u16string>& tabLibelles()
{
    static const auto s_tab = [] {
        const CTableDonnees clTable("libelles_proprietes.tsv");
        std::map<int, std::u16string> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            tab[clTable.nGet(i, "id")] = sLarge(clTable.sGet(i, "libelle"));
        return tab;
    }();
    return s_tab;
}
} // namespace

int nTypeDecrit(const std::u16string& sFenetre)
{
    static const auto s_tabTypes = [] {
        const CTableDonnees clTable("types.tsv");
        std::map<std::u16string, int> tab;
        for (int i = 0; i < clTable.nGetNbLignes(); ++i)
            if (const auto s = clTable.sGet(i, "onglet"); !s.empty())
                tab.try_emplace(sCle(sLarge(s)), clTable.nGet(i, "code"));
        return tab;
    }();
    const auto it = s_tabTypes.find(sCle(sFenetre));
    return it == s_tabTypes.end() ? -1 : it->second;
}

std::vector<stDESCCHAMP> tabChampsProprietes(int nType)
{
    static const CTableDonnees s_clTable("proprietes.tsv");
    std::vector<stDESCCHAMP> tab;
    for (int i = 0; i < s_clTable.nGetNbLignes(); ++i) {
        const int nId = s_clTable.nGet(i, "id"), nControle = s_clTable.nGet(i, "controle");
        const auto* pstGenre = std::find_if(std::begin(s_tabGenres), std::end(s_tabGenres),
                                            [&](const stGENREVALEUR& st) { return st.nControle == nControle; });
        const std::u16string sNom = sLarge(s_clTable.sGet(i, "nom"));
        const stPROPRIETEVIVANTE* pstPropriete = pstGetProprieteVivante(nId);
        if (pstGenre == std::end(s_tabGenres) || sNom.empty() || !pstPropriete || !pstPropriete->bExistePour(nType))
            continue;

        stDESCCHAMP st;
        st.pstGenre = pstGenreDuMot(pstGenre->pszMot);
        st.sNom = sNom;
        st.uOptions = pstGenre->uOptions;
        st.bNombre = pstGenre->bNombre;
        const auto itLibelle = tabLibelles().find(nId);
        st.sLibelle = itLibelle == tabLibelles().end() ? sNom : itLibelle->second;
        if (nControle == CONTROLE_CACHE) st.tabProprietes[73] = false;
        tab.push_back(st);
        if (!pstGenre->bSens) continue;
        stDESCCHAMP stSens;
        stSens.pstGenre = pstGenreDuMot(u"check");
        stSens.sNom = sNom + u"SENS";
        tab.push_back(std::move(stSens));
    }
    return tab;
}
