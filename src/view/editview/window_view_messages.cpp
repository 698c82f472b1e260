// Tips about elements, and what other windows ask of the view.
#include "view/editview/window_view.h"

#include "base/ui/host_services.h"
#include "editing/quick_info.h"
#include "editing/window_handle_layer.h"
#include "elements/base/property_ids.h"
#include "elements/base/window_element.h"
#include "module/resource_strings.h"
#include "platform/host/interface/cadres_hote.h"
#include "platform/windows/kernel.h"
#include "view/window_document.h"

namespace {
constexpr UINT TEXTE_PARTIE = 4929, TEXTE_PLACE = 4756, TEXTE_INVISIBLE = 4757;

template <class... A>
CXYString sFormateRessource(UINT nId, const A&... a)
{
    CXYString sTexte;
    bFormateRessourceXY(nId, sTexte, a...);
    return sTexte;
}

CXYString sDecrit(const CEBase& clElement, const CEBase* pclCourant)
{
    CXYString sTitre = clElement.sGetNom();
    if (const CEBase* pclParent = clElement.pGetParentBase(); pclParent && pclParent != pclCourant)
        sTitre = sFormateRessource(TEXTE_PARTIE, sTitre, pclParent->NomRelatif(pclCourant));
    const RECT rc = clElement.GetRect();
    const CXYString sTexte =
        sFormateRessource(TEXTE_PLACE, sTitre, rc.left, rc.top, rc.right - rc.left, rc.bottom - rc.top);
    bool bTrouve;
    const CAny clVisible = clElement.LitPropValeur(PROP_VISIBLEINITIAL, &bTrouve);
    return bTrouve && !clVisible.nVersEntier() ? sFormateRessource(TEXTE_INVISIBLE, sTexte) : sTexte;
}
} // namespace

// The texts live as long as the view shows them.
BOOL CVueFenetre::OnToolTipTexte(NMHDR* pNMHDR, LRESULT* pResult)
{
    auto* pst = reinterpret_cast<NMTTDISPINFOW*>(pNMHDR);
    pst->szText[0] = 0;
    pst->lpszText = nullptr;
    *pResult = 0;
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    if (!pGetElementFenetre() || !pclCadres || pclCadres->pGetCadreActif() != GetParentFrame()) return TRUE;
    POINT pt;
    GetCursorPos(&pt);
    const CEBase* pclElement = pElementSousPointEcran(pt);
    if (!pclElement) return TRUE;
    m_sBulle = sDecrit(*pclElement, pGetElementCourant());
    pst->lpszText = const_cast<LPWSTR>(m_sBulle.sGetChaine());
    return TRUE;
}

CEBase* CVueFenetre::pElementSousPointEcran(POINT pt)
{
    CEBase* pclCourant = pGetElementCourant();
    ScreenToClient(&pt);
    return pclCourant ? dynamic_cast<CEBase*>(pclCourant->pElementSousPoint(ptFenetre(pt), TOUCHE_VISIBLES)) : nullptr;
}

// Another tool asks what lies at a client point: whether there is something, or its full name, in a block that the
// asker frees.
LRESULT CVueFenetre::OnHitTestPipette(WPARAM wParam, LPARAM lParam)
{
    CEBase* pclCourant = pGetElementCourant();
    if (!pclCourant) return 0;
    const POINT pt = ptFenetre({LOWORD(lParam), HIWORD(lParam)});
    const CElementSelection* pclElement = pclCourant->pElementSousPoint(pt, TOUCHE_VISIBLES);
    if (!pclElement && pclCourant->bPointDans(pt)) pclElement = pclCourant;
    if (!pclElement || !wParam) return pclElement != nullptr;
    const CXYString sNom = pclElement->NomComplet();
    HGLOBAL hNom = nullptr;
    bCopieDansGlobal(hNom, sNom.sGetChaine(), (sNom.nGetLongueur() + 1) * sizeof(char16_t));
    return reinterpret_cast<LRESULT>(hNom);
}

// The control picker wants a control made, as the command of a menu does. What was selected before stays selected when
// none came.
LRESULT CVueFenetre::OnSelecteurChampNouveau(WPARAM wParam, LPARAM)
{
    const CFrameWnd* pclCadre = GetParentFrame();
    if (!m_pclCalquePoignee || !pclCadre) return 0;
    const CElementSelectionArrayEx tabAvant = m_pclCalquePoignee->GetSelection();
    m_pclCalquePoignee->RafraichitEtatCommandes();
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    pclCadre->SendMessage(WM_COMMAND, wParam, reinterpret_cast<LPARAM>(pclCadre->m_hWnd));
    if (clGarde->bVivant() && !m_pclCalquePoignee->nGetNbSelection() && !tabAvant.IsEmpty())
        bModifieSelection(tabAvant, SELECTION_LISTE);
    return 0;
}
