#include "dialogs/controls/repetition_option.h"

#include "description/framework/tab_interfaces.h"
#include "dialogs/runtime/list_rows_and_questions.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {

constexpr int NB_DELAIS = 4;
constexpr UINT TEXTES[NB_DELAIS] = {3554, 3555, 3556, 3553}; // fast, medium, slow, the system's
// Milliseconds of each row; -1 is the system's.
constexpr struct
{
    const char16_t* pszCombo;
    int nPropriete;
    int tabDelais[NB_DELAIS];
} COMBOS[] = {{u"ATTTEMPSAVANTREP", PROP_ATTTEMPSAVANTREP, {100, 300, 700, -1}},
              {u"ATTTEMPSENTREREP", PROP_ATTTEMPSENTREREP, {10, 50, 100, -1}}};

bool bCombosPresents()
{
    return std::ranges::all_of(COMBOS, [](const auto& st) { return bChampExiste(st.pszCombo); });
}

} // namespace

void COptionRepetition::RemplitCombos()
{
    if (!bCombosPresents()) return;
    for (const auto& st : COMBOS) {
        nListeVide(st.pszCombo);
        for (const UINT nId : TEXTES) AjouteElementListeRes(st.pszCombo, nId);
    }
}

void COptionRepetition::Affiche() const
{
    if (!bCombosPresents()) return;
    for (const auto& st : COMBOS) {
        const int nDelai = m_clOnglet.nGetPropriete(st.nPropriete);
        const auto it = std::ranges::find(st.tabDelais, nDelai);
        if (it != std::end(st.tabDelais))
            nListeSelectionne(st.pszCombo, static_cast<int>(it - st.tabDelais) + 1);
        else
            EcritValeurChamp(st.pszCombo, sChaineFormatee(u"%d", nDelai));
    }
}

void COptionRepetition::Lit() const
{
    if (!bCombosPresents()) return;
    for (const auto& st : COMBOS) {
        int nDelai = 0;
        if (const int nLigne = nListeSelectionN(st.pszCombo, 1); nLigne >= 1 && nLigne <= NB_DELAIS)
            nDelai = st.tabDelais[nLigne - 1];
        else if (swscanf(sLitValeurChamp(st.pszCombo), u"%d", &nDelai) != 1 || nDelai < 0)
            continue;
        if (nDelai != m_clOnglet.nGetPropriete(st.nPropriete)) m_clOnglet.SetProprieteEntier(st.nPropriete, nDelai);
    }
}
