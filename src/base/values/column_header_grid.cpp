/*
 * Keeps the cells above a table's column titles in one vector, row after row, where a cell over
 * several positions stands at its top left and the others are 0 x 0. Inserting, removing and
 * moving columns shift the vector and keep the spans in step. A second grid carries the texts of
 * one language. Both are stored as a version and sized blocks; a read error is an exception inside
 * and false outside. The functions at the end read the grid from a value, change that copy, and
 * write it back only when the change was made.
 */
#include "base/values/column_header_grid.h"

#include "base/buffers/buffer_variants.h"
#include "base/values/variant_value.h"
#include "platform/live/interface/table_cells.h"

#include <algorithm>
#include <numeric>

namespace {
// Written by both grids, the texts' and the cells'; only the cells' reader looks at it.
constexpr DWORD s_nVersion = 2;
constexpr DWORD s_nVersionStyle = 2; // the first one whose cells have a style
constexpr DWORD s_nTailleCelluleMin = 12, s_nTailleTexteMin = 5;
constexpr int s_nValeurNouvelleColonne = 1;

// Rows and columns of a stored grid whose cells take so many bytes at least.
void LitDimensions(CKXBuffer& clTampon, DWORD nTailleMin, int& nLignes, int& nColonnes)
{
    clTampon.pLitPaireEntiers(nLignes, nColonnes);
    // Checked before the cells are allocated. With 120 bytes left and 12 a cell at least, 10 cells
    // fit: 3 columns allow 10 / 3 = 3 rows, and a fourth is refused. Dividing keeps the product of
    // two damaged counts from overflowing.
    const LONGLONG llMaximum = clTampon.nGetReste() / nTailleMin;
    if (nLignes < 0 || nColonnes < 0 || (nColonnes > 0 && nLignes > llMaximum / nColonnes))
        throw CErreurLectureBuffer();
}

// Lends the bytes of a value to fLit as a buffer and returns its answer. Without bytes fLit isn't
// called, so the caller's grid keeps what it held.
template <class F>
bool bLitOctetsValeur(const CAny& clValeur, F&& fLit)
{
    int nTaille = 0;
    const void* pDonnees = nullptr;
    if (clValeur.Interne().nGetTailleDonnees(&nTaille) >= ANY_ERREUR ||
        clValeur.Interne().nGetAdresseDonnees(&pDonnees) >= ANY_ERREUR || !pDonnees || nTaille <= 0)
        return false;
    CKXBufferOwnerMemory clTampon(pDonnees, static_cast<DWORD>(nTaille));
    return fLit(clTampon);
}

void EcritOctetsValeur(CAny& clValeur, CKXBuffer& clTampon)
{
    const DWORD nTaille = clTampon.nGetTaille();
    clValeur.FixeBuffer(clTampon.pGetDonnees(), static_cast<int>(nTaille));
}
} // namespace

// ---- Texts ---------------------------------------------------------------------------------------------------------

void CGrilleTextes::RedimensionneTextes(const CTString& sTexte, int nLignes, int nColonnes)
{
    // The old texts go, even those whose position remains. The cast comes first so that the
    // product is made in size_t.
    m_tabTextes.assign(static_cast<size_t>(nLignes) * nColonnes, sTexte);
    m_nColonnes = nColonnes;
}

bool CGrilleTextes::bDansGrille(int nLigne, int nColonne) const
{
    return nLigne >= 0 && nLigne < nGetLignes() && nColonne >= 0 && nColonne < m_nColonnes;
}

void CGrilleTextes::FixeTexteGrille(int nLigne, int nColonne, const char16_t* pszTexte)
{
    if (bDansGrille(nLigne, nColonne)) m_tabTextes[static_cast<size_t>(nLigne) * m_nColonnes + nColonne] = pszTexte;
}

const char16_t* CGrilleTextes::sGetTexte(int nLigne, int nColonne) const
{
    return bDansGrille(nLigne, nColonne)
               ? m_tabTextes[static_cast<size_t>(nLigne) * m_nColonnes + nColonne].pszGetChaine()
               : u"";
}

