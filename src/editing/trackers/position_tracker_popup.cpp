/*
 * Lets numbers typed in four entries steer a drag that is under way. AfficheValeurs writes the
 * frame's place and size, free of zoom, into the entries and keeps them in m_tabMontrees. A change
 * in an entry ends in WM_SAISIE being posted to the window, after a pause or at once. ptGetSouris
 * then compares the entries with m_tabMontrees and works out where the mouse would have to be to
 * give those numbers, counted from m_ptDepart and m_rcDepart.
 */
#include "editing/trackers/position_tracker_popup.h"

#include "base/ui/screen_place.h"
#include "base/ui/zoom.h"
#include "dialogs/fields/element_context.h"
#include "dialogs/runtime/named_control_access.h"
#include "editing/trackers/tracking_bubble.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/frame.h"
#include "platform/windows/cursor_place.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <iterator>

namespace {
constexpr UINT PAUSE = 500; // the user goes on typing
// A button beside a value was clicked, and is to stay under the mouse.
constexpr const char16_t* AVEC_SOURIS = u"PopupPositionTracker.gbDeplacementSouris";

constexpr int HAUT = CRectTracker::hitTop, BAS = CRectTracker::hitBottom, GAUCHE = CRectTracker::hitLeft,
              DROITE = CRectTracker::hitRight;
// Indexes into s_tabValeurs, m_tabMontrees and the array in ptGetSouris, so all of them must keep
// this order.
enum
{
    X,
    Y,
    LARGEUR,
    HAUTEUR
};

// Values, and the handles that change neither.
constexpr struct
{
    const char16_t *pszSuperchamp, *pszSaisie;
    int nSauf1, nSauf2;
} s_tabValeurs[] = {{u"SC_VALX", u"SC_VALX.SAI_VAL", HAUT, BAS},
                    {u"SC_VALY", u"SC_VALY.SAI_VAL", DROITE, GAUCHE},
                    {u"SC_VALL", u"SC_VALL.SAI_VAL", HAUT, BAS},
                    {u"SC_VALH", u"SC_VALH.SAI_VAL", DROITE, GAUCHE}};

bool bParmi(int nPoignee, std::initializer_list<int> tab) { return std::ranges::find(tab, nPoignee) != tab.end(); }
// CRectTracker numbers the corners clockwise from 0 at the top left, so 0 and 3 are the left ones,
// and 0 and 1 the top ones.
bool bACoteGauche(int nPoignee) { return bParmi(nPoignee, {0, 3, GAUCHE}); }
bool bACoteHaut(int nPoignee) { return bParmi(nPoignee, {0, 1, HAUT}); }

// The entry keeps its caret and selection while the value changes under it.
void EcritValeurSaisie(const char16_t* pszSaisie, int nValeur)
{
    const int nCurseur = nLitPropEntierChamp(pszSaisie, PROP_CURSEURTEXTE),
              nDebut = nLitPropEntierChamp(pszSaisie, PROP_LONGUEURSELECTION);
    EcritValeurChampEntier(pszSaisie, nValeur);
    EcritPropChamp(pszSaisie, PROP_CURSEURTEXTE, nCurseur);
    EcritPropChamp(pszSaisie, PROP_LONGUEURSELECTION, nDebut);
}

RECT rcAutour(POINT pt, SIZE taille) { return {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy}; }
} // namespace

std::unique_ptr<ISaisieTracker> pCreePopupPositionTracker(const CCadreTracker& clTracker, POINT ptSouris)
{
    auto pcl = std::make_unique<CFPopupPositionTracker>(clTracker, ptSouris);
    // A non-zero result and a missing window both count as failure; the pointer then deletes the
    // object on the way out.
    if (pcl->nOuvreNonModal() != 0 || !pcl->hGetFenetre()) return nullptr;
    return pcl;
}

CFPopupPositionTracker::CFPopupPositionTracker(const CCadreTracker& clTracker, POINT ptSouris)
    : CKXDialog(u"PopupPositionTracker", AfxGetMainWnd()->GetSafeHwnd()),
      m_clTracker(clTracker),
      m_ptDepart(ptSouris),
      m_clMaj([this] { ::PostMessageW(m_hWnd, WM_SAISIE, 0, 0); })
{
}

