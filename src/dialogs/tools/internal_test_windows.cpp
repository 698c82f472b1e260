/*
 * Runs two test dialogs. One opens the rights editor for the button just pressed and keeps the
 * result in that button's note; the other loads sample texts in four languages into a one-line and
 * a multi-line input, and reads the one-line texts back when validated.
 */
#include "dialogs/tools/internal_test_windows.h"

#include "dialogs/runtime/named_control_access.h"
#include "dialogs/window/run_time_edition.h"
#include "platform/live/interface/property_ids.h"

// ---- Rights of users ------------------------------------------------------------------------------------------------

CKXDialog::tACTIONS CFTestDivers::pGetTableActions()
{
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"OnEditionUser", &CFTestDivers::OnEditionUser}});
    return s_cl;
}

// Pressed: there are some.
void CFTestDivers::OnEditionUser()
{
    const CXYString sChamp = sNomChampEnCours();
    const int nAvant = nLitPropEntierChamp(sChamp, PROP_NOTE);
    CFEditionAExec clDialogue(nAvant, true, pHandleFenetre());
    const bool bValide = clDialogue.nOuvreModal() == DIALOGUE_VALIDE;
    // The note holds the rights as a decimal number. After a cancelled dialog the earlier number
    // is written back, and the pressed look is set from it again: 0 gives released, 5 gives
    // pressed.
    const int nDroits = bValide ? clDialogue.nGetDroits() : nAvant;
    EcritPropChamp(sChamp, PROP_NOTE, sChaineFormatee(u"%d", nDroits));
    EcritPropChamp(sChamp, PROP_ENFONCE, nDroits != 0);
}

// ---- Texts in several languages -------------------------------------------------------------------------------------

namespace {
constexpr const char16_t *MONOLIGNE = u"MDCMonoLigne", *MULTILIGNE = u"MDCMultiLigne";
}

CFTestExternePV::CFTestExternePV(HWND hParent)
    : CKXDialogPilot(u"TestExterne", hParent),
      m_pclMonoLigne(pCreeSaisieMultilangue(MONOLIGNE, clGetChamps())),
      m_pclMultiLigne(pCreeSaisieMultilangue(MULTILIGNE, clGetChamps()))
{
}

void CFTestExternePV::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    m_clTextes = CTStringPL(u"001Un texte en Francais mono-ligne|002Un texte en Anglais mono-ligne|"
                            u"035Un texte en Chinois mono-ligne|011Un texte en Italien mono-ligne");
    // The constructor may have left either input null, so each use is tested.
    if (m_pclMonoLigne) m_pclMonoLigne->FixeTextes(m_clTextes);
    if (m_pclMultiLigne)
        m_pclMultiLigne->FixeTextes(
            CTStringPL(u"001Un texte en Francais\r\nmulti-lignes|002Un texte en Anglais\r\nmulti-lignes|"
                       u"035Un texte en Chinois\r\nmulti-lignes|011Un texte en Italien\r\nmulti-lignes"));
}

void CFTestExternePV::Valide()
{
    // Read before the base validates the dialog; the multi-line texts aren't read back.
    if (m_pclMonoLigne) m_pclMonoLigne->GetTextes(m_clTextes);
    CKXDialogPilot::Valide();
}