void CGrilleTextes::EcritGrilleTextes(CKXBuffer& clTampon) const
{
    clTampon.EcritEntier(s_nVersion);
    // Blocks nest: a cell's block closes before the grid's. The reader moves to these ends,
    // whatever it has read of the block.
    const DWORD nGrille = clTampon.nDebutBlocTaille();
    clTampon.pEcritPaireEntiers(nGetLignes(), m_nColonnes);
    for (const CTString& sTexte : m_tabTextes) {
        const DWORD nBloc = clTampon.nDebutBlocTaille();
        clTampon.EcritTexte(sTexte);
        clTampon.nFinBlocTaille(nBloc);
    }
    clTampon.nFinBlocTaille(nGrille);
}

void CGrilleTextes::LitCellules(CKXBuffer& clTampon)
{
    clTampon.LitEntier<DWORD>(); // the version: all have this form
    const DWORD nFin = clTampon.nLitTailleBloc();
    int nLignes = 0, nColonnes = 0;
    LitDimensions(clTampon, s_nTailleTexteMin, nLignes, nColonnes);
    InitGrilleTextes(nLignes, nColonnes);
    for (CTString& sTexte : m_tabTextes) {
        const DWORD nFinBloc = clTampon.nLitTailleBloc();
        if (!clTampon.LitChaine(sTexte)) throw CErreurLectureBuffer();
        clTampon.SePositionne(nFinBloc);
    }
    clTampon.SePositionne(nFin);
}

bool CGrilleTextes::LitGrilleTextes(CKXBuffer& clTampon)
{
    InitGrilleTextes(0, 0);
    if (clTampon.nGetReste() == 0) return true;
    try {
        LitCellules(clTampon);
        return true;
    } catch (const CErreurLectureBuffer&) {
        // The read may have stopped after some cells; the half-filled grid is dropped.
        InitGrilleTextes(0, 0);
        return false;
    }
}

void CGrilleTextes::EcritGrilleTextesValeur(CAny& clValeur) const
{
    CKXBuffer clTampon;
    EcritGrilleTextes(clTampon);
    EcritOctetsValeur(clValeur, clTampon);
}

bool CGrilleTextes::bLitGrilleTextesValeur(const CAny& clValeur)
{
    return bLitOctetsValeur(clValeur, [&](CKXBuffer& clTampon) { return LitGrilleTextes(clTampon); });
}

CGrilleTextes ConstruitGrilleTextesTable(const IObjetCellules& clCellules)
{
    CGrilleTextes clTextes;
    clTextes.InitGrilleTextes(clCellules.nGetLignes(), clCellules.nGetColonnes());
    // The live table takes the column first, the grid the row first.
    for (int l = 0; l < clCellules.nGetLignes(); ++l)
        for (int c = 0; c < clCellules.nGetColonnes(); ++c) clTextes.FixeTexteGrille(l, c, clCellules.sGetTexte(c, l));
    return clTextes;
}

void AppliqueGrilleTextesTable(IObjetCellules& clCellules, const CGrilleTextes& clTextes)
{
    for (int l = 0; l < clCellules.nGetLignes(); ++l)
        for (int c = 0; c < clCellules.nGetColonnes(); ++c) clCellules.FixeTexte(c, l, clTextes.sGetTexte(l, c));
}

// ---- Cells ---------------------------------------------------------------------------------------------------------

void CGrilleSurEntete::InitGrilleSurEntete(int nLignes, const std::vector<int>& tabValeurs)
{
    m_tabValeurs = tabValeurs;
    // The values give the number of columns. RedimensionneGrille itself leaves them alone, so
    // LitContenu can read them before the cells.
    RedimensionneGrille({}, nLignes, static_cast<int>(tabValeurs.size()));
}

void CGrilleSurEntete::RedimensionneGrille(const stCelluleSurEntete& stCellule, int nLignes, int nColonnes)
{
    m_tabCellules.assign(static_cast<size_t>(nLignes) * nColonnes, stCellule);
    m_nColonnes = nColonnes;
}

bool CGrilleSurEntete::bDansGrille(int nLigne, int nColonne) const
{
    return nLigne >= 0 && nLigne < nGetLignes() && nColonne >= 0 && nColonne < m_nColonnes;
}

