/*
 * Lets the user edit a table's header cells on copies of the columns and the grid, which the two
 * panes share by reference. The contents pane works in a model of its own, so its state is written
 * to the grid before the style pane shows it, and it is reloaded when the user comes back. The
 * caller's columns and grid change only in Valide.
 */
#include "dialogs/tables/header_cells_dialog.h"

#include "dialogs/runtime/named_control_access.h"

namespace {
constexpr const char16_t* ONGLET = u"ONGSurEntete";
enum
{
    VOLET_CONTENU = 1,
    VOLET_STYLE = 2
};
} // namespace

CFEditSurEntete::CFEditSurEntete(CEChampTableBase& clTable, std::vector<CFColSurEntete>& tabColonnes,
                                 CGrilleSurEntete& clGrille, const CListeLangue& clLangues, int nLangue, HWND hParent)
    : CKXDialogPilot(u"EditSurEntete", hParent),
      m_tabCible(tabColonnes),
      m_clCible(clGrille),
      m_tabColonnes(tabColonnes),
      m_clGrille(clGrille),
      m_clContenu(&clGetChamps(), m_tabColonnes, m_clGrille, clLangues, nLangue),
      m_clStyle(&clGetChamps(), m_tabColonnes, m_clGrille, clTable, nLangue)
{
    AjouteCallBack(m_clContenu.m_tabSurModification, this, &CFEditSurEntete::OnModifie);
}

CFEditSurEntete::tACTIONS CFEditSurEntete::pGetTableActions()
{
    static const CActions s_cl(CKXDialogPilot::pGetTableActions(),
                               {{u"OnChangeVolet", &CFEditSurEntete::OnChangeVolet}});
    return s_cl;
}

void CFEditSurEntete::nInitDialogue()
{
    // Passing the grid through the controls before the snapshot gives it the form they write, so
    // an edit without changes compares equal in Valide and leaves the target grid alone.
    m_clContenu.Recharge();
    m_clContenu.Valide();
    m_clGrille.EcritGrilleSurEnteteValeur(m_clDepart);
    CKXDialogPilot::nInitDialogue();
}

// Titles alone have the looks of the table's titles.
void CFEditSurEntete::OnModifie()
{
    const CGardeContexteChamp clGarde(clGetChamps());
    ActiveDesactiveChampInd(ONGLET, VOLET_STYLE, m_clContenu.bASurEntete());
}

void CFEditSurEntete::OnChangeVolet()
{
    if (nLitValeurChamp(ONGLET) == VOLET_STYLE) {
        m_clContenu.Valide();
        m_clStyle.AfficheStyle();
    } else
        m_clContenu.Recharge();
}

void CFEditSurEntete::Valide()
{
    // With the style pane in front, the contents were written on the switch; writing them again
    // would put back the styles that the model had read before.
    if (nLitValeurChamp(ONGLET) == VOLET_CONTENU) m_clContenu.Valide();
    m_tabCible = m_tabColonnes;
    CAny clGrille;
    m_clGrille.EcritGrilleSurEnteteValeur(clGrille);
    if (!clGrille.bEgal(m_clDepart)) m_clCible = m_clGrille;
    CKXDialogPilot::Valide();
}
