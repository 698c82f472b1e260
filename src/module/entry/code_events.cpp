// The code editor learns for which events of controls there can be code, and how their types are called.

#include "elements/base/code_events.h"
#include "base/host/host_services.h"
#include "elements/base/element_types.h"
#include "elements/names/naming_rules.h"
#include "module/entry/module_object.h"
#include "module/services/module_steps.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/code/event_registry.h"
#include "platform/host/interface/code/naming.h"
#include "platform/live/interface/type_codes.h"

namespace {
constexpr int SANS_EMPLACEMENT = 88; // beside those that have a place of their own

// What has a name in a window without a type of element to itself.
constexpr struct
{
    int nType;
    const char16_t* pszPrefixe;
    int nIdNom;
} AUTRES_PARTIES[] = {
    {TYPE_FLUX, u"FLUX_", 10618}, {NOMMAGE_OPTIONMENU, u"OPT_", 4246}, {NOMMAGE_GROUPE, u"GR_", 11399}};

// Places count from 1: the event at index 0 gets place 1, and one without an index gets
// SANS_EMPLACEMENT.
stEVENEMENTHOTECODE stDecrit(int nCode, int nType)
{
    const int nRang = nIndexEvenement(nCode);
    return {nCode, nRang < 0 ? SANS_EMPLACEMENT : nRang + 1, sGetTitreEvenement(nCode, nType)};
}

// Clears the registry first, so that running it again replaces the events instead of adding to
// them. The general list goes in next, then one list for each pair of window kind and element
// type.
void DeclareEvenements(IRegistreEvenementsHote& clRegistre)
{
    clRegistre.OublieEvenements();
    std::vector<stEVENEMENTHOTECODE> tabEvenements;
    // The type -1 stands for no element type, so these titles belong to none in particular.
    for (const stEVENEMENTCODE& st : tabGetEvenementsCode()) tabEvenements.push_back(stDecrit(st.nCode, -1));
    clRegistre.DeclareEvenements(tabEvenements);
    for (const stGENREFENETRE& stGenre : g_tabGenreFenetre)
        for (const stTYPEELEMENT& stType : tabGetTypesElements()) {
            // A type without a class gets no list at all; one with a class but no events is
            // declared with an empty list.
            if (stType.sClasse.empty()) continue;
            tabEvenements.clear();
            for (const int nCode : tabGetEvenementsType(stType.nType))
                tabEvenements.push_back(stDecrit(nCode, stType.nType));
            clRegistre.DeclareEvenementsType(stGenre.nType, stType.nType, tabEvenements);
        }
}

// Tells the registry and, if there is one, the naming service. The registry gets its types even
// when the naming service is absent.
void DeclareTypesChamps(IRegistreEvenementsHote& clRegistre)
{
    auto* pclNommage = nAppelleApplicationHote<IEdServiceNom>(SERVICE_NOMMAGE);
    const auto Declare = [&](int nType, const char16_t* pszPrefixe, int nIdNom) {
        CXYString sNom;
        // A zero id means that there is no text to load, and the type is declared with an empty
        // name.
        if (nIdNom) ChargeChaineDansXYString(static_cast<UINT>(nIdNom), sNom);
        clRegistre.DeclareTypePartie(nType, pszPrefixe, sNom);
        if (pclNommage) pclNommage->DeclarePrefixe(NOMMAGE_CHAMP, nType, pszPrefixe);
    };
    // The prefix decides here, not the class as in DeclareEvenements, so a type can be known to
    // one list and not to the other.
    for (const stTYPEELEMENT& st : tabGetTypesElements())
        if (!st.sPrefixe.empty()) Declare(st.nType, st.sPrefixe.c_str(), st.nIdNom);
    for (const auto& [nType, pszPrefixe, nIdNom] : AUTRES_PARTIES) Declare(nType, pszPrefixe, nIdNom);
}

// Without the code service nothing is declared, and the step still succeeds.
const CEtapeModule s_clEvenements(eETAPEMODULE::Evenements, [](CEditFenetre&) {
    if (auto* pclRegistre = nAppelleApplicationHote<IRegistreEvenementsHote>(SERVICE_CODE)) {
        DeclareEvenements(*pclRegistre);
        DeclareTypesChamps(*pclRegistre);
    }
    return true;
});
} // namespace
