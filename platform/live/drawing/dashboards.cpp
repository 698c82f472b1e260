// Dashboards.
#include "platform/live/drawing/type_routines.h"

#include "platform/live/interface/dashboard.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

namespace {
constexpr LONG COLONNES_MAX = 64, LIGNES_MAX = 1000;

struct stGRILLE
{
    LONG nColonnes;
    SIZE cellule, marge;

    RECT rcGet(const RECT& rcCases) const // from the corner of the content
    {
        const SIZE pas{cellule.cx + marge.cx, cellule.cy + marge.cy};
        return {marge.cx + rcCases.left * pas.cx, marge.cy + rcCases.top * pas.cy, rcCases.right * pas.cx,
                rcCases.bottom * pas.cy};
    }
};

// A set number of columns shares the width; or there are as many as fit, which may share what is left.
stGRILLE stGetGrille(const CObjetVivant& cl, LONG nLarge)
{
    constexpr int NOMBRE_FIXE = 0, LARGEUR_FIXE = 1;
    const auto nLit = [&](int nId, LONG nMin, LONG nMax) { return std::clamp<LONG>(cl.nProp(nId), nMin, nMax); };
    stGRILLE st{nLit(PROP_NBCOLONNEVIVANT, 1, COLONNES_MAX),
                {nLit(PROP_LARGEURELEMENT, 1, 10000), nLit(PROP_HAUTEURELEMENT, 1, 10000)},
                {nLit(PROP_MARGELARGEUR, 0, 1000), nLit(PROP_MARGEHAUTEUR, 0, 1000)}};
    const int nMode = cl.nReglage(PROP_ATTMODEAFFTDB);
    if (nMode != NOMBRE_FIXE)
        st.nColonnes = std::clamp<LONG>((nLarge - st.marge.cx) / (st.cellule.cx + st.marge.cx), 1, COLONNES_MAX);
    if (nMode != LARGEUR_FIXE)
        st.cellule.cx = std::max(st.cellule.cx, (nLarge - (st.nColonnes + 1) * st.marge.cx) / st.nColonnes);
    return st;
}

class CPlaces
{
public:
    explicit CPlaces(LONG nColonnes) : m_nColonnes(nColonnes) {}

    RECT rcPrend(const CObjetVivant& clWidget, bool bRemonte)
    {
        const POINT pt = clWidget.GetPosition();
        const SIZE taille = clWidget.GetTaillePropre();
        RECT rc{0, 0, std::clamp<LONG>(taille.cx, 1, m_nColonnes), std::clamp<LONG>(taille.cy, 1, COLONNES_MAX)};
        const bool bPlace = pt.x > 0 && pt.y > 0;
        if (bPlace) rc = rcDecale(rc, std::min(pt.x - 1, m_nColonnes - rc.right), std::min(pt.y, LIGNES_MAX) - 1);
        while (!bLibre(rc))
            rc = bPlace ? rcDecale(rc, 0, 1) : rc.right < m_nColonnes ? rcDecale(rc, 1, 0) : rcDecale(rc, -rc.left, 1);
        while (bRemonte && rc.top > 0 && bLibre(rcDecale(rc, 0, -1))) rc = rcDecale(rc, 0, -1);
        m_tabLignes.resize(std::max<std::size_t>(m_tabLignes.size(), rc.bottom));
        for (LONG y = rc.top; y < rc.bottom; ++y) m_tabLignes[y] |= nMasque(rc);
        return rc;
    }

private:
    static std::uint64_t nMasque(const RECT& rc) { return ~std::uint64_t{0} >> (64 - rc.nLargeur()) << rc.left; }
    bool bLibre(const RECT& rc) const
    {
        for (LONG y = rc.top; y < std::min<LONG>(rc.bottom, std::ssize(m_tabLignes)); ++y)
            if (m_tabLignes[y] & nMasque(rc)) return false;
        return true;
    }

