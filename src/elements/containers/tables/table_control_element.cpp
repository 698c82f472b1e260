/*
 * Builds the table control on top of the shared table base and registers its type with the element
 * factory. Some property writes have side effects: one switches a setting on the live object,
 * others make the command states be worked out again. Those states come from the current property
 * values, in MajEtatCommandes and the two free functions, which take a plain CEBase and so don't
 * depend on this class.
 */
#include "elements/containers/tables/table_control_element.h"

#include "elements/base/element_factory.h"
#include "elements/base/optional_events.h"
#include "objects/platforms/platform_rules.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "styles/parts/table_title_parts.h"

#include <algorithm>

namespace {
const CTypeFabrique s_clType(CEChampTable::TYPE, pNouvelElement<CEChampTable>);
} // namespace

CEChampTable::CEChampTable(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    // While this constructor body runs, the object already is a CEChampTable, so virtual calls
    // made from Construit reach the overrides of this class. Made from a base constructor, they
    // would not.
    Construit();
}

bool CEChampTable::bTypeCompatible(int nType) const
{
    constexpr int TABLE_HIERARCHIQUE = 35;
    return nType == TABLE_HIERARCHIQUE || CEChampTableBase::bTypeCompatible(nType);
}

bool CEChampTable::bSensVertical() const { return nLitProp(PROP_VERTICAL); }

CStyleElement* CEChampTable::pCreeElementStyleTable(int nIndice, int& nNb)
{
    return pCreePartieStyleTable(*this, nIndice, nNb);
}

void CEChampTable::InitialiseNouvelElement()
{
    CEChampTableBase::InitialiseNouvelElement();
    // Written after the base has set its own defaults, so that this value stands. Without a
    // platform the base's value is kept.
    if (const CFenPlateformeBase* pclPlateforme = pGetPlateformeElement())
        bEcritProp(PROP_ATTSANSBANDEAUSELECTION, pclPlateforme->bEstMobile());
}

bool CEChampTable::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!CEChampTableBase::LitPropEtendue(nId, clValeur)) return false;
    // The same 32 bits are read as unsigned: -16777216 becomes 4278190080 (0xFF000000), so a value
    // with its top bit set doesn't come out negative.
    if (nId == PROP_ATTCOULEURPULLTOREFRESH) clValeur.AffecteEntierNonSigne(static_cast<DWORD>(clValeur.nVersEntier()));
    return true;
}

// Without a column to take the letters from, the table has no alphabetical index.
bool CEChampTable::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId == PROP_ATTNOMATTRIBUTINDEXATIONALPHAZR) {
        const CXYString sColonne = clValeur.sVersTexte();
        pGetChampVivant()->FixeReglage(PROP_ATTINDEXATIONALPHABETHIQUE, sColonne.bEstVide() ? 0 : 1);
    }
    return CEChampTableBase::bEcritPropType(nId, clValeur);
}

bool CEChampTable::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEChampTableBase::bEcritPropElement(nId, clValeur)) return false;
    // The event states depend on these values. They are recomputed only once the base has accepted
    // the write, since they are read back from the properties.
    if (nId == PROP_VERTICAL || nId == PROP_FENETREDETAILLIGNE || nId == PROP_LIAISONSDETAILLIGNE ||
        nId == PROP_ATTMODEBALAYAGELIGNE || nId == PROP_ATTPULLTOREFRESH || nId == PROP_ATTAJOUTELEMSUPPL ||
        nId == PROP_PARCOURTAUTO)
        MajEtatCommandesElement();
    return true;
}

void MajEtatCommandesBalayage(const CEBase& clChamp, CContexteEtatCommandes& clContexte)
{
    const int nBalayage = clChamp.nLitProp(PROP_ATTMODEBALAYAGELIGNE);
    // Mode 2 turns on 222, 223 and 224; modes 1 and 3 turn on 224 alone; 0 and values above 3 turn
    // on none.
    for (const int nEvenement : {222, 223}) clContexte.FixeEtat(clChamp, nEvenement, nBalayage == 2);
    clContexte.FixeEtat(clChamp, 224, nBalayage >= 1 && nBalayage <= 3);
}

void MajEtatCommandesLignes(const CEBase& clChamp, CContexteEtatCommandes& clContexte)
{
    constexpr int PARCOURS[] = {22, 23, 24, 25}, LECTURE = 35, RAFRAICHISSEMENT = 230, SUITE = 241;
    const bool bSource = clChamp.nLitProp(PROP_ATTSOURCEREMPLISSAGE);
    // These four need both a source and PROP_PARCOURTAUTO, while LECTURE below needs the source
    // alone.
    for (const int nEvenement : PARCOURS)
        clContexte.FixeEtat(clChamp, nEvenement, bSource && clChamp.nLitProp(PROP_PARCOURTAUTO));
    clContexte.FixeEtat(clChamp, LECTURE, bSource);
    MajEtatCommandesBalayage(clChamp, clContexte);
    // A control without the property keeps its state for this event untouched, which is not the
    // same as switching it off.
    if (clChamp.bProprieteExiste(PROP_ATTPULLTOREFRESH))
        clContexte.FixeEtat(clChamp, RAFRAICHISSEMENT, clChamp.nLitProp(PROP_ATTPULLTOREFRESH));
    if (clChamp.bProprieteExiste(PROP_ATTAJOUTELEMSUPPL))
        clContexte.FixeEtat(clChamp, SUITE,
                            clChamp.nLitProp(PROP_ATTAJOUTELEMSUPPL) && clChamp.nLitProp(PROP_VERTICAL));
}

void CEChampTable::MajEtatCommandes(CContexteEtatCommandes& clContexte)
{
    constexpr int DETAILS[] = {PROP_FENETREDETAILLIGNE, PROP_LIAISONSDETAILLIGNE};
    MajEtatCommandesLignes(*this, clContexte);
    // With neither property present, 262 and 263 are left as they are. With at least one, a single
    // non-empty value is enough to enable both.
    if (!std::ranges::any_of(DETAILS, [this](int nId) { return bProprieteExiste(nId); })) return;
    const bool bDetails = std::ranges::any_of(DETAILS, [this](int nId) { return !sLitProp(nId).bEstVide(); });
    for (const int nEvenement : {262, 263}) clContexte.FixeEtat(*this, nEvenement, bDetails);
}

// The file that fills it.
bool CEChampTable::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int) const
{
    constexpr int FICHIER = 11, PARCOURU = 0x70004;
    // Index 0 is the one sub-element declared here, and only if a source is set.
    if (nIndice != 0 || !nLitProp(PROP_ATTSOURCEREMPLISSAGE)) return false;
    stSousElement = {FICHIER, PARCOURU, sLitProp(PROP_FICHIERPARCOURU)};
    return true;
}
