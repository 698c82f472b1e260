/*
 * Finds the way from the file of each header to the source of the values, and keeps track of the
 * header the user is looking at. A search repeats until nothing changes, placing a header below
 * another whose way passes its file and item. AvanceAxe and nReculeAxe walk tabOrdre, and
 * ValideAxeCourant takes over the user's way and redoes what hangs on it. Parents and tabOrdre are
 * plain pointers; the references in tabAxes keep the headers alive.
 */
#include "wizards/controls/olap_header_chaining.h"

#include "base/containers/name_tables.h"
#include "base/host/host_services.h"
#include "base/text/text_helpers.h"
#include "binding/model/binding_names.h"
#include "platform/host/interface/project/link_paths.h"
#include "platform/host/interface/tools/element_references.h"

#include <algorithm>

namespace {
using CAxe = CChainageEntetesOlap::CAxe;
using CNiveaux = CChainageEntetesOlap::CNiveaux;
using stNIVEAU = CFIChainageOlap::stHierachieOlap;

CXYString sRubrique(const CAxe& clAxe) { return sApresDernierPoint(clAxe.m_sChemin); }

// Only between its ends: the first file is the header's own, the last one the source.
stNIVEAU* pstGetPassage(CNiveaux& tabNiveaux, const CAxe& clAxe, bool bComplete, IAnalyseGenerique* pclAnalyse)
{
    // The signed size lets a way of no or one level skip the loop. With four levels, 2 and then 1
    // are looked at.
    for (int i = static_cast<int>(tabNiveaux.size()) - 2; i > 0; --i) {
        stNIVEAU& st = tabNiveaux[i];
        if (!bMemeNom(st.sFichier, clAxe.m_sFichier)) continue;
        // A blank level on a way the user hasn't seen takes the header's own item, and so matches
        // below. A level that shows another item is left as it is.
        if (bComplete && st.clAffichage.bEstVide()) {
            st.clAffichage.AffecteNom(clAxe.m_sChemin);
            CFIChainageOlap::CalculeOptionsDate(pclAnalyse, st);
        }
        if (bMemeNom(st.clAffichage.m_sNom, sRubrique(clAxe))) return &st;
    }
    return nullptr;
}
} // namespace

// ---- As the lists have them -----------------------------------------------------------------------------------------

void CChainageEntetesOlap::SynchroniseAxes(eGENRE eGenre, const std::vector<CXYString>& tabChemins)
{
    stGENRE& st = m_tabGenres[eGenre];
    CAxes tabAvant = std::move(st.tabAxes);
    st.tabAxes.clear();
    bool bChange = false;
    for (const CXYString& sChemin : tabChemins) {
        // A header that stays keeps its object, so pointers to it still hold when the list is
        // merely reordered. What remains in tabAvant afterwards has been removed.
        const auto it = std::ranges::find_if(
            tabAvant, [&](const auto& cl) { return nCompareChaineSansCasse(cl->m_sChemin, sChemin) == 0; });
        if (it != tabAvant.end()) {
            st.tabAxes.push_back(*it);
            tabAvant.erase(it);
            continue;
        }
        CAxe& clNouveau = *st.tabAxes.emplace_back(clCreeCompte<CAxe>());
        clNouveau.m_sChemin = sChemin;
        clNouveau.m_sFichier = bCommenceParDeuxPoints(sChemin.sGetChaine())
                                   ? m_fSource()
                                   : sTexteVue(SepareCheminLiaison(sChemin.sGetChaine()).sTete);
        bChange = true;
    }
    // One header more or less can change who passes whom, so all ways are dropped. Moving A, B to
    // B, A does neither and keeps the ways and the position.
    if (bChange || !tabAvant.empty()) {
        for (const auto& cl : st.tabAxes) {
            cl->m_tabNiveaux.clear();
            cl->m_pclParent = nullptr;
            cl->m_bAChainer = true;
        }
        // Must be emptied here: it may point to removed headers, which tabAvant lets go of at the
        // end.
        st.tabOrdre.clear();
        st.nPosition = AVANT_PREMIER;
    }
    ChaineAxes(st);
}

void CChainageEntetesOlap::Reinitialise()
{
    for (stGENRE& st : m_tabGenres) {
        for (const auto& cl : st.tabAxes) {
            // No list is given, so the call doesn't descend to children; this loop reaches each
            // header itself. ChaineAxes then undoes the parents, as m_bAChainer is true again.
            ReinitialiseAxe(*cl, {});
            cl->m_bSansChemin = false;
            if (bCommenceParDeuxPoints(cl->m_sChemin.sGetChaine())) cl->m_sFichier = m_fSource();
        }
        st.tabOrdre.clear();
        st.nPosition = AVANT_PREMIER;
        ChaineAxes(st);
    }
}

