/*
 * Answers the host's questions about one header cell or one plane from the copies that these
 * objects hold. The three header queries share pGetCellule, which turns a position into a cell;
 * planes are looked up by index.
 */
#include "module/interface/plane_header_interfaces.h"

const stCelluleSurEntete* CImplIManipSurEnteteColonne::pGetCellule(int nColonne, int nLigne) const
{
    if (m_clGrille.nGetLignes() == 0) return nullptr;
    // The grid takes the row first, unlike these methods. One bad coordinate replaces both: column
    // 9 of row 1 in a grid of 3 columns gives cell 0, 0.
    const bool bDedans = m_clGrille.bDansGrille(nLigne, nColonne);
    return &m_clGrille.GetCellule(bDedans ? nLigne : 0, bDedans ? nColonne : 0);
}

SIZE CImplIManipSurEnteteColonne::GetEtendueCellule(int nColonne, int nLigne) const
{
    const stCelluleSurEntete* pst = pGetCellule(nColonne, nLigne);
    return pst ? SIZE{pst->nColonnes, pst->nLignes} : SIZE{};
}

bool CImplIManipSurEnteteColonne::bCelluleSansEtendue(int nColonne, int nLigne) const
{
    const stCelluleSurEntete* pst = pGetCellule(nColonne, nLigne);
    return !pst || pst->bCouverte();
}

const CTStringPL* CImplIManipSurEnteteColonne::pGetContenuCellule(int nColonne, int nLigne) const
{
    const stCelluleSurEntete* pst = pGetCellule(nColonne, nLigne);
    // Points into this object's own grid, so it must not outlive the object.
    return pst ? &pst->clTextes : nullptr;
}

bool CImplIEnumerePlanFenetre::bGetPlan(int nIndice, int* pnNumero, CXYString* psNom) const
{
    if (nIndice < 0 || nIndice >= nGetNbPlans()) return false;
    const auto& [nNumero, sNom] = m_tabPlans[nIndice];
    // Either pointer may be null; a bad index leaves both targets untouched.
    if (pnNumero) *pnNumero = nNumero;
    if (psNom) *psNom = sNom;
    return true;
}
