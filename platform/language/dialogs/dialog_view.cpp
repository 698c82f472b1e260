#include "platform/language/dialogs/dialog_view.h"

#include "platform/language/dialogs/dialog_layout.h"
#include "platform/language/dialogs/number_input.h"
#include "platform/language/dialogs/row_grid.h"
#include "platform/language/runtime/executor.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "platform/windows/window_region.h"

#include <algorithm>

// The window itself: its place, what changed in it, and its messages.

namespace {
constexpr const char16_t* CLASSE = u"DIALOGUE";
constexpr UINT WM_ACTUALISE = WM_APP + 0x3E00;
constexpr UINT_PTR TIMER_DUREE = 0x7E00, TIMER_PREMIER = TIMER_DUREE + 1, TIMER_SOURIS = TIMER_DUREE - 1;

// Messages by which a client runs an action of the window: its text, and a number for the action.
constexpr UINT s_tabActions[] = {0x4F7, 0x4FC, 0x4C8};

constexpr int LARGEUR_MINI = 340, LARGEUR_MAXI = 1100, HAUTEUR_MAXI = 640; // of what is inside the frame

bool bSansCadre(const CFenetreDialogue& cl)
{
    return cl.eGetGenre() == eOUVERTURE::Popup || cl.stGetDescription().nDuree || cl.stGetDescription().bNue;
}

DWORD dwStyle(const CFenetreDialogue& cl)
{
    if (cl.eGetGenre() == eOUVERTURE::Interne) return WS_CHILD | WS_CLIPCHILDREN;
    if (bSansCadre(cl))
        return WS_POPUP | (cl.stGetDescription().bEtirable ? WS_THICKFRAME : WS_BORDER) | WS_CLIPCHILDREN;
    return WS_POPUP | WS_CAPTION | WS_SYSMENU | WS_THICKFRAME | WS_CLIPCHILDREN;
}

// The title stands above the window's rectangle.
LONG nHautMini(const CFenetreDialogue& cl) { return bSansCadre(cl) ? 0 : GetSystemMetrics(SM_CYCAPTION); }

RECT rcSurEcran(POINT pt, SIZE taille, LONG nHaut = 0)
{
    pt.x = std::clamp<LONG>(pt.x, 0, std::max<LONG>(0, GetSystemMetrics(SM_CXSCREEN) - taille.cx));
    pt.y = std::clamp<LONG>(pt.y, nHaut, std::max<LONG>(nHaut, GetSystemMetrics(SM_CYSCREEN) - taille.cy));
    return {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
}

RECT rcCentre(const RECT& rc, SIZE taille, LONG nHaut)
{
    return rcSurEcran({(rc.left + rc.right - taille.cx) / 2, (rc.top + rc.bottom - taille.cy) / 2}, taille, nHaut);
}

// A popup stands below its anchor, or above where only that has room; left edges aligned unless the code says
// otherwise.
RECT rcPopup(const RECT& rcAncre, SIZE taille, int nPlace)
{
    constexpr int POPUP_DROITE = 1, POPUP_CENTRE = 4;
    POINT pt{rcAncre.left, rcAncre.bottom};
    if (nPlace & POPUP_DROITE) pt.x = rcAncre.right - taille.cx;
    if (nPlace & POPUP_CENTRE) pt.x = (rcAncre.left + rcAncre.right - taille.cx) / 2;
    if (pt.y + taille.cy > GetSystemMetrics(SM_CYSCREEN) && rcAncre.top >= taille.cy) pt.y = rcAncre.top - taille.cy;
    return rcSurEcran(pt, taille);
}
} // namespace

CVueDialogue::CVueDialogue(CFenetreDialogue& clFenetre) : m_clFenetre(clFenetre) {}
CVueDialogue::~CVueDialogue() { Detruit(); }

// The window with its frame. Every pane and plane fits in, as far as a small screen allows.
SIZE CVueDialogue::tailleFenetreIdeale() const
{
    const stDESCFENETRE& st = m_clFenetre.stGetDescription();
    const bool bNue = bSansCadre(m_clFenetre);
    const CPlaceurDialogue clPlaceur(m_clFenetre, ePORTEE::Volets);
    const int nLargeurMaxi = std::min(GetSystemMetrics(SM_CXSCREEN) - 40, std::max(LARGEUR_MAXI, st.nLargeur));
    const int nHauteurMaxi = std::min(GetSystemMetrics(SM_CYSCREEN) - 100, std::max(HAUTEUR_MAXI, st.nHauteur));
    const int nDemandee = nEntier32De(m_clFenetre.clLit(PROP_LARGEURMIN, 0)); // by the client
    RECT rc{};
    rc.right = std::min(std::max<int>({clPlaceur.tailleIdeale(0).cx, st.nLargeur, nDemandee, bNue ? 0 : LARGEUR_MINI}),
                        nLargeurMaxi);
    rc.bottom = std::min(std::max<int>(clPlaceur.tailleIdeale(rc.right).cy, st.nHauteur), nHauteurMaxi);
    AdjustWindowRectEx(&rc, dwStyle(m_clFenetre), false, 0);
    return rc.GetTaille();
}

void CVueDialogue::Cree(HWND hParent)
{
    [[maybe_unused]] static const ATOM s_nClasse = [] {
        WNDCLASSW wc{};
        wc.style = CS_DBLCLKS;
        wc.cbWndExtra = sizeof(CVueDialogue*);
        wc.lpfnWndProc = &CVueDialogue::Procedure;
        wc.lpszClassName = CLASSE;
        wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
        return RegisterClassW(&wc);
    }();
    const stDESCFENETRE& st = m_clFenetre.stGetDescription();
    // Four numbers after a window's name are its place on the screen, where its description gives it a time to live.
    const std::vector<tVALEUR>& tab = m_clFenetre.m_tabParametres;
    RECT rc{};
    if (st.nDuree && tab.size() >= 4) {
        rc = {0, 0, nEntier32De(tab[2]), nEntier32De(tab[3])};
        OffsetRect(&rc, nEntier32De(tab[0]), nEntier32De(tab[1]));
    } else if (m_clFenetre.eGetGenre() != eOUVERTURE::Interne) {
        RECT rcParent{0, 0, GetSystemMetrics(SM_CXSCREEN), GetSystemMetrics(SM_CYSCREEN)};
        HWND hSous = hParent ? GetAncestor(hParent, GA_ROOT) : nullptr;
        // A drawer stands beside the window that it belongs to: dialogs open over that one.
        char16_t szClasse[16] = {};
        GetClassNameW(hSous, szClasse, std::ssize(szClasse));
        const auto* pclSous = szClasse == std::u16string_view(CLASSE)
                                  ? reinterpret_cast<CVueDialogue*>(GetWindowLongPtrW(hSous, 0))
                                  : nullptr;
        if (pclSous && pclSous->m_clFenetre.stGetDescription().bAccompagne) hSous = GetWindow(hSous, GW_OWNER);
        if (hSous) GetWindowRect(hSous, &rcParent);
        rc = m_rcCreation = rcCentre(rcParent, tailleFenetreIdeale(), nHautMini(m_clFenetre));
    }
    constexpr DWORD FLOTTE = WS_EX_NOACTIVATE | WS_EX_TRANSPARENT | WS_EX_TOPMOST | WS_EX_TOOLWINDOW;
    m_hWnd = CreateWindowExW(WS_EX_CONTROLPARENT | (st.bFlottante ? FLOTTE : 0), CLASSE, st.sTitre.c_str(),
                             dwStyle(m_clFenetre), rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), hParent, nullptr,
                             nullptr, this);
    for (const auto& pcl : m_clFenetre.tabGetChamps())
        if (pcl->pclGetInterne()) CreeInterne(*pcl);
    constexpr UINT REGARD = 100;
    if (st.tabActions.contains(EVT_SORTIESOURIS)) SetTimer(m_hWnd, TIMER_SOURIS, REGARD, nullptr);
    if (st.nDuree) SetTimer(m_hWnd, TIMER_DUREE, static_cast<UINT>(st.nDuree), nullptr);
    for (std::size_t i = 0; i < st.tabTimers.size(); ++i)
        SetTimer(m_hWnd, TIMER_PREMIER + i, static_cast<UINT>(st.tabTimers[i].first), nullptr);
}

