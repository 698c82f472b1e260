#include "elements/containers/tables/tree_view_element.h"

#include "base/buffers/buffer_variants.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/controls/input/list_box_element.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0x30C78, u"PositionLibelle"},
    {u"CStyleElementCadreInterneTreeView", 2},
    {u"CStyleElementLigneTreeView", 3},
    {u"CStyleElementLignePairImpairTV", 4, false, 1},
    {u"CStyleElementLignePairImpairTV", 4, false, 0},
    {u"CStyleElementLigneTreeViewSelect", 5},
    {u"CStyleElementCadreLigneSurvolTV", 6, false, 0, 0x200},
    {u"CStyleElementInterrupteurTV", 7},
    {u"CStyleElementPictoPlusMoinsTV", 8},
    {u"CStyleElementAscenseurTreeView", 9, true},
    {u"CStyleElementDivers", 11, true},
};
const CTypeFabrique s_clType(CEChampTreeView::TYPE, pNouvelElement<CEChampTreeView>, PARTIES);

// The levels of the path have tabs between them. Those that aren't there yet are made.
void AjouteChemin(IObjetVivant& clArbre, const CXYString& sChemin)
{
    constexpr int PICTO_DOSSIER = 7;
    IObjetVivant* pclParent = &clArbre;
    CXYString sNiveau;
    for (int i = 0; sChemin.bChamp(i, u"\t", sNiveau); ++i) {
        IObjetVivant* pclItem = pclParent->pGet(eListeVivante::ITEMS, pclParent->nNb(eListeVivante::ITEMS) - 1);
        if (!pclItem || !(pclItem->sReglage(PROP_LIBELLE) == sNiveau)) pclItem = &clAjouteItem(*pclParent, sNiveau);
        pclItem->FixeReglage(REGLAGE_ITEMPICTO, PICTO_DOSSIER);
        if (i == 0) pclItem->FixeReglage(REGLAGE_ITEMDEROULE, 1);
        pclParent = pclItem;
    }
}
} // namespace

CEChampTreeView::CEChampTreeView(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampReserve(pclParent, pclVivant)
{
    Construit();
}

void CEChampTreeView::InitialiseChamp(bool bNouveau)
{
    CEChampReserve::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
}

void CEChampTreeView::InitialiseNouvelElement()
{
    constexpr int PARTIE_LIGNE = 10, ATTRIBUT_PLUSMOINSRACINE = 77;
    if (pGetObjetChamp()) pGetObjetChamp()->EcritAttribut(PARTIE_LIGNE, ATTRIBUT_PLUSMOINSRACINE, 0, CAny(1));
    const stMETRIQUESLIGNE st = GetMetriquesLigneDefaut(*this);
    bEcritPropBase(PROP_ATTHAUTEURLIGNESANSMARGE, CAny(st.nHauteur));
    bEcritPropBase(PROP_ATTMARGEGENERIQUEHAUT, CAny(st.rcMarges.top));
    bEcritPropBase(PROP_ATTMARGEGENERIQUEBAS, CAny(st.rcMarges.bottom));
}

// ---- Properties -----------------------------------------------------------------------------------------------------

bool CEChampTreeView::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampReserve::bEcritPropElement(nId, clValeur)) return false;
    if (nId == PROP_PARCOURTAUTO || nId == PROP_ATTAVECSAISIE || nId == PROP_ATTSOURCEREMPLISSAGE ||
        nId == PROP_ATTAVECCOCHE)
        MajEtatCommandesElement();
    if (nId == PROP_ATTSOURCEREMPLISSAGE || nId == PROP_FICHIERPARCOURU) {
        if (pGetChampVivant()) pGetChampVivant()->Vide(eListeVivante::ITEMS); // items of the source before
        RafraichitContenuInitial();
    }
    return true;
}

void CEChampTreeView::SauveProprietesConservees(CKXBuffer& clBuffer) const
{
    CEChampReserve::SauveProprietesConservees(clBuffer);
    SauveProprietes(clBuffer, {&PROP_RETRAITGAUCHE, 1});
}

void CEChampTreeView::RestaureProprietesConservees(CKXBuffer& clBuffer)
{
    CEChampReserve::RestaureProprietesConservees(clBuffer);
    if (clBuffer.nGetPosition() < clBuffer.nGetTailleActuelle()) RestaureProprietes(clBuffer, {&PROP_RETRAITGAUCHE, 1});
}

void CEChampTreeView::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int MODIFICATION = 17, ENTREE_SAISIE = 19, SORTIE_SAISIE = 20, LECTURE = 35;
    const bool bSaisie = nLitProp(PROP_ATTAVECSAISIE);
    clContexte.FixeEtat(*this, ENTREE_SAISIE, bSaisie);
    clContexte.FixeEtat(*this, SORTIE_SAISIE, bSaisie);
    clContexte.FixeEtat(*this, MODIFICATION, nLitProp(PROP_ATTAVECCOCHE) && !bSaisie);
    clContexte.FixeEtat(*this, LECTURE, nLitProp(PROP_ATTSOURCEREMPLISSAGE));
}

// ---- Rows -----------------------------------------------------------------------------------------------------------

void CEChampTreeView::RemplitContenuExemple(const CAny&)
{
    constexpr UINT CHEMINS = 4279;
    IObjetVivant* pclArbre = pGetChampVivant();
    if (!pclArbre || pclArbre->nNb(eListeVivante::ITEMS) > 0) return;
    if (CXYString sChemins; ChargeChaineDansXYString(CHEMINS, sChemins)) {
        for (const CXYString& sChemin : tabLignesContenu(sChemins)) AjouteChemin(*pclArbre, sChemin);
        IObjetVivant* pclPremier = pclArbre; // the item of the first path
        while (IObjetVivant* pcl = pclPremier->pGet(eListeVivante::ITEMS, 0)) pclPremier = pcl;
        pclPremier->FixeReglage(REGLAGE_ITEMCHOISI, 1);
        pclArbre->Rafraichit();
    }
    FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE));
}

bool CEChampTreeView::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                   std::unique_ptr<CFoncUtil>& pclModif)
{
    FixePasItems(*this, false, 1);
    return CEChampReserve::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}
