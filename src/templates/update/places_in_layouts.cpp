#include "templates/update/places_in_layouts.h"

#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/layout_properties.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/anchored_places.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/kernel.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/update/control_replacement.h"

#include <algorithm>
#include <cstdlib>

namespace {
using CPlace = std::array<LONG, 4>; // x, y, width and height

SIZE GetDedans(const CEBase& cl) { return cl.bACadreInterne() ? cl.GetRectInterne().GetTaille() : cl.GetTaille(); }

POINT ptCoin(const CEBase& clElement)
{
    const CEBase* pclParent = clElement.pGetParentBase();
    return pclParent->pGetParent() ? pclParent->GetPosition() : POINT{};
}

// Of a column only the width counts.
CPlace tabLit(const CEBase& clElement)
{
    if (clElement.pCastCEColonneDeTable()) return {0, 0, clElement.nLitProp(PROP_LARGEURINITIALE), 0};
    const RECT rc = clElement.GetRect();
    const POINT pt = ptCoin(clElement);
    return {rc.left - pt.x, rc.top - pt.y, rc.nLargeur(), rc.nHauteur()};
}

void Ecrit(CEBase& clElement, const CPlace& tab)
{
    if (tab == tabLit(clElement)) return;
    if (clElement.pCastCEColonneDeTable()) {
        clElement.bEcritProp(PROP_LARGEURINITIALE, tab[2]);
        return;
    }
    const POINT pt = ptCoin(clElement);
    clElement.ModifieRect({pt.x + tab[0], pt.y + tab[1], pt.x + tab[0] + tab[2], pt.y + tab[1] + tab[3]});
}

// Where the template's place leads to in a container that is larger or smaller than the template's.
CPlace tabDuModele(const CEBase& clElement, const stElementHerite& st)
{
    const SIZE dedans = GetDedans(*clElement.pGetParentBase()),
               ecart{dedans.cx - st.conteneur.cx, dedans.cy - st.conteneur.cy};
    const IObjetVivant& clVivant = *clElement.pGetObjetAssocie();
    const auto tabTaux = CAncresVivantes::tabGetTaux(clVivant, ecart);
    CPlace tab{st.rc.left, st.rc.top, st.rc.nLargeur(), st.rc.nHauteur()};
    for (std::size_t i = 0; i < tab.size(); i++) {
        if (!tabTaux[i]) continue;
        const LONG nAvant = tab[i];
        tab[i] += MulDiv(i % 2 ? ecart.cy : ecart.cx, tabTaux[i], TAUX_ENTIER);
        if (i >= 2) tab[i] = nDansLimites(clVivant, i == 3, std::max(tab[i], std::min(nAvant, RESTEVIVANT)));
    }
    return tab;
}

bool bPropre(const CEBase& clElement)
{
    const CAgencementEdManager& clManager = clElement.pGetFenetre()->clGetAgencements();
    return clManager.bEstDissociee(clElement, PROP_XINITIAL) ||
           clManager.bEstDissociee(clElement, PROP_LARGEURINITIALE);
}
} // namespace

void NotePlaceModele(stElementHerite& st, const CEBase& clModele)
{
    if (!bElementAgencable(&clModele) || !clModele.pGetParentBase()) return;
    const auto [x, y, nLargeur, nHauteur] = tabLit(clModele);
    st.rc = {x, y, x + nLargeur, y + nHauteur};
    st.conteneur = GetDedans(*clModele.pGetParentBase());
}

SIZE GetTailleRacine(const CEBase& clRacine, SIZE tailleAvant, SIZE tailleApres)
{
    const SIZE taille = clRacine.GetTaille();
    const auto nApres = [&](int nId, LONG SIZE::*pn) {
        const bool bComme = taille.*pn == tailleAvant.*pn;
        const CHeritage* pclHeritage = clRacine.pGetLienModele();
        const bool bGarde = !bComme && (!clRacine.bEstChamp() || (pclHeritage && pclHeritage->bEstSurcharge(nId, 0)));
        return bGarde ? taille.*pn : taille.*pn + tailleApres.*pn - tailleAvant.*pn;
    };
    return {nApres(PROP_LARGEURINITIALE, &SIZE::cx), nApres(PROP_HAUTEURINITIALE, &SIZE::cy)};
}

std::optional<RECT> rcDuModele(const CEBase& clElement)
{
    const CTemplateBase* pclTemplate = clElement.pGetTemplate();
    const stElementHerite* pst = pclTemplate ? pclTemplate->pChercheEntreeElement(&clElement) : nullptr;
    if (!pst || pst->conteneur == SIZE{}) return std::nullopt;
    const auto [x, y, nLargeur, nHauteur] = tabDuModele(clElement, *pst);
    return RECT{x, y, x + nLargeur, y + nHauteur};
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
        const CPlace tabIci = tabLit(*clElem.pclAncien), tabModele = tabDuModele(*clElem.pclAncien, *pst);
        stSUIVIE st{&clElem, m_clFenetre.clGetAgencements().qwGetCourant(), {}};
        for (std::size_t i = 0; i < tabIci.size(); i++) st.tabSuit[i] = std::abs(tabIci[i] - tabModele[i]) <= ARRONDI;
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
        const CPlace tabModele = tabDuModele(clElement, *pst);
        CPlace tab = tabLit(clElement);
        for (std::size_t i = 0; i < tab.size(); i++)
            if (st.tabSuit[i]) tab[i] = tabModele[i];
        Ecrit(clElement, tab);
    }
}
