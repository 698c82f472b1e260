#include "templates/dialogs/template_update_question.h"

#include "dialogs/runtime/named_control_access.h"

void CFReacAspecGene::nInitDialogue()
{
    for (const CXYString& sNom : m_tabGabarits) nListeAjoute(u"LISTEGAB", sNom);
    CKXDialogPilot::nInitDialogue();
}

void CFReacAspecGene::Valide()
{
    m_bMemorise = nLitValeurChamp(u"INTMAJ") != 0;
    nFermeAvecResultat(nLitValeurChamp(u"SELMAJ") == 1 ? DIALOGUE_VALIDE : DIALOGUE_ANNULE);
}
