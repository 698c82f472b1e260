/*
 * Keeps one list, shared by all windows, of which colour combo belongs to which window. Linking,
 * searching by name and passing on a colour all go through it. The list doesn't own the combos, so
 * each must be unlinked before it is destroyed.
 */
#include "dialogs/fields/linked_colour_combos.h"

#include "dialogs/runtime/named_control_access.h"
#include "platform/windows/text.h"

#include <algorithm>
#include <vector>

namespace {

struct STLiaisonComboFenetre
{
    HWND hFenetre;
    IComboCouleur* pclCombo;
};

std::vector<STLiaisonComboFenetre>& tabLiaisons()
{
    static std::vector<STLiaisonComboFenetre> s_tab;
    return s_tab;
}

bool bPorteNom(const IComboCouleur& clCombo, const CXYString& sNom)
{
    // An empty name matches nothing, so several unnamed combos can share a window.
    return !clCombo.sGetNom().bEstVide() && _wcsicmp(clCombo.sGetNom(), sNom) == 0;
}

} // namespace

void LieComboCouleur(HWND hFenetre, IComboCouleur& clCombo)
{
    // Linking the same combo twice leaves one entry.
    std::erase_if(tabLiaisons(), [&](const STLiaisonComboFenetre& st) {
        return st.hFenetre == hFenetre && (st.pclCombo == &clCombo || bPorteNom(*st.pclCombo, clCombo.sGetNom()));
    });
    tabLiaisons().push_back({hFenetre, &clCombo});
}

void DelieComboCouleur(const IComboCouleur& clCombo)
{
    std::erase_if(tabLiaisons(), [&](const STLiaisonComboFenetre& st) { return st.pclCombo == &clCombo; });
}

void PropageComboCouleur(const IComboCouleur& clCombo)
{
    // Works on a copy, so the loop stays valid if ReappliqueCouleur links or unlinks a combo.
    const auto tab = tabLiaisons();
    const auto it = std::ranges::find(tab, &clCombo, &STLiaisonComboFenetre::pclCombo);
    if (it == tab.end() || !clCombo.bPropage()) return;
    // The combo that started this is among those called.
    for (const STLiaisonComboFenetre& st : tab)
        if (st.hFenetre == it->hFenetre) st.pclCombo->ReappliqueCouleur();
}

IComboCouleur* pChercheComboCouleur(HWND hFenetre, const CXYString& sNom)
{
    for (const STLiaisonComboFenetre& st : tabLiaisons())
        if (st.hFenetre == hFenetre && bPorteNom(*st.pclCombo, sNom)) return st.pclCombo;
    return nullptr;
}

IComboCouleur* pGetComboCouleurPopup(HWND hFenetre)
{
    return tabLiaisons().empty() ? nullptr : pChercheComboCouleur(hFenetre, sLitNomChamp(u"MonChampPopup", false));
}
