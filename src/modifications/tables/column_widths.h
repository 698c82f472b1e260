#pragma once
// The widths of a table's columns change: by the frame of one of them, or by the separator behind it.

#include "features/layouts/layout_dissociation.h"
#include "features/layouts/layout_property_overrides.h"
#include "features/templates/inheritance_bookkeeping.h"
#include "modifications/common/change_for_each.h"
#include "platform/windows/types.h"

class CDocEdite;
class CEChampTableBase;
class CEColonneDeTable;

std::vector<int> tabGetLargeursColonnes(const CEChampTableBase& clTable);
int nGetReste(const CEChampTableBase& clTable); // behind the last column; negative where it is cut
// After columns came, went or got another width: the anchored ones give what the table lacks, as far as they can still
// be read, and take what room there is more than before. In a table that scrolled before all keep theirs.
std::vector<int> tabAjusteColonnesAncrees(const CEChampTableBase& clTable, std::vector<int> tabLargeurs,
                                          int nResteAvant);

// Undo and redo are the same exchange of all widths.
class CChangeLargeursColonnes : public CFoncUtil,
                                public CFoncSubHeritage,
                                public CFoncSubAgencement,
                                public CMultiFoncUtilItem
{
public:
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void SurRefus(CDocument* pclDoc, CView* pclVue) override;

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    CFoncUtil* pGetFoncUtil() override { return this; }
    eCIBLE nAssocieElement(int nCible, CDocument* pclDoc, CView* pclVue) override;

protected:
    explicit CChangeLargeursColonnes(CEColonneDeTable* pclColonne, int nMode = MODE_OPTIONFENETRE)
        : m_pclColonne(pclColonne), m_nMode(nMode)
    {
    }
    virtual std::vector<int> tabCalcule(std::vector<int> tabLargeurs) const = 0; // the new ones

    CEColonneDeTable* m_pclColonne;
    const int m_nMode;

private:
    void Echange(CDocument* pclDoc);

    std::vector<int> m_tabLargeurs; // to set next
};

// A part of another change, in every layout of the window unless the mode keeps it to the shown one.
class CChangeLargeursPartout : public CChangeLargeursColonnes
{
public:
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    CMultiFoncUtilItem* pClone(CDocument*, CView*) override { return nullptr; }

protected:
    // Widths that all layouts share may stay so.
    CChangeLargeursPartout(const CEChampTableBase& clTable, bool bPartagees, int nMode = MODE_AUCUN);
    virtual std::vector<int> tabCalculeAilleurs(std::vector<int> tabLargeurs) const = 0; // while another one is shown

private:
    void AjusteAilleurs();

    const bool m_bPartagees;
    CListeSubAgencement m_tabAvant, m_tabApres; // widths that layouts have of their own
};

class CAjusteColonnesAncrees final : public CChangeLargeursPartout
{
public:
    CAjusteColonnesAncrees(const CEChampTableBase& clTable, int nResteAvant, bool bIci = false);

private:
    std::vector<int> tabCalcule(std::vector<int> tabLargeurs) const override;
    std::vector<int> tabCalculeAilleurs(std::vector<int> tabLargeurs) const override;

    const int m_nResteAvant, m_nPlaceGagnee;
};

// For a table that was turned round.
class CRetailleColonnes final : public CChangeLargeursPartout
{
public:
    explicit CRetailleColonnes(const CEChampTableBase& clTable) : CChangeLargeursPartout(clTable, false) {}

private:
    std::vector<int> tabCalcule(std::vector<int> tabLargeurs) const override;
    std::vector<int> tabCalculeAilleurs(std::vector<int> tab) const override { return tabCalcule(std::move(tab)); }
};

// The near edge is shared with the column before, which gives or takes the difference.
class CChangeTailleColonne final : public CChangeLargeursColonnes
{
public:
    CChangeTailleColonne() : CChangeLargeursColonnes(nullptr) {} // for the automation
    CChangeTailleColonne(CEColonneDeTable& clColonne, const RECT& rc);

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override; // gives others the same width
    bool bRienAFaire(CDocument* pclDoc, CView* pclVue) override;

private:
    std::vector<int> tabCalcule(std::vector<int> tabLargeurs) const override;

    int m_nPres = 0, m_nLoin = 0; // how far the two edges move
    int m_nLargeurVoulue = 0;     // of a copy
};

class CDeplaceSeparateurColonne final : public CChangeLargeursColonnes
{
public:
    CDeplaceSeparateurColonne() : CChangeLargeursColonnes(nullptr) {} // for the automation
    CDeplaceSeparateurColonne(CEColonneDeTable& clColonne, int nLargeur, bool bCompense)
        : CChangeLargeursColonnes(&clColonne), m_nLargeur(nLargeur), m_bCompense(bCompense)
    {
    }

    // The widths after the move. A negative one is taken from the visible columns before; compensated, the next column
    // gives or takes the difference.
    static std::vector<int> DeplaceSeparateur(std::vector<int> tabLargeurs, const CEColonneDeTable& clColonne,
                                              int nLargeur, bool bCompense);

    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;
    CMultiFoncUtilItem* pClone(CDocument* pclDoc, CView* pclVue) override;

private:
    std::vector<int> tabCalcule(std::vector<int> tabLargeurs) const override;

    int m_nLargeur = 0;
    bool m_bCompense = false;
};
