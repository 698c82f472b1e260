#pragma once
// Controllers of a dialog's controls: a tree below the dialog, each node with the actions of the control or group that
// it drives. The dialog hands every action to the tree before it looks at its own.

#include "base/containers/callbacks.h"
#include "base/text/shared_text.h"
#include "platform/windows/types.h"

#include <initializer_list>
#include <span>
#include <vector>

class CKXDialChamp;

// What an event is about. Each answer is asked of the language runtime once.
class IKXDialChamp_ValidContext
{
public:
    virtual const CXYString& sGetNom() = 0;        // of the control, without those around it
    virtual const CXYString& sGetNomComplet() = 0; // window first, joined by dots
    virtual const CXYString& sGetNomFenetre() = 0;
    virtual bool bDansPopup() = 0;                      // the event comes from a popup that a control opened
    virtual const CXYString& sGetNomPopup() = 0;        // the control that opened the popup
    virtual const CXYString& sGetNomCompletPopup() = 0; // empty when there is none
    virtual void* pGetContexteElement() = 0;            // where the event happened

protected:
    virtual ~IKXDialChamp_ValidContext() = default;
};

class CKXDialChamp_ValidContext final : public IKXDialChamp_ValidContext
{
public:
    const CXYString& sGetNom() override;
    const CXYString& sGetNomComplet() override;
    const CXYString& sGetNomFenetre() override;
    bool bDansPopup() override;
    const CXYString& sGetNomPopup() override;
    const CXYString& sGetNomCompletPopup() override;
    void* pGetContexteElement() override;

private:
    struct stNOM
    {
        bool bConnu = false;
        CXYString sComplet;
        CXYString sCourt;
    };
    const stNOM& stElement();
    const stNOM& stPopup();

    stNOM m_stElement;
    stNOM m_stPopup;
    stNOM m_stFenetre;
    int m_nDansPopup = -1; // not asked yet
    void* m_pContexte = nullptr;
    bool m_bContexteConnu = false;
};

// A controller as its parent, its children and the worker cells of its control see it.
class IKXDialChamp
{
public:
    // Asked before an action is handled; 0 stops it.
    struct STPreValidation
    {
        IKXDialChamp_ValidContext& clContexte;
        IKXDialChamp& clChamp;
    };

    virtual int nGetType() = 0;
    virtual const CXYString& sGetNom() const = 0;
    virtual bool bTraiteAction(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte) = 0;
    virtual void FixeParent(IKXDialChamp* pclParent) = 0;
    virtual void AjouteChampFils(IKXDialChamp& clFils) = 0;
    virtual void SupprimeChampFils(IKXDialChamp& clFils) = 0;
    virtual void Notifie(DWORD dwQuoi, DWORD dwParametre) = 0;
    virtual HWND pGetFenetre() = 0;
    virtual IKXDialChamp* pGetParent() = 0;
    virtual IKXDialChamp* pGetRacine() = 0;
    virtual IKXDialChamp* pGetProprietaireContexte() = 0;
    virtual bool bParentsCorrespondent(const CXYString& sNom) = 0;

    virtual void InitChamps() = 0;
    virtual void ApresInitChamps() = 0;
    virtual void AvantFinDialogue(int nResultat) = 0;
    virtual void nFinDialogue(int nResultat) = 0;
    virtual void FixeInitialise(bool bInitialise, bool bFils) = 0;

    virtual void* pGetContexteElement() = 0;
    // Has the names of controls looked up around this one. Answers what was current, for RestaureContexteElement.
    virtual void* pActiveContexte(bool& bChange) = 0;
    virtual void RestaureContexteElement(void* pAvant) = 0;

protected:
    virtual ~IKXDialChamp() = default;
};

// While this object lives, the names of controls are looked up around those of a controller.
class CGardeContexteChamp
{
public:
    explicit CGardeContexteChamp(IKXDialChamp& clChamp)
        : m_clChamp(clChamp), m_pAvant(clChamp.pActiveContexte(m_bChange))
    {
    }
    ~CGardeContexteChamp()
    {
        if (m_bChange) m_clChamp.RestaureContexteElement(m_pAvant);
    }
    CGardeContexteChamp(const CGardeContexteChamp&) = delete;
    CGardeContexteChamp& operator=(const CGardeContexteChamp&) = delete;

private:
    IKXDialChamp& m_clChamp;
    bool m_bChange = false;
    void* m_pAvant;
};

// What a class of dialogs or controllers does when its window names an action: its own first, then those of its base.
template <class ST>
struct CTActions : std::vector<ST>
{
    CTActions() = default;
    CTActions(const std::vector<ST>& tabBase, std::initializer_list<ST> tabPropres) : std::vector<ST>(tabPropres)
    {
        this->insert(this->end(), tabBase.begin(), tabBase.end());
    }
};

// An action that a controller handles: {u"OnChoix", &CFDCListe::OnChoix, &CKXDialChamp::bConcerneContexte}. Without a
// condition it handles that action wherever it comes from.
struct stACTIONCHAMP
{
    using PFNACTION = void (CKXDialChamp::*)();
    using PFNCONDITION = bool (CKXDialChamp::*)(IKXDialChamp_ValidContext&);

