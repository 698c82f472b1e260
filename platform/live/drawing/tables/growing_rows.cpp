// Rows of tables and loopers that grow with their texts, and the places of the controls in them.
#include "platform/live/drawing/tables/rows.h"

#include "platform/live/drawing/galleries.h"
#include "platform/live/drawing/rich_text.h"
#include "platform/live/drawing/tables/columns.h"
#include "platform/live/drawing/tables/records.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/drawn_row.h"

#include <algorithm>
#include <numeric>

// How much higher it must be for its text, in the row that is drawn.
static LONG nManque(const CObjetVivant& cl)
{
    // An input of a single line never asks for height, however long its text.
    const bool bUneLigne = cl.nGetType() == TYPE_SAISIE && !cl.nProp(PROP_MULTILIGNE);
    // The result is negative when the control has height to spare; tabGetPlaces brings that back
    // to 0.
    return bUneLigne || !cl.bVisible() || stGetLooksLies(cl).bCache ? 0
                                                                    : GetTailleTexteEntier(cl).cy - cl.GetTaille().cy;
}

// Answers the places in the order of the list, with controls stretched for their texts and those
// below pushed down. nPlus is the most that a bottom may move. Outside a gallery, 0 or less gives
// the places as they were set.
std::vector<RECT> tabGetPlaces(const CObjetVivant& clConteneur, eListeVivante eListe, LONG nPlus)
{
    const auto& tabChamps = clConteneur.tabGet(eListe);
    std::vector<RECT> tab;
    tab.reserve(tabChamps.size());
    for (const auto& cl : tabChamps) tab.push_back(cl->GetPlace());
    if (const CGalerieSerree clGalerie(clConteneur); clGalerie) return clGalerie.tabEtire(std::move(tab), nPlus);
    if (nPlus <= 0) return tab;
    std::vector<std::size_t> tabOrdre(tab.size());
    std::iota(tabOrdre.begin(), tabOrdre.end(), std::size_t{});
    // Whatever stands higher must be settled first, since it decides how far the others go down.
    // Sorting indices instead of rectangles keeps the answer in list order.
    std::ranges::stable_sort(tabOrdre, {}, [&](std::size_t i) { return tab[i].top; });
    std::vector<std::pair<LONG, LONG>> tabGrandis; // where they ended, and how much lower they end now
    for (const std::size_t i : tabOrdre) {
        RECT& rc = tab[i];
        LONG nDescend = 0;
        // Ends and tops are compared as they were before growing. With A at 0 to 20 lacking 15 and
        // B at 20 to 40 lacking 5, A ends at 35 and B lies from 35 to 60. If nPlus is 18, B gets
        // only 3 of its 5 and ends at 58.
        for (const auto& [yFin, nEcart] : tabGrandis)
            if (yFin <= rc.top) nDescend = std::max(nDescend, nEcart);
        const LONG nEcart = nDescend + std::clamp<LONG>(nManque(*tabChamps[i]), 0, nPlus - nDescend);
        // A control that is merely pushed needs no entry: what pushed it also ended above the
        // controls that follow below it.
        if (nEcart > nDescend) tabGrandis.emplace_back(rc.bottom, nEcart);
        rc.top += nDescend;
        rc.bottom += nEcart;
    }
    return tab;
}

// Climbs from the control to its outermost parent and adds the shift of each level whose first row
// has grown. Levels without growth, or where the child isn't among the CHAMPS, change nothing.
RECT GetRectVu(const CObjetVivant& cl)
{
    RECT rc = cl.GetRect();
    const CObjetVivant* pcl = &cl;
    for (; const CObjetVivant* pclZone = pcl->pGetParentVivant(); pcl = pclZone) {
        const auto& tabChamps = pclZone->tabGet(eListeVivante::CHAMPS);
        const auto it = std::ranges::find(tabChamps, pcl, [](const auto& clChamp) { return clChamp.pclGet(); });
        const LONG nPlus = pclZone->stGetDisposition().nAjout(0);
        if (!nPlus || it == tabChamps.end()) continue;
        const std::vector<RECT> tabPlaces = tabGetPlaces(*pclZone, eListeVivante::CHAMPS, nPlus);
        const RECT& rcPlace = tabPlaces[static_cast<std::size_t>(it - tabChamps.begin())];
        const POINT pt = pcl->GetPosition();
        // Only the control itself takes a new size; parents contribute their shift alone.
        if (pcl == &cl) rc = {rc.left, rc.top, rc.left + rcPlace.nLargeur(), rc.top + rcPlace.nHauteur()};
        rc = rcDecale(rc, rcPlace.left - pt.x, rcPlace.top - pt.y);
    }
    return rc;
}

