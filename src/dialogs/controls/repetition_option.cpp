#include "dialogs/controls/repetition_option.h"

#include "dialogs/runtime/list_rows_and_questions.h"

void COptionRepetition::RemplitCombos()
{
    constexpr UINT TEXTE_RAPIDE = 3554, TEXTE_MOYEN = 3555, TEXTE_LENT = 3556, TEXTE_SYSTEME = 3553;
    constexpr const char16_t *AVANT = u"ATTTEMPSAVANTREP_", *ENTRE = u"ATTTEMPSENTREREP_";
    if (!bChampExiste(AVANT) || !bChampExiste(ENTRE)) return;
    for (const char16_t* pszCombo : {AVANT, ENTRE})
        for (const UINT nId : {TEXTE_RAPIDE, TEXTE_MOYEN, TEXTE_LENT, TEXTE_SYSTEME})
            AjouteElementListeRes(pszCombo, nId);
}
