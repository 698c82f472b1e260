/*
 * Turns presses, drags, hovering and the wheel into changes of the live controls in a running
 * window. A press reaches bAppuie with what stGetTouche found under the point and goes through
 * bUtilise to the handler for the type of the control. A handler that wants the mouse held leaves
 * functions in m_stGlisse, which follow the mouse until Relache ends them. The rows of a looper
 * share one set of controls, so work on a touched control runs within DansRangees, which enters
 * its rows first. What users change is kept as settings, places and sizes of the controls
 * themselves. stGetEtatGarde and ReprendEtat carry part of that from one run to the next.
 */
#include "platform/host/running/running_controls.h"

#include "base/containers/name_tables.h"
#include "base/drawing/nested_rectangles.h"
#include "base/text/multilingual_string_lists.h"
#include "elements/base/element.h"
#include "elements/containers/live_scroll_bar.h"
#include "elements/containers/panels/dashboard_placement.h"
#include "elements/containers/tables/live_data_service.h"
#include "elements/containers/tables/spreadsheet_mouse.h"
#include "elements/names/name_scope.h"
#include "elements/properties/anchoring_values.h"
#include "elements/properties/application_features.h"
#include "objects/window/window_object.h"
#include "platform/host/application/tab_separated_file.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/host/running/running_panes.h"
#include "platform/host/running/running_periods.h"
#include "platform/host/running/running_toolbars.h"
#include "platform/host/shell/shell_texts.h"
#include "platform/language/runtime/values.h"
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/fast_scrolling.h"
#include "platform/live/drawing/tables/breaks.h"
#include "platform/live/drawing/tables/records.h"
#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/dockable_panel.h"
#include "platform/live/interface/inner_zones.h"
#include "platform/live/interface/layout_settings.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/splitter_sides.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"
#include "platform/live/objects/live_layouts_impl.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <limits>
#include <optional>

// Looks the element up by name first and compares identifiers only afterwards, since several
// elements may bear the same name. If none matches in both, the first one of that name is still
// returned; null means that there is no source or no such name.
CEBase* pGetElementDe(const CObjetFenetre* pclSource, const IObjetVivant& cl)
{
    const CXYString sNom = cl.sGetNom();
    CEBase* pclPremier = pclSource ? pclSource->pChercheElementParNom(sNom) : nullptr;
    // A null source also leaves here, because pclPremier is null then, so the loop below can use
    // pclSource.
    if (!pclPremier || pclPremier->nGetIdentifiantObjet() == cl.nGetIdentifiant()) return pclPremier;
    for (int i = 0; CEBase* pcl = pclSource->pGetElement(i); ++i)
        if (pcl->nGetIdentifiantObjet() == cl.nGetIdentifiant() && bMemeNom(sNomPropre(*pcl), sNom)) return pcl;
    return pclPremier;
}

// Writes the values that the data service links to each element into the live control that belongs
// to it, then goes down into the containers.
void SuitProprietesLiees(const IObjetVivant& clConteneur, const CObjetFenetre& clSource)
{
    if (!g_pclServiceDonneesReelles) return;
    const auto Suit = [](IObjetVivant& cl, CEBase* pclElement) {
        if (!pclElement) return;
        for (const auto& [nId, clValeur] : g_pclServiceDonneesReelles->tabGetProprietesLiees(*pclElement))
            cl.bEcritPropriete(nId, clValeur);
    };
    PourEnfants(clConteneur, true, [&](IObjetVivant& cl) {
        CEBase* pclElement = pGetElementDe(&clSource, cl);
        Suit(cl, pclElement);
        // Two counters run side by side: i goes through all children of the element, nColonne only
        // through its columns. If child 0 is no column and child 1 is one, child 1 is paired with
        // live column 0. The loop ends with whichever list ends first.
        for (int i = 0, nColonne = 0; pclElement && cl.pGet(eListeVivante::COLONNES, nColonne); ++i) {
            CEBase* pclColonne = pclElement->pGetEnfantBase(i);
            if (!pclColonne) break;
            if (!pclColonne->pCastCEColonneDeTable()) continue;
            IObjetVivant& clColonne = *cl.pGet(eListeVivante::COLONNES, nColonne++);
            Suit(clColonne, pclColonne);
            if (const IObjetVivant* pclContenu = clColonne.pGet(eListeVivante::CONTENU, 0))
                SuitProprietesLiees(*pclContenu, clSource); // what a container there holds
        }
        // The same source serves at every depth, as elements are looked up by name and not by
        // their place in a container.
        SuitProprietesLiees(cl, clSource);
    });
}

void Decale(IObjetVivant& cl, POINT pt)
{
    const POINT ptAvant = cl.GetPosition();
    cl.FixePosition({ptAvant.x + pt.x, ptAvant.y + pt.y});
}

// The rectangle is in the coordinates of GetRect, while Decale works with those of GetPosition.
// Moving by the difference keeps the two apart: with a left edge at 10 and a position of 4, a new
// left edge of 30 gives position 24.
void Pose(CObjetVivant& cl, const RECT& rc)
{
    const RECT rcAvant = cl.GetRect();
    Decale(cl, {rc.left - rcAvant.left, rc.top - rcAvant.top});
    cl.FixeTaille(rc.GetTaille());
}

namespace {
// Converts a point from the coordinates in which the control lies to those that start at its own
// corner. For a control at (40, 20), the point (50, 50) becomes (10, 30).
POINT ptDans(const CObjetVivant& cl, POINT pt)
{
    const RECT rcClient = cl.GetRectClient();
    // A window has no place within itself, so the offset of its client area is added instead: if
    // that begins at (3, 25), the point (10, 10) becomes (13, 35).
    const RECT rc = cl.pCastFenetreConst() ? RECT{-rcClient.left, -rcClient.top, 0, 0} : cl.GetRect();
    return {pt.x - rc.left, pt.y - rc.top};
}

// Calls f for the other controls in the same container. The control must have a parent, which
// rules out the window itself.
template <class F>
void PourVoisins(const CObjetVivant& cl, const F& f)
{
    for (const auto& clVoisin : cl.pGetParentVivant()->tabGet(eListeVivante::CHAMPS))
        if (clVoisin.pclGet() != &cl) f(*clVoisin);
}

// Moves the control to the end of its container's list. stGetTouche lets the last match win, so
// from then on this control is hit before those that it overlaps.
void MetDevant(CObjetVivant& cl)
{
    CObjetVivant& clParent = *cl.pGetParentVivant();
    const int nDernier = clParent.nNb(eListeVivante::CHAMPS) - 1;
    // The last index is left out: a control that is already there needs no move.
    for (int i = 0; i < nDernier; ++i)
        if (clParent.pGet(eListeVivante::CHAMPS, i) == &cl) return clParent.Deplace(eListeVivante::CHAMPS, i, nDernier);
}

// A list begins with the row that is chosen in sight.
void MontreChoisi(CObjetVivant& clListe)
{
    RECT rcPas, rcVue;
    if (!clListe.sReglage(REGLAGE_VALEURSRANGEES).bEstVide() || // rows of a looper have their own
        !clListe.bGetRectZone(ZONE_PASITEM, -1, rcPas) || !clListe.bGetRectZone(ZONE_VUE, -1, rcVue))
        return;
    const SIZE pas = rcPas.GetTaille(), vue = rcVue.GetTaille();
    // The vertical bar is tried first, and the first bar with something to scroll is the one that
    // is used.
    for (const bool bVertical : {true, false}) {
        CAscenseurVivant clBarre(clListe, bVertical);
        if (!clBarre.nGetMax()) continue;
        // An axis made with true measures from left to right, one made with false from top to
        // bottom. So a vertical bar has its length on the false one.
        const stAXE stLong{!bVertical}, stLarge{bVertical};
        // With a view of 300 by 90 and items of 100 by 20, three items fit side by side, so item
        // 17 is in row 5 and begins at 100. The inner limits of 1 prevent a division by zero when
        // an item has no size or is wider than the view.
        const LONG nParRangee = std::max<LONG>(stLarge.n(vue) / std::max<LONG>(stLarge.n(pas), 1), 1),
                   n = clListe.nGetNumeroVolet() / nParRangee * stLong.n(pas);
        // In the same example 70 is left beside the row. Its 100 lies beyond that, so the list
        // scrolls to 100 - 35 = 65 and the row appears at 35, in the middle of the view. Rows that
        // are visible without scrolling leave the bar alone.
        const LONG nReste = stLong.n(vue) - stLong.n(pas); // beside it, when it is in the middle
        if (n > nReste) clBarre.FixePosition(n - std::max<LONG>(nReste, 0) / 2);
        return; // the other way, only long texts are scrolled
    }
}
} // namespace

