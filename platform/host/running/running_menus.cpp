/*
 * Turns live menus into native popup menus, and the number that Windows returns back into the live
 * option. Each item is drawn by its owner and carries a pointer to its option, which MesureOption
 * and DessineOption cast back, so the options must outlive the menu. The lookup of context menus
 * is separate: it goes from the control at a point outwards to the window.
 */
#include "platform/host/running/running_menus.h"

#include "base/containers/name_tables.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "objects/window/window_object.h"
#include "platform/host/running/running_controls.h"
#include "platform/host/running/running_inner_windows.h"
#include "platform/live/interface/action_bar.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/windows/dialog_focus.h"

static bool bDansBarre(const CObjetVivant& clOption) { return clOption.nReglage(PROP_ATTOPTIONDANSACTIONBAR) != 0; }

// The handle is declared last in the class because hCree already uses the number and the list of
// options, which must be initialized before it.
CMenuExecution::CMenuExecution(const IObjetVivant* pclMenu, bool bSuiteBarre, int nAvant)
    : m_nAvant(nAvant), m_hMenu(pclMenu ? hCree(*pclMenu, bSuiteBarre) : CreatePopupMenu())
{
}

HMENU CMenuExecution::hCree(const IObjetVivant& clParent, bool bSuiteBarre)
{
    const HMENU hMenu = CreatePopupMenu();
    for (int i = 0; auto* pcl = CObjetVivant::pDepuis(clParent.pGet(eListeVivante::ITEMS, i)); ++i) {
        // Options already in the action bar are left out at the top level only, since submenus are
        // built with false.
        if (!pcl->bVisible() || (bSuiteBarre && bDansBarre(*pcl))) continue;
        m_tabOptions.push_back(pcl);
        const CXYString sLibelle = pcl->sProp(PROP_LIBELLE);
        MENUITEMINFOW st{};
        st.fMask = MIIM_FTYPE | MIIM_STATE | MIIM_ID | MIIM_SUBMENU | MIIM_DATA | MIIM_STRING;
        st.fType = MFT_OWNERDRAW | (pcl->nReglage(PROP_ATTMENUSEPARATEUR) ? MFT_SEPARATOR : 0);
        st.fState = (pcl->nProp(PROP_ETAT) ? MFS_GRAYED : 0) | (pcl->nReglage(PROP_ATTMENUCOCHE) ? MFS_CHECKED : 0);
        // Numbers follow the shared list, so this must come before the submenu adds its own. With
        // 100 before, an option with two suboptions gets 101, they get 102 and 103, and the next
        // gets 104. Submenus belong to their parent menu and are destroyed with it.
        st.wID = static_cast<UINT>(m_nAvant) + static_cast<UINT>(m_tabOptions.size());
        st.hSubMenu = pcl->nNb(eListeVivante::ITEMS) ? hCree(*pcl, false) : nullptr;
        st.dwItemData = reinterpret_cast<ULONG_PTR>(pcl);
        st.dwTypeData = const_cast<LPWSTR>(sLibelle.sGetChaine());
        InsertMenuItemW(hMenu, ~0u, TRUE, &st);
    }
    return hMenu;
}

const IObjetVivant* CMenuExecution::pGetOption(int nNumero) const
{
    // With 100 before and three options, 101 to 103 give places 0 to 2, anything else null. That
    // covers the 0 that Windows returns when nothing is chosen.
    const int n = nNumero - m_nAvant;
    return n > 0 && n <= std::ssize(m_tabOptions) ? m_tabOptions[static_cast<std::size_t>(n - 1)] : nullptr;
}

// On a phone the menu stays on the screen, and no key leads there.
const IObjetVivant* pChoisitOption(const IObjetVivant& clMenu, const RECT& rc, HWND hwnd, bool bSuiteBarre)
{
    const UINT nOptions = TPM_RETURNCMD | (bSuiteBarre ? TPM_RIGHTALIGN | TPM_SANSLETTRES : TPM_LEFTALIGN);
    const LONG x = bSuiteBarre ? rc.right : rc.left;
    // The native menu is destroyed at the end of this statement, but the result points to the live
    // option, which doesn't depend on it.
    return CMenuExecution(&clMenu, bSuiteBarre).pChoisit([=](HMENU hMenu) {
        return ::TrackPopupMenu(hMenu, nOptions, x, rc.bottom, 0, hwnd, nullptr);
    });
}

void MesureOption(MEASUREITEMSTRUCT& st)
{
    SIZE taille{};
    reinterpret_cast<const CObjetVivant*>(st.itemData)->bGetTailleContenu(taille);
    st.itemWidth = static_cast<UINT>(taille.cx);
    st.itemHeight = static_cast<UINT>(taille.cy);
}

void DessineOption(const DRAWITEMSTRUCT& st)
{
    auto& clOption = *reinterpret_cast<CObjetVivant*>(st.itemData);
    FillRect(st.hDC, &st.rcItem, GetSysColorBrush(COLOR_MENU)); // looks without background lie on it
    // The state is kept in the live option, so it is put back to 0 after drawing, or the option
    // would stay highlighted.
    clOption.FixeEtatDessin(st.itemState & ODS_SELECTED ? 1 : 0);
    DessineVivant(clOption, st.hDC, st.rcItem, false);
    clOption.FixeEtatDessin(0);
}

const IObjetVivant* pMenuNomme(const IFenetreVivante& clFenetre, const CXYString& sNom)
{
    // An empty name finds nothing, even if a menu has no name.
    for (int i = 0; !sNom.bEstVide() && i < clFenetre.nGetNbMenusContextuels(); ++i)
        if (const IObjetVivant* pcl = clFenetre.pGetMenuContextuel(i); bMemeNom(pcl->sGetNom(), sNom)) return pcl;
    return nullptr;
}

stMENU stGetMenuContextuel(const IFenetreVivante& clFenetre, const CObjetFenetre* pclSource, POINT pt)
{
    const IObjetVivant* pcl = pGetSousPoint(clFenetre, pt);
    // An inner window is asked first, in its own coordinates: 120, 80 with its corner at 100, 50
    // becomes 20, 30. If it has no menu there, the search goes on in this window.
    if (const stINTERNE st = pcl ? stGetInterne(*pcl, pt) : stINTERNE(); st.pclFenetre)
        if (const stMENU stMenu =
                stGetMenuContextuel(*st.pclFenetre, st.pclSource, {pt.x - st.ptCoin.x, pt.y - st.ptCoin.y});
            stMenu.pcl)
            return stMenu;
    CXYString sMenu;
    // The nearest name wins, from the control up through its parents and then the window. If no
    // menu has that name, the result is null and the search goes no further out.
    for (const CEBase* pclElement = pcl ? pGetElementDe(pclSource, *pcl) : nullptr; pclElement && sMenu.bEstVide();
         pclElement = pclElement->pGetParentBase())
        sMenu = pclElement->sLitProp(PROP_ATTMENUCONTEXTUEL);
    if (sMenu.bEstVide() && pclSource) sMenu = pclSource->pGetFenetre()->sLitProp(PROP_ATTMENUCONTEXTUEL);
    return {pMenuNomme(clFenetre, sMenu), pclSource};
}
