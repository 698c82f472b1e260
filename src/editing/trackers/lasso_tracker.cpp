#include "editing/trackers/lasso_tracker.h"

#include "base/ui/zoom.h"
#include "editing/layers/layers.h"
#include "editing/trackers/frame_tracker.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/command_keys.h"

#include <algorithm>

namespace {

constexpr BYTE MARQUE_PRISE = 1;    // selected by the lasso's rules
constexpr BYTE MARQUE_ANCIENNE = 2; // selected before it

constexpr DWORD ETATS_EXCLUS[] = {ETAT_VERROUILLE, ETAT_SAUTE, ETAT_INTOUCHABLE, ETAT_PASCIBLE, ETAT_INTERNE};

} // namespace

CLassoTracker::CLassoTracker(CCalquePoignee& clCalque) : m_clCalque(clCalque)
{
    m_sizeMin = {};
    for (CElementSelection* pcl : clCalque.GetSelection())
        if (pcl->bTesteEtat(ETAT_INTERNE)) m_tabParties.push_back(pcl);
}

RECT CLassoTracker::GetRectLogique() const
{
    RECT rc = m_rect;
    NormaliseRect(rc);
    const POINT ptOrigine = m_clCalque.GetOrigine();
    OffsetRect(&rc, ptOrigine.x, ptOrigine.y);
    DezoomRect(rc, m_clCalque.nGetZoom());
    return rc;
}

void CLassoTracker::LitTouches()
{
    const DWORD dwTouches = dwGetTouchesSuivi();
    m_bStrict = dwTouches & SUIVI_MAJ;
    m_bAjoute = dwTouches & SUIVI_CTRL;
}

UINT CLassoTracker::nGetIdConseil() const
{
    constexpr UINT STRICT_AJOUTE = 3843, AJOUTE = 3844, STRICT_SEUL = 3845, SIMPLE = 3846;
    if (m_bStrict) return m_bAjoute ? STRICT_AJOUTE : STRICT_SEUL;
    return m_bAjoute ? AJOUTE : SIMPLE;
}

// ---- Following the mouse -------------------------------------------------------------------------------------------

bool CLassoTracker::bSuitLasso(POINT pt)
{
    if (::GetCapture()) return false;
    const HWND hCalque = m_clCalque.m_hWnd;
    struct stPRISE // given back however the drag ends
    {
        explicit stPRISE(HWND h) : hCalque(h) { ::SetCapture(h); }
        ~stPRISE()
        {
            if (::GetCapture() == hCalque) ::ReleaseCapture();
            AfficheMessageStatut(0);
        }
        HWND hCalque;
    } const stPrise(hCalque);
    m_clCalque.UpdateWindow();
    m_rect = {pt.x, pt.y, pt.x, pt.y};
    const RECT rcDebut = m_rect;
    CClientDC clDC(&m_clCalque);
    LitTouches();
    AfficheMessageStatut(nGetIdConseil());

    for (bool bFini = false; !bFini;) {
        MSG stMessage;
        const bool bQuitte = ::GetMessageW(&stMessage, nullptr, 0, 0) <= 0;
        if (bQuitte) ::PostQuitMessage(static_cast<int>(stMessage.wParam)); // the loops outside want it too
        if (::GetCapture() != hCalque) {
            ::DispatchMessageW(&stMessage);
            break;
        }
        LitTouches();
        const bool bTouche = stMessage.message == WM_KEYDOWN || stMessage.message == WM_KEYUP;
        if (bQuitte || stMessage.message == WM_RBUTTONDOWN || bToucheRenonce(stMessage)) {
            m_bAnnule = bFini = true;
        } else if (stMessage.message == WM_MOUSEMOVE || stMessage.message == WM_LBUTTONUP) {
            bFini = stMessage.message == WM_LBUTTONUP;
            Etape(&clDC, {GET_X_LPARAM(stMessage.lParam), GET_Y_LPARAM(stMessage.lParam)}, bFini);
        } else if (bTouche) {
            const bool bRepetee = stMessage.message == WM_KEYDOWN && (stMessage.lParam & 1 << 30);
            if (bRepetee || (stMessage.wParam != VK_SHIFT && stMessage.wParam != VK_CONTROL)) continue;
            if (m_bBouge) Redessine(&clDC);
            AfficheMessageStatut(nGetIdConseil());
        } else
            ::DispatchMessageW(&stMessage);
    }
    if (m_bAnnule && m_bBouge) {
        m_bErase = TRUE;
        DrawTrackerRect(&m_rect, nullptr, &clDC, &m_clCalque);
    }
    if (m_bAnnule || !m_bBouge) m_rect = rcDebut;
    return m_rect != rcDebut;
}

void CLassoTracker::Etape(CDC* pclDC, POINT pt, bool bRelache)
{
    const RECT rcAvant = m_rect;
    m_rect.right = pt.x;
    m_rect.bottom = pt.y;
    const bool bChange = m_rect != rcAvant;
    if ((bChange || bRelache) && m_bBouge) {
        m_bErase = TRUE;
        DrawTrackerRect(&rcAvant, nullptr, pclDC, &m_clCalque);
    }
    if (!bChange) return;
    m_bBouge = true;
    m_bErase = FALSE;
    if (bRelache) // the last stretch counts, but no frame stays
        Selectionne(GetRectLogique());
    else
        DrawTrackerRect(&m_rect, nullptr, pclDC, &m_clCalque);
}

void CLassoTracker::Redessine(CDC* pclDC)
{
    for (const BOOL bEfface : {TRUE, FALSE}) {
        m_bErase = bEfface;
        DrawTrackerRect(&m_rect, nullptr, pclDC, &m_clCalque);
    }
}

