// Pivot tables: filters, the headers of columns and of rows, and a sample of each value where those cross.
#include "platform/live/drawing/edge_rectangle.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/drawing/scrolled_contents.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/settings.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/masks.h"

#include <algorithm>
#include <optional>
#include <ranges>
#include <string>

namespace {
constexpr COLORREF CL_FILET = RGB(200, 203, 209);
// Pixels. LARGEUR_ENTETE is the least width of a level of row headers, LARGEUR_FILTRE the step
// from one filter to the next, and MESURE_MAX the most that one measure may take along an axis.
constexpr LONG LARGEUR_ENTETE = 68, LARGEUR_FILTRE = 120, PICTO = 14, MESURE_MAX = 10000;
constexpr SIZE TAILLE_CELLULE{100, 19}; // without any measure

// The first text that isn't empty wins: the label, then the header title, then the object's name.
// A leading "$$" is cut from the name, so "$$City" reads "City"; elsewhere in a name it stays.
CXYString sTitre(const CObjetVivant& cl)
{
    for (const CXYString& s : {cl.sProp(PROP_LIBELLE), cl.sReglage(REGLAGE_TITREENTETE)})
        if (bTexteNonVide(s)) return s;
    const CXYString sNom = cl.sGetNom();
    return sNom.nCherche(u"$$") == 0 ? sNom.Milieu(2) : sNom;
}

// Of a dimension, below each member of the one above it. Samples without records.
std::vector<std::vector<CXYString>> tabLitMembres(const CObjetVivant& clDimension)
{
    // Members are separated by line feeds, and an empty line starts the list for the next parent:
    // "A\nB\n\nC" gives {A, B} and {C}, for the first and the second member of the level above.
    // Without records there is a single list of two samples, so just the first parent has members
    // below it.
    const CXYString sMembres = clDimension.sReglage(REGLAGE_MEMBRES), sNom = sTitre(clDimension);
    std::vector<std::vector<CXYString>> tab(1);
    if (!bTexteNonVide(sMembres))
        for (const int n : {1, 2}) tab.back().push_back(sChaineFormatee(u"%s %d", sNom.sGetChaine(), n));
    else
        for (const auto clMembre : std::views::split(std::u16string_view(sMembres.sGetChaine()), u'\n'))
            if (std::ranges::empty(clMembre))
                tab.emplace_back();
            else
                tab.back().emplace_back(std::u16string(clMembre.begin(), clMembre.end()).c_str());
    return tab;
}

// A header that is seen. nDe and nFin are a half-open range of positions among the groups of
// cells, while nRang keeps counting hidden members; the two differ as soon as something is folded.
struct stMEMBRE
{
    CXYString sTexte;
    int nNiveau, nRang; // nRang: among all members of the axis, seen or not
    // For an open member, nFin is known only once everything below it was added. For a closed one
    // it is nDe + 1.
    int nDe, nFin;      // the groups of cells below it
    bool bOuvert, bPliable;
};

// The headers along one edge. Each member that is closed, or has none below it, has a group of cells; then there is the
// total.
struct stAXE
{
    explicit stAXE(int nLibelle) : nLibelleTotal(nLibelle) {}

    std::vector<const CObjetVivant*> tabDimensions;
    std::vector<CXYString> tabPlusLongs; // the longest text of each level
    std::vector<stMEMBRE> tabMembres;    // members that are seen, each before those below it
    // The last entry is the total's, whether the total is shown or not. Ranks are also the
    // positions of the fields in the computed values, so a group finds its value whatever is
    // folded.
    std::vector<int> tabRangs;           // of the groups of cells; of the total, too
    // Starts with the single 0 and gains one edge per cell. Until stCUBE has added the first edge,
    // nParGroupe() is 0 and must not be divided by.
    std::vector<LONG> tabBords{0};       // of the cells in a group
    bool bMesures = false;               // each cell of a group is one measure's, with a header of its own
    bool bTotal = false;
    std::vector<LONG> tabNiveaux{0}; // where each level of headers begins, and the last one ends
    const int nLibelleTotal;         // what measures call the total; the first one speaks for all that share its cells

