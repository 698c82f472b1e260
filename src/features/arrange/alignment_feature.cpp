#include "features/arrange/alignment_feature.h"

#include "editing/alignment/alignment_engine.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CFoncAlign> s_clDeclaration(u"AligneSelection");

// What the history says of an alignment: the first row of which it has a bit of each group.
struct stLIBELLE
{
    DWORD dwOperations, dwAussi;
    UINT nTexte;
};
constexpr DWORD POUSSE = ALIGNE_POUSSEHAUT | ALIGNE_POUSSEBAS | ALIGNE_POUSSEGAUCHE | ALIGNE_POUSSEDROITE,
                ETEND = ALIGNE_ETENDHAUT | ALIGNE_ETENDBAS | ALIGNE_ETENDGAUCHE | ALIGNE_ETENDDROITE;
constexpr stLIBELLE s_tabLibelles[] = {
    {ALIGNE_GAUCHES, ALIGNE_LARGEUR, 90100},
    {ALIGNE_LARGEUR, ~0U, 90101},
    {ALIGNE_HAUTEUR, ~0U, 90102},
    {ALIGNE_ESPACEH, ~0U, 90103},
    {ALIGNE_ESPACEV, ~0U, 90104},
    {ALIGNE_HAUT, ~0U, 90105},
    {ALIGNE_BAS, ~0U, 90106},
    {ALIGNE_GAUCHES, ~0U, 90107},
    {ALIGNE_DROITES, ~0U, 90108},
    {ALIGNE_GAUCHE, ~0U, 90109},
    {ALIGNE_DROITE, ~0U, 90110},
    {ALIGNE_GAUCHEINTERNE, ~0U, 90111},
    {ALIGNE_DROITEINTERNE, ~0U, 90112},
    {ALIGNE_CENTREH, ALIGNE_CENTREV, 90113},
    {ALIGNE_CENTREH, ~0U, 90114},
    {ALIGNE_CENTREV, ~0U, 90115},
    {ALIGNE_MILIEUX, ~0U, 90116},
    {ALIGNE_MILIEUY, ~0U, 90117},
    {ALIGNE_ECHANGEH | ALIGNE_ECHANGEV, ~0U, 90118},
    {POUSSE, ETEND, 90119},
    {POUSSE, ~0U, 90120},
    {ETEND | ALIGNE_REMPLIT, ~0U, 90121},
};

CElementSelectionArrayEx tabSelectionDe(const CListeElementsBase& tabElements)
{
    CElementSelectionArrayEx tab;
    for (CEBase* pclElement : tabElements) tab.Add(pclElement);
    return tab;
}

// The innermost container around all of them; null for the window.
CEBase* pGetConteneurCommun(const CListeElementsBase& tabElements)
{
    CEBase* pclCommun = tabElements.empty() ? nullptr : tabElements.front()->pGetParentBase();
    for (const CEBase* pclElement : tabElements)
        while (pclCommun && !pclElement->bEstDescendantDe(pclCommun)) pclCommun = pclCommun->pGetParentBase();
    return pclCommun;
}
} // namespace

CFoncAlign::stALIGNEMENT& CFoncAlign::stGetDernier()
{
    static stALIGNEMENT s_stDernier{ALIGNE_GAUCHE, REFERENCE_PREMIER};
    return s_stDernier;
}

CFoncAlign::CFoncAlign(DWORD dwOperations, int nReference, CListeElementsBase tabSelection, bool bSiChange)
    : CTFoncSelection(std::move(tabSelection)), m_st{dwOperations, nReference}, m_bSiChange(bSiChange)
{
}

CFoncAlign::CFoncAlign(CListeElementsBase tabSelection) : CTFoncSelection(std::move(tabSelection)) {}

