/*
 * Keeps the header as lines of positions that point to shared cells: positions belong to one cell
 * when they hold the same pointer. Construit fills the lines from the grid, the edits swap
 * pointers, and EcritDansGrille turns the result back into merged grid cells. The extents in a
 * cell are derived from its positions, so a change of the lines needs CalculeEtendues before
 * anything reads them. A cell of the bottom line that is one column wide stands for the column's
 * title, and text is passed between the two.
 */
#include "dialogs/tables/header_cells_model.h"

#include "base/text/language_catalogue_numbers.h"
#include "module/services/resource_strings.h"

#include <algorithm>
#include <climits>
#include <set>

namespace {

constexpr UINT TEXTE_SANSNOM = 23525;

struct stPAS
{
    int nColonnes, nLignes;
};
// Indexed by the zone's value, from 0 for the top to 3 for the right. The top adds 1 to the line,
// since lines count from the bottom.
constexpr stPAS s_tabPas[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}}; // by side
// Needs the zones in pairs, 0 with 1 and 2 with 3: the left side, 2, gives 3, the right one.
constexpr int nOppose(int nCote) { return nCote ^ 1; }
constexpr bool bHorizontal(int nCote) { return nCote == ZONECELLULE_HAUT || nCote == ZONECELLULE_BAS; }

} // namespace

CModeleSurEntete::CPtrContenu CModeleSurEntete::pCreeContenu(bool bSansNom) const
{
    auto pcl = std::make_shared<CFDataSurEntete>();
    pcl->clTitre.Synchronise(m_clLangues, u"");
    if (bSansNom) pcl->clTitre.FixeTousTextes(sTexteRessource(TEXTE_SANSNOM));
    return pcl;
}

void CModeleSurEntete::Construit(const CGrilleSurEntete& clGrille)
{
    const bool bUtilisee = clGrille.bGrilleUtilisee();
    // Positions start without a cell, and those that Charge leaves so are filled below. With 3
    // columns in the grid and 5 in the table, column 3 gets a new cell and column 4 shares it.
    m_tabLignes.assign(bUtilisee ? clGrille.nGetLignes() : 1, CLigne(m_tabColonnes.size()));
    if (bUtilisee) Charge(clGrille);
    // Columns that the grid doesn't know yet share one empty cell on each line.
    for (CLigne& tab : m_tabLignes)
        for (int c = 0; c < nGetNbColonnes(); ++c)
            if (!tab[c].pclContenu)
                tab[c].pclContenu =
                    bUtilisee && c > clGrille.nGetColonnes() ? tab[c - 1].pclContenu : pCreeContenu(false);
    // The extents come first, since they decide which cells are column titles.
    CalculeEtendues();
    PrendTitresColonnes();
}

// The live table writes the column's own title into such a cell.
void CModeleSurEntete::PrendTitresColonnes()
{
    for (int c = 0; c < nGetNbColonnes(); ++c)
        if (CFDataSurEntete& cl = clGetContenu(c, 0); bTitreDeColonne(cl)) cl.clTitre = m_tabColonnes[c].clTitre;
}

// A cell that would cover another one, as only damaged grids have it, keeps its first position.
void CModeleSurEntete::Charge(const CGrilleSurEntete& clGrille)
{
    const int nLignes = clGrille.nGetLignes(), nColonnes = std::min(clGrille.nGetColonnes(), nGetNbColonnes());
    for (int l = 0; l < nLignes; ++l)
        for (int c = 0; c < nColonnes; ++c) {
            const stCelluleSurEntete& st = clGrille.GetCellule(l, c);
            if (st.bCouverte() || m_tabLignes[nLignes - 1 - l][c].pclContenu) continue;
            const CPtrContenu pcl = pCreeContenu(false);
            pcl->clTitre = st.clTextes;
            pcl->tabStyle = st.tabStyle;
            int nFinLigne = std::min(l + st.nLignes, nLignes), nFinColonne = std::min(c + st.nColonnes, nColonnes);
            // The whole span is tested before any position is filled. One taken position shrinks
            // it to the cell's first position, which also ends these loops.
            for (int i = l; i < nFinLigne; ++i)
                for (int k = c; k < nFinColonne; ++k)
                    if (m_tabLignes[nLignes - 1 - i][k].pclContenu) nFinLigne = l + 1, nFinColonne = c + 1;
            for (int i = l; i < nFinLigne; ++i)
                for (int k = c; k < nFinColonne; ++k) m_tabLignes[nLignes - 1 - i][k].pclContenu = pcl;
        }
}

