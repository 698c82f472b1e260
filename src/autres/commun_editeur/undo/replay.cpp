/*
 * Keeps copies of the last changes and runs fresh copies of them on what is selected later.
 * EmpileFonc takes in each new entry: Enchaine adds it to the chain while the changes act on the
 * same selection and begins a new chain otherwise. RejoueDernier and RejoueTout pass the stored
 * copies to Rejoue, where tabPrepare copies them again and Lance runs those through the document.
 * m_bEnCours keeps these runs from being recorded in their turn. The registry at the end finds the
 * replay object that accepts a document.
 */
#include "autres/commun_editeur/undo/replay.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "elements/base/element.h"

#include <algorithm>
#include <iterator>

// ---- What changes acted on ------------------------------------------------------------------------------------------

bool CReplayFoncUtilSelectionEBase::bEgale(const CReplayFoncUtilSelection& clAutre) const
{
    // Another kind of selection is never equal. With equal sizes and unique keys, finding each
    // identifier of one set in the other suffices; the types aren't compared.
    const auto* pclAutre = dynamic_cast<const CReplayFoncUtilSelectionEBase*>(&clAutre);
    return pclAutre && m_tabElements.size() == pclAutre->m_tabElements.size() &&
           std::ranges::all_of(pclAutre->m_tabElements,
                               [&](const auto& st) { return m_tabElements.contains(st.first); });
}

bool CReplayFoncUtilSelectionEBase::bAjouteElement(CEBase& clElement)
{
    const std::uint64_t qwIdentifiant = clElement.qwGetIdentifiantUnique();
    // An element that is there already keeps its first record, and the answer is true all the
    // same.
    m_tabElements.try_emplace(qwIdentifiant, stReplaySelEBase{qwIdentifiant, clElement.nGetTypeElement()});
    return true;
}

bool CReplayFoncUtilSelectionEBase::bContientElement(const CEBase& clElement) const
{
    return m_tabElements.contains(clElement.qwGetIdentifiantUnique());
}

bool CReplayFoncUtilSelectionEBase::bAjouteElements(std::span<CEBase* const> tabElements)
{
    bool bAjoute = false;
    // No short cut once bAjoute is true: |= still evaluates its right side, so the later elements
    // are added too.
    for (CEBase* pclElement : tabElements) bAjoute |= pclElement && bAjouteElement(*pclElement);
    return bAjoute;
}

// ---- Recording ------------------------------------------------------------------------------------------------------

namespace {
// The view to work on, unless it is hidden.
CView* pGetVueVisible(CDocument* pclDoc, CView* pclVue)
{
    if (!pclDoc) return nullptr;
    if (!pclVue) pclVue = pGetVueActive(*pclDoc);
    return pclVue && pclVue->IsWindowVisible() ? pclVue : nullptr;
}
} // namespace

void CReplayFoncUtil::EmpileFonc(CFoncUtil& clFonc, CDocument* pclDoc, CView* pclVue, bool bRemplace)
{
    pclVue = pGetVueVisible(pclDoc, pclVue);
    if (m_bEnCours || !pclVue) return;

    auto pclCopie = clFonc.pCreeCopieRejeu(pclDoc, pclVue);
    // A change that isn't recorded in the history dies soon after this call, so its address isn't
    // kept for later comparison.
    const CFoncUtil* pclEntree = clFonc.bEnregistrable() ? &clFonc : nullptr;
    if (bRemplace) {
        // Without a copy of the merged entry the earlier one stays. The chain before it and its
        // selection stay in either case.
        if (!pclCopie) return;
        m_tabCourantes.clear();
        m_tabCourantes.push_back({pclEntree, std::move(pclCopie)});
    } else if (pclCopie) {
        Enchaine({pclEntree, std::move(pclCopie)}, pCreeSelection(clFonc, pclDoc, pclVue));
    } else {
        // A change that can't be copied breaks the chain: nothing before it may be replayed as if
        // it followed on.
        m_tabCourantes.clear();
        m_tabAnterieures.clear();
        m_clSelection = nullptr;
    }
}

void CReplayFoncUtil::OublieFonc(const CFoncUtil& clFonc)
{
    const auto bElle = [&](const stACTION& st) { return st.pclEntree == &clFonc; };
    std::erase_if(m_tabAnterieures, bElle);
    if (!std::erase_if(m_tabCourantes, bElle) || m_tabAnterieures.empty()) return;
    // When the last action goes, the one before it takes its place: with A, B before and C last,
    // forgetting C leaves A before and B last.
    m_tabCourantes.push_back(std::move(m_tabAnterieures.back()));
    m_tabAnterieures.pop_back();
}

void CReplayFoncUtil::DetacheFonc(const CFoncUtil& clFonc)
{
    for (auto* ptab : {&m_tabAnterieures, &m_tabCourantes})
        for (stACTION& st : *ptab)
            if (st.pclEntree == &clFonc) st.pclEntree = nullptr;
}

void CReplayFoncUtil::Enchaine(stACTION stAction, CTReference<CReplayFoncUtilSelection> clSelection)
{
    // An unknown selection (null) equals none, so such a change begins a new chain.
    if (clSelection && m_clSelection && m_clSelection->bEgale(*clSelection)) {
        std::ranges::move(m_tabCourantes, std::back_inserter(m_tabAnterieures));
    } else {
        m_clSelection = std::move(clSelection);
        m_tabAnterieures.clear();
    }
    m_tabCourantes.clear();
    m_tabCourantes.push_back(std::move(stAction));
}

