#pragma once
// "The same content in each row" is only asked of what a looper or a table's column repeats, and not on phones.

#include "dialogs/runtime/ui_command.h"
#include "elements/base/element.h"
#include "platform/live/interface/type_codes.h"

inline void MontreSiRepete(CKXDialUICmd& clCommande, const CEBase& clElement, bool bMobile)
{
    constexpr int REPETES[] = {TYPE_ZONEREPETEE, TYPE_COLONNE};
    clCommande.m_eVisible =
        !bMobile && clElement.bAncetreDeType(REPETES) ? CKXDialUICmd::eCHOIX::OUI : CKXDialUICmd::eCHOIX::NON;
}