    int nNiveaux() const { return static_cast<int>(tabDimensions.size()); }
    // The total's entry isn't counted. An axis without dimensions has that entry alone, and still
    // gets one group, which takes its rank, 0.
    int nGroupesMembres() const { return std::max(1, static_cast<int>(tabRangs.size()) - 1); }
    int nGroupes() const { return nGroupesMembres() + bTotal; }
    int nParGroupe() const { return static_cast<int>(tabBords.size()) - 1; }
    int nCellules() const { return nGroupes() * nParGroupe(); }
    bool bDansTotal(int nCellule) const { return nCellule / nParGroupe() >= nGroupesMembres(); }
    int nRang(int nCellule) const { return tabRangs[nCellule / nParGroupe()]; }
    // Stays that of the row while others are folded.
    int nNumero(int nCellule) const { return nRang(nCellule) * nParGroupe() + nCellule % nParGroupe(); }
    // The left or upper edge of a cell, from the start of the first one. With tabBords {0, 80,
    // 200}, cell 3 is the second of group 1, thus at 200 + 80 = 280. One past the last cell is
    // allowed and gives the whole length.
    LONG nBord(int nCellule) const
    {
        return nCellule / nParGroupe() * tabBords.back() + tabBords[nCellule % nParGroupe()];
    }
    LONG nLongueur() const { return nBord(nCellules()); }
    LONG nBandeau() const { return tabNiveaux.back(); }
    RECT rcGroupes(const CCote& clCote, int nDe, int nFin, int nNiveau, int nNiveauFin) const
    {
        return clCote.rc(nDe * tabBords.back(), nFin * tabBords.back(), tabNiveaux[nNiveau], tabNiveaux[nNiveauFin]);
    }
    // An open member takes its own level and leaves the next ones to those below it. A closed one
    // reaches across the remaining levels of dimensions, but not into that of the measures.
    RECT rcMembre(const CCote& clCote, const stMEMBRE& st) const
    {
        return rcGroupes(clCote, st.nDe, st.nFin, st.nNiveau, st.bOuvert ? st.nNiveau + 1 : nNiveaux());
    }
    // Where several measures share a group, each has its own header in the total, named by
    // sTitreMesure, and the header above them just says "Total".
    CXYString sTitreTotal(const CObjetVivant::TabVivants& tabMesures) const
    {
        for (const auto& cl : tabMesures)
            if (const CXYString s = cl->sReglage(nLibelleTotal); nParGroupe() == 1 && bTexteNonVide(s)) return s;
        return u"Total";
    }
    CXYString sTitreMesure(const CObjetVivant& clMesure, bool bDuTotal) const
    {
        const CXYString s = bDuTotal && nParGroupe() > 1 ? clMesure.sReglage(nLibelleTotal) : CXYString();
        return bTexteNonVide(s) ? s : sTitre(clMesure);
    }
    // The longest by count of characters, which spares measuring each text; the width in pixels is
    // taken later, from the one that is kept.
    void Elargit(std::size_t nNiveau, const CXYString& sTexte)
    {
        if (sTexte.nGetLongueur() > tabPlusLongs[nNiveau].nGetLongueur()) tabPlusLongs[nNiveau] = sTexte;
    }
    void Deroule(const CObjetVivant& clTable, int nAxe);
};

// While it is designed, the first member of each dimension is open. Then their users decide.
void stAXE::Deroule(const CObjetVivant& clTable, int nAxe)
{
    const bool bEnCours = clTable.nReglage(REGLAGE_ENCOURS);
    // One character per rank. A '1' reverses the state the dimension starts with, so it closes a
    // member of an unfolded dimension and opens one of a folded dimension. Ranks past the end of
    // the text keep the starting state.
    const CXYString sBascules = clTable.sReglage(REGLAGE_BASCULES + nAxe);
    std::vector<std::vector<std::vector<CXYString>>> tabTous;
    for (const CObjetVivant* pcl : tabDimensions) tabTous.push_back(tabLitMembres(*pcl));
    // For each level, which list of members comes next. The lists follow the order of the parents,
    // so this advances for hidden parents too.
    std::vector<std::size_t> tabSuivants(tabTous.size());
    tabPlusLongs.resize(tabTous.size());
    int nRangs = 0;
    // A lambda can't name itself, so it is handed itself as its first argument.
    const auto Ajoute = [&](const auto& fAjoute, std::size_t nNiveau, bool bVisible) -> void {
        const std::size_t nParent = tabSuivants[nNiveau]++;
        // The parent has no list of its own, as with the second sample member.
        if (nParent >= tabTous[nNiveau].size()) return;
        const bool bBranche = nNiveau + 1 < tabTous.size();
        const CObjetVivant& clDimension = *tabDimensions[nNiveau];
        const bool bDeplie = bEnCours && !clDimension.nReglage(PROP_ATTREPLIEDEFAUT);
        const bool bPliable = bBranche && (!bEnCours || clDimension.nReglage(PROP_ATTUSERPEUTDEPLIER));
        for (bool bPremier = true; const CXYString& sMembre : tabTous[nNiveau][nParent]) {
            // Hidden members count as well, so that the headers keep their width when something is
            // opened.
            Elargit(nNiveau, sMembre);
            const int nRang = nRangs++, nDe = static_cast<int>(tabRangs.size());
            const bool bBascule = nRang < sBascules.nGetLongueur() && sBascules[nRang] == u'1';
            const bool bOuvert = bVisible && bBranche && (bEnCours ? bDeplie != bBascule : bPremier);
            // An index and not a reference, because the calls below add to tabMembres and may move
            // its elements.
            const std::size_t nMembre = tabMembres.size();
            if (bVisible)
                tabMembres.push_back({sMembre, static_cast<int>(nNiveau), nRang, nDe, nDe + 1, bOuvert, bPliable});
            // Called for closed members too, with nothing seen below them: their descendants must
            // still use up ranks and lists, or later members would get the wrong ones.
            if (bBranche) fAjoute(fAjoute, nNiveau + 1, bOuvert);
            // The group of a closed member bears its own rank, so its cells show the value of the
            // member itself and not of one below it.
            if (bVisible && !bOuvert) tabRangs.push_back(nRang);
            if (bVisible) tabMembres[nMembre].nFin = static_cast<int>(tabRangs.size());
            bPremier = false;
        }
    };
    if (!tabTous.empty()) Ajoute(Ajoute, 0, true);
    tabRangs.push_back(nRangs);
}

// So that the longest of them can be read.
LONG nLargeurEntetes(const CApparence& clApparence, const CXYString& sPlusLong)
{
    constexpr LONG LARGEUR_MAX = 240;
    LOGFONTW stPolice;
    clApparence.LitPolice(PARTIE_TITRECOLONNE, 0, stPolice);
    return std::clamp(TailleTexte(stPolice, sPlusLong).cx + 2 * PICTO, LARGEUR_ENTETE, LARGEUR_MAX);
}

// The geometry of a table, worked out anew from its settings for each layout and each drawing, so
// that both agree on where a cell is. It keeps pointers to dimensions and a reference to the list
// of measures without owning them, so the table must outlive it. Nothing in it depends on the
// view, which its methods are given.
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

