/*
 * Runs a modal drag of one ruler marker and turns its result into a single recordable change. The
 * constructor notes the start state and the elements with a side on the marker; pSuit then pumps
 * messages until the drag ends. Mouse and key messages lead through SuitSouris, which finds a
 * permitted position, to Deplace, which moves the marker on the ruler, recomputes the element
 * rectangles and repaints. The elements keep their own rectangles meanwhile; just the copies in
 * m_tabAccroches change, and pCreeFonc compares the two at the end. The destructor undoes what was
 * set up on the frame and its layer.
 */
#include "editing/guides/guide_dragging.h"

#include "base/drawing/saved_dc.h"
#include "base/ui/zoom.h"
#include "editing/trackers/frame_tracker.h"
#include "elements/base/element.h"
#include "features/arrange/guide_features.h"
#include "module/services/resource_strings.h"
#include "platform/mfc/gdi.h"
#include "platform/windows/command_keys.h"
#include "view/frame/ruler_frame.h"

#include <algorithm>

// The initialisers rely on the order of the members: nGetPosition needs the ruler side and
// m_nRepere, and bMargesEnsemble reads m_stMargesDepart, so those have to be declared ahead of
// m_nDepart and m_bLesDeux.
CSuiviGuide::CSuiviGuide(CMDIRulerChildFrame& clCadre, bool bHorizontale, int nRepere, bool bNouveau)
    : m_clCadre(clCadre),
      m_hBarre(clCadre.clGetBarreFenetre(bHorizontale).m_hWnd),
      m_bDepartHorizontal(bHorizontale),
      m_bHorizontale(bHorizontale),
      m_nRepere(nRepere),
      m_bNouveau(bNouveau),
      m_nDepart(nGetPosition()),
      m_stMargesDepart(clGetRegle().stGetMarges()),
      m_bLesDeux(bMarge() && bMargesEnsemble(::GetKeyState(VK_CONTROL) < 0)),
      m_bAccroche(::GetKeyState(VK_SHIFT) >= 0)
{
    CCalquePoignee& clCalque = *clCadre.pGetCalque();
    if (!bNouveau && clCalque.pGetRacine()) CollecteElementsAccroches(*clCalque.pGetRacine());
    if (m_tabAccroches.empty()) return;
    m_clDessin = clCreeCompte<CImplSimpleCallBack_1Param<CSuiviGuide, CDC&>>(this, &CSuiviGuide::DessineCadres);
    clCalque.AjouteDessin(m_clDessin.pclGet());
    InvalideCadres();
}

CSuiviGuide::~CSuiviGuide()
{
    if (!::IsWindow(m_hBarre)) return; // what happened meanwhile may have closed the frame
    m_clCadre.FixeSuivi({});
    m_clCadre.InvalideEntre(m_bDepartHorizontal, m_nDepart, m_nDepart);
    if (!m_clDessin) return;
    // The callback points to this object, so it has to leave the layer before the object is gone.
    m_clCadre.pGetCalque()->RetireDessin(m_clDessin.pclGet());
    InvalideCadres();
}

CRegleBar& CSuiviGuide::clGetRegle() const { return m_clCadre.clGetRegles().clGetBarre(m_bHorizontale); }

bool CSuiviGuide::bMargesEnsemble(bool bControle) const
{
    // Equal margins go together without Ctrl and apart with it; unequal ones the reverse. With 20
    // and 20, Ctrl gives true != true, hence false.
    return (m_stMargesDepart.nDebut == m_stMargesDepart.nFin) != bControle;
}

// ---- Elements that lie on it ---------------------------------------------------------------------------------------

CSuiviGuide::eBORD CSuiviGuide::eGetBord(int nBord) const
{
    const CRegleBar& clRegle = clGetRegle();
    // The held marker is tested first, so a side that lies on it and on another guide or margin
    // too counts as held.
    if (nBord == m_nDepart) return eBORD::Tenu;
    const auto bSur = [&](int nMarge) { return nBord == clRegle.nGetPosition(nMarge); };
    if (bSur(REPERE_MARGEDEBUT) || bSur(REPERE_MARGEFIN)) return bMarge() ? eBORD::Autre : eBORD::Fixe;
    return std::ranges::find(clRegle.GetGuides(), nBord) == clRegle.GetGuides().end() ? eBORD::Libre : eBORD::Fixe;
}

