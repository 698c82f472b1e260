#include "features/layouts/container_growth.h"

#include "elements/containers/growing_container.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/looper_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "features/layouts/followed_room.h"
#include "features/layouts/layout_parameters.h"
#include "modifications/common/selected_elements.h"
#include "module/services/static_registrations.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"

#include <algorithm>

// By how much it may be lower where it ends so far down: what is anchored in it follows, the rest needs its room.
static LONG nGetBaisse(const CEBase& clConteneur, LONG yFin)
{
    return yFin - nGetHauteurNecessaire(*clConteneur.pGetObjetAssocie(), yFin);
}

LONG nGetJeu(const CEBase& cl)
{
    constexpr LONG HAUTEUR_LISTE = 5 * MARGE; // at least: its title and some lines
    constexpr int ENTIERS[] = {TYPE_LIBELLE,   TYPE_BOUTON,     TYPE_INTERRUPTEUR,
                               TYPE_SELECTEUR, TYPE_CALENDRIER, TYPE_CODEBARRE};
    const bool bEntier = bDecor(cl) || std::ranges::count(ENTIERS, cl.nGetTypeElement());
    LONG nJeu = bEntier ? 0 : std::max<LONG>(cl.GetTaille().cy - HAUTEUR_LISTE, 0);
    if (!nJeu || !cl.bEstConteneur() || cl.pCastCEChampTableBase()) return nJeu;
    if (cl.nGetTypeElement() == TYPE_ZONEREPETEE) // one row is seen whole
        return std::clamp<LONG>(cl.GetRect().bottom - cl.GetRectInterne().bottom, 0, nJeu);
    const auto Garde = [&](const CEBase& clConteneur) {
        nJeu =
            std::min(nJeu, nGetBaisse(clConteneur, rcGetClient(clConteneur).bottom - stGetEspacement(false).nEcartY));
    };
    Garde(cl);
    for (const CEBase* pcl : tabGetEnfants(cl))
        if (!pcl->bEstChamp()) Garde(*pcl); // a pane
    return nJeu;
}

CCroissance::CCroissance(CEBase& clConteneur, bool bSansLimite)
    : m_clConteneur(clConteneur),
      m_pclGrandit(clConteneur.pCastCELigneZoneMultiligne() ? nullptr : pGetQuiGrandit(clConteneur)),
      m_bFenetre(&clConteneur == clConteneur.pGetFenetre()),
      m_bSansLimite(bSansLimite)
{
}

bool CCroissance::bGrandit() const { return m_pclGrandit && m_pclGrandit->nGetTypeElement() != TYPE_ZONEREPETEE; }

RECT CCroissance::rcGetVue() const
{
    RECT rc = rcGetClient(m_clConteneur);
    if (const LONG nDroite = rcGetClient(*m_clConteneur.pGetFenetre()).right; rc.left < nDroite)
        rc.right = std::min(rc.right, nDroite);
    return rc;
}

RECT CCroissance::rcGetPlace() const
{
    RECT rc = rcGetVue();
    rc.bottom += nGetReserve();
    return rc;
}

// Windows of phones scroll, others grow as far as nothing lies below them.
LONG CCroissance::nGetReserve() const
{
    if (m_bFenetre) return m_clConteneur.bPlateformeMobile() ? SANS_LIMITE : 0;
    if (!m_pclGrandit) return 0;
    if (m_bSansLimite) return SANS_LIMITE;
    const RECT rc = m_pclGrandit->GetRect();
    if (const auto* pclZone = pCastCEChampZoneRepete(m_pclGrandit))
        return pclZone->nLitProp(PROP_VERTICAL) ? rc.bottom - pclZone->GetRectInterne().bottom : 0;
    return nGetLibre(false, bGranditFenetre() ? SANS_LIMITE : rcGetClient(*m_pclGrandit->pGetParentBase()).bottom);
}

