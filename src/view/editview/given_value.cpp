/*
 * Turns one value given to several elements into the list of changes that brings it about, and
 * wraps such a list so that it can be replayed on another selection. tabDonneValeur sorts the
 * elements, and for each one adds the change of the property or of the style attribute behind it,
 * then the values that follow from it. CDonneValeur stacks changes that are already worked out. A
 * replay starts from a copy without elements or changes, which nPrepareRejeu may reject and
 * nAjusteRejeu fills from the selection of the other view, by the same tabDonneValeur.
 */
#include "view/editview/given_value.h"

#include "base/host/kept_paths.h"
#include "elements/base/element.h"
#include "elements/looks/looks_images.h"
#include "elements/looks/style_values.h"
#include "elements/properties/following_values.h"
#include "elements/properties/property_pane.h"
#include "modifications/properties/style_attribute_change.h"
#include "modifications/properties/window_property_change.h"
#include "objects/layouts/layout_properties.h"
#include "platform/live/interface/only_frame.h"
#include "platform/live/interface/property_ids.h"
#include "styles/values/style_property_identifiers.h"
#include "view/document/window_document.h"

#include <algorithm>

namespace {
// The attribute of its looks that an element shows as that property.
DWORD dwGetAspect(const CEBase& clElement, int nPropriete)
{
    // Zero means that the element has no style identifier of its own for this property, and the
    // number of the property then serves as the attribute.
    const DWORD dwDerriere = nIdentifiantStyleElement(clElement, nPropriete);
    return dwDerriere ? dwDerriere : static_cast<DWORD>(nPropriete);
}

// An element takes the value as a property of its own or as an attribute of its style. The value
// read into clAvant isn't used: that it can be read is the answer.
bool bPrendValeur(const CEBase& clElement, int nPropriete)
{
    CAny clAvant;
    return clElement.bProprieteExiste(nPropriete) ||
           bLitProprieteStyleChamp(clElement, dwGetAspect(clElement, nPropriete), clAvant);
}

// A frame of another kind would hide the picture that it gets. Without its picture it is a plain one again.
void AjouteGenreCadre(CListeFoncs& tabFoncs, CEBase& clElement, int nPropriete, bool bImage)
{
    const auto stImage = stGetPlaceImage(clElement.nGetTypeElement(), nPropriete);
    if (!stImage || stImage->nAttribut != ATTRIBUT_IMAGECADRE) return;
    // The kind of frame is an attribute of the same part as the picture, so an inner frame and an
    // outer one are changed apart.
    const DWORD dwGenre = dwIdentifiantStyle(stImage->nPartie, ATTRIBUT_TYPECADRE);
    const bool bSimple = stImage->nPartie == PARTIE_CADREINTERNE || bBordeParTheme(clElement.nGetTypeElement());
    const int nSansImage = bSimple ? TYPECADRE_SIMPLE : TYPECADRE_AUCUN;
    CAny clAvant;
    if (!bLitProprieteStyleChamp(clElement, dwGenre, clAvant)) return;
    const int nAvant = clAvant.nVersEntier();
    // With a picture, a kind other than TYPECADRE_IMAGE and TYPECADRE_AUCUN becomes
    // TYPECADRE_IMAGE: a simple frame changes, and no frame stays none. Without one, only
    // TYPECADRE_IMAGE changes, to nSansImage. A kind that already fits adds no change.
    if (bImage ? nAvant != TYPECADRE_IMAGE && nAvant != TYPECADRE_AUCUN : nAvant == TYPECADRE_IMAGE)
        tabFoncs.push_back(
            std::make_unique<CModifAttStyle>(clElement, dwGenre, CAny(bImage ? int{TYPECADRE_IMAGE} : nSansImage)));
}

// A value that is kept for each language changes in the one that is shown.
void AjouteModifs(CListeFoncs& tabFoncs, CEBase& clElement, int nPropriete, const CAny& clValeur, int nLangue)
{
    // The property is a style attribute here, and the function ends with that one change: neither
    // the language nor what goes with properties matters to it.
    if (!clElement.bProprieteExiste(nPropriete) && bPrendValeur(clElement, nPropriete))
        return tabFoncs.push_back(
            std::make_unique<CModifAttStyle>(clElement, dwGetAspect(clElement, nPropriete), clValeur));
    AjouteGenreCadre(tabFoncs, clElement, nPropriete, !clValeur.sVersTexte().bEstVide());
    const auto DonneSiAucun = [&](CEBase& cl, int nId, int n) {
        // Acts only on a property that exists and is still zero, so a choice already made is kept.
        // bTrouve has no value before nLitProp fills it, so the two tests can't be swapped.
        if (bool bTrouve; !cl.nLitProp(nId, &bTrouve) && bTrouve)
            tabFoncs.push_back(pCreeModifProp(cl, nId, CAny(n), nLangue));
    };
    // What an element browses is forgotten while it has another source.
    if (nPropriete == PROP_FICHIERPARCOURU && !clValeur.bEgal(CAny(u"")))
        DonneSiAucun(clElement, PROP_ATTSOURCEREMPLISSAGE, 1);
    // The results of columns are seen where their table shows them: below it, however many rows it has.
    constexpr int SOUS_LATABLE = 2;
    if (nPropriete == PROP_ATTTYPECALCUL && clValeur.nVersEntier())
        DonneSiAucun(*clElement.pGetParentBase(), PROP_ATTMODEAFFCALCUL, SOUS_LATABLE);
    // A property that isn't kept by layout, or an element without layouts, gets its change without
    // comparing it to the present value.
    if (clElement.nIndicePropAgencement(nPropriete) < 0 || clElement.nGetNbAgencements() == 0)
        return tabFoncs.push_back(pCreeModifProp(clElement, nPropriete, clValeur, nLangue));
    CAny clMontree;
    clElement.LitPropAgencement(nPropriete, nLangue, clMontree);
    // The shown language already has this value, so no change is added for it. What was added
    // above for the frame stays in the list.
    if (clMontree.bEgal(clValeur)) return;
    tabFoncs.push_back(pCreeModifProp(clElement, nPropriete, clValeur, nLangue));
}
} // namespace

