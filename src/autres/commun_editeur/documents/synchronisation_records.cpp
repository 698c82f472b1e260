/*
 * Keeps the consequences of a change as a tree of records, where each record sorts the ones that
 * follow from it into lists by category. The action chosen on a record decides which of its lists
 * counts for access by index and for collecting paths, so another choice changes both results. A
 * search by name goes through all the lists, whatever is chosen. Records hold those below them by
 * counted reference, while the way back to the parent is a plain pointer, set on adding and
 * cleared on emptying.
 */
#include "autres/commun_editeur/documents/synchronisation_records.h"

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/containers/name_tables.h"
#include "base/files/file_system_operations.h"
#include "platform/mfc/doc.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_NERIENFAIRE = 28314;

struct stACTION
{
    int nAction;
    bool bIndicateur;
    int nCategorie;
};
// Searched by number, not by position: 15 stands after 17, so using the action as an index would
// give the wrong row from 15 to 17.
constexpr stACTION ACTIONS[] = {
    {0, true, 0},  {1, false, 1}, {2, false, 1},  {3, true, 0},   {4, true, 2},   {5, true, 6},
    {6, true, 2},  {7, false, 1}, {8, true, 3},   {9, true, 3},   {10, false, 3}, {11, true, 0},
    {12, true, 0}, {13, true, 0}, {14, false, 1}, {16, true, 3},  {17, true, 3},  {15, false, 3},
    {18, true, 0}, {19, true, 0}, {20, true, 0},  {21, false, 1}, {22, true, 0},  {23, false, 1},
    {24, true, 0}, {25, true, 6}, {26, true, 6},  {27, true, 6},  {28, true, 6},  {29, true, 6},
    {30, true, 6}, {31, true, 6}, {32, true, 6},  {33, true, 6},  {34, false, 6}, {35, false, 6}};

stACTION stGetAction(int nAction)
{
    // An unknown action falls back to category 0 and no flag, so the category remains a valid
    // index into the arrays of a record.
    const stACTION* p = std::ranges::find(ACTIONS, nAction, &stACTION::nAction);
    return p == std::end(ACTIONS) ? stACTION{nAction, false, 0} : *p;
}

bool bContientChemin(std::span<const CXYString> tab, const CXYString& sChemin)
{
    // Case is ignored but the text is otherwise compared as it stands, so a relative and a full
    // path of one file count as two.
    return std::ranges::any_of(tab, [&](const CXYString& s) { return _wcsicmp(s, sChemin) == 0; });
}
} // namespace

CSynModification::CSynModification(CDocument* pclSource, std::span<const int> tabActions, int nDefaut)
    : m_tabActions(tabActions), m_nDefaut(nDefaut), m_nAction(nDefaut)
{
    // The check against the table matters, because the fallback for an unknown action would mark
    // category 0. Actions 0, 7 and 8 mark categories 0, 1 and 3.
    for (const int nAction : tabActions)
        if (std::ranges::count(ACTIONS, nAction, &stACTION::nAction))
            m_tabConcernees[nGetCategorieAction(nAction)] = true;
    if (!pclSource) return;
    m_sChemin = pclSource->GetPathName().GetString();
    // A path without a file behind it is dropped, and the record then counts as one without path
    // when paths are collected or filtered.
    if (!bFichierExiste(m_sChemin)) m_sChemin = u"";
}

int CSynModification::nGetCategorieAction(int nAction) { return stGetAction(nAction).nCategorie; }
bool CSynModification::bGetIndicateurAction(int nAction) { return stGetAction(nAction).bIndicateur; }
int CSynModification::nGetCategorie() const { return nGetCategorieAction(m_nAction); }

void CSynModification::AjouteModification(int nCategorie, CTReference<CSynModification> clModification)
{
    // The parent is set first, since the reference is moved away on the next line. A category
    // outside 0 to 6 makes at() throw.
    clModification->m_pclParent = this;
    m_tabModifications.at(nCategorie).push_back(std::move(clModification));
}

std::span<const CTReference<CSynModification>> CSynModification::tabGetModifications(int nCategorie) const
{
    return m_tabModifications.at(nCategorie);
}

CSynModification* CSynModification::pGetModification(int nIndice)
{
    const auto tab = tabGetModifications(nGetCategorie());
    return nIndice >= 0 && nIndice < std::ssize(tab) ? tab[nIndice].pclGet() : nullptr;
}

std::unique_ptr<CFoncUtil> CSynModification::pCreeFonc() { return nullptr; }

