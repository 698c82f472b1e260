// What is seen of a drag over an edited window: outlines and picture of the controls, their container, texts.
#include "base/text/shared_text.h"
#include "base/ui/zoom.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/layers/window_handle_layer.h"
#include "editing/trackers/frame_tracker.h"
#include "editing/trackers/tracking_bubble.h"
#include "editing/transfer/drag_pictures.h"
#include "editing/transfer/view_drop_state.h"
#include "elements/base/element.h"
#include "modifications/geometry/moving_selection.h"
#include "module/services/editor_options.h"
#include "module/services/resource_strings.h"
#include "platform/windows/tracking_tooltips.h"
#include "view/document/window_document.h"
#include "view/editview/window_view.h"

namespace {
// The border is added after the zoom and so has the same width in pixels at each zoom: 10 to 20 at
// zoom 200 with a border of 3 becomes 17 to 43.
RECT rcZoomAutour(RECT rc, int nZoom, int nBord)
{
    ZoomRect(rc, nZoom);
    InflateRect(&rc, nBord, nBord);
    return rc;
}

// A line along the middle, with a bar across each end.
void DessineMarqueInsertion(CDC& clDC, const RECT& rc)
{
    constexpr int BARRE = 3;
    // The longer side gives the direction; a square counts as lying.
    const bool bDebout = rc.nHauteur() > rc.nLargeur();
    const int nMilieu = (bDebout ? rc.left + rc.right : rc.top + rc.bottom) / 2;
    // Right and bottom are outside a rectangle, so a mark from 0 to 100 has its second bar at 99.
    const int nDebut = bDebout ? rc.top : rc.left, nFin = (bDebout ? rc.bottom : rc.right) - 1;
    const auto Trait = [&](POINT ptDe, POINT ptVers) { // along, across
        clDC.MoveTo(bDebout ? POINT{ptDe.y, ptDe.x} : ptDe);
        clDC.LineTo(bDebout ? POINT{ptVers.y, ptVers.x} : ptVers);
    };
    clDC.SelectStockObject(BLACK_PEN);
    Trait({nDebut, nMilieu}, {nFin, nMilieu});
    for (const int n : {nDebut, nFin}) Trait({n, nMilieu - BARRE}, {n, nMilieu + BARRE});
}
} // namespace

// ---- Keys -----------------------------------------------------------------------------------------------------------

void CFenetreDropTarget::TraiteTouches()
{
    // The low bit tells of a press since the last call, so even a short one between two calls is
    // seen. Asking uses it up: ask once for each key.
    const auto bPressee = [](int nTouche) { return (GetAsyncKeyState(nTouche) & 1) != 0; };
    // Each key goes into a variable of its own, so that one press doesn't hide another. Space is
    // asked for before the picture is tested; a press without a picture is thus used up and has no
    // later effect.
    const bool bApercu = bPressee(VK_SPACE) && m_pst->stApercu.hDC, bBulle = bPressee(VK_TAB), bParent = bPressee('P');
    if (bApercu) FixeApercuGlisser(!bApercuGlisser());
    if (bBulle) FixeOptionBulleDnd(!nGetOptionBulleDnd());
    if (bParent) FixeGardeParent(!bGardeParent());
    if (bApercu || bBulle || bParent) m_clVue.PostMessage(WM_IDLEUPDATECMDUI); // the menu ticks them
    if (bPressee('C')) ChangeAccroche();
    CBullePourTracker::bScruteClavier(true);
}

// The mouse holds the controls by the next corner, by the middle, or where it took them.
void CFenetreDropTarget::ChangeAccroche()
{
    constexpr int ACCROCHES = 6;
    const RECT rc = m_pst->clInfo.GetRectEnglobant();
    // Kept whenever the first hold is left, so that the sixth press brings the controls back to
    // where the mouse took them.
    if (m_pst->nAccroche == 0) m_pst->ptPremiereAccroche = {rc.left, rc.top};
    m_pst->nAccroche = (m_pst->nAccroche + 1) % ACCROCHES;
    const int cx = rc.nLargeur(), cy = rc.nHauteur();
    // Where the block's left top corner lies, seen from the mouse. For 100 by 40, the mouse is in
    // turn at the left top with (0, 0), right top with (-100, 0), right bottom with (-100, -40),
    // left bottom with (0, -40) and in the middle with (-50, -20).
    const POINT tabCoins[ACCROCHES] = {m_pst->ptPremiereAccroche, {0, 0}, {-cx, 0}, {-cx, -cy}, {0, -cy},
                                       {-cx / 2, -cy / 2}};
    const POINT ptCoin = tabCoins[m_pst->nAccroche];
    // Decale moves by a distance, hence the difference: from (-30, -10) to (0, 0) the outlines
    // shift by (30, 10).
    m_pst->clInfo.Decale(ptCoin.x - rc.left, ptCoin.y - rc.top);
}

