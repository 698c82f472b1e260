/*
 * Gives the scrolling parts of a dialog their own child windows and paints captions, section
 * bands, frames and units in them. NoteZone records the rectangle and content size of a zone;
 * ActualiseZone then places its window, sets its scroll bars and reads the offset back from them.
 * Field rectangles stay in one unscrolled coordinate system, and ptOrigine gives the shift into
 * the client area of a zone. All of this state sits in m_tabZones, under a key of field and pane
 * that cleZoneDe finds by climbing the parents.
 */
#include "platform/language/dialogs/dialog_layout.h"
#include "platform/language/dialogs/dialog_view.h"
#include "platform/language/dialogs/dialog_window.h"
#include "platform/language/dialogs/field_looks.h"
#include "platform/language/dialogs/row_marks.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/gdi.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <QPainter>

// The zones of a window, each a child window that scrolls by itself, and what is painted around the fields.

namespace {
constexpr const char16_t* CLASSE = u"ZONEDIALOGUE";
constexpr const char16_t* PROPRIETE_RANG = u"RangDialogue";
constexpr int PAS_DEFILEMENT = 24;
constexpr COLORREF COULEUR_CADRE = RGB(185, 185, 185), COULEUR_TRAIT = RGB(205, 205, 205);

// A window without the property yields null, hence rank 0, the same as a PLACE_LIBRE field.
std::intptr_t nRangDe(HWND hWnd) { return reinterpret_cast<std::intptr_t>(GetPropW(hWnd, PROPRIETE_RANG)); }

void Remplit(HDC hDC, const RECT& rc, COLORREF nCouleur)
{
    const HBRUSH hBrosse = CreateSolidBrush(nCouleur);
    FillRect(hDC, &rc, hBrosse);
    DeleteObject(hBrosse);
}

void Ecrit(HDC hDC, const std::u16string& s, RECT rc, UINT uFormat)
{
    // DT_NOPREFIX draws an ampersand as it stands instead of underlining the letter after it.
    DrawTextW(hDC, s.c_str(), static_cast<int>(s.size()), &rc, uFormat | DT_NOPREFIX);
}

// A small triangle that points down while the drawer is open.
void PeintFleche(HDC hDC, POINT pt, bool bOuvert)
{
    constexpr int COTE = 4;
    // Open, the rows are 7, 5, 3 and 1 pixels wide from top to bottom; closed, the columns have
    // these heights from left to right, so the tip points right.
    for (int i = 0; i < COTE; ++i)
        Remplit(hDC,
                bOuvert ? RECT{pt.x + i, pt.y - 2 + i, pt.x + 2 * COTE - 1 - i, pt.y - 1 + i}
                        : RECT{pt.x + 2 + i, pt.y - COTE + i, pt.x + 3 + i, pt.y + COTE - 1 - i},
                GetSysColor(COLOR_BTNTEXT));
}

void PeintSection(HDC hDC, const CChampDialogue& cl, RECT rc)
{
    constexpr int LARGEUR_FLECHE = 13;
    const std::u16string sTitre = stLitLigne(cl.sTitre()).sTexte;
    // Only the title strip at the top of the section is painted, whatever the height of the field.
    rc.bottom = rc.top + HAUTEUR_TITRE_SECTION - 5;
    const int y = (rc.top + rc.bottom) / 2 + 1;
    // Without the property the default of -1 skips the band. A band replaces the arrow and the
    // rule, since this branch returns before both.
    if (const int nBande = cl.nGetPropriete(PROP_COULEURFOND, -1); nBande >= 0) {
        constexpr int RETRAIT = 6, CLAIRE = 1500; // of 2550
        const COLORREF nFond = static_cast<COLORREF>(nBande);
        // The weights add up to 10, so white gives 2550. Pure green gives 1530 and takes black
        // text, pure red gives 765 and takes white.
        const bool bClaire = 3 * GetRValue(nFond) + 6 * GetGValue(nFond) + GetBValue(nFond) > CLAIRE;
        Remplit(hDC, {rc.left, rc.top - 1, rc.right, rc.bottom + 1}, nFond);
        SetTextColor(hDC, bClaire ? RGB(0, 0, 0) : RGB(255, 255, 255));
        SelectObject(hDC, hPoliceTitreDialogue());
        Ecrit(hDC, sTitre, {rc.left + RETRAIT, rc.top, rc.right, rc.bottom}, DT_SINGLELINE | DT_VCENTER);
        // Peint selects the normal font once for all fields, so it must be back in place before
        // returning.
        SelectObject(hDC, hPoliceDialogue());
        return;
    }
    if (cl.stGetDescription().uPlace & PLACE_TIROIR) {
        PeintFleche(hDC, {rc.left, y}, cl.bTiroirOuvert());
        rc.left += LARGEUR_FLECHE;
    }
    SelectObject(hDC, hPoliceTitreDialogue());
    Ecrit(hDC, sTitre, rc, DT_SINGLELINE | DT_VCENTER);
    SelectObject(hDC, hPoliceDialogue());
    Remplit(hDC, {rc.left + nLargeurTitreDialogue(sTitre) + 8, y, rc.right, y + 1}, COULEUR_TRAIT);
}

void PeintCadreOnglet(HDC hDC, RECT rc)
{
    const HBRUSH hBrosse = CreateSolidBrush(COULEUR_CADRE);
    // The frame starts on the last pixel row of the tab strip, so the two overlap by one pixel.
    rc.top += HAUTEUR_ONGLETS - 1;
    FrameRect(hDC, &rc, hBrosse);
    DeleteObject(hBrosse);
}

// The caption of a row is greyed with the last of its controls.
bool bUnActif(const CChampDialogue& cl)
{
    // A group with children ignores its own state: one active descendant at any depth keeps the
    // caption black. An empty group answers for itself.
    if (cl.stGetGenre().eChamp != enCHAMP::Groupe || cl.tabGetFils().empty()) return cl.bActif();
    return std::ranges::any_of(cl.tabGetFils(), [](const CChampDialogue* pcl) { return bUnActif(*pcl); });
}

// The result may be negative or past the end; bDefile hands it to SetScrollPos, which holds it
// within the range.
int nPositionVoulue(HWND hWnd, int nBarre, WPARAM wParam)
{
    SCROLLINFO st{sizeof(SCROLLINFO), SIF_PAGE | SIF_POS, 0, 0, 0, 0, 0};
    GetScrollInfo(hWnd, nBarre, &st);
    switch (LOWORD(wParam)) {
    case SB_LINEUP:
        return st.nPos - PAS_DEFILEMENT;
    case SB_LINEDOWN:
        return st.nPos + PAS_DEFILEMENT;
    case SB_PAGEUP:
        return st.nPos - static_cast<int>(st.nPage);
    case SB_PAGEDOWN:
        return st.nPos + static_cast<int>(st.nPage);
    case SB_THUMBTRACK:
    case SB_THUMBPOSITION:
        return HIWORD(wParam);
    default:
        return st.nPos;
    }
}
} // namespace