void CSuiviGuide::CollecteElementsAccroches(const CElementSelection& clConteneur)
{
    for (int i = 0; i < clConteneur.nGetNbEnfants(); ++i) {
        auto* pclEnfant = dynamic_cast<CEBase*>(clConteneur.pGetEnfant(i));
        if (!pclEnfant) continue;
        const RECT rc = pclEnfant->GetRect();
        // A marker of the horizontal ruler fixes an x, so left and right are compared; one of the
        // vertical ruler fixes a y.
        const int nDebut = m_bHorizontale ? rc.left : rc.top, nFin = m_bHorizontale ? rc.right : rc.bottom;
        if ((nDebut == m_nDepart || nFin == m_nDepart) && pclEnfant->bEstChamp() &&
            !pclEnfant->bTesteEtat(ETAT_VERROUILLE))
            m_tabAccroches.push_back({pclEnfant, eGetBord(nDebut), eGetBord(nFin), rc});
        if (pclEnfant->bEstConteneur()) CollecteElementsAccroches(*pclEnfant);
    }
}

// Keeps a side within the limits of the element. Gives by how much it had to go back.
int CSuiviGuide::nContraint(const CEBase& clElement, RECT& rc, COTE pCote) const
{
    constexpr int TAILLE_MIN = 1;
    const COTE pDebut = m_bHorizontale ? &RECT::left : &RECT::top, pFin = m_bHorizontale ? &RECT::right : &RECT::bottom;
    const int nAvant = rc.*pCote;
    // A side pushed past its opposite is stopped one unit before it: a left of 50 against a right
    // of 40 becomes 39, and the result is -11 if the tracker limits change nothing more.
    if (rc.*pFin - rc.*pDebut < TAILLE_MIN)
        rc.*pCote = pCote == pDebut ? rc.*pFin - TAILLE_MIN : rc.*pDebut + TAILLE_MIN;
    const int nPoignee = m_bHorizontale ? (pCote == pDebut ? CRectTracker::hitLeft : CRectTracker::hitRight)
                                        : (pCote == pDebut ? CRectTracker::hitTop : CRectTracker::hitBottom);
    // The limits of the element are applied to a copy and just the moved side is taken over, so
    // the opposite side can't shift here.
    RECT rcPermis = rc;
    clElement.ContraintRectTracker(clElement.pGetTracker(), rcPermis, nPoignee);
    rc.*pCote = rcPermis.*pCote;
    return rc.*pCote - nAvant;
}

int CSuiviGuide::nAppliqueDeplacement(int nPosition, stACCROCHE& st) const
{
    const int nDelta = nPosition - m_nDepart;
    const bool bDebut = st.eDebut == eBORD::Tenu;
    const eBORD eOppose = bDebut ? st.eFin : st.eDebut;
    const COTE pDebut = m_bHorizontale ? &RECT::left : &RECT::top, pFin = m_bHorizontale ? &RECT::right : &RECT::bottom;
    const COTE pTenu = bDebut ? pDebut : pFin, pOppose = bDebut ? pFin : pDebut;
    // Starts from the element's own rectangle each time, so repeated calls don't add up.
    st.rc = st.pclElement->GetRect();
    st.rc.*pTenu += nDelta;
    if (eOppose == eBORD::Libre) { // the element moves as a whole
        st.rc.*pOppose += nDelta;
        return nPosition;
    }
    nPosition += nContraint(*st.pclElement, st.rc, pTenu);
    if (eOppose == eBORD::Autre && m_bLesDeux) {
        // The other margin moves the opposite way. From 20 to 30, a right side at 380 goes to 370;
        // if the limits set it back to 375, nRecul is 5, and the held side and the position both
        // return to 25.
        st.rc.*pOppose -= nPosition - m_nDepart;
        const int nRecul = nContraint(*st.pclElement, st.rc, pOppose);
        st.rc.*pTenu -= nRecul;
        nPosition -= nRecul;
    }
    return nPosition;
}

// ---- The drag ------------------------------------------------------------------------------------------------------

