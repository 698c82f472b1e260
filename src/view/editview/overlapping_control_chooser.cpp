// Clicks that do more than select: they choose among elements that lie one over the other, or give looks to a control.
#include "view/editview/overlapping_control_chooser.h"

#include "base/host/host_services.h"
#include "dialogs/arrange/depth_menu_popup.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "modifications/common/selected_elements.h"
#include "modifications/properties/style_copy.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

void CFSupportPourPopup::nInitDialogue()
{
    constexpr const char16_t* BOUTON = u"BTN_SupportPopup";
    constexpr int SOUS_LE_CHAMP = 8;
    MasqueChamp(MAFENETRE);
    for (const auto pfnEcrit : {EcritProp8Champ, EcritProp9Champ, EcritProp11Champ, EcritProp10Champ})
        pfnEcrit(BOUTON, 0);
    ::SetWindowPos(pHandleFenetre(), nullptr, m_ptEcran.x, m_ptEcran.y, 0, 0,
                   SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
    CKXDialog::nInitDialogue();
    nFermeAvecResultat(m_clPopup.nOuvrePopupRelatif(SOUS_LE_CHAMP, BOUTON));
}

// ---- Overlapping elements -------------------------------------------------------------------------------------------

CElementSelectionArrayEx CVueFenetre::tabGetSuperposes(POINT pt)
{
    CElementSelectionArrayEx tabElements;
    pGetElementCourant()->ListeElementsSousPoint(pt, tabElements, true);
    tabElements.FiltreTableauPtr(CElementSelectionArrayEx::bNestPasSousElement);
    return tabElements;
}

bool CVueFenetre::bChoisitChampSuperpose(POINT ptClient, POINT pt)
{
    const CElementSelectionArrayEx tabElements = tabGetSuperposes(pt);
    if (tabElements.GetSize() < 2) return false;
    ClientToScreen(&ptClient);
    bOuvrePopupProfondeur(ptClient, tabElements);
    return true;
}

void CVueFenetre::bOuvrePopupProfondeur(POINT ptEcran, const CElementSelectionArrayEx& tabElements)
{
    const CTReference<CCheckDeleteThis> clGarde = m_clCheckDeleteThis;
    m_bPopupOuvert = m_bIgnoreRelachement = true;
    CFMenuProfondeur clPopup(*this, tabElements, hGetFenetrePrincipale());
    CFSupportPourPopup(clPopup, ptEcran, hGetFenetrePrincipale()).nOuvreNonModal();
    if (clGarde->bVivant()) m_bPopupOuvert = false;
}

void CVueFenetre::OnCmdChampsSuperposes()
{
    RECT rc{m_ptDernierClic.x, m_ptDernierClic.y, m_ptDernierClic.x, m_ptDernierClic.y};
    ConvertitRectClient(rc);
    bChoisitChampSuperpose({rc.left, rc.top}, m_ptDernierClic);
}

// ---- Looks that are given to other controls -------------------------------------------------------------------------

void CVueFenetre::ReproduitStyle()
{
    if (CEBase* pclElement = pGetPremier()) COrigineStyle::Choisit(*pclElement);
    ActualiseCurseur();
}

void CVueFenetre::OnUpdateReproduitStyle(CCmdUI* pCmdUI)
{
    pCmdUI->Enable(!bModeGabarit() && nGetNbSelection() == 1 && pGetPremier()->bAccepteStyle());
}

// The control there that may take them; null without.
CEBase* CVueFenetre::pGetCibleStyle(POINT pt)
{
    auto* pclElement = dynamic_cast<CEBase*>(
        pGetElementCourant()->pElementSousPoint(pt, TOUCHE_SANSVERROU | TOUCHE_VISIBLES | TOUCHE_DANSOPAQUES));
    const bool bPrend = pclElement && pGetDocFenetre()->bEstModifiable() &&
                        !pclElement->bTesteEtat(ETAT_FIXE_PAR_MODELE) && !COrigineStyle::pGet()->bEst(*pclElement);
    return bPrend ? pclElement : nullptr;
}

// Gives the copied looks to the control under the mouse. With Ctrl the next click does so again.
void CVueFenetre::CopieStyleSurClic(UINT nTouches, POINT pt)
{
    CEBase* pclElement = pGetCibleStyle(pt);
    if (pclElement) { // a macro has to choose the control, and what is chosen stays so
        CElementSelectionArrayEx tabCible;
        tabCible.Add(pclElement);
        EnregistreSelection(*pGetDocFenetre(), tabCible);
        if (eExecute(COrigineStyle::pGet()->pCreeCopie(*pclElement)) != eEXECUTION::PERDU)
            EnregistreSelection(*pGetDocFenetre(), m_pclCalquePoignee->GetSelection());
    }
    if (!pclElement || !(nTouches & MK_CONTROL)) COrigineStyle::Oublie();
}