bool CGrilleSurEntete::bGrilleUtilisee() const
{
    const auto bLarge = [](const stCelluleSurEntete& st) { return st.nColonnes > 1; };
    return nGetLignes() > 1 || std::any_of(m_tabCellules.begin(), m_tabCellules.end(), bLarge);
}

void CGrilleSurEntete::RemplitZone(const stCelluleSurEntete& stCellule, int nLigne, int nColonne, int nLignes,
                                   int nColonnes)
{
    for (int l = nLigne; l < nLigne + nLignes; ++l)
        for (int c = nColonne; c < nColonne + nColonnes; ++c) FixeCellule(stCellule, l, c);
}

void CGrilleSurEntete::FusionneCellules(int nColonne, int nLigne, int nColonnes, int nLignes)
{
    // Covering comes first: the other way round it would wipe out the merged cell. Two columns and
    // two rows from column 1, row 0 cover four positions, then (0, 1) becomes the cell of 2 x 2.
    RemplitZone(stCelluleSurEntete::Couverte(), nLigne, nColonne, nLignes, nColonnes);
    FixeCellule({nColonnes, nLignes, {}, {}}, nLigne, nColonne);
}

// ---- Columns -------------------------------------------------------------------------------------------------------

// From the last row up, so that the places of the rows above stay true.
void CGrilleSurEntete::InsereColonneCellules(int nColonne, const CTStringPL& clTextes)
{
    for (int l = nGetLignes() - 1; l >= 0; --l)
        m_tabCellules.insert(m_tabCellules.begin() + static_cast<ptrdiff_t>(nIndice(l, nColonne)),
                             {1, 1, clTextes, {}});
    // Only now, since nIndice needs the old width during the loop.
    ++m_nColonnes;
    // The values are stored with a count of their own and may be fewer than the columns; the new
    // one then goes to their end.
    m_tabValeurs.insert(m_tabValeurs.begin() + std::min<ptrdiff_t>(nColonne, std::ssize(m_tabValeurs)),
                        s_nValeurNouvelleColonne);
}

void CGrilleSurEntete::AjouteColonne(const CTStringPL& clTextes) { InsereColonneCellules(m_nColonnes, clTextes); }

// The new column first gets cells of 1 x 1, then a cell that begins to its left and reaches past
// it is widened over it. A cell of 3 columns at 0 becomes 4 wide for an insertion at 2; for one at
// 3 it ends just before, and the new cell stays on its own.
void CGrilleSurEntete::InsereColonne(int nColonne, const CTStringPL& clTextes)
{
    InsereColonneCellules(nColonne, clTextes);
    for (int l = 0; l < nGetLignes(); ++l)
        for (int c = 0; c < nColonne; ++c) {
            stCelluleSurEntete& stCellule = GetCellule(l, c);
            if (stCellule.bCouverte() || c + stCellule.nColonnes <= nColonne) continue;
            ++stCellule.nColonnes;
            // Covers the new column over the whole height of the cell; in the rows below, this
            // cell is 0 x 0 and is skipped.
            RemplitZone(stCelluleSurEntete::Couverte(), l, nColonne, stCellule.nLignes, 1);
        }
}

// Narrows the cells that lie over the column, then takes one position out of each row, from the
// last up, as the old width still gives the places. A cell of 3 columns at 0 becomes 2 wide
// whichever of its columns goes.
void CGrilleSurEntete::SupprimeColonne(int nColonne)
{
    for (int l = nGetLignes() - 1; l >= 0; --l) {
        for (int c = 0; c <= nColonne; ++c) {
            stCelluleSurEntete& stCellule = GetCellule(l, c);
            if (stCellule.nColonnes <= 1 || c + stCellule.nColonnes <= nColonne) continue;
            --stCellule.nColonnes;
            // Its own position is about to be erased, and the copy at c + 1 then slides back to c.
            // A width above 1 before the decrement means that this neighbour belonged to the cell.
            if (c == nColonne) GetCellule(l, c + 1) = stCellule; // the neighbour takes the cell over
        }
        m_tabCellules.erase(m_tabCellules.begin() + static_cast<ptrdiff_t>(nIndice(l, nColonne)));
    }
    --m_nColonnes;
    if (nColonne < std::ssize(m_tabValeurs)) m_tabValeurs.erase(m_tabValeurs.begin() + nColonne);
}

