// Pivot tables: filters, the headers of columns and of rows, and a sample of each value where those cross.
#include "platform/live/drawing/tables.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <ranges>
#include <string>

namespace {
constexpr COLORREF CL_FILET = RGB(200, 203, 209), CL_SIGNE = RGB(96, 96, 96);
constexpr LONG LARGEUR_ENTETE = 68, LARGEUR_FILTRE = 120, PICTO = 14, MESURE_MAX = 10000;
constexpr SIZE TAILLE_CELLULE{100, 19}; // without any measure

CXYString sTitre(const CObjetVivant& cl)
{
    const CXYString sLibelle = cl.sProp(PROP_LIBELLE), sNom = cl.sGetNom();
    return bTexteNonVide(sLibelle) ? sLibelle : sNom.nCherche(u"$$") == 0 ? sNom.Milieu(2) : sNom;
}

// The headers along one edge. Of each dimension the first member is open. Behind the group of cells that lies below all
// of those come the other members, those of the last dimension first; then there is the total.
struct stAXE
{
    std::vector<const CObjetVivant*> tabDimensions;
    std::vector<int> tabMembres;   // how many each has
    std::vector<LONG> tabBords{0}; // of the cells in a group
    bool bMesures = false;         // each of them is one measure's, with a header of its own
    bool bTotal = false;
    LONG nEpaisseur = 0; // of one row of headers

    int nNiveaux() const { return static_cast<int>(tabDimensions.size()); }
    int nGroupesOuverts(int nNiveau) const // below the first member of that dimension
    {
        int n = 1;
        for (int i = nNiveau + 1; i < nNiveaux(); i++) n += tabMembres[i] - 1;
        return n;
    }
    int nGroupesMembres() const { return nGroupesOuverts(-1); }
    int nGroupes() const { return nGroupesMembres() + bTotal; }
    int nParGroupe() const { return static_cast<int>(tabBords.size()) - 1; }
    int nCellules() const { return nGroupes() * nParGroupe(); }
    bool bDansTotal(int nCellule) const { return nCellule / nParGroupe() >= nGroupesMembres(); }
    LONG nBord(int nCellule) const
    {
        return nCellule / nParGroupe() * tabBords.back() + tabBords[nCellule % nParGroupe()];
    }
    LONG nLongueur() const { return nBord(nCellules()); }
    LONG nBandeau() const { return std::max(1, nNiveaux() + bMesures) * nEpaisseur; }
};

// Samples without records.
int nNbMembres(const CObjetVivant& clDimension)
{
    constexpr int NB_EXEMPLES = 2;
    const CXYString sMembres = clDimension.sReglage(REGLAGE_MEMBRES);
    const std::u16string_view s = sMembres.sGetChaine();
    return s.empty() ? NB_EXEMPLES : static_cast<int>(std::ranges::count(s, u'\n')) + 1;
}

// So that the names of records can be read: the longest decides.
LONG nLargeurEntetes(const CApparence& clApparence, const std::vector<const CObjetVivant*>& tabDimensions)
{
    constexpr LONG LARGEUR_MAX = 240;
    std::u16string sPlusLong;
    for (const CObjetVivant* pcl : tabDimensions) {
        const CXYString sMembres = pcl->sReglage(REGLAGE_MEMBRES);
        for (const auto clMembre : std::views::split(std::u16string_view(sMembres.sGetChaine()), u'\n'))
            if (std::ranges::size(clMembre) > sPlusLong.size()) sPlusLong.assign(clMembre.begin(), clMembre.end());
    }
    if (sPlusLong.empty()) return LARGEUR_ENTETE;
    LOGFONTW stPolice;
    clApparence.LitPolice(PARTIE_TITRECOLONNE, 0, stPolice);
    return std::clamp(TailleTexte(stPolice, sPlusLong.c_str()).cx + 2 * PICTO, LARGEUR_ENTETE, LARGEUR_MAX);
}

struct stCUBE
{
    explicit stCUBE(const CObjetVivant& cl);

