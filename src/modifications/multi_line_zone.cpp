#include "modifications/multi_line_zone.h"

#include "elements/base/property_ids.h"
#include "elements/base/view_hints.h"
#include "elements/containers/break_element.h"
#include "modifications/selected_elements.h"
#include "platform/host/interface/pilote_commande.h"
#include "platform/mfc/doc.h"

CChangeTailleRupture::CChangeTailleRupture(CERuptureZone& clRupture, const RECT& rc)
    : m_pclRupture(&clRupture),
      m_nVoulue(clRupture.bEnLargeur() ? rc.right - rc.left : rc.bottom - rc.top),
      m_nHauteur(m_nVoulue)
{
}

bool CChangeTailleRupture::bExecute(CDocument* pclDoc, CView*)
{
    if (!m_pclRupture) return false;
    const int nHauteur = std::exchange(m_nHauteur, m_pclRupture->nLitProp(PROP_ATTHAUTEURRUPTURE));
    m_pclRupture->bEcritProp(PROP_ATTHAUTEURRUPTURE, nHauteur);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
    return true;
}

void CChangeTailleRupture::SurRefus(CDocument* pclDoc, CView*)
{
    if (m_pclRupture) m_pclRupture->AppliquePosition(false);
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
}

void CChangeTailleRupture::sGetDescription(CXYString& sTexte) { DecritElement(929, *m_pclRupture, sTexte); }

bool CChangeTailleRupture::bGetParametres(CXYString& sTexte)
{
    sTexte.Vide();
    return true;
}

bool CChangeTailleRupture::bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument*, CView*)
{
    if (clParametres.nGetNbParametre() == 2)
        clParametres.FixeErreur(u"Changement de taille de rupture pour pilotage a implementer");
    return false;
}

std::unique_ptr<CFoncUtil> CChangeTailleRupture::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CChangeTailleRupture::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, CListeElementsBase{m_pclRupture});
}

CMultiFoncUtilItem* CChangeTailleRupture::pClone(CDocument*, CView*)
{
    auto* pclCopie = new CChangeTailleRupture;
    pclCopie->m_nVoulue = pclCopie->m_nHauteur = m_nVoulue;
    return pclCopie;
}

eCIBLE CChangeTailleRupture::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    m_pclRupture = tabSelection[nCible]->pCastCERuptureZone();
    return m_pclRupture ? eCIBLE::PRISE : eCIBLE::INADAPTEE;
}
