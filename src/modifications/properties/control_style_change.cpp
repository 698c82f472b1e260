#include "modifications/properties/control_style_change.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "elements/base/control_element.h"
#include "elements/selection/view_hints.h"
#include "modifications/common/selected_elements.h"

#include <iterator>

CModifStyleChamp::CModifStyleChamp(CEBase& clElement, const CSimpleBuffer& clDonnees, bool bSurcharge)
    : m_pclElement(&clElement), m_nType(clElement.nGetTypeElement()), m_clDonnees(clDonnees), m_bSurcharge(bSurcharge)
{
}

// Doing and undoing are the same: the control gives the looks that it had.
bool CModifStyleChamp::bEchange()
{
    CSimpleBuffer clAvant;
    if (!m_pclElement || !m_pclElement->bAppliqueDonneesChamp(&m_clDonnees, true, &clAvant)) return false;
    m_clDonnees = clAvant;
    return true;
}

// A change that is one of several leaves the selection to them all.
void CModifStyleChamp::Montre(CDocument* pclDoc) const
{
    CIndicationElements clIndication(m_pclElement);
    const bool bSeul = !static_cast<CDocUndoRedo*>(pclDoc)->clGetContremaitre().bModificationEnCours();
    pclDoc->UpdateAllViews(nullptr, bSeul ? MAJ_ELEMENTS | MAJ_SELECTIONNE : MAJ_ELEMENTS, &clIndication);
}

bool CModifStyleChamp::bExecute(CDocument* pclDoc, CView* pclVue)
{
    if (!m_pclElement) return false;
    m_clGeometrie.Memorise(*m_pclElement, true);
    if (!bEchange()) return false;
    if (m_bSurcharge) AjouteElemFenetre(*m_pclElement);
    bAjouteTaille(pclDoc, m_clDonnees.nGetTaille() + m_clGeometrie.nGetPoids());
    Montre(pclDoc);
    return CFoncInfoRad::bExecute(pclDoc, pclVue);
}

bool CModifStyleChamp::bAnnule(CDocument* pclDoc, CView* pclVue)
{
    if (!CFoncInfoRad::bAnnule(pclDoc, pclVue)) return false;
    m_clGeometrie.EchangeAutour([this] { bEchange(); });
    Annule();
    Montre(pclDoc);
    return true;
}

bool CModifStyleChamp::bRefait(CDocument* pclDoc, CView* pclVue)
{
    m_clGeometrie.EchangeAutour([this] { bEchange(); });
    Refait();
    Montre(pclDoc);
    return CFoncInfoRad::bRefait(pclDoc, pclVue);
}

void CModifStyleChamp::sGetDescription(CXYString& sTexte) { DecritElement(3123, *m_pclElement, sTexte); }

// ---- The same on other controls -------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CModifStyleChamp::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CModifStyleChamp::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, {&m_pclElement, 1});
}

CMultiFoncUtilItem* CModifStyleChamp::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CModifStyleChamp(m_nType);
    pclCopie->m_bSurcharge = m_bSurcharge;
    if (!m_pclElement || !m_pclElement->bAppliqueDonneesChamp(nullptr, true, &pclCopie->m_clDonnees))
        pclCopie->m_clDonnees = m_clDonnees;
    return pclCopie;
}

eCIBLE CModifStyleChamp::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    m_pclElement = tabSelection[nCible];
    return m_pclElement->nGetTypeElement() == m_nType ? eCIBLE::PRISE : eCIBLE::INADAPTEE;
}
