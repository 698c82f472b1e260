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
        if (cl.nLitProp(PROP_AUTOEXTENSION) || cl.nGetTypeElement() == TYPE_BARREOUTIL) tab.push_back(&cl);
        AjouteAncres(cl, tab);
    }
}

bool bGeneAutresAgencements(const CEBase& clElement, SIZE taille)
{
    constexpr int RESTE = 3; // a third has to stay
    const CEFenetre* pclFenetre = clElement.pGetFenetre();
    const CAgencementEd* pclCourant = pclFenetre ? pclFenetre->clGetAgencements().pGetCourant() : nullptr;
    if (!pclCourant || clElement.pGetParent() != pclFenetre) return false;
    const int nAncrage = clElement.nLitProp(PROP_AUTOEXTENSION);
    const SIZE tailleAvant = clElement.GetTaille(), ici = pclCourant->clGetExec().GetTaille();
    const auto bGene = [&](int nCote, int nTaux, LONG nAvant, LONG n, LONG nEcart) {
        return (nAncrage & nCote) && n != nAvant && nEcart < 0 &&
               n + MulDiv(nEcart, clElement.nLitProp(nTaux), TAUX_ENTIER) < n / RESTE;
    };
    return std::ranges::any_of(pclFenetre->clGetAgencements().tabGetAgencements(), [&](const auto& cl) {
        const SIZE la = cl->clGetExec().GetTaille();
        return bGene(ANCRAGE_LARGEUR, PROP_TAUXANCRAGELARGEUR, tailleAvant.cx, taille.cx, la.cx - ici.cx) ||
               bGene(ANCRAGE_HAUTEUR, PROP_TAUXANCRAGEHAUTEUR, tailleAvant.cy, taille.cy, la.cy - ici.cy);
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