CListeFoncs tabDonneValeur(const CListeElementsBase& tabElements, int nPropriete, const CAny& clValeur, int nLangue,
                           const CXYString& sDossierImages)
{
    // Containers first: what is anchored there follows their size, and then gets its own.
    CListeElementsBase tabOrdonnes = tabElements;
    // The sort is stable: elements of the same level keep the order in which they were given.
    std::ranges::stable_sort(tabOrdonnes, {}, &CEBase::nGetNiveau);
    CListeFoncs tabFoncs;
    for (CEBase* pclElement : tabOrdonnes) {
        // The path of a picture may be typed: it is kept as that of one that is chosen.
        const CAny clGardee = bNommeImage(pclElement->nGetTypeElement(), nPropriete)
                                  ? CAny(sCheminGarde(clValeur.sVersTexte(), sDossierImages))
                                  : clValeur;
        AjouteModifs(tabFoncs, *pclElement, nPropriete, clGardee, nLangue);
        // These follow from the value as given, not from the path as it is kept, and come after
        // the change that they depend on.
        for (const auto& [nId, st] : tabSuitePropriete(*pclElement, nPropriete, clValeur))
            tabFoncs.push_back(pCreeModifProp(*pclElement, nId, st.clValeur, st.nLangue));
    }
    return tabFoncs;
}

CDonneValeur::CDonneValeur(CListeElementsBase tabElements, int nPropriete, const CAny& clValeur,
                           const CXYString& sDossierImages, CListeFoncs tabFoncs)
    : CPileMacro(u""),
      m_tabElements(std::move(tabElements)),
      m_nPropriete(nPropriete),
      m_clValeur(clValeur),
      m_sDossierImages(sDossierImages)
{
    Remplit(std::move(tabFoncs));
}

void CDonneValeur::Remplit(CListeFoncs tabFoncs)
{
    for (auto& pclFonc : tabFoncs) Empile(std::move(pclFonc));
}

// The copy takes the property, the value and the folder, but no element and no change, as those
// belong to this window. It does nothing until nAjusteRejeu has filled it.
std::unique_ptr<CFoncUtil> CDonneValeur::pCreeCopieRejeu(CDocument*, CView*)
{
    return std::make_unique<CDonneValeur>(CListeElementsBase{}, m_nPropriete, m_clValeur, m_sDossierImages,
                                          CListeFoncs{});
}

eREJEU CDonneValeur::nPrepareRejeu(CDocument*, CView* pclVue, CReplayFoncUtil&)
{
    // A name isn't replayed, nor is anything when the other view has no selection.
    return m_nPropriete == PROP_NOM || tabGetSelection(pclVue).empty() ? REJEU_RETIRE : REJEU_GARDE;
}

eREJEU CDonneValeur::nAjusteRejeu(CDocument* pclDoc, CView* pclVue)
{
    m_tabElements = tabGetSelection(pclVue);
    // Elements that can't take the value are dropped before the changes are worked out: of three
    // selected controls, one without this property leaves two. The language is the current one of
    // the document that is replayed on.
    std::erase_if(m_tabElements, [&](const CEBase* pcl) { return !bPrendValeur(*pcl, m_nPropriete); });
    CListeFoncs tabFoncs = tabDonneValeur(m_tabElements, m_nPropriete, m_clValeur,
                                          static_cast<CDocFenetre*>(pclDoc)->nGetLangueCourante(), m_sDossierImages);
    // Nothing is left to do when no element takes the value, or when they all show it already. The
    // step is then withdrawn, so that no empty one is stacked.
    if (tabFoncs.empty()) return REJEU_RETIRE;
    Remplit(std::move(tabFoncs));
    return REJEU_GARDE;
}

// Relies on m_tabElements, which in a copy is empty until nAjusteRejeu has run.
bool CDonneValeur::bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument*, CView*, CReplayFoncUtil&)
{
    return bConcerneElements(clSelection, m_tabElements);
}

bool CDonneValeur::bRattacheRejeu(CReplayFoncUtilSelection& clSelection)
{
    return bConcerneElements(clSelection, m_tabElements);
}
