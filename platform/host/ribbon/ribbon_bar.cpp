/*
 * Lays out, paints and drives the ribbon, a control bar at the top of the frame, over a model of
 * panes, groups and buttons. Idle updates enter through OnUpdateCmdUI, which follows the available
 * tabs and then refreshes the model. Changes end in Place, which rebuilds the rectangles that
 * painting, tooltips and hit testing share; these hold indexes into the model and mean nothing
 * once it is emptied. A click goes from a rectangle to its button and on to the model's bExecute,
 * while a resting pointer starts a trial of the command. Create has to run before Construit.
 */
#include "platform/host/ribbon/ribbon_bar.h"

#include "base/drawing/double_buffered_painting.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/dialog_window_base.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/host/application/settings.h"
#include "platform/host/interface/application/dialog_observer.h"
#include "platform/host/ribbon/ribbon_list.h"
#include "platform/host/ribbon/ribbon_service.h"
#include "platform/host/shell/command_icons.h"
#include "platform/language/runtime/values.h"
#include "platform/mfc/doc.h"
#include "platform/windows/kernel.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>

BEGIN_MESSAGE_MAP(CBarreRuban, CControlBar)
ON_WM_ERASEBKGND()
ON_WM_SIZE()
ON_WM_MOUSEMOVE()
ON_WM_TIMER()
ON_WM_DESTROY()
ON_MESSAGE(WM_VIVANT_PORTEUR, &CBarreRuban::OnPorteur)
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONDBLCLK()
END_MESSAGE_MAP()

namespace {
constexpr UINT ID_RUBAN = 0xE830;
constexpr UINT_PTR TIMER_SURVOL = 1;
// Milliseconds that the pointer has to rest on a button before its command is tried.
constexpr DWORD DELAI_ESSAI = 500;
constexpr DWORD DELAI_ACTUALISE = 400; // without news, the buttons are asked this often at most

constexpr int ONGLETS = 28, PETIT = 22, RANGS = 3, HAUT = 4, LEGENDE = 17, MARGE = 6, BAS = 2;
// CORPS is 3 * 22 = 66 pixels, and VOLET is 4 + 66 + 17 + 2 = 89.
constexpr int CORPS = RANGS * PETIT, VOLET = HAUT + CORPS + LEGENDE + BAS;
constexpr int GRAND_MIN = 48, FLECHE = 12, PICTO = 16, GALERIE_MIN = 220, CHEVRON = 28;

constexpr COLORREF FOND = RGB(0xFC, 0xFC, 0xFD), FOND_ONGLETS = RGB(0xF0, 0xF1, 0xF4), LIGNE = RGB(0xDA, 0xDD, 0xE2),
                   ACCENT = RGB(0x1F, 0x5E, 0xA3), TEXTE = RGB(0x24, 0x2B, 0x35), TEXTE_GRIS = RGB(0xA9, 0xAF, 0xB8),
                   TEXTE_LEGENDE = RGB(0x74, 0x7D, 0x8A), SURVOL = RGB(0xE3, 0xED, 0xF9),
                   ENFONCE = RGB(0xC9, 0xDE, 0xF5), COCHE = RGB(0xD5, 0xE5, 0xF7);

// Lit and Ecrit share these keys; renaming one makes the values already saved under it
// unreachable.
constexpr const char16_t *SECTION = u"Ruban", *CLE_PLIE = u"Plie", *CLE_VOLET = u"Volet";
constexpr UINT LIGNE_TEXTE = DT_SINGLELINE | DT_VCENTER | DT_NOPREFIX;

void DessineFleche(CDC& clDC, const RECT& rc, bool bGrise) { DessineIcone(clDC, rc, u"menu-down", PICTO, bGrise); }
} // namespace

CBarreRuban::CBarreRuban() = default;
CBarreRuban::~CBarreRuban() = default;

BOOL CBarreRuban::Create(CFrameWnd* pclCadre)
{
    SetBarStyle(CBRS_ALIGN_TOP);
    // Without CS_DBLCLKS Windows would send no double clicks, and OnLButtonDblClk would not run.
    const LPCWSTR pszClasse = AfxRegisterWndClass(CS_DBLCLKS, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)),
                                                  ::GetSysColorBrush(COLOR_3DFACE));
    // WS_VISIBLE is left out: the bar stays hidden until Construit has panes to show.
    if (!CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, RECT{}, pclCadre, ID_RUBAN))
        return FALSE;
    LOGFONTW stPolice{};
    ::GetObjectW(::GetStockObject(DEFAULT_GUI_FONT), sizeof stPolice, &stPolice);
    // A negative height asks for characters 11 pixels high, not for a cell of that height. This
    // font serves the group captions, which nLargeurTexte measures when bPetit is true.
    stPolice.lfHeight = -11;
    m_clPetite.CreateFontIndirect(&stPolice);
    m_clBulle.Create(this);
    return TRUE;
}

void CBarreRuban::Construit(CRubanHote& clService, CTReference<IManipRubanEditeur> clManip)
{
    m_pclService = &clService;
    // Gives the service its way back to this bar; OnDestroy ends the tie through Libere.
    clService.FixeBarre(this);
    m_clModele.Construit(clService.clGetVolets(), std::move(clManip));
    if (m_clModele.tabGetVolets().empty()) return;
    SuitDisponibles();
    if (!m_tabOnglets.empty()) Active(m_tabOnglets.front().nVolet);
    ShowWindow(SW_SHOWNA);
    GetParentFrame()->RecalcLayout();
}

void CBarreRuban::Vide()
{
    // The trial and the panes are ended while the model still has its panes. The rectangles go
    // before the model does, since they hold indexes into it.
    ArreteEssai();
    for (const CVoletRubanHote& cl : m_clModele.tabGetVolets()) m_clModele.FinVolet(cl);
    m_tabPlaces.clear();
    m_tabGroupes.clear();
    m_tabOnglets.clear();
    m_clModele.Vide();
}

// Destroys the gallery's window object; the next pGetGalerieStyles creates it afresh.
void CBarreRuban::FermeGalerie() { m_pclGalerie.reset(); }

