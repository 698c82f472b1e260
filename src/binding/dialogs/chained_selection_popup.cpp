/*
 * Asks for one item through a combo whose tree can also follow links, and keeps the confirmed name
 * for the caller to read.
 */
#include "binding/dialogs/chained_selection_popup.h"

#include "base/containers/name_tables.h"

CFSelectionPopupChainette::CFSelectionPopupChainette(CGestionElementLiaison& clGestion, HWND hParent)
    : CKXDialogPilot(u"SelectionPopupChainette", hParent), m_clCombo(u"COMBO_RUBSRC", clGestion, &clGetChamps())
{
    m_clCombo.FixeChainetteAutorisee(true);
}

void CFSelectionPopupChainette::FixeSourceFiltre(const CXYString& sSource)
{
    AjouteFiltreCaseACocher(m_clCombo.clGetArbre().clGetFiltres(), clCreeCompte<CELFilterElem_LienOBTypeSimple>());
    InstalleRemplissageTexteCourant(m_clCombo, sSource);
}

void CFSelectionPopupChainette::nInitDialogue()
{
    m_clCombo.bAfficheValeur(m_sLiaison);
    CKXDialogPilot::nInitDialogue();
}

void CFSelectionPopupChainette::Valide()
{
    const CXYString sLiaison = m_clCombo.sGetValeur();
    // An unchanged choice ends as a cancel, so validation reaches the caller only when the name
    // differs from the one held.
    if (bMemeNom(sLiaison, m_sLiaison)) return Annule();
    m_sLiaison = sLiaison;
    CKXDialogPilot::Valide();
}
