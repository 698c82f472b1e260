// The table of a window's elements, kept in step with its tree: joining, leaving, finding.

#include "base/containers/name_tables.h"
#include "base/files/paths.h"
#include "elements/base/code_node.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/live/interface/live_window.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"

#include <algorithm>

namespace {

// Joins the two parts with a dot, so "GRP" and "EDT" give "GRP.EDT".
CXYString sDans(const CXYString& sConteneur, const CXYString& sNom)
{
    return sChaineFormatee(u"%s.%s", sConteneur.sGetChaine(), sNom.sGetChaine());
}

// Different elements can sit under the same key, so the rank picks out the one entry to erase. If
// the element isn't filed under this name, nothing happens.
void OublieNom(auto& tabNoms, const CXYString& sNom, std::uint64_t nRang)
{
    const auto [itDebut, itFin] = tabNoms.equal_range(nHacheNomLogique(sNom));
    const auto it = std::find_if(itDebut, itFin, [&](const auto& st) { return st.second == nRang; });
    if (it != itFin) tabNoms.erase(it);
}

// Whether one of the elements of that name counts. The table has them by their ranks.
bool bUnNomme(const auto& tabNoms, const CXYString& sNom, auto&& fElement, auto&& fCompte)
{
    const auto [itDebut, itFin] = tabNoms.equal_range(nHacheNomLogique(sNom));
    return std::any_of(itDebut, itFin, [&](const auto& st) {
        // The key is only a hash and an entry may outlive its element or its name. A null element
        // is therefore passed over, and the current name is compared before fCompte is asked.
        const CEBase* pclElement = fElement(st.second);
        return pclElement && bMemeNom(pclElement->sGetNom(), sNom) && fCompte(pclElement);
    });
}
} // namespace

// ---- Table ---------------------------------------------------------------------------------------------------

CEBase* CObjetFenetre::pGetElement(int nIndice) const
{
    // An index of -1 gives null, so what nIndiceRang returns can be passed in without a test.
    return nIndice >= 0 && nIndice < static_cast<int>(m_tabElements.size()) ? m_tabElements[nIndice].pclElement
                                                                            : nullptr;
}

// Goes from pointer to rank, then from rank to position. The rank of an element stays the same
// while its position shifts as earlier ones leave, which is why only ranks are stored elsewhere.
int CObjetFenetre::nIndiceElement(const CEBase* pclElement) const
{
    const auto it = m_tabRangs.find(pclElement);
    return it == m_tabRangs.end() ? -1 : nIndiceRang(it->second);
}

// The binary search needs m_tabElements sorted by rank. It stays so because new elements are
// appended with a growing rank and erasing keeps the order. With ranks 0, 2 and 5, rank 2 gives
// position 1, while rank 3 lands on 5, differs, and gives -1.
int CObjetFenetre::nIndiceRang(std::uint64_t nRang) const
{
    const auto it = std::ranges::lower_bound(m_tabElements, nRang, {}, &stENTREE::nRang);
    return it != m_tabElements.end() && it->nRang == nRang ? static_cast<int>(it - m_tabElements.begin()) : -1;
}

// m_nRangSuivant is left as it is, so elements that join later don't reuse earlier ranks.
void CObjetFenetre::VideTable()
{
    m_tabElements.clear();
    m_tabRangs.clear();
    m_stNoms = {};
}

// ---- Joining and leaving -------------------------------------------------------------------------------------

void CObjetFenetre::AjouteElement(CEBase* pclElement, ICodeDetache* pclCode, bool bSansDeclaration)
{
    pclElement->FixeReferenceHote(nGetType());
    // An element that is already in the table keeps its rank and place, but the declaration and
    // the layout overrides below are still handled.
    if (m_tabRangs.try_emplace(pclElement, m_nRangSuivant).second) {
        m_tabElements.push_back({m_nRangSuivant, pclElement});
        // An index that is out of date is left alone, since the next lookup rebuilds it whole. The
        // number series can stay, because a new name takes a number and frees none.
        if (bNomsAJour()) m_stNoms.tab.emplace(nHacheNomLogique(pclElement->sGetNom()), m_nRangSuivant);
        ++m_nRangSuivant;
    }
    if (!bSansDeclaration) DeclareElement(*pclElement, pclCode);
    pclElement->RestaureSurchargesAgencement();
}

