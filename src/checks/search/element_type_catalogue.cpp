#include "checks/search/element_type_catalogue.h"

#include "elements/base/code_events.h"
#include "elements/base/element.h"
#include "elements/properties/property_information.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/language_properties.h"

namespace {
CXYString sTexte(int nId)
{
    CXYString s;
    if (nId) ChargeChaineDansXYString(static_cast<UINT>(nId), s);
    return s;
}

// Properties that the user never sees are left out.
void Ajoute(std::vector<IListeTypeElement::stENTREE>& tab, const stPROPCONNUE* pst)
{
    if (pst && pst->eGenrePane != PANE_AUCUN && pst->eGenre != CONTROLE_AUCUN)
        tab.push_back({pst->nId, sTexte(pst->nIdLibelle), sTexte(pst->nIdDescription)});
}
} // namespace

std::vector<IListeTypeElement::stENTREE> CListeTypeElement::nListeTypes()
{
    std::vector<stENTREE> tab;
    for (const stTYPEELEMENT& st : tabGetTypesElements())
        if (bEstTypeChampElement(st.nType) && st.nIdNom) tab.push_back({st.nType, sTexte(st.nIdNom)});
    return tab;
}

std::vector<IListeTypeElement::stENTREE> CListeTypeElement::nListeProprietes()
{
    std::vector<stENTREE> tab;
    for (const stPROPCONNUE& st : tabGetProprietesConnues()) Ajoute(tab, &st);
    return tab;
}

int CListeTypeElement::nListeProprietesType(int nType, std::vector<stENTREE>& tabProprietes)
{
    if (!nInfoTypeChamp(nType, INFOTYPE_CONNU)) return -1;
    tabProprietes.clear();
    for (const int nId : tabGetProprietesVivantes(nType)) Ajoute(tabProprietes, pGetProprieteConnue(nId));
    for (const int nId : stGetTypeElement(nType).tabProprietes) Ajoute(tabProprietes, pGetProprieteConnue(nId));
    return static_cast<int>(tabProprietes.size());
}

std::unique_ptr<CInfoPropriete> CListeTypeElement::pGetInfoPropriete(int nPropriete, int nType)
{
    return pGetProprieteConnue(nPropriete) ? std::make_unique<CInfoPropriete>(nIdProprieteLangage(nPropriete), nType)
                                           : nullptr;
}

std::vector<IListeTypeElement::stENTREE> CListeTypeElement::nListeEvenements()
{
    std::vector<stENTREE> tab;
    for (const stEVENEMENTCODE& st : tabGetEvenementsCode()) tab.push_back({st.nCode, sGetTitreEvenement(st.nCode)});
    return tab;
}

std::vector<IListeTypeElement::stENTREE> CListeTypeElement::nListeEvenementsType(int nType)
{
    std::vector<stENTREE> tab;
    for (const int nCode : tabGetEvenementsType(nType)) tab.push_back({nCode, sGetTitreEvenement(nCode, nType)});
    return tab;
}
