/*
 * Runs a drag over the view of a style sheet, from its coming in to the drop. OnDragEnter finds
 * out what the data is and builds m_pst with outlines and picture; OnDragOver then finds the
 * target, moves the drawing and answers with the effect; OnDropEx moves controls within the
 * document or hands the data to the view. While m_pst exists, the selection layer calls Dessine at
 * its paintings. Termine undoes all of this, and a null m_pst means that there is no drag to
 * handle. After the right button, the menu's commands come back through bOffre and Choisit.
 */
#include "editing/transfer/template_drag_drop.h"

#include "base/ui/zoom.h"
#include "dialogs/runtime/menus.h"
#include "editing/layers/layers.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/transfer/clipboard_copy.h"
#include "editing/transfer/drag_pictures.h"
#include "editing/transfer/view_drop_target.h"
#include "elements/base/element.h"
#include "elements/window/window_element.h"
#include "modifications/common/selected_elements.h"
#include "module/services/resource_strings.h"
#include "module/services/static_registrations.h"
#include "platform/host/interface/project/element_group.h"
#include "platform/live/interface/type_codes.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/user.h"
#include "templates/model/style_sheet_file.h"
#include "templates/model/template_name.h"
#include "view/document/window_document.h"
#include "view/editview/commands/window_view_commands.h"

#include <algorithm>

namespace {
constexpr UINT TEXTE_IMPOSSIBLE = 3835;
}

CXYString COleGabaritDataSource::sGetNomGabarit() const { return m_clFeuille.GetNomGabarit().sNom; }

// A drag over the view, from its coming in to its end.
struct CGabaritDropTarget::stGLISSER
{
    explicit stGLISSER(COleDataObject& clDonnees) : clInfo(clDonnees) {}

    CInfoRapide clInfo; // around the point by which the dragged content is held
    // bChamps: controls whose outlines are known and which exist already. bAssistant: the data
    // have the format of ready-made controls. bNouveau: a control is yet to be created, so it
    // excludes bChamps.
    bool bChamps = false, bAssistant = false, bNouveau = false;
    bool bInterne = false; // begun in this document
    bool bBoutonDroit = false;
    DROPEFFECT dwOfferts = 0, dwChoisi = 0; // in the menu of the right button
    POINT pt{};                             // where the mouse is
    CEBase* pclCible = nullptr;             // a control with panes that it would go into
    CEBase* pclSurvol = nullptr;            // the element whose tabs the mouse rests on
    POINT ptSurvol{};
    CTReference<CCalque::IDessin> clDessin;
    STDCMemoire stApercu;         // the controls, inverted, at the view's zoom
    bool bApercuAuCentre = false; // a small picture around the pointer
    // The zoomed area that was last invalidated, with its border; InvalideRetour needs it to wipe
    // the old place. Empty until the first MajRetour.
    RECT rcMontre{};
};

CGabaritDropTarget::CGabaritDropTarget(IVueDepotGabarit& clVue) : m_clVue(clVue) {}

// Defined here because unique_ptr can delete stGLISSER only where that type is complete.
CGabaritDropTarget::~CGabaritDropTarget() = default;

bool CGabaritDropTarget::bFormatConnu(COleDataObject& clDonnees)
{
    const CLIPFORMAT tabFormats[] = {g_cfKXGroup,   CF_UNICODETEXT, CF_BITMAP,
                                     CF_DIB,        CF_ENHMETAFILE, g_cfFenetreCreationChamp,
                                     g_cfDndBouton, CF_HDROP,       g_cfGabaritInfoRapide};
    return std::ranges::any_of(tabFormats, [&](CLIPFORMAT cf) { return clDonnees.IsDataAvailable(cf); });
}

// ---- Coming in, and over the view -----------------------------------------------------------------------------------

