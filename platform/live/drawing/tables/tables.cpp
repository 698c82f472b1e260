// Tables: what is seen of their rows and columns, and how those are drawn.
#include "platform/live/drawing/drawn_items.h"
#include "platform/live/drawing/drawn_texts.h"
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/drawing/tables/breaks.h"
#include "platform/live/drawing/tables/calculations.h"
#include "platform/live/drawing/tables/cells.h"
#include "platform/live/drawing/tables/titles.h"
#include "platform/live/drawing/tables/unfolding.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

// What the titles, records and breaks of a table take in a window that runs; 0 while it is edited.
static LONG nGetProfondeurLignes(const stMESURE& st, LONG nBandeau, const stRANGEE& stRangee)
{
    if (!st.cl.nReglage(REGLAGE_ENCOURS)) return 0;
    return nBandeau + nGetHauteurCalculs(st.cl, stRangee) +
           nGetHauteurRangees(st.cl, st.st, nGetNbEnregistrements(st.cl), {stRangee.nTotale});
}

static void DisposeTable(const stMESURE& st)
{
    RECT& rc = st.st.rcClient;
    rc = rcDansCadre(st.clApparence, st.st.rcCorps);
    const bool bCouchees = bColonnesCouchees(st.cl);
    std::vector<LONG> tabLargeurs = tabGetLargeurs(st.cl, 0);
    const LONG nColonnes = std::accumulate(tabLargeurs.begin(), tabLargeurs.end(), LONG{});
    const stTITRES stTitres(st.cl, st.clApparence);
    const stRANGEE stRangee = stGetRangee(st.cl, st.clApparence);
    const LONG nBandeau = stTitres.nGetBandeau(), nRangee = stRangee.nTotale;

    // Sample rows fill what there is: only the columns can be too long for it. To the bar of the rows the widest column
    // gives way. What frames take from them is no reason for a bar, either: the last one gives it up.
    const auto nCadre = [&](int nPartie) { return nGetEpaisseurCadre(st.clApparence.stGetCadre(nPartie)); };
    const LONG nCadres = 2 * (nCadre(PARTIE_CADREINTERNE) + nCadre(PARTIE_CADREEXTERNE));
    const CCote clPlace = clCoteTitres(st.cl, rc);
    const bool bColonnes = st.bAvecAscenseur(bCouchees ? PROP_ATTMODEASCHORIZ : PROP_ATTMODEASCVERT,
                                             nColonnes > clPlace.nLongueur() + nCadres);
    // The rows give way to nothing: below the bar of the columns none could be seen.
    const LONG nAscenseur = nGetLargeurAscenseur(st.clApparence),
               nPlaceLignes = clPlace.nProfondeur() - (bColonnes ? nAscenseur : 0);
    MesureRangees(st, tabLargeurs);
    LONG nLignes = nGetProfondeurLignes(st, nBandeau, stRangee);
    const bool bLignes =
        st.bAvecAscenseur(bCouchees ? PROP_ATTMODEASCVERT : PROP_ATTMODEASCHORIZ, nLignes && nLignes > nPlaceLignes);
    const LONG nCede = nColonnes + nAscenseur - clPlace.nLongueur();
    if (bLignes && !bColonnes && nCede > 0) {
        tabLargeurs = tabGetLargeurs(st.cl, nCede);
        MesureRangees(st, tabLargeurs);
        nLignes = nGetProfondeurLignes(st, nBandeau, stRangee);
    }
    const LONG nPremiere = nRangee + st.st.nAjout(0);
    st.st.tailleContenu = bCouchees ? SIZE{nColonnes, nLignes} : SIZE{nLignes, nColonnes};
    const auto fAscenseurs = fPlaceAscenseurs(st, rc, bCouchees ? bColonnes : bLignes, bCouchees ? bLignes : bColonnes);

    const CCote clCote = clCoteTitres(st.cl, rc);
    const auto rcBande = [&](LONG y, LONG yFin) { return clCote.rc(0, clCote.nLongueur(), y, yFin); };
    const LONG nDefile =
        st.nGetDefilement(bCouchees ? ZONE_ASCENSEURV : ZONE_ASCENSEURH, nLignes, clCote.nProfondeur());
    const LONG yRangee = nDisposeRuptures(st, clCote, nBandeau, nDefile, {nRangee});
    EcarteRangees(st, nRangee, clCote.nProfondeur() - yRangee);
    st.AjouteZone(ZONE_BANDEAU, -1, rcBande(0, nBandeau));
    for (int i = 0; i < stTitres.nGetLignes(); ++i)
        st.AjouteZone(ZONE_BANDEAU, i, rcBande(stTitres.nGetDebut(i), stTitres.nGetDebut(i + 1)));
    st.AjouteZone(ZONE_LIGNE, 0, rcBande(yRangee, yRangee + nPremiere));
    const std::vector<stZONEDISPOSEE> tabVisibles = tabDisposeColonnes(st, clCote, tabLargeurs);
    const auto itArbre = std::ranges::find_if(st.st.tabZones, [nArbre = nGetColonneArbre(st.cl)](const auto& stZone) {
        return stZone.nZone == ZONE_COLONNE && stZone.nIndice == nArbre;
    });
    if (itArbre != st.st.tabZones.end()) {
        RECT rcArbre = itArbre->rc;
        if (rcArbre.left == rc.left) rcArbre.left += nGetSelecteur(st.clApparence);
        DisposeNoeuds(st, rcBande(yRangee, yRangee + nRangee), rcArbre);
    }

    st.AjouteZone(ZONE_SEPARATEURLIGNE, -1,
                  rcBande(yRangee + nPremiere - PRISE_SEPARATEUR, yRangee + nPremiere + PRISE_SEPARATEUR));
    DisposeTitres(st, stTitres, clCote, tabVisibles);
    fAscenseurs();
}

