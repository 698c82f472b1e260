#pragma once
// What the editor hands to others, or keeps for them: docked dialogs, test runs, queries that belong to a control,
// colour choices that stand for one another.

#include "base/containers/reference_counting.h"
#include "base/text/shared_text.h"
#include "platform/host/interface/tools/test_run.h"
#include "platform/mfc/cstring.h"
#include "platform/mfc/wnd.h"

class CAny;
class CDocTemplate;
class CDocument;
class CKXDialog;
class INoeudJSON;

// A dialog as a pane of a window, which is the dialog's parent.
class CDockKXDial : public CWnd
{
public:
    ~CDockKXDial() override;
    bool bAttacheDialogue(); // opens it

protected:
    CKXDialog* m_pclDialogue = nullptr; // the derived class's
};

// How an element is to be run in a test.
class CInfoGo final : public IInfoGo
{
public:
    explicit CInfoGo(const CXYString& sNomElement) : m_sNomElement(sNomElement) {}

    const char16_t* pszGetNomElement() const override { return pszTexte(m_sNomElement); }
    const char16_t* pszGetTexte2() const override { return pszTexte(m_sTexte2); } // that nobody gives yet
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

// Whoever edits a query tells where it came from that it changed, or that the editor closes.
class IContexteEditionRequete : public IInterfaceAddRefRelease
{
public:
    virtual void Notifie(bool bFin) = 0;
};

// For a query that belongs to a control of a document. The document may be closed and opened again meanwhile.
class CContexteEditionRequeteIntegre : public CImplAddRefRelease<IContexteEditionRequete>
{
public:
    static constexpr UINT COMMANDE = 34255; // that the document is notified of: ON_NOTIFY(FIN, COMMANDE, ...)
    enum eCODE : int
    {
        MODIFIEE = 1,
        FIN = 2,
    };

    explicit CContexteEditionRequeteIntegre(CDocument& clDoc);
    void Notifie(bool bFin) override;

private:
    CDocument* pChercheDocument() const;

    const CDocument* m_pclDoc;
    const CString m_sChemin;
    const CDocTemplate* m_pclModele;
};

// The text of an object's member; false when there is none.
bool bLitMembreTexte(const INoeudJSON& clObjet, const char16_t* pszNom, CXYString& sTexte);

// ---- Colour choices of a window ------------------------------------------------------------------------------------

class IComboCouleur
{
public:
    virtual const CXYString& sGetNom() const = 0; // of its control; may be empty
    virtual bool bPropage() const = 0;            // the others of the window follow it
    virtual void ReappliqueCouleur() = 0;

protected:
    virtual ~IComboCouleur() = default;
};

// A window has one of each name: a new one takes the place of the one before. They are taken out before they go.
void LieComboCouleur(HWND hFenetre, IComboCouleur& clCombo);
void DelieComboCouleur(const IComboCouleur& clCombo);
void PropageComboCouleur(const IComboCouleur& clCombo);
IComboCouleur* pChercheComboCouleur(HWND hFenetre, const CXYString& sNom);
IComboCouleur* pGetComboCouleurPopup(HWND hFenetre); // whose popup is open