DROPEFFECT CGabaritDropTarget::OnDragEnter(CWnd* pWnd, COleDataObject* pDataObject, DWORD dwKeyState, POINT point)
{
    constexpr SIZE MARQUE{8, 8};
    // Whatever an earlier drag left, its mark, timer and drawing, has to go before a new state
    // replaces it.
    Termine();
    CDocFenetre* pclDoc = m_clVue.pGetDocFenetre();
    const auto Refuse = [] {
        AfficheMessageStatut(TEXTE_IMPOSSIBLE);
        return DROPEFFECT_NONE;
    };
    // A refusal leaves m_pst null, and by that OnDragOver and OnDropEx know that they have to
    // answer with no effect.
    if (!pclDoc || !pclDoc->bEstModifiable() || !bFormatConnu(*pDataObject)) return Refuse();
    auto pst = std::make_unique<stGLISSER>(*pDataObject);
    stENREGISTREMENTCREATION stCreation;
    pst->bNouveau = bLitCreation(*pDataObject, pclDoc->pGetElementRacine()->pGetPlateforme(), stCreation);
    if (pst->bNouveau && stCreation.nType < 0) return Refuse();
    pst->bChamps = !pst->clInfo.IsEmpty() && !pst->bNouveau;
    pst->bAssistant = pDataObject->IsDataAvailable(g_cfWizDrag);
    pst->bInterne = pclDoc->bGlisserInterne() && pst->bChamps;
    CView& clVue = m_clVue.clGetVue();
    // The group is read only when the data brought no outlines. Its small picture is drawn around
    // the mouse, so the picture of copied controls isn't asked for below.
    if (const auto pclGroupe = pst->clInfo.IsEmpty() && pst->bAssistant ? pLitGroupe(*pDataObject) : nullptr) {
        pst->clInfo = CInfoRapide(*pclGroupe);
        pst->clInfo.SetSize(static_cast<int>(pst->clInfo.tabGetTypes().size()));
        pst->bChamps = !pst->clInfo.IsEmpty();
        pst->bApercuAuCentre = bPrendApercuGroupe(pst->stApercu, clVue, *pclGroupe);
    }
    if (auto clObjet = pst->clInfo.IsEmpty() ? clContourObjetOLE(clVue, *pDataObject) : std::nullopt)
        pst->clInfo = std::move(*clObjet);
    // The last resort, so that clInfo has an outline for Dessine and for GetAt(0) in OnDropEx. A
    // new control of 100 by 40 is held at its middle, (50, 20); other content gets the mark of 8
    // by 8.
    if (pst->clInfo.IsEmpty())
        pst->clInfo = pst->bNouveau
                          ? CInfoRapide({stCreation.nLargeur, stCreation.nHauteur},
                                        {stCreation.nLargeur / 2, stCreation.nHauteur / 2}, stCreation.nType, false)
                          : CInfoRapide(MARQUE, {}, -1, false);
    // Taken at the zoomed size because Dessine copies it without stretching: outlines of 200 by
    // 100 at zoom 150 need a picture of 300 by 150.
    if (pst->bChamps && !pst->bApercuAuCentre) {
        RECT rc = pst->clInfo.GetRectEnglobant();
        ZoomRect(rc, m_clVue.nGetZoom());
        bPrendApercuGlisser(pst->stApercu, clVue, *pDataObject, rc.GetTaille());
    }
    // Asking clears the bit for a press since the last call, which OnDragOver would otherwise take
    // for a wish to switch the pictures.
    GetAsyncKeyState(VK_SPACE); // pressed before
    // The state must be in place before the layer gets the drawing, since Dessine uses m_pst
    // without a test.
    m_pst = std::move(pst);
    m_pst->clDessin =
        clCreeCompte<CImplSimpleCallBack_1Param<CGabaritDropTarget, CDC&>>(this, &CGabaritDropTarget::Dessine);
    m_clVue.pGetCalqueSelection()->AjouteDessin(m_pst->clDessin.pclGet());
    return OnDragOver(pWnd, pDataObject, dwKeyState, point);
}

