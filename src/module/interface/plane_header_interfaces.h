#pragma once
// Small lists that the editor hands out: the headers above the columns of a table, and the planes of a window. They
// keep what was there when they were asked for.

#include "base/values/column_header_grid.h"
#include "module/interface/window_editor.h"

// A position outside the grid stands for its first cell.
class IManipSurEnteteColonne : public IInterfaceAddRefRelease
{
public:
    virtual int nGetVersion() { return 1; }
    virtual int nGetNbLignes() const = 0;
    virtual int nGetNbColonnes() const = 0;
    virtual SIZE GetEtendueCellule(int nColonne, int nLigne) const = 0;   // how many columns and rows it covers
    virtual bool bCelluleSansEtendue(int nColonne, int nLigne) const = 0; // the cell lies under another one
    virtual const CTStringPL* pGetContenuCellule(int nColonne, int nLigne) const = 0; // null in an empty grid
};

class CImplIManipSurEnteteColonne final : public CImplAddRefRelease<IManipSurEnteteColonne>
{
public:
    explicit CImplIManipSurEnteteColonne(CGrilleSurEntete clGrille) : m_clGrille(std::move(clGrille)) {}

    int nGetNbLignes() const override { return m_clGrille.nGetLignes(); }
    int nGetNbColonnes() const override { return m_clGrille.nGetColonnes(); }
    SIZE GetEtendueCellule(int nColonne, int nLigne) const override;
    bool bCelluleSansEtendue(int nColonne, int nLigne) const override;
    const CTStringPL* pGetContenuCellule(int nColonne, int nLigne) const override;

private:
    const stCelluleSurEntete* pGetCellule(int nColonne, int nLigne) const;

    const CGrilleSurEntete m_clGrille;
};

class CImplIEnumerePlanFenetre final : public CImplAddRefRelease<IEditeurFenetre::IEnumerePlanFenetre>
{
public:
    void Ajoute(int nNumero, const CXYString& sNom) { m_tabPlans.emplace_back(nNumero, sNom); }

    int nGetNbPlans() const override { return static_cast<int>(m_tabPlans.size()); }
    bool bGetPlan(int nIndice, int* pnNumero, CXYString* psNom) const override;

private:
    std::vector<std::pair<int, CXYString>> m_tabPlans;
};