CKXDialog::tACTIONS CFPopupPositionTracker::pGetTableActions()
{
    // Built on the first call and shared by later instances, so it may hold nothing that belongs
    // to one window.
    static const CActions s_cl(CKXDialog::pGetTableActions(),
                               {
                                   {u"OnModifSaisieTimer", &CFPopupPositionTracker::OnModifSaisieTimer},
                                   {u"OnModifSaisieDirect", &CFPopupPositionTracker::OnModifSaisieDirect},
                               });
    return s_cl;
}

RECT CFPopupPositionTracker::rcLogique() const
{
    RECT rc = m_clTracker.m_rect;
    DezoomRect(rc, m_clTracker.nGetZoom());
    return rc;
}

void CFPopupPositionTracker::nInitDialogue()
{
    EcritPropChamp(sGetNom(), PROP_VISIBLE, false); // hidden until the popup has its place
    const int nPoignee = m_clTracker.nGetPoigneeSuivie();
    // While the top edge is dragged, x and width are hidden and y and height stay. Corners and the
    // middle match no entry of the table, so all four values remain.
    for (const auto& st : s_tabValeurs)
        if (nPoignee == st.nSauf1 || nPoignee == st.nSauf2) AfficheMasqueChamp(st.pszSuperchamp, false);
    // Taken once, as ptGetSouris measures each typed value from the frame as it was here, not from
    // its latest place.
    m_rcDepart = rcLogique();
    AfficheValeurs();
    CKXDialog::nInitDialogue();
}

void CFPopupPositionTracker::AfficheValeurs()
{
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    const RECT rc = rcLogique();
    const int nPoignee = m_clTracker.nGetPoigneeSuivie();
    // x and y are those of the dragged handle; a move of the whole frame has none and uses corner
    // 0, the top left.
    const POINT pt = ptAncreRect(rc, nPoignee == CRectTracker::hitMiddle ? 0 : nPoignee);
    m_tabMontrees = {static_cast<int>(pt.x), static_cast<int>(pt.y), static_cast<int>(rc.nLargeur()),
                     static_cast<int>(rc.nHauteur())};
    // Hidden entries are written too: ptGetSouris reads all four, and a stale one would look like
    // a typed change.
    for (std::size_t i = 0; i < std::size(s_tabValeurs); ++i)
        EcritValeurSaisie(s_tabValeurs[i].pszSaisie, m_tabMontrees[i]);
}

// ---- What is typed --------------------------------------------------------------------------------------------------

void CFPopupPositionTracker::OnModifSaisieTimer() { m_clMaj.Programme(PAUSE); }

void CFPopupPositionTracker::OnModifSaisieDirect()
{
    // Without this, a pause still running from earlier typing would post a second message for the
    // same values.
    m_clMaj.Annule();
    ::PostMessageW(m_hWnd, WM_SAISIE, nLitValeurChamp(AVEC_SOURIS) != 0, 0);
}

