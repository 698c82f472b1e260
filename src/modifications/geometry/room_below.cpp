#include "modifications/geometry/room_below.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/window/window_element.h"
#include "modifications/geometry/moving_selection.h"
#include "modifications/geometry/window_resize.h"
#include "view/document/window_document.h"

#include <algorithm>

bool bDescendDessous(CDocFenetre& clDoc, const CEBase& clGrandi, const RECT& rcAvant)
{
    const auto bFait = [&](std::unique_ptr<CFoncUtil> pclFonc) {
        return clDoc.bExecuteFoncUtilSansContexte(std::move(pclFonc), nullptr);
    };
    CEBase& clParent = *clGrandi.pGetParentBase();
    const RECT rc = clGrandi.GetRect();
    const LONG nDescente = rc.bottom - rcAvant.bottom;
    CListeElementsBase tabDessous;
    bool bCouvre = false;
    LONG yBas = 0;
    for (int i = 0; CEBase* pcl = clParent.pGetEnfantBase(i); ++i) {
        const RECT rcAutre = pcl->GetRect();
        if (!pcl->bEstChamp() || pcl->bDrapeauxEgalCinq() || rcAutre.top < rcAvant.bottom) continue;
        bCouvre |= bSeCroisent(rc, rcAutre);
        yBas = std::max(yBas, rcAutre.bottom);
        tabDessous.push_back(pcl);
    }
    RECT rcDedans;
    if (nDescente <= 0 || !bCouvre || !clParent.bGetRectClient(rcDedans)) return true;
    if (yBas <= rcDedans.bottom && yBas + nDescente > rcDedans.bottom) {
        CEFenetre& clFenetre = *clDoc.pGetElementRacine();
        const SIZE taille = clFenetre.GetTaille();
        if (&clParent != &clFenetre) return true;
        if (!bFait(std::make_unique<CChangeTailleFenetre>(SIZE{taille.cx, taille.cy + nDescente}, 0))) return false;
    }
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
