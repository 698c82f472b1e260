/*
 * Turns serialized groups, host descriptions and data items into elements that the caller owns.
 * pCreeElementDepuisBuffer does the reading for the two description functions: they pick the first
 * element entry, let it build the element, then add texts and scale, and pTermine closes the work.
 * A control for a data item is made from the item's properties instead, and a menu option reads
 * its own entry. A failure gives null, and the unique_ptr then destroys what was half built.
 */
#include "objects/window/element_creation.h"

#include "base/errors/error_records.h"
#include "binding/model/binding_names.h"
#include "binding/model/item_control_types.h"
#include "binding/model/item_defaults.h"
#include "elements/base/element_factory.h"
#include "elements/containers/panels/template_instance_element.h"
#include "elements/window/menu_option_elements.h"
#include "objects/platforms/length_scaling.h"
#include "platform/host/interface/project/control_description.h"
#include "platform/host/interface/project/database.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

namespace {

void PrendLangues(CEBase& clElement, const CEBase* pclParent, const CListeLangue* pclLangues)
{
    // Callers that have a parent but still want the languages applied pass null for pclParent, as
    // pCreeElementDepuisDescriptionType does.
    if (pclLangues && !pclParent) clElement.SynchroniseAgencements(*pclLangues, false);
}

// Walks the element first, then its children, depth first. The map holds plain pointers, so it is
// good only while the tree lives.
void NoteIdentites(CEBase& clElement, CIdentitesLues& tabIdentites)
{
    // emplace keeps the entry that is there: of two elements with the same identifier, the first
    // one met stays in the map.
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
    // The entry holds an object type, the factory wants a control type; a negative result means
    // that there is none for it.
    const int nType = nTypeChampDepuisTypeObjet(clGroupe.wGetTypeEntree(nEntree));
    if (nType < 0 || !g_pclPasserelle) return nullptr;
    const auto clVivant = CTReference<IObjetVivant>::Adopte(g_pclPasserelle->pDonneObjet(nType));
    if (!clVivant) return nullptr;
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, pclParent, clVivant.pclGet(), true));
    if (!pclElement) return nullptr;

    // Before the read, so that the languages are in place when the entry's contents come in.
    PrendLangues(*pclElement, pclParent, pclLangues);
    CXError clErreur; // the caller only learns that it failed
    if (pclElement->nRelitElementDeclare(clGroupe, nEntree, clErreur) < 0) return nullptr;
    ReprendModeles(*pclElement, clGroupe, nEntree);
    // Must come before RenouvelleIdentite: the map is keyed by the identifiers that were read, and
    // the next line replaces them.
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
    // Without an element entry there is nothing to read: the edit control gets no live object, and
    // the description's texts and the scaling are left out.
    if (nEntree < 0) {
        pclElement.reset(CreeEChampSelonType(TYPE_SAISIE, pclParent, nullptr, true));
        if (!pclElement) return nullptr;
        PrendLangues(*pclElement, pclParent, pclLangues);
        return pTermine(std::move(pclElement));
    }

    pclElement = pCreeElementDepuisBuffer(clGroupe, nEntree, pclParent, pclLangues);
    // The type is checked once the element is built; a table is then destroyed on return.
    if (!pclElement || pclElement->nGetTypeElement() == TYPE_TABLE) return nullptr;
    // After the read, so that the description's texts replace those that came with the entry, in
    // all layouts.
    for (const IDescriptionChamp::stTEXTE& stTexte : clDescription.tabGetTextes())
        pclElement->bEcritTexteTousAgencements(stTexte.nCode, stTexte.clTextes);
    MetAEchelleDe(pclParent, *pclElement);
    return pTermine(std::move(pclElement));
}

std::unique_ptr<CEBase> pCreeElementDepuisDescriptionType(IDescriptionChamp& clDescription, int nType,
                                                          CEBase* pclParent, const CListeLangue* pclLangues)
{
    const IKXGroup& clGroupe = clDescription.clGetGroupe();
    const int nEntree = nGetEntreeElement(clGroupe);
    // -1 also stands for a description without element. If nType is TYPE_SAISIE then, it doesn't
    // match, and the control is made below like one of another type.
    const int nTypeDecrit = nEntree < 0 ? -1 : nTypeChampDepuisTypeObjet(clGroupe.wGetTypeEntree(nEntree));
    if (nType == -1 || nType == nTypeDecrit) return pCreeElementDepuisDescription(clDescription, pclParent, pclLangues);

    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, pclParent, nullptr, false));
    if (!pclElement) return nullptr;
    // Null instead of the parent makes PrendLangues act even when there is one. The described
    // element gets the same languages before its properties are copied.
    if (pclLangues) PrendLangues(*pclElement, nullptr, pclLangues);
    // The described element is only a source and dies with this statement. If it can't be read, or
    // is a table, the new control is still returned, without the copied properties.
    if (const auto pclDecrit = pCreeElementDepuisDescription(clDescription, nullptr, pclLangues))
        pclElement->CopieProprietesDe(*pclDecrit);
    return pTermine(std::move(pclElement));
}

std::unique_ptr<CEBase> pCreeElementPourRubrique(IRubriqueGenerique& clRubrique, int nType, CEBase* pclParent)
{
    if (nType == -1) nType = nTypeChampDefaut(clRubrique);
    std::unique_ptr<CEBase> pclElement(CreeEChampSelonType(nType, pclParent, nullptr, true));
    if (!pclElement) return nullptr;
    // The default size at the origin comes first, before the item's description is applied; no
    // position is chosen here.
    const SIZE taille = pclElement->GetTailleDefaut();
    pclElement->ModifieRect({0, 0, taille.cx, taille.cy});
    AppliqueDescriptionRubrique(RemplitDepuisRubrique(clRubrique), *pclElement);
    // An item without file gives a control without link, since the link is made of the file's name
    // and the item.
    if (const CTReference<IFichierGenerique> clFichier = clRubrique.pGetFichier())
        pclElement->bEcritProp(PROP_LIENOB, sLiaisonRubrique(clFichier->sGetNom(), clRubrique).sGetChaine());
    pclElement->nModifieDrapeaux(DRAPEAU_FABRIQUE, 0);
    return pclElement;
}

std::unique_ptr<CEOptionMenu> pCreeOptionMenuDepuisBuffer(IKXGroup& clGroupe, int nEntree, CEOptionMenu* pclMenu)
{
    constexpr WORD GENRE_MENU = 22;
    // Entries of another kind are turned away before an option is made.
    if (clGroupe.wGetTypeEntree(nEntree) != GENRE_MENU) return nullptr;
    auto pclOption = std::make_unique<CEOptionMenu>(pclMenu);
    CXError clErreur; // the caller only learns that it failed
    // The associated object is asked for first: without it, the entry isn't read at all.
    if (!pclOption->pGetObjetAssocie() || pclOption->nRelitElementDeclare(clGroupe, nEntree, clErreur) < 0)
        return nullptr;
    // One counter, handed on by address, starts the numbering at 0 for this option and those below
    // it.
    int nCompteur = 0;
    pclOption->RenumeroteOptions(&nCompteur);
    pclOption->MajIdentifiant(true);
    pclOption->RenouvelleIdentite(true);
    return pclOption;
}