bool CChainageEntetesOlap::bAxesComplets(eGENRE eGenre) const
{
    const CAxes& tabAxes = m_tabGenres[eGenre].tabAxes;
    return !tabAxes.empty() &&
           std::ranges::all_of(tabAxes, [](const auto& cl) { return !cl->m_tabNiveaux.empty() || cl->m_pclParent; });
}

// ---- Ways and parents -----------------------------------------------------------------------------------------------

void CChainageEntetesOlap::ChaineAxes(stGENRE& st)
{
    for (const auto& cl : st.tabAxes)
        if (cl->m_bAChainer) cl->m_pclParent = nullptr;
    while (bChaineUnAxe(st)) {
    }
}

// Each way that is found may pass other headers, so all are looked at again.
bool CChainageEntetesOlap::bChaineUnAxe(stGENRE& st)
{
    for (const auto& cl : st.tabAxes) {
        // A parent is tried before a way of its own, so the link service isn't asked about a
        // header that another way already passes.
        if (cl->m_bAChainer && bChercheParent(*cl, st.tabAxes)) return true;
        const bool bSousAutre = cl->m_pclParent && !cl->m_pclParent->m_tabNiveaux.empty();
        if (bSousAutre || !cl->m_tabNiveaux.empty() || cl->m_bSansChemin) continue;
        CalculeHierarchie(*cl);
        if (!cl->m_bSansChemin) return true;
    }
    return false;
}

bool CChainageEntetesOlap::bChercheParent(CAxe& clAxe, const CAxes& tabAxes) const
{
    for (const auto& cl : tabAxes) {
        if (cl.pclGet() == &clAxe) continue;
        if (!pstGetPassage(cl->m_tabNiveaux, clAxe, cl->m_bAChainer, m_clGestion.pGetAnalyse())) continue;
        // The parent it already has is no change. Answering true here would keep ChaineAxes
        // looping for ever.
        if (clAxe.m_pclParent == cl.pclGet()) return false;
        clAxe.m_pclParent = cl.pclGet();
        // The state follows the parent: below a way already seen, this header isn't shown either.
        clAxe.m_bAChainer = cl->m_bAChainer;
        clAxe.m_tabNiveaux.clear();
        return true;
    }
    return false;
}

void CChainageEntetesOlap::CalculeHierarchie(CAxe& clAxe) const
{
    IAnalyseGenerique* pclAnalyse = m_clGestion.pGetAnalyse();
    const CXYString sSource = m_fSource();
    const bool bSource = bMemeNom(clAxe.m_sFichier, sSource);
    auto* pclService = nAppelleApplicationHote<IServiceCheminsLiens>(SERVICE_REQUETES);
    IServiceCheminsLiens::CChemin tabChemin;
    if (!bSource && pclService && pclAnalyse)
        tabChemin = pclService->tabGetChemin(*pclAnalyse, clAxe.m_sFichier, sSource, false);
    clAxe.m_bSansChemin = !bSource && tabChemin.empty();
    if (clAxe.m_bSansChemin) return;

    // Two links make three levels, since each link fills the leaving key of the last level and
    // adds the file it arrives at. A header on the source itself has one level without keys.
    // m_tabNiveaux must be empty on entry, as levels are appended.
    stNIVEAU& stPremier = clAxe.m_tabNiveaux.emplace_back();
    stPremier.sFichier = clAxe.m_sFichier;
    stPremier.clAffichage.AffecteNom(clAxe.m_sChemin);
    CFIChainageOlap::CalculeOptionsDate(pclAnalyse, stPremier);
    for (const stLIENFICHIERS& stLien : tabChemin) {
        const auto& [stQuitte, stAtteint] = stLien.tabBouts;
        clAxe.m_tabNiveaux.back().sCleSource = sGetNomQualifieLiaison(stQuitte.sRubrique, stQuitte.sFichier);
        stNIVEAU& stNiveau = clAxe.m_tabNiveaux.emplace_back();
        stNiveau.sFichier = stAtteint.sFichier;
        stNiveau.sCleDestination = sGetNomQualifieLiaison(stAtteint.sRubrique, stAtteint.sFichier);
    }
}

