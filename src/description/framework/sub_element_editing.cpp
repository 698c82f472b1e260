/*
 * Edits the parts of an element as a list of records in memory, which become modifications only on
 * applying. Each record read from the window remembers its source part; a new one has none. The
 * fields show the current record and are read back into it before the selection, the list or the
 * count of changes moves on. nCalculeModifications has to run before bApplique, as it saves the
 * fields and finds out whether the structure changed. Applying then changes the structure first,
 * and the properties by position after it.
 */
#include "description/framework/sub_element_editing.h"

#include "base/containers/name_tables.h"
#include "description/framework/open_tabs.h"
#include "description/framework/part_names.h"
#include "description/framework/tab_interfaces.h"
#include "description/framework/update_scopes.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/names/naming_rules.h"
#include "elements/properties/property_modifier.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/window/window_object.h"

#include <algorithm>

// ---- One record -----------------------------------------------------------------------------------------------------

void CInfoPourSubElement::LitSousElement(tPROPSOUSELEMENTS tabProprietes, const CProprieteModifieur& clModifieur,
                                         const CEBase& clElement)
{
    for (const stPROPSOUSELEMENT& st : tabProprietes) LitElement(st.nCle, clModifieur, st.nId, clElement);
    // A part that comes from a template can't be deleted: MajEtatSupprime reads this flag.
    m_bVerrouille = clElement.pGetTemplate() != nullptr;
}

int CInfoPourSubElement::nCompteDifferences(tPROPSOUSELEMENTS tabProprietes, const CEBase& clElement) const
{
    std::vector<int> tabIds;
    CValeurs tabValeurs;
    for (const stPROPSOUSELEMENT& st : tabProprietes) ListeDifferences(st.nCle, st.nId, clElement, tabIds, tabValeurs);
    return static_cast<int>(tabIds.size());
}

bool CInfoPourSubElement::bAppliqueDifferences(tPROPSOUSELEMENTS tabProprietes, CEBase& clElement,
                                               IFOngletBase& clOnglet) const
{
    std::vector<int> tabIds;
    CValeurs tabValeurs;
    // All differences are listed before the first one is executed, so each is measured on the
    // element as it was. The two lists run in parallel: entry i gives the property in one, its
    // value and language in the other.
    for (const stPROPSOUSELEMENT& st : tabProprietes) ListeDifferences(st.nCle, st.nId, clElement, tabIds, tabValeurs);
    for (std::size_t i = 0; i < tabIds.size(); ++i)
        if (!clOnglet.bExecuteModification(
                pCreeModifPropChamp(clElement, tabIds[i], tabValeurs[i].clValeur, tabValeurs[i].nLangue)))
            return false;
    return true;
}

// ---- The list -------------------------------------------------------------------------------------------------------

int CFOngletPourSubElement::nGetNbSousElements() { return m_pclOnglet->pGetElement()->nGetNbEnfants(); }

CEBase* CFOngletPourSubElement::pGetSousElement(int nIndice)
{
    return m_pclOnglet->pGetElement()->pGetEnfantBase(nIndice);
}

std::unique_ptr<CInfoPourSubElement> CFOngletPourSubElement::pCreeInfo(CEBase*)
{
    // Keys serve as indices, so the record needs one place more than the highest key: keys 0, 1
    // and 4 need five places. An empty table gives a record without values.
    int nNbCles = 0;
    for (const stPROPSOUSELEMENT& st : pGetTableProprietes()) nNbCles = std::max(nNbCles, st.nCle + 1);
    return std::make_unique<CInfoPourSubElement>(nNbCles);
}

CInfoPourSubElement* CFOngletPourSubElement::pGetInfo(int nIndice) const
{
    // Null for an index outside the list, which includes the -1 that stands for no current record.
    return nIndice >= 0 && nIndice < nGetNbInfos() ? m_tabInfos[nIndice].get() : nullptr;
}

