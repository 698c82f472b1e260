// Organisation charts: the second level in a row, and under each of those a list. Several roots stand side by side.
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/time_controls.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>
#include <span>
#include <utility>

namespace {
constexpr int LIGNE = 16, MARGE = 8, TAILLEMAX = 10000;
constexpr int ECART = 20, RETRAIT = 14, LARGEURPROPOSEE = 140;
constexpr LONG BORD = 3;

// Items have their zones in the order of the tree. Answers how far right they go.
LONG nPlaceItem(const stMESURE& st, const CObjetVivant& clItem, RECT& rc, int& nIndice)
{
    st.AjouteZone(ZONE_ITEM, nIndice++, rc);
    LONG xFin = rc.right;
    rc = rcDecale(rc, RETRAIT, rc.nHauteur() + ECART);
    for (const auto& clFils : clItem.tabGet(eListeVivante::ITEMS))
        xFin = std::max(xFin, nPlaceItem(st, *clFils, rc, nIndice));
    rc = rcDecale(rc, -RETRAIT, 0);
    return xFin;
}

// With its texts whole, beside its picture.
LONG nGetLargeurVoulue(const stMESURE& st, const CObjetVivant& clItem, LONG nHauteur)
{
    const auto nTexte = [&](int nPartie, const CXYString& s) {
        return TailleTexte(st.clApparence.stGetTexte(nPartie).stPolice, s, 0, false).cx;
    };
    LONG cx = std::max(nTexte(PARTIE_ELEMENT, clItem.sProp(PROP_LIBELLE)),
                       nTexte(PARTIE_SOUSLIBELLE, clItem.sReglage(REGLAGE_CONTENUITEM))) +
              4 * BORD;
    if (!clItem.sReglage(REGLAGE_ITEMIMAGE).bEstVide()) cx += std::min(nHauteur, cx / 2);
    for (const auto& clFils : clItem.tabGet(eListeVivante::ITEMS))
        cx = std::max(cx, nGetLargeurVoulue(st, *clFils, nHauteur));
    return cx;
}

struct stETENDUE
{
    LONG xFin, xRangee = 0; // how far right they go, and the second level alone: what lies below it is indented
    int nColonnes = 0;
};
stETENDUE stPlaceItems(const stMESURE& st, LONG cx, LONG cy)
{
    stETENDUE stEtendue;
    LONG x = 0;
    int nIndice = 0;
    for (const auto& clRacine : st.cl.tabGet(eListeVivante::ITEMS)) {
        const LONG xFin = x + cx + ECART;
        st.AjouteZone(ZONE_ITEM, nIndice++, {x, 0, x + cx, cy});
        for (const auto& clItem : clRacine->tabGet(eListeVivante::ITEMS)) {
            RECT rc{x, cy + 2 * ECART, x + cx, 2 * cy + 2 * ECART};
            stEtendue.xRangee = rc.right;
            x = nPlaceItem(st, *clItem, rc, nIndice) + ECART;
        }
        x = std::max(x, xFin);
        stEtendue.nColonnes += std::max(clRacine->nNb(eListeVivante::ITEMS), 1);
    }
    stEtendue.xFin = x - ECART;
    return stEtendue;
}

void DisposeOrganigramme(const stMESURE& st)
{
    if (!st.cl.nNb(eListeVivante::ITEMS)) return;
    LONG cx = std::clamp(st.cl.nProp(PROP_LARGEURELEMENT), 4, TAILLEMAX);
    const LONG cy =
        st.cl.nProp(PROP_HAUTEURELEMENT) < 0 ? cx : std::clamp(st.cl.nProp(PROP_HAUTEURELEMENT), 4, TAILLEMAX);
    RECT rcVue = rcDansCadre(st.clApparence, st.st.rcCorps);
    auto& tabZones = st.st.tabZones;
    const std::size_t nPremier = tabZones.size();
    const auto tabItems = [&] { return std::span(tabZones).subspan(nPremier); };
    stETENDUE stEtendue = stPlaceItems(st, cx, cy);
    LONG yFin = 0;
    for (const stZONEDISPOSEE& stZone : tabItems()) yFin = std::max(yFin, stZone.rc.bottom);
    const LONG nHauteur = yFin + 2 * ECART;
    // Where nobody chose another width, names are whole, unless that alone would make it scroll.
    if (cx == LARGEURPROPOSEE && st.cl.sReglage(PROP_ATTFENETREINTERNE).bEstVide()) {
        LONG nPlus = 0;
        for (const auto& clRacine : st.cl.tabGet(eListeVivante::ITEMS))
            nPlus = std::max(nPlus, std::min(nGetLargeurVoulue(st, *clRacine, cy), 2 * cx) - cx);
        const LONG nBarre = nHauteur > rcVue.nHauteur() ? nGetLargeurAscenseur(st.clApparence) : 0,
                   nLibre = rcVue.nLargeur() - nBarre - stEtendue.xFin - 2 * MARGE;
        if (nLibre >= 0) nPlus = std::min(nPlus, nLibre / stEtendue.nColonnes);
        if (nPlus > 0) {
            tabZones.resize(nPremier);
            stEtendue = stPlaceItems(st, cx += nPlus, cy);
        }
    }

    const POINT pt = ptPlaceContenu(st, rcVue, {stEtendue.xFin + 2 * MARGE, nHauteur});
    const auto nDebut = [&](LONG nAuMilieu, LONG nTout) {
        const LONG nVue = rcVue.nLargeur();
        return pt.x + std::max<LONG>(MARGE, std::min((nVue - nAuMilieu) / 2, nVue - MARGE - nTout));
    };
    const bool bSeule = st.cl.nNb(eListeVivante::ITEMS) == 1; // comes into view first
    const LONG xSuite = nDebut(bSeule ? stEtendue.xRangee : stEtendue.xFin, stEtendue.xFin),
               xRacine = bSeule ? nDebut(cx, cx) : xSuite;
    for (stZONEDISPOSEE& stZone : tabItems()) {
        if (stZone.nZone != ZONE_ITEM) break;
        stZone.rc = rcDecale(stZone.rc, stZone.nIndice ? xSuite : xRacine, pt.y + ECART);
    }
}

void DessineCase(const stDESSIN& st, IFenetreItems* pclFenetre, const CObjetVivant& clItem, const RECT& rc,
                 bool bChoisi)
{
    constexpr LONG OMBRE = 3;
    RECT rcVue = rcGonfle(*st.pGetZone(ZONE_VUE), OMBRE, OMBRE);
    if (!IntersectRect(&rcVue, &rcVue, &rc)) return;
    const int nPartie = bChoisi ? PARTIE_SELECTION : PARTIE_ELEMENT;
    if (st.clApparence.nLit(PARTIE_ELEMENT, ATTRIBUT_AVECOMBRE))
        st.clToile.Remplit(rcDecale(rc, OMBRE, OMBRE), RGB(205, 208, 213));
    if (pclFenetre) {
        const CXYString tabTextes[] = {clItem.sProp(PROP_LIBELLE), clItem.sReglage(REGLAGE_CONTENUITEM)};
        return DessineParFenetre(*pclFenetre, st.clToile, rc, bChoisi, &clItem, tabTextes);
    }
    stCADRESTYLE stCadre = st.clApparence.stGetCadre(nPartie);
    const COLORREF clPropre = bChoisi ? COULEUR_AUCUNE : clGetCouleurItem(clItem, COULEUR_AUCUNE);
    const bool bPropre = clPropre != COULEUR_AUCUNE;
    if (bPropre) {
        stCadre.clFond = clPropre;
        stCadre.stDegrade.reset();
    }
    st.clToile.Cadre(rc, stCadre);
    const CDecoupe clDecoupe(st.clToile.hGet(), rc);
    RECT rcTextes = rcGonfle(rcApresImage(st, rc, clItem), 0, -2);
    const LONG nNom = st.nGetLigne(nPartie, LIGNE), nDeux = nNom + st.nGetLigne(PARTIE_SOUSLIBELLE, LIGNE),
               nHauteur = std::min(rcTextes.nHauteur(), nDeux);
    rcTextes = rcAligne(rcTextes, {rcTextes.nLargeur() - 2 * BORD, nHauteur}, CADRAGE_CENTRE,
                        st.clApparence.nLit(nPartie, ATTRIBUT_ALIGNEMENTV));
    const RECT rcNom = rcPrend(rcTextes, CCote::HAUT, nHauteur * nNom / nDeux);
    const auto nH = [&](int n) { return st.clApparence.nLit(n, ATTRIBUT_ALIGNEMENTH); };
    const auto clTexte = [&](int n) { return clLisibleSur(st.stGetTexte(n), bPropre ? clPropre : stCadre.clFond); };
    if (st.clApparence.nLit(nPartie, ATTRIBUT_LIBELLEAFFICHE))
        st.TexteLigne(rcNom, clItem.sProp(PROP_LIBELLE), nPartie, nH(nPartie), clTexte(nPartie));
    // Name and content of the chosen item are read on its colour.
    st.TexteLigne(rcTextes, clItem.sReglage(REGLAGE_CONTENUITEM), PARTIE_SOUSLIBELLE, nH(PARTIE_SOUSLIBELLE),
                  clTexte(nPartie == PARTIE_SELECTION ? nPartie : PARTIE_SOUSLIBELLE));
}

// With its lines and those below it. The zone is that of the item; then that of the next one to be drawn.
void DessineItem(const stDESSIN& st, IFenetreItems* pclFenetre, const CObjetVivant& clItem,
                 const stZONEDISPOSEE*& pstZone, bool bRacine)
{
    const bool bPremier = pstZone->nIndice == 0;
    const RECT rc = (pstZone++)->rc;
    const bool bChoisi = bItemChoisi(st.cl, st.clToile.hGet(), rc, &clItem, bPremier);
    const COLORREF clTrait = st.clApparence.clLitCouleur(PARTIE_TRAIT, ATTRIBUT_COULEUR, CL_TRAITFIN);
    const LONG nTrait = std::clamp(st.clApparence.nLit(PARTIE_TRAIT, ATTRIBUT_EPAISSEURTRAIT), 0, 50);
    const auto Trait = [&](LONG x1, LONG y1, LONG x2, LONG y2) {
        if (nTrait) st.clToile.Remplit({std::min(x1, x2), y1, std::max(x1, x2) + nTrait, y2 + nTrait}, clTrait);
    };
    constexpr int FIN = 1, DEBUT = 2;
    const auto Pointe = [&](int nBout, LONG x, LONG y, int nSens) {
        if (nTrait && st.cl.nReglage(PROP_ATTTYPEFLECHE) & nBout)
            st.Fleche({x - 8, y - 8, x + nTrait + 8, y + nTrait + 8}, nSens, clTrait);
    };
    for (const auto& clFils : clItem.tabGet(eListeVivante::ITEMS)) {
        const RECT rcFils = pstZone->rc;
        const LONG x = bRacine ? (rc.left + rc.right) / 2 : rc.left + RETRAIT / 2;
        const LONG xFils = bRacine ? (rcFils.left + rcFils.right) / 2 : rcFils.left;
        const LONG y = bRacine ? rc.bottom + ECART : (rcFils.top + rcFils.bottom) / 2;
        Trait(x, rc.bottom, x, y);
        Trait(x, y, xFils, y);
        if (bRacine) Trait(xFils, y, xFils, rcFils.top);
        Pointe(FIN, xFils - (bRacine ? 0 : 3), bRacine ? rcFils.top - 3 : y, bRacine ? SENS_BAS : SENS_DROITE);
        Pointe(DEBUT, x, rc.bottom + 3, SENS_HAUT);
        DessineItem(st, pclFenetre, *clFils, pstZone, false);
    }
    DessineCase(st, pclFenetre, clItem, rc, bChoisi);
}

void DessineOrganigramme(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    if (!st.cl.nNb(eListeVivante::ITEMS)) return;
    DessineAscenseurs(st);
    const CDecoupe clDecoupe(st.clToile.hGet(), *st.pGetZone(ZONE_VUE));
    const stZONEDISPOSEE* pstZone = &*std::ranges::find(st.st.tabZones, ZONE_ITEM, &stZONEDISPOSEE::nZone);
    const std::unique_ptr<IFenetreItems> pclFenetre = pOuvreFenetreItems(st.cl);
    for (const auto& clRacine : st.cl.tabGet(eListeVivante::ITEMS))
        DessineItem(st, pclFenetre.get(), *clRacine, pstZone, true);
}

const stINSCRIPTION s_stTypes{{TYPE_ORGANIGRAMME, DisposeOrganigramme, DessineOrganigramme}};
} // namespace
