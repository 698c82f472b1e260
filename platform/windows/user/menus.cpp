/*
 * Keeps menus and accelerator tables as plain data in one shared store and hands out running
 * numbers as their handles, so a handle is a key and not a pointer. The calls that read or change
 * a row find it through one lookup, by position or by command. A popup is shown by building a
 * QMenu from the stored rows, each submenu when it opens, or, while bureau::bEnCours() holds, by
 * asking bureau for a command number. Both ways first let the window bring its rows up to date.
 * Menu and accelerator resources are text that is parsed into the same store.
 */
#include "platform/windows/desk.h"
#include "platform/windows/dialog_focus.h"
#include "platform/windows/drawn_menus.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user/window.h"

#include <algorithm>
#include <QActionGroup>
#include <QApplication>
#include <QMenu>
#include <QProxyStyle>
#include <QStyleOptionMenuItem>
#include <set>
#include <unordered_map>

// Menus, popup menus and accelerators.

namespace {
// One row of a menu. A row owns its submenu: DestroyMenu and DeleteMenu take it along, and only
// RemoveMenu gives it back alive.
struct stELEMENT
{
    UINT uType = MFT_STRING, uEtat = 0, nId = 0;
    HMENU hSousMenu = nullptr;
    HBITMAP hCoche = nullptr, hNonCoche = nullptr, hImage = nullptr;
    ULONG_PTR nDonnee = 0;
    std::u16string sTexte{};
};
using CMenuElements = std::vector<stELEMENT>;

struct stMENUS
{
    // A pointer to one of these lists stays good while other menus come and go, but a pointer to a
    // row is lost as soon as its list grows or shrinks.
    std::unordered_map<uintptr_t, CMenuElements> tab;
    std::unordered_map<uintptr_t, std::vector<ACCEL>> tabRaccourcis;
    // Menus and accelerator tables draw from the same counter, so their handles never coincide. It
    // is raised before use: the first handle is 0x1001.
    uintptr_t nDernier = 0x1000;
    bool bOuvert = false; // one popup menu at a time
};
stMENUS& Menus()
{
    static stMENUS s_menus;
    return s_menus;
}

// Null with the last error set for an unknown handle. The callers test the pointer and need not
// set the error themselves.
CMenuElements* pMenu(HMENU hMenu)
{
    const auto it = Menus().tab.find(reinterpret_cast<uintptr_t>(hMenu));
    if (it == Menus().tab.end()) return SetLastError(ERROR_INVALID_MENU_HANDLE), nullptr;
    return &it->second;
}

// A command is looked for in the submenus too.
stELEMENT* pElement(HMENU hMenu, UINT uItem, bool bPosition, CMenuElements** ppMenu = nullptr)
{
    // By position only this menu is searched, by command the whole tree below it. The pointer
    // returned must be used before any row is added or removed.
    CMenuElements* p = pMenu(hMenu);
    if (!p) return nullptr;
    // Each level of the search overwrites this, so on success it names the menu that really holds
    // the row. After a failed search it may name a submenu that was merely visited.
    if (ppMenu) *ppMenu = p;
    if (bPosition) return uItem < p->size() ? &(*p)[uItem] : nullptr;
    // A row that opens a submenu is never found by its number, only by position.
    for (stELEMENT& element : *p)
        if (element.nId == uItem && !element.hSousMenu) return &element;
    // Submenus come second, so a row of this menu wins over one with the same number further down,
    // even when the submenu stands above it.
    for (const stELEMENT& element : *p)
        if (element.hSousMenu)
            if (stELEMENT* pTrouve = pElement(element.hSousMenu, uItem, false, ppMenu)) return pTrouve;
    return nullptr;
}
} // namespace

// ---- Creation and end -------------------------------------------------------------------------------

HMENU CreateMenu()
{
    // Indexing with the new number creates the empty list, and that entry is what makes the handle
    // valid for IsMenu.
    Menus().tab[++Menus().nDernier];
    return reinterpret_cast<HMENU>(Menus().nDernier);
}

// The store knows no difference between a menu bar and a popup.
HMENU CreatePopupMenu() { return CreateMenu(); }

BOOL IsMenu(HMENU hMenu) { return Menus().tab.count(reinterpret_cast<uintptr_t>(hMenu)) != 0; }

BOOL DestroyMenu(HMENU hMenu)
{
    CMenuElements* p = pMenu(hMenu);
    if (!p) return FALSE;
    // The rows are moved out and the entry is erased before the submenus are visited. A menu that
    // is reached again from below is then already unknown, and the recursion ends.
    const CMenuElements tab = std::move(*p);
    Menus().tab.erase(reinterpret_cast<uintptr_t>(hMenu));
    for (const stELEMENT& element : tab)
        if (element.hSousMenu) DestroyMenu(element.hSousMenu);
    return TRUE;
}

// Drops all menus, accelerator tables and the open flag at once. The counter starts again too, so
// handles kept from before may later name something new.
void FermeMenus() { Menus() = {}; }

// ---- Reading ----------------------------------------------------------------------------------------

int GetMenuItemCount(HMENU hMenu)
{
    const CMenuElements* p = pMenu(hMenu);
    // An empty menu gives 0, an unknown one -1.
    return p ? static_cast<int>(p->size()) : -1;
}

UINT GetMenuItemID(HMENU hMenu, int nPos)
{
    const stELEMENT* p = nPos < 0 ? nullptr : pElement(hMenu, static_cast<UINT>(nPos), true);
    // A submenu row answers like a missing one. A separator made without a number gives 0.
    return p && !p->hSousMenu ? p->nId : ~0u;
}