void CVueDialogue::CreeInterne(CChampDialogue& cl)
{
    if (!m_hWnd) return;
    CVueDialogue& clVue = cl.pclGetInterne()->clGetVue();
    clVue.Cree(hParent(cl));
    RangeChamp(cl, clVue.m_hWnd);
    clVue.m_bMontree = true;
    SignaleTout();
}

void CVueDialogue::PlacePopup(CChampDialogue* pclOuvreur, int nPlace)
{
    POINT pt{};
    GetCursorPos(&pt);
    RECT rcAncre{pt.x, pt.y, pt.x, pt.y};
    if (pclOuvreur) {
        CChampDialogue* pclTable = pclOuvreur->pclGetTable();
        CVueDialogue& clVue = pclOuvreur->clGetFenetre().clGetVue();
        pclOuvreur->clGetFenetre().clGetRacine().clGetVue().Actualise();
        rcAncre = clVue.rcEcran(pclTable ? *pclTable : *pclOuvreur);
        if (RECT rc{}; pclTable &&
                       bRectDeCellule(clVue.hGetChamp(*pclTable), *pclOuvreur, pclTable->clGetLignes().nCourante(), rc))
            rcAncre = {rcAncre.left + rc.left, rcAncre.top + rc.top, rcAncre.left + rc.right, rcAncre.top + rc.bottom};
    }
    m_rcAncre = rcAncre;
    m_nPlacePopup = nPlace;
    Ajuste();
}

