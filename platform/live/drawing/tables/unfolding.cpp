#include "platform/live/drawing/tables/unfolding.h"

#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/tables/columns.h"
#include "platform/live/drawing/tables/rows.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

stDETAILS::stDETAILS(const CObjetVivant& cl)
    : bPossibles(bAvecDetails(cl)),
      nHauteur(bPossibles ? std::clamp(cl.nReglage(REGLAGE_HAUTEURDETAIL), 0, 10000) : 0),
      sNiveaux(nHauteur ? cl.sReglage(REGLAGE_NIVEAUXLIGNES).sGetChaine() : u"")
{
}

static bool bOuvert(char16_t c) { return !(c & LIGNE_ENROULEE); }

LONG stDETAILS::n(std::size_t nLigne) const
{
    return nLigne < sNiveaux.size() && bOuvert(sNiveaux[nLigne]) ? nHauteur : 0;
}

LONG stDETAILS::nTous() const { return nHauteur * static_cast<LONG>(std::ranges::count_if(sNiveaux, bOuvert)); }

void DessineDetails(const stDESSIN& st, const RECT& rcPremiere)
{
    const stDETAILS stDetails(st.cl);
    for (std::size_t n = 0; st.cl.pGetPeintre() && n < st.st.tabRangees.size(); ++n) {
        RECT rc = rcDecale(rcPremiere, 0, st.st.tabRangees[n]);
        rc.bottom += st.st.nAjout(n);
        rc.top = std::exchange(rc.bottom, rc.bottom + stDetails.n(n));
        if (bVide(rc) || !RectVisible(st.clToile.hGet(), &rc)) continue;
        st.clToile.Remplit(rc, st.stGetLigne(static_cast<int>(n % 2)).clFond);
        rc.left += nGetSelecteur(st.clApparence) + std::max(st.cl.nProp(PROP_RETRAITDETAILLIGNE), 0);
        const CRangeeDessinee clRangee(static_cast<int>(n));
        bPeintContenu(st, st.cl, rc);
    }
}

int nGetColonneArbre(const CObjetVivant& clTable)
{
    if (clTable.nGetType() == TYPE_TABLEHIERARCHIQUE) return std::max(clTable.nReglage(PROP_ATTCOLONNETV), 1) - 1;
    if (!bAvecDetails(clTable)) return -1;
    const auto& tabColonnes = clTable.tabGet(eListeVivante::COLONNES);
    return static_cast<int>(
        std::ranges::find_if(tabColonnes, [](const auto& cl) { return nGetLargeurColonne(*cl) > 0; }) -
        tabColonnes.begin());
}

// Where the sign of a branch stands in its cell, and what has none ends.
static RECT rcSigneNoeud(const CObjetVivant& clTable, const RECT& rcCellule, int nNiveau)
{
    const LONG nRetrait = CApparence::nDense(clTable, 16), x = rcCellule.left + nNiveau * nRetrait;
    return {x, rcCellule.top, x + nRetrait, rcCellule.bottom};
}

void DisposeNoeuds(const stMESURE& st, const RECT& rcPremiere, const RECT& rcColonne)
{
    if (!st.cl.nReglage(REGLAGE_ENCOURS)) return;
    const stDETAILS stDetails(st.cl);
    const bool bSurvol = stDetails.bPossibles && st.cl.nReglage(PROP_ATTDETAILLIGNESURVOL);
    const std::vector<LONG>& tabRangees = st.st.tabRangees;
    std::size_t nRangee = 0;
    for (const stLIGNEVUE& stLigne : tabGetLignesVues(st.cl)) {
        const std::size_t n = nRangee++;
        RECT rcLigne = rcDecale(rcPremiere, 0,
                                n < tabRangees.size() ? tabRangees[n] : static_cast<LONG>(n) * rcPremiere.nHauteur());
        rcLigne.bottom += st.st.nAjout(n);
        RECT rc = rcSigneNoeud(st.cl, {rcColonne.left, rcLigne.top, rcColonne.right, rcLigne.bottom}, stLigne.nNiveau);
        if (st.cl.nGetType() == TYPE_ZONEREPETEE) rc = rcLigne;
        if (bSurvol) rc = {rcLigne.left, rcLigne.top, rcLigne.right, rcLigne.bottom + stDetails.n(n)};
        if (stLigne.bBranche && rc.bottom > rcColonne.top && rc.top < rcColonne.bottom)
            st.AjouteZone(ZONE_BOUTON, stLigne.nLigne, rc);
    }
}