// Turns the entries into a mouse position. The result depends on the start of the drag and not on
// the current mouse, so rounding doesn't add up from one entry to the next.
POINT CFPopupPositionTracker::ptGetSouris(int nPousse)
{
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    std::array<int, 4> tab;
    for (std::size_t i = 0; i < tab.size(); ++i) tab[i] = nLitValeurChamp(s_tabValeurs[i].pszSaisie);
    const int nPoignee = m_clTracker.nGetPoigneeSuivie(), nZoom = m_clTracker.nGetZoom();
    // When the size is typed, the side that the mouse holds moves.
    const int nPlusLarge = tab[LARGEUR] - m_tabMontrees[LARGEUR], nPlusHaut = tab[HAUTEUR] - m_tabMontrees[HAUTEUR];
    // With a width shown as 100 and typed as 120, a right handle shown at x 300 goes to 320, but a
    // left handle shown at 200 goes to 180. With the width unchanged, the typed x counts as it is.
    tab[X] += bACoteGauche(nPoignee) ? -nPlusLarge : nPlusLarge;
    tab[Y] += bACoteHaut(nPoignee) ? -nPlusHaut : nPlusHaut;

    const bool bMilieu = nPoignee == CRectTracker::hitMiddle;
    // The distance runs from the start of the drag, but the push follows the change since the last
    // display. With a start at 300, 310 shown, 320 typed, a zoom that doubles and a push of 3, the
    // result is 40 + 3 = 43. An unchanged value gets no push.
    const auto nVers = [&](int nAxe, int nDepart) {
        const int nEcart = tab[nAxe] - m_tabMontrees[nAxe];
        return nZoomValeur(tab[nAxe] - nDepart, nZoom) + (nEcart > 0 ? nPousse : nEcart < 0 ? -nPousse : 0);
    };
    POINT pt = m_ptDepart;
    // An edge handle moves along one axis, so the other coordinate stays that of m_ptDepart.
    if (nPoignee != HAUT && nPoignee != BAS)
        pt.x += nVers(X, bMilieu || bACoteGauche(nPoignee) ? m_rcDepart.left : m_rcDepart.right);
    if (nPoignee != GAUCHE && nPoignee != DROITE)
        pt.y += nVers(Y, bMilieu || bACoteHaut(nPoignee) ? m_rcDepart.top : m_rcDepart.bottom);
    return pt;
}

// ---- Place ----------------------------------------------------------------------------------------------------------

// Outside the frame, at the handle; inside where only there it is in the view, if there is room.
void CFPopupPositionTracker::Place(CWnd& clVue, POINT ptOrigine, bool bAvecCurseur)
{
    constexpr int ECART = 5;
    const CContexteNote clContexte(clGetChamps().pGetContexteElement());
    const int nPoignee = m_clTracker.nGetPoigneeSuivie();
    RECT rcPoignee, rcVue, rcAvant;
    m_clTracker.GetRectPoignee(nPoignee, rcPoignee);
    // Taking off the origin gives client coordinates, and ClientToScreen then makes them
    // comparable with the window rectangles below.
    OffsetRect(&rcPoignee, -ptOrigine.x, -ptOrigine.y);
    clVue.ClientToScreen(&rcPoignee);
    clVue.GetWindowRect(&rcVue);
    ::GetWindowRect(m_hWnd, &rcAvant);
    const SIZE taille = rcAvant.GetTaille();

    POINT pt = ptFenetreAuPoint(rcPoignee, nPoignee, taille, false, ECART);
    const RECT rc = rcAutour(pt, taille);
    const RECT& rcSuivi = m_clTracker.m_rect;
    // Two opposite corners are enough to tell whether the popup is wholly in the view. PtInRect
    // leaves out the right and bottom edges, so a popup that just touches them counts as outside.
    // Going inside needs a margin on both sides: a popup of 200 by 80 needs a frame of more than
    // 210 by 90.
    if ((!PtInRect(&rcVue, {rc.left, rc.top}) || !PtInRect(&rcVue, {rc.right, rc.bottom})) &&
        rcSuivi.nLargeur() > taille.cx + 2 * ECART && rcSuivi.nHauteur() > taille.cy + 2 * ECART)
        pt = ptFenetreAuPoint(rcPoignee, nPointOppose(nPoignee), taille, false, ECART);
    pt = ptSurEcran(pt, taille);
    if (pt.x != rcAvant.left || pt.y != rcAvant.top) {
        ::SetWindowPos(m_hWnd, nullptr, pt.x, pt.y, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
        // The cursor moves by the same distance as the popup and so stays over the same spot in
        // it: if the popup goes from x 400 to 430, a cursor at 410 goes to 440.
        POINT ptSouris;
        if (bAvecCurseur && ::GetCursorPos(&ptSouris))
            ::SetCursorPos(ptSouris.x + pt.x - rcAvant.left, ptSouris.y + pt.y - rcAvant.top);
    }
    if (!::IsWindowVisible(m_hWnd)) EcritPropChamp(sGetNom(), PROP_VISIBLE, true);
}