void CBarreRuban::OnDestroy()
{
    // The member is already null when Libere runs, so a call back into this bar no longer finds
    // the service.
    if (CRubanHote* pclService = std::exchange(m_pclService, nullptr)) pclService->Libere();
    CControlBar::OnDestroy();
}

void CBarreRuban::Lit(const CReglagesHote& clReglages)
{
    // Falls back to the default when the key is missing and also when the stored value is not an
    // int.
    const auto nLit = [&](const char16_t* pszCle, int nDefaut) {
        CReglagesHote::CValeur clValeur;
        const int* p = clReglages.bLit(pszCle, SECTION, clValeur) ? std::get_if<int>(&clValeur) : nullptr;
        return p ? *p : nDefaut;
    };
    m_bPlie = nLit(CLE_PLIE, 0) != 0;
    // Only the lower bound is checked here. An index beyond the last pane is harmless, because
    // SuitDisponibles then falls back to the first tab.
    m_nVoulu = std::max(0, nLit(CLE_VOLET, 1));
}

// Saves the pane that was asked for, not the one in front, so a pane shown only because the wanted
// one was unavailable does not replace the choice.
void CBarreRuban::Ecrit(CReglagesHote& clReglages) const
{
    clReglages.Ecrit(CLE_PLIE, SECTION, static_cast<int>(m_bPlie));
    clReglages.Ecrit(CLE_VOLET, SECTION, m_nVoulu);
}

// ---- Panes ----------------------------------------------------------------------------------------------------------

CVoletRubanHote* CBarreRuban::pGetVolet()
{
    auto& tab = m_clModele.tabGetVolets();
    // m_nVolet is not reset by Vide. With the table empty this gives null, and Actualise and Place
    // then have no pane to work on.
    return m_nVolet < std::ssize(tab) ? &tab[m_nVolet] : nullptr;
}

// The pane being left is ended before the index moves on. The hovered button is forgotten because
// it is an index into m_tabPlaces, which Place rebuilds. Activating the pane that is already in
// front skips FinVolet but refreshes everything else.
void CBarreRuban::Active(int nVolet)
{
    if (CVoletRubanHote* pcl = pGetVolet(); pcl && nVolet != m_nVolet) m_clModele.FinVolet(*pcl);
    ArreteEssai();
    m_nVolet = nVolet;
    m_nSurvol = -1;
    if (CVoletRubanHote* pcl = pGetVolet()) m_clModele.Active(*pcl);
    Perime(RUBAN_ACTUALISE);
    Actualise();
    // Needed even after Actualise, which calls Place only when the model reports a change.
    Place();
}

void CBarreRuban::MontreVolet(int nCode)
{
    const auto& tab = m_clModele.tabGetVolets();
    const auto it = std::ranges::find(tab, nCode, &CVoletRubanHote::m_nCode);
    // A pane that has no tab at the moment cannot come to the front, so it is only remembered as
    // the wanted one; SuitDisponibles picks it once its tab appears.
    if (it != tab.end() && !bActiveVolet(it->m_sTitre)) m_nVoulu = static_cast<int>(it - tab.begin());
}

// Tabs come and go with the documents: the one that the user chose, its equal for other targets, or the first.
void CBarreRuban::SuitDisponibles()
{
    const auto& tab = m_clModele.tabGetVolets();
    std::vector<stONGLET> tabOnglets;
    LONG x = MARGE;
    for (int i = 0; i < std::ssize(tab); i++) {
        if (!m_clModele.bDisponible(tab[i])) continue;
        // A title 40 pixels wide makes a tab of 66, so the first tab runs from 6 to 72 and the
        // next one starts at 72.
        const LONG nLarge = nLargeurTexte(tab[i].m_sTitre) + 26;
        tabOnglets.push_back({{x, 0, x + nLarge, ONGLETS}, i});
        x += nLarge;
    }
    // Only the pane numbers are compared. The new rectangles are stored either way, but the pane
    // in front is chosen again only when the set of tabs has changed.
    const bool bMemes = std::ranges::equal(tabOnglets, m_tabOnglets, {}, &stONGLET::nVolet, &stONGLET::nVolet);
    m_tabOnglets = std::move(tabOnglets);
    if (bMemes) return;
    Invalidate();
    const std::u16string sTitre = m_nVoulu < std::ssize(tab) ? tab[m_nVoulu].m_sTitre : u"";
    auto it = std::ranges::find(m_tabOnglets, m_nVoulu, &stONGLET::nVolet);
    if (it == m_tabOnglets.end())
        it = std::ranges::find_if(m_tabOnglets, [&](const stONGLET& st) { return tab[st.nVolet].m_sTitre == sTitre; });
    if (it == m_tabOnglets.end()) it = m_tabOnglets.begin();
    // With no tab at all m_nVolet stays as it is, and a pane that is already in front is not
    // restarted.
    if (it != m_tabOnglets.end() && it->nVolet != m_nVolet) Active(it->nVolet);
}

void CBarreRuban::Plie(bool bPlie)
{
    // Both flags are set before the layout is recomputed, because CalcFixedLayout derives the
    // height from them; Place then fits the groups into the resulting client area.
    m_bPlie = bPlie;
    m_bDeplieUnMoment = false;
    GetParentFrame()->RecalcLayout();
    Place();
}

void CBarreRuban::Perime(int nEvenement)
{
    m_bPerime = true;
    // Events that arrive between two refreshes are merged, and the highest number wins. Perime(0)
    // therefore asks for a refresh without adding an event.
    m_nEvenement = std::max(m_nEvenement, nEvenement);
}

void CBarreRuban::Actualise()
{
    CVoletRubanHote* pcl = pGetVolet();
    if (!pcl) return;
    // The flag and the event are cleared before the model is called, so news that arrives during
    // the refresh is kept for the next one.
    m_bPerime = false;
    m_dwActualise = ::GetTickCount();
    if (const int nEvenement = std::exchange(m_nEvenement, 0)) m_clModele.Evenement(*pcl, nEvenement);
    if (m_clModele.bActualise(*pcl)) Place();
}

