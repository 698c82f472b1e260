/*
 * Builds a flat list of numbered controls, then paints a badge for each from it. Calcule walks the
 * tree of containers from a base; at each level the children are sorted by their number, and a
 * container's own children follow it at once. The list keeps plain pointers to the elements, so it
 * must be calculated again before painting when elements have been deleted.
 */
#include "editing/layers/tab_order_badges.h"

#include "base/ui/zoom.h"
#include "elements/base/shared_element_base.h"
#include "platform/live/interface/property_ids.h"
#include "platform/mfc/gdi.h"

#include <algorithm>
#include <tuple>

void CCorrelationTabOrder::Calcule(CEBaseCommun& clConteneur)
{
    m_tabBadges.clear();
    AjouteConteneur(clConteneur, clConteneur);
}

void CCorrelationTabOrder::AjouteConteneur(CEBaseCommun& clConteneur, const CEBaseCommun& clBase)
{
    std::vector<stTABORDERAFF> tab;
    stPOSITIONPARCOURS stPosition;
    for (int i = 0; CElementSelection* pclEnfant = clConteneur.pEnfantSuivant(stPosition); ++i) {
        // The loop still counts the children skipped here, so nIndice is the place among all
        // children, not a place in tab.
        if (!pclEnfant->bTesteEtat(ETAT_VISIBLE) || pclEnfant->nGetGenre() != GENRE_ELEMENT) continue;
        stTABORDERAFF st;
        st.pclElement = static_cast<CEBaseCommun*>(pclEnfant);
        st.nIndice = i;
        RemplitInfo(st, clBase);
        tab.push_back(std::move(st));
    }
    // Controls without a number come last, as they lie in the container.
    std::ranges::stable_sort(tab, {}, [](const stTABORDERAFF& st) {
        // False sorts before true: children with the orders 2, -1, 1 come out as 1, 2, -1. Stable
        // sorting keeps siblings with the same number as they lie.
        return std::tuple(st.nOrdre <= 0, st.nOrdre > 0 ? st.nOrdre : st.nIndice);
    });
    for (stTABORDERAFF& st : tab) {
        CEBaseCommun& clElement = *st.pclElement;
        if (st.nOrdre > 0) m_tabBadges.push_back(std::move(st));
        // A container without a number gets no badge, but its children are still visited.
        if (clElement.bEstConteneur()) AjouteConteneur(clElement, clBase);
    }
}

int CCorrelationTabOrder::nGetOrdre(const CEBaseCommun& clElement) const { return clElement.nLitProp(PROP_ORDRE); }

// Containers without a number add nothing to those of their controls.
void CCorrelationTabOrder::RemplitInfo(stTABORDERAFF& st, const CEBaseCommun& clBase) const
{
    const int nPropre = nGetOrdre(*st.pclElement);
    st.nOrdre = nPropre > 0 ? nPropre : -1;
    // The label grows from the inside out, up to but not including the base. Control 3 in an
    // unnumbered container that lies in container 2 gets "3", then "2.3".
    for (const CElementSelection* pcl = nPropre > 0 ? st.pclElement : nullptr; pcl && pcl != &clBase;
         pcl = pcl->pGetParentReel())
    {
        const int nOrdre = nGetOrdre(static_cast<const CEBaseCommun&>(*pcl));
        if (nOrdre <= 0) continue;
        const CXYString sNumero = sChaineFormatee(u"%d", nOrdre);
        st.sLibelle = st.sLibelle.bEstVide()
                          ? sNumero
                          : sChaineFormatee(u"%s.%s", sNumero.sGetChaine(), st.sLibelle.sGetChaine());
    }
}

// From a light red for the first to nearly black.
void CCorrelationTabOrder::DessineBadges(int nZoom, CDC& clDC) const
{
    constexpr UINT FORMAT = DT_SINGLELINE | DT_CENTER | DT_END_ELLIPSIS;
    constexpr int DECALAGE = 3, BORD = 2;
    const int nNombre = static_cast<int>(m_tabBadges.size());
    for (int i = 0; i < nNombre; ++i) {
        const stTABORDERAFF& st = m_tabBadges[static_cast<std::size_t>(i)];
        RECT rc = st.pclElement->GetRect();
        ZoomRect(rc, nZoom);
        if (!clDC.RectVisible(&rc)) continue;
        // DT_CALCRECT draws nothing: it shrinks the rectangle to the text, from the top left
        // corner of the control.
        clDC.DrawText(st.sLibelle, -1, &rc, FORMAT | DT_CALCRECT);
        OffsetRect(&rc, DECALAGE, DECALAGE);
        RECT rcFond = rc;
        InflateRect(&rcFond, BORD, BORD);
        // With ten badges the first is RGB(220, 80, 80) and the last, at i = 9, RGB(40, 17, 17).
        const BYTE nAutres = static_cast<BYTE>(80 - MulDiv(70, i, nNombre));
        clDC.FillSolidRect(&rcFond, RGB(220 - MulDiv(200, i, nNombre), nAutres, nAutres));
        clDC.DrawText(st.sLibelle, -1, &rc, FORMAT);
    }
}
