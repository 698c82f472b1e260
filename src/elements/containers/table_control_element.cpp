#include "elements/containers/table_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/property_ids.h"
#include "elements/containers/table_style_parts.h"
#include "objects/element_factory.h"
#include "wizards/platform/platform_rules.h"

namespace {
const CTypeFabrique s_clType(CEChampTable::TYPE, pNouvelElement<CEChampTable>);
} // namespace

CEChampTable::CEChampTable(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampTableBase(pclParent, pclVivant)
{
    Construit();
}

bool CEChampTable::bTypeCompatible(int nType) const
{
    constexpr int TABLE_HIERARCHIQUE = 35;
    return nType == TABLE_HIERARCHIQUE || CEChampTableBase::bTypeCompatible(nType);
}

bool CEChampTable::bSensVertical() const { return nLitProp(PROP_VERTICAL); }

CStyleElement* CEChampTable::pCreeElementStyleTable(int nIndice, int& nNb)
{
    return pCreePartieStyleTable(*this, nIndice, nNb);
}

void CEChampTable::InitialiseNouvelElement()
{
    CEChampTableBase::InitialiseNouvelElement();
    if (const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement())
        bEcritProp(PROP_ATTSANSBANDEAUSELECTION, pclPlateforme->bEstMobile());
}

bool CEChampTable::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampTableBase::LitPropEtendue(nId, clValeur)) return false;
    if (nId == PROP_ATTCOULEURPULLTOREFRESH) clValeur.AffecteEntierNonSigne(static_cast<DWORD>(clValeur.nVersEntier()));
    return true;
}

bool CEChampTable::bToBuffer(CKXBufferMark& clBuffer, DWORD dwOptions)
{
    if (!CEChampTableBase::bToBuffer(clBuffer, dwOptions)) return false;
    EcritBlocReserve(clBuffer);
    return true;
}

bool CEChampTable::bFromBuffer(CKXBufferMark& clBuffer, DWORD dwOptions, CXError& clErreur, WORD* pwVersion)
{
    WORD wVersion = 0;
    if (!CEChampTableBase::bFromBuffer(clBuffer, dwOptions, clErreur, &wVersion)) return false;
    SauteBlocReserve(clBuffer, wVersion);
    if (pwVersion) *pwVersion = wVersion;
    return true;
}