    // The corner of the first cell when the cells were scrolled.
    POINT ptDefilees(const CObjetVivant& cl, const RECT& rcVue, SIZE taille) const
    {
        const auto nDefile = [&](int nReglage, LONG nMax) {
            return std::clamp<LONG>(cl.nReglage(nReglage), 0, std::max<LONG>(0, nMax));
        };
        const POINT pt = ptCellules(rcVue);
        return {pt.x - nDefile(REGLAGE_DEFILEMENTH, taille.cx - rcVue.nLargeur()),
                pt.y - nDefile(REGLAGE_DEFILEMENTV, taille.cy - rcVue.nHauteur())};
    }
    // What the totals take of the right and lower edge when they stay there while the rest is scrolled.
    SIZE GetTotauxFixes(const CObjetVivant& cl, const RECT& rcVue, SIZE taille) const
    {
        const POINT pt = ptCellules(rcVue);
        const auto nFixe = [&](const stAXE& stAxe, LONG nContenu, LONG nVue, LONG nCellules) {
            const LONG n = stAxe.tabBords.back();
            const bool bFixe = stAxe.bTotal && cl.nReglage(PROP_ATTTOTALTOUJOURSVISIBLE) && nContenu > nVue;
            return bFixe && n + stAxe.tabBords[1] <= nCellules ? n : 0; // a cell beside the total has room
        };
        return {nFixe(stColonnes, taille.cx, rcVue.nLargeur(), rcVue.right - pt.x),
                nFixe(stLignes, taille.cy, rcVue.nHauteur(), rcVue.bottom - pt.y)};
    }
    // Where the headers of an axis stand; they scroll with the cells.
    CCote clEntetes(int nAxe, const RECT& rcVue, POINT ptDefilees) const
    {
        const POINT pt = ptCellules(rcVue);
        return nAxe == AXE_COLONNES ? CCote(CCote::HAUT, {ptDefilees.x, rcVue.top + nFiltres, rcVue.right, pt.y})
                                    : CCote(CCote::GAUCHE, {rcVue.left, ptDefilees.y, pt.x, rcVue.bottom});
    }

    const CObjetVivant::TabVivants& tabMesures;
    stAXE stColonnes{PROP_ATTLIBTOTALCOLONNE}, stLignes{PROP_ATTLIBTOTALLIGNE};
    std::vector<const CObjetVivant*> tabFiltres;
    RECT rcMarges;
    LONG nHauteurEntete, nFiltres; // of one header, and of the filters' band
};