void CModeleSurEntete::CalculeEtendues()
{
    const auto PourChacune = [&](auto&& f) {
        for (int l = 0; l < nGetNbLignes(); ++l)
            for (int c = 0; c < nGetNbColonnes(); ++c) f(clGetContenu(c, l), c, l);
    };
    // A shared cell is met once per position, so all are reset before the first is measured; a
    // single pass would lose what earlier positions had added. A cell over columns 1 and 2 ends
    // with nColonne1 = 1 and nColonne2 = 2.
    PourChacune([](CFDataSurEntete& cl, int, int) {
        cl.nColonne1 = cl.nLigne1 = INT_MAX;
        cl.nColonne2 = cl.nLigne2 = INT_MIN;
    });
    PourChacune([](CFDataSurEntete& cl, int c, int l) {
        cl.nColonne1 = std::min(cl.nColonne1, c);
        cl.nColonne2 = std::max(cl.nColonne2, c);
        cl.nLigne1 = std::min(cl.nLigne1, l);
        cl.nLigne2 = std::max(cl.nLigne2, l);
    });
}

void CModeleSurEntete::EcritDansGrille(CGrilleSurEntete& clGrille) const
{
    std::vector<int> tabVisibles;
    for (const CFColSurEntete& cl : m_tabColonnes) tabVisibles.push_back(cl.bVisible);
    const int nLignes = nGetNbLignes();
    clGrille.InitGrilleSurEntete(nLignes, tabVisibles);
    std::set<const CFDataSurEntete*> tabVus;
    for (const CLigne& tab : m_tabLignes)
        for (const CFCelluleSurEntete& clCellule : tab) {
            const CFDataSurEntete& cl = *clCellule.pclContenu;
            if (!tabVus.insert(&cl).second) continue;
            const int nHaut = nLignes - 1 - cl.nLigne2;
            clGrille.FusionneCellules(cl.nColonne1, nHaut, cl.nColonne2 - cl.nColonne1 + 1,
                                      cl.nLigne2 - cl.nLigne1 + 1);
            stCelluleSurEntete& st = clGrille.GetCellule(nHaut, cl.nColonne1);
            st.clTextes = cl.clTitre;
            st.clTextes.Synchronise(m_clLangues, u"");
            st.tabStyle = cl.tabStyle;
        }
}

bool CModeleSurEntete::bASurEntete() const
{
    // Asks a scratch grid written from the model, so the rule for when a grid counts as used stays
    // with the grid.
    CGrilleSurEntete clGrille;
    EcritDansGrille(clGrille);
    return clGrille.bGrilleUtilisee();
}

// ---- Lines ---------------------------------------------------------------------------------------------------------

// Cells that reach across the new line go on; what lies between them is one new cell each time.
void CModeleSurEntete::AjouteLigne(int nSous)
{
    CLigne tabNouvelle(m_tabColonnes.size());
    CPtrContenu pclSuite;
    for (size_t c = 0; c < tabNouvelle.size(); ++c) {
        // Below the bottom line and above the top one nothing can reach across, so there the new
        // line is one cell over all columns.
        const bool bEntre = nSous >= 0 && nSous + 1 < nGetNbLignes();
        if (bEntre && m_tabLignes[nSous][c].pclContenu == m_tabLignes[nSous + 1][c].pclContenu) {
            tabNouvelle[c].pclContenu = m_tabLignes[nSous][c].pclContenu;
            // Ends the run. If only column 1 of four reaches across, column 0 gets one new cell
            // and columns 2 and 3 another; the same cell on both sides would not be a rectangle.
            pclSuite = nullptr;
            continue;
        }
        if (!pclSuite) pclSuite = pCreeContenu(true);
        tabNouvelle[c].pclContenu = pclSuite;
    }
    m_tabLignes.insert(m_tabLignes.begin() + nSous + 1, std::move(tabNouvelle));
    CalculeEtendues();
}

