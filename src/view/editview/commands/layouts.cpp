// The view of a window with several layouts, and the commands that give controls values of their own in each.
#include "view/editview/window_view.h"

#include "autres/commun_editeur/undo/command_sequences.h"
#include "dialogs/layouts/layout_parameters_dialog.h"
#include "dialogs/layouts/window_layouts_dialog.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/window/window_element.h"
#include "features/layouts/adding_layout.h"
#include "modifications/properties/control_property_change.h"
#include "module/services/resource_strings.h"
#include "objects/layouts/layout_manager.h"
#include "platform/live/interface/image_component.h"
#include "platform/live/interface/property_ids.h"
#include "view/document/window_document.h"
#include "view/frame/layout_title_bar.h"
#include "view/frame/multi_view_frame.h"
#include "view/frame/work_area.h"
#include "wizards/windows/first_layout_wizard.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {
using CDissocie = CFoncSurchargePropChampAgencement;
using CReassocie = CFoncAnnuleSurchargePropChampAgencement;

constexpr UINT ID_DECRIT = 35502, ID_INVISIBLE_ICI = 35516, TEXTE_DISSOCIATION = 24191;

// Must be given one of the ids in the table, because the result of the search is read without a
// test for the end.
int nProprieteCommande(UINT nId)
{
    constexpr std::pair<UINT, int> s_tab[] = {{35506, PROP_XINITIAL},
                                              {35507, PROP_LARGEURINITIALE},
                                              {35508, PROP_AUTOEXTENSION},
                                              {35509, PROP_VISIBLEINITIAL},
                                              {35559, PROP_STYLE}};
    return std::ranges::find(s_tab, nId, &std::pair<UINT, int>::first)->second;
}

// A dotted check mark: only a part of the selection has a value of its own.
HBITMAP hCreeBitmapCocheMixte()
{
    constexpr int COTE_MAX = 32, BITS_MOT = 16, LARGEUR = 7, HAUTEUR = 8, DECALAGE_MAX = 9;
    constexpr std::array<BYTE, 7> POINTS{0x01, 0x02, 0x45, 0x2A, 0x54, 0x28, 0x10};
    // The size follows the system's check marks, but is capped at 32 in each direction.
    const int cx = std::min(GetSystemMetrics(SM_CXMENUCHECK), COTE_MAX),
              cy = std::min(GetSystemMetrics(SM_CYMENUCHECK), COTE_MAX);
    // Rows of a bitmap for CreateBitmap are aligned to 16 bits, so the width is rounded up to
    // whole words: 15 pixels take one word, 20 take two.
    const int nMots = (cx + BITS_MOT - 1) / BITS_MOT;
    // Centres the seven columns, counting from the low bit and adding the unused bits at the right
    // of the row. A width of 16 gives 4, a width of 15 gives 4 + 1 = 5. The limit of 9 is 16 - 7,
    // which keeps the pattern inside one word.
    const int nDecalage = std::clamp((cx - LARGEUR) / 2 + BITS_MOT * nMots - cx, 0, DECALAGE_MAX);
    std::vector<BYTE> tabBits(static_cast<std::size_t>(2 * nMots * cy),
                              0xFF); // white; the high byte of a word is first
    for (int i = 0; i < std::ssize(POINTS); ++i) {
        const int nLigne = (cy - HAUTEUR) / 2 + i;
        // A bitmap lower than the pattern loses the rows that fall outside it. With a height of 16
        // the pattern starts at row 4.
        if (nLigne < 0 || nLigne >= cy) continue;
        // Inverted, since a 0 bit is black here and the ground is filled with ones.
        const auto wPoints = static_cast<WORD>(~(POINTS[static_cast<std::size_t>(i)] << nDecalage));
        BYTE* pMot = &tabBits[static_cast<std::size_t>(2 * nMots * nLigne)];
        pMot[0] = HIBYTE(wPoints);
        pMot[1] = LOBYTE(wPoints);
    }
    return CreateBitmap(cx, cy, 1, 1, tabBits.data());
}

// When this is true the window element exists, so callers may go on to use it.
bool bAvecAgencements(const CVueFenetre& clVue)
{
    return clVue.pGetElementFenetre() && clVue.pGetElementFenetre()->clGetAgencements().bAAgencements();
}
} // namespace

// ---- Its own layout -------------------------------------------------------------------------------------------------

