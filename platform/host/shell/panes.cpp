/*
 * Lays out the panes of one side of the frame, and handles the closing cross, the tabs and the
 * edge that sizes the side. Adding, showing, resizing and reading the settings all end in Place,
 * which works from the open flags and m_nDevant. Drawing and mouse hits use the same rectangle
 * functions, so a change there moves both. m_nEpaisseur keeps the wished thickness, and
 * CalcFixedLayout limits it to the frame's size. Create comes first, since it sets the default
 * thickness, then Ajoute, then Lit, which reads settings for the panes it finds in the list.
 */
#include "platform/host/shell/panes.h"

#include "platform/host/application/settings.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/text.h"

#include <algorithm>

BEGIN_MESSAGE_MAP(CCoteVolets, CControlBar)
ON_WM_SIZE()
ON_WM_LBUTTONDOWN()
ON_WM_SETCURSOR()
END_MESSAGE_MAP()

namespace {
// The enCOTE value is added, so the sides get 0xE810, 0xE811 and 0xE812.
constexpr UINT ID_COTES = 0xE810;
constexpr int BORD = 4, TITRE = 24, ONGLETS = 24, MARGE = 8, CROIX = 16;
constexpr int EPAISSEUR_GAUCHE = 232, EPAISSEUR_DROITE = 272, EPAISSEUR_BAS = 206, EPAISSEUR_MIN = 100;
constexpr const char16_t* SECTION = u"Volets";
// In the order of enCOTE, which is the index. These are also names of settings: a changed one no
// longer finds what was stored.
constexpr const char16_t* s_tabNoms[] = {u"Gauche", u"Droite", u"Bas"};

std::u16string sCle(const char16_t* pszNom, UINT nCommande) { return sFormate(u"%s%u", pszNom, nCommande); }

int nLit(const CReglagesHote& clReglages, const std::u16string& sNom, int nDefaut)
{
    CReglagesHote::CValeur clValeur;
    // A missing value, or one that isn't an int, gives the default.
    const int* p = clReglages.bLit(sNom.c_str(), SECTION, clValeur) ? std::get_if<int>(&clValeur) : nullptr;
    return p ? *p : nDefaut;
}
} // namespace

BOOL CCoteVolets::Create(CFrameWnd* pclCadre)
{
    static constexpr DWORD s_tabAlignements[] = {CBRS_ALIGN_LEFT, CBRS_ALIGN_RIGHT, CBRS_ALIGN_BOTTOM};
    SetBarStyle(s_tabAlignements[static_cast<int>(m_eCote)]);
    m_nEpaisseur = m_eCote == enCOTE::Bas      ? EPAISSEUR_BAS
                   : m_eCote == enCOTE::Droite ? EPAISSEUR_DROITE // properties have two columns
                                               : EPAISSEUR_GAUCHE;
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_3DFACE));
    return CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, RECT{}, pclCadre,
                    ID_COTES + static_cast<UINT>(m_eCote));
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

void CCoteVolets::Ajoute(const stVOLET& st)
{
    ::SetParent(st.hFenetre, m_hWnd);
    m_tabVolets.push_back(st);
    // The first pane that comes open takes the front, and later ones just get a tab.
    if (st.bOuvert && !m_nDevant) m_nDevant = st.nCommande;
    Place();
}

const CCoteVolets::stVOLET* CCoteVolets::pCherche(UINT nCommande) const
{
    // Points into the vector, so it doesn't outlast the next Ajoute.
    const auto it = std::ranges::find(m_tabVolets, nCommande, &stVOLET::nCommande);
    return it == m_tabVolets.end() ? nullptr : &*it;
}

void CCoteVolets::Montre(UINT nCommande, bool bMontre)
{
    for (stVOLET& st : m_tabVolets)
        if (st.nCommande == nCommande) st.bOuvert = bMontre;
    // Closing leaves m_nDevant as it is. Place notices that this pane is no longer open and
    // chooses another.
    if (bMontre) m_nDevant = nCommande;
    Place();
}

std::vector<int> CCoteVolets::tabOuverts() const
{
    // Positions in m_tabVolets. The rank within this result is the rank of the tab.
    std::vector<int> tab;
    for (std::size_t i = 0; i < m_tabVolets.size(); i++)
        if (m_tabVolets[i].bOuvert) tab.push_back(static_cast<int>(i));
    return tab;
}

// The side is there when it has something to show. The frame then lays out its bars again.
void CCoteVolets::Place()
{
    const std::vector<int> tab = tabOuverts();
    // When the front pane was closed, the first open one follows it. With none open, m_nDevant
    // stays.
    if (!tab.empty() && std::ranges::none_of(tab, [&](int i) { return m_tabVolets[i].nCommande == m_nDevant; }))
        m_nDevant = m_tabVolets[tab.front()].nCommande;
    RECT rc = rcDedans();
    rc.top += TITRE;
    if (tab.size() > 1) rc.bottom -= ONGLETS;
    for (const stVOLET& st : m_tabVolets) {
        const bool bDevant = st.bOuvert && st.nCommande == m_nDevant;
        if (bDevant)
            ::SetWindowPos(st.hFenetre, nullptr, rc.left, rc.top, std::max<LONG>(0, rc.nLargeur()),
                           std::max<LONG>(0, rc.nHauteur()), SWP_NOZORDER | SWP_NOACTIVATE);
        ::ShowWindow(st.hFenetre, bDevant ? SW_SHOWNA : SW_HIDE);
    }
    Invalidate();
    // RecalcLayout may size this bar and so come back here through OnSize. By then the visibility
    // agrees, and it ends there.
    if (IsVisible() != !tab.empty()) {
        ShowWindow(tab.empty() ? SW_HIDE : SW_SHOWNA);
        GetParentFrame()->RecalcLayout();
    }
}

