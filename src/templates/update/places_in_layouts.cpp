/*
 * Carries the places that elements have of their own in single layouts through an update of their
 * template. Before it, the constructor goes through the layouts and notes how far each element
 * stands from where the old template would put it, along with captions and tables. Suit needs
 * pclNouveau to be set: it works in the shown layout first, then in the others, where the root is
 * sized before anything is placed. Sides that followed the template go on doing so with their
 * small remainder, and the others keep their values unless an opposite edge has to stay put.
 */
#include "templates/update/places_in_layouts.h"

#include "base/drawing/nested_rectangles.h"
#include "elements/base/control_element.h"
#include "elements/containers/panels/plane_container.h"
#include "elements/containers/tables/table_column_element.h"
#include "elements/containers/tables/table_element_base.h"
#include "elements/properties/anchoring_values.h"
#include "elements/window/window_element.h"
#include "modifications/tables/column_widths.h"
#include "objects/layouts/layout_manager.h"
#include "objects/layouts/temporary_layout_switch.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"
#include "templates/model/template_inheritance.h"
#include "templates/model/template_layers.h"
#include "templates/model/template_places.h"
#include "templates/update/control_replacement.h"
#include "templates/update/needed_size.h"
#include "templates/update/own_contents.h"

#include <algorithm>
#include <cstdlib>

// Asks about the current layout only; a position or a width of its own is enough.
static bool bPropre(const CEBase& clElement)
{
    const CAgencementEdManager& clManager = clElement.pGetFenetre()->clGetAgencements();
    return clManager.bEstDissociee(clElement, PROP_XINITIAL) ||
           clManager.bEstDissociee(clElement, PROP_LARGEURINITIALE);
}

// Tables are noted in each layout, places only in those whose identifier isn't 0. The entries
// point into tabElems, so that deque and its elements have to stay where they are until Suit is
// done.
CPlacesSuivies::CPlacesSuivies(CEBase& clRacine, const std::deque<CMajChampElem>& tabElems,
                               const CTemplateBase& clPrecedent)
    : m_clRacine(clRacine),
      m_clFenetre(*clRacine.pGetFenetre()),
      m_tailleModele(clPrecedent.GetTailleModele()),
      m_tabPleins(tabGetAgencementsPleins(m_clFenetre))
{
    DansChaqueAgencement(m_clFenetre, [&](std::uint64_t qwAgencement) {
        NoteTables(tabElems);
        if (qwAgencement) Note(tabElems, clPrecedent);
    });
}

void CPlacesSuivies::NoteTables(const std::deque<CMajChampElem>& tabElems)
{
    const CAgencementEdManager& clManager = m_clFenetre.clGetAgencements();
    for (const CMajChampElem& clElem : tabElems) {
        const auto* pclTable = clElem.pclAncien ? clElem.pclAncien->pCastCEChampTableBase() : nullptr;
        // One column with a place or width of its own is enough. The rest is measured on the old
        // table, before the update, and AjusteColonnes applies it to the new one.
        if (pclTable && std::ranges::any_of(pclTable->tabGetColonnes(), [&](const CEColonneDeTable* pcl) {
                return bPlacePropre(*pcl) || clManager.bEstDissociee(*pcl, PROP_LARGEURINITIALE);
            }))
            m_tabTables.push_back({&clElem, clManager.qwGetCourant(), nGetReste(*pclTable)});
    }
}

// The template has given it another anchoring, and nothing else: what is seen stays where it is.
static bool bSeuleAncre(const CMajChampElem& clElem, const stElementHerite& st)
{
    stElementHerite stApres;
    NotePlaceModele(stApres, *clElem.pclGabarit);
    // Both rectangles are places in the template, so the layout's own size plays no part. An
    // element that sticks out of its parent doesn't qualify.
    return st.rc == stApres.rc && stANCRAGE::stLit(*clElem.pclAncien) != stANCRAGE::stLit(*clElem.pclGabarit) &&
           bDedans(clElem.pclAncien->GetRect(), clElem.pclAncien->pGetParentBase()->GetRect());
}

