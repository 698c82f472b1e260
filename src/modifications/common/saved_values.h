#pragma once
// Values of properties before a change, in every language that the elements have.

#include "elements/properties/property_languages.h"

#include <cstddef>

class CEBase;

class CValeursSauvees
{
public:
    void Memorise(CEBase& clElement, int nPropriete); // nothing when the element hasn't got the property
    void Restaure() const;                            // the last value first
    CValeursSauvees clRelit() const;                  // the same properties with their present values
    std::size_t nGetPoids() const;

private:
    struct stVALEURS
    {
        CEBase* pclElement;
        int nPropriete;
        stANYMULTI stVue; // the value, in the language that was shown
        std::vector<stANYMULTI> tabCopies;
    };
    std::vector<stVALEURS> m_tabValeurs;
};

std::size_t nPoidsValeur(const CAny& clValeur); // what a value takes in the history of a document
