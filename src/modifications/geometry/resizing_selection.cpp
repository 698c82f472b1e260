#include "modifications/geometry/resizing_selection.h"

#include "elements/base/element.h"
#include "elements/containers/panels/toolbar_element.h"
#include "elements/controls/basic/graphic_link_element.h"
#include "elements/selection/view_hints.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/side_bars.h"
#include "objects/window/edited_document.h"
#include "platform/host/interface/automation/script_command.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
const CDeclareFoncUtil<CChangeTailleSelection> s_clDeclaration(u"ChangeTailleSelection");
} // namespace

CChangeTailleSelection::CChangeTailleSelection(CListeElementsBase tabSelection, int dw, int dh, DWORD dwOptions)
    : CModifGeometrieSelection(std::move(tabSelection)), m_dw(dw), m_dh(dh), m_dwOptions(dwOptions)
{
}

// ---- Execution ------------------------------------------------------------------------------------------------------

bool CChangeTailleSelection::bExecute(CDocument* pclDoc, CView* pclVue)
{
    auto& clDoc = static_cast<CDocEdite&>(*pclDoc);
    for (CEBase* pclElement : m_tabSelection)
        if ((m_dw || m_dh) && bTailleAcceptable(*pclElement)) m_tabRetailles.push_back(pclElement);
    if (m_tabRetailles.empty() || (m_dw == 0 && m_dh == 0)) return false;
    // Containers first: they take along what is anchored there, which then gets its own size.
    std::ranges::stable_sort(m_tabRetailles, {}, &CEBase::nGetNiveau);

    const RECT rcBarres = clDoc.pGetElementRacine()->GetZoneEntreBarres();
    m_clGeometrie.Memorise(tabSansContenus(m_tabRetailles), true);
    bAjouteTaille(pclDoc, m_clGeometrie.nGetPoids());
    InitMode(clDoc, m_dwOptions & RETAILLE_AGENCEMENTS ? MODE_OPTIONFENETRE : MODE_AUCUN);
    TailleSelection(clDoc, m_tabRetailles);
    CIndicationRect clIndication(RetailleElements());
    AjouteTaillePosTableau(m_tabRetailles);
    CFoncSubAgencement::ApresExecution(clDoc);
    SuitBords(clDoc, m_tabRetailles, rcBarres, false);
    m_clOrdre.Calcule(clDoc);
    for (CEBase* pclElement : m_tabRetailles) clDoc.SignaleModification(*pclElement, SUIVI_TAILLE);
    clDoc.UpdateAllViews(nullptr, MAJ_RECT | MAJ_POSITION, &clIndication);
    return CGroupeFoncUtil::bExecute(pclDoc, pclVue);
}

// Shrinks the change to what the element can take.
bool CChangeTailleSelection::bTailleAcceptable(const CEBase& clElement)
{
    const RECT rcAvant = clElement.GetRect();
    RECT rc = {rcAvant.left, rcAvant.top, rcAvant.right + m_dw, rcAvant.bottom + m_dh};
    clElement.CorrigeRect(rc);
    const int dw = rc.nLargeur() - rcAvant.nLargeur();
    const int dh = rc.nHauteur() - rcAvant.nHauteur();
    if ((dw != m_dw && dw >= 0) || (dh != m_dh && dh >= 0)) return false;
    m_dw = dw;
    m_dh = dh;
    return true;
}

RECT CChangeTailleSelection::RetailleElements()
{
    RECT rcUnion{};
    const auto Ajoute = [&](const CEBase& clElement) {
        const RECT rc = rcGetVisible(clElement), rcAvant = rcUnion;
        UnionRect(&rcUnion, &rcAvant, &rc);
    };
    CListeElementsBase tabLiens;
    CEChampLienGraphique::bLiensTouches(m_tabRetailles, tabLiens);
    for (const CEBase* pclLien : tabLiens) Ajoute(*pclLien);
    std::vector<SIZE> tabTailles;
    for (const CEBase* pclElement : m_tabRetailles) {
        const SIZE taille = pclElement->GetTaille();
        tabTailles.push_back({taille.cx + m_dw, taille.cy + m_dh});
    }
    for (std::size_t i = 0; CEBase * pclElement : m_tabRetailles) {
        Ajoute(*pclElement);
        pclElement->ModifieTaille(tabTailles[i++], m_dwOptions & RETAILLE_CONTENU);
        pclElement->AppliquePosition(false);
        Ajoute(*pclElement);
    }
    ReagenceParents(m_tabRetailles);
    for (const CEBase* pclLien : tabLiens) Ajoute(*pclLien);
    for (const CEBase* pclElement : m_tabRetailles) // the other controls in a bar have moved
        if (pclElement->pGetParentBase()->nGetTypeElement() == CEBarreOutil::TYPE)
            Ajoute(*pclElement->pGetParentBase());
    return rcUnion;
}

// ---- Steps in a row -------------------------------------------------------------------------------------------------

bool CChangeTailleSelection::bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc)
{
    if (bEstOuvert()) return CGroupeFoncUtil::bAbsorbe(pclFonc, pclDoc);
    auto* pclSuivant = dynamic_cast<CChangeTailleSelection*>(pclFonc.get());
    if (!pclSuivant || (pclSuivant->m_dwOptions & RETAILLE_SEUL) || pclSuivant->m_tabRetailles != m_tabRetailles ||
        !bEstVide() || !pclSuivant->bEstVide()) // other bars made room
        return false;
    if (!bMemeSens({m_dw, m_dh}, {pclSuivant->m_dw, pclSuivant->m_dh})) return false;
    m_dw += pclSuivant->m_dw;
    m_dh += pclSuivant->m_dh;
    m_clOrdre.Fusionne(pclSuivant->m_clOrdre);
    Reprend(*pclSuivant);
    ReprendDissociations(*pclSuivant);
    return true;
}

// ---- Texts and repetition -------------------------------------------------------------------------------------------

void CChangeTailleSelection::sGetDescription(CXYString& sTexte) { DecritSelection(929, 20384, sTexte); }

bool CChangeTailleSelection::bGetParametres(CXYString& sTexte)
{
    sTexte.nFormate(u"%d,%d", m_dw, m_dh);
    DWORD dwOptions = m_dwOptions & RETAILLE_CONTENU;
    if (bPlusieursAgencements()) dwOptions |= m_dwOptions & RETAILLE_AGENCEMENTS;
    if (dwOptions) sTexte += sChaineFormatee(u",%d", dwOptions);
    return true;
}

// (width, height[, options])
bool CChangeTailleSelection::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView* pclVue)
{
    const int nNb = clParametres.nGetNbParametre();
    if (nNb < 2 || nNb > 3 || !bPrendSelection(clParametres, pclVue, m_tabSelection)) return false;
    if (nNb > 2)
        m_dwOptions =
            static_cast<DWORD>(clParametres.nGetParametreEntier(2)) & (RETAILLE_CONTENU | RETAILLE_AGENCEMENTS);
    m_dw = clParametres.nGetParametreEntier(0);
    m_dh = clParametres.nGetParametreEntier(1);
    return true;
}

std::unique_ptr<CFoncUtil> CChangeTailleSelection::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CChangeTailleSelection>(CListeElementsBase(), m_dw, m_dh, m_dwOptions | RETAILLE_SEUL);
}
