#pragma once
// Transparent windows over the view of an edited window. They take no mouse and never paint by themselves: the view
// draws them into its own image, after the elements.

#include "base/containers/callbacks.h"
#include "elements/selection/selection_array.h"
#include "platform/mfc/wnd.h"

#include <memory>
#include <unordered_set>
#include <vector>

class CFoncUtil;
class CLassoTracker;
class CXYString;
class IObservateurSelection;
class IServiceSelectionHote;

class CCalque : public CWnd
{
public:
    explicit CCalque(CWnd* pclVue); // the view over which it lies
    bool bCree(LPCWSTR pszNom, const RECT& rc, CWnd* pclParent, UINT nId);

    CWnd* pGetVue() const { return m_pclVue; }
    int nGetZoom() const { return m_nZoom; } // in percent
    int SetZoom(int nZoom) { return m_nZoom = nZoom; }

    // The point of the layer's content, in zoomed pixels, that lies in the upper left corner. Where pixels are large,
    // what is drawn goes half a one further, so that lines have sides on both of theirs.
    void FixeOrigine(int x, int y);
    int nGetDecalage() const { return m_nZoom > 100 ? m_nZoom / 200 : 0; }
    POINT GetOrigine();

    // Draws the layer and what hangs on it into the view's image, scrolled by (dx, dy).
    void DessineSur(CDC* pclDC, int dx, int dy);
    using IDessin = ISimpleCallBack<CDC&>;
    void AjouteDessin(IDessin* pclDessin) { m_tabDessins.emplace_back(pclDessin); }
    void RetireDessin(const IDessin* pclDessin);

    // Has the view drawn again where the layer's rectangle lies, or everywhere.
    void InvalideRect(const RECT* prc = nullptr);
    void MetAJourVue() { m_pclVue->UpdateWindow(); }

    // The document changed: what its views were told.
    virtual void Invalide(CWnd* pclEmetteur, LPARAM lIndications, CObject* pclObjet);
    virtual bool bFixeCurseurPoignees(UINT /*nZoneTouchee*/) { return false; } // for the mouse as it stands
    virtual void DefileHorizontal(int /*nAnciennePosition*/) {}                // the view has scrolled
    virtual void DefileVertical(int /*nAnciennePosition*/) {}
    virtual void DessineCalque(CDC* /*pclDC*/, bool /*bMetAJour*/) {}

    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnPaint();
    LRESULT OnNcHitTest(POINT) { return HTTRANSPARENT; }
    DECLARE_MESSAGE_MAP()

protected:
    CWnd* m_pclVue;
    int m_nZoom = 100;

private:
    std::vector<CTReference<IDessin>> m_tabDessins;
};

// What the handle layer asks of the document of its view. One without these answers has them all true.
class IDocumentSelection
{
public:
    virtual bool bDistinguePrincipal() const { return true; } // the first selected element looks different
    virtual bool bSelectionVersHote() const { return true; }
    virtual bool bSelectionVersObservateur() const { return true; }

protected:
    virtual ~IDocumentSelection() = default;
};

// The rulers around a view draw their guides over the elements.
class IReglesCalque
{
public:
    virtual void Recalcule(int nDefilementH, int nDefilementV) = 0; // the window may have another size
    virtual void DessineGuides(CDC& clDC) = 0;

protected:
    virtual ~IReglesCalque() = default;
};

// How CCalquePoignee::bModifieSelection changes the selection.
constexpr DWORD SELECTION_REMPLACE = 0x0;
constexpr DWORD SELECTION_AJOUTE = 0x1;      // and takes out what is there already
constexpr DWORD SELECTION_CYCLE = 0x2;       // among elements that lie one over the other
constexpr DWORD SELECTION_MODE = 0x3;        // the bits of the three above
constexpr DWORD SELECTION_LISTE = 0x4;       // the whole list; nothing happens when it is selected already
constexpr DWORD SELECTION_GROUPES = 0x8;     // cycling takes in groups although something is selected
constexpr DWORD SELECTION_GARDE = 0x10;      // adding takes nothing out
constexpr DWORD SELECTION_SEUL = 0x40;       // without the element's group
constexpr DWORD SELECTION_CONTENU = 0x80;    // with what a container holds
constexpr DWORD SELECTION_POSSIBLE = 0x1000; // cycling passes over what can't be selected

