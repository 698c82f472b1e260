#include "view/editview/selection_frame_editor.h"

#include "dialogs/frames/frame_in_place_editing.h"
#include "elements/base/element.h"
#include "platform/live/interface/appearance.h"
#include "platform/live/interface/style_places.h"
#include "styles/objects/style_object_base.h"
#include "styles/objects/style_object_factory.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

// The button beside the selection.
class CFCtxSelection : public CKXDialog
{
public:
    CFCtxSelection(CEditionCadreVue& clEdition, HWND hParent)
        : CKXDialog(u"FEN_MenuCtxSelection", hParent), m_clEdition(clEdition)
    {
    }

    void AfficheCtxSelection(bool bAffiche) { ShowWindow(m_hWnd, bAffiche ? SW_SHOWNA : SW_HIDE); }
    // Some desktops take clicks with Alt for themselves: under the mouse the popup waits for a click without.
    bool bSousSouris() const
    {
        POINT pt;
        RECT rc;
        return IsWindowVisible(m_hWnd) && GetCursorPos(&pt) && GetWindowRect(m_hWnd, &rc) && PtInRect(&rc, pt);
    }
    void PlaceCtxSelection(int x, int y) { SetWindowPos(m_hWnd, HWND_TOP, x, y, COTE, COTE, SWP_NOACTIVATE); }

private:
    static constexpr int COTE = 28;

    tACTIONS pGetTableActions() override
    {
        static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"OnEditerCadre", &CFCtxSelection::OnEditerCadre}});
        return s_cl;
    }
    void OnEditerCadre() { m_clEdition.OuvreEditeurCadre(); }

    CEditionCadreVue& m_clEdition;
};

CEditionCadreVue::CEditionCadreVue(CVueFenetre& clVue) : m_clVue(clVue) {}

CEditionCadreVue::~CEditionCadreVue()
{
    if (!m_bOuvert) return;
    m_pclEditeur->m_tabSurFermeture.clear();
    m_pclEditeur->Termine();
}

// A custom frame, or none at all on a control that may have one.
bool CEditionCadreVue::bCadreEditable() const
{
    constexpr DWORD STYLE_CADREPERSO = 0x2092;
    CEBase* pclElement = m_clVue.pGetElementUnique();
    IApparence* pclApparence = pclElement ? pclElement->pGetObjetChamp() : nullptr;
    if (!pclApparence || pclElement->bEstInterne() || pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE) ||
        pclElement == m_clVue.pGetElementRacine())
        return false;
    const int nType = CTReference<ILibelle>::Adopte(pclApparence->pGetCadreLibelle())->nGetTypeCadre();
    if (!m_clVue.pGetDocFenetre()->bEstModifiable()) return false;
    if (nType != TYPECADRE_AUCUN) return nType == TYPECADRE_PERSO;
    const auto pclStyle = CreeStyleObjPourElement(pclElement);
    CAny clCadre;
    return pclStyle && pclStyle->bLitPropriete(STYLE_CADREPERSO, clCadre, *pclElement);
}

void CEditionCadreVue::MajPopupContextuel()
{
    constexpr int ECART = 8;
    RECT rc{};
    const bool bAlt = GetKeyState(VK_MENU) < 0 || (m_pclPopup && m_pclPopup->bSousSouris());
    m_bPopupCache = m_bPopupCache && bAlt;
    const bool bAffiche = bAlt && !m_bPopupCache && !m_bOuvert && !m_clVue.bMode3DActif() && !GetCapture() &&
                          GetKeyState(VK_LBUTTON) >= 0 && bCadreEditable() &&
                          m_clVue.bGetRectElement(m_clVue.pGetElementUnique(), rc);
    if (bAffiche && !m_pclPopup) {
        const HWND hFocus = GetFocus();
        m_pclPopup = std::make_unique<CFCtxSelection>(*this, m_clVue.GetSafeHwnd());
        m_pclPopup->nOuvreIntegre();
        SetFocus(hFocus);
    }
    if (bAffiche) m_pclPopup->PlaceCtxSelection(rc.right + ECART, rc.top);
    if (m_pclPopup) m_pclPopup->AfficheCtxSelection(bAffiche);
}

void CEditionCadreVue::CachePopup()
{
    m_bPopupCache = true;
    MajPopupContextuel();
}

void CEditionCadreVue::OuvreEditeurCadre()
{
    CEBase* pclElement = m_clVue.pGetElementUnique();
    if (m_bOuvert || !pclElement) return;
    if (!m_pclEditeur) {
        m_pclEditeur = std::make_unique<CFEditInPlaceCadre>(m_clVue);
        AjouteCallBack(m_pclEditeur->m_tabSurFermeture, this, &CEditionCadreVue::OnFermetureEditeurCadre);
    }
    m_pclEditeur->SetObjet(pclElement);
    m_bOuvert = m_pclEditeur->nOuvreIntegre() == 0;
    MajPopupContextuel();
}

void CEditionCadreVue::FermeEditeurCadre()
{
    if (m_bOuvert) m_pclEditeur->Termine();
}

// Nothing can be changed in the middle of another change: that one may be deleting the control.
void CEditionCadreVue::OnFermetureEditeurCadre()
{
    m_bOuvert = false;
    std::unique_ptr<CFoncUtil> pclModif = m_pclEditeur->pCreeModification();
    m_pclEditeur->SetObjet(nullptr);
    CDocFenetre& clDoc = *m_clVue.pGetDocFenetre();
    if (pclModif && clDoc.clGetContremaitre().bAuRepos()) clDoc.bExecuteFoncUtil(std::move(pclModif), &m_clVue);
}

void CEditionCadreVue::SuitSelection()
{
    if (m_bOuvert && m_clVue.pGetElementUnique() != m_pclEditeur->pGetObjet()) FermeEditeurCadre();
    MajPopupContextuel();
}

void CEditionCadreVue::SuitMessage(const MSG& st)
{
    if (st.hwnd != m_clVue.GetSafeHwnd()) return;
    const bool bTouche = st.message >= WM_KEYDOWN && st.message <= WM_SYSKEYUP;
    const bool bAction = st.message == WM_KEYDOWN && st.wParam != VK_SHIFT && st.wParam != VK_CONTROL;
    if (bAction || st.message == WM_LBUTTONDOWN || st.message == WM_RBUTTONDOWN)
        FermeEditeurCadre();
    else if (bTouche || st.message == WM_MOUSEMOVE)
        SuitSelection();
}

void CEditionCadreVue::Replace()
{
    if (m_bOuvert) m_pclEditeur->ReplacePopups();
}
