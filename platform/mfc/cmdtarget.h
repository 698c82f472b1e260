#pragma once

#include "platform/mfc/object.h"

#include <span>
#include <type_traits>

class CCmdTarget;
class CMenu;
class CWnd;

// What a command carries besides its identifier. Codes above 0 are notifications of a control or
// the program's own; MAKELONG(code, WM_NOTIFY) is a notification with a record.
constexpr int CN_COMMAND = 0;
constexpr int CN_UPDATE_COMMAND_UI = -1;

// The record of a notification, given as extra data.
struct AFX_NOTIFY
{
    LRESULT* pResult;
    NMHDR* pNMHDR;
};

// What a handler may ask about its call, and where it leaves its answer.
struct AFX_APPEL
{
    UINT nID = 0;
    int nCode = 0;
    void* pExtra = nullptr;
    WPARAM wParam = 0;
    LPARAM lParam = 0;
    LRESULT lResult = 0;
};

// One line of a message map: which messages or commands, and what they call.
struct AFX_MSGMAP_ENTRY
{
    // False lets the next target have the command.
    using PFNAPPEL = bool (*)(CCmdTarget* pCible, AFX_APPEL& stAppel);

    UINT nMessage = 0;
    int nCode = 0;
    UINT nID = 0;
    UINT nLastID = 0;
    PFNAPPEL pfnAppel = nullptr;
    const void* pMarque = nullptr;      // tells the handler apart from all others
    const UINT* pnEnregistre = nullptr; // a message whose number is known at run time only

    bool bAppelle(const void* pMarqueFonction) const { return pMarque == pMarqueFonction; }
};

// The lines of one class, and where those of its base are.
struct AFX_MSGMAP
{
    const AFX_MSGMAP* (*pfnGetBaseMap)(); // null at the root
    std::span<const AFX_MSGMAP_ENTRY> tabEntrees;
};

// Who answers a command, for those who ask without running it.
struct AFX_CMDHANDLERINFO
{
    CCmdTarget* pTarget = nullptr;
    const AFX_MSGMAP_ENTRY* pEntree = nullptr;
};

class CCmdTarget : public CObject
{
    DECLARE_DYNAMIC(CCmdTarget)
public:
    // Offers a command to this object. True when it took it; with pHandlerInfo nothing runs, and
    // the record says who would.
    virtual BOOL OnCmdMsg(UINT nID, int nCode, void* pExtra, AFX_CMDHANDLERINFO* pHandlerInfo);

    // The hourglass; calls nest, and go to the application object.
    void BeginWaitCursor();
    void EndWaitCursor();

    virtual const AFX_MSGMAP* GetMessageMap() const { return GetThisMessageMap(); }
    static const AFX_MSGMAP* GetThisMessageMap();
};

// Stands for a menu item, a button or a pane while handlers say how it should look.
class CCmdUI
{
public:
    virtual ~CCmdUI() = default;

    virtual void Enable(BOOL bOn = TRUE);
    virtual void SetCheck(int nCheck = 1); // 0, 1, or 2 for neither
    virtual void SetRadio(BOOL bOn = TRUE);
    virtual void SetText(LPCWSTR lpszText);

    // Asks the target how the command stands. When nobody said, bDisableIfNoHndler disables a
    // command that nobody would run either. True when an update handler answered.
    BOOL DoUpdate(CCmdTarget* pTarget, BOOL bDisableIfNoHndler);

    UINT m_nID = 0;
    UINT m_nIndex = 0;    // place in the menu, or among the panes
    UINT m_nIndexMax = 0; // number of places; handlers that add or remove items keep both right
    CMenu* m_pMenu = nullptr;
    CMenu* m_pSubMenu = nullptr;    // set when the item opens one
    CMenu* m_pParentMenu = nullptr; // the menu above m_pMenu
    CWnd* m_pOther = nullptr;       // a control or bar instead of a menu
    BOOL m_bEnableChanged = FALSE;
};

// ---- Message maps ---------------------------------------------------------------------------------------------------

// In the class: DECLARE_MESSAGE_MAP(). In its source:
//   BEGIN_MESSAGE_MAP(CVue, CView)
//       ON_WM_LBUTTONDOWN()
//       ON_COMMAND(ID_EDIT_UNDO, &CVue::OnUndo)
//   END_MESSAGE_MAP()

#define DECLARE_MESSAGE_MAP()                                                                                          \
public:                                                                                                                \
    const AFX_MSGMAP* GetMessageMap() const override { return GetThisMessageMap(); }                                   \
    static const AFX_MSGMAP* GetThisMessageMap();

#define BEGIN_MESSAGE_MAP(theClass, baseClass)                                                                         \
    const AFX_MSGMAP* theClass::GetThisMessageMap()                                                                    \
    {                                                                                                                  \
        using ThisClass [[maybe_unused]] = theClass;                                                                   \
        constexpr auto pfnBase = &baseClass::GetThisMessageMap;                                                        \
        static const AFX_MSGMAP_ENTRY tabEntrees[] = {

#define END_MESSAGE_MAP()                                                                                              \
    {                                                                                                                  \
    }                                                                                                                  \
    }                                                                                                                  \
    ;                                                                                                                  \
    static const AFX_MSGMAP stCarte{pfnBase, std::span(tabEntrees).first(std::size(tabEntrees) - 1)};                  \
    return &stCarte;                                                                                                   \
    }

