/*
 * Edits three pictogram properties of a tab. OuvreEtApplique copies them into m_stValeurs,
 * nInitDialogue puts them in the controls, Valide reads them back, and the tab is written after
 * that.
 */
#include "dialogs/window/picto_window.h"

#include "description/framework/tab_interfaces.h"
#include "description/framework/update_scopes.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/live/interface/property_ids.h"

namespace {

// The picture and its place are both numbered from 0.
constexpr const char16_t *SURCHARGE = u"INT_Surcharge", *PICTO = u"CMOD_Picto", *PLACE = u"CMOD_PositionPictoAMI";

void MajEtatPicto(void*, CKXDialUICmd& clCommande) { DefinitEtatActivation(clCommande, nLitValeurChamp(SURCHARGE)); }

} // namespace

CFenPictoAMI::CFenPictoAMI(HWND hParent) : CKXDialogPilot(u"FEN_PictoAMI", hParent)
{
    for (const char16_t* pszChoix : {PICTO, PLACE}) m_clUpdateUI.AjouteProc(pszChoix, MajEtatPicto);
}

CKXDialog::tACTIONS CFenPictoAMI::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"OnDoUpdateUI", &CFenPictoAMI::OnDoUpdateUI}});
    return s_cl;
}

void CFenPictoAMI::OuvreEtApplique(IFOngletBase& clOnglet)
{
    SetValeurs({clOnglet.nGetProprieteConvertie(PROP_ATTPICTOAMI_SURCHARGE) != 0,
                clOnglet.nGetPropriete(PROP_ATTPICTOAMI_INDICE), clOnglet.nGetPropriete(PROP_ATTPICTOAMI_POSITION)});
    // Any other result leaves the tab's properties untouched.
    if (nOuvreModal() != DIALOGUE_VALIDE) return;
    clOnglet.SetProprieteEntier(PROP_ATTPICTOAMI_SURCHARGE, m_stValeurs.bSurcharge);
    clOnglet.SetProprieteEntier(PROP_ATTPICTOAMI_INDICE, m_stValeurs.nIndice);
    clOnglet.SetProprieteEntier(PROP_ATTPICTOAMI_POSITION, m_stValeurs.nPosition);
}

void CFenPictoAMI::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    // The controls count their choices from 1: a stored 0 selects choice 1, and Valide takes the 1
    // off again.
    EcritValeurChampEntier(PICTO, m_stValeurs.nIndice + 1);
    EcritValeurChampEntier(PLACE, m_stValeurs.nPosition + 1);
    EcritValeurChampEntier(SURCHARGE, m_stValeurs.bSurcharge);
    // The first update has to follow the writing of SURCHARGE, because MajEtatPicto reads that
    // control to set the state of the other two.
    OnDoUpdateUI();
}

// A value that the window doesn't offer stays until another is chosen.
void CFenPictoAMI::Valide()
{
    m_stValeurs.bSurcharge = nLitValeurChamp(SURCHARGE) != 0;
    // Choice 3 is stored as 2; a reading of 0 would give -1, so it is skipped.
    if (const int nChoix = nLitValeurChamp(PICTO); nChoix > 0) m_stValeurs.nIndice = nChoix - 1;
    if (const int nChoix = nLitValeurChamp(PLACE); nChoix > 0) m_stValeurs.nPosition = nChoix - 1;
    CKXDialogPilot::Valide();
}