std::unique_ptr<CFoncUtil> CSuiviGuide::pSuit()
{
    ::SetCapture(m_hBarre);
    Montre(nGetPosition());
    // Losing the capture to another window ends the drag too, and what was reached by then is
    // kept.
    for (bool bFini = false; !bFini && ::GetCapture() == m_hBarre;) {
        MSG stMessage;
        if (::GetMessageW(&stMessage, nullptr, 0, 0) <= 0) {
            ::PostQuitMessage(static_cast<int>(stMessage.wParam)); // the loops outside want it too
            break;
        }
        switch (stMessage.message) {
        case WM_MOUSEMOVE:
            SuitSouris();
            break;
        case WM_LBUTTONUP:
        case WM_RBUTTONDOWN:
            bFini = true;
            break;
        case WM_KEYDOWN:
        case WM_KEYUP:
            bFini = bTouche(stMessage);
            break;
        default:
            ::DispatchMessageW(&stMessage);
        }
    }
    if (!::IsWindow(m_hBarre)) return nullptr;
    if (::GetCapture() == m_hBarre) ::ReleaseCapture();
    AfficheTexteStatut(0, nullptr);
    m_clCadre.FixeSuivi({}); // the guide may go now
    return pCreeFonc();
}

// True: the drag ends, where it is.
bool CSuiviGuide::bTouche(const MSG& stMessage)
{
    const bool bEnfonce = stMessage.message == WM_KEYDOWN;
    if (stMessage.wParam == VK_SHIFT && !m_bNouveau) {
        m_bAccroche = !bEnfonce;
        SuitSouris();
    } else if (stMessage.wParam == VK_CONTROL && bMarge()) {
        m_bLesDeux = bMargesEnsemble(bEnfonce);
        // Read before FixeMarges puts the start margins back, since the position comes from the
        // ruler; Deplace then applies it under the new rule.
        const int nPosition = nGetPosition();
        // The other margin goes back to where it was, or comes along.
        clGetRegle().FixeMarges(m_stMargesDepart.nDebut, m_stMargesDepart.nFin);
        m_clCadre.RedessineRegles();
        Deplace(nPosition);
    }
    return bToucheRenonce(stMessage);
}

void CSuiviGuide::SuitSouris()
{
    // The pointer is asked for rather than taken from a message, so that key presses can use this
    // as well.
    POINT pt;
    ::GetCursorPos(&pt);
    int nPosition;
    if (!m_bNouveau) {
        nPosition = m_clCadre.clGetBarreFenetre(m_bHorizontale).nGetPositionBornee(pt);
        if (bMarge()) nPosition = clGetRegle().nBorneMarge(m_nRepere, nPosition, m_bLesDeux);
        // Each element may narrow the position for the next. The rectangles of earlier ones may
        // then be out of step; Deplace computes them all again with the final position.
        for (stACCROCHE& st : m_tabAccroches)
            if (m_bAccroche) nPosition = nAppliqueDeplacement(nPosition, st);
        return Deplace(nPosition);
    }
    const bool bAutre = m_clCadre.clGetBarreFenetre(!m_bDepartHorizontal).bGetPosition(pt, nPosition);
    if (!bAutre) nPosition = m_clCadre.clGetBarreFenetre(m_bDepartHorizontal).nGetPositionBornee(pt);
    const bool bHorizontale = bAutre ? !m_bDepartHorizontal : m_bDepartHorizontal;
    if (bHorizontale != m_bHorizontale) {
        m_clCadre.InvalideEntre(m_bHorizontale, nGetPosition(), nGetPosition());
        // clGetRegle follows m_bHorizontale, so the guide is taken off the old ruler before the
        // switch and put on the new one after it, where it gets a new m_nRepere.
        clGetRegle().nSupprimeGuide(m_nRepere);
        m_bHorizontale = bHorizontale;
        m_nRepere = clGetRegle().nEmpileGuide(nPosition);
        m_clCadre.clGetBarreFenetre(bHorizontale).PositionneCurseurSuivi();
    }
    Deplace(nPosition);
}