void PlaceFenetreDialogue(HWND hWnd, const RECT& rc)
{
    RECT rcAvant{};
    GetWindowRect(hWnd, &rcAvant);
    // GetWindowRect answers in screen coordinates while MoveWindow wants those of the parent.
    // GA_PARENT is asked for because GetParent may return an owner instead.
    MapWindowPoints(nullptr, GetAncestor(hWnd, GA_PARENT), reinterpret_cast<POINT*>(&rcAvant), 2);
    // Moving only on a real change spares a repaint at each refresh.
    if (!EqualRect(&rc, &rcAvant)) MoveWindow(hWnd, rc.left, rc.top, rc.nLargeur(), rc.nHauteur(), true);
}

// ---- Which zone ---------------------------------------------------------------------------------

std::optional<stZONE::tCLE> CVueDialogue::cleZoneDe(const CChampDialogue& clChamp) const
{
    // The nearest enclosing zone wins: at each level a tab pane is tried first, then a scrolling
    // parent, then the climb goes on.
    for (const CChampDialogue* pcl = &clChamp;; pcl = pcl->pclGetParent()) {
        if (const CChampDialogue* pclOnglet = pcl->pclGetOnglet())
            return stZONE::tCLE{pclOnglet, pcl->stGetDescription().nVolet};
        const CChampDialogue* pclParent = pcl->pclGetParent();
        if (pclParent && (pclParent->stGetDescription().uPlace & PLACE_DEFILE)) return stZONE::tCLE{pclParent, 0};
        if (pclParent) continue;
        // At the top, an empty result means the field lies directly in the dialog window, while a
        // default key, with a null field, means the main zone.
        if (bEstPied(*pcl) || m_clFenetre.eGetGenre() == eOUVERTURE::Interne) return {};
        return stZONE::tCLE{};
    }
}