void CBarreRuban::OnUpdateCmdUI(CFrameWnd*, BOOL)
{
    // Comes before the test for a folded ribbon, whose tabs remain visible and have to stay
    // current.
    SuitDisponibles();
    // A ribbon unfolded for a moment folds again when the left button is down outside it; a
    // negative key state means that the key is pressed.
    if (m_bPlie && m_bDeplieUnMoment && ::GetKeyState(VK_LBUTTON) < 0) {
        POINT pt;
        ::GetCursorPos(&pt);
        RECT rc;
        GetWindowRect(&rc);
        if (!::PtInRect(&rc, pt)) Plie(true);
    }
    // Buttons that cannot be seen are not refreshed. m_bPerime stays set, so the news is not lost.
    if (m_bPlie && !m_bDeplieUnMoment) return;
    // The unsigned subtraction survives the wrap of the tick count: from 0xFFFFFF00 to 0x100 it
    // gives 0x200, or 512 milliseconds, which is over the limit.
    if (m_bPerime || ::GetTickCount() - m_dwActualise > DELAI_ACTUALISE) Actualise();
}

// The window of the styles opens when its pane is first in front.
IKXDialChamp* CBarreRuban::pGetGalerieStyles()
{
    if (!m_pclGalerie) {
        m_pclGalerie = std::make_unique<CKXDialog>(u"FEN_GalerieRuban", m_hWnd);
        // Anything but zero counts as a failure. The object is dropped so that the next call tries
        // again instead of returning a gallery without a window.
        if (m_pclGalerie->nOuvreIntegre() != 0) {
            m_pclGalerie.reset();
            return nullptr;
        }
        // The gallery is a part of the main window, not a dialog in front of it.
        IObservateurDialogues* pclObservateur = pGetApplicationHote()->pGetObservateurDialogues();
        if (pclObservateur) pclObservateur->DialogueFerme(m_pclGalerie->pHandleFenetre());
        const CGardeContexteChamp clGarde(m_pclGalerie->clGetChamps());
        EcritPropChamp(MAFENETRE, PROP_COULEURFOND, static_cast<int>(FOND));
    }
    return m_pclGalerie ? &m_pclGalerie->clGetChamps() : nullptr;
}

// ---- Layout ---------------------------------------------------------------------------------------------------------

SIZE CBarreRuban::CalcFixedLayout(BOOL, BOOL)
{
    // The width is the usual MFC value for a bar that takes the whole side of the frame. The
    // height is 28 + 1 = 29 when folded and 28 + 89 + 1 = 118 when open; the extra pixel is the
    // line that DoPaint draws at the bottom.
    return {32767, ONGLETS + (m_bPlie && !m_bDeplieUnMoment ? 1 : VOLET + 1)};
}

int CBarreRuban::nLargeurTexte(const std::u16string& s, bool bPetit)
{
    // Layout asks for the same widths again and again, so each text is measured once. The prefix
    // keeps the two fonts apart for equal texts. Entries are not measured again, so code that
    // changes a font has to empty the map.
    const auto [it, bNouvelle] = m_tabLargeurs.try_emplace((bPetit ? u"-" : u"+") + s, 0);
    if (!bNouvelle) return it->second;
    XCDCGetDC clDC(m_hWnd);
    CFont* pclAvant = bPetit ? clDC.SelectObject(&m_clPetite) : nullptr;
    it->second = static_cast<int>(clDC.GetTextExtent(s.c_str(), static_cast<int>(s.size())).cx);
    // The font has to be deselected before the device context is given back.
    if (pclAvant) clDC.SelectObject(pclAvant);
    return it->second;
}

// Broken where the longer of the two lines is shortest.
std::vector<std::u16string> CBarreRuban::tabLignes(const std::u16string& s)
{
    if (nLargeurTexte(s) <= GRAND_MIN) return {s};
    std::vector<std::u16string> tab{s};
    int nMieux = nLargeurTexte(s);
    // With words of 30, 20 and 40 pixels and spaces of 4, the whole is 98 wide. The first break
    // gives max(30, 64) = 64 and the second max(54, 40) = 54, so the second wins. On a tie the
    // earlier break stays, and a text without a space remains one line however wide it is.
    for (std::size_t n = s.find(u' '); n != s.npos; n = s.find(u' ', n + 1)) {
        const std::u16string sHaut = s.substr(0, n), sBas = s.substr(n + 1);
        const int nLarge = std::max(nLargeurTexte(sHaut), nLargeurTexte(sBas));
        if (nLarge < nMieux) nMieux = nLarge, tab = {sHaut, sBas};
    }
    return tab;
}

// The arrow stands beside the second line.
int CBarreRuban::nLargeurGrand(const std::u16string& sLibelle, bool bFleche)
{
    int nLarge = GRAND_MIN;
    const std::vector<std::u16string> tab = tabLignes(sLibelle);
    // Lines of 54 and 40 pixels with an arrow give max(48, 54 + 8, 40 + 8 + 12) = 62. A single
    // line gets no extra width, since its arrow is drawn in the free row below.
    for (std::size_t i = 0; i < tab.size(); i++)
        nLarge = std::max(nLarge, nLargeurTexte(tab[i]) + 8 + (i == 1 && bFleche ? FLECHE : 0));
    return nLarge;
}

int CBarreRuban::nLargeurBouton(const stBOUTONRUBAN& st, bool bTexte)
{
    // This is only the least width; Place gives the gallery's group whatever room is left.
    if (st.bGalerie) return GALERIE_MIN;
    if (!st.bGrand) {
        const std::u16string& s = st.sTexte.empty() ? st.sLibelle : st.sTexte;
        // Margins and picture take 24 pixels. A text of 50 brings that to 78, and an arrow to 92.
        // DessineBouton uses the same offsets, so the two have to change together.
        return 2 * 4 + PICTO + (bTexte ? 4 + nLargeurTexte(s) : 0) + (st.bOuvre() ? FLECHE + 2 : 0);
    }
    return nLargeurGrand(st.sLibelle, st.bOuvre());
}

