#pragma once
// The audit of the project's windows: each is opened once, and shown to all checks.

#include "checks/audit/disabled_findings.h"
#include "platform/host/interface/tools/audit_collector.h"

#include <functional>
#include <memory>
#include <vector>

class CConcentrateurAuditStatiqueItem;
class CElemAuditStatiqueBase;
class CKXDialog;
class IEcrivainRapport;
class ITableRapport;

// ---- Checks, as the host sees them ----------------------------------------------------------------------------------

class CInfoAuditStatique : public IInfoAuditStatique
{
public:
    explicit CInfoAuditStatique(const stCONTROLEAUDIT& stControle) : m_stControle(stControle) {}

    const stCONTROLEAUDIT& stGetControle() const override { return m_stControle; }
    bool bGetAucunResultat() const override { return m_bAucunResultat; }
    void FixeAucunResultat(bool bAucun) override { m_bAucunResultat = bAucun; }
    int AfficheResultats(HWND) override { return 0; }
    void EcritRapport() override {}
    int DesactiveTout() override { return -1; }
    bool bDesactivable() const override { return false; }
    void FermeDialogueResultats() override {}

    void FixeClientAudit(ICollecteurAudit* pclClient) { m_pclClient = pclClient; }
    ICollecteurAudit* pGetClientAudit() const { return m_pclClient; }

protected:
    // Tells the host whether there are findings, or only switched-off ones.
    void SignaleEtat(int nResultats, int nDesactives);

private:
    const stCONTROLEAUDIT m_stControle;
    bool m_bAucunResultat = true;
    ICollecteurAudit* m_pclClient = nullptr;
};

class CInfoAuditStatiqueFenBase : public CInfoAuditStatique
{
public:
    explicit CInfoAuditStatiqueFenBase(const stCONTROLEAUDIT& stControle);

    // Opens its dialog, or brings it to the front.
    int AfficheResultats(HWND hParent) override;
    void FermeDialogueResultats() override;
    void FinDialogueResultats(); // once the dialog has closed
    // A new dialog, which belongs to itself once it is open; null for a check without.
    virtual CKXDialog* pCreeDialogueResultats();
    virtual CConcentrateurAuditStatiqueItem* pGetItemAudit() { return nullptr; } // the findings; null without any

protected:
    void EcritTitreTypeObjet(int nType, bool bPremier);
    void EcritLigneObjet(ITableRapport& clTable, const CXYString& sNom, bool bPremier);

    IEcrivainRapport* const m_pclRapport; // null: the host writes none

private:
    HWND m_hDialogue = nullptr;
    HWND m_hParent = nullptr;
    CKXDialog* m_pclDialogue = nullptr;
};

// The dialog of a check joins from its own source, by the check's number.
class CDialogueAudit
{
public:
    using PFNCREE = CKXDialog* (*)(CInfoAuditStatiqueFenBase& clControle);
    CDialogueAudit(int nIdentifiant, PFNCREE pfn);
    static PFNCREE pfnCherche(int nIdentifiant); // null without
};

// ---- The pass over the windows --------------------------------------------------------------------------------------

class CConcentrateurAuditStatique : public CKXUnknown
{
public:
    explicit CConcentrateurAuditStatique(ICollecteurAudit* pclClient) : m_pclClient(pclClient) {}

    void Actualise(int nTampon); // nothing for the stamp of the last pass

    // Windows by name or path; kind 0: the file tells. To be changed, they are opened with their documents.
    virtual void ListeElements(std::vector<CXYString>& tabNoms) = 0;
    virtual CTReference<CObjetFenetre> pOuvreDocument(const CXYString& sNom, const CXYString& sChemin, int nType,
                                                      bool bModification) = 0;
    virtual bool bSauveDocument(CObjetFenetre& clObjet) = 0;             // false: the user has been told
    virtual void LibereDocument(CTReference<CObjetFenetre> clObjet) = 0; // null too
    virtual void FermeDocument(CTReference<CObjetFenetre> clObjet) { LibereDocument(std::move(clObjet)); }

    ICollecteurAudit* pGetClient() const { return m_pclClient; }

private:
    friend class CConcentrateurAuditStatiqueItem;
    void AuditeDocument(CObjetFenetre& clObjet);

    int m_nTampon = -1;
    std::vector<CConcentrateurAuditStatiqueItem*> m_tabItems; // each holds a reference on this audit
    ICollecteurAudit* const m_pclClient;
};

// What a check does in the pass, and what it found.
class CConcentrateurAuditStatiqueItem
{
public:
    explicit CConcentrateurAuditStatiqueItem(CConcentrateurAuditStatique& clConcentrateur);
    virtual ~CConcentrateurAuditStatiqueItem();
    CConcentrateurAuditStatiqueItem(const CConcentrateurAuditStatiqueItem&) = delete;
    CConcentrateurAuditStatiqueItem& operator=(const CConcentrateurAuditStatiqueItem&) = delete;

