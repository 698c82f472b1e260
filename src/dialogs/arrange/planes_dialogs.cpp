/*
 * Edits the planes of a whole selection at once. The constructor reads the planes the controls
 * share, nInitDialogue hands them to the list, and Valide keeps the new choice. The value 0 exists
 * only in the list, as a choice of its own; m_tabPlans never holds it.
 */
#include "dialogs/arrange/planes_dialogs.h"

#include "base/values/plane_numbers.h"
#include "dialogs/arrange/plane_list.h"
#include "elements/base/element.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
std::vector<int> tabGetPlans(const CEBase& clElement)
{
    std::vector<int> tab = tabLitPlans(clElement.LitPropValeur(PROP_PLAN));
    std::erase(tab, 0);
    return tab;
}
} // namespace

// The selection must hold at least one control, since front() is read before the body runs.
CFVersPlan::CFVersPlan(CObjetFenetre& clObjet, std::span<CEBase* const> tabSelection, HWND hParent)
    : CKXDialogPilot(u"VersPlan", hParent), m_clObjet(clObjet), m_tabPlans(::tabGetPlans(*tabSelection.front()))
{
    m_bMemesPlans =
        std::ranges::all_of(tabSelection, [&](const CEBase* pcl) { return ::tabGetPlans(*pcl) == m_tabPlans; });
    if (!m_bMemesPlans) m_tabPlans.clear();
}

CFVersPlan::~CFVersPlan() = default;

CKXDialog::tACTIONS CFVersPlan::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"AfficheLigneZR", &CFVersPlan::OnAfficheLigne}});
    return s_cl;
}

void CFVersPlan::OnAfficheLigne()
{
    if (m_pclListe) m_pclListe->DemandeVignetteLigne();
}

void CFVersPlan::nInitDialogue()
{
    m_pclListe = std::make_unique<CListePlansZR>(m_clObjet);
    m_pclListe->Remplit(m_bMemesPlans && m_tabPlans.empty() ? std::vector{0} : m_tabPlans);
    CKXDialogPilot::nInitDialogue();
}

void CFVersPlan::Valide()
{
    std::vector<int> tabChoisis = CListePlansZR::tabGetChoisis();
    const bool bAucun = std::erase(tabChoisis, 0) > 0;
    // An empty result is ambiguous when the controls differed at the start: choosing nothing
    // cancels, while choosing 0 is a real change to "all planes".
    if (tabChoisis == m_tabPlans && (m_bMemesPlans || !bAucun)) return Annule();
    m_tabPlans = std::move(tabChoisis);
    CKXDialogPilot::Valide();
}