// The element joins before its children, and its own template comes after those of its children.
// RetireElementRecursif undoes this in the opposite order.
void CObjetFenetre::AjouteElementRecursif(CEBase* pclElement, ICodeDetache* pclCode, bool bSansDeclaration)
{
    AjouteElement(pclElement, pclCode, bSansDeclaration);
    FixeModifie(true);
    // Another language may have been chosen since the element left, and a copy doesn't know which one it speaks.
    pclElement->nSelectionneAgencement(m_pclFenetre ? m_pclFenetre->nGetAgencementCourant() : 0);

    // What was taken out with the element's code is declared with it.
    const bool bEnfantsDeclares = pclCode && bANoeudCode(*pclElement);
    // Only the top element receives the code that was taken out; the descendants get null.
    for (int i = 0; i < pclElement->nGetNbEnfants(); ++i)
        AjouteElementRecursif(pclElement->pGetEnfantBase(i), nullptr, bSansDeclaration || bEnfantsDeclares);
    if (CTemplateBase* pclModele = pGetTemplatePorte(*pclElement))
        AjouteTemplate(pclModele, pclModele->m_nPlaceQuittee);
}

// Returns the position the element had in the table, or -1 if it wasn't there. The links between
// parent and children are not cut here, and the walk down relies on them.
int CObjetFenetre::RetireElementRecursif(CEBase* pclElement, CTReference<ICodeDetache>* pclCode, bool bSansDeclaration)
{
    const int nIndice = nIndiceElement(pclElement);
    if (nIndice >= 0) {
        // The rank is read from the entry, so the name has to go before the entry is erased.
        if (bNomsAJour()) OublieNom(m_stNoms.tab, pclElement->sGetNom(), m_tabElements[nIndice].nRang);
        m_tabElements.erase(m_tabElements.begin() + nIndice);
        m_tabRangs.erase(pclElement);
        // The name that leaves may free a number inside a series noted as taken.
        m_stNoms.tabSeries.clear();
    }
    if (!bSansDeclaration) RetireDeclarationElement(*pclElement, pclCode);
    FixeModifie(true);

    // The templates leave from the last one that joined, so that each finds its place when they come back.
    if (CElementCalque* pclModele = pclElement->pGetModele()) RetireTemplate(pclModele->pGetTemplateBase());
    // If the element's template is at place 2 and its child's at 1, they leave noting 2, then 1,
    // and come back at 1, then 2. Taking the child's first would note 1 for both and swap them on
    // return.
    for (int i = pclElement->nGetNbEnfants() - 1; i >= 0; --i)
        RetireElementRecursif(pclElement->pGetEnfantBase(i), nullptr, true);
    pclElement->SauveSurchargesAgencement();
    return nIndice;
}

// Returns the place the element had under its old parent, or -1 if it had none. The element keeps
// its rank and its position in the table.
int CObjetFenetre::ChangeParentElement(CEBase* pclElement, CEBase* pclParent, int nIndice, bool bSansRenommage)
{
    CElementSelection* pclAncien = pclElement->pGetParent();
    const int nAncien = pclAncien ? pclAncien->RetireEnfant(pclElement) : -1;
    const CXYString sAncien = pclAncien ? pclAncien->NomComplet() : CXYString();

    m_stNoms.tabSeries.clear(); // the element's name may be free where it was
    // A null parent stands for the window itself.
    if (!pclParent) pclParent = m_pclFenetre.get();
    pclElement->FixeParent(pclParent);
    pclParent->AjouteEnfant(pclElement, nIndice);
    const CXYString sNouveau = pclParent->NomComplet();
    // The code node is renamed only when the container's full name changes, for instance from
    // "GRP1.EDT" to "GRP2.EDT". A move within the same parent leaves it alone.
    if (!bSansRenommage && bANoeudCode(*pclElement) && bAEnregistrementCode() && !bMemeNom(sAncien, sNouveau))
        pGetObjetCode()->RenommeNoeud(sDans(sAncien, pclElement->sGetNom()), sDans(sNouveau, pclElement->sGetNom()));
    return nAncien;
}