// Goes down from the container to the innermost visible control under the point, and notes on the
// way which rows of loopers were entered. A null pcl in the result means that nothing was hit.
// Where controls overlap, the one that comes last replaces those before.
stTOUCHE stGetTouche(const IObjetVivant& clConteneur, POINT pt)
{
    stTOUCHE stTrouve;
    const CObjetVivant* pclFenetre = CObjetVivant::pDepuis(&clConteneur);
    if (RECT rcVue; pclFenetre->pCastFenetreConst() && pclFenetre->bGetRectZone(ZONE_VUE, -1, rcVue) &&
                    !PtInRect(&rcVue, ptDans(*pclFenetre, pt)))
        return stTrouve; // the rest of its controls is out of sight
    // What moved in a row that is larger is hit as if it lay where it does in the others.
    const LONG nPlus = pclFenetre->stGetDisposition().nAjout(static_cast<std::size_t>(nGetRangeeDessinee()));
    // These places are only worked out when the row being looked at is larger than the others;
    // otherwise the controls lie where their own rectangles say.
    const auto tabPlaces = nPlus ? tabGetPlaces(*pclFenetre, eListeVivante::CHAMPS, nPlus) : std::vector<RECT>();
    std::size_t i = 0;
    PourEnfants(clConteneur, false, [&](IObjetVivant& clEnfant) {
        const CObjetVivant& cl = *CObjetVivant::pDepuis(&clEnfant);
        RECT rc = cl.GetRect();
        POINT ptLa = pt;
        if (nPlus) {
            // The index moves on before any test, since hidden controls have a place in the list
            // too; skipping them here would pair the following controls with the wrong places.
            const RECT& rcPlace = tabPlaces[i++];
            const POINT ptChamp = cl.GetPosition();
            // Undoes the shift of the control: if it is saved at y = 40 but lies at 70 in this
            // row, a press at 75 is treated as one at 45. Its size is still that of this row.
            ptLa = {pt.x - rcPlace.left + ptChamp.x, pt.y - rcPlace.top + ptChamp.y};
            rc = {rc.left, rc.top, rc.left + rcPlace.nLargeur(), rc.top + rcPlace.nHauteur()};
        }
        if (!cl.bVisible() || !PtInRect(&rc, ptLa)) return;
        const CContenuRangee clContenu(cl);
        stTOUCHE stDedans;
        if (cl.nGetType() != TYPE_ZONEREPETEE)
            stDedans = stGetTouche(cl, ptLa);
        else if (const auto pst = pGetRangeeSousPoint(cl, ptDans(cl, ptLa))) {
            // The row has to be set before going down, as the nested call asks for the current row
            // to find out how much larger it is.
            const CRangeeDessinee clRangee(pst->nRangee);
            stDedans = stGetTouche(cl, {ptLa.x - pst->ptEcart.x, ptLa.y - pst->ptEcart.y});
            // Results come back from the inside out, so each looper puts its row in front: row 5
            // of a looper in row 2 of another gives {2, 5}. tabPoints grows in step and keeps the
            // point as it was before the row was entered.
            stDedans.tabRangees.insert(stDedans.tabRangees.begin(), pst->nRangee);
            stDedans.tabPoints.insert(stDedans.tabPoints.begin(), ptLa);
        }
        // Without a hit further inside, the control itself is the result, with no row of its own:
        // the row number of a looper is dropped when only its background was touched.
        stTrouve = stDedans.pcl ? std::move(stDedans) : stTOUCHE{&clEnfant, ptLa};
    });
    return stTrouve;
}

// Steps out to the parent, and pcl becomes null above the window. It must not be null on entry.
void stTOUCHE::Monte()
{
    pcl = CObjetVivant::pDepuis(pcl)->pGetParentVivant();
    if (!pcl || pcl->nGetType() != TYPE_ZONEREPETEE) return;
    // Leaving the content of a looper means leaving its innermost row, so the row goes and the
    // point from before the shift into that row comes back. Both lists must keep the same length
    // for this.
    tabRangees.pop_back();
    pt = tabPoints.back();
    tabPoints.pop_back();
}

// While this runs, the control is that of its row, which keeps what changes.
static void DansRangees(const CObjetVivant& cl, std::span<const int> tabRangees, const std::function<void()>& f)
{
    // The content is set up right around f, after all outer rows have been entered, and is given
    // up again as soon as f is done.
    const auto Dedans = [&] {
        const CContenuRangee clContenu(cl, true);
        f();
    };
    const CObjetVivant* pclParent = cl.pGetParentVivant();
    if (!pclParent || tabRangees.empty()) return Dedans();
    // A plain container in between adds no row, but has its own content for that row, so it is
    // wrapped around that of the control.
    if (pclParent->nGetType() != TYPE_ZONEREPETEE) return DansRangees(*pclParent, tabRangees, Dedans);
    // The last number belongs to the nearest looper and the others to those around it: with {2, 5}
    // this looper takes 5 and hands {2} on. The outer row is therefore entered before the inner
    // one.
    DansRangees(*pclParent, tabRangees.first(tabRangees.size() - 1), [&] {
        const CRangeeDessinee clRangee(tabRangees.back());
        Dedans();
    });
}

// Each bar is given its own position again, which leaves it to FixePosition to fit the old value
// into the present range, for instance after a change of size.
void BorneDefilement(IFenetreVivante& clFenetre)
{
    for (const bool bVertical : {true, false}) {
        CAscenseurVivant clBarre(clFenetre, bVertical);
        clBarre.FixePosition(clBarre.nGetPosition());
    }
}

CUsageExecution::CUsageExecution(IFenetreVivante& clFenetre)
    : m_clFenetre(clFenetre), m_pclDetaches(std::make_unique<CVoletsDetaches>(clFenetre))
{
    // The lambda receives itself as an argument, since a lambda has no name by which it could call
    // itself. A control is prepared before what it contains.
    const auto Commence = [this](const auto& fCommence, const IObjetVivant& clConteneur) -> void {
        PourEnfants(clConteneur, true, [&](IObjetVivant& cl) {
            if (cl.nGetType() == TYPE_TABLEAUDEBORD && cl.nReglage(PROP_ATTEDITIONTDB))
                cl.FixeReglage(REGLAGE_EDITIONWIDGETS, 1);
            // The height of such a drawer isn't touched here; ReplieTiroir only brings up what
            // stands below it, if there is a gap.
            if (cl.nGetType() == TYPE_TIROIR && cl.nReglage(REGLAGE_TIROIRFERME))
                ReplieTiroir(*CObjetVivant::pDepuis(&cl));
            if (cl.nGetType() == TYPE_LISTE || cl.nGetType() == TYPE_LISTEIMAGE)
                MontreChoisi(*CObjetVivant::pDepuis(&cl));
            fCommence(fCommence, cl);
        });
    };
    Commence(Commence, clFenetre);
}

// Defined here, where CVoletsDetaches is a complete type, which unique_ptr needs in order to
// delete it.
CUsageExecution::~CUsageExecution() = default;

void CUsageExecution::RattacheVolets() { m_pclDetaches->RattacheTous(); }

bool bMuet(const IObjetVivant& cl)
{
    constexpr int MUETS[] = {TYPE_LIBELLE, TYPE_IMAGE, TYPE_FORME};
    return std::ranges::count(MUETS, cl.nGetType()) != 0;
}

// Tells whether dragging from this point has a meaning of its own for the control, so that the
// mouse must be left to it.
bool bTireSeul(const stTOUCHE& stTouche)
{
    // Beside the captions of these: words are marked there, knobs and thumbs held, maps moved, pictures painted.
    constexpr int TYPES[] = {TYPE_SAISIE,     TYPE_COMBO,       TYPE_COMBOTABLE,    TYPE_SPIN,       TYPE_POTAR,
                             TYPE_POTARROT,   TYPE_RANGESLIDER, TYPE_ASCENSEUR,     TYPE_CARTE,      TYPE_EDITEURIMAGE,
                             TYPE_MULTIMEDIA, TYPE_HTML,        TYPE_DOCUMENTTEXTE, TYPE_LECTEURPDF, TYPE_NOTATION};
    constexpr int ZONES[] = {ZONE_SEPARATEURCOLONNE, ZONE_ASCENSEURV, ZONE_ASCENSEURH, ZONE_VOLETPRECEDENT,
                             ZONE_VOLETSUIVANT};
    if (!stTouche.pcl) return false;
    const CObjetVivant& cl = *CObjetVivant::pDepuis(stTouche.pcl);
    const POINT ptChamp = ptDans(cl, stTouche.pt);
    // For these types the body alone decides, and none of the tests below applies any more.
    if (std::ranges::count(TYPES, cl.nGetType())) return PtInRect(&cl.stGetDisposition().rcCorps, ptChamp) != FALSE;
    // Appointments and columns only where users may drag them.
    if (cl.nReglage(PROP_ATTDEPLACEEVENEMENTUSER) || cl.nReglage(PROP_ATTREDIMEVENEMENTUSER))
        return pGetItemSousPoint(cl, ptChamp) != nullptr;
    const stZONEVIVANTE stZone = cl.stZoneSousPoint(ptChamp);
    if (std::ranges::count(ZONES, stZone.nZone)) return true;
    // Dragging a title counts only when its column may be moved. Without a live column for the
    // title the answer is no.
    const CObjetVivant* pclColonne = stZone.nZone == ZONE_TITRECOLONNE
                                         ? CObjetVivant::pDepuis(cl.pGet(eListeVivante::COLONNES, stZone.nIndice))
                                         : nullptr; // spreadsheets have none
    return pclColonne && pclColonne->nProp(PROP_DEPLACABLE);
}