void CPlacesSuivies::Note(const std::deque<CMajChampElem>& tabElems, const CTemplateBase& clPrecedent)
{
    constexpr LONG ARRONDI = 2;
    const CAgencementEdManager& clManager = m_clFenetre.clGetAgencements();
    const std::uint64_t qwIci = clManager.qwGetCourant();
    for (const CMajChampElem& clElem : tabElems) {
        const CEBase* pclAncien = clElem.pclAncien;
        const stElementHerite* pst = pclAncien ? clPrecedent.pChercheEntreeElement(pclAncien) : nullptr;
        // Without the container's size in the template there is nothing to work out a place in
        // this layout from.
        if (!pst || pst->conteneur == SIZE{}) continue;
        const CPlaceRelative tabIci = tabGetPlace(*pclAncien), tabModele = tabGetPlaceModele(*pclAncien, *pst);
        stSUIVIE st{&clElem, qwIci, tabModele, {}, {}, {}};
        if (clManager.bEstDissociee(*pclAncien, PROP_LARGEURINITIALE))
            st.clLibelle = CSuitLibelle::clIci(*clElem.pclAncien);
        if (!bPropre(*pclAncien)) {
            if (!pclAncien->bEstChamp() || pclAncien->bHeriteDeGabarit() || !bSeuleAncre(clElem, *pst)) continue;
            st.clGardee = tabIci;
        }
        // x and y follow only together, width and height each by itself. Here {11, 20, 100, 30}
        // and {10, 20, 80, 30} in the template: the position follows with 1 and 0, the height with
        // 0, and the width, 20 off, is the layout's own. Had y been 30 off, x wouldn't follow
        // either.
        const auto bSuit = [&](std::size_t i) { return std::abs(tabIci[i] - tabModele[i]) <= ARRONDI; };
        for (std::size_t i = 0; i < tabIci.size(); i++)
            if (i < 2 ? bSuit(0) && bSuit(1) : bSuit(i)) st.tabArrondis[i] = tabIci[i] - tabModele[i];
        m_tab.push_back(st);
    }
}

void CPlacesSuivies::Suit(const CTemplateBase& clNouveau) const
{
    CAgencementEdManager& clManager = m_clFenetre.clGetAgencements();
    const std::uint64_t qwIci = clManager.qwGetCourant();
    for (const stSUIVIE& st : m_tab) { // it is the one that is most like the template
        CEBase& cl = *st.pclElem->pclNouveau;
        if (st.qwAgencement != qwIci) continue;
        if (cl.bEstChamp() && !bAncragePropre(cl)) stANCRAGE::stLit(*st.pclElem->pclGabarit).Ecrit(cl);
        if (!st.clGardee) continue;
        // Without a position and size of its own in this layout, the element couldn't keep the
        // noted place here alone. This is done before SuitIci places anything.
        clManager.DissociePosition(cl);
        clManager.DissocieTaille(cl);
    }
    SuitIci(clNouveau);
    AjusteColonnes(true);
    DansAutresAgencements(m_clFenetre, [&](std::uint64_t) {
        GranditRacine(clNouveau);
        SuitIci(clNouveau);
        AjusteColonnes(false);
    });
}

// Columns with widths of their own make room for those of the template, and take it back, as when somebody adds or
// deletes these. The widths of the shown layout may be those of the others, too.
void CPlacesSuivies::AjusteColonnes(bool bMontre) const
{
    CAgencementEdManager& clManager = m_clFenetre.clGetAgencements();
    for (const auto& [pclElem, qwAgencement, nReste] : m_tabTables) {
        const CEChampTableBase* pclTable = pclElem->pclNouveau->pCastCEChampTableBase();
        // Each entry belongs to one layout, and the element may no longer be a table after the
        // update.
        if (qwAgencement != clManager.qwGetCourant() || !pclTable) continue;
        const std::vector<int> tabLargeurs = tabGetLargeursColonnes(*pclTable),
                               tab = tabAjusteColonnesAncrees(*pclTable, tabLargeurs, nReste);
        for (std::size_t i = 0; i < tab.size(); i++) {
            CEColonneDeTable& clColonne = *pclTable->pGetColonneDeTable(static_cast<int>(i));
            // Unchanged columns are passed over, so they don't get a width of their own in this
            // layout for nothing.
            if (tab[i] == tabLargeurs[i]) continue;
            if (!bMontre && !clManager.bEstDissociee(clColonne, PROP_LARGEURINITIALE))
                clManager.DissocieTaille(clColonne);
            clColonne.EcritLargeur(tab[i]);
        }
    }
}

void CPlacesSuivies::GranditRacine(const CTemplateBase& clNouveau) const
{
    const bool bPropre =
        !m_clRacine.bEstChamp() || m_clFenetre.clGetAgencements().bEstDissociee(m_clRacine, PROP_LARGEURINITIALE);
    // A control as root is sized only if this layout has a width of its own for it. Without the
    // old template size there is no difference to apply.
    if (m_tailleModele == SIZE{} || !clNouveau.bPrincipal() || !bPropre) return;
    SIZE taille = GetTailleRacine(m_clRacine, m_tailleModele, clNouveau.GetTailleModele());
    // A window doesn't shrink below what its content needs, nor grow for it here: with 300 wanted
    // and 500 now, a need of 420 gives 420, and a need of 600 gives 500.
    if (const SIZE ici = m_clRacine.GetTaille(); taille.cy < ici.cy && !m_clRacine.bEstChamp())
        taille.cy = std::max(taille.cy, std::min(ici.cy, CTailleNecessaire::GetPourTous(m_clRacine).cy));
    const CAgencementEd* pclIci = m_clFenetre.clGetAgencements().pGetCourant();
    const LONG nPleine = m_clRacine.bEstChamp() ? 0 : nGetHauteurPleine(m_clFenetre, pclIci);
    // The difference between full and present height goes onto the root: 700 high in a window of
    // 740 with 800 to fill, it becomes 760.
    for (const auto& [qw, bDefile] : m_tabPleins) // a phone's page still fills its screen, with other bars
        if (nPleine && !bDefile && qw == pclIci->qwGetIdentifiant())
            taille.cy = m_clRacine.GetTaille().cy + nPleine - m_clFenetre.GetRectLocal().nHauteur();
    // Comes before the loop, so that without a new size no element gets places of its own.
    if (taille == m_clRacine.GetTaille()) return;
    CAgencementEdManager& clManager = m_clFenetre.clGetAgencements();
    for (CEBase* pcl : tabGetArbre(m_clRacine)) { // what follows it here alone has places of its own from then on
        if (!pcl->bEstChamp() || !clManager.bEstDissociee(*pcl, PROP_AUTOEXTENSION)) continue;
        clManager.DissociePosition(*pcl);
        clManager.DissocieTaille(*pcl);
    }
    m_clRacine.ModifieTaille(taille, true);
}

