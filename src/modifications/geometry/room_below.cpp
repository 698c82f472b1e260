#include "modifications/geometry/room_below.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/control_element.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "view/document/window_document.h"

#include <algorithm>
#include <limits>

bool bDescendDessous(CDocFenetre& clDoc, CEBase& clGrandi, const RECT& rcAvant)
{
    const auto bFait = [&](std::unique_ptr<CFoncUtil> pclFonc) {
        return clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
    };
    CEBase& clParent = *clGrandi.pGetParentBase();
    const RECT rc = clGrandi.GetRect();
    CEChamp::stPOUSSEE stAucune, &stPoussee = clGrandi.pCastCEChamp() ? clGrandi.pCastCEChamp()->m_stPoussee : stAucune;
    CListeElementsBase tabDessous;
    const CEBase* pclProche = nullptr;
    LONG yProche = std::numeric_limits<LONG>::max(), yBas = 0, yAutres = 0;
    for (int i = 0; CEBase* pcl = clParent.pGetEnfantBase(i); ++i) {
        const RECT rcAutre = pcl->GetRect();
        if (!pcl->bEstChamp() || pcl->bDrapeauxEgalCinq() || pcl == &clGrandi) continue;
        if (rcAutre.top < rcAvant.bottom) {
            yAutres = std::max(yAutres, rcAutre.bottom);
            continue;
        }
        if (rcAutre.top < yProche) pclProche = pcl;
        yProche = std::min(yProche, rcAutre.top);
        yBas = std::max(yBas, rcAutre.bottom);
        tabDessous.push_back(pcl);
    }
    if (tabDessous.empty() || rc.bottom == rcAvant.bottom) return true;
    const LONG nDeja =
        stPoussee.pclProche == pclProche && stPoussee.nEcart == yProche - rcAvant.bottom ? stPoussee.n : 0;
    const bool bCouvre = std::ranges::any_of(tabDessous, [&](const CEBase* pcl) {
        RECT rcAutre = pcl->GetRect();
        OffsetRect(&rcAutre, 0, -nDeja);
        return bSeCroisent(rc, rcAutre);
    });
    const LONG nVoulue = bCouvre ? std::max<LONG>(rc.bottom - rcAvant.bottom + nDeja, 0) : 0,
               nDescente = nVoulue - nDeja;
    RECT rcDedans;
    if (!nDescente || !clParent.bGetRectClient(rcDedans) || (nDescente < 0 && yProche + nDescente < yAutres))
        return true;
    if (yBas <= rcDedans.bottom && yBas + nDescente > rcDedans.bottom) {
        CEFenetre& clFenetre = *clDoc.pGetElementRacine();
        const SIZE taille = clFenetre.GetTaille();
        if (&clParent != &clFenetre) return true;
        if (!bFait(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx, taille.cy + nDescente}, 0))) return false;
    }
    stPoussee = {nVoulue, pclProche, yProche + nDescente - rc.bottom};
    return bFait(std::make_unique<CDeplaceSelection>(std::move(tabDessous), 0, nDescente, DEPLACE_GARDEPARENT));
}

CHauteursAvant::CHauteursAvant(std::span<CEBase* const> tabElements)
{
    for (CEBase* pcl : tabElements) m_tab.emplace_back(pcl, pcl->GetTaille().cy);
    std::ranges::sort(m_tab, {}, [](const auto& st) { return st.first->GetPosition().y; });
}

void CHauteursAvant::EcarteDessous(CDocFenetre& clDoc) const
{
    for (const auto& [pcl, nHauteur] : m_tab) {
        RECT rcAvant = pcl->GetRect();
        rcAvant.bottom = rcAvant.top + nHauteur;
        if (pcl->pGetParentBase()) bDescendDessous(clDoc, *pcl, rcAvant);
    }
}
