// What is dragged over an edited window, and what becomes of it.
#include "editing/transfer/view_drop_target.h"

#include "autres/commun_editeur/undo/macro_pause.h"
#include "base/buffers/growable_buffer.h"
#include "base/host/host_services.h"
#include "dialogs/runtime/menus.h"
#include "editing/layers/control_information_layer.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/trackers/tracking_bubble.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/drag_pictures.h"
#include "editing/transfer/dragged_variables.h"
#include "editing/transfer/view_drop_state.h"
#include "elements/base/control_element.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "features/templates/template_style_commands.h"
#include "modifications/clipboard/copy.h"
#include "modifications/common/selected_elements.h"
#include "modifications/controls/control_creation_table.h"
#include "modifications/geometry/moving_selection.h"
#include "module/services/static_registrations.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/platforms/length_scaling.h"
#include "objects/window/window_object.h"
#include "platform/host/interface/project/group_service.h"
#include "platform/live/interface/type_codes.h"
#include "platform/windows/kernel.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"
#include "view/editview/window_view.h"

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

// The outlines of copies are those of their originals in the layout shown, around their middle.
void SuitAgencement(CInfoRapide& clInfo, COleDataObject& clDonnees, std::uint64_t qwAgencement)
{
    const std::unique_ptr<IKXGroup> pclGroupe = qwAgencement ? pLitGroupe(clDonnees) : nullptr;
    CRectArray32Ex tabPlaces;
    for (int i = 0; pclGroupe && i < pclGroupe->nGetNbEntrees(); ++i)
        if (const std::optional<RECT> rc = rcLitPlace(*pclGroupe, i, qwAgencement)) tabPlaces.Add(*rc);
    if (tabPlaces.IsEmpty() || tabPlaces.GetSize() != clInfo.GetSize()) return;
    const RECT rc = tabPlaces.GetRectEnglobant();
    tabPlaces.Decale(-(rc.left + rc.right) / 2, -(rc.top + rc.bottom) / 2);
    for (int i = 0; i < clInfo.GetSize(); ++i) clInfo.GetAt(i) = tabPlaces.GetAt(i);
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

// The kinds of data, and the formats by which elements know whether they take them.
void CFenetreDropTarget::PrendGenres(COleDataObject& clDonnees)
{
    const struct
    {
        CLIPFORMAT cf;
        DWORD dwGenre;
    } tabGenres[] = {{CF_UNICODETEXT, GLISSE_TEXTE},
                     {CF_BITMAP, GLISSE_IMAGE},
                     {CF_DIB, GLISSE_IMAGE},
                     {CF_ENHMETAFILE, GLISSE_IMAGE},
                     {CF_HDROP, GLISSE_FICHIERS},
                     {g_cfFenetreInfoRapide, GLISSE_CHAMPS},
                     {g_cfFenetreCreationChamp, GLISSE_CREATION},
                     {g_cfDndBouton, GLISSE_CREATION | GLISSE_CHAMPS},
                     {g_cfKXGroup, 0},
                     {g_cfGroupExp, GLISSE_GROUPEEXP},
                     {g_cfAnalyse, GLISSE_ANALYSE},
                     {g_cfFenetreChamp, GLISSE_FENETREETCHAMP},
                     {g_cfAidPageMinimal, GLISSE_PAGEAIDE},
                     {g_cfSelecteurChamp, GLISSE_SELECTEUR}};
    for (const auto& [cf, dwGenre] : tabGenres) {
        if (!clDonnees.IsDataAvailable(cf)) continue;
        m_pst->dwGenres |= dwGenre;
        m_pst->tabFormats.push_back(cf);
    }
    if (clDonnees.IsDataAvailable(g_cfVariable) && bVariablesAcceptees(clDonnees, *m_clVue.pGetObjetFenetre()))
        m_pst->tabFormats.push_back(g_cfVariable);
}

// Ready-made controls come as a group, which tells no outlines by itself.
bool CFenetreDropTarget::bPrendAssistant(COleDataObject& clDonnees)
{
    constexpr UINT PREDEFINIS[] = {3281, 5259};
    const auto nSource = Lit<UINT>(clDonnees, g_cfWizDrag);
    if (!nSource) return false;
    stLIGNECREATION stLigne;
    if (!std::ranges::count(PREDEFINIS, *nSource) &&
        !bCopieLigneCreation(nChercheCommandeCreation(*nSource), stLigne,
                             m_clVue.pGetElementFenetre()->pGetPlateforme()))
        return false;
    const std::unique_ptr<IKXGroup> pclGroupe = pLitGroupe(clDonnees);
    if (!pclGroupe) return false;
    CInfoRapide clInfo(*pclGroupe);
    if (clInfo.tabGetTypes().empty()) return false;
    clInfo.SetSize(static_cast<int>(clInfo.tabGetTypes().size()));
    m_pst->clInfo = std::move(clInfo);
    m_pst->dwGenres |= GLISSE_CHAMPS | GLISSE_ASSISTANT;
    m_pst->bApercuAuCentre = bPrendApercuGroupe(m_pst->stApercu, m_clVue, *pclGroupe);
    return true;
}

bool CFenetreDropTarget::bPrendObjetOLE(COleDataObject& clDonnees)
{
    std::optional<CInfoRapide> clInfo = clContourObjetOLE(m_clVue, clDonnees);
    if (!clInfo) return false;
    m_pst->clInfo = std::move(*clInfo);
    m_pst->dwGenres |= GLISSE_OLE;
    return true;
}

bool CFenetreDropTarget::bPrendDonnees(COleDataObject& clDonnees)
{
    auto pst = std::make_unique<stGLISSER>(clDonnees);
    pst->bInterne = clGetDoc().bGlisserInterne();
    const int nPourcentage = nGetPourcentageTextes(m_clVue.pGetElementFenetre());
    pst->clInfo.MetAEchelle(nLitPourcentageTextes(clDonnees, nPourcentage), nPourcentage);
    if (!bFormatConnu(clDonnees) || (pst->clInfo.bDocumentSourceSeulement() && !pst->bInterne)) return false;
    stENREGISTREMENTCREATION st;
    if (bLitCreation(clDonnees, m_clVue.pGetElementFenetre()->pGetPlateforme(), st)) pst->stCreation = st;
    if (pst->stCreation && st.nType < 0) return false;
    if (pst->stCreation && st.nVertical) pst->clInfo.SetSize(0); // a separator is turned here, as the keys say
    pst->nTypeGabarit = Lit<int>(clDonnees, g_cfGabaritInfoRapide).value_or(-1);
    m_pst = std::move(pst);
    PrendGenres(clDonnees);
    if (m_pst->clInfo.IsEmpty() && m_pst->stCreation) // a new control is held by its middle
        m_pst->clInfo = CInfoRapide({st.nLargeur, st.nHauteur}, {st.nLargeur / 2, st.nHauteur / 2}, st.nType, false);
    else if (m_pst->clInfo.IsEmpty() && !bPrendAssistant(clDonnees) && !bPrendObjetOLE(clDonnees)) {
        m_pst->dwGenres &= ~GLISSE_CHAMPS;
        m_pst->clInfo = CInfoRapide({}, {}, -1, false); // nobody knows how large it will be
    }
    if (m_pst->clInfo.bFenetre())
        m_pst->clInfo.SetSize(1);
    else if (bGlisseDonneesEnCours())
        SuitAgencement(m_pst->clInfo, clDonnees, m_clVue.pGetElementFenetre()->clGetAgencements().qwGetCourant());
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
    CBullePourTracker::bScruteClavier(false);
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

DWORD CFenetreDropTarget::dwGetPermis() const
{
    constexpr DWORD COPIE_SEULE = GLISSE_CREE & ~GLISSE_CREATION;
    if (m_pst->stCreation) return DROPEFFECT_COPY;
    if (!(m_pst->dwGenres & GLISSE_CHAMPS))
        return m_pst->dwGenres & COPIE_SEULE ? DROPEFFECT_COPY : DROPEFFECT_COPY | DROPEFFECT_MOVE;
    if (m_pst->clInfo.bFenetre()) return m_pst->bInterne ? DROPEFFECT_MOVE : DROPEFFECT_COPY;
    return DROPEFFECT_COPY | DROPEFFECT_MOVE;
}

DROPEFFECT CFenetreDropTarget::OnDragOver(CWnd*, COleDataObject*, DWORD dwKeyState, POINT point)
{
    m_dwTouches = dwKeyState;
    if (!m_pst) return DROPEFFECT_NONE;
    if (dwKeyState & MK_RBUTTON) m_pst->bBoutonDroit = true;
    TraiteTouches();
    const POINT pt = m_clVue.ptFenetre(point);
    const bool bVeutLien = (dwKeyState & MK_CONTROL) && (dwKeyState & MK_SHIFT); // else nobody asks whether it can be
    const DWORD dwPermis = dwGetPermis() | (bVeutLien && pGetCibleGabarit(pt) ? DROPEFFECT_LINK : DROPEFFECT_NONE);
    const DROPEFFECT dwEffet = m_pst->stCreation ? DROPEFFECT_COPY : dwGetEffet(dwPermis);
    m_pst->bAttire = !(dwKeyState & MK_SHIFT);
    ChercheCible(pt, dwEffet);
    MajRetour(pt);
    AfficheEtat(dwEffet, dwPermis);
    return dwEffet;
}

void CFenetreDropTarget::OnDragLeave(CWnd*) { Termine(); }

void CFenetreDropTarget::Termine()
{
    if (!m_pst) return;
    InvalideRetour();
    m_clVue.KillTimer(TIMER_SURVOL);
    if (CCalque* pclCalque = m_clVue.pGetCalquePoignee()) pclCalque->RetireDessin(m_pst->clDessin.pclGet());
    if (CCalqueInfo* pclCalque = m_clVue.pGetCalqueInfo()) pclCalque->OubliePlaces();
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
    if (CFrameWnd* pclCadre = m_clVue.GetParentFrame()) {
        pclCadre->ActivateFrame();
        pclCadre->SetActiveView(&m_clVue); // the view may be one of two beside each other
    }
    const POINT pt = m_clVue.ptFenetre(point);
    MajBulleAide({});
    DROPEFFECT dwEffet = dropDefault;
    if (m_pst->bBoutonDroit) dwEffet = nMenuDepot(dropDefault, dropList, point);
    if (!m_pst) return DROPEFFECT_NONE;
    ChercheCible(pt, dwEffet);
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
    const bool bEnTravers = m_pst->eInsertion == INSERTION_SPLITTER, bModifie = m_pst->bCibleModifiee;
    const RECT rcTaille = bEnTravers ? m_pst->rcInsertion : rc;
    const SIZE taille = rcTaille.GetTaille();
    const SIZE* ptaille = m_pst->stCreation || bEnTravers || (m_pst->dwGenres & GLISSE_OLE) ? &taille : nullptr;
    const UINT nFormat = m_pst->dwGenres & GLISSE_ASSISTANT   ? g_cfWizDrag
                         : m_pst->dwGenres & GLISSE_SELECTEUR ? g_cfSelecteurChamp
                                                              : g_cfKXGroup;
    const bool bCopieIci = m_pst->bInterne && !m_pst->stCreation;
    const bool bHorsMacro = !m_pst->bInterne && !m_pst->stCreation && !bGlisseDonneesEnCours();
    Termine();
    if (!(dwEffet & (DROPEFFECT_COPY | DROPEFFECT_MOVE))) return DROPEFFECT_NONE;
    if (bCopieIci) EnregistreCopie();
    const POINT ptCoin{ptDepot.x + rc.left, ptDepot.y + rc.top};
    bool bFait;
    {
        const CMacroSuspendue clSuspendue(bHorsMacro); // played later, it would paste whatever the clipboard holds
        if (auto pclFonc = bModifie ? pclParent->pCreeFoncColleDataObjet(pDataObject, ptCoin, g_cfKXGroup) : nullptr)
            bFait = clGetDoc().bExecuteFoncUtil(std::move(pclFonc), &m_clVue) == eEXECUTION::FAIT;
        else
            bFait = m_clVue.CreeChampsDepuisDonnees(pclParent, *pDataObject, ptCoin, ptaille, nFormat, !bEnTravers);
    }
    if (CEBase* pcl = bFait ? m_clVue.pGetElementUnique() : nullptr; pcl && pcl->nGetTypeElement() == TYPE_COLONNE)
        m_clVue.AssureVisible(pcl); // behind those that its table showed
    // Steps that change the selection mustn't find what was selected before the drop.
    if (bFait && bHorsMacro) EnregistreSelection(clGetDoc(), {});
    return bFait ? dwEffet : DROPEFFECT_NONE;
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
    const RECT rcSplitter = m_pst->rcInsertion;
    CEBase* pclSplitter = m_pst->eInsertion == INSERTION_SPLITTER ? m_pst->tabElements.front() : nullptr;
    const CListeElementsBase tabElements = m_pst->tabElements;
    Termine();
    // The elements may come from the view beside it, and be hidden here.
    if (std::ranges::any_of(tabElements, [](const CEBase* pcl) { return bCacheParAgencement(*pcl); })) return;
    SelectionneElements(&m_clVue, tabElements);
    if (bFenetre) {
        m_clVue.DecaleOrigineFenetre(dx, dy, true);
        return;
    }
    const DWORD dwParent = bGardeParent() || !pclCible ? DEPLACE_GARDEPARENT : DEPLACE_PARENTIMPOSE;
    const DWORD dwOptions = DEPLACE_AGENCEMENTS | DEPLACE_SEUL | dwParent;
    if (pclSplitter) {
        const RECT rc = pclSplitter->GetRect();
        m_clVue.DeplaceRedimensionneChampUnique(rcSplitter.left - rc.left, rcSplitter.top - rc.top,
                                                rcSplitter.GetTaille(), dwOptions, pclCible);
    } else if (dx || dy)
        m_clVue.DeplaceSelectionClavier(dx, dy, dwOptions, pclCible);
}

// ---- A drag with the right button ends with a question --------------------------------------------------------------

bool CFenetreDropTarget::bOffre(UINT nCommande) const
{
    if (!m_pst) return false;
    const bool bChamps = (m_pst->dwGenres & GLISSE_CHAMPS) && !m_pst->stCreation;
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
