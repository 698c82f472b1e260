/*
 * Reads and writes the properties of a pivot table's dimension, which live in two places. Its
 * position and ordinary properties belong to the dimension, while its display source and filter
 * are kept in the table's hierarchies. The position leads to the right level there, in a list
 * filled for the call, so a write must hand the changed list back to the table.
 */
#include "elements/containers/tables/olap_dimension_element.h"

#include "binding/model/binding_source.h"
#include "elements/containers/tables/olap_table_element.h"
#include "platform/live/interface/olap_cube.h"
#include "platform/live/interface/property_ids.h"

#include <algorithm>

namespace {
// These two properties bypass the base class, because their value is in the hierarchies.
bool bEstSource(int nId) { return nId == PROP_ATTPROCAFFICHAGEDIMENSIONOLAP || nId == PROP_ATTPROCFILTREDIMENSIONOLAP; }
} // namespace

stENTREEAXE CEDimensionOLAP::stGetEntreeAxe() const
{
    const IObjetVivant& cl = *pGetObjetAssocie();
    // Only the axis is forced into range. The hierarchy and the level come as stored, so callers
    // must check them.
    return {std::clamp<int>(cl.nReglage(REGLAGE_AXE), 0, NB_AXES - 1), cl.nReglage(REGLAGE_HIERARCHIE),
            cl.nReglage(REGLAGE_NIVEAU)};
}

void CEDimensionOLAP::FixeEntreeAxe(const stENTREEAXE& stEntree)
{
    IObjetVivant& cl = *pGetObjetAssocie();
    cl.FixeReglage(REGLAGE_AXE, stEntree.nAxe);
    cl.FixeReglage(REGLAGE_HIERARCHIE, stEntree.nHierarchie);
    cl.FixeReglage(REGLAGE_NIVEAU, stEntree.nNiveau);
}

// The pointer leads into the caller's tabHierarchies and is valid only while that list lives
// unchanged. The start of the link is taken because the parts of a date share one source and one
// filter.
stNIVEAUOLAP* CEDimensionOLAP::pGetNiveauSource(CHierarchiesOlap& tabHierarchies) const
{
    if (pGetTable()) tabHierarchies = pGetTable()->tabGetHierarchies();
    const stENTREEAXE st = stGetEntreeAxe();
    if (st.nHierarchie < 0 || st.nHierarchie >= std::ssize(tabHierarchies)) return nullptr;
    return tabHierarchies[st.nHierarchie].pGetDebutLiaison(st.nNiveau);
}

void CEDimensionOLAP::InitialiseNouvelElement() { bEcritProp(PROP_ATTREPLIEDEFAUT, 1); }

bool CEDimensionOLAP::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (!bEstSource(nId)) return CEPartieOLAP::LitPropEtendue(nId, clValeur);
    CHierarchiesOlap tabHierarchies;
    CAttSourceRubVarProcBase clSource;
    // Without a level, clSource stays as constructed and is still converted.
    if (const stNIVEAUOLAP* pst = pGetNiveauSource(tabHierarchies))
        nId == PROP_ATTPROCFILTREDIMENSIONOLAP ? pst->stFiltre.Lit(clSource)
                                               : pst->stAffichage.Lit(clSource, pst->sFichier);
    return clSource.bVersAny(clValeur);
}

bool CEDimensionOLAP::bEcritPropType(int nId, const CAny& clValeur)
{
    if (!bEstSource(nId)) return CEPartieOLAP::bEcritPropType(nId, clValeur);
    CHierarchiesOlap tabHierarchies;
    CAttSourceRubVarProcBase clSource;
    stNIVEAUOLAP* pst = pGetNiveauSource(tabHierarchies);
    // Both checks come before any change. A level found also means that there is a table, since
    // without one the list stays empty.
    if (!pst || !clSource.bDepuisAny(clValeur)) return false;
    // The link's first level is changed, so other dimensions on the same date get the new source
    // too.
    nId == PROP_ATTPROCFILTREDIMENSIONOLAP ? pst->stFiltre.Ecrit(clSource) : pst->stAffichage.Ecrit(clSource);
    pGetTable()->FixeHierarchies(tabHierarchies);
    return true;
}

bool CEDimensionOLAP::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEPartieOLAP::bEcritPropElement(nId, clValeur)) return false;
    // The table is redrawn for these properties only, and only after the base class has accepted
    // the value.
    if (nId == PROP_MASQUEAFFICHAGE || nId == PROP_ATTPROCAFFICHAGEDIMENSIONOLAP || nId == PROP_ATTTRICROISSANT)
        RafraichitTable();
    return true;
}

// Adds the names of procedures only; an item used as the source isn't reported.
void CEDimensionOLAP::AjouteNomsSources(std::vector<CXYString>& tabNoms) const
{
    CHierarchiesOlap tabHierarchies;
    if (const stNIVEAUOLAP* pst = pGetNiveauSource(tabHierarchies))
        for (const CXYString& sNom : {pst->stAffichage.stProcedure.sNom, pst->stFiltre.sNom})
            if (!sNom.bEstVide()) tabNoms.push_back(sNom);
}