void CVueFenetre::SelectionneSonAgencement()
{
    CEFenetre& clFenetre = *pGetElementFenetre();
    CAgencementEdManager& clManager = clFenetre.clGetAgencements();
    // The view that was current until now is dealt with first: its support is given the manager's
    // current layout, and the thumbnail call is made while that layout is still the current one.
    // After bSelectionneAgencement below, the manager would answer with the new layout.
    CWndSupportVueAgencement* pclPrecedent = pGetSupportVue(clFenetre.pGetVueCourante());
    if (pclPrecedent && clManager.pGetCourant()) {
        pclPrecedent->FixeAgencement(clManager.qwGetCourant());
        clManager.pGetCourant()->pCreeVignette(clFenetre);
    }
    const auto* pclSupport = pGetSupportVue(this);
    // Without a support, or with its layout already current, there is nothing to switch. This also
    // avoids recording a layout that has not changed.
    if (!pclSupport || pclSupport->qwGetAgencement() == clManager.qwGetCourant()) return;
    if (clManager.bSelectionneAgencement(pclSupport->qwGetAgencement())) EnregistreAgencement(*pGetDocFenetre());
}

bool CVueFenetre::bDessineAutreAgencement(CDC& clDC)
{
    IImagePeinture* pclImage = pGetImageAutreAgencement(*this);
    // Without an image nothing is painted and the result is false.
    if (!pclImage) return false;
    IImagePeinture& clImage = *pclImage;
    RECT rc = GetRectImageAgencement(*this, clImage);
    ConvertitRectClient(rc);
    // The background comes first, then the shadow, then the image, because each is painted over
    // the one before.
    DessineFondEspaceTravail(clDC, GetRectVisible(), GetDocument()->GetDocTemplate());
    if (bOmbreAffichee()) DessineOmbreFenetre(clDC, rc);
    clImage.FixeRectangle(rc);
    return clImage.Dessine(clDC);
}

// ---- Commands -------------------------------------------------------------------------------------------------------

void CVueFenetre::OnAgencement(UINT nId)
{
    CDocFenetre& clDoc = *pGetDocFenetre();
    const HWND hPrincipale = AfxGetMainWnd()->GetSafeHwnd();
    // This id opens the parameters of the current layout and goes no further; any other id that
    // comes here is about creating one.
    if (nId == ID_DECRIT) {
        if (bAvecAgencements(*this))
            CFEditeAgencement(clDoc, pGetElementFenetre()->clGetAgencements().qwGetCourant(), clDoc.bEstModifiable(),
                              hPrincipale)
                .nOuvreModal();
        return;
    }
    if (!clDoc.bPeutCreerAgencement()) return;
    // The wizard opens only when first layouts are to be proposed. Its result SANS_ASSISTANT leads
    // on to the ordinary dialog; any other result ends the command here.
    if (bProposePremiersAgencements(clDoc) &&
        CFAssCreationFirstAgencement(clDoc, hPrincipale).nOuvreModal() != CFAssCreationFirstAgencement::SANS_ASSISTANT)
        return;
    CFAjouteAgencement(clDoc, hPrincipale).nOuvreModal();
}

void CVueFenetre::OnUpdateAgencement(CCmdUI* pCmdUI)
{
    // Describing needs a window with layouts, the other command a document that can create one.
    // Even then OnUpdateModifiable has the last word.
    if (pCmdUI->m_nID == ID_DECRIT ? bAvecAgencements(*this) : pGetDocFenetre()->bPeutCreerAgencement())
        return OnUpdateModifiable(pCmdUI);
    pCmdUI->Enable(FALSE);
}

// An anchoring of its own is of no use without a place and a size of its own.
void CVueFenetre::DissocieProprieteAgencement(UINT nId)
{
    // The state of the whole selection decides the direction. When all controls have a value of
    // their own it is given up; when only some or none have one, it is given to the selection.
    const int nPropriete = nProprieteCommande(nId), nEtat = CDissocie::nEtatSurchargeSelection(this, nPropriete);
    CListeElementsBase tab = tabGetSelection(this);
    std::unique_ptr<CFoncUtil> pclFonc;
    if (nEtat == CDissocie::ETAT_SANSOBJET) return;
    if (nEtat == CDissocie::ETAT_TOUS)
        pclFonc = std::make_unique<CReassocie>(std::move(tab), nPropriete);
    else if (nPropriete != PROP_AUTOEXTENSION)
        pclFonc = std::make_unique<CDissocie>(std::move(tab), nPropriete);
    else {
        const CXYString sTexte = sTexteRessource(TEXTE_DISSOCIATION);
        auto pclPile = std::make_unique<CPileFoncUtilGrp>(sTexte);
        // Filtered once, for the anchoring, so that the three changes apply to the same controls.
        // The list is not moved in the loop, as each round needs it.
        tab = CDissocie::FiltreElementsSurchargeables(tab, nPropriete);
        for (const int n : {PROP_XINITIAL, PROP_LARGEURINITIALE, PROP_AUTOEXTENSION})
            pclPile->Empile(std::make_unique<CDissocie>(tab, n));
        pclFonc = std::move(pclPile);
    }
    pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
}

