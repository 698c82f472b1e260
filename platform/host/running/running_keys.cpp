/*
 * Works out which control, button or menu option a key concerns in a running window. The searches
 * walk the live controls and read the shortcuts from the elements that pGetElementDe finds for
 * them in the source. Tab navigation and jumps to a letter share the list that ListeNavigation
 * builds, so both pass over inactive controls. Only two functions change anything: pVaALaTouche
 * can switch the pane of a tab control, and DefileTexte scrolls.
 */
#include "platform/host/running/running_keys.h"

#include "base/containers/name_tables.h"
#include "dialogs/fields/keyboard_shortcut_list.h"
#include "elements/base/element.h"
#include "elements/containers/live_scroll_bar.h"
#include "platform/host/running/running_controls.h"
#include "platform/host/running/running_panes.h"
#include "platform/live/drawing/rule_looks.h"
#include "platform/live/interface/gateway.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/type_codes.h"
#include "platform/live/objects/live_object_impl.h"
#include "platform/windows/user.h"

#include <algorithm>
#include <limits>

bool bInactif(const IObjetVivant& cl)
{
    const CObjetVivant& clVivant = *CObjetVivant::pDepuis(&cl);
    // A control that a rule hides counts as inactive too, so that navigation doesn't stop on
    // something out of sight.
    const stLOOKSREGLES stRegles = stGetLooksRegles(clVivant);
    return clVivant.nProp(PROP_ETAT) || clVivant.bGrise() || stRegles.bGrise || stRegles.bCache;
}

bool bSaLettre(const IObjetVivant& cl, UINT nLettre)
{
    const std::u16string s = CObjetVivant::pDepuis(&cl)->sProp(PROP_LIBELLE).sGetChaine();
    // Only the first "&" counts: in "Save &As" it is at 5 and the letter at 6. A caption that ends
    // with "&" marks nothing, hence the check of n + 1.
    const std::size_t n = s.find(u'&');
    return n != s.npos && n + 1 < s.size() && bMemeNom(s.substr(n + 1, 1).c_str(), std::u16string(1, nLettre).c_str());
}

const IObjetVivant* pOptionRaccourci(const CObjetFenetre* pclSource, const IObjetVivant& clMenu, int nRaccourci)
{
    // The search goes depth first and the first match wins. A hidden option is skipped with all
    // that it unfolds, so shortcuts in a hidden submenu don't work. An option without an element
    // can't match, but its own options are still searched.
    for (int i = 0; const IObjetVivant* pcl = clMenu.pGet(eListeVivante::ITEMS, i); ++i) {
        if (!CObjetVivant::pDepuis(pcl)->bVisible()) continue;
        const CEBase* pclElement = pGetElementDe(pclSource, *pcl);
        if (pclElement && pclElement->nLitProp(PROP_ATTLETTREAPPEL) == nRaccourci) return pcl;
        if (const IObjetVivant* pclDedans = pOptionRaccourci(pclSource, *pcl, nRaccourci)) return pclDedans;
    }
    return nullptr;
}

const IObjetVivant* pBoutonTouche(const CObjetFenetre* pclSource, const IObjetVivant& clConteneur, int nTouche)
{
    constexpr int ROLE_VALIDATION = 1, ROLE_ABANDON = 3, ROLE_AIDE = 4;
    const IObjetVivant* pclTrouve = nullptr;
    PourEnfants(clConteneur, false, [&](const IObjetVivant& cl) {
        // The enumeration can't be stopped from here, so once a button is found the remaining
        // calls return at once.
        if (pclTrouve || !CObjetVivant::pDepuis(&cl)->bVisible()) return;
        const CEBase* pclElement = cl.nGetType() == TYPE_BOUTON ? pGetElementDe(pclSource, cl) : nullptr;
        // Whatever is not a button with an element is searched as a container.
        if (!pclElement) return void(pclTrouve = pBoutonTouche(pclSource, cl, nTouche));
        const int nSienne = pclElement->nLitProp(PROP_ATTLETTREAPPEL), nRole = pclElement->nLitProp(PROP_ATTTYPEBOUTON);
        // Without its key part, the code must leave Alt alone: Alt+S passes, while Ctrl+Alt+S
        // leaves another modifier and fails.
        const bool bLettre = nSienne == RACCOURCI_LIBELLE && (nTouche & ~RACCOURCI_TOUCHE) == RACCOURCI_ALT;
        // Return, Escape and F1 are compared with the whole code, so they reach a role only
        // without modifiers. The first button that fits wins, even if a later one has the key as
        // its own shortcut.
        if (nSienne == nTouche || (bLettre && bSaLettre(cl, nTouche & RACCOURCI_TOUCHE)) ||
            (nTouche == VK_RETURN && nRole == ROLE_VALIDATION) || (nTouche == VK_ESCAPE && nRole == ROLE_ABANDON) ||
            (nTouche == VK_F1 && nRole == ROLE_AIDE))
            pclTrouve = &cl;
    });
    return pclTrouve;
}

