#include "features/layouts/layout_dissociation.h"

#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/layout_property_overrides.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/sizes_elsewhere.h"
#include "objects/window/edited_document.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"

#include <algorithm>

using CSurcharge = CFoncSurchargePropChampAgencement;

void AjouteAncres(const CEBase& clParent, std::vector<CEBase*>& tab)
{
    for (int i = 0; i < clParent.nGetNbEnfants(); ++i) {
        CEBase& cl = *clParent.pGetEnfantBase(i);
        if (cl.nLitProp(PROP_AUTOEXTENSION) || cl.nGetTypeElement() == TYPE_BARREOUTIL || cl.pCastCEColonneDeTable() ||
            cl.pGetFenetre()->clGetAgencements().bEstDissociee(cl, PROP_AUTOEXTENSION)) // in another layout, perhaps
            tab.push_back(&cl);
        AjouteAncres(cl, tab);
    }
}

// How far that anchoring moves the element, and how large it makes it, in a container that is larger by so much.
static RECT rcAncre(const CEBase& clElement, const stANCRAGE& st, SIZE ecart)
{
    const auto nSuit = [&](int nBit, int stANCRAGE::*pnTaux, LONG nEcart) {
        return st.nBits & nBit ? MulDiv(nEcart, st.*pnTaux, TAUX_ENTIER) : 0;
    };
    const auto nEtendue = [&](bool bHauteur, LONG n, LONG nPlus) {
        return nPlus ? nDansLimites(*clElement.pGetObjetAssocie(), bHauteur, n + nPlus) : n;
    };
    const SIZE taille = clElement.GetTaille();
    return {nSuit(ANCRAGE_DROITE, &stANCRAGE::nTauxDroite, ecart.cx),
            nSuit(ANCRAGE_BAS, &stANCRAGE::nTauxBas, ecart.cy),
            nEtendue(false, taille.cx, nSuit(ANCRAGE_LARGEUR, &stANCRAGE::nTauxLargeur, ecart.cx)),
            nEtendue(true, taille.cy, nSuit(ANCRAGE_HAUTEUR, &stANCRAGE::nTauxHauteur, ecart.cy))};
}

// What has an anchoring of its own in each layout doesn't follow the step from one to the other.
bool bChangeAutresAgencements(const CEBase& clElement, const stANCRAGE& st)
{
    const CEFenetre* pclFenetre = clElement.pGetFenetre();
    const CEBase* pclParent = clElement.pGetParentBase();
    const CAgencementEd* pclCourant = pclFenetre ? pclFenetre->clGetAgencements().pGetCourant() : nullptr;
    if (!pclCourant || !pclParent || pclFenetre->clGetAgencements().bEstDissociee(clElement, PROP_AUTOEXTENSION))
        return false;
    const stANCRAGE stAvant = stANCRAGE::stLit(clElement);
    return std::ranges::any_of(pclFenetre->clGetAgencements().tabGetAgencements(), [&](const auto& cl) {
        const SIZE ecart = cl.pclGet() == pclCourant ? SIZE{} : GetEcartLa(*pclParent, *cl);
        return rcAncre(clElement, st, ecart) != rcAncre(clElement, stAvant, ecart);
    });
}

CFoncSubAgencement::CFoncSubAgencement() = default;
CFoncSubAgencement::~CFoncSubAgencement() = default;

void CFoncSubAgencement::InitMode(CDocEdite& clDoc, int nDemande)
{
    const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    m_bDissocie = clManager.bAAgencements() &&
                  (nDemande == MODE_DISSOCIE || (nDemande == MODE_OPTIONFENETRE && clManager.bModeAuto()));
}

// All at once: the layouts are gone through once, however many elements there are.
void CFoncSubAgencement::PrepareEtApplique(CDocEdite& clDoc, std::span<CEBase* const> tabElements,
                                           std::initializer_list<int> tabIds)
{
    CListeSubAgencement tab;
    for (const int nId : tabIds) CSurcharge::bPrepareSurcharges(*clDoc.pGetElementRacine(), tabElements, nId, tab);
    CSurcharge::AppliqueSurcharges(*clDoc.pGetElementRacine(), tab, true);
    std::ranges::move(tab, std::back_inserter(m_tabDissociations));
}

void CFoncSubAgencement::PositionSelection(CDocEdite& clDoc, std::span<CEBase* const> tabElements)
{
    if (m_bDissocie) PrepareEtApplique(clDoc, tabElements, {PROP_XINITIAL});
}

// Resizing by the left or the top moves, too; where it didn't, the place is shared again afterwards. What has a size of
// its own already keeps sharing its place.
void CFoncSubAgencement::TailleSelection(CDocEdite& clDoc, std::span<CEBase* const> tabElements)
{
    const CAgencementEdManager& clManager = clDoc.pGetElementRacine()->clGetAgencements();
    if (!clManager.bAAgencements()) return;
    if (m_bDissocie) return PrepareEtApplique(clDoc, tabElements, {PROP_XINITIAL, PROP_LARGEURINITIALE});
    CListeElementsBase tabPropres(tabElements.begin(), tabElements.end());
    std::erase_if(tabPropres, [&](const CEBase* pcl) { return !clManager.bEstDissociee(*pcl, PROP_LARGEURINITIALE); });
    PrepareEtApplique(clDoc, tabPropres, {PROP_LARGEURINITIALE});
}

void CFoncSubAgencement::AncrageSelection(CDocEdite& clDoc, std::span<CEBase* const> tabElements)
{
    PrepareEtApplique(clDoc, tabElements, {PROP_XINITIAL, PROP_LARGEURINITIALE, PROP_AUTOEXTENSION});
}

void CFoncSubAgencement::ApresExecution(CDocEdite& clDoc)
{
    m_tabRepartagees = CSurcharge::ReassocieProprietesIdentiques(*clDoc.pGetElementRacine(), m_tabDissociations);
}

void CFoncSubAgencement::Annule(CDocEdite& clDoc)
{
    CSurcharge::AnnuleSurcharges(*clDoc.pGetElementRacine(), m_tabDissociations);
}

// The current layout ends with what the element has, whether that was put back before this or is after.
void CFoncSubAgencement::Refait(CDocEdite& clDoc)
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
    std::ranges::move(std::exchange(clSuivante.m_tabRepartagees, {}), std::back_inserter(m_tabRepartagees));
}
