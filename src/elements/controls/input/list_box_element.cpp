/*
 * Fills list controls with items for the editor and picks the one shown as chosen. The items are
 * the lines of the content, sorted, or numbered samples when it is empty; a list with
 * PROP_ATTSOURCEREMPLISSAGE set gets none. Writing a property that affects the items fills the
 * list again, and the choice comes after the filling because it depends on the number of items.
 * The list of texts adds its own defaults, one more property that refills it, and resizing by
 * whole rows.
 */
#include "elements/controls/input/list_box_element.h"

#include "editing/trackers/frame_tracker.h"
#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/controls/input/row_sorting.h"
#include "elements/looks/caption_positions.h"
#include "elements/looks/style_element_factory.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"

namespace {
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabPositionsLibelleCadre},
    {u"CStyleElementCadreImage", 2, false, 0, 0xB0C78, u"PositionLibelle"},
    {u"CStyleElementLigneListe", 3, false, 0, 0x35},
    {u"CStyleElementCadreListe", 4, false, 0, 0x30078, u"PositionLibelle"},
    {u"CStyleElementLigneListeSelect", 5, false, 0, 0x15},
    {u"CStyleElementAscenseur", 6, true},
    {u"CStyleElementDivers", 7, true},
};
const CTypeFabrique s_clType(CEChampListe::TYPE, pNouvelElement<CEChampListe>, PARTIES);
} // namespace

// ---- Items ----------------------------------------------------------------------------------------------------------

std::vector<CXYString> tabLignesContenu(CXYString sContenu)
{
    // Done before the cut, otherwise each line would keep a carriage return at its end.
    sContenu.Remplace(u"\r\n", u"\n");
    std::vector<CXYString> tabLignes;
    const std::u16string_view s = sContenu.sGetChaine();
    // The bound is inclusive, so an empty text gives one empty line and "a\n" gives "a" and an
    // empty line.
    for (std::size_t nDebut = 0, nFin; nDebut <= s.size(); nDebut = nFin + 1) {
        nFin = std::min(s.find(u'\n', nDebut), s.size());
        tabLignes.emplace_back(s.data() + nDebut, static_cast<int>(nFin - nDebut));
    }
    return tabLignes;
}

CXYString sItemExemple(int nNumero)
{
    constexpr UINT ELEMENT_NUMERO = 2600;
    CXYString sModele = sTexteRessource(ELEMENT_NUMERO);
    return sChaineFormatee(sModele, nNumero);
}

IObjetVivant& clAjouteItem(IObjetVivant& clListe, const CXYString& sTexte)
{
    IObjetVivant& clItem = *clListe.pCreeDans(eListeVivante::ITEMS, -1);
    clItem.bEcritPropriete(PROP_LIBELLE, CAny(sTexte.sGetChaine()));
    return clItem;
}

void FixePasItems(const CEChamp& clChamp, bool bCellules, int nEnPlus)
{
    RECT rcVue, rcItem;
    // Without a tracker or the two zones there is no step to set, and the tracker stays as it is.
    if (!clChamp.pGetTracker() || !clChamp.bGetRectZone(ZONE_VUE, -1, rcVue) ||
        !clChamp.bGetRectZone(ZONE_PASITEM, -1, rcItem))
        return;
    const SIZE taille = clChamp.GetTaille();
    // A width step of 1 leaves the width free when the list has no cells.
    const SIZE pas{bCellules ? rcItem.nLargeur() : 1, rcItem.nHauteur()};
    // The second size is what the control has around its view. A control 110 high with a view of
    // 100 and rows of 20 passes a step of 20 and 10 apart from the rows.
    clChamp.pGetTracker()->FixePas(
        pas, {bCellules ? taille.cx - rcVue.nLargeur() + nEnPlus : 0, taille.cy - rcVue.nHauteur() + nEnPlus});
}

bool bGetFichierParcouru(const CEBase& clElement, stSOUSELEMENTDECLARE& stSousElement)
{
    constexpr int FICHIER = 11, PARCOURU = 0x70004;
    // stSousElement is left untouched when false is returned.
    if (!clElement.nLitProp(PROP_ATTSOURCEREMPLISSAGE)) return false;
    stSousElement = {FICHIER, PARCOURU, clElement.sLitProp(PROP_FICHIERPARCOURU)};
    return true;
}

// ---- Both kinds of lists --------------------------------------------------------------------------------------------

void CEChampListeBase::InitialiseChamp(bool bNouveau)
{
    CEChamp::InitialiseChamp(bNouveau);
    PrendObjetLibelle();
    // Without PROP_ATTSOURCEREMPLISSAGE a browsed file has no use, so its name is emptied.
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE)) bEcritPropBase(PROP_FICHIERPARCOURU, CAny(u""));
}

