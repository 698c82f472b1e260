#pragma once

#include "dialogs/runtime/dialog_pilot.h"
#include "dialogs/runtime/update_ui_tables.h"
#include "dialogs/tables/olap_chaining.h"
#include "elements/containers/tables/olap_cube_description.h"

// Who edits the headers of a pivot table: makes links out of levels, with the names and values of what they show.
class IEditeurEntetesOlap
{
public:
    using stNIVEAU = CFIChainageOlap::stHierachieOlap;
    virtual CTReference<CInfoLiaisonDimensionOlapEd> pCreeLiaisonNiveau(const stNIVEAU& stNiveau) = 0; // without values
    virtual void MajLiaisonDepuisNiveau(CInfoLiaisonDimensionOlapEd& clLiaison, const stNIVEAU& stNiveau) = 0;

protected:
    ~IEditeurEntetesOlap() = default;
};

// Adds a header or a filter to an axis: to the hierarchy that goes the same way, else in one of its own.
class CFAjouteDimension : public CKXDialogPilot
{
public:
    CFAjouteDimension(IEditeurEntetesOlap& clEditeur, CInfoAxeOlapEd& clAxe, const CXYString& sSource,
                      CGestionElementLiaison& clGestion, HWND hParent);

    // What was added, once that is accepted: the link of a date, else the level. A new hierarchy
    // tells neither.
    CInfoLiaisonDimensionOlapEd* pGetLiaison() const { return m_pclLiaison; }
    CInfoDimensionOlapEd* pGetDimension() const { return m_pclDimension; }

    void Valide() override;

protected:
    void nInitDialogue() override;

private:
    using CLiaisons = std::vector<CTReference<CInfoLiaisonDimensionOlapEd>>;

    void MajEtats();
    bool bExisteDeja(const CXYString& sCle) const;
    bool bEtendHierarchie(const CXYString& sCle);
    bool bCompleteHierarchie(CInfoHierachyOlapEd& clHierarchie);
    bool bPrefixeHierarchie(CInfoHierachyOlapEd& clHierarchie);
    void CreeHierarchie();
    CTReference<CInfoLiaisonDimensionOlapEd> pCreeLiaison(const IEditeurEntetesOlap::stNIVEAU& stNiveau);
    bool bRetient(CInfoLiaisonDimensionOlapEd& clLiaison);

    IEditeurEntetesOlap& m_clEditeur;
    CInfoAxeOlapEd& m_clAxe;
    const CXYString m_sSource;
    CFIChainageOlap m_clChainage;
    CFIChainageOlap::CNiveaux m_tabNiveaux;
    CInfoLiaisonDimensionOlapEd* m_pclLiaison = nullptr;
    CInfoDimensionOlapEd* m_pclDimension = nullptr;
};
