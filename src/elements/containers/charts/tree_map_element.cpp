/*
 * Sets up the tree map control, whose items carry a caption, a weight and a colour. The sample is
 * a flat list: the levels come from the captions, not from nested items. A new control starts with
 * its label hidden, and writing the selection property refreshes the commands, whose state
 * MajEtatCommandes derives from that same property.
 */
#include "elements/containers/charts/tree_map_element.h"

#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "elements/looks/calendar_part_tables.h"
#include "elements/looks/style_element_base.h"
#include "platform/live/interface/property_ids.h"
#include "platform/live/interface/time_controls.h"

namespace {
std::span<const stENTREEVALEUR> tabSansLibelle(bool)
{
    // Static, because the span returned points into it and must stay valid after the call.
    static constexpr stENTREEVALEUR POSITIONS[] = {{.nCode = -1, .nIdTexte = 3147}};
    return POSITIONS;
}

// Normal and selected variants carry the same numbers, 3 for captions and 4 for frames, for
// elements and directories alike.
constexpr stPARTIESTYLE PARTIES[] = {
    {u"CStyleElementLibelle", 1, false, 0, 0x10004F, nullptr, tabSansLibelle},
    {u"CStyleElementCadreImage", 2, false, 0, 0x30C78, u"PositionLibelle", nullptr, 5},
    {u"CStyleElementLibelleElementTreeMap", 3},
    {u"CStyleElementCadreElementTreeMap", 4},
    {u"CStyleElementLibelleElementSelTreeMap", 3},
    {u"CStyleElementCadreElementSelTreeMap", 4},
    {.pszClasse = u"CStyleElementLibelleRepertoireTreeMap", .nNumero = 3, .nIdentifiant = 108},
    {.pszClasse = u"CStyleElementCadreRepertoireTreeMap", .nNumero = 4, .nIdentifiant = 109},
    {.pszClasse = u"CStyleElementLibelleRepertoireSelTreeMap", .nNumero = 3, .nIdentifiant = 110},
    {.pszClasse = u"CStyleElementCadreRepertoireSelTreeMap", .nNumero = 4, .nIdentifiant = 111},
    {.pszClasse = STYLE_COULEURSERIES, .nNumero = 6, .nIdentifiant = 170},
    {u"CStyleElementOptionAffichageTreeMap", 5},
};
const CTypeFabrique s_clType(CEChampTreeMap::TYPE, pNouvelElement<CEChampTreeMap>, PARTIES);

// A backslash parts the levels.
constexpr const char16_t *DANS_GROUPE = u"Groupe\\Auto %d", *SEUL = u"# %d";
// The top byte is set, which no plain RGB colour has, so it can't be confused with one of the
// colours below.
constexpr COLORREF AUTOMATIQUE = 0xFF000001;
// The six grouped weights add up to 72 and the six others to 18, so the group holds 80 % of the
// total of 90. Colours are COLORREF values with blue in the high byte: 0xFF9999 is a light blue,
// not a light red.
constexpr struct
{
    const char16_t* pszFormat;
    int nNumero;
    double dValeur;
    COLORREF clCouleur;
} EXEMPLES[] = {
    {DANS_GROUPE, 1, 24, AUTOMATIQUE},
    {DANS_GROUPE, 2, 16, AUTOMATIQUE},
    {DANS_GROUPE, 3, 12, AUTOMATIQUE},
    {DANS_GROUPE, 4, 8, AUTOMATIQUE},
    {DANS_GROUPE, 5, 8, AUTOMATIQUE},
    {DANS_GROUPE, 6, 4, AUTOMATIQUE},
    {SEUL, 1, 6, 0x99FF99},
    {SEUL, 2, 4, 0xFF9999},
    {SEUL, 3, 3, 0xFFFF99},
    {SEUL, 4, 2, 0xFF99FF},
    {SEUL, 5, 2, 0x99FFFF},
    {SEUL, 6, 1, 0x80C0FF},
};
} // namespace

CEChampTreeMap::CEChampTreeMap(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CEChampReserve(pclParent, pclVivant)
{
    Construit();
}

void CEChampTreeMap::InitialiseChamp(bool bNouveau)
{
    CEChampReserve::InitialiseChamp(bNouveau);
    // Must come before the test below, which needs the label object.
    PrendObjetLibelle();
    if (bNouveau && pGetObjetLibelle()) pGetObjetLibelle()->FixeAffiche(false);
}

bool CEChampTreeMap::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampReserve::bEcritPropElement(nId, clValeur)) return false;
    // After the write, since MajEtatCommandes reads the property back.
    if (nId == PROP_ATTAVECSELECTION) MajEtatCommandesElement();
    return true;
}

void CEChampTreeMap::RemplitContenuExemple(const CAny&)
{
    IObjetVivant* pclVivant = pGetChampVivant();
    if (!pclVivant) return;
    pclVivant->Vide(eListeVivante::ITEMS);
    for (const auto& st : EXEMPLES) {
        IObjetVivant& clItem = *pclVivant->pCreeDans(eListeVivante::ITEMS, -1);
        // Number 1 gives "Groupe\Auto 1" in the group and "# 1" outside it.
        clItem.bEcritPropriete(PROP_LIBELLE, CAny(sChaineFormatee(st.pszFormat, st.nNumero).sGetChaine()));
        clItem.FixeReglage(REGLAGE_POIDSITEM, st.dValeur);
        // The cast keeps the bits, so the automatic colour, too large for an int, arrives as a
        // negative number.
        clItem.FixeReglage(REGLAGE_COULEURITEM, static_cast<int>(st.clCouleur));
    }
}

void CEChampTreeMap::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int EVENEMENT_SELECTION_ITEM = 129;
    clContexte.FixeEtat(*this, EVENEMENT_SELECTION_ITEM, nLitProp(PROP_ATTAVECSELECTION));
}