// Mode 0 reapplies an inherited style and declares the element; other modes do neither. The style
// goes first because AjouteElement ends by restoring the layout overrides.
void CObjetFenetre::PrepareElementEdition(CEBase* pclElement, int nMode)
{
    if (nMode == 0 && pclElement->pGetHeritage(false)) pclElement->ReappliqueStyle();
    AjouteElement(pclElement, nullptr, nMode != 0);
    for (int i = 0; i < pclElement->nGetNbEnfants(); ++i) PrepareElementEdition(pclElement->pGetEnfantBase(i), nMode);
}

// ---- By name -------------------------------------------------------------------------------------------------

bool CObjetFenetre::bNomsAJour() const
{
    // Without a live window there is no generation to compare, so the index counts as out of date
    // and each lookup by name rebuilds it.
    const IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    return pclVivante && m_stNoms.nGeneration == pclVivante->nGetGenerationNoms();
}

// Names of elements that left while others were renamed may stay behind, so whoever looks one up asks the table.
void CObjetFenetre::ReconstruitNoms() const
{
    m_stNoms.tab.clear();
    m_stNoms.tabSeries.clear();
    // Entries hold ranks rather than positions, so they stay right when another element is erased
    // from the table.
    for (const stENTREE& st : m_tabElements) m_stNoms.tab.emplace(nHacheNomLogique(st.pclElement->sGetNom()), st.nRang);
    const IFenetreVivante* pclVivante = m_pclFenetre ? m_pclFenetre->pGetFenetreVivante() : nullptr;
    m_stNoms.nGeneration = pclVivante ? pclVivante->nGetGenerationNoms() : stNOMS::PERIMEE;
}

std::vector<CEBase*> CObjetFenetre::tabGetElementsNommes(const CXYString& sNom) const
{
    if (!bNomsAJour()) ReconstruitNoms();
    std::vector<int> tabIndices;
    const auto [itDebut, itFin] = m_stNoms.tab.equal_range(nHacheNomLogique(sNom));
    if (itDebut == itFin) return {};
    for (auto it = itDebut; it != itFin; ++it) {
        // An entry left behind either has a rank that is gone, giving -1, or an element whose name
        // no longer matches.
        const int nIndice = nIndiceRang(it->second);
        if (nIndice >= 0 && bMemeNom(pGetElement(nIndice)->sGetNom(), sNom)) tabIndices.push_back(nIndice);
    }
    // Entries under one key come in no useful order. Sorting by position gives table order, which
    // decides the "first" element in pChercheElementParNom, and lets unique drop an element found
    // twice.
    std::ranges::sort(tabIndices);
    tabIndices.erase(std::ranges::unique(tabIndices).begin(), tabIndices.end());
    std::vector<CEBase*> tab;
    for (const int nIndice : tabIndices) tab.push_back(pGetElement(nIndice));
    return tab;
}

// Of several that a short name fits, the one that isn't in another control comes first.
CEBase* CObjetFenetre::pChercheElementParNom(const CXYString& sNom, bool bQualifie) const
{
    const CElementSelection* pclFenetre = m_pclFenetre.get();
    const char16_t* pszPoint = wcsrchr(sNom, u'.');
    const CXYString sPropre = pszPoint ? CXYString(pszPoint + 1) : sNom;
    const int nCrochet = sPropre.nCherche(u"["); // with "[", the name is that of one member of an array
    CEBase* pclPremier = nullptr;
    // For "GRP.EDT[2]" the table is asked for "EDT", then the loop keeps only the member whose
    // path name is "EDT[2]".
    for (CEBase* pcl : tabGetElementsNommes(nCrochet > 0 ? sPropre.Gauche(nCrochet) : sPropre)) {
        if (nCrochet > 0 && !bMemeNom(pcl->sGetNomChemin(), sPropre)) continue;
        // An exact match of the name relative to the window wins at once. The first other
        // candidate is only a fallback, and is refused when the name has a dot or bQualifie is
        // set.
        if (bMemeNom(nCrochet > 0 ? sNomDistinct(*pcl, pclFenetre) : pcl->NomRelatif(pclFenetre), sNom)) return pcl;
        if (!pclPremier) pclPremier = pcl;
    }
    return bQualifie || pszPoint ? nullptr : pclPremier;
}