// Texts, pictures and what is new are copied; a whole window can't be taken.
DWORD CGabaritDropTarget::dwGetPermis() const
{
    // Without any permitted effect, the drag stays visible but can't be dropped.
    if (m_pst->clInfo.bFenetre()) return DROPEFFECT_NONE;
    return DROPEFFECT_COPY | (m_pst->bChamps ? DROPEFFECT_MOVE : DROPEFFECT_NONE);
}

DROPEFFECT CGabaritDropTarget::OnDragOver(CWnd*, COleDataObject*, DWORD dwKeyState, POINT point)
{
    if (!m_pst) return DROPEFFECT_NONE;
    // Remembered, because OnDropEx gets no key state and the button is up again by then.
    if (dwKeyState & MK_RBUTTON) m_pst->bBoutonDroit = true;
    const POINT pt = m_clVue.ptFenetre(point);
    Survole(pt);
    if (m_pst->stApercu.hDC && (GetAsyncKeyState(VK_SPACE) & 1)) {
        FixeApercuGlisser(!bApercuGlisser());
        // MajRetour does nothing while the mouse rests, so the switched picture needs its own
        // invalidation.
        InvalideRetour();
    }
    MajRetour(pt);
    const DROPEFFECT dwEffet = m_clVue.pGetDocFenetre()->nCalculeEffetDepot(dwKeyState, dwGetPermis(), DROPEFFECT_COPY);
    AfficheEtat(dwEffet);
    return dwEffet;
}

// Only controls with panes hold others here.
void CGabaritDropTarget::Survole(POINT pt)
{
    constexpr UINT DELAI = 500;
    // What lies under the point may be no CEBase; the cast then gives null, and there is neither
    // target nor hover.
    auto* pclSous = dynamic_cast<CEBase*>(
        m_clVue.pGetDocFenetre()->pGetElementRacine()->pElementSousPoint(pt, TOUCHE_VISIBLES | TOUCHE_SANSSAUTE));
    // A selected control is itself being dragged when the drag began here, so it can't be its own
    // target.
    const bool bSelectionne = pclSous && m_pst->bInterne && m_clVue.pGetCalqueSelection()->bContientElement(pclSous);
    FixeCible(pclSous && pclSous->nGetTypeElement() == TYPE_ONGLET && !bSelectionne ? pclSous : nullptr);
    CEBase* pclSurvol = pclSous && pclSous->bPointSurPartieInterne(pt) ? pclSous : nullptr;
    // Kept up to date even when the element stays the same, so that the timer acts at the latest
    // point.
    m_pst->ptSurvol = pt;
    // The delay of 500 ms starts anew just when the element changes; small movements over the same
    // tabs don't put it off.
    if (pclSurvol == std::exchange(m_pst->pclSurvol, pclSurvol)) return;
    m_clVue.clGetVue().KillTimer(TIMER_SURVOL);
    if (pclSurvol) m_clVue.clGetVue().SetTimer(TIMER_SURVOL, DELAI);
}

// What would take the drop is marked.
void CGabaritDropTarget::FixeCible(CEBase* pclCible)
{
    CEBase* const pclAvant = std::exchange(m_pst->pclCible, pclCible);
    // OnDragOver comes very often, and without this test each call would redraw the whole view.
    if (pclCible == pclAvant) return;
    if (pclAvant) pclAvant->bModifieEtat(ETAT_CALQUE_8, false);
    if (pclCible) pclCible->bModifieEtat(ETAT_CALQUE_8, true);
    RedessineVue();
}

void CGabaritDropTarget::RedessineVue()
{
    m_clVue.clGetVue().RedrawWindow(nullptr, nullptr, RDW_INVALIDATE | RDW_INTERNALPAINT | RDW_ERASE | RDW_ALLCHILDREN);
}