int CBarreRuban::nLargeurGroupe(const stGROUPERUBAN& st, enREDUCTION e)
{
    if (e == REPLIE) return nLargeurGrand(st.sTitre, true) + 2 * MARGE;
    int nTotal = 0, nColonne = 0, nRang = 0;
    for (const stBOUTONRUBAN& stBouton : st.tabBoutons) {
        if (!stBouton.bVisible) continue;
        // Small buttons stack in columns of three, each as wide as its widest button: widths of
        // 60, 80, 70 and 50 give 80 + 50 = 130. PlaceGroupe breaks columns by the same rule, and a
        // difference would make buttons overrun their group.
        if (stBouton.bGrand || stBouton.bGalerie || nRang == RANGS) {
            nTotal += std::exchange(nColonne, 0);
            nRang = 0;
        }
        const int nLarge = nLargeurBouton(stBouton, e == ENTIER);
        if (stBouton.bGrand || stBouton.bGalerie)
            nTotal += nLarge;
        else
            nColonne = std::max(nColonne, nLarge), nRang++;
    }
    // The loop leaves the last column open, so it is added here. The group also has to hold its
    // caption: 130 pixels of buttons over a caption of 40 give max(130, 44) + 12 = 142.
    return std::max(nTotal + nColonne, nLargeurTexte(st.sTitre, true) + 4) + 2 * MARGE;
}

// Groups give way from the right: first their captions, then themselves.
void CBarreRuban::Place()
{
    m_tabPlaces.clear();
    m_tabGroupes.clear();
    // Emptied so that PlaceGalerie hides the gallery unless PlaceGroupe finds room for it again.
    m_rcGalerie = {};
    RECT rc;
    GetClientRect(&rc);
    CVoletRubanHote* pcl = pGetVolet();
    if (pcl && (!m_bPlie || m_bDeplieUnMoment) && rc.right > 0) {
        int nLarge = 0;
        for (int i = 0; i < std::ssize(pcl->m_tabGroupes); i++) {
            if (!pcl->m_tabGroupes[i].bVisible()) continue;
            m_tabGroupes.push_back({{}, i});
            nLarge += nLargeurGroupe(pcl->m_tabGroupes[i], ENTIER);
        }
        // For a bar of 500 pixels and three groups of 200 that shrink to 120 without captions, the
        // total goes from 600 to 520 and then 440. The left group keeps its captions and nothing
        // is folded. The second pass starts from the right again, and only if the first was not
        // enough.
        for (const enREDUCTION e : {SANSTEXTES, REPLIE})
            for (auto it = m_tabGroupes.rbegin(); it != m_tabGroupes.rend() && nLarge > rc.right; ++it) {
                const stGROUPERUBAN& st = pcl->m_tabGroupes[it->nGroupe];
                // A gallery's group is never reduced, since it already absorbs the spare width.
                if (std::ranges::any_of(st.tabBoutons, &stBOUTONRUBAN::bGalerie)) continue;
                const int nAvant = nLargeurGroupe(st, it->eReduction), nApres = nLargeurGroupe(st, e);
                // Folding can make a small group wider, because the folded button has to hold the
                // title; such a step is skipped. Measuring from the group's current state keeps
                // nLarge equal to the real total.
                if (nApres >= nAvant) continue;
                nLarge += nApres - nAvant;
                it->eReduction = e;
            }
        LONG x = 0;
        for (stPLACEGROUPE& st : m_tabGroupes) {
            const stGROUPERUBAN& stGroupe = pcl->m_tabGroupes[st.nGroupe];
            LONG nGroupe = nLargeurGroupe(stGroupe, st.eReduction);
            if (std::ranges::any_of(stGroupe.tabBoutons, &stBOUTONRUBAN::bGalerie))
                nGroupe += std::max(0, static_cast<int>(rc.right) - nLarge); // what the others leave
            st.rc = {x, ONGLETS, x + nGroupe, ONGLETS + VOLET};
            x = st.rc.right;
            PlaceGroupe(st);
        }
    }
    // The gallery and the tooltips read the rectangles that were just built, so they come last.
    PlaceGalerie();
    PlaceBulles();
    Invalidate();
}

void CBarreRuban::PlaceGroupe(const stPLACEGROUPE& st)
{
    const stGROUPERUBAN& stGroupe = pGetVolet()->m_tabGroupes[st.nGroupe];
    LONG x = st.rc.left + MARGE;
    const LONG y = st.rc.top + HAUT;
    if (st.eReduction == REPLIE) {
        // A button index of -1 stands for the whole group; painting, tooltips and clicks test for
        // it.
        m_tabPlaces.push_back({{x, y, st.rc.right - MARGE, y + CORPS}, st.nGroupe, -1});
        return;
    }
    const bool bTexte = st.eReduction == ENTIER;
    std::vector<std::size_t> tabColonne;
    // Closes the open column and moves x past it. With an empty column it changes nothing, so it
    // can be called before every high button.
    const auto FinitColonne = [&] {
        LONG nLarge = 0;
        for (const std::size_t i : tabColonne) nLarge = std::max(nLarge, m_tabPlaces[i].rc.nLargeur());
        // Two buttons stand in the middle of the three rows.
        const LONG nDecale = tabColonne.size() == 2 ? PETIT / 2 - 2 : 0, nEcart = tabColonne.size() == 2 ? 4 : 0;
        // For two buttons the shift is 22 / 2 - 2 = 9 and the gap 4. They then stand at 9 to 31
        // and 35 to 57 of the 66 pixels, with 9 left above and below.
        for (std::size_t i = 0; i < tabColonne.size(); i++) {
            RECT& rc = m_tabPlaces[tabColonne[i]].rc;
            ::OffsetRect(&rc, 0, nDecale + static_cast<LONG>(i) * nEcart);
        }
        x += nLarge;
        tabColonne.clear();
    };
    for (int i = 0; i < std::ssize(stGroupe.tabBoutons); i++) {
        const stBOUTONRUBAN& stBouton = stGroupe.tabBoutons[i];
        if (!stBouton.bVisible) continue;
        const bool bHaut = stBouton.bGrand || stBouton.bGalerie;
        if (bHaut || tabColonne.size() == RANGS) FinitColonne();
        LONG nLarge = nLargeurBouton(stBouton, bTexte);
        if (stBouton.bGalerie) {
            // The gallery is a window of its own that takes its own mouse input, so it gets no
            // entry in m_tabPlaces.
            m_rcGalerie = {x, y, st.rc.right - MARGE, y + CORPS};
            x = m_rcGalerie.right;
        } else if (bHaut) {
            m_tabPlaces.push_back({{x, y, x + nLarge, y + CORPS}, st.nGroupe, i});
            x += nLarge;
        } else {
            const LONG yBouton = y + static_cast<LONG>(tabColonne.size()) * PETIT;
            // Indexes are kept instead of pointers, because m_tabPlaces can move its elements as
            // it grows.
            tabColonne.push_back(m_tabPlaces.size());
            m_tabPlaces.push_back({{x, yBouton, x + nLarge, yBouton + PETIT}, st.nGroupe, i, bTexte});
        }
    }
    // The last column has no following button to close it, and without this call a pair would not
    // be centred.
    FinitColonne();
}

