/*
 * Puts a second window over a running one and undoes its effects when it goes. The popup, the
 * gallery and the sliding window each hand pMontre a function that turns a size into a place, and
 * pMontre sizes, creates and positions the window; null means that nothing opened. A sliding
 * window then gets its side, its edge line and, unless it just covers, shifts the controls below.
 * nTire and bRepousse only judge a drag: the caller opens or destroys the object.
 */
#include "platform/host/running/windows_above.h"

#include "elements/controls/embedded/internal_window_painter.h"
#include "elements/window/window_element.h"
#include "module/interface/window_editor.h"
#include "objects/window/window_object.h"
#include "platform/host/application/application.h"
#include "platform/host/running/run_time_edition.h"
#include "platform/host/running/running_start.h"
#include "platform/live/interface/property_ids.h"

static RECT GetPlaceDans(HWND hwnd)
{
    RECT rc;
    ::GetClientRect(hwnd, &rc);
    return rc;
}

CFenetreDessus::CFenetreDessus(const stDESSOUS& st, const CTReference<IFenetreVivante>& clMontree,
                               const CTReference<CObjetFenetre>& clSource, bool bPopup)
    : m_clSource(clSource), m_clFenetre(clMontree), m_clDessous(&st.clFenetre), m_bPopup(bPopup)
{
}

CFenetreDessus::~CFenetreDessus()
{
    m_clFenetre->DetruitFenetre(); // before the painters go
    // Moves the controls back by the sum of all shifts. If nothing was moved, the sum is 0 and
    // Ecarte returns at once.
    Ecarte(-m_nEcarte);
}

// Moves what the window below holds, until this one goes.
void CFenetreDessus::Ecarte(LONG nDe)
{
    if (!nDe) return;
    // The first null ends the loop. Positions change by a difference, so a shift of 200 followed
    // by one of -200 restores them and brings m_nEcarte back to 0.
    for (int i = 0; IObjetVivant* pcl = m_clDessous->pGet(eListeVivante::CHAMPS, i); i++)
        pcl->FixePosition({pcl->GetPosition().x + nDe, pcl->GetPosition().y});
    m_nEcarte += nDe;
    m_clDessous->Rafraichit();
}

std::unique_ptr<CFenetreDessus> CFenetreDessus::pMontre(const stDESSOUS& st, const CXYString& sFenetre, bool bPopup,
                                                        const FPLACE& fPlace)
{
    CTReference<CObjetFenetre> clSource = pOuvreObjetFenetreParNom(sFenetre, st.nLangue);
    // If the name gives no window object, its file is looked up and the editor for that type of
    // file opens it. When a step fails, clSource stays null and so does the result.
    if (const CXYString sChemin = clSource ? CXYString() : sGetCheminFenetre(sFenetre); !sChemin.bEstVide())
        if (IEditeurFenetre* pcl =
                CApplicationHote::clGet().clGetModules().pGetEditeurFenetre(nTypeElementFichier(sChemin)))
            if ((clSource = pcl->pOuvreObjet({}, sChemin))) clSource->MontreLangue(st.nLangue);
    const CTReference<IFenetreVivante> clMontree = clSource ? clSource->pCreeObjetLangue(st.nLangue) : nullptr;
    if (!clMontree) return nullptr;
    MetEnCours(*clMontree);
    return pMontre(st, clMontree, clSource, bPopup, fPlace);
}

