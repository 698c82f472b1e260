// The rules that the looks of tables, trees and loopers have of their own.

#include "elements/looks/composite_frame.h"
#include "platform/live/interface/type_codes.h"
#include "styles/objects/style_object_factory.h"
#include "styles/values/style_access.h"

namespace {

// Decides for tables and trees alike which parts are handed to the style object of
// TYPE_INTERRUPTEUR.
bool bPartieCoche(DWORD dw) { return nPartieStyle(dw) == PARTIE_COCHE || nPartieStyle(dw) == PARTIE_CADRECOCHE; }

// What tables and loopers share: odd and even rows, and the lines between them.
class CEStyleObjChampLignes : public CEStyleObjBase
{
public:
    using CEStyleObjBase::CEStyleObjBase;

protected:
    bool bEcritProprieteChamp(DWORD dw, const CAny& clValeur, IApparence& clCible) const override
    {
        constexpr int DERNIER_SEPARATEUR = 3;
        if (nAttributStyle(dw) != ATTRIBUT_TYPESEPARATEURH)
            return CEStyleObjBase::bEcritProprieteChamp(dw, clValeur, clCible);
        // Only the two low bits are kept, so the stored kind lies between 0 and 3: 3 stays 3,
        // while 4 becomes 0 and 5 becomes 1.
        return CEStyleObjBase::bEcritProprieteChamp(dw, CAny(clValeur.nVersEntier() & DERNIER_SEPARATEUR), clCible);
    }
};

class CEStyleObjChampTableBase : public CEStyleObjChampLignes
{
public:
    using CEStyleObjChampLignes::CEStyleObjChampLignes;

protected:
    // Titles that are shown always stand in their frame.
    bool bEcritProprieteCadreLibelle(DWORD dw, const CAny& clValeur, ILibelle& clLibelle,
                                     IApparence& clCible) const override
    {
        // The test ignores the way of access. LIBELLE_AUCUN passes unchanged, so titles can still
        // be hidden; any other position is replaced by LIBELLE_DANSCADRE.
        const bool bTitresMontres =
            dwSansAcces(dw) == dwIdentifiantStyle(PARTIE_TITRECOLONNE, ATTRIBUT_POSITIONLIBELLE) &&
            clValeur.nVersEntier() != LIBELLE_AUCUN;
        return CEStyleObjChampLignes::bEcritProprieteCadreLibelle(
            dw, bTitresMontres ? CAny(LIBELLE_DANSCADRE) : clValeur, clLibelle, clCible);
    }
};

// Plain and hierarchical tables: their check-box and Gantt columns have the looks of those controls.
class CEStyleObjChampTableEtTHBase final : public CEStyleObjChampTableBase
{
    using CEStyleObjChampTableBase::CEStyleObjChampTableBase;

    CTReference<CEStyleObjBase> pGetStyleObjSousElement(DWORD dw) const override
    {
        // There are just two answers here: whatever is not a check-box part goes to the Gantt
        // object. The result is null if the table has no row for the type.
        return CreeStyleObjChamp(bPartieCoche(dw) ? TYPE_INTERRUPTEUR : TYPE_GANTT);
    }

    bool bEcritProprieteChamp(DWORD dw, const CAny& clValeur, IApparence& clCible) const override
    {
        constexpr int PREMIERE_PLACE = 1, DERNIERE_PLACE = 8;
        const int nAttribut = nAttributStyle(dw);
        // Relies on the position attributes having consecutive numbers from
        // ATTRIBUT_POSITIONTRIABLE to ATTRIBUT_POSITIONLOUPE. For these, places 1 to 8 are kept,
        // while 0 or 9 becomes 1. Other attributes are passed on without looking at their value.
        const bool bPlaceInconnue =
            nAttribut >= ATTRIBUT_POSITIONTRIABLE && nAttribut <= ATTRIBUT_POSITIONLOUPE &&
            (clValeur.nVersEntier() < PREMIERE_PLACE || clValeur.nVersEntier() > DERNIERE_PLACE);
        // Goes on through the parent classes, so the limit on separator kinds still applies to
        // tables.
        return CEStyleObjChampTableBase::bEcritProprieteChamp(dw, bPlaceInconnue ? CAny(PREMIERE_PLACE) : clValeur,
                                                              clCible);
    }
};

// Derives from the base class directly, so neither the separator rule nor the title rule applies
// to trees.
class CEStyleObjChampTreeView final : public CEStyleObjBase
{
    using CEStyleObjBase::CEStyleObjBase;

    CTReference<CEStyleObjBase> pGetStyleObjSousElement(DWORD dw) const override
    {
        // Null says that the part belongs to no sub-element.
        return bPartieCoche(dw) ? CreeStyleObjChamp(TYPE_INTERRUPTEUR) : nullptr;
    }
};

// The buttons of its gallery have one frame for all their states, and "previous" the same as "next".
class CEStyleObjChampZoneRepete final : public CEStyleObjChampLignes
{
    using CEStyleObjChampLignes::CEStyleObjChampLignes;

    CTReference<ICadre> pGetCadre(DWORD dw, IApparence& clSource) const override
    {
        static constexpr int PRECEDENT_SUIVANT[] = {PARTIE_SUIVANTPRECEDENT, PARTIE_IMAGESVOLETS};
        static constexpr int FERMER[] = {PARTIE_NOUVEAUFERMER};
        // Part and state are compared together, so an identifier of these parts with another state
        // gets the ordinary frame below.
        if (nPartieEtEtatStyle(dw) == PARTIE_SUIVANTPRECEDENT) return clCreeCadreMultiple(clSource, PRECEDENT_SUIVANT);
        if (nPartieEtEtatStyle(dw) == PARTIE_NOUVEAUFERMER) return clCreeCadreMultiple(clSource, FERMER);
        return CEStyleObjChampLignes::pGetCadre(dw, clSource);
    }
};

// These names are the keys that the "class" column is matched against, letter for letter. A name
// changed on one side only would silently give its types the base class and lose the rules above.
const CClasseStyleObj s_clTable({"CEStyleObjChampTable", "CEStyleObjChampTableHierachique"},
                                pNouveauStyleObj<CEStyleObjChampTableEtTHBase>);
// OLAP tables take the shared base as it is: they have the separator and title rules, but no
// sub-elements and no check of places.
const CClasseStyleObj s_clOLAP({"CEStyleObjChampTableOLAP"}, pNouveauStyleObj<CEStyleObjChampTableBase>);
const CClasseStyleObj s_clArbre({"CEStyleObjChampTreeView"}, pNouveauStyleObj<CEStyleObjChampTreeView>);
const CClasseStyleObj s_clZone({"CEStyleObjChampZoneRepete"}, pNouveauStyleObj<CEStyleObjChampZoneRepete>);

} // namespace
