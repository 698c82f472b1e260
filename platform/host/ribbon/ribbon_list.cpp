/*
 * Holds the entries of a drop-down list and shows them in a modal window of their own. An entry
 * either posts a command or hands a value to a callback. The window lays everything out in its
 * constructor, and painting, the mouse and the arrow keys then all work with indexes into that one
 * layout. A choice closes the window first and takes effect afterwards.
 */
#include "platform/host/ribbon/ribbon_list.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/ui/command_state_probe.h"
#include "base/ui/mouse_slip.h"
#include "platform/host/shell/command_icons.h"
#include "platform/language/dialogs/pictures.h"
#include "platform/windows/gdi/surface.h"
#include "platform/windows/user.h"

#include <algorithm>

// ---- Content --------------------------------------------------------------------------------------------------------

void CListeRuban::AjouteCommande(const CXYString& sImage, const CXYString& sLibelle, UINT nCommande,
                                 const CXYString& sGroupe)
{
    m_tabEntrees.push_back({sImage.sGetChaine(), sLibelle.sGetChaine(), sGroupe.sGetChaine(), nCommande});
}

void CListeRuban::AjouteValeur(const CXYString& sImage, const CXYString& sLibelle, int nValeur,
                               const CXYString& sGroupe)
{
    m_tabEntrees.push_back({sImage.sGetChaine(), sLibelle.sGetChaine(), sGroupe.sGetChaine(), 0, nValeur});
}

void CListeRuban::GetCommandes(std::vector<UINT>& tabCommandes)
{
    for (const stENTREE& st : m_tabEntrees)
        if (st.nCommande) tabCommandes.push_back(st.nCommande);
}

bool CListeRuban::bPossible(const stENTREE& st) const
{
    // A value has no command whose state could be asked, so it counts as possible.
    return !st.nCommande || CCmdUIGetEnabled(st.nCommande).bActive();
}

// Asks the state again, because the window only remembers what was possible when it was laid out.
// A command is posted rather than sent, so it runs from the message loop once the list has gone,
// and true only means that it was queued. A value without a callback gives false.
bool CListeRuban::bChoisit(const stENTREE& st)
{
    if (!bPossible(st)) return false;
    if (!st.nCommande) return m_pfnChoix && m_pfnChoix(this, st.nValeur);
    return AfxGetMainWnd()->PostMessage(WM_COMMAND, st.nCommande);
}

IPopupKSBarreBouton* CListeRuban::Affiche() { return new CPopupListeRuban(*this); }

// ---- Window ---------------------------------------------------------------------------------------------------------

namespace {
constexpr int MARGE = 6, TITRE = 24, GRANDE_IMAGE = 24;
constexpr COLORREF FOND_SURVOL = RGB(0xE5, 0xEE, 0xF8), FOND_TITRE = RGB(0xF4, 0xF6, 0xF8),
                   TEXTE_TITRE = RGB(0x5B, 0x66, 0x75), TEXTE_GRIS = RGB(0xA0, 0xA6, 0xAE);

class CFenetreListeRuban : public CDeroule
{
    DECLARE_DYNAMIC(CFenetreListeRuban)
public:
    CFenetreListeRuban(CListeRuban& clListe, int nPlace) : m_clListe(clListe)
    {
        // Pictures give way a little where the list would reach beyond the screen.
        SIZE taille = clListe.m_taille;
        // Each turn lays everything out again with entries one pixel lower, until the list fits or
        // they are down to three quarters of their height: 30 can shrink to 22. Place takes the
        // size by value, so the widening it does for long names doesn't add up from turn to turn.
        for (const LONG nMin = taille.cy * 3 / 4; Place(taille), m_taille.cy > nPlace && taille.cy > nMin;) taille.cy--;
    }
    bool bOuvre(HWND hParent, const RECT& rcBouton);
    void LitTaille(int&, int&) override {} // as large as its entries