HMENU GetSubMenu(HMENU hMenu, int nPos)
{
    const stELEMENT* p = nPos < 0 ? nullptr : pElement(hMenu, static_cast<UINT>(nPos), true);
    return p ? p->hSousMenu : nullptr;
}

UINT GetMenuState(HMENU hMenu, UINT uItem, UINT uFlags)
{
    const stELEMENT* p = pElement(hMenu, uItem, uFlags & MF_BYPOSITION);
    if (!p) return ~0u;
    const UINT uEtat = p->uType | p->uEtat;
    // For a submenu the row count stands above the low byte: an enabled popup row with 3 rows
    // below it gives 0x10 | 3 << 8 = 0x310.
    return p->hSousMenu ? (uEtat & 0xFF) | MF_POPUP | static_cast<UINT>(GetMenuItemCount(p->hSousMenu)) << 8 : uEtat;
}

int GetMenuStringW(HMENU hMenu, UINT uItem, LPWSTR pszText, int nMax, UINT uFlags)
{
    const stELEMENT* p = pElement(hMenu, uItem, uFlags & MF_BYPOSITION);
    if (!p) return 0;
    // Without a buffer the answer is the full length, not counting the closing zero.
    if (!pszText || nMax <= 0) return static_cast<int>(p->sTexte.size());
    // One place is kept for the closing zero: "Copy all" with nMax 5 is cut to "Copy" and gives 4.
    // With nMax 1 only the zero is written.
    const size_t n = std::min(p->sTexte.size(), static_cast<size_t>(nMax) - 1);
    std::copy_n(p->sTexte.data(), n, pszText);
    pszText[n] = 0;
    return static_cast<int>(n);
}

std::u16string sTexteMenu(HMENU hMenu, int nPos)
{
    // A negative position turns into a huge unsigned one, which lies beyond the end of the list,
    // so the text comes back empty.
    const stELEMENT* p = pElement(hMenu, static_cast<UINT>(nPos), true);
    return p ? p->sTexte : std::u16string();
}

bool bMenuGrise(HMENU hMenu, int nPos)
{
    const stELEMENT* p = pElement(hMenu, static_cast<UINT>(nPos), true);
    // A row that does not exist counts as greyed, so a caller need not check the position first.
    return !p || (p->uEtat & MFS_GRAYED);
}

BOOL GetMenuItemInfoW(HMENU hMenu, UINT uItem, BOOL bByPosition, MENUITEMINFOW* pInfo)
{
    const stELEMENT* p = pElement(hMenu, uItem, bByPosition);
    if (!p || !pInfo) return FALSE;
    // Only the fields that the mask names are written; the others keep what the caller had in
    // them.
    const UINT uMask = pInfo->fMask;
    if (uMask & (MIIM_TYPE | MIIM_FTYPE)) pInfo->fType = p->uType;
    if (uMask & MIIM_STATE) pInfo->fState = p->uEtat;
    if (uMask & MIIM_ID) pInfo->wID = p->nId;
    if (uMask & MIIM_SUBMENU) pInfo->hSubMenu = p->hSousMenu;
    if (uMask & MIIM_CHECKMARKS) pInfo->hbmpChecked = p->hCoche, pInfo->hbmpUnchecked = p->hNonCoche;
    if (uMask & MIIM_BITMAP) pInfo->hbmpItem = p->hImage;
    if (uMask & MIIM_DATA) pInfo->dwItemData = p->nDonnee;
    if (uMask & (MIIM_TYPE | MIIM_STRING)) {
        const auto nLongueur = static_cast<UINT>(p->sTexte.size());
        // cch is the room on the way in and the length on the way out: "Delete" with cch 4 gives
        // "Del" and cch 3. Without a buffer the full length comes back, so a caller can add one
        // for the zero and ask again.
        if (pInfo->dwTypeData && pInfo->cch) {
            const UINT n = std::min(nLongueur, pInfo->cch - 1);
            std::copy_n(p->sTexte.data(), n, pInfo->dwTypeData);
            pInfo->dwTypeData[n] = 0;
            pInfo->cch = n;
        } else {
            pInfo->cch = nLongueur;
        }
    }
    return TRUE;
}

// ---- Changing ---------------------------------------------------------------------------------------

