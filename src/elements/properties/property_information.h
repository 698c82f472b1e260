#pragma once
// What conditional formats need to know of a property. Here properties go by the numbers of the language.

#include "elements/properties/property_records.h"

#include <optional>

enum eFORMEVALEUR
{
    VALEUR_LIBRE,
    VALEUR_LISTE, // shown as its index
    VALEUR_COULEUR,
};

// Tells how people enter a value of a property. For one that the editor doesn't know: any value, and any operator.
class CInfoPropriete
{
public:
    CInfoPropriete(int nPropriete, int nType);

    eFORMEVALEUR nTypeSaisieValeur() const;
    std::span<const stCHOIXPROPRIETE> tabGetListeValeurs() const;
    int nGetMasqueOperateurs() const; // bit n allows operator n

    // Between the stored and the shown value; a copy of what can't be converted.
    CAny FormateValeur(const CAny& clStockee) const;
    CAny AnalyseValeur(const CAny& clAffichee) const;
    CXYString sTexteValeur(const CAny& clStockee) const; // in a sentence

private:
    std::optional<stPROPCONNUE> m_stProp;
    int m_nType;
};

// The colour's name, else its components.
CXYString sTexteCouleur(COLORREF cl);
