/*
 * Builds a real top-level window, with its menu and child windows, from the lines of a table. One
 * pass over the lines creates windows at once and collects menu entries in CMenus, which is
 * attached after the loop because menu lines may come before the window's. Child windows are
 * numbered in the order of their lines, so that later ones can name an earlier one as parent. The
 * window is shown last, when its content is complete.
 */
#include "platform/host/tools/foreign_window.h"

#include "platform/host/application/tab_separated_file.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <map>
#include <vector>

namespace {
constexpr const char16_t* CLASSE = u"FenetreEtrangere";

// A missing field or one that isn't a number gives 0. Base 0 accepts "0x10" as 16, but also reads
// "010" as octal 8. The 64-bit parse lets a style such as 0x80000000 keep its bits when narrowed,
// where a 32-bit one would clamp it.
int nChamp(const CLigneTableau& tab, std::size_t i)
{
    return i < tab.size() ? static_cast<int>(wcstoll(tab[i].c_str(), nullptr, 0)) : 0;
}
std::u16string sChamp(const CLigneTableau& tab, std::size_t i) { return i < tab.size() ? tab[i] : std::u16string(); }

void DeclareClasse(const char16_t* pszClasse, int nCouleur)
{
    WNDCLASSW wc{};
    // A class already known, such as Button, keeps its own procedure and look; others get the
    // default procedure and a plain background.
    if (GetClassInfoW(nullptr, pszClasse, &wc)) return;
    wc.lpfnWndProc = DefWindowProcW;
    wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
    wc.hbrBackground = GetSysColorBrush(nCouleur);
    wc.lpszClassName = pszClasse;
    RegisterClassW(&wc);
}

// The branch of a menu that a path names, by the texts in it.
class CMenus
{
public:
    // The part before the last '/' names the branch, the rest is the text. A path without '/'
    // makes a branch of the bar itself, even if nothing is ever put in it. Commands are numbered
    // from 1; separators take no number.
    void Ajoute(UINT uEtat, const std::u16string& sChemin)
    {
        const std::size_t n = sChemin.rfind(u'/');
        const HMENU hMenu = n == sChemin.npos ? m_hMenu : hBranche(sChemin.substr(0, n));
        const std::u16string sTexte = n == sChemin.npos ? sChemin : sChemin.substr(n + 1);
        if (sTexte == u"-")
            AppendMenuW(hMenu, MF_SEPARATOR, 0, nullptr);
        else if (n == sChemin.npos)
            hBranche(sChemin);
        else
            AppendMenuW(hMenu, MF_STRING | uEtat, ++m_nNumero, sTexte.c_str());
    }
    // Null while no branch exists, so that the window doesn't get an empty bar.
    HMENU hGet() const { return m_tabBranches.empty() ? nullptr : m_hMenu; }
    void Detruit() { DestroyMenu(m_hMenu); }

private:
    HMENU hBranche(const std::u16string& sChemin)
    {
        // Keyed by the whole path, so branches with the same text under different parents stay
        // apart. Missing parents are made on the way: "A/B" first makes "A", and the recursion
        // stops at a path without '/'.
        if (const auto it = m_tabBranches.find(sChemin); it != m_tabBranches.end()) return it->second;
        const std::size_t n = sChemin.rfind(u'/');
        const HMENU hParent = n == sChemin.npos ? m_hMenu : hBranche(sChemin.substr(0, n)), hMenu = CreatePopupMenu();
        AppendMenuW(hParent, MF_POPUP, reinterpret_cast<UINT_PTR>(hMenu),
                    sChemin.c_str() + (n == sChemin.npos ? 0 : n + 1));
        return m_tabBranches[sChemin] = hMenu;
    }

    HMENU m_hMenu = CreateMenu();
    std::map<std::u16string, HMENU> m_tabBranches;
    UINT_PTR m_nNumero = 0;
};
} // namespace

HWND hOuvreFenetreEtrangere(const std::u16string& sFichier)
{
    std::vector<CLigneTableau> tabLignes;
    if (!bLitTableau(sFichier.c_str(), tabLignes)) return nullptr;
    HWND hFenetre = nullptr;
    CMenus clMenus;
    std::vector<HWND> tabFenetres; // by line, from 1
    for (const CLigneTableau& tab : tabLignes) {
        const std::u16string sClasse = sChamp(tab, 0);
        if (sClasse == u"menu") {
            clMenus.Ajoute(static_cast<UINT>(nChamp(tab, 1)), sChamp(tab, 2));
        } else if (sClasse == u"fenetre") {
            // The first window that is created wins; further lines of this kind are ignored.
            if (hFenetre) continue;
            DeclareClasse(CLASSE, COLOR_BTNFACE);
            constexpr int TAILLE_MAX = 4096; // a damaged file would ask for more memory than there is
            hFenetre = CreateWindowExW(0, CLASSE, sChamp(tab, 5).c_str(), WS_OVERLAPPEDWINDOW, nChamp(tab, 1),
                                       nChamp(tab, 2), std::min(nChamp(tab, 3), TAILLE_MAX),
                                       std::min(nChamp(tab, 4), TAILLE_MAX), nullptr, nullptr, nullptr, nullptr);
        } else if (hFenetre) {
            // Parent 0, a missing field or a number not yet reached means the main window.
            // Children listed before the main window are skipped and take no number.
            const auto nParent = static_cast<std::size_t>(nChamp(tab, 8));
            const HWND hParent = nParent > 0 && nParent <= tabFenetres.size() ? tabFenetres[nParent - 1] : hFenetre;
            DeclareClasse(sClasse.c_str(), COLOR_APPWORKSPACE);
            // A failed creation is stored too, as null, which keeps the numbers of later lines
            // right.
            tabFenetres.push_back(CreateWindowExW(static_cast<DWORD>(nChamp(tab, 2)), sClasse.c_str(),
                                                  sChamp(tab, 7).c_str(), WS_CHILD | static_cast<DWORD>(nChamp(tab, 1)),
                                                  nChamp(tab, 3), nChamp(tab, 4), nChamp(tab, 5), nChamp(tab, 6),
                                                  hParent, nullptr, nullptr, nullptr));
        }
    }
    // Once set, the menu belongs to the window and goes with it; otherwise it has to be destroyed
    // here.
    if (hFenetre && clMenus.hGet())
        SetMenu(hFenetre, clMenus.hGet());
    else
        clMenus.Detruit();
    if (!hFenetre) return nullptr;
    ShowWindow(hFenetre, SW_SHOW);
    UpdateWindow(hFenetre);
    return hFenetre;
}