void CGabaritDropTarget::OnTimerSurvol()
{
    // A window timer repeats until it is killed, but here it should act once.
    m_clVue.clGetVue().KillTimer(TIMER_SURVOL);
    // Clearing pclSurvol lets the next OnDragOver start the timer again, so a mouse that stays on
    // the tabs can open further panes.
    CEBase* pclSurvol = m_pst ? std::exchange(m_pst->pclSurvol, nullptr) : nullptr;
    std::unique_ptr<CFoncUtil> pclFonc; // what would change the control stays undone
    if (pclSurvol && pclSurvol->bGereClicInterne(m_clVue.pGetCalqueSelection(), m_pst->ptSurvol, 0, m_clVue.nGetZoom(),
                                                 true, pclFonc))
        RedessineVue();
}

void CGabaritDropTarget::OnDragLeave(CWnd*)
{
    Termine();
    AfficheMessageStatut(0); // a drag that was refused has no state
}

void CGabaritDropTarget::Termine()
{
    if (!m_pst) return;
    // The mark and the shown area are read from m_pst, so both are dealt with before it goes. The
    // drawing must leave the layer before the reset too, or the next painting would call Dessine
    // without a state.
    FixeCible(nullptr);
    InvalideRetour();
    m_clVue.clGetVue().KillTimer(TIMER_SURVOL);
    if (CCalque* pclCalque = m_clVue.pGetCalqueSelection()) pclCalque->RetireDessin(m_pst->clDessin.pclGet());
    m_pst.reset();
    AfficheMessageStatut(0);
}

// ---- What is seen of it ---------------------------------------------------------------------------------------------

void CGabaritDropTarget::InvalideRetour() const
{
    if (!IsRectEmpty(&m_pst->rcMontre)) m_clVue.pGetCalqueSelection()->InvalideRect(&m_pst->rcMontre);
}

void CGabaritDropTarget::MajRetour(POINT pt)
{
    constexpr int BORD = 3, DEMI_APERCU = 24;
    // The second condition lets the first call through even at (0, 0), the value that pt starts
    // with.
    if (pt == m_pst->pt && !IsRectEmpty(&m_pst->rcMontre)) return;
    InvalideRetour();
    m_pst->pt = pt;
    RECT rc = m_pst->clInfo.GetRectEnglobant();
    OffsetRect(&rc, pt.x, pt.y);
    // Moved in window units, then zoomed, then widened in pixels: a left side at 10 with the mouse
    // at 30 is at 80 when the zoom is 200, and the border takes it to 77.
    ZoomRect(rc, m_clVue.nGetZoom());
    InflateRect(&rc, BORD, BORD);
    if (m_pst->bApercuAuCentre) {
        RECT rcApercu{pt.x, pt.y, pt.x, pt.y};
        ZoomRect(rcApercu, m_clVue.nGetZoom());
        InflateRect(&rcApercu, DEMI_APERCU, DEMI_APERCU);
        UnionRect(&rc, &rc, &rcApercu);
    }
    m_pst->rcMontre = rc;
    // The old area was invalidated above and the new one is here, so UpdateWindow wipes and draws
    // in one painting.
    InvalideRetour();
    m_clVue.clGetVue().UpdateWindow();
}

void CGabaritDropTarget::Dessine(CDC& clDC)
{
    const int nEtat = clDC.SaveDC();
    // The coordinates below are zoomed by hand into pixels, so the mapping mode must not scale
    // them again.
    clDC.SetMapMode(MM_TEXT);
    if (const STDCMemoire& st = m_pst->stApercu; bApercuGlisser() && st.hDC) {
        RECT rc = m_pst->bApercuAuCentre ? RECT{} : m_pst->clInfo.GetRectEnglobant();
        OffsetRect(&rc, m_pst->pt.x, m_pst->pt.y);
        ZoomRect(rc, m_clVue.nGetZoom());
        // The zoomed rectangle is just a point here. A picture 48 wide starts 24 to the left of
        // it, which matches the area of DEMI_APERCU in MajRetour.
        if (m_pst->bApercuAuCentre) OffsetRect(&rc, -st.nLargeur / 2, -st.nHauteur / 2);
        ::BitBlt(clDC, rc.left, rc.top, st.nLargeur, st.nHauteur, st.hDC, 0, 0, SRCINVERT);
    }
    for (int i = 0; i < m_pst->clInfo.GetSize(); ++i) {
        RECT rc = m_pst->clInfo.GetAt(i);
        OffsetRect(&rc, m_pst->pt.x, m_pst->pt.y);
        ZoomRect(rc, m_clVue.nGetZoom());
        // DrawDragRect clips with regions, and these are in device units.
        clDC.LPtoDP(&rc);
        clDC.DrawDragRect(&rc, {1, 1}, nullptr, {});
    }
    clDC.RestoreDC(nEtat);
}