int CFOngletPourSubElement::nIndiceInfo(const CInfoPourSubElement* pclInfo) const
{
    const auto it = std::ranges::find(m_tabInfos, pclInfo, [](const auto& pcl) { return pcl.get(); });
    return it == m_tabInfos.end() ? -1 : static_cast<int>(it - m_tabInfos.begin());
}

std::vector<CEBase*> CFOngletPourSubElement::tabGetSousElements()
{
    std::vector<CEBase*> tab;
    for (int i = 0, nNb = nGetNbSousElements(); i < nNb; ++i) tab.push_back(pGetSousElement(i));
    return tab;
}

std::vector<int> CFOngletPourSubElement::tabGetIndicesSource()
{
    const std::vector<CEBase*> tabSousElements = tabGetSousElements();
    std::vector<int> tabIndices;
    // Gives, for each record, the place of its source among the window's parts. With parts A, B, C
    // and the records C, A, the result is 2, 0; a negative number marks a record that has no part
    // there.
    for (const auto& pclInfo : m_tabInfos) tabIndices.push_back(nPlacePartie(tabSousElements, pclInfo->m_pclSource));
    return tabIndices;
}

// ---- Filling --------------------------------------------------------------------------------------------------------

bool CFOngletPourSubElement::bAvecControles()
{
    const tPROPSOUSELEMENTS tabProprietes = pGetTableProprietes();
    // The field of the first property stands for all of them: without it, no field is filled or
    // read.
    return !tabProprietes.empty() && m_pclOnglet->bChampExiste(tabProprietes.front().pszChamp);
}

void CFOngletPourSubElement::PrepareControles()
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    if (!bAvecControles()) return;
    CProprieteModifieur& clModifieur = *m_pclOnglet->pGetModifieur();
    for (const stPROPSOUSELEMENT& st : pGetTableProprietes()) {
        const std::optional<stPROPCONNUE> stProp = clModifieur.stGetProprieteDans(st.nId, st.pszChamp);
        if (!stProp || !m_pclOnglet->bChampExiste(st.pszChamp)) continue;
        clModifieur.RemplitChoix(*stProp, nGetTypeSousElement(), false);
        if (!clModifieur.bModifiable()) m_pclOnglet->ActiveChamp(st.pszChamp);
    }
}

std::unique_ptr<CInfoPourSubElement> CFOngletPourSubElement::pLitInfo(CEBase& clSousElement)
{
    std::unique_ptr<CInfoPourSubElement> pclInfo = pCreeInfo(&clSousElement);
    pclInfo->m_pclSource = &clSousElement;
    pclInfo->LitSousElement(pGetTableProprietes(), *m_pclOnglet->pGetModifieur(), clSousElement);
    // The hook comes last, when the record has both its source and its values.
    OnInfoLue(clSousElement, *pclInfo);
    return pclInfo;
}

void CFOngletPourSubElement::LitInfos()
{
    const std::vector<CEBase*> tabSousElements = tabGetSousElements();
    m_tabInfos.clear();
    for (int i = 0; CEBase * pcl : tabSousElements) {
        m_tabInfos.push_back(pLitInfo(*pcl));
        // Called once the record is in the list, where a derived class can find it by its index.
        OnInfoMiseAJour(i++, *m_tabInfos.back());
    }
    // Notes which records belong to which parts, so that SuitSousElements can later tell which
    // parts are newcomers.
    m_clParties.Associe(m_tabInfos, tabSousElements);
}

void CFOngletPourSubElement::Remplit()
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    PrepareControles();
    LitInfos();
    RemplitListe();
    AfficheCourant();
}

void CFOngletPourSubElement::Recharge()
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    LitInfos();
    // If the current record no longer exists, a minimum of 1 selects the first one, and a minimum
    // of 0 gives -1, thus none.
    if (m_nCourant >= nGetNbInfos()) m_nCourant = m_nMinimum - 1;
    RemplitListe();
    AfficheCourant();
}

