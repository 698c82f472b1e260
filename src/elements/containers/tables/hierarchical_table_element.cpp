/*
 * Adapts the common table base to rows that form a tree: other starting values, a substitute for
 * one kind of source, and the files of its levels for the declaration. The static object below
 * registers the type with the factory. Style parts come from a function shared with the styles.
 */
#include "elements/containers/tables/hierarchical_table_element.h"

#include "binding/model/row_sources.h"
#include "elements/base/element_factory.h"
#include "platform/host/interface/code/declaration_collector.h"
#include "platform/live/interface/property_ids.h"
#include "styles/parts/table_title_parts.h"

#include <string>

namespace {
const CTypeFabrique s_clType(CEChampTableHierarchique::TYPE, pNouvelElement<CEChampTableHierarchique>);
} // namespace

CEChampTableHierarchique::CEChampTableHierarchique(CElementSelection* pclParent, IObjetVivant* pclVivant)
    : CTAvecBlocReserve(pclParent, pclVivant)
{
    Construit();
}

void CEChampTableHierarchique::InitialiseNouvelElement()
{
    constexpr int EN_AFFICHAGE = 1;
    // The base goes first, so that the two values written below have the last word.
    CEChampTableBase::InitialiseNouvelElement();
    bEcritPropBase(PROP_ETATINITIAL, CAny(EN_AFFICHAGE));
    bEcritPropBase(PROP_ATTSAISIECASCADE, CAny(0));
}

// A tree can't be read straight from its files.
bool CEChampTableHierarchique::bEcritPropType(int nId, const CAny& clValeur)
{
    // The replacement is made before the base sees the value, so the direct source is never stored
    // from here; other properties pass unchanged.
    const bool bDirect = nId == PROP_ATTSOURCEREMPLISSAGE && clValeur.nVersEntier() == SOURCE_FICHIERDIRECT;
    return CEChampTableBase::bEcritPropType(nId, bDirect ? CAny(int{SOURCE_FICHIERMEMOIRE}) : clValeur);
}

// The file of each level. Tabs part the levels, and each is "file;items"; "@" marks a single one linked to itself.
bool CEChampTableHierarchique::bGetSousElementDeclare(stSOUSELEMENTDECLARE& stSousElement, int nIndice, int) const
{
    constexpr int FICHIER = 11, PARCOURU = 0x70004;
    const std::u16string sNiveaux = sLitProp(PROP_FICHIERPARCOURU).sGetChaine();
    const bool bReflexive = sNiveaux.starts_with(u'@');
    // Starts at 1 behind the "@", else at 0.
    std::size_t nDebut = bReflexive;
    if (!nLitProp(PROP_ATTSOURCEREMPLISSAGE) || sNiveaux.size() == nDebut || (bReflexive && nIndice > 0)) return false;
    for (; nIndice > 0; --nIndice) {
        // From "A;x", a tab and "B;y", index 1 finds the tab at 3 and starts at 4, which gives
        // "B". Too few tabs end the search with false.
        nDebut = sNiveaux.find(u'\t', nDebut);
        if (nDebut++ == sNiveaux.npos) return false;
    }
    // Without a ";" or tab behind it, the name runs to the end of the text.
    stSousElement = {FICHIER, PARCOURU,
                     sNiveaux.substr(nDebut, sNiveaux.find_first_of(u";\t", nDebut) - nDebut).c_str()};
    return true;
}

CStyleElement* CEChampTableHierarchique::pCreeElementStyleTable(int nIndice, int& nNb)
{
    return pCreePartieStyleTableHierarchique(*this, nIndice, nNb);
}