void CVueFenetre::OnUpdateDissocieProprieteAgencement(CCmdUI* pCmdUI)
{
    const int nEtat = bAvecAgencements(*this)
                          ? CDissocie::nEtatSurchargeSelection(this, nProprieteCommande(pCmdUI->m_nID))
                          : CDissocie::ETAT_SANSOBJET;
    // Both states set the check; the bitmap below tells a part of the selection from all of it.
    pCmdUI->SetCheck(nEtat == CDissocie::ETAT_TOUS || nEtat == CDissocie::ETAT_CERTAINS);
    if (pCmdUI->m_pMenu) {
        // Made once and kept: Windows does not destroy such bitmaps along with the menu, and later
        // updates use the same handle.
        static const HBITMAP s_hMixte = hCreeBitmapCocheMixte();
        // Set at every update, because a null handle brings back the system's check mark after a
        // mixed selection.
        SetMenuItemBitmaps(pCmdUI->m_pMenu->GetSafeHmenu(), pCmdUI->m_nIndex, MF_BYPOSITION, nullptr,
                           nEtat == CDissocie::ETAT_CERTAINS ? s_hMixte : nullptr);
    }
    if (nEtat != CDissocie::ETAT_SANSOBJET) return OnUpdateModifiable(pCmdUI);
    pCmdUI->Enable(FALSE);
}

// Hidden in this layout, or shown in all.
void CVueFenetre::OnVisibiliteAgencement(UINT nId)
{
    const CListeElementsBase tab = CDissocie::FiltreElementsSurchargeables(tabGetSelection(this), -1);
    // With no control left after filtering, nothing is executed, so no empty change is made.
    if (tab.empty()) return;
    auto pclPile = std::make_unique<CPileFoncUtilGrp>(u"");
    // The override is made or cancelled before the visibility is written, so the order in the
    // group matters: the 0 then goes to this layout's own value, the 1 to the value shared by the
    // layouts.
    if (nId == ID_INVISIBLE_ICI)
        pclPile->Empile(std::make_unique<CDissocie>(tab, PROP_VISIBLEINITIAL));
    else
        pclPile->Empile(std::make_unique<CReassocie>(tab, PROP_VISIBLEINITIAL));
    pclPile->Empile(
        std::make_unique<CModifPropChamp>(tab, PROP_VISIBLEINITIAL, CAny(nId == ID_INVISIBLE_ICI ? 0 : 1), 0));
    // The handle layer refreshes the state of its commands only when the change was really carried
    // out.
    if (pGetDocFenetre()->bExecuteFoncUtil(std::move(pclPile), this) == eEXECUTION::FAIT)
        m_pclCalquePoignee->RafraichitEtatCommandes();
}

void CVueFenetre::OnUpdateVisibiliteAgencement(CCmdUI* pCmdUI)
{
    const auto bVisible = [](const CEBase* pcl) { return pcl->nLitProp(PROP_VISIBLEINITIAL) != 0; };
    // Hiding is of use while at least one of the controls is still visible. Showing depends on the
    // state of the selection, and the >= relies on the numeric order of the state constants, so a
    // new state must be placed with care.
    const bool bUtile =
        bAvecAgencements(*this) &&
        (pCmdUI->m_nID == ID_INVISIBLE_ICI
             ? std::ranges::any_of(CDissocie::FiltreElementsSurchargeables(tabGetSelection(this), -1), bVisible)
             : CDissocie::nEtatSurchargeSelection(this, PROP_VISIBLEINITIAL) >= CDissocie::ETAT_TOUS);
    if (bUtile) return OnUpdateModifiable(pCmdUI);
    pCmdUI->Enable(FALSE);
}
