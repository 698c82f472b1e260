// Tips about elements, and what other windows ask of the view.
#include "view/editview/window_view.h"

#include "base/host/host_services.h"
#include "dialogs/arrange/anchoring_dialogs.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/transfer/drag_outlines.h"
#include "elements/names/name_scope.h"
#include "elements/window/window_element.h"
#include "module/services/resource_strings.h"
#include "objects/platforms/window_filters.h"
#include "platform/host/interface/application/frames.h"
#include "platform/host/interface/tools/view_tools.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "view/document/window_document.h"
#include "view/editview/commands/improvements.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_PARTIE = 4929, TEXTE_PLACE = 4756, TEXTE_INVISIBLE = 4757, TEXTE_ANCRAGE = 4795;

template <class... A>
CXYString sFormateRessource(UINT nId, const A&... a)
{
    CXYString sTexte;
    bFormateRessourceXY(nId, sTexte, a...);
    return sTexte;
}

// Each step wraps the text so far as the first argument of the next format, so the order is title,
// parent, place and size, anchoring, invisibility, and last what sAjouteDisponibilite makes of it.
CXYString sDecrit(CEBase& clElement, const CEBase* pclCourant)
{
    CXYString sTitre = sNomPropre(clElement);
    // The parent is named only when it is not the current element itself, and its name is given
    // relative to that element.
    if (const CEBase* pclParent = clElement.pGetParentBase(); pclParent && pclParent != pclCourant)
        sTitre = sFormateRessource(TEXTE_PARTIE, sTitre, pclParent->NomRelatif(pclCourant));
    const RECT rc = clElement.GetRect();
    CXYString sTexte = sFormateRessource(TEXTE_PLACE, sTitre, rc.left, rc.top, rc.nLargeur(), rc.nHauteur());
    if (clElement.nLitProp(PROP_AUTOEXTENSION) > 0)
        sTexte = sFormateRessource(TEXTE_ANCRAGE, sTexte, sFormateRessource(nGetLibelleAncrage(clElement)));
    // A value of 0 alone does not mean invisible: bTrouve must also confirm that the property was
    // found. The call fills bTrouve, so it has to stay on the left of the &&.
    bool bTrouve;
    if (!clElement.nLitProp(PROP_VISIBLEINITIAL, &bTrouve) && bTrouve)
        sTexte = sFormateRessource(TEXTE_INVISIBLE, sTexte);
    return sAjouteDisponibilite(sTexte, clElement.nGetTypeElement(), clElement.pGetObjetFenetre(), &clElement);
}
} // namespace

// The texts live as long as the view shows them.
BOOL CVueFenetre::OnToolTipTexte(NMHDR* pNMHDR, LRESULT* pResult)
{
    // Both text fields are emptied first, so each early return below leaves the tip without text.
    auto* pst = reinterpret_cast<NMTTDISPINFOW*>(pNMHDR);
    pst->szText[0] = 0;
    pst->lpszText = nullptr;
    *pResult = 0;
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    // A view whose frame is not the active one shows no tip.
    if (!pGetElementFenetre() || bMode3DActif() || !pclCadres || pclCadres->pGetCadreActif() != GetParentFrame())
        return TRUE;
    POINT pt;
    GetCursorPos(&pt);
    ScreenToClient(&pt);
    // An improvement at this point takes precedence over the description of the element. The text
    // is kept in the member because lpszText points into its buffer after this method has
    // returned; a local string would leave it dangling.
    if (m_sBulle = sGetAmelioration(*this, pt); !m_sBulle.bEstVide()) {
        pst->lpszText = const_cast<LPWSTR>(m_sBulle.sGetChaine());
        return TRUE;
    }
    auto* pclElement = dynamic_cast<CEBase*>(pGetElementCourant()->pElementSousPoint(
        ptFenetre(pt), TOUCHE_VISIBLES | TOUCHE_DANSOPAQUES | TOUCHE_TOUSCONTENEURS));
    // Called before the null test, so that a point without an element is passed on as well.
    bFixeElementBulle(pclElement, false);
    if (!pclElement) return TRUE;
    m_sBulle = sDecrit(*pclElement, pGetElementCourant());
    pst->lpszText = const_cast<LPWSTR>(m_sBulle.sGetChaine());
    return TRUE;
}