LONG nMesureAjout(const CObjetVivant& clConteneur, int nLigne, LONG nPlus)
{
    // Must live through both calls below, because the texts are measured for the row that is being
    // drawn.
    const CRangeeDessinee clRangee(nLigne);
    const std::vector<RECT> tabAvant = tabGetPlaces(clConteneur, eListeVivante::CHAMPS, 0),
                            tabPlaces = tabGetPlaces(clConteneur, eListeVivante::CHAMPS, nPlus);
    LONG nAjout = 0;
    // The row grows by the largest move of a bottom, even if there was free room under that
    // control.
    for (std::size_t i = 0; i < tabPlaces.size(); ++i)
        nAjout = std::max(nAjout, tabPlaces[i].bottom - tabAvant[i].bottom);
    return nAjout;
}

void MesureRangees(const stMESURE& st, std::span<const LONG> tabLargeurs)
{
    const stRANGEE stRangee = stGetRangee(st.cl, st.clApparence);
    const RECT& rcMarges = stRangee.rcMarges;
    // The usual height is that of the text alone: a total of 24 with margins of 2 and 2 and a line
    // of 1 leaves 19. With a maximum of 50, a row can then gain 31.
    const LONG nUsuelle = stRangee.nTotale - rcMarges.top - rcMarges.bottom - stRangee.bTrait,
               nMax = std::clamp(st.cl.nProp(PROP_HAUTEURLIGNEMAX), 0, 10000);
    if (nMax <= nUsuelle || !bColonnesCouchees(st.cl)) return;
    const LOGFONTW stPolice = st.clApparence.stGetTexte(PARTIE_ELEMENT).stPolice;
    const std::vector<stLIGNEVUE> tabLignes = tabGetLignesVues(st.cl);
    std::vector<LONG> tab(static_cast<std::size_t>(nGetNbEnregistrements(st.cl)));
    for (std::size_t nColonne = 0; const auto& clColonnePointee : st.cl.tabGet(eListeVivante::COLONNES)) {
        const CObjetVivant &clColonne = *clColonnePointee, *pclContenu = pGetContenu(clColonne);
        // The index advances before the test that skips a column, so widths stay matched with
        // their columns.
        const LONG nLargeur =
            tabLargeurs[nColonne++] - rcMarges.left - rcMarges.right - clColonne.nProp(PROP_RETRAITGAUCHE);
        if (!pclContenu || nLargeur <= 0) continue;
        const int nRiches = nOptionsRiches(*pclContenu);
        const bool bTexte = nRiches || bSurPlusieursLignes(clColonne, *pclContenu),
                   bChamps = pclContenu->nGetType() == TYPE_SUPERCHAMP;
        const auto nGetAjout = [&](int nItem) -> LONG {
            if (bChamps) return bRangeeEditee(st.cl, nItem) ? 0 : nMesureAjout(*pclContenu, nItem, nMax - nUsuelle);
            if (nItem >= clColonne.nNb(eListeVivante::ITEMS)) return 0;
            const CXYString sTexte =
                sDansColonne(pclContenu, clColonne.clGet(eListeVivante::ITEMS, nItem).sProp(PROP_LIBELLE));
            const LONG nHauteur =
                TailleTexteRiche(stPolice, sTexte, nRiches | CToile::SANSLETTREAPPEL, static_cast<int>(nLargeur)).cy;
            // With a usual height of 19 and a maximum of 50, a text of 45 asks for 26 and one of
            // 80 for 31. A short text gives a negative figure, which the starting value of 0
            // outweighs.
            return std::min(nHauteur, nMax) - nUsuelle;
        };
        // Additions are stored by position on display, while the contents are looked up by record.
        // Positions beyond tabLignes stand for the record of the same number.
        for (std::size_t i = 0; i < tab.size() && (bTexte || bChamps); ++i)
            tab[i] = std::max(tab[i], nGetAjout(i < tabLignes.size() ? tabLignes[i].nLigne : static_cast<int>(i)));
    }
    if (std::ranges::any_of(tab, std::identity())) st.st.tabAjouts = std::move(tab);
}

LONG nGetAjoutDessine(const stDESSIN& st)
{
    const CObjetVivant* pclColonne = st.cl.nGetType() == TYPE_SUPERCHAMP ? st.cl.pGetParentVivant() : nullptr;
    if (!pclColonne || pclColonne->nGetType() != TYPE_COLONNE)
        return st.st.nAjout(static_cast<std::size_t>(nGetRangeeDessinee()));
    const CObjetVivant* pclTable = pclColonne->pGetParentVivant();
    if (!pclTable || bRangeeEditee(*pclTable, nGetRangeeDessinee()) || !bColonnesCouchees(*pclTable)) return 0;
    const stRANGEE stRangee = stGetRangee(*pclTable, *CApparence::clDe(*pclTable));
    // The total counts the line under the row but the drawn height doesn't, so it is added: 30
    // drawn and a line of 1 against a total of 24 give 7.
    return st.taille.cy + stRangee.bTrait - stRangee.nTotale;
}
