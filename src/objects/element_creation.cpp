#include "objects/element_creation.h"

#include "base/errors/error_records.h"
#include "objects/element_factory.h"
#include "platform/host/interface/description_champ.h"
#include "platform/host/interface/kx_group.h"
#include "platform/live/interface/passerelle.h"

namespace {
constexpr int TYPE_SAISIE = 2, TYPE_TABLE = 9;

void PrendLangues(CEBase& clElement, const CEBase* pclParent, const CListeLangue* pclLangues)
{
    if (pclLangues && !pclParent) clElement.SynchroniseAgencements(*pclLangues, false);
}

void NoteIdentites(CEBase& clElement, CIdentitesLues& tabIdentites)
{
    tabIdentites.emplace(clElement.qwGetIdentifiantUnique(), &clElement);
    for (int i = 0; i < clElement.nGetNbEnfants(); ++i) NoteIdentites(*clElement.pGetEnfantBase(i), tabIdentites);
}

std::unique_ptr<CEBase> pTermine(std::unique_ptr<CEBase> pclElement)
{
    pclElement->MajIdentifiant(true);
    pclElement->nModifieDrapeaux(DRAPEAU_COLLE, 0);
    return pclElement;
}
} // namespace

int nGetEntreeElement(const IKXGroup& clGroupe)
{
    for (int i = 0; i < clGroupe.nGetNbEntrees(); ++i)
        if (clGroupe.nGetGenreEntree(i) == ENTREEGROUPE_ELEMENT) return i;
    return -1;
}

std::unique_ptr<CEBase> pCreeElementDepuisBuffer(IKXGroup& clGroupe, int nEntree, CEBase* pclParent,
                                                 const CListeLangue* pclLangues, CIdentitesLues* ptabIdentites)
{
    const int nType = nTypeChampDepuisTypeObjet(clGroupe.wGetTypeEntree(nEntree));
    if (nType < 0 || !g_pclPasserelle) return nullptr;
    const auto clVivant = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nType));
    if (!clVivant) return nullptr;
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, pclParent, clVivant.pclGet(), true));
    if (!pclElement) return nullptr;

    PrendLangues(*pclElement, pclParent, pclLangues);
    CXError clErreur; // the caller only learns that it failed
    if (pclElement->nRelitElementDeclare(clGroupe, nEntree, clErreur) < 0) return nullptr;
    if (ptabIdentites) NoteIdentites(*pclElement, *ptabIdentites);
    pclElement->RenouvelleIdentite(true);
    return pclElement;
}

std::unique_ptr<CEBase> pCreeElementDepuisDescription(IDescriptionChamp& clDescription, CEBase* pclParent,
                                                      const CListeLangue* pclLangues)
{
    IKXGroup& clGroupe = clDescription.clGetGroupe();
    const int nEntree = nGetEntreeElement(clGroupe);
    std::unique_ptr<CEBase> pclElement;
    if (nEntree < 0) {
        pclElement.reset(CreeEChampSelonType(TYPE_SAISIE, pclParent, nullptr, true));
        if (!pclElement) return nullptr;
        PrendLangues(*pclElement, pclParent, pclLangues);
        return pTermine(std::move(pclElement));
    }

    pclElement = pCreeElementDepuisBuffer(clGroupe, nEntree, pclParent, pclLangues);
    if (!pclElement || pclElement->nGetTypeElement() == TYPE_TABLE) return nullptr;
    for (const IDescriptionChamp::stTEXTE& stTexte : clDescription.tabGetTextes())
        pclElement->bEcritTexteTousAgencements(stTexte.nCode, stTexte.clTextes);
    return pTermine(std::move(pclElement));
}

std::unique_ptr<CEBase> pCreeElementDepuisDescriptionType(IDescriptionChamp& clDescription, int nType,
                                                          CEBase* pclParent, const CListeLangue* pclLangues)
{
    const IKXGroup& clGroupe = clDescription.clGetGroupe();
    const int nEntree = nGetEntreeElement(clGroupe);
    const int nTypeDecrit = nEntree < 0 ? -1 : nTypeChampDepuisTypeObjet(clGroupe.wGetTypeEntree(nEntree));
    if (nType == -1 || nType == nTypeDecrit) return pCreeElementDepuisDescription(clDescription, pclParent, pclLangues);

    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, pclParent, nullptr, false));
    if (!pclElement) return nullptr;
    if (const auto pclDecrit = pCreeElementDepuisDescription(clDescription, nullptr, nullptr))
        pclElement->CopieProprietesDe(*pclDecrit);
    return pTermine(std::move(pclElement));
}
