#include "view/panes/picker_dialogs.h"

#include "autres/commun_editeur/undo/document_undo_layer.h"
#include "base/buffers/growable_buffer.h"
#include "base/values/variant_value.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/mfc/doc.h"
#include "platform/mfc/frame.h"
#include "platform/windows/user.h"

#include <algorithm>

namespace {
constexpr const char16_t *ZONE = u"ZRSelecteur", *IMAGE = u"ATT_IMAGE", *GROUPE = u"ATT_PtrGroupe",
                         *LARGEUR = u"ATT_LargeurImage", *RECHERCHE = u"ATT_LibRecherche";
constexpr int ZOOM = 100, MARGE_LIGNE = 12;
} // namespace

CKXDialog::tACTIONS CFPopupSelecteurChampsBase::pGetTableActions()
{
    using C = CFPopupSelecteurChampsBase;
    static const stACTIONDIALOGUE s_tab[] = {{u"RET", &C::OnClic},
                                             {u"ESC", &CKXDialog::Annule},
                                             {u"OnCreeVierge", &C::OnCreeVierge},
                                             {u"OnBeginDrag", &C::OnClic},
                                             {u"OnClic", &C::OnClic}};
    return s_tab;
}

void CFPopupSelecteurChampsBase::nInitDialogue()
{
    for (int i = 0; const stTYPESC* pstType = m_clSource.pGetType(i); ++i)
        for (const stCATEGORIESC& stCategorie : pstType->tabCategories)
            for (const auto& pclGroupe : stCategorie.tabGroupes)
                if (m_clControleur.bGroupeAccepte(*pclGroupe)) AjouteGroupe(stCategorie, *pclGroupe);
    ::SetWindowPos(pHandleFenetre(), nullptr, m_rcBouton.left, m_rcBouton.bottom, 0, 0, SWP_NOSIZE | SWP_NOZORDER);
    CKXDialog::nInitDialogue();
}

void CFPopupSelecteurChampsBase::AjouteGroupe(const stCATEGORIESC& stCategorie, CSCSourceGroupeBase& clGroupe)
{
    CSimpleBuffer clImage;
    SIZE taille{};
    if (!m_clControleur.bDessineApercuGroupe(clGroupe, clImage, taille, ZOOM)) return;
    nZoneRepeteeAjoute(ZONE,
                       sChaineFormatee(u"%s\t%s\t", stCategorie.sNom.sGetChaine(), stCategorie.sBulle.sGetChaine()));
    const int nLigne = nZoneRepeteeNombre(ZONE);
    EcritProp10ChampInd(ZONE, nLigne, static_cast<int>(taille.cy) + MARGE_LIGNE);
    EcritValeurChampIndEntier(LARGEUR, nLigne, static_cast<int>(taille.cx));
    EcritValeurChampIndTypee(IMAGE, nLigne, clImage.pGetDonnees(), static_cast<int>(clImage.nGetTaille()));
    EcritPointeurChampInd(GROUPE, nLigne, &clGroupe);
    EcritValeurChampInd(RECHERCHE, nLigne,
                        sChaineFormatee(u"%s\t%s", stCategorie.sNom.sGetChaine(), clGroupe.sGetNom().sGetChaine()));
}

// The pointer is one of those that were written.
void CFPopupSelecteurChampsBase::OnClic()
{
    const int nLigne = nLitValeurChamp(ZONE);
    m_pclChoisi = nLigne > 0 ? static_cast<CSCSourceGroupeBase*>(pLitPointeurChampInd(GROUPE, nLigne)) : nullptr;
    nFermeAvecResultat(m_pclChoisi ? DIALOGUE_VALIDE : DIALOGUE_ANNULE);
}

void CFPopupSelecteurChampsBase::OnCreeVierge()
{
    m_bVierge = true;
    nFermeAvecResultat(DIALOGUE_VALIDE);
}

// The control is put down once the popup has gone.
bool CFPopupSelecteurChampsBase::bChoisit(const RECT& rcBouton)
{
    m_rcBouton = rcBouton;
    if (nOuvrePopup() != DIALOGUE_VALIDE) return false;
    if (m_bVierge) {
        const CView* pclVue = pGetVueActive();
        if (pclVue && m_nMessage) return ::PostMessageW(pclVue->m_hWnd, m_nMessage, m_nCommande, 0);
        return pclVue && m_nCommande && ::PostMessageW(pclVue->GetParentFrame()->m_hWnd, WM_COMMAND, m_nCommande, 0);
    }
    for (MSG st; ::PeekMessageW(&st, nullptr, 0, 0, PM_REMOVE); ::DispatchMessageW(&st))
        if (st.message == WM_QUIT) return ::PostQuitMessage(0), false;
    return m_pclChoisi && m_clControleur.pCreeAction(*m_pclChoisi)->bExecute();
}
