#include "platform/host/running/running_toolbars.h"

#include "platform/live/interface/dockable_panel.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <bit>

static RECT rcDe(const CObjetVivant& cl)
{
    const POINT pt = cl.GetPosition();
    const SIZE taille = cl.GetTaille();
    return {pt.x, pt.y, pt.x + taille.cx, pt.y + taille.cy};
}

CGlisseBarre::CGlisseBarre(CObjetVivant& clBarre, POINT pt)
    : m_pclBarre(&clBarre), m_ptPrise(pt), m_stDebut{clBarre.nReglage(PROP_ATTPOSITIONDOCK), rcDe(clBarre)}
{
    const CObjetVivant& clFenetre = *clBarre.pGetParentVivant();
    const SIZE client = clFenetre.GetRectClient().GetTaille();
    m_rcLibre = {0, 0, client.cx, client.cy};
    for (const auto& cl : clFenetre.tabGet(eListeVivante::CHAMPS)) {
        if (const auto* pclPanneau = dynamic_cast<const IChampPanneauDockable*>(cl.pclGet())) {
            const RECT rc = pclPanneau->GetZoneLibre();
            IntersectRect(&m_rcLibre, &m_rcLibre, &rc);
        }
        if (cl.pclGet() == &clBarre || !cl->bVisible()) continue;
        if (cl->nGetType() == TYPE_RUBAN) m_rcLibre.top = std::max(m_rcLibre.top, rcDe(*cl).bottom);
        if (cl->nGetType() == TYPE_BARREOUTIL) m_tabAutres.push_back({cl->nReglage(PROP_ATTPOSITIONDOCK), rcDe(*cl)});
    }
    const SIZE taille = clBarre.GetTaille();
    m_bLibreDebout = m_stDebut.nCote == BORD_LIBRE && taille.cy > taille.cx;
    const SIZE champs = DisposeChamps(bDebout(m_stDebut.nCote));
    m_nMarge = std::max<LONG>(bDebout(m_stDebut.nCote) ? taille.cx - champs.cx : taille.cy - champs.cy, 0);
}

int CGlisseBarre::nGetCote(POINT pt) const
{
    const int nPermis = m_pclBarre->nReglage(PROP_ATTPOSDOCKVALIDE);
    if (m_stDebut.nCote != BORD_LIBRE && PtInRect(&m_stDebut.rc, pt)) return m_stDebut.nCote;
    const POINT ptDedans{std::clamp(pt.x, m_rcLibre.left, m_rcLibre.right),
                         std::clamp(pt.y, m_rcLibre.top, m_rcLibre.bottom)};
    if (const int nCote = nCoteDockSousPoint(ptDedans, m_rcLibre, nPermis))
        return std::countr_zero(static_cast<unsigned>(nCote));
    return nPermis & DOCK_FLOTTANT ? BORD_LIBRE : m_stDebut.nCote;
}

// One behind the other, and the lines between them across the bar.
SIZE CGlisseBarre::DisposeChamps(bool bVertical) const
{
    constexpr int FORME_LIGNE = 2;
    POINT pt{};
    SIZE champs{};
    for (const auto& cl : m_pclBarre->tabGet(eListeVivante::CHAMPS)) {
        if (!cl->bVisible()) continue;
        SIZE taille = cl->GetTaille();
        if (cl->nGetType() == TYPE_FORME && cl->nReglage(PROP_ATTTYPEFORME) == FORME_LIGNE &&
            (cl->nReglage(PROP_ATTVERTICAL) != 0) == bVertical)
        {
            cl->FixeReglage(PROP_ATTVERTICAL, bVertical ? 0 : 1);
            taille = {taille.cy, taille.cx};
            cl->FixeTaille(taille);
        }
        cl->FixePosition(pt);
        champs = {std::max(champs.cx, pt.x + taille.cx), std::max(champs.cy, pt.y + taille.cy)};
        (bVertical ? pt.y : pt.x) += bVertical ? taille.cy : taille.cx;
    }
    return champs;
}

// Docked at another side it takes the whole of it, between the bars that stand; one that floats is as long as its
// controls.
void CGlisseBarre::Va(POINT pt)
{
    constexpr LONG TOUT = 32000;
    const int nCote = nGetCote(pt);
    const bool bLibre = nCote == BORD_LIBRE;
    const SIZE champs = DisposeChamps(bDebout(nCote));
    RECT rc{0, 0, champs.cx + m_nMarge, champs.cy + m_nMarge};
    if (nCote == m_stDebut.nCote) rc = m_stDebut.rc;
    if (bLibre) {
        OffsetRect(&rc, -rc.left, -rc.top);
        const auto n = [](LONG nPlace, LONG nMin, LONG nMax) { return std::clamp(nPlace, nMin, std::max(nMin, nMax)); };
        const POINT ptPrise{std::min(m_ptPrise.x - m_stDebut.rc.left, rc.right - 1),
                            std::min(m_ptPrise.y - m_stDebut.rc.top, rc.bottom - 1)};
        OffsetRect(&rc, n(pt.x - ptPrise.x, m_rcLibre.left, m_rcLibre.right - rc.right),
                   n(pt.y - ptPrise.y, m_rcLibre.top, m_rcLibre.bottom - rc.bottom));
    } else if (nCote != m_stDebut.nCote) {
        (bDebout(nCote) ? rc.bottom : rc.right) = TOUT;
        RECT rcLibre = m_rcLibre;
        for (const auto& [nAutreCote, rcAutre] : m_tabAutres) {
            if (!bDebout(nCote) && nAutreCote == BORD_GAUCHE) rcLibre.left = std::max(rcLibre.left, rcAutre.right);
            if (!bDebout(nCote) && nAutreCote == BORD_DROITE) rcLibre.right = std::min(rcLibre.right, rcAutre.left);
        }
        rc = rcBarreAncree({nCote, rc}, rcLibre, m_tabAutres);
    }
    m_pclBarre->FixeReglage(PROP_ATTPOSITIONDOCK, nCote);
    m_pclBarre->FixePosition({rc.left, rc.top});
    m_pclBarre->FixeTaille(rc.GetTaille());
}
