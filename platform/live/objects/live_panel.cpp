/*
 * Panels are docked, stacked as tabs, folded and dragged here, from four settings that each one
 * holds: side, group, rank and thickness. The rectangle of a docked panel is not stored but worked
 * out: the groups cut strips from the client area of the window in the order of their numbers, and
 * what remains is free. One panel's change can therefore move others, so FixeDock and
 * FixeVoletCourant end in OnDockChange, which lays out all panels of the window again. A drag
 * applies each step for real and puts the starting place back if it is given up.
 */
#include "platform/live/objects/live_panel.h"

#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/style_places.h"
#include "platform/live/objects/live_window_impl.h"
#include "platform/live/objects/storage.h"
#include "platform/windows/text.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <atomic>
#include <sstream>

namespace {
constexpr int REGLAGE_COTEDOCK = 20202, REGLAGE_GROUPEDOCK = 20203, REGLAGE_RANGDOCK = 20204,
              REGLAGE_EPAISSEURDOCK = 20205;
constexpr int MESURE_MAX = 32000;

constexpr bool bCouche(int nCote) { return nCote == DOCK_HAUT || nCote == DOCK_BAS; }

// Takes the strip away from the rectangle.
RECT rcPrendBande(RECT& rc, int nCote, int nEpaisseur)
{
    // With {0, 0, 800, 600}, DOCK_HAUT and 50, the strip is {0, 0, 800, 50} and {0, 50, 800, 600}
    // remains. A side that is none of the four takes nothing away, and the result is then the
    // whole rectangle.
    RECT rcBande = rc;
    if (nCote == DOCK_HAUT) rc.top = rcBande.bottom = rc.top + nEpaisseur;
    if (nCote == DOCK_BAS) rc.bottom = rcBande.top = rc.bottom - nEpaisseur;
    if (nCote == DOCK_GAUCHE) rc.left = rcBande.right = rc.left + nEpaisseur;
    if (nCote == DOCK_DROITE) rc.right = rcBande.left = rc.right - nEpaisseur;
    return rcBande;
}

// The last point is where the button was let go. False: the drag was given up.
template <class F>
bool bSuitSouris(HWND hVue, const F& fBouge)
{
    // A message loop of its own, which lasts as long as hVue has the capture. If another window
    // takes it, the drag counts as given up.
    for (MSG st; GetCapture() == hVue;) {
        // WM_QUIT ends this loop and is posted again, so that the loop outside sees it too.
        if (GetMessageW(&st, nullptr, 0, 0) <= 0) return PostQuitMessage(static_cast<int>(st.wParam)), false;
        // Keys and further presses of the left button are swallowed during the drag. Other
        // messages are dispatched, so painting goes on between the steps.
        const bool bTouche = st.message == WM_KEYDOWN || st.message == WM_KEYUP;
        if (st.message == WM_RBUTTONDOWN || (st.message == WM_KEYDOWN && st.wParam == VK_ESCAPE)) return false;
        if (st.message == WM_SYSCOMMAND || st.message == WM_CLOSE) // the window waits until nobody here needs it
            return PostMessageW(st.hwnd, st.message, st.wParam, st.lParam), false;
        if (st.message == WM_MOUSEMOVE || st.message == WM_LBUTTONUP) {
            POINT pt{GET_X_LPARAM(st.lParam), GET_Y_LPARAM(st.lParam)};
            // The point counts from the window that got the message, so it is turned into a screen
            // point, which is what fBouge expects.
            ClientToScreen(st.hwnd, &pt);
            fBouge(pt);
            if (st.message == WM_LBUTTONUP) return true;
        } else if (!bTouche && st.message != WM_LBUTTONDOWN && st.message != WM_LBUTTONDBLCLK)
            DispatchMessageW(&st);
    }
    return false;
}
} // namespace

// ---- Where it is ----------------------------------------------------------------------------------------------------

