#include "platform/host/shell/status_line.h"

#include "platform/host/texts.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <utility>

BEGIN_MESSAGE_MAP(CStatutHote, CControlBar)
ON_WM_LBUTTONDOWN()
ON_WM_SETCURSOR()
ON_MESSAGE(CStatutHote::WM_VALIDE, &CStatutHote::OnValide)
ON_MESSAGE(CStatutHote::WM_ANNULE, &CStatutHote::OnAnnule)
END_MESSAGE_MAP()

namespace {
constexpr UINT ID_STATUT = 0xE801;
constexpr int HAUTEUR = 24, MARGE = 8;

// What the command targets say of a command.
struct stETATCOMMANDE : CCmdUI
{
    stETATCOMMANDE(CFrameWnd* pclCible, UINT nCommande)
    {
        m_nID = nCommande;
        DoUpdate(pclCible, TRUE);
    }
    void Enable(BOOL bOn) override
    {
        bPossible = bOn;
        m_bEnableChanged = TRUE;
    }
    void SetCheck(int) override {}
    void SetRadio(BOOL) override {}
    void SetText(LPCWSTR pszTexte) override { sTexte = pszTexte; }

    bool bPossible = true;
    std::u16string sTexte;
};
} // namespace

BOOL CStatutHote::Create(CFrameWnd* pclCadre)
{
    SetBarStyle(CBRS_ALIGN_BOTTOM | CBRS_BORDER_TOP);
    const LPCWSTR pszClasse =
        AfxRegisterWndClass(0, ::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_ARROW)), ::GetSysColorBrush(COLOR_3DFACE));
    return CreateEx(0, pszClasse, nullptr, WS_CHILD | WS_VISIBLE | WS_CLIPSIBLINGS | WS_CLIPCHILDREN, RECT{}, pclCadre,
                    ID_STATUT);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

void CStatutHote::FixeTexte(int nVolet, LPCWSTR pszTexte)
{
    if (nVolet < 0 || nVolet >= nGetNbVolets()) return;
    std::u16string sTexte = pszTexte ? pszTexte : u"";
    if (sTexte.empty() && nVolet == 0) sTexte = sTexteHote(TEXTEHOTE_PRET);
    if (m_tabVolets[nVolet].sTexte == sTexte) return;
    m_tabVolets[nVolet].sTexte = std::move(sTexte);
    Invalidate();
}

void CStatutHote::FixeVolets(const std::vector<stVOLET>& tabVolets)
{
    OnAnnule(0, 0);
    m_tabVolets.resize(1);
    m_tabVolets.insert(m_tabVolets.end(), tabVolets.begin(), tabVolets.end());
    Invalidate();
}

// While the mouse is held, the panes are those of what it does.
void CStatutHote::OnUpdateCmdUI(CFrameWnd* pclCible, BOOL)
{
    for (int i = 1; i < nGetNbVolets() && !::GetCapture(); i++) {
        stVOLET& st = m_tabVolets[i];
        const stETATCOMMANDE stEtat(pclCible, st.nCommande);
        std::u16string sTexte = stEtat.sTexte;
        st.sValeur = sTexte;
        if (std::exchange(st.bModifiable, stEtat.bPossible) != stEtat.bPossible) Invalidate();
        if (const std::size_t n = st.sForme.find(u"%1"); n != st.sForme.npos && !sTexte.empty()) {
            std::u16string sSuite = st.sForme.substr(n + 2);
            if (sSuite.starts_with(u"%%")) sSuite.erase(0, 1);
            sTexte = st.sForme.substr(0, n) + sTexte + sSuite;
        }
        FixeTexte(i, sTexte.c_str());
    }
}

