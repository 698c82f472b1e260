#include "elements/controls/input/drop_down_supports.h"

#include "base/buffers/buffer_variants.h"
#include "elements/controls/input/combo_table_element.h"
#include "elements/controls/input/edit_control_element.h"
#include "platform/live/interface/property_ids.h"

bool CESupportCalendrier::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampCalendrier::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocReserve(clBuffer);
    return true;
}

// True for what goes through the records of the combo: nothing of that is kept twice.
static bool bDuCombo(int nId)
{
    return nId == PROP_FICHIERPARCOURU || nId == PROP_RUBRIQUEPARCOURUE || nId == PROP_FILTRE;
}

bool CESupportTable::LitPropBase(int nId, CAny& clValeur) const
{
    return bDuCombo(nId) ? pGetParentBase()->LitPropBase(nId, clValeur) : CEChampTable::LitPropBase(nId, clValeur);
}

bool CESupportTable::bEcritPropBase(int nId, const CAny& clValeur)
{
    return bDuCombo(nId) ? pGetParentBase()->bEcritPropBase(nId, clValeur)
                         : CEChampTable::bEcritPropBase(nId, clValeur);
}

bool CESupportTable::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampTable::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocReserve(clBuffer);
    return true;
}

bool CESupportTable::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEChampTable::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}

CEBase* pGetDeroule(CEBase& clElement)
{
    if (CEChampSaisie* pclSaisie = clElement.pCastCEChampSaisie()) return pclSaisie->pGetCalendrier();
    if (CEChampCombo* pclCombo = clElement.pCastCEChampCombo()) return pclCombo->pGetSupportListView();
    auto* pclCombo = dynamic_cast<CEChampComboTable*>(&clElement);
    return pclCombo ? &pclCombo->clGetTable() : nullptr;
}