// For each position, the place of the cell that covers it.
std::vector<size_t> CGrilleSurEntete::CalculeProprietaires() const
{
    std::vector<size_t> tab(m_tabCellules.size());
    // Each position owns itself at first; then a cell writes its place over its span, and a
    // covered one, 0 x 0, writes nothing. In 2 rows of 3 columns with a cell of 2 x 2 at (0, 1),
    // the result is 0, 1, 1, 3, 1, 1.
    std::iota(tab.begin(), tab.end(), size_t{0});
    for (int l = 0; l < nGetLignes(); ++l)
        for (int c = 0; c < m_nColonnes; ++c) {
            const int nFinLigne = std::min(l + GetCellule(l, c).nLignes, nGetLignes());
            const int nFinColonne = std::min(c + GetCellule(l, c).nColonnes, m_nColonnes);
            for (int i = l; i < nFinLigne; ++i)
                for (int k = c; k < nFinColonne; ++k) tab[nIndice(i, k)] = nIndice(l, c);
        }
    return tab;
}

bool CGrilleSurEntete::bDeplacementPossible(int nDe, int nVers) const
{
    if (!bDansGrille(0, nDe) || !bDansGrille(0, nVers)) return false;
    const std::vector<size_t> tab = CalculeProprietaires();
    const auto bMemeCellule = [&](int nLigne, int a, int b) {
        return b >= 0 && b < m_nColonnes && tab[nIndice(nLigne, a)] == tab[nIndice(nLigne, b)];
    };
    // The column lands between nVers and the one beyond it. With a cell over columns 1 and 2,
    // moving 0 to 1 would split it and is refused; moving 0 to 2 looks at 3 instead.
    const int nAuDela = nVers > nDe ? nVers + 1 : nVers - 1;
    for (int l = 0; l < nGetLignes(); ++l) {
        // In this row both places are under one cell, so nothing moves there.
        if (bMemeCellule(l, nDe, nVers)) continue;
        if (bMemeCellule(l, nDe, nDe - 1) || bMemeCellule(l, nDe, nDe + 1) || bMemeCellule(l, nVers, nAuDela))
            return false;
    }
    return true;
}

// Needs a true bDeplacementPossible first, as spans are not adjusted here.
void CGrilleSurEntete::DeplaceColonne(int nDe, int nVers)
{
    const std::vector<size_t> tab = CalculeProprietaires();
    for (int l = 0; l < nGetLignes(); ++l) {
        // Rotating here could carry the cell away from the first of its columns.
        if (tab[nIndice(l, nDe)] == tab[nIndice(l, nVers)]) continue;
        const auto itLigne = m_tabCellules.begin() + static_cast<ptrdiff_t>(nIndice(l, 0));
        // A B C with 0 to 2 becomes B C A; with 2 to 0 it becomes C A B.
        if (nDe < nVers)
            std::rotate(itLigne + nDe, itLigne + nDe + 1, itLigne + nVers + 1);
        else
            std::rotate(itLigne + nVers, itLigne + nDe, itLigne + nDe + 1);
    }
}

// ---- Languages -----------------------------------------------------------------------------------------------------

void CGrilleSurEntete::AppliqueTextesLangue(const CGrilleTextes& clTextes, int nLangue)
{
    // A smaller text grid leaves the remaining cells as they are. Covered cells get a text too,
    // but EcritGrilleSurEntete doesn't store it.
    for (int l = 0; l < std::min(nGetLignes(), clTextes.nGetLignes()); ++l)
        for (int c = 0; c < std::min(m_nColonnes, clTextes.nGetColonnes()); ++c)
            GetCellule(l, c).clTextes.ModifieTexteLangue(clTextes.sGetTexte(l, c), nLangue);
}