// What the client showed and hid while it filled the window changes the room that it needs. A size or place that the
// client has given stays.
void CVueDialogue::Ajuste()
{
    RECT rc{};
    GetWindowRect(m_hWnd, &rc);
    const SIZE tailleAvant = rc.GetTaille(), tailleCreation = m_rcCreation.GetTaille();
    const bool bDeplacee = rc.left != m_rcCreation.left || rc.top != m_rcCreation.top;
    const bool bRetaillee = tailleAvant.cx != tailleCreation.cx || tailleAvant.cy != tailleCreation.cy;
    const SIZE taille = bRetaillee ? tailleAvant : tailleFenetreIdeale();
    if (bDeplacee)
        rc = {rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy};
    else
        rc = m_rcAncre ? rcPopup(*m_rcAncre, taille, m_nPlacePopup) : rcCentre(rc, taille, nHautMini(m_clFenetre));
    m_rcCreation = rc;
    SetWindowPos(m_hWnd, nullptr, rc.left, rc.top, taille.cx, taille.cy, SWP_NOZORDER | SWP_NOACTIVATE);
}

// What appears later has room, too, as far as the screen has some; unless the user has chosen another size.
bool CVueDialogue::bGrandit()
{
    constexpr LONG AUTOUR = 60; // of the screen
    RECT rc{};
    if (!m_bMontree || m_clFenetre.m_pclPorteur || (GetWindowLongW(m_hWnd, GWL_STYLE) & WS_CHILD) ||
        !GetWindowRect(m_hWnd, &rc) || rc.nLargeur() != m_rcCreation.nLargeur() ||
        rc.nHauteur() != m_rcCreation.nHauteur())
        return false;
    LONG nManque = 0;
    for (const auto& [cle, st] : m_tabZones) {
        SCROLLINFO stInfo{sizeof(SCROLLINFO), SIF_RANGE | SIF_PAGE, 0, 0, 0, 0, 0};
        if (st.hWnd && (GetWindowLongW(st.hWnd, GWL_STYLE) & WS_VSCROLL) && GetScrollInfo(st.hWnd, SB_VERT, &stInfo))
            nManque = std::max<LONG>(nManque, stInfo.nMax + 1 - static_cast<LONG>(stInfo.nPage));
    }
    const LONG nEcran = GetSystemMetrics(SM_CYSCREEN) - AUTOUR, nHauteur = std::min(rc.nHauteur() + nManque, nEcran);
    if (nHauteur <= rc.nHauteur()) return false;
    rc.top = std::max(nHautMini(m_clFenetre), std::min(rc.top, nEcran - nHauteur));
    rc.bottom = rc.top + nHauteur;
    m_rcCreation = rc;
    SetWindowPos(m_hWnd, nullptr, rc.left, rc.top, rc.nLargeur(), nHauteur, SWP_NOZORDER | SWP_NOACTIVATE);
    return true;
}

