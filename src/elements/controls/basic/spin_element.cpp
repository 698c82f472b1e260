#include "elements/controls/basic/spin_element.h"

#include "elements/base/element_factory.h"
#include "elements/looks/style_element_factory.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementBoutonSpin", 1},
    {u"CStyleElementFlecheSpin", 2},
    {u"CStyleElementDivers", 3, true},
};
const CTypeFabrique s_clType(CEChampSpin::TYPE, pNouvelElement<CEChampSpin>, PARTIES);
} // namespace

CEChampSpin::CEChampSpin(CElementSelection* pclParent, IObjetVivant* pclVivant) : CTChampOriente(pclParent, pclVivant)
{
    Construit();
}