const CPanneauVivant::CPanneaux& CPanneauVivant::tabGetPanneaux() const
{
    // A reference is returned, so the empty list has to outlive the call. A panel that doesn't
    // stand directly in a live window gets it, and thus counts as floating.
    static const CPanneaux s_tabAucun;
    const auto* pclFenetre = dynamic_cast<const CFenetreVivante*>(pGetParentVivant());
    return pclFenetre ? pclFenetre->tabGetPanneaux() : s_tabAucun;
}

CPanneauVivant::stDOCK CPanneauVivant::stGetDock() const
{
    return {nReglage(REGLAGE_COTEDOCK), nReglage(REGLAGE_GROUPEDOCK), nReglage(REGLAGE_RANGDOCK),
            nReglage(REGLAGE_EPAISSEURDOCK)};
}

void CPanneauVivant::FixeDock(const stDOCK& st)
{
    const auto Fixe = [&](int nId, int n) { FixeReglage(nId, n ? CAny(n) : CAny()); };
    Fixe(REGLAGE_COTEDOCK, st.nCote);
    Fixe(REGLAGE_GROUPEDOCK, st.nGroupe);
    Fixe(REGLAGE_RANGDOCK, st.nRang);
    Fixe(REGLAGE_EPAISSEURDOCK, st.nEpaisseur);
    // Only now that all four values are in place are the panels laid out; earlier, they would be
    // placed by a mixture of old and new ones.
    OnDockChange();
}

void CPanneauVivant::OnDockChange()
{
    for (CPanneauVivant* pcl : tabGetPanneaux()) {
        pcl->OnChange();
        pcl->PlaceFenetre();
    }
}

CPanneauVivant::stPLACE CPanneauVivant::stGetPlace() const
{
    // The base class is asked by name, because the override would give the docked rectangle. So
    // the floating place survives while the panel is docked.
    const RECT rc = CObjetVivant::GetPlace();
    const SIZE taille = GetTaillePropre();
    return {stGetDock(), {rc.left, rc.top, rc.left + taille.cx, rc.top + taille.cy}};
}

void CPanneauVivant::FixePlace(const stPLACE& st)
{
    const RECT& rc = st.rcFlottant;
    // The overrides ignore a position and turn a size into a thickness while the panel is docked.
    // The calls to the base class store the floating place in either case.
    CObjetVivant::FixePosition({rc.left, rc.top});
    CObjetVivant::FixeTaille(rc.GetTaille());
    FixeDock(st.stDock);
}

int CPanneauVivant::nGetCote() const
{
    const int nCote = tabGetPanneaux().empty() ? 0 : nReglage(REGLAGE_COTEDOCK);
    // Zero and unknown values come out as DOCK_FLOTTANT, so callers compare with that and not with
    // 0.
    return bCouche(nCote) || nCote == DOCK_GAUCHE || nCote == DOCK_DROITE ? nCote : DOCK_FLOTTANT;
}

RECT CPanneauVivant::rcLibreAvant(int nGroupe) const
{
    // The map sorts the groups by number and keeps one panel for each, so three tabs take their
    // strip only once. Floating panels have group 0 and no side, and take nothing.
    std::map<int, stDOCK> tabGroupes;
    for (const CPanneauVivant* pcl : tabGetPanneaux())
        if (const stDOCK st = pcl->stGetDock(); st.nGroupe < nGroupe) tabGroupes.emplace(st.nGroupe, st);
    const RECT rcClient = pGetParentVivant() ? pGetParentVivant()->GetRectClient() : RECT{};
    RECT rc{0, 0, rcClient.nLargeur(), rcClient.nHauteur()};
    // In a client area of 800 by 600, group 1 at the top with 50 and group 2 at the left with 200
    // leave {200, 50, 800, 600}.
    for (const auto& [n, st] : tabGroupes) rcPrendBande(rc, st.nCote, std::clamp(st.nEpaisseur, 0, MESURE_MAX));
    return rc;
}