void CBarreRuban::PlaceGalerie()
{
    if (!m_pclGalerie) return;
    const HWND hGalerie = m_pclGalerie->pHandleFenetre();
    const bool bVue = m_rcGalerie.nLargeur() > 0;
    if (bVue)
        ::SetWindowPos(hGalerie, nullptr, m_rcGalerie.left, m_rcGalerie.top, m_rcGalerie.nLargeur(),
                       m_rcGalerie.nHauteur(), SWP_NOZORDER | SWP_NOACTIVATE);
    ::ShowWindow(hGalerie, bVue ? SW_SHOWNA : SW_HIDE);
}

void CBarreRuban::PlaceBulles()
{
    // Tools are numbered from 1 to m_nBulles, and all the old ones go before the new ones are
    // added. MFC wants a nonzero number for a tool that has a rectangle.
    for (; m_nBulles > 0; m_nBulles--) m_clBulle.DelTool(this, static_cast<UINT_PTR>(m_nBulles));
    for (const stPLACE& st : m_tabPlaces) {
        const stGROUPERUBAN& stGroupe = pGetVolet()->m_tabGroupes[st.nGroupe];
        std::u16string s = stGroupe.sTitre;
        if (st.nBouton >= 0) {
            const stBOUTONRUBAN& stBouton = stGroupe.tabBoutons[st.nBouton];
            s = stBouton.sBulle.empty() ? stBouton.sLibelle : stBouton.sLibelle + u" : " + stBouton.sBulle;
            s += stBouton.sRaison;
        }
        m_clBulle.AddTool(this, s.c_str(), &st.rc, static_cast<UINT_PTR>(++m_nBulles));
    }
}

BOOL CBarreRuban::PreTranslateMessage(MSG* pMsg)
{
    // The tooltip sees the mouse only through messages relayed to it. The window test covers
    // messages that come before Create has made the tooltip.
    if (m_clBulle.m_hWnd && pMsg->message >= WM_MOUSEFIRST && pMsg->message <= WM_MOUSELAST) m_clBulle.RelayEvent(pMsg);
    return CControlBar::PreTranslateMessage(pMsg);
}

void CBarreRuban::OnSize(UINT, int, int) { Place(); }

// ---- Painting -------------------------------------------------------------------------------------------------------

void CBarreRuban::DoPaint(CDC* pDC)
{
    CDCDoubleBufferWnd clDC(pDC, this);
    const RECT rc = clDC.GetRectClient();
    clDC.FillSolidRect(&rc, FOND);
    clDC.FillSolidRect(0, 0, rc.right, ONGLETS, FOND_ONGLETS);
    clDC.SetBkMode(TRANSPARENT);
    // While the ribbon is folded no tab is drawn as the front one, although m_nVolet still names a
    // pane.
    const bool bOuvert = !m_bPlie || m_bDeplieUnMoment;
    for (int i = 0; i < std::ssize(m_tabOnglets); i++) {
        const stONGLET& st = m_tabOnglets[i];
        RECT rcOnglet = st.rc;
        const bool bDevant = bOuvert && st.nVolet == m_nVolet;
        if (bDevant) {
            clDC.FillSolidRect(&rcOnglet, FOND);
            clDC.FillSolidRect(rcOnglet.left, 0, rcOnglet.nLargeur(), 2, ACCENT);
        } else if (i == m_nOngletSurvol) {
            clDC.FillSolidRect(&rcOnglet, SURVOL);
        }
        clDC.SetTextColor(bDevant ? ACCENT : TEXTE);
        clDC.DrawText(m_clModele.tabGetVolets()[st.nVolet].m_sTitre.c_str(), -1, &rcOnglet, LIGNE_TEXTE | DT_CENTER);
    }
    const RECT rcChevron{rc.right - CHEVRON, 0, rc.right, ONGLETS};
    DessineIcone(clDC, rcChevron, m_bPlie ? u"chevron-down" : u"chevron-up");
    for (const stPLACEGROUPE& st : m_tabGroupes) DessineGroupe(clDC, st);
    for (int i = 0; i < std::ssize(m_tabPlaces); i++) DessineBouton(clDC, m_tabPlaces[i], i == m_nSurvol);
    clDC.FillSolidRect(0, rc.bottom - 1, rc.right, 1, LIGNE);
    // Copies the finished picture to the screen, so all drawing has to come before it.
    clDC.Recopie();
}

void CBarreRuban::DessineGroupe(CDC& clDC, const stPLACEGROUPE& st)
{
    clDC.FillSolidRect(st.rc.right - 1, st.rc.top + 6, 1, VOLET - 12, LIGNE);
    // A folded group shows its title on its button, so a caption would repeat it.
    if (st.eReduction == REPLIE) return;
    RECT rc{st.rc.left, st.rc.bottom - LEGENDE - BAS, st.rc.right, st.rc.bottom - BAS};
    CFont* pclAvant = clDC.SelectObject(&m_clPetite);
    clDC.SetTextColor(TEXTE_LEGENDE);
    clDC.DrawText(pGetVolet()->m_tabGroupes[st.nGroupe].sTitre.c_str(), -1, &rc,
                  LIGNE_TEXTE | DT_CENTER | DT_END_ELLIPSIS);
    clDC.SelectObject(pclAvant);
}

