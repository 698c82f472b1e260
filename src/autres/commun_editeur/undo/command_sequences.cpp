/*
 * Runs several changes as one, or one change behind a prerequisite. CPileFoncUtil launches its
 * members itself and keeps them in its own list, while CPileFoncUtilGrp hands each prepared change
 * to the document and gets it back as a group member. Both must be filled through Empile before
 * bExecute. When a part fails, those that ran are undone, or the history is emptied if one of them
 * can't be. CFoncUtilPrerequis has its derived class establish what is needed, then passes the
 * call to the change inside.
 */
#include "autres/commun_editeur/undo/command_sequences.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "autres/commun_editeur/undo/replay.h"

#include <algorithm>
#include <ranges>

namespace {
// Runs a part of a sequence. The undo manager knows of it, so that a group among them takes what it executes.
bool bLance(CFoncUtil& clFonc, CDocument* pclDoc, CView* pclVue)
{
    return pclDoc ? static_cast<CDocUndoRedo*>(pclDoc)->clGetContremaitre().bLance(clFonc, pclVue)
                  : clFonc.bExecute(nullptr, pclVue);
}

// When a part of something can't be undone, older entries no longer fit the document.
void VideHistorique(CDocument* pclDoc)
{
    if (pclDoc) static_cast<CDocUndoRedo*>(pclDoc)->clGetContremaitre().VideHistorique();
}
} // namespace

// ---- Sequences ------------------------------------------------------------------------------------------------------

CFoncUtil* CPileFoncUtil::Empile(std::unique_ptr<CFoncUtil> pclFonc)
{
    // Null is ignored. The pointer given back stays good while the list grows, since only the
    // owning pointers move, but it dies with the list when bExecute fails.
    if (!pclFonc) return nullptr;
    return m_tabMembres.emplace_back(std::move(pclFonc)).get();
}

bool CPileFoncUtil::bExecute(CDocument* pclDoc, CView* pclVue)
{
    for (std::size_t i = 0; i < m_tabMembres.size(); ++i) {
        CFoncUtil& clMembre = *m_tabMembres[i];
        if (!bLance(clMembre, pclDoc, pclVue)) {
            Abandonne(i, pclDoc, pclVue);
            return false;
        }
        // Read after the run, because a change adds the weight of its undo data as it collects it.
        bAjouteTaille(pclDoc, clMembre.nGetPoids());
        if (!clMembre.bEnregistrable()) m_bEnregistrable = false;
    }
    // Undo must begin with the last one that ran. After A, B, C the list becomes C, B, A, which
    // bParcourt walks from the front; it then turns the list again, ready for a redo of A, B, C.
    std::ranges::reverse(m_tabMembres);
    return true;
}

// Takes back what ran before the failure.
void CPileFoncUtil::Abandonne(std::size_t nEchec, CDocument* pclDoc, CView* pclVue)
{
    // The flag covers only the members that ran before the failure. If the member at position 2
    // fails, 1 and then 0 are undone; the failed one is left out, as a change that answers false
    // has left the document as it was.
    if (m_bEnregistrable) {
        while (nEchec > 0) m_tabMembres[--nEchec]->bAnnule(pclDoc, pclVue);
    } else {
        VideHistorique(pclDoc);
    }
    m_tabMembres.clear();
}

bool CPileFoncUtil::bParcourt(bool (CFoncUtil::*pfnSens)(CDocument*, CView*), CDocument* pclDoc, CView* pclVue)
{
    const CExecutionImbriquee clImbrique(pclDoc);
    for (const auto& pclMembre : m_tabMembres) (pclMembre.get()->*pfnSens)(pclDoc, pclVue);
    std::ranges::reverse(m_tabMembres);
    return true;
}

bool CPileFoncUtil::bAnnule(CDocument* pclDoc, CView* pclVue) { return bParcourt(&CFoncUtil::bAnnule, pclDoc, pclVue); }
bool CPileFoncUtil::bRefait(CDocument* pclDoc, CView* pclVue) { return bParcourt(&CFoncUtil::bRefait, pclDoc, pclVue); }

void CPileFoncUtil::OublieAnnulation()
{
    for (const auto& pclMembre : m_tabMembres) pclMembre->OublieAnnulation();
}

void CPileFoncUtil::OublieRefaire()
{
    for (const auto& pclMembre : m_tabMembres) pclMembre->OublieRefaire();
}

// Without any member the empty description is still assigned, so the caller's earlier text doesn't
// survive.
void CPileFoncUtil::sGetDescription(CXYString& sTexte)
{
    if (m_sDescription.bEstVide() && !m_tabMembres.empty())
        m_tabMembres.front()->sGetDescription(sTexte);
    else
        sTexte = m_sDescription;
}

// ---- Prepared groups ------------------------------------------------------------------------------------------------

