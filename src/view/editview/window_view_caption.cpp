// Texts of the edited window, typed in their place.
#include "view/editview/window_view.h"

#include "base/ui/host_services.h"
#include "base/ui/zoom.h"
#include "editing/window_handle_layer.h"
#include "elements/base/control_element.h"
#include "elements/base/window_element.h"
#include "modifications/control_property_change.h"
#include "module/static_registrations.h"
#include "platform/host/interface/cadres_hote.h"
#include "platform/host/interface/editeur_texte_en_place.h"
#include "view/window_document.h"

namespace {
constexpr int PARTIE_LIBELLE = 5, TYPE_LIBELLE = 3;

// As the text is drawn, at the view's zoom; and its alignment.
void LitPolice(const CEBase& clElement, int nZoom, stEDITIONENPLACE& st)
{
    const auto* pclChamp = dynamic_cast<const CEChamp*>(&clElement);
    const auto clTexte =
        CTReference<ITexteStyle>::Adopte(pclChamp ? pclChamp->pGetPoliceSousObjet(PARTIE_LIBELLE, 0) : nullptr);
    if (clTexte) {
        clTexte->GetPolice(st.stPolice);
        const int nAlignement = clTexte->nGetAlignementH();
        st.nAlignement = nAlignement >= 0 && nAlignement <= 2 ? nAlignement : 0;
    } else
        GetObjectW(GetStockObject(DEFAULT_GUI_FONT), sizeof st.stPolice, &st.stPolice);
    st.stPolice.lfHeight = nZoomValeur(st.stPolice.lfHeight, nZoom);
}
} // namespace

void CVueFenetre::DemarreEditionSelection(UINT, bool bSouris)
{
    const POINT pt = ptFenetre(m_stClic.pt);
    EditeLibelle(bSouris ? &pt : nullptr);
}

void CVueFenetre::EditeLibelle(const POINT* ppt)
{
    IApplicationHote* pclHote = pGetApplicationHote();
    ICadresHote* pclCadres = pclHote ? pclHote->pGetCadres() : nullptr;
    if (!pclCadres || pclCadres->pGetCadreActif() != GetParentFrame()) return;
    CElementSelection* pclPremier = m_pclCalquePoignee->pGetPrincipal();
    const CEBase* pclElement = pclPremier ? dynamic_cast<CEBase*>(pclPremier) : pGetElementCourant();
    if (!pclElement || !pGetDocFenetre()->bEstModifiable() || pclElement->bTesteEtat(ETAT_CALQUE_10)) return;
    if (!m_pclEditeurTexte)
        m_pclEditeurTexte = pCreeServiceApplicationHote<IEditeurTexteEnPlace>(FABRIQUE_EDITEURTEXTE);
    stLIBELLEDESSIN stPartie;
    if (!m_pclEditeurTexte || !pclElement->bGetInfoLibelleSousPoint(stPartie, ppt) || stPartie.bRTF) return;

    m_stTexteEdite = {const_cast<CEBase*>(stPartie.pclElement), stPartie.nPropriete};
    stEDITIONENPLACE st;
    st.hVue = m_hWnd;
    st.nMsgValide = g_nMsgValidModifEditInPlace;
    st.nMsgAnnule = g_nMsgAnnuleModifEditInPlace;
    st.rc = IsRectEmpty(&stPartie.rc) ? stPartie.pclElement->GetRect() : stPartie.rc;
    ConvertitRectClient(st.rc);
    st.bMultiligne = stPartie.pclElement->nGetTypeElement() == TYPE_LIBELLE;
    st.sTexte = stPartie.pclElement->sLitProp(stPartie.nPropriete);
    LitPolice(*stPartie.pclElement, m_nZoom, st);
    m_pclEditeurTexte->hEdite(st);
}

// What was typed, once; the element may be gone meanwhile.
LRESULT CVueFenetre::OnValidModifEditInPlace(WPARAM, LPARAM)
{
    const stTEXTEEDITE st = std::exchange(m_stTexteEdite, {});
    if (!m_pclEditeurTexte || !st.pclElement) return 0;
    const CXYString sTexte = m_pclEditeurTexte->sGetTexte();
    m_pclEditeurTexte->Ferme();
    SetFocus();
    const CObjetFenetre* pclObjet = pGetObjetFenetre();
    if (!pclObjet || (st.pclElement != pclObjet->pGetFenetre() && !pclObjet->bContientElement(st.pclElement))) return 0;
    if (sTexte == st.pclElement->sLitProp(st.nPropriete)) return 0;
    CDocFenetre* pclDoc = pGetDocFenetre();
    auto pclFonc = pCreeModifPropChamp(*st.pclElement, st.nPropriete, CAny(sTexte), 0);
    const eEXECUTION eFait = pclFonc ? pclDoc->bExecuteFoncUtil(std::move(pclFonc), this) : eEXECUTION::ECHEC;
    if (eFait == eEXECUTION::PERDU) return 1;
    if (eFait == eEXECUTION::REFUS) m_stClic.bEditionRefusee = true;
    if (eFait != eEXECUTION::FAIT) return 1;
    if (stGetReglagesClic().bAdapteTaille) AdapteTailleChamp(*st.pclElement);
    return 0;
}

LRESULT CVueFenetre::OnAnnuleModifEditInPlace(WPARAM, LPARAM)
{
    m_stTexteEdite = {};
    if (m_pclEditeurTexte) m_pclEditeurTexte->Ferme();
    SetFocus();
    return 0;
}

// ---- Size after the content -----------------------------------------------------------------------------------------

void CVueFenetre::AdapteTailleChamp(CEBase& clElement)
{
    SIZE taille;
    RECT rc;
    if (!clElement.bGetTailleAjustee(taille, rc, true) || rc == clElement.GetRect()) return;
    if (auto pclFonc = clElement.pCreeModifPosTaille(rc, true))
        pGetDocFenetre()->bExecuteFoncUtil(std::move(pclFonc), this);
}

void CVueFenetre::OnAdapteTaille()
{
    CElementSelection* pclPremier = m_pclCalquePoignee->pGetPrincipal();
    if (CEBase* pclElement = pclPremier ? dynamic_cast<CEBase*>(pclPremier) : pGetElementCourant())
        AdapteTailleChamp(*pclElement);
}

void CVueFenetre::OnUpdateAdapteTaille(CCmdUI* pCmdUI)
{
    constexpr int TYPE_BOUTON = 4, TYPE_BASCULE = 132;
    const CElementSelection* pclPremier = m_pclCalquePoignee ? m_pclCalquePoignee->pGetPrincipal() : nullptr;
    const int nType = pclPremier ? pclPremier->nGetType() : 0;
    pCmdUI->Enable(pGetDocFenetre()->bEstModifiable() && nType != TYPE_BOUTON && nType != TYPE_BASCULE);
}

void CVueFenetre::OnUpdateEditeLibelle(CCmdUI* pCmdUI)
{
    const auto* pclElement =
        m_pclCalquePoignee ? dynamic_cast<const CEBase*>(m_pclCalquePoignee->pGetPrincipal()) : nullptr;
    stLIBELLEDESSIN stPartie;
    pCmdUI->Enable(pclElement && pGetDocFenetre()->bEstModifiable() && !pclElement->bTesteEtat(ETAT_CALQUE_10) &&
                   pclElement->bGetInfoLibelleSousPoint(stPartie, nullptr) &&
                   !stPartie.pclElement->bTesteEtat(ETAT_CALQUE_10));
}
