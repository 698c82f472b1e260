/*
 * Finds the icon of a command by its number and draws it, or puts it beside the entries of a menu.
 * One table, made at first use from two data files, leads from number to icon name; a cache leads
 * from name, size and greyed state to the finished picture. Both stay in memory until the program
 * ends, so repeated painting costs a lookup.
 */
#include "platform/host/shell/command_icons.h"

#include "base/files/data_table.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/mfc/wnd.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <map>
#include <string>
#include <unordered_map>

namespace {
constexpr COLORREF COULEUR_ICONE = RGB(0x3B, 0x48, 0x5A), COULEUR_GRISEE = RGB(0xB4, 0xBA, 0xC2);

// What a command creates in the middle of the window looks like what is put down with the mouse.
const std::unordered_map<UINT, std::u16string>& tabIcones()
{
    static const auto s_tab = [] {
        std::unordered_map<UINT, std::u16string> tab;
        const CTableDonnees clIcones("command_icons.tsv"), clCreations("creation.tsv");
        for (int i = 0; i < clIcones.nGetNbLignes(); i++) {
            const std::string_view sIcone = clIcones.sGet(i, "icon");
            for (const int nCommande : clIcones.tabGetNombres(i, "commands"))
                tab[static_cast<UINT>(nCommande)].assign(sIcone.begin(), sIcone.end());
        }
        // A menu command borrows the icon of its tool, but try_emplace leaves alone one that the
        // first table already gave it.
        for (int i = 0; i < clCreations.nGetNbLignes(); i++)
            if (const auto it = tab.find(static_cast<UINT>(clCreations.nGet(i, "outil"))); it != tab.end())
                tab.try_emplace(static_cast<UINT>(clCreations.nGet(i, "menu")), std::u16string(it->second));
        return tab;
    }();
    return s_tab;
}

const std::u16string& sIconeDe(UINT nCommande)
{
    // Static, because callers get a reference that must outlive this call.
    static const std::u16string s_sSans;
    const auto it = tabIcones().find(nCommande);
    return it == tabIcones().end() ? s_sSans : it->second;
}

const QImage& imageDe(const std::u16string& sIcone, int nTaille, bool bGrisee)
{
    static std::map<std::pair<std::u16string, int>, QImage> s_tab;
    // The sign of the size carries the greyed state: 16 and -16 are two entries of one icon, so
    // sizes must be above 0. References into a std::map stay valid when others are added.
    const auto [it, bNouvelle] = s_tab.try_emplace({sIcone, bGrisee ? -nTaille : nTaille});
    if (bNouvelle) it->second = imageIcone(sIcone, nTaille, bGrisee ? COULEUR_GRISEE : COULEUR_ICONE);
    return it->second;
}
} // namespace

bool bIconeCommande(UINT nCommande) { return !sIconeDe(nCommande).empty(); }

void DessineIcone(HDC hDC, const RECT& rc, const char16_t* pszIcone, int nTaille, bool bGrisee)
{
    const QImage& image = imageDe(pszIcone, nTaille, bGrisee);
    if (CPeintreDC peintre(hDC); peintre && !image.isNull()) DessineImage(*peintre, image, rc);
}

void DessineIconeCommande(HDC hDC, const RECT& rc, UINT nCommande, int nTaille, bool bGrisee)
{
    if (const std::u16string& sIcone = sIconeDe(nCommande); !sIcone.empty())
        DessineIcone(hDC, rc, sIcone.c_str(), nTaille, bGrisee);
}

void MetIconesMenu(const CMenu& clMenu)
{
    static std::unordered_map<UINT, CBitmapChamp> s_tab; // menus keep only their handles
    for (UINT i = 0; i < clMenu.GetMenuItemCount(); i++) {
        const UINT nCommande = clMenu.GetMenuItemID(i);
        constexpr UINT ID_TITRE = 35360;
        MENUITEMINFOW st{};
        st.cbSize = sizeof st;
        if (nCommande == ID_TITRE) {
            st.fMask = MIIM_STATE;
            st.fState = MFS_DEFAULT | MFS_GRAYED;
            ::SetMenuItemInfoW(clMenu.m_hMenu, i, TRUE, &st);
        }
        if (!bIconeCommande(nCommande)) continue;
        // Just the bitmap is read and written here, so text and state stay as they are. An entry
        // that has a picture keeps it.
        st.fMask = MIIM_BITMAP;
        if (!::GetMenuItemInfoW(clMenu.m_hMenu, i, TRUE, &st) || st.hbmpItem) continue;
        // Made once for each command, then shared by all menus that show it.
        const auto it = s_tab.try_emplace(nCommande, imageDe(sIconeDe(nCommande), ICONE_PETITE, false)).first;
        st.hbmpItem = it->second;
        ::SetMenuItemInfoW(clMenu.m_hMenu, i, TRUE, &st);
    }
}