// ---- Drawing --------------------------------------------------------------------------------------------------------

void CFenetreDropTarget::PrendApercu(COleDataObject& clDonnees)
{
    if (m_pst->clInfo.bFenetre() || m_pst->bApercuAuCentre) return;
    // Without a border, since Dessine copies the picture unstretched onto just this rectangle.
    const RECT rc = rcZoomAutour(m_pst->clInfo.GetRectEnglobant(), m_clVue.nGetZoom(), 0);
    bPrendApercuGlisser(m_pst->stApercu, m_clVue, clDonnees, rc.GetTaille());
}

void CFenetreDropTarget::InvalideRetour() const
{
    if (!IsRectEmpty(&m_pst->rcMontre)) m_clVue.pGetCalquePoignee()->InvalideRect(&m_pst->rcMontre);
    // Guides can reach beyond rcMontre, so they invalidate their own places. No device context is
    // needed for that.
    CMagnetisme_ContextDessinFenPage clContexte(m_clVue, nullptr);
    if (m_pst->pclGuides) m_pst->pclGuides->Invalide(clContexte);
    if (m_pst->pclGuideTexte) m_pst->pclGuideTexte->Invalide(clContexte);
}

// Only when something changed: what was shown goes, what is shown now comes, in one painting.
void CFenetreDropTarget::MajRetour(POINT pt)
{
    constexpr int BORD = 6, DEMI_APERCU = 24;
    // Taken out before ptAjuste runs, so that m_pst afterwards holds the guides for the new point
    // and the two sets can be compared.
    std::unique_ptr<CMagnetisme_Resultat> pclGuides = std::move(m_pst->pclGuides); // the guides that are seen
    const CGuide* pclGuideTexte = m_pst->pclGuideTexte;
    const POINT ptNouveau = ptAjuste(pt);
    m_pst->ptSouris = pt;
    m_pst->pt = ptNouveau;
    const int nZoom = m_clVue.nGetZoom();
    RECT rc{};
    const auto Ajoute = [&](const RECT& rcAutre) { UnionRect(&rc, &rc, &rcAutre); };
    // These tests rest on the order of the enumeration: from INSERTION_BARREOUTIL on there is a
    // place to mark, and from INSERTION_SPLITTER on the outlines aren't drawn. Dessine uses the
    // same limit, and both must change together.
    if (m_pst->eInsertion >= INSERTION_BARREOUTIL) Ajoute(rcZoomAutour(m_pst->rcInsertion, nZoom, BORD));
    if ((m_pst->dwGenres & GLISSE_CONTOURS) && m_pst->eInsertion < INSERTION_SPLITTER) {
        RECT rcBloc = m_pst->clInfo.GetRectEnglobant();
        OffsetRect(&rcBloc, ptNouveau.x, ptNouveau.y);
        Ajoute(rcZoomAutour(rcBloc, nZoom, BORD));
    }
    if (m_pst->bApercuAuCentre)
        Ajoute(rcZoomAutour({ptNouveau.x, ptNouveau.y, ptNouveau.x, ptNouveau.y}, nZoom, DEMI_APERCU));
    // The window itself is no target worth a frame; Dessine leaves it out too.
    if (m_pst->pclCible && m_pst->pclCible != m_clVue.pGetElementRacine())
        Ajoute(rcZoomAutour(m_pst->pclCible->GetRect(), nZoom, BORD));
    // What can change while the rectangle stays the same, packed into one number: the picture in
    // bit 0, the hold from 0 to 5 in bits 1 to 3, the insertion above. Picture on, hold 5 and
    // insertion 2 give 1 + 10 + 32 = 43.
    const DWORD dwAspect = bApercuGlisser() | m_pst->nAccroche << 1 | m_pst->eInsertion << 4;
    if (rc == m_pst->rcMontre && dwAspect == m_pst->dwAspectMontre && pclGuideTexte == m_pst->pclGuideTexte &&
        CMagnetisme_Resultat::bEgal(pclGuides.get(), m_pst->pclGuides.get()))
        return;
    const auto Echange = [&] {
        pclGuides.swap(m_pst->pclGuides);
        std::swap(pclGuideTexte, m_pst->pclGuideTexte);
    };
    // InvalideRetour looks at m_pst alone, so the old guides are put back for a moment, while
    // rcMontre is still the old one too. After the second exchange and the new rcMontre, the same
    // call covers what is to come.
    Echange();
    InvalideRetour();
    Echange();
    m_pst->rcMontre = rc;
    m_pst->dwAspectMontre = dwAspect;
    InvalideRetour();
    m_clVue.UpdateWindow();
}

