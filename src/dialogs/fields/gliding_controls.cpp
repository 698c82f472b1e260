/*
 * Converts between the live place of a named control and a rectangle, and uses this to move
 * controls or scroll a panel in steps. Glisse and GlisseJusquauBout each run their own loop and
 * return only once the animation has ended. Each step is computed from the fixed start, not from
 * the step before, so rounding doesn't add up. The panel is redrawn after each step, when all the
 * controls have moved.
 */
#include "dialogs/fields/gliding_controls.h"

#include "base/ui/animation_timer.h"
#include "dialogs/runtime/named_control_access.h"
#include "platform/windows/user.h"

RECT rcChamp(const char16_t* pszChamp)
{
    const int x = nLitPropEntierChamp(pszChamp, PROP_XVIVANT), y = nLitPropEntierChamp(pszChamp, PROP_YVIVANT);
    return {x, y, x + nLitPropEntierChamp(pszChamp, PROP_LARGEURVIVANTE),
            y + nLitPropEntierChamp(pszChamp, PROP_HAUTEURVIVANTE)};
}

void PlaceChamp(const char16_t* pszChamp, const RECT& rc)
{
    EcritPropChamp(pszChamp, PROP_XVIVANT, rc.left);
    EcritPropChamp(pszChamp, PROP_YVIVANT, rc.top);
    EcritPropChamp(pszChamp, PROP_LARGEURVIVANTE, rc.nLargeur());
    EcritPropChamp(pszChamp, PROP_HAUTEURVIVANTE, rc.nHauteur());
}

namespace {
// The user may have switched them off.
bool bAnimationsSysteme()
{
    constexpr UINT SPI_GETCLIENTAREAANIMATION = 0x1042;
    BOOL bActives = TRUE;
    // When the system can't answer, animations count as switched on.
    return !SystemParametersInfoW(SPI_GETCLIENTAREAANIMATION, 0, &bActives, 0) || bActives;
}
} // namespace

void Glisse(const char16_t* pszPanneau, std::span<const stGLISSEMENT> tab, int nDuree)
{
    constexpr int NB_ETAPES = 100;
    STAnimation stAnimation;
    // The test for an empty table comes first, since tab[0] doesn't exist there.
    stAnimation.bDemarreAnimation(
        NB_ETAPES, nDuree, !tab.empty() && IsWindowVisible(pHandleChamp(tab[0].pszChamp)) && bAnimationsSysteme());
    while (stAnimation.bEtapeSuivanteAnimation()) {
        for (const auto& [pszChamp, rcDepart, rcArrivee] : tab) {
            const auto nEntre = [&](LONG nDe, LONG nA) {
                return nDe + stAnimation.nValeurAnimation(nA - nDe, COURBE_RALENTIE);
            };
            PlaceChamp(pszChamp, {nEntre(rcDepart.left, rcArrivee.left), nEntre(rcDepart.top, rcArrivee.top),
                                  nEntre(rcDepart.right, rcArrivee.right), nEntre(rcDepart.bottom, rcArrivee.bottom)});
        }
        nChampRedessine(pszPanneau); // drawn at once
    }
}

void GlisseJusquauBout(const char16_t* pszPanneau, const CXYString& sChamp, int nDuree)
{
    constexpr int NB_ETAPES = 100;
    nChampRedessine(pszPanneau); // new controls have their places then
    // The search starts at the control's parent and climbs to the first window with a vertical
    // scroll bar; without one, nothing is scrolled.
    HWND hZone = GetParent(pHandleChamp(sChamp));
    while (hZone && !(GetWindowLongW(hZone, GWL_STYLE) & WS_VSCROLL)) hZone = GetParent(hZone);
    SCROLLINFO st{sizeof(SCROLLINFO), SIF_RANGE | SIF_PAGE | SIF_POS, 0, 0, 0, 0, 0};
    if (!hZone || !GetScrollInfo(hZone, SB_VERT, &st)) return;
    // The last position that can be reached is nMax - nPage + 1. With nMax 999, nPage 200 and nPos
    // 300, 500 remain; at 0 or less the end is already in view.
    const int nChemin = st.nMax - static_cast<int>(st.nPage) + 1 - st.nPos;
    if (nChemin <= 0) return;
    STAnimation stAnimation;
    stAnimation.bDemarreAnimation(NB_ETAPES, nDuree, IsWindowVisible(hZone) && bAnimationsSysteme());
    while (stAnimation.bEtapeSuivanteAnimation()) {
        const int nVers = st.nPos + stAnimation.nValeurAnimation(nChemin, COURBE_RALENTIE);
        SendMessageW(hZone, WM_VSCROLL, MAKEWPARAM(SB_THUMBPOSITION, nVers), 0);
        nChampRedessine(pszPanneau);
    }
}