void CModeleSurEntete::SupprimeLigne(int nLigne)
{
    if (nGetNbLignes() < 2) return;
    m_tabLignes.erase(m_tabLignes.begin() + nLigne);
    CalculeEtendues();
    PrendTitresColonnes();
}

void CModeleSurEntete::FixeTitre(int nColonne, int nLigne, const CTStringPL& clTitre)
{
    CFDataSurEntete& cl = clGetContenu(nColonne, nLigne);
    cl.clTitre = clTitre;
    if (bTitreDeColonne(cl)) m_tabColonnes[cl.nColonne1].clTitre = clTitre;
}

// ---- Edges ---------------------------------------------------------------------------------------------------------

CFCelluleSurEntete* CModeleSurEntete::pGetVoisine(int nColonne, int nLigne, int nCote)
{
    // nCote must be a side from 0 to 3, as the zone for the inside would read past the table.
    // eAnalyseSurvol sorts that out before it asks.
    const int c = nColonne + s_tabPas[nCote].nColonnes, l = nLigne + s_tabPas[nCote].nLignes;
    return c < 0 || l < 0 || c >= nGetNbColonnes() || l >= nGetNbLignes() ? nullptr : &m_tabLignes[l][c];
}

eBordSurEntete CModeleSurEntete::eGetBord(int nColonne, int nLigne, int nCote) const
{
    // The pointer decides, not the content: two cells with equal texts remain two.
    const CFCelluleSurEntete* pcl = const_cast<CModeleSurEntete*>(this)->pGetVoisine(nColonne, nLigne, nCote);
    return !pcl                                                           ? eBordSurEntete::EXTERIEUR
           : pcl->pclContenu == clGetCellule(nColonne, nLigne).pclContenu ? eBordSurEntete::MEMECELLULE
                                                                          : eBordSurEntete::AUTRECELLULE;
}

// Along the whole cell, on both sides of the edge.
void CModeleSurEntete::Marque(int nColonne, int nLigne, int nCote, eMarqueSurEntete eMarque)
{
    const CFDataSurEntete& cl = clGetContenu(nColonne, nLigne);
    const bool bH = bHorizontal(nCote);
    // Across the edge the given position counts, not the extent, because a cut can run through the
    // middle of a cell. An inner edge is stored twice, as the top of one position and the bottom
    // of the one above it, so both are set.
    for (int i = bH ? cl.nColonne1 : cl.nLigne1; i <= (bH ? cl.nColonne2 : cl.nLigne2); ++i) {
        const int c = bH ? i : nColonne, l = bH ? nLigne : i;
        m_tabLignes[l][c].tabMarques[nCote] = eMarque;
        if (CFCelluleSurEntete* pcl = pGetVoisine(c, l, nCote)) pcl->tabMarques[nOppose(nCote)] = eMarque;
    }
}

eMarqueSurEntete CModeleSurEntete::eAnalyseSurvol(int nColonne, int nLigne, eZONECELLULE eZone)
{
    for (CLigne& tab : m_tabLignes)
        for (CFCelluleSurEntete& cl : tab) cl.tabMarques = {};
    if (eZone == ZONECELLULE_AUCUNE || eZone == ZONECELLULE_INTERIEUR) return eMarqueSurEntete::AUCUNE;
    const eBordSurEntete eBord = eGetBord(nColonne, nLigne, eZone);
    if (eBord == eBordSurEntete::EXTERIEUR) return eMarqueSurEntete::AUCUNE;
    if (eBord == eBordSurEntete::MEMECELLULE) {
        Marque(nColonne, nLigne, eZone, eMarqueSurEntete::COUPE);
        return eMarqueSurEntete::COUPE;
    }
    const CFDataSurEntete &a = clGetContenu(nColonne, nLigne), &b = *pGetVoisine(nColonne, nLigne, eZone)->pclContenu;
    const bool bH = bHorizontal(eZone);
    // The union has to be a rectangle, so both cells need the same extent along the shared edge.
    const bool bPossible = bH ? a.nColonne1 == b.nColonne1 && a.nColonne2 == b.nColonne2
                              : a.nLigne1 == b.nLigne1 && a.nLigne2 == b.nLigne2;
    if (!bPossible) {
        const int dc = s_tabPas[eZone].nColonnes, dl = s_tabPas[eZone].nLignes;
        // Finds the edges in the way by comparing each position of the cell with the one across.
        // If the cell covers columns 0 and 1, and below it column 0 is a cell by itself, the right
        // side of column 0 is inside one cell here but between two cells there, so the lower edge
        // is marked.
        for (int i = bH ? a.nColonne1 : a.nLigne1; i <= (bH ? a.nColonne2 : a.nLigne2); ++i)
            for (const int nCote : bH ? std::array<int, 2>{ZONECELLULE_GAUCHE, ZONECELLULE_DROITE}
                                      : std::array<int, 2>{ZONECELLULE_HAUT, ZONECELLULE_BAS})
            {
                const int c = bH ? i : nColonne, l = bH ? nLigne : i;
                if (eGetBord(c, l, nCote) != eGetBord(c + dc, l + dl, nCote))
                    Marque(c + dc, l + dl, nCote, eMarqueSurEntete::GENE);
            }
    }
    const eMarqueSurEntete eMarque = bPossible ? eMarqueSurEntete::FUSIONNE : eMarqueSurEntete::REFUSE;
    Marque(nColonne, nLigne, eZone, eMarque);
    return eMarque;
}