void CFenetreDropTarget::Dessine(CDC& clDC)
{
    const int nZoom = m_clVue.nGetZoom();
    const int nEtat = clDC.SaveDC();
    clDC.SetMapMode(MM_TEXT);
    const auto Place = [&](RECT rc) {
        OffsetRect(&rc, m_pst->pt.x, m_pst->pt.y);
        return rcZoomAutour(rc, nZoom, 0);
    };
    // When the drop goes between the buttons of a bar, the insertion mark says enough and the
    // target gets no frame.
    if (m_pst->eInsertion != INSERTION_BARREOUTIL && m_pst->pclCible && m_pst->pclCible != m_clVue.pGetElementRacine())
    {
        CPen clStylo(PS_SOLID, 2, GetSysColor(COLOR_HIGHLIGHT));
        clDC.SelectObject(&clStylo);
        clDC.SelectStockObject(NULL_BRUSH);
        // One pixel outside the control; with a pen of two pixels this stays well within the
        // border of 6 that MajRetour invalidates.
        const RECT rc = rcZoomAutour(m_pst->pclCible->GetRect(), nZoom, 1);
        clDC.Rectangle(&rc);
    }
    const RECT rcInsertion = rcZoomAutour(m_pst->rcInsertion, nZoom, 0);
    if (m_pst->eInsertion == INSERTION_BARREOUTIL || m_pst->eInsertion == INSERTION_SPLITTER)
        DessineMarqueInsertion(clDC, rcInsertion);
    if (m_pst->eInsertion == INSERTION_ALIGNEMENT) clDC.DrawFocusRect(&rcInsertion);
    if (bApercuGlisser() && m_pst->stApercu.hDC && m_pst->eInsertion < INSERTION_SPLITTER) {
        const STDCMemoire& st = m_pst->stApercu;
        // An empty rectangle put through Place gives the mouse position in zoomed pixels, around
        // which the small picture is centred.
        const RECT rcBloc = Place(m_pst->clInfo.GetRectEnglobant()), rcPoint = Place({});
        const POINT pt = m_pst->bApercuAuCentre ? POINT{rcPoint.left - st.nLargeur / 2, rcPoint.top - st.nHauteur / 2}
                                                : POINT{rcBloc.left, rcBloc.top};
        ::BitBlt(clDC, pt.x, pt.y, st.nLargeur, st.nHauteur, st.hDC, 0, 0, SRCINVERT);
    }
    if ((m_pst->dwGenres & GLISSE_CONTOURS) && m_pst->eInsertion < INSERTION_SPLITTER) {
        const auto Contour = [&](RECT rc) {
            // Tested before the conversion, because RectVisible takes logical coordinates while
            // DrawDragRect needs device units for its regions.
            if (!clDC.RectVisible(&rc)) return;
            clDC.LPtoDP(&rc);
            clDC.DrawDragRect(&rc, {1, 1}, nullptr, {});
        };
        for (int i = 0; i < m_pst->clInfo.GetSize(); ++i) Contour(Place(m_pst->clInfo.GetAt(i)));
        // Several controls get a further frame around them all. Place has zoomed already, so 100
        // leaves the size alone and just adds one pixel, which keeps the frame off the outer
        // controls.
        if (m_pst->clInfo.GetSize() > 1) Contour(rcZoomAutour(Place(m_pst->clInfo.GetRectEnglobant()), 100, 1));
    }
    CMagnetisme_ContextDessinFenPage clContexte(m_clVue, &clDC);
    if (m_pst->pclGuides) m_pst->pclGuides->Dessine(clContexte);
    if (m_pst->pclGuideTexte) m_pst->pclGuideTexte->Dessine(clContexte);
    clDC.RestoreDC(nEtat);
}