// The order matters: members are unrolled first, then totals are decided, then the measures give
// the edges of a group. The titles of totals and measures depend on nParGroupe(), so the widths of
// the row headers come last.
stCUBE::stCUBE(const CObjetVivant& cl) : tabMesures(cl.tabGet(eListeVivante::MESURES))
{
    const auto nLit = [&](int nId) { return std::clamp<LONG>(cl.nReglage(nId), 0, 1000); };
    rcMarges = {nLit(PROP_ATTMARGEGENERIQUEGAUCHE), nLit(PROP_ATTMARGEGENERIQUEHAUT),
                nLit(PROP_ATTMARGEGENERIQUEDROITE), nLit(PROP_ATTMARGEGENERIQUEBAS)};
    const LONG nRetrait = std::clamp(cl.nProp(PROP_RETRAITGAUCHE), 0, 1000);
    // The indent is part of the left margin of all texts, which is why the row headers are widened
    // by it further down.
    rcMarges.left += nRetrait;
    // A dimension that is neither on columns nor on rows is a filter. Their order in the list is
    // that of the levels, the outermost first.
    for (const auto& clDimension : cl.tabGet(eListeVivante::DIMENSIONS)) {
        const int nAxe = clDimension->nReglage(REGLAGE_AXE);
        auto& tab = nAxe == AXE_COLONNES ? stColonnes.tabDimensions
                    : nAxe == AXE_LIGNES ? stLignes.tabDimensions
                                         : tabFiltres;
        tab.push_back(clDimension.pclGet());
    }
    stColonnes.Deroule(cl, AXE_COLONNES);
    stLignes.Deroule(cl, AXE_LIGNES);
    const auto clApparence = CApparence::clDe(cl);
    const bool bHauteurPropre = !clApparence->clLit(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR).bEstVide();
    // Margins of 2 above and below make 5 with the line; a line height of 20 then gives rows of
    // headers of 25, unless their text needs more. A height set in the style itself is taken as it
    // is, without margins.
    const LONG nAutour = rcMarges.top + rcMarges.bottom + 1; // with the line below
    const auto nTexte = [&](int nPartie) { return clApparence->nGetHauteurTexte(nPartie) + nAutour; };
    const LONG nLigne = nLit(PROP_ATTHAUTEURLIGNESANSMARGE) + nAutour;
    nHauteurEntete = bHauteurPropre ? std::clamp(clApparence->nLit(PARTIE_TITRECOLONNE, ATTRIBUT_HAUTEUR), 1, 1000)
                                    : std::max(nLigne, nTexte(PARTIE_TITRECOLONNE));
    // The boxes of the filters stand 2 below the top of the band and 3 above its end.
    nFiltres = tabFiltres.empty() ? 0 : nHauteurEntete + 6;
    // Without any dimension there is nothing to add up, and a total would have no level for its
    // header.
    stColonnes.bTotal = stColonnes.nNiveaux() && (cl.nReglage(PROP_ATTPOSITIONTOTAUX) & TOTAUX_A_DROITE);
    stLignes.bTotal = stLignes.nNiveaux() && (cl.nReglage(PROP_ATTPOSITIONTOTAUX) & TOTAUX_EN_BAS);

    // The measures follow one another along one edge; across it, all are as large as the first.
    const bool bCoteACote = cl.nReglage(PROP_ATTVALEURSCOTEACOTE);
    // At least one pixel, so that edges always increase; the loops that draw stop at the first
    // cell beyond the view and rely on that.
    const auto Ajoute = [](stAXE& st, LONG n) {
        st.tabBords.push_back(st.tabBords.back() + std::clamp<LONG>(n, 1, MESURE_MAX));
    };
    // Runs once even without measures, so both axes have a cell. Side by side, measures 80 and 120
    // wide give the columns {0, 80, 200}, and the rows have just the height of the first. One
    // below the other, it is the rows that get an edge per measure.
    for (int i = 0; i < std::max<int>(1, std::ssize(tabMesures)); i++) {
        const SIZE taille = tabMesures.empty() ? TAILLE_CELLULE : tabMesures[i]->GetTaille();
        if (bCoteACote || i == 0) Ajoute(stColonnes, taille.cx);
        if (!bCoteACote || i == 0)
            Ajoute(stLignes, std::max({taille.cy, nTexte(PARTIE_ELEMENT), nTexte(PARTIE_TITRECOLONNE)}));
    }
    (bCoteACote ? stColonnes : stLignes).bMesures = !tabMesures.empty();

    // One band at least, for the header that stands there when an axis has neither dimensions nor
    // measures.
    for (int i = 0; i < std::max(1, stColonnes.nNiveaux() + stColonnes.bMesures); i++)
        stColonnes.tabNiveaux.push_back(stColonnes.nBandeau() + nHauteurEntete);
    // The level of the measures comes after those of the dimensions, so its index is their count.
    const std::size_t nNiveaux = stLignes.tabPlusLongs.size();
    stLignes.tabPlusLongs.resize(std::max<std::size_t>(1, nNiveaux + stLignes.bMesures));
    for (int i = 0; stLignes.bMesures && i < std::ssize(tabMesures); i++)
        for (const bool bDuTotal : {false, stLignes.bTotal})
            stLignes.Elargit(nNiveaux, stLignes.sTitreMesure(*tabMesures[i], bDuTotal));
    // The title of the total starts at the first level. It also serves as the only header of an
    // axis that has neither dimensions nor measures.
    if (stLignes.bTotal || !stLignes.bMesures) stLignes.Elargit(0, stLignes.sTitreTotal(tabMesures));
    for (const CXYString& s : stLignes.tabPlusLongs)
        stLignes.tabNiveaux.push_back(stLignes.nBandeau() + nLargeurEntetes(*clApparence, s) + nRetrait);
}

// The table runs, and nothing was computed yet: samples are for the editor.
bool bVideEnCours(const CObjetVivant& cl)
{
    return cl.nReglage(REGLAGE_ENCOURS) && std::ranges::none_of(cl.tabGet(eListeVivante::MESURES), [](const auto& st) {
               return bTexteNonVide(st->sReglage(REGLAGE_VALEURSMESURE));
           });
}

