// Drags that begin in the view, and controls made of what is dropped there.
#include "view/editview/window_view.h"

#include "dialogs/dragdrop/view_drop_target.h"
#include "editing/data_sources.h"
#include "editing/window_handle_layer.h"
#include "elements/base/window_element.h"
#include "modifications/adding_control.h"
#include "modifications/deleting_controls.h"
#include "module/static_registrations.h"
#include "view/window_document.h"

#include <cstring>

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
    const POINT pt = ptFenetre(ptAppui);
    bFixeElementBulle(nullptr, false);
    const bool bSurSelection = m_pclCalquePoignee->bSurCadre(pt);
    if (!bSurSelection) {
        const UINT nTouches =
            (GetKeyState(VK_CONTROL) < 0 ? MK_CONTROL : 0) | (GetKeyState(VK_SHIFT) < 0 ? MK_SHIFT : 0);
        bSelectionneSousPoint(nTouches, SELECTION_CYCLE | SELECTION_LISTE | SELECTION_GARDE, pt);
    }
    CObjetFenetre* pclObjet = pGetObjetFenetre();
    CSourcePtr<COleChampFenetreDataSource> pclSource;
    if (!m_pclCalquePoignee->nGetNbSelection()) {
        constexpr int DEHORS = -2, CLIENT = 1;
        const int nPartie = pGetElementFenetre()->nTestePointCadre(pt);
        if (bSurSelection || nPartie == DEHORS || nPartie == CLIENT) return;
        pclSource.reset(new COleFenetreDataSource(*pclObjet, pGetElementFenetre()->GetRect(), pt, true));
    } else {
        DeselectionneInternesEtSpeciaux();
        const CListeElementsBase tabSelection = tabGetSelection(this);
        if (tabSelection.empty()) return;
        pclSource.reset(new COleChampDataSource(pclObjet, tabSelection, pt, true));
    }
    if (pGetDocFenetre()->clGetContremaitre().eVerifieModifiable() != eEXECUTION::FAIT) return;

    const CGlisserDepuis clGlisser(*this, pt);
    const DROPEFFECT dwEffet = pclSource->DoDragDrop(clGlisser.dwGetEffets());
    if (!clGlisser.bVivant()) return;
    pclSource->TermineGlisser(!(dwEffet & DROPEFFECT_LINK));
    if (dwEffet & DROPEFFECT_LINK) GetDocument()->SetModifiedFlag();
    // They are elsewhere now.
    if (dwEffet == DROPEFFECT_MOVE && m_pclCalquePoignee->nGetNbSelection())
        pGetDocFenetre()->bExecuteFoncUtil(std::make_unique<CSuppChamp>(tabGetSelection(this), SUPPRESSION_COUPE),
                                           this);
}

bool CVueFenetre::CreeChampsDepuisDonnees(CEBase* pclParent, COleDataObject& clDonnees, POINT pt)
{
    const std::vector<BYTE> tab = tabLitDonnees(clDonnees, g_cfFenetreCreationChamp);
    stENREGISTREMENTCREATION st;
    if (tab.size() < sizeof st) return false;
    std::memcpy(&st, tab.data(), sizeof st);
    if (st.nGenre == GENRE_SELONPARENT && (m_pclCibleDepot->dwGetTouches() & MK_CONTROL)) st.nGenre = GENRE_SIMPLE;
    const stCREATIONCHAMP stCreation{
        .nType = st.nType, .nSousType = st.nSousType, .taille = {st.nLargeur, st.nHauteur}, .nGenre = st.nGenre};
    if (pGetDocFenetre()->bExecuteFoncUtil(std::make_unique<CAjouteChamp>(stCreation, pclParent, pt), this) !=
        eEXECUTION::FAIT)
        return false;
    SetFocus();
    return true;
}