// Headers that the changed way passes go below it, and those that it doesn't pass any more leave it.
bool CChainageEntetesOlap::bMajAxesDependants(CAxe& clCible, const stGENRE& st) const
{
    bool bChange = false;
    for (const auto& cl : st.tabAxes) {
        if (cl.pclGet() == &clCible) continue;
        if (!cl->m_pclParent && !cl->m_tabNiveaux.empty() && !cl->m_bAChainer && bAxeDejaTraite(*cl, st)) continue;
        const bool bSousCible = cl->m_pclParent == &clCible;
        const bool bPasse = pstGetPassage(clCible.m_tabNiveaux, *cl, false, nullptr);
        if (bPasse) cl->m_bAChainer = false;
        if (bPasse == bSousCible) continue;
        cl->m_pclParent = bPasse ? &clCible : nullptr;
        if (bPasse)
            cl->m_tabNiveaux.clear();
        else
            cl->m_bAChainer = true;
        bChange = true;
    }
    return bChange;
}

// ---- One at a time --------------------------------------------------------------------------------------------------

CAxe* CChainageEntetesOlap::pGetAxeCourant(eGENRE* peGenre) const
{
    for (const eGENRE eGenre : {COLONNES, LIGNES}) {
        const stGENRE& st = m_tabGenres[eGenre];
        // Both -1 and -2 fail this test, so the rows get their turn when the columns have no
        // current header.
        if (st.nPosition < 0 || st.nPosition >= std::ssize(st.tabOrdre)) continue;
        if (peGenre) *peGenre = eGenre;
        return st.tabOrdre[st.nPosition];
    }
    return nullptr;
}

// Goes on over headers shown before, then looks for a new one. ValideAxeCourant has to come first:
// it clears m_bAChainer, without which the current header could be found again. From position 0
// with one header shown, the next is pushed and stands at 1; if none is left the position becomes
// -2.
void CChainageEntetesOlap::AvanceAxe(eGENRE eGenre)
{
    stGENRE& st = m_tabGenres[eGenre];
    if (st.nPosition == APRES_DERNIER || ++st.nPosition < std::ssize(st.tabOrdre)) return;
    const auto it = std::ranges::find_if(
        st.tabAxes, [](const auto& cl) { return cl->m_bAChainer && (!cl->m_tabNiveaux.empty() || cl->m_bSansChemin); });
    if (it == st.tabAxes.end())
        st.nPosition = APRES_DERNIER;
    else
        st.tabOrdre.push_back(it->pclGet());
}

int CChainageEntetesOlap::nReculeAxe(eGENRE eGenre)
{
    stGENRE& st = m_tabGenres[eGenre];
    // Behind the last of two shown headers, -2 becomes 2 and then 1; with none shown it becomes 0
    // and then -1.
    if (st.nPosition == APRES_DERNIER) st.nPosition = static_cast<int>(st.tabOrdre.size());
    st.nPosition = std::max(st.nPosition - 1, AVANT_PREMIER);
    return st.nPosition;
}

void CChainageEntetesOlap::GardeNiveaux(CNiveaux tabNiveaux)
{
    if (CAxe* pclAxe = pGetAxeCourant()) pclAxe->m_tabNiveaux = std::move(tabNiveaux);
}

void CChainageEntetesOlap::ValideAxeCourant(CNiveaux tabNiveaux)
{
    eGENRE eGenre = COLONNES;
    CAxe* pclAxe = pGetAxeCourant(&eGenre);
    if (!pclAxe) return;
    pclAxe->m_bAChainer = false;
    pclAxe->m_tabNiveaux = std::move(tabNiveaux);
    stGENRE& st = m_tabGenres[eGenre];
    if (!bMajAxesDependants(*pclAxe, st)) return;
    // Later headers were chained while the former way held, so they are undone before the search
    // starts again.
    OublieAxesSuivants(st);
    ChaineAxes(st);
}

bool CChainageEntetesOlap::bAxeDejaTraite(const CAxe& clAxe, const stGENRE& st)
{
    for (int i = 0; i < st.nPosition; ++i)
        if (st.tabOrdre[i] == &clAxe) return true;
    return false;
}

void CChainageEntetesOlap::OublieAxesSuivants(stGENRE& st)
{
    while (std::ssize(st.tabOrdre) > st.nPosition + 1) {
        ReinitialiseAxe(*st.tabOrdre.back(), st.tabAxes);
        st.tabOrdre.pop_back();
    }
}

void CChainageEntetesOlap::ReinitialiseAxe(CAxe& clAxe, const CAxes& tabAxes)
{
    clAxe.m_tabNiveaux.clear();
    clAxe.m_bAChainer = true;
    // Children go with their parent, at any depth, since its way was theirs.
    for (const auto& cl : tabAxes)
        if (cl->m_pclParent == &clAxe) ReinitialiseAxe(*cl, tabAxes);
}
