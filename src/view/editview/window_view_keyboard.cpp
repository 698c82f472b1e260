// Keys on the edited window, and what they do to the selection.
#include "view/editview/view_3d.h"
#include "view/editview/window_view.h"

#include "autres/commun_editeur/undo/macro_group.h"
#include "autres/commun_editeur/undo/macro_pause.h"
#include "autres/commun_editeur/undo/single_step.h"
#include "base/host/host_services.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/control_move_resize.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/resizing_selection.h"
#include "modifications/tables/column_widths.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/window_rad_information.h"
#include "view/document/window_document.h"
#include "view/editview/commands/zones.h"
#include "view/editview/selection_frame_editor.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_TOUCHES_PLANS = 5560;
constexpr UINT TOUCHE_AVEC_ALT = 0x2000; // in the flags of a key message

bool bPasseeParTab(const CElementSelection& clElement)
{
    return clElement.bTesteEtat(ETAT_INTOUCHABLE) || clElement.bTesteEtat(ETAT_SOUSELEMENT);
}

// A container comes before what it holds; the root isn't among them, and the end is followed by the beginning.
CElementSelection* pSuivant(CElementSelection& clRacine, CElementSelection* pcl)
{
    if (pcl->nGetNbEnfants()) return pcl->pGetEnfant(0);
    while (pcl != &clRacine) {
        CElementSelection* pclParent = pcl->pGetParent();
        const int nIndice = pcl->nIndiceDansParent() + 1;
        if (nIndice < pclParent->nGetNbEnfants()) return pclParent->pGetEnfant(nIndice);
        pcl = pclParent;
    }
    return clRacine.pGetEnfant(0);
}

CElementSelection* pPrecedent(CElementSelection& clRacine, CElementSelection* pcl)
{
    if (pcl != &clRacine) {
        CElementSelection* pclParent = pcl->pGetParent();
        const int nIndice = pcl->nIndiceDansParent();
        if (nIndice <= 0 && pclParent != &clRacine) return pclParent;
        pcl = nIndice > 0 ? pclParent->pGetEnfant(nIndice - 1) : pclParent;
    }
    while (pcl->nGetNbEnfants()) pcl = pcl->pGetEnfant(pcl->nGetNbEnfants() - 1);
    return pcl;
}
} // namespace

// ---- Selection ------------------------------------------------------------------------------------------------------

bool CVueFenetre::bSelectionneSousPoint(UINT nTouches, DWORD dwMode, POINT pt)
{
    return m_pclCalquePoignee && m_pclCalquePoignee->SelectionneAuPoint(bModeGabarit() ? 0 : nTouches, pt, dwMode);
}

int CVueFenetre::nSelectionneParTracker()
{
    DWORD dwOptions;
    RECT rc;
    return m_pclCalquePoignee->nLasso(dwOptions, rc);
}

bool CVueFenetre::bSelectionModifiable() const
{
    if (!m_pclCalquePoignee || !pGetDocFenetre()->bEstModifiable()) return false;
    return std::ranges::none_of(m_pclCalquePoignee->GetSelection(),
                                [](const auto* pcl) { return pcl->bTesteEtat(ETAT_FIXE_PAR_MODELE); });
}

bool CVueFenetre::bSelectionInterne() const
{
    return m_pclCalquePoignee && !bModeGabarit() &&
           std::ranges::any_of(m_pclCalquePoignee->GetSelection(),
                               [](const auto* pcl) { return pcl->bTesteEtat(ETAT_INTERNE); });
}