RECT CPanneauVivant::GetZoneLibre() const { return rcLibreAvant(INT_MAX); }

RECT CPanneauVivant::rcDocke() const
{
    const stDOCK st = stGetDock();
    RECT rc = rcLibreAvant(st.nGroupe);
    // The strip is the result, not what remains: in that example, group 2 gets {0, 50, 200, 600}.
    return rcPrendBande(rc, st.nCote, std::clamp(st.nEpaisseur, 0, MESURE_MAX));
}

RECT CPanneauVivant::GetPlace() const
{
    if (nGetCote() == DOCK_FLOTTANT) return CObjetVivant::GetPlace();
    const RECT rc = rcDocke();
    // Groups further out may have used up more than there is. A strip of 150 in a width of 100
    // leaves a left edge of 150 and a right edge of 100, which becomes a width of 0 here.
    return {rc.left, rc.top, std::max(rc.left, rc.right), std::max(rc.top, rc.bottom)};
}

void CPanneauVivant::FixePosition(POINT pt)
{
    if (nGetCote() == DOCK_FLOTTANT) CObjetVivant::FixePosition(pt);
}

void CPanneauVivant::FixeTaille(SIZE taille)
{
    if (nGetCote() == DOCK_FLOTTANT) return CObjetVivant::FixeTaille(taille);
    const int nEpaisseur = std::clamp<int>(bCouche(nGetCote()) ? taille.cy : taille.cx, 1, MESURE_MAX);
    // The whole group gets the thickness, because rcLibreAvant reads it from just one of its
    // panels.
    for (CPanneauVivant* pcl : tabGetGroupe()) pcl->FixeReglage(REGLAGE_EPAISSEURDOCK, nEpaisseur);
    OnDockChange();
}

// ---- Its group ------------------------------------------------------------------------------------------------------

CPanneauVivant::CPanneaux CPanneauVivant::tabGetGroupe() const
{
    CPanneaux tab;
    const int nGroupe = nGetCote() == DOCK_FLOTTANT ? 0 : stGetDock().nGroupe;
    for (CPanneauVivant* pcl : tabGetPanneaux())
        if (nGroupe && pcl->stGetDock().nGroupe == nGroupe) tab.push_back(pcl);
    // A floating panel forms a group by itself. The result is never empty, which front(), back()
    // and the search for the current tab depend on.
    if (tab.empty()) tab.push_back(const_cast<CPanneauVivant*>(this));
    std::ranges::stable_sort(tab, {}, [](const CPanneauVivant* pcl) { return pcl->stGetDock().nRang; });
    return tab;
}

int CPanneauVivant::nGetIndiceVolet() const
{
    const CPanneaux tab = tabGetGroupe();
    return static_cast<int>(std::ranges::find(tab, this) - tab.begin());
}

IObjetVivant* CPanneauVivant::pGetVolet(int nIndice) const
{
    const CPanneaux tab = tabGetGroupe();
    return nIndice >= 0 && nIndice < std::ssize(tab) ? tab[static_cast<std::size_t>(nIndice)] : nullptr;
}

int CPanneauVivant::nGetVoletCourant() const
{
    const CPanneaux tab = tabGetGroupe();
    // Of equal values the first wins, so the first tab is in front as long as none has been shown.
    return static_cast<int>(std::ranges::max_element(tab, {}, &CPanneauVivant::m_nMontre) - tab.begin());
}

void CPanneauVivant::FixeVoletCourant(int nIndice)
{
    // One counter serves all panels, so the one shown last has the highest number. If it leaves
    // its group, the one shown before it comes to the front again.
    static std::atomic<std::uint64_t> s_nDernier = 0;
    if (auto* pcl = dynamic_cast<CPanneauVivant*>(pGetVolet(nIndice))) pcl->m_nMontre = ++s_nDernier;
    OnDockChange();
}

bool CPanneauVivant::bVoletsEmpiles() const { return nReglage(PROP_ATTPOSVOLET) >= BORD_GAUCHE; }

