#include "dialogs/arrange/depth_menu_popup.h"

#include "base/ui/modifier_keys.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "elements/names/name_scope.h"
#include "features/templates/control_override_feature.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr const char16_t *LISTE = u"ZRListeChamp", *IMAGE = u"ATTImage", *MENU = u"BtnMenuCtx";
constexpr DWORD BASCULE = SELECTION_AJOUTE | SELECTION_SEUL;
} // namespace

CFMenuProfondeur::CFMenuProfondeur(CVueFenetre& clVue, const CElementSelectionArrayEx& tabElements, HWND hParent)
    : CKXDialogPilot(u"PopupMenuProfondeur", hParent), m_clVue(clVue), m_tabElements(tabElements)
{
}

CKXDialog::tACTIONS CFMenuProfondeur::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnRelacheClicZR", &CFMenuProfondeur::OnRelacheClicZR},
                                {u"OnClicBtnMenu", &CFMenuProfondeur::OnClicBtnMenu},
                                {u"OnAfficheImageZRChamp", &CFMenuProfondeur::OnAfficheImageZRChamp},
                                {u"OnClicVerrouille", &CFMenuProfondeur::OnClicVerrouille},
                                {u"OnChangeSelectionINT", &CFMenuProfondeur::OnChangeSelectionINT}});
    return s_cl;
}

void CFMenuProfondeur::nInitDialogue()
{
    constexpr int COULEUR_LIE = 0xFFCCCC, COULEUR_MODELE = 0x3CFFFF;
    for (int i = 0; i < m_tabElements.GetSize(); ++i) {
        const auto& clElement = static_cast<const CEBase&>(*m_tabElements[i]);
        const bool bIntouchable = clElement.bTesteEtat(ETAT_INTOUCHABLE);
        nZoneRepeteeAjoute(LISTE, sNomPropre(clElement));
        EcritValeurChampIndEntier(u"ATTTemplate", i + 1, clElement.pGetTemplate() != nullptr);
        EcritValeurChampIndEntier(u"ATTCouleurTemplate", i + 1,
                                  clElement.bTesteEtat(ETAT_LIE_MODELE) ? COULEUR_LIE : COULEUR_MODELE);
        EcritValeurChampIndEntier(u"ATTIntSelVisible", i + 1, !bIntouchable);
        EcritValeurChampIndEntier(u"ATTSelImpossible", i + 1, bIntouchable);
    }
    nZoneRepeteeDeselectionne(LISTE);
    MontreEtats();
    AdapteTaille();
    CKXDialogPilot::nInitDialogue();
}

// The list gets as wide as the longest name needs, but no more than three times what it is without; a few rows high.
void CFMenuProfondeur::AdapteTaille() const
{
    constexpr int LARGEUR_NOM = 190, HAUTEUR_LIGNE = 38, LIGNES_MAX = 8, BORD = 4;
    int nNom = LARGEUR_NOM;
    for (const CElementSelection* pcl : m_tabElements)
        nNom = std::max(nNom, nFonctionFamille8No61(u"LibChamp", pcl->sGetNom()));
    const int nLargeur = nLitPropEntierChamp(LISTE, PROP_LARGEURVIVANTE);
    EcritPropChamp(LISTE, PROP_LARGEURVIVANTE, std::min(nLargeur + nNom - LARGEUR_NOM, 3 * nLargeur));
    EcritPropChamp(LISTE, PROP_HAUTEURVIVANTE, std::min(m_tabElements.GetSize(), LIGNES_MAX) * HAUTEUR_LIGNE + BORD);
}

void CFMenuProfondeur::MontreEtats()
{
    for (int i = 0; i < m_tabElements.GetSize(); ++i) {
        EcritValeurChampIndEntier(u"ATTSelection", i + 1,
                                  m_clVue.pGetCalquePoignee()->bContientElement(m_tabElements[i]));
        EcritValeurChampInd(u"ATTVerrouille", i + 1,
                            m_tabElements[i]->bTesteEtat(ETAT_VERROUILLE) ? u"lock" : u"lock-open-outline");
    }
}

// Of what can't be drawn alone, the control around it is shown.
void CFMenuProfondeur::OnAfficheImageZRChamp()
{
    const int nLigne = nLitValeurChamp(LISTE);
    if (nLigne < 1 || nLigne > m_tabElements.GetSize()) return;
    CAny clImage;
    for (auto* pcl = dynamic_cast<CEBase*>(m_tabElements[nLigne - 1]); pcl; pcl = pcl->pGetParentBase())
        if (pcl->ImageElement(clImage)) return void(EcritValeurChampType7(IMAGE, clImage));
}

CEBase* CFMenuProfondeur::pGetElementLigne() const
{
    const int nLigne = nZoneRepeteeSelection(LISTE, 1);
    return nLigne >= 1 && nLigne <= m_tabElements.GetSize() ? dynamic_cast<CEBase*>(m_tabElements[nLigne - 1])
                                                            : nullptr;
}

bool CFMenuProfondeur::bChangeSelection()
{
    CEBase* pclElement = pGetElementLigne();
    const bool bChangee = pclElement && m_clVue.pGetCalquePoignee()->SelectionneElement(pclElement, BASCULE);
    MontreEtats();
    return bChangee;
}

// With Ctrl or Shift the popup stays, for more.
void CFMenuProfondeur::OnRelacheClicZR()
{
    if (bChangeSelection() && !(nGetTouchesClavier() & (MK_CONTROL | MK_SHIFT))) Valide();
}

void CFMenuProfondeur::OnChangeSelectionINT() { bChangeSelection(); }

void CFMenuProfondeur::OnClicVerrouille()
{
    CEBase* pclElement = pGetElementLigne();
    if (!pclElement) return;
    m_clVue.ModifieEtatEtRedessine(*pclElement, ETAT_VERROUILLE, !pclElement->bTesteEtat(ETAT_VERROUILLE));
    MontreEtats();
}

// The element alone is selected for its menu; without a command, what was selected comes back. A part that can't be
// selected has the menu of its control.
void CFMenuProfondeur::OnClicBtnMenu()
{
    CEBase* pclElement = pGetElementLigne();
    if (!pclElement) return;
    CCalquePoigneeFenetre& clCalque = *m_clVue.pGetCalquePoignee();
    const CElementSelectionArrayEx tabAvant = clCalque.GetSelection();
    clCalque.RafraichitEtatCommandes();
    clCalque.SelectionneElement(pclElement, BASCULE);
    if (clCalque.nGetNbSelection() == 0) pclElement = &clGetProprietaire(*pclElement);
    const RECT rc = pclElement->GetRect();
    const POINT pt{(rc.left + rc.right) / 2, (rc.top + rc.bottom) / 2};
    POINT ptMenu;
    ::GetCursorPos(&ptMenu);
    if (RECT rcBouton; ::GetWindowRect(pHandleChamp(MENU), &rcBouton)) ptMenu = {rcBouton.right, rcBouton.top};
    const UINT nCommande = m_clVue.ConstruitMenuContextuel(pclElement, pclElement->nGetMenuContextuel(pt), ptMenu, pt);
    if (nCommande) {
        m_clVue.PosteCommande(nCommande);
        return Valide();
    }
    clCalque.RafraichitEtatCommandes();
    if (!tabAvant.IsEmpty()) clCalque.bModifieSelection(tabAvant, BASCULE | SELECTION_LISTE);
    MontreEtats();
}