void CFOngletPourSubElement::AfficheCourant()
{
    CInfoPourSubElement* pclInfo = pGetInfoCourante();
    if (!pclInfo) {
        // Any index without a record is brought back to -1, which the other methods take as no
        // selection.
        m_nCourant = -1;
        return AfficheAucun();
    }
    SelectionneDansListe(m_nCourant);
    AfficheInfo(*pclInfo);
}

void CFOngletPourSubElement::AfficheInfo(CInfoPourSubElement& clInfo)
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    AvantAffichageInfo();
    if (bAvecControles())
        for (const stPROPSOUSELEMENT& st : pGetTableProprietes())
            clInfo.EcritChamp(st.nCle, *m_pclOnglet->pGetModifieur(), st.nId, nGetTypeSousElement(), st.pszChamp);
    OnInfoAffichee(clInfo);
}

// ---- What the user does ---------------------------------------------------------------------------------------------

void CFOngletPourSubElement::SauveCourant()
{
    CInfoPourSubElement* pclInfo = pGetInfoCourante();
    // In read-only mode the fields are never read back, so the record keeps what was read from the
    // window.
    if (!pclInfo || bLectureSeule()) return;
    AvantSauvegardeInfo(m_nCourant, *pclInfo);
    if (bAvecControles())
        for (const stPROPSOUSELEMENT& st : pGetTableProprietes())
            pclInfo->LitChamp(st.nCle, *m_pclOnglet->pGetModifieur(), st.nId, nGetTypeSousElement(), st.pszChamp);
    OnInfoMiseAJour(m_nCourant, *pclInfo);
}

void CFOngletPourSubElement::ValideCourant()
{
    if (!pGetInfoCourante()) return;
    SauveCourant();
    MajListe();
}

void CFOngletPourSubElement::ActualiseInfo(int nIndice)
{
    // Only the current record has its values in the fields; another one is already up to date and
    // just needs the hook.
    if (nIndice == m_nCourant)
        ValideCourant();
    else if (CInfoPourSubElement* pclInfo = pGetInfo(nIndice))
        OnInfoMiseAJour(nIndice, *pclInfo);
}

void CFOngletPourSubElement::SelectionneInfo(int nIndice)
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    if (nIndice == m_nCourant || !pGetInfo(nIndice)) return;
    // Must come before the index changes, or the fields of the old record would be written into
    // the new one.
    SauveCourant();
    m_nCourant = nIndice;
    AfficheCourant();
    MajListe();
}

// Position -1 is the end.
void CFOngletPourSubElement::AjouteInfo(std::unique_ptr<CInfoPourSubElement> pclInfo, int nPosition)
{
    // The new record becomes the current one, so callers save the previous one first. A position
    // past the end is brought back to it: 7 in a list of three gives 3.
    m_nCourant = nPosition == -1 ? nGetNbInfos() : std::min(nPosition, nGetNbInfos());
    // The hook gets the position as it was asked for, so -1 still tells it that the record was
    // added at the end.
    OnInfoInseree(**m_tabInfos.insert(m_tabInfos.begin() + m_nCourant, std::move(pclInfo)), nPosition);
    AfficheCourant();
    MajListe();
    OnListeModifiee();
}

void CFOngletPourSubElement::Nouveau(int nArgument)
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    SauveCourant();
    std::unique_ptr<CInfoPourSubElement> pclInfo = pCreeInfo(nullptr);
    InitialiseNouvelleInfo(*pclInfo, nGetNbInfos(), nArgument);
    AjouteInfo(std::move(pclInfo), -1);
}

void CFOngletPourSubElement::Insere()
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    SauveCourant();
    // Without a current record, the new one goes to the start of the list.
    const int nPosition = std::max(m_nCourant, 0);
    std::unique_ptr<CInfoPourSubElement> pclInfo = pCreeInfo(nullptr);
    InitialiseNouvelleInfo(*pclInfo, nPosition, 0);
    AjouteInfo(std::move(pclInfo), nPosition);
}