bool CEChampListeBase::bEcritPropElement(int nId, const CAny& clValeur)
{
    // A refused write must trigger none of the updates below.
    if (!CEChamp::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_PARCOURTAUTO:
    case PROP_ATTSOURCEREMPLISSAGE:
        MajEtatCommandesElement();
        break;
    case PROP_ATTNBCOLONNE:
        // The looks are applied again before the items are filled in by the cases below.
        ReappliqueStyle();
        [[fallthrough]];
    case PROP_ATT1LIGNEPERSO:
    case PROP_ATT1LIGNEAFF:
        RafraichitContenuInitial();
        break;
    default:
        break;
    }
    return true;
}

void CEChampListeBase::RemplitContenuExemple(const CAny& clContenu)
{
    constexpr int NB_EXEMPLES = 20;
    if (!pGetChampVivant()) return;
    pGetChampVivant()->Vide(eListeVivante::ITEMS);
    // Such a list stays empty here, and only its chosen record is set.
    if (nLitProp(PROP_ATTSOURCEREMPLISSAGE)) return FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE));
    // Added ahead of the content and outside the sort, so this line stays first.
    if (nLitProp(PROP_ATT1LIGNEPERSO)) clAjouteItem(*pGetChampVivant(), sLitProp(PROP_ATT1LIGNEAFF));
    CXYString sContenu = clContenu.sVersTexte();
    if (sContenu.bEstVide())
        for (int i = 1; i <= NB_EXEMPLES; ++i) AjouteItemExemple(sItemExemple(i));
    else {
        std::vector<CXYString> tabLignes = tabLignesContenu(sContenu);
        // Sorted before any item is created, as the items are added in the order of the table.
        TrieLignes(*this, tabLignes);
        for (const CXYString& sLigne : tabLignes) clAjouteItem(*pGetChampVivant(), sLigne);
    }
    // Last, because the preview counts the items that are now in the list.
    FixeValeurApercu(LitPropValeur(PROP_VALEURINITIALE));
}

// The number of an item. The second one shows best what a chosen item looks like; records are chosen as in a run.
void CEChampListeBase::FixeValeurApercu(const CAny& clValeur)
{
    if (!pGetChampVivant() || !sLitProp(PROP_LIENOB).bEstVide()) return; // shows the data that it is bound to
    const int n = clValeur.bEstVide() ? 0 : clValeur.nVersEntier(), nNb = pGetChampVivant()->nNb(eListeVivante::ITEMS);
    // Of 20 items, 5 is kept, but 0 or 25 gives the second item; a list with at most one item
    // gives 1. With PROP_ATTSOURCEREMPLISSAGE set the number is kept unchecked, since no items are
    // there to count.
    const bool bTelle = nLitProp(PROP_ATTSOURCEREMPLISSAGE) || (n != 0 && n <= nNb);
    CEChamp::FixeValeurApercu(CAny(bTelle ? n : nNb > 1 ? 2 : 1));
}

void CEChampListeBase::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int PARCOURS[] = {22, 23, 24, 25}, LECTURE = 35;
    const bool bRemplie = nLitProp(PROP_ATTSOURCEREMPLISSAGE);
    // These events need both the source and automatic browsing; LECTURE needs the source alone.
    for (const int nEvenement : PARCOURS)
        clContexte.FixeEtat(*this, nEvenement, bRemplie && nLitProp(PROP_PARCOURTAUTO));
    clContexte.FixeEtat(*this, LECTURE, bRemplie);
}

bool CEChampListeBase::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int) const
{
    // There is at most one such sub-element, so indices above 0 end the enumeration.
    return nIndice == 0 && bGetFichierParcouru(*this, stSousElement);
}

// ---- List of texts --------------------------------------------------------------------------------------------------

CEChampListe::CEChampListe(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampListeBase(pclParent, pclVivant)
{
    Construit();
}

void CEChampListe::InitialiseNouvelElement()
{
    constexpr int FAMILLE_WINDOWS = 1;
    bEcritPropBase(PROP_ATTDEPLACEMENTPIXEL, CAny(1));
    bEcritPropBase(PROP_ATTSCROLLAUDOIGT, CAny(bPlateformeMobile() ? 1 : 0));
    // Written on mobile platforms only; elsewhere the property keeps the value it has.
    if (const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement(); pclPlateforme && pclPlateforme->bEstMobile())
        bEcritPropBase(PROP_ATTSANSBANDEAUSELECTION,
                       CAny(pclPlateforme->nGetFamillePlateforme() != FAMILLE_WINDOWS ? 1 : 0));
}

bool CEChampListe::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampListeBase::bEcritPropElement(nId, clValeur)) return false;
    // Comes after the base class, which doesn't refill the list for this property.
    if (nId == PROP_PROPUNICODE) RafraichitContenuInitial();
    return true;
}

bool CEChampListe::bSuitTracker(CWnd* pclCalque, POINT pt, UINT nOptions, int nZoom,
                                std::unique_ptr<CFoncUtil>& pclModif)
{
    // Set before the drag starts, so that it already moves by whole rows in height; the width
    // stays free.
    FixePasItems(*this, false, 0);
    return CEChampListeBase::bSuitTracker(pclCalque, pt, nOptions, nZoom, pclModif);
}
