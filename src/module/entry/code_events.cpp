// The code editor learns for which events of controls there can be code, and how their types are called.

#include "base/host/host_services.h"
#include "elements/base/code_events.h"
#include "elements/base/element_types.h"
#include "module/entry/module_object.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/code/event_registry.h"

namespace {
constexpr int SANS_EMPLACEMENT = 88; // beside those that have a place of their own

stEVENEMENTHOTECODE stDecrit(int nCode, int nType)
{
    const int nRang = nIndexEvenement(nCode);
    return {nCode, nRang < 0 ? SANS_EMPLACEMENT : nRang + 1, sGetTitreEvenement(nCode, nType)};
}

void DeclareEvenements(IRegistreEvenementsHote& clRegistre)
{
    clRegistre.OublieEvenements();
    std::vector<stEVENEMENTHOTECODE> tabEvenements;
    for (const stEVENEMENTCODE& st : tabGetEvenementsCode()) tabEvenements.push_back(stDecrit(st.nCode, -1));
    clRegistre.DeclareEvenements(tabEvenements);
    for (const stGENREFENETRE& stGenre : g_tabGenreFenetre)
        for (const stTYPEELEMENT& stType : tabGetTypesElements()) {
            if (stType.sClasse.empty()) continue;
            tabEvenements.clear();
            for (const int nCode : tabGetEvenementsType(stType.nType))
                tabEvenements.push_back(stDecrit(nCode, stType.nType));
            clRegistre.DeclareEvenementsType(stGenre.nType, stType.nType, tabEvenements);
        }
}

void DeclareTypesChamps(IRegistreEvenementsHote& clRegistre)
{
    for (const stTYPEELEMENT& st : tabGetTypesElements()) {
        CXYString sNom;
        if (st.nIdNom) ChargeChaineDansXYString(static_cast<UINT>(st.nIdNom), sNom);
        if (!st.sPrefixe.empty()) clRegistre.DeclareTypePartie(st.nType, st.sPrefixe.c_str(), sNom);
    }
}

const CEtapeModule s_clEvenements(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    if (auto* pclRegistre = nAppelleApplicationHote<IRegistreEvenementsHote>(SERVICE_CODE)) {
        DeclareEvenements(*pclRegistre);
        DeclareTypesChamps(*pclRegistre);
    }
    return true;
});
} // namespace
