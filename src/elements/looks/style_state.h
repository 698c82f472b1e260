#pragma once

#include "base/containers/reference_counting.h"
#include "base/values/variant_value.h"
#include "elements/base/element_state.h"

#include <map>

class CEBase;
class CStyleElement;

// A value of a control's looks, as a style element lists it for comparisons.
struct STInfoStyle
{
    int nCode = 0;
    CAny clValeur;
};

// What the visual parts of a control show, by which two controls are told to look more or less alike.
class CEtatStyleChamp
{
public:
    explicit CEtatStyleChamp(const CEBase& clChamp);

    void AjouteValeur(int nNumero, const CAny& clValeur); // a further value that the type's looks depend on
    bool bGetValeurSupplementaire(CAny& clValeur) const;  // the first further value
    int nCompare(const CEtatStyleChamp& clAutre) const;   // 0 for the same looks; bold or italic weigh most

private:
    std::map<std::pair<int, int>, CAny> m_tabValeurs; // by index of the part and code of the value
};

// The element's state with its looks, or those of another, as the styles of a sheet are scored against it.
stEtatElement stGetEtatAvecStyle(const CEBase& clElement, const CEBase& clLooks);
inline stEtatElement stGetEtatAvecStyle(const CEBase& clElement) { return stGetEtatAvecStyle(clElement, clElement); }

std::vector<CTReference<CStyleElement>> tabCreePartiesStyle(const CEBase& clElement); // all its visual parts
