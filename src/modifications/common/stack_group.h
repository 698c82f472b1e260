#pragma once

#include "autres/commun_editeur/undo/command_sequences.h"
#include "autres/commun_editeur/undo/macro_group.h"
#include "elements/selection/view_hints.h"

class CEBase;

// As a step of a larger change it leaves that to whoever makes the change.
bool bMontrePile(CDocument* pclDoc, bool bFait, LPARAM nIndication);

// Several changes after which the views are told once.
template <class B>
class CTPileMontree : public B
{
public:
    using B::B;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override { return bMontre(pclDoc, B::bExecute(pclDoc, pclVue)); }
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override { return bMontre(pclDoc, B::bAnnule(pclDoc, pclVue)); }
    bool bRefait(CDocument* pclDoc, CView* pclVue) override { return bMontre(pclDoc, B::bRefait(pclDoc, pclVue)); }

protected:
    LPARAM m_nIndication = MAJ_POSITION;

private:
    bool bMontre(CDocument* pclDoc, bool bFait) const { return bMontrePile(pclDoc, bFait, m_nIndication); }
};

// Changes that the user makes at once, and that macros tell one after the other.
class CPileMacro : public CTPileMontree<CPileFoncUtil>, public IGroupeMacro
{
public:
    using CTPileMontree::CTPileMontree;

    CFoncUtil* Empile(std::unique_ptr<CFoncUtil> pclFonc) override;
    const std::vector<stPAS>& tabGetPas() const override { return m_tabPas; }

protected:
    std::vector<stPAS> m_tabPas;
};
// A single one stays as it is, so that it can be repeated; null for none.
std::unique_ptr<CFoncUtil> pCreePileMacro(std::vector<std::unique_ptr<CFoncUtil>> tabFoncs);

// Changes that are one step of the history.
class CPileFoncUtilGrpUpdate : public CTPileMontree<CPileFoncUtilGrp>
{
    DECLARE_CLASSE_RUNTIME(CPileFoncUtilGrp)

    CPileFoncUtilGrpUpdate(const CXYString& sDescription, LPARAM nIndication) : CTPileMontree(sDescription)
    {
        m_nIndication = nIndication;
    }

    std::unique_ptr<CPileFoncUtilGrp> pCreeVide() override;
    const char16_t* pszGetNomCommande() override { return u"EmpileFonctionnaliteGrpUpdateFen"; }
};

// A group that gives numbers to properties of one control, as a drag inside it does.
class CGroupeProprietes final : public CPileFoncUtilGrpUpdate, public IGroupeMacro
{
public:
    using CValeurs = std::vector<std::pair<int, int>>;
    CGroupeProprietes(const CXYString& sDescription, CEBase& clElement, const CValeurs& tabValeurs);

    void AjouteGroupe(std::unique_ptr<CGroupeProprietes> pclGroupe);
    const std::vector<stPAS>& tabGetPas() const override { return m_tabPas; }

private:
    std::vector<stPAS> m_tabPas;
};
