/*
 * Drops down a list of the changes that can be undone or redone and answers how many the user
 * chose. nDemande builds the window, fills it from the document and waits in a modal loop. The
 * list keeps its selection unbroken from the first entry on and sends ID_SELECTION with each new
 * one, upon which the window rewrites its label. Releasing the mouse or pressing Enter posts
 * ID_VALIDE or ID_ANNULE, which the window passes to Valide or Annule.
 */
#include "autres/commun_editeur/undo/undo_history.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/host/host_services.h"
#include "module/services/resource_strings.h"
#include "platform/host/interface/application/display_scaling.h"
#include "platform/windows/text.h"

#include <algorithm>

namespace {

constexpr UINT ID_LISTE = 1, ID_VALIDE = 100, ID_ANNULE = 101, ID_SELECTION = 102;
constexpr UINT TEXTE_AUCUNE = 28180;

IInterfaceApplication* pGetAffichage()
{
    IApplicationHote* pclHote = pGetApplicationHote();
    return pclHote ? pclHote->pGetInterfaceApplication() : nullptr;
}

// What n changes are called.
CXYString sTexteNombre(bool bAnnuler, int nNombre)
{
    // The plural follows the singular: one redo takes 28181, three take 28182, one undo 28183,
    // three 28184. Only the plural has the number put in.
    CXYString s = sTexteRessource(nNombre == 0 ? TEXTE_AUCUNE : (bAnnuler ? 28183 : 28181) + (nNombre > 1));
    return nNombre > 1 ? sChaineFormatee(s, nNombre) : s;
}

} // namespace

// ---- List ----------------------------------------------------------------------------------------------------------

BEGIN_MESSAGE_MAP(CListBoxUndoRedo, CListBox)
ON_WM_MOUSEMOVE()
ON_WM_LBUTTONDOWN()
ON_WM_LBUTTONUP()
ON_WM_KEYDOWN()
END_MESSAGE_MAP()

void CListBoxUndoRedo::Ajoute(const char16_t* pszDescription, bool bBloque)
{
    const int nIndice = AddString(pszDescription);
    // Moves on only while no entry was blocked: with 0 and 1 free it is 2, and once 2 is blocked
    // it stays there.
    if (!bBloque && m_nPremierBloque == nIndice) m_nPremierBloque = nIndice + 1;
}

void CListBoxUndoRedo::SelectionneJusqua(int nIndice)
{
    SetSel(-1, FALSE);
    for (int i = 0; i <= nIndice; ++i) SetSel(i, TRUE);
    // Set before the message, whose handler reads the number chosen at once.
    m_nSelection = nIndice;
    GetParent()->SendMessage(WM_COMMAND, ID_SELECTION);
}

bool CListBoxUndoRedo::bDansListe(POINT pt) const
{
    RECT rc;
    GetClientRect(&rc);
    return PtInRect(&rc, pt);
}

// Beside the list, the nearest entry counts; outside the whole window, none.
void CListBoxUndoRedo::SelectionneSous(POINT pt)
{
    POINT ptEcran = pt;
    RECT rcFenetre, rcListe;
    ClientToScreen(&ptEcran);
    GetParent()->GetWindowRect(&rcFenetre);
    GetClientRect(&rcListe);
    int nIndice = -1;
    if (PtInRect(&rcFenetre, ptEcran)) {
        // With the mouse captured y can lie outside: in a list 100 high, -20 becomes 0 and 140
        // becomes 99, the first and last visible line.
        const LONG y = std::clamp(pt.y, rcListe.top, rcListe.bottom - 1);
        RECT rc;
        for (int i = GetTopIndex(); i < GetCount() && !bBloque(i) && GetItemRect(i, &rc) >= 0 && rc.top <= y; ++i)
            nIndice = i;
    }
    if (nIndice != m_nSelection) SelectionneJusqua(nIndice);
}

void CListBoxUndoRedo::OnMouseMove(UINT nFlags, POINT pt)
{
    if (nFlags & MK_LBUTTON) SelectionneSous(pt);
}

void CListBoxUndoRedo::OnLButtonDown(UINT, POINT pt)
{
    // Moves and the release outside the list reach it too.
    SetCapture();
    SelectionneSous(pt);
}

void CListBoxUndoRedo::OnLButtonUp(UINT, POINT pt)
{
    ReleaseCapture();
    GetParent()->PostMessage(WM_COMMAND, bDansListe(pt) ? ID_VALIDE : ID_ANNULE);
}

void CListBoxUndoRedo::OnKeyDown(UINT nChar, UINT nRepCnt, UINT nFlags)
{
    if (nChar == VK_RETURN) {
        GetParent()->PostMessage(WM_COMMAND, ID_VALIDE);
        return;
    }
    CListBox::OnKeyDown(nChar, nRepCnt, nFlags);
    // The base class has moved the caret already; it is brought back to the last reachable entry.
    // With none reachable the index is -1 and the selection empty.
    const int nIndice = std::min(GetCaretIndex(), m_nPremierBloque - 1);
    if (nIndice >= 0) SetCaretIndex(nIndice);
    SelectionneJusqua(nIndice);
}

// ---- Window --------------------------------------------------------------------------------------------------------