// With their headers. The total may stay in sight below the others.
void AjouteLignes(const stMESURE& st, const stCUBE& stCube, LONG yPremiere, LONG nTotalFixe)
{
    const stAXE& stLignes = stCube.stLignes;
    const RECT& rc = st.st.rcClient;
    for (int i = 0; i < stLignes.nCellules(); i++) {
        const bool bFixe = nTotalFixe && stLignes.bDansTotal(i);
        // Places the rows as if scrolled to their end: with a bottom of 400 and rows 900 long they
        // start at -500, and a total from 860 to 900 lands on 360 to 400.
        const LONG y = bFixe ? rc.bottom - stLignes.nLongueur() : yPremiere;
        const RECT rcLigne{rc.left, std::max(y + stLignes.nBord(i), stCube.ptCellules(rc).y), rc.right,
                           std::min(y + stLignes.nBord(i + 1), bFixe ? rc.bottom : rc.bottom - nTotalFixe)};
        if (rcLigne.top < rcLigne.bottom) st.AjouteZone(ZONE_LIGNE, stLignes.nNumero(i), rcLigne);
    }
}

// Sets the inner rectangle and the size of the content, which the drawing then reads, so it has to
// run before DessineOlap.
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
    // A bar in one direction takes room from the other, hence three tests. With a view of 300 by
    // 200, bars of 17 and a content of 310 by 190, the height fits at first; the horizontal bar
    // leaves 183, and a vertical one is needed after all.
    const bool bHaut = st.bAvecAscenseur(PROP_ATTMODEASCVERT, taille.cy > rc.nHauteur());
    const bool bH = st.bAvecAscenseur(PROP_ATTMODEASCHORIZ,
                                      taille.cx > rc.nLargeur() - bHaut * nGetLargeurAscenseur(st.clApparence));
    const bool bV =
        st.bAvecAscenseur(PROP_ATTMODEASCVERT, taille.cy > rc.nHauteur() - bH * nGetLargeurAscenseur(st.clApparence));
    const auto fAscenseurs = fPlaceAscenseurs(st, rc, bH, bV);
    // A measure is represented by its cell in the first group, at the place it has when nothing is
    // scrolled.
    for (int i = 0; i < std::ssize(stCube.tabMesures); i++)
        st.AjouteZone(ZONE_MESURE, i,
                      stCube.stColonnes.bMesures ? stCube.rcCellule(pt, i, 0) : stCube.rcCellule(pt, 0, i));
    const POINT ptDefilees = stCube.ptDefilees(st.cl, rc, taille);
    const SIZE tailleFixe = stCube.GetTotauxFixes(st.cl, rc, taille);
    if (st.cl.nReglage(REGLAGE_ENCOURS)) AjouteLignes(st, stCube, ptDefilees.y, tailleFixe.cy);
    for (const int nAxe : {AXE_COLONNES, AXE_LIGNES}) {
        const stAXE& stAxe = nAxe == AXE_COLONNES ? stCube.stColonnes : stCube.stLignes;
        // Leaves out the totals that stay in sight, so a header that scrolled beneath them can't
        // be hit there.
        const RECT rcBande = nAxe == AXE_COLONNES ? RECT{pt.x, rc.top, rc.right - tailleFixe.cx, pt.y}
                                                  : RECT{rc.left, pt.y, pt.x, rc.bottom - tailleFixe.cy};
        for (const stMEMBRE& stMembre : stAxe.tabMembres) {
            const RECT rcMembre = stAxe.rcMembre(stCube.clEntetes(nAxe, rc, ptDefilees), stMembre);
            RECT rcVu;
            if (st.cl.nReglage(REGLAGE_ENCOURS) && stMembre.bPliable && IntersectRect(&rcVu, &rcMembre, &rcBande))
                st.AjouteZone(ZONE_ENTETES + nAxe, stMembre.nRang, rcVu);
        }
    }
    fAscenseurs();
}

// Draws a table once, from a layout that is already done. The passes share m_ptCellules: moving it
// and drawing again under a clip is how totals stay in place. It refers to the description it was
// given, which must outlive it.
class CDessinOlap
{
public:
    explicit CDessinOlap(const stDESSIN& st)
        : m_st(st),
          m_stCube(st.cl),
          m_rcVue(st.st.rcClient),
          m_pt(m_stCube.ptCellules(m_rcVue)),
          m_ptCellules(m_stCube.ptDefilees(st.cl, m_rcVue, st.st.tailleContenu)),
          m_stEntete(st.clApparence.stGetCadre(PARTIE_TITRECOLONNE)),
          m_clFondEntete(m_stEntete.clFond)
    {
    }

