/*
 * Lets the header cells of a table be read and edited as plain texts in the language that is
 * shown. The table hands out a cell object only if its grid can be read and is in use, and null
 * otherwise. That object works on its own copy of the texts and writes them back in its
 * destructor, so changes reach the table only when it is destroyed, and the table must outlive it.
 */
#include "platform/live/objects/live_table.h"

#include "base/values/column_header_grid.h"
#include "platform/live/drawing/tables/titles.h"
#include "platform/live/interface/property_ids.h"

namespace {
// The grid tells which cells there are; the texts of the language that is shown lie apart.
class CCellulesEntetes final : public IObjetCellules
{
public:
    CCellulesEntetes(CObjetVivant& clTable, const CGrilleSurEntete& clGrille) : m_clTable(clTable), m_clGrille(clGrille)
    {
        CAny clTextes;
        clTable.LitReglage(PROP_ATTSURENTETES, clTextes);
        CGrilleTextes clLus;
        clLus.bLitGrilleTextesValeur(clTextes);
        // The grid sets the size, not the stored texts; texts outside it are left out.
        m_clTextes.InitGrilleTextes(nGetLignes(), nGetColonnes());
        for (int l = 0; l < nGetLignes(); ++l)
            for (int c = 0; c < nGetColonnes(); ++c) {
                int nLangue = 0;
                m_clTextes.FixeTexteGrille(l, c,
                                           clLus.bDansGrille(l, c)
                                               ? clLus.sGetTexte(l, c)
                                               : clGrille.GetCellule(l, c).clTextes.pszGetTexteDisponible(&nLangue, 0));
            }
    }
    ~CCellulesEntetes() override
    {
        // Without a change nothing is written, so merely looking doesn't store the texts borrowed
        // from the grid.
        if (!m_bModifiees) return;
        CAny clTextes;
        m_clTextes.EcritGrilleTextesValeur(clTextes);
        m_clTable.FixeReglage(PROP_ATTSURENTETES, clTextes);
    }

    int nGetLignes() const override { return m_clGrille.nGetLignes(); }
    int nGetColonnes() const override { return m_clGrille.nGetColonnes(); }
    // Callers give the column first, the grid of texts wants the line first.
    CXYString sGetTexte(int nColonne, int nLigne) const override { return m_clTextes.sGetTexte(nLigne, nColonne); }
    void FixeTexte(int nColonne, int nLigne, const CXYString& sTexte) override
    {
        m_clTextes.FixeTexteGrille(nLigne, nColonne, sTexte);
        m_bModifiees = true;
    }

private:
    CObjetVivant& m_clTable;
    // A copy, because the caller's grid is a local variable that is gone once the object has been
    // handed out.
    const CGrilleSurEntete m_clGrille;
    CGrilleTextes m_clTextes;
    bool m_bModifiees = false;
};
} // namespace

std::unique_ptr<IObjetCellules> CTableVivante::pGetObjetCellules()
{
    CAny clValeur;
    CGrilleSurEntete clGrille;
    LitReglage(PROP_ATTSURENTETE, clValeur);
    if (!clGrille.bLitGrilleSurEnteteValeur(clValeur) || !clGrille.bGrilleUtilisee()) return nullptr;
    return std::make_unique<CCellulesEntetes>(*this, clGrille);
}

void CTableVivante::FixePartiePerso(const CSimpleBuffer& clPartie)
{
    m_clPartiePerso.Copie(clPartie.pGetDonnees(), clPartie.nGetTaille());
}