void CFOngletPourSubElement::Copie()
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    if (!pGetInfoCourante()) return;
    SauveCourant();
    std::unique_ptr<CInfoPourSubElement> pclInfo = pCreeInfo(nullptr);
    // The copy goes right after its model and becomes current; if bCopieInfo refuses, the list
    // stays as it is.
    if (bCopieInfo(*pclInfo, *pGetInfoCourante())) AjouteInfo(std::move(pclInfo), m_nCourant + 1);
}

void CFOngletPourSubElement::Supprime()
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    if (!pGetInfoCourante()) return;
    SauveCourant();
    // Taken out of the list before the erasure, so that the hook can still read the removed
    // record.
    const std::unique_ptr<CInfoPourSubElement> pclInfo = std::move(m_tabInfos[m_nCourant]);
    m_tabInfos.erase(m_tabInfos.begin() + m_nCourant);
    OnInfoSupprimee(m_nCourant, *pclInfo);
    // The next record takes the place of the removed one. After the last of three, index 2 becomes
    // 1; after the only one it becomes -1, and AfficheCourant shows that there is none.
    m_nCourant = std::min(m_nCourant, nGetNbInfos() - 1);
    AfficheCourant();
    MajListe();
}

void CFOngletPourSubElement::Deplace(int nPas)
{
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    const int nAutre = m_nCourant + nPas;
    if (!pGetInfoCourante() || !pGetInfo(nAutre)) return;
    SauveCourant();
    std::swap(m_tabInfos[m_nCourant], m_tabInfos[nAutre]);
    // The hook receives the old and the new place, and finds m_nCourant already moved. The fields
    // aren't written again, since they still show the same record.
    OnInfosEchangees(std::exchange(m_nCourant, nAutre), nAutre);
    SelectionneDansListe(m_nCourant);
    MajListe();
}

void CFOngletPourSubElement::MajEtatSupprime(CKXDialUICmd& clCommande)
{
    const CInfoPourSubElement* pclInfo = pGetInfoCourante();
    // The minimum count and the lock are enforced by this state; Supprime itself only asks for a
    // current record. An open tab on a descendant also prevents deletion, as it could be
    // describing the part to remove.
    DefinitEtatActivation(clCommande,
                          m_pclOnglet->bModifiable() && !bOngletOuvertSurDescendant(*m_pclOnglet->pGetElement()) &&
                              nGetNbInfos() > m_nMinimum && !(pclInfo && pclInfo->m_bVerrouille) && bPeutSupprimer());
}

void CFOngletPourSubElement::MajEtatDescend(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande, m_pclOnglet->bModifiable() && nGetNbInfos() >= 2 &&
                                          m_nCourant < nGetNbInfos() - 1 && bPeutDescendre());
}

void CFOngletPourSubElement::MajEtatRemonte(CKXDialUICmd& clCommande)
{
    DefinitEtatActivation(clCommande,
                          m_pclOnglet->bModifiable() && nGetNbInfos() >= 2 && m_nCourant > 0 && bPeutRemonter());
}

// ---- Applying -------------------------------------------------------------------------------------------------------

// Parts that came in the window meanwhile join the list.
void CFOngletPourSubElement::SuitSousElements()
{
    const int nAvant = nGetNbInfos();
    m_clParties.Suit(m_tabInfos, tabGetSousElements(), [this](int nPlace, CEBase& clSousElement) {
        m_tabInfos.insert(m_tabInfos.begin() + nPlace, pLitInfo(clSousElement));
        // Keeps the same record current: with index 2, an insertion at 1 gives 3, while one at 3
        // changes nothing.
        m_nCourant += m_nCourant >= nPlace;
    });
    // The display is rebuilt only if a part joined. nCalculeModifications saves the fields before
    // it comes here, so this loses no typing.
    if (nGetNbInfos() == nAvant) return;
    const CFOngletAutoAllUpdateUI clPortee(*m_pclOnglet);
    RemplitListe();
    AfficheCourant();
}

