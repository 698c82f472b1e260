#pragma once

#include "autres/commun_editeur/undo/command_objects.h"

// Changes that run one after the other, as one entry of the history. They run directly, not through the undo manager;
// when one fails, those before it are undone.
class CPileFoncUtil : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    // An empty description takes that of a member.
    explicit CPileFoncUtil(const CXYString& sDescription) : m_sDescription(sDescription) {}

    virtual CFoncUtil* Empile(std::unique_ptr<CFoncUtil> pclFonc); // gives it back, still owned here
    virtual bool bEstVide() const { return m_tabMembres.empty(); }

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    void OublieAnnulation() override;
    void OublieRefaire() override;
    bool bEnregistrable() override { return m_bEnregistrable; }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"EmpileFonctionnalite"; }

private:
    bool bParcourt(bool (CFoncUtil::*pfnSens)(CDocument*, CView*), CDocument* pclDoc, CView* pclVue);
    void Abandonne(std::size_t nEchec, CDocument* pclDoc, CView* pclVue);

    std::vector<std::unique_ptr<CFoncUtil>>
        m_tabMembres; // in the order in which the next execution, undo or redo runs them
    CXYString m_sDescription;
    bool m_bEnregistrable = true;
};

// Changes prepared to run through the document one after the other; they become the members of this group.
class CPileFoncUtilGrp : public CGroupeFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CGroupeFoncUtil)

    explicit CPileFoncUtilGrp(const CXYString& sDescription) : m_sDescription(sDescription) {}

    virtual void Empile(std::unique_ptr<CFoncUtil> pclFonc);
    virtual bool bContientFonctionnalites() const { return !m_tabPrepares.empty(); }
    virtual std::unique_ptr<CPileFoncUtilGrp> pCreeVide() { return std::make_unique<CPileFoncUtilGrp>(m_sDescription); }

    // When one fails, those before it are undone.
    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bEnregistrable() override { return m_bEnregistrable; }
    void sGetDescription(CXYString& sTexte) override;
    const char16_t* pszGetNomCommande() override { return u"EmpileFonctionnaliteGrp"; }

    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    eREJEU nAjusteRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bRattacheRejeu(CReplayFoncUtilSelection& clSelection) override;

private:
    bool bExecuteUne(std::unique_ptr<CFoncUtil> pclFonc, CDocument* pclDoc, CView* pclVue);

    std::vector<std::unique_ptr<CFoncUtil>> m_tabPrepares;
    CXYString m_sDescription;
    bool m_bEnregistrable = true;
};

// A change that needs something first, such as the layout that it belongs to: derived classes establish that before it
// runs, is undone or is redone. In everything else it stands for the change inside.
class CFoncUtilPrerequis : public CFoncUtil
{
    DECLARE_CLASSE_RUNTIME(CFoncUtil)

    explicit CFoncUtilPrerequis(std::unique_ptr<CFoncUtil> pclFonc) : m_pclFonc(std::move(pclFonc)) {}

    CFoncUtil& clGetFonc() const { return *m_pclFonc; }

    virtual int nGetClePrerequis() = 0; // 0 or -1: none
    virtual bool bPrerequisCompatible(CFoncUtilPrerequis& clAutre, CDocument* pclDoc) = 0;
    virtual void FusionnePrerequis(CFoncUtilPrerequis& clAutre, CDocument* pclDoc) = 0;
    virtual bool bEtablitAvantExecution(CDocument* pclDoc, CView* pclVue) = 0;
    virtual bool bEtablitAvantAnnulation(CDocument* pclDoc, CView* pclVue) = 0;
    virtual bool bEtablitAvantRetablissement(CDocument* pclDoc, CView* pclVue) = 0;

    bool bExecute(CDocument* pclDoc, CView* pclVue) override;
    bool bAnnule(CDocument* pclDoc, CView* pclVue) override;
    bool bRefait(CDocument* pclDoc, CView* pclVue) override;
    int nGetCleFusion() override;
    bool bAbsorbe(std::unique_ptr<CFoncUtil>& pclFonc, CDocument* pclDoc) override;

    void OublieAnnulation() override { m_pclFonc->OublieAnnulation(); }
    void OublieRefaire() override { m_pclFonc->OublieRefaire(); }
    void SurRefus(CDocument* pclDoc, CView* pclVue) override { m_pclFonc->SurRefus(pclDoc, pclVue); }
    bool bEnregistrable() override { return m_pclFonc->bEnregistrable(); }
    bool bModifieDocument() override { return m_pclFonc->bModifieDocument(); }
    bool bToutANouveau() override { return m_pclFonc->bToutANouveau(); }
    std::unique_ptr<CFoncUtil> pCreeEntiere(CDocument& clDoc, const CXYString& sTexte) override
    {
        return m_pclFonc->pCreeEntiere(clDoc, sTexte);
    }
    void sGetDescription(CXYString& sTexte) override { m_pclFonc->sGetDescription(sTexte); }
    void sGetDescriptionRefaire(CXYString& sTexte) override { m_pclFonc->sGetDescriptionRefaire(sTexte); }
    std::size_t nGetPoids() override { return CFoncUtil::nGetPoids() + m_pclFonc->nGetPoids(); }
    const char16_t* pszGetNomCommande() override { return m_pclFonc->pszGetNomCommande(); }
    bool bEstSemblable(CFoncUtil& clAutre) override;
    bool bComparableRejeu() override { return m_pclFonc->bComparableRejeu(); }
    bool bComparableElement() override { return m_pclFonc->bComparableElement(); }
    std::unique_ptr<CFoncUtil> pCreeCopieRejeu(CDocument* pclDoc, CView* pclVue) override;
    eREJEU nPrepareRejeu(CDocument* pclDoc, CView* pclVue, CReplayFoncUtil& clRejoueur) override;
    bool bConcerneRejeu(CReplayFoncUtilSelection& clSelection, CDocument* pclDoc, CView* pclVue,
                        CReplayFoncUtil& clRejoueur) override;
    eREJEU nAjusteRejeu(CDocument* pclDoc, CView* pclVue) override;
    bool bRattacheRejeu(CReplayFoncUtilSelection& clSelection) override;

private:
    using PFNETABLIT = bool (CFoncUtilPrerequis::*)(CDocument*, CView*);
    using PFNJOUE = bool (CFoncUtil::*)(CDocument*, CView*);
    bool bRejoue(PFNETABLIT pfnEtablit, PFNJOUE pfnJoue, CDocument* pclDoc, CView* pclVue);

    std::unique_ptr<CFoncUtil> m_pclFonc;
};