namespace {
void LaisseCadre(HWND hWnd, int nEpaisseur)
{
    RECT rc{};
    GetWindowRect(hWnd, &rc);
    OffsetRect(&rc, -rc.left, -rc.top);
    const HRGN hCadre = CreateRectRgnIndirect(&rc);
    InflateRect(&rc, -nEpaisseur, -nEpaisseur);
    if (rc.left < rc.right && rc.top < rc.bottom) {
        const HRGN hInterieur = CreateRectRgnIndirect(&rc);
        CombineRgn(hCadre, hCadre, hInterieur, RGN_DIFF);
        DeleteObject(hInterieur);
    }
    if (!SetWindowRgn(hWnd, hCadre, TRUE)) DeleteObject(hCadre);
}
} // namespace

void CVueDialogue::Montre()
{
    // A client that has put the window into another one wants it without a frame, where its parent has room.
    const LONG nStyle = GetWindowLongW(m_hWnd, GWL_STYLE);
    constexpr LONG CADRE = WS_CAPTION | WS_SYSMENU | WS_THICKFRAME;
    if ((nStyle & WS_CHILD) && (nStyle & CADRE)) {
        SetWindowLongW(m_hWnd, GWL_STYLE, nStyle & ~CADRE);
        SetWindowPos(m_hWnd, nullptr, 0, 0, 0, 0, SWP_NOZORDER | SWP_NOSIZE | SWP_NOACTIVATE | SWP_FRAMECHANGED);
    } else if (!(nStyle & WS_CHILD)) {
        Ajuste();
    }
    m_bMontree = true;
    if (nEntierDe(m_clFenetre.clLit(PROP_VISIBLE, 0))) {
        if (const DWORD dwDuree = std::exchange(m_dwApparition, 0)) AnimateWindow(m_hWnd, dwDuree, AW_BLEND);
        ShowWindow(m_hWnd, m_clFenetre.bPrendClavier() ? SW_SHOW : SW_SHOWNOACTIVATE);
    }
    if (const int nCadre = m_clFenetre.stGetDescription().nCadre) LaisseCadre(m_hWnd, nCadre);
    SignaleTout();
}

void CVueDialogue::Detruit()
{
    m_bMontree = false;
    for (const auto& [cle, st] : std::exchange(m_tabZones, {}))
        if (IsWindow(st.hWnd)) SetWindowLongPtrW(st.hWnd, 0, 0);
    if (const HWND hWnd = std::exchange(m_hWnd, nullptr)) {
        SetWindowLongPtrW(hWnd, 0, 0);
        DestroyWindow(hWnd);
    }
    m_tabChamps.clear();
    m_tabChanges.clear();
}

// ---- What changed -------------------------------------------------------------------------------

// A window inside waits for the one around it while that hasn't been shown.
void CVueDialogue::Programme()
{
    if (!m_bMontree || m_bProgramme || !m_hWnd || !m_clFenetre.clGetRacine().clGetVue().m_bMontree) return;
    m_bProgramme = true;
    PostMessageW(m_hWnd, WM_ACTUALISE, 0, 0);
}

void CVueDialogue::SignaleChamp(CChampDialogue& cl)
{
    if (!m_bToutChange) m_tabChanges.insert(cl.pclGetTable() ? cl.pclGetTable() : &cl);
    const enCHAMP e = cl.stGetGenre().eChamp;
    const bool bSelonTexte = e == enCHAMP::Libelle || e == enCHAMP::Case || e == enCHAMP::Radio || e == enCHAMP::Onglet;
    if (bSelonTexte && !cl.pclGetTable()) InvalidePlaces();
    if (e == enCHAMP::Libelle && !cl.pclGetTable() && sTexteLibelle(cl).empty()) SignaleTout(); // empty: takes no room
    m_clFenetre.Reflete(cl);
    Programme();
}

void CVueDialogue::SignalePropriete(CChampDialogue& cl, int nPropriete)
{
    if (nPropriete >= PROP_XVIVANT && nPropriete <= PROP_LARGEURVIVANTE)
        m_tabChamps[&cl].tabForcees[nPropriete - PROP_XVIVANT] = cl.nGetPropriete(nPropriete, 0);
    else if (nPropriete != PROP_VISIBLE && nPropriete != PROP_PLAN && nPropriete != PROP_LIBELLE &&
             nPropriete != PROP_TIROIROUVERT && nPropriete != PROP_MULTILIGNE && nPropriete != PROP_MARQUECIBLES &&
             (nPropriete < PROP_LARGEURMIN || nPropriete > PROP_HAUTEURMAX))
        return;
    SignaleTout();
}

void CVueDialogue::InvalidePlaces()
{
    CVueDialogue& clRacine = m_clFenetre.clGetRacine().clGetVue();
    clRacine.m_bPlace = clRacine.m_bToutPlace = false;
}