void CPileFoncUtilGrp::Empile(std::unique_ptr<CFoncUtil> pclFonc)
{
    if (pclFonc) m_tabPrepares.push_back(std::move(pclFonc));
}

bool CPileFoncUtilGrp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    // Empties the prepared list before anything runs: from here on the changes live in tabFoncs,
    // and those that are recorded end up as members of the group.
    auto tabFoncs = std::exchange(m_tabPrepares, {});
    {
        const CExecutionImbriquee clImbrique(pclDoc);
        for (auto& pclFonc : tabFoncs) {
            // Asked before the move, which leaves pclFonc null.
            const bool bEnregistrable = pclFonc->bEnregistrable();
            if (!bExecuteUne(std::move(pclFonc), pclDoc, pclVue)) {
                if (m_bEnregistrable)
                    bAnnule(pclDoc, pclVue);
                else
                    VideHistorique(pclDoc);
                return false;
            }
            if (!bEnregistrable) m_bEnregistrable = false;
        }
    }
    // Closes the group only now, since it must be open while its parts run for them to become its
    // members.
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// The undo manager makes it a member of this group.
bool CPileFoncUtilGrp::bExecuteUne(std::unique_ptr<CFoncUtil> pclFonc, CDocument* pclDoc, CView* pclVue)
{
    if (pclDoc) return static_cast<CDocUndoRedo*>(pclDoc)->bExecuteFoncUtilSansContexte(std::move(pclFonc), pclVue);
    // Without a document no undo manager offers the change to this group, so it is absorbed here.
    // One that isn't recordable is deleted on return.
    if (!pclFonc->bExecute(nullptr, pclVue)) return false;
    if (pclFonc->bEnregistrable()) bAbsorbe(pclFonc, nullptr);
    return true;
}

void CPileFoncUtilGrp::sGetDescription(CXYString& sTexte)
{
    if (m_sDescription.bEstVide())
        CGroupeFoncUtil::sGetDescription(sTexte);
    else
        sTexte = m_sDescription;
}

std::unique_ptr<CFoncUtil> CPileFoncUtilGrp::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    // Goes through the virtual pCreeVide so that a derived class can supply a copy of its own
    // kind.
    auto pclCopie = pCreeVide();
    for (const auto& pclFonc : m_tabPrepares) {
        auto pclCopieFonc = pclFonc->pCreeCopieRejeu(pclDoc, pclVue);
        if (!pclCopieFonc) return nullptr;
        pclCopie->Empile(std::move(pclCopieFonc));
    }
    return pclCopie;
}

eREJEU CPileFoncUtilGrp::nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur)
{
    m_sDescription = u"Pile Fonc (F4)";
    for (auto it = m_tabPrepares.begin(); it != m_tabPrepares.end();) {
        const eREJEU eRejeu = (*it)->nPrepareRejeu(pclDoc, pclVue, clRejoueur);
        if (eRejeu == REJEU_ABANDON) return REJEU_ABANDON;
        // A withdrawn change is erased and the walk goes on from the one after it; the group
        // itself is withdrawn only when none is left.
        it = eRejeu == REJEU_RETIRE ? m_tabPrepares.erase(it) : it + 1;
    }
    return m_tabPrepares.empty() ? REJEU_RETIRE : REJEU_GARDE;
}

bool CPileFoncUtilGrp::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                                      CReplayFoncUtil& clRejoueur)
{
    return bUnDeTous(m_tabPrepares,
                     [&](CFoncUtil& clFonc) { return clFonc.bConcerneRejeu(clSelection, pclDoc, pclVue, clRejoueur); });
}

eREJEU CPileFoncUtilGrp::nAjusteRejeu(CDocument* pclDoc, CView* pclVue)
{
    const auto it = std::ranges::find_if(
        m_tabPrepares, [&](const auto& pclFonc) { return pclFonc->nAjusteRejeu(pclDoc, pclVue) == REJEU_RETIRE; });
    if (it != m_tabPrepares.end()) m_tabPrepares.erase(it);
    return m_tabPrepares.empty() ? REJEU_RETIRE : REJEU_GARDE;
}

// Asked once they ran, when they are members.
bool CPileFoncUtilGrp::bRattacheRejeu(CReplayFoncUtilSelection& clSelection)
{
    return bUnDeTous(tabGetMembres(), [&](CFoncUtil& clFonc) { return clFonc.bRattacheRejeu(clSelection); });
}

// ---- Changes behind a prerequisite ----------------------------------------------------------------------------------

bool CFoncUtilPrerequis::bExecute(CDocument* pclDoc, CView* pclVue)
{
    return bEtablitAvantExecution(pclDoc, pclVue) && m_pclFonc->bExecute(pclDoc, pclVue);
}

bool CFoncUtilPrerequis::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    return bRejoue(&CFoncUtilPrerequis::bEtablitAvantAnnulation, &CFoncUtil::bAnnule, pclDoc, pclVue);
}

