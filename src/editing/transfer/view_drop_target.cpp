// What is dragged over an edited window, and what becomes of it.
#include "editing/transfer/view_drop_target.h"

#include "dialogs/runtime/menus.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/trackers/tracking_bubble.h"
#include "editing/transfer/view_drop_state.h"
#include "elements/base/control_element.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "features/templates/template_style_commands.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/geometry/moving_selection.h"
#include "module/services/static_registrations.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"
#include "view/editview/window_view_commands.h"

#include <algorithm>
#include <cstring>

namespace {
constexpr UINT MENU_DEPOT = 2559;

DROPEFFECT dwEffetDe(UINT nCommande)
{
    switch (nCommande) {
    case ID_DEPOT_DEPLACE:
        return DROPEFFECT_MOVE;
    case ID_DEPOT_COPIE:
    case ID_DEPOT_CREE:
        return DROPEFFECT_COPY;
    case ID_DEPOT_GABARIT:
        return DROPEFFECT_LINK;
    default:
        return DROPEFFECT_NONE;
    }
}

template <class T>
std::optional<T> Lit(COleDataObject& clDonnees, CLIPFORMAT cf)
{
    const std::vector<BYTE> tab = tabLitDonnees(clDonnees, cf);
    if (tab.size() < sizeof(T)) return {};
    T valeur;
    std::memcpy(&valeur, tab.data(), sizeof valeur);
    return valeur;
}
} // namespace

bool bLitCreation(COleDataObject& clDonnees, const CFenPlateformeBase* pclPlateforme, stENREGISTREMENTCREATION& st)
{
    st = {};
    if (const auto stLue = Lit<stENREGISTREMENTCREATION>(clDonnees, g_cfFenetreCreationChamp)) {
        st = *stLue;
        return true;
    }
    const auto nCommande = Lit<UINT>(clDonnees, g_cfDndBouton);
    stLIGNECREATION stLigne;
    if (nCommande && bCopieLigneCreation(nChercheCommandeCreation(*nCommande), stLigne, pclPlateforme))
        st = {stLigne.nType,
              stLigne.nSousType,
              stLigne.taille.cx,
              stLigne.taille.cy,
              stLigne.nVariante,
              0,
              stLigne.bSeparateurVertical};
    return nCommande.has_value();
}

bool CFenetreDropTarget::bFormatConnu(COleDataObject& clDonnees)
{
    const CLIPFORMAT tabFormats[] = {g_cfKXGroup,   CF_UNICODETEXT, CF_BITMAP,
                                     CF_DIB,        CF_ENHMETAFILE, g_cfFenetreCreationChamp,
                                     g_cfDndBouton, CF_HDROP,       g_cfGabaritInfoRapide,
                                     g_cfAnalyse,   g_cfGroupExp,   g_cfAidPageMinimal,
                                     g_cfVariable};
    return std::ranges::any_of(tabFormats, [&](CLIPFORMAT cf) { return clDonnees.IsDataAvailable(cf); });
}

CFenetreDropTarget::CFenetreDropTarget(CVueFenetre& clVue) : m_clVue(clVue) {}

CFenetreDropTarget::~CFenetreDropTarget() = default;

CDocFenetre& CFenetreDropTarget::clGetDoc() const { return *m_clVue.pGetDocFenetre(); }

bool CFenetreDropTarget::bDeplacementInterne() const { return m_pst->bInterne && !m_pst->stCreation; }

// ---- Coming in ------------------------------------------------------------------------------------------------------