// ---- Settings -------------------------------------------------------------------------------------------------------

void CCoteVolets::Lit(const CReglagesHote& clReglages)
{
    const char16_t* pszCote = s_tabNoms[static_cast<int>(m_eCote)];
    const int nGardee = nLit(clReglages, pszCote, m_nEpaisseur);
    // Earlier versions wrote widths that nobody had chosen, too narrow for dates.
    const bool bAncienne = m_eCote == enCOTE::Droite && (nGardee == 232 || nGardee == 256);
    // A right side stored with 232 or 256 keeps the 272 from Create. Any other width is raised to
    // 100 if it is less.
    if (!bAncienne) m_nEpaisseur = std::max(EPAISSEUR_MIN, nGardee);
    for (stVOLET& st : m_tabVolets) st.bOuvert = nLit(clReglages, sCle(u"Volet", st.nCommande), st.bOuvert) != 0;
    // Place corrects this if the stored pane isn't open.
    m_nDevant = static_cast<UINT>(nLit(clReglages, std::u16string(pszCote) + u"Devant", static_cast<int>(m_nDevant)));
    Place();
}

void CCoteVolets::Ecrit(CReglagesHote& clReglages) const
{
    const char16_t* pszCote = s_tabNoms[static_cast<int>(m_eCote)];
    // The wished thickness, not the one that a small frame allows. The names must stay those that
    // Lit reads.
    clReglages.Ecrit(pszCote, SECTION, m_nEpaisseur);
    for (const stVOLET& st : m_tabVolets)
        clReglages.Ecrit(sCle(u"Volet", st.nCommande).c_str(), SECTION, static_cast<int>(st.bOuvert));
    clReglages.Ecrit((std::u16string(pszCote) + u"Devant").c_str(), SECTION, static_cast<int>(m_nDevant));
}

// ---- Look -----------------------------------------------------------------------------------------------------------

// Half of the main window stays to the documents.
SIZE CCoteVolets::CalcFixedLayout(BOOL, BOOL)
{
    RECT rc;
    GetParentFrame()->GetClientRect(&rc);
    const int nPlace = static_cast<int>(m_eCote == enCOTE::Bas ? rc.bottom : rc.right);
    // In a frame 1000 wide, a wish of 700 gives 500. In one 150 wide, half would be 75, below the
    // minimum, so the upper limit is raised to 100, as clamp needs it.
    const int n = std::clamp(m_nEpaisseur, EPAISSEUR_MIN, std::max(EPAISSEUR_MIN, nPlace / 2));
    return m_eCote == enCOTE::Bas ? SIZE{32767, n} : SIZE{n, 32767};
}

RECT CCoteVolets::rcDedans() const
{
    RECT rc;
    GetClientRect(&rc);
    // The edge lies towards the documents, so each side loses another border.
    if (m_eCote == enCOTE::Gauche) rc.right -= BORD;
    if (m_eCote == enCOTE::Droite) rc.left += BORD;
    if (m_eCote == enCOTE::Bas) rc.top += BORD;
    return rc;
}

RECT CCoteVolets::rcFermeture() const
{
    const RECT rc = rcDedans();
    const LONG nHaut = rc.top + (TITRE - CROIX) / 2;
    return {rc.right - CROIX - 4, nHaut, rc.right - 4, nHaut + CROIX};
}

RECT CCoteVolets::rcOnglet(int nRang) const
{
    const RECT rc = rcDedans();
    const int nNombre = std::max<int>(1, static_cast<int>(tabOuverts().size()));
    // Two tabs in 228 pixels get 114 each. Three in 900 get 130 and not 300.
    const int nLargeur = std::min<int>(130, static_cast<int>(rc.nLargeur()) / nNombre);
    return {rc.left + nRang * nLargeur, rc.bottom - ONGLETS, rc.left + (nRang + 1) * nLargeur, rc.bottom};
}

void DessineCroix(CDC& clDC, const RECT& rc)
{
    constexpr int RETRAIT = 4;
    clDC.MoveTo(rc.left + RETRAIT, rc.top + RETRAIT);
    clDC.LineTo(rc.right - RETRAIT, rc.bottom - RETRAIT);
    // LineTo leaves out its end point. In a square of 16 the first line covers 4,4 to 11,11 and
    // this one 11,4 to 4,11, hence the shift by one.
    clDC.MoveTo(rc.right - RETRAIT - 1, rc.top + RETRAIT);
    clDC.LineTo(rc.left + RETRAIT - 1, rc.bottom - RETRAIT);
}

