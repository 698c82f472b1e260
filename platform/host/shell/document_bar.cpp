/*
 * Draws one tab for each visible document window and, at the right end, a menu of tasks. Actualise
 * matches the windows with the tabs of the last call, and measures and repaints when something
 * differs. Painting, clicks and tooltips all take their rectangles from rcOnglet and rcCroix, so
 * what is seen and what is hit agree. FixeTaches sets the width of the task area, which rcOnglet
 * takes off the room for tabs.
 */
#include "platform/host/shell/document_bar.h"

#include "platform/host/shell/command_icons.h"
#include "platform/host/shell/panes.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/kernel.h"

#include <algorithm>
#include <utility>

BEGIN_MESSAGE_MAP(CBarreDocuments, CControlBar)
ON_WM_LBUTTONDOWN()
ON_WM_MBUTTONDOWN()
END_MESSAGE_MAP()

namespace {
constexpr UINT ID_DOCUMENTS = 0xE820;
constexpr int HAUTEUR = 28, LARGEUR_MIN = 190, LARGEUR_MAX = 340, MARGE = 10, CROIX = 16, TRAIT = 2, FLECHE = 16;
constexpr int LARGEUR_CROIX = 110, MARGE_ETROIT = 4; // narrower ones need their room for the name
constexpr COLORREF ACCENT = 0x00A35E1F;              // the blue that marks what is active

// Without what stands in brackets, such as who has the file: where room is short, the name counts.
std::u16string sSansEtat(std::u16string s)
{
    // Takes out each closed pair with the space before it: "FEN_A (locked) *" becomes "FEN_A *".
    // An opening bracket that isn't closed ends the loop.
    for (std::size_t n; (n = s.find(u" (")) != s.npos && s.find(u')', n) != s.npos;)
        s.erase(n, s.find(u')', n) + 1 - n);
    return s;
}

// Nor what tells the kind of a window, such as "FEN_": in capitals, else it is part of its own name. The window comes
// behind what is edited of it, such as "MENU_1".
std::u16string sSansPrefixe(std::u16string s)
{
    const std::size_t nTrait = s.rfind(u'_');
    if (nTrait == s.npos) return s;
    // The last underscore finds the word, then the first one in that word ends the prefix: "MENU_1
    // FEN_My_Page" becomes "MENU_1 My_Page". Without a space before it, npos + 1 gives 0, the
    // start of the text.
    const std::size_t nDebut = s.rfind(u' ', nTrait) + 1, nFin = s.find(u'_', nDebut) + 1;
    const bool bGenre = std::all_of(s.begin() + nDebut, s.begin() + nFin, [](char16_t c) { return c == towupper(c); });
    return bGenre ? s.erase(nDebut, nFin - nDebut) : s;
}

std::u16string sFichierDe(const CMDIChildWnd& clEnfant)
{
    const CDocument* pclDocument = const_cast<CMDIChildWnd&>(clEnfant).GetActiveDocument();
    return pclDocument ? pclDocument->GetPathName().GetString() : u"";
}
} // namespace

BOOL CBarreDocuments::Create(CMDIFrameWnd* pclCadre)
{
    SetBarStyle(CBRS_ALIGN_TOP);
    const LPCWSTR pszClasse = AfxRegisterWndClass(CS_HREDRAW, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                                                  ::GetSysColorBrush(COLOR_3DFACE));
    // Created without WS_VISIBLE: the bar stays hidden until Actualise has a first tab to show.
    return CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPSIBLINGS, RECT{}, pclCadre, ID_DOCUMENTS) &&
           EnableToolTips();
}

SIZE CBarreDocuments::CalcFixedLayout(BOOL, BOOL) { return {32767, HAUTEUR}; }