bool CFenetreDropTarget::bPrendDonnees(COleDataObject& clDonnees)
{
    auto pst = std::make_unique<stGLISSER>(clDonnees);
    pst->bInterne = clGetDoc().bGlisserInterne();
    if (!bFormatConnu(clDonnees) || (pst->clInfo.bDocumentSourceSeulement() && !pst->bInterne)) return false;
    stENREGISTREMENTCREATION st;
    if (bLitCreation(clDonnees, m_clVue.pGetElementFenetre()->pGetPlateforme(), st)) pst->stCreation = st;
    if (pst->stCreation && st.nType < 0) return false;
    if (pst->stCreation && st.nVertical) pst->clInfo.SetSize(0); // it is turned here, as the keys say
    pst->nTypeGabarit = Lit<int>(clDonnees, g_cfGabaritInfoRapide).value_or(-1);
    if (pst->clInfo.IsEmpty()) { // a new control is held by its middle; of anything else, a mark shows the corner
        constexpr SIZE MARQUE{8, 8};
        pst->bChamps = pst->stCreation.has_value();
        pst->clInfo = pst->bChamps
                          ? CInfoRapide({st.nLargeur, st.nHauteur}, {st.nLargeur / 2, st.nHauteur / 2}, st.nType, false)
                          : CInfoRapide(MARQUE, {}, -1, false);
    }
    if (pst->clInfo.bFenetre()) pst->clInfo.SetSize(1);
    m_pst = std::move(pst);
    if (!bDeplacementInterne() || m_pst->clInfo.bFenetre()) return true;

    for (const CXYString& sNom : m_pst->clInfo.tabGetNoms())
        if (CEBase* pclElement = m_clVue.pGetObjetFenetre()->pChercheElementParNom(sNom, true))
            m_pst->tabElements.push_back(pclElement);
    if (m_pst->tabElements.size() == 1) m_pst->pclExclu = m_pst->tabElements.front();
    return true;
}

DROPEFFECT CFenetreDropTarget::OnDragEnter(CWnd*, COleDataObject* pDataObject, DWORD dwKeyState, POINT point)
{
    Termine();
    m_dwTouches = dwKeyState;
    for (const int nTouche : {VK_SPACE, VK_TAB, int{'C'}, int{'P'}}) GetAsyncKeyState(nTouche); // pressed before
    if (!m_clVue.pGetElementFenetre() || !clGetDoc().bEstModifiable() || !bPrendDonnees(*pDataObject))
        return DROPEFFECT_NONE;
    m_clVue.bFixeElementBulle(nullptr, false);
    m_pst->clDessin =
        clCreeCompte<CImplSimpleCallBack_1Param<CFenetreDropTarget, CDC&>>(this, &CFenetreDropTarget::Dessine);
    m_clVue.pGetCalquePoignee()->AjouteDessin(m_pst->clDessin.pclGet());
    PrendApercu(*pDataObject);
    PreparePositionneur();
    return OnDragOver(nullptr, pDataObject, dwKeyState, point);
}

// ---- Over the view --------------------------------------------------------------------------------------------------

DROPEFFECT CFenetreDropTarget::dwGetEffet(DWORD dwPermis) const
{
    if (!clGetDoc().bDeplacementPermis()) dwPermis &= ~DROPEFFECT_MOVE;
    const bool bCtrl = m_dwTouches & MK_CONTROL, bMaj = m_dwTouches & MK_SHIFT;
    DWORD dwVoulu = bCtrl ? (bMaj ? DROPEFFECT_LINK : DROPEFFECT_COPY) : DROPEFFECT_MOVE;
    if (!bCtrl && !bMaj && !m_pst->bInterne) dwVoulu = DROPEFFECT_COPY;
    return dwVoulu & dwPermis;
}

CEChamp* CFenetreDropTarget::pGetCibleGabarit(POINT pt) const
{
    if (m_pst->nTypeGabarit < 0) return nullptr;
    auto* pcl = dynamic_cast<CEChamp*>(m_clVue.pGetElementCourant()->pElementSousPoint(
        pt, TOUCHE_VISIBLES | TOUCHE_SANSVERROU | TOUCHE_DANSOPAQUES, m_pst->pclExclu));
    return pcl && !pcl->bTesteEtat(ETAT_FIXE_PAR_MODELE) && pcl->bTypeCompatible(m_pst->nTypeGabarit) ? pcl : nullptr;
}