// Holds the selection of the edited window and shows its handles. Without a selected element the window itself is what
// is selected. The first element is the principal one, from which others take their place and size.
class CCalquePoignee : public CCalque
{
public:
    CCalquePoignee(bool bFenetreSelectionnable, IObservateurSelection* pclObservateur, int nReference, CWnd* pclVue);
    ~CCalquePoignee() override;

    // ---- What is selected
    const CElementSelectionArrayEx& GetSelection() const { return m_tabSelection; }
    int nGetNbSelection() const { return m_tabSelection.GetSize(); }
    CElementSelection* pGetSelection(int nIndice) const { return m_tabSelection.GetAt(nIndice); } // throws outside
    CElementSelection* pGetPrincipal() const { return m_tabSelection.IsEmpty() ? nullptr : m_tabSelection.GetAt(0); }
    bool bContientElement(const CElementSelection* pclElement) const { return m_tabContenus.contains(pclElement); }
    bool bFenetreSelectionnee() const { return m_bFenetreSelectionnee; }
    virtual bool bSelectionnable(const CElementSelection* pclElement) const;

    // ---- Set by the view
    CElementSelection* pGetRacine() const { return m_pclRacine; }
    void FixeRacine(CElementSelection* pclRacine) { m_pclRacine = pclRacine; } // inside which selection happens
    void FixeFenetreSelectionnable(bool bOui) { m_bFenetreSelectionnable = bOui; }
    bool bPoigneesVisibles() const { return m_bPoigneesVisibles; }
    void FixePoigneesVisibles(bool bOui) { m_bPoigneesVisibles = bOui; }
    void FixeHoteIgnore(bool bOui) { m_bHoteIgnore = bOui; }
    void FixeLassoSimple(bool bOui) { m_bLassoSimple = bOui; } // the lasso takes one element at most
    bool bLassoSimple() const { return m_bLassoSimple; }
    void FixeRegles(IReglesCalque* pclRegles) { m_pclRegles = pclRegles; }
    void FixeGuidesVisibles(bool bOui) { m_bGuidesVisibles = bOui; }

    // ---- Changing the selection. True: it changed.
    bool bModifieSelection(const CElementSelectionArrayEx& tabElements, DWORD dwOptions);
    bool SelectionneElement(CElementSelection* pclElement, DWORD dwOptions);
    // A click: the mouse message's key flags turn the mode into another. Bits 0x100 and 0x200 of the mode are options
    // of the hit test, and 0x20 lets locked elements be found.
    bool SelectionneAuPoint(UINT nTouches, POINT pt, DWORD dwMode);
    bool bSelectionSousPoint(POINT pt) const;
    void SelectionneTout();
    int SelectionneDansRect(const RECT& rc, bool bStrict, bool bAjoute);
    // Clears the selection and tells the commands.
    void RafraichitEtatCommandes();
    // The user draws a rectangle: 1 done, 0 nothing or taken back, -1 not started. Options: 4 only what lies inside, 8
    // added to the selection.
    int nLasso(DWORD& dwOptions, RECT& rc);

    void SelectionneFenetre(bool bRedessine);
    bool bAjouteElement(CElementSelection* pclElement, bool bNotifie);
    void RetireElement(CElementSelection* pclElement, bool bRedessine, bool bNotifie);
    void ToutDeselectionner();
    void OuvreLot(bool bOuvre);                          // many changes become one for those who follow
    void InvalideElement(CElementSelection* pclElement); // null: the window's handles
    void RepublieSelectionHote();
    void RepublieSelectionObservateur();