    // The top left corner of the first cell, in that view.
    POINT ptCellules(const RECT& rcVue) const
    {
        return {rcVue.left + stLignes.nBandeau(), rcVue.top + nFiltres + stColonnes.nBandeau()};
    }
    RECT rcCellule(POINT pt, int nColonne, int nLigne) const
    {
        return {pt.x + stColonnes.nBord(nColonne), pt.y + stLignes.nBord(nLigne), pt.x + stColonnes.nBord(nColonne + 1),
                pt.y + stLignes.nBord(nLigne + 1)};
    }

    const CObjetVivant::TabVivants& tabMesures;
    stAXE stColonnes, stLignes;
    std::vector<const CObjetVivant*> tabFiltres;
    RECT rcMarges;
    LONG nFiltres; // height of their band
};

stCUBE::stCUBE(const CObjetVivant& cl) : tabMesures(cl.tabGet(eListeVivante::MESURES))
{
    const auto nLit = [&](int nId) { return std::clamp<LONG>(cl.nReglage(nId), 0, 1000); };
    rcMarges = {nLit(PROP_ATTMARGEGENERIQUEGAUCHE), nLit(PROP_ATTMARGEGENERIQUEHAUT),
                nLit(PROP_ATTMARGEGENERIQUEDROITE), nLit(PROP_ATTMARGEGENERIQUEBAS)};
    for (const auto& clDimension : cl.tabGet(eListeVivante::DIMENSIONS)) {
        const int nAxe = clDimension->nReglage(REGLAGE_AXE);
        auto& tab = nAxe == AXE_COLONNES ? stColonnes.tabDimensions
                    : nAxe == AXE_LIGNES ? stLignes.tabDimensions
                                         : tabFiltres;
        tab.push_back(clDimension.pclGet());
        if (nAxe != AXE_FILTRES)
            (nAxe == AXE_COLONNES ? stColonnes : stLignes).tabMembres.push_back(nNbMembres(*clDimension));
    }
    const auto clApparence = CApparence::clDe(cl);
    const bool bHauteurPropre = !clApparence->clLit(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR).bEstVide();
    stColonnes.nEpaisseur = bHauteurPropre
                                ? std::clamp(clApparence->nLit(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR), 1, 1000)
                                : nLit(PROP_ATTHAUTEURLIGNESANSMARGE) + rcMarges.top + rcMarges.bottom + 1;
    stLignes.nEpaisseur = nLargeurEntetes(*clApparence, stLignes.tabDimensions);
    nFiltres = tabFiltres.empty() ? 0 : stColonnes.nEpaisseur + 6;
    stColonnes.bTotal = stColonnes.nNiveaux() && (cl.nReglage(PROP_ATTPOSITIONTOTAUX) & TOTAUX_A_DROITE);
    stLignes.bTotal = stLignes.nNiveaux() && (cl.nReglage(PROP_ATTPOSITIONTOTAUX) & TOTAUX_EN_BAS);

    // The measures follow one another along one edge; across it, all are as large as the first.
    const bool bCoteACote = cl.nReglage(PROP_ATTVALEURSCOTEACOTE);
    const auto Ajoute = [](stAXE& st, LONG n) {
        st.tabBords.push_back(st.tabBords.back() + std::clamp<LONG>(n, 1, MESURE_MAX));
    };
    for (int i = 0; i < std::max<int>(1, std::ssize(tabMesures)); i++) {
        const SIZE taille = tabMesures.empty() ? TAILLE_CELLULE : tabMesures[i]->GetTaille();
        if (bCoteACote || i == 0) Ajoute(stColonnes, taille.cx);
        if (!bCoteACote || i == 0) Ajoute(stLignes, taille.cy);
    }
    (bCoteACote ? stColonnes : stLignes).bMesures = !tabMesures.empty();
}

// It runs, and nothing was computed yet: samples are for the editor.
bool bVideEnCours(const CObjetVivant& cl)
{
    return cl.nReglage(REGLAGE_ENCOURS) && std::ranges::none_of(cl.tabGet(eListeVivante::MESURES), [](const auto& st) {
               return bTexteNonVide(st->sReglage(REGLAGE_VALEURSMESURE));
           });
}

void DisposeOlap(const stMESURE& st)
{
    const int nCadre = nGetEpaisseurCadre(st.clApparence.stGetCadre(PARTIE_CADREINTERNE));
    RECT& rc = st.st.rcClient;
    rc = rcGonfle(st.st.rcCorps, -nCadre, -nCadre);
    if (bVideEnCours(st.cl)) return;
    const stCUBE stCube(st.cl);
    const POINT pt = stCube.ptCellules(rc);
    const SIZE taille{pt.x - rc.left + stCube.stColonnes.nLongueur(), pt.y - rc.top + stCube.stLignes.nLongueur()};
    st.st.tailleContenu = taille;
    const bool bHaut = st.bAvecAscenseur(PROP_ATTMODEASCVERT, taille.cy > rc.nHauteur());
    const bool bH = st.bAvecAscenseur(PROP_ATTMODEASCHORIZ, taille.cx > rc.nLargeur() - bHaut * LARGEURASCENSEUR);
    const bool bV = st.bAvecAscenseur(PROP_ATTMODEASCVERT, taille.cy > rc.nHauteur() - bH * LARGEURASCENSEUR);
    const auto fAscenseurs = fPlaceAscenseurs(st, rc, bH, bV);
    for (int i = 0; i < std::ssize(stCube.tabMesures); i++)
        st.AjouteZone(ZONE_MESURE, i,
                      stCube.stColonnes.bMesures ? stCube.rcCellule(pt, i, 0) : stCube.rcCellule(pt, 0, i));
    fAscenseurs();
}

class CDessinOlap
{
public:
    explicit CDessinOlap(const stDESSIN& st)
        : m_st(st),
          m_stCube(st.cl),
          m_rcVue(st.st.rcClient),
          m_pt(m_stCube.ptCellules(m_rcVue)),
          m_ptCellules{m_pt.x - nDefile(REGLAGE_DEFILEMENTH, st.st.tailleContenu.cx - m_rcVue.nLargeur()),
                       m_pt.y - nDefile(REGLAGE_DEFILEMENTV, st.st.tailleContenu.cy - m_rcVue.nHauteur())},
          m_stEntete(st.clApparence.stGetCadre(PARTIE_TITRECOLONNE)),
          m_clFondEntete(m_stEntete.clFond),
          m_stTexteEntete(st.clApparence.stGetTexte(PARTIE_TITRECOLONNE))
    {
    }

