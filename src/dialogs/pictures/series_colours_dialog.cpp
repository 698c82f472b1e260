/*
 * Lets the colours of chart series be chosen, one combo for each usual colour, with a switch that
 * turns the choice off. m_tabCouleurs carries the choice in and out: nInitDialogue shows it,
 * Valide rebuilds it, and an empty list stands for the usual colours.
 */
#include "dialogs/pictures/series_colours_dialog.h"

#include "base/text/dates_and_colours.h"
#include "dialogs/runtime/named_control_access.h"
#include "templates/model/template_palette.h"

namespace {
constexpr const char16_t *UTILISE = u"INT_USECOLOR", *COULEURS = u"GR_COULEUR";
}

CFEditCouleurSerie::CFEditCouleurSerie(std::vector<COLORREF> tabCouleurs, bool bModifiable, HWND hParent)
    : CKXDialogPilot(u"FEditCouleurSerie", hParent), m_tabCouleurs(std::move(tabCouleurs)), m_bModifiable(bModifiable)
{
    // Control names count from 1 and the array from 0: CBXCouleur1 is m_tabCombos[0]. There is one
    // combo per default colour, so tabDefaut[i] in nInitDialogue stays in range.
    for (std::size_t i = 1; i <= tabGetCouleursSerieDefaut().size(); ++i)
        m_tabCombos.push_back(std::make_unique<CKXDialComboCouleur>(
            sChaineFormatee(u"CBXCouleur%d", static_cast<int>(i)), &clGetChamps(), OPTCOULEUR_STANDARD));
}

CKXDialog::tACTIONS CFEditCouleurSerie::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnIntUseColor", &CFEditCouleurSerie::OnIntUseColor}});
    return s_cl;
}

void CFEditCouleurSerie::nInitDialogue()
{
    const std::span<const COLORREF> tabDefaut = tabGetCouleursSerieDefaut();
    for (std::size_t i = 0; i < m_tabCombos.size(); ++i) {
        m_tabCombos[i]->clGetOption().SelectionneCouleur(i < m_tabCouleurs.size() ? m_tabCouleurs[i] : tabDefaut[i]);
        EcritPropChamp(sChaineFormatee(u"LibExempleCoul%d", static_cast<int>(i + 1)), PROP_COULEURFOND,
                       static_cast<int>(tabDefaut[i]));
    }
    EcritValeurChampEntier(UTILISE, !m_tabCouleurs.empty());
    ActiveInactiveChamp(UTILISE, m_bModifiable);
    // Brings GR_COULEUR into line with the switch just written: it is enabled only if that is on
    // and m_bModifiable is true.
    OnIntUseColor();
    CKXDialogPilot::nInitDialogue();
}

void CFEditCouleurSerie::OnIntUseColor()
{
    nLitValeurChamp(UTILISE) ? ActiveInactiveChamp(COULEURS, m_bModifiable) : DesactiveChamp(COULEURS);
}

void CFEditCouleurSerie::Valide()
{
    // Cleared first, so that a switch left off gives an empty list whatever the combos show.
    m_tabCouleurs.clear();
    if (nLitValeurChamp(UTILISE))
        for (const auto& pclCombo : m_tabCombos)
            m_tabCouleurs.push_back(nResoutCouleur(pclCombo->clGetOption().nGetCouleurSelection()));
    CKXDialogPilot::Valide();
}