DROPEFFECT CFenetreDropTarget::OnDragOver(CWnd*, COleDataObject*, DWORD dwKeyState, POINT point)
{
    m_dwTouches = dwKeyState;
    if (!m_pst) return DROPEFFECT_NONE;
    if (dwKeyState & MK_RBUTTON) m_pst->bBoutonDroit = true;
    TraiteTouches();
    DWORD dwPermis = DROPEFFECT_COPY | DROPEFFECT_MOVE;
    if (m_pst->stCreation || !m_pst->bChamps)
        dwPermis = DROPEFFECT_COPY;
    else if (m_pst->clInfo.bFenetre())
        dwPermis = m_pst->bInterne ? DROPEFFECT_MOVE : DROPEFFECT_COPY;
    if (pGetCibleGabarit(m_clVue.ptFenetre(point))) dwPermis |= DROPEFFECT_LINK;
    const DROPEFFECT dwEffet = m_pst->stCreation ? DROPEFFECT_COPY : dwGetEffet(dwPermis);
    m_pst->bAttire = !(dwKeyState & MK_SHIFT);
    const POINT pt = m_clVue.ptFenetre(point);
    ChercheCible(pt);
    MajRetour(pt);
    AfficheEtat(dwEffet);
    return dwEffet;
}

void CFenetreDropTarget::OnDragLeave(CWnd*) { Termine(); }

void CFenetreDropTarget::Termine()
{
    if (!m_pst) return;
    InvalideRetour();
    m_clVue.KillTimer(TIMER_SURVOL);
    if (CCalque* pclCalque = m_clVue.pGetCalquePoignee()) pclCalque->RetireDessin(m_pst->clDessin.pclGet());
    m_pst.reset();
    AfficheMessageStatut(0);
    AfficheTexteStatut(1, nullptr);
    CBullePourTracker::Cache();
    m_clVue.PostMessage(WM_IDLEUPDATECMDUI);
}

// ---- Dropped --------------------------------------------------------------------------------------------------------

DROPEFFECT CFenetreDropTarget::OnDropEx(CWnd*, COleDataObject* pDataObject, DROPEFFECT dropDefault, DROPEFFECT dropList,
                                        POINT point)
{
    if (!m_pst) return DROPEFFECT_NONE;
    if (CFrameWnd* pclCadre = m_clVue.GetParentFrame()) pclCadre->ActivateFrame();
    const POINT pt = m_clVue.ptFenetre(point);
    ChercheCible(pt);
    DROPEFFECT dwEffet = dropDefault;
    if (m_pst->bBoutonDroit) dwEffet = nMenuDepot(dropDefault, dropList, point);
    if (!m_pst) return DROPEFFECT_NONE;
    if (CEChamp* pclChamp = dwEffet == DROPEFFECT_LINK ? pGetCibleGabarit(pt) : nullptr) {
        Termine();
        clGetDoc().bExecuteFoncUtil(std::make_unique<CFoncAppliqueGabarit>(*pclChamp, *pDataObject), &m_clVue);
        return DROPEFFECT_NONE;
    }
    if (bDeplacementInterne() && dwEffet == DROPEFFECT_MOVE) {
        m_pst->ptSouris = pt;
        DeplaceDansFenetre();
        return DROPEFFECT_NONE; // nothing left for where it came from
    }

    const POINT ptDepot = ptAjuste(pt);
    const RECT rc = m_pst->clInfo.GetAt(0);
    auto* pclParent = dynamic_cast<CEBase*>(m_pst->pclCible);
    const bool bEnTravers = !IsRectEmpty(&m_pst->rcSplitter);
    const RECT rcTaille = bEnTravers ? m_pst->rcSplitter : rc;
    const SIZE taille{rcTaille.right - rcTaille.left, rcTaille.bottom - rcTaille.top};
    const SIZE* ptaille = m_pst->stCreation || bEnTravers ? &taille : nullptr;
    Termine();
    if (!(dwEffet & (DROPEFFECT_COPY | DROPEFFECT_MOVE))) return DROPEFFECT_NONE;
    return m_clVue.CreeChampsDepuisDonnees(pclParent, *pDataObject, {ptDepot.x + rc.left, ptDepot.y + rc.top}, ptaille,
                                           0, !bEnTravers)
               ? dwEffet
               : DROPEFFECT_NONE;
}

