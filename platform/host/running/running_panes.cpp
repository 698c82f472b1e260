/*
 * Opens, closes, saves and restores the panes of tab controls, and moves panes into floating
 * panels and back. A closed pane stays in the list with its header hidden, so whether it is open
 * is read from PROP_VISIBLEINITIAL throughout. In a dynamic control the last header only adds
 * panes, and nGetNbVolets leaves it out. What stGetVolets writes, ReprendVolets reads back. A
 * detached pane leaves a hidden placeholder, by which Rattache finds its place again.
 */
#include "platform/host/running/running_panes.h"

#include "base/drawing/nested_rectangles.h"
#include "platform/host/running/run_time_edition.h"
#include "platform/live/interface/dockable_panel.h"
#include "platform/live/interface/lists.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/gateway_impl.h"
#include "platform/live/objects/live_layouts_impl.h"

#include <algorithm>
#include <utility>

namespace {
// Kept on the pane itself, so that stGetVolets can tell added panes from those that the window had
// from the start.
constexpr int REGLAGE_VOLETAJOUTE = 30513; // by the user

// Panes are counted from 0 here, but the value from 1: pane 2 is written as 3.
void FixeCourant(CObjetVivant& clOnglet, int nVolet) { clOnglet.bEcritPropriete(PROP_VALEUR, CAny(nVolet + 1)); }

void MontreEnTete(IObjetVivant& clVolet, bool bVisible)
{
    clVolet.bEcritPropriete(PROP_VISIBLEINITIAL, CAny(bVisible ? 1 : 0));
}

// The last header of a dynamic one is no pane.
int nGetNbVolets(const CObjetVivant& clOnglet)
{
    // With four headers, a dynamic control has panes 0 to 2, and header 3 is the button.
    return clOnglet.nNb(eListeVivante::VOLETS) - (clOnglet.nProp(PROP_ONGLETDYNAMIQUE) != 0);
}
} // namespace

bool bVoletOuvrable(const CObjetVivant& clOnglet, int nVolet)
{
    constexpr int GRISE = 4;
    // The index isn't checked, so callers must keep it within the list. The header that adds panes
    // is a valid index too.
    const CObjetVivant& clVolet = *clOnglet.tabGet(eListeVivante::VOLETS)[static_cast<std::size_t>(nVolet)];
    return clVolet.nProp(PROP_VISIBLEINITIAL) && clVolet.nProp(PROP_ETATINITIAL) != GRISE;
}

// Adds a pane before the header that has the button for it.
void AjouteVolet(CObjetVivant& clOnglet)
{
    // The new pane takes the index of the adding header, which moves one on: with three panes, the
    // new one is 3 and the header becomes 4.
    const int nVolet = nGetNbVolets(clOnglet);
    IObjetVivant* pclVolet = clOnglet.pCreeDans(eListeVivante::VOLETS, nVolet);
    pclVolet->bEcritPropriete(PROP_LIBELLE, CAny(clOnglet.sProp(PROP_LIBELLESINOUVEAU).sGetChaine()));
    pclVolet->FixeReglage(PROP_ATTFENETREINTERNE, clOnglet.sProp(PROP_FENETRESINOUVEAU));
    pclVolet->FixeReglage(REGLAGE_VOLETAJOUTE, 1);
    FixeCourant(clOnglet, nVolet);
}

// The pane is only hidden: others may know its controls. The next pane takes its place, or the one before; without any,
// the empty one that adds panes.
void FermeVolet(CObjetVivant& clOnglet, int nVolet)
{
    // Hidden first, so that the search below passes over this pane too. If another pane is in
    // front, it stays there.
    MontreEnTete(*clOnglet.pGet(eListeVivante::VOLETS, nVolet), false);
    if (nVolet != clOnglet.nGetNumeroVolet()) return;
    const int nDernier = nGetNbVolets(clOnglet);
    // For example, when 1 of panes 0 to 3 is closed and 2 is greyed, 3 comes to the front. If 3
    // can't be opened either, the search turns back and finds 0.
    int n = nVolet;
    while (n < nDernier && !bVoletOuvrable(clOnglet, n)) ++n;
    if (n == nDernier)
        for (n = nVolet; n >= 0 && !bVoletOuvrable(clOnglet, n);) --n;
    FixeCourant(clOnglet, n < 0 ? nDernier : n);
}

// ---- From one run to the next ---------------------------------------------------------------------------------------

