#include "platform/language/dialogs/dialog_view.h"

#include "platform/language/runtime/executor.h"
#include "platform/language/dialogs/dialog_layout.h"
#include "platform/windows/gdi.h"
#include "platform/windows/user.h"

#include <algorithm>

// The window itself: its place, its messages, and what it paints around the fields.

namespace {
constexpr const char16_t* CLASSE = u"DIALOGUE";
constexpr UINT WM_ACTUALISE = WM_APP + 0x3E00;
constexpr UINT_PTR TIMER_DUREE = 1;

// Messages by which a client runs an action of the window: its text, and a number for the action.
constexpr UINT s_tabActions[] = {0x4F7, 0x4FC, 0x4C8};

DWORD dwStyle(eOUVERTURE eGenre)
{
    switch (eGenre) {
    case eOUVERTURE::Interne:
        return WS_CHILD | WS_VISIBLE | WS_CLIPCHILDREN;
    case eOUVERTURE::Popup:
        return WS_POPUP | WS_BORDER | WS_CLIPCHILDREN;
    default:
        return WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_THICKFRAME | WS_CLIPCHILDREN;
    }
}
} // namespace

CVueDialogue::CVueDialogue(CFenetreDialogue& clFenetre) : m_clFenetre(clFenetre) {}
CVueDialogue::~CVueDialogue() { Detruit(); }

void CVueDialogue::Cree(HWND hParent)
{
    static const ATOM s_nClasse = [] {
        WNDCLASSW wc{};
        wc.style = CS_DBLCLKS;
        wc.cbWndExtra = sizeof(CVueDialogue*);
        wc.lpfnWndProc = &CVueDialogue::Procedure;
        wc.lpszClassName = CLASSE;
        wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
        return RegisterClassW(&wc);
    }();
    static_cast<void>(s_nClasse);
    const eOUVERTURE eGenre = m_clFenetre.eGetGenre();
    const stDESCFENETRE& st = m_clFenetre.stGetDescription();
    const SIZE taille = taillePlacee({0, 0});
    RECT rc{0, 0, std::max<int>(st.nLargeur, taille.cx), std::max<int>(st.nHauteur, taille.cy)};
    if (eGenre != eOUVERTURE::Interne) {
        rc.bottom = std::min<int>(rc.bottom, GetSystemMetrics(SM_CYSCREEN) - 80);
        AdjustWindowRectEx(&rc, dwStyle(eGenre), false, 0);
    }
    const SIZE tailleFenetre{rc.right - rc.left, rc.bottom - rc.top};
    POINT pt{};
    RECT rcParent{0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)};
    if (eGenre != eOUVERTURE::Interne) {
        if (hParent) GetWindowRect(GetAncestor(hParent, GA_ROOT), &rcParent);
        pt = {std::max<int>(0, (rcParent.left + rcParent.right - tailleFenetre.cx) / 2),
              std::max<int>(0, (rcParent.top + rcParent.bottom - tailleFenetre.cy) / 2)};
    }
    // Four numbers after a window's name are its place on the screen, where its description gives it a time to live.
    const std::vector<tVALEUR>& tab = m_clFenetre.m_tabParametres;
    const bool bMarque = st.nDuree && tab.size() >= 4;
    const RECT rcVoulu = bMarque
                             ? RECT{nEntier32De(tab[0]), nEntier32De(tab[1]), nEntier32De(tab[2]), nEntier32De(tab[3])}
                             : RECT{pt.x, pt.y, tailleFenetre.cx, tailleFenetre.cy};
    m_hWnd = CreateWindowExW(WS_EX_CONTROLPARENT, CLASSE, st.sTitre.c_str(),
                             st.nDuree ? WS_POPUP | WS_BORDER | WS_CLIPCHILDREN : dwStyle(eGenre), rcVoulu.left,
                             rcVoulu.top, rcVoulu.right, rcVoulu.bottom, hParent, nullptr, nullptr, this);
    for (const auto& pcl : m_clFenetre.tabGetChamps())
        if (pcl->pclGetInterne()) CreeInterne(*pcl);
    if (st.nDuree) SetTimer(m_hWnd, TIMER_DUREE, static_cast<UINT>(st.nDuree), nullptr);
}

