#pragma once
// The combo for items of a file, lent to other components: they place the window "FIExterne_ComboPopupChainette" inside
// one of theirs, and steer it through an interface.

#include "base/containers/callbacks.h"
#include "binding/dialogs/binding_popups.h"

class IFIComboPopupChainetteExterne : public IInterfaceAddRefRelease
{
public:
    enum eTEST
    {
        TEST_ELEMENT, // whether the item is shown
        TEST_CHEMIN,  // whether the path can be taken
    };
    struct STFiltreLienOB
    {
        IFIComboPopupChainetteExterne* pclCombo;
        const char16_t* pszTexte; // name of the item, or its path
        int nGenre;               // eTEST
    };

    virtual int nGetVersion() = 0;
    virtual CKXDialChamp* pGetDialChamp() = 0;
    virtual const char16_t* pszGetNomFenetreInterne() = 0;
    virtual void FixeModeChainette(bool bLiaisons) = 0; // whether items that links of the database lead to are offered
    virtual void FixeSourceLiaison(const stSourceLiaison& stSource) = 0;
    virtual void FixeFichier(const CXYString& sFichier) = 0; // whose items are offered
    virtual void FixeLiaison(const CXYString& sLiaison) = 0;
    virtual bool bGetLiaison(CXYString& sLiaison) = 0; // false, and an empty text, for none
    virtual std::vector<CTReference<ISimpleCallBack<IFIComboPopupChainetteExterne*>>>* pGetTableauCallBack() = 0;
    // Refuses with 0 what the other filters accept.
    virtual CSimpleCallBackRet_1Param<STFiltreLienOB*, int>* pGetCallBackFiltre() = 0;
    virtual bool bAccepteChemin(const CXYString& sChemin) = 0;
};

class IELFilterElementExterne
{
public:
    virtual bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) = 0;
    virtual bool bAccepteChemin(CGestionElementLiaison& clGestion, const CXYString& sChemin) = 0;

protected:
    virtual ~IELFilterElementExterne() = default;
};

class CELFilterElem_Externe : public CELFilterElem
{
public:
    explicit CELFilterElem_Externe(IELFilterElementExterne& clFiltre) : m_clFiltre(clFiltre) {}
    bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) override
    {
        return m_clFiltre.bAccepteElement(clGestion, clElement);
    }
    bool bAccepteNom(CGestionElementLiaison& clGestion, const CXYString& sNom) override
    {
        return m_clFiltre.bAccepteChemin(clGestion, sNom);
    }

private:
    IELFilterElementExterne& m_clFiltre; // holds the combo, which holds this
};

class CFIComboPopupChainetteExterne final : public CKXDialChamp,
                                            public CImplAddRefRelease<IFIComboPopupChainetteExterne>,
                                            public IELFilterElementExterne
{
public:
    CFIComboPopupChainetteExterne(const CXYString& sFenetreInterne, IKXDialChamp* pclParent);

    int nGetVersion() override { return 3; }
    CKXDialChamp* pGetDialChamp() override { return this; }
    const char16_t* pszGetNomFenetreInterne() override { return u"FIExterne_ComboPopupChainette"; }
    void FixeModeChainette(bool bLiaisons) override { m_clCombo.FixeChainetteAutorisee(bLiaisons); }
    void FixeSourceLiaison(const stSourceLiaison& stSource) override;
    void FixeFichier(const CXYString& sFichier) override { m_sFichier = sFichier; }
    void FixeLiaison(const CXYString& sLiaison) override { m_clCombo.bAfficheValeur(sLiaison); }
    bool bGetLiaison(CXYString& sLiaison) override;
    std::vector<CTReference<ISimpleCallBack<IFIComboPopupChainetteExterne*>>>* pGetTableauCallBack() override
    {
        return &m_tabSurChangement;
    }
    CSimpleCallBackRet_1Param<STFiltreLienOB*, int>* pGetCallBackFiltre() override { return &m_clFiltre; }
    bool bAccepteChemin(const CXYString& sChemin) override
    {
        return m_clCombo.clGetArbre().bAccepteNomLiaison(sChemin);
    }

protected:
    tACTIONS pGetTableActions() override;
    void OnInitChamps() override;

private:
    bool bAccepteElement(CGestionElementLiaison& clGestion, CGIElementLiaison& clElement) override;
    bool bAccepteChemin(CGestionElementLiaison& clGestion, const CXYString& sChemin) override;
    bool bDemande(const CXYString& sTexte, eTEST eTest);
    void NeFaitRien() {}

    CGestionElementLiaison m_clGestion;
    CComboPopupChainette m_clCombo;
    CXYString m_sFichier;
    std::vector<CTReference<ISimpleCallBack<IFIComboPopupChainetteExterne*>>> m_tabSurChangement;
    CSimpleCallBackRet_1Param<STFiltreLienOB*, int> m_clFiltre;
};