bool CModeleSurEntete::bCoupeOuFusionne(int nColonne, int nLigne, eZONECELLULE eZone)
{
    const eMarqueSurEntete eMarque = eAnalyseSurvol(nColonne, nLigne, eZone);
    if (eMarque == eMarqueSurEntete::COUPE)
        Coupe(nColonne, nLigne, eZone);
    else if (eMarque == eMarqueSurEntete::FUSIONNE) {
        // Copies of the pointers, since the loop overwrites the positions they come from. The
        // clicked cell survives with its text and style; those of the other are dropped.
        const CPtrContenu pcl = m_tabLignes[nLigne][nColonne].pclContenu,
                          pclAutre = pGetVoisine(nColonne, nLigne, eZone)->pclContenu;
        for (CLigne& tab : m_tabLignes)
            for (CFCelluleSurEntete& cl : tab)
                if (cl.pclContenu == pclAutre) cl.pclContenu = pcl;
        CalculeEtendues();
        // A result of one column that reaches the bottom line is a column title, so the column
        // takes its text.
        if (bTitreDeColonne(*pcl)) m_tabColonnes[pcl->nColonne1].clTitre = pcl->clTitre;
    } else
        return false;
    return true;
}

// The smaller part becomes a new cell; of two equal ones the right or the upper one.
void CModeleSurEntete::Coupe(int nColonne, int nLigne, eZONECELLULE eZone)
{
    const CPtrContenu pcl = m_tabLignes[nLigne][nColonne].pclContenu, pclNouveau = pCreeContenu(true);
    const bool bH = bHorizontal(eZone);
    const int nDebut = bH ? pcl->nLigne1 : pcl->nColonne1, nFin = (bH ? pcl->nLigne2 : pcl->nColonne2) + 1;
    const bool bApres = eZone == ZONECELLULE_HAUT || eZone == ZONECELLULE_DROITE;
    const int nCoupe = (bH ? nLigne : nColonne) + bApres; // the first position behind the edge
    // At the right edge of column 0 in a cell over columns 0 to 2, nCoupe is 1, with 1 column
    // before it and 2 behind, so column 0 becomes the new cell. In a cell over columns 0 and 1 it
    // is 1 against 1, and column 1 is new.
    const bool bNouveauAvant = nCoupe - nDebut < nFin - nCoupe;
    // The extents still describe the uncut cell here, so the loops cover both parts.
    for (int l = pcl->nLigne1; l <= pcl->nLigne2; ++l)
        for (int c = pcl->nColonne1; c <= pcl->nColonne2; ++c)
            if (((bH ? l : c) < nCoupe) == bNouveauAvant) m_tabLignes[l][c].pclContenu = pclNouveau;
    CalculeEtendues();
    // A cut can leave cells of one column on the bottom line. The old part then gives its text to
    // the column, while the new one takes the column's title instead of the text for unnamed
    // cells.
    if (bTitreDeColonne(*pcl)) m_tabColonnes[pcl->nColonne1].clTitre = pcl->clTitre;
    if (bTitreDeColonne(*pclNouveau)) pclNouveau->clTitre = m_tabColonnes[pclNouveau->nColonne1].clTitre;
}
