#include "objects/layouts/sizes_elsewhere.h"

#include "base/values/variant_value.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/user.h"

#include <array>

namespace {
// What a layout has of an element, in the lengths of the shown one.
class CValeursLa
{
public:
    CValeursLa(const CEBase& clElement, const CAgencementEd& clAgencement)
        : m_clElement(clElement),
          m_clExec(clAgencement.clGetExec()),
          m_nLa(clAgencement.nGetPourcentage()),
          m_nIci(nGetPourcentageTextes(&clElement))
    {
    }
    LONG nIci(LONG n) const { return MulDiv(n, m_nIci, m_nLa); }
    bool bLit(int nId, LONG& n) const
    {
        CAny clValeur;
        if (!bLitSurcharge(m_clExec, m_clElement, nId, clValeur)) return false;
        n = nIci(nVersLongueur(clValeur));
        return true;
    }
    // By how much the element lies further to the right and the bottom, and is wider and higher, in a container so much
    // larger.
    std::array<LONG, 4> tabGetEcarts(SIZE ecart) const
    {
        static constexpr int LONGUEURS[] = {PROP_XINITIAL, PROP_YINITIAL, PROP_LARGEURINITIALE, PROP_HAUTEURINITIALE};
        const auto tabTaux = CAncresVivantes::tabGetTaux(*m_clElement.pGetObjetAssocie());
        std::array<LONG, 4> tab;
        for (std::size_t i = 0; i < tab.size(); i++)
            if (bLit(LONGUEURS[i], tab[i]))
                tab[i] -= m_clElement.nLitProp(LONGUEURS[i]);
            else
                tab[i] = MulDiv(i % 2 ? ecart.cy : ecart.cx, tabTaux[i], TAUX_ENTIER);
        return tab;
    }

private:
    const CEBase& m_clElement;
    IAgencementVivant& m_clExec;
    const int m_nLa, m_nIci; // how large texts are there, and here
};
} // namespace

SIZE GetEcartLa(const CEBase& clConteneur, const CAgencementEd& clAgencement)
{
    const CValeursLa clLa(clConteneur, clAgencement);
    if (const CEFenetre& clFenetre = *clConteneur.pGetFenetre(); &clConteneur == &clFenetre) {
        const SIZE la = clAgencement.clGetExec().GetTaille();
        const RECT rcIci = clFenetre.GetRectLocal();
        return {clLa.nIci(la.cx) - rcIci.nLargeur(), clLa.nIci(la.cy) - rcIci.nHauteur()};
    }
    const SIZE ecart = GetEcartLa(*clConteneur.pGetParentBase(), clAgencement);
    if (!clConteneur.bEstChamp()) return ecart; // a pane is as large as its control
    const auto [x, y, nLargeur, nHauteur] = clLa.tabGetEcarts(ecart);
    if (clConteneur.nGetTypeElement() != TYPE_ZONEREPETEE) return {nLargeur, nHauteur};
    LONG nRangee; // rows have a height of their own
    return {nLargeur, clLa.bLit(PROP_HAUTEURLIGNE, nRangee) ? nRangee - clConteneur.nLitProp(PROP_HAUTEURLIGNE) : 0};
}

RECT rcGetLa(const CEBase& clElement, const CAgencementEd& clAgencement, SIZE ecart)
{
    const auto [x, y, nLargeur, nHauteur] = CValeursLa(clElement, clAgencement).tabGetEcarts(ecart);
    const RECT rc = clElement.GetRect();
    return {rc.left + x, rc.top + y, rc.right + x + nLargeur, rc.bottom + y + nHauteur};
}