void CBarreRuban::DessineBouton(CDC& clDC, const stPLACE& st, bool bSurvol)
{
    const stGROUPERUBAN& stGroupe = pGetVolet()->m_tabGroupes[st.nGroupe];
    const bool bGroupe = st.nBouton < 0;
    // A folded group borrows the picture of its first button, so its table must not be empty.
    const stBOUTONRUBAN& stBouton = stGroupe.tabBoutons[std::max(0, st.nBouton)];
    const bool bActif = bGroupe || stBouton.bActif, bCoche = !bGroupe && stBouton.nCoche == 1;
    // The pressed button is recognised by its address, so st has to be an element of m_tabPlaces
    // and not a copy.
    const bool bEnfonce = bSurvol && m_nEnfonce >= 0 && &st == &m_tabPlaces[m_nEnfonce];
    if (bActif && (bSurvol || bCoche)) clDC.FillSolidRect(&st.rc, bEnfonce ? ENFONCE : bSurvol ? SURVOL : COCHE);
    clDC.SetTextColor(bActif ? TEXTE : TEXTE_GRIS);
    const auto Icone = [&](const RECT& rc, int nTaille) {
        if (stBouton.sIcone.empty())
            DessineIconeCommande(clDC, rc, stBouton.nCommande, nTaille, !bActif);
        else
            DessineIcone(clDC, rc, stBouton.sIcone.c_str(), nTaille, !bActif);
    };
    if (bGroupe || stBouton.bGrand) {
        constexpr int IMAGE = 34, INTERLIGNE = 14;
        Icone({st.rc.left, st.rc.top + 1, st.rc.right, st.rc.top + IMAGE}, ICONE_GRANDE - 6);
        const std::vector<std::u16string> tab = tabLignes(bGroupe ? stGroupe.sTitre : stBouton.sLibelle);
        RECT rc{st.rc.left, st.rc.top + IMAGE, st.rc.right, st.rc.top + IMAGE + INTERLIGNE};
        const bool bFleche = bGroupe || stBouton.bOuvre();
        for (std::size_t i = 0; i < tab.size(); i++, ::OffsetRect(&rc, 0, INTERLIGNE)) {
            const bool bAvecFleche = bFleche && i == 1; // beside the second line
            RECT rcTexte = rc;
            if (bAvecFleche) rcTexte.right -= 10;
            clDC.DrawText(tab[i].c_str(), -1, &rcTexte, LIGNE_TEXTE | DT_CENTER);
            // The text is centred, so its right end is half the sum of both edges and its width:
            // between 0 and 50, a text of 30 ends at 40, where the arrow begins.
            const LONG xFin = (rcTexte.left + rcTexte.right + nLargeurTexte(tab[i])) / 2;
            if (bAvecFleche) DessineFleche(clDC, {xFin, rc.top, xFin + FLECHE, rc.bottom}, !bActif);
        }
        // The loop has already moved rc down one row, which puts the arrow under a single line.
        if (bFleche && tab.size() == 1) DessineFleche(clDC, rc, !bActif);
        return;
    }
    Icone({st.rc.left + 4, st.rc.top, st.rc.left + 4 + PICTO, st.rc.bottom}, ICONE_PETITE);
    RECT rcTexte{st.rc.left + 4 + PICTO + 4, st.rc.top, st.rc.right, st.rc.bottom};
    const std::u16string& sTexte = stBouton.sTexte.empty() ? stBouton.sLibelle : stBouton.sTexte;
    if (st.bTexte) clDC.DrawText(sTexte.c_str(), -1, &rcTexte, LIGNE_TEXTE);
    if (stBouton.bOuvre())
        DessineFleche(clDC, {st.rc.right - FLECHE - 2, st.rc.top, st.rc.right, st.rc.bottom}, !bActif);
}

// ---- Mouse ----------------------------------------------------------------------------------------------------------

int CBarreRuban::nSousPoint(POINT pt) const
{
    const auto it = std::ranges::find_if(m_tabPlaces, [=](const stPLACE& st) { return ::PtInRect(&st.rc, pt); });
    return it == m_tabPlaces.end() ? -1 : static_cast<int>(it - m_tabPlaces.begin());
}

void CBarreRuban::Survole(int nPlace, int nOnglet)
{
    const bool bMeme = nPlace == m_nSurvol && nOnglet == m_nOngletSurvol;
    m_nSurvol = nPlace;
    m_nOngletSurvol = nOnglet;
    // Movement within the same button ends here, so it neither restarts the waiting time nor stops
    // a running trial.
    if (bMeme) return;
    ArreteEssai();
    // Zero means that no trial is waiting, so a tick count that happens to be zero is raised to 1.
    m_dwSurvol = nPlace >= 0 ? std::max<DWORD>(1, ::GetTickCount()) : 0;
    Invalidate();
    if (nPlace >= 0 || nOnglet >= 0) SetTimer(TIMER_SURVOL, 100);
}

void CBarreRuban::OnMouseMove(UINT, POINT pt)
{
    const auto it = std::ranges::find_if(m_tabOnglets, [=](const stONGLET& st) { return ::PtInRect(&st.rc, pt); });
    Survole(nSousPoint(pt), it == m_tabOnglets.end() ? -1 : static_cast<int>(it - m_tabOnglets.begin()));
}

// Nobody tells that the mouse has left.
void CBarreRuban::OnTimer(UINT_PTR)
{
    POINT pt;
    ::GetCursorPos(&pt);
    // The gallery's window counts as outside too, since the point has to belong to the bar itself.
    // Survole(-1, -1) then ends the trial.
    if (::WindowFromPoint(pt) != m_hWnd) {
        KillTimer(TIMER_SURVOL);
        return Survole(-1, -1);
    }
    // No trial starts while a window of this thread has the mouse captured, as during a press in
    // bAttendRelache.
    if (!m_dwSurvol || ::GetTickCount() - m_dwSurvol < DELAI_ESSAI || ::GetCapture()) return;
    // Cleared first, so one rest on a button leads to one attempt, even if the view declines.
    m_dwSurvol = 0;
    // Place may have rebuilt the table since the last mouse move, so the index is checked again. A
    // folded group has no command of its own to try.
    if (m_nSurvol < 0 || m_nSurvol >= std::ssize(m_tabPlaces) || m_tabPlaces[m_nSurvol].nBouton < 0) return;
    const stPLACE& st = m_tabPlaces[m_nSurvol];
    bLanceEssai(pGetVolet()->m_tabGroupes[st.nGroupe].tabBoutons[st.nBouton]);
}

