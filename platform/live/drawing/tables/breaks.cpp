#include "platform/live/drawing/tables/breaks.h"

#include "platform/live/drawing/tables/unfolding.h"
#include "platform/live/interface/lists.h"

#include <algorithm>
#include <numeric>
#include <ranges>

// A character for each record; empty without any, and without breaks.
static CXYString sGetGroupes(const CObjetVivant& cl)
{
    return cl.nNb(eListeVivante::RUPTURES) ? cl.sReglage(REGLAGE_GROUPESLIGNES) : CXYString();
}

static LONG nGetHauteurRupture(const CObjetVivant& clTable, int i)
{
    const CObjetVivant& clPartie = clTable.clGet(eListeVivante::RUPTURES, i);
    return clPartie.bVisible() ? std::clamp(clPartie.nReglage(PROP_ATTHAUTEURRUPTURE), 0, 10000) : 0;
}

static bool bToujoursVisible(const stPLACEDISPOSEE& st)
{
    return st.nIndice % 2 == 0 && st.pclObjet->nReglage(PROP_ATTHAUTRUPTURETOUJOURSVISIBLE);
}

// The header of the group at the upper end stays there, below those of the groups around it, until its group ends.
static void RetientRuptures(const stMESURE& st, const CCote& clCote, LONG yHaut)
{
    auto& tab = st.st.tabPlaces;
    for (int i = 0; i < st.cl.nNb(eListeVivante::RUPTURES); i += 2) {
        const auto bAvant = [&](const stPLACEDISPOSEE& stPlace) {
            return stPlace.nIndice == i && clCote.nPres(stPlace.rc) < yHaut;
        };
        const auto it = std::find_if(tab.rbegin(), tab.rend(), bAvant);
        if (it == tab.rend() || !bToujoursVisible(*it)) continue;
        const auto itFin =
            std::find_if(it.base(), tab.end(), [=](const auto& stPlace) { return stPlace.nIndice <= i + 1; });
        const LONG n = nGetHauteurRupture(st.cl, i), y = std::min(yHaut, clCote.nPres(itFin->rc) - n);
        it->rc = clCote.rc(0, clCote.nLongueur(), y, y + n);
        yHaut = y + n;
    }
}

static bool bEnroule(const CXYString& sLignes, int nLigne, int nRupture)
{
    return nLigne < sLignes.nGetLongueur() && (sLignes[nLigne] & (GROUPE_ENROULE << nRupture));
}

// The parts of the breaks and the records, one after the other, and whether each is seen: of a folded group only its
// header is. Records also come with their number in their group. Without groups there is one record.
template <class FPartie, class FLigne>
static void ParcourtGroupes(const CObjetVivant& cl, const CXYString& sLignes, FPartie&& fPartie, FLigne&& fLigne)
{
    const int nRuptures = cl.nNb(eListeVivante::RUPTURES) / 2, nLignes = std::max(sLignes.nGetLongueur(), 1);
    int nFermee = nRuptures; // the outermost one that is folded there
    LONG nRang = 0;
    const auto Bas = [&](int nDe, int nLigne) {
        for (int i = nRuptures - 1; i >= nDe; i--) fPartie(2 * i + 1, nLigne, i < nFermee);
    };
    for (int nLigne = 0; nLigne < nLignes; nLigne++) {
        const int nChangee = nLigne ? std::clamp((sLignes[nLigne] & (GROUPE_ENROULE - 1)) - u'0', 0, nRuptures) : 0;
        if (nLigne) Bas(nChangee, nLigne - 1);
        if (nChangee <= nFermee) nFermee = nRuptures;
        for (int i = nChangee; i < nRuptures; i++) {
            fPartie(2 * i, nLigne, i <= nFermee);
            if (i < nFermee && bEnroule(sLignes, nLigne, i)) nFermee = i;
        }
        nRang = nChangee < nRuptures ? 0 : nRang + 1;
        fLigne(nLigne, nFermee == nRuptures, nRang);
    }
    Bas(0, nLignes - 1);
}