// Containers come before what they hold.
void CPlacesSuivies::SuitIci(const CTemplateBase& clNouveau) const
{
    for (const stSUIVIE& st : m_tab) {
        CEBase& clElement = *st.pclElem->pclNouveau;
        const stElementHerite* pst = clNouveau.pChercheEntreeElement(&clElement);
        if (st.qwAgencement != m_clFenetre.clGetAgencements().qwGetCourant() || !pst) continue;
        const CPlaceRelative tabModele = tabGetPlaceModele(clElement, *pst);
        // The kept place returns only where the template's place comes out differently here than
        // in the template itself; otherwise the element is handled like the others below.
        if (st.clGardee &&
            tabModele != CPlaceRelative{pst->rc.left, pst->rc.top, pst->rc.nLargeur(), pst->rc.nHauteur()}) {
            FixePlace(clElement, *st.clGardee);
            continue;
        }
        CPlaceRelative tab = tabGetPlace(clElement);
        // With a remainder of 1, an x that goes from 10 to 14 in the template becomes 15 here.
        // Sides without a remainder start from their present value.
        for (std::size_t i = 0; i < tab.size(); i++)
            if (st.tabArrondis[i]) tab[i] = tabModele[i] + *st.tabArrondis[i];
        // In the template x 50 and width 100 became 30 and 120, so the right edge stayed at 150.
        // An element here with its own x of 200 that follows the width gets 180 and 120, and its
        // right edge stays at 300.
        for (const std::size_t i : {0, 1}) { // the side that stays in the template does so, if it has the room
            const LONG nPlus = tabModele[i + 2] - st.tabModele[i + 2];
            // Only a height of the layout's own can give way, and only if something is left of it:
            // 100 with nPlus at -20 passes, as 60 is above 0, and becomes 80 while y goes down by
            // 20.
            const bool bTaille = st.tabArrondis[i + 2].has_value(),
                       bCede = !bTaille && i == 1 && tab[3] + 2 * nPlus > 0;
            if (tabModele[i] - st.tabModele[i] != -nPlus) continue;
            if (bCede) tab[3] += nPlus; // for what comes above it
            // A position that follows the template has its new value already. The last test keeps
            // the result from becoming negative when nPlus is positive.
            if (!st.tabArrondis[i] && (bTaille || bCede) && tab[i] >= nPlus) tab[i] -= nPlus;
        }
        FixePlace(clElement, tab);
        if (st.clLibelle) SuitLibelle(st);
    }
}

// Its caption has the room that the template gives it, where it had it before; elsewhere it makes room for itself.
void CPlacesSuivies::SuitLibelle(const stSUIVIE& st)
{
    CEChamp* const pclChamp = st.pclElem->pclNouveau->pCastCEChamp();
    // The old element is still read here, so it has to exist until Suit is done.
    const CEBase &clModele = *st.pclElem->pclGabarit, &clAncien = *st.pclElem->pclAncien;
    // If the update made it another type of control, the caption noted from the old one isn't
    // applied.
    if (!pclChamp || pclChamp->nGetTypeElement() != clAncien.nGetTypeElement()) return;
    const CHeritage* pclHeritage = clAncien.pGetLienModele();
    const bool bPropre = pclHeritage && (pclHeritage->bEstSurcharge(PROP_ATTXINTERNE, 0) ||
                                         pclHeritage->bEstSurcharge(PROP_ATTLARGEURINTERNE, 0));
    // The template's room is taken only if neither caption size was overridden and the caption
    // noted in this layout has the same place as in the old field.
    if (!bPropre && st.clLibelle->bMemePlace(*clAncien.pCastCEChamp()))
        PrendPlaceLibelle(*pclChamp, *clModele.pCastCEChamp());
    // A field that inherited nothing and is as large as its model needs no adjusting. The flag
    // tells whether its height followed the template.
    if (pclHeritage || pclChamp->GetTaille() != clModele.GetTaille())
        st.clLibelle->AjusteSuivant(*pclChamp, st.tabArrondis[3].has_value());
}