// ---- Texts ----------------------------------------------------------------------------------------------------------

UINT CFenetreDropTarget::nGetMessageEtat(DROPEFFECT dwEffet, DWORD dwPermis) const
{
    constexpr UINT IMPOSSIBLE = 3835, DEPLACE_ICI = 3836, COPIE = 3837, CREE = 3838, DEPLACE = 3839, COPIE_MAJ = 3840,
                   CREE_PREDEFINI = 3841, CREE_DEPUIS_CONTENU = 3842, GABARIT = 4841;
    // The first case that fits wins. Zero means that there is nothing to say, and AfficheEtat then
    // leaves the text in the status bar as it is.
    if (!dwEffet) return IMPOSSIBLE;
    if (dwEffet == DROPEFFECT_LINK) return GABARIT;
    if (!(m_pst->dwGenres & GLISSE_CHAMPS)) return m_pst->dwGenres & GLISSE_CREE ? CREE_DEPUIS_CONTENU : 0;
    if (m_pst->dwGenres & GLISSE_CREATION) return CREE;
    if (m_pst->bInterne) return dwEffet == DROPEFFECT_MOVE ? DEPLACE_ICI : COPIE;
    if (m_pst->dwGenres & GLISSE_ASSISTANT) return CREE_PREDEFINI;
    if (dwEffet == DROPEFFECT_MOVE) return DEPLACE;
    // The two texts for a copy differ by whether a move would be possible instead.
    return dwPermis & DROPEFFECT_MOVE ? COPIE_MAJ : COPIE;
}

void CFenetreDropTarget::AfficheEtat(DROPEFFECT dwEffet, DWORD dwPermis)
{
    // Taken away before message and help are chosen, so that neither of them offers a move that
    // the document forbids.
    if (!clGetDoc().bDeplacementPermis()) dwPermis &= ~DROPEFFECT_MOVE;
    if (const UINT nTexte = nGetMessageEtat(dwEffet, dwPermis)) AfficheMessageStatut(nTexte);
    const bool bCopieOuDeplace = dwEffet & (DROPEFFECT_COPY | DROPEFFECT_MOVE);
    const RECT rcPremier = m_pst->clInfo.GetAt(0);
    // The place that the first control would get, not that of the mouse: the outlines are relative
    // to the point where they are held.
    const POINT pt{m_pst->pt.x + rcPremier.left, m_pst->pt.y + rcPremier.top};
    SIZE decalage{};
    CXYString sPosition;
    if (bCopieOuDeplace) sPosition.nFormate(u"<%d, %d>", pt.x, pt.y);
    if (bCopieOuDeplace && !m_pst->tabElements.empty()) {
        const RECT rcAvant = m_pst->tabElements.front()->GetRect();
        // The way from where the first element stands now: from (100, 90) to (120, 80) the text
        // ends in " +20, -10".
        decalage = {pt.x - rcAvant.left, pt.y - rcAvant.top};
        sPosition.nAjouteFormate(u" %+d, %+d", decalage.cx, decalage.cy);
    }
    AfficheTexteStatut(1, sPosition);
    // With the option off, the empty text hides a bubble that is still shown, so switching by Tab
    // works in the middle of a drag.
    MajBulleAide(nGetOptionBulleDnd() ? sGetAide(dwEffet, dwPermis) : CXYString());

    if (!bCopieOuDeplace || !(m_pst->dwGenres & GLISSE_CONTOURS)) return CBullePourTracker::Cache();
    RECT rc = m_pst->clInfo.GetRectEnglobant();
    OffsetRect(&rc, m_pst->pt.x, m_pst->pt.y);
    // An alignment takes the controls to the marked rectangle, so the bubble shows that one
    // instead of the outlines.
    if (m_pst->eInsertion == INSERTION_ALIGNEMENT) rc = m_pst->rcInsertion;
    // Two rectangles are needed: rcEcran goes on to screen coordinates, while rc stays in those of
    // the edited window.
    RECT rcEcran = rc;
    m_clVue.ConvertitRectClient(rcEcran);
    m_clVue.ClientToScreen(&rcEcran);
    DWORD dwOptions = m_pst->tabElements.empty() ? 0 : BULLE_DECALAGE;
    if (m_pst->clInfo.GetSize() > 1) {
        const RECT* prc = m_pst->clInfo.GetData();
        dwOptions |= BULLE_DOUBLE | CBullePourTracker::nChoisitDiagonale({prc, prc + m_pst->clInfo.GetSize()});
    }
    CBullePourTracker::AfficheDeplacement(rcEcran, rc, decalage, dwOptions);
}

