/*
 * Offers the display mode, the free number of days and the first day of the week as one combo with
 * a popup. OnInitPopup copies the three properties into the popup's controls, OnChoix writes the
 * user's choices back, and Affiche then rebuilds the combo's text from the properties. The popup's
 * lists count from 1 while the properties count from 0, so values gain 1 on the way in and lose 1
 * on the way out.
 */
#include "description/tabs/charts/shown_days_controller.h"

#include "description/framework/tab_interfaces.h"
#include "description/framework/update_scopes.h"
#include "dialogs/runtime/named_control_access.h"
#include "elements/base/element.h"
#include "elements/containers/charts/planning_periods.h"
#include "elements/properties/property_records.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
constexpr const char16_t *COMBO = u"CBX_NbJourAffichageAgenda", *MODE = u"SelModeNbJours", *NB_JOURS = u"NombreJours";
constexpr const char16_t* PREMIER_JOUR[] = {u"PremierJoursSemaine5", u"PremierJoursSemaine7"};
constexpr int PREMIERE_SEMAINE = 1; // of the two modes for weeks, which follow each other
} // namespace

COngletPlanningFenPageCommun::COngletPlanningFenPageCommun(IFOngletBase& clOnglet, IKXDialChamp& clParent)
    : CKXDialChamp(COMBO, &clParent), m_clOnglet(clOnglet)
{
}

COngletPlanningFenPageCommun::tACTIONS COngletPlanningFenPageCommun::pGetTableActions()
{
    using C = COngletPlanningFenPageCommun;
    static const CActions s_cl(CKXDialChamp::pGetTableActions(),
                               {{u"OnInitPopupNbJours", &C::OnInitPopup, &C::bConcerneContexte},
                                {u"OnChoixNbJours", &C::OnChoix, &C::bConcerneContexte}});
    return s_cl;
}

void COngletPlanningFenPageCommun::Affiche()
{
    if (!m_clOnglet.bChampExiste(COMBO)) return;
    const int nMode = m_clOnglet.nGetPropriete(PROP_ATTMODENBJOURSPLANNING);
    const auto tab = pListeChoixPropriete(m_clOnglet.pGetElement()->nGetTypeElement(), PROP_ATTMODENBJOURSPLANNING);
    // A mode that the list of choices doesn't hold leaves the text empty rather than failing.
    const auto it = std::ranges::find(tab, nMode, &stCHOIXPROPRIETE::nValeur);
    const CXYString sMode = it == tab.end() ? CXYString() : CXYString(it->sLibelle.c_str());
    EcritValeurChamp(COMBO,
                     nMode == PLANNING_JOURSLIBRES
                         ? sChaineFormatee(u"%s : %d", sMode, m_clOnglet.nGetPropriete(PROP_ATTNBJOURSPLANNINGLIBRE))
                         : sMode);
}

void COngletPlanningFenPageCommun::OnInitPopup()
{
    int nMode, nJours, nPremier;
    {
        // The properties are read under the root's context. The block ends before the popup's own
        // controls are filled, so the guard doesn't cover them.
        const CGardeContexteChamp clGarde(*pGetRacine());
        nMode = m_clOnglet.nGetPropriete(PROP_ATTMODENBJOURSPLANNING);
        nJours = m_clOnglet.nGetPropriete(PROP_ATTNBJOURSPLANNINGLIBRE);
        nPremier = m_clOnglet.nGetPropriete(PROP_ATTDIMANCHEPREMIER);
    }
    const int nType = m_clOnglet.pGetElement()->nGetTypeElement();
    // Both lists are filled whatever the current mode, since the user can change mode while the
    // popup is open.
    for (const char16_t* pszListe : PREMIER_JOUR) {
        nListeVide(pszListe);
        for (const stCHOIXPROPRIETE& st : pListeChoixPropriete(nType, PROP_ATTDIMANCHEPREMIER))
            nListeAjoute(pszListe, st.sLibelle.c_str());
        nListeSelectionne(pszListe, nPremier + 1);
    }
    EcritValeurChampEntier(MODE, nMode + 1);
    // A stored count of 0 or less is shown as 1.
    EcritValeurChampEntier(NB_JOURS, std::max(nJours, 1));
}

// The popup is still open.
void COngletPlanningFenPageCommun::OnChoix()
{
    // The popup's controls are read before the guard below changes the context.
    const int nMode = nLitValeurChamp(MODE) - 1, nJours = nLitValeurChamp(NB_JOURS);
    const bool bSemaine = nMode == PREMIERE_SEMAINE || nMode == PREMIERE_SEMAINE + 1;
    // Mode 1 reads the first list and mode 2 the second: row 2 gives 1. Other modes give -1, which
    // leaves the property untouched further down.
    const int nPremier = bSemaine ? nLitValeurChamp(PREMIER_JOUR[nMode - PREMIERE_SEMAINE]) - 1 : -1;
    const CGardeContexteChamp clGarde(*pGetRacine());
    const CFOngletAutoAllUpdateUI clPortee(m_clOnglet);
    m_clOnglet.SetProprieteEntier(PROP_ATTMODENBJOURSPLANNING, nMode);
    // Written in free mode only, so the stored count survives a stay in another mode.
    if (nMode == PLANNING_JOURSLIBRES) m_clOnglet.SetProprieteEntier(PROP_ATTNBJOURSPLANNINGLIBRE, nJours);
    if (nPremier >= 0) m_clOnglet.SetProprieteEntier(PROP_ATTDIMANCHEPREMIER, nPremier);
    // The periods follow from the resulting number of days. Those with no control in this tab are
    // skipped.
    for (const auto& [nId, clValeur] : tabPeriode(*m_clOnglet.pGetElement(), nGetJoursPlanning(nMode, nJours)))
        if (m_clOnglet.bChampExiste(m_clOnglet.sGetNomChampPropriete(nId))) m_clOnglet.SetPropriete(nId, clValeur);
    Affiche();
}