// Takes screen coordinates and converts them twice, first to the client area and then to the
// edited window. The result is null without a current element, or when what was hit is not a
// CEBase.
CEBase* CVueFenetre::pElementSousPointEcran(POINT pt)
{
    CEBase* pclCourant = pGetElementCourant();
    ScreenToClient(&pt);
    return pclCourant ? dynamic_cast<CEBase*>(pclCourant->pElementSousPoint(ptFenetre(pt), TOUCHE_VISIBLES)) : nullptr;
}

// The host's other tools ask what lies at a client point: whether there is something, or its full name, in a block that
// the asker frees.
LRESULT CVueFenetre::OnHitTestPipette(WPARAM wParam, LPARAM lParam)
{
    CEBase* pclCourant = pGetElementCourant();
    if (!pclCourant) return 0;
    const POINT pt = ptFenetre({LOWORD(lParam), HIWORD(lParam)});
    const CElementSelection* pclElement = pclCourant->pElementSousPoint(pt, TOUCHE_VISIBLES);
    // A point that hits nothing inside the current element, yet lies within it, counts as the
    // current element itself.
    if (!pclElement && pclCourant->bPointDans(pt)) pclElement = pclCourant;
    // With wParam 0 the answer is just 1 or 0. A miss gives 0 in both modes, so an asker who wants
    // the name gets a null handle.
    if (!pclElement || !wParam) return pclElement != nullptr;
    const CXYString sNom = pclElement->NomComplet();
    HGLOBAL hNom = nullptr;
    // The size is in bytes and includes the terminator: a name of 4 characters takes (4 + 1) * 2 =
    // 10.
    bCopieDansGlobal(hNom, sNom.sGetChaine(), (sNom.nGetLongueur() + 1) * sizeof(char16_t));
    return reinterpret_cast<LRESULT>(hNom);
}

// Answers 0 when the view has no window element, otherwise 1, whether or not the locks changed.
// The titles are redone only when the refresh reports true.
LRESULT CVueFenetre::OnFichierModifie(WPARAM, LPARAM)
{
    if (!pGetElementFenetre()) return 0;
    if (pGetDocFenetre()->bRafraichitVerrous()) GetDocument()->UpdateFrameCounts(); // the titles tell who has the file
    return 1;
}

// The control picker wants a control: from the host's gallery, for the kinds that it has ready-made, else as the
// command of a menu makes it. What was selected before stays selected when none came.
LRESULT CVueFenetre::OnSelecteurChampNouveau(WPARAM wParam, LPARAM)
{
    constexpr UINT GALERIE_CHAMPS = 3281, PREREMPLIS = 17740;
    // Command identifier first, then the text resource whose string is passed to the gallery:
    // 32958 opens it with text 3006. Three commands share the same text.
    static constexpr std::pair<WPARAM, UINT> s_tabCategories[] = {
        {32772, 1170},       {32773, 1161},       {32839, 2504}, {32896, PREREMPLIS},
        {32897, PREREMPLIS}, {33027, PREREMPLIS}, {32958, 3006}, {33641, 6482}};
    const CFrameWnd* pclCadre = GetParentFrame();
    if (!m_pclCalquePoignee || !pclCadre) return 0;
    const auto* pCategorie = std::ranges::find(s_tabCategories, wParam, &std::pair<WPARAM, UINT>::first);
    auto* pclGalerie = nAppelleApplicationHote<IGalerieHote>(SERVICE_RUBAN);
    // Without a gallery service, even a command from the table takes the menu path below.
    if (pclGalerie && pCategorie != std::end(s_tabCategories)) {
        pclGalerie->OuvreGalerie(GALERIE_CHAMPS, sFormateRessource(pCategorie->second));
        return 0;
    }
    // The selection is copied before the command runs, since the command may change it.
    const CElementSelectionArrayEx tabAvant = m_pclCalquePoignee->GetSelection();
    m_pclCalquePoignee->RafraichitEtatCommandes();
    // SendMessage returns only after the command has been handled, and the view may be destroyed
    // by then. The guard is held in a local reference, so it can be asked without touching the
    // view; no member may be used before that test.
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    pclCadre->SendMessage(WM_COMMAND, wParam, reinterpret_cast<LPARAM>(pclCadre->m_hWnd));
    if (!clGarde->bVivant()) return 0;
    // Any selection found now is taken as the new control and its description is opened. Otherwise
    // the copy is put back, unless it was empty.
    if (nGetNbSelection())
        OnCmdDescription();
    else if (!tabAvant.IsEmpty())
        bModifieSelection(tabAvant, SELECTION_LISTE);
    return 0;
}