// Tabs keep their place while their windows change order, and when a window is closed and opened again at once, maybe
// under another name. A new one comes last.
void CBarreDocuments::Actualise()
{
    constexpr DWORD DELAI_TITRE = 1000;
    CMDIFrameWnd* pclCadre = pGetCadre();
    CMDIChildWnd* pclActif = pclCadre->MDIGetActive();
    CDocument* pclCourant = pclActif ? pclActif->GetActiveDocument() : nullptr;
    // At most once a second, as this runs at each idle turn. The unsigned difference stays right
    // when the tick count wraps round to 0.
    if (pclCourant && ::GetTickCount() - m_dwTitre >= DELAI_TITRE) { // a colleague may have taken its file
        pclCourant->UpdateFrameCounts();
        m_dwTitre = ::GetTickCount();
    }
    // The work is done on a copy, so that the end result can be compared with what is on screen.
    std::vector<stONGLET> tab = m_tabOnglets;
    // A tab whose window is gone keeps its place with a null handle, for a window to come.
    for (stONGLET& st : tab)
        if (!::IsWindow(st.hFenetre) || !::IsWindowVisible(st.hFenetre)) st.hFenetre = nullptr;
    // The first pass gives free places to windows of the same file, the second gives what is left
    // to the others or appends them. In one pass, a new window could take the place of a file that
    // was just opened again. If B of A, B, C comes back as B2, it stands between A and C.
    for (const bool bMemeFichier : {true, false})
        for (HWND h = ::GetWindow(pclCadre->m_hWndMDIClient, GW_CHILD); h; h = ::GetWindow(h, GW_HWNDNEXT)) {
            const auto* pclEnfant = DYNAMIC_DOWNCAST(CMDIChildWnd, CWnd::FromHandlePermanent(h));
            if (!pclEnfant || !::IsWindowVisible(h) || std::ranges::count(tab, h, &stONGLET::hFenetre)) continue;
            const auto it = std::ranges::find_if(tab, [&](const stONGLET& st) {
                return !st.hFenetre && (!bMemeFichier || st.sFichier == sFichierDe(*pclEnfant));
            });
            if (it != tab.end())
                it->hFenetre = h;
            else if (!bMemeFichier)
                tab.push_back({h});
        }
    // Places that no window has taken go now, since the code below needs a handle in each tab.
    std::erase_if(tab, [](const stONGLET& st) { return !st.hFenetre; });
    for (stONGLET& st : tab) {
        CString clTitre;
        CWnd::FromHandle(st.hFenetre)->GetWindowText(clTitre);
        st.sTitre = clTitre.GetString();
        auto* pclEnfant = static_cast<CMDIChildWnd*>(CWnd::FromHandlePermanent(st.hFenetre));
        CDocument* pclDocument = pclEnfant->GetActiveDocument();
        st.sFichier = sFichierDe(*pclEnfant);
        // A title that already has a star gets no second one.
        if (pclDocument && pclDocument->IsModified() && st.sTitre.find(u'*') == std::u16string::npos)
            st.sTitre += u" *";
        st.bActif = pclActif && pclActif->m_hWnd == st.hFenetre;
    }
    // Compares window, title, file and active state of each tab in order; mostly nothing has
    // changed and nothing is repainted.
    if (tab == m_tabOnglets) return;
    m_tabOnglets = std::move(tab);
    m_nLargeurVoulue = LARGEUR_MIN;
    CClientDC clDC(this);
    for (const stONGLET& st : m_tabOnglets) {
        const SIZE taille = clDC.GetTextExtent(st.sTitre.c_str(), static_cast<int>(st.sTitre.size()));
        // The lower limit is the widest so far, which makes this a running maximum from 190 to
        // 340. Titles 100 and 250 pixels wide need 140 and 290, so the width becomes 290.
        m_nLargeurVoulue = std::clamp(int{taille.cx} + 2 * MARGE + CROIX + 4, m_nLargeurVoulue, LARGEUR_MAX);
    }
    Invalidate();
    // The frame is laid out again just when the first tab comes or the last one goes.
    if (IsVisible() != !m_tabOnglets.empty()) {
        ShowWindow(m_tabOnglets.empty() ? SW_HIDE : SW_SHOWNA);
        pclCadre->RecalcLayout();
    }
}

