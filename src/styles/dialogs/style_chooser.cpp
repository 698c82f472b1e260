/*
 * Lets the user pick a style in a modal window: m_clPlan is filled on opening and does the work
 * behind each named action, while the window itself only passes those actions on and prepares the
 * options for applying the choice.
 */
#include "styles/dialogs/style_chooser.h"

#include "base/text/text_helpers.h"
#include "dialogs/runtime/named_control_access.h"
#include "templates/model/default_look.h"

void CFSelStyle::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    m_clPlan.Initialise(pHandleFenetre(), sGetNom());
    m_clPlan.Remplit();
    nChampDonneFocus(u"LISTEIMAGESTYLE");
}

bool CFSelStyle::bTraiteActionSpecifique(const char16_t* pszAction)
{
    static constexpr std::pair<const char16_t*, void (CPlanSelStyle::*)()> s_tabActions[] = {
        {u"ASPEDITER", &CPlanSelStyle::OnEditer},    {u"ASPAJOUTER", &CPlanSelStyle::OnAjouter},
        {u"ASPCREER", &CPlanSelStyle::OnCreer},      {u"ASPSUPPRIMER", &CPlanSelStyle::OnSupprimer},
        {u"ASPEXPORTER", &CPlanSelStyle::OnAjouter}, {u"ASPDEFAUT", &CPlanSelStyle::OnDefaut},
        {u"ASPCAT", &CPlanSelStyle::OnChangeTheme},  {u"ASPSEL", &CPlanSelStyle::OnChangeSources},
        {u"APLI", &CPlanSelStyle::OnClicListe}};
    // Case is ignored, and a name outside the table runs nothing and gives false.
    for (const auto& [pszNom, pfnAction] : s_tabActions)
        if (nCompareChaine(pszNom, pszAction, COMPARE_SANS_CASSE) == 0) {
            (m_clPlan.*pfnAction)();
            return true;
        }
    return false;
}

void CFSelStyle::Valide()
{
    // Cancelling here leaves m_dwOptions at 0; past this line there is something to apply, which
    // CFStyleTiroirHeritage::OnSelStyle relies on.
    if (!m_clPlan.bAAppliquer()) return Annule();
    m_dwOptions = GABARIT_USUEL | (nLitValeurChampInd(u"APPSTYLESEUL", 1) ? GABARIT_STYLESEUL : 0);
    CKXDialogPilot::Valide();
}