    void OnPaint();
    // Nothing needs erasing, since OnPaint fills the whole client area in its buffer; erasing
    // first would only flicker.
    BOOL OnEraseBkgnd(CDC*) { return TRUE; }
    void OnMouseMove(UINT nTouches, POINT pt);
    void OnLButtonDown(UINT nTouches, POINT pt);
    void OnLButtonUp(UINT nTouches, POINT pt);
    void OnKeyDown(UINT nTouche, UINT nRepetitions, UINT nOptions);
    DECLARE_MESSAGE_MAP()

private:
    struct stPLACE
    {
        RECT rc;
        int nEntree; // -1: the title of a group
        std::u16string sTitre{};
        // As it was at layout time; it decides the grey text and what the arrows skip.
        bool bPossible = true;
    };
    void Place(SIZE taille); // of an entry
    int nSousPoint(POINT pt) const;
    void Survole(int nPlace);
    void Choisit(int nPlace);
    void Dessine(CDC& clDC, const stPLACE& st, bool bSurvol) const;

    CListeRuban& m_clListe;
    std::vector<stPLACE> m_tabPlaces;
    SIZE m_taille{};
    int m_nSurvol = -1;
    int m_nAppui = -1; // under the button that is down
    POINT m_ptAppui{};
};
IMPLEMENT_DYNAMIC(CFenetreListeRuban, CDeroule)
BEGIN_MESSAGE_MAP(CFenetreListeRuban, CDeroule)
ON_WM_PAINT()
ON_WM_ERASEBKGND()
ON_WM_MOUSEMOVE()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONUP()
ON_WM_KEYDOWN()
END_MESSAGE_MAP()

// Entries of a group come together, in the order in which the groups first appear.
void CFenetreListeRuban::Place(SIZE taille)
{
    m_tabPlaces.clear();
    const auto& tab = m_clListe.tabGetEntrees();
    std::vector<std::u16string> tabGroupes;
    for (const auto& st : tab)
        if (!std::ranges::count(tabGroupes, st.sGroupe)) tabGroupes.push_back(st.sGroupe);
    // Zero or a negative number would break the divisions below.
    const int nColonnes = std::max(1, m_clListe.m_nColonnes);
    XCDCGetDC clDC(AfxGetMainWnd()->m_hWnd);
    // The widest command name widens every column, those of values too. A name of 220 pixels needs
    // 220 + 24 + 24 = 268, more than the default 232.
    for (const auto& st : tab) // names of commands are never cut
        if (st.nCommande)
            taille.cx =
                std::max(taille.cx, clDC.GetTextExtent(st.sLibelle.c_str(), static_cast<int>(st.sLibelle.size())).cx +
                                        GRANDE_IMAGE + 4 * MARGE);
    m_taille = {2 * MARGE + nColonnes * taille.cx, MARGE};
    for (const std::u16string& sGroupe : tabGroupes) {
        // A group without a name gets no title and its entries follow at once.
        if (!sGroupe.empty()) {
            m_tabPlaces.push_back({{0, m_taille.cy, m_taille.cx, m_taille.cy + TITRE}, -1, sGroupe});
            m_taille.cy += TITRE + 2;
        }
        int nRang = 0;
        for (std::size_t i = 0; i < tab.size(); i++) {
            if (tab[i].sGroupe != sGroupe) continue;
            // Fills row by row: with 3 columns, the fifth entry has rank 4 and lands in column 1
            // of row 1, both counted from 0.
            const LONG x = MARGE + nRang % nColonnes * taille.cx, y = m_taille.cy + nRang / nColonnes * taille.cy;
            m_tabPlaces.push_back(
                {{x, y, x + taille.cx, y + taille.cy}, static_cast<int>(i), {}, m_clListe.bPossible(tab[i])});
            nRang++;
        }
        // Rounded up, so that a row begun counts as a whole one: 7 entries in 3 columns take (7 +
        // 2) / 3 = 3 rows.
        m_taille.cy += (nRang + nColonnes - 1) / nColonnes * taille.cy;
    }
    // The strip at the bottom is where OnPaint writes the name of the entry under the mouse.
    m_taille.cy += m_clListe.m_bNomsEnBulle ? TITRE : MARGE;
}

// Returns only when the list has closed, and gives true only if it ended with a choice.
bool CFenetreListeRuban::bOuvre(HWND hParent, const RECT& rcBouton)
{
    constexpr int CADRE = 8; // of the window, both sides
    const int cx = static_cast<int>(m_taille.cx) + CADRE, cy = static_cast<int>(m_taille.cy) + CADRE;
    if (!bCree(cx, cy, false, hParent, 0, hParent)) return false;
    RECT rcEcran, rcFenetre, rcDedans;
    ::SystemParametersInfoW(SPI_GETWORKAREA, 0, &rcEcran, 0);
    GetWindowRect(&rcFenetre);
    GetClientRect(&rcDedans);
    // CADRE was only a first guess. The real border is what the window measures beyond its client
    // area, so the entries get exactly the room that Place worked out.
    const LONG nLargeur = m_taille.cx + rcFenetre.nLargeur() - rcDedans.right;
    const LONG nHauteur = m_taille.cy + rcFenetre.nHauteur() - rcDedans.bottom;
    // Moves the list left where it would leave the work area: with a right edge at 1920 and a
    // width of 300, a button at 1800 gives 1620. The outer max comes last, so a list larger than
    // the screen keeps its left and top edges in view.
    const LONG x = std::max(rcEcran.left, std::min(rcBouton.left, rcEcran.right - nLargeur));
    const LONG y = std::max(rcEcran.top, std::min(rcBouton.bottom, rcEcran.bottom - nHauteur));
    SetWindowPos(nullptr, x, y, nLargeur, nHauteur, SWP_NOZORDER);
    ShowWindow(SW_SHOW);
    SetFocus();
    return RunModalLoop() == DEROULE_VALIDE;
}

void CFenetreListeRuban::Dessine(CDC& clDC, const stPLACE& st, bool bSurvol) const
{
    constexpr UINT LIGNE = DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX;
    RECT rcTexte = st.rc;
    if (st.nEntree < 0) {
        clDC.FillSolidRect(&st.rc, FOND_TITRE);
        clDC.SetTextColor(TEXTE_TITRE);
        rcTexte.left += 2 * MARGE;
        clDC.DrawText(st.sTitre.c_str(), -1, &rcTexte, LIGNE);
        return;
    }
    const CListeRuban::stENTREE& stEntree = m_clListe.tabGetEntrees()[st.nEntree];
    if (bSurvol && st.bPossible) clDC.FillSolidRect(&st.rc, FOND_SURVOL);
    clDC.SetTextColor(st.bPossible ? ::GetSysColor(COLOR_WINDOWTEXT) : TEXTE_GRIS);
    if (stEntree.nCommande) {
        const RECT rcImage{st.rc.left + MARGE, st.rc.top, st.rc.left + MARGE + GRANDE_IMAGE, st.rc.bottom};
        DessineIconeCommande(clDC, rcImage, stEntree.nCommande, GRANDE_IMAGE - 4, !st.bPossible);
        rcTexte.left = rcImage.right + MARGE;
        clDC.DrawText(stEntree.sLibelle.c_str(), -1, &rcTexte, LIGNE);
        return;
    }
    RECT rcImage = st.rc;
    if (!m_clListe.m_bNomsEnBulle) {
        constexpr int LEGENDE = 18;
        rcTexte.top = rcTexte.bottom - LEGENDE;
        rcImage.bottom = rcTexte.top;
        clDC.DrawText(stEntree.sLibelle.c_str(), -1, &rcTexte, LIGNE | DT_CENTER);
    }
    const QImage image = imageDeValeur(stEntree.sImage);
    ::InflateRect(&rcImage, -4, -4);
    // Only a picture larger than a small icon is drawn as it is; a missing or small one is left to
    // DessineIcone, by its name.
    if (CPeintreDC peintre(clDC); peintre && !image.isNull() && image.width() > ICONE_PETITE)
        DessineImage(*peintre, image, rcImage);
    else
        DessineIcone(clDC, rcImage, stEntree.sImage.c_str(), GRANDE_IMAGE);
}

void CFenetreListeRuban::OnPaint()
{
    CPaintDC clEcran(this);
    CDCDoubleBufferWnd clDC(&clEcran, this);
    const RECT rc = clDC.GetRectClient();
    clDC.FillSolidRect(&rc, ::GetSysColor(COLOR_WINDOW));
    clDC.SetBkMode(TRANSPARENT);
    for (int i = 0; i < std::ssize(m_tabPlaces); i++) Dessine(clDC, m_tabPlaces[i], i == m_nSurvol);
    // The place under the mouse is never a title, as neither nSousPoint nor the arrow keys give
    // one, so nEntree is a valid index here.
    if (m_clListe.m_bNomsEnBulle && m_nSurvol >= 0) { // what the picture under the mouse stands for
        RECT rcNom{2 * MARGE, rc.bottom - TITRE, rc.right - MARGE, rc.bottom};
        clDC.SetTextColor(TEXTE_TITRE);
        clDC.DrawText(m_clListe.tabGetEntrees()[m_tabPlaces[m_nSurvol].nEntree].sLibelle.c_str(), -1, &rcNom,
                      DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS | DT_NOPREFIX);
    }
    clDC.Recopie();
}

// Titles answer -1 like empty space. Grey entries do get their index, so their names can still be
// read at the bottom; Choisit is what refuses them.
int CFenetreListeRuban::nSousPoint(POINT pt) const
{
    const auto it = std::ranges::find_if(m_tabPlaces, [=](const stPLACE& st) { return ::PtInRect(&st.rc, pt); });
    return it == m_tabPlaces.end() || it->nEntree < 0 ? -1 : static_cast<int>(it - m_tabPlaces.begin());
}

void CFenetreListeRuban::Survole(int nPlace)
{
    // Mouse moves come in great numbers; only a change of place repaints.
    if (std::exchange(m_nSurvol, nPlace) != nPlace) Invalidate();
}

void CFenetreListeRuban::Choisit(int nPlace)
{
    if (nPlace < 0 || !m_tabPlaces[nPlace].bPossible) return;
    // Entry and list are taken before Valide, so that nothing after the closing has to go through
    // the window's own members.
    const CListeRuban::stENTREE st = m_clListe.tabGetEntrees()[m_tabPlaces[nPlace].nEntree];
    CListeRuban& clListe = m_clListe;
    Valide();
    clListe.bChoisit(st);
}

// A click chooses: what it makes waits for the next one. What is dragged out of the list ends where the button goes up.
void CFenetreListeRuban::OnLButtonDown(UINT, POINT pt)
{
    m_nAppui = nSousPoint(pt);
    m_ptAppui = pt;
}

void CFenetreListeRuban::OnLButtonUp(UINT, POINT pt)
{
    // Only a release over the place where the button went down chooses. Where both were outside
    // the entries, -1 equals -1 and Choisit ignores it.
    if (const int nPlace = std::exchange(m_nAppui, -1); nPlace == nSousPoint(pt)) Choisit(nPlace);
}

void CFenetreListeRuban::OnMouseMove(UINT nTouches, POINT pt)
{
    Survole(nSousPoint(pt));
    // The press is used up here, so the release that ends the drag doesn't choose a second time.
    if (m_nAppui >= 0 && (nTouches & MK_LBUTTON) && bTire(m_ptAppui, pt)) Choisit(std::exchange(m_nAppui, -1));
}

void CFenetreListeRuban::OnKeyDown(UINT nTouche, UINT, UINT)
{
    const int nPas = nTouche == VK_DOWN || nTouche == VK_RIGHT ? 1 : nTouche == VK_UP || nTouche == VK_LEFT ? -1 : 0;
    if (nTouche == VK_RETURN) return Choisit(m_nSurvol);
    // Steps in the order of the layout, past titles and grey entries, and stops at either end
    // without going round. With nothing marked, Down starts from -1 and finds the first possible
    // entry, while Up finds nothing.
    for (int i = m_nSurvol + nPas; nPas && i >= 0 && i < std::ssize(m_tabPlaces); i += nPas)
        if (m_tabPlaces[i].nEntree >= 0 && m_tabPlaces[i].bPossible) return Survole(i);
}
} // namespace

// Only remembers the parent; the window itself is made in nAffiche. An empty list answers false,
// so that nothing opens.
bool CPopupListeRuban::bCreePopup(HWND hParent)
{
    m_hParent = hParent;
    return !m_clListe->tabGetEntrees().empty();
}

int CPopupListeRuban::nAffiche(const RECT& rcBouton)
{
    RECT rcEcran;
    ::SystemParametersInfoW(SPI_GETWORKAREA, 0, &rcEcran, 0);
    // The room below the button, less a small margin: a work area down to 1040 and a button ending
    // at 150 leave 878. It only governs how far entries shrink; a list that is still too high is
    // moved up by bOuvre.
    const int nPlace = static_cast<int>(rcEcran.bottom - rcBouton.bottom) - 2 * MARGE;
    return CFenetreListeRuban(*m_clListe, nPlace).bOuvre(m_hParent, rcBouton);
}