HWND CVueDialogue::hParent(const CChampDialogue& cl)
{
    const auto cle = cleZoneDe(cl);
    // This may create the zone, and hGetZone in turn asks for the parent of the zone's own field,
    // so outer windows exist before inner ones.
    return cle ? hGetZone(*cle) : m_hWnd;
}

POINT CVueDialogue::ptOrigine(const std::optional<stZONE::tCLE>& cle)
{
    if (!cle) return {};
    const stZONE& st = m_tabZones[*cle];
    // A zone at top 40 scrolled by 24 has its origin at 64, so a field laid out at 100 appears at
    // 36 in the client area.
    return {st.rc.left + st.ptDefile.x, st.rc.top + st.ptDefile.y};
}

RECT CVueDialogue::rcDansParent(const CChampDialogue& cl, RECT rc)
{
    const POINT pt = ptOrigine(cleZoneDe(cl));
    OffsetRect(&rc, -pt.x, -pt.y);
    return rc;
}

RECT CVueDialogue::rcEcran(const CChampDialogue& cl)
{
    RECT rc = rcDansParent(cl, stGetPlace(cl).rc);
    MapWindowPoints(hParent(cl), nullptr, reinterpret_cast<POINT*>(&rc), 2);
    return rc;
}

// Tab follows the order of the description, whenever the fields were made. What lies over others is in front.
void CVueDialogue::RangeChamp(const CChampDialogue& cl, HWND hWnd, int nApres)
{
    const auto& tab = m_clFenetre.tabGetChamps();
    const auto it = std::ranges::find(tab, &cl, &std::unique_ptr<CChampDialogue>::get);
    // The first field gets rank 2 and its zone 3, the second field 4, so a zone window comes right
    // behind the field that owns it and before the next field.
    const std::intptr_t nRang = cl.stGetDescription().uPlace & PLACE_LIBRE ? 0 : 2 * (it - tab.begin() + 1) + nApres;
    SetPropW(hWnd, PROPRIETE_RANG, reinterpret_cast<HANDLE>(nRang));
    // The walk goes from front to back among siblings and keeps the last one whose rank is not
    // greater. With none, HWND_TOP stays, which is null and so equals GW_HWNDPREV of a window
    // already in front.
    HWND hAvant = HWND_TOP;
    for (HWND h = GetWindow(hWnd, GW_HWNDFIRST); h; h = GetWindow(h, GW_HWNDNEXT))
        if (h != hWnd && nRangDe(h) <= nRang) hAvant = h;
    if (GetWindow(hWnd, GW_HWNDPREV) != hAvant)
        SetWindowPos(hWnd, hAvant, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
}

// ---- Their windows ------------------------------------------------------------------------------

HWND CVueDialogue::hGetZone(const stZONE::tCLE& cle)
{
    // The class is registered once, on the first call. Its extra bytes hold the pointer to the
    // view that ProcedureZone reads.
    [[maybe_unused]] static const ATOM s_nClasse = [] {
        WNDCLASSW wc{};
        wc.style = CS_DBLCLKS;
        wc.cbWndExtra = sizeof(CVueDialogue*);
        wc.lpfnWndProc = &CVueDialogue::ProcedureZone;
        wc.lpszClassName = CLASSE;
        wc.hCursor = LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW));
        return RegisterClassW(&wc);
    }();
    // This reference is used after hParent and RangeChamp, which can add entries to m_tabZones, so
    // the container must keep references valid as it grows.
    stZONE& st = m_tabZones[cle];
    if (st.hWnd || !m_hWnd) return st.hWnd;
    // The mouse passes through all of a floating one: what lies below must be found.
    const DWORD dwSouris = m_clFenetre.stGetDescription().bFlottante ? WS_DISABLED : 0;
    // Created empty and hidden; ActualiseZone gives it its place and shows it. WS_EX_CONTROLPARENT
    // lets Tab enter the fields inside, and WS_CLIPCHILDREN keeps the painting off them.
    st.hWnd = CreateWindowExW(WS_EX_CONTROLPARENT, CLASSE, nullptr, WS_CHILD | WS_CLIPCHILDREN | dwSouris, 0, 0, 0, 0,
                              cle.first ? hParent(*cle.first) : m_hWnd, nullptr, nullptr, nullptr);
    SetWindowLongPtrW(st.hWnd, 0, reinterpret_cast<LONG_PTR>(this));
    if (cle.first)
        RangeChamp(*cle.first, st.hWnd, 1);
    else
        SetWindowPos(st.hWnd, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
    ActualiseZone(cle, st);
    return st.hWnd;
}