void CGabaritDropTarget::AfficheEtat(DROPEFFECT dwEffet) const
{
    constexpr UINT DEPLACE_ICI = 3836, COPIE = 3837, CREE = 3838, DEPLACE = 3839, COPIE_MAJ = 3840,
                   CREE_PREDEFINI = 3841, CREE_DEPUIS_CONTENU = 3842;
    // The first case that fits wins, so the order matters: ready-made controls may have outlines
    // as well and must be found before the plain move. What is left over is a copy of controls
    // from elsewhere.
    UINT nTexte = COPIE_MAJ;
    if (dwEffet == DROPEFFECT_NONE)
        nTexte = TEXTE_IMPOSSIBLE;
    else if (m_pst->bInterne)
        nTexte = dwEffet == DROPEFFECT_MOVE ? DEPLACE_ICI : COPIE;
    else if (m_pst->bNouveau)
        nTexte = CREE;
    else if (m_pst->bAssistant)
        nTexte = CREE_PREDEFINI;
    else if (!m_pst->bChamps)
        nTexte = CREE_DEPUIS_CONTENU;
    else if (dwEffet == DROPEFFECT_MOVE)
        nTexte = DEPLACE;
    AfficheMessageStatut(nTexte);
}

// ---- Dropped --------------------------------------------------------------------------------------------------------

DROPEFFECT CGabaritDropTarget::OnDropEx(CWnd*, COleDataObject* pDataObject, DROPEFFECT dropDefault, DROPEFFECT,
                                        POINT point)
{
    if (!m_pst) return DROPEFFECT_NONE;
    if (CFrameWnd* pclCadre = m_clVue.clGetVue().GetParentFrame()) pclCadre->ActivateFrame();
    const POINT pt = m_clVue.ptFenetre(point);
    CDocFenetre& clDoc = *m_clVue.pGetDocFenetre();
    // Put down just where it was taken: there is nothing to move, so the drag ends without a
    // change.
    if (m_pst->bInterne && pt == clDoc.ptGetDecalageGlisser()) {
        Termine();
        return DROPEFFECT_NONE;
    }
    // The mouse may have moved since the last OnDragOver, so the target is looked up again for the
    // final point.
    Survole(pt);
    const DROPEFFECT dwEffet = m_pst->bBoutonDroit ? nMenuDepot(dropDefault, point) : dropDefault;
    // The menu handles messages while it is open, and the drag may have been ended by one of them.
    if (!m_pst) return DROPEFFECT_NONE;
    if (m_pst->bInterne && dwEffet == DROPEFFECT_MOVE) {
        DeplaceDansVue(pt);
        return DROPEFFECT_NONE; // nothing left for where it came from
    }
    const RECT rc = m_pst->clInfo.GetAt(0);
    // Controls go where the first outline is seen: with the mouse at (100, 80) and an outline from
    // (-20, -10), that is (80, 70). Texts and pictures go to the mouse itself.
    const POINT ptDepot = m_pst->bChamps || m_pst->bNouveau ? POINT{pt.x + rc.left, pt.y + rc.top} : pt;
    CEBase* const pclCible = m_pst->pclCible;
    const UINT nFormat = m_pst->bAssistant ? g_cfWizDrag : g_cfKXGroup;
    // Target, point and format were copied out before, since this frees the state; it also takes
    // the mark off the target before the document changes.
    Termine();
    if (!(dwEffet & (DROPEFFECT_COPY | DROPEFFECT_MOVE))) return DROPEFFECT_NONE;
    return m_clVue.bDepose(pclCible, *pDataObject, ptDepot, nFormat) ? dwEffet : DROPEFFECT_NONE;
}