void CVueFenetre::SelectionneSuivantTab(bool bArriere)
{
    CElementSelection* pclRacine = pGetElementRacine();
    if (bModeGabarit()) pclRacine = pGetObjetFenetre()->pGetGabaritInfo();
    if (!pclRacine || !pclRacine->nGetNbEnfants()) return;
    CElementSelection* pclDebut = m_pclCalquePoignee->pGetPrincipal();
    if (!pclDebut || !pclDebut->bEstDescendantDe(pclRacine)) {
        pclDebut = pclRacine;
        bArriere = false;
    }
    const auto Avance = [&](CElementSelection* pcl) {
        return bArriere ? pPrecedent(*pclRacine, pcl) : pSuivant(*pclRacine, pcl);
    };
    CElementSelection* const pclPremier = Avance(pclDebut);
    CElementSelection* pcl = pclPremier;
    while (bPasseeParTab(*pcl))
        if (pcl = Avance(pcl); pcl == pclPremier) return; // none can be selected
    SelectionneElement(pcl, SELECTION_SEUL);
    AssureVisible(pcl);
}

void CVueFenetre::DeplaceSelectionClavier(int dx, int dy, DWORD dwOptions, CEBase* pclParent)
{
    if (bModeGabarit()) return DeplaceZone(*this, dx, dy);
    if (!bSelectionChangeable()) return;
    auto pclDeplace = std::make_unique<CDeplaceSelection>(tabGetSelection(this), dx, dy, dwOptions, pclParent);
    const CDeplaceSelection* pcl = pclDeplace.get();
    CDocFenetre* pclDoc = pGetDocFenetre();
    if (pclDoc->bExecuteFoncUtil(std::move(pclDeplace), this) != eEXECUTION::FAIT) return;
    // What was merged with the move before it is gone; then there is nothing new to tell.
    if (pclDoc->clGetContremaitre().pGetDerniereEntree() == pcl && pcl->nGetMessage())
        nMessageHote(GetParentFrame()->m_hWnd, pcl->nGetMessage(), MB_OK | MB_ICONINFORMATION);
}

void CVueFenetre::DeplaceRedimensionneChampUnique(int dx, int dy, SIZE taille, DWORD dwOptions, CEBase* pclParent)
{
    if (nGetNbSelection() != 1 || !bSelectionChangeable()) return;
    CEBase& clElement = *pGetPremier();
    CContremaitre& clContremaitre = pGetDocFenetre()->clGetContremaitre();
    const CGroupeDeMacro clMacro(*pGetDocFenetre(), {});
    if (clContremaitre.DebutModification({}) != eEXECUTION::FAIT) return;
    eEXECUTION eFait = eEXECUTION::FAIT;
    const auto Fait = [&](std::unique_ptr<CFoncUtil> pclFonc) {
        const CMembreMacro clMembre;
        eFait = eExecute(std::move(pclFonc));
    };
    if (dx || dy) Fait(std::make_unique<CDeplaceSelection>(tabGetSelection(this), dx, dy, dwOptions, pclParent));
    if (eFait == eEXECUTION::FAIT && clElement.GetTaille() != taille) {
        const POINT pt = clElement.GetPosition();
        Fait(std::make_unique<CChangePosTailleChamp>(clElement, RECT{pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy},
                                                     dwOptions & CHANGETAILLE_AGENCEMENTS));
    }
    if (eFait != eEXECUTION::PERDU) clContremaitre.bFinModification();
}

// Of the parts of a control, only a column alone has a size of its own.
void CVueFenetre::RedimensionneSelectionClavier(int dx, int dy, bool bContenu)
{
    if (!nGetNbSelection() || bModeGabarit() || !bSelectionModifiable()) return;
    if (!bSelectionInterne()) {
        eExecute(std::make_unique<CChangeTailleSelection>(tabGetSelection(this), dx, dy,
                                                          RETAILLE_AGENCEMENTS | (bContenu ? RETAILLE_CONTENU : 0)));
    } else if (auto* pclColonne = dynamic_cast<CEColonneDeTable*>(pGetPremier()); pclColonne && nGetNbSelection() == 1)
    {
        const bool bDebout = pclColonne->pGetParentBase()->nLitProp(PROP_VERTICAL);
        const RECT rc = pclColonne->GetRect();
        const int nTaille = bDebout ? rc.nLargeur() + dx : rc.nHauteur() + dy;
        if (bDebout ? dx : dy) eExecute(std::make_unique<CDeplaceSeparateurColonne>(*pclColonne, nTaille, false));
    }
}

