/*
 * Gathers what a conversion needs to know about a window it works on: the controls that splitters
 * push, the origin, the theme, and a support window if there is no live one. The splitter sets and
 * the theme are worked out at the first question and then kept, so ask only once the window has
 * the content that should count.
 */
#include "conversion/engine/window_container.h"

#include "base/values/plane_numbers.h"
#include "elements/controls/basic/splitter_element.h"
#include "elements/window/window_element.h"
#include "platform/live/interface/property_ids.h"

#include <ctime>
#include <limits>

// A splitter pushes what lies in the band that it moves along.
CMutInfluenceSplitter::CMutInfluenceSplitter(const CObjetFenetre& clObjet)
{
    using LIMITES = std::numeric_limits<LONG>;
    for (int i = 0; const CEBase* pclSplitter = clObjet.pGetElement(i); ++i) {
        // Siblings are found through the parent, so a splitter without one is skipped.
        if (pclSplitter->nGetTypeElement() != CEChampSplitter::TYPE || !pclSplitter->pGetParentBase()) continue;
        const std::vector<int> tabPlans = tabLitPlans(pclSplitter->LitPropValeur(PROP_PLAN));
        const bool bVertical = pclSplitter->nLitProp(PROP_VERTICAL) != 0;
        // The band keeps the splitter's extent across its movement and is unbounded along it: a
        // vertical splitter from top 20 to bottom 200 covers those heights at every x.
        RECT rcBande = pclSplitter->GetRect();
        (bVertical ? rcBande.left : rcBande.top) = LIMITES::min() + 1;
        (bVertical ? rcBande.right : rcBande.bottom) = LIMITES::max();
        for (int j = 0; const CEBase* pcl = pclSplitter->pGetParentBase()->pGetEnfantBase(j); ++j) {
            if (pcl == pclSplitter || !pcl->bEstChamp()) continue;
            if (!bPlansCommuns(tabPlans, tabLitPlans(pcl->LitPropValeur(PROP_PLAN)))) continue;
            const RECT rc = pcl->GetRect();
            // Strict comparisons: a control whose bottom is 20 only touches a band that starts at
            // 20 and isn't pushed.
            if (rc.left < rcBande.right && rc.right > rcBande.left && rc.top < rcBande.bottom &&
                rc.bottom > rcBande.top)
                (bVertical ? m_tabVerticaux : m_tabHorizontaux).insert(pcl);
        }
    }
}

void CMutConteneurEditeurFen::CreeFenetreSupport()
{
    CEFenetre* pclFenetre = pGetObjetFenetre()->pGetFenetre();
    if (m_pclSupport || !pclFenetre || pclFenetre->bFenetreExiste()) return;
    m_pclSupport = std::make_unique<CXAutoCreateSCSupport>(pclFenetre);
    m_pclSupport->bCree();
}

void CMutConteneurEditeurFen::InitialiseInfoSource(const STInfoExplorateur& stSource)
{
    // The time is that of this call, not one read from the source.
    m_stOrigine = {stSource.pszNom, static_cast<int>(stSource.dwType), std::time(nullptr)};
}

const CMutInfluenceSplitter& CMutConteneurEditeurFen::pGetInfluenceSplitter()
{
    if (!m_clInfluence) m_clInfluence = clCreeCompte<CMutInfluenceSplitter>(*pGetObjetFenetre());
    return *m_clInfluence;
}

bool CMutConteneurEditeurFen::bThemeXP()
{
    if (!m_bTheme) {
        CObjetFenetre& clObjet = *pGetObjetFenetre();
        const int nGenre = clObjet.nGetType();
        // Internal windows and control templates give false without a look at the property.
        m_bTheme = nGenre != FENETRE_INTERNE && nGenre != FENETRE_MODELECHAMPS &&
                   clObjet.pGetFenetre()->nLitProp(PROP_ATTTHEMEXP);
    }
    return *m_bTheme;
}

CTReference<CMutConteneurEditeurFen> pCreeConteneur(const CTReference<CObjetFenetre>& clObjet, bool bDepuisFichier)
{
    return clObjet ? clCreeCompte<CMutConteneurEditeurFen>(clObjet, bDepuisFichier) : nullptr;
}