void CPanneauVivant::LitReglage(int nId, CAny& clValeur) const
{
    const CObjetVivant* pcl = nId == PROP_ATTPOSVOLET ? tabGetGroupe().front() : this;
    // The base class is called by name; a virtual call would look up the first panel of the group
    // again without end.
    pcl->CObjetVivant::LitReglage(nId, clValeur);
}

void CPanneauVivant::FixeReglage(int nId, const CAny& clValeur)
{
    // Each panel of the group stores the side of the tabs, so it stays the same whichever panel
    // comes first later.
    for (CPanneauVivant* pcl : nId == PROP_ATTPOSVOLET ? tabGetGroupe() : CPanneaux{this})
        pcl->CObjetVivant::FixeReglage(nId, clValeur);
}

void CPanneauVivant::DeplaceVolet(bool bVersFin)
{
    auto* pclVoisin = dynamic_cast<CPanneauVivant*>(pGetVolet(nGetIndiceVolet() + (bVersFin ? 1 : -1)));
    if (!pclVoisin) return;
    // The two panels exchange their docking values, and with them their ranks. This one's must be
    // kept first, since the next line overwrites them.
    const stDOCK st = stGetDock();
    FixeDock(pclVoisin->stGetDock());
    pclVoisin->FixeDock(st);
    // The index is asked for again after the exchange, so it is the moved panel that comes to the
    // front.
    FixeVoletCourant(nGetIndiceVolet());
}

void CPanneauVivant::BasculeRepli()
{
    constexpr int REPLIE_MIN = 20;
    const SIZE taille = GetTaille();
    const bool bHauteur = bCouche(nGetCote()) || nGetCote() == DOCK_FLOTTANT;
    const int nAvant = bHauteur ? taille.cy : taille.cx;
    // A panel docked at the left with a width of 220 and a title height of 12 folds to 20 and
    // remembers 220. The next call takes the 220 back and stores 0, which means unfolded.
    const int nApres = bReplie() ? m_nDeplie : std::clamp(nProp(PROP_HAUTEURTITRE), REPLIE_MIN, MESURE_MAX);
    const int nDeplie = bReplie() ? 0 : nAvant;
    // bReplie() reads m_nDeplie, so both new values had to be worked out before this loop changes
    // it.
    for (CPanneauVivant* pcl : tabGetGroupe()) pcl->m_nDeplie = nDeplie;
    FixeTaille(bHauteur ? SIZE{taille.cx, nApres} : SIZE{nApres, taille.cy});
}

// ---- The configuration as a text: a line for each panel, by identifier ----------------------------------------------

CXYString CPanneauVivant::sEcritConfiguration(const CPanneaux& tabPanneaux)
{
    CPanneaux tab = tabPanneaux;
    // Sorting makes the text depend on the arrangement alone, not on the order of the panels in
    // the list.
    std::ranges::sort(tab, {}, &CPanneauVivant::nGetIdentifiant);
    std::ostringstream clTexte;
    for (const CPanneauVivant* pcl : tab) {
        // A line has nine numbers: the identifier, the four docking values, then the left, top,
        // right and bottom of the floating place.
        const auto [st, rc] = pcl->stGetPlace();
        clTexte << pcl->nGetIdentifiant();
        for (const long n : std::initializer_list<long>{st.nCote, st.nGroupe, st.nRang, st.nEpaisseur, rc.left, rc.top,
                                                        rc.right, rc.bottom})
            clTexte << ' ' << n;
        clTexte << '\n';
    }
    return sLarge(clTexte.str()).c_str();
}

