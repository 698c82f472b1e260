/*
 * Supplies the style parts of scroll bars and of the other controls built on CEChampAscenseurBase,
 * and registers the scroll bar type.
 */
#include "elements/controls/basic/scroll_bar_element.h"

#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"

namespace {
// No parts are given here: pCreeElementStyle() takes them from PARTIES, which derived classes
// share by inheriting that method.
const CTypeFabrique s_clType(CEChampAscenseur::TYPE, pNouvelElement<CEChampAscenseur>);

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementCadre", 1, false, 0, 1},
    {u"CStyleElementFondAscenseur", 2},
    {u"CStyleElementSpinAsc", 3},
    {u"CStyleElementScrollBox", 4},
    {u"CStyleElementIntCadreAsc", 5, false, 0, 36},
    {u"CStyleElementIntCadreAscY", 6},
    {u"CStyleElementDivers", 7, true},
};
} // namespace

CStyleElement* CEChampAscenseurBase::pCreeElementStyle(int nIndice)
{
    return pCreePartieStyle(*this, PARTIES, nIndice);
}

CEChampAscenseur::CEChampAscenseur(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampAscenseurBase(pclParent, pclVivant)
{
    Construit();
}