CGrilleTextes CGrilleSurEntete::clGetTextesLangue(int nLangue) const
{
    CGrilleTextes clTextes;
    if (!bGrilleUtilisee()) return clTextes;
    clTextes.InitGrilleTextes(nGetLignes(), m_nColonnes);
    for (int l = 0; l < nGetLignes(); ++l)
        for (int c = 0; c < m_nColonnes; ++c)
            if (!GetCellule(l, c).bCouverte())
                clTextes.FixeTexteGrille(l, c, GetCellule(l, c).clTextes.sGetTexteLangue(nLangue));
    return clTextes;
}

// ---- Stored form ---------------------------------------------------------------------------------------------------

void CGrilleSurEntete::EcritGrilleSurEntete(CKXBuffer& clTampon) const
{
    // An unused grid still writes both blocks, with counts of 0, so the reader needs no case of
    // its own.
    const bool bUtilisee = bGrilleUtilisee();
    clTampon.EcritEntier(s_nVersion);
    const DWORD nValeurs = clTampon.nDebutBlocTaille();
    clTampon.EcritEntier(bUtilisee ? static_cast<int>(m_tabValeurs.size()) : 0);
    if (bUtilisee)
        for (const int nValeur : m_tabValeurs) clTampon.EcritEntier(nValeur);
    clTampon.nFinBlocTaille(nValeurs);

    const DWORD nGrille = clTampon.nDebutBlocTaille();
    clTampon.pEcritPaireEntiers(bUtilisee ? nGetLignes() : 0, bUtilisee ? m_nColonnes : 0);
    for (size_t n = 0; bUtilisee && n < m_tabCellules.size(); ++n) {
        const stCelluleSurEntete& stCellule = m_tabCellules[n];
        const DWORD nBloc = clTampon.nDebutBlocTaille();
        clTampon.pEcritPaireEntiers(stCellule.nColonnes, stCellule.nLignes);
        // LitCellule makes the same choice from the two sizes just written; both must change
        // together.
        if (!stCellule.bCouverte()) {
            stCellule.clTextes.bEcrit(clTampon);
            const DWORD nStyle = static_cast<DWORD>(stCellule.tabStyle.size());
            clTampon.EcritEntier(nStyle).Ecrit(stCellule.tabStyle.data(), nStyle);
        }
        clTampon.nFinBlocTaille(nBloc);
    }
    clTampon.nFinBlocTaille(nGrille);
}

// A span that leaves the grid ends at its edge.
void CGrilleSurEntete::LitCellule(CKXBuffer& clTampon, DWORD nVersion, int nLigne, int nColonne)
{
    stCelluleSurEntete& stCellule = GetCellule(nLigne, nColonne);
    const DWORD nFin = clTampon.nLitTailleBloc();
    clTampon.pLitPaireEntiers(stCellule.nColonnes, stCellule.nLignes);
    if (stCellule.bCouverte())
        stCellule = stCelluleSurEntete::Couverte();
    else {
        // A width of 5 read at column 3 of 6 becomes 3.
        stCellule.nColonnes = std::min(stCellule.nColonnes, m_nColonnes - nColonne);
        stCellule.nLignes = std::min(stCellule.nLignes, nGetLignes() - nLigne);
        if (!stCellule.clTextes.bLit(clTampon)) throw CErreurLectureBuffer();
        // Below that version the style stays empty, as RedimensionneGrille made it.
        if (nVersion >= s_nVersionStyle) {
            const DWORD nStyle = clTampon.LitEntier<DWORD>();
            clTampon.VerifieLecture(nStyle);
            stCellule.tabStyle.resize(nStyle);
            clTampon.nLit(stCellule.tabStyle.data(), nStyle);
        }
    }
    clTampon.SePositionne(nFin);
}

