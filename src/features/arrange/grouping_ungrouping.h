#pragma once
// Elements that are selected together form a ring: each is followed by the next.

#include "modifications/common/selected_elements.h"

// Takes elements out of their rings, and puts the rings together again as they were.
class CAnneaux
{
public:
    void Retire(std::span<CEBase* const> tabElements); // each element is alone then
    void Restaure();                                   // also when elements have joined another ring meanwhile

private:
    std::vector<std::vector<CElementSelection*>> m_tabAnneaux; // the rings that had members, in their order
    CListeElementsBase m_tabRetires;
};

class CModifGroupement : public CTFoncSelection<CFoncUtil>
{
public:
    using CTFoncSelection<CFoncUtil>::CTFoncSelection;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    bool bGetParametres(CXYString&) override { return true; } // the selection is all it needs
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

protected:
    virtual void Change() { m_clAnneaux.Retire(m_tabSelection); }

private:
    CAnneaux m_clAnneaux;
};

class CGroupeSelection final : public CModifGroupement
{
public:
    using CModifGroupement::CModifGroupement;

    unsigned nGetTexteDescription() override { return 3357; } // "grouper la sélection"
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;

private:
    void Change() override;
};

class CDegroupeSelection final : public CModifGroupement
{
public:
    using CModifGroupement::CModifGroupement;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    unsigned nGetTexteDescription() override { return 3358; } // "dissocier la sélection"
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
};