int CFOngletPourSubElement::nCalculeModifications()
{
    SauveCourant();
    SuitSousElements();
    // Parts that lost their record change the structure even if the remaining ones keep their
    // places.
    m_bStructureModifiee = !tabGetIndicesSupprimes().empty();
    int nNb = 0;
    for (int i = 0; const int nSource : tabGetIndicesSource()) {
        const CInfoPourSubElement& clInfo = *m_tabInfos[i];
        // A source that isn't at its record's place means a move or an insertion: 0, 2, 1 is a
        // change, and so is a negative source. The index advances here, so the record has to be
        // fetched above.
        m_bStructureModifiee |= nSource != i++;
        // Comparing stops once two changes are found, so the result only tells none, one and
        // several apart. A new record counts as one, and the changed structure adds another below.
        if (nNb <= 1) nNb += nSource < 0 ? 1 : clInfo.nCompteDifferences(pGetTableProprietes(), *clInfo.m_pclSource);
    }
    nNb += m_bStructureModifiee;
    // Counts the successive calculations that found changes; one that finds none, or bApplique,
    // sets it back to 0.
    m_nModifie = nNb ? m_nModifie + 1 : 0;
    return nNb;
}

bool CFOngletPourSubElement::bApplique()
{
    m_nModifie = 0;
    if (m_bStructureModifiee) {
        if (!m_pclOnglet->bExecuteModification(pCreeModificationStructure())) return false;
        // Should a property fail now, applying again mustn't change the list a second time.
        m_bStructureModifiee = false;
        // The structure change may have created, removed or moved parts, so the records are tied
        // to them again.
        m_clParties.Associe(m_tabInfos, tabGetSousElements());
    }
    // Records and parts are now in the same order, so one index serves both. A missing part or a
    // failed property stops here, with the earlier modifications already executed.
    for (int i = 0; i < nGetNbInfos(); ++i) {
        CEBase* pclSousElement = pGetSousElement(i);
        if (!pclSousElement ||
            !m_tabInfos[i]->bAppliqueDifferences(pGetTableProprietes(), *pclSousElement, *m_pclOnglet))
            return false;
    }
    return true;
}

// ---- Names ----------------------------------------------------------------------------------------------------------

int CFOngletPourSubElement::nPorteurDuNom(const CXYString& sNom)
{
    constexpr int LIBRE = 0, AILLEURS = -1;
    // The records come first, because their names may differ from those still in the window. The
    // result is the place plus one, as 0 means free: the first record gives 1.
    for (int i = 0; i < nGetNbInfos(); ++i)
        if (bMemeNom(m_tabInfos[i]->sGetTexte(0), sNom)) return i + 1;
    // A forbidden name counts as taken, which makes nNomUnique look for another.
    if (!bNomAutorise(sNom)) return AILLEURS;
    CObjetFenetre* pclObjet = m_pclOnglet->pGetObjetFenetre();
    if (!pclObjet) return LIBRE;
    CEBase* pclDecrit = m_pclOnglet->pGetElement();
    const CEBase* pclHomonyme = pclObjet->pChercheElementParNom(sNom);
    // A homonym directly under the described element doesn't count. No record bears the name at
    // this point, so that part has been renamed or removed in the list.
    return !pclObjet->bNomAccepte(pclDecrit, sNom) || (pclHomonyme && pclHomonyme->pGetParent() != pclDecrit) ? AILLEURS
                                                                                                              : LIBRE;
}

int CFOngletPourSubElement::nNomUnique(CXYString& sNom, UINT nIdDefaut, int nType)
{
    const int nPorteur = sNom.bEstVide() ? 0 : nPorteurDuNom(sNom);
    if (sNom.bEstVide())
        sNom = sNomSelonCharte(nType, sTexteRessource(nIdDefaut));
    else if (!nPorteur)
        return 0;
    // An empty name, replaced by the default of the naming rules, is numbered too. If the second
    // record bears COL2 and COL3 is free, the name becomes COL3 and 2 is returned, which tells the
    // caller who had it.
    sNom = sNomNumerote(sNom, [this](const CXYString& s) { return nPorteurDuNom(s) != 0; });
    return nPorteur;
}
