/*
 * Shows the groups of a catalogue as rows of pictures in a popup and creates the one that is
 * picked. bChoisit opens the popup, nInitDialogue fills it with a row for each accepted group that
 * can be drawn, and the handlers note the choice in members before they close it. bChoisit reads
 * these members afterwards and acts on them. The derived popup keeps the picture of each row, so
 * that it can animate the row under the pointer and put the still picture back.
 */
#include "view/panes/picker_dialogs.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/buffers/growable_buffer.h"
#include "base/drawing/double_buffered_painting.h"
#include "base/ui/screen_place.h"
#include "base/values/variant_value.h"
#include "dialogs/animation/control_animation_dialog.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "elements/base/element.h"
#include "elements/looks/control_pictures.h"
#include "platform/live/interface/live_object.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/frame.h"
#include "platform/windows/kernel.h"
#include "platform/windows/user.h"
#include "view/editview/window_view.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRSelecteur", *IMAGE = u"ATT_IMAGE", *GROUPE = u"ATT_PtrGroupe",
                         *LARGEUR = u"ATT_LargeurImage", *RECHERCHE = u"ATT_LibRecherche";
constexpr int MARGE_LIGNE = 12;
} // namespace

CKXDialog::tACTIONS CFPopupSelecteurChampsBase::pGetTableActions()
{
    using C = CFPopupSelecteurChampsBase;
    // The table is built once and extends that of the base class, so the derived popup inherits
    // these handlers in turn.
    static const CActions s_cl(CKXDialog::pGetTableActions(), {{u"RET", &C::OnClic},
                                                               {u"ESC", &CKXDialog::Annule},
                                                               {u"OnCreeVierge", &C::OnCreeVierge},
                                                               {u"OnBeginDrag", &C::OnBeginDrag},
                                                               {u"OnClic", &C::OnClic}});
    return s_cl;
}

void CFPopupSelecteurChampsBase::nInitDialogue()
{
    EcritPropChamp(ZONE, PROP_COULEURFOND, static_cast<int>(m_clControleur.clGetFond()));
    // The loop ends when pGetType gives null, so the source must be loaded and filtered before the
    // popup opens.
    for (int i = 0; const stTYPESC* pstType = m_clSource.pGetType(i); ++i)
        for (const stCATEGORIESC& stCategorie : pstType->tabCategories)
            for (const auto& pclGroupe : stCategorie.tabGroupes)
                if (m_clControleur.bGroupeAccepte(*pclGroupe)) AjouteGroupe(stCategorie, *pclGroupe);
    PlaceSurEcran(pHandleFenetre(), {m_rcBouton.left, m_rcBouton.bottom});
    CKXDialog::nInitDialogue();
}

void CFPopupSelecteurChampsBase::AjouteGroupe(const stCATEGORIESC& stCategorie, CSCSourceGroupeBase& clGroupe)
{
    CSimpleBuffer clImage;
    SIZE taille{};
    const int nZoom = nGetZoom();
    // A group that can't be drawn gets no row and no call of LigneAjoutee, which keeps the rows in
    // step with the pictures of the derived class.
    if (!m_clControleur.bDessineApercuGroupe(clGroupe, clImage, taille, nZoom)) return;
    // Scales the size to the zoom: a width of 200 at 50 percent becomes 100.
    taille = {::MulDiv(taille.cx, nZoom, 100), ::MulDiv(taille.cy, nZoom, 100)};
    nZoneRepeteeAjoute(ZONE,
                       sChaineFormatee(u"%s\t%s\t", stCategorie.sNom.sGetChaine(), stCategorie.sBulle.sGetChaine()));
    // Rows count from 1, so the number of rows is also the index of the one just added.
    const int nLigne = nZoneRepeteeNombre(ZONE);
    EcritPropChampInd(ZONE, nLigne, PROP_HAUTEURVIVANTE, static_cast<int>(taille.cy) + MARGE_LIGNE);
    EcritValeurChampIndEntier(LARGEUR, nLigne, static_cast<int>(taille.cx));
    EcritValeurChampIndTypee(IMAGE, nLigne, clImage.pGetDonnees(), static_cast<int>(clImage.nGetTaille()));
    // The row holds a plain pointer to a group that the source owns, so the source must not be
    // rebuilt while the popup is open.
    EcritPointeurChampInd(GROUPE, nLigne, &clGroupe);
    EcritValeurChampInd(RECHERCHE, nLigne,
                        sChaineFormatee(u"%s\t%s", stCategorie.sNom.sGetChaine(), clGroupe.sGetNom().sGetChaine()));
    LigneAjoutee(clGroupe, clImage, taille);
}

