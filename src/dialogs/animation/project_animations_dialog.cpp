/*
 * Shows a project's animations by category, with one switch that enables or disables the whole
 * list. The user's choices gather in the list control; validation reads them back into the
 * dialog's own copy of the settings, and the caller fetches that copy afterwards.
 */
#include "dialogs/animation/project_animations_dialog.h"

#include "dialogs/runtime/named_control_access.h"

namespace {
constexpr const char16_t* ACTIVATION = u"INT_ACTIVATION";
}

CKXDialog::tACTIONS CFAnimationChampPRJ::pGetTableActions()
{
    using C = CFAnimationChampPRJ;
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnActivation", &C::OnActivation},
                                                                    {u"OnParDefaut", &C::OnParDefaut},
                                                                    {u"OnSelAnimation", &C::OnSelAnimation},
                                                                    {u"OnParametre", &C::OnParametre}});
    return s_cl;
}

void CFAnimationChampPRJ::nInitDialogue()
{
    m_clListe.RemplitParCategorie(m_stReglages.tabAnimations, m_nCibles);
    EcritValeurChampEntier(ACTIVATION, m_stReglages.bActives);
    // Called by hand so that the button and the list already match the switch that was just
    // written.
    OnActivation();
    CKXDialogPilot::nInitDialogue();
}

void CFAnimationChampPRJ::OnActivation()
{
    const bool bActives = nLitValeurChamp(ACTIVATION) != 0;
    ActiveDesactiveChamp(u"BTN_PARDEFAUT", bActives);
    m_clListe.Active(bActives);
}

void CFAnimationChampPRJ::OnParDefaut()
{
    // The defaults are those of a freshly constructed settings object. m_stReglages keeps its
    // former values until the dialog is validated.
    m_clListe.RemplitParCategorie(stANIMATIONSPROJET().tabAnimations, m_nCibles);
}

void CFAnimationChampPRJ::Valide()
{
    m_clListe.LitChoix();
    m_stReglages.tabAnimations = m_clListe.tabGetAnimations();
    m_stReglages.bActives = nLitValeurChamp(ACTIVATION) != 0;
    CKXDialogPilot::Valide();
}
