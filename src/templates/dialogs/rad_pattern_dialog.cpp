#include "templates/dialogs/rad_pattern_dialog.h"

#include "dialogs/runtime/list_rows_and_questions.h"
#include "dialogs/runtime/named_control_access.h"
#include "templates/model/window_rad_information.h"

namespace {
constexpr const char16_t* MODELE = u"MODELE";
constexpr int BITS_MODELE = 16; // of a row's value; the variant stands above them
} // namespace

CFChoixModeleRAD::tACTIONS CFChoixModeleRAD::pGetTableActions()
{
    static const stACTIONDIALOGUE s_tabActions[] = {{u"RAD", &CFChoixModeleRAD::OnModele}};
    return s_tabActions;
}

void CFChoixModeleRAD::nInitDialogue()
{
    CKXDialogPilot::nInitDialogue();
    AjouteElementListeValeur(MODELE, u"<Aucun>", CGabaritInfo::AUCUN);
    AjouteElementListeValeur(MODELE, u"Fenêtre vierge", 1 << BITS_MODELE | CGabaritInfo::VIERGE);
    nListeSelectionne(MODELE, 1);
    OnModele();
}

void CFChoixModeleRAD::OnModele()
{
    const int nValeur = _wtoi(sListeValeurSelectionnee(MODELE));
    m_nModele = static_cast<short>(nValeur);
    m_nVariante = static_cast<short>(nValeur >> BITS_MODELE);
}

void CFChoixModeleRAD::Annule()
{
    CKXDialogPilot::Annule();
    m_nModele = CGabaritInfo::AUCUN;
}