int CFPopupSelecteurChampsBase::nGetZoom() const
{
    constexpr int ENTIER = 100;
    const auto* pclVue = dynamic_cast<const CVueFenetre*>(pGetVueActive());
    // Previews shrink with the view but don't grow: a zoom of 150 gives 100. Without a window view
    // or its handle layer, 100 is used.
    return pclVue && pclVue->pGetCalquePoignee() ? std::clamp(pclVue->pGetCalquePoignee()->nGetZoom(), 1, ENTIER)
                                                 : ENTIER;
}

// The pointer is one of those that were written.
CSCSourceGroupeBase* CFPopupSelecteurChampsBase::pGetGroupeLigne(int nLigne)
{
    return nLigne > 0 ? static_cast<CSCSourceGroupeBase*>(pLitPointeurChampInd(GROUPE, nLigne)) : nullptr;
}

void CFPopupSelecteurChampsBase::OnClic()
{
    // The choice is kept in a member because bChoisit needs it after the popup has closed. A click
    // outside the rows gives null and cancels.
    m_pclChoisi = pGetGroupeLigne(nLitValeurChamp(ZONE));
    nFermeAvecResultat(m_pclChoisi ? DIALOGUE_VALIDE : DIALOGUE_ANNULE);
}

// The button is still held down: what ends the drag is for where it goes.
void CFPopupSelecteurChampsBase::OnBeginDrag()
{
    // Tells bChoisit to leave the waiting messages alone.
    m_bGlisse = true;
    OnClic();
}

void CFPopupSelecteurChampsBase::OnCreeVierge()
{
    m_bVierge = true;
    nFermeAvecResultat(DIALOGUE_VALIDE);
}

// The control is put down once the popup has gone.
bool CFPopupSelecteurChampsBase::bChoisit(const RECT& rcBouton)
{
    // Must be set before the popup opens, as nInitDialogue places it below this rectangle.
    m_rcBouton = rcBouton;
    if (nOuvrePopup() != DIALOGUE_VALIDE) return false;
    if (m_bVierge) {
        const CView* pclVue = pGetVueActive();
        // A message to the view goes before a command to its frame. Both are posted, so they are
        // handled after this method has returned; true means no more than that posting worked.
        if (pclVue && m_nMessage) return ::PostMessageW(pclVue->m_hWnd, m_nMessage, m_nCommande, 0);
        return pclVue && m_nCommande && ::PostMessageW(pclVue->GetParentFrame()->m_hWnd, WM_COMMAND, m_nCommande, 0);
    }
    // Handles the waiting messages before the action runs. After a drag they stay in the queue,
    // since the release of the button may be among them. A WM_QUIT is posted again for the outer
    // loop, and nothing is created.
    for (MSG st; !m_bGlisse && ::PeekMessageW(&st, nullptr, 0, 0, PM_REMOVE); ::DispatchMessageW(&st))
        if (st.message == WM_QUIT) return ::PostQuitMessage(0), false;
    return m_pclChoisi && m_clControleur.pCreeAction(*m_pclChoisi)->bExecute();
}

// ---- Animated pictures ----------------------------------------------------------------------------------------------

CKXDialog::tACTIONS CFPopupSelecteurChampsImageAnimee::pGetTableActions()
{
    using C = CFPopupSelecteurChampsImageAnimee;
    static const CActions s_cl(CFPopupSelecteurChampsBase::pGetTableActions(),
                               {{u"OnInitParamAnimationApercu", &C::OnInitParamAnimationApercu},
                                {u"OnTermineAnimation", &C::OnTermineAnimation},
                                {u"OnAvance", &C::OnAvance}});
    return s_cl;
}

void CFPopupSelecteurChampsImageAnimee::LigneAjoutee(CSCSourceGroupeBase&, const CSimpleBuffer& clImage, SIZE taille)
{
    // Entry n - 1 belongs to row n, as this is called once for each added row.
    m_tabLignes.push_back({clImage, taille});
}

