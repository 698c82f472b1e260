#pragma once
// Runs an element as it stands. A new one is saved first, and joins the project that it is to run in; changes of others
// stay unsaved: the host has them kept for the run.

#include "base/host/editor_interface.h"
#include "platform/host/interface/project/project.h"
#include "platform/host/interface/tools/test_run.h"

class CDocKXTemplate;
class CDocumentObjetKX;

// A record of a project element that outlives the call which it came with.
class CInfoExplorateurGardee
{
public:
    void PrendPossession(const STInfoExplorateur& stInfo);
    void LibereObjetHote() { m_clProjet = nullptr; }
    STInfoExplorateur stGet() const; // the texts are this object's
    const CXYString& sGetNom() const { return m_sNom; }
    const CXYString& sGetNomPhysique() const { return m_sNomPhysique; }
    void FixeNomPhysique(const CXYString& sChemin) { m_sNomPhysique = sChemin; }
    DWORD dwGetType() const { return m_st.dwType; }
    IProjetHote* pGetProjet() const { return m_clProjet.pclGet(); }

private:
    STInfoExplorateur m_st;
    CXYString m_sNom, m_sNomPhysique;
    CTReference<IProjetHote> m_clProjet;
};

// How an element is to be run in a test.
class CInfoGo final : public IInfoGo
{
public:
    explicit CInfoGo(const CXYString& sNomElement) : m_sNomElement(sNomElement) {}

    const char16_t* pszGetNomElement() const override { return pszTexte(m_sNomElement); }
    const char16_t* pszGetTexte2() const override { return pszTexte(m_sTexte2); } // a text that nobody gives yet
    const char16_t* pszGetParametres() const override { return pszTexte(m_sParametres); }
    const char16_t* pszGetTexte4() const override { return pszTexte(m_sTexte4); }
    DWORD dwGetOptions() const override { return m_dwOptions; }
    CTReference<IPlateforme> pGetObjet() const override { return m_clObjet; }
    DWORD dwGetValeur() const override { return m_dwValeur; }

    void AjouteParametre(const CXYString& sParametre); // blanks part them, as the next
    void AjouteTexte4(const CXYString& sTexte);
    void FixeObjet(IPlateforme* pclObjet) { m_clObjet = CTReference<IPlateforme>(pclObjet); }
    void FixeValeur(DWORD dwValeur) { m_dwValeur = dwValeur; }
    void FixeOptions(DWORD dwOptions, bool bActive)
    {
        m_dwOptions = bActive ? m_dwOptions | dwOptions : m_dwOptions & ~dwOptions;
    }

private:
    static const char16_t* pszTexte(const CXYString& s) { return s.bEstVide() ? nullptr : s.sGetChaine(); }

    CXYString m_sNomElement, m_sTexte2, m_sParametres, m_sTexte4;
    DWORD m_dwOptions = 0, m_dwValeur = 0;
    CTReference<IPlateforme> m_clObjet;
};

class CLanceGoKXBase : public CImplAddRefRelease<ILanceGo>
{
public:
    CLanceGoKXBase(const STInfoExplorateur& stInfo, CDocKXTemplate& clModele);

    int nLance() override { return m_nResultat = nExecute(false); }
    int nRelance() override { return m_nResultat ? m_nResultat = nExecute(true) : 0; }
    int nGetResultat() override { return m_nResultat; }
    const IInfoGo& clGetInfo() override { return m_clInfo; }

protected:
    // One run. In project mode the project runs, and begins with the element; the document is null unless it is open.
    struct stRUN
    {
        IEnvironnementTest& clEnvironnement;
        bool bProjet;
        bool bRelance;
        CDocumentObjetKX* pclDoc;
    };
    // The steps around the run. False ends it; the user has been told.
    virtual bool bPrepare(const stRUN&) { return true; }
    virtual bool bVerifie(const stRUN&) { return true; }
    virtual bool bApresLancement(const stRUN&, int /*nReponse*/) { return true; }

    CInfoGo m_clInfo;
    CInfoExplorateurGardee m_clElement;
    CDocKXTemplate& m_clModele;

private:
    int nExecute(bool bRelance);
    int nLanceDocument(IEnvironnementTest& clEnvironnement, CDocumentObjetKX& clDoc, bool bRelance);
    int nLanceSansDocument(IEnvironnementTest& clEnvironnement, bool bRelance);
    void SuitNom(const CXYString& sNom);
    int nDeroule(const stRUN& st);
    bool bVerifieProjet(CDocumentObjetKX& clDoc);

    int m_nResultat = 0;
};

// Asks for the parameters of the run first.
class CLanceGoKXParamEtat : public CLanceGoKXBase
{
public:
    using CLanceGoKXBase::CLanceGoKXBase;

protected:
    bool bPrepare(const stRUN& st) override;
    virtual void FixeParametres(const CXYString& sValeur) { m_clInfo.AjouteParametre(sValeur); }

private:
    std::unique_ptr<IParametresGo> m_pclParametres;
};