    int nGetTypeDesactivation() const { return pstGetDesactivation() ? pstGetDesactivation()->nGenre : -1; }
    virtual const STTypeDesactivation* pstGetDesactivation() const
    {
        return nullptr;
    } // null: nothing can be switched off
    virtual void Reinitialise() {}
    virtual void DebutAudit() {}
    virtual void DebutDocument(CObjetFenetre&) {}
    // The window itself comes last, with index -1.
    virtual void AvantElement(CObjetFenetre&, CEBase&, int /*nIndice*/) {}
    virtual void AuditeElement(CObjetFenetre&, CEBase&, int /*nIndice*/) {}
    virtual void ApresElement(CObjetFenetre&, CEBase&, int /*nIndice*/) {}
    virtual void FinDocument(CObjetFenetre&) {}
    virtual void FinAudit() {}
    virtual void DebutComptage() {}
    virtual void CompteElement(CElemAuditStatiqueBase&) {} // for findings that aren't switched off
    virtual bool bFinComptage() = 0;                       // true when the check's own figures changed
    virtual CInfoAuditStatique& clGetInfoAudit() = 0;

    // ---- Findings
    const std::vector<CTReference<CElemAuditStatiqueBase>>& tabGetElements() const { return m_tabElements; }
    int nGetNbObjets() const { return m_nObjets; }         // windows with findings, at the last count
    int nGetNbDesactives() const { return m_nDesactives; } // switched off

    // What the user asked for in a dialog. Each window is opened once. Changes of an open one are a step that can be
    // undone there; another is saved. False when the host refused, and everything is as before; or when a window
    // couldn't be saved.
    bool bAppliqueModifications();
    void AnnuleModifications();
    bool bModificationsEnAttente() const;
    int nDesactiveTout(); // as IInfoAuditStatique::DesactiveTout
    void RecompteEtSignale();

protected:
    void ActualiseSiInactif(int nTampon);
    void AjouteResultat(const CTReference<CElemAuditStatiqueBase>& clElement, CObjetFenetre& clObjet, CEBase& clCible);

private:
    friend class CConcentrateurAuditStatique;
    void Vide();
    bool bRecompte();
    bool bAppliqueFenetre(CObjetFenetre& clObjet, const std::vector<CElemAuditStatiqueBase*>& tabElements);

    const CTReference<CConcentrateurAuditStatique> m_clConcentrateur;
    std::vector<CTReference<CElemAuditStatiqueBase>> m_tabElements;
    bool m_bSignale = false; // the host is being told
    int m_nObjets = 0, m_nDesactives = 0;
};

// A check that looks at windows, with what it tells and what it does in the pass.
class CControleFenetres : public CInfoAuditStatiqueFenBase, public CConcentrateurAuditStatiqueItem
{
public:
    CControleFenetres(const stCONTROLEAUDIT& stControle, CConcentrateurAuditStatique& clConcentrateur)
        : CInfoAuditStatiqueFenBase(stControle), CConcentrateurAuditStatiqueItem(clConcentrateur)
    {
    }

    void Actualise(int nTampon) override { ActualiseSiInactif(nTampon); }
    int DesactiveTout() override { return nDesactiveTout(); }
    bool bDesactivable() const override { return pstGetDesactivation() != nullptr; }
    CConcentrateurAuditStatiqueItem* pGetItemAudit() override { return this; }
    CInfoAuditStatique& clGetInfoAudit() override { return *this; }
    void Reinitialise() override { FermeDialogueResultats(); }

protected:
    // The end of a count: with neither findings nor switched-off ones, there is nothing to report.
    void TermineComptage(int nResultats);

    struct stTEXTES
    {
        UINT nResultats, nDesactives, nSeulDesactives, nTitreDesactives;
    };
    // How many findings in how many windows, and how many are switched off.
    CXYString sResumeFenetres(int nResultats, const stTEXTES& stTextes, const CXYString& sPrecision = {}) const;
    // The report: kinds of elements, windows, and in each its findings; those that are switched off come behind.
    void EcritParFenetre(int nResultats, const stTEXTES& stTextes, int nMarge,
                         const std::function<void(const CElemAuditStatiqueBase&)>& fEcrit);
    std::unique_ptr<ITableRapport> pCreeTable(int nMarge, int nPremiere, bool bRemplit); // in percent
};

// A text of the module with its singular and its plural form.
CXYString sTexteCompte(UINT nId, int nNombre);
CXYString sTexteCompte(UINT nId, int nNombre, const CXYString& sInsere);
// What comes first stands alone, or else before the switched-off findings in brackets.
void AjouteDesactives(CXYString& sResume, int nDesactives, UINT nIdEntreParentheses, const CXYString& sSeul);
