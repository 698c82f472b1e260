#include "dialogs/arrange/depth_menu_popup.h"

#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "view/editview/window_view.h"
#include "view/editview/window_view_commands.h"

namespace {
constexpr const char16_t* LISTE = u"ZRListeChamp";
constexpr DWORD BASCULE = SELECTION_AJOUTE | SELECTION_SEUL;
} // namespace

CFMenuProfondeur::CFMenuProfondeur(CVueFenetre& clVue, const CElementSelectionArrayEx& tabElements, HWND hParent)
    : CKXDialogPilot(u"PopupMenuProfondeur", hParent), m_clVue(clVue), m_tabElements(tabElements)
{
}

CKXDialog::tACTIONS CFMenuProfondeur::pGetTableActions()
{
    static const stACTIONDIALOGUE s_tab[] = {{u"OnRelacheClicZR", &CFMenuProfondeur::OnRelacheClicZR},
                                             {u"OnClicBtnMenu", &CFMenuProfondeur::OnClicBtnMenu},
                                             {u"OnClicVerrouille", &CFMenuProfondeur::OnClicVerrouille}};
    return s_tab;
}

void CFMenuProfondeur::nInitDialogue()
{
    for (const CElementSelection* pcl : m_tabElements) nZoneRepeteeAjoute(LISTE, pcl->sGetNom());
    nZoneRepeteeDeselectionne(LISTE);
    MontreEtats();
    CKXDialogPilot::nInitDialogue();
}

void CFMenuProfondeur::MontreEtats()
{
    const auto Marque = [](const char16_t* pszAttribut, int nLigne, bool bOui) {
        EcritValeurChampInd(pszAttribut, nLigne, bOui ? u"✓" : u"");
    };
    for (int i = 0; i < m_tabElements.GetSize(); ++i) {
        Marque(u"ATTSelection", i + 1, m_clVue.pGetCalquePoignee()->bContientElement(m_tabElements[i]));
        Marque(u"ATTVerrouille", i + 1, m_tabElements[i]->bTesteEtat(ETAT_VERROUILLE));
    }
}

CEBase* CFMenuProfondeur::pGetElementLigne() const
{
    const int nLigne = nZoneRepeteeSelection(LISTE, 1);
    return nLigne >= 1 && nLigne <= m_tabElements.GetSize() ? dynamic_cast<CEBase*>(m_tabElements[nLigne - 1])
                                                            : nullptr;
}

// With Ctrl or Shift the popup stays, for more.
void CFMenuProfondeur::OnRelacheClicZR()
{
    CEBase* pclElement = pGetElementLigne();
    if (!pclElement) return;
    const bool bChangee = m_clVue.pGetCalquePoignee()->SelectionneElement(pclElement, BASCULE);
    MontreEtats();
    if (bChangee && !(nGetTouchesClavier() & (MK_CONTROL | MK_SHIFT))) Valide();
}

void CFMenuProfondeur::OnClicVerrouille()
{
    CEBase* pclElement = pGetElementLigne();
    if (!pclElement) return;
    m_clVue.ModifieEtatEtRedessine(*pclElement, ETAT_VERROUILLE, !pclElement->bTesteEtat(ETAT_VERROUILLE));
    MontreEtats();
}

// The element alone is selected for its menu; without a command, what was selected comes back.
void CFMenuProfondeur::OnClicBtnMenu()
{
    CEBase* pclElement = pGetElementLigne();
    if (!pclElement) return;
    CCalquePoigneeFenetre& clCalque = *m_clVue.pGetCalquePoignee();
    const CElementSelectionArrayEx tabAvant = clCalque.GetSelection();
    clCalque.RafraichitEtatCommandes();
    clCalque.SelectionneElement(pclElement, BASCULE);
    const RECT rc = pclElement->GetRect();
    const POINT pt{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    RECT rcBouton;
    ::GetWindowRect(pHandleChamp(u"BtnMenuCtx"), &rcBouton);
    const UINT nCommande = m_clVue.ConstruitMenuContextuel(pclElement, pclElement->nGetMenuContextuel(pt),
                                                           {rcBouton.right, rcBouton.top}, pt);
    if (nCommande) {
        m_clVue.PosteCommande(nCommande);
        return Valide();
    }
    clCalque.RafraichitEtatCommandes();
    if (!tabAvant.IsEmpty()) clCalque.bModifieSelection(tabAvant, BASCULE | SELECTION_LISTE);
}