namespace {
// Copies just the fields that the mask names. SetMenuItemInfoW runs it on a stored row, which
// keeps the rest; InsertMenuItemW runs it on a new one, where the rest stays at the defaults of
// stELEMENT.
void Applique(stELEMENT& element, const MENUITEMINFOW& info)
{
    const UINT uMask = info.fMask;
    if (uMask & (MIIM_TYPE | MIIM_FTYPE)) element.uType = info.fType;
    if (uMask & MIIM_STATE) element.uEtat = info.fState;
    if (uMask & MIIM_ID) element.nId = info.wID;
    // The old submenu is destroyed because nothing else would own it. The same handle given again
    // must be left alone, or the row would point to a menu just destroyed.
    if ((uMask & MIIM_SUBMENU) && element.hSousMenu != info.hSubMenu) {
        if (element.hSousMenu) DestroyMenu(element.hSousMenu);
        element.hSousMenu = info.hSubMenu;
    }
    if (uMask & MIIM_CHECKMARKS) element.hCoche = info.hbmpChecked, element.hNonCoche = info.hbmpUnchecked;
    if (uMask & MIIM_BITMAP) element.hImage = info.hbmpItem;
    if (uMask & MIIM_DATA) element.nDonnee = info.dwItemData;
    // With MIIM_TYPE the text pointer is a string only if the row is neither separator nor bitmap,
    // so fType is looked at before it is read. MIIM_STRING takes the text whatever the type; a
    // null pointer empties it.
    if ((uMask & MIIM_STRING) || ((uMask & MIIM_TYPE) && !(info.fType & (MFT_SEPARATOR | MFT_BITMAP))))
        element.sTexte = info.dwTypeData ? info.dwTypeData : u"";
}

// Turns the arguments of the older calls, where one value has several meanings, into a row.
stELEMENT ElementDe(UINT uFlags, UINT_PTR nIdNew, LPCWSTR pszText)
{
    // Only these bits go into the type. The state bits are picked out separately, and flags such
    // as MF_BYPOSITION, which say how to search, are not stored.
    constexpr UINT TYPES = MFT_SEPARATOR | MFT_MENUBREAK | MFT_MENUBARBREAK | MFT_OWNERDRAW;
    stELEMENT element;
    element.uType = uFlags & TYPES;
    element.uEtat = uFlags & (MF_GRAYED | MF_DISABLED | MF_CHECKED);
    // With MF_POPUP the number is a menu handle, otherwise a command.
    if (uFlags & MF_POPUP)
        element.hSousMenu = reinterpret_cast<HMENU>(nIdNew);
    else
        element.nId = static_cast<UINT>(nIdNew);
    // For an owner-drawn row the text pointer is a value of the caller's own. It is stored unread
    // and goes back to the window in itemData when the row is measured or drawn.
    if (uFlags & MF_OWNERDRAW)
        element.nDonnee = reinterpret_cast<ULONG_PTR>(pszText);
    else if (pszText && !(uFlags & (MF_SEPARATOR | MF_BITMAP)))
        element.sTexte = pszText;
    return element;
}

// Before the item named; behind the last one when there is no such item.
BOOL Insere(HMENU hMenu, UINT uItem, bool bPosition, stELEMENT element)
{
    CMenuElements* p = pMenu(hMenu);
    // Tested before anything changes. On failure the submenu is not destroyed, so it remains the
    // caller's to free.
    if (!p || (element.hSousMenu && !IsMenu(element.hSousMenu))) return FALSE;
    CMenuElements* pDans = p;
    // ~0u asks for the end without a search. For a command found in a submenu, pDans moves to that
    // submenu and the new row goes there, not into hMenu.
    const stELEMENT* pAvant = uItem == ~0u ? nullptr : pElement(hMenu, uItem, bPosition, &pDans);
    // The append uses p, since the failed search may have left pDans at some submenu. The insert
    // turns the pointer into an index: the third row gives begin() + 2.
    if (!pAvant)
        p->push_back(std::move(element));
    else
        pDans->insert(pDans->begin() + (pAvant - pDans->data()), std::move(element));
    return TRUE;
}

// Shared by RemoveMenu and DeleteMenu, which differ only in what becomes of the submenu.
BOOL Retire(HMENU hMenu, UINT uItem, UINT uFlags, bool bDetruit)
{
    CMenuElements* p = nullptr;
    const stELEMENT* pRetire = pElement(hMenu, uItem, uFlags & MF_BYPOSITION, &p);
    if (!pRetire) return FALSE;
    // Read before the erase, which moves the following rows up and leaves pRetire naming another
    // row or none.
    const HMENU hSousMenu = pRetire->hSousMenu;
    p->erase(p->begin() + (pRetire - p->data()));
    if (bDetruit && hSousMenu) DestroyMenu(hSousMenu);
    return TRUE;
}
} // namespace

BOOL SetMenuItemInfoW(HMENU hMenu, UINT uItem, BOOL bByPosition, const MENUITEMINFOW* pInfo)
{
    stELEMENT* p = pElement(hMenu, uItem, bByPosition);
    if (!p || !pInfo) return FALSE;
    Applique(*p, *pInfo);
    return TRUE;
}

BOOL InsertMenuItemW(HMENU hMenu, UINT uItem, BOOL bByPosition, const MENUITEMINFOW* pInfo)
{
    if (!pInfo) return FALSE;
    stELEMENT element;
    // The new row has no submenu yet, so nothing can be destroyed here.
    Applique(element, *pInfo);
    return Insere(hMenu, uItem, bByPosition, std::move(element));
}

BOOL InsertMenuW(HMENU hMenu, UINT uItem, UINT uFlags, UINT_PTR nIdNew, LPCWSTR pszText)
{
    return Insere(hMenu, uItem, uFlags & MF_BYPOSITION, ElementDe(uFlags, nIdNew, pszText));
}

BOOL AppendMenuW(HMENU hMenu, UINT uFlags, UINT_PTR nIdNew, LPCWSTR pszText)
{
    // ~0u makes Insere append without looking for a row.
    return Insere(hMenu, ~0u, true, ElementDe(uFlags, nIdNew, pszText));
}

// The submenu of a removed row lives on and is the caller's to destroy or to insert elsewhere;
// DeleteMenu destroys it with the row.
BOOL RemoveMenu(HMENU hMenu, UINT uItem, UINT uFlags) { return Retire(hMenu, uItem, uFlags, false); }
BOOL DeleteMenu(HMENU hMenu, UINT uItem, UINT uFlags) { return Retire(hMenu, uItem, uFlags, true); }

int EnableMenuItem(HMENU hMenu, UINT uItem, UINT uFlags)
{
    stELEMENT* p = pElement(hMenu, uItem, uFlags & MF_BYPOSITION);
    if (!p) return -1;
    const UINT uAvant = p->uEtat & (MF_GRAYED | MF_DISABLED);
    // Both bits are cleared first, so flags without either of them enable the row. The tick and
    // the other state bits are untouched.
    p->uEtat = (p->uEtat & ~(MF_GRAYED | MF_DISABLED)) | (uFlags & (MF_GRAYED | MF_DISABLED));
    return static_cast<int>(uAvant);
}

