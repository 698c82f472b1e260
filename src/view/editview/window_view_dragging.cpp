// Drags that begin in the view.
#include "view/editview/window_view.h"

#include "base/ui/modifier_keys.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/panel_dock_drag.h"
#include "editing/transfer/data_sources.h"
#include "elements/window/window_element.h"
#include "modifications/controls/deleting_controls.h"
#include "view/document/window_document.h"

namespace {
// The document knows while it lasts, for those who look at what is dragged.
class CGlisserDepuis
{
public:
    CGlisserDepuis(CVueFenetre& clVue, POINT pt)
        : m_clVue(clVue), m_clGarde(clVue.pGetCheckDeleteThis()), m_bModifiable(clVue.bSelectionModifiable())
    {
        clVue.pGetDocFenetre()->FixeEtatGlisser(true, &pt, m_bModifiable);
    }
    ~CGlisserDepuis()
    {
        if (bVivant()) m_clVue.pGetDocFenetre()->FixeEtatGlisser(false, nullptr, true);
    }
    CGlisserDepuis(const CGlisserDepuis&) = delete;
    CGlisserDepuis& operator=(const CGlisserDepuis&) = delete;

    bool bVivant() const { return m_clGarde->bVivant(); }
    DWORD dwGetEffets() const
    {
        return DROPEFFECT_COPY | DROPEFFECT_LINK | (m_bModifiable ? DROPEFFECT_MOVE : DROPEFFECT_NONE);
    }

private:
    CVueFenetre& m_clVue;
    const CTReference<CCheckDeleteThis> m_clGarde;
    const bool m_bModifiable;
};
} // namespace

// The selection, or the window by its frame, follows the mouse from where the button went down.
void CVueFenetre::DemarreGlisserDeposer(POINT ptAppui)
{
    if (bModeGabarit() || pGetObjetFenetre()->nEtatStockage() == ETAT_JAMAIS_ECRIT) return;
    const POINT pt = ptFenetre(ptAppui);
    bFixeElementBulle(nullptr, false);
    const bool bSurSelection = m_pclCalquePoignee->bSurCadre(pt);
    if (!bSurSelection)
        bSelectionneSousPoint(nGetTouchesClavier(), SELECTION_CYCLE | SELECTION_LISTE | SELECTION_GARDE, pt);
    if (bDebuteChangeDock(*this, ptAppui)) return;
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    CSourcePtr<COleChampFenetreDataSource> pclSource;
    if (!m_pclCalquePoignee->nGetNbSelection()) {
        constexpr int DEHORS = -2, CLIENT = 1;
        const int nPartie = pGetElementFenetre()->nTestePointCadre(pt);
        if (bSurSelection || nPartie == DEHORS || nPartie == CLIENT) return;
        pclSource.reset(new COleFenetreDataSource(*pclObjet, pGetElementFenetre()->GetRect(), pt, true));
    } else {
        CElementSelectionArrayEx tabAvant;
        tabAvant.Copy(m_pclCalquePoignee->GetSelection());
        DeselectionneInternesEtSpeciaux();
        const CListeElementsBase tabSelection = tabGetSelection(this);
        if (tabSelection.empty()) { // what can't be dragged stays selected
            bModifieSelection(tabAvant, SELECTION_LISTE | SELECTION_SEUL);
            return;
        }
        pclSource.reset(new COleChampDataSource(pclObjet, tabSelection, pt, true));
    }
    if (pGetDocFenetre()->clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;

    const CGlisserDepuis clGlisser(*this, pt);
    const DROPEFFECT dwEffet = pclSource->DoDragDrop(clGlisser.dwGetEffets());
    if (!clGlisser.bVivant()) return;
    pclSource->TermineGlisser(!(dwEffet & DROPEFFECT_LINK));
    if (dwEffet & DROPEFFECT_LINK) GetDocument()->SetModifiedFlag();
    // What was moved to another window or program goes here.
    if (dwEffet == DROPEFFECT_MOVE && m_pclCalquePoignee->nGetNbSelection())
        pGetDocFenetre()->bExecuteFoncUtil(std::make_unique<CSuppChamp>(tabGetSelection(this), SUPPRESSION_COUPE),
                                           this);
}
