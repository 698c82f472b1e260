#include "objects/layouts/sizes_elsewhere.h"

#include "base/values/variant_value.h"
#include "elements/base/element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/length_scaling.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"

#include <utility>

void ChangeTaillesAilleurs(CEBase& clElement,
                           const std::function<void(stTAILLEAILLEURS&, const CAgencementEd&)>& fChange)
{
    static constexpr std::pair<int, LONG stTAILLEAILLEURS::*> LONGUEURS[] = {
        {PROP_LARGEURINITIALE, &stTAILLEAILLEURS::nLargeur},
        {PROP_HAUTEURINITIALE, &stTAILLEAILLEURS::nHauteur},
        {PROP_LARGEURLIBELLE, &stTAILLEAILLEURS::nLargeurLibelle}};
    const CAgencementEdManager* pclManager = CAgencementEdManager::pGetManager(clElement);
    if (!pclManager || !pclManager->bEstDissociee(clElement, PROP_LARGEURINITIALE)) return;
    const int nIci = nGetPourcentageTextes(&clElement);
    for (const auto& clAgencement : pclManager->tabGetAgencements()) {
        if (clAgencement.pclGet() == pclManager->pGetCourant()) continue;
        IAgencementVivant& clExec = clAgencement->clGetExec();
        const int nLa = clAgencement->nGetPourcentage();
        const auto nLit = [&](int nId, LONG nSinon) {
            CAny clValeur;
            return bLitSurcharge(clExec, clElement, nId, clValeur) ? MulDiv(nVersLongueur(clValeur), nIci, nLa)
                                                                   : nSinon;
        };
        const LONG x = clElement.nLitProp(PROP_XINITIAL), y = clElement.nLitProp(PROP_YINITIAL);
        stTAILLEAILLEURS stAvant;
        for (const auto& [nId, pn] : LONGUEURS) stAvant.*pn = nLit(nId, 0);
        stAvant.decalage = {nLit(PROP_XINITIAL, x) - x, nLit(PROP_YINITIAL, y) - y};
        stTAILLEAILLEURS st = stAvant;
        fChange(st, *clAgencement);
        for (const auto& [nId, pn] : LONGUEURS)
            if (CAny clValeur; st.*pn != stAvant.*pn && bLitSurcharge(clExec, clElement, nId, clValeur))
                clExec.FixeValeur(clElement.pGetObjetAssocie(), nId,
                                  clAvecLongueur(clValeur, MulDiv(st.*pn, nLa, nIci)));
    }
}