// ---- Replaying ------------------------------------------------------------------------------------------------------

void CReplayFoncUtil::RejoueDernier(CDocument* pclDoc)
{
    std::vector<CFoncUtil*> tabFoncs;
    for (const stACTION& st : m_tabCourantes) tabFoncs.push_back(st.pclCopie.get());
    Rejoue(tabFoncs, pclDoc, false);
}

void CReplayFoncUtil::RejoueTout(CDocument* pclDoc)
{
    std::vector<CFoncUtil*> tabFoncs;
    for (const auto* ptab : {&m_tabAnterieures, &m_tabCourantes})
        for (const stACTION& st : *ptab) tabFoncs.push_back(st.pclCopie.get());
    Rejoue(tabFoncs, pclDoc, true);
}

void CReplayFoncUtil::Rejoue(const std::vector<CFoncUtil*>& tabFoncs, CDocument* pclDoc, bool bGroupe)
{
    CView* pclVue = pGetVueVisible(pclDoc, nullptr);
    if (m_bEnCours || !pclVue || !bAccepte(pclDoc, pclVue) || !bSelectionModifiable(pclVue)) return;

    // The raw pointers in tabFoncs are needed only up to here; what runs are copies, so the stored
    // ones can be replayed again.
    CListeCopies tabCopies = tabPrepare(tabFoncs, pclDoc, pclVue);
    if (tabCopies.empty()) return;
    if (bGroupe && tabCopies.size() > 1) {
        auto pclGroupe = std::make_unique<CPileFoncUtilGrp>(u"Replay (F4)");
        for (auto& pclCopie : tabCopies) pclGroupe->Empile(std::move(pclCopie));
        tabCopies.clear();
        tabCopies.push_back(std::move(pclGroupe));
    }
    m_bEnCours = true;
    Lance(std::move(tabCopies), static_cast<CDocUndoRedo&>(*pclDoc), pclVue);
    m_bEnCours = false;
}

// Fresh copies, those that have nothing to do here left out. Empty when nothing is to run.
CReplayFoncUtil::CListeCopies CReplayFoncUtil::tabPrepare(const std::vector<CFoncUtil*>& tabFoncs, CDocument* pclDoc,
                                                          CView* pclVue)
{
    CListeCopies tabCopies;
    for (CFoncUtil* pclFonc : tabFoncs) {
        auto pclCopie = pclFonc->pCreeCopieRejeu(pclDoc, pclVue);
        const eREJEU eRejeu = pclCopie ? pclCopie->nPrepareRejeu(pclDoc, pclVue, *this) : REJEU_ABANDON;
        // One change that can't be replayed calls the whole replay off, before anything has run.
        if (eRejeu == REJEU_ABANDON) return {};
        if (eRejeu == REJEU_GARDE) tabCopies.push_back(std::move(pclCopie));
    }
    return tabCopies;
}

void CReplayFoncUtil::Lance(CListeCopies tabCopies, CDocUndoRedo& clDoc, CView* pclVue)
{
    CTReference<CReplayFoncUtilSelection> clChanges = pNouvelleSelection();
    bool bFait = false;
    for (auto& pclCopie : tabCopies) {
        // Adjusted only now, since the copies before it may have changed the document.
        if (pclCopie->nAjusteRejeu(&clDoc, pclVue) != REJEU_GARDE) continue;
        CFoncUtil* pclFonc = pclCopie.get();
        const eEXECUTION eResultat = clDoc.bExecuteFoncUtil(std::move(pclCopie), pclVue);
        // The document may be gone, so neither it nor the view is touched any more.
        if (eResultat == eEXECUTION::PERDU) return;
        bFait |= eResultat == eEXECUTION::FAIT;
        // Only an entry of its own can still be asked: one that merged is gone.
        const bool bVivante = clDoc.clGetContremaitre().pGetDerniereEntree() == pclFonc;
        if (bVivante && clChanges && !pclFonc->bRattacheRejeu(*clChanges)) clChanges = nullptr;
    }
    if (bFait) AfficheResultat(&clDoc, pclVue, clChanges.pclGet());
}

// ---- The module's replay objects ------------------------------------------------------------------------------------

namespace {
std::vector<CTReference<CReplayFoncUtil>>& tabRejoueurs()
{
    static std::vector<CTReference<CReplayFoncUtil>> s_tabRejoueurs;
    return s_tabRejoueurs;
}
} // namespace

void EnregistreRejoueur(const CTReference<CReplayFoncUtil>& clRejoueur) { tabRejoueurs().push_back(clRejoueur); }
void LibereRejoueurs() { tabRejoueurs().clear(); }

CTReference<CReplayFoncUtil> pGetRejoueurDocument(CDocument* pclDoc, CView* pclVue)
{
    // The first registered one that accepts wins, so the order of registration counts.
    for (const auto& clRejoueur : tabRejoueurs())
        if (clRejoueur->bAccepte(pclDoc, pclVue)) return clRejoueur;
    return nullptr;
}