    void Dessine() const
    {
        const LONG yEntetes = m_rcVue.top + m_stCube.nFiltres;
        Valeurs();
        Filtres();
        Entete({m_rcVue.left, yEntetes, m_pt.x, m_pt.y}, {});
        {
            const CDecoupe clDecoupe(m_st.clToile.hGet(), {m_pt.x, yEntetes, m_rcVue.right, m_pt.y});
            Entetes(m_stCube.stColonnes, {CCote::HAUT, {m_ptCellules.x, yEntetes, m_rcVue.right, m_pt.y}},
                    PROP_ATTLIBTOTALCOLONNE);
        }
        const CDecoupe clDecoupe(m_st.clToile.hGet(), {m_rcVue.left, m_pt.y, m_pt.x, m_rcVue.bottom});
        Entetes(m_stCube.stLignes, {CCote::GAUCHE, {m_rcVue.left, m_ptCellules.y, m_pt.x, m_rcVue.bottom}},
                PROP_ATTLIBTOTALLIGNE);
    }

private:
    LONG nDefile(int nReglage, LONG nMax) const
    {
        return std::clamp<LONG>(m_st.cl.nReglage(nReglage), 0, std::max<LONG>(0, nMax));
    }
    void Texte(const RECT& rc, const CXYString& sTexte, const stTEXTESTYLE& stTexte, int nOptions = 0) const
    {
        const RECT& rcMarges = m_stCube.rcMarges;
        m_st.clToile.Texte({rc.left + rcMarges.left, rc.top + rcMarges.top, rc.right - rcMarges.right - 1,
                            rc.bottom - rcMarges.bottom - 1},
                           sTexte, stTexte, m_st.nOptionsTexte(CToile::SANSLETTREAPPEL | nOptions));
    }
    void Cellule(const RECT& rc, COLORREF clFond, COLORREF clDroite, COLORREF clBas) const
    {
        m_st.clToile.Remplit(rc, clFond);
        m_st.clToile.Remplit({rc.right - 1, rc.top, rc.right, rc.bottom}, clDroite);
        m_st.clToile.Remplit({rc.left, rc.bottom - 1, rc.right, rc.bottom}, clBas);
    }
    COLORREF nGetSeparateur(int nType, int nCouleur) const
    {
        const CApparence& cl = m_st.clApparence;
        return cl.nLit(PARTIE_DIVERS, nType) ? static_cast<COLORREF>(cl.nLit(PARTIE_DIVERS, nCouleur)) : COULEUR_AUCUNE;
    }
    // A header that can be opened has an arrow, which points in that direction.
    void Entete(RECT rc, const CXYString& sTexte, int nFleche = -1) const;
    void Entetes(const stAXE& stAxe, const CCote& clCote, int nLibelleTotal) const;
    void Filtres() const;
    void Valeurs() const;