namespace {
// One character for each pane: open or closed for those of the window itself, and a plus for each
// that was added.
constexpr char16_t OUVERT = u'o', FERME = u'f', AJOUTE = u'+';

bool bReprendConfiguration(CObjetVivant& clOnglet, const std::u16string& sVolets)
{
    constexpr std::size_t MAX_VOLETS = 1000;
    const int nNb = nGetNbVolets(clOnglet);
    // Without the pluses, the characters must match the panes there are now: "of+" needs two and
    // then adds a third. The limit bounds how many panes a stored text can create.
    if (sVolets.size() > MAX_VOLETS || std::ssize(sVolets) - std::ranges::count(sVolets, AJOUTE) != nNb)
        return false; // the window was edited since
    for (int i = 0; i < nNb; ++i)
        MontreEnTete(*clOnglet.pGet(eListeVivante::VOLETS, i), sVolets[static_cast<std::size_t>(i)] == OUVERT);
    // Each added pane comes to the front, so the caller must choose the current one afterwards.
    for (std::size_t i = sVolets.size(); i > static_cast<std::size_t>(nNb); --i) AjouteVolet(clOnglet);
    return true;
}
} // namespace

bool bGardeConfiguration(const CObjetVivant& cl)
{
    return cl.nProp(PROP_ONGLETDYNAMIQUE) && cl.nProp(PROP_MEMORISERLACONFIGURATION);
}

stETATGARDE stGetVolets(const CObjetVivant& clOnglet)
{
    // Without a stored configuration, the number of the current pane is all that is kept, and the
    // text stays empty.
    stETATGARDE st{clOnglet.nGetNumeroVolet()};
    if (!bGardeConfiguration(clOnglet)) return st;
    // The loop goes one past the panes because the adding header can be the current one. It gets a
    // number but no character.
    for (int i = 0; i <= nGetNbVolets(clOnglet); ++i) {
        const CObjetVivant& clVolet = *CObjetVivant::pDepuis(clOnglet.pGet(eListeVivante::VOLETS, i));
        const bool bAjoute = clVolet.nReglage(REGLAGE_VOLETAJOUTE), bOuvert = clVolet.nProp(PROP_VISIBLEINITIAL);
        // Added panes that were closed are not written, so the number is the place in the text.
        // With one original pane, a closed added one and an open added one in front, the text is
        // "o+" and the number 1, not 2.
        if (i == clOnglet.nGetNumeroVolet()) st.n = static_cast<int>(st.s.size());
        if (i < nGetNbVolets(clOnglet) && (bOuvert || !bAjoute)) st.s += bAjoute ? AJOUTE : bOuvert ? OUVERT : FERME;
    }
    return st;
}

void ReprendVolets(CObjetVivant& clOnglet, const stETATGARDE& st)
{
    const bool bTous = bGardeConfiguration(clOnglet);
    if (bTous && !bReprendConfiguration(clOnglet, st.s)) return;
    // The range is checked before bVoletOuvrable, which doesn't check it. Adding bTous lets a
    // dynamic control return to its adding header.
    if (st.n >= 0 && st.n < nGetNbVolets(clOnglet) + bTous && bVoletOuvrable(clOnglet, st.n))
        FixeCourant(clOnglet, st.n);
}

// ---- Windows of their own -------------------------------------------------------------------------------------------