std::unique_ptr<CFoncUtil> pCreeFoncAlignement(UINT nCommande, CListeElementsBase tabSelection)
{
    const stCOMMANDEALIGNEMENT* pst = pChercheCommandeAlignement(nCommande);
    if (!pst || static_cast<int>(tabSelection.size()) < pst->nNbMin) return nullptr;
    return std::make_unique<CFoncAlign>(pst->dwOperations, REFERENCE_PREMIER, std::move(tabSelection), false);
}

// ---- Execution ------------------------------------------------------------------------------------------------------

bool CFoncAlign::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    if (m_st.nReference == 0) m_st.nReference = stGetDernier().nReference;
    m_clGeometrie.Memorise(tabSansContenus(m_tabSelection), true);
    InitMode(clDoc, m_bSiChange ? MODE_AUCUN : MODE_OPTIONFENETRE); // what is new stands alike in all layouts
    TailleSelection(clDoc, m_tabSelection);
    CAligneFen().Aligne(tabSelectionDe(m_tabSelection), m_st.dwOperations, m_st.nReference, *clDoc.pGetElementRacine());
    ReagenceParents(m_tabSelection);
    CFoncSubAgencement::ApresExecution(clDoc);
    // What nobody asked for isn't the last one: a trial, or how new controls find their size.
    if (!m_bSiChange && !clDoc.clGetContremaitre().bAuRepos()) stGetDernier() = m_st;
    const CListeElementsBase tabChanges = m_clGeometrie.tabGardeChanges();
    if (m_bSiChange && tabChanges.empty()) return false;

    bAjouteTaille(pclDoc, m_clGeometrie.nGetPoids());
    for (CEBase* pclElement : m_tabSelection) {
        clDoc.SignaleModification(*pclElement, SUIVI_TAILLE);
        clDoc.SignaleModification(*pclElement, SUIVI_POSITION);
        pclElement->AppliquePosition(true);
    }
    AjouteTaillePosTableau(tabChanges);
    m_clOrdre.Calcule(clDoc, pGetConteneurCommun(m_tabSelection));
    if (!CTFoncSelection::bExecute(pclDoc, pclVue)) return false;
    clDoc.UpdateAllViews(nullptr, MAJ_ELEMENTS | MAJ_POSITION);
    return true;
}

bool CFoncAlign::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CTFoncSelection::bAnnule(pclDoc, pclVue)) return false;
    CFoncSubHeritage::Annule();
    m_clOrdre.Applique(false);
    m_clGeometrie.Echange();
    ReagenceParents(m_tabSelection);
    CFoncSubAgencement::Annule(static_cast<CDocEdite&>(*pclDoc));
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return true;
}

bool CFoncAlign::bRefait(CDocument* pclDoc, CView* pclVue)
{
    CFoncSubAgencement::Refait(static_cast<CDocEdite&>(*pclDoc));
    CFoncSubHeritage::Refait();
    m_clOrdre.Applique(true);
    m_clGeometrie.Echange();
    ReagenceParents(m_tabSelection);
    pclDoc->UpdateAllViews(nullptr, MAJ_ELEMENTS);
    return CTFoncSelection::bRefait(pclDoc, pclVue);
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

void CFoncAlign::sGetDescription(CXYString& sTexte)
{
    const DWORD dw = m_st.dwOperations;
    const auto* pst = std::ranges::find_if(
        s_tabLibelles, [=](const stLIBELLE& st) { return (dw & st.dwOperations) && (dw & st.dwAussi); });
    if (pst != std::end(s_tabLibelles)) ChargeChaineDansXYString(pst->nTexte, sTexte);
}

bool CFoncAlign::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", static_cast<int>(m_st.dwOperations));
    return true;
}

bool CFoncAlign::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() != 1) return false;
    m_st = {static_cast<DWORD>(clParametres.nGetParametreEntier(0)), REFERENCE_PREMIER};
    return bPrendSelection(clParametres, pclVue, m_tabSelection);
}

std::unique_ptr<CFoncUtil> CFoncAlign::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CFoncAlign>(m_st.dwOperations, m_st.nReference, CListeElementsBase(), false);
}