    const stDESSIN& m_st;
    const stCUBE m_stCube;
    const RECT m_rcVue;
    const POINT m_pt, m_ptCellules; // the corner between the headers, and that of the first cell, which may scroll away
    const stCADRESTYLE m_stEntete;
    const COLORREF m_clFondEntete;
    const stTEXTESTYLE m_stTexteEntete;
};

void CDessinOlap::Entete(RECT rc, const CXYString& sTexte, int nFleche) const
{
    if (!RectVisible(m_st.clToile.hGet(), &rc)) return;
    {
        const CTransparence clPale(m_st.clToile.hGet(), rc, m_st.nOpacitePale());
        m_st.clToile.Cadre(rc, m_stEntete);
        // Lines tell one header from the next, unless each has a frame.
        const COLORREF clFilet = clTraitSur(CL_FILET, m_clFondEntete);
        if (m_stEntete.nType <= TYPECADRE_AUCUN) Cellule(rc, COULEUR_AUCUNE, clFilet, clFilet);
    }
    rc.bottom = std::min(rc.bottom, rc.top + m_stCube.stColonnes.nEpaisseur);
    if (nFleche >= 0) {
        m_st.Fleche({rc.left + 2, rc.top, rc.left + 2 + PICTO, rc.bottom}, nFleche,
                    m_stTexteEntete.clTexte ? m_stTexteEntete.clTexte : CL_SIGNE);
        rc.left += PICTO - 2;
    }
    Texte(rc, sTexte, m_stTexteEntete, CToile::FONDPALE);
}

void CDessinOlap::Entetes(const stAXE& stAxe, const CCote& clCote, int nLibelleTotal) const
{
    constexpr int OUVERT = 0, FERME = 2;
    const int nNiveaux = stAxe.nNiveaux();
    const auto rcGroupes = [&](int nDe, int nFin, int nNiveau, int nNiveauFin) {
        return clCote.rc(nDe * stAxe.tabBords.back(), nFin * stAxe.tabBords.back(), nNiveau * stAxe.nEpaisseur,
                         nNiveauFin * stAxe.nEpaisseur);
    };
    if (nNiveaux == 0 && !stAxe.bMesures) Entete(rcGroupes(0, 1, 0, 1), u"Total");
    for (int i = 0; i < nNiveaux; i++) {
        const CXYString sNom = sTitre(*stAxe.tabDimensions[i]),
                        sMembres = stAxe.tabDimensions[i]->sReglage(REGLAGE_MEMBRES);
        const auto sMembre = [&](int n) {
            CXYString s;
            if (bTexteNonVide(sMembres)) sMembres.bChamp(n - 1, u"\n", s);
            return bTexteNonVide(sMembres) ? s : CXYString(sChaineFormatee(u"%s %d", sNom.sGetChaine(), n));
        };
        const bool bBranche = i + 1 < nNiveaux;
        const int nOuverts = stAxe.nGroupesOuverts(i);
        Entete(rcGroupes(0, nOuverts, i, i + 1), sMembre(1), bBranche ? OUVERT : -1);
        for (int n = 0; n < stAxe.tabMembres[i] - 1; n++)
            Entete(rcGroupes(nOuverts + n, nOuverts + n + 1, i, nNiveaux), sMembre(n + 2), bBranche ? FERME : -1);
    }
    if (const int n = stAxe.nGroupesMembres(); stAxe.bTotal) Entete(rcGroupes(n, n + 1, 0, nNiveaux), u"Total");
    for (int i = 0; stAxe.bMesures && i < stAxe.nCellules() && stAxe.nBord(i) < clCote.nLongueur(); i++) {
        const CObjetVivant& clMesure = *m_stCube.tabMesures[i % stAxe.nParGroupe()];
        const CXYString sTotal = stAxe.bDansTotal(i) ? clMesure.sReglage(nLibelleTotal) : CXYString();
        Entete(clCote.rc(stAxe.nBord(i), stAxe.nBord(i + 1), nNiveaux * stAxe.nEpaisseur, stAxe.nBandeau()),
               bTexteNonVide(sTotal) ? sTotal : sTitre(clMesure));
    }
}

// Each is a closed list.
void CDessinOlap::Filtres() const
{
    if (m_stCube.tabFiltres.empty()) return;
    const RECT rcBande{m_rcVue.left, m_rcVue.top, m_rcVue.right, m_rcVue.top + m_stCube.nFiltres};
    Cellule(rcBande, m_clFondEntete, COULEUR_AUCUNE, CL_FILET);
    const stCADRESTYLE stLigne = m_st.stGetLigne(0);
    stTEXTESTYLE stTexte = m_stTexteEntete;
    stTexte.clTexte = stLigne.cl1;
    RECT rc{rcBande.left + 3, rcBande.top + 2, rcBande.left + LARGEUR_FILTRE, rcBande.bottom - 3};
    for (const CObjetVivant* pclFiltre : m_stCube.tabFiltres) {
        m_st.clToile.Remplit(rc, stLigne.clFond);
        m_st.clToile.Contour(rc, CL_FILET);
        m_st.Fleche({rc.right - PICTO - 2, rc.top, rc.right - 2, rc.bottom}, SENS_BAS,
                    clSigneACote(CL_SIGNE, stTexte.clTexte));
        Texte({rc.left, rc.top, rc.right - PICTO, rc.bottom}, sTitre(*pclFiltre), stTexte);
        rc = rcDecale(rc, LARGEUR_FILTRE, 0);
    }
}

// The same number wherever the table is drawn; in a total, the sum of those before it.
int nExemple(const stCUBE& st, int nColonne, int nLigne)
{
    int nSomme = 0;
    if (const int nPas = st.stColonnes.nParGroupe(); st.stColonnes.bDansTotal(nColonne))
        for (int i = nColonne - nPas; i >= 0; i -= nPas) nSomme += nExemple(st, i, nLigne);
    else if (const int nSaut = st.stLignes.nParGroupe(); st.stLignes.bDansTotal(nLigne))
        for (int i = nLigne - nSaut; i >= 0; i -= nSaut) nSomme += nExemple(st, nColonne, i);
    else
        nSomme = 10 + (nColonne * 131 + nLigne * 57 + 110) % 190;
    return nSomme;
}

// What was computed of real records. False without any.
bool bLitValeur(const stCUBE& st, const CObjetVivant& clMesure, int nColonne, int nLigne, CXYString& sValeur)
{
    const CXYString sValeurs = clMesure.sReglage(REGLAGE_VALEURSMESURE);
    if (!bTexteNonVide(sValeurs)) return false;
    const auto nGroupe = [](const stAXE& stAxe, int nCellule) { // that of the total is the last, shown or not
        return stAxe.bDansTotal(nCellule) ? stAxe.nGroupesMembres() : nCellule / stAxe.nParGroupe();
    };
    CXYString sRangee;
    sValeurs.bChamp(nGroupe(st.stLignes, nLigne), u"\n", sRangee);
    sRangee.bChamp(nGroupe(st.stColonnes, nColonne), u"\t", sValeur);
    return true;
}

void CDessinOlap::Valeurs() const
{
    const stAXE &stColonnes = m_stCube.stColonnes, &stLignes = m_stCube.stLignes;
    const COLORREF clDroite = nGetSeparateur(ATTRIBUT_TYPESEPARATEURV, ATTRIBUT_COULEURSEPARATEURV);
    const COLORREF clBas = nGetSeparateur(ATTRIBUT_TYPESEPARATEURH, ATTRIBUT_COULEURSEPARATEURH);
    const stCADRESTYLE tabFonds[] = {m_st.stGetLigne(0), m_st.stGetLigne(1)};
    stTEXTESTYLE stTexte = m_st.clApparence.stGetTexte(PARTIE_ELEMENT);
    const CDecoupe clDecoupe(m_st.clToile.hGet(), {m_pt.x, m_pt.y, m_rcVue.right, m_rcVue.bottom});
    for (int y = 0; y < stLignes.nCellules() && m_ptCellules.y + stLignes.nBord(y) < m_rcVue.bottom; y++)
        for (int x = 0; x < stColonnes.nCellules() && m_ptCellules.x + stColonnes.nBord(x) < m_rcVue.right; x++) {
            const RECT rc = m_stCube.rcCellule(m_ptCellules, x, y);
            if (!RectVisible(m_st.clToile.hGet(), &rc)) continue;
            const stCADRESTYLE& stFond = tabFonds[y / stLignes.nParGroupe() % 2];
            const bool bTotal = stColonnes.bDansTotal(x) || stLignes.bDansTotal(y);
            {
                const CTransparence clPale(m_st.clToile.hGet(), rc, bTotal ? m_st.nOpacitePale() : 100);
                Cellule(rc, bTotal ? m_clFondEntete : stFond.clFond, clDroite, clBas);
            }
            // A style that is being edited may ask for a row that is chosen, or hovered.
            const int nMontre = y == 0 ? m_st.cl.nGetEtatDessin() : 0;
            if (nMontre == 1 || nMontre == 2)
                m_st.clToile.Cadre(rc, m_st.clApparence.stGetCadre(nMontre == 2 ? PARTIE_SELECTION : PARTIE_SURVOL));
            if (m_stCube.tabMesures.empty()) continue;
            const CObjetVivant& clMesure =
                *m_stCube.tabMesures[x % stColonnes.nParGroupe() + y % stLignes.nParGroupe()];
            CXYString sValeur;
            if (!bLitValeur(m_stCube, clMesure, x, y, sValeur))
                sValeur = sChaineFormatee(u"%d", nExemple(m_stCube, x, y));
            sValeur = sAfficheMasque(clMesure.sProp(PROP_MASQUEAFFICHAGE), sValeur);
            stTexte = m_st.clApparence.stGetTexte(nMontre == 2 ? PARTIE_SELECTION : PARTIE_ELEMENT);
            // Of rows, the colour is that of the texts.
            if (nMontre != 2) stTexte.clTexte = bTotal ? m_stTexteEntete.clTexte : stFond.cl1;
            stTexte.nH = clMesure.nProp(PROP_CADRAGEH);
            Texte(rc, sValeur, stTexte, bTotal ? CToile::FONDPALE : 0);
        }
}

void DessineOlap(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    if (bVideEnCours(st.cl)) return;
    DessineAscenseurs(st);
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcClient);
    CDessinOlap(st).Dessine();
}

const stINSCRIPTION s_stInscription{{TYPE_TABLEOLAP, DisposeOlap, DessineOlap}};
} // namespace
