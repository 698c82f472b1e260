/*
 * Places the columns of a table along the edge of their titles, so that one computation serves
 * columns side by side and columns one under the other. Widths from tabGetLargeurs go into
 * tabDisposeColonnes, which records a zone per column in the disposition; CColonnesDessinees later
 * reads those zones back to find the rectangle of a cell. The layout must therefore have run
 * before a CColonnesDessinees is built. A hidden column keeps its zone with a width of 0, so
 * positions in the widths, the zones and the list of columns agree.
 */
#include "platform/live/drawing/tables/columns.h"

#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/masks.h"

#include <algorithm>

bool bColonnesCouchees(const CObjetVivant& clTable)
{
    return clTable.nGetType() == TYPE_TABLEHIERARCHIQUE || clTable.nProp(PROP_VERTICAL);
}

const CObjetVivant* pGetContenu(const CObjetVivant& clColonne)
{
    return clColonne.nNb(eListeVivante::CONTENU) ? &clColonne.clGet(eListeVivante::CONTENU, 0) : nullptr;
}

CXYString sDansColonne(const CObjetVivant* pclContenu, const CXYString& sValeur)
{
    if (!pclContenu) return sValeur;
    return pclContenu->nProp(PROP_MOTDEPASSE) ? sEnPoints(sValeur) : sAffiche(*pclContenu, sValeur);
}

bool bSurPlusieursLignes(const CObjetVivant& clColonne, const CObjetVivant& clContenu)
{
    return clContenu.nProp(PROP_MULTILIGNE) || clColonne.nReglage(PROP_ATTRETOURLIGNEAUTO);
}

// Where records stand side by side it lies, and is no lower than its letters, as rows are.
LONG nGetLargeurColonne(const CObjetVivant& clColonne)
{
    const LONG nPropre = clColonne.bVisible() ? clColonne.GetTaille().cx : 0;
    const CObjetVivant* pclTable = clColonne.pGetParentVivant();
    if (!nPropre || !pclTable || bColonnesCouchees(*pclTable)) return nPropre;
    const auto clApparence = CApparence::clDe(*pclTable);
    constexpr int TRAIT = 1;
    // Here the figure is a height: 10 with texts of 15 and 18 gives 19. Hidden columns have
    // already left with 0, so this minimum can't bring them back.
    return std::max({nPropre, clApparence->nGetHauteurTexte(PARTIE_ELEMENT) + TRAIT,
                     clApparence->nGetHauteurTexte(PARTIE_TITRECOLONNE) + TRAIT});
}

std::vector<LONG> tabGetLargeurs(const CObjetVivant& clTable, LONG nCede)
{
    std::vector<LONG> tab;
    for (const auto& cl : clTable.tabGet(eListeVivante::COLONNES)) tab.push_back(nGetLargeurColonne(*cl));
    // The first of the widest gives way, down to 0 at the least: 50, 80, 80 with 30 to give up
    // become 50, 50, 80.
    if (const auto it = std::ranges::max_element(tab); it != tab.end()) *it = std::max<LONG>(0, *it - nCede);
    return tab;
}

LONG nGetSelecteur(const CApparence& clApparence)
{
    constexpr LONG LARGEUR = 14;
    return clApparence.nLit(PARTIE_SELECTEURLIGNE, ATTRIBUT_FLECHESELECTEUR) ? LARGEUR : 0;
}

int nGetColonnesFixes(const CObjetVivant& clTable, LONG nLongueur)
{
    LONG nPrise = 0;
    int n = 0;
    for (const auto& cl : clTable.tabGet(eListeVivante::COLONNES)) {
        if (!cl->nReglage(PROP_ATTFIXEAGAUCHE)) break;
        nPrise += nGetLargeurColonne(*cl);
        ++n;
    }
    // All or nothing: fixed columns of 60 and 50 in a length of 100 would leave no room to scroll,
    // so none is fixed.
    return nPrise < nLongueur ? n : 0;
}

std::vector<stZONEDISPOSEE> tabDisposeColonnes(const stMESURE& st, const CCote& clCote,
                                               std::span<const LONG> tabLargeurs)
{
    std::vector<stZONEDISPOSEE> tabVisibles;
    const int nFixes = nGetColonnesFixes(st.cl, clCote.nLongueur());
    LONG x = 0, xFixes = 0;
    for (int i = 0; const LONG nLarge : tabLargeurs) {
        // From the first free column on, places are scrolled: after 60 of fixed columns, a scroll
        // of 25 starts it at 35, partly beneath them.
        if (i == nFixes) {
            xFixes = x;
            x -= st.nGetDefilement(clCote.bCouche() ? ZONE_ASCENSEURH : ZONE_ASCENSEURV,
                                   std::accumulate(tabLargeurs.begin(), tabLargeurs.end(), LONG{}), clCote.nLongueur());
        }
        st.AjouteZone(ZONE_COLONNE, i++, clCote.rc(x, x + nLarge, 0, clCote.nProfondeur()));
        if (nLarge && x < clCote.nLongueur() && x + nLarge > xFixes) tabVisibles.push_back(st.st.tabZones.back());
        x += nLarge;
    }
    if (xFixes) st.AjouteZone(ZONE_COLONNESFIXES, -1, clCote.rc(0, xFixes, 0, clCote.nProfondeur()));
    // With columns 0 and 1 fixed, 0, 1, 3, 4 becomes 3, 4, 0, 1.
    std::ranges::rotate(tabVisibles, std::ranges::find_if(
                                         tabVisibles, [=](int n) { return n >= nFixes; }, &stZONEDISPOSEE::nIndice));
    return tabVisibles;
}

CColonnesDessinees::CColonnesDessinees(const stDESSIN& st, int nNb)
    : m_clTable(st.cl), m_clCote(clCoteTitres(st.cl, st.st.rcClient))
{
    // A place is found later by its position alone, which relies on the zones being in column
    // order.
    for (const stZONEDISPOSEE& stZone : st.st.tabZones)
        if (stZone.nZone == ZONE_COLONNE && stZone.nIndice < nNb) m_tabPlaces.push_back(stZone.rc);
}

RECT CColonnesDessinees::rcCellule(int nDe, int nA, LONG y, LONG yFin) const
{
    const RECT &rcDe = m_tabPlaces[static_cast<std::size_t>(nDe)], &rcA = m_tabPlaces[static_cast<std::size_t>(nA)];
    const CCote clCote = clCoteTitres(m_clTable, {rcDe.left, rcDe.top, rcA.right, rcA.bottom});
    return clCote.rc(0, clCote.nLongueur(), y, yFin);
}