// ---- What a button would do -----------------------------------------------------------------------------------------

// The view knows which of its commands can be tried.
bool CBarreRuban::bLanceEssai(const stBOUTONRUBAN& st)
{
    // Windows gives the same number to everyone who registers this name, which is how the view
    // recognises the message.
    static const UINT s_nMessage = ::RegisterWindowMessageW(u"KX_TrackingID");
    constexpr LRESULT AUCUN = 0, PAS_MAINTENANT = 1;
    ArreteEssai();
    CView* pclVue = GetParentFrame()->GetActiveFrame()->GetActiveView();
    if (!pclVue || !st.bVisible || !st.bActif || !st.nCommande) return false;
    const LRESULT lReponse = pclVue->SendMessage(s_nMessage, st.nCommande);
    // The reply is one of two small codes or a pointer, so the codes have to be ruled out before
    // the cast.
    if (lReponse == AUCUN || lReponse == PAS_MAINTENANT) return false;
    auto clEssai = CTReference<CTrackingIDClientBase>::Adopte(reinterpret_cast<CTrackingIDClientBase*>(lReponse));
    if (!clEssai->bPeutActiver() || !clEssai->bActive(nullptr)) return false;
    // Stored only once the trial runs, so ArreteEssai never deactivates one that was refused.
    m_clEssai = std::move(clEssai);
    return true;
}

void CBarreRuban::ArreteEssai()
{
    // This also cancels a trial that is still waiting for its delay. The member is emptied before
    // bDesactive is called, so a nested call finds nothing left to end.
    m_dwSurvol = 0;
    const CTReference<CTrackingIDClientBase> clEssai = std::exchange(m_clEssai, nullptr);
    if (clEssai && clEssai->bEstValide()) clEssai->bDesactive(nullptr);
}

// The part that drops something down: below the picture of a high button, at the end of another.
bool CBarreRuban::bSurFleche(const stPLACE& st, POINT pt)
{
    if (st.nBouton < 0) return true;
    const stBOUTONRUBAN& stBouton = pGetVolet()->m_tabGroupes[st.nGroupe].tabBoutons[st.nBouton];
    if (!stBouton.bOuvre()) return false;
    // On a high button this is everything more than 33 pixels below its top; on a small one, the
    // last 16 pixels at the right.
    return stBouton.bGrand ? pt.y > st.rc.top + CORPS / 2 : pt.x > st.rc.right - FLECHE - 4;
}

// True when the button is let go where it was pressed. What creates a control can be dragged out of the ribbon.
bool CBarreRuban::bAttendRelache(const RECT& rc, bool bCreation)
{
    SetCapture();
    POINT pt{};
    RECT rcBarre;
    GetClientRect(&rcBarre);
    // The key state follows the messages that this thread takes from its queue, so GetMessageW in
    // the loop is what lets it see the release. Losing the capture ends the wait as well.
    while (::GetCapture() == m_hWnd && ::GetKeyState(VK_LBUTTON) < 0) {
        MSG stMessage;
        // WM_QUIT was taken out of the queue here and has to be posted again, or the outer message
        // loop would not end.
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam));
            break;
        }
        ::GetCursorPos(&pt);
        ScreenToClient(&pt);
        // Ends the wait while the button is still down, so the command starts during the drag.
        if (bCreation && !::PtInRect(&rcBarre, pt)) break;
        // Mouse messages are swallowed, which keeps the hovered button unchanged during the press;
        // others are dispatched so that painting and timers go on.
        if (stMessage.message < WM_MOUSEFIRST || stMessage.message > WM_MOUSELAST) ::DispatchMessageW(&stMessage);
    }
    if (::GetCapture() == m_hWnd) ::ReleaseCapture();
    ::GetCursorPos(&pt);
    ScreenToClient(&pt);
    return ::PtInRect(&rc, pt) || (bCreation && !::PtInRect(&rcBarre, pt));
}

void CBarreRuban::OnLButtonDown(UINT, POINT pt)
{
    ArreteEssai();
    RECT rcBarre;
    GetClientRect(&rcBarre);
    if (pt.y < ONGLETS && pt.x >= rcBarre.right - CHEVRON) return Plie(!m_bPlie);
    // Works on a copy, because the layout and Active can lead to code that replaces m_tabOnglets
    // while st is in use.
    for (const stONGLET& st : std::vector(m_tabOnglets)) {
        if (!::PtInRect(&st.rc, pt)) continue;
        // Recomputes the layout only on the click that unfolds the ribbon; further clicks on tabs
        // find the flag already set.
        if (m_bPlie && !std::exchange(m_bDeplieUnMoment, true)) GetParentFrame()->RecalcLayout();
        m_nVoulu = st.nVolet;
        return Active(st.nVolet);
    }
    const int nPlace = nSousPoint(pt);
    if (nPlace < 0) return;
    // A copy, since messages dispatched during the wait can make Place rebuild m_tabPlaces.
    const stPLACE st = m_tabPlaces[nPlace];
    if (st.nBouton < 0) return OuvreGroupe(st);
    CVoletRubanHote& clVolet = *pGetVolet();
    stBOUTONRUBAN& stBouton = clVolet.m_tabGroupes[st.nGroupe].tabBoutons[st.nBouton];
    if (!stBouton.bActif) return;
    RECT rcEcran = st.rc;
    ::MapWindowPoints(m_hWnd, nullptr, reinterpret_cast<POINT*>(&rcEcran), 2);
    const bool bFleche = bSurFleche(st, pt);
    // What drops down opens on the press; the other buttons wait for the release and can still be
    // cancelled by letting go elsewhere.
    const bool bOuvre = stBouton.bOuvre() && (bFleche || stBouton.bOuvreToujours);
    if (!bOuvre) {
        m_nEnfonce = nPlace;
        Invalidate();
        const bool bCreation = clVolet.m_nCode == VOLET_CREATION || clVolet.m_nCode == VOLET_CREATIONMOBILE;
        const bool bRelache = bAttendRelache(st.rc, bCreation);
        m_nEnfonce = -1;
        Invalidate();
        if (!bRelache) return;
        if (CView* pclVue = GetParentFrame()->GetActiveFrame()->GetActiveView())
            pclVue->SetFocus(); // keys are the view's
    }
    m_clModele.bExecute(clVolet, stBouton, bFleche, rcEcran);
    // The command may have changed any button's state, so the next idle update refreshes without
    // waiting for the delay.
    Perime(0);
    if (m_bPlie && m_bDeplieUnMoment) Plie(true);
}