void CCoteVolets::DoPaint(CDC* pDC)
{
    const RECT rc = rcDedans();
    const COLORREF nFace = ::GetSysColor(COLOR_3DFACE), nLigne = ::GetSysColor(COLOR_3DLIGHT);
    RECT rcTout;
    GetClientRect(&rcTout);
    pDC->FillSolidRect(&rcTout, nFace);
    pDC->FillSolidRect(rc.left, rc.top + TITRE - 1, rc.nLargeur(), 1, nLigne);
    pDC->SetBkMode(TRANSPARENT);
    const std::vector<int> tab = tabOuverts();
    for (std::size_t i = 0; i < tab.size(); i++) {
        const stVOLET& st = m_tabVolets[tab[i]];
        const bool bDevant = st.nCommande == m_nDevant;
        constexpr UINT TEXTE = DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX;
        if (bDevant) {
            RECT rcTitre{rc.left + MARGE, rc.top, rcFermeture().left, rc.top + TITRE};
            pDC->DrawText(st.sTitre.c_str(), -1, &rcTitre, TEXTE);
        }
        if (tab.size() < 2) continue;
        RECT rcTexte = rcOnglet(static_cast<int>(i));
        if (bDevant) pDC->FillSolidRect(&rcTexte, ::GetSysColor(COLOR_WINDOW));
        rcTexte.left += MARGE;
        rcTexte.right -= 2;
        pDC->DrawText(st.sTitre.c_str(), -1, &rcTexte, TEXTE);
    }
    CPen clCrayon(PS_SOLID, 1, ::GetSysColor(COLOR_BTNTEXT));
    CPen* pclAvant = pDC->SelectObject(&clCrayon);
    DessineCroix(*pDC, rcFermeture());
    // The former pen goes back before clCrayon is destroyed, since GDI objects must not be deleted
    // while selected.
    pDC->SelectObject(pclAvant);
}

void CCoteVolets::OnSize(UINT, int, int) { Place(); }

// ---- Mouse ----------------------------------------------------------------------------------------------------------

bool CCoteVolets::bSurBord(POINT pt) const
{
    const RECT rc = rcDedans();
    return !::PtInRect(&rc, pt);
}

BOOL CCoteVolets::OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage)
{
    POINT pt;
    ::GetCursorPos(&pt);
    ::ScreenToClient(m_hWnd, &pt);
    // Windows asks the parents first, so over a pane's own window the usual handling has to go on.
    if (pclFenetre != this || !bSurBord(pt)) return CControlBar::OnSetCursor(pclFenetre, nZone, nMessage);
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(m_eCote == enCOTE::Bas ? IDC_SIZENS : IDC_SIZEWE)));
    return TRUE;
}

void CCoteVolets::OnLButtonDown(UINT, POINT pt)
{
    // The edge is tested first, then the cross, then the tabs, which exist from two open panes on.
    if (bSurBord(pt)) return SuitBord();
    const RECT rcX = rcFermeture();
    if (::PtInRect(&rcX, pt)) return Montre(m_nDevant, false);
    const std::vector<int> tab = tabOuverts();
    for (std::size_t i = 0; i < tab.size() && tab.size() > 1; i++) {
        const RECT rc = rcOnglet(static_cast<int>(i));
        if (::PtInRect(&rc, pt)) return Montre(m_tabVolets[tab[i]].nCommande, true);
    }
}

// The documents follow the edge while it moves.
void CCoteVolets::SuitBord()
{
    SetCapture();
    POINT ptDebut;
    ::GetCursorPos(&ptDebut);
    // Starts from the thickness on the screen. If 700 is wished and 500 shown, ten pixels inwards
    // give 490 and the edge doesn't jump.
    const SIZE szDebut = CalcFixedLayout(TRUE, m_eCote == enCOTE::Bas);
    const int nDebut = static_cast<int>(m_eCote == enCOTE::Bas ? szDebut.cy : szDebut.cx);
    while (::GetCapture() == m_hWnd) {
        MSG stMessage;
        // WM_QUIT gives 0. It is posted again for the outer loop, which would otherwise never see
        // it.
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam));
            break;
        }
        if (stMessage.message == WM_LBUTTONUP) break;
        // Other messages go on to their windows, so that painting continues during the drag.
        if (stMessage.message != WM_MOUSEMOVE) {
            ::DispatchMessageW(&stMessage);
            continue;
        }
        const int dx = static_cast<int>(stMessage.pt.x - ptDebut.x), dy = static_cast<int>(stMessage.pt.y - ptDebut.y);
        // Positive when the side grows. On the right, a mouse that goes from 800 to 770 gives dx
        // -30, and 272 becomes 302.
        const int nPlus = m_eCote == enCOTE::Gauche ? dx : m_eCote == enCOTE::Droite ? -dx : -dy;
        m_nEpaisseur = std::max(EPAISSEUR_MIN, nDebut + nPlus);
        GetParentFrame()->RecalcLayout();
    }
    if (::GetCapture() == m_hWnd) ::ReleaseCapture();
}