// Labels, pictures and shapes leave the press to the control under them. So does the button in the band of a drawer,
// which is only there to roll it.
bool CUsageExecution::bAppuie(stTOUCHE stTouche, POINT pt)
{
    // The bars of the window come first, before the controls that may lie under them.
    if (bDefile(*CObjetVivant::pDepuis(&m_clFenetre), pt)) return true;
    const auto bTraverse = [&](const CObjetVivant& cl) {
        return bMuet(cl) || (cl.nGetType() == TYPE_BOUTON && cl.pGetParentVivant()->nGetType() == TYPE_TIROIR);
    };
    while (stTouche.pcl && bTraverse(*CObjetVivant::pDepuis(stTouche.pcl))) stTouche.Monte();
    // The climb can end above the window, with nothing left that would take the press.
    if (!stTouche.pcl) return false;
    CObjetVivant& cl = *CObjetVivant::pDepuis(stTouche.pcl);
    // Wherever it is clicked, the row of a looper unfolds its details, which may move it: it is chosen first.
    if (cl.nGetType() == TYPE_ZONEREPETEE && cl.stZoneSousPoint(ptDans(cl, stTouche.pt)).nZone == ZONE_BOUTON)
        Choisit(stTouche);
    bool bFait = false;
    DansRangees(cl, stTouche.tabRangees, [&] { bFait = bUtilise(cl, stTouche.pt); });
    // The handler ran within rows that are left again by now. Its function is wrapped so that
    // later moves enter the same rows first; otherwise they would work on the shared control
    // instead of on the one of that row.
    if (m_stGlisse.fBouge && !stTouche.tabRangees.empty())
        m_stGlisse.fBouge = [=, &cl, fBouge = std::move(m_stGlisse.fBouge)](POINT ptSouris) {
            // The mouse comes in coordinates of the window, while the handler counts from the row.
            // If the press was at y = 200 in the window and at 40 in the row, a mouse at 230 is
            // passed on as 70.
            const POINT ptLa{ptSouris.x - pt.x + stTouche.pt.x, ptSouris.y - pt.y + stTouche.pt.y};
            DansRangees(cl, stTouche.tabRangees, [&] { fBouge(ptLa); });
        };
    if (!bFait) Choisit(stTouche);
    return bFait;
}

// ---- What is chosen -------------------------------------------------------------------------------------------------

namespace {
// Names the item to mark, the setting that marks it and whether others may stay marked beside it.
// A null item means that there is nothing to choose.
struct stCHOIX
{
    IObjetVivant* pclItem = nullptr;
    int nMarque = REGLAGE_ITEMCHOISI;
    bool bPlusieurs = false;
};
// What a click there chooses: in a table a cell, or the column of a title, where those can be chosen.
stCHOIX stGetChoix(const CObjetVivant& cl, POINT pt)
{
    constexpr int PLUSIEURS = 2;
    const bool bTitre = cl.stZoneSousPoint(pt).nZone == ZONE_TITRECOLONNE;
    // The mode depends on where the point lies: titles follow the setting for columns, the rest
    // the one for cells. A greyed control has neither.
    const int nMode = cl.bGrise() ? 0 : cl.nReglage(bTitre ? PROP_ATTMODESELCOLONNE : PROP_ATTMODESELCELLULE);
    // Once cells or columns can be chosen, rows no longer are, even if no cell lies under the
    // point.
    if (nMode) return {pGetCelluleSousPoint(cl, pt), REGLAGE_ITEMCHOISISEUL, nMode == PLUSIEURS};
    const eCHOIX eChoix = eGetChoix(cl);
    const bool bRangees = !cl.sReglage(REGLAGE_VALEURSRANGEES).bEstVide(); // rows of a looper have their own
    if (eChoix == SANS_CHOIX || cl.bGrise() || bRangees) return {};
    return {pGetItemSousPoint(cl, pt), REGLAGE_ITEMCHOISI, eChoix == PLUSIEURS_CHOIX};
}

// Removes both marks from everything in the control, down through nested items, so that no folded
// branch keeps one.
void OublieChoix(const CObjetVivant& cl)
{
    for (const eListeVivante eListe :
         {eListeVivante::ITEMS, eListeVivante::COLONNES, eListeVivante::CONTENU, eListeVivante::LIGNES})
        for (const auto& clDedans : cl.tabGet(eListe)) {
            // Only marks that are set get written, which leaves the settings of all other items
            // untouched.
            for (const int nMarque : {REGLAGE_ITEMCHOISI, REGLAGE_ITEMCHOISISEUL})
                if (clDedans->nReglage(nMarque)) clDedans->FixeReglage(nMarque, CAny());
            OublieChoix(*clDedans);
        }
}

// The value of a list is the item that is chosen from the start.
void OublieValeur(CObjetVivant& clListe)
{
    const bool bListe = clListe.nGetType() == TYPE_LISTE || clListe.nGetType() == TYPE_LISTEIMAGE;
    IObjetVivant* pclItem = bListe ? clListe.pGet(eListeVivante::ITEMS, clListe.nGetNumeroVolet()) : nullptr;
    if (!pclItem) return;
    // The choice moves from the value to a mark before the value is cleared. After that the marks
    // alone say what is chosen, and the first item can be taken back like any other.
    pclItem->FixeReglage(REGLAGE_ITEMCHOISI, 1);
    for (const int nId : {PROP_VALEUR, PROP_VALEURINITIALE}) clListe.bEcritPropriete(nId, CAny());
}
} // namespace

// Phones have no such key.
bool CUsageExecution::bUnDePlus(const CObjetVivant& cl) const
{
    // GetKeyState sets the highest bit while a key is down, which makes its result negative.
    return GetKeyState(VK_CONTROL) < 0 || m_clFenetre.nGetPlateforme() || cl.nReglage(PROP_ATTMULTISELSIMPLECLIC);
}

// In all that lies around the point: a click on a label also chooses the row of its looper.
void CUsageExecution::Choisit(stTOUCHE stTouche) const
{
    for (; stTouche.pcl; stTouche.Monte()) {
        CObjetVivant& cl = *CObjetVivant::pDepuis(stTouche.pcl);
        // The marks are set within the rows, so that a choice in one row of a looper doesn't show
        // in the others.
        DansRangees(cl, stTouche.tabRangees, [&] {
            const stCHOIX st = stGetChoix(cl, ptDans(cl, stTouche.pt));
            if (!st.pclItem) return;
            // This has to come before bAvant is read: the item that was chosen from the start has
            // its mark by then, so a click with Ctrl takes it back instead of choosing it again.
            OublieValeur(cl);
            const bool bAjoute = st.bPlusieurs && bUnDePlus(cl), bAvant = st.pclItem->nReglage(st.nMarque) != 0;
            if (!bAjoute) OublieChoix(cl);
            // A plain click always sets the mark, even on an item that had it. When adding, the
            // mark is reversed: a chosen item is let go, another one joins.
            st.pclItem->FixeReglage(st.nMarque, !bAjoute || !bAvant);
        });
    }
}

// The sign of a group folds it, and unfolds it again.
static bool bEnrouleGroupe(CObjetVivant& cl, POINT pt)
{
    // The sign found there names a row and an index; nothing happens when there is none or when
    // the setting has no character for that row.
    const stPLACEDISPOSEE* pst = pstGetSigneRupture(cl, ptDans(cl, pt));
    std::u16string sGroupes = cl.sReglage(REGLAGE_GROUPESLIGNES).sGetChaine();
    if (!pst || static_cast<std::size_t>(pst->nRangee) >= sGroupes.size()) return false;
    // Each character holds the groups of one row as bits. Indexes come in pairs, of which both
    // lead to the same bit: 0 and 1 to the first, 2 and 3 to the next. Reversing the bit folds or
    // unfolds.
    sGroupes[static_cast<std::size_t>(pst->nRangee)] ^= GROUPE_ENROULE << pst->nIndice / 2;
    cl.FixeReglage(REGLAGE_GROUPESLIGNES, CXYString(sGroupes.c_str()));
    return true;
}

// The signs of groups are tried for any control; then the type decides which handler gets the
// press.
bool CUsageExecution::bUtilise(CObjetVivant& cl, POINT pt)
{
    if (bEnrouleGroupe(cl, pt)) return true;
    // Each type has at most one entry. Tables, trees and loopers share bArbre, which tells them
    // apart itself.
    static constexpr struct
    {
        int nType;
        bool (CUsageExecution::*pfn)(CObjetVivant&, POINT);
    } s_tab[] = {{TYPE_TIROIR, &CUsageExecution::bTiroir},
                 {TYPE_SPLITTER, &CUsageExecution::bSeparateur},
                 {TYPE_PANNEAUDOCKABLE, &CUsageExecution::bPanneau},
                 {TYPE_TABLEAUDEBORD, &CUsageExecution::bTableauDeBord},
                 {TYPE_BARREOUTIL, &CUsageExecution::bBarreOutil},
                 {TYPE_TABLEUR, &CUsageExecution::bTableur},
                 {TYPE_TABLEOLAP, &CUsageExecution::bTableOlap},
                 {TYPE_ARBRE, &CUsageExecution::bArbre},
                 {TYPE_TABLE, &CUsageExecution::bArbre},
                 {TYPE_TABLEHIERARCHIQUE, &CUsageExecution::bArbre},
                 {TYPE_ZONEREPETEE, &CUsageExecution::bArbre}};
    for (const auto& [nType, pfn] : s_tab)
        if (cl.nGetType() == nType) return (this->*pfn)(cl, pt);
    // All other types go through these in turn, and the first one that takes the press stops the
    // search.
    return bDefile(cl, pt) || bVolet(cl, pt) || bPeriode(cl, pt) || bInterne(cl, pt);
}

// Where a calendar takes several days, Shift and the mouse that is held go on to further ones.
bool CUsageExecution::bPeriode(CObjetVivant& cl, POINT pt)
{
    const stZONEVIVANTE stZone = cl.stZoneSousPoint(ptDans(cl, pt));
    const bool bUneSuite = cl.nReglage(PROP_ATTSELECTIONPERIODE) != 0,
               bPlusieurs = stZone.nZone == ZONE_ITEM && (bUneSuite || cl.nProp(PROP_MULTISELECTION));
    // Shift extends the choice up to this day in both modes. Adding single days is only possible
    // where the days needn't form one period; in all other cases the day replaces what was chosen.
    const eCHOIXJOUR eChoix = !bPlusieurs                   ? UN_JOUR
                              : GetKeyState(VK_SHIFT) < 0   ? JUSQUE_LA
                              : !bUneSuite && bUnDePlus(cl) ? UN_DE_PLUS
                                                            : UN_JOUR;
    if (!bChangePeriode(cl, stZone, eChoix)) return false;
    // After a single day was added, dragging does nothing, as extending the choice would replace
    // the days picked one by one.
    if (bPlusieurs && eChoix != UN_DE_PLUS)
        m_stGlisse.fBouge = [&cl](POINT ptSouris) {
            const stZONEVIVANTE stLa = cl.stZoneSousPoint(ptDans(cl, ptSouris));
            if (stLa.nZone == ZONE_ITEM) bChangePeriode(cl, stLa, JUSQUE_LA);
        };
    return true;
}