    void DessineTout()
    {
        Dessine();
        // Totals that stay in sight are drawn as if everything was scrolled to its end.
        const SIZE tailleContenu = m_st.st.tailleContenu,
                   taille = m_stCube.GetTotauxFixes(m_st.cl, m_rcVue, tailleContenu);
        const POINT ptDebut = m_ptCellules, ptFin{m_pt.x - tailleContenu.cx + m_rcVue.nLargeur(),
                                                  m_pt.y - tailleContenu.cy + m_rcVue.nHauteur()};
        // The right strip, the lower strip, then the corner where they cross. Each strip is
        // scrolled to its end in one direction only, so the corner must come last to cover what
        // both left there.
        for (const auto& [bDroite, bBas] : {std::pair{true, false}, {false, true}, {true, true}}) {
            if ((bDroite && !taille.cx) || (bBas && !taille.cy)) continue;
            // From the saved start, not from the current value, which the pass before has changed.
            m_ptCellules = {bDroite ? ptFin.x : ptDebut.x, bBas ? ptFin.y : ptDebut.y};
            const CDecoupe clDecoupe(m_st.clToile.hGet(),
                                     {bDroite ? m_rcVue.right - taille.cx : m_rcVue.left,
                                      bBas ? m_rcVue.bottom - taille.cy : m_rcVue.top, m_rcVue.right, m_rcVue.bottom});
            Dessine();
        }
        const COLORREF clFilet = clTraitSur(CL_FILET, m_clFondEntete);
        if (const LONG x = m_rcVue.right - taille.cx; taille.cx)
            m_st.clToile.Remplit({x - 1, m_rcVue.top + m_stCube.nFiltres, x, m_rcVue.bottom}, clFilet);
        if (const LONG y = m_rcVue.bottom - taille.cy; taille.cy)
            m_st.clToile.Remplit({m_rcVue.left, y - 1, m_rcVue.right, y}, clFilet);
    }

private:
    // The cells come first and the headers are laid around them. Each axis is clipped to its own
    // band because scrolled headers would run into the corner or the filters.
    void Dessine() const
    {
        const LONG yEntetes = m_rcVue.top + m_stCube.nFiltres;
        Valeurs();
        Filtres();
        Entete({m_rcVue.left, yEntetes, m_pt.x, m_pt.y}, {});
        {
            const CDecoupe clDecoupe(m_st.clToile.hGet(), {m_pt.x, yEntetes, m_rcVue.right, m_pt.y});
            Entetes(m_stCube.stColonnes, m_stCube.clEntetes(AXE_COLONNES, m_rcVue, m_ptCellules));
        }
        const CDecoupe clDecoupe(m_st.clToile.hGet(), {m_rcVue.left, m_pt.y, m_pt.x, m_rcVue.bottom});
        Entetes(m_stCube.stLignes, m_stCube.clEntetes(AXE_LIGNES, m_rcVue, m_ptCellules));
    }

    // The right and lower pixel are kept free for the lines that Cellule draws.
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
    // Greyed headers and totals are pale, not tinted by what lies behind them.
    void Palit(const RECT& rc) const
    {
        if (m_st.bGrise()) m_st.clToile.Remplit(rc, m_st.clGetFondPale());
    }
    stTEXTESTYLE stGetTexteEntete(const RECT& rc) const { return m_st.stGetTexteSur(rc, PARTIE_TITRECOLONNE, false); }
    COLORREF nGetSeparateur(int nType, int nCouleur) const
    {
        const CApparence& cl = m_st.clApparence;
        return cl.nLit(PARTIE_DIVERS, nType) ? cl.clLitTrait(nCouleur) : COULEUR_AUCUNE;
    }
    // A header that can be opened has an arrow, which points in that direction.
    void Entete(RECT rc, const CXYString& sTexte, int nFleche = -1) const;
    void Entetes(const stAXE& stAxe, const CCote& clCote) const;
    void Filtres() const;
    void Valeurs() const;
    int nPartieLigne(int nLigne) const; // 0: neither chosen nor hovered

    const stDESSIN& m_st;
    // The fields below are computed from this one and from each other, so their order of
    // declaration must stay.
    const stCUBE m_stCube;
    const RECT m_rcVue;
    const POINT m_pt;   // the corner between the headers
    POINT m_ptCellules; // the corner of the first cell, which may scroll away
    const stCADRESTYLE m_stEntete;
    const COLORREF m_clFondEntete;
};

void CDessinOlap::Entete(RECT rc, const CXYString& sTexte, int nFleche) const
{
    if (!RectVisible(m_st.clToile.hGet(), &rc)) return;
    {
        Palit(rc);
        const CTransparence clPale(m_st.clToile.hGet(), rc, m_st.nOpacitePale());
        m_st.clToile.Cadre(rc, m_stEntete);
        // Lines tell one header from the next, unless each has a frame.
        const COLORREF clFilet = clTraitSur(CL_FILET, m_clFondEntete);
        if (m_stEntete.nType <= TYPECADRE_AUCUN) Cellule(rc, COULEUR_AUCUNE, clFilet, clFilet);
    }
    // A header may be several levels or cells high. Its text and arrow stay in the first header's
    // height, at the top.
    rc.bottom = std::min(rc.bottom, rc.top + m_stCube.nHauteurEntete);
    const stTEXTESTYLE stTexte = stGetTexteEntete(rc);
    if (nFleche >= 0) {
        m_st.Fleche({rc.left + 2, rc.top, rc.left + 2 + PICTO, rc.bottom}, nFleche, stTexte.clChoisie());
        rc.left += PICTO - 2;
    }
    Texte(rc, sTexte, stTexte);
}