CXYString CStatutHote::sGetValeur(UINT nCommande)
{
    if (nCommande && nCommande == m_nCommandeSaisie) return m_clSaisie.sGetTexte();
    const auto it = std::ranges::find(m_tabVolets, nCommande, &stVOLET::nCommande);
    return nCommande && it != m_tabVolets.end() ? CXYString(it->sValeur.c_str()) : CXYString();
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

SIZE CStatutHote::CalcFixedLayout(BOOL, BOOL) { return {32767, HAUTEUR}; }

void CStatutHote::DoPaint(CDC* pDC)
{
    CControlBar::DoPaint(pDC);
    RECT rc;
    GetClientRect(&rc);
    rc.top++;
    pDC->SetBkMode(TRANSPARENT);
    const auto Ecrit = [&](stVOLET& st, int nGauche, int nDroite) {
        st.rc = {nGauche, rc.top, nDroite, rc.bottom};
        RECT rcTexte{nGauche + MARGE, rc.top, nDroite - MARGE, rc.bottom};
        pDC->DrawText(st.sTexte.c_str(), -1, &rcTexte, DT_SINGLELINE | DT_VCENTER | DT_END_ELLIPSIS);
    };
    int nDroite = rc.right;
    for (std::size_t i = m_tabVolets.size() - 1; i > 0; i--) {
        stVOLET& st = m_tabVolets[i];
        const SIZE taille = pDC->GetTextExtent(st.sTexte.c_str(), static_cast<int>(st.sTexte.size()));
        st.nLargeur = std::max<int>(st.nLargeur, taille.cx + 2 * MARGE + 1);
        const int nGauche = nDroite - st.nLargeur;
        pDC->FillSolidRect(nGauche, rc.top + 3, 1, rc.bottom - rc.top - 6, ::GetSysColor(COLOR_BTNSHADOW));
        Ecrit(st, nGauche, nDroite);
        nDroite = nGauche;
    }
    Ecrit(m_tabVolets[0], 0, nDroite);
}

// ---- Editing --------------------------------------------------------------------------------------------------------

const CStatutHote::stVOLET* CStatutHote::pGetVoletModifiable(POINT pt) const
{
    const auto it = std::ranges::find_if(
        m_tabVolets, [&](const stVOLET& st) { return st.nCommande && st.bModifiable && ::PtInRect(&st.rc, pt); });
    return it == m_tabVolets.end() ? nullptr : &*it;
}

BOOL CStatutHote::OnSetCursor(CWnd* pclFenetre, UINT nZone, UINT nMessage)
{
    POINT pt;
    ::GetCursorPos(&pt);
    ScreenToClient(&pt);
    if (pclFenetre != this || !pGetVoletModifiable(pt)) return CControlBar::OnSetCursor(pclFenetre, nZone, nMessage);
    ::SetCursor(::LoadCursorW(nullptr, MAKEINTRESOURCEW(IDC_IBEAM)));
    return TRUE;
}

void CStatutHote::OnLButtonDown(UINT, POINT pt)
{
    const stVOLET* pst = pGetVoletModifiable(pt);
    if (!pst) return;
    stEDITIONENPLACE st;
    st.hVue = m_hWnd;
    st.nMsgValide = WM_VALIDE;
    st.nMsgAnnule = WM_ANNULE;
    st.rc = {pst->rc.left + 1, pst->rc.top + 1, pst->rc.right, pst->rc.bottom - 1};
    ::GetObjectW(::GetStockObject(DEFAULT_GUI_FONT), sizeof st.stPolice, &st.stPolice);
    st.sTexte = pst->sValeur.c_str();
    m_nCommandeSaisie = m_clSaisie.hEdite(st) ? pst->nCommande : 0;
}

// The command reads the field, and gives the keyboard back to its view.
LRESULT CStatutHote::OnValide(WPARAM, LPARAM)
{
    if (!m_nCommandeSaisie) return 0;
    CFrameWnd* pclCadre = GetParentFrame();
    const UINT nCommande = m_nCommandeSaisie;
    const bool bChange = std::ranges::any_of(m_tabVolets, [&](const stVOLET& st) {
        return st.nCommande == nCommande && m_clSaisie.sGetTexte() != st.sValeur.c_str();
    });
    if (bChange) pclCadre->SendMessage(WM_COMMAND, nCommande);
    return OnAnnule(0, 0);
}

LRESULT CStatutHote::OnAnnule(WPARAM, LPARAM)
{
    if (!std::exchange(m_nCommandeSaisie, 0)) return 0;
    m_clSaisie.Ferme();
    CFrameWnd* pclCadre = GetParentFrame();
    CFrameWnd* pclActif = pclCadre ? pclCadre->GetActiveFrame() : nullptr;
    if (CView* pclVue = pclActif ? pclActif->GetActiveView() : nullptr) pclVue->SetFocus();
    return 0;
}
