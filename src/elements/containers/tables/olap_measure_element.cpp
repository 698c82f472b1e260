/*
 * Ties a measure to its pivot table for its source, its size and its place. The source is stored
 * without a file: a write strips the file, and a read puts in the one that the table browses at
 * that moment, so the measure follows when the table changes files. Writes that succeed refresh
 * the table if the value is one that the switch lists.
 */
#include "elements/containers/tables/olap_measure_element.h"

#include "binding/model/binding_names.h"
#include "binding/model/binding_source.h"
#include "elements/containers/tables/olap_table_element.h"
#include "platform/live/interface/property_ids.h"
#include "platform/windows/user.h"

// ---- Values ---------------------------------------------------------------------------------------------------------

// The source is kept without its file, which is that of the table.
stSOURCEOLAP CEMesureOLAP::stGetSource() const
{
    CAny clValeur;
    CAttSourceRubVarProc_SourceMesure clSource;
    stSOURCEOLAP st;
    // The base is asked directly: the override of this class calls this method, and the two would
    // call each other without end. A value that is missing or can't be decoded leaves the source
    // empty.
    if (CEPartieOLAP::LitPropEtendue(PROP_ATTRUBRIQUEMESUREOLAP, clValeur) && clSource.bDepuisAny(clValeur))
        st.Ecrit(clSource);
    return st;
}

bool CEMesureOLAP::LitPropEtendue(int nId, CAny& clValeur) const
{
    if (nId != PROP_ATTRUBRIQUEMESUREOLAP) return CEPartieOLAP::LitPropEtendue(nId, clValeur);
    CAttSourceRubVarProc_SourceMesure clSource;
    stGetSource().Lit(clSource, pGetTable() ? pGetTable()->sLitProp(PROP_FICHIERPARCOURU) : CXYString());
    return clSource.bVersAny(clValeur);
}

bool CEMesureOLAP::bEcritPropType(int nId, const CAny& clValeur)
{
    if (nId != PROP_ATTRUBRIQUEMESUREOLAP) return CEPartieOLAP::bEcritPropType(nId, clValeur);
    CAttSourceRubVarProc_SourceMesure clSource;
    if (!clSource.bDepuisAny(clValeur)) return false;
    stSOURCEOLAP st;
    st.Ecrit(clSource);
    // The trip through stSOURCEOLAP and back drops the file that came with clValeur. A source that
    // is empty after it is stored as an empty value.
    st.Lit(clSource, {});
    CAny clGardee;
    if (!clSource.bEstVide()) clSource.bVersAny(clGardee);
    return CEPartieOLAP::bEcritPropType(nId, clGardee);
}

bool CEMesureOLAP::bEcritPropElement(int nId, const CAny& clValeur)
{
    if (!CEPartieOLAP::bEcritPropElement(nId, clValeur)) return false;
    switch (nId) {
    case PROP_LIBELLE:
    case PROP_MASQUEAFFICHAGE:
    case PROP_ATTMISEABLANC:
    case PROP_ATTMISEENFORMECONDITIONNEL:
    case PROP_ATTTYPECALCULEMESUREOLAP:
    case PROP_ATTRUBRIQUEMESUREOLAP:
    case PROP_ATTLIBTOTALLIGNE:
    case PROP_ATTLIBTOTALCOLONNE:
        RafraichitTable();
        break;
    default:
        break;
    }
    return true;
}

void CEMesureOLAP::AjouteNomsSources(std::vector<CXYString>& tabNoms) const
{
    const stSOURCEOLAP st = stGetSource();
    // Both names may be added: beside a procedure, sRubrique is the item of its first parameter.
    // Without a table there is no file to qualify the item, so it is left out.
    if (!st.sRubrique.bEstVide() && pGetTable())
        tabNoms.push_back(sGetNomQualifieLiaison(st.sRubrique, pGetTable()->sLitProp(PROP_FICHIERPARCOURU)));
    if (!st.stProcedure.sNom.bEstVide()) tabNoms.push_back(st.stProcedure.sNom);
}

// ---- Geometry -------------------------------------------------------------------------------------------------------

RECT CEMesureOLAP::GetRect() const { return pGetTable() ? pGetTable()->GetRectMesure(*this) : RECT{}; }

// A size may be shown as that of the first measure; the measure's own stays while that isn't asked to change.
void CEMesureOLAP::ModifieRect(const RECT& rc)
{
    // Without this, a rectangle with no width or no height would be written as a size.
    if (IsRectEmpty(&rc)) return;
    const SIZE taille = GetTaille();
    if (rc.nLargeur() != taille.cx) bEcritProp(PROP_LARGEURINITIALE, rc.nLargeur());
    if (rc.nHauteur() != taille.cy) bEcritProp(PROP_HAUTEURINITIALE, rc.nHauteur());
}
