#pragma once
// What users changed in running windows, on its way into the edited ones.

#include "base/buffers/growable_buffer.h"
#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"
#include "platform/live/interface/run_time_changes.h"
#include "view/document/window_document_factory.h"

#include <vector>

class CDocFenetre;
class CEBase;
class CFoncUtil;
class CXError;

// A change, as the runtime gave it.
class CInfoIModifE3 : public CAddRefRelease
{
public:
    // Null for a kind that this version doesn't know, or a position that no screen has.
    static CTReference<CInfoIModifE3> pCreeInfoModif(const IModifE3& clModif);

    int nGenre = -1;
    CXYString sNom;    // "WINDOW.CONTAINER.CONTROL"
    int nType = -1;    // of the control
    CXYString sRaison; // why it can't be taken over; empty when it can
    POINT pt{};
    RECT rc{};           // how much each side moved
    int nPropriete = -1; // as the language numbers it
    CAny clValeur;
    int nTypeCree = -1;
    CSimpleBuffer clContenu;
};

// What is taken over
constexpr DWORD REPORTE_PLACES = 1, REPORTE_PROPRIETES = 2, REPORTE_CREATIONS = 4, REPORTE_TOUT = 7;
DWORD dwGetReport(int nGenre); // the one that a change belongs to; 0 for none

// The changes of one window.
class CRecupModifGoFenetre : public CAddRefRelease
{
public:
    // Null when there are none, or the project has no such window.
    static CTReference<CRecupModifGoFenetre> pCreePourFenetre(CDocFenetre& clDoc, LONGLONG llDebut);
    static CTReference<CRecupModifGoFenetre> pCreePourNom(const CXYString& sFenetre);

    void Vide();
    bool bCharge(CDocFenetre& clDoc, LONGLONG llDebut); // of the run that began then
    bool bVisite(const IListeModifE3& clListe);         // false when nothing was in it
    bool bAjouteModif(const IModifE3& clModif);
    void AjouteModif(CTReference<CInfoIModifE3> clModif);
    void Trie(); // new controls first, each control's changes together
    void RenommeElement(const CXYString& sAncien, const CXYString& sNouveau);

    const CXYString& sGetNom() const { return m_sNom; }
    const CXYString& sGetChemin() const { return m_sChemin; }
    const std::vector<CTReference<CInfoIModifE3>>& tabGetModifs() const { return m_tabModifs; }
    int nGetNb(DWORD dwReport) const; // the number of changes with that report
    int nGetAgencement() const { return m_nAgencement; }

    DWORD dwGetOptions() const { return m_dwOptions; }
    void FixeOptions(DWORD dwOptions) { m_dwOptions = dwOptions; }
    bool bOptionActive(int nGenre) const { return (dwGetReport(nGenre) & m_dwOptions) != 0; }

    // In one step that can be undone. A window that isn't open is opened for it, and saved. True when it changed.
    bool bAppliqueFenetre();

private:
    CDocFenetre* pChercheOuverte() const; // null while nobody edits it
    CDocFenetre* pOuvreFenetre(bool& bOuvert);
    void RefuseAbsents(CDocFenetre& clDoc);

    CXYString m_sNom, m_sChemin;
    DWORD m_dwTypeDocument = 0;
    stRefDocument m_stDocument; // the one that ran
    DWORD m_dwOptions = REPORTE_TOUT;
    std::vector<CTReference<CInfoIModifE3>> m_tabModifs;
    int m_nAgencement = 0; // the language that it ran in
};
using CListeRecupModif = std::vector<CTReference<CRecupModifGoFenetre>>;

class CVisiteurModifExecFenetre final : public IVisiteurModifE3ed
{
public:
    explicit CVisiteurModifExecFenetre(CRecupModifGoFenetre& clFenetre) : m_clFenetre(clFenetre) {}
    void Visite(const IModifE3& clModif) override { m_clFenetre.bAjouteModif(clModif); }

private:
    CRecupModifGoFenetre& m_clFenetre;
};

// Keeps the windows that have any.
class CVisiteurModifExecProjet final : public IVisiteurModifFenE3
{
public:
    void VisiteFenetre(const CXYString& sFenetre, const IListeModifE3& clListe) override;
    int nNbModifs() const;
    void CopieFenetres(CListeRecupModif& tab) const;

private:
    CListeRecupModif m_tabFenetres;
};

// Carries the changes of a window over into its document.
class CRecupModifGoFenVisiteurFonc
{
public:
    CRecupModifGoFenVisiteurFonc(CRecupModifGoFenetre& clModifs, CDocFenetre& clDoc)
        : m_clModifs(clModifs), m_clDoc(clDoc)
    {
    }
    bool bAppliqueModifications();
    CEBase* pChercheElement(const CXYString& sNom) const; // null when the element has another name by now

private:
    bool bApplique(const CInfoIModifE3& cl);
    bool bPosition(const CInfoIModifE3& cl);
    bool bRectangle(const CInfoIModifE3& cl);
    bool bPropriete(const CInfoIModifE3& cl);
    bool bCreation(const CInfoIModifE3& cl);
    bool bPlace(CEBase& clElement, const RECT& rc);
    bool bStyle(CEBase& clElement, DWORD dwAttribut, const CAny& clValeur);
    bool bExecute(std::unique_ptr<CFoncUtil> pclFonc);

    CRecupModifGoFenetre& m_clModifs;
    CDocFenetre& m_clDoc;
};

// The looks of a control that a property of the language stands for; none for one that isn't a look.
std::vector<DWORD> nTraduitProprieteStyle(int nPropriete, int nTypeChamp);

// Both functions answer the number of changes, and add the windows that have them.
int nRecupereModificationsProjet(CListeRecupModif& tab, LONGLONG llDebut);
int nRecupereModificationsFichier(CListeRecupModif& tab, const CXYString& sChemin, CXError& clErreur);

// Offers the changes to the user, and takes over what he keeps. Set by the dialog.
using PFNPROPOSEMODIFS = void (*)(const CListeRecupModif& tab);
extern PFNPROPOSEMODIFS g_pfnProposeModifs;

// Follows the test run that is under way. Times are seconds since 1970.
class CSuiviGoFenetre
{
public:
    void DebutTest();
    void FinTest(); // what users changed in the windows is offered
    void PrepareTestFenetre(CDocFenetre& clDoc);

private:
    enum class eRUN
    {
        PROJET,
        FENETRE,
        MOBILE // on a device, from where nothing comes back
    };
    void RecupereFenetre();
    void VideSuivi() { *this = {}; }

    LONGLONG m_llDebut = 0;
    eRUN m_eRun = eRUN::PROJET;
    stRefDocument m_stDocument;
    std::uint64_t m_qwAgencement = 0; // of the document, when it began
};
CSuiviGoFenetre& clGetSuiviGoFenetre();