template <auto pfn>
inline constexpr char g_cMarqueFonction = 0;
// What AFX_MSGMAP_ENTRY::bAppelle compares: AfxMarque<&CDoc::OnCommande>().
template <auto pfn>
constexpr const void* AfxMarque()
{
    return &g_cMarqueFonction<pfn>;
}

namespace afx {
// Calls a handler with as many arguments as it takes. One that answers nothing took the command.
template <class T, auto pfn, class... A>
bool bAppelle(CCmdTarget* pCible, A... arg)
{
    T* pObjet = static_cast<T*>(pCible);
    if constexpr (std::is_void_v<std::invoke_result_t<decltype(pfn), T*, A...>>)
        return (pObjet->*pfn)(arg...), true;
    else
        return (pObjet->*pfn)(arg...) != 0;
}

template <class T, auto pfn>
bool bCommande(CCmdTarget* pCible, AFX_APPEL& a)
{
    if constexpr (std::is_invocable_v<decltype(pfn), T*>)
        return bAppelle<T, pfn>(pCible);
    else
        return bAppelle<T, pfn>(pCible, a.nID);
}

template <class T, auto pfn>
bool bMiseAJour(CCmdTarget* pCible, AFX_APPEL& a)
{
    CCmdUI* pCmdUI = static_cast<CCmdUI*>(a.pExtra);
    return bAppelle<T, pfn>(pCible, pCmdUI);
}

template <class T, auto pfn>
bool bNotification(CCmdTarget* pCible, AFX_APPEL& a)
{
    const AFX_NOTIFY* pstNotify = static_cast<const AFX_NOTIFY*>(a.pExtra);
    if constexpr (std::is_invocable_v<decltype(pfn), T*, NMHDR*, LRESULT*>)
        return bAppelle<T, pfn>(pCible, pstNotify->pNMHDR, pstNotify->pResult);
    else
        return bAppelle<T, pfn>(pCible, a.nID, pstNotify->pNMHDR, pstNotify->pResult);
}

template <class T, auto pfn>
bool bMessage(CCmdTarget* pCible, AFX_APPEL& a)
{
    a.lResult = (static_cast<T*>(pCible)->*pfn)(a.wParam, a.lParam);
    return true;
}
} // namespace afx

#define AFX_ENTREE(nMsg, nCode, id, idLast, appel, memberFxn)                                                          \
    {nMsg, nCode, id, idLast, &afx::appel<ThisClass, memberFxn>, AfxMarque<memberFxn>()},

// Handlers of commands: void or BOOL, without argument or with the identifier. FALSE passes the
// command on, so the forms _EX are the same; both are there for those who look for them.
#define ON_COMMAND(id, memberFxn)               AFX_ENTREE(WM_COMMAND, CN_COMMAND, id, id, bCommande, memberFxn)
#define ON_COMMAND_EX(id, memberFxn)            ON_COMMAND(id, memberFxn)
#define ON_COMMAND_RANGE(id, idLast, memberFxn) AFX_ENTREE(WM_COMMAND, CN_COMMAND, id, idLast, bCommande, memberFxn)
#define ON_CONTROL(wNotifyCode, id, memberFxn)  AFX_ENTREE(WM_COMMAND, wNotifyCode, id, id, bCommande, memberFxn)

// void OnUpdateX(CCmdUI*)
#define ON_UPDATE_COMMAND_UI(id, memberFxn) ON_UPDATE_COMMAND_UI_RANGE(id, id, memberFxn)
#define ON_UPDATE_COMMAND_UI_RANGE(id, idLast, memberFxn)                                                              \
    AFX_ENTREE(WM_COMMAND, CN_UPDATE_COMMAND_UI, id, idLast, bMiseAJour, memberFxn)

// void or BOOL OnX(NMHDR*, LRESULT*), or with the identifier in front
#define ON_NOTIFY(wNotifyCode, id, memberFxn) ON_NOTIFY_RANGE(wNotifyCode, id, id, memberFxn)
#define ON_NOTIFY_RANGE(wNotifyCode, id, idLast, memberFxn)                                                            \
    AFX_ENTREE(WM_NOTIFY, static_cast<WORD>(wNotifyCode), id, idLast, bNotification, memberFxn)

// LRESULT OnX(WPARAM, LPARAM)
#define ON_MESSAGE(message, memberFxn) AFX_ENTREE(message, 0, 0, 0, bMessage, memberFxn)
#define ON_REGISTERED_MESSAGE(nMessageVariable, memberFxn)                                                             \
    {0, 0, 0, 0, &afx::bMessage<ThisClass, memberFxn>, AfxMarque<memberFxn>(), &nMessageVariable},
