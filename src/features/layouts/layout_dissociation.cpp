#include "features/layouts/layout_dissociation.h"

#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/live_layouts.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <unordered_set>

using CSurcharge = CFoncSurchargePropChampAgencement;

void AjouteAncres(const CEBase& clParent, std::vector<CEBase*>& tab)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        CEBase& cl = *clParent.pGetEnfantBase(i);
        if (cl.nLitProp(PROP_AUTOEXTENSION) || cl.nGetTypeElement() == TYPE_BARREOUTIL || cl.pCastCEColonneDeTable())
            tab.push_back(&cl);
        AjouteAncres(cl, tab);
    }
}

bool bGeneAutresAgencements(const CEBase& clElement, SIZE taille)
{
    return bGeneAutresAgencements(clElement, taille, stANCRAGE::stLit(clElement));
}

bool bGeneAutresAgencements(const CEBase& clElement, SIZE taille, const stANCRAGE& st)
{
    constexpr int RESTE = 3; // a third has to stay
    const CEFenetre* pclFenetre = clElement.pGetFenetre();
    const CAgencementEd* pclCourant = pclFenetre ? pclFenetre->clGetAgencements().pGetCourant() : nullptr;
    if (!pclCourant || clElement.pGetParent() != pclFenetre) return false;
    // What has an anchoring of its own in each layout doesn't follow the step from one to the other.
    if (pclFenetre->clGetAgencements().bEstDissociee(clElement, PROP_AUTOEXTENSION)) return false;
    const bool bAncre = st != stANCRAGE::stLit(clElement);
    const POINT pt = clElement.GetPosition();
    const SIZE tailleAvant = clElement.GetTaille();
    const bool bLargeur = bAncre || taille.cx != tailleAvant.cx, bHauteur = bAncre || taille.cy != tailleAvant.cy;
    const auto bGene = [&](int nCote, int nTaux, LONG n, LONG nMin, LONG nEcart) {
        return (st.nBits & nCote) && nEcart < 0 && n >= nMin && n + MulDiv(nEcart, nTaux, TAUX_ENTIER) < nMin;
    };
    const RECT rcIci = pclFenetre->GetRectLocal(); // the shown layout itself learns of its size only when it is left
    return std::ranges::any_of(pclFenetre->clGetAgencements().tabGetAgencements(), [&](const auto& cl) {
        if (cl.pclGet() == pclCourant) return false;
        const SIZE la = cl->clGetExec().GetTaille();
        const LONG dx = la.cx - rcIci.nLargeur(), dy = la.cy - rcIci.nHauteur();
        return (bLargeur && bGene(ANCRAGE_LARGEUR, st.nTauxLargeur, taille.cx, taille.cx / RESTE, dx)) ||
               (bHauteur && bGene(ANCRAGE_HAUTEUR, st.nTauxHauteur, taille.cy, taille.cy / RESTE, dy)) ||
               (bAncre && bGene(ANCRAGE_DROITE, st.nTauxDroite, pt.x, 0, dx)) ||
               (bAncre && bGene(ANCRAGE_BAS, st.nTauxBas, pt.y, 0, dy));
    });
}

CFoncSubAgencement::CFoncSubAgencement() = default;
CFoncSubAgencement::~CFoncSubAgencement() = default;

void CFoncSubAgencement::InitMode(CDocFenetre& clDoc, int nDemande)
{
    const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    m_bDissocie = clManager.bAAgencements() &&
                  (nDemande == MODE_DISSOCIE || (nDemande == MODE_OPTIONFENETRE && clManager.bModeAuto()));
}

// All at once: the layouts are gone through once, however many elements there are.
void CFoncSubAgencement::PrepareEtApplique(CDocFenetre& clDoc, std::span<CEBase* const> tabElements,
                                           std::initializer_list<int> tabIds)
{
    CListeSubAgencement tab;
    for (const int nId : tabIds) CSurcharge::bPrepareSurcharges(*clDoc.pGetElementRacine(), tabElements, nId, tab);
    CSurcharge::AppliqueSurcharges(*clDoc.pGetElementRacine(), tab, true);
    std::ranges::move(tab, std::back_inserter(m_tabDissociations));
}

void CFoncSubAgencement::PositionSelection(CDocFenetre& clDoc, std::span<CEBase* const> tabElements)
{
    if (m_bDissocie) PrepareEtApplique(clDoc, tabElements, {PROP_XINITIAL});
}

// Resizing by the left or the top moves, too; where it didn't, the place is shared again afterwards.
void CFoncSubAgencement::TailleSelection(CDocFenetre& clDoc, std::span<CEBase* const> tabElements)
{
    const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (!clManager.bAAgencements()) return;
    std::vector<CEBase*> tab;
    for (CEBase* pclElement : tabElements) {
        if (m_bDissocie) tab.push_back(pclElement);
        if (m_bDissocie || clManager.bEstDissociee(*pclElement, PROP_LARGEURINITIALE)) AjouteAncres(*pclElement, tab);
    }
    std::unordered_set<const CEBase*> tabVus;
    std::erase_if(tab, [&](const CEBase* pcl) { return !tabVus.insert(pcl).second; });
    PrepareEtApplique(clDoc, tab, {PROP_XINITIAL, PROP_LARGEURINITIALE});
}

void CFoncSubAgencement::ApresExecution(CDocFenetre& clDoc)
{
    CSurcharge::ReassocieProprietesIdentiques(*clDoc.pGetElementRacine(), m_tabDissociations);
}

void CFoncSubAgencement::Annule(CDocFenetre& clDoc)
{
    CSurcharge::AnnuleSurcharges(*clDoc.pGetElementRacine(), m_tabDissociations);
}

// The current layout ends with what the element has, whether that was put back before this or is after.
void CFoncSubAgencement::Refait(CDocFenetre& clDoc)
{
    CEFenetre& clFenetre = *clDoc.pGetElementRacine();
    CSurcharge::AppliqueSurcharges(clFenetre, m_tabDissociations, false);
    for (const auto& st : m_tabDissociations)
        if (st.qwAgencement == clFenetre.clGetAgencements().qwGetCourant())
            clFenetre.clGetAgencements().bMemoriseProprieteDissociee(*st.pclElement, st.nId);
}

void CFoncSubAgencement::ReprendDissociations(CFoncSubAgencement& clSuivante)
{
    std::ranges::move(std::exchange(clSuivante.m_tabDissociations, {}), std::back_inserter(m_tabDissociations));
}