DWORD CheckMenuItem(HMENU hMenu, UINT uItem, UINT uFlags)
{
    stELEMENT* p = pElement(hMenu, uItem, uFlags & MF_BYPOSITION);
    if (!p) return ~0u;
    // The state before the change is the answer; ~0u is kept for a row that was not found.
    const UINT uAvant = p->uEtat & MF_CHECKED;
    p->uEtat = (p->uEtat & ~MF_CHECKED) | (uFlags & MF_CHECKED);
    return uAvant;
}

BOOL CheckMenuRadioItem(HMENU hMenu, UINT uFirst, UINT uLast, UINT uItem, UINT uFlags)
{
    bool bTrouve = false;
    // The second test ends the loop when i wraps round: with uLast at ~0u the first test alone
    // would hold for ever.
    for (UINT i = uFirst; i <= uLast && i >= uFirst; ++i) {
        stELEMENT* p = pElement(hMenu, i, uFlags & MF_BYPOSITION);
        // Numbers in the range without a row are passed over.
        if (!p) continue;
        p->uEtat &= ~MF_CHECKED;
        // For 10 to 12 with 11 chosen, 10 and 12 lose their tick and 11 gets it, drawn as a radio
        // dot. A choice outside the range clears them all and gives FALSE.
        if (i != uItem) continue;
        p->uType |= MFT_RADIOCHECK;
        p->uEtat |= MF_CHECKED;
        bTrouve = true;
    }
    return bTrouve;
}

BOOL SetMenuDefaultItem(HMENU hMenu, UINT uItem, UINT uByPosition)
{
    CMenuElements* pTous = pMenu(hMenu);
    stELEMENT* p = uItem == ~0u ? nullptr : pElement(hMenu, uItem, uByPosition);
    // Everything is checked before the old default is cleared, so a failed call leaves it in
    // place. ~0u is valid and means no default at all.
    if (!pTous || (uItem != ~0u && !p)) return FALSE;
    for (stELEMENT& element : *pTous) element.uEtat &= ~MFS_DEFAULT;
    if (p) p->uEtat |= MFS_DEFAULT;
    return TRUE;
}

BOOL SetMenuItemBitmaps(HMENU hMenu, UINT uItem, UINT uFlags, HBITMAP hUnchecked, HBITMAP hChecked)
{
    stELEMENT* p = pElement(hMenu, uItem, uFlags & MF_BYPOSITION);
    if (!p) return FALSE;
    // These two show the state of the tick in MontreEtat, unless the row has a picture of its own
    // in hImage.
    p->hNonCoche = hUnchecked;
    p->hCoche = hChecked;
    return TRUE;
}

HMENU GetMenu(HWND hWnd)
{
    const CFenetre* pFen = pFenetre(hWnd);
    return pFen ? pFen->hMenu : nullptr;
}