// How far its right or its lower side can go before something lies in the way.
LONG CCroissance::nGetLibre(bool bDroite, LONG nFin) const
{
    const auto rcDe = [=](const CEBase& cl) {
        const RECT rc = cl.GetRect();
        return bDroite ? RECT{rc.top, rc.left, rc.bottom, rc.right} : rc;
    };
    const RECT rc = rcDe(*m_pclGrandit);
    for (const CEBase* pcl : tabGetEnfants(*m_pclGrandit->pGetParentBase()))
        if (const RECT rcAutre = rcDe(*pcl);
            rcAutre.top >= rc.bottom && rcAutre.left < rc.right && rcAutre.right > rc.left)
            nFin = std::min(nFin, rcAutre.top);
    return std::max<LONG>(nFin - MARGE - rc.bottom, 0);
}

bool CCroissance::bGranditFenetre() const
{
    const CEBase* pclFenetre = m_clConteneur.pGetFenetre();
    return m_pclGrandit && m_pclGrandit->pGetParentBase() == pclFenetre && pclFenetre->bPlateformeMobile();
}

void CCroissance::Elargit(LONG nManque) const
{
    if (!bGrandit()) return;
    const LONG nPlus = std::min(nManque, nGetLibre(true, rcGetClient(*m_pclGrandit->pGetParentBase()).right));
    const SIZE taille = m_pclGrandit->GetTaille();
    if (nPlus > MARGE) m_pclGrandit->ModifieTaille({taille.cx + nPlus, taille.cy}, false);
}

LONG CCroissance::nFaitPlace(LONG yFin, LONG nMarge) const
{
    const LONG nManque = yFin + nMarge - rcGetClient(m_clConteneur).bottom;
    if (m_bFenetre || nManque <= 0) return 0;
    const LONG nCede = std::min(nManque, nGetBaisse(m_clConteneur, yFin));
    for (CEBase* pcl : tabGetEnfants(m_clConteneur)) pcl->AppliqueAncrage(0, -nCede);
    if (nCede == nManque) return 0;
    if (!bGrandit()) return nAgrandit({0, 0, 0, yFin});
    CEBase& clAutour = *m_pclGrandit->pGetParentBase();
    const CListeElementsBase tabVoisins = tabGetEnfants(clAutour);
    const LONG nMargeAutour = nMargeBas(rcGetClient(clAutour).bottom - UnionRectangles(tabVoisins).bottom);
    const SIZE taille = m_pclGrandit->GetTaille();
    m_pclGrandit->ModifieTaille({taille.cx, taille.cy + nManque - nCede}, false);
    const LONG yAutour = nDescend(*m_pclGrandit, tabVoisins, nManque - nCede);
    return &clAutour == clAutour.pGetFenetre() ? yAutour
                                               : CCroissance(clAutour, false).nFaitPlace(yAutour, nMargeAutour);
}

LONG CCroissance::nAgrandit(const RECT& rcContenu) const
{
    const LONG nManque = rcContenu.bottom - rcGetClient(m_clConteneur).bottom;
    if (nManque <= 0) return 0;
    if (m_bFenetre) return rcContenu.bottom;
    if (!m_pclGrandit) return 0;
    const RECT rc = m_pclGrandit->GetRect();
    if (!bGrandit()) {
        const LONG nMarge = std::min(MARGE / 2, rc.bottom - rcContenu.bottom);
        if (const auto [nId, nEtendue] = GetRangeeAvec(m_clConteneur, rcContenu, nMarge); nId == PROP_HAUTEURLIGNE)
            m_pclGrandit->bEcritProp(nId, nEtendue);
        return 0;
    }
    const LONG nPlus = std::min(nManque + MARGE, nGetReserve());
    m_pclGrandit->ModifieTaille({rc.nLargeur(), rc.nHauteur() + nPlus}, false);
    return bGranditFenetre() ? rc.bottom + nPlus : 0;
}