void CPanneauVivant::LitConfiguration(const CPanneaux& tabPanneaux, const CXYString& sTexte)
{
    // The whole text is read before a panel is moved, so an unreadable one leaves them all where
    // they are.
    std::map<std::uint64_t, stPLACE> tabPlaces;
    std::istringstream clTexte(s8Bits(sTexte.sGetChaine()));
    // Skipping white space first uses up the last line break; otherwise one more round would begin
    // and fail at the end of the text.
    while (!(clTexte >> std::ws).eof()) {
        std::uint64_t qw = 0;
        clTexte >> qw;
        // If the identifier couldn't be read, the stream stays in its failed state and the test
        // below catches that too. Of two lines with the same identifier, the later one counts.
        auto& [st, rc] = tabPlaces[qw];
        if (!(clTexte >> st.nCote >> st.nGroupe >> st.nRang >> st.nEpaisseur >> rc.left >> rc.top >> rc.right >>
              rc.bottom))
            ErreurLectureVivant(u"la fenêtre", u"configuration des panneaux illisible");
    }
    // Panels without a line keep their place, and lines without a panel are passed over.
    for (CPanneauVivant* pcl : tabPanneaux)
        if (const auto it = tabPlaces.find(pcl->nGetIdentifiant()); it != tabPlaces.end()) pcl->FixePlace(it->second);
}

// ---- Dragging -------------------------------------------------------------------------------------------------------

int nCoteDockSousPoint(POINT pt, RECT rcLibre, int nPermis)
{
    constexpr LONG PORTEE = 24;
    const std::pair<LONG, int> tabCotes[] = {{std::abs(pt.y - rcLibre.top), DOCK_HAUT},
                                             {std::abs(pt.y - rcLibre.bottom), DOCK_BAS},
                                             {std::abs(pt.x - rcLibre.left), DOCK_GAUCHE},
                                             {std::abs(pt.x - rcLibre.right), DOCK_DROITE}};
    InflateRect(&rcLibre, PORTEE, PORTEE);
    // Where floating is permitted, a side must be less than 24 away to win. Where it isn't, the
    // nearest permitted side wins even from afar. Pairs compare by distance first: 10 from the top
    // beats 15 from the left.
    std::pair<LONG, int> stProche{nPermis & DOCK_FLOTTANT ? PORTEE : MESURE_MAX, 0};
    for (const auto& stCote : tabCotes)
        if (nPermis & stCote.second) stProche = std::min(stProche, stCote);
    // The distances are measured to endless lines, so the point must also be near the area itself.
    // With a width of 800, the point 900, 5 is 5 from the top line but 100 outside, and the panel
    // floats.
    return (nPermis & DOCK_FLOTTANT) && !PtInRect(&rcLibre, pt) ? 0 : stProche.second;
}

// For a panel that floats now: on a docked one it joins its group, near a side of the free area it docks there, as it
// does beyond the edge of the window.
CPanneauVivant::stDOCK CPanneauVivant::stDockSousPoint(POINT pt) const
{
    const RECT rcClient = pGetParentVivant() ? pGetParentVivant()->GetRectClient() : RECT{};
    // A point beyond the edge is moved onto it, so that it still docks: 950 becomes 800 in a width
    // of 800. The inner maximum keeps the upper bound from falling below the lower one, which
    // std::clamp doesn't allow.
    pt = {std::clamp<LONG>(pt.x, 0, std::max<LONG>(rcClient.nLargeur(), 0)),
          std::clamp<LONG>(pt.y, 0, std::max<LONG>(rcClient.nHauteur(), 0))};
    const int nPermis = tabGetPanneaux().empty() ? 0 : nReglage(PROP_ATTPOSDOCKVALIDE);
    int nDernierGroupe = 0;
    for (const CPanneauVivant* pcl : tabGetPanneaux()) {
        const RECT rc = pcl->GetRect();
        if (pcl->nGetCote() == DOCK_FLOTTANT) continue;
        // The last tab has the highest rank, and the newcomer goes behind it: after ranks 0 and 1
        // it gets 2. Side, group and thickness are taken over from the group.
        stDOCK st = pcl->tabGetGroupe().back()->stGetDock();
        nDernierGroupe = std::max(nDernierGroupe, st.nGroupe);
        const bool bOnglet = nPermis & pcl->nReglage(PROP_ATTPOSDOCKVALIDE) & DOCK_ONGLET;
        if (bOnglet && (nPermis & st.nCote) && PtInRect(&rc, pt)) return ++st.nRang, st;
    }

    const int nCote = nCoteDockSousPoint(pt, GetZoneLibre(), nPermis);
    if (!nCote) return {};
    const SIZE taille = GetTaillePropre();
    // A new group gets a number above all others and so lies innermost, next to the free area.
    return {nCote, nDernierGroupe + 1, 0, std::max<int>(1, bCouche(nCote) ? taille.cy : taille.cx)};
}