// What lies there in the internal window answers the mouse.
bool CUsageExecution::bInterne(CObjetVivant& cl, POINT pt)
{
    // An internal window has its own usage object, which handles the press as this one does, down
    // to its own drags.
    const stINTERNE st = stGetInterne(cl, pt);
    // Points are shifted by the corner of the internal window: with that at (50, 80), the mouse at
    // (60, 100) is at (10, 20) inside.
    const auto ptDedans = [=](POINT ptSouris) { return POINT{ptSouris.x - st.ptCoin.x, ptSouris.y - st.ptCoin.y}; };
    if (!st.pclUsage || !st.pclUsage->bAppuie(stGetTouche(*st.pclFenetre, ptDedans(pt)), ptDedans(pt))) return false;
    // If the press began a drag inside, this object only passes the moves and the release on;
    // without it they would never reach the inner window.
    if (st.pclUsage->bGlisse())
        m_stGlisse = {[=](POINT ptSouris) { st.pclUsage->Bouge(ptDedans(ptSouris)); }, [=] { st.pclUsage->Relache(); }};
    return true;
}

void CUsageExecution::Relache()
{
    // The drag is taken out of the member before its end runs, so no drag is left over for
    // whatever that end sets off.
    const stGLISSE st = std::exchange(m_stGlisse, {});
    if (st.fFin) st.fFin();
}

// Where the headers don't fit, two buttons lead to the pane before and to the one behind.
bool CUsageExecution::bVolet(CObjetVivant& cl, POINT pt)
{
    const stZONEVIVANTE stZone = cl.stZoneSousPoint(ptDans(cl, pt));
    const bool bDynamique = cl.nProp(PROP_ONGLETDYNAMIQUE) != 0;
    if (bDynamique && stZone.nZone == ZONE_BOUTON) return FermeVolet(cl, stZone.nIndice), true;
    const int nCourant = cl.nGetNumeroVolet();
    const int nPas = stZone.nZone == ZONE_VOLETPRECEDENT ? -1 : stZone.nZone == ZONE_VOLETSUIVANT ? 1 : 0;
    if (!nPas && stZone.nZone != ZONE_VOLET) return false;
    // The last header of dynamic tabs adds a pane and is no pane itself, so it isn't counted: of 4
    // headers 3 are panes, and a click on index 3 adds one.
    const int nVolets = cl.nNb(eListeVivante::VOLETS) - bDynamique;
    int nVolet = nPas ? nCourant + nPas : stZone.nIndice;
    if (bDynamique && nVolet == nVolets && !nPas) return AjouteVolet(cl), true;
    const auto bExiste = [&] { return nVolet >= 0 && nVolet < nVolets; };
    while (nPas && bExiste() && !bVoletOuvrable(cl, nVolet)) nVolet += nPas;
    // The buttons have skipped panes that can't be opened, so they fail only when none is left on
    // that side. A header that is clicked directly is not replaced by another.
    if (!bExiste() || !bVoletOuvrable(cl, nVolet)) return false;
    if (bDynamique && !nPas && cl.nProp(PROP_VOLETDETACHABLE)) TireVolet(cl, nVolet);
    // The value counts panes from 1, the index from 0.
    if (nVolet != nCourant) cl.bEcritPropriete(PROP_VALEUR, CAny(nVolet + 1));
    // A click on the pane that is already open counts as used only if it may become a drag.
    return nVolet != nCourant || bGlisse();
}

// Once it has left the headers, it follows the mouse in a window of its own.
void CUsageExecution::TireVolet(CObjetVivant& cl, int nVolet)
{
    constexpr LONG ECART = 12;
    for (const CObjetVivant* pcl = &cl; pcl; pcl = pcl->pGetParentVivant())
        if (pcl->nGetType() == TYPE_ZONEREPETEE) return; // all rows have that pane
    // pclPanneau starts as null and is kept between moves, hence mutable. It is set by the first
    // move that goes more than ECART beyond the headers, and from that move on the new window is
    // placed at the mouse.
    m_stGlisse.fBouge = [=, this, &cl, pclPanneau = static_cast<CObjetVivant*>(nullptr)](POINT pt) mutable {
        RECT rc;
        if (!pclPanneau && cl.bGetRectZone(ZONE_BANDEAU, -1, rc)) {
            InflateRect(&rc, ECART, ECART);
            if (!PtInRect(&rc, ptDans(cl, pt))) pclPanneau = &m_pclDetaches->clDetache(cl, nVolet);
        }
        if (pclPanneau) m_pclDetaches->Place(*pclPanneau, pt);
    };
}

// Offers the turn of the wheel to the control under the mouse, then to those around it, until one
// of them scrolls.
bool CUsageExecution::bRoule(stTOUCHE stTouche, int nPixels)
{
    // Where no control lies, the window itself may still scroll.
    if (!stTouche.pcl) stTouche.pcl = &m_clFenetre;
    bool bFait = false;
    for (; stTouche.pcl && !bFait; stTouche.Monte())
        DansRangees(*CObjetVivant::pDepuis(stTouche.pcl), stTouche.tabRangees, [&] {
            // What lies in an internal window is asked first. If nothing scrolls there, bFait
            // stays false and the climb goes on outside.
            if (const stINTERNE st = stGetInterne(*stTouche.pcl, stTouche.pt); st.pclUsage) {
                const POINT pt{stTouche.pt.x - st.ptCoin.x, stTouche.pt.y - st.ptCoin.y};
                bFait = st.pclUsage->bRoule(stGetTouche(*st.pclFenetre, pt), nPixels);
                return;
            }
            CAscenseurVivant clBarre(*stTouche.pcl, true);
            if (RECT rc; !clBarre.bGetRect(rc) || !clBarre.nGetMax()) return;
            // The turn is used up even when the bar has reached its end, so the container around
            // it doesn't start to move then.
            clBarre.FixePosition(clBarre.nGetPosition() + nPixels);
            bFait = true;
        });
    return bFait;
}

// Handles the letters that lead to a position in a list, then the vertical and the horizontal bar.
// Returns false if the point is on none of them or on a bar without range.
bool CUsageExecution::bDefile(CObjetVivant& cl, POINT pt)
{
    constexpr int PAS = 20;
    const POINT ptChamp = ptDans(cl, pt);
    const auto bVaLettre = [&cl](POINT ptLettre) {
        // A negative position means that no letter is there; a drag that leaves the letters keeps
        // the last position.
        const int n = nGetPositionLettre(cl, ptLettre);
        if (n >= 0) CAscenseurVivant(cl, true).FixePosition(n);
        return n >= 0;
    };
    if (bVaLettre(ptChamp)) {
        // Sliding over the letters goes on jumping as long as the mouse is held.
        m_stGlisse.fBouge = [=, &cl](POINT ptSouris) { bVaLettre(ptDans(cl, ptSouris)); };
        return true;
    }
    for (const bool bVertical : {true, false}) {
        CAscenseurVivant clBarre(cl, bVertical);
        const int nPartie = clBarre.nPartieSousPoint(ptChamp);
        if (nPartie < 0 || !clBarre.nGetMax()) continue; // samples have bars that nothing hangs on
        if (nPartie == ASCENSEUR_LIGNEAVANT || nPartie == ASCENSEUR_LIGNEAPRES)
            clBarre.FixePosition(clBarre.nGetPosition() + (nPartie == ASCENSEUR_LIGNEAVANT ? -PAS : PAS));
        else if (nPartie != ASCENSEUR_CURSEUR)
            clBarre.Clique(ptChamp);
        else
            m_stGlisse.fBouge = [=, n = clBarre.nGetPosition()](POINT ptSouris) mutable {
                // Each move is computed from the position and the point at the press, not from the
                // move before, so rounding can't add up.
                clBarre.FixePosition(clBarre.nPositionApresGlisse(n, pt, ptSouris));
            };
        return true;
    }
    return false;
}

// The item in this row, among those below branches that are unfolded.
static CObjetVivant* pGetItemRangee(const CObjetVivant& cl, int& nRangee)
{
    for (const auto& clItem : cl.tabGet(eListeVivante::ITEMS)) {
        if (nRangee-- == 0) return clItem.pclGet();
        // A folded branch counts as one row; its children are not in sight and must not be
        // counted.
        if (!clItem->nReglage(REGLAGE_ITEMDEROULE)) continue;
        if (CObjetVivant* pcl = pGetItemRangee(*clItem, nRangee)) return pcl;
    }
    return nullptr;
}

static bool bDetailsSurvol(const CObjetVivant& cl)
{
    return cl.nGetType() == TYPE_TABLE && cl.nReglage(PROP_ATTDETAILLIGNESURVOL);
}

bool CUsageExecution::bSurvole(const stTOUCHE& stTouche)
{
    // Both have to run at each move, as each also removes its own old highlight. The first result
    // is stored because || would skip the second call when the first one returns true.
    const bool bItem = bSurvoleItem(stTouche);
    return bSurvoleDetails(stTouche) || bItem;
}

