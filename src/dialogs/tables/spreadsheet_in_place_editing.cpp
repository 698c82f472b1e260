#include "dialogs/tables/spreadsheet_in_place_editing.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/containers/tables/spreadsheet_element.h"
#include "elements/properties/property_ids.h"
#include "modifications/properties/control_property_change.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

#include <algorithm>
#include <ranges>

namespace {
constexpr const char16_t* GRILLE = u"TBLR_Support";
constexpr std::size_t NB_COLONNES = 26, RANGEES_LIBRES = 50;

CXYString sGetColonne(std::size_t n) { return (std::u16string(u"COL_") + static_cast<char16_t>(u'A' + n)).c_str(); }

// Without the empty ones at the end.
std::u16string sJoint(const std::vector<std::u16string>& tabTextes, char16_t cSeparateur)
{
    std::u16string s;
    for (const std::u16string& sTexte : tabTextes) (s += sTexte) += cSeparateur;
    return s.erase(s.find_last_not_of(cSeparateur) + 1);
}
} // namespace

CFSupportEditionTableur::CFSupportEditionTableur(CEBase& clTableur, CVueFenetre& clVue)
    : CKXDialogPilot(u"SupportEditionTableur", clVue.m_hWnd), m_clTableur(clTableur), m_clVue(clVue)
{
    for (const std::u16string& sRangee : tabGetRangeesTableur(clTableur.LitPropValeur(PROP_CONTENUINITIAL))) {
        auto& tabRangee = m_tabCellules.emplace_back();
        for (const auto tabCellule : std::views::split(sRangee, u'\t'))
            tabRangee.emplace_back(tabCellule.begin(), tabCellule.end());
    }
    m_tabCellules.resize(m_tabCellules.size() + RANGEES_LIBRES);
    for (auto& tabRangee : m_tabCellules) tabRangee.resize(std::max(tabRangee.size(), NB_COLONNES));
}

void CFSupportEditionTableur::nInitDialogue()
{
    for (int nLigne = 1; const auto& tabRangee : m_tabCellules) {
        const std::u16string sCellules = sJoint({tabRangee.begin(), tabRangee.begin() + NB_COLONNES}, u'\t');
        nTableAjoute(GRILLE, sChaineFormatee(u"%d\t%s", nLigne++, sCellules.c_str()));
    }
    RECT rc = m_clTableur.GetRect();
    m_clVue.ConvertitRectClient(rc);
    m_clVue.ClientToScreen(&rc);
    RECT rcPropre; // it covers the control, and has room for its cells over a small one
    GetWindowRect(pHandleFenetre(), &rcPropre);
    SetWindowPos(pHandleFenetre(), nullptr, rc.left, rc.top,
                 std::max(rc.right - rc.left, rcPropre.right - rcPropre.left),
                 std::max(rc.bottom - rc.top, rcPropre.bottom - rcPropre.top), SWP_NOZORDER | SWP_NOACTIVATE);
    CKXDialogPilot::nInitDialogue();
}

void CFSupportEditionTableur::Valide()
{
    for (std::size_t n = 0; n < NB_COLONNES; ++n) {
        const CXYString sColonne = sGetColonne(n);
        for (int nLigne = 1; auto& tabRangee : m_tabCellules) {
            std::u16string sCellule = sLitValeurChampInd(sColonne, nLigne++).sGetChaine();
            std::ranges::replace_if(
                sCellule, [](char16_t c) { return c == u'\t' || c == u'\r' || c == u'\n'; }, u' ');
            m_bModifie |= std::exchange(tabRangee[n], sCellule) != sCellule;
        }
    }
    CKXDialogPilot::Valide();
}

void CFSupportEditionTableur::Applique()
{
    if (!m_bModifie) return;
    std::vector<std::u16string> tabRangees;
    for (const auto& tabRangee : m_tabCellules) tabRangees.push_back(sJoint(tabRangee, u'\t'));
    m_clVue.pGetDocFenetre()->bExecuteFoncUtil(
        pCreeModifPropChamp(m_clTableur, PROP_CONTENUINITIAL, CAny(sJoint(tabRangees, u'\n').c_str()), 0), &m_clVue);
}