bool CFoncUtilPrerequis::bRefait(CDocument* pclDoc, CView* pclVue)
{
    return bRejoue(&CFoncUtilPrerequis::bEtablitAvantRetablissement, &CFoncUtil::bRefait, pclDoc, pclVue);
}

// Establishing the prerequisite may make the document's views anew: the change then gets the one that took the place of
// the user's, if there is one.
bool CFoncUtilPrerequis::bRejoue(PFNETABLIT pfnEtablit, PFNJOUE pfnJoue, CDocument* pclDoc, CView* pclVue)
{
    // Both facts are taken beforehand, because pclVue may point to a destroyed view once the
    // prerequisite is established; the handle can be tested without touching the object. A lost
    // view is replaced by the document's active one only if it was itself active, else the change
    // gets null.
    const HWND hVue = pclVue ? pclVue->GetSafeHwnd() : nullptr;
    const bool bActive = pclVue && pclVue == pGetVueActive();
    if (!(this->*pfnEtablit)(pclDoc, pclVue)) return false;
    if (hVue && !::IsWindow(hVue)) pclVue = bActive && pclDoc ? pGetVueActive(*pclDoc) : nullptr;
    return (m_pclFonc.get()->*pfnJoue)(pclDoc, pclVue);
}

// The prerequisite's key stands in for the inner one, and bAbsorbe compares the inner keys later.
// With a prerequisite key of 7, an inner key of 12 gives 7, an open inner group gives
// FUSION_GROUPE, and an inner FUSION_AUCUNE stays so.
int CFoncUtilPrerequis::nGetCleFusion()
{
    const int nCle = nGetClePrerequis();
    const int nCleFonc = m_pclFonc->nGetCleFusion();
    if (nCle == 0 || nCle == -1 || nCleFonc == FUSION_AUCUNE) return FUSION_AUCUNE;
    return nCleFonc == FUSION_GROUPE ? FUSION_GROUPE : nCle;
}

// A change without a prerequisite can only enter an open group inside. Two with prerequisites need
// the same key and compatible prerequisites, and then an open group here or equal inner keys:
// under prerequisite 7, inner keys 5 and 5 may merge, 5 and 6 don't.
bool CFoncUtilPrerequis::bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc)
{
    const int nCleFonc = m_pclFonc->nGetCleFusion();
    if (!pclFonc->bIsKindOf(&CFoncUtilPrerequis::s_stClasseRuntime))
        return nCleFonc == FUSION_GROUPE && m_pclFonc->bAbsorbe(pclFonc, pclDoc);

    auto& clAutre = static_cast<CFoncUtilPrerequis&>(*pclFonc);
    if (nGetClePrerequis() != clAutre.nGetClePrerequis() || !bPrerequisCompatible(clAutre, pclDoc)) return false;
    const bool bMemeCle = nCleFonc != FUSION_AUCUNE && nCleFonc == clAutre.m_pclFonc->nGetCleFusion();
    if (nCleFonc != FUSION_GROUPE && !bMemeCle) return false;
    // May move the inner change out of clAutre, so FusionnePrerequis can't count on
    // clAutre.clGetFonc(). The prerequisites are merged last, so that a refusal here leaves them
    // as they were.
    if (!m_pclFonc->bAbsorbe(clAutre.m_pclFonc, pclDoc)) return false;
    FusionnePrerequis(clAutre, pclDoc);
    return true;
}

// Looks through the wrapper on both sides: the prerequisites themselves don't count in the
// comparison.
bool CFoncUtilPrerequis::bEstSemblable(CFoncUtil& clAutre)
{
    const bool bPrerequis = clAutre.bIsKindOf(&CFoncUtilPrerequis::s_stClasseRuntime);
    return m_pclFonc->bEstSemblable(bPrerequis ? *static_cast<CFoncUtilPrerequis&>(clAutre).m_pclFonc : clAutre);
}

// The copy is that of the inner change alone, without this prerequisite around it.
std::unique_ptr<CFoncUtil> CFoncUtilPrerequis::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return m_pclFonc->pCreeCopieRejeu(pclDoc, pclVue);
}
eREJEU CFoncUtilPrerequis::nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur)
{
    return m_pclFonc->nPrepareRejeu(pclDoc, pclVue, clRejoueur);
}
bool CFoncUtilPrerequis::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                                        CReplayFoncUtil& clRejoueur)
{
    return m_pclFonc->bConcerneRejeu(clSelection, pclDoc, pclVue, clRejoueur);
}
eREJEU CFoncUtilPrerequis::nAjusteRejeu(CDocument* pclDoc, CView* pclVue)
{
    return m_pclFonc->nAjusteRejeu(pclDoc, pclVue);
}
bool CFoncUtilPrerequis::bRattacheRejeu(CReplayFoncUtilSelection& clSelection)
{
    return m_pclFonc->bRattacheRejeu(clSelection);
}
