#pragma once

#include "autres/commun_editeur/undo/command_objects.h"
#include "base/values/variant_value.h"

#include <map>
#include <vector>

class CEBase;

// Renumbers the planes on which the controls of a window stand; their names stay with them. Undoing gives each back
// what it had.
class CRenumerotePlans : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

protected:
    explicit CRenumerotePlans(int nPlan) : m_nPlan(nPlan) {}
    virtual int nNouveauPlan(int nPlan) const = 0;
    virtual unsigned nGetIdDescription() const = 0;

    int m_nPlan; // the one that the user saw

private:
    struct stPLANS
    {
        CEBase* pclElement;
        CAny clPlans;
    };
    void Montre(CDocument& clDoc, CView* pclVue) const;

    std::vector<stPLANS> m_tabAvant;
    std::map<int, CXYString> m_tabNomsAvant;
};

// An empty plane before the one that is seen.
class CInserePlan : public CRenumerotePlans
{
    DECLARE_CLASSE_RUNTIME(CRenumerotePlans)

    explicit CInserePlan(int nPlan = 0) : CRenumerotePlans(nPlan) {}
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    int nNouveauPlan(int nPlan) const override { return nPlan >= m_nPlan ? nPlan + 1 : nPlan; }
    unsigned nGetIdDescription() const override { return 90001; }
};

// The controls of the deleted plane go to the plane before.
class CSupprimePlan : public CRenumerotePlans
{
    DECLARE_CLASSE_RUNTIME(CRenumerotePlans)

    explicit CSupprimePlan(int nPlan = 0) : CRenumerotePlans(nPlan) {}

private:
    int nNouveauPlan(int nPlan) const override { return nPlan >= m_nPlan ? nPlan - 1 : nPlan; }
    unsigned nGetIdDescription() const override { return 90002; }
};

// Some planes get other numbers, with everything on them.
class CFoncModifieOrdrePlans : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    struct STActionOrdrePlan
    {
        int nAncien, nNouveau;
    };
    explicit CFoncModifieOrdrePlans(std::vector<STActionOrdrePlan> tabActions) : m_tabActions(std::move(tabActions)) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTexteDescription() override { return 42633; } // "Modification des plans"
    const char16_t* pszGetNomCommande() override { return u"ModifieOrdrePlans"; }

private:
    const std::vector<STActionOrdrePlan> m_tabActions;
};