RECT CBarreDocuments::rcOnglet(int nOnglet) const
{
    RECT rc;
    GetClientRect(&rc);
    // Counting at least one tab avoids a division by zero.
    const int nPlace = std::max(0, static_cast<int>(rc.right) - m_nLargeurTaches), nNb = std::max(1, nGetNbOnglets());
    // With tabs but none active, find ends at the end and this equals the number of tabs.
    const auto nActif =
        static_cast<int>(std::ranges::find(m_tabOnglets, true, &stONGLET::bActif) - m_tabOnglets.begin());
    // All tabs are equally wide while each has room for a cross: 5 tabs in 800 pixels get up to
    // 160. One tab alone must also end here, as the division by nNb - 1 below would fail.
    if (nPlace / nNb >= LARGEUR_CROIX || nNb == 1 || nActif == nNb) {
        const int nLargeur = std::min(m_nLargeurVoulue, nPlace / nNb);
        return {nOnglet * nLargeur, 0, (nOnglet + 1) * nLargeur, rc.bottom};
    }
    // Of many, the one in front can still be read.
    const int nDevant = std::min(LARGEUR_MIN, nPlace / 2), nAutre = (nPlace - nDevant) / (nNb - 1),
              nGauche = nOnglet * nAutre + (nOnglet > nActif ? nDevant - nAutre : 0);
    // With 10 tabs in 800 pixels, the active one gets 190 and the others 67. If tab 2 is active,
    // tab 3 begins at 3 * 67 + 123 = 324, where tab 2 ends.
    return {nGauche, 0, nGauche + (nOnglet == nActif ? nDevant : nAutre), rc.bottom};
}

RECT CBarreDocuments::rcCroix(int nOnglet) const
{
    const RECT rc = rcOnglet(nOnglet);
    const LONG nHaut = (rc.bottom - CROIX) / 2;
    // An empty rectangle at the right edge: no click can hit it, and the text may run up to it.
    if (rc.nLargeur() < LARGEUR_CROIX && !m_tabOnglets[nOnglet].bActif) return {rc.right, nHaut, rc.right, nHaut};
    return {rc.right - CROIX - 6, nHaut, rc.right - 6, nHaut + CROIX};
}

int CBarreDocuments::nSousPoint(POINT pt) const
{
    for (int i = 0; i < nGetNbOnglets(); i++)
        if (const RECT rc = rcOnglet(i); ::PtInRect(&rc, pt)) return i;
    return -1;
}

INT_PTR CBarreDocuments::OnToolHitTest(POINT pt, TOOLINFOW* pTI) const
{
    const int nOnglet = nSousPoint(pt);
    // At the full wanted width no tip is offered.
    if (nOnglet < 0 || rcOnglet(nOnglet).nLargeur() >= m_nLargeurVoulue) return -1;
    if (pTI) {
        pTI->rect = rcOnglet(nOnglet);
        pTI->lpszText = const_cast<LPWSTR>(m_tabOnglets[nOnglet].sTitre.c_str());
    }
    return nOnglet;
}

void CBarreDocuments::DoPaint(CDC* pDC)
{
    RECT rcTout;
    GetClientRect(&rcTout);
    const COLORREF nLigne = ::GetSysColor(COLOR_3DLIGHT);
    pDC->FillSolidRect(&rcTout, ::GetSysColor(COLOR_3DFACE));
    pDC->FillSolidRect(0, rcTout.bottom - 1, rcTout.right, 1, nLigne);
    pDC->SetBkMode(TRANSPARENT);
    CPen clCrayon(PS_SOLID, 1, ::GetSysColor(COLOR_GRAYTEXT));
    // DessineCroix draws with the pen that is selected here. It is taken out again after the loop,
    // before clCrayon is destroyed.
    CPen* pclAvant = pDC->SelectObject(&clCrayon);
    for (int i = 0; i < nGetNbOnglets(); i++) {
        const stONGLET& st = m_tabOnglets[i];
        const RECT rc = rcOnglet(i), rcX = rcCroix(i);
        if (st.bActif) {
            pDC->FillSolidRect(&rc, ::GetSysColor(COLOR_WINDOW));
            pDC->FillSolidRect(rc.left, rc.top, rc.nLargeur(), TRAIT, ACCENT);
        }
        pDC->FillSolidRect(rc.right - 1, rc.top + 4, 1, rc.bottom - 8, nLigne);
        const bool bEtroit = ::IsRectEmpty(&rcX); // then the first letters count, and the sign of changes before them
        RECT rcTexte{rc.left + (bEtroit ? MARGE_ETROIT : MARGE), rc.top, rcX.left - MARGE_ETROIT, rc.bottom};
        const auto bEntier = [&](const std::u16string& s) {
            return pDC->GetTextExtent(s.c_str(), static_cast<int>(s.size())).cx <= rcTexte.nLargeur();
        };
        // The title is shortened step by step, as long as it doesn't fit: "FEN_Orders (locked) *"
        // becomes "FEN_Orders *", then "Orders *" and, in a narrow tab, "*Orders".
        std::u16string sTitre = bEntier(st.sTitre) ? st.sTitre : sSansEtat(st.sTitre);
        if (!bEntier(sTitre)) sTitre = sSansPrefixe(sTitre);
        if (bEtroit && !bEntier(sTitre) && sTitre.ends_with(u" *")) sTitre = u'*' + sTitre.substr(0, sTitre.size() - 2);
        // windows of one subject begin alike, and the sign of changes stands at the end
        pDC->DrawText(sTitre.c_str(), -1, &rcTexte,
                      DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX | (bEtroit ? 0 : DT_PATH_ELLIPSIS));
        if (!::IsRectEmpty(&rcX)) DessineCroix(*pDC, rcX);
    }
    pDC->SelectObject(pclAvant);
    RECT rc = rcTaches();
    if (::IsRectEmpty(&rc)) return;
    const RECT rcFleche{rc.right - MARGE - FLECHE, rc.top, rc.right - MARGE, rc.bottom};
    rc.left += MARGE;
    pDC->DrawText(m_sTaches.c_str(), -1, &rc, DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX);
    DessineIcone(*pDC, rcFleche, u"menu-down");
}

