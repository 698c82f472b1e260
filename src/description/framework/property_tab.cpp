/*
 * Checks and applies a tab made of element properties and a derived class's own changes. The check
 * collects the properties and counts the specific changes; applying relies on both results, so it
 * has to follow a check.
 */
#include "description/framework/property_tab.h"

#include "dialogs/runtime/named_control_access.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"

CFOngletBaseProp::tACTIONS CFOngletBaseProp::pGetTableActions()
{
    static const CActions s_cl(CFOngletBase::pGetTableActions(), {{u"COD", &CFOngletBaseProp::OnEditeCodeElement},
                                                                  {u"BGR", &CFOngletBaseProp::EditeGroupes}});
    return s_cl;
}

void CFOngletBaseProp::nInitDialogue()
{
    CFOngletBase::nInitDialogue();
    AfficheProprietes();
    InitialiseSectionsCommunes();
    MajBoutonsGroupeEtLegende();
    const char16_t* pszNom = pszGetNomChampPropriete(PROP_NOM);
    if (!m_bModeGabaritChamp && m_nPaneInitial == 1 && !m_bPilotage && ::bChampExiste(pszNom))
        nChampReprendSaisie(pszNom);
    AdapteBoutonsAuDocument();
    if (m_pclDocument) AppliqueDroits();
    // Undone in nFinDialogue, before the base class ends the dialog.
    MarqueElementDecrit(true);
}

void CFOngletBaseProp::nFinDialogue()
{
    MarqueElementDecrit(false);
    CFOngletBase::nFinDialogue();
}

int CFOngletBaseProp::nVerifieAvantApplication(bool bSimpleQuestion)
{
    // Without a document, or for a simple question, the name isn't checked and counts as
    // unchanged.
    const int nNom = m_pclDocument && !bSimpleQuestion ? nVerifieNomElement(*m_pclElement) : DIALOGUE_ANNULE;
    if (nNom == DIALOGUE_RESTE) return nNom;
    // Both are worked out before the test below, as a short circuit there would leave the count of
    // an earlier check.
    const bool bProprietes = bCollecteProprietes();
    m_nNbModifsSpecifiques = nGetNbModifsSpecifiques();
    return nNom == DIALOGUE_VALIDE || bProprietes || m_nNbModifsSpecifiques > 0 ? DIALOGUE_VALIDE : DIALOGUE_ANNULE;
}

bool CFOngletBaseProp::bAppliqueModifications()
{
    // A tab that can't modify has nothing to apply, which is a success, unlike the refusal below.
    if (m_pclDocument && !bModifiable()) return true;
    if (m_pclDocument && m_pclDocument->clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return false;
    const bool bGroupe = bDebutApplication(static_cast<int>(m_tabProprietesModifiees.size()) + m_nNbModifsSpecifiques);
    const bool bFait = bAppliqueProprietes() && (m_nNbModifsSpecifiques <= 0 || bAppliqueModifsSpecifiques());
    FinApplication(bGroupe);
    return bFait;
}

bool CFOngletBaseProp::bConfirmeAvantEditionCode()
{
    if (CFOngletBase::bConfirmeAvantEditionCode()) return true;
    OnAbandonEditionCode();
    return false;
}