void CGrilleSurEntete::LitContenu(CKXBuffer& clTampon)
{
    const DWORD nVersion = clTampon.LitEntier<DWORD>();
    const DWORD nFinValeurs = clTampon.nLitTailleBloc();
    const DWORD nValeurs = clTampon.LitEntier<DWORD>();
    // Four bytes a value; dividing what is left avoids an overflow of nValeurs * 4.
    if (nValeurs > clTampon.nGetReste() / 4) throw CErreurLectureBuffer();
    m_tabValeurs.resize(nValeurs);
    for (int& nValeur : m_tabValeurs) clTampon.LitEntier(nValeur);
    clTampon.SePositionne(nFinValeurs);

    const DWORD nFinGrille = clTampon.nLitTailleBloc();
    int nLignes = 0, nColonnes = 0;
    LitDimensions(clTampon, s_nTailleCelluleMin, nLignes, nColonnes);
    RedimensionneGrille({}, nLignes, nColonnes);
    // nGetLignes, not nLignes: without columns it is 0, whatever number of rows was read.
    for (int l = 0; l < nGetLignes(); ++l)
        for (int c = 0; c < nColonnes; ++c) LitCellule(clTampon, nVersion, l, c);
    clTampon.SePositionne(nFinGrille);
}

bool CGrilleSurEntete::LitGrilleSurEntete(CKXBuffer& clTampon)
{
    try {
        LitContenu(clTampon);
        return true;
    } catch (const CErreurLectureBuffer&) {
        InitGrilleSurEntete(0, {});
        return false;
    }
}

void CGrilleSurEntete::EcritGrilleSurEnteteValeur(CAny& clValeur) const
{
    CKXBuffer clTampon;
    EcritGrilleSurEntete(clTampon);
    EcritOctetsValeur(clValeur, clTampon);
}

bool CGrilleSurEntete::bLitGrilleSurEnteteValeur(const CAny& clValeur)
{
    return bLitOctetsValeur(clValeur, [&](CKXBuffer& clTampon) { return LitGrilleSurEntete(clTampon); });
}

// ---- In a value ----------------------------------------------------------------------------------------------------

namespace {
// Changes the grid of a value when it is in use and the change is possible.
template <class F>
bool bChangeGrille(CAny& clValeur, F&& fChange)
{
    CGrilleSurEntete clGrille;
    // The order counts: fChange sees only a grid that was read and is in use, and can refuse by
    // false before anything is written.
    if (!clGrille.bLitGrilleSurEnteteValeur(clValeur) || !clGrille.bGrilleUtilisee() || !fChange(clGrille))
        return false;
    // Removing a column can leave a single row without a wide cell; it is then written without
    // cells, and later calls find no grid in use.
    clGrille.EcritGrilleSurEnteteValeur(clValeur);
    return true;
}
} // namespace

bool InsereColonneSurEntete(CAny& clValeur, int nColonne, const CTStringPL& clTextes)
{
    return bChangeGrille(clValeur, [&](CGrilleSurEntete& cl) {
        // The number of columns itself is allowed: it inserts after the last one.
        if (nColonne < 0 || nColonne > cl.nGetColonnes()) return false;
        cl.InsereColonne(nColonne, clTextes);
        return true;
    });
}

bool SupprimeColonneSurEntete(CAny& clValeur, int nColonne)
{
    return bChangeGrille(clValeur, [&](CGrilleSurEntete& cl) {
        if (!cl.bDansGrille(0, nColonne)) return false;
        cl.SupprimeColonne(nColonne);
        return true;
    });
}

bool AjouteColonneSurEntete(CAny& clValeur, const CTStringPL& clTextes)
{
    return bChangeGrille(clValeur, [&](CGrilleSurEntete& cl) {
        cl.AjouteColonne(clTextes);
        return true;
    });
}

bool bPeutDeplacerColonne(const CAny& clValeur, int nDe, int nVers)
{
    CGrilleSurEntete clGrille;
    // Without a grid in use nothing holds columns together, so the move is free.
    // DeplaceColonneSurEntete gives false in that case, as nothing changed.
    if (!clGrille.bLitGrilleSurEnteteValeur(clValeur) || !clGrille.bGrilleUtilisee()) return true;
    return clGrille.bDeplacementPossible(nDe, nVers);
}

bool DeplaceColonneSurEntete(CAny& clValeur, int nDe, int nVers)
{
    return bChangeGrille(clValeur, [&](CGrilleSurEntete& cl) {
        // nDe equal to nVers passes: the same grid is written back and the answer is true.
        if (!cl.bDeplacementPossible(nDe, nVers)) return false;
        cl.DeplaceColonne(nDe, nVers);
        return true;
    });
}