namespace {
// The option, or the pane that can be opened, of that letter; -1 without one.
int nPartieLettre(const IObjetVivant& cl, eListeVivante eListe, UINT nLettre)
{
    for (int i = 0; const IObjetVivant* pcl = cl.pGet(eListe, i); ++i)
        if (bSaLettre(*pcl, nLettre) &&
            (eListe != eListeVivante::VOLETS || bVoletOuvrable(*CObjetVivant::pDepuis(&cl), i)))
            return i;
    return -1;
}

// In the order of navigation, with what shown containers hold.
void ListeNavigation(const IObjetVivant& clConteneur, std::vector<IObjetVivant*>& tab)
{
    std::vector<CObjetVivant*> tabEnfants;
    PourEnfants(clConteneur, false, [&](CObjetVivant& cl) {
        if (cl.bVisible()) tabEnfants.push_back(&cl);
    });
    // A control without a positive number is no stop itself, but what it holds is still listed.
    const auto bNumero = [](const CObjetVivant* pcl) { return pcl->nProp(PROP_ORDRE) > 0; };
    // Unnumbered controls go last and equal numbers keep their order: 2, 0, 1 becomes 1, 2, 0.
    std::ranges::stable_sort(tabEnfants, {}, [=](const CObjetVivant* pcl) {
        return bNumero(pcl) ? pcl->nProp(PROP_ORDRE) : std::numeric_limits<int>::max();
    });
    for (CObjetVivant* pcl : tabEnfants) {
        const bool bRangees = pcl->nGetType() == TYPE_ZONEREPETEE;
        // A control that holds others is no stop, only its contents are. A repeated zone is the
        // exception: it is one stop, and its contents are not walked.
        if (bNumero(pcl) && !bMuet(*pcl) && !bInactif(*pcl) && (bRangees || !pcl->nNb(eListeVivante::CHAMPS)))
            tab.push_back(pcl);
        if (!bRangees) ListeNavigation(*pcl, tab);
    }
}
} // namespace

IObjetVivant* pGetSuivant(const IObjetVivant& clFenetre, const IObjetVivant* pclFocus, bool bArriere)
{
    std::vector<IObjetVivant*> tab;
    ListeNavigation(clFenetre, tab);
    const auto bAtteint = [](const IObjetVivant* pcl) {
        return CObjetVivant::pDepuis(pcl)->nReglage(PROP_ATTTABSTOP) != 0;
    };
    if (std::ranges::any_of(tab, bAtteint)) // in older windows no control says so
        std::erase_if(tab, [=](const IObjetVivant* pcl) {
            // Once one control is marked as a stop, those without the mark drop out, except where
            // their type has no such property and so couldn't say.
            return !bAtteint(pcl) && g_pclPasserelle->bProprieteExiste(pcl->nGetType(), PROP_ATTTABSTOP, false);
        });
    if (tab.empty()) return nullptr;
    if (bArriere) std::ranges::reverse(tab);
    const auto it = std::ranges::find(tab, pclFocus);
    // A focus that is null, not in the list or at its end leads to the first entry. Backwards from
    // A in A, B, C, the reversed list ends with A, so C is next.
    return it == tab.end() || it + 1 == tab.end() ? tab.front() : it[1];
}

IObjetVivant* pVaALaTouche(const CObjetFenetre* pclSource, const IObjetVivant& clFenetre, int nTouche)
{
    std::vector<IObjetVivant*> tab;
    ListeNavigation(clFenetre, tab);
    const bool bLettre = (nTouche & ~RACCOURCI_TOUCHE) == RACCOURCI_ALT;
    const UINT nLettre = nTouche & RACCOURCI_TOUCHE;
    // Tab stops are not asked about here, so a letter can reach a control that the Tab key passes
    // over.
    const auto it = std::ranges::find_if(tab, [=](const IObjetVivant* pcl) {
        const CEBase* pclElement = pGetElementDe(pclSource, *pcl);
        return (pclElement && pclElement->nLitProp(PROP_ATTLETTREAPPEL) == nTouche) ||
               (bLettre && (bSaLettre(*pcl, nLettre) || nPartieLettre(*pcl, eListeVivante::OPTIONS, nLettre) >= 0 ||
                            nPartieLettre(*pcl, eListeVivante::VOLETS, nLettre) >= 0));
    });
    if (it == tab.end()) return nullptr;
    if (const int nVolet = bLettre ? nPartieLettre(**it, eListeVivante::VOLETS, nLettre) : -1; nVolet >= 0)
        (*it)->bEcritPropriete(PROP_VALEUR, CAny(nVolet + 1));
    return *it;
}

void DefileTexte(IObjetVivant& clSaisie, UINT nTouche)
{
    constexpr int LIGNE = 20;
    CAscenseurVivant clBarre(clSaisie, true);
    const int n = clBarre.nGetPosition(), nPage = clBarre.nGetPage();
    // All targets come from one reading of the bar: at 50 with a page of 100, Up gives 30 and Page
    // Down 150. Limits are left to FixePosition, and other keys do nothing.
    const std::pair<UINT, int> tabPositions[] = {{VK_UP, n - LIGNE},    {VK_DOWN, n + LIGNE},
                                                 {VK_PRIOR, n - nPage}, {VK_NEXT, n + nPage},
                                                 {VK_HOME, 0},          {VK_END, clBarre.nGetMax()}};
    for (const auto& [nSienne, nPosition] : tabPositions)
        if (nSienne == nTouche) clBarre.FixePosition(nPosition);
}