// Where groups can be folded: at the left end of a header, or at the right one beside a control that stands there.
static RECT rcSigneRupture(const CObjetVivant& clHaut, const RECT& rc)
{
    const SIZE taille{16, std::min<LONG>(rc.nHauteur(), 24)};
    const auto bLibre = [&](LONG x) {
        const RECT rcSigne{x, 0, x + taille.cx, taille.cy};
        return std::ranges::none_of(clHaut.tabGet(eListeVivante::CHAMPS), [&](const auto& cl) {
            const POINT pt = cl->GetPosition();
            const RECT rcChamp{pt.x, pt.y, pt.x + cl->GetTaille().cx, pt.y + cl->GetTaille().cy};
            RECT rcCommun;
            return cl->bVisible() && IntersectRect(&rcCommun, &rcChamp, &rcSigne);
        });
    };
    const LONG xDroite = rc.nLargeur() - taille.cx, x = !bLibre(0) && bLibre(xDroite) ? xDroite : 0;
    return {rc.left + x, rc.top, rc.left + x + taille.cx, rc.top + taille.cy};
}

LONG nDisposeRuptures(const stMESURE& st, const CCote& clCote, LONG yHaut, LONG nDefile, stRANGEES stRangees)
{
    constexpr LONG AILLEURS = -100'000;
    LONG y = yHaut - nDefile, yPremiere = y, yLigne = y;
    const bool bEnCours = st.cl.nReglage(REGLAGE_ENCOURS);
    CXYString sLignes = sGetGroupes(st.cl);
    const int nRuptures = st.cl.nNb(eListeVivante::RUPTURES) / 2;
    if (!nRuptures || (sLignes.bEstVide() && bEnCours)) return y; // no rows to group
    if (!bEnCours) {
        // A row of cells of the first group.
        const char16_t cSuite = static_cast<char16_t>(u'0' + nRuptures);
        const std::size_t nGroupe = std::u16string_view(sLignes.sGetChaine()).find_first_not_of(cSuite, 1);
        sLignes = sLignes.Gauche(static_cast<int>(std::min<std::size_t>(nGroupe, stRangees.nParRangee)));
    }
    const stDETAILS stDetails(st.cl);
    ParcourtGroupes(
        st.cl, sLignes,
        [&](int i, int nLigne, bool bVue) {
            const LONG n = bVue ? nGetHauteurRupture(st.cl, i) : 0;
            st.st.tabPlaces.push_back(
                {&st.cl.clGet(eListeVivante::RUPTURES, i), i, clCote.rc(0, clCote.nLongueur(), y, y + n), nLigne});
            y += n;
        },
        [&](int nLigne, bool bVue, LONG nRang) {
            const auto n = static_cast<std::size_t>(nLigne);
            if (nRang % stRangees.nParRangee == 0)
                yLigne = bVue ? std::exchange(y, y + stRangees.nHauteur + st.st.nAjout(n) + stDetails.n(n)) : AILLEURS;
            if (!nLigne) yPremiere = yLigne;
            st.st.tabRangees.push_back(yLigne - yPremiere);
        });
    if (nDefile) RetientRuptures(st, clCote, yHaut);
    return yPremiere;
}

const stPLACEDISPOSEE* pstGetSigneRupture(const CObjetVivant& cl, POINT pt)
{
    if (!cl.nNb(eListeVivante::RUPTURES) || !cl.nReglage(PROP_ATTENROULEAUTORUPTURE)) return nullptr;
    RECT rcVue, rcBandeau; // what has moved behind the titles or out of sight isn't meant
    if (!cl.bGetRectZone(ZONE_VUE, -1, rcVue) || !PtInRect(&rcVue, pt)) return nullptr;
    if (cl.bGetRectZone(ZONE_BANDEAU, -1, rcBandeau) && PtInRect(&rcBandeau, pt)) return nullptr;
    const stPLACEDISPOSEE* pstTrouve = nullptr;
    for (const stPLACEDISPOSEE& stPlace : cl.stGetDisposition().tabPlaces) {
        const RECT rc = rcSigneRupture(*stPlace.pclObjet, stPlace.rc);
        if (stPlace.nIndice % 2 || !PtInRect(&rc, pt)) continue;
        pstTrouve = &stPlace;
        if (bToujoursVisible(stPlace)) break; // a header that stays in sight lies over the others
    }
    return pstTrouve;
}