void CSynModification::VideModifications()
{
    for (auto& tab : m_tabModifications) {
        // Somebody else may still hold a reference to the record, so it must not keep pointing to
        // this one.
        for (const auto& cl : tab) cl->m_pclParent = nullptr;
        tab.clear();
    }
}

int CSynModification::nGetActionProposee(int nIndice) const
{
    return nIndice >= 0 && nIndice < std::ssize(m_tabActions) ? m_tabActions[nIndice] : -1;
}

UINT CSynModification::nGetIdLibelleAction(int nAction) const
{
    return nAction == ACTIONSYN_AUCUNE ? TEXTE_NERIENFAIRE : 0;
}

CXYString CSynModification::sGetNomComplet() const
{
    const CXYString sPorteur = sGetNomPorteur(), sElement = sGetNomElement();
    // Carrier "FEN" and element "CHAMP" give "FEN.CHAMP"; without an element it is "FEN", and
    // without a carrier the result is empty even when the element has a name.
    if (sPorteur.bEstVide() || sElement.bEstVide()) return sPorteur;
    CXYString s = sPorteur;
    s.nAjouteFormate(u".%s", sElement.sGetChaine());
    return s;
}

CXYString CSynModification::sGetNomCompletCategorie2() const
{
    return nGetCategorie() == 2 ? sGetNomComplet() : CXYString();
}

void CSynModification::ChercheParNom(const CXYString& sNom, CListeSynModification& clTrouvees) const
{
    for (const auto& tab : m_tabModifications)
        for (const auto& cl : tab) {
            // The record on which the search starts isn't tested itself; its followers are, each
            // one before those that follow from it in turn.
            if (bMemeNom(cl->sGetNomComplet(), sNom)) clTrouvees.Ajoute(cl);
            cl->ChercheParNom(sNom, clTrouvees);
        }
}

void CSynModification::CollecteChemins(std::vector<CXYString>& tabChemins) const
{
    if (!m_sChemin.bEstVide() && !bContientChemin(tabChemins, m_sChemin)) tabChemins.push_back(m_sChemin);
    // Only the followers under the chosen action add their paths; those of other categories
    // wouldn't be applied.
    for (const auto& cl : tabGetModifications(nGetCategorie())) cl->CollecteChemins(tabChemins);
}

// ---- Lists ----------------------------------------------------------------------------------------------------------

CSynModification* CListeSynModification::pGetModification(int nIndice)
{
    return nIndice >= 0 && nIndice < nGetNb() ? m_tab[nIndice].pclGet() : nullptr;
}

CTReference<CListeSynModification> CListeSynModification::pFiltreParNom(const CXYString& sNom, bool bSansSuites) const
{
    const std::u16string s = sNom.sGetChaine();
    // For "FEN.CHAMP" the head is "FEN": top records of either name are taken, but not
    // "FEN.AUTRE". Without a dot the head is the whole name. Followers are compared with the full
    // name only.
    const CXYString sTete(s.substr(0, s.find(u'.')).c_str());
    const auto clTrouvees = clCreeCompte<CListeSynModification>();
    for (const auto& cl : m_tab) {
        const CXYString sComplet = cl->sGetNomComplet();
        if (bMemeNom(sComplet, sNom) || bMemeNom(sComplet, sTete)) clTrouvees->Ajoute(cl);
        if (!bSansSuites) cl->ChercheParNom(sNom, *clTrouvees);
    }
    return clTrouvees->nGetNb() ? clTrouvees : nullptr;
}

bool CListeSynModification::bAModificationsInduites() const
{
    // Index 0 looks into the category of the chosen action, so followers that wait under another
    // action don't count.
    return std::ranges::any_of(m_tab, [](const auto& cl) { return cl->pGetModification(0) != nullptr; });
}

bool CListeSynModification::bToutesCategorie6() const
{
    // An empty list gives true.
    return std::ranges::all_of(m_tab, [](const auto& cl) { return cl->nGetCategorie() == 6; });
}

void CListeSynModification::CollecteChemins(std::vector<CXYString>& tabChemins) const
{
    for (const auto& cl : m_tab) cl->CollecteChemins(tabChemins);
}

void CListeSynModification::GardeSiCheminsDans(std::span<const CXYString> tabChemins)
{
    // One foreign path is enough to remove a record, even if it comes from a follower: with paths
    // A and B, it goes when only A is given.
    std::erase_if(m_tab, [&](const auto& cl) {
        std::vector<CXYString> tabPropres;
        cl->CollecteChemins(tabPropres);
        return std::ranges::any_of(tabPropres, [&](const CXYString& s) { return !bContientChemin(tabChemins, s); });
    });
}