    template <class C>
    stACTIONCHAMP(const char16_t* pszNom, void (C::*pfn)(), PFNCONDITION pfnSi = nullptr)
        : pszAction(pszNom), pfnAction(static_cast<PFNACTION>(pfn)), pfnCondition(pfnSi)
    {
    }

    const char16_t* pszAction;
    PFNACTION pfnAction;
    PFNCONDITION pfnCondition;
};

// Derive from it, give it the name of the control and its parent, and it takes part in the life of the dialog. It
// belongs to whoever made it, and leaves the tree when it goes.
class CKXDialChamp : public IKXDialChamp
{
public:
    explicit CKXDialChamp(const CXYString& sNom = {}, IKXDialChamp* pclParent = nullptr);
    CKXDialChamp(const CKXDialChamp&) = delete;
    CKXDialChamp& operator=(const CKXDialChamp&) = delete;
    virtual ~CKXDialChamp();

    int nGetType() override { return 5; } // above 3: asked first once it has handled an action
    const CXYString& sGetNom() const override { return m_sNom; }
    bool bTraiteAction(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte) override;
    void FixeParent(IKXDialChamp* pclParent) override { m_pclParent = pclParent; }
    void AjouteChampFils(IKXDialChamp& clFils) override;
    void SupprimeChampFils(IKXDialChamp& clFils) override;
    void Notifie(DWORD dwQuoi, DWORD dwParametre) override;
    HWND pGetFenetre() override;
    IKXDialChamp* pGetParent() override { return m_pclParent; }
    IKXDialChamp* pGetRacine() override { return m_pclParent ? m_pclParent->pGetRacine() : this; }
    IKXDialChamp* pGetProprietaireContexte() override;
    bool bParentsCorrespondent(const CXYString& sNom) override;

    void InitChamps() override;
    void ApresInitChamps() override;
    void AvantFinDialogue(int nResultat) override;
    void nFinDialogue(int nResultat) override;
    void FixeInitialise(bool bInitialise, bool bFils) override;
    virtual void Reinitialise();

    void* pGetContexteElement() override { return m_pContexteElement; }
    void* pActiveContexte(bool& bChange) override;
    void RestaureContexteElement(void* pAvant) override;

    // The own handler of an action, from outside an event.
    virtual bool bExecuteAction(const char16_t* pszAction);
    void FixeDonnee(DWORD_PTR dwDonnee) { m_dwDonnee = dwDonnee; }
    DWORD_PTR nGetDonnee() const { return m_dwDonnee; }
    bool bAParent() const { return m_pclParent != nullptr; }
    void DetacheFils();

    // The dialog's part: its window, and where the names of its controls are looked up.
    void FixeNom(const CXYString& sNom) { m_sNom = sNom; }
    void FixeFenetre(HWND hWnd, void* pContexteElement);

    // ---- Conditions of actions
    bool bConcerneContexte(IKXDialChamp_ValidContext& clContexte); // raised by the control, or by something in it
    bool bConcerneElement(IKXDialChamp_ValidContext& clContexte);
    bool bConcerneChampEtParents(IKXDialChamp_ValidContext& clContexte); // by names alone
    bool bConcernePopupEtParents(IKXDialChamp_ValidContext& clContexte);
    bool bConcerneNomCourt(IKXDialChamp_ValidContext& clContexte);
    bool bConcerneChampPrefixe(IKXDialChamp_ValidContext& clContexte);
    bool bConcernePopupPrefixe(IKXDialChamp_ValidContext& clContexte);

protected:
    using CActions = CTActions<stACTIONCHAMP>;
    using tACTIONS = const CActions&;
    virtual tACTIONS pGetTableActions();
    virtual bool bTraiteActionSpecifique(const char16_t* /*pszAction*/, IKXDialChamp_ValidContext* /*pclContexte*/)
    {
        return false;
    }

    virtual bool bActif() { return true; } // false when its controls aren't in the window: it leaves the tree
    virtual void OnInitChamps() {}
    virtual void OnApresInitChamps() {}
    virtual void OnNotification(DWORD /*dwQuoi*/, DWORD /*dwParametre*/) {}
    virtual void OnAvantFinDialogue(int /*nResultat*/) {}
    virtual void OnFinDialogue(int /*nResultat*/) {}

    bool m_bInitialise = false;

private:
    stACTIONCHAMP::PFNACTION pChercheAction(const char16_t* pszAction, IKXDialChamp_ValidContext* pclContexte);
    CXYString sCheminDepuis(const IKXDialChamp& clProprietaire);
    void* pChercheContexte();
    bool bContient(const CXYString& sNomComplet);
    bool bChaineNommee(const CXYString& sNomComplet);

    std::vector<IKXDialChamp*> m_tabFils;
    CXYString m_sNom;
    IKXDialChamp* m_pclParent = nullptr;
    HWND m_hWnd = nullptr;
    void* m_pContexteElement = nullptr;
    IKXDialChamp* m_pclCourant = nullptr; // handled the last action
    CSimpleCallBackRet_1Param<STPreValidation&, int> m_clPreValidation;
    DWORD_PTR m_dwDonnee = 0;
};

CXYString sApresDernierPoint(const CXYString& sTexte);