void DessineRuptures(const stDESSIN& st, bool bEnfants)
{
    const auto Dessine = [&](const stPLACEDISPOSEE& stPlace) {
        if (bVide(stPlace.rc)) return;
        const CRangeeDessinee clRangee(stPlace.nRangee);
        DessineVivant(*stPlace.pclObjet, st.clToile.hGet(), stPlace.rc, bEnfants);
    };
    std::vector<const stPLACEDISPOSEE*> tabDessus; // breaks that stay in sight; others move behind them
    for (const stPLACEDISPOSEE& stPlace : st.st.tabPlaces)
        if (bToujoursVisible(stPlace))
            tabDessus.push_back(&stPlace);
        else
            Dessine(stPlace);
    for (const stPLACEDISPOSEE* pst : tabDessus | std::views::reverse) Dessine(*pst);
}

LONG nGetHauteurRangees(const CObjetVivant& cl, const stDISPOSITION& st, LONG nEnregistrements, stRANGEES stRangees)
{
    const stDETAILS stDetails(cl);
    const CXYString sLignes = sGetGroupes(cl);
    if (sLignes.bEstVide())
        return (nEnregistrements + stRangees.nParRangee - 1) / stRangees.nParRangee * stRangees.nHauteur +
               stDetails.nTous() + std::accumulate(st.tabAjouts.begin(), st.tabAjouts.end(), LONG{});
    LONG n = 0;
    ParcourtGroupes(
        cl, sLignes, [&](int i, int, bool bVue) { n += bVue ? nGetHauteurRupture(cl, i) : 0; },
        [&](int nLigne, bool bVue, LONG nRang) {
            const auto i = static_cast<std::size_t>(nLigne);
            if (bVue && nRang % stRangees.nParRangee == 0) n += stRangees.nHauteur + st.nAjout(i) + stDetails.n(i);
        });
    return n;
}

// With the table's looks for breaks, until it has its own.
static void DessineRupture(const stDESSIN& st)
{
    const CObjetVivant* pclTable = st.cl.pGetParentVivant();
    const auto clTable = pclTable ? CApparence::clDe(*pclTable) : CTReference<CApparence>();
    const bool bPropre = !pclTable || st.clApparence.bModifiee(PARTIE_RUPTURE);
    const RECT& rc = st.st.rcCorps;
    const stCADRESTYLE stCadre = (bPropre ? st.clApparence : *clTable).stGetCadre(PARTIE_RUPTURE);
    st.clToile.Cadre(rc, stCadre);
    st.clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, clTraitSur(CL_TRAITPALE, stCadre.clFond));
    if (!pclTable || !pclTable->nReglage(PROP_ATTENROULEAUTORUPTURE) || !st.cl.nReglage(PROP_ATTRUPTUREHAUTE)) return;
    const auto& tab = pclTable->tabGet(eListeVivante::RUPTURES);
    const auto it = std::ranges::find(tab, &st.cl, [](const auto& cl) { return cl.pclGet(); });
    const bool bFermee = bEnroule(sGetGroupes(*pclTable), nGetRangeeDessinee(), static_cast<int>(it - tab.begin()) / 2);
    const RECT rcSigne = rcSigneRupture(st.cl, rc);
    const QImage clSignes = clImageObjet(st.cl, clTable->sLit(PARTIE_DIVERS, ATTRIBUT_IMAGEPLUSMOINSRUPTURE));
    if (clSignes.isNull())
        st.Fleche(rcSigne, bFermee ? SENS_DROITE : SENS_BAS);
    else
        DessineEtatImage(st, rcSigne, clSignes, 0, IMAGE_REDUITE, !bFermee, 2);
}

static const stINSCRIPTION s_stTypes{{TYPE_RUPTURE, nullptr, DessineRupture}};