// The table knows every element of the tree, and answers without a walk.
bool CObjetFenetre::bNomPris(CElementSelection* pclDepart, const CXYString& sNom, int nMode)
{
    // A starting point outside this table can't be answered from it, so the base class does the
    // work.
    if (pclDepart != m_pclFenetre.get() && nIndiceElement(static_cast<CEBase*>(pclDepart)) < 0)
        return CObjetKXElt::bNomPris(pclDepart, sNom, nMode);
    const bool bEnfantsSeuls = nMode & NOM_ENFANTS_DIRECTS && !(nMode & (NOM_DEPUIS_MARQUE | NOM_DEPUIS_RACINE));
    const auto bCompte = [&](const CEBase* pclElement) {
        const bool bTableau = pclElement->pCastCEChampSaisie(); // an array takes its name without an index, too
        if (!(nMode & NOM_SANS_OPTION) && !bTableau && !bMemeNom(pclElement->sGetNomChemin(), sNom)) return false;
        const CElementSelection* pcl = pclElement->pGetParent();
        // Climbs from the parent towards pclDepart. With bEnfantsSeuls the loop doesn't run, so
        // only direct children count; with NOM_RECHERCHE it stops at a root on the way, which
        // hides what lies beneath.
        while (pcl && pcl != pclDepart && !bEnfantsSeuls && !(nMode & NOM_RECHERCHE && pcl->bTesteEtat(ETAT_RACINE)))
            pcl = pcl->pGetParent();
        return pcl == pclDepart;
    };
    if (!bNomsAJour()) ReconstruitNoms();
    return bUnNomme(
        m_stNoms.tab, sNom, [this](std::uint64_t n) { return pGetElement(nIndiceRang(n)); }, bCompte);
}

// A series is noted as a first number and an end that isn't included. If 3 to 8 is noted, asking
// from 5 gives 8, while 2 and 8 come back unchanged.
int CObjetFenetre::nSauteNumeros(const CXYString& sSerie, int nDepuis)
{
    if (!bNomsAJour()) return nDepuis;
    const auto it = m_stNoms.tabSeries.find(sSerie.sGetChaine());
    const bool bConnue = it != m_stNoms.tabSeries.end() && it->second.first <= nDepuis && it->second.second > nDepuis;
    return bConnue ? it->second.second : nDepuis;
}

void CObjetFenetre::NoteNumeros(const CXYString& sSerie, int nDepuis, int nDernier)
{
    if (!bNomsAJour() || nDernier <= nDepuis) return;
    const auto [it, bNouvelle] = m_stNoms.tabSeries.try_emplace(sSerie.sGetChaine(), nDepuis, nDernier);
    if (bNouvelle) return;
    auto& [nPremier, nFin] = it->second;
    // With 1 to 5 noted, adding 5 to 9 gives 1 to 9. Adding 12 to 15 would leave a gap that a
    // single pair can't show, so the newer series replaces the older.
    if (nDepuis <= nFin && nDernier >= nPremier) // the two series touch
        it->second = {std::min(nPremier, nDepuis), std::max(nFin, nDernier)};
    else
        it->second = {nDepuis, nDernier};
}

// The names stay up to date when nothing else was renamed with the element.
void CObjetFenetre::RenommeElement(CEBase& clElement, const CXYString& sNom)
{
    // Must be read before FixeNom, since the renaming can itself make the index look out of date.
    const bool bAJour = bNomsAJour();
    const CXYString sAncien = clElement.sGetNom();
    clElement.FixeNom(sNom);
    const auto itRang = m_tabRangs.find(&clElement);
    if (!bAJour || itRang == m_tabRangs.end()) return;

    OublieNom(m_stNoms.tab, sAncien, itRang->second);
    m_stNoms.tab.emplace(nHacheNomLogique(clElement.sGetNom()), itRang->second);
    int nNumero;
    if (nExtraitNumeroFinal(sAncien, &nNumero) >= 0) m_stNoms.tabSeries.clear(); // the old number is free again
    // Follows the one step that the renaming adds to the live window's generation. If more names
    // changed along with it, the two numbers differ and the next lookup rebuilds the index.
    ++m_stNoms.nGeneration;
}

