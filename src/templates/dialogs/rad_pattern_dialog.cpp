#include "templates/dialogs/rad_pattern_dialog.h"

#include "dialogs/runtime/named_control_access.h"

CFChoixModeleRAD::tACTIONS CFChoixModeleRAD::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(), {{u"RAD", &CFChoixModeleRAD::OnModele}});
    return s_cl;
}

void CFChoixModeleRAD::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    m_clListeModeles.Remplit();
    nListeSelectionne(u"MODELE", 1);
    OnModele();
}

void CFChoixModeleRAD::OnModele()
{
    m_nModele = m_clListeModeles.nGetModeleChoisi();
    m_nVariante = m_clListeModeles.nGetVarianteChoisie();
}

void CFChoixModeleRAD::Annule()
{
    CKXDialogPilot::Annule();
    m_nModele = -1;
}
