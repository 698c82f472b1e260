// The rules that the looks of tabs, ribbons and dockable panels have of their own.

#include "elements/base/element_types.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

namespace {

// The headers are outlined in the colours of the inner frame.
class CEStyleObjChampOnglet final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    bool bEcritProprieteCadre(DWORD dw, const CAny& clValeur, ICadre& clCadre, IApparence& clCible) const override
    {
        if (!CEStyleObjBase::bEcritProprieteCadre(dw, clValeur, clCadre, clCible)) return false;
        const int nAttribut = nAttributStyle(dw);
        if (nPartieStyle(dw) == PARTIE_CADREINTERNE &&
            (nAttribut == ATTRIBUT_COULEUR || nAttribut == ATTRIBUT_COULEUR2))
            for (const int nPartie : {PARTIE_VOLETACTIF, PARTIE_VOLETINACTIF})
                EcritStyle(clCible, {nPartie, nAttribut}, clValeur);
        return true;
    }
};

class CEStyleObjChampPanneauDockable final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    CTReference<CEStyleObjBase> pGetStyleObjSousElement(DWORD) const override { return CreeStyleObjChamp(TYPE_ONGLET); }
};

const CClasseStyleObj s_clOnglet({"CEStyleObjChampOnglet", "CEStyleObjChampRuban"},
                                 pNouveauStyleObj<CEStyleObjChampOnglet>);
const CClasseStyleObj s_clPanneau({"CEStyleObjChampPanneauDockable"}, pNouveauStyleObj<CEStyleObjChampPanneauDockable>);

} // namespace
