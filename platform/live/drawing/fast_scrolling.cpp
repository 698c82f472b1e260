/*
 * Decides whether a control scrolls by a thumb, by letters or by neither, draws the letters, and
 * turns a touch on them into a vertical position. Drawing and touching both cut the height of the
 * rectangle into 26 equal shares, so the two divisions have to stay alike for a touch to hit the
 * letter that is seen.
 */
#include "platform/live/drawing/fast_scrolling.h"

#include "base/containers/name_tables.h"
#include "base/text/text_helpers.h"
#include "platform/live/drawing/type_routines.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_window_impl.h"

#include <algorithm>

namespace {
constexpr int NB_LETTRES = 26;

// Depth first: a child is compared before its own descendants, and the first match ends the
// search; null when nothing has that name.
const CObjetVivant* pCherche(const CObjetVivant& cl, const CXYString& sNom)
{
    for (const eListeVivante eListe :
         {eListeVivante::COLONNES, eListeVivante::CHAMPS, eListeVivante::VOLETS, eListeVivante::CELLULES})
        for (const auto& clDedans : cl.tabGet(eListe)) {
            if (bMemeNom(clDedans->sGetNom(), sNom)) return clDedans.pclGet();
            if (const CObjetVivant* pcl = pCherche(*clDedans, sNom)) return pcl;
        }
    return nullptr;
}

// Whose items are the texts of the rows: the list, a column, or the control that shows an attribute.
const CObjetVivant* pGetPorteurTextes(const CObjetVivant& cl)
{
    if (cl.nGetType() == TYPE_LISTE) return &cl;
    // The name may be that of an attribute, which leads on to its associated field, or directly
    // that of a control inside.
    const CXYString sNom = cl.sReglage(PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR);
    for (const auto& clAttribut : cl.tabGet(eListeVivante::ATTRIBUTS))
        if (bMemeNom(clAttribut->sGetNom(), sNom)) return pCherche(cl, clAttribut->sReglage(PROP_ATTCHAMPASSOCIE));
    return pCherche(cl, sNom);
}
} // namespace

eDEFILEMENTRAPIDE eGetDefilementRapide(const CObjetVivant& cl)
{
    const CFenetreVivante* pclFenetre = cl.pGetFenetreVivante();
    const bool bEnHauteur = cl.nGetType() == TYPE_LISTE || cl.nProp(PROP_VERTICAL);
    if (!cl.nReglage(PROP_ATTSCROLLRAPIDE) || !bEnHauteur || !pclFenetre || !pclFenetre->nGetPlateforme())
        return RAPIDE_SANS;
    return cl.nReglage(PROP_ATTINDEXATIONALPHABETHIQUE) ? RAPIDE_LETTRES : RAPIDE_CURSEUR;
}

// Where there is no room for all, those between two others are still hit.
void DessineLettres(const stDESSIN& st, const RECT& rc)
{
    const LONG nCorps = st.clApparence.nDense(10), nHauteur = std::max<LONG>(rc.nHauteur(), 1);
    // With a body of 10 and a height of 130, 12 * 26 / 130 + 1 gives 3: A, D, G and so on up to V
    // are drawn, each in the room of three.
    const LONG nPas = (nCorps + 2) * NB_LETTRES / nHauteur + 1;
    stTEXTESTYLE stTexte = st.stGetTexteSur(rc, PARTIE_ELEMENT);
    stTexte.stPolice.lfHeight = -nCorps;
    stTexte.nH = stTexte.nV = CADRAGE_CENTRE;
    for (LONG i = 0; i + nPas <= NB_LETTRES; i += nPas) {
        const char16_t szLettre[] = {static_cast<char16_t>(u'A' + i), 0};
        const RECT rcLettre{rc.left, rc.top + nHauteur * i / NB_LETTRES, rc.right,
                            rc.top + nHauteur * (i + nPas) / NB_LETTRES};
        st.clToile.Texte(rcLettre, szLettre, stTexte, CToile::SANSLETTREAPPEL);
    }
}

int nGetPositionLettre(const CObjetVivant& cl, POINT pt)
{
    RECT rc;
    if (eGetDefilementRapide(cl) != RAPIDE_LETTRES || !cl.bGetRectZone(ZONE_ASCENSEURV, -1, rc) || !PtInRect(&rc, pt))
        return -1;
    // PtInRect has kept pt.y inside a rectangle that isn't empty, so the index stays within 0 to
    // 25. At a height of 260, a touch 25 below the top gives 2, a C.
    const char16_t szLettre[] = {static_cast<char16_t>(u'A' + (pt.y - rc.top) * NB_LETTRES / rc.nHauteur()), 0};
    const CObjetVivant* pclTextes = pGetPorteurTextes(cl);
    if (!pclTextes) return -1;
    const std::vector<LONG>& tabRangees = cl.stGetDisposition().tabRangees;
    int nSuivante = -1, nDerniere = -1;
    for (std::size_t i = 0; const auto& clItem : pclTextes->tabGet(eListeVivante::ITEMS)) {
        if (i == tabRangees.size()) break;
        nDerniere = int{tabRangees[i++]};
        const int n =
            nCompareChaineN(clItem->sProp(PROP_LIBELLE), szLettre, 1, COMPARE_SANS_CASSE | COMPARE_SANS_ACCENT);
        if (n == 0) return nDerniere;
        if (n > 0 && nSuivante < 0) nSuivante = nDerniere;
    }
    // With rows A, C and F at 0, 20 and 40, a D goes to 40, where F stands, and a Z to the last
    // row, also 40.
    return nSuivante < 0 ? nDerniere : nSuivante;
}