void CFenetreDropTarget::DeplaceDansFenetre()
{
    const POINT pt = ptAjuste(m_pst->ptSouris);
    POINT ptDebut = clGetDoc().ptGetDecalageGlisser();
    if (!m_pst->tabElements.empty()) { // by whatever corner it is held now
        const RECT rc = m_pst->tabElements.front()->GetRect(), rcPrise = m_pst->clInfo.GetAt(0);
        ptDebut = {rc.left - rcPrise.left, rc.top - rcPrise.top};
    }
    const int dx = pt.x - ptDebut.x, dy = pt.y - ptDebut.y;
    const bool bFenetre = m_pst->clInfo.bFenetre();
    auto* pclCible = dynamic_cast<CEBase*>(m_pst->pclCible);
    const RECT rcSplitter = m_pst->rcSplitter;
    CEBase* pclSplitter = IsRectEmpty(&rcSplitter) ? nullptr : m_pst->tabElements.front();
    Termine();
    if (bFenetre) {
        m_clVue.DecaleOrigineFenetre(dx, dy, true);
        return;
    }
    const DWORD dwParent = bGardeParent() || !pclCible ? DEPLACE_GARDEPARENT : DEPLACE_PARENTIMPOSE;
    CContremaitre& clContremaitre = clGetDoc().clGetContremaitre();
    if (pclSplitter && clContremaitre.DebutModification({}) != eEXECUTION::FAIT) return;
    if (dx || dy) m_clVue.DeplaceSelectionClavier(dx, dy, DEPLACE_AGENCEMENTS | DEPLACE_SEUL | dwParent, pclCible);
    if (!pclSplitter) return;
    if (pclSplitter->GetRect() != rcSplitter)
        clGetDoc().bExecuteFoncUtil(pclSplitter->pCreeModifPosTaille(rcSplitter, true), &m_clVue);
    clContremaitre.bFinModification();
}

// ---- A drag with the right button ends with a question --------------------------------------------------------------

bool CFenetreDropTarget::bOffre(UINT nCommande) const
{
    if (!m_pst) return false;
    const bool bChamps = m_pst->bChamps && !m_pst->stCreation;
    if (nCommande == ID_DEPOT_CREE) return !bChamps;
    return bChamps && (m_pst->dwOfferts & dwEffetDe(nCommande));
}

void CFenetreDropTarget::Choisit(UINT nCommande)
{
    if (m_pst) m_pst->dwChoisi = dwEffetDe(nCommande);
}

DROPEFFECT CFenetreDropTarget::nMenuDepot(DROPEFFECT dwDefaut, DROPEFFECT dwPermis, POINT pt)
{
    dwPermis &= clGetDoc().bDeplacementPermis() ? DROPEFFECT_COPY | DROPEFFECT_MOVE : DROPEFFECT_COPY;
    if (m_pst->clInfo.bFenetre()) dwPermis &= m_pst->bInterne ? DROPEFFECT_MOVE : DROPEFFECT_COPY;
    m_pst->dwOfferts = dwPermis | (pGetCibleGabarit(m_clVue.ptFenetre(pt)) ? DROPEFFECT_LINK : DROPEFFECT_NONE);
    CSubMenuEx clMenu;
    if (!clMenu.LoadMenu(MENU_DEPOT) || !clMenu.bSelectionneSousMenu(0)) return DROPEFFECT_NONE;
    clMenu.SetDefaultItem(bOffre(ID_DEPOT_CREE)         ? ID_DEPOT_CREE
                          : dwDefaut == DROPEFFECT_MOVE ? ID_DEPOT_DEPLACE
                                                        : ID_DEPOT_COPIE);
    m_clVue.ClientToScreen(&pt);
    nAfficheMenuContextuel(clMenu, TPM_RIGHTBUTTON, pt.x, pt.y, m_clVue.GetParentFrame());
    return m_pst ? m_pst->dwChoisi : DROPEFFECT_NONE;
}
