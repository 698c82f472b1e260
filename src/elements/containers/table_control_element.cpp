#include "elements/containers/table_control_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/property_ids.h"
#include "objects/element_factory.h"
#include "styles/elements/style_element_factory.h"
#include "wizards/platform/platform_rules.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEChampTable::TYPE, pNouvelElement<CEChampTable>);

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB4C78, u"PositionLibelle"},
    {u"CStyleElementCadreTitreColonnePictoTriTable", 3},
    {u"CStyleElementLibelleTitreColonneTable", 4},
    {u"CStyleElementCadreInterneTable", 5},
    {u"CStyleElementLigneTable", 6},
    {u"CStyleElementLignePair", 7},
    {u"CStyleElementLigneImpair", 8},
    {u"CStyleElementCadreLigneSelect", 9, false, 0, 0x30000},
    {u"CStyleElementCadreLigneSurvol", 10},
    {u"CStyleElementCadreFondLigne", 11},
    {u"CStyleElementSeparationVert", 12},
    {u"CStyleElementSeparationHorz", 13},
    {u"CStyleElementCadreGaucheLigne", 14},
    {u"CStyleElementCouleurJaugeTable", 15},
    {u"CStyleElementInterrupteurTable", 16},
    {u"CStyleElementCadreBoutonDDColonneTable", 17},
    {u"CStyleElementFondRuptureTable", 18},
    {u"CStyleElementPictoPlusMoinsFIDetail", 24, true, 0, 0, u"BTN_IMAGEPICTOPLUSMOINSFIDETAIL"},
    {u"CStyleElementAscenseurTableT", 19, true},
    {u"CStyleElementDivers", 20, true},
    {u"CStyleElementAnimation", 21, true},
};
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
    nNb = static_cast<int>(bPlateformeMobile() ? std::ranges::count(PARTIES, false, &stPARTIESTYLE::bBureau)
                                               : std::ssize(PARTIES));
    return pCreePartieStyle(*this, PARTIES, nIndice);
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