// The control of a column stands in its cell of the first row.
static void DisposeColonne(const stMESURE& st)
{
    const CObjetVivant* pclTable = st.cl.pGetParentVivant();
    if (pclTable) st.st.tailleContenu.cx = nGetLargeurTextes(st.cl);
    RECT rcColonne, rcLigne;
    if (!pclTable || !pclTable->bGetRectZone(ZONE_LIGNE, 0, rcLigne) ||
        !pclTable->bGetRectZone(ZONE_COLONNE, pclTable->nIndice(eListeVivante::COLONNES, &st.cl), rcColonne))
        return;
    const RECT rcTable = pclTable->GetRectClient();
    const POINT pt = st.cl.GetPosition();
    const RECT rc = bColonnesCouchees(*pclTable) ? RECT{rcColonne.left, rcLigne.top, rcColonne.right, rcLigne.bottom}
                                                 : RECT{rcLigne.left, rcColonne.top, rcLigne.right, rcColonne.bottom};
    st.st.rcClient = rcDecale(rc, -rcTable.left - pt.x, -rcTable.top - pt.y);
}

namespace {
// What is drawn inside the table's frame.
class CDessinTable
{
public:
    explicit CDessinTable(const stDESSIN& st, int nColonnes = std::numeric_limits<int>::max()) // only the first ones
        : m_st(st),
          m_clColonnes(st, nColonnes),
          m_stTitres(st.cl, st.clApparence),
          m_stRangee(stGetRangee(st.cl, st.clApparence)),
          m_clArbre(st.cl),
          m_yDebut(clGetCote().nPres(*st.pGetZone(ZONE_LIGNE, 0)))
    {
    }

    void Dessine(const RECT& rc) const;

private:
    const CCote& clGetCote() const { return m_clColonnes.clGetCote(); }
    LONG nDessineRangees() const; // answers where they end
    int nGetNbRangees() const;
    int nGetNbRemplies() const;
    LONG nGetFinCalculs() const;
    LONG nGetFinRuptures() const
    {
        const RECT& rc = m_st.st.tabPlaces.back().rc;
        return clGetCote().nPres(rc) + clCoteTitres(m_st.cl, rc).nProfondeur();
    }
    void Cellules(int nRangee, LONG yDe, LONG yA, const stLOOKSLIGNE& stLooks) const;
    void SelecteurLignes(LONG yFin, LONG yCourante) const;
    void Separateurs(LONG yFin) const;

    const stDESSIN& m_st;
    const CColonnesDessinees m_clColonnes;
    const stTITRES m_stTitres;
    const stRANGEE m_stRangee;
    const CRangeesArbre m_clArbre;
    const LONG m_yDebut; // of the first row
};

// Rows that hold something, unless the style wants empty ones, too. A table that no records fill has samples, until it
// runs, or where rows of a looper have records of their own.
int CDessinTable::nGetNbRangees() const
{
    return m_st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES) ? std::numeric_limits<int>::max()
                                                                      : nGetNbRemplies();
}
int CDessinTable::nGetNbRemplies() const
{
    constexpr int NB_EXEMPLES = 5;
    const int nNb = nGetNbEnregistrements(m_st.cl);
    const bool bVideIci = nGetRangeeDessinee() && m_st.cl.nReglage(REGLAGE_SANSLIGNE);
    return nNb || bVideIci || m_st.cl.nReglage(REGLAGE_ENCOURS) ? nNb : NB_EXEMPLES;
}

