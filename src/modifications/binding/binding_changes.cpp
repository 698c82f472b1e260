#include "modifications/binding/binding_changes.h"

#include "binding/model/binding_accessors.h"
#include "modifications/properties/control_property_change.h"

namespace {
std::unique_ptr<CFoncUtil> pCreeModification(const CGetSetPropLiaisonFichier& clLiaison, const CAny& clValeur)
{
    return pCreeModifPropChamp(*clLiaison.pGetElement(), clLiaison.nGetPropriete(), clValeur, 0);
}
} // namespace

std::unique_ptr<CFoncUtil> pCreeModifRenomme(CGetSetPropLiaisonFichier& clLiaison, const CXYString& sAncien,
                                             const CXYString& sNouveau)
{
    CAny clValeur;
    return clLiaison.bRenomme(sAncien, sNouveau, clValeur) ? pCreeModification(clLiaison, clValeur) : nullptr;
}

std::unique_ptr<CFoncUtil> pCreeModifSupprime(CGetSetPropLiaisonFichier& clLiaison, const CXYString& sNom)
{
    CAny clValeur;
    return clLiaison.bSupprime({&sNom, sNom.bEstVide() ? 0u : 1u}, clValeur) ? pCreeModification(clLiaison, clValeur)
                                                                             : nullptr;
}