// ---- Keys -----------------------------------------------------------------------------------------------------------

void CVueFenetre::OnKeyDown(UINT nChar, UINT nRepCnt, UINT nFlags)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    // A text would be typed where the flat window has it.
    if (bMode3DActif() && (m_pclVue3D->bTraiteTouche(nChar) || nChar == VK_RETURN || nChar == VK_SPACE)) return;
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis; // a key may close the window
    if (bToucheElements(nChar) || bToucheFleche(nChar, nRepCnt, !(nFlags & TOUCHE_AVEC_ALT))) {
        if (clGarde->bVivant()) Default();
        return;
    }
    switch (nChar) {
    case VK_TAB:
        SelectionneSuivantTab(GetKeyState(VK_SHIFT) < 0);
        break;
    case VK_RETURN:
    case VK_SPACE:
        if (!bModeGabarit()) DemarreEditionSelection(nChar, false);
        return;
    case VK_DELETE:
        if (!bModeGabarit()) OnCmdSupprimer();
        break;
    case 'M':
    case 'P':
        nMessageHote(GetParentFrame()->m_hWnd, TEXTE_TOUCHES_PLANS, MB_OK | MB_ICONINFORMATION);
        break;
    case VK_ESCAPE:
        OnEchappe();
        break;
    case VK_F3:
        OnCmdRafraichitAffichage();
        break;
    default:
        break;
    }
    if (!clGarde->bVivant()) return;
    if (bMode3DActif()) m_pclVue3D->SuitSelection();
    Default();
}

// The selected elements come first, or the one that the user works in: some have keys of their own.
bool CVueFenetre::bToucheElements(UINT nTouche)
{
    std::unique_ptr<CFoncUtil> pclFonc;
    const auto bPrend = [&](CElementSelection* pcl) { return pcl->bGereTouche(nTouche, pclFonc); };
    CEBase* pclCourant = pGetElementCourant();
    const bool bPrise = bSelectionChangeable() ? std::ranges::any_of(m_pclCalquePoignee->GetSelection(), bPrend)
                                               : pclCourant->bModeEditionInterne() && bPrend(pclCourant);
    if (pclFonc) eExecute(std::move(pclFonc));
    return bPrise;
}

// Arrows move the selection, with Alt they resize it: by a pixel, with Ctrl by a step of the grid.
bool CVueFenetre::bToucheFleche(UINT nTouche, UINT nRepetition, bool bDeplace)
{
    if (nTouche < VK_LEFT || nTouche > VK_DOWN) return false;
    if (m_pclEditionCadre) m_pclEditionCadre->CachePopup();
    const CEFenetre* pclFenetre = pGetElementFenetre();
    const bool bHorizontal = nTouche == VK_LEFT || nTouche == VK_RIGHT;
    int nPas = static_cast<int>(nRepetition);
    if (GetKeyState(VK_CONTROL) < 0) nPas = bHorizontal ? pclFenetre->nGetPasGrilleX() : pclFenetre->nGetPasGrilleY();
    if (nTouche == VK_LEFT || nTouche == VK_UP) nPas = -nPas;
    const int dx = bHorizontal ? nPas : 0, dy = bHorizontal ? 0 : nPas;
    const bool bMaj = GetKeyState(VK_SHIFT) < 0;
    if (bDeplace)
        DeplaceSelectionClavier(dx, dy, DEPLACE_AGENCEMENTS | (bMaj || bGardeParent() ? DEPLACE_GARDEPARENT : 0));
    else
        RedimensionneSelectionClavier(dx, dy, !bMaj);
    return true;
}

void CVueFenetre::OnSysKeyDown(UINT nChar, UINT nRepCnt, UINT)
{
    if (!m_pclCalquePoignee || !pGetElementFenetre()) return;
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    if (!bMode3DActif()) bToucheFleche(nChar, nRepCnt, false);
    if (clGarde->bVivant()) Default();
}