std::unique_ptr<CFenetreDessus> CFenetreDessus::pMontre(const stDESSOUS& st,
                                                        const CTReference<IFenetreVivante>& clMontree,
                                                        const CTReference<CObjetFenetre>& clSource, bool bPopup,
                                                        const FPLACE& fPlace)
{
    std::unique_ptr<CFenetreDessus> pcl(new CFenetreDessus(st, clMontree, clSource, bPopup));
    clMontree->FixeModeSupport(!bPopup); // without a frame inside the window
    const SIZE tailleClient = clMontree->GetTailleClient();
    if (bPopup) clMontree->FixeReglage(PROP_ATTBARREDETITRE, 0); // what a control drops is a part of it
    // Read after the title bar is switched off, so a popup's margins are those of the frame it
    // will have.
    const RECT rcMarges = clMontree->GetMargesCadre();
    const RECT rc =
        fPlace({tailleClient.cx + rcMarges.left + rcMarges.right, tailleClient.cy + rcMarges.top + rcMarges.bottom});
    // fPlace takes and returns outer sizes, while EtireFenetre gets the inside: a place 400 wide
    // with margins of 8 on both sides leaves 384.
    EtireFenetre(*clMontree,
                 {rc.nLargeur() - rcMarges.left - rcMarges.right, rc.nHauteur() - rcMarges.top - rcMarges.bottom});
    // A popup is a child of the view, the others of the window below. The place from fPlace must
    // be in the coordinates of that parent. If creation fails, pcl is destroyed on return.
    if (!clMontree->bCreeFenetre(bPopup ? st.hVue : st.clFenetre.hGetFenetre(), true)) return nullptr;
    ::SetWindowPos(clMontree->hGetFenetre(), HWND_TOP, rc.left, rc.top, 0, 0, SWP_NOSIZE | SWP_NOACTIVATE);
    pcl->m_clInternes.Montre(*clMontree, clSource, st.nLangue);
    return pcl;
}

std::unique_ptr<CFenetreDessus> CFenetreDessus::pOuvreSous(const stDESSOUS& st, const CXYString& sPopup,
                                                           const RECT& rcChamp)
{
    return pMontre(st, sPopup, true, [&](SIZE taille) {
        // Left edges line up and the popup starts at the control's bottom: for a control from (10,
        // 20) to (110, 44) and a size of 150 by 80, it covers (10, 44) to (160, 124).
        RECT rc = rcChamp;
        ::MapWindowPoints(nullptr, st.hVue, reinterpret_cast<POINT*>(&rc), 2);
        return RECT{rc.left, rc.bottom, rc.left + taille.cx, rc.bottom + taille.cy};
    });
}

std::unique_ptr<CFenetreDessus> CFenetreDessus::pOuvreGalerie(const stDESSOUS& st, const stTOUCHE& stTouche)
{
    if (!CGalerieOuverte::bSOuvre(stTouche)) return nullptr;
    auto pclGalerie = std::make_unique<CGalerieOuverte>(stTouche);
    // The size is ignored: the gallery fills the client area of the window below. It has no
    // source, so pGetSource gives null for it.
    auto pcl = pMontre(st, pclGalerie->clGetFenetre(), nullptr, false,
                       [&](SIZE) { return GetPlaceDans(st.clFenetre.hGetFenetre()); });
    if (!pcl) return nullptr;
    pclGalerie->Montre(stTouche.tabRangees[0]);
    pcl->m_pclGalerie = std::move(pclGalerie);
    return pcl;
}

// ---- Sliding windows ------------------------------------------------------------------------------------------------

static constexpr LONG BORD = 24; // as far as a finger has to go

