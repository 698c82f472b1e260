#include "templates/update/places_in_layouts.h"

#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"
#include "templates/update/control_replacement.h"

#include <cstdlib>

static bool bPropre(const CEBase& clElement)
{
    const CAgencementEdManager& clManager = clElement.pGetFenetre()->clGetAgencements();
    return clManager.bEstDissociee(clElement, PROP_XINITIAL) ||
           clManager.bEstDissociee(clElement, PROP_LARGEURINITIALE);
}

CPlacesSuivies::CPlacesSuivies(CEBase& clRacine, const std::deque<CMajChampElem>& tabElems,
                               const CTemplateBase& clPrecedent)
    : m_clRacine(clRacine), m_clFenetre(*clRacine.pGetFenetre()), m_tailleModele(clPrecedent.GetTailleModele())
{
    CAgencementEdManager& clManager = m_clFenetre.clGetAgencements();
    if (!clManager.bAAgencements()) return;
    const CAgencementTemporaire clBascule(m_clFenetre);
    for (const auto& cl : clManager.tabGetAgencements()) {
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        Note(tabElems, clPrecedent);
    }
}

void CPlacesSuivies::Note(const std::deque<CMajChampElem>& tabElems, const CTemplateBase& clPrecedent)
{
    constexpr LONG ARRONDI = 2;
    for (const CMajChampElem& clElem : tabElems) {
        const stElementHerite* pst = clElem.pclAncien ? clPrecedent.pChercheEntreeElement(clElem.pclAncien) : nullptr;
        if (!pst || pst->conteneur == SIZE{} || !bPropre(*clElem.pclAncien)) continue;
        const CPlaceRelative tabIci = tabGetPlace(*clElem.pclAncien),
                             tabModele = tabGetPlaceModele(*clElem.pclAncien, *pst);
        stSUIVIE st{&clElem, m_clFenetre.clGetAgencements().qwGetCourant(), {}};
        for (std::size_t i = 0; i < tabIci.size(); i++)
            if (const LONG n = tabIci[i] - tabModele[i]; std::abs(n) <= ARRONDI) st.tabArrondis[i] = n;
        m_tab.push_back(st);
    }
}

void CPlacesSuivies::Suit(const CTemplateBase& clNouveau) const
{
    CAgencementEdManager& clManager = m_clFenetre.clGetAgencements();
    if (!clManager.bAAgencements()) return;
    SuitIci(clNouveau);
    const std::uint64_t qwIci = clManager.qwGetCourant();
    const CAgencementTemporaire clBascule(m_clFenetre);
    for (const auto& cl : clManager.tabGetAgencements()) {
        if (cl->qwGetIdentifiant() == qwIci) continue;
        clManager.bSelectionneAgencement(cl->qwGetIdentifiant());
        GranditRacine(clNouveau);
        SuitIci(clNouveau);
    }
}

void CPlacesSuivies::GranditRacine(const CTemplateBase& clNouveau) const
{
    const bool bPropre =
        !m_clRacine.bEstChamp() || m_clFenetre.clGetAgencements().bEstDissociee(m_clRacine, PROP_LARGEURINITIALE);
    if (m_tailleModele == SIZE{} || !clNouveau.bPrincipal() || !bPropre) return;
    const SIZE taille = GetTailleRacine(m_clRacine, m_tailleModele, clNouveau.GetTailleModele());
    if (taille != m_clRacine.GetTaille()) m_clRacine.ModifieTaille(taille, true);
}

// Containers come before what they hold.
void CPlacesSuivies::SuitIci(const CTemplateBase& clNouveau) const
{
    for (const stSUIVIE& st : m_tab) {
        CEBase& clElement = *st.pclElem->pclNouveau;
        const stElementHerite* pst = clNouveau.pChercheEntreeElement(&clElement);
        if (st.qwAgencement != m_clFenetre.clGetAgencements().qwGetCourant() || !pst) continue;
        const CPlaceRelative tabModele = tabGetPlaceModele(clElement, *pst);
        CPlaceRelative tab = tabGetPlace(clElement);
        for (std::size_t i = 0; i < tab.size(); i++)
            if (st.tabArrondis[i]) tab[i] = tabModele[i] + *st.tabArrondis[i];
        FixePlace(clElement, tab);
    }
}