// ---- Tasks ----------------------------------------------------------------------------------------------------------

void CBarreDocuments::FixeTaches(const std::u16string& sTitre, std::vector<stTACHEDOCUMENT> tabTaches)
{
    m_tabTaches = std::move(tabTaches);
    m_sTaches = sTitre;
    // Stays 0 without tasks, which leaves the whole width to the tabs.
    m_nLargeurTaches = 0;
    if (!m_tabTaches.empty()) {
        CClientDC clDC(this);
        m_nLargeurTaches = static_cast<int>(clDC.GetTextExtent(sTitre.c_str(), static_cast<int>(sTitre.size())).cx) +
                           2 * MARGE + FLECHE + 4;
    }
    Invalidate();
}

RECT CBarreDocuments::rcTaches() const
{
    RECT rc;
    GetClientRect(&rc);
    rc.left = std::max<LONG>(0, rc.right - m_nLargeurTaches);
    return m_tabTaches.empty() ? RECT{} : rc;
}

// The main window greys what can't be done now. What nobody here would ever do isn't offered.
void CBarreDocuments::OuvreTaches()
{
    CMDIFrameWnd* pclCadre = pGetCadre();
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    bool bSeparateur = false;
    for (const stTACHEDOCUMENT& st : m_tabTaches) {
        AFX_CMDHANDLERINFO stInfo;
        // A separator is just remembered here and added before the next entry that is offered. So
        // none stands first, last or twice: A, separator, B without handler, separator, C gives A,
        // separator, C.
        bSeparateur |= st.nCommande == 0;
        // With a place for handler info, OnCmdMsg tells whether somebody handles the command,
        // without running it.
        if (!st.nCommande || !pclCadre->OnCmdMsg(st.nCommande, CN_COMMAND, nullptr, &stInfo)) continue;
        if (std::exchange(bSeparateur, false) && clMenu.GetMenuItemCount()) clMenu.AppendMenu(MF_SEPARATOR);
        clMenu.AppendMenu(MF_STRING, st.nCommande, st.sNom.c_str());
    }
    // Screen coordinates are needed for the menu; its right edge is set to that of the bar, just
    // below it.
    RECT rc = rcTaches();
    ::MapWindowPoints(m_hWnd, nullptr, reinterpret_cast<POINT*>(&rc), 2);
    clMenu.TrackPopupMenu(TPM_RIGHTALIGN, rc.right, rc.bottom, pclCadre);
}

void CBarreDocuments::OnLButtonDown(UINT nFlags, POINT pt)
{
    if (const RECT rc = rcTaches(); ::PtInRect(&rc, pt)) return OuvreTaches();
    const int nOnglet = nSousPoint(pt);
    if (nOnglet < 0) return;
    const RECT rcX = rcCroix(nOnglet);
    // The cross closes the window the same way as the middle button.
    if (::PtInRect(&rcX, pt)) return OnMButtonDown(nFlags, pt);
    pGetCadre()->MDIActivate(CWnd::FromHandlePermanent(hGetFenetre(nOnglet)));
}

void CBarreDocuments::OnMButtonDown(UINT, POINT pt)
{
    // Posted, not sent, so the window closes after this handler is done with the tabs.
    if (const int nOnglet = nSousPoint(pt); nOnglet >= 0) ::PostMessageW(hGetFenetre(nOnglet), WM_CLOSE, 0, 0);
}
