/*
 * Asks for the look and buttons of a tab bar or toolbar through an embedded settings panel, and
 * inserts the bar into the window on acceptance.
 */
#include "dialogs/window/ios_bar_insertion_dialog.h"

#include "dialogs/runtime/named_control_access.h"
#include "elements/window/window_element.h"
#include "objects/platforms/platform_rules.h"
#include "view/document/window_document.h"

CFInsertTabToolBarIOS::CFInsertTabToolBarIOS(CDocFenetre& clDoc, eBARREIOS eBarre, HWND hParent)
    : CKXDialogPilot(u"InsertNavTabToolBar_IOS", hParent),
      m_clDoc(clDoc),
      m_eBarre(eBarre),
      m_clReglages(u"FENINT_TabToolBarIOS", &clGetChamps())
{
}

void CFInsertTabToolBarIOS::nInitDialogue()
{
    const CFenPlateformeBase* pclRegles = m_clDoc.pGetElementRacine()->pGetPlateforme();
    // Comes before FixeMode, whose default for the gradient depends on the tablet flag set here.
    m_clReglages.Initialise(pclRegles ? &pclRegles->clGetDescription() : nullptr);
    m_clReglages.FixeMode(m_eBarre);
    CKXDialogPilot::nInitDialogue();
}

void CFInsertTabToolBarIOS::Valide()
{
    // Read from the live fields before the base class ends the dialog.
    const CInsertionBarreIOS::stBARRE st = m_clReglages.LitValeurs();
    CKXDialogPilot::Valide();
    CInsertionBarreIOS clInsertion(*m_clDoc.pGetObjetFenetre(), &m_clDoc);
    m_eBarre == BARREIOS_ONGLETS ? clInsertion.bInsereTabBar(st) : clInsertion.bInsereToolBar(st);
}