// Below the action bar. It covers the window's controls, pushes them aside, or lies where they move away. A strip of
// the window stays in sight, where a finger ends it.
std::unique_ptr<CFenetreDessus> CFenetreDessus::pCoulisse(const stDESSOUS& st, bool bDroite)
{
    constexpr int RECOUVREMENT = 0;
    constexpr LONG LIBRE = 48;
    if (!st.pclSource) return nullptr;
    const CEFenetre& clFenetre = *st.pclSource->pGetFenetre();
    // Set inside the function that pMontre calls, and read again below as the distance to shift
    // the controls.
    LONG nLargeur = 0;
    auto pcl = pMontre(st, clFenetre.sLitProp(bDroite ? PROP_ATTFISWIPEMENUDROITE : PROP_ATTFISWIPEMENUGAUCHE), false,
                       [&](SIZE taille) {
                           RECT rc = GetPlaceDans(st.clFenetre.hGetFenetre());
                           rc.top = CObjetVivant::pDepuis(st.clFenetre.pGetActionBar())->GetRect().bottom;
                           const LONG nChoisie = clFenetre.nLitProp(bDroite ? PROP_ATTLARGEURFISWIPEMENUDROITE
                                                                            : PROP_ATTLARGEURFISWIPEMENUGAUCHE);
                           // In a window 320 wide, at most 320 - 48 = 272 is taken, so a chosen
                           // 300 becomes 272. Without a positive choice, the window's own width
                           // counts. The result is at least 1 if the window below is narrower than
                           // the strip.
                           nLargeur =
                               std::min(nChoisie > 0 ? nChoisie : taille.cx, std::max<LONG>(1, rc.nLargeur() - LIBRE));
                           (bDroite ? rc.left : rc.right) = bDroite ? rc.right - nLargeur : rc.left + nLargeur;
                           return rc;
                       });
    if (!pcl) return nullptr;
    // Must come before Borde, which takes the edge from it.
    pcl->m_nCote = bDroite ? 1 : -1;
    pcl->Borde();
    if (clFenetre.nLitProp(PROP_ATTMODESWIPEMENU) != RECOUVREMENT) pcl->Ecarte(bDroite ? -nLargeur : nLargeur);
    return pcl;
}

// A line at the edge that moved.
void CFenetreDessus::Borde()
{
    const HWND hwnd = m_clDessous->hGetFenetre();
    RECT rc;
    ::GetWindowRect(m_clFenetre->hGetFenetre(), &rc);
    ::MapWindowPoints(nullptr, hwnd, reinterpret_cast<POINT*>(&rc), 2);
    (m_nCote > 0 ? rc.right : rc.left) = m_nCote > 0 ? rc.left + 1 : rc.right - 1;
    // One pixel wide, on the inner edge: a right window from 48 to 320 gets its line from 48 to
    // 49, a left one from 0 to 272 gets it from 271 to 272.
    m_clBord.CreateEx(0, AfxRegisterWndClass(0, nullptr, ::GetSysColorBrush(COLOR_BTNSHADOW)), nullptr,
                      WS_CHILD | WS_VISIBLE, rc, CWnd::FromHandle(hwnd), 0);
    ::SetWindowPos(m_clBord.m_hWnd, HWND_TOP, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE | SWP_NOACTIVATE);
}

int CFenetreDessus::nTire(const stDESSOUS& st, POINT ptDe, POINT ptA)
{
    if (!st.pclSource || !st.clFenetre.nGetPlateforme()) return 0;
    RECT rc, rcVue;
    ::GetWindowRect(st.clFenetre.hGetFenetre(), &rc);
    ::GetWindowRect(st.hVue, &rcVue);
    IntersectRect(&rc, &rc, &rcVue); // the rest is out of reach
    const bool bDroite = ptDe.x >= rc.right - BORD;
    // Counted inwards from either side. With edges at 0 and 320, a drag from 300 to 270 starts
    // within 24 of the right edge and goes 30 inwards, so the answer is 1 if that gesture is
    // enabled. A start at 150 is near neither edge and gives 0.
    const LONG nTire = bDroite ? ptDe.x - ptA.x : ptA.x - ptDe.x;
    if (!PtInRect(&rc, ptDe) || (!bDroite && ptDe.x >= rc.left + BORD) || nTire < BORD ||
        !st.pclSource->pGetFenetre()->nLitProp(bDroite ? PROP_ATTAVECGESTURESWIPEMENUDROITE
                                                       : PROP_ATTAVECGESTURESWIPEMENUGAUCHE))
        return 0;
    return bDroite ? 1 : -1;
}

// The sign of m_nCote turns both sides into one test: a left window, -1, dragged from 200 to 170
// gives 30. For a popup or a gallery it is 0, so the answer is false.
bool CFenetreDessus::bRepousse(POINT ptDe, POINT ptA) const { return (ptA.x - ptDe.x) * m_nCote >= BORD; }