void CSuiviGuide::Deplace(int nPosition)
{
    const int nAvant = nGetPosition();
    const CRegleBar::stMARGES stAvant = clGetRegle().stGetMarges();
    // Frames are invalidated twice: here at the old rectangles, and after the loop at the new
    // ones.
    InvalideCadres();
    if (bMarge())
        clGetRegle().DeplaceMarge(m_nRepere, nPosition, m_bLesDeux);
    else
        clGetRegle().DeplaceGuide(m_nRepere, nPosition);
    // With Shift down the rectangles fall back to the elements' own, and pCreeFonc then finds
    // nothing to record for them.
    for (stACCROCHE& st : m_tabAccroches)
        if (m_bAccroche)
            nAppliqueDeplacement(nPosition, st);
        else
            st.rc = st.pclElement->GetRect();
    InvalideCadres();
    if (bMarge()) {
        const int nLongueur = clGetRegle().nGetLongueur();
        const CRegleBar::stMARGES& st = clGetRegle().stGetMarges();
        m_clCadre.InvalideEntre(m_bHorizontale, stAvant.nDebut, st.nDebut);
        // The end margin counts from the far end: with a length of 400, a change from 20 to 30
        // repaints between 380 and 370.
        m_clCadre.InvalideEntre(m_bHorizontale, nLongueur - stAvant.nFin, nLongueur - st.nFin);
    }
    Montre(nAvant);
}

void CSuiviGuide::Montre(int nAvant)
{
    constexpr UINT TEXTE_POSITION = 7614;
    const int nPosition = nGetPosition();
    m_clCadre.FixeSuivi(
        CMDIRulerChildFrame::stSUIVI{m_bHorizontale, m_nRepere, bMarge() && m_bLesDeux, m_bNouveau ? -1 : m_nDepart});
    m_clCadre.InvalideEntre(m_bHorizontale, nAvant, nAvant);
    m_clCadre.InvalideEntre(m_bHorizontale, nPosition, nPosition);
    m_clCadre.pGetCalque()->MetAJourVue();
    for (const bool bHorizontale : {true, false}) m_clCadre.clGetBarreFenetre(bHorizontale).UpdateWindow();
    if (bMarge()) return;
    CXYString sTexte;
    bFormateRessourceXY(TEXTE_POSITION, sTexte, nPosition);
    AfficheTexteStatut(0, sTexte);
}

std::unique_ptr<CFoncUtil> CSuiviGuide::pCreeFonc()
{
    const int nPosition = nGetPosition();
    if (m_bNouveau) {
        clGetRegle().nSupprimeGuide(m_nRepere); // the change brings it back, unless there is one already
        const auto& tabGuides = clGetRegle().GetGuides();
        if (std::ranges::find(tabGuides, nPosition) != tabGuides.end()) return nullptr;
        return std::make_unique<CFoncCreeGuide>(m_bHorizontale, nPosition);
    }
    const CRegleBar::stMARGES stMarges = clGetRegle().stGetMarges();
    if (nPosition == m_nDepart && stMarges == m_stMargesDepart) return nullptr;
    std::unique_ptr<CFoncDepGuide> pclFonc;
    if (bMarge())
        pclFonc = std::make_unique<CFoncDepGuide>(m_bHorizontale, m_stMargesDepart, stMarges);
    else
        pclFonc = std::make_unique<CFoncDepGuide>(m_bHorizontale, m_nRepere, m_nDepart, nPosition);
    // Elements whose rectangle is unchanged add nothing; the others go into the same change as the
    // marker.
    for (const stACCROCHE& st : m_tabAccroches)
        if (st.rc != st.pclElement->GetRect()) pclFonc->Empile(st.pclElement->pCreeModifPosTaille(st.rc, true));
    return pclFonc;
}

// ---- Frames of the elements ----------------------------------------------------------------------------------------

void CSuiviGuide::InvalideCadres() const
{
    CCalquePoignee& clCalque = *m_clCadre.pGetCalque();
    for (const stACCROCHE& st : m_tabAccroches) {
        // A copy is zoomed, as st.rc stays in unzoomed units; the extra pixel all round covers the
        // frame's edge.
        RECT rc = st.rc;
        ZoomRect(rc, clCalque.nGetZoom());
        InflateRect(&rc, 1, 1);
        clCalque.InvalideRect(&rc);
    }
}

void CSuiviGuide::DessineCadres(CDC& clDC)
{
    // With Shift held no element follows, so no frame is shown, though the callback stays
    // registered.
    if (!m_bAccroche) return;
    for (const stACCROCHE& st : m_tabAccroches) {
        RECT rc = st.rc;
        ZoomRect(rc, m_clCadre.pGetCalque()->nGetZoom());
        if (clDC.RectVisible(&rc)) clDC.DrawFocusRect(&rc);
    }
}