void CVueDialogue::SignaleTout()
{
    InvalidePlaces();
    SignaleEtats();
    if (m_clFenetre.m_pclPorteur) m_clFenetre.m_pclPorteur->clGetFenetre().clGetVue().SignaleTout();
}

void CVueDialogue::SignaleEtats()
{
    m_bToutChange = true;
    m_tabChanges.clear();
    Programme();
}

void CVueDialogue::Oublie(CChampDialogue& cl)
{
    if (const auto it = m_tabChamps.find(&cl); it != m_tabChamps.end()) {
        DestroyWindow(it->second.hWnd);
        m_tabChamps.erase(it);
    }
    std::erase_if(m_tabZones, [&](const auto& st) {
        if (st.first.first == &cl) DestroyWindow(st.second.hWnd);
        return st.first.first == &cl;
    });
    m_tabChanges.erase(&cl);
}

// Fields of a pane or internal window that isn't seen wait until it is.
void CVueDialogue::Actualise()
{
    m_bProgramme = true; // what this pass itself changes needs no other
    const CExecuteur::CGarde clGarde(CExecuteur::clGet());
    const bool bVue = m_hWnd && (!m_clFenetre.m_pclPorteur || m_clFenetre.m_pclPorteur->bAffiche());
    if (bVue) Place();
    m_bProgramme = false;
    if (!bVue) return;
    const bool bTout = std::exchange(m_bToutChange, false);
    const auto tabChanges = std::exchange(m_tabChanges, {});
    // A window that stands in another one leaves the key Alt to that.
    if (bTout && !m_clFenetre.m_pclPorteur && !(GetWindowLongW(m_hWnd, GWL_STYLE) & WS_CHILD))
        m_clLettres.Partage(m_clFenetre);
    if (bTout) ActualiseZones();
    if (bTout && bGrandit()) return Actualise();
    for (std::size_t i = 0; i < m_clFenetre.tabGetChamps().size() && m_hWnd; ++i) {
        CChampDialogue& cl = *m_clFenetre.tabGetChamps()[i];
        if (cl.pclGetTable() || (!bTout && !tabChanges.contains(&cl))) continue;
        const auto cle = cleZoneDe(cl);
        if (!bZoneMontree(cle)) continue;
        ActualiseChamp(cl, m_tabChamps[&cl]);
        if (!bTout && m_hWnd) InvalidateRect(cle ? hGetZone(*cle) : m_hWnd, nullptr, true); // with the caption
    }
    if (!bTout || !m_hWnd) return;
    InvalidateRect(m_hWnd, nullptr, true);
    AnnonceTailles();
}

void CVueDialogue::ActualiseToutes()
{
    for (MSG msg; PeekMessageW(&msg, nullptr, WM_ACTUALISE, WM_ACTUALISE, PM_REMOVE);) DispatchMessageW(&msg);
}

const CLettresAcces& CVueDialogue::clGetLettres() const { return m_clFenetre.clGetRacine().clGetVue().m_clLettres; }

void CVueDialogue::AnnonceTailles()
{
    const auto Annonce = [](CElementDialogue& cl, SIZE& tailleAnnoncee, const RECT& rc) {
        const SIZE taille = rc.GetTaille(), tailleAvant = std::exchange(tailleAnnoncee, taille);
        if (tailleAvant.cx != taille.cx || tailleAvant.cy != taille.cy) CExecuteur::clGet().Evenement(cl, EVT_TAILLE);
    };
    RECT rc{};
    GetClientRect(m_hWnd, &rc);
    Annonce(m_clFenetre, m_tailleAnnoncee, rc);
    for (std::size_t i = 0; i < m_clFenetre.tabGetChamps().size() && m_hWnd; ++i) {
        CChampDialogue& cl = *m_clFenetre.tabGetChamps()[i];
        if (!cl.stGetDescription().tabActions.contains(EVT_TAILLE)) continue;
        if (stCHAMPVU& st = m_tabChamps[&cl]; bPlace(st)) Annonce(cl, st.tailleAnnoncee, st.rc);
    }
}

// ---- Place --------------------------------------------------------------------------------------