void CDessinOlap::Entetes(const stAXE& stAxe, const CCote& clCote) const
{
    constexpr int OUVERT = 0, FERME = 2;
    const int nNiveaux = stAxe.nNiveaux();
    const CXYString sTotal = stAxe.sTitreTotal(m_stCube.tabMesures);
    if (nNiveaux == 0 && !stAxe.bMesures) Entete(stAxe.rcGroupes(clCote, 0, 1, 0, 1), sTotal);
    for (const stMEMBRE& st : stAxe.tabMembres)
        Entete(stAxe.rcMembre(clCote, st), st.sTexte, !st.bPliable ? -1 : st.bOuvert ? OUVERT : FERME);
    // Ends where the measures begin, as their headers are drawn below it or beside it.
    if (const int n = stAxe.nGroupesMembres(); stAxe.bTotal)
        Entete(stAxe.rcGroupes(clCote, n, n + 1, 0, nNiveaux), sTotal);
    // Stops at the first header past the view. On the axis that has the measures, the place within
    // a group is the index of the measure.
    for (int i = 0; stAxe.bMesures && i < stAxe.nCellules() && stAxe.nBord(i) < clCote.nLongueur(); i++)
        Entete(clCote.rc(stAxe.nBord(i), stAxe.nBord(i + 1), stAxe.tabNiveaux[nNiveaux], stAxe.nBandeau()),
               stAxe.sTitreMesure(*m_stCube.tabMesures[i % stAxe.nParGroupe()], stAxe.bDansTotal(i)));
}

// A filter is drawn as a closed list.
void CDessinOlap::Filtres() const
{
    if (m_stCube.tabFiltres.empty()) return;
    const RECT rcBande{m_rcVue.left, m_rcVue.top, m_rcVue.right, m_rcVue.top + m_stCube.nFiltres};
    Cellule(rcBande, m_clFondEntete, COULEUR_AUCUNE, CL_FILET);
    const stCADRESTYLE stLigne = m_st.stGetLigne(0);
    stTEXTESTYLE stTexte = m_st.clApparence.stGetTexte(PARTIE_TITRECOLONNE);
    // The box has the background of a row, so the text takes a row's colour and not that of a
    // header.
    stTexte.clTexte = stLigne.cl1;
    RECT rc{rcBande.left + 3, rcBande.top + 2, rcBande.left + LARGEUR_FILTRE, rcBande.bottom - 3};
    for (const CObjetVivant* pclFiltre : m_stCube.tabFiltres) {
        m_st.clToile.Remplit(rc, stLigne.clFond);
        m_st.clToile.Contour(rc, CL_FILET);
        m_st.Fleche({rc.right - PICTO - 2, rc.top, rc.right - 2, rc.bottom}, SENS_BAS);
        Texte({rc.left, rc.top, rc.right - PICTO, rc.bottom}, sTitre(*pclFiltre), stTexte);
        rc = rcDecale(rc, LARGEUR_FILTRE, 0);
    }
}

// A sample number, the same wherever the table is drawn; in a total, the sum of those before it.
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

// What was computed of real records for a row, by measure. None without any.
std::vector<std::optional<CXYString>> tabLitRangees(const stCUBE& st, int nLigne)
{
    std::vector<std::optional<CXYString>> tab;
    for (const auto& clMesure : st.tabMesures) {
        const CXYString sValeurs = clMesure->sReglage(REGLAGE_VALEURSMESURE);
        auto& sRangee = tab.emplace_back();
        // The row is set even if that line is missing from the values, so its cells aren't filled
        // with samples. Lines are found by rank, thus independently of what is folded.
        if (bTexteNonVide(sValeurs)) sValeurs.bChamp(st.stLignes.nRang(nLigne), u"\n", sRangee.emplace());
    }
    return tab;
}

int CDessinOlap::nPartieLigne(int nLigne) const
{
    const auto nPartie = [](bool bChoisie, bool bSurvolee) {
        return bChoisie ? PARTIE_SELECTION : bSurvolee ? PARTIE_SURVOL : 0;
    };
    const CObjetVivant& cl = m_st.cl;
    // Counted from 1, so that 0 can mean no row. Row 4 is chosen when the setting is 5 and hovered
    // when it is -5; if both hold, the choice wins.
    const int n = m_stCube.stLignes.nNumero(nLigne) + 1;
    if (cl.nReglage(REGLAGE_ENCOURS))
        return nPartie(cl.nReglage(REGLAGE_LIGNECHOISIE) == n, cl.nReglage(REGLAGE_ITEMSURVOLE) == -n);
    // A style that is being edited may ask for either.
    constexpr int CHOISIE = 2;
    return nLigne ? 0 : nPartie(cl.nGetEtatDessin() == CHOISIE, cl.nGetEtatDessin() == ETATDESSIN_SURVOL);
}