void CBarreRuban::OnLButtonDblClk(UINT nFlags, POINT pt)
{
    // The first click has already chosen the tab. On a folded ribbon it unfolded it for a moment,
    // and the second click makes that last; on an open one the second click folds it.
    if (std::ranges::any_of(m_tabOnglets, [=](const stONGLET& st) { return ::PtInRect(&st.rc, pt); }))
        return Plie(!m_bPlie);
    // Windows replaces the second quick press by a double click, so without this every other fast
    // click on a button would be lost.
    OnLButtonDown(nFlags, pt);
}

// The buttons of a folded group, as a menu.
void CBarreRuban::OuvreGroupe(const stPLACE& st)
{
    CVoletRubanHote& clVolet = *pGetVolet();
    std::vector<stBOUTONRUBAN>& tab = clVolet.m_tabGroupes[st.nGroupe].tabBoutons;
    CMenu clMenu;
    clMenu.CreatePopupMenu();
    for (std::size_t i = 0; i < tab.size(); i++) {
        if (!tab[i].bVisible) continue;
        // The number is the index plus one, because TrackPopupMenu returns 0 when nothing is
        // chosen. Hidden buttons leave gaps: with the second hidden, the third still has number 3
        // and leads to tab[2].
        clMenu.AppendMenu(MF_STRING | (tab[i].bActif ? 0 : MF_GRAYED) | (tab[i].nCoche == 1 ? MF_CHECKED : 0), i + 1,
                          (tab[i].sLibelle + (tab[i].bOuvre() && tab[i].bOuvreToujours ? u"..." : u"")).c_str());
    }
    RECT rc = st.rc;
    ::MapWindowPoints(m_hWnd, nullptr, reinterpret_cast<POINT*>(&rc), 2);
    const int nChoix = ::TrackPopupMenu(clMenu, TPM_RETURNCMD, rc.left, rc.bottom, 0, m_hWnd, nullptr);
    if (nChoix > 0) m_clModele.bExecute(clVolet, tab[nChoix - 1], false, rc);
    Perime(0);
}

// ---- By name --------------------------------------------------------------------------------------------------------

std::vector<std::u16string> CBarreRuban::tabGetVolets() const
{
    std::vector<std::u16string> tab;
    // The cast is needed only because tabGetVolets is not const; the panes are just read.
    auto& tabVolets = const_cast<CModeleRuban&>(m_clModele).tabGetVolets();
    for (const stONGLET& st : m_tabOnglets) tab.push_back(tabVolets[st.nVolet].m_sTitre);
    return tab;
}

bool CBarreRuban::bActiveVolet(const std::u16string& sTitre)
{
    // A tab that has just become available is found without waiting for the next idle update.
    SuitDisponibles();
    for (const stONGLET& st : std::vector(m_tabOnglets))
        if (sCle(m_clModele.tabGetVolets()[st.nVolet].m_sTitre) == sCle(sTitre))
            return m_nVoulu = st.nVolet, Active(st.nVolet), true;
    return false;
}

bool CBarreRuban::bEssaie(const std::u16string& sBouton)
{
    // Searches only the pane in front and does not bring another forward; the first button with
    // the name decides.
    if (const CVoletRubanHote* pclVolet = pGetVolet())
        for (const stGROUPERUBAN& stGroupe : pclVolet->m_tabGroupes)
            for (const stBOUTONRUBAN& st : stGroupe.tabBoutons)
                if (sCle(st.sNom) == sCle(sBouton)) return bLanceEssai(st);
    return false;
}

bool CBarreRuban::bExecute(const std::u16string& sBouton, const std::u16string& sEntree)
{
    ArreteEssai();
    SuitDisponibles();
    const int nVolet = m_clModele.nVoletDuBouton(m_hWnd, sBouton);
    // A button whose pane has no tab now is refused before anything changes.
    if (!std::ranges::count(m_tabOnglets, nVolet, &stONGLET::nVolet)) return false;
    m_nVoulu = nVolet;
    if (nVolet != m_nVolet) Active(nVolet);
    // Refreshes at once, so that the command meets button states that match the current selection.
    Perime(RUBAN_SELECTION);
    Actualise();
    CVoletRubanHote& clVolet = *pGetVolet();
    for (stGROUPERUBAN& stGroupe : clVolet.m_tabGroupes)
        for (stBOUTONRUBAN& st : stGroupe.tabBoutons) {
            if (sCle(st.sNom) != sCle(sBouton)) continue;
            // An empty entry runs the button itself, and "*" runs its arrow part. Anything else is
            // looked up by label among the entries of the button's list.
            if (sEntree.empty()) return m_clModele.bExecute(clVolet, st, false, {});
            if (sEntree == u"*") return m_clModele.bExecute(clVolet, st, true, {});
            const CTReference<IPopupKSBarreBouton> clPopup = m_clModele.clGetPopup(clVolet, st);
            auto* pclListe = dynamic_cast<CPopupListeRuban*>(clPopup.pclGet());
            // Entries can be chosen only from a list popup, and only while the button is active.
            if (!st.bActif || !pclListe) return false;
            for (const CListeRuban::stENTREE& stEntree : pclListe->clGetListe().tabGetEntrees())
                if (sCle(stEntree.sLibelle) == sCle(sEntree)) return pclListe->clGetListe().bChoisit(stEntree);
        }
    return false;
}