void CVueDialogue::CreeInterne(CChampDialogue& cl)
{
    if (!m_hWnd) return;
    cl.pclGetInterne()->clGetVue().Cree(m_hWnd);
    cl.pclGetInterne()->clGetVue().Montre();
    SignaleTout();
}

void CVueDialogue::PlacePopup(const CChampDialogue* pclOuvreur)
{
    POINT pt{};
    GetCursorPos(&pt);
    if (pclOuvreur) {
        CVueDialogue& clVue = pclOuvreur->clGetFenetre().clGetVue();
        clVue.Place();
        const RECT rc = clVue.m_tabChamps[pclOuvreur->pclGetTable() ? pclOuvreur->pclGetTable() : pclOuvreur].rc;
        pt = {rc.left, rc.bottom};
        ClientToScreen(clVue.m_hWnd, &pt);
    }
    RECT rc{};
    GetWindowRect(m_hWnd, &rc);
    pt.x = std::clamp<int>(pt.x, 0, std::max<int>(0, GetSystemMetrics(SM_CXSCREEN) - (rc.right - rc.left)));
    pt.y = std::clamp<int>(pt.y, 0, std::max<int>(0, GetSystemMetrics(SM_CYSCREEN) - (rc.bottom - rc.top)));
    SetWindowPos(m_hWnd, nullptr, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
}

// What the client showed while it filled the window needs room, too.
void CVueDialogue::Agrandit()
{
    RECT rcClient{}, rc{};
    GetClientRect(m_hWnd, &rcClient);
    GetWindowRect(m_hWnd, &rc);
    const int nManque = static_cast<int>(taillePlacee({rcClient.right, 0}).cy - rcClient.bottom);
    const int nPlace = GetSystemMetrics(SM_CYSCREEN) - static_cast<int>(rc.bottom);
    if (nManque <= 0 || nPlace <= 0) return;
    SetWindowPos(m_hWnd, nullptr, 0, 0, rc.right - rc.left, rc.bottom - rc.top + std::min(nManque, nPlace),
                 SWP_NOMOVE | SWP_NOZORDER | SWP_NOACTIVATE);
}

void CVueDialogue::Montre()
{
    m_bMontree = true;
    // A client that has put the window into another one wants it without a frame, where its parent has room.
    const LONG nStyle = GetWindowLongW(m_hWnd, GWL_STYLE);
    constexpr LONG CADRE = WS_CAPTION | WS_SYSMENU | WS_THICKFRAME;
    if ((nStyle & WS_CHILD) && (nStyle & CADRE)) {
        SetWindowLongW(m_hWnd, GWL_STYLE, nStyle & ~CADRE);
        SetWindowPos(m_hWnd, nullptr, 0, 0, 0, 0, SWP_NOZORDER | SWP_NOSIZE | SWP_NOACTIVATE | SWP_FRAMECHANGED);
    } else if (m_clFenetre.eGetGenre() != eOUVERTURE::Interne)
        Agrandit();
    if (nEntierDe(m_clFenetre.clLit(PROP_VISIBLE, 0)))
        ShowWindow(m_hWnd, m_clFenetre.stGetDescription().nDuree ? SW_SHOWNOACTIVATE : SW_SHOW);
    SignaleTout();
}

void CVueDialogue::Detruit()
{
    m_bMontree = false;
    if (const HWND hWnd = std::exchange(m_hWnd, nullptr)) {
        SetWindowLongPtrW(hWnd, 0, 0);
        DestroyWindow(hWnd);
    }
    m_tabChamps.clear();
    m_tabChanges.clear();
}

// ---- What changed -------------------------------------------------------------------------------

void CVueDialogue::Programme()
{
    if (!m_bMontree || m_bProgramme || !m_hWnd) return;
    m_bProgramme = true;
    PostMessageW(m_hWnd, WM_ACTUALISE, 0, 0);
}

void CVueDialogue::SignaleChamp(CChampDialogue& cl)
{
    if (!m_bToutChange) m_tabChanges.insert(cl.pclGetTable() ? cl.pclGetTable() : &cl);
    Programme();
}

void CVueDialogue::SignalePropriete(CChampDialogue& cl, int nPropriete)
{
    constexpr int PREMIERE = PROP_X; // then y, height, width
    if (nPropriete >= PROP_X && nPropriete <= PROP_LARGEUR)
        m_tabChamps[&cl].tabForcees[nPropriete - PREMIERE] = cl.nGetPropriete(nPropriete, 0);
    else if (nPropriete != PROP_VISIBLE && nPropriete != PROP_PLAN && nPropriete != PROP_LIBELLE)
        return;
    SignaleTout();
}

void CVueDialogue::SignaleTout()
{
    m_bPlace = false;
    m_bToutChange = true;
    m_tabChanges.clear();
    Programme();
    if (m_clFenetre.m_pclPorteur)
        m_clFenetre.m_pclPorteur->clGetFenetre().clGetVue().SignaleTout(); // its size may change
}

void CVueDialogue::Oublie(CChampDialogue& cl)
{
    if (const auto it = m_tabChamps.find(&cl); it != m_tabChamps.end()) {
        DestroyWindow(it->second.hWnd);
        m_tabChamps.erase(it);
    }
    m_tabChanges.erase(&cl);
}

void CVueDialogue::Actualise()
{
    m_bProgramme = false;
    if (!m_hWnd) return;
    Place();
    const bool bTout = std::exchange(m_bToutChange, false);
    const auto tabChanges = std::exchange(m_tabChanges, {});
    for (const auto& pcl : m_clFenetre.tabGetChamps())
        if (!pcl->pclGetTable() && (bTout || tabChanges.contains(pcl.get())))
            ActualiseChamp(*pcl, m_tabChamps[pcl.get()]);
    if (bTout || !tabChanges.empty()) InvalidateRect(m_hWnd, nullptr, true);
}

// ---- Place --------------------------------------------------------------------------------------

SIZE CVueDialogue::taillePlacee(SIZE tailleVoulue) { return CPlaceurDialogue(*this, m_clFenetre).Place(tailleVoulue); }

void CVueDialogue::Place()
{
    if (std::exchange(m_bPlace, true)) return;
    RECT rc{};
    GetClientRect(m_hWnd, &rc);
    m_tailleContenu = taillePlacee({rc.right, rc.bottom});
    if (m_clFenetre.eGetGenre() != eOUVERTURE::Interne) {
        const SCROLLINFO stInfo{sizeof(SCROLLINFO),
                                SIF_RANGE | SIF_PAGE,
                                0,
                                static_cast<int>(m_tailleContenu.cy) - 1,
                                static_cast<UINT>(rc.bottom),
                                0,
                                0};
        SetScrollInfo(m_hWnd, SB_VERT, &stInfo, true);
        m_nDefile = GetScrollPos(m_hWnd, SB_VERT);
        const LONG nAvant = rc.right;
        GetClientRect(m_hWnd, &rc);
        if (rc.right != nAvant) taillePlacee({rc.right, rc.bottom}); // the scroll bar came or went
        m_bPlace = true;
    }
    for (const auto& pcl : m_clFenetre.tabGetChamps())
        if (stCHAMPVU& st = m_tabChamps[pcl.get()]; !st.rcInitial) st.rcInitial = st.rc;
}

void CVueDialogue::Defile(int nVers)
{
    SetScrollPos(m_hWnd, SB_VERT, nVers, true);
    if (const int n = GetScrollPos(m_hWnd, SB_VERT); std::exchange(m_nDefile, n) != n) {
        m_bToutChange = true;
        Actualise();
    }
}

std::optional<int> CVueDialogue::clLitPlace(const CChampDialogue& cl, int nPropriete)
{
    const bool bInitiale = nPropriete >= PROP_XINITIAL && nPropriete <= PROP_HAUTEURINITIALE;
    if (!bInitiale && (nPropriete < PROP_X || nPropriete > PROP_LARGEUR)) return {};
    Place();
    const stCHAMPVU& st = m_tabChamps[cl.pclGetTable() ? cl.pclGetTable() : &cl];
    const RECT rc = bInitiale ? st.rcInitial.value_or(st.rc) : st.rc;
    switch (nPropriete) {
    case PROP_X:
    case PROP_XINITIAL:
        return rc.left;
    case PROP_Y:
    case PROP_YINITIAL:
        return rc.top;
    case PROP_HAUTEUR:
    case PROP_HAUTEURINITIALE:
        return rc.bottom - rc.top;
    default:
        return rc.right - rc.left;
    }
}

// ---- Painting -----------------------------------------------------------------------------------

void CVueDialogue::PeintChamp(HDC hDC, CChampDialogue& cl, const stCHAMPVU& st)
{
    const bool bCadre = cl.stGetGenre().eChamp == enCHAMP::Onglet;
    const bool bGroupe = cl.stGetGenre().eChamp == enCHAMP::Groupe && cl.stGetGenre().bContient && !cl.sTitre().empty();
    const std::u16string sTitre = stLitLigne(cl.sTitre()).sTexte;
    RECT rc = st.rc, rcTitre = st.rcTitre;
    OffsetRect(&rc, 0, -m_nDefile);
    OffsetRect(&rcTitre, 0, -m_nDefile);
    const HBRUSH hOmbre = GetSysColorBrush(COLOR_BTNSHADOW);
    if (bCadre) {
        rc.top += 24; // below the tabs
        FrameRect(hDC, &rc, hOmbre);
    }
    if (bGroupe) {
        RECT rcCadre{rc.left, rc.top + 8, rc.right, rc.bottom};
        FrameRect(hDC, &rcCadre, hOmbre);
        const int nLargeur = tailleTexteDialogue(sTitre).cx;
        rcTitre = {rc.left + 8, rc.top, rc.left + 16 + nLargeur, rc.top + 18};
        FillRect(hDC, &rcTitre, GetSysColorBrush(COLOR_BTNFACE));
        OffsetRect(&rcTitre, 4, 0);
    }
    if (IsRectEmpty(&rcTitre)) return;
    SetTextColor(hDC, GetSysColor(cl.bActif() ? COLOR_BTNTEXT : COLOR_GRAYTEXT));
    DrawTextW(hDC, sTitre.c_str(), static_cast<int>(sTitre.size()), &rcTitre, DT_WORDBREAK | DT_NOPREFIX);
}

void CVueDialogue::Peint()
{
    PAINTSTRUCT ps{};
    const HDC hDC = BeginPaint(m_hWnd, &ps);
    RECT rc{};
    GetClientRect(m_hWnd, &rc);
    FillRect(hDC, &rc, GetSysColorBrush(COLOR_BTNFACE));
    SelectObject(hDC, hPoliceDialogue());
    SetBkMode(hDC, TRANSPARENT);
    for (const auto& pcl : m_clFenetre.tabGetChamps())
        if (const auto it = m_tabChamps.find(pcl.get());
            it != m_tabChamps.end() && !pcl->pclGetTable() && pcl->bAffiche())
            PeintChamp(hDC, *pcl, it->second);
    EndPaint(m_hWnd, &ps);
}

// ---- Messages -----------------------------------------------------------------------------------

LRESULT CVueDialogue::Procedure(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    if (uMsg == WM_NCCREATE) {
        const auto* pst = reinterpret_cast<const CREATESTRUCTW*>(lParam);
        SetWindowLongPtrW(hWnd, 0, reinterpret_cast<LONG_PTR>(pst->lpCreateParams));
    }
    auto* pcl = reinterpret_cast<CVueDialogue*>(GetWindowLongPtrW(hWnd, 0));
    if (pcl && pcl->m_hWnd == hWnd) {
        const auto pclFenetre = pcl->m_clFenetre.weak_from_this().lock();
        if (pclFenetre && pcl->bTraite(uMsg, wParam, lParam)) return 0;
    }
    return DefWindowProcW(hWnd, uMsg, wParam, lParam);
}

bool CVueDialogue::bAction(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    const auto& tabMessages = m_clFenetre.stGetDescription().tabMessages;
    if (const auto it = tabMessages.find(uMsg); it != tabMessages.end())
        return clExecuteur.bAction(m_clFenetre, it->second);
    if (std::find(std::begin(s_tabActions), std::end(s_tabActions), uMsg) == std::end(s_tabActions) || !wParam)
        return false;
    if (CElementDialogue* pcl = m_clFenetre.pclChercheIci(u"glparamuser"))
        pcl->Ecrit(PROP_VALEUR, 0, std::int64_t{lParam});
    return clExecuteur.bAction(m_clFenetre, reinterpret_cast<const char16_t*>(wParam));
}

// The focus comes back to the field that had it, or that the client gave it to while it filled the window.
bool CVueDialogue::bActive(bool bActive, HWND hAutre)
{
    if (IsChild(m_hWnd, GetFocus())) m_hFocus = GetFocus();
    if (bActive) {
        if (IsChild(m_hWnd, m_hFocus)) SetFocus(m_hFocus);
        return IsChild(m_hWnd, GetFocus());
    }
    // A click outside a popup closes it; a window that it opened itself is inside.
    const bool bDedans = hAutre && (GetWindow(hAutre, GW_OWNER) == m_hWnd || IsChild(m_hWnd, hAutre));
    const bool bPopup = m_clFenetre.eGetGenre() == eOUVERTURE::Popup && !CExecuteur::clGet().bEnEvenement(m_clFenetre);
    if (bPopup && !bDedans) PostMessageW(m_hWnd, WM_CLOSE, 0, 0);
    return false;
}

bool CVueDialogue::bTraite(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    switch (uMsg) {
    case WM_ACTUALISE:
        Actualise();
        return FocusAuPremier(), true;
    case WM_PAINT:
        return Peint(), true;
    case WM_ERASEBKGND:
        return true;
    case WM_SIZE:
        m_bPlace = false;
        m_bToutChange = true;
        return Programme(), false;
    case WM_VSCROLL: {
        const int nPas = LOWORD(wParam) == SB_PAGEUP || LOWORD(wParam) == SB_PAGEDOWN ? 200 : 24;
        const bool bHaut = LOWORD(wParam) == SB_PAGEUP || LOWORD(wParam) == SB_LINEUP;
        const bool bPouce = LOWORD(wParam) == SB_THUMBTRACK || LOWORD(wParam) == SB_THUMBPOSITION;
        if (LOWORD(wParam) != SB_ENDSCROLL) Defile(bPouce ? HIWORD(wParam) : m_nDefile + (bHaut ? -nPas : nPas));
        return true;
    }
    case WM_MOUSEWHEEL:
        return Defile(m_nDefile - GET_WHEEL_DELTA_WPARAM(wParam) / 2), true;
    case WM_CLOSE:
        return clExecuteur.FermeParPersonne(m_clFenetre), true;
    case WM_COMMAND: // the Escape key
        if (wParam != IDCANCEL || lParam) return false;
        return clExecuteur.FermeParPersonne(m_clFenetre.clGetRacine()), true;
    case WM_ACTIVATE:
        return bActive(LOWORD(wParam) != WA_INACTIVE, reinterpret_cast<HWND>(lParam));
    case WM_TIMER:
        if (wParam != TIMER_DUREE) return false;
        return clExecuteur.Ferme(m_clFenetre), true;
    case WM_DESTROY: // by whoever owns its parent
        SetWindowLongPtrW(std::exchange(m_hWnd, nullptr), 0, 0);
        return clExecuteur.Ferme(m_clFenetre), true;
    default:
        return bAction(uMsg, wParam, lParam);
    }
}