BEGIN_MESSAGE_MAP(CDialUndoRedo, CDeroule)
ON_WM_SIZE()
ON_WM_GETMINMAXINFO()
ON_COMMAND(ID_VALIDE, &CDialUndoRedo::OnValide)
ON_COMMAND(ID_ANNULE, &CDialUndoRedo::OnAnnule)
ON_COMMAND(ID_SELECTION, &CDialUndoRedo::OnSelection)
END_MESSAGE_MAP()

int CDialUndoRedo::nEchelle(int nPixels) const
{
    IInterfaceApplication* pcl = pGetAffichage();
    const CWnd* pclPrincipale = AfxGetMainWnd();
    return pcl && pclPrincipale ? pcl->nMetAEchelle(pcl->nGetValeurAffichage(pclPrincipale->m_hWnd), nPixels) : nPixels;
}

int CDialUndoRedo::nDemande()
{
    if (!bCreeDepuisMessage(nEchelle(220), nEchelle(140), false)) return 0;
    CreeControles();
    Remplit();
    ShowWindow(SW_SHOW);
    m_clListe.SetFocus();
    return RunModalLoop() == DEROULE_VALIDE ? m_clListe.nGetNombreChoisi() : 0;
}

void CDialUndoRedo::CreeControles()
{
    NONCLIENTMETRICSW st{};
    st.cbSize = sizeof st;
    SystemParametersInfoW(SPI_GETNONCLIENTMETRICS, sizeof st, &st, 0);
    st.lfMessageFont.lfHeight = nEchelle(st.lfMessageFont.lfHeight);
    m_clPolice.CreateFontIndirect(&st.lfMessageFont);

    // The label is measured with a four-digit number, and that size is the basis of the window's
    // minimum size.
    constexpr int BEAUCOUP = 1000;
    CClientDC clDC(this);
    CFont* pclAvant = clDC.SelectObject(&m_clPolice);
    m_tailleLibelle = clDC.GetTextExtent(CString(sTexteNombre(m_bAnnuler, BEAUCOUP).sGetChaine()));
    clDC.SelectObject(pclAvant);
    m_tailleLibelle.cx += 2 * nEchelle(4);
    m_tailleLibelle.cy += 2 * nEchelle(2);

    m_clLibelle.Create(u"", WS_CHILD | WS_VISIBLE | SS_CENTER | SS_NOPREFIX | SS_SUNKEN, {}, this);
    m_clListe.CreateEx(WS_EX_CLIENTEDGE, u"LISTBOX", u"",
                       WS_CHILD | WS_VISIBLE | WS_VSCROLL | LBS_NOTIFY | LBS_MULTIPLESEL | LBS_NOINTEGRALHEIGHT, 0, 0,
                       0, 0, m_hWnd, reinterpret_cast<HMENU>(static_cast<UINT_PTR>(ID_LISTE)));
    m_clLibelle.SetFont(m_clPolice);
    m_clListe.SetFont(m_clPolice);
    RECT rc;
    // The window got its first size before the controls existed, so they are laid out here.
    GetClientRect(&rc);
    OnSize(SIZE_RESTORED, rc.right, rc.bottom);
}

void CDialUndoRedo::Remplit()
{
    constexpr DWORD LONGUEUR_MAXI = 255;
    stDESCANNULATION st;
    bool bBloque = false;
    for (DWORD i = 0;; ++i) {
        // The index goes in the low word, the maximum length in the high one: entry 3 gives
        // 0x00FF0003.
        const DWORD dwDemande = i | LONGUEUR_MAXI << 16;
        if (!(m_bAnnuler ? m_clDoc.bDescriptionAnnuler(dwDemande, st) : m_clDoc.bDescriptionRefaire(dwDemande, st)))
            break;
        st.szDescription[0] = towupper(st.szDescription[0]);
        // Behind a barrier all further entries are blocked too.
        bBloque = bBloque || st.bBarriere;
        m_clListe.Ajoute(st.szDescription, bBloque);
    }
    m_clListe.SelectionneJusqua(-1);
    m_clListe.SendMessage(WM_KEYDOWN, VK_HOME); // the first entry, when it can be reached
}

void CDialUndoRedo::OnSelection() { m_clLibelle.SetWindowText(sTexteNombre(m_bAnnuler, m_clListe.nGetNombreChoisi())); }

void CDialUndoRedo::OnSize(UINT nType, int cx, int cy)
{
    CDeroule::OnSize(nType, cx, cy);
    if (!m_clListe.m_hWnd) return;
    const int nMarge = nEchelle(2);
    // From the top: margin, list, margin, label, margin. With 140 high, a margin of 2 and a label
    // of 20 the label starts at 118 and the list is 114 high.
    const int yLibelle = cy - nMarge - m_tailleLibelle.cy;
    m_clLibelle.MoveWindow(nMarge, yLibelle, cx - 2 * nMarge, m_tailleLibelle.cy);
    m_clListe.MoveWindow(nMarge, nMarge, cx - 2 * nMarge, yLibelle - 2 * nMarge);
}

void CDialUndoRedo::OnGetMinMaxInfo(MINMAXINFO* pstInfo)
{
    CDeroule::OnGetMinMaxInfo(pstInfo);
    const int nBords = 3 * nEchelle(2) + 2 * GetSystemMetrics(SM_CYFRAME);
    // Zero until CreeControles has measured the label; until then the base class's limits stand.
    if (m_tailleLibelle.cx) pstInfo->ptMinTrackSize = {m_tailleLibelle.cx + nBords, 2 * m_tailleLibelle.cy + nBords};
}