void CVueDialogue::NoteZone(const stZONE::tCLE& cle, const RECT& rc, SIZE contenu)
{
    stZONE& st = m_tabZones[cle];
    // The extent set by FixeEtendue is a minimum: the content can be larger, never smaller.
    contenu = {std::max(contenu.cx, st.etendue.cx), std::max(contenu.cy, st.etendue.cy)};
    if (m_clFenetre.stGetDescription().bFlottante) contenu = {}; // no mouse would scroll it
    if (!EqualRect(&st.rc, &rc) || st.contenu.cx != contenu.cx || st.contenu.cy != contenu.cy) SignaleEtats();
    st.rc = rc;
    st.contenu = contenu;
    // The stamp marks the zone as part of the current pass. A zone not noted again keeps an old
    // number, and bZoneMontree then reports it as not shown.
    st.nPassage = m_nPassage;
}

void CVueDialogue::FixeEtendue(const CChampDialogue& cl, SIZE taille)
{
    // Takes effect when NoteZone next runs for this field with pane 0.
    m_tabZones[{&cl, 0}].etendue = taille;
    SignaleTout();
}

bool CVueDialogue::bZoneMontree(const std::optional<stZONE::tCLE>& cle)
{
    return !cle || (m_tabZones[*cle].nPassage == m_nPassage && (!cle->first || cle->first->bPlaceMontree()));
}

void CVueDialogue::ActualiseZone(const stZONE::tCLE& cle, stZONE& st)
{
    if (!bZoneMontree(cle)) return void(ShowWindow(st.hWnd, SW_HIDE));
    // The main zone lies directly in the window and needs no shift; the others move with the
    // offset of the zone around them.
    PlaceFenetreDialogue(st.hWnd, cle.first ? rcDansParent(*cle.first, st.rc) : st.rc);
    const auto nRegle = [&](int nBarre, LONG nContenu, LONG nPlace) {
        // Content that fits needs no bar. If one is still there, the call below must run all the
        // same, so that Windows removes it and returns the position to 0.
        if (nContenu <= nPlace && !(GetWindowLongW(st.hWnd, GWL_STYLE) & (nBarre == SB_VERT ? WS_VSCROLL : WS_HSCROLL)))
            return 0;
        // For content of 500 in a place of 300, the range is 0 to 499 with a page of 300, so the
        // last position is 200.
        const SCROLLINFO stInfo{sizeof(SCROLLINFO),
                                SIF_RANGE | SIF_PAGE,
                                0,
                                static_cast<int>(nContenu) - 1,
                                static_cast<UINT>(std::max<LONG>(nPlace, 0)),
                                0,
                                0};
        SetScrollInfo(st.hWnd, nBarre, &stInfo, true);
        // Read back rather than remembered, because Windows lowers the position when the content
        // shrinks or the place grows.
        return GetScrollPos(st.hWnd, nBarre);
    };
    st.ptDefile = {nRegle(SB_HORZ, st.contenu.cx, st.rc.nLargeur()), nRegle(SB_VERT, st.contenu.cy, st.rc.nHauteur())};
    ShowWindow(st.hWnd, SW_SHOWNA);
    // Captions and rules are painted, not child windows, so they must be redrawn at the new
    // offset.
    InvalidateRect(st.hWnd, nullptr, true);
}

// Twice, for a zone inside one that has just scrolled.
void CVueDialogue::ActualiseZones()
{
    // Missing windows are made first, so that the passes below find them all.
    for (auto& [cle, st] : m_tabZones)
        if (!st.hWnd && bZoneMontree(cle)) hGetZone(cle);
    for (int i = 0; i < 2; ++i)
        for (auto& [cle, st] : m_tabZones)
            if (st.hWnd) ActualiseZone(cle, st);
}

