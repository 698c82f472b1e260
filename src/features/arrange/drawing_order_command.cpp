#include "features/arrange/drawing_order_command.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/element.h"
#include "elements/selection/view_hints.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/doc.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <map>
#include <ranges>
#include <set>

namespace {
const CDeclareFoncUtil<CFoncZOrder> s_clDeclaration(u"ZOrderSelection");

bool bIntersecte(const CElementSelection& clA, const CElementSelection& clB)
{
    return bSeCroisent(clA.GetRect(), clB.GetRect());
}
} // namespace

CListeElementsBase tabSelonDessin(std::span<CEBase* const> tabElements)
{
    std::vector<std::pair<std::vector<int>, CEBase*>> tabRangs; // from the window down
    for (CEBase* pclElement : tabElements) {
        std::vector<int> tab;
        for (const CElementSelection* pcl = pclElement; pcl->pGetParent(); pcl = pcl->pGetParent())
            tab.insert(tab.begin(), pcl->nIndiceDansParent());
        tabRangs.emplace_back(std::move(tab), pclElement);
    }
    std::ranges::stable_sort(tabRangs, {}, &std::pair<std::vector<int>, CEBase*>::first);
    const auto tabTries = tabRangs | std::views::values;
    return {tabTries.begin(), tabTries.end()};
}

// Elements that go towards an edge leave in the order in which they reach it, and so keep their order among themselves.
CListeElementsBase CFoncZOrder::tabDansOrdre() const
{
    if (m_nMode > ORDRE_AVANCE) return m_tabSelection;
    std::vector<std::pair<int, CEBase*>> tabRangs;
    for (CEBase* pclElement : m_tabSelection) tabRangs.emplace_back(pclElement->nIndiceDansParent(), pclElement);
    std::ranges::stable_sort(
        tabRangs, [&](int a, int b) { return bVersDevant() ? a > b : a < b; }, &std::pair<int, CEBase*>::first);
    CListeElementsBase tabElements;
    for (CEBase* pclElement : tabRangs | std::views::values) tabElements.push_back(pclElement);
    return tabElements;
}

// The next place in a direction that changes what is seen.
int CFoncZOrder::nGetVoisin(const CEBase& clElement, int nPas) const
{
    const CElementSelection& clParent = *clElement.pGetParent();
    const int nIndice = clElement.nIndiceDansParent();
    for (int i = nIndice + nPas; i >= 0 && i < clParent.nGetNbEnfants(); i += nPas)
        if (bIntersecte(*clParent.pGetEnfant(i), clElement)) return i;
    return nIndice + nPas;
}

// nBord: the last place that is free at the edge; those that stand there aren't passed.
int CFoncZOrder::nGetCible(const CEBase& clElement, int nRang, int nBord) const
{
    const int nIndice = clElement.nIndiceDansParent();
    switch (m_nMode) {
    case ORDRE_DEVANT:
    case ORDRE_DERRIERE:
        return nBord;
    case ORDRE_RECULE:
        return std::max(nGetVoisin(clElement, -1), std::min(nBord, nIndice));
    case ORDRE_AVANCE:
        return std::min(nGetVoisin(clElement, 1), std::max(nBord, nIndice));
    case ORDRE_LISTE:
        return nRang;
    default:
        return m_nIndice;
    }
}

void CFoncZOrder::Deplace(CEBase& clElement, int nIndice)
{
    m_tabDeplaces.push_back({&clElement, nIndice});
    Place(m_tabDeplaces.back());
}

void CFoncZOrder::DeplaceTous()
{
    std::map<const CElementSelection*, int> tabBords; // by parent
    int nRang = 0;
    for (CEBase* pclElement : tabDansOrdre()) {
        const int nDernier = pclElement->pGetParent()->nGetNbEnfants() - 1, nIndice = pclElement->nIndiceDansParent();
        int& nBord = tabBords.try_emplace(pclElement->pGetParent(), bVersDevant() ? nDernier : 0).first->second;
        const int nCible = std::clamp(nGetCible(*pclElement, nRang++, nBord), 0, nDernier);
        if (nCible != nIndice) Deplace(*pclElement, nCible);
        if (nCible == nIndice || nCible == nBord) nBord = pclElement->nIndiceDansParent() + (bVersDevant() ? -1 : 1);
    }
}