// For each visible cell: find the measure and its value, let the rules judge the value before it
// is formatted, then draw the background, the mark of a chosen or hovered row, and the text.
void CDessinOlap::Valeurs() const
{
    const stAXE &stColonnes = m_stCube.stColonnes, &stLignes = m_stCube.stLignes;
    const COLORREF clDroite = nGetSeparateur(ATTRIBUT_TYPESEPARATEURV, ATTRIBUT_COULEURSEPARATEURV);
    const COLORREF clBas = nGetSeparateur(ATTRIBUT_TYPESEPARATEURH, ATTRIBUT_COULEURSEPARATEURH);
    const stCADRESTYLE tabFonds[] = {m_st.stGetLigne(0), m_st.stGetLigne(1)};
    stTEXTESTYLE stTexte = m_st.clApparence.stGetTexte(PARTIE_ELEMENT);
    const CDecoupe clDecoupe(m_st.clToile.hGet(), {m_pt.x, m_pt.y, m_rcVue.right, m_rcVue.bottom});
    for (int y = 0; y < stLignes.nCellules() && m_ptCellules.y + stLignes.nBord(y) < m_rcVue.bottom; y++) {
        std::vector<std::optional<CXYString>> tabRangees; // read for the first cell that is seen
        const int nPartie = nPartieLigne(y);
        for (int x = 0; x < stColonnes.nCellules() && m_ptCellules.x + stColonnes.nBord(x) < m_rcVue.right; x++) {
            const RECT rc = m_stCube.rcCellule(m_ptCellules, x, y);
            if (!RectVisible(m_st.clToile.hGet(), &rc)) continue;
            // Measures lie along one axis and the other has one cell per group, so one of the two
            // terms is 0. With three measures side by side, column 4 is measure 1.
            const std::size_t nMesure = x % stColonnes.nParGroupe() + y % stLignes.nParGroupe();
            const CObjetVivant* pclMesure =
                m_stCube.tabMesures.empty() ? nullptr : m_stCube.tabMesures[nMesure].pclGet();
            CXYString sValeur;
            stLOOKSREGLES stRegles;
            if (pclMesure) {
                if (tabRangees.empty()) tabRangees = tabLitRangees(m_stCube, y);
                if (tabRangees[nMesure])
                    tabRangees[nMesure]->bChamp(stColonnes.nRang(x), u"\t", sValeur);
                else
                    sValeur = sChaineFormatee(u"%d", nExemple(m_stCube, x, y));
                stRegles = stGetLooksRegles(*pclMesure, sValeur);
            }
            // Colours alternate by group, so measures one below the other share theirs: with two
            // of them, rows 0 and 1 have the first and rows 2 and 3 the second.
            const stCADRESTYLE& stFond = tabFonds[y / stLignes.nParGroupe() % 2];
            const bool bTotal = stColonnes.bDansTotal(x) || stLignes.bDansTotal(y);
            {
                if (bTotal) Palit(rc);
                const CTransparence clPale(m_st.clToile.hGet(), rc, bTotal ? m_st.nOpacitePale() : 100);
                Cellule(rc,
                        stRegles.clFond <= 0xFFFFFF ? stRegles.clFond
                        : bTotal                    ? m_clFondEntete
                                                    : stFond.clFond,
                        clDroite, clBas);
            }
            if (nPartie) m_st.clToile.Cadre(rc, m_st.clApparence.stGetCadre(nPartie));
            double d;
            // Skips just the text: the background and lines are already there. With
            // PROP_ATTMISEABLANC a zero is left blank, while a value that isn't a number is still
            // shown.
            if (!pclMesure || stRegles.bCache ||
                (pclMesure->nReglage(PROP_ATTMISEABLANC) && bLitNombre(sValeur, d) && !d))
                continue;
            const bool bChoisie = nPartie == PARTIE_SELECTION;
            stTexte = bChoisie ? m_st.stGetTexteSur(rc, PARTIE_SELECTION, false)
                               : m_st.clApparence.stGetTexte(PARTIE_ELEMENT);
            // Of rows, the colour is that of the texts.
            if (!bChoisie)
                stTexte.clTexte = bTotal && stRegles.clFond > 0xFFFFFF ? stGetTexteEntete(rc).clTexte : stFond.cl1;
            // After the colours above, so that a rule overrides them. The alignment is set later
            // still and remains the measure's.
            stRegles.Habille(stTexte);
            stTexte.nH = pclMesure->nProp(PROP_CADRAGEH);
            Texte(rc, sAfficheMasque(pclMesure->sProp(PROP_MASQUEAFFICHAGE), sValeur), stTexte,
                  stRegles.bGrise ? CToile::GRISE : 0);
        }
    }
}

// An empty running table keeps its frame and nothing more. The layout makes the same test and
// stops before it sets the size of the content, so the two must go on agreeing.
void DessineOlap(const stDESSIN& st)
{
    st.clToile.Cadre(st.st.rcCorps, st.stGetCadre(PARTIE_CADREINTERNE));
    if (bVideEnCours(st.cl)) return;
    DessineAscenseurs(st);
    const CDecoupe clDecoupe(st.clToile.hGet(), st.st.rcClient);
    CDessinOlap(st).DessineTout();
}

const stINSCRIPTION s_stInscription{{TYPE_TABLEOLAP, DisposeOlap, DessineOlap}};
} // namespace
