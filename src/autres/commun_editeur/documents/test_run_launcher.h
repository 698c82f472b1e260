#pragma once
// Runs an element as it is saved: its document is saved first, and joins the project that it is to run in.

#include "base/host/editor_interface.h"
#include "dialogs/fields/small_interface_objects.h"
#include "platform/host/interface/project/project.h"

class CDocKXTemplate;
class CDocumentObjetKX;

// A record of a project element that outlives the call which it came with.
class CInfoExplorateurGardee
{
public:
    void PrendPossession(const STInfoExplorateur& stInfo);
    void LibereObjetHote() { m_clProjet = nullptr; }
    STInfoExplorateur stGet() const; // its texts are this object's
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