    // ---- Mouse, in pixels of the edited window
    // A press on frames and handles: 1 when one took it, with the command to run, if any.
    int nClicPoignee(UINT nTouches, POINT pt, std::unique_ptr<CFoncUtil>& pclFonc);
    int nClicDroitPoignee(UINT nTouches, POINT pt, std::unique_ptr<CFoncUtil>& pclFonc); // to type place and size
    bool bFixeCurseurPoignees(UINT nZoneTouchee) override;
    CElementSelection* pElementSurCadre(POINT pt) const; // the element whose frame lies there, handles apart
    bool bSurCadre(POINT pt) const { return pElementSurCadre(pt) != nullptr; }
    CElementSelection* pElementSousPoignee(POINT pt, int& nPoignee) const; // handle -1 without an element

    void Invalide(CWnd* pclEmetteur, LPARAM lIndications, CObject* pclObjet) override;
    void DessineCalque(CDC* pclDC, bool bMetAJour) override;

    void OnSysColorChange();
    DECLARE_MESSAGE_MAP()

protected:
    virtual void AvantAjoutLasso(CElementSelection* /*pclElement*/) {}
    virtual void SurChangementSelection() {}
    virtual void DessineComplement(CDC* /*pclDC*/) {}
    virtual void AjusteElementsSousPoint(CElementSelectionArrayEx& /*tabElements*/) {} // what a click may select

    IObservateurSelection* pGetObservateur() const; // null: it isn't told
    int nGetReference() const { return m_nReference; }

private:
    friend class CLassoTracker;
    // The elements whose frames take the mouse, in that order.
    std::vector<CElementSelection*> tabGetCadres(bool bSansRacineEditee) const;
    const IDocumentSelection* pGetDocumentSelection() const;
    void DessinePoignees(CDC* pclDC);
    void DessineParent(CDC* pclDC, const CElementSelection* pclElement);
    const CElementSelection* pGetParentSouligne(const CElementSelection* pclElement) const;

    bool bVueActive() const;
    IServiceSelectionHote* pGetHote() const; // null: it isn't told
    void TermineModification();
    bool bAjouteOuRemplace(const CElementSelectionArrayEx& tabElements, DWORD dwOptions);
    bool bFaitLeTour(const CElementSelectionArrayEx& tabElements, DWORD dwOptions);
    int nChoisitSuivant(const CElementSelectionArrayEx& tabElements, int nSelectionne, bool bGroupes,
                        bool& bGroupeVu) const;
    void QuitteFenetre();
    void AjouteElement(CElementSelection* pclElement, bool bNotifie);
    void AjouteGroupe(CElementSelection* pclElement);
    void AjouteContenu(CElementSelection* pclConteneur, bool bToutNiveau);
    void NotifieRetrait(const CElementSelection& clElement) const;
    bool bRetirePartis();
    std::vector<CXYString> tabGetNoms() const;
    bool bGroupeSelectionne(CElementSelection* pclElement) const;
    void RedessineRegion(CRgn& clRegion);
    void RedessineCadre(const CElementSelection& clElement);
    void RedessineContour(const CElementSelection& clElement);

    CElementSelectionArrayEx m_tabSelection;
    std::unordered_set<const CElementSelection*> m_tabContenus; // what m_tabSelection holds
    CElementSelection* m_pclTetePile = nullptr;                 // what lay on top at the last cycling click
    CElementSelection* m_pclRacine = nullptr;
    bool m_bFenetreSelectionnee = true;
    bool m_bFenetreSelectionnable;
    bool m_bLot = false;
    int m_nRedessinesLot = 0;
    bool m_bPoigneesVisibles = true;
    bool m_bGuidesVisibles = true;
    bool m_bHoteIgnore = false;
    bool m_bLassoSimple = false;
    IObservateurSelection* m_pclObservateur;
    int m_nReference;
    CLassoTracker* m_pclLasso = nullptr; // while one runs
    IReglesCalque* m_pclRegles = nullptr;
};
