#pragma once
// Base of the editor's dialogs. A dialog is a window of the language runtime, opened by name; the class says what its
// actions do and moves values between its controls and what is edited.

#include "dialogs/runtime/dialog_control_controllers.h"
#include "platform/mfc/wnd.h"

#include <memory>

class CKXDialog;

// What an action of the window does: {u"OnAjoute", &CFListe::OnAjoute}.
struct stACTIONDIALOGUE
{
    using PFNACTION = void (CKXDialog::*)();

    template <class C>
    stACTIONDIALOGUE(const char16_t* pszNom, void (C::*pfn)())
        : pszAction(pszNom), pfnAction(static_cast<PFNACTION>(pfn))
    {
    }

    const char16_t* pszAction;
    PFNACTION pfnAction;
};

// A value, or several that belong together, on their way between the edited objects and the controls.
enum eECHANGE
{
    ECHANGE_INITIALISE = 0, // the dialog's data, once for a window
    ECHANGE_DEPUISFENETRE = 1,
    ECHANGE_VERSFENETRE = 2,
    ECHANGE_LIBERE = 3,
};
struct stECHANGEDIALOGUE
{
    using PFNECHANGE = void (CKXDialog::*)();

    template <class C>
    stECHANGEDIALOGUE(void (C::*pfnInitialise)(), void (C::*pfnDepuisFenetre)(), void (C::*pfnVersFenetre)(),
                      void (C::*pfnLibere)())
        : tabEchanges{static_cast<PFNECHANGE>(pfnInitialise), static_cast<PFNECHANGE>(pfnDepuisFenetre),
                      static_cast<PFNECHANGE>(pfnVersFenetre), static_cast<PFNECHANGE>(pfnLibere)}
    {
    }

    PFNECHANGE tabEchanges[4]; // by eECHANGE
};

constexpr int DIALOGUE_SANSRESULTAT = 0, DIALOGUE_VALIDE = 1, DIALOGUE_ANNULE = 2;

class CKXDialog
{
public:
    // With an alias, the window of that name can be open several times.
    CKXDialog(const CXYString& sFenetre, HWND hParent, const CXYString& sAlias = {});
    CKXDialog(const CKXDialog&) = delete;
    CKXDialog& operator=(const CKXDialog&) = delete;
    virtual ~CKXDialog(); // closes a window that is still open

    void FixeNom(const CXYString& sFenetre);
    const CXYString& sGetNom() const { return m_sNom; }

    // The modal one and the popups answer the result once the window has closed: 0 when nothing gave one, also when it
    // couldn't open. The others answer the executor's code, 0 when the window is open.
    int nOuvreModal();
    int nOuvreNonModal();
    int nOuvreIntegre(); // inside the parent
    int nOuvrePopup();
    int nOuvrePopupRelatif(int nPlace, const char16_t* pszChamp); // beside a control
    int nOuvreFenetreRelative(const char16_t* pszAlias, const char16_t* pszFenetre, HWND hParent);
    void nAttacheFenetreInterne(); // for a window that the runtime made inside another

    virtual HWND pHandleFenetre();
    virtual int nFermeAvecResultat(int nResultat); // at the end of the event that is handled
    virtual void nFinDialogue();                   // closes the window
    virtual void Termine() { nFinDialogue(); }
    int nGetResultat() const { return m_nResultat; }

    // Everything that happens in the window comes here.
    virtual void TraiteEvenement(const char16_t* pszEvenement);

    virtual void Valide();
    virtual void Annule();
    virtual void nEchangeDonnees(bool bDepuisFenetre);
    virtual int nPlanCourant();
    void* pActiveContexteElement(); // of the window; the one before

    CKXDialChamp& clGetChamps() { return m_clChamps; }

protected:
    using CActions = CTActions<stACTIONDIALOGUE>;
    using tACTIONS = const CActions&;
    using tECHANGES = std::span<const stECHANGEDIALOGUE>;
    virtual tACTIONS pGetTableActions(); // "RET" and "ESC" here
    virtual tECHANGES pGetTableEchange() { return {}; }
    virtual tECHANGES pGetTableEchangeParent() { return {}; }

    // The executor's part of opening, modal or not; they answer its code. A class may try other windows first.
    virtual int nOuvreFenetre(const CXYString& sNom, HWND hParent);
    virtual int nOuvreFenetreSoeur(const CXYString& sNom, HWND hParent);

    virtual void AvantOuverture() {}
    virtual void nInitDialogue();                     // fills the controls
    virtual bool OnCreationFenetre() { return true; } // false: the event has ended already
    virtual void AvantAction() {}
    virtual bool bTraiteActionSpecifique(const char16_t* /*pszAction*/) { return false; } // before the tables
    virtual bool bFinParEvenement() { return true; } // the event after which the dialog is to end ends it

    virtual void AideContextuelle() {} // when the host has no page
    virtual void AfficheAide() { AideSurDialogue(0); }
    virtual void AideSurPlan() { AideSurDialogue(nPlanCourant()); }
    virtual void AideSurChamp();
    virtual void AideSurTheme(const CXYString& sNom, int nNumero);
    virtual void AideSurDialogue(int nNumero) { AideSurTheme(m_sNom, nNumero); }

    void LibereDonnees(); // destructors of dialogs with exchanges call it
    // What the dialog shows can't be changed, nor what the modal dialogs over it show.
    void MarqueLectureSeule(bool bLectureSeule = true);

    bool m_bModal = false;
    bool m_bIntegre = false;
    bool m_bFenetreInterne = false;
    bool m_bFinDemandee = false;
    int m_nResultat = DIALOGUE_SANSRESULTAT;
    HWND m_hWnd = nullptr;
    HWND m_hWndParent;
    std::unique_ptr<CWnd> m_pclSousClasse; // receives the messages of the window, from its creation to its end

private:
    static void AppelEvenementDialogue(void* pCookie, const char16_t* pszEvenement);
    void PrepareOuverture(bool bModal);
    void OnCreation();
    void FermeSaFenetre();
    void OnAction(const char16_t* pszAction);
    bool bAide(const char16_t* pszEvenement);
    stACTIONDIALOGUE::PFNACTION pChercheAction(const char16_t* pszAction);
    void nExecuteTablesEchange(eECHANGE eMode);
    void AfficheCleAide(const CXYString& sNom, const CXYString& sSuite);

    CXYString m_sNom;          // by which the runtime knows the window
    CXYString m_sNomOuverture; // m_sNom, with the window's own name when that is another
    void* m_pContexteElement = nullptr;
    CKXDialChamp m_clChamps; // the root of the controllers
    bool m_bInitialise = false;
};