void CVueDialogue::Place()
{
    CVueDialogue& clRacine = m_clFenetre.clGetRacine().clGetVue();
    if (std::exchange(clRacine.m_bPlace, true)) return;
    RECT rc{};
    GetClientRect(clRacine.m_hWnd, &rc);
    CPlaceurDialogue(clRacine.m_clFenetre, ePORTEE::Montres).Place(rc.GetTaille());
}

CVueDialogue::stCHAMPVU& CVueDialogue::stGetPlace(const CChampDialogue& cl)
{
    Place();
    stCHAMPVU& st = m_tabChamps[&cl];
    CVueDialogue& clRacine = m_clFenetre.clGetRacine().clGetVue();
    if ((bPlace(st) && cl.bAffiche()) || std::exchange(clRacine.m_bToutPlace, true)) return st;
    RECT rc{};
    GetClientRect(clRacine.m_hWnd, &rc);
    CPlaceurDialogue(clRacine.m_clFenetre, ePORTEE::Tout).Place(rc.GetTaille());
    clRacine.m_bPlace = false;
    Place();
    return st;
}

void CVueDialogue::AppliquePlaceForcee(const CChampDialogue& cl, RECT& rc)
{
    const auto& [x, y, nHauteur, nLargeur] = m_tabChamps[&cl].tabForcees;
    OffsetRect(&rc, x ? *x - rc.left : 0, y ? *y - rc.top : 0);
    if (nHauteur) rc.bottom = rc.top + *nHauteur;
    if (nLargeur) rc.right = rc.left + *nLargeur;
}

// A group without a place of its own grows around each of its controls.
void CVueDialogue::NotePlace(const CChampDialogue& cl, const RECT& rc, bool bAgrandit, bool bCache)
{
    stCHAMPVU& st = m_tabChamps[&cl];
    if (bAgrandit && bPlace(st)) {
        const bool bPremierPassage = EqualRect(&*st.rcInitial, &st.rc);
        if (!bCache) UnionRect(&st.rc, &st.rc, &rc);
        if (bPremierPassage) st.rcInitial = st.rc;
        return;
    }
    const bool bChange = !EqualRect(&st.rc, &rc) || st.nPassage != m_nPassage - 1;
    if (bChange && !bAgrandit && !bCache && !m_bToutChange) SignaleEtats();
    st.rc = rc;
    if (!st.rcInitial) st.rcInitial = rc;
    if (!bCache) st.nPassage = m_nPassage;
}

std::optional<int> CVueDialogue::clLitPlace(const CChampDialogue& cl, int nPropriete)
{
    const bool bInitiale = nPropriete >= PROP_XINITIAL && nPropriete <= PROP_HAUTEURINITIALE;
    if (!bInitiale && (nPropriete < PROP_XVIVANT || nPropriete > PROP_LARGEURVIVANTE)) return {};
    const stCHAMPVU& st = stGetPlace(cl.pclGetTable() ? *cl.pclGetTable() : cl);
    const RECT rc = bInitiale ? st.rcInitial.value_or(st.rc) : st.rc;
    switch (nPropriete) {
    case PROP_XVIVANT:
    case PROP_XINITIAL:
        return rc.left;
    case PROP_YVIVANT:
    case PROP_YINITIAL:
        return rc.top;
    case PROP_HAUTEURVIVANTE:
    case PROP_HAUTEURINITIALE:
        return rc.nHauteur();
    default:
        return rc.nLargeur();
    }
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
        if (uMsg == WM_NCHITTEST && pcl->m_clFenetre.stGetDescription().bFlottante) return HTTRANSPARENT;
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
        return clExecuteur.EnvoieActions(m_clFenetre, it->second), true;
    if (std::find(std::begin(s_tabActions), std::end(s_tabActions), uMsg) == std::end(s_tabActions) || !wParam)
        return false;
    if (CElementDialogue* pcl = m_clFenetre.pclChercheIci(u"glparamuser"))
        pcl->Ecrit(VALEUR_CHAMP, 0, std::int64_t{lParam});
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
    if (bPopup && !bDedans) PostMessageW(m_hWnd, WM_CLOSE, 1, 0);
    return false;
}

void CVueDialogue::OuverteParClic() { m_dwClic = GetTickCount(); }

// Of the double click whose first click opened this popup.
bool CVueDialogue::bSecondClic() const
{
    constexpr DWORD DOUBLE_CLIC = 500; // ms
    return GetTickCount() - m_dwClic < DOUBLE_CLIC;
}