void DessineSigneNoeud(const stDESSIN& st, const RECT& rcPlace, bool bOuvert)
{
    const LONG nCote = st.clApparence.nDense(9) | 1; // odd, as the lines of the sign cross in the midst
    const int nImage = bAvecDetails(st.cl) ? ATTRIBUT_IMAGEPLUSMOINSDETAIL : ATTRIBUT_IMAGEPLUSMOINS;
    if (const QImage clImage = clImageObjet(st.cl, st.clApparence.sLit(PARTIE_DIVERS, nImage)); !clImage.isNull()) {
        DessineEtatImage(st, rcPlace, clImage, 0, IMAGE_REDUITE, bOuvert, 2);
        return;
    }
    const RECT rc = rcCentre(rcPlace, {nCote, nCote});
    st.clToile.Contour(rc, CL_TRAITFIN);
    const COLORREF clSigne =
        st.bGrise() ? CL_TRAITFIN : clLisibleSur(RGB(64, 64, 64), clGetFondPeint(st.clToile.hGet(), rc));
    st.clToile.Remplit(rcGonfle(rc, -2, -nCote / 2), clSigne);
    if (!bOuvert) st.clToile.Remplit(rcGonfle(rc, -nCote / 2, -2), clSigne);
}

CRangeesArbre::CRangeesArbre(const CObjetVivant& clTable)
{
    std::u16string sNiveaux = sGetNiveauxLignes(clTable);
    m_bExemple = sNiveaux.empty() && !clTable.nReglage(REGLAGE_ENCOURS);
    if (m_bExemple && clTable.nGetType() == TYPE_TABLEHIERARCHIQUE) sNiveaux = u"01221";
    m_tabLignes = tabGetLignesVues(sNiveaux, bAvecDetails(clTable));
    m_nCachees = static_cast<int>(sNiveaux.size() - m_tabLignes.size());
    for (const stLIGNEVUE& stLigne : m_tabLignes) m_tabNiveaux.push_back(stLigne.nNiveau);
}

int CRangeesArbre::nGetLigne(int nRangee) const
{
    return nRangee < std::ssize(m_tabLignes) ? m_tabLignes[static_cast<std::size_t>(nRangee)].nLigne
                                             : nRangee + m_nCachees;
}

LONG CRangeesArbre::nDessineNoeud(const stDESSIN& st, const RECT& rcCellule, int nRangee) const
{
    const bool bConnue = nRangee < std::ssize(m_tabLignes);
    const stLIGNEVUE stLigne = bConnue ? m_tabLignes[static_cast<std::size_t>(nRangee)] : stLIGNEVUE{};
    const bool bOuvert = stLigne.bBranche && stLigne.bOuverte;
    const bool bFeuille = m_bExemple ? stLigne.nNiveau == 2 : !stLigne.bBranche;
    const RECT rcPlace = rcSigneNoeud(st.cl, rcCellule, stLigne.nNiveau);
    // Branches have a picture of their own behind their sign, with which all other texts line up.
    const auto sImage = [&](int nAttribut) { return st.clApparence.sLit(PARTIE_DIVERS, nAttribut); };
    const CXYString sDeroulee = sImage(ATTRIBUT_IMAGEDEROULEE), sEnroulee = sImage(ATTRIBUT_IMAGEENROULEE);
    const bool bArbre = !bAvecDetails(st.cl);
    const bool bImages = bArbre && (bTexteNonVide(sDeroulee) || bTexteNonVide(sEnroulee));
    const LONG x = rcPlace.right + (bImages ? rcPlace.nLargeur() : 0);
    if (bArbre && bConnue && bAvecTraitsArbre(st.clApparence))
        DessineTraitsArbre(st.clToile, m_tabNiveaux, nRangee, 0, rcPlace, !bFeuille);
    if (bFeuille || x > rcCellule.right) return x;
    if (bImages)
        bDessineImage(st, rcDecale(rcPlace, rcPlace.nLargeur(), 0), bOuvert ? sDeroulee : sEnroulee, 0, IMAGE_REDUITE);
    DessineSigneNoeud(st, rcPlace, bOuvert);
    return x;
}