// What the drop will do, and below it which keys change that.
CXYString CFenetreDropTarget::sGetAide(DROPEFFECT dwEffet, DWORD dwPermis) const
{
    constexpr UINT CREE_PREDEFINIS = 10420, CREE_PARTAGES = 10421, MODIFIE = 10422, CREE = 10423, CTRL_COPIE = 10424,
                   COPIE = 10425, MAJ_DEPLACE = 10426, GABARIT = 10427, AJOUTE = 10428, MAJ_SANSREGLES = 10429,
                   ALT_DROIT = 18862;
    const DWORD dwGenres = m_pst->dwGenres;
    const auto bGenre = [&](DWORD dw) { return (dwGenres & dw) != 0; };
    const bool bMaj = m_dwTouches & MK_SHIFT, bCtrl = m_dwTouches & MK_CONTROL, bAlt = m_dwTouches & MK_ALT;
    const bool bDeplace = dwEffet == DROPEFFECT_MOVE, bCopie = dwEffet == DROPEFFECT_COPY;
    // True where the drop makes or fills something from the data instead of moving or copying
    // existing controls. The hints about Ctrl and Shift as keys for copy and move depend on its
    // being false.
    const bool bCree = (!bGenre(GLISSE_CHAMPS) && bGenre(GLISSE_CREE)) ||
                       bGenre(GLISSE_ASSISTANT | GLISSE_CREATION | GLISSE_SELECTEUR);
    if (!dwEffet) return {};

    const auto* pclCible = dynamic_cast<const CEBase*>(m_pst->pclCible);
    CXYString sAide;
    const auto Ajoute = [&](UINT nTexte) {
        CXYString sLigne;
        // Each text gets the target's name and kind, or two empty strings when there is no target
        // of that class.
        bFormateRessourceXY(nTexte, sLigne, pclCible ? pclCible->sGetNom().sGetChaine() : u"",
                            pclCible ? sTexteRessource(pclCible->nGetIdNomType()).sGetChaine() : u"");
        if (!sAide.bEstVide()) sAide += u"\r\n";
        sAide += sLigne;
    };
    if (dwEffet == DROPEFFECT_LINK) {
        if (pclCible) Ajoute(GABARIT);
        return sAide;
    }
    // Data dropped on a control that can't hold others change that control, so nothing is created
    // and the rules of placing don't matter.
    const bool bModifie = bCree && m_pst->bCibleModifiee && pclCible && !pclCible->bEstConteneur();
    if (bGenre(GLISSE_ASSISTANT))
        Ajoute(CREE_PREDEFINIS);
    else if (bCree && !bGenre(GLISSE_CREATION | GLISSE_SELECTEUR | GLISSE_GROUPEEXP))
        Ajoute(bGenre(GLISSE_ANALYSE) ? CREE_PARTAGES : bModifie ? MODIFIE : CREE);
    else if (!bCree && bCopie)
        Ajoute(COPIE);

    // The present container isn't worth a word, nor is the window itself, nor a move out of a super-control.
    constexpr DWORD ETAT_COMPOSE = 0x10000;
    if (pclCible && pclCible->bEstConteneur()) {
        const CElementSelection* pclParent = m_pst->pclExclu ? m_pst->pclExclu->pGetParentReel() : nullptr;
        const bool bDedans = pclParent == pclCible || (pclParent && pclParent->bTesteEtat(ETAT_COMPOSE));
        if (m_pst->pclExclu ? !bDedans : pclCible->pGetParent() != nullptr) Ajoute(AJOUTE);
    }
    // A key is named just when it would change something: the other effect must be permitted, and
    // the key that asks for the present one must not be held.
    if (!bCree && bDeplace && (dwPermis & DROPEFFECT_COPY) && !bMaj) Ajoute(CTRL_COPIE);
    if (!bCree && bCopie && (dwPermis & DROPEFFECT_MOVE) && !bCtrl) Ajoute(MAJ_DEPLACE);
    // Shift may already stand for moving. A copy therefore gets the hint about placing without
    // rules just where no move is permitted, so that the help never gives Shift two meanings at
    // once.
    const bool bRegles = bCree ? !bModifie : bDeplace || (bCopie && !(dwPermis & DROPEFFECT_MOVE));
    if (bRegles && m_pst->bAttire && m_pst->bMagnetise && !bMaj) Ajoute(MAJ_SANSREGLES);
    if (bDeplace && !bAlt && m_pst->bInterne && bGenre(GLISSE_FENETREETCHAMP)) Ajoute(ALT_DROIT);
    return sAide;
}