// It left the window once it was inside, but not while it drags an edge, or is in a popup of the window's own.
void CVueDialogue::SuitSouris()
{
    POINT pt;
    RECT rc;
    GetCursorPos(&pt);
    GetWindowRect(m_hWnd, &rc);
    if (GetKeyState(VK_LBUTTON) < 0 || GetActiveWindow() != m_hWnd) return;
    const bool bDedans = PtInRect(&rc, pt);
    if (std::exchange(m_bSourisDedans, bDedans) && !bDedans)
        CExecuteur::clGet().Evenement(m_clFenetre, EVT_SORTIESOURIS);
}

void CVueDialogue::TraiteTimer(UINT_PTR nId)
{
    if (nId == TIMER_SOURIS) return SuitSouris();
    if (nId == TIMER_DUREE) return CExecuteur::clGet().Ferme(m_clFenetre);
    CExecuteur::clGet().EnvoieActions(m_clFenetre,
                                      m_clFenetre.stGetDescription().tabTimers[nId - TIMER_PREMIER].second);
}

void CVueDialogue::BorneTaille(MINMAXINFO& st) const
{
    constexpr int HAUTEUR_MINI = 200;
    const auto nDite = [&](int nPropriete, LONG nDefaut) {
        const int n = nEntier32De(m_clFenetre.clLit(nPropriete, 0));
        return n > 0 ? n : nDefaut;
    };
    const SIZE taille = m_rcCreation.GetTaille();
    st.ptMinTrackSize = {nDite(PROP_LARGEURMIN, taille.cx * 3 / 4),
                         nDite(PROP_HAUTEURMIN, std::min<LONG>(taille.cy, HAUTEUR_MINI))};
    st.ptMaxTrackSize = {nDite(PROP_LARGEURMAX, st.ptMaxTrackSize.x), nDite(PROP_HAUTEURMAX, st.ptMaxTrackSize.y)};
}

bool CVueDialogue::bTraite(UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    CExecuteur& clExecuteur = CExecuteur::clGet();
    switch (uMsg) {
    case WM_ACTUALISE:
        Actualise();
        return FocusAuPremier(), true;
    case WM_PAINT:
        return Peint(m_hWnd, {}), true;
    case WM_ERASEBKGND:
        return true;
    case WM_SIZE:
        if (!m_clFenetre.m_pclPorteur) SignaleTout();
        return false;
    case WM_GETMINMAXINFO:
        if (m_clFenetre.stGetDescription().bNue) return false;
        return BorneTaille(*reinterpret_cast<MINMAXINFO*>(lParam)), true;
    case WM_KEYDOWN:
    case WM_SYSKEYDOWN:
        return bTouche(nullptr, wParam);
    case WM_CLOSE: // with a number: a click outside a popup, which keeps what was chosen
        if (wParam && bSecondClic()) return SetActiveWindow(m_hWnd), true;
        if (!wParam && bAction(uMsg, wParam, lParam)) return true;
        return clExecuteur.FermeParPersonne(m_clFenetre, !wParam), true;
    case WM_COMMAND: { // the Escape key, or Enter in a popup without a button that takes it: that keeps what was chosen
        CFenetreDialogue& clRacine = m_clFenetre.clGetRacine();
        const bool bEntree = wParam == IDOK && clRacine.eGetGenre() == eOUVERTURE::Popup;
        if (lParam || (wParam != IDCANCEL && !bEntree)) return false;
        if (bEntree && (!bQuitteChampActif(nullptr) || bRefuseNombres(clRacine) || !clRacine.bOuverte())) return true;
        return clExecuteur.FermeParPersonne(clRacine, !bEntree), true;
    }
    case WM_ACTIVATE:
        return bActive(LOWORD(wParam) != WA_INACTIVE, reinterpret_cast<HWND>(lParam));
    case WM_TIMER:
        if (wParam < TIMER_SOURIS || wParam >= TIMER_PREMIER + m_clFenetre.stGetDescription().tabTimers.size())
            return false;
        return TraiteTimer(wParam), true;
    case WM_DESTROY: // by whoever owns its parent
        SetWindowLongPtrW(std::exchange(m_hWnd, nullptr), 0, 0);
        return clExecuteur.Ferme(m_clFenetre), true;
    default:
        return bAction(uMsg, wParam, lParam) || bSourisSurFond(m_hWnd, uMsg, lParam);
    }
}