bool CVueDialogue::bDefile(HWND hZone, int nBarre, int nVers)
{
    const int nAvant = GetScrollPos(hZone, nBarre);
    if (!(GetWindowLongW(hZone, GWL_STYLE) & (nBarre == SB_VERT ? WS_VSCROLL : WS_HSCROLL))) return false;
    SetScrollPos(hZone, nBarre, nVers, true);
    // SetScrollPos limits the position, so only reading it again tells whether anything moved.
    // False at the end of the range lets the wheel go on to an outer zone.
    if (GetScrollPos(hZone, nBarre) == nAvant) return false;
    m_bToutChange = true;
    Actualise();
    return true;
}

void CVueDialogue::AmeneEnVue(HWND hChamp)
{
    if (GetKeyState(VK_LBUTTON) < 0) return; // what is clicked stays below the mouse
    // Goes from the inner zone outwards and measures the field again each time, since scrolling an
    // inner zone moves it within the outer ones.
    for (HWND h = GetParent(hChamp); h && (GetWindowLongW(h, GWL_STYLE) & WS_CHILD); h = GetParent(h)) {
        // Zones are recognised by their window procedure; only then do the extra bytes hold a view
        // pointer.
        if (GetWindowLongPtrW(h, GWLP_WNDPROC) != reinterpret_cast<LONG_PTR>(&ProcedureZone)) continue;
        auto* pclVue = reinterpret_cast<CVueDialogue*>(GetWindowLongPtrW(h, 0));
        RECT rc{}, rcZone{};
        GetWindowRect(hChamp, &rc);
        MapWindowPoints(nullptr, h, reinterpret_cast<POINT*>(&rc), 2);
        GetClientRect(h, &rcZone);
        const int nHaut = rc.top - MARGE_DIALOGUE, nBas = rc.bottom + MARGE_DIALOGUE - rcZone.bottom;
        // With a margin of 10 and a zone 200 high, a field from 190 to 215 scrolls down by 25. For
        // a field taller than the zone the smaller value wins, which brings its top into view.
        if (pclVue && (rc.top < 0 || rc.bottom > rcZone.bottom))
            pclVue->bDefile(h, SB_VERT, GetScrollPos(h, SB_VERT) + std::min(nHaut, std::max(nBas, 0)));
    }
}

LRESULT CVueDialogue::ProcedureZone(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    // Null for the messages sent during CreateWindowExW, before hGetZone stores the pointer; these
    // get default handling.
    auto* pcl = reinterpret_cast<CVueDialogue*>(GetWindowLongPtrW(hWnd, 0));
    // The lock keeps the dialog window object alive until the message is done, even if a handler
    // drops the last other reference.
    const auto pclFenetre = pcl ? pcl->m_clFenetre.weak_from_this().lock() : nullptr;
    if (pclFenetre && pcl->m_hWnd && pcl->bTraiteZone(hWnd, uMsg, wParam, lParam)) return 0;
    return DefWindowProcW(hWnd, uMsg, wParam, lParam);
}

bool CVueDialogue::bTraiteZone(HWND hWnd, UINT uMsg, WPARAM wParam, LPARAM lParam)
{
    switch (uMsg) {
    case WM_PAINT:
        for (const auto& [cle, st] : m_tabZones)
            if (st.hWnd == hWnd) return Peint(hWnd, cle), true;
        // DefWindowProcW then validates the area, otherwise WM_PAINT would come back endlessly.
        return false;
    case WM_ERASEBKGND:
        // Peint fills the whole client area itself, so erasing beforehand would only add flicker.
        return true;
    case WM_SETFOCUS:
        return SetFocus(m_hWnd), Programme(), true;
    case WM_VSCROLL:
    case WM_HSCROLL: {
        const int nBarre = uMsg == WM_VSCROLL ? SB_VERT : SB_HORZ;
        return bDefile(hWnd, nBarre, nPositionVoulue(hWnd, nBarre, wParam)), true;
    }
    case WM_MOUSEWHEEL:
        // One notch is 120 units, hence 60 pixels. When nothing moves, DefWindowProcW passes the
        // message to the parent, and an enclosing zone can scroll.
        return bDefile(hWnd, SB_VERT, GetScrollPos(hWnd, SB_VERT) - GET_WHEEL_DELTA_WPARAM(wParam) / 2);
    default:
        return bSourisSurFond(hWnd, uMsg, lParam);
    }
}

// ---- Painting -----------------------------------------------------------------------------------