void CPanneauVivant::SuitDock(HWND hVue, POINT ptEcran, const RECT& rcFenetre, IChangeDock& clRappel)
{
    clRappel.EffaceChangement();
    const CTReference<CPanneauVivant> clGarde(this); // messages go on meanwhile
    const CFenetreVivante* pclFenetre = pGetFenetreVivante();
    if (!pclFenetre || GetCapture() || (!clRappel.bPlacement() && GetKeyState(VK_LBUTTON) >= 0)) return;
    // Turns a screen point into one in the client area, even if the window is shown at another
    // scale. For a width of 400 shown as 800 from 100 on, x = 300 gives 100, less the left edge of
    // the client area.
    const auto ptFenetre = [&, taille = pclFenetre->GetTaille(), rcClient = pclFenetre->GetRectClient()](POINT pt) {
        return POINT{MulDiv(pt.x - rcFenetre.left, taille.cx, rcFenetre.nLargeur()) - rcClient.left,
                     MulDiv(pt.y - rcFenetre.top, taille.cy, rcFenetre.nHauteur()) - rcClient.top};
    };

    const stPLACE stDepart = stGetPlace();
    const RECT rcDepart = GetRect();
    const bool bDocke = nGetCote() != DOCK_FLOTTANT;
    const POINT ptDepart = ptFenetre(ptEcran), ptOrigine = GetDecalage();
    const SIZE taille = GetTaillePropre();
    // A docked strip may be larger than the floating panel. Gripped at 700 with a floating width
    // of 200, the grip becomes 199, so the panel stays under the mouse.
    const POINT ptPrise{std::min(ptDepart.x - rcDepart.left, taille.cx - 1),
                        std::min(ptDepart.y - rcDepart.top, taille.cy - 1)};
    bool bAilleurs = false;
    SetCapture(hVue);
    const bool bLache = bSuitSouris(hVue, [&](POINT ptSouris) {
        const POINT pt = ptFenetre(ptSouris);
        // Each step starts from the place at the beginning, so shifts don't add up and a panel
        // brought back gets its old place.
        stPLACE st = stDepart;
        // A docked panel stays until the mouse leaves its starting rectangle; a floating one
        // follows the first movement, or at once during a placement.
        bAilleurs = bDocke ? !PtInRect(&rcDepart, pt) : clRappel.bPlacement() || pt != ptDepart;
        if (bAilleurs) {
            // The panel must be undocked before the point is examined. Otherwise its own strip
            // would be missing from the free area, and it could join itself as a tab.
            Libere();
            st.stDock = stDockSousPoint(pt);
            if (!st.stDock.nCote)
                OffsetRect(&st.rcFlottant, pt.x - ptPrise.x - ptOrigine.x - st.rcFlottant.left,
                           pt.y - ptPrise.y - ptOrigine.y - st.rcFlottant.top);
        }
        FixePlace(st);
        FixeVoletCourant(nGetIndiceVolet());
        clRappel.MontreEtape();
    });
    if (GetCapture() == hVue) ReleaseCapture();
    // A click without a move also ends below, where the place from the beginning is restored and
    // shown.
    if (bLache && bAilleurs) return clRappel.MarqueChangement();
    FixePlace(stDepart);
    clRappel.MontreEtape();
}
