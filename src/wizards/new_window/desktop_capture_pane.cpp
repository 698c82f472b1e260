// The pane "Capture" of the new-window dialog: a window of another program is chosen in a tree, or pointed at.
#include "wizards/new_window/desktop_new_window.h"

#include "conversion/capture/window_class_table.h"
#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "platform/live/interface/image_component.h"
#include "platform/mfc/core.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr const char16_t *ARBRE = u"ARBRE_FENSYS", *VISEUR = u"ICO_FINDER", *IMAGE_FENETRE = u"iconefen.bmp";
constexpr UINT TEXTE_BUREAU = 9117;

std::u16string sTitre(HWND hFenetre)
{
    constexpr int LONGUEUR_MAX = 500;
    std::u16string s(static_cast<std::size_t>(GetWindowTextLengthW(hFenetre)) + 1, u'\0');
    s.resize(static_cast<std::size_t>(std::max(0, GetWindowTextW(hFenetre, s.data(), static_cast<int>(s.size())))));
    std::ranges::replace(s, u'\t', u' '); // which parts the branches
    return s.size() > LONGUEUR_MAX ? s.substr(0, LONGUEUR_MAX - 1) + u"..." : s;
}

// Whether the window is another program's, with a title to choose it by.
bool bEtrangere(HWND hFenetre)
{
    constexpr int TAILLE = 256;
    char16_t szClasse[TAILLE];
    const int nLongueur = std::max(0, GetClassNameW(hFenetre, szClasse, TAILLE));
    const CWnd* pclPrincipale = AfxGetMainWnd();
    return !bEstFenetreEnvironnement({szClasse, static_cast<std::size_t>(nLongueur)}) && !sTitre(hFenetre).empty() &&
           (!pclPrincipale || GetAncestor(hFenetre, GA_ROOTOWNER) != pclPrincipale->m_hWnd);
}

CXYString sChemin(HWND hFenetre)
{
    const CXYString sBureau = sTexteRessource(TEXTE_BUREAU);
    return hFenetre == GetDesktopWindow() ? sBureau
                                          : sChaineFormatee(u"%s\t%s", sBureau.sGetChaine(), sTitre(hFenetre).c_str());
}

void AjouteFenetre(HWND hFenetre)
{
    nArbreAjoute(ARBRE, sChemin(hFenetre), IMAGE_FENETRE, IMAGE_FENETRE, sFormatePointeur(hFenetre), 0);
}

BOOL bEnumereFenetreSysteme(HWND hFenetre, LPARAM)
{
    RECT rc{};
    GetClientRect(hFenetre, &rc);
    const bool bMontree = GetWindowLongW(hFenetre, GWL_STYLE) & WS_VISIBLE;
    if (bMontree && rc.right > rc.left && rc.bottom > rc.top && bEtrangere(hFenetre)) AjouteFenetre(hFenetre);
    return TRUE;
}
} // namespace

void CFNouvFenetre::InitialiseOngletCapture()
{
    EcritValeurChampEntier(u"bIgnoreInconnu", nGetReconstruitImage() != 0);
}

void CFNouvFenetre::RemplitArbreFenetres()
{
    constexpr int VIDE_ARBRE = 45;
    if (!bChampExiste(ARBRE)) return;
    nAppelleKSE(1, VIDE_ARBRE, 0, ARBRE);
    AjouteFenetre(GetDesktopWindow());
    EnumWindows(bEnumereFenetreSysteme, 0);
    nArbreDeroule(ARBRE, sTexteRessource(TEXTE_BUREAU));
    m_bArbreRempli = true;
}

void CFNouvFenetre::OnSelectFenetre()
{
    constexpr UINT DESCRIPTION = 9245;
    ActiveGroupeGabarit(false);
    ActiveDesactiveChamp(u"GR_MISEENPAGE", false);
    m_nOuverture = OUVERTURE_CAPTURE;
    if (!m_bArbreRempli) RemplitArbreFenetres();
    const CXYString sChoix = sArbreSelection(ARBRE);
    m_hAspiree =
        sChoix.bEstVide() ? nullptr : static_cast<HWND>(pDepuisTextePointeur(sArbreIdentifiant(ARBRE, sChoix)));
    Decrit({}, sTexteRessource(DESCRIPTION));
    AfficheApercu(nullptr);
}

void CFNouvFenetre::OnActualiseFen()
{
    const CXYString sAvant = sArbreSelection(ARBRE);
    RemplitArbreFenetres();
    nArbreSelectionne(ARBRE, sAvant);
    OnSelectFenetre();
}

// ---- The finder: dragged over any window ----------------------------------------------------------------------------

void CFNouvFenetre::OnFinderLButtonDown()
{
    const HWND hDialogue = pHandleFenetre();
    CWnd* pclPrincipale = AfxGetMainWnd();
    SetCapture(hDialogue);
    if (pclPrincipale) pclPrincipale->ShowWindow(SW_HIDE); // what is beneath can be pointed at
    const HCURSOR hAvant = SetCursor(LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_CROSS)));
    EcritValeurChamp(VISEUR, u"iconefenvide.ico");
    for (MSG st; GetCapture() == hDialogue;) {
        if (GetMessageW(&st, nullptr, 0, 0) <= 0) {
            PostQuitMessage(static_cast<int>(st.wParam)); // the loops outside want it too
            break;
        }
        if (st.message == WM_LBUTTONUP) break;
        if (st.message == WM_MOUSEMOVE)
            OnMouseMove();
        else
            DispatchMessageW(&st);
    }
    EcritValeurChamp(VISEUR, u"ap32_Asistant.old.bmp");
    SetCursor(hAvant);
    if (GetCapture() == hDialogue) ReleaseCapture();
    if (pclPrincipale) pclPrincipale->ShowWindow(SW_SHOW);
}

void CFNouvFenetre::OnMouseMove()
{
    POINT pt{};
    GetCursorPos(&pt);
    const HWND hFenetre = GetAncestor(WindowFromPoint(pt), GA_ROOT);
    if (!hFenetre || hFenetre == m_hAspiree || !bEtrangere(hFenetre)) return;
    const CXYString s = sChemin(hFenetre);
    if (sArbreIdentifiant(ARBRE, s).bEstVide()) AjouteFenetre(hFenetre);
    nArbreSelectionne(ARBRE, s);
    m_hAspiree = hFenetre;
}