void CFoncZOrder::EchangeDeux()
{
    CEBase *pclAvant = m_tabSelection[0], *pclApres = m_tabSelection[1];
    if (pclAvant->nIndiceDansParent() > pclApres->nIndiceDansParent()) std::swap(pclAvant, pclApres);
    const int nAvant = pclAvant->nIndiceDansParent(), nApres = pclApres->nIndiceDansParent();
    Deplace(*pclApres, nAvant);
    Deplace(*pclAvant, nApres);
}

bool CFoncZOrder::bExecute(CDocument* pclDoc, CView*)
{
    const bool bEchange = m_nMode == ORDRE_ECHANGE;
    if (m_nMode < ORDRE_DEVANT || m_nMode > ORDRE_ECHANGE || m_tabSelection.empty()) return false;
    if (bEchange && (m_tabSelection.size() < 2 || m_tabSelection[0]->pGetParent() != m_tabSelection[1]->pGetParent()))
        return false;
    if (bEchange)
        EchangeDeux();
    else
        DeplaceTous();
    bAjouteTaille(pclDoc, m_tabDeplaces.size() * sizeof(stDEPLACE));
    Montre(pclDoc);
    return true;
}

void CFoncZOrder::Place(stDEPLACE& st)
{
    const int nAvant = st.pclElement->pGetParent()->DeplaceEnfant(st.pclElement, st.nIndice);
    st.nIndice = nAvant;
}

// Panes and menu options are drawn by what holds them.
void CFoncZOrder::Montre(CDocument* pclDoc)
{
    std::set<CEBase*> tabParents;
    for (const stDEPLACE& st : m_tabDeplaces) tabParents.insert(st.pclElement->pGetParentBase());
    for (CEBase* pclParent : tabParents) pclParent->AppliquePosition(false);
    const int nType = m_tabSelection.front()->nGetTypeElement();
    if (nType == TYPE_VOLET || nType == TYPE_OPTIONMENU) {
        CIndicationElements clIndication(m_tabSelection.front());
        pclDoc->UpdateAllViews(nullptr, MAJ_MENU | MAJ_ELEMENTS, &clIndication);
    } else
        pclDoc->UpdateAllViews(nullptr);
}

bool CFoncZOrder::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    for (stDEPLACE& st : m_tabDeplaces | std::views::reverse) Place(st);
    SelectionneElements(pclVue, m_tabSelection);
    Montre(pclDoc);
    return true;
}

bool CFoncZOrder::bRefait(CDocument* pclDoc, CView* pclVue)
{
    for (stDEPLACE& st : m_tabDeplaces) Place(st);
    SelectionneElements(pclVue, m_tabSelection);
    Montre(pclDoc);
    return true;
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

void CFoncZOrder::sGetDescription(CXYString& sTexte)
{
    constexpr UINT DEVANT = 4901, MONTE = 4904;
    ChargeChaineDansXYString(m_nMode <= ORDRE_AVANCE ? DEVANT + static_cast<UINT>(m_nMode) : MONTE, sTexte);
}

bool CFoncZOrder::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d", m_nMode);
    return true;
}

bool CFoncZOrder::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    if (clParametres.nGetNbParametre() != 1 || !bPrendSelection(clParametres, pclVue, m_tabSelection)) return false;
    m_nMode = clParametres.nGetParametreEntier(0);
    return true;
}

std::unique_ptr<CFoncUtil> CFoncZOrder::pCreeCopieRejeu(CDocument*, CView*)
{
    if (m_nMode > ORDRE_AVANCE) return nullptr;
    return std::make_unique<CFoncZOrder>(CListeElementsBase(), static_cast<eORDREDESSIN>(m_nMode));
}

bool bChangeAltitude(CEBase& clElement, int nAltitude)
{
    if (clElement.nIndiceDansParent() < 0) return false;
    CEBase& clParent = *clElement.pGetParentBase();
    clParent.DeplaceEnfant(&clElement, std::clamp(nAltitude, 0, clParent.nGetNbEnfants() - 1));
    clParent.AppliquePosition(false);
    return true;
}