void CVueDialogue::PeintChamp(HDC hDC, const CChampDialogue& cl, const stCHAMPVU& st, POINT pt)
{
    const stDESCCHAMP& stDesc = cl.stGetDescription();
    RECT rc = st.rc, rcTitre = st.rcTitre;
    OffsetRect(&rc, -pt.x, -pt.y);
    OffsetRect(&rcTitre, -pt.x, -pt.y);
    const COLORREF nMarque = nCouleurMarque(cl);
    // Grey for an inactive field comes before the colour of a mark.
    SetTextColor(hDC, !bUnActif(cl)            ? GetSysColor(COLOR_GRAYTEXT)
                      : nMarque != CLR_INVALID ? nMarque
                                               : GetSysColor(COLOR_BTNTEXT));
    if (cl.stGetGenre().eChamp == enCHAMP::Onglet) {
        if (!(stDesc.uPlace & PLACE_NU) && rc.nHauteur() > HAUTEUR_ONGLETS) PeintCadreOnglet(hDC, rc);
    } else if (stDesc.eDisposition == eDISPOSITION::Trait) {
        const int y = (rc.top + rc.bottom) / 2;
        Remplit(hDC, {rc.left, y, rc.right, y + 1}, COULEUR_TRAIT);
    } else if (bEstSection(cl)) {
        PeintSection(hDC, cl, rc);
    } else if (!IsRectEmpty(&rcTitre)) {
        const std::u16string s = sAvecLettre(stLitLigne(cl.sTitre()).sTexte, clGetLettres().nPosition(cl));
        // Without DT_NOPREFIX here, unlike in Ecrit, an ampersand in the string underlines the
        // shortcut letter.
        DrawTextW(hDC, s.c_str(), static_cast<int>(s.size()), &rcTitre, DT_WORDBREAK);
    }
    if (stDesc.bMot(u"unit"))
        Ecrit(hDC, stDesc.sGetMot(u"unit"), {rc.right + ECART_DIALOGUE, rc.top, rc.right + ECART_DIALOGUE, rc.bottom},
              DT_SINGLELINE | DT_VCENTER | DT_NOCLIP);
}

namespace {
// The control's colour, or what the marks of its value give.
void PeintFond(HDC hDC, CChampDialogue& cl, const RECT& rc)
{
    const COLORREF nFond = nCouleurDe(clProprieteVue(cl, PROP_COULEURFOND, 0));
    if (nFond != CLR_INVALID) Remplit(hDC, rc, nFond);
    // The marks go over the colour, so the fill must come first.
    if (CPeintreDC peintre(hDC); peintre) DessineMarques(*peintre, rc, sTexteDe(cl.clLit(VALEUR_CHAMP, 0)));
}
} // namespace

void CVueDialogue::Peint(HWND hWnd, const std::optional<stZONE::tCLE>& cle)
{
    PAINTSTRUCT ps{};
    const HDC hDC = BeginPaint(hWnd, &ps);
    RECT rc{};
    GetClientRect(hWnd, &rc);
    const tVALEUR clFond = m_clFenetre.clGetRacine().clLit(PROP_COULEURFOND, 0);
    // Without a numeric colour the brush stays null and the system one is used, which must not be
    // deleted.
    const HBRUSH hFond = bNombreDe(clFond) ? CreateSolidBrush(static_cast<COLORREF>(nEntierDe(clFond))) : nullptr;
    FillRect(hDC, &rc, hFond ? hFond : GetSysColorBrush(COLOR_BTNFACE));
    if (hFond) DeleteObject(hFond);
    // Backgrounds cover the whole client area, so they come before the captions, in the order of
    // the description.
    for (const auto& pcl : m_clFenetre.tabGetChamps())
        if ((pcl->stGetDescription().uPlace & PLACE_DESSOUS) && pcl->bAffiche() && cleZoneDe(*pcl) == cle)
            PeintFond(hDC, *pcl, rc);
    SelectObject(hDC, hPoliceDialogue());
    SetBkMode(hDC, TRANSPARENT);
    const POINT pt = ptOrigine(cle);
    // Comparing the optional keys also serves the window itself: an empty key matches the fields
    // that lie in no zone.
    for (const auto& [pcl, st] : m_tabChamps)
        if (bPlace(st) && pcl->bAffiche() && cleZoneDe(*pcl) == cle) PeintChamp(hDC, *pcl, st, pt);
    EndPaint(hWnd, &ps);
}