    const LONG m_nColonnes;
    std::vector<std::uint64_t> m_tabLignes; // a bit for each cell that is taken
};

// The visible ones, in cells. The others keep their room, unless the dashboard closes up.
std::vector<stZONEDISPOSEE> tabPlaceWidgets(const CObjetVivant& cl, LONG nColonnes)
{
    const auto& tabWidgets = cl.tabGet(eListeVivante::WIDGETS);
    const int nSaisi = cl.nReglage(REGLAGE_WIDGETSAISI) - 1;
    const bool bCompacte = cl.nProp(PROP_COMPACTEOPTION);
    std::vector<stZONEDISPOSEE> tab;
    for (int i = 0; i < std::ssize(tabWidgets); ++i)
        if (!bCompacte || tabWidgets[i]->nProp(PROP_VISIBLEINITIAL)) tab.push_back({ZONE_WIDGET, i, {}});
    std::ranges::stable_sort(tab, {}, [&](const stZONEDISPOSEE& st) {
        const POINT pt = tabWidgets[st.nIndice]->GetPosition();
        return st.nIndice == nSaisi ? 0 : pt.x > 0 && pt.y > 0 ? pt.y : INT_MAX;
    });
    CPlaces clPlaces(nColonnes);
    for (stZONEDISPOSEE& st : tab) st.rc = clPlaces.rcPrend(*tabWidgets[st.nIndice], bCompacte && st.nIndice != nSaisi);
    std::erase_if(tab, [&](const stZONEDISPOSEE& st) { return !tabWidgets[st.nIndice]->nProp(PROP_VISIBLEINITIAL); });
    return tab;
}

bool bEnEdition(const CObjetVivant& cl) { return cl.nReglage(REGLAGE_EDITIONWIDGETS) || cl.nGetEtatDessin() == 2; }
int nGetPartieWidgets(const CObjetVivant& cl) { return bEnEdition(cl) ? PARTIE_SELECTION : PARTIE_ELEMENT; }

constexpr LONG MARGELIBELLE = 3;
// Without its frame and its caption.
RECT rcGetContenu(const CApparence& clApparence, int nPartie, const CObjetVivant& clWidget, const RECT& rcWidget)
{
    const int nCadre = nGetEpaisseurCadre(clApparence.stGetCadre(nPartie));
    RECT rc = rcGonfle(rcWidget, -nCadre, -nCadre);
    if (bTexteNonVide(clWidget.sProp(PROP_LIBELLE)) && clApparence.nLit(nPartie, ATTRIBUT_LIBELLEAFFICHE))
        rc.top += TailleTexte(clApparence.stGetTexte(nPartie).stPolice, u"Ag").cy + 2 * MARGELIBELLE;
    return rc;
}

void DisposeTableauDeBord(const stMESURE& st)
{
    const RECT rcCorps = st.st.rcCorps;
    RECT rcVue = rcCorps;
    const LONG nAscenseur = st.clApparence.nDense(LARGEURASCENSEUR);
    stGRILLE stGrille;
    std::vector<stZONEDISPOSEE> tabWidgets;
    SIZE& taille = st.st.tailleContenu;
    for (RECT rcAvant{-1, -1, -1, -1}; std::exchange(rcAvant, rcVue) != rcVue;) { // a bar takes room from the cells
        stGrille = stGetGrille(st.cl, rcVue.nLargeur());
        tabWidgets = tabPlaceWidgets(st.cl, stGrille.nColonnes);
        taille = {};
        for (stZONEDISPOSEE& stZone : tabWidgets) {
            stZone.rc = stGrille.rcGet(stZone.rc);
            taille = {std::max(taille.cx, stZone.rc.right + stGrille.marge.cx),
                      std::max(taille.cy, stZone.rc.bottom + stGrille.marge.cy)};
        }
        if (taille.cy > rcVue.nHauteur()) rcVue.right = std::max(rcCorps.left, rcCorps.right - nAscenseur);
        if (taille.cx > rcAvant.nLargeur()) rcVue.bottom = std::max(rcCorps.top, rcCorps.bottom - nAscenseur);
    }
    const LONG x = rcVue.left - st.nGetDefilement(ZONE_ASCENSEURH, taille.cx, rcVue.nLargeur());
    const LONG y = rcVue.top - st.nGetDefilement(ZONE_ASCENSEURV, taille.cy, rcVue.nHauteur());
    st.AjouteZone(ZONE_VUE, -1, rcVue);
    st.AjouteZone(ZONE_CELLULE, 0, rcDecale(stGrille.rcGet({0, 0, 1, 1}), x, y));
    for (const stZONEDISPOSEE& stZone : tabWidgets) {
        const RECT rc = rcDecale(stZone.rc, x, y);
        const CObjetVivant& clWidget = *st.cl.tabGet(eListeVivante::WIDGETS)[stZone.nIndice];
        st.AjouteZone(ZONE_CONTENUWIDGET, stZone.nIndice,
                      rcGetContenu(st.clApparence, nGetPartieWidgets(st.cl), clWidget, rc));
        st.AjouteZone(ZONE_WIDGET, stZone.nIndice, rc);
    }
    if (rcVue.bottom < rcCorps.bottom)
        st.AjouteAscenseur(ZONE_ASCENSEURH, {rcVue.left, rcVue.bottom, rcVue.right, rcCorps.bottom}, taille.cx,
                           rcVue.nLargeur());
    if (rcVue.right < rcCorps.right)
        st.AjouteAscenseur(ZONE_ASCENSEURV, {rcVue.right, rcVue.top, rcCorps.right, rcVue.bottom}, taille.cy,
                           rcVue.nHauteur());
}

void DessineCasesLibres(const stDESSIN& st, const RECT& rcVue)
{
    constexpr int CASE_MIN = 4;
    const stGRILLE stGrille = stGetGrille(st.cl, rcVue.nLargeur());
    if (stGrille.cellule.cy < CASE_MIN) return;
    const LONG nPas = stGrille.cellule.cy + stGrille.marge.cy;
    RECT rc = *st.pGetZone(ZONE_CELLULE, 0);
    for (rc = rcDecale(rc, 0, std::max<LONG>(0, rcVue.top - rc.top) / nPas * nPas); rc.top < rcVue.bottom;
         rc = rcDecale(rc, 0, nPas))
        for (LONG i = 0; i < stGrille.nColonnes; ++i)
            st.clToile.Remplit(rcDecale(rc, i * (stGrille.cellule.cx + stGrille.marge.cx), 0), RGB(224, 228, 234));
}

void DessineWidget(const stDESSIN& st, const CObjetVivant& clWidget, const RECT& rcWidget)
{
    const int nPartie = nGetPartieWidgets(st.cl);
    const stCADRESTYLE stCadre = st.clApparence.stGetCadre(nPartie);
    const RECT rc = rcGetContenu(st.clApparence, nPartie, clWidget, rcWidget);
    const LONG nHaut = rcWidget.top + nGetEpaisseurCadre(stCadre);
    st.clToile.Cadre(rcWidget, stCadre);
    if (rc.top > nHaut)
        st.clToile.Texte({rc.left + 2 * MARGELIBELLE, nHaut + MARGELIBELLE, rc.right - 2 * MARGELIBELLE, rc.top},
                         clWidget.sProp(PROP_LIBELLE), st.clApparence.stGetTexte(nPartie), CToile::SANSLETTREAPPEL);
    bPeintContenu(st, clWidget, rc);
}

void DessineTableauDeBord(const stDESSIN& st)
{
    const RECT& rcVue = *st.pGetZone(ZONE_VUE);
    const auto& tabWidgets = st.cl.tabGet(eListeVivante::WIDGETS);
    st.Ascenseur(ZONE_ASCENSEURH);
    st.Ascenseur(ZONE_ASCENSEURV);
    const CDecoupe clDecoupe(st.clToile.hGet(), rcVue);
    if (bEnEdition(st.cl))
        DessineCasesLibres(st, rcVue);
    else if (tabWidgets.empty() && st.cl.pGetPeintre())
        PeintSurSonFond(st, rcVue, [&] { bPeintContenu(st, st.cl, rcVue); });
    for (const stZONEDISPOSEE& stZone : st.st.tabZones)
        if (stZone.nZone == ZONE_WIDGET && RectVisible(st.clToile.hGet(), &stZone.rc))
            DessineWidget(st, *tabWidgets[stZone.nIndice], stZone.rc);
}

const stINSCRIPTION s_stTypes{{TYPE_TABLEAUDEBORD, DisposeTableauDeBord, DessineTableauDeBord}};
} // namespace
