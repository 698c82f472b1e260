/*
 * Makes the two-position switch known to the element factory with its style parts, and keeps one
 * child element for each of its two live options. InitialiseChamp takes the caption object, has
 * ReconstruitSousElements match the children to the live control, then gives a new control its
 * caption defaults.
 */
#include "elements/controls/input/toggle_switch_element.h"

#include "elements/base/element_factory.h"
#include "elements/controls/input/option_elements.h"
#include "elements/looks/style_element_factory.h"

namespace {
constexpr int NB_POSITIONS = 2;

// The state of a part is its number from 1, and 10 more for the second position.
constexpr stPARTIESTYLE stGlissiere(int nEtat) { return {u"CStyleElementCadreGlissiereIAB", 1, false, nEtat, 182}; }
constexpr stPARTIESTYLE stCurseur(int nEtat) { return {u"CStyleElementCadreCurseurIAB", 2, false, nEtat, 183}; }
// Track and knob have five states for each position, so stCurseur(13) is the knob's third state in
// the second position. Captions have one state for each position, 0 and 10.
constexpr stPARTIESTYLE PARTIES[] = {
    stGlissiere(1),
    stGlissiere(2),
    stGlissiere(3),
    stGlissiere(4),
    stGlissiere(5),
    stGlissiere(11),
    stGlissiere(12),
    stGlissiere(13),
    stGlissiere(14),
    stGlissiere(15),
    stCurseur(1),
    stCurseur(2),
    stCurseur(3),
    stCurseur(4),
    stCurseur(5),
    stCurseur(11),
    stCurseur(12),
    stCurseur(13),
    stCurseur(14),
    stCurseur(15),
    {u"CStyleElementLibelleIABInterne", 3, false, 0, 184},
    {u"CStyleElementLibelleIABInterne", 3, false, 10, 184},
    {u"CStyleElementLibelleIABExterne", 4, false, 0, 185},
    {u"CStyleElementLibelleIABExterne", 4, false, 10, 185},
    {u"CStyleElementTaillePosIAB", 6},
    {u"CStyleElementAnimation", 30},
};
// PARTIES is constexpr, so it is ready whenever this static object is constructed.
const CTypeFabrique s_clType(CEChampInterrupteurABascule::TYPE, pNouvelElement<CEChampInterrupteurABascule>, PARTIES);
} // namespace

CEChampInterrupteurABascule::CEChampInterrupteurABascule(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampInterrupteurABasculeCommun(pclParent, pclVivant)
{
    // Virtual calls made from here reach this class's overrides; from a base constructor they
    // would not.
    Construit();
}

void CEChampInterrupteurABascule::InitialiseChamp(bool bNouveau)
{
    constexpr int LIBELLE_AGAUCHE = 4;
    CEChamp::InitialiseChamp(bNouveau);
    nSetEtat(dwGetEtat() | ETAT_GROUPANT | ETAT_CONTENEUR_DECOUPE | ETAT_CONTENEUR_OPAQUE | ETAT_DUNBLOC);
    PrendObjetLibelle();
    ReconstruitSousElements();
    // A control that is not new keeps its caption settings.
    if (!bNouveau || !pGetObjetLibelle()) return;
    pGetObjetLibelle()->FixeAffiche(false);
    pGetObjetLibelle()->FixeModePosition(LIBELLE_AGAUCHE);
}

// A switch always has two positions.
void CEChampInterrupteurABascule::ReconstruitSousElements()
{
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return;
    while (pclVivant->nNb(eListeVivante::OPTIONS) < NB_POSITIONS) pclVivant->pCreeDans(eListeVivante::OPTIONS, -1);
    // Children already there are kept and handed the live option of the same index. With one
    // child, option 0 is adopted and option 1 gets a new element.
    for (int i = 0; i < NB_POSITIONS; ++i) {
        IObjetVivant* pclOption = pclVivant->pGet(eListeVivante::OPTIONS, i);
        if (i < nGetNbFils())
            static_cast<CEOptionInterrupteurABascule*>(pGetFils(i))->AdopteObjetOption(pclOption);
        else
            AjouteFils(new CEOptionInterrupteurABascule(this, pclOption), -1);
    }
}
