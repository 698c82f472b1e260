#pragma once

#include "autres/commun_editeur/undo/command_sequences.h"
#include "autres/commun_editeur/undo/macro_group.h"

class CEBase;

// Changes that the user makes at once, and that macros tell one after the other. The views are told once.
class CPileMacro : public CPileFoncUtil, public IGroupeMacro
{
public:
    using CPileFoncUtil::CPileFoncUtil;

    CFoncUtil* Empile(std::unique_ptr<CFoncUtil> pclFonc) override;
    const std::vector<stPAS>& tabGetPas() const override { return m_tabPas; }
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;

protected:
    std::vector<stPAS> m_tabPas;
};
// A single one stays as it is, so that it can be repeated; null for none.
std::unique_ptr<CFoncUtil> pCreePileMacro(std::vector<std::unique_ptr<CFoncUtil>> tabFoncs);

// Changes that are one step of the history, after which the views are told once.
class CPileFoncUtilGrpUpdate : public CPileFoncUtilGrp
{
    DECLARE_CLASSE_RUNTIME(CPileFoncUtilGrp)

    CPileFoncUtilGrpUpdate(const CXYString& sDescription, LPARAM nIndication)
        : CPileFoncUtilGrp(sDescription), m_nIndication(nIndication)
    {
    }

    std::unique_ptr<CPileFoncUtilGrp> pCreeVide() override;
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    const char16_t* pszGetNomCommande() override { return u"EmpileFonctionnaliteGrpUpdateFen"; }

private:
    LPARAM m_nIndication;
};

// Such a group that gives numbers to properties of one control, as a drag inside it does.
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