// Beside the pointer; it only moves, and is only written again, when it has to.
void CFenetreDropTarget::MajBulleAide(const CXYString& sTexte)
{
    constexpr int ECART = 20, LARGEUR_MAX = 32767;
    std::unique_ptr<CToolTipCtrl>& pclBulle = m_pst->pclBulle;
    // As long as there was no text to show, no tooltip window is created.
    if (sTexte.bEstVide() && !pclBulle) return;
    // The view and the number 1 identify the tool, so they must be the same in each message. The
    // flags say that the position comes from here, in screen coordinates.
    TOOLINFOW st{sizeof st, TTF_TRACK | TTF_ABSOLUTE, m_clVue.m_hWnd, 1, {}, nullptr, nullptr, 0};
    // The structure wants a pointer that isn't const. The copy lives until the end of the method,
    // and SendMessage returns only when the message was handled.
    CXYString sCopie = sTexte;
    st.lpszText = const_cast<LPWSTR>(sCopie.sGetChaine());
    const auto Envoie = [&](UINT nMessage, WPARAM wParam) {
        pclBulle->SendMessage(nMessage, wParam, reinterpret_cast<LPARAM>(&st));
    };
    if (!pclBulle) {
        pclBulle = std::make_unique<CToolTipCtrl>();
        // After a failure the pointer is null again, so the next call tries anew and the code
        // below doesn't run without a window.
        if (!pclBulle->Create(&m_clVue, TTS_NOPREFIX)) return pclBulle.reset();
        // A tooltip breaks lines at the "\r\n" of sGetAide only once a maximal width is set; one
        // this large causes no further breaks.
        pclBulle->SetMaxTipWidth(LARGEUR_MAX);
        Envoie(TTM_ADDTOOLW, 0);
    }
    RECT rc{m_pst->ptSouris.x, m_pst->ptSouris.y, m_pst->ptSouris.x, m_pst->ptSouris.y};
    m_clVue.ConvertitRectClient(rc);
    m_clVue.ClientToScreen(&rc);
    const POINT pt{rc.left + ECART, rc.top + ECART};
    // Done before the text is compared, since the bubble has to follow the mouse even when its
    // text stays.
    if (pt != m_pst->ptBulle) pclBulle->SendMessage(TTM_TRACKPOSITION, 0, MAKELPARAM(pt.x, pt.y));
    m_pst->ptBulle = pt;
    if (sTexte == m_pst->sBulle) return;
    const bool bMontree = !m_pst->sBulle.bEstVide();
    m_pst->sBulle = sTexte;
    Envoie(TTM_UPDATETIPTEXTW, 0);
    // Switched on or off just when the text turns from empty to filled or back, and after the
    // update, so that it doesn't appear with the old text.
    if (bMontree != !sTexte.bEstVide()) Envoie(TTM_TRACKACTIVATE, !sTexte.bEstVide());
}
