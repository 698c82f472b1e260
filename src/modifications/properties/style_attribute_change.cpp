#include "modifications/properties/style_attribute_change.h"

#include "elements/base/element.h"
#include "elements/base/view_hints.h"
#include "modifications/common/selected_elements.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/appearance.h"
#include "platform/mfc/doc.h"

namespace {
constexpr DWORD SANS_GENRE = 0xFFFFFF;
constexpr int nEtat(DWORD dw) { return dw >> 21 & 7; }
constexpr int nPartie(DWORD dw) { return dw >> 12 & 0x1FF; }
constexpr int nAttribut(DWORD dw) { return dw & 0xFFF; }
} // namespace

bool bLitProprieteStyleChamp(const CEBase& clElement, DWORD dw, CAny& clValeur)
{
    const IApparence* pclApparence = clElement.pGetObjetChamp();
    return pclApparence && pclApparence->bLitAttribut(nPartie(dw), nAttribut(dw), nEtat(dw), clValeur);
}

bool bEcritProprieteStyleChamp(CEBase& clElement, DWORD dw, const CAny& clValeur, CAny* pclAvant)
{
    IApparence* pclApparence = clElement.pGetObjetChamp();
    if (!pclApparence) return false;
    if (pclAvant && !bLitProprieteStyleChamp(clElement, dw, *pclAvant)) pclAvant->Vide(); // which unsets it again
    pclApparence->EcritAttribut(nPartie(dw), nAttribut(dw), nEtat(dw), clValeur);
    return true;
}

CTReference<CStyleSurchargeElem> pAjouteStyleSurchargeElem(CEBase& clElement, DWORD dwPropriete, const CAny& clValeur)
{
    CListeSurchargeStyle& clSurcharges = clElement.clGetSurchargesStyle();
    if (!clSurcharges.GetGabarit().dwA) return nullptr;
    auto clSurcharge = clCreeCompte<CStyleSurchargeElem>();
    clSurcharge->FixeAttribut(dwPropriete & SANS_GENRE, clValeur);
    return clSurcharges.bAjouteSurcharge(*clSurcharge) ? clSurcharge : nullptr;
}

bool CModifAttStyle::bExecute(CDocument* pclDoc, CView*)
{
    constexpr std::size_t POIDS_SURCHARGE = 48;
    if (!m_pclElement || !bEcritProprieteStyleChamp(*m_pclElement, m_dwPropriete, m_clNouvelle, &m_clAncienne))
        return false;
    m_clSurcharge = pAjouteStyleSurchargeElem(*m_pclElement, m_dwPropriete, m_clAncienne);
    if (m_clSurcharge) bAjouteTaille(pclDoc, POIDS_SURCHARGE);
    return bMontre(pclDoc);
}

bool CModifAttStyle::bAnnule(CDocument* pclDoc, CView*)
{
    bEcritProprieteStyleChamp(*m_pclElement, m_dwPropriete, m_clAncienne);
    if (m_clSurcharge) m_pclElement->clGetSurchargesStyle().bRetireSurcharge(m_clSurcharge.pclGet());
    return bMontre(pclDoc);
}

bool CModifAttStyle::bRefait(CDocument* pclDoc, CView*)
{
    bEcritProprieteStyleChamp(*m_pclElement, m_dwPropriete, m_clNouvelle);
    if (m_clSurcharge) m_pclElement->clGetSurchargesStyle().bAjouteSurcharge(*m_clSurcharge);
    return bMontre(pclDoc);
}

// Heights move what lies inside the control.
bool CModifAttStyle::bMontre(CDocument* pclDoc) const
{
    constexpr int PREMIERE_HAUTEUR = 57, DERNIERE_HAUTEUR = 59;
    if (nAttribut(m_dwPropriete) >= PREMIERE_HAUTEUR && nAttribut(m_dwPropriete) <= DERNIERE_HAUTEUR)
        m_pclElement->AppliquePosition(false);
    m_pclElement->ReappliqueStyle();
    pclDoc->UpdateAllViews(nullptr, MAJ_POSITION);
    return true;
}

void CModifAttStyle::sGetDescription(CXYString& sTexte) { DecritElement(3124, *m_pclElement, sTexte); }

bool CModifAttStyle::bGetParametres(CXYString& sTexte)
{
    sTexte.Vide();
    return true;
}

std::unique_ptr<CFoncUtil> CModifAttStyle::pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue)
{
    return pCreeRepetition(*this, pclDoc, pclVue);
}

bool CModifAttStyle::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, {&m_pclElement, 1});
}

eCIBLE CModifAttStyle::nAssocieElement(int nCible, CDocument*, CView* pclVue)
{
    const CListeElementsBase tabSelection = tabGetSelection(pclVue);
    if (nCible >= std::ssize(tabSelection)) return eCIBLE::AUCUNE;
    if (!tabSelection[nCible]->bEstChamp()) return eCIBLE::INADAPTEE;
    m_pclElement = tabSelection[nCible];
    return eCIBLE::PRISE;
}
