// The rules that the looks of charts and time scales have of their own.

#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

namespace {

class CEStyleObjChampAgendaBase final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    UINT nGetIdNomPropriete(DWORD dw) const override
    {
        constexpr UINT IDS_TITREETFOND = 76183;
        // The access bits are taken off before comparing, so the gradient mode of this part gets
        // its special name whatever access dw carries. Other properties keep the name from the
        // base class.
        return dwSansAcces(dw) == dwIdentifiantStyle(PARTIE_RENDEZVOUS, ATTRIBUT_MODEDEGRADE)
                   ? IDS_TITREETFOND
                   : CEStyleObjBase::nGetIdNomPropriete(dw);
    }
};

class CEStyleObjChampGraph final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    bool bLitProprieteChamp(DWORD dw, CAny& clValeur, IApparence& clSource) const override
    {
        if (!CEStyleObjBase::bLitProprieteChamp(dw, clValeur, clSource)) return false;
        // The base class reads the value first; a success then has just its kind changed, to an
        // unsigned integer, for this one attribute.
        if (nAttributStyle(dw) == ATTRIBUT_MODECOULEURSERIES)
            clValeur.AffecteEntierNonSigne(clValeur.nVersEntierNonSigne());
        return true;
    }
};

// Four class names share one implementation, so a change to its naming rule reaches them all.
const CClasseStyleObj s_clAgenda({"CEStyleObjChampAgenda", "CEStyleObjChampDiagrammeDeGantt", "CEStyleObjChampPlanning",
                                  "CEStyleObjChampTimeLine"},
                                 pNouveauStyleObj<CEStyleObjChampAgendaBase>);
const CClasseStyleObj s_clGraphe({"CEStyleObjChampGraph"}, pNouveauStyleObj<CEStyleObjChampGraph>);

} // namespace