BOOL SetMenu(HWND hWnd, HMENU hMenu)
{
    CFenetre* pFen = pFenetre(hWnd);
    // Child windows have no menu. A null handle is allowed and takes the menu away; the former
    // menu is not destroyed.
    if (!pFen || pFen->bEnfant() || (hMenu && !IsMenu(hMenu))) return FALSE;
    pFen->hMenu = hMenu;
    // Nothing is moved or resized. The call is there for SWP_FRAMECHANGED, since a menu bar that
    // comes or goes changes the room left for the client area.
    return SetWindowPos(hWnd, nullptr, 0, 0, 0, 0,
                        SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
}

// ---- Popup menus ------------------------------------------------------------------------------------

namespace {
// The handler may add, drop or change rows. Read the menu again by its handle afterwards; a row
// pointer taken before may be stale.
void Prepare(HWND hWnd, HMENU hMenu, int nPos)
{
    SendMessageW(hWnd, WM_INITMENUPOPUP, reinterpret_cast<WPARAM>(hMenu), MAKELPARAM(nPos, 0));
}

// Where the letter of a caption stands; -1 without one. Two signs are one that is shown.
int nLettre(const QString& sTexte)
{
    // The index is raised inside the condition, so a doubled sign is consumed as a pair: in "A&&B
    // &C" the signs at 1 and 2 are skipped and the answer is 6, the C. The bound leaves a lone
    // sign at the end unread.
    for (int i = 0; i + 1 < sTexte.size(); ++i)
        if (sTexte[i] == '&' && sTexte[++i] != '&') return i;
    return -1;
}

// Each letter runs one row at once. A row that would share its letter with one above, or has none, gets another letter
// of its caption: one that begins a word, else any.
void PartageLettres(QMenu& menu)
{
    // Works in two rounds, so that rows with a good letter keep it before the others choose.
    // "&Copy", "&Cut" and "Paste" become "&Copy", "C&ut" and "&Paste": the C is taken, and no
    // other word begins in "Cut".
    std::set<QChar> tabPrises;
    std::vector<QAction*> tabSans;
    for (QAction* pAction : menu.actions()) {
        const int n = nLettre(pAction->text());
        // insert() tells by its second value whether the letter was still free. Lower case makes
        // "&c" and "&C" the same key.
        if (pAction->isSeparator() || (n >= 0 && tabPrises.insert(pAction->text()[n].toLower()).second)) continue;
        tabSans.push_back(pAction);
    }
    for (QAction* pAction : tabSans) {
        QString sTexte = pAction->text();
        if (const int n = nLettre(sTexte); n >= 0) sTexte.remove(n - 1, 1);
        // What follows the tab is the shortcut shown at the right, and no letter is taken from it.
        const auto nFin = sTexte.indexOf('\t') < 0 ? sTexte.size() : sTexte.indexOf('\t');
        const auto bPlace = [&](bool bDebut) {
            for (int i = 0; i < nFin; ++i) {
                const QChar c = sTexte[i].toLower();
                // Only a to z serve. In the first round a letter that follows a letter or digit is
                // passed over, because it does not begin a word.
                if (c < 'a' || c > 'z' || (bDebut && i > 0 && sTexte[i - 1].isLetterOrNumber())) continue;
                if (tabPrises.insert(c).second) return sTexte.insert(i, '&'), true;
            }
            return false;
        };
        // If both rounds fail, the row stays without a letter; its old sign is already gone.
        if (!bPlace(true)) bPlace(false);
        pAction->setText(sTexte);
    }
}

// The style sees an element only as an option, which names its action here.
class CMenuPersonne final : public QMenu
{
    using QMenu::QMenu;
    void initStyleOption(QStyleOptionMenuItem* pOption, const QAction* pAction) const override
    {
        QMenu::initStyleOption(pOption, pAction);
        // The option wants a pointer that is not const, but the style below only reads a property
        // from it.
        pOption->styleObject = const_cast<QAction*>(pAction);
    }
};

// Asks the window for the elements that it draws itself.
class CStyleMenuDessine final : public QProxyStyle
{
public:
    // The mark is that the property exists, not its value: a row whose item data is 0 is still
    // drawn by the window.
    static void Marque(QAction& action, ULONG_PTR nDonnee) { action.setProperty(DONNEE, QVariant::fromValue(nDonnee)); }
    // The style is made anew from its name. A QProxyStyle given the application's style object
    // itself would take ownership and delete it with the menu.
    explicit CStyleMenuDessine(HWND hWnd) : QProxyStyle(QApplication::style()->name()), m_hWnd(hWnd) {}

    int pixelMetric(PixelMetric eMesure, const QStyleOption* pOption, const QWidget* pWidget) const override
    {
        return eMesure == PM_MenuPanelWidth ? 1 : QProxyStyle::pixelMetric(eMesure, pOption, pWidget); // menu's frame
    }

    QSize sizeFromContents(ContentsType eType, const QStyleOption* pOption, const QSize& taille,
                           const QWidget* pWidget) const override
    {
        const QVariant donnee = eType == CT_MenuItem ? donneeDe(*pOption) : QVariant();
        if (!donnee.isValid()) return QProxyStyle::sizeFromContents(eType, pOption, taille, pWidget);
        // Width and height start at 0, so a window that does not answer WM_MEASUREITEM gets a row
        // without size.
        MEASUREITEMSTRUCT st{.CtlType = ODT_MENU, .itemData = donnee.value<ULONG_PTR>()};
        SendMessageW(m_hWnd, WM_MEASUREITEM, 0, reinterpret_cast<LPARAM>(&st));
        return {static_cast<int>(st.itemWidth), static_cast<int>(st.itemHeight)};
    }

    void drawControl(ControlElement eElement, const QStyleOption* pOption, QPainter* pPeintre,
                     const QWidget* pWidget) const override
    {
        const QVariant donnee = eElement == CE_MenuItem ? donneeDe(*pOption) : QVariant();
        if (!donnee.isValid()) return QProxyStyle::drawControl(eElement, pOption, pPeintre, pWidget);
        // The window draws on a surface of the row's size with its origin at 0, 0. The result is
        // then copied to where the row stands in the menu.
        const QSize taille = pOption->rect.size();
        const auto pSurface = std::make_shared<CSurface>(taille);
        const HDC hDC = hCreeDCFenetre(nullptr, [=] { return stZONEDC{pSurface, {}, QRect({}, taille), {}}; });
        // testFlags asks for both bits, so a greyed row under the mouse is not reported as
        // selected.
        const DRAWITEMSTRUCT st{.CtlType = ODT_MENU,
                                .itemState =
                                    pOption->state.testFlags(State_Selected | State_Enabled) ? ODS_SELECTED : 0,
                                .hDC = hDC,
                                .rcItem = {0, 0, taille.width(), taille.height()},
                                .itemData = donnee.value<ULONG_PTR>()};
        SendMessageW(m_hWnd, WM_DRAWITEM, 0, reinterpret_cast<LPARAM>(&st));
        // The surface outlives its DC, because pSurface still holds it for the copy that follows.
        DetruitDCFenetre(hDC);
        pPeintre->drawImage(pOption->rect.topLeft(), pSurface->image());
    }

private:
    static constexpr const char* DONNEE = "donnee";
    static QVariant donneeDe(const QStyleOption& option)
    {
        return option.styleObject ? option.styleObject->property(DONNEE) : QVariant();
    }

    const HWND m_hWnd;
};

void MontreEtat(QMenu& menu, QAction& action, const stELEMENT& element)
{
    const bool bCoche = element.uEtat & MFS_CHECKED;
    action.setEnabled(!(element.uEtat & MFS_GRAYED));
    if (bCoche) {
        action.setCheckable(true);
        action.setChecked(true);
        // Qt draws the dot instead of the tick for an action in an exclusive group. The group has
        // the menu as its parent and goes with it.
        if (element.uType & MFT_RADIOCHECK) (new QActionGroup(&menu))->addAction(&action);
    }
    // The row's own picture comes first, else the one that belongs to its tick state.
    const HBITMAP hImage = element.hImage ? element.hImage : bCoche ? element.hCoche : element.hNonCoche;
    if (hImage) action.setIcon(QPixmap::fromImage(imageDeBitmap(hImage)));
    if (element.uEtat & MFS_DEFAULT) {
        QFont police = action.font();
        police.setBold(true);
        action.setFont(police);
    }
}

void Remplit(QMenu& menu, HMENU hMenu, HWND hWnd, bool bLettres)
{
    // A submenu is filled anew each time it opens, so its placeholder or its former rows must go
    // first.
    menu.clear();
    const CMenuElements* p = pMenu(hMenu);
    if (!p) return;
    int nPos = -1;
    for (const stELEMENT& element : *p) {
        // Separators count as well, since nPos is the position in the stored menu that
        // WM_INITMENUPOPUP reports.
        ++nPos;
        QString sTexte = QString::fromStdU16String(element.sTexte);
        // When the caller wants no letters, the sign is taken out of the caption: "&Open" becomes
        // "Open".
        if (const int n = bLettres ? -1 : nLettre(sTexte); n >= 0) sTexte.remove(n - 1, 1);
        const bool bDessine = element.uType & MFT_OWNERDRAW;
        if (bDessine) sTexte = sTexte.section('\t', 0, 0); // nobody writes its keys beside it
        QAction* pAction = nullptr;
        if (element.uType & MFT_SEPARATOR) {
            pAction = menu.addSeparator();
            if (bDessine) CStyleMenuDessine::Marque(*pAction, element.nDonnee);
            continue;
        }
        if (element.hSousMenu) {
            auto* pSous = new CMenuPersonne(sTexte, &menu);
            // A style set on one widget does not pass to its children, so each submenu must be
            // given it, or its owner-drawn rows would be blank.
            pSous->setStyle(menu.style());
            pAction = menu.addMenu(pSous);
            // Filled when it opens: its commands are brought up to date only then.
            pSous->addAction(QString());
            // The handle is copied, not the row: the row may have moved or gone by the time the
            // submenu opens.
            QObject::connect(pSous, &QMenu::aboutToShow, pSous, [pSous, h = element.hSousMenu, hWnd, nPos, bLettres] {
                // An exception must not travel through Qt's signal code, so it is handed to the
                // program's handler here. The submenu is filled all the same.
                try {
                    Prepare(hWnd, h, nPos);
                } catch (...) {
                    TraiteException();
                }
                Remplit(*pSous, h, hWnd, bLettres);
            });
        } else {
            pAction = menu.addAction(sTexte);
            // Only commands carry a number. A submenu row has no data and reads as 0.
            pAction->setData(element.nId);
        }
        if (bDessine) CStyleMenuDessine::Marque(*pAction, element.nDonnee);
        MontreEtat(menu, *pAction, element);
    }
    if (bLettres) PartageLettres(menu);
}

int nChoixPersonne(HMENU hMenu, UINT uFlags, QPoint pt, HWND hWnd)
{
    // Declared before the menu and so destroyed after it: setStyle does not take ownership, and
    // the menu needs its style to the end.
    CStyleMenuDessine style(hWnd);
    CMenuPersonne menu;
    menu.setStyle(&style);
    Remplit(menu, hMenu, hWnd, !(uFlags & TPM_SANSLETTRES));
    // The size is known only once the rows are in. A menu 200 wide, centred on x 500, starts at
    // 400.
    const QSize sz = menu.sizeHint();
    if (uFlags & TPM_CENTERALIGN) pt.rx() -= sz.width() / 2;
    if (uFlags & TPM_RIGHTALIGN) pt.rx() -= sz.width();
    if (uFlags & TPM_VCENTERALIGN) pt.ry() -= sz.height() / 2;
    if (uFlags & TPM_BOTTOMALIGN) pt.ry() -= sz.height();
    // Posted and not sent, so the window's handler does not run inside Qt's own handling of the
    // mouse.
    QObject::connect(&menu, &QMenu::hovered, &menu, [hWnd, hMenu](const QAction* pAction) {
        PostMessageW(hWnd, WM_MENUSELECT, MAKEWPARAM(pAction->data().toInt(), MF_HILITE),
                     reinterpret_cast<LPARAM>(hMenu));
    });
    const QAction* pChoix = menu.exec(pt);
    for (MSG msg; PeekMessageW(&msg, hWnd, WM_MENUSELECT, WM_MENUSELECT, PM_REMOVE);) {
    } // the menu's messages would come after its end
    // Dismissing the menu gives a null action, hence 0, the same as no command.
    return pChoix ? pChoix->data().toInt() : 0;
}

// Brings every submenu up to date, as if somebody had opened them all, and lists what they offer.
std::u16string sOffre(HWND hWnd, HMENU hMenu)
{
    // Gives a list such as "2 Open, Recent (7 a.txt, 8 b.txt)".
    std::u16string s;
    for (int i = 0; i < GetMenuItemCount(hMenu); ++i) {
        const HMENU hSous = GetSubMenu(hMenu, i);
        const std::u16string sTexte = sTexteMenu(hMenu, i);
        // Must come before the recursion, which reads the rows that this message may change.
        if (hSous) Prepare(hWnd, hSous, i);
        // Separators and rows without text are left out; a submenu without a caption is still
        // listed for what it contains.
        if (sTexte.empty() && !hSous) continue;
        s += s.empty() ? u"" : u", ";
        s += hSous ? sTexte + u" (" + sOffre(hWnd, hSous) + u")" : sFormate(u"%u %s", GetMenuItemID(hMenu, i), sTexte);
    }
    return s;
}

int nChoixPrevu(HMENU hMenu, HWND hWnd)
{
    const CFenetre* pFen = pFenetre(hWnd);
    // Building the list also updates every submenu, so the answer is later checked against rows as
    // current as those offered.
    const bureau::stQUESTION question{bureau::enQUESTION::Menu, pFen ? pFen->sTexte : u"", sOffre(hWnd, hMenu), hWnd,
                                      hMenu};
    bureau::stREPONSE reponse;
    bureau::bDemande(question, reponse);
    if (!reponse.nResultat) return 0;
    const stELEMENT* p = pElement(hMenu, static_cast<UINT>(reponse.nResultat), false);
    // A person could not pick a greyed or missing row either. The report repeats what was on
    // offer.
    if (!p || (p->uEtat & MFS_GRAYED))
        bureau::Echoue(sFormate("menu command %d is %s; offered: ", reponse.nResultat, p ? "greyed" : "missing") +
                       s8Bits(question.sQuoi));
    return reponse.nResultat;
}
} // namespace

int nCommandeMenu(HMENU hMenu, UINT uFlags, int x, int y, HWND hWnd)
{
    // Clears the flag on every way out, also when a window procedure throws. Otherwise no popup
    // could open again.
    struct stOuvert
    {
        stOuvert() { Menus().bOuvert = true; }
        ~stOuvert() { Menus().bOuvert = false; }
    };
    if (Menus().bOuvert) return 0;
    const stOuvert ouvert;
    // A window that still held the mouse would keep it from the menu.
    ReleaseCapture();
    SendMessageW(hWnd, WM_ENTERMENULOOP, TRUE, 0);
    Prepare(hWnd, hMenu, 0);
    const int nChoix = bureau::bEnCours() ? nChoixPrevu(hMenu, hWnd) : nChoixPersonne(hMenu, uFlags, {x, y}, hWnd);
    // Flags of 0xFFFF with no menu tell the window that the menu has closed. This comes before the
    // end of the loop is announced.
    SendMessageW(hWnd, WM_MENUSELECT, MAKEWPARAM(0, 0xFFFF), 0);
    SendMessageW(hWnd, WM_EXITMENULOOP, TRUE, 0);
    return nChoix;
}

// With TPM_RETURNCMD the result is the chosen command, 0 for none. Otherwise it only says whether
// the menu was shown, also when nothing was chosen.
BOOL TrackPopupMenuEx(HMENU hMenu, UINT uFlags, int x, int y, HWND hWnd, const TPMPARAMS*)
{
    // Only who takes the answer himself may do without a window.
    if (!IsMenu(hMenu) || (hWnd ? !IsWindow(hWnd) : !(uFlags & TPM_RETURNCMD)) || Menus().bOuvert) return FALSE;
    if (!(uFlags & TPM_NONOTIFY)) SendMessageW(hWnd, WM_INITMENU, reinterpret_cast<WPARAM>(hMenu), 0);
    const int nChoix = nCommandeMenu(hMenu, uFlags, x, y, hWnd);
    if (uFlags & TPM_RETURNCMD) return nChoix;
    // Posted, so the command runs after this call has returned and the menu loop is over.
    if (nChoix) PostMessageW(hWnd, WM_COMMAND, static_cast<WPARAM>(nChoix), 0);
    return TRUE;
}

BOOL TrackPopupMenu(HMENU hMenu, UINT uFlags, int x, int y, int, HWND hWnd, const RECT*)
{
    return TrackPopupMenuEx(hMenu, uFlags, x, y, hWnd, nullptr);
}

BOOL EndMenu()
{
    // Closing the popup ends the exec() in nChoixPersonne, which then reports no choice. Without
    // an open popup the answer is FALSE.
    QWidget* pPopup = QApplication::activePopupWidget();
    return pPopup && pPopup->close();
}

// ---- Resources --------------------------------------------------------------------------------------

namespace {
// The lines of a text resource, with their indentation; empty lines and comments left out.
std::vector<std::pair<size_t, std::u16string>> tabLignes(HINSTANCE hInstance, LPCWSTR pszName, UINT uType)
{
    std::vector<std::pair<size_t, std::u16string>> tab;
    const auto octets = tabRessource(hInstance, pszName, MAKEINTRESOURCEW(uType));
    const std::u16string sTout = sLarge({reinterpret_cast<const char*>(octets.data()), octets.size()});
    for (size_t n = 0; n < sTout.size();) {
        // A last line without a line break ends at the end of the text.
        const size_t nFin = std::min(sTout.find(u'\n', n), sTout.size());
        std::u16string sLigne = sTout.substr(n, nFin - n);
        n = nFin + 1;
        // A tab counts as one column, like a blank: a line of four blanks and 57 "Copy" gives the
        // pair 4 and 57 "Copy".
        const size_t nDebut = sLigne.find_first_not_of(u" \r\t");
        if (nDebut == std::u16string::npos || sLigne[nDebut] == u'#') continue;
        sLigne.erase(sLigne.find_last_not_of(u" \r\t") + 1);
        tab.emplace_back(nDebut, sLigne.substr(nDebut));
    }
    return tab;
}

// Between the quotes, with \t, \" and \\ resolved.
std::u16string sEntreGuillemets(const std::u16string& sLigne)
{
    std::u16string s;
    // Without a quote find() gives npos, plus one makes 0, and the test of i ends the loop at once
    // with an empty text.
    for (size_t i = sLigne.find(u'"') + 1; i && i < sLigne.size() && sLigne[i] != u'"'; ++i) {
        // A backslash at the very end is kept as it is. Before any character but t it simply drops
        // out, which covers both \" and \\.
        if (sLigne[i] != u'\\' || i + 1 == sLigne.size())
            s += sLigne[i];
        else
            s += sLigne[++i] == u't' ? u'\t' : sLigne[i];
    }
    return s;
}
} // namespace

HMENU LoadMenuW(HINSTANCE hInstance, LPCWSTR pszName)
{
    const auto tab = tabLignes(hInstance, pszName, RT_MENU);
    if (tab.empty()) return SetLastError(ERROR_RESOURCE_NAME_NOT_FOUND), nullptr;
    const HMENU hRacine = CreateMenu();
    std::vector<std::pair<size_t, HMENU>> tabOuverts{{0, hRacine}}; // indentation of the items of each open popup
    // A line set further left than the rows of the open popup closes it, and perhaps several.
    // After "File" at column 0 its rows need at least column 1; the next line at column 0 goes to
    // the root again.
    for (const auto& [nRetrait, sLigne] : tab) {
        while (tabOuverts.size() > 1 && nRetrait < tabOuverts.back().first) tabOuverts.pop_back();
        const HMENU hDans = tabOuverts.back().second;
        if (sLigne == u"-") {
            AppendMenuW(hDans, MF_SEPARATOR, 0, nullptr);
        } else if (sLigne[0] == u'"') {
            // The popup joins its parent while still empty. That works because the parent keeps
            // the handle, under which the rows are added afterwards.
            const HMENU hPopup = CreatePopupMenu();
            AppendMenuW(hDans, MF_POPUP, reinterpret_cast<UINT_PTR>(hPopup), sEntreGuillemets(sLigne).c_str());
            tabOuverts.emplace_back(nRetrait + 1, hPopup);
        } else {
            // _wtoi stops at the first character that is no digit, so the number before the
            // caption is the command.
            AppendMenuW(hDans, MF_STRING, static_cast<UINT>(_wtoi(sLigne.c_str())), sEntreGuillemets(sLigne).c_str());
        }
    }
    return hRacine;
}

HACCEL CreateAcceleratorTableW(const ACCEL* pAccel, int nCount)
{
    if (!pAccel || nCount <= 0) return nullptr;
    // The entries are copied, so the caller may free its array.
    Menus().tabRaccourcis[++Menus().nDernier].assign(pAccel, pAccel + nCount);
    return reinterpret_cast<HACCEL>(Menus().nDernier);
}

HACCEL LoadAcceleratorsW(HINSTANCE hInstance, LPCWSTR pszName)
{
    std::vector<ACCEL> tab;
    for (const auto& [nRetrait, sLigne] : tabLignes(hInstance, pszName, RT_ACCELERATOR)) {
        // A line is the command number, a blank, and the name of the key with its modifiers.
        const size_t n = sLigne.find(u' ');
        int nVk = 0;
        const UINT uModif = n == std::u16string::npos ? 0 : uModificateurs(s8Bits(sLigne.substr(n + 1)), nVk);
        // nVk stays 0 when there is no key on the line or none was recognised; such a line is left
        // out.
        if (nVk)
            tab.push_back({static_cast<BYTE>(FVIRTKEY | uModif), static_cast<WORD>(nVk),
                           static_cast<WORD>(_wtoi(sLigne.c_str()))});
    }
    if (tab.empty()) return SetLastError(ERROR_RESOURCE_NAME_NOT_FOUND), nullptr;
    return CreateAcceleratorTableW(tab.data(), static_cast<int>(tab.size()));
}

BOOL DestroyAcceleratorTable(HACCEL hAccel)
{
    return Menus().tabRaccourcis.erase(reinterpret_cast<uintptr_t>(hAccel)) != 0;
}

// Gives 1 when the message became a command. The caller must then not translate or dispatch it as
// well.
int TranslateAcceleratorW(HWND hWnd, HACCEL hAccel, MSG* pMsg)
{
    const auto it = Menus().tabRaccourcis.find(reinterpret_cast<uintptr_t>(hAccel));
    if (!pMsg || !IsWindow(hWnd) || it == Menus().tabRaccourcis.end()) return 0;
    if (!IsWindowEnabled(GetAncestor(hWnd, GA_ROOT))) return 0; // a dialog has the keys
    const bool bTouche = pMsg->message == WM_KEYDOWN || pMsg->message == WM_SYSKEYDOWN;
    if (!bTouche && pMsg->message != WM_CHAR && pMsg->message != WM_SYSCHAR) return 0;
    BYTE uModif = 0;
    // A negative key state has its high bit set, which means the key is down.
    if (GetKeyState(VK_SHIFT) < 0) uModif |= FSHIFT;
    if (GetKeyState(VK_CONTROL) < 0) uModif |= FCONTROL;
    if (GetKeyState(VK_MENU) < 0) uModif |= FALT;
    for (const ACCEL& accel : it->second) {
        // Entries with FVIRTKEY are compared with keys going down, the others with characters, so
        // the same number cannot match across the two kinds.
        if (accel.key != pMsg->wParam || ((accel.fVirt & FVIRTKEY) != 0) != bTouche) continue;
        // All three modifiers must agree exactly: an entry for Ctrl+S stays silent on
        // Ctrl+Shift+S.
        if (bTouche && (accel.fVirt & (FSHIFT | FCONTROL | FALT)) != uModif) continue;
        // In a character, Shift and Ctrl have already done their work. Only Alt is compared, and
        // the exclusive or is set when just one side has it.
        if (!bTouche && ((accel.fVirt ^ uModif) & FALT)) continue;
        // The 1 in the high word marks a command from an accelerator. Leave the loop right after
        // it, since the handler may have destroyed the table being walked.
        SendMessageW(hWnd, WM_COMMAND, MAKEWPARAM(accel.cmd, 1), 0);
        return 1;
    }
    return 0;
}
