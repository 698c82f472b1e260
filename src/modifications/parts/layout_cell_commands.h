#pragma once
// A cell of a layout control moves, comes or goes. The cell that is anchored stays so.

#include "modifications/common/change_for_each.h"
#include "modifications/parts/ribbon_groups.h"

#include <optional>

class CDocEdite;
class CEBase;
class CEChampLayout;

// What changes of cells share: a layout, and a place among its cells.
class CFoncCelluleLayout : public CGroupeFoncUtil
{
public:
    ~CFoncCelluleLayout() override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;

protected:
    CFoncCelluleLayout(CEChampLayout* pclLayout, int nPosition);
    explicit CFoncCelluleLayout(CEBase& clCellule);

    bool bPrendLayout(IPiloteCommande& clParametres, CView* pclVue, int nNbParametres, const char16_t* pszErreur);
    bool bPrendCellule(IPiloteCommande& clParametres, CView* pclVue, int nNbParametres); // the last one is its place
    eCIBLE ePrendCible(int nCible, CView* pclVue);
    void Decrit(UINT nTexte, CXYString& sTexte) const;

    void Entre(CDocument& clDoc); // the one that is kept, or a new one
    void Sort(CDocument& clDoc);
    void Montre(CDocument& clDoc, int nAncree) const;
    int nGetAncree() const; // from 1; 0 for none

    CEChampLayout* m_pclLayout;
    int m_nPosition;
    int m_nAncreeAvant = 0;
    std::unique_ptr<CEBase> m_pclHors; // the cell, while it isn't in its layout
};

// Moves a cell one place towards the end, or towards the beginning. Fails at the edge.
class CFoncCelluleLayoutDeplace final : public CFoncCelluleLayout, public CMultiFoncUtilItem
{
public:
    CFoncCelluleLayoutDeplace() : CFoncCelluleLayout(nullptr, -1) {} // for the automation
    CFoncCelluleLayoutDeplace(CEBase& clCellule, bool bVersFin) : CFoncCelluleLayout(clCellule), m_bVersFin(bVersFin) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    // Done again, it moves the cell at the same place of each selected layout.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;
    eCIBLE nAssocieElement(int nCible, CDocument*, CView* pclVue) override { return ePrendCible(nCible, pclVue); }
    bool bRienAFaire(CDocument* pclDoc, CView* pclVue) override;

private:
    int nGetDestination() const { return m_nPosition + (m_bVersFin ? 1 : -1); }

    bool m_bVersFin = false;
};

// An empty one. A place that the layout doesn't have is the end.
class CFoncCelluleLayoutInsere final : public CFoncCelluleLayout, public CMultiFoncUtilItem
{
public:
    CFoncCelluleLayoutInsere() : CFoncCelluleLayout(nullptr, -1) {} // for the automation
    CFoncCelluleLayoutInsere(CEChampLayout& clLayout, int nPosition) : CFoncCelluleLayout(&clLayout, nPosition) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bExecute(pclDoc, pclVue); }
    void sGetDescription(CXYString& sTexte) override { Decrit(42433, sTexte); }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

    // Done again, each selected layout gets a last cell.
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    CMultiFoncUtilItem* pClone(CDocument*, CView*) override { return new CFoncCelluleLayoutInsere; }
    eCIBLE nAssocieElement(int nCible, CDocument*, CView* pclVue) override { return ePrendCible(nCible, pclVue); }
};

// With the controls that it holds.
class CFoncCelluleLayoutSupprime final : public CFoncCelluleLayout
{
public:
    CFoncCelluleLayoutSupprime() : CFoncCelluleLayout(nullptr, -1) {} // for the automation
    explicit CFoncCelluleLayoutSupprime(CEBase& clCellule) : CFoncCelluleLayout(clCellule) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override { Decrit(42432, sTexte); }
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    void Supprime(CDocument& clDoc);
};

// Where controls that arrive in a layout get a new cell: where it has room, or beside the cell whose controls they
// would cover at that place. None when they go into the container itself.
struct stNOUVELLECELLULE
{
    stNOUVELLECELLULE(CEBase* pclConteneur, const RECT* prc);
    CEChampLayout* pclLayout;
    int nPosition = -1;
};

// Controls that arrive in a layout, and not in one of its cells, get a new cell where the layout has room; those for an
// empty pane of a ribbon, a group. For changes that take their controls out by themselves, so that the cell comes
// before them and goes after them.
class CCelluleAccueil
{
public:
    // The new cell or group; any other container as it is. Beside another cell, the rectangle follows the new one.
    CEBase* pAccueille(CDocEdite& clDoc, CEBase* pclConteneur, RECT* prc = nullptr);
    void Ajuste(CDocEdite& clDoc) const; // makes the cell fit what it holds now, as a step of the change that runs
    void Annule(CDocEdite& clDoc);
    void Refait(CDocEdite& clDoc);

private:
    std::optional<CDescRegroupement> m_stGroupe;
    std::unique_ptr<CFoncUtil> m_pclInsertion;
    CEBase* m_pclCellule = nullptr;
};

// Puts controls of the window into a new cell, in steps of the change that runs. False when none went there.
bool bAssocieANouvelleCellule(CDocEdite& clDoc, std::vector<CEBase*> tabElements, const stNOUVELLECELLULE& st);
// The controls go into an empty layout, a row or a column of them to a cell, and stay where they are seen.
bool CreeLayoutDepuisSelection(CDocEdite& clDoc, CEChampLayout& clLayout, std::span<CEBase* const> tabElements);