void CDessinTable::Cellules(int nRangee, LONG yDe, LONG yA, const stLOOKSLIGNE& stLooks) const
{
    const int nArbre = nGetColonneArbre(m_st.cl);
    for (int i = 0; i < m_clColonnes.nGetNb(); i++) {
        RECT rc = m_clColonnes.rcCellule(i, i, yDe, yA);
        if (rc.left == m_st.st.rcClient.left) rc.left += nGetSelecteur(m_st.clApparence);
        if (i == nArbre) rc.left = m_clArbre.nDessineNoeud(m_st, rc, nRangee);
        DessineCellule(m_st, m_clColonnes.clGet(i), m_clArbre.nGetLigne(nRangee), rc, m_stRangee.rcMarges, stLooks);
    }
}

// Between breaks there is one row.
LONG CDessinTable::nDessineRangees() const
{
    bDessineImage(m_st, m_st.st.rcClient, m_st.cl.sProp(PROP_IMAGEFOND), PROP_ATTOPTIONIMAGEFOND,
                  IMAGE_ETIREE); // behind all rows
    const LONG yFin = m_st.st.tabPlaces.empty() ? clGetCote().nProfondeur() : m_yDebut + 1,
               nUsuelle = m_stRangee.nTotale;
    const stCADRESTYLE tabFonds[] = {m_st.stGetLigne(0), m_st.stGetLigne(1)};
    const COLORREF clFondPremiere = m_st.clGetFondLigne(tabFonds[0]);
    const stTEXTESTYLE stElement = m_st.clApparence.stGetTexte(PARTIE_ELEMENT);
    const bool bFondLigne = m_st.clApparence.bCadreModifie(PARTIE_FONDLIGNE);
    const std::vector<LONG>& tabRangees = m_st.st.tabRangees; // between breaks
    const int nRangees = tabRangees.empty() ? std::min((yFin - m_yDebut + nUsuelle - 1) / nUsuelle, nGetNbRangees())
                                            : static_cast<int>(tabRangees.size());
    LONG yCourante = m_yDebut;
    for (int nRangee = 0; nRangee < nRangees; nRangee++) {
        const auto n = static_cast<std::size_t>(nRangee);
        const LONG y = m_yDebut + (tabRangees.empty() ? nRangee * nUsuelle : tabRangees[n]),
                   nHaut = nUsuelle + m_st.st.nAjout(n);
        const RECT rcRangee = m_clColonnes.rcBande(y, y + nHaut);
        if (!RectVisible(m_st.clToile.hGet(), &rcRangee)) continue;
        const stCADRESTYLE& stFond = tabFonds[nRangee % 2];
        m_st.clToile.Remplit(rcRangee, stFond.clFond);
        if (bFondLigne) m_st.clToile.Cadre(rcRangee, m_st.clApparence.stGetCadre(PARTIE_FONDLIGNE));
        stLOOKSLIGNE stLooks{stElement, false, clFondPremiere};
        stLooks.stTexte.clTexte = stFond.cl1; // of rows, the colour is that of the texts
        const CObjetVivant* pclLigne = pGetItemLigne(m_st.cl, m_clArbre.nGetLigne(nRangee));
        if (bItemChoisi(m_st.cl, m_st.clToile.hGet(), rcRangee, pclLigne, nRangee == 0)) {
            yCourante = y;
            stLooks = stDessineChoix(m_st, rcRangee, clFondPremiere);
        }
        if (bItemSurvole(m_st.cl, pclLigne, nRangee == 0)) {
            m_st.clToile.Cadre(rcRangee, m_st.clApparence.stGetCadre(PARTIE_SURVOL));
            stLooks.stTexte.clTexte = clLisibleSur(stLooks.stTexte, clGetFondPeint(m_st.clToile.hGet(), rcRangee));
        }
        if (m_stRangee.bTrait) DessineTraitLignes(m_st, m_clColonnes.rcBande(y + nHaut - 1, y + nHaut));
        Cellules(nRangee, y, y + nHaut - m_stRangee.bTrait, stLooks);
    }
    const std::size_t nDerniere = tabRangees.size() - 1;
    const LONG nRangeesHaut =
        tabRangees.empty() ? nRangees * nUsuelle
                           : tabRangees.back() + nUsuelle + m_st.st.nAjout(nDerniere) + stDETAILS(m_st.cl).n(nDerniere);
    const LONG yRangees = std::min(yFin, m_yDebut + nRangeesHaut);
    SelecteurLignes(yRangees, yCourante);
    return m_st.st.tabPlaces.empty() ? yRangees
           : m_st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_LIGNESVIDES)
               ? clGetCote().nProfondeur()
               : std::min(nGetFinRuptures(), clGetCote().nProfondeur());
}