void CLassoTracker::DrawTrackerRect(const RECT* prc, CWnd*, CDC* pclDC, CWnd*)
{
    if (!m_bErase) {
        Selectionne(GetRectLogique());
        m_clCalque.MetAJourVue(); // the handles first: the frame lies over them
    }
    RECT rc = *prc;
    NormaliseRect(rc);
    if (m_bErase)
        pclDC->DrawDragRect(&rc, {0, 0}, &rc, {1, 1});
    else
        pclDC->DrawDragRect(&rc, {1, 1}, nullptr, {0, 0});
}

// ---- What it selects -----------------------------------------------------------------------------------------------

void CLassoTracker::Selectionne(const RECT& rc)
{
    m_nIndice = 0;
    m_bArrete = false;
    m_clCalque.m_nRedessinesLot = 0;
    for (CElementSelection* pcl : m_tabParties) {
        if (!m_bAjoute)
            m_clCalque.RetireElement(pcl, true, false);
        else if (!m_clCalque.bContientElement(pcl))
            m_clCalque.bAjouteElement(pcl, false);
    }
    SelectionneEnfants(*m_clCalque.pGetRacine(), rc);
}

void CLassoTracker::SelectionneEnfants(CElementSelection& clParent, const RECT& rc)
{
    stPOSITIONPARCOURS stPosition;
    clParent.InitParcours(&stPosition.nIndice, &stPosition.nDernier);
    while (CElementSelection* pclEnfant = clParent.pEnfantSuivant(stPosition)) {
        const size_t nIndice = m_nIndice++;
        if (nIndice >= m_tabMarques.size()) m_tabMarques.resize(nIndice + 100);
        const bool bExclu = std::any_of(std::begin(ETATS_EXCLUS), std::end(ETATS_EXCLUS),
                                        [&](DWORD dw) { return pclEnfant->bTesteEtat(dw); });
        if (!bExclu) {
            BYTE& nMarque = m_tabMarques[nIndice];
            if (nMarque == 0 && m_clCalque.bContientElement(pclEnfant)) nMarque = MARQUE_PRISE | MARQUE_ANCIENNE;
            RECT rcEnfant = pclEnfant->GetRect(), rcCommun;
            rcEnfant.right = std::max(rcEnfant.right, rcEnfant.left + 1);
            rcEnfant.bottom = std::max(rcEnfant.bottom, rcEnfant.top + 1);
            const bool bCommun = IntersectRect(&rcCommun, &rcEnfant, &rc);
            const bool bDedans =
                (bCommun && (!m_bStrict || rcCommun == rcEnfant)) || (nMarque == MARQUE_ANCIENNE && m_bAjoute);
            const bool bPrend = bDedans && !m_bArrete;
            if (bPrend) {
                m_clCalque.AvantAjoutLasso(pclEnfant);
                if (!(nMarque & MARQUE_PRISE)) m_clCalque.bAjouteElement(pclEnfant, false);
                nMarque |= MARQUE_PRISE;
                m_bArrete = m_clCalque.bLassoSimple();
            } else if ((nMarque & MARQUE_PRISE) && !((nMarque & MARQUE_ANCIENNE) && m_bAjoute)) {
                m_clCalque.RetireElement(pclEnfant, true, false);
                nMarque &= ~MARQUE_PRISE;
            }
        }
        if (pclEnfant->bEstConteneur() && !pclEnfant->bTesteEtat(ETAT_DUNBLOC)) SelectionneEnfants(*pclEnfant, rc);
    }
}

// ---- The handle layer's part ---------------------------------------------------------------------------------------

int CCalquePoignee::nLasso(DWORD& dwOptions, RECT& rc)
{
    constexpr int FAIT = 1, REPRIS = 0, PAS_COMMENCE = -1;
    constexpr DWORD STRICT = 0x4, AJOUTE = 0x8;
    if (::GetKeyState(VK_LBUTTON) >= 0 || !m_pclRacine || !m_pclRacine->bEstConteneur()) return PAS_COMMENCE;
    POINT pt;
    ::GetCursorPos(&pt);
    ScreenToClient(&pt);
    const CElementSelectionArrayEx tabAvant = m_tabSelection;

    CLassoTracker clLasso(*this);
    m_pclLasso = &clLasso;
    bool bRectangle;
    try {
        bRectangle = clLasso.bSuitLasso(pt);
    } catch (...) {
        m_pclLasso = nullptr;
        throw;
    }
    m_pclLasso = nullptr;

    if (!bRectangle) {
        if (!clLasso.bAnnule() && !tabAvant.IsEmpty() && !clLasso.bAjoute()) { // a click beside everything
            RafraichitEtatCommandes();
            return FAIT;
        }
        const bool bInchangee = std::ranges::equal(tabAvant, m_tabSelection);
        if (!bInchangee) {
            m_tabSelection = tabAvant;
            m_tabContenus = {tabAvant.begin(), tabAvant.end()};
            m_bFenetreSelectionnee = tabAvant.IsEmpty();
            InvalideRect();
        }
        TermineModification();
        return bInchangee && !clLasso.bAnnule() ? PAS_COMMENCE : REPRIS;
    }
    rc = clLasso.GetRectLogique();
    dwOptions = (clLasso.bStrict() ? STRICT : 0) | (clLasso.bAjoute() ? AJOUTE : 0);
    TermineModification();
    RepublieSelectionHote();
    RepublieSelectionObservateur();
    SurChangementSelection();
    return FAIT;
}