// With what REGLAGE_ITEMSURVOLE is to say there: spreadsheets and pivot tables have headers and rows, but no items.
static std::pair<IObjetVivant*, int> GetItemSurvole(CObjetVivant& cl, POINT pt)
{
    if (cl.nGetType() != TYPE_TABLEUR && cl.nGetType() != TYPE_TABLEOLAP) return {pGetItemSousPoint(cl, pt), 1};
    const stZONEVIVANTE stZone = cl.stZoneSousPoint(pt);
    // The sign tells columns from rows, and adding 1 keeps 0 free for none: column 0 gives 1, row
    // 0 gives -1 and row 4 gives -5.
    if (stZone.nZone == ZONE_TITRECOLONNE) return {&cl, stZone.nIndice + 1};
    if (stZone.nZone == ZONE_LIGNE) return {&cl, -stZone.nIndice - 1};
    return {};
}

// Rows of a looper share their lists.
bool CUsageExecution::bSurvoleItem(stTOUCHE stTouche)
{
    const auto bReagit = [](const CObjetVivant& cl) { return !cl.bGrise() && bAvecSurvol(cl); };
    while (stTouche.pcl && !bReagit(*CObjetVivant::pDepuis(stTouche.pcl))) stTouche.Monte();
    std::pair<IObjetVivant*, int> item;
    // Within a row of a looper no item is looked up, so the highlight that was there elsewhere is
    // only removed.
    if (CObjetVivant* pcl = CObjetVivant::pDepuis(stTouche.pcl); pcl && stTouche.tabRangees.empty())
        item = GetItemSurvole(*pcl, ptDans(*pcl, stTouche.pt));
    const auto [pclItem, nSurvole] = item;
    // For spreadsheets and pivot tables the item is the control itself, so going from one header
    // to the next shows only in the value.
    if (pclItem == m_clItemSurvole.pclGet() && (!pclItem || pclItem->nReglage(REGLAGE_ITEMSURVOLE) == nSurvole))
        return false;
    // The old mark goes before the new one is set: when both belong to the same control, the other
    // order would wipe the new value.
    if (m_clItemSurvole) m_clItemSurvole->FixeReglage(REGLAGE_ITEMSURVOLE, CAny());
    if (pclItem) pclItem->FixeReglage(REGLAGE_ITEMSURVOLE, nSurvole);
    m_clItemSurvole = CTReference<IObjetVivant>(pclItem);
    return true;
}

// The row below the mouse, where tables show the details of that one without a click.
bool CUsageExecution::bSurvoleDetails(const stTOUCHE& stTouche)
{
    CObjetVivant* pcl = CObjetVivant::pDepuis(stTouche.pcl);
    if (pcl && !bDetailsSurvol(*pcl)) pcl = nullptr;
    const stZONEVIVANTE stZone = pcl ? pcl->stZoneSousPoint(ptDans(*pcl, stTouche.pt)) : stZONEVIVANTE{};
    std::u16string sNiveaux;
    if (stZone.nZone == ZONE_BOUTON) {
        // Starts with all rows folded and then opens the one under the mouse, so the details of
        // one row at most are seen.
        sNiveaux.assign(sGetNiveauxLignes(*pcl).size(), u'0' | LIGNE_ENROULEE);
        sNiveaux[static_cast<std::size_t>(stZone.nIndice)] = u'0';
    }
    CObjetVivant* pclAvant = std::exchange(m_pclSurvolee, sNiveaux.empty() ? nullptr : pcl);
    // A table that the mouse has left loses the setting altogether and looks as it did without
    // hovering.
    if (pclAvant && pclAvant != m_pclSurvolee) pclAvant->FixeReglage(REGLAGE_NIVEAUXLIGNES, CAny());
    // With no table, or the same row as before, there is nothing to write. The result still
    // reports a change if the mouse came from another table or has just left one.
    if (!m_pclSurvolee || sNiveaux == m_pclSurvolee->sReglage(REGLAGE_NIVEAUXLIGNES).sGetChaine())
        return pclAvant != m_pclSurvolee;
    m_pclSurvolee->FixeReglage(REGLAGE_NIVEAUXLIGNES, CXYString(sNiveaux.c_str()));
    return true;
}

bool CUsageExecution::bArbre(CObjetVivant& cl, POINT pt)
{
    stZONEVIVANTE stZone = cl.stZoneSousPoint(ptDans(cl, pt));
    // Where details follow the mouse, a click on their button has nothing to fold; like any other
    // point it can only scroll.
    if (stZone.nZone != ZONE_BOUTON || bDetailsSurvol(cl)) return bDefile(cl, pt);
    if (cl.nGetType() != TYPE_ARBRE) {
        std::u16string sNiveaux = sGetNiveauxLignes(cl);
        // In tables and loopers one character stands for each row; reversing this bit folds the
        // row or unfolds it and leaves the others as they are.
        sNiveaux[static_cast<std::size_t>(stZone.nIndice)] ^= LIGNE_ENROULEE;
        cl.FixeReglage(REGLAGE_NIVEAUXLIGNES, CXYString(sNiveaux.c_str()));
        return true;
    }
    // In a tree the index counts the rows in sight, so the item has to be found by walking through
    // the unfolded branches. The call counts stZone.nIndice down, which is why stZone isn't const.
    CObjetVivant* pclBranche = pGetItemRangee(cl, stZone.nIndice);
    pclBranche->FixeReglage(REGLAGE_ITEMDEROULE, !pclBranche->nReglage(REGLAGE_ITEMDEROULE));
    return true;
}

// ---- Drawers --------------------------------------------------------------------------------------------------------

// What stands below goes along, down to the first control that is wider and stays; so does the end of the window, when
// the drawer may size it.
void CUsageExecution::SuitTiroir(const CObjetVivant& cl, const RECT& rcAvant, LONG nEcart)
{
    std::vector<CObjetVivant*> tabSuivent;
    // The largest value means that no control stops the move.
    LONG yReste = std::numeric_limits<LONG>::max();
    PourVoisins(cl, [&](CObjetVivant& clVoisin) {
        const RECT rc = clVoisin.GetRect();
        // Left out is what begins above the old bottom edge of the drawer and what lies entirely
        // to its left or right.
        if (rc.top < rcAvant.bottom || rc.left >= rcAvant.right || rc.right <= rcAvant.left) return;
        if (rc.left >= rcAvant.left && rc.right <= rcAvant.right)
            tabSuivent.push_back(&clVoisin);
        else if (clVoisin.bVisible())
            yReste = std::min(yReste, rc.top);
    });
    // The limit is known only once all neighbours have been seen, hence the second pass. With
    // narrow controls at 150 and 400 and a wide one at 300, only the one at 150 moves.
    for (CObjetVivant* pcl : tabSuivent)
        if (pcl->GetRect().top < yReste) Decale(*pcl, {0, nEcart});
    if (cl.nReglage(PROP_ATTADAPTESIZEFEN))
        m_clFenetre.FixeTaille({m_clFenetre.GetTaille().cx, m_clFenetre.GetTaille().cy + nEcart});
}

// A drawer that was saved folded may have kept the room that it needs when open: what stands below comes up then.
void CUsageExecution::ReplieTiroir(CObjetVivant& cl)
{
    const RECT rc = cl.GetRect();
    RECT rcOuvert = rc;
    // REGLAGE_AUTREHAUTEUR is the height in the other state: for a folded drawer the open one.
    rcOuvert.bottom = rc.top + cl.nReglage(REGLAGE_AUTREHAUTEUR);
    bool bLibre = rcOuvert.bottom > rc.bottom;
    PourVoisins(cl, [&](const CObjetVivant& clVoisin) {
        // A single control in the room of the open drawer shows that the ones below were already
        // placed for the folded one, and nothing may move then.
        const RECT rcVoisin = clVoisin.GetRect();
        RECT rcCommun;
        if (rcVoisin.top >= rc.bottom && IntersectRect(&rcCommun, &rcVoisin, &rcOuvert)) bLibre = false;
    });
    // The difference is negative here. Folded to 30 and 200 when open, the drawer lets a control
    // at 210 rise by 170, to 40.
    if (bLibre) SuitTiroir(cl, rcOuvert, rc.bottom - rcOuvert.bottom);
}

bool CUsageExecution::bTiroir(CObjetVivant& cl, POINT pt)
{
    const RECT rc = cl.GetRect();
    const bool bFerme = cl.nReglage(REGLAGE_TIROIRFERME) != 0;
    // A folded drawer opens wherever it is pressed. When it is open, the other height is that of
    // its band, and a press below belongs to its content.
    if (!bFerme && pt.y >= rc.top + cl.nReglage(REGLAGE_AUTREHAUTEUR)) return false;
    return FermeTiroir(cl, !bFerme), true;
}

void CUsageExecution::FermeTiroir(CObjetVivant& cl, bool bFerme)
{
    // nBasculeTiroir swaps the two states, so calling it for a drawer that is already as wanted
    // would turn it the wrong way.
    if (bFerme == (cl.nReglage(REGLAGE_TIROIRFERME) != 0)) return;
    const RECT rc = cl.GetRect();
    const int nHauteur = nBasculeTiroir(cl);
    cl.FixeTaille({rc.nLargeur(), nHauteur});
    // The neighbours are judged by the rectangle from before the change; by the new one, a drawer
    // that has opened would overlap those that it has to push down.
    SuitTiroir(cl, rc, nHauteur - rc.nHauteur());
}

// ---- Splitters ------------------------------------------------------------------------------------------------------