void CGabaritDropTarget::DeplaceDansVue(POINT pt)
{
    CDocFenetre& clDoc = *m_clVue.pGetDocFenetre();
    std::vector<CEBase*> tabElements;
    // The drag carries names, not elements; a name that the window no longer has is passed over.
    for (const CXYString& sNom : m_pst->clInfo.tabGetNoms())
        if (CEBase* pcl = clDoc.pGetObjetFenetre()->pChercheElementParNom(sNom, true)) tabElements.push_back(pcl);
    CEBase* const pclCible = m_pst->pclCible;
    const POINT ptDebut = clDoc.ptGetDecalageGlisser();
    Termine();
    if (tabElements.empty()) return;
    SelectionneElements(&m_clVue.clGetVue(), tabElements);
    // Moved by the way from where the drag began: from (50, 50) to (70, 45) is 20 to the right and
    // 5 up.
    m_clVue.DeplaceSelectionVue(pt.x - ptDebut.x, pt.y - ptDebut.y, pclCible);
}

// ---- A drag with the right button ends with a question --------------------------------------------------------------

bool CGabaritDropTarget::bOffre(UINT nCommande) const
{
    // Cancelling is possible even without a state, unlike the other commands.
    if (nCommande == ID_DEPOT_ANNULE) return true;
    if (!m_pst || nCommande == ID_DEPOT_GABARIT) return false;
    // Content that isn't existing controls can just be created; controls can be copied or moved,
    // as far as dwOfferts permits.
    if (nCommande == ID_DEPOT_CREE) return !m_pst->bChamps;
    return m_pst->bChamps && (m_pst->dwOfferts & (nCommande == ID_DEPOT_DEPLACE ? DROPEFFECT_MOVE : DROPEFFECT_COPY));
}

void CGabaritDropTarget::Choisit(UINT nCommande)
{
    if (!m_pst) return;
    // Creating counts as a copy, which is why just cancelling and moving are told apart.
    m_pst->dwChoisi = nCommande == ID_DEPOT_ANNULE    ? DROPEFFECT_NONE
                      : nCommande == ID_DEPOT_DEPLACE ? DROPEFFECT_MOVE
                                                      : DROPEFFECT_COPY;
}

DROPEFFECT CGabaritDropTarget::nMenuDepot(DROPEFFECT dwDefaut, POINT pt)
{
    constexpr UINT MENU_DEPOT = 2559;
    // Set before the menu opens, because bOffre reads it to enable the commands.
    m_pst->dwOfferts = dwGetPermis();
    CSubMenuEx clMenu;
    if (!clMenu.LoadMenu(MENU_DEPOT) || !clMenu.bSelectionneSousMenu(0)) return DROPEFFECT_NONE;
    clMenu.SetDefaultItem(!m_pst->bChamps               ? ID_DEPOT_CREE
                          : dwDefaut == DROPEFFECT_MOVE ? ID_DEPOT_DEPLACE
                                                        : ID_DEPOT_COPIE);
    m_clVue.clGetVue().ClientToScreen(&pt);
    nAfficheMenuContextuel(clMenu, TPM_RIGHTBUTTON, pt.x, pt.y, m_clVue.clGetVue().GetParentFrame());
    // dwChoisi starts as no effect, so a menu that is closed without a choice drops nothing.
    return m_pst ? m_pst->dwChoisi : DROPEFFECT_NONE;
}
