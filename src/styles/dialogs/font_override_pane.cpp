/*
 * Passes the events of the font override window to its font field and then tells the listeners.
 * Both handlers end in OnAttribut, which refreshes the mask before the callbacks run, so that they
 * read the current state.
 */
#include "styles/dialogs/font_override_pane.h"

#include "dialogs/runtime/named_control_access.h"
#include "module/services/editor_options.h"

CKXDialChamp::tACTIONS CFDCChampPoliceSurcharge::pGetTableActions()
{
    using C = CFDCChampPoliceSurcharge;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"SPO_Surcharge", &C::OnPolice, &C::bConcerneElement},
                                {u"SIP_Surcharge", &C::OnAttribut, &C::bConcerneContexte}});
    return s_cl;
}

bool CFDCChampPoliceSurcharge::bTraiteActionSpecifique(const char16_t* pszAction,
                                                       IKXDialChamp_ValidContext* pclContexte)
{
    // The null test comes first because both checks dereference the context.
    return pclContexte && (bConcerneElement(*pclContexte) || bConcerneContexte(*pclContexte)) &&
           m_clPolice.bTraiteAction(pszAction);
}

void CFDCChampPoliceSurcharge::OnApresInitChamps()
{
    constexpr const char16_t* ANGLE = u"PoliceAngle";
    // The list of angles is optional; null stands for a window without it.
    m_clPolice.RemplitComboAngles(nGetPoliceLangue() != 0, bChampExiste(ANGLE) ? ANGLE : nullptr);
    m_clPolice.ActualiseSurcharges();
}

void CFDCChampPoliceSurcharge::OnPolice()
{
    m_clPolice.ActualiseSurcharges(); // the sizes are those of the font that is overridden now
    m_clPolice.RemplitListeTailles(nullptr, true);
    OnAttribut();
}

void CFDCChampPoliceSurcharge::OnAttribut()
{
    m_clPolice.ActualiseSurcharges();
    nAppelleCallBacks(m_tabSurModification, this);
}