namespace {
constexpr int REGLAGE_GLISSE = 30514; // how far its user moved it in all

// In the direction in which the bar moves.
bool bAncre(const CObjetVivant& cl, const stAXE& stAxe)
{
    // A vertical bar moves sideways, so only anchoring to the width or the right counts for it,
    // and for the other kind height and bottom.
    return cl.nProp(PROP_AUTOEXTENSION) &
           (stAxe.bVertical ? ANCRAGE_LARGEUR | ANCRAGE_DROITE : ANCRAGE_HAUTEUR | ANCRAGE_BAS);
}

// Describes the control as seen from the bar: its side, its distance and whether it touches.
// Hidden controls and those that stGetCote gives no side are no neighbours.
std::optional<stVOISINSEPARATEUR> stGetVoisin(const CObjetVivant& clBarre, CObjetVivant& cl)
{
    constexpr LONG CONTRE = 8;
    const auto st = stGetCote(clBarre, cl);
    if (!st || !cl.bVisible()) return {};
    // Up to CONTRE pixels of gap or overlap still count as touching. Anchored controls never do,
    // as they follow their anchoring instead.
    const bool bColle = !bAncre(cl, {clBarre.nProp(PROP_VERTICAL) != 0}) && std::abs(st->nEcart) <= CONTRE;
    return stVOISINSEPARATEUR{&cl, st->bApres, st->nEcart, bColle};
}

// One side grows by what the other one loses, and its anchored controls follow as they do in a window that grows. Of
// those that aren't anchored, the ones beside the bar grow or shrink with it. If there are any, the others stay where
// they are. A side ends at the next splitter.
class CGlisseSeparateur
{
public:
    CGlisseSeparateur(CObjetVivant& clBarre, IFenetreVivante& clFenetre, std::vector<stVOISINSEPARATEUR>& tabConnus)
        : m_clBarre(clBarre),
          m_clAgencements(static_cast<CAgencementsVivants&>(*clFenetre.pGetAgencements())),
          m_stAxe{clBarre.nProp(PROP_VERTICAL) != 0}
    {
        const RECT rcClient = clBarre.pGetParentVivant()->GetRectClient();
        // Both limits are distances from where the bar stands now. In a client area of 500, a bar
        // of 6 at 200 may go from -200 to 294.
        m_nMin = -m_stAxe.n(clBarre.GetPosition());
        m_nMax = m_stAxe.nFin(rcClient) - m_stAxe.nDebut(rcClient) + m_nMin - m_stAxe.n(clBarre.GetTaille());
        PourVoisins(clBarre, [this](CObjetVivant& cl) { AjouteVoisin(cl); });
        // Worked out before anything is erased, and indexed by side: false for before the bar,
        // true for after it.
        const bool tabPris[] = {bPris(false), bPris(true)};
        // Removes the loose controls on a side where others touch the bar, and what lies beyond
        // the limits, which AjouteVoisin has drawn in to the next parallel splitter.
        std::erase_if(m_tabVoisins, [&](const stVOISINSEPARATEUR& st) {
            const bool bReste = tabPris[st.bApres] && !st.bColle && !bAncre(*st.pcl, m_stAxe);
            return bReste || st.nEcart < m_nMin || st.nEcart > m_nMax;
        });
        // The neighbours found the first time are kept for all later drags. Otherwise a bar that
        // has moved could touch others than before, and the layout would change its behaviour with
        // each drag.
        if (tabConnus.empty()) tabConnus = m_tabVoisins;
        m_tabVoisins = tabConnus;
        for (const stVOISINSEPARATEUR& st : m_tabVoisins) Borne(st);
        constexpr int SANS_BORNE = -1;
        const LONG nPosition = m_stAxe.n(clBarre.GetPosition());
        // The properties hold positions, so they are turned into distances: a minimum of 100 with
        // the bar at 200 gives -100. They can only narrow the range.
        if (const int n = clBarre.nReglage(PROP_BORNEMIN); n != SANS_BORNE) m_nMin = std::max(m_nMin, n - nPosition);
        if (const int n = clBarre.nReglage(PROP_BORNEMAX); n != SANS_BORNE) m_nMax = std::min(m_nMax, n - nPosition);
    }

    void Va(LONG nGlisse) // from where it stood
    {
        // Zero always stays within the range, even if the bar already stands beyond a limit. This
        // keeps the bounds in order, as clamp requires, and the bar doesn't jump when it is merely
        // pressed.
        nGlisse = std::clamp(nGlisse, std::min(m_nMin, LONG{0}), std::max(m_nMax, LONG{0}));
        // Callers pass the whole way since the press; only what is new gets applied. After 20, a
        // call with 30 moves everything by 10.
        const LONG n = nGlisse - std::exchange(m_nFait, nGlisse);
        Decale(m_clBarre, m_stAxe.pt(n));
        // Adds up across drags, and this sum is what stGetEtatGarde keeps.
        m_clBarre.FixeReglage(REGLAGE_GLISSE, m_clBarre.nReglage(REGLAGE_GLISSE) + int{n});
        for (const stVOISINSEPARATEUR& st : m_tabVoisins) {
            // Controls behind the bar lose what those before it gain. The ones behind also move
            // along, so that their far edge stays in place.
            const SIZE ecart = m_stAxe.taille(st.bApres ? -n : n), taille = st.pcl->GetTaille();
            if (st.bApres) Decale(*st.pcl, m_stAxe.pt(n));
            if (st.bColle)
                st.pcl->FixeTaille({taille.cx + ecart.cx, taille.cy + ecart.cy});
            else
                m_clAgencements.SuitAncrageAvecContenu(*st.pcl, ecart);
        }
    }

private:
    void AjouteVoisin(CObjetVivant& cl)
    {
        const auto st = stGetVoisin(m_clBarre, cl);
        if (!st) return;
        // A splitter in the same direction is a limit and no neighbour; one across the bar is
        // resized like other controls.
        if (cl.nGetType() != TYPE_SPLITTER || cl.nProp(PROP_VERTICAL) != m_clBarre.nProp(PROP_VERTICAL))
            m_tabVoisins.push_back(*st);
        else if (st->bApres)
            m_nMax = std::min(m_nMax, st->nEcart);
        else
            m_nMin = std::max(m_nMin, st->nEcart);
    }
    bool bPris(bool bApres) const
    {
        return std::ranges::any_of(m_tabVoisins,
                                   [=](const stVOISINSEPARATEUR& st) { return st.bColle && st.bApres == bApres; });
    }
    // Whoever shrinks keeps something to be seen.
    void Borne(const stVOISINSEPARATEUR& st)
    {
        const bool bEtire = st.pcl->nProp(PROP_AUTOEXTENSION) & (m_stAxe.bVertical ? ANCRAGE_LARGEUR : ANCRAGE_HAUTEUR);
        const int nTaux = m_stAxe.bVertical ? PROP_TAUXANCRAGELARGEUR : PROP_TAUXANCRAGEHAUTEUR;
        // The share of the movement by which the control shrinks: all of it when it touches the
        // bar, its anchoring rate when it stretches, and otherwise none, in which case it sets no
        // limit.
        const int n = st.bColle ? TAUX_ENTIER : bEtire ? st.pcl->nProp(nTaux) : 0;
        if (n <= 0) return;
        const LONG nMini = std::max(RESTEVIVANT, nDansLimites(*st.pcl, !m_stAxe.bVertical, 0));
        // How far the bar can go until the control is at its smallest. At half the full rate, a
        // control of 220 that must keep 20 allows 400. One that is already too small allows
        // nothing.
        const LONG nReste = std::max(0, MulDiv(m_stAxe.n(st.pcl->GetTaille()) - nMini, TAUX_ENTIER, n));
        // Controls behind the bar shrink when it goes forward, so they lower the maximum; those
        // before it raise the minimum.
        if (st.bApres)
            m_nMax = std::min(m_nMax, nReste);
        else
            m_nMin = std::max(m_nMin, -nReste);
    }

    CObjetVivant& m_clBarre;
    CAgencementsVivants& m_clAgencements;
    const stAXE m_stAxe;
    // All three count from where the bar stood when the object was made; m_nFait is the part
    // already applied.
    LONG m_nMin = 0, m_nMax = 0, m_nFait = 0;
    std::vector<stVOISINSEPARATEUR> m_tabVoisins;
};
} // namespace

bool CUsageExecution::bSeparateur(CObjetVivant& cl, POINT pt)
{
    const stAXE stAxe{cl.nProp(PROP_VERTICAL) != 0};
    // The object is made at the press and lives in the lambda, which is mutable because Va
    // remembers how far it has come. The list of neighbours belongs to this bar and is empty the
    // first time.
    m_stGlisse.fBouge = [=, clGlisse = CGlisseSeparateur(cl, m_clFenetre, m_tabVoisins[&cl])](POINT ptSouris) mutable {
        clGlisse.Va(stAxe.n(ptSouris) - stAxe.n(pt));
    };
    return true;
}

// ---- Dockable panels ------------------------------------------------------------------------------------------------

namespace {
class CChangeDock final : public IChangeDock
{
public:
    explicit CChangeDock(IFenetreVivante& clFenetre) : m_clFenetre(clFenetre) {}
    void EffaceChangement() override {}
    void MarqueChangement() override {}
    bool bPlacement() const override { return false; }
    // UpdateWindow paints at once instead of when the queue is empty, so each step can be seen
    // while the panel is still being dragged.
    void MontreEtape() override
    {
        m_clFenetre.Rafraichit();
        UpdateWindow(m_clFenetre.hGetFenetre());
    }

private:
    IFenetreVivante& m_clFenetre;
};
} // namespace