// A panel that floats and can't dock. In it, a tab control without headers lays the pane out.
CObjetVivant& CVoletsDetaches::clDetache(CObjetVivant& clOnglet, int nVolet)
{
    constexpr int SANS_ENTETES = 2;
    const auto clCree = [](int nType) {
        return CTReference<CObjetVivant>::Adopte(CObjetVivant::pDepuis(CPasserelle::clGet().pDonneObjet(nType)));
    };
    // This reference keeps the pane alive while it changes its parent.
    const CTReference<CObjetVivant> clVolet(CObjetVivant::pDepuis(clOnglet.pGet(eListeVivante::VOLETS, nVolet)));
    const CTReference<CObjetVivant> clPanneau = clCree(TYPE_PANNEAUDOCKABLE), clSupport = clCree(TYPE_ONGLET);
    const SIZE taille = clVolet->GetTaille();
    PrendLooks(*clSupport, clOnglet);
    clSupport->FixeReglage(PROP_ATTMODEBOUTONONGLET, SANS_ENTETES);
    clSupport->FixeReglage(REGLAGE_ENCOURS, 1);
    clSupport->FixeTaille(taille);
    clPanneau->bEcritPropriete(PROP_TITRE, CAny(clVolet->sProp(PROP_LIBELLE).sGetChaine()));
    clPanneau->FixeReglage(PROP_ATTPOSDOCKVALIDE, DOCK_FLOTTANT);
    clPanneau->FixeTaille(taille);
    const SIZE dedans = clPanneau->GetRectClient().GetTaille();
    // The frame's share is added so that the inside gets the size of the pane. For a pane of 300
    // by 200 with an inside of 290 by 170, the panel becomes 310 by 230.
    clPanneau->FixeTaille({2 * taille.cx - dedans.cx, 2 * taille.cy - dedans.cy});

    // Closing it while it is still in its control lets a neighbour come to the front. The
    // placeholder then holds its index, hidden so that it can't be opened.
    FermeVolet(clOnglet, nVolet);
    IObjetVivant* pclPlace = clOnglet.pCreeDans(eListeVivante::VOLETS, nVolet);
    MontreEnTete(*pclPlace, false);
    m_tab.push_back({clPanneau, clVolet, CTReference<CObjetVivant>(&clOnglet),
                     CTReference<CObjetVivant>(CObjetVivant::pDepuis(pclPlace)), taille});
    clSupport->Insere(eListeVivante::VOLETS, -1, clVolet.pclGet());
    // FermeVolet has hidden the pane, so it must be shown again in its new control.
    MontreEnTete(*clVolet, true);
    FixeCourant(*clSupport, 0);
    clPanneau->Insere(eListeVivante::CHAMPS, -1, clSupport.pclGet());
    m_clFenetre.AttacheChamp(clPanneau.pclGet(), -1);
    return *clPanneau;
}

// The panel goes where the mouse holds it, but inside the window around it.
void CVoletsDetaches::Place(CObjetVivant& clPanneau, POINT ptPrise) const
{
    constexpr LONG PRISE_X = 30, PRISE_Y = 10;
    const SIZE taille = m_clFenetre.GetRectClient().GetTaille();
    RECT rc = clPanneau.GetRect();
    // The offset puts the corner 30 left of the mouse and 10 above it: held at 200, 100, the panel
    // starts at 170, 90. The size stays the same.
    OffsetRect(&rc, ptPrise.x - PRISE_X - rc.left, ptPrise.y - PRISE_Y - rc.top);
    bRameneDans(rc, {0, 0, taille.cx, taille.cy});
    Pose(clPanneau, rc);
}

// The pane's anchored controls follow when the tab control has got another size meanwhile.
void CVoletsDetaches::Rattache(const stDETACHE& st, bool bDevant) const
{
    // The place is looked up by the placeholder, since a number kept from before would be wrong
    // once panes were added or moved. Inserting the pane there before the placeholder is removed
    // gives it that same index.
    const int nVolet = st.clOnglet->nIndice(eListeVivante::VOLETS, st.clPlace.pclGet());
    st.clOnglet->Insere(eListeVivante::VOLETS, nVolet, st.clVolet.pclGet());
    st.clOnglet->Retire(eListeVivante::VOLETS, st.clPlace.pclGet());
    // Even when not asked to the front, the pane goes there if the control stands on its adding
    // header.
    if (bDevant || st.clOnglet->nGetNumeroVolet() >= nGetNbVolets(*st.clOnglet)) FixeCourant(*st.clOnglet, nVolet);
    m_clFenetre.DetacheChamp(st.clPanneau.pclGet());
    // The difference is from the size when it was detached: 300 by 200 then and 340 by 200 now
    // moves or stretches the anchored controls by 40 and 0.
    const SIZE taille = st.clVolet->GetTaille(), ecart{taille.cx - st.taille.cx, taille.cy - st.taille.cy};
    auto& clAgencements = static_cast<CAgencementsVivants&>(*m_clFenetre.pGetAgencements());
    if (ecart != SIZE{})
        for (const auto& cl : st.clVolet->tabGet(eListeVivante::CHAMPS))
            clAgencements.SuitAncrageAvecContenu(*cl, ecart);
}

bool CVoletsDetaches::bRattache(const CObjetVivant& clPanneau)
{
    const auto it = std::ranges::find_if(m_tab, [&](const auto& st) { return st.clPanneau.pclGet() == &clPanneau; });
    if (it == m_tab.end()) return false;
    // The copy holds the references once the entry is erased, so that pane, placeholder and panel
    // last until Rattache is done.
    const stDETACHE st = *it;
    m_tab.erase(it);
    return Rattache(st, true), true;
}

void CVoletsDetaches::RattacheTous()
{
    // The list is emptied before the first pane goes back, so the loop runs over its own copy and
    // no entry is attached twice.
    for (const stDETACHE& st : std::exchange(m_tab, {})) Rattache(st, false);
}
