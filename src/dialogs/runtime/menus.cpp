#include "dialogs/runtime/menus.h"

#include "base/ui/command_state_probe.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/windows/text.h"

#include <utility>

namespace {

constexpr UINT ID_TITRE = 35360, ID_DESCRIPTION = 32900;

// An item with its text. Longer ones are cut.
struct stELEMENTMENU : MENUITEMINFOW
{
    char16_t szTexte[260] = {};

    stELEMENTMENU(const CMenu& clMenu, UINT nPosition) : MENUITEMINFOW{}
    {
        cbSize = sizeof(MENUITEMINFOW);
        fMask = MIIM_STATE | MIIM_ID | MIIM_SUBMENU | MIIM_FTYPE | MIIM_STRING | MIIM_DATA;
        dwTypeData = szTexte;
        cch = std::size(szTexte);
        bLu = clMenu.GetMenuItemInfo(nPosition, this, TRUE);
    }
    stELEMENTMENU(const stELEMENTMENU&) = delete;
    bool bLu;
};

} // namespace

// ---- Finding -------------------------------------------------------------------------------------------------------

int CMenuEx::nChercheCommande(UINT nId) const
{
    for (UINT i = 0; i < GetMenuItemCount(); ++i)
        if (GetMenuItemID(static_cast<int>(i)) == nId) return static_cast<int>(i);
    return -1;
}

int CMenuEx::nChercheSousMenu(const char16_t* pszTexte) const
{
    for (UINT i = 0; i < GetMenuItemCount(); ++i)
        if (bEstSousMenu(i) && _wcsicmp(stELEMENTMENU(*this, i).szTexte, pszTexte) == 0) return static_cast<int>(i);
    return -1;
}

bool CMenuEx::bEstSeparateur(UINT nPosition) const
{
    const stELEMENTMENU st(*this, nPosition);
    return st.bLu && (st.fType & MFT_SEPARATOR);
}

bool CMenuEx::bEstSousMenu(UINT nPosition) const { return GetSubMenu(static_cast<int>(nPosition)) != nullptr; }

bool CMenuEx::bEstSeparateurOuTitre(UINT nPosition) const
{
    return bEstSeparateur(nPosition) || GetMenuItemID(static_cast<int>(nPosition)) == ID_TITRE;
}

// ---- Changing ------------------------------------------------------------------------------------------------------

bool CMenuEx::bInsereSeparateur(int nPosition)
{
    return InsertMenu(static_cast<UINT>(nPosition), MF_BYPOSITION | MF_SEPARATOR);
}

bool CMenuEx::bCopieElement(const CMenu& clSource, UINT nPositionSource, UINT nPosition)
{
    stELEMENTMENU st(clSource, nPositionSource);
    if (!st.bLu) return false;
    CMenuEx clSousMenu; // destroyed again when it finds no place
    if (st.hSubMenu) {
        if (!clSousMenu.CreatePopupMenu() || !clSousMenu.bCopieMenu(*CMenu::FromHandle(st.hSubMenu), -1)) return false;
        st.hSubMenu = clSousMenu.m_hMenu;
    }
    if (!InsertMenuItem(nPosition, &st, TRUE)) return false;
    clSousMenu.Detach();
    return true;
}

bool CMenuEx::bCopieMenu(const CMenu& clSource, int nPosition)
{
    for (UINT i = 0, nNombre = clSource.GetMenuItemCount(); i < nNombre; ++i)
        if (!bCopieElement(clSource, i, nPosition < 0 ? GetMenuItemCount() : nPosition + i)) return false;
    return true;
}

bool CMenuEx::bFixeTexte(UINT nPosition, const char16_t* pszTexte)
{
    MENUITEMINFOW st{};
    st.cbSize = sizeof st;
    st.fMask = MIIM_STRING;
    st.dwTypeData = const_cast<char16_t*>(pszTexte);
    return SetMenuItemInfo(nPosition, &st, TRUE);
}

bool CMenuEx::bFixeTexteDescription(const char16_t* pszTexte)
{
    const int nPosition = nChercheCommande(ID_DESCRIPTION);
    return nPosition >= 0 && bFixeTexte(nPosition, pszTexte);
}

void CMenuEx::SupprimeElementEtSeparateur(UINT nPosition)
{
    DeleteMenu(nPosition, MF_BYPOSITION);
    if (nPosition > 0 && bEstSeparateur(nPosition - 1)) DeleteMenu(nPosition - 1, MF_BYPOSITION);
}

int CMenuEx::nSupprimeElement(UINT nPosition)
{
    if (!DeleteMenu(nPosition, MF_BYPOSITION)) return 0;
    const bool bSansSuite = nPosition >= GetMenuItemCount() || bEstSeparateurOuTitre(nPosition);
    if (nPosition == 0 || !bSansSuite || !bEstSeparateurOuTitre(nPosition - 1)) return 1;
    DeleteMenu(nPosition - 1, MF_BYPOSITION);
    return 2;
}

// ---- Parts of a menu -----------------------------------------------------------------------------------------------

CSubMenuEx::~CSubMenuEx()
{
    if (m_menuRacine.m_hMenu) Detach(); // goes with the whole
}

bool CSubMenuEx::bSelectionneSousMenu(int nPosition)
{
    if (nPosition < 0) {
        if (!m_menuRacine.m_hMenu) return false;
        Detach();
        return Attach(m_menuRacine.Detach());
    }
    const HMENU hSousMenu = ::GetSubMenu(m_hMenu, nPosition);
    if (!hSousMenu) return false;
    const HMENU hAvant = Detach();
    if (!m_menuRacine.m_hMenu) m_menuRacine.Attach(hAvant);
    return Attach(hSousMenu);
}

// ---- Use -----------------------------------------------------------------------------------------------------------

bool bMenuACommandeActive(const CMenu& clMenu)
{
    for (UINT i = 0; i < clMenu.GetMenuItemCount(); ++i) {
        const stELEMENTMENU st(clMenu, i);
        if (!st.bLu || (st.fType & MFT_SEPARATOR)) continue;
        if (st.hSubMenu ? bMenuACommandeActive(*CMenu::FromHandle(st.hSubMenu))
                        : st.wID != 0 && st.wID != ID_TITRE && CCmdUIGetEnabled(st.wID).bActive())
            return true;
    }
    return false;
}

void ActiveChampSelonMenu(const char16_t* pszChamp, const std::function<void(CSubMenuEx&)>& fRemplit)
{
    if (!bChampExiste(pszChamp)) return;
    CSubMenuEx clMenu;
    fRemplit(clMenu);
    ActiveDesactiveChamp(pszChamp, clMenu.m_hMenu && bMenuACommandeActive(clMenu));
}

UINT nAfficheMenuContextuel(HMENU hMenu, UINT nOptions, int x, int y, CWnd* pclFenetre)
{
    struct stSUIVI
    {
        AFX_THREAD_STATE stAvant;
        ~stSUIVI() { *AfxGetThreadState() = stAvant; }
    } const stSuivi{*AfxGetThreadState()};
    *AfxGetThreadState() = {pclFenetre ? pclFenetre->m_hWnd : nullptr, hMenu};

    CWnd* pclPrincipale = AfxGetMainWnd();
    const UINT nCommande = TrackPopupMenuEx(hMenu, nOptions | TPM_RETURNCMD, x, y,
                                            pclPrincipale ? pclPrincipale->m_hWnd : nullptr, nullptr);
    if (nCommande != 0 && !(nOptions & TPM_RETURNCMD) && pclFenetre) pclFenetre->SendMessage(WM_COMMAND, nCommande);
    return nCommande;
}
