#include "dialogs/runtime/ui_command.h"

void CKXDialUICmd::Reinitialise()
{
    m_eEtat = eETAT::INCHANGE;
    m_eVisible = m_eCoche = m_eTiroirOuvert = eCHOIX::INCHANGE;
    m_nPlan = -1;
    m_nIdRaison = 0;
    m_sRaison.Vide();
    m_bGardeValeur = false;
    m_clSurChangement.Fixe(nullptr);
}
