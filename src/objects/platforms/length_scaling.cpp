/*
 * Converts lengths between the units of a window, its platform and the screen. A window whose unit
 * property is 0 has its lengths scaled by the platform; with another value they pass unchanged.
 * Percentages come from sending 100 through that same scaling, so both follow one rule.
 */
#include "objects/platforms/length_scaling.h"

#include "elements/window/window_element.h"
#include "objects/platforms/mobile_platform_rules.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"

#include <algorithm>

ContexteEchellePlateforme::ContexteEchellePlateforme(const CEBase* pclElement)
{
    // Without an element or a window the defaults stay: unit 0 and a null platform, with which
    // AppliqueEchelle still calls the platform scaling.
    const CEFenetre* pclFenetre = pclElement ? pclElement->pGetFenetre() : nullptr;
    if (!pclFenetre) return;
    m_nUniteTaille = pclFenetre->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME);
    m_pclPlateforme = pclFenetre->pGetPlateforme();
}

int ContexteEchellePlateforme::AppliqueEchelle(int nLongueur) const
{
    return m_nUniteTaille == 0 ? nAppliqueEchellePlateforme(m_pclPlateforme, nLongueur) : nLongueur;
}

constexpr int ENTIER = 100;

int nGetPourcentageTextes(const CEBase* pclElement)
{
    return ContexteEchellePlateforme(pclElement).AppliqueEchelle(ENTIER);
}

int nGetPourcentageTextes(const CEBase* pclElement, const CFenPlateformeBase* pclPlateforme)
{
    const CEFenetre* pclFenetre = pclElement ? pclElement->pGetFenetre() : nullptr;
    // The units come from the element's own window, while the scale is that of the platform passed
    // in.
    const bool bCommune = pclFenetre && pclFenetre->nLitProp(PROP_ATTUNITEXYMULTIPLATEFORME);
    return bCommune ? ENTIER : nAppliqueEchellePlateforme(pclPlateforme, ENTIER);
}

void MetAEchelle(CEBase& clElement, int nDe, int nVers)
{
    if (nDe == nVers || !clElement.pGetObjetAssocie()) return;
    g_pclPasserelle->MetAEchelle(*clElement.pGetObjetAssocie(), nDe, nVers);
    clElement.AppliquePosition(false);
}

void MetAEchelleDe(const CEBase* pclAutour, CEBase& clNouveau)
{
    const IObjetVivant* pclVivant = pclAutour ? pclAutour->pGetObjetAssocie() : nullptr;
    // Densities below 100, and a neighbour without a live object, count as 100, so nothing is
    // scaled.
    MetAEchelle(clNouveau, ENTIER, std::max(ENTIER, pclVivant ? pclVivant->nReglage(REGLAGE_DENSITE) : 0));
}

RECT rcAEchelle(const RECT& rc, int nDe, int nVers)
{
    const auto nMet = [=](LONG n) { return MulDiv(n, nVers, nDe); };
    // Width and height are scaled rather than the right and bottom edges, so equal sizes stay
    // equal wherever they lie. From 100 to 150, left 1 and width 3 give 2 and 5, hence right 7;
    // scaling the edge 4 would give 6.
    const LONG x = nMet(rc.left), y = nMet(rc.top);
    return {x, y, x + nMet(rc.nLargeur()), y + nMet(rc.nHauteur())};
}

void ConvertitTailleEnUnitesPlateforme(const CFenPlateformeBase* pclRegles, int* pnLargeur, int* pnHauteur,
                                       const CEBase* pclElement)
{
    const CFenPlateformeMobile* pclMobile = pclRegles ? pclRegles->pGetPlateformeMobile() : nullptr;
    const CEFenetre* pclFenetre = pclElement ? pclElement->pGetFenetre() : nullptr;
    if (!pclMobile || !pclMobile->bTailleSelonFenetre() || !pclFenetre) return;
    const SIZE taille = pclFenetre->GetTailleFenetre();
    const int nPourcentage = pclRegles->nGetPourcentageAffichage();
    // A width of 480 displayed at 150 percent is 320 in the platform's units.
    if (pnLargeur) *pnLargeur = MulDiv(taille.cx, ENTIER, nPourcentage);
    if (pnHauteur) *pnHauteur = MulDiv(taille.cy, ENTIER, nPourcentage);
}