// A band beside the rows, with an arrow at the current one.
void CDessinTable::SelecteurLignes(LONG yFin, LONG yCourante) const
{
    const LONG nLarge = nGetSelecteur(m_st.clApparence);
    if (!nLarge || yFin <= m_yDebut) return;
    RECT rc = clGetCote().rc(0, nLarge, m_yDebut, yFin);
    m_st.clToile.Cadre(rc, m_st.clApparence.stGetCadre(PARTIE_SELECTEURLIGNE));
    m_st.Fleche(clGetCote().rc(0, nLarge, yCourante, yCourante + m_stRangee.nTotale),
                clGetCote().bCouche() ? SENS_DROITE : SENS_BAS,
                m_st.clApparence.clLitChoisie(PARTIE_SELECTEURLIGNE, ATTRIBUT_COULEUR));
}

// Results stand at the far end of the table, or follow the last record, in a window that runs even out of sight.
LONG CDessinTable::nGetFinCalculs() const
{
    constexpr int APRES_DERNIER = 1;
    if (m_st.cl.nReglage(PROP_ATTMODEAFFCALCUL) != APRES_DERNIER) return clGetCote().nProfondeur();
    const LONG yRangees = m_st.st.tabPlaces.empty()
                              ? m_yDebut + nGetHauteurRangees(m_st.cl, m_st.st, nGetNbRemplies(), {m_stRangee.nTotale})
                              : nGetFinRuptures();
    const LONG y = yRangees + nGetHauteurCalculs(m_st.cl, m_stRangee);
    return m_st.cl.nReglage(REGLAGE_ENCOURS) ? y : std::min(y, clGetCote().nProfondeur());
}

// The last of the fixed columns has a stronger one.
void CDessinTable::Separateurs(LONG yFin) const
{
    const bool bTraits = m_st.clApparence.nLit(PARTIE_DIVERS, ATTRIBUT_TYPESEPARATEURV);
    const auto bFixe = [&](int i) {
        return i < m_clColonnes.nGetNb() && m_clColonnes.clGet(i).nReglage(PROP_ATTFIXEAGAUCHE);
    };
    for (int i = 0; i < m_clColonnes.nGetNb(); i++) {
        const bool bFort = bFixe(i) && !bFixe(i + 1);
        if (!bTraits && !bFort) continue;
        const CCote clColonne = clCoteTitres(m_st.cl, m_clColonnes.rcCellule(i, i, m_stTitres.nGetBandeau(), yFin));
        if (const LONG x = clColonne.nLongueur())
            m_st.clToile.Remplit(clColonne.rc(x - 1, x, 0, clColonne.nProfondeur()),
                                 bFort ? CL_TRAITFIN : m_st.clApparence.clLitTrait(ATTRIBUT_COULEURSEPARATEURV));
    }
}

void CDessinTable::Dessine(const RECT& rc) const
{
    const CDecoupe clDecoupe(m_st.clToile.hGet(), rc); // columns may be longer than the table
    Separateurs(nDessineRangees());
    DessineDetails(m_st, m_clColonnes.rcBande(m_yDebut, m_yDebut + m_stRangee.nTotale));
    DessineRuptures(m_st, true);
    DessineCalculs(m_st, m_clColonnes, m_stRangee, nGetFinCalculs());
    DessineTitres(m_st, m_stTitres, m_clColonnes);
}
} // namespace

static void DessineTable(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    DessineAscenseurs(st);

    const RECT& rcClient = st.st.rcClient;
    CDessinTable(st).Dessine(rcClient);
    const CCote clCote = clCoteTitres(st.cl, rcClient);
    const int nFixes = nGetColonnesFixes(st.cl, clCote.nLongueur());
    if (!nFixes || !st.pGetZone(clCote.bCouche() ? ZONE_ASCENSEURH : ZONE_ASCENSEURV)) return;
    const RECT& rcDerniere = *st.pGetZone(ZONE_COLONNE, nFixes - 1); // other columns have moved behind the fixed ones
    CDessinTable(st, nFixes)
        .Dessine(clCote.bCouche() ? RECT{rcClient.left, rcClient.top, rcDerniere.right, rcClient.bottom}
                                  : RECT{rcClient.left, rcClient.top, rcClient.right, rcDerniere.bottom});
}

static const stINSCRIPTION s_stTypes{
    {TYPE_TABLE, DisposeTable, DessineTable},
    {TYPE_TABLEHIERARCHIQUE, DisposeTable, DessineTable},
    {TYPE_COLONNE, DisposeColonne, [](const stDESSIN&) {}}, // the table draws its columns
};