void CFPopupSelecteurChampsImageAnimee::OnInitParamAnimationApercu()
{
    const int nLigne = nTableLigneSousPoint(ZONE, nLitValeurChamp(u"gnPosH"), nLitValeurChamp(u"gnPosV"));
    // While the pointer stays on a row, its animation goes on instead of starting over.
    if (nLigne == m_nLigne) return;
    // Puts back the row that was left, while m_nLigne still names it. If the checks below fail, no
    // row is current.
    OnTermineAnimation();
    const CSCSourceGroupeBase* pclGroupe = pGetGroupeLigne(nLigne);
    if (!pclGroupe || nLigne > std::ssize(m_tabLignes)) return;
    m_nLigne = nLigne;
    // The first control that is no decoration decides how the row moves; the group must have at
    // least one.
    const CEBase& clElement = *pclGroupe->CollecteChamps().front();
    m_bBouton = clElement.nGetTypeElement() == TYPE_BOUTON;
    // A button needs no more than the flag, and OnAvance does the rest. Other types that are no
    // image stay still.
    if (clElement.nGetTypeElement() != TYPE_IMAGE) return;
    CAny clAnimation;
    stPARAMANIMATION st;
    if (!clElement.LitPropElement(PROP_ATTANIMPARAM, clAnimation) || !st.bDepuisValeur(clAnimation)) return;
    m_pclImage = std::make_unique<CApercuAnimation>(false);
    m_pclImage->FixeContenu(sCheminImage(clElement, clElement.sLitProp(PROP_VALEURINITIALE)));
    m_pclImage->Joue(st.nType, st.tabParametres);
}

// The row has its own picture again.
void CFPopupSelecteurChampsImageAnimee::OnTermineAnimation()
{
    if (m_nLigne > 0) {
        const CSimpleBuffer& cl = m_tabLignes[m_nLigne - 1].clImage;
        EcritValeurChampIndTypee(IMAGE, m_nLigne, cl.pGetDonnees(), static_cast<int>(cl.nGetTaille()));
    }
    // Comes after the picture is written back, which needs the old row.
    m_nLigne = -1;
    m_pclImage.reset();
    m_nEtatBouton = 0;
}

void CFPopupSelecteurChampsImageAnimee::OnAvance()
{
    constexpr int SURVOLE = 1;
    // The normal look lasts 200 ms and the hovered one 2500 ms. The times are compared as an
    // unsigned difference, which stays right when the tick count wraps around.
    constexpr DWORD DUREE_REPOS = 200, DUREE_SURVOL = 2500;
    if (m_nLigne < 1) return;
    if (m_pclImage) {
        const SIZE taille = m_tabLignes[m_nLigne - 1].taille;
        CDCBitmapIO clDC;
        CSimpleBuffer clImage;
        if (!clDC.bCree(taille)) return;
        // Each step is drawn on a new bitmap of the size of the row's picture, so it needs a
        // background first.
        clDC.FillSolidRect(0, 0, taille.cx, taille.cy, ::GetSysColor(COLOR_WINDOW));
        m_pclImage->DessineMoment(clDC, {0, 0, taille.cx, taille.cy});
        if (clDC.bCopieDansBuffer(clImage))
            EcritValeurChampIndTypee(IMAGE, m_nLigne, clImage.pGetDonnees(), static_cast<int>(clImage.nGetTaille()));
    } else if (m_bBouton && ::GetTickCount() - m_dwEtat >= (m_nEtatBouton ? DUREE_SURVOL : DUREE_REPOS)) {
        m_dwEtat = ::GetTickCount();
        DessineBouton(m_nEtatBouton ? 0 : SURVOLE);
    }
}

void CFPopupSelecteurChampsImageAnimee::DessineBouton(int nEtat)
{
    // m_nLigne names a row with a group here: OnInitParamAnimationApercu sets it after checking
    // that, and OnAvance returns below 1.
    CSCSourceGroupeBase& clGroupe = *pGetGroupeLigne(m_nLigne);
    IObjetVivant* pclBouton = clGroupe.CollecteChamps().front()->pGetObjetAssocie();
    // Returns before the state is changed, so the next turn tries the same look again.
    if (!pclBouton) return;
    m_nEtatBouton = nEtat;
    CSimpleBuffer clImage;
    SIZE taille;
    // The state is set on the object of the catalogue's own control, so it lasts just for this
    // drawing and goes back to 0 below; otherwise later previews of the group would show the
    // hovered look.
    pclBouton->FixeEtatDessin(nEtat);
    if (m_clControleur.bDessineApercuGroupe(clGroupe, clImage, taille, nGetZoom()))
        EcritValeurChampIndTypee(IMAGE, m_nLigne, clImage.pGetDonnees(), static_cast<int>(clImage.nGetTaille()));
    pclBouton->FixeEtatDessin(0);
}