// Tries in turn: folding and unfolding, the panes, the button that closes, the edge that resizes,
// and the title that drags the panel to another place.
bool CUsageExecution::bPanneau(CObjetVivant& cl, POINT pt)
{
    constexpr LONG BORD = 4;
    auto& clPanneau = dynamic_cast<IChampPanneauDockable&>(cl);
    const stZONEVIVANTE stZone = cl.stZoneSousPoint(ptDans(cl, pt));
    RECT rc = cl.GetRect();
    const int nCote = clPanneau.nGetCote();
    const bool bBouton = stZone.nZone == ZONE_BOUTON;
    // A folded panel unfolds wherever it is pressed, so none of its other zones matters in that
    // state.
    if (clPanneau.bReplie() || (bBouton && stZone.nIndice == BOUTONPANNEAU_REPLIER))
        return PartagePlace(cl, [&] { clPanneau.BasculeRepli(); }), true;
    if (stZone.nZone == ZONE_VOLET) return clPanneau.FixeVoletCourant(stZone.nIndice), true;
    // For a pane that was pulled out into its own window, the button brings it back to its tab
    // instead of hiding it.
    if (bBouton && m_pclDetaches->bRattache(cl)) return true;
    if (bBouton) {
        // The panel gives up its room first, so the neighbours can grow into it; only then is it
        // hidden. m_tabFermes remembers it for RouvrePanneaux.
        PartagePlace(cl, [&] { clPanneau.Libere(); });
        m_tabFermes.push_back(&cl);
        return cl.bEcritPropriete(PROP_VISIBLE, CAny(0));
    }

    // The edge that faces the window
    const stAXE stAxe{nCote == DOCK_GAUCHE || nCote == DOCK_DROITE};
    const bool bDebut = nCote == DOCK_GAUCHE || nCote == DOCK_HAUT;
    // The distance to the edge that can be dragged: for a panel on the left from 0 to 200, a press
    // at 198 is 2 away from it.
    const LONG nBord = bDebut ? stAxe.nFin(rc) - stAxe.n(pt) : stAxe.n(pt) - stAxe.nDebut(rc);
    if (nCote != DOCK_FLOTTANT && cl.nReglage(PROP_ATTREDIMEN) && nBord <= BORD) {
        m_stGlisse.fBouge = [=, this, &cl, n = stAxe.nFin(rc) - stAxe.nDebut(rc)](POINT ptSouris) {
            // Panels on the left and at the top grow when the mouse goes forward, the others when
            // it goes back. The size at the press is the base for each move.
            const LONG nGlisse = stAxe.n(ptSouris) - stAxe.n(pt), nVoulu = bDebut ? n + nGlisse : n - nGlisse;
            const LONG nTaille = std::max(nVoulu, RESTEVIVANT);
            PartagePlace(cl, [&] { cl.FixeTaille({nTaille, nTaille}); });
        };
        return true;
    }
    if (stZone.nZone != ZONE_LIBELLE) return false;

    POINT ptEcran = pt;
    RECT rcFenetre;
    ClientToScreen(m_clFenetre.hGetFenetre(), &ptEcran);
    GetWindowRect(m_clFenetre.hGetFenetre(), &rcFenetre);
    CChangeDock clRappel(m_clFenetre);
    // Read before the drag, as FaitPlace and the shift below both need the free zone from before
    // and after it.
    const RECT rcLibre = clPanneau.GetZoneLibre();
    clPanneau.SuitDock(GetParent(m_clFenetre.hGetFenetre()), ptEcran, rcFenetre, clRappel);
    FaitPlace(cl, rcLibre, clPanneau.GetZoneLibre());
    if (clPanneau.nGetCote() != DOCK_FLOTTANT) return true;
    rc = cl.GetRect(); // a floating panel stays where it was let go, and inside
    const RECT rcApres = clPanneau.GetZoneLibre();
    // FaitPlace leaves out the panel itself, so it gets the same shift as the controls around it
    // here.
    OffsetRect(&rc, rcApres.left - rcLibre.left, rcApres.top - rcLibre.top);
    bRameneDans(rc, rcApres);
    Pose(cl, rc);
    MetDevant(cl);
    return true;
}

// As in the editor, what is docked pushes the controls aside, and the window takes the size that this needs. Toolbars
// nearer to its edges stay there, and those that reached the end still do.
void CUsageExecution::FaitPlace(const CObjetVivant& cl, const RECT& rcAvant, const RECT& rc)
{
    // Taken before the neighbours move, so the window's new size depends on the free zone alone.
    const SIZE taille = m_clFenetre.GetTaille();
    // Member pointers let the same steps serve both directions. If a panel takes 100 on the right
    // of a zone from 0 to 400, a bar from 0 to 400 keeps its start and its end goes to 500, as the
    // window grows by 100 too.
    const auto Suit = [&](RECT& rcBarre, LONG RECT::*pnDebut, LONG RECT::*pnFin) {
        for (LONG RECT::*const pn : {pnDebut, pnFin}) {
            // Both tests use the edge as it was, even if the first one has just moved it.
            const LONG n = rcBarre.*pn;
            if (n > std::min(rcAvant.*pnDebut, rc.*pnDebut)) rcBarre.*pn += rc.*pnDebut - rcAvant.*pnDebut;
            if (n >= std::max(rcAvant.*pnFin, rc.*pnFin)) rcBarre.*pn += rcAvant.*pnFin - rc.*pnFin;
        }
    };
    PourVoisins(cl, [&](CObjetVivant& clVoisin) {
        RECT rcVoisin = clVoisin.GetRect();
        // Ordinary controls, and bars within the free zone, only move with its corner and keep
        // their size.
        if (!bBarreAncree(clVoisin) || bDedans(rcVoisin, rcAvant))
            return Decale(clVoisin, {rc.left - rcAvant.left, rc.top - rcAvant.top});
        Suit(rcVoisin, &RECT::left, &RECT::right);
        Suit(rcVoisin, &RECT::top, &RECT::bottom);
        Pose(clVoisin, rcVoisin);
    });
    // The window grows by what the zone lost, so the controls have as much room as before; it
    // shrinks when a panel lets go.
    m_clFenetre.FixeTaille(
        {taille.cx + rcAvant.nLargeur() - rc.nLargeur(), taille.cy + rcAvant.nHauteur() - rc.nHauteur()});
    RedrawWindow(GetParent(m_clFenetre.hGetFenetre()), nullptr, nullptr,
                 RDW_FRAME | RDW_INVALIDATE | RDW_ERASE | RDW_ALLCHILDREN); // with the border: the window may shrink
}

// While the window keeps its size, controls follow their anchoring in what the panels leave.
void CUsageExecution::PartagePlace(const CObjetVivant& cl, const std::function<void()>& fChange)
{
    const auto& clPanneau = dynamic_cast<const IChampPanneauDockable&>(cl);
    const RECT rcAvant = clPanneau.GetZoneLibre();
    fChange();
    const RECT rc = clPanneau.GetZoneLibre();
    // If a panel on the left grows from 200 to 250 in a window of 600, the offset is 50 and the
    // room changes by -50: controls move right, and those anchored to the width get narrower.
    const POINT ptEcart{rc.left - rcAvant.left, rc.top - rcAvant.top};
    const SIZE ecart{rc.nLargeur() - rcAvant.nLargeur(), rc.nHauteur() - rcAvant.nHauteur()};
    if (ptEcart == POINT{} && ecart == SIZE{}) return;
    auto& clAgencements = static_cast<CAgencementsVivants&>(*m_clFenetre.pGetAgencements());
    PourVoisins(cl, [&](CObjetVivant& clVoisin) {
        Decale(clVoisin, ptEcart);
        clAgencements.SuitAncrageAvecContenu(clVoisin, ecart);
    });
}

bool CUsageExecution::bBarreOutil(CObjetVivant& cl, POINT pt)
{
    // Only bars that lie directly on the window can be dragged.
    if (cl.pGetParentVivant() != CObjetVivant::pDepuis(&m_clFenetre)) return false;
    MetDevant(cl);
    // Both functions below need the same object, and std::function copies what it holds, hence the
    // shared pointer.
    const auto pclGlisse = std::make_shared<CGlisseBarre>(cl, pt);
    m_stGlisse = {
        [=](POINT ptSouris) { pclGlisse->Va(ptSouris); },
        [=, this, &cl] { pclGlisse->Lache([&](const RECT& rcAvant, const RECT& rc) { FaitPlace(cl, rcAvant, rc); }); }};
    return true;
}

void CUsageExecution::RouvrePanneaux()
{
    // The list is emptied as it is read, so a second call doesn't show panels again that were
    // hidden in some other way since.
    for (CObjetVivant* pcl : std::exchange(m_tabFermes, {})) pcl->bEcritPropriete(PROP_VISIBLE, CAny(1));
}

// ---- Spreadsheets ---------------------------------------------------------------------------------------------------

bool CUsageExecution::bTableur(CObjetVivant& cl, POINT pt)
{
    const POINT ptChamp = ptDans(cl, pt);
    // The cursor comes before bars and cells, because it lies over them; a null pointer means that
    // it wasn't hit.
    if (const std::shared_ptr<CCurseurTableur> pclCurseur = CCurseurTableur::pPrend(cl, ptChamp)) {
        m_stGlisse = {[=, &cl](POINT ptSouris) { pclCurseur->Va(ptDans(cl, ptSouris)); }, [=] { pclCurseur->Lache(); }};
        return true;
    }
    if (bDefileTableur(cl, ptChamp)) return true;
    const std::optional<POINT> pptCellule = pCelluleSousPoint(cl, ptChamp);
    // The column is in the lower 16 bits and the row above them: column 3 in row 2 gives 131075. A
    // column beyond 65535 would run into the row.
    if (pptCellule) cl.FixeReglage(REGLAGE_CELLULECHOISIE, static_cast<int>(pptCellule->x | pptCellule->y << 16));
    return pptCellule.has_value();
}

// ---- Pivot tables ---------------------------------------------------------------------------------------------------