// The element finds itself under its own name, so it is left out by address.
bool CObjetFenetre::bNomPartage(const CEBase& clElement) const
{
    if (!bNomsAJour()) ReconstruitNoms();
    return bUnNomme(
        m_stNoms.tab, clElement.sGetNom(), [this](std::uint64_t n) { return pGetElement(nIndiceRang(n)); },
        [&](const CEBase* pclAutre) { return pclAutre != &clElement; });
}

// ---- By other things -----------------------------------------------------------------------------------------

CEBase* CObjetFenetre::pChercheElementParTypeEtId(int nType, std::uint64_t qwIdentifiant) const
{
    for (const stENTREE& st : m_tabElements)
        if (st.pclElement->nGetTypeElement() == nType && st.pclElement->clGetInfo().qwGabarit == qwIdentifiant)
            return st.pclElement;
    return nullptr;
}

// Looks at direct children only. The result starts from 0, so a container that is empty or missing
// gives 0.
int CObjetFenetre::nMaxValeurPropEnfants(CEBase* pclConteneur)
{
    if (!pclConteneur) pclConteneur = pGetElementPrincipal();
    int nMax = 0;
    for (int i = 0; pclConteneur && i < pclConteneur->nGetNbEnfants(); ++i)
        nMax = std::max(nMax, pclConteneur->pGetEnfantBase(i)->nLitProp(PROP_ORDRE));
    return nMax;
}

CEBase* CObjetFenetre::pChercheEnfantOrdre(CEBase* pclConteneur, int nOrdre, const CEBase* pclSaute)
{
    if (!pclConteneur) pclConteneur = pGetElementPrincipal();
    for (int i = 0; pclConteneur && i < pclConteneur->nGetNbEnfants(); ++i) {
        CEBase* pclEnfant = pclConteneur->pGetEnfantBase(i);
        bool bTrouve;
        // bTrouve is tested after the call that receives its address, so a child for which the
        // property isn't found can't match by its returned value.
        if (pclEnfant != pclSaute && pclEnfant->nLitProp(PROP_ORDRE, &bTrouve) == nOrdre && bTrouve) return pclEnfant;
    }
    return nullptr;
}

// ---- Templates -----------------------------------------------------------------------------------------------

CTemplateBase* CObjetFenetre::pGetTemplate(int nIndice) const
{
    return nIndice >= 0 && nIndice < nGetNbTemplates() ? m_tabTemplates[nIndice].pclGet() : nullptr;
}

int CObjetFenetre::nIndiceTemplate(const CTemplateBase* pclTemplate) const
{
    const auto it = std::ranges::find(m_tabTemplates, pclTemplate, [](const auto& cl) { return cl.pclGet(); });
    return it == m_tabTemplates.end() ? -1 : static_cast<int>(it - m_tabTemplates.begin());
}

void CObjetFenetre::AjouteTemplate(CTemplateBase* pclTemplate, int nIndice)
{
    if (!pclTemplate || nIndiceTemplate(pclTemplate) >= 0) return;
    // With three templates, 3 appends, and both -1 and 7 become 3.
    if (nIndice < 0 || nIndice > nGetNbTemplates()) nIndice = nGetNbTemplates();
    m_tabTemplates.emplace(m_tabTemplates.begin() + nIndice, pclTemplate);
    pclTemplate->FixeObjetFenetre(this);
}

void CObjetFenetre::RetireTemplate(CTemplateBase* pclTemplate)
{
    const int nIndice = nIndiceTemplate(pclTemplate);
    if (nIndice < 0) return;
    // The template is updated before the erase, which drops the table's reference and might be the
    // last one holding it.
    pclTemplate->FixeObjetFenetre(nullptr);
    pclTemplate->m_nPlaceQuittee = nIndice;
    m_tabTemplates.erase(m_tabTemplates.begin() + nIndice);
}

CTemplateBase* CObjetFenetre::pChercheTemplateParId(std::uint64_t qwIdentifiant) const
{
    for (const CTReference<CTemplateBase>& clTemplate : m_tabTemplates)
        if (clTemplate->nGetIdentifiant() == qwIdentifiant) return clTemplate.pclGet();
    return nullptr;
}
