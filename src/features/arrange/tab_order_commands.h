#pragma once
// The order in which the keyboard goes through the controls, as changes of a window keep it.

#include "features/arrange/automatic_navigation_order.h"
#include "features/arrange/navigation_order.h"

#include <span>
#include <unordered_map>

class CDocEdite;

// Numbers the elements of each container by themselves.
class CTabOrderAuto : public CTabOrderAuto_Base
{
protected:
    void CalculeNumeros(CObjetFenetre& clObjet) override;

private:
    void Numerote(CEBase& clConteneur, int nPremier);

    std::unordered_map<const CEBase*, std::vector<stNUMERO*>> m_tabParParent; // while it computes
};

// What a change of a window does to the order, for windows that keep it by themselves. The change calls Calcule once it
// is done, Applique (false) when its undoing begins, and Applique (true) when it is done again.
class CMajOrdreNavAuto
{
public:
    void Calcule(CDocEdite& clDoc, CEBase* pclConteneur = nullptr); // null: the whole window
    void Applique(bool bNouveau);
    bool bChange() const { return m_bApplique; }
    void Fusionne(const CMajOrdreNavAuto& clAutre); // of a later change that becomes part of this one

private:
    bool m_bApplique = false;
    CTabOrderAuto m_clOrdre;
};

// Elements went from one parent to another: the numbers close up where they were, and make room where they are. The
// elements keep theirs.
class COrdreDeplaces
{
public:
    struct stDEPART
    {
        CEBase* pclElement;
        CEBase* pclParent; // before
    };
    void Calcule(std::span<const stDEPART> tabDeparts);
    void Applique(bool bNouveau) const;

private:
    struct stNUMERO
    {
        CEBase* pclElement;
        int nAncien, nNouveau;
    };
    std::vector<stNUMERO> m_tabNumeros; // only numbers that change
};

// The selected elements become the last ones in their parents' order, as they were selected.
class CModifTabOrder final : public CModifTabOrderBase
{
public:
    using CModifTabOrderBase::CModifTabOrderBase;

private:
    void CalculeNumeros(std::span<CEBase* const> tabElements, CNumerosOrdre& clNumeros) override;
};

// Everything in a container is ordered by where it stands.
class CModifTabOrderAuto final : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    CModifTabOrderAuto() = default; // for the automation
    CModifTabOrderAuto(CEBase& clConteneur, int nSens) : m_pclConteneur(&clConteneur), m_nSens(nSens) {}

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView*) override { return bApplique(pclDoc, false); }
    bool bRefait(CDocument* pclDoc, CView*) override { return bApplique(pclDoc, true); }
    void sGetDescription(CXYString& sTexte) override;
    bool bGetParametres(CXYString& sTexte) override;
    bool bInitialiseDepuisPilote(IPiloteCommande& clParametres, CDocument* pclDoc, CView* pclVue) override;

private:
    bool bApplique(CDocument* pclDoc, bool bNouveau);

    CEBase* m_pclConteneur = nullptr;
    int m_nSens = NAVIGATION_LIGNES;
    CTabOrderAuto m_clOrdre;
};

bool bOrdreNavAutomatique(const CDocEdite& clDoc);
