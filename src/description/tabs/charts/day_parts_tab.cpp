/*
 * Switches the font controls of a style pane between the full set and one that only overrides
 * attributes, depending on the visual part being edited. OnChangeStyleElement decides this for
 * each new part and keeps it in m_bPoliceSurcharge, which pGetChampPolice then reads to give the
 * matching control. The two font actions refresh the override control before they hand over to the
 * style section.
 */
#include "description/tabs/charts/day_parts_tab.h"

#include "description/sections/style_section.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/looks/style_element_base.h"
#include "platform/live/interface/style_places.h"

#include <algorithm>

CKXDialog::tACTIONS CFOngletPartiesJours::pGetTableActions()
{
    // Built once, at the first call, from the actions of the base class and the two added here.
    static const CActions s_cl(CFOngletChamp::pGetTableActions(),
                               {{u"SPO_Surcharge", &CFOngletPartiesJours::OnChoixPolice},
                                {u"SIP_Surcharge", &CFOngletPartiesJours::OnAttributPolice}});
    return s_cl;
}

CChampPolice* CFOngletPartiesJours::pGetChampPolice()
{
    return m_bPoliceSurcharge ? &m_clPoliceSurcharge : CFOngletChamp::pGetChampPolice();
}

void CFOngletPartiesJours::OnChoixPolice()
{
    m_clPoliceSurcharge.ActualiseSurcharges(); // the sizes are those of the font that is overridden now
    clGetSectionStyle().OnChoixPolice();
}

void CFOngletPartiesJours::OnAttributPolice()
{
    m_clPoliceSurcharge.ActualiseSurcharges();
    clGetSectionStyle().OnPolice();
}

int CFOngletPartiesJours::nGetPartie(const CStyleElement* pclPartie) const
{
    return pclPartie ? nGetPartieElementStyle(pclPartie->nGetIdentifiant(), m_pclElement->nGetTypeElement()) : -1;
}

void CFOngletPartiesJours::OnChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau, int nIndice)
{
    constexpr int POLICE_COMPLETE[] = {PARTIE_LIBELLE, PARTIE_DEFAUT, PARTIE_SUIVANTPRECEDENT};
    // During this call pGetChampPolice still answers for the former part, as the flag changes only
    // below.
    CFOngletChamp::OnChangeStyleElement(pclAncien, pclNouveau, nIndice);
    int nSurcharges;
    m_bPoliceSurcharge = !std::ranges::count(POLICE_COMPLETE, nGetPartie(pclNouveau)) &&
                         pclNouveau->bLitAttributPolice(*m_stApercu.pclObjet, nSurcharges);
    AfficheMasqueChamp(u"FI_VoletPolice", !m_bPoliceSurcharge);
    AfficheMasqueChamp(u"FI_VoletPoliceSurcharge", m_bPoliceSurcharge);
    // The fonts are listed at the first part that needs them, and only once, as the exchange
    // leaves the flag set.
    if (m_bPoliceSurcharge && !std::exchange(m_bPolicesListees, true))
        clGetSectionStyle().PreparePolice(m_clPoliceSurcharge);
}

bool CFOngletPartiesJours::bChangeStyleElement(CStyleElement* pclAncien, CStyleElement* pclNouveau)
{
    // This only hides the position controls, and does so before the base class handles the change.
    if (!std::ranges::count(tabGetPartiesAvecPosition(), nGetPartie(pclNouveau)))
        AfficheMasqueChampSiExiste(u"PositionLibelle", false);
    return CFOngletChamp::bChangeStyleElement(pclAncien, pclNouveau);
}
