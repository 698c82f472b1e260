// What the host's status line tells of the view.
#include "view/editview/window_view.h"

#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "view/editview/window_view_commands.h"

void CVueFenetre::OnUpdateIndicateur(CCmdUI* pCmdUI)
{
    constexpr UINT TEXTE_POSITION = 6853, TEXTE_TAILLE = 8116;
    const CEBase* pclElement = m_pclCalquePoignee && pGetElementFenetre() ? pGetCible() : nullptr;
    if (!pclElement) return;
    const bool bFenetre = pclElement == pGetElementFenetre();
    const RECT rc = bFenetre ? pGetElementFenetre()->LitRectFenetre() : pclElement->GetRect();
    CXYString sTexte;
    switch (pCmdUI->m_nID) {
    case ID_STATUT_NOM:
        sTexte = nGetNbSelection() > 1 ? u"* " : u"";
        sTexte += nGetNbSelection() ? pclElement->sGetNom() : CXYString(GetDocument()->GetTitle());
        break;
    case ID_STATUT_POSITION:
        bFormateRessourceXY(TEXTE_POSITION, sTexte, rc.left, rc.top);
        break;
    case ID_STATUT_TAILLE:
        bFormateRessourceXY(TEXTE_TAILLE, sTexte, rc.right - rc.left, rc.bottom - rc.top);
        break;
    default:
        sTexte.nFormate(u"%d", pCmdUI->m_nID == ID_STATUT_ZOOM ? m_nZoom : m_nPlan);
    }
    pCmdUI->Enable();
    pCmdUI->SetText(sTexte);
}