// A header opens, or closes; elsewhere the row is chosen.
bool CUsageExecution::bTableOlap(CObjetVivant& cl, POINT pt)
{
    if (bDefile(cl, pt)) return true;
    const stZONEVIVANTE stZone = cl.stZoneSousPoint(ptDans(cl, pt));
    // Stored with 1 added, so that 0 is left for no row. The press isn't used up by this: it goes
    // on and ends with false below.
    if (stZone.nZone == ZONE_LIGNE && !cl.bGrise()) cl.FixeReglage(REGLAGE_LIGNECHOISIE, stZone.nIndice + 1);
    // The header zones follow each other in the order of the axes, so the difference is the axis,
    // and any other zone falls outside the two.
    const int nAxe = stZone.nZone - ZONE_ENTETES;
    if (nAxe != AXE_COLONNES && nAxe != AXE_LIGNES) return false;
    std::u16string s = cl.sReglage(REGLAGE_BASCULES + nAxe).sGetChaine();
    const auto nMembre = static_cast<std::size_t>(stZone.nIndice);
    // The string is only as long as it had to be so far, and missing members count as '0'. With
    // "01", member 4 makes it "01000" and then "01001".
    s.resize(std::max(s.size(), nMembre + 1), u'0');
    s[nMembre] ^= u'0' ^ u'1';
    cl.FixeReglage(REGLAGE_BASCULES + nAxe, CXYString(s.c_str()));
    return true;
}

// ---- Dashboards -----------------------------------------------------------------------------------------------------

bool CUsageExecution::bTableauDeBord(CObjetVivant& cl, POINT pt)
{
    if (bDefile(cl, pt)) return true;
    // Outside of editing the widgets are used, not moved, so the press goes to the window inside.
    if (!cl.nReglage(REGLAGE_EDITIONWIDGETS)) return bInterne(cl, pt);
    const auto pclPrise = std::make_shared<CPriseWidget>(cl, ptDans(cl, pt));
    if (pclPrise->bTient())
        m_stGlisse = {[=](POINT ptSouris) {
                          // The widget gets the way since the press rather than the point itself.
                          pclPrise->Tire({ptSouris.x - pt.x, ptSouris.y - pt.y});
                      },
                      [=] { pclPrise->bPose(); }};
    // While editing, a press is used up even beside the widgets, so that nothing in them reacts.
    return true;
}

std::u16string sDansLangue(const CObjetVivant& cl, const CTStringPL& clTextes)
{
    constexpr int FRANCAIS = 1;
    // A setting of 0 means that no language was set; French is taken then.
    const int nLangue = cl.nReglage(REGLAGE_LANGUEDATES);
    const char16_t* psz = clTextes.pszGetTexteDisponible(nullptr, nLangue ? nLangue : FRANCAIS);
    return psz ? psz : u"";
}

// Adds an entry for editing and one for each widget, numbered from nPremier on. Execute finds the
// entry again by that order, so the two must change together.
void CUsageExecution::AjouteAuMenu(HMENU hMenu, UINT nPremier, IObjetVivant* pclTouche)
{
    m_nPremier = nPremier;
    m_pclTableau = CObjetVivant::pDepuis(pclTouche);
    // For anything but a dashboard no entry is added, and Execute must not be called, since
    // m_pclTableau is null.
    if (!m_pclTableau || m_pclTableau->nGetType() != TYPE_TABLEAUDEBORD) return void(m_pclTableau = nullptr);
    const auto Ajoute = [&](const char16_t* pszTexte, bool bCoche, bool bPermis = true) {
        // nPremier goes up with each entry, while m_nPremier keeps the first number for Execute.
        AppendMenuW(hMenu, (bCoche ? MF_CHECKED : 0) | (bPermis ? 0 : MF_GRAYED), nPremier++, pszTexte);
    };
    constexpr int FAA_WIDGETS = 29;
    CAny clFonctionnalites;
    m_pclTableau->LitReglage(PROP_ATTIFAATABLE, clFonctionnalites);
    Ajoute(sDansLangue(*m_pclTableau, CTStringPL(sTexteHote(TEXTESHELL_ORGANISEWIDGETS).c_str())).c_str(),
           m_pclTableau->nReglage(REGLAGE_EDITIONWIDGETS) != 0,
           CReglagesFAA(clFonctionnalites).bActive(TYPE_TABLEAUDEBORD, FAA_WIDGETS));
    for (const auto& clWidget : m_pclTableau->tabGet(eListeVivante::WIDGETS)) {
        const CXYString sLibelle = clWidget->sProp(PROP_LIBELLE);
        Ajoute(sLibelle.bEstVide() ? clWidget->sProp(PROP_FENETREWIDGET) : sLibelle,
               clWidget->nProp(PROP_VISIBLEINITIAL) != 0);
    }
    AppendMenuW(hMenu, MF_SEPARATOR, 0, nullptr);
}

void CUsageExecution::Execute(UINT nChoix) const
{
    // With 500 as the first number, 500 gives -1, the entry for editing, and 502 gives widget 1.
    const int nWidget = static_cast<int>(nChoix - m_nPremier) - 1;
    IObjetVivant* pcl = nWidget < 0 ? m_pclTableau : m_pclTableau->pGet(eListeVivante::WIDGETS, nWidget);
    const int nId = nWidget < 0 ? int{REGLAGE_EDITIONWIDGETS} : PROP_VISIBLEINITIAL;
    pcl->bEcritPropriete(nId, CAny(pcl->nReglage(nId) ? 0 : 1));
}

// ---- From one run to the next ---------------------------------------------------------------------------------------

namespace {
// Says whether the state of a control outlasts the run. Types in the table need their own
// attribute set, unless bGardeConfiguration already agrees; for types that aren't in it, that call
// alone decides.
bool bGardeEtat(const CObjetVivant& cl)
{
    static constexpr std::pair<int, int> s_tab[] = {
        {TYPE_ONGLET, PROP_ATTVALEURPERSISTANTE}, {TYPE_BOITEAOUTILS, PROP_ATTVALEURPERSISTANTE},
        {TYPE_RUBAN, PROP_ATTVALEURPERSISTANTE},  {TYPE_TIROIR, PROP_ATTVALEURPERSISTANTE},
        {TYPE_SPLITTER, PROP_ATTSAUVEPOSSPLITER}, {TYPE_TABLEAUDEBORD, PROP_ATTCONFIGTDBPERSISTANTE}};
    const auto* pst = std::ranges::find(s_tab, cl.nGetType(), &std::pair<int, int>::first);
    return bGardeConfiguration(cl) || (pst != std::end(s_tab) && cl.nReglage(pst->second));
}

// Place and size in cells, and whether it is shown.
constexpr std::size_t NOMBRES_WIDGET = 5;

// Writes five numbers for each widget, in the order in which ReprendWidgets reads them. Each is
// followed by a space, the last one too.
std::u16string sGetWidgets(const CObjetVivant& clTableau)
{
    std::u16string s;
    for (const auto& cl : clTableau.tabGet(eListeVivante::WIDGETS))
        s += sFormate(u"%d %d %d %d %d ", int{cl->GetPosition().x}, int{cl->GetPosition().y}, int{cl->GetTaille().cx},
                      int{cl->GetTaille().cy}, cl->nProp(PROP_VISIBLEINITIAL));
    return s;
}

void ReprendWidgets(const CObjetVivant& clTableau, const std::u16string& s)
{
    constexpr int MAX_CELLULES = 1000;
    const auto& tabWidgets = clTableau.tabGet(eListeVivante::WIDGETS);
    const std::vector<std::u16string> tab = tabDecoupe(s, u' ');
    // The space at the end makes one more, empty piece: 2 widgets give 10 numbers and 11 pieces.
    // Any other count leaves the widgets as they are.
    if (tab.size() != tabWidgets.size() * NOMBRES_WIDGET + 1) return; // the window was edited since
    auto it = tab.begin();
    // Reads one number and moves on. What is out of range is brought to the nearest limit, so a
    // damaged text can't place a widget far outside.
    const auto n = [&] { return std::clamp(nNombreChamp(*it++), 0, MAX_CELLULES); };
    for (const auto& cl : tabWidgets) {
        // Between braces the calls run from left to right, so x is read before y; as arguments in
        // parentheses their order would be open.
        cl->FixePosition({n(), n()});
        cl->FixeTaille({n(), n()});
        cl->bEcritPropriete(PROP_VISIBLEINITIAL, CAny(n()));
    }
}
} // namespace

// The number or text that is returned has a meaning only for this type, so ReprendEtat must tell
// the types apart in the same way.
stETATGARDE CUsageExecution::stGetEtatGarde(const CObjetVivant& cl)
{
    if (!bGardeEtat(cl)) return {};
    if (cl.nGetType() == TYPE_SPLITTER) return {cl.nReglage(REGLAGE_GLISSE)};
    if (cl.nGetType() == TYPE_TIROIR) return {cl.nReglage(REGLAGE_TIROIRFERME)};
    if (cl.nGetType() == TYPE_TABLEAUDEBORD) return {0, sGetWidgets(cl)};
    return stGetVolets(cl);
}

// Checks the attribute again, as it may have been switched off since the state was kept.
void CUsageExecution::ReprendEtat(CObjetVivant& cl, const stETATGARDE& st)
{
    if (!bGardeEtat(cl)) return;
    // The way is made once more from where the bar stands in the window as it was loaded. Va also
    // adds it to REGLAGE_GLISSE, so a second call would move the bar twice as far.
    if (cl.nGetType() == TYPE_SPLITTER)
        CGlisseSeparateur(cl, m_clFenetre, m_tabVoisins[&cl]).Va(st.n);
    else if (cl.nGetType() == TYPE_TIROIR)
        FermeTiroir(cl, st.n != 0);
    else if (cl.nGetType() == TYPE_TABLEAUDEBORD)
        ReprendWidgets(cl, st.s);
    else
        ReprendVolets(cl, st);
}
