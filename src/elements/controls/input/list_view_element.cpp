/*
 * Puts a list of picture cells on the editor's canvas, around a live control that does the
 * drawing. The static constant ties type 27 to its maker, and the constructor then sets the
 * element up in list-view mode. Property writes go through the shared list base first, and two of
 * them refresh the sample content. When the control is resized or fitted, its size moves in whole
 * cells, measured from zones that the live control reports.
 */
#include "elements/controls/input/list_view_element.h"

#include "elements/base/element_factory.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"

namespace {
const CTypeFabrique s_clType(CEChampListView::TYPE, pNouvelElement<CEChampListView>);

constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementCellulePaire", 3},
    {u"CStyleElementCelluleImpaire", 4},
    {u"CStyleElementCelluleSurvol", 5},
    {u"CStyleElementCadrePoliceCellule", 6},
    {u"CStyleElementCadrePoliceCelluleSel", 7},
    {u"CStyleElementCadrePoliceCelluleSurvol", 8},
    {u"CStyleElementLigneListe", 9, false, 0, 0x42},
    {u"CStyleElementCadreListe", 10, false, 0, 0x78, u"PositionLibelle"},
    {u"CStyleElementLigneListViewSelect", 11},
    {u"CStyleElementAscenseur", 12, true},
    {u"CStyleElementDivers", 13, true},
};

// What a length lacks to be a whole number of cells, one at least.
int nEcartCellules(int nLongueur, int nCellule)
{
    // With cells of 100, a length of 250 leaves 50 and shrinks by 50, 260 leaves 60 and grows by
    // 40. The second test keeps one cell at least: 30 grows by 70 where rounding down would give
    // nothing.
    const int nReste = nLongueur % nCellule;
    return nReste <= nCellule / 2 && nLongueur >= nCellule ? -nReste : nCellule - nReste;
}
} // namespace

CEChampListView::CEChampListView(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampListeBase(pclParent, pclVivant)
{
    Construit();
}

void CEChampListView::InitialiseChamp(bool bNouveau)
{
    CEChampListeBase::InitialiseChamp(bNouveau);
    bEcritPropBase(PROP_MODELISTVIEW, CAny(1));
}

void CEChampListView::InitialiseNouvelElement()
{
    constexpr int COTE_MOBILE = 80;
    if (!bPlateformeMobile()) return;
    bEcritPropBase(PROP_ATTLARGEURIMAGE, CAny(COTE_MOBILE));
    bEcritPropBase(PROP_ATTHAUTEURIMAGE, CAny(COTE_MOBILE));
}

bool CEChampListView::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampListeBase::bEcritPropElement(nId, clValeur)) return false;
    // Refreshed only once the base has accepted the value, so the samples are rebuilt from what is
    // stored.
    if (nId == PROP_VERTICAL || nId == PROP_ATTIMAGEDEFAUT) RafraichitContenuInitial();
    return true;
}

int CEChampListView::nListeProprietesFichiers(int nLangue, CListeDepMulti& tabFichiers) const
{
    const int nNb = nListeTextesAgencements(tabFichiers, PROP_ATTIMAGEDEFAUT, nLangue);
    return nNb + CEChampListeBase::nListeProprietesFichiers(nLangue, tabFichiers);
}

void CEChampListView::AjouteItemExemple(const CXYString& sTexte)
{
    clAjouteItem(*pGetChampVivant(), sChaineFormatee(u"%s\r\n%s", sTexte.sGetChaine(), sTexte.sGetChaine()));
}

bool CEChampListView::bGetTailleContenu(int& cx, int& cy) const
{
    RECT rcVue, rcCellule;
    // Without both zones there is no cell to count by, and cx and cy stay as they came.
    if (!bGetRectZone(ZONE_VUE, -1, rcVue) || !bGetRectZone(ZONE_PASITEM, -1, rcCellule)) return false;
    const RECT rcCorps = pGetObjetLibelle()->GetRectCorps(GetRect());
    // Only the view must hold whole cells, so its gap is added to the body around it. A body of
    // 260 with a view of 250 and cells of 100 gives 210, and the 10 pixels around the view remain.
    cx = rcCorps.nLargeur() + nEcartCellules(rcVue.nLargeur(), rcCellule.nLargeur());
    cy = rcCorps.nHauteur() + nEcartCellules(rcVue.nHauteur(), rcCellule.nHauteur());
    return true;
}

bool CEChampListView::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                   std::unique_ptr<CFoncUtil>& pclModif)
{
    // Set before the base follows the mouse, since the drag runs inside that call.
    FixePasItems(*this, true, 1);
    return CEChampListeBase::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}

CStyleElement* CEChampListView::pCreeElementStyle(int nIndice) { return pCreePartieStyle(*this, PARTIES, nIndice); }
